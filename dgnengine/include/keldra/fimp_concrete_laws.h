// The stress-strain laws of concrete fibres in moment-curvature analysis: one block of parameters per law.
// Strains and stresses are positive in compression. The formulas expect N and mm; a calculator converts the
// blocks of a request before it asks them. No operation fails: missing parameters give 0.
//
//   Cal_Ec        initial modulus
//   Cal_Sig       stress at a strain, 0 outside the law's range; Get_Sig is the same without the range
//   Cal_Sigcc     peak stress, Cal_ecc its strain
//   Cal_ecPeak85  strain at which the descent has reached 0.85 of the peak; false and 0 without descent
//   Cal_ect       cracking strain, as a magnitude
//   Get_ecu       ultimate strain in compression, Get_etu in tension, as magnitudes
//
// Give parabola and rectangle and the bilinear laws their ultimate strain: the default of 1 is no limit (a
// column's ultimate curvature 207 for 24).
#pragma once

#include <cstdint>

#include "keldra/keldra_export.h"

// Cal_ecPeak85 of a law without descent.
inline bool FimpWithoutDescent(double& e85)
{
    e85 = 0.0;
    return false;
}

// Modified Kent and Park: a parabola to K fc, then a line down to 0.2 K fc. No tension.
struct KELDRA_API DGN_CALC_FIMP_CON_KENTPARK
{
    double fc = 0.0, e0 = 0.0;  // strength; strain at the peak
    double K = 1.0;             // confinement factor; Cal_Sigcc leaves it out
    double Z = 0.0;             // share of the peak lost per unit of strain
    double ecu = 0.0;

    DGN_CALC_FIMP_CON_KENTPARK& Initialize() { return *this = {}; }
    double Cal_Ec() const;
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return e0; }
    bool Cal_ecPeak85(double& e85) const;
    double Get_ecu() const { return ecu; }
    double Get_etu() const { return 0.0; }
};

// Maekawa's elasto-plastic fracture envelope. No tension; the stress goes on beyond ecu.
struct KELDRA_API DGN_CALC_FIMP_CON_MAEKAWA
{
    double fc = 0.0, e0 = 0.002;  // strength; strain at the peak
    double ecu = 0.0;

    DGN_CALC_FIMP_CON_MAEKAWA& Initialize() { return *this = {}; }
    double Cal_Ec() const;
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return e0; }
    bool Cal_ecPeak85(double& e85) const;
    double Get_ecu() const { return ecu > e0 ? ecu : e0; }
    double Get_etu() const { return 0.0; }
};

// Hoshikuma's confined concrete. It ends at 0.8 of the peak as FimpConcrete::Hoshikuma, at 0.5 as
// HoshikumaHalf. Without lateral reinforcement the ultimate strain is 0. Ec must exceed the secant modulus.
struct KELDRA_API DGN_CALC_FIMP_CON_HOSHIKUMA
{
    enum : int32_t
    {
        Descends,
        EndsAtPeak
    };

    int32_t mode = Descends;
    double Ec = 0.0, fck = 0.0;  // initial modulus; unconfined strength
    double fsy = 0.0;            // yield strength of the lateral reinforcement
    double alpha = 1.0;          // factor on the gain of strength
    double ft = 0.0;             // tensile strength
    double Ah = 0.0, s = 0.0;    // area of one lateral bar; spacing
    double d = 0.0;              // width of the confined core
    double beta = 1.0;           // factor on the gain of strain

    DGN_CALC_FIMP_CON_HOSHIKUMA& Initialize() { return *this = {}; }
    double Cal_Ec() const { return Ec; }
    double Cal_Sig(int model, double e) const;
    double Cal_Sigcc() const;
    double Cal_ecc() const;
    bool Cal_ecPeak85(int model, double& e85) const;
    double Cal_ect() const;
    double Get_ecu(int model) const;
    double Get_etu() const { return Cal_ect(); }
    // Volumetric ratio of the lateral reinforcement.
    double Cal_Rhos() const;
};

// A parabola and a plateau; linear tension that softens linearly.
struct KELDRA_API DGN_CALC_FIMP_CON_PARABOLIC
{
    double fc = 0.0, e0 = 0.0023;  // strength; end of the parabola
    double ecu = 0.011;
    double kp = 1.0;                          // factor on the peak stress that Cal_Sigcc reports
    double et = 1e-6, ets = 0.05, etu = 0.1;  // cracking strain, end of the softening, tensile limit

    DGN_CALC_FIMP_CON_PARABOLIC& Initialize() { return *this = {}; }
    double Cal_Ec() const;
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return kp * fc; }
    double Cal_ecc() const { return e0; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Cal_ect() const { return et; }
    double Get_ecu() const { return ecu; }
    double Get_etu() const { return etu; }
};

