// Main bars of a column: limits of their ratio, sums over them and their state at one neutral axis.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/base/fibre_stress.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// --- Limits of the bar ratio ---------------------------------------------------------------------

double Column::Get_MaxBarRatio(double r)
{
    // Zero or a negative ratio means that none is proposed; 1.0 then leaves the decision to the
    // limit.
    const double proposed = r > 0 ? r : 1.0;
    if (!IsEqSpecialProv()) return std::min(proposed, 0.08);

    const int code = GetDgnCode(), dgnClass = GetDgnClass();
    const bool highClass = dgnClass == 3 || dgnClass == 4;
    const bool tiny = proposed < DGN_TOLERANCE;
    double limit = 0.08;
    // AASHTO, and codes with its limit
    if (highClass && (IsOneOf(code, 151, 154, 155) || IsRCCodeAASHTOSince07(code)))
        limit = 0.06;
    else if ((code == 112 && dgnClass == 1) || HasFactorSets(code) || code == 156)
        limit = 0.06;
    else if (code == 180)  // after ACI 318M
        limit = 0.04;
    else if (tiny &&
             (IsEnByCubeStrength(code) || (code == DesignCode::En1992 && IsOneOf(GetNatlAnnex(), 0, 1, 2))))
        return 0.04;
    // A proposal can only lower the limit: 0.05 stays 0.05 under a limit of 0.06, while 0.07 is
    // cut to 0.06.
    return std::min(proposed, limit);
}

double Column::Get_MinBarRatio(double r)
{
    const int code = GetDgnCode();
    // For a concrete strength of 40 and a bar strength of 400 this is 0.135 * 40 / 400 = 0.0135.
    const double byStrength = SafeDivideTol(0.135 * m_dFc, Get_ReBarStrength(0.0), DGN_TOLERANCE);
    double limit = 0.01;
    if (code == DesignCode::Jtj) {
        limit = 0.004;
    } else if (IsRCCodeAASHTO(code) || code == 154) {
        const bool seismic = IsEqSpecialProv() && IsOneOf(GetDgnClass(), 3, 4);
        // The seismic 0.01 is a floor here, so 0.0135 by strength still governs. In the
        // HasFactorSets branch below, 0.01 replaces the value by strength instead.
        limit = std::max(byStrength, seismic ? 0.01 : 0.0);
    } else if (code == DesignCode::En1992) {
        // Other annexes get no limit of their own, which leaves only the caller's r.
        limit = IsOneOf(GetNatlAnnex(), 0, 1) ? 0.002 : GetNatlAnnex() == 2 ? 0.003 : 0.0;
    } else if (code == DesignCode::Is456 || IsEnByCubeStrength(code)) {
        limit = 0.002;
    } else if (HasFactorSets(code)) {
        limit = IsEqSpecialProv() ? 0.01 : byStrength;
    }
    return r > 0 ? std::max(limit, r) : limit;
}

// --- Sums ----------------------------------------------------------------------------------------

// nIndex of a bar in design.
constexpr int kDesignedBar = 0, kFixedBar = 1;

// In design dLength holds a bar's share of the area. The checks divide the area left for designed
// bars by this sum to get the area per unit share.
double Column::Get_RbarLenDgn()
{
    double sum = 0;
    for (const auto& [id, bar] : Rbar.mapUnit)
        if (bar.nIndex == kDesignedBar) sum += bar.dLength;
    return sum;
}

// This area is taken off a trial total before the rest is shared out. A total of 3000 with 600
// fixed and shares of 8 gives 300 per unit share.
double Column::Get_RbarFixDgnArea()
{
    double sum = 0;
    for (const auto& [id, bar] : Rbar.mapUnit)
        if (bar.nIndex == kFixedBar) sum += bar.dValue2;
    return sum;
}

double Column::Get_RbarAsChk()
{
    double sum = 0;
    for (const auto& [id, bar] : Rbar.mapUnit) sum += bar.dArea;
    return sum;
}

double Column::Get_RbarAsChkTens(bool alongY, bool below, double line)
{
    double sum = 0;
    for (const auto& [id, bar] : Rbar.mapUnit) {
        const double at = alongY ? bar.dY : bar.dX;
        // Both comparisons are strict, so a bar exactly on the line counts on neither side.
        if (below ? at < line : at > line) sum += bar.dArea;
    }
    return sum;
}

