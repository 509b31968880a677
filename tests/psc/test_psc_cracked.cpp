/*
 * Compares the neutral axis depths, forces and stresses that CKeldra_PSCBase finds for cracked
 * prestressed sections with answers from plain statics. A test builds a Beam, puts the loads into
 * a Result through Load, and passes Request(beam) with it to a calculation that fills the Result;
 * Analyse gives the Result in one call. Many expected depths come from BalancedDepth, fed with the
 * force from DecompressionForce, so both helpers must stay independent of the code under test. A
 * beam altered after its results were stored needs NewKeys, or the earlier results may answer for
 * it.
 */
#include <gtest/gtest.h>

#include "psc/cracked_fixture.h"

namespace {

// By statics: the depth at which linear stresses have no moment about a compression at the depth `line`.
// Layers run from the compressed face; steel is a transformed area (b) at a depth (h).
double BalancedDepth(const Layers& layers, const Layers& steel, double line)
{
    // Scans from the compressed face in steps of 0.05 and returns the first depth whose moment
    // turns positive, so the answer is at most one step too deep. Once c passes the whole section
    // it is returned as it is, which also ends the loop when nothing balances.
    for (double c = 0.05;; c += 0.05) {
        double moment = 0, x = 0;
        for (const auto [b, h] : layers) {
            // Antiderivative of (c - u) * (u - line), the stress at the depth u times its arm
            // about line.
            const auto integral = [&](double u) {
                return -u * u * u / 3 + (c + line) * u * u / 2 - c * line * u;
            };
            // Both ends are held at c, since concrete beyond the axis is cracked and carries
            // nothing.
            moment += b * (integral(std::min(x + h, c)) - integral(std::min(x, c)));
            x += h;
        }
        // Steel counts on both sides of the axis; callers pass the area times n in tension and n -
        // 1 in compression, where it displaces concrete.
        for (const auto [area, d] : steel) moment += area * (c - d) * (d - line);
        if (moment > 0 || c > x) return c;
    }
}

constexpr double kNp = 195000.0 / 35000, kNs = 200000.0 / 35000;

// Force of a tendon at the eccentricity e of the 300 x 600 girder once its concrete is free of stress.
double DecompressionForce(double e, double Ap = 800)
{
    // 180e3 and 5.4e9 are the area and inertia of 300 x 600. Freeing the concrete stretches the
    // tendon along with it, which adds to 1100 * Ap: for 800 at e = 220 the factor is 1.0647, and
    // 880e3 becomes about 937e3.
    return 1100 * Ap * (1 + kNp * Ap * (1 / 180e3 + e * e / 5.4e9));
}

// The parameter tells whether the top is the compressed face; depths count from that face, so both
// runs expect the same numbers.
class PscCracked : public testing::TestWithParam<bool>
{
};
INSTANTIATE_TEST_SUITE_P(TopAndBottom, PscCracked, testing::Bool());

TEST_P(PscCracked, PrestressedRectangleByBothSearches)
{
    Beam beam({{300, 600}}, GetParam());
    beam.AddTendon(800, 520);
    const Result res = Analyse(beam, 400e6);
    const double P = DecompressionForce(220), s = res.dExtremeStress;
    // P = 937e3 puts the resultant 520 - 400e6 / P = 93 below the compressed face, and an axis at
    // 339.2 balances the triangle of concrete and the tendon about it.
    EXPECT_NEAR(res.dC, 339.2, 0.3);
    EXPECT_TRUE(res.bOppositeSign);
    EXPECT_NEAR(res.dTendonForce, P, 1);
    EXPECT_NEAR(res.dTendonDepth, 520, 1e-9);
    EXPECT_NEAR(res.dResultantPos, 400e6 / P - 520, 1e-6);
    EXPECT_NEAR(res.dCompTotal * (520 - res.dC / 3), 400e6, 0.4e6);
    // The tension is built on the effective prestress of 880e3, not on the larger dTendonForce.
    EXPECT_NEAR(res.dTendonTension, 880e3 + kNp * 800 * s * (520 - res.dC) / res.dC, 1);
    // The uncracked stress at the face in tension, which is the bottom when the top is compressed;
    // 18e6 is the section modulus 300 * 600 * 600 / 6.
    EXPECT_NEAR(beam.top ? res.dGirderBottomStress : res.dGirderTopStress,
                -880e3 / 180e3 + (400e6 - 880e3 * 220) / 18e6, 1e-9);

    Result other = res;
    ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_NeutralAxis4CrackedCptSect(Request(beam), other));
    EXPECT_TRUE(other.bConverged);
    EXPECT_NEAR(other.dC, 339.2, 0.1);
    EXPECT_NEAR(other.dTendonTension, res.dTendonTension, 500);
}

