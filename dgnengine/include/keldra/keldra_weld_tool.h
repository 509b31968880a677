// Lines and section properties of a group of fillet welds.
// Limits: docs/limits.md, "Welds".
#pragma once

#include "keldra/keldra_layout_common.h"
#include "keldra/keldra_tool_stl.h"
#include "keldra/keldra_weld_records.h"
#include "platform/sorvath_records.h"

// Fill a DGNSTL_USWE and call GetWeldInfo. x runs along the flange's width, y along the depth. The lines of
// an H or a box lie about its centre, those of a channel have x = 0 at the back of the web, those of an angle
// their origin at the heel and the flat leg at the bottom. The properties refer to the member's centroid, and
// for clip angles to the frame of their lines, which on a channel is moved along x by the channel's centroid.
// Only Sx and Sy refer to the group's OWN centroid: a force through the member's adds its moment about that.
// The properties of two clip angles on the member count both; the lines, extents and torsion constant are
// those of one.
//
// A load beside the group, in its plane, twists it about its own centroid too: see the end of
// examples/weld_group.cpp. About the member's a channel has 175 for 188 N/mm².
//
// Lengths are in the unit of the design code: mm for the ids 20, 28, 29, 31, 33, 36, 38, 1002, 1004; inches
// for 24, 25, 30, 32, 35, 37, 1001, 1003. Other ids (21 and 23 among them) have no sizes: their limits are 0,
// and only the ring of a pipe can be had. A leg is cut to the largest and RAISED to the smallest size that
// the code allows: read the one used from the lines. An object serves one thread at a time.
class KELDRA_API CKeldraWeldTool : public CKeldra_Layout_Common, public CKeldra_Tool_STL
{
public:
    // False when no position is chosen, for an unknown shape or set, a size that is no number, a count
    // above 1000, and when no weld has an effective area.
    bool GetWeldInfo(const DGNSTL_USWE& uswe, STL_WELD& weld);
    // In place; always true.
    bool ConvertUnit_WeldInfo(STL_WELD& weld, T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to) const;

    // Limits of the leg on a plate of the thickness t, and the shortest weld that counts.
    double GetMinLegSize(unsigned int code, double t) const;
    double GetMaxLegSize(unsigned int code, double t) const;
    double GetReqMinLength(unsigned int code, double leg) const;
    double GetThroatThick(double leg) const;
    // Length that the web of a channel, an H or a box offers a clip angle; negative for a very wide flange, 0
    // for other shapes.
    double GetPossibleMaxLength(const DGNSTL_SECTION& section) const;

private:
    double GetLengthToRemoveForEffectiveLength(unsigned int code, double throat) const;
    double GetLegSize(double wanted, double t1, double t2) const;

    bool SetData(const DGNSTL_USWE& uswe);
    bool GetWeldPosiByShape(DGNSTL_USWE_POSITION& position) const;

    void AddWeldInfoByShape(STL_WELD& weld) const;
    void AddWeldInfoByShapeH(STL_WELD& weld) const;
    void AddWeldInfoByShapeB(STL_WELD& weld) const;
    void AddWeldInfoByShapeC(STL_WELD& weld) const;
    void AddWeldInfoByShapeL(STL_WELD& weld) const;
    void AddWeldInfoAngleBase(STL_WELD& weld) const;
    void AddWeldInfoAngleWeld(STL_WELD& weld) const;
    void AddWeldAt(STL_WELD& weld, int position, WELD_POINT start, WELD_POINT end, double leg,
                   double longest) const;
    void AddWeldUnitInfo(STL_WELD& weld, WELD_POINT start, WELD_POINT end, double leg, double longest) const;

    bool CalcProperty(STL_WELD& weld);
    bool CalcPropertyPipe(STL_WELD& weld);
    WELD_POINT GetMemberCentroid();

    DGNSTL_USWE m_Uswe;
    int m_nShape = 0;
    double m_dThick = 0.0;  // of the connected part
};
