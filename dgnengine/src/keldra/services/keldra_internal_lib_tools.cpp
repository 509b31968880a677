// The operations of the internal-library service that hand on to a tool of the library.
#include <cmath>

#include "keldra/dgn_calc_foundation_analysis.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/dgn_rebar_tool.h"
#include "keldra/dgn_steel_section_util.h"
#include "keldra/keldra_acs_design.h"
#include "keldra/keldra_services.h"
#include "keldra/keldra_tool.h"
#include "keldra/services/keldra_internal_lib_impl.h"

using dgn::def::CSectionProperty;
using dgn::def::enDgnCode;
using dgn::def::ISectionShapeTypical;

namespace {

using Strip = CDgnCalcFoundationAnalysis;

// The section force of larger magnitude at two places of the strip; of equal ones the right.
double LargerForce(Strip& strip, int left, int right, int component)
{
    // Stays zero when neither place has an element with forces, so a missing side counts as
    // unloaded.
    double larger = 0.0;
    // The right place comes last, which together with >= below lets it win a tie: -5 on the left
    // and 5 on the right give 5.
    for (const int place : {left, right}) {
        double forces[6] = {};
        const UINT element = strip.ShearNodeKey[place];
        // A key of 0 means that there is no element at this place.
        if (element == 0 || !strip.Get_BeamForce(element, forces)) continue;
        // A NaN would lose the comparison below and vanish, so it goes back at once for the caller
        // to reject.
        if (!std::isfinite(forces[component])) return forces[component];
        // Magnitudes are compared but the sign is kept: -80 and 60 give -80.
        if (std::fabs(forces[component]) >= std::fabs(larger)) larger = forces[component];
    }
    return larger;
}

}  // namespace

// This and the next three operations are answered without an object and touch no member of the
// service, so they take no lock.
CString CKeldraInternalLibImpl::GetCodeUnitLength(enDgnCode code)
{
    return CDgnCodeTool::GetCodeUnitLength(code);
}

CString CKeldraInternalLibImpl::GetCodeUnitForce(enDgnCode code)
{
    return CDgnCodeTool::GetCodeUnitForce(code);
}

CString CKeldraInternalLibImpl::GetCodeName(enDgnCode code)
{
    return CDgnCodeTool::GetCodeName(code);
}

int CKeldraInternalLibImpl::ConvertCodeUnit(enDgnCode code)
{
    return CDgnCodeTool::ConvertCodeUnit(code);
}

bool CKeldraInternalLibImpl::CalcFoundationForce(const double in[10], double out[2])
{
    using namespace FootingStripIn;
    if (!out) return false;
    // Cleared before the other checks, so a call that fails later leaves zeros and no old results.
    out[FootingStripOut::Moment] = out[FootingStripOut::Shear] = 0.0;
    if (!in) return false;

    // Held for the whole analysis although the strip is local, so footing analyses run one at a
    // time.
    const std::lock_guard lock(m_mtxFoundation);
    Strip strip;
    strip.Set_FndColmInfo(in[ColumnWidth], in[ColumnCentre]);
    strip.Set_FndMatl(11400.0, 1.0, 1.0);  // the forces of two cantilevers don't depend on the material
    strip.Set_Fndqu({in[Position1], in[Pressure1]}, {in[Position2], in[Pressure2]});
    strip.Set_FndInfo(in[Length], in[Width], in[Depth], in[ShearDistance]);
    if (!strip.Analysis()) return false;

    // The moment is read at the two faces and the shear at the two sections, each as the larger of
    // left and right.
    const double moment = LargerForce(strip, Strip::LeftFace, Strip::RightFace, dgn::lib::FrameDof::Ry);
    const double shear = LargerForce(strip, Strip::LeftSection, Strip::RightSection, dgn::lib::FrameDof::Dz);
    // Both values are tested before either is written, so out never holds just one of them.
    if (!std::isfinite(moment) || !std::isfinite(shear)) return false;
    out[FootingStripOut::Moment] = moment;
    out[FootingStripOut::Shear] = shear;
    return true;
}

bool CKeldraInternalLibImpl::GetRebarCoordZuvSect(const std::vector<std::pair<double, double>>& outline,
                                                  int count, double cover, double barSize,
                                                  std::vector<std::pair<double, double>>& bars)
{
    CArray<T_POINT2D> corners, points;
    // The outline is copied before bars is cleared, so a caller may pass the same vector for both.
    for (const auto& [x, y] : outline) corners.Add(T_POINT2D{x, y});
    bars.clear();
    // Comes after the clearing, so each failure leaves bars empty.
    if (std::isnan(barSize)) return false;
    if (!CDgnRebarTool().GetRebarCoord_ZuvSect(corners, count, cover, barSize, points)) return false;
    for (const T_POINT2D& point : points) bars.emplace_back(point.x, point.y);
    return true;
}

