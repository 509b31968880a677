/*
 * Turns P-M results from the axes of a turned section back to the global ones, picks the bars that
 * count for a design rule, and rebuilds the bar records of compacted lines. Conversions go from an
 * angle to a matrix, and that matrix then serves the sums and bars of a node or a whole line.
 * Depths, yield strains and strength factors all start from a bar selection that leaves out bars
 * without yield strength. Strain and stress are positive in compression, so tension shows up as
 * the smallest value. Nothing is kept between calls; results go to the arguments or the return
 * value.
 */
#include "keldra/keldra_pmcv_base.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "platform/sorvath_math.h"
#include "platform/wendrel.h"
#include "platform/zeltrin.h"

CKeldraPMCvBase::~CKeldraPMCvBase() = default;

// The key is chosen first and looked up afterwards, so a status without an entry, such as a
// successful one, gives an empty text and no lookup.
CString CKeldraPMCvBase::GetMsg(uint32_t code)
{
    const auto key = [code]() -> const char* {
        switch (code) {
            case PMCvStatus::BadSection: return "IDS_MESHPMCV_AUTOMESH_SectionData";
            case PMCvStatus::MeshFailed: return "IDS_MESHPMCV_AUTOMESH_MakeMesh";
            case PMCvStatus::BadCell: return "IDS_MESHPMCV_AUTOMESH_Property";
            case PMCvStatus::NoArea: return "IDS_MESHPMCV_PROPERTY_Area";
            case PMCvStatus::NoFirstMoment: return "IDS_MESHPMCV_PROPERTY_1stInertia";
            case PMCvStatus::NoSecondMoment: return "IDS_MESHPMCV_PROPERTY_2ndInertia";
            case PMCvStatus::NoPlasticCentroid: return "IDS_MESHPMCV_PROPERTY_PlasticCent";
            case PMCvStatus::NoAngles: return "IDS_MESHPMCV_MAKECURV_PMCvAngle";
            case PMCvStatus::LineFailed: return "IDS_MESHPMCV_MAKECURV_PMCvLine";
            case PMCvStatus::TooFewLines: return "IDS_MESHPMCV_TUNECURV_LessLine";
            case PMCvStatus::NoLineSelected: return "IDS_MESHPMCV_CALRATIO_SelectLine";
            case PMCvStatus::NoStrength: return "IDS_MESHPMCV_CALRATIO_FindStrength";
            case PMCvStatus::NoCurve: return "IDS_MESHPMCV_CALRATIO_MakeCurve";
            case PMCvStatus::SearchExhausted: return "IDS_MESHPMCV_CALRATIO_OverIncAngle";
            case PMCvStatus::NoForceSum: return "IDS_MESHPMCV_CALRATIO_ForceSum";
            default: return nullptr;
        }
    }();
    return key ? CDgnMSGFunction::GetValue(key) : CString();
}

// Turns the unit x vector and builds the second row as its perpendicular (-y, x). The rows
// therefore stay orthogonal and right-handed whatever the angle, and the third row leaves z alone.
void CKeldraPMCvBase::GetRotationAxes(double angle, double axes[3][3])
{
    double x = 1.0, y = 0.0, z = 0.0;
    CDgnMathFunc::mathRotateZ(angle, x, y, z);
    const double rows[3][3] = {{x, y, 0.0}, {-y, x, 0.0}, {0.0, 0.0, 1.0}};
    std::copy(&rows[0][0], &rows[0][0] + 9, &axes[0][0]);
}

void CKeldraPMCvBase::ConvertPMMToGCS(DGN_MESH_PMCV_NODE_PMM& pmm, double angle)
{
    double axes[3][3];
    GetRotationAxes(angle, axes);
    ConvertPMMToGCS(pmm, axes);
}

// Only the two moments turn, as the components of a vector in the section plane; P does not depend
// on the axes. Callers with many records should build the matrix once and use this overload.
void CKeldraPMCvBase::ConvertPMMToGCS(DGN_MESH_PMCV_NODE_PMM& pmm, const double axes[3][3])
{
    double z = 0.0;
    CDgnMathFunc::mathUCS2GCS(pmm.Mx, pmm.My, z, axes);
    RemoveNegligibleMoment(pmm);
}

