/*
 * Makes the P-M surface of a meshed section and checks forces against it. A request copies its
 * input, since the run moves the bars in place, and SetRun points the members at that copy, the
 * result and the unit table; the later steps read them from there. A surface then goes through
 * material curves, strength factors, mesh, section properties and one line per neutral-axis angle
 * before it is tuned and completed. Checks take a surface just made, handed in or cached to
 * CalcRatio. A step that fails returns false, often with a status left in the result.
 */
#include "keldra/keldra_mesh_pmcv.h"

#include <algorithm>
#include <cmath>

#include "keldra/dgn_memoization.h"
#include "keldra/keldra_pmcv_ratio.h"
#include "keldra/pmcurve/engine/pmcv_line_space.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"
#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"
#include "keldra/pmcurve/section/keldra_pmcv_mesher.h"
#include "keldra/pmcurve/section/keldra_pmcv_sect_prop.h"
#include "keldra/pmcurve/section/keldra_pmcv_strn_fact.h"

namespace {

dgn::link::PMDgnPart MakeTable(const DGN_MESH_PMCV_INP& input)
{
    dgn::link::PMDgnPart table;
    CMeshPMCvDgnInputConverter::MakeUnitTable(input.Code, table);
    return table;
}

// One compacted line is enough, because the lines are expanded as a set.
bool HasCompactedLine(const DGN_MESH_PMCV_3DPM& surface)
{
    return std::any_of(surface.Lines.begin(), surface.Lines.end(),
                       [](const DGN_MESH_PMCV_LINE& line) { return line.IsCompacted(); });
}

}  // namespace

CKeldraMeshPMCv::CKeldraMeshPMCv() = default;
CKeldraMeshPMCv::~CKeldraMeshPMCv() = default;

CKeldraMeshPMCv::CKeldraMeshPMCv(const CKeldraMeshPMCv& other) : CKeldraPMCvBase(other)
{
    *this = other;
}

CKeldraMeshPMCv& CKeldraMeshPMCv::operator=(const CKeldraMeshPMCv& other)
{
    // Without this test an assignment to itself would throw away the three helpers reset below.
    if (this == &other) return *this;
    // Input, result and table are pointers, so after this both objects refer to the same run data.
    m_input = other.m_input;
    m_result = other.m_result;
    m_table = other.m_table;
    m_hasConcrete = other.m_hasConcrete;
    m_barCell = other.m_barCell;
    // Made anew by the next run.
    m_stressStrain.reset();
    m_strnFact.reset();
    m_space.reset();
    return *this;
}

long CKeldraMeshPMCv::GetPMCvNodeMin()
{
    return GetPMCvNodeMinValue();
}

bool CKeldraMeshPMCv::IsValid3DPM(const DGN_MESH_PMCV_3DPM* surface)
{
    return surface && IsValidPMCvLines(&surface->Lines);
}

// Keeps addresses only, so the three arguments must outlive the run. A section without a valid
// shape is treated as bars alone from here on, and the status of an earlier run is cleared.
void CKeldraMeshPMCv::SetRun(DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result,
                             const dgn::link::PMDgnPart& table)
{
    m_input = &input;
    m_result = &result;
    m_table = &table;
    m_hasConcrete = input.Sect.IsShapeValid();
    result.Status = 0;
}

// Returns false in every case, so that a step can record its status and leave in one statement.
bool CKeldraMeshPMCv::Fail(uint32_t status)
{
    m_result->Status = status;
    return false;
}

// --- Requests ------------------------------------------------------------------------------------

bool CKeldraMeshPMCv::CALC_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result)
{
    return CALC_PMCV(input, result, std::vector<double>());
}

