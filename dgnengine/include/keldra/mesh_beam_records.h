// Records of the layered beam section. y runs upward from the bottom face, x from the vertical axis of the
// section; the top face is compressed.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "platform/sorvath_records.h"

// --- Input ---------------------------------------------------------------------------------------

struct DGN_MESH_BEAM_SECT
{
    double bw = 0;
    double h = 0;          // whole depth: strength and cracked section leave out cracked concrete themselves
    bool bFlange = false;  // on top
    double bf = 0;
    double hf = 0;
};

struct DGN_MESH_BEAM_RBAR
{
    double x = 0, y = 0;
    double D = 0;
    double As = 0;  // 0: πD²/4, in the section properties only
};

struct DGN_MESH_BEAM_TNDN
{
    enum Kind : int
    {
        Bonded = 1,
        Unbonded = 2
    };

    int nKind = 0;  // other kinds have no strength
    double x = 0, y = 0;
    int nMatlId = 0;  // an unknown one stands for the first material
    double D = 0;
    double Ap = 0;
    double Aduct = 0;  // 0: πD²/4
    double P = 0;      // effective prestressing force
    double dHost1 = 0, dHost2 = 0;
};

struct DGN_MESH_BEAM_TMAT
{
    double dHost1 = 0;
    double fpy = 0;  // largest stress
    double fps = 0;  // stress of an unbonded tendon at strength
    double Ep = 0;
    double dHost2 = 0;
    double epsy = 0;   // flexural strains between which φ rises; 0: fy / Es of the bars
    double epstl = 0;  // 0: 0.003 above epsy
};

struct DGN_MESH_BEAM_MODEL
{
    enum Model : int
    {
        Block = 1,
        BlockParts = 2,  // the same stress as Block
        Layers = 3       // some 100 strips; the stress rises in a straight line to alpha·fc at epscu
    };

    int nModel = 0;  // with any other the concrete has no strength
    double epscu = 0;
    double epsy = 0;   // of the bars; 0: fy / Es
    double epstl = 0;  // tension-controlled from here; 0: 0.003 above epsy
    double alpha = 0;
    double beta1 = 0;
};

struct DGN_MESH_BEAM_MATL
{
    double fc = 0;
    double fy = 0;
    double dValue3 = 0;  // not read, but must not be 0
    double Ec = 0;
    double Es = 0;
    double dValue6 = 0;  // likewise
    DGN_MESH_BEAM_MODEL Model;
    std::map<int, DGN_MESH_BEAM_TMAT> mapTndn;
};

// The strength-reduction factor; always kept between phiMin and phiMax.
struct DGN_MESH_BEAM_PHI
{
    enum Kind : int
    {
        ByStrain = 1,
        ByDepth = 2,  // 1.19 - 13·(c / dt) / 12
        Fixed = 3
    };

    int nKind = 0;
    double phiMin = 0, phiMax = 0;
    double phiFixed = 0;
};

struct DGN_MESH_BEAM_INP
{
    DGN_MESH_BEAM_SECT Sect;
    std::vector<DGN_MESH_BEAM_RBAR> Rbars;
    std::vector<DGN_MESH_BEAM_TNDN> Tndns;
    DGN_MESH_BEAM_MATL Matl;
    DGN_MESH_BEAM_PHI Phi;
    // Strength: whether they count above the neutral axis. Service: whether they count at all.
    bool bUseRbar = false;
    bool bUseTndn = false;
};

// --- Section properties --------------------------------------------------------------------------

// The inertias are about the set's own centroid (x, y).
struct DGN_MESH_PART_PROP
{
    double A = 0;
    double x = 0, y = 0;
    double Zx = 0, ZxTop = 0, ZxBot = 0;  // those of the bottom and the left are negative
    double Zy = 0, ZyRight = 0, ZyLeft = 0;
    double Ixx = 0, Iyy = 0, Ixy = 0;
    double xmin = 0, xmax = 0, ymin = 0, ymax = 0;
};

// All three have the origin at the centroid of the gross concrete.
struct DGN_MESH_BEAM_PROP
{
    DGN_MESH_PART_PROP Gross;
    DGN_MESH_PART_PROP Net;          // with transformed bars, less the ducts
    DGN_MESH_PART_PROP Transformed;  // with transformed bars and bonded tendons, less unbonded ducts
};

// Of the bonded tendons.
struct DGN_MESH_TNDN_FORC
{
    double P = 0;
    double Pe = 0;  // about mid-height
};

struct DGN_BEAM_CALC_TNDN
{
    DGN_MESH_PART_PROP Prop;
    DGN_MESH_TNDN_FORC Forc;
};

// --- Parts ---------------------------------------------------------------------------------------
// Stress and strain are positive in compression above the neutral axis, in tension below it.

struct DGN_MESH_BEAM_PART
{
    std::vector<T_POINT2D> Polygon;
    double x = 0, y = 0;
    double A = 0;
    double Stress = 0, Strain = 0;
};