bool CKeldraInternalLibImpl::GetSteelMatlData(T_DGN_MATL_STEEL& result, CString standard,
                                              const DGNSTL_MATERIAL& material, double thick, int code,
                                              int shape, bool byUnit)
{
    // m_stl is shared between calls, so the lock has to last until the result is filled.
    const std::lock_guard lock(m_mtxStl);
    return m_stl.GetMatlData(result, standard, material, thick, code, shape, byUnit);
}

// The grade in N and mm; a reset record when it is unknown.
const T_DGN_MATL_CODE_STEEL& CKeldraInternalLibImpl::SteelGrade(const CString& standard, const CString& grade)
{
    // Held while a new grade is loaded, so a second caller asking for it waits and doesn't get a
    // half-filled record.
    const std::lock_guard lock(m_mtxSteelMatl);
    // Adds an empty record only if the pair isn't there yet. An unknown grade keeps its record too
    // and isn't looked up again.
    const auto [place, isNew] = m_mapSteelMatl.try_emplace({standard, grade});
    T_DGN_MATL_CODE_STEEL& steel = place->second;
    if (isNew) {
        steel.strStandard = standard;
        steel.strGrade = grade;
        // Serves this one load and is then dropped; the databases of GetMatlDB are not used here.
        CDgnMatlDB database;
        database.MakeMatlDataSTL(standard);
        database.GetSteelMatlDataByUnit(standard, grade, dgn::def::enForceN, dgn::def::enLengthMm,
                                        steel.Steel);
    }
    return steel;
}

double CKeldraInternalLibImpl::GetSteelFyByThick(const CString& standard, const CString& grade,
                                                 const CString& shape, const double& thick,
                                                 const int& lengthUnit, const int& forceUnit)
{
    // The cached record is always in N and mm; the wanted units go along with it. Mind the order:
    // the tool takes force before length, this method length before force.
    return CKeldra_SteelMatl().Get_FyByThick_Code(forceUnit, lengthUnit, shape, thick,
                                                  SteelGrade(standard, grade), true);
}

double CKeldraInternalLibImpl::GetSteelFuByThick(const CString& standard, const CString& grade,
                                                 const CString& shape, const double& thick,
                                                 const int& lengthUnit, const int& forceUnit)
{
    // Uses the same cached record as the yield stress, so asking for both loads the grade once.
    // The units change places here too.
    return CKeldra_SteelMatl().Get_FuByThick_Code(forceUnit, lengthUnit, shape, thick,
                                                  SteelGrade(standard, grade), true);
}

CDgnMatlDB* CKeldraInternalLibImpl::GetMatlDB(CString standard)
{
    const std::lock_guard lock(m_mtxMatlDB);
    // A standard asked for the first time gets a null entry, which the reference lets the code
    // below fill in place.
    std::unique_ptr<CDgnMatlDB>& database = m_mapMatlDB[standard];
    if (!database) {
        database = std::make_unique<CDgnMatlDB>();
        database->MakeMatlDataSTL(standard);
    }
    // Each call for the same standard returns this same object, which lives as long as the service
    // does.
    return database.get();
}

double CKeldraInternalLibImpl::GetStressOfPosition(double I, double M, double c)
{
    // The tool is made for this call alone, so nothing carries over to the next one.
    return CKeldra_ACSDesign().Get_StressOfPosition(I, M, c);
}

bool CKeldraInternalLibImpl::IsSingleCurve(double M1, double M2, double M3, double M4, double M5,
                                           bool endsOnly)
{
    return CKeldra_Tool().IsSingleCurve(M1, M2, M3, M4, M5, endsOnly);
}

bool CKeldraInternalLibImpl::IsHSS(const ISectionShapeTypical* shape)
{
    // The shape tests from here on pass their pointers through unchecked and use no member of the
    // service.
    return CDgnSteelSectionUtil::Is_HSS(shape);
}

bool CKeldraInternalLibImpl::IsMajorSym(const ISectionShapeTypical* shape, const CSectionProperty* property)
{
    return CDgnSteelSectionUtil::Is_MajorSym(shape, property);
}

bool CKeldraInternalLibImpl::IsMinorSym(const ISectionShapeTypical* shape, const CSectionProperty* property)
{
    return CDgnSteelSectionUtil::Is_MinorSym(shape, property);
}

bool CKeldraInternalLibImpl::IsDoublySym(const ISectionShapeTypical* shape, const CSectionProperty* property)
{
    return CDgnSteelSectionUtil::Is_DoublySym(shape, property);
}

bool CKeldraInternalLibImpl::IsSinglySym(const ISectionShapeTypical* shape, const CSectionProperty* property)
{
    return CDgnSteelSectionUtil::Is_SinglySym(shape, property);
}
