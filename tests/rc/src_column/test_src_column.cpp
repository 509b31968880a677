// Strips, states, curves and checks of the SRC column.
#include <gtest/gtest.h>

#include <functional>

#include "keldra/design_code.h"
#include "keldra/keldra_3dpm_tool.h"
#include "platform/allocations.h"
#include "rc/column/general_fixture.h"
#include "rc/src_column/src_fixture.h"

namespace {

using Chk = _UMD_RC_COL_SECT_CHK;

// 0.85 * 27 * (250000 - 11700 - 4053.6) + 325 * 11700 + 400 * 4053.6, and the steel alone.
constexpr double kSquash = 10799.9e3, kTension = -5423.9e3;
constexpr double kCap = 0.8 * 0.65 * kSquash;

struct Check
{
    bool ok = false;
    double phi = 0, P = 0, Mx = 0, My = 0, ratio = 0;
    _UMD_RC_PM pm;
};

// The load must be set on the column first. Data of a failed build is passed on to the check as
// well, which must then give a ratio above 1.
Check OnSurface(SrcColumn& column, const _UMD_RC_3DPM& data, int kind = 1)
{
    _UMD_3DPM_DATA surface;
    CKeldra_3DPM_Tool().Get_ConvertToPMTool(kind, data, surface);
    Check c;
    Chk balance;
    c.ok = column.Check_PnMn_Zuv(surface, c.phi, c.P, c.Mx, c.My, c.ratio, c.pm, balance, nullptr, true);
    return c;
}

double AreaOf(const CKeldra_SRC_Column::Strips& strips)
{
    double area = 0;
    for (const DGN_CALC_SRC_PART_UNIT& strip : strips) area += strip.dArea;
    return area;
}

TEST(SrcSection, ConcreteIsCutOverTheWholeDepthAndSteelOverItsOwn)
{
    // The steel spans x = 50 to 150 and y = -80 to 120. The concrete's ten strips are 40 deep,
    // counted from the bottom: strip 0 has 400 * 40 = 16000, strip 5 loses 100 * 40 to the steel,
    // which moves its centre to -4000 * 100 / 12000 = -33.3. The steel's own ten strips are 20
    // deep, so the lowest ends at -60.
    SrcColumn column;
    column.SetRectangle(400, 400);
    column.Encase({Box(100, 200, 100, 20)});
    column.ConPolyData[0].nKind = 7;
    column.RbarData.Add({0, 300, 10, 78});
    column.SliceNum = 10;
    column.At(0.5, 0);

    ASSERT_EQ(column.ConPartData.GetSize(), 10);
    const DGN_CALC_SRC_PART_UNIT &lowest = column.ConPartData[0], &holed = column.ConPartData[5];
    EXPECT_NEAR(lowest.dArea, 16000, 1e-6);
    EXPECT_NEAR(lowest.dY, -180, 1e-9);
    EXPECT_EQ(lowest.nKind, 7);
    EXPECT_NEAR(holed.dArea, 12000, 1e-6);
    EXPECT_NEAR(holed.dX, -100.0 / 3, 1e-9);
    ASSERT_EQ(column.StlPartData.GetSize(), 10);
    EXPECT_NEAR(column.StlPartData[0].dTop, -60, 1e-9);
    EXPECT_EQ(column.StlYTop, 120);
    // StlYBot is a distance below the origin, hence positive for steel that reaches down to y =
    // -80.
    EXPECT_EQ(column.StlYBot, 80);
    EXPECT_EQ(column.RbarYTop, 300);
    EXPECT_EQ(column.Dmax, 400) << "bars don't count for the depth";

    column.At(0.5, 45);
    EXPECT_NEAR(column.Dmax, 400 * std::sqrt(2.0), 1e-9);
    EXPECT_NEAR(AreaOf(column.ConPartData), 140000, 1e-5);
    EXPECT_NEAR(AreaOf(column.StlPartData), 20000, 1e-5);

    double maxX, minX, maxY, minY;
    ASSERT_TRUE(column.StlPolyData[0].GetMaxMin(maxX, minX, maxY, minY));
    EXPECT_EQ(maxX, 150) << "the input is not turned";
}

// Neutral axis in the middle, c = 250, block 212.5 deep. Steel: 7 yield strains at 250, so it yields
// from 35.7 on. Bars at +-190 yield (strain 0.00228).
TEST(SrcState, BendingAboutTheStrongAxisAgreesWithAHandCalculation)
{
    // The block reaches from y = 250 down to 37.5. Taken off are the top flange, 4500 at 142.5,
    // the web from 37.5 to 135, 975 at 86.25, and the three top bars at 190.
    const double Cc = 22.95 * (500 * 212.5 - 4500 - 10 * 97.5 - 3 * 506.7);
    const double Mc = 22.95 * (500 * 212.5 * 143.75 - 4500 * 142.5 - 975 * 86.25 - 3 * 506.7 * 190);
    // Strips 5 deep put the block's edge, 37.5, in the middle of one. The stressed half has its
    // centre at 38.75 but acts at 37.5, so its lever is 1.25 short.
    const double split =
        22.95 * 500 * 2.5 * 1.25;  // the half strip at the edge acts at the whole one's middle
    const double elastic = 250.0 / 7;
    // The web would give 10 * 135 * 135 if it yielded throughout. Within 35.7 of the axis the
    // stress rises linearly, which takes a third off that core's 10 * elastic * elastic.
    const double Ms = 325 * (2 * 4500 * 142.5 + 10 * (135 * 135 - elastic * elastic / 3));
    const double Mr = 6 * 506.7 * 400 * 190;

    SrcColumn column;
    const Chk chk = column.At(0.5, 0);
    EXPECT_NEAR(chk.dCc, Cc, 1);
    // The concrete alone is left in the axial force: steel and bars are symmetric about the
    // neutral axis, so their tension and compression cancel.
    EXPECT_NEAR(chk.dPn, Cc, 1);
    EXPECT_NEAR(chk.dMnx, Mc - split + Ms + Mr, 1e-5 * Ms);
    EXPECT_EQ(chk.dMny, 0);
    EXPECT_NEAR(chk.dMcx + chk.dMscx + chk.dMstx, chk.dMnx, 1e-3);
    EXPECT_NEAR(chk.dEt, 0.003 * 190 / 250, 1e-9) << "of the lowest bar";
    ASSERT_EQ(chk.arRbarRes.GetSize(), 8);
    // Bar stresses are positive in compression. Bar 0 lies at y = -190 and bar 2 at 190, the
    // latter less the stress of the concrete it displaces.
    EXPECT_NEAR(chk.arRbarRes[0].dStress, -400, 1e-9);
    EXPECT_NEAR(chk.arRbarRes[2].dStress, 400 - 22.95, 1e-9);

    column.SetReduceRebar(false);
    EXPECT_NEAR(column.At(0.5, 0).dCc, Cc + 22.95 * 3 * 506.7, 1);
    EXPECT_NEAR(column.At(0, 0).dPn, kSquash, 50) << "pure compression always deducts the bars";
}

// The RC column turns the other way and counts My the other way. Code 152 reads its design strength from the
// grade, whatever stress it is asked for. Under limit-state codes the RC column alone divides elastic bar
// stresses by the partial factor too, so there the bars are made rigid-plastic.
TEST(SrcState, WithoutSteelItEqualsTheRcColumn)
{
    for (const auto& [code, fc] : {std::pair(189, 30), {199, 60}, {179, 30}, {152, 30}}) {
        GeneralColumn rc(code);
        ASSERT_TRUE(rc.SetGeneral({{-150, -400}, {150, -400}, {150, 400}, {-150, 400}},
                                  {{-90, -340}, {0, -340}, {90, -340}, {90, 340}}, 0, 0));
        SrcColumn src(code);
        src.m_dFc = rc.m_dFc = fc;
        src.m_dFy = rc.m_dFy;
        if (CSorvath_Tool::IsLSD(code)) src.m_dEs = rc.m_dEs = 2e9;
        src.SliceNum = 400;
        // SetRectangle drops the steel and fills in eight bars of its own, so the RC column's bars
        // must be set after it. Three bars below and one above make a wrong sense of turning show
        // up.
        src.SetRectangle(300, 800);
        src.RbarData = {
            {-90, -340, 25.2, 500}, {0, -340, 25.2, 500}, {90, -340, 25.2, 500}, {90, 340, 25.2, 500}};
        for (const double degrees : {0.0, 30.0, 90.0, 200.0}) {
            for (const double X : {0.0, 0.2, 0.5, 0.7, 1.0}) {
                SCOPED_TRACE(testing::Message() << code << " at " << degrees << ", X " << X);
                // This At takes radians, that of SrcColumn degrees.
                const Chk a = src.At(X, degrees), b = rc.At(X, -degrees * M_PI / 180);
                EXPECT_NEAR(a.dPn, b.dPn, 1e3);
                EXPECT_NEAR(a.dMnx, b.dMnx, 0.3e6);
                EXPECT_NEAR(a.dMny, -b.dMny, 0.3e6);
            }
        }
    }
}

// The wire of steel lies 0.8 c below the neutral axis, lower than the bars. Its tensile strain is that of
// plane sections where the concrete sets the strains, so that no such wire raises the strength factor.
TEST(SrcState, TheSectionKindChoosesTheExtremeStrains)
{
    const double steel = 7 * 325 / 200000.0, bars = 7 * 400 / 200000.0;
    const struct
    {
        // squash is the uniform strain at X = 0, blockDepth the depth of the stress block at c =
        // 250, and steelTop the top-face strain that the steel's strains are scaled from. The
        // block ends where the strain is 0.00045: 250 * (1 - 0.00045 / 0.003) = 212.5 with the
        // concrete's strain, 250 * (1 - 0.00045 / 0.014) = 242 with that of the bars. The unknown
        // kind 9 gets no block.
        int kind;
        double squash, blockDepth, steelTop;
    } kCases[] = {{SrcSectionKind::SteelAtEnds, steel, 212.5, 0.003},
                  {SrcSectionKind::Concrete, 0.003, 212.5, 0.003},
                  {SrcSectionKind::Steel, bars, 250 * (1 - 0.00045 / bars), steel},
                  {SrcSectionKind::ConcreteOnly, 0, 212.5, steel},
                  {9, 0, 0, steel}};
    for (const auto& c : kCases) {
        SrcColumn column;
        column.SetRectangle(500, 500);
        column.Encase({Box(2, 0.1, 0, -200)});
        column.SetReduceRebar(false);
        column.SliceNum = 5000;
        column.m_FimpSet.nModelKind = c.kind;
        EXPECT_NEAR(-column.At(0, 0).dEt, c.squash, 1e-12) << c.kind;
        EXPECT_NEAR(column.At(0.5, 0).dCc / (22.95 * 500), c.blockDepth, 0.1) << c.kind;
        EXPECT_NEAR(column.At(0.5, 0).dEt, 0.8 * c.steelTop, 1e-5) << c.kind;
    }
}

// Parabola and rectangle, 0.002 and 0.003: the mean stress is 7/9 of the peak.
TEST(SrcState, LawsOfTheirOwnReachEveryFibre)
{
    SrcColumn column;
    ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    // Number 2 selects the laws set below. Their strengths differ from the column's 325 and 400,
    // and the concrete counts with its full 27 instead of 0.85 * 27, so a fibre still on the usual
    // law would show.
    set.nConLaw = set.nStlLaw = set.nBarLaw = 2;
    set.ConLaw2 = {27, 0.002, 0.003};
    set.StlLaw2 = {300, 200000, 0};
    set.BarLaw2 = {350, 200000, 0};
    EXPECT_NEAR(column.At(0, 0).dPn, 27 * (250000 - 11700 - 4053.6) + 300 * 11700 + 350 * 4053.6, 1);
    EXPECT_NEAR(column.At(1, 0).dPn, -300 * 11700 - 350 * 4053.6, 1);

    column.SetRectangle(500, 500);
    column.SetReduceRebar(false);
    EXPECT_NEAR(column.At(0.5, 0).dCc, 27 * 500 * 250 * 7 / 9.0, 200);
}

TEST(SrcState, AllocatesNothing)
{
    SrcColumn column;
    _UMD_RC_PM pm;
    // These first calls cut the strips and let the buffers grow. The counted calls keep the angle
    // and chk, and they use Calc_PnMn directly because At would force a new cut and start a fresh
    // result.
    ASSERT_TRUE(column.Get_PmcvDataByAngle(30, pm));
    Chk chk;
    ASSERT_TRUE(column.Calc_PnMn(0.3, pm.dAngle, 0, chk, false));
    const int64_t before = Allocations();
    for (const double X : {0.0, 0.4, 1.0}) column.Calc_PnMn(X, pm.dAngle, 0, chk, false);
    EXPECT_EQ(Allocations(), before);
    EXPECT_EQ(column.CurrAngle, 30);
}

TEST(SrcCurve, RunsFromPureCompressionOverTheLargestMomentToPureTension)
{
    SrcColumn column;
    _UMD_RC_PM pm;
    Chk balance, bending;
    double cap;
    ASSERT_TRUE(column.Get_PmcvData(6, pm, balance, bending, cap, false, 0));
    EXPECT_NEAR(pm.dAngle, M_PI / 2, 1e-12);
    EXPECT_EQ(pm.dDmax, 500);
    EXPECT_EQ(pm.dDeff, 440);
    ASSERT_EQ(pm.arUnit.GetSize(), 25);
    EXPECT_NEAR(pm.arUnit[0].dP, kSquash, 50);
    EXPECT_NEAR(pm.arUnit[24].dP, kTension, 50);
    EXPECT_EQ(pm.arUnit[0].dPhi, 0.65);
    EXPECT_EQ(pm.arUnit[24].dPhi, 0.9);
    // Curve points hold tensile strain as negative, unlike dEt of a state, which is positive in
    // tension.
    EXPECT_LT(pm.arUnit[24].dEpsT, 0);
    // The middle one of the 25 points is that of the largest moment. The moment is negative here,
    // so no point may lie below it.
    EXPECT_EQ(pm.arUnit[12].dC, balance.dX);
    EXPECT_LT(balance.dMny, 0);
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) EXPECT_GE(unit.dMy, balance.dMny);
    EXPECT_NEAR(bending.dPn, 0, 20);
    EXPECT_NEAR(cap, kCap, 50);
    EXPECT_NEAR(pm.Balance.dPhi * pm.Balance.dP, cap, 1);

