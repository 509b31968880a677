// Elastic stresses and yield moments of steel sections.
#include <algorithm>
#include <initializer_list>

#include "keldra/base/code_list.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_acs_design.h"
#include "platform/shape_index.h"

// Compares with exact zero, so the smallest force counts. The equality test in the body catches
// two cases at once: nothing acts, or axial force and bending act together.
int CKeldra_ACSDesign::Get_ForceType(double N, double M1, double M2) const
{
    const bool axial = N != 0.0, bending = M1 != 0.0 || M2 != 0.0;
    if (axial == bending) return SteelForceType::CombinedOrNone;
    return axial ? SteelForceType::Axial : SteelForceType::Bending;
}

// Negative stress is compression throughout. Stresses of -100 and 50 are Varying, -100 and -100
// are uniform, and only the uniform case looks at kind.
int CKeldra_ACSDesign::Get_CompStressType(int kind, double s1, double s2) const
{
    if (s1 >= 0.0 && s2 >= 0.0) return CompStressType::NoCompression;
    if (!IsEqualTol(s1, s2, DGN_TOLERANCE)) return CompStressType::Varying;
    return IsOneOf(kind, 1, 2) ? CompStressType::UniformOfKind1Or2 : CompStressType::Uniform;
}

bool CKeldra_ACSDesign::Is_CompStress(double s1, double s2) const
{
    return s1 < 0.0 || s2 < 0.0;
}

// Gives the more negative of the two stresses, or 0 when neither is in compression. std::min keeps
// its first element unless a later one compares less, so a NaN in s1 comes through by itself, but
// one in s2 would be dropped without the explicit test.
double CKeldra_ACSDesign::Get_CompressionStress(double s1, double s2) const
{
    return std::isnan(s2) ? s2 : std::min({s1, s2, 0.0});
}

// f1 gets the stress of larger magnitude with its sign kept, so -100 and 40 give f1 = -100 and f2
// = 40. On equal magnitudes f1 is s2. Both outputs are written even when the result is false
// because the sum is not finite.
bool CKeldra_ACSDesign::Get_Find_f1_f2(double s1, double s2, double& f1, double& f2) const
{
    const bool first = std::fabs(s1) > std::fabs(s2);
    f1 = first ? s1 : s2;
    f2 = first ? s2 : s1;
    return std::isfinite(s1 + s2);
}

// The limits are strict: x equal to the limit, or NaN, gives false.
bool CKeldra_ACSDesign::Get_ConsiderMagnFactor(int kind, double x, double limit2, double limit13) const
{
    switch (DGN_MEMBER_TYPE(kind)) {
        case DGN_MEMBER_TYPE::ByMember2: return limit2 > std::fabs(x);
        case DGN_MEMBER_TYPE::ByPlate1:
        case DGN_MEMBER_TYPE::ByPlate3: return limit13 > std::fabs(x);
        default: return false;
    }
}

double CKeldra_ACSDesign::Get_BreadthThicknessRatio(double b, double t) const
{
    return Divide(b, t);
}

// f1 and f2 are set in every case, but psi and phi only when a stress is compressive. Without
// compression the method returns true and leaves those two as the caller had them, so they need a
// value beforehand.
bool CKeldra_ACSDesign::Get_phi_i(bool perPanel, double n, double s1, double s2, double& f1, double& f2,
                                  double& psi, double& phi, bool) const
{
    if (!Get_Find_f1_f2(s1, s2, f1, f2) || (perPanel && std::isnan(n))) return false;
    if (!Is_CompStress(s1, s2)) return true;
    // Since f1 has the larger magnitude, psi runs from 0 for uniform stress to 2 for equal and
    // opposite stresses.
    psi = f1 == 0.0 ? 0.0 : (f1 - f2) / f1;
    // Only phi uses the divided gradient; the psi handed back stays whole. For -100 and 100, psi
    // is 2 and phi is 1 + 2.6 + 0.26 = 3.86; with perPanel and n = 2 the gradient is 1 and phi is
    // 1.78.
    const double gradient = perPanel && n > 0.0 ? psi / n : psi;
    phi = 1.0 + 0.65 * gradient * gradient + 0.13 * gradient;
    return true;
}

