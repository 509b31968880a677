// The places of the value arrays of a meshed P-M request and its result, and the kinds and statuses that
// their integers stand for.
#pragma once

#include <cstdint>

// --- Request -------------------------------------------------------------------------------------

// DGN_MESH_PMCV_SECT::Kind.
namespace PMCvShape {
enum : uint32_t
{
    Rectangle,
    Circle,
    Pipe,
    Box,
    Octagon,
    HollowOctagon,
    HollowTrack,
    Track,
    HalfTrack,  // round end at +x
    General,    // the polygons of Regions
    UserMesh,
};
}  // namespace PMCvShape

// DGN_MESH_PMCV_BAR::Kind; also the places of every array by kind of bar.
namespace PMCvBar {
enum : uint32_t
{
    Rebar,
    SteelFibre,  // a piece of a steel section
    Tendon,
    Count,
};
}  // namespace PMCvBar

// DGN_MESH_PMCV_TNDN::Type.
namespace PMCvTendon {
enum : uint32_t
{
    Active,
    Inactive,  // carries no stress
};
}  // namespace PMCvTendon

// DGN_MESH_PMCV_MATL::Value. The engine reads Fc and Ec; every bar carries its own values.
namespace PMCvMatl {
enum : int
{
    Fc,  // concrete strength
    Fy,  // of the bars
    Fys,
    Ec = 4,  // concrete modulus
    Es,      // of the bars
    Ess,
};
}  // namespace PMCvMatl

// DGN_MESH_PMCV_SSCV::Model.
namespace PMCvModel {
enum : int
{
    Concrete,    // a PMCvConcreteLaw
    Rebar,       // a PMCvRebarLaw
    SteelFibre,  // a PMCvSteelLaw
    Tendon,      // a PMCvSteelLaw
};
}  // namespace PMCvModel

// Stress-strain laws of the concrete.
namespace PMCvConcreteLaw {
enum : uint32_t
{
    Block,
    ParabolaFalling,
    ParabolaRectangle,
    UserCurve,
};
}  // namespace PMCvConcreteLaw

// Stress-strain laws of reinforcing bars.
namespace PMCvRebarLaw {
enum : uint32_t
{
    ElasticPlastic,
    BuiltIn,  // the design curve of cold-worked bars
    UserCurve,
};
}  // namespace PMCvRebarLaw

// Stress-strain laws of steel fibres and tendons.
namespace PMCvSteelLaw {
enum : uint32_t
{
    ElasticPlastic,
    UserCurve,
};
}  // namespace PMCvSteelLaw

// DGN_MESH_PMCV_OPTN::Mode: the point that moments are taken about.
namespace PMCvCentre {
enum : uint32_t
{
    Centroid,
    PlasticCentroid,
};
}  // namespace PMCvCentre

// DGN_MESH_PMCV_OPTN::RatioType: where the design strength of a force is taken.
namespace PMCvRatioType {
enum : uint32_t
{
    Proportional,   // along its eccentricity
    ConstantAxial,  // at its axial load; read the moment ratios, that of P is about 1
};
}  // namespace PMCvRatioType

// DGN_MESH_PMCV_OPTN::Flags.
namespace PMCvFlag {
enum : int
{
    AutoTuning,      // lines at even steps of the moment's direction
    KeepLines,       // tuning keeps all lines it has made
    DeductConcrete,  // displaced by compressed bars
    DeductConcreteAtPureCompression,
    CompleteToAxis,  // the line of a check reaches the axial axis
    FullSweep,       // all angles, and moment-moment curves in the checks
    CappedLevel,     // a force above the axial cap gets the moment-moment curve at the cap
    NoUniaxialShortcut,
};
}  // namespace PMCvFlag

// DGN_MESH_PMCV_CODE::Value.
namespace PMCvCode {
enum : int
{
    PhiCompression,                 // strength-reduction factor of compression-controlled states
    PhiTension,                     // and of tension-controlled ones
    MaxAxialFactor,                 // largest axial strength over ConcreteFactor fc Ac + fy As, which leaves
                                    // Alpha1 and Eta out (7168 for 6223 kN with Eta 0.85)
    Alpha1,                         // on the peak stress of the parabolas
    Beta1,                          // depth of the stress block over that of the neutral axis
    Eta,                            // on the stress of the block
    UltimateStrain,                 // of the concrete
    UltimateStrainWithoutConcrete,  // 0 for 7 times TensionControlStrain
    BarStrainAtPureCompression,
    CompressionControlStrain,
    TensionControlStrain,
    YieldStrainCap,          // on fy / Es in PMCvPhi::ByStrain; 1 for none, not 0
    BarStrengthCap,          // on the fy of MaxAxialFactor
    ConcreteFactor,          // design stress over fc, such as 0.85
    BarStrainAtPureTension,  // beyond the yield strain
};
}  // namespace PMCvCode

