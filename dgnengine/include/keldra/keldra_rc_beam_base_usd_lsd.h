// Reinforced-concrete beam, a rectangle or a T with its flange on top: strength by strain compatibility,
// required steel, cracked section and shear depth.
//
// Construct it with a design-code id, then set
//   m_nSectType, m_dSectDim  ShapeIndex::Rectangle with ShapeDim::Height h and Width; ShapeIndex::T with
//                            Height, the Width of the flange, and the thicknesses Web and Flange (up to h)
//   m_dSectCenY              centroid above the bottom face, that of the concrete for 0: moments with an
//                            axial force refer to it
//   m_dSectArea              for curves: without it codes whose factor goes by the axial force, such as 117,
//                            give them the factor of compression throughout
//   m_dFc, m_dFy, m_dEs      without them there is no strength. Ids 153, 162, 165 and 175 to 178 take both
//                            strengths as they are: enter the design strengths
//   m_dUserFactor            FactorSet::Basic, by Get_DgnConPhiDef; until then every factor is 1
//   rebar                    checking: the layers, each with count, faceDist, area1 and dia1;
//                            design (SetIsRCDgn): the two design covers
// and call the operations in any order. Values are in the units of the design code; axial forces are positive
// in compression. Stress block and factors are those of CKeldraRC for the id.
//
// `neg` chooses the negative moment, tension at the top: the section is turned over, so that the compressed
// face is always on top and the strength positive. The neutral axis lies at k·h above the tension face: k = 1
// is pure tension. AsDgn, in design only, is the steel area per unit length of the bar line.
//
// Limits: docs/limits.md, "RC beams".
#pragma once

#include "keldra/keldra_rc.h"
#include "platform/shape_index.h"

// One trial of Get_Mn_Dgn.
struct _UMD_RC_BEAM_NEUT_AXIS_RES
{
    double c = 0;
    double forceC = 0;
    double forceCs = 0;
    double forceT = 0;
    double ratioCT = 0;
    double extra = 0;
    int extraInt = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_BEAM_LAYER_PAIR
{
    CArray<_UMD_RC_BEAM_REBAR_UNIT> first, second;

    void Initialize() { *this = {}; }
};

// Storage of the host, for two sides.
struct _UMD_RC_BEAM_PAIR_TABLE
{
    double dHost1[2] = {};
    double dHost2[16][2] = {};
    bool bHost1[2] = {};
    double dHost3[2] = {};

    void Initialize() { *this = {}; }
};

class KELDRA_API CKeldra_RC_Beam_Base_USD_LSD : public CKeldraRC
{
public:
    // Keys of the curves of Get_MCurveData.
    enum CurveKey : int
    {
        NegativeMoment = 1,
        PositiveMoment = 2
    };
    // For SetCneuType.
    enum CneuType : int
    {
        AboutCentroid = 0,
        LeverArm = 2  // SNiP codes only: the tension force times its distance from the compression bars
    };

    explicit CKeldra_RC_Beam_Base_USD_LSD(int code) : CKeldraRC(code) {}
    CKeldra_RC_Beam_Base_USD_LSD(const CKeldra_RC_Beam_Base_USD_LSD&) = default;
    CKeldra_RC_Beam_Base_USD_LSD& operator=(const CKeldra_RC_Beam_Base_USD_LSD&) = default;
    ~CKeldra_RC_Beam_Base_USD_LSD() override;

    // For the host's class of a design code; false here.
    virtual bool Design_Mn() { return false; }
    virtual bool Check_Mn() { return false; }
    virtual bool Check_Shear() { return false; }
    virtual bool Check_Crack() { return false; }
    virtual double Get_RbarAstChk(bool top) { return Get_RbarArea(top); }

    // --- Settings --------------------------------------------------------------------------------
    void Reset_Variables();
    // Kept for derived classes.
    void SetForce(const double& f1, const double& f2, const double& f3, const double& f4, const double& f5,
                  const double& f6);
    void SetCneuType(const int& type) { cneuType = type; }
    // Whether bars count while they are compressed.
    void SetCompRbarApp(const bool& apply) { compRbarApp = apply; }
    // The layers are those of a plate strip.
    void SetPlateType(const bool& plate) { plateType = plate; }

    double GetNegativeMu(const double& m) const { return m > 0 ? 0.0 : m; }
    double GetPositiveMu(const double& m) const { return m < 0 ? 0.0 : m; }

    // --- The section as cells and bars -----------------------------------------------------------
    // False, with an empty record, for a general section, without bars, for bars more than h / 4 above or
    // below the section, or when checking a layer that holds no numbers. A fractional count is rounded down.
    // In design a cover of 0 in `rebar` receives its default.
    bool Get_UMD_RC_CONC(_UMD_RC_CONC& conc);
    bool Get_UMD_RC_RBAR(_UMD_RC_RBAR& bars);
    // With neg, turn the item about the middle of the section.
    bool Swap_ConcForBeam(bool neg, _UMD_RC_CONC_UNIT& cell);
    bool Swap_RbarForBeam(bool neg, _UMD_RC_RBAR_UNIT& bar);

