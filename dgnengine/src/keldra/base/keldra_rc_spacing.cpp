// Bar spacing by design code; lengths in the units of the code.
#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"

namespace {
constexpr double kMax = std::numeric_limits<double>::max();

DGN_BARSPACE_MATL_CHK CheckAtLeast(double value, double limit)
{
    DGN_BARSPACE_MATL_CHK chk;
    chk.dValue = value;
    chk.dLimit = limit;
    chk.dRatio = Divide(limit, value);
    chk.bOK = IsGreaterEqualTol(value, limit, DGN_TOLERANCE);
    return chk;
}
}  // namespace

// Least clear gap between the longitudinal bars of a column.
double CKeldraRC::Get_ClearRebarGap_Column(int code, double db) const
{
    double gap = 0.0;
    if (HasAciInchLimits(code) || IsOneOf(code, 208, 210, 214, 216))
        gap = std::max(1.5 * db, 1.5);  // in; as ACI 318-19 25.2.3
    else if (IsOneOf(code, 102, 105, 107))
        gap = std::max(1.5 * db, 4.0);  // cm
    else if (IsKds(code) || IsAciMetric(code) ||
             IsOneOf(code, 116, 121, 207, 209, 211, 212, 213, 215, 217, 221, 222, 223, 224, 3011, 3035))
        gap = std::max(1.5 * db, 40.0);  // mm; 116, 121: KCI
    else if (code == 119)
        gap = std::max(db, 20.0);  // EN 1992-1-1 8.2 (2)
    else if (code == DesignCode::Is456)
        gap = std::max(db, 30.0);
    return std::max(gap, 4.0 / 3.0 * Get_GravelDia(code));
}

// The clear gap, with addBar the spacing of bar centres; kind 1 and 2 leave room for lapped bars.
double CKeldraRC::GetClearRebarSpaceForColumn(int code, double db, int kind, bool addBar) const
{
    const double gap = Get_ClearRebarGap_Column(code, db);
    if (!addBar) return gap;
    return gap + (kind == LapSplice::Half ? 1.5 : kind == LapSplice::All ? 2.0 : 1.0) * db;
}

// Number of bars, at least 2, that fit on the width between the centres of the outermost ones.
int CKeldraRC::GetMaxBarNoPerLayer(int, double width, double gap, double db, int spliceKind) const
{
    const double pitch = db + gap;
    if (!std::isfinite(width) || !std::isfinite(pitch) || db < 0.0) return 2;
    if (IsNotPositiveTol(width, DGN_TOLERANCE) || !IsPositiveTol(pitch, DGN_TOLERANCE)) return 2;

    // Far beyond any real layer the mean pitch will do.
    const double estimate = width / (pitch + GetSpliceRatio(spliceKind) * db);
    if (estimate > 1e5) return static_cast<int>(std::min(estimate + 1.0, 2147483646.0));

    int n = 2;
    for (double x = 0.0;; ++n) {
        const bool lapped = spliceKind == LapSplice::All || (spliceKind == LapSplice::Half && n % 2 == 0);
        x += lapped ? pitch + db : pitch;
        if (x > width) return std::max(2, n - 1);
    }
}

// Spacing of an arrangement: the least distance of a bar in the upper or lower half to its neighbours in the
// same layer, the farther of the two counting. The largest double when no bar has been examined.
double CKeldraRC::Serach_RebarArrSpace(const int& code, const bool& upper,
                                       const CArray<DGN_RBAR_CRC>& bars) const
{
    const int64_t n = bars.GetSize();
    double sumY = 0.0;
    double maxDia = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) {
        sumY += bar.dY;
        maxDia = std::max(maxDia, bar.dDia);
    }
    const double meanY = n > 0 ? sumY / static_cast<double>(n) : 0.0;
    const double gap = Get_ClearRebarGap_Column(code, maxDia);

    double space = kMax;
    for (int64_t i = 0; i + 1 < n; ++i) {
        const DGN_RBAR_CRC& bar = bars[i];
        if (IsNegativeTol(upper ? meanY - bar.dY : bar.dY - meanY, DGN_TOLERANCE)) continue;

        double nearest = kMax;
        double second = kMax;
        for (int64_t j = 0; j < n; ++j) {
            const DGN_RBAR_CRC& other = bars[j];
            const double dy = std::fabs(bar.dY - other.dY);
            if (j == i || IsGreaterTol(dy, gap + (bar.dDia + other.dDia) / 2.0, DGN_TOLERANCE)) continue;
            const double distance = std::hypot(bar.dX - other.dX, dy);
            if (IsLessTol(distance, nearest, DGN_TOLERANCE)) {
                second = nearest;
                nearest = distance;
            } else if (IsLessTol(distance, second, DGN_TOLERANCE)) {
                second = distance;
            }
        }
        if (nearest == kMax) nearest = 0.0;
        if (second == kMax) second = 0.0;
        space = std::min(space, std::max(nearest, second));
    }
    return space;
}