double Column::Get_RbarMinDia()
{
    // Without this return an empty section would report the start value 1e28 as its diameter.
    if (Rbar.mapUnit.IsEmpty()) return 0.0;
    double smallest = 1e28;
    for (const auto& [id, bar] : Rbar.mapUnit) smallest = std::min(smallest, bar.dDia);
    return smallest;
}

double Column::Get_Rebar_Ise(int axis, const _UMD_RC_RBAR& bars, double x0, double y0)
{
    double sum = 0;
    for (const auto& [id, bar] : bars.mapUnit) {
        // Axis 0 measures distances along y and axis 1 along x. Any other value leaves only the
        // bars' own inertias. A bar of area 500 at a distance of 200 adds 500 * 200^2 = 2e7 to its
        // own.
        const double d = axis == 0 ? y0 - bar.dY : axis == 1 ? x0 - bar.dX : 0.0;
        sum += bar.dArea * d * d + CDgnMathFunc::mathMomentOfInertiaCircle(bar.dDia / 2);
    }
    return sum;
}

// --- State at one neutral axis -------------------------------------------------------------------

bool Column::Get_Rebar_DatilData(double X, double angle, CArray<_UMD_RC_COL_RBAR_RES>& out, double AsDgn)
{
    // Cleared first, so the list is empty when the extent cannot be found.
    out.RemoveAll();
    // Heights towards the compressed side. A general section is turned by minus the angle about its reference
    // point: at 90 degrees its compressed side lies at -x.
    const bool general = IsZuvType();
    const double sine = general ? -std::sin(angle) : std::sin(angle), cosine = std::cos(angle);
    const double xc = general ? m_dSectCenX : 0.0, yc = general ? m_dSectCenY : 0.0;
    // For a section that is not general this is y at 0 degrees and x at 90.
    const auto height = [&](double x, double y) { return yc + (x - xc) * sine + (y - yc) * cosine; };

    double top = yc, bottom = yc;
    if (!general) {
        if (!Get_Extent(angle, top, bottom)) return false;
    } else if (!ConPolyData.Outer.arVertex.IsEmpty()) {
        // The reference point need not lie within the outline, so the search may not start from
        // it.
        top = -1e28, bottom = 1e28;
        for (const _UMD_RC_GSEC_VERTEX& vertex : ConPolyData.Outer.arVertex) {
            const double s = height(vertex.dX, vertex.dY);
            top = std::max(top, s);
            bottom = std::min(bottom, s);
        }
    }
    // X runs from the tension side: 0 compresses the whole depth, 1 none of it. With top 300,
    // bottom -300 and X = 0.25 the axis lies at -150 and c is 450.
    const double axis = bottom + X * (top - bottom), c = top - axis;

    // Pure compression and pure tension are no strain states: every bar has its design strength.
    const bool pureComp = Is_PureComp(X), pure = pureComp || Is_PureTens(X);
    const double fyd = Get_ft_Common_LSD(Get_ReBarStrength(0.0), false, 0);
    const BarStress steel(*this);  // of a general section

    // The array gets its full size before the pointer walks it. Results follow the order of the
    // map.
    out.SetSize(Rbar.mapUnit.GetCount());
    _UMD_RC_COL_RBAR_RES* res = out.begin();
    for (const auto& [id, bar] : Rbar.mapUnit) {
        // FacingX affects only the height; the result keeps the bar's own x.
        const double s = height(FacingX(bar.dX), bar.dY);
        res->dX = bar.dX;
        res->dY = bar.dY;
        res->dArea = AreaOfBar(bar, AsDgn);
        // The distance has no sign. The side is told by s >= axis, which puts a bar exactly on the
        // axis on the compressed side.
        res->dDist = std::fabs(s - axis);
        res->dStrain = Calc_esi(c, res->dDist);
        // The strain above is still reported in the pure states, but the stress does not follow
        // from it.
        if (pure)
            res->dStress = pureComp ? fyd : -fyd;
        else if (general)
            res->dStress = steel.At(s >= axis ? res->dStrain : -res->dStrain);
        else
            res->dStress = Calc_Fsi(s >= axis, res->dStrain);
        // Compression is positive, so bars in tension give negative forces.
        res->dForce = res->dArea * res->dStress;
        ++res;
    }
    return true;
}
