// Records of prestressed-concrete sections: the check position with its materials, bars and tendons, and the
// cracked-section analysis.
//
// Units are any consistent ones; nothing is converted. Outlines share one frame: the girder's lower left
// corner is (0, 0), y runs up. Bars and tendons are placed from the centroid of PSC_SECT_POSI::Sect. Heights
// are measured from the bottom face, depths of a neutral axis from the compressed face. A positive moment
// compresses the top; stresses are positive in tension unless stated. Fields named Host are not read.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/dgn_spsc_coor.h"
#include "keldra/keldra_rc_bar_records.h"
#include "platform/mfc.h"

// Outlines: [0] the girder, [1] the slab. Holes: any number of lists; they belong to the girder. Checks
// refuse outlines that count an area twice (platform/outline_test.h).
using PscOutlines = std::vector<DGN_SPSC_COOR>;
using PscHoles = std::vector<PscOutlines>;

// Places in outlines and materials; the values of PSC_DATA_POSI::nConcPart.
namespace PscPart {
enum : int
{
    Girder,
    Slab
};
}
// The compressed face; places in dTf and nFaceCode.
namespace PscFace {
enum : int
{
    Top,
    Bottom
};
}
// DGN_RBAR_CRC::nType; as a group of bars, Any takes all.
namespace PscBar {
enum : int
{
    Any,
    Girder,
    Slab
};
}
namespace PscBond {
enum : int
{
    Bonded,
    Unbonded
};
}

// --- Section, materials, tendons -----------------------------------------------------------------

struct DGN_SPSC_SECT
{
    double dWidth = 0, dHeight = 0;
    double dXc = 0, dYc = 0;  // centroid from the left edge and from the bottom
    double dArea = 0;
    double dHost1 = 0, dHost2 = 0;
    double dValue = 0;        // handed out by Get_SectionProperties
    double dIx = 0, dIy = 0;  // about the horizontal and the vertical axis
    double dHost[17] = {};

    void Initialize() { *this = DGN_SPSC_SECT(); }
};

struct PSC_SECT_POSI
{
    enum Row : int
    {
        BottomRow,
        TopRow
    };
    enum Edge : int
    {
        TopLeft,
        TopRight,
        BottomLeft,
        BottomRight
    };
    static constexpr int MaxHoles = 20;

    DGN_SPSC_SECT Sect;  // girder and slab together
    CString strShapeKind;
    bool bTwoWeb = false;      // counts the webs of the kinds "CPPC", "CP_G" and "VALU"
    double dRowStart[2] = {};  // by Row: x of the first tendon of an approximate layout
    double dEdge[4][2] = {};   // by Edge: (x, y) of the flange edges
    double dTf[2] = {};        // by PscFace: flange thickness
    double dHost1 = 0;
    double dBw = 0;       // web width for strengths
    double dWeb[3] = {};  // web widths at three levels
    int32_t nHole = 0;    // used entries of Hole
    PscOutlines Outline;
    PscOutlines Hole[MaxHoles];
    double dSlabB = 0, dSlabT = 0, dHaunch = 0;  // no substitute for Outline[1]: see bSlabOutline
    int32_t nWeb = 0;

    void Initialize() { *this = PSC_SECT_POSI(); }
};

// One concrete and its bars.
struct PSC_MATL_ELEM
{
    // Of the slab: its stresses continue the girder stresses that the host gives in PSC_BDCW_CR_PROP_R.
    bool bGivenStress = false;
    double dFc = 0, dFci = 0;  // strength; the same at transfer
    double dEc = 0;
    double dFy = 0, dEs = 0;
    double dFyOther = 0;  // the bar strength of the minimum flexural steel

    void Initialize() { *this = PSC_MATL_ELEM(); }
};

// Places in aDgnMatl and aDgnMatlSlab. The design strength is the first of three for the material kind
// PscMatlKind::FirstValue, else the second.
namespace PscDgnMatl {
enum : int
{
    Conc1,
    Conc2,
    Conc3,
    Bar1,
    Bar2,
    Bar3,
    Count = 9
};
}
namespace PscMatlKind {
enum : int
{
    FirstValue = 11
};
}

struct DGN_TNDN_CRC
{
    enum Kind : int
    {
        DuctOptional = 1  // has no duct when nDuct is 0
    };

