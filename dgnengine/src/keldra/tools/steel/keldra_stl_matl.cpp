/*
 * Supplies the steel values of a section and the factor Ry of a grade. GetEsforDgn and GetFyforDgn
 * go through GetMatlforDgn, which reduces the section's dimensions to one governing thickness and
 * hands it to GetMatlData. That method either takes over the user's own values or reads the
 * database and then sets yield and tensile strength for the thickness. GetRyforDgn stands apart:
 * it picks a table by the name of the standard and scans its rows for a text found in the grade.
 */
#include <algorithm>
#include <cmath>
#include <span>

#include "keldra/base/code_list.h"
#include "keldra/keldra_steel_matl.h"
#include "keldra/keldra_stl.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/tools/name_match.h"
#include "platform/sorvath_section.h"

namespace {

struct RyRow
{
    const wchar_t* grades;  // texts split by "|"
    double Ry;
};

// The first row with a text that the grade contains decides.
double Ry(std::span<const RyRow> rows, const CString& grade)
{
    // The order of the rows is part of the data: a longer or more specific text must stand before
    // a shorter one that it contains, or the short one decides first.
    for (const RyRow& row : rows)
        if (ContainsOneOf(grade, row.grades)) return row.Ry;
    // A grade that no row names is left unscaled.
    return 1.0;
}

CString DatabaseName(const CString& standard)
{
    // Both spellings of a standard lead to one name: "KS18" becomes "KS18(S)", and "KS18(S)" stays
    // as it is.
    return Contains(standard, L"(S)") ? standard : standard + L"(S)";
}

// Force and length unit that steel strengths of a design code are given in.
std::pair<int, int> StrengthUnits(int code)
{
    if (code == 9) return {ForceIndex::Tonf, LengthIndex::Cm};
    if (IsOneOf(code, 24, 25, 30, 32, 35, 37, 64, 65, 66, 208, 210, 214, 216, 1001, 1003))
        return {ForceIndex::Kips, LengthIndex::In};
    return {ForceIndex::N, LengthIndex::Mm};
}

}  // namespace

bool CKeldraSTL::GetMatlData(T_DGN_MATL_STEEL& out, CString standard, const DGNSTL_MATERIAL& material,
                             double thickness, int code, int shape, bool byCodeUnit)
{
    // User values need neither a database nor a thickness, so this comes before the test for NaN.
    if (material.bUser) return GetMatlUser(out, material);
    if (std::isnan(thickness)) {
        out.Initialize();
        return false;
    }

    // Without byCodeUnit the strengths come in N and mm, whatever the code. The same pair of units
    // must go to the database and to the thickness lookups below, or the strengths would mix
    // units.
    const auto [force, length] =
        byCodeUnit ? StrengthUnits(code) : std::pair<int, int>(ForceIndex::N, LengthIndex::Mm);
    T_DGN_MATL_CODE_STEEL steel;
    steel.strStandard = DatabaseName(standard);
    steel.strGrade = material.strGrade;
    const bool found =
        CDgnMatlDB().GetSteelMatlDataByUnit(steel.strStandard, steel.strGrade, force, length, out);
    if (!found) return false;
    // The lookups by thickness receive the database values through this copy, so it has to be made
    // before FyDesign and Fu1 are overwritten in out.
    steel.Steel = out;

    CKeldra_SteelMatl matl;
    const CString shapeName = CSorvath_Tool().Get_SectShapeString(shape);
    out.dValue[SteelValue::FyDesign] =
        matl.Get_FyByThick_Code(force, length, shapeName, thickness, steel, false);
    out.dValue[SteelValue::Fu1] = matl.Get_FuByThick_Code(force, length, shapeName, thickness, steel, false);
    return true;
}

