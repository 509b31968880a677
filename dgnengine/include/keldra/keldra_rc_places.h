// The places of the value arrays of the concrete calculators, and the kinds that their integers stand for.
#pragma once

// --- Strength factors ----------------------------------------------------------------------------
// CKeldraRC::m_dUserFactor[set][place]; Get_DgnConPhiDef fills a set with the code's own values. What the
// places of a set mean depends on the family of the code.

// The sets. Ids 135 and 166 have one per type of load combination (SetDgnLcomType); all other codes read
// Basic alone.
namespace FactorSet {
enum : int
{
    Basic,
    Second,
    Third,
    Count,
};
}  // namespace FactorSet

// Codes with strength-reduction factors: ACI 318, AASHTO, KCI, KDS, AS 3600 and all that are not named below.
// A P-M curve runs from Tied or Spiral to Tension.
namespace PhiPlace {
enum : int
{
    Flexure,
    Tension,
    Spiral,  // compression with spirals
    Tied,    // compression with ties
    Shear,
    Torsion,
    // 1 in the array. The factor of ACI 318, KCI and KDS codes is DGNRCS_SRFACTOR::dBearing, from the
    // Get_DgnConPhiDef that takes the id alone; AASHTO, CSA and others have 1 there too.
    Bearing,
    Count,
};
}  // namespace PhiPlace

// Partial factors, which divide: BS 8110 (109), GB 50010 (111, 123), IS 456 (114), JTJ (152). Resistance
// factors, which multiply: CSA (113, 172) and 154. The library's own ones are those of one edition: 1.05 for
// bars of BS 8110 (grade 500: write 1.15), for CSA 0.60 and 0.85, by 172 the 0.75 and 0.90 of bridges.
namespace PartialFactor {
enum : int
{
    Concrete,
    Steel,
    Shear,  // BS 8110 only
};
}  // namespace PartialFactor

// Partial factors in the format of EN 1992: 110, 119, 122, 179, 193. m_bPrimaryFactors picks the situation.
namespace EnPartialFactor {
enum : int
{
    ConcretePersistent,
    ConcreteAccidental,
    SteelPersistent,
    SteelAccidental,
};
}  // namespace EnPartialFactor

// Resistance factors of ids 135 and 166, which multiply.
namespace ResistanceFactor {
enum : int
{
    Concrete,
    Steel = 6,
};
}  // namespace ResistanceFactor

// --- Settings ------------------------------------------------------------------------------------

// Set_ProductType.
namespace ProductType {
enum : int
{
    Other,
    Building,
};
}  // namespace ProductType

// SetHoopType, and every argument or field of that name.
namespace HoopType {
enum : int
{
    Ties = 1,
    Spiral,
};
}  // namespace HoopType

// The argument tieKind, which counts from 0.
namespace TieKind {
enum : int
{
    Ties,
    Spiral,
};
}  // namespace TieKind

// SetTypeStressStrain: the stress-strain curve of the concrete.
namespace RcStressStrain {
enum : int
{
    ParabolaFalling = 1,
    ParabolaPlateau,
    Block,          // the default
    BlockInStrips,  // the same block, summed over strips
    FibreLaw,       // the law of m_FimpSet
};
}  // namespace RcStressStrain

// The argument memberKind of confined zones.
namespace RcMemberKind {
enum : int
{
    Beam = 1,
    Column,
    Brace,
    Wall,
};
}  // namespace RcMemberKind

// Share of the bars that are lapped at one place.
namespace LapSplice {
enum : int
{
    None,
    Half,
    All,
};
}  // namespace LapSplice

// DGNRCS_MBAR_RHO::nRhoType.
namespace RhoKind {
enum : int
{
    Smallest,
    Largest,
    Mean,   // of both
    Given,  // dRho
};
}  // namespace RhoKind

// --- Columns -------------------------------------------------------------------------------------

// Force of the column calculator. The places between are carried for the host.
namespace ColumnForce {
enum : int
{
    Pu,
    Mu,  // classic analysis only
    Mux = 3,
    Muy,
    Count = 7,
};
}  // namespace ColumnForce

// RccResult of the classic analysis; the other places are not written.
namespace ClassicResult {
enum : int
{
    PhiPnMax,
    Phi,
    PhiPn,
    PhiMnx,
    PhiMny,
    PhiMn,
    NeutralAxisDepth,
    Angle,            // of the strength
    AxialRatio = 10,  // compression over Ag fc
};
}  // namespace ClassicResult

// Get_RealPMCurveData: the check that the curve is for.
namespace ColumnCheckMode {
enum : int
{
    Proportional,   // Check_PnMn
    ConstantAxial,  // Check_PnMn_ToPu
};
}  // namespace ColumnCheckMode

// Symmetry types of a section with its bars, and of its P-M curves.
namespace SectionSymmetry {
enum : int
{
    Unknown,  // no outline or no bar
    None,
    BothAxes,
    VerticalAxis,
    HorizontalAxis,
    HalfTurn,
};
}  // namespace SectionSymmetry

// What is kept of the concrete of a turned section.
namespace SliceKind {
enum : int
{
    Extents = 1,
    Strips,
};
}  // namespace SliceKind

// The argument direction of effective depths and shear areas.
namespace CompressedSide {
enum : int
{
    Top = 1,  // neutral axis at 0 degrees
    Bottom,   // 180
    Right,    // -90
    Left,     // 90
};
}  // namespace CompressedSide

// _UMD_RC_COL_SECT_CHK::nKind.
namespace StateKind {
enum : int
{
    None,          // no state was found
    Sums,          // forces and moments of concrete and bars
    Interpolated,  // totals only, from the points of a curve
    WithBars,      // Sums and the state of every bar
};
}  // namespace StateKind

// _UMD_3DPM_DATA::nKind.
namespace SurfaceKind {
enum : int
{
    Nominal = 1,
    Design,  // as is any other number
};
}  // namespace SurfaceKind

// What CKeldra_3DPM_Tool::Get_MmcvDataToP0_Cutting returns.
namespace MMCut {
enum : int
{
    Curve,
    PureCompression,  // that point alone
    PureTension,
    BeyondCompression,
    BeyondTension,
    Failed,  // an incomplete surface, or fewer than 4 points
};
}  // namespace MMCut
