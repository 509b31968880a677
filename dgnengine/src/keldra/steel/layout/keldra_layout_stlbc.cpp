/*
 * Works out where the bolts of a beam splice stand and how large its web and flange plates are. A
 * request that fails the soundness check leaves the result cleared; otherwise one Splice object
 * works on a copy of it and writes straight into the result. The flange goes before the web, whose
 * width depends on the flange group's half width and the narrow-flange flag. SetDistances fills
 * the spacings and edges that the row layout reads and partly changes, so it runs anew for the
 * web.
 */
#include "keldra/keldra_layout_stlbc.h"

#include <array>

#include "keldra/steel/bolt/bolt_standards.h"
#include "keldra/steel/bolt_grid.h"
#include "keldra/steel/connection_input.h"

namespace {

using Bolts = CArray<BOLT_COORDINATE>;

// Detailing values in the unit of the design code.
struct Detailing
{
    double gap = 0.0, mostEdge = 0.0, narrowFlange = 0.0;
    // The infinite defaults switch a rule off: std::min ignores an infinite limit, and no spacing
    // reaches an infinite standard value.
    double mostZigzagOffset = HUGE_VAL, zigzagOffset = 0.0, leastZigzagStep = 0.0;
    std::array<double, 3> standardSpacings = {HUGE_VAL, HUGE_VAL, HUGE_VAL};  // largest first
    double stepsPerUnit = 1.0;                                                // of a rounded spacing
};

Detailing DetailingOf(int code)
{
    // Eurocode 3 is kept out of the metric values although it may count as a metric code. The last
    // value rounds spacings to whole units here and to tenths in the inch row.
    if (IsMetricSteelCode(code) && code != kEurocode3) return {10, 150, 125, 40, 40, 45, {120, 90, 60}, 1};
    if (IsInchSteelCode(code)) return {0.4, 6.0, 5.0, 1.6, 1.6, 1.8, {4.8, 3.6, 2.4}, 10};
    return {};
}

MemberSize SizeOf(const DGNSTL_SECTION& section)
{
    if (section.strShape == L"P") return MemberSize::OfPipe(section);
    return section.strShape == L"C" ? MemberSize::Of(section) : MemberSize::OfH(section);
}

// The caps on the bolt counts also bound the loops that add bolts, so this has to pass before a
// Splice is made.
bool IsSound(const DGNSTL_USBC& in)
{
    return HasSoundDimensions(in.Section) && in.nWebBolts <= kMostInLine && in.nFlangeBolts <= kMostInLine &&
           AreLengths(in.dSpaceX, in.dSpaceY, in.dEdgeX, in.dEdgeY, in.dGap, in.dDia, in.dWebClearanceA,
                      in.dWebClearanceB, in.dHoleWidth, in.dSlotLength, in.dWebPlateThick,
                      in.dOuterPlateThick, in.dInnerPlateThick);
}

// Keeps references to the request and the result, so both must outlive it. Lay is meant for one
// call on a cleared result: the zigzag flag is only ever set and the list of flange rows is only
// appended to.
class Splice : CKeldra_Layout_Common
{
public:
    Splice(const DGNSTL_USBC& input, HTBOLT_COORDINATE& result, int code, double millimetre)
        : m_in(input),
          m_out(result),
          m_rules(DetailingOf(code)),
          m_size(SizeOf(input.Section)),
          m_mm(millimetre),
          m_outstand(m_size.B / 2.0 - m_size.tw / 2.0 - m_size.r)
    {
    }

    void Lay()
    {
        if (HasFlanges()) {
            SetDistances(m_in.bFlangeSlotAlongY);
            LayFlange(true);
            // Rounding the inner bolt line up can push the plate past the flange's width; the
            // group is then laid again without rounding. The second pass replaces the bolts but
            // starts from the edge distance that the first may have widened.
            if (m_out.Flange.dWidth > m_size.B) LayFlange(false);
        }
        // Starts the distances afresh, since slots may have lengthened the flange's spacings and
        // the web's slots can run the other way.
        SetDistances(m_in.bWebSlotAlongY);
        LayWeb();
        // Has to come before MakeAxisLists, which reads the web rows from the shifted bolts.
        ShiftWebOfShortBeam();
        MakeAxisLists();
        FitFlangePlate();
    }

private:
    struct Edges
    {
        double across = 0.0, along = 0.0;
    };