    // --- Strength --------------------------------------------------------------------------------
    // Forces at the position k, nominal or, by limit-state ids, with the design strengths of the materials;
    // the magnitudes C and T of compression and tension, and the largest tensile strain. Only the bars of the
    // tension face count, except in checks of plate strips (SetPlatePMData) and by the SNiP codes. At k = 1,
    // and in pure compression (k = 0; plate strips k < 0), all bars count and Mn is 0. ma6 receives the SNiP
    // working coefficient of the first bar in tension. False, with zeros, for a value that is no number.
    bool Calc_Mn_DB(bool neg, double k, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                    double& Pn, double& Mn, double& C, double& T, double& epst, double& ma6);
    // 25 points from pure tension to k = -0.5. A point holds dPhi, k in dC, Pn in dP and Mn in dValue4. The
    // first point in compression is pure bending, with Pn next to 0. Where dPhi falls from one point to the
    // next, don't read phi·Mn between them: with nearly balanced steel it can be a third too high. False,
    // with the curve untouched, where Get_UMD_RC_CONC, Get_UMD_RC_RBAR or Calc_Mn_DB is.
    bool Get_PMCurveData(bool neg, bool unused, double AsDgn, _UMD_RC_PM& curve);
    // From pure bending, with Pn next to 0, to pure tension, at steps of k of 1/48, or 1/96 when fine. Stored
    // under its CurveKey.
    bool Get_MCurveData(bool neg, bool fine, double AsDgn, CMap<int, int, _UMD_RC_PM, _UMD_RC_PM&>& curves);
    // Design strength at the curve's point of pure compression, 0 without one.
    double Get_PhiPnmax(const _UMD_RC_PM& curve, bool reduce) const;

    // Block depth a, neutral-axis depth c, and strain and stress of the bars of a singly reinforced
    // rectangle: Mn = As·fs·(d - a/2). ITS WIDTH IS m_dSectDim[ShapeDim::Width], for a T that of the flange:
    // set it to the web for a hogging moment (337 for 312 kNm). Appends its trials. False for a value that is
    // no number, for a width, a strength, m_dEs or a depth d of the bars that is not above 0, and for d above
    // 1.25 times m_dSectDim[ShapeDim::Height].
    bool Get_Mn_Dgn(double fc, double fy, double As, double d, double& a, double& c, double& epss, double& fs,
                    CArray<_UMD_RC_BEAM_NEUT_AXIS_RES>& trials) const;
    // Yielding tension steel for the nominal moment M; f is the stress of the block, such as 0.85·fc. False
    // when no area carries M. Check the strength of the result with its own factor: much steel yields no more
    // and has a lower one, though it may lie below the largest ratio. T section: b is the flange's width
    // while the block As·fy / (f·b) stays within it. Else take off the part C = f·(b - bw)·hf of the
    // overhangs: the steel for M - C·(d - hf/2) with the width bw, and C / fy. The code's ratio is that of a
    // rectangle: for a T compare the strain of the bars.
    bool Get_RequiedRebar4Rectangle(int code, double f, double fy, double b, double d, double M,
                                    double& As) const;
    // In N and mm. Largest ratio for ids 117, 118, 135 and 166; smallest for those and for 121, 124, 131 to
    // 134, 167, 168, 198 and 199. 0 for other ids: see Get_RebarRho_Max and Get_RebarRho_Min.
    double Calc_RhoMax(int code, double fc, double fy) const;
    double Calc_RhoMin(int code, double fc, double fy) const;

    // Lever arm dv in pure bending, from the bars of the tension face; also the neutral-axis depth, the
    // heights of both resultants, the bar area in tension and the concrete area in compression. 0 for a value
    // that is no number. Without bars at that face AsT is 0, and the result is no lever arm.
    double Calc_dDv_Bm(bool neg, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars, double AsDgn, double& c,
                       double& yC, double& yT, double& AsT, double& Acomp);
    // Largest distance of a bar below the neutral axis, 0 without one.
    double Calc_MaxDistTensBeamRbar(bool neg, double h, double unused, double k, const _UMD_RC_RBAR& bars);

