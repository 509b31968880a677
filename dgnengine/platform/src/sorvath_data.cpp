/*
 * Converts quantities between units and answers lookups of steel grades, bar diameters and code
 * numbers. The lookups share one set of tables, built on first use and extended by the Add and Set
 * methods; readers take its mutex shared and writers take it exclusively. Steel rows keep the
 * units they were entered in and are converted when read, while bar diameters are held in mm. A
 * CDgnRebarDB first has to be given its standard and length unit, which GetRebarDia then uses.
 */
#include "platform/sorvath_data.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <shared_mutex>

#include "platform/sorvath_records.h"
#include "platform/sorvath_section.h"

using platform::ForceUnitSize;
using platform::LengthUnitSize;

namespace {

// Powers of force and length in a kind of quantity.
struct Powers
{
    int force, length;
};

Powers PowersOf(int kind)
{
    // Velocity scales as a length because no time unit is converted. An unlisted kind has no
    // powers, so its values pass through unchanged.
    switch (kind) {
        case QuantityKind::Length: return {0, 1};
        case QuantityKind::Area: return {0, 2};
        case QuantityKind::Length3: return {0, 3};
        case QuantityKind::Length4: return {0, 4};
        case QuantityKind::Moment: return {1, 1};
        case QuantityKind::Stress: return {1, -2};
        case QuantityKind::ForcePerVolume: return {1, -3};
        case QuantityKind::Velocity: return {0, 1};
        case QuantityKind::Length6: return {0, 6};
        case QuantityKind::ForcePerVolume2: return {1, -3};
        default: return {0, 0};
    }
}

double KnownSize(double size)
{
    // An unknown unit counts as size 1, which keeps SizeRatio and GetRebarDia from dividing by
    // zero.
    return size > 0 ? size : 1.0;
}

// Size of the quantity's unit in the first pair of units over that in the second.
double SizeRatio(int force1, int length1, int force2, int length2, int kind)
{
    const Powers powers = PowersOf(kind);
    const double force = KnownSize(ForceUnitSize(force1)) / KnownSize(ForceUnitSize(force2));
    const double length = KnownSize(LengthUnitSize(length1)) / KnownSize(LengthUnitSize(length2));
    // The force power is 0 or 1, so a switch is enough. For an area, a first length unit ten times
    // the second gives 10^2 = 100.
    return (powers.force ? force : 1.0) * std::pow(length, powers.length);
}

// Nominal values of steel grades; thickness bands beyond the given ones repeat the last value.
struct SteelRow
{
    std::initializer_list<const wchar_t*> standards;
    const wchar_t* grade;
    int force, length;
    double E;
    // Neither list may be empty, since MakeSteel reads the first and last entries without a check.
    std::initializer_list<double> fu, fy;
};
constexpr int N = ForceIndex::N, Kips = ForceIndex::Kips, Mm = LengthIndex::Mm, In = LengthIndex::In;
constexpr SteelRow kSteels[] = {
    {{L"KS", L"KS08", L"KS09", L"KS16"}, L"SS400", N, Mm, 205000, {400}, {235, 215, 215}},
    {{L"KS18", L"KS22"}, L"SS275", N, Mm, 210000, {410}, {275, 265, 245, 245, 235}},
    {{L"KS18", L"KS22"}, L"SM355", N, Mm, 210000, {490}, {355, 345, 335, 325, 305}},
    {{L"EN05"}, L"S235", N, Mm, 210000, {360}, {235, 215}},
    {{L"EN05"}, L"S275", N, Mm, 210000, {430, 410}, {275, 255}},
    {{L"EN05"}, L"S355", N, Mm, 210000, {510, 470}, {355, 335}},
    {{L"ASTM", L"ASTM09"}, L"A36", Kips, In, 29000, {58}, {36}},
    {{L"ASTM", L"ASTM09"}, L"A572-50", Kips, In, 29000, {65}, {50}},
    {{L"ASTM", L"ASTM09"}, L"A992", Kips, In, 29000, {65}, {50}},
    {{L"JIS"}, L"SS400", N, Mm, 205000, {400}, {235, 215}},  // bands of the building standard
};

T_DGN_MATL_STEEL MakeSteel(const SteelRow& row)
{
    T_DGN_MATL_STEEL steel;
    steel.strName = row.grade;
    double* value = steel.dValue;
    value[SteelValue::E] = row.E;
    value[SteelValue::Poisson] = 0.3;
    // Isotropic elasticity: E = 205000 and a ratio of 0.3 give 205000 / 2.6 = 78846.
    value[SteelValue::G] = value[SteelValue::E] / (2 * (1 + value[SteelValue::Poisson]));
    value[SteelValue::FuConnection] = value[SteelValue::Fu1] = row.fu.begin()[0];
    // With a single strength in the row this is the same number as Fu1.
    value[SteelValue::Fu2] = row.fu.end()[-1];
    // Fills six bands from a shorter list. S235 with {235, 215} becomes 235 followed by five times
    // 215.
    for (size_t i = 0; i < 6; ++i)
        value[SteelValue::Fy1 + i] = row.fy.begin()[std::min(i, row.fy.size() - 1)];
    value[SteelValue::FyDesign] = value[SteelValue::Fy1];
    return steel;
}

// Nominal bar diameters in mm.
struct BarRow
{
    const wchar_t* name;
    double diameter;
};
constexpr BarRow kBarsKS[] = {{L"D10", 9.53}, {L"D13", 12.7}, {L"D16", 15.9}, {L"D19", 19.1},
                              {L"D22", 22.2}, {L"D25", 25.4}, {L"D29", 28.6}, {L"D32", 31.8},
                              {L"D35", 34.9}, {L"D38", 38.1}, {L"D41", 41.3}, {L"D51", 50.8}};
constexpr BarRow kBarsASTM[] = {{L"#3", 9.525},   {L"#4", 12.7},     {L"#5", 15.875},  {L"#6", 19.05},
                                {L"#7", 22.225},  {L"#8", 25.4},     {L"#9", 28.6512}, {L"#10", 32.258},
                                {L"#11", 35.814}, {L"#14", 43.0022}, {L"#18", 57.3278}};
constexpr BarRow kBarsCSA[] = {{L"10M", 11.3}, {L"15M", 16.0}, {L"20M", 19.5}, {L"25M", 25.2},
                               {L"30M", 29.9}, {L"35M", 35.7}, {L"45M", 43.7}, {L"55M", 56.4}};
// Standards whose bars are named after their diameter.
constexpr int kMetricBars[] = {6, 8, 10, 12, 14, 16, 18, 20, 22, 25, 28, 32, 36, 40, 50};

struct Steel
{
    // The stresses in data are in the force and length units beside it, so these three have to be
    // stored and replaced together.
    T_DGN_MATL_STEEL data;
    int force, length;
};

// The tables that a host may extend, by standard and, in it, by name.
struct Tables
{
    std::map<CString, std::map<CString, Steel>> steels;
    std::map<CString, std::map<CString, double>> bars;
    std::map<CString, int> matlCodes = {{L"BS(RC)", 2010}, {L"GB(RC)", 2013}};
    std::map<CString, uint32_t> rebarCodes = {{L"KS", 1}, {L"JIS", 3}, {L"ASTM", 4}, {L"EN", 6},
                                              {L"BS", 9}, {L"GB", 10}, {L"CSA", 11}, {L"TIS", 21}};
    // The public functions lock it themselves and it is not recursive, so none of them may call
    // another locking one while holding it.
    std::shared_mutex mutex;

