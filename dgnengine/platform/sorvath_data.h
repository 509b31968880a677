// Units of force and length, and the tables of steel grades, material codes and reinforcing bars.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "platform/mfc.h"
#include "platform/unit_index.h"

struct DGN_GSEC_REBAR_BEAM;
struct DGN_GSEC_REBAR_COLUMN;
struct DGN_GSEC_REBAR_PSC;
struct DGN_GSEC_SHAPE_D;
struct DGN_SECT_STIFFNESS;
struct DGN_SPSC_SECT_STIFFNESS;
struct T_DGN_UNIT_INDEX;

namespace platform {

// Size of a unit in N (kgf, tonf, N, kN, lbf, kips) and in mm (mm, cm, m, in, ft); 0 for any other index.
constexpr double ForceUnitSize(int force)
{
    constexpr double kSize[] = {9.80665, 9806.65, 1.0, 1000.0, 4.448223, 4448.223};
    return force >= 0 && force < 6 ? kSize[force] : 0.0;
}
constexpr double LengthUnitSize(int length)
{
    constexpr double kSize[] = {1.0, 10.0, 1000.0, 25.4, 304.8};
    return length >= 0 && length < 5 ? kSize[length] : 0.0;
}

}  // namespace platform

// Unit factors. A value is DIVIDED by a factor: from m to mm it is 0.001.
class PLATFORM_API CSorvathUnit
{
public:
    // 0 for an unknown unit.
    static double Change_Ffor(int from, int to);
    static double Change_Flen(int from, int to);

    // Below, an unknown unit counts as N or mm. Units: ForceIndex, LengthIndex; kind: QuantityKind.
    static double Change_Factor(T_DGN_UNIT_INDEX first, T_DGN_UNIT_INDEX second, int kind);
    // The value, given in source units, in target units. The last four arguments make no difference.
    static double ConvertSrcUnitData2TgtUnit(int tgtForce, int tgtLength, int srcForce, int srcLength,
                                             int kind, double value, bool = true, int = 1, bool = true,
                                             int = 1);
};

// Converts the lengths of a record and their powers in place; counts, ids, factors and the host's fields
// stay. False, with the record unchanged, for an unknown unit of length.
class PLATFORM_API CSorvath_UnitCtrl : public CSorvathUnit
{
public:
    static bool ConvertUnit_DGN_GSEC_SHAPE_D(DGN_GSEC_SHAPE_D& record, T_DGN_UNIT_INDEX from,
                                             T_DGN_UNIT_INDEX to);
    static bool ConvertUnit_DGN_SECT_STIFFNESS(DGN_SECT_STIFFNESS& record, T_DGN_UNIT_INDEX from,
                                               T_DGN_UNIT_INDEX to);
    static bool ConvertUnit_DGN_SPSC_SECT_STIFFNESS(DGN_SPSC_SECT_STIFFNESS& record, T_DGN_UNIT_INDEX from,
                                                    T_DGN_UNIT_INDEX to);
    static bool ConvertUnit_DGN_GSEC_REBAR_BEAM(DGN_GSEC_REBAR_BEAM& record, T_DGN_UNIT_INDEX from,
                                                T_DGN_UNIT_INDEX to);
    static bool ConvertUnit_DGN_GSEC_REBAR_COLUMN(DGN_GSEC_REBAR_COLUMN& record, T_DGN_UNIT_INDEX from,
                                                  T_DGN_UNIT_INDEX to);
    static bool ConvertUnit_DGN_GSEC_REBAR_PSC(DGN_GSEC_REBAR_PSC& record, T_DGN_UNIT_INDEX from,
                                               T_DGN_UNIT_INDEX to);
};

// Places of T_DGN_MATL_STEEL::dValue.
namespace SteelValue {
enum : int
{
    E,
    G,
    Poisson,
    Host1,
    Host2,
    FuConnection = 6,
    Fu2,  // tensile strength of the second thickness band
    Fu1,  // and of the first
    Fy1,  // yield strengths of six thickness bands, the thinnest first
    Fy2,
    Fy3,
    Fy4,
    Fy5,
    Fy6,
    FyDesign = 18,  // at the governing thickness
};
}  // namespace SteelValue

// A steel grade.
struct T_DGN_MATL_STEEL
{
    CString strName;
    double dValue[22] = {};

    T_DGN_MATL_STEEL& Initialize() { return *this = T_DGN_MATL_STEEL(); }
};

class PLATFORM_API CDgnMatlCommon
{
public:
    // Gravitational acceleration in the length unit of the design code per s²; mm for code 0.
    static double Get_g(int code);
    static double GetGbyCode(int code) { return Get_g(code); }
};

// Material tables, one set for the process; an object holds nothing.
class PLATFORM_API CDgnMatlDB : public CDgnMatlCommon
{
public:
    void InitMatlDB() {}
    // Whether the table holds grades of the standard.
    bool MakeMatlDataSTL(const CString& standard) const;

    // The grade in N and mm, or in the given units. A standard may be written with or without "(S)". An
    // unknown grade gives false and a reset record.
    bool GetSteelMatlData(const CString& standard, const CString& grade, T_DGN_MATL_STEEL& steel,
                          bool = false) const;
    bool GetSteelMatlDataByUnit(const CString& standard, const CString& grade, int force, int length,
                                T_DGN_MATL_STEEL& steel, bool = false) const;
    // Adds or replaces the grade `steel.strName`, whose stresses are in the given units. It needs a yield
    // strength for each thickness band that keldra/keldra_steel_matl.h lists for the standard: a band left at
    // 0 has none. Under a name that isn't listed there Fy1 holds at every thickness. Under "EN", "EN05",
    // "SI 1225" and "SI 466/3" it needs Fu2 beside Fu1.
    static void AddSteel(const CString& standard, const T_DGN_MATL_STEEL& steel, int force, int length);

    // Number of a material standard, 0 when unknown; an unknown number gives its digits.
    int GetMatlCode(const CString& name) const;
    CString GetMatlCodeName(int code) const;
    static void SetMatlCode(const CString& name, int code);

    // Modulus of elasticity (N/mm²) and unit weight (N/mm³) of concrete with the cylinder strength fck
    // (N/mm²).
    double Get_Ec(const CString& code, const CString& grade, double fck) const;
    double Get_Wc(const CString& code, const CString& grade, double fck, bool = false) const;
};

class PLATFORM_API CDgnRebarCommon
{
public:
    // Number of a rebar standard, 0 when unknown, and the letters that its bar names carry.
    uint32_t GetRebarCode(const CString& standard) const;
    CString GetRebarSymbol(uint32_t code) const;
    static void SetRebarCode(const CString& standard, uint32_t code);
};

class PLATFORM_API CDgnRebarDB : public CDgnRebarCommon
{
public:
    // Chooses the standard and the length unit of the diameters; false for a standard without bars.
    bool MakeRebarDataFixedUnitForEngine(int lengthUnit, int forceUnit, const CString& standard);
    // Nominal diameter, 0 for an unknown bar.
    double GetRebarDia(const CString& name) const;
    // Adds or replaces a bar; diameter in mm.
    static void AddRebar(const CString& standard, const CString& name, double diameter);

private:
    CString m_standard;
    double m_lengthUnit = 1.0;
};
