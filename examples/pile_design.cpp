// Designs a group of six driven steel pipes, 508 x 12 mm and 20 m long, through soft clay into dense sand, by
// the 2009 structural foundation standard. Units are kN and m.
#include <cstdio>
#include <numbers>

#include "keldra/keldra_fdndesign_bearing.h"

int main()
{
    DGN_CALC_FDN_PILEMODEL model;

    // 1. The ground, with water 2 m below the surface and blow counts.
    DGN_CALC_FDN_BEARING_GMAT clay, sand;
    clay.nSoilType = FdnSoil::Clay;
    clay.dBotDepth = 8.0;
    clay.dGammaT = clay.dGammaSat = 17.0;
    clay.dC = 40.0;
    clay.dPhiEff = 25.0;
    clay.dNegBeta = 0.2;
    sand.nSoilType = FdnSoil::Sand;
    sand.dBotDepth = 30.0;
    sand.dGammaT = sand.dGammaSat = 20.0;
    sand.dPhi = 36.0;
    sand.dK = 1.0;
    sand.dNegBeta = 0.35;
    sand.dCp[sand.CpDriven] = 0.03;
    clay.bShaftFriction = sand.bShaftFriction = true;
    model.Ground.arrGmat = {clay, sand};
    model.Ground.dGammaW = CKeldra_FDNDesign_Bearing::Get_WaterDensity();
    model.Ground.bWaterLevel = model.Ground.bSPT = true;
    model.Ground.dWaterDepth = 2.0;
    for (double z = 1.5; z < 30.0; z += 1.5)
        model.Ground.arrSPT.Add({.dDepth = z, .dNValue = z < 8.0 ? 5.0 : 40.0});

    // 2. The pipe as a member: its section after corrosion, and what it may carry. A concrete body needs its
    // dArea, dIy and dIz too.
    DGN_CALC_FDN_PILE_BODY body;
    body.nPileType = PileType::SteelPipe;
    body.nShape = ShapeIndex::Pipe;
    const double D = body.dDim[PileDim::Diameter] = 0.508;
    body.dDim[PileDim::Wall] = 0.012;
    body.dCorrosion = 0.002;
    body.dLength = 20.0;
    body.dSegLength = 12.0;
    body.nJointType = PileJointType::FivePercent;
    body.dFy = 240e3;
    const CKeldra_FDNDesign_Bearing calculator;
    DGN_CALC_FDN_PILE_BODY_RES member;
    if (!calculator.Calc_PileBody(model.nDgnCode, body, member, true)) return 1;

    // 3. The piles in the ground, and their loads.
    DGN_CALC_FDN_BEARING_PILE pile;
    pile.nPileType = PileType::SteelPipe;
    pile.nInstall = PileInstall::Driven;
    pile.nTipType = PileTip::Closed;
    pile.nShape = ShapeIndex::Pipe;
    pile.dDim[PileDim::Diameter] = D;
    pile.dLength = body.dLength;
    pile.dTipArea = pile.dAreaBase = std::numbers::pi * D * D / 4;
    pile.dPerimeter = std::numbers::pi * D;
    pile.dArea = member.dArea;
    pile.dIy = member.dIy;
    pile.dMy = member.dAllowMoment;
    pile.dSteelStress = member.dAllowStress;
    pile.dElastic = 205e6;
    const double load = 700.0;
    for (double x : {0.0, 2.0, 4.0})
        for (double y : {0.0, 2.0}) {
            model.arrPile.Add(pile);
            model.arrAxialLoad.Add(load);
            model.arrPileGrid.Add({.dX = x, .dY = y, .dDia = D});
        }

    // 4. The checks: static formulas and field tests, drag, settlement, lateral load, group.
    model.FbckOpt.Std = {
        .bUse = true, .bGroup1 = true, .bGroup2 = true, .bNegSide = true, .bSettle = true, .bHori = true};
    model.FbckOpt.bGrpEffect = true;
    CArray<DGN_CALC_FDN_PILE_RES> piles;
    CArray<DGN_CALC_FDN_PILE_BODY_RES> bodies;
    if (!calculator.Calc_PileDesign(model, piles, bodies)) return 1;

    // 5. The results. Bearing values are ultimate: the safety factor and the group's efficiency are ours to
    // apply. Settlement and lateral load are those of a single pile: this group settles some twice as much.
    const DGN_CALC_FDN_PILE_STD_RES& res = piles[0].Std;
    const DGN_CALC_FDN_GRPPILE_EFFECT_RES& group = piles[0].GrpEffect;
    if (!res.bCalc || !res.NegSide.bCalc || !res.Settle.bCalc || !res.HoriCapa.bCalc || !group.bCalc)
        return 1;
    for (const DGN_CALC_FDN_PILE_BEARING_RES& methods : res.Bearing) {
        for (const auto& m : methods.arrEnd) std::printf("method %d: tip   %6.0f kN\n", m.nFuncID, m.dQp);
        for (const auto& m : methods.arrSide) std::printf("method %d: shaft %6.0f kN\n", m.nFuncID, m.dTotal);
        for (const auto& m : methods.arrTotal)
            std::printf("method %d: both  %6.0f kN\n", m.nID, m.dQ + m.dFs * m.dAs);
    }
    const double allowable = res.dTotal / model.FbckOpt.dSafety * group.dEfficiency;
    // The group's efficiency lessens what carries, not the drag.
    const DGN_CALC_FDN_NEGSIDE_RES& drag = res.NegSide;
    const double underDrag = group.dEfficiency * (drag.dEnd + drag.dPosFric) / drag.dSafety - drag.dNegFric;
    const double ofPipe = member.dAllowForce - drag.dNegFric;  // which bears the drag too
    std::printf("\nUltimate bearing %.0f kN, group efficiency %.3f\n", res.dTotal, group.dEfficiency);
    std::printf(
        "Load %.0f kN; allowable %.0f kN in the group, %.0f kN with a drag of %.0f kN, %.0f kN for the "
        "pipe\n",
        load, allowable, underDrag, drag.dNegFric, ofPipe);
    std::printf("A single pile settles %.1f mm; its allowable lateral load is %.0f kN with a fixed head\n",
                res.Settle.dSettle * 1e3, res.HoriCapa.dHuFixed / res.HoriCapa.dSafety);
    return load <= allowable && load <= underDrag && load <= ofPipe ? 0 : 1;
}
