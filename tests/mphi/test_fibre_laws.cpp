// The fibre laws against values worked by hand.
#include <gtest/gtest.h>

#include "keldra/mphi/fibre_law.h"
#include "mphi/calculators.h"

namespace {

using namespace sections;
using namespace FimpConcrete;
using namespace FimpSteel;

// Every block filled; a test chooses the model.
Law Filled(int type, int model)
{
    // The blocks lie side by side, so filling one leaves the others intact, and a test may change
    // law.Model later without filling anything again.
    Law law = MakeLaw(type, model);
    DGN_CALC_FIMP_PROP& p = law.Prop;
    p.KentPark = {.fc = 30, .e0 = 0.002, .K = 1.2, .Z = 100, .ecu = 0.02};
    p.Maekawa = {.fc = 30, .ecu = 0.001};
    p.Hoshikuma =
        p.HoshikumaHalf = {.Ec = 28000, .fck = 30, .fsy = 300, .ft = 2.8, .Ah = 125, .s = 100, .d = 500};
    p.Parabolic = {.fc = 30, .e0 = 0.002, .ecu = 0.004, .kp = 0.9, .et = 1e-4, .ets = 1.1e-3};
    // By slopes the corners follow from E1 and the ratios: 20 at 0.001, then 10 / (0.5 x 20 000)
    // further to 30 at 0.002, then 2 / (0.1 x 20 000) further to 32 at 0.003.
    p.Trilin = {.mode = p.Trilin.BySlopes,
                .f1 = 20,
                .f2 = 30,
                .f3 = 32,
                .et = 1e-4,
                .ets = 1.1e-3,
                .E1 = 20000,
                .r2 = 0.5,
                .r3 = 0.1,
                .ecu = 0.004};
    p.ChnCon = {.fc = 20, .ft = 2, .ec = 0.002, .et = 1e-4};
    // The qualified name is needed because FimpConcrete::Mander, the number of the model, is
    // visible here too.
    p.Mander = sections::Mander(p.Mander.Confined).Prop.Mander;
    p.Mander.ft = 3, p.Mander.et = 1e-4;
    p.Ec2Nonlin = {30, 0.0022, 0.0035}, p.FcuNonlin = {40, 0.0022, 0.0035};
    p.Ec2ParRec = {70, 0.0024, 0.0027}, p.FcuParRec = {60, 0.002, 0.0035},
    p.FcuParRecTab = {60, 0.002, 0.0035};
    p.Ec2Bilin = {30, 0.00175, 0.0035}, p.FcuBilin = {40, 0.002, 0.0035};
    p.Bilin = {.fc = 30};
    p.Trilin60 = {.fc = 30, .E = 30000};
    p.ChnDamage = {.fc = 20, .ft = 2, .ec = 0.002, .et = 1e-4, .Ec = 30000};

    p.Menego = {.fy = 400, .E = 200000, .b = 0.01};
    p.Biline = {400, 200000, 0.01, 0.05};
    p.GenBil = {
        .fyt = 400, .fyc = 300, .es = 0.01, .eut = 0.05, .E = 200000, .Ht = 1000, .Hc = 2000, .Sc = 10000};
    // The first three values of each list are the tensile branch and the last three the
    // compressive one, so the initial modulus in compression is 300 / 0.001 = 3e5.
    p.StlTrilin = {.Stress = {400, 500, 520, 300, 350, 360},
                   .Strain = {0.002, 0.012, 0.052, 0.001, 0.011, 0.021}};
    p.PakShd = {400, 600, 200000, 0.01, 0.11};
    p.BiliSp = {400, 200000}, p.TrliSp = {400, 200000}, p.PerfPl = {400, 200000, 0.05};
    p.ElPlHard = {400, 600, 200000, 0.002, 0.01, 0.11, 2000};
    p.User = {.E = 10000, .fy = 100, .Points = {{0.01, 100}, {0.02, 150}}};
    return law;
}

// The stress of concrete as a host reads it from the block itself.
double StressOfBlock(const Law& law, double e)
{
    // The lambda is generic because the blocks have no common base. Where a block offers Get_Sig
    // as well, the two functions must agree up to the ultimate strain; beyond it Get_Sig goes on
    // giving a stress.
    const auto of = [e](const auto& block) {
        if constexpr (requires { block.Get_Sig(e); }) {
            if (e > 0.0 && e <= block.Get_ecu()) {
                EXPECT_EQ(block.Get_Sig(e), block.Cal_Sig(e)) << e;
            } else if (e > 0.0) {
                EXPECT_GT(block.Get_Sig(e), 0.0) << "it knows no ultimate strain";
            }
        }
        return block.Cal_Sig(e);
    };
    const DGN_CALC_FIMP_PROP& p = law.Prop;
    switch (law.Model) {
        case KentPark: return of(p.KentPark);
        case Maekawa: return of(p.Maekawa);
        // The two Hoshikuma models share one type of block, so the model has to be passed along to
        // select the descent.
        case Hoshikuma: return p.Hoshikuma.Cal_Sig(law.Model, e);
        case HoshikumaHalf: return p.HoshikumaHalf.Cal_Sig(law.Model, e);
        case Parabolic: return of(p.Parabolic);
        case Trilin: return of(p.Trilin);
        case ChnCon: return of(p.ChnCon);
        case FimpConcrete::Mander: return of(p.Mander);
        case Ec2Nonlin: return of(p.Ec2Nonlin);
        case Ec2ParRec: return of(p.Ec2ParRec);
        case Ec2Bilin: return of(p.Ec2Bilin);
        case Bilin: return of(p.Bilin);
        case Trilin60: return of(p.Trilin60);
        case FcuNonlin: return of(p.FcuNonlin);
        case FcuParRec: return of(p.FcuParRec);
        case FcuBilin: return of(p.FcuBilin);
        case ChnDamage: return of(p.ChnDamage);
        default: return of(p.FcuParRecTab);
    }
}

using Points = std::vector<std::pair<double, double>>;

// Both calculators are opened on the same beam, but the laws under test are passed in by each
// call. One takes them by pointer and the other by reference, and most checks compare the two with
// each other as well as with the expected value.
class FibreLaws : public InOwnFolder
{
protected:
    // The using declaration makes Cal_EsFIMP callable from the tests.
    struct Renew : Open<CKeldra_MPhiDesign_Renew>
    {
        using Open::Open, CKeldra_MPhiDesign_Renew::Cal_EsFIMP;
    } byId{Beam()};
    Open<CKeldra_MPhiDesign> fixed{Beam()};