    int32_t nHost1 = 0;
    CString strHost1, strHost2, strName;
    uint32_t nTendonNo = 0;  // key of the anchorage data; strands of one number share a duct
    double dHost1 = 0;
    int32_t nKind = 0;
    int32_t nBondType = PscBond::Bonded;
    int32_t nDuct = 0;
    int32_t nHost2 = 0;
    double dEp = 0;
    double dHost2 = 0;
    double dFpy = 0, dFpu = 0;  // yield and tensile strength
    double dArea = 0;
    double dX = 0, dY = 0;
    double dHost3[3] = {};
    double dFpe = 0;  // effective prestress
    double dHost4[3] = {};
    double dWeight1 = 0, dWeight2 = 0;  // stresses that weigh the tendon in DGN_TNDN_RBAR
    double dHost5[12] = {};
    double dFpd[3] = {};   // design strengths, chosen like those of PscDgnMatl
    double dLawValue = 0;  // handed to the host's stress law of bonded tendons
    double dHost6 = 0;
    int32_t nHost3 = 0;
    double dDuctDia = 0;
    bool bHost1 = false;
    bool bDebonded = false;  // no strength, but service stresses count it: leave the tendon out for them
    double dHost7 = 0;
    double dDistFromEnd = 0;  // of the section from the tendon's end
    bool bStartEnd = false;   // that end is the start end

    void Initialize() { *this = DGN_TNDN_CRC(); }
};

// Anchorage of a pretensioned strand.
struct PSC_TDNA_UNIT
{
    int32_t nHost1[4] = {};
    double dHost1[8] = {};
    int32_t nHost2 = 0;
    double dHost2 = 0;
    double dLeadStart = 0, dLeadEnd = 0;
    double dDebondStart = 0, dDebondEnd = 0;
    // Effective prestress at the transfer length (Lpt) and, in two variants, at the development length (Lp).
    double dFpeLptStart = 0, dFpeLp1Start = 0, dFpeLp1End = 0;
    double dFpeLptEnd = 0, dFpeLp2Start = 0, dFpeLp2End = 0;

    void Initialize() { *this = PSC_TDNA_UNIT(); }
};
// By tendon number.
using PSC_TDNA_INFO = CMap<uint32_t, uint32_t, PSC_TDNA_UNIT, PSC_TDNA_UNIT&>;

// Zone of a section along a transfer length; its values are the host's.
enum EN_Trans_Zone : int32_t
{
};

// --- Check position ------------------------------------------------------------------------------

// Design-code settings of a position.
struct S_PSCD_D
{
    enum Method : int
    {
        CodeFormula = 0,  // and any other value
        StrainCompatibility = 1
    };

    int32_t CodeId = 0;  // selects the British and Indian-railway rules
    int32_t FlexMethod = CodeFormula;
    int32_t CrackKind = 0;
    int32_t FatigueKind = 0;
    int32_t TendonGroup = 0;   // 0: tendon area and depth are those of the tension zone, else of all tendons
    bool UserFactors = false;  // the User values hold instead of those of the code
    double UserGammaC = 0, UserGammaCOther = 0;
    double UserShear1 = 0, UserShear2 = 0;
    double ShearValue = 0;
    double UserCrack1 = 0, UserCrack2 = 0;
    int32_t ShearKind = 0;
    int32_t LoadKind = 0;  // 0 normal, else the other kind

    void Initialize() { *this = S_PSCD_D(); }
};

// Carried to the host's own checks.
struct PSC_HOST_BLOCK
{
};

struct PSC_TNDN_BLOCK
{
    int64_t nHost1 = 0;
    CArray<DGN_TNDN_CRC> arTndn;
};

// One check position of a member. The result caches know it by its two keys alone: give every section keys
// of its own, or clear the caches when a section changes. With both keys 0 nothing is cached, and most
// results come faster, those of cracked sections up to 5 times. Keys pay for outlines of some 100 vertices,
// for equal requests that come again and for axes on a mesh.
struct PSC_DATA_POSI
{
    enum enType : int32_t
    {
        enGirder = 0,
        enSlab = 1
    };
    // Of Get_NeutralAxis4CrackSection alone: for strengths enter open ducts in Sect.Hole.
    enum DuctOption : int
    {
        DuctsAsHoles = 1
    };

    int32_t nPosiKey1 = 0, nPosiKey2 = 0;  // member, position
    S_PSCD_D Code;
    PSC_MATL_ELEM aMatl[2];  // by PscPart
    double aDgnMatl[PscDgnMatl::Count] = {}, aDgnMatlSlab[PscDgnMatl::Count] = {};
    PSC_SECT_POSI Sect;
    DGN_SPSC_SECT Sect2;  // the whole section for stresses and moments: transformed, or a copy of Sect.Sect
    PSC_HOST_BLOCK aBlock[4];
    CArray<DGN_RBAR_CRC> arRbar;
    PSC_TNDN_BLOCK Tndn;
    DGN_SPSC_SECT SectGirder;  // the girder alone
    bool bComposite = false;
    // Calc_CrackSectProperties takes the slab from Outline[1], not from dSlabB and dSlabT. Strengths always
    // do, and without that outline leave the slab out.
    bool bSlabOutline = false;
    int32_t nConcPart = PscPart::Girder;
    int32_t nCompFace = PscFace::Top;
    // true: bending about the horizontal axis, as of a girder under its loads; false: Top means the right
    // face (6620 for 3019 kNm)
    bool bAxis = false;
    int32_t nTest = 0;
    int32_t nFaceCode[2] = {};  // by PscFace; the host's crack check reads that of the compressed face
    struct FATIGUE
    {
        int32_t nHost1 = 0;
        double t0 = 0;  // age of the concrete at the first cycle, days
    } Fatigue;
    int32_t nDuctOption = 0;
    mutable bool bClearMesh = false;  // Get_NeutralAxis4CrackSection drops all stored meshes and clears it

