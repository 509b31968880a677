// Second-order moments of columns by nominal curvature, EN 1992-1-1 5.8.3.1 and 5.8.8.
#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/keldra_rc_force_by_slender.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/column/slender_codes.h"

using Slender = CKeldra_RC_ForceBySlender;
using slender::AxisIndex;
using slender::WithSignOf;

namespace {

constexpr double kA = 0.7;         // creep unknown
constexpr double kDefaultB = 1.1;  // omega unknown
constexpr double kDefaultOnePlusOmega = 1.105;
constexpr double kKphi = 1.0;

// Relative axial force; 0 without concrete strength, so that the column is not slender.
double RelativeForce(double N, double Ag, double fcd)
{
    return Ag * fcd != 0 ? std::fabs(N) / (Ag * fcd) : 0.0;
}

// 5.8.3.1 (1).
double SlendernessLimit(double B, double C, double n)
{
    return n > 0 ? 20.0 * kA * B * C / std::sqrt(n) : std::numeric_limits<double>::infinity();
}

// Correction factor by axial load, 5.8.8.3 (3), with n_bal = 0.4.
double CurvatureFactor(double onePlusOmega, double n)
{
    return std::min(1.0, (onePlusOmega - n) / (onePlusOmega - 0.4));
}

// 1/r0 = eps_yd / (0.45 d).
double BasicCurvature(double fyd, double Es, double d)
{
    return Es != 0 && d != 0 ? fyd / Es / (0.45 * d) : 0.0;
}

struct SecondOrder
{
    double curvature = 0;  // 1/r
    double e2 = 0;
    double M2 = 0;
};

// 5.8.8.2 (3), with c = 10.
SecondOrder NominalMoment(double curvature, double l0, double N)
{
    const double e2 = curvature * l0 * l0 / 10.0;
    return {curvature, e2, std::fabs(N * e2)};
}

}  // namespace

double Slender::Get_w_ForceRatio_4EC2(double As, double fyd, double Ac, double fcd)
{
    return Ac * fcd != 0 ? As * fyd / (Ac * fcd) : 0.0;
}

// End moments of opposite sign help a braced column alone: rm is 1 for one that sways.
double Slender::LimitByCurvature(bool a, bool braced)
{
    const int i = AxisIndex(a);
    const double M2 = Get_EndM2(a);
    const double omega = Get_w_ForceRatio_4EC2(dAs, dFyd, dAg, dFcd);
    EcBase.dA = kA;
    EcBase.dB = bDefaultOmega ? kDefaultB : std::sqrt(1.0 + 2.0 * omega);
    EcBase.dRm[i] = braced && M2 != 0 ? Get_EndM1(a) / M2 : 1.0;
    EcBase.dC[i] = 1.7 - EcBase.dRm[i];
    EcBase.dN = RelativeForce(dPu, dAg, dFcd);
    return SlendernessLimit(EcBase.dB, EcBase.dC[i], EcBase.dN);
}

bool Slender::Calc_M0_Ed(bool a, double& m0e, int& cmCase)
{
    const bool gravity = Is_OnlyGravity();
    const double M01 = gravity ? Get_EndM1G(a) : Get_EndM1(a);
    const double M02 = gravity ? Get_EndM2G(a) : Get_EndM2(a);
    bool single;
    cmCase = CmCase(a, M01, M02, single);

    m0e = 0.6 * M02 + 0.4 * M01;
    m0e = M02 >= 0 ? std::max(m0e, 0.4 * M02) : std::min(m0e, 0.4 * M02);
    return single;
}

double Slender::MomentByCurvature(bool a, double ratio, double M0e, const double* d)
{
    const int i = AxisIndex(a);
    const double M01 = Get_EndM1(a), M02 = Get_EndM2(a);
    const double onePlusOmega =
        bDefaultOmega ? kDefaultOnePlusOmega : 1.0 + Get_w_ForceRatio_4EC2(dAs, dFyd, dAg, dFcd);
    const double Kr = CurvatureFactor(onePlusOmega, EcBase.dN);

    if (ratio < 1) {
        Set_Res_SlenderData4EC2(a, Kr, onePlusOmega, kKphi, 0, 0, 0);
        return Get_EndM(a);
    }

    const auto secondOrder = [&](double M) {
        const double depth = d ? d[M < 0 ? 1 : 0] : 0.0;
        return NominalMoment(Kr * kKphi * BasicCurvature(dFyd, dEs, depth), dK[i] * dLu[i], dPu);
    };
    const SecondOrder at1 = secondOrder(M01), at2 = secondOrder(M02);
    SecondOrder used = at2;
    double Mc;
    if (bBraced[i]) {
        const double middle = std::fabs(M0e) + at2.M2;
        const double smallerEnd = std::fabs(M01) + 0.5 * at1.M2;
        const double largerEnd = std::fabs(M02);
        if (largerEnd > std::max(middle, smallerEnd)) {
            Mc = M02;
        } else if (middle > smallerEnd) {
            Mc = WithSignOf(middle, M0e);
        } else {
            Mc = WithSignOf(smallerEnd, M01);
            used = at1;
        }
    } else {
        Mc = M02 + WithSignOf(at2.M2, M02);
    }
    Set_Res_SlenderData4EC2(a, Kr, onePlusOmega, kKphi, used.curvature, used.e2, used.M2);
    return Mc;
}

