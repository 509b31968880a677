// Parameters of the fibre stress-strain laws. Strains are positive in compression; strengths are in the
// code's units unless a law says N/mm2. Fill dEps0: without it laws 2 to 4 have their full strength from the
// start (0.177 for 0.227).
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

// EN 1992-1-1 3.1.5, for nonlinear analysis; N/mm2.
struct KELDRA_API ZVK_CALC_FIMP_CON_EC2NONLIN
{
    double dFc = 0;    // fck; the law peaks at the mean strength, 8 N/mm2 above it
    double dEps0 = 0;  // strain at the peak
    double dEpsu = 1;  // larger strains count as this one

    double Get_Eta(double strain) const;
    double Get_Ecm() const;
    double Get_K() const;
    double Get_Sig(double strain) const;
};

// EN 1992-1-1 3.1.7, parabola and rectangle; N/mm2.
struct KELDRA_API ZVK_CALC_FIMP_CON_EC2PARREC
{
    double dFc = 0;
    double dEps0 = 0;
    double dEpsu = 1;
    double dAlpha = 0.85;  // this and dGamma are not read
    double dGamma = 1.5;

    double Get_n() const;
    double Get_Sig(double strain) const;
};

// EN 1992-1-1 3.1.7, bilinear.
struct KELDRA_API ZVK_CALC_FIMP_CON_EC2BILIN
{
    double dFc = 0;
    double dEps0 = 0;
    double dEpsu = 1;
    double dAlpha = 0.85;  // this and dGamma are not read
    double dGamma = 1.5;

    double Get_Sig(double strain) const;
};

// Modified Kent and Park.
struct KELDRA_API ZVK_CALC_FIMP_CON_KENTPARK
{
    double dFc = 0;
    double dEps0 = 0;
    double dK = 1;  // gain by confinement
    double dZ = 0;  // slope of the descending branch
    double dEpsu = 0;

    double Get_Sig(double strain) const;
};

// Mander, Priestley and Park.
struct KELDRA_API ZVK_CALC_FIMP_CON_MANDER
{
    int nConfined = 1;
    double dEc = 0;
    double dFc0 = 0;  // unconfined strength and its strain
    double dEps0 = 0;
    double dFcc = 0;  // confined strength and its strain
    double dEpscc = 0;
    double dFt = 0;
    double dEpst = 0;
    double dEpsu = 0;
    double dValue9 = 0;

    double Get_Sig(double strain) const;
};

// GB 50010 appendix C.
struct ZVK_CALC_FIMP_CON_CHNCON
{
    double dFc = 1;
    double dFt = 0;
    double dEpsc = 0.002;
    double dEpst = 0;
};

struct ZVK_CALC_FIMP_CON_TRILIN
{
    int nRatio = 0;  // 0: by the three points, else by the modulus and the slope ratios
    double dF[3] = {};
    double dEpst[3] = {1e-6, 0.05, 0.1};
    double dEps[3] = {};
    double dE[3] = {};  // initial modulus, ratios of the second and third slope to it
    double dEpsu = 0;
};

struct KELDRA_API ZVK_CALC_FIMP_CON_BILIN
{
    double dFc = 0;
    double dEps0 = 0.0015;
    double dEpsu = 0.0035;

    double Get_E() const;
    double Get_Sig(double strain) const;
};

// Elastic up to 0.6 fc, then straight to the peak.
struct KELDRA_API ZVK_CALC_FIMP_CON_TRILIN60
{
    double dFc = 0;
    double dEps0 = 0.002;
    double dEpsu = 0.0035;
    double dE = 0;

    double Get_Sig(double strain) const;
};

// Menegotto and Pinto.
struct ZVK_CALC_FIMP_STL_MENEGO
{
    double dFy = 0;
    double dR0 = 20;
    double dE = 0;
    double dA1 = 18.5;
    double dA2 = 0.15;
    double dB = 0;  // hardening ratio
};

struct ZVK_CALC_FIMP_STL_BILINE
{
    double dFy = 0;
    double dE = 0;
    double dB = 0;  // hardening ratio
    double dEpsu = 0;
};

struct ZVK_CALC_FIMP_STL_GENBIL
{
    double dFyt = 0;
    double dFyc = 0;
    double dEpsch = 0;  // end of hardening in compression
    double dEpstu = 0;  // limit in tension
    double dE = 0;
    double dEht = 0;  // hardening modulus in tension
    double dValue7 = 0;
    double dEhc = 0;  // hardening and softening modulus in compression
    double dEsc = 0;
};

struct ZVK_CALC_FIMP_STL_TRILIN
{
    int nRatio = 0;  // 0: by the points, 1: by the modulus and the slope ratios
    double dFt[3] = {};
    double dFc[3] = {};
    double dEpst[3] = {};
    double dEpsc[3] = {};
    double dE0 = 0;
    double dRt[2] = {};  // second and third slope to the first
    double dRc[2] = {};
};

