/*
 * Checks plate elements in two ways: patches that must reproduce a constant state of force
 * exactly, and structures whose deflections, moments or reactions are known from theory or
 * statics. Builders lay out the nodes and plates on a TestModel, and the tests then add loads,
 * solve and read forces at the plate corners. Meshes are distorted, thin or numbered against the
 * usual sense on purpose, because the results must not depend on that. The last tests cover a
 * mechanism and the turning of forces to global axes without solving a model.
 */
#include "platform/solver/test_model.h"

namespace {

using M = TestModel;
using Place = T_STRPD_DL;
using platform::Point3;

// The patch of MacNeal and Harder: five distorted plates in a rectangle of 240 x 120. One is numbered
// clockwise.
void BuildPatch(M& m)
{
    for (const auto& [x, y] :
         {std::pair{0, 0}, {240, 0}, {240, 120}, {0, 120}, {40, 20}, {180, 30}, {160, 80}, {80, 80}})
        m.Node(x, y);
    m.Plate(1, 2, 6, 5);
    m.Plate(2, 3, 7, 6);
    m.Plate(3, 4, 8, 7);
    // The clockwise plate: its normal points down, so its forces match the others only after
    // turning to the global axes.
    m.Plate(4, 8, 5, 1);
    m.Plate(5, 6, 7, 8);
    // 3 + 2 + 1 held directions stop the six rigid movements and nothing more. Loads in balance
    // then cause no reactions, and the patch can strain freely.
    m.Hold(1, "111000");
    m.Hold(2, "011000");
    m.Hold(4, "001000");
}

// first is the place of the xx component, with yy and xy right after it; the other 27 values at
// each corner have to vanish.
void ExpectEverywhere(M& m, int first, double xx, double yy, double xy)
{
    for (UINT plate = 1; plate <= m.elements; ++plate) {
        const T_STRPD_DL forces = m.PlateForces(plate);
        for (const auto& corner : forces.dValue)
            for (int i = 0; i < 30; ++i)
                EXPECT_NEAR(corner[i],
                            i == first       ? xx
                            : i == first + 1 ? yy
                            : i == first + 2 ? xy
                                             : 0.0,
                            1e-7)
                    << plate << ", " << i;
    }
}

// Signs of the outward normals at the corners of the patch.
constexpr double kSideX[4] = {-1.0, 1.0, 1.0, -1.0}, kSideY[4] = {-1.0, -1.0, 1.0, 1.0};

TEST(Plates, MembranePatch)
{
    M m(1.0);
    BuildPatch(m);
    const double Nxx = 3.0, Nyy = -2.0, Nxy = 1.5;
    for (UINT i = 0; i < 4; ++i) {
        // Each corner takes half of its two sides: 60 of the side facing x and 120 of the side
        // facing y. At corner 3 this gives Fx = 3 * 60 + 1.5 * 120 = 360 and Fy = 1.5 * 60 - 2 *
        // 120 = -150.
        const double x = 60.0 * kSideX[i], y = 120.0 * kSideY[i];
        m.Load(i + 1, {Nxx * x + Nxy * y, Nxy * x + Nyy * y, 0.0});
    }
    ASSERT_TRUE(m.Solve());
    ExpectEverywhere(m, Place::Nxx, Nxx, Nyy, Nxy);
    // Node 7 lies 80 above the lower edge, which the supports keep from moving in y, and the
    // thickness is 1, so the strain times 80 is its movement.
    EXPECT_CLOSE(m.U(7, Dof::Y), 80.0 * (Nyy - M::nu * Nxx) / M::E, 1e-9);
}

TEST(Plates, BendingPatch)
{
    for (const double thickness : {1.0, 50.0}) {
        M m(thickness);
        BuildPatch(m);
        const double Mxx = 3.0, Myy = -2.0, Mxy = 1.5;
        for (UINT i = 0; i < 4; ++i) {
            const double x = 60.0 * kSideX[i], y = 120.0 * kSideY[i];
            // Bending in x is a moment about y and the reverse, hence the exchanged components and
            // the minus sign.
            m.Load(i + 1, {0.0, 0.0, 0.0}, {Mxy * x + Myy * y, -Mxx * x - Mxy * y, 0.0});
        }
        ASSERT_TRUE(m.Solve());
        ExpectEverywhere(m, Place::Mxx, Mxx, Myy, Mxy);
    }
}

// A square of n x n plates under the pressure 1 from above; returns the key of its middle node.
UINT BuildSquare(M& m, UINT n, double a, bool clamped, double distortion = 0.0)
{
    for (UINT j = 0; j <= n; ++j)
        for (UINT i = 0; i <= n; ++i) {
            // Only inner nodes with odd i + j move, so the outline and the middle node of an even
            // n stay in place.
            const bool edgeX = i % n == 0, edgeY = j % n == 0, moved = !edgeX && !edgeY && (i + j) % 2;
            const double shift = moved ? distortion : 0.0;
            // The step in y differs between odd and even rows, so neighbouring plates are
            // distorted unequally.
            const UINT node = m.Node((i + shift) * a / n, (j + shift * (j % 2 ? 1.0 : -0.5)) * a / n);
            // A hinged edge may turn about its own line only: one of constant x is free in RY and
            // held in RX. At a corner two such edges meet, and both turns are held.
            if (edgeX || edgeY)
                m.Hold(node, clamped || (edgeX && edgeY) ? "111110" : edgeX ? "111100" : "111010");
        }
    for (UINT j = 0; j < n; ++j)
        for (UINT i = 0; i < n; ++i) {
            // A row has n + 1 nodes, so first + n + 1 is the node straight above first.
            const UINT first = j * (n + 1) + i + 1;
            m.Pressure(m.Plate(first, first + 1, first + n + 2, first + n + 1), -1.0);
        }
    // For even n this is n / 2 rows of n + 1 nodes, n / 2 further nodes and 1: for 16, 8 * 18 + 1
    // = 145.
    return n / 2 * (n + 2) + 1;
}

// Timoshenko and Woinowsky-Krieger, Theory of Plates and Shells, for Poisson's ratio 0.3.
TEST(Plates, SquareUnderPressureDoesNotLock)
{
    const struct
    {
        const char* name;
        double thickness, distortion;
        bool clamped;
        // Factors for the middle of the plate: the deflection is that of p a^4 / D and the moment
        // that of p a^2, with p = 1.
        double deflection, moment;
    } cases[] = {
        {"simply supported", 10.0, 0.0, false, 0.00406, 0.0479},
        {"simply supported, thin", 1.0, 0.0, false, 0.00406, 0.0479},
        {"simply supported, thin, distorted", 1.0, 0.2, false, 0.00406, 0.0479},
        {"clamped, thin", 1.0, 0.0, true, 0.00126, 0.0229},
    };
    const double a = 1000.0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        M m(c.thickness);
        const UINT middle = BuildSquare(m, 16, a, c.clamped, c.distortion);
        ASSERT_TRUE(m.Solve());
        const double D = M::E * std::pow(c.thickness, 3) / (12.0 * (1.0 - M::nu * M::nu));
        EXPECT_CLOSE(m.U(middle, Dof::Z), -c.deflection * std::pow(a, 4) / D, 0.02);
        EXPECT_CLOSE(m.ReactionSum(Dof::Z), a * a, 1e-8);
        if (c.distortion > 0.0) continue;
        // Plate 8 * 16 + 9 = 137 has the middle node 145 as its first corner.
        EXPECT_CLOSE(m.PlateForces(8 * 16 + 9).dValue[0][Place::Myy], c.moment * a * a, 0.02);
        // At a hinged edge the twist leaves a small hogging moment, which halves with the element size.
        const double edge = m.PlateForces(9).dValue[0][Place::Myy] / (a * a);
        EXPECT_NEAR(edge, c.clamped ? -0.0513 : 0.0, c.clamped ? 0.01 * 0.0513 : 0.03 * c.moment);
    }
}