    // Steel alone keeps the factor 0.65 but not the further 0.8, and without bars the effective
    // depth is 0.
    column.ConPolyData.RemoveAll();
    column.RbarData.RemoveAll();
    ASSERT_TRUE(column.Get_PmcvData(0, pm, balance, bending, cap, true, 0));
    EXPECT_NEAR(cap, 0.65 * 325 * 11700, 1) << "bare steel has no further cap";
    EXPECT_EQ(pm.dDeff, 0);
}

// At X = 0.75 the top bars enter the stress block: 60 of 350 with a block of 0.69 c.
TEST(SrcCurve, TheSearchOfTheLargestMomentPassesTheStepsOfTheBars)
{
    // X = 0.75 means c = 0.25 * 350 = 87.5 and a block of 60, just the depth of the top bars. The
    // concrete they displace makes the moment jump there, and a search halted by that step could
    // return a point that others on the curve exceed.
    SrcColumn column;
    column.SetRectangle(250, 350);
    column.Encase({Box(100, 15, 0, 42.5), Box(10, 70), Box(100, 15, 0, -42.5)});
    column.m_dFc = 50;
    _UMD_RC_PM pm;
    Chk balance, bending;
    double cap;
    ASSERT_TRUE(column.Get_PmcvData(0, pm, balance, bending, cap, true, 0));
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit)
        EXPECT_LT(std::fabs(unit.dMx), 1.02 * std::fabs(balance.dMnx));
}

