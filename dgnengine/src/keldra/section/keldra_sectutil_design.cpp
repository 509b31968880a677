// Stiffeners of sections from the database, and the design lines and panels of plate-assembled ones.
#include <algorithm>
#include <cmath>
#include <utility>

#include "keldra/keldra_sectutil.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/stiffeners.h"
#include "platform/sorvath_section.h"
#include "platform/sorvath_services.h"

namespace {

using LineCount = CMap<int, int&, int, int&>;

// Group kinds other than Web and Lower count as Upper.
int PartKind(int groupKind)
{
    return groupKind == GroupPartKind::Web     ? LinePartKind::Web
           : groupKind == GroupPartKind::Lower ? LinePartKind::Lower
                                               : LinePartKind::Upper;
}

// Design lines are known by their place in this list, which the shapes share, so lines may be
// added at its end but not moved or removed.
void AddDesignLine(const DGN_GSEC_LINE& line, CArray<DGN_GSEC_LINE>& designLines, CArray<int32_t>& ids)
{
    ids.Add(int32_t(designLines.Add(line)));
}

// The listed plates and their stiffeners as design lines.
T_GLINE_SHAPE_B_DE MakeShape(const T_DGN_GRPD_ITEM_SSM& item, const T_GLINE_DIV_DE& division,
                             const CArray<DGN_GSEC_LINE>& plates, CArray<DGN_GSEC_LINE>& designLines)
{
    T_GLINE_SHAPE_B_DE shape;
    shape.strName = item.strName;
    for (const int number : item.arLineNo) {
        // Plate numbers count from 1 and the division's keys from 0; a number without a plate is
        // passed over.
        if (number < 1 || number > plates.GetSize()) continue;
        const T_STFN_DIV_INFO_DE* const cut = division.mapLineDiv.Lookup(number - 1);
        // A plate with stiffeners just at its ends has an entry but no pieces, since nothing had
        // to be cut. It goes in whole.
        if (!cut || cut->arLine.IsEmpty()) AddDesignLine(plates[number - 1], designLines, shape.arLineId);
        if (!cut) continue;
        for (const DGN_GSEC_LINE& piece : cut->arLine) AddDesignLine(piece, designLines, shape.arLineId);
        for (const int foot : cut->arId) {
            // A stiffener where two plates of the shape meet counts once.
            const T_STFN_DIV_INFO_DE* const own = division.mapStiffLine.Lookup(foot);
            if (!own || shape.mapStiffLine.Lookup(foot)) continue;
            CArray<int32_t>& ids = shape.mapStiffLine[foot].arLineId;
            for (const DGN_GSEC_LINE& line : own->arLine) AddDesignLine(line, designLines, ids);
            division.mapStiffShape.Lookup(foot, shape.mapStiffShape[foot]);
            shape.arStiffenerId.Add(foot);
        }
    }
    return shape;
}

// How many plates end at each vertex. Stiffeners don't count: a plate with one at its edge still ends there.
LineCount PlatesAtVertices(const T_GLINE_INFO_DE& info)
{
    LineCount count;
    for (const T_GLINE_PART_DE& part : info.arPart)
        for (const CArray<T_GLINE_SHAPE_B_DE>* const shapes : {&part.arShapeA, &part.arShapeB})
            for (const T_GLINE_SHAPE_B_DE& shape : *shapes)
                for (const int id : shape.arLineId) {
                    if (id < 0 || id >= info.arDgnLine.GetSize()) continue;
                    // A plate 3-5 cut at vertex 7 comes as 3-7 and 7-5. That gives 1 at vertices 3
                    // and 5 but 2 at 7, so a cut isn't taken for a free edge.
                    ++count[info.arDgnLine[id].nStartVertex];
                    ++count[info.arDgnLine[id].nEndVertex];
                }
    return count;
}

// The panels of a shape between its stiffeners. An outstanding plate ends at its free edge.
bool MakeRun(bool outstanding, const T_GLINE_INFO_DE& info, const T_GLINE_SHAPE_B_DE& shape,
             const LineCount& platesAt, T_GLINE_DST_DE& run)
{
    CArray<int32_t> breaks;
    for (const int foot : shape.arStiffenerId) {
        if (!shape.mapStiffLine.Lookup(foot) || !shape.mapStiffShape.Lookup(foot)) continue;
        breaks.Add(foot);
        // A U-rib stands on two feet, and the plate is divided at both.
        const int second = keldra::SecondFoot(shape, foot, info.arDgnLine);
        if (second >= 0) breaks.Add(second);
    }
    CArray<DGN_GSEC_LINE> lines;
    int freeEdge = 0;
    for (const int id : shape.arLineId) {
        if (id < 0 || id >= info.arDgnLine.GetSize()) return false;
        const DGN_GSEC_LINE& line = info.arDgnLine[id];
        lines.Add(line);
        if (!outstanding) continue;
        // `platesAt` must be counted from this same `info`: then both vertices have an entry and
        // the lookup can't give null. A vertex where a single line ends is the free edge.
        for (const int vertex : {line.nStartVertex, line.nEndVertex})
            if (*platesAt.Lookup(vertex) == 1) freeEdge = vertex;
    }
    run.strName = shape.strName;
    return CKeldra_SectUtil::Get_PannelInfoOfShape(outstanding ? 1 : 0, freeEdge, info.DgnPoly, lines,
                                                   shape.arLineId, breaks, run) &&
           CKeldra_SectUtil::Get_StiffenerInfoFromGLineInfo(info.arDgnLine, shape, run);
}

// 0 without a run that has a thickness.
double LeastThickness(const T_GLINE_PART_DGN_DE& part)
{
    // 0 stands for no thickness yet, so the first positive one replaces it.
    double least = 0.0;
    for (const CArray<T_GLINE_DST_DE>* const runs : {&part.arDstA, &part.arDstB})
        for (const T_GLINE_DST_DE& run : *runs)
            if (run.dMinThick > 0.0 && (least == 0.0 || run.dMinThick < least)) least = run.dMinThick;
    return least;
}

}  // namespace