TEST_P(PscCracked, BarsAloneHaveTheAxisOfReinforcedConcrete)
{
    Beam beam({{300, 600}}, GetParam());
    // With n = 200 / 30 the bars weigh 10000, and 150 * x * x = 10000 * (550 - x) gives x = 161.0.
    beam.aMatl[PscPart::Girder].dEc = 30000;
    beam.AddBar(1500, 550);
    const Result res = Analyse(beam, 150e6);
    const double T = 150e6 / (550 - 161.0 / 3);
    EXPECT_NEAR(res.dC, 161.0, 0.15);
    EXPECT_NEAR(res.dRbarTension, T, 0.002 * T);
    EXPECT_NEAR(res.dSteelLevelStress * 200 / 30 * 1500, T, 0.002 * T);
    EXPECT_NEAR(res.Transformed.dInertia, 100 * std::pow(161.0, 3) + 10000 * std::pow(389.0, 2), 2e6);
}

TEST_P(PscCracked, DepthFollowsStaticsFromLightToHeavyCracking)
{
    // The resultant moves from 520 - 315e6 / 937e3 = 184, just past the third point at 200 where a
    // plain rectangle opens, to 441 outside the compressed face at 900e6.
    for (const double M : {315e6, 330e6, 450e6, 600e6, 900e6}) {
        Beam beam({{300, 600}}, GetParam());
        beam.AddTendon(800, 520);
        beam.AddBar(1000, 560);
        const double c = BalancedDepth({{300, 600}}, {{kNp * 800, 520}, {kNs * 1000, 560}},
                                       520 - M / DecompressionForce(220));
        EXPECT_NEAR(Analyse(beam, M).dC, c, 0.5) << M;
    }
}

TEST_P(PscCracked, BalanceCountsTheSteelOfTheTransformedSection)
{
    struct Case
    {
        const char* name;
        Layers bars;  // area, depth
        double Ap;
        int bond;
        double dp = 520;
    };
    const Case cases[] = {{"compression bars", {{1500, 550}, {1500, 50}}, 0, PscBond::Bonded},
                          {"the same, prestressed", {{1500, 550}, {1500, 50}}, 800, PscBond::Bonded},
                          {"bars in the web", {{1000, 560}, {1500, 400}}, 800, PscBond::Bonded},
                          {"tendon on the compressed side", {{3000, 550}}, 2000, PscBond::Bonded, 100},
                          {"unbonded tendon", {{1000, 560}}, 800, PscBond::Unbonded},
                          {"nothing bonded", {}, 800, PscBond::Unbonded}};
    constexpr double kM = 400e6;
    for (const Case& c : cases) {
        Beam beam({{300, 600}}, GetParam());
        Layers steel;
        for (const auto [area, depth] : c.bars) {
            beam.AddBar(area, depth);
            // The bar at 50 lies in compression and displaces concrete, hence n - 1.
            steel.push_back({(depth < 100 ? kNs - 1 : kNs) * area, depth});
        }
        if (c.Ap > 0) beam.AddTendon(c.Ap, c.dp).nBondType = c.bond;
        const bool isUnbonded = c.bond == PscBond::Unbonded;
        // Without a tendon the force of 1 throws the line of the resultant 400e6 away, which makes
        // BalancedDepth a search for pure bending. An unbonded tendon keeps its 880e3 and adds no
        // stiffness.
        const double P = c.Ap == 0 ? 1.0 : isUnbonded ? 880e3 : DecompressionForce(c.dp - 300, c.Ap);
        if (!isUnbonded) steel.push_back({(c.dp < 150 ? kNp - 1 : kNp) * c.Ap, c.dp});
        const double x = BalancedDepth({{300, 600}}, steel, c.dp - kM / P);

        // Moments about the tendon give the stress per unit of depth.
        double moment = 300 * x * x / 2 * (c.dp - x / 3), T = 0;
        // Forces per unit of stress slope times their arms about the tendon; the tendon itself has
        // no arm and drops out, so kM / moment is the slope.
        for (const auto [area, depth] : steel) moment += area * (x - depth) * (c.dp - depth);
        for (const auto [area, depth] : c.bars) T += kNs * area * std::max(depth - x, 0.0) * kM / moment;
        const Result res = Analyse(beam, kM);
        EXPECT_NEAR(res.dC, x, 0.4) << c.name;
        EXPECT_NEAR(res.dRbarTension, T, 0.004 * T) << c.name;
        if (isUnbonded) {
            EXPECT_EQ(res.dTendonTension, 880e3) << c.name;
        }
    }
}

