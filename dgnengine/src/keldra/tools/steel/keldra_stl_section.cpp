/*
 * Works out geometric facts of a section from its dimensions, chiefly the plastic neutral axis.
 * CalcPlasticNeutralAxis chooses a method by shape; apart from the symmetric solids and pipes,
 * these cut the section into strips and let HalfAreaDistance find the line with equal area on both
 * sides. Here x runs from the left edge and y from the bottom. The remaining methods look up
 * single dimensions or test conditions for the design checks.
 */
#include <algorithm>
#include <initializer_list>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_section.h"
#include "platform/tellimar.h"

namespace {

struct Strip
{
    double size, width;  // along and across the way through the section
};

// Distance from the first edge of adjoining strips to the line that halves their area.
double HalfAreaDistance(std::initializer_list<Strip> strips)
{
    double half = 0.0, distance = 0.0;
    for (const Strip& strip : strips) half += strip.size * strip.width / 2.0;
    // Whole strips are passed until the rest of the half area lies within one. Strips of 100 x 10
    // and 10 x 200 have areas 1000 and 2000, so half is 1500; after the first strip 500 remain,
    // and 500 / 200 puts the line at 102.5.
    for (const Strip& strip : strips) {
        const double area = strip.size * strip.width;
        // The tolerance lets a strip that holds exactly the remaining half end the search at its
        // far edge, despite rounding.
        if (area > half - DGN_TOLERANCE) return distance + SafeDivideTol(half, strip.width, DGN_TOLERANCE);
        half -= area;
        distance += strip.size;
    }
    return distance;
}

// A size, or the one that stands for it when it is left out.
double Either(double value, double other)
{
    return IsZeroTol(value, DGN_TOLERANCE) ? other : value;
}

// Plates of an H, C or box section; a second flange without values is like the first.
struct Plates
{
    double H, B1, tw, tf1, B2, tf2;

    explicit Plates(const DGNSTL_SECTION& section)
    {
        const double* d = section.dDim;
        H = d[ShapeDim::Height], B1 = d[ShapeDim::Width], tw = d[ShapeDim::Web], tf1 = d[ShapeDim::Flange];
        // Needs B1 and tf1, so it follows the line above.
        B2 = Either(d[ShapeDim::SecondWidth], B1), tf2 = Either(d[ShapeDim::SecondFlange], tf1);
    }
    // From the bottom; `web` is the thickness of all webs.
    double PlasticHeight(double bottomWidth, double web) const
    {
        return HalfAreaDistance({{tf2, bottomWidth}, {H - tf1 - tf2, web}, {tf1, B1}});
    }
};

}  // namespace

bool CKeldraSTL::CalcPlasticNeutralAxis(DGNSTL_SECTION section, double& x, double& y)
{
    // An unsupported shape returns false with both distances at 0.
    x = y = 0.0;
    switch (CSorvath_SectTool::Get_SectShapeIndex(section.strShape)) {
        case ShapeIndex::Angle: CalcPlasticNeutralAxisShapeL(section, x, y); return true;
        case ShapeIndex::Channel: CalcPlasticNeutralAxisShapeC(section, x, y); return true;
        case ShapeIndex::H: CalcPlasticNeutralAxisShapeH(section, x, y); return true;
        case ShapeIndex::T: CalcPlasticNeutralAxisShapeT(section, x, y); return true;
        case ShapeIndex::Box: CalcPlasticNeutralAxisShapeB(section, x, y); return true;
        case ShapeIndex::Pipe: CalcPlasticNeutralAxisShapeP(section, x, y); return true;
        case ShapeIndex::Disc: CalcPlasticNeutralAxisShapeSR(section, x, y); return true;
        case ShapeIndex::Rectangle: CalcPlasticNeutralAxisShapeSB(section, x, y); return true;
        case ShapeIndex::DoubleAngle: CalcPlasticNeutralAxisShape2L(section, x, y); return true;
        case ShapeIndex::DoubleChannel: CalcPlasticNeutralAxisShape2C(section, x, y); return true;
        default: return false;
    }
}

// The vertical leg stands on the left, the horizontal one lies at the top.
void CKeldraSTL::CalcPlasticNeutralAxisShapeL(const DGNSTL_SECTION& section, double& x, double& y)
{
    const double H = section.dDim[ShapeDim::Height], B = section.dDim[ShapeDim::Width],
                 tw = section.dDim[ShapeDim::Web], tf = Either(section.dDim[ShapeDim::Flange], tw);
    // Each direction counts the corner once. For 100 x 100 x 10 half the area is 950, so x = 950 /
    // 100 = 9.5; upwards the leg gives 900 and the remaining 50 lie in the top leg, so y = 90 + 50
    // / 100 = 90.5.
    x = HalfAreaDistance({{tw, H}, {B - tw, tf}});
    y = HalfAreaDistance({{H - tf, tw}, {tf, B}});
}

