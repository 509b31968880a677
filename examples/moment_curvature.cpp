// The moment-curvature curve of a column, 400 x 600 mm with eight bars, under three axial loads: its key
// states and its ductility. N and mm. Each curve also appends a table to the file "Result" in the working
// folder.
//
// A pier with a confined core needs more: see the top of keldra_mphi_design.h (a ductility of 5.6 for 18.1).
#include <cstdio>

#include "keldra/design_code.h"
#include "keldra/keldra_mphi_design.h"
#include "platform/sorvath_section.h"

int main()
{
    // 1. The shape and its properties; moments are taken about the centroid.
    DGN_CALC_MPHI_SECT sect;
    sect.MemberType = MPhiMember::Column;
    sect.Shape.strShapeName = L"SB";
    sect.Shape.dDim[ShapeDim::Height] = 600.0;
    sect.Shape.dDim[ShapeDim::Width] = 400.0;
    DGN_SECT_STIFFNESS& properties = sect.Stiff[sect.ConcreteStiff];
    if (!CSorvath_Tool().Calc_SectRegular(sect.Shape.strShapeName, sect.Shape.dDim, properties, L""))
        return 1;
    sect.Shape.dCentX = properties.dCentY;
    sect.Shape.dCentY = properties.dCentZ;

    // 2. The bars, from the lower left corner.
    for (const double x : {50.0, 200.0, 350.0})
        for (const double y : {50.0, 300.0, 550.0})
            if (x != 200.0 || y != 300.0)
                sect.RebarColumn.arBar.Add({.dX = x, .dY = y, .dDia = 25.0, .dArea = 491.0});

    // 3. The laws: parabola and rectangle for the concrete, hardening steel.
    sect.Matl.MatlKind = sect.Matl.ConcreteSection;
    DGN_CALC_FIMP_D& concrete = sect.Matl.Law[sect.Matl.ConcreteLaw];
    concrete.Type = FimpType::Concrete;
    concrete.Model = FimpConcrete::Ec2ParRec;
    concrete.Prop.Ec2ParRec = {.fck = 30.0, .ec2 = 0.002, .ecu2 = 0.0035};
    DGN_CALC_FIMP_D& bars = sect.Matl.Law[sect.Matl.RebarLaw];
    bars.Type = FimpType::Steel;
    bars.Model = FimpSteel::Biline;
    bars.Prop.Biline = {.fy = 400.0, .E = 200000.0, .b = 0.01, .eu = 0.1};
    sect.DoIdealize = true;

    // 4. One curve per load. This design code leaves the strength of the bars as it is.
    CKeldra_MPhiDesign calculator(DesignCode::AciMetric);
    std::puts("  P kN   first yield      ideal yield      ultimate         ductility");
    std::puts("         1/m      kNm     1/m      kNm     1/m      kNm");
    for (const double compression : {0.0, 1000e3, 2500e3}) {
        sect.Load1[sect.Axial] = -compression;  // loads are positive in tension
        DGN_CALC_MPHI_RESULT result;
        const double angle = 0.0;
        const int steps = 50;
        const int status = calculator.Calc_MPhiCurve(sect, angle, steps, result);
        if (status != MPhiStatus::Ok || !result.YieldIdealOk) {
            std::fprintf(stderr, "no idealised curve, status %d\n", status);
            return 1;
        }

        // 5. The key states.
        const DGN_CALC_MPHI_UNIT_RESULT& ideal = result.IdealYieldState[MPhiDirection::Given];
        const DGN_CALC_MPHI_UNIT_RESULT& ultimate = result.UltimateState[MPhiDirection::Given];
        std::printf("%6.0f", compression / 1e3);
        for (const auto& state : {result.FirstYieldState[MPhiDirection::Given], ideal, ultimate})
            std::printf("   %.5f  %5.1f", state.Phi * 1e3, state.M / 1e6);
        std::printf("   %.2f\n", ultimate.Phi / ideal.Phi);
    }
    return 0;
}
