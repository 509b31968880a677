/*
 * Checks section outlines, section properties and bar places against independent results. A table
 * of shapes is turned into polygons, and properties from the dimensions are compared with
 * integrals over those polygons and with cuts made by the polygon slicer; a second table holds
 * hand-worked, closed-form and standard figures. Outline extents come back in a size array as
 * width, height, greatest and least x, greatest and least y, and the last two arguments of the
 * outline call set the least x and y.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/sorvath_section.h"

namespace {

using Polygons = CArray<DGN_GSEC_POLYGON>;

// Dimensions not listed are zero, outlines and holes are the polygon counts to expect, and round
// marks curved shapes, which their polygons can just approximate.
struct Shape
{
    const char* name;
    double d[8];
    int outlines, holes;
    bool round = false;
};

// One section of every shape with an outline; lengths in mm.
constexpr Shape kShapes[] = {
    {"L", {90, 75, 9, 7}, 1, 0},
    {"C", {200, 80, 8, 11, 90, 12}, 1, 0},
    {"H", {400, 200, 8, 13, 150, 20}, 1, 0},
    {"T", {200, 150, 8, 12}, 1, 0},
    {"B", {600, 400, 10, 16, 300, 20}, 1, 1},
    {"B", {600, 400, 10, 16}, 1, 1},
    {"P", {500, 12}, 1, 1, true},
    {"P", {500, 0}, 1, 0, true},
    {"SR", {500}, 1, 0, true},
    {"SB", {500, 300}, 1, 0},
    {"2L", {90, 75, 9, 7, 10}, 2, 0},
    {"2C", {200, 80, 8, 11, 12}, 2, 0},
    {"CC", {200, 75, 3.2, 5, 20}, 1, 0},
    {"URIB", {240, 320, 200, 6, 40}, 1, 0},
    {"OCT", {900, 1200, 200, 150, 100}, 1, 1},
    {"SOCT", {900, 1200, 200, 150}, 1, 0},
    {"TRK", {800, 2000, 150}, 1, 1, true},
    {"STRK", {800, 2000}, 1, 0, true},
    {"HTRK", {800, 2000}, 1, 0, true},
    {"BSTF", {600, 400, 16, 10}, 1, 1},
    {"PSTF", {500, 12}, 1, 1, true},
};

// Shoelace sum, positive when the outline runs counter-clockwise. The modulo joins the last vertex
// to the first; a repeated closing vertex adds a zero term, so open and closed outlines give the
// same area.
double Area(const DGN_GSEC_POLYGON& polygon)
{
    double area = 0.0;
    const auto& v = polygon.arVertex;
    for (int64_t i = 0; i < v.GetSize(); ++i) {
        const DGN_GSEC_VERTEX &p = v[i], &q = v[(i + 1) % v.GetSize()];
        area += (p.dX * q.dY - q.dX * p.dY) / 2.0;
    }
    return area;
}

void Load(CPolyMaker& maker, const Polygons& outer, const Polygons& inner)
{
    const auto points = [](const DGN_GSEC_POLYGON& polygon) {
        CArray<DGL_3dp> out;
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) out.Add({vertex.dX, vertex.dY});
        return out;
    };
    // Just the first outer polygon is loaded, together with the holes, so callers must skip
    // sections of two outlines and pass at least one polygon.
    maker.SetOutterPoly(points(outer[0]));
    for (const DGN_GSEC_POLYGON& hole : inner) maker.AddInnerPoly(points(hole));
}

}  // namespace

TEST(SectionShape, NamesAndIndexes)
{
    const CSorvath_Tool tool;
    // Going from index to name and back also catches two indexes that share a name, since the
    // lookup can return just one of them.
    for (int i = 0; i <= 24; ++i) EXPECT_EQ(i, tool.Get_SectShapeIndex(tool.Get_SectShapeString(i))) << i;
    EXPECT_EQ(4, CSorvath_SectTool::Get_SectShapeIndex("B"));
    EXPECT_EQ(21, tool.Get_SectShapeIndex("ZUV"));
    EXPECT_EQ(55, tool.Get_SectShapeIndex(""));
    EXPECT_EQ(55, tool.Get_SectShapeIndex("SBSF"));
    EXPECT_TRUE(tool.Get_SectShapeString(55).IsEmpty());
}

TEST(SectionShape, SecondFlangeDefaults)
{
    // Second flange width and thickness are left at zero to see what each shape fills in. Shapes 2
    // and 4 copy 13 for the thickness; shape 2 repeats the width of 200, while shape 4, the box,
    // takes 200 - 8 = 192, the distance between web centrelines. Shape 9 fills the thickness
    // alone, and 8 and 10 keep the zeros.
    const double d[8] = {400, 200, 8, 13};
    double H, B1, tw, tf1, B2, tf2, r;
    const CSorvath_Tool tool;
    struct Case
    {
        int shape;
        double b2, tf2;
    };
    for (const Case& c :
         {Case{2, 200, 13}, Case{4, 192, 13}, Case{8, 0, 0}, Case{9, 0, 13}, Case{10, 0, 0}}) {
        tool.Get_SectionSize(c.shape, d, H, B1, tw, tf1, B2, tf2, r);
        EXPECT_EQ(c.b2, B2) << c.shape;
        EXPECT_EQ(c.tf2, tf2) << c.shape;
        EXPECT_TRUE(H == 400 && B1 == 200 && tw == 8 && tf1 == 13) << c.shape;
    }
    double angle[8] = {90, 75, 9};
    // The array is changed in place: the missing fourth dimension takes the 9 of the third, and
    // the fifth stays zero.
    tool.Set_Regular_DesignVariable(0, angle);
    EXPECT_EQ(9.0, angle[3]);
    EXPECT_EQ(0.0, angle[4]);
}

// The regular properties against the polygon integrals of the outline and against cuts by the slicer.
TEST(SectionProperties, AgreeWithOutlineAndSlicer)
{
    const CSorvath_Tool tool;
    for (const Shape& shape : kShapes) {
        SCOPED_TRACE(shape.name);
        Polygons outer, inner;
        double size[6];
        ASSERT_TRUE(tool.Get_SectionPolygonData(CString(shape.name), shape.d, outer, inner, size, 0.0, 0.0));
        ASSERT_EQ(shape.outlines, outer.GetSize());
        ASSERT_EQ(shape.holes, inner.GetSize());
        EXPECT_DOUBLE_EQ(0.0, size[3]);
        EXPECT_DOUBLE_EQ(0.0, size[5]);
        // Outlines and holes alike run counter-clockwise; URIB is left out because its vertices
        // follow a fixed order of their own, checked in a later test.
        if (CString(shape.name) != "URIB") {
            for (const Polygons* polygons : {&outer, &inner})
                for (const DGN_GSEC_POLYGON& polygon : *polygons) EXPECT_GT(Area(polygon), 0.0);
        }

        DGN_SECT_STIFFNESS regular, general;
        ASSERT_TRUE(tool.Calc_SectRegular(CString(shape.name), shape.d, regular, ""));
        ASSERT_TRUE(tool.Calc_SectGeneral(outer, inner, general, false));
        // A circle of 72 sides lacks 0.13 % of the area and 0.25 % of the second moment.
        const double tolerance = shape.round ? 8e-3 : 1e-12;
        // Compares as a ratio, so one tolerance fits areas, lengths and second moments alike. The
        // general value must not be zero, or the ratio fails the check.
        const auto near = [&](double DGN_SECT_STIFFNESS::*field, const char* name) {
            EXPECT_NEAR(1.0, regular.*field / general.*field, tolerance) << name;
        };
        near(&DGN_SECT_STIFFNESS::dArea, "area");
        near(&DGN_SECT_STIFFNESS::dCentY, "centroid y");
        near(&DGN_SECT_STIFFNESS::dCentZ, "centroid z");
        near(&DGN_SECT_STIFFNESS::dInertiaY, "Iy");
        near(&DGN_SECT_STIFFNESS::dInertiaZ, "Iz");
        near(&DGN_SECT_STIFFNESS::dRadiusMin, "least radius");
        near(&DGN_SECT_STIFFNESS::dValue15, "Q/b up");
        near(&DGN_SECT_STIFFNESS::dValue16, "Q/b across");
        near(&DGN_SECT_STIFFNESS::dPlasticY, "plastic y");
        near(&DGN_SECT_STIFFNESS::dPlasticZ, "plastic z");
        near(&DGN_SECT_STIFFNESS::dPlasticAxis, "plastic axis");
        near(&DGN_SECT_STIFFNESS::dPeriOut, "perimeter");
        EXPECT_DOUBLE_EQ(size[1], regular.dDistPosZ + regular.dDistNegZ);
        EXPECT_DOUBLE_EQ(size[0], regular.dDistPosY + regular.dDistNegY);
        if (shape.outlines > 1) continue;

        CPolyMaker maker;
        Load(maker, outer, inner);
        for (const bool up : {true, false}) {
            // The greatest first moment over width, beside the centroid and every vertex.
            const double centroid = up ? general.dCentZ : general.dCentY;
            // Q/b can jump where the width does, so both sides of a vertex level are tried: in the
            // H of the table the width is 8 just below y = 387 and 200 just above it.
            std::vector<double> levels = {centroid};
            for (const Polygons* polygons : {&outer, &inner})
                for (const DGN_GSEC_POLYGON& polygon : *polygons)
                    for (const DGN_GSEC_VERTEX& v : polygon.arVertex) levels.push_back(up ? v.dY : v.dX);
            double greatest = 0.0;
            for (const double level : levels)
                for (const double at : {level - 1e-7, level + 1e-7}) {
                    // The part kept is the one to the left of the directed line: above it for the
                    // line along +x, and at greater x for the line along -y. Both make the moment
                    // about the centroid positive; with the points swapped, greatest would stay at
                    // zero.
                    maker.SetCuttingLine(up ? DGL_Line3d{{0, at}, {1, at}} : DGL_Line3d{{at, 0}, {at, -1}});
                    maker.MakeResult();
                    double moment = 0.0, width = 0.0, cx, cy, area;
                    for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
                        maker.GetResultCentroid(i, cx, cy, area);
                        moment += area * ((up ? cy : cx) - centroid);
                    }
                    for (int i = 0; i < maker.GetResultHolePolyCount(); ++i) {
                        maker.GetResultHoleCentroid(i, cx, cy, area);
                        moment -= area * ((up ? cy : cx) - centroid);
                    }
                    // A cut through a box crosses two webs, so the width is the sum of the cutting
                    // edges.
                    for (int i = 0; i < maker.GetCuttingEdgeCount(); ++i) {
                        DGL_3dp a, b;
                        maker.GetCuttingEdge(i, a, b);
                        width += std::hypot(b.x() - a.x(), b.y() - a.y());
                    }
                    // Just outside the outline the line cuts nothing and the width is zero, so
                    // that level is passed over.
                    if (width > 0.0) greatest = std::max(greatest, moment / width);
                }
            EXPECT_NEAR(1.0, (up ? general.dValue15 : general.dValue16) / greatest, 1e-7) << up;
        }
        // dPlasticAxis is measured up from the lowest edge, not from the origin. The line at that
        // height must leave half of the area above it; a hole that it crosses opens into the
        // outline of that part, so no hole is subtracted.
        const double axis = size[5] + general.dPlasticAxis;
        maker.SetCuttingLine({{0, axis}, {1, axis}});
        ASSERT_TRUE(maker.MakeResult());
        double half = 0.0, cx, cy, area;
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
            maker.GetResultCentroid(i, cx, cy, area);
            half += area;
        }
        EXPECT_NEAR(0.5, half / general.dArea, 1e-9);
    }
}

TEST(SectionProperties, KnownFigures)
{
    // The member pointer picks the property to check, and tolerance is relative to expected. It is
    // wider where the expected figure comes from a rounded table or from a thin-wall formula
    // applied to a real thickness.
    struct Case
    {
        const char* name;
        const char* shape;
        double d[8];
        double DGN_SECT_STIFFNESS::*field;
        double expected, tolerance;
    };
    using S = DGN_SECT_STIFFNESS;
    const double pi = std::acos(-1.0);
    // The H figures follow from its plates: area 2 * 200 * 13 + 374 * 8 = 8192. Q above the
    // centroid is 2600 * 193.5 + 1496 * 93.5 = 642976, and divided by the web of 8 gives 80372.
    // Across, the flange thickness cancels: the 96 of flange beside the web has its centroid 52
    // from the axis. The box torsion uses centrelines, 600 - 8 - 10 = 582 high and 300 wide.
    const Case cases[] = {
        // Worked by hand.
        {"H area", "H", {400, 200, 8, 13}, &S::dArea, 8192, 1e-12},
        {"H Iy", "H", {400, 200, 8, 13}, &S::dInertiaY, 229648682.67, 1e-10},
        {"H Q/b", "H", {400, 200, 8, 13}, &S::dValue15, 80372, 1e-6},
        {"H Q/b across, in the flanges beside the web", "H", {400, 200, 8, 13}, &S::dValue16, 96 * 52, 1e-12},
        {"T Q/b across", "T", {200, 150, 8, 12}, &S::dValue16, 71 * 39.5, 1e-12},
        {"H plastic = 2 Q", "H", {400, 200, 8, 13}, &S::dPlasticY, 2.0 * 642976, 1e-12},
        {"H shear area up", "H", {400, 200, 8, 13}, &S::dShearArea2, 3200, 1e-12},
        {"H shear area across", "H", {400, 200, 8, 13}, &S::dShearArea1, 5200, 1e-12},
        {"H torsion", "H", {400, 200, 8, 13}, &S::dTorsion, (400 * 2197.0 + 374 * 512.0) / 3.0, 1e-12},
        // JIS G 3192: H 400 x 200 x 8 x 13, r 13; JIS G 3444: pipe 216.3 x 5.8.
        {"rolled H area", "H", {400, 200, 8, 13, 0, 0, 13}, &S::dArea, 8337, 1e-4},
        {"rolled H Iy", "H", {400, 200, 8, 13, 0, 0, 13}, &S::dInertiaY, 235e6, 3e-3},
        {"rolled H Iz", "H", {400, 200, 8, 13, 0, 0, 13}, &S::dInertiaZ, 17.4e6, 3e-3},
        {"pipe area", "P", {216.3, 5.8}, &S::dArea, 3836, 1e-3},
        {"pipe Iy", "P", {216.3, 5.8}, &S::dInertiaY, 21.3e6, 3e-3},
        // Closed forms.
        {"disc area", "SR", {500}, &S::dArea, pi * 62500, 1e-14},
        {"disc I", "SR", {500}, &S::dInertiaZ, pi * std::pow(500, 4) / 64, 1e-14},
        {"disc torsion", "SR", {500}, &S::dTorsion, pi * std::pow(500, 4) / 32, 1e-14},
        {"disc Q/b", "SR", {500}, &S::dValue15, 500.0 * 500.0 / 12, 1e-14},
        {"disc plastic", "SR", {500}, &S::dPlasticZ, std::pow(500, 3) / 6, 1e-13},
        {"half track centroid", "HTRK", {200, 100}, &S::dCentY, 4 * 100 / (3 * pi), 1e-13},
        {"rectangle torsion, 0.1406 of b h^3 when square", "SB", {100, 100}, &S::dTorsion, 0.1406e8, 2e-3},
        {"rectangle torsion, 1/3 of b t^3 when thin", "SB", {1e4, 10}, &S::dTorsion, 1e7 / 3, 1e-3},
        {"thin square tube torsion b^3 t", "B", {101, 101, 1, 1}, &S::dTorsion, 1e6, 1e-12},
        // Plates: b t^3 / 3 each; closed walls: 4 A^2 / sum of s / t.
        {"angle torsion", "L", {90, 75, 9, 7}, &S::dTorsion, (75 * 343.0 + 83 * 729) / 3, 1e-12},
        {"T torsion", "T", {200, 150, 8, 12}, &S::dTorsion, (150 * 1728.0 + 188 * 512) / 3, 1e-12},
        {"T shear area across", "T", {200, 150, 8, 12}, &S::dShearArea1, 1800, 1e-12},
        {"channel torsion, unequal flanges",
         "C",
         {200, 80, 8, 11, 90, 12},
         &S::dTorsion,
         (80 * 1331.0 + 90 * 1728 + 177 * 512) / 3,
         1e-12},
        {"channel shear area across", "C", {200, 80, 8, 11, 90, 12}, &S::dShearArea1, 1960, 1e-12},
        {"two channels, torsion",
         "2C",
         {200, 80, 8, 11, 12},
         &S::dTorsion,
         2 * (160 * 1331.0 + 178 * 512) / 3,
         1e-12},
        {"box torsion, unequal flanges",
         "B",
         {600, 400, 10, 16, 300, 20},
         &S::dTorsion,
         4 * std::pow(300 * 582, 2) / (300.0 / 16 + 300.0 / 20 + 2 * 582.0 / 10),
         1e-12},
        {"box shear area across", "B", {600, 400, 10, 16, 300, 20}, &S::dShearArea1, 14400, 1e-12},
        {"thin octagonal tube torsion",
         "OCT",
         {1000, 1000, 292.893, 292.893, 1},
         &S::dTorsion,
         4 * std::pow(828427, 2) / 3313.7,
         5e-3},
        {"thin track tube torsion",
         "TRK",
         {800, 2000, 1},
         &S::dTorsion,
         4 * std::pow(960000 + pi * 160000, 2) / (2400 + pi * 800),
         5e-3},
        {"track inner perimeter", "TRK", {800, 2000, 150}, &S::dPeriIn, 2400 + pi * 500, 1e-12},
        {"H perimeter", "H", {400, 200, 8, 13}, &S::dPeriOut, 2 * 400 + 4 * 200 - 2 * 8, 1e-12},
        {"box inner perimeter", "B", {600, 400, 10, 16}, &S::dPeriIn, 2 * (568 + 380), 1e-12},
        // JIS G 3192: L 100 x 100 x 10, r 10 and 7: 1.95 cm; 1 % for the roundings.
        {"least radius of an angle", "L", {100, 100, 10, 10}, &S::dRadiusMin, 19.5, 1e-2},
        {"T modulus",
         "T",
         {200, 150, 8, 12},
         &S::dModulusY,
         // 1800 at 194, 1504 at 94: centroid 148.48
         (150 * 1728.0 / 12 + 1800 * 45.520581114 * 45.520581114 + 8 * 6644672.0 / 12 +
          1504 * 54.479418886 * 54.479418886) /
             148.479418886,
         1e-9},
    };
    for (const Case& c : cases) {
        DGN_SECT_STIFFNESS out;
        ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(CString(c.shape), c.d, out, "")) << c.name;
        EXPECT_NEAR(1.0, out.*c.field / c.expected, c.tolerance) << c.name << ": " << out.*c.field;
    }
}

TEST(SectionProperties, WeightsAndPlaceOfGeneralSections)
{
    // 4 x 2 below, twice as stiff, 4 x 4 above; far from the origin and clockwise.
    const double x = 1e6, y = -2e6;
    Polygons outer;
    outer.SetSize(2);
    // This polygon is open and clockwise, the next one closed and counter-clockwise, and both must
    // add area. The weighted area is 2 * 8 + 16 = 32, and the centroid lies (16 * 1 + 16 * 4) / 32
    // = 2.5 above the bottom.
    outer[0].arVertex = {{x, y}, {x, y + 2}, {x + 4, y + 2}, {x + 4, y}};
    outer[0].dFactor = 2.0;
    outer[1].arVertex = {{x, y + 2}, {x + 4, y + 2}, {x + 4, y + 6}, {x, y + 6}, {x, y + 2}};
    DGN_SECT_STIFFNESS out;
    ASSERT_TRUE(CSorvath_Tool().Calc_SectGeneral(outer, {}, out, true));
    EXPECT_NEAR(32.0, out.dArea, 1e-8);
    EXPECT_NEAR(y + 2.5, out.dCentZ, 1e-8);
    // 2 (8 * 4 / 12 + 8 * 1.5^2) + 16 * 16 / 12 + 16 * 1.5^2
    EXPECT_NEAR(2 * (8.0 / 3 + 18) + 64.0 / 3 + 36, out.dInertiaY, 1e-7);
    // With false the factor of 2 is ignored and the two parts form a plain 4 x 6 rectangle: Iy =
    // 72, and the plastic axis at half height, 3 above the bottom edge.
    ASSERT_TRUE(CSorvath_Tool().Calc_SectGeneral(outer, {}, out, false));
    EXPECT_NEAR(4 * 216 / 12.0, out.dInertiaY, 1e-7);
    EXPECT_NEAR(3.0, out.dPlasticAxis, 1e-7);
}

TEST(SectionProperties, FailureLeavesARecordAtReset)
{
    struct Case
    {
        const char* name;
        double d[8];
    };
    // The first three names give no outline; other rows break a limit of their shape: two flanges
    // of 60 do not fit in a height of 100, a wall of 60 exceeds the pipe radius of 50, and a track
    // 90 long cannot hold end arcs of diameter 100.
    const Case cases[] = {
        {"UDT", {100, 100}},
        {"ROCT", {100, 100, 10, 10}},
        {"none", {100, 100}},
        {"SB", {0, 100}},
        {"SB", {100, -1}},
        {"SB", {NAN, 100}},
        {"H", {100, 100, 8, 60}},
        {"P", {100, 60}},
        {"B", {100, 100, 60, 10}},
        {"TRK", {100, 90, 10}},
        {"HTRK", {100, 40}},
        {"L", {100, 100}},
        {"URIB", {240, 320, 40, 6, 40}},
        {"OCT", {100, 100, 49, 49, 5}},
        {"OCT", {900, 1200, 200, 150}},  // no wall
        {"TRK", {800, 2000}},
    };
    const CSorvath_Tool tool;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        DGN_SECT_STIFFNESS out;
        // Stale values are put in first, here and in the polygon list and size below, so that the
        // checks see a reset and not just an untouched result.
        out.dArea = 1.0;
        EXPECT_FALSE(tool.Calc_SectRegular(CString(c.name), c.d, out, ""));
        EXPECT_EQ(0.0, out.dArea);
        Polygons outer, inner;
        outer.SetSize(1);
        double size[6] = {1};
        EXPECT_FALSE(tool.Get_SectionPolygonData(CString(c.name), c.d, outer, inner, size, 0, 0));
        EXPECT_TRUE(outer.IsEmpty());
        EXPECT_EQ(0.0, size[0]);
    }
    DGN_SECT_STIFFNESS out;
    EXPECT_FALSE(tool.Calc_SectGeneral({}, {}, out, true));
    Polygons flat;
    flat.SetSize(1);
    flat[0].arVertex = {{0, 0}, {1, 1}, {2, 2}};
    EXPECT_FALSE(tool.Calc_SectGeneral(flat, {}, out, true));
}

TEST(SectionOutline, URibKeepsItsVertexOrder)
{
    const double d[8] = {240, 320, 200, 6, 40};
    Polygons outer, inner;
    double size[6];
    ASSERT_TRUE(CSorvath_Tool().Get_SectionPolygonData("URIB", d, outer, inner, size, -160.0, 0.0));
    const auto& v = outer[0].arVertex;
    ASSERT_EQ(20, v.GetSize());
    const auto distance = [&](int i, int j) { return std::hypot(v[i].dX - v[j].dX, v[i].dY - v[j].dY); };
    EXPECT_NEAR(-160.0, v[4].dX, 1e-9);
    EXPECT_NEAR(240.0, v[4].dY, 1e-9);
    EXPECT_NEAR(240.0, v[5].dY, 1e-9);
    // Straight across the web and the outer plate, and symmetric.
    EXPECT_NEAR(6.0, distance(3, 6), 1e-9);
    EXPECT_NEAR(6.0, distance(0, 9), 1e-9);
    // Vertices 0 to 9 form one half and 19 down to 10 its mirror image, so vertex i pairs with 19
    // - i. The mirror lies at x = 0 because the outline starts at -160, half of its width of 320.
    for (int i = 0; i < 10; ++i) {
        EXPECT_NEAR(v[i].dX, -v[19 - i].dX, 1e-9);
        EXPECT_NEAR(v[i].dY, v[19 - i].dY, 1e-9);
    }
}

TEST(SectionOutline, OfARecord)
{
    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = "SB";
    shape.dDim[0] = 500, shape.dDim[1] = 300;
    shape.arOuterPolygon.SetSize(1);
    // The stored triangle has area 1 and the dimensions give 150000, so the area of the result
    // tells which source was used.
    shape.arOuterPolygon[0].arVertex = {{0, 0}, {0, 2}, {1, 2}, {0, 0}};  // clockwise, closed
    shape.arOuterPolygon[0].nKind = 7;
    Polygons inner;
    double size[6];
    const CSorvath_Tool tool;

    // A regular section follows its dimensions, a general one the stored polygons.
    Polygons outer;
    ASSERT_TRUE(tool.Get_SectionPolygonData(shape, outer, inner, size, -150.0, -250.0));
    EXPECT_EQ(1, outer[0].nKind);
    EXPECT_DOUBLE_EQ(150000.0, Area(outer[0]));
    EXPECT_EQ(150.0, size[2]);
    EXPECT_EQ(-250.0, size[5]);

    shape.nKindA = SectionKind::General;
    // The record's own polygon list is also the output, so the source must be read before the
    // output is cleared. The result drops the repeated vertex, runs counter-clockwise and keeps
    // its kind; starting at x = 10 with a width of 1, it ends at 11.
    ASSERT_TRUE(tool.Get_SectionPolygonData(shape, shape.arOuterPolygon, inner, size, 10.0, 0.0));
    EXPECT_EQ(7, shape.arOuterPolygon[0].nKind);
    EXPECT_EQ(3, shape.arOuterPolygon[0].arVertex.GetSize());
    EXPECT_DOUBLE_EQ(1.0, Area(shape.arOuterPolygon[0]));
    EXPECT_EQ(11.0, size[2]);
}

TEST(SectionOutline, PlateLines)
{
    struct Line
    {
        double x1, y1, x2, y2, thick;
    };
    struct Case
    {
        const char* name;
        double d[8];
        std::vector<Line> lines;
    };
    // Lines run along plate centres, webs first, then the top and the bottom flange. In the H the
    // web runs from 400 - 13 = 387 down to 20, and the lower flange of 150 is centred in 200, from
    // 25 to 175. In the box the webs stand 300 apart, at 50 and 350, and the flange lines stop at
    // the web faces, 55 and 345.
    const std::vector<Case> cases = {
        {"H",
         {400, 200, 8, 13, 150, 20},
         {{100, 387, 100, 20, 8}, {0, 393.5, 200, 393.5, 13}, {25, 10, 175, 10, 20}}},
        {"B",
         {600, 400, 10, 16, 300, 20},
         {{50, 584, 50, 20, 10}, {350, 584, 350, 20, 10}, {55, 592, 345, 592, 16}, {55, 10, 345, 10, 20}}},
    };
    const CSorvath_Tool tool;
    for (const Case& c : cases) {
        Polygons outer, inner;
        double size[6];
        CArray<DGN_GSEC_VERTEXLINE> out;
        ASSERT_TRUE(tool.Get_SectionPolygonData(CString(c.name), c.d, outer, inner, size, -30.0, 0.0));
        ASSERT_TRUE(tool.Get_ConvertPolygonToLine(c.name, outer, inner, out));
        ASSERT_EQ(int64_t(c.lines.size()), out.GetSize());
        for (int64_t i = 0; i < out.GetSize(); ++i) {
            const Line& line = c.lines[size_t(i)];
            EXPECT_NEAR(line.x1 - 30.0, out[i].vtxStart.dX, 1e-9) << c.name << i;
            EXPECT_NEAR(line.y1, out[i].vtxStart.dY, 1e-9) << c.name << i;
            EXPECT_NEAR(line.x2 - 30.0, out[i].vtxEnd.dX, 1e-9) << c.name << i;
            EXPECT_NEAR(line.y2, out[i].vtxEnd.dY, 1e-9) << c.name << i;
            EXPECT_NEAR(line.thick, out[i].dThick, 1e-9) << c.name << i;
            EXPECT_EQ(1, out[i].nLineType);
        }
        EXPECT_FALSE(tool.Get_ConvertPolygonToLine("T", outer, inner, out));
    }
}

TEST(SectionBars, OnLinesAndArcs)
{
    struct Case
    {
        const char* name;
        CArray<T_POINT2D> expected, actual;
    };
    std::vector<Case> cases = {
        {"with ends", {{0, 0}, {200, 0}, {400, 0}}, {}},
        {"between the ends", {{100, 0}, {200, 0}, {300, 0}}, {}},
        {"one bar", {{200, 0}}, {}},
        {"circle from the top", {{300, 540}, {60, 300}, {300, 60}, {540, 300}}, {}},
        {"half circle", {{60, 300}}, {}},
    };
    // Three bars with ends are 400 / 2 = 200 apart, without ends 400 / 4 = 100. A single bar goes
    // to the middle even with ends, where a divisor of n - 1 would be zero.
    platform::BarsOnLine(0, 0, 400, 0, 3, true, cases[0].actual);
    platform::BarsOnLine(0, 0, 400, 0, 3, false, cases[1].actual);
    platform::BarsOnLine(0, 0, 400, 0, 1, true, cases[2].actual);
    // Arguments are centre, radius, start angle, sweep and count. A full turn is divided by the
    // count, 360 / 4 = 90, since a bar at its end would fall on the first; one bar on the half
    // circle goes to its middle, 90 + 90 = 180 degrees.
    platform::BarsOnArc(300, 300, 240, 90, 360, 4, cases[3].actual);
    platform::BarsOnArc(300, 300, 240, 90, 180, 1, cases[4].actual);
    for (const Case& c : cases) {
        ASSERT_EQ(c.expected.GetSize(), c.actual.GetSize()) << c.name;
        for (int64_t i = 0; i < c.expected.GetSize(); ++i)
            EXPECT_TRUE(c.expected[i] == c.actual[i]) << c.name << i;
    }
}

TEST(SectionRecords, PolygonExtentsAndTurns)
{
    DGN_GSEC_POLYGON polygon;
    double maxX = 1, minX = 1, maxY = 1, minY = 1;
    polygon.GetMaxMin(maxX, minX, maxY, minY);
    EXPECT_EQ(0.0, maxX + minX + maxY + minY);
    polygon.arVertex = {{1, 0}, {-3, 2}};
    polygon.Rotate(90);
    // A quarter turn counter-clockwise about the origin takes (1, 0) to (0, 1) and (-3, 2) to (-2,
    // -3). The comparison is exact, so no trace of a rounded cosine may remain.
    EXPECT_EQ(0.0, polygon.arVertex[0].dX);
    EXPECT_EQ(1.0, polygon.arVertex[0].dY);
    polygon.GetMaxMin(maxX, minX, maxY, minY);
    EXPECT_EQ(-2.0, minX);
    EXPECT_EQ(-3.0, minY);
}
