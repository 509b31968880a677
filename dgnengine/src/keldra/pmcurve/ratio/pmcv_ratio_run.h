// One run of the ratio check: its settings, and the surface prepared once for all forces.
//
// Forces and lines of the results are in the caller's units. The search works on plain points (Mx, My, P):
// strengths times their reduction factor, scaled so that the largest moment and the largest axial force of
// the surface are 1000. Tolerances then mean the same in all units. A "load" is a design force scaled alike.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "keldra/mesh_pmcv_records.h"
#include "platform/sorvath_math.h"

using PMCvPoint = platform::Point3;  // x = Mx, y = My, z = P

// A point as the load ray sees it: its offset across the ray and its distance along it.
struct PMCvView
{
    double U = 0.0, V = 0.0, W = 0.0;
};

// The way a force grows until it reaches the surface.
struct PMCvRay
{
    PMCvPoint Origin{0.0, 0.0, 0.0}, Dir{0.0, 0.0, 0.0}, U{0.0, 0.0, 0.0}, V{0.0, 0.0, 0.0};
    uint32_t BalanceType = PMCvRatioType::Proportional;

    PMCvView See(const PMCvPoint& p) const
    {
        const PMCvPoint q = p - Origin;
        return {q.Dot(U), q.Dot(V), q.Dot(Dir)};
    }
    PMCvPoint At(double distance) const { return Origin + distance * Dir; }
};

// A face of the surface: nodes j and j + 1 of one line (A, B) and of its neighbour (D, C).
struct DGN_MESH_PMCV_FACE
{
    PMCvPoint A, B, C, D;
};

// Where the ray leaves the surface: between two lines, on the face from node `Face` to the next.
struct PMCvCrossing
{
    int Line1 = 0;
    int Line2 = 0;
    int Face = 0;
    PMCvPoint Point{0.0, 0.0, 0.0};
    uint32_t BalanceType = PMCvRatioType::Proportional;  // of the ray
};

// Lines on either side of the force's moment direction, in the order of the search.
struct DGN_MESH_PMCV_LINE_SET
{
    std::vector<int> First;
    std::vector<int> Second;
};

// A surface as the search sees it. Its nodes are large records, and reading them all takes as long as the
// check of a force: the result cache keeps these points with each surface.
struct PMCvSurfacePoints
{
    explicit PMCvSurfacePoints(const std::vector<DGN_MESH_PMCV_LINE>& lines);

    const DGN_MESH_PMCV_LINE* Source;  // tells the surface from its copies, which may have been changed
    double ForceScale = 1.0;
    double MomentScale = 1.0;
    double MinAxial = 0.0;  // factored range, in the caller's units
    double MaxAxial = 0.0;
    std::vector<double> BalanceAngles;  // moment direction of each line's balance node
    std::vector<int> FirstOfAngle;      // first line with the same neutral-axis angle
    std::vector<std::vector<PMCvPoint>> Lines;
};

// Results of the forces from `first` on, which no check has reached: a ratio of 99.99, so that none passes.
void FailForces(std::vector<DGN_MESH_PMCV_DSGN>& results, const std::vector<DGN_MESH_PMCV_FORC>& forces,
                size_t first);

class PMCvRatioRun
{
public:
    // The surface needs at least one line, and 25 nodes in the first. Its points are made anew unless these
    // are its own.
    PMCvRatioRun(const DGN_MESH_PMCV_INP* input, const DGN_MESH_PMCV_PHI_CALC& phi, double maxFactor,
                 const DGN_MESH_PMCV_3DPM& surface,
                 std::shared_ptr<const PMCvSurfacePoints> points = nullptr);

    // The whole check of one force; 51, or the code of the failed step. The result must be fresh.
    uint32_t CalcRatio(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& force);