TEST_P(PscCracked, HollowAndFlangedSectionsAgree)
{
    const bool top = GetParam();
    Beam flanged({{600, 200}, {200, 650}, {600, 150}}, top), box({{600, 1000}}, top);
    box.SectGirder = box.Sect2 = box.Sect.Sect = flanged.Sect2;
    // Layers run from the face in tension, so the cavity starts 200 above the base when the top is
    // compressed and 150 when the bottom is. It leaves a web of 600 - 400 = 200, as in the flanged
    // beam.
    box.Sect.Hole[0] = {Outline({{400, 650}}, 300, top ? 200 : 150)};
    // Far above the one hole filled in; the result must depend on that hole alone.
    box.Sect.nHole = 1000;
    for (Beam* beam : {&flanged, &box}) beam->AddTendon(2000, 900);
    const Result res = Analyse(flanged, 2200e6);
    EXPECT_NEAR(res.dC,
                BalancedDepth({{600, 150}, {200, 650}, {600, 200}}, {{kNp * 2000, 900}},
                              900 - 2200e6 / res.dTendonForce),
                1.0);
    EXPECT_NEAR(Analyse(box, 2200e6).dC, res.dC, 1e-6);
}

// The tendon lies on the compressed side of the centroid and bends with the load.
TEST_P(PscCracked, PrestressThatAddsToTheMomentIsBalancedByForce)
{
    Beam beam({{300, 600}}, GetParam());
    beam.AddTendon(300, 280);
    beam.AddBar(2000, 550);
    const Result res = Analyse(beam, 250e6);
    EXPECT_FALSE(res.bOppositeSign);
    const double c = BalancedDepth({{300, 600}}, {{kNp * 300, 280}, {kNs * 2000, 550}},
                                   280 - 250e6 / DecompressionForce(20, 300));
    EXPECT_NEAR(res.dC, c, 0.3);
}

TEST_P(PscCracked, TransformedSectionPlacesAllSteelAtItsHeight)
{
    Beam beam({{300, 600}}, GetParam());
    beam.AddTendon(800, 520);
    beam.AddTendon(200, 60);
    beam.AddTendon(500, 400).nBondType = PscBond::Unbonded;
    Result res;
    // The depth is given here, not searched. With the axis at 200 the tendon at 520 counts with n,
    // the one at 60 with n - 1 and the unbonded one not at all.
    res.dC = 200;
    ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackTranSectProperties(Request(beam), res));
    const double A = 60000 + kNp * 800 + (kNp - 1) * 200;
    const double depth = (60000 * 100 + kNp * 800 * 520 + (kNp - 1) * 200 * 60) / A;
    EXPECT_NEAR(res.Transformed.dArea, A, 1e-6);
    EXPECT_NEAR(res.Transformed.dCentroid, beam.top ? 600 - depth : depth, 1e-6);
    // 8e8 is 300 * 200 * 200 * 200 / 3 about the compressed face; the last term moves the sum to
    // the centroid.
    EXPECT_NEAR(res.Transformed.dInertia,
                8e8 + kNp * 800 * 520 * 520 + (kNp - 1) * 200 * 3600 - A * depth * depth, 1);
}