    bool HasFlanges() const { return m_in.nType != SpliceType::WebOnly; }
    bool IsSlotted() const { return m_in.nHole == BoltHole::ShortSlot || m_in.nHole == BoltHole::LongSlot; }

    // Spacings, edge distances and gap as a bolt group starts with them.
    void SetDistances(bool slotAlongY)
    {
        const double d = m_in.dDia,
                     leastEdge = CKeldra_Bolt_Tool::GetHTBoltExt(m_in.strBolt, BoltEdge::Rolled);
        // With the tolerance on this side a flange exactly at the limit counts as narrow. So does
        // one whose outstand cannot hold two least edges: with a least edge of 28, an outstand of
        // 50 is short of 56.
        const bool narrow =
            m_rules.narrowFlange + DGN_TOLERANCE > m_size.B || 2.0 * leastEdge + DGN_TOLERANCE > m_outstand;
        // FlangeEdge reads this flag further down, so it must be set before m_flange is worked
        // out.
        m_out.bNarrowFlange = narrow;
        const double mostWebEdge = MostEdge(m_in.dWebPlateThick),
                     mostOuterEdge = MostEdge(m_in.dOuterPlateThick);
        // The thinner plate governs, but a narrow flange has no inner plates to consider.
        const double mostFlangeEdge =
            narrow ? mostOuterEdge : std::min(mostOuterEdge, MostEdge(m_in.dInnerPlateThick));

        // Automatic spacing for a 20 mm bolt is 60 mm, as 2.5 d gives only 50; for 27 mm it is
        // 67.5 mm. A user's value is only raised to 1.25 d.
        const auto spacing = [&](double user) {
            return m_in.bAutoSpace ? std::max(2.5 * d, 60.0 * m_mm) : std::max(user, 1.25 * d);
        };
        // In the automatic case the 40 mm floor comes last and beats the upper limit: a 3 mm plate
        // allows 36 mm, yet the edge becomes 40. A user's edge is only capped.
        const auto edge = [&](double user, double most) {
            return m_in.bAutoEdge ? std::max(std::min(leastEdge, most), 40.0 * m_mm) : std::min(user, most);
        };
        m_sx = spacing(m_in.dSpaceX);
        m_sy = spacing(m_in.dSpaceY);
        m_gap = std::max(m_in.bAutoGap ? m_rules.gap : m_in.dGap, 0.0);
        m_web = {FitToWeb(edge(m_in.dEdgeX, mostWebEdge)), edge(m_in.dEdgeY, mostWebEdge)};
        m_flange = {std::min(FlangeEdge(leastEdge), mostFlangeEdge), edge(m_in.dEdgeY, mostFlangeEdge)};
        if (m_in.bAutoSpace && IsSlotted()) AllowForSlots(slotAlongY);
    }

    // A plate without thickness is not there and limits nothing.
    double MostEdge(double plate) const
    {
        // With the metric values a 9 mm plate allows 108, while 16 mm would give 192 and is held
        // to 150.
        return plate > 0.0 ? std::min(12.0 * plate, m_rules.mostEdge) : m_rules.mostEdge;
    }

    // An edge distance that the web has room for: a multiple of 5, unless that leaves none.
    double FitToWeb(double edge) const
    {
        const double clear =
            m_in.Section.strShape == L"P" ? m_size.H : m_size.H - 2.0 * (m_size.tf + m_size.r);
        if (2.0 * edge <= clear) return edge;
        // A clear depth of 87 gives 43.5 for each edge, rounded down to 40. A clear depth of 8
        // would round to zero and gives 4 instead.
        const double rounded = std::floor(clear / 2.0 / 5.0) * 5.0;
        return rounded == 0.0 ? clear / 2.0 : rounded;
    }

    // By the flange's width and, with room for inner plates, the bolt's own least edge.
    double FlangeEdge(double leastEdge) const
    {
        const double automatic =
            std::max(CKeldra_Bolt_Tool::GetHTBoltExt(m_size.B), m_out.bNarrowFlange ? 0.0 : leastEdge);
        const double edge = m_in.bAutoEdge ? automatic : m_in.dEdgeX;
        // On a narrow flange a single edge may take up the whole outstand before it is cut back;
        // otherwise two must fit.
        const double needed = m_out.bNarrowFlange ? edge : 2.0 * edge;
        if (!(m_in.bAutoEdge || 2.0 * edge > m_outstand) || !IsGreaterTol(needed, m_outstand, DGN_TOLERANCE))
            return edge;
        // Half of the outstand after cutting it down to full tens: 67 gives 30. Below 10 nothing
        // would remain, so plain half is used.
        const double tens = std::trunc(m_outstand / 10.0);
        return tens == 0.0 ? m_outstand / 2.0 : 5.0 * tens;
    }

