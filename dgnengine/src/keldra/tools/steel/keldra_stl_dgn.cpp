/*
 * Gives design factors and ratios for steel members. Get_BTR takes the larger of two section
 * ratios, so the more slender one governs, and GetFactorAuto picks the factor by the kind of
 * check.
 */
#include "keldra/keldra_stl_dgn.h"

#include <algorithm>

namespace dgn_stl {

CKeldra_StlDgn::~CKeldra_StlDgn() = default;

double CKeldra_StlDgn::Get_BTR(const dgn::def::CSection& section)
{
    return std::max(Get_BTR1(section), Get_BTR2(section));
}

double CKeldra_StlDgn::GetFactorAuto(const dgn::item::EN_DGN_ITEM_TYPE& item, const dgn::def::CDgnInput&)
{
    switch (item) {
        case dgn::item::EN_DGN_ITEM_COMPRESSION: return GetFactor4Compression();
        case dgn::item::EN_DGN_ITEM_FLEXURE: return GetFactor4Flexure();
        case dgn::item::EN_DGN_ITEM_SHEAR: return GetFactor4Shear();
        case dgn::item::EN_DGN_ITEM_TORSION: return GetFactor4Torsion();
        // A kind of check without its own factor gets 0, so a caller must not divide by the result
        // unchecked.
        default: return 0.0;
    }
}

}  // namespace dgn_stl
