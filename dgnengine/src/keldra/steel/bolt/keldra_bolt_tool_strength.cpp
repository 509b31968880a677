// Strengths of anchor rods and high-tension bolts.
#include <algorithm>

#include "keldra/base/divide.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/steel/bolt/bolt_grades.h"
#include "keldra/steel/bolt/bolt_standards.h"
#include "keldra/steel/bolt/table_row.h"
#include "platform/sorvath_data.h"

using namespace bolt_tables;

namespace {

// "8.8" of "Class 8.8".
CString BareClass(const CString& grade)
{
    const CString prefix = L"Class ";
    // The prefix is removed only at the very start and in this exact spelling, so "Class 8.8" and
    // "8.8" find the same row. Any other text passes through unchanged.
    return grade.str().starts_with(prefix.str()) ? grade.Mid(prefix.GetLength()) : grade;
}

// The row of a grade; thick rods of some grades have one of their own.
template <size_t N, size_t M>
const Rod* FindRod(const Rod (&rods)[N], const Rod (&thickRods)[M], const CString& grade, bool thick)
{
    // A thick rod whose grade has no thick row uses the ordinary one, so the thick table need only
    // list grades whose strength drops with size. Null means that neither table knows the grade.
    const Rod* rod = thick ? FindRow(thickRods, grade) : nullptr;
    return rod ? rod : FindRow(rods, grade);
}

// The values are placed by position, so Strength must declare Fy, Fu, Fnt and Fnv in that order.
// The unit is the converted value of 1.0, which lets one factor serve all four.
template <class Strength>
Strength Scaled(const Rod& rod, double unit)
{
    return {rod.Fy * unit, rod.Fu * unit, rod.Fnt * unit, rod.Fnv * unit};
}

}  // namespace

// --- Anchor rods -------------------------------------------------------------------------------------------

auto CKeldra_Bolt_Tool::GetRod(const CString& standard, const CString& grade, double dia) -> RodStrength
{
    const dgnMatlDB db = GetMatlDBCode(standard);
    // The diameter matters for ASTM and for the KS path below; EN and GB strengths do not vary
    // with it.
    if (db == dgnMatlDB::ASTM) return GetRod_AISC(standard, grade, dia);
    if (db == dgnMatlDB::EN) return GetRod_EN(standard, grade);
    if (db == dgnMatlDB::GB) return GetRod_GB(standard, grade);

    // The other standards borrow the KS grades, but for the tensile strength.
    RodStrength rod = GetRod_KS(standard, grade, dia);
    // This replaces Fu alone; Fy, Fnt and Fnv stay those of the KS row. If the KS tables lack the
    // grade, GetRod_KS has already returned the database values and nothing changes. A grade that
    // the database does not know leaves Fu at 0.
    if (db != dgnMatlDB::KS) rod.Fu = GetRod_DB(standard, grade).Fu;
    return rod;
}

auto CKeldra_Bolt_Tool::GetRod_KS(const CString& standard, const CString& grade, double dia) -> RodStrength
{
    // The limit is converted because dia is in current length units. A rod of exactly 16 mm still
    // counts as thin, and a 20 mm rod as thick.
    const bool thick = IsGreaterTol(dia, GetConvertLengthSI(16.0), DGN_TOLERANCE);
    const Rod* rod = FindRod(kKsRods, kKsThickRods, grade, thick);
    return rod ? Scaled<RodStrength>(*rod, GetConvertStressSI(1.0)) : GetRod_DB(standard, grade);
}

auto CKeldra_Bolt_Tool::GetRod_AISC(const CString& standard, const CString& grade, double dia) -> RodStrength
{
    // A diameter that is no number counts as thick, which is the weaker.
    const auto above = [dia](double limit) { return !IsLessEqualTol(dia, limit, DGN_TOLERANCE); };
    // The US table is searched first, so a grade listed in both tables takes its US row, and the
    // SI table is tried only when the first search finds nothing. The limits sit just past a size:
    // a 2.5 in rod stays on the ordinary row and a 2.75 in rod does not, and likewise 64 mm
    // against 72 mm.
    if (const Rod* rod = FindRod(kAstmUsRods, kAstmUsThickRods, grade, above(GetConvertLengthUS(2.6))))
        return Scaled<RodStrength>(*rod, GetConvertStressUS(1.0));
    if (const Rod* rod = FindRod(kAstmSiRods, kAstmSiThickRods, grade, above(GetConvertLengthSI(64.1))))
        return Scaled<RodStrength>(*rod, GetConvertStressSI(1.0));
    return GetRod_DB(standard, grade);
}

