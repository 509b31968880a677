/*
 * Calls the internal library through its single instance and compares the answers with values
 * worked out by hand, taken from a standard or given by the tool class behind it. Several tests go
 * on to input that is no number, infinite, unknown or null, which has to give a defined failure
 * and not leave old data in the output. The thread test repeats calls from the tests before it on
 * the same instance and expects the same answers.
 */
#include <gtest/gtest.h>

#include <array>
#include <climits>
#include <cmath>
#include <thread>
#include <type_traits>

#include "keldra/dgn_code_tool.h"
#include "keldra/dgnstl_records.h"
#include "keldra/keldra_csgdesign_check.h"
#include "keldra/keldra_services.h"
#include "platform/shape_index.h"
#include "platform/sorvath_data.h"

using namespace dgn::def;

namespace {

using Points = std::vector<std::pair<double, double>>;
using StripInput = std::array<double, FootingStripIn::Count>;

IKeldraInternalLib& Lib()
{
    return *IKeldraInternalLib::Instance();
}

// 4 long, a column of 0.4 at 1.5, shear sections 0.5 from its faces, pressure 100.
constexpr StripInput kStrip = {4, 1, 0.6, 0.5, 0.4, 1.5, 0, 100, 4, 100};
const Points kRectangle = {{0, 0}, {600, 0}, {600, 400}, {0, 400}};

}  // namespace

TEST(InternalLib, DesignCodes)
{
    const enDgnCode code{0x04204403};
    EXPECT_EQ(Lib().ConvertCodeUnit(code), 188);
    EXPECT_EQ(Lib().GetCodeUnitForce(code), L"lbf");
    EXPECT_EQ(Lib().GetCodeUnitLength(code), L"in");
    EXPECT_EQ(Lib().GetCodeName(code), CDgnCodeTool::GetCodeName(code));
    // Two empty names would pass the comparison above as well.
    EXPECT_FALSE(Lib().GetCodeName(code).IsEmpty());
}

TEST(InternalLib, FootingStripIsTwoCantilevers)
{
    using namespace FootingStripIn;
    // Each case replaces one place of kStrip. In the first, the right cantilever runs from the
    // column face at 1.5 + 0.2 = 1.7 to the end at 4, so its arm is 2.3 and its moment 264.5. The
    // left arm of 1.3 gives just 84.5.
    const struct
    {
        const char* name;
        int place;
        // The sign of the shear tells the side. At 0.5 beyond the face, 1.8 remain loaded, which
        // gives -180 on the right and 180 on the left. With a distance of 3 the section lies off
        // the footing and the shear is 0. In the triangle the pressure is 42.5 at the face, 55 at
        // the shear section and 100 at the end.
        double value, moment, shear;
    } cases[] = {
        {"right side governs", ColumnCentre, 1.5, 100 * 2.3 * 2.3 / 2, -180},
        {"left side governs", ColumnCentre, 2.5, 100 * 2.3 * 2.3 / 2, 180},
        {"no shear section", ShearDistance, 3, 100 * 2.3 * 2.3 / 2, 0},
        {"triangle", Pressure1, 0, 42.5 * 2.3 * 2.3 / 2 + 57.5 * 2.3 * 2.3 / 3, -(55 + 100) / 2.0 * 1.8},
    };
    for (const auto& c : cases) {
        StripInput in = kStrip;
        in[size_t(c.place)] = c.value;
        double out[2];
        ASSERT_TRUE(Lib().CalcFoundationForce(in.data(), out)) << c.name;
        EXPECT_NEAR(out[FootingStripOut::Moment], c.moment, 1e-6) << c.name;
        EXPECT_NEAR(out[FootingStripOut::Shear], c.shear, 1e-6) << c.name;
    }
}