// The limit grows with the resultant, because a rotation leaves rounding noise in proportion to
// it. With Mx = 1e9 and My = 0.5 the limit is at least 1, so My becomes 0 and a uniaxial moment
// stays recognisable as one.
void CKeldraPMCvBase::RemoveNegligibleMoment(DGN_MESH_PMCV_NODE_PMM& pmm)
{
    const double negligible = std::max(DGN_TOLERANCE, 1e-9 * CalcLength2D(pmm.Mx, pmm.My));
    if (std::fabs(pmm.Mx) < negligible) pmm.Mx = 0.0;
    if (std::fabs(pmm.My) < negligible) pmm.My = 0.0;
}

// Turns the moments and the place of each bar with the same matrix. Strain, stress, area and force
// do not depend on the axes and stay as they are.
void CKeldraPMCvBase::ConvertNodeBarsToGCS(std::vector<DGN_MESH_PMCV_NODE_BAR1>& bars,
                                           const double axes[3][3])
{
    for (DGN_MESH_PMCV_NODE_BAR1& bar : bars) {
        double z = 0.0;
        CDgnMathFunc::mathUCS2GCS(bar.Mx, bar.My, z, axes);
        // The place turns like the moments that a unit force has there; a bar without force keeps its own.
        CDgnMathFunc::mathUCS2GCS(bar.Y, bar.X, z, axes);
    }
}

void CKeldraPMCvBase::ConvertPMCvNodeToGCS(DGN_MESH_PMCV_NODE_BAR& group, double angle)
{
    double axes[3][3];
    GetRotationAxes(angle, axes);
    ConvertPMCvNodeToGCS(group, axes);
}

void CKeldraPMCvBase::ConvertPMCvNodeToGCS(DGN_MESH_PMCV_NODE_BAR& group, const double axes[3][3])
{
    for (DGN_MESH_PMCV_NODE_PMM& pmm : group.Pmm) ConvertPMMToGCS(pmm, axes);
    ConvertNodeBarsToGCS(group.Bars, axes);
}

// The centroid comes from the moments after they are turned, so the conversion has to run first.
// With P = 100 and My = 20000 the part acts at X = 200; Y follows from Mx in the same way.
void CKeldraPMCvBase::ConvertNodePartToGCS(DGN_MESH_PMCV_NODE_CON& part, const DGN_MESH_PMCV_RSEC& section)
{
    ConvertPMMToGCS(part.Pmm, section.Angle);
    part.X = SafeDivideTol(part.Pmm.My, part.Pmm.P, DGN_TOLERANCE);
    part.Y = SafeDivideTol(part.Pmm.Mx, part.Pmm.P, DGN_TOLERANCE);
}

// Replaces the contents of the list and returns its new size. Bars with a yield strength of
// practically zero are left out, so they influence neither depths nor strains derived from the
// list.
int CKeldraPMCvBase::GetBarsOfKind(std::vector<DGN_MESH_PMCV_BAR>& bars, const DGN_MESH_PMCV_RSEC& section,
                                   uint32_t kind)
{
    bars.clear();
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars)
        if (bar.Kind == kind && !IsZeroTol(bar.Fy, DGN_TOLERANCE)) bars.push_back(bar);
    return int(bars.size());
}

// The result is ordered by the given kinds, then by the section's own order. A kind named twice
// would bring its bars in twice.
int CKeldraPMCvBase::GetBarsOfKinds(std::vector<DGN_MESH_PMCV_BAR>& bars, const DGN_MESH_PMCV_RSEC& section,
                                    const std::vector<uint32_t>& kinds)
{
    bars.clear();
    std::vector<DGN_MESH_PMCV_BAR> some;
    for (uint32_t kind : kinds) {
        GetBarsOfKind(some, section, kind);
        bars.insert(bars.end(), some.begin(), some.end());
    }
    return int(bars.size());
}

// The first kind that has usable bars wins, and kinds are never mixed: tendons count only without
// rebar, steel fibres only without both. With a result of 0 the list is empty.
int CKeldraPMCvBase::GetTensionElements(std::vector<DGN_MESH_PMCV_BAR>& bars,
                                        const DGN_MESH_PMCV_RSEC& section)
{
    for (uint32_t kind : {PMCvBar::Rebar, PMCvBar::Tendon, PMCvBar::SteelFibre})
        if (const int count = GetBarsOfKind(bars, section, kind)) return count;
    return 0;
}

