// The operations of CKeldraRC on the records of the meshed P-M engine.
#include <cmath>

#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/mesh_pmcv_records.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"

namespace {

// Hands the results of the meshed engine over to the curve record of CKeldraRC and prepares units
// and forces for it. ConvertPMCurve copies the load, the strength and the balance point, and
// passes four lists of nodes through FillNodes, which empties each map and numbers the nodes from
// 0 in list order. The other two methods depend only on the design code: one gives the unit
// factors, the other clears negligible moments.
void FillNodes(DGNRCS_PMCURVE::NodeMap& map, const std::vector<DGN_MESH_PMCV_NODE>& nodes)
{
    map.RemoveAll();
    for (size_t i = 0; i < nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE& node = nodes[i];
        map[int(i)] = {int(node.Type), node.Phi,      node.Xn,      node.Total.P,
                       node.Total.M,   node.Total.Mx, node.Total.My};
    }
}

}  // namespace

bool CKeldraRC::ConvertPMCurve(DGNRCS_PMCURVE& curve, const DGN_MESH_PMCV_FORC& forc,
                               const DGN_MESH_PMCV_DSGN& dsgn) const
{
    const DGN_MESH_PMCV_LINE& line = dsgn.Line[PMCvCheckLine::Projected];
    // Without nodes there is no balance point to read. The caller's curve is left untouched then,
    // as it is reset only further down.
    if (line.Nodes.empty()) return false;
    const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
    const DGN_MESH_PMCV_NODE& node = dsgn.Node;

    curve = {};
    curve.nType = 1;
    curve.dPu = forc.Pu;
    curve.dMu = std::hypot(forc.Mux, forc.Muy);
    curve.dMux = forc.Mux;
    curve.dMuy = forc.Muy;
    // The strengths are stored with Phi applied, whereas the balance values below and the nodes in
    // the maps keep their totals without it.
    curve.dPhiPn = node.Phi * node.Total.P;
    curve.dPhiMn = node.Phi * node.Total.M;
    curve.dPhiMnx = node.Phi * node.Total.Mx;
    curve.dPhiMny = node.Phi * node.Total.My;
    curve.dPhiPnMax = dsgn.Value[PMCvCheckValue::MaxAxialStrength];
    curve.dPhiPnNode = dsgn.Value[PMCvCheckValue::UncappedAxialStrength];
    curve.dPb = balance.Total.P;
    curve.dMb = balance.Total.M;
    curve.dEb = SafeDivideTol(curve.dMb, curve.dPb, DGN_TOLERANCE);
    curve.dAngle = line.Angle * CDgnMathFunc::Get_trrad();
    curve.dLineValue = line.Value[PMCvLineValue::Height];
    curve.dValue20 = curve.dValue21 = curve.dValue22 = 1.0;
    FillNodes(curve.mapLineNode, line.Nodes);
    FillNodes(curve.mapMMNode1, dsgn.Curve[PMCvMMCurve::AtStrength].Nodes);
    FillNodes(curve.mapMMNode2, dsgn.Curve[PMCvMMCurve::AtLoad].Nodes);
    FillNodes(curve.mapMMNode3, dsgn.Curve[PMCvMMCurve::AtZero].Nodes);
    return true;
}

// Factors from the code's units to kN and m.
void CKeldraRC::GetPMCvUnitFact(int code, DGN_MESH_PMCV_UNIT& unit) const
{
    unit.Force = CSorvathUnit::Change_Ffor(3, CDgnCodeTool::GetCodeUnitForce(code));
    // A moment is a force times a length, so its factor is the product of both.
    unit.Moment = unit.Force * CSorvathUnit::Change_Flen(2, CDgnCodeTool::GetCodeUnitLength(code));
}

void CKeldraRC::ModifyPMCvForc(DGN_MESH_PMCV_FORC& forc, int code) const
{
    const double zero = GetPMCvZeroM(code);
    if (IsZeroTol(zero, DGN_TOLERANCE)) return;
    // Each moment is judged by itself and without its sign. With a limit of 0.5, -0.4 becomes 0
    // and 0.5 stays.
    if (std::fabs(forc.Mux) < zero) forc.Mux = 0;
    if (std::fabs(forc.Muy) < zero) forc.Muy = 0;
}
