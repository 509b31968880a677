#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <fstream>

#include "keldra/dgn_calc_foundation_analysis.h"
#include "platform/temporary_folder.h"

namespace {

using Pressure = std::pair<double, double>;

struct Strip : CDgnCalcFoundationAnalysis
{
    using CDgnCalcFoundationAnalysis::m_arBeamForce;
    using CDgnCalcFoundationAnalysis::m_mapBeamForce;
    using CDgnCalcFoundationAnalysis::Set_BeamForce;
    using CDgnCalcFoundationAnalysis::WriteFile_AnalData;

    bool Run(double L, double centre, double width, double d, Pressure p1, Pressure p2, double depth = 600.0)
    {
        Set_FndColmInfo(width, centre);
        Set_FndMatl(11400.0, 1.0, 1.0);
        Set_Fndqu(p1, p2);
        Set_FndInfo(L, 1.0, depth, d);
        return Analysis();
    }
    double Force(int place, int component)
    {
        double forces[6];
        EXPECT_TRUE(Get_BeamForce(ShearNodeKey[place], forces));
        return forces[component];
    }
};

TEST(FootingStrip, TrapezoidalPressureInEitherOrder)
{
    Strip strip;
    const Pressure left{0.0, 0.3}, right{3000.0, 0.1};
    for (const bool exchanged : {false, true}) {
        ASSERT_TRUE(
            strip.Run(3000.0, 1500.0, 400.0, 500.0, exchanged ? right : left, exchanged ? left : right));
        EXPECT_NEAR(strip.Force(Strip::LeftFace, Dof::RY), 229088.9, 0.05);
        EXPECT_NEAR(strip.Force(Strip::RightFace, Dof::RY), 108911.1, 0.05);
        EXPECT_NEAR(strip.Force(Strip::LeftSection, Dof::Z), 218.667, 0.0005);
        EXPECT_NEAR(strip.Force(Strip::RightSection, Dof::Z), -101.333, 0.0005);
    }
    strip.Set_BeamForce(strip.m_arBeamForce.GetData());
    EXPECT_EQ(strip.m_mapBeamForce.GetCount(), 6);
    EXPECT_NEAR(strip.m_mapBeamForce[2].arFz[6], 218.667, 0.0005);
    EXPECT_NEAR(strip.m_mapBeamForce[2].arMy[7], 229088.9, 0.05);
}

TEST(FootingStrip, PressureOnAPartOfTheStrip)
{
    // A triangle from 250 to 1000, the left face: resultant 37 500 at 500 from it.
    Strip strip;
    ASSERT_TRUE(strip.Run(1800.0, 1200.0, 400.0, 500.0, {250.0, 100.0}, {1000.0, 0.0}));
    EXPECT_NEAR(strip.Force(Strip::LeftFace, Dof::RY), 37500.0 * 500.0, 1e-3);
    EXPECT_NEAR(strip.Force(Strip::LeftSection, Dof::Z), 250.0 * (100.0 + 200.0 / 3.0) / 2.0, 1e-6);
    EXPECT_NEAR(strip.Force(Strip::RightFace, Dof::RY), 0.0, 1e-6);
}

TEST(FootingStrip, KeysNameTheElementsAtFacesAndSections)
{
    const struct
    {
        const char* name;
        double L, centre, d;
        std::array<UINT, 4> keys;
        int nodes;
    } cases[] = {
        {"both sections", 3000.0, 1500.0, 500.0, {3, 5, 2, 6}, 7},
        {"no section", 1000.0, 500.0, 500.0, {2, 4, 0, 0}, 5},
        {"left section", 1800.0, 1200.0, 500.0, {3, 5, 2, 0}, 6},
        {"right section", 1800.0, 600.0, 500.0, {2, 4, 0, 5}, 6},
        {"face at the left edge", 1800.0, 200.0, 500.0, {0, 3, 0, 4}, 5},
        {"centre at the left edge", 1800.0, 0.0, 500.0, {0, 2, 0, 3}, 4},
        {"centre at the right edge", 1800.0, 1800.0, 500.0, {3, 0, 2, 0}, 4},
        {"face almost at the right edge", 1800.0, 1599.9999, 500.0, {3, 0, 2, 0}, 5},
        {"sections at the faces", 3000.0, 1500.0, 0.0, {2, 4, 2, 4}, 5},
        {"sliver beside a face", 3000.0, 1500.0, 0.01, {3, 5, 2, 6}, 7},
    };
    Strip strip;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(strip.Run(c.L, c.centre, 400.0, c.d, {0.0, 2.0}, {c.L, 2.0}));
        CArray<double> nodes;
        EXPECT_EQ(strip.Get_NodePos(nodes), c.nodes);
        const double left = c.centre - 200.0, right = c.L - c.centre - 200.0;
        const double overhang[4] = {left, right, left - c.d, right - c.d};
        for (int place = 0; place < 4; ++place) {
            ASSERT_EQ(strip.ShearNodeKey[place], c.keys[place]);
            if (c.keys[place] == 0) continue;
            const double a = overhang[place];
            EXPECT_NEAR(strip.Force(place, Dof::RY), a * a, 1e-7 * a * a);
            EXPECT_NEAR(std::fabs(strip.Force(place, Dof::Z)), 2.0 * a, 1e-7 * a);
        }
    }
}