// Measured from the top edge down to the lowest bar, so the section must already be turned with
// its compression side up. With Ymax = 300 and bars at y = 240, 0 and -240 the depth is 540.
// Without tension elements it is 0.
double CKeldraPMCvBase::GetEffectiveDepth(const DGN_MESH_PMCV_RSEC& section)
{
    std::vector<DGN_MESH_PMCV_BAR> bars;
    if (GetTensionElements(bars, section) == 0) return 0.0;
    const auto lowest = std::min_element(bars.begin(), bars.end(),
                                         [](const auto& a, const auto& b) { return a.Pos.y < b.Pos.y; });
    return section.Ymax - lowest->Pos.y;
}

// The effective depth already refers to the lowest bar and not to a centroid, so both depths are
// the same here.
double CKeldraPMCvBase::GetExtremeTensionDepth(const DGN_MESH_PMCV_RSEC& section)
{
    return GetEffectiveDepth(section);
}

double CKeldraPMCvBase::GetMinYieldStrength(const std::vector<DGN_MESH_PMCV_BAR>& bars)
{
    // An empty list has no smallest element to dereference, hence the early 0.
    if (bars.empty()) return 0.0;
    return std::min_element(bars.begin(), bars.end(),
                            [](const auto& a, const auto& b) { return a.Fy < b.Fy; })
        ->Fy;
}

// Takes the smallest Fy of the kind and the Es of its first usable bar, then caps the quotient. Fy
// of 500 and 400 with Es = 200000 give 0.002, unless the limit is lower. Without a usable bar the
// strain is 0 and the result false.
bool CKeldraPMCvBase::GetYieldStrain(double& strain, const DGN_MESH_PMCV_RSEC& section, uint32_t kind,
                                     double limit)
{
    const DGN_MESH_PMCV_BAR* first = nullptr;
    double fy = std::numeric_limits<double>::max();
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars) {
        if (bar.Kind != kind || IsZeroTol(bar.Fy, DGN_TOLERANCE)) continue;
        if (!first) first = &bar;
        fy = std::min(fy, bar.Fy);
    }
    strain = first ? std::min(Divide(fy, first->Es), limit) : 0.0;
    return first != nullptr;
}

// Delivers the smallest Fy and the Es of the first tension element; no position is calculated.
// Both are 0 when the result is false.
bool CKeldraPMCvBase::GetTensionBarCentroid(const DGN_MESH_PMCV_RSEC& section, double& fy, double& es)
{
    std::vector<DGN_MESH_PMCV_BAR> bars;
    const bool found = GetTensionElements(bars, section) > 0;
    fy = GetMinYieldStrength(bars);
    es = found ? bars.front().Es : 0.0;
    return found;
}

// Tension is negative in the records, so the smallest strain is taken and its sign turned. Strains
// of 0.003 and -0.004 give 0.004; if all bars are compressed, the result is negative.
double CKeldraPMCvBase::GetMaxTensileStrain(const std::vector<DGN_MESH_PMCV_NODE_BAR1>& bars)
{
    if (bars.empty()) return 0.0;
    return -std::min_element(bars.begin(), bars.end(), [](const auto& a, const auto& b) {
                return a.Strain < b.Strain;
            })->Strain;
}

bool CKeldraPMCvBase::IsTendonIncluded(const std::vector<DGN_MESH_PMCV_BAR>& bars)
{
    return std::any_of(bars.begin(), bars.end(), IsTendonElem);
}

// The concrete area is the plain sum of the mesh cells, with no deduction for bars. Bars are
// summed by using their kind as an index, so the three places must cover each kind below Count.
void CKeldraPMCvBase::SumElementAreas(const DGN_MESH_PMCV_RSEC& section, double& concrete, double& kind0,
                                      double& kind1, double& kind2)
{
    concrete = 0.0;
    for (const DGN_MESH_PMCV_MESH_ELEM& cell : section.Mesh.Elems) concrete += cell.Area;
    double area[3] = {};
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars)
        if (bar.Kind < PMCvBar::Count) area[bar.Kind] += bar.Area;
    kind0 = area[0];
    kind1 = area[1];
    kind2 = area[2];
}

