/*
 * Turns the axial force and moments of a steel member into forces per unit length along its
 * flanges and webs. The functions for sections read the sizes of their shape and pass them, with
 * the number of flanges and webs, to DivideForce or DivideMoment; plain plates and free line
 * groups are worked out directly. Most results carry the opposite sign of the force given. Widths,
 * lengths and property values must be in matching units, since nothing is converted here.
 */
#include "keldra/keldra_anal_tool.h"

#include "keldra/base/divide.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

// An axial force by the areas of flanges and webs, per length of all flanges and all webs.
void DivideForce(double N, const DGNSTL_PROPERTY& property, double Aw, double B, int flanges, double H,
                 int webs, double& flange, double& web)
{
    flange = web = 0.0;
    if (IsZeroTol(B, DGN_TOLERANCE) || IsZeroTol(H, DGN_TOLERANCE)) return;
    const double A = property.dValue[SteelProp::Area];
    // The area shares split the force, and each share is spread over its full lengths. With A =
    // 100, Aw = 40, N = 1000, two flanges of 10 and one web of 20, the flange gets -600 / 20 = -30
    // and the web -400 / 20 = -20; together they carry 1000 again.
    flange = -N * Divide(A - Aw, A) / (flanges * B);
    web = -N * Divide(Aw, A) / (webs * H);
}

// A moment by the second moments of flanges and webs; 0 without a width or a second moment.
void DivideMoment(double M, double I, double H, double B, double tw, double tf, int webs, double& flange,
                  double& web)
{
    flange = web = 0.0;
    if (IsZeroTol(B, DGN_TOLERANCE) || I == 0.0) return;
    const double hw = H - 2.0 * tf, Iw = webs * tw * hw * hw * hw / 12.0;
    // The flanges take the moment that the webs leave, as a couple with the arm H - tf between
    // flange centres. The web value is the bending stress at its edge times the thickness. For H =
    // 20, tf = 4, tw = 1, B = 9, one web, I = 576 and M = 1152: Iw = 144, the flange gets -864 /
    // 16 / 9 = -6 and the web -2 * 6 = -12.
    flange = -Divide(M * ((I - Iw) / I), H - tf) / B;
    web = -(M / I) * hw / 2.0 * tw;
}

}  // namespace

void CKeldraAnalTool::DivideForceB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                                   double& flange, double& web)
{
    double H, B, tw, tf;
    GetSectionSizeB(section, H, B, tw, tf);
    // The web area leaves out the flange thickness at both ends, so the corners count with the
    // flanges.
    DivideForce(N, property, 2.0 * (H - 2.0 * tf) * tw, B, 2, H, 2, flange, web);
}

void CKeldraAnalTool::DivideForceC(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                                   double& flange, double& web)
{
    double H, B, t;
    GetSectionSizeC(section, H, B, t);
    DivideForce(N, property, (H - 2.0 * t) * t, B, 2, H, 1, flange, web);
}

void CKeldraAnalTool::DivideForceH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                                   double& flange, double& web)
{
    double H, B, tw, tf;
    GetSectionSizeH(section, H, B, tw, tf);
    DivideForce(N, property, (H - 2.0 * tf) * tw, B, 2, H, 1, flange, web);
}

void CKeldraAnalTool::DivideForceL(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                                   double& flange, double& web)
{
    double H, B, t;
    GetSectionSizeL(section, H, B, t);
    // An angle has one leg of each kind, and the corner belongs to the flange, so only one
    // thickness comes off H.
    DivideForce(N, property, (H - t) * t, B, 1, H, 1, flange, web);
}

void CKeldraAnalTool::DivideForceI(const double& width, double N, double& force)
{
    force = -Divide(N, width);
}

void CKeldraAnalTool::DivideForceP(const LineMap& lines, const NodeMap& nodes, double N, double& force)
{
    double length = 0.0;
    for (const auto& [key, line] : lines) {
        const T_MESH_NODE_D* start = nodes.Lookup(line.nStartNode);
        const T_MESH_NODE_D* end = nodes.Lookup(line.nEndNode);
        // A line with a missing node adds no length, so the whole force falls on the remaining
        // lines.
        if (start && end) length += GetLength(*start, *end);
    }
    force = -Divide(N, length);
}

void CKeldraAnalTool::DivideMxB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                                double& flange, double& web)
{
    double H, B, tw, tf;
    GetSectionSizeB(section, H, B, tw, tf);
    DivideMoment(M, property.dValue[SteelProp::Iy], H, B, tw, tf, 2, flange, web);
}

void CKeldraAnalTool::DivideMxH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                                double& flange, double& web)
{
    double H, B, tw, tf;
    GetSectionSizeH(section, H, B, tw, tf);
    DivideMoment(M, property.dValue[SteelProp::Iy], H, B, tw, tf, 1, flange, web);
}

void CKeldraAnalTool::DivideMxI(const double& width, double M, double& force)
{
    // Value at the edge of a linear distribution, with width squared over 6 as the section modulus
    // per unit of thickness: M = 600 on a width of 10 gives -36.
    force = IsZeroTol(width, DGN_TOLERANCE) ? 0.0 : -6.0 * M / (width * width);
}

// The box turned by 90 degrees: its webs act as flanges.
void CKeldraAnalTool::DivideMyB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                                double& flange, double& web)
{
    double H, B, tw, tf;
    GetSectionSizeB(section, H, B, tw, tf);
    // Sizes and results are both swapped: B acts as the height, tf as the web thickness, and the
    // flange result of DivideMoment goes to web. Changing only one side of the swap would mix up
    // the two plates.
    DivideMoment(-M, property.dValue[SteelProp::Iz], B, H, tf, tw, 2, web, flange);
}

// Each flange carries half the moment in its own plane.
void CKeldraAnalTool::DivideMyH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY&, double M,
                                double& flange)
{
    double H, B, tw, tf;
    GetSectionSizeH(section, H, B, tw, tf);
    // Half the moment times 6 / B^2 gives the factor 3: M = 600 and B = 10 give -18 at the flange
    // edge. The web gets no share.
    flange = IsZeroTol(B, DGN_TOLERANCE) || IsZeroTol(tf, DGN_TOLERANCE) ? 0.0 : -3.0 * M / (B * B);
}

double CKeldraAnalTool::GetLength(const T_MESH_NODE_D& first, const T_MESH_NODE_D& second)
{
    return CDgnMathFunc::mathLength(first.x, first.y, first.z, second.x, second.y, second.z);
}
