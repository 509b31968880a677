/*
 * Divides an H, box or pipe section into small pieces, each with its area and its centre measured
 * from the middle of the section. MAKE_STEEL empties the output and picks the builder by shape. A
 * builder splits each wall through its thickness into one or two layers and each layer along its
 * length into pieces about as long as the layer is thick. The functions that divide a layer clear
 * the list they are given, so they fill a scratch list that AddData appends to the result.
 * Dimensions that do not fit together, or another shape, give false and no pieces.
 */
#include "keldra/keldra_src_steellayout.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

using Layout = CKeldra_SRC_SteelLayout;
using Piece = DGNSRC_STEEL_DIVIDED_DATA;

namespace {

// Bounds the number of pieces of a plate that is thin beyond reason.
constexpr double kMaxPieces = 10000;

// Ring pieces and weld fillets are stored in this form as well; the vertical fields keep their
// defaults.
Piece HorizontalPiece(double width, double thickness, double x, double y)
{
    Piece piece;
    piece.dHorArea = width * thickness;
    piece.dHorWidth = width;
    piece.dHorThick = thickness;
    piece.dX = x;
    piece.dY = y;
    piece.bHor = true;
    return piece;
}

}  // namespace

Layout::~CKeldra_SRC_SteelLayout() = default;

bool Layout::MAKE_STEEL(Pieces& out, const DGNSTL_SECTION& section)
{
    out.clear();
    switch (CSorvath_SectTool::Get_SectShapeIndex(section.strShape)) {
        case ShapeIndex::H: return MakeDataH(out, section);
        case ShapeIndex::Box: return MakeDataB(out, section);
        case ShapeIndex::Pipe: return MakeDataP(out, section);
        default: return false;
    }
}

bool Layout::MakeDataH(Pieces& out, const DGNSTL_SECTION& section)
{
    double H, B, tw, tf, r;
    CKeldra_Tool_STL::GetSectionSizeH(section, H, B, tw, tf, r);
    // The negated form also turns away dimensions that are not numbers.
    if (!(H >= 2 * tf)) return false;
    const double inner = H / 2 - tf;
    // The web ends at the inner faces of the flanges, so the area where they meet is not counted
    // twice.
    AddPlates(out, false, {0.0}, inner, tw, H);
    // With H 400 and tf 20 the flange centres lie at -190 and 190.
    AddPlates(out, true, {-H / 2 + tf / 2, H / 2 - tf / 2}, B / 2, tf, B);
    if (!IsZeroTol(r, DGN_TOLERANCE)) {
        for (const double y : {inner, -inner})
            for (const double x : {-tw / 2, tw / 2}) out.push_back(GetWeldR(r, x, y));
    }
    return !out.empty();
}

// The corners belong to the horizontal walls.
bool Layout::MakeDataB(Pieces& out, const DGNSTL_SECTION& section)
{
    double H, B, tw, tf;
    CKeldra_Tool_STL::GetSectionSizeB(section, H, B, tw, tf);
    if (!(H >= 2 * tf && B >= 2 * tw)) return false;
    // With H 200 and tf 10 these walls run from -90 to 90.
    AddPlates(out, false, {-B / 2 + tw / 2, B / 2 - tw / 2}, H / 2 - tf, tw, H);
    AddPlates(out, true, {-H / 2 + tf / 2, H / 2 - tf / 2}, B / 2, tf, B);
    return !out.empty();
}

bool Layout::MakeDataP(Pieces& out, const DGNSTL_SECTION& section)
{
    double D, t;
    CKeldra_Tool_STL::GetSectionSizeP(section, D, t);
    if (!(D >= 2 * t)) return false;
    const long layers = GetDivideNo(D, t);
    std::vector<double> radii;
    // The radii are centred on the middle of the wall. With D 300 and t 20 there are two layers,
    // 10 thick, at radii 135 and 145.
    GetDividePos(radii, t, layers, D / 2 - t / 2);
    Pieces ring;
    for (const double radius : radii) {
        AddCir(ring, radius, t / double(layers));
        AddData(out, ring);
    }
    return !out.empty();
}