    // --- Reinforcement ---------------------------------------------------------------------------
    double Get_As4Layer(const _UMD_RC_BEAM_REBAR_UNIT& layer) const;
    // y from the face of the layers.
    bool Get_CentroidOfRebars(const CArray<_UMD_RC_BEAM_REBAR_UNIT>& layers, double& y, double& As) const;
    bool Get_RbarInfo(bool top, CArray<_UMD_RC_BEAM_REBAR_UNIT>& layers) const;
    // These three give the totals and centroid distances of `rebar` as the host has set them.
    double Get_RbarArea(bool top) const { return top ? rebar.topAs : rebar.botAs; }
    bool Get_RbarCoverCent(bool top, double& centroidDist, double& designCover) const;
    double Get_RbarTotalArea() const;
    // Length of the face's bar line in design: its steel area is AsDgn times this.
    double Get_RbarLenDgn(const _UMD_RC_RBAR& bars, bool top) const;
    // Per layer, between the centres of its bars, which reach from one side of the beam to the other. Those
    // of a plate strip (SetPlateType) run on beside it: the width divided by the count. False, with an empty
    // list, for every shape but the rectangle and for a value that is no number.
    bool Get_RbarSpace(int shape, bool top, const double* dims, double sideAllowance,
                       const _UMD_RC_BEAM_RBAR& bars, const _UMD_RC_SUBRBAR& stirrups,
                       CArray<double>& spacings) const;
    // From the face to the centre and to the outer edge of its first layer; 0 without layers.
    double Get_TensFiberToRbarCent(bool top) const;
    double Get_TensFiberToRebarOut(bool top) const;

    // --- Data ------------------------------------------------------------------------------------
    // All but `rebar` are storage for derived classes and the host.
    double m_dHostA[5] = {};
    double m_dForce[6] = {};
    _UMD_RC_BEAM_RBAR rebar;
    _UMD_RC_SUBRBAR m_SubRebar[2];
    _UMD_RC_BEAM_LAYER_PAIR m_LayerPair;  // outlasts a reset
    struct
    {
        double dHost1[3] = {};
        bool bHost1[3] = {};
        int nHost1[2] = {};
        double dHost2 = 1e-6;
        int nHost2[3] = {};
        double dHost3[19] = {};
        int nHost3 = 0;
        double dHost4[23] = {};
        bool bHost2 = false;
        int nHost4[2] = {};
        int nHost5[2] = {};
        double dHost5[13] = {};
        double dKept = 0;  // outlasts a reset
        bool bHost3 = false;
        double dHost6[2] = {};
        double dHost7 = 0;
        bool bHost4[2] = {};
    } m_HostB;
    _UMD_RC_BEAM_PAIR_TABLE m_PairTable;
    struct
    {
        double dHost1 = 0;
        int nHost1 = 0;
        double dHost2[9] = {};
        double dKept1 = 0, dKept2 = 0;  // these three outlast a reset
        bool bKept = false;
    } m_HostC;

protected:
    // Cracked transformed section for the modular ratio n, compressed at the top when pos: neutral-axis
    // depth, area and moment of inertia. Two bar sizes in a layer count with their mean. False, with zeros,
    // for a value that is no number, when n or a dimension is negative, and for a flange thicker than the
    // beam.
    bool Get_CrackedSectProperty(double n, bool pos, double& c, double& A, double& I) const;
    // In checking from the centroid distances of `rebar`, h without bars; in design from the bar line.
    double Get_Deff(bool neg, const _UMD_RC_RBAR& bars);
    bool Is_PureComp(double k) const;
    bool Is_PureTens(double k) const;
    // SNiP factor on the strength of a bar at x from the tension face; h - c is the depth of the tension
    // zone.
    double GetWorkCoeffma6(double h, double c, double x) const;

    bool compRbarApp = true;
    int cneuType = AboutCentroid;
    bool plateType = false;

private:
    friend struct KeldraTestAccess<CKeldra_RC_Beam_Base_USD_LSD>;

    struct Zone
    {
        double area = 0, moment = 0;  // first moment about the tension face
    };
    double DesignBlockStress() const;
    Zone ConcreteAbove(bool neg, const _UMD_RC_CONC& conc, double y);
    double BarHeight(bool neg, const _UMD_RC_RBAR_UNIT& bar);
    double BarArea(const _UMD_RC_RBAR_UNIT& bar, double AsDgn) const
    {
        return IsRCDgn() ? bar.dLength * AsDgn : bar.dArea;
    }
    const CArray<_UMD_RC_BEAM_REBAR_UNIT>& Layers(bool top) const
    {
        return top ? rebar.topLayers : rebar.botLayers;
    }
    bool LayersHoldNumbers() const;
    // The top face is the tension face of a negative moment.
    static bool IsOfFace(const _UMD_RC_RBAR_UNIT& bar, bool top) { return bar.nLineKind == (top ? 1 : 2); }
    // What the strength-reduction factors of a curve refer to: the height, the depth of the outermost tension
    // bar, and the forces in the balanced state and in pure tension.
    struct PhiBasis
    {
        double h = 0, d = 0, Pb = 0, Pnt = 0;
    };
    bool Get_PhiBasis(bool neg, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                      PhiBasis& basis);
    bool CurvePoint(bool neg, double k, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                    const PhiBasis& basis, _UMD_RC_PM_UNIT& point);
    // Of two neighbours on a curve, the last one in compression and the first without, moves the first to the
    // state without axial force between them. Pure compression stays: then the second moves there.
    bool MoveToPureBending(bool neg, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                           const PhiBasis& basis, _UMD_RC_PM_UNIT& atCompression, _UMD_RC_PM_UNIT& atTension);
};
