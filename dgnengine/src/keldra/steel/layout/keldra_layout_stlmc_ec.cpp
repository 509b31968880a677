/*
 * Lays out the bolts of an end plate moment connection with optional haunches above and below the
 * beam. CreateCoordinate checks the input, writes the projected sections into the result, and
 * hands both to EndPlate, which reads them back from there. Lay then sets columns, rows, bolts and
 * plates in that order, since each step uses what the earlier ones stored. Heights are measured
 * upwards from the underside of the connection until Lay shifts the rows.
 */
#include "keldra/keldra_layout_stlmc_ec.h"

#include <vector>

#include "keldra/steel/connection_input.h"
#include "platform/sorvath_math.h"

namespace {

using Haunch = DGNSTL_USMC_HAUNCH_EURO;

// The section as a vertical plane cuts a member of that inclination.
DGNSTL_SECTION Projected(DGNSTL_SECTION section, double inclination)
{
    // Only an H section is stretched, by 1 / cos of the inclination: at 60 degrees a height of 300
    // becomes 600.
    if (section.strShape != L"H") return section;
    double c = std::cos(inclination * CDgnMathFunc::Get_trrad());
    // A cosine near zero would blow the sizes up, so such a member keeps its own dimensions.
    if (std::fabs(c) <= DGN_TOLERANCE) c = 1.0;
    section.dDim[ShapeDim::Height] /= c;
    section.dDim[ShapeDim::Flange] /= c;
    section.dDim[ShapeDim::SecondFlange] = section.dDim[ShapeDim::Flange];
    return section;
}

// An unused haunch, or one of another kind, counts as zero and so drops out of the maximum that
// Lay takes over the webs.
double WebOf(const Haunch& haunch)
{
    if (!haunch.bUse) return 0.0;
    if (haunch.nKind == HaunchKind::Rolled) return MemberSize::OfH(haunch.Section).tw;
    return haunch.nKind == HaunchKind::Plate ? haunch.dWebThick : 0.0;
}

// Only the chosen layout's own values are checked. Any kind other than Automatic is checked as
// User here, and Lay turns unknown kinds down.
bool IsSound(const _GUMD_STLMC_EURO& input)
{
    const DGNSTL_USMC_MEMBERS_EURO& members = input.Members;
    for (const auto* member : {&members.Column, &members.Beam, &members.SecondBeam})
        if (!HasSoundDimensions(member->Section) || !AreLengths(member->dInclination, member->dRowClearance))
            return false;
    for (const Haunch* haunch : {&input.Plates.UpperHaunch, &input.Plates.LowerHaunch})
        if (!HasSoundDimensions(haunch->Section) ||
            !AreLengths(haunch->dRowClearance, haunch->dWebThick, haunch->dDepth))
            return false;
    if (!AreLengths(input.Stiffeners.WebPlate.dWidth, input.Stiffeners.WebPlate.dLength)) return false;

    const DGNSTL_USMC_BOLT_LAY_EURO& layout = input.Bolts.Layout;
    if (layout.nKind == EndPlateLayout::Automatic) {
        const DGNSTL_USMC_BOLT_LAY_AUTO_EURO& a = layout.Auto;
        return a.nColumns <= kMostInLine && AreLengths(a.dEdge, a.dUpperProjection, a.dLowerProjection,
                                                       a.dRowPitch, a.dColumnPitch, a.dClearance);
    }
    const DGNSTL_USMC_ENDPLATE_EURO& plate = input.Plates.EndPlate;
    const auto sound = [](const DGNSTL_USMC_BOLT_LAY_USER1_EURO& row) { return AreLengths(row.dDistance); };
    return layout.User.nColumns <= kMostInLine &&
           AreLengths(layout.User.dGauge, plate.dWidth, plate.dUpperProjection, plate.dLowerProjection) &&
           std::ranges::all_of(layout.User.arUpperRow, sound) &&
           std::ranges::all_of(layout.User.arLowerRow, sound);
}

// One request, whose projected sections stand in the result already.
class EndPlate
{
public:
    // The heights build on each other and on the haunch references, so the members must stay
    // declared in this order. A lower haunch of 200 under a beam of 400 without an upper haunch
    // gives y1 = 200 and y2 = y3 = 600.
    EndPlate(const _GUMD_STLMC_EURO& input, ENDPLATE_HTBOLT_INFO& result)
        : m_in(input),
          m_auto(input.Bolts.Layout.Auto),
          m_upper(input.Plates.UpperHaunch),
          m_lower(input.Plates.LowerHaunch),
          m_out(result),
          y1(m_lower.bUse ? m_lower.dDepth : 0.0),
          y2(y1 + MemberSize::OfH(result.Beam).H),
          y3(y2 + (m_upper.bUse ? m_upper.dDepth : 0.0))
    {
    }