auto CKeldra_Bolt_Tool::GetRod_EN(const CString& standard, const CString& grade) -> RodStrength
{
    const EnClass* rod = FindRow(kEnClasses, BareClass(grade));
    // The database is asked for the full grade, not for the bare class used in the table search.
    if (!rod) return GetRod_DB(standard, grade);
    const double Fu = GetConvertStressSI(rod->Fu);
    // Tension and shear strengths are fractions of the ultimate strength: an Fu of 800 N/mm2 gives
    // 600 and 320. Fu is already converted, so the products need no conversion.
    return {GetConvertStressSI(rod->Fy), Fu, 0.75 * Fu, 0.4 * Fu};
}

auto CKeldra_Bolt_Tool::GetRod_GB(const CString& standard, const CString& grade) -> RodStrength
{
    const Rod* rod = FindRow(kGbRods, grade);
    return rod ? Scaled<RodStrength>(*rod, GetConvertStressSI(1.0)) : GetRod_DB(standard, grade);
}

// The EN classes with the British nominal stresses.
auto CKeldra_Bolt_Tool::GetRod_BS(const CString& standard, const CString& grade) -> RodStrength
{
    // Yield and ultimate strength come from the EN path even for a British class, and the
    // kBsClasses row replaces just the two nominal stresses.
    const RodStrength en = GetRod_EN(standard, grade);
    if (const Bolt* bolt = FindRow(kBsClasses, BareClass(grade)))
        return {en.Fy, en.Fu, GetConvertStressSI(bolt->Fnt), GetConvertStressSI(bolt->Fnv)};
    // Without a British row, tension is 0.7 Fu but no more than yield. With Fy 640 and Fu 800 that
    // is min(640, 560) = 560, and shear is 320.
    return {en.Fy, en.Fu, std::min(en.Fy, 0.7 * en.Fu), 0.4 * en.Fu};
}

// A rod of structural steel; zeros for an unknown grade.
auto CKeldra_Bolt_Tool::GetRod_DB(const CString& standard, const CString& grade) -> RodStrength
{
    T_DGN_MATL_STEEL steel;
    // Steel materials are looked up under the standard's name with "(S)" added. A failed lookup
    // returns zeros, which travel through every fallback that ends here, so callers must be ready
    // for a zero strength.
    if (!CDgnMatlDB().GetSteelMatlData(standard + L"(S)", grade, steel, false)) return {};
    // Fy is kept in database units until the zero test below, while Fu is converted at once.
    const double Fy = steel.dValue[SteelValue::Fy1],
                 Fu = GetConvertStressSI(steel.dValue[SteelValue::FuConnection]);
    // A material without a yield value gets 0.75 Fu, which is already in current units and so must
    // not be converted again. With no yield and an Fu of 400 N/mm2, Fy and Fnt are both 300 and
    // Fnv is 160.
    return {IsZeroTol(Fy, DGN_TOLERANCE) ? 0.75 * Fu : GetConvertStressSI(Fy), Fu, 0.75 * Fu, 0.4 * Fu};
}

// The four anchor getters each resolve the whole rod and return one field, so calls with the same
// standard, grade and diameter agree with one another. The diameter must be in current length
// units, because the thickness limits are converted to those.
double CKeldra_Bolt_Tool::GetAnchBoltFy(const CString& standard, const CString& grade, double dia)
{
    return GetRod(standard, grade, dia).Fy;
}

double CKeldra_Bolt_Tool::GetAnchBoltFu(const CString& standard, const CString& grade, double dia)
{
    return GetRod(standard, grade, dia).Fu;
}

double CKeldra_Bolt_Tool::GetAnchBoltFnt(const CString& standard, const CString& grade, double dia)
{
    return GetRod(standard, grade, dia).Fnt;
}

double CKeldra_Bolt_Tool::GetAnchBoltFnv(const CString& standard, const CString& grade, double dia)
{
    return GetRod(standard, grade, dia).Fnv;
}

// --- High-tension bolts ------------------------------------------------------------------------------------