// Three lines in compression, whose stress stays beyond the third point or ecu; tension as in the parabolic
// law.
struct KELDRA_API DGN_CALC_FIMP_CON_TRILIN
{
    enum : int32_t
    {
        ByPoints,
        BySlopes
    };

    int32_t mode = ByPoints;
    double f1 = 0.0, f2 = 0.0, f3 = 0.0;      // stresses of the three points
    double et = 1e-6, ets = 0.05, etu = 0.1;  // cracking strain, end of the softening, tensile limit
    double e1 = 0.0, e2 = 0.0, e3 = 0.0;      // by points: their strains
    double E1 = 0.0, r2 = 0.0, r3 = 0.0;      // by slopes: the first, and the others as shares of it
    double ecu = 0.0;

    DGN_CALC_FIMP_CON_TRILIN& Initialize() { return *this = {}; }
    double Cal_Ec() const;
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return f3; }
    double Cal_ecc() const;
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Cal_ect() const { return et; }
    double Get_ecu() const { return ecu; }
    double Get_etu() const { return etu; }
};

// GB 50010: cubic ascent, rational descent, with tension. The ultimate strain lies at 0.5 fc on the descent.
struct KELDRA_API DGN_CALC_FIMP_CON_CHNCON
{
    double fc = 1.0, ft = 0.0;
    double ec = 0.002;  // strain at the peak
    double et = 0.002;  // at the tensile peak: enter 65e-6 ft^0.54, else beams with few bars gain up to 100 %

    DGN_CALC_FIMP_CON_CHNCON& Initialize() { return *this = {}; }
    double Cal_Ec() const;
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return ec; }
    bool Cal_ecPeak85(double& e85) const;
    double Cal_ect() const { return et; }
    double Get_ecu() const;
    double Get_etu() const;
    // Parameter of the descent, at least 1e-5.
    double Get_AlphaD(double strength) const;
};

// Mander's law for the cover or for the confined core; linear tension.
struct KELDRA_API DGN_CALC_FIMP_CON_MANDER
{
    enum : int32_t
    {
        Unconfined,
        Confined
    };

    int32_t kind = Confined;
    double Ec = 0.0;
    double fco = 0.0, eco = 0.0, ecoy = 0.0;  // unconfined: strength, its strain, strain that counts as yield
    // The same confined. Without ecy CKeldra_MPhiDesign takes 0.7 ecc, CKeldra_MPhiDesign_Renew finds no
    // yield.
    double fcc = 0.0, ecc = 0.0, ecy = 0.0;
    double ft = 0.0, et = 0.0;    // tensile strength and its strain
    double esp = 0.0, ecu = 0.0;  // ultimate strain: unconfined (spalling), confined

    DGN_CALC_FIMP_CON_MANDER& Initialize() { return *this = {}; }
    double Cal_Ec() const { return Ec; }
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return kind == Unconfined ? fco : kind == Confined ? fcc : 0.0; }
    double Cal_ecc() const { return kind == Unconfined ? eco : kind == Confined ? ecc : 0.0; }
    bool Cal_ecPeak85(double& e85) const;
    double Cal_ect() const { return et; }
    double Get_ecu() const { return kind == Unconfined ? esp : kind == Confined ? ecu : 0.0; }
    double Get_etu() const { return et; }
};

// EN 1992-1-1, curve for structural analysis. It peaks at fck + 8; Cal_Sigcc and Cal_ecPeak85 refer to fck.
struct KELDRA_API DGN_CALC_FIMP_CON_EC2NONLIN
{
    double fck = 0.0;
    double ec1 = 0.0;  // strain at the peak
    // Ultimate strain. More than 1.2 times that at which the stress is 0 again counts as that.
    double ecu1 = 1.0;

    DGN_CALC_FIMP_CON_EC2NONLIN& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec1; }
    bool Cal_ecPeak85(double& e85) const;
    double Get_ecu() const;
    double Get_etu() const;
    double Get_Eta(double e) const;
    double Get_K() const;
};

// EN 1992-1-1, parabola and rectangle, with the plateau at fck.
struct KELDRA_API DGN_CALC_FIMP_CON_EC2PARREC
{
    double fck = 0.0;
    double ec2 = 0.0, ecu2 = 1.0;         // end of the parabola; ultimate strain
    double alphacc = 0.85, gammac = 1.5;  // not applied

    DGN_CALC_FIMP_CON_EC2PARREC& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec2; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu2; }
    double Get_etu() const;
    // Exponent of the parabola.
    double Get_n() const;
};

// EN 1992-1-1, bilinear, with the plateau at fck.
struct KELDRA_API DGN_CALC_FIMP_CON_EC2BILIN
{
    double fck = 0.0;
    double ec3 = 0.0, ecu3 = 1.0;         // end of the linear branch; ultimate strain
    double alphacc = 0.85, gammac = 1.5;  // not applied