    bool Lay()
    {
        const int kind = m_in.Bolts.Layout.nKind;
        if (kind == EndPlateLayout::User) {
            const DGNSTL_USMC_BOLT_LAY_USER_EURO& user = m_in.Bolts.Layout.User;
            AddColumns(user.nColumns, user.dGauge / 2.0, user.dGauge / 2.0);
            MakeUserRows();
        } else if (kind == EndPlateLayout::Automatic) {
            const double web = std::max({MemberSize::OfH(m_out.Beam).tw, WebOf(m_upper), WebOf(m_lower)});
            // Measured from the web, the first column clears the thickest of the three webs: a web
            // of 10 and a clearance of 45 put it at 50.
            const double x0 =
                m_auto.bGaugeFromWeb ? web / 2.0 + m_auto.dClearance : m_auto.dColumnPitch / 2.0;
            AddColumns(m_auto.nColumns, x0, m_auto.dColumnPitch);
            if (!MakeAutomaticRows()) return false;
        } else {
            return false;
        }
        // Moves the origin of the rows to the middle of the lowest flange. This has to follow the
        // row making, because the zones are chosen from the unshifted heights.
        for (ENDPLATE_POINT1& row : m_out.arRow) row.dPosition -= LowestFlange() / 2.0;

        const int64_t rows = m_out.arRow.GetSize();
        if (rows < 2 || rows * m_out.arColumn.GetSize() > kMostInGrid) return false;
        for (const ENDPLATE_POINT1& row : m_out.arRow)
            for (const ENDPLATE_POINT1& column : m_out.arColumn)
                m_out.arBolt.Add({column.dPosition, row.dPosition, row.nZone});
        MakePlates();
        return true;
    }

private:
    using Rows = std::vector<double>;

    double LowestFlange() const
    {
        if (!m_lower.bUse) return MemberSize::OfH(m_out.Beam).tf;
        return m_lower.nKind == HaunchKind::Rolled ? MemberSize::OfH(m_out.LowerHaunch).tf : 0.0;
    }

    // Columns come in mirrored pairs, at least one: a count of 0 or 1 still gives two columns, and
    // 5 gives four.
    void AddColumns(uint32_t count, double x0, double pitch)
    {
        for (uint32_t i = 0; i < std::max(count, 2u) / 2; ++i)
            for (double side : {1.0, -1.0}) m_out.arColumn.Add({side * (x0 + i * pitch), EndPlateZone::None});
    }

    void MakeUserRows()
    {
        const DGNSTL_USMC_BOLT_LAY_USER_EURO& user = m_in.Bolts.Layout.User;
        Rows rows;
        // Each distance is counted from the row before it, the first from the end plate's edge.
        // With y3 = 400 and an upper projection of 50, distances of 60 and 100 give rows at 390
        // and 290.
        double upper = y3 + m_in.Plates.EndPlate.dUpperProjection,
               lower = -m_in.Plates.EndPlate.dLowerProjection;
        for (const DGNSTL_USMC_BOLT_LAY_USER1_EURO& row : user.arUpperRow) {
            if (upper - row.dDistance <= 0.0) break;
            rows.push_back(upper -= row.dDistance);
        }
        for (const DGNSTL_USMC_BOLT_LAY_USER1_EURO& row : user.arLowerRow) {
            // After the first loop `upper` is the lowest upper row, so the lower rows stop before
            // they meet or pass it.
            if (lower + row.dDistance >= upper) break;
            rows.push_back(lower += row.dDistance);
        }
        std::ranges::sort(rows, std::greater());
        m_out.arRow.RemoveAll();
        for (double y : rows) m_out.arRow.Add({y, ZoneOf(y)});
    }

