// Outline of a prestressed-concrete section.
#pragma once

#include <vector>

// Vertex i is (arX[i], arY[i]); the last one joins the first.
struct DGN_SPSC_COOR
{
    std::vector<double> arX, arY;
};
