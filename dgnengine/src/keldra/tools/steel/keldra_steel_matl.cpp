/*
 * Finds the yield or tensile strength of a steel grade at a given plate thickness, following the
 * banding rules of the standard the material belongs to. The public entry points hand ByStandard a
 * table of standard names; it stores the units in the object, picks the entry, and calls the
 * matching rule method through Call and CallRule. Nearly every rule method ends in Strength, which
 * walks the rows of a rule table from steel_rules and returns the strength of the band. Thickness
 * limits are converted through the unit members, so these must be set before a rule runs; a direct
 * call to a rule method uses whatever units the object already holds.
 */
#include "keldra/keldra_steel_matl.h"

#include <utility>

#include "keldra/tools/name_match.h"
#include "keldra/tools/steel/steel_rules.h"

using namespace steel_rules;

namespace {

// The two parts are looked for separately, so a space or dash between them does not matter:
// "SS540" and "SS 540" both match, while "SS400" does not.
bool IsSS540(const CString& grade)
{
    return Contains(grade, L"SS") && Contains(grade, L"540");
}

// Bundles the arguments of one lookup so that every table entry can have the same signature. It
// holds references and a pointer, not copies, so it must not outlive the ByStandard call that
// builds it.
struct Request
{
    const CString& grade;
    const CString& shapeName;
    const double& thickness;
    // Points at the first of several consecutive strengths. The array must hold at least as many
    // as the chosen rule declares, because CallRule reads that many without a length check.
    const double* strengths;
};

// Calls a rule with as many strengths as it takes.
template <class... D>
double CallRule(CKeldra_SteelMatl& matl, const Request& r,
                double (CKeldra_SteelMatl::*rule)(const CString&, const double&, const D&...))
{
    // D is deduced from the rule's own parameter list. With no D left, the rule has just a grade
    // and one double, and that double is its strength. A rule declared with grade and thickness
    // but no strength would therefore receive the strength as its thickness.
    if constexpr (sizeof...(D) == 0) {
        return (matl.*rule)(r.grade, r.strengths[0]);  // one strength, no bands
    } else {
        const auto call = [&]<size_t... I>(std::index_sequence<I...>)
        {
            return (matl.*rule)(r.grade, r.thickness, r.strengths[I]...);
        };
        return call(std::index_sequence_for<D...>());
    }
}
// Chosen for rules that take the shape name between grade and thickness, such as those for GB and
// CSA. The second parameter type decides the overload, so the order of a rule's parameters must
// not change.
template <class... D>
double CallRule(CKeldra_SteelMatl& matl, const Request& r,
                double (CKeldra_SteelMatl::*rule)(const CString&, const CString&, const double&, const D&...))
{
    const auto call = [&]<size_t... I>(std::index_sequence<I...>)
    {
        return (matl.*rule)(r.grade, r.shapeName, r.thickness, r.strengths[I]...);
    };
    return call(std::index_sequence_for<D...>());
}
// Rules with different numbers of strengths have different member pointer types and cannot share a
// table column. Making the rule a template argument gives each one an ordinary function with the
// same signature, whose address the tables store.
template <auto RULE>
double Call(CKeldra_SteelMatl& matl, const Request& request)
{
    return CallRule(matl, request, RULE);
}

}  // namespace

// A standard's name in the material database and the rule for its grades.
struct CKeldra_SteelMatl::Standard
{
    // Must include the "(S)" suffix, since ByStandard adds it to the material's name before
    // comparing.
    const wchar_t* name;
    double (*strength)(CKeldra_SteelMatl& matl, const Request& request);
};

