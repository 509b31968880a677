// Curves on the 3D P-M surface: at a curve ID, at a moment direction and at an axial force.
#include <algorithm>
#include <cmath>
#include <vector>

#include "keldra/keldra_tolerance.h"
#include "keldra/pmcurve/column_surface/keldra_3dpm_surface.h"

namespace {

using Unit = _UMD_PMCV_UNIT_POLY;

// t = 0 gives a, 1 gives b.
Unit Between(const Unit& a, const Unit& b, double t)
{
    return {std::lerp(a.dP, b.dP, t), std::lerp(a.dMy, b.dMy, t), std::lerp(a.dMz, b.dMz, t),
            std::lerp(a.dX, b.dX, t), std::lerp(a.dStrain, b.dStrain, t)};
}

// Points of an edge where a value that is va at a and vb at b becomes 0: none, one or both ends.
void AddCrossing(const Unit& a, double va, const Unit& b, double vb, std::vector<Unit>& out)
{
    // An edge that lies in the cut gives both its ends, and an end shared by several edges is
    // added by each; Arrange drops the repeats. The tests for exactly 0 rely on callers to round
    // small values off where they want a tolerance.
    if (va == 0.0) out.push_back(a);
    if (vb == 0.0) out.push_back(b);
    // With va = -2 and vb = 6 the crossing lies at -2 / -8 = 0.25 of the way. Opposite signs make
    // the divisor nonzero.
    if ((va < 0.0 && vb > 0.0) || (va > 0.0 && vb < 0.0)) out.push_back(Between(a, b, va / (va - vb)));
}

// Puts the points in ascending order of key(point), an angle in degrees, each once. An open curve begins
// behind its largest gap.
template <class KEY>
void Arrange(const std::vector<Unit>& found, bool closed, KEY&& key, CArray<Unit>& curve)
{
    std::vector<std::pair<double, const Unit*>> order;
    // The order points into `found`, which must not change until the curve is filled.
    for (const Unit& unit : found) order.emplace_back(key(unit), &unit);
    // Stable, so that of points with the same angle the one found first is kept.
    std::stable_sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first < b.first; });
    const auto same = [](auto& a, auto& b) { return b.first - a.first < DGN_TOLERANCE; };
    order.erase(std::unique(order.begin(), order.end(), same), order.end());
    if (!closed) {
        auto begin = order.begin();
        // The gap across the turn from the last point to the first. Needs at least one point; the
        // callers give up below four.
        double gap = order.front().first + 360.0 - order.back().first;
        for (auto i = order.begin() + 1; i < order.end(); ++i) {
            if (i->first - i[-1].first <= gap) continue;
            gap = i->first - i[-1].first;
            begin = i;
        }
        // Angles -170, -100, 100 and 170 have their largest gap, 200, before 100, so the curve
        // becomes 100, 170, -170, -100 and runs through 180 unbroken.
        std::rotate(order.begin(), begin, order.end());
    }
    for (const auto& item : order) curve.Add(*item.second);
}

}  // namespace

_UMD_PMCV_UNIT_BALANCE CKeldra_3DPM_Tool::Surface::Strip::Balance(double fraction, double angleA,
                                                                  double angleB) const
{
    const _UMD_PMCV_DATA_POLY &p = *a.data, &q = *b.data;
    _UMD_PMCV_UNIT_BALANCE balance;
    balance.dP = std::lerp(p.dBalP, q.dBalP, fraction);
    // The signs are applied before interpolating, as the two curves may be mirrored differently.
    balance.dMy = std::lerp(a.signMy * p.dBalMy, b.signMy * q.dBalMy, fraction);
    balance.dMz = std::lerp(a.signMz * p.dBalMz, b.signMz * q.dBalMz, fraction);
    balance.dStrain = std::lerp(a.signMz * p.dBalStrain, b.signMz * q.dBalStrain, fraction);
    balance.dX = std::lerp(p.dBalX, q.dBalX, fraction);
    balance.dDmax = std::lerp(p.dDmax, q.dDmax, fraction);
    balance.dDeff = std::lerp(p.dDeff, q.dDeff, fraction);
    balance.dC = (1.0 - balance.dX) * balance.dDmax;

    // Between 350 and 0 degrees the second angle counts as 360, so halfway is 355 and not 175. The
    // next two lines bring this into the range above -180 up to 180, here -5.
    double angle = std::lerp(angleA, angleB < angleA ? angleB + 360.0 : angleB, fraction);
    if (IsGreaterTol(angle, 180.0, DGN_TOLERANCE)) angle -= 360.0;
    if (IsLessEqualTol(angle, -180.0, DGN_TOLERANCE)) angle += 360.0;
    balance.dAngle = angle * CDgnMathFunc::Get_trrad();
    return balance;
}

