/*
 * Checks beams, frames and one-way springs against closed formulas, statics or a second model of
 * the same structure. A test fills a TestModel, solves it, and reads the raw result arrays or asks
 * the document's post-processing for forces by element. Other tests run the load cases as a batch
 * and select combinations of them, or offer the document input that it has to refuse. Models that
 * are mechanisms or hold unusable data must fail to solve and leave no results behind.
 */
#include "platform/solver/test_model.h"

namespace {

using namespace BeamLoadType;
using namespace BeamLoadDirection;
using M = TestModel;
using platform::PackKey;
using platform::Point3;
// kExact is a share of the expected value, for results that a closed formula gives up to rounding.
constexpr double L = 4000.0, kExact = 1e-10;

TEST(Beams, CantileverUnderTipLoads)
{
    M m;
    m.Hold(m.Node(0.0));
    m.Beam(1, m.Node(L));
    m.Load(2, {500.0, 200.0, -1000.0}, {3e5, 0.0, 0.0});
    ASSERT_TRUE(m.Solve());
    EXPECT_CLOSE(m.U(2, Dof::X), 500.0 * L / (M::E * M::A), kExact);
    // The tip moves by bending, P L^3 / 3EI, and by shear, P L / GAs; leaving out the second term
    // would miss by far more than the tolerance.
    EXPECT_CLOSE(m.U(2, Dof::Y), 200.0 * (L * L * L / (3.0 * M::E * M::Iz) + L / (M::G * M::Asy)), kExact);
    EXPECT_CLOSE(m.U(2, Dof::Z), -1000.0 * (L * L * L / (3.0 * M::E * M::Iy) + L / (M::G * M::Asz)), kExact);
    EXPECT_CLOSE(m.U(2, Dof::RX), 3e5 * L / (M::G * M::J), kExact);
    // Axial force and torque keep the sign of the load, the two shears turn it round, and each
    // bending moment is the tip force times L.
    const double root[6] = {500.0, -200.0, 1000.0, 3e5, -1000.0 * L, 200.0 * L};
    for (int i = 0; i < 6; ++i) {
        EXPECT_CLOSE(m.sections[i], root[i], kExact);
        const double share = i < Dof::RY ? 1.0 : 5.0 / 8.0;  // third eighth point
        // Six values for the start come first, then six for the end, then the inner eighth points:
        // the third begins at 12 + 2 * 6 = 24. At 3/8 of the length, 5/8 of the lever arm to the
        // tip is left.
        EXPECT_CLOSE(m.sections[24 + i], share * root[i], kExact);
        // The moments vanish at the tip, so the tolerance here has to be absolute.
        EXPECT_NEAR(m.sections[6 + i], i < Dof::RY ? root[i] : 0.0, 1e-6);
    }
}

// Every type and direction on a skew beam with both ends fixed, against the same beam in 400 pieces with the
// load lumped on its nodes.
TEST(Beams, SpanLoadsAgreeWithNodalLoads)
{
    constexpr int n = 400;
    const Point3 end = Turned(40.0, {1000.0, 0.0, 0.0});
    double axes[3][3];
    const double I[3] = {}, J[3] = {end.x, end.y, end.z};
    // Loads in local directions need the beam's own axes, one to a row, to be put on the nodes of
    // the fine model.
    CDgnMathFunc::mathFrameLocalVector(I, J, 0.0, axes);
    for (UINT type = Force; type <= DistributedMoment; ++type)
        for (UINT dir = LocalX; dir <= GlobalZ; ++dir) {
            SCOPED_TRACE(testing::Message() << "type " << type << ", direction " << dir);
            // Even types are moments, and the first two types are concentrated loads.
            const bool moment = type % 2 == 0;
            M one, many;
            one.Hold(one.Node(0.0));
            one.Hold(one.Node(end));
            // The value is 3 at a tenth of the length and 8 at six tenths. Concentrated types read
            // these as two separate loads, distributed types as a load varying linearly between
            // them.
            one.BeamLoad(one.Beam(1, 2), type, dir, {{0.1, 3.0}, {0.6, 8.0}});
            for (int i = 0; i <= n; ++i) many.Node(double(i) / n * end);
            for (int i = 1; i <= n; ++i) many.Beam(i, i + 1);
            many.Hold(1);
            many.Hold(n + 1);
            const Point3 none(0.0, 0.0, 0.0);
            const Point3 unit = dir < GlobalX ? Point3(axes[dir - 1])
                                              : Point3(dir == GlobalX, dir == GlobalY, dir == GlobalZ);
            // Step i lies at i / 400 of the length, so 40 and 240 are the positions 0.1 and 0.6;
            // its node has the key i + 1.
            for (int i = 40; i <= 240; ++i) {
                const bool last = i == 40 || i == 240;
                // A piece is 1000 / 400 = 2.5 long. An inner node gathers that length of a
                // distributed load, and the two end nodes half of it; a concentrated load sits
                // whole on the end nodes.
                const double share = type <= Moment ? last : (last ? 1.25 : 2.5);
                // The value climbs from 3 at step 40 to 3 + 200 / 40 = 8 at step 240.
                const Point3 load = share * (3.0 + (i - 40) / 40.0) * unit;
                many.Load(i + 1, moment ? none : load, moment ? load : none);
            }
            ASSERT_TRUE(one.Solve() && many.Solve());
            // Concentrated loads fall exactly on nodes, so both models agree closely; lumping a
            // distributed load is only an approximation and gets more room. Moments as results are
            // allowed 1000 times as much, the length of the beam.
            const double force = (type <= Moment ? 1e-6 : 0.1) / (moment ? 1000.0 : 1.0);
            for (int i = 0; i < 6; ++i) {
                const double tolerance = i < Dof::RX ? force : 1000.0 * force;
                EXPECT_NEAR(one.R(2, i), many.R(n + 1, i), tolerance);
                EXPECT_NEAR(one.Force(1, 0, i), many.Force(1, 0, i), tolerance);
                // Mid-span is the node between pieces 200 and 201. The lumped load there makes the
                // forces jump, and the mean of both sides is what the smooth load gives.
                EXPECT_NEAR(one.Force(1, 2, i), (many.Force(200, 4, i) + many.Force(201, 0, i)) / 2.0,
                            tolerance);
                EXPECT_NEAR(one.Force(1, 4, i), many.Force(n, 4, i), tolerance);
            }
        }
}

// Compares the moment at the start of a uniformly loaded beam for several end conditions, then
// checks mid-span and the supports by statics, which hold for each of them.
TEST(Beams, HingesAndEndSprings)
{
    // phi weighs shear against bending flexibility. It enters only the propped case, because the
    // symmetrical ones have end moments that shear doesn't change.
    const double q = 10.0, phi = 12.0 * M::E * M::Iy / (M::G * M::Asz * L * L),
                 spring = 2.0 * M::E * M::Iy / L;
    const struct
    {
        const char* name;
        // Six flags for the start, then six for the end, in the order X, Y, Z, RX, RY, RZ: the
        // last two ones of "000000000011" free RY and RZ at the end. The two hinges come as two
        // releases, and the second must not undo the first, or the start would keep the propped
        // moment.
        std::vector<const char*> releases;
        // For the springs: the load alone turns a hinged end by qL^3 / 24EI and an end moment M
        // turns it back by ML / 2EI. With M = 2EI / L times the remaining turn, M = qL^2 / 12 - M,
        // hence qL^2 / 24.
        double spring, startMoment;
    } cases[] = {
        {"fixed", {}, 0.0, -q * L * L / 12.0},
        {"propped", {"000000000011"}, 0.0, -q * L * L / 8.0 / (1.0 + phi / 4.0)},
        {"two hinges, entered apart", {"000011", "000000000011"}, 0.0, 0.0},
        {"springs of 2 EI / L", {"000010000010"}, spring, -q * L * L / 24.0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        M m;
        m.Hold(m.Node(0.0));
        m.Hold(m.Node(L));
        m.BeamLoad(m.Beam(1, 2), DistributedForce, GlobalZ, {{0.0, -q}, {1.0, -q}});
        for (const char* flags : c.releases) m.Release(1, flags, c.spring);
        ASSERT_TRUE(m.Solve());
        EXPECT_NEAR(m.Force(1, 0, Dof::RY), c.startMoment, 1e-4);
        // Mid-span carries qL^2 / 8 plus the mean of the end moments: for fixed ends 2e7 - 1.333e7
        // = 6.67e6. The end moment is taken from the result, so this holds for unsymmetrical cases
        // too.
        EXPECT_NEAR(m.Force(1, 2, Dof::RY), q * L * L / 8.0 + (c.startMoment + m.Force(1, 4, Dof::RY)) / 2.0,
                    1e-4);
        EXPECT_NEAR(m.R(1, Dof::Z) + m.R(2, Dof::Z), q * L, 1e-6);
    }
}

// With all three springs at work only the middle one is pressed; the beam then tips onto the first.
TEST(Beams, TipsBackOntoASpringThatHadLifted)
{
    M m;
    for (const UINT node : {1u, 2u, 3u}) {
        // Only Z and RY stay free, so the springs alone carry the vertical loads.
        m.Hold(m.Node(node * L), "110101");
        if (node > 1) m.Beam(node - 1, node);
        m.edit.AddNspr(PackKey(node, 1), {.nType = T_NSPRD_D::CompressionOnly, .dValue = 1e6});
    }
    m.Load(1, {0.0, 0.0, 100.0});
    m.Load(2, {0.0, 0.0, -1000.0});
    m.Load(3, {0.0, 0.0, 150.0});
    ASSERT_TRUE(m.Solve());
    // With the third spring lifted, turning about node 2 gives 100 + R1 = 150, so R1 = 50, and the
    // sum of the loads leaves 750 - 50 = 700 for node 2.
    EXPECT_NEAR(m.R(1, Dof::Z), 50.0, 1e-6);
    EXPECT_NEAR(m.R(2, Dof::Z), 700.0, 1e-6);
    // A lifted spring has to report a plain zero, not a small remainder.
    EXPECT_EQ(m.R(3, Dof::Z), 0.0);
}

TEST(Beams, ShearJumpsAtAConcentratedLoad)
{
    M m;
    m.Hold(m.Node(0.0), "111100");
    m.Hold(m.Node(L), "011000");
    // The 7 stands right over the support and goes into its reaction without passing through the
    // beam: 75 + 7 = 82, while the shear starts at 75.
    m.BeamLoad(m.Beam(1, 2), Force, GlobalZ, {{0.0, -7.0}, {0.25, -100.0}});
    T_STRBD_D forces;
    ASSERT_TRUE(m.Solve() && m.post.GetStrbNew(1, forces));
    EXPECT_CLOSE(m.R(1, Dof::Z), 82.0, kExact);
    EXPECT_CLOSE(forces.dValue[0][Dof::Z], 75.0, kExact);
    // The first quarter ends just before the load at 0.25 and the second starts just after it, so
    // the same place has two values, 75 and 75 - 100 = -25.
    EXPECT_CLOSE(forces.dValue[0][6 + Dof::Z], 75.0, kExact);
    EXPECT_CLOSE(forces.dValue[1][Dof::Z], -25.0, kExact);
}

// Beams, a hinged bar whose tip nothing keeps from turning, and a warped plate.
void BuildSpaceFrame(M& m, double turn)
{
    // Points and loads are turned alike, so the structure stays the same for each angle. Elements
    // 1 to 5 are beams, the fifth being the bar from node 3 to node 7, and element 6 is the plate.
    for (const Point3& p :
         {Point3(0, 0, 0), Point3(0, 0, 3000), Point3(4000, 0, 3000), Point3(4200, 2500, 3200),
          Point3(-300, 2000, 3000), Point3(4200, 2500, 0), Point3(6000, 0, 3000)})
        m.Node(Turned(turn, p));
    T_SECTD_D round;  // beam axes follow the vertical, not the model
    round.Stiffness = {{M::A, M::Asy, M::Asy, M::J, M::Iz, M::Iz}};
    m.edit.AddSect(1, round);
    for (const auto& [i, j] : {std::pair{1, 2}, {2, 3}, {3, 4}, {6, 4}, {3, 7}}) m.Beam(i, j);
    // Hinged about both bending axes at both ends, the bar can only pull or push along itself.
    m.Release(5, "000011000011");
    m.Pressure(m.Plate(2, 3, 4, 5), -0.01);
    m.Hold(1);
    m.Hold(6, "111000");
    m.Load(3, Turned(turn, {2e3, -5e3, -9e3}), Turned(turn, {1e6, 2e6, -3e6}));
    m.Load(7, Turned(turn, {4e3, 0.0, 0.0}));
    const Point3 down = Turned(turn, {0.0, 0.0, -1.0});
    m.edit.AddBodf(1, {1, {down.x, down.y, down.z}});
    // The 1000 is half of the bar's 2000 mm. Hinged as it is, the bar can't hold its tip against a
    // sideways load, so that half of the weight must be met by a load.
    const Point3 up = M::weight * M::A * -1000.0 * down;  // bears the bar's weight at its tip
    m.Load(7, up);
}

TEST(Frames, TurnedInSpaceGiveTheSameForces)
{
    M upright, turned;
    BuildSpaceFrame(upright, 0.0);
    BuildSpaceFrame(turned, 73.0);
    ASSERT_TRUE(upright.Solve());
    ASSERT_TRUE(turned.Solve());
    for (UINT beam = 1; beam <= 5; ++beam)
        for (int quarter = 0; quarter <= 4; ++quarter)
            for (const int first : {Dof::X, Dof::RX}) {
                // The two components across the beam depend on how its axes lie about its length;
                // their resultant doesn't, so it can be compared between the models.
                const auto across = [&](M& m) {
                    return std::hypot(m.Force(beam, quarter, first + 1), m.Force(beam, quarter, first + 2));
                };
                const double tolerance = first == Dof::X ? 1e-5 : 1e-2;
                EXPECT_NEAR(turned.Force(beam, quarter, first), upright.Force(beam, quarter, first),
                            tolerance);
                EXPECT_NEAR(across(turned), across(upright), tolerance);
            }
    // Read in the plate's own axes, which turn with it, so the numbers must match without
    // conversion.
    const T_STRPD_DL a = upright.PlateForces(6, false), b = turned.PlateForces(6, false);
    for (int corner = 0; corner < 4; ++corner)
        for (int i = 0; i < 30; ++i) EXPECT_NEAR(b.dValue[corner][i], a.dValue[corner][i], 1e-6);
}

// Sums the loads by hand, about the origin of the global axes, and expects the reactions to be the
// opposite.
TEST(Frames, ReactionsBalanceTheLoads)
{
    M m;
    BuildSpaceFrame(m, 73.0);
    // Weight and pressure are overwritten with zero, which leaves just the nodal loads to add up.
    m.edit.AddBodf(1, {1, {}});
    m.Pressure(6, 0.0);
    // The upward load at the tip no longer has a weight to meet, so the tip needs a support.
    m.Hold(7, "111000");
    m.edit.AddNspr(PackKey(5, 1), {.dSpring = {1e3, 2e3, 3e3, 1e9, 2e9, 3e9}});
    m.Load(5, {1e3, 2e3, 3e3});
    ASSERT_TRUE(m.Solve());
    const Point3 F3 = Turned(73.0, {2e3, -5e3, -9e3}), F5(1e3, 2e3, 3e3);
    const Point3 F7 = Turned(73.0, {4e3, 0.0, M::weight * M::A * 1000.0});
    // Three forces, then three moments about the origin. The points are stored as turned and
    // indexed from 0, so points[2] is node 3; F5 was applied unturned and enters as it is.
    double sum[6];
    (F3 + F5 + F7).Write(sum);
    (m.points[2].Cross(F3) + m.points[4].Cross(F5) + m.points[6].Cross(F7) + Turned(73.0, {1e6, 2e6, -3e6}))
        .Write(sum + 3);
    for (int i = 0; i < 6; ++i) EXPECT_CLOSE(m.ReactionSum(i), -sum[i], 1e-9);
    // What a spring takes counts as the reaction of its node: minus stiffness times movement, here
    // with the fifth entry, 2e9, for RY.
    EXPECT_CLOSE(m.R(5, Dof::RY), -2e9 * m.U(5, Dof::RY), kExact);
}

TEST(Frames, UnsoundModelsGiveNoNumbers)
{
    const struct
    {
        const char* name;
        // Spoils a sound cantilever of two beams along x, with nodes 1 to 3 at 0, L and 2L.
        void (*spoil)(M&);
    } cases[] = {
        {"no support", [](M& m) { m.Hold(1, "000000"); }},
        {"free to spin", [](M& m) { m.Hold(1, "111011"); }},
        {"hinge in a cantilever", [](M& m) { m.Release(2, "000010"); }},
        {"beam free to slide", [](M& m) { m.Hold(3), m.Release(2, "100000100000"); }},
        {"moment on a hinge",
         [](M& m) {
             // Beam 2 lets go of node 3 about y, so nothing there can take the moment of 5.
             m.Release(2, "000000000010"), m.Load(3, {0, 0, 0}, {0, 5, 0});
         }},
        {"load on a loose node",
         [](M& m) {
             m.Load(m.Node(9.0), {0, 0, 1});
         }},
        {"beam without length", [](M& m) { m.Beam(3, m.Node(2.0 * L)); }},
        {"no modulus", [](M& m) { m.edit.AddMatl(1, {}); }},
        {"no section", [](M& m) { m.edit.AddSect(1, {}); }},
        {"concave plate", [](M& m) { m.Node(L, 10.0), m.Plate(1, 3, 4, m.Node(L, L)); }},
        {"loads beyond all numbers",
         [](M& m) {
             // 1e308 is still a finite number and is accepted as a load; times a lever arm of
             // thousands it overflows.
             m.Load(3, {0, 0, 1e308});
         }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        M m;
        m.Hold(m.Node(0.0));
        m.Beam(1, m.Node(L));
        m.Beam(2, m.Node(2.0 * L));
        m.Load(3, {0.0, 0.0, -1.0});
        // The model must solve first, so that the later failure is due to the spoiling alone.
        ASSERT_TRUE(m.Solve());
        c.spoil(m);
        T_REACD_D reaction;
        // An edit has to drop the results at once, before the next run, or old reactions would
        // pass for those of the changed model.
        EXPECT_FALSE(m.post.GetReacNew(1, reaction));
        EXPECT_FALSE(m.Solve());
        // Solve fills the arrays with 7 beforehand, so zeros throughout show that the failed run
        // cleared them.
        for (const auto* values : {&m.displacements, &m.reactions, &m.sections})
            EXPECT_EQ(std::count(values->begin(), values->end(), 0.0), std::ssize(*values));
        EXPECT_FALSE(m.doc.RunBatchAnalysis() || m.post.MakeMainAnalysisData());
    }
    EXPECT_FALSE(CYssarkDoc().RunBatchAnalysis());
}

// Telling the two apart must depend neither on the units nor on length: the tip of 500 beams is
// 500^3 = 1.25e8 times as soft as that of one, and still belongs to a structure.
TEST(Frames, LongChainsInAnyUnitsTellMechanismFromStructure)
{
    for (const double unit : {1.0, 1e-3, 1e3})
        for (const int n : {3, 40, 500}) {
            SCOPED_TRACE(testing::Message() << n << " beams, unit " << unit);
            M m;
            T_SECTD_D section;
            const double u2 = unit * unit;
            // Areas scale with the square of the unit and second moments with its fourth power, as
            // the lengths scale with the unit itself.
            section.Stiffness = {{M::A * u2, 0.0, 0.0, M::J * u2 * u2, M::Iy * u2 * u2, M::Iz * u2 * u2}};
            m.edit.AddSect(1, section);
            for (int i = 0; i <= n; ++i) m.Node(Turned(31.0, {700.0 * unit * i, 0.0, 0.0}));
            for (int i = 1; i <= n; ++i) m.Beam(i, i + 1);
            m.Load(n + 1, {0.0, 0.0, -1.0});
            m.Hold(1);
            ASSERT_TRUE(m.Solve());
            EXPECT_CLOSE(m.R(1, Dof::Z), 1.0, 1e-4);
            m.Hold(1, "111110");  // turns about z, which the load doesn't ask for
            EXPECT_FALSE(m.Solve());
        }
}

// A stiff bar on three springs, loaded near one end.
TEST(Springs, ActingOneWayLiftOff)
{
    for (const UINT type : {T_NSPRD_D::CompressionOnly, T_NSPRD_D::TensionOnly}) {
        // The load presses the springs that bear pressure and pulls those that bear tension, so
        // both kinds act alike with signs reversed.
        const double P = type == T_NSPRD_D::CompressionOnly ? -100.0 : 100.0;
        M m;
        for (UINT i = 1; i <= 3; ++i)
            m.edit.AddNspr(PackKey(m.Node(1000.0 * i), 1), {.nType = type, .dValue = 0.1});
        m.Hold(2, "110101");
        m.BeamLoad(m.Beam(1, 2), Force, GlobalZ, {{0.1, P}});
        m.Beam(2, 3);
        ASSERT_TRUE(m.Solve());
        // The load acts 100 from node 1 and 900 from node 2. With three springs at work the third
        // would get P / 3 - 0.45 P = -0.117 P, the wrong sign, so it lets go and the first two
        // share 0.9 to 0.1.
        EXPECT_CLOSE(m.R(1, Dof::Z), -0.9 * P, 1e-6);
        EXPECT_CLOSE(m.R(2, Dof::Z), -0.1 * P, 1e-6);
        EXPECT_EQ(m.R(3, Dof::Z), 0.0);

        // With the mirrored load all three bear the same: not the sum of the two cases.
        m.edit.AddStld(2, {});
        // Force P with a moment of 100 P about y equals P acting 100 before node 3, the mirror
        // image of case 1.
        m.Load(3, {0.0, 0.0, P}, {0.0, 100.0 * P, 0.0}, 2);
        ASSERT_TRUE(m.doc.RunBatchAnalysis());
        T_LCOMD_D combination;
        T_REACD_D reaction;
        combination.Entry[0] = {T_LCOMD_D::LoadCase, 1, 1.5};
        ASSERT_TRUE(m.post.SelectLoadCombNew(combination) && m.post.GetReacNew(1, reaction));
        EXPECT_CLOSE(reaction.dValue[Dof::Z], -1.35 * P, 1e-6);
        combination.Entry[1] = {T_LCOMD_D::LoadCase, 2, 1.5};
        ASSERT_TRUE(m.post.SelectLoadCombNew(combination) && m.post.GetReacNew(1, reaction));
        // The total of 3P lies in the middle, and three equal springs take P each; adding the
        // cases would give 1.35 P at node 1.
        EXPECT_CLOSE(reaction.dValue[Dof::Z], -P, 1e-5);
        // Reversed loads leave no spring to bear them. The selection fails and the earlier
        // combination's results must be gone as well.
        combination.Entry[0].dFactor = combination.Entry[1].dFactor = -1.0;
        EXPECT_FALSE(m.post.SelectLoadCombNew(combination) || m.post.GetReacNew(1, reaction));
    }
}

TEST(Document, CombinesLoadCases)
{
    M m;
    m.Hold(m.Node(0.0));
    m.Beam(1, m.Node(L));
    // A load is refused if its case doesn't exist, so the case comes first. Its key needn't follow
    // on from 1.
    m.edit.AddStld(7, {});
    m.edit.AddBodf(1, {1, {0.0, 0.0, -1.0}});
    m.Load(2, {0.0, 0.0, -50.0}, {0.0, 0.0, 0.0}, 7);
    T_LCOMD_D combination;
    combination.Entry[0] = {T_LCOMD_D::LoadCase, 1, 1.2};
    // Entries in between stay empty and must be passed over.
    combination.Entry[149] = {T_LCOMD_D::LoadCase, 7, -1.6};
    ASSERT_TRUE(m.doc.RunBatchAnalysis() && m.post.SelectLoadCombNew(combination));
    // At mid-span the weight acts on the outer half, w L^2 / 8 times 1.2, and the tip load of -50
    // times -1.6 is 80 upward on an arm of L / 2.
    EXPECT_CLOSE(m.Force(1, 2, Dof::RY), -1.2 * M::weight * M::A * L * L / 8.0 + 80.0 * L / 2.0, kExact);
    T_STRBD_D beam;
    T_STRPD_DL plate;
    EXPECT_FALSE(m.post.GetStrbNew(2, beam) || m.post.GetStrpNew_L(1, plate));
    // Case 2 doesn't exist. The selection must fail and not leave the previous combination
    // readable.
    combination.Entry[149].nLoadCase = 2;
    EXPECT_FALSE(m.post.SelectLoadCombNew(combination) || m.post.GetStrbNew(1, beam));
}

// Each refused entry has one fault in otherwise usable data, so accepting it points to the check
// concerned.
TEST(Document, RefusesWhatItCannotUse)
{
    M m;
    m.Node(0.0);
    m.Beam(1, m.Node(L));
    T_BMLDD_K key = 0;
    // A valid key for loads on beam 1, so that the refusals below are due to the load's own data.
    ASSERT_TRUE(m.doc.GetAttrCtrl()->MakeKeyBmld(1, key));
    EXPECT_FALSE(m.edit.AddNode(0, {}));
    EXPECT_FALSE(m.edit.AddNode(3, {NAN, 0.0, 0.0}));
    EXPECT_FALSE(m.edit.AddElem(2, {T_ELEMD_D::Beam, 1, 1, 0, {1, 3}}));
    EXPECT_FALSE(m.edit.AddElem(2, {T_ELEMD_D::Beam, 1, 2, 0, {1, 2}}));
    EXPECT_FALSE(m.edit.AddElem(1, {T_ELEMD_D::Plate, 1, 1, 0, {1, 2, 2, 1}}));
    EXPECT_FALSE(m.edit.AddCnld(PackKey(1, 1), {.nLoadCase = 2}));
    EXPECT_FALSE(m.edit.AddNspr(PackKey(1, 1), {.dSpring = {-1.0}}));
    // Element 1 is a beam, which takes no pressure.
    EXPECT_FALSE(m.edit.AddPres(PackKey(1, 1), {.nOpt = {1}}));
    EXPECT_FALSE(m.edit.AddBmld(key, {.nLoadCase = 1, .nType = 5, .nDir = GlobalZ}));
    EXPECT_FALSE(m.edit.AddBmld(key, {.nLoadCase = 1, .nType = Force, .nDir = 0}));
    // The positions run backwards, from 0.8 to 0.3.
    EXPECT_FALSE(m.edit.AddBmld(
        key, {.nLoadCase = 1, .nType = DistributedForce, .nDir = GlobalZ, .dPos = {0.8, 0.3}}));
    EXPECT_FALSE(m.doc.RunSectionSolver(nullptr, nullptr, nullptr));

    // Returns the key of a node at the given place, or 0 for none. A node 0.003 away still counts
    // as the same point, one 0.005 away doesn't.
    EXPECT_EQ(m.edit.GetSamePointNodeFlag(L, 0.003, 0.0), 2u);
    EXPECT_EQ(m.edit.GetSamePointNodeFlag(L, 0.005, 0.0), 0u);
    // Adding under a key in use moves the node; the search must forget the old place and find the
    // new one.
    m.edit.AddNode(2, {0.0, L, 0.0});
    EXPECT_EQ(m.edit.GetSamePointNodeFlag(L, 0.0, 0.0), 0u);
    EXPECT_EQ(m.edit.GetSamePointNodeFlag(0.0, L, 0.0), 2u);
}

}  // namespace