    // Also in kN and m, and back.
    void ExpectStresses(const Law& law, const Points& points)
    {
        T_DGN_UNIT_INDEX mm, m{.nLength = 2, .nForce = 3};
        Law converted = law;
        ASSERT_TRUE(byId.ConvertUnit_DGN_CALC_FIMP_D(converted, mm, m));
        // Peak stress and modulus are added so that one check covers both. Since 1 N/mm² is 1000
        // kN/m², the sum has to grow by exactly that factor.
        const double scale = mphi::PeakStress(converted) + mphi::SteelModulus(converted, true);
        EXPECT_NEAR(scale, 1000.0 * (mphi::PeakStress(law) + mphi::SteelModulus(law, true)), 1e-9 * scale);
        for (const auto& [e, stress] : points) {
            EXPECT_NEAR(byId.Cal_SigFIMP(&law, e), stress, 2e-3) << e;
            // The calculator with fixed laws gives no stress for a tendon's law; for the other
            // types it has to match to the last bit.
            EXPECT_EQ(fixed.Cal_SigFIMP(law, e),
                      law.Type == FimpType::Tendon ? 0.0 : byId.Cal_SigFIMP(&law, e));
            if (law.Type != FimpType::Concrete) {
                // The tolerance of 2 kN/m² is the same 2e-3 N/mm² as above.
                EXPECT_NEAR(byId.Cal_SigFIMP(&converted, e), 1000.0 * stress, 2.0) << e;
            }
        }
    }
};

TEST_F(FibreLaws, Concrete)
{
    // Compression is positive in strains and stresses. For Kent and Park, K raises the curve to
    // 1.2 x 30 = 36: at 0.001 it has 36 x 0.75 = 27, at 0.004 it has 36 x (1 - 100 x 0.002) =
    // 28.8, and at 0.015 the floor of a fifth holds, 7.2.
    const struct
    {
        int model;
        // The peak is the strength that the calculators report, which need not be the top of the
        // curve: Ec2Nonlin reports 30 but reaches 38 at 0.0022, and Kent and Park report 30
        // without K. The first strain limit is for compression, the second for tension.
        double Ec, peak, ecc, ecu, etu, ect;
        Points points;
    } cases[] = {
        {KentPark,
         36000,
         30,
         0.002,
         0.02,
         0,
         0,
         {{-1e-4, 0}, {0.001, 27}, {0.004, 28.8}, {0.015, 7.2}, {0.021, 0}}},
        {Maekawa, 30000, 30, 0.002, 0.002, 0, 0, {{-1e-4, 0}, {0.002, 30.102}}},
        // rho 0.01, fcc 41.4, ecc 0.0053, Edes 3360, n 1.38692
        {Hoshikuma,
         28000,
         41.4,
         0.0053,
         0.0077643,
         1e-4,
         1e-4,
         {{-2e-4, 0}, {-5e-5, -1.4}, {0.00265, 33.285}, {0.0063, 38.04}, {0.008, 0}}},
        {HoshikumaHalf, 28000, 41.4, 0.0053, 0.0114607, 1e-4, 1e-4, {{0.0103, 24.6}, {0.012, 0}}},
        {Parabolic,
         30000,
         27,
         0.002,
         0.004,
         0.1,
         1e-4,
         {{-0.002, 0}, {-6e-4, -1.5}, {-5e-5, -1.5}, {0.001, 22.5}, {0.004, 30}, {0.0041, 0}}},
        {Trilin,
         20000,
         32,
         0.003,
         0.004,
         0.1,
         1e-4,
         {{-6e-4, -1}, {5e-4, 10}, {0.0015, 25}, {0.003, 32}, {0.1, 32}}},
        {ChnCon,
         21500,
         20,
         0.002,
         0.0060244,
         9.4508e-5,
         1e-4,
         {{-2e-4, -1.2315}, {-5e-5, -1.19375}, {0.001, 15.375}, {0.004, 14.577}}},
        // r = 27 / 19
        {FimpConcrete::Mander,
         27000,
         40,
         0.005,
         0.015,
         1e-4,
         1e-4,
         {{-2e-4, 0}, {-5e-5, -1.5}, {0.005, 40}, {0.01, 36.686}, {0.016, 0}}},
        // Ecm 32837 and fctm 2.896, as table 3.1 of EN 1992-1-1
        {Ec2Nonlin,
         32837,
         30,
         0.0022,
         0.0035,
         6.1746e-5,
         0,
         {{-1e-5, 0}, {0.0011, 28.482}, {0.0022, 38}, {0.0036, 0}}},
        {Ec2ParRec, 40743, 70, 0.0024, 0.0027, 1.13160e-4, 0, {{0.0012, 44.154}, {0.0027, 70}, {0.0028, 0}}},
        {Ec2Bilin, 32837, 30, 0.00175, 0.0035, 8.8209e-5, 0, {{0.000875, 15}, {0.003, 30}}},
        {Bilin, 20000, 30, 0.0015, 0.0035, 0, 0, {{0.001, 20}, {0.0035, 30}, {0.0036, 0}}},
        {Trilin60, 30000, 30, 0.002, 0.0035, 0, 0, {{0.0003, 9}, {0.0013, 24}, {0.003, 30}}},
        // It has no stress from 0.0033893 on, but the section bends on.
        {FcuNonlin, 33346, 40, 0.0022, 0.0035, 6.3591e-5, 0, {{0.0022, 50}}},
        {FcuParRec, 36888, 60, 0.002, 0.0035, 1.07609e-4, 0, {{0.001, 46.275}}},
        {FcuBilin, 33346, 40, 0.002, 0.0035, 9.0845e-5, 0, {{0.001, 20}}},
        // n = 1.5
        {ChnDamage,
         30000,
         20,
         0.002,
         0.0060244,
         9.4508e-5,
         1e-4,
         {{-2e-4, -1.2315}, {-5e-5, -1.19375}, {0.001, 17.574}, {0.004, 14.577}}},
        {FcuParRecTab, 36000, 60, 0.002, 0.0035, 1.05431e-4, 0, {{0.001, 38.732}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.model);
        const Law law = Filled(FimpType::Concrete, c.model);
        ExpectStresses(law, c.points);
        for (const auto& [e, stress] : c.points) EXPECT_NEAR(StressOfBlock(law, e), stress, 2e-3) << e;
        const double values[][3] = {
            {byId.Cal_EcFIMP(&law), fixed.Cal_EcFIMP(law), c.Ec},
            {byId.Cal_SigccFIMP(&law), fixed.Cal_SigccFIMP(law), c.peak},
            {byId.Cal_eccFIMP(&law), fixed.Cal_eccFIMP(law), c.ecc},
            {byId.Cal_euFIMP(&law, true, false), fixed.Cal_euFIMP(law, true, false), c.ecu},
            {byId.Cal_euFIMP(&law, false, false), fixed.Cal_euFIMP(law, false, false), c.etu},
            {byId.Cal_ectFIMP(&law), fixed.Cal_ectFIMP(law), c.ect}};
        for (const auto& [first, second, expected] : values) {
            // The tolerance is relative, so where zero is expected the value has to be exactly
            // zero.
            EXPECT_NEAR(first, expected, 1e-4 * expected);
            EXPECT_EQ(first, second);
        }
    }
}

TEST_F(FibreLaws, TheDescentHasReached85PercentAtItsStrain)
{
    for (const int model :
         {KentPark, Maekawa, Hoshikuma, HoshikumaHalf, ChnCon, FimpConcrete::Mander, Ec2Nonlin, ChnDamage}) {
        Law law = Filled(FimpType::Concrete, model);
        // The reported peak leaves K out, so with K = 1.2 the stress at the 85 % strain would be
        // 30.6, more than the peak of 30. With K = 1 the strain is 0.002 + 0.15 / 100 = 0.0035 and
        // the stress 25.5.
        law.Prop.KentPark.K = 1.0, law.Prop.Mander.ecu = 0.05, law.Prop.Ec2Nonlin.ecu1 = 0.004;
        double e85, same;
        ASSERT_TRUE(byId.Cal_ecPeak85FIMP(&law, e85) && fixed.Cal_ecPeak85FIMP(law, same)) << model;
        EXPECT_GT(e85, byId.Cal_eccFIMP(&law)) << model;
        EXPECT_NEAR(byId.Cal_SigFIMP(&law, e85) / byId.Cal_SigccFIMP(&law), 0.85, 0.004) << model;
    }
    for (const int model : {Parabolic, Trilin, Ec2ParRec, Ec2Bilin, Bilin, Trilin60, FcuNonlin, FcuParRec,
                            FcuBilin, FcuParRecTab}) {
        const Law withoutDescent = Filled(FimpType::Concrete, model);
        // The output starts at 1 so that the check below can see it being cleared. Both calls run
        // because the first has to return false, and a null law counts as one without a descent.
        double e85 = 1.0;
        EXPECT_FALSE(byId.Cal_ecPeak85FIMP(&withoutDescent, e85) || byId.Cal_ecPeak85FIMP(nullptr, e85))
            << model;
        EXPECT_EQ(e85, 0.0);
    }
}

TEST(ConcreteBlocks, TablesAndBadParameters)
{
    // GB 50010, table C.2.4
    EXPECT_NEAR(DGN_CALC_FIMP_CON_CHNCON().Get_AlphaD(20), 0.74, 0.005);
    EXPECT_NEAR(DGN_CALC_FIMP_CON_CHNDAMAGE().Get_AlphaD(60), 3.00, 0.005);
    // Weak concrete doesn't rise beyond its strength.
    EXPECT_NEAR((DGN_CALC_FIMP_CON_CHNCON{.fc = 7.2}.Cal_Sig(0.01)), 7.2, 1e-3);
    EXPECT_NEAR((DGN_CALC_FIMP_CON_CHNDAMAGE{.fc = 7.2, .ec = 0.002, .Ec = 20000}.Cal_Sig(0.01)), 7.2, 1e-3);
    // With the strains left at zero the block returns no stress instead of dividing by them.
    EXPECT_EQ(DGN_CALC_FIMP_CON_EC2NONLIN{.fck = 30}.Cal_Sig(0.001), 0.0);
    EXPECT_EQ(DGN_CALC_FIMP_CON_HOSHIKUMA().Cal_Sig(Hoshikuma, 0.001), 0.0);
    EXPECT_EQ(DGN_CALC_FIMP_CON_FCUPARRECTAB{.fck = 30}.Get_Ec(), 28000.0);
    EXPECT_NEAR(DGN_CALC_FIMP_CON_FCUPARRECTAB{.fck = 35}.Get_Ec(), 29396.0, 1.0);
    // Get_Sig knows no ultimate strain and stays at the strength of 30 even at 0.01, far past
    // 0.0035.
    EXPECT_EQ((DGN_CALC_FIMP_CON_EC2PARREC{30, 0.002, 0.0035}.Get_Sig(0.01)), 30.0);
    // Eta is the strain over the strain at the peak: 0.001 / 0.002 = 0.5, and 0.004 / 0.002 = 2
    // for the next block.
    EXPECT_EQ((DGN_CALC_FIMP_CON_EC2NONLIN{30, 0.002, 0.0035}.Get_Eta(0.001)), 0.5);
    EXPECT_EQ((DGN_CALC_FIMP_CON_FCUNONLIN{40, 0.002, 0.0035}.Get_Eta(0.004)), 2.0);

    // The cover spalls along a line from twice its peak's strain; r = 2.25.
    const DGN_CALC_FIMP_CON_MANDER cover = sections::Mander(DGN_CALC_FIMP_CON_MANDER::Unconfined).Prop.Mander;
    // At 0.004, twice the peak's strain, the curve has 30 x 2 x 2.25 / (1.25 + 2^2.25) = 22.474.
    // From there the line reaches zero at 0.005, so half is left at 0.0045.
    EXPECT_NEAR(cover.Cal_Sig(0.004), 22.474, 1e-3);
    EXPECT_NEAR(cover.Cal_Sig(0.0045), 11.237, 1e-3);
}

// A modulus or a peak strain that is too small for the strength: straight to the peak, then next to nothing.
TEST_F(FibreLaws, ConcreteStrongerThanItsModulusAllows)
{
    Law law = Filled(FimpType::Concrete, 0);
    law.Prop.ChnDamage = {.fc = 30, .Ec = 30000};
    // The secant to the peak is 40 / 0.005 = 8000, more than this modulus, so r = Ec / (Ec - Esec)
    // would be 3000 / -5000 and the usual curve has no meaning.
    law.Prop.Mander.Ec = 3000;
    // For the first of these k = 1.05 x 32 837 x 0.001 / 38 = 0.91. Below 1 the formula would not
    // rise to its peak properly.
    law.Prop.Ec2Nonlin = {30, 0.001}, law.Prop.FcuNonlin = {40, 0.0011};
    const struct
    {
        int model;
        double ec, peak, beyond;
    } cases[] = {{ChnDamage, 0.0007, 30, 30},
                 {FimpConcrete::Mander, 0.005, 40, 0},
                 {Ec2Nonlin, 0.001, 38, 0},
                 {FcuNonlin, 0.0011, 50, 0}};
    for (const auto& c : cases) {
        law.Model = c.model;
        // On a straight line a share of the peak's strain gives the same share of its stress; half
        // of 0.005 gives 20 for Mander.
        for (const double share : {0.1, 0.5, 0.9, 1.0})
            EXPECT_NEAR(byId.Cal_SigFIMP(&law, share * c.ec), share * c.peak, 0.01 * c.peak) << c.model;
        // Just 2 % past the peak three of the laws have dropped to nothing, while ChnDamage may
        // keep its strength.
        EXPECT_LE(byId.Cal_SigFIMP(&law, 1.02 * c.ec), c.beyond + 1e-3) << c.model;
    }
    // With no ultimate strain given, the law ends where its numerator k x eta - eta² vanishes, at
    // eta = k = 1.9962, and 1.9962 x 0.0022 = 0.0043915.
    EXPECT_NEAR(DGN_CALC_FIMP_CON_EC2NONLIN({30, 0.0022}).Get_ecu(), 0.0043915, 1e-6)
        << "where it has no stress";
    // The given 0.0035 is cut back here, because the law has no stress left right after its peak.
    EXPECT_NEAR(DGN_CALC_FIMP_CON_FCUNONLIN({40, 0.0011, 0.0035}).Get_ecu(), 0.0011, 2e-6)
        << "far beyond that";
}

TEST_F(FibreLaws, SteelAndTendons)
{
    const struct
    {
        // A model belongs to its type: User counts for tendons but gives zeros as a steel law, and
        // Menego is the other way round.
        int type, model;
        // Limits can differ by direction. GenBil hardens in compression to 300 + 2000 x 0.0085 =
        // 317 at 0.01 and then softens by 10 000, so it ends at 0.01 + 0.0317 = 0.0417; in tension
        // it lasts to eut = 0.05.
        double E, eyComp, euComp, euTens;
        Points points;
    } cases[] = {
        {FimpType::Steel, Menego, 2e5, 0.002, 0.002, 0.002, {{-0.001, -200}, {0.003, 0}}},
        {FimpType::Steel, Biline, 2e5, 0.002, 0.05, 0.05, {{0.002, 400}, {-0.012, -420}, {0.051, 0}}},
        {FimpType::Steel,
         GenBil,
         2e5,
         0.0015,
         0.0417,
         0.05,
         {{-0.06, 0}, {-0.012, -410}, {0.001, 200}, {0.0065, 310}, {0.02, 217}, {0.05, 0}}},
        {FimpType::Steel,
         StlTrilin,
         3e5,
         0.001,
         0.021,
         0.052,
         {{-0.053, 0}, {-0.032, -510}, {-0.007, -450}, {5e-4, 100}, {0.006, 325}, {0.021, 360}, {0.022, 0}}},
        // m = 113.33
        {FimpType::Steel,
         PakShd,
         2e5,
         0.002,
         0.11,
         0.11,
         {{-0.005, -400}, {0.01, 400}, {0.06, 580}, {-0.11, -600}, {0.111, 0}}},
        {FimpType::Steel, BiliSp, 2e5, 0.002, 0.025, 0.025, {{0.001, 200}, {-0.02, -400}, {0.026, 0}}},
        {FimpType::Steel,
         TrliSp,
         2e5,
         0.002,
         0.025,
         0.025,
         {{0.0018, 360}, {-0.004, -400}, {0.02, 440}, {0.026, 0}}},
        {FimpType::Steel, PerfPl, 2e5, 0.002, 0.05, 0.05, {{0.001, 200}, {-0.05, -400}, {0.051, 0}}},
        {FimpType::Steel,
         ElPlHard,
         2e5,
         0.002,
         0.11,
         0.11,
         {{0.001, 200}, {0.005, 400}, {-0.06, -500}, {0.111, 0}}},
        {FimpType::Tendon, User, 1e4, 0.01, 0.02, 0.02, {{0.005, 50}, {-0.015, -125}, {0.03, 0}}},
        {FimpType::Steel, User, 0, 0, 0, 0, {{0.005, 0}}},
        {FimpType::Tendon, Menego, 0, 0, 0, 0, {{0.001, 0}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.model);
        const Law law = Filled(c.type, c.model);
        ExpectStresses(law, c.points);
        EXPECT_NEAR(byId.Cal_EsFIMP(&law, true), c.E, 1e-6);
        EXPECT_NEAR(byId.Cal_eyFIMP(&law, true), c.eyComp, 1e-12);
        // The calculator with fixed laws reports no yield strain for a tendon.
        EXPECT_NEAR(fixed.Cal_eyFIMP(law, true), c.type == FimpType::Steel ? c.eyComp : 0.0, 1e-12);
        EXPECT_NEAR(byId.Cal_euFIMP(&law, true, false), c.euComp, 1e-12);
        EXPECT_NEAR(byId.Cal_euFIMP(&law, false, false), c.euTens, 1e-12);
    }

    // The first slope is E and the others are shares of it. In tension the corners fall at 0.002,
    // 0.002 + 100 / 10 000 = 0.012 and 0.012 + 20 / 500 = 0.052. In compression they fall at
    // 0.0015, 0.0115 and 0.0215.
    const DGN_CALC_FIMP_STL_TRILIN bySlopes{
        .mode = 1, .Stress = {400, 500, 520, 300, 350, 360}, .Slope = {2e5, 0.05, 0.0025, 0.025, 0.005}};
    EXPECT_NEAR(bySlopes.Get_Sig(-0.032), -510.0, 1e-9);
    EXPECT_NEAR(bySlopes.Cal_esu(true), 0.0215, 1e-12);
    // The arguments are strain, limit and yield strength. With 300 the yield strain is 0.0015, and
    // the hardening adds 0.01 x 200 000 x 0.01 = 20.
    EXPECT_NEAR(Filled(FimpType::Steel, Menego).Prop.Menego.Get_Sig(0.0115, 0.02, 300.0), 320.0, 1e-9);
}

TEST(SteelBlocks, TakeAnotherYieldStrengthAndLimit)
{
    // The bilinear block takes strain, limit and yield strength, the others here strain and yield
    // strength. Zero stands for the block's own value.
    const DGN_CALC_FIMP_PROP p = Filled(FimpType::Steel, Biline).Prop;
    // With no slope given, hardening is the line from the yield stress at esh to fu at eu, so at
    // 0.06 it is halfway: 500 for 400, 450 for 300. With esh left out as well, hardening starts at
    // the yield strain of 0.002.
    const DGN_CALC_FIMP_STL_ELPLHARD withoutSlope{.fy = 400, .fu = 600, .E = 2e5, .esh = 0.01, .eu = 0.11},
        withoutPlateau{.fy = 400, .fu = 600, .E = 2e5, .eu = 0.102},
        withYieldStrain{.fy = 400, .fu = 600, .E = 2e5, .ey = 0.002, .esh = 0.01, .eu = 0.11},
        bySlope{.fy = 400, .fu = 600, .E = 2e5, .eu = 0.1, .Eh = 4000};
    const struct
    {
        const char* name;
        double stress, expected;
    } cases[] = {
        {"bilinear, its own values", p.Biline.Get_Sig(-0.012, 0.0, 0.0), -420},
        {"bilinear, fy 300", p.Biline.Get_Sig(0.0115, 0.0, 300.0), 320},
        {"bilinear, beyond a given limit", p.Biline.Get_Sig(0.012, 0.01, 0.0), 0},
        {"general, softening", p.GenBil.Get_Sig(0.02), 217},
        {"Park, plateau at 300", p.PakShd.Get_Sig(-0.005, 300.0), -300},
        {"Park, still up to fsu", p.PakShd.Get_Sig(0.11, 300.0), 600},
        {"plastic at 300", p.BiliSp.Get_Sig(0.0018, 300.0), 300},
        {"300 at 0.002 plastic", p.TrliSp.Get_Sig(-0.0035, 300.0), -300},
        {"perfectly plastic at 300", p.PerfPl.Get_Sig(-0.0018, 300.0), -300},
        {"1e-8 is no strength", p.PerfPl.Get_Sig(0.01, 1e-8), 400},
        {"plateau at 300", p.ElPlHard.Get_Sig(0.005, 300.0), 300},
        {"hardening, whatever fy", p.ElPlHard.Get_Sig(0.06, 300.0), 500},
        {"yield by the modulus", withoutSlope.Get_Sig(-0.0015, 0.0), -300},
        {"hardening up to fu", withoutSlope.Get_Sig(0.06, 0.0), 500},
        {"hardening from another fy", withoutSlope.Get_Sig(0.06, 300.0), 450},
        {"elastic before hardening without a plateau", withoutPlateau.Get_Sig(0.001, 0.0), 200},
        {"hardening without a plateau", withoutPlateau.Get_Sig(0.052, 0.0), 500},
        {"a lower yield before the given strain", withYieldStrain.Get_Sig(0.0019, 300.0), 300},
        {"before hardening by its slope", bySlope.Get_Sig(0.03, 0.0), 400},
        {"hardening by its slope", bySlope.Get_Sig(0.075, 0.0), 500},
    };
    for (const auto& c : cases) EXPECT_NEAR(c.stress, c.expected, 1e-9) << c.name;
}

TEST_F(FibreLaws, ATiedTensileStrengthFollowsTheYieldStrength)
{
    Law law = Filled(FimpType::Steel, PakShd);
    // 460 is 1.15 x 400, and this ratio is what has to survive a change of the yield strength:
    // 1.15 x 500 = 575.
    law.Prop.PakShd.fsu = 460.0;
    // The call returns the yield strength that was there before and leaves the new one in the law.
    EXPECT_EQ(byId.Set_Rebar_Nonlinear_YieldStr(&law, 500.0), 400.0);
    EXPECT_NEAR(law.Prop.PakShd.fsu, 575.0, 1e-9);
    // A yield strength passed here overrides the law's 500 and takes the tensile strength with it,
    // back to 460. Zero keeps the law's own values.
    EXPECT_NEAR(mphi::StressAt(mphi::BarCurveOf(law, 400.0), 0.11), 460.0, 1e-6);
    EXPECT_NEAR(mphi::StressAt(mphi::BarCurveOf(law, 0.0), 0.11), 575.0, 1e-6);
    EXPECT_EQ(fixed.Set_Rebar_Nonlinear_YieldStr(300.0), 400.0);
}

TEST_F(FibreLaws, OptionsCapTheUltimateStrains)
{
    Sect sect = Beam();
    // RbarCompLimit is not named, so its default applies; the bar's compressive strain is expected
    // to end at 0.001.
    sect.UltOption = {.UseOption = true,
                      .ConcLimitType = sect.UltOption.GivenLimit,
                      .ConcLimit = 0.005,
                      .UsePeak85 = true,
                      .CapRbarTens = true,
                      .UseRbarCompLimit = true,
                      .RbarCompLimitType = sect.UltOption.GivenLimit};
    const Open<CKeldra_MPhiDesign_Renew> capped(sect);
    const Law early = Filled(FimpType::Concrete, KentPark), late = Filled(FimpType::Concrete, Hoshikuma);
    const Law bar = Steel(400, 0.2), tendon = Steel(400, 0.2, FimpType::Tendon);
    // The last argument switches the options on. The smallest limit wins: Kent and Park have
    // dropped to 85 % at 0.0035, before the given 0.005, whereas Hoshikuma only peaks at 0.0053
    // and is therefore held at 0.005.
    EXPECT_NEAR(capped.Cal_euFIMP(&early, true, true), 0.0035, 1e-12);
    EXPECT_EQ(capped.Cal_euFIMP(&late, true, true), 0.005);
    EXPECT_EQ(capped.Cal_euFIMP(&bar, true, true), 0.001);
    // In tension the cap for bars is 0.1. Without the options the law's own 0.2 returns, and a
    // tendon keeps its 0.2 even with them.
    EXPECT_EQ(capped.Cal_euFIMP(&bar, false, true), 0.1);
    EXPECT_EQ(capped.Cal_euFIMP(&bar, false, false), 0.2);
    EXPECT_EQ(capped.Cal_euFIMP(&tendon, false, true), 0.2);
}

}  // namespace