// Four columns and four beams of one section and length, pushed at each corner of the floor between them.
TEST(Plates, ThinFloorOfOnePlateLeavesTheColumnsFree)
{
    const double h = 3000.0, depth = h / 20.0, P = 1000.0, I = std::pow(depth, 4) / 12.0;
    M m(10.0);
    T_SECTD_D section;
    // With shear areas of zero the beams only bend, as the formula for the sway assumes.
    section.Stiffness = {{depth * depth, 0.0, 0.0, 1.7 * I, I, I}};
    m.edit.AddSect(1, section);
    // The floor comes first, so its corners are nodes 1 to 4 and the feet below them 5 to 8.
    for (const double z : {h, 0.0})
        for (const auto& [x, y] : {std::pair{0.0, 0.0}, {h, 0.0}, {h, h}, {0.0, h}}) m.Node(x, y, z);
    for (UINT corner = 1; corner <= 4; ++corner) {
        m.Beam(corner + 4, corner);
        // corner % 4 + 1 leads from 4 back to 1 and closes the ring.
        m.Beam(corner, corner % 4 + 1);
        m.Hold(corner + 4);
        m.Load(corner, {P, 0.0, 0.0});
    }
    m.Plate(1, 2, 3, 4);
    ASSERT_TRUE(m.Solve());
    // Two columns and the beam between them form a portal under 2P. With equal stiffness and
    // length it sways by 5/7 of 2P h^3 / 12EI, which is 5 P h^3 / 42EI. The floor is too thin to
    // add to the bending, and must not clamp the column heads through its stiffness in plan.
    EXPECT_CLOSE(m.U(1, Dof::X), 5.0 * P * h * h * h / (42.0 * M::E * I), 0.02);
}

