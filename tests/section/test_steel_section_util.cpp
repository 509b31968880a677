/*
 * Checks the symmetry and hollow-section answers of CDgnSteelSectionUtil on shapes built from a
 * type number, a map of numbered dimensions and a rolled flag. One table states the major and
 * minor answer for each shape, and the doubly and singly symmetric answers are derived from these
 * two.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_steel_section_util.h"

using dgn::def::CSectionShapeTypical;
using Util = CDgnSteelSectionUtil;

static CSectionShapeTypical Shape(int type, std::map<int, double> dimensions = {}, bool rolled = false)
{
    return CSectionShapeTypical(dgn::lib::enTypicalType(type), std::move(dimensions), rolled);
}

TEST(SteelSectionUtil, Symmetry)
{
    struct Case
    {
        const char* name;
        int type;
        std::map<int, double> dimensions;
        bool major, minor;
    };
    // The first two box cases bracket the tolerance: a difference of 5e-8 between dimensions 18
    // and 19 still counts as equal, one of 2e-7 doesn't.
    const Case cases[] = {
        {"pipe", 4, {}, true, true},
        {"box, flanges differ by less than the tolerance", 5, {{18, 12.0}, {19, 12.0 + 5e-8}}, true, true},
        {"box, flanges differ", 5, {{18, 12.0}, {19, 12.0 + 2e-7}}, false, true},
        {"equal flanges", 15, {{2, 200}, {9, 200}, {18, 12}, {19, 12}}, true, true},
        {"unequal flange widths", 15, {{2, 200}, {9, 250}, {18, 12}, {19, 12}}, false, true},
        {"channel", 18, {{2, 90}, {9, 90}, {18, 12}, {19, 12}}, true, false},
        {"equal widths of type 21", 21, {{0, 100}, {9, 100}}, false, true},
        {"unequal widths of type 21", 21, {{0, 100}, {9, 110}}, false, false},
        {"unknown", 0, {}, false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const CSectionShapeTypical shape = Shape(c.type, c.dimensions);
        EXPECT_EQ(c.major, Util::Is_MajorSym(&shape, nullptr));
        EXPECT_EQ(c.minor, Util::Is_MinorSym(&shape, nullptr));
        EXPECT_EQ(c.major && c.minor, Util::Is_DoublySym(&shape, nullptr));
        // One axis is enough here, so a doubly symmetric pipe also answers true to Is_SinglySym.
        EXPECT_EQ(c.major || c.minor, Util::Is_SinglySym(&shape, nullptr));
    }
}

TEST(SteelSectionUtil, HollowSections)
{
    // IsHSS needs both the type and the rolled flag; each of the other two shapes lacks one of
    // them.
    const CSectionShapeTypical rolled = Shape(4, {}, true), built = Shape(4), other = Shape(15, {}, true);
    EXPECT_TRUE(Util::IsHSS(&rolled));
    EXPECT_FALSE(Util::IsHSS(&built));
    EXPECT_FALSE(Util::IsHSS(&other));
}

TEST(SteelSectionUtil, NullAnswersFalse)
{
    EXPECT_FALSE(Util::IsHSS(nullptr) || Util::Is_HSS(nullptr) || Util::IsGeneralSect(nullptr));
    EXPECT_FALSE(Util::Is_SinglySym(nullptr, nullptr) || Util::Is_DoublySym(nullptr, nullptr));
}