// The angles are neutral-axis directions wanted in addition to the regular ones.
bool CKeldraMeshPMCv::CALC_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result,
                                const std::vector<double>& angles)
{
    // CalcProp shifts the bars of the run's input, which the caller's constant input must not
    // show.
    DGN_MESH_PMCV_INP working = input;
    const dgn::link::PMDgnPart table = MakeTable(input);
    SetRun(working, result, table);
    if (!MakePMCv3D(result.PM3D, angles)) {
        // With no surface there is nothing to check against, so the forces go to FailForces in
        // place of CalcRatio.
        if (!input.Forces.empty()) FailForces(result.Dsgn, input.Forces, 0);
        return false;
    }
    if (!CalcRatio(result.Dsgn, table.dValue[PMDgnValue::MaxAxialFactor], working.Forces, result.PM3D))
        return false;
    WritePMCurve3D(result.PM3D);
    return true;
}

// Nothing is meshed or calculated here but the ratios; the given surface is copied into the result
// so that it stands beside them.
bool CKeldraMeshPMCv::CALC_PMCV(const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                                DGN_MESH_PMCV_RES& result)
{
    DGN_MESH_PMCV_INP working = input;
    const dgn::link::PMDgnPart table = MakeTable(input);
    SetRun(working, result, table);
    result.PM3D = surface;
    if (!CalcRatio(result.Dsgn, table.dValue[PMDgnValue::MaxAxialFactor], working.Forces, result.PM3D))
        return false;
    WritePMCurve3D(result.PM3D);
    return true;
}

// Option, output unit and the single force are taken from dgnInput and replace what input holds.
// The result is local, so the caller sees only the return value and the critical data.
bool CKeldraMeshPMCv::CALC_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                                const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                                dgn::def::TPMCurveCritData& critical, bool expand)
{
    DGN_MESH_PMCV_INP working = input;
    DGN_MESH_PMCV_RES result;
    SetRun(working, result, part);

    const CMeshPMCvDgnInputConverter converter(&part);
    std::vector<DGN_MESH_PMCV_FORC> forces(1);
    if (!converter.ConvertOption(dgnInput, working.Option)) return false;
    if (!converter.ConvertAxialForce(dgnInput, forces[0])) return false;
    if (!converter.ConvertOutUnit(dgnInput, working.Unit)) return false;

    DGN_MESH_PMCV_3DPM expanded;
    // Expanding writes to the lines, so it needs a copy of the constant surface. The copy is made
    // only if asked for and if a line is compacted.
    const bool compacted = expand && HasCompactedLine(surface);
    if (compacted) {
        expanded = surface;
        if (!ExpandPMCvLines(expanded.Lines)) return false;
    }
    // Binds to one of the two surfaces without copying it.
    const DGN_MESH_PMCV_3DPM& checked = compacted ? expanded : surface;

    std::vector<DGN_MESH_PMCV_DSGN> checks;
    if (!CalcRatio(checks, part.dValue[PMDgnValue::MaxAxialFactor], forces, checked)) return false;
    WritePMCurve3D(checked);
    // For other ratio types bPart keeps the value the caller gave it.
    if (part.nRatioType == PMCvRatioType::Proportional || part.nRatioType == PMCvRatioType::ConstantAxial)
        critical.bPart = working.Option.RatioType == PMCvRatioType::ConstantAxial;
    return converter.ConvertOutCritData(checks, forces[0], part.dValue[PMDgnValue::MaxAxialFactor], critical,
                                        expand);
}

bool CKeldraMeshPMCv::CALC_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                                const dgn::def::CArrdMain& bars, const DGN_MESH_PMCV_3DPM& surface,
                                dgn::def::TPMCurveCritData& critical, bool expand)
{
    DGN_MESH_PMCV_INP input;
    // The order matters: the second call reads the input that the first one fills, and is skipped
    // if the conversion fails.
    return CONVERT_INP(part, dgnInput, bars, input) &&
           CALC_PMCV(part, dgnInput, input, surface, critical, expand);
}

bool CKeldraMeshPMCv::MAKE_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_3DPM& surface)
{
    return MAKE_PMCV(MakeTable(input), input, surface);
}

// Forces are not looked at; the mesh and the properties stay in the result along with the surface.
bool CKeldraMeshPMCv::MAKE_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result)
{
    DGN_MESH_PMCV_INP working = input;
    const dgn::link::PMDgnPart table = MakeTable(input);
    SetRun(working, result, table);
    return MakePMCv3D(result.PM3D);
}