    // Runs inside the initialization of the static in GetTables, before another thread can reach
    // the tables, and so needs no lock.
    Tables()
    {
        for (const SteelRow& row : kSteels)
            for (const wchar_t* standard : row.standards)
                steels[standard][row.grade] = {MakeSteel(row), row.force, row.length};
        for (const BarRow& bar : kBarsKS) bars[L"KS"][bar.name] = bars[L"JIS"][bar.name] = bar.diameter;
        for (const BarRow& bar : kBarsASTM) bars[L"ASTM"][bar.name] = bar.diameter;
        for (const BarRow& bar : kBarsCSA) bars[L"CSA"][bar.name] = bar.diameter;
        for (const wchar_t* standard : {L"EN", L"BS", L"GB", L"TIS"})
            for (const int diameter : kMetricBars) {
                CString name;
                // GetRebarSymbol reads a fixed array and not the tables. A call that came back to
                // GetTables here would re-enter an initialization still in progress. The codes are
                // ready because members are initialized before the constructor's body; EN has code
                // 6 and symbol P, which gives names such as P10.
                name.Format(L"%s%d", CDgnRebarCommon().GetRebarSymbol(rebarCodes[standard]), diameter);
                bars[standard][name] = diameter;
            }
    }
};

// The first caller builds the tables; C++ lets concurrent callers wait until that is done.
Tables& GetTables()
{
    static Tables& tables = *new Tables;  // never destroyed, so that static destructors can still ask
    return tables;
}

// The pointer leads into the table itself, so it may be used only while the caller holds the lock.
template <class KEY, class VALUE>
const VALUE* Find(const std::map<KEY, VALUE>& table, const KEY& key)
{
    const auto row = table.find(key);
    return row == table.end() ? nullptr : &row->second;
}

// The standard's name without the mark of a steel standard.
CString SteelStandard(const CString& standard)
{
    // Applied when adding as well as when looking up, so that "KS18(S)" and "KS18" reach the same
    // grades.
    return standard.Right(3) == L"(S)" ? standard.Left(standard.GetLength() - 3) : standard;
}

}  // namespace

