// Records of the reinforced-concrete wall, in N and mm. Positions run along the wall from its start end to
// its far end; axial forces are positive in compression.
#pragma once

#include <algorithm>

#include "keldra/keldra_rc_bar_records.h"

// --- Input ---------------------------------------------------------------------------------------

// Vertical bars, lumped.
struct _UMD_RC_REBAR_GROUP_UNIT
{
    double pos = 0;  // from the start end
    double As = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_WALL_RBAR
{
    double chkCoverFar = 0;  // checking: from each end to the centroid of the bars near it
    double chkCoverStart = 0;
    double chkAsFar = 0;
    double chkAsStart = 0;
    CArray<_UMD_RC_REBAR_GROUP_UNIT> groups;  // read by Get_Dmax; the P-M check takes its own
    CArray<_UMD_RC_BEAM_REBAR_UNIT> layersFar;
    CArray<_UMD_RC_BEAM_REBAR_UNIT> layersStart;
    double dgnCoverFar = 0;  // design: from each end to its bar group
    double dgnCoverStart = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_WALL_OPTION
{
    enum MinMode : int
    {
        KeepDesigned,
        RaiseToMinimum
    };
    enum ShareMode : int
    {
        Optimise,  // from equal halves
        FixedShare
    };

    bool relaxMinShear = true;  // no least shear steel between φVc/2 and φVc
    bool bHost1 = true;
    int nHost1 = 0;
    bool checkMaxRatio = true;
    double rhoMax = 0;  // of the vertical steel; until it is set every wall is above its maximum
    int dgnMinMode = KeepDesigned;
    int shareMode = Optimise;
    double farShare = 0.5;  // FixedShare: the part of the steel at the far end
    int curveSegments = 24;
    int maxIter = 21;
    double dgnTol = 0.01;      // design accepts ratios from 1 to 1 + dgnTol
    double angleTol = 0.01;    // neutral-axis search: on the direction, as a part of 90 degrees
    double sineTol = 0.01;     // and on its sine, relative
    double shiftRatio = 0.01;  // Optimise ends when moving this part of the steel, or less, gains nothing
    double searchMax = 0.5;    // steel ratios between which design searches
    double searchMin = 0;

    void Initialize() { *this = {}; }
};

// Design forces, one row per load combination.
struct _UMD_RC_WALL_FORCE
{
    CArray<bool> apply;
    CArray<int> lcId;
    CArray<double> Pu;
    CArray<double> Mu;  // positive compresses the far end
    CArray<double> Vu;

    void Initialize() { *this = {}; }
    int64_t GetCount() const
    {
        return std::min({apply.GetSize(), lcId.GetSize(), Pu.GetSize(), Mu.GetSize(), Vu.GetSize()});
    }
    // The first row of the combination, -1 without one.
    int64_t Find(int id) const
    {
        const int64_t row = std::find(lcId.begin(), lcId.end(), id) - lcId.begin();
        return row < GetCount() ? row : -1;
    }
    void Add(int id, double P, double M, double V)
    {
        apply.Add(true), lcId.Add(id), Pu.Add(P), Mu.Add(M), Vu.Add(V);
    }
};

// --- Axial force with bending --------------------------------------------------------------------

struct _UMD_RC_WALL_PM_UNIT
{
    double phi = 0;
    double ratio = 0;  // position k of the neutral axis
    double Pn = 0;
    double Mn = 0;
    double epsT = 0;  // strain of the outermost tension bar

    void Initialize() { *this = {}; }
};

struct _UMD_RC_WALL_PM
{
    bool compAtStart = false;
    bool mirrored = false;                // the moments are stored negated
    _UMD_RC_WALL_PM_UNIT capPoint;        // where φPn meets φPn,max
    CArray<_UMD_RC_WALL_PM_UNIT> points;  // from pure compression to pure tension

    void Initialize() { *this = {}; }
};

// The state at one position of the neutral axis.
struct _UMD_RC_WALL_PM_RESULT_UNIT
{
    double ratio = 0;  // position k
    double Pn = 0, Mn = 0;
    double phi = 0;
    double epsT = 0;
    double compForce = 0, tensForce = 0;  // magnitudes
    double c = 0;
    double Cc = 0, Cs = 0, Ts = 0, Cd = 0;  // concrete, compressed bars, tension bars, displaced concrete
    double Mc = 0, Ms = 0, Mt = 0, Md = 0;  // their moments about the centroid

    void Initialize() { *this = {}; }
};

// Where a load points in the P-M plane. "Limit" is the state with the neutral axis at the other end, k = 0.
namespace WallDirection {
enum : int
{
    None,
    SearchFar,  // the end that is compressed
    SearchStart,
    PureCompression,
    PureTension,
    AboveLimitFar,
    AboveLimitStart,
    OnLimitFar,
    OnLimitStart
};
}  // namespace WallDirection

namespace WallRebarStatus {
enum : int
{
    WithinLimits,
    BelowMinimum,
    AboveMaximum
};
}  // namespace WallRebarStatus

struct _UMD_RC_WALL_PM_CHK_RESULT
{
    int lcId = 0;
    bool compAtStart = false;
    bool capped = false;  // by φPn,max
    int rebarStatus = WallRebarStatus::WithinLimits;
    double ratio = 0;  // at least 1 passes
    double Pu = 0, Mu = 0;
    double phiPn = 0, phiMn = 0, phiPnMax = 0;  // the moment is positive when it compresses that end
    bool checkMaxRatio = false;
    double rhoMin = 0, rhoMax = 0;
    _UMD_RC_WALL_PM_RESULT_UNIT capacity, balance;
    _UMD_RC_WALL_PM curve;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_WALL_PM_DGN_RESULT
{
    int lcId = 0;
    bool compAtStart = false;
    bool capped = false;
    double Pu = 0, Mu = 0;
    double phi = 0;
    double phiPn = 0, phiMn = 0, phiPnMax = 0;
    bool checkMaxRatio = false;
    double rhoMin = 0, rhoMax = 0;

    void Initialize() { *this = {}; }
};

// --- Shear ---------------------------------------------------------------------------------------

// The last that applies. It says nothing of the ratio.
namespace WallShearStatus {
enum : int
{
    Adequate = 0,
    SpacingTooWide = 1,
    BelowMinimum = 2,
    SectionTooSmall = 10
};
}  // namespace WallShearStatus

struct _UMD_RC_WALL_SHEAR_CHK_RESULT
{
    int lcId = 0;
    int status = WallShearStatus::Adequate;
    double Pu = 0, Vu = 0;
    double Vc = 0, phi = 0;
    double phiVn = 0, phiVc = 0, phiVs = 0;
    double s = 0, Av = 0;
    double AvPerSProv = 0;                     // as far as it counts
    double AvReq = 0;                          // for strength, at the spacing s
    double AvPerS = 0;                         // required, the minimum included
    double AvMin = 0, AvMinA = 0, AvMinB = 0;  // at s: in force; by 0.35; by 0.0625·√fck
    double VsReq = 0;
    double VsLim1 = 0, VsLim2 = 0;  // above the first the spacing is halved
    double sMax = 0;
    double dHost1 = 0;
    double cover = 0, d = 0;
    double VsMax = 0;
    bool reinfNeeded = false;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_WALL_SHEAR_DGN_RESULT
{
    int lcId = 0;
    double Vc = 0, phiVc = 0;
    double phiVsMax = 0;
    double AvPerS = 0;  // required, the minimum included
    double VsReq = 0;
    int status = WallShearStatus::Adequate;  // of the bars given; without bars Adequate or SectionTooSmall
    double Vc2 = 0, phiVc2 = 0;              // as Vc and phiVc
    double phiVs = 0, Av = 0;                // of the bars given

    void Initialize() { *this = {}; }
};
