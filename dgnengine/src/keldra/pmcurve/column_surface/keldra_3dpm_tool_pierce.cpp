// Search for the point where a load ray leaves the 3D P-M surface.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/column_surface/keldra_3dpm_surface.h"
#include "platform/sorvath_services.h"

using platform::Point3;

namespace {

// The axial force P is in x and the two moments in y and z, so this is the size of the resultant
// moment.
double Moment(const Point3& p)
{
    return std::hypot(p.y, p.z);
}

// Both moments share one scale, so the direction of the moment stays as it was.
Point3 Scaled(const Point3& p, double scaleP, double scaleM)
{
    return {p.x / scaleP, p.y / scaleM, p.z / scaleM};
}

// Sum of the magnitudes that a . (b x c) is made of: how far rounding can move it.
double TripleSize(const Point3& a, const Point3& b, const Point3& c)
{
    return std::fabs(a.x) * (std::fabs(b.y * c.z) + std::fabs(b.z * c.y)) +
           std::fabs(a.y) * (std::fabs(b.z * c.x) + std::fabs(b.x * c.z)) +
           std::fabs(a.z) * (std::fabs(b.x * c.y) + std::fabs(b.y * c.x));
}

}  // namespace

// The corners' shares in the crossing come from ratios of volumes, so no unit of P or M matters.
bool CKeldra_3DPM_Tool::Surface::Strip::PierceTriangle(const Ray& ray, int k, bool second,
                                                       Pierce& pierce) const
{
    // Shares may stray this far past 0 or 1, so that a ray through an edge between two triangles
    // is not lost to both by rounding.
    constexpr double kEdge = 1e-9;
    if (!HasTriangle(k, second)) return false;
    // The four points of a band are split along the line from a's point k + 1 to b's point k. Both
    // triangles have these two corners; the first adds a's point k, the second b's point k + 1.
    const Curve& first = second ? b : a;
    const int k0 = second ? k + 1 : k;
    const Point3 p0 = first.Point(k0), e1 = a.Point(k + 1) - p0, e2 = b.Point(k) - p0;

    // Solves start + t * dir = p0 + w1 * e1 + w2 * e2 by ratios of triple products. The volume is
    // zero if the ray runs parallel to the triangle or the triangle has no area.
    const Point3 normal = ray.dir.Cross(e2), offset = ray.start - p0;
    const double volume = e1.Dot(normal);
    if (volume == 0.0) return false;
    const double w1 = offset.Dot(normal) / volume;
    // Written as a negated range so that a share that is no number is refused as well.
    if (!(w1 >= -kEdge && w1 <= 1.0 + kEdge)) return false;
    const Point3 side = offset.Cross(e1);
    const double w2 = ray.dir.Dot(side) / volume;
    if (!(w2 >= -kEdge && w1 + w2 <= 1.0 + kEdge)) return false;
    const double t = e2.Dot(side) / volume;
    // A negative t lies behind the start. A volume this small beside the terms it is summed from
    // is mere rounding, and the shares made with it would mean nothing.
    if (!(t >= 0.0) || std::fabs(volume) < 1e-12 * TripleSize(e1, ray.dir, e2)) return false;

    const double w0 = 1.0 - w1 - w2;
    const Point3 point = ray.start + t * ray.dir;
    // Forces come from the ray itself; strain and neutral axis depth have no place on the ray and
    // are interpolated from the corners with the same shares.
    const _UMD_PMCV_UNIT_POLY &u0 = first.Stored(k0), &u1 = a.Stored(k + 1), &u2 = b.Stored(k);
    pierce.unit = {point.x, point.y, point.z, w0 * u0.dX + w1 * u1.dX + w2 * u2.dX,
                   w0 * u0.dStrain + w1 * u1.dStrain + w2 * u2.dStrain};
    pierce.t = t;
    pierce.idLow = id;
    // A corner that the curves share belongs to neither.
    const double onA = std::max(0.0, (k + 1 < points ? w1 : 0.0) + (second ? 0.0 : w0));
    // In the first triangle at k = 2, away from the ends, shares w0 = 0.5, w1 = 0.2 and w2 = 0.3
    // give 0.7 on a and 0.3 on b, hence a fraction of 0.3. At a shared end both sums vanish and
    // the fraction is 0.
    const double onB = std::max(0.0, (k > 1 ? w2 : 0.0) + (second ? w0 : 0.0));
    pierce.fraction = onA + onB > kEdge ? onB / (onA + onB) : 0.0;
    return true;
}

