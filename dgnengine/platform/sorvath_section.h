// The polygon slicer, outlines and properties of regular and general sections.
#pragma once

#include <vector>

#include "platform/sorvath_records.h"

// Cuts an outline with holes into bands between parallel lines, or keeps what lies left of one line.
// Outlines may run either way and may repeat their first vertex; results run counter-clockwise and do
// not repeat it. An object that is used again allocates nothing once its buffers have grown.
class PLATFORM_API CPolyMaker
{
public:
    // One outline; drops holes and results, keeps the lines.
    void SetOutterPoly(const CArray<DGL_3dp>& points);
    // One hole.
    void AddInnerPoly(const CArray<DGL_3dp>& points);
    void GetOutterPoly(CArray<DGL_3dp>& points) const;
    int GetInnerPolyCount() const;
    void GetInnerPoly(int i, CArray<DGL_3dp>& points) const;

    // Endless lines, all horizontal or all vertical, in any order. n lines make n + 1 bands; each band
    // with material is one result, from the lowest (leftmost) up. Parts of a band and its holes are
    // joined in one vertex list by edges that enclose nothing. False: no result.
    void SetSlicingLines(const CArray<DGL_Line3d>& lines);
    bool MakeSlicedPolygons();

    // Keeps what lies on the left of the endless directed line. The results are simple outlines; holes
    // that the line does not cross are results of their own. False: nothing is kept.
    void SetCuttingLine(const DGL_Line3d& line);
    bool MakeResult();
    // Pieces of the cutting line inside the material.
    int GetCuttingEdgeCount() const;
    bool GetCuttingEdge(int i, DGL_3dp& start, DGL_3dp& end) const;

    // Area and centroid between two heights, holes deducted; false and zeros where nothing lies. The
    // outline is cut once, however many bands are asked for. Lines and results stay.
    bool GetBandCentroid(double low, double high, double& cx, double& cy, double& area);

    // Results of the last operation. An index without a result gives an empty list, or false and zeros.
    int GetResultPolyCount() const;
    void GetResultPoly(int i, CArray<DGL_3dp>& points) const;
    int GetResultHolePolyCount() const;
    void GetResultHolePoly(int i, CArray<DGL_3dp>& points) const;
    // Centroid, area and extents without the vertex list. A band's holes are deducted, the hole
    // polygons of a single cut are not.
    bool GetResultCentroid(int i, double& cx, double& cy, double& area) const;
    bool GetResultHoleCentroid(int i, double& cx, double& cy, double& area) const;
    bool GetResultMaxMin(int i, double& maxX, double& minX, double& maxY, double& minY) const;

    void RemoveAllCutPolys() { RemoveAllResult(); }
    void RemoveAllResult();
    // Outline, holes, lines and results.
    void ResetAll();

private:
    struct Point
    {
        double x, y;
        bool operator==(const Point&) const = default;
    };
    // One closed outline in m_points. Walked in the sense of the results: the outer one
    // counter-clockwise, holes clockwise, so that the material always lies on the left.
    struct Ring
    {
        int begin, count;
        bool reversed;
    };
    struct Box
    {
        double minX, maxX, minY, maxY;
    };
    struct Result
    {
        double area, cx, cy;
        Box box;
        int list;  // in m_lists
    };
    struct Band
    {
        double area, momentS, momentT;  // s across the slicing lines, t along them
        double gross;                   // without the holes
        Box box;
    };
    // The material between two neighbouring vertex heights. With u from 0 at its lower to 1 at its upper
    // end the width is w[0] + w[1] u, half the sum of x^2 along it q[0] + q[1] u + q[2] u^2.
    struct Layer
    {
        double y, height;
        double w[2], q[3];
        double area, momentX, momentY;  // of all below

        void SumUpTo(double u, double& sum, double& sumX, double& sumY) const
        {
            const double part = height * u * (w[0] + u * w[1] / 2);
            sum = area + part;
            sumX = momentX + height * u * (q[0] + u * (q[1] / 2 + u * q[2] / 3));
            sumY = momentY + y * part + height * height * u * u * (w[0] / 2 + u * w[1] / 3);
        }
    };
    struct List  // of vertices in m_vertices
    {
        int begin, end;
    };
    struct Crossing  // of an outline with the cutting line
    {
        double along, slope;  // orders the crossings along the line, just on its left side
        Point point;
        int ring, vertex;  // the first one after the crossing
        int next;          // from an entry the exit that ends its chain, from an exit the next entry
        bool traced;
    };