// About the top face the moment grows up to pure tension.
TEST(SrcCurve, TheSearchOfTheLargestMomentStopsAtPureTension)
{
    SrcColumn column;
    column.SetRectangle(300, 600);
    // Only the outline moves, its top face to y = 0. The single bar at -540 then has a moment that
    // grows with its tension up to X = 1, and the search must not step past that, where Calc_PnMn
    // fails.
    column.ConPolyData[0].arOuter = {Box(300, 600, 0, -300)};
    column.RbarData = {{0, -540, 25, 6000}};
    _UMD_RC_PM pm;
    Chk balance, bending;
    double cap;
    ASSERT_TRUE(column.Get_PmcvData(0, pm, balance, bending, cap, true, 0));
    EXPECT_LE(balance.dX, 1);
    EXPECT_GT(balance.dX, 0.99);
    EXPECT_NEAR(balance.dPn, -6000 * 400, 0.01 * 6000 * 400);
}

TEST(SrcCurve, DamagedInputFails)
{
    // Each entry spoils one thing in a column that otherwise works. The number of points must be
    // odd, because the middle one holds the largest moment, and it is bounded above.
    const std::pair<const char*, std::function<void(SrcColumn&)>> kCases[] = {
        {"even points", [](auto& c) { c.PMCurveStepNum = 24; }},
        {"one point", [](auto& c) { c.PMCurveStepNum = 1; }},
        {"negative points", [](auto& c) { c.PMCurveStepNum = -3; }},
        {"endless points", [](auto& c) { c.PMCurveStepNum = INT32_MAX; }},
        {"no strips", [](auto& c) { c.SliceNum = 0; }},
        {"no parts", [](auto& c) { c.ConPolyData = c.StlPolyData = {}; }},
        {"flat steel", [](auto& c) { c.Encase({Box(0, 0)}); }},
        {"hole", [](auto& c) { c.ConPolyData[0].arInner[0].arVertex[1].dX = NAN; }},
        {"parts twice", [](auto& c) { c.ConPolyData.Append(c.ConPolyData); }},
        {"bar", [](auto& c) { c.RbarData[0].dY = NAN; }},
        {"bar area", [](auto& c) { c.RbarData[0].dArea = -1; }},
        {"steel strength", [](auto& c) { c.StlFy = NAN; }},
        {"modulus", [](auto& c) { c.m_dEs = INFINITY; }},
        {"concrete strength", [](auto& c) { c.m_dFc = -27; }},
    };
    for (const auto& [name, damage] : kCases) {
        SrcColumn column;
        damage(column);
        _UMD_RC_PM pm;
        _UMD_RC_3DPM data;
        EXPECT_FALSE(column.Get_PmcvDataByAngle(0, pm)) << name;
        EXPECT_FALSE(column.Cal_PmcvData_Zuv(data)) << name;
        // After a failed build the check on the same data must still refuse the load.
        column.SetLoad(1e6, 1e6, 0);
        EXPECT_GT(OnSurface(column, data).ratio, 1) << name;
    }

    SrcColumn column;
    _UMD_RC_PM pm;
    _UMD_RC_3DPM data;
    Chk chk;
    EXPECT_FALSE(column.Get_PmcvDataByAngle(NAN, pm));
    EXPECT_FALSE(column.Calc_PnMn(1.01, 0, 0, chk, false));
    EXPECT_FALSE(column.Calc_PnMn(NAN, 0, 0, chk, false));
    column.DivNumPerQuadrant = 0;
    EXPECT_FALSE(column.Cal_PmcvData_Zuv(data));
    column.StlEs = 0;
    EXPECT_TRUE(column.Get_PmcvDataByAngle(0, pm)) << "no modulus: no yield strain";
    // One variable takes all the outputs, as only the returned ratio matters. The curve pm is the
    // valid one made just above.
    double x;
    EXPECT_GT(column.Calc_Ratio(1e6, 1e6, 0, NAN, pm, x, x, x, x, false), 99) << "a cap that is no number";
    EXPECT_GT(column.Calc_Ratio_ToPu(1e6, 1e6, 0, NAN, pm, x, x, x, x, chk), 99);
}

