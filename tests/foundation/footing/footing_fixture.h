// One small footing for all tests, with every kind of test reading.
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "keldra/keldra_fdndesign_bearing.h"

using Design = CKeldra_FDNDesign_Bearing;
using Model = DGN_CALC_FDN_FOOTMODEL;
using Bearing = DGN_CALC_FDN_FOOT_BEARING_UNIT_RES;
using Settlement = DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES;

// A rectangle at the depth 1 under 600 kN on one dry layer 20 m deep; all checks are on.
inline Model MakeModel(int soil = FdnSoil::SandC, double side0 = 2, double side1 = 2)
{
    Model m;
    m.Footing.strShape = "SB";
    m.Footing.dDim[0] = side0;
    m.Footing.dDim[1] = side1;
    m.Footing.dDf = 1;
    m.Footing.bShearKey = false;
    m.Load.dP = 600;

    DGN_CALC_FDN_BEARING_GROUND& g = m.Ground;
    g.dGammaW = 10;
    g.arrGmat = {{.strName = "one",
                  .nSoilType = soil,
                  .dBotDepth = 20,
                  .dGammaT = 18,
                  .dGammaSat = 20,
                  .dPhi = 30,
                  .dC = 10,
                  .dE = 20000,
                  .dPoisson = 0.3,
                  .dPI = 30,
                  .nDensity = FdnDensity::Medium,
                  .dQu = 20000,
                  .dJointSpace = 2,
                  .dJointOpen = 0.02,
                  .dRQD = 80,
                  .dRMR = 90,
                  .nRockType = 1,
                  .nPmtCategory = 2}};
    g.bSPT = g.bPMT = g.bCPT = g.bVST = g.bPBT = true;
    // The N value expected for a zone is the mean of the counts inside it with the fraction
    // dropped: 10 and 13 between 1 and 3 m give 11, while 10, 13 and 20 down to 5 m give 14.
    g.arrSPT = {{1, 10}, {2, 13}, {4, 20}, {9, 50}};
    // These readings and the cone and vane readings below lie on straight lines, so the mean over
    // a zone is the value at its middle: a cone resistance of 3000 + 1000 z gives 5000 from 1 to 3
    // m.
    g.arrPMT = {{0, 0, 0, 400}, {10, 0, 100, 1400}};
    g.arrCPT = {{0, 0, 3000}, {10, 0, 13000}};
    g.arrVST = {{0, 0, 20}, {10, 0, 120}};
    // On a round plate this is a pressure of 10 / (pi / 4 * 0.3^2) = 141.47, the figure behind the
    // expected plate results.
    g.pbt = {.dLoad = 10, .dSettle = 0.01, .dWidth = 0.3};

    m.FbckOpt.dAllowSettle = 0.05;
    m.FbckOpt.Std = {true, true, true, true, true};
    m.FbckOpt.Rail = m.FbckOpt.Road = {true, true, true, true, true, FootModulus::LaboratoryTest, true};
    return m;
}

// The ground from a depth down becomes a layer of its own, like the one above.
inline DGN_CALC_FDN_BEARING_GMAT& SplitAt(Model& m, double depth)
{
    // Only the last layer is divided, so the depth must lie inside it, and a second call must go
    // deeper than the first.
    auto& layers = m.Ground.arrGmat;
    const int64_t last = layers.GetUpperBound();
    // The copy goes in front and takes the new bottom, while the old layer moves to last + 1 and
    // keeps its own. Changes through the returned reference therefore reach only the ground below
    // the depth.
    layers.InsertAt(last, layers[last]);
    layers[last].dBotDepth = depth;
    return layers[last + 1];
}

// Uses EXPECT because ASSERT cannot stand in a function that returns a value. A refused method
// still hands back its unit, with bCalc 0 and no id, for the caller to test.
inline Bearing Bear(int id, const Model& m, int standard = FdnStandard::Structural)
{
    Bearing unit;
    const int result =
        Design::Calc_FootingBearing(id, m.FbckOpt, m.Ground, m.Footing, m.Load, unit, standard);
    EXPECT_EQ(result, unit.bCalc);
    EXPECT_EQ(unit.nFuncID, result ? id : 0);
    return unit;
}

// Holds settlement to the same contract as Bear: the return value agrees with bCalc, and the id is
// set only on success.
inline Settlement Settle(int id, const Model& m, int standard = FdnStandard::Structural)
{
    Settlement unit;
    const int result =
        Design::Calc_FootingSettlement(id, m.FbckOpt, m.Ground, m.Footing, m.Load, unit, standard);
    EXPECT_EQ(result, unit.bCalc);
    EXPECT_EQ(unit.nFuncID, result ? id : 0);
    return unit;
}

// The footing on four columns of 0.8 m, whose tops lie 0.5 m below the base under a slab of their material.
inline Model MakeImprovedModel()
{
    Model m = MakeModel(FdnSoil::SandC, 3, 3);
    m.FbckOpt.nFdnType = FootType::OnImprovedGround;
    DGN_CALC_FDN_FOOTING_PF& pf = m.PF;
    // The bottoms repeat the lengths set below: base 1 + 0.5 = 1.5, + 2 = 3.5, + 1 = 4.5, + 5 =
    // 9.5. Change both together.
    const std::pair<double, int> zones[] = {{1, FdnPFPart::Untreated}, {1.5, FdnPFPart::ColumnMaterial},
                                            {3.5, FdnPFPart::Head},    {4.5, FdnPFPart::Cone},
                                            {9.5, FdnPFPart::Tail},    {20, FdnPFPart::Untreated}};
    for (const auto& [bottom, part] : zones) {
        // A copy, so that the part is marked only in the list for the columns and m.Ground keeps
        // its single layer.
        auto layer = m.Ground.arrGmat[0];
        layer.dBotDepth = bottom;
        layer.nPFPart = part;
        pf.arrGmat.Add(layer);
        pf.arrSPT.Add({bottom, 10});
    }
    pf.Opt = {.dTailRatio = 0.5,
              .dSubgradeK = 20000,
              .dStressRatio = 5,
              .dShearFactor = 10,
              .dBendFactor = 4,
              .dSafetyBearing = 3};
    pf.dDiaHead = 0.8;
    pf.dDiaTail = 0.4;
    pf.dLenHead = 2;
    pf.dLenCone = 1;
    pf.dLenTail = 5;
    pf.dStrength = 2000;
    pf.dColC = 200;
    pf.dColPhi = 35;
    pf.dColGamma = 20;
    pf.dColE = 1e6;
    pf.nColumn = 4;
    pf.dSpacing = 1.5;
    pf.dTopDepth = 0.5;
    return m;
}
