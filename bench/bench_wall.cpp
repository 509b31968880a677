// Design of a wall's vertical steel: the time grows no faster than the table of forces.
#include <benchmark/benchmark.h>

#include <cmath>

#include "keldra/keldra_rc_wall_usd.h"

namespace {

void WallDesign(benchmark::State& state)
{
    CKeldra_RC_Wall_USD wall(121);
    wall.m_dSectDim[0] = 4000, wall.m_dSectDim[1] = 200, wall.m_dSectCenY = 2000;
    wall.m_dFc = 27, wall.m_dFy = 400, wall.m_dEs = 200000;
    wall.Get_DgnConPhiDef(121, wall.m_dUserFactor[0], 0);
    wall.m_Rebar.dgnCoverFar = wall.m_Rebar.dgnCoverStart = 200;

    // Loads round an ellipse of the P-M plane, more of them towards one end.
    _UMD_RC_WALL_FORCE forces;
    for (int i = 0; i < state.range(0); ++i) {
        const double angle = 6.283185307179586 * i / double(state.range(0));
        forces.Add(i + 1, 2500e3 + 3000e3 * std::cos(angle), 1000e6 + 5000e6 * std::sin(angle), 0);
    }

    int status, idT, idF;
    bool foundT, foundF;
    double As = 0, AsReq, ratioT, ratioF;
    CKeldra_RC_Wall_USD::Groups designed, final;
    CArray<_UMD_RC_WALL_PM_DGN_RESULT> results;
    for (auto _ : state)
        if (!wall.Design_PuMn(forces, status, As, AsReq, foundT, foundF, ratioT, ratioF, idT, idF, designed,
                              final, results))
            state.SkipWithError("no design");
    state.counters["As"] = As;
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(WallDesign)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
