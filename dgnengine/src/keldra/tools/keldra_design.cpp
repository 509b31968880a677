/*
 * Takes in the design options and preferences and derives from them what the design of one member
 * type needs: target ratios, bar lists, plate thicknesses and section sizes. Both must be set
 * before Set_DesignData, which reads them and works on its own copy of the section preferences.
 * Set_AxialTargetRatio then chooses between two ratios left by that step. Sorting sections relies
 * on the stored options as well, for the code and the section database.
 */
#include "keldra/keldra_design.h"

#include <algorithm>

#include "keldra/dgn_code_factor_tool.h"
#include "keldra/keldra_tool_stl.h"

CKeldra_Design::~CKeldra_Design() = default;

void CKeldra_Design::Set_Option(const DGNGEN_DGN_OPTION& option, int family)
{
    m_Option = option;
    // The design code and its annex come from the concrete entry whatever the family; the family
    // decides only the unit length. One outside Steel to Sixth falls back to concrete there too.
    SetDgnCodeID(m_Option.Code.Code[MaterialFamily::Concrete].nId);
    SetNatlAnnex(m_Option.Code.Annex.Annex[MaterialFamily::Concrete].nId);
    Set_UnitLength(m_Option.Code
                       .Code[family >= MaterialFamily::Steel && family <= MaterialFamily::Sixth
                                 ? family
                                 : MaterialFamily::Concrete]
                       .nId);
}

void CKeldra_Design::Set_Preference(const DGNGEN_PREFERENCE& preference)
{
    m_Preference = preference;
    m_bPreferenceFlag2 = m_Preference.bFlag2;
}

void CKeldra_Design::Set_UnitLength(int code)
{
    m_dUnitLength = CDgnCodeFactorTool::Get_UnitLength(code);
}

void CKeldra_Design::Set_DesignData_Common(DgnMembType type)
{
    DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM target;
    if (IsRCS(type))
        target = m_Option.TargetRatio[MaterialFamily::Concrete];
    else if (IsSTL(type))
        target = m_Option.TargetRatio[MaterialFamily::Steel];
    else if (IsSRC(type))
        target = m_Option.TargetRatio[MaterialFamily::SteelReinforced];
    else if (IsCFS(type))
        target = m_Option.TargetRatio[MaterialFamily::ColdFormed];
    else if (IsALU(type))
        target = m_Option.TargetRatio[MaterialFamily::Aluminium];
    else if (IsRFM(type))
        target = m_Option.TargetRatio[MaterialFamily::Sixth];
    else
        std::fill(std::begin(target.dRatio), std::end(target.dRatio), 1.0);

    // The limit lies 1.0 above the largest target: targets of 0.9 and 1.0 give 2.0, and targets
    // that are all 0 give 1.0.
    m_dMaxRatio = GetMaxTargetRatio(target) + 1.0;
    m_dTargetRatio1 = target.dRatio[TargetRatioPlace::R1];
    m_dTargetRatioComp = target.dRatio[TargetRatioPlace::Compression];
    m_dTargetRatioTens = target.dRatio[TargetRatioPlace::Tension];
    m_dTargetRatio4 = target.dRatio[TargetRatioPlace::R4];
    m_dTargetRatio6 = target.dRatio[TargetRatioPlace::R6];
}

void CKeldra_Design::Set_DesignData(DgnMembType type, CString mainBar, int barCount)
{
    Set_DesignData_Common(type);
    // Has to run before the shear bars and the size ratio below, since both read m_PrefSection.
    SetDesignOptionForSection(type);

    // For a type without bars, the bar lists keep what they held before.
    if (IsRebarRequired(type)) {
        m_RebarList = m_Option.RebarList;
        m_RebarData = m_Option.RebarData;
        m_nRebarCode = GetRebarCodeNo(m_RebarData.strStandard);

        SetRebarListM(type, mainBar, barCount);
        SetRebarListV(type, m_PrefSection.Shear.strFirst, m_PrefSection.Shear.strLast);
        Set_SpaceList();
        if (type == 106 || type == 904) SetRebarListM_Hor(type, CString(), barCount);
        if (IsSupportPimStyleDesign(type)) Set_DesignData_ForPimTypeDgn();
    }

    if (IsSTL(type) || IsSRC(type))
        m_arStlPlateThk = m_Option.SteelDB.arPlateThk;
    else if (IsALU(type))
        m_arStlPlateThk = m_Option.AluminiumDB.arPlateThk;

    if (m_PrefSection.bSizeRatio) LimitSectionSizeRatio(type);
}

void CKeldra_Design::SetDesignOptionForSection(DgnMembType)
{
    // A fresh copy on each call undoes the sizes that LimitSectionSizeRatio lowered for an earlier
    // type.
    m_PrefSection = m_Preference.Section;
    if (m_PrefSection.bFlag3) m_PrefSection.bFlag1 = m_PrefSection.bFlag2 = true;
}

// Lowers one of the two sizes until the second is dSizeRatio times the first; type 103 takes equal sizes.
void CKeldra_Design::LimitSectionSizeRatio(DgnMembType type)
{
    double& a = m_PrefSection.dSize1;
    double& b = m_PrefSection.dSize2;
    const double k = m_PrefSection.dSizeRatio;
    if (type == 103) {
        a = b = std::min(a, b);
    } else if (type == 102 || type == 506) {
        // With k = 2, sizes 300 and 700 become 300 and 600, while 300 and 500 become 250 and 500.
        if (b > a * k)
            b = a * k;
        else if (a > b / k)
            a = b / k;
    }
}

void CKeldra_Design::Set_AxialTargetRatio(double axialForce)
{
    // Compression is positive; a force of exactly 0 takes the tension ratio. Set_DesignData_Common
    // must have set both ratios.
    m_dTargetRatioAxial = axialForce > 0.0 ? m_dTargetRatioComp : m_dTargetRatioTens;
}

void CKeldra_Design::SortingByArea(DgnMembType type, CArray<DGNSTL_SECTION>& sections) const
{
    const int family = IsSRC(type)   ? MaterialFamily::SteelReinforced
                       : IsALU(type) ? MaterialFamily::Aluminium
                       : IsCFS(type) ? MaterialFamily::ColdFormed
                                     : MaterialFamily::Steel;
    // Only aluminium has its own database. Composite and cold-formed types look in the steel one,
    // though under the code of their own family.
    const DGNGEN_DGN_OPTION_SECTION_DB& db =
        family == MaterialFamily::Aluminium ? m_Option.AluminiumDB : m_Option.SteelDB;
    CKeldra_Tool_STL().SortingByArea(m_Option.Code.Code[family].nId, db.strSectDB, sections);
}
