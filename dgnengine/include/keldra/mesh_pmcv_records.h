// Records of the result of a meshed P-M request: mesh, P-M lines of nodes, design results. Units and signs
// are those of the request.
#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "keldra/mesh_pmcv_request.h"

// Properties of the meshed section; places: PMCvProp.
struct DGN_MESH_PMCV_PROP
{
    double Value[12] = {};
};

// Axial force, resultant moment with the sign of Mx, and the moments about x and y.
struct KELDRA_API DGN_MESH_PMCV_NODE_PMM
{
    double P = 0.0;
    double M = 0.0;
    double Mx = 0.0;
    double My = 0.0;

    void Multiply(double factor);
    // Leave the values as they are when a factor is 0.
    void Divide(double factor);
    void Divide(double force, double moment);
    void MultiplyUnit(const DGN_MESH_PMCV_UNIT& unit);
    void DivideUnit(const DGN_MESH_PMCV_UNIT& unit);
};

// Concrete in compression at a node. X = My / P and Y = Mx / P are the centre of its force.
struct DGN_MESH_PMCV_NODE_CON
{
    double Beta1 = 0.0;
    double Intensity = 0.0;  // of the stress block
    double StrainCu = 0.0;
    double Depth = 0.0;  // beta1 times the neutral-axis depth
    double Area = 0.0;
    double X = 0.0;
    double Y = 0.0;
    DGN_MESH_PMCV_NODE_PMM Pmm;
};

// Concrete displaced by the compressed bars, one group per bar kind.
struct KELDRA_API DGN_MESH_PMCV_NODE_CMP
{
    DGN_MESH_PMCV_NODE_CON Group[3];
    double GetPn() const;
    double GetMx() const;
    double GetMy() const;
};

// One bar at a node; a positive strain is compression.
struct DGN_MESH_PMCV_NODE_BAR1
{
    double Depth = 0.0;  // ordinate in the turned section
    double Strain = 0.0;
    double Stress = 0.0;
    double Area = 0.0;
    double Force = 0.0;
    double X = 0.0;
    double Y = 0.0;
    double Mx = 0.0;  // force x y
    double My = 0.0;  // force x x
};

// The bars of one kind: sums over all bars, the compressed ones and the others; the bars themselves. A
// compacted line keeps only their strains and stresses.
struct DGN_MESH_PMCV_NODE_BAR
{
    DGN_MESH_PMCV_NODE_PMM Pmm[3];  // PMCvBarSum
    std::vector<DGN_MESH_PMCV_NODE_BAR1> Bars;
    std::vector<double> Strains;
    std::vector<double> Stresses;
    double GetPn() const { return Pmm[PMCvBarSum::All].P; }
    double GetMx() const { return Pmm[PMCvBarSum::All].Mx; }
    double GetMy() const { return Pmm[PMCvBarSum::All].My; }
};

// Any other value marks an ordinary node.
enum PMCvNodeType : uint32_t
{
    PMCvNodeOrdinary = 0,
    PMCvNodeComp = 1,
    PMCvNodeBlns = 2,
    PMCvNodeTens = 3,
    PMCvNodeStrain = 4,  // added at a given tension strain
    PMCvNodeAxis = 5,    // added to bring a line of a design result to the axial axis
};

// One point of a P-M line.
struct KELDRA_API DGN_MESH_PMCV_NODE
{
    bool IsNominal = true;
    uint32_t Type = PMCvNodeOrdinary;
    double Phi = 0.0;
    double Aux = 0.0;  // tension strain, of tendons with their prestrain
    double Xn = 0.0;   // neutral-axis depth
    DGN_MESH_PMCV_NODE_PMM Total;
    DGN_MESH_PMCV_NODE_CON Con;
    DGN_MESH_PMCV_NODE_CMP Cmp;
    DGN_MESH_PMCV_NODE_BAR Bar[3];  // PMCvBar

    // Multiply or divide all forces and moments by Phi, whatever IsNominal says before. A Phi of 0 divides
    // nothing.
    void ApplyFactor();
    void RemoveFactor();

    // Direction (degrees) of (M, P) and of (Mx, My), with Phi applied when `factored`.
    double GetPMAngle(bool factored) const;
    double GetMomentAngle(bool factored) const;
    bool IsPureAxial() const;
};

struct DGN_MESH_PMCV_LINE_COMPACT
{
    struct BarPosition
    {
        double X = 0.0;
        double Y = 0.0;
        double Area = 0.0;
    };
    std::vector<BarPosition> BarPos[3];
    double Angle = 0.0;
    bool MirrorX = false;
    bool MirrorY = false;
};