// Moves from the compression factor to the tension factor as the strain goes from yield to the
// tension limit. With factors 0.65 and 0.85, yield 0.002 and limit 0.005, a strain of 0.0035 lies
// halfway and gives 0.75. Without usable rebar there is no yield strain, and the compression
// factor holds.
double CKeldraPMCvBase::InterpolateByTensileStrain(const double (&table)[21],
                                                   const DGN_MESH_PMCV_RSEC& section, double strain,
                                                   double flag)
{
    const double a = table[PMDgnValue::PhiCompression], b = table[PMDgnValue::PhiTension],
                 tensionLimit = table[PMDgnValue::TensionControlStrain];
    double yield;
    if (!GetYieldStrain(yield, section, PMCvBar::Rebar, table[PMDgnValue::YieldStrainCap])) return a;
    // Below yield the strain no longer decides; the sign of the flag picks one of the two end
    // values.
    if (IsLessTol(strain, yield, DGN_TOLERANCE)) return IsPositiveTol(flag, DGN_TOLERANCE) ? a : b;
    if (IsGreaterTol(strain, tensionLimit, DGN_TOLERANCE)) return b;
    return a + (b - a) * Divide(strain - yield, tensionLimit - yield);
}

// Keeps candidates that are neither a base angle nor within about one degree of a balance angle.
// With candidates 30, 45 and 90 and a balance angle of 45.5, only 30 remains. Without balance
// angles nothing is selected.
void CKeldraPMCvBase::SelectTuningLines(std::vector<double>& angles, const std::vector<double>& candidates,
                                        const std::vector<double>& balanceAngles)
{
    angles.clear();
    if (balanceAngles.empty()) return;
    for (double angle : candidates)
        if (!IsBaseAngle(angle) && !IsAngleInList(angle, balanceAngles)) angles.push_back(angle);
}

// Rebuilds bars from the strains and stresses of each node and the positions stored once per line.
// It stops at the first group whose sizes do not match; groups before it stay expanded.
bool CKeldraPMCvBase::ExpandPMCvLines(std::vector<DGN_MESH_PMCV_LINE>& lines)
{
    for (DGN_MESH_PMCV_LINE& line : lines) {
        if (!line.IsCompacted()) continue;
        const DGN_MESH_PMCV_LINE_COMPACT& compact = line.Compact;
        double axes[3][3];
        GetRotationAxes(compact.Angle, axes);
        for (DGN_MESH_PMCV_NODE& node : line.Nodes)
            for (uint32_t kind = 0; kind < PMCvBar::Count; ++kind)
                if (!ExpandNodeBar(node.Bar[kind], compact.BarPos[kind], axes, compact.MirrorX,
                                   compact.MirrorY))
                    return false;
        // The positions may go only now, since each node of the line has read them.
        line.Compact = DGN_MESH_PMCV_LINE_COMPACT();
    }
    return true;
}

// An empty strain list means there is nothing to expand and counts as success. Otherwise strains,
// stresses and positions must match one to one, because they are joined by index.
bool CKeldraPMCvBase::ExpandNodeBar(DGN_MESH_PMCV_NODE_BAR& group,
                                    const std::vector<DGN_MESH_PMCV_LINE_COMPACT::BarPosition>& positions,
                                    const double axes[3][3], bool mirrorX, bool mirrorY)
{
    if (group.Strains.empty()) return true;
    if (group.Strains.size() != positions.size() || group.Stresses.size() != positions.size()) return false;
    group.Bars.resize(positions.size());
    for (size_t i = 0; i < positions.size(); ++i) {
        const auto& at = positions[i];
        const double force = group.Stresses[i] * at.Area;
        // The first value repeats the height in the turned section. Neither the conversion nor the
        // mirroring below touches it, while X, Y and the moments become global.
        group.Bars[i] = {at.Y, group.Strains[i], group.Stresses[i], at.Area, force, at.X,
                         at.Y, force * at.Y,     force * at.X};
    }
    ConvertNodeBarsToGCS(group.Bars, axes);
    // Mirroring follows the rotation because it refers to the global axes. Place and moment change
    // sign together, so Mx stays force times Y: a force of 10 at Y = 200 with Mx = 2000 becomes Y
    // = -200 with Mx = -2000.
    for (DGN_MESH_PMCV_NODE_BAR1& bar : group.Bars) {
        if (mirrorX) {
            bar.Y = -bar.Y;
            bar.Mx = -bar.Mx;
        }
        if (mirrorY) {
            bar.X = -bar.X;
            bar.My = -bar.My;
        }
    }
    // Assigning new vectors gives the memory back, which clear() would not do. The empty strain
    // list also marks the group as expanded.
    group.Strains = std::vector<double>();
    group.Stresses = std::vector<double>();
    return true;
}