// The fit only says where to look first. It compares cosines, so nothing but square roots is evaluated per
// point.
bool CKeldra_3DPM_Tool::Get_FitPmcvUnitID(const Surface& surface, const Ray& ray, int& fitID, int& pointID,
                                          bool& axial) const
{
    // A later candidate must win by more than this, so that among equals the first one found is
    // kept whatever the rounding.
    constexpr double kSame = 1e-12;
    fitID = pointID = 0;
    axial = false;
    const int n = surface.n, ends[2] = {1, surface.points};

    double scaleM = 0.0;
    for (const _UMD_PMCV_DATA_POLY& poly : surface.data.arPoly)
        scaleM = std::max(scaleM, std::hypot(poly.dBalMy, poly.dBalMz));
    double scaleP = std::fabs(surface.At(0).Point(1).x);
    // The ids are already 0 here, so the caller's search through whole strips still has a curve to
    // begin with.
    if (scaleP == 0.0 || scaleM == 0.0) return false;

    const Point3 load = Scaled(ray.dir, scaleP, scaleM);
    // A small moment alone does not make a load axial. Seen from the start of the ray, its
    // direction must also fall within the tolerance of one of the two end points.
    if (Moment(load) * ray.load < m_dMomentTol) {
        for (const int end : ends) {
            const Point3 apex = Scaled(surface.At(0).Point(end) - ray.start, scaleP, scaleM);
            if (apex.Length() > 0.0 && CDgnMathFunc::mathCrossAngle(load, apex) < m_dPierceTol) axial = true;
        }
    }

    // A load without moment belongs to the curve about +Mz.
    double dirMy = axial ? 0.0 : ray.dir.y, dirMz = axial ? 1.0 : ray.dir.z;
    CDgnMathFunc::mathNormalize2D(dirMy, dirMz);
    double best = -2.0;
    for (int id = 0; id < 4 * n; ++id) {
        const Surface::Curve curve = surface.At(id);
        // The balance moments are read straight from the stored record, so the signs of this curve
        // have to be applied here. Taking off the start gives the direction as the ray sees it.
        double My = curve.signMy * curve.data->dBalMy - ray.start.y;
        double Mz = curve.signMz * curve.data->dBalMz - ray.start.z;
        CDgnMathFunc::mathNormalize2D(My, Mz);
        const double cosine = dirMy * My + dirMz * Mz;
        if (cosine > best + kSame) best = cosine, fitID = id;
    }

    // The ratio of the two scales decides which point appears nearest in angle, so another choice
    // of scales can lead to another point.
    if (m_nLengthUnit == LengthIndex::Mm) {
        scaleP = GetLengthFactor();
        scaleM = scaleP * scaleP;
    }
    const Point3 start = Scaled(ray.start, scaleP, scaleM);
    Point3 dir = Scaled(ray.dir, scaleP, scaleM);
    dir = 1.0 / dir.Length() * dir;
    struct Nearest
    {
        // Point 0 means that none was found: a cosine that is no number fails the comparison below
        // and leaves it so.
        int point = 0;
        double cosine = -2.0;
    };
    const auto nearest = [&](int id) {
        const Surface::Curve curve = surface.At(id);
        Nearest result;
        for (int j = 1; j <= surface.points; ++j) {
            const Point3 v = Scaled(curve.Point(j), scaleP, scaleM) - start;
            const double length = v.Length();
            // A point at the start itself has no direction and counts as standing at a right angle
            // to the ray.
            const double cosine = length > 0.0 ? dir.Dot(v) / length : 0.0;
            if (cosine > result.cosine + kSame) result = {j, cosine};
        }
        return result;
    };
    Nearest current = nearest(fitID), up = nearest(fitID + 1), down = nearest(fitID - 1);
    // Walks one curve at a time towards the better neighbour until neither is better. Two of the
    // three results are carried over, so a step evaluates just one new curve. The limit is one
    // full turn.
    for (int pass = 0; pass < 4 * n; ++pass) {
        if (std::max(up.cosine, down.cosine) <= current.cosine + kSame) break;
        if (up.cosine >= down.cosine) {
            down = current;
            current = up;
            up = nearest(++fitID + 1);
        } else {
            up = current;
            current = down;
            down = nearest(--fitID - 1);
        }
    }
    pointID = current.point;
    return pointID > 0;  // none for a load that is no number
}

bool CKeldra_3DPM_Tool::Get_PiercePointForContactPlane(const Surface& surface, const Ray& ray, int fitID,
                                                       int pointID, Pierce& pierce)
{
    // The curves meet at their end points, so a ray close to one may leave through the end band of
    // any strip, and the search goes all the way round. With 11 points, point 11 means band 10.
    if (pointID == 1 || pointID == surface.points) {
        const int band = pointID == 1 ? 1 : pointID - 1;
        for (int i = 0; i < 4 * surface.n; ++i)
            if (surface.StripAt(fitID + i).PierceBand(ray, band, pierce)) return true;
        return false;
    }
    // A point between the ends touches four bands. For point 5 these are bands 4 and 5 of the
    // strips on either side of its curve.
    const Surface::Strip below = surface.StripAt(fitID - 1), above = surface.StripAt(fitID);
    return below.PierceBand(ray, pointID - 1, pierce) || above.PierceBand(ray, pointID - 1, pierce) ||
           below.PierceBand(ray, pointID, pierce) || above.PierceBand(ray, pointID, pierce);
}

