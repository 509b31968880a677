/*
 * Checks the tables behind the design codes: unit conversion, unit systems by code, steel grades,
 * material code numbers and reinforcing bars. Most tests run a table of cases through one lookup
 * and compare with values worked out by hand. Steels, bars and code numbers added by a host go
 * through static calls and are then found by objects made separately, so they outlive the test
 * that adds them. Lookups that find nothing are checked as closely as the others, since callers
 * get zeros or empty text from them.
 */
#include <gtest/gtest.h>

#include <utility>

#include <cmath>

#include "platform/sorvath.h"

namespace {

T_DGN_UNIT_INDEX Units(int force, int length)
{
    T_DGN_UNIT_INDEX unit;
    unit.nForce = force;
    unit.nLength = length;
    return unit;
}

}  // namespace

TEST(Units, ConvertValuesOfEveryKind)
{
    struct Case
    {
        const char* name;
        int tgtForce, tgtLength, srcForce, srcLength, kind;
        double value, expected;
    };
    // The index pairs are target force and length, then source force and length. For the moment, 1
    // kN m = 1000 N x 100 cm = 1e5 N cm, divided by 9.80665 N per kgf. In the last case the source
    // counts as N/mm², and 1 N/mm² = 100 N/cm² = 0.1 kN/cm².
    const Case cases[] = {
        {"unit weight of water, tonf/m³ to kN/m³", 3, 2, 1, 2, 18, 1.0, 9.80665},
        {"mm to in", 5, 3, 2, 0, 1, 25.4, 1.0},
        {"subgrade coefficient, kN/m³ to N/mm³", 2, 0, 3, 2, 112, 4082.0, 0.004082},
        {"yield strength, ksi to N/mm²", 2, 0, 5, 3, 17, 36.0, 36 * 4448.223 / 645.16},
        {"area, ft² to in²", 2, 3, 2, 4, 9, 1.0, 144.0},
        {"second moment of area, m⁴ to cm⁴", 2, 1, 2, 2, 11, 2.0, 2e8},
        {"moment, kN m to kgf cm", 0, 1, 3, 2, 12, 1.0, 1e5 / 9.80665},
        {"warping constant, cm⁶ to mm⁶", 2, 0, 2, 1, 33, 3.0, 3e6},
        {"velocity, m/s to mm/s", 2, 0, 2, 2, 22, 5.0, 5000.0},
        {"a kind without unit", 0, 0, 5, 4, 2, 7.0, 7.0},
        {"unknown units count as N and mm", 3, 1, 9, -1, 17, 1.0, 0.1},
    };
    // The tolerance is relative because the expected values run from 0.004 to 2e8.
    for (const Case& c : cases)
        EXPECT_NEAR(CSorvathUnit::ConvertSrcUnitData2TgtUnit(c.tgtForce, c.tgtLength, c.srcForce, c.srcLength,
                                                             c.kind, c.value, true, 1, true, 1),
                    c.expected, 1e-12 * std::fabs(c.expected))
            << c.name;
}

TEST(Units, IndexesAreReachedByPlace)
{
    T_DGN_UNIT_INDEX unit;
    // Place 2 is the length and place 3 the force, so the places do not follow the order in which
    // Units takes its arguments. A place outside the structure throws.
    unit[2] = 3;
    unit.nForce = 5;
    EXPECT_EQ(unit.nLength, 3);
    EXPECT_EQ(std::as_const(unit)[3], 5);
    EXPECT_THROW(unit[6], std::invalid_argument);
}

TEST(Units, ValuesAreDividedByFactors)
{
    const CSorvath_UnitCtrl unit;
    // A factor is the size of the second unit in terms of the first: a length in m divided by
    // 0.001 gives mm, and a force in kN divided by 9.80665 gives tonf.
    EXPECT_DOUBLE_EQ(unit.Change_Flen(LengthIndex::M, LengthIndex::Mm), 0.001);
    EXPECT_DOUBLE_EQ(unit.Change_Ffor(ForceIndex::KN, ForceIndex::Tonf), 9.80665);
    // An index outside the units gives 0, so a caller has to rule that out before dividing.
    EXPECT_EQ(unit.Change_Flen(5, LengthIndex::Mm), 0.0);
    EXPECT_EQ(unit.Change_Ffor(ForceIndex::Kgf, 6), 0.0);
    EXPECT_DOUBLE_EQ(unit.Change_Factor(Units(ForceIndex::N, LengthIndex::Mm),
                                        Units(ForceIndex::N, LengthIndex::In), QuantityKind::Length),
                     25.4);
    // A sixth power of length takes the sixth power of the factor: 1 cm = 10 mm, hence 10^6.
    EXPECT_DOUBLE_EQ(unit.Change_Factor(Units(ForceIndex::N, LengthIndex::Mm),
                                        Units(ForceIndex::N, LengthIndex::Cm), QuantityKind::Length6),
                     1e6);
}