    void Initialize() { *this = PSC_DATA_POSI(); }
};

struct PSC_DGNR_RES
{
    double dMu = 0;
    CArray<DGN_TNDN_CRC> arTndn;  // the layout that was found

    void Initialize() { *this = PSC_DGNR_RES(); }
};

// The host's; it derives a record with its own fields.
struct PSC_BDCW_RES
{
};

// --- Cracked section -----------------------------------------------------------------------------

struct PSC_BDCW_CAL_INFO
{
    enum Axis : uint8_t
    {
        Horizontal = 1
    };

    uint8_t nCompFace = PscFace::Top;
    uint8_t nAxis = Horizontal;  // the neutral-axis searches know this one only
    uint8_t bGirderStage = 0;    // the slab of a composite member and its bars do not act yet
};

struct PSC_BDCW_IN_D
{
    const PSC_BDCW_CAL_INFO* pCalInfo = nullptr;
    const PSC_DATA_POSI* pPosi = nullptr;
};

// Forces and results of a cracked-section analysis. The stress section is Sect2, of a composite member
// SectGirder.
struct PSC_BDCW_CR_PROP_R
{
    enum Force : int
    {
        Moment = 1  // the only one that is read; the others tell load cases apart
    };
    struct AREA
    {
        double dArea = 0;
        double dCentroid = 0;  // height
        double dInertia = 0;   // about that height
    };

    // Input
    double dForce[7] = {};
    double dStageMoment = 0;  // added to the moment of a composite member after the girder stage
    double dSlabForcePair[2] = {};
    double dHost1[2] = {};
    double dTopStress = 0, dBottomStress = 0;  // of the uncracked section

    bool bCracked = false;
    bool bConverged = false;

    // Uncracked, under prestress and moment, of a composite member without dStageMoment. The first two are
    // input when the slab has bGivenStress.
    double dGirderTopStress = 0, dGirderBottomStress = 0, dSlabTopStress = 0, dSlabBottomStress = 0;
    // The force that takes those stresses out of the compressed slab and its bars, under hogging the pull of
    // the bars alone; its depth below the slab's top, and its moment about that.
    double dFictForce = 0, dFictDepth = 0, dFictMoment = 0;

    // Eccentricities are heights above the centroid of the stress section.
    double dResultantEcc = 0;  // of the tendon force as the moment shifts it
    double dMomentPerForce = 0;
    double dMomentUsed = 0;
    double dTendonEcc = 0;
    double dResultantPos = 0;    // of that resultant from the compressed face, positive outside the section
    double dTendonForce = 0;     // with the concrete beside the tendons free of stress
    double dTotalForce = 0;      // with the fictitious force
    double dTotalDepth = 0;      // of its line below the top
    double dForceMoment = 0;     // its moment about the cracked centroid (composite search)
    double dTendonDepth = 0;     // of the tendon force from the compressed face of the stress section
    double dTotalMoment = 0;     // about the cracked centroid (composite search)
    bool bOppositeSign = false;  // the prestress bends against the moment
    double dSlabForce = 0, dSlabMoment = 0, dTensionTendonHeight = 0;

    // Compression of the concrete (plain search), positive.
    double dCompGirder = 0, dCompSlab = 0, dCompTotal = 0;
    // Steel on the tension and on the compression side of the axis, tension positive.
    double dTendonTension = 0, dTendonCompression = 0, dRbarTension = 0, dRbarCompression = 0;
    // Of the compression: about the resultant with bOppositeSign, else about the neutral axis; 0 without an
    // axis in the girder.
    double dCompMomentGirder = 0, dCompMomentSlab = 0, dCompMomentTotal = 0;

    double dC = 0;              // depth of the neutral axis
    double dExtremeStress = 0;  // largest compression, positive; this and the next three by the plain search
    double dHost2[2] = {};
    double dCrackedTopStress = 0, dCrackedBottomStress = 0, dSteelLevelStress = 0;

    AREA Girder, Slab;  // compressed concrete; the slab's without its bars, transformed to the girder's
    AREA Transformed;   // with bars and bonded tendons

    void Initialize() { *this = PSC_BDCW_CR_PROP_R(); }
};