auto CKeldra_Bolt_Tool::GetBolt(const CString& standard, const CString& grade) -> BoltStrength
{
    const dgnMatlDB db = GetMatlDBCode(standard);
    // The range test relies on the enumerators from BC1_12_ASTM to BC1_12_JIS standing together. A
    // value added between them would be sent to the BC1 tables as well.
    if (db >= dgnMatlDB::BC1_12_ASTM && db <= dgnMatlDB::BC1_12_JIS)
        return GetBolt_BC1_12(db, standard, grade);
    if (db == dgnMatlDB::BS || db == dgnMatlDB::EN) {
        const RodStrength rod = db == dgnMatlDB::BS ? GetRod_BS(standard, grade) : GetRod_EN(standard, grade);
        // The two records order their fields differently: a rod starts with Fy and Fu, a bolt with
        // Fnt and Fnv. Returning the rod's fields in their own order would compile and swap the
        // strengths.
        return {rod.Fnt, rod.Fnv, rod.Fu, rod.Fy};
    }
    // ASTM grades are read from the US table and all remaining standards from the KS grades. An
    // unlisted grade gives 0 for Fnt and Fnv, with no fallback to the material database.
    const bool astm = db == dgnMatlDB::ASTM;
    const double Fnt =
        astm ? GetHTBoltFnt_AISC_US(grade) : GetConvertStressSI(Lookup(kKsGrades, grade, &Bolt::Fnt));
    const double Fnv =
        astm ? GetHTBoltFnv_AISC_US(grade) : GetConvertStressSI(Lookup(kKsGrades, grade, &Bolt::Fnv));
    return {.Fnt = Fnt, .Fnv = Fnv, .Fub = Fnt, .Fyb = GetRod_DB(standard, grade).Fu};
}

auto CKeldra_Bolt_Tool::GetBolt_BC1_12(dgnMatlDB family, const CString& standard, const CString& grade)
    -> BoltStrength
{
    const bool astm = family == dgnMatlDB::BC1_12_ASTM, gb = family == dgnMatlDB::BC1_12_GB;
    // BS EN and JIS share one table, so the family matters only as ASTM, GB or neither.
    const Bolt* bolt = astm ? FindRow(kBc1AstmGrades, grade)
                       : gb ? FindRow(kBc1GbGrades, grade)
                            : FindRow(kBc1BsEnJisGrades, grade);
    if (bolt) {
        const double unit = GetConvertStressSI(1.0);
        return {bolt->Fnt * unit, bolt->Fnv * unit, bolt->Fub * unit, bolt->Fyb * unit};
    }
    // For a grade outside the BC1 tables the strengths are derived from the material database, and
    // this is the first point where the standard's name is used.
    const double Fub = GetRod_DB(standard, grade).Fu;
    // GB takes 0.7 of the ultimate strength without a cap at yield, unlike the families below: an
    // Fub of 1000 N/mm2 gives 700 in tension and 400 in shear.
    if (gb) return {0.7 * Fub, 0.4 * Fub, Fub, GetRod_GB(standard, grade).Fy};
    // No bolt diameter is known here, and 0.0 keeps the lookup on the ordinary rows instead of the
    // thick ones.
    const double Fyb = (astm ? GetRod_AISC(standard, grade, 0.0) : GetRod(standard, grade, 0.0)).Fy;
    // Yield caps the tension value. With Fyb 300 and Fub 500 it is min(300, 350) = 300, and shear
    // is 200.
    return {std::min(Fyb, 0.7 * Fub), 0.4 * Fub, Fub, Fyb};
}

// This and the next three getters resolve the full bolt on each call and pick one field, so a
// caller needing several values repeats the lookups.
double CKeldra_Bolt_Tool::GetHTBoltFnt(const CString& standard, const CString& grade)
{
    return GetBolt(standard, grade).Fnt;
}

double CKeldra_Bolt_Tool::GetHTBoltFnv(const CString& standard, const CString& grade)
{
    return GetBolt(standard, grade).Fnv;
}

