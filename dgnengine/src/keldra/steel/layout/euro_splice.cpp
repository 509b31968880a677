// Bolts of the web plate and the flange covers of a splice.
#include "keldra/steel/bolt_grid.h"
#include "keldra/steel/layout/euro_detailing.h"

namespace {

// Standard details by the size of the members, mm.
struct Defaults
{
    double h1, B1, h2;
    double pitch, flangeGauge, webGauge, flangeEnd, flangeEdge, webEnd, webEdge;
    double jointOutside, jointInside;  // from the joint to the first row, by the place of the covers
};

// Lies below any real size, so the test with > passes for that column.
constexpr double kAny = -1.0;

// clang-format off
// The first row holds whose three sizes are exceeded.
constexpr Defaults kDefaults[] = {
    {380,  kAny, kAny, 150, 200, 100, 50, 75, 50, 50, 50, 50},
    {355,  367,  kAny, 150, 200, 100, 50, 75, 50, 50, 50, 50},
    {307,  kAny, 355,  100, 180, 80,  50, 60, 45, 35, 55, 55},
    {307,  kAny, kAny, 100, 180, 80,  50, 60, 35, 35, 40, 50},
    {253,  kAny, 307,  160, 150, 80,  40, 50, 40, 35, 50, 50},
    {253,  kAny, kAny, 160, 150, 80,  40, 50, 35, 35, 40, 40},
    {203,  kAny, 253,  140, 120, 50,  40, 40, 40, 35, 50, 50},
    {203,  kAny, kAny, 140, 120, 50,  40, 40, 35, 35, 40, 40},
    {150,  kAny, 203,  80,  90,  40,  40, 30, 40, 40, 55, 55},
    {150,  kAny, kAny, 80,  90,  40,  40, 30, 40, 40, 40, 40},
    {kAny, kAny, kAny, 80,  90,  40,  30, 40, 40, 40, 40, 40},
};
// clang-format on

const Defaults& DefaultsOf(const MemberSize& s1, const MemberSize& s2)
{
    // The dereference needs a hit, which the last row gives for any sizes above -1. Where two rows
    // share h1, the stricter one must come first or it would never be reached. With s1.H = 310,
    // s2.H = 360 picks the third row and s2.H = 340 the fourth. A size equal to a limit does not
    // exceed it, so s1.H = 307 goes on to the rows for 253.
    return *std::ranges::find_if(
        kDefaults, [&](const Defaults& row) { return s1.H > row.h1 && s1.B > row.B1 && s2.H > row.h2; });
}

// Bolt lines along the member, side by side, and the bolts in each.
struct Grid
{
    // Their product may exceed the number of bolts asked for, as the grid is filled completely.
    int64_t lines, perLine;
};

// At least n bolts, in as few rows as the width allows.
Grid GridOf(int64_t n, double width, double gauge)
{
    // Without room for a second line, all bolts go into one, however long it gets.
    if (IsPitchBeyond(gauge, width)) return {1, n};
    // The second division drops lines that the rounding has made needless. Where the width takes 3
    // lines, 4 bolts give 2 per line and so 2 lines, while 5 bolts give 2 per line in 3 lines, six
    // in all.
    const int64_t perLine = DivideUp(n, BoltsIn(width, gauge));
    return {DivideUp(n, perLine), perLine};
}

// Away from x = 0, where a bolt stays.
void MoveOutward(CArray<BOLT_COORDINATE>& bolts, double distance)
{
    for (BOLT_COORDINATE& bolt : bolts)
        if (!IsZeroTol(bolt.x, DGN_TOLERANCE)) bolt.x += bolt.x > 0.0 ? distance : -distance;
}

// Between the two middle entries.
double MiddlePitch(const CArray<double>& positions)
{
    // A single position, or none, has no pitch and gives 0. Four positions give the step from the
    // second to the third, which for flange bolts on both sides of the web is the distance across
    // it.
    const int64_t i = positions.GetSize() / 2;
    return i == 0 ? 0.0 : positions[i] - positions[i - 1];
}

// Lays the flange covers first and then the web plate, whose room depends on them. Flange bolts
// have x across the flange, web bolts have x along the member's depth, and y runs along the member
// from the joint for both. The steps pass their results on through m_out and the chosen distances,
// which LengthenCover may change. One object serves one call of Lay, since m_flangeBolts keeps any
// increase.
class Splice
{
public:
    // At least two flange bolts, one on either side of the web, so that later steps have a first
    // bolt whose x they can read.
    Splice(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result)
        : m_rules(rules),
          m_in(rules.in),
          m_out(result),
          s1(rules.s1),
          s2(rules.s2),
          m_defaults(DefaultsOf(s1, s2)),
          m_outside(m_in.Splice.nCover == FlangeCover::Outside),
          t1(m_in.Splice.dWebPlateThick),
          t2(m_in.Splice.dFlangePlateThick),
          F(m_outside ? m_defaults.jointOutside : m_defaults.jointInside),
          L(m_in.bDivisionPlate ? m_in.dDivisionThick : 0.0),
          m_flangeBolts(std::max(m_in.Splice.nFlangeBolts, 2))
    {
    }

