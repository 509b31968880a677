// Fillet welds all round the end of an H beam: their lines, and the stresses of a moment and a shear, or of a
// load beside the beam in the plane of the welds. N and mm.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "keldra/keldra_weld_tool.h"

int main()
{
    // 1. An H 400 x 200 on a plate of 20, by a steel code with weld rules in mm.
    const int metricSteelCode = 28;
    DGNSTL_USWE request;
    request.nCode = metricSteelCode;
    request.nType = WeldType::ToPlate;
    request.Member = {.strShape = "H",
                      .strName = "H 400x200x8x13",
                      .dDim = {400, 200, 8, 13, 0, 0, 16},
                      .strOption = {},
                      .HostData = {}};
    request.dConnectedThick = 20.0;
    request.FlangeWeld.dLeg = 10.0;
    request.WebWeld.dLeg = 8.0;
    request.Position.nType = WeldSetOfH::AllRound;

    // 2. The lines, with the legs that the code allows.
    CKeldraWeldTool tool;
    STL_WELD weld;
    if (!tool.GetWeldInfo(request, weld)) return 1;
    for (const STL_WELD1& line : weld.arLine)
        std::printf("(%6.1f, %6.1f) to (%6.1f, %6.1f): leg %4.1f, effective length %5.1f\n", line.Start.x,
                    line.Start.y, line.End.x, line.End.y, line.dLeg, line.dEffLength);

    // 3. The group as a section.
    const double* group = weld.Property.dValue;
    const double M = 150e6, V = 200e3;
    std::printf("A %.0f mm2, Ix %.4g mm4, Sx %.4g mm3\n", group[WeldProperty::Area], group[WeldProperty::Ix],
                group[WeldProperty::Sx]);
    std::printf("bending %.1f N/mm2, shear %.1f N/mm2\n", M / group[WeldProperty::Sx],
                V / group[WeldProperty::ShearAreaY]);

    // 4. A vertical load in the plane of the welds, beside the member's centroid. It twists the group about
    // its own: of an H all round both are one, of a channel or an angle they are not.
    const double P = 150e3, lever = 350.0;
    const double A = group[WeldProperty::Area];
    const double cx = group[WeldProperty::CentroidX], cy = group[WeldProperty::CentroidY];
    const double polar = group[WeldProperty::Ix] + group[WeldProperty::Iy] - A * (cx * cx + cy * cy);
    const double x = std::max(group[WeldProperty::Xmax] - cx, cx - group[WeldProperty::Xmin]);
    const double y = std::max(group[WeldProperty::Ymax] - cy, cy - group[WeldProperty::Ymin]);
    const double twist = P * (lever - cx) / polar;
    std::printf("load beside the beam %.1f N/mm2\n", std::hypot(twist * y, twist * x + P / A));
    return 0;
}