// Gives the size of the target unit over that of the source, so a value in the source unit is
// divided by it to convert. From mm to cm the corresponding length factor is 10. A source unit
// without a size gives 0.
double CSorvathUnit::Change_Ffor(int from, int to)
{
    const double size = ForceUnitSize(from);
    return size > 0 ? ForceUnitSize(to) / size : 0.0;
}

double CSorvathUnit::Change_Flen(int from, int to)
{
    const double size = LengthUnitSize(from);
    return size > 0 ? LengthUnitSize(to) / size : 0.0;
}

double CSorvathUnit::Change_Factor(T_DGN_UNIT_INDEX first, T_DGN_UNIT_INDEX second, int kind)
{
    // Second over first, the same direction as Change_Ffor and Change_Flen, but an unknown unit
    // counts as 1 here instead of giving 0.
    return SizeRatio(second.nForce, second.nLength, first.nForce, first.nLength, kind);
}

double CSorvathUnit::ConvertSrcUnitData2TgtUnit(int tgtForce, int tgtLength, int srcForce, int srcLength,
                                                int kind, double value, bool, int, bool, int)
{
    // Source over target, the inverse of Change_Factor, so the value is multiplied: 5 cm becomes 5
    // * 10 = 50 mm. The unnamed parameters have no effect.
    return value * SizeRatio(srcForce, srcLength, tgtForce, tgtLength, kind);
}

double CDgnMatlCommon::Get_g(int code)
{
    T_DGN_UNIT_INDEX unit;
    CSorvath_Tool::GetUnitSystemByCode(code, unit);
    // Gravity in mm/s2 brought to the code's length unit; a code in inches gets 9806.65 / 25.4 =
    // 386.1.
    return 9806.65 / LengthUnitSize(unit.nLength);
}

// Builds nothing: it reports whether the standard has steel grades in the tables.
bool CDgnMatlDB::MakeMatlDataSTL(const CString& standard) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    return Find(tables.steels, SteelStandard(standard)) != nullptr;
}

bool CDgnMatlDB::GetSteelMatlData(const CString& standard, const CString& grade, T_DGN_MATL_STEEL& steel,
                                  bool flag) const
{
    return GetSteelMatlDataByUnit(standard, grade, ForceIndex::N, LengthIndex::Mm, steel, flag);
}

bool CDgnMatlDB::GetSteelMatlDataByUnit(const CString& standard, const CString& grade, int force, int length,
                                        T_DGN_MATL_STEEL& steel, bool) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    const auto* grades = Find(tables.steels, SteelStandard(standard));
    const Steel* found = grades ? Find(*grades, grade) : nullptr;
    if (!found) {
        // A failed lookup resets the output, so values of an earlier grade cannot be mistaken for
        // the result.
        steel.Initialize();
        return false;
    }
    // Copied under the lock; the conversion below works on the caller's copy and leaves the table
    // in its own units.
    steel = found->data;
    const double factor = SizeRatio(found->force, found->length, force, length, QuantityKind::Stress);
    using namespace SteelValue;
    // Poisson is left out because it has no unit. A36 has Fy1 = 36 kips/in2, which becomes 36 *
    // 4448.2 / 25.4^2 = 248 in N and mm.
    for (const int stress : {E, G, FuConnection, Fu2, Fu1, Fy1, Fy2, Fy3, Fy4, Fy5, Fy6, FyDesign})
        steel.dValue[stress] *= factor;
    return true;
}