// The same beam in units of so many N and mm, with keys of its own.
Beam InUnits(double force, double length, Beam b)
{
    // The copy holds other numbers for the same beam, so a result stored for the original must not
    // be found for it.
    b.NewKeys();
    // For kN and m, force and length are 1000, so the unit of stress is 1e-3 N/mm2 and a modulus
    // of 35000 becomes 35e6.
    const double area = length * length, stress = force / area;
    const auto convert = [length](std::initializer_list<double*> lengths) {
        for (double* value : lengths) *value /= length;
    };
    for (DGN_SPSC_SECT* s : {&b.Sect.Sect, &b.Sect2, &b.SectGirder}) {
        convert({&s->dWidth, &s->dHeight, &s->dXc, &s->dYc});
        s->dArea /= area;
        s->dIx /= area * area;
        s->dIy /= area * area;
    }
    convert({&b.Sect.dSlabB, &b.Sect.dSlabT});
    for (DGN_SPSC_COOR& outline : b.Sect.Outline)
        for (size_t i = 0; i < outline.arX.size(); ++i) convert({&outline.arX[i], &outline.arY[i]});
    for (PSC_MATL_ELEM& matl : b.aMatl) {
        matl.dEc /= stress;
        matl.dEs /= stress;
    }
    // Bars, holes and the haunch are not converted; callers pass beams that have none.
    for (DGN_TNDN_CRC& t : b.Tndn.arTndn) {
        convert({&t.dY});
        t.dArea /= area;
        t.dEp /= stress;
        t.dFpe /= stress;
    }
    return b;
}

TEST(PscCrackedComposite, SaggingWithSlabByDimensionsAndByOutline)
{
    // Stresses of the bare girder under prestress and 250 kNm, continued into the slab.
    const auto stress = [](double y) { return 880e3 / 180e3 + (250e6 - 880e3 * 220) * y / 5.4e9; };
    // Compression is positive here and heights count from the girder's centroid: 450 is the top of
    // the slab with 9.59, 300 its underside with 8.02.
    const double st = stress(450), sb = stress(300);
    // Centroid of the trapezoid of stress, from the slab's top: 150 / 3 * (2 * 8.02 + 9.59) /
    // (8.02 + 9.59) = 72.8.
    const double fictDepth = 50 * (2 * sb + st) / (sb + st), P = DecompressionForce(220);
    for (const bool byOutline : {false, true}) {
        Beam beam = Beam::Composite(true, byOutline);
        beam.SectGirder.dIy = 0;  // not needed
        beam.AddTendon(800, 670);
        Result res = Load(beam, 250e6);
        res.dStageMoment = 400e6;
        ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res));
        const double F = 0.8 * 1000 * 150 * (st + sb) / 2;
        EXPECT_TRUE(res.bConverged);
        EXPECT_NEAR(res.dFictForce, F, 1);
        EXPECT_NEAR(res.dFictDepth, fictDepth, 0.01);
        EXPECT_NEAR(res.Slab.dArea, 800 * 150, 1e-6);
        EXPECT_NEAR(res.Slab.dCentroid, 675, 1e-6);
        // Moments about the top of the slab: the prestress, the fictitious force and the whole
        // moment of 250e6 + 400e6 combine into one resultant.
        const double line = (P * 670 + F * fictDepth - 650e6) / (P + F);
        EXPECT_NEAR(res.dC, BalancedDepth({{800, 150}, {300, 600}}, {{kNp * 800, 670}}, line), 0.2)
            << byOutline;

        for (const double length : {1000, 1}) {
            const Beam inKilonewtons = InUnits(1000, length, beam);
            Result same = Load(inKilonewtons, 250e3 / length);
            same.dStageMoment = 400e3 / length;
            ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(inKilonewtons), same));
            EXPECT_TRUE(same.bConverged);
            EXPECT_NEAR(length * same.dC, res.dC, 0.01);
        }
    }
}

TEST(PscCrackedComposite, AxisInTheSlab)
{
    for (const bool byOutline : {false, true}) {
        const Beam beam = Beam::Composite(true, byOutline);
        Result res;
        res.dC = 100;
        CKeldra_PSCBase(0, nullptr).Calc_CrackTranSectProperties(Request(beam), res);
        EXPECT_EQ(res.Girder.dArea, 0);
        EXPECT_NEAR(res.Slab.dArea, 0.8 * 1000 * 100, 1e-6);
        EXPECT_NEAR(res.Slab.dCentroid, 700, 1e-6);
        EXPECT_NEAR(res.Slab.dInertia, 0.8e9 / 12, 1e-2);
    }
}