bool CKeldraMeshPMCv::MAKE_PMCV(const dgn::link::PMDgnPart& part, const DGN_MESH_PMCV_INP& input,
                                DGN_MESH_PMCV_3DPM& surface)
{
    DGN_MESH_PMCV_INP working = input;
    DGN_MESH_PMCV_RES result;
    SetRun(working, result, part);
    if (!MakePMCv3D(result.PM3D)) return false;
    // Reached only on success, so a failed run leaves the caller's surface as it was. The result
    // is local and can give its lines away.
    surface = std::move(result.PM3D);
    return true;
}

bool CKeldraMeshPMCv::MAKE_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                                const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_3DPM& surface)
{
    DGN_MESH_PMCV_INP input;
    return CONVERT_INP(part, dgnInput, bars, input) && MAKE_PMCV(part, input, surface);
}

bool CKeldraMeshPMCv::MEMO_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result)
{
    using Cache = dgn::lib::TDgnMemoization<TDgnEngineMeshedPMInp, DGN_MESH_PMCV_RES>;
    // The cast yields null if slot 7 holds a cache of another type, and the request is then
    // calculated directly.
    auto* cache = dynamic_cast<Cache*>(IDgnMemoizationLib::Instance()->GetMemoization(7));
    if (!cache) return CALC_PMCV(input, result);
    TDgnEngineMeshedPMInp key(input);
    // The shared pointer keeps the surface alive during the check, even if the cache lets go of
    // its entry meanwhile.
    const std::shared_ptr<const DGN_MESH_PMCV_RES> made = cache->CalcShared(key);
    if (!made) return CALC_PMCV(input, result);

    // The key serves as the working copy once the lookup is over. Moving its bars earlier would
    // have changed what is looked up.
    DGN_MESH_PMCV_INP& working = key.Input;
    const dgn::link::PMDgnPart table = MakeTable(working);
    SetRun(working, result, table);
    // The check sees the bars where the calculation of the surface left them.
    const double(&shift)[12] = made->Prop.Value;
    const CKeldraPMCvSectProp section;
    // Two shifts, as in CalcProp, which takes the bars to the centroid and may take them on to the
    // plastic centroid.
    section.MoveBars(working.Bars, shift[0], shift[1]);
    section.MoveBars(working.Bars, shift[2], shift[3]);
    if (!CalcRatio(result.Dsgn, table.dValue[PMDgnValue::MaxAxialFactor], working.Forces, made->PM3D,
                   made->SurfacePoints))
        return false;
    // Only the properties are copied from the shared entry; its surface is checked and written
    // from where it is.
    result.Prop = made->Prop;
    WritePMCurve3D(made->PM3D);
    return true;
}

bool CKeldraMeshPMCv::CONVERT_INP(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                                  const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_INP& input)
{
    return CMeshPMCvDgnInputConverter(&part).CONVERT_INP(dgnInput, bars, input);
}

bool CKeldraMeshPMCv::ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                                      std::vector<dgn::def::C2DPMCurveData>& curves)
{
    const CMeshPMCvDgnInputConverter converter(nullptr);
    if (!HasCompactedLine(surface)) return converter.ConvertOut_3DPM(surface, curves);
    DGN_MESH_PMCV_3DPM expanded = surface;
    return ExpandPMCvLines(expanded.Lines) && converter.ConvertOut_3DPM(expanded, curves);
}

// --- The run -------------------------------------------------------------------------------------

bool CKeldraMeshPMCv::MakePMCv3D(DGN_MESH_PMCV_3DPM& surface)
{
    return MakePMCv3D(surface, {});
}