    // Lengthens the spacing only in the slot direction of the group being laid, but the edges of
    // both groups, each in its own slot direction.
    void AllowForSlots(bool slotAlongY)
    {
        const double hole =
            m_in.nSlotLength == SlotLength::Total ? std::max(m_in.dHoleWidth, m_in.dDia) : 0.0;
        // What a slot adds at each end: a total length of 40 with a 22 hole gives 9. When the
        // length is not given as a total, no hole is deducted and 18 gives the same 9.
        const double h = (m_in.dSlotLength - hole) / 2.0;
        if (h < 0.0) return;
        (slotAlongY ? m_sy : m_sx) += h;
        (m_in.bWebSlotAlongY ? m_web.along : m_web.across) += h;
        (m_in.bFlangeSlotAlongY ? m_flange.along : m_flange.across) += h;
        // Keeps two edges within the outstand, so the width that LayFlange passes to LayRows does
        // not turn negative.
        m_flange.across = std::min(m_flange.across, m_outstand / 2.0);
    }

    // At least n bolts in rows over the width W, symmetric about x = 0 and from y = 0 on; sets the plate's
    // size.
    Bolts LayRows(int64_t n, double W, Edges& edges, bool mayZigzag)
    {
        int64_t rows = n, columns = 1;
        double s = 0.0;
        // A width that just equals the spacing still gets a single column, or a zigzag where that
        // is allowed.
        if (!IsPitchBeyond(m_sx, W) && !IsEqualTol(m_sx, W, DGN_TOLERANCE)) {
            rows = DivideUp(n, BoltsIn(W, m_sx));
            // Evens out the rows: 4 bolts with room for 3 in a row make 2 rows of 2. Five bolts
            // make 2 rows of 3, one more than asked for.
            columns = DivideUp(n, rows);
            // May widen edges.across through the reference, so the plate's width is summed up only
            // afterwards.
            if (columns > 1) s = AdjustSpacing(W / double(columns - 1), double(columns - 1), edges.across);
        } else if (mayZigzag && n >= 2 && W > ZigzagOffset()) {
            return LayZigzag(n);
        }

        const double span = s * double(columns - 1);
        Bolts bolts;
        for (int64_t i = 0; i < rows; ++i)
            for (int64_t j = 0; j < columns; ++j) bolts.Add({span / 2.0 - double(j) * s, double(i) * m_sy});
        m_width = span + 2.0 * edges.across;
        m_length = double(rows - 1) * m_sy + 2.0 * edges.along;
        return bolts;
    }

    // The column spacing to use where `gaps` spacings of `room` would fill the width; may widen the edge.
    // Slots and the user's spacing keep the pitch that they start with.
    double AdjustSpacing(double room, double gaps, double& edge) const
    {
        double s = room;
        const double extra = 2.0 * (40.0 * m_mm - edge), least = IsSlotted() ? m_sx : 60.0 * m_mm;
        // Only when the spacings can spare it. Two gaps of 80 with edges of 30 have 40 to spare
        // over 60 mm and need 20, so the edges become 40 and the gaps 60.
        if (m_in.bAutoSpace && extra > 0.0 && gaps * (s - least) > extra) {
            edge = 40.0 * m_mm;
            s -= 2.0 * extra / gaps;  // the spacings give up twice what the edges gain
        }
        if (!m_in.bAutoSpace || IsSlotted()) return std::min(m_sx, room);

        // As the values run from largest to smallest, the first hit is the largest that fits: 100
        // gives 90 in metric detailing. If none fits, the starting spacing serves.
        const auto standard =
            std::ranges::find_if(m_rules.standardSpacings, [s](double v) { return s + DGN_TOLERANCE > v; });
        s = std::max(standard == m_rules.standardSpacings.end() ? m_sx : *standard, 2.5 * m_in.dDia);
        const double rounded = std::round(s * m_rules.stepsPerUnit) / m_rules.stepsPerUnit;
        // Rounding up may overrun the room: 67.5 becomes 68 only if the room is at least 68, and
        // stays 67.5 otherwise.
        return IsGreaterEqualTol(room, rounded, DGN_TOLERANCE) ? rounded : s;
    }

