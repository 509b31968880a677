// Slices, single strain planes and the searches for equilibrium.
#include "mphi/calculators.h"

namespace {

using namespace sections;

// The fixture does not depend on the calculator; the tests reach that through TypeParam when they
// open a section.
template <class CALCULATOR>
using SectionStates = InOwnFolder;
TYPED_TEST_SUITE(SectionStates, Calculators);

// Slices of the core and of the concrete around it share one array, so the region has to be picked
// by Kind. A region without slices gives 0.
double AreaOf(const CArray<DGN_CALC_MPHI_PART_UNIT>& slices, int region)
{
    double area = 0.0;
    for (const DGN_CALC_MPHI_PART_UNIT& slice : slices) area += slice.Kind == region ? slice.Area : 0.0;
    return area;
}

TYPED_TEST(SectionStates, TheSectionTurnsCounterClockwiseAndItsCoreIsCutOut)
{
    Sect sect = ConfinedBeam();
    sect.Shape.arCoreInner.Add(Rectangle(100, 100, 200, 200));
    Open<TypeParam> section(sect, 30.0);
    // The core outline is 240 x 440. What is cut out of it, 100 x 100, is not lost but counted
    // with the main concrete in the next check.
    EXPECT_NEAR(AreaOf(section.ConcUnits, MPhiRegion::Core), 240.0 * 440.0 - 1e4, 1e-6);
    EXPECT_NEAR(AreaOf(section.ConcUnits, MPhiRegion::Main), 150000.0 - 240.0 * 440.0 + 1e4, 1e-6);
    // The depth of a turned 300 x 500 rectangle is 500 cos + 300 sin of the angle, here 433.0 +
    // 150. It follows the angle passed in, not the one at which the section was opened.
    EXPECT_NEAR(section.Cal_Dmax(30.0), 150.0 + 250.0 * std::sqrt(3.0), 1e-9);
    EXPECT_NEAR(section.Cal_Dmax(60.0), 250.0 + 150.0 * std::sqrt(3.0), 1e-9);
    EXPECT_NEAR(section.Cal_Dmax(-90.0), 300.0, 1e-9);
    // Turning mixes the two principal values by cos² 30° = 0.75 and sin² 30° = 0.25; 3.125e9 is
    // 300 · 500³ / 12 and 1.125e9 is 500 · 300³ / 12.
    EXPECT_NEAR(section.IyyCurr, 0.75 * 3.125e9 + 0.25 * 1.125e9, 1.0);
    // The left bar, at (-100, -200).
    EXPECT_NEAR(section.RbarUnits[0].Cent_z, -50.0 - 100.0 * std::sqrt(3.0), 1e-9);

    double down, up, Iyy, A, cy, cz;
    // This call also cuts the section anew for the direction it is given, here unturned. The
    // checks below depend on that: 500 and 440 mm in slices of 10 make 50 + 44, and the bars are
    // back at -200, 450 below the top.
    ASSERT_TRUE(section.Cal_MaxDistRbar(1.0, 0.0, 500.0, down, up));
    EXPECT_NEAR(down, 450.0, 1e-9);
    EXPECT_EQ(section.ConcUnits.GetSize(), 50 + 44);
    ASSERT_TRUE(section.Cal_Iyy_curr(section.RbarUnits, Iyy, A, cy, cz));
    // The moment of inertia is taken about the centroid of the section; about their own the bars,
    // all at one height, would have none.
    EXPECT_NEAR(Iyy, 1500.0 * 200.0 * 200.0, 1e-3);
    EXPECT_NEAR(cz, -200.0, 1e-9);
    CArray<DGL_3dp> points;
    EXPECT_TRUE(section.Cng_PolyData(sect.Shape.arCoreOuter[0], points) && points[2].y() == 470.0);
}

// 300 x 500 with an opening of 100 x 300.
TYPED_TEST(SectionStates, AConfinedCoreEndsAtTheOpeningsOfTheSection)
{
    using Outlines = CArray<DGN_GSEC_POLYGON>;
    const DGN_GSEC_POLYGON opening = Rectangle(100, 100, 200, 400), whole = Rectangle(30, 30, 270, 470);
    const struct
    {
        const char* name;
        Outlines core, holes;
        // Core area expected. The whole core has 240 · 440 = 105600, less 100 · 300 for the
        // opening. The larger hole takes 140 · 340 instead, and the lower core of 240 · 170 loses
        // only the 100 · 100 where the opening reaches into it. An opening given twice, or shared
        // by two halves, must be taken off once.
        double area;
    } cases[] = {
        {"the section's opening", {whole}, {}, 75600},
        {"the same given for the core", {whole}, {opening}, 75600},
        {"a larger one", {whole}, {Rectangle(80, 80, 220, 420)}, 58000},
        {"core over a part of it", {Rectangle(30, 30, 270, 200)}, {opening}, 30800},
        {"two halves", {Rectangle(30, 30, 150, 470), Rectangle(150, 30, 270, 470)}, {opening}, 75600},
        {"holes without a core", {}, {opening}, 0}};
    for (const auto& c : cases) {
        Sect sect = ConfinedBeam();
        sect.Shape.nKindA = SectionKind::Prestressed;
        sect.Shape.arOuterPolygon = {Rectangle(0, 0, 300, 500)};
        sect.Shape.arInnerPolygon = {opening};
        sect.Shape.arCoreOuter = c.core, sect.Shape.arCoreInner = c.holes;
        sect.RebarPsc.arBar.Add({L"", 150, 50, 25, 1500});
        const Open<TypeParam> section(sect);
        EXPECT_NEAR(AreaOf(section.ConcUnits, MPhiRegion::Core), c.area, 1e-6) << c.name;
        // The concrete without its opening has 150000 - 30000 = 120000, so whatever is not core
        // has to appear as main concrete.
        EXPECT_NEAR(AreaOf(section.ConcUnits, MPhiRegion::Main), 120000.0 - c.area, 1e-6) << c.name;
    }
}

// x = 85.71: the block carries 7/9 of 30 x 300 x, 34.71 below the top.
TYPED_TEST(SectionStates, ReferenceBeamAtATopStrainOfThreePerMille)
{
    Sect sect = Beam();
    SetLaw(sect, Matl::RebarLaw, Steel(400.0, 0.02));  // keeps the first step short of crushing the concrete
    Open<TypeParam> section(sect);
    State state;
    double M, phi, et, eb;
    ASSERT_TRUE(
        section.Get_PmcvUnit_P_Epsilon(0.0, 0.003, section.AtTopFibre, 0.0, M, phi, et, eb, state, false));
    // The curvature is 0.003 / 85.71, and the moment 600e3 · (450 - 34.71) = 249.18e6.
    EXPECT_NEAR(phi, 3.5e-5, 1e-7);
    EXPECT_NEAR(M, 249.18e6, 0.1e6);
    EXPECT_NEAR(state.CompDepth, 85.71, 0.2);
    EXPECT_NEAR(state.ConcCompDepth, state.CompDepth, 1e-6);
    EXPECT_NEAR(state.RbarTensDepth, 450.0 - state.CompDepth, 1e-6);
    // The bars are far beyond yield, so their 1500 · 400 does not depend on how well the search
    // converged, while the concrete share does. Tension is negative.
    EXPECT_NEAR(state.ForRbarTens, -600e3, 1e-6);
    EXPECT_NEAR(state.ForConcComp, 600e3, 100.0);  // what 20 iterations leave
    EXPECT_NEAR(state.MomConcComp + state.MomRbarTens, M, 1e-3);

    // The same plane is now looked for from its curvature, which the search above left in phi, and
    // then from the strain at the deepest bar and at the bottom: 0.003 - 450 · 3.5e-5 = -0.01275
    // and 0.003 - 500 · 3.5e-5 = -0.0145. Each has to lead back to 0.003 at the top.
    ASSERT_TRUE(section.Get_PmcvUnit_P_Phi(0.0, phi, 0.0, M, et, eb, state, false));
    EXPECT_NEAR(et, 0.003, 1e-6);
    ASSERT_TRUE(section.Get_PmcvUnit_P_Epsilon(0.0, -0.01275, section.AtDeepestBar, 0.0, M, phi, et, eb,
                                               state, false));
    EXPECT_NEAR(state.StrainRbar[Tens], -0.01275, 1e-12);
    EXPECT_NEAR(et, 0.003, 1e-5);
    ASSERT_TRUE(section.Get_PmcvUnit_P_Epsilon(0.0, -0.0145, section.AtBottomFibre, 0.0, M, phi, et, eb,
                                               state, false));
    EXPECT_NEAR(et, 0.003, 1e-5);
    // The concrete counts with its full area; the part that the bars displace is not taken off.
    EXPECT_NEAR(section.Get_SimpPmax(), 30.0 * 150000.0 + 600e3, 1e-3);
}

TYPED_TEST(SectionStates, NeutralAxisAtAnEdgeAndOutside)
{
    Open<TypeParam> section(Beam());
    // The ratio is 0 with the neutral axis at the bottom edge, and 0.5 is the answer for a plane
    // without strain.
    EXPECT_NEAR(section.At(0.001, 0.0).NaRatio, 0.0, 1e-9);
    EXPECT_NEAR(section.At(0.001, 0.0).CompDepth, 500.0, 1e-6);
    EXPECT_EQ(section.At(0.0, 0.0).NaRatio, 0.5);
    const State squashed = section.At(0.001, 0.001), pulled = section.At(-0.001, -0.001);
    // A uniform strain has no neutral axis, so a large finite ratio, far outside the section,
    // stands in for it.
    EXPECT_NEAR(squashed.NaRatio, -1e7, 1e-3);
    EXPECT_NEAR(squashed.ConcCompDepth, 500.0, 1e-9);
    EXPECT_EQ(squashed.M, 0.0);  // the bars turn it the other way
    EXPECT_NEAR(pulled.RbarTensDepth, 450.0, 1e-9);
    EXPECT_EQ(pulled.ConcCompDepth, 0.0);
}

// The quick sum skips slices; the shares of a state go through all of them.
TYPED_TEST(SectionStates, TheSharesOfAStateAddUpToItsForceAndMoment)
{
    Law softening = MakeLaw(FimpType::Concrete, FimpConcrete::Parabolic),
        endless = MakeLaw(FimpType::Concrete, FimpConcrete::ChnCon);
    softening.Prop.Parabolic = {.fc = 30, .et = 1e-4, .ets = 2e-3, .etu = 1e-3};
    endless.Prop.ChnCon = {.fc = 30, .ft = 2.5, .et = 1e-4};
    for (const Law& law : {Parabola(), softening, endless, Mander(DGN_CALC_FIMP_CON_MANDER::Unconfined)}) {
        Sect sect = ConfinedBeam();
        SetLaw(sect, Matl::ConcreteLaw, law);
        Open<TypeParam> section(sect, 20.0);
        for (const bool damaged : {false, true}) {
            // The failures stay in the units, so the undamaged round has to come first on the
            // shared section.
            if (damaged) section.ReSetState_CurrAngleSectUnit(20.0, 0.008, -0.01);
            for (const double et : {-0.003, 0.0, 0.0011, 0.006})
                for (const double eb : {-0.02, -0.0007, 0.0, 0.003}) {
                    const State s = section.At(et, eb);
                    EXPECT_NEAR(s.P, s.ForConcComp + s.ForConcTens + s.ForRbarComp + s.ForRbarTens, 1e-6);
                    // The moment of a state does not go below 0, but its shares keep their signs;
                    // the sum needs the same floor before the two can be compared.
                    EXPECT_NEAR(s.M,
                                std::max(s.MomConcComp + s.MomConcTens + s.MomRbarComp + s.MomRbarTens, 0.0),
                                1e-3);
                }
        }
    }
}

TYPED_TEST(SectionStates, FailedUnitsStayFailedUntilTheNextCut)
{
    Open<TypeParam> section(Beam());
    // The curvature is 0.125 / 500 = 2.5e-4, which puts the neutral axis 0.007 / 2.5e-4 = 28 mm
    // below the top. The centre of the top slice has 0.00575, that of the next 0.00325, so only
    // one is crushed.
    section.ReSetState_CurrAngleSectUnit(
        0.0, 0.007, -0.118);  // crushes the top slice, tears below 28 mm, breaks the bars
    // Slices are numbered from the bottom up, so 49 is the top one.
    EXPECT_EQ(section.ConcUnits[49].State, MPhiUnitState::Crushed);
    EXPECT_EQ(section.ConcUnits[0].State, MPhiUnitState::Torn);
    EXPECT_EQ(section.RbarUnits[0].State, MPhiUnitState::Torn);
    // Torn slices still carry compression. Only the 10 mm of the crushed slice and the broken bars
    // are missing.
    EXPECT_NEAR(section.At(0.002, 0.002).P, 30.0 * 300.0 * 490.0, 1e-3);
    EXPECT_NEAR(section.At(0.002, 0.002).ConcCompDepth, 485.0, 1e-6);

    section.ReSetState_CurrAngleSectUnit(0.0, 0.2, 0.2);
    // Concrete keeps a record of both failures, whereas a bar that has torn stays just that, even
    // under a large compression.
    EXPECT_EQ(section.ConcUnits[0].State, MPhiUnitState::CrushedAndTorn);
    EXPECT_EQ(section.RbarUnits[0].State, MPhiUnitState::Torn);
    section.Cng_CurrAngleSectUnit(0.0, true);
    // The new cut has cleared the failures: 30 · 150000 from the concrete and 1500 · 400 from the
    // bars.
    EXPECT_NEAR(section.At(0.002, 0.002).P, 5100e3, 1e-3);
}

// A law by points is read where it stands.
TYPED_TEST(SectionStates, ACopyKeepsItsLawsWhenItsSourceChanges)
{
    const auto beam = [](double fy) {
        Sect sect = PrestressedBeam();
        SetLaw(sect, Matl::RebarLaw, Steel(fy));
        // This is a reference into the map, so the points set below end up in the section itself.
        Law& tendon = sect.Matl.TndnMatlMap[1] = MakeLaw(FimpType::Tendon, FimpSteel::User);
        tendon.Prop.User = {.E = 200000, .fy = fy, .Points = {{0.001, fy}, {0.05, fy}}};
        return sect;
    };
    Open<TypeParam> section(beam(500)), weak(beam(200));
    const double P = section.At(0.0, -0.01).P, ofWeak = weak.At(0.0, -0.01).P;
    // Tension is negative, so the weaker steel gives the larger value. The two must differ, or the
    // checks after the assignment could not tell whose law was read.
    EXPECT_GT(ofWeak, P);
    // The copy is taken before its source is overwritten. It has to hold points of its own, as
    // those of the source are replaced by the assignment.
    Open<TypeParam> copy(section);
    section = weak;
    EXPECT_EQ(copy.At(0.0, -0.01).P, P);
    EXPECT_EQ(section.At(0.0, -0.01).P, ofWeak);
}

// Elastic and without a load, the section keeps the strains that its tendons give it, and they their
// prestress.
TYPED_TEST(SectionStates, APrestressedSectionBalancesItsTendons)
{
    struct Cable
    {
        int type;
        double z, area, prestress;  // z from the centroid
    };
    const struct
    {
        const char* name;
        std::vector<Cable> cables;
        double reference;  // height of the reference point
    } cases[] = {
        {"at the bottom", {{Tendon::FullStress, -80, 500, 1000}}, 250},
        {"at both sides", {{Tendon::FullStress, -200, 500, 900}, {Tendon::FullStress, 180, 400, 1100}}, 250},
        {"one unbonded", {{Tendon::Unbonded, -200, 500, 900}, {Tendon::FullStress, 180, 400, 1100}}, 250},
        {"moments about the corner", {{Tendon::FullStress, -80, 500, 1000}}, 0}};
    for (const auto& c : cases)
        for (const double angle : {0.0, 180.0}) {
            Sect sect = PrestressedBeam();
            sect.RebarPsc.arBar[0].dArea = 0.0;
            // Slices of 1 mm bring the sum close to the closed formulas below.
            sect.SliceCount = 500;
            sect.Shape.dCentY = c.reference;
            Law elastic = MakeLaw(FimpType::Concrete, FimpConcrete::Bilin);
            elastic.Prop.Bilin = {.fc = 60, .ey = 0.002};
            SetLaw(sect, Matl::ConcreteLaw, elastic);
            const Tendon like = sect.Tendon[0];
            sect.Tendon.RemoveAll();
            double P = 0.0, M = 0.0;
            for (const Cable& cable : c.cables) {
                Tendon tendon = like;
                tendon.Type = cable.type, tendon.Area = cable.area;
                tendon.Prop[Tendon::Prestress] = cable.prestress;
                // The tendon is placed from the reference point, the table counts from the
                // centroid: -80 becomes 170 if the reference is the bottom corner.
                tendon.Cent_z = cable.z + 250.0 - c.reference;
                sect.Tendon.Add(tendon);
                P += cable.prestress * cable.area, M += cable.prestress * cable.area * cable.z;
            }
            Open<TypeParam> section(sect, angle);
            // Strains from P / (Ec A) and M · 250 / (Ec I). In the first case they stand for 3.33
            // and -3.2 N/mm², so the top keeps 0.13 and the bottom has 6.53: the concrete is
            // compressed over the whole depth.
            const double mean = P / (section.Ec * 150000.0), bend = M * 250.0 / (section.Ec * 3.125e9);
            const State state =
                angle == 0.0 ? section.At(mean + bend, mean - bend) : section.At(mean - bend, mean + bend);
            EXPECT_NEAR(state.P / P, 0.0, 1e-9) << c.name << angle;
            // M / P is a lever arm in mm. As the forces cancel too, it must vanish about whichever
            // reference point is chosen.
            EXPECT_NEAR(state.M / P, 0.0, 0.01) << c.name << angle;
        }
}

// The concrete around it is crushed and compressed more than the tendon was stretched.
TYPED_TEST(SectionStates, AnUnbondedTendonPullsOnTheCompressedSideToo)
{
    Sect sect = PrestressedBeam();
    sect.Tendon[0].Type = Tendon::Unbonded;
    sect.RebarPsc.arBar[0].dArea = 0.0;
    const State state = Open<TypeParam>(sect).At(0.01, 0.01);
    // Neither the crushed concrete nor the emptied bars add anything, which leaves 500 · 1000 from
    // the tendon. Its strain is 1000 / 2e5 alone; the 0.01 of the section does not reach it.
    EXPECT_NEAR(state.P, -500e3, 1e-6);
    EXPECT_DOUBLE_EQ(state.StrainTndn[Tens], -0.005);
}

TYPED_TEST(SectionStates, LimitStateCodesReduceTheBars)
{
    const struct
    {
        int code;
        double fy, design;
    } cases[] = {
        {kAci318M19, 400, 400}, {187, 460, 400}, {175, 235, 210}, {177, 235.36, 210.84}, {3020, 400, 400}};
    for (const auto& c : cases) {
        Sect sect = Beam();
        SetLaw(sect, Matl::RebarLaw, Steel(c.fy));
        Open<TypeParam> section(sect, 0.0, c.code);
        // At this strain the concrete has torn and the bars yield, so the force over their 1500
        // mm² is the strength in use. The reduction is not one common factor: 460 / 1.15 is 400,
        // but 235 / 1.15 would be 204, not 210.
        EXPECT_NEAR(section.At(-0.01, -0.01).P / -1500.0, c.design, 0.005) << c.code;
    }
}

TYPED_TEST(SectionStates, CountsAreHeldWithinTheirBounds)
{
    const struct
    {
        double width;
        int given, slices, iterations;
    } cases[] = {{1750, 50, 50, 50},
                 {2250, 50, 60, 50},
                 {300, -5, 2, 1},
                 {1e13, 50, 10000, 50},
                 {2250, INT32_MAX, 10000, 1000}};
    for (const auto& c : cases) {
        Sect sect = Beam();
        sect.Shape.dDim[1] = c.width;
        // One number serves for both counts, to show their separate bounds: 2 to 10000 slices and
        // 1 to 1000 iterations. A wide section raises the slices above the number given, but not
        // the iterations.
        sect.SliceCount = sect.MaxIter = c.given;
        const Open<TypeParam> section(sect);
        EXPECT_EQ(section.SliceCount, c.slices);
        EXPECT_EQ(section.MaxIter, c.iterations);
    }
    // An even count is raised by one to stay odd. Negative numbers, text and the largest int, to
    // which nothing can be added, give 101.
    for (const auto& [text, count] :
         {std::pair(L"50", 51), {L"-3", 101}, {L"abc", 101}, {L"2147483647", 101}}) {
        platform::SetRegistryValue(kDeveloperKey, L"mphi_arsize", text);
        EXPECT_EQ(Open<TypeParam>(Beam()).TrialCount, count);
    }
}

TYPED_TEST(SectionStates, Logs)
{
    Sect sect = Beam();
    // The title contains a format specifier that has to reach the logs as plain text.
    sect.Title = L"Pier %s";
    sect.SliceCount = 2;
    sect.DevMode = sect.UserMode = Sect::AppendLog;
    sect.DevPath = L"dev.txt", sect.UserPath = L"user.txt";
    // The temporary stream is closed at the end of this statement, before the section appends to
    // the same file.
    std::ofstream("dev.txt") << "old\n";
    Open<TypeParam> section(sect);
    const std::string input = "// RBAR " + std::string(48, '+') +
                              "\n// Type, Number, Cent_y, Cent_z, Area.\n"
                              "R          1               -100               -200                500\n";
    EXPECT_TRUE(this->TextOf("dev.txt").starts_with("old\n\n\n++ Pier %s\n" + input))
        << this->TextOf("dev.txt");

    sect.DevMode = Sect::NewLog;
    Open<TypeParam> again(sect);
    State state;
    double M, et, eb;
    // The last argument asks for the plane to be logged. Without load or curvature the strains and
    // forces are 0, as the row of the third bar shows.
    again.Get_PmcvUnit_P_Phi(0.0, 0.0, 0.0, M, et, eb, state, true);
    again.Print_Text_Dev(L"x", 2.5);
    again.Print_Text_User_Table_Top(false);
    // NewLog has dropped the earlier content. The user log is still appended to, so there the
    // title of both sections is found.
    EXPECT_TRUE(this->TextOf("dev.txt").starts_with("++ Pier %s\n"));
    EXPECT_TRUE(this->TextOf("dev.txt").ends_with(
        "R          3                  0                  0   \nx =              2.5\n"));
    EXPECT_TRUE(this->TextOf("user.txt").starts_with("++ Pier %s ++\n++ Pier %s ++\n  -----"));
    EXPECT_NE(this->TextOf("user.txt").find("-\n      Type              Strength(+)"), std::string::npos);
}

using LawsById = InOwnFolder;

TEST_F(LawsById, ACoreFailsByItsOwnLawWhateverThatOfTheCover)
{
    Sect sect = ConfinedBeam();
    SetLaw(sect, Matl::ConcreteLaw, Parabola());
    sect.Shape.arCoreOuter[0].nKind = 0;  // that of the concrete around it
    Open<CKeldra_MPhiDesign_Renew> section(sect);
    section.ReSetState_CurrAngleSectUnit(0.0, 0.005, 0.005);
    const State state = section.At(0.005, 0.005);
    // The cover has passed its limit of 0.0035 and carries nothing; the core gives 40 over 240 x
    // 440. The strain equals the core's own limit, so reaching a limit is not yet failure.
    EXPECT_NEAR(state.ForConcComp, 40.0 * 240.0 * 440.0, 1e-3);
    EXPECT_EQ(state.MatlConcCore[Comp], 1);
    EXPECT_EQ(section.Cal_ecc(1), 0.005);
    EXPECT_EQ(section.Cal_ecy(1), 0.0035);
    EXPECT_EQ(section.Cal_eccPeak85(1), 0.0035);
}

TEST_F(LawsById, ATendonCarriesItsPrestrainAndTheDecompression)
{
    Sect sect = PrestressedBeam();
    sect.Tendon[0].ConcMatlId = 1;
    Open<CKeldra_MPhiDesign_Renew> section(sect);
    ASSERT_TRUE(section.Is_Psc());
    // P / (A Ec) + M z / (I Ec)
    const double decompression =
        500e3 / (150000.0 * section.Ec) * (1.0 + 150.0 * 150.0 * 12.0 / (500.0 * 500.0));
    EXPECT_NEAR(section.Ec, 32837.0, 1.0);
    // The -0.006 is the prestrain of 1000 / 2e5 = 0.005 and the 0.001 of the plane, both in
    // tension.
    EXPECT_NEAR(section.At(-0.001, -0.001).StrainTndn[Tens], -0.006 - decompression, 1e-12);
    double fpe = -1000.0;
    EXPECT_NEAR(section.Cal_epi(0.0, Tendon::FullStress, 0.001, 2e5, 0.0, -150.0, -500e3, fpe),
                -0.004 - decompression, 1e-12);
    // In compressed concrete it also takes the concrete's place.
    const State s = section.At(0.001, 0.001);
    // What the concrete and the bars leave of the force belongs to the tendon. The 22.5 is the
    // parabola at half its peak strain, 30 · (1 - 0.5²), taken off for the concrete that the
    // tendon displaces.
    EXPECT_NEAR(s.P - s.ForConcComp - s.ForRbarComp, 500.0 * (2e5 * (-0.004 - decompression) - 22.5), 1e-3);
    EXPECT_EQ(section.Cal_Sigp(&sect.Matl.TndnMatlMap[1], 0.001, Tendon::FullStress, 0, 0, 0, 0, 0), 0.0);

    double down, Iyy, A, cy, cz, E;
    EXPECT_TRUE(section.Cal_MaxDistTndn(1.0, 0.0, 500.0, down));
    EXPECT_NEAR(down, 400.0, 1e-9);
    ASSERT_TRUE(section.Cal_Iyy_curr(section.TndnUnits, Iyy, A, cy, cz, E));
    EXPECT_NEAR(Iyy, 500.0 * 150.0 * 150.0, 1e-3);
}

TEST_F(LawsById, OtherRecordsGoToTheCallersUnits)
{
    Sect sect = Beam();
    const T_DGN_UNIT_INDEX mm, m{.nLength = 2, .nForce = 3};
    // The record is converted in place while it still counts as mm and N. Its unit index has to
    // follow before it is opened again, or the metres would be read as millimetres.
    ASSERT_TRUE(Open<CKeldra_MPhiDesign_Renew>(sect).ConvertUnit_DGN_CALC_MPHI_SECT(sect, mm, m));
    sect.UnitIndex = m;
    Open<CKeldra_MPhiDesign_Renew> section(sect);
    DGN_CALC_MPHI_PMCV_DATA data;
    std::ranges::fill(data.Value, 1e6);
    data.Points[7] = {10.0, 2e6, 0.5};
    ASSERT_TRUE(section.Cng_PmcvDataFromCodeUnitToCurrUnit(data));
    // Starting from 1e6 throughout shows the unit of each value: pure numbers stay, a force or
    // length is divided by 1e3, and a moment by 1e6.
    EXPECT_EQ(std::vector(data.Value, data.Value + 10),
              (std::vector{1e6, 1e3, 1e3, 1.0, 1e3, 1e6, 1.0, 1e6, 1.0, 1e3}));
    EXPECT_EQ(data.Points[7].P, 0.0);
    EXPECT_EQ(data.Points[7].M, 2.0);
    EXPECT_NEAR(section.Cng_UnitLen(LengthIndex::In), 1000 / 25.4, 1e-9) << "from the caller's m";
    EXPECT_EQ(section.Cng_UnitLenFromCode(m.nLength) * section.Cng_UnitForFromCode(m.nForce), 1e-6);

    // States come in N and mm even from a section given in m and kN. The moment is 600e3 · 200 =
    // 120e6 N·mm, which makes 120 kN·m.
    State state = section.At(-0.01, -0.01);
    ASSERT_TRUE(section.ConvertUnit_DGN_CALC_MPHI_UNIT_RESULT(state, mm, m));
    EXPECT_NEAR(state.ForRbarTens, -600.0, 1e-9);
    EXPECT_NEAR(state.MTotal, 120.0, 1e-9);
    EXPECT_NEAR(state.RbarTensDepth, 0.45, 1e-12);
}

}  // namespace
