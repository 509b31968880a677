/*
 * Checks the stress-strain laws of concrete, bars and tendons against values worked out by hand.
 * Small helpers build a parameter table, concrete cells, bars and user curves; the laws get their
 * settings through SetMatlData and a section through SetData before a stress is asked for.
 * Compression is positive and tension negative throughout. Concrete is placed by its height above
 * the neutral axis, a bar by its depth below the compressed face. Besides sections with a neutral
 * axis, the states of pure compression and pure tension are covered.
 */
#include <gtest/gtest.h>

#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"
#include "keldra/pmcurve/section/keldra_pmcv_stress_strain.h"
#include "keldra/pmcurve/section/keldra_stress_strain.h"

namespace {

// alpha1 and eta 0.85, beta1 0.85, ultimate strain 0.003, concrete strength factor 1.
dgn::link::PMDgnPart Table()
{
    // Alpha1, Beta1 and Eta are equal here, so a test that must tell them apart has to overwrite
    // one of them in the finished table.
    DGN_MESH_PMCV_CODE code;
    code.Value[PMCvCode::Alpha1] = code.Value[PMCvCode::Beta1] = code.Value[PMCvCode::Eta] = 0.85;
    code.Value[PMCvCode::UltimateStrain] = 0.003;
    code.Value[PMCvCode::BarStrengthCap] = 420.0;
    code.Value[PMCvCode::ConcreteFactor] = 1.0;
    dgn::link::PMDgnPart table;
    CMeshPMCvDgnInputConverter::MakeUnitTable(code, table);
    return table;
}

DGN_MESH_PMCV_MESH_ELEM Cell(double fc, uint32_t material = 0)
{
    DGN_MESH_PMCV_MESH_ELEM cell;
    cell.Fc = fc;
    cell.Ec = 25000.0;
    cell.MatId = material;
    return cell;
}

DGN_MESH_PMCV_BAR Bar(uint32_t kind, double fy, uint32_t material = 0)
{
    DGN_MESH_PMCV_BAR bar;
    bar.Kind = kind;
    bar.MatId = material;
    bar.Fy = fy;
    // With this modulus a bar yields at fy / 200000, so fy 420 goes with a strain of 0.0021.
    bar.Es = 200000.0;
    return bar;
}

DGN_MESH_PMCV_STRN_STRS_CURV UserCurve(uint32_t model, std::vector<DGN_MESH_PMCV_STRN_STRS> points)
{
    return {model, std::move(points)};
}

}  // namespace

// Strengths belong to single cells and bars, so the table leaves Fc and Fy at 0. The cap of the
// yield strain was not among the code values and comes out as 1.0, far above a real yield strain
// such as 0.0021, so it does not bind.
TEST(PMCvStressStrain, ParameterTableKeepsCodeValuesApartFromMemberValues)
{
    const dgn::link::PMDgnPart table = Table();
    EXPECT_EQ(table.dValue[PMDgnValue::UltimateStrain], 0.003);
    EXPECT_EQ(table.dValue[PMDgnValue::YieldStrainCap], 1.0);
    EXPECT_EQ(table.dValue[PMDgnValue::Fc], 0.0);
    EXPECT_EQ(table.dValue[PMDgnValue::Fy], 0.0);
    EXPECT_EQ(table.dValue[PMDgnValue::BarStrengthCap], 420.0);
    EXPECT_EQ(table.dValue[PMDgnValue::ConcreteFactor], 1.0);
}

