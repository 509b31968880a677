// Conversion between the section records of the host and those of the calculators.
#include "keldra/keldra_section_tool.h"

#include <algorithm>

namespace {

// The x and y values go into two lists, in which the same index belongs to the same vertex.
DGN_SPSC_COOR ToOutline(const DGN_GSEC_POLYGON& polygon)
{
    DGN_SPSC_COOR out;
    out.arX.reserve(size_t(polygon.arVertex.GetSize()));
    out.arY.reserve(size_t(polygon.arVertex.GetSize()));
    for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
        out.arX.push_back(vertex.dX);
        out.arY.push_back(vertex.dY);
    }
    return out;
}

DGN_GSEC_POLYGON ToPolygon(const DGN_SPSC_COOR& outline)
{
    DGN_GSEC_POLYGON out;
    // The shorter list decides, so a value without its partner is dropped: 5 x values and 4 y
    // values give 4 vertices.
    const size_t n = std::min(outline.arX.size(), outline.arY.size());
    for (size_t i = 0; i < n; ++i) out.arVertex.Add({outline.arX[i], outline.arY[i]});
    return out;
}

}  // namespace

CKeldra_Section_Tool::~CKeldra_Section_Tool() = default;

bool CKeldra_Section_Tool::ConvertToKeldra_Polygon(const DGN_GSEC_POLYGON& polygon,
                                                   _UMD_RC_GSEC_POLYGON& out) const
{
    out.Initialize();
    for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) out.arVertex.Add({vertex.dX, vertex.dY});
    return true;
}

bool CKeldra_Section_Tool::ConvertToKeldra_PolyData(const DGN_GSEC_POLYGON& outer,
                                                    const CArray<DGN_GSEC_POLYGON>& holes,
                                                    _UMD_RC_CON_POLY_DATA& out) const
{
    out.Initialize();
    ConvertToKeldra_Polygon(outer, out.Outer);
    // Sized beforehand so that each hole is converted in place and keeps its index.
    out.arHole.SetSize(holes.GetSize());
    for (int64_t i = 0; i < holes.GetSize(); ++i) ConvertToKeldra_Polygon(holes[i], out.arHole[i]);
    return true;
}

bool CKeldra_Section_Tool::ConvertToKeldra_Rebar(const DGN_GSEC_REBAR_COLUMN& rebar,
                                                 _UMD_SECT_MAKER_COL_RBAR& out, double cover) const
{
    out.Initialize();
    out.dCover = cover;
    // The target has room for five rows; further ones are dropped.
    const int rows = int(std::min<int64_t>(rebar.arRow.GetSize(), 5));
    for (int i = 0; i < rows; ++i) {
        const DGN_GSEC_MBAR_COLUMN& row = rebar.arRow[i];
        out.dRowDepth[i] = row.dDepth;
        for (int j = 0; j < 3; ++j) {
            // The indices change places: the source holds the three groups within each row, the
            // target the rows within each group. Both sizes of a group, 0 and 1 in the source, go
            // to separate arrays.
            out.nBarNum[j][i] = row.nCount[j];
            out.dDia1[j][i] = row.dDia[j][0];
            out.dDia2[j][i] = row.dDia[j][1];
            out.dArea1[j][i] = row.dArea[j][0];
            out.dArea2[j][i] = row.dArea[j][1];
        }
    }
    return true;
}

bool CKeldra_Section_Tool::Convert1SectPolygonData(const CArray<DGN_GSEC_POLYGON>& outer,
                                                   const CArray<DGN_GSEC_POLYGON>& holes, Outlines& outOuter,
                                                   Outlines& outHoles) const
{
    outOuter.clear();
    // The target describes a single section, so a second outer polygon is refused, before the
    // holes are touched. No outer polygon at all is accepted and gives an empty list.
    if (outer.GetSize() > 1) return false;
    for (const DGN_GSEC_POLYGON& polygon : outer) outOuter.push_back(ToOutline(polygon));
    outHoles.clear();
    for (const DGN_GSEC_POLYGON& polygon : holes) outHoles.push_back(ToOutline(polygon));
    return true;
}

bool CKeldra_Section_Tool::ConvertPolygonData(const Outlines& outer, const HoleGroups& holes,
                                              CArray<DGN_GSEC_POLYGON>& outOuter,
                                              CArray<DGN_GSEC_POLYGON>& outHoles) const
{
    // Both results are cleared before the test, so a failure leaves them empty. Unlike the
    // conversion the other way, this one takes several outer outlines but needs at least one.
    outOuter.RemoveAll();
    outHoles.RemoveAll();
    if (outer.empty()) return false;
    for (const DGN_SPSC_COOR& outline : outer) outOuter.Add(ToPolygon(outline));
    // The groups are joined into one list in their order: groups of 2 and 3 holes give 5, and
    // which group a hole came from is no longer recorded.
    for (const Outlines& group : holes)
        for (const DGN_SPSC_COOR& outline : group) outHoles.Add(ToPolygon(outline));
    return true;
}