double CKeldra_Bolt_Tool::GetHTBoltFub(const CString& standard, const CString& grade)
{
    return GetBolt(standard, grade).Fub;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb(const CString& standard, const CString& grade)
{
    return GetBolt(standard, grade).Fyb;
}

double CKeldra_Bolt_Tool::GetHTBoltAlphav(const CString& standard, const CString& grade)
{
    const dgnMatlDB db = GetMatlDBCode(standard);
    // The European families take the factor from the bolt class, so the strengths are not needed.
    // For the others it is the ratio of shear to tension, both from one lookup: 360 over 600 gives
    // 0.6.
    if (db == dgnMatlDB::BC1_12_BS_EN || db == dgnMatlDB::BS || db == dgnMatlDB::EN)
        return GetHTBoltAlphav_EURO(grade);
    const BoltStrength bolt = GetBolt(standard, grade);
    return Divide(bolt.Fnv, bolt.Fnt);
}

double CKeldra_Bolt_Tool::GetHTBoltFnt_AISC_SI(const CString& grade)
{
    return GetConvertStressSI(Lookup(kAiscSiGrades, grade, &Bolt::Fnt));
}

// GetBolt reads ASTM grades through this method and its Fnv counterpart, so both feed the general
// getters.
double CKeldra_Bolt_Tool::GetHTBoltFnt_AISC_US(const CString& grade)
{
    return GetConvertStressUS(Lookup(kAiscUsGrades, grade, &Bolt::Fnt));
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_AISC_SI(const CString& grade)
{
    return GetConvertStressSI(Lookup(kAiscSiGrades, grade, &Bolt::Fnv));
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_AISC_US(const CString& grade)
{
    return GetConvertStressUS(Lookup(kAiscUsGrades, grade, &Bolt::Fnv));
}

// The BC1 getters fix the family themselves and do not derive it from the standard. For a listed
// grade the standard has no effect; it is used when the strengths must be derived.
double CKeldra_Bolt_Tool::GetHTBoltFnt_BC1_12_ASTM(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_ASTM, standard, grade).Fnt;
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_BC1_12_ASTM(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_ASTM, standard, grade).Fnv;
}

double CKeldra_Bolt_Tool::GetHTBoltFub_BC1_12_ASTM(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_ASTM, standard, grade).Fub;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb_BC1_12_ASTM(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_ASTM, standard, grade).Fyb;
}

double CKeldra_Bolt_Tool::GetHTBoltFnt_BC1_12_BSEN(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_BS_EN, standard, grade).Fnt;
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_BC1_12_BSEN(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_BS_EN, standard, grade).Fnv;
}

double CKeldra_Bolt_Tool::GetHTBoltFub_BC1_12_BSEN(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_BS_EN, standard, grade).Fub;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb_BC1_12_BSEN(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_BS_EN, standard, grade).Fyb;
}

// The GB family has its own table and, for an unlisted grade, its own uncapped tension rule, so it
// can differ from the other families for the same grade.
double CKeldra_Bolt_Tool::GetHTBoltFnt_BC1_12_GB(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_GB, standard, grade).Fnt;
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_BC1_12_GB(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_GB, standard, grade).Fnv;
}

double CKeldra_Bolt_Tool::GetHTBoltFub_BC1_12_GB(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_GB, standard, grade).Fub;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb_BC1_12_GB(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_GB, standard, grade).Fyb;
}

// JIS follows the same table and fallback as BS EN, so the same standard and grade give the same
// four values through either set of getters.
double CKeldra_Bolt_Tool::GetHTBoltFnt_BC1_12_JIS(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_JIS, standard, grade).Fnt;
}

double CKeldra_Bolt_Tool::GetHTBoltFnv_BC1_12_JIS(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_JIS, standard, grade).Fnv;
}

double CKeldra_Bolt_Tool::GetHTBoltFub_BC1_12_JIS(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_JIS, standard, grade).Fub;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb_BC1_12_JIS(const CString& standard, const CString& grade)
{
    return GetBolt_BC1_12(dgnMatlDB::BC1_12_JIS, standard, grade).Fyb;
}

// The EN table is used whatever standard is passed; the standard's name counts only if the class
// is not listed and the database is asked.
double CKeldra_Bolt_Tool::GetHTBoltFub_EURO(const CString& standard, const CString& grade)
{
    return GetRod_EN(standard, grade).Fu;
}

double CKeldra_Bolt_Tool::GetHTBoltFyb_EURO(const CString& standard, const CString& grade)
{
    return GetRod_EN(standard, grade).Fy;
}

double CKeldra_Bolt_Tool::GetHTBoltAlphav_EURO(const CString& grade)
{
    const EnClass* bolt = FindRow(kEnClasses, BareClass(grade));
    // A grade that is not among the EN classes gets 0.6, so the factor is not zero merely because
    // the name is unknown.
    return bolt ? bolt->alphaV : 0.6;
}