    // An unused haunch has no height, so two of the limits coincide and its zone cannot be chosen.
    int ZoneOf(double y) const
    {
        if (y > y3) return EndPlateZone::UpperProjection;
        if (y > y2) return EndPlateZone::UpperHaunch;
        if (y > y1) return EndPlateZone::Beam;
        return y > 0.0 ? EndPlateZone::LowerHaunch : EndPlateZone::LowerProjection;
    }

    bool MakeAutomaticRows()
    {
        // Without a positive pitch RowsBetween would never move towards its limit; the negated
        // test also catches NaN.
        if (!(m_auto.dRowPitch > 0.0)) return false;
        std::vector<ENDPLATE_POINT1> all;
        // Sorting within a zone and adding the zones from the top down keeps `all` in falling
        // order, which the choice of upper and lower rows below relies on.
        const auto add = [&](int zone, double base, Rows rows) {
            std::ranges::sort(rows, std::greater());
            for (double y : rows) all.push_back({base + y, zone});
        };
        const DGNSTL_USMC_STIFFS_EURO& stiffeners = m_in.Stiffeners;
        const MemberSize beam = MemberSize::OfH(m_out.Beam);
        const double margin = beam.tf + Clearance(m_in.Members.Beam.dRowClearance);

        add(EndPlateZone::UpperProjection, y3,
            ProjectionRow(m_upper, stiffeners.Upper.bUse, m_auto.dUpperProjection, 1.0));
        add(EndPlateZone::UpperHaunch, y2,
            HaunchRows(m_upper, m_out.UpperHaunch, stiffeners.Upper.bUse, true));
        add(EndPlateZone::Beam, y1, RowsBetween(beam.H - margin, margin, true));
        add(EndPlateZone::LowerHaunch, 0.0,
            HaunchRows(m_lower, m_out.LowerHaunch, stiffeners.Lower.bUse, false));
        add(EndPlateZone::LowerProjection, 0.0,
            ProjectionRow(m_lower, stiffeners.Lower.bUse, m_auto.dLowerProjection, -1.0));
        if (all.empty() || std::ssize(all) > kMostInLine) return false;

        m_out.arRow.RemoveAll();
        // Keeps the first nUpperRows and the last nLowerRows: of eight rows with 3 and 2, those at
        // index 0, 1, 2, 6 and 7 stay. Where the two ranges overlap a row is still added once.
        for (size_t i = 0; i < all.size(); ++i)
            if (i < m_auto.nUpperRows || all.size() - i <= m_auto.nLowerRows) m_out.arRow.Add(all[i]);
        return true;
    }

    double Clearance(double own) const { return std::max(own, m_auto.dClearance); }

    // Rows at the pitch from the first on, short of the limit.
    Rows RowsBetween(double first, double limit, bool downward) const
    {
        Rows rows;
        const double step = downward ? -m_auto.dRowPitch : m_auto.dRowPitch;
        // The limit itself is left out: from 350 down to 50 at a pitch of 100 gives 350, 250 and
        // 150. The loop may run one row past kMostInLine, so that MakeAutomaticRows sees the
        // excess and refuses.
        for (double y = first; (downward ? y > limit : y < limit) && std::ssize(rows) <= kMostInLine;
             y += step)
            rows.push_back(y);
        return rows;
    }

    // At most one row, measured from the end of the connection to the given side.
    Rows ProjectionRow(const Haunch& haunch, bool stiffened, double projection, double side) const
    {
        if (stiffened || haunch.nKind == HaunchKind::Rolled) {
            const double a = Clearance(haunch.dRowClearance);
            // Next to a flange or stiffener the row sits at the clearance. A plate haunch has it
            // one pitch out, provided more than the clearance remains to the plate's edge: pitch
            // 80 and clearance 40 need a projection above 120.
            if (a < projection) return {side * a};
        } else if (haunch.nKind == HaunchKind::Plate && m_auto.dRowPitch < projection - m_auto.dClearance) {
            return {side * m_auto.dRowPitch};
        }
        return {};
    }