// Half of a design strength that lies on the curve, about either axis, with the factor of its own strain.
TEST(SrcCheck, TheEnginesChecksRunOnItsStates)
{
    for (const double degrees : {0.0, 90.0}) {
        SrcColumn column;
        _UMD_RC_PM pm;
        ASSERT_TRUE(column.Get_PmcvDataByAngle(degrees, pm));
        for (const auto& [X, phi] : {std::pair{0.2, 0.65}, {0.68, 0.9}}) {
            SCOPED_TRACE(testing::Message() << degrees << ", X " << X);
            const Chk state = column.At(X, degrees);
            column.SetLoad(phi * state.dPn / 2, phi * state.dMnx / 2, phi * state.dMny / 2);
            Check c;
            ASSERT_TRUE(column.Check_PnMn(0, pm, c.phi, c.P, c.Mx, c.My, c.ratio, nullptr));
            EXPECT_NEAR(c.ratio, 0.5, 0.01);
            EXPECT_EQ(c.phi, phi);
            EXPECT_GE(std::min(c.Mx, c.My), 0) << "magnitudes";

            // Check_PnMn measures along the line from the origin, so half of force and moments
            // gave 0.5. Check_PnMn_ToPu keeps the axial force, so that one is set in full and only
            // the moments are raised, by 1.2.
            column.SetLoad(phi * state.dPn, 1.2 * phi * state.dMnx, 1.2 * phi * state.dMny);
            ASSERT_TRUE(column.Check_PnMn_ToPu(0, pm, c.phi, c.P, c.Mx, c.My, c.ratio, nullptr));
            EXPECT_NEAR(c.ratio, 1.2, 0.01);
            EXPECT_GE(std::min(c.Mx, c.My), 0) << "magnitudes";
        }
    }
}

