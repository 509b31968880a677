// Width-thickness ratios, slenderness and strength quantities of a steel or composite girder section.
// Limits: docs/limits.md, "Girder sections".
#pragma once

#include "keldra/keldra_acs_records.h"
#include "keldra/keldra_design_part_records.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_section_records.h"
#include "platform/shape_index.h"

namespace CompositeGirder {
enum : int
{
    Box = 9,
    I = 10,
    Tub = 16
};
}

// Places in the dimensions of a regular shape.
namespace GirderDim {
enum : int
{
    H,
    B1,
    Tw,
    Tf1,
    B2,
    Tf2,
    R,
    Count
};
}  // namespace GirderDim

// Places in the dimensions of a tub's plastic moment.
namespace TubDim {
enum : int
{
    WebHeight,  // vertical, also of a sloping web
    WebThickness,
    TopGap,  // between the two top flanges
    TopWidth,
    TopThickness,
    BottomWidth,       // between the centre lines of the webs
    BottomProjection,  // beyond them, on each side
    BottomThickness,
    TopProjection,  // beyond the centre line of the web
    Count
};
}  // namespace TubDim

// Places in the yield strengths of a plastic moment.
namespace GirderFy {
enum : int
{
    Web,
    TopFlange,
    BottomFlange,
    Count
};
}

// Places in the ratios of a section. On a box the flanges are the plates between the webs.
namespace PlateRatio {
enum : int
{
    Web,
    Flange1,
    Flange2,
    Outstand1,
    Outstand2,
    Count
};
}  // namespace PlateRatio

namespace GirderSymmetry {
enum : int
{
    AboutVertical,
    AboutHorizontal,
    Double,
    None
};
}

// The range of Get_Qs in which a plate lies.
namespace QsRegime {
enum : int
{
    NoRule = -1,
    Full = 1,
    Inelastic,
    Elastic
};
}

// Calls: fill the public members that the wanted operations read, SetShapeType, then any operation. Any
// consistent units; no design code is involved. Flange 1 is the top one.
//
// `shape` is a ShapeIndex: Angle, Channel, H, T, Box, Pipe, TubGirder or General; a shape that an operation
// doesn't know gives 0. `like` is the shape that a general section resembles: H, Box or Pipe. `dims` go by
// GirderDim and take the place of the members.
//
// A ratio of a regular shape without a thickness, a slenderness without a radius and a ratio that is no
// number are infinite, so that they fail their limits. Unless said otherwise false means a null pointer.
//
// The plastic moments are protected: a host derives its checker from this class.
class KELDRA_API CKeldra_ACSChecking
{
public:
    CKeldra_ACSChecking();
    CKeldra_ACSChecking(const CKeldra_ACSChecking&) = delete;
    CKeldra_ACSChecking& operator=(const CKeldra_ACSChecking&) = delete;
    virtual ~CKeldra_ACSChecking();

    // Back to the state of a new checker, but for the members marked "kept".
    void Initialize_Data();
    void SetElemData(bool elemData) { m_bElemData = elemData; }
    void SetShapeType(int shape) { m_nShapeType = shape; }
    int GetShapeType() const { return m_nShapeType; }
    int Get_ClassOfSect() const { return m_nClassOfSect; }
    // GirderSymmetry, from the centroid and the distances to the top and the right fibre.
    int GetSymmType() const;

    // --- Dimensions --------------------------------------------------------------------------------
    // A second flange of 0 is like the first; a box's web spacing B2 of 0 is B1 - tw.
    void Get_SectionSize(int shape, const double* dims, double& H, double& B1, double& tw, double& tf1,
                         double& B2, double& tf2, double& r) const;
    // Height of the web between the fillets.
    double Get_h4Hshape() const;
    // Depth of the plates of an H or box that act as webs for bending about an axis.
    double Get_WebH(bool firstAxis, int shape) const;
    // Height of the web between the flanges.
    double Get_HeightOfWeb(int shape, int like, const double* dims) const;
    // Whether the flange projects beyond the webs.
    bool Get_CheckBoxFlange(double B1, double B2, double tw) const;
    bool Get_CheckTubBottomFlange(double B1, double B2, double tw) const;

