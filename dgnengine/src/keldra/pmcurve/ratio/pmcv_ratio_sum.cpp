// Resultants of concrete and bars at the design strength.
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"

namespace {

// A resultant that grows force by force.
struct Resultant
{
    double Force = 0.0, Moment = 0.0;

    void Add(double force, double position)
    {
        Force += force;
        Moment += force * position;
    }
    double CalcForcCenter() const { return Divide(Moment, Force); }
};

struct Resultants
{
    Resultant Comp, Tens;

    void Add(const DGN_MESH_PMCV_NODE_BAR1& bar)
    {
        (bar.Strain > 0.0 ? Comp : Tens).Add(bar.Force, bar.Depth);
    }
    DGN_MESH_PMCV_FDST Get() const
    {
        return {Comp.Force, Tens.Force, Comp.CalcForcCenter(), Tens.CalcForcCenter()};
    }
};

}  // namespace

void CalcForcSum(DGN_MESH_PMCV_DSGN& result)
{
    const DGN_MESH_PMCV_NODE& node = result.Node;
    const DGN_MESH_PMCV_LINE& line = result.Line[PMCvCheckLine::Projected];
    DGN_MESH_PMCV_FDST(&group)[7] = result.Sum.Group;

    // Positions are heights in the section turned to the line's neutral axis.
    double x = node.Con.X, height = node.Con.Y;
    CDgnMathFunc::mathRotateZ(line.Angle, x, height, 0.0);
    group[PMCvForceGroup::Concrete] = {node.Con.Pmm.P, 0.0, height, 0.0};

    Resultants bars[4];  // the first two kinds; the third above the neutral axis, and on or below it
    for (const uint32_t kind : {PMCvBar::Rebar, PMCvBar::SteelFibre})
        for (const DGN_MESH_PMCV_NODE_BAR1& bar : node.Bar[kind].Bars) bars[kind].Add(bar);
    const double neutralAxis = line.Value[PMCvLineValue::Top] - node.Xn;
    for (const DGN_MESH_PMCV_NODE_BAR1& bar : node.Bar[PMCvBar::Tendon].Bars)
        bars[IsGreaterTol(bar.Depth, neutralAxis, DGN_TOLERANCE) ? 2 : 3].Add(bar);
    group[PMCvForceGroup::Rebars] = bars[0].Get();
    group[PMCvForceGroup::SteelFibres] = bars[1].Get();
    group[PMCvForceGroup::TendonsAboveAxis] = bars[2].Get();
    group[PMCvForceGroup::TendonsBelowAxis] = bars[3].Get();

    Resultants total;
    for (int i : {PMCvForceGroup::Concrete, PMCvForceGroup::Rebars, PMCvForceGroup::SteelFibres,
                  PMCvForceGroup::TendonsAboveAxis, PMCvForceGroup::TendonsBelowAxis}) {
        total.Comp.Add(group[i].CompForce, group[i].CompCentre);
        total.Tens.Add(group[i].TensForce, group[i].TensCentre);
    }
    group[PMCvForceGroup::Total] = total.Get();
}