// x from the back of the web.
void CKeldraSTL::CalcPlasticNeutralAxisShapeC(const DGNSTL_SECTION& section, double& x, double& y)
{
    const Plates p(section);
    const double both = std::min(p.B1, p.B2), longer = std::max(p.B1, p.B2);
    // Going away from the web, both flanges count up to the shorter width and after that just the
    // longer one. With equal widths the last strip has size 0 and adds nothing. For H = 200,
    // widths 100 and 80 and thicknesses of 10, half the area is 1800, within the web, and x = 1800
    // / 200 = 9.
    x = HalfAreaDistance(
        {{p.tw, p.H}, {both - p.tw, p.tf1 + p.tf2}, {longer - both, p.B1 > p.B2 ? p.tf1 : p.tf2}});
    y = p.PlasticHeight(p.B2, p.tw);
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeH(const DGNSTL_SECTION& section, double& x, double& y)
{
    const Plates p(section);
    // The flanges are centred on the web, so the wider one sets the overall width and its middle
    // is the axis.
    x = std::max(p.B1, p.B2) / 2.0;
    y = p.PlasticHeight(p.B2, p.tw);
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeT(const DGNSTL_SECTION& section, double& x, double& y)
{
    const double H = section.dDim[ShapeDim::Height], B = section.dDim[ShapeDim::Width],
                 tw = section.dDim[ShapeDim::Web], tf = section.dDim[ShapeDim::Flange];
    x = B / 2.0;
    y = HalfAreaDistance({{H - tf, tw}, {tf, B}});
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeB(const DGNSTL_SECTION& section, double& x, double& y)
{
    const Plates p(section);
    x = p.B1 / 2.0;
    // Both webs are crossed at the same height and act as one of double thickness. The bottom
    // plate is taken as wide as the top one.
    y = p.PlasticHeight(p.B1, 2.0 * p.tw);
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeP(const DGNSTL_SECTION& section, double& x, double& y)
{
    x = y = section.dDim[ShapeDim::Diameter] / 2.0;
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeSR(const DGNSTL_SECTION& section, double& x, double& y)
{
    x = y = section.dDim[ShapeDim::Diameter] / 2.0;
}

void CKeldraSTL::CalcPlasticNeutralAxisShapeSB(const DGNSTL_SECTION& section, double& x, double& y)
{
    x = section.dDim[ShapeDim::Width] / 2.0;
    y = section.dDim[ShapeDim::Height] / 2.0;
}

// The fifth dimension is the gap between the two pieces.
void CKeldraSTL::CalcPlasticNeutralAxisShape2L(const DGNSTL_SECTION& section, double& x, double& y)
{
    // Two equal pieces side by side have the same y as one. The x of the single angle is then
    // replaced by the line of symmetry: width 75 and gap 10 give 80.
    CalcPlasticNeutralAxisShapeL(section, x, y);
    x = section.dDim[ShapeDim::Width] + section.dDim[ShapeDim::SecondWidth] / 2.0;
}

void CKeldraSTL::CalcPlasticNeutralAxisShape2C(const DGNSTL_SECTION& section, double& x, double& y)
{
    const Plates p(section);
    x = section.dDim[ShapeDim::Width] + section.dDim[ShapeDim::SecondWidth] / 2.0;
    // The bottom flange is given as B1, because for this shape the slot behind B2 holds the gap.
    // One piece is enough for y, since doubling each strip leaves the half line in place.
    y = p.PlasticHeight(p.B1, p.tw);
}

double CKeldraSTL::GetSectSize(const DGNSTL_SECTION& section, unsigned int kind)
{
    // Number of the dimension by shape and kind, 0 for none.
    constexpr int kDimension[11][5] = {
        {1, 2, 3, 3, 0},  // L
        {1, 2, 3, 4, 7},  // C
        {1, 2, 3, 4, 7},  // H
        {1, 2, 3, 4, 0},  // T
        {1, 2, 3, 4, 0},  // B
        {1, 1, 2, 2, 0},  // P
        {1, 1, 1, 1, 0},  // SR
        {1, 2, 2, 1, 0},  // SB
        {},               // 2L
        {},               // 2C
        {1, 2, 3, 3, 0},  // CC
    };
    int shape = CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
    // These four shape numbers share the row of the lipped channel, which must stay the last row
    // for the range test below.
    if (shape >= 51 && shape <= 54) shape = ShapeIndex::LippedChannel;
    if (shape < 0 || shape > ShapeIndex::LippedChannel || kind > 4) return 0.0;
    // The rows are indexed directly by shape and must keep the order of ShapeIndex. The numbers
    // count from 1 so that 0 can mean none: an H section with kind 4 gives 7, which is dDim[6].
    const int dimension = kDimension[shape][kind];
    return dimension ? section.dDim[dimension - 1] : 0.0;
}

bool CKeldraSTL::IsRolledHollowBox(DGNSTL_SECTION section)
{
    const Plates p(section);
    // A second flange left out has taken the value of the first, so it does not spoil the test for
    // equal thickness.
    return CSorvath_SectTool::Get_SectShapeIndex(section.strShape) == ShapeIndex::Box && section.nType == 2 &&
           IsEqualTol(p.tw, p.tf1, DGN_TOLERANCE) && IsEqualTol(p.tw, p.tf2, DGN_TOLERANCE);
}

bool CKeldraSTL::IsCompressive(const dgn::def::CForce1D* force)
{
    // Compression is positive. A missing force, or one within the tolerance of zero, is not
    // compressive.
    return force && IsPositiveTol(force->GetAxialForce(), DGN_TOLERANCE);
}

bool CKeldraSTL::IsCombinedRatioBySRSS(int first, int second)
{
    // The order of the arguments matters: 0 and 5 give true, 5 and 0 give false.
    return first == 0 && (second == 5 || second == 6);
}