TEST(InternalLib, DamagedFootingStripFailsWithZeros)
{
    for (size_t place = 0; place < kStrip.size(); ++place) {
        for (const double value : {NAN, INFINITY, -INFINITY}) {
            StripInput in = kStrip;
            in[place] = value;
            // Starting from 1 shows that a failing call writes the zeros itself.
            double out[2] = {1, 1};
            EXPECT_FALSE(Lib().CalcFoundationForce(in.data(), out)) << place << " " << value;
            EXPECT_TRUE(out[0] == 0 && out[1] == 0);
        }
    }
    double out[2];
    EXPECT_FALSE(Lib().CalcFoundationForce(StripInput{}.data(), out));
    EXPECT_FALSE(Lib().CalcFoundationForce(nullptr, out));
    EXPECT_FALSE(Lib().CalcFoundationForce(kStrip.data(), nullptr));
}

TEST(InternalLib, BarsOfAnOutline)
{
    const struct
    {
        int count;
        double spacing;
        // The outline less 50 on each side leaves 500 by 300. Counts below four still give the
        // four corners. The largest count is held back by the spacing: at 400 the long sides are
        // split in two and the short ones stay whole, 2 + 1 + 2 + 1 = 6.
        size_t placed;
    } cases[] = {{8, 25, 8}, {0, 25, 4}, {INT_MIN, 25, 4}, {INT_MAX, 400, 6}};
    // Reused by the calls below, so a call that added to the list instead of replacing it would
    // fail the size check.
    Points bars;
    for (const auto& c : cases) {
        ASSERT_TRUE(Lib().GetRebarCoordZuvSect(kRectangle, c.count, 50, c.spacing, bars)) << c.count;
        EXPECT_EQ(bars.size(), c.placed) << c.count;
        // The least distance to the four sides is 50 for each bar, at the corners too.
        for (const auto& [x, y] : bars) EXPECT_NEAR(std::min({x, y, 600 - x, 400 - y}), 50, 1e-9) << c.count;
    }
    EXPECT_FALSE(Lib().GetRebarCoordZuvSect({}, 8, 50, 25, bars));
    EXPECT_TRUE(bars.empty());
    EXPECT_FALSE(Lib().GetRebarCoordZuvSect(kRectangle, 8, NAN, 25, bars));
    EXPECT_FALSE(Lib().GetRebarCoordZuvSect(kRectangle, 8, 50, NAN, bars));
    EXPECT_FALSE(Lib().GetRebarCoordZuvSect({{0, 0}, {600, 0}, {600, NAN}}, 8, 50, 25, bars));
}

// EN 1993-1-1, S275: 275 and 430 up to 40 mm, 255 and 410 above.
TEST(InternalLib, SteelStrengths)
{
    EXPECT_EQ(Lib().GetSteelFyByThick("EN05(S)", "S275", "H", 40, enLengthMm, enForceN), 275);
    // 50 mm falls in the upper band, where 255 N/mm2 are 255e3 in kN and m. In kN and cm the 410
    // of the next check become 41.
    EXPECT_NEAR(Lib().GetSteelFyByThick("EN05(S)", "S275", "H", 0.05, enLengthM, enForceKn), 255e3, 1e-6);
    EXPECT_NEAR(Lib().GetSteelFuByThick("EN05(S)", "S275", "H", 5, enLengthCm, enForceKn), 41, 1e-9);
    EXPECT_EQ(Lib().GetSteelFyByThick("EN05(S)", "S999", "H", 10, enLengthMm, enForceN), 0);
    // A result that is no number would fail this comparison too.
    EXPECT_LT(Lib().GetSteelFyByThick("EN05(S)", "S275", "H", NAN, enLengthMm, enForceN), 1e-6);

    DGNSTL_MATERIAL material;
    material.strGrade = "S275";
    T_DGN_MATL_STEEL steel;
    ASSERT_TRUE(Lib().GetSteelMatlData(steel, "EN05", material, 50, 119, ShapeIndex::H, true));
    EXPECT_EQ(steel.dValue[18], 255);
    EXPECT_FALSE(Lib().GetSteelMatlData(steel, "EN05", material, NAN, 119, ShapeIndex::H, true));
    EXPECT_FALSE(Lib().GetSteelMatlData(steel, "none", material, 50, 119, ShapeIndex::H, true));

    EXPECT_EQ(Lib().GetMatlDB("EN05(S)"), Lib().GetMatlDB("EN05(S)"));
    // The name is matched with its case, so two spellings get two databases.
    EXPECT_NE(Lib().GetMatlDB("EN05(S)"), Lib().GetMatlDB("en05(s)"));
}

