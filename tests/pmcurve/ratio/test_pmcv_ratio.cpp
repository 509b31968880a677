// The ratio check on surfaces with known strengths: P = 1000 cos t, M = 500 sin t.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_pmcv_ratio.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"
#include "pmcurve/mesh_pmcv_column.h"

namespace {

// An odd number puts a node on t = 90 degrees, where the moment is largest: k = 16 of 0 to 32, in
// steps of 5.625 degrees.
constexpr int kNodes = 33;
constexpr double kFacet = 0.012;  // plane faces of 15 degrees lie about 1 % inside the round surface

// Nominal strengths are the factored ones over phi. `skew` moves the ends of the lines off the axial axis and
// makes every quadrant another.
struct Surface
{
    // Force and Length are factors of the units: 1000 for both turns kN and kNm into N and Nmm, so
    // moments grow by 1e6. Turn is in degrees and turns the section with its moments.
    double Phi = 0.8, Skew = 0.0, Force = 1.0, Length = 1.0, Turn = 0.0;

    // Makes 25 lines from 0 to 360 degrees, the last on the place of the first, so the surface is
    // closed. Each line runs from pure compression at k = 0 to pure tension at the last node. At k
    // = 8 and angle 0, t is 45 degrees and the factored strengths are P = 707 and Mx = 354; with
    // Phi = 0.8 the node stores 884 and 442.
    DGN_MESH_PMCV_3DPM Make() const
    {
        DGN_MESH_PMCV_3DPM surface;
        for (int i = 0; i <= 24; ++i) {
            DGN_MESH_PMCV_LINE& line = surface.Lines.emplace_back();
            line.Angle = i * 15.0 + Turn;
            const double angle = DegreeToRadian(i * 15.0), turn = DegreeToRadian(Turn);
            for (int k = 0; k < kNodes; ++k) {
                const double t = DegreeToRadian(180.0) * k / (kNodes - 1), p = std::cos(t);
                // The sine of 180 degrees isn't exactly zero in floating point. Setting the moment
                // to zero at both ends puts them on the axial axis itself when there is no skew.
                const double m = k % (kNodes - 1) == 0 ? 0.0 : std::sin(t);
                // With Skew = 1 the line ends at moments (60, -30) in compression and (-60, 30) in
                // tension, and the moment about y reaches 300 where it had 500.
                const double mx = 500.0 * m * std::cos(angle) + Skew * (60.0 * p + 20.0 * m);
                const double my = (500.0 - 200.0 * Skew) * m * std::sin(angle) - Skew * 30.0 * p;
                DGN_MESH_PMCV_NODE& node = line.Nodes.emplace_back();
                node.Type = k == 0 ? 1 : k == kNodes / 2 ? 2 : k == kNodes - 1 ? 3 : 0;
                node.Phi = Phi;
                node.Total.P = 1000.0 * p / Phi * Force;
                // Turns the moment vector by the same angle that was added to the line, so load
                // and surface can be turned together.
                node.Total.Mx = (mx * std::cos(turn) - my * std::sin(turn)) / Phi * Force * Length;
                node.Total.My = (mx * std::sin(turn) + my * std::cos(turn)) / Phi * Force * Length;
                // Needs both components, so it comes after them.
                node.Total.M = SignedHypot(node.Total.Mx, node.Total.My);
            }
            // The nominal axial strength from which the limit is taken: times Phi it is 1000, and
            // a factor of 0.8 then limits P to 800.
            line.Value[PMCvLineValue::CappedP0] = 1000.0 / Phi * Force;
        }
        return surface;
    }
};

// A general section, so that no force takes the way of a single axis.
DGN_MESH_PMCV_INP Request(uint32_t ratioType = PMCvRatioType::Proportional,
                          uint32_t kind = PMCvShape::General)
{
    DGN_MESH_PMCV_INP input;
    input.Sect.Kind = kind;
    input.Option.RatioType = ratioType;
    return input;
}

// Takes a new CKeldraPMCvRatio for each call, so nothing is kept from one surface to the next. It
// expects RatioDone and so suits forces that do have a strength. The default factor of 1 puts the
// axial limit at the top of the surface.
std::vector<DGN_MESH_PMCV_DSGN> Check(const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                                      const std::vector<DGN_MESH_PMCV_FORC>& forces, double maxFactor = 1.0)
{
    std::vector<DGN_MESH_PMCV_DSGN> results;
    EXPECT_EQ(CKeldraPMCvRatio(&input).CALC_RATIO(forces, maxFactor, surface, results),
              PMCvStatus::RatioDone);
    return results;
}

// The column with its surface of its own.
std::vector<DGN_MESH_PMCV_DSGN> CheckColumn(const DGN_MESH_PMCV_INP& input)
{
    DGN_MESH_PMCV_RES result;
    EXPECT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, result)) << result.Status;
    return result.Dsgn;
}

}  // namespace