// The RC column's order of calls.
Check OnOwnCurve(SrcColumn& column)
{
    Check c;
    Chk balance;
    double cap;
    // ok tells whether the search found a curve. The check runs either way, and after a failed
    // search it is expected to leave the ratio 99.99, so its own return value is not needed.
    c.ok = column.Get_RealPMCurveData(0, c.pm, balance, cap, ColumnCheckMode::Proportional);
    column.Check_PnMn(0, c.pm, c.phi, c.P, c.Mx, c.My, c.ratio, nullptr);
    return c;
}

// Sets share times the design strength of one state, with the factor of that state's own strain.
// Force and moments are scaled alike, so the ratio along the line from the origin is share itself.
void LoadToStrength(SrcColumn& column, double X, double degrees, double share)
{
    const Chk state = column.At(X, degrees);
    const double factor = share * column.Calc_Phi(state.dPn, 0, state.dEt, 1, 1, false, false);
    column.SetLoad(factor * state.dPn, factor * state.dMnx, factor * state.dMny);
}

TEST(SrcCheck, TheSearchOfTheLoadsCurveServesDoublySymmetricSectionsOnly)
{
    // symmetric means mirrored about both axes. A web 0.1 off centre still counts as such; the tee
    // lacks one mirror axis, and the Z looks the same after half a turn but has none. An
    // unsymmetric section is refused with 99.99 at every angle, even where the load lies on its
    // one axis of symmetry.
    const struct
    {
        const char* name;
        std::function<void(SrcColumn&)> shape;
        bool symmetric;
    } kCases[] = {
        {"H", [](auto&) {}, true},
        {"H a rounding off centre", [](auto& c) { c.StlPolyData[0].arOuter[1] = Box(10, 270, 0.1); }, true},
        {"T",
         [](auto& c) {
             c.Encase({Box(300, 30, 0, 135), Box(15, 270, 0, -15)});
         },
         false},
        {"plate to the right", [](auto& c) { c.Encase({Box(40, 300, 60)}); }, false},
        {"Z",
         [](auto& c) {
             c.Encase({Box(150, 30, 70, 135), Box(150, 30, -70, -135)});
         },
         false},
        {"one heavy bar", [](auto& c) { c.RbarData[0].dArea *= 2; }, false},
    };
    for (const auto& c : kCases) {
        for (const double degrees : {0.0, 40.0, 90.0, 130.0, 180.0, 250.0, 300.0}) {
            SCOPED_TRACE(testing::Message() << c.name << " at " << degrees);
            SrcColumn column;
            c.shape(column);
            LoadToStrength(column, 0.28, degrees, 1.1);
            const Check check = OnOwnCurve(column);
            EXPECT_EQ(check.ok, c.symmetric);
            EXPECT_NEAR(check.ratio, c.symmetric ? 1.1 : 99.99, 0.06);
        }
    }
}