    // The order matters. LengthenCover lays the flange anew in each round, which would undo an
    // earlier WidenCover. LayWeb reads the final flange plate through WebRoom. The lists of
    // distinct positions come last because widening and shifting move bolts.
    void Lay()
    {
        SetDistances();
        const bool adjust = m_rules.IsPitchFree() || m_rules.IsEdgeFree();
        LayFlange();
        if (adjust) {
            LengthenCover();
            WidenCover();
        }
        LimitCoverEdge();
        LayWeb();
        ShiftWebOfShortMember();
        if (adjust) WidenWebPlate();

        m_out.arWebX = DistinctX(m_out.arWebBolt);
        m_out.arWebY = DistinctY(m_out.arWebBolt);
        m_out.arFlangeX = DistinctX(m_out.arFlangeBolt);
        m_out.arFlangeY = DistinctY(m_out.arFlangeBolt);
        m_out.Flange.dSpaceX = MiddlePitch(m_out.arFlangeX);
        m_out.Flange.dSpaceY = MiddlePitch(m_out.arFlangeY);
    }

private:
    using Distances = DGNSTL_USBC_EURO::Distances;

    void SetDistances()
    {
        // Both plates share the hole but not the thickness: the upper limits follow from t, which
        // is t2 for the covers and t1 for the web plate. The braces fill Distances by position:
        // gauge, pitch, edge, end.
        const auto chosen = [&](const Distances& automatic, const Distances& user, double t) {
            return Distances{
                m_rules.Spacing(automatic.dGauge, user.dGauge, 2.4 * m_rules.d0, m_rules.MaxPitch(t)),
                m_rules.Pitch(automatic.dPitch, user.dPitch, t), m_rules.Edge(automatic.dEdge, user.dEdge, t),
                m_rules.Edge(automatic.dEnd, user.dEnd, t)};
        };
        const Defaults& d = m_defaults;
        // The table's flange gauge spans the web, so half of it serves as the gauge between lines
        // on one side: 200 gives 100.
        m_flange = chosen({d.flangeGauge / 2.0, d.pitch, d.flangeEdge, d.flangeEnd}, m_in.Bolt.User, t2);
        m_web = chosen({d.webGauge, d.pitch, d.webEdge, d.webEnd}, m_in.Bolt.UserWeb, t1);

        const double clearWeb = s1.H - 2.0 * (s1.tf + s1.r);
        if (m_in.Section1.strShape == L"H" && 2.0 * m_web.dEdge > clearWeb)
            m_web.dEdge = std::floor(clearWeb / 2.0 / 5.0) * 5.0;

        m_out.Distance = {0.0, m_web.dEdge, m_web.dEnd, m_flange.dEdge, m_flange.dEnd};
        m_out.Limit = {m_rules.eMin, m_rules.MaxEdge(t1),  m_rules.MaxEdge(t2),
                       m_rules.pMin, m_rules.MaxPitch(t1), m_rules.MaxPitch(t2),
                       0.0};
    }

    void LayFlange()
    {
        const double E = m_flange.dEdge, q = m_flange.dGauge, p = m_flange.dPitch, Q = m_defaults.flangeGauge;
        const double root1 = s1.tw / 2.0 + s1.r,
                     root2 = s2.tw / 2.0 + s2.r;  // from the axis to the fillet's toe
        // What is left on the narrower outstand of the two sections for the distance between its
        // outermost bolt lines. Negative when not even one line keeps both edge distances.
        const double room = std::min(s1.B / 2.0 - root1, s2.B / 2.0 - root2) - 2.0 * E;
        // Half the bolts, rounded up, go on each side of the web: 5 bolts count as 3 per side.
        const Grid grid = GridOf(DivideUp(m_flangeBolts, 2), room, q);

        // The inner bolt line; midway on an outstand that has no room for two edge distances.
        double x0 = (root1 + s1.B / 2.0) / 2.0, halfWidth = s1.B / 2.0, width = s1.B;
        if (room >= 0.0) {
            // The line keeps the edge distance from the fillets of both sections and is no nearer
            // to the axis than half the standard gauge. The width below takes in the difference
            // that rounding makes. With Q = 200, E = 50 and root1 = 23, one outside line lies at x
            // = 100, halfWidth is 127 and width 300, which leaves 50 to the edge.
            const double exact = std::max({Q / 2.0, root1 + E, root2 + E});
            x0 = std::round(exact);
            halfWidth =
                grid.lines == 1 && m_outside ? E + Q / 2.0 - root1 : double(grid.lines - 1) * q + 2.0 * E;
            width = 2.0 * (halfWidth + root1 + x0 - exact);
        }

        CArray<BOLT_COORDINATE> bolts;
        for (int64_t i = 0; i < grid.lines; ++i)
            for (int64_t j = 0; j < grid.perLine; ++j)
                for (double side : {1.0, -1.0}) bolts.Add({side * (x0 + double(i) * q), F + double(j) * p});
        m_out.arFlangeBolt = FullGrid(bolts);

        // From the joint to the cover's end; the cover spans both sides, hence twice this. Three
        // bolts at 150 with F and the end distance at 50 give 400, so a length of 800.
        const double halfLength = double(grid.perLine - 1) * p + m_flange.dEnd + F;
        m_out.Flange = {.dEdgeX = E,
                        .dEdgeY = m_flange.dEnd,
                        .dWidth = width,
                        .dLength = 2.0 * halfLength,
                        .dFlangeHalfWidth = halfWidth,
                        .dFlangeLength = halfLength};
    }

