/*
 * Checks the strength reduction factors, either for a single strain or for every node along an
 * interaction line. A factor object is built from a method number with an optional curve, and
 * needs its parameter table through SetUnitTable before it can work. GetFactor answers for one
 * steel strain and axial force, while ApplyCodeDependFactors writes the factor of each node into
 * the line. Axial force is positive in compression, and the tensile strain of the steel is
 * positive here.
 */
#include <gtest/gtest.h>

#include <vector>

#include "keldra/pmcurve/section/keldra_pmcv_strn_fact.h"

namespace {

dgn::link::PMDgnPart Table(double phiC, double phiT)
{
    dgn::link::PMDgnPart table;
    table.dValue[PMDgnValue::PhiCompression] = phiC;
    table.dValue[PMDgnValue::PhiTension] = phiT;
    // Together with the yield strain of the bars, this bounds the transition between the two
    // factors.
    table.dValue[PMDgnValue::TensionControlStrain] = 0.005;
    return table;
}

// One bar (fy 400, Es 200 000) 300 below the top.
DGN_MESH_PMCV_RSEC Section()
{
    DGN_MESH_PMCV_RSEC section;
    section.Ymax = 150.0;
    section.Ymin = -250.0;
    DGN_MESH_PMCV_BAR bar;
    bar.Pos = {0.0, -150.0};
    bar.Fy = 400.0;
    bar.Es = 200000.0;
    section.Bars = {bar};
    return section;
}

DGN_MESH_PMCV_NODE Node(uint32_t type, double pn, double mn, double c)
{
    DGN_MESH_PMCV_NODE node;
    node.Type = type;
    // The given axial force is the total of the node. The parts carried by concrete and by bars
    // are not filled in, so a test that needs them sets them itself.
    node.Total = {pn, mn, mn, 0.0};
    node.Xn = c;
    return node;
}

std::vector<double> Factors(const DGN_MESH_PMCV_LINE& line)
{
    std::vector<double> factors;
    for (const DGN_MESH_PMCV_NODE& node : line.Nodes) factors.push_back(node.Phi);
    return factors;
}

void ExpectFactors(const DGN_MESH_PMCV_LINE& line, const std::vector<double>& expected)
{
    const std::vector<double> factors = Factors(line);
    ASSERT_EQ(factors.size(), expected.size());
    // The size check above stops this helper on a mismatch, so the loop does not run past the
    // expected values.
    for (size_t i = 0; i < factors.size(); ++i) EXPECT_NEAR(factors[i], expected[i], 1e-9) << "node " << i;
}

}  // namespace

TEST(PMCvStrnFact, FactorsOfSingleNodes)
{
    // The tendon sits at the bar's place with a different kind and strength, so the two differ by
    // the rules for their kind and not by their depth.
    DGN_MESH_PMCV_RSEC section = Section();
    DGN_MESH_PMCV_BAR tendon = section.Bars[0];
    tendon.Kind = PMCvBar::Tendon;
    tendon.Fy = 1600.0;
    section.Bars.push_back(tendon);
    const dgn::link::PMDgnPart table = Table(0.65, 0.85);
    // Two points at the same strain make a step. In the falling curve the last-listed point, 0.65,
    // holds below the step and 0.8 above it. The zones list their upper part first, so 0.0015 must
    // still find 0.6 and 0.65 and give 0.625.
    const std::vector<std::pair<double, double>> curve = {{0.001, 0.7}, {0.003, 0.9}},
                                                 falling = {{0.004, 0.9}, {0.002, 0.8}, {0.002, 0.65}},
                                                 zones = {
                                                     {0.002, 0.9}, {0.01, 0.9}, {0.001, 0.6}, {0.002, 0.65}};
    struct Case
    {
        const char* name;
        DGN_MESH_PMCV_SFCT settings;
        double strain, pn;
        uint32_t kind;
        double phi;
    };
    // The bar yields at 400 / 200000 = 0.002, so 0.0035 is half way to 0.005 and gives 0.75. Under
    // axial tension the line goes on below yield: 0.65 - 0.2 * 0.0015 / 0.003 = 0.55. A tendon
    // starts from 0.002 too, not from 1600 / 200000 = 0.008. The fixed method takes the first
    // point as given, and falls back to the transition without one.
    const Case kCases[] = {
        {"below yield", {1, {}}, 0.0015, 1.0, 0, 0.65},
        {"at yield", {1, {}}, 0.002, 1.0, 0, 0.65},
        {"transition", {1, {}}, 0.0035, 1.0, 0, 0.75},
        {"at the tension limit", {1, {}}, 0.005, 1.0, 0, 0.85},
        {"beyond the tension limit", {1, {}}, 0.02, 1.0, 0, 0.85},
        {"below yield in axial tension", {1, {}}, 0.0005, -1.0, 0, 0.55},
        {"no bar of the kind", {1, {}}, 0.02, 1.0, 1, 0.65},
        {"tendon below 0.002", {1, {}}, 0.0015, 1.0, 2, 0.65},
        {"tendon in transition", {1, {}}, 0.0035, 1.0, 2, 0.75},
        {"fixed", {2, curve}, 0.02, 1.0, 0, 0.7},
        {"fixed, none given", {2, {}}, 0.0035, 1.0, 0, 0.75},
        {"curve", {3, curve}, 0.0015, 1.0, 0, 0.75},
        {"curve, beyond its end", {3, curve}, 0.02, 1.0, 0, 0.9},
        {"falling curve, below its step", {3, falling}, 0.0015, 1.0, 0, 0.65},
        {"falling curve, above its step", {3, falling}, 0.003, 1.0, 0, 0.85},
        {"zones in any order, below their step", {3, zones}, 0.0015, 1.0, 0, 0.625},
        {"zones in any order, above their step", {3, zones}, 0.003, 1.0, 0, 0.9},
        {"fixed, falling curve", {2, falling}, 0.0015, 1.0, 0, 0.9},
        {"unknown method", {6, curve}, 0.02, 1.0, 0, 1.0},
    };
    for (const Case& test : kCases) {
        CKeldraPMCvStrnFact factor(test.settings);
        factor.SetUnitTable(&table);
        EXPECT_NEAR(factor.GetFactor({&section, test.strain, test.pn, test.kind}), test.phi, 1e-12)
            << test.name;
    }
    // The cap of the yield strain starts the transition earlier.
    dgn::link::PMDgnPart capped = table;
    // The transition now runs from 0.001 to 0.005, with 0.003 in its middle. Starting from 0.002
    // the factor would be 0.717.
    capped.dValue[PMDgnValue::YieldStrainCap] = 0.001;
    CKeldraPMCvStrnFact factor({});
    factor.SetUnitTable(&capped);
    EXPECT_NEAR(factor.GetFactor({&section, 0.003, 1.0, 0}), 0.75, 1e-12);
}