// The prestress would stretch the slab alone, whose top it lies far below.
TEST(PscCrackedComposite, PlankThinnerThanItsSlab)
{
    Beam beam({{1000, 100}});
    beam.bComposite = true;
    beam.aMatl[PscPart::Slab] = beam.aMatl[PscPart::Girder];
    beam.Sect.dSlabB = 1000;
    beam.Sect.dSlabT = 110;
    beam.Sect.Sect = beam.Sect2 = Properties({{1000, 210}});
    beam.AddTendon(500, 180);
    constexpr double kP = 550e3, kM = 55e6;
    // The tendon lies 20 below the plank's centroid, so a moment of kP * 20 cancels its
    // eccentricity and leaves kP / 1e5 = 5.5 all over.
    Result res = Load(beam, kP * 20);  // compresses the plank evenly
    res.dStageMoment = kM - kP * 20;
    ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res));
    EXPECT_TRUE(res.bConverged);

    const auto stress = [&](double y) {
        const Result::AREA& s = res.Transformed;
        return -res.dTotalForce / s.dArea - res.dTotalMoment * (y - s.dCentroid) / s.dInertia;
    };
    // The tendon lies above the crack, where it takes the place of concrete.
    const double T = kP * (1 + kNp * 500 * (1 / 1e5 + 400 / (1e9 / 12))) + (kNp - 1) * 500 * stress(30);
    double N = T, M = -T * 30;
    for (double y = 0.5; y < 210; ++y) {
        // The slab, above 100, was not there for those 5.5 and gets its stress without them;
        // tension is cut to 0.
        const double force = 1000 * std::min(stress(y) + (y > 100 ? kP / 1e5 : 0.0), 0.0);
        N += force;
        M -= force * y;
    }
    EXPECT_NEAR(N, 0, 1e-4 * T);
    EXPECT_NEAR(M, kM, 1e-4 * kM);
}

// A moment above P dp brings the resultant above the slab, where only bonded steel could hold it.
TEST(PscCrackedComposite, MomentThatNothingBalances)
{
    constexpr std::pair<int, int> kUnits[] = {{1, 1}, {1000, 1}, {1000, 1000}};
    for (const double Ap : {50, 800})
        for (const auto& [force, length] : kUnits)
            for (const double share : {0.9, 1.02, 1.3}) {
                Beam beam = Beam::Composite(true, false);
                beam.AddTendon(Ap, 670).nBondType = PscBond::Unbonded;
                beam = InUnits(force, length, beam);
                // At share 1 the moment equals the tendon's force times its depth of 670, and the
                // resultant is at the top face. At 0.9 it lies 67 inside, at 1.02 it is 13.4
                // outside.
                const double M = share * 1100 * Ap * 670 / force / length;
                Result res = Load(beam, M / 8);
                res.dStageMoment = M * 7 / 8;
                CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res);
                EXPECT_EQ(res.bConverged, share < 1) << Ap << " " << force << " " << length;
            }
}

