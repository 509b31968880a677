// Catalogue of fasteners: dimensions by name ("M20", "3/4") and strengths by material standard and grade.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

struct DGNGEN_DGN_OPTION;
struct DGNSTL_USBP_ANCHORBOLT;
struct DGNSTL_USEP_ANCHOR;
enum class dgnMatlDB : int;

// The edge that a least edge distance is asked for.
namespace BoltEdge {
enum : unsigned int
{
    Sheared,
    Rolled
};
}  // namespace BoltEdge

// Call SetCode, then the look-ups. They answer in the units of the design code, and with 0 for a name or
// grade that they don't know. Names are compared exactly. CKeldra_Layout_Tool::SetCode counts here only from
// its next layout on.
//
// The current standard is ONE FOR THE WHOLE PROCESS and has no lock. SetCode, the look-ups by design option,
// every entry of CKeldra_Layout_Tool and the mere construction of this class or of a layout (which sets "KS"
// and code 23) write it. So look-ups and layouts run on one thread at a time, together with their SetCode.
//
// The section standard chooses the dimensions: "AISC16(SI)", "AISC10(SI)", "AISC05(SI)", "AISC2K(SI)" the
// AISC metric ones; the same with "(US)", and "AISC", the inch sizes; "BS" the Eurocode bolts; every other
// name the KS ones. Material standards: "KS22", "KS18", "KS16", "KS09", "KS08", "ASTM09", "ASTM",
// "BC1:12-ASTM", "BC1:12-BS EN", "BC1:12-GB", "BC1:12-JIS", "BS04", "BS", "EN10025", "EN05", "EN", "GB03",
// "GB"; a grade that a standard's table lacks is looked for among the steels of CDgnMatlDB.
class KELDRA_API CKeldra_Bolt_Tool
{
public:
    CKeldra_Bolt_Tool();
    CKeldra_Bolt_Tool(const CKeldra_Bolt_Tool&) = default;
    CKeldra_Bolt_Tool& operator=(const CKeldra_Bolt_Tool&) = default;
    virtual ~CKeldra_Bolt_Tool() = default;

    // N and mm for the ids 20, 21, 23, 28, 29, 31, 33, 34, 36, 38, 41 to 43, 1002, 1004; kips and inches for
    // 24, 25, 30, 32, 35, 37, 1001, 1003. Any other id KEEPS THE UNITS of the call before. Before the first
    // call stresses come in kgf/mm², a tenth of those in N/mm².
    static void SetCode(const CString& sectionStandard, const int& code);
    // The units alone, by a concrete code: N and mm for 121, 124, 131 to 134, 173, 174, 180, 184, 189, 197;
    // lbf and inches for 170, 171, 183, 188, 196; no change for others.
    static void SetCode_RCS(int code);

    // Whether AnchorKind and CastInAnchor name a headed stud.
    static bool IsStudTypeAnchor(unsigned int kind, unsigned int type);

    // --- Anchor rods, "M10" to "M80" (also with "ø" for "M") or "3/8" to "3" ---------------------------
    static double GetAnchBoltDia(const CString& name);
    // THAT OF THE WASHER. For the pull-out of an anchor take the head's or nut's own bearing area.
    static double GetAnchHeadDia(const CString& name);
    // Gross area, and tensile stress area by the given standard, not the current one. The stress areas of
    // 1-1/8 and 1-1/2 to 2-3/4 are those of 8 threads to the inch: take 0.9 of them for a coarse thread.
    static double GetAnchBoltArea(const CString& name);
    static double GetAnchBoltAse(const CString& sectionStandard, const CString& name);

    // Yield and tensile strength, nominal tensile and shear stress.
    static double GetAnchBoltFy(const CString& standard, const CString& grade, double dia);
    static double GetAnchBoltFu(const CString& standard, const CString& grade, double dia);
    static double GetAnchBoltFnt(const CString& standard, const CString& grade, double dia);
    static double GetAnchBoltFnv(const CString& standard, const CString& grade, double dia);

    // --- Headed studs, "M6" to "M25" in every standard -------------------------------------------------
    static double GetStudBoltDia(const CString& name);
    static double GetStudBoltHeadDia(const CString& name);
    static double GetStudBoltHeadThk(const CString& name);
    static double GetStudBoltArea(const CString& name);
    // A stud has neither nut nor washer.
    static double GetStudBoltNutDia(const CString&) { return 0.0; }
    static double GetStudBoltNutThk(const CString&) { return 0.0; }
    static double GetStudBoltWasherDia(const CString&) { return 0.0; }
    static double GetStudBoltWasherThk(const CString&) { return 0.0; }