// Common path of the three public lookups. The strengths pointer serves both as the fallback value
// and as the source of the rule's arguments, so it needs at least one element even when no
// standard matches.
double CKeldra_SteelMatl::ByStandard(std::initializer_list<Standard> standards, const int& forceUnit,
                                     const int& lengthUnit, const CString& shapeName, const double& thickness,
                                     const T_DGN_MATL_CODE_STEEL& material, const double* strengths,
                                     bool convert)
{
    // The units go in before the lookup because Strength and the final conversion read them from
    // the members through Get_UnitFactorForThick, not from parameters.
    m_nForceUnit = forceUnit;
    m_nLengthUnit = lengthUnit;
    // Cleared on every lookup, so a class set by an earlier CSA material does not remain for a
    // material of another standard.
    m_nGradeClass = 0;
    CString name = material.strStandard;
    // Lets a plain name match the table as well: "EN05" becomes "EN05(S)", and "EN05(S)" stays as
    // it is.
    if (!Contains(name, L"(S)")) name += L"(S)";

    // A standard that is not in the table keeps this first strength at any thickness. A standard
    // that is in the table but whose grade is unknown gets the rule's own answer instead.
    double result = strengths[0];
    for (const Standard& standard : standards)
        if (name == standard.name) {
            // Names are compared in full, so "BS(S)" cannot catch "BS04(S)" and the order of the
            // entries does not matter. If a name were listed twice, the first entry would win.
            result = standard.strength(*this, {material.strGrade, shapeName, thickness, strengths});
            break;
        }
    // Without conversion the caller gets the strength in the units of the material data and the
    // rule tables; only the thickness limits have been adapted to the current units.
    if (!convert) return result;
    double lengthFactor, stressFactor;
    Get_UnitFactorForThick(lengthFactor, stressFactor);
    // Turns a stress in base units into the caller's units. With a force unit of size 1000 and a
    // length unit of size 1000, stressFactor is 1000 / 1000² = 0.001, and 235 becomes 235000.
    return result / stressFactor;
}