// The stresses of the result, summed over layers of 1 mm, balance the moment. Concrete holds no tension, and
// the slab and its bars lack the girder's stress from before they acted.
TEST(PscCrackedComposite, LayersBalance)
{
    struct Case
    {
        const char* name;
        bool top;
        double Ap, tendonHeight, first, second;  // moments in kNm
        double from, to;                         // bounds of the axis
    };
    const Case cases[] = {{"axis in the web", true, 800, 80, 100, 500, 200, 700},
                          {"slab cracked from below", true, 400, 80, 100, 400, 150, 200},
                          {"axis in the slab", true, 100, 80, 50, 300, 1, 150},
                          {"girder in tension", true, 1000, 40, 0, 900, 0, 1},
                          {"hogging", false, 800, 450, 100, -700, 100, 599},
                          {"hogging, tendon below", false, 800, 80, 150, -300, 100, 599},
                          {"hogging, girder compressed", false, 1200, 300, 100, -200, 600, 600}};
    for (const Case& c : cases)
        for (const bool byOutline : {false, true}) {
            SCOPED_TRACE(testing::Message() << c.name << " " << byOutline);
            Beam beam = Beam::Composite(c.top, byOutline);
            const double H = 750, P = 1100 * c.Ap, e = c.tendonHeight - 300, M1 = c.first * 1e6;
            const auto depth = [&](double height) { return c.top ? H - height : height; };
            beam.AddTendon(c.Ap, depth(c.tendonHeight));
            const Layers bars = {{1000, 40}, {800, 560}, {400, 640}, {400, 710}};  // area, height
            const int slabBar = byOutline ? PscBar::Any : PscBar::Slab;
            for (const auto [area, height] : bars)
                beam.AddBar(area, depth(height), height > 600 ? slabBar : PscBar::Girder);
            Result res;
            res.dForce[Result::Moment] = M1;
            res.dStageMoment = c.second * 1e6;
            // Tension at both faces, so that the entry does not take the section for uncracked, as
            // it does for a sagging beam with a bottom stress of 0.
            res.dTopStress = res.dBottomStress = 1;
            EXPECT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res));
            EXPECT_TRUE(res.bConverged);
            EXPECT_TRUE(res.dC >= c.from && res.dC <= c.to) << res.dC;

            const Result::AREA& s = res.Transformed;
            // Sagging takes the stress from the transformed section, hogging from the line between
            // the two cracked face stresses over 600; tension is positive.
            const auto girder = [&](double y) {
                if (!c.top)
                    return res.dCrackedBottomStress +
                           (res.dCrackedTopStress - res.dCrackedBottomStress) * y / 600;
                return -res.dTotalForce / s.dArea - res.dTotalMoment * (y - s.dCentroid) / s.dInertia;
            };
            const auto slab = [&](double y) {
                // The added terms remove the stress that prestress and first moment put into the
                // bare girder before the slab acted.
                return girder(y) + P / 180e3 + (P * e + M1) * (y - 300) / 5.4e9;
            };
            double N = 0, M = 0, C = 0, T = 0;
            const auto add = [&](double force, double y) { N += force, M -= force * y; };
            for (double y = 0.5; y < H; ++y) {
                const double force = y < 600 ? 300 * std::min(girder(y), 0.0) : 800 * std::min(slab(y), 0.0);
                add(force, y);
                C -= force;
            }
            // Steel in compression takes the place of concrete.
            const double beside = girder(c.tendonHeight);
            add(DecompressionForce(e, c.Ap) + c.Ap * (kNp * beside - std::min(beside, 0.0)), c.tendonHeight);
            for (const auto [area, y] : bars) {
                // The slab's concrete carries 0.8 of the stress in girder terms, so a bar there
                // displaces only that much.
                const double stress = y > 600 ? slab(y) : girder(y), n = y > 600 ? 0.8 : 1.0;
                add(area * (kNs * stress - n * std::min(stress, 0.0)), y);
                if (depth(y) > res.dC) T += kNs * area * stress;
            }
            EXPECT_NEAR(N, 0, 0.002 * C);
            EXPECT_NEAR(M, M1 + res.dStageMoment, 0.002 * C * 600);
            EXPECT_NEAR(res.dRbarTension, T, 0.002 * T);
            if (!c.top) {
                EXPECT_NEAR(res.dCompTotal, C, 0.002 * C);
            }
        }
}

// An outline with the haunch's concrete says by itself where that cracks.
TEST(PscCrackedComposite, HaunchWithinTheOutlineOfTheSlab)
{
    Result res[2];
    for (const bool named : {false, true}) {
        Beam beam = Beam::Composite(true, true);
        beam.Sect.Outline[PscPart::Slab] = Outline({{300, 65}, {600, 85}}, 150, 600);
        // The lowest 65 of the 150 is a haunch 300 wide; both values of dHaunch must give the same
        // axis.
        beam.Sect.dHaunch = named ? 65 : 0;
        beam.AddBar(500, 710);
        beam.AddTendon(100, 670);
        res[named] = Load(beam, 100e6);
        res[named].dStageMoment = 150e6;
        EXPECT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res[named]));
    }
    EXPECT_NEAR(res[true].dC, res[false].dC, 0.01);
    EXPECT_NEAR(res[true].dRbarTension, res[false].dRbarTension, 1e-5 * res[false].dRbarTension);
}