// Each step needs what the one before it left in the members or the result, so their order is
// fixed and the first failure ends the run.
bool CKeldraMeshPMCv::MakePMCv3D(DGN_MESH_PMCV_3DPM& surface, const std::vector<double>& angles)
{
    if (!SetDataForStressStrain() || !SetDataForStrengthFactor() || !MakeMesh() || !CalcProp()) return false;
    std::vector<double> further = angles;
    // Of doubly symmetric sections only one quadrant is calculated; its lines are mirrored.
    const bool isMirrored = !further.empty() && GetSweepSpan() < 360.0;
    // For a mirrored section 200 degrees becomes 20 and 100 becomes 80, the matching lines of the
    // calculated quadrant. Otherwise the angle is brought into one turn, so that -30 becomes 330.
    for (double& angle : further)
        angle =
            isMirrored ? std::fabs(std::remainder(angle, 180.0)) : angle - 360.0 * std::floor(angle / 360.0);
    if (!MakePMCv(further) || !TunePMCv() || !MakeFull()) return false;
    // The lines are made in the result itself, so a copy is needed only for a surface held
    // elsewhere.
    if (&surface != &m_result->PM3D) surface = m_result->PM3D;
    return true;
}

bool CKeldraMeshPMCv::SetDataForStressStrain()
{
    // The object is kept from run to run, but the curves are set each time because the input may
    // have changed.
    if (!m_stressStrain) m_stressStrain = std::make_unique<CKeldraPMCvStressStrain>();
    m_stressStrain->SetMatlData(m_input->Curves);
    return true;
}

bool CKeldraMeshPMCv::SetDataForStrengthFactor()
{
    m_strnFact = std::make_unique<CKeldraPMCvStrnFact>(m_input->StrnFact);
    m_strnFact->SetUnitTable(m_table);
    return true;
}

bool CKeldraMeshPMCv::MakeMesh()
{
    // Clears the mesh of an earlier run. For bars alone it stays empty, which is no failure.
    m_result->Mesh = DGN_MESH_PMCV_MESH();
    if (!m_hasConcrete) return true;
    CKeldraPMCvMesher mesher;
    const int status = mesher.MakeMesh(&m_input->Sect, &m_result->Mesh);
    if (status != PMCvStatus::MeshDone) return Fail(uint32_t(status));
    // Kinds below General take the one concrete of the input for their elements; for the others no
    // material is set here.
    if (m_input->Sect.Kind < PMCvShape::General) mesher.SetElemMatl(m_result->Mesh, m_input->Conc, 0);
    return true;
}

// Moves mesh and bars to the centroid, or on to the plastic centroid.
bool CKeldraMeshPMCv::CalcProp()
{
    const CKeldraPMCvSectProp section;
    DGN_MESH_PMCV_MESH& mesh = m_result->Mesh;
    std::vector<DGN_MESH_PMCV_BAR>& bars = m_input->Bars;
    // A fresh record, so that no plastic centroid of an earlier run remains when this run does not
    // calculate one.
    m_result->Prop = DGN_MESH_PMCV_PROP();
    double(&value)[12] = m_result->Prop.Value;
    const int status = m_hasConcrete ? section.CalcProp(bars, mesh, m_result->Prop, true)
                                     : section.CalcPropByBars(bars, m_result->Prop);
    if (status != PMCvStatus::PropertiesDone) return Fail(uint32_t(status));
    section.MoveBars(bars, value[PMCvProp::CentroidX], value[PMCvProp::CentroidY]);
    if (m_input->Option.Mode != PMCvCentre::PlasticCentroid) return true;

    // The plastic centroid is found on the section already moved to its centroid, so the two
    // shifts add up. With the centroid at x = 300 and the plastic centroid 5 beyond it, a bar at
    // 340 goes to 40 and then to 35.
    RSEC unturned;
    if (m_hasConcrete) unturned.Mesh = mesh;
    unturned.Bars = bars;
    if (!section.CalcPlasticCentroid(unturned, GetBeta1(), value[PMCvProp::PlasticCentroidX],
                                     value[PMCvProp::PlasticCentroidY]))
        return Fail(PMCvStatus::NoPlasticCentroid);
    if (m_hasConcrete)
        section.MoveMesh(mesh, value[PMCvProp::PlasticCentroidX], value[PMCvProp::PlasticCentroidY]);
    section.MoveBars(bars, value[PMCvProp::PlasticCentroidX], value[PMCvProp::PlasticCentroidY]);
    return true;
}

