// Fatigue, the hand-over to the host's checks, and the formulas offered to them.
#include <gtest/gtest.h>

#include "psc/psc_fixture.h"

namespace {

TEST(PscFatigue, CompressionAndShear)
{
    // fck 40 at 28 days: fcd,fat = 0.85 * 40 / 1.5 * 0.84 = 19.04.
    struct Case
    {
        const char* name;
        double fck, sigmaMax, sigmaMin, V1, V2, VRdc;
        bool comp, shear;
    };
    // With 19.04 the limit is 0.5 + 0.45 * 4 / 19.04 = 0.5945, which 11.3 / 19.04 = 0.5935 meets
    // and 11.4 / 19.04 = 0.5987 exceeds. Shear goes the same way with VRdc: 100 / 170 = 0.588
    // against 0.606. Two equal values are taken as swinging from 0, so 9.6 / 19.04 = 0.504 is held
    // against 0.5 alone. A minimum in tension also counts as 0, while a reversed shear lowers the
    // limit to 0.5 - 40 / 270 = 0.352, below 100 / 270 = 0.370.
    const Case cases[] = {{"just inside", 40, 11.3, 4, 40, 100, 170, true, true},
                          {"just outside", 40, 11.4, 4, 100, 40, 160, false, false},
                          {"equal values count from 0", 40, 9.6, 9.6, 100, 100, 199, false, false},
                          {"tension and reversed shear", 40, 9.5, -3, 100, -40, 270, true, false},
                          {"cap of 0.9", 50, 20.3, 20, 89, 88, 100, true, true},
                          {"cap of 0.8", 55, 20.3, 20, 89, 88, 100, false, false},
                          {"no strength", 0, 1, 0, 1, 0, 0, false, false},
                          {"no strength, no load", 0, 0, 0, 0, 0, 0, true, true},
                          {"no numbers", 40, 1, kNaN, 1, kNaN, 100, false, false}};
    for (const Case& c : cases) {
        Beam beam;
        beam.aMatl[PscPart::Girder].dFc = c.fck;
        // At 28 days the age factor is exp(0) = 1, which leaves fcd,fat to the strength alone.
        beam.Fatigue.t0 = 28;
        PSC_FATG_BASE r{
            .SigmaMax = c.sigmaMax, .SigmaMin = c.sigmaMin, .VMax = c.V1, .VMin = c.V2, .VRdc = c.VRdc};
        // The return value is true even for a failed check or NaN; the verdicts are in OkComp and
        // OkShear.
        EXPECT_TRUE(TestChecker().Check_FatigueCheck(beam, r));
        EXPECT_EQ(r.OkComp, c.comp) << c.name;
        EXPECT_EQ(r.OkShear, c.shear) << c.name;
        // The loop variable is a reference, so its address tells the first case from the rest.
        if (&c != cases) continue;
        EXPECT_NEAR(r.FcdFat, 19.04, 1e-9);
        EXPECT_TRUE(r.VMax == 100 && r.RatioV == 0.4 && r.CoeffS == 0.25);
    }
}

// Keeps the numbers that the host's checks receive.
struct Listener : TestChecker
{
    std::vector<double> got;