// Both curved branches are parabolas: at half the peak strain they reach 1 - 0.5 * 0.5 = 0.75 of
// the peak. The falling branch then drops in a straight line to 0.15 of the peak at 0.003, so
// 0.0025 gives (1 + 0.15) / 2 = 0.575.
TEST(PMCvStressStrain, ConcreteLaws)
{
    const double peak = 0.85 * 30.0;
    const double e0 = 2.0 * peak / 25000.0;  // of the parabola-rectangle, 0.00204
    struct Case
    {
        const char* name;
        uint32_t model;
        double strain, stress;
        DGN_MESH_PMCV_STRS_KEY_CON key = {};  // of the user curve,
        uint32_t own = 3;                     // and its own model
    };
    // The block case lies at height 0.0005 / 0.003 * 300 = 50. With beta1 0.85 the block ends 0.15
    // * 300 = 45 above the axis, so even this small strain gets the full stress.
    const Case kCases[] = {
        {"block", 0, 0.0005, peak},
        {"falling branch, half way up", 1, 0.001, 0.75 * peak},
        {"falling branch, peak", 1, 0.002, peak},
        {"falling branch, half way down", 1, 0.0025, 0.575 * peak},
        {"falling branch, end", 1, 0.003, 0.15 * peak},
        {"falling branch, tension", 1, -0.001, 0.0},
        {"parabola-rectangle, half way up", 2, e0 / 2.0, 0.75 * peak},
        {"parabola-rectangle, plateau", 2, 0.003, peak},
        {"parabola-rectangle, tension", 2, -0.001, 0.0},
        {"user curve", 3, 0.0015, 15.0},
        {"user curve, beyond its end", 3, 0.003, 20.0},
        {"user curve, tension", 3, -0.0015, 0.0},
        {"user curve without a model of its own", 3, 0.0015, 15.0, {7, 0}, 0},
        {"curve that the law of the class leaves aside", 2, 0.003, peak, {7, 0}, 0},
        {"unknown law", 4, 0.001, 0.0},
    };
    // Material 7 matches the key {7, 0}. In the cases that leave the key at its default, the only
    // curve there is serves this cell all the same.
    const DGN_MESH_PMCV_MESH_ELEM cell = Cell(30.0, 7);
    const double c = 300.0;
    for (const Case& test : kCases) {
        DGN_MESH_PMCV_SSCV settings;
        settings.Model[PMCvModel::Concrete] = test.model;
        // The curve is stored under every law, so one that picks it up by mistake is noticed: at
        // strain 0.003 it would give 20 instead of 25.5.
        settings.ConCurves[test.key] = UserCurve(test.own, {{0, 0}, {0.002, 20.0}});
        CKeldraPMCvStressStrain laws;
        laws.SetMatlData(settings);
        EXPECT_EQ(laws.IsNonlinearConc(), test.model == PMCvConcreteLaw::UserCurve) << test.name;
        // Plane sections: the strain is 0.003 at height c and 0 at the axis, so a negative strain
        // becomes a point below the axis.
        const double height = test.strain / 0.003 * c;
        dgn::link::PMDgnPart table = Table();
        // The block takes its stress from Eta, the other laws from Alpha1. Spoiling the factor
        // that must not be used turns a mix-up into 0.5 * 30 = 15 instead of 25.5.
        table.dValue[test.model == PMCvConcreteLaw::Block ? PMDgnValue::Alpha1 : PMDgnValue::Eta] =
            0.5;  // the factor of the other laws
        EXPECT_NEAR(laws.GetCompStress(table, {&cell, c, height}), test.stress, 1e-9) << test.name;
    }
}

TEST(PMCvStressStrain, CellsAreGroupedByMaterial)
{
    // The first list gives each cell its group, the second the index of the cell that opened each
    // group. The fourth cell has the strength of group 0 but another material, so it opens group 2
    // with index 3.
    std::vector<uint32_t> group, first;
    CKeldraPMCvStressStrain::GroupCells({Cell(30), Cell(40), Cell(30), Cell(30, 1), Cell(40)}, group, first);
    EXPECT_EQ(group, (std::vector<uint32_t>{0, 1, 0, 2, 1}));
    EXPECT_EQ(first, (std::vector<uint32_t>{0, 1, 3}));
}

// Column 400 x 400, fc 28, eight bars of 500 mm2 (fy 420) at depths 60, 200 and 340.
TEST(PMCvStressStrain, ColumnAtBalanceAndAtThePureStates)
{
    const dgn::link::PMDgnPart table = Table();
    const DGN_MESH_PMCV_MESH_ELEM cell = Cell(28.0);
    const DGN_MESH_PMCV_BAR bar = Bar(0, 420.0);
    const CKeldraPMCvStressStrain laws;

    // The block is 170 deep, so its force is 400 * 170 * 23.8 = 1618.4 kN, acting 200 - 85 = 115
    // mm from the centre of the column.
    const double c = 200.0, block = 0.85 * c;
    double force = 400.0 * block * laws.GetCompStress(table, {&cell, c, c - block / 2.0});
    double moment = force * (200.0 - block / 2.0);
    for (const auto& [depth, count] : {std::pair{60.0, 3}, {200.0, 2}, {340.0, 3}}) {
        double stress = laws.GetTensStress({&bar, c, depth, 400.0, 25000.0, 0.003, 340.0});
        // A bar inside the block displaces concrete that is already counted in the force, so its
        // stress comes off: 420 - 23.8 = 396.2 at depth 60. The bars at depth 200 lie on the axis
        // and add nothing.
        if (depth < block) stress -= laws.GetCompStress(table, {&cell, c, c - depth});
        force += count * 500.0 * stress;
        moment += count * 500.0 * stress * (200.0 - depth);
    }
    // In kN: 1618.4 + 1500 * 0.3962 - 1500 * 0.42 = 1582.7.
    EXPECT_NEAR(force, 1582.7e3, 50.0);
    EXPECT_NEAR(moment, 357.5e6, 50e3);

    // In pure compression the concrete fills 160000 - 4000 mm2, and the steel stress of 0.003 *
    // 200000 = 600 is cut to 420. In pure tension only the steel is left.
    const double concrete = laws.GetCompStressForAxisKind1({&cell, 0.85, 0.85, 1.0});
    const double steel = laws.GetTBarStressForAxisKind1({&bar, 0.003, 0.0, 420.0, 25000.0});
    EXPECT_NEAR(156000.0 * concrete + 4000.0 * steel, 5392.8e3, 1.0);
    EXPECT_NEAR(4000.0 * laws.GetTensStressForAxisKind3({&bar, 420.0, 0.0}), -1680e3, 1.0);
}