// Interpolates between curve id and the next one, point by point; this works because Surface
// accepts only curves with equally many points. The outputs are emptied first, so a failure leaves
// no old result.
bool CKeldra_3DPM_Tool::Get_PmcvDataToDirID(const _UMD_3DPM_DATA& data, int id, double fraction, Units& curve,
                                            _UMD_PMCV_UNIT_BALANCE& balance) const
{
    curve.RemoveAll();
    balance.Initialize();
    const Surface surface(data);
    if (surface.points == 0) return false;

    const Surface::Strip strip = surface.StripAt(id);
    curve.SetSize(surface.points);
    for (int j = 1; j <= surface.points; ++j)
        curve[j - 1] = Between(strip.a.Unit(j), strip.b.Unit(j), fraction);
    balance = strip.Balance(fraction, Get_RotationGlobalAngle(surface.n, id),
                            Get_RotationGlobalAngle(surface.n, id + 1));
    return true;
}

// Cuts the surface with the plane that is parallel to the P axis, passes through (My0, Mz0) and
// has the given direction. balance1 lies on the side that the direction points to, balance2 on the
// opposite side.
bool CKeldra_3DPM_Tool::Get_PmcvDataToAngle_Cutting(const _UMD_3DPM_DATA& data, double My0, double Mz0,
                                                    double angle, Units& curve,
                                                    _UMD_PMCV_UNIT_BALANCE& balance1,
                                                    _UMD_PMCV_UNIT_BALANCE& balance2) const
{
    curve.RemoveAll();
    balance1.Initialize();
    balance2.Initialize();
    const Surface surface(data);
    if (surface.points == 0 || !std::isfinite(angle)) return false;

    double s, c;
    CDgnMathFunc::SinCos(angle, s, c);
    const double tol = std::sin(m_dCutTol * CDgnMathFunc::Get_trrad());
    const auto along = [&](double My, double Mz) { return c * (My - My0) + s * (Mz - Mz0); };
    // Distance from the plane, 0 within the angle tolerance.
    const auto off = [&](double My, double Mz) {
        const double distance = c * (Mz - Mz0) - s * (My - My0);
        // Distance over length is the sine of the angle between the point's direction and the
        // plane, hence the sine in tol. The exact 0 makes AddCrossing take the point itself
        // instead of a crossing right beside it.
        return std::fabs(distance) <= tol * std::hypot(My - My0, Mz - Mz0) ? 0.0 : distance;
    };

    std::vector<Unit> found;
    bool hasNear = false, hasFar = false;
    for (int i = 0; i < surface.StripCount(); ++i) {
        const int id = surface.FirstStrip() + i;
        const Surface::Strip strip = surface.StripAt(id);
        strip.ForEachEdge([&](const Unit& a, const Unit& b) {
            AddCrossing(a, off(a.dMy, a.dMz), b, off(b.dMy, b.dMz), found);
        });

        const auto balanceOff = [&](const Surface::Curve& curveAt) {
            return off(curveAt.signMy * curveAt.data->dBalMy, curveAt.signMz * curveAt.data->dBalMz);
        };
        const double va = balanceOff(strip.a), vb = balanceOff(strip.b);
        // Both balance points lie on the same side of the plane, so the line between them doesn't
        // cross it.
        if (va * vb > 0.0) continue;
        const _UMD_PMCV_UNIT_BALANCE balance =
            strip.Balance(va == vb ? 0.0 : va / (va - vb), Get_RotationGlobalAngle(surface.n, id),
                          Get_RotationGlobalAngle(surface.n, id + 1));
        const bool isFar = along(balance.dMy, balance.dMz) < 0.0;
        // The first crossing on each side stays; later ones are ignored.
        if (!(isFar ? hasFar : hasNear)) (isFar ? balance2 : balance1) = balance;
        (isFar ? hasFar : hasNear) = true;
    }
    if (found.size() < 4) return false;

    double meanP = 0.0, mean = 0.0;
    for (const Unit& unit : found) {
        meanP += unit.dP / double(found.size());
        mean += along(unit.dMy, unit.dMz) / double(found.size());
    }
    // The angle about the mean of the points found, in the plane of P and the distance along the
    // direction.
    const auto key = [&](const Unit& unit) {
        const double turn =
            CDgnMathFunc::mathCrossAngle2DSign(1.0, 0.0, unit.dP - meanP, along(unit.dMy, unit.dMz) - mean);
        // A point that rounding puts just below 0 stays there instead of going to 360, so Arrange
        // still sees it as equal to one at 0.
        return turn < -DGN_TOLERANCE ? turn + 360.0 : turn;
    };
    Arrange(found, true, key, curve);

    // A side without a crossing gets the other side's balance data. If both are missing, both stay
    // initialized and the result is false, though the curve is filled.
    if (!hasNear) balance1 = balance2;
    if (!hasFar) balance2 = balance1;
    return hasNear || hasFar;
}