TEST(PMCvRatio, StrengthsLieOnTheSurface)
{
    struct Case
    {
        const char* name;
        uint32_t ratioType, kind;
        DGN_MESH_PMCV_FORC force;
        double p, m, ratio;  // factored strength, ratio of the moments
    };
    const double r = std::sqrt(0.5);
    // On the round surface (P / 1000)^2 + (M / 500)^2 = 1. A load of 500 with a moment of 250
    // gives sqrt(0.25 + 0.25) = r, hence strengths of 500 / r = 1000 r and 500 r. The pairs 200
    // and 150, 240 and -70, -150 and 200 have the same resultant of 250 in other directions. With
    // the axial load held at 600 the surface carries 500 * 0.8 = 400, so a moment of hypot(160,
    // 120) = 200 has the ratio 0.5.
    const Case cases[] = {
        {"proportional", 0, 9, {500, 250, 0}, 1000 * r, 500 * r, r},
        {"between lines", 0, 9, {500, 200, 150}, 1000 * r, 500 * r, r},
        {"in the last quadrant", 0, 9, {500, 240, -70}, 1000 * r, 500 * r, r},
        {"tension", 0, 9, {-500, -150, 200}, -1000 * r, 500 * r, r},
        {"beyond the surface", 0, 9, {5000, -2000, -1500}, 1000 * r, 500 * r, 10 * r},
        {"moment alone", 0, 9, {0, 200, 150}, 0, 500, 0.5},
        {"rectangle about x", 0, 0, {500, 250, 0}, 1000 * r, 500 * r, r},
        {"rectangle about y", 0, 0, {500, 0, -250}, 1000 * r, 500 * r, r},
        {"axial", 0, 9, {400, 0, 0}, 1000, 0, 0},
        {"axial tension", 0, 9, {-400, 0, 0}, -1000, 0, 0},
        {"constant axial load", 1, 9, {600, 160, 120}, 600, 400, 0.5},
        {"constant axial tension", 1, 9, {-600, 160, -120}, -600, 400, 0.5},
        {"constant axial load, rectangle", 1, 0, {600, -200, 0}, 600, 400, 0.5},
    };
    const DGN_MESH_PMCV_3DPM surface = Surface().Make();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const DGN_MESH_PMCV_DSGN result = Check(Request(c.ratioType, c.kind), surface, {c.force}).front();
        const DGN_MESH_PMCV_NODE& node = result.Node;
        // The small addition leaves room for rounding where the expected force is zero and the
        // relative part vanishes.
        EXPECT_NEAR(node.Phi * node.Total.P, c.p, kFacet * std::fabs(c.p) + 1e-9);
        EXPECT_NEAR(node.Phi * node.Total.M, c.m, kFacet * c.m);
        EXPECT_NEAR(result.Ratio[PMCvRatio::M], c.ratio, kFacet * c.ratio);
        // The plane faces lie inside the round surface, so the strength found can be too small but
        // not too large, and the ratio errs upwards.
        EXPECT_GE(result.Ratio[PMCvRatio::M], c.ratio - 1e-9);
        // The strength lies in the direction of the load's moment, so both components have the
        // ratio of the resultant, unless the load has no such component.
        EXPECT_NEAR(result.Ratio[PMCvRatio::Mx], c.force.Mux == 0.0 ? 0.0 : result.Ratio[PMCvRatio::M], 1e-6);
        EXPECT_NEAR(result.Ratio[PMCvRatio::My], c.force.Muy == 0.0 ? 0.0 : result.Ratio[PMCvRatio::M], 1e-6);
        // Load and strength have the same sign, so the ratio is positive in tension too. With a
        // strength of zero there is nothing to divide by.
        const double axial = c.p == 0.0 ? 0.0 : c.force.Pu / c.p;
        EXPECT_NEAR(result.Ratio[PMCvRatio::P], axial, kFacet * axial);
    }
}

TEST(PMCvRatio, FollowsForceUnitsAndTurnsOfTheSection)
{
    const Surface skew = {.Phi = 0.8, .Skew = 1.0};
    Surface turned = skew, newton = skew;
    // The lines of this surface run from 90 to 450 degrees, so it also tests angles beyond the
    // full circle.
    turned.Turn = 90.0;
    newton.Force = newton.Length = 1000.0;
    const DGN_MESH_PMCV_3DPM surface = skew.Make(), surfaceTurned = turned.Make(),
                             surfaceNewton = newton.Make();
    for (uint32_t type : {0u, 1u})
        for (int i = 0; i < 60; ++i) {
            SCOPED_TRACE(i);
            // The multipliers share no period, which spreads the 60 loads over compression and
            // tension and over the quadrants.
            const DGN_MESH_PMCV_FORC f = {700 * std::cos(2.3 * i), 300 * std::sin(i),
                                          200 * std::cos(1.7 * i)};
            // Twice the ratio needs twice the whole load when it grows in proportion, but twice
            // the moments alone when the axial load is held.
            const DGN_MESH_PMCV_FORC twice = {type == 0 ? 2 * f.Pu : f.Pu, 2 * f.Mux, 2 * f.Muy};
            const DGN_MESH_PMCV_INP input = Request(type);
            const auto results = Check(input, surface, {f, twice});
            const double ratio = results[0].Ratio[PMCvRatio::M];
            EXPECT_NEAR(results[1].Ratio[PMCvRatio::M], 2 * ratio, 1e-9 * ratio);
            // A quarter turn takes (Mx, My) to (-My, Mx), just as Make does with Turn = 90.
            EXPECT_NEAR(Check(input, surfaceTurned, {{f.Pu, -f.Muy, f.Mux}})[0].Ratio[PMCvRatio::M], ratio,
                        1e-9 * ratio);
            const auto inNewton = Check(input, surfaceNewton, {{f.Pu * 1e3, f.Mux * 1e6, f.Muy * 1e6}});
            EXPECT_NEAR(inNewton[0].Ratio[PMCvRatio::M], ratio, 1e-9 * ratio);
            EXPECT_NEAR(inNewton[0].Node.Total.M, 1e6 * results[0].Node.Total.M, 1.0);
        }
}