    // --- One force -------------------------------------------------------------------------------
    // The design strength and the line through it; 51, or the code of the failed step.
    uint32_t CalcDesignStrength(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                const DGN_MESH_PMCV_FORC& load) const;
    // Limits the axial strength and compares the load with the strength.
    void SetRatios(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load);
    void ApplyMaxStrength(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load);
    void CompleteToAxis(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load) const;
    void CalcConcArea(DGN_MESH_PMCV_DSGN& result) const;
    // Whether the load's moment, about a single axis, is checked on a single line.
    bool IsUniAxial(const DGN_MESH_PMCV_FORC& load) const;
    DGN_MESH_PMCV_FORC GetLoad(const DGN_MESH_PMCV_FORC& force) const;
    PMCvPoint GetPoint(const DGN_MESH_PMCV_NODE& node) const;

    // --- Search for the crossing of ray and surface (pmcv_ratio_search.cpp) ----------------------
    // False when a constant axial load alone exceeds the strength, whatever the moments.
    bool IsExistPMCvFaceIntersect(const DGN_MESH_PMCV_FORC& load) const;
    // False without a direction.
    static bool GetForceVectorByBalanceType(PMCvRay& ray, const DGN_MESH_PMCV_FORC& load,
                                            uint32_t balanceType);
    // Through the lines near the force's moment direction; 51, 52 without such lines, 55 when none is
    // crossed.
    uint32_t FindDesignPMCvNode(PMCvCrossing& at, const DGN_MESH_PMCV_FORC& load) const;
    bool FindDesignPMCvNodeFullSearch(PMCvCrossing& at, const DGN_MESH_PMCV_FORC& load,
                                      uint32_t balanceType) const;
    bool SelectPMCvLine(DGN_MESH_PMCV_LINE_SET& set, const DGN_MESH_PMCV_FORC& load, double width) const;
    // Replaces some lines by the shortest run of neighbours that covers them.
    void SelectPMCvAngle(std::vector<int>& lines) const;
    bool FindDesignStrength(PMCvCrossing& at, const DGN_MESH_PMCV_LINE_SET& set, const PMCvRay& ray,
                            bool tension) const;
    // Between neighbouring lines, from pure compression down or from pure tension up; the first crossing
    // counts.
    bool FindDesignStrengthInLines(PMCvCrossing& at, const std::vector<int>& lines, const PMCvRay& ray,
                                   bool upward) const;
    void WriteSelectedPMCvLine(const DGN_MESH_PMCV_LINE_SET& set, const DGN_MESH_PMCV_FORC& load) const;
    // Whether the ray meets a face (A, B, C, D), an edge or a triangle, and how far along.
    static bool FindIntersectPoint(double& distance, const PMCvView (&face)[4]);
    static bool FindIntersect3DLine(double& distance, const PMCvView& a, const PMCvView& b);
    static bool FindIntersect3DFace(double& distance, const PMCvView& a, const PMCvView& b,
                                    const PMCvView& c);

    // --- Line and node at the crossing (pmcv_ratio_line.cpp) -------------------------------------
    // 51, or 54 when the lines are too short.
    uint32_t MakeDesignStrength(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line, PMCvCrossing at) const;
    bool GetDesignStrengthFullSearch(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                     const DGN_MESH_PMCV_FORC& load) const;
    // Turns the face of the crossing into that of the new line.
    bool MakeFinalPMCvLine(DGN_MESH_PMCV_LINE& line, PMCvCrossing& at) const;
    void MakeFinalPMCvNode(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                           const PMCvCrossing& at) const;
    // Nominal values at the share t of the way from node a to node b; factored values vary linearly. Kinds of
    // bars that neither has stay as they are in a fresh node.
    void MakePMCvNodeByInterpolation(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_NODE& a,
                                     const DGN_MESH_PMCV_NODE& b, double t) const;
    // Turns a line into the plane of the design strength, its balance moment positive, and gives the strength
    // positive M and Mx.
    void ProjectToStrengthUCS(DGN_MESH_PMCV_LINE& line, DGN_MESH_PMCV_NODE& node) const;
    // Strength-reduction factor between two nodes, for a factored axial force and a tension strain.
    double CalcReductFact(const DGN_MESH_PMCV_NODE& a, const DGN_MESH_PMCV_NODE& b, double axial,
                          double strain, double t) const;