TEST(PscCrackedComposite, HoggingTakesTheResultantFromTheGirder)
{
    Beam beam = Beam::Composite(false, true);
    beam.AddTendon(800, 520);
    beam.AddBar(2000, 680, PscBar::Slab);
    // Depths count from the bottom here; the cracked slab gives only its bars at 680, and
    // decompression concerns the girder alone.
    const double c = BalancedDepth({{300, 600}}, {{kNp * 800, 520}, {kNs * 2000, 680}},
                                   520 - 500e6 / DecompressionForce(220));
    EXPECT_NEAR(Analyse(beam, 500e6).dC, c, 0.4);
}

TEST_P(PscCracked, GirderStageIsTheBareGirder)
{
    Beam beam = Beam::Composite(GetParam(), false);
    // Either way the tendon is 520 from the girder's compressed face and the slab bars are at the
    // height 680, so the result is that of the plain girder.
    beam.AddTendon(800, beam.top ? 670 : 520);
    beam.AddBar(5000, beam.top ? 70 : 680, PscBar::Slab);
    const Result res = Analyse(beam, 400e6, true);
    EXPECT_NEAR(res.dC, 339.2, 0.3);
    EXPECT_EQ(res.dRbarTension + res.dRbarCompression + res.Slab.dArea + res.dFictForce, 0);
}

TEST(PscCrackedComposite, GivenStressesAndSlabForces)
{
    Beam beam = Beam::Composite(true, false);
    beam.aMatl[PscPart::Slab].bGivenStress = true;
    beam.AddTendon(800, 670);
    Result res = Load(beam, 700e6), other = res;
    // From 2 to -6 over 600 the stress falls by 8, and 150 further up by another 2, hence -8 at
    // the top of the slab.
    res.dGirderTopStress = -6;
    res.dGirderBottomStress = 2;
    res.dSlabForcePair[0] = 10e3;
    res.dSlabForcePair[1] = 60e3;
    ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res));
    EXPECT_NEAR(res.dSlabTopStress, -8, 1e-9);
    EXPECT_NEAR(res.dSlabBottomStress, -6, 1e-9);
    EXPECT_EQ(res.dTendonForce, 880e3);
    // Only the difference of the pair, 60e3 - 10e3, makes a moment here, with the arm from the
    // tendon at 80 to the centroid.
    EXPECT_NEAR(res.dTotalMoment - res.dForceMoment, 700e6 + 50e3 * (beam.Sect2.dYc - 80), 1);

    // Another load case with the same forces.
    other.dGirderTopStress = -3;
    // Same keys and forces as before, but the given stresses differ, so the stored result must not
    // be returned.
    ASSERT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), other));
    EXPECT_NEAR(other.dSlabTopStress, -3.75, 1e-9);
    EXPECT_LT(other.dC, res.dC - 10);
    EXPECT_NEAR(CKeldra_PSCBase(0, nullptr).Calc_BareBeamStress(0, 0.6, -18e6, 6e6, 0.75), -24e6, 1)
        << "N, m";
}

