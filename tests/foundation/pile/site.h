// One site and one pile whose figures can be worked by hand.
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "keldra/keldra_fdndesign_bearing.h"

namespace site {

using Fdn = CKeldra_FDNDesign_Bearing;
using Ground = DGN_CALC_FDN_BEARING_GROUND;
using Pile = DGN_CALC_FDN_BEARING_PILE;
using Body = DGN_CALC_FDN_PILE_BODY;
using Model = DGN_CALC_FDN_PILEMODEL;

constexpr double kPi = 3.14159265358979323846;

// Apart from the modulus, each layer gets the same values whatever its soil, so the caller varies
// only soil, bottom, cohesion and friction angle. Moist and saturated weight are both 20, so a
// water table changes the stress only through buoyancy.
inline DGN_CALC_FDN_BEARING_GMAT MakeLayer(int soil, double bottom, double c, double phi)
{
    DGN_CALC_FDN_BEARING_GMAT layer;
    layer.nSoilType = soil;
    layer.dBotDepth = bottom;
    layer.dC = c;
    layer.dPhi = phi;
    layer.dGammaT = layer.dGammaSat = 20;
    // Relies on the soil constants being ordered with the rocks from SoftRock up. Rock gets a
    // tenth of the modulus that MakePile gives the pile.
    layer.dE = soil >= FdnSoil::SoftRock ? 2.5e6 : 20000;
    layer.bShaftFriction = true;
    layer.dPhiEff = 30;
    layer.dPI = 40;
    layer.dOCR = 4;
    layer.dAlpha = 0.7;
    layer.dAlphaArchi = 0.8;
    layer.dFArchi = 0.9;
    layer.dK = 0.8;
    layer.nDensity = FdnDensity::Dense;
    layer.dQu = 10000;
    layer.dJointSpace = 0.5;
    layer.dJointOpen = 0.005;
    layer.dRQD = 80;
    layer.dRMR = 90;
    layer.nRockType = 4;
    layer.dNegBeta = 0.25;
    layer.dCp[layer.CpDriven] = 0.03;
    layer.dCp[layer.CpOther] = 0.09;
    layer.nSapSoilType = PileSapSoil::LowerByN;
    return layer;
}

// Clay to 4 m, sand to 10 m, the given ground to 20 m; dry, so the effective stress is 20 z. At every metre
// N = 3 z, qc = 500 z, sleeve friction 5 z, p0h = 10 z and pl = 100 z.
inline Ground MakeGround(int tipSoil)
{
    Ground ground;
    ground.dGammaW = 10;
    ground.arrGmat = {MakeLayer(FdnSoil::Clay, 4, 70, 0), MakeLayer(FdnSoil::Sand, 10, 0, 32),
                      MakeLayer(tipSoil, 20, 100, 35)};
    ground.bSPT = ground.bCPT = ground.bPMT = true;
    // Whole metres are exact in a double, so the loop ends on 24 and adds 25 readings, past the
    // last layer at 20 m. As the values grow linearly, their mean over a layer is the value at its
    // middle, such as N = 21 from 4 to 10 m.
    for (double z = 0; z <= 24; ++z) {
        ground.arrSPT.Add({z, 3 * z, 0, 0});
        ground.arrCPT.Add({z, 0, 500 * z, 5 * z});
        ground.arrPMT.Add({z, 0, 10 * z, 100 * z});
    }
    return ground;
}

// The order matters: MakePile takes the kinds up to Precast as driven and the later ones as
// drilled.
enum Kind
{
    Steel,
    Precast,
    Percussion,
    Agitation,
    Concreted,
    InSitu
};
constexpr Kind kKinds[] = {Steel, Precast, Percussion, Agitation, Concreted, InSitu};

// 1 m wide, from the surface down to 15 m; Steel and Precast are driven.
inline Pile MakePile(Kind kind)
{
    Pile pile;
    // Percussion, Agitation and Concreted are precast piles as well and differ only in the
    // drilling method set below.
    pile.nPileType = kind == Steel    ? PileType::SteelPipe
                     : kind == InSitu ? PileType::CastInPlace
                                      : PileType::Precast;
    pile.nInstall = kind <= Precast ? PileInstall::Driven : PileInstall::Drilled;
    pile.nDrillMethod = kind == Percussion  ? PileDrillMethod::Percussion
                        : kind == Agitation ? PileDrillMethod::Agitation
                                            : PileDrillMethod::ConcretePlacing;
    pile.nShape = kind == Steel ? ShapeIndex::Pipe : ShapeIndex::Disc;
    pile.dDim[PileDim::Diameter] = 1;
    pile.dLength = 15;
    // No two areas are equal and the perimeter is 3, not pi, so a formula that takes the wrong one
    // gives another result. With dElastic, EA is 1e6 and EI is 1.25e6.
    pile.dArea = 0.04;
    pile.dAreaSoil = 0.8;
    pile.dAreaBase = 0.75;
    pile.dTipArea = 0.5;
    pile.dPerimeter = 3;
    pile.dIy = pile.dIz = 0.05;
    pile.dGammaP = 25;
    pile.dSteelStress = 140000;
    pile.dFck = 25000;
    pile.dElastic = 2.5e7;
    pile.dAllowForce = 1500;
    pile.dMy = 1000;
    return pile;
}

inline DGN_CALC_FDN_FBCK_OPT AllOptions()
{
    DGN_CALC_FDN_FBCK_OPT options;
    options.bGrpEffect = true;
    options.Std = {true, true, true, true, true, true, true};
    options.Rail = {true, true, true, true, true, true};
    options.Road = {true, true, true, true, true, true, true, true, true};
    return options;
}

// A pipe of 508 x 12 mm that loses 2 mm.
inline Body SteelBody()
{
    Body body;
    body.nPileType = PileType::SteelPipe;
    body.nShape = ShapeIndex::Pipe;
    body.dDim[PileDim::Diameter] = 0.508;
    body.dDim[PileDim::Wall] = 0.012;
    body.dCorrosion = 0.002;
    body.dLength = 20;
    // One segment is longer than the pile, so there is no joint until a test lengthens the pile.
    body.dSegLength = 25;
    body.dFy = 240000;
    body.dEs = 2e8;
    return body;
}

inline std::vector<int> Ids(const CArray<int>& ids)
{
    return {ids.begin(), ids.end()};
}

}  // namespace site
