// A whole footing design with every standard and every test, the construction of the calculator included.
#include <benchmark/benchmark.h>

#include "keldra/keldra_fdndesign_bearing.h"

namespace {

// Sand 20 m deep, with one reading of each test per layer.
DGN_CALC_FDN_FOOTMODEL MakeModel(int layers, bool lifting)
{
    DGN_CALC_FDN_FOOTMODEL model;
    DGN_CALC_FDN_BEARING_GROUND& g = model.Ground;
    for (int i = 1; i <= layers; ++i) {
        const double z = 20.0 * i / layers;
        g.arrGmat.Add({.strName = "sand",
                       .nSoilType = FdnSoil::Sand,
                       .dBotDepth = z,
                       .dGammaT = 18,
                       .dGammaSat = 20,
                       .dPhi = 30 + 0.3 * z,
                       .dE = 20000 + 1000 * z,
                       .dPoisson = 0.3,
                       .nPmtCategory = 2});
        g.arrSPT.Add({z, 10 + z});
        g.arrPMT.Add({z, 0, 10 * z, 500 + 50 * z});
        g.arrCPT.Add({z, 0, 4000 + 300 * z});
    }
    g.dGammaW = 10;
    g.dWaterDepth = 3;
    g.bWaterLevel = g.bSPT = g.bPMT = g.bCPT = g.bPBT = true;
    g.pbt = {5, 0.004, 0.3};
    model.Footing = {.strShape = "SB", .strHostText = "", .dDim = {3, 4}, .dDf = 1.5, .bShearKey = false};
    model.Load = {.dP = 1500, .dHx = 100, .dMx = lifting ? 700.0 : 100.0, .dMy = lifting ? 700.0 : 200.0};
    model.FbckOpt.dAllowSettle = 0.025;
    model.FbckOpt.Std = {true, true, true, true, true};
    model.FbckOpt.Rail = model.FbckOpt.Road = {true, true, true, true, true, FootModulus::Spt, true};
    return model;
}

// Arguments: layers; whether a corner lifts off, so that the neutral axis is searched for.
void Design(benchmark::State& state)
{
    const DGN_CALC_FDN_FOOTMODEL model = MakeModel(int(state.range(0)), state.range(1));
    for (auto _ : state) {
        CKeldra_FDNDesign_Bearing design;
        DGN_CALC_FDN_FOOT_RES result;
        if (!design.Calc_FootingDesign(model, result)) state.SkipWithError("not calculated");
        benchmark::DoNotOptimize(result);
    }
}
BENCHMARK(Design)->ArgsProduct({{10, 100}, {0, 1}})->Unit(benchmark::kMicrosecond);

void Construct(benchmark::State& state)
{
    for (auto _ : state) {
        CKeldra_FDNDesign_Bearing design;
        benchmark::DoNotOptimize(design);
    }
}
BENCHMARK(Construct);

}  // namespace