// Loads 10 % beyond the strength. The centred tee has its centroid at the origin.
TEST(SrcCheck, OneCurvePassesNoLoadBeyondAnUnsymmetricSection)
{
    const struct
    {
        const char* name;
        // shift moves the steel along y: the tee's own centroid is at (9000 * 135 - 4050 * 15) /
        // 13050 = 88.45. The curve is the one for 0 degrees in all cases, so a load from 180 lies
        // on its other side. A ratio of 99.99 also stands for a return value of false.
        double shift, X, loadDegrees, ratio;
    } kCases[] = {
        {"tee, other side", 0, 0.28, 180, 99.99},
        {"tee, in tension, where the curve's moment changes its sign", 0, 0.8, 0, 99.99},
        {"centred tee, other side", -88.45, 0.4, 180, 99.99},
        {"centred tee, the curve's side", -88.45, 0.4, 0, 1.1},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.name);
        SrcColumn column;
        column.Encase({Box(300, 30, 0, 135 + c.shift), Box(15, 270, 0, -15 + c.shift)});
        LoadToStrength(column, c.X, c.loadDegrees, 1.1);
        Check r;
        ASSERT_TRUE(column.Get_PmcvDataByAngle(0, r.pm));
        EXPECT_EQ(column.Check_PnMn(0, r.pm, r.phi, r.P, r.Mx, r.My, r.ratio, nullptr), c.ratio < 99);
        EXPECT_NEAR(r.ratio, c.ratio, 0.02);
        EXPECT_EQ(column.Check_PnMn_ToPu(0, r.pm, r.phi, r.P, r.Mx, r.My, r.ratio, nullptr), c.ratio < 99);
        EXPECT_GT(r.ratio, 1.05);
    }
}

