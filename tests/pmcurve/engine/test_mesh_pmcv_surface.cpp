/*
 * Builds strength surfaces of a column with CKeldraMeshPMCv and compares their lines with known
 * angles, with lines made another way or with the result of a second run. The input starts from
 * ColumnInput, mostly by way of Rectangle, and is then changed through flags, bars or shape.
 * MakeSurface runs the engine and hands back the lines, Angles reduces them to their angles, and
 * Steps gives the angles to expect. Angles are compared as whole sequences, so order and repeats
 * count as well.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "platform/temporary_folder.h"
#include "pmcurve/mesh_pmcv_column.h"

namespace {

using Lines = std::vector<DGN_MESH_PMCV_LINE>;

// Uses EXPECT_TRUE because ASSERT_TRUE can't stand in a function that returns a value. After a
// failed run the test goes on with whatever lines the result holds.
Lines MakeSurface(const DGN_MESH_PMCV_INP& input)
{
    DGN_MESH_PMCV_RES result;
    EXPECT_TRUE(CKeldraMeshPMCv().MAKE_PMCV(input, result)) << result.Status;
    return result.PM3D.Lines;
}

std::vector<double> Angles(const DGN_MESH_PMCV_INP& input)
{
    std::vector<double> angles;
    for (const DGN_MESH_PMCV_LINE& line : MakeSurface(input)) angles.push_back(line.Angle);
    return angles;
}

// Both 0 and 360 are in the list, so a step of 15 gives 25 angles and one of 7.5 gives 49. Angles
// to leave out are found by exact comparison, which works here because multiples of these steps
// carry no rounding.
std::vector<double> Steps(double step, std::vector<double> without = {})
{
    std::vector<double> angles;
    for (int i = 0; i * step <= 360.0; ++i)
        if (std::find(without.begin(), without.end(), i * step) == without.end()) angles.push_back(i * step);
    return angles;
}

// The column of the tests as a rectangle, under moments about both axes.
DGN_MESH_PMCV_INP Rectangle(double width, double height)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.Rect = {width, height};
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) {
        // The bars of ColumnInput lie at 0 and 140 on either side of the axes and end up 60 inside
        // the edges: a width of 300 gives 140 * 90 / 140 = 90. Width and height must exceed 120,
        // or bars would meet on the axis or change sides.
        bar.Pos.x *= (width / 2 - 60) / 140;
        bar.Pos.y *= (height / 2 - 60) / 140;
    }
    input.Forces = {{1e6, 1e8, 1e8}};
    return input;
}

}  // namespace

TEST(MeshPMCvSurface, LinesCoverTheFullCircle)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    EXPECT_EQ(Angles(input), (std::vector<double>{0, 90, 180, 270, 0, 90, 180, 270, 360, 90, 180, 270, 360}));
    input.Option.Flags[PMCvFlag::AutoTuning] = false;
    input.Option.Flags[PMCvFlag::FullSweep] = true;
    EXPECT_EQ(Angles(input), Steps(15));
    input.Bars[0].Area = 1000.0;
    EXPECT_EQ(Angles(input), Steps(15)) << "not symmetric";

    // Too slender to be tuned: lines at half the step, those at the axes among them.
    input = Rectangle(125, 800);
    // The input was replaced as a whole, so the flags set above for the square no longer apply.
    EXPECT_EQ(Angles(input), Steps(7.5));
    input.Bars[0].Area = 1000.0;
    EXPECT_EQ(Angles(input), Steps(7.5)) << "not symmetric";
}

// On whichever side and turn they are given; doubly symmetric sections have them in every quadrant.
TEST(MeshPMCvSurface, FurtherAnglesTakeTheirPlaceInTheCircle)
{
    DGN_MESH_PMCV_INP symmetric = Rectangle(300, 600);
    symmetric.Option.Flags[PMCvFlag::AutoTuning] = false;
    DGN_MESH_PMCV_INP unequal = symmetric;
    unequal.Bars[0].Area = 1000.0;
    struct Case
    {
        // A reference saves copying the input for each case; both inputs outlive the loop.
        const DGN_MESH_PMCV_INP& input;
        std::vector<double> further, added;
    };
    // With double symmetry 3 brings 180 - 3, 180 + 3 and 360 - 3 along. Angles are first taken
    // into the circle: 543 - 360 = 183, which gives the same four. The unequal section gets no
    // mirrored angles: -3 becomes 357, 363 becomes 3 and 537 becomes 177, while the second 3 and
    // the 360 already there add nothing.
    for (const Case& one : {Case{symmetric, {3}, {3, 177, 183, 357}},
                            {symmetric, {-3, 3, 177, 183}, {3, 177, 183, 357}},
                            {symmetric, {543}, {3, 177, 183, 357}},
                            {unequal, {-3, 3, 363, 537, 360}, {3, 177, 357}}}) {
        std::vector<double> expected = Steps(15);
        expected.insert(expected.end(), one.added.begin(), one.added.end());
        std::sort(expected.begin(), expected.end());
        DGN_MESH_PMCV_RES result;
        ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(one.input, result, one.further));
        std::vector<double> angles;
        for (const DGN_MESH_PMCV_LINE& line : result.PM3D.Lines) angles.push_back(line.Angle);
        EXPECT_EQ(angles, expected) << one.further.front();
    }
}

// A mirrored line is the one that would be calculated at its angle.
TEST(MeshPMCvSurface, MirroredLinesEqualCalculatedOnes)
{
    DGN_MESH_PMCV_INP input = Rectangle(300, 500);
    input.Option.Flags[PMCvFlag::AutoTuning] = false;
    const Lines surface = MakeSurface(input);
    DGN_MESH_PMCV_RES calculated;
    // These lie beyond the first quadrant: two in each of the other three, and the axis at 180.
    // MakeLines leaves out tuning and mirroring, so its lines at these angles are independent of
    // the mirrored ones.
    const std::vector<double> angles = {105, 150, 180, 195, 240, 285, 330};
    ASSERT_TRUE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, calculated, angles));
    for (double angle : angles) {
        SCOPED_TRACE(angle);
        DGN_MESH_PMCV_LINE a, b;
        ASSERT_TRUE(FindPMCvLineByAngle(a, surface, angle));
        ASSERT_TRUE(FindPMCvLineByAngle(b, calculated.PM3D.Lines, angle));
        // The nodes are compared by index below, so unequal counts must end the test here.
        ASSERT_EQ(a.Nodes.size(), b.Nodes.size());
        EXPECT_NEAR(a.GetBalanceAngle(), b.GetBalanceAngle(), 1e-6);
        for (size_t i = 0; i < a.Nodes.size(); ++i) {
            const DGN_MESH_PMCV_NODE &p = a.Nodes[i], &q = b.Nodes[i];
            EXPECT_NEAR(p.Total.P, q.Total.P, 1e-3);
            EXPECT_NEAR(p.Total.Mx, q.Total.Mx, 1.0);
            EXPECT_NEAR(p.Total.My, q.Total.My, 1.0);
            EXPECT_NEAR(p.Con.Pmm.Mx, q.Con.Pmm.Mx, 1.0);
            EXPECT_NEAR(p.Con.X, q.Con.X, 1e-6);
            EXPECT_NEAR(p.Con.Y, q.Con.Y, 1e-6);
            EXPECT_NEAR(p.Bar[PMCvBar::Rebar].Pmm[PMCvBarSum::Compressed].My,
                        q.Bar[PMCvBar::Rebar].Pmm[PMCvBarSum::Compressed].My, 1.0);
            // Bars are looked up by place and strain instead of by index, since a mirrored line
            // may list them in another order.
            for (const DGN_MESH_PMCV_NODE_BAR1& bar : p.Bar[PMCvBar::Rebar].Bars)
                EXPECT_TRUE(std::any_of(q.Bar[PMCvBar::Rebar].Bars.begin(), q.Bar[PMCvBar::Rebar].Bars.end(),
                                        [&](const auto& other) {
                                            return std::hypot(bar.X - other.X, bar.Y - other.Y) < 1e-6 &&
                                                   std::fabs(bar.Strain - other.Strain) < 1e-9;
                                        }))
                    << bar.X << ' ' << bar.Y;
        }
    }
}

// Moments point in every default direction, though the neutral axes of a rectangle lie at other angles.
TEST(MeshPMCvSurface, TuningMeetsAllMomentDirections)
{
    DGN_MESH_PMCV_INP input = Rectangle(300, 600), heavy = input, round = input;
    heavy.Bars[0].Area = 800.0;
    // The bars stay where the rectangle had them, 90 and 240 from the axes, so turning this circle
    // does change its strength.
    round.Sect.Kind = PMCvShape::Circle;
    round.Sect.Circle.D = 800.0;
    for (const DGN_MESH_PMCV_INP& one : {input, heavy, round}) {
        const Lines lines = MakeSurface(one);
        EXPECT_EQ(lines.size(), 25u);
        std::vector<double> directions;
        for (const DGN_MESH_PMCV_LINE& line : lines) directions.push_back(line.GetBalanceAngle());
        // Leaving out the five angles on the axes keeps 20 directions to be met. The directions
        // are those of the moments at balance, not the angles of the lines, which may differ from
        // multiples of 15.
        for (double angle : Steps(15, {0, 90, 180, 270, 360}))
            EXPECT_TRUE(IsAngleInList(angle, directions)) << angle;
        for (size_t i = 1; i < lines.size(); ++i) EXPECT_GT(lines[i].Angle, lines[i - 1].Angle);
    }
    input.Option.Flags[PMCvFlag::KeepLines] = true;
    EXPECT_GT(MakeSurface(input).size(), 25u) << "all lines kept";

    // A single bar: the moments of the balanced states jump, and most directions are never met.
    input.Bars.resize(1);
    input.Option.Flags[PMCvFlag::KeepLines] = false;
    EXPECT_EQ(Angles(input), Steps(15));
}

TEST(MeshPMCvSurface, CompactedLinesExpandToTheFullOnes)
{
    const DGN_MESH_PMCV_INP input = Rectangle(300, 500);
    dgn::link::PMDgnPart part;
    CMeshPMCvDgnInputConverter::MakeUnitTable(input.Code, part);
    DGN_MESH_PMCV_3DPM full, compact;
    CKeldraMeshPMCv engine;
    ASSERT_TRUE(engine.MAKE_PMCV(part, input, full));
    // The two runs differ in this flag alone. It must be cleared after the full surface is made,
    // or there would be no uncompacted one to compare with.
    part.bFlag2 = false;
    ASSERT_TRUE(engine.MAKE_PMCV(part, input, compact));
    ASSERT_TRUE(compact.Lines.back().IsCompacted());
    EXPECT_TRUE(compact.Lines.back().Nodes[5].Bar[PMCvBar::Rebar].Bars.empty());

    std::vector<dgn::def::C2DPMCurveData> a, b;
    ASSERT_TRUE(engine.ConvertOut_3DPM(full, a));
    ASSERT_TRUE(engine.ConvertOut_3DPM(compact, b));
    ASSERT_EQ(a.size(), b.size());
    for (size_t i = 0; i < a.size(); ++i)
        for (size_t n = 0; n < a[i].arPoint.size(); ++n) {
            const auto &bars = a[i].arPoint[n].NodeData.arBar, &expanded = b[i].arPoint[n].NodeData.arBar;
            ASSERT_EQ(bars.size(), expanded.size());
            // A key missing from the expanded bar makes at() throw. The tolerance is relative
            // above 1 and absolute below: a value of 420 may differ by 4.2e-7, one of 0.003 by
            // 1e-9.
            for (size_t k = 0; k < bars.size(); ++k)
                for (const auto& [key, value] : bars[k])
                    EXPECT_NEAR(expanded[k].at(key), value, 1e-9 * std::max(1.0, std::fabs(value)))
                        << a[i].mapValue.at(0) << ' ' << n << ' ' << key;
        }
}

TEST(MeshPMCvSurface, SwitchWritesTheSurfaceAndKeepsItsBars)
{
    const TemporaryFolder folder;
    platform::SetTemporaryFolder(folder.path.c_str());
    const DGN_MESH_PMCV_INP input = ColumnInput();
    dgn::link::PMDgnPart part;
    CMeshPMCvDgnInputConverter::MakeUnitTable(input.Code, part);
    part.bFlag2 = false;
    DGN_MESH_PMCV_RES result;
    EXPECT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, result));
    EXPECT_TRUE(std::filesystem::is_empty(folder.path));

    platform::SetTestSwitch("WriteFileMeshedPM", "yes");
    EXPECT_TRUE(CKeldraMeshPMCv().CALC_PMCV(input, result));
    EXPECT_GT(std::filesystem::file_size(folder.path + "/MeshPMCv3D.txt"), 1000u);
    // The part asks for compacted lines through bFlag2, but the switch is on by now and the bars
    // must be kept regardless.
    EXPECT_TRUE(CKeldraMeshPMCv().MAKE_PMCV(part, input, result.PM3D));
    EXPECT_FALSE(result.PM3D.Lines[0].IsCompacted());
}

TEST(MeshPMCvSurface, IsValidAsMadeAndNotWhenDamaged)
{
    DGN_MESH_PMCV_3DPM surface;
    surface.Lines = MakeSurface(Rectangle(300, 500));
    ASSERT_TRUE(CKeldraMeshPMCv::IsValid3DPM(&surface));
    for (const DGN_MESH_PMCV_LINE& line : surface.Lines) {
        EXPECT_TRUE(line.Check()) << line.Angle;
        EXPECT_GE(long(line.Nodes.size()), CKeldraMeshPMCv::GetPMCvNodeMin()) << line.Angle;
    }
    // One emptied node is enough to make its line, and with it the whole surface, invalid.
    surface.Lines[1].Nodes.front() = {};
    EXPECT_FALSE(surface.Lines[1].Check());
    EXPECT_FALSE(CKeldraMeshPMCv::IsValid3DPM(&surface));
    // The line that is left was valid above, so the refusal comes from the missing rest and not
    // from the damaged line.
    surface.Lines.resize(1);
    EXPECT_FALSE(CKeldraMeshPMCv::IsValid3DPM(&surface));
    EXPECT_FALSE(CKeldraMeshPMCv::IsValid3DPM(nullptr));
}

TEST(MeshPMCvSurface, CopiedEngineChecksAgainstAGivenSurface)
{
    const DGN_MESH_PMCV_INP input = Rectangle(300, 500);
    CKeldraMeshPMCv engine;
    DGN_MESH_PMCV_RES whole, given;
    ASSERT_TRUE(engine.CALC_PMCV(input, whole));
    // The copy is taken from an engine that has already run, and it gets the finished surface
    // instead of making its own.
    ASSERT_TRUE(CKeldraMeshPMCv(engine).CALC_PMCV(input, whole.PM3D, given));
    ASSERT_EQ(given.Dsgn.size(), 1u);
    // Without this, two ratios of zero would pass the comparison below.
    EXPECT_GT(given.Dsgn[0].Ratio[0], 0);
    EXPECT_NEAR(given.Dsgn[0].Ratio[0], whole.Dsgn[0].Ratio[0], 1e-9);
}
