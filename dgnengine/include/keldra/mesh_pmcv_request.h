// Records of a meshed P-M request: section, bars, concrete, options, forces; and the key that a request has
// in the result cache.
//
// Lengths, forces and stresses are in the units of the design code the request is made for, and so are all
// results, whatever `Unit` says. Compressive forces, strains and stresses are positive. A positive moment
// about x compresses the side of +y, one about y the side of +x. All records are plain values that own what
// they hold. Comparisons are tolerant: doubles within 1e-7 are equal.
#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <utility>
#include <vector>

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_places.h"
#include "platform/tellimar.h"

// Concrete; places: PMCvMatl.
struct KELDRA_API DGN_MESH_PMCV_MATL
{
    double Value[8] = {};
    bool operator==(const DGN_MESH_PMCV_MATL& other) const;
    bool operator<(const DGN_MESH_PMCV_MATL& other) const;
};

// A closed loop of points; the first point may stand again at the end.
struct KELDRA_API DGN_MESH_PMCV_POLY
{
    std::vector<dgn::def::TPOINT2D> Points;

    // Distance of points i and j, 0 for an index outside the loop.
    double GetLength(int64_t i, int64_t j) const;
    // Largest and smallest distance of consecutive points (last to first left out), 0 below 2 points.
    double GetMaxSize() const;
    double GetMinSize() const;
    bool IsClosed() const;
    // At least 3 different points.
    bool IsValid() const;
    // Keeps the first occurrence of every point.
    void RemoveDuplicated();

    bool operator==(const DGN_MESH_PMCV_POLY& other) const;
    bool operator<(const DGN_MESH_PMCV_POLY& other) const;
};

// One region of a general section: its concrete, outer boundaries and openings. What lies in an odd number of
// these loops is concrete, whichever way they run; they may touch themselves and each other. Another concrete
// inside a region takes an opening there, and an opening across two regions a part in each. With several
// regions no boundary may cross itself, and a hole is an opening, or the end of a slit that runs against the
// boundary round it.
//
// Refused are openings that lie over each other or outside their own region by more than a hundredth of the
// section, and regions that lie over each other by more than a tenth of it (less than that counts twice).
struct KELDRA_API DGN_MESH_PMCV_REGN
{
    DGN_MESH_PMCV_MATL Matl;
    std::vector<DGN_MESH_PMCV_POLY> Outer;
    std::vector<DGN_MESH_PMCV_POLY> Inner;

    void RemoveDuplicated();
    // Largest and smallest edge over the outer boundaries, 0 without any.
    double GetMaxSize() const;
    double GetMinSize() const;

    bool operator==(const DGN_MESH_PMCV_REGN& other) const;
    bool operator<(const DGN_MESH_PMCV_REGN& other) const;
};

// One cell of a mesh; node numbers are positions in the mesh's node list. A user mesh must have Centre and
// Area too; a cell that is listed twice counts twice (ratio 0.500 for 0.775).
struct KELDRA_API DGN_MESH_PMCV_MESH_ELEM
{
    std::vector<int32_t> Nodes;
    dgn::def::TPOINT2D Centre;
    double Area = 0.0;
    double Fc = 0.0;
    double Ec = 0.0;
    uint32_t MatId = 0;  // selects the cell's user concrete curve, with Flag
    bool Flag = false;

    bool operator==(const DGN_MESH_PMCV_MESH_ELEM& other) const;
    bool operator<(const DGN_MESH_PMCV_MESH_ELEM& other) const;
};

// Under moments about one axis alone a user mesh counts as symmetric by outline and bars, whatever the
// concretes of its cells: add a small moment about the other axis.
struct KELDRA_API DGN_MESH_PMCV_MESH
{
    std::vector<dgn::def::TPOINT2D> Nodes;
    std::vector<DGN_MESH_PMCV_MESH_ELEM> Elems;
    DGN_MESH_PMCV_REGN Outline;  // of a mesh that the caller supplies

