#include "keldra/foundation/ground/charts.h"

#include <cmath>

namespace fdn {
namespace {

// Stands where a curve has ended before the others of its table.
constexpr double kEnd = -1.0;

// clang-format off
// Bearing factor Nq of a pile tip by the friction angle.
// Columns: phi, driven, cast in situ.
constexpr double kNq[][3] = {
    {26,  10,  5}, {28,  15,  8}, {30,  21, 10}, {31,  24, 12}, {32,  29, 14}, {33,  35, 17},
    {34,  42, 21}, {35,  50, 25}, {36,  62, 30}, {37,  77, 38}, {38,  86, 43}, {39, 120, 60},
    {40, 145, 72},
};

// Skempton's Nc of a square or round base by length over width.
constexpr double kNcSkempton[][2] = {
    {  0,  6.1}, {0.2, 6.53}, {0.4, 6.85}, {0.6, 7.13}, {0.8, 7.38}, {  1, 7.61}, {1.2, 7.81}, {1.4, 7.99},
    {1.6, 8.15}, {1.8, 8.28}, {  2, 8.39}, {2.2,  8.5}, {2.4,  8.6}, {2.6, 8.66}, {2.8, 8.72}, {  3, 8.77},
    {3.2,  8.8}, {3.4, 8.83}, {3.6, 8.86}, {3.8, 8.89}, {  4, 8.92}, {4.2, 8.94}, {4.4, 8.96}, {4.6, 8.98},
    {4.8, 8.99}, {  5,    9}, {5.2,    9},
};

// Adhesion factor alpha by the undrained shear strength.
constexpr double kAlphaClay[][2] = {
    { 48,   0.9}, { 50,  0.87}, { 55,   0.8}, { 60,  0.74}, { 65,  0.69}, { 70, 0.645}, { 75, 0.605},
    { 80, 0.575}, { 85, 0.545}, { 90, 0.515}, { 95,  0.49}, {100,  0.47}, {105,  0.45}, {110,  0.43},
    {115, 0.415}, {120,   0.4}, {125, 0.385}, {130,  0.37}, {135, 0.355}, {140, 0.343}, {145, 0.333},
    {150, 0.323}, {155, 0.313}, {160, 0.303}, {165,   0.3}, {168, 0.299},
};

// Unit side resistance by the limit pressure of the pressuremeter.
// Columns: pl, curves 1 and 2.
constexpr double kQsPmt[][3] = {
    {   0,    0,   0}, {  50,   10,  10}, { 100,   20,  20}, { 150,   28,  28}, { 200,   33,  36},
    { 250,   38,  45}, { 300,   43,  53}, { 350,   48,  61}, { 400,   53,  68}, { 450,   56,  75},
    { 500,   59,  81}, { 550,   62,  86}, { 600,   65,  92}, { 650,   67,  96}, { 700,   70, 101},
    { 750,   72, 105}, { 800,   74, 108}, { 850, 75.5, 111}, { 900,   77, 114}, { 950,   78, 116},
    {1000,   79, 118}, {1050,   80, 119}, {1100,   81, 120}, {1150, 81.5, 121}, {1200,   82, 122},
    {1250, 82.5, 122}, {1300,   83, 122}, {1350,   83, 122}, {1400,   83, 121}, {1450,   83, 121},
    {1500,   83, 120},
};

// Pressuremeter bearing factor in rock by socket length over diameter.
constexpr double kKPmtRock[][2] = {
    {0, 0.8}, {1, 2.8}, {2, 3.6}, {3, 4.2}, {5, 4.9}, {7, 5.2},
};

// Beta of Esrig and Kirby by the over-consolidation ratio.
// Columns: OCR, low, high plasticity.
constexpr double kBeta[][3] = {
    {  1, 0.34, 0.28}, {1.5,  0.4, 0.37}, {  2, 0.46, 0.45}, {  3, 0.56,  0.6}, {  4, 0.66, 0.72},
    {  6,  0.9, 0.98}, {  8, 1.12, 1.22}, { 12,  1.6,  1.8}, { 16, 2.06,  2.3},
};

// Lambda by the depth of the pile's tip.
constexpr double kLambda[][2] = {
    { 0,   0.5}, { 2,   0.4}, { 4,  0.34}, { 6,   0.3}, { 8,  0.27}, {10, 0.245}, {12, 0.223}, {14,  0.21},
    {16, 0.195}, {18, 0.183}, {20, 0.175}, {25, 0.157}, {30, 0.145}, {35, 0.136}, {40,  0.13}, {45, 0.125},
    {50, 0.122}, {55, 0.119}, {60, 0.115}, {65, 0.112}, {70,  0.11},
};

// Settlement factor Ips of Pell and Turner by socket length over diameter.
// Columns: L/D, modulus ratios 0.2, 0.5, 1, 2, 10, 50 and a stiffer one.
constexpr double kIps[][8] = {
    {  0, 0.52,  0.52, 0.52,  0.52,  0.52,  0.52,  0.52},
    {0.1, 0.78,   0.6, 0.52,  0.47,  0.46,  0.46,  0.46},
    {0.2, 0.97,  0.63, 0.52,  0.43,  0.41,  0.41,  0.41},
    {0.3,  1.1,  0.65, 0.52,  0.41,  0.37,  0.37,  0.37},
    {0.4,  1.2,  0.66, 0.52, 0.397,  0.34,  0.34,  0.34},
    {0.5, 1.23, 0.665, 0.52, 0.385, 0.315, 0.315, 0.315},
    {0.6, 1.25,  0.67, 0.52, 0.377, 0.293, 0.292, 0.292},
    {0.7, 1.26, 0.673, 0.52,  0.37,  0.28, 0.275, 0.269},
    {0.8, 1.27, 0.676, 0.52, 0.365, 0.269,  0.26, 0.247},
    {0.9, 1.28, 0.678, 0.52, 0.362,  0.26, 0.246, 0.232},
    {  1, 1.29, 0.681, 0.52,  0.36, 0.251, 0.236, 0.221},
    {1.2,  1.3, 0.684, 0.52, 0.358, 0.235,  0.22, 0.203},
    {1.4, 1.31, 0.686, 0.52, 0.356, 0.225, 0.208,  0.19},
    {1.6, 1.32, 0.688, 0.52, 0.354, 0.218, 0.198, 0.178},
    {1.8, 1.33,  0.69, 0.52, 0.352, 0.211, 0.187, 0.168},
    {  2, 1.34, 0.692, 0.52,  0.35, 0.206,  0.18, 0.161},
    {2.5, 1.35, 0.694, 0.52, 0.348, 0.197, 0.165, 0.147},
    {  3, 1.36, 0.696, 0.52, 0.346,  0.19, 0.155, 0.137},
    {3.5, 1.37, 0.698, 0.52, 0.344, 0.183, 0.145, 0.128},
    {  4, 1.38,   0.7, 0.52, 0.342, 0.179, 0.139,  0.12},
    {4.5, 1.39, 0.702, 0.52,  0.34, 0.176, 0.135, 0.112},
    {  5,  1.4, 0.704, 0.52, 0.338, 0.174, 0.132, 0.105},
};

// Settlement factor Ipu of Pell and Turner by socket length over diameter.
// Columns: L/D, modulus ratios 0.5, 1, 2, 10, 20, 50, 100, 200.
constexpr double kIpu[][9] = {
    {1.5,  0.69,  0.52,  0.41, 0.275, 0.256, 0.256, 0.256, 0.256},
    {1.6,  0.71, 0.521, 0.395,  0.27,  0.25,  0.25,  0.25,  0.25},
    {1.8, 0.735, 0.522, 0.385, 0.261, 0.238,  0.23,  0.23,  0.23},
    {  2, 0.745, 0.523, 0.378, 0.254, 0.228, 0.217, 0.209, 0.209},
    {2.2,  0.75, 0.524, 0.372, 0.249, 0.219, 0.207, 0.197, 0.197},
    {2.4, 0.755, 0.525, 0.369, 0.243, 0.212, 0.197, 0.188, 0.188},
    {2.6,  0.76, 0.526, 0.367, 0.238, 0.205, 0.189, 0.179, 0.179},
    {2.8, 0.765, 0.527, 0.366, 0.234, 0.199, 0.182, 0.171, 0.171},
    {  3,  0.77, 0.528, 0.365,  0.23, 0.192, 0.176, 0.165, 0.165},
    {3.5,  0.78, 0.529, 0.363, 0.223, 0.181, 0.161, 0.154,  0.15},
    {  4,  0.79,  0.53, 0.362, 0.217, 0.171, 0.151, 0.145,  0.14},
    {4.5,   0.8, 0.531, 0.361, 0.213, 0.165, 0.144, 0.137,  0.13},
    {  5,   0.8, 0.532,  0.36, 0.209, 0.161, 0.139, 0.131, 0.122},
    {  6,   0.8, 0.533,  0.36, 0.202, 0.157,  0.13,  0.12,  0.11},
    {  7,   0.8, 0.534,  0.36,   0.2, 0.153, 0.123, 0.111, 0.101},
    {  8,   0.8, 0.535,  0.36, 0.199,  0.15, 0.116, 0.102, 0.092},
    {  9,   0.8, 0.536,  0.36, 0.198, 0.148,  0.11, 0.093, 0.085},
};

// Terzaghi's passive coefficient Kp-gamma by the friction angle.
constexpr double kKpGamma[][2] = {
    { 0,  10.8}, { 2,  11.3}, { 4,  11.8}, { 6,  12.7}, { 8,  13.7}, {10,  14.7}, {12,  16.3}, {14,  17.8},
    {16,  19.9}, {18,  22.5}, {20,    25}, {22,    29}, {24,    33}, {26,  38.4}, {28,  45.2}, {30,    52},
    {32,    64}, {34,    76}, {36,  93.8}, {38, 117.4}, {40,   141}, {42, 203.8}, {44, 266.6}, {46, 398.4},
    {48, 599.2}, {50,   800},
};

// Modified Terzaghi factors by the friction angle.
// Columns: phi, Nc, Nq, N-gamma.
constexpr double kModified[][4] = {
    { 0,  5.3,    1,    0},
    { 5,  5.3,  1.4,    0},
    {10,  5.3,  1.9,    0},
    {15,  6.5,  2.7,  1.2},
    {20,  7.9,  3.9,    2},
    {25,  9.9,  5.6,  3.3},
    {28, 11.4,  7.1,  4.4},
    {32, 20.9, 14.1, 10.6},
    {36, 42.2, 31.6, 30.5},
    {40, 95.7, 81.2,  114},
    {50, 95.7, 81.2,  114},
};

// Correction of the vane strength by the plasticity index.
constexpr double kMuVst[][2] = {
    {  5,   1.1}, { 10,  1.06}, { 15,  1.02}, { 20, 0.983}, { 25,  0.95}, { 30,  0.92}, { 35,  0.89},
    { 40,  0.86}, { 45,  0.83}, { 50,   0.8}, { 55, 0.775}, { 60,  0.75}, { 65,  0.73}, { 70,  0.71},
    { 75, 0.695}, { 80,  0.68}, { 85, 0.668}, { 90, 0.656}, { 95, 0.644}, {100, 0.635}, {106, 0.628},
};

// Pressuremeter bearing factor of a footing by depth over width.
// Columns: Df/B, square in soil categories 1 to 4, strip in 1 to 4.
constexpr double kKgPmt[][9] = {
    {  0, 0.82, 0.82, 0.82, 0.82,  0.7, 0.73, 0.73, 0.73},
    {0.1, 0.92, 1.02, 1.03,  1.1, 0.74,  0.8, 0.82, 0.83},
    {0.2,    1, 1.15, 1.23, 1.37, 0.78, 0.85,  0.9, 0.92},
    {0.3, 1.07, 1.25, 1.42, 1.62, 0.82, 0.89, 0.96,    1},
    {0.4, 1.14, 1.34,  1.6, 1.85, 0.86, 0.92, 1.02, 1.06},
    {0.5,  1.2, 1.41, 1.78, 2.07, 0.89, 0.96, 1.07, 1.12},
    {0.6, 1.26, 1.47, 1.95, 2.28, 0.92, 0.99, 1.12, 1.18},
    {0.7, 1.31, 1.52, 2.11, 2.46, 0.94, 1.03, 1.16, 1.24},
    {0.8, 1.36, 1.57, 2.26, 2.65, 0.96, 1.06,  1.2,  1.3},
    {0.9, 1.41, 1.62,  2.4, 2.81, 0.98, 1.09, 1.24, 1.35},
    {  1, 1.45, 1.67, 2.54, 2.98,    1, 1.12, 1.28, 1.39},
    {1.1, 1.49, 1.71, 2.66,  3.1, 1.02, 1.15, 1.32, 1.43},
    {1.2, 1.53, 1.74, 2.77, 3.21, 1.04, 1.18, 1.35, 1.47},
    {1.3, 1.56, 1.77, 2.86, 3.31, 1.06,  1.2, 1.38, 1.51},
    {1.4, 1.58,  1.8, 2.92, 3.39, 1.08, 1.22, 1.41, 1.55},
    {1.5,  1.6, 1.82, 2.96, 3.46, 1.09, 1.24, 1.44, 1.58},
    {1.6, 1.62, 1.84, 2.98, 3.49,  1.1, 1.26, 1.47,  1.6},
};

// Allowable pressure on rock by RQD.
constexpr double kQaRqd[][2] = {
    {  0,  100}, {  5,  128}, { 10,  157}, { 15,  195}, { 20,  238}, { 25,  290}, { 30,  350}, { 35,  420},
    { 40,  505}, { 45,  590}, { 50,  680}, { 55,  760}, { 60,  840}, { 65,  930}, { 70, 1020}, { 75, 1150},
    { 80, 1340}, { 85, 1600}, { 90, 1930}, { 95, 2350}, {100, 3000},
};

// Influence factors of elastic settlement by length over width.
// Columns: L/B, centre, average, rigid.
constexpr double kIs[][4] = {
    {  1, 1.12, 0.95, 0.88},
    {1.5, 1.34, 1.15, 1.07},
    {  2, 1.53,  1.3, 1.22},
    {2.5, 1.67, 1.42, 1.33},
    {  3, 1.79, 1.52, 1.44},
    {3.5, 1.89, 1.61, 1.52},
    {  4, 1.97, 1.69,  1.6},
    {4.5, 2.04, 1.77, 1.66},
    {  5,  2.1, 1.82, 1.72},
    {5.5, 2.16,  1.9, 1.78},
    {  6, 2.22, 1.96, 1.83},
    {6.5, 2.27, 2.01, 1.87},
    {  7, 2.32, 2.06, 1.91},
    {7.5, 2.37,  2.1, 1.95},
    {  8, 2.41, 2.14, 1.99},
    {8.5, 2.45, 2.17, 2.02},
    {  9, 2.49,  2.2, 2.05},
    {9.5, 2.52, 2.22, 2.08},
    { 10, 2.56, 2.24,  2.1},
};

// Depth factor of elastic settlement by depth over width.
// Columns: Df/B, L/B 1 with Poisson's ratio 0.3 and 0.5, L/B 5 with both.
constexpr double kDepthFactor[][5] = {
    {0.5,  0.77,  0.85,  0.87,  0.93},
    {0.6,  0.74, 0.815,  0.85,  0.91},
    {0.7,  0.71, 0.785,  0.83,   0.9},
    {0.8,  0.69,  0.76,  0.81, 0.882},
    {0.9,  0.67,  0.74, 0.795,  0.87},
    {  1,  0.65,  0.72,  0.78, 0.855},
    {1.5, 0.595,  0.66, 0.725,   0.8},
    {  2,  0.56, 0.625,  0.68, 0.755},
    {2.5,  0.54, 0.605, 0.645,  0.72},
    {  3, 0.525, 0.585,  0.62,  0.69},
    {  4,  0.51, 0.565, 0.585,  0.65},
    {  5,   0.5,  0.55,  0.56,  0.62},
    {  6,  kEnd,  0.54, 0.545,   0.6},
    {  8,  kEnd, 0.525, 0.525, 0.575},
    { 10,  kEnd,  0.52,  0.51,  0.56},
};

// Settlement factor mu1 of clay by its thickness over the width.
// Columns: H/B, circle, L/B 1, 2, 5, 10, strip.
constexpr double kMu1[][7] = {
    { 0.1,    0,    0,    0,    0,    0,    0},
    { 0.2, 0.07, 0.06, 0.06, 0.06, 0.06, 0.06},
    { 0.4, 0.18, 0.15, 0.15, 0.15, 0.15, 0.15},
    { 0.7, 0.28, 0.25, 0.25, 0.25, 0.25, 0.25},
    {   1, 0.36, 0.35, 0.35, 0.35, 0.35, 0.35},
    {   2, 0.49, 0.54, 0.63, 0.63, 0.63, 0.63},
    {   4, 0.56, 0.63,  0.8, 0.95, 0.95, 0.95},
    {   7,  0.6, 0.67, 0.88,  1.1, 1.18,  1.2},
    {  10, 0.62, 0.69, 0.92, 1.16, 1.27, 1.35},
    {  20, 0.64,  0.7, 0.94, 1.25, 1.44, 1.67},
    {  40, 0.65, 0.71, 0.95,  1.3, 1.55,    2},
    {  70, 0.65, 0.71, 0.95, 1.33, 1.59, kEnd},
    { 100, 0.65, 0.71, 0.95, 1.34, 1.61, kEnd},
    { 200, 0.65, 0.71, 0.95, 1.35, 1.64, kEnd},
    { 400, 0.65, 0.71, 0.95, 1.36, 1.66, kEnd},
    { 700, 0.65, 0.71, 0.95, 1.37, 1.67, kEnd},
    {1000, 0.65, 0.71, 0.95, 1.37, 1.68, kEnd},
};

// Settlement factor mu0 of clay by depth over width.
constexpr double kMu0[][2] = {
    {  0,     1}, {0.2,  0.97}, {0.5, 0.945}, {  1,  0.93}, {1.5, 0.915}, {  2, 0.905}, {  3, 0.891},
    {  4, 0.884}, {  5, 0.878}, {  6, 0.873}, {  8, 0.867}, { 10, 0.861}, { 12, 0.858}, { 15, 0.856},
    { 20, 0.855},
};

// Least RMR and RQD of the rock-mass classes, and their Nms for the rock types 0 to 4.
constexpr struct { double RMR, RQD; } kRockClass[5] = {{100, 95}, {85, 90}, {65, 75}, {44, 50}, {23, 25}};
constexpr double dNmsTable[5][5] = {
    {  3.8,   4.3,   5.0,   5.2,   6.1},
    {  1.4,   1.6,   1.9,   2.0,   2.3},
    { 0.28,  0.32,  0.38,  0.40,  0.46},
    {0.049, 0.056, 0.066, 0.069, 0.081},
    {0.015, 0.016, 0.019, 0.020, 0.024},
};
// clang-format on

enum class Axes
{
    Linear,
    LogX,
    LogY
};

// One chart for each column of the table after the first, which holds x.
template <size_t Rows, class... Curves>
void Fill(const double (&table)[Rows][sizeof...(Curves) + 1], Axes axes, Curves&... curves)
{
    size_t column = 1;
    for (Chart* chart : {&curves...}) {
        chart->bLogX = axes == Axes::LogX;
        chart->bLogY = axes == Axes::LogY;
        for (const auto& row : table)
            if (row[column] != kEnd) chart->arrPoint.Add({row[0], row[column]});
        ++column;
    }
}

DesignCharts MakeCharts()
{
    DesignCharts c;
    Fill(kNq, Axes::Linear, c.chartNqDriven, c.chartNqInSitu);
    Fill(kNcSkempton, Axes::Linear, c.chartNcSkempton);
    Fill(kAlphaClay, Axes::Linear, c.chartAlphaClay);
    Fill(kQsPmt, Axes::Linear, c.chartQsPmt1, c.chartQsPmt2);
    Fill(kKPmtRock, Axes::Linear, c.chartKPmtRock);
    Fill(kBeta, Axes::Linear, c.chartBetaLowPI, c.chartBetaHighPI);
    Fill(kLambda, Axes::Linear, c.chartLambda);
    Fill(kIps, Axes::Linear, c.chartIpsPellTurner1, c.chartIpsPellTurner2, c.chartIpsPellTurner3,
         c.chartIpsPellTurner4, c.chartIpsPellTurner5, c.chartIpsPellTurner6, c.chartIpsPellTurner7);
    Fill(kIpu, Axes::Linear, c.chartIpuPellTurner1, c.chartIpuPellTurner2, c.chartIpuPellTurner3,
         c.chartIpuPellTurner4, c.chartIpuPellTurner5, c.chartIpuPellTurner6, c.chartIpuPellTurner7,
         c.chartIpuPellTurner8);
    Fill(kKpGamma, Axes::Linear, c.chartKpGamma);
    Fill(kModified, Axes::Linear, c.chartNcModified, c.chartNqModified, c.chartNgModified);
    Fill(kMuVst, Axes::Linear, c.chartMuVst);
    Fill(kKgPmt, Axes::Linear, c.chartKgPmtSquare1, c.chartKgPmtSquare2, c.chartKgPmtSquare3,
         c.chartKgPmtSquare4, c.chartKgPmtStrip1, c.chartKgPmtStrip2, c.chartKgPmtStrip3, c.chartKgPmtStrip4);
    Fill(kQaRqd, Axes::LogY, c.chartQaRqd);
    Fill(kIs, Axes::Linear, c.chartIsCentre, c.chartIsAverage, c.chartIsRigid);
    Fill(kDepthFactor, Axes::LogX, c.chartDepthFactorLB1Nu03, c.chartDepthFactorLB1Nu05,
         c.chartDepthFactorLB5Nu03, c.chartDepthFactorLB5Nu05);
    Fill(kMu1, Axes::LogX, c.chartMu1Circle, c.chartMu1Square, c.chartMu1LB2, c.chartMu1LB5, c.chartMu1LB10,
         c.chartMu1Strip);
    Fill(kMu0, Axes::Linear, c.chartMu0);
    return c;
}

}  // namespace

const DesignCharts& Charts()
{
    static const DesignCharts charts = MakeCharts();
    return charts;
}

std::optional<double> ReadChart(const Chart& chart, double x)
{
    double y = 0.0;
    if (!std::isfinite(x) || CChartFunc::Get_FindValue_X(chart, x, y) != 1) return {};
    return y;
}

std::optional<double> RockMassNms(const DGN_CALC_FDN_BEARING_GMAT& rock)
{
    if (rock.nRockType < 0 || rock.nRockType > 4 || !std::isfinite(rock.dRMR + rock.dRQD)) return {};
    for (int i = 0; i < 5; ++i)
        if (rock.dRMR >= kRockClass[i].RMR && rock.dRQD >= kRockClass[i].RQD)
            return dNmsTable[i][rock.nRockType];
    return {};
}

}  // namespace fdn
