// Whole curves by both calculators.
#include <limits>

#include "mphi/calculators.h"

namespace {

using namespace sections;
using Fixed = CKeldra_MPhiDesign;
using ById = CKeldra_MPhiDesign_Renew;

// The typed suite needs a class template, so this alias accepts the calculator and ignores it:
// every instance is the same fixture. The calculator itself reaches a test as TypeParam, and each
// expectation below has to hold for every type in Calculators.
template <class CALCULATOR>
using Curves = InOwnFolder;
TYPED_TEST_SUITE(Curves, Calculators);

// At 0.0035 the block carries 17/21 of 30 x 300 x: x = 82.35, 0.416 x below the top.
TYPED_TEST(Curves, TheReferenceBeamRunsToItsUltimateStrain)
{
    const Result result = CurveBy<TypeParam>(Beam());
    EXPECT_EQ(result.Curve[0].GetSize(), 51 + 2);
    // The bars pull with 1500 x 400 = 600 kN, so x = 600e3 / (17/21 x 30 x 300) = 82.35 and phi =
    // 0.0035 / 82.35 = 4.25e-5. The moment checked next is 600e3 x (450 - 0.416 x 82.35) =
    // 249.45e6.
    EXPECT_NEAR(Last(result.Curve[0]).Phi, 4.25e-5, 2e-7);
    EXPECT_NEAR(PeakMoment(result.Curve[0]), 249.45e6, 0.2e6);
    EXPECT_NEAR(result.SecondYieldState[0].StrainConc[Comp], 0.002, 1e-6);
    EXPECT_TRUE(result.YieldIdealOk && result.SkipNegDir);
    // The second direction's idealised ultimate moment equals the first one's idealised yield
    // moment: the idealised curve is flat, and with SkipNegDir set both directions share it.
    EXPECT_EQ(result.IdealUltimateState[1].M, result.IdealYieldState[0].M);
    EXPECT_EQ(result.RbarArea, 1500.0);
    EXPECT_EQ(result.CrackState[0].M, 0.0);
    // Without an axial load there is nothing to take a ratio of, so the allowed error is a
    // thousandth of the bars' yield force: 600 N.
    for (const State& state : result.Curve[0]) EXPECT_NEAR(state.P, 0.0, 600e3 * 1e-3);

    // Close to the end a plane with its top slice crushed is in equilibrium too, and the search may find it.
    EXPECT_NEAR(result.UltimateState[0].Phi, 4.1e-5, 0.15e-5);
}

// n = 8, k = 0.3420: phi = 0.002 / (1 - k) d, M = As fy d (1 - k / 3).
TYPED_TEST(Curves, FirstYieldOfTheCrackedElasticBeam)
{
    Sect sect = Beam();
    Law elastic = MakeLaw(FimpType::Concrete, FimpConcrete::Bilin);
    // The law's modulus is 50 / 0.002 = 25 000, hence n = 8. At first yield the top strain is
    // 6.755e-6 x 0.342 x 450 = 0.00104, about half of ey, so the concrete is still elastic and the
    // closed formula applies.
    elastic.Prop.Bilin = {.fc = 50, .ey = 0.002};
    SetLaw(sect, Matl::ConcreteLaw, elastic);
    const State yield = CurveBy<TypeParam>(sect, 0.0, 500).FirstYieldState[0];
    EXPECT_NEAR(yield.Phi, 6.755e-6, 0.005e-6);
    EXPECT_NEAR(yield.M, 239.2e6, 0.2e6);
}

// Uncracked, n = 6.67, M = E I et / y. Beam: A = 160 000, y = 237.5, I = 3.5e9. Tee: A = 321 667, y = 389.2,
// I = 10.34e9.
TYPED_TEST(Curves, CrackingMoment)
{
    const struct
    {
        const char* name;
        Sect sect;
        // The tensile stress grows up to the strain et and falls along a line to zero at ets. In
        // the second case that fall takes about 3 % of et, so the section loses its tension almost
        // at once.
        double et, ets, P, M;
    } cases[] = {{"beam", Beam(), 1e-4, 2e-4, 0.0, 44.21e6},
                 {"a sudden crack", TeeBeam(600, 150, 1000), 3.4 / 3e4, 3.5 / 3e4, 0.0, 90.3e6},
                 // 240 000 + 4000 n = 266 667, I = 8.45e9: 1 MN adds 3.75 MPa.
                 {"under compression", Column(1000e3), 1e-4, 1.1e-4, 1000e3, 190.1e6}};
    for (const auto& c : cases) {
        Sect sect = c.sect;
        Law law = MakeLaw(FimpType::Concrete, FimpConcrete::Trilin);
        // f1 / e1 = 15 / 5e-4 gives the modulus 30 000, hence n = 6.67. For the beam M = 30 000 x
        // 3.5e9 x 1e-4 / 237.5 = 44.21e6. For the column the 3 MPa of tension and the 3.75 MPa of
        // the load add up: 6.75 x 8.45e9 / 300 = 190.1e6.
        law.Prop.Trilin = {.f1 = 15,
                           .f2 = 30,
                           .f3 = 30,
                           .et = c.et,
                           .ets = c.ets,
                           .e1 = 5e-4,
                           .e2 = 0.002,
                           .e3 = 0.0035,
                           .ecu = 0.0035};
        SetLaw(sect, Matl::ConcreteLaw, law);
        const State crack = CurveBy<TypeParam>(sect).CrackState[0];
        EXPECT_NEAR(crack.M / c.M, 1.0, 0.002) << c.name;
        // Tensile strains are negative. The tolerance of 1e-9 demands a state solved for at this
        // very strain; taking the nearest step of the curve would not be close enough.
        EXPECT_NEAR(crack.StrainConc[Tens], -c.et, 1e-9) << c.name;
        EXPECT_NEAR(crack.P, c.P, 1.0) << c.name;
    }
}

TYPED_TEST(Curves, EveryStateCarriesTheLoadWithinTheTolerance)
{
    for (const double P : {-800e3, 300e3, 2500e3, 6000e3})
        for (const double angle : {0.0, 35.0}) {
            // Loads count tension as positive while State::P counts compression as positive.
            // Column enters its half of P in Load1 with the sign turned, and the other half goes
            // to Load3 below.
            Sect sect = Column(P / 2.0);
            sect.UseLoad3 = true;
            // The 1e9 in Load2 has to stay out of the sum: the curve must balance Load1 + Load3 =
            // -P.
            sect.Load2[Sect::Axial] = 1e9, sect.Load3[Sect::Axial] = -P / 2.0;
            sect.AxialTolRatio = 0.002;
            const CArray<State> curve = CurveBy<TypeParam>(sect, angle).Curve[0];
            ASSERT_GE(curve.GetSize(), 50) << P << " at " << angle;
            // The loop begins at the second state because each curvature is compared with the one
            // before it. The curvature has to rise strictly, so a repeated point fails as well.
            for (int i = 1; i < curve.GetSize(); ++i) {
                EXPECT_NEAR(curve[i].P / P, 1.0, 0.002) << P << " at " << angle;
                EXPECT_GT(curve[i].Phi, curve[i - 1].Phi);
            }
        }
}

// The squash load is 8800 kN. With the top at 0.0035 the bottom is compressed too: the exact ultimate state
// has 397 kNm at 5.73e-6.
TYPED_TEST(Curves, AColumnCompressedAllOverKeepsItsMoment)
{
    Sect sect = Column(7000e3);
    Law bars = Steel();
    // After yield the bars keep a slope of 1 % of E. In the exact ultimate state the bottom strain
    // is 0.0035 - 5.73e-6 x 600 = 0.00006, still compression.
    bars.Prop.Biline.b = 0.01;
    SetLaw(sect, Matl::RebarLaw, bars);
    const State ultimate = CurveBy<TypeParam>(sect).UltimateState[0];
    // The bands are centred on 0.97 and 0.92: the curve may end somewhat before the exact ultimate
    // state, but it must not lose its moment.
    EXPECT_NEAR(ultimate.M / 397e6, 0.97, 0.02);
    EXPECT_NEAR(ultimate.Phi / 5.73e-6, 0.92, 0.05);

    // The squash load is 18 850 kN, between the yield of the steel and the end of the filling. The exact
    // curve peaks at 379 kNm.
    sect = FilledBox();
    // At a strain of 0.0035 the steel gives 30 400 mm² x 502 MPa = 15 261 kN and the filling 119
    // 600 mm² x 30 MPa = 3588 kN, together the 18 850 kN above.
    Law steel = Steel(500.0);
    steel.Prop.Biline.b = 0.01;
    SetLaw(sect, Matl::SteelLaw, steel);
    sect.Load1[Sect::Axial] = -17000e3;
    EXPECT_NEAR(PeakMoment(CurveBy<TypeParam>(sect).Curve[0]) / 379e6, 0.98, 0.02);

    // Only beyond its allowable strain would this steel carry the load.
    Law filling = Parabola();
    filling.Prop.Ec2ParRec.ecu2 = 0.03;
    // The allowable strain is seven times the yield strain, 0.0105, where this steel has 300 +
    // 4000 x 0.009 = 336 MPa. Steel and filling then carry 10 214 + 3588 = 13 802 kN, less than
    // the 15 000 applied.
    steel = Steel(300.0);
    steel.Prop.Biline.b = 0.02;
    SetLaw(sect, Matl::ConcreteLaw, filling);
    SetLaw(sect, Matl::SteelLaw, steel);
    sect.Load1[Sect::Axial] = -15000e3;
    Result result;
    // The refusal is all that is required; which status it carries is left open.
    EXPECT_NE(TypeParam(kAci318M19).Calc_MPhiCurve(sect, 0.0, 50, result), MPhiStatus::Ok);
}

// Plastic modulus 4.996e6; elastic modulus 4.0642e6.
TYPED_TEST(Curves, ASteelBoxYieldsAndTurnsPlastic)
{
    // The box is 300 x 500 with walls of 20, so its elastic modulus is (300 x 500³ - 260 x 460³) /
    // 12 / 250 = 4.0642e6.
    Sect sect = SteelBox();
    const Result result = CurveBy<TypeParam>(sect, 0.0, 100);
    EXPECT_NEAR(result.FirstYieldState[0].M, 300.0 * 4.0642e6, 3e6);
    EXPECT_NEAR(result.UltimateState[0].M, 300.0 * 4.996e6, 6e6);
    EXPECT_NEAR(result.UltimateState[0].StrainSteel[Comp], 7.0 * 0.0015, 1e-5);

    // The load takes 400 mm of the two webs.
    sect.Load1[Sect::Axial] = -300.0 * 40.0 * 400.0;
    // The two webs are 40 mm thick together. The 400 mm around the axis that carry the load no
    // longer bend, which takes 40 x 400² / 4 = 1.6e6 off the plastic modulus and leaves 3.396e6.
    EXPECT_NEAR(CurveBy<TypeParam>(sect).UltimateState[0].M, 300.0 * (4.996e6 - 40.0 * 200.0 * 200.0), 35e6);
}

TYPED_TEST(Curves, SteelLastsToItsAllowableStrainOrTheEndOfItsLaw)
{
    Law menegotto = MakeLaw(FimpType::Steel, FimpSteel::Menego),
        general = MakeLaw(FimpType::Steel, FimpSteel::GenBil);
    menegotto.Prop.Menego = {.fy = 300, .E = 200000};
    // Without a limit of its own this law would end at its yield strain, 300 / 200 000 = 0.0015.
    menegotto.UltStrain = 0.005;
    // This law starts to soften at es = 0.02, beyond the strain at which the curve has to end.
    general.Prop.GenBil = {.fyt = 300, .fyc = 300, .es = 0.02, .eut = 0.1, .E = 200000, .Sc = 2000};
    const struct
    {
        const char* name;
        Law law;
        // The strain at which the curve must end: the law's own limit or seven yield strains, 7 x
        // 300 / 200 000 = 0.0105, whichever comes first.
        double end;
    } cases[] = {{"bilinear", Steel(300.0), 0.0105},
                 {"bilinear, short", Steel(300.0, 0.005), 0.005},
                 {"after Menegotto, short", menegotto, 0.005},
                 {"with nothing left at its end", general, 0.0105}};
    Sect filled = FilledBox();
    Law filling = Parabola();
    // With 0.03 the filling outlasts every steel in the table, so the steel decides where the
    // curve ends.
    filling.Prop.Ec2ParRec.ecu2 = 0.03;
    SetLaw(filled, Matl::ConcreteLaw, filling);
    for (const auto& c : cases)
        for (Sect sect : {SteelBox(), filled})
            for (const double tension : {0.0, 1500e3}) {
                // The section is a copy that the inner loop keeps changing. Law and load are both
                // set anew on each pass, so nothing carries over from the previous one.
                SetLaw(sect, Matl::SteelLaw, c.law);
                sect.Load1[Sect::Axial] = tension;
                const Result result = CurveBy<TypeParam>(sect);
                const State& ultimate = result.UltimateState[0];
                // A tensile load can bring the stretched face to its limit before the compressed
                // one, hence the larger of the two strains, with the tensile one made positive.
                EXPECT_NEAR(std::max(ultimate.StrainSteel[Comp], -ultimate.StrainSteel[Tens]), c.end, 1e-5)
                    << c.name;
                EXPECT_NEAR(ultimate.M / PeakMoment(result.Curve[0]), 1.0, 0.01) << c.name;
                EXPECT_GT(result.Curve[0].GetSize(), 50) << c.name;
            }
}

TYPED_TEST(Curves, TheFillingStrengthensABox)
{
    const Result result = CurveBy<TypeParam>(FilledBox());
    EXPECT_TRUE(result.SkipNegDir);
    const State& end = result.UltimateState[0];
    EXPECT_NEAR(std::max(end.StrainSteel[Comp], -end.StrainSteel[Tens]), 7.0 * 0.0015, 1e-5);
    // At first yield the filling already takes more than 500 kN of compression, and the moment
    // therefore has to exceed the first yield moment of the bare box.
    EXPECT_GT(result.FirstYieldState[0].ForConcComp, 500e3);
    EXPECT_GT(result.FirstYieldState[0].M, 300.0 * 4.0642e6);

    // Its confined core may be entered as the tube, whatever the wall.
    Sect sect = FilledBox();
    // Walls of 40 leave a filling of 220 x 420, while the core polygon added below remains the
    // tube's full outline of 300 x 500.
    sect.Shape.dDim[2] = sect.Shape.dDim[3] = 40.0;
    SetLaw(sect, Matl::ConcreteLaw, Mander(DGN_CALC_FIMP_CON_MANDER::Unconfined));
    SetLaw(sect, Matl::CoreLaw, Mander(DGN_CALC_FIMP_CON_MANDER::Confined));
    sect.Shape.arCoreOuter.Add(Rectangle(0, 0, 300, 500));
    // The unconfined law has fallen to zero at 0.005, so a larger strain in the core shows that
    // the confined law is the one that counts.
    EXPECT_GT(CurveBy<TypeParam>(sect).UltimateState[0].StrainConcCore[Comp], 0.005);
}

TYPED_TEST(Curves, ARuptureEndsAtTheStateBeforeIt)
{
    Sect sect = Column(0.0);
    SetLaw(sect, Matl::RebarLaw, Steel(400.0, 0.01));
    sect.UltOption.UseMaxStrain = true;
    // The curve runs on to a curvature of 0.022 / 550 = 4e-5, 550 being the depth of the farthest
    // bars, although these bars break at 0.01 on the way.
    sect.UltOption.MaxStrain = 0.022;
    const Result result = CurveBy<TypeParam>(sect);
    EXPECT_NEAR(Last(result.Curve[0]).Phi, 0.022 / 550.0, 1e-15);
    EXPECT_NEAR(result.TensLimitState[0].StrainRbar[Tens], -0.01, 1e-9);
    // The ultimate state is a point of the curve before the rupture, while the limit state is
    // solved for at the rupture itself. The gap between them has to stay below 6 %.
    EXPECT_LT(result.UltimateState[0].Phi, result.TensLimitState[0].Phi);
    EXPECT_GT(result.UltimateState[0].Phi, 0.94 * result.TensLimitState[0].Phi);
    EXPECT_EQ(result.IdealUltimateState[0].Phi, 0.0);

    platform::SetTestSwitch(L"AUTO_MAX_STRAIN", L"yes");
    // With the switch on, the strains of the laws bound the curve in place of MaxStrain: (0.0035 +
    // 0.01) / 550 = 2.45e-5 instead of 4e-5.
    EXPECT_LE(Last(CurveBy<TypeParam>(sect).Curve[0]).Phi, (0.0035 + 0.01) / 550.0 + 1e-15);
}

TYPED_TEST(Curves, AConfinedCoreOutlastsItsCover)
{
    Sect sect = ConfinedBeam();
    // The cover gives out well before the core. With this option its limit does not end the curve,
    // and the core's strain of 0.015 decides.
    sect.GovernOption = Sect::EndAtLastLimit;
    sect.ResetState = true;
    const Result result = CurveBy<TypeParam>(sect, 0.0, 100);
    EXPECT_NEAR(result.ConcLimitState[0].StrainConcCore[Comp], 0.015, 1e-9);
    EXPECT_EQ(result.UltimateState[0].Phi, result.ConcLimitState[0].Phi);

    // Assigning the whole block puts every option not named here back to its default. The given
    // 0.008 is below the core's own 0.015 and has to govern.
    sect.UltOption = {.UseOption = true, .ConcLimitType = sect.UltOption.GivenLimit, .ConcLimit = 0.008};
    EXPECT_NEAR(CurveBy<TypeParam>(sect, 0.0, 100).UltimateState[0].StrainConcCore[Comp], 0.008, 1e-9);
}

// With the top at 0.0035 the block carries 17/21 of 30 x 300 x, 0.416 x below the top. A tendon of 1030 MPa
// has yielded at 824 by then, and so has the bar.
TYPED_TEST(Curves, APrestressedBeamReachesItsUltimateStrainWithOrWithoutBars)
{
    const struct
    {
        const char* name;
        double tendonArea, barArea, P;
        bool barLaw;
    } cases[] = {{"heavy prestress and a bar", 1900, 100, 0, true},
                 {"no bars", 1000, 0, 0, true},
                 {"nor a law for them", 500, 0, 0, false},
                 {"plain concrete", 0, 0, 600e3, true},
                 {"plain concrete without a law for bars", 0, 0, 600e3, false}};
    for (const auto& c : cases) {
        Sect sect = PrestressedBeam();
        sect.Shape.strShapeName = L"ZUV";
        sect.Load1[Sect::Axial] = -c.P;
        sect.AxialTolRatio = 0.001, sect.SliceCount = 200;
        sect.Tendon[0].Area = c.tendonArea;
        sect.Tendon[0].Prop[Tendon::Strength] = 1030.0, sect.Tendon[0].Prop[Tendon::Prestress] = 800.0;
        sect.Matl.TndnMatlMap[1] = Steel(824.0, 0.05, FimpType::Tendon);
        if (c.tendonArea == 0.0) sect.Tendon.RemoveAll(), sect.Matl.TndnMatlMap.clear();
        if (c.barArea == 0.0) sect.RebarPsc.arBar.RemoveAll();
        // The bars' law is held in two places, and both are emptied. A section without bars must
        // then get along without one.
        if (!c.barLaw) sect.Matl.Law[Matl::RebarLaw].Initialize(), sect.Matl.RbarMatlMap.clear();

        // The block balances tendon, bar and load together. In the first case that is 1565.6 + 40
        // = 1605.6 kN, so x = 220.4, and the bar stretches by 0.0035 x (450 - 220.4) / 220.4 =
        // 0.0036, past its yield at 0.002.
        const double tendon = 824.0 * c.tendonArea, bar = 400.0 * c.barArea, block = tendon + bar + c.P;
        const double x = block / (17.0 / 21.0 * 30.0 * 300.0);
        const State ultimate = CurveBy<TypeParam>(sect, 0.0, 200).UltimateState[0];
        // Moments are taken about mid-depth: the top lies 250 above it, the tendon 150 and the bar
        // 200 below. The load acts at mid-depth and adds no moment.
        EXPECT_NEAR(ultimate.M / (block * (250.0 - 0.416 * x) + tendon * 150.0 + bar * 200.0), 1.0, 0.01)
            << c.name;
        EXPECT_NEAR(ultimate.Phi / (0.0035 / x), 0.99, 0.015) << c.name;
    }
}

// With 550 kN throughout x is 75.5, and the concrete around the tendon stretches by 0.015.
TYPED_TEST(Curves, AnUnbondedTendonKeepsItsForceWhateverTheSectionsStrain)
{
    Sect sect = PrestressedBeam();
    sect.Shape.strShapeName = L"ZUV";
    sect.RebarPsc.arBar.RemoveAll();
    sect.Matl.Law[Matl::RebarLaw].Initialize(), sect.Matl.RbarMatlMap.clear();
    sect.Tendon[0].Type = Tendon::Unbonded;
    sect.Tendon[0].Prop[Tendon::ExtraStress] = 100.0;
    // This law ends at 0.01. A tendon that followed the concrete around it would break at the
    // 0.015 reached here, and its force would be gone.
    sect.Matl.TndnMatlMap[1] = Steel(1600.0, 0.01, FimpType::Tendon);
    sect.SliceCount = 200;
    for (const bool reset : {false, true}) {
        sect.ResetState = reset;
        const State ultimate = CurveBy<TypeParam>(sect, 0.0, 200).UltimateState[0];
        // The tendon lies at a depth of 400 and the block's resultant at 0.416 x 75.5 = 31.4, so M
        // = 550e3 x 368.6 = 202.7e6.
        EXPECT_NEAR(ultimate.M, 550e3 * (400.0 - 0.416 * 75.5), 2e6) << reset;
        EXPECT_NEAR(ultimate.Phi, 0.0035 / 75.5, 1e-6) << reset;
    }
}

// The tendon's pull sends the first step of the search far into crushed concrete, where it finds a balance
// too.
TYPED_TEST(Curves, HeavyPrestressGivesTheSameUltimateStateWithoutALoadAsWithASlightOne)
{
    Sect sect = PrestressedBeam();
    sect.Tendon[0].Area = 1500.0;
    const State unloaded = CurveBy<TypeParam>(sect).UltimateState[0];
    // One kilonewton hardly changes the balance, so a difference of more than 4 % would mean that
    // the two searches had settled on different planes.
    sect.Load1[Sect::Axial] = -1e3;
    const State loaded = CurveBy<TypeParam>(sect).UltimateState[0];
    EXPECT_NEAR(unloaded.M / loaded.M, 1.0, 0.04);
    EXPECT_NEAR(unloaded.Phi / loaded.Phi, 1.0, 0.04);
}

// 6000 mm² at d = 950 under a flange of 1200 x 120: x = 82.35, as in the reference beam. The web alone would
// carry them too, with the flange crushed.
TYPED_TEST(Curves, WithoutALoadAFlangeLastsToItsUltimateStrain)
{
    Sect sect = TeeBeam(1000, 120, 6000);
    sect.SliceCount = 200;
    // The bars pull with 6000 x 400 = 2400 kN, and 2400e3 / (17/21 x 30 x 1200) = 82.35 stays
    // inside the flange of 120. The exact curvature, 0.0035 / 82.35 = 4.25e-5, is just within the
    // band checked below.
    const State ultimate = CurveBy<TypeParam>(sect, 0.0, 200).UltimateState[0];
    EXPECT_NEAR(ultimate.M, 2400e3 * (950.0 - 0.416 * 82.35), 10e6);
    EXPECT_NEAR(ultimate.Phi, 4.1e-5, 0.16e-5);
}

// An L with one bar, strong one way round and weak the other.
Sect Unsymmetric()
{
    Sect sect = Column(0.0);
    sect.Shape.nKindA = SectionKind::General;
    sect.Shape.strShapeName = L"ZUV";
    sect.Shape.arOuterPolygon = {Rectangle(0, 0, 600, 200), Rectangle(0, 200, 200, 400)};
    // The column's stiffness belongs to its rectangle and has to be computed again for the new
    // outlines. An empty stiffness block would end in NoCurve.
    CSorvath_Tool().Calc_SectGeneral(sect.Shape.arOuterPolygon, {}, sect.Stiff[Sect::ConcreteStiff], false);
    // The bar sits 50 mm from one end of the 600 mm leg. Bent across that leg, it has a depth of
    // 550 one way and 50 the other.
    sect.RebarColumn.arBar = {{50, 100, 30, 3000, 1, 1}};
    return sect;
}

TYPED_TEST(Curves, TheSecondDirectionIsTheNegatedAngleAndBothMustIdealise)
{
    const Result there = CurveBy<TypeParam>(Unsymmetric(), 90.0),
                 back = CurveBy<TypeParam>(Unsymmetric(), -90.0);
    // Angle is left at the value of the second direction, whose curve has to equal the first curve
    // of a run started at -90.
    EXPECT_EQ(there.Angle, -90.0);
    EXPECT_TRUE(SameCurve(there.Curve[1], back.Curve[0]));
    EXPECT_GT(there.UltimateState[0].M, 10.0 * there.UltimateState[1].M);

    // Only one of the directions has yielded at this curvature.
    Sect sect = Unsymmetric();
    sect.UseMaxPhi = true;
    // Halfway between the two first yields one direction has yielded and the other has not.
    // Starting from either angle, one idealisation succeeds and the other fails, and YieldIdealOk
    // needs both.
    sect.MaxPhi = (there.FirstYieldState[0].Phi + there.FirstYieldState[1].Phi) / 2.0;
    for (const double angle : {90.0, -90.0}) {
        const Result result = CurveBy<TypeParam>(sect, angle);
        EXPECT_NE(result.IdealYieldState[0].M > 0.0, result.IdealYieldState[1].M > 0.0);
        EXPECT_FALSE(result.YieldIdealOk);
    }
}

TYPED_TEST(Curves, KilonewtonsAndMetresGiveTheSameResult)
{
    Sect inMm = Column(1000e3), inM = Regular(MPhiMember::Column, Matl::ConcreteSection, L"SB", {0.6, 0.4});
    inMm.UseMaxPhi = inM.UseMaxPhi = true;
    // 1.5e-5 per millimetre is 0.015 per metre. Likewise 1 N/mm² is 1000 kN/m² and 1 kNm is 1e6
    // Nmm, which gives the factors used below.
    inMm.MaxPhi = 1.5e-5, inM.MaxPhi = 0.015;
    inM.UnitIndex = {.nLength = 2, .nForce = 3};
    // Three bars along each of two faces and one on each side make 8 x 5e-4 = 4e-3 m², the same
    // 4000 mm² as in Column.
    inM.RebarColumn.arRow.Add(
        {.nCount = {3, 1}, .dDepth = 0.05, .dDia = {{0.025}, {0.025}}, .dArea = {{5e-4}, {5e-4}}});
    inM.Load1[Sect::Axial] = -1000.0;
    Law bars = Steel(400e3);
    bars.Prop.Biline.E = 200e6;
    SetLaw(inM, Matl::ConcreteLaw, Parabola(30e3));
    SetLaw(inM, Matl::RebarLaw, bars);

    const Result a = CurveBy<TypeParam>(inMm), b = CurveBy<TypeParam>(inM);
    EXPECT_TRUE(b.YieldIdealOk);
    EXPECT_NEAR(b.IdealUltPhi[1], 0.015, 1e-12);
    EXPECT_NEAR(b.IdealYieldState[1].M, a.IdealYieldState[1].M / 1e6, 1e-6);
    EXPECT_NEAR(b.RbarArea, 4e-3, 1e-12);
    ASSERT_EQ(a.Curve[1].GetSize(), b.Curve[1].GetSize());
    for (int i = 0; i < a.Curve[1].GetSize(); ++i) {
        EXPECT_NEAR(b.Curve[1][i].Phi, a.Curve[1][i].Phi * 1e3, 1e-12);
        EXPECT_NEAR(b.Curve[1][i].P, a.Curve[1][i].P / 1e3, 1e-6);
        EXPECT_NEAR(b.Curve[1][i].M, a.Curve[1][i].M / 1e6, 1e-6);
    }
}

TYPED_TEST(Curves, OptionsOfTheIdealisedCurve)
{
    Sect sect = Column(0.0);
    const Result flat = CurveBy<TypeParam>(sect);
    const State &ideal = flat.IdealYieldState[0], &ultimate = flat.UltimateState[0];
    // If the ultimate moment were not above the idealised one, the options below could not be told
    // from the flat default.
    ASSERT_GT(ultimate.M, ideal.M);
    sect.IdealModelOpt = Sect::RisesToUltimate;
    EXPECT_EQ(CurveBy<TypeParam>(sect).IdealUltimateState[0].M, ultimate.M);
    sect.IdealModelOpt = Sect::FlatAtUltimate;
    // The plateau rises to the ultimate moment, and the yield point moves out along the same
    // elastic line, so its curvature grows in proportion to the moment.
    EXPECT_NEAR(CurveBy<TypeParam>(sect).IdealYieldState[0].Phi, ideal.Phi * ultimate.M / ideal.M, 1e-18);

    // Up to a given curvature only the moment up to there counts.
    sect.UseMaxPhi = true;
    sect.MaxPhi = flat.Curve[0][25].Phi;
    for (const int option : {Sect::RisesToUltimate, Sect::FlatAtUltimate}) {
        sect.IdealModelOpt = option;
        EXPECT_NEAR(CurveBy<TypeParam>(sect).IdealUltimateState[0].M, flat.Curve[0][25].M, 1.0) << option;
    }
}

TYPED_TEST(Curves, EveryCallAppendsACrackTable)
{
    Result result;
    TypeParam calculator(kAci318M19);
    Sect sect = Beam();
    sect.UltOption.UseMaxStrain = true;
    sect.UltOption.MaxStrain = 0.001;
    ASSERT_EQ(calculator.Calc_MPhiCurve(sect, 0.0, 2, result), MPhiStatus::Ok);
    ASSERT_EQ(calculator.Calc_MPhiCurve(sect, 0.0, 2, result), MPhiStatus::Ok);
    // Each row has 8 + 3 + 16 + 3 + 16 + 3 + 1 = 50 characters, so two rows and the terminator
    // fit.
    char rows[200];
    // The strains come from the second call, but both calls have the same input, so one expected
    // table serves for each half of the text.
    const double* const strain = result.Curve[0][1].StrainConcActive;
    std::snprintf(rows, sizeof rows, "%8d   %16g   %16g   \n%8d   %16g   %16g   \n", 1, 0.0, 0.0, 2,
                  strain[Comp], strain[Tens]);
    const std::string table = "// Crack " + std::string(48, '+') + "\n// Number, Comp, Tens\n" + rows;
    EXPECT_EQ(this->TextOf("Result"), table + table);
}

TYPED_TEST(Curves, Refusals)
{
    // Being static, it needs no capture, and lambdas without captures convert to the plain
    // function pointer in the table.
    static constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();
    const struct
    {
        const char* name;
        int status;
        void (*damage)(Sect&);
    } cases[] = {
        {"unit", MPhiStatus::BadUnits, [](Sect& s) { s.UnitIndex.nForce = 9; }},
        {"load", MPhiStatus::BadUserData, [](Sect& s) { s.Load1[Sect::Axial] = kNaN; }},
        {"concrete", MPhiStatus::BadMaterials, [](Sect& s) { SetLaw(s, Matl::ConcreteLaw, Parabola(kNaN)); }},
        {"bars' end", MPhiStatus::BadMaterials, [](Sect& s) { SetLaw(s, Matl::RebarLaw, Steel(400, kNaN)); }},
        {"member", MPhiStatus::NoFrameMember, [](Sect& s) { s.MemberType = 5; }},
        {"shape", MPhiStatus::BadSection, [](Sect& s) { s.Shape.strShapeName = L"H"; }},
        {"material kind", MPhiStatus::NoAreaUnits, [](Sect& s) { s.Matl.MatlKind = 4; }},
        {"size", MPhiStatus::NoAreaUnits, [](Sect& s) { s.Shape.dDim[0] = kNaN; }},
        {"outline twice", MPhiStatus::NoAreaUnits,
         [](Sect& s) {
             (s = Unsymmetric()).Shape.arOuterPolygon.Append(Unsymmetric().Shape.arOuterPolygon);
         }},
        {"steel twice", MPhiStatus::NoAreaUnits,
         [](Sect& s) {
             s.Shape = Unsymmetric().Shape,
             s.Shape.arSteelOuter = {Rectangle(50, 50, 99, 99), Rectangle(50, 50, 99, 99)};
             s.Matl.MatlKind = Matl::CompositeSection;
         }},
        {"core twice", MPhiStatus::NoAreaUnits,
         [](Sect& s) { (s = ConfinedBeam()).Shape.arCoreOuter.Add(Rectangle(30, 30, 270, 470)); }},
        {"core from the centre", MPhiStatus::NoAreaUnits,
         [](Sect& s) { (s = ConfinedBeam()).Shape.arCoreOuter = {Rectangle(-120, -220, 120, 220)}; }},
        {"pipe without a wall", MPhiStatus::NoAreaUnits,
         [](Sect& s) { (s = SteelBox()).Shape.strShapeName = L"P", s.Shape.dDim[1] = 0.0; }},
        {"bars from the centre", MPhiStatus::NoRebarUnits,
         [](Sect& s) {
             // Bars are given from the corner of the section, so the first of these lies outside
             // it.
             s.RebarColumn.arBar = {{-150, -250, 25, 500, 1, 1}, {150, 250, 25, 500, 1, 1}};
         }},
        {"no bars", MPhiStatus::NoRebarUnits, [](Sect& s) { s.RebarColumn.Initialize(); }},
        {"damaged bar of a general shape", MPhiStatus::NoRebarUnits,
         [](Sect& s) { (s = Unsymmetric()).RebarColumn.arBar[0].dX = kNaN; }},
        {"tendon", MPhiStatus::BadTendons, [](Sect& s) { (s = PrestressedBeam()).Tendon[0].Area = kNaN; }},
        {"tendon out of all reach", MPhiStatus::NoCurve,
         [](Sect& s) { (s = PrestressedBeam()).Tendon[0].Cent_z = -1e300; }},
        {"no curvature", MPhiStatus::NoCurve,
         [](Sect& s) { (s = PrestressedBeam()).UltOption.UseMaxStrain = true; }},
        {"no depth", MPhiStatus::NoCurve, [](Sect& s) { s.Stiff[Sect::ConcreteStiff].Initialize(); }},
    };
    // One calculator and one Result serve all the cases, so anything that a refused section left
    // behind could show up in a later case or in the comparison at the end.
    TypeParam calculator(kAci318M19);
    Result result;
    for (const auto& c : cases) {
        Sect sect = Column(0.0);
        c.damage(sect);
        EXPECT_EQ(calculator.Calc_MPhiCurve(sect, 0.0, 10, result), c.status) << c.name;
        EXPECT_TRUE(result.Curve[0].IsEmpty()) << c.name;
    }
    EXPECT_EQ(calculator.Calc_MPhiCurve(Column(0.0), kNaN, 10, result), MPhiStatus::BadSection);

    // The squash load is 8800 kN, the bars carry 1600.
    for (const auto& [P, limit] : {std::pair(12000e3, 8800e3), {-2000e3, -1600e3}}) {
        // In compression concrete and bars give 7200 + 1600 = 8800 kN. In tension the bars are
        // alone, hence the limit of -1600 kN.
        Sect sect = Column(P);
        sect.UltOption.UseMaxStrain = true;
        sect.UltOption.MaxStrain = 0.01;
        EXPECT_EQ(calculator.Calc_MPhiCurve(sect, 0.0, 50, result), MPhiStatus::BeyondAxialLimit);
        EXPECT_NEAR(result.AxialLimit, limit, 1e3);
        // Without a given strain the status may be a different one, as long as the load is
        // refused.
        EXPECT_NE(calculator.Calc_MPhiCurve(Column(P), 0.0, 50, result), MPhiStatus::Ok);
    }

    // Nothing of this is left in the calculator.
    ASSERT_EQ(calculator.Calc_MPhiCurve(Beam(), 0.0, 50, result), MPhiStatus::Ok);
    EXPECT_TRUE(SameCurve(result.Curve[0], CurveBy<TypeParam>(Beam()).Curve[0]));
}

TYPED_TEST(Curves, TheNumberOfStepsIsHeldWithinItsBounds)
{
    platform::SetRegistryValue(kDeveloperKey, L"mphi_arsize", L"8");
    Sect sect = SteelBox();
    sect.SliceCount = 2, sect.DoIdealize = false;
    // A negative number of steps is no error: it still yields a curve, of at most four states.
    EXPECT_LE(CurveBy<TypeParam>(sect, 0.0, -3).Curve[0].GetSize(), 2 + 2);
    const int64_t states = CurveBy<TypeParam>(sect, 0.0, INT32_MAX).Curve[0].GetSize();
    EXPECT_TRUE(states > 40000 && states <= 46341 + 2) << states;
}

using BothCalculators = InOwnFolder;

TEST_F(BothCalculators, GiveTheSameCurveForTheSameLaws)
{
    Sect confined = ConfinedBeam(), filled = FilledBox();
    // The given strain makes both calculators run over the same range; left to their own limits
    // they may stop at different points, as the next test shows.
    confined.UltOption.UseMaxStrain = filled.UltOption.UseMaxStrain = true;
    confined.UltOption.MaxStrain = 0.05, filled.UltOption.MaxStrain = 0.02;
    for (const Sect& sect : {Beam(), Column(2000e3), Column(-500e3), Unsymmetric(), confined, filled}) {
        const Result a = CurveBy<Fixed>(sect, 25.0), b = CurveBy<ById>(sect, 25.0);
        // The second direction is compared point by point, here at -25 degrees, and the first one
        // through its ultimate moment.
        EXPECT_TRUE(SameCurve(a.Curve[1], b.Curve[1]));
        EXPECT_NEAR(a.UltimateState[0].M, b.UltimateState[0].M, 1e-6 * b.UltimateState[0].M);
    }
}

// The first calculator stops where the cover has no more to give.
TEST_F(BothCalculators, OnlyLawsByIdFollowAConfinedCoreToItsUltimateStrain)
{
    for (const double P : {0.0, 600e3}) {
        Sect sect = ConfinedBeam();
        sect.Load1[Sect::Axial] = -P;
        EXPECT_NEAR(CurveBy<ById>(sect).UltimateState[0].StrainConcCore[Comp], 0.015, 3e-4) << P;
        // The cover's law reaches zero at 0.005, so this calculator has to stop below that.
        EXPECT_LT(CurveBy<Fixed>(sect).UltimateState[0].StrainConcCore[Comp], 0.005) << P;
    }
}

// Tendon 800 kN and bar 40 kN: x = 115.3 at the ultimate strain, the block 48.0 below the top.
TEST_F(BothCalculators, APrestressedCurveByMaterialIdsBeginsWithoutMoment)
{
    const Result result = CurveBy<ById>(PrestressedBeam());
    // The tendon bends the unloaded beam backwards, so the state without moment has a negative
    // curvature. The other calculator starts from zero curvature instead.
    EXPECT_LT(result.Curve[0][0].Phi, -1e-7);
    EXPECT_NEAR(result.Curve[0][0].MTotal, 0.0, 1.0);
    // The levers are 400 - 48 = 352 for the tendon and 450 - 48 = 402 for the bar, which gives
    // 297.7e6 in all.
    EXPECT_NEAR(PeakMoment(result.Curve[0]), 800e3 * 352.0 + 40e3 * 402.0, 0.3e6);
    EXPECT_EQ(CurveBy<Fixed>(PrestressedBeam()).Curve[0][0].Phi, 0.0);
    Result refused;
    // This calculator does not accept a tendon together with an oblique angle.
    EXPECT_EQ(Fixed(kAci318M19).Calc_MPhiCurve(PrestressedBeam(), 45.0, 50, refused), MPhiStatus::BadSection);
}

}  // namespace