    // --- Strengths on a single line, moment-moment curves (pmcv_ratio_axial.cpp) -----------------
    bool GetDesignStrengthUniAxial(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                   const DGN_MESH_PMCV_FORC& load) const;
    bool GetDesignStrengthUniAxialByBalanceType(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                                const DGN_MESH_PMCV_FORC& load) const;
    // Strength on the axial axis, for an axial load or for one whose moments don't count.
    bool GetDesignStrengthPureAxial(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line, double axial) const;
    // Pure compression or pure tension, by the sign of the axial load.
    const DGN_MESH_PMCV_NODE& GetAxialEnd(double axial) const;
    bool IsOnAxis(const DGN_MESH_PMCV_NODE& node) const;
    // The node where the ray from the origin through (M, P) of the load crosses a line in its own plane.
    bool MakePMCvNodeByEccenRatio(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                  const DGN_MESH_PMCV_FORC& load) const;
    // The node with a factored axial force, in the caller's units.
    bool MakePMCvNodeByAxialRatio(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                  double axial) const;
    // The cut of the surface at a factored axial force; no nodes at or beyond the ends of its range.
    void MakeMMCurve(DGN_MESH_MMCV_LINE& curve, double level) const;
    bool IsOverAxialStrength(double level) const;
    // Moments of the cut at the largest axial strength, in the force's direction; kept when it isn't met.
    void GetMnFromPhiPnmaxMMCv(DGN_MESH_PMCV_NODE& node, double level, const DGN_MESH_PMCV_FORC& load);
    const DGN_MESH_MMCV_LINE& GetCappedMMCurve(double level);
    void WriteMMCurve(const DGN_MESH_PMCV_DSGN& result) const;

    // --- Settings --------------------------------------------------------------------------------
    uint32_t BalanceType =
        PMCvRatioType::Proportional;  // 0 the force grows in proportion, 1 its axial load is constant
    bool IsCompletedToAxis = true;
    bool HasMMCurves = true;
    bool IsCapByMMCurve = true;
    bool IsWriteFile = false;
    DGN_MESH_PMCV_UNIT Unit;
    DGN_MESH_PMCV_PHI_CALC Phi;
    double MaxFactor = 0.0;
    std::optional<double> ConcStress;  // of the area in compression

    // --- The surface -----------------------------------------------------------------------------
    const std::vector<DGN_MESH_PMCV_LINE>& Lines;
    const std::shared_ptr<const PMCvSurfacePoints> Points;

private:
    DGN_MESH_MMCV_LINE m_cappedCurve;  // the last one made: most forces share its level
    bool m_hasCappedCurve = false;
    const DGN_MESH_PMCV_INP* m_input;
    mutable std::optional<bool> m_isUniAxial[2];  // about x and y, once a load has asked for it
};

// --- A line in the plane of the axial axis and a moment direction (pmcv_ratio_plane.cpp) ---------

// Replaces every node's moments by their component in that direction. M is that component, with the sign that
// makes it equal the resultant signed by Mx.
void ProjectToUCS(DGN_MESH_PMCV_LINE& line, double mx, double my);
// Whether both ends of a line reach the axial axis.
bool IsPMCvCrossAxis(const DGN_MESH_PMCV_LINE& line, bool& compression, bool& tension);
// Goes on beyond one end of a line with the nodes of the opposite line, up to the axial axis.
void AddPMCvNodeToCrossAxis(DGN_MESH_PMCV_LINE& line, const DGN_MESH_PMCV_LINE& opposite, bool compression);
// Compression and tension forces of concrete and bars at the design strength, with their positions.
void CalcForcSum(DGN_MESH_PMCV_DSGN& result);
