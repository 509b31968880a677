/*
 * Checks section properties and the list of neutral axis depths against hand calculation.
 * SquareMesh and Bar build sections simple enough for that. CalcProp and CalcPropByBars report the
 * centroid in the coordinates they were given; CalcProp can also move the mesh there, while bars
 * are moved by a separate call to MoveBars. The last test follows the depths from full compression
 * through balance to pure tension.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/pmcurve/section/keldra_pmcv_naxis.h"
#include "keldra/pmcurve/section/keldra_pmcv_sect_prop.h"

namespace {

// n x n cells of a square with its lower left corner at (x0, y0).
DGN_MESH_PMCV_MESH SquareMesh(double side, int n, double x0, double y0)
{
    DGN_MESH_PMCV_MESH mesh;
    // The cells carry a centre and an area but no node lists. The four corner nodes give the true
    // extent of 150 from the middle, where the outermost cell centres reach 146.25.
    mesh.Nodes = {{x0, y0}, {x0 + side, y0}, {x0 + side, y0 + side}, {x0, y0 + side}};
    const double s = side / n;
    for (int i = 0; i < n * n; ++i) {
        DGN_MESH_PMCV_MESH_ELEM cell;
        // i % n is the column and i / n, an integer division, the row.
        cell.Centre = {x0 + s * (i % n + 0.5), y0 + s * (i / n + 0.5)};
        cell.Area = s * s;
        cell.Fc = 30.0;
        mesh.Elems.push_back(cell);
    }
    return mesh;
}

DGN_MESH_PMCV_BAR Bar(uint32_t kind, double x, double y, double area)
{
    DGN_MESH_PMCV_BAR bar;
    bar.Kind = kind;
    bar.Pos = {x, y};
    bar.Area = area;
    bar.Fy = 400.0;
    return bar;
}

// Shared by the tests, which is harmless as it is const and results go into the callers' objects.
const CKeldraPMCvSectProp kProp;

}  // namespace

TEST(PMCvSectProp, SquareIsMovedToItsCentroid)
{
    DGN_MESH_PMCV_MESH mesh = SquareMesh(300.0, 40, 1000.0, -50.0);
    DGN_MESH_PMCV_PROP prop;
    ASSERT_EQ(kProp.CalcProp({Bar(0, 0, 0, 500), Bar(2, 0, 0, 100)}, mesh, prop, true),
              PMCvStatus::PropertiesDone);
    // 1000 + 300 / 2. The bars at the origin do not pull the centroid towards them, though their
    // areas are reported.
    EXPECT_NEAR(prop.Value[PMCvProp::CentroidX], 1150.0, 1e-9);
    EXPECT_NEAR(prop.Value[PMCvProp::CentroidY], 100.0, 1e-9);
    EXPECT_NEAR(prop.Value[PMCvProp::Area], 90000.0, 1e-6);
    EXPECT_EQ(prop.Value[PMCvProp::RebarArea], 500.0);
    EXPECT_EQ(prop.Value[PMCvProp::TendonArea], 100.0);
    // b h^3 / 12 less the cells' own moments, a share of 1 / 40^2.
    EXPECT_NEAR(prop.Value[PMCvProp::Ix], 300.0 * 300.0 * 300.0 * 300.0 / 12.0 * (1.0 - 1.0 / 1600.0), 1.0);
    EXPECT_NEAR(prop.Value[PMCvProp::Iy], prop.Value[PMCvProp::Ix], 1.0);
    EXPECT_NEAR(prop.Value[PMCvProp::Sy], prop.Value[PMCvProp::Iy] / 150.0, 1e-6);
    // The mesh was shifted by the centroid: 1000 - 1150 = -150.
    EXPECT_NEAR(mesh.Nodes[0].x, -150.0, 1e-9);
    EXPECT_NEAR(mesh.Elems[0].Centre.y, -146.25, 1e-9);

    DGN_MESH_PMCV_MESH empty;
    EXPECT_EQ(kProp.CalcProp({}, empty, prop, true), PMCvStatus::NoArea);
}

TEST(PMCvSectProp, CentroidOfBarsMovesWithThem)
{
    std::vector<DGN_MESH_PMCV_BAR> bars = {Bar(0, 0, 0, 300), Bar(1, 100, 200, 100)};
    DGN_MESH_PMCV_PROP prop;
    ASSERT_EQ(kProp.CalcPropByBars(bars, prop), PMCvStatus::PropertiesDone);
    // Both bars weigh in by area: 100 x 100 / 400 = 25. Area, by contrast, counts just the bar of
    // kind 1.
    EXPECT_DOUBLE_EQ(prop.Value[PMCvProp::CentroidX], 25.0);
    EXPECT_DOUBLE_EQ(prop.Value[PMCvProp::CentroidY], 50.0);
    EXPECT_DOUBLE_EQ(prop.Value[PMCvProp::Area], 100.0);

    kProp.MoveBars(bars, prop.Value[PMCvProp::CentroidX], prop.Value[PMCvProp::CentroidY]);
    ASSERT_EQ(kProp.CalcPropByBars(bars, prop), PMCvStatus::PropertiesDone);
    EXPECT_NEAR(prop.Value[PMCvProp::CentroidX], 0.0, 1e-12);
    EXPECT_NEAR(prop.Value[PMCvProp::CentroidY], 0.0, 1e-12);

    // Without a bar of kind 1 there is no area to report, even though the other bar has one.
    EXPECT_EQ(kProp.CalcPropByBars({Bar(0, 0, 0, 300)}, prop), PMCvStatus::NoArea);
}

TEST(PMCvSectProp, PlasticCentroidWeighsForces)
{
    DGN_MESH_PMCV_RSEC section;
    section.Mesh = SquareMesh(200.0, 2, -100.0, -100.0);
    section.Bars = {Bar(0, 80.0, -60.0, 1000.0)};
    double x = 0.0, y = 0.0;
    // The bar counts with its full Fy; the concrete it displaces is not deducted.
    EXPECT_TRUE(kProp.CalcPlasticCentroid(section, 0.85, x, y));
    // 40000 x 30 x 0.85 = 1020 kN at the centre, 400 kN at the bar.
    EXPECT_NEAR(x, 400.0 * 80.0 / 1420.0, 1e-9);
    EXPECT_NEAR(y, 400.0 * -60.0 / 1420.0, 1e-9);
}

TEST(PMCvNAxis, StatesRunFromFullCompressionToPureTension)
{
    struct Case
    {
        uint32_t kind;
        // Depth of the first state: 400 / 0.8 = 500 for kinds 0 and 2, the height itself for kind
        // 3.
        double full;
        int at[2];        // two states between the named ones
        double depth[2];  // their depths, by hand
    };
    // Height 400, block factor 0.8, balance depth 200.
    constexpr Case kCases[] = {
        {0, 500.0, {9, 15}, {200.0 + 300.0 / 8.0, 200.0 * 7.0 / 8.0}},
        {3, 400.0, {6, 18}, {200.0 + 200.0 * 0.659753955, 200.0 * 0.75}},
        {2, 500.0, {12, 18}, {300.0, 300.0 * (1.0 - 0.435275282)}},
    };
    DGN_MESH_PMCV_RSEC section;
    section.Ymin = -250.0;
    section.Ymax = 150.0;
    section.Cb = 200.0;
    // Starts with three entries to show that the call replaces the list instead of adding to it.
    std::vector<DGN_MESH_PMCV_NAXIS> list(3);
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.kind);
        ASSERT_TRUE(CKeldraPMCvNAxis(c.kind).FindNeutralAxis(list, section, 0.8));
        ASSERT_EQ(list.size(), 25u);
        EXPECT_NEAR(list[0].C, c.full, 1e-9);
        EXPECT_EQ(list[0].First, c.kind != 2);
        EXPECT_NEAR(list[24].C, 0.0, 1e-9);
        for (int i : {0, 1}) EXPECT_NEAR(list[c.at[i]].C, c.depth[i], 1e-5);
        int count[4] = {};
        for (size_t i = 0; i < list.size(); ++i) {
            // The node type serves as index, so its value has to be below 4.
            ++count[list[i].Type];
            // Depths must fall strictly, so two states may not share one.
            EXPECT_TRUE(i == 0 || list[i].C < list[i - 1].C) << i;
            EXPECT_TRUE(list[i].Type != PMCvNodeBlns || std::fabs(list[i].C - 200.0) < 1e-9) << i;
        }
        EXPECT_EQ(list[0].Type, PMCvNodeComp);
        EXPECT_EQ(list[24].Type, PMCvNodeTens);
        EXPECT_EQ(count[PMCvNodeComp], 1);
        EXPECT_EQ(count[PMCvNodeBlns], 1);
        EXPECT_EQ(count[PMCvNodeTens], 1);
    }
    // An unknown kind also empties the list, which still held the 25 states of the last case.
    EXPECT_FALSE(CKeldraPMCvNAxis(4).FindNeutralAxis(list, section, 0.8));
    EXPECT_TRUE(list.empty());
}
