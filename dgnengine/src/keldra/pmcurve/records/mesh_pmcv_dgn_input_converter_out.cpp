// The way back: design force, units and results in the records of the design library.

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"

using namespace dgn::def;

namespace {

// kN per force unit.
double GetForceFactor(int unit)
{
    // One kgf is 9.80665 N and so 0.00980665 kN. A unit that is not listed counts as kN.
    switch (unit) {
        case enForceKgf: return 0.00980665;
        case enForceTonf: return 9.80665;
        case enForceN: return 0.001;
        case enForceLbf: return 0.00444822;
        case enForceKip: return 4.44822;
        default: return 1.0;
    }
}

// Metres per length unit.
double GetLengthFactor(int unit)
{
    // A unit that is not listed counts as metres.
    switch (unit) {
        case enLengthMm: return 0.001;
        case enLengthCm: return 0.01;
        case enLengthIn: return 0.0254;
        case enLengthFt: return 0.3048;
        default: return 1.0;
    }
}

void ConvertOutNode(const DGN_MESH_PMCV_NODE& node, PMCurveNodeData& data)
{
    data.Init();
    // Only the bars of the Rebar group are handed over one by one, each as a set of keyed values.
    for (const DGN_MESH_PMCV_NODE_BAR1& bar : node.Bar[PMCvBar::Rebar].Bars)
        data.arBar.push_back({{PMBarKey::Depth, bar.Depth},
                              {PMBarKey::Strain, bar.Strain},
                              {PMBarKey::Stress, bar.Stress},
                              {PMBarKey::Area, bar.Area},
                              {PMBarKey::Force, bar.Force},
                              {PMBarKey::X, bar.X},
                              {PMBarKey::Y, bar.Y},
                              {PMBarKey::Mx, bar.Mx},
                              {PMBarKey::My, bar.My}});
    const DGN_MESH_PMCV_NODE_CON& con = node.Con;
    data.mapConc = {{PMConcKey::Area, con.Area},   {PMConcKey::X, con.X},       {PMConcKey::Y, con.Y},
                    {PMConcKey::Force, con.Pmm.P}, {PMConcKey::Mx, con.Pmm.Mx}, {PMConcKey::My, con.Pmm.My}};
}

// The line is taken by value on purpose: the helper nodes are removed from this copy, and the
// caller's result keeps them.
void ConvertOutLine(DGN_MESH_PMCV_LINE line, C2DPMCurveData& curve)
{
    RemovePMCvNodeAddedToCalcTensStrain(line);
    curve.Init();
    // The library's record holds the angle in radians, the line in degrees: 90 becomes about
    // 1.5708.
    curve.mapValue = {{PMCurveKey::Angle, DegreeToRadian(line.Angle)},
                      {PMCurveKey::BalanceDepth, line.Value[PMCvLineValue::BalanceDepth]},
                      {PMCurveKey::BalancePhi, line.Value[PMCvLineValue::BalancePhi]},
                      {PMCurveKey::BalanceP, line.Value[PMCvLineValue::BalanceP]},
                      {PMCurveKey::BalanceM, line.Value[PMCvLineValue::BalanceM]}};
    // The size is read after the removal, so points and remaining nodes match one to one.
    curve.arPoint.resize(line.Nodes.size());
    for (size_t i = 0; i < line.Nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE& node = line.Nodes[i];
        CPMCurveData& point = curve.arPoint[i];
        // Strengths are written without the factor Phi, which stands beside them for the reader of
        // the record to apply.
        point.mapValue = {{PMPointKey::NeutralAxisDepth, node.Xn}, {PMPointKey::Phi, node.Phi},
                          {PMPointKey::Pn, node.Total.P},          {PMPointKey::Mn, node.Total.M},
                          {PMPointKey::Mnx, node.Total.Mx},        {PMPointKey::Mny, node.Total.My}};
        point.nNodeType = int(node.Type);
        ConvertOutNode(node, point.NodeData);
    }
}

}  // namespace