TEST(SrcCheck, TheLoadsCurveIsThatOfTheSectionAsItIsNow)
{
    SrcColumn column, smaller;
    smaller.SetRectangle(300, 300);
    LoadToStrength(smaller, 0.4, 0, 1.1);
    // The load is copied from the smaller column because calling At on this one would reset
    // CurrAngle and hide strips kept from the 500 x 500 section.
    column.SetLoad(smaller.Force[ColumnForce::Pu], smaller.Force[ColumnForce::Mux], 0);
    _UMD_RC_PM pm;
    ASSERT_TRUE(column.Get_PmcvDataByAngle(0, pm));
    column.SetRectangle(300, 300);
    EXPECT_NEAR(OnOwnCurve(column).ratio, 1.1, 0.02);
}

// AS 3600 lowers the factor of bending with the depth of the neutral axis over the effective depth.
TEST(SrcCheck, TheLoadsCurveHasTheDepthsOfTheSection)
{
    SrcColumn column(DesignCode::As3600);
    // Pure bending of 500 kNm. A factor below 0.85 shows the lowering at work, so the two factors
    // agree only if the searched curve carries its effective depth too.
    column.SetLoad(0, 500e6, 0);
    Check own;
    ASSERT_TRUE(column.Get_PmcvDataByAngle(0, own.pm));
    ASSERT_TRUE(column.Check_PnMn(0, own.pm, own.phi, own.P, own.Mx, own.My, own.ratio, nullptr));
    const Check found = OnOwnCurve(column);
    EXPECT_EQ(found.pm.dDeff, 440);
    EXPECT_LT(own.phi, 0.85);
    EXPECT_NEAR(found.phi, own.phi, 0.002);
}