// Points made for one surface must not serve another, such as its changed copy.
TEST(PMCvRatio, KeptPointsServeTheirOwnSurface)
{
    const DGN_MESH_PMCV_INP input = Request();
    const DGN_MESH_PMCV_3DPM surface = Surface().Make(), half = Surface{.Force = 0.5}.Make();
    CKeldraPMCvRatio check(&input);
    // The points belong to the lines of the first surface. The second pass of the loop hands over
    // the halved one, whose ratio must come from its own lines.
    check.SetSurfacePoints(std::make_shared<PMCvSurfacePoints>(surface.Lines));
    for (const DGN_MESH_PMCV_3DPM* of : {&surface, &half}) {
        std::vector<DGN_MESH_PMCV_DSGN> results;
        ASSERT_EQ(check.CALC_RATIO({{500, 200, 150}}, 1.0, *of, results), PMCvStatus::RatioDone);
        // The values must be equal to the last bit, because kept points may save work but not
        // change the calculation.
        EXPECT_EQ(results[0].Ratio[PMCvRatio::M],
                  Check(input, *of, {{500, 200, 150}})[0].Ratio[PMCvRatio::M]);
    }
}

TEST(PMCvRatio, CapsTheAxialStrength)
{
    // At P = 800 the surface carries M = 300.
    const DGN_MESH_PMCV_3DPM surface = Surface().Make();
    for (uint32_t kind : {0u, 9u}) {
        const DGN_MESH_PMCV_DSGN result = Check(Request(0, kind), surface, {{900, 0, 60}}, 0.8).front();
        EXPECT_NEAR(result.Value[PMCvCheckValue::ForceAngle], 90.0, 1e-9);
        EXPECT_NEAR(result.Value[PMCvCheckValue::MaxAxialStrength], 800.0, 1e-9);
        // Growing in proportion, the load meets the round surface at 900 / sqrt(0.9^2 + 0.12^2) =
        // 991. That is above the limit of 800, so the axial ratio is taken against the limit and
        // the moment ratio against the 300 carried there.
        EXPECT_NEAR(result.Value[PMCvCheckValue::UncappedAxialStrength], 991.0, 2.0);
        EXPECT_NEAR(result.Ratio[PMCvRatio::P], 900.0 / 800.0, 1e-9);
        EXPECT_NEAR(result.Ratio[PMCvRatio::M], 60.0 / 300.0, 0.002);
        EXPECT_NEAR(result.Ratio[PMCvRatio::My], 60.0 / 300.0, 0.002);
    }
    EXPECT_NEAR(Check(Request(), surface, {{900, 0, 0}}, 0.8)[0].Ratio[PMCvRatio::P], 1.125, 1e-9);
    // The moment is again hypot(36, 48) = 60. The held axial load of 900 lies above the limit, so
    // the moment is compared with the strength at 800 here as well.
    const DGN_MESH_PMCV_DSGN constant = Check(Request(1), surface, {{900, 36, 48}}, 0.8).front();
    EXPECT_NEAR(constant.Ratio[PMCvRatio::P], 1.125, 1e-9);
    EXPECT_NEAR(constant.Ratio[PMCvRatio::M], 60.0 / 300.0, 0.003);
}

TEST(PMCvRatio, GivesTheLineThroughTheStrength)
{
    DGN_MESH_PMCV_3DPM surface = Surface().Make();
    // The marked node is left out of the projected line, which therefore has 32 nodes instead of
    // 33.
    for (DGN_MESH_PMCV_LINE& line : surface.Lines) line.Nodes[5].Type = PMCvNodeStrain;
    // Moment directions on either side of 0 degrees, met from either neighbour.
    for (double angle : {7.0, 43.0, 355.0, 352.0}) {
        SCOPED_TRACE(angle);
        const double x = std::cos(DegreeToRadian(angle)), y = std::sin(DegreeToRadian(angle));
        const DGN_MESH_PMCV_DSGN result = Check(Request(), surface, {{300, 200 * x, 200 * y}}).front();
        EXPECT_NEAR(result.Line[PMCvCheckLine::Projected].Angle, angle, 0.1);
        ASSERT_EQ(result.Line[PMCvCheckLine::Projected].Nodes.size(), size_t(kNodes - 1));
        for (const DGN_MESH_PMCV_NODE& node : result.Line[PMCvCheckLine::Projected].Nodes) {
            // Moments parallel to the direction (x, y) have a cross product of zero with it, so
            // this keeps the nodes in the plane of the load.
            EXPECT_NEAR(node.Total.Mx * y, node.Total.My * x, 1e-9);
            // The nodes hold nominal strengths, so the radius is 1 / 0.8 = 1.25 and not 1. The
            // tolerance covers the plane faces between two lines.
            EXPECT_NEAR(std::hypot(node.Total.P / 1000.0, node.Total.M / 500.0), 1.25, 0.012);
        }
    }
}

