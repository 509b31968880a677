// The platform's bar positions against the layouts of the section data maker.
#include <gtest/gtest.h>

#include <limits>

#include "keldra/keldra_sectdata_maker.h"
#include "platform/sorvath_section.h"

namespace {

// The same two rows go to the platform's layout and to the maker's, and the bars must agree one by
// one and in order. The platform also gets an offset of -10, -20, so the comparison adds it to the
// maker's positions.
TEST(BarPositions, ColumnsEqualTheLayoutsOfTheMaker)
{
    struct Case
    {
        const wchar_t* name;
        double dims[8];
    };
    const Case cases[] = {{L"SB", {500, 300}},
                          {L"B", {900, 700, 200, 200}},
                          {L"SR", {600}},
                          {L"P", {900, 200}},
                          {L"OCT", {1500, 1200, 300, 400, 200}},
                          {L"SOCT", {1500, 1200, 300, 400}},
                          {L"TRK", {800, 2000, 200}},
                          {L"STRK", {800, 2000}},
                          {L"HTRK", {800, 2000}}};
    DGN_GSEC_REBAR_COLUMN rebar;
    _UMD_SECT_MAKER_COL_RBAR input;
    rebar.arRow.SetSize(2);
    for (int r = 0; r < 2; ++r) {
        DGN_GSEC_MBAR_COLUMN& row = rebar.arRow[r];
        row.dDepth = input.dRowDepth[r] = 50.0 + 60.0 * r;
        for (int g = 0; g < 3; ++g) {
            // Row 0 gets 4, 3 and 2 bars in its three groups, row 1 gets 3, 2 and 1. The maker's
            // arrays take the group first, then the row.
            row.nCount[g] = input.nBarNum[g][r] = 4 - g - r;
            row.dDia[g][0] = input.dDia1[g][r] = 20.0 + g;
            row.dArea[g][0] = input.dArea1[g][r] = 300.0 + g;
            // Zero in row 0 and 500 in row 1, so rows with and without a second area are compared.
            row.dArea[g][1] = input.dArea2[g][r] = r * 500.0;
        }
    }
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        DGN_GSEC_SHAPE_D shape;
        shape.strShapeName = c.name;
        std::copy_n(c.dims, 8, shape.dDim);
        CArray<DGN_GSEC_MBAR_ZUV> bars;
        _UMD_RC_RBAR expected;
        ASSERT_TRUE(CSorvath_Tool().Get_RebarPosiData_Column(shape, rebar, bars, -10.0, -20.0));
        ASSERT_TRUE(CKeldra_SectData_Maker().Get_UmdRcColRbar(
            false, CSorvath_SectTool::Get_SectShapeIndex(c.name), c.dims, input, expected));
        ASSERT_EQ(bars.GetSize(), expected.mapUnit.GetCount());
        for (int i = 0; i < bars.GetSize(); ++i) {
            // The map's ids start at 1, the array at 0.
            const _UMD_RC_RBAR_UNIT& unit = expected.mapUnit[i + 1];
            EXPECT_NEAR(bars[i].dX, unit.dX - 10.0, 1e-8) << i;
            EXPECT_NEAR(bars[i].dY, unit.dY - 20.0, 1e-8) << i;
            EXPECT_EQ(bars[i].dArea, unit.dArea) << i;
            EXPECT_EQ(bars[i].dDia, unit.dDia) << i;
            EXPECT_EQ(bars[i].nMatlId, 1);
        }
    }
}

TEST(BarPositions, BeamLayersLieInTheWebAndDamagedOnesAreRefused)
{
    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = L"T";
    shape.dDim[0] = 600, shape.dDim[1] = 900, shape.dDim[2] = 300, shape.dDim[3] = 120;
    DGN_GSEC_REBAR_BEAM rebar;
    rebar.arTop.Add({.dCount = 1, .dDepth = 40, .dArea1 = 100, .dDia1 = 12});
    // Counts are cut down to whole bars: 2.9 gives two. The division below comes out just under 3
    // but still has to give three.
    rebar.arBot.Add({.dCount = 2.9, .dDepth = 50, .dArea1 = 500, .dDia1 = 25});
    rebar.arBot.Add({.dCount = 0.6 / 0.2, .dDepth = 100, .dArea1 = 500, .dDia1 = 25});
    CArray<DGN_GSEC_MBAR_ZUV> bars;
    ASSERT_TRUE(CSorvath_Tool().Get_RebarPosiData_Beam(shape, rebar, bars, 0.0, 0.0));
    // The web runs from 300 to 600. The top bar comes first, 40 below 600. Both bottom layers span
    // 350 to 550, though the second lies 100 deep.
    const double expected[][2] = {{450, 560}, {350, 50}, {550, 50}, {350, 100}, {450, 100}, {550, 100}};
    ASSERT_EQ(bars.GetSize(), 6);
    for (int i = 0; i < 6; ++i)
        EXPECT_EQ(T_POINT2D(bars[i].dX, bars[i].dY), T_POINT2D(expected[i][0], expected[i][1]));

    for (const double count : {1e18, std::numeric_limits<double>::quiet_NaN()}) {
        // One damaged count fails the whole call, good layers included, and the six bars from
        // above must not remain.
        rebar.arBot[1].dCount = count;
        EXPECT_FALSE(CSorvath_Tool().Get_RebarPosiData_Beam(shape, rebar, bars, 0.0, 0.0));
        EXPECT_TRUE(bars.IsEmpty());
    }
}

}  // namespace