TEST(PMCvStrnFact, FactorsByBalanceLoad)
{
    DGN_MESH_PMCV_LINE line;
    // The load passes from 500 to -500 while the axis moves from 150 to 75, so zero load falls in
    // the middle, at 112.5. The third node is then half way from the balance load to zero, and the
    // fourth half way from zero to pure tension.
    line.Nodes = {Node(PMCvNodeComp, 5000, 0, 500), Node(PMCvNodeBlns, 1000, 400, 200),
                  Node(0, 500, 350, 150), Node(0, -500, 200, 75), Node(PMCvNodeTens, -1000, 0, 0)};
    const dgn::link::PMDgnPart table = Table(0.65, 0.9);
    CKeldraPMCvStrnFact factor({4, {}});
    // Without a table the call reports failure.
    EXPECT_FALSE(factor.ApplyCodeDependFactors(line, Section()));
    factor.SetUnitTable(&table);
    ASSERT_TRUE(factor.ApplyCodeDependFactors(line, Section()));
    // No axial force at c = 112.5, 0.375 of the bar's depth.
    const double phi0 = 1.19 - 13.0 * 0.375 / 12.0;
    ExpectFactors(line, {0.65, 0.65, (0.65 + phi0) / 2.0, (phi0 + 0.9) / 2.0, 0.9});

    // Steel in one place takes no moment at any axial force.
    line.Nodes = {Node(PMCvNodeComp, 1000, 0, 0), Node(PMCvNodeBlns, -1000, 0, 0),
                  Node(PMCvNodeTens, -1000, 0, 0)};
    ASSERT_TRUE(factor.ApplyCodeDependFactors(line, Section()));
    ExpectFactors(line, {0.65, 0.9, 0.9});
}

TEST(PMCvStrnFact, FactorsByConcreteForce)
{
    DGN_MESH_PMCV_LINE line;
    line.Nodes = {Node(PMCvNodeComp, 5000, 0, 500), Node(PMCvNodeBlns, 1000, 400, 200),
                  Node(0, 286, 350, 150), Node(0, -500, 200, 75), Node(PMCvNodeTens, -1000, 0, 0)};
    // Concrete and bars together make 4000, and a tenth of that over 0.7 gives the limit. The 5000
    // of the total is not used: it would move the limit to about 715.
    line.Nodes[0].Con.Pmm.P = 3900.0;
    line.Nodes[0].Cmp.Group[PMCvBar::Rebar].Pmm.P = 100.0;
    dgn::link::PMDgnPart table = Table(0.7, 0.9);
    CKeldraPMCvStrnFact factor({5, {}});
    factor.SetUnitTable(&table);
    // The limit is the smaller of this value and the balance load, so 572 wins over 1000 and the
    // second node already has the full compression factor.
    ASSERT_TRUE(factor.ApplyCodeDependFactors(line, Section()));
    // 0.1 / 0.7 is 0.143, so the limit is 572: the third node is half way.
    ExpectFactors(line, {0.7, 0.7, 0.8, 0.9, 0.9});

    // Without a factor for compression the balance load is the limit.
    table.dValue[PMDgnValue::PhiCompression] = 0.0;
    // A factor of 0 cannot be divided by. With 1000 as the limit the node at 286 gets 0.9 * (1 -
    // 0.286), on the line from 0.9 at zero load down to 0.
    ASSERT_TRUE(factor.ApplyCodeDependFactors(line, Section()));
    ExpectFactors(line, {0.0, 0.0, 0.9 * (1.0 - 0.286), 0.9, 0.9});
}