TEST(PMCvRatio, ChecksSectionsWhoseLinesEndBesideTheAxis)
{
    const DGN_MESH_PMCV_3DPM surface = Surface{.Phi = 0.8, .Skew = 1.0}.Make();
    // The axial strength continues that of a vanishing moment.
    for (double axial : {500.0, -500.0}) {
        // Moments of 1e-3 in two directions stand for the limit towards zero. A jump between them
        // and the purely axial load would mean that the axis is met at the wrong place.
        const auto results = Check(Request(), surface, {{axial, 0, 0}, {axial, 1e-3, 0}, {axial, 0, -1e-3}});
        EXPECT_NEAR(results[0].Ratio[PMCvRatio::P], results[1].Ratio[PMCvRatio::P], 1e-5);
        EXPECT_NEAR(results[0].Ratio[PMCvRatio::P], results[2].Ratio[PMCvRatio::P], 1e-5);
        // The ends of the lines lie at 1000 but beside the axis. The axis itself meets the surface
        // lower, which puts the ratio above 500 / 1000.
        EXPECT_GT(results[0].Ratio[PMCvRatio::P], 0.501);
    }
    // The stored line is led on to the axis by that of the opposite force, unless the option is off.
    DGN_MESH_PMCV_INP input = Request();
    for (bool completed : {true, false}) {
        input.Option.Flags[PMCvFlag::CompleteToAxis] = completed;
        const auto nodes = Check(input, surface, {{300, 200, 0}})[0].Line[PMCvCheckLine::Projected].Nodes;
        EXPECT_EQ(nodes.front().Type, completed ? PMCvNodeAxis : PMCvNodeComp);
        // Once completed, the line reaches the axis or just passes it, so its first moment isn't
        // positive; otherwise it starts at the positive moment of its own end.
        EXPECT_EQ(nodes.front().Total.M <= 0.0, completed);
        // The end of the lines is at 1000 / 0.8 = 1250 nominal, and the completed line must not
        // start far below it.
        EXPECT_GT(nodes.front().Total.P, 1200.0);
    }
    // A rectangle with unequal bars, nearly axial load: the line of the opposite neutral axis holds the
    // strength.
    const auto uniaxial = Check(Request(0, 0), Surface{.Phi = 0.8, .Skew = 0.3}.Make(), {{500, 1, 0}});
    EXPECT_NEAR(uniaxial[0].Ratio[PMCvRatio::P], 0.5, 0.005);
}

TEST(PMCvRatio, CutsTheSurfaceAtThreeLevels)
{
    DGN_MESH_PMCV_INP input = Request();
    input.Option.Flags[PMCvFlag::FullSweep] = true;
    const DGN_MESH_PMCV_3DPM surface = Surface().Make();
    // The levels are the limit 0.8 * 1000, the load itself and zero. The surface carries 500 *
    // sqrt(1 - 0.8^2) = 300, 500 * sqrt(1 - 0.6^2) = 400 and 500 there.
    const DGN_MESH_PMCV_DSGN capped = Check(input, surface, {{600, 30, 40}}, 0.8).front();
    const double levels[] = {800.0, 600.0, 0.0}, moments[] = {300.0, 400.0, 500.0};
    for (int i = 0; i < 3; ++i) {
        EXPECT_NEAR(capped.Curve[i].Value, levels[i], 1e-9);
        // The cut has one node on each line of the surface, in whatever direction the load points.
        ASSERT_EQ(capped.Curve[i].Nodes.size(), surface.Lines.size());
        for (const DGN_MESH_PMCV_NODE& node : capped.Curve[i].Nodes) {
            EXPECT_NEAR(node.Phi * node.Total.P, levels[i], 1e-9);
            EXPECT_NEAR(node.Phi * std::hypot(node.Total.Mx, node.Total.My), moments[i], 2.0);
        }
    }
    // A load at the very top of the surface leaves no curve around it.
    EXPECT_TRUE(Check(input, surface, {{1000, 30, 40}})[0].Curve[PMCvMMCurve::AtLoad].Nodes.empty());
}

TEST(PMCvRatio, StartsAfreshOrReportsWhatIsMissing)
{
    const DGN_MESH_PMCV_INP input = Request();
    const DGN_MESH_PMCV_3DPM surface = Surface().Make();
    CKeldraPMCvRatio ratio(&input);
    std::vector<DGN_MESH_PMCV_DSGN> results(3);
    // A leftover from an earlier check, which the next check with a force must clear.
    results[0].Curve[PMCvMMCurve::AtStrength].Value = 7.0;
    // Without forces there is nothing to do: the call succeeds and leaves the list as it is, with
    // its three entries.
    EXPECT_EQ(ratio.CALC_RATIO({}, 1.0, surface, results), PMCvStatus::RatioDone);
    EXPECT_EQ(results.size(), 3u);
    EXPECT_EQ(ratio.CALC_RATIO({{1, 2, 3}}, 1.0, surface, results), PMCvStatus::RatioDone);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].Curve[PMCvMMCurve::AtStrength].Value, 0.0);

    // A surface without lines gives the status NoStrength and the ratio 99.99, so a caller that
    // reads the ratios alone still sees a failure.
    EXPECT_EQ(ratio.CALC_RATIO({{1, 2, 3}}, 1.0, {}, results), PMCvStatus::NoStrength);
    EXPECT_EQ(results[0].GetMaxRatio(), 99.99);
    // The first load has its result before the second one fails. The third would have a ratio of
    // about 7.07, but it isn't calculated any more and keeps 99.99.
    EXPECT_EQ(ratio.CALC_RATIO({{500, 250, 0}, {1, NAN, 3}, {5000, 2500, 0}}, 1.0, surface, results),
              PMCvStatus::NoStrength);
    EXPECT_NEAR(results[0].GetMaxRatio(), std::sqrt(0.5), kFacet);
    EXPECT_EQ(results[1].GetMaxRatio(), 99.99);
    EXPECT_EQ(results[2].GetMaxRatio(), 99.99) << "after a force that is no number";
    EXPECT_EQ(ratio.CALC_RATIO({{NAN, 2, 3}}, 1.0, surface, results), PMCvStatus::NoStrength);
    EXPECT_EQ(ratio.CALC_RATIO({{NAN, 0, 0}}, 1.0, surface, results), PMCvStatus::NoStrength);
    EXPECT_EQ(ratio.CALC_RATIO({{1, 0, INFINITY}}, 1.0, surface, results), PMCvStatus::NoStrength);
    EXPECT_EQ(ratio.CALC_RATIO({{1, 2, 3}}, NAN, surface, results), PMCvStatus::NoStrength);
    EXPECT_EQ(results[0].GetMaxRatio(), 99.99) << "without a limit of the axial strength";
    // The check also works without an input. A load of zero has the ratio 0 and still gets its
    // curve at zero axial force.
    EXPECT_EQ(CKeldraPMCvRatio(nullptr).CALC_RATIO({{0, 0, 0}}, 1.0, surface, results),
              PMCvStatus::RatioDone);
    EXPECT_EQ(results[0].GetMaxRatio(), 0.0);
    EXPECT_EQ(results[0].Curve[PMCvMMCurve::AtZero].Nodes.size(), surface.Lines.size());
}