    // To twice the flange's width.
    void LengthenCover()
    {
        const double wanted = 2.0 * s1.B + L, eMin = m_rules.eMin, eMax = m_rules.MaxEdge(t2),
                     pMax = m_rules.MaxPitch(t2);
        double &end = m_flange.dEnd, &pitch = m_flange.dPitch;
        // One change a round, then the flange is laid again and measured. The end distance closes
        // a gap of less than a quarter; otherwise the pitch grows, then the end distance, and at
        // last the number of bolts. The fixed number of rounds ends the loop even if the length is
        // never reached.
        for (int round = 0; round < 101; ++round) {
            const double length = m_out.Flange.dLength + L;
            if (!Exceeds(wanted, length)) return;
            // Both ends share the shortfall: 500 of 600 with an end distance of 50 needs 100.
            const double needed = end + (wanted - length) / 2.0;
            const bool nearly = Exceeds(length / wanted, 0.75);
            if (nearly && IsWithin(std::ceil(needed), eMin, eMax)) {
                end = std::ceil(needed);
            } else if (nearly && !Exceeds(eMin, eMax) && !Exceeds(needed, eMax)) {
                // Reached when rounding up would pass the limit: 89.2 under a limit of 89.6 stays
                // as it is.
                end = needed;
            } else if (Exceeds(pMax, pitch)) {
                if (!m_rules.IsPitchFree()) return;
                pitch = std::min(std::max(pitch + 20.0, m_rules.pMin), pMax);
            } else if (m_rules.IsEdgeFree() && Exceeds(eMax, end)) {
                end = std::min(end + 5.0, eMax);
            } else {
                // As the bolts are halved per side, going from 4 to 5 adds one to each side, but
                // going from 5 to 6 changes nothing yet.
                ++m_flangeBolts;
            }
            LayFlange();
        }
    }

    // To the flange's width, or inside to that of an outstand.
    void WidenCover()
    {
        HTBOLT_PLATE& plate = m_out.Flange;
        const double wanted = m_outside ? s1.B : (s1.B - s2.tw - 2.0 * s2.r) / 2.0;
        // Values of nCover after Inside go on even when the plate is wide enough, so the order of
        // the enum counts.
        if (m_in.Splice.nCover <= FlangeCover::Inside && !Exceeds(wanted, plate.dWidth)) return;
        if (!Widen(plate, m_out.arFlangeBolt, wanted, t2))
            plate.dEdgeX = wanted / 2.0 - std::fabs(m_out.arFlangeBolt[0].x);
    }

    // Bolts at the standard gauge or midway on a narrow outstand are nearer to the edge than was chosen.
    void LimitCoverEdge()
    {
        HTBOLT_PLATE& plate = m_out.Flange;
        const double width = m_outside ? std::min(plate.dWidth, s1.B) : s1.B;
        // Only ever lowers the value. With B = 300 and a bolt midway at 86.5, a chosen 75 becomes
        // 63.5. Where there are several lines, the result depends on which bolt FullGrid puts
        // first.
        plate.dEdgeX = std::min(plate.dEdgeX, width / 2.0 - std::fabs(m_out.arFlangeBolt[0].x));
    }

    // To half the member's depth.
    void WidenWebPlate()
    {
        if (Exceeds(s1.H / 2.0, m_out.Web.dWidth) && !Widen(m_out.Web, m_out.arWebBolt, s1.H / 2.0, t1))
            m_out.Web.dEdgeX = m_rules.MaxEdge(t1);
    }