    // --- Width-thickness ratios --------------------------------------------------------------------
    // Outstands of the two flanges, and the larger.
    double Get_BTR1(int shape) const;
    double Get_BTR2(int shape) const;
    double Get_BTR(int shape) const;
    // The web; of a box the more slender of its sides, of a pipe its wall.
    double Get_DTR(int shape) const;
    double Get_DTR_Box(int shape, bool flangeSide) const;
    // ratios: by PlateRatio. A box that is not plateBuilt is a tube with rounded corners. A tub gives zeros:
    // it is checked as a composite girder.
    bool Get_BTRofSect(int shape, int like, bool plateBuilt, double* ratios, double& maxRatio) const;
    // For a CompositeGirder. Pass five zeros: places without a plate are not written. A tub has its webs in
    // the first two places, then its closed flange and the outstands.
    bool Get_BTRofCPSect(int girder, double* ratios, double& maxRatio) const;
    // Breadth and thickness of single plates. The outstands and the web write nothing for other shapes than
    // Angle to Pipe.
    bool Get_OutstandBT1(int shape, double& b, double& t) const;
    bool Get_OutstandBT2(int shape, double& b, double& t) const;
    bool Get_InternalFlangeBT1(int shape, double& b, double& t) const;
    bool Get_InternalFlangeBT2(int shape, double& b, double& t) const;
    bool Get_InternalWebBT(int shape, double& b, double& t) const;
    // Sum of b / t round a box. For a box-like general section the sum of the breadths b alone.
    double Get_Sum_bt(int shape, int like, const double* dims) const;
    // The factor on sqrt(E / Fy) that limits b / t of the plate kinds 0 to 4.
    double Get_BucklingCoeff_K(int kind) const;

    // --- General sections --------------------------------------------------------------------------
    // `key` is a GirderPart; false, with zeros, for a part that is missing. A plate without thickness has
    // the ratio 0.
    bool Get_DLinePartGS(int key, T_DLINE_PART_D_DGN& part) const;
    bool Get_BTRofSectPartGS(int key, double& internalRatio, double& outstandRatio) const;
    double Get_BTROfInternalPartGS(const T_DLINE_PART_D_DGN& part) const;
    double Get_BTRofSect_PipeGS(const T_DLINE_PART_D_DGN& part) const;
    bool Get_DgnPartLineInternalData(const T_DLINE_PART_D_DGN& part, double& b, double& t) const;
    bool Get_DgnPartLineOutstandData(const T_DLINE_PART_D_DGN& part, double& b1, double& t1, double& b2,
                                     double& t2) const;
    bool Get_InternalWebBT4GS(int key, double& b, double& t) const;
    bool IsOutstandPartGS(int key) const;
    // The ends of a part's internal plate, from m_LineData.
    bool Get_InternalPartPoint(int key, double& y1, double& z1, double& y2, double& z2) const;
    // Of two outstands the first is the one further right; more than two count in the sum only.
    bool Get_BreadthOfOutstandGS(const T_GLINE_PART_DGN_DE& line, double& sum, double& b1, double& b2,
                                 double& t1, double& t2) const;
    bool Get_BreadthOfInternalGS(const T_GLINE_PART_DGN_DE& line, double& sum, double& tMin) const;
    bool Get_BreadthOfPartGS(const T_GLINE_PART_DGN_DE& line, double& total, double& b1, double& b2,
                             double& internalSum, double& t1, double& t2, double& tMin) const;
    bool Get_GLinePartProp(const T_GLINE_PART_DGN_DE& line, double& area) const;

