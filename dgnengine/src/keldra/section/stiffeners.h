// What placing stiffeners and reading them back share.
#pragma once

#include "keldra/keldra_section_records.h"

namespace keldra {

enum StiffenerType
{
    FlatBar,
    Tee,
    Rib
};

// Section properties of a stiffener by itself.
DGN_SECT_STIFFNESS StiffenerProperties(const T_DGN_STFN_SUB_TYPE_SSM& stiffener);

// Where the U-rib that stands on vertex `foot` has its other foot; -1 for another stiffener.
int SecondFoot(const T_GLINE_SHAPE_B_DE& shape, int foot, const CArray<DGN_GSEC_LINE>& designLines);

}  // namespace keldra