    // The height of an equilateral triangle whose side is the smaller nonzero spacing, up to the
    // code's limit: 60 gives 51.96, which metric detailing cuts to 40.
    double ZigzagOffset() const
    {
        return std::min(GetNonZeroMinValue(m_sx, m_sy) * std::sqrt(3.0) / 2.0, m_rules.mostZigzagOffset);
    }

    Bolts LayZigzag(int64_t n)
    {
        m_out.bZigzag = true;
        const double w = std::min(m_rules.zigzagOffset, std::round(ZigzagOffset()));
        // Makes the diagonal between neighbouring bolts at least m_sy: 60 with an offset of 40
        // gives 44.7, rounded up to 45. The test keeps the root from going negative.
        const double along = m_sy < std::fabs(w) ? 0.0 : std::ceil(std::sqrt(m_sy * m_sy - w * w));
        const double step = std::max(along, m_rules.leastZigzagStep);
        Bolts bolts;
        for (int64_t i = 0; i < n; ++i) bolts.Add({i % 2 == 0 ? -w / 2.0 : w / 2.0, double(i) * step});
        // Reads the flange's edges directly, which holds because only LayFlange permits a zigzag.
        m_width = w + 2.0 * m_flange.across;
        m_length = step * double(n - 1) + 2.0 * m_flange.along;
        return bolts;
    }

    // With `rounding` the inner bolt line stands at a whole number from the web's axis.
    void LayFlange(bool rounding)
    {
        // The count covers both sides of the web, so an odd one is rounded up: 7 bolts make 4 on
        // each side.
        const int64_t n = std::max<int64_t>(DivideUp(m_in.nFlangeBolts, 2), 1);
        const Bolts side = LayRows(n, m_outstand - 2.0 * m_flange.across, m_flange, true);
        // Saved before m_width becomes the whole plate's width below; LayWeb needs the half to see
        // how near the inner plates come to the web.
        m_flangeHalfWidth = m_width;
        m_flangeLength = m_length;

        // Read after LayRows, which may have widened the edge distance.
        const double x0 = m_size.tw / 2.0 + m_size.r + m_flange.across, xs = rounding ? std::round(x0) : x0;
        const double centre = xs + GetLength(side, false) / 2.0;
        Bolts both;
        for (const BOLT_COORDINATE& bolt : side)
            for (double sign : {1.0, -1.0}) both.Add({sign * (centre + bolt.x), m_flange.along + bolt.y});
        m_out.arFlangeBolt = m_out.bZigzag ? Staggered(both) : FullGrid(both);

        // Moving the inner line moves both halves: 64.6 rounded to 65 widens the plate by 0.8.
        m_width = 2.0 * m_flangeHalfWidth + m_size.tw + 2.0 * m_size.r + 2.0 * (xs - x0);
        m_out.Flange = Plate(m_flange);
    }

    // Of the four bolt lines, the inner two in the first row, the outer two in the next, and so on.
    static Bolts Staggered(const Bolts& bolts)
    {
        const CArray<double> X = DistinctX(bolts), Y = DistinctY(bolts);
        Bolts staggered;
        for (int64_t row = 0; row < Y.GetSize(); ++row)
            for (int line : row % 2 == 0 ? std::array{1, 2} : std::array{0, 3})
                if (line < X.GetSize()) staggered.Add({X[line], Y[row]});
        return staggered;
    }

    void LayWeb()
    {
        double margin = m_size.r;
        if (HasFlanges() && !m_out.bNarrowFlange && m_in.dInnerPlateThick > 0.0) {
            margin = std::max(m_size.r, m_in.dInnerPlateThick);
            // Compares the web plate's outer face with the inner edge of a flange plate flush with
            // the flange tip. With a 10 web, a flange of 200 and a half width of 80 that edge is
            // at 20: a 9 plate reaches 14 and stays clear, a 16 plate reaches 21 and needs the
            // clearances.
            if (m_size.tw / 2.0 + m_in.dWebPlateThick + 1e-6 > m_size.B / 2.0 - m_flangeHalfWidth)
                margin += m_in.dWebClearanceA + m_in.dWebClearanceB;
        }
        const double W = m_size.H - 2.0 * (m_size.tf + m_web.across + margin);
        m_out.arWebBolt = LayRows(std::max<int64_t>(m_in.nWebBolts, 2), W, m_web, false);
        // LayRows starts at y = 0; the shift puts the first row one edge distance from the plate's
        // end.
        for (BOLT_COORDINATE& bolt : m_out.arWebBolt) bolt.y += m_web.along;
        m_out.Web = Plate(m_web);
    }