TEST(PMCvStressStrain, StrainLimitStopsBarsBeforeTheyYield)
{
    const DGN_MESH_PMCV_BAR bar = Bar(0, 500.0);
    const CKeldraPMCvStressStrain laws;
    // Fy 500 would need a strain of 0.0025. The limit of 0.002 comes first and gives 0.002 *
    // 200000 = 400, which also stays below the 450. Elsewhere a limit of 0.0 leaves the 0.003 as
    // it is.
    const DGN_MESH_PMCV_STRS_ARG_BAR_P0 arg{&bar, 0.003, 0.002, 450.0, 25000.0};
    EXPECT_DOUBLE_EQ(laws.GetTBarStrainForAxisKind1(arg), 0.002);
    EXPECT_DOUBLE_EQ(laws.GetTBarStressForAxisKind1(arg), 400.0);
}

TEST(PMCvStressStrain, BuiltinCurveOfBars)
{
    DGN_MESH_PMCV_SSCV settings;
    settings.Model[PMCvModel::Rebar] = PMCvRebarLaw::BuiltIn;
    CKeldraPMCvStressStrain laws;
    laws.SetMatlData(settings);
    const DGN_MESH_PMCV_BAR bar = Bar(0, 415.0);
    // Still elastic: 0.0019 * 200000 = 380, and 0.92 * 415 is 381.8.
    EXPECT_DOUBLE_EQ(laws.GetBarStress(bar, 0.0019), 380.0);  // below 0.92 fy
    EXPECT_NEAR(laws.GetBarStress(bar, -0.00275122), -0.83098434 * 1.15 * 415.0, 1e-6);
    // The curve reaches fy at 0.002 + fy / Es = 0.004075 and stays level from there, with the same
    // shape in tension.
    EXPECT_DOUBLE_EQ(laws.GetBarStress(bar, 0.002 + 415.0 / 200000.0), 415.0);
    EXPECT_DOUBLE_EQ(laws.GetBarStress(bar, -0.01), -415.0);
    // Plane sections until the extreme bar (depth 350) is at its limit strain; then the others in proportion.
    struct Case
    {
        const char* name;
        double c, depth, strain;
    };
    // With the axis at 50 the bar at depth 350 would need 0.0035 * 300 / 50 = 0.021, so it is held
    // at 0.004075. The bar at depth 20 follows in proportion to its distance from the axis:
    // 0.004075 * 30 / 300.
    const Case kCases[] = {
        {"compressed section", 400.0, 350.0, 0.0035 * 50.0 / 400.0},
        {"beyond yield, extreme bar", 200.0, 350.0, -0.0035 * 150.0 / 200.0},
        {"beyond yield, compressed bar", 200.0, 20.0, 0.0035 * 180.0 / 200.0},
        {"beyond the limit, extreme bar", 50.0, 350.0, -0.004075},
        {"beyond the limit, compressed bar", 50.0, 20.0, 0.0004075},
    };
    for (const Case& test : kCases)
        EXPECT_NEAR(laws.GetTensStrain({&bar, test.c, test.depth, 400.0, 25000.0, 0.0035, 350.0}),
                    test.strain, 1e-12)
            << test.name;
    // The shared instance of the interface must be this library's class, or callers that go
    // through the interface would get other laws.
    EXPECT_NE(dynamic_cast<CKeldraStressStrain*>(dgn::lib::IDgnStressStrain::Instance()), nullptr);
}