// DGN_MESH_PMCV_SFCT::Method: how strength-reduction factors are found. Any other value, as 0, gives 1 as
// soon as a bar is in tension (ratio 0.549 for 0.775).
// ByStrain and ByPoints go by bars and tendons: a filled tube of steel fibres alone keeps the factor of
// compression (ratio 0.375 for 0.311). Put eight bars of next to no area around it, with its fy and Es.
namespace PMCvPhi {
enum : uint32_t
{
    ByStrain = 1,     // between the two factors of the code, from the lowest fy/Es of all bars on
    Constant,         // that of the first point
    ByPoints,         // (tension strain, factor); for a fixed limit of compression control
    ByBalanceLoad,    // by the axial force, from the balance load to pure tension
    ByConcreteForce,  // by the axial force, from a tenth of the concrete's to 0
};
}  // namespace PMCvPhi

// --- Result --------------------------------------------------------------------------------------

// DGN_MESH_PMCV_RES::Status, and what the single steps return. CKeldraPMCvBase::GetMsg has a key for each
// until the host sets a text.
namespace PMCvStatus {
enum : uint32_t
{
    None,  // after success, or a failure without a code of its own
    MeshDone = 11,
    BadSection,
    MeshFailed,
    BadCell,
    PropertiesDone = 21,
    NoArea,
    NoFirstMoment,
    NoSecondMoment,
    NoPlasticCentroid,
    NoAngles = 32,
    LineFailed,
    TooFewLines = 42,
    RatioDone = 51,
    NoLineSelected,
    NoStrength,
    NoCurve,
    SearchExhausted,
    NoForceSum,
};
}  // namespace PMCvStatus

// DGN_MESH_PMCV_PROP::Value.
namespace PMCvProp {
enum : int
{
    CentroidX,  // shift to the centroid
    CentroidY,
    PlasticCentroidX,  // shift to the plastic centroid
    PlasticCentroidY,
    Area,
    RebarArea,
    SteelFibreArea,
    TendonArea,
    Ix,
    Iy,
    Sx,  // second moments over the distance of the nearer extreme fibre
    Sy,
};
}  // namespace PMCvProp

// DGN_MESH_PMCV_NODE_BAR::Pmm.
namespace PMCvBarSum {
enum : int
{
    All,
    Compressed,
    Others,
};
}  // namespace PMCvBarSum

// DGN_MESH_PMCV_LINE::Value.
namespace PMCvLineValue {
enum : int
{
    BalanceDepth = 1,
    BalancePhi,
    BalanceP,
    BalanceM,
    CappedP0,  // axial force at full compression with capped bars
    Height,    // of the turned section
    Top,
};
}  // namespace PMCvLineValue

// DGN_MESH_PMCV_FSUM::Group.
namespace PMCvForceGroup {
enum : int
{
    Total,
    Concrete,
    Rebars,
    SteelFibres,
    TendonsAboveAxis = 5,
    TendonsBelowAxis,
};
}  // namespace PMCvForceGroup

// DGN_MESH_PMCV_DSGN::Curve: the moment-moment curves by their axial force.
namespace PMCvMMCurve {
enum : int
{
    AtStrength,
    AtLoad,
    AtZero,
};
}  // namespace PMCvMMCurve

// DGN_MESH_PMCV_DSGN::Line.
namespace PMCvCheckLine {
enum : int
{
    Projected,     // into the plane of the force
    Interpolated,  // as it lies on the surface
};
}  // namespace PMCvCheckLine

// DGN_MESH_PMCV_DSGN::Ratio: demand over design strength.
namespace PMCvRatio {
enum : int
{
    P,
    M,
    Mx,
    My,
};
}  // namespace PMCvRatio

// DGN_MESH_PMCV_DSGN::Value.
namespace PMCvCheckValue {
enum : int
{
    ForceAngle,
    MaxAxialStrength,
    UncappedAxialStrength,
};
}  // namespace PMCvCheckValue