    void AddRing(const CArray<DGL_3dp>& points, bool hole);
    void MakeLayers();
    void CopyRing(int ring, CArray<DGL_3dp>& points) const;
    const Point& Vertex(const Ring& ring, int i) const
    {
        return m_points[size_t(ring.begin + (ring.reversed ? ring.count - 1 - i : i))];
    }
    template <class PIECE>
    void WalkBands(const Ring& ring, PIECE&& piece) const;
    void ListBands() const;
    void AddVertex(int begin, const Point& point);
    void CloseResult(std::vector<Result>& results, int begin);
    void CopyList(const std::vector<Result>& results, int i, CArray<DGL_3dp>& points) const;
    static bool Centroid(const std::vector<Result>& results, int i, double& cx, double& cy, double& area);

    std::vector<Point> m_points;
    std::vector<Ring> m_rings;  // the outline, then the holes
    bool m_finite = true;       // all coordinates

    std::vector<Layer> m_layers;  // empty until a band is asked for
    std::vector<double> m_heights;

    std::vector<double> m_levels;
    bool m_vertical = false, m_levelsFinite = true;
    Point m_lineStart{}, m_lineEnd{};

    std::vector<Result> m_outlines, m_holes;
    std::vector<Point> m_edges;
    std::vector<Band> m_bands;
    std::vector<Crossing> m_crossings;
    std::vector<int> m_entries, m_exits;
    // The lists of bands are made when one is asked for.
    mutable bool m_listed = true;
    mutable std::vector<List> m_lists;
    mutable std::vector<Point> m_vertices;
    mutable std::vector<int> m_starts;
};

// Outlines and properties of sections. Shapes are known by an index or a name, see
// ShapeIndex. x runs across the width, y up the height; the outline's box starts at (0, 0).
class PLATFORM_API CSorvath_Tool
{
public:
    // ShapeIndex::Unknown for an unknown name.
    int Get_SectShapeIndex(const CString& name) const;
    // Empty for an unknown index.
    CString Get_SectShapeString(int shape) const;

    // Whether a design code works with limit states; every other one works with ultimate strength.
    static bool IsLSD(int code);
    static bool IsUSD(int code);
    // Sets the force and length unit that the code is written in; always true.
    static bool GetUnitSystemByCode(int code, T_DGN_UNIT_INDEX& unit);

    // The first seven dimensions; a second flange without values is like the first.
    void Get_SectionSize(int shape, const double* d, double& H, double& B1, double& tw, double& tf1,
                         double& B2, double& tf2, double& r) const;
    // The same completion in place.
    void Set_Regular_DesignVariable(int shape, double* d) const;

    // Outlines and holes of a regular section, moved by (dx, dy). Size: width, height, greatest and least
    // x, greatest and least y. False: the shape has no outline or the dimensions do not fit.
    bool Get_SectionPolygonData(const CString& name, const double* d, CArray<DGN_GSEC_POLYGON>& outer,
                                CArray<DGN_GSEC_POLYGON>& inner, double size[6], double dx, double dy,
                                bool = false, int = 1) const;
    bool Get_SectionPolygonData(int shape, const double* d, CArray<DGN_GSEC_POLYGON>& outer,
                                CArray<DGN_GSEC_POLYGON>& inner, double size[6], double dx, double dy,
                                bool = false, int = 1) const;
    // A regular section with a known name is built from its dimensions, any other one takes the polygons
    // of the record. Material: 1, or the stored one.
    bool Get_SectionPolygonData(const DGN_GSEC_SHAPE_D& shape, CArray<DGN_GSEC_POLYGON>& outer,
                                CArray<DGN_GSEC_POLYGON>& inner, double size[6], double dx, double dy,
                                bool = false) const;
    // Concrete and steel of a composite section. "SBSF" (a box as "BSTF"), "SPSF" and "EPC" (pipes) are built
    // from their dimensions and filled, concrete with material 1, steel with 2; any other section takes the
    // polygons of the record. False, with empty lists, without any outline or for a tube without an opening.
    bool Get_SectionPolygonData_SRC(const DGN_GSEC_SHAPE_D& shape, CArray<DGN_GSEC_POLYGON>& concOuter,
                                    CArray<DGN_GSEC_POLYGON>& concInner, CArray<DGN_GSEC_POLYGON>& steelOuter,
                                    CArray<DGN_GSEC_POLYGON>& steelInner, double concSize[6],
                                    double steelSize[6], double dx, double dy) const;