// Lines are the centre lines of equal plates and half is half their length. The side is the full
// outer dimension and decides the number of layers, so a web is judged by H and not by its clear
// height.
void Layout::AddPlates(Pieces& out, bool horizontal, std::initializer_list<double> lines, double half,
                       double t, double side)
{
    const long layers = GetDivideNo(side, t);
    std::vector<double> positions;
    Pieces layer;
    for (const double line : lines) {
        GetDividePos(positions, t, layers, line);
        for (const double position : positions) {
            if (horizontal)
                AddHor(layer, -half, half, position, t / double(layers));
            else
                AddVer(layer, half, -half, position, t / double(layers));
            AddData(out, layer);
        }
    }
}

void Layout::AddHor(Pieces& out, const double& x1, const double& x2, const double& y, const double& t)
{
    out.clear();
    const double length = std::fabs(x2 - x1);
    const long count = GetDivide(length, t, false);
    // With a count of 0 this is not a finite number, but then the loop does not run.
    const double step = length / double(count);
    for (long i = 0; i < count; ++i)
        out.push_back(HorizontalPiece(step, t, std::min(x1, x2) + step * (double(i) + 0.5), y));
}

void Layout::AddVer(Pieces& out, const double& y1, const double& y2, const double& x, const double& t)
{
    out.clear();
    const double length = std::fabs(y2 - y1);
    const long count = GetDivide(length, t, false);
    const double step = length / double(count);
    for (long i = 0; i < count; ++i) {
        Piece piece;
        piece.dVerArea = step * t;
        piece.dVerThick = t;
        piece.dVerHeight = step;
        piece.dX = x;
        piece.dY = std::min(y1, y2) + step * (double(i) + 0.5);
        out.push_back(piece);
    }
}

void Layout::AddCir(Pieces& out, const double& radius, const double& t)
{
    out.clear();
    const double length = 2 * CDgnMathFunc::Get_pi() * radius;
    const long count = GetDivide(length, t, true);
    for (long i = 1; i <= count; ++i) {
        double x = 0, y = radius;
        CDgnMathFunc::mathRotateZ(360.0 * double(i) / double(count), x, y, 0.0);
        // Length of arc at the middle radius times thickness is the exact area of a ring, so the
        // pieces lose none to the curvature.
        out.push_back(HorizontalPiece(length / double(count), t, x, y));
    }
}

void Layout::AddData(Pieces& out, const Pieces& pieces)
{
    out.insert(out.end(), pieces.begin(), pieces.end());
}

long Layout::GetDivide(double length, double size, bool ring)
{
    if (IsZeroTol(length, DGN_TOLERANCE)) return 0;
    // In this order, a size that is not a number gives no pieces.
    long count = long(std::min(std::max(0.0, SafeDivideTol(length, size, DGN_TOLERANCE)), kMaxPieces));
    // An even count keeps the pieces symmetric about the middle of the plate. A ring starts at its
    // top and needs a multiple of four for symmetry about both axes: a quotient of 10.5 gives 10
    // pieces in a plate and 12 in a ring.
    if (count % 2 != 0) ++count;
    if (ring && count % 4 != 0) count += 2;
    return count;
}

long Layout::GetDivideNo(double length, double thickness)
{
    // A side of 400 with a thickness of 20 stays within 500 and gets two layers.
    return IsLessEqualTol(length, 25 * thickness, DGN_TOLERANCE) ? 2 : 1;
}

bool Layout::GetDividePos(std::vector<double>& out, double width, long level, double centre)
{
    out.clear();
    // Level 1 gives the centre and level 2 the quarter points, but level 3 would give four
    // positions. Callers divide the thickness by the level, so GetDivideNo must not go beyond 2.
    const long parts = 1L << level;
    for (long i = 1; i < parts; i += 2) out.push_back(centre - width / 2 + width * double(i) / double(parts));
    return !out.empty();
}

DGNSRC_STEEL_DIVIDED_DATA Layout::GetWeldR(double r, double x, double y)
{
    const double pi = CDgnMathFunc::Get_pi();
    const double share = 1 - pi / 4;  // of the square r x r
    // Distance of the fillet's centroid from both faces, about 0.223 r. For r 20 it is 4.47, and
    // the square of equal area has a side of 9.27.
    const double offset = (5 - 1.5 * pi) / (6 * share) * r;
    const double side = std::sqrt(share) * r;
    // The piece moves away from the web and from the flange towards mid-height.
    return HorizontalPiece(side, side, IsNotNegativeTol(x, DGN_TOLERANCE) ? x + offset : x - offset,
                           IsNotNegativeTol(y, DGN_TOLERANCE) ? y - offset : y + offset);
}