// The minus sign makes a positive moment compress the fibre at positive c, in line with negative
// stress being compression.
double CKeldra_ACSDesign::Get_StressOfPosition(double I, double M, double c) const
{
    return I == 0.0 ? 0.0 : -M * c / I;
}

double CKeldra_ACSDesign::Get_StressOfPosition(double A, double I1, double I2, double c2, double c1, double N,
                                               double M1, double M2) const
{
    return Get_StressOfPosition4Rail(A, I1, I2, c2, c1, N, M1, M2, 1.0, 1.0);
}

// M1 goes with c1 and I1, and M2 with c2 and I2, although c2 comes before c1 in the parameters. k1
// and k2 scale the bending terms only. With N = -1000, A = 100, M1 = 2000, c1 = 10, I1 = 4000, M2
// = 0 and both factors 1, the result is -10 - 5 = -15.
double CKeldra_ACSDesign::Get_StressOfPosition4Rail(double A, double I1, double I2, double c2, double c1,
                                                    double N, double M1, double M2, double k1,
                                                    double k2) const
{
    // One zero property makes the whole stress 0, the axial part included.
    if (A == 0.0 || I1 == 0.0 || I2 == 0.0) return 0.0;
    return N / A - M1 * c1 / I1 * k1 - M2 * c2 / I2 * k2;
}

// stress needs room for as many values as dStressY holds. My is paired with the z distance and Mz
// with the y distance of the same point.
bool CKeldra_ACSDesign::Get_StressOf4Position(const double* forces, const DGN_SECT_STIFFNESS& section,
                                              double* stress) const
{
    if (!forces || !stress) return false;
    for (size_t i = 0; i < std::size(section.dStressY); ++i)
        stress[i] = Get_StressOfPosition(section.dArea, section.dInertiaY, section.dInertiaZ,
                                         section.dStressY[i], section.dStressZ[i], forces[SteelForce::N],
                                         forces[SteelForce::My], forces[SteelForce::Mz]);
    return true;
}

double CKeldra_ACSDesign::Get_WarpingStressOfPosition(double Iw, double omega, double bimoment) const
{
    return Divide(bimoment * omega, Iw);
}

// Shear along z bends the section about y, hence dInertiaY with Vz, and the reverse for the other
// direction. The width is already inside QOverB, so it is not divided out again.
double CKeldra_ACSDesign::Get_ShearStress(bool alongZ, const double* forces,
                                          const DGN_SECT_STIFFNESS& section) const
{
    const double I = alongZ ? section.dInertiaY : section.dInertiaZ;
    if (!forces || I == 0.0) return 0.0;
    const double QOverB = alongZ ? section.dValue15 : section.dValue16;
    return QOverB * forces[alongZ ? SteelForce::Vz : SteelForce::Vy] / I;
}

double CKeldra_ACSDesign::Get_RateStress(double a, double b, double c) const
{
    return a == 0.0 || b == 0.0 ? 0.0 : b * c / a;
}

// Linear between s1 at x = 0 and s2 at x = L: with L = 4, values 100 and 20 give 80 at x = 1. x is
// not clamped to the length, and equal end values return s1 without using L.
double CKeldra_ACSDesign::Get_ProportionalValue4AnyPosition(double L, double s1, double s2, double x) const
{
    return IsEqualTol(s1, s2, DGN_TOLERANCE) ? s1 : s1 + (s2 - s1) * Divide(x, L);
}

// A slope of 0 can mean a horizontal line, a vertical line or a null point, so read vertical
// before using it. Two points that coincide count as vertical.
double CKeldra_ACSDesign::Get_Slope(const double* p1, const double* p2, int& vertical) const
{
    vertical = 0;
    if (!p1 || !p2) return 0.0;
    const double dx = p2[0] - p1[0], dy = p2[1] - p1[1];
    vertical = dx == 0.0;
    return vertical ? 0.0 : dy / dx;
}

double CKeldra_ACSDesign::Get_y_intercept(double slope, double x, double y) const
{
    return y - slope * x;
}

double CKeldra_ACSDesign::Get_CalcYiledMoment(double fy, double c, double I) const
{
    return c == 0.0 ? 0.0 : fy * I / c;
}

