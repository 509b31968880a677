// Sections assembled from plates and from parts of several materials: properties, cuts, panels and
// stiffeners.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_section_records.h"

// A plate is a line with a thickness. x runs to the right, y up; in section properties they are y and z.
// Lines name their vertices by index. An operation that meets an index without an entry gives false or 0.
//
// All operations are static, in the caller's units, and take no design code.
//
// Composite properties: give every part its gross properties (Base, not calculated here), modulus, bars and
// tendons, and arPartAux one entry per part (else false), then call Get_GeneralSectProperty.
//
// Panels of a plated section: fill InPoly and arInLine of a T_GLINE_INFO_DE (else false), call
// GetZuvDgnLineInfo, then Make_LineInfo4Dgn. A group of stiffeners that fits on none of its plates is
// silently left out.
class KELDRA_API CKeldra_SectUtil
{
public:
    using VertexMap = CMap<int, int&, T_GLINE_BASE_DE, T_GLINE_BASE_DE&>;

    CKeldra_SectUtil() = default;
    CKeldra_SectUtil(const CKeldra_SectUtil&) = default;
    CKeldra_SectUtil& operator=(const CKeldra_SectUtil&) = default;
    virtual ~CKeldra_SectUtil();

    // --- Properties of parts with bars and tendons ---------------------------------------------------
    // Transformed by modular ratios against the part's own material. Radii of gyration and the values
    // from dRadiusMin on are not calculated: the output keeps its own. Q/b is 0, and so is a shear
    // stress from it.

    // The bars by themselves; false, with a reset record, without bars.
    static bool Get_Stiffness4Rebar(const CArray<S_GSEC_RBAR>& bars, DGN_SECT_STIFFNESS& out);
    // All bars count as made of the first one's material.
    static bool Get_ZuvSectRebarProperty(const S_SECT_PART_D& part, S_SECT_STIFF_BASE& out);
    static bool Get_ZuvSectTendonProperty(bool withBars, const S_SECT_PART_D& part, S_SECT_STIFF_BASE& out);
    static bool Get_GeneralSectPartProperty(const S_SECT_PART_D& part, S_SECT_PROP_BASE& out);

    // Entry k describes the composite of the parts 0 to k, transformed to the material of part 0. False,
    // with nothing written, without parts or when the lists differ in length.
    static bool Get_GeneralSectCompProperty(const S_SECT_INFO_D& section, const S_SECT_COMP_PROP& parts,
                                            S_SECT_COMP_PROP& out);
    static bool Get_GeneralSectProperty(const S_SECT_INFO_D& section, S_SECT_PROP_D& out);

    // First moment about a cut of the plates above it, or to the left of a vertical one, and the summed
    // thickness of the cut plates. The offset is measured from the section's bottom or left edge.
    static bool Get_QofZuvSect(bool horizontal, double offset, const T_GENL_DATA_DE& section,
                               double& firstMoment, double& cutWidth);

    // Warping constants of a box (depth, width, thicknesses; many times too large) and of an I-section
    // (depth, width and thickness of both flanges).
    static double Get_Warping_B(double H, double B, double t1, double t2);
    static double Get_Warping_H(double H, double b1, double t1, double b2, double t2);

    // --- Combined standard shapes --------------------------------------------------------------------
    // False, with a reset record, for an unknown kind or a shape without properties.
    static bool CalcRedOSectData(const DGN_REDO_SECT_PROP_D& section, DGN_REDO_SECT_STIFF& out,
                                 T_DGN_UNIT_INDEX unit);
    static bool ConvertRedOStiffData(const DGN_SECT_STIFFNESS& stiffness, DGN_REDO_SECT_STIFF& out);