// Places the stiffeners of an H or box section on its webs and flanges by where their attach
// points lie. `out` gets four lists in the order of the enum below, empty ones included; an H
// fills just the first. `out` isn't touched before the last step, so a failure leaves it as it
// was.
bool CKeldra_SectUtil::MakeStiffenerInfo4SectDB(const CString& shapeName, const double* dims,
                                                const DGN_SECT_STIFFNESS& section,
                                                const T_DGN_STFN_SSM_D& groups, CArray<T_DGN_STFN_INFO>& out)
{
    const bool box = shapeName == L"B";
    if ((!box && shapeName != L"H") || !dims) return false;

    // The plates, with the section's centroid at the origin.
    const CSorvath_Tool tool;
    CArray<DGN_GSEC_POLYGON> outer, inner;
    CArray<DGN_GSEC_VERTEXLINE> plates;
    double size[6];
    if (!tool.Get_SectionPolygonData(shapeName, dims, outer, inner, size, -section.dDistNegY,
                                     -section.dDistNegZ) ||
        !tool.Get_ConvertPolygonToLine(shapeName, outer, inner, plates))
        return false;

    double H, B1, tw, tf1, B2, tf2, r;
    tool.Get_SectionSize(tool.Get_SectShapeIndex(shapeName), dims, H, B1, tw, tf1, B2, tf2, r);
    // With the centroid at 0 the section reaches from -dDistNegZ to dDistPosZ; less the flange
    // thicknesses these are the inner faces of the flanges.
    const double upperFace = section.dDistPosZ - tf1, lowerFace = tf2 - section.dDistNegZ;
    const double webFace = (B2 - tw) / 2.0;  // inner faces of a box at -webFace and webFace

    enum
    {
        LeftWeb,  // or the only one
        RightWeb,
        Top,
        Bottom
    };
    T_DGN_STFN_INFO lists[4];
    for (const T_DGN_STFN_SUB_SSM& group : groups.arSub) {
        CArray<DGN_GSEC_POLYGON> outlines;
        DGN_GSEC_POLYGON points;
        if (!Get_ConvertStfnSubSSMToPolygonList(group, plates, outlines, points)) continue;
        // The properties depend on the group's cross-section alone, so they are calculated once
        // and just the position changes from point to point.
        T_DGN_STFN_DB stiffener{group.nSide, 0.0, group.SubType, keldra::StiffenerProperties(group.SubType)};
        for (const auto& [x, y] : points.arVertex) {
            int side;
            // The webs are tested first, so a point in the corner of a box goes to a web and not
            // to a flange.
            if (!box || x < -webFace + DGN_TOLERANCE)
                side = LeftWeb;
            else if (x > webFace - DGN_TOLERANCE)
                side = RightWeb;
            else if (y > upperFace - DGN_TOLERANCE)
                side = Top;
            else if (y < lowerFace + DGN_TOLERANCE)
                side = Bottom;
            else
                continue;
            // On a web the position runs down from the upper flange's inner face, on a flange from
            // the left web's. With upperFace = 290 a point at y = 90 is at 200; with webFace = 95
            // one at x = -45 is at 50.
            stiffener.dPosition = side == Top || side == Bottom ? std::fabs(-webFace - x) : upperFace - y;
            lists[side].arStiffener.Add(stiffener);
        }
    }
    out.RemoveAll();
    for (const T_DGN_STFN_INFO& list : lists) {
        T_DGN_STFN_INFO sorted;
        Get_SortStiffenerData(list, sorted);
        out.Add(std::move(sorted));
    }
    return true;
}

