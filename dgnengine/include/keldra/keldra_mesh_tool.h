// Geometry of nodes and lines for a host that assembles plate meshes. Points are the same within 1e-7 per
// coordinate; areas and tests against lines are in plan, without z.
// Limits: docs/limits.md, "Frames of beams and plates".
#pragma once

#include "keldra/dgn_point3d.h"
#include "keldra/gus_records.h"
#include "keldra/keldra_export.h"
#include "platform/sorvath_math.h"

class KELDRA_API CKeldraMeshTool
{
public:
    using Node = T_MESH_NODE_D;
    using NodeMap = CMap<__int64, __int64, Node, Node&>;
    using LineMap = CMap<UINT, UINT, T_GUSBP_LINE_D, T_GUSBP_LINE_D&>;
    // Places on a line.
    enum : int
    {
        OffLine = 0,
        AtStart = 11,
        AtEnd,
        Between
    };
    // Modes of IsArrayHaveData.
    enum : int
    {
        SameKey,
        SamePoint
    };

    virtual ~CKeldraMeshTool();

    // Area and centroid (with z = 0) of an element; false and zeros when it has no area.
    static bool CalcAreaCenterByPoint(const Node& a, const Node& b, const Node& c, const Node& d,
                                      double& area, DGN_POINT3D& centre);
    static bool CalcAreaCenterByPoint(const Node& a, const Node& b, const Node& c, double& area,
                                      DGN_POINT3D& centre);
    // Both the distance in space.
    static double CalcDist(const Node& a, const Node& b);
    static double GetLength(const Node& a, const Node& b);
    // Of the lines whose two nodes are in the map.
    static double GetMaxLength(const NodeMap& nodes, const LineMap& lines);
    static bool IsEqual(const Node& a, const Node& b);
    static bool IsEqual(const T_POINT3D& a, const Node& b);

    // Whether the node lies on the straight line, ends included.
    static bool IsIntersect(const T_LINE_G& line, const Node& node);
    static bool IsNodeOnLine(const Node& node, const T_LINE_G& line);
    // And where; an end needs the same z too.
    static bool IsNodeOnLine(const T_LINE_G& line, const Node& node, UINT& place);

    // Whether the list holds the key, or a node at the same point.
    static bool IsArrayHaveData(const NodeMap& nodes, const CArray<UINT>& keys, UINT key, int mode);
    // Whether both end nodes are in the line's own list.
    static bool IsExistStartEndNodeKey(const T_GUS_LINE_D& line);
    // Only repeats that stand next to each other.
    static void RemoveDuplicatedNode(CArray<UINT>& keys);
    // Sets the node AtStart or AtEnd; other places change nothing.
    static void SetLineData(T_GUS_LINE_D& line, UINT key, int place);
};
