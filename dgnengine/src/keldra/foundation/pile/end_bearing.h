// The last step of every end-bearing method.
#pragma once

#include "keldra/foundation/pile/pile.h"

namespace fdn::piles {

using EndResult = DGN_CALC_FDN_PILE_END_BEARING_RES;

// 1, or 0 with the record reset when its bearing is negative or any of its values is no number.
int Accept(EndResult& res);

// The same after writing the unit end bearing qp on the pile's tip area.
int Report(EndResult& res, int id, const Pile& pile, double qp);

}  // namespace fdn::piles
