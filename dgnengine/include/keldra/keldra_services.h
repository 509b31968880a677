// The services of the library. One object of each registers itself when the library is loaded and is reached,
// from any thread, through the static Instance() of its interface:
//
//   IKeldraInternalLib                 single tools of the library, see below     platform/ulvane.h
//   dgn::lib::IDgnStressStrain         built-in curve of reinforcing steel        platform/ulvane.h
//   dgn::lib::IDgnKfactUtil            K factors of frame members                 platform/ulvane_frame.h
//   dgn::lib::IDgnUnbracedLengthUtil   their unbraced lengths                     platform/ulvane_frame.h
//   dgn::lib::IDgnAutoMeshUtil         meshes of plane regions                    platform/ulvane_mesh.h
//   dgn::lib::IDgnCrackSectAnal        cracked sections                           platform/ulvane_mesh.h
//   dgn::lib::IDgnMPhiUtil             moment-curvature curves                    platform/ulvane_mphi.h
//   dgn::link::ITmpKeldraLib           meshed P-M surfaces                        platform/wendrel.h
//
// ITmpKeldraLib::CALC_PMCV gives false unless the CDgnInput holds a CForce1D and a CMembType; the moments and
// the code's factors come from the PMDgnPart.
//
// The result caches are reached through IDgnMemoizationLib (platform/wendrel.h). The first request for a
// section takes 4 to 7 times as long with a cache as without: it pays for sections that come again. To hold
// the cache of P-M surfaces, with mesh_pmcv_request.h, mesh_pmcv_records.h and dgn_memoization.h:
//   using Cache = dgn::lib::TDgnMemoization<TDgnEngineMeshedPMInp, DGN_MESH_PMCV_RES>;
//   auto* cache = IDgnMemoizationLib::Instance()->GetMemoization(CacheKind::MeshedPM);
//   dynamic_cast<Cache*>(cache)->SetCacheLimit(1000);  // sections
// Limits: docs/limits.md, "K factors and unbraced lengths", "Cracked sections", "Moment-curvature curves",
// "P-M surfaces" and "Caches and batches".
//
// IKeldraInternalLib hands its arguments on to the class named, whose header tells more:
// - Code units, names and ids: CDgnCodeTool. IsHSS and the symmetries: CDgnSteelSectionUtil.
// - CalcFoundationForce: CDgnCalcFoundationAnalysis. Places by FootingStripIn and FootingStripOut; false and
//   zeros when the strip can't be analysed.
// - GetRebarCoordZuvSect: CDgnRebarTool::GetRebarCoord_ZuvSect, with `barSize` as its spacing: at 0 only the
//   corners get bars, 4 for 12. False and no bars when they can't be placed.
// - GetSteelMatlData: CKeldraSTL::GetMatlData.
// - GetSteelFyByThick, GetSteelFuByThick: CKeldra_SteelMatl, thickness and result in the given units. 0 for
//   an unknown grade. A grade is read from the database once, so add your own before the first request.
// - GetStressOfPosition(I, M, c) = -M c / I. IsSingleCurve(five moments, ends only): CKeldra_Tool.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/ulvane.h"
#include "platform/ulvane_frame.h"
#include "platform/ulvane_mesh.h"
#include "platform/ulvane_mphi.h"
#include "platform/wendrel.h"

namespace FootingStripIn {
enum : int
{
    Length,
    Width,
    Depth,
    ShearDistance,  // of the shear sections from the column's faces
    ColumnWidth,
    ColumnCentre,
    Position1,
    Pressure1,  // force per length, upward
    Position2,
    Pressure2,
    Count
};
}  // namespace FootingStripIn

// Each is the value of larger magnitude, with its sign.
namespace FootingStripOut {
enum : int
{
    Moment,  // at the column's faces
    Shear,   // at the shear sections; 0 when both lie outside the footing
    Count
};
}  // namespace FootingStripOut

// The interfaces belong to the platform library. A linker drops a library that the program never calls, and
// every service would then answer with its default; this call keeps it in whoever includes this header.
KELDRA_API bool KeepKeldraLinked();
inline const bool kKeldraLinked = KeepKeldraLinked();
