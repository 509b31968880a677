/*
 * Finds the neutral axis of cracked elastic sections in two ways, by strips and on a mesh, and
 * compares both with hand calculations and with each other. The wrappers ByStrips and OnMesh hide
 * the signs of force and moment, so tests speak of compression and of depth from the compressed
 * face. Each test of the fixture runs once with the top and once with the bottom compressed, and
 * must give the same depths. Steel counts with its modular ratio, and concrete in tension does not
 * count.
 */
#include <gtest/gtest.h>

#include "psc/psc_fixture.h"

namespace {

double ByStrips(const Beam& b, double N, double M)
{
    // Stays -1 when no axis is found, which is how the tests recognise a failure.
    double c = -1;
    TestChecker().Get_NeutralAxis4AllowableDesign(b.top, nullptr, N, b.top ? M : -M, b, b.Sect, b.Sect.Sect,
                                                  b.Sect2, b.Sect.Outline, {}, b.arRbar, b.Tndn.arTndn, c);
    return c;
}

// N is a compression.
double OnMesh(const Beam& b, double N, double M, double Ec = 0)
{
    // The mesh method takes tension as positive, hence the changed sign of N below. The return
    // value and the untouched -1 must agree.
    double c = -1;
    const bool found = TestChecker().Get_NeutralAxis4CrackSection(
        -N, b.top ? M : -M, b, b.Sect.Sect, b.Sect.Outline, {}, b.arRbar, b.Tndn.arTndn, 15, c, Ec);
    EXPECT_EQ(found, c != -1);
    return c;
}

class PscAxis : public testing::TestWithParam<bool>
{
protected:
    PscAxis()
    {
        // Makes the modular ratio of the bars 200000 / 25000 = 8, so the 1500 mm2 count as 12000.
        beam.aMatl[PscPart::Girder].dEc = 25000;
        beam.AddBar(1500, 540);
    }
    Beam beam{{{300, 600}}, GetParam()};
};
INSTANTIATE_TEST_SUITE_P(TopAndBottom, PscAxis, testing::Bool());

TEST_P(PscAxis, PureBending)
{
    // From 150 c2 = 12000 (540 - c), the balance of first moments about the axis.
    EXPECT_NEAR(ByStrips(beam, 0, 100e6), 171.7, 0.1);
    EXPECT_NEAR(OnMesh(beam, 0, 100e6), 171.7, 0.1);
    EXPECT_NEAR(OnMesh(beam, 0, 100e6, 12500), 224.63, 0.1);  // 150 c2 = 24000 (540 - c)

    // 150 c2 + 14000 (c - 60) = 40250 (540 - c). At the first trial, 300, the concrete alone would hold the
    // bars of both faces.
    beam.arRbar[0].dArea = 5031.25;
    beam.AddBar(2000, 60);
    EXPECT_NEAR(ByStrips(beam, 0, 100e6), 247.19, 0.1);
}

TEST_P(PscAxis, ForcesOfAChosenAxisGiveThatAxisBack)
{
    Beam withWebBars = beam;
    // The copy still has the key of beam, and the mesh method would treat both as the same
    // section.
    withWebBars.NewKeys();
    for (const double depth : {60, 180, 300, 420}) withWebBars.AddBar(1000, depth);
    for (const Beam* b : {&beam, &withWebBars})
        for (const double c : {216.0, 400.0, 580.0}) {
            // Works backwards: stress is set equal to the distance from the axis, and N and M
            // follow by summation. For c = 216 and the single bar, C is 6998400 and T is 12000 *
            // 324 = 3888000, so N is 3110400.
            const double C = 150 * c * c;
            double N = C, M = C * (300 - c / 3);
            for (const DGN_RBAR_CRC& bar : b->arRbar) {
                const double depth = 300 + (b->top ? -bar.dY : bar.dY);
                // Above the axis T turns negative and adds to the compression, with the factor 7
                // for displaced concrete.
                const double T = (depth > c ? 8 : 7) * bar.dArea * (depth - c);
                N -= T;
                M += T * (depth - 300);
            }
            EXPECT_NEAR(ByStrips(*b, N, M), c, 0.15);
            EXPECT_NEAR(OnMesh(*b, N, M), c, 0.4);
        }
    // An eccentricity of 1 mm compresses the whole section, so the axis has to lie at or beyond
    // the far face.
    EXPECT_GT(ByStrips(beam, 1e6, 1e6), 599);
}

TEST_P(PscAxis, StripsAndMeshAgreeOnUnsymmetricSections)
{
    Beam girder(kIGirder, GetParam());
    girder.AddBar(3000, 1130);
    girder.AddBar(1000, 50);
    EXPECT_NEAR(ByStrips(girder, 1500e3, 1200e6), OnMesh(girder, 1500e3, 1200e6), 1.0);

    Beam composite = Beam::Composite(GetParam(), true);
    // A depth of 690 is in the girder when the slab is compressed, but inside the slab when the
    // beam is compressed from below.
    composite.AddBar(4000, 690, composite.top ? PscBar::Girder : PscBar::Slab);
    EXPECT_NEAR(ByStrips(composite, 500e3, 400e6), OnMesh(composite, 500e3, 400e6), 0.5);
}

TEST_P(PscAxis, OnlyBondedTendonsCountInTheStrips)
{
    // The area is scaled by 200 / 195 to make up for the lower modulus, so the tendon is as stiff
    // as the bar and doubles the steel to 24000.
    DGN_TNDN_CRC& tendon = beam.AddTendon(1500 * 200.0 / 195, 540);
    EXPECT_NEAR(ByStrips(beam, 0, 100e6), 224.63, 0.15);
    tendon.nBondType = PscBond::Unbonded;
    EXPECT_NEAR(ByStrips(beam, 0, 100e6), 171.7, 0.1);
}

TEST_P(PscAxis, MeshIsKeptUntilItIsCleared)
{
    const double solid = OnMesh(beam, 0, 100e6);
    DGN_TNDN_CRC& tendon = beam.AddTendon(100, 80);
    tendon.nBondType = PscBond::Unbonded;
    tendon.dDuctDia = 100;
    beam.nDuctOption = PSC_DATA_POSI::DuctsAsHoles;
    // The duct would change the section, but the mesh from the first call is still in use, so the
    // result is exactly the same.
    EXPECT_EQ(OnMesh(beam, 0, 100e6), solid);

    beam.bClearMesh = true;
    // The duct is cut out as a polygon with 18 corners: 9 r2 sin(20 degrees) is about 7695,
    // against 7854 for the circle. It lies at depth 80 in the compressed part, and the unbonded
    // tendon adds no stiffness.
    const double duct = 9 * 2500 * std::sin(M_PI / 9), c = OnMesh(beam, 0, 100e6);
    // The call resets the flag, so one request clears the mesh once.
    EXPECT_FALSE(beam.bClearMesh);
    EXPECT_NEAR(150 * c * c - duct * (c - 80), 12000 * (540 - c), 5000);
}

TEST_P(PscAxis, Failures)
{
    // Compression without a moment leaves no cracked state to solve for.
    EXPECT_EQ(OnMesh(beam, 100e3, 0), -1);
    EXPECT_EQ(OnMesh(beam, kNaN, 100e6), -1);
    EXPECT_EQ(ByStrips(beam, kNaN, 100e6), -1);

    // A failed mesh is not kept.
    Beam other = beam;
    // A key that has no mesh yet is needed, since the mesh kept for beam would hide the missing
    // outline. The same key is then used again with the outline restored.
    other.NewKeys();
    other.Sect.Outline.clear();
    EXPECT_EQ(OnMesh(other, 0, 100e6), -1);
    other.Sect.Outline = beam.Sect.Outline;
    EXPECT_NEAR(OnMesh(other, 0, 100e6), 171.7, 0.1);

    other.bComposite = true;  // without a slab outline
    EXPECT_NEAR(ByStrips(other, 0, 100e6), 171.7, 0.1);
}

}  // namespace