TEST(PMCvStressStrain, UserCurvesOfBars)
{
    DGN_MESH_PMCV_SSCV settings;
    settings.Model[PMCvModel::Rebar] = PMCvRebarLaw::UserCurve;
    // The key is material 0 while the bar below has material 5. The match does not matter as long
    // as this is the only curve.
    settings.BarCurves[PMCvBar::Rebar][{0}] = UserCurve(2, {{0, 0}, {0.002, 400.0}, {0.01, 480.0}});
    CKeldraPMCvStressStrain laws;
    laws.SetMatlData(settings);
    EXPECT_FALSE(laws.IsNonlinearMatl());
    // A single curve serves every bar, and is mirrored into tension.
    const DGN_MESH_PMCV_BAR bar = Bar(0, 500.0, 5);
    EXPECT_NEAR(laws.GetBarStress(bar, 0.006), 440.0, 1e-9);
    EXPECT_NEAR(laws.GetBarStress(bar, -0.001), -200.0, 1e-9);
    EXPECT_NEAR(laws.GetTensStressForAxisKind3({&bar, 500.0, 0.0}), -480.0, 1e-9);
    // Hardening goes on in tension, but not beyond the concrete's ultimate strain.
    const DGN_MESH_PMCV_STRS_ARG_BAR_P0 compressed{&bar, 0.003, 0.0, 420.0, 25000.0};
    // 0.003 lies an eighth of the way from 0.002 to 0.01, so the stress is 400 + 80 / 8 = 410.
    EXPECT_NEAR(laws.GetTBarStressForAxisKind1(compressed), 410.0, 1e-9);
    EXPECT_EQ(laws.GetTBarStrainForAxisKind1(compressed), 0.003);

    // With two curves each serves its own material. This one is weaker in tension.
    // Its own model may be left out.
    for (uint32_t own : {0u, 2u}) {
        // This curve has a tension side of its own, so nothing is mirrored: at -0.005 it gives
        // -300 + 800 * 0.25 = -100, and pure tension stops at its first point, -300.
        settings.BarCurves[PMCvBar::Rebar][{5}] = UserCurve(own, {{-0.01, -300.0}, {0.01, 500.0}});
        laws.SetMatlData(settings);
        EXPECT_TRUE(laws.IsNonlinearMatl());
        EXPECT_NEAR(laws.GetBarStress(bar, -0.005), -100.0, 1e-9) << own;
        EXPECT_NEAR(laws.GetTensStressForAxisKind3({&bar, 500.0, 0.0}), -300.0, 1e-9) << own;
        // Once there are several curves, a material without one carries no stress at all.
        EXPECT_EQ(laws.GetBarStress(Bar(0, 500.0, 9), 0.001), 0.0);
    }
    // Without points that model is elastic-plastic.
    settings.BarCurves[PMCvBar::Rebar][{9}] = {};
    // The settings have to be handed over again after a change. An empty curve, unlike a missing
    // one, falls back to 0.001 * 200000 = 200.
    laws.SetMatlData(settings);
    EXPECT_EQ(laws.GetBarStress(Bar(0, 500.0, 9), 0.001), 200.0);
}

TEST(PMCvStressStrain, TendonsStartFromDecompressionAndPrestress)
{
    DGN_MESH_PMCV_BAR tendon = Bar(2, 1600.0);
    tendon.Pos = {0.0, -100.0};
    tendon.Area = 100.0;
    tendon.Tendon.Fpe = 1000.0;
    DGN_MESH_PMCV_BAR inactive = tendon;
    inactive.Tendon.Type = PMCvTendon::Inactive;
    DGN_MESH_PMCV_RSEC section;
    section.Bars = {tendon, inactive};
    section.Prop.Value[PMCvProp::Area] = 1e5;
    section.Prop.Value[PMCvProp::Ix] = 1e9;
    CKeldraPMCvStressStrain laws;
    laws.SetData(section);

    // 100 kN at 100 mm: 1 + 1 N/mm2 of concrete stress at the tendon; prestress 1000 / 200000.
    const double initial = -2.0 / 25000.0 - 0.005;
    // At the neutral axis only the initial strain is left.
    const DGN_MESH_PMCV_STRS_ARG_BAR arg{&tendon, 300.0, 300.0, 400.0, 25000.0, 0.003, 350.0};
    // Neutral axis and tendon are both at depth 300, so bending adds no strain. What remains is
    // -0.00008 from decompression and -0.005 from prestress, a stress of -1016.
    EXPECT_NEAR(laws.GetTensStrain(arg), initial, 1e-12);
    EXPECT_NEAR(laws.GetTensStress(arg), initial * 200000.0, 1e-6);
    // In pure compression the initial strain is added to the 0.003 of the section, so the tendon
    // stays in tension at -0.00208.
    EXPECT_NEAR(laws.GetTendonStrainForAxisKind1({&tendon, 0.003, 0.0, 1600.0, 25000.0}), 0.003 + initial,
                1e-12);
    // The inactive tendon has the same prestress and area, yet gives no stress in bending or in
    // pure tension.
    EXPECT_EQ(laws.GetTensStress({&inactive, 300.0, 350.0, 400.0, 25000.0, 0.003, 350.0}), 0.0);
    EXPECT_EQ(laws.GetTensStressForAxisKind3({&inactive, 1600.0, 0.0}), 0.0);
}
