// Converts sections to the records of the concrete calculators, turns them to a neutral-axis angle and
// measures the parts that a line cuts off.
#pragma once

#include "keldra/dgn_spsc_coor.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_records.h"
#include "platform/sorvath_section.h"

// Coordinates keep their unit, order and sense. Angles are in degrees. Turning a section to an angle means
// turning it by minus that angle about (x0, y0), so that the neutral axis runs along x.
//
// Call order for a general section: ConvertToKeldra_PolyData, Set_SectionAspect if it is slender (without it
// the angles are evenly spaced), Get_RotateSectData; after a change of the bars alone
// Get_RotateSectData_RbarOnly, which keeps the symmetry found before. They need a division of 1 to 1000, else
// the result is false. The conversions and the cuts stand alone, but Get_PolyDataCentroid needs the slicer
// that Get_RotateConPolyData has loaded. No design code enters.
class KELDRA_API CKeldra_Section_Tool
{
public:
    using Outlines = std::vector<DGN_SPSC_COOR>;
    using HoleGroups = std::vector<Outlines>;

    CKeldra_Section_Tool() = default;
    CKeldra_Section_Tool(const CKeldra_Section_Tool&) = default;
    CKeldra_Section_Tool& operator=(const CKeldra_Section_Tool&) = default;
    virtual ~CKeldra_Section_Tool();

    // Longer to shorter side; above 4 the angles crowd towards the long side.
    void Set_SectionAspect(double aspect) { m_dAspect = aspect; }

    // --- Conversion --------------------------------------------------------------------------------
    bool ConvertToKeldra_Polygon(const DGN_GSEC_POLYGON& polygon, _UMD_RC_GSEC_POLYGON& out) const;
    bool ConvertToKeldra_PolyData(const DGN_GSEC_POLYGON& outer, const CArray<DGN_GSEC_POLYGON>& holes,
                                  _UMD_RC_CON_POLY_DATA& out) const;
    // The first five bar rows of a regular column.
    bool ConvertToKeldra_Rebar(const DGN_GSEC_REBAR_COLUMN& rebar, _UMD_SECT_MAKER_COL_RBAR& out,
                               double cover) const;
    // False, without outlines, for a section of several outer polygons.
    bool Convert1SectPolygonData(const CArray<DGN_GSEC_POLYGON>& outer, const CArray<DGN_GSEC_POLYGON>& holes,
                                 Outlines& outOuter, Outlines& outHoles) const;
    // False, without polygons, when there is no outer outline.
    bool ConvertPolygonData(const Outlines& outer, const HoleGroups& holes,
                            CArray<DGN_GSEC_POLYGON>& outOuter, CArray<DGN_GSEC_POLYGON>& outHoles) const;

    // --- Neutral-axis angles -----------------------------------------------------------------------
    // symType is a SectionSymmetry, with the axes x = x0 and y = y0. Division: angles per quarter turn.
    int Get_HoldNumberToUnitList(int symType, int division) const;
    double Get_RotationAngle(int i, int symType, int division) const;
    int Get_CheckedSymmetryType(const _UMD_RC_CON_POLY_DATA& concrete, const _UMD_RC_RBAR& bars, double x0,
                                double y0) const;

    // Loads the turned concrete into the slicer; the extents are those of its outer polygon.
    bool Get_RotateConPolyData(double x0, double y0, double angle, const _UMD_RC_CON_POLY_DATA& concrete,
                               double& maxX, double& minX, double& maxY, double& minY,
                               CPolyMaker* slicer) const;
    // SliceKind::Strips cuts the turned concrete into strips along x, from the lowest up: a hairline strip,
    // then `strips` equal ones. Any other kind gives the extents only.
    bool Get_RotateConUnitPartList(int sliceKind, double x0, double y0, double angle, int strips,
                                   const _UMD_RC_CON_POLY_DATA& concrete, _UMD_RC_CON_PART_LIST& out) const;
    // False, with an empty list, without bars.
    bool Get_RotateRebarData(double x0, double y0, double angle, const _UMD_RC_RBAR& bars,
                             _UMD_RC_RBAR_LIST& out) const;
    // Strips and bars at all angles that the symmetry asks for. False, with empty entries, without bars.
    bool Get_RotateSectData(int sliceKind, double x0, double y0, int strips, int division,
                            const _UMD_RC_CON_POLY_DATA& concrete, const _UMD_RC_RBAR& bars,
                            _UMD_RC_COL_ROTATE_SECT& out, bool skipSymmetry) const;
    // Replaces the bars of a turned section.
    bool Get_RotateSectData_RbarOnly(double x0, double y0, const _UMD_RC_RBAR& bars,
                                     _UMD_RC_COL_ROTATE_SECT& out) const;

    // --- Parts of a section ------------------------------------------------------------------------
    // Area and centroid between two levels of the section in a loaded slicer, all 0 when nothing lies there.
    // The extents are not needed.
    bool Get_PolyDataCentroid(double levelA, double levelB, double maxX, double minX, CPolyMaker* slicer,
                              double& cx, double& cy, double& area) const;

    // The cut runs along y = position (horizontal) or x = position, across the whole section whatever its
    // extent. Side true keeps the part above or to the right of it, false the other part.
    bool Get_PolygonCuttingLine(const Outlines& outer, const HoleGroups& holes, bool side, bool horizontal,
                                double position, double extent, Outlines& outOuter, HoleGroups& outHoles,
                                double& cutLength) const;
    // False, with the record untouched, when nothing is kept.
    bool Get_SectPropertyOfCuttingLine(const Outlines& outer, const HoleGroups& holes, bool side,
                                       bool horizontal, double position, double extent,
                                       DGN_SECT_STIFFNESS& out) const;
    // Area of the kept part and its first moment about the cut, never negative. The section is moved up by
    // offsetY first.
    bool CalcSection_QA(const Outlines& outer, const HoleGroups& holes, bool side, bool horizontal,
                        double position, double extent, double& area, double& firstMoment,
                        double offsetY) const;

    // Width of the top edges of the first outline. False and 0 without an outline.
    bool CalcCompositeGirderWidth(const Outlines& outlines, double& width) const;

private:
    double m_dAspect = 0.0;
};