// Standards that are missing here have one strength for every thickness.
double CKeldra_SteelMatl::Get_FyByThick_Code(const int& forceUnit, const int& lengthUnit,
                                             const CString& shapeName, const double& thickness,
                                             const T_DGN_MATL_CODE_STEEL& material, bool convert)
{
    // Several names may share one rule, as the four civil KS entries do, so a change to that rule
    // affects all of them. The pointer at the end starts at Fy1, and rules with more strengths
    // read on from there, so the Fy values must stay consecutive in dValue.
    return ByStandard(
        {
            {L"KS-Civil(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS_Civil>},
            {L"KS08-Civil(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS_Civil>},
            {L"KS10-Civil(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS_Civil>},
            {L"KSCE-LSD15(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS_Civil>},
            {L"KS08(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS08>},
            {L"KS09(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS09>},
            {L"KS16(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS16>},
            {L"KS18(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS18_KDS14>},
            {L"KS22(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS22>},
            {L"KS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_KS>},
            {L"JIS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_JIS>},
            {L"JIS-Civil(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_JIS_Civil>},
            {L"DIN(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_DIN>},
            {L"BS04(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS04>},
            {L"BS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS>},
            {L"EN05(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_EN05>},
            {L"EN05-PS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_EN05P>},
            {L"EN05-SW(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_EN05SW>},
            {L"EN(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_EN>},
            {L"UNI(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_UNI>},
            {L"GB12(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GB12>},
            {L"GB03(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GB03>},
            {L"GB(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GB>},
            {L"JGJ(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_JGJ>},
            {L"JTJ(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_JTJ>},
            {L"CSA(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_CSA>},
            {L"IS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_IS>},
            {L"CNS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_CNS>},
            {L"CNS06(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_CNS06>},
            {L"GOST-SNIP(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GOST_SNiP>},
            {L"GOST-SP(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GOST_SP>},
            {L"BC1:12-ASTM(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS1_12ASTM>},
            {L"BC1:12-BS EN(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS1_12BSEN>},
            {L"BC1:12-JIS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS1_12JIS>},
            {L"BC1:12-GB(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BS1_12GB>},
            {L"IRS(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_IS>},
            {L"BC1:12-Class2(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BC1_12BSEN>},
            {L"BC1:12-Class3(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_BC1_12BSEN>},
            {L"AS/NZS 3678(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_ASNZS3678_17>},
            {L"AS/NZS 3679.1(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_ASNZS3679_17>},
            {L"AS/NZS 4672.1(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_ASNZS4672_17>},
            {L"EN10025(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_EN10025>},
            {L"NR/GN/CIV/025(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_NR_GN_CIV_025>},
            {L"SI 1225(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_SI1225>},
            {L"SI 466/3(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_SI466_3>},
        },
        forceUnit, lengthUnit, shapeName, thickness, material, material.Steel.dValue + SteelValue::Fy1,
        convert);
}

// Works like Get_FyByThick_Code but with its own rules for the two GOST standards. Any other
// standard falls through to its first strength, Fy1, without banding by thickness.
double CKeldra_SteelMatl::Get_FyByThick_CodeRyn(const int& forceUnit, const int& lengthUnit,
                                                const CString& shapeName, const double& thickness,
                                                const T_DGN_MATL_CODE_STEEL& material, bool convert)
{
    return ByStandard(
        {
            {L"GOST-SNIP(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GOST_SNiP_Ryn>},
            {L"GOST-SP(S)", &Call<&CKeldra_SteelMatl::Get_FyByThick_GOST_SP_Ryn>},
        },
        forceUnit, lengthUnit, shapeName, thickness, material, material.Steel.dValue + SteelValue::Fy1,
        convert);
}

// Standards outside this short table return Fu1 whatever the thickness.
double CKeldra_SteelMatl::Get_FuByThick_Code(const int& forceUnit, const int& lengthUnit,
                                             const CString& shapeName, const double& thickness,
                                             const T_DGN_MATL_CODE_STEEL& material, bool convert)
{
    // The two values are copied side by side because CallRule indexes them as 0 and 1, wherever
    // Fu1 and Fu2 sit in dValue. Two elements are enough only while each rule in this table takes
    // at most two strengths.
    const double Fu[] = {material.Steel.dValue[SteelValue::Fu1], material.Steel.dValue[SteelValue::Fu2]};
    return ByStandard(
        {
            {L"EN05(S)", &Call<&CKeldra_SteelMatl::Get_FuByThick_EN05>},
            {L"EN(S)", &Call<&CKeldra_SteelMatl::Get_FuByThick_EN>},
            {L"SI 1225(S)", &Call<&CKeldra_SteelMatl::Get_FuByThick_SI1225>},
            {L"SI 466/3(S)", &Call<&CKeldra_SteelMatl::Get_FuByThick_SI466_3>},
        },
        forceUnit, lengthUnit, shapeName, thickness, material, Fu, convert);
}

// Gives the size of the current length unit and of the current stress unit, measured in the base
// units of the rule tables. Dividing a table value by the factor expresses it in the caller's
// units.
void CKeldra_SteelMatl::Get_UnitFactorForThick(double& lengthFactor, double& stressFactor) const
{
    const double force = platform::ForceUnitSize(m_nForceUnit);
    const double length = platform::LengthUnitSize(m_nLengthUnit);
    // An unknown unit with no positive size counts as 1, which keeps the divisions here and in the
    // callers away from zero.
    lengthFactor = length > 0.0 ? length : 1.0;
    stressFactor = (force > 0.0 ? force : 1.0) / (lengthFactor * lengthFactor);
}

// The strength of the band that the thickness belongs to.
double CKeldra_SteelMatl::Strength(const Rule& rule, const CString& grade, const double& thickness,
                                   std::initializer_list<double> strengths) const
{
    // The limits are brought to the caller's length unit instead of converting the thickness, so
    // thickness is compared exactly as it was passed.
    double lengthFactor, stressFactor;
    Get_UnitFactorForThick(lengthFactor, stressFactor);
    // The value returned when the rule has no strength to offer. It is the rule's small number,
    // not necessarily zero, so callers cannot rely on comparing the result with 0.0 for every
    // rule.
    const double none = rule.markerInUnits ? rule.tiny / stressFactor : rule.tiny;

    // The first row that fits the grade decides. If its bands do not cover the thickness, later
    // rows are not tried, so specific grades must stand before general ones.
    for (const Row& row : rule.rows) {
        // A row without grades fits every grade and so ends the search. The rule chooses between
        // comparing the whole grade name and looking for a part of it; with partial matching a
        // short name can also catch longer ones that contain it.
        if (row.grades && !(rule.whole ? IsOneOf(grade, row.grades) : ContainsOneOf(grade, row.grades)))
            continue;
        // A row may bring its own fixed strengths, recognised by a positive first value; the ones
        // from the material are then ignored for the whole row. Otherwise the bands index the
        // caller's list, which must be long enough for every band the row uses.
        const double* strength = row.strengths[0] > 0.0 ? row.strengths : strengths.begin();
        // Limits are read in order until the first 0.0 or the sixth one, so they have to ascend
        // and a zero cannot serve as a real limit.
        for (int band = 0; band < 6 && row.limits[band] != 0.0; ++band) {
            const double limit = row.limits[band];
            // The sign tells whether the limit itself belongs to the band. With lengths in metres
            // and a limit of 40, a thickness of 0.04 still falls in this band, helped by the
            // rule's small margin; with -40 it moves on to the next one.
            const double top = limit < 0.0 ? -limit : limit + rule.tiny;
            if (thickness < top / lengthFactor) return strength[band];
        }
        // Beyond the last limit, last picks the strength by counting from 1: a value of 3 returns
        // strength[2], and 0 means that the row allows no greater thickness. A row without limits
        // comes straight here and so has one strength for all thicknesses.
        return row.last > 0 ? strength[row.last - 1] : none;
    }
    return none;
}

// The number of strength parameters is part of the contract with Call, which passes that many
// values from the material. They go into the list in the same order, because the rows of the table
// refer to them by position.
double CKeldra_SteelMatl::Get_FyByThick_KS(const CString& grade, const double& thickness, const double& Fy1,
                                           const double& Fy2)
{
    return Strength(kKS, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_KS_Civil(const CString& grade, const double& thickness,
                                                 const double& Fy1, const double& Fy2, const double& Fy3)
{
    return Strength(kKS_Civil, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_KS08(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3)
{
    return Strength(kKS08, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_KS09(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2)
{
    return Strength(kKS09, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_KS16(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3)
{
    return Strength(kKS16, grade, thickness, {Fy1, Fy2, Fy3});
}

// Reached for the name "KS18(S)". It takes five strengths, where KDS41 takes four.
double CKeldra_SteelMatl::Get_FyByThick_KS18_KDS14(const CString& grade, const double& thickness,
                                                   const double& Fy1, const double& Fy2, const double& Fy3,
                                                   const double& Fy4, const double& Fy5)
{
    return Strength(kKS18_KDS14, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

// Its table may refer to no more than four strengths. Passing kKS18_KDS14 here instead could read
// past the end of the list.
double CKeldra_SteelMatl::Get_FyByThick_KS18_KDS41(const CString& grade, const double& thickness,
                                                   const double& Fy1, const double& Fy2, const double& Fy3,
                                                   const double& Fy4)
{
    return Strength(kKS18_KDS41, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_KS22(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3, const double& Fy4,
                                             const double& Fy5)
{
    return Strength(kKS22, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

double CKeldra_SteelMatl::Get_FyByThick_EN(const CString& grade, const double& thickness, const double& Fy1,
                                           const double& Fy2)
{
    return Strength(kEN, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_EN05(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2)
{
    return Strength(kEN05, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_EN05P(const CString& grade, const double& thickness,
                                              const double& Fy1, const double& Fy2, const double& Fy3,
                                              const double& Fy4, const double& Fy5, const double& Fy6)
{
    // Quenched plates thinner than 3 mm belong to the second band.
    double lengthFactor, stressFactor;
    // Needed here as well as in Strength, because the check below compares a length of its own
    // with the thickness.
    Get_UnitFactorForThick(lengthFactor, stressFactor);
    // Tested before the table, since ascending limits would put the thinnest plates in the first
    // band. The small margin leaves exactly 3 mm to the table: in metres, 0.0029 returns Fy2 while
    // 0.003 goes on to Strength.
    if (Contains(grade, L"460Q") && thickness <= (3.0 - 1e-7) / lengthFactor) return Fy2;
    return Strength(kEN05P, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_EN05SW(const CString& grade, const double& thickness,
                                               const double& Fy1)
{
    return Strength(kEN05SW, grade, thickness, {Fy1});
}

double CKeldra_SteelMatl::Get_FyByThick_EN10025(const CString& grade, const double& thickness,
                                                const double& Fy1, const double& Fy2)
{
    return Strength(kEN10025, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_UNI(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2)
{
    return Strength(kUNI, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_DIN(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2, const double& Fy3)
{
    return Strength(kDIN, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_BS(const CString& grade, const double& thickness, const double& Fy1,
                                           const double& Fy2, const double& Fy3, const double& Fy4)
{
    return Strength(kBS, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_BS04(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3, const double& Fy4,
                                             const double& Fy5, const double& Fy6)
{
    return Strength(kBS04, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_NR_GN_CIV_025(const CString& grade, const double& thickness,
                                                      const double& Fy1, const double& Fy2, const double& Fy3,
                                                      const double& Fy4, const double& Fy5)
{
    return Strength(kNR_GN_CIV_025, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

double CKeldra_SteelMatl::Get_FyByThick_SI1225(const CString& grade, const double& thickness,
                                               const double& Fy1, const double& Fy2)
{
    return Strength(kSI1225, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_SI466_3(const CString& grade, const double& thickness,
                                                const double& Fy1, const double& Fy2)
{
    return Strength(kSI466_3, grade, thickness, {Fy1, Fy2});
}

double CKeldra_SteelMatl::Get_FyByThick_JIS(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2, const double& Fy3)
{
    return Strength(kJIS, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_JIS_Civil(const CString& grade, const double& thickness,
                                                  const double& Fy1, const double& Fy2, const double& Fy3,
                                                  const double& Fy4)
{
    return Strength(kJIS_Civil, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

// Grade3 depends on the shape as well as the thickness, which is why this rule takes the shape
// name and goes through the second CallRule overload.
double CKeldra_SteelMatl::Get_FyByThick_GB(const CString& grade, const CString& shapeName,
                                           const double& thickness, const double& Fy1, const double& Fy2,
                                           const double& Fy3)
{
    // The comparison is with the whole name, so a longer grade that merely begins with "Grade3"
    // uses the general table.
    if (!(grade == L"Grade3")) return Strength(kGB, grade, thickness, {Fy1, Fy2, Fy3});
    if (IsOneOf(shapeName, L"L|C|H|T|2L|2C|CC|CL"))
        return Strength(kGB_Grade3Open, grade, thickness, {Fy1, Fy2, Fy3});
    // Only two strengths are passed, so the rows of this table may not refer to a third, although
    // Fy3 is available.
    if (IsOneOf(shapeName, L"B|P|SR|SB")) return Strength(kGB_Grade3Closed, grade, thickness, {Fy1, Fy2});
    // Grade3 with a shape in neither list has no strength. The zero also stays zero through the
    // unit conversion in ByStandard.
    return 0.0;
}

double CKeldra_SteelMatl::Get_FyByThick_GB03(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3, const double& Fy4)
{
    return Strength(kGB03, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_GB12(const CString& grade, const double& thickness, const double& Fy1,
                                             const double& Fy2, const double& Fy3, const double& Fy4,
                                             const double& Fy5)
{
    return Strength(kGB12, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

double CKeldra_SteelMatl::Get_FyByThick_JGJ(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2, const double& Fy3, const double& Fy4)
{
    // Uses the same table as Get_FyByThick_GB03, so an edit to kGB03 changes the results of both
    // standards.
    return Strength(kGB03, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_JTJ(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2, const double& Fy3, const double& Fy4)
{
    return Strength(kJTJ, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_CNS(const CString& grade, const double& thickness, const double& Fy1,
                                            const double& Fy2, const double& Fy3, const double& Fy4)
{
    // SS540 has a table of its own, shared with CNS06, while all other grades use the table of
    // their standard. Each table involved must keep within the four strengths passed here.
    return Strength(IsSS540(grade) ? kCNS_SS540 : kCNS, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

double CKeldra_SteelMatl::Get_FyByThick_CNS06(const CString& grade, const double& thickness,
                                              const double& Fy1, const double& Fy2, const double& Fy3,
                                              const double& Fy4)
{
    return Strength(IsSS540(grade) ? kCNS_SS540 : kCNS06, grade, thickness, {Fy1, Fy2, Fy3, Fy4});
}

// Serves both "IS(S)" and "IRS(S)" in the dispatch table.
double CKeldra_SteelMatl::Get_FyByThick_IS(const CString& grade, const double& thickness, const double& Fy1,
                                           const double& Fy2, const double& Fy3)
{
    return Strength(kIS, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_GOST_SNiP(const CString& grade, const double& thickness,
                                                  const double& Fy1, const double& Fy2, const double& Fy3)
{
    return Strength(kGOST_SNiP, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_GOST_SP(const CString& grade, const double& thickness,
                                                const double& Fy1, const double& Fy2, const double& Fy3)
{
    return Strength(kGOST_SP, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_GOST_SNiP_Ryn(const CString& grade, const double& thickness,
                                                      const double& Fy1, const double&, const double&)
{
    // Only the first strength counts, and it is raised before the lookup: an Fy1 of 225 gives 225
    // / 0.9 = 250. The list has a single element, so the rows of this table may refer to strength
    // 1 only, unless they carry their own values.
    return Strength(kGOST_SNiP_Ryn, grade, thickness, {Fy1 / 0.9});
}

double CKeldra_SteelMatl::Get_FyByThick_GOST_SP_Ryn(const CString& grade, const double& thickness,
                                                    const double& Fy1, const double&, const double&)
{
    // The division applies to the material's strength alone; a row with fixed strengths returns
    // them undivided.
    return Strength(kGOST_SP_Ryn, grade, thickness, {Fy1 / 0.9});
}

double CKeldra_SteelMatl::Get_FyByThick_CSA(const CString& grade, const CString& shapeName,
                                            const double& thickness, const double& Fy1, const double& Fy2,
                                            const double& Fy3)
{
    // Stores 1 for a grade containing "(C)" and 0 otherwise. The value stays in the object after
    // the lookup, until the next one clears or replaces it.
    m_nGradeClass = Contains(grade, L"(C)");
    // The reference binds to one of the existing tables, so no rule is copied. The shape only
    // affects this first lookup; the fallback below is the same for all shapes.
    const Rule& rule = IsOneOf(shapeName, L"B|P") ? kCSA_Hollow : kCSA;
    const double Fy = Strength(rule, grade, thickness, {Fy1, Fy2, Fy3});
    // The default table is tried only when the first result is exactly 0.0. If kCSA or kCSA_Hollow
    // answered an unknown grade with a nonzero marker, that marker would count as a strength and
    // the fallback would never run.
    return Fy != 0.0 ? Fy : Strength(kCSA_Default, grade, thickness, {Fy1, Fy2, Fy3});
}

double CKeldra_SteelMatl::Get_FyByThick_BS1_12ASTM(const CString& grade, const double& thickness,
                                                   const double& Fy1, const double& Fy2, const double& Fy3,
                                                   const double& Fy4, const double& Fy5)
{
    return Strength(kBS1_12ASTM, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

// Used for "BC1:12-BS EN(S)". The similarly named Get_FyByThick_BC1_12BSEN has a separate table
// and serves the Class2 and Class3 names, so the two must not be swapped.
double CKeldra_SteelMatl::Get_FyByThick_BS1_12BSEN(const CString& grade, const double& thickness,
                                                   const double& Fy1, const double& Fy2, const double& Fy3,
                                                   const double& Fy4, const double& Fy5, const double& Fy6)
{
    return Strength(kBS1_12BSEN, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_BS1_12JIS(const CString& grade, const double& thickness,
                                                  const double& Fy1, const double& Fy2, const double& Fy3,
                                                  const double& Fy4, const double& Fy5, const double& Fy6)
{
    return Strength(kBS1_12JIS, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_BS1_12GB(const CString& grade, const double& thickness,
                                                 const double& Fy1, const double& Fy2, const double& Fy3,
                                                 const double& Fy4, const double& Fy5)
{
    return Strength(kBS1_12GB, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5});
}

double CKeldra_SteelMatl::Get_FyByThick_BC1_12BSEN(const CString& grade, const double& thickness,
                                                   const double& Fy1, const double& Fy2, const double& Fy3,
                                                   const double& Fy4, const double& Fy5, const double& Fy6)
{
    return Strength(kBC1_12BSEN, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_ASNZS3678_17(const CString& grade, const double& thickness,
                                                     const double& Fy1, const double& Fy2, const double& Fy3,
                                                     const double& Fy4, const double& Fy5, const double& Fy6)
{
    return Strength(kASNZS3678_17, grade, thickness, {Fy1, Fy2, Fy3, Fy4, Fy5, Fy6});
}

double CKeldra_SteelMatl::Get_FyByThick_ASNZS3679_17(const CString& grade, const double& thickness,
                                                     const double& Fy1, const double& Fy2, const double& Fy3)
{
    return Strength(kASNZS3679_17, grade, thickness, {Fy1, Fy2, Fy3});
}

// Has no thickness parameter, which makes CallRule take its branch for a single strength.
double CKeldra_SteelMatl::Get_FyByThick_ASNZS4672_17(const CString& grade, const double& Fy1)
{
    // A thickness of 0.0 lies below any nonzero limit, so a row with limits gives its first band
    // and a row without them gives the strength chosen by last.
    return Strength(kASNZS4672_17, grade, 0.0, {Fy1});
}

// Shares its table with SI 1225, so the tensile bands of both change together. The yield strengths
// of the two come from separate tables.
double CKeldra_SteelMatl::Get_FuByThick_EN05(const CString& grade, const double& thickness, const double& Fu1,
                                             const double& Fu2)
{
    return Strength(kFu40_80, grade, thickness, {Fu1, Fu2});
}

double CKeldra_SteelMatl::Get_FuByThick_EN(const CString& grade, const double& thickness, const double& Fu1,
                                           const double& Fu2)
{
    return Strength(kFu40_100, grade, thickness, {Fu1, Fu2});
}

double CKeldra_SteelMatl::Get_FuByThick_SI1225(const CString& grade, const double& thickness,
                                               const double& Fu1, const double& Fu2)
{
    return Strength(kFu40_80, grade, thickness, {Fu1, Fu2});
}

// Uses the same table as Get_FuByThick_EN. Both strengths come from the two-element array built in
// Get_FuByThick_Code, so a third parameter here would read beyond it.
double CKeldra_SteelMatl::Get_FuByThick_SI466_3(const CString& grade, const double& thickness,
                                                const double& Fu1, const double& Fu2)
{
    return Strength(kFu40_100, grade, thickness, {Fu1, Fu2});
}