    bool Check_Crack_Code(int kind, int face, bool top, double bw, const double* hf, const double (*)[2],
                          const PSC_DATA_POSI&, const PSC_SECT_POSI&, const DGN_SPSC_SECT&,
                          const DGN_SPSC_SECT&, const PscOutlines&, const PscHoles& holes, const Bars&,
                          const PSC_TNDN_BLOCK&, PSC_BDCW_BASE&) override
    {
        got = {double(kind), double(face), double(top), bw, hf[0], double(holes.size())};
        // The overrides answer false while ReceiveThePosition expects true from their callers, so
        // this answer is not passed on.
        return false;
    }
    bool Check_Crack_Composite_Code(int, int, bool, double p, double q, double, const double*,
                                    const double (*)[2], const PSC_DATA_POSI&, const PSC_SECT_POSI&,
                                    const DGN_SPSC_SECT&, const DGN_SPSC_SECT&, const PSC_HOST_BLOCK&,
                                    const PSC_HOST_BLOCK&, const PscOutlines&, const PscHoles&, const Bars&,
                                    const PSC_TNDN_BLOCK&, PSC_BDCW_BASE&) override
    {
        got = {p, q};
        return false;
    }
    bool Check_ShearResistance_Composite_Code(double p, double q, const double* gamma, double, double,
                                              const double*, const double (*)[2], double slabB, double slabT,
                                              double, int, bool cppc, const PSC_DATA_POSI&,
                                              const DGN_SPSC_SECT&, const DGN_SPSC_SECT&,
                                              const PSC_HOST_BLOCK&, const PSC_HOST_BLOCK&,
                                              const PscOutlines&, const PscHoles&, const Bars&,
                                              const Tendons&, const PSC_HOST_BLOCK&, const PSC_HOST_BLOCK&,
                                              PSC_CUMS_BASE&) override
    {
        got = {p, q, gamma[0], slabB, slabT, double(cppc)};
        return false;
    }
    bool Calc_PSCDgnFlexuralStrength(const PSC_DATA_POSI&, const PscHoles&, PSC_DGNR_RES& res) override
    {
        got = {res.dMu};
        return false;
    }
};

TEST(PscHostChecks, ReceiveThePosition)
{
    using Numbers = std::vector<double>;
    Listener host;
    PSC_BDCW_BASE crack;
    PSC_CUMS_BASE shear;
    PSC_CRMT_BASE torsion;
    Beam beam = Beam::Composite(false, false);
    beam.Code = {.CrackKind = 3, .UserShear1 = 11, .UserShear2 = 12, .UserCrack1 = 13, .UserCrack2 = 14};
    beam.nFaceCode[PscFace::Bottom] = 5;
    beam.nConcPart = PscPart::Slab;
    // The count is above what is handed on: Check_Crack_Code receives 20 holes.
    beam.Sect.nHole = 25;
    // bComposite selects the hook: Check_Crack goes to Check_Crack_Composite_Code here and to
    // Check_Crack_Code once the flag is cleared.
    EXPECT_TRUE(host.Check_Crack(beam, crack));
    EXPECT_EQ(host.got, (Numbers{105, 230}));
    EXPECT_TRUE(host.Check_ShearResistance_Composite(beam, shear));
    EXPECT_EQ(host.got, (Numbers{0.4, 1, 1.5, 1000, 150, 0}));

    // UserFactors replaces the built-in 105, 230 and 0.4, 1 by the four User values, and the shape
    // kind sets the cppc flag; gamma and the slab's 1000 x 150 stay as they were.
    beam.Code.UserFactors = true;
    beam.Sect.strShapeKind = L"CPPC";
    host.Check_Crack(beam, crack);
    EXPECT_EQ(host.got, (Numbers{13, 14}));
    host.Check_ShearResistance_Composite(beam, shear);
    EXPECT_EQ(host.got, (Numbers{11, 12, 1.5, 1000, 150, 1}));

    beam.bComposite = false;
    EXPECT_TRUE(host.Check_Crack(beam, crack));
    EXPECT_EQ(host.got, (Numbers{3, 5, 0, 300, 600, 20}));
    EXPECT_TRUE(host.Check_ShearResistance(beam, shear));
    EXPECT_FALSE(host.Check_TorsionalResistance(beam, torsion));
    PSC_DGNR_RES design{42, {}};
    EXPECT_TRUE(host.Calc_PSCDesign(beam, {}, design));
    EXPECT_EQ(host.got, Numbers{42});
}

TEST(PscHostChecks, DefaultsOfThoseNotSupplied)
{
    TestChecker h;
    const Beam beam;
    PSC_FYSG_BASE early;
    PSC_FYCM_BASE late;
    PSC_FPSG_BASE earlyPrincipal;
    PSC_FPMS_BASE latePrincipal;
    PSC_FYPC_D tendon;
    PSC_DGNR_RES design;
    PSC_BDCW_RES stresses;
    double top = 1, bottom = 2;
    // The chain stops at the first false, so a failure does not tell which default gave it.
    // Get_TopBotStress comes last and must leave top and bottom at 1 and 2.
    EXPECT_TRUE(
        h.Check_AllowableStress_Conc_BeforeLosses_Comp(beam, early) &&
        h.Check_AllowableStress_Conc_BeforeLosses_Tens(beam, early) &&
        h.Check_AllowableStress_Conc_AfterLosses_Comp(beam, late) &&
        h.Check_AllowableStress_Conc_AfterLosses_Tens(beam, late) &&
        h.Check_AllowablePrincipalStress_Conc_BeforeLosses(beam, earlyPrincipal) &&
        h.Check_AllowablePrincipalStress_Conc_AfterLosses(beam, latePrincipal) &&
        h.Check_AllowableStress_Tendon(beam, tendon) && h.Calc_PSCDgnFlexuralStrength(beam, {}, design) &&
        h.Calc_PSCDgnShearTorsionStrength(beam, {}, design) && h.Get_TopBotStress(stresses, top, bottom));
    TestFactors f;
    EXPECT_EQ((std::vector{top, bottom, f.Get_k3_crack(1, 1), f.Get_k4_crack(1, 1, 1, 1, 1),
                           f.Get_k1_4Shear(true), f.Check_Ratio_ZeroStress(3, 4, 5)}),
              (std::vector{1.0, 2.0, 0.0, 0.0, 0.15, 3.0}));
}

TEST(PscFormulas, StrutFactorByStress)
{
    // With the strength at 20 the factor is 1 + 2 / 20 = 1.1 in band 1, a constant 1.25 in band 2
    // and 2.5 * (1 - 12 / 20) = 1 in band 3. The stresses 5 and 10 sit on a boundary and belong to
    // the band below it. The first entry names the tuple type that the bare braces after it take.
    for (const auto& [stress, alpha, band] : {std::tuple(-2.0, 1.0, 0),
                                              {2.0, 1.1, 1},
                                              {5.0, 1.25, 1},
                                              {10.0, 1.25, 2},
                                              {12.0, 1.0, 3},
                                              {20.0, 0.0, 4}}) {
        int found;
        EXPECT_NEAR(TestChecker::factors.Get_alpha_cw(0, 0, 0, stress, 0, 20, found), alpha, 1e-12) << stress;
        EXPECT_EQ(found, band) << stress;
    }
}

TEST(PscFormulas, ByHand)
{
    TestFactors f;
    TestChecker h;
    double hStar, k1, kc, kcTension, AsMin, a, b, c, top, bottom, P, M, Apf;
    // Negative stress is tension: h* is held at 1000, k1 = 2 * 1000 / (3 * 1200), and kc = 0.4 *
    // (1 + 1 / (k1 * 1.2 * 3)) = 0.6.
    f.Calc_Min_CrackRebarArea_kc(1200, -1, 3, hStar, k1, kcTension);
    // In compression k1 is 1.5, so kc = 0.4 * (1 - 2.7 / (1.5 * 1.2 * 3)) = 0.2.
    f.Calc_Min_CrackRebarArea_kc(1200, 2.7, 3, hStar, k1, kc);
    f.Calc_Min_CrackRebarArea_LSD(3, 400, 90000, 0.4, 0.8, AsMin);
    EXPECT_FALSE(h.Get_Stress_TopBottom_4Crack(false, 1, 1, 1, 1, 1, 0, top, bottom));
    EXPECT_TRUE(h.Get_Stress_TopBottom_4Crack_Composite(true, 200, 30, 10, 4, 100, 10, top, bottom));
    // Only the flange beside the web counts: 0.85 * 40 * (800 - 300) * 100 / 1700 = 1000.
    h.Get_Apw_CalcData(true, 0.85, 40, 0, 1700, 0, 0, 800, 300, 100, Apf, a);
    Beam beam;
    beam.AddTendon(100, 500);
    beam.AddTendon(400, 400);
    h.Get_Pe_Me_Comp(false, beam.Tndn.arTndn, 20, P, M);
    for (const double x : {-500, -420, -300, 300, 400}) beam.AddBar(100, 550).dX = x;
    // This bar halves the gap from -420 to -300 but lies in another layer, so the spacing stays
    // 120. The gap of 600 between -300 and 300 is left out for 1200 and counted for 2400.
    beam.AddBar(100, 500).dX = -360;

    // Some rows worked out: ages under 3 days count as 3, so day 1 gives exp(0.25 * (1 - sqrt(28 /
    // 3))) = 0.598. VRd,max is 1.25 * 300 * 500 * 0.5 * 20 / (2 + 1 / 2) = 750e3. The equivalent
    // diameters rest on the tendon of 400, not on the one of 100: 1.6 * sqrt(400) = 32. hc,ef is
    // the least of 2.5 * 50 = 125, (1000 - 300) / 3 and 1000 / 2.
    const struct
    {
        const char* name;
        // Some rows undo each other: a torque of 80e6 needs 100 of steel per 200 of length, and
        // that steel must give 80e6 again. The pair for shear does the same, with -480e3 counted
        // by its size.
        double value, expected;
    } cases[] = {
        {"beta_cc young", f.Get_beta_cc(1, 0.25), 0.5982402},
        {"beta_cc", f.Get_beta_cc(7, 0.25), std::exp(-0.25)},
        {"fctk", f.Get_fctm_005(40), 2.8},
        {"VRd,max", f.Get_V_Rd_max(1.25, 300, 500, 0.5, 20, 2, 0), 750e3},
        {"k thin", f.Get_k_4Shear(100), 2},
        {"k", f.Get_k_4Shear(800), 1.5},
        {"sl,max", f.Get_s_l_max(400, 1), 600},
        {"k of As,min", f.Get_k4Crack_Asmin(550), 0.825},
        {"k of As,min deep", f.Get_k4Crack_Asmin(900), 0.65},
        {"kc", kc, 0.2},
        {"kc in tension", kcTension, 0.6},
        {"As,min", AsMin, 216},
        {"rho", f.Get_Rho_p_eff(500, 0.5, 400, 30000), 0.02},
        {"three wires", f.Get_phi_p_4Diameter(f.ThreeWire, 0, 5), 6},
        {"bending strain", f.Get_epsilon_cp(0.003, 100, 400), 0.009},
        {"bundle", h.Get_phi_p_DiameterOfPrestressingSteel(2, beam.Tndn.arTndn), 32},
        {"strand", h.Get_phi_p_DiameterOfPrestressingSteel(f.SevenWire, beam.Tndn.arTndn), 39.49327},
        {"top", top, 10},
        {"bottom", bottom, -20},
        {"prestress moment", M / P, -100},
        {"hc,ef", h.Get_hc_ef_4Crack(1000, 950, 300, a, b, c), 125},
        {"hc,ef by the axis", h.Get_hc_ef_4Crack(1000, 800, 400, a, b, c), 200},
        {"spacing beside a gap", h.Get_BarSpace_4Crack(1200, beam.arRbar), 120},
        {"spacing", h.Get_BarSpace_4Crack(2400, beam.arRbar), 600},
        {"no bars", h.Get_BarSpace_4Crack(1200, {}), 0},
        {"xi C60", h.Get_xi(h.PostTensioned, h.Strand, 60), 0.375},
        {"xi C80", h.Get_xi(h.PostTensioned, h.RibbedBar, 80), 0.35},
        {"xi pretensioned", h.Get_xi(h.PreTensioned, h.IndentedWire, 80), 0.7},
        {"xi unknown", h.Get_xi(h.PreTensioned, 4, 30), 0},
        {"xi1", h.Get_xi_1_4Crack(0.5, 16, 32), 0.5},
        {"xi1 without bars", h.Get_xi_1_4Crack(0.64, 0, 12), 0.8},
        {"Asl", h.Get_Asl_Req_4Torsion(80e6, 1e5, 1400, 400, 2), 2800},
        {"Asl without a core", h.Get_Asl_Req_4Torsion(80e6, 0, 1400, 400, 2), 0},
        {"Ast", h.Get_Ast_Req_4Torsion(80e6, 1e5, 200, 400, 2), 100},
        {"TRd,s of that", h.Get_TRd_s_4Torsion(100, 200, 1e5, 400, 2), 80e6},
        {"Asv / s", h.Get_Asv_sv_4Torsion(-480e3, 500, 400, 2, 1, 0.8), 1},
        {"VRd,s of that", h.Get_VRd_s_4Torsion(200, 200, 500, 400, 2, 1, 0.8), 480e3},
        {"TRd,c", h.Get_T_Rd_c_4Torsion(1.5, 1e5, 100), 30e6},
        {"TRd,max", h.Get_T_Rd_max_4Torsion(0.5, 1.2, 20, 1e5, 100, M_PI / 4), 120e6},
        {"interface", h.Calc_InterfaceShear_Beta(true, 1, 3, 1, 0), 0.25},
        {"interface, kind 0", h.Calc_InterfaceShear_Beta(true, 0, 3, 1, 0), 1},
        {"spare tension", h.Calc_TensileForce4MrMu(-120, 100, 0.5), 40},
        {"added tension", h.Calc_DeltaT(2.5, 0.5, -100), 100},
        {"Apf", Apf, 1000},
        {"work coefficient", h.GetWorkCoeffTndn(600, 100, 300), 0.8},
        {"tendon type", double(h.Get_TendonType(true, false)), 2},
    };
    // The tolerance is relative, so an expected 0 has to be met exactly.
    for (const auto& test : cases)
        EXPECT_NEAR(test.value, test.expected, 1e-6 * std::fabs(test.expected)) << test.name;
}

}  // namespace