    // --- Cuts and panels -----------------------------------------------------------------------------
    // Cuts the listed plates at an offset from the section's bottom or left edge. First side: at or above
    // a horizontal cut, at or left of a vertical one. A horizontal plate whose thickness the cut runs
    // through is set apart, with its depth from the upper face to the cut. The lists are appended to.
    static bool Get_CuttingLineInfo(bool horizontal, double offset, const T_GENL_DATA_DE& section,
                                    const CArray<int32_t>& lineIndexes, DGN_GSEC_POLYGON& polygon,
                                    CArray<DGN_GSEC_LINE>& firstSide, CArray<DGN_GSEC_LINE>& secondSide,
                                    CArray<DGN_GSEC_LINE>& straddling, CArray<double>& straddleDepth,
                                    double& cut, double& cutWidth);
    // Walks connected lines from end to end, or once around, and divides them at the break vertices. Mode
    // and vertex as for the free ends below. False, with the run untouched, at a junction.
    static bool Get_PannelInfoOfShape(int mode, int vertex, const DGN_GSEC_POLYGON& polygon,
                                      const CArray<DGN_GSEC_LINE>& lines, const CArray<int32_t>& lineIds,
                                      const CArray<int32_t>& breakVertices, T_GLINE_DST_DE& run);

    // --- Plate lines ---------------------------------------------------------------------------------
    // Corners of a plate: left and right face at its start, then at its end.
    static bool GetCoorPointOfLine(int lineType, double x1, double y1, double x2, double y2, double thick,
                                   DGN_GSEC_POLYGON& out);

    // Greatest and least x and y; 0 without vertices.
    static bool Get_MaxMinPoint(const CArray<DGN_GSEC_VERTEX>& vertices, double* max, double* min);
    static bool Get_MaxMinPoint4Shape(const DGN_GSEC_POLYGON& polygon, double* max, double* min);
    static bool Get_MaxMinPoint4Shape(const CArray<DGN_GSEC_POLYGON>& polygons, double* max, double* min);
    // With the thickness of the plates.
    static bool Get_MaxMinPoint4LineType(const DGN_GSEC_POLYGON& vertices, const CArray<DGN_GSEC_LINE>& lines,
                                         double* max, double* min);
    // Turns a centroid measured from the lower left corner of the outlines into their coordinates.
    static bool GetCoordinateOfCentroidOfGS(const CArray<DGN_GSEC_POLYGON>& polygons, double cx, double cy,
                                            double& x, double& y);
    // The end points that lie farthest up and down, or right and left.
    static bool GetEndPointOfLineType(bool byY, const T_GENL_DATA_DE& section,
                                      const CArray<int32_t>& lineIndexes, double* max, double* min);
    static double GetLengthOfLineType(const DGN_GSEC_POLYGON& vertices, const CArray<DGN_GSEC_LINE>& lines);

    // Outline of a box (shape type 4) counter-clockwise from the foot of its right web. Web side by index
    // of the part: 1 right, 0 left.
    static bool GetPolygon4LineTypeBoxShape(int shapeType, const T_GLINE_DGN_D_DE& design,
                                            const CMap<int, int&, int, int&>& webSide,
                                            CArray<DGN_GSEC_VERTEX>& out);
    // For qsort over DGN_GSEC_VERTEX: descending, Rv ascending.
    static int CompareResByX(const void* a, const void* b);
    static int CompareResByXrv(const void* a, const void* b);
    static int CompareResByY(const void* a, const void* b);
    static int CompareResByYrv(const void* a, const void* b);

    static void Set_ConnectedLineToVertex(int vertex, int lineIndex, VertexMap& map);
    // The two vertices with a single line. Mode 0: the left or, of an upright run, the upper one first;
    // otherwise the given vertex comes second. Both 0 for a closed run; false for a branched one.
    static bool Get_VertexIdOfLineEnd(int mode, int vertex, const DGN_GSEC_POLYGON& vertices,
                                      const VertexMap& map, int& first, int& second);
    // The other one of a line's vertices a and b.
    static int Get_NextVertexIndex(int vertex, int a, int b);
    // Length, least thickness and ends of a chain whose k-th step is the line lineIndexes[k].
    static bool Get_GLineBaseInfo(int startVertex, int endVertex, const DGN_GSEC_POLYGON& vertices,
                                  const CArray<DGN_GSEC_LINE>& lines, T_GLINE_BASE_DE& chain,
                                  const CArray<int32_t>& lineIndexes);
    // The same of a run, from its chains.
    static bool Get_GLineDstInfo(T_GLINE_DST_DE& run);

