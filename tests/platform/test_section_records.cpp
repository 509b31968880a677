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
    const double expected[] = {280, 460, 140, -140, 230, -230};
    for (int i = 0; i < 6; ++i) EXPECT_NEAR(concSize[i], expected[i], 1e-9);
    EXPECT_NEAR(steelSize[4], 250.0, 1e-9);
    EXPECT_EQ(concrete[0].nKind, 1);
    EXPECT_EQ(steel[0].nKind, 2);

    shape.dDim[2] = 300;
    EXPECT_FALSE(build());
    EXPECT_TRUE(concrete.IsEmpty() && steel.IsEmpty());
}

TEST(RecordUnits, ConvertedPropertiesAreThoseOfTheConvertedShape)
{
    T_DGN_UNIT_INDEX mm, m;
    m.nLength = 2;
    DGN_GSEC_SHAPE_D shape;
    shape.dDim[0] = 0.4, shape.dDim[1] = 0.2, shape.dDim[2] = 0.008, shape.dDim[3] = 0.013;
    DGN_SECT_STIFFNESS converted, direct;
    ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(L"C", shape.dDim, converted, L""));
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_SECT_STIFFNESS(converted, m, mm));
    ASSERT_TRUE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(shape, m, mm));
    ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(L"C", shape.dDim, direct, L""));
    double a[39], b[39];
    std::memcpy(a, &converted, sizeof a);
    std::memcpy(b, &direct, sizeof b);
    for (int i = 0; i < 39; ++i) EXPECT_NEAR(a[i], b[i], 1e-7 * std::fabs(b[i])) << i;

    m.nLength = 9;
    EXPECT_FALSE(CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(shape, m, mm));
    EXPECT_NEAR(shape.dDim[0], 400.0, 1e-9);
}

}  // namespace
