// Composite outlines and section records in other units.
#include <gtest/gtest.h>

#include <cstring>

#include "platform/sorvath_data.h"
#include "platform/sorvath_section.h"

namespace {

TEST(CompositeShape, ABoxIsFilledWithConcrete)
{
    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = L"SBSF";
    shape.dDim[0] = 500, shape.dDim[1] = 300, shape.dDim[2] = 20, shape.dDim[3] = 10;
    CArray<DGN_GSEC_POLYGON> concrete, voids, steel, holes;
    double concSize[6], steelSize[6];
    const auto build = [&] {
        return CSorvath_Tool().Get_SectionPolygonData_SRC(shape, concrete, voids, steel, holes, concSize,
                                                          steelSize, -150.0, -250.0);
    };
    ASSERT_TRUE(build());
    // The steel box is 300 wide with walls of 10 and 500 high with plates of 20, so the concrete
    // is 280 x 460, centred on the origin because the steel starts at (-150, -250).
    const double expected[] = {280, 460, 140, -140, 230, -230};
    for (int i = 0; i < 6; ++i) EXPECT_NEAR(concSize[i], expected[i], 1e-9);
    EXPECT_NEAR(steelSize[4], 250.0, 1e-9);
    EXPECT_EQ(concrete[0].nKind, 1);
    EXPECT_EQ(steel[0].nKind, 2);

    // Two plates of 300 exceed the height of 500. The lists still hold the earlier result, so the
    // failed call has to empty them.
    shape.dDim[2] = 300;
    EXPECT_FALSE(build());
    EXPECT_TRUE(concrete.IsEmpty() && steel.IsEmpty());

    // A tube without a wall thickness has no room for concrete.
    for (const wchar_t* tube : {L"SPSF", L"EPC"}) {
        shape.strShapeName = tube;
        shape.dDim[1] = 12;
        EXPECT_TRUE(build());
        shape.dDim[1] = 0;
        EXPECT_FALSE(build());
        EXPECT_TRUE(concrete.IsEmpty() && steel.IsEmpty());
    }
}

TEST(RecordUnits, ConvertedPropertiesAreThoseOfTheConvertedShape)
{
    T_DGN_UNIT_INDEX mm, m;
    m.nLength = 2;
    DGN_GSEC_SHAPE_D shape;
    shape.dDim[0] = 0.4, shape.dDim[1] = 0.2, shape.dDim[2] = 0.008, shape.dDim[3] = 0.013;
    DGN_SECT_STIFFNESS converted, direct;
    // Both orders must agree: properties found in metres and then converted, and those of the
    // shape converted first.
    ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(L"C", shape.dDim, converted, L""));
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_SECT_STIFFNESS(converted, m, mm));
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(shape, m, mm));
    ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(L"C", shape.dDim, direct, L""));
    double a[39], b[39];
    // The record is read as 39 doubles in a row from its start, so a member of another type placed
    // among them would break this comparison. Where b is zero the tolerance is zero too, and a
    // must match exactly.
    std::memcpy(a, &converted, sizeof a);
    std::memcpy(b, &direct, sizeof b);
    for (int i = 0; i < 39; ++i) EXPECT_NEAR(a[i], b[i], 1e-7 * std::fabs(b[i])) << i;

    // Index 9 is not accepted as a length unit; the refused call must leave the dimensions at the
    // 400 mm of the earlier conversion.
    m.nLength = 9;
    EXPECT_FALSE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(shape, m, mm));
    EXPECT_NEAR(shape.dDim[0], 400.0, 1e-9);
}

TEST(RecordUnits, BarsKeepTheirCountsAndScaleByTheirDimension)
{
    T_DGN_UNIT_INDEX mm, cm;
    cm.nLength = 1;
    const auto expect = [](std::vector<double> values, std::vector<double> expected) {
        for (size_t i = 0; i < values.size(); ++i) EXPECT_NEAR(values[i], expected[i], 1e-9) << i;
    };
    DGN_GSEC_REBAR_BEAM beam;
    // Counts stay as they are, lengths grow by 10 and areas by 100: 4 bars remain 4, a depth of 6
    // becomes 60, an area of 5 becomes 500. The number of legs is a count too.
    beam.arBot.Add({.dCount = 4, .dDepth = 6, .dArea2 = 5, .dDia1 = 2.5});
    beam.Tie.dLeg = 2, beam.Tie.dSpacing = 20, beam.Tie.dArea = 0.7;
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_BEAM(beam, cm, mm));
    const DGN_GSEC_MBAR_BEAM& layer = beam.arBot[0];
    expect({layer.dCount, layer.dDepth, layer.dArea2, layer.dDia1}, {4, 60, 500, 25});
    expect({beam.Tie.dLeg, beam.Tie.dSpacing, beam.Tie.dArea}, {2, 200, 70});

    DGN_GSEC_REBAR_COLUMN column;
    column.arRow.SetSize(1);
    DGN_GSEC_MBAR_COLUMN& row = column.arRow[0];
    // Element [1][1] shows that the conversion goes past the first row and column of the arrays.
    row.dDepth = 6, row.dDia[1][1] = 2.5, row.dArea[1][1] = 5, column.Tie.dSpacing = 20;
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_COLUMN(column, cm, mm));
    const DGN_GSEC_MBAR_COLUMN& scaled = column.arRow[0];
    expect({scaled.dDepth, scaled.dDia[1][1], scaled.dArea[1][1], column.Tie.dSpacing}, {60, 25, 500, 200});

    DGN_GSEC_REBAR_PSC girder;
    girder.arBar.Add({L"D25", 3, -4, 2.5, 5});
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_PSC(girder, cm, mm));
    const DGN_GSEC_MBAR_PSC& bar = girder.arBar[0];
    expect({bar.dX, bar.dY, bar.dDia, bar.dArea}, {30, -40, 25, 500});
}

}  // namespace