TEST(DesignCodes, UnitsAndClass)
{
    struct Case
    {
        int code, force, length;
        bool limitState;
    };
    const Case cases[] = {
        {0, 2, 0, false},  {5, 0, 1, false},   {178, 0, 1, true},   {27, 1, 1, false},   {196, 4, 3, false},
        {2, 5, 3, false},  {119, 2, 0, true},  {1003, 5, 3, false}, {1004, 2, 0, false}, {225, 2, 0, false},
        {-1, 2, 0, false}, {180, 2, 0, false}, {3020, 2, 0, true},  {6008, 2, 0, true},
    };
    for (const Case& c : cases) {
        T_DGN_UNIT_INDEX unit;
        // True even for code -1, which gets N and mm.
        EXPECT_TRUE(CSorvath_Tool().GetUnitSystemByCode(c.code, unit));
        EXPECT_EQ(unit.nForce, c.force) << c.code;
        EXPECT_EQ(unit.nLength, c.length) << c.code;
        EXPECT_EQ(CSorvath_Tool::IsLSD(c.code), c.limitState) << c.code;
        EXPECT_NE(CSorvath_Tool::IsUSD(c.code), c.limitState) << c.code;
    }
    // The same gravity in mm, cm and inches per second squared: 9806.65 / 25.4 = 386.0886.
    EXPECT_DOUBLE_EQ(CDgnMatlDB::Get_g(0), 9806.65);
    EXPECT_DOUBLE_EQ(CDgnMatlDB::GetGbyCode(5), 980.665);
    EXPECT_NEAR(CDgnMatlDB::GetGbyCode(1001), 386.0886, 1e-4);
}

TEST(SteelGrades, AreFoundByStandardInAnyUnits)
{
    const CDgnMatlDB db;
    T_DGN_MATL_STEEL steel;
    ASSERT_TRUE(db.GetSteelMatlData(L"EN05(S)", L"S275", steel));
    EXPECT_EQ(steel.strName, L"S275");
    EXPECT_EQ(steel.dValue[SteelValue::E], 210000);
    // G follows from E and Poisson's ratio: 210000 / (2 * (1 + 0.3)) = 80769.23.
    EXPECT_NEAR(steel.dValue[SteelValue::G], 80769.23, 0.01);
    EXPECT_EQ(steel.dValue[SteelValue::Fu1], 430);  // Fu up to 40 mm
    EXPECT_EQ(steel.dValue[SteelValue::Fu2], 410);
    EXPECT_EQ(steel.dValue[SteelValue::Fy1], 275);
    EXPECT_EQ(steel.dValue[SteelValue::Fy2], 255);
    EXPECT_EQ(steel.dValue[SteelValue::Fy6], 255);
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 275);

    // In kips and inches the yield strength comes back as exactly 36, while the ratio has no unit
    // and stays 0.3. Without chosen units the same grade is in N/mm²: 36 * 4448.223 / 645.16 =
    // 248.2.
    ASSERT_TRUE(db.GetSteelMatlDataByUnit(L"ASTM09", L"A36", ForceIndex::Kips, LengthIndex::In, steel));
    EXPECT_EQ(steel.dValue[SteelValue::Fy1], 36.0);
    EXPECT_EQ(steel.dValue[SteelValue::Poisson], 0.3);
    ASSERT_TRUE(db.GetSteelMatlData(L"ASTM09", L"A36", steel));
    EXPECT_NEAR(steel.dValue[SteelValue::Fy1], 248.2, 0.05);

    // Grade names are matched with their case. The failed call must also wipe the A36 values still
    // held in steel, or a caller could go on with the wrong grade.
    EXPECT_FALSE(db.GetSteelMatlData(L"EN05", L"s275", steel));
    EXPECT_TRUE(steel.strName.IsEmpty());
    EXPECT_EQ(steel.dValue[SteelValue::Fy1], 0.0);
    EXPECT_FALSE(db.GetSteelMatlData(L"XX", L"S275", steel));
}

