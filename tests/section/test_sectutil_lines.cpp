/*
 * Checks the utilities for sections made of plates, where a plate is a line between two numbered
 * vertices with a thickness on one or both sides. Section builds the input from vertex and plate
 * lists, and most expectations come from a box of 100 by 200 whose lengths, cuts and moments can
 * be worked out by hand. Cut and FirstMoment wrap the calls with many output arguments. The later
 * tests cover the order of plates in a run, the ends of a chain and the outline of a box.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_sectutil.h"

namespace {

using Util = CKeldra_SectUtil;
using Ints = CArray<int32_t>;

// Plates of thickness 10 between numbered vertices.
struct Plate
{
    int start, end;
    // Seen from start to end, type 1 is centred on the line, type 2 lies to the left and type 3 to
    // the right. Swapping start and end therefore moves a plate of type 2 or 3 to the other side.
    int type = 1;
};

// The flips are applied before the move. One flip alone swaps left and right, so types 2 and 3
// change places through 5 - type; two flips make a half turn, in which the sides stay as they are.
T_GENL_DATA_DE Section(const std::vector<DGN_GSEC_VERTEX>& vertices, const std::vector<Plate>& plates,
                       double move = 0.0, double flipX = 1.0, double flipY = 1.0)
{
    T_GENL_DATA_DE section;
    for (const DGN_GSEC_VERTEX& v : vertices)
        section.LinePoly.arVertex.Add({flipX * v.dX + move, flipY * v.dY + move});
    for (const Plate& plate : plates) {
        // A face stays where it is on a mirrored plate.
        const int type = plate.type > 1 && flipX * flipY < 0 ? 5 - plate.type : plate.type;
        section.arLine.Add({plate.start, plate.end, 10.0, type});
    }
    return section;
}

// These are the lines the plates are drawn on. With a thickness of 10 centred on them, the faces
// lie 5 further out.
const std::vector<DGN_GSEC_VERTEX> kBox = {{0, 0}, {100, 0}, {100, 200}, {0, 200}};
const std::vector<Plate> kBoxPlates = {{0, 1}, {1, 2}, {2, 3}, {3, 0}};

TEST(SectUtilLines, PlacesPlatesBesideTheirLines)
{
    struct Case
    {
        int type;
        double left, right;
    };
    // The offsets are for a thickness of 2: half on either side, or the full 2 on one side.
    for (const auto& [type, left, right] : {Case{1, 1, -1}, {2, 2, 0}, {3, 0, -2}}) {
        SCOPED_TRACE(type);
        DGN_GSEC_POLYGON out;
        ASSERT_TRUE(Util::GetCoorPointOfLine(type, 0, 0, 10, 0, 2, out));
        ASSERT_EQ(out.arVertex.GetSize(), 4);
        // The corners come in pairs, left and right at the start and then left and right at the
        // end. That is not the order of a walk around the plate.
        const double x[4] = {0, 0, 10, 10}, y[4] = {left, right, left, right};
        for (int i = 0; i < 4; ++i) {
            EXPECT_DOUBLE_EQ(out.arVertex[i].dX, x[i]);
            EXPECT_DOUBLE_EQ(out.arVertex[i].dY, y[i]);
        }
    }
}

TEST(SectUtilLines, ExtentsOfAnOutlineOffTheOrigin)
{
    DGN_GSEC_POLYGON outline;
    // No x is negative and no y is positive, so a search that starts from zero would wrongly give
    // 0 for the least x and the greatest y.
    for (const auto& [x, y] : {std::pair(2, -1), {7, -3}, {4, -9}}) {
        DGN_GSEC_VERTEX vertex;
        vertex.dX = x, vertex.dY = y;
        outline.arVertex.Add(vertex);
    }
    double max[2], min[2];
    ASSERT_TRUE(Util::Get_MaxMinPoint4Shape(outline, max, min));
    EXPECT_EQ((std::vector{max[0], max[1], min[0], min[1]}), (std::vector<double>{7, -1, 2, -9}));
}

TEST(SectUtilLines, MeasuresPlates)
{
    T_GENL_DATA_DE box = Section(kBox, kBoxPlates);
    double max[2], min[2];
    ASSERT_TRUE(Util::Get_MaxMinPoint4LineType(box.LinePoly, box.arLine, max, min));
    EXPECT_DOUBLE_EQ(max[0], 105.0);
    EXPECT_DOUBLE_EQ(max[1], 205.0);
    EXPECT_DOUBLE_EQ(min[0], -5.0);
    EXPECT_DOUBLE_EQ(min[1], -5.0);
    EXPECT_DOUBLE_EQ(Util::GetLengthOfLineType(box.LinePoly, box.arLine), 600.0);

    // Plates 0 and 1 touch the vertices 0, 1 and 2. Here the thickness is left out: 100, not 105.
    ASSERT_TRUE(Util::GetEndPointOfLineType(true, box, {0, 1}, max, min));
    EXPECT_EQ(max[0], 100.0);
    EXPECT_EQ(max[1], 200.0);
    EXPECT_EQ(min[0], 0.0);
    EXPECT_EQ(min[1], 0.0);

    // The least x and y over the outlines, -3 and 2, are added to the given point: 10 - 3 = 7 and
    // 20 + 2 = 22. The empty outline in the middle must not affect the minimum.
    const CArray<DGN_GSEC_POLYGON> outlines = {{{{-3, 7}, {4, 9}}}, {}, {{{-1, 2}, {0, 3}}}};
    double x, y;
    ASSERT_TRUE(Util::GetCoordinateOfCentroidOfGS(outlines, 10, 20, x, y));
    EXPECT_EQ(x, 7.0);
    EXPECT_EQ(y, 22.0);

    box.arLine[2].nEndVertex = 4;  // doesn't exist
    EXPECT_FALSE(Util::Get_MaxMinPoint4LineType(box.LinePoly, box.arLine, max, min));
    EXPECT_FALSE(Util::GetEndPointOfLineType(true, box, {2}, max, min));
    // One bad plate voids the whole length; the other three would still add up to 500.
    EXPECT_EQ(Util::GetLengthOfLineType(box.LinePoly, box.arLine), 0.0);
}

struct Cut
{
    DGN_GSEC_POLYGON polygon;
    CArray<DGN_GSEC_LINE> first, second, straddling;
    CArray<double> depth;
    double position = 0.0, width = 0.0;
    // Must stay the last member. Its initialiser runs the cut, which writes into the members
    // above; declared earlier, it would run before they are constructed, and the zeros of position
    // and width would overwrite the results.
    bool done;

    Cut(bool horizontal, double offset, const T_GENL_DATA_DE& section, const Ints& lines)
        : done(Util::Get_CuttingLineInfo(horizontal, offset, section, lines, polygon, first, second,
                                         straddling, depth, position, width))
    {
    }
};

TEST(SectUtilLines, CutsPlates)
{
    // The bottom face lies at -5.
    const T_GENL_DATA_DE box = Section(kBox, kBoxPlates);
    // The offset counts from the bottom face, so 105 means y = 100. The ids -1 and 4 belong to no
    // plate and have to be skipped.
    const Cut cut(true, 105, box, {-1, 0, 1, 2, 3, 4});
    ASSERT_TRUE(cut.done);
    EXPECT_DOUBLE_EQ(cut.position, 100.0);
    EXPECT_DOUBLE_EQ(cut.width, 20.0);
    // The four corners keep their places and the two cut points are appended, that of the right
    // web first.
    ASSERT_EQ(cut.polygon.arVertex.GetSize(), 6);
    EXPECT_DOUBLE_EQ(cut.polygon.arVertex[4].dX, 100.0);
    EXPECT_DOUBLE_EQ(cut.polygon.arVertex[4].dY, 100.0);
    // One flange of 100 and two half webs of 100 on either side.
    EXPECT_DOUBLE_EQ(Util::GetLengthOfLineType(cut.polygon, cut.first), 300.0);
    EXPECT_DOUBLE_EQ(Util::GetLengthOfLineType(cut.polygon, cut.second), 300.0);

    // Left half of the same box.
    const Cut upright(false, 35, box, {0, 1, 2, 3});
    EXPECT_DOUBLE_EQ(upright.width, 20.0);
    // The cut is at x = 35 - 5 = 30, which leaves the left web of 200 and two pieces of 30.
    EXPECT_DOUBLE_EQ(Util::GetLengthOfLineType(upright.polygon, upright.first), 260.0);

    // 7.5 below the upper face of the top plate, whichever way it is drawn.
    for (const double flip : {1.0, -1.0}) {
        // The offset counts from the bottom of the whole section although only the top plate is
        // listed: 202.5 - 5 = 197.5, and its upper face is at 205.
        const Cut through(true, 202.5, Section(kBox, kBoxPlates, 0.0, flip), {2});
        ASSERT_EQ(through.straddling.GetSize(), 1);
        EXPECT_DOUBLE_EQ(through.depth[0], 7.5);
        // A cut that runs along inside a plate divides no line, so the plate is in neither list
        // and adds no width.
        EXPECT_EQ(through.width, 0.0);
        EXPECT_TRUE(through.first.IsEmpty() && through.second.IsEmpty());
    }
    EXPECT_FALSE(Cut(true, 10, Section(kBox, {{0, 9}}), {0}).done);
}

// Both results start at -1, so a value left unset can't pass for a moment of zero. The width is
// handed back only on request.
double FirstMoment(bool horizontal, double offset, const T_GENL_DATA_DE& section, double* width = nullptr)
{
    double Q = -1.0, b = -1.0;
    EXPECT_TRUE(Util::Get_QofZuvSect(horizontal, offset, section, Q, b));
    if (width) *width = b;
    return Q;
}

TEST(SectUtilLines, GivesTheFirstMomentBesideACut)
{
    const T_GENL_DATA_DE box = Section(kBox, kBoxPlates);
    double width;
    // Top plate 1000 * 100, two half webs 1000 * 50.
    EXPECT_DOUBLE_EQ(FirstMoment(true, 105, box, &width), 200000.0);
    EXPECT_DOUBLE_EQ(width, 20.0);
    // Left web 2000 * 50, two half flanges 500 * 25.
    EXPECT_DOUBLE_EQ(FirstMoment(false, 55, box), 125000.0);

    // On the face of a plate its whole area counts, wherever the section lies.
    for (const double move : {0.0, 0.1, 1234.567})
        EXPECT_NEAR(FirstMoment(true, 200, Section(kBox, {{2, 3}, {0, 1}}, move)), 1000 * 5.0, 1e-6);

    // About the centroid both sides have the same moment. A flange of 400 x 10, drawn along its lower or its
    // upper face, on a web of 90 or 5: the centroid lies 14.18 below the top, in the web, or 5.09, in the
    // flange.
    for (const Plate& flange : {Plate{0, 1, 2}, Plate{3, 4, 3}})
        for (const double web : {90.0, 5.0}) {
            // The flange covers y from 90 to 100 either way: type 2 lies above the line at 90,
            // type 3 below the line at 100. The web hangs from 90 downward.
            const std::vector<DGN_GSEC_VERTEX> tee = {{0, 90},  {400, 90},  {200, 90},
                                                      {0, 100}, {400, 100}, {200, 90 - web}};
            const std::vector<Plate> plates = {flange, {2, 5}};
            // Distance of the centroid from the top: the flange has area 4000 and arm 5, the web
            // 10 * web and arm 10 + web / 2. For a web of 90 that is 69500 / 4900.
            const double y = (4000 * 5.0 + 10 * web * (10 + web / 2)) / (4000 + 10 * web);
            const double above = FirstMoment(true, 10 + web - y, Section(tee, plates));
            // Turned upside down, the old top is the bottom from which the offset counts, so y
            // marks the same cut and the moment is that of the other side.
            const double below = FirstMoment(true, y, Section(tee, plates, 0.0, 1.0, -1.0));
            EXPECT_NEAR(above, below, 1e-6);
            // If the cut is in the web, the whole flange and a piece of web count, about 36822; if
            // it is in the flange, only its upper part does, about 5187.
            EXPECT_NEAR(above, y > 10 ? 4000 * (y - 5) + 10 * (y - 10) * (y - 10) / 2 : 400 * y * y / 2,
                        1e-6);
        }
    // A plate below its line is no part of what lies above that line.
    EXPECT_EQ(FirstMoment(true, 10, Section(kBox, {{0, 1, 3}})), 0.0);
}

struct Panels
{
    const char* name;
    std::vector<Plate> plates;
    Ints breaks;
    std::vector<std::vector<int>> lines;  // of each panel; none: refused
    double length;
};

TEST(SectUtilLines, DividesRunsIntoPanels)
{
    // A strip of 100, 200 and 300 along x with a stub at vertex 1, and a triangle beside it.
    const std::vector<DGN_GSEC_VERTEX> vertices = {{0, 0},   {100, 0}, {300, 0},   {600, 0},
                                                   {100, 9}, {0, 400}, {300, 400}, {0, 800}};
    // Ids are expected in the order met along the run, not in the order of the list. Drawn
    // backward, the run passes plates 1 and 2, breaks at vertex 2 and ends with plate 0. Breaks at
    // the ends or off the run add no panel. A closed run is also divided where it starts, so one
    // break gives two panels. A vertex with three plates is refused.
    const Panels cases[] = {
        {"one break", {{0, 1}, {1, 2}, {2, 3}}, {1}, {{0}, {1, 2}}, 600},
        {"drawn backward, in another order", {{3, 2}, {0, 1}, {2, 1}}, {2}, {{1, 2}, {0}}, 600},
        {"breaks at both ends and elsewhere", {{0, 1}, {1, 2}, {2, 3}}, {0, 3, 7}, {{0, 1, 2}}, 600},
        {"closed", {{5, 6}, {6, 7}, {7, 5}}, {7}, {{0, 1}, {2}}, 1200},
        {"closed, in another order", {{5, 6}, {7, 5}, {6, 7}}, {6}, {{0}, {2, 1}}, 1200},
        {"junction", {{0, 1}, {1, 2}, {1, 4}}, {}, {}, 0},
        {"loop with a stub", {{5, 6}, {6, 7}, {7, 5}, {5, 0}}, {}, {}, 0},
    };
    for (const Panels& c : cases) {
        SCOPED_TRACE(c.name);
        const T_GENL_DATA_DE section = Section(vertices, c.plates);
        T_GLINE_DST_DE run;
        run.strName = L"web";
        // Four ids are passed though only the last case has four plates; an id without a plate
        // must do no harm.
        const bool done =
            Util::Get_PannelInfoOfShape(0, 0, section.LinePoly, section.arLine, {0, 1, 2, 3}, c.breaks, run);
        EXPECT_EQ(done, !c.lines.empty());
        ASSERT_EQ(run.arBase.GetSize(), int64_t(c.lines.size()));
        for (size_t p = 0; p < c.lines.size(); ++p) {
            const Ints& ids = run.arBase[int64_t(p)].arLineId;
            EXPECT_EQ(std::vector<int>(ids.begin(), ids.end()), c.lines[p]);
        }
        EXPECT_NEAR(run.dLength, c.length, 1e-9);
        // A refused run has zero length and thickness, while the name set beforehand stays.
        EXPECT_EQ(run.dMinThick, done ? 10.0 : 0.0);
        EXPECT_EQ(run.strName, L"web");
    }
}

TEST(SectUtilLines, FindsTheEndsOfAChain)
{
    struct Case
    {
        const char* name;
        std::vector<Plate> plates;
        int mode, vertex;
        bool found;
        // Mode 0 orders the ends by the shape: the flat L is 50 wide and 20 high, so its left end,
        // 2, comes first; the upright one is 90 high, so its upper end, 3, does. Mode 1 puts the
        // named vertex second and fails if it is no end. A closed chain succeeds with both at 0.
        int first, second;
    };
    const std::vector<DGN_GSEC_VERTEX> vertices = {{50, 0}, {0, 0}, {0, 20}, {0, 90}};
    const Case cases[] = {
        {"flat L, left end first", {{0, 1}, {1, 2}}, 0, 0, true, 2, 0},
        {"upright L, upper end first", {{0, 1}, {1, 3}}, 0, 0, true, 3, 0},
        {"named end second", {{0, 1}, {1, 3}}, 1, 3, true, 0, 3},
        {"no such end", {{0, 1}, {1, 3}}, 1, 1, false, 0, 0},
        {"three ends", {{0, 1}, {1, 2}, {1, 3}}, 0, 0, false, 0, 0},
        {"closed", {{0, 1}, {1, 2}, {2, 0}}, 0, 0, true, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Util::VertexMap map;
        for (int i = 0; i < int(c.plates.size()); ++i) {
            // Both ends are entered, so a vertex found with a single plate is an end of the chain.
            Util::Set_ConnectedLineToVertex(c.plates[size_t(i)].start, i, map);
            Util::Set_ConnectedLineToVertex(c.plates[size_t(i)].end, i, map);
        }
        int first = -1, second = -1;
        EXPECT_EQ(
            Util::Get_VertexIdOfLineEnd(c.mode, c.vertex, Section(vertices, {}).LinePoly, map, first, second),
            c.found);
        EXPECT_EQ(first, c.first);
        EXPECT_EQ(second, c.second);
    }
    // Gives the other end of the plate from 5 to 9, or 0 if the first argument is neither of them.
    EXPECT_EQ(Util::Get_NextVertexIndex(5, 5, 9), 9);
    EXPECT_EQ(Util::Get_NextVertexIndex(9, 5, 9), 5);
    EXPECT_EQ(Util::Get_NextVertexIndex(7, 5, 9), 0);
}

TEST(SectUtilLines, OutlinesABox)
{
    // Bottom, right web, top, left web; every plate is a part of its own.
    const T_GENL_DATA_DE box = Section(kBox, kBoxPlates);
    T_GLINE_DGN_D_DE design;
    design.DgnPoly = box.LinePoly;
    design.arDgnLine = box.arLine;
    // The bottom plate has kind 1, the top plate 0 and both webs 2, so the webs can be told apart
    // only by the map below.
    const int kinds[4] = {1, 2, 0, 2};
    for (int i = 0; i < 4; ++i) {
        T_GLINE_PART_DGN_DE part;
        part.nKind = kinds[i];
        part.arDstB.SetSize(1);
        part.arDstB[0].arBase.SetSize(1);
        part.arDstB[0].arBase[0].arLineId = {i};
        design.arPart.Add(part);
    }
    // Keyed by the index of the part: part 1, the right web, gets 1 and part 3, the left web, gets
    // 0.
    CMap<int, int&, int, int&> side;
    side[1] = 1;
    side[3] = 0;
    // Holds one vertex beforehand to show that a refused call leaves it alone and a successful one
    // replaces it.
    CArray<DGN_GSEC_VERTEX> out = {{1, 1}};
    EXPECT_FALSE(Util::GetPolygon4LineTypeBoxShape(3, design, side, out));
    EXPECT_EQ(out.GetSize(), 1);
    ASSERT_TRUE(Util::GetPolygon4LineTypeBoxShape(4, design, side, out));
    // Two vertices for each plate, in the order right web, top, left web, bottom, so every corner
    // appears twice.
    const int expected[8] = {1, 2, 2, 3, 3, 0, 0, 1};
    ASSERT_EQ(out.GetSize(), 8);
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(out[i].dX, kBox[size_t(expected[i])].dX) << i;
        EXPECT_EQ(out[i].dY, kBox[size_t(expected[i])].dY) << i;
    }
    // The box has plates 0 to 3, so this part now names one that does not exist.
    design.arPart[0].arDstB[0].arBase[0].arLineId = {4};
    EXPECT_FALSE(Util::GetPolygon4LineTypeBoxShape(4, design, side, out));
}

}  // namespace