TEST(PMCvRatioLine, InterpolatesFactorsByTheTensionStrain)
{
    const DGN_MESH_PMCV_3DPM surface = Surface().Make();
    // The factor is 0.65 up to a strain of 0.002 and 0.9 from 0.005 on. Between these limits it is
    // interpolated between those of the two nodes.
    PMCvRatioRun run(nullptr, {true, 0.65, 0.9, 0.002, 0.005, 1.0}, 1.0, surface);
    DGN_MESH_PMCV_NODE a, b, node;
    a.Phi = 0.65;
    a.Total = {1000.0, 100.0, 100.0, 0.0};
    b.Phi = 0.9;
    b.Total = {500.0, 150.0, 150.0, 0.0};
    a.Bar[PMCvBar::Rebar].Bars.resize(2);
    b.Bar[PMCvBar::Rebar].Bars.resize(2);
    struct Case
    {
        double strain, phi;
    };
    // A strain of 0.001 lies below the limits and 0.006 above them. At 0.003 the point halfway
    // between the nodes has (0.65 + 0.9) / 2 = 0.775.
    for (const Case& c : {Case{0.001, 0.65}, Case{0.003, 0.775}, Case{0.006, 0.9}}) {
        // Tension is negative. The first bar keeps its strain of zero, so the factor must come
        // from the bar with the largest tension.
        a.Bar[PMCvBar::Rebar].Bars[1].Strain = b.Bar[PMCvBar::Rebar].Bars[1].Strain = -c.strain;
        run.MakePMCvNodeByInterpolation(node, a, b, 0.5);
        EXPECT_NEAR(node.Phi, c.phi, 1e-12);
        // The factored strengths are what is interpolated: 1000 * 0.65 and 500 * 0.9 give 550 for
        // any of the three factors. The nominal strength follows from dividing by the factor, so
        // it can't be interpolated on its own.
        EXPECT_NEAR(node.Phi * node.Total.P, (650.0 + 450.0) / 2, 1e-9);
        EXPECT_NEAR(node.Phi * node.Total.Mx, (65.0 + 135.0) / 2, 1e-9);
    }
    // Beside tendons the strain of the bars doesn't decide.
    a.Bar[PMCvBar::Tendon].Bars.resize(1);
    // The strain is still 0.006 from the last case, which gave 0.9. One tendon at a single node is
    // enough to go back to the factor between the nodes.
    run.MakePMCvNodeByInterpolation(node, a, b, 0.5);
    EXPECT_NEAR(node.Phi, 0.775, 1e-12);
}

TEST(PMCvRatioSum, AddsUpConcreteAndBars)
{
    DGN_MESH_PMCV_DSGN result;
    result.Line[PMCvCheckLine::Projected].Angle = 90.0;  // heights are then measured along x
    result.Line[PMCvCheckLine::Projected].Value[PMCvLineValue::Top] = 200.0;
    // The neutral axis lies at a height of 200 - 150 = 50.
    result.Node.Xn = 150.0;
    result.Node.Con.Pmm.P = 1000.0;
    result.Node.Con.X = 120.0;
    result.Node.Con.Y = 7.0;
    // Strain and force get the same number so that their signs agree, positive in compression.
    const auto bar = [](double depth, double force) {
        DGN_MESH_PMCV_NODE_BAR1 one;
        one.Depth = depth;
        one.Strain = one.Force = force;
        return one;
    };
    result.Node.Bar[PMCvBar::Rebar].Bars = {bar(140, 100), bar(100, 300), bar(-140, -200)};
    result.Node.Bar[PMCvBar::Tendon].Bars = {bar(60, -10),
                                             bar(50, -30)};  // the second lies on the neutral axis
    CalcForcSum(result);
    const auto expect = [&](int i, double comp, double tens, double compCentre, double tensCentre) {
        const DGN_MESH_PMCV_FDST& group = result.Sum.Group[i];
        EXPECT_NEAR(group.CompForce, comp, 1e-9) << i;
        EXPECT_NEAR(group.TensForce, tens, 1e-9) << i;
        EXPECT_NEAR(group.CompCentre, compCentre, 1e-9) << i;
        EXPECT_NEAR(group.TensCentre, tensCentre, 1e-9) << i;
    };
    // The centre of the concrete is its X of 120 and not its Y of 7, because the line stands at 90
    // degrees.
    expect(1, 1000, 0, 120, 0);
    // Centres are weighted by force: (100 * 140 + 300 * 100) / 400 = 110 in compression. The one
    // bar in tension keeps its own height.
    expect(2, 400, -200, 110, -140);
    expect(3, 0, 0, 0, 0);
    // Tendons are divided by the neutral axis: the one at 60 lies above it, and the one at 50, on
    // the axis itself, is counted on the other side.
    expect(5, 0, -10, 0, 60);
    expect(6, 0, -30, 0, 50);
    // The tensile forces are negative, but their centre is weighted by amount, so the heights keep
    // their signs.
    expect(0, 1400, -240, (1000 * 120 + 400 * 110) / 1400.0, (200 * -140 + 10 * 60 + 30 * 50) / 240.0);
}

