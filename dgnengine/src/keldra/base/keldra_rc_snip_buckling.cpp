// SNiP 2.05.03-84: buckling coefficients phi_m and phi_l of compression members by slenderness and relative
// eccentricity.
#include <algorithm>

#include "keldra/base/table_lookup.h"
#include "keldra/keldra_rc.h"

namespace {
constexpr int kColumns = 17;

// Slenderness by section height, by diameter, by radius of gyration.
constexpr double kSlenderness[3][kColumns] = {
    {4.0, 10.0, 12.0, 14.0, 16.0, 18.0, 20.0, 22.0, 24.0, 26.0, 28.0, 30.0, 32.0, 34.0, 38.0, 40.0, 43.0},
    {3.5, 3.6, 10.4, 12.1, 13.8, 15.6, 17.3, 19.1, 20.8, 22.5, 24.3, 26.0, 27.7, 29.0, 33.0, 34.6, 37.5},
    {14.0, 35.0, 40.0, 48.5, 55.0, 62.5, 70.0, 75.0, 83.0, 90.0, 97.0, 105.0, 110.0, 120.0, 130.0, 140.0,
     150.0},
};

constexpr double kPhiL[kColumns] = {1.0,  0.84, 0.79, 0.70, 0.65, 0.56, 0.47, 0.41, 0.32,
                                    0.25, 0.20, 0.16, 0.14, 0.10, 0.08, 0.07, 0.06};

// phi_m at the relative eccentricities of kPhiM_Ratio; the second block holds for the flagged case.
constexpr double kPhiM_Ratio[] = {0.0, 0.25, 0.5, 1.0};
constexpr double kPhiM[2][4][kColumns] = {
    {
        {1.0, 1.0, 0.95, 0.85, 0.78, 0.75, 0.70, 0.64, 0.59, 0.53, 0.50, 0.46, 0.42, 0.39, 0.33, 0.32, 0.30},
        {0.90, 0.86, 0.83, 0.74, 0.67, 0.64, 0.59, 0.52, 0.47, 0.42, 0.41, 0.38, 0.35, 0.32, 0.28, 0.26,
         0.25},
        {0.81, 0.77, 0.74, 0.65, 0.58, 0.55, 0.48, 0.44, 0.39, 0.35, 0.35, 0.32, 0.30, 0.27, 0.24, 0.22,
         0.21},
        {0.69, 0.65, 0.62, 0.53, 0.47, 0.44, 0.40, 0.35, 0.30, 0.26, 0.26, 0.25, 0.25, 0.21, 0.20, 0.18,
         0.18},
    },
    {
        {1.0, 1.0, 0.95, 0.90, 0.86, 0.82, 0.78, 0.72, 0.67, 0.62, 0.58, 0.53, 0.48, 0.43, 0.38, 0.35, 0.33},
        {0.90, 0.86, 0.83, 0.79, 0.75, 0.71, 0.67, 0.60, 0.55, 0.51, 0.49, 0.45, 0.41, 0.36, 0.32, 0.29,
         0.28},
        {0.81, 0.77, 0.74, 0.70, 0.66, 0.62, 0.57, 0.52, 0.47, 0.44, 0.43, 0.39, 0.36, 0.31, 0.28, 0.25,
         0.24},
        {0.69, 0.65, 0.62, 0.58, 0.55, 0.51, 0.48, 0.43, 0.38, 0.35, 0.34, 0.32, 0.31, 0.25, 0.24, 0.21,
         0.21},
    }};
}  // namespace

// phi_m and phi_l of a member. Slenderness kinds: 0 by the section height, 1 by the diameter of a circle, 2
// by the radius of gyration. The ratio runs from 0 to 1. False for another kind of slenderness; the outputs
// are then those of the most slender member (or of a stocky one at slenderness 0).
bool CKeldraRC::Get_Phi_m_BucklingCoefficient(int slendernessKind, bool flag, double slenderness,
                                              double ratio, double& phiM, double& phiL) const
{
    double abscissae[kColumns] = {}, rowM[kColumns], rowL[kColumns];
    const bool known = Get_Slenderness4Phim_SNiP(slendernessKind, abscissae);
    if (ratio <= 0.0)
        Get_BucklingCoefficientPhimData4SNiP(flag, 0, rowM);
    else if (!Get_PhimInterpolation(flag, ratio, rowM))
        Get_BucklingCoefficientPhimData4SNiP(flag, 3, rowM);
    Get_BucklingCoefficientPhilData4SNiP(rowL);

    const TablePosition at = FindInTable(abscissae, kColumns, slenderness);
    phiM = at.Of(rowM);
    phiL = at.Of(rowL);
    return known;
}

// The phi_m row at a ratio between two tabulated ones. False, with out untouched, from 1.0 on.
bool CKeldraRC::Get_PhimInterpolation(bool flag, double ratio, double* out) const
{
    if (!out) return false;
    if (!(ratio < 1.0)) return false;
    int upper = 1;
    while (ratio >= kPhiM_Ratio[upper]) ++upper;
    const double low = kPhiM_Ratio[upper - 1];
    const double t = (ratio - low) / (kPhiM_Ratio[upper] - low);
    for (int i = 0; i < kColumns; ++i)
        out[i] = std::lerp(kPhiM[flag][upper - 1][i], kPhiM[flag][upper][i], t);
    return true;
}

// The phi_m row at the ratio 0, 0.25, 0.5 or 1.0 (row 0 to 3). False, with out untouched, for another row.
bool CKeldraRC::Get_BucklingCoefficientPhimData4SNiP(bool flag, int row, double* out) const
{
    if (!out) return false;
    if (row < 0 || row > 3) return false;
    std::copy_n(kPhiM[flag][row], kColumns, out);
    return true;
}

bool CKeldraRC::Get_BucklingCoefficientPhilData4SNiP(double* out) const
{
    if (!out) return false;
    std::copy_n(kPhiL, kColumns, out);
    return true;
}

// The slenderness of each column. False, with out untouched, for an unknown kind.
bool CKeldraRC::Get_Slenderness4Phim_SNiP(int kind, double* out) const
{
    if (!out) return false;
    if (kind < 0 || kind > 2) return false;
    std::copy_n(kSlenderness[kind], kColumns, out);
    return true;
}

// Eccentricity e0 + e1 (eta - 1), where the axial force N magnifies e1 by eta = 1 / (1 - N / Ncr). Infinite
// at N = Ncr, where the member buckles.
double CKeldraRC::CalcE0n4SNiP(double N, double Ncr, double e1, double e0, double& eta) const
{
    eta = 1.0 / (1.0 - N / Ncr);
    return e0 + e1 * (eta - 1.0);
}

void CKeldraRC::CalcBucklingCoefficient4SNiP(double& a, double& b) const
{
    a = b = 1.0;
}
double CKeldraRC::Get_Eccn(double, double) const
{
    return 0.0;
}