// One element wide and without Poisson's ratio, the strip is a beam.
TEST(Plates, CantileverStripAgreesWithTheBeam)
{
    const double L = 2000.0, b = 200.0, t = 300.0, P = 1000.0, G = M::E / 2.0;
    const UINT n = 20;
    M m(t);
    T_MATLD_D material;
    material.Prop.dE = M::E;
    m.edit.AddMatl(1, material);
    // Each step adds a pair of nodes, odd keys at x = 0 and even keys at x = b.
    for (UINT i = 0; i <= n; ++i) m.Node(0.0, L * i / n), m.Node(b, L * i / n);
    for (UINT i = 0; i < n; ++i) m.Plate(2 * i + 1, 2 * i + 3, 2 * i + 4, 2 * i + 2);  // normal downward
    m.Hold(1, "111110");
    m.Hold(2, "111110");
    // Half of P to each tip node, sideways and downward at once; the two bendings don't affect
    // each other.
    for (const UINT tip : {2 * n + 1, 2 * n + 2}) m.Load(tip, {P / 2.0, 0.0, -P / 2.0});
    ASSERT_TRUE(m.Solve());
    const double shear = P * L / (5.0 / 6.0 * G * b * t);
    // P L^3 / 3EI with I = b t^3 / 12 becomes 4 P L^3 / (E b t^3). Sideways, b and t change
    // places, while the shear part is the same.
    EXPECT_CLOSE(m.U(2 * n + 1, Dof::Z), -4.0 * P * L * L * L / (M::E * b * t * t * t) - shear, 0.001);
    EXPECT_CLOSE(m.U(2 * n + 1, Dof::X), 4.0 * P * L * L * L / (M::E * t * b * b * b) + shear, 0.005);
    const T_STRPD_DL root = m.PlateForces(1);
    // Plate forces are per unit of width: 1000 * 2000 / 200 = 10000, negative because the top is
    // in tension.
    EXPECT_CLOSE(root.dValue[0][Place::Myy], -P * L / b, 1e-9);
    EXPECT_CLOSE(root.dValue[0][Place::Vy], P / b, 1e-9);
    EXPECT_NEAR(root.dValue[0][Place::Vx], 0.0, 1e-7);
}

TEST(Plates, WeightAndVaryingPressureReachTheSupports)
{
    M m(100.0);
    for (const auto& [x, y] : {std::pair{0, 0}, {600, 0}, {600, 400}, {0, 400}}) m.Hold(m.Node(x, y));
    m.edit.AddPres(platform::PackKey(m.Plate(1, 2, 3, 4), 1),
                   {.nOpt = {1}, .dPressure = {0.0, 3.0, 3.0, 0.0}});
    m.edit.AddBodf(1, {1, {0.0, 2.0, 0.0}});
    ASSERT_TRUE(m.Solve());
    // The factor 2 multiplies weight * thickness * area, with 600 * 400 = 240000.
    EXPECT_CLOSE(m.ReactionSum(Dof::Y), -2.0 * M::weight * 100.0 * 240000.0, 1e-12);
    // The pressure climbs from 0 at x = 0 to 3 at x = 600: a mean of 1.5 over 240000 is 360000
    // along the upward normal.
    EXPECT_CLOSE(m.ReactionSum(Dof::Z), -360000.0, 1e-12);
    // The resultant of the triangular pressure acts at two thirds of the width, x = 400.
    EXPECT_CLOSE(m.ReactionSum(Dof::RY), 360000.0 * 400.0, 1e-12);
}

TEST(Plates, HingedAlongOneEdgeIsAMechanism)
{
    for (const UINT n : {2u, 24u}) {
        M m(1.0);
        BuildSquare(m, n, 1000.0, false, 0.2);
        // Overwrites the supports of BuildSquare: the first row is held against moving but may
        // turn, and the other nodes are free.
        for (UINT node = 1; node <= m.points.size(); ++node)
            m.Hold(node, node <= n + 1 ? "111000" : "000000");
        EXPECT_FALSE(m.Solve()) << n;
        // One vertical support at the far corner stops the swing about the edge and must be
        // enough.
        m.Hold(UINT(m.points.size()), "001000");
        EXPECT_TRUE(m.Solve()) << n;
    }
}

// Turning to global axes must lose no moment of a plate that doesn't lie in plan. The walls stand upright or
// lean to the side of their normal, which then points down.
TEST(Plates, ForcesOfAWallTurnWithinItsPlane)
{
    const double global[3][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    for (const double s : {0.0, 3e-6, 9e-4}) {
        const double c = std::sqrt(1.0 - s * s);
        const double alongX[3][3] = {{0, s, c}, {1, 0, 0}, {0, c, -s}},
                     acrossX[3][3] = {{s, 0, c}, {0, -1, 0}, {c, 0, -s}};
        // The arrays decay to pointers here, so comparing axes with alongX tells which one is in
        // use.
        for (const auto axes : {alongX, acrossX}) {
            SCOPED_TRACE(testing::Message() << "leaning by " << s << (axes == alongX ? " along" : " across"));
            T_STRPD_DL forces;
            forces.dValue[2][Place::Mxx] = 5.0;
            forces.dValue[2][Place::Myy] = 2.0;
            CPostCtrlD::ConvertStrp_UCS(axes, global, forces);
            // The plate's x runs up the wall and its y is level. The level direction has to become
            // Mxx and the steep one Myy, whichever way the wall faces, so 5 and 2 change places
            // without rounding.
            EXPECT_EQ(forces.dValue[2][Place::Mxx], 2.0);
            EXPECT_EQ(forces.dValue[2][Place::Myy], 5.0);
        }
    }
}

}  // namespace