    // One entry per bar, moved by (dx, dy). Bars that come without material ids get 1 for themselves and
    // for the concrete around them. False, with an empty list: no bar, more than 100 000, or a value that
    // is not finite.
    // Columns: the bars of arBar, else the rows of a regular shape, up to the first one without depth.
    bool Get_RebarPosiData_Column(const DGN_GSEC_SHAPE_D& shape, const DGN_GSEC_REBAR_COLUMN& rebar,
                                  CArray<DGN_GSEC_MBAR_ZUV>& out, double dx, double dy) const;
    // Beams "SB" and "T": layers across the web, inset from its sides by the depth of the face's first layer.
    bool Get_RebarPosiData_Beam(const DGN_GSEC_SHAPE_D& shape, const DGN_GSEC_REBAR_BEAM& rebar,
                                CArray<DGN_GSEC_MBAR_ZUV>& out, double dx, double dy) const;
    bool Get_RebarPosiData_PSC(const DGN_GSEC_SHAPE_D& shape, const DGN_GSEC_REBAR_PSC& rebar,
                               CArray<DGN_GSEC_MBAR_ZUV>& out, double dx, double dy) const;

    // Centre lines of the plates of "H" (web, top, bottom flange) and "B" (left, right web, top, bottom
    // plate), read off their outlines. False for other names.
    bool Get_ConvertPolygonToLine(const CString& name, const CArray<DGN_GSEC_POLYGON>& outer,
                                  const CArray<DGN_GSEC_POLYGON>& inner,
                                  CArray<DGN_GSEC_VERTEXLINE>& out) const;

    // Section properties. False, with the record reset, for a section without outline or area.
    bool Calc_SectRegular(const CString& name, const double* d, DGN_SECT_STIFFNESS& out,
                          const CString& option, ST_SECT_EFF_INFO_D* = nullptr) const;
    bool Calc_SectRegular(int shape, const double* d, DGN_SECT_STIFFNESS& out, const CString& option,
                          ST_SECT_EFF_INFO_D* = nullptr) const;
    // `weigh` counts every polygon with its dFactor; only then may outlines lie over each other. One that
    // counts its own area more than once (outline_test.h) is refused. dTorsion is that of a solid section,
    // not of a box or of thin plates.
    bool Calc_SectGeneral(const CArray<DGN_GSEC_POLYGON>& outer, const CArray<DGN_GSEC_POLYGON>& holes,
                          DGN_SECT_STIFFNESS& out, bool weigh, double = 0.0, double = 0.0) const;

    // A pressure that is 0 on an axis in the direction theta (degrees) and grows to 1 at the far edge on its
    // left. d places the axis from -0.5 (the whole outline is compressed) to 0.5 (nothing is). Gives the
    // centre of the pressure and V = 1 / its volume; false, with zeros, when nothing is compressed or |d| >
    // 0.5.
    bool Get_TriangleCompVolmCenter(const CArray<DGN_GSEC_POLYGON>& outer,
                                    const CArray<DGN_GSEC_POLYGON>& inner, double theta, double d, double& cx,
                                    double& cy, double& V) const;
};

class PLATFORM_API CSorvath_SectTool
{
public:
    static int Get_SectShapeIndex(const CString& name);
};

namespace platform {

// n points on the line from (x1, y1) to (x2, y2): with `ends` from end to end, else strictly between
// them; a single point stands in the middle. The points are appended.
PLATFORM_API void BarsOnLine(double x1, double y1, double x2, double y2, int n, bool ends,
                             CArray<T_POINT2D>& out);
// n points on an arc, degrees counter-clockwise from +x: a full circle starts with its first point, a
// shorter arc leaves out its ends. The points are appended.
PLATFORM_API void BarsOnArc(double cx, double cy, double r, double startDeg, double spanDeg, int n,
                            CArray<T_POINT2D>& out);

// Area, centroid and second moments of a general section, the rest 0: for searches that cut it at every step.
// False, with the record reset, for a section without area.
PLATFORM_API bool CalcInertia(const CArray<DGN_GSEC_POLYGON>& outer, const CArray<DGN_GSEC_POLYGON>& holes,
                              DGN_SECT_STIFFNESS& out);

}  // namespace platform