TEST(PMCvRatioColumn, NoForcePassesWithoutASurface)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Forces = {{1e3, 0, 0}, {2e3, 0, 0}};
    // A height that is no number keeps the engine from making a surface. The results must still be
    // there, one for each force and with the force in it, so that a caller who overlooks the
    // return value finds no passing ratio.
    input.Sect.Rect = {400.0, NAN};
    DGN_MESH_PMCV_RES result;
    EXPECT_FALSE(CKeldraMeshPMCv().CALC_PMCV(input, result));
    ASSERT_EQ(result.Dsgn.size(), 2u);
    EXPECT_EQ(result.Dsgn[1].GetMaxRatio(), 99.99);
    EXPECT_EQ(result.Dsgn[1].Forc.Pu, 2e3);
}

// Half the factored balance strength, 0.65 (1582.7 kN, 357.5 kNm) by hand, about every side of the square.
TEST(PMCvRatioColumn, HalfTheBalanceStrengthHasHalfTheRatio)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    const double p = 0.325 * 1582.7e3, m = 0.325 * 357.518e6;
    input.Forces = {{p, m, 0}, {p, -m, 0}, {p, 0, m}, {p, 0, -m}};
    // The second pass makes the whole surface instead of taking the way of a single axis, and both
    // must give the same ratios.
    for (bool biaxial : {false, true}) {
        input.Option.Flags[PMCvFlag::FullSweep] = input.Option.Flags[PMCvFlag::NoUniaxialShortcut] = biaxial;
        for (const DGN_MESH_PMCV_DSGN& result : CheckColumn(input)) {
            EXPECT_NEAR(result.GetMaxRatio(), 0.5, 1e-4);
            // The 6048 kN are 28 * (160000 - 4000) + 420 * 4000, with eight bars of 500 taken out
            // of the concrete.
            EXPECT_NEAR(result.Value[PMCvCheckValue::MaxAxialStrength], 0.8 * 0.65 * 6048e3, 10.0);
            // The forces of concrete and bars are in balance with the strength.
            const DGN_MESH_PMCV_FDST& sum = result.Sum.Group[PMCvForceGroup::Total];
            EXPECT_NEAR(sum.CompForce + sum.TensForce, result.Node.Total.P, 1.0);
            EXPECT_NEAR(sum.CompForce * sum.CompCentre + sum.TensForce * sum.TensCentre,
                        std::fabs(result.Node.Total.M), 1e3);
        }
    }
}

// A bar off its place by rounding leaves the axial strength a moment of next to nothing, but no direction.
TEST(PMCvRatioColumn, AxialStrengthKeepsTheWholeLine)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Bars[0].Pos.x += 1e-4;
    // One load in compression, one in tension and one above the axial limit with a small moment.
    input.Forces = {{1e6, 0, 0}, {-1e6, 0, 0}, {4.5e6, 1e7, 0}};
    for (uint32_t type : {0u, 1u}) {
        input.Option.RatioType = type;
        const auto results = CheckColumn(input);
        for (const DGN_MESH_PMCV_DSGN& result : results) {
            double largest = 0.0;
            for (const DGN_MESH_PMCV_NODE& node : result.Line[PMCvCheckLine::Projected].Nodes)
                largest = std::max(largest, node.Total.M);
            // Reaching the balance moment shows that the line is the full one in a bending plane,
            // not a thin one that follows the axis.
            EXPECT_NEAR(largest, 357.518e6, 1e4) << type << ' ' << result.Forc.Pu;
        }
        // Beyond the axial strength, 0.8 x 0.65 x 6048 kN.
        EXPECT_NEAR(results[2].GetMaxRatio(), 4500.0 / 3144.96, 1e-4) << type;
    }
    // Bars on one side, and a load with no more moment than rounding leaves: the line stays in one plane.
    input.Sect.Kind = PMCvShape::General;
    input.Sect.Regions.resize(1);
    input.Sect.Regions[0].Matl = input.Conc;
    // The outline reaches from -200 to 500 along x while the bars stay around 0, so its centre at
    // 150 is far from theirs.
    input.Sect.Regions[0].Outer = {{{{-200, -200}, {500, -200}, {500, 200}, {-200, 200}}}};
    input.Forces = {{1e6, -0.1, 0.5}};
    input.Option.RatioType = PMCvRatioType::Proportional;
    const auto results = CheckColumn(input);
    const auto& nodes = results[0].Line[PMCvCheckLine::Projected].Nodes;
    // A line that changed from one side to the other between two nodes would show as a larger step
    // of the moment.
    for (size_t i = 1; i < nodes.size(); ++i)
        EXPECT_NEAR(nodes[i].Total.M, nodes[i - 1].Total.M, 400e6) << "P " << nodes[i].Total.P;
}

