/*
 * Sets up the bearing design class, with the shared charts built on construction.
 */
#include "keldra/keldra_fdndesign_bearing.h"

#include <algorithm>
#include <cmath>

#include "keldra/foundation/ground/charts.h"
#include "keldra/keldra_tolerance.h"

CKeldra_FDNDesign_Bearing::CKeldra_FDNDesign_Bearing()
{
    InitData();
}

CKeldra_FDNDesign_Bearing::~CKeldra_FDNDesign_Bearing() = default;

void CKeldra_FDNDesign_Bearing::InitData()
{
    fdn::Charts();
}

int CKeldra_FDNDesign_Bearing::IsZero(double x)
{
    return IsZeroTol(x, DGN_TOLERANCE);
}

// The smaller of two values, where one that is not positive and finite counts as absent: (0, 5)
// gives 5, (-1, 0) gives 0.
double CKeldra_FDNDesign_Bearing::Get_AddMinValue(double a, double b)
{
    const auto counts = [](double value) { return value > 0.0 && std::isfinite(value); };
    if (!counts(a)) return counts(b) ? b : 0.0;
    return counts(b) ? std::min(a, b) : a;
}