bool CKeldraSTL::GetMatlUser(T_DGN_MATL_STEEL& out, const DGNSTL_MATERIAL& material)
{
    out.Initialize();
    out.strName = L"User";
    double* value = out.dValue;
    value[SteelValue::E] = material.dEs;
    // G = E / (2 (1 + Poisson)); with E = 205000 and a ratio of 0.3 this is 205000 / 2.6 = 78846.
    // The tolerance covers a ratio near -1, where the divisor vanishes.
    value[SteelValue::G] = SafeDivideTol(material.dEs, 2.0 * (1.0 + material.dPoisson), 2.0 * DGN_TOLERANCE);
    value[SteelValue::Poisson] = material.dPoisson;
    value[SteelValue::Host1] = material.dHost1;
    value[SteelValue::Host2] = material.dHost2;
    // A user material has one tensile and one yield strength, so each fills its whole run of
    // slots, with no reduction by thickness. The + 1 takes in the last slot, and the runs rely on
    // the slots being adjacent.
    std::fill(value + SteelValue::FuConnection, value + SteelValue::Fu1 + 1, material.dFu);
    std::fill(value + SteelValue::Fy1, value + SteelValue::Fy6 + 1, material.dFy);
    value[SteelValue::FyDesign] = material.dFy;
    return true;
}

// The steel of a section; reset when the grade is unknown.
T_DGN_MATL_STEEL CKeldraSTL::GetMatlforDgn(const DGNSTL_MATERIAL& material, const CString& standard,
                                           const DGNSTL_SECTION& section, int code)
{
    CSorvath_Tool tool;
    const int shape = tool.Get_SectShapeIndex(section.strShape);
    double variables[8];
    // The dimensions are brought into regular form in a copy, because the section belongs to the
    // caller. GetMaxThick must see them after that step.
    std::copy_n(section.dDim, 8, variables);
    tool.Set_Regular_DesignVariable(shape, variables);
    T_DGN_MATL_STEEL steel;
    GetMatlData(steel, standard, material, GetMaxThick(shape, variables), code, shape, true);
    return steel;
}

double CKeldraSTL::GetEsforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code,
                               bool)
{
    return GetMatlforDgn(material, standard, section, code).dValue[SteelValue::E];
}

double CKeldraSTL::GetFyforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code,
                               bool)
{
    return GetMatlforDgn(material, standard, section, code).dValue[SteelValue::FyDesign];
}

// The thickness that decides the strength.
double CKeldraSTL::GetMaxThick(int shape, double* variables)
{
    const double* d = variables;
    switch (shape) {
        case ShapeIndex::Pipe: return d[ShapeDim::PipeWall];
        case ShapeIndex::Disc: return d[ShapeDim::Diameter];
        // A flat bar is governed by its smaller side: 200 by 20 counts as 20 thick.
        case ShapeIndex::Rectangle: return std::min(d[ShapeDim::Height], d[ShapeDim::Width]);
        case ShapeIndex::LippedChannel: return d[ShapeDim::Web];
        // Shapes made of plates take the thickest of web and flanges; a second flange of 0 has no
        // effect on the maximum.
        default: return std::max({d[ShapeDim::Web], d[ShapeDim::Flange], d[ShapeDim::SecondFlange]});
    }
}

double CKeldraSTL::GetRyforDgn(CString standard, CString grade)
{
    const struct
    {
        const wchar_t* name;
        double (CKeldraSTL::*Ry)(const CString&);
    } standards[] = {
        {L"KS(S)", &CKeldraSTL::Get_Ry_KS},
        {L"KS08(S)", &CKeldraSTL::Get_Ry_KS08},
        {L"KS09(S)", &CKeldraSTL::Get_Ry_KS09},
        {L"KS16(S)", &CKeldraSTL::Get_Ry_KS16},
        {L"KS18(S)", &CKeldraSTL::Get_Ry_KS18},
        {L"KS22(S)", &CKeldraSTL::Get_Ry_KS22},
        {L"KS-Civil(S)", &CKeldraSTL::Get_Ry_KS_Civil},
        {L"ASTM(S)", &CKeldraSTL::Get_Ry_ASTM},
        {L"ASTM09(S)", &CKeldraSTL::Get_Ry_ASTM09},
        {L"JIS(S)", &CKeldraSTL::Get_Ry_JIS},
        {L"JIS-Civil(S)", &CKeldraSTL::Get_Ry_JIS_Civil},
    };
    // Names are compared whole and without regard to case, after the suffix is added. A search for
    // a part of the name would not do, since "KS" also occurs in "KS18(S)". An unknown standard
    // gives 1.0.
    const CString name = DatabaseName(standard);
    for (const auto& entry : standards)
        if (name.CompareNoCase(entry.name) == 0) return (this->*entry.Ry)(grade);
    return 1.0;
}

