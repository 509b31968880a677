// Static and seismic earth pressure on a basement of two stories in sand, with ground water at 2 m, by the
// ground-response method of the Korean standard of 2017. N, mm and s.
#include <cstdio>

#include "keldra/keldra_kr_soil_pressure.h"

int main()
{
    constexpr int kKoreanStandard2017 = 136;

    // 1. The basement: its top floor lies at the ground surface, its footing ends 1 m below the lowest floor.
    DGNKR_SOIL_INP input;
    input.arStoryHeight = {3000.0, 3000.0};
    input.Seis.dFootingDepth = 1000.0;

    // 2. The soil.
    DGNSOIL_PROP sand;
    sand.dThick = 18000.0;
    sand.dFriction = 30.0;
    sand.dWeight = 18e-6;
    sand.dVs = 200e3;
    input.nType = SoilInputType::Layers;
    input.Soil.arLayer = {sand};
    input.Soil.bActive = true;
    input.Soil.dSurcharge = 0.01;
    input.Soil.dWaterLevel = -2000.0;
    input.Soil.dSurchargeFactor = input.Soil.dSoilFactor = input.Soil.dWaterFactor = 1.0;

    // 3. The earthquake: 0.11 g times 1.4 at the rock below the sand.
    input.bSeismic = true;
    input.Seis.nMethod = SoilSeisMethod::OneLayer;
    input.Seis.dBaseDepth = sand.dThick;
    input.Seis.dFactorA = 0.11;
    input.Seis.dFactorB = 1.4;
    input.Seis.dDamping = 5.0;
    input.Seis.bSubdivide = input.Seis.bAutoSpacing = true;

    // 4. Calculate.
    CKeldra_KR_SoilPressure calculator;
    if (!calculator.CalcPress(input, kKoreanStandard2017)) return 1;
    DGNKR_SOIL_RES result;
    calculator.GetResult(result);

    // 5. Read the pressures at the floors.
    std::printf("ground period %.2f s\ndepth [m]  static [kPa]  with earthquake [kPa]\n",
                result.Seismic.Seis.Swv.dTG);
    constexpr bool kJustAbove = true;
    for (const DGNSOIL_RES_FLOOR& floor : result.Static.arFloor) {
        const double total =
            calculator.GetForceByLevel(floor.dDepth, result.Combined.Seis.arPres, kJustAbove);
        std::printf("%9.1f  %12.1f  %21.1f\n", floor.dDepth / 1e3, floor.dPressure * 1e3, total * 1e3);
        if (!(total > floor.dPressure)) return 1;
    }
    return 0;
}