TEST(InternalLib, StressCurvatureAndSymmetry)
{
    EXPECT_EQ(Lib().GetStressOfPosition(4, 10, 2), -5);
    // The two calls differ in the last flag alone.
    EXPECT_TRUE(Lib().IsSingleCurve(1, 1, -1, 1, 1, true));
    EXPECT_FALSE(Lib().IsSingleCurve(1, 1, -1, 1, 1, false));

    const CSectionShapeTypical pipe(dgn::lib::enTypicalPipe, {}, true);
    const CSectionShapeTypical oneAxis(dgn::lib::enTypicalType{21}, {{0, 100}, {9, 100}});
    EXPECT_TRUE(Lib().IsHSS(&pipe) && Lib().IsMajorSym(&pipe, nullptr) && Lib().IsDoublySym(&pipe, nullptr));
    EXPECT_TRUE(Lib().IsMinorSym(&oneAxis, nullptr) && Lib().IsSinglySym(&oneAxis, nullptr));
    EXPECT_FALSE(Lib().IsHSS(&oneAxis) || Lib().IsMajorSym(&oneAxis, nullptr) ||
                 Lib().IsDoublySym(&oneAxis, nullptr));
    EXPECT_FALSE(Lib().IsHSS(nullptr) || Lib().IsSinglySym(nullptr, nullptr));
}

TEST(InternalLibThreads, AllAtOnce)
{
    const auto work = [] {
        for (const int fy : {235, 275, 355}) {
            DGNSTL_MATERIAL material;
            material.strGrade.Format(L"S%d", fy);
            // 10 mm lies in the first thickness band, where the yield strength equals the number
            // in the grade.
            EXPECT_EQ(Lib().GetSteelFyByThick("EN05", material.strGrade, "H", 10, enLengthMm, enForceN), fy);
            EXPECT_GT(Lib().GetSteelFuByThick("EN05", material.strGrade, "H", 10, enLengthMm, enForceN), fy);
            T_DGN_MATL_STEEL steel;
            EXPECT_TRUE(Lib().GetSteelMatlData(steel, "EN05", material, 10, 119, ShapeIndex::H, true));
            EXPECT_NE(Lib().GetMatlDB(material.strGrade), nullptr);
            double out[2];
            EXPECT_TRUE(Lib().CalcFoundationForce(kStrip.data(), out));
            Points bars;
            EXPECT_TRUE(Lib().GetRebarCoordZuvSect(kRectangle, 8, 50, 25, bars));
            EXPECT_EQ(Lib().GetStressOfPosition(4, 10, 2), -5);
            EXPECT_TRUE(Lib().IsSingleCurve(1, 1, 1, 1, 1, false));
            // The caller owns the memo it gets and has to delete it.
            delete Lib().CreateMeshedPMMemo();
        }
    };
    // The threads join when the list is destroyed, so the test can't end while one still works.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 6; ++i) threads.emplace_back(work);
}

TEST(CsgDesignCheck, IsConstructedCopiedAndAssigned)
{
    static_assert(std::has_virtual_destructor_v<CKeldra_CSGDesign_Check>);
    const CKeldra_CSGDesign_Check first;
    CKeldra_CSGDesign_Check second(first);
    EXPECT_EQ(&(second = first), &second);
}
