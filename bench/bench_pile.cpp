// The whole design of one pile with every standard and check on, by the number of ground layers. Each test
// has a reading for each layer.
#include <benchmark/benchmark.h>

#include "keldra/keldra_fdndesign_bearing.h"

namespace {

// 40 m of clay and sand in turn; the pile ends in the last layer, of sand.
DGN_CALC_FDN_PILEMODEL MakeModel(int layers, int pileType)
{
    DGN_CALC_FDN_PILEMODEL model;
    model.FbckOpt.Std = {true, true, true, true, true, true, true};
    model.FbckOpt.Rail = {true, true, true, true, true, true};
    model.FbckOpt.Road = {true, true, true, true, true, true, true, true, true};
    auto& ground = model.Ground;
    ground.bSPT = ground.bCPT = ground.bPMT = ground.bWaterLevel = true;
    ground.dGammaW = 10;
    ground.dWaterDepth = 3;
    for (int i = 1; i <= layers; ++i) {
        DGN_CALC_FDN_BEARING_GMAT layer;
        // Ten layers have their bottoms at 4, 8 and so on to 40.
        const double z = layer.dBotDepth = 40.0 * i / layers;
        // Odd layers are clay, so the number of layers has to be even for the pile to end in sand.
        layer.nSoilType = i % 2 ? FdnSoil::Clay : FdnSoil::Sand;
        layer.bShaftFriction = true;
        layer.dGammaT = layer.dGammaSat = 19;
        layer.dPhi = layer.dPhiEff = layer.dPI = 32;
        layer.dC = 60;
        layer.dE = 20000;
        layer.dK = layer.dAlpha = layer.dAlphaArchi = layer.dFArchi = 0.8;
        layer.dNegBeta = 0.25;
        layer.dCp[layer.CpDriven] = layer.dCp[layer.CpOther] = 0.05;
        ground.arrGmat.Add(layer);
        // Each reading lies 0.1 above the bottom of its layer, which keeps it inside even the
        // layers of 0.4 that 100 layers give.
        ground.arrSPT.Add({z - 0.1, 5 + z, 0, 0});
        ground.arrCPT.Add({z - 0.1, 0, 300 * z, 2 * z});
        ground.arrPMT.Add({z - 0.1, 0, 10 * z, 50 * z});
    }

    DGN_CALC_FDN_BEARING_PILE pile;
    pile.nPileType = pileType;
    pile.nInstall = PileInstall::Driven;
    pile.nShape = ShapeIndex::Disc;
    pile.dDim[PileDim::Diameter] = 1;
    // The tip is 0.1 above the bottom of the last layer, at the depth of the last readings.
    pile.dLength = 39.9;
    // The section values are those of a disc of diameter 1: area pi / 4, perimeter pi, second
    // moment pi / 64.
    pile.dArea = pile.dAreaSoil = pile.dAreaBase = pile.dTipArea = 0.785;
    pile.dPerimeter = 3.14;
    pile.dIy = 0.049;
    pile.dElastic = 2.5e7;
    pile.dMy = 1500;
    // One pile and one axial load. The body list stays empty, so the curve timed by CastBody is
    // not asked for here.
    model.arrPile = {pile};
    model.arrAxialLoad = {2000};
    return model;
}

// The calculator and both result arrays are made anew in every iteration, so their construction is
// timed but the making of the model is not.
void Design(benchmark::State& state, const DGN_CALC_FDN_PILEMODEL& model)
{
    for (auto _ : state) {
        const CKeldra_FDNDesign_Bearing calculator;
        CArray<DGN_CALC_FDN_PILE_RES> piles;
        CArray<DGN_CALC_FDN_PILE_BODY_RES> bodies;
        if (!calculator.Calc_PileDesign(model, piles, bodies)) state.SkipWithError("not calculated");
    }
}

void DrivenPile(benchmark::State& state)
{
    Design(state, MakeModel(int(state.range(0)), PileType::Precast));
}

// Ground, dimensions and load equal those of DrivenPile; only the pile type differs, and so does
// the work that depends on it.
void CastPile(benchmark::State& state)
{
    Design(state, MakeModel(int(state.range(0)), PileType::CastInPlace));
}

// The P-M curve of a reinforced body, alone.
void CastBody(benchmark::State& state)
{
    // The values are in kN and m: 28e3 is 28 N/mm2, and 500e-6 is a bar of 500 mm2.
    DGN_CALC_FDN_PILE_BODY body;
    body.nPileType = PileType::CastInPlace;
    body.nShape = ShapeIndex::Disc;
    body.dDim[PileDim::Diameter] = 1;
    body.dArea = 0.785;
    body.dFck = 28e3;
    body.dEc = 25e6;
    body.dFy = 400e3;
    body.dEs = 200e6;
    // Only the first entry of each bar array is set. Its 20 bars make 0.01 of steel in 0.785,
    // about 1.3 percent.
    body.dBarLen1[0] = 0.1;
    body.dBarLen2[0] = 0.025;
    body.dBarArea[0] = 500e-6;
    body.nBarNum[0] = 20;
    // With neither ground nor piles in the model, the body is all there is to calculate.
    DGN_CALC_FDN_PILEMODEL model;
    model.nDgnCode = 189;  // ACI 318M-19
    model.arrPileBody = {body};
    model.arrBodyValue = {0};
    Design(state, model);
}

}  // namespace

BENCHMARK(DrivenPile)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);
BENCHMARK(CastPile)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);
BENCHMARK(CastBody)->Unit(benchmark::kMicrosecond);
