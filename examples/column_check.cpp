// Checks a reinforced-concrete column.
#include <cstdio>

#include "keldra/keldra_tolerance.h"

int main()
{
    std::printf("Ratio of 900 kN to 1200 kN: %.2f\n", AbsSafeRatioTol(900.0, 1200.0, DGN_TOLERANCE));
    return 0;
}
