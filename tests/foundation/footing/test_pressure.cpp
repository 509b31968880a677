/*
 * Checks the pressure under a footing and the part of its base that remains effective under an
 * eccentric load. React gathers the many outputs of Get_SoilReacForce into one result, for a
 * footing built by Plan. The pressure is tested three ways: against hand calculations per case, by
 * integrating known pressure planes and recovering their peak, and by a sweep of load positions
 * through the kern and almost to the edge. The wedge routine and the solver for partial contact
 * are also called directly. Throughout, My acts along dDim[1] and Mx along dDim[0].
 */
#include "foundation/footing/footing_fixture.h"
#include "platform/sorvath_section.h"

namespace {

using Reaction = DGN_CALC_FDN_FOOT_REACTION_RES;

// For shape P the second dimension is the wall thickness: 2 and 0.5 make a ring with an inner
// diameter of 1, and 0 makes a full disc.
DGN_CALC_FDN_FOOTING Plan(const char* shape, double a, double b = 0)
{
    DGN_CALC_FDN_FOOTING footing;
    footing.strShape = shape;
    footing.dDim[0] = a;
    footing.dDim[1] = b;
    return footing;
}

Reaction React(const DGN_CALC_FDN_FOOTING& footing, double P, double Mx, double My)
{
    Reaction r;
    r.bCalc = Design::Get_SoilReacForce(P, Mx, My, footing, r.dQmax, r.dQmin, r.nCase, r.dEcc1, r.dEcc2,
                                        r.dLen1, r.dLen2);
    return r;
}

TEST(PressureWedge, OnASquareWithAndWithoutAHole)
{
    CArray<DGN_GSEC_POLYGON> outer = {{{{-0.5, -0.5}, {-0.5, 0.5}, {0.5, 0.5}, {0.5, -0.5}}}}, holes;
    double cx, cy, V;
    // The pressure rises from 0 on the axis to 1 at the farthest edge. V is the reciprocal of that
    // wedge's volume, so it is the peak pressure per unit of load: the full square has a volume of
    // 1/2 and V = 2.
    ASSERT_TRUE(CSorvath_Tool().Get_TriangleCompVolmCenter(outer, holes, 0, -0.5, cx, cy, V));
    EXPECT_NEAR(cx, 0, 1e-12);
    EXPECT_NEAR(cy, 1.0 / 6, 1e-12);
    EXPECT_NEAR(V, 2, 1e-12);
    // The left half: 1/4 at 1/3, less the hole's 1/32 at 1/6.
    holes = {{{{-0.25, -0.25}, {0.25, -0.25}, {0.25, 0.25}, {-0.25, 0.25}}}};
    // At 90 degrees the left half is pressed. The volume is 1/4 - 1/32 = 7/32, so V = 32/7, and
    // the centre lies at (1/12 - 1/192) / (7/32) = 5/14 to the left.
    ASSERT_TRUE(CSorvath_Tool().Get_TriangleCompVolmCenter(outer, holes, 90, 0, cx, cy, V));
    EXPECT_NEAR(V, 32.0 / 7, 1e-12);
    EXPECT_NEAR(cx, -5.0 / 14, 1e-12);
    // With the axis on the far edge nothing is pressed, and an angle that is not a number is
    // refused as well.
    EXPECT_FALSE(CSorvath_Tool().Get_TriangleCompVolmCenter(outer, holes, 0, 0.5, cx, cy, V));
    EXPECT_FALSE(CSorvath_Tool().Get_TriangleCompVolmCenter(outer, holes, NAN, 0, cx, cy, V));
}

TEST(ContactPressure, CasesByHand)
{
    const auto oblong = Plan("SB", 2, 3), circle = Plan("SR", 2);
    // Within the kern the peak is P / A * (1 + 6e / L): 600 with My = -150 on 2 by 3 gives 100 *
    // 1.5 = 150. Beyond it the contact length is three times the distance to the edge: My = 400
    // gives 3 * (1.5 - 0.667) = 2.5 and a peak of 2 * 600 / (2 * 2.5) = 240. Round shapes combine
    // both moments first, so 6 and 8 act as 10.
    const struct
    {
        const char* name;
        DGN_CALC_FDN_FOOTING footing;
        double P, Mx, My;
        int nCase;
        double qmax, qmin, len1, len2;
    } cases[] = {
        {"no load", oblong, 0, 0, 0, Reaction::Concentric, 0, 0, 0, 0},
        {"moment alone", oblong, 0, 5, 0, Reaction::NoCompression, 0, 0, 0, 0},
        {"uplift", oblong, -5, 0, 0, Reaction::NoCompression, 0, 0, 0, 0},
        {"concentric", oblong, 600, 0, 0, Reaction::Concentric, 100, 100, 0, 0},
        {"along the length", oblong, 600, 0, -150, Reaction::MyWithinKern, 150, 50, 0, 0},
        {"the same, lifting", oblong, 600, 0, 400, Reaction::MyBeyondKern, 240, 0, 2.5, 0},
        {"along the width", oblong, 600, 150, 0, Reaction::MxWithinKern, 175, 25, 0, 0},
        {"the same, lifting", oblong, 600, -300, 0, Reaction::MxBeyondKern, 800.0 / 3, 0, 0, 1.5},
        {"both ways", oblong, 600, 50, -150, Reaction::BothWithinKern, 175, 25, 0, 0},
        {"pyramid on a corner", Plan("SB", 2, 2), 600, 300, 300, Reaction::BothBeyondKern, 900, 0, 1.5, 1.5},
        {"on the edge", oblong, 600, 600, 0, Reaction::ResultantOutside, 0, 0, 0, 0},
        {"circle", circle, 100 * M_PI, 6 * M_PI, 8 * M_PI, Reaction::BothWithinKern, 140, 60, 0, 0},
        {"ring", Plan("P", 2, 0.5), 75 * M_PI, 0, 15 * M_PI, Reaction::MyWithinKern, 164, 36, 0, 0},
        {"disc", Plan("P", 2), 100 * M_PI, 10 * M_PI, 0, Reaction::MxWithinKern, 140, 60, 0, 0},
        {"ring, on the edge", Plan("P", 2, 0.5), 100, 0, 100, Reaction::ResultantOutside, 0, 0, 0, 0},
        {"circle, on the edge", circle, 100, 0, 100, Reaction::ResultantOutside, 0, 0, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const Reaction r = React(c.footing, c.P, c.Mx, c.My);
        // A load that cannot be carried still counts as calculated; nCase tells it apart and the
        // pressures are 0.
        EXPECT_TRUE(r.bCalc);
        EXPECT_EQ(r.nCase, c.nCase);
        EXPECT_NEAR(r.dQmax, c.qmax, 1e-4 * c.qmax);
        EXPECT_NEAR(r.dQmin, c.qmin, 1e-9);
        EXPECT_NEAR(r.dLen1, c.len1, 1e-9);
        EXPECT_NEAR(r.dLen2, c.len2, 1e-9);
    }
    // The eccentricity keeps its sign when both moments act, but comes back as a magnitude when My
    // acts alone.
    EXPECT_EQ(React(oblong, 600, 50, -150).dEcc1, -0.25);
    EXPECT_EQ(React(oblong, 600, 0, -150).dEcc1, 0.25);
    // The eccentricity is 0.5, beyond the kern of the circle, 0.25, and that of the ring, 0.3125.
    const Reaction lifting = React(circle, M_PI, 0, M_PI / 2);
    EXPECT_EQ(lifting.nCase, Reaction::MyBeyondKern);
    EXPECT_NEAR(lifting.dQmax, 3.57, 0.005);
    EXPECT_NEAR(React(Plan("P", 2, 0.5), M_PI, 0, M_PI / 2).dQmax, 3.7044, 0.01);
    // An unknown shape gives no result.
    EXPECT_FALSE(React(Plan("TRK", 2, 3), 600, 10, 0).bCalc);
}

// A plane of pressure is summed over a grid; its load and moments must give its peak back.
TEST(ContactPressure, CarriesTheLoadAndBothMoments)
{
    // Each plane is q0 + qx * x + qy * y, with x and y running from -1 to 1 across the base. In
    // each of them q0 is less than |qx| + |qy|, so a corner of the rectangle lifts.
    const double planes[][3] = {{1, 1.5, 0.4},   {1, -0.3, 1.2},  {0.2, -1, -0.9},
                                {-0.8, 0.7, -1}, {-0.5, 1, 0.02}, {0.3, 1, -0.01}};
    for (const auto& footing : {Plan("SB", 1, 3), Plan("SB", 10, 1), Plan("SR", 3, 3)})
        for (const auto& [q0, qx, qy] : planes) {
            const bool round = footing.strShape == "SR";
            if (round && q0 < 0) continue;  // slivers, which the polygon of the outline does not follow
            const int n = 300;
            const double a = footing.dDim[1] / 2, b = footing.dDim[0] / 2;
            double P = 0, Mx = 0, My = 0;
            for (int i = 0; i < n; ++i)
                for (int j = 0; j < n; ++j) {
                    const double x = (2 * i + 1.0) / n - 1, y = (2 * j + 1.0) / n - 1;
                    if (round && x * x + y * y > 1) continue;
                    // Soil takes no tension, so the plane is cut off at 0 before the force on the
                    // grid cell is formed.
                    const double force = std::max(0.0, q0 + qx * x + qy * y) * 4 * a * b / (n * n);
                    P += force;
                    My += force * x * a;
                    Mx += force * y * b;
                }
            // The highest point is a corner of the rectangle or, on the circle, the rim in the
            // direction of the slope. The first plane peaks at 2.9 and 2.55.
            const double peak = q0 + (round ? std::hypot(qx, qy) : std::fabs(qx) + std::fabs(qy));
            EXPECT_NEAR(React(footing, P, Mx, My).dQmax / peak, 1, round ? 4e-3 : 5e-4)
                << b << ": " << q0 << ", " << qx;
        }
}

TEST(ContactPressure, FindsTheAxisWhereverTheLoadStands)
{
    const auto footing = Plan("SB", 1, 3);
    // Eccentricities as shares of the side. The values crowd around 1/6, the kern limit for one
    // moment, and 1/12, where two equal shares reach the limit together; the last ones come close
    // to the edge at 0.5.
    const double shares[] = {1e-9,    1e-4, 0.003, 0.02, 0.05, 1.0 / 12, 0.08334, 0.12,  0.1666,
                             0.16667, 0.2,  0.25,  0.31, 0.37, 0.44,     0.48,    0.495, 0.499};
    for (double u : shares)
        for (double v : shares)
            for (int quadrant = 0; quadrant < 4; ++quadrant) {
                // P = 3 on an area of 3 makes the mean pressure 1. The moments 3u and 9v put the
                // load at u times the side of 1 and v times the side of 3, and the quadrant bits
                // flip their signs.
                const Reaction r =
                    React(footing, 3, quadrant & 1 ? 3 * u : -3 * u, quadrant & 2 ? 9 * v : -9 * v);
                ASSERT_TRUE(r.bCalc) << u << ", " << v << " in " << quadrant;
                // Closed forms: a pyramid on the corner, a wedge along an edge.
                if (u >= 0.25 && v >= 0.25) {
                    EXPECT_NEAR(r.dQmax * (0.5 - u) * (0.5 - v), 0.375, 4e-4) << u << ", " << v;
                } else if (u > 1.0 / 6 && v < 1e-6) {
                    EXPECT_NEAR(r.dQmax * (0.5 - u), 2.0 / 3, 7e-4) << u;
                }
            }
    double q, r;
    EXPECT_EQ(Design::Get_SoilReacForce_TriangleComp(0, 1, 1, footing, q, r), 0);
    EXPECT_EQ(Design::Get_SoilReacForce_TriangleComp(10, 0.1, 0.1, footing, q, r), 0) << "within the kern";
    EXPECT_EQ(Design::Get_SoilReacForce_TriangleComp(10, 6, 1, footing, q, r), 0) << "outside";
    // The eccentricity of 1 lies between the kern at 0.5 and the edge at 1.5, the range in which
    // this solver answers.
    ASSERT_EQ(Design::Get_SoilReacForce_TriangleComp(10, 0, 10, footing, q, r), 1);
    EXPECT_NEAR(r, 0.75, 1e-3);
}

TEST(EffectiveFooting, OfRectangleAndCircle)
{
    double b, l, area, e1, e2;
    ASSERT_EQ(
        Design::Get_EffectiveArea(Plan("SB", 2, 3), {.dP = 100, .dMx = 10, .dMy = -80}, b, l, area, e1, e2),
        1);
    // The sides shrink to 3 - 2 * 0.8 = 1.4 and 2 - 2 * 0.1 = 1.8. The shorter one is returned as
    // b, although it belongs to the longer side of the footing.
    EXPECT_NEAR(b, 1.4, 1e-12);
    EXPECT_NEAR(l, 1.8, 1e-12);
    EXPECT_EQ(std::pair(e1, e2), std::pair(-0.8, 0.1));
    // The effective area of the circle is two equal segments back to back, 2 * (acos(e) - e *
    // sqrt(1 - e^2)) for a radius of 1; e = 0.5 gives 1.22837. At e = 1 nothing remains and the
    // call returns 0.
    const double segments[][2] = {{0, M_PI}, {25, 2.15211}, {50, 1.22837}, {75, 0.45331}, {100, 0}};
    for (const auto& [M, expected] : segments) {
        EXPECT_EQ(Design::Get_EffectiveArea(Plan("SR", 2), {.dP = 100, .dMx = M}, b, l, area, e1, e2),
                  expected > 0);
        EXPECT_NEAR(area, expected, 1e-5) << M;
    }
    double alpha, beta;
    // The ratio is the short side over the long one whatever the order: alpha = 1 + 0.3 * 2 / 4
    // and beta = 0.5 - 0.1 * 2 / 4.
    ASSERT_EQ(Design::Get_Shape_Coefficient(Plan("SB", 4, 2), alpha, beta), 1);
    EXPECT_DOUBLE_EQ(alpha, 1.15);
    EXPECT_DOUBLE_EQ(beta, 0.45);
    EXPECT_EQ(Design::Get_Shape_Coefficient("SB", 0, 0, 0, alpha, beta), 0);
}

}  // namespace