// Heavier bars below: a single line, the whole surface and a mesh of the caller's agree on either side.
TEST(PMCvRatioColumn, UnequalBarsAreCheckedOnTheirSide)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    for (DGN_MESH_PMCV_BAR& bar : input.Bars)
        if (bar.Pos.y < -1.0) bar.Area = 1500.0;
    // Results 0 and 2 have the same axial load and opposite moments, which the comparison below
    // relies on.
    for (double m : {150e6, -150e6}) input.Forces.insert(input.Forces.end(), {{1e6, m, 0}, {-3e5, m, 0}});
    // Nearly axial loads on both sides and one in tension, where the ends of the lines matter
    // most.
    input.Forces.insert(input.Forces.end(), {{3e6, 1e6, 0}, {3e6, -1e6, 0}, {-1e6, 1e7, 0}});
    const auto single = CheckColumn(input);
    // Makes sure that the heavier bars do matter, as otherwise a result from the wrong side would
    // go unnoticed.
    EXPECT_GT(single[0].Ratio[PMCvRatio::M], 1.2 * single[2].Ratio[PMCvRatio::M]);

    DGN_MESH_PMCV_INP whole = input, mesh = input;
    whole.Option.Flags[PMCvFlag::FullSweep] = whole.Option.Flags[PMCvFlag::NoUniaxialShortcut] = true;
    DGN_MESH_PMCV_RES meshed;
    ASSERT_TRUE(CKeldraMeshPMCv().MAKE_PMCV(input, meshed));
    mesh.Sect.Kind = PMCvShape::UserMesh;
    // The engine's own mesh is handed back as the user's, so a difference could come only from the
    // way it is taken in.
    mesh.Sect.Mesh = meshed.Mesh;
    for (const DGN_MESH_PMCV_INP& other : {whole, mesh}) {
        const auto results = CheckColumn(other);
        ASSERT_EQ(results.size(), single.size());
        for (size_t i = 0; i < results.size(); ++i)
            EXPECT_NEAR(results[i].GetMaxRatio(), single[i].GetMaxRatio(), 1e-5)
                << other.Sect.Kind << ' ' << i;
    }
}

// Bars that are heavier on one side turn the neutral axis away from the moment's axis.
TEST(PMCvRatioColumn, MomentAboutOneAxisNeedsTheWholeSurfaceWithUnequalBars)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    for (DGN_MESH_PMCV_BAR& bar : input.Bars)
        if (bar.Pos.x > 0.0) bar.Area *= 3.0;
    // Above and below they are equal, so a moment about y keeps the way of a single axis.
    input.Forces = {{0.0, 0.0, 1e8}};
    // The answer depends on the forces as well as on the section: the same bars give the opposite
    // answer for the moments about x below.
    EXPECT_TRUE(input.IsUniAxialShape());
    input.Forces = {{-5e5, 1e8, 0.0}, {1e6, 2e8, 0.0}};
    EXPECT_FALSE(input.IsUniAxialShape());

    DGN_MESH_PMCV_RES asked, full;
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, asked));
    // The first run had to find out by itself that it needs the whole surface. Here it is asked
    // for, and the ratios must agree.
    input.Option.Flags[PMCvFlag::FullSweep] = input.Option.Flags[PMCvFlag::NoUniaxialShortcut] = true;
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, full));
    for (int i = 0; i < 2; ++i)
        EXPECT_NEAR(asked.Dsgn[i].Ratio[PMCvRatio::M], full.Dsgn[i].Ratio[PMCvRatio::M], 1e-9) << i;
}

