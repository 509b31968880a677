/*
 * Finds the moment gradient factor Cb for the lateral buckling of a steel member segment. CALC_CB
 * copies the input, fills in missing inner moments, gets the section properties and only then
 * calls CalcCb, whose value it limits to 3. The other functions that need data read it from
 * m_Input and m_Prop, so they rely on these first steps. Symmetry, curvature, axial tension and
 * the design code each change the basic value, and the order of these changes matters.
 */
#include "keldra/keldra_calc_cb.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

bool CKeldra_CalcCb::CALC_CB(const DGNSTL_CB_INP& input, DGNSTL_CB_RES& result)
{
    m_Input = input;
    result.Init();
    // Without loads between its ends a segment needs no other moments.
    double* M = m_Input.Force.dM;
    if (M[1] == 0.0 && M[2] == 0.0 && M[3] == 0.0)
        for (int i = 1; i <= 3; ++i) M[i] = std::lerp(M[0], M[4], i / 4.0);

    if (!CalcSectProp()) return false;
    const double Cb = CalcCb();
    // The test must come before the limit, because std::min would hand a NaN through.
    if (std::isnan(Cb)) return false;
    result.dCb = std::min(Cb, 3.0);
    return true;
}

bool CKeldra_CalcCb::CalcSectProp()
{
    const double* user = m_Input.UserProp.dValue;
    // One positive value is enough to take over the whole user record, so its other values stay as
    // given, zeros included.
    if (user[SteelProp::Area] > 0.0 || user[SteelProp::Iy] > 0.0 || user[SteelProp::Iz] > 0.0) {
        m_Prop = m_Input.UserProp;
        return true;
    }
    return CKeldra_Tool_STL().CalcSectProperty(m_Input.Sect, m_Input.nDgnCode, m_Prop, m_Input.strDatabase);
}

// Cb = 12.5 Mmax / (2.5 Mmax + 3 MA + 4 MB + 3 MC) Rm
double CKeldra_CalcCb::CalcCb()
{
    const DGNSTL_FORCE& force = m_Input.Force;
    const double Mmax = std::fabs(GetMaxMoment(force));
    const double MA = std::fabs(force.dM[1]), MB = std::fabs(force.dM[2]), MC = std::fabs(force.dM[3]);
    const double D = 2.5 * Mmax + 3.0 * MA + 4.0 * MB + 3.0 * MC;
    // Without moments the factor is 1, which also avoids dividing by zero. A constant moment of
    // 100 gives 1250 / 1250 = 1; a straight fall from 100 to 0 gives 1250 / (250 + 225 + 200 + 75)
    // = 1.67.
    double Cb = IsZeroTol(D, DGN_TOLERANCE) ? 1.0 : 12.5 * Mmax / D * CalcRm();

    const bool twoAxes = IsTwoAxisSymmetric(m_Input.Sect);
    if (IsOneAxisSymmetricforCb(m_Input.Sect) && !IsSingleCurve(force)) Cb = 1.0;

    // Axial tension holds the compressed flange straight.
    const double Lb = m_Input.dLength[0];
    if (twoAxes && force.dP < 0.0 && IsPositiveTol(Lb, DGN_TOLERANCE)) {
        const double pi = CDgnMathFunc::Get_pi();
        const double Pey = pi * pi * GetEs() * m_Prop.dValue[SteelProp::Iz] / (Lb * Lb);
        const double alpha = GetFactor4CbTension(m_Input.nDgnCode);
        // An unknown steel makes GetEs return 0 and so Pey = 0, which leaves Cb alone instead of
        // dividing by zero. With alpha = 1 and a tension of 0.21 Pey the factor is sqrt(1.21) =
        // 1.1.
        if (Pey > 0.0) Cb *= std::sqrt(1.0 + alpha * std::fabs(force.dP) / Pey);
    }

    const int code = m_Input.nDgnCode;
    if (code == 34 || (code >= 41 && code <= 43)) {
        const double M1 = force.dM[0], M5 = force.dM[4];
        const bool opposite = !IsZeroTol(M1, DGN_TOLERANCE) && !IsZeroTol(M5, DGN_TOLERANCE) &&
                              IsZeroTol(M1 + M5, DGN_TOLERANCE);
        // End moments of 100 and -100 with a straight line between them give 1250 / 550 = 2.273,
        // which is cut to 2.27.
        if (twoAxes && opposite) Cb = std::min(Cb, 2.27);
        // Stands last so that the request for a factor of 1 overrides every step above.
        if (m_Input.bUnitCb) Cb = 1.0;
    }
    return Cb;
}