// Park, strain hardening.
struct ZVK_CALC_FIMP_STL_PAKSHD
{
    double dFy = 0;
    double dFsu = 0;
    double dE = 0;
    double dEpssh = 0;  // start of hardening
    double dEpssu = 0;  // strain at dFsu
    double dValue[4] = {};
};

struct ZVK_CALC_FIMP_STL_BILISP
{
    double dFy = 0;
    double dE = 0;
    double dEpsu = 0.025;
};

struct ZVK_CALC_FIMP_STL_TRLISP
{
    double dFy = 0;
    double dE = 0;
    double dEpsu = 0.025;
};

struct ZVK_CALC_FIMP_STL_USER_POINT
{
    double dStrain = 0;
    double dStress = 0;
};

struct ZVK_CALC_FIMP_STL_USER
{
    double dFu = 0;  // stress beyond the last point
    double dValue2 = 0;
    double dValue3 = 0;
    CArray<ZVK_CALC_FIMP_STL_USER_POINT> arPoint;  // by ascending strain
};

// The laws of all materials of a section. A law number 0 selects the code's own curve.
struct ZVK_CALC_FIMP_SET
{
    int nModelKind = 2;  // SRC columns: a SrcSectionKind

    // RC columns know laws 1 to 5, 8 and 9: by another one the concrete carries nothing (2.69 for 0.57). They
    // take all strengths in the units of the id, that of law 2 too; law 1 has a meaning in N and mm alone.
    int nConLaw = 0;
    ZVK_CALC_FIMP_CON_EC2NONLIN ConLaw1;
    ZVK_CALC_FIMP_CON_EC2PARREC ConLaw2;
    ZVK_CALC_FIMP_CON_EC2BILIN ConLaw3;
    ZVK_CALC_FIMP_CON_KENTPARK ConLaw4;
    ZVK_CALC_FIMP_CON_MANDER ConLaw5;
    ZVK_CALC_FIMP_CON_CHNCON ConLaw6;
    ZVK_CALC_FIMP_CON_TRILIN ConLaw7;
    ZVK_CALC_FIMP_CON_BILIN ConLaw8;
    ZVK_CALC_FIMP_CON_TRILIN60 ConLaw9;
    // Laws 10 to 13 carry the same parameters, but have curves of their own.
    ZVK_CALC_FIMP_CON_EC2NONLIN ConLaw10;
    ZVK_CALC_FIMP_CON_EC2PARREC ConLaw11 = {0, 0, 1, 0.67, 1.5};
    ZVK_CALC_FIMP_CON_EC2PARREC ConLaw12 = {0, 0, 1, 0.67, 1.5};
    ZVK_CALC_FIMP_CON_EC2PARREC ConLaw13 = {0, 0, 1, 0.67, 1.5};

    // Second concrete part.
    int nConLaw2 = 0;
    ZVK_CALC_FIMP_CON_EC2NONLIN Con2Law1;
    ZVK_CALC_FIMP_CON_EC2PARREC Con2Law2;
    ZVK_CALC_FIMP_CON_EC2BILIN Con2Law3;
    ZVK_CALC_FIMP_CON_KENTPARK Con2Law4;
    ZVK_CALC_FIMP_CON_MANDER Con2Law5;

    // Structural steel.
    int nStlLaw = 0;
    ZVK_CALC_FIMP_STL_MENEGO StlLaw1;
    ZVK_CALC_FIMP_STL_BILINE StlLaw2;
    ZVK_CALC_FIMP_STL_GENBIL StlLaw3;
    ZVK_CALC_FIMP_STL_TRILIN StlLaw4;
    ZVK_CALC_FIMP_STL_PAKSHD StlLaw5;

    // Bars.
    int nBarLaw = 0;
    ZVK_CALC_FIMP_STL_MENEGO BarLaw1;
    ZVK_CALC_FIMP_STL_BILINE BarLaw2;
    ZVK_CALC_FIMP_STL_GENBIL BarLaw3;
    ZVK_CALC_FIMP_STL_TRILIN BarLaw4;
    ZVK_CALC_FIMP_STL_PAKSHD BarLaw5;
    ZVK_CALC_FIMP_STL_BILISP BarLaw6;
    ZVK_CALC_FIMP_STL_TRLISP BarLaw7;

    // Tendons.
    int nTndLaw = 0;
    ZVK_CALC_FIMP_STL_BILINE TndLaw1;
    ZVK_CALC_FIMP_STL_TRILIN TndLaw2;
    ZVK_CALC_FIMP_STL_USER TndLaw3;

    void Initialize() { *this = {}; }
};
