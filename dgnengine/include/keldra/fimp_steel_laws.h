// The stress-strain laws of steel, bar and tendon fibres in moment-curvature analysis: one block of
// parameters per law. Strains and stresses are positive in compression, parameters are magnitudes.
//
//   Cal_Es    modulus
//   Cal_esy   yield strain
//   Cal_esu   ultimate strain
//   Get_Sig   stress at a strain, 0 beyond the ultimate strain
//
// `fo` other than 0 replaces fy; `limit` is the UltStrain of the law's DGN_CALC_FIMP_D; `comp` chooses the
// side in compression.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "keldra/keldra_export.h"
#include "keldra/keldra_tolerance.h"

// The bilinear envelope of Menegotto and Pinto. Without a limit it ends at the yield strain.
struct KELDRA_API DGN_CALC_FIMP_STL_MENEGO
{
    double fy = 0.0;
    double R0 = 20.0;  // R0, a1 and a2 shape load cycles and are not read
    double E = 0.0;
    double a1 = 18.5, a2 = 0.15;
    double b = 0.0;  // slope after yield over E

    DGN_CALC_FIMP_STL_MENEGO& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu(double limit) const;
    double Get_Sig(double e, double limit, double fo) const;
};

// Bilinear.
struct KELDRA_API DGN_CALC_FIMP_STL_BILINE
{
    double fy = 0.0, E = 0.0;
    double b = 0.0;   // slope after yield over E
    double eu = 0.0;  // ultimate strain where no limit is given

    DGN_CALC_FIMP_STL_BILINE& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu(double limit) const;
    double Get_Sig(double e, double limit, double fo) const;
};

// Bilinear with its own yield in tension and compression; softens in compression.
struct KELDRA_API DGN_CALC_FIMP_STL_GENBIL
{
    double fyt = 0.0, fyc = 0.0;
    double es = 0.0;   // compressive strain at which the softening begins
    double eut = 0.0;  // ultimate strain in tension
    double E = 0.0;
    double Ht = 0.0;            // slope after yield in tension
    double dHost = 0.0;         // a modulus
    double Hc = 0.0, Sc = 0.0;  // slopes in compression: after yield, of the softening

    DGN_CALC_FIMP_STL_GENBIL& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy(bool comp) const;
    double Cal_esu(bool comp) const;
    double Get_Sig(double e) const;
};

// Three lines on each side. The first slope of the tension side serves both.
struct KELDRA_API DGN_CALC_FIMP_STL_TRILIN
{
    enum : int32_t
    {
        ByPoints,
        BySlopes
    };
    // Where the three points of a side begin in Stress and Strain.
    enum : int
    {
        Tension = 0,
        Compression = 3
    };
    // Places of Slope: the modulus, and the further slopes as shares of it.
    enum : int
    {
        Modulus,
        Tension2,
        Tension3,
        Compression2,
        Compression3
    };

    int32_t mode = ByPoints;
    double Stress[6] = {};
    double Strain[6] = {};  // by points
    double Slope[5] = {};   // by slopes

    DGN_CALC_FIMP_STL_TRILIN& Initialize() { return *this = {}; }
    double Cal_Es(bool comp) const;
    double Cal_esy(bool comp) const;
    double Cal_esu(bool comp) const;
    double Get_Sig(double e) const;
};

// A yield plateau, then Park's hardening curve up to fsu.
struct KELDRA_API DGN_CALC_FIMP_STL_PAKSHD
{
    double fy = 0.0, fsu = 0.0, E = 0.0;
    double esh = 0.0, esu = 0.0;  // onset of hardening; strain at fsu

    DGN_CALC_FIMP_STL_PAKSHD& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return esu; }
    double Get_Sig(double e, double fo) const;
};

// Elastic, then perfectly plastic.
struct KELDRA_API DGN_CALC_FIMP_STL_BILISP
{
    double fy = 0.0, E = 0.0, eu = 0.025;

    DGN_CALC_FIMP_STL_BILISP& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return eu; }
    double Get_Sig(double e, double fo) const;
};

// Elastic to 0.9 fy, then a line through fy at fy / E + 0.002, up to 1.1 fy.
struct KELDRA_API DGN_CALC_FIMP_STL_TRLISP
{
    double fy = 0.0, E = 0.0, eu = 0.025;

    DGN_CALC_FIMP_STL_TRLISP& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return eu; }
    double Get_Sig(double e, double fo) const;
};

// Elastic, then perfectly plastic; eu cuts off the elastic range too.
struct KELDRA_API DGN_CALC_FIMP_STL_PERFPL
{
    double fy = 0.0, E = 0.0, eu = 0.0;

    DGN_CALC_FIMP_STL_PERFPL& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return eu; }
    double Get_Sig(double e, double fo) const;
};

// A yield plateau, then a line that ends at fu.
struct KELDRA_API DGN_CALC_FIMP_STL_ELPLHARD
{
    double fy = 0.0, fu = 0.0, E = 0.0;
    double ey = 0.0;   // end of the elastic range; 0: fy / E
    double esh = 0.0;  // onset of hardening; 0: at ey, with Eh where its line meets fy
    double eu = 0.0;   // ultimate strain
    double Eh = 0.0;   // slope of the hardening; 0: from fy to fu

    DGN_CALC_FIMP_STL_ELPLHARD& Initialize() { return *this = {}; }
    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return eu; }
    double Get_Sig(double e, double fo) const;
};

// A tendon's curve, point by point from the origin.
struct KELDRA_API DGN_CALC_FIMP_STL_USER
{
    double dHost = 0.0;        // a stress
    double E = 0.0, fy = 0.0;  // the prestrain and the yield state need them beside the points
    std::vector<std::pair<double, double>> Points;  // strain and stress, the strain rising

    double Cal_Es() const { return E; }
    double Cal_esy() const { return SafeDivideTol(fy, E, DGN_TOLERANCE); }
    double Cal_esu() const { return Points.empty() ? 0.0 : Points.back().first; }
    // Strain and stress as magnitudes.
    double Get_Sig(double a) const;
};
