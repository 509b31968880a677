/*
 * Registers one service object at load and passes each request to a tool made for that call, so no
 * state is kept between calls. For the PM surfaces the order of calls matters: MAKE_PMCV fills a
 * surface, which CALC_PMCV then checks against and ConvertOut_3DPM turns into curves. CONVERT_INP
 * builds, from a design input and its bars, the request that one form of MAKE_PMCV and of
 * CALC_PMCV takes. Compare puts such requests in order.
 */
#include "keldra/services/tmp_keldra_lib_impl.h"

#include "keldra/dgn_foundation_tool.h"
#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/keldra_sectdata_maker.h"
#include "keldra/keldra_section_tool.h"
#include "platform/sorvath_section.h"

using dgn::def::CArrdMain;
using dgn::def::CDgnInput;

static CTmpKeldraLibImpl s_service;

bool CTmpKeldraLibImpl::CalcCompositeGirderWidth(const std::vector<DGN_SPSC_COOR>& parts, double& width)
{
    return CKeldra_Section_Tool().CalcCompositeGirderWidth(parts, width);
}

bool CTmpKeldraLibImpl::Get_UmdRcColRbar(bool flag, CString shape, double* dimensions,
                                         _UMD_SECT_MAKER_COL_RBAR& layout, _UMD_RC_RBAR& bars)
{
    // The maker knows shapes by index, so the name is translated first.
    return CKeldra_SectData_Maker().Get_UmdRcColRbar(flag, CSorvath_SectTool::Get_SectShapeIndex(shape),
                                                     dimensions, layout, bars);
}

double CTmpKeldraLibImpl::Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x,
                                                  double y)
{
    return CDgnFoundationTool().Calc_EffectiveAreaRatio(diameter, footing, x, y);
}

double CTmpKeldraLibImpl::IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b)
{
    return CDgnFoundationTool().IntersectArea(a, b);
}

bool CTmpKeldraLibImpl::MAKE_PMCV(const PMDgnPart& part, const DGN_MESH_PMCV_INP& input,
                                  DGN_MESH_PMCV_3DPM& surface)
{
    return CKeldraMeshPMCv().MAKE_PMCV(part, input, surface);
}

bool CTmpKeldraLibImpl::MAKE_PMCV(const PMDgnPart& part, const CDgnInput& input, const CArrdMain& bars,
                                  DGN_MESH_PMCV_3DPM& surface)
{
    // Takes the design input and the bars directly, so the caller needs no CONVERT_INP beforehand.
    return CKeldraMeshPMCv().MAKE_PMCV(part, input, bars, surface);
}

bool CTmpKeldraLibImpl::CALC_PMCV(const PMDgnPart& part, const CDgnInput& dgnInput,
                                  const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                                  dgn::def::TPMCurveCritData& result, bool expand)
{
    // The surface is only read here, so one surface can serve many checks.
    return CKeldraMeshPMCv().CALC_PMCV(part, dgnInput, input, surface, result, expand);
}

bool CTmpKeldraLibImpl::CALC_PMCV(const PMDgnPart& part, const CDgnInput& input, const CArrdMain& bars,
                                  const DGN_MESH_PMCV_3DPM& surface, dgn::def::TPMCurveCritData& result,
                                  bool expand)
{
    return CKeldraMeshPMCv().CALC_PMCV(part, input, bars, surface, result, expand);
}

bool CTmpKeldraLibImpl::ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                                        std::vector<dgn::def::C2DPMCurveData>& curves)
{
    return CKeldraMeshPMCv().ConvertOut_3DPM(surface, curves);
}

bool CTmpKeldraLibImpl::CONVERT_INP(const PMDgnPart& part, const CDgnInput& input, const CArrdMain& bars,
                                    DGN_MESH_PMCV_INP& result)
{
    return CKeldraMeshPMCv().CONVERT_INP(part, input, bars, result);
}

int CTmpKeldraLibImpl::Compare(const DGN_MESH_PMCV_INP& a, const DGN_MESH_PMCV_INP& b)
{
    // Needs only operator<, asked both ways round; when neither request is less, they count as
    // equal so far.
    if (a < b) return -1;
    if (b < a) return 1;
    // Reached only by requests that tie above. Options 1 and 2 give -1, 2 and 1 give 1, and equal
    // ones 0.
    return a.Option < b.Option ? -1 : b.Option < a.Option ? 1 : 0;
}
