// The 3D P-M surface: further lines between those of the sweep, completion to the full circle, compaction.
#include <algorithm>

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "platform/sorvath_services.h"

namespace {

// The mirror image of a line. About x, coordinates along y and moments Mx change their signs; about y the
// others.
void Mirror(DGN_MESH_PMCV_LINE& line, bool aboutX)
{
    using PMM = DGN_MESH_PMCV_NODE_PMM;
    using CON = DGN_MESH_PMCV_NODE_CON;
    using BAR = DGN_MESH_PMCV_NODE_BAR1;
    // The component to turn is chosen once, as pointers to members, so one loop serves both axes.
    const auto moment = aboutX ? &PMM::Mx : &PMM::My;
    const auto centre = aboutX ? &CON::Y : &CON::X;
    const auto barMoment = aboutX ? &BAR::Mx : &BAR::My;
    const auto barPosition = aboutX ? &BAR::Y : &BAR::X;
    // Subtracting from 0.0 keeps a zero positive, where a plain minus would make it -0.0.
    const auto turn = [](auto& record, auto value) { record.*value = 0.0 - record.*value; };

    // A line at 30 becomes 150 about x and 330 about y.
    line.Angle = (aboutX ? 180.0 : 360.0) - line.Angle;
    // The bar positions in Compact are not turned here; the flag records that they are to be read
    // as mirrored. It is toggled, so a second mirroring about the same axis cancels the first.
    bool& mirrored = aboutX ? line.Compact.MirrorX : line.Compact.MirrorY;
    mirrored = !mirrored;
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) {
        turn(node.Total, moment);
        turn(node.Con.Pmm, moment);
        turn(node.Con, centre);
        for (CON& displaced : node.Cmp.Group) turn(displaced.Pmm, moment);
        for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
            for (PMM& pmm : group.Pmm) turn(pmm, moment);
            for (BAR& bar : group.Bars) {
                turn(bar, barPosition);
                turn(bar, barMoment);
            }
        }
    }
}

// Appends the mirror images of all lines but the last, which lies on the mirror axis.
bool AppendMirrored(std::vector<DGN_MESH_PMCV_LINE>& lines, bool aboutX)
{
    // For an empty list, 2 * 0 - 1 would wrap round to a huge size.
    if (lines.empty()) return false;
    lines.reserve(2 * lines.size() - 1);
    // Running backwards from the last but one keeps the angles ascending: 0, 45, 90 about x
    // becomes 0, 45, 90, 135, 180.
    for (size_t i = lines.size() - 1; i-- > 0;) {
        lines.push_back(lines[i]);
        Mirror(lines.back(), aboutX);
    }
    return true;
}

}  // namespace

// --- Further lines -------------------------------------------------------------------------------

// Moments point in other directions than the neutral axis. Lines are added until moments in all default
// directions are met, or at half the step in slender sections.
bool CKeldraMeshPMCv::TunePMCv()
{
    Lines& lines = m_result->PM3D.Lines;
    // True means that nothing needs doing here, and the lines stay as they are.
    if (!m_input->Option.Flags[PMCvFlag::AutoTuning] || (!m_input->IsBiaxialForced() && IsUniAxialSect()) ||
        lines.size() < 2)
        return true;
    return IsAutoTuningApplicable() ? TuningPMCvLine(lines) : DoublePMCvLine(lines);
}

bool CKeldraMeshPMCv::IsAutoTuningApplicable()
{
    // The test is strict. With a ratio of 3, 400 by 1000 is compact as 1200 > 1000, while 300 by
    // 1000 is not.
    const auto isCompact = [](double ratio, double a, double b) {
        return ratio * std::min(a, b) > std::max(a, b);
    };
    const DGN_MESH_PMCV_SECT& section = m_input->Sect;
    switch (section.Kind) {
        case PMCvShape::Circle:
        case PMCvShape::Pipe: return true;
        case PMCvShape::General: {
            std::vector<PolygonGroup> outlines;
            // Only the outer outlines count; openings don't change the widths.
            for (const DGN_MESH_PMCV_REGN& region : section.Regions) outlines.push_back(region.Outer);
            return isCompact(3.0, GetPolygonsWidthX(outlines), GetPolygonsWidthY(outlines));
        }
        case PMCvShape::UserMesh: return isCompact(3.0, section.Mesh.GetWidthX(), section.Mesh.GetWidthY());
        default:
            // The remaining kinds below General may be more slender, up to a ratio of 5; a kind
            // above it that has no case of its own gives false.
            return section.Kind < PMCvShape::General &&
                   5.0 * section.GetMinRectSize() > section.GetMaxRectSize();
    }
}

