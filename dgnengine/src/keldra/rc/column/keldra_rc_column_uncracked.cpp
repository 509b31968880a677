// Uncracked section of a column, its bars counted with the modular ratio.
#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// Bisects the neutral-axis depth until the first moments on its two sides agree.
bool Column::Get_NonCrackedSectProperty(bool fromTop, int axis, double n, double H, double w, double& c,
                                        double& A, double& I, const Polygons& outer, const Polygons& inner,
                                        const DGN_SECT_STIFFNESS& props)
{
    if (outer.IsEmpty()) return false;
    Polygons first;
    // The first outer polygon alone is cut, together with the holes; further outer polygons do not
    // enter the first moments.
    first.Add(outer[0]);
    CKeldra_Section_Tool::Outlines outline, holes;
    if (!SectionTool.Convert1SectPolygonData(first, inner, outline, holes)) return false;
    const CKeldra_Section_Tool::HoleGroups holeGroups{holes};

    const bool alongY = axis == 0;
    double lo = 0, hi = H, depth = H / 2;
    double As1, S1, I1, As2, S2, I2;  // bars on the compressed side, on the other side
    for (int pass = 1;; ++pass) {
        // `depth` runs from the compressed face, whereas `cut` is a coordinate from the other end
        // when `fromTop` is set: H = 600 and depth 200 cut at 400.
        const double cut = fromTop ? H - depth : depth;
        double A1, Q1, A2, Q2;
        if (!SectionTool.CalcSection_QA(outline, holeGroups, fromTop, alongY, cut, w, A1, Q1, 0) ||
            !SectionTool.CalcSection_QA(outline, holeGroups, !fromTop, alongY, cut, w, A2, Q2, 0))
            return false;
        // Get_AsY adds to what it is given, so its sums must start from zero in each pass.
        As1 = S1 = I1 = As2 = S2 = I2 = 0;
        Get_AsY(alongY, fromTop, H, depth, As1, S1, I1, As2, S2, I2);
        // The concrete moments still include the area under the bars, so a bar adds n - 1 times
        // its area: 7 times for n = 8.
        const double M1 = Q1 + (n - 1) * S1, M2 = Q2 + (n - 1) * S2;
        // Leaving before `depth` changes keeps the bar sums matched to the depth used below. The
        // 21st pass ends the search even without agreement, and the result still counts as valid.
        if (std::fabs(M1 / (M2 == 0 ? 1e-7 : M2) - 1) < 0.001 || pass >= 21) break;
        (M2 >= M1 ? lo : hi) = depth;
        depth = (lo + hi) / 2;
    }

    const double centroid = alongY ? props.dCentZ : props.dCentY;
    // Offset from the concrete centroid to the neutral axis, for the parallel-axis term below. The
    // bar inertias need no such shift, as Get_AsY takes them about the axis.
    const double e = depth - (fromTop ? H - centroid : centroid);
    c = depth;
    A = props.dArea + (n - 1) * (As1 + As2);
    I = (alongY ? props.dInertiaY : props.dInertiaZ) + props.dArea * e * e + (n - 1) * (I1 + I2);
    return true;
}

// Under axial force alone every bar counts as compressed.
void Column::Get_AsY(bool alongY, bool fromTop, double H, double c, double& As1, double& S1, double& I1,
                     double& As2, double& S2, double& I2)
{
    const bool axialOnly = std::fabs(Pu()) >= DGN_TOLERANCE && std::fabs(Mux()) < DGN_TOLERANCE &&
                           std::fabs(Muy()) < DGN_TOLERANCE;
    const double axis = fromTop ? H - c : c;
    for (const auto& [id, bar] : Rbar.mapUnit) {
        const double at = alongY ? bar.dY : bar.dX, d = std::fabs(axis - at);
        const double own = CDgnMathFunc::mathMomentOfInertiaCircle(bar.dDia / 2);
        // Outside the axial case a bar exactly on the axis goes to the second group. Distances are
        // absolute, so in the axial case bars from both sides add up in S1 without cancelling.
        const bool compressed = axialOnly || (fromTop ? at > axis : at < axis);
        (compressed ? As1 : As2) += bar.dArea;
        (compressed ? S1 : S2) += bar.dArea * d;
        (compressed ? I1 : I2) += own + bar.dArea * d * d;
    }
}
