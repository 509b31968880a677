// Designs a footing of 2.5 x 3 m, 1.5 m deep in sand: bearing and settlement by the structural foundation
// standard, sliding by the road standard. Units are kN and m.
#include <cmath>
#include <cstdio>

#include "keldra/keldra_fdndesign_bearing.h"

int main()
{
    // 1. The ground: layers from the top down, the water table and the blow counts.
    DGN_CALC_FDN_FOOTMODEL model;
    DGN_CALC_FDN_BEARING_GROUND& ground = model.Ground;
    ground.arrGmat = {{.strName = "fill",
                       .nSoilType = FdnSoil::SandC,
                       .dBotDepth = 1.2,
                       .dGammaT = 17.0,
                       .dGammaSat = 18.0},
                      {.strName = "sand",
                       .nSoilType = FdnSoil::Sand,
                       .dBotDepth = 12.0,
                       .dGammaT = 18.5,
                       .dGammaSat = 20.0,
                       .dPhi = 35.0,
                       .dE = 35000.0,
                       .dPoisson = 0.3}};
    ground.dGammaW = CKeldra_FDNDesign_Bearing::Get_WaterDensity();
    ground.bWaterLevel = true;
    ground.dWaterDepth = 3.0;
    ground.bSPT = true;
    ground.arrSPT = {
        {.dDepth = 1.5, .dNValue = 18}, {.dDepth = 3.0, .dNValue = 22}, {.dDepth = 4.5, .dNValue = 29}};

    // 2. The footing and the load at its base. dHx and dMy act along x, the second side.
    const double width = 2.5, length = 3.0;
    model.Footing = {
        .strShape = "SB", .strHostText = "F1", .dDim = {width, length}, .dDf = 1.5, .bShearKey = false};
    model.Load = {.dP = 800.0, .dHx = 60.0, .dMy = 150.0};

    // 3. The checks.
    model.FbckOpt.Std.bUse = true;
    model.FbckOpt.Std.bGroup1 = true;  // static formulas
    model.FbckOpt.Std.bGroup2 = true;  // field tests
    model.FbckOpt.Std.bGroup4 = true;  // settlement
    model.FbckOpt.Road.bShear = true;

    // 4. Calculate, and make sure that each check has.
    CKeldra_FDNDesign_Bearing design;
    DGN_CALC_FDN_FOOT_RES result;
    design.Calc_FootingDesign(model, result);
    const DGN_CALC_FDN_FOOT_STD_RES& res = result.Std;
    const DGN_CALC_FDN_FOOT_SHEAR_RES& sliding = result.Road.Shear;
    const bool stands =
        res.Reaction.bCalc && res.Reaction.nCase >= DGN_CALC_FDN_FOOT_REACTION_RES::Concentric;
    if (!stands || !res.bCalc || !res.Settle.bCalc || !sliding.bCalc) {
        std::printf("The footing overturns or lacks data.\n");
        return 1;
    }

    // 5. Compare. Bearing values are ultimate: the safety factor is the host's.
    const double safety = 3.0, allowableSettlement = 0.025;
    for (const DGN_CALC_FDN_FOOT_BEARING_RES& group : res.Bearing)
        for (const DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& method : group.arrUnit)
            std::printf("method %d: qu = %6.0f kN/m2\n", method.nFuncID, method.dQu);
    std::printf("pressure   %6.1f of %6.1f kN/m2 (method %d)\n", res.Reaction.dQmax, res.dQu / safety,
                res.nFuncID);
    std::printf("settlement %6.1f of %6.1f mm (method %d)\n", 1000 * res.Settle.dSettle,
                1000 * allowableSettlement, res.Settle.nFuncID);
    std::printf("sliding    %6.1f of %6.1f kN\n", sliding.dH, sliding.dHa);
    const bool passes = res.Reaction.dQmax <= res.dQu / safety && res.Settle.dSettle <= allowableSettlement &&
                        std::fabs(sliding.dH) <= sliding.dHa;
    return passes ? 0 : 1;
}