void Slender::Calc_ForceForFrameEN04(double fcd, double fyd, double dSecond, double dFirst, double As,
                                     double& mFirst, double& mSecond, bool omegaGiven)
{
    const double N = dPu;
    if (std::fabs(N) < DGN_TOLERANCE) return;

    const double omega = Get_w_ForceRatio_4EC2(As, fyd, dAg, fcd);
    const double B = omegaGiven ? std::sqrt(1.0 + 2.0 * omega) : kDefaultB;
    const double onePlusOmega = omegaGiven ? 1.0 + omega : kDefaultOnePlusOmega;
    const double n = RelativeForce(N, dAg, fcd);
    const double Kr = CurvatureFactor(onePlusOmega, n);

    const double depth[2] = {dFirst, dSecond};
    double* const moment[2] = {&mFirst, &mSecond};
    const double given[2] = {mFirst, mSecond};
    double rm[2], C[2], lambda[2], limit[2], design[2], M0e[2] = {}, M01 = 0, M02 = 0;
    SecondOrder second[2];
    for (int i = 0; i < 2; ++i) {
        double MI = dMPermanent[0][i], MJ = dMPermanent[1][i];
        // Without end moments the given one stands all along the column.
        if (std::max(std::fabs(MI), std::fabs(MJ)) < DGN_TOLERANCE) MI = MJ = given[i];
        const double larger = slender::LargerMoment(MI, MJ);
        const double smaller = std::fabs(MJ) > std::fabs(MI) ? MI : MJ;
        const double l0 = dK[i] * dLu[i];
        rm[i] = bBraced[i] && larger != 0 ? smaller / larger : 1.0;
        C[i] = 1.7 - rm[i];
        lambda[i] = dR[i] != 0 ? l0 / dR[i] : 0.0;
        limit[i] = SlendernessLimit(B, C[i], n);
        design[i] = given[i];
        if (lambda[i] <= limit[i]) continue;

        M01 = smaller;
        M02 = larger;
        second[i] = NominalMoment(Kr * kKphi * BasicCurvature(fyd, dEs, depth[i]), l0, N);
        double MEd = std::fabs(given[i]) + second[i].M2;
        if (bBraced[i]) {
            M0e[i] = std::max(std::fabs(0.6 * M02 + 0.4 * M01), std::fabs(0.4 * M02));
            MEd = std::max({M0e[i] + second[i].M2, std::fabs(M01) + 0.5 * second[i].M2, std::fabs(M02)});
        }
        if (MEd > std::fabs(given[i])) design[i] = std::copysign(MEd, given[i] != 0.0 ? given[i] : M02);
    }

    Set_Base_SlenderData_EC(n, kA, B, C[0], C[1], rm[0], rm[1], dR[0], dR[1], Kr, onePlusOmega, kKphi);
    Set_Res_SlenderData_EC(lambda[0], lambda[1], limit[0], limit[1], second[0].curvature, second[1].curvature,
                           second[0].e2, second[1].e2, M01, M02, M0e[0], M0e[1], second[0].M2, second[1].M2,
                           design[0], design[1], given[0], given[1], design[0], design[1]);
    for (int i = 0; i < 2; ++i) *moment[i] = design[i];
}

// --- Results -------------------------------------------------------------------------------------

void Slender::Set_Res_M0e4EC2(bool a, double& m0e)
{
    dM0e[AxisIndex(a)] = m0e;
}

void Slender::Set_Res_SlenderData4EC2(bool a, double Kr, double onePlusOmega, double Kphi, double curvature,
                                      double e2, double m2)
{
    const int i = AxisIndex(a);
    if (a) {
        EcBase.dKr = Kr;
        EcBase.dOnePlusOmega = onePlusOmega;
        EcBase.dKphi = Kphi;
    }
    dCurvature[i] = curvature;
    dE2[i] = e2;
    dM2Ec[i] = m2;
}

void Slender::Set_Base_SlenderData_EC(double n, double A, double B, double C1, double C2, double rm1,
                                      double rm2, double r1, double r2, double Kr, double onePlusOmega,
                                      double Kphi)
{
    EcBase = {n, A, B, {C1, C2}, {rm1, rm2}, Kr, onePlusOmega, Kphi};
    dR[0] = r1;
    dR[1] = r2;
}

void Slender::Set_Res_SlenderData_EC(double lambda1, double lambda2, double limit1, double limit2,
                                     double curvature1, double curvature2, double e21, double e22, double M01,
                                     double M02, double M0e1, double M0e2, double M21, double M22, double,
                                     double, double, double, double, double)
{
    const double values[][2] = {{lambda1, lambda2}, {limit1, limit2}, {curvature1, curvature2},
                                {e21, e22},         {M0e1, M0e2},     {M21, M22}};
    double* const results[] = {dRatio, dLambdaLimit, dCurvature, dE2, dM0e, dM2Ec};
    for (int k = 0; k < 6; ++k) std::copy(values[k], values[k] + 2, results[k]);
    dM01 = M01;
    dM02 = M02;
}
