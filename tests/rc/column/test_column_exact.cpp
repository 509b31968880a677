// Ratios of loads that lie on the exact surface of a column, which an independent sum over strips gives.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <vector>

#include "keldra/keldra_3dpm_tool.h"
#include "rc/column/column_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

struct Point
{
    double x, y;
};
struct Load
{
    double P = 0, Mx = 0, My = 0;

    void Add(double F, Point at)
    {
        P += F;
        Mx += F * at.y;
        My += F * at.x;
    }
};

struct Section
{
    const char* name;
    const wchar_t* shape;
    double H, B;
    int barsAlong = 3;

    // Counter-clockwise about the middle of the box.
    std::vector<Point> Outline() const
    {
        std::vector<Point> outline;
        const auto arc = [&](double centre, double from, int sides) {
            for (int i = 0; i <= sides; ++i)
                outline.push_back(
                    {centre + H / 2 * std::cos(from + i * pi / 180), H / 2 * std::sin(from + i * pi / 180)});
        };
        if (CString(shape) == L"SR") {
            arc(0, 0, 359);
        } else {
            outline = {{-B / 2, H / 2}, {-B / 2, -H / 2}};
            if (CString(shape) == L"HTRK")
                arc(B / 2 - H / 2, -pi / 2, 180);
            else
                outline.insert(outline.end(), {{B / 2, -H / 2}, {B / 2, H / 2}});
        }
        return outline;
    }
};

// Design strength by ACI 318 with the compressed side towards (sin, cos) of the angle and the neutral axis at
// `share` of the depth.
Load ExactStrength(const Section& section, const TestColumn& column, double angle, double share)
{
    const auto height = [&](Point p) { return p.x * std::sin(angle) + p.y * std::cos(angle); };
    const std::vector<Point> outline = section.Outline();
    double top = -1e9, bottom = 1e9;
    for (const Point& p : outline) top = std::max(top, height(p)), bottom = std::min(bottom, height(p));
    const double c = share * (top - bottom), edge = top - 0.85 * c, stress = 0.85 * 28;

    std::vector<Point> block;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Point p = outline[i], q = outline[(i + 1) % outline.size()];
        const double a = height(p) - edge, b = height(q) - edge;
        if (a >= 0) block.push_back(p);
        if (a * b < 0) block.push_back({std::lerp(p.x, q.x, a / (a - b)), std::lerp(p.y, q.y, a / (a - b))});
    }
    Load sum;
    for (size_t i = 0; i < block.size(); ++i) {
        const Point p = block[i], q = block[(i + 1) % block.size()];
        sum.Add(stress * (p.x * q.y - q.x * p.y) / 2, {(p.x + q.x) / 3, (p.y + q.y) / 3});
    }
    double tension = 0;
    for (const auto& [id, bar] : column.Rbar.mapUnit) {
        const Point at{bar.dX - section.B / 2, bar.dY - section.H / 2};
        const double strain = 0.003 * (height(at) - top + c) / c;
        sum.Add(bar.dArea * (std::clamp(2e5 * strain, -420.0, 420.0) - (height(at) > edge ? stress : 0)), at);
        tension = std::max(tension, -strain);
    }
    const double phi = std::clamp(0.65 + (tension - 0.002) * 250 / 3, 0.65, 0.9);
    return {phi * sum.P, phi * sum.Mx, phi * sum.My};
}

double Ratio(TestColumn& column, const Load& load, int mode = 0)
{
    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK balance;
    double phiPnmax, phi, phiPn, phiMnx, phiMny, ratio = 0;
    column.Set_Force(load.P, 0, 0, load.Mx, load.My, 0, 0);
    EXPECT_TRUE(column.Get_RealPMCurveData(0, pm, balance, phiPnmax, mode));
    if (mode == 0)
        column.Check_PnMn(0, pm, phi, phiPn, phiMnx, phiMny, ratio, nullptr);
    else
        column.Check_PnMn_ToPu(0, pm, phi, phiPn, phiMnx, phiMny, ratio, nullptr);
    return ratio;
}