double CKeldraSTL::Get_Ry_KS(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM|490-CF", 1.2},
        {L"SS|SPS|SWH400|SDP|SCW|SWS", 1.3},
        {L"SN|SHN490", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS08(const CString& grade)
{
    // "SN" does not cover "SHN", as the letters must be adjacent; SHN490 therefore gets 1.0 here,
    // while the tables that list SHN give it 1.1.
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM", 1.2},
        {L"SS400|STK|SPS|SSC400|SWH400|SDP|SCW", 1.3},
        {L"SN", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS09(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM|SPAR|SPAP|490-CF", 1.2},
        {L"SS400|STKN|STK|SPSR|SSC400|SWH400|SDP|SCW", 1.3},
        {L"SN|SHN490", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS16(const CString& grade)
{
    // "SS400" has to come before the bare "SS": SS400 gets 1.3 from the second row, and SS275
    // falls through to the third and gets 1.1.
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM|SPAR|SPAP|490-CF", 1.2},
        {L"SS400|STKN|STK|SPSR|SSC400|SWH400|SDP|SCW", 1.3},
        {L"SN|SHN|HSA|SS", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS18(const CString& grade)
{
    // SNT and SNRT stand in the first row because both begin with "SN", which would otherwise give
    // them 1.1 from the second. SS, SRT and SGT grades are split by strength: SS275 gets 1.2,
    // SS315 gets 1.1.
    constexpr RyRow rows[] = {
        {L"SS275|SSC275|SWH275|SGT275|SRT275|SNT|SM|SNRT", 1.2},
        {L"SN|SHN", 1.1},
        {L"TMC", 1.2},
        {L"HSA", 1.1},
        {L"SDP", 1.3},
        {L"SF|SRT355|SGT355", 1.2},
        {L"SS315|SS410", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS22(const CString& grade)
{
    // The texts carry the strength too, so another strength of a listed family is not matched:
    // SM355 gets 1.2, but SM490 gets 1.0.
    constexpr RyRow rows[] = {
        {L"SS275|SSC275|SWH275|SNT275|SNT355|SM275|SM355|SM420|SNRT295E|SNRT275A|SNRT355A", 1.2},
        {L"SN275|SN355|SHN275|SHN355", 1.1},
        {L"SM460|SMA275|SMA355", 1.2},
        {L"HSA650", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_KS_Civil(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM|SWS", 1.2},
        {L"SS|SPS", 1.3},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_ASTM(const CString& grade)
{
    // A572 is listed with its strength because the two differ: A572-42 gets 1.3 and A572-50 gets
    // 1.1. A plain "A572" matches neither and gets 1.0.
    constexpr RyRow rows[] = {
        {L"A36", 1.5},  {L"A53", 1.6},       {L"A572-42", 1.3}, {L"A572-50|A588|A992", 1.1},
        {L"A529", 1.2}, {L"A500|A501", 1.4},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_ASTM09(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"A36", 1.5},     {L"A53", 1.6},
        {L"A572-42", 1.3}, {L"A572-50|A913-50|A913-60|A913-65|A588|A992|A1011", 1.1},
        {L"A529", 1.2},    {L"A500|A501", 1.4},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_JIS(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"TMC|SMA|SM", 1.2},
        {L"SS|STKN|STKR|STK|SWH400", 1.3},
        {L"SNR|SN", 1.1},
    };
    return Ry(rows, grade);
}

double CKeldraSTL::Get_Ry_JIS_Civil(const CString& grade)
{
    constexpr RyRow rows[] = {
        {L"SM", 1.2},
        {L"SS|STK|SKK|SKY|SCW|SF|SC", 1.3},
    };
    return Ry(rows, grade);
}