// Slender, with the steel off centre along x or y; the symmetry that is left must change nothing.
TEST(SrcCheck, LoadsOnTheSurfaceHaveTheRatioOneWithEverySymmetry)
{
    const struct
    {
        double x, y;
        // Type 1 goes with steel off both axes, 3 with steel off centre along y only, 4 along x
        // only; 2 and 5 are tried on the centred section.
        int symmetry;
    } kCases[] = {{40, 90, 1}, {0, 0, 2}, {0, 90, 3}, {40, 0, 4}, {0, 0, 5}};
    for (const auto& c : kCases) {
        SrcColumn column;
        column.SetRectangle(400, 800);
        column.Encase({Box(40, 300, c.x, c.y)});
        column.SymmetryType = c.symmetry;
        column.DivNumPerQuadrant = 12;
        _UMD_RC_3DPM data;
        ASSERT_TRUE(column.Cal_PmcvData_Zuv(data));
        EXPECT_EQ(data.nValue2, c.symmetry);
        for (const double degrees : {0.0, 50.0, 100.0, 170.0, 230.0, 290.0}) {
            for (const auto& [X, phi] : {std::pair{0.3, 0.65}, {0.75, 0.9}}) {
                const Chk state = column.At(X, degrees);
                const double own = column.Calc_Phi(state.dPn, 0, state.dEt, 1, 1, false, false);
                EXPECT_NEAR(own, phi, 0.15);
                column.SetLoad(own * state.dPn, own * state.dMnx, own * state.dMny);
                EXPECT_NEAR(OnSurface(column, data).ratio, 1, 0.02)
                    << c.symmetry << " at " << degrees << ", " << X;
            }
        }
    }
}

TEST(SrcCheck, SurfacesReadTensileStrainsAsNegative)
{
    for (const int code : {189, 121}) {
        SCOPED_TRACE(code);
        SrcColumn column(code);
        _UMD_RC_3DPM data;
        ASSERT_TRUE(column.Cal_PmcvData_Zuv(data));
        const CKeldra_SRC_Column::PmUnits& own = data.arPM[0].arUnit;
        ASSERT_LT(own[0].dPhi, own[24].dPhi);

        for (const int kind : {1, 2}) {
            _UMD_3DPM_DATA surface;
            CKeldra_3DPM_Tool().Get_ConvertToPMTool(kind, data, surface);
            CArray<_UMD_RC_PM> drawn;
            column.Get_PmcvData4Draw3D(surface, drawn);
            // Point 0 is pure compression and 24 pure tension. The factor depends on the strain,
            // so one read with the wrong sign would give an end the other's factor.
            for (const int i : {0, 24}) EXPECT_EQ(drawn[0].arUnit[i].dPhi, own[i].dPhi) << kind;

            column.SetLoad(data.dValue / 2, 0, 0);
            EXPECT_NEAR(OnSurface(column, data, kind).ratio, 0.5, 1e-9) << kind;
        }

        Check c;
        Chk balance;
        // dValue is the cap on the axial strength. Beyond it the axial force governs in spite of
        // the moment: P comes back as the cap and the ratio is Pu over it.
        column.SetLoad(1.05 * data.dValue, 1e6, 0);
        column.Check_PnMn_Zuv_ToPu(data, c.phi, c.P, c.Mx, c.My, c.ratio, c.pm, balance, nullptr);
        EXPECT_NEAR(c.P, data.dValue, 1);
        EXPECT_NEAR(c.ratio, 1.05, 1e-9);
        EXPECT_EQ(c.pm.arUnit[0].dPhi, own[0].dPhi);

        column.SetLoad(-1e6, 1e6, 0);
        ASSERT_TRUE(
            column.Check_PnMn_Zuv_ToPu(data, c.phi, c.P, c.Mx, c.My, c.ratio, c.pm, balance, nullptr));
        EXPECT_NEAR(c.phi, own[24].dPhi, 1e-12);
    }
}

TEST(SrcCheck, TheEnginesOwnMethodsAreSwitchedOff)
{
    SrcColumn src;
    CKeldra_RC_Column_Base_USD_LSD& column = src;
    Chk chk;
    // The 7 marks both outputs: these methods report success or zero and must leave them as they
    // were. The calls go through a reference to the base class.
    double out = chk.dPn = 7;
    EXPECT_TRUE(column.Calc_PnMn_Zuv_SliceMethod(0.5, 0, 0, chk, {}, {}, false));
    EXPECT_TRUE(column.Calc_PnMn_Zuv_RectStress(0.5, 0, 0, chk, 1, 0, 1, 0, nullptr, {}, false));
    EXPECT_EQ(column.Calc_dDv(0, 0, out, out, out, out, out), 0);
    EXPECT_EQ(column.Get_BalancedXb(500, 440), 0);
    EXPECT_EQ(out, 7);
    EXPECT_EQ(chk.dPn, 7);
}

}  // namespace
