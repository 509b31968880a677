// Axial force and moments on a column base that anchor bolts hold down on a concrete pedestal.
// Limits: docs/limits.md, "Column bases and anchors".
#pragma once

#include <vector>

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

namespace PedestalShape {
enum : unsigned int
{
    Rectangle,
    Circle
};
}  // namespace PedestalShape

// The concrete that bears the plate; any other shape has none.
struct DGNCALC_ANCH_COLM_SECT
{
    uint32_t nShape = PedestalShape::Rectangle;
    double dSizeX = 0.0, dSizeY = 0.0;
    double dDia = 0.0;
    bool bHost1 = false;
};

struct DGNCALC_ANCH_COLM_MATL
{
    double dFc = 0.0;
    double dFy = 0.0, dEs = 0.0;  // of the bolts
    double dEc = 0.0;
};

struct DGNCALC_ANCH_COLM_FORC
{
    double dP = 0.0;   // compression positive
    double dMx = 0.0;  // with its lever along y
    double dMy = 0.0;
};

struct DGNCALC_ANCH_COLM_INFO
{
    double dHost1 = 0.0;
};

// A bolt, from the centre of the pedestal.
struct DGNCALC_ANCH_COLM_PROP
{
    double x = 0.0, y = 0.0;
    double dArea = 0.0;
};

struct DGNCALC_ANCH_COLM
{
    DGNCALC_ANCH_COLM_SECT Sect;
    DGNCALC_ANCH_COLM_MATL Matl;
    DGNCALC_ANCH_COLM_FORC Forc;
    DGNCALC_ANCH_COLM_INFO Info;
    CArray<DGNCALC_ANCH_COLM_PROP> arBolt;

    DGNCALC_ANCH_COLM& Init() { return *this = DGNCALC_ANCH_COLM(); }
};

// A bolt at the nominal moment: y is its depth below the compressed face. Tension is positive; the bolt's
// share of an axial tension comes on top of the force.
struct DGNCALC_ANCH_COLM_RES_BOLT
{
    double dArea = 0.0;
    double x = 0.0, y = 0.0;
    double dStrain = 0.0, dForce = 0.0;
};

// The check of one moment. Without that moment all numbers are 0.
struct DGNCALC_ANCH_COLM_RES
{
    double dRatio = 99.99;  // |M / Mn|, passes up to 1; stays 99.99 when the check was not carried out
    double dC = 0.0;        // depth of the neutral axis
    double dMn = 0.0;
    std::vector<DGNCALC_ANCH_COLM_RES_BOLT> Bolts;  // in the order of the request
};

// Call CHECK_ANC, then read BOTH ratios: its true does not mean that the moments are carried. Units are N and
// mm; there is no design code and no strength-reduction factor. Each moment is checked on its own, by strain
// compatibility with the outermost bolt at its yield strain and a rectangular stress block; bolts in the
// compressed zone carry compression. An axial tension is shared by all bolts and lowers their yield stress;
// its lever about the centroid of an unsymmetric group is not taken. Bolts are not checked to lie on the
// pedestal. The plate counts as rigid: one that bends carries less.
//
// THE FORCES OF THE BOLTS BELONG TO dMn, not to the load, and no bearing pressure is given. For the outermost
// bolt's tension under the load, lower dFy until dMn is the moment: that dFy is its stress, 0.9 to 1.3 times
// the elastic one, and more only where that is small. Under an axial tension it can be too low (30 for 42
// kN): docs/from-one-to-the-next.md.
//
// The sign of a moment is not read: the face at -y is compressed for Mx, that at -x for My. For the other
// sense of an unsymmetric group, mirror the bolts.
class KELDRA_API CKeldra_AnchColm
{
public:
    CKeldra_AnchColm() = default;
    CKeldra_AnchColm(const CKeldra_AnchColm&) = default;
    CKeldra_AnchColm& operator=(const CKeldra_AnchColm&) = default;
    virtual ~CKeldra_AnchColm() = default;

    // False for fewer than two bolts, a value that is no number, a negative size or strength, an axial force
    // beyond the pure axial strengths, or one that together with a moment exceeds the force at the balanced
    // depth.
    bool CHECK_ANC(const DGNCALC_ANCH_COLM& base);

    const DGNCALC_ANCH_COLM_RES& GetResultMx() const { return m_ResultMx; }
    const DGNCALC_ANCH_COLM_RES& GetResultMy() const { return m_ResultMy; }

private:
    DGNCALC_ANCH_COLM_RES m_ResultMx, m_ResultMy;
};
