// The 3D P-M surface as a mesh of triangles between neighbouring curves, read in place from the caller's
// record.
#pragma once

#include <cmath>

#include "keldra/keldra_3dpm_tool.h"
#include "platform/sorvath_math.h"

// Points start + t * dir in the coordinates (P, My, Mz); the load lies at t = load.
struct CKeldra_3DPM_Tool::Ray
{
    platform::Point3 start;
    platform::Point3 dir;
    double load = 1.0;
};

// Crossing of a ray with the surface, `fraction` of the way from curve idLow to idLow + 1.
struct CKeldra_3DPM_Tool::Pierce
{
    _UMD_PMCV_UNIT_POLY unit;
    double t = 0.0;
    int idLow = 0;
    double fraction = 0.0;
};

struct CKeldra_3DPM_Tool::Surface
{
    // A stored curve with the signs that its moments get at a curve ID. Points are counted from 1.
    struct Curve
    {
        const _UMD_PMCV_DATA_POLY* data;
        double signMy = 1.0, signMz = 1.0;

        const _UMD_PMCV_UNIT_POLY& Stored(int j) const
        {
            const auto& [number, unit] = *(data->mapUnit.begin() + (j - 1));
            return number == j ? unit : *data->mapUnit.Lookup(j);
        }
        platform::Point3 Point(int j) const
        {
            const _UMD_PMCV_UNIT_POLY& unit = Stored(j);
            return {unit.dP, signMy * unit.dMy, signMz * unit.dMz};
        }
        _UMD_PMCV_UNIT_POLY Unit(int j) const
        {
            const _UMD_PMCV_UNIT_POLY& unit = Stored(j);
            return {unit.dP, signMy * unit.dMy, signMz * unit.dMz, unit.dX, unit.dStrain};
        }
    };
    // Two neighbouring curves. Between their points k and k + 1 lie the triangles (Ak, Ak+1, Bk) and
    // (Bk+1, Ak+1, Bk); at the ends, which all curves share, one of the two has no area.
    struct Strip
    {
        Curve a, b;
        int points;
        int id;  // of curve a

        bool HasTriangle(int k, bool second) const { return second ? k < points - 1 : k > 1; }
        // Crossing at or ahead of the ray's start with one triangle, its edges included.
        bool PierceTriangle(const Ray& ray, int k, bool second, Pierce& pierce) const;
        bool PierceBand(const Ray& ray, int k, Pierce& pierce) const
        {
            return PierceTriangle(ray, k, false, pierce) || PierceTriangle(ray, k, true, pierce);
        }
        // Balance data `fraction` of the way from a to b, whose neutral-axis angles are in degrees.
        _UMD_PMCV_UNIT_BALANCE Balance(double fraction, double angleA, double angleB) const;
        // All edges of the strip's triangles, as visit(unit, unit).
        template <class VISIT>
        void ForEachEdge(VISIT&& visit) const
        {
            for (int j = 2; j <= points; ++j) {
                visit(a.Unit(j - 1), a.Unit(j));
                visit(b.Unit(j - 1), b.Unit(j));
                if (j < points) visit(a.Unit(j), b.Unit(j));
                if (j < points && j > 2) visit(a.Unit(j), b.Unit(j - 1));
            }
        }
    };

    const _UMD_3DPM_DATA& data;
    const int n;     // divisions per quadrant
    int points = 0;  // of each curve; 0 for an incomplete surface or one that is no numbers

    explicit Surface(const _UMD_3DPM_DATA& surface) : data(surface), n(surface.nValue1)
    {
        if (!HasCurves(surface)) return;
        const int64_t count = surface.arPoly[0].mapUnit.GetSize();
        for (const _UMD_PMCV_DATA_POLY& poly : surface.arPoly) {
            if (poly.mapUnit.GetSize() != count) return;
            int j = 0;
            for (const auto& [number, unit] : poly.mapUnit) {
                if (number != ++j && !poly.mapUnit.Lookup(j)) return;
                if (!std::isfinite(unit.dP + unit.dMy + unit.dMz)) return;
            }
        }
        if (count >= 2) points = int(count);
    }

    static bool HasCurves(const _UMD_3DPM_DATA& surface)
    {
        const int64_t n = surface.nValue1;
        const int64_t needed = surface.nValue2 == SectionSymmetry::None       ? 4 * n
                               : surface.nValue2 == SectionSymmetry::BothAxes ? n + 1
                                                                              : 2 * n + 1;
        return n >= 1 && surface.arPoly.GetSize() >= needed;
    }
    // Stored curve of a curve ID, with the signs of its moments.
    static int DataID(const _UMD_3DPM_DATA& surface, int id, double& signMy, double& signMz);

    Curve At(int id) const
    {
        Curve curve;
        curve.data = &data.arPoly[DataID(data, id, curve.signMy, curve.signMz)];
        return curve;
    }
    Strip StripAt(int id) const { return {At(id), At(id + 1), points, id}; }
    // The strips between stored curves: the first ID and their number.
    int FirstStrip() const { return data.nValue2 == SectionSymmetry::HorizontalAxis ? n : 0; }
    int StripCount() const
    {
        return data.nValue2 == SectionSymmetry::None       ? 4 * n
               : data.nValue2 == SectionSymmetry::BothAxes ? n
                                                           : 2 * n;
    }
};
