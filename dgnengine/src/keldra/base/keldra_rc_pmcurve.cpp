// P-M curves: negligible moments, and the compressed part of a section.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"

// 1 Nm in the code's units: smaller moments count as 0.
double CKeldraRC::GetPMCvZeroM(int code) const
{
    return CSorvathUnit::Change_Ffor(CDgnCodeTool::GetCodeUnitForce(code), ForceIndex::N) *
           CSorvathUnit::Change_Flen(CDgnCodeTool::GetCodeUnitLength(code), LengthIndex::M);
}

// Drops a moment below 0.0001 Nmm or 0.0001 of the other one.
void CKeldraRC::ModifyMomentCompareZero(double& Mx, double& My) const
{
    constexpr double kForce[] = {0.10197162129779283, 0.00010197162129779283, 1.0, 0.001,
                                 0.22480887311629838, 0.00022480887311629834};
    constexpr double kLength[] = {1.0, 0.1, 0.001, 0.03937007874015748, 0.0032808398950131237};
    const int force = m_nCodeForceUnit;
    const int length = m_nCodeLengthUnit;
    const double zero = 0.0001 * (force >= 0 && force < 6 ? kForce[force] : 1.0) *
                        (length >= 0 && length < 5 ? kLength[length] : 1.0);
    const double absMx = std::fabs(Mx);
    const double absMy = std::fabs(My);
    if (0.0001 * absMy > absMx || zero > absMx) Mx = 0;
    if (0.0001 * absMx > absMy || zero > absMy) My = 0;
}

// Bounds of the equivalent-moment factor for KCI, KDS and ACI 318: some of their ids keep a least value of
// 0.4.
void CKeldraRC::ModifyCmByCode(int code, double& Cm) const
{
    if (IsOneOf(code, 116, 121, 170, 173))
        Cm = std::clamp(Cm, 0.4, 1.0);
    else if (IsOneOf(code, 124, 131, 132, 133, 134, 171, 174, 180, 183, 184, 188, 189, 196, 197, 198, 199))
        Cm = std::clamp(Cm, 0.0, 1.0);
}

// Limit of the bar strength at pure compression (psi, MPa).
double CKeldraRC::GetPoFymax(int code) const
{
    if (IsOneOf(code, 188, 196)) return 80000;  // ACI 318-19 22.4.2.1
    if (IsOneOf(code, 189, 197)) return 550;    // ACI 318M
    return 1e28;
}

bool CKeldraRC::Is_ConcComp(int, double angle, _UMD_RC_CONC_UNIT& unit, double x0, double y0, double& area,
                            double& dx, double& dy) const
{
    constexpr double tol = DGN_TOLERANCE;
    area = dx = dy = 0;

    // Distance s = a x + b y - c from the axis, positive on the compressed side. y0 = 1e7 marks a vertical
    // axis.
    double a = 0, b = 1, c = y0;
    if (std::fabs(angle) >= tol) {
        const bool vertical =
            std::fabs(angle - CDgnMathFunc::Get_pi() / 2) < tol || std::fabs(y0 - 1e7) < tol;
        if (vertical)
            a = 1, b = 0, c = x0;
        else
            a = std::tan(angle);
    }
    double s[4];
    int compressed = 0;
    for (int i = 0; i < 4; ++i) {
        s[i] = a * unit.dCorner[i][0] + b * unit.dCorner[i][1] - c;
        compressed += s[i] > 0;
    }
    if (compressed == 0) return false;
    if (compressed == 4) {
        area = std::fabs(unit.dArea);
        return area > 0;
    }

    // The compressed corners and the points where an edge changes side: six at most.
    double x[6], y[6];
    int count = 0;
    for (int i = 0, k = 3; i < 4; k = i++) {
        const double* from = unit.dCorner[k];
        const double* to = unit.dCorner[i];
        if ((s[k] > 0) != (s[i] > 0)) {
            const double t = s[k] / (s[k] - s[i]);
            x[count] = from[0] + t * (to[0] - from[0]);
            y[count++] = from[1] + t * (to[1] - from[1]);
        }
        if (s[i] > 0) {
            x[count] = to[0];
            y[count++] = to[1];
        }
    }

    // Triangles about the first point keep thin slices exact.
    double sum = 0, sumX = 0, sumY = 0;
    for (int i = 2; i < count; ++i) {
        const double x1 = x[i - 1] - x[0], y1 = y[i - 1] - y[0];
        const double x2 = x[i] - x[0], y2 = y[i] - y[0];
        const double cross = x1 * y2 - x2 * y1;
        sum += cross;
        sumX += cross * (x1 + x2);
        sumY += cross * (y1 + y2);
    }
    if (sum == 0) return false;
    area = std::fabs(sum) / 2;
    dx = x[0] + sumX / (3 * sum) - unit.dCenX;
    dy = y[0] + sumY / (3 * sum) - unit.dCenY;
    return true;
}

void CKeldraRC::Calc_Sect_HeightWidth(double& height, double& width)
{
    height = m_dSectDim[ShapeDim::Height];
    width = m_nSectType == ShapeIndex::Pipe || m_nSectType == ShapeIndex::Disc ? height
                                                                               : m_dSectDim[ShapeDim::Width];
}

// 100 mm.
double CKeldraRC::Get_DefaultMeshSize(int code) const
{
    const bool inch = IsAciInch(code) || IsOneOf(code, 208, 210, 214, 216);
    return inch ? 3.937007874015748 : 100.0;
}

double CKeldraRC::GetMeshSizeForShortWall(const double& a, const double& b) const
{
    return std::min(0.25 * a, 0.1 * b);
}

bool CKeldraRC::IsShortWall(const double& a, const double& b) const
{
    return IsGreaterTol(3 * a, b, DGN_TOLERANCE);
}

// Depth in mm.
double CKeldraRC::Calc_Soil_Factor_Alpha_H(double depth) const
{
    const double H = depth / 1000;
    return H < 2.0000001 ? 1.0 : std::max(1.05 - 0.025 * H, 0.875);
}