TEST(PscCrackedEntry, UncrackedUnbalancedAndDamagedSections)
{
    CKeldra_PSCBase base(0, nullptr);
    Beam beam;
    beam.AddTendon(800, 520);
    Result res = Load(beam, 400e6);
    res.dBottomStress = 0;
    EXPECT_FALSE(base.Calc_CrackSectProperties(Request(beam), res));
    EXPECT_FALSE(res.bCracked);
    // Equal moments count as uncracked; 350e6 against 400e6 counts as cracked.
    EXPECT_FALSE(base.Calc_CrackSectPropertiesMcr(Request(beam), res, 400e6, 400e6));
    EXPECT_TRUE(base.Calc_CrackSectPropertiesMcr(Request(beam), res, 350e6, 400e6));
    EXPECT_NEAR(res.dC, 339.2, 0.3);

    // The resultant is 520 - 200e6 / 937e3 = 307 from the compressed face, within the middle
    // third, so no axis lies in the section.
    res = Load(beam, 200e6);  // in compression throughout, whatever the host's stress says
    base.Calc_CrackSectProperties(Request(beam), res);
    EXPECT_FALSE(res.bConverged);

    res = Load(beam, kNaN);
    EXPECT_FALSE(base.Calc_CrackSectProperties(Request(beam), res));
    EXPECT_TRUE(res.bCracked);

    Beam damaged = beam, displaced = beam, bare = beam;
    // Without new keys a result stored for beam could be found and the damage would go unnoticed.
    damaged.NewKeys();
    damaged.AddBar(500, kNaN);
    displaced.NewKeys();
    displaced.Sect.Sect.dYc = 0;
    for (const Beam& wrong : {damaged, displaced}) {
        res = Load(beam, 800e6);
        EXPECT_FALSE(base.Calc_CrackSectProperties(Request(wrong), res));
    }
    bare.NewKeys();
    bare.Sect.Outline.clear();
    base.Calc_CrackSectProperties(Request(bare), res);
    EXPECT_FALSE(res.bConverged);

    const PSC_BDCW_CAL_INFO info;
    // One pointer is missing in turn. Each call in the chain is reached only while those before it
    // return false, so the expectation covers them all.
    for (const PSC_BDCW_IN_D in : {PSC_BDCW_IN_D{&info, nullptr}, PSC_BDCW_IN_D{nullptr, &beam}}) {
        double error;
        EXPECT_FALSE(
            base.Calc_CrackSectProperties(in, res) || base.Calc_CrackSectPropertiesMcr(in, res, 0, 1) ||
            base.Calc_NeutralAxisCracked(in, res) || base.Calc_CrackTranSectProperties(in, res) ||
            base.Calc_EccentricityForceR(in, res) || base.Calc_FicticiousForce(in, res) ||
            base.Calc_NeutralAxis4CrackedSect(in, res) || base.Calc_NeutralAxis4CrackedCptSect(in, res) ||
            base.Calc_NeutralAxis4CrackedSectEquil(in, true, res, error, error) ||
            base.Calc_CompForce4CrackCheck(in, {}, {}, true, true, true, false, 1, 1, 1, 1, 1, res));
    }
}

TEST(PscCrackedEntry, WhatStrainsNeedsItsModulus)
{
    // A modulus of 0 matters only where the material strains: steel without area and an unbonded
    // tendon, whose force stays constant, can do without.
    const struct
    {
        const char* name;
        double Ec, Es, Ep, As, Ap;
        int bond;
        bool found;
    } cases[] = {{"complete", 35000, 200000, 195000, 500, 800, PscBond::Bonded, true},
                 {"concrete", 0, 200000, 195000, 500, 800, PscBond::Bonded, false},
                 {"bars", 35000, 0, 195000, 500, 800, PscBond::Bonded, false},
                 {"bars without area", 35000, 0, 195000, 0, 800, PscBond::Bonded, true},
                 {"tendon", 35000, 200000, 0, 500, 800, PscBond::Bonded, false},
                 {"tendon without area", 35000, 200000, 0, 500, 0, PscBond::Bonded, true},
                 {"unbonded tendon", 35000, 200000, 0, 500, 800, PscBond::Unbonded, true}};
    for (const auto& c : cases)
        for (const bool composite : {false, true}) {
            Beam beam = composite ? Beam::Composite(true, false) : Beam();
            beam.aMatl[PscPart::Girder].dEc = c.Ec;
            beam.aMatl[PscPart::Girder].dEs = c.Es;
            beam.AddBar(c.As, 550);
            DGN_TNDN_CRC& tendon = beam.AddTendon(c.Ap, 520);
            tendon.dEp = c.Ep;
            tendon.nBondType = c.bond;
            Result res = Load(beam, 350e6);
            EXPECT_EQ(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res), c.found)
                << c.name << " " << composite;
            EXPECT_EQ(res.bConverged, c.found) << c.name << " " << composite;
        }
}

TEST(PscCrackedEntry, SectionCompressedThroughoutFailsInEveryUnit)
{
    for (const bool composite : {false, true})
        for (const double length : {1000.0, 1.0, 0.1}) {
            Beam beam = composite ? Beam::Composite(true, false) : Beam();
            const double H = beam.Sect.Sect.dHeight;
            beam.AddTendon(800, H - 80);
            beam = InUnits(1, length, beam);
            Result res = Load(beam, 200e6 / length);
            EXPECT_FALSE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam), res)) << length;
            EXPECT_TRUE(res.bCracked);
            // The failed search leaves the full depth H, 600 or 750 mm, whichever unit is used.
            EXPECT_NEAR(length * res.dC, H, 0.01);
        }
}

}  // namespace