    // Takes the size of the group laid out last, so it has to be called before another group is
    // laid.
    HTBOLT_PLATE Plate(const Edges& edges) const
    {
        return {m_sx,    m_sy,     edges.across,      edges.along,   m_gap,
                m_width, m_length, m_flangeHalfWidth, m_flangeLength};
    }

    // In a shallow beam the web bolts go between the rows of the flange bolts.
    void ShiftWebOfShortBeam()
    {
        if (!HasFlanges() || m_out.bZigzag || !IsLessTol(m_size.H, 200.0 * m_mm, DGN_TOLERANCE)) return;
        const double inner = m_out.bNarrowFlange ? 0.0 : m_in.dInnerPlateThick;
        // Enough free height between the web plate and the flange, or its inner plate, makes the
        // shift needless.
        if (IsGreaterTol((m_size.H - m_out.Web.dWidth) / 2.0 - m_size.tf - inner, 60.0 * m_mm, DGN_TOLERANCE))
            return;
        for (BOLT_COORDINATE& bolt : m_out.arWebBolt) bolt.y += m_sx / 2.0;
        // The plate grows by the same amount, so the last row keeps its edge distance.
        m_out.Web.dLength += m_sx / 2.0;
    }

    void MakeAxisLists()
    {
        m_out.arWebX = DistinctX(m_out.arWebBolt);
        m_out.arWebY = DistinctY(m_out.arWebBolt);
        m_out.arFlangeX = DistinctX(m_out.arFlangeBolt);
        const CArray<double> rows = DistinctY(m_out.arFlangeBolt);
        // In a zigzag every second row is listed, starting with the first, which holds the inner
        // bolts.
        for (int64_t i = 0; i < rows.GetSize(); i += m_out.bZigzag ? 2 : 1) m_out.arFlangeY.Add(rows[i]);
        if (m_out.bZigzag && rows.GetSize() == 1) m_out.arFlangeY.Add(-rows[0]);
    }

    // The plate gets the flange's width; the bolts keep their distance from its edges.
    void FitFlangePlate()
    {
        if (IsEqualTol(m_out.Flange.dWidth, m_size.B, DGN_TOLERANCE)) return;
        // Negative when the plate is wider than the flange; the bolts then move inwards. A plate
        // of 190 on a flange of 200 moves each side out by 5.
        const double shift = (m_size.B - m_out.Flange.dWidth) / 2.0;
        for (BOLT_COORDINATE& bolt : m_out.arFlangeBolt) bolt.x += bolt.x > 0.0 ? shift : -shift;
        for (double& x : m_out.arFlangeX) x += x > 0.0 ? shift : -shift;
        m_out.Flange.dWidth = m_size.B;
    }

    const DGNSTL_USBC& m_in;
    HTBOLT_COORDINATE& m_out;
    const Detailing m_rules;
    const MemberSize m_size;
    const double m_mm;        // one millimetre
    // Must stay declared after m_size, which its initialiser reads.
    const double m_outstand;  // of the flange beyond the fillet

    double m_sx = 0.0, m_sy = 0.0, m_gap = 0.0;
    // LayRows may widen the across value of the group that it lays.
    Edges m_web, m_flange;
    double m_width = 0.0, m_length = 0.0;  // of the group laid out last
    double m_flangeHalfWidth = 0.0, m_flangeLength = 0.0;
};

}  // namespace

void CKeldra_Layout_STLBC::CreateCoordinate_HTBolt(const DGNSTL_USBC& input, HTBOLT_COORDINATE& result)
{
    // Comes before the check, so that a rejected request leaves no earlier bolts behind.
    result.Init();
    if (!IsSound(input)) return;
    DGNSTL_USBC request = input;
    request.dDia = BoltDia(input.dDia, input.strBolt);
    Splice(request, result, m_nDgnCode, Millimetre()).Lay();
}
