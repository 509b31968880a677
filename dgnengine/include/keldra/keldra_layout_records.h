// Results of connection layouts.
#pragma once

#include "keldra/dgn_point3d.h"

// Position of a bolt.
struct BOLT_COORDINATE
{
    double x = 0.0;
    double y = 0.0;
};

// Point of a weld line.
struct WELD_POINT
{
    double x = 0.0;
    double y = 0.0;
};

// Centre line of a rib plate, from the member's face to its outer end; z is 0.
struct DGN_RIBPLATE_D
{
    DGN_POINT3D Start;
    DGN_POINT3D End;
};
