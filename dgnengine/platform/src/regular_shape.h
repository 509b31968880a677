// Regular section shapes as the outlines and the section properties read them.
#pragma once

#include "platform/shape_index.h"
#include "platform/sorvath_records.h"

namespace platform {

// Dimensions with their defaults filled in; stiffened boxes and pipes are read as plain ones. Only the
// dimensions that the shape has are taken from the caller's list.
struct RegularShape
{
    int shape = ShapeIndex::Unknown;
    double d[8] = {};

    RegularShape(int index, const double* dims);
};

// Inner outline of a rectangle h by b with chamfers c1 (across) by c2 (up) at the wall thickness t. False
// when its sides vanish.
struct Octagon
{
    double h, b, c1, c2;

    bool Inner(double t, Octagon& inner) const;
};

// The steel tube of a concrete-filled section, ShapeIndex::Unknown for any other name.
int FilledTubeShape(const CString& name);

// Box round all outlines: {width, height, max x, min x, max y, min y}. False, with zeros, without a vertex.
bool GetBox(const CArray<DGN_GSEC_POLYGON>& outlines, double size[6]);

}  // namespace platform
