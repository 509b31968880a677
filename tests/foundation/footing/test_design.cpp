/*
 * Checks the design as a whole: the catalogue of methods, the choice of methods for a given
 * ground, and the run that combines their results. Calc_FootingDesign fills one result with a
 * block for each of the three standards, and the tests look at which method governs a block and
 * which parts were calculated at all. Two later tests flatten that result with Figures into a map
 * from key to number, so that a changed model can be compared with the unchanged one figure by
 * figure. They show that dividing a layer leaves the figures alone and that a damaged input never
 * yields a figure that is not finite.
 */
#include <map>

#include "foundation/footing/footing_fixture.h"

namespace {

using namespace FootMethod;
using Ids = std::vector<int>;
using Flags = DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT;

Ids List(const CArray<int>& ids)
{
    return {ids.begin(), ids.end()};
}

// The search starts at the root, so the root's own id, and also an id that is not in the tree,
// gives the children of the root. The keys in arrChild count from 1, hence the key - 1.
Ids ChildIds(const DGN_CALC_FDN_BEARING_FUNC_ARR& tree, int id)
{
    const DGN_CALC_FDN_BEARING_FUNC_ITEM* parent = &tree.Root;
    for (const auto& item : tree.arrItem)
        if (item.nID == id) parent = &item;
    Ids ids;
    for (int key : parent->arrChild) ids.push_back(tree.arrItem[key - 1].nID);
    return ids;
}

// The calls reuse the same arrays and tree, so the checks also show that a call replaces what an
// earlier one left there.
TEST(FootingCatalogue, TreesByRoot)
{
    const auto opt = MakeModel().FbckOpt;
    const Flags all = Flags().Initialize(true);
    CArray<int> bearing, settlement;
    DGN_CALC_FDN_BEARING_FUNC_ARR tree;
    ASSERT_EQ(Design::Get_Checking_Footing_FuncID_Arr(opt, all, bearing, settlement, tree,
                                                      FdnTreeRoot::WholeCatalogue),
              1);
    EXPECT_EQ(tree.arrItem.GetSize(), 49);
    EXPECT_EQ(ChildIds(tree, 600000), (Ids{610000, 630000}));
    // A branch can hold methods whose ids begin like those of another branch, here 611312 under
    // 613300. The parent of an item can therefore not be read from its digits.
    EXPECT_EQ(ChildIds(tree, 613300), (Ids{613311, 613312, 611312}));
    EXPECT_EQ(ChildIds(tree, 633000), Ids{632111});
    EXPECT_EQ(tree.Root.GetName(), "IDS_GEO_DGNCALC_FOOT_FDN");
    const Ids allBearing = List(bearing), allSettlement = List(settlement);
    EXPECT_EQ(allBearing.size(), 22u);

    // With a standard as the root, settlement hangs below that standard as 630000. Only the tree
    // changes: the two lists of methods must stay as they were for the whole catalogue.
    Design::Get_Checking_Footing_FuncID_Arr(opt, all, bearing, settlement, tree, FdnStandard::Structural);
    EXPECT_EQ(ChildIds(tree, 611000), (Ids{611100, 611200, 611300, 630000}));
    EXPECT_EQ(ChildIds(tree, 630000), (Ids{631100, 631211, 631311, 631400}));
    EXPECT_EQ(List(bearing), allBearing);
    EXPECT_EQ(List(settlement), allSettlement);

    Design::Get_Checking_Footing_FuncID_Arr(opt, all, bearing, settlement, tree, FdnTreeRoot::NoTree);
    EXPECT_TRUE(tree.arrItem.IsEmpty() && tree.Root.nID == 0 && settlement.IsEmpty());
    // With no options set the call returns 0 and lists no items, but the root is still filled in,
    // unlike with NoTree.
    EXPECT_EQ(Design::Get_Checking_Footing_FuncID_Arr({}, all, bearing, settlement, tree,
                                                      FdnTreeRoot::WholeCatalogue),
              0);
    EXPECT_TRUE(tree.arrItem.IsEmpty() && tree.Root.nID == 600000);
}

// The last row uses a number that is none of the three standards and must select nothing. The
// order of the ids counts in the comparison.
TEST(FootingCatalogue, SelectsByTheGroundAtTheBase)
{
    const struct
    {
        int standard, group, soil;
        Ids ids;
    } cases[] = {
        {FdnStandard::Structural, FootGroup::StaticFormulas, FdnSoil::Clay, {611111, 611112, 611113, 611121}},
        {FdnStandard::Structural, FootGroup::StaticFormulas, FdnSoil::SoftRock, {}},
        {FdnStandard::Structural, FootGroup::FieldTests, FdnSoil::Sand, {611211, 611213, 611214}},
        {FdnStandard::Structural, FootGroup::Settlement, FdnSoil::Clay, {631211, 631411}},
        {FdnStandard::Structural, FootGroup::Settlement, FdnSoil::SandC, {631111, 631112, 631411, 631412}},
        {FdnStandard::Rail, FootGroup::FieldTests, FdnSoil::Clay, {612211, 612213}},
        {FdnStandard::Rail, FootGroup::Rock, FdnSoil::HardRock, {612311, 612312}},
        {FdnStandard::Road, FootGroup::Settlement, FdnSoil::HardRock, {632111}},
        {5004, FootGroup::StaticFormulas, FdnSoil::Sand, {}},
    };
    for (const auto& c : cases) {
        Model m = MakeModel(FdnSoil::Sand);
        // The boundary lies exactly at the base, with sand above it. The choice must follow the
        // layer below, on which the footing stands.
        SplitAt(m, m.Footing.dDf).nSoilType = c.soil;
        m.Ground.arrCPT.RemoveAll();
        CArray<int> bearing, settlement;
        EXPECT_EQ(Design::Get_Checking_Footing_FuncID(c.standard, c.group, m, bearing, settlement),
                  !c.ids.empty());
        // The methods found come back in two lists, one for bearing and one for settlement.
        // Joining them lets one table check both.
        bearing.Append(settlement);
        EXPECT_EQ(List(bearing), c.ids) << c.standard << " " << c.group;
    }
    // bCp is set beforehand and missing from the expected value, so the call must clear old flags
    // and not just add to them.
    DGN_CALC_FDN_BEARING_GMAT_NEEDDATA needs = {.bCp = true};
    Design::Get_Footing_Design_NeedData(MakeModel().FbckOpt, {.bVST = true, .bClay = true}, needs);
    EXPECT_EQ(needs, (DGN_CALC_FDN_BEARING_GMAT_NEEDDATA{.bPhi = true, .bC = true, .bPI = true}));
}

// TerzaghiLocal governs with a dQu of 388, against 509 for TerzaghiModified and 1177 for
// TerzaghiGeneral. The contact pressure of 150 is 600 / 4.
TEST(FootingDesign, TheLeastCapacityGoverns)
{
    const Model m = MakeModel();
    DGN_CALC_FDN_FOOT_RES res;
    ASSERT_EQ(Design().Calc_FootingDesign(m, res), 1);
    EXPECT_EQ(res.Global.dArea, 4);
    EXPECT_EQ(res.Std.nFuncID, TerzaghiLocal);
    EXPECT_EQ(res.Std.dPu, Bear(TerzaghiLocal, m).dPu);
    EXPECT_EQ(res.Std.Bearing[1].nFuncID, Spt);
    EXPECT_FALSE(res.Std.Bearing[2].bCalc);
    EXPECT_EQ(res.Rail.Bearing[1].arrUnit.GetSize(), 3);
    EXPECT_EQ(res.Rail.nFuncID, RailPlate);
    EXPECT_EQ(res.Std.Settle.nFuncID, PlateBond);
    EXPECT_TRUE(res.Road.Shear.bCalc && res.Road.Settle.bCalc && res.Road.Reaction.dQmax == 150);

    // The lowest values are taken separately: dQu is the 100 of unit 2, which wins the tie with
    // unit 1, while dPu is the 250 of unit 5. Unit 3 is passed over for its zeros and unit 4
    // because it was not calculated, although its 50 would be the least.
    DGN_CALC_FDN_FOOT_BEARING_RES group;
    group.arrUnit = {
        {true, 1, 100, 300}, {true, 2, 100, 400}, {true, 3, 0, 0}, {false, 4, 50, 50}, {true, 5, 200, 250}};
    int id;
    double pu, qu;
    EXPECT_EQ(Design::Get_FootingBearingItem(group, id, pu, qu), 1);
    EXPECT_EQ(std::tuple(id, pu, qu), std::tuple(2, 250.0, 100.0));
}

// On the surface of sand Meyerhof's capacity falls to 0 as the load's angle reaches phi. The methods that
// ignore the angle must not take over there.
TEST(FootingDesign, ALoadThatLeansMoreThanPhiLeavesNoCapacity)
{
    Model m = MakeModel(FdnSoil::Sand);
    // Without cohesion and depth only the width term is left, and its inclination factor is (1 -
    // 29 / 30)^2 = 0.001 at 29 degrees and 0 at 31. Any cohesion or overburden would keep the
    // capacity above 0.
    m.Ground.arrGmat[0].dC = m.Footing.dDf = 0;
    m.Ground.pbt.dLoad = 20;  // shows more than the layer's 30 degrees
    for (double theta : {29.0, 31.0}) {
        m.Load.dHx = m.Load.dP * std::tan(theta * M_PI / 180);
        DGN_CALC_FDN_FOOT_RES res;
        ASSERT_EQ(Design::Calc_FootingDesign(m, res), 1);
        EXPECT_EQ(res.Std.nFuncID, Meyerhof) << theta;
        EXPECT_EQ(res.Road.nFuncID, RoadMeyerhof) << theta;
        EXPECT_EQ(res.Std.Bearing[0].dQu, Bear(Meyerhof, m).dQu) << theta;
        EXPECT_EQ(res.Std.dPu > 0, theta < 30);
        EXPECT_EQ(res.Road.dQu > 0, theta < 30);
    }
}

// At the edge the capacity of the effective width goes to 0. Beyond it the field tests and the strength of
// rock must not take over with the whole area.
TEST(FootingDesign, OnlyAFootingThatStandsHasACapacity)
{
    // The half side is 1 m. The moments put the load at 495 / 500 = 0.99 m, which leaves a strip
    // of 0.02 m, and at 505 / 500 = 1.01 m, just off the base.
    const struct
    {
        const char* name;
        DGN_CALC_FDN_LOAD load;
        bool stands;
    } cases[] = {{"inside the edge", {.dP = 500, .dMx = 495}, true},
                 {"outside the base", {.dP = 500, .dMx = 505}, false},
                 {"pulled up", {.dP = -5}, false}};
    for (int soil : {FdnSoil::Sand, FdnSoil::HardRock})
        for (const auto& c : cases) {
            SCOPED_TRACE(testing::Message() << c.name << ", soil " << soil);
            Model m = MakeModel(soil);
            m.Load = c.load;
            DGN_CALC_FDN_FOOT_RES res;
            ASSERT_EQ(Design::Calc_FootingDesign(m, res), 1);
            // A footing that does not stand loses its capacity, the governing id and the units of
            // its groups, but the contact pressure is still reported. This is why the design
            // returns 1 in all cases. Settlement depends only on a load that presses down, so it
            // remains even when the load lies outside the base.
            const auto check = [&](const auto& block) {
                EXPECT_EQ(block.bCalc, c.stands);
                EXPECT_EQ(block.dPu > 0 && block.dQu > 0 && block.nFuncID != 0, c.stands);
                for (const auto& group : block.Bearing)
                    EXPECT_TRUE(c.stands || (!group.bCalc && group.arrUnit.IsEmpty()));
                EXPECT_TRUE(block.Reaction.bCalc);
                EXPECT_EQ(block.Settle.bCalc, c.load.dP > 0);
            };
            check(res.Std);
            check(res.Rail);
            check(res.Road);
            EXPECT_EQ(res.Road.Shear.bCalc, c.stands);
        }
}

TEST(FootingDesign, RunsOnlyWhatIsAskedFor)
{
    Model m = MakeModel();
    m.Initialize();
    m.Load.dP = 600;
    DGN_CALC_FDN_FOOT_RES res;
    // With no check switched on the design returns 0, yet the general figures such as the area are
    // filled in.
    EXPECT_EQ(Design::Calc_FootingDesign(m, res), 0);
    EXPECT_EQ(res.Global.dArea, 4) << "the reset keeps the footing";
    m.FbckOpt.Rail.bShear = m.FbckOpt.Road.bGroup4 = m.FbckOpt.Rail.bGroup1 = true;
    EXPECT_EQ(Design::Calc_FootingDesign(m, res), 1);
    EXPECT_TRUE(res.Rail.Shear.bCalc && res.Road.Settle.bCalc);
    // The contact pressure for rail and the sliding check for road were not switched on, so they
    // must stay empty although the same run calculates other parts.
    EXPECT_FALSE(res.Rail.bCalc || res.Rail.Reaction.bCalc || res.Road.Shear.bCalc);
}

// Every figure that a host reads first, by a key that names it.
std::map<std::string, double> Figures(const Model& m)
{
    DGN_CALC_FDN_FOOT_RES res;
    Design::Calc_FootingDesign(m, res);
    std::map<std::string, double> all;
    const auto add = [&](const auto& block) {
        // A method that returned no unit has no key, so a missing key means no result. When two
        // blocks hold the same method, the later one overwrites the earlier.
        for (const auto& group : block.Bearing)
            for (const auto& unit : group.arrUnit) all[std::to_string(unit.nFuncID)] = unit.dPu;
        for (const auto& unit : block.Settle.arrUnit) all[std::to_string(unit.nFuncID)] = unit.dSettle;
        if (block.Reaction.bCalc) all["pressure"] = block.Reaction.dQmax;
    };
    add(res.Std);
    add(res.Rail);
    add(res.Road);
    // The parts are added into one figure because a part that is not finite makes the sum not
    // finite too, so one test covers them all.
    if (res.Rail.Shear.bCalc) all["sliding"] = res.Rail.Shear.dHa + res.Rail.Shear.dH + res.Rail.Shear.dHKey;
    const auto& in = res.PF.Internal;
    // A value of 0 stands for no result. A NaN differs from 0 and passes this test, so it reaches
    // the map and can be caught there.
    if (in.dFsHead != 0)
        all["columns"] =
            in.dFsHead + in.dFsTail + in.dTau + in.dSigmaBend + in.dTauAllow + in.dSigmaBendAllow;
    return all;
}

// The depths lie above the base, at it, just under it, and further down. Both halves have the same
// properties, so sums and means over layers may differ only by rounding, and a base that rests on
// the new boundary must not change the result.
TEST(FootingDesign, DividingALayerChangesNothing)
{
    for (int soil : {FdnSoil::Clay, FdnSoil::Sand, FdnSoil::SandC, FdnSoil::SoftRock})
        for (double depth : {0.4, 1.0, 1.2, 2.7, 10.0}) {
            Model m = MakeModel(soil, 2, 3);
            m.Load.dMy = 100;
            m.Ground.bWaterLevel = true;
            m.Ground.dWaterDepth = 1.8;
            const auto whole = Figures(m);
            SplitAt(m, depth);
            auto divided = Figures(m);
            // The sizes must be compared before the loop, because divided[key] adds a missing key
            // with the value 0.
            EXPECT_EQ(divided.size(), whole.size());
            for (const auto& [key, value] : whole) {
                if (key == std::to_string(StrainInfluence)) continue;  // reads at the middle of each layer
                // The tolerance is a share of the value, so the figures must not be negative: a
                // negative tolerance could never be met.
                EXPECT_NEAR(divided[key], value, 1e-12 * value) << key << " at " << depth;
            }
        }
}

// The pointers lead into the model and its arrays, so they hold only while the model lives and no
// array grows. The caller must have split the ground first, because layer 1, the one under the
// base, is used here. The position in the list is the input number shown in a failure message.
std::vector<double*> InputsOf(Model& m)
{
    auto& g = m.Ground;
    auto& l = g.arrGmat[1];
    auto& pf = m.PF;
    return {&m.Footing.dDim[0],
            &m.Footing.dDim[1],
            &m.Footing.dDf,
            &m.Footing.dZone1,
            &m.Load.dP,
            &m.Load.dHx,
            &m.Load.dMx,
            &m.Load.dMy,
            &m.FbckOpt.dAllowSettle,
            &m.FbckOpt.dSafety[0][0],
            &m.FbckOpt.Std.dCreepYears,
            &g.dGammaW,
            &g.dWaterDepth,
            &g.pbt.dLoad,
            &g.pbt.dSettle,
            &g.pbt.dWidth,
            &g.arrSPT[1].dNValue,
            &g.arrCPT[1].dDepth,
            &g.arrPMT[1].dReading2,
            &g.arrVST[0].dReading,
            &l.dGammaT,
            &l.dGammaSat,
            &l.dPhi,
            &l.dC,
            &l.dE,
            &l.dEu,
            &l.dPoisson,
            &l.dPI,
            &l.dQu,
            &l.dJointSpace,
            &l.dJointOpen,
            &l.dRQD,
            &l.dRMR,
            &pf.dDiaHead,
            &pf.dDiaTail,
            &pf.dLenCone,
            &pf.dStrength,
            &pf.dColE,
            &pf.dSpacing,
            &pf.dTopDepth,
            &pf.Opt.dSubgradeK,
            &pf.Opt.dStressRatio,
            &pf.Opt.dShearFactor,
            &pf.Opt.dSafetyBearing};
}

// A figure either does not depend on the value that is no number, or it is not reported.
TEST(FootingDesign, DamagedInputGivesNoFigure)
{
    std::vector<Model> models = {MakeModel(FdnSoil::Clay), MakeModel(FdnSoil::Sand), MakeModel(),
                                 MakeModel(FdnSoil::HardRock)};
    models[2].Footing.strShape = "SR";
    // emplace_back returns the new element, so each of the three methods gets an improved model of
    // its own.
    for (int method = 0; method < 3; ++method)
        models.emplace_back(MakeImprovedModel()).PF.Opt.nExternMethod = method;
    for (Model& m : models) {
        // The shear key, the water and the moments are switched on so that their inputs take part.
        // The load lies 200 / 600 = 0.33 m and 100 / 600 = 0.17 m off the centre, so the footing
        // still stands and has figures to lose.
        SplitAt(m, 0.5);
        m.Load = {.dP = 600, .dHx = 20, .dMx = 200, .dMy = 100};
        m.Footing.bShearKey = m.Ground.bWaterLevel = true;
        m.Footing.dZone1 = m.Ground.dWaterDepth = 1.2;
        // The comparison values are taken after these changes. Taken earlier, they would differ
        // for reasons other than the damaged input.
        auto sound = Figures(m);
        int input = 0;
        for (double* value : InputsOf(m)) {
            // The old value is put back after the inner loop, so only one input is damaged at a
            // time.
            const double kept = *value;
            for (double bad : {double(NAN), double(INFINITY), -double(INFINITY), -1.0, 0.0, 1e300, 1e-300}) {
                *value = bad;
                // A finite bad value such as 0 or 1e300 may change a figure, which then only has
                // to be finite. With NaN or infinity a figure that is still reported must equal
                // the sound one exactly, which shows that it does not use the input. A figure that
                // is missing passes.
                for (const auto& [key, figure] : Figures(m)) {
                    EXPECT_TRUE(std::isfinite(figure)) << key << " with input " << input << " = " << bad;
                    if (std::isfinite(bad)) continue;
                    EXPECT_EQ(figure, sound[key]) << key << " with input " << input << " = " << bad;
                }
            }
            *value = kept;
            ++input;
        }
    }
    // Without layers and readings no method can run, but the contact pressure needs only the load
    // and the footing.
    Model bare = MakeModel();
    bare.Ground.Initialize();
    EXPECT_EQ(Figures(bare).size(), 1u) << "the contact pressure alone";
}

}  // namespace