// MyA holds the moments about y for the fibres at positive and negative z, MyB those about z for
// positive and negative y. A General section is treated as the H, Box or Pipe it is like. Any
// shape outside the switch returns true with both arrays untouched.
bool CKeldra_ACSDesign::GetYieldMoment(int shape, int like, const double* fy,
                                       const DGN_SECT_STIFFNESS& section, double* MyA, double* MyB) const
{
    using namespace ShapeIndex;
    if (!fy || !MyA || !MyB) return false;
    if (shape == General && IsOneOf(like, H, Box, Pipe)) shape = like;

    bool numbers = true;
    // With the strengths of the top, bottom, right and left fibre.
    const auto yieldAt = [&](double top, double bottom, double right, double left) {
        MyA[0] = Get_CalcYiledMoment(top, section.dDistPosZ, section.dInertiaY);
        MyA[1] = Get_CalcYiledMoment(bottom, section.dDistNegZ, section.dInertiaY);
        MyB[0] = Get_CalcYiledMoment(right, section.dDistPosY, section.dInertiaZ);
        MyB[1] = Get_CalcYiledMoment(left, section.dDistNegY, section.dInertiaZ);
        // One infinite or NaN term makes the sum non-finite, so a single test covers all four
        // moments.
        numbers = std::isfinite(MyA[0] + MyA[1] + MyB[0] + MyB[1]);
    };
    switch (shape) {
        case H:
        // Both sideways moments use the weaker of the two strengths: 355 and 325 give 325 on
        // either side.
        case Channel: yieldAt(fy[2], fy[3], std::min(fy[3], fy[2]), std::min(fy[3], fy[2])); break;
        case Box:
        case TubGirder: yieldAt(fy[2], fy[3], fy[1], fy[2]); break;
        case Angle: yieldAt(fy[1], fy[0], fy[0], fy[1]); break;
        case T: yieldAt(fy[1], fy[0], fy[1], fy[1]); break;
        // A round section is alike in every direction, so one strength and one distance serve all
        // four moments.
        case Pipe:
            MyA[0] = Get_CalcYiledMoment(fy[0], section.dDistPosZ, section.dInertiaY);
            MyA[1] = MyB[0] = MyB[1] = MyA[0];
            numbers = std::isfinite(MyA[0]);
            break;
    }
    return numbers;
}

bool CKeldra_ACSDesign::GetYieldMomentY(int shape, const double* fy, const DGN_SECT_STIFFNESS& section,
                                        double* My, double& smaller) const
{
    double sideways[2] = {};
    if (!GetYieldMoment(shape, ShapeIndex::Unknown, fy, section, My, sideways)) return false;
    smaller = std::min(My[1], My[0]);
    return true;
}

// factors must have room for ten values. All are set to 1.0 first and a code then overwrites the
// leading ones, so code 14 gives 0.9 followed by nine times 1.0. An unknown code returns false but
// still leaves ten ones.
bool CKeldra_ACSDesign::Get_DgnStlPhiDef(int code, double* factors) const
{
    if (!factors) return false;
    std::fill_n(factors, 10, 1.0);
    const auto lead = [&](std::initializer_list<double> values) {
        std::ranges::copy(values, factors);
        return true;
    };
    if (IsOneOf(code, 3, 4, 12, 17)) return lead({0.9, 0.75, 0.85, 0.9, 0.9});
    if (code == 7) return lead({1.1, 1.1, 1.25});
    if (code == 21) return lead({1.0, 1.0, 1.25});
    if (code == 14) return lead({0.9});
    if (code == 51) return lead({0.95, 0.8, 0.9, 1.0, 1.0});
    if (code == 59) return lead({1.0, 1.0, 0.9, 0.8, 0.95, 1.0, 0.8, 0.8, 0.65, 0.8});
    // These codes are accepted with all factors at 1.0.
    return IsOneOf(code, 1, 2, 5, 6, 8, 9, 10, 11, 13, 15, 16, 18, 19, 20, 52, 53, 54, 55, 56, 57, 58, 60, 61,
                   85, 86, 93, 94);
}

double CKeldra_ACSDesign::Get_bew(double t) const
{
    return (IsOneOf(m_nDgnCode, 6009, 6010, 6019) ? 20.0 : 18.0) * t;
}