// Balance angles decide which lines there will be; only those that stay are made.
bool CKeldraMeshPMCv::TuningPMCvLine(Lines& lines)
{
    std::vector<double> baseAngles, missing, balance;
    if (!GetPMCvLineAngle(baseAngles)) return false;
    // The entries point into lines, so lines must not grow or be reordered until the new list is
    // built.
    std::vector<TunedLine> tuned;
    for (DGN_MESH_PMCV_LINE& line : lines) {
        // balance repeats the balance angles of tuned in the same order. An index found in one is
        // used in the other, so both must be changed together.
        balance.push_back(line.GetBalanceAngle());
        tuned.push_back({line.Angle, balance.back(), &line});
    }
    const double span = GetSweepSpan();
    // Where moments jump from one direction to the next, those between are never met.
    constexpr double kLeastStep = 0.001;
    // A pass halves the gaps in which directions are still missing, and the loop ends as soon as a
    // pass adds nothing. A gap of 15 falls below kLeastStep after 14 halvings, so the pass limit
    // is only a backstop.
    for (int pass = 0; pass <= 100; ++pass) {
        SelectTuningLines(missing, baseAngles, balance);
        bool added = false;
        for (double angle : missing) {
            const int i = FindPMCvLineIndexByAngle(angle, balance);
            if (i < 0) break;
            const double from = tuned[size_t(i)].Angle;
            // After the last line the gap reaches to the end of the sweep.
            const double to = size_t(i) + 1 < tuned.size() ? tuned[size_t(i) + 1].Angle : span;
            if (to - from < kLeastStep) continue;
            // A null pointer marks a line of which only the balance angle is known; its nodes are
            // made below if it stays.
            TunedLine line{(from + to) / 2, 0.0, nullptr};
            if (!CalcBalanceAngle(line.Balance, line.Angle)) return false;
            tuned.insert(tuned.begin() + i + 1, line);
            balance.insert(balance.begin() + i + 1, line.Balance);
            added = true;
        }
        if (!added) break;
    }
    RemoveAutoTuningData(tuned, baseAngles);
    // If too few lines are left, the original sweep is kept: of 20 lines, 16 tuned ones are
    // refused as 17 > 16, while 18 replace it. Nothing has been moved out of lines yet, so it is
    // still whole.
    if (0.85 * double(lines.size()) > double(tuned.size())) return true;

    Lines made(tuned.size());
    for (size_t i = 0; i < tuned.size(); ++i) {
        // Existing lines are moved, not calculated again. If making a line fails later on, lines
        // holds emptied entries, so after false the surface can't be used.
        if (tuned[i].Made)
            made[i] = std::move(*tuned[i].Made);
        else if (!MakePMCvLine(made[i], tuned[i].Angle))
            return false;
    }
    lines = std::move(made);
    return true;
}

bool CKeldraMeshPMCv::DoublePMCvLine(Lines& lines)
{
    const double span = GetSweepSpan();
    Lines doubled;
    doubled.reserve(2 * lines.size());
    for (size_t i = 0; i < lines.size(); ++i) {
        const double from = lines[i].Angle, to = i + 1 < lines.size() ? lines[i + 1].Angle : span;
        doubled.push_back(std::move(lines[i]));
        // A last line already at the end of the sweep gets no successor: 0, 45, 90 with a span of
        // 90 gives 0, 22.5, 45, 67.5, 90. With a span of 360 and a last line at 330, one at 345
        // follows.
        if (i + 1 == lines.size() && !IsLessTol(from, span, DGN_TOLERANCE)) break;
        if (!MakePMCvLine(doubled.emplace_back(), (from + to) / 2)) return false;
    }
    lines = std::move(doubled);
    return true;
}