    // At least 3 nodes and 1 element.
    bool IsValid() const;
    // Extents over the nodes that some cell uses, 0 without any.
    double GetWidthX() const;
    double GetWidthY() const;
    bool operator==(const DGN_MESH_PMCV_MESH& other) const;
    bool operator<(const DGN_MESH_PMCV_MESH& other) const;
};

// The caller's element size; applies when Use is set and Size is not 0.
struct KELDRA_API DGN_MESH_PMCV_ESIZ
{
    bool Use = false;
    double Size = 0.0;
    bool operator==(const DGN_MESH_PMCV_ESIZ& other) const;
    bool operator<(const DGN_MESH_PMCV_ESIZ& other) const;
};

// The concrete section. Standard shapes are centred on the origin; only the dimensions of the
// section's own kind are meshed, but all take part in comparisons. B and L lie along x, H and W along y; T is
// the thickness of a wall.
struct KELDRA_API DGN_MESH_PMCV_SECT
{
    uint32_t Kind = PMCvShape::Rectangle;
    uint8_t Flag = 0;
    struct
    {
        double B = 0.0, H = 0.0;
    } Rect;
    struct
    {
        double D = 0.0;
    } Circle;
    struct
    {
        double D = 0.0, T = 0.0;
    } Pipe;
    // WebDist: distance between the web centre lines, 0 for webs at the outer edges.
    struct
    {
        double B = 0.0, H = 0.0, Tw = 0.0, TfTop = 0.0, TfBot = 0.0, WebDist = 0.0;
    } Box;
    // Cx, Cy: length that every corner is cut along x and y.
    struct
    {
        double B = 0.0, H = 0.0, Cx = 0.0, Cy = 0.0;
    } Octagon;
    struct
    {
        double B = 0.0, H = 0.0, Cx = 0.0, Cy = 0.0, T = 0.0;
    } HollowOctagon;
    // Overall length, round ends included; W is their diameter.
    struct
    {
        double L = 0.0, W = 0.0, T = 0.0;
    } HollowTrack;
    struct
    {
        double L = 0.0, W = 0.0;
    } Track;
    struct
    {
        double L = 0.0, W = 0.0;
    } HalfTrack;
    std::vector<DGN_MESH_PMCV_REGN> Regions;
    DGN_MESH_PMCV_MESH Mesh;
    DGN_MESH_PMCV_ESIZ ElemSize;

    // The larger and the smaller side of Rect.
    double GetMaxRectSize() const { return Rect.B < Rect.H ? Rect.H : Rect.B; }
    double GetMinRectSize() const { return Rect.H < Rect.B ? Rect.H : Rect.B; }
    // The dimensions of the section's own kind are given.
    bool IsValid() const;
    // The section has concrete: a valid shape that can be meshed.
    bool IsShapeValid() const;
    bool operator==(const DGN_MESH_PMCV_SECT& other) const;
    bool operator<(const DGN_MESH_PMCV_SECT& other) const;
};

