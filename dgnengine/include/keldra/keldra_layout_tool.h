// The one door to the layouts of steel connections. Each layout's header describes its records and rules.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/keldra_layout_gusmc.h"
#include "keldra/keldra_layout_stlbc.h"
#include "keldra/keldra_layout_stlbc_ec.h"
#include "keldra/keldra_layout_stlbp.h"
#include "keldra/keldra_layout_stlep.h"
#include "keldra/keldra_layout_stlmc_ec.h"
#include "platform/sorvath_records.h"

// Call SetCode (without it: "KS" and code 23, in mm), then a layout, then a ConvertUnit operation if the
// result is wanted in another unit. A layout that returns nothing has failed when it has no bolts.
//
// Layouts and the queries on base plates write the bolt standard of the whole process and leave it set: call
// them on ONE THREAD AT A TIME, see CKeldra_Bolt_Tool. The queries on bolt groups and the conversions don't.
class KELDRA_API CKeldra_Layout_Tool
{
public:
    CKeldra_Layout_Tool() = default;
    CKeldra_Layout_Tool(const CKeldra_Layout_Tool&) = default;
    CKeldra_Layout_Tool& operator=(const CKeldra_Layout_Tool&) = default;
    virtual ~CKeldra_Layout_Tool() = default;

    // Each layout hands the last two to CKeldra_Bolt_Tool::SetCode; an id without units there has mm.
    void SetCode(const CString& materialStandard, const CString& sectionStandard, const int& code);

    // --- Layouts ---------------------------------------------------------------------------------------
    void CreateCoordinate_AnchorBolt(const DGNSTL_USBP& usbp, CArray<BOLT_COORDINATE>& bolts) const;
    bool CreateRibPlate(const DGNSTL_USBP& usbp, CArray<DGN_RIBPLATE_D>& ribs) const;
    void CreateCoordinate_HTBolt(DGNSTL_USBC input, HTBOLT_COORDINATE& result) const;
    void CreateCoordinate_HTBolt_EC(DGNSTL_USBC_EURO input, HTBOLT_COORDINATE_EURO& result,
                                    bool enforceLimits) const;
    void CreateCoordinateMomentConn(_GUMD_STLMC_EURO input, ENDPLATE_HTBOLT_INFO& result) const;
    bool CreateEmbedPlate(const DGNSTL_USEP& usep, EMBEDPLATE_INFO& plate) const;

    // --- Base plates, see CKeldra_Layout_STLBP ---------------------------------------------------------
    void GetInscribedRectangleSize(const DGNSTL_SECTION& section, double D, double& b, double& h) const;
    unsigned int GetMinAncBoltNo(const CString& shape) const;
    unsigned int GetMinAncBoltNo(unsigned int shape) const;
    void GetMinAncBoltNo(int& rect, int& circ) const;
    unsigned int GetMinRibPlateNo(const CString& shape) const { return GetMinAncBoltNo(shape); }
    unsigned int GetMinRibPlateNo(unsigned int shape) const { return GetMinAncBoltNo(shape); }
    void IsSmallBasePlate(bool closed, const DGNSTL_SECTION& section, const DGNSTL_USBP_BASEPLATE& plate,
                          const DGNSTL_USBP_ANCHORBOLT& anchor, bool& smallX, bool& smallY) const;
    void IsSmallBasePlate(const DGNSTL_USBP& usbp, bool& smallX, bool& smallY) const;

    // --- Bolt groups; 0 for an empty one ---------------------------------------------------------------
    double GetXmax(const CArray<BOLT_COORDINATE>& bolts) const;
    double GetXmin(const CArray<BOLT_COORDINATE>& bolts) const;
    double GetYmax(const CArray<BOLT_COORDINATE>& bolts) const;
    double GetYmin(const CArray<BOLT_COORDINATE>& bolts) const;
    // Smallest distance to the edge of a plate about the origin, negative for a bolt outside. A PlateShape
    // rectangle is a wide and b long, a circle has the diameter a. 0 for another shape, or a value that is no
    // number.
    double GetMinEdgeDist(const CArray<BOLT_COORDINATE>& bolts, int shape, double a, double b) const;

    // --- Every length of a result, in place; always true -----------------------------------------------
    bool ConvertUnit_HTBolt(HTBOLT_COORDINATE& result, T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to) const;
    bool ConvertUnit_HTBolt_EC(HTBOLT_COORDINATE_EURO& result, T_DGN_UNIT_INDEX from,
                               T_DGN_UNIT_INDEX to) const;
    bool ConvertUnit_EmbedPlate(EMBEDPLATE_INFO& result, T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to) const;
    bool ConvertUnitMomentConn(ENDPLATE_HTBOLT_INFO& result, T_DGN_UNIT_INDEX from,
                               T_DGN_UNIT_INDEX to) const;
    bool ConvertUnitLayoutUSMC(DGNLAY_GUSMC_RES& result, T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to) const;

private:
    // A layout object, with this tool's standard made the current one.
    template <class Layout>
    Layout Start() const;

    CString m_strMatlCode = L"KS09";
    CString m_strSectCode = L"KS";
    int m_nDgnCode = 23;
};
