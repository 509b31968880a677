/*
 * Supplies composite beam checks with material constants, stud sizes, section properties and
 * strength reduction factors. The constants with a source selector pass through one helper, which
 * picks the built-in value, the caller's value or zero. Most methods are const and answer through
 * their result or reference arguments. The shared state is the member data that Init_ResData
 * clears, including m_dPhi, so SetReductionFactor has to run after that reset.
 */
#include "keldra/keldra_sc_checking.h"

#include <algorithm>
#include <cstring>

#include "keldra/base/divide.h"
#include "keldra/section/plate_dimensions.h"

namespace {

// A source that is neither Default nor Given yields 0.
double BySource(int source, double byDefault, double given)
{
    if (source == ConstantSource::Default) return byDefault;
    return source == ConstantSource::Given ? given : 0.0;
}

// Taking the arrays by reference keeps their full type, so sizeof covers the whole array and not a
// pointer.
template <class... Arrays>
void Clear(Arrays&... arrays)
{
    (std::memset(arrays, 0, sizeof arrays), ...);
}

}  // namespace

CKeldra_SCCheckBase::~CKeldra_SCCheckBase() = default;
CKeldra_SCChecking::~CKeldra_SCChecking() = default;

void CKeldra_SCChecking::Init_ResData()
{
    m_nHost2 = m_nHost4 = m_nHost5 = 0;
    m_nHost3 = 2;
    std::fill_n(m_dPhi, 5, 0.0);
    Clear(m_dHost1, m_dHost2, m_dHost3, m_dHost4);
    m_dHost5 = 0.0;
}

double CKeldra_SCChecking::Calc_Ec(double fc) const
{
    return 4700.0 * Root(fc);
}

bool CKeldra_SCChecking::Get_Ec(double fc, double wc, double& Ec) const
{
    Ec = (IsLessEqualTol(wc, 155.0, DGN_TOLERANCE) ? 33.0 * wc * Root(wc) : 57000.0) * Root(fc);
    return std::isfinite(fc + wc);
}

double CKeldra_SCChecking::Get_Es(int source, double value) const
{
    return BySource(source, 200000.0, value);
}

double CKeldra_SCChecking::Get_Gs(int source, double E, double nu) const
{
    double G;
    Get_G_Elastic(E, nu, G);
    return BySource(source, 77000.0, G);
}

double CKeldra_SCChecking::Get_Pc(int source, double value) const
{
    return BySource(source, 0.17, value);
}

double CKeldra_SCChecking::Get_Ps(int source, double value) const
{
    return BySource(source, 0.3, value);
}

bool CKeldra_SCChecking::Get_G_Elastic(double E, double nu, double& G) const
{
    G = Divide(E, 2.0 * (1.0 + nu));
    return std::isfinite(E + nu);
}

// Input that is not finite gives 99.99, which reads as a failed check. A zero capacity is replaced
// by the tolerance, so a real demand gives a huge ratio and no demand gives 0.
double CKeldra_SCChecking::Get_Ratio(double demand, double capacity) const
{
    if (!std::isfinite(demand) || !std::isfinite(capacity)) return 99.99;
    return std::fabs(demand / (capacity == 0.0 ? DGN_TOLERANCE : capacity));
}

bool CKeldra_SCChecking::Get_StudInfo(int size, double& shank, double& headDiameter, double& headHeight) const
{
    struct Stud
    {
        double shank, headDiameter, headHeight;
    };
    constexpr Stud kStuds[] = {
        {12.7, 25.4, 7.1},   // 1/2"
        {15.9, 31.7, 7.1},   // 5/8"
        {19.0, 31.7, 9.5},   // 3/4"
        {22.1, 34.9, 9.5},   // 7/8"
        {25.4, 41.3, 12.7},  // 1"
    };
    const Stud stud = size >= 0 && size < std::ssize(kStuds) ? kStuds[size] : Stud{};
    shank = stud.shank, headDiameter = stud.headDiameter, headHeight = stud.headHeight;
    return true;
}

void CKeldra_SCChecking::Get_SectionSize(int shape, const double* dims, double& H, double& B1, double& tw,
                                         double& tf1, double& B2, double& tf2, double& r) const
{
    ReadPlateDimensions(shape, dims, H, B1, tw, tf1, B2, tf2, r);
}

bool CKeldra_SCChecking::GetPropertiesOfRib(int shape, const double* dims, const DGN_SECT_STIFFNESS& section,
                                            double& A, double& Aw, double& S1, double& S2, double& H,
                                            double& I) const
{
    double B1, tw, tf1, B2, tf2, r;
    Get_SectionSize(shape, dims, H, B1, tw, tf1, B2, tf2, r);
    // Flanges are left out except for an angle: an H with H = 300, flanges of 10 and tw = 6 has Aw
    // = 280 * 6 = 1680.
    if (shape == ShapeIndex::Angle) Aw = H * tw;
    if (IsOneOf(shape, ShapeIndex::Channel, ShapeIndex::H)) Aw = (H - tf1 - tf2) * tw;
    if (shape == ShapeIndex::T) Aw = (H - tf1) * tw;
    A = section.dArea;
    I = section.dInertiaY;
    S1 = Divide(I, section.dDistPosZ);
    S2 = Divide(I, section.dDistNegZ);
    return std::isfinite(A + I + S1 + S2 + H + tw + tf1 + tf2);
}

void CKeldra_SCChecking::SetReductionFactor(int set)
{
    constexpr double kSets[][9] = {
        {0.65, 0.65, 0.9, 0.9, 0.75, 0.9, 0.75, 0.65, 0.7},
        {0.75, 0.65, 0.9, 0.9, 0.75, 0.9, 0.75, 0.65, 0.7},
    };
    // An unknown set leaves the present factors standing.
    if (set >= 0 && set < std::ssize(kSets)) std::ranges::copy(kSets[set], m_dPhi);
}
