// Dimensions of anchors, studs and high-tension bolts.
#include <cmath>

#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/steel/bolt/bolt_sizes.h"
#include "keldra/steel/bolt/bolt_standards.h"
#include "keldra/steel/bolt/table_row.h"
#include "platform/sorvath_math.h"

using namespace bolt_tables;

namespace {

// The result is in the square of the unit of d, so a converted diameter needs no further
// conversion: 20 mm gives about 314 mm2.
double CircleArea(double d)
{
    return CDgnMathFunc::Get_pi() * d * d / 4.0;
}

// Any edge value other than BoltEdge::Sheared reads the rolled column. A row type used here must
// have both columns, and an unknown name gives 0.
template <class Row, size_t N>
double EdgeDistance(const Row (&table)[N], const CString& name, unsigned int edge)
{
    return Lookup(table, name, edge == BoltEdge::Sheared ? &Row::shearedEdge : &Row::rolledEdge);
}

// An inch standard has sizes of its own for these; metric bolts keep theirs.
bool IsInchBolt(const CString& name)
{
    return FindRow(kAiscUsBolts, name) != nullptr;
}

}  // namespace

// --- Anchors and studs -------------------------------------------------------------------------------------

double CKeldra_Bolt_Tool::GetAnchBoltDia(const CString& name)
{
    // Every standard that is not AISC US falls to the metric table, not just AISC SI.
    return IsAiscUs() ? GetAnchBoltDia_AISC_US(name) : GetAnchBoltDia_AISC_SI(name);
}

// The metric name goes through GetBoltNameM before the search, while the inch variant searches for
// the name exactly as given. A name without a row yields 0 and no error, so callers that divide by
// the diameter must check it.
double CKeldra_Bolt_Tool::GetAnchBoltDia_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kMetricAnchors, GetBoltNameM(name), &Anchor::dia));
}

double CKeldra_Bolt_Tool::GetAnchBoltDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kInchAnchors, name, &Anchor::dia));
}

double CKeldra_Bolt_Tool::GetAnchHeadDia(const CString& name)
{
    return IsAiscUs() ? GetAnchHeadDia_AISC_US(name) : GetAnchHeadDia_AISC_SI(name);
}

// GetHTWasherDia also ends here for standards outside AISC, so a change to this column moves
// washer diameters as well as anchor heads.
double CKeldra_Bolt_Tool::GetAnchHeadDia_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kMetricAnchors, GetBoltNameM(name), &Anchor::headDia));
}

double CKeldra_Bolt_Tool::GetAnchHeadDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kInchAnchors, name, &Anchor::headDia));
}

// Squaring the already converted diameter gives an area in current units, which is why no area
// conversion appears here.
double CKeldra_Bolt_Tool::GetAnchBoltArea(const CString& name)
{
    return CircleArea(GetAnchBoltDia(name));
}

// The table follows the sectionStandard argument, not the current standard that GetAnchBoltDia
// tests. The two can differ if the caller passes a database other than the one last set.
double CKeldra_Bolt_Tool::GetAnchBoltAse(const CString& sectionStandard, const CString& name)
{
    // CISC02(US) is named separately so that it reads the inch anchors along with the section
    // standards that IsAiscUsSection accepts.
    return IsAiscUsSection(sectionStandard.str()) || sectionStandard == L"CISC02(US)"
               ? GetAnchBoltAse_US(name)
               : GetAnchBoltAse_SI(name);
}

double CKeldra_Bolt_Tool::GetAnchBoltAse_SI(const CString& name)
{
    return GetConvertAreaSI(Lookup(kMetricAnchors, GetBoltNameM(name), &Anchor::stressArea));
}

double CKeldra_Bolt_Tool::GetAnchBoltAse_US(const CString& name)
{
    return GetConvertAreaSI(Lookup(kInchAnchors, name, &Anchor::stressArea));
}

// Studs have a single table with values converted from SI, so unlike anchors they give the same
// stud under any current standard.
double CKeldra_Bolt_Tool::GetStudBoltDia(const CString& name)
{
    return GetConvertLengthSI(Lookup(kStuds, name, &Stud::dia));
}

double CKeldra_Bolt_Tool::GetStudBoltHeadDia(const CString& name)
{
    return GetConvertLengthSI(Lookup(kStuds, name, &Stud::headDia));
}

double CKeldra_Bolt_Tool::GetStudBoltHeadThk(const CString& name)
{
    return GetConvertLengthSI(Lookup(kStuds, name, &Stud::headThk));
}

// This serves both as the gross area and as the stress area of a stud in the overloads that take a
// design option.
double CKeldra_Bolt_Tool::GetStudBoltArea(const CString& name)
{
    return CircleArea(GetStudBoltDia(name));
}

// --- High-tension bolts ------------------------------------------------------------------------------------