bool CMeshPMCvDgnInputConverter::ConvertAxialForce(const CDgnInput& input, DGN_MESH_PMCV_FORC& force) const
{
    const auto* member = input.Get<CMembType>();
    if (!member) return false;
    double axial = 0.0;
    // Such members carry their force per unit of width, so it is multiplied by the section's
    // width: 200 per mm on a width of 1000 mm is 200000 in total. Other members give the whole
    // force directly.
    if (CDgnMembTypeUtil::Is2DForceMembType(*member)) {
        const auto* perWidth = input.Get<CForce2D>();
        if (!perWidth) return false;
        axial = perWidth->GetAxialForce_x();
        const double width = dgn::link::TempSectionInput::GetSectionDimension(input, TypicalDim::Width);
        // A force needs a positive width to become a total, and the negated test also turns away a
        // width that is not a number. A zero force passes without a usable width.
        if (axial != 0.0 && !(width > 0.0)) return false;
        axial *= width;
    } else {
        const auto* whole = input.Get<CForce1D>();
        if (!whole) return false;
        axial = whole->GetAxialForce();
    }
    // Only the axial force is read from the member; both moments come from the table, which must
    // therefore not be null here.
    force = {axial, m_table->dValue[PMDgnValue::Mux], m_table->dValue[PMDgnValue::Muy]};
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertOutUnit(const CDgnInput& input, DGN_MESH_PMCV_UNIT& unit) const
{
    const auto* code = input.Get<CDesignCode>();
    // Without a design code N and mm are assumed, which gives 0.001 for force.
    unit.Force = GetForceFactor(code ? code->nForceUnit : enForceN);
    // A moment is force times length, so both factors multiply: N and mm give 0.001 * 0.001 =
    // 0.000001 kNm per Nmm.
    unit.Moment = unit.Force * GetLengthFactor(code ? code->nLengthUnit : enLengthMm);
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                                                 std::vector<C2DPMCurveData>& curves) const
{
    // Curves already in the list may be reused, since ConvertOutLine resets each one before
    // filling it.
    curves.resize(surface.Lines.size());
    for (size_t i = 0; i < curves.size(); ++i) ConvertOutLine(surface.Lines[i], curves[i]);
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertOutCritData(const std::vector<DGN_MESH_PMCV_DSGN>& results,
                                                    const DGN_MESH_PMCV_FORC& force, double maxFactor,
                                                    TPMCurveCritData& data, bool withCurves) const
{
    // Only the first result is converted, and its projected line must have nodes because the
    // compression node is read from it. On failure data is left untouched.
    if (results.empty() || results.front().Line[PMCvCheckLine::Projected].Nodes.empty()) return false;
    const DGN_MESH_PMCV_DSGN& result = results.front();
    const DGN_MESH_PMCV_LINE& line = result.Line[PMCvCheckLine::Projected];
    // Nodes that complete the line to the axis may stand before it.
    const DGN_MESH_PMCV_NODE& compression = line.Nodes[size_t(line.GetNodeComp())];
    const DGN_MESH_PMCV_NODE& node = result.Node;
    // P0 is stored as the line gives it, and CappedP0 is the same value times maxFactor: 5000 with
    // a factor of 0.8 gives 4000. The bar force at P0 changes sign on the way. Pn and the Mn
    // values are stored without Phi, while Pu and Mu are the design force to compare them with.
    data.mapValue = {{PMCritKey::MomentAngle, result.Value[PMCvCheckValue::ForceAngle]},
                     {PMCritKey::P0, line.Value[PMCvLineValue::CappedP0]},
                     {PMCritKey::CappedP0, maxFactor * line.Value[PMCvLineValue::CappedP0]},
                     {PMCritKey::BarForceAtP0, -compression.Bar[PMCvBar::Rebar].GetPn()},
                     {PMCritKey::Pn, node.Total.P},
                     {PMCritKey::Mn, node.Total.M},
                     {PMCritKey::Mnx, node.Total.Mx},
                     {PMCritKey::Mny, node.Total.My},
                     {PMCritKey::TensionStrain, node.Aux},
                     {PMCritKey::Phi, node.Phi},
                     {PMCritKey::Pu, force.Pu},
                     {PMCritKey::Mu, force.GetMu()},
                     {PMCritKey::MaxAxialStrength, result.Value[PMCvCheckValue::MaxAxialStrength]},
                     {PMCritKey::NeutralAxisDepth, node.Xn},
                     {PMCritKey::PeakStressFactor, node.Con.Intensity},
                     {PMCritKey::Beta1, node.Con.Beta1},
                     {PMCritKey::UltimateStrain, node.Con.StrainCu}};
    // The node's bars and the whole curve are added only on request; otherwise NodeData and Curve
    // stay as the caller passed them.
    if (withCurves) {
        ConvertOutNode(node, data.NodeData);
        ConvertOutLine(line, data.Curve);
    }
    return true;
}