// A tendon that is not active carries no stress; Fpe is the effective prestress, a positive tensile stress.
struct KELDRA_API DGN_MESH_PMCV_TNDN
{
    uint32_t Type = PMCvTendon::Active;
    double Fpe = 0.0;
    bool operator==(const DGN_MESH_PMCV_TNDN& other) const;
    bool operator<(const DGN_MESH_PMCV_TNDN& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_BAR
{
    uint32_t Kind = PMCvBar::Rebar;
    uint32_t MatId = 0;      // selects the bar's user curve
    dgn::def::TPOINT2D Pos;  // from the centre of a standard shape
    double Dia = 0.0;
    double Area = 0.0;
    double TendonVal = 0.0;  // valid tendons have one; no calculation reads it
    double Fy = 0.0;
    double Es = 0.0;
    DGN_MESH_PMCV_TNDN Tendon;

    // Not empty, and every bar has a diameter, area, strength and modulus; a tendon also its own values.
    static bool IsValidList(const std::vector<DGN_MESH_PMCV_BAR>& bars);
    // Keeps the first of equal bars.
    static void RemoveDuplicated(std::vector<DGN_MESH_PMCV_BAR>& bars);

    bool operator==(const DGN_MESH_PMCV_BAR& other) const;
    bool operator<(const DGN_MESH_PMCV_BAR& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_STRN_STRS
{
    double Strain = 0.0;
    double Stress = 0.0;  // the design stress: no ConcreteFactor applies (with fck ratio 0.47 for 0.73)
    bool operator==(const DGN_MESH_PMCV_STRN_STRS& other) const;
    bool operator<(const DGN_MESH_PMCV_STRN_STRS& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_STRN_STRS_CURV
{
    uint32_t Model = 0;  // law of the material; 0 beside points: that of its class
    std::vector<DGN_MESH_PMCV_STRN_STRS> Points;
    bool operator==(const DGN_MESH_PMCV_STRN_STRS_CURV& other) const;
    bool operator<(const DGN_MESH_PMCV_STRN_STRS_CURV& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_STRS_KEY_BAR
{
    uint32_t MatId = 0;
    bool operator==(const DGN_MESH_PMCV_STRS_KEY_BAR& other) const;
    bool operator<(const DGN_MESH_PMCV_STRS_KEY_BAR& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_STRS_KEY_CON
{
    uint32_t MatId = 0;
    uint8_t Flag = 0;
    bool operator==(const DGN_MESH_PMCV_STRS_KEY_CON& other) const;
    bool operator<(const DGN_MESH_PMCV_STRS_KEY_CON& other) const;
};

// Stress-strain settings: the laws (places: PMCvModel) and the user's curves, with ascending strains. The
// only curve of a class serves all its materials. Without a tension branch a curve must begin at the origin:
// below its first point it keeps that point's stress (ratio 0.714 for 0.848).
struct KELDRA_API DGN_MESH_PMCV_SSCV
{
    uint32_t Model[4] = {};
    std::map<DGN_MESH_PMCV_STRS_KEY_CON, DGN_MESH_PMCV_STRN_STRS_CURV> ConCurves;
    std::map<DGN_MESH_PMCV_STRS_KEY_BAR, DGN_MESH_PMCV_STRN_STRS_CURV> BarCurves[3];
    bool operator==(const DGN_MESH_PMCV_SSCV& other) const;
    bool operator<(const DGN_MESH_PMCV_SSCV& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_OPTN
{
    uint32_t Mode = PMCvCentre::Centroid;
    uint32_t RatioType = PMCvRatioType::Proportional;
    // Places: PMCvFlag.
    // The shortcut checks a rectangle under a moment about one axis on the P-M line of that axis alone. It
    // is taken only when the bars mirror across the plane of bending.
    bool Flags[8] = {true, false, true, true, true, false, true, false};
    bool operator==(const DGN_MESH_PMCV_OPTN& other) const;
    bool operator<(const DGN_MESH_PMCV_OPTN& other) const;
};

// Design-code parameters; places: PMCvCode.
struct KELDRA_API DGN_MESH_PMCV_CODE
{
    double Value[15] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1.0, std::numeric_limits<double>::max(), 0, 0};
    bool operator==(const DGN_MESH_PMCV_CODE& other) const;
    bool operator<(const DGN_MESH_PMCV_CODE& other) const;
};

// Factors from the design code's force and force x length units to those of text files for developers.
struct KELDRA_API DGN_MESH_PMCV_UNIT
{
    double Force = 1.0;
    double Moment = 1.0;
    bool operator==(const DGN_MESH_PMCV_UNIT& other) const;
    bool operator<(const DGN_MESH_PMCV_UNIT& other) const;
};

// How strength-reduction factors are found.
struct KELDRA_API DGN_MESH_PMCV_SFCT
{
    uint32_t Method = PMCvPhi::ByStrain;
    std::vector<std::pair<double, double>> Points;
    bool operator==(const DGN_MESH_PMCV_SFCT& other) const;
    bool operator<(const DGN_MESH_PMCV_SFCT& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_FORC
{
    double Pu = 0.0;
    double Mux = 0.0;
    double Muy = 0.0;
    double GetPu() const { return Pu; }
    double GetMu() const;
    // Resultant moment with the sign of Mux.
    double GetMuSigned() const;
    // Direction (degrees) of the moment (Mux, Muy), and of (signed moment, Pu).
    double GetAngle() const;
    double GetPMAngle() const;
    // Becomes the source with its moments turned round.
    void SetReversedMoment(const DGN_MESH_PMCV_FORC& source);
    bool IsZero() const;
    bool IsPureAxial() const;
    bool IsMuxNegligible() const;
    bool IsMomentXOnly() const;
    bool IsMomentYOnly() const;
    // A moment about exactly one axis.
    bool IsUniAxialMoment() const;
    bool operator==(const DGN_MESH_PMCV_FORC& other) const;
    bool operator<(const DGN_MESH_PMCV_FORC& other) const;
};

struct KELDRA_API DGN_MESH_PMCV_INP
{
    DGN_MESH_PMCV_SECT Sect;
    std::vector<DGN_MESH_PMCV_BAR> Bars;
    DGN_MESH_PMCV_MATL Conc;
    DGN_MESH_PMCV_SSCV Curves;
    DGN_MESH_PMCV_OPTN Option;
    DGN_MESH_PMCV_CODE Code;
    DGN_MESH_PMCV_UNIT Unit;
    DGN_MESH_PMCV_SFCT StrnFact;
    std::vector<DGN_MESH_PMCV_FORC> Forces;

    void Init() { *this = DGN_MESH_PMCV_INP(); }

    // Whether a few fixed neutral-axis angles do in place of a sweep.
    bool IsBiaxialForced() const { return Option.Flags[PMCvFlag::FullSweep]; }
    bool IsUniAxialShape() const;
    bool IsUniAxialShapeForForce(const DGN_MESH_PMCV_FORC& force) const;
    bool IsUniAxialMesh() const;
    bool IsUniAxialMeshForForce(const DGN_MESH_PMCV_FORC& force) const;
    bool IsUniAxialMeshForForces(const std::vector<DGN_MESH_PMCV_FORC>& forces) const;

    // Both leave Option out.
    bool operator==(const DGN_MESH_PMCV_INP& other) const;
    bool operator<(const DGN_MESH_PMCV_INP& other) const;
};

// The moments of a request's forces. AboutX and AboutY add up; Other stands alone, as soon as one force has
// another moment.
namespace PMCvMoments {
enum : uint32_t
{
    NotAsked = 0,  // they matter for a user mesh alone, unless it is swept in full
    AboutX = 1,    // about x alone
    AboutY = 2,
    Other = 4,
};
}  // namespace PMCvMoments

// Key of the result cache: everything that the surface depends on. Two requests that differ only in their
// forces share it, unless one is swept about a single axis and the other is not. For a user mesh that shows
// only during the calculation: its requests share a surface when they have the same kinds of moments.
struct KELDRA_API TDgnEngineMeshedPMInp
{
    TDgnEngineMeshedPMInp() = default;
    explicit TDgnEngineMeshedPMInp(const DGN_MESH_PMCV_INP& input);

    DGN_MESH_PMCV_SECT Sect;
    std::vector<DGN_MESH_PMCV_BAR> Bars;
    DGN_MESH_PMCV_MATL Conc;
    DGN_MESH_PMCV_CODE Code;
    DGN_MESH_PMCV_UNIT Unit;
    DGN_MESH_PMCV_OPTN Option;
    DGN_MESH_PMCV_INP Input;
    bool Uniaxial = false;
    uint32_t MomentKinds = PMCvMoments::NotAsked;

    bool operator==(const TDgnEngineMeshedPMInp& other) const;
    bool operator<(const TDgnEngineMeshedPMInp& other) const;
};

// Strength-reduction factors of a ratio check. They are interpolated by the tension strain when `ByStrain` is
// set.
struct DGN_MESH_PMCV_PHI_CALC
{
    bool ByStrain = false;
    double PhiComp = 1.0;
    double PhiTens = 1.0;
    double StrainComp = 0.0;  // limits of compression and tension control
    double StrainTens = 0.0;
    double Reserved = 1.0;
};