    // Above the haunch's lower edge; they begin at its outer flange, or on its outer edge when it has none.
    Rows HaunchRows(const Haunch& haunch, const DGNSTL_SECTION& section, bool stiffened, bool upper) const
    {
        const bool flanged = stiffened || haunch.nKind == HaunchKind::Rolled;
        if (!haunch.bUse || !(flanged || haunch.nKind == HaunchKind::Plate)) return {};
        // A section that is not H gets no depth, which leaves no room for rows.
        const double h = section.strShape == L"H" ? haunch.dDepth : 0.0, tf = MemberSize::OfH(section).tf;
        const double outer = flanged ? tf + Clearance(haunch.dRowClearance) : 0.0;
        const double inner = tf + Clearance(m_in.Members.Beam.dRowClearance);
        // Both haunches are filled from their outer side towards the beam. With depth 300 and 60
        // kept at either end, a pitch of 100 gives 240 and 140 in the upper one, 60 and 160 in the
        // lower.
        return upper ? RowsBetween(h - outer, inner, true) : RowsBetween(outer, h - inner, false);
    }

    void MakePlates()
    {
        if (m_in.Bolts.Layout.nKind == EndPlateLayout::Automatic) {
            // minmax needs a non-empty list, which AddColumns guarantees with its one pair at
            // least.
            const auto [left, right] = std::ranges::minmax(m_out.arColumn, {}, &ENDPLATE_POINT1::dPosition);
            m_out.EndPlate = {left.dPosition - m_auto.dEdge, -m_auto.dLowerProjection,
                              right.dPosition + m_auto.dEdge, y3 + m_auto.dUpperProjection};
        } else {
            const DGNSTL_USMC_ENDPLATE_EURO& plate = m_in.Plates.EndPlate;
            m_out.EndPlate = {-plate.dWidth / 2.0, -plate.dLowerProjection, plate.dWidth / 2.0,
                              y3 + plate.dUpperProjection};
        }
        if (const DGNSTL_USMC_WEBPLATE_EURO& plate = m_in.Stiffeners.WebPlate; plate.bUse) {
            const MemberSize column = MemberSize::OfH(m_in.Members.Column.Section);
            // The web plate must fit the straight part of the column's web: height 300, flange 15
            // and radius 20 leave 230.
            const double w = std::min(plate.dWidth, column.H - 2.0 * column.tf - 2.0 * column.r);
            m_out.WebPlate = {-w / 2.0, (y3 - plate.dLength) / 2.0, w / 2.0, (y3 + plate.dLength) / 2.0};
        }
        m_out.UpperHaunchBand = {y3, y2};
        m_out.BeamBand = {y2, y1};
        m_out.LowerHaunchBand = {y1, 0.0};
    }

    const _GUMD_STLMC_EURO& m_in;
    const DGNSTL_USMC_BOLT_LAY_AUTO_EURO& m_auto;
    const Haunch &m_upper, &m_lower;
    ENDPLATE_HTBOLT_INFO& m_out;
    const double y1, y2, y3;  // underside and top of the beam, top of the connection
};

}  // namespace

bool CKeldra_Layout_STLMC_EC::CreateCoordinate(const _GUMD_STLMC_EURO& input, ENDPLATE_HTBOLT_INFO& result)
{
    // A refused input leaves the result untouched. The projected sections must be stored before
    // EndPlate is built, as its constructor takes the beam's height from them.
    if (!IsSound(input)) return false;
    const DGNSTL_USMC_MEMBERS_EURO& members = input.Members;
    result.Beam = Projected(members.Beam.Section, members.Beam.dInclination);
    result.SecondBeam = Projected(members.SecondBeam.Section, members.SecondBeam.dInclination);
    result.UpperHaunch = Projected(input.Plates.UpperHaunch.Section, members.Beam.dInclination);
    result.LowerHaunch = Projected(input.Plates.LowerHaunch.Section, members.Beam.dInclination);
    return EndPlate(input, result).Lay();
}
