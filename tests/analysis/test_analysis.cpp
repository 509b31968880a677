/*
 * Exercises the analysis class from entering a model to reading its forces, against values worked
 * out by hand. The fixture inherits the class under test, so tests call its operations and reach
 * its document directly. Start empties the document and enters a small model. The line load tests
 * then read the beam loads back from the document without solving, while the others add loads, run
 * the batch analysis and compare reactions and member forces. Results can be read only after a
 * run, and a load added later needs another run.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_analysis.h"
#include "platform/platform.h"

namespace {

using namespace BeamLoadType;
using Points = std::vector<std::pair<double, double>>;

// Concrete, a section 300 wide and 600 deep, a thickness of 200 and the default load case.
struct Analysis : testing::Test, CKeldra_Analysis
{
    // Clears the document first, so a test may call it repeatedly for a series of models. The
    // nodes get the keys 1, 2, 3 and so on in their order, and the pairs in ends refer to those
    // keys. A failed assertion leaves Start but not the calling test, which goes on.
    void Start(const CArray<FEM_ANAL_NODE>& nodes, const std::vector<std::pair<int, int>>& ends = {})
    {
        ClearAnalysisData();
        FEM_ANAL_MATERIAL material;
        material.dE = 30000.0;
        material.dWeight = 2.5e-5;
        FEM_ANAL_SECT section;
        FEM_ANAL_THICK thickness;
        ConvertSect({L"beam", {300.0, 600.0}, 1, L"SB"}, section);
        ConvertThick(200.0, thickness);
        CArray<FEM_ANAL_BEAM> beams;
        // Add returns the index of the blank beam it appended, and ConvertBeam fills that beam in
        // place.
        for (const auto& [i, j] : ends) ConvertBeam({{i, j}, 1, 1}, beams[beams.Add({})]);
        // Properties come before the beams that refer to them by the key 1. The same nodes are
        // passed twice, first for their coordinates and then for their supports.
        ASSERT_TRUE(ADD_MaterialData(material) && ADD_SectionData({section}) &&
                    ADD_ThicknessData({thickness}) && ADD_StaticLoadCase() && ADD_NodeData(nodes) &&
                    ADD_BeamData(beams, 1) && ADD_BoundaryCondition(nodes));
    }
    static FEM_ANAL_NODE Held(double x, double y, UINT kind)
    {
        return {.x = x, .y = y, .bBoundary = true, .nBoundary = kind};
    }
    // Positions are fractions of the line from one node to the other unless bAbsolute is set.
    // Types count from 1 and rows of dValue from 0, so type must be at least 1 here; tests of a
    // wrong type change the finished load instead.
    static FEM_ANAL_BEAM_LOAD Line(UINT from, UINT to, UINT type, const Points& points)
    {
        FEM_ANAL_BEAM_LOAD load;
        load.nLoadCase = 1;
        load.nType = type;
        load.nDirection = BeamLoadDirection::GlobalZ;
        load.nStartNode = from;
        load.nEndNode = to;
        for (size_t i = 0; i < points.size(); ++i)
            std::tie(load.dPosition[i], load.dValue[type - 1][i]) = points[i];
        return load;
    }
    // The points of all loads of a beam, one load after the other.
    void ExpectLoads(UINT beam, const Points& expected)
    {
        CArray<T_BMLDD_K> keys;
        CArray<T_BMLDD_D> loads;
        m_pDoc->GetAttrCtrl()->GetBmld(beam, keys, loads);
        Points found;
        for (const T_BMLDD_D& load : loads)
            for (int i = 0; i < load.PointCount(); ++i)
                found.push_back({load.dPos[i], load.dValue[load.nType - 1][i]});
        // A wrong count ends the helper here, before the loop could index past the shorter list.
        ASSERT_EQ(found.size(), expected.size()) << "beam " << beam;
        for (size_t i = 0; i < found.size(); ++i) {
            EXPECT_NEAR(found[i].first, expected[i].first, 1e-9) << "beam " << beam;
            EXPECT_NEAR(found[i].second, expected[i].second, 1e-5) << "beam " << beam;
        }
    }
    // Beams 1 to 3 along x, the last one backward; beam 4 beside the first, 5 across, 6 without length.
    void StartLine()
    {
        // The line from node 1 to node 4 is 3000 long, with nodes at 1/3 and 2/3. Beam 3 runs from
        // node 4 to node 3, so its expected positions count from the far end.
        Start({{0.0}, {1000.0}, {2000.0}, {3000.0}, {0.0, 500.0}, {1000.0, 500.0}},
              {{1, 2}, {2, 3}, {4, 3}, {5, 6}, {2, 6}, {2, 2}});
    }
    double Reaction(UINT node, int component)
    {
        DGNFES_REACTION reaction;
        EXPECT_TRUE(Get_Reaction(node, reaction));
        return reaction.dValue[component];
    }
};

// Hand values for 300 x 600: shear areas are 5/6 of 180000, the second moments 600 * 300^3 / 12 =
// 1.35e9 and 300 * 600^3 / 12 = 5.4e9, and the last eight entries are the four corners about the
// centroid.
TEST_F(Analysis, RectangleProperties)
{
    const double dims[] = {300.0, 600.0}, square[] = {2.0, 2.0}, flat[] = {0.0, 8.0};
    FEM_ANAL_SECT_STIFF properties;
    T_SECTD_STIFFNESS stiffness;
    T_SECTD_DESIGN design;
    ASSERT_TRUE(CalculateStiffness(L"SB", dims, properties));
    ConvertStiffness(properties, stiffness);
    ConvertDesignData(properties, design);
    const double expected[21] = {180000, 150000, 150000, 3.7078593750e9, 1.35e9, 5.4e9, 300, 300,
                                 150,    150,    11250,  45000,          180000, -300,  150, 300,
                                 150,    300,    -150,   -300,           -150};
    // The tolerance is relative, as the values range from 150 to 5.4e9. It works because no
    // expected value is zero.
    for (int i = 0; i < 21; ++i)
        EXPECT_NEAR(stiffness.dValue[i], expected[i], 1e-12 * std::fabs(expected[i])) << i;
    EXPECT_EQ(design.dValue[1], 150.0);
    CalculateStiffness_SB(square, properties);
    // A square has a formula of its own, 2.25 times half the side to the fourth power. The series
    // for rectangles would give 2.2533 here.
    EXPECT_EQ(properties.dValue[FEM_ANAL_SECT_STIFF::Torsion], 2.25);
    // A width of zero is accepted and gives zero or finite values, not an error.
    EXPECT_TRUE(CalculateStiffness_SB(flat, properties));
    EXPECT_EQ(properties.dValue[FEM_ANAL_SECT_STIFF::FibreY], 0.0);
    EXPECT_EQ(properties.dValue[FEM_ANAL_SECT_STIFF::CentroidY], 4.0);
    // Section shape names are case-sensitive, unlike the boundary name "fix" further down.
    EXPECT_FALSE(CalculateStiffness(L"sb", dims, properties));
}

TEST_F(Analysis, NodeAxis)
{
    // The step count is the length over maxLength, rounded up: 10.5 / 10 gives 2. In doubles 2.1 /
    // 0.3 lands just above 7, so plain rounding up would give 8 where 7 is expected. A maxLength
    // of zero or less means one step, while 25 million steps or a NaN are refused.
    const struct
    {
        double end, maxLength;
        int steps;  // 0: refused
    } cases[] = {{25.0, 10.0, 3}, {15.0, 10.0, 2}, {10.5, 10.0, 2}, {20.5, 10.0, 2},
                 {10.0, 10.0, 1}, {2.1, 0.3, 7},   {1.0, 0.3, 4},   {25.0, 0.0, 1},
                 {25.0, -1.0, 1}, {25.0, 1e-6, 0}, {NAN, 10.0, 0},  {25.0, NAN, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.end << " by " << c.maxLength);
        // The old entry shows that the axis is replaced on success and emptied on refusal.
        CArray<double> axis{7.0};
        ASSERT_EQ(CreateNodeAxis({0.0, c.end}, c.maxLength, axis), c.steps > 0);
        ASSERT_EQ(axis.GetSize(), c.steps ? c.steps + 1 : 0);
        for (int i = 0; i < axis.GetSize(); ++i) EXPECT_NEAR(axis[i], c.end * i / c.steps, 1e-12);
    }
}

TEST_F(Analysis, LineLoadIsCutAtTheBeams)
{
    // Expected points are fractions along each beam. The whole line rises from 10 to 40, so beam 1
    // gets 10 to 20, beam 2 gets 20 to 30, and the backward beam 3 gets 40 to 30. For the step,
    // 0.4 of 3000 is 1200, which is 0.2 of beam 2; both points at 0.5 must survive.
    const struct
    {
        const char* name;
        UINT type;
        // A corner 1e-8 past a node counts as on it, so beam 2 gets no sliver of a segment. A
        // force on a shared node goes to one beam, not both. Point forces may come unsorted, and
        // those at one place add up: 5 and 1 at the end become 6.
        Points load, beams[3];
    } cases[] = {
        {"whole line",
         DistributedForce,
         {{0, 10}, {1, 40}},
         {{{0, 10}, {1, 20}}, {{0, 20}, {1, 30}}, {{0, 40}, {1, 30}}}},
        {"from a node on", DistributedMoment, {{2 / 3.0, 10}, {1, 20}}, {{}, {}, {{0, 20}, {1, 10}}}},
        {"with a step",
         DistributedForce,
         {{0.4, 1}, {0.5, 1}, {0.5, 2}, {0.6, 2}},
         {{}, {{0.2, 1}, {0.5, 1}, {0.5, 2}, {0.8, 2}}, {}}},
        {"corner just past a node",
         DistributedForce,
         {{0, 0}, {1 / 3.0 + 1e-8, 6}, {2 / 3.0, 0}},
         {{{0, 0}, {1, 6}}, {{0, 6}, {1, 0}}, {}}},
        {"force on a node", Force, {{1 / 3.0, 5}, {0.5, 7}}, {{{1, 5}}, {{0.5, 7}}, {}}},
        {"forces in any order", Force, {{1, 5}, {0.9, 7}, {1, 1}}, {{}, {}, {{0, 6}, {0.3, 7}}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        StartLine();
        ASSERT_TRUE(ADD_BeamLoadData(Line(1, 4, c.type, c.load)));
        // Beams 4 to 6 lie beside the line, cross it or have no length, so they must stay
        // unloaded.
        for (UINT beam = 1; beam <= 6; ++beam) ExpectLoads(beam, beam <= 3 ? c.beams[beam - 1] : Points());
    }
}

TEST_F(Analysis, LineLoadProjectedReplacedAndRepeated)
{
    StartLine();
    // The load runs from x = 500 to x = 1500, rising from 4 to 8. Projected onto beam 4, which
    // ends at x = 1000, it covers 0.5 to 1.0 with the values 4 to 6. Beam 5 is perpendicular, so
    // its projection is a point and takes nothing.
    FEM_ANAL_BEAM_LOAD load = Line(1, 3, DistributedForce, {{500.0, 4.0}, {1500.0, 8.0}});
    load.bAbsolute = true;
    load.nMode = LineLoadMode::Listed;
    load.arElem = {4, 5};
    EXPECT_FALSE(ADD_BeamLoadData(load));
    ExpectLoads(4, {});
    load.nMode = LineLoadMode::ListedProjected;
    load.bRepeat = true;
    // Two equal records in one call add up; the second does not replace the first.
    ASSERT_TRUE(ADD_BeamLoadData({load, load}));
    ExpectLoads(4, {{0.5, 4.0}, {1.0, 6.0}, {0.5, 4.0}, {1.0, 6.0}});
    ExpectLoads(5, {});

    // Loads of another case or kind stay.
    CEditDataD& edit = *m_pDoc->GetEditData();
    // Load case 2 must exist before a load can be entered in it.
    edit.AddStld(2, {});
    for (const auto& [loadCase, kind] : {std::pair{2u, kLineLoadKind}, {1u, 1u}}) {
        T_BMLDD_K key = 0;
        m_pDoc->GetAttrCtrl()->MakeKeyBmld(4, key);
        ASSERT_TRUE(edit.AddBmld(key, {.nLoadCase = loadCase, .nKind = kind, .nType = Force, .nDir = 1}));
    }
    T_BMLDD_D force{.nLoadCase = 1, .nType = Force, .nDir = 1, .dPos = {0.5}, .dValue = {{9.0}}};
    CArray<UINT> none;
    // The copy lands on beam 4 at y = 500 although the direction is (0, 2, 0), so the offset is a
    // distance and the length of the direction does not scale it. With the further offset of 100
    // one copy meets no beam, and the call gives false.
    for (CArray<double> offsets : {CArray<double>{500.0, 100.0}, CArray<double>{500.0}})
        EXPECT_EQ(MakeLineBeamLoad(1, 2, force, true, LineLoadMode::AllBeams, none, true, 0.0, 2.0, 0.0,
                                   offsets, false, false, 0, 0.0, 0.0, 0.0),
                  offsets.GetSize() == 1);
    ExpectLoads(1, {{0.5, 9.0}});
    // The two zero points are the loads of the other case and the other kind. The four projected
    // points from before are gone, replaced by the new force.
    ExpectLoads(4, {{0.0, 0.0}, {0.0, 0.0}, {0.5, 9.0}});
}

TEST_F(Analysis, LineLoadThatCannotBeEnteredGivesFalse)
{
    StartLine();
    using Load = FEM_ANAL_BEAM_LOAD;
    // Each entry spoils one thing in a load that would otherwise be accepted, so the refusal can
    // be put down to that change.
    const std::pair<const char*, void (*)(Load&)> cases[] = {
        {"repeat without direction", [](Load& load) { load.bRepeat = true; }},
        {"empty list", [](Load& load) { load.nMode = LineLoadMode::ListedProjected; }},
        {"no beam on the line", [](Load& load) { load.nEndNode = 5; }},
        {"only a beam without length",
         [](Load& load) { load.nMode = LineLoadMode::Listed, load.arElem = {6}; }},
        {"no listed beam on the line",
         [](Load& load) {
             // Beam 4 is parallel to the line at a distance, and beam 5 touches it in a single
             // point.
             load.nMode = LineLoadMode::Listed, load.arElem = {4, 5};
         }},
        {"unknown load case", [](Load& load) { load.nLoadCase = 2; }},
        {"type 0", [](Load& load) { load.nType = 0; }},
        {"type 5", [](Load& load) { load.nType = 5; }},
        {"line without length", [](Load& load) { load.nEndNode = 1; }},
        {"descending", [](Load& load) { load.dPosition[2] = 0.5; }},
        {"position no number", [](Load& load) { load.dPosition[0] = NAN; }},
    };
    for (const auto& [name, spoil] : cases) {
        Load load = Line(1, 4, DistributedForce, {{0.0, 1.0}, {1.0, 1.0}});
        spoil(load);
        EXPECT_FALSE(ADD_BeamLoadData(load)) << name;
    }
    // A blank record and one with an unknown node are passed over, and the call still gives true.
    // This differs from the cases above, where the nodes exist but the load cannot be placed.
    EXPECT_TRUE(ADD_BeamLoadData({Load(), Line(1, 99, Force, {{0.0, 1.0}})}));
    ExpectLoads(1, {});
    // A failing record makes the result false but does not stop the later ones: the second record
    // is still entered.
    EXPECT_FALSE(ADD_BeamLoadData({Line(1, 5, Force, {{0.5, 1.0}}), Line(1, 2, Force, {{0.5, 1.0}})}));
    ExpectLoads(1, {{0.5, 1.0}});
}

// On a grid of beams and diagonals, some of them turned or moved after they were entered.
TEST_F(Analysis, LineLoadFindsEveryBeamOfTheModel)
{
    constexpr int n = 4;
    CArray<FEM_ANAL_NODE> nodes;
    std::vector<std::pair<int, int>> ends;
    for (int key = 1; key <= n * n * n; ++key) {
        // Keys count along x first, then y, then z: key 1 is (0, 0, 0) and key 64 is (3, 3, 3).
        // The three spacings differ, and the y beams and plane diagonals are entered with the
        // higher key first or in a falling direction.
        const int i = (key - 1) % n, j = (key - 1) / n % n, k = (key - 1) / n / n;
        nodes.Add({900.0 * i - 500.0, 700.0 * j, 800.0 * k});
        if (i + 1 < n) ends.push_back({key, key + 1});
        if (j + 1 < n) ends.push_back({key + n, key});
        if (k + 1 < n) ends.push_back({key, key + n * n});
        if (i + 1 < n && j + 1 < n) ends.push_back({key + 1, key + n});
        if (i + 1 < n && j + 1 < n && k + 1 < n) ends.push_back({key, key + 1 + n + n * n});
    }
    Start(nodes, ends);
    CEditDataD& edit = *m_pDoc->GetEditData();
    CArray<UINT> all;
    m_pDoc->GetAttrCtrl()->GetElemKeyList(all);
    for (const UINT key : all) {
        T_ELEMD_D beam;
        m_pDoc->GetAttrCtrl()->GetElem(key, beam);
        std::swap(beam.nNode[0], beam.nNode[1]);
        // Entering a beam again under its key replaces it, so every third beam is now turned.
        if (key % 3 == 0) edit.AddElem(key, beam);
    }
    const T_NODED_D first{nodes[0].x, nodes[0].y, nodes[0].z}, last{2200.0, 2100.0, 2400.0};
    // Nodes 1 and 64 trade places. Their beams keep the node numbers and so change position
    // without being entered again, which the search has to follow.
    ASSERT_TRUE(edit.AddNode(1, last) && edit.AddNode(n * n * n, first));

    T_BMLDD_D load{.nLoadCase = 1, .nType = DistributedForce, .nDir = 1, .dPos = {0.0, 1.0}};
    CArray<UINT> none, found, expected;
    CArray<T_BMLDD_D> parts;
    int loaded = 0;
    for (UINT from = 1; from <= n * n * n; ++from)
        for (UINT to = 1; to <= n * n * n; ++to) {
            // Naming all beams in a list serves as the reference: the search without a list must
            // give the same answer and the same beams in the same order. Pairs with from equal to
            // to are included.
            const bool any = MakeLineBeamLoad(from, to, load, LineLoadMode::AllBeams, none, found, parts);
            ASSERT_EQ(any, MakeLineBeamLoad(from, to, load, LineLoadMode::Listed, all, expected, parts));
            ASSERT_TRUE(std::ranges::equal(found, expected)) << from << " " << to;
            loaded += any;
        }
    // Guards against both ways agreeing merely because neither finds anything.
    EXPECT_GT(loaded, 500);
}

TEST_F(Analysis, HingedBeamUnderItsWeight)
{
    Start({Held(0.0, 0.0, BoundaryKind::Fix), Held(8000.0, 0.0, BoundaryKind::Fix)}, {{1, 2}});
    DGNFES_BEAM_RELEASE hinges;
    hinges.nElem = 1;
    // A release may be given as the character '1' or as the number 1, and both must act. Without
    // the hinges the fixed ends would carry 4.5 * 8000^2 / 12 = 24e6 each.
    hinges.cRelease[0][Dof::RY] = '1';
    hinges.cRelease[1][Dof::RY] = 1;
    FEM_ANAL_BEAM_RELEASE release;
    ConvertRelease(hinges, release);
    ASSERT_TRUE(ADD_BeamEndRelease({release}) && ADD_SelfWeightData(1, -1.0));

    // The ones show that a failed read clears the forces instead of leaving old values.
    DGNFES_BEAM_FORCE ends{1.0, 1.0, 1.0, 1.0};
    DGNFES_BEAM_FORCE_SINGLE quarters;
    DGNFES_PLATE_FORCE plate;
    DGNFES_REACTION reaction;
    // Each operand has to be false for the next to be evaluated, so this one line tries all four
    // reads before any run.
    EXPECT_FALSE(MakeMainAnalysisData() || Get_BeamForce(1, ends) || Get_BeamForce(1, quarters) ||
                 Get_Reaction(1, reaction));
    EXPECT_EQ(ends.dEndMy, 0.0);
    ASSERT_TRUE(RunBatchAnalysis(false, false) && MakeMainAnalysisData() && Get_BeamForce(1, ends) &&
                Get_BeamForce(1, quarters));
    EXPECT_FALSE(Get_PlateForce(1, plate, false));
    // 4.5 N/mm.
    EXPECT_NEAR(ends.dStartFz, 18000.0, 1e-6);
    EXPECT_NEAR(ends.dEndFz, -18000.0, 1e-6);
    // Both ends of each of the four quarters, so inner values appear twice. The middle has 4.5 *
    // 8000^2 / 8 = 36e6, and the quarter points three quarters of that.
    const double moments[8] = {0.0, 27e6, 27e6, 36e6, 36e6, 27e6, 27e6, 0.0};
    for (int i = 0; i < 8; ++i) EXPECT_NEAR(quarters.arMy[i], moments[i], 1e-4);
    // Index 5 is the end of the third quarter: 18000 - 4.5 * 6000 = -9000.
    EXPECT_NEAR(quarters.arFz[5], -9000.0, 1e-6);
    release.nElem = 2;
    EXPECT_FALSE(ADD_BeamEndRelease({release}));
}

// The tip of a cantilever 4000 long, pushed along all axes.
TEST_F(Analysis, BoundaryKinds)
{
    // Stiffness of the free tip in z, from bending, L^3 / 3EI, plus shear, L / GA with G = 15000
    // and the shear area 150000.
    const double kz =
        1.0 / (6.4e10 / (3.0 * 30000.0 * 5.4e9) + 4000.0 / (15000.0 * 150000.0));  // of the beam
    const struct
    {
        UINT kind;
        // The part of a unit push along each axis that the tip support takes; the beam carries the
        // rest. A spring as stiff as the beam takes 1/2, and one three times as stiff 3/4. The
        // push is downward, so a tension spring takes nothing. The unknown kind 9 supports
        // nothing.
        double share[3];
    } cases[] = {
        {BoundaryKind::Pin, {1, 1, 1}},
        {BoundaryKind::Semi, {0, 0, 0.5}},
        {BoundaryKind::Free, {}},
        {BoundaryKind::CompressionSpring, {0, 0, 0.75}},
        {BoundaryKind::TensionSpring, {}},
        {BoundaryKind::HeldX, {1, 0, 0}},
        {BoundaryKind::HeldY, {0, 1, 0}},
        {BoundaryKind::HeldZ, {0, 0, 1}},
        {9, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.kind);
        FEM_ANAL_NODE tip;
        ConvertNode({.x = 4000.0, .Support = {true, c.kind, 3.0 * kz}}, tip);
        // Semi reads this constant, while the compression spring uses the 3 * kz passed to
        // ConvertNode. Different values tell the two sources apart.
        tip.dConstant[Dof::Z] = kz;
        Start({Held(0.0, 0.0, BoundaryKind::Fix), tip}, {{1, 2}});
        FEM_ANAL_POINT_LOAD half;
        ConvertPointLoad({2, 1, 0, {-0.5, -0.5, -0.5}}, half);
        // Two halves on one node must add up to the unit push.
        ASSERT_TRUE(ADD_PointLoadData({half, half}) && RunBatchAnalysis(false, false));
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(Reaction(2, i), c.share[i], 1e-9);
    }
    EXPECT_EQ(GetBoundaryConditionNo(L"fix"), BoundaryKind::Fix);
    EXPECT_EQ(GetBoundaryConditionNo(L"Roller"), BoundaryKind::Pin);
}

TEST_F(Analysis, PlateForcesStandInGlobalAxes)
{
    // A cantilever along y of one plate, numbered from each of its corners.
    for (int first = 0; first < 4; ++first) {
        Start({Held(0.0, 0.0, BoundaryKind::Fix),
               Held(500.0, 0.0, BoundaryKind::Fix),
               {500.0, 1000.0},
               {0.0, 1000.0}});
        DGNFES_PLATE design{.dPressure = {0.01, 0.01, 0.01, 0.01}, .nThick = 1, .nMatl = 1};
        // Starting at another corner turns the plate's own axes by a quarter, while the expected
        // forces stay the same.
        for (int i = 0; i < 4; ++i) design.nNode[i] = (first + i) % 4 + 1;
        FEM_ANAL_PLATE plate;
        ConvertPlate(design, plate);
        DGNFES_PLATE_FORCE forces;
        ASSERT_TRUE(ADD_PlateData({plate}, 1) && ADD_PressureLoad({plate}) &&
                    RunBatchAnalysis(false, false) && Get_PlateForce(1, forces, false));
        // The pressure totals 0.01 * 500 * 1000 = 5000, half for each held node. The single plate
        // passes half its load to the free edge: 2500 / 500 gives a shear of 5 per mm, and 5 *
        // 1000 the moment of 5000 at the held edge.
        EXPECT_NEAR(Reaction(1, Dof::Z), 2500.0, 1e-6);
        for (int i = 0; i < 4; ++i) EXPECT_NEAR(forces.dMyy[i], design.nNode[i] <= 2 ? -5000.0 : 0.0, 1e-6);
        EXPECT_NEAR(forces.dVy[3], 5.0, 1e-9);
        EXPECT_NEAR(forces.dMxx[1], 0.0, 1e-6);
        EXPECT_NEAR(forces.dVx[2], 0.0, 1e-9);

        DGNFES_PLATE_FORCE envelope;
        // The force stands on one free corner, so the moments at the corners differ. With true as
        // the last argument, every corner receives the governing value of the four.
        ASSERT_TRUE(ADD_PointLoadData({{{3, 1, 0, {0.0, 0.0, -900.0}}}}) && RunBatchAnalysis(false, false) &&
                    Get_PlateForce(1, forces, false) && Get_PlateForce(1, envelope, true));
        const auto [least, most] = std::ranges::minmax(forces.dMyy);
        // With equal corner moments the envelope check below would prove nothing.
        EXPECT_LT(least, most - 1.0);
        for (const double moment : envelope.dMyy) EXPECT_EQ(moment, least);
        plate.dPressure[2] = NAN;
        EXPECT_FALSE(ADD_PressureLoad({plate}));
    }
}

TEST_F(Analysis, PressureFindsItsPlateByTheNodes)
{
    using Nodes = std::array<UINT, 4>;
    const Nodes first = {1, 2, 3, 4}, second = {5, 6, 7, 8}, none = {};
    const struct
    {
        const char* name;
        __int64 firstKey;
        // A record goes to the plate with its nodes, wherever it stands in the list; one without
        // nodes goes by its place. With two plates on the same nodes, each takes one record, so
        // the first slab carries 1 + 2 = 3.
        std::vector<Nodes> plates, loaded;  // the pressure of a record is its place plus one
        double onFirst, onSecond;
    } cases[] = {
        {"all in their places", 1, {first, second}, {first, second}, 1, 2},
        {"plates after a beam", 2, {first, second}, {first, second}, 1, 2},
        {"the second slab alone", 1, {first, second}, {second}, 0, 1},
        {"two plates on the same nodes, after a beam", 2, {first, first, second}, {first, first}, 3, 0},
        {"records without nodes", 1, {first, second}, {none, none}, 1, 2},
    };
    const auto records = [](const std::vector<Nodes>& corners) {
        CArray<FEM_ANAL_PLATE> plates;
        for (const Nodes& plateNodes : corners) {
            FEM_ANAL_PLATE plate{.nThick = 1, .nMatl = 1};
            std::ranges::copy(plateNodes, plate.nNode);
            // GetSize is read before Add, so the first record gets 1 and the second 2.
            std::ranges::fill(plate.dPressure, double(plates.GetSize() + 1));
            plates.Add(plate);
        }
        return plates;
    };
    // The refusals after the loop use the model of the last case, with one plate on each slab.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        CArray<FEM_ANAL_NODE> nodes;
        for (const double x : {0.0, 2000.0})
            for (const auto& [dx, y] : Points{{0, 0}, {1000, 0}, {1000, 1000}, {0, 1000}})
                nodes.Add(Held(x + dx, y, BoundaryKind::Fix));
        Start(nodes);
        // The beam takes key 1, so that plate keys no longer match places in the list.
        ASSERT_TRUE(c.firstKey == 1 || ADD_BeamData({{{1, 2}, 1, 1}}, 1));
        ASSERT_TRUE(ADD_PlateData(records(c.plates), c.firstKey) && ADD_PressureLoad(records(c.loaded)) &&
                    RunBatchAnalysis(false, false));
        // All nodes are fixed, so a slab of 1000 x 1000 gives each corner a quarter of its load:
        // 250000 per unit of pressure.
        EXPECT_NEAR(Reaction(1, Dof::Z), c.onFirst * 250000.0, 1e-3);
        EXPECT_NEAR(Reaction(5, Dof::Z), c.onSecond * 250000.0, 1e-3);
    }
    // The second record would replace the load of the first.
    for (const auto& loaded : {std::vector{first, first}, {second, none}, {none, first}})
        EXPECT_FALSE(ADD_PressureLoad(records(loaded)));
}

TEST_F(Analysis, KeysThatDoNotFitAreRefused)
{
    StartLine();
    FEM_ANAL_POINT_LOAD load{{1, 1}};
    CArray<FEM_ANAL_POINT_LOAD> loads;
    // One node takes 4095 point loads in a load case, and the next is refused.
    loads.InsertAt(0, load, 4095);
    EXPECT_TRUE(ADD_PointLoadData(loads));
    EXPECT_FALSE(ADD_PointLoadData({load}));
    load.nNode = 0x100002;  // would fall on node 2
    EXPECT_FALSE(ADD_PointLoadData({load}));
    // This is 2^20 + 1, which would fall on node 1 if only the low 20 bits were kept.
    EXPECT_FALSE(ADD_Support_Fix(0x100001));
    // 0x100000001 would become the valid key 1 if cut to 32 bits, so the range must be checked
    // before any narrowing.
    for (const int64_t key : {int64_t(0), int64_t(0x100000001), INT64_MAX})
        EXPECT_FALSE(ADD_BeamData({{{1, 2}, 1, 1}}, key));
}

TEST_F(Analysis, SettingsAndHelpers)
{
    T_DGN_UNIT_INDEX unit;
    unit.nLength = 2;
    SetUnitIndexCurrent(unit);
    SetMainProgramName(L"");
    SetFilePathName4FES(L"model");
    EXPECT_EQ(m_pDoc->GetUnitCtrl()->GetUnitIndexCurrent().nLength, 2);
    EXPECT_EQ(m_pDoc->GetMainProgramName(), L"PIM");
    EXPECT_EQ(m_pDoc->GetPostCtrl()->GetDataFileCtrl()->GetResultFileExtension(), L"PIM");
    EXPECT_EQ(m_pDoc->GetFilePathName4FES(), L"model");
    EXPECT_EQ(GetProgramPath(), platform::GetProgramPath());
    EXPECT_EQ(GetStiffness_Bending(2.0, 3.0) / GetStiffness_Axial(2.0, 3.0), 4.0);
    EXPECT_NEAR(Get_Ec(L"", L"", 28.0), 25000.0, 3000.0);
    EXPECT_NEAR(Get_Wc(L"", L"", 28.0, false), 2.4e-5, 2e-6);
    // For two values of equal size the result here is the positive one.
    EXPECT_EQ(AbsMax(-5.0, 5.0), 5.0);
    FEM_ANAL_BEAM_LOAD load;
    ConvertBeamLoad(Line(3, 4, Force, {}), load);
    EXPECT_EQ(load.nEndNode, 4u);
}

}  // namespace
