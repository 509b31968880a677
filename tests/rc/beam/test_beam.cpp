/*
 * Checks bending strength, strength curves, cracked-section properties and bar layout of a
 * reinforced concrete beam against equilibrium worked out by hand. Tests mostly build a `Beam`,
 * change a few fields and call `At`, which turns section and layers into the members `conc` and
 * `bars` and evaluates them at a chosen neutral axis. Functions such as `Calc_dDv_Bm` and
 * `Get_Deff` then read those two members, so an `At` or `Get_UMD_RC_RBAR` has to come before them.
 * Units are N and mm unless a line says otherwise.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc_beam_usd.h"
#include "keldra/keldra_rc_corbel_usd.h"

namespace {

// Design code ids. The hand calculations for 121 use a block stress of 0.85 x 24 = 20.4, a block
// depth of 0.85 c and a concrete strain of 0.003.
constexpr int kKci = 121, kSnip = 175;

// `faceDist` runs from the face the layer belongs to, so 60 in a bottom layer of the 600 beam
// means a depth of 540. A diameter of 0 drops the bars' own moment of inertia, which
// CrackedSections relies on.
_UMD_RC_BEAM_REBAR_UNIT Layer(double count, double faceDist, double area, double dia = 25)
{
    _UMD_RC_BEAM_REBAR_UNIT layer;
    layer.count = count, layer.faceDist = faceDist, layer.area1 = area, layer.dia1 = dia;
    return layer;
}

// 300 x 600 with 3 x 506.7 at d = 540, fc 24, fy 400.
struct Beam : CKeldra_RC_Beam_USD
{
    explicit Beam(int code = kKci) : CKeldra_RC_Beam_USD(code)
    {
        m_nSectType = ShapeIndex::Rectangle;
        // Height comes before width here. The centre is measured from the bottom and is the point
        // about which moments are taken.
        m_dSectDim[0] = 600, m_dSectDim[1] = 300, m_dSectCenY = 300;
        m_dFc = 24, m_dFy = 400, m_dEs = 200000;
        // Loads the default strength factors of the chosen code, so a test that picks another code
        // has to pass it to the constructor.
        Get_DgnConPhiDef(code, m_dUserFactor[0], 0);
        rebar.botLayers = {Layer(3, 60, 506.7)};
        rebar.botCentDist = 60;
    }
    // With a flange of 900 x 100.
    void MakeTee()
    {
        m_nSectType = ShapeIndex::T;
        // The reference point moves with the shape: flange 90000 at 550 and web 150000 at 250 give
        // 87e6 / 240000 = 362.5 above the bottom.
        m_dSectDim[1] = 900, m_dSectDim[2] = 300, m_dSectDim[3] = 100, m_dSectCenY = 362.5;
    }

    struct State
    {
        bool ok;
        double Pn, Mn, C, T, epst, ma6;
    };
    // Takes the depth c of the neutral axis, while `Calc_Mn_DB` wants the share of the height
    // beyond it: c = 250 becomes 1 - 250 / 600 = 0.583. The parameter `X` is something else, the
    // bar area per mm of bar line, and counts in design mode only.
    State At(bool neg, double c, double X = 0)
    {
        State s{};
        // The section and bar maps must be filled before the strength is computed. If either is
        // refused, the chain stops and the zeros set above remain.
        s.ok = Get_UMD_RC_CONC(conc) && Get_UMD_RC_RBAR(bars) &&
               Calc_Mn_DB(neg, 1 - c / 600, X, conc, bars, s.Pn, s.Mn, s.C, s.T, s.epst, s.ma6);
        return s;
    }

    using CKeldra_RC_Beam_USD::compRbarApp, CKeldra_RC_Beam_USD::Get_CrackedSectProperty,
        CKeldra_RC_Beam_USD::Get_Deff;
    // Kept as members so that a test can hand the maps to other functions or alter them after
    // `At`. The next `At` fills them again.
    _UMD_RC_CONC conc;
    _UMD_RC_RBAR bars;
};

// Tension 608040 N, block depth 608040 / 6120 = 99.35 and moment 608040 x (540 - 49.7) = 298.1e6,
// with the bars yielding.
constexpr double kT = 1520.1 * 400, kBlock = kT / (20.4 * 300), kMn = kT * (540 - kBlock / 2);

TEST(RcBeam, EveryWayGivesTheStrengthOfTheRectangle)
{
    Beam beam;
    // The neutral axis that belongs to the block, 99.35 / 0.85 = 116.9, makes compression equal
    // tension, hence the axial force of 0 below.
    const Beam::State s = beam.At(false, kBlock / 0.85);
    EXPECT_NEAR(s.Pn, 0, 1e-6);
    EXPECT_NEAR(s.Mn, 298.1e6, 0.05e6);
    // Strain grows linearly from 0.003 at the compressed face: 0.003 x (540 / 116.9 - 1) = 0.0109,
    // far beyond the yield strain of 0.002.
    EXPECT_NEAR(s.epst, 0.003 * (540 * 0.85 / kBlock - 1), 1e-12);

    double As, a, c, epss, fs, yC, yT, AsT, Acomp;
    // The inverse problem: the strength just found must lead back to the steel it came from. The
    // moment goes in negative to show that its sign doesn't matter.
    ASSERT_TRUE(beam.Get_RequiedRebar4Rectangle(kKci, 20.4, 400, 300, 540, -s.Mn, As));
    EXPECT_NEAR(As, 1520.1, 1e-6);
    CArray<_UMD_RC_BEAM_NEUT_AXIS_RES> trials;
    // Finds the neutral axis by trial, so a and c are compared within a tolerance while the
    // yielded stress is exact. The last trial recorded must be the one returned.
    ASSERT_TRUE(beam.Get_Mn_Dgn(24, 400, 1520.1, 540, a, c, epss, fs, trials));
    EXPECT_NEAR(a, kBlock, 0.001 * kBlock);
    EXPECT_NEAR(c, kBlock / 0.85, 0.001 * kBlock);
    EXPECT_NEAR(epss, s.epst, 0.002 * s.epst);
    EXPECT_EQ(fs, 400);
    EXPECT_EQ(trials[trials.GetUpperBound()].c, c);
    EXPECT_NEAR(beam.Calc_dDv_Bm(false, beam.conc, beam.bars, 0, c, yC, yT, AsT, Acomp), kMn / kT,
                0.005 * kBlock);
    // The compressed area reaches down to the neutral axis, not just to the end of the block: 300
    // x 116.9 instead of 300 x 99.35.
    EXPECT_NEAR(Acomp, 300 * c, 1e-6);
    EXPECT_NEAR(AsT, 1520.1, 1e-9);
    // With the neutral axis at 0.5 x 600 = 300 from the top, the bars at 540 lie 240 beyond it.
    EXPECT_DOUBLE_EQ(beam.Calc_MaxDistTensBeamRbar(false, 600, 0, 0.5, beam.bars), 240);
    EXPECT_EQ(beam.Get_Deff(false, beam.bars), 540);
    // There are no top bars yet, and the effective depth for hogging is then the full height.
    EXPECT_EQ(beam.Get_Deff(true, beam.bars), 600);

    // In design mode the steel is a line of bars at the design cover instead of the layers. Its
    // length is the width of 300, so 1520.1 / 300 per mm gives back the same total area and,
    // turned over, the same moment.
    beam.SetIsRCDgn(true);
    beam.rebar.topDgnCover = 60;
    EXPECT_NEAR(beam.At(true, kBlock / 0.85, 1520.1 / 300).Mn, kMn, 1);
    EXPECT_NEAR(beam.Get_RbarLenDgn(beam.bars, true), 300, 1e-9);
    EXPECT_NEAR(beam.Get_Deff(false, beam.bars), 525, 1e-9);
}

// M = As·fyd·(d - x/2) with x = As·fyd / (α·fcd·b), α·fcd and fyd by the rules of each code.
TEST(RcBeam, LimitStateCodesReduceBothMaterials)
{
    // `block` is the design stress on the compression block, `fyd` the design strength of the bars
    // and `beta1` the block depth over c. For BS 8110 the stress is 10.72 and the tension 579086,
    // so x = 180.1, c = 200.1 and M = 579086 x (540 - 90) = 260.6e6.
    const struct
    {
        const char* name;
        int code;
        double block, fyd, beta1, fc = 24;
    } cases[] = {{"BS 8110", 109, 0.67 * 24 / 1.5, 400 / 1.05, 0.9},
                 {"GB 50010, C24 between two grades", 111, 11.44, 360, 0.8},
                 {"CSA A23.3, older factors", 113, 0.6 * 0.814 * 24, 340, 0.91},
                 {"EN 1992-1-1", 119, 16, 400 / 1.15, 0.8},
                 {"CSA A23.3", 172, 0.75 * 0.814 * 24, 360, 0.91},
                 {"the same factors", 154, 0.75 * 0.814 * 24, 360, 0.91},
                 {"0.45 fcu", 187, 0.45 * 24, 400 / 1.15, 1.0},
                 {"no factors", 162, 24, 400, 0.8},
                 {"KDS 14 20 20, whose block loses stress above 40", 199, 0.95 * 0.85 * 60, 400, 0.76, 60}};
    for (const auto& t : cases) {
        const double T = 1520.1 * t.fyd, x = T / (t.block * 300);
        Beam beam(t.code);
        // Has to be set before `At`, which builds the concrete from it. Only the last case differs
        // from 24.
        beam.m_dFc = t.fc;
        const Beam::State s = beam.At(false, x / t.beta1);
        EXPECT_NEAR(s.Pn, 0, 1e-3) << t.name;
        EXPECT_NEAR(s.Mn, T * (540 - x / 2), 1) << t.name;
        double c, yC, yT, AsT, Acomp;
        // This function finds the neutral axis itself and returns it in `c`, so agreement is asked
        // only within 0.5 % of the block depth.
        EXPECT_NEAR(beam.Calc_dDv_Bm(false, beam.conc, beam.bars, 0, c, yC, yT, AsT, Acomp), 540 - x / 2,
                    0.005 * x)
            << t.name;
    }
    // Bars at a strain of 0.0035 / 4: id 154 reduces their elastic stress as well.
    EXPECT_NEAR(Beam(172).At(false, 432).T, 1520.1 * 175, 1e-3);
    // At c = 432 the bars lie 108 beyond the axis, a quarter of c, and 0.000875 x 200000 = 175
    // stays below yield. Both ids turn 400 into 360, but only this one also applies the 0.9 before
    // yield.
    EXPECT_NEAR(Beam(154).At(false, 432).T, 0.9 * 1520.1 * 175, 1e-3);
}

TEST(RcBeam, NoSteelCarriesAMomentBeyondTheSection)
{
    double As;
    // With the block filling the whole depth the section reaches 6120 x 540 x 270 = 892.3e6, so
    // 900e6 has no solution. The call fails, yet still returns the steel that balances the full
    // block, 8262.
    EXPECT_FALSE(Beam().Get_RequiedRebar4Rectangle(kKci, 20.4, 400, 300, 540, 900e6, As));
    EXPECT_NEAR(As, 20.4 * 300 * 540 / 400, 1e-9);
    EXPECT_FALSE(Beam().Get_RequiedRebar4Rectangle(kKci, 0, 400, 300, 540, 1e6, As));
    // NaN compares false with any limit, so a plain test for too large a moment wouldn't catch it.
    EXPECT_FALSE(Beam().Get_RequiedRebar4Rectangle(kKci, 20.4, 400, 300, 540, NAN, As));
}

TEST(RcBeam, BarsFarOutsideTheSectionAreRefused)
{
    double a, c, epss, fs;
    CArray<_UMD_RC_BEAM_NEUT_AXIS_RES> trials;
    // Bars slightly outside the 600 height are still accepted, here by 10, but not by 160 or more.
    for (const auto& [depth, sound] : {std::pair(610, true), {760, false}, {5400, false}}) {
        SCOPED_TRACE(depth);
        Beam beam;
        EXPECT_EQ(beam.Get_Mn_Dgn(24, 400, 1520.1, depth, a, c, epss, fs, trials), sound);
        // The position is given twice because checks read the layers and design reads the cover.
        // The loop below then tries both modes on the same depth.
        beam.rebar.topLayers = {Layer(3, depth, 506.7)};
        beam.rebar.topDgnCover = depth;
        for (const bool design : {false, true}) {
            beam.SetIsRCDgn(design);
            EXPECT_EQ(beam.Get_UMD_RC_RBAR(beam.bars), sound) << design;
            // A refusal must leave no bars behind, or a later strength calculation would count
            // steel at an impossible depth.
            EXPECT_EQ(beam.bars.mapUnit.IsEmpty(), !sound) << design;
        }
    }
}

TEST(RcBeam, StrengthOfARectangleWantsItsInputsAboveZero)
{
    // Each case spoils one input and leaves the others at values that work, so a failure can be
    // traced to that input.
    const struct
    {
        const char* name;
        double fc = 24, fy = 400, depth = 540, width = 300, Es = 200000;
    } kCases[] = {{.name = "concrete", .fc = 0},          {.name = "bars", .fy = 0},
                  {.name = "depth", .depth = 0},          {.name = "width", .width = 0},
                  {.name = "modulus", .Es = 0},           {.name = "width below 0", .width = -300},
                  {.name = "depth below 0", .depth = -60}};
    for (const auto& k : kCases) {
        Beam beam;
        // Width and modulus aren't arguments of `Get_Mn_Dgn`; it takes them from the section, so
        // they are set on the beam.
        beam.m_dSectDim[ShapeDim::Width] = k.width;
        beam.m_dEs = k.Es;
        double a, c, epss, fs;
        CArray<_UMD_RC_BEAM_NEUT_AXIS_RES> trials;
        EXPECT_FALSE(beam.Get_Mn_Dgn(k.fc, k.fy, 1520.1, k.depth, a, c, epss, fs, trials)) << k.name;
        // `fs` is uninitialised before the call, so this also holds the function to writing its
        // outputs when it refuses.
        EXPECT_EQ(fs, 0) << k.name;
    }
}

TEST(RcBeam, TeeTurnedOverKeepsItsStrength)
{
    Beam tee;
    tee.MakeTee();
    // c = 250 gives a block of 212.5, deeper than the flange of 100, so both the overhangs and the
    // web carry compression. The bars yield at a strain of 0.003 x 290 / 250 = 0.0035.
    const Beam::State upright = tee.At(false, 250);
    // Overhang 1224 kN at 550, web 1300.5 kN at 493.75, bars at 60; about 362.5.
    EXPECT_NEAR(upright.Mn, 1224e3 * 187.5 + 1300.5e3 * 131.25 + kT * 302.5, 1);
    const double hogging = tee.At(true, 250).Mn;
    // A reference point of 0 counts as not given, and the centroid of the concrete takes its
    // place.
    tee.m_dSectCenY = 0;
    EXPECT_NEAR(tee.At(false, 250).Mn, upright.Mn, 1) << "about the centroid of the concrete";
    EXPECT_NEAR(tee.At(true, 250).Mn, hogging, 1);

    // Turns the maps left by the last `At` upside down. A negative moment on the turned section
    // must then equal a positive one on the upright section.
    for (auto& [id, cell] : tee.conc.mapUnit) tee.Swap_ConcForBeam(true, cell);
    for (auto& [id, bar] : tee.bars.mapUnit) tee.Swap_RbarForBeam(true, bar), bar.nLineKind = 1;
    // The distance from the bottom changes with the turning, from 362.5 to 237.5. Without this the
    // moments would refer to different points.
    tee.m_dSectCenY = 600 - 362.5;
    Beam::State s{};
    // Calls the strength function directly, because `At` would rebuild both maps from the section
    // and undo the turning.
    ASSERT_TRUE(
        tee.Calc_Mn_DB(true, 1 - 250.0 / 600, 0, tee.conc, tee.bars, s.Pn, s.Mn, s.C, s.T, s.epst, s.ma6));
    EXPECT_NEAR(s.Pn, upright.Pn, 1e-3);
    EXPECT_NEAR(s.Mn, upright.Mn, 1);
}

TEST(RcBeam, BarsOnTheCompressedHalfOfAPlateHaveOnlyTheirOwnLever)
{
    Beam plate;
    plate.SetPlatePMData(true);
    plate.rebar.botLayers = {};
    plate.rebar.topLayers = {Layer(3, 100, 100)};
    // The 300 mm2 of bars yield at 120 kN and need a block of only 19.6. The neutral axis at 23 is
    // above them, so they are in tension although they lie in the upper half, with a lever arm of
    // 100 - 9.8.
    const double a = 120e3 / 6120;
    EXPECT_NEAR(plate.At(false, a / 0.85).Mn, 120e3 * (100 - a / 2), 1);
    // Inside the block the bars displace concrete.
    EXPECT_NEAR(plate.At(false, 400).Pn, 6120 * 340 + 300 * (400 - 20.4), 1e-6);
    // Without compression bars their force disappears, but the concrete they displace is still
    // deducted: 300 x 20.4 less than the full block.
    plate.SetCompRbarApp(false);
    EXPECT_NEAR(plate.At(false, 400).Pn, 6120 * 340 - 300 * 20.4, 1e-6);
}

TEST(RcBeam, SnipBarsWorkAtTheirDesignStrength)
{
    Beam beam(kSnip);
    beam.rebar.topLayers = {Layer(2, 50, 200)};
    beam.rebar.topCentDist = 50;
    // Taken from the class itself, so the test fixes how the strengths are combined and not their
    // values.
    const double Rs = beam.Get_ft_Common_LSD(400, false, 0), Rb = beam.Get_fc_Common_LSD(24, 0);
    const Beam::State s = beam.At(false, 400);
    // The bars lie 60 from the tension face in a tension zone of 600 - 400 = 200, which gives 1.1
    // - 0.15 = 0.95. The same factor reduces the tension below.
    EXPECT_NEAR(s.ma6, 1.1 - 0.5 * 60 / 200, 1e-12);
    EXPECT_NEAR(s.T, 0.95 * Rs * 1520.1, 1e-6);
    // The block is as deep as the neutral axis here, 400, and no concrete is deducted for the top
    // bars.
    EXPECT_NEAR(s.C, Rb * 300 * 400 + Rs * 400, 1e-6);
    beam.SetCneuType(Beam::LeverArm);
    // In this mode the moment is the tension times the distance between the layers, 540 - 50 =
    // 490, whatever the block depth.
    EXPECT_NEAR(beam.At(false, 400).Mn, s.T * 490, 1e-3);
}

TEST(RcBeam, Curves)
{
    Beam beam;
    _UMD_RC_PM curve;
    // The points run from pure tension to pure compression. The last one is marked by a `dC` of
    // -0.5 and not by a real depth.
    ASSERT_TRUE(beam.Get_PMCurveData(false, false, 0, curve));
    ASSERT_EQ(curve.arUnit.GetSize(), 25);
    EXPECT_NEAR(curve.arUnit[0].dP, -kT, 1e-6);
    EXPECT_EQ(curve.arUnit[24].dC, -0.5);
    // The cap is 0.8 times the factor 0.65 times pure compression, in which the bars replace their
    // own area of concrete: 0.52 x 4249 kN = 2209 kN.
    EXPECT_NEAR(beam.Get_PhiPnmax(curve, true), 0.8 * 0.65 * (20.4 * (180000 - 1520.1) + kT), 1e-3);

    CMap<int, int, _UMD_RC_PM, _UMD_RC_PM&> curves;
    // This curve has 20 points and starts at pure bending, ending at pure tension. `dValue4` holds
    // the moment before the strength factor.
    ASSERT_TRUE(beam.Get_MCurveData(false, true, 0, curves));
    const auto& points = curves[Beam::PositiveMoment].arUnit;
    ASSERT_EQ(points.GetSize(), 20);
    EXPECT_NEAR(points[0].dValue4, kMn, 1e-9 * kMn);
    EXPECT_DOUBLE_EQ(points[0].dPhi, 0.85);

    // Beyond balance both neighbours of pure bending have the factor of compression.
    beam.rebar.botLayers = {Layer(3, 60, 1900)};
    ASSERT_TRUE(beam.Get_MCurveData(false, true, 0, curves));
    ASSERT_LT(points[1].dP, 0);
    EXPECT_EQ(points[0].dPhi, 0.65);
    EXPECT_EQ(points[1].dPhi, 0.65);
    EXPECT_EQ(points[points.GetUpperBound()].dPhi, 0.85) << "pure tension";

    beam.m_dFy = NAN;
    EXPECT_FALSE(beam.Get_PMCurveData(false, false, 0, curve));
    // Restores the strength so that the next refusal can only come from the shape.
    beam.m_dFy = 400;
    beam.m_nSectType = ShapeIndex::General;
    EXPECT_FALSE(beam.Get_MCurveData(false, false, 0, curves));
}

// In pure tension the bars of both faces count, in the states before it those of one.
TEST(RcBeam, CurvesPassThroughPureBending)
{
    // By the SNiP codes bars of this area balance the concrete while the neutral axis passes them, at c =
    // 570: on the P-M curve no point lies between that and pure compression.
    Beam heavy(kSnip);
    heavy.rebar.botLayers = {Layer(3, 30, 6000)};
    const double a = 570 * heavy.Calc_Beta();
    // Without an axial force the bars pull exactly as hard as the concrete pushes, so the concrete
    // force times the arm to the bars at 570 is the whole moment.
    const double atTheBars = heavy.Get_fc_Common_LSD(24, 0) * 300 * a * (570 - a / 2);
    Beam beam, strip;
    strip.SetPlatePMData(true);
    const struct
    {
        const char* name;
        Beam beam;
        // `otherFace` is the area of each of three top bars. The expected moment stays `kMn` with
        // 3000 there, since those bars don't count in bending.
        double otherFace, M, phi;
    } cases[] = {{"no bars at the other face", beam, 0, kMn, 0.85},
                 {"six times the steel there", beam, 3000, kMn, 0.85},
                 {"plate strip", strip, 0, kMn, 0.85},
                 {"bars at the neutral axis", heavy, 0, atTheBars, 1}};
    for (const auto& t : cases) {
        SCOPED_TRACE(t.name);
        // Works on a copy because the cases are constant and the next lines add bars.
        Beam tested = t.beam;
        if (t.otherFace > 0) tested.rebar.topLayers = {Layer(3, 60, t.otherFace)};
        _UMD_RC_PM curve;
        CMap<int, int, _UMD_RC_PM, _UMD_RC_PM&> curves;
        ASSERT_TRUE(tested.Get_PMCurveData(false, false, 0, curve));
        ASSERT_TRUE(tested.Get_MCurveData(false, false, 0, curves));
        ASSERT_EQ(curve.arUnit.GetSize(), 25);
        // The curve runs from tension to compression, so the first point with a positive force is
        // the one of pure bending.
        int first = 0;
        while (curve.arUnit[first].dP <= 0) ++first;
        for (const _UMD_RC_PM_UNIT& point : {curve.arUnit[first], curves[Beam::PositiveMoment].arUnit[0]}) {
            EXPECT_GT(point.dP, 0);
            // Pure bending is kept as a tiny compression instead of exactly 0, so it stays on the
            // positive side for the search above.
            EXPECT_LE(point.dP, 1e-7);
            EXPECT_NEAR(point.dValue4, t.M, 1e-9 * t.M);
            EXPECT_DOUBLE_EQ(point.dPhi, t.phi);
        }
        EXPECT_GT(tested.Get_PhiPnmax(curve, true), 1e6) << "pure compression stays a point";
    }
}

// 4214 balances fy 400 at c = 324, without an axial force.
TEST(RcBeam, CurvesHaveTheFactorOfPureBending)
{
    // `As` is the total of one face. The last case shows where its 223 comes from: 2900 x 400 /
    // 6120 = 189.5 for the block, and 189.5 / 0.85 = 223 for c.
    const struct
    {
        const char* name;
        int code;
        double As, sectArea, phi;
    } cases[] = {{"by the axial force", 117, 972, 180000, 0.85},
                 {"the same, beyond balance", 117, 4300, 180000, 0.70},
                 {"the same, without the area", 117, 972, 0, 0.70},
                 {"by c/d, 223 of 540", 190, 2900, 180000, 0.742}};
    for (const auto& t : cases) {
        for (const bool neg : {false, true}) {
            Beam beam(t.code);
            beam.m_dSectArea = t.sectArea;
            // Equal layers at both faces make the expected factor the same for either sign of the
            // moment.
            beam.rebar.topLayers = beam.rebar.botLayers = {Layer(3, 60, t.As / 3)};
            CMap<int, int, _UMD_RC_PM, _UMD_RC_PM&> curves;
            ASSERT_TRUE(beam.Get_MCurveData(neg, true, 0, curves)) << t.name << neg;
            const auto& points = curves[neg ? Beam::NegativeMoment : Beam::PositiveMoment].arUnit;
            // The first two points lie on either side of zero axial force, and this is where the
            // line between them crosses it: forces of 1 and -3 would give 0.25. The factor of pure
            // bending is read at that share.
            const double share = points[0].dP / (points[0].dP - points[1].dP);
            EXPECT_NEAR(std::lerp(points[0].dPhi, points[1].dPhi, share), t.phi, 0.001) << t.name << neg;
        }
    }
}

TEST(RcBeam, CrackedSections)
{
    const struct
    {
        const char* name;
        bool tee, pos;
        double As, overhang;  // the area beside the web that is compressed, 50 below the face
    } cases[] = {{"rectangle", false, true, 1500, 0},
                 {"T, axis in the web", true, true, 4500, 60000},
                 {"T, web compressed", true, false, 1500, 0}};
    for (const auto& t : cases) {
        Beam beam;
        if (t.tee) beam.MakeTee();
        beam.rebar.botLayers = {Layer(3, 60, t.As / 3, 0)};
        beam.rebar.topLayers = {Layer(2, 50, 200, 0)};
        // A negative moment compresses the bottom, so the larger steel area moves to the top.
        if (!t.pos) std::swap(beam.rebar.botLayers, beam.rebar.topLayers);
        // With a modular ratio of 8, compressed bars count 7 times because they replace concrete,
        // and tension bars count 8 times. The overhang can join the near bars since both have
        // their centre 50 below the face.
        const double near = t.overhang + 7 * 400, far = 8 * t.As;
        // Root of 150 x^2 + (near + far) x = 50 near + 540 far, the balance of first moments about
        // the axis. For the rectangle near = 2800 and far = 12000, so x = 166.5.
        const double x =
            (std::sqrt(std::pow(near + far, 2) + 600 * (50 * near + 540 * far)) - near - far) / 300;
        double c, A, I;
        ASSERT_TRUE(beam.Get_CrackedSectProperty(8, t.pos, c, A, I));
        EXPECT_NEAR(c, x, 0.001 * x) << t.name;
        EXPECT_NEAR(A, 300 * c + near + far, 1e-6) << t.name;
        // The terms are the web about its edge, 300 x^3 / 3, the near areas, the flange's own
        // inertia with its thickness of 100, and the tension bars.
        EXPECT_NEAR(
            I,
            100 * x * x * x + near * std::pow(x - 50, 2) + t.overhang * 1e4 / 12 + far * std::pow(540 - x, 2),
            1e-5 * I)
            << t.name;
    }
}

TEST(RcBeam, APlateDividesTheOwnInertiaOfItsBarsByTheirSpacing)
{
    Beam beam;
    // With a spacing of 4 a plate keeps a quarter of the bars' own inertia. What beam and plate
    // share cancels in the difference, leaving 0.75 of 8 x 3 bars.
    beam.rebar.botLayers[0].spacing = 4;
    double c, A, ofBeam, ofPlate;
    ASSERT_TRUE(beam.Get_CrackedSectProperty(8, true, c, A, ofBeam));
    beam.SetPlateType(true);
    ASSERT_TRUE(beam.Get_CrackedSectProperty(8, true, c, A, ofPlate));
    EXPECT_NEAR(ofBeam - ofPlate, 0.75 * 8 * 3 * 19174.76, 1) << "pi 25^4 / 64 for each bar";
}

TEST(RcBeam, DamagedSectionsHaveNoCrackedPropertiesOrLeverArm)
{
    double c, A, I, yC, yT, AsT, Acomp;
    EXPECT_FALSE(Beam().Get_CrackedSectProperty(-8, true, c, A, I));
    for (const int place : {ShapeDim::Height, ShapeDim::Width, ShapeDim::Web, ShapeDim::Flange}) {
        Beam tee;
        tee.MakeTee();
        // One dimension at a time is made negative on a fresh section, so each has to be checked
        // by itself.
        tee.m_dSectDim[place] *= -1;
        EXPECT_FALSE(tee.Get_CrackedSectProperty(8, true, c, A, I)) << place;
    }
    Beam tee;
    tee.MakeTee();
    tee.m_dSectDim[ShapeDim::Flange] = tee.m_dSectDim[ShapeDim::Height] + 1;
    EXPECT_FALSE(tee.Get_CrackedSectProperty(8, false, c, A, I)) << "thicker than the beam";

    Beam beam;
    // Fills `conc` and `bars` while the beam is still valid. The lever arm of 0 below is then due
    // to the modulus alone.
    ASSERT_TRUE(beam.At(false, 100).ok);
    beam.m_dEs = NAN;
    EXPECT_EQ(beam.Calc_dDv_Bm(false, beam.conc, beam.bars, 0, c, yC, yT, AsT, Acomp), 0);

    beam.rebar.topLayers = {Layer(NAN, 50, 200)};
    CArray<double> spacings;
    EXPECT_FALSE(beam.Get_UMD_RC_RBAR(beam.bars));
    EXPECT_FALSE(
        beam.Get_RbarSpace(ShapeIndex::Rectangle, true, beam.m_dSectDim, 0, beam.rebar, {}, spacings));
}

TEST(RcBeam, Layers)
{
    Beam beam;
    _UMD_RC_BEAM_REBAR_UNIT mixed = Layer(3, 110, 500);
    // Two areas in a layer alternate, beginning with the first: 500 + 300 + 500 = 1300. With the
    // 700 at 60 the centroid is (42000 + 143000) / 2000 = 92.5.
    mixed.area2 = 300;
    double y, As;
    beam.Get_CentroidOfRebars({Layer(2, 60, 350), mixed}, y, As);
    EXPECT_EQ(As, 2000);
    EXPECT_EQ(y, 92.5);
    // Alternating needs a whole number of bars. A fractional count, or a layer given by spacing,
    // takes the mean area of 400 instead.
    mixed.count = 2.5;
    EXPECT_EQ(beam.Get_As4Layer(mixed), 1000);
    mixed.count = 1, mixed.spacing = 200;
    EXPECT_EQ(beam.Get_As4Layer(mixed), 400);

    beam.rebar.topLayers = {Layer(4, 65, 500)};
    beam.rebar.subRebar.dSideCover = 40;
    beam.rebar.topAs = 2000, beam.rebar.botAs = 1520;
    const double dims[] = {600, 400};
    CArray<double> spacings;
    ASSERT_TRUE(
        beam.Get_RbarSpace(ShapeIndex::Rectangle, true, dims, 10, beam.rebar, beam.rebar.subRebar, spacings));
    // 400 less cover 40, stirrup 10 and half a bar 12.5 on both sides leaves 275 between the outer
    // bars, divided into three gaps.
    EXPECT_EQ(spacings[0], 275.0 / 3);
    beam.SetPlateType(true);
    ASSERT_TRUE(beam.Get_RbarSpace(ShapeIndex::Rectangle, true, dims, 10, beam.rebar, {}, spacings));
    EXPECT_EQ(spacings[0], 355.0 / 4) << "a strip has as many gaps as bars";
    EXPECT_FALSE(
        beam.Get_RbarSpace(ShapeIndex::T, true, dims, 10, beam.rebar, beam.rebar.subRebar, spacings));
    // The outer edge of the top bars lies at 65 - 25 / 2 = 52.5 from their face.
    EXPECT_EQ(beam.Get_TensFiberToRbarCent(false) - beam.Get_TensFiberToRebarOut(true), 60 - 52.5);
    // 1520 and not 1520.1 shows that the stored totals are read, not the layers, so they must be
    // kept in step.
    EXPECT_EQ(beam.Get_RbarTotalArea() - beam.Get_RbarAstChk(true), 1520);
    CArray<_UMD_RC_BEAM_REBAR_UNIT> layers;
    beam.Get_RbarInfo(true, layers);
    EXPECT_EQ(layers[0].count, 4);

    CArray<DGNRCS_REBAR> list = {{L"D25", 3}, {L"", 2}, {L"D22", 0}, {L"D19", 2}};
    // Drops entries without a name or with a count of 0 and may write into its own input. D25 and
    // D19 remain, with 3 + 2 bars.
    beam.GetValidRebar(list, list);
    EXPECT_EQ(list.GetSize(), 2);
    EXPECT_EQ(beam.Get_RebarNo(list), 5u);

    // A general section has single bars in place of layers.
    beam.m_nSectType = ShapeIndex::General;
    beam.rebar.zuvBars.SetSize(2);
    beam.rebar.zuvBars[0].dArea = 300, beam.rebar.zuvBars[1].dArea = 500;
    EXPECT_EQ(beam.Get_RbarTotalArea(), 800);
}

TEST(RcBeam, RulesByDesignCode)
{
    const Beam beam;
    // The gap is the larger of 25 and the bar diameter: 25 for a bar of 22, and 29 for one of 29
    // in the next line.
    EXPECT_EQ(beam.Get_ClearRebarGap_Beam(121, 22, false), 25);
    EXPECT_EQ(beam.Get_ClearRebarGap_Beam(189, 29, false), 29);
    EXPECT_EQ(beam.Get_ClearRebarGap_Beam(117, 29, false), 0);
    // This code works in inches: a gap of 1 plus the bar diameter.
    EXPECT_EQ(beam.Get_LayerSpace_Beam(101, 0.875), 1.875);
    // 240 / 58.3 = 4.1 leaves room for four whole pitches, and so for five bars.
    EXPECT_EQ(beam.Get_MaxBarNoPerLayer(121, 240, 25, 0), 5u);  // pitch 25 + 33.3
    // Three quarters of the balanced ratio, where 0.06 is 24 / 400 and 0.6 is 0.003 / (0.003 +
    // 0.002): about 0.0195.
    EXPECT_NEAR(beam.Calc_RhoMax(117, 24, 400), 0.75 * 0.85 * 0.85 * 0.06 * 0.6, 1e-15);
    EXPECT_EQ(beam.Calc_RhoMax(121, 24, 400), 0);
    // The larger of 1.4 and a quarter of the root of the concrete strength governs. For 25 the
    // root gives 1.25, so 1.4 holds; for 64 in the next line it gives 2.0.
    EXPECT_EQ(beam.Calc_RhoMin(118, 25, 400), 1.4 / 400);
    EXPECT_EQ(beam.Calc_RhoMin(166, 64, 400), 2.0 / 400);
}

TEST(RcBeam, ResetKeepsOnlyWhatOutlastsIt)
{
    Beam beam;
    // The two helpers split a signed moment into its negative and positive part, one of which is
    // 0, so together they hold 5.
    beam.SetForce(1, 2, beam.GetNegativeMu(5), beam.GetPositiveMu(5), 5, 6);
    beam.SetCompRbarApp(false);
    beam.m_HostB.dKept = beam.m_HostB.dHost2 = 3;
    beam.m_LayerPair.first = beam.rebar.botLayers;
    // Taken before the reset to show that a copy keeps its own forces.
    const Beam copy = beam;
    beam.Reset_Variables();
    EXPECT_EQ(copy.m_dForce[2] + copy.m_dForce[3], 5);
    EXPECT_TRUE(beam.compRbarApp && beam.rebar.botLayers.IsEmpty() && beam.m_dFc == 0 &&
                beam.m_dForce[0] == 0);
    // A reset leaves `dKept` and the layer pair alone but sets `dHost2` back to 1e-6, not 0.
    EXPECT_TRUE(beam.m_HostB.dKept == 3 && beam.m_HostB.dHost2 == 1e-6 &&
                beam.m_LayerPair.first.GetSize() == 1);

    CKeldra_RC_Corbel_USD corbel(kKci);
    EXPECT_FALSE(beam.Design_Mn() || beam.Check_Mn() || beam.Check_Shear() || beam.Check_Crack());
    EXPECT_FALSE(corbel.Design_Mn() || corbel.Check_Mn() || corbel.Check_Shear() || corbel.Check_Crack());
}

}  // namespace
