/*
 * Runs tables of known cases through two sets of static functions. The first takes packed 32-bit
 * design codes to integer ids, to the names of the force and length units and to the design
 * method. The second takes such an id to its load factors and its strip length. No state passes
 * from one case to the next, so a failure belongs to the one row named in the trace.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_code_factor_tool.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_rc.h"

using dgn::def::enDgnCode;

TEST(CodeTool, DesignCodesBecomeIdsAndUnits)
{
    struct Case
    {
        uint32_t code;
        int id;
        const wchar_t *force, *length;
    };
    // Two packed values may share an id: 0x08600003 and 0x10600000 both give 119. A value that
    // gets id 0 still reports N and mm.
    constexpr Case kCases[] = {{0x08600003, 119, L"N", L"mm"},    {0x10600000, 119, L"N", L"mm"},
                               {0x08600006, 0, L"N", L"mm"},      {0x04204403, 188, L"lbf", L"in"},
                               {0x0420C434, 200, L"kips", L"in"}, {0x04400002, 1002, L"N", L"mm"},
                               {0x04404402, 1001, L"kips", L"in"}};
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.code);
        const enDgnCode code = enDgnCode(c.code);
        EXPECT_EQ(CDgnCodeTool::ConvertCodeUnit(code), c.id);
        EXPECT_EQ(CDgnCodeTool::GetCodeUnitForce(code), c.force);
        EXPECT_EQ(CDgnCodeTool::GetCodeUnitLength(code), c.length);
    }
    // The paired call has to agree with the two separate ones, which gave lbf and in for this same
    // value above.
    const auto [force, length] = CDgnCodeTool::GetCodeUnit(enDgnCode(0x04204403));
    EXPECT_EQ(force, dgn::def::enForceLbf);
    EXPECT_EQ(length, dgn::def::enLengthIn);
}

TEST(CodeTool, DesignMethodOfSteelCodes)
{
    // The two predicates are not opposites. 0x08600003 is neither, so a false IsLRFD does not
    // imply ASD.
    const struct
    {
        uint32_t code;
        bool lrfd, asd;
    } kCases[] = {{0x04400000, true, false},
                  {0x04404400, true, false},
                  {0x04400001, false, true},
                  {0x04404401, false, true},
                  {0x08600003, false, false}};
    for (const auto& c : kCases) {
        EXPECT_EQ(CDgnCodeTool::IsLRFD(enDgnCode(c.code)), c.lrfd) << std::hex << c.code;
        EXPECT_EQ(CDgnCodeTool::IsASD(enDgnCode(c.code)), c.asd) << std::hex << c.code;
    }
}

TEST(CodeTool, UnitsOfIds)
{
    struct Case
    {
        int id, force, length;
    };
    // The ids 0, -1 and 225 get force 2 and length 0, the same pair as 184, and no error value.
    constexpr Case kCases[] = {{102, 0, 1}, {27, 1, 1}, {184, 2, 0}, {157, 4, 3},
                               {186, 5, 3}, {0, 2, 0},  {-1, 2, 0},  {225, 2, 0}};
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.id);
        EXPECT_EQ(CDgnCodeTool::GetCodeUnitForce(c.id), c.force);
        EXPECT_EQ(CDgnCodeTool::GetCodeUnitLength(c.id), c.length);
    }
}

TEST(CodeFactorTool, LoadFactorsAndUnitStrip)
{
    struct Case
    {
        int id;
        double dead, live, surface, unitLength;
    };
    // The surface factor cannot be derived from the live one: 114 has 1.8 against 1.5, 1003 has
    // 1.0 against 1.6.
    constexpr Case kCases[] = {{20, 1.0, 1.0, 1.0, 1000},  {114, 1.5, 1.5, 1.8, 1000},
                               {116, 1.4, 1.7, 1.6, 1000}, {188, 1.2, 1.6, 1.6, 12},
                               {191, 1.2, 1.6, 1.6, 100},  {1003, 1.2, 1.6, 1.0, 12},
                               {310, 1.2, 1.6, 1.8, 1}};
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.id);
        // Zero is no expected factor, so an output left unwritten would fail below even if the
        // call returned true.
        double dead = 0, live = 0;
        EXPECT_TRUE(CDgnCodeFactorTool::GetLoadFactor(c.id, dead, live));
        EXPECT_EQ(dead, c.dead);
        EXPECT_EQ(live, c.live);
        EXPECT_EQ(CDgnCodeFactorTool::GetDeadLoadFactor(c.id), c.dead);
        EXPECT_EQ(CDgnCodeFactorTool::GetLiveLoadFactor(c.id), c.live);
        EXPECT_EQ(CDgnCodeFactorTool::GetSurfaceLoadFactor(c.id), c.surface);
        EXPECT_EQ(CDgnCodeFactorTool::Get_UnitLength(c.id), c.unitLength);
    }
}

TEST(CodeFactorTool, FoundationFactorsByCode)
{
    const CKeldraRC rc(0);
    const auto factors = [&](int id) {
        return std::vector<double>{
            rc.Get_FND_SLS_DeadLoadFactor(id, false), rc.Get_FND_SLS_LiveLoadFactor(id, false),
            rc.Get_FND_ULS_DeadLoadFactor(id, true), rc.Get_FND_ULS_LiveLoadFactor(id, true)};
    };
    // The order is dead and live for SLS, then dead and live for ULS. For 135 all four are 0, not
    // 1, so a load multiplied by them vanishes.
    EXPECT_EQ(factors(119), (std::vector<double>{1.0, 1.0, 1.35, 1.5}));
    EXPECT_EQ(factors(199), (std::vector<double>{1.0, 1.0, 1.2, 1.6}));
    EXPECT_EQ(factors(135), (std::vector<double>{0, 0, 0, 0}));
}
