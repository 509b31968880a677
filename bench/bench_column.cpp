// P-M surfaces of a general column section: 24 curves of 25 points, as a host asks for them.
#include <benchmark/benchmark.h>

#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"

namespace {

// An outline of n corners without symmetry, with twelve bars along it.
CKeldra_RC_Column_Base_USD_LSD MakeColumn(int stressStrain, int corners)
{
    CKeldra_RC_Column_Base_USD_LSD column(DesignCode::AciMetric);
    column.Reset_Variables();
    column.m_dFc = 28;
    column.m_dEc = 24870;
    column.m_dFy = column.m_dFys = 420;
    column.m_dEs = 200000;
    column.Get_DgnConPhiDef(DesignCode::AciMetric, column.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
    column.SetTypeStressStrain(stressStrain);
    column.PMCurveStepNum = 25;

    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = L"ZUV";
    DGN_GSEC_POLYGON outline;
    const auto point = [](double angle, double cover, double& x, double& y) {
        x = (500 - cover) * std::cos(angle) + 0.1 * (500 - cover) * std::cos(2 * angle);
        y = (400 - cover) * std::sin(angle);
    };
    for (int i = 0; i < corners; ++i) {
        DGN_GSEC_VERTEX vertex;
        point(2 * M_PI * (i + 0.3) / corners, 0, vertex.dX, vertex.dY);
        outline.arVertex.Add(vertex);
    }
    shape.arOuterPolygon.Add(outline);
    DGN_GSEC_REBAR_COLUMN rebar;
    for (int i = 0; i < 12; ++i) {
        DGN_GSEC_MBAR_ZUV bar{0, 0, 25.2, 500, 1, 1};
        point(2 * M_PI * (i + 0.1) / 12, 120, bar.dX, bar.dY);
        rebar.arBar.Add(bar);
    }
    column.Set_InputData_Sect(false, shape, rebar, 0);
    return column;
}

// Arguments: stress-strain type (3 stress block, 1 parabola in 100 strips), corners of the outline.
void Surface(benchmark::State& state)
{
    CKeldra_RC_Column_Base_USD_LSD column = MakeColumn(int(state.range(0)), int(state.range(1)));
    _UMD_RC_3DPM data;
    for (auto _ : state) {
        column.RotateSect.Initialize();  // the section is cut again
        if (!column.Get_3DPMCurveData_Zuv(0, data)) state.SkipWithError("no surface");
    }
    state.counters["curves"] = double(data.arPM.GetSize());
    state.counters["points/s"] = benchmark::Counter(25.0 * double(state.iterations() * data.arPM.GetSize()),
                                                    benchmark::Counter::kIsRate);
}
BENCHMARK(Surface)->ArgsProduct({{3, 1}, {4, 72}})->Unit(benchmark::kMicrosecond);

}  // namespace