struct DGN_MESH_BEAM_PBAR
{
    T_POINT2D Pos;
    double D = 0, As = 0;
    double Stress = 0, Strain = 0;
};

struct DGN_MESH_BEAM_TSTRN
{
    double Prestress = 0, Decompression = 0, Flexure = 0;
    double Total = 0;
};

struct DGN_MESH_BEAM_PTND
{
    int nKind = 0;
    T_POINT2D Pos;
    int nMatlId = 0;
    double D = 0, Ap = 0, Aduct = 0, P = 0;
    double Strain = 0, Stress = 0;
    DGN_MESH_BEAM_TSTRN Strains;
};

template <class Part>
struct DGN_MESH_BEAM_SIDES
{
    std::vector<Part> Comp;  // at or above the neutral axis
    std::vector<Part> Tens;
};
using DGN_MESH_BEAM_PART_SET = DGN_MESH_BEAM_SIDES<DGN_MESH_BEAM_PART>;
using DGN_MESH_BEAM_PBAR_SET = DGN_MESH_BEAM_SIDES<DGN_MESH_BEAM_PBAR>;
using DGN_MESH_BEAM_PTND_SET = DGN_MESH_BEAM_SIDES<DGN_MESH_BEAM_PTND>;

struct DGN_MESH_BEAM_CALC
{
    DGN_MESH_BEAM_PART_SET Conc;
    DGN_MESH_BEAM_PBAR_SET Rbar;
    DGN_MESH_BEAM_PTND_SET Tndn;
};

// --- Results -------------------------------------------------------------------------------------

// Of the compressed concrete.
struct DGN_MESH_BEAM_CONC_SUM
{
    double A = 0;
    double y = 0, depth = 0;  // of its force
};

struct DGN_MESH_BEAM_RBAR_SUM
{
    double dt = 0;  // depth of the lowest bar
    // From the offset of each side: the height of its resultant above its highest bar. offT is dt less that
    // of the tension bars; in a strength state without compression bars h/2 less it, and offC is c/2.
    double offT = 0, offC = 0;
    double AsComp = 0, As = 0;
    double rho = 0;  // As / (b·h), b being the width at the neutral axis
};

struct DGN_MESH_BEAM_TNDN_SUM
{
    double dp = 0;  // depth of the lowest tendon
    double dHost1 = 0, dHost2 = 0;
    double ApNeg = 0, ApPos = 0;  // by the sign of the stress
    double rho = 0;               // ApPos / (b·h)
    double e3Max = 0;             // when the tendons govern: their largest flexural strain,
    int nMatlId = 0;              // and the material of the lowest
};

// A strength state. A tendon above the neutral axis still pulls: Cp and Mcp are negative then.
struct DGN_MESH_BEAM_NAXS
{
    double c = 0;
    double Cc = 0, Cs = 0, Cp = 0, Ts = 0, Tp = 0;
    double Mc = 0, Ms = 0, Mcp = 0, Mts = 0, Mtp = 0;  // about the neutral axis
    double Mn = 0;
    double esMax = 0, epsMax = 0;  // largest strains of the bars and tendons in tension
    bool bTndnGov = false;
    double et = 0;
    DGN_MESH_BEAM_CONC_SUM Conc;
    DGN_MESH_BEAM_RBAR_SUM Rbar;
    DGN_MESH_BEAM_TNDN_SUM Tndn;
};

struct DGN_MESH_BEAM_STRN
{
    double phi = 0;
    double phiMc = 0, phiMs = 0, phiMcp = 0, phiMts = 0, phiMtp = 0;
    double phiMn = 0;
};

// First moments about the neutral axis.
struct DGN_MESH_BEAM_QSUM
{
    double Conc = 0, RbarComp = 0, TndnComp = 0, RbarTens = 0, TndnTens = 0;
    double Total = 0;
};

// A service state.
struct DGN_MESH_BEAM_NACR
{
    double c = 0;
    double dHost1 = 0;
    DGN_MESH_BEAM_QSUM Comp, Tens;
    DGN_MESH_BEAM_RBAR_SUM Rbar;
    DGN_MESH_BEAM_TNDN_SUM Tndn;
};

// The cracked moment of inertia, transformed to concrete.
struct DGN_MESH_BEAM_SERV
{
    double Conc = 0, RbarComp = 0, RbarTens = 0, TndnComp = 0, TndnTens = 0;
    double Icr = 0;
};

struct DGN_MESH_BEAM_RES
{
    double dHost1[6] = {};
    std::vector<DGN_MESH_BEAM_NAXS> StrnStates;  // every trial; the last is the answer
    std::vector<DGN_MESH_BEAM_NACR> ServStates;  // likewise
    DGN_MESH_BEAM_STRN Strn;
    DGN_MESH_BEAM_SERV Serv;
};