double CKeldra_Bolt_Tool::GetHTBoltDia(const CString& name)
{
    // The standards are tried in turn, and one that passes none of the three tests reads the KS
    // table. The hole diameter getter follows the same order, so diameter and hole come from the
    // same table; keep the two in step when adding a standard.
    if (IsAiscSi()) return GetHTBoltDia_AISC_SI(name);
    if (IsAiscUs()) return GetHTBoltDia_AISC_US(name);
    if (m_strSectCode == L"BS") return GetHTBoltDia_EURO_SI(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::dia));
}

double CKeldra_Bolt_Tool::GetHTBoltDia_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::dia));
}

double CKeldra_Bolt_Tool::GetHTBoltDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::dia));
}

// European bolts share the AISC SI rows for diameter and hole, so an edit to kAiscSiBolts reaches
// the BS standard too.
double CKeldra_Bolt_Tool::GetHTBoltDia_EURO_SI(const CString& name)
{
    return GetHTBoltDia_AISC_SI(name);
}

double CKeldra_Bolt_Tool::GetHTBoltHoleDia(const CString& name)
{
    if (IsAiscSi()) return GetHTBoltHoleDia_AISC_SI(name);
    if (IsAiscUs()) return GetHTBoltHoleDia_AISC_US(name);
    if (m_strSectCode == L"BS") return GetHTBoltHoleDia_EURO_SI(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::hole));
}

double CKeldra_Bolt_Tool::GetHTBoltHoleDia_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::hole));
}

double CKeldra_Bolt_Tool::GetHTBoltHoleDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::hole));
}

double CKeldra_Bolt_Tool::GetHTBoltHoleDia_EURO_SI(const CString& name)
{
    return GetHTBoltHoleDia_AISC_SI(name);
}

double CKeldra_Bolt_Tool::GetHTBoltArea(const CString& name)
{
    // These section codes use the tabulated stress area of the threaded part, whereas the others
    // use the full circle of the diameter. The result therefore changes meaning with the standard:
    // a 20 mm bolt gives about 314 mm2 by the circle, and a stress area is smaller than that.
    if (m_strSectCode == L"BS" || m_strSectCode == L"BS4-93" || m_strSectCode == L"SS")
        return GetHTBoltArea_EURO_SI(name);
    return CircleArea(GetHTBoltDia(name));
}

// FindRow is used instead of Lookup so that a missing row can be told apart and replaced by the
// full anchor area, where Lookup would give 0.
double CKeldra_Bolt_Tool::GetHTBoltArea_EURO_SI(const CString& name)
{
    const EuroBolt* bolt = FindRow(kEuroBolts, name);
    return bolt ? GetConvertAreaSI(bolt->stressArea) : GetAnchBoltArea(name);
}

double CKeldra_Bolt_Tool::GetHTBoltDw(const CString& name)
{
    if (m_strSectCode == L"BS") return GetHTBoltDw_EURO_SI(name);
    // Outside BS, a bolt without a KS row falls back to its washer diameter. That fallback depends
    // on the current standard, so a name found only in an AISC table still gets a size.
    const KsBolt* bolt = FindRow(kKsBolts, name);
    return bolt ? GetConvertLengthSI(bolt->Dw) : GetHTWasherDia(name);
}

double CKeldra_Bolt_Tool::GetHTBoltDw_EURO_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kEuroBolts, name, &EuroBolt::Dw));
}

// Standards outside AISC have no washer column of their own here and take the metric anchor head
// diameter of the same name.
double CKeldra_Bolt_Tool::GetHTWasherDia(const CString& name)
{
    if (IsAiscSi()) return GetHTWasherDia_AISC_SI(name);
    if (IsAiscUs()) return GetHTWasherDia_AISC_US(name);
    return GetAnchHeadDia_AISC_SI(name);
}

double CKeldra_Bolt_Tool::GetHTWasherDia_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::washerDia));
}

double CKeldra_Bolt_Tool::GetHTWasherDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::washerDia));
}

double CKeldra_Bolt_Tool::GetHTBoltHeadThk(const CString& name)
{
    // Both tests are needed. Under the US standard a metric bolt name has no inch row and would
    // get 0, so it goes on to the KS row instead. The nut diameter, nut thickness and washer
    // thickness getters use the same guard.
    if (IsAiscUs() && IsInchBolt(name)) return GetHTBoltHeadThk_AISC_US(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::headThk));
}

// The general head thickness getter does not route here, so the AISC SI column is reached by
// calling this method directly.
double CKeldra_Bolt_Tool::GetHTBoltHeadThk_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::headThk));
}

double CKeldra_Bolt_Tool::GetHTBoltHeadThk_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::headThk));
}

double CKeldra_Bolt_Tool::GetHTNutDia(const CString& name)
{
    if (IsAiscUs() && IsInchBolt(name)) return GetHTNutDia_AISC_US(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::nutDia));
}

// Across the corners.
double CKeldra_Bolt_Tool::GetHTNutDia_AISC_SI(const CString& name)
{
    // The table stores the width across the flats of the hexagon, and the corners lie 2/sqrt(3),
    // about 1.155, times further apart: 32 mm across the flats gives about 36.95 mm.
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::nutFlats)) * 2.0 / std::sqrt(3.0);
}