    DGN_CALC_FIMP_CON_EC2BILIN& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec3; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu3; }
    double Get_etu() const;
};

// Elastic, then perfectly plastic. No tension.
struct KELDRA_API DGN_CALC_FIMP_CON_BILIN
{
    double fc = 0.0;
    double ey = 0.0015, ecu = 0.0035;  // end of the linear branch; ultimate strain

    DGN_CALC_FIMP_CON_BILIN& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return ey; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu; }
    double Get_etu() const { return 0.0; }
};

// Elastic to 0.6 fc, a line to the peak, a plateau. No tension.
struct KELDRA_API DGN_CALC_FIMP_CON_TRILIN60
{
    double fc = 0.0;
    double e0 = 0.002, ecu = 0.0035;  // strain at the peak; ultimate strain
    double E = 0.0;

    DGN_CALC_FIMP_CON_TRILIN60& Initialize() { return *this = {}; }
    double Cal_Ec() const { return E; }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return e0; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu; }
    double Get_etu() const { return 0.0; }
};

// The curve for structural analysis by the cube strength fck. It peaks at fck + 10.
struct KELDRA_API DGN_CALC_FIMP_CON_FCUNONLIN
{
    double fck = 0.0;
    double ec1 = 0.0;  // strain at the peak
    // Ultimate strain. More than 1.2 times that at which the stress is 0 again counts as that.
    double ecu1 = 1.0;

    DGN_CALC_FIMP_CON_FCUNONLIN& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec1; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const;
    double Get_etu() const;
    double Get_Eta(double e) const;
    double Get_K() const;
};

// Parabola and rectangle by the cube strength, with the plateau at fck.
struct KELDRA_API DGN_CALC_FIMP_CON_FCUPARREC
{
    double fck = 0.0;
    double ec2 = 0.0, ecu2 = 1.0;         // end of the parabola; ultimate strain
    double alphacc = 0.67, gammac = 1.5;  // not applied

    DGN_CALC_FIMP_CON_FCUPARREC& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec2; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu2; }
    double Get_etu() const;
    // Exponent of the parabola.
    double Get_n() const;
};

// Bilinear by the cube strength, with the plateau at fck.
struct KELDRA_API DGN_CALC_FIMP_CON_FCUBILIN
{
    double fck = 0.0;
    double ec3 = 0.0, ecu3 = 1.0;         // end of the linear branch; ultimate strain
    double alphacc = 0.67, gammac = 1.5;  // not applied

    DGN_CALC_FIMP_CON_FCUBILIN& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec3; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu3; }
    double Get_etu() const;
};

// GB 50010 in damage form, (1 - d) Ec e. The ultimate strain lies at 0.5 fc on the descent.
struct KELDRA_API DGN_CALC_FIMP_CON_CHNDAMAGE
{
    double fc = 1.0, ft = 0.0;
    double ec = 0.0007;  // strain at the peak: enter (700 + 172 sqrt (fc)) 1e-6
    double et = 0.0007;  // at the tensile peak: enter 65e-6 ft^0.54
    double Ec = 0.0;

    DGN_CALC_FIMP_CON_CHNDAMAGE& Initialize() { return *this = {}; }
    double Cal_Ec() const { return Ec; }
    double Cal_Sig(double e) const;
    double Cal_Sigcc() const { return fc; }
    double Cal_ecc() const { return ec; }
    bool Cal_ecPeak85(double& e85) const;
    double Cal_ect() const { return et; }
    double Get_ecu() const;
    double Get_etu() const;
    // Parameter of the descent, at least 1e-5.
    double Get_AlphaD(double strength) const;
};

// Parabola and rectangle by the cube strength, with the modulus from a table.
struct KELDRA_API DGN_CALC_FIMP_CON_FCUPARRECTAB
{
    double fck = 0.0;
    double ec2 = 0.0, ecu2 = 1.0;         // end of the parabola; ultimate strain
    double alphacc = 0.67, gammac = 1.5;  // not applied

    DGN_CALC_FIMP_CON_FCUPARRECTAB& Initialize() { return *this = {}; }
    double Get_Ec() const;
    double Cal_Ec() const { return Get_Ec(); }
    double Cal_Sig(double e) const;
    double Get_Sig(double e) const;
    double Cal_Sigcc() const { return fck; }
    double Cal_ecc() const { return ec2; }
    bool Cal_ecPeak85(double& e85) const { return FimpWithoutDescent(e85); }
    double Get_ecu() const { return ecu2; }
    double Get_etu() const;
    // Exponent of the parabola.
    double Get_n() const;
};
