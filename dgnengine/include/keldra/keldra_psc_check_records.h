// Records of the limit-state checks of prestressed sections. A host that keeps further data of a check
// derives its record from these.
#pragma once

#include "keldra/keldra_psc_records.h"

// Law of the compressed concrete.
namespace PscCompBlock {
enum : int
{
    Rectangle = 0,
    Parabola = 1,  // and any other value
    ParabolaIRS = 2
};
}

// One tendon at failure.
struct PSC_FRCR_TNCD
{
    CString Name;
    uint32_t TendonNo = 0;
    int32_t BondKind = 0;
    double Ep = 0, Ap = 0;
    double Depth = 0;  // from the compressed face
    double Ecc = 0;    // from the centroid towards the tension side
    // Strains: of the effective prestress, of the concrete under it, of bending, and what Get_epsilon_ps of
    // the factor object makes of them.
    double EpsPe = 0, EpsCe = 0, EpsC = 0, EpsPs = 0;
    double fps = 0;
    double dHost1 = 0;
    // Forces under prestress and at failure; the magnitudes of their moments about the neutral axis.
    double Fpe = 0, Mps = 0, Fps = 0, Mps2 = 0, Mpe = 0;
};

// One step of the search for the neutral axis.
struct PSC_FRCR_TRACE
{
    double c = 0;
    double Cc = 0, Cs = 0;  // concrete, compression bars
    double dHost1 = 0;
    double Tp = 0, Ts = 0;                                              // tendons, tension bars
    double Ratio = 0;                                                   // compression over tension
    double Area = 0;                                                    // compressed
    double CompGirder = 0, CompSlab = 0, AreaGirder = 0, AreaSlab = 0;  // composite sections only
};

// Bars above and below the centroid; depths from the top.
struct PSC_STRD_INFO
{
    double AreaAbove = 0, AreaBelow = 0, DepthAbove = 0, DepthBelow = 0;
};

struct PSC_FRCR_FPS_D
{
    enum Value : int
    {
        Unbonded = 0  // the last argument of Get_TendonStress_Unbonded in the code formula
    };
    double dValue[10] = {};
};

// Flexural resistance. Moments of resistance are positive for either face; depths are from the compressed
// face.
struct PSC_FRCR_D
{
    // FlexResult. Only NotConverged means the same for all methods.
    enum Result : int
    {
        Converged = 0,  // code formula, composite sections
        ConvergedPlain = 1,
        NotConverged = 2
    };

    int32_t MatlKind = 0;  // input: see PscDgnMatl
    double Mu = 0;         // input
    double Mn = 0, PhiMn = 0;
    double Ratio = 0;  // |Mu| / PhiMn; passes up to 1
    double c = 0;
    double Alpha = 0, AlphaSlab = 0, Eta = 0, EtaSlab = 0, Beta1 = 0, Beta1Slab = 0;
    double a = 0;  // depth of the block; c for a parabola
    // Depth of the concrete's resultant; for the block of a plain section its distance from the block's edge.
    double CompArm = 0;
    double PrestressSum = 0, PrestressAll = 0;  // of the selected and of all tendons
    double ApSelected = 0, ApBothZones = 0;
    double As = 0, AsComp = 0;  // bars on the tension and on the compression side
    double dHost1[2] = {};
    double dp = 0, ds = 0, dsComp = 0;  // centroids of tendons and bars
    double dHost2[4] = {};              // set to 0
    double EpsS = 0, EpsSComp = 0;      // of the bars, at their centroids
    CArray<PSC_FRCR_TNCD> Tendons;
    double Tp = 0, TpCode = 0;  // tendon force by strain compatibility and by the code formula
    double Mp = 0, Mc = 0, MsComp = 0, Ms = 0;  // about the neutral axis
    CArray<PSC_FRCR_TRACE> Trace;

    double b = 0, bw = 0, hf = 0;  // input of the code formula: flange width, web width, flange thickness
    double fps = 0;                // tendon stress of the code formula
    double fy = 0;
    double fpuCode = 0;  // input of the code formula, for unbonded tendons

    int32_t StrainCheck = 0;  // British check, written only when it is due: 1 passed, 0 failed
    int32_t FlexResult = 0;
    double LeverArm = 0;  // composite sections only
    double dNoRebar = 0, dt = 0;
    double One = 0;
    double cLimitLen = 0;
    double AsMax = 0, AsMin1 = 0, AsMin2 = 0, AsMcr = 0, AsMin = 0;
    double EpsCu = 0;
    double Mcr = 0, fctm = 0, Ig = 0, yt = 0;  // of the gross section, without the prestress
    double z = 0;
    double CompGirder = 0, CompSlab = 0, Ttotal = 0, SlabBarForce = 0;  // composite sections only
    double IrsMean = 0, IrsEpsReq = 0;                                  // the strain in per mille
    PSC_STRD_INFO Strd;
    bool StrainOk = false;  // British check of the deepest tendon, whose data follow
    double EpsTendon = 0, EpsReq = 0, fpuTendon = 0, EpTendon = 0;
    double cOverDt = 0, cOverDtLimit = 0;
    // Input was missing, no number or an outline that counts twice: only Mn, PhiMn, Ratio and FlexResult
    // hold.
    bool bRefused = false;

    void Initialize() { *this = PSC_FRCR_D(); }
};

// Fatigue of the concrete. Compression is positive; a ratio without a divisor is 0: read OkComp and OkShear.
struct PSC_FATG_BASE
{
    int32_t MatlKind = 0;               // input
    double SigmaMax = 0, SigmaMin = 0;  // input; SigmaMin becomes 0 when negative or equal to SigmaMax
    double K1 = 0, CoeffS = 0, BetaCc = 0, AlphaCc = 0, GammaC = 0;
    double Fcd = 0, FcdFat = 0;
    double RatioMax = 0, RatioMin = 0;
    double LimitComp = 0, LimitCap = 0, LimitShear = 0;
    double VMax = 0, VMin = 0;  // input in any order; come back by magnitude
    double RatioV = 0;
    double VRdc = 0;  // input
    double RatioVMax = 0, RatioVMin = 0;
    bool OkComp = false, OkShear = false;

    void Initialize() { *this = PSC_FATG_BASE(); }
};

// Shear.
struct PSC_CUMS_BASE
{
    int32_t MatlKind = 0;
};

// Handed to the host's checks unread.
struct PSC_BDCW_BASE  // cracks
{
};
struct PSC_CRMT_BASE  // torsion
{
};
struct PSC_FYSG_BASE  // concrete stresses before losses
{
};
struct PSC_FYCM_BASE  // after losses
{
};
struct PSC_FPSG_BASE  // principal stresses before losses
{
};
struct PSC_FPMS_BASE  // after losses
{
};
struct PSC_FYPC_D  // tendon stresses
{
};