// The inch table stores this diameter directly, so no factor for the hexagon is applied as in the
// SI variant.
double CKeldra_Bolt_Tool::GetHTNutDia_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::nutDia));
}

double CKeldra_Bolt_Tool::GetHTNutThk(const CString& name)
{
    if (IsAiscUs() && IsInchBolt(name)) return GetHTNutThk_AISC_US(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::nutThk));
}

double CKeldra_Bolt_Tool::GetHTNutThk_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::nutThk));
}

double CKeldra_Bolt_Tool::GetHTNutThk_AISC_US(const CString& name)
{
    return GetConvertLengthUS(Lookup(kAiscUsBolts, name, &AiscUsBolt::nutThk));
}

double CKeldra_Bolt_Tool::GetHTWasherThk(const CString& name)
{
    // Passing false selects the thick washer; a caller that wants the thin one must call the US
    // variant itself.
    if (IsAiscUs() && IsInchBolt(name)) return GetHTWasherThk_AISC_US(name, false);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::washerThk));
}

double CKeldra_Bolt_Tool::GetHTWasherThk_AISC_SI(const CString& name)
{
    return GetConvertLengthSI(Lookup(kAiscSiBolts, name, &AiscSiBolt::washerThk));
}

double CKeldra_Bolt_Tool::GetHTWasherThk_AISC_US(const CString& name, bool thin)
{
    return GetConvertLengthUS(
        Lookup(kAiscUsBolts, name, thin ? &AiscUsBolt::thinWasher : &AiscUsBolt::thickWasher));
}

// Under AISC the spacing is worked out as three diameters, so a 20 mm bolt gives 60 mm; other
// standards read a pitch from the KS table. An unknown name gives 0 either way.
double CKeldra_Bolt_Tool::GetHTBoltSpace(const CString& name)
{
    if (IsAiscSi()) return GetHTBoltSpace_AISC_SI(name);
    if (IsAiscUs()) return GetHTBoltSpace_AISC_US(name);
    return GetConvertLengthSI(Lookup(kKsBolts, name, &KsBolt::pitch));
}

double CKeldra_Bolt_Tool::GetHTBoltSpace_AISC_SI(const CString& name)
{
    return 3.0 * GetHTBoltDia_AISC_SI(name);
}

double CKeldra_Bolt_Tool::GetHTBoltSpace_AISC_US(const CString& name)
{
    return 3.0 * GetHTBoltDia_AISC_US(name);
}

double CKeldra_Bolt_Tool::GetHTBoltGap(const CString& name)
{
    return IsAiscUs() ? GetHTBoltGap_AISC_US(name) : GetHTBoltGap_AISC_SI(name);
}

// The gap is fixed at 10 mm whatever the bolt, so even an unknown name gets a usable value. The US
// variant does the same with half an inch.
double CKeldra_Bolt_Tool::GetHTBoltGap_AISC_SI(const CString&)
{
    return GetConvertLengthSI(10.0);
}

double CKeldra_Bolt_Tool::GetHTBoltGap_AISC_US(const CString&)
{
    return GetConvertLengthUS(0.5);
}

// BS shares the AISC SI edge distances, as it does the diameters. The edge argument matters in
// every branch, since each one ends in EdgeDistance.
double CKeldra_Bolt_Tool::GetHTBoltExt(const CString& name, unsigned int edge)
{
    if (IsAiscSi()) return GetHTBoltExt_AISC_SI(name, edge);
    if (IsAiscUs()) return GetHTBoltExt_AISC_US(name, edge);
    if (m_strSectCode == L"BS") return GetHTBoltExt_AISC_SI(name, edge);
    return GetConvertLengthSI(EdgeDistance(kKsBolts, name, edge));
}

double CKeldra_Bolt_Tool::GetHTBoltExt_AISC_SI(const CString& name, unsigned int edge)
{
    return GetConvertLengthSI(EdgeDistance(kAiscSiBolts, name, edge));
}

double CKeldra_Bolt_Tool::GetHTBoltExt_AISC_US(const CString& name, unsigned int edge)
{
    return GetConvertLengthUS(EdgeDistance(kAiscUsBolts, name, edge));
}

// This overload works from a width in current length units instead of a bolt name. Dividing by
// Millimetre() brings the width to the millimetres of the bands, and the band's edge is converted
// back on return.
double CKeldra_Bolt_Tool::GetHTBoltExt(double width)
{
    if (IsAiscUs()) return GetConvertLengthUS(1.0);
    // The guard governs the whole loop. The first band whose leastWidth is reached wins, so
    // kFlangeEdges must run from the widest band to the narrowest; in the opposite order a wide
    // flange would stop at the smallest band.
    if (!IsAiscSi() && m_strSectCode != L"BS")
        for (const EdgeBand& band : kFlangeEdges)
            if (IsGreaterEqualTol(width / Millimetre(), band.leastWidth, DGN_TOLERANCE))
                return GetConvertLengthSI(band.edge);
    // AISC SI and BS come straight here, as does a width below every band.
    return GetConvertLengthSI(22.0);
}