    // --- The rod or stud of a base plate or an embed plate ---------------------------------------------
    // Each first makes the option's steel section standard and steel design code the current ones.
    static double GetAnchBoltDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor);
    static double GetAnchBoltDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor);
    static double GetAnchBoltArea(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor);
    static double GetAnchBoltArea(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor);
    static double GetAnchBoltAse(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor);
    static double GetAnchBoltAse(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor);
    static double GetAnchHeadDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor);
    static double GetWasherDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor);
    static double GetAnchBoltFy(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                const CString& grade);
    static double GetAnchBoltFy(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                const CString& grade);
    static double GetAnchBoltFu(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                const CString& grade);
    static double GetAnchBoltFu(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                const CString& grade);
    static double GetAnchBoltFnt(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                 const CString& grade);
    static double GetAnchBoltFnt(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                 const CString& grade);
    static double GetAnchBoltFnv(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                 const CString& grade);
    static double GetAnchBoltFnv(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                 const CString& grade);

    // --- High-tension bolts, "M12" to "M36" or "3/8" to "1-1/2" ----------------------------------------
    // A form with a suffix reads that family whatever the current standard.
    static double GetHTBoltDia(const CString& name);
    static double GetHTBoltDia_AISC_SI(const CString& name);
    static double GetHTBoltDia_AISC_US(const CString& name);
    static double GetHTBoltDia_EURO_SI(const CString& name);
    static double GetHTBoltHoleDia(const CString& name);
    static double GetHTBoltHoleDia_AISC_SI(const CString& name);
    static double GetHTBoltHoleDia_AISC_US(const CString& name);
    static double GetHTBoltHoleDia_EURO_SI(const CString& name);
    // Stress area under "BS", "BS4-93" and "SS", else the gross area.
    static double GetHTBoltArea(const CString& name);
    static double GetHTBoltArea_EURO_SI(const CString& name);
    // Diameter of the bearing face; the washer's for a name that is not tabled.
    static double GetHTBoltDw(const CString& name);
    static double GetHTBoltDw_EURO_SI(const CString& name);
    static double GetHTWasherDia(const CString& name);
    static double GetHTWasherDia_AISC_SI(const CString& name);
    static double GetHTWasherDia_AISC_US(const CString& name);
    // Without a suffix these four are the KS values of a metric size under every standard. Inch sizes are
    // known under the inch standards; their washer is the thick one.
    static double GetHTBoltHeadThk(const CString& name);
    static double GetHTBoltHeadThk_AISC_SI(const CString& name);
    static double GetHTBoltHeadThk_AISC_US(const CString& name);
    static double GetHTNutDia(const CString& name);
    static double GetHTNutDia_AISC_SI(const CString& name);
    static double GetHTNutDia_AISC_US(const CString& name);
    static double GetHTNutThk(const CString& name);
    static double GetHTNutThk_AISC_SI(const CString& name);
    static double GetHTNutThk_AISC_US(const CString& name);
    static double GetHTWasherThk(const CString& name);
    static double GetHTWasherThk_AISC_SI(const CString& name);
    static double GetHTWasherThk_AISC_US(const CString& name, bool thin);
    // Least pitch, gap between the spliced ends, and least distance to a BoltEdge: to a rolled one a few
    // percent less than the 1.2 hole diameters of EN 1993-1-8.
    static double GetHTBoltSpace(const CString& name);
    static double GetHTBoltSpace_AISC_SI(const CString& name);
    static double GetHTBoltSpace_AISC_US(const CString& name);
    static double GetHTBoltGap(const CString& name);
    static double GetHTBoltGap_AISC_SI(const CString& name);
    static double GetHTBoltGap_AISC_US(const CString& name);
    static double GetHTBoltExt(const CString& name, unsigned int edge);
    static double GetHTBoltExt_AISC_SI(const CString& name, unsigned int edge);
    static double GetHTBoltExt_AISC_US(const CString& name, unsigned int edge);
    // Edge distance on a flange of this width, whatever the bolt: 22 mm or 1 in on all under AISC and "BS".
    static double GetHTBoltExt(double width);

    // Nominal tensile and shear stress, ultimate and yield strength, and the shear factor of EN 1993-1-8
    // (Fnv / Fnt outside the BS and EN standards). Under the KS, ASTM and GB standards Fub is Fnt, and Fyb
    // the TENSILE strength of a steel of that name, 0 without one.
    static double GetHTBoltFnt(const CString& standard, const CString& grade);
    static double GetHTBoltFnv(const CString& standard, const CString& grade);
    static double GetHTBoltFub(const CString& standard, const CString& grade);
    static double GetHTBoltFyb(const CString& standard, const CString& grade);
    static double GetHTBoltAlphav(const CString& standard, const CString& grade);
    static double GetHTBoltFnt_AISC_SI(const CString& grade);
    static double GetHTBoltFnt_AISC_US(const CString& grade);
    static double GetHTBoltFnv_AISC_SI(const CString& grade);
    static double GetHTBoltFnv_AISC_US(const CString& grade);
    static double GetHTBoltFnt_BC1_12_ASTM(const CString& standard, const CString& grade);
    static double GetHTBoltFnv_BC1_12_ASTM(const CString& standard, const CString& grade);
    static double GetHTBoltFub_BC1_12_ASTM(const CString& standard, const CString& grade);
    static double GetHTBoltFyb_BC1_12_ASTM(const CString& standard, const CString& grade);
    static double GetHTBoltFnt_BC1_12_BSEN(const CString& standard, const CString& grade);
    static double GetHTBoltFnv_BC1_12_BSEN(const CString& standard, const CString& grade);
    static double GetHTBoltFub_BC1_12_BSEN(const CString& standard, const CString& grade);
    static double GetHTBoltFyb_BC1_12_BSEN(const CString& standard, const CString& grade);
    static double GetHTBoltFnt_BC1_12_GB(const CString& standard, const CString& grade);
    static double GetHTBoltFnv_BC1_12_GB(const CString& standard, const CString& grade);
    static double GetHTBoltFub_BC1_12_GB(const CString& standard, const CString& grade);
    static double GetHTBoltFyb_BC1_12_GB(const CString& standard, const CString& grade);
    static double GetHTBoltFnt_BC1_12_JIS(const CString& standard, const CString& grade);
    static double GetHTBoltFnv_BC1_12_JIS(const CString& standard, const CString& grade);
    static double GetHTBoltFub_BC1_12_JIS(const CString& standard, const CString& grade);
    static double GetHTBoltFyb_BC1_12_JIS(const CString& standard, const CString& grade);
    static double GetHTBoltFub_EURO(const CString& standard, const CString& grade);
    static double GetHTBoltFyb_EURO(const CString& standard, const CString& grade);
    static double GetHTBoltAlphav_EURO(const CString& grade);