void CDgnMatlDB::AddSteel(const CString& standard, const T_DGN_MATL_STEEL& steel, int force, int length)
{
    Tables& tables = GetTables();
    const std::unique_lock lock(tables.mutex);
    // Replaces a grade of the same name, built-in ones included, and creates the standard if it is
    // new.
    tables.steels[SteelStandard(standard)][steel.strName] = {steel, force, length};
}

int CDgnMatlDB::GetMatlCode(const CString& name) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    const int* code = Find(tables.matlCodes, name);
    return code ? *code : 0;
}

CString CDgnMatlDB::GetMatlCodeName(int code) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    // Names are visited in the map's order, so the first of several names with the same code wins.
    // A code without a name comes back as its digits.
    for (const auto& [name, number] : tables.matlCodes)
        if (number == code) return name;
    return std::to_wstring(code);
}

void CDgnMatlDB::SetMatlCode(const CString& name, int code)
{
    Tables& tables = GetTables();
    const std::unique_lock lock(tables.mutex);
    tables.matlCodes[name] = code;
}

double CDgnMatlDB::Get_Ec(const CString&, const CString&, double fck) const
{
    // Standard and grade don't matter here: fck = 25 gives 4700 * 5 = 23500. Zero, negative and
    // NaN strengths give 0.
    return fck > 0 ? 4700.0 * std::sqrt(fck) : 0.0;
}

double CDgnMatlDB::Get_Wc(const CString&, const CString&, double, bool) const
{
    return 2.4e-5;
}

uint32_t CDgnRebarCommon::GetRebarCode(const CString& standard) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    const uint32_t* code = Find(tables.rebarCodes, standard);
    // The 0 for an unknown standard leads to an empty symbol in GetRebarSymbol.
    return code ? *code : 0;
}

CString CDgnRebarCommon::GetRebarSymbol(uint32_t code) const
{
    static constexpr const wchar_t* kSymbol[] = {L"",  L"D", L"D", L"D",  L"#",  L"P", L"P", L"P", L"P",
                                                 L"H", L"d", L"M", L"#",  L"D",  L"D", L"D", L"D", L"d",
                                                 L"d", L"",  L"D", L"DB", L"DB", L"#", L"#", L"D", L"D"};
    // The code is the index into the array, so entries must keep their places; codes past the end
    // get an empty symbol.
    return code < std::size(kSymbol) ? kSymbol[code] : L"";
}

void CDgnRebarCommon::SetRebarCode(const CString& standard, uint32_t code)
{
    Tables& tables = GetTables();
    const std::unique_lock lock(tables.mutex);
    // Bars already in the tables keep their names, which were formed from the symbol of the
    // earlier code.
    tables.rebarCodes[standard] = code;
}

bool CDgnRebarDB::MakeRebarDataFixedUnitForEngine(int lengthUnit, int, const CString& standard)
{
    // Standard and unit are stored even if the standard turns out to have no bars; GetRebarDia
    // then returns 0 for each name.
    m_standard = standard;
    m_lengthUnit = KnownSize(LengthUnitSize(lengthUnit));
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    return Find(tables.bars, standard) != nullptr;
}

double CDgnRebarDB::GetRebarDia(const CString& name) const
{
    Tables& tables = GetTables();
    const std::shared_lock lock(tables.mutex);
    const auto* bars = Find(tables.bars, m_standard);
    const double* diameter = bars ? Find(*bars, name) : nullptr;
    // The table is in mm: D10 of KS is 9.53, or 0.953 when the unit is cm. An unknown bar gives 0.
    return diameter ? *diameter / m_lengthUnit : 0.0;
}

void CDgnRebarDB::AddRebar(const CString& standard, const CString& name, double diameter)
{
    Tables& tables = GetTables();
    const std::unique_lock lock(tables.mutex);
    // The diameter has to come in mm, whatever unit this object was set to, because GetRebarDia
    // divides by the unit.
    tables.bars[standard][name] = diameter;
}