bool CKeldraMeshPMCv::MakePMCv(const std::vector<double>& angles)
{
    std::vector<double> all;
    if (!GetPMCvLineAngle(all, angles)) return Fail(PMCvStatus::NoAngles);
    GetMeshIncludeBAR();
    m_space = std::make_unique<PMCvLineSpace>();
    // Turning changes positions but not which cells belong together, so the groups are made once
    // for all lines.
    CKeldraPMCvStressStrain::GroupCells(m_result->Mesh.Elems, m_space->Groups, m_space->FirstCells);

    std::vector<DGN_MESH_PMCV_LINE>& lines = m_result->PM3D.Lines;
    // Line i belongs to angle i. Lines left from an earlier run need no clearing, as MakePMCvLine
    // starts each one afresh.
    lines.resize(all.size());
    for (size_t i = 0; i < all.size(); ++i)
        if (!MakePMCvLine(lines[i], all[i])) return Fail(PMCvStatus::LineFailed);
    return true;
}

bool CKeldraMeshPMCv::CalcRatio(std::vector<DGN_MESH_PMCV_DSGN>& results, double maxFactor,
                                const std::vector<DGN_MESH_PMCV_FORC>& forces,
                                const DGN_MESH_PMCV_3DPM& surface,
                                const std::shared_ptr<const PMCvSurfacePoints>& points)
{
    if (forces.empty()) return true;
    const double(&value)[21] = m_table->dValue;
    CKeldraPMCvRatio ratio(m_input);
    ratio.SetSurfacePoints(points);
    const double phiC = value[PMDgnValue::PhiCompression], phiT = value[PMDgnValue::PhiTension];
    // The first entry tells whether the factor differs at all between compression and tension.
    ratio.SetPhiData({!IsEqualTol(phiC, phiT, DGN_TOLERANCE), phiC, phiT,
                      value[PMDgnValue::CompressionControlStrain], value[PMDgnValue::TensionControlStrain],
                      value[PMDgnValue::YieldStrainCap]});
    // The signs are dropped on a copy, so that a moment of -120 is checked as 120 while the
    // caller's forces keep theirs.
    std::vector<DGN_MESH_PMCV_FORC> checked = forces;
    if (m_table->bFlag1)
        for (DGN_MESH_PMCV_FORC& force : checked) {
            force.Mux = std::fabs(force.Mux);
            force.Muy = std::fabs(force.Muy);
        }
    const uint32_t status = ratio.CALC_RATIO(checked, maxFactor, surface, results);
    // Success leaves the status alone; any other outcome is stored in the result by Fail.
    return status == PMCvStatus::RatioDone || Fail(status);
}

// Before the strength factors are set there is no object to ask, and the answer is no. The two
// questions below treat the stress-strain object the same way.
bool CKeldraMeshPMCv::IsCodeDependReductFact() const
{
    return m_strnFact && m_strnFact->IsCodeDependReductFact();
}

bool CKeldraMeshPMCv::IsNonlinearConc() const
{
    return m_stressStrain && m_stressStrain->IsNonlinearConc();
}

bool CKeldraMeshPMCv::IsNonlinearMatl() const
{
    return m_stressStrain && m_stressStrain->IsNonlinearMatl();
}

bool CKeldraMeshPMCv::IsMultiConcMatl() const
{
    if (!m_input) return false;
    const DGN_MESH_PMCV_SECT& section = m_input->Sect;
    // Comparing with the first item is enough to find a difference. An empty list never runs the
    // comparison, so front() is not touched.
    const auto differ = [](const auto& list, auto same) {
        return std::any_of(list.begin(), list.end(),
                           [&](const auto& item) { return !same(item, list.front()); });
    };
    if (section.Kind == PMCvShape::General)
        return differ(section.Regions, [](const auto& a, const auto& b) { return a.Matl == b.Matl; });
    if (section.Kind == PMCvShape::UserMesh)
        return differ(section.Mesh.Elems, [](const auto& a, const auto& b) {
            return IsEqualTol(a.Fc, b.Fc, DGN_TOLERANCE) && IsEqualTol(a.Ec, b.Ec, DGN_TOLERANCE) &&
                   a.MatId == b.MatId;
        });
    return false;
}