    // Gives a plate its new width. True when the edge distance takes up the difference; else the bolts move.
    bool Widen(HTBOLT_PLATE& plate, CArray<BOLT_COORDINATE>& bolts, double width, double t) const
    {
        // On false the edge distance is left above its limit, and the caller must set it. A web
        // plate widened from 200 to 300 gets 50 more on an edge of 50; with a limit of 80 the
        // bolts move out by 20.
        plate.dEdgeX += std::fabs(width - plate.dWidth) / 2.0;
        plate.dWidth = width;
        if (!Exceeds(plate.dEdgeX, m_rules.MaxEdge(t))) return true;
        MoveOutward(bolts, plate.dEdgeX - m_rules.MaxEdge(t));
        return false;
    }

    // Between the outer bolt lines that the web has room for.
    double WebRoom() const
    {
        const double flanges = 2.0 * s1.tf + 2.0 * m_web.dEdge;
        if (m_outside) return std::min(s1.H, s2.H) - flanges - 2.0 * s1.r;
        const double R = std::max(s1.r, t2);
        // True when the web plate's face reaches the inner edge of the cover, mere contact
        // included; the clearances then keep the plate off the cover. With tw and t1 at 10 the
        // face is at 15, so for B = 300 a cover strip of 127 ends clear of it at 23.
        if (s1.tw / 2.0 + t1 + 1e-6 > s1.B / 2.0 - m_out.Flange.dFlangeHalfWidth)
            return s1.H - flanges - 2.0 * (R + m_in.Bolt.dWebClearanceA + m_in.Bolt.dWebClearanceB);
        return std::min(s1.H, s2.H) - flanges - 2.0 * R;
    }

    void LayWeb()
    {
        const double q = m_web.dGauge, p = m_web.dPitch;
        const Grid grid = GridOf(std::max(m_in.Splice.nWebBolts, 2), WebRoom(), q);
        const double span = double(grid.lines - 1) * q;
        CArray<BOLT_COORDINATE> bolts;
        // Centred on the axis: three lines at 100 lie at 100, 0 and -100.
        for (int64_t i = 0; i < grid.lines; ++i)
            for (int64_t j = 0; j < grid.perLine; ++j)
                bolts.Add({span / 2.0 - double(i) * q, F + double(j) * p});
        m_out.arWebBolt = FullGrid(bolts);
        m_out.Web = {.dEdgeX = m_web.dEdge,
                     .dEdgeY = m_web.dEnd,
                     .dWidth = span + 2.0 * m_web.dEdge,
                     .dLength = double(grid.perLine - 1) * p + m_web.dEnd + F + L,
                     .dFlangeHalfWidth = m_out.Flange.dFlangeHalfWidth,
                     .dFlangeLength = m_out.Flange.dFlangeLength};
    }

    // In a shallow member the web bolts go out of the line of the flange bolts.
    void ShiftWebOfShortMember()
    {
        const double freeWeb =
            (s1.H - m_out.Web.dWidth) / 2.0 - s1.tf - (m_in.Splice.nCover == FlangeCover::Inside ? t2 : 0.0);
        if (s1.H > 200.0 * m_rules.mm || Exceeds(freeWeb, 60.0 * m_rules.mm)) return;

        const double eMin = m_rules.eMin, eMax = m_rules.MaxEdge(t1);
        double shift = 10.0;
        // The first wish whose sum with the end distance stays in the limits wins, else the shift
        // is 10. With eMin = 26, eMax = 60 and an end distance of 40, the first gives 66 and
        // fails; the second gives 58, a shift of 18.
        for (double wish : {eMin, 0.3 * eMax, 0.5 * eMin}) {
            const double end = std::ceil(wish + m_web.dEnd);
            if (!IsWithin(end, eMin, eMax)) continue;
            shift = end - m_web.dEnd;
            break;
        }
        for (BOLT_COORDINATE& bolt : m_out.arWebBolt) bolt.y += shift;
        // The plate grows with the shift, so the bolts keep their distance from its far end.
        m_out.Web.dLength += shift;
    }

    const EuroDetailing& m_rules;
    const DGNSTL_USBC_EURO& m_in;
    HTBOLT_COORDINATE_EURO& m_out;
    const MemberSize &s1, &s2;
    // Members are initialised in the order declared here. F reads m_defaults and m_outside, and
    // m_defaults reads s1 and s2, so these must stay ahead.
    const Defaults& m_defaults;
    const bool m_outside;
    const double t1, t2;  // web plate, flange cover
    const double F, L;    // from the joint to the first row; division plate

    int64_t m_flangeBolts;
    Distances m_flange, m_web;
};

}  // namespace

void LayEuroSplice(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result)
{
    Splice(rules, result).Lay();
}