// Sorts an index by position and copies the stiffeners in that order. Without stiffeners `out`
// stays as it is. `in` and `out` may be the same object, since the sorted list is complete before
// it is moved.
bool CKeldra_SectUtil::Get_SortStiffenerData(const T_DGN_STFN_INFO& in, T_DGN_STFN_INFO& out)
{
    const int n = int(in.arStiffener.GetSize());
    if (n == 0) return true;
    CArray<int> index;
    CArray<double> position;
    for (int i = 0; i < n; ++i) {
        index.Add(i);
        position.Add(in.arStiffener[i].dPosition);
    }
    CQSortD::QSortDblWithIndex(index.GetData(), position.GetData(), n);
    T_DGN_STFN_INFO sorted;
    for (const int i : index) sorted.arStiffener.Add(in.arStiffener[i]);
    out = std::move(sorted);
    return true;
}

// Cuts the plates at their stiffeners first and then collects them by plate group, because the
// design lines are the cut pieces. The old lines and parts are removed before the checks, so none
// of them remain after a failure.
bool CKeldra_SectUtil::GetZuvDgnLineInfo(const T_DGN_GRPD_SSM_D& plateGroups,
                                         const T_DGN_STFN_SSM_D& stiffeners, T_GLINE_INFO_DE& info)
{
    info.arDgnLine.RemoveAll();
    info.arPart.RemoveAll();
    if (info.arInLine.IsEmpty()) return false;
    T_GLINE_DIV_DE division;
    T_GENL_DATA_DE section;
    // A group that fits on none of its plates leaves the others as they are.
    Get_GLineInfo4Dgn_Stiff(stiffeners.arSub, info.InPoly, info.arInLine, division, section);
    // The input's vertices come first in this polygon, followed by those of cuts and stiffeners,
    // so the input's vertex numbers hold in it too.
    info.DgnPoly = std::move(section.LinePoly);

    CMap<int, int&, T_GLINE_PART_DE, T_GLINE_PART_DE&> parts;
    for (const T_DGN_GRPD_ITEM_SSM& item : plateGroups.arItem) {
        const auto group =
            std::find_if(plateGroups.arSub.begin(), plateGroups.arSub.end(),
                         [&](const T_DGN_GRPD_SUB_SSM& sub) { return sub.nId == item.nSubId; });
        // An item with an unknown group fails the call, even one that would be skipped.
        if (group == plateGroups.arSub.end()) return false;
        if (item.nSkip != 0 || item.arLineNo.IsEmpty()) continue;
        // Items of one group share a part. Shape set 0 goes to arShapeA, which Make_LineInfo4Dgn
        // treats as outstanding plates, and the others to arShapeB.
        T_GLINE_PART_DE& part = parts[item.nSubId];
        part.nKind = PartKind(group->nKind);
        part.strName = group->strName;
        (item.nShapeSet == 0 ? part.arShapeA : part.arShapeB)
            .Add(MakeShape(item, division, info.arInLine, info.arDgnLine));
    }
    for (auto& [id, part] : parts) info.arPart.Add(std::move(part));
    return !info.arPart.IsEmpty();
}

bool CKeldra_SectUtil::Make_LineInfo4Dgn(const T_GLINE_INFO_DE& info, T_GLINE_DGN_D_DE& design)
{
    design.InPoly = info.InPoly;
    design.arInLine = info.arInLine;
    design.arPart.RemoveAll();
    // Counted over the parts together, so that where a flange plate ends at a web the web's line
    // counts as well and the edge isn't free.
    const LineCount platesAt = PlatesAtVertices(info);
    for (const T_GLINE_PART_DE& shapes : info.arPart) {
        T_GLINE_PART_DGN_DE part;
        part.nKind = shapes.nKind;
        part.strName = shapes.strName;
        for (const bool outstanding : {true, false})
            for (const T_GLINE_SHAPE_B_DE& shape : outstanding ? shapes.arShapeA : shapes.arShapeB) {
                T_GLINE_DST_DE run;
                // After a failure `design` holds the input and the parts finished so far, but not
                // yet the new design lines and their vertices.
                if (!MakeRun(outstanding, info, shape, platesAt, run)) return false;
                (outstanding ? part.arDstA : part.arDstB).Add(std::move(run));
            }
        // Reads the finished runs, so it has to follow the loop above.
        part.dMinThick = LeastThickness(part);
        design.arPart.Add(std::move(part));
    }
    design.DgnPoly = info.DgnPoly;
    design.arDgnLine = info.arDgnLine;
    return true;
}