// The nodes of one neutral-axis angle (degrees), from pure compression to pure tension.
struct KELDRA_API DGN_MESH_PMCV_LINE
{
    double Angle = 0.0;
    double Value[8] = {};  // PMCvLineValue
    std::vector<DGN_MESH_PMCV_NODE> Nodes;
    DGN_MESH_PMCV_LINE_COMPACT Compact;

    // Exactly one node each of pure compression, balance and pure tension.
    bool Check() const;
    // First node of a type; without one the place where it belongs: first, middle, last.
    int32_t GetNodeByType(PMCvNodeType type) const;
    int32_t GetNodeComp() const { return GetNodeByType(PMCvNodeComp); }
    int32_t GetNodeBlns() const { return GetNodeByType(PMCvNodeBlns); }
    int32_t GetNodeTens() const { return GetNodeByType(PMCvNodeTens); }
    bool IsCompacted() const;

    // Moment direction of the balance node, 0 for a line with too few nodes.
    double GetBalanceAngle() const;
    // Node with the largest resultant moment, -1 without one.
    int32_t FindMaxMnNode() const;
    // Smallest and largest axial force; false and zeros without nodes.
    bool GetAxialRange(double& min, double& max, bool factored) const;
};

// The 3D surface: one line per neutral-axis angle.
struct DGN_MESH_PMCV_3DPM
{
    std::vector<DGN_MESH_PMCV_LINE> Lines;
};

// The section turned to one neutral-axis angle, compression side on top.
struct DGN_MESH_PMCV_RSEC
{
    double Angle = 0.0;
    double Cb = 0.0;  // balance depth
    DGN_MESH_PMCV_MESH Mesh;
    std::vector<DGN_MESH_PMCV_BAR> Bars;
    DGN_MESH_PMCV_PROP Prop;
    double Xmin = 0.0, Xmax = 0.0, Ymin = 0.0, Ymax = 0.0;
    std::vector<std::pair<double, double>> CellY;  // lowest and highest ordinate of each cell

    // Depth across the neutral axis.
    double GetHeight() const { return Ymax < Ymin ? Ymin - Ymax : Ymax - Ymin; }
};

// Sums and centres of the compressive and of the tensile bar forces.
struct DGN_MESH_PMCV_FDST
{
    double CompForce = 0.0;
    double TensForce = 0.0;
    double CompCentre = 0.0;
    double TensCentre = 0.0;
};

struct KELDRA_API DGN_MESH_PMCV_FSUM
{
    DGN_MESH_PMCV_FDST Group[7];
    void CalcTotalForce(DGN_MESH_PMCV_FDST& a, DGN_MESH_PMCV_FDST& b) const;
};

struct DGN_MESH_MMCV_LINE
{
    double Value = 0.0;
    std::vector<DGN_MESH_PMCV_NODE> Nodes;
};

// The check of one design force.
struct KELDRA_API DGN_MESH_PMCV_DSGN
{
    DGN_MESH_MMCV_LINE Curve[3];  // PMCvMMCurve, with PMCvFlag::FullSweep
    DGN_MESH_PMCV_LINE Line[2];   // PMCvCheckLine
    DGN_MESH_PMCV_FORC Forc;
    DGN_MESH_PMCV_NODE Node;  // design strength
    double Ratio[4] = {};     // PMCvRatio
    DGN_MESH_PMCV_FSUM Sum;
    double Value[3] = {};  // PMCvCheckValue

    double GetMaxRatio() const;
};

struct PMCvSurfacePoints;  // of the ratio check

struct KELDRA_API DGN_MESH_PMCV_RES
{
    DGN_MESH_PMCV_MESH Mesh;
    DGN_MESH_PMCV_PROP Prop;
    DGN_MESH_PMCV_3DPM PM3D;
    std::vector<DGN_MESH_PMCV_DSGN> Dsgn;
    uint32_t Status = 0;  // PMCvStatus of the failed step
    // Kept with a surface in the result cache for the checks against it.
    std::shared_ptr<const PMCvSurfacePoints> SurfacePoints;

    // Copies mesh, properties, surface and status, and appends the source's design results, with the nodes of
    // their lines and moment curves only on request.
    void GetData(const DGN_MESH_PMCV_RES& source, bool withLineNodes, bool withCurveNodes);

    // The first design result with the largest ratio, -1 without results.
    int32_t GetMaxRatioIndex() const;
    // Puts that result's P-M line into the surface, in place of the next stored angle.
    void SetGoverningLine();
};