// The search stops within 5 % of the load's direction, on the safe side. Near pure tension the checks take
// the chord of the curve, which costs more at the design axial force and for a half track.
TEST(ColumnExact, LoadsOnTheSurfaceHaveRatioOne)
{
    const Section sections[] = {{"square", L"SB", 400, 400},       {"upright", L"SB", 600, 300},
                                {"deep", L"SB", 1000, 200},        {"wide", L"SB", 200, 1000},
                                {"circle", L"SR", 500, 500, 8},    {"circle, six bars", L"SR", 500, 500, 6},
                                {"half track", L"HTRK", 500, 500}, {"long half track", L"HTRK", 400, 900}};
    for (const Section& section : sections) {
        TestColumn column;
        ASSERT_TRUE(column.SetSection(section.H, section.B, section.shape, false, section.barsAlong));
        const double cap = 0.8 * 0.65 * column.At(-0.5, 0).dPn, tension = 0.9 * column.At(1, 0).dPn;
        std::mt19937 random(1);
        const auto uniform = [&] { return double(random()) / double(random.max()); };
        for (int i = 0; i < 200; ++i) {
            // Every second one near an axis.
            const double off = i % 2 ? 0.1 * std::pow(10.0, -4 * uniform()) : uniform() * pi / 4;
            const double axis = pi / 2 * double(random() % 4), angle = axis + (random() % 2 ? off : -off);
            const Load load = ExactStrength(section, column, angle, 0.05 + 0.9 * uniform());
            if (load.P > cap) continue;
            for (const int mode : {0, 1}) {
                SCOPED_TRACE(testing::Message() << section.name << ", load " << i << ", mode " << mode);
                const double ratio = Ratio(column, load, mode);
                EXPECT_GE(ratio, 0.96);
                if (load.P > 0.6 * tension) {
                    EXPECT_LE(ratio, 1.11);
                }
            }
        }
    }
}

TEST(ColumnExact, LoadsNearAnAxis)
{
    TestColumn square, deep(189, 1000, 200);
    EXPECT_NEAR(Ratio(square, {-50e3, 4.6e6, 198e6}), Ratio(square, {-50e3, 4.8e6, 198e6}), 0.04);

    // On a curve that doesn't point to the load, the small moment must still count.
    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK balance;
    double phiPnmax, phi, phiPn, phiMnx, phiMny, ratio;
    deep.Set_Force(800e3, 0, 0, 720e6, 35e6, 0, 0);
    ASSERT_TRUE(deep.Get_PMCurve(deep.Calc_Rota(-1), pm, balance, phiPnmax, 0));
    ASSERT_TRUE(deep.Check_PnMn(0, pm, phi, phiPn, phiMnx, phiMny, ratio, nullptr));
    EXPECT_GT(ratio, 1.05);
    EXPECT_NEAR(Ratio(deep, {800e3, 720e6, 35e6}), 1.05, 0.04);
}

TEST(ColumnExact, HalfTrackHasTwoSides)
{
    const Section section{"half track", L"HTRK", 500, 500};
    TestColumn column(189, 500, 500, L"HTRK");
    EXPECT_NEAR(Ratio(column, {-800e3, 0, -100e6}), 1.279, 0.01);
    EXPECT_NEAR(Ratio(column, {-800e3, 0, 100e6}), 0.767, 0.01);

    // Its bars lie off its middle: the axial tension it carries there is where the moment vanishes.
    double lo = 0.001, hi = 0.5;
    for (int i = 0; i < 40; ++i)
        (ExactStrength(section, column, -pi / 2, (lo + hi) / 2).My > 0 ? lo : hi) = (lo + hi) / 2;
    EXPECT_NEAR(Ratio(column, {ExactStrength(section, column, -pi / 2, lo).P, 0, 0}), 1.0, 0.005);

    // One surface serves both signs, whatever the load was when it was made.
    _UMD_RC_3DPM data;
    _UMD_3DPM_DATA surface;
    ASSERT_TRUE(column.Get_3DPMCurveData(0, data));
    ASSERT_TRUE(CKeldra_3DPM_Tool().Get_ConvertToPMTool(2, data, surface));
    for (const double degrees : {50.0, 90.0, 130.0, 230.0, 270.0, 310.0}) {
        const Load load = ExactStrength(section, column, degrees * pi / 180, 0.3);
        _UMD_RC_PM pm;
        _UMD_RC_COL_SECT_CHK balance;
        double phi, phiPn, phiMnx, phiMny, ratio;
        column.Set_Force(load.P, 0, 0, load.Mx, load.My, 0, 0);
        ASSERT_TRUE(
            column.Check_PnMn_Zuv(surface, phi, phiPn, phiMnx, phiMny, ratio, pm, balance, nullptr, false));
        EXPECT_NEAR(ratio, 1.0, 0.03) << degrees;
    }
}

}  // namespace