// Monosymmetry factor, by the smaller flange's share in the second moment about the weak axis.
double CKeldra_CalcCb::CalcRm()
{
    if (IsTwoAxisSymmetric(m_Input.Sect) || IsSingleCurve(m_Input.Force)) return 1.0;
    const double* dim = m_Input.Sect.dDim;
    const double top = dim[ShapeDim::Flange] * std::pow(dim[ShapeDim::Width], 3) / 12.0;
    const double bottom = dim[ShapeDim::SecondFlange] * std::pow(dim[ShapeDim::SecondWidth], 3) / 12.0;
    const double Iz = m_Prop.dValue[SteelProp::Iz];
    const double share = Iz != 0.0 ? std::min(top, bottom) / Iz : 0.0;
    // Two equal flanges that make up all of Iz have a share of 0.5 and give 1; a vanishing smaller
    // flange gives 0.5, the lowest value.
    return 0.5 + 2.0 * share * share;
}

// Modulus of elasticity in the units of the design code, 0 for an unknown steel.
double CKeldra_CalcCb::GetEs()
{
    const DGNSTL_SECTION& section = m_Input.Sect;
    T_DGN_MATL_STEEL steel;
    const bool found = CKeldraSTL().GetMatlData(steel, m_Input.strStandard, m_Input.Matl,
                                                CKeldra_Tool_STL::GetMaxThickness(section), m_Input.nDgnCode,
                                                int(GetSectionShape(section.strShape)), true);
    return found ? steel.dValue[SteelValue::E] : 0.0;
}

double CKeldra_CalcCb::GetFactor4CbTension(unsigned int code)
{
    switch (code) {
        case 25:
        case 28: return 1.5;
        case 32:
        case 33:
        case 37:
        case 38: return 1.6;
        default: return 1.0;
    }
}

// The moment that is largest by amount, with its sign.
double CKeldra_CalcCb::GetMaxMoment(const DGNSTL_FORCE& force)
{
    double largest = 0.0;
    for (const double M : force.dM)
        if (std::fabs(M) > std::fabs(largest)) largest = M;
    return largest;
}

unsigned int CKeldra_CalcCb::GetSectionShape(const CString& name)
{
    return unsigned(CSorvath_Tool().Get_SectShapeIndex(name));
}

bool CKeldra_CalcCb::IsMajorSymmetric(unsigned int shape, const DGNSTL_SECTION&)
{
    switch (shape) {
        case ShapeIndex::Channel:
        // Together with IsMinorSymmetric this sorts the shapes: a channel passes only here, a T
        // only there, an H in both.
        case ShapeIndex::H:
        case ShapeIndex::Box:
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc:
        case ShapeIndex::Rectangle:
        case ShapeIndex::DoubleChannel:
        case ShapeIndex::LippedChannel: return true;
        default: return false;
    }
}

bool CKeldra_CalcCb::IsMinorSymmetric(unsigned int shape, const DGNSTL_SECTION&)
{
    // Relies on the order of ShapeIndex: a shape inserted between H and DoubleChannel would count
    // as symmetric too.
    return shape >= ShapeIndex::H && shape <= ShapeIndex::DoubleChannel;  // H, T, B, P, SR, SB, 2L, 2C
}

bool CKeldra_CalcCb::IsTwoAxisSymmetric(const DGNSTL_SECTION& section)
{
    // The shape name alone decides; the dimensions are not read.
    const unsigned int shape = GetSectionShape(section.strShape);
    return IsMajorSymmetric(shape, section) && IsMinorSymmetric(shape, section);
}

bool CKeldra_CalcCb::IsOneAxisSymmetric(const DGNSTL_SECTION& section)
{
    const unsigned int shape = GetSectionShape(section.strShape);
    return IsMajorSymmetric(shape, section) || IsMinorSymmetric(shape, section);
}

// Exactly one axis of symmetry.
bool CKeldra_CalcCb::IsOneAxisSymmetricforCb(const DGNSTL_SECTION& section)
{
    return IsOneAxisSymmetric(section) && !IsTwoAxisSymmetric(section);
}

// No moments of both signs.
bool CKeldra_CalcCb::IsSingleCurve(const DGNSTL_FORCE& force)
{
    const auto [least, greatest] = std::minmax_element(std::begin(force.dM), std::end(force.dM));
    // Zero fits either sign, so a moment that falls to zero at one end, or no moment at all, is
    // still single curvature.
    return *least >= 0.0 || *greatest <= 0.0;
}