// The axial axis then meets the surface beside the ends of its lines.
TEST(PMCvRatioColumn, UnequalBarsKeepTheLawsOfTheSurface)
{
    DGN_MESH_PMCV_INP below = ColumnInput(), above;
    below.Option.Flags[PMCvFlag::FullSweep] = below.Option.Flags[PMCvFlag::NoUniaxialShortcut] = true;
    above = below;
    // The two columns are half a turn of each other. With the moments reversed as well, their
    // ratios must be equal.
    for (DGN_MESH_PMCV_BAR& bar : below.Bars) bar.Area = bar.Pos.y < -1.0 ? 1500.0 : 500.0;
    for (DGN_MESH_PMCV_BAR& bar : above.Bars) bar.Area = bar.Pos.y > 1.0 ? 1500.0 : 500.0;
    // The 90 loads reach from high tension to compression above the axial limit, with moments from
    // almost none to large ones.
    for (double p : {-2.4e6, -1.8e6, -4e5, 1e6, 2.4e6, 3.6e6})
        for (double m : {2e5, 3.5e7, 1.5e8})
            for (double angle : {0.0, 40.0, 90.0, 180.0, 230.0}) {
                const double mx = m * std::cos(DegreeToRadian(angle)),
                             my = m * std::sin(DegreeToRadian(angle));
                below.Forces.push_back({p, mx, my});
                above.Forces.push_back({p, -mx, -my});
            }
    const auto proportional = CheckColumn(below), turned = CheckColumn(above);
    // From here on the same loads are checked with the axial load held; the results above were
    // made before the change.
    below.Option.RatioType = PMCvRatioType::ConstantAxial;
    const auto constantAxial = CheckColumn(below);
    for (size_t i = 0; i < proportional.size(); ++i) {
        const DGN_MESH_PMCV_DSGN& result = proportional[i];
        SCOPED_TRACE(testing::Message()
                     << result.Forc.Pu << ' ' << result.Forc.Mux << ' ' << result.Forc.Muy);
        const double ratio = result.GetMaxRatio();
        EXPECT_NEAR(turned[i].GetMaxRatio(), ratio, 1e-9 * ratio);
        if (result.Value[PMCvCheckValue::UncappedAxialStrength] >
            result.Value[PMCvCheckValue::MaxAxialStrength])
            continue;  // beyond the limit of the axial strength
        // When the load grows in proportion, force and moment reach the surface together and have
        // one ratio. Loads beyond the axial limit are passed over above, since their axial ratio
        // is taken against the limit.
        EXPECT_NEAR(result.Ratio[PMCvRatio::P], result.Ratio[PMCvRatio::M], 1e-3 * ratio);
        // A load is inside the surface or not, whichever way it grows.
        if (std::fabs(ratio - 1.0) < 0.03) continue;
        EXPECT_EQ(constantAxial[i].GetMaxRatio() > 1.0, ratio > 1.0);
    }

    // Without axial force both ways are the same.
    below.Forces = {{0.0, 5e7, 4e7}, {0.0, 3e8, 1e8}, {0.0, -6e8, 1e7}};
    // The input still holds the axial load here; the next line turns it back to proportional
    // growth for the second run.
    const auto moments = CheckColumn(below);
    below.Option.RatioType = PMCvRatioType::Proportional;
    const auto expected = CheckColumn(below);
    for (size_t i = 0; i < moments.size(); ++i)
        EXPECT_NEAR(moments[i].GetMaxRatio(), expected[i].GetMaxRatio(), 2e-3 * expected[i].GetMaxRatio());
}

// 400 x 600, f'c 35, by ACI 318M-19; the strength lies on the neutral axis whose resultant has the load's
// direction, found by bisection of its angle and depth with the block as a clipped polygon.
TEST(PMCvRatioColumn, BiaxialBending)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.Rect = {400.0, 600.0};
    input.Conc.Value[PMCvMatl::Fc] = 35.0;
    input.Code.Value[PMCvCode::Beta1] = 0.8;
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) bar.Pos.y *= 240.0 / 140.0;
    input.Forces = {{2000e3, 250e6, 100e6}, {1000e3, 200e6, -200e6}, {300e3, -250e6, 60e6}};
    const double expected[] = {0.685, 0.821, 0.547};
    // The plane faces between the usual 25 lines lie up to 5 % inside the surface.
    std::vector<double> further;
    // Adds lines every 5 degrees, of which the multiples of 15 are already among the usual ones.
    // The faces become narrow enough for a tolerance of 1.5 %.
    for (int angle = 5; angle < 360; angle += 5) further.push_back(angle);
    DGN_MESH_PMCV_RES usual, fine;
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, usual));
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, fine, further));
    for (int i = 0; i < 3; ++i) {
        EXPECT_NEAR(fine.Dsgn[i].GetMaxRatio(), expected[i], 0.015 * expected[i]) << i;
        // The usual lines give a strength that is too low and so a ratio that is too high. The
        // range is therefore not centred on the expected value but goes from 0.99 to 1.05 times
        // it.
        EXPECT_NEAR(usual.Dsgn[i].GetMaxRatio(), 1.02 * expected[i], 0.03 * expected[i]) << i;
    }
}

TEST(PMCvRatioColumn, TurnedRectangleKeepsTheRatio)
{
    DGN_MESH_PMCV_INP upright = ColumnInput();
    upright.Sect.Rect = {300.0, 600.0};
    for (DGN_MESH_PMCV_BAR& bar : upright.Bars) bar.Pos = {0.75 * bar.Pos.x, 1.5 * bar.Pos.y};
    // Copied before any force is added, since the loads of the two columns differ and are filled
    // in side by side below.
    DGN_MESH_PMCV_INP lying = upright;
    lying.Sect.Rect = {600.0, 300.0};
    // A quarter turn takes (x, y) to (-y, x). Both values are read before the assignment, so no
    // copy of the old position is needed.
    for (DGN_MESH_PMCV_BAR& bar : lying.Bars) bar.Pos = {-bar.Pos.y, bar.Pos.x};
    for (double angle = 5.0; angle < 360.0; angle += 20.0) {
        const double mx = 2e8 * std::cos(DegreeToRadian(angle)), my = 2e8 * std::sin(DegreeToRadian(angle));
        upright.Forces.push_back({1e6, mx, my});
        // The moments are turned the other way round from the bars. That gives the same ratio,
        // because a rectangle with equal bars is unchanged by half a turn.
        lying.Forces.push_back({1e6, my, -mx});
    }
    const auto results = CheckColumn(upright), turned = CheckColumn(lying);
    for (size_t i = 0; i < results.size(); ++i)
        EXPECT_NEAR(turned[i].GetMaxRatio(), results[i].GetMaxRatio(), 1e-6) << i;
}
