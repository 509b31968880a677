/*
 * Checks a footing on ground improved with columns: how column and soil are mixed into layers, how
 * the load is shared between them, and how the whole design rests on the result. Calc_PF_GMat
 * fills a separate array of mixed layers, and ConvertImprovedMatData then writes these into the
 * model's ground, so the two run in that order. The load tests go through Check, which selects the
 * sharing method. Expected values come from closed formulas, from vertical equilibrium or from a
 * sum over a fine grid.
 */
#include "foundation/footing/footing_fixture.h"

namespace {

using Columns = DGN_CALC_FDN_FBCK_FOOT_OPT_PF;
constexpr double kHead = M_PI * 0.16;

// The model is taken by value, so setting the method leaves the caller's copy alone. The
// calculation has to return 1 even for data that allow no result; such cases show up as zeros in
// the fields.
DGN_CALC_FDN_FOOT_PF_RES Check(Model m, int method)
{
    m.PF.Opt.nExternMethod = method;
    DGN_CALC_FDN_FOOT_PF_RES res;
    EXPECT_EQ(Design::Calc_PF_Stability(m, res), 1);
    return res;
}

TEST(ImprovedGround, MixesColumnsAndSoil)
{
    Model m = MakeImprovedModel();
    m.Ground.bWaterLevel = true;
    m.Ground.dWaterDepth = 3.5;
    // Six layers share three readings, so from the fourth layer on the soil adds nothing to N: 0.1
    // * 50 = 5.
    m.PF.arrSPT.SetSize(3);
    CArray<DGN_CALC_FDN_PF_GMAT_RES> layers;
    ASSERT_EQ(Design::Calc_PF_GMat(m, 0.25, 0.1, 0.05, layers), 1);
    // Columns are E, N and effective unit weight. With a column share of 0.25, E is 0.25 * 1e6 +
    // 0.75 * 20000 = 265000. The third layer ends exactly at the water, 3.5, and already counts as
    // submerged.
    const double expected[][3] = {{20000, 10, 18}, {1e6, 50, 20},    {265000, 20, 10},
                                  {118000, 5, 10}, {69000, 2.5, 10}, {20000, 0, 10}};
    ASSERT_EQ(Design::ConvertImprovedMatData(layers, m), 1);
    for (int i = 0; i < 6; ++i) {
        EXPECT_NEAR(m.Ground.arrGmat[i].dE, expected[i][0], 1e-6) << i;
        EXPECT_NEAR(m.Ground.arrSPT[i].dNValue, expected[i][1], 1e-9) << i;
        EXPECT_NEAR(layers[i].dGammaSub, expected[i][2], 1e-9) << i;
    }
    double top = 0, bottom = 0;
    Design::Get_Depth(layers, 2, top, bottom);
    EXPECT_EQ(std::pair(top, bottom), std::pair(1.5, 3.5));
    // Without a saturated weight the soil keeps its 18 below the water: 5 + 13.5 - 10 = 8.5.
    m.PF.arrGmat[2].dGammaSat = 0;
    ASSERT_EQ(Design::Calc_PF_GMat(m, 0.25, 0.1, 0.05, layers), 1);
    EXPECT_NEAR(layers[2].dGammaSub, 0.25 * 20 + 0.75 * 18 - 10, 1e-9) << "as heavy as above the water";
    EXPECT_EQ(Design::Get_MatPropNameByPF(layers[3].nPFPart), "CONE");
    EXPECT_EQ(Design::Get_MatPropNameByPF(layers[1].nPFPart), "-");
}

// Figures of a separate calculation.
TEST(ImprovedGround, SharesTheLoadByStiffness)
{
    Model m = MakeImprovedModel();
    const auto ext = Check(m, Columns::ByStiffness).Extern;
    EXPECT_NEAR(ext.Stiff.dEcol, 124336, 1);
    EXPECT_EQ(ext.Stiff.dEcolIn, 20000);
    EXPECT_NEAR(ext.Stiff.dPcol, 404.93, 0.01);
    // Vertical equilibrium: four heads and the remaining soil of the 9 square base carry the 600
    // together.
    EXPECT_NEAR(ext.dSigmaCol * 4 * kHead + ext.dSigmaSoil * (9 - 4 * kHead), 600, 1e-3);

    m.PF.dColE = 20000;
    EXPECT_EQ(Check(m, Columns::ByStiffness).Extern.dSigmaSoil, 0) << "columns as soft as the soil";
    m = MakeImprovedModel();
    m.PF.arrGmat[1].nPFPart = FdnPFPart::Untreated;
    EXPECT_EQ(Check(m, Columns::ByStiffness).Internal.dFsHead, 0) << "no layer of column material";
}

TEST(ImprovedGround, ChecksColumnsAndSlabByTheStressRatio)
{
    const auto res = Check(MakeImprovedModel(), Columns::ByStressRatio);
    EXPECT_NEAR(res.Extern.dSigmaSoil, 24.759, 1e-3);
    const auto& in = res.Internal;
    // The column stress is five times the stress on the soil, hence the 5 in the divisor.
    EXPECT_NEAR(in.dFsHead, 2000 / (5 * 24.759), 1e-3);
    EXPECT_NEAR(in.dFsTail, in.dFsHead / 2, 1e-9);
    EXPECT_NEAR(in.dQa, 515.5, 0.1);
    EXPECT_NEAR(in.dTau, -682.3, 0.1);
    EXPECT_NEAR(in.dSigmaBend, 95.91, 0.01);
    EXPECT_EQ(std::pair(in.dTauAllow, in.dSigmaBendAllow), std::pair(200.0, 500.0));

    // Either zero takes away the support under the slab. The bending stress is then q * 1.5^2 / 8
    // over 0.5^2 / 6, about 167 instead of 95.91.
    Model unsupported = MakeImprovedModel(), soft = MakeImprovedModel();
    unsupported.PF.Opt.dSubgradeK = 0;
    soft.Ground.arrGmat[0].dE = 0;
    for (const Model& m : {unsupported, soft})
        EXPECT_NEAR(Check(m, Columns::ByStressRatio).Internal.dSigmaBend, 24.759 * 1.5 * 1.5 * 6 / 2, 0.01)
            << "a simple beam";

    Model oblong = MakeImprovedModel();
    // Both plans keep the area of 9, so the load per area stays the same and the shape terms alone
    // change. The shorter side counts as the width in either order, giving alpha = 1.133 against
    // 1.3 for the square.
    for (const auto& [a, b] : {std::pair{2.0, 4.5}, {4.5, 2.0}}) {
        oblong.Footing.dDim[0] = a;
        oblong.Footing.dDim[1] = b;
        const auto bearing = Check(oblong, Columns::ByStressRatio).Internal;
        EXPECT_NEAR(bearing.dAlpha, 1 + 0.3 * 2 / 4.5, 1e-12);
        EXPECT_NEAR(in.dQa - bearing.dQa,
                    (10 * in.dNc * (0.3 - 0.6 / 4.5) + 18 * in.dNgamma * (1.2 - 2 * (0.5 - 0.2 / 4.5))) / 3,
                    1e-9);
    }
}

// The cones stay apart up to 1.31 m and fill the cell from 2.47 m.
TEST(ImprovedGround, PlasticConesCarryTheWholeCell)
{
    Model m = MakeImprovedModel();
    m.PF.Opt.nAngleType = Columns::Angle75;
    for (double H : {0.0, 0.5, 1.4, 2.3, 3.0}) {
        m.PF.dTopDepth = H;
        const auto ext = Check(m, Columns::ByPlasticAngle).Extern;
        // One cell of 1.5 by 1.5 carries its share of the load and the weight above the heads; at
        // H = 0.5 that is 2.25 * (10 + 66.67) = 172.5.
        EXPECT_NEAR(ext.dSigmaCol * kHead + ext.dSigmaSoil * (2.25 - kHead), 2.25 * (20 * H + 600 / 9.0),
                    1e-4)
            << H;

        // By symmetry a quarter of the cell is sampled and weighted with the full 2.25.
        const int n = 400;
        double cone = 0, top = 0;
        for (int i = 0; i < n; ++i)
            for (int j = 0; j < n; ++j) {
                // Height above the head at which the 75 degree cone reaches this point, with
                // 3.73205 as the tangent. It is negative over the head itself, hence the clamp to
                // 0 below.
                const double begins = (0.75 / n * std::hypot(i + 0.5, j + 0.5) - 0.4) * 3.73205;
                if (begins > H) continue;
                top += 2.25 / (n * n);
                cone += 2.25 / (n * n) * (H - std::max(begins, 0.0));
            }
        EXPECT_NEAR(2.25 - ext.Plastic.dAreaRest, top, 1e-3) << H;
        // Where the cones have met, the soil in the corners is an approximation.
        EXPECT_NEAR(ext.Plastic.dVolCol, cone, H < 1.31 ? 1e-3 : 0.05 * cone) << H;
    }
    m.PF.dSpacing = 0;
    EXPECT_EQ(Check(m, Columns::ByPlasticAngle).Internal.dFsHead, 0);
}

TEST(ImprovedGround, TheDesignStandsOnTheMixedLayers)
{
    Model m = MakeImprovedModel();
    DGN_CALC_FDN_FOOT_RES improved, plain;
    ASSERT_EQ(Design::Calc_FootingDesign(m, improved), 1);
    Design::Calc_FootingDesign(MakeModel(FdnSoil::SandC, 3, 3), plain);
    EXPECT_TRUE(improved.PF.bCalc);
    EXPECT_EQ(improved.Std.Bearing[0].arrUnit.GetSize(), 2);
    EXPECT_GT(improved.Rail.Bearing[0].dQu, 2 * plain.Rail.Bearing[0].dQu);

    m.PF.nColumn = 0;
    EXPECT_EQ(Design::Calc_FootingDesign(m, improved), 1);
    EXPECT_FALSE(improved.PF.bCalc);
    // 18 heads cover 18 * 0.50265 = 9.05, just more than the base of 9.
    m.PF.nColumn = 18;
    EXPECT_EQ(Design::Calc_FootingDesign(m, improved), 0) << "more column than footing";
    m.PF.nColumn = 4;
    // The result object is reused from the calls above, so a failed design has to clear the flags
    // an earlier one may have left.
    m.Footing.dDim[1] = 0;
    EXPECT_EQ(Design::Calc_FootingDesign(m, improved), 0);
    EXPECT_FALSE(improved.bCalc || improved.Std.bCalc || improved.PF.bCalc);
}

}  // namespace
