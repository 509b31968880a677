// Lines of the plate meshes of steel connections.
#pragma once

#include "platform/mfc.h"

// A line between two nodes, with the keys of the nodes on it in their order.
struct T_GUS_LINE_D
{
    uint32_t nKey = 0;
    uint32_t nStartNode = 0;
    uint32_t nEndNode = 0;
    CArray<uint32_t> arNode;
};
// Of a base plate, an embed plate and a filled tube.
struct T_GUSBP_LINE_D : T_GUS_LINE_D
{
};
struct T_GUSEP_LINE_D : T_GUS_LINE_D
{
};
struct T_GUCFT_LINE_D : T_GUS_LINE_D
{
};