    // --- Stiffeners ----------------------------------------------------------------------------------
    // Outline in the stiffener's own frame: y from the plate outward.
    static bool Get_ConvertStfnSubTypeSSMToPolygon(const T_DGN_STFN_SUB_TYPE_SSM& shape,
                                                   DGN_GSEC_POLYGON& outline);
    // Places a group on its plates. A pair has two outlines per attach point, the left one first.
    static bool Get_ConvertStfnSubSSMToPolygonList(const T_DGN_STFN_SUB_SSM& group,
                                                   const CArray<DGN_GSEC_VERTEXLINE>& lines,
                                                   CArray<DGN_GSEC_POLYGON>& outlines,
                                                   DGN_GSEC_POLYGON& attachPoints);
    static bool Get_ConvertStfnSubSSMToPolygonList(const T_DGN_STFN_SUB_SSM& group,
                                                   const DGN_GSEC_POLYGON& vertices,
                                                   const CArray<DGN_GSEC_LINE>& lines,
                                                   CArray<DGN_GSEC_POLYGON>& outlines,
                                                   DGN_GSEC_POLYGON& attachPoints);
    // Appends the design lines of one placed stiffener. The counter is the index of the last vertex.
    static bool GetStiffenerLine(int startGiven, const T_DGN_STFN_SUB_SSM& group,
                                 const CArray<DGN_GSEC_POLYGON>& outlines, int outlineIndex, int firstVertex,
                                 int secondVertex, int& vertexCounter, DGN_GSEC_POLYGON& linePolygon,
                                 CArray<DGN_GSEC_LINE>& lines);
    // Cuts the plates at their stiffeners. False when a group placed nothing; the others are placed still.
    // Stiffeners at one place share its vertex, with the cross-section of the first.
    static bool Get_GLineInfo4Dgn_Stiff(const CArray<T_DGN_STFN_SUB_SSM>& groups,
                                        const DGN_GSEC_POLYGON& vertices, const CArray<DGN_GSEC_LINE>& lines,
                                        T_GLINE_DIV_DE& division, T_GENL_DATA_DE& section);
    // Fills the stiffeners of a run.
    static bool Get_StiffenerInfoFromGLineInfo(const CArray<DGN_GSEC_LINE>& designLines,
                                               const T_GLINE_SHAPE_B_DE& shape, T_GLINE_DST_DE& run);

    // Stiffeners of an "H" or "B" section: web or left web, right web, top plate, bottom plate; each list
    // by ascending position from the upper or the left plate's inner face. An "H" carries stiffeners on its
    // web only: all of them are in the first list.
    static bool MakeStiffenerInfo4SectDB(const CString& shapeName, const double* dims,
                                         const DGN_SECT_STIFFNESS& section, const T_DGN_STFN_SSM_D& groups,
                                         CArray<T_DGN_STFN_INFO>& out);
    static bool Get_SortStiffenerData(const T_DGN_STFN_INFO& in, T_DGN_STFN_INFO& out);

    // --- Design lines --------------------------------------------------------------------------------
    // Cuts the plates of `info` at the stiffeners and gathers them in parts by plate group. False: no parts.
    static bool GetZuvDgnLineInfo(const T_DGN_GRPD_SSM_D& plateGroups, const T_DGN_STFN_SSM_D& stiffeners,
                                  T_GLINE_INFO_DE& info);
    // Divides the shapes of all parts into panels between stiffeners.
    static bool Make_LineInfo4Dgn(const T_GLINE_INFO_DE& info, T_GLINE_DGN_D_DE& design);
};
