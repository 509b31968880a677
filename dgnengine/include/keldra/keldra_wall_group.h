// Straight walls that act together as one section in plan: area, resultant forces, outline, vertical bars and
// effective flange widths.
//
// For the geometry: fill one DWG_BASIC_INFO per wall, call MakeGeomInfoForDraw, then hand its bars and
// effective outlines to MakeGeomInfoForEffectiveWidth. Give it in millimetres: edges up to 1 and areas up to
// 1 are dropped, ends within 0.001 meet, and bar diameters are millimetres. No rule depends on a design code.
// Nothing is kept between calls; several threads may work at once, each on its own records.
//
// Draw each wall to the centre line of the wall that it meets. Drawn only to its face the two have no joint:
// a web gets no flange, and there are no corner bars. A wall that meets a much thinner one askew can be left
// without bars up to the next wall that crosses it: divide it there.
//
// Limits: docs/limits.md, "Wall groups".
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_wall_group_records.h"

class KELDRA_API CKeldra_WallGroup
{
public:
    CKeldra_WallGroup() = default;
    CKeldra_WallGroup(const CKeldra_WallGroup&) = default;
    CKeldra_WallGroup& operator=(const CKeldra_WallGroup&) = default;
    virtual ~CKeldra_WallGroup();

    // Area and centroid by WallProperty, of length times thickness: overlaps at joints count twice. False,
    // with zeros, for a wall without length, a group without walls, or a value that is no number. A group
    // passes over its walls without length.
    static bool Calc_WallProperty(const DGN_WG_SECT_D& wall, double property[WallProperty::Count]);
    static bool Calc_WallGroupProperty(const CArray<DGN_WG_SECT_D>& walls,
                                       double property[WallProperty::Count]);
    // Resultant about the centroid of the group. Both pairs receive the moment of the axial forces, so
    // neither can hold shears. False, with the resultant untouched, unless there is one record of numbers per
    // wall.
    static bool Calc_WallGroupForce(const CArray<DGN_WG_SECT_D>& walls, const CArray<DGN_WG_FORC_D>& forces,
                                    DGN_WG_FORC_D& resultant);

    // Writes direction and length into the walls, and gives
    //   aRebar          with bRebar, one group per wall: its bars, then those of the joints that it owns;
    //                   appended to the groups that exist
    //   aOuter, aInner  the outlines of the group and its holes; appended
    //   aEffOutX        the effective section whose webs are the walls between 60 and 120 degrees from x
    //   aEffOutY        the same for the walls within 30 degrees of x
    // Where no wall has such a direction the nearest one is the web. A flange reaches from its joint for a
    // quarter of dHeight, at most half way to the next joint. Walls that run within 5 degrees of each other
    // form no joint. aBarLayout holds a WallBarLayout per wall, Equal where it is too short; strRebarStd
    // names the bar table, "KS" for example. Each call writes the outline to "C:\UnionTest.txt", which lies
    // in the folder of platform::SetHostDrive. False, with the outputs untouched: no wall, a value that is no
    // number, or bNeedJoint and no joint.
    static bool MakeGeomInfoForDraw(CArray<DWG_BASIC_INFO>& aWall, CArray<DWG_REBAR_MULTI>& aRebar,
                                    CArray<DWG_WALL_MULTIOUT>& aOuter, CArray<DWG_WALL_MULTIOUT>& aInner,
                                    CArray<DWG_WALL_MULTIOUT>& aEffOutX, CArray<DWG_WALL_MULTIOUT>& aEffOutY,
                                    CArray<int, int>& aBarLayout, const CString& strRebarStd, bool bNeedJoint,
                                    bool bRebar);
    // The bars in or on the effective outlines of each direction. Always true.
    static bool MakeGeomInfoForEffectiveWidth(const CArray<DWG_REBAR_MULTI>& aRebar,
                                              const CArray<DWG_WALL_MULTIOUT>& aEffOutX,
                                              const CArray<DWG_WALL_MULTIOUT>& aEffOutY,
                                              DWG_REBAR_MULTI& barsX, DWG_REBAR_MULTI& barsY);
    // Chains edges, given in any order and direction, into an outer boundary and at most one opening, and
    // uses them up. A closed boundary repeats its first point; a chain that doesn't close is returned as it
    // is. False for more than two loops, for two of which neither lies in the other, and for a point that is
    // no number.
    static bool MakeGeomInfoForChkData(CArray<DWG_LINE>& edges, CArray<T_POINT2D>& outer,
                                       CArray<T_POINT2D>& inner);

    // The subject outlines less the clip outlines; a hole comes back as an outline like the others. False,
    // with the result untouched, when a list or its first outline is empty or a point is no number.
    static bool SubtractPolygon(const CArray<DWG_WALL_MULTIOUT>& subject,
                                const CArray<DWG_WALL_MULTIOUT>& clip, CArray<DWG_WALL_MULTIOUT>& result);

    // Writes the geometry of eighteen built-in groups to "C:\Wall_RT_RESULT.txt", to be compared with earlier
    // runs, and ends with a message box.
    static void RegressionTest();
};