    // --- Strength quantities -----------------------------------------------------------------------
    // Reduction by a slender outstand of ratio bt, with the two limits of its QsRegime; `stem` picks the stem
    // of a tee. 0 for a shape without a rule.
    double Get_Qs(int shape, bool builtUp, double E, double Fy, double bt, double kc, bool stem,
                  double* limits, int& regime) const;
    // Reduction by slender internal plates; 0 for angle, tee and pipe, which have none.
    double Get_Qa(int shape, double A, double Ae) const;
    // Angles, with the horizontal leg at the top: s and c are sine and cosine of the principal angle, I1 and
    // I2 the principal inertias. Yield moment, and the modulus of the compressed fibre as a negative number,
    // the signs S1 and S2 choosing the side; 0.01 without moments and 0.001 without such a fibre.
    double Get_My(bool firstAxis, double Fy, double s, double c, double I1, double I2) const;
    double Get_Sc(bool firstAxis, double s, double c, double I1, double I2, double M1, double M2, double S1,
                  double S2) const;
    // Distances from the centroid (m_dCy, m_dCz); false, but written, when one is negative. The larger flange
    // of a channel counts as the upper one.
    bool Get_ShearCenter(int shape, const double* dims, double& ey, double& ez) const;
    // Warping constant; 1e28 for a pipe, many times too large for a box, untouched for an unknown shape.
    bool Get_Warping4GS(int like, double& Cw) const;
    // 1e28 x^2 for closed shapes, else 0.
    double Get_Cwp(int shape, double x) const;
    // Area within the centre lines of a box's walls.
    double Get_Aoh(int shape, const double* dims) const;
    // Effective share of the shear area As across (`first`) or along the height.
    double Get_AsForShear(bool first, int shape, double As) const;

    // Slenderness K L / r. The factors K count only under compression, m_dN < 0. Mode 0 includes the weakest
    // principal axis, with the shorter of the two effective lengths. With `byRT` the radius is m_dRT, and 0
    // without it.
    double Check_Slenderness(int mode) const;
    double Check_SlendernessMajor(bool byRT);
    double Check_SlendernessMinor();
    double Check_SlendernessPrincipalAxis(int mode) const;

    // symm 0 turns the moments by the angle, in radians, and returns whether that is not positive; any other
    // passes them on with false.
    bool Get_MomentByPrincipalAxis(int symm, double angle, double My, double Mz, double& M1,
                                   double& M2) const;
    // Principal angle, -pi/2 to 0, or the tangent of its magnitude, from the product of inertia. Ia is that
    // about the vertical axis, Iz, Ib that about the horizontal one, Iy.
    double Get_RotateByPrincipalAxis(bool asTangent, double product, double Ia, double Ib) const;
    // Whether the moments along a member keep their sign.
    bool IsSingleCurve(double M1, double M2, double M3, double M4, double M5) const;
    bool IsPositiveMoment(double M) const { return M >= 0.0; }
    double GetShearElastic(double E, double nu) const;

protected:
    // Breadth of the top and the bottom flange.
    virtual double Get_Btf(int shape);
    virtual double Get_Bbf(int shape);

    // ShapeIndex and shape name of a CompositeGirder.
    int GetSectShapeID(int girder) const;
    CString GetGirderShape4CompoSect(int girder) const;

    double Get_tw() const { return m_dTw; }
    double Get_ttf() const { return m_dTf1; }
    double Get_tbf() const { return m_dTf2; }
    double Get_Hw() const { return m_dHw; }
    // The compression and the tension flange under a sagging (`positive`) or hogging moment.
    double Get_Bfc(bool positive) { return positive ? Get_Btf(m_nShapeType) : Get_Bbf(m_nShapeType); }
    double Get_Bft(bool positive) { return Get_Bfc(!positive); }
    double GetT_cf(bool positive) const { return positive ? m_dTf1 : m_dTf2; }
    double GetT_tf(bool positive) const { return GetT_cf(!positive); }

    // Plastic moment about the axis at props.dPlasticAxis, which the caller finds; with plates of different
    // strength that is not the axis that halves the area, and any other than the true one gives too much. fy:
    // by GirderFy. A tub has dims by TubDim. False, with 0, for values that are no numbers.
    bool Get_Mp_PlasticMoment_H(int shape, bool firstAxis, bool, const double* fy, const double* dims,
                                const DGN_SECT_STIFFNESS& props, double& Mp) const;
    bool Get_Mp_PlasticMoment_Box(int shape, bool firstAxis, bool, const double* fy, const double* dims,
                                  const DGN_SECT_STIFFNESS& props, double& Mp) const;
    bool Get_Mp_PlasticMoment_Tub(int shape, bool firstAxis, bool, const double* fy, const double* dims,
                                  const DGN_SECT_STIFFNESS& props, double& Mp) const;