int CKeldra_3DPM_Tool::Get_MmcvDataToP0_Cutting(const _UMD_3DPM_DATA& data, double P0, Units& curve,
                                                bool complete) const
{
    curve.RemoveAll();
    const Surface surface(data);
    if (surface.points == 0 || !std::isfinite(P0)) return MMCut::Failed;

    // All curves share their two ends, so any of them will do: point 1 is the compression end, the
    // last point the tension end.
    const Unit top = surface.At(0).Unit(1), bottom = surface.At(0).Unit(surface.points);
    // Tested before the range, so a load slightly beyond the end still gets the end point. With an
    // end at 5000 and a tolerance of 0.01 this covers 4950 to 5050.
    if (std::fabs(P0 - top.dP) <= top.dP * m_dCutTol && P0 > -DGN_TOLERANCE) {
        curve.Add(top);
        return MMCut::PureCompression;
    }
    if (std::fabs(P0 - bottom.dP) <= std::fabs(bottom.dP) * m_dCutTol) {
        curve.Add(bottom);
        return MMCut::PureTension;
    }
    if (P0 > top.dP + DGN_TOLERANCE || P0 < bottom.dP - DGN_TOLERANCE)
        return P0 >= 0.0 ? MMCut::BeyondCompression : MMCut::BeyondTension;

    // Only a curve around the full turn is closed. Otherwise just the stored strips are cut, and
    // the curve has two ends that Arrange must find.
    const bool closed = complete || data.nValue2 == SectionSymmetry::None;
    std::vector<Unit> found;
    // The strip IDs may run past the full turn when the first isn't 0; Surface::At wraps them.
    for (int i = 0; i < (closed ? 4 * surface.n : surface.StripCount()); ++i) {
        surface.StripAt(surface.FirstStrip() + i).ForEachEdge([&](const Unit& a, const Unit& b) {
            AddCrossing(a, a.dP - P0, b, b.dP - P0, found);
        });
    }
    if (found.size() < 4) return MMCut::Failed;

    // Angles are taken about the line through the two ends: with bars on one side the origin may lie outside.
    const Unit centre = Between(top, bottom, (P0 - top.dP) / (bottom.dP - top.dP));
    const auto key = [&](const Unit& unit) {
        const double turn =
            CDgnMathFunc::mathCrossAngle2DSign(1.0, 0.0, unit.dMy - centre.dMy, unit.dMz - centre.dMz);
        // Moves -180 to 180, so that points on the negative My side of the centre don't end up at
        // both ends of the order through rounding.
        return turn < -180.0 + DGN_TOLERANCE ? turn + 360.0 : turn;
    };
    Arrange(found, closed, key, curve);
    return MMCut::Curve;
}

bool CKeldra_3DPM_Tool::Get_Pmcv3Dto2D(int, double, double, double, Units&, Units&) const
{
    return true;
}