// Whether the code has the spacing check for high-strength bars, and whether fy calls for it.
void CKeldraRC::CheckCodeForSpaceByMatl(unsigned code, const double& fy, bool& applies,
                                        bool& highStrength) const
{
    const int id = static_cast<int>(code);
    applies = IsKds(id) || IsOneOf(id, 212, 221, 222, 223, 224);
    highStrength = applies && !IsLessEqualTol(fy, 550.0, DGN_TOLERANCE);
}

// Spacing and cover of high-strength bars: cb and Ktr against the limits of the code.
bool CKeldraRC::CheckSpaceByMatl(const DGN_BARSPACE_MATL_INP& inp, DGN_BARSPACE_MATL_RES& res) const
{
    res = {};
    bool applies = false;
    bool highStrength = false;
    CheckCodeForSpaceByMatl(inp.nDgnCode, inp.dFy, applies, highStrength);
    if (!highStrength) return true;

    res.bApplied = true;
    const DGNRCS_REBAR& main = inp.MainBar;
    const double db = main.dDia;
    const double half = main.dSpace / 2.0;
    if (!inp.bTransverse) {
        res.dCb = std::min(inp.dCover + db / 2.0, half);
        res.dSpace5db = 5.0 * db;
        res.ChkCb = CheckAtLeast(Divide(res.dCb, db), 2.5);
        res.bOK = res.ChkCb.bOK;
        return true;
    }

    const DGNRCS_REBAR& ties = inp.TransBar;
    const DGN_BARSPACE_EXTRA& extra = inp.ExtraBar;
    double Atr = ties.nNum * ties.dArea;
    if (extra.bUse) {
        const int number = extra.bHalfCount ? main.nNum / 2 : extra.nCount;
        Atr += extra.dArea * number * Divide(extra.dFy, inp.dFyRef);
    }
    res.dCbCover = inp.dCover + ties.dDia + db / 2.0;
    res.dCbSpace = half;
    res.dCb = std::min(res.dCbCover, res.dCbSpace);
    res.dKtr = Divide(40.0 * Atr, main.nNum * ties.dSpace);
    res.ChkKtr = CheckAtLeast(Divide(res.dKtr, db), 0.25);
    res.ChkCbKtr = CheckAtLeast(Divide(res.dCb + res.dKtr, db), 2.25);
    res.bOK = res.ChkKtr.bOK && res.ChkCbKtr.bOK;
    return true;
}

// Largest bar spacing that controls cracking, for the clear cover cc; exposure 0 is dry. The form is that of
// ACI 318-19 table 24.3.2.
bool CKeldraRC::CalcSpaceByCrack(int code, double cc, double fy, int exposure, DGNRCS_CRACK_RES& res) const
{
    res = {};
    double kcr = 0.0;
    double k1 = 375.0;
    double k2 = 300.0;
    if (code == 121) {  // KCI
        kcr = 210.0;
    } else if (IsKds(code)) {
        kcr = exposure != 0 ? 210.0 : 280.0;
    } else if (IsAciMetric(code)) {
        kcr = 280.0;
        k1 = 380.0;
    } else if (IsAciInch(code)) {
        kcr = 40000.0;
        k1 = 15.0;
        k2 = 12.0;
    }
    if (kcr == 0.0) return true;
    res.dCc = cc;
    res.dFs = 2.0 / 3.0 * fy;
    res.dKcr = kcr;
    if (IsZeroTol(res.dFs, DGN_TOLERANCE)) return true;
    res.dSpace1 = k1 * (kcr / res.dFs) - 2.5 * cc;
    res.dSpace2 = k2 * (kcr / res.dFs);
    res.dSpace = std::min(res.dSpace1, res.dSpace2);
    return true;
}
