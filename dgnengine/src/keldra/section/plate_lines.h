// What the operations on plate lines share.
#pragma once

#include <array>

#include "platform/sorvath_records.h"

namespace keldra {

inline const DGN_GSEC_VERTEX* VertexAt(const DGN_GSEC_POLYGON& vertices, int i)
{
    return i >= 0 && i < vertices.arVertex.GetSize() ? &vertices.arVertex[i] : nullptr;
}

// Whether the line's vertices exist, with their points; zeros when they don't.
inline bool EndsOf(const DGN_GSEC_LINE& line, const DGN_GSEC_POLYGON& vertices, DGN_GSEC_VERTEX& start,
                   DGN_GSEC_VERTEX& end)
{
    const DGN_GSEC_VERTEX* const first = VertexAt(vertices, line.nStartVertex);
    const DGN_GSEC_VERTEX* const last = VertexAt(vertices, line.nEndVertex);
    const bool valid = first && last;
    start = valid ? *first : DGN_GSEC_VERTEX();
    end = valid ? *last : DGN_GSEC_VERTEX();
    return valid;
}

inline bool HaveEnds(const CArray<DGN_GSEC_LINE>& lines, const DGN_GSEC_POLYGON& vertices)
{
    for (const DGN_GSEC_LINE& line : lines)
        if (!VertexAt(vertices, line.nStartVertex) || !VertexAt(vertices, line.nEndVertex)) return false;
    return true;
}

// Left and right face at the start, then at the end; all at the origin for an unknown line type.
std::array<DGN_GSEC_VERTEX, 4> PlateCorners(int lineType, const DGN_GSEC_VERTEX& start,
                                            const DGN_GSEC_VERTEX& end, double thick);

}  // namespace keldra
