// The digitised design charts of footings and piles, in kN, m and degrees.
#pragma once

#include <optional>

#include "keldra/fdn_ground_records.h"

namespace fdn {

using Chart = DGN_CHART_POINTLIST_D;

struct DesignCharts
{
    // Bearing factor Nq of a pile tip by the friction angle.
    Chart chartNqDriven, chartNqInSitu;
    // Skempton's Nc of a square or round base by length over width.
    Chart chartNcSkempton;
    // Adhesion factor alpha by the undrained shear strength.
    Chart chartAlphaClay;
    // Unit side resistance by the limit pressure of the pressuremeter.
    Chart chartQsPmt1, chartQsPmt2;
    // Pressuremeter bearing factor in rock by socket length over diameter.
    Chart chartKPmtRock;
    // Beta of Esrig and Kirby by the over-consolidation ratio.
    Chart chartBetaLowPI, chartBetaHighPI;
    // Lambda by the depth of the pile's tip.
    Chart chartLambda;
    // Settlement factor Ips of Pell and Turner by socket length over diameter.
    Chart chartIpsPellTurner1, chartIpsPellTurner2, chartIpsPellTurner3, chartIpsPellTurner4,
        chartIpsPellTurner5, chartIpsPellTurner6, chartIpsPellTurner7;
    // Settlement factor Ipu of Pell and Turner by socket length over diameter.
    Chart chartIpuPellTurner1, chartIpuPellTurner2, chartIpuPellTurner3, chartIpuPellTurner4,
        chartIpuPellTurner5, chartIpuPellTurner6, chartIpuPellTurner7, chartIpuPellTurner8;
    // Terzaghi's passive coefficient Kp-gamma by the friction angle.
    Chart chartKpGamma;
    // Modified Terzaghi factors by the friction angle.
    Chart chartNcModified, chartNqModified, chartNgModified;
    // Correction of the vane strength by the plasticity index.
    Chart chartMuVst;
    // Pressuremeter bearing factor of a footing by depth over width.
    Chart chartKgPmtSquare1, chartKgPmtSquare2, chartKgPmtSquare3, chartKgPmtSquare4, chartKgPmtStrip1,
        chartKgPmtStrip2, chartKgPmtStrip3, chartKgPmtStrip4;
    // Allowable pressure on rock by RQD.
    Chart chartQaRqd;
    // Influence factors of elastic settlement by length over width.
    Chart chartIsCentre, chartIsAverage, chartIsRigid;
    // Depth factor of elastic settlement by depth over width.
    Chart chartDepthFactorLB1Nu03, chartDepthFactorLB1Nu05, chartDepthFactorLB5Nu03, chartDepthFactorLB5Nu05;
    // Settlement factor mu1 of clay by its thickness over the width.
    Chart chartMu1Circle, chartMu1Square, chartMu1LB2, chartMu1LB5, chartMu1LB10, chartMu1Strip;
    // Settlement factor mu0 of clay by depth over width.
    Chart chartMu0;
};

// One set for the process.
const DesignCharts& Charts();

// The chart's ordinate, its end value outside it; none for an x that is not finite.
std::optional<double> ReadChart(const Chart& chart, double x);

// Bearing pressure over uniaxial strength, Nms, by the rock-mass class (RMR and RQD) and the rock type; none
// for rock below the poorest class and for an unknown type.
std::optional<double> RockMassNms(const DGN_CALC_FDN_BEARING_GMAT& rock);

}  // namespace fdn
