// Operations of the library for callers that don't link it; one object, registered at load.
#pragma once

#include "platform/wendrel.h"

// Holds no data members: callers reach the operations through the interface, and whatever must
// last between calls, such as a surface, is kept by the caller and passed in again.
class CTmpKeldraLibImpl : public dgn::link::ITmpKeldraLib
{
    using PMDgnPart = dgn::link::PMDgnPart;

public:
    bool CalcCompositeGirderWidth(const std::vector<DGN_SPSC_COOR>& parts, double& width) override;
    // The dimensions come as a bare pointer without a length, so the caller must supply as many as
    // the shape needs.
    bool Get_UmdRcColRbar(bool flag, CString shape, double* dimensions, _UMD_SECT_MAKER_COL_RBAR& layout,
                          _UMD_RC_RBAR& bars) override;
    double Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x,
                                   double y) override;
    double IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b) override;
    // The two forms differ in where the request comes from: this one takes it ready made, the next
    // takes the design input and the bars.
    bool MAKE_PMCV(const PMDgnPart& part, const DGN_MESH_PMCV_INP& input,
                   DGN_MESH_PMCV_3DPM& surface) override;
    bool MAKE_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& input, const dgn::def::CArrdMain& bars,
                   DGN_MESH_PMCV_3DPM& surface) override;
    // Needs the design input beside the ready-made request, unlike the form of MAKE_PMCV that
    // takes such a request.
    bool CALC_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& dgnInput, const DGN_MESH_PMCV_INP& input,
                   const DGN_MESH_PMCV_3DPM& surface, dgn::def::TPMCurveCritData& result,
                   bool expand) override;
    bool CALC_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& input, const dgn::def::CArrdMain& bars,
                   const DGN_MESH_PMCV_3DPM& surface, dgn::def::TPMCurveCritData& result,
                   bool expand) override;
    // Reads a surface that MAKE_PMCV has filled.
    bool ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                         std::vector<dgn::def::C2DPMCurveData>& curves) override;
    bool CONVERT_INP(const PMDgnPart& part, const dgn::def::CDgnInput& input, const dgn::def::CArrdMain& bars,
                     DGN_MESH_PMCV_INP& result) override;
    // The options decide only between requests that are equal in all else.
    int Compare(const DGN_MESH_PMCV_INP& a, const DGN_MESH_PMCV_INP& b) override;
};