TEST(FootingStrip, BadInputLeavesNoForces)
{
    const struct
    {
        const char* name;
        double L, centre, width, x2, q2, depth;
    } cases[] = {
        {"one pressure position", 3000.0, 1500.0, 400.0, 0.0, 0.1, 600.0},
        {"column beside the strip", 3000.0, 3001.0, 400.0, 3000.0, 0.1, 600.0},
        {"negative column", 3000.0, 1500.0, -400.0, 3000.0, 0.1, 600.0},
        {"no length", 0.0, 0.0, 400.0, 3000.0, 0.1, 600.0},
        {"no depth", 3000.0, 1500.0, 400.0, 3000.0, 0.1, 0.0},
        {"pressure no number", 3000.0, 1500.0, 400.0, 3000.0, NAN, 600.0},
        {"centre no number", 3000.0, NAN, 400.0, 3000.0, 0.1, 600.0},
    };
    Strip strip;
    double forces[6];
    EXPECT_FALSE(strip.Get_BeamForce(1, forces));
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(strip.Run(3000.0, 1500.0, 400.0, 500.0, {0.0, 0.3}, {3000.0, 0.1}));
        EXPECT_FALSE(strip.Get_BeamForce(0, forces));
        EXPECT_FALSE(strip.Get_BeamForce(7, forces));
        EXPECT_TRUE(strip.Get_BeamForce(3, forces));
        EXPECT_FALSE(strip.Run(c.L, c.centre, c.width, 500.0, {5e-8, 0.3}, {c.x2, c.q2}, c.depth));
        EXPECT_FALSE(strip.Get_BeamForce(3, forces));
        EXPECT_EQ(forces[Dof::RY], 0.0);
        EXPECT_EQ(strip.ShearNodeKey[Strip::LeftFace], 0u);
    }
}

TEST(FootingStrip, ModelFile)
{
    TemporaryFolder folder;
    platform::SetTemporaryFolder(folder.path.c_str());
    Strip strip;
    ASSERT_TRUE(strip.Run(10.0, 0.0, 40.0, 5.0, {0.0, 3.0}, {10.0, 1.0}));
    strip.WriteFile_AnalData();
    std::ifstream file(folder.path + "/BaseWallAnal.Model", std::ios::binary);
    std::string text;
    for (char pair[2]; file.read(pair, 2);) text += pair[1] == 0 ? pair[0] : '?';
    EXPECT_EQ(text,
              "NODE, X, Y, Z\n1, 0.000000000000, 0.000000000000, 0.000000000000 \n"
              "2, 10.000000000000, 0.000000000000, 0.000000000000 \n"
              "\n\nSection, No. Size.\n1, 600.000000000000\n, 1.000000000000\n"
              "\n\nELEMENT, NO1, NO2, nSect\n1, 1, 2, 1\n"
              "\n\nFORCE, FORCE1, FORCE2\n1, 1, 3.000000000 \n2, 1.000000000 \n"
              "\n\nNODE, DX, DY, DZ, RX, RY, RZ\n1, 1, 1, 1, 1, 1, 1\n");
}

}  // namespace
