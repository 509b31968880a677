// Readings of the in-situ tests at a depth and over a range of depths.
#include <algorithm>

#include "keldra/foundation/ground/layers.h"
#include "keldra/keldra_fdndesign_bearing.h"

using namespace fdn;

// Depth becomes the x of each point and the field picked by the member pointer its y, so one
// function serves every kind of test.
DGN_CHART_POINTLIST_D fdn::Profile(const CArray<Reading>& readings, double Reading::*value)
{
    DGN_CHART_POINTLIST_D profile;
    // The points must exist before the transform, which writes over elements and does not append.
    profile.arrPoint.SetSize(readings.GetSize());
    std::transform(readings.begin(), readings.end(), profile.arrPoint.begin(), [&](const Reading& reading) {
        return DGN_CHART_POINT{reading.dDepth, reading.*value};
    });
    return profile;
}

namespace {

// The value is zeroed first, so a test that is not given yields 0 and a return of 0 without a
// lookup.
int ValueAt(bool given, const CArray<Reading>& readings, double Reading::*field, double depth, double& value)
{
    value = 0.0;
    return given && CChartFunc::Get_FindValue_X(Profile(readings, field), depth, value) == 1;
}

// The mean is the area under the profile divided by the length of the range, so the spacing of the
// readings weighs in. An area of 300 between 2 and 5 gives 100. The absolute length lets the
// depths come in either order, and a range of no length returns 1 with a mean of 0.
int MeanOver(bool given, const CArray<Reading>& readings, double Reading::*field, double z1, double z2,
             double& mean)
{
    mean = 0.0;
    if (!given || readings.IsEmpty()) return 0;
    const double area = CChartFunc::Get_Area(Profile(readings, field), z1, z2);
    if (!std::isfinite(area)) return 0;
    if (z1 != z2) mean = area / std::fabs(z1 - z2);
    return 1;
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Get_N_SPT(const Ground& ground, double depth, double& N, int truncate)
{
    const int found = ValueAt(ground.bSPT, ground.arrSPT, &Reading::dNValue, depth, N);
    if (truncate) N = std::trunc(N);
    return found;
}

// Averages the readings inside the range, both ends included, and falls back to the value at
// mid-depth when there is none. With readings at 1, 2, 3 and 4, a range from 1.5 to 3.5 takes the
// mean of those at 2 and 3.
int CKeldra_FDNDesign_Bearing::Get_Navg_SPT(const Ground& ground, double depth1, double depth2, double& N,
                                            int truncate)
{
    N = 0.0;
    const CArray<Reading>& readings = ground.arrSPT;
    if (!ground.bSPT || readings.IsEmpty() || !AllFinite(depth1, depth2)) return 0;
    const double top = std::min(depth1, depth2), bottom = std::max(depth1, depth2);
    double sum = 0.0;
    int count = 0;
    for (const Reading& reading : readings) {
        // Both comparisons below are false for NaN, so such a reading would otherwise be counted.
        if (std::isnan(reading.dDepth)) return 0;
        // Stopping here relies on readings sorted by increasing depth.
        if (reading.dDepth > bottom) break;
        if (reading.dDepth < top) continue;
        sum += reading.dNValue;
        ++count;
    }
    if (!std::isfinite(sum)) return 0;
    if (count > 0) {
        N = truncate ? std::trunc(sum / count) : sum / count;
        return 1;
    }
    // A value between two readings is always a whole number of blows.
    const bool between = readings[0].dDepth < top && readings[readings.GetUpperBound()].dDepth > bottom;
    return Get_N_SPT(ground, (top + bottom) / 2, N, truncate || between);
}

int CKeldra_FDNDesign_Bearing::Get_Poh_PMT(const Ground& ground, double depth, double& p0h)
{
    return ValueAt(ground.bPMT, ground.arrPMT, &Reading::dReading, depth, p0h);
}

int CKeldra_FDNDesign_Bearing::Get_PL_PMT(const Ground& ground, double depth, double& pl)
{
    return ValueAt(ground.bPMT, ground.arrPMT, &Reading::dReading2, depth, pl);
}

int CKeldra_FDNDesign_Bearing::Get_qc_CPT(const Ground& ground, double depth, double& qc)
{
    return ValueAt(ground.bCPT, ground.arrCPT, &Reading::dReading, depth, qc);
}

int CKeldra_FDNDesign_Bearing::Get_tu_VST(const Ground& ground, double depth, double& tu)
{
    return ValueAt(ground.bVST, ground.arrVST, &Reading::dReading, depth, tu);
}

// This is a mean by area, unlike the plain mean of readings in Get_Navg_SPT.
int CKeldra_FDNDesign_Bearing::Get_PLavg_PMT(const Ground& ground, double depth1, double depth2, double& pl)
{
    return MeanOver(ground.bPMT, ground.arrPMT, &Reading::dReading2, depth1, depth2, pl);
}

int CKeldra_FDNDesign_Bearing::Get_qcavg_CPT(const Ground& ground, double depth1, double depth2, double& qc)
{
    return MeanOver(ground.bCPT, ground.arrCPT, &Reading::dReading, depth1, depth2, qc);
}

int CKeldra_FDNDesign_Bearing::Get_fcavg_CPT(const Ground& ground, double depth1, double depth2, double& fc)
{
    const int found = MeanOver(ground.bCPT, ground.arrCPT, &Reading::dReading2, depth1, depth2, fc);
    // The cap applies to the mean and not to each reading, so a mean of 150 becomes 100.
    fc = std::min(fc, 100.0);
    return found;
}

int CKeldra_FDNDesign_Bearing::Get_tuavg_VST(const Ground& ground, double depth1, double depth2, double& tu)
{
    return MeanOver(ground.bVST, ground.arrVST, &Reading::dReading, depth1, depth2, tu);
}