protected:
    // The digits of a name as a number: 20 for "M20", 34 for "3/4".
    static double ConvertString2Double(CString text);

    static CString m_strSectCode;
    static int m_nDgnCode;
    static int m_nForcUnitIndex;
    static int m_nLengUnitIndex;

    // One millimetre in the current unit.
    static double Millimetre() { return GetConvertLengthSI(1.0); }

private:
    // From the units of the tables (N and mm, or kips and inches) to the current ones.
    static double GetConvertLengthSI(const double& value);
    static double GetConvertLengthUS(const double& value);
    static double GetConvertAreaSI(const double& value);
    static double GetConvertAreaUS(const double& value);
    static double GetConvertStressSI(const double& value);
    static double GetConvertStressUS(const double& value);

    static CString GetBoltNameM(CString name);
    static dgnMatlDB GetMatlDBCode(const CString& name);
    static bool IsAiscSi();
    static bool IsAiscUs();

    static double GetAnchBoltDia_AISC_SI(const CString& name);
    static double GetAnchBoltDia_AISC_US(const CString& name);
    static double GetAnchHeadDia_AISC_SI(const CString& name);
    static double GetAnchHeadDia_AISC_US(const CString& name);
    static double GetAnchBoltAse_SI(const CString& name);
    static double GetAnchBoltAse_US(const CString& name);

    // The four strengths of a rod in the current units, by the family of its standard.
    struct RodStrength
    {
        double Fy = 0.0, Fu = 0.0, Fnt = 0.0, Fnv = 0.0;
    };
    static RodStrength GetRod(const CString& standard, const CString& grade, double dia);
    static RodStrength GetRod_KS(const CString& standard, const CString& grade, double dia);
    static RodStrength GetRod_AISC(const CString& standard, const CString& grade, double dia);
    static RodStrength GetRod_EN(const CString& standard, const CString& grade);
    static RodStrength GetRod_GB(const CString& standard, const CString& grade);
    static RodStrength GetRod_BS(const CString& standard, const CString& grade);
    static RodStrength GetRod_DB(const CString& standard, const CString& grade);

    // The same of a high-tension bolt.
    struct BoltStrength
    {
        double Fnt = 0.0, Fnv = 0.0, Fub = 0.0, Fyb = 0.0;
    };
    static BoltStrength GetBolt(const CString& standard, const CString& grade);
    static BoltStrength GetBolt_BC1_12(dgnMatlDB family, const CString& standard, const CString& grade);
};