bool CKeldra_3DPM_Tool::Get_PiercePoint(const Surface& surface, const Ray& ray, Pierce& pierce) const
{
    int fitID, pointID;
    bool axial;
    if (Get_FitPmcvUnitID(surface, ray, fitID, pointID, axial) &&
        Get_PiercePointForContactPlane(surface, ray, fitID, pointID, pierce)) {
        // Near an end the strip that happened to be hit says little, so an axial load is reported
        // on the fitted curve itself.
        if (axial) {
            pierce.idLow = fitID;
            pierce.fraction = 0.0;
        }
        return true;
    }
    // Whole strips: the fitted one, then in turn the next below and above.
    for (int i = 0; i < 4 * surface.n; ++i) {
        // From curve 10 the order is 10, 9, 11, 8, 12 and so on, which reaches each of the 4 * n
        // strips once.
        const Surface::Strip strip = surface.StripAt(i % 2 ? fitID - (i + 1) / 2 : fitID + i / 2);
        for (int k = 1; k < surface.points; ++k)
            if (strip.PierceBand(ray, k, pierce)) return true;
    }
    return false;
}

bool CKeldra_3DPM_Tool::Get_PmcvUnitAt3DPmcvData(const _UMD_3DPM_DATA& data, double P0, double My0,
                                                 double Mz0, double P, double My, double Mz, double& outP,
                                                 double& outMy, double& outMz, double& outStrain,
                                                 double& outX, bool& inside, int& idLow, double& fraction,
                                                 bool checkStart, bool& startInside) const
{
    const CProfiler scope("keldra_3dpm_tool", __LINE__, "_T('CKeldra_3DPM_Tool::Get_PmcvUnitAt3DPmcvData')");
    // Set before the first return, so that a failed call leaves zeros and not old values.
    outP = outMy = outMz = outStrain = outX = fraction = 0.0;
    inside = false;
    idLow = 0;
    startInside = true;

    const Surface surface(data);
    if (surface.points == 0) return false;

    const Point3 origin(0.0, 0.0, 0.0), start(P0, My0, Mz0), load(P, My, Mz);
    const auto isZero = [](const Point3& p) { return p.x == 0.0 && p.y == 0.0 && p.z == 0.0; };
    Pierce pierce;
    if (checkStart && !isZero(start)) {
        if (!Get_PiercePoint(surface, {origin, start}, pierce)) return false;
        // The ray from the origin has the start at t = 1. A surface met at t = 2.5 has the start
        // inside, one met at 0.8 has it outside.
        startInside = pierce.t >= 1.0;
    }

    Ray ray{start, load - start};
    // A load at the start has the direction from the origin, no load at all that of pure compression.
    if (isZero(ray.dir)) ray = {origin, load};
    // The load sits at 0 on this ray, so with the start inside, whatever point is found reports it
    // as inside.
    if (isZero(ray.dir)) ray = {origin, {1.0, 0.0, 0.0}, 0.0};

    if (startInside) {
        if (!Get_PiercePoint(surface, ray, pierce)) return false;
        inside = pierce.t >= ray.load;
    } else {
        // The ray enters the surface and leaves it again.
        Pierce entry, exit;
        // Limits that the first crossing replaces on both sides. A ray that only touches the
        // surface then has the same point as entry and exit.
        entry.t = HUGE_VAL;
        exit.t = -1.0;
        // The quick search stops at the first triangle it hits, while here both crossings are
        // needed, so every triangle is tried.
        for (int id = 0; id < 4 * surface.n; ++id) {
            const Surface::Strip strip = surface.StripAt(id);
            for (int k = 1; k < surface.points; ++k) {
                for (const bool second : {false, true}) {
                    if (!strip.PierceTriangle(ray, k, second, pierce)) continue;
                    if (pierce.t < entry.t) entry = pierce;
                    if (pierce.t > exit.t) exit = pierce;
                }
            }
        }
        if (exit.t < 0.0) return false;
        inside = entry.t <= ray.load && ray.load <= exit.t;
        // A load short of the surface is measured against the point where the ray enters, one
        // inside or beyond against the point where it leaves.
        pierce = ray.load < entry.t ? entry : exit;
    }
    outP = pierce.unit.dP;
    outMy = pierce.unit.dMy;
    outMz = pierce.unit.dMz;
    outStrain = pierce.unit.dStrain;
    outX = pierce.unit.dX;
    idLow = pierce.idLow;
    fraction = pierce.fraction;
    return true;
}

bool CKeldra_3DPM_Tool::Get_PmcvUnitAt3DPmcvData(const _UMD_3DPM_DATA& surface, double P, double My,
                                                 double Mz, double& outP, double& outMy, double& outMz,
                                                 double& outStrain, double& outX, bool& inside, int& idLow,
                                                 double& fraction) const
{
    bool startInside;
    // The start is the origin and is not checked, so startInside stays true and is dropped.
    return Get_PmcvUnitAt3DPmcvData(surface, 0.0, 0.0, 0.0, P, My, Mz, outP, outMy, outMz, outStrain, outX,
                                    inside, idLow, fraction, false, startInside);
}
