/*
 * Passes each layout request on to a layout object made for that one call, and measures finished
 * bolt lists. SetCode only stores the standards; Start applies the section standard and design
 * code whenever it makes a layout, so a change takes effect with the next request. The extent and
 * edge distance functions work on the bolts alone and need no code set.
 */
#include "keldra/keldra_layout_tool.h"

#include <algorithm>
#include <cmath>

// Creates the layout with the stored standard in force. The standard is set through
// CKeldra_Bolt_Tool and not on the returned object, so a layout built elsewhere in between can
// change it.
template <class Layout>
Layout CKeldra_Layout_Tool::Start() const
{
    Layout layout;  // resets the standard, so it comes first
    CKeldra_Bolt_Tool::SetCode(m_strSectCode, m_nDgnCode);
    return layout;
}

// Must come before the requests that depend on a standard, since they use whatever was stored
// last.
void CKeldra_Layout_Tool::SetCode(const CString& materialStandard, const CString& sectionStandard,
                                  const int& code)
{
    m_strMatlCode = materialStandard;
    m_strSectCode = sectionStandard;
    m_nDgnCode = code;
}

void CKeldra_Layout_Tool::CreateCoordinate_AnchorBolt(const DGNSTL_USBP& usbp,
                                                      CArray<BOLT_COORDINATE>& bolts) const
{
    Start<CKeldra_Layout_STLBP>().CreateCoordinate_AnchorBolt(usbp, bolts);
}

bool CKeldra_Layout_Tool::CreateRibPlate(const DGNSTL_USBP& usbp, CArray<DGN_RIBPLATE_D>& ribs) const
{
    return Start<CKeldra_Layout_STLBP>().CreateRibPlate(usbp, ribs);
}

void CKeldra_Layout_Tool::CreateCoordinate_HTBolt(DGNSTL_USBC input, HTBOLT_COORDINATE& result) const
{
    Start<CKeldra_Layout_STLBC>().CreateCoordinate_HTBolt(input, result);
}

void CKeldra_Layout_Tool::CreateCoordinate_HTBolt_EC(DGNSTL_USBC_EURO input, HTBOLT_COORDINATE_EURO& result,
                                                     bool enforceLimits) const
{
    Start<CKeldra_Layout_STLBC_EC>().CreateCoordinate(input, result, enforceLimits);
}

void CKeldra_Layout_Tool::CreateCoordinateMomentConn(_GUMD_STLMC_EURO input,
                                                     ENDPLATE_HTBOLT_INFO& result) const
{
    Start<CKeldra_Layout_STLMC_EC>().CreateCoordinate(input, result);
}

bool CKeldra_Layout_Tool::CreateEmbedPlate(const DGNSTL_USEP& usep, EMBEDPLATE_INFO& plate) const
{
    return Start<CKeldra_Layout_STLEP>().CreateEmbedPlate(usep, plate);
}

void CKeldra_Layout_Tool::GetInscribedRectangleSize(const DGNSTL_SECTION& section, double D, double& b,
                                                    double& h) const
{
    Start<CKeldra_Layout_STLBP>().GetInscribedRectangleSize(section, D, b, h);
}

unsigned int CKeldra_Layout_Tool::GetMinAncBoltNo(const CString& shape) const
{
    return Start<CKeldra_Layout_STLBP>().GetMinAncBoltNo(shape);
}

unsigned int CKeldra_Layout_Tool::GetMinAncBoltNo(unsigned int shape) const
{
    return Start<CKeldra_Layout_STLBP>().GetMinAncBoltNo(shape);
}

void CKeldra_Layout_Tool::GetMinAncBoltNo(int& rect, int& circ) const
{
    Start<CKeldra_Layout_STLBP>().GetMinAncBoltNo(rect, circ);
}

void CKeldra_Layout_Tool::IsSmallBasePlate(bool closed, const DGNSTL_SECTION& section,
                                           const DGNSTL_USBP_BASEPLATE& plate,
                                           const DGNSTL_USBP_ANCHORBOLT& anchor, bool& smallX,
                                           bool& smallY) const
{
    Start<CKeldra_Layout_STLBP>().IsSmallBasePlate(closed, section, plate, anchor, smallX, smallY);
}

// Unpacks the request for the overload above, so both forms give the same answer.
void CKeldra_Layout_Tool::IsSmallBasePlate(const DGNSTL_USBP& usbp, bool& smallX, bool& smallY) const
{
    IsSmallBasePlate(usbp.Closing.bClosed, usbp.Section, usbp.BasePlate, usbp.Anchor, smallX, smallY);
}

// An empty list gives 0, as std::ranges::max needs at least one element; the caller cannot tell
// this from a real extent of 0.
double CKeldra_Layout_Tool::GetXmax(const CArray<BOLT_COORDINATE>& bolts) const
{
    return bolts.IsEmpty() ? 0.0 : std::ranges::max(bolts, {}, &BOLT_COORDINATE::x).x;
}

double CKeldra_Layout_Tool::GetXmin(const CArray<BOLT_COORDINATE>& bolts) const
{
    return bolts.IsEmpty() ? 0.0 : std::ranges::min(bolts, {}, &BOLT_COORDINATE::x).x;
}

double CKeldra_Layout_Tool::GetYmax(const CArray<BOLT_COORDINATE>& bolts) const
{
    return bolts.IsEmpty() ? 0.0 : std::ranges::max(bolts, {}, &BOLT_COORDINATE::y).y;
}

double CKeldra_Layout_Tool::GetYmin(const CArray<BOLT_COORDINATE>& bolts) const
{
    return bolts.IsEmpty() ? 0.0 : std::ranges::min(bolts, {}, &BOLT_COORDINATE::y).y;
}

// On a circle `a` is the diameter and `b` is ignored: a bolt at (90, 120) on a plate of 400 is 200
// - 150 = 50 from the edge. On a rectangle the nearer side counts. A bolt outside the plate gives
// a negative distance; an empty list or another shape gives 0.
double CKeldra_Layout_Tool::GetMinEdgeDist(const CArray<BOLT_COORDINATE>& bolts, int shape, double a,
                                           double b) const
{
    const bool circle = shape == PlateShape::Circle;
    if (bolts.IsEmpty() || !(circle || shape == PlateShape::Rectangle)) return 0.0;
    double least = HUGE_VAL;
    for (const auto& [x, y] : bolts) {
        const double first = a / 2.0 - (circle ? std::hypot(x, y) : std::fabs(x));
        const double second = circle ? first : b / 2.0 - std::fabs(y);
        // A NaN would slip through std::min unnoticed, because comparisons with it are false, so
        // one such bolt makes the whole answer 0.
        if (!std::isfinite(first + second)) return 0.0;
        least = std::min({least, first, second});
    }
    return least;
}
