/*
 * Checks the strength, section properties, cracked stiffness and steel ratios of rectangular and
 * tee beams against closed formulas. The tests start from one reference rectangle and change its
 * section, steel or concrete model before passing it to the calculator. A strength calculation
 * either searches for the neutral axis or takes its height from the caller, and appends the states
 * it tries to the result, where the last one is the answer. Heights of bars and tendons count from
 * the bottom face, while depths in the results count from the top.
 */
#include <gtest/gtest.h>

#include <numbers>
#include <utility>

#include "keldra/keldra_mesh_beam.h"
#include "keldra/rc/layered_beam/mesh_beam_companions.h"

namespace {

using Model = DGN_MESH_BEAM_MODEL;
using Tendon = DGN_MESH_BEAM_TNDN;

// 300 x 600, d 540, fc 24, fy 400, n 8.
DGN_MESH_BEAM_INP Rectangle(int model = Model::Block)
{
    // The bars lie 60 above the bottom, hence d = 540, and n = 200000 / 25000 = 8. The one tendon
    // material has the id 7, which the tendons of the tests refer to.
    DGN_MESH_BEAM_INP in;
    in.Sect = {300, 600};
    in.Rbars = {{0, 60, 0, 1520.1}};
    in.Matl = {24,
               400,
               1,
               25000,
               200000,
               1,
               {model, 0.003, 0, 0.005, 0.85, 0.85},
               {{7, {0, 1600, 1200, 200000, 0, 0.002, 0.005}}}};
    in.Phi = {DGN_MESH_BEAM_PHI::ByStrain, 0.65, 0.85, 0.7};
    in.bUseRbar = in.bUseTndn = true;
    return in;
}

// Without a given neutral axis the calculation searches for equilibrium, so the last state is the
// one the strength comes from.
DGN_MESH_BEAM_NAXS Strength(const DGN_MESH_BEAM_INP& in, double* phi = nullptr)
{
    DGN_MESH_BEAM_RES res;
    EXPECT_TRUE(CKeldraMeshBeam().CALC_STRN(in, res));
    EXPECT_DOUBLE_EQ(res.Strn.phiMn, res.Strn.phi * res.StrnStates.back().Mn);
    if (phi) *phi = res.Strn.phi;
    return res.StrnStates.back();
}

TEST(LayeredBeam, StrengthAgreesWithHandCalculations)
{
    constexpr double T = 1520.1 * 400;
    // T is 608 kN. In the web case the overhangs carry 20.4 x 200 x 40 = 163200 N at a depth of
    // 20, and the rest goes to a block 300 wide and 72.7 deep, deeper than the flange. With 1000 x
    // 100 the block is 29.8 deep and stays in the flange. For the triangle, c = 2 T / (20.4 x 300)
    // with the resultant at c / 3.
    const struct
    {
        const char* name;
        int model;
        double bf, hf, Mn;
    } cases[] = {
        {"block", Model::Block, 0, 0, 298.14e6},
        {"block parts", Model::BlockParts, 0, 0, 298.14e6},
        {"triangle of stress", Model::Layers, 0, 0, T * (540 - 2 * T / (20.4 * 300) / 3)},
        {"block in the flange", Model::Block, 1000, 100, T * (540 - T / 20400 / 2)},
        {"block in the web", Model::Block, 500, 40,
         163200 * 520 + (T - 163200) * (540 - (T - 163200) / 6120 / 2)},
    };
    for (const auto& c : cases) {
        DGN_MESH_BEAM_INP in = Rectangle(c.model);
        in.Sect = {300, 600, c.bf > 0, c.bf, c.hf};
        const DGN_MESH_BEAM_NAXS s = Strength(in);
        EXPECT_NEAR(s.Mn, c.Mn, 1e-4 * c.Mn) << c.name;
        // The concrete's resultant and its depth must give the same moment as the state, taken
        // about the bars.
        EXPECT_NEAR(s.Cc * (540 - s.Conc.depth), c.Mn, 1e-4 * c.Mn) << c.name;
    }
}

TEST(LayeredBeam, FactorFollowsStrainOrDepth)
{
    DGN_MESH_BEAM_INP in = Rectangle();
    DGN_MESH_BEAM_RES res;
    CKeldraMeshBeam beam;
    // The third argument is the height of the neutral axis above the bottom, so a depth c becomes
    // 600 - c. A refused calculation shows as -1.
    const auto phiAt = [&](double c) { return beam.CALC_STRN(in, res, 600 - c) ? res.Strn.phi : -1; };
    const auto bars = in.Rbars;
    const struct
    {
        const char* name;
        std::vector<DGN_MESH_BEAM_RBAR> bars;
        std::vector<Tendon> tendons;
    } cases[] = {{"unbonded strand above the bars", bars, {{Tendon::Unbonded, 0, 100, 7, 0, 100}}},
                 {"unbonded strand beside the bars", bars, {{Tendon::Unbonded, 0, 60, 7, 0, 100}}},
                 {"unbonded strand alone", {}, {{Tendon::Unbonded, 0, 60, 7, 0, 100}}},
                 {"bars alone", bars, {}}};
    // A limit of 0 must give the same factors as 0.005.
    for (const double epstl : {0.005, 0.0}) {
        in.Matl.Model.epstl = in.Matl.mapTndn[7].epstl = epstl;
        for (const auto& c : cases) {
            SCOPED_TRACE(testing::Message() << c.name << ", limit " << epstl);
            in.Rbars = c.bars;
            in.Tndns = c.tendons;
            EXPECT_DOUBLE_EQ(phiAt(100), 0.85);
            // At c = 270 the strain at d = 540 is 0.003. On the way from 0.002 to 0.005 that is
            // one third, so the factor is 0.65 + 0.2 / 3. The strand above the bars changes
            // nothing, as the lowest steel decides.
            EXPECT_NEAR(phiAt(270), 0.65 + 0.2 / 3, 1e-12);
            EXPECT_DOUBLE_EQ(phiAt(400), 0.65);
        }
    }
    in.Phi.nKind = DGN_MESH_BEAM_PHI::ByDepth;
    EXPECT_NEAR(phiAt(0.375 * 540), 0.78375, 1e-12);
    in.Rbars.clear();
    // A bonded tendon at the height of the bars gives the same ratio of c to depth and so the same
    // factor.
    in.Tndns = {{Tendon::Bonded, 0, 60, 7, 0, 500}};
    EXPECT_NEAR(phiAt(0.375 * 540), 0.78375, 1e-12);
    in.Phi.nKind = DGN_MESH_BEAM_PHI::Fixed;
    EXPECT_DOUBLE_EQ(phiAt(900), 0.7);
    EXPECT_DOUBLE_EQ(res.StrnStates.back().Conc.A, 300 * 600) << "the block ends with the section";
    // A depth of -1 puts the neutral axis above the section, which is refused.
    EXPECT_EQ(phiAt(-1), -1);
    // Given neutral axes add to the states instead of clearing them: 2 x 4 x 3 calls in the loop
    // and three after it make 27, and the refused call adds none.
    EXPECT_EQ(res.StrnStates.size(), 27u);
}

TEST(LayeredBeam, TendonsPullOnBothSidesOfTheNeutralAxis)
{
    DGN_MESH_BEAM_INP in = Rectangle();
    in.Rbars = {{0, 550, 0, 400}};
    in.Tndns = {{Tendon::Bonded, 0, 100, 7, 0, 500, 0, 450e3}, {Tendon::Bonded, 0, 500, 7, 0, 100, 0, 90e3}};
    DGN_MESH_BEAM_RES res;
    ASSERT_TRUE(CKeldraMeshBeam().CALC_STRN(in, res, 300));
    // Prestress 900; the concrete beside the tendons has 3 ± 72e6·200 / 5.4e9, times n = 8; flexure ±400.
    const DGN_MESH_BEAM_NAXS& s = res.StrnStates[0];
    // The third term is flexure: 0.003 x 200 / 300 x 200000 = 400. It adds to the stress of the
    // lower tendon and relieves the upper one, which still pulls and therefore counts as negative
    // compression.
    EXPECT_NEAR(s.Tp, 500 * (900 + 8 * (3 + 8.0 / 3) + 400), 1e-6);
    EXPECT_NEAR(s.Cp, -100 * (900 + 8 * (3 - 8.0 / 3) - 400), 1e-6);
    EXPECT_NEAR(s.Mcp, 200 * s.Cp, 1e-3);
    // The strain at the bars is 0.003 x 250 / 300 = 0.0025, beyond yield at 0.002, so they carry
    // the full 400.
    EXPECT_DOUBLE_EQ(s.Cs, 400 * 400);
    EXPECT_TRUE(s.bTndnGov);
    EXPECT_EQ(s.Tndn.nMatlId, 7);
    EXPECT_EQ(s.Tndn.ApNeg, 100);
    // The strain that sets the factor leaves out the prestress: flexure alone gives 0.002 at the
    // lower tendon, where the factor is still 0.65.
    EXPECT_NEAR(res.Strn.phi, 0.65, 1e-12);

    in.bUseRbar = false;
    in.Tndns.pop_back();
    // The bonded tendon reaches 1600, so 500 x 1600 = 800 kN at d = 500.
    EXPECT_NEAR(Strength(in).Mn, 800e3 * (500 - 800e3 / 6120 / 2), 1e4);
    in.Tndns[0].nKind = Tendon::Unbonded;
    // No material has the id 99, yet the expected 600 kN is 500 times the 1200 of the one material
    // given.
    in.Tndns[0].nMatlId = 99;
    EXPECT_NEAR(Strength(in).Mn, 600e3 * (500 - 600e3 / 6120 / 2), 1e4);

    in.Tndns.push_back({Tendon::Unbonded, 0, 580, 7, 0, 100});
    // The second tendon lies 20 below the top, on the compressed side, and still pulls with 100 x
    // 1200 = 120 kN. The moments are summed about the top face, where the block of 720 kN counts
    // as negative.
    const DGN_MESH_BEAM_NAXS both = Strength(in);
    EXPECT_EQ(both.Cp, -120e3);
    EXPECT_NEAR(both.Mn, 600e3 * 500 + 120e3 * 20 - 720e3 * 720e3 / 6120 / 2, 1e4);
}

TEST(LayeredBeam, PropertiesOfATeeAreTheSameInBlocksAndStrips)
{
    for (const double hf : {100.0, 3.0, 599.0}) {
        for (const int model : {Model::Block, Model::Layers}) {
            SCOPED_TRACE(testing::Message() << "flange " << hf << ", model " << model);
            DGN_MESH_BEAM_INP in = Rectangle(model);
            in.Sect = {300, 600, true, 900, hf};
            // A bar without an area gets it from its diameter of 20: 100 pi. Counted n - 1 = 7
            // times, as it displaces concrete, that makes the 700 pi below.
            in.Rbars = {{0, 60, 20, 0}};
            in.Tndns = {{Tendon::Bonded, 0, 150, 7, 0, 500, 2000},
                        {Tendon::Unbonded, 0, 150, 7, 0, 300, 1000}};
            DGN_MESH_BEAM_PROP prop;
            ASSERT_TRUE(CKeldraMeshBeam().CALC_PROP(in, prop));

            // Moments about the top face.
            const double A = 180000 + 600 * hf, S = 54e6 + 300 * hf * hf, I = 216e8 + 200 * hf * hf * hf;
            const auto expect = [&](const DGN_MESH_PART_PROP& p, double bar, double tendon) {
                const double area = A + bar + tendon, depth = (S + 540 * bar + 450 * tendon) / area;
                const double inertia = I + 540 * 540 * bar + 450 * 450 * tendon - area * depth * depth;
                EXPECT_NEAR(p.A, area, 1e-6);
                // The centroid is given as its shift from that of the plain concrete, positive
                // upwards.
                EXPECT_NEAR(p.y, S / A - depth, 1e-9);
                EXPECT_NEAR(p.Ixx, inertia, 4e5);  // the steel's own inertias
                EXPECT_NEAR(p.ZxTop, p.Ixx / depth, 1e-3);
                EXPECT_NEAR(p.Zx, p.Ixx / std::max(depth, 600 - depth), 1e-3);
            };
            expect(prop.Gross, 0, 0);
            // The net section loses both ducts, 2000 + 1000. In the transformed one the bonded
            // tendon adds 7 x 500 = 3500 and its duct is filled, while the unbonded tendon's duct
            // of 1000 stays empty.
            expect(prop.Net, 700 * std::numbers::pi, -3000);
            expect(prop.Transformed, 700 * std::numbers::pi, 3500 - 1000);
            EXPECT_NEAR(prop.Gross.Iyy, (hf * 729e6 + (600 - hf) * 27e6) / 12, 1e-2);
        }
    }
}

TEST(LayeredBeam, CrackedSection)
{
    // 150·c² + 7·400·(c - 50) = 8·(1520.1·(540 - c) + 500·(450 - c))
    const double B = 2800 + 8 * 2020.1, C = 140000 + 8 * (1520.1 * 540 + 225000);
    // The positive root of 150 c2 + B c - C = 0. Compressed bars count 7 times because they
    // displace concrete, tensioned steel 8 times because the concrete there is cracked.
    const double c = (std::sqrt(B * B + 600 * C) - B) / 300;
    const double Icr = 100 * c * c * c + 2800 * std::pow(c - 50, 2) + 8 * 1520.1 * std::pow(540 - c, 2) +
                       4000 * std::pow(450 - c, 2);
    for (const int model : {Model::Block, Model::Layers}) {
        DGN_MESH_BEAM_INP in = Rectangle(model);
        in.Rbars.push_back({0, 550, 0, 400});
        // The unbonded tendons lie on both sides of the neutral axis and don't appear in the
        // expected values, so they mustn't add stiffness.
        in.Tndns = {{Tendon::Bonded, 0, 150, 7, 0, 500},
                    {Tendon::Unbonded, 0, 80, 7, 0, 900},
                    {Tendon::Unbonded, 0, 550, 7, 0, 900}};
        DGN_MESH_BEAM_RES res;
        ASSERT_TRUE(CKeldraMeshBeam().CALC_SERV(in, res));
        EXPECT_NEAR(res.ServStates.back().c, c, 0.02);
        EXPECT_NEAR(res.Serv.Icr, Icr, 1e-5 * Icr);
        EXPECT_DOUBLE_EQ(res.ServStates.back().Rbar.offT, 540);
    }
}

TEST(LayeredBeam, BalancedAndRequiredRatios)
{
    DGN_MESH_BEAM_INP in = Rectangle();
    CKeldraMeshBeam beam;
    // 0.06 is fc / fy and 0.6 is 0.003 / (0.003 + 0.002). The factor 540 / 600 is there because
    // the ratio refers to the full height, not to d.
    EXPECT_NEAR(beam.CALC_RHO_BAL(in), 0.85 * 0.85 * 0.06 * 0.6 * 540 / 600, 1e-6);
    // The sign of the moment doesn't matter. The last argument caps the ratio, and 900 kNm below
    // run into it.
    EXPECT_NEAR(beam.CALC_RHO_REQ(in, -0.85 * 298.14e6, 0.02) * 180000, 1520.1, 0.1);
    EXPECT_EQ(beam.CALC_RHO_REQ(in, 900e6, 0.02), 0.02);
    EXPECT_EQ(beam.CALC_RHO_REQ(in, 0, 0.02), 0);
    in.Tndns = {{Tendon::Unbonded, 0, 40, 7, 0, 100}};  // takes 120 kN of the 1685 kN at c = 324
    EXPECT_NEAR(beam.CALC_RHO_BAL(in), (20.4 * 300 * 0.85 * 324 - 120e3) / 400 / 180000, 2e-6);
    in.Rbars.clear();
    EXPECT_EQ(beam.CALC_RHO_BAL(in), 0);
}

TEST(LayeredBeam, BarsAndTendonsAreCheckedOnRequest)
{
    const struct
    {
        const char* name;
        double D, area;
        bool sound;
    } cases[] = {
        {"sound", 25, 500, true}, {"no diameter", 0, 500, false}, {"negative area", 25, -500, false}};
    const CKeldraMeshBeamCheck check;
    for (const auto& c : cases) {
        DGN_MESH_BEAM_INP bars = Rectangle(), tendons = Rectangle();
        // The damaged item comes second, so a check that stops after the first would miss it.
        bars.Rbars = {{.D = 25, .As = 500}, {.D = c.D, .As = c.area}};
        tendons.Rbars = {};
        tendons.Tndns = {{.D = 25, .Ap = 500}, {.D = c.D, .Ap = c.area}};
        EXPECT_EQ(check.CheckData(bars, true, false), c.sound) << c.name;
        EXPECT_EQ(check.CheckData(tendons, false, true), c.sound) << c.name;
        EXPECT_FALSE(check.CheckData(bars, false, true) || check.CheckData(tendons, true, false)) << "none";
    }
}

TEST(LayeredBeam, EveryEntryWorksOnItsOwnInput)
{
    CKeldraMeshBeam beam;
    DGN_MESH_BEAM_RES res;
    DGN_MESH_BEAM_PROP prop;
    // The input is gone once the call returns, so the calculator mustn't reach back to it in later
    // calls.
    ASSERT_TRUE(beam.CALC_STRN(*std::make_unique<DGN_MESH_BEAM_INP>(Rectangle(Model::Layers)), res));
    DGN_MESH_BEAM_INP wide = Rectangle();
    wide.Sect.bw = 500;
    ASSERT_TRUE(beam.CALC_PROP(wide, prop));
    EXPECT_DOUBLE_EQ(prop.Gross.A, 300000);
    ASSERT_TRUE(CKeldraMeshBeam(beam).CALC_STRN(wide, res));
    EXPECT_EQ(res.StrnStates.back().Mn, Strength(wide).Mn);
    beam = CKeldraMeshBeam();
    ASSERT_TRUE(beam.CALC_STRN(Rectangle(), res));
    EXPECT_NEAR(res.StrnStates.back().Mn, 298.14e6, 0.03e6) << "after an assignment";

    // The pointers lead into wide and its bars, so the list of bars mustn't grow while they are in
    // use.
    const std::pair<double*, double> damages[] = {{&wide.Sect.h, 0},        {&wide.Matl.fy, NAN},
                                                  {&wide.Matl.dValue3, 0},  {&wide.Matl.Model.beta1, 0},
                                                  {&wide.Rbars[0].y, -310}, {&wide.Rbars[0].y, 910}};
    for (const auto& [value, damage] : damages) {
        const double kept = std::exchange(*value, damage);
        EXPECT_FALSE(beam.CALC_PROP(wide, prop) || beam.CALC_STRN(wide, res) || beam.CALC_SERV(wide, res));
        // A refused input also clears the properties left by the earlier successful call.
        EXPECT_EQ(prop.Gross.A + beam.CALC_RHO_BAL(wide) + beam.CALC_RHO_REQ(wide, 1e8, 0.02), 0);
        *value = kept;
    }
    // 290 below the section is still accepted, whereas 310 below or above it was refused.
    wide.Rbars[0].y = -290;
    EXPECT_TRUE(beam.CALC_STRN(wide, res)) << "below concrete that is left out";
}

}  // namespace