    bool IsPositiveM(const double& M) const;
    // A verdict of enCheckOKNG that keeps an earlier failure.
    unsigned IsCheckOK(unsigned previous, bool ok) const;
    // Passes up to demand = capacity, and whenever the signs differ.
    enCheckOKNG IsCheckOK4AllowStress(const double& demand, const double& capacity) const;

public:
    // Members named Host are the host's own.
    bool m_bElemData = false;  // kept
    bool m_bHost = true;
    int32_t m_nHost1 = 0;

    // Plates. A pipe has its diameter in H and its wall in B1. Box and tub have the spacing of the webs'
    // centre lines in B2, 0 for webs at the flanges' edges, and their flanges' extensions in E1 and E2; a
    // tub's top flange is E1 wide. The B2 of other shapes is the second flange, 0 for one as wide as the
    // first; its thickness is always needed.
    double m_dH = 0.0, m_dTw = 0.0;
    double m_dB1 = 0.0, m_dE1 = 0.0, m_dTf1 = 0.0;
    double m_dB2 = 0.0, m_dE2 = 0.0, m_dHost1 = 0.0, m_dTf2 = 0.0, m_dHost2 = 0.0;
    double m_dHw = 0.0;  // web height for Get_Hw
    double m_dR = 0.0;   // root or corner radius
    double m_dHost3[12] = {};
    double m_dCy = 0.0, m_dCz = 0.0;  // centroid from the back of the web and from the bottom
    double m_dHost4[2] = {};
    // From the centroid to the extreme fibres; left and bottom are kept.
    double m_dLeft = 0.0, m_dRight = 0.0, m_dBottom = 0.0, m_dTop = 0.0;
    double m_dHost5 = 0.0;
    double m_dRx = 0.0, m_dRy = 0.0, m_dRz = 0.0;  // radii of gyration: strong, weak, weakest principal axis
    double m_dHost6[20] = {};

    // Member
    double m_dN = 0.0;  // compression negative
    double m_dHost7[5] = {};
    double m_dKx = 0.0, m_dKy = 0.0;  // 0 counts as 1, which is too little for a column that can sway
    double m_dLx = 0.0, m_dLy = 0.0;  // unbraced lengths
    double m_dHost8 = 0.0;
    double m_dKLx = 0.0, m_dKLy = 0.0;  // as last checked
    double m_dHost9[2] = {};
    double m_dSkipX = 0.0, m_dSkipY = 0.0;  // 1: no slenderness about the axis
    double m_dHost10[3] = {};
    double m_dHost11[16] = {};  // kept
    double m_dRT = 0.0;         // kept
    double m_dHost12[49] = {};  // kept
    int32_t m_nClassOfSect = 0;

    // General section
    T_GSEC_OUTLINE_D m_Outline;
    T_GLINE_DGN_D m_LineData;
    T_DLINE_DGN_D m_DesignLineData;  // its first part is the wall of a pipe
    // All kept. By GirderPart, but the outstands: top, bottom.
    double m_dPartB[GirderPart::Count] = {}, m_dPartT[GirderPart::Count] = {};
    double m_dHost13[4] = {};
    double m_dInternalB[GirderPart::Count] = {}, m_dInternalT[GirderPart::Count] = {};
    double m_dOutstandB[2] = {}, m_dOutstandT[2] = {};
    double m_dHost14[6] = {};
    double m_dTopFlangeB = 0.0, m_dBottomFlangeB = 0.0;
    double m_dHost15[6] = {};

    double m_dHostResult[31] = {};
    int32_t m_nHost2 = 0;
    CString m_strName;
    int32_t m_nShapeType = 0;
    int32_t m_nMode = 2;
    CMap<int, int&, T_DLINE_PART_D_DGN, T_DLINE_PART_D_DGN&> m_mapPart;  // by GirderPart
    CMap<int, int&, int, int&> m_mapHostIndex;                           // kept

private:
    // B2, or what a B2 of 0 stands for.
    double SecondBreadth(int shape) const;
    // The ratios of a box whose flanges lie on its webs.
    void SetBuiltBoxRatios(double* ratios) const;
    double EffectiveLength(double K, double L) const { return m_dN >= 0.0 || K == 0.0 ? L : K * L; }
};