TEST(SteelGrades, HostsAddTheirOwn)
{
    T_DGN_MATL_STEEL steel;
    steel.strName = L"Q1";
    steel.dValue[SteelValue::Fy1] = 3000;  // kgf/cm²
    // Has to come before AddSteel, after which the standard exists for every new object.
    EXPECT_FALSE(CDgnMatlDB().MakeMatlDataSTL(L"Own(S)"));
    CDgnMatlDB::AddSteel(L"Own(S)", steel, ForceIndex::Kgf, LengthIndex::Cm);
    // The name is found without its "(S)" too.
    EXPECT_TRUE(CDgnMatlDB().MakeMatlDataSTL(L"Own"));
    ASSERT_TRUE(CDgnMatlDB().GetSteelMatlData(L"Own", L"Q1", steel));
    // 3000 kgf/cm² * 9.80665 N/kgf / 100 mm²/cm² = 294.1995 N/mm².
    EXPECT_NEAR(steel.dValue[SteelValue::Fy1], 294.1995, 1e-9);
}

TEST(MaterialCodes, NamesAndNumbers)
{
    const CDgnMatlDB db;
    EXPECT_EQ(db.GetMatlCode(L"GB(RC)"), 2013);
    // Code names are matched with their case, and 0 stands for an unknown one. In the other
    // direction an unknown number comes back as its own digits.
    EXPECT_EQ(db.GetMatlCode(L"gb(RC)"), 0);
    EXPECT_EQ(db.GetMatlCodeName(2010), L"BS(RC)");
    EXPECT_EQ(db.GetMatlCodeName(2006), L"2006");
    CDgnMatlDB::SetMatlCode(L"Own(RC)", 77);
    EXPECT_EQ(db.GetMatlCode(L"Own(RC)"), 77);
    // With both names empty the result equals 4700 * sqrt(25).
    EXPECT_DOUBLE_EQ(db.Get_Ec(L"", L"", 25.0), 23500.0);
}

TEST(Bars, DiametersByStandardInTheChosenUnit)
{
    struct Case
    {
        const wchar_t *standard, *bar;
        int unit;
        double diameter;
    };
    const Case cases[] = {
        {L"KS", L"D22", 0, 22.2},  {L"KS", L"D22", 1, 2.22}, {L"ASTM", L"#9", 3, 1.128},
        {L"CSA", L"20M", 0, 19.5}, {L"EN", L"P25", 0, 25.0}, {L"TIS", L"DB12", 0, 12.0},
        {L"KS", L"D23", 0, 0.0},   {L"BS", L"H40", 0, 40.0},
    };
    for (const Case& c : cases) {
        CDgnRebarDB bars;
        // No standard is loaded yet, so each diameter is 0. A bar that the loaded standard lacks,
        // such as D23 in KS, gives 0 as well although loading succeeds.
        EXPECT_EQ(bars.GetRebarDia(c.bar), 0.0);
        EXPECT_TRUE(bars.MakeRebarDataFixedUnitForEngine(c.unit, 2, c.standard));
        EXPECT_NEAR(bars.GetRebarDia(c.bar), c.diameter, 1e-12) << CString(c.bar).str().c_str();
    }
    CDgnRebarDB bars;
    EXPECT_FALSE(bars.MakeRebarDataFixedUnitForEngine(0, 2, L"none"));
    EXPECT_EQ(bars.GetRebarDia(L"D22"), 0.0);
}

TEST(Bars, HostsAddTheirOwn)
{
    CDgnRebarDB::SetRebarCode(L"Own bars", 77);
    // The diameter is handed over in mm; loading with unit 3 turns 25.4 into 1 inch.
    CDgnRebarDB::AddRebar(L"Own bars", L"X1", 25.4);
    CDgnRebarDB bars;
    EXPECT_EQ(bars.GetRebarCode(L"Own bars"), 77u);
    ASSERT_TRUE(bars.MakeRebarDataFixedUnitForEngine(3, 2, L"Own bars"));  // inches
    EXPECT_NEAR(bars.GetRebarDia(L"X1"), 1.0, 1e-12);
}

TEST(Bars, SymbolsOfStandards)
{
    const CDgnRebarDB bars;
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"KS", L"D"}, {L"JIS", L"D"}, {L"ASTM", L"#"}, {L"EN", L"P"}, {L"BS", L"H"},
        {L"GB", L"d"}, {L"CSA", L"M"}, {L"TIS", L"DB"}, {L"?", L""}};
    for (const auto& [standard, symbol] : cases)
        EXPECT_EQ(bars.GetRebarSymbol(bars.GetRebarCode(standard)), symbol);
    // Several code numbers share one symbol, and numbers without a symbol give empty text.
    const std::pair<uint32_t, const wchar_t*> numbers[] = {{8, L"P"},  {12, L"#"}, {16, L"D"},  {18, L"d"},
                                                           {19, L""},  {20, L"D"}, {22, L"DB"}, {24, L"#"},
                                                           {26, L"D"}, {27, L""}};
    for (const auto& [code, symbol] : numbers) EXPECT_EQ(bars.GetRebarSymbol(code), symbol) << code;
}