// Keeps the lines at the base angles and those whose moments point in a default direction, one for each.
bool CKeldraMeshPMCv::RemoveAutoTuningData(std::vector<TunedLine>& lines,
                                           const std::vector<double>& baseAngles)
{
    if (!m_input->Option.Flags[PMCvFlag::AutoTuning] || (!m_input->IsBiaxialForced() && IsUniAxialSect()))
        return true;
    if (m_input->Option.Flags[PMCvFlag::KeepLines] || IsKeepAutoTunedPMCvLine()) return true;
    std::erase_if(lines, [&](const TunedLine& line) {
        return !IsBaseAngle(line.Angle) && !IsAngleInList(line.Balance, baseAngles);
    });
    // Of two neighbours with the same balance angle the later one stays, except that the first
    // line of the list is never removed. If the first three agree, the second goes, then the
    // third, and the first remains. Going backwards keeps the indices still to come valid.
    for (size_t i = lines.size(); i-- > 1;)
        if (IsSameAngle(lines[i - 1].Balance, lines[i].Balance))
            lines.erase(lines.begin() + std::ptrdiff_t(i == 1 ? 1 : i - 1));
    return true;
}

// --- Full circle ---------------------------------------------------------------------------------

bool CKeldraMeshPMCv::MakeFull()
{
    // A quarter sweep is mirrored twice, 0 to 90 becoming 0 to 180 and then 0 to 360. The order is
    // fixed: each step needs its last line on the mirror axis, at 90 for the first and at 180 for
    // the second.
    if (!IsEqualTol(GetSweepSpan(), 360.0, DGN_TOLERANCE)) return MirrorPMCvX() && MirrorPMCvY();
    Lines& lines = m_result->PM3D.Lines;
    if (lines.empty()) return false;
    // A full sweep only lacks its end, so the first line is repeated at 360 to close the surface.
    DGN_MESH_PMCV_LINE closing = lines.front();
    closing.Angle = 360.0;
    lines.push_back(std::move(closing));
    return true;
}

bool CKeldraMeshPMCv::MirrorPMCvX()
{
    return AppendMirrored(m_result->PM3D.Lines, true);
}

bool CKeldraMeshPMCv::MirrorPMCvY()
{
    return AppendMirrored(m_result->PM3D.Lines, false);
}

// --- Compaction ----------------------------------------------------------------------------------

void CKeldraMeshPMCv::CompactPMCvLine(DGN_MESH_PMCV_LINE& line, const RSEC& section)
{
    line.Compact = DGN_MESH_PMCV_LINE_COMPACT();
    line.Compact.Angle = section.Angle;
    // The bars are filtered and ordered as in AddNodeBars, so entry k of BarPos belongs to entry k
    // of the strains and stresses below. Change the two together.
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars)
        if (bar.Kind < PMCvBar::Count && !IsTendonElemType1(bar))
            line.Compact.BarPos[bar.Kind].push_back({bar.Pos.x, bar.Pos.y, bar.Area});
    for (DGN_MESH_PMCV_NODE& node : line.Nodes)
        for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
            // A group without bar records keeps the strains and stresses it already has.
            if (group.Bars.empty()) continue;
            group.Strains.clear();
            group.Stresses.clear();
            for (const DGN_MESH_PMCV_NODE_BAR1& bar : group.Bars) {
                group.Strains.push_back(bar.Strain);
                group.Stresses.push_back(bar.Stress);
            }
            // Assigning a new vector gives the memory back; clear() would keep the capacity.
            group.Bars = std::vector<DGN_MESH_PMCV_NODE_BAR1>();
        }
}

void CKeldraMeshPMCv::WritePMCurve3D(const DGN_MESH_PMCV_3DPM& surface)
{
    if (!IsWriteFileMeshedPM()) return;
    CKeldraMeshPMCvTextOut file;
    if (!file.SetFile(CFileCtrl::GetTemporaryFolder(4) + L"MeshPMCv3D.txt", true)) return;
    // Without design results or forces, default records fill the two head lines and the curve is
    // still written.
    file.WritePMCvLines(
        surface.Lines, m_result->Dsgn.empty() ? DGN_MESH_PMCV_NODE() : m_result->Dsgn.front().Node,
        m_input->Forces.empty() ? DGN_MESH_PMCV_FORC() : m_input->Forces.front(), m_input->Unit);
}
