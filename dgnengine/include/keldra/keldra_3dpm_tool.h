// Searches and cuts the 3D P-M surface of a column: one P-M curve for every neutral-axis angle.
// Limits: docs/limits.md, "P-M surfaces".
//
// Calls: Get_ConvertToPMTool makes the surface of the column calculator's 3D data; then any search or cut.
// The tool knows no design code and applies no cap of the axial strength: for a check hand the surface to the
// column's Check_PnMn_Zuv. My and Mz here are the column's Mx and My.
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_pm_records.h"
#include "platform/unit_index.h"

// Surface: nValue1 = n divisions per quadrant. Curve IDs 0 to 4n - 1 run once round the section, ID n lies at
// 90 degrees; any other ID is folded into them. nValue2 is the symmetry, which says what arPoly holds:
//   SectionSymmetry::None   4n curves, 0 to 360 degrees less one step
//   BothAxes                n + 1 curves, 0 to 90 degrees
//   VerticalAxis            2n + 1 curves, 0 to 180 degrees
//   HorizontalAxis          2n + 1 curves, 90 to 270 degrees
//   HalfTurn, any other     2n + 1 curves, 0 to 180 degrees
// All curves have the same number of points and share the first (pure compression) and the last one (pure
// tension). A surface that is not so is incomplete: searches and cuts fail on it.
//
// P, My, Mz are in the units of the curves. A load ray starts at (P0, My0, Mz0), by default the origin, and
// runs through the load (P, My, Mz).
class KELDRA_API CKeldra_3DPM_Tool
{
    friend struct KeldraTestAccess<CKeldra_3DPM_Tool>;

public:
    using Units = CArray<_UMD_PMCV_UNIT_POLY>;

    // With equalRotation the curve angles have equal steps whatever the section's aspect.
    explicit CKeldra_3DPM_Tool(bool equalRotation = false) : m_bEqualRotation(equalRotation) {}
    CKeldra_3DPM_Tool(const CKeldra_3DPM_Tool&) = default;
    CKeldra_3DPM_Tool& operator=(const CKeldra_3DPM_Tool&) = default;
    virtual ~CKeldra_3DPM_Tool();

    // pierce: degrees within which a ray points at a curve end. moment: share of a balance moment below which
    // a load has no moment. cut: degrees in a cut at an angle, share of the pure-compression P in both cuts.
    void Set_Tolerance(double pierce, double moment, double cut);
    // Longer to shorter side of the section; above 4 the angles crowd towards 0 and 180 degrees.
    void Set_SectionAspect(double aspect);
    // A LengthIndex.
    void Set_CodeLengthUnitIndex(const int& index) { m_nLengthUnit = index; }

    // --- Curves ------------------------------------------------------------------------------------
    // Neutral-axis angle of a curve ID in degrees.
    static double Get_RotationGlobalAngle(int n, int id, double aspect);
    double Get_RotationGlobalAngle(int n, int id) const { return Get_RotationGlobalAngle(n, id, m_dAspect); }
    // Stored curve of a curve ID, and the signs that its moments get. Writes nothing for a surface with too
    // few curves.
    void Get_ResultPmcvDataID(const _UMD_3DPM_DATA& surface, int id, int& dataID, double& signMy,
                              double& signMz) const;
    _UMD_PMCV_UNIT_POLY Get_CngSignPmcvUnit(const _UMD_PMCV_UNIT_POLY& unit, double signMy,
                                            double signMz) const;
    // Surface of a column's curves: nominal or design strengths by the SurfaceKind. False, with the
    // surface unchanged, when curves or balance points are missing.
    bool Get_ConvertToPMTool(int kind, const _UMD_RC_3DPM& data, _UMD_3DPM_DATA& surface) const;

    // --- Strength in the direction of a load ---------------------------------------------------------
    // Point where the load ray leaves the surface, with its strain and neutral-axis position. inside: the
    // load lies within the surface. The point lies between the curves idLow and idLow + 1, at `fraction` of
    // the way; idLow is not folded. False, with zeros, when the ray misses the surface.
    //
    // The start counts as lying inside. With checkStart that is tested first; from a start outside, the point
    // is the exit for a load inside, else the crossing nearest to the load.
    bool Get_PmcvUnitAt3DPmcvData(const _UMD_3DPM_DATA& surface, double P0, double My0, double Mz0, double P,
                                  double My, double Mz, double& outP, double& outMy, double& outMz,
                                  double& outStrain, double& outX, bool& inside, int& idLow, double& fraction,
                                  bool checkStart, bool& startInside) const;
    bool Get_PmcvUnitAt3DPmcvData(const _UMD_3DPM_DATA& surface, double P, double My, double Mz, double& outP,
                                  double& outMy, double& outMz, double& outStrain, double& outX, bool& inside,
                                  int& idLow, double& fraction) const;

    // --- Cuts --------------------------------------------------------------------------------------
    // Curve and balance point at `fraction` of the way from curve id to id + 1.
    bool Get_PmcvDataToDirID(const _UMD_3DPM_DATA& surface, int id, double fraction, Units& curve,
                             _UMD_PMCV_UNIT_BALANCE& balance) const;
    // Cut with the plane through (My0, Mz0) along the P axis at a moment direction, in degrees from the My
    // axis towards Mz. The points run round the cut; some repeat. balance1 lies on the side of the direction,
    // balance2 opposite. Only stored curves are cut: a surface with symmetry gives one side alone, which then
    // fills both balance points.
    bool Get_PmcvDataToAngle_Cutting(const _UMD_3DPM_DATA& surface, double My0, double Mz0, double angle,
                                     Units& curve, _UMD_PMCV_UNIT_BALANCE& balance1,
                                     _UMD_PMCV_UNIT_BALANCE& balance2) const;
    bool Get_PmcvDataToAngle_Cutting(const _UMD_3DPM_DATA& surface, double angle, Units& curve,
                                     _UMD_PMCV_UNIT_BALANCE& balance1, _UMD_PMCV_UNIT_BALANCE& balance2) const
    {
        return Get_PmcvDataToAngle_Cutting(surface, 0.0, 0.0, angle, curve, balance1, balance2);
    }
    // Moment-moment curve at the axial force P0, by ascending angle from the My axis; with `complete` a
    // surface with symmetry gives the whole curve, else its stored part. Returns an MMCut.
    int Get_MmcvDataToP0_Cutting(const _UMD_3DPM_DATA& surface, double P0, Units& curve, bool complete) const;
    // Does nothing; true.
    bool Get_Pmcv3Dto2D(int kind, double P, double My, double Mz, Units& curve3D, Units& curve2D) const;

private:
    // Views of the caller's surface that the searches share; see the sources.
    struct Surface;
    struct Ray;
    struct Pierce;

    double GetLengthFactor() const;

    // Curve ID and point that lie nearest to the ray's direction, both scaled to like sizes. axial: the ray
    // points at a curve end and the load has no moment.
    bool Get_FitPmcvUnitID(const Surface& surface, const Ray& ray, int& fitID, int& pointID,
                           bool& axial) const;
    // Crossing with the triangles round that point.
    static bool Get_PiercePointForContactPlane(const Surface& surface, const Ray& ray, int fitID, int pointID,
                                               Pierce& pierce);
    // Where a ray from inside leaves the surface.
    bool Get_PiercePoint(const Surface& surface, const Ray& ray, Pierce& pierce) const;

    double m_dPierceTol = 0.1;
    double m_dMomentTol = 0.001;
    double m_dCutTol = 0.001;
    int m_nLengthUnit = LengthIndex::Mm;
    bool m_bEqualRotation;
    double m_dAspect = 0.0;
};
