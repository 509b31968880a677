// The anchor of a base plate or an embed plate by the host's design options.
#include "keldra/dgngen_records.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_layout_stlbp.h"
#include "keldra/keldra_layout_stlep.h"

namespace {

// Makes the option's steel standard the current one, and tells whether the anchor is a headed stud.
template <class Anchor>
bool SelectStud(const DGNGEN_DGN_OPTION& option, const Anchor& anchor)
{
    // Code.Code holds one entry for each code family, and entry 1 supplies the nId that is handed
    // to SetCode with the section database name.
    constexpr int kSteelFamily = 1;
    // This changes state shared by the whole tool, and nothing here puts the earlier standard
    // back. After any getter below has run, the name-only getters go on working under this
    // option's standard.
    CKeldra_Bolt_Tool::SetCode(option.SteelDB.strSectDB, option.Code.Code[kSteelFamily].nId);
    return CKeldra_Bolt_Tool::IsStudTypeAnchor(unsigned(anchor.nKind), unsigned(anchor.nType));
}

}  // namespace

// The condition of ?: is fully evaluated before either branch, so SelectStud has set the standard
// by the time the name-only overload chooses between the inch and the metric table. Fetching the
// diameter first and testing for a stud afterwards would read it under whatever standard was
// current before.
double CKeldra_Bolt_Tool::GetAnchBoltDia(const DGNGEN_DGN_OPTION& option,
                                         const DGNSTL_USBP_ANCHORBOLT& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltDia(anchor.strName) : GetAnchBoltDia(anchor.strName);
}

// Embed plate anchors are a separate record type, hence the second overload. SelectStud is a
// template and needs just nKind and nType from either record.
double CKeldra_Bolt_Tool::GetAnchBoltDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltDia(anchor.strName) : GetAnchBoltDia(anchor.strName);
}

// Both branches give the full circle of the nominal diameter, with no deduction for threads.
// GetAnchBoltAse is the one that reads a tabulated stress area for anchors.
double CKeldra_Bolt_Tool::GetAnchBoltArea(const DGNGEN_DGN_OPTION& option,
                                          const DGNSTL_USBP_ANCHORBOLT& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltArea(anchor.strName) : GetAnchBoltArea(anchor.strName);
}

double CKeldra_Bolt_Tool::GetAnchBoltArea(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltArea(anchor.strName) : GetAnchBoltArea(anchor.strName);
}

// A stud has no stress area column to read here, so its full shank area stands in. For other
// anchors the section database name is passed along, because that overload picks its table from
// the argument and not from the current standard.
double CKeldra_Bolt_Tool::GetAnchBoltAse(const DGNGEN_DGN_OPTION& option,
                                         const DGNSTL_USBP_ANCHORBOLT& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltArea(anchor.strName)
                                      : GetAnchBoltAse(option.SteelDB.strSectDB, anchor.strName);
}

double CKeldra_Bolt_Tool::GetAnchBoltAse(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltArea(anchor.strName)
                                      : GetAnchBoltAse(option.SteelDB.strSectDB, anchor.strName);
}

double CKeldra_Bolt_Tool::GetAnchHeadDia(const DGNGEN_DGN_OPTION& option,
                                         const DGNSTL_USBP_ANCHORBOLT& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltHeadDia(anchor.strName) : GetAnchHeadDia(anchor.strName);
}

// An anchor that is not a stud borrows its washer from the high-tension bolt getter. Under the
// AISC standards its name must therefore be in the bolt table too, or the result is 0.
double CKeldra_Bolt_Tool::GetWasherDia(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor)
{
    return SelectStud(option, anchor) ? GetStudBoltWasherDia(anchor.strName) : GetHTWasherDia(anchor.strName);
}

// Strength may depend on size, as thick rods of some grades are weaker, so the diameter is
// resolved first and passed on. The grade is looked up in the material standard strMatlStandard,
// while the diameter comes from the section side of the option. Resolving the diameter also
// switches the current standard.
double CKeldra_Bolt_Tool::GetAnchBoltFy(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                        const CString& grade)
{
    return GetAnchBoltFy(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFy(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                        const CString& grade)
{
    return GetAnchBoltFy(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFu(const DGNGEN_DGN_OPTION& option, const DGNSTL_USBP_ANCHORBOLT& anchor,
                                        const CString& grade)
{
    return GetAnchBoltFu(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFu(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                        const CString& grade)
{
    return GetAnchBoltFu(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

// The stud or anchor choice affects this strength through the diameter alone; the grade is looked
// up the same way for both.
double CKeldra_Bolt_Tool::GetAnchBoltFnt(const DGNGEN_DGN_OPTION& option,
                                         const DGNSTL_USBP_ANCHORBOLT& anchor, const CString& grade)
{
    return GetAnchBoltFnt(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFnt(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                         const CString& grade)
{
    return GetAnchBoltFnt(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFnv(const DGNGEN_DGN_OPTION& option,
                                         const DGNSTL_USBP_ANCHORBOLT& anchor, const CString& grade)
{
    return GetAnchBoltFnv(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}

double CKeldra_Bolt_Tool::GetAnchBoltFnv(const DGNGEN_DGN_OPTION& option, const DGNSTL_USEP_ANCHOR& anchor,
                                         const CString& grade)
{
    return GetAnchBoltFnv(option.SteelDB.strMatlStandard, grade, GetAnchBoltDia(option, anchor));
}
