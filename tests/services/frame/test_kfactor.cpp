/*
 * Compares the effective length factors of a frame service with values found independently. The
 * chart functions are first checked against roots found by bisection; the frame tests then state
 * the stiffness ratios G at both ends by hand and pass them through the same charts. Frame plays
 * the model: the service asks it for members, nodes, supports and releases through the overridden
 * queries, and a test changes a plain frame before it asks for a result. Walls, failing queries
 * and batches on several threads follow.
 */
#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>
#include <optional>
#include <thread>

#include "keldra/services/frame/alignment_chart.h"
#include "platform/ulvane_frame.h"

using namespace dgn::def;
using namespace dgn::lib;
using std::numbers::pi;

namespace {

// Exact roots by bisection; both equations rise between their poles.
double Bisect(const std::function<double(double)>& f, double low, double high)
{
    // Just midpoints are evaluated, not the ends, where the equations have a pole or divide zero
    // by zero. f has to be negative near low and positive near high, so the root x = pi / K stays
    // between the bounds. 60 halvings use up the precision of a double.
    for (int i = 0; i < 60; ++i) (f((low + high) / 2) < 0 ? low : high) = (low + high) / 2;
    return pi / low;
}
double ExactBraced(double a, double b)
{
    // K lies between 0.5 and 1 in a braced frame, so pi / K lies between pi and 2 pi.
    return Bisect(
        [=](double x) {
            return a * b / 4 * x * x + (a + b) / 2 * (1 - x / std::tan(x)) + 2 * std::tan(x / 2) / x - 1;
        },
        pi, 2 * pi);
}
double ExactSway(double a, double b)
{
    // K is at least 1 here, so pi / K lies between 0 and pi. The sum a + b is a divisor and
    // mustn't be 0.
    return Bisect([=](double x) { return (a * b * x * x - 36) / (6 * (a + b)) - x / std::tan(x); }, 0, pi);
}

// The tests fill this by position, as in {enMembColumn, Base, Top, 8, 2}, so the order of the
// fields matters.
struct Member
{
    enMemb kind;
    uint32_t i, j;
    double Iy, Iz, beta = 0.0, E = 200.0;
    enDgn design = enDgnSteel;
    std::vector<int> released = {};  // places among the twelve flags
};

// These are places in Frame::members, and those of the next enum are places in Frame::nodes. What
// a test adds starts at member 3 and node 4.
enum : uint32_t
{
    Column,
    BeamX,
    BeamY
};
enum : uint32_t
{
    Base,
    Top,
    FarX,
    FarY
};
// Added to a direction, it gives the same direction at end J, in the second half of the twelve
// flags.
constexpr int AtJ = FrameDof::Count;

// A fixed column of height 4 with a beam along X and one along Y at its top: there G is 4 about y
// ((8 / 4) / (3 / 6)) and 0.25 about z ((2 / 4) / (10 / 5)).
struct Frame : CDgnKfactCalcData
{
    std::vector<std::array<double, 3>> nodes = {{0, 0, 0}, {0, 0, 4}, {6, 0, 4}, {0, 5, 4}};
    std::vector<Member> members = {
        {enMembColumn, Base, Top, 8, 2}, {enMembBeam, Top, FarX, 3, 1}, {enMembBeam, FarY, Top, 10, 1}};
    std::map<uint32_t, std::array<int, 6>> supports = {{Base, {1, 1, 1, 1, 1, 1}}};
    bool bracedX = false, bracedY = false;
    bool flagsAlone = false;  // ExistBeamEndRelease isn't overridden
    // An empty optional equals no member number, so Get throws just where a test has set one.
    std::optional<uint32_t> throwing;

    template <class T>
    bool Get(uint32_t m, T Member::*field, T& out) const
    {
        if (m == throwing) throw std::runtime_error("query");
        // The range check comes first, so an unknown member leaves the output as it was.
        return m < members.size() && (out = members[m].*field, true);
    }
    bool IsXBraced() override { return bracedX; }
    bool IsYBraced() override { return bracedY; }
    bool GetMemberDgnType(const uint32_t& m, enDgn& v) override { return Get(m, &Member::design, v); }
    bool GetMemberType(const uint32_t& m, enMemb& v) override { return Get(m, &Member::kind, v); }
    bool GetEndNode(const uint32_t& m, uint32_t& i, uint32_t& j) override
    {
        return Get(m, &Member::i, i) && Get(m, &Member::j, j);
    }
    bool GetMemberElasticModulus(const uint32_t& m, double& v) override { return Get(m, &Member::E, v); }
    bool GetMemberMomentOfInetia_y(const uint32_t& m, double& v) override { return Get(m, &Member::Iy, v); }
    bool GetMemberMomentOfInetia_z(const uint32_t& m, double& v) override { return Get(m, &Member::Iz, v); }
    bool GetMemberBetaAngle(const uint32_t& m, double& v) override { return Get(m, &Member::beta, v); }
    bool GetMemberLength(const uint32_t& m, double& length) override
    {
        const auto &a = nodes.at(members[m].i), &b = nodes.at(members[m].j);
        length = std::hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);
        return true;
    }
    bool GetNodeCoordinate(const uint32_t& n, double xyz[3]) override
    {
        // The pointer that copy_n returns converts to true.
        return n < nodes.size() && std::copy_n(nodes[n].begin(), 3, xyz);
    }
    bool ExistBeamEndRelease(const uint32_t& m) override
    {
        // With flagsAlone set this answers no even for a member with releases, so the service can
        // learn of them from the flags alone.
        return !flagsAlone && !members[m].released.empty();
    }
    bool GetMemberBeamEndReleaseI(const uint32_t& m, int flags[12]) override
    {
        std::fill_n(flags, 12, 0);  // also when it answers false
        for (const int place : members[m].released) flags[place] = 1;
        return !members[m].released.empty();
    }
    int GetNodeMemberList(const uint32_t& n, std::vector<uint32_t>& list) override
    {
        // Lists the newest member first, so one that a test adds is met before the sound ones.
        for (uint32_t m = uint32_t(members.size()); m-- > 0;)
            if (members[m].i == n || members[m].j == n) list.push_back(m);
        return int(list.size());
    }
    bool GetNodeSupport(const uint32_t& n, int flags[6]) override
    {
        return supports.contains(n) && std::copy_n(supports.at(n).begin(), 6, flags);
    }

    stKfactOut K(uint32_t member = Column)
    {
        stKfactOut out{member};
        out.bOk = IDgnKfactUtil::Instance()->CalcOneKfactor(this, member, &out.dKy, &out.dKz);
        return out;
    }
};

using Change = void (*)(Frame&);

// A second column, below the far end of the beam along X.
void Portal(Frame& frame)
{
    // The second column brings 12 / 4 = 3 about y, the first 8 / 4 = 2 and the beam between them 3
    // / 6 = 0.5, which gives 2 / 0.5 = 4 and 3 / 0.5 = 6 at the ends of the beam.
    frame.nodes.push_back({6, 0, 0});
    frame.members.push_back({enMembColumn, 4, FarX, 12, 2});
    frame.supports[4] = frame.supports[Base];
}

}  // namespace

TEST(AlignmentChart, KnownValues)
{
    EXPECT_NEAR(BracedKfactor(1, 1), 0.774, 0.001);
    EXPECT_NEAR(SwayKfactor(1, 1), 1.317, 0.001);
    // The sweep below leaves out the pair of zeros, so its two limits are checked here.
    EXPECT_EQ(BracedKfactor(0, 0), 0.5);
    EXPECT_EQ(SwayKfactor(0, 0), 1.0);
    EXPECT_NEAR(BracedKfactor(500, 500), 1.0, 0.002);
    EXPECT_NEAR(SwayKfactor(500, 500), 20.3, 0.05);
}

TEST(AlignmentChart, MeetsTheExactRootsOverTheWholeRange)
{
    std::vector<double> ratios = {0.0, 1.0, 10.0};
    // Dividing by 1.15 gives some 180 ratios and about 32 thousand pairs, with small ratios
    // covered as densely as large ones.
    for (double G = 500; G > 1e-8; G /= 1.15) ratios.push_back(G);
    for (const double a : ratios) {
        for (const double b : ratios) {
            // For two rigid ends the sway equation would divide by 0.
            if (a + b == 0) continue;
            ASSERT_NEAR(BracedKfactor(a, b) / ExactBraced(a, b), 1, 1e-9) << a << " " << b;
            ASSERT_NEAR(SwayKfactor(a, b) / ExactSway(a, b), 1, 1e-9) << a << " " << b;
        }
    }
}

TEST(Kfactor, StiffnessRatiosByHand)
{
    using namespace FrameDof;
    struct Ratios
    {
        double yI, yJ, zI, zJ;
    };
    // A support flag counts when it isn't 0, so the 7 below fixes like a 1. In the turned case the
    // column's 2 about y meets the 10 / 5 = 2 of the beam along Y, and its 0.5 about z the 0.5 of
    // the beam along X, so each ratio is 1.
    const struct
    {
        const char* name;
        Change change;
        Ratios braced;
        std::optional<Ratios> sway = {};  // where they differ
        uint32_t member = Column;
    } cases[] = {
        {"plain", [](Frame&) {}, {1, 4, 1, 0.25}},
        {"pinned base", [](Frame& f) { f.supports[Base] = {1, 1, 1, 0, 0, 0}; }, {10, 4, 10, 0.25}},
        {"base fixed about Y only",
         [](Frame& f) { f.supports[Base] = {1, 1, 1, 0, 7, 0}; },
         {1, 4, 10, 0.25}},
        {"no support", [](Frame& f) { f.supports.clear(); }, {500, 4, 500, 0.25}},
        {"turned", [](Frame& f) { f.members[Column].beta = 90; }, {1, 1, 1, 1}},
        {"column above",
         [](Frame& f) {
             // The upper column is 2 long and adds 2 / 2 = 1 about y and 3 / 2 = 1.5 about z: (2 +
             // 1) / 0.5 = 6 and (0.5 + 1.5) / 2 = 1.
             f.nodes.push_back({0, 0, 6});
             f.members.push_back({enMembColumn, Top, 4, 2, 3});
         },
         {1, 6, 1, 1}},
        {"far ends fixed and pinned",
         [](Frame& f) {
             // A beam's share depends on its far end. In the braced chart it counts 2 times when
             // that end is fixed and 1.5 times when it is pinned. In the sway chart it counts 2 /
             // 3 and 1 / 2 times, which turns 4 into 6 and 0.25 into 0.5.
             f.supports[FarX] = {1, 1, 1, 1, 1, 1};
             f.supports[FarY] = {1, 1, 1, 0, 0, 0};
         },
         {1, 4 / 2.0, 1, 0.25 / 1.5},
         Ratios{1, 4 * 1.5, 1, 0.25 * 2}},
        {"a wall fixes the top", [](Frame& f) { f.members[BeamX].kind = enMembWall; }, {1, 1, 1, 1}},
        {"a brace adds nothing", [](Frame& f) { f.members[BeamX].kind = enMemb{3}; }, {1, 500, 1, 0.25}},
        {"a beam hinged at the column adds nothing",
         [](Frame& f) { f.members[BeamX].released = {Ry}; },
         {1, 500, 1, 0.25}},
        {"nor one that slides at an end",
         [](Frame& f) {
             // The beam along X slides at the column, the one along Y at its far end. Either way
             // the beam loses its whole share.
             f.members[BeamX].released = {Dz};
             f.members[BeamY].released = {Dz};
         },
         {1, 500, 1, 500}},
        {"a beam hinged at its far end",
         [](Frame& f) { f.members[BeamY].released = {Ry}; },
         {1, 4, 1, 0.25 / 1.5},
         Ratios{1, 4, 1, 0.25 * 2}},
        {"beams free to twist and to stretch, one with a fixed far end",
         [](Frame& f) {
             // Releases of twist and stretch leave the bending share alone, so the beam along X
             // still gets the factors 2 and 2 / 3 for its fixed far end.
             f.members[BeamX].released = {Rx, AtJ + Dx};
             f.members[BeamY].released = {AtJ + Rx};
             f.supports[FarX] = {1, 1, 1, 1, 1, 1};
         },
         {1, 4 / 2.0, 1, 0.25},
         Ratios{1, 4 * 1.5, 1, 0.25}},
        {"hinge about z", [](Frame& f) { f.members[Column].released = {AtJ + Rz}; }, {1, 4, 1, 500}},
        {"free to twist, on a pinned base",
         [](Frame& f) {
             f.supports[Base] = {1, 1, 1, 0, 0, 0};
             // Even a release about the column's own axis changes its ratios: z rises from 0.25 to
             // 1, while y stays at 4.
             f.members[Column].released = {AtJ + Rx};
         },
         {10, 4, 10, 1}},
        {"hinge about both axes, beams at node I",
         [](Frame& f) {
             f.members[Column] = {enMembColumn, Top, Base, 8, 2};
             f.members[Column].released = {Ry, Rz};
         },
         {1, 10, 1, 10},
         Ratios{1, 500, 1, 500}},
        {"hinge about y that only the flags tell",
         [](Frame& f) {
             f.flagsAlone = true;
             f.members[Column] = {enMembColumn, Top, Base, 8, 2};
             // End J is the base here, so the hinge replaces the 1 of the fixed support about y,
             // and about z that 1 remains.
             f.members[Column].released = {AtJ + Ry};
         },
         {4, 10, 1, 1},
         Ratios{4, 500, 1, 1}},
        {"a column without length hides no other member",
         [](Frame& f) {
             // This member is listed ahead of the beams, so a search that stopped at its zero
             // length would lose their share.
             f.members.push_back({enMembColumn, Top, Top, 8, 2});
         },
         {1, 4, 1, 0.25}},
        {"fixed base at beta 45",
         [](Frame& f) {
             // Just the column is left, and its top gets 500 at this angle as well. The list
             // shrinks, so the fill value isn't used.
             f.members.resize(1, f.members[Column]);
             f.members[Column].beta = 45;
         },
         {1, 500, 1, 500}},
        {"at beta 45 each beam gives half, less what the joint evades",
         [](Frame& f) { f.members[Column].beta = 45; },
         {1, 2 / (1.25 - 0.75 * 0.75 / 1.275), 1, 0.5 / (1.25 - 0.75 * 0.75 / 1.35)}},
        {"an inclined beam gives nothing across it, as the column turns freely about its own axis",
         [](Frame& f) {
             // About y the beam gives 2 / 0.6. Its 0.2 acts about an inclined axis, and since the
             // joint can turn about the column's axis, nothing of it is left to hold z.
             f.members.resize(2);
             f.nodes[FarX] = {3, 0, 8};  // length 5: EI / L = 0.6 and 0.2
         },
         {1, 2 / 0.6, 1, 500}},
        {"beam between columns", Portal, {0.25, 1 / 6.0, 500, 500}, Ratios{4, 6, 0, 0}, BeamX},
        {"beam free to twist",
         [](Frame& f) {
             // For a beam the braced chart takes beam over columns, 0.5 / 2 = 0.25 in the plain
             // portal, and the sway chart columns over beam, 2 / 0.5 = 4. With a release on the
             // beam, its ends without a hinge read 1 about y in both charts.
             Portal(f);
             f.members[BeamX].released = {Rx};
         },
         {1, 1, 500, 500},
         Ratios{1, 1, 1, 1},
         BeamX},
        {"beam with a hinge",
         [](Frame& f) {
             Portal(f);
             // The hinged end reads 10 in the braced chart and 500 in the sway chart.
             f.members[BeamX].released = {AtJ + Ry};
         },
         {1, 10, 500, 500},
         Ratios{1, 500, 1, 1},
         BeamX},
        {"beam with a hinge that only the flags tell",
         [](Frame& f) {
             Portal(f);
             // When the flags alone tell of the hinge, the sway chart gets 10 for that end, not
             // the 500 of the case above.
             f.flagsAlone = true;
             f.members[BeamX].released = {AtJ + Ry};
         },
         {1, 10, 500, 500},
         Ratios{1, 10, 1, 1},
         BeamX},
        {"beam on a column hinged to it",
         [](Frame& f) {
             Portal(f);
             // The hinged column drops out of the braced ratio, which leaves 500, but the sway
             // ratio keeps the 4 of the rigid portal.
             f.members[Column].released = {AtJ + Ry};
         },
         {500, 1 / 6.0, 500, 500},
         Ratios{4, 6, 0, 0},
         BeamX},
        {"beam on a column at beta 45, less what the joint evades",
         [](Frame& f) {
             Portal(f);
             // At 45 degrees the column's 2 and 0.5 give (2 + 0.5) / 2 = 1.25 on each axis and (2
             // - 0.5) / 2 = 0.75 between them. The joint also turns across the beam, which takes
             // back 0.75 * 0.75 / (1.25 + 0.1); the 0.1 is 0.05 times the 2 of the beam along Y.
             // The column at beta 45 further up loses restraint in the same way.
             f.members[Column].beta = 45;
         },
         {0.5 / (1.25 - 0.75 * 0.75 / 1.35), 1 / 6.0, 500, 500},
         Ratios{2.5, 6, 0, 0},
         BeamX},
        {"beam on a column that leans across it and turns freely about its own axis",
         [](Frame& f) {
             Portal(f);
             // The 0.4 acts about an axis in the plane of the lean, with parts 0.8 along Y and 0.6
             // along Z: 0.4 * 0.64 = 0.256, 0.4 * 0.36 = 0.144, and 0.4 * 0.48 = 0.192 between
             // them. About Z the two beams bring 1 / 6 + 1 / 5 = 11 / 30.
             f.nodes[Base] = {0, 3, 0};  // length 5: EI / L = 1.6 and 0.4
         },
         {0.5 / (0.256 - 0.192 * 0.192 / (0.144 + 0.05 * 11 / 30)), 1 / 6.0,
          11 / 30.0 / (0.144 - 0.192 * 0.192 / (0.256 + 0.05 * 0.5)), 500},
         Ratios{0.256 / 0.5, 6, 0.144 * 30 / 11, 0},
         BeamX},
    };
    for (const auto& c : cases) {
        for (const bool braced : {true, false}) {
            SCOPED_TRACE(std::string(c.name) + (braced ? ", braced" : ", sway"));
            Frame frame;
            frame.bracedX = frame.bracedY = braced;
            c.change(frame);
            // A case without a sway row expects the same ratios in both charts.
            const Ratios G = braced ? c.braced : c.sway.value_or(c.braced);
            const auto chart = braced ? BracedKfactor : SwayKfactor;
            const stKfactOut K = frame.K(c.member);
            EXPECT_TRUE(K.bOk);
            EXPECT_NEAR(K.dKy, chart(G.yI, G.yJ), 1e-9);
            EXPECT_NEAR(K.dKz, chart(G.zI, G.zJ), 1e-9);
        }
    }
}

// Beams with supported far ends count differently in the two charts.
TEST(Kfactor, BracingAcrossAnAxisLeavesItsFactor)
{
    Frame frames[4];
    for (int i = 0; i < 4; ++i) {
        frames[i].bracedX = i & 1;
        frames[i].bracedY = i & 2;
        frames[i].supports[FarX] = frames[i].supports[FarY] = {1, 1, 1, 1, 1, 1};
    }
    // Frames i and i + 2 differ in bracedY alone, and the pairs of the next line in bracedX alone.
    // So Ky may depend on the bracing along X and Kz on that along Y, but not the other way round.
    for (const int i : {0, 1}) EXPECT_EQ(frames[i].K().dKy, frames[i + 2].K().dKy);
    for (const int i : {0, 2}) EXPECT_EQ(frames[i].K().dKz, frames[i + 1].K().dKz);
}

TEST(Kfactor, TurningTheWholeFrameInPlanChangesNothing)
{
    for (const bool braced : {true, false}) {
        Frame plain;
        // Both directions are braced alike because bracing belongs to the global axes and doesn't
        // turn with the nodes.
        plain.bracedX = plain.bracedY = braced;
        // A column 40 times stiffer about y than about z makes a mix-up of its axes show.
        plain.members[Column].Iy = 80;
        plain.supports[FarY] = {1, 1, 1, 1, 1, 1};
        for (double angle = 15; angle < 360; angle += 15) {
            Frame turned = plain;
            const double c = std::cos(angle * pi / 180), s = std::sin(angle * pi / 180);
            for (auto& p : turned.nodes) p = {c * p[0] - s * p[1], s * p[0] + c * p[1], p[2]};
            // The beams turn with their nodes, but a vertical column needs its beta changed to
            // keep its axes in line with them.
            turned.members[Column].beta = angle;
            EXPECT_NEAR(turned.K().dKy, plain.K().dKy, 1e-9) << angle;
            EXPECT_NEAR(turned.K().dKz, plain.K().dKz, 1e-9) << angle;
        }
    }
}

// A round column with one beam buckles across that beam, as a cantilever, however its axes are turned.
TEST(Kfactor, ASingleSkewedBeamDoesNotHoldBothAxes)
{
    Frame frame;
    frame.members = {{enMembColumn, Base, Top, 8, 8}, {enMembBeam, Top, FarX, 24, 1}};
    const stKfactOut aligned = frame.K();
    for (double beta = 0; beta <= 90; beta += 7.5) {
        frame.members[Column].beta = beta;
        const stKfactOut K = frame.K();
        // The larger factor is compared with a cantilever: G is 1 at the fixed base, and 1e9
        // stands for a top without restraint. Taking each axis by itself would credit the beam to
        // both at 45 degrees and miss this bound.
        EXPECT_NEAR(std::max(K.dKy, K.dKz) / ExactSway(1, 1e9), 1, 0.11) << beta;
    }
    frame.members[Column].beta = 1;
    EXPECT_NEAR(frame.K().dKy, aligned.dKy, 0.01);
}

TEST(Kfactor, AColumnSlightlyOutOfPlumbKeepsTheRestraintOfBeamsHingedAboutZ)
{
    for (const bool braced : {true, false}) {
        Frame plumb;
        plumb.bracedX = plumb.bracedY = braced;
        plumb.members[BeamX].released = {FrameDof::Rz};
        plumb.members[BeamY].released = {AtJ + FrameDof::Rz};
        Frame leaning = plumb;
        leaning.nodes[Top] = {0.001, 0.001, 4};
        EXPECT_NEAR(leaning.K().dKy, plumb.K().dKy, 0.01) << braced;
        EXPECT_NEAR(leaning.K().dKz, plumb.K().dKz, 0.01) << braced;
    }
}

TEST(Kfactor, BetaPicksTheBracedAxisOfAWall)
{
    const struct
    {
        double beta;
        bool bracedX, bracedY;
        // A wall gets 0.8 about an axis that is braced and 2 otherwise. Beta 90, -90 and 450 swap
        // the axes, 180 doesn't, and 359.995 is taken as a full turn. At 45 both directions have
        // to be braced before either factor drops.
        double ky, kz;
    } cases[] = {{0, false, false, 2, 2},        {0, true, false, 0.8, 2},   {180, false, true, 2, 0.8},
                 {90, true, false, 2, 0.8},      {-90, true, false, 2, 0.8}, {450, true, false, 2, 0.8},
                 {359.995, true, false, 0.8, 2}, {45, false, true, 2, 2},    {45, true, true, 0.8, 0.8}};
    for (const auto& c : cases) {
        Frame frame;
        frame.members[Column] = {enMembWall, Base, Top, 8, 2, c.beta, 30, enDgnConcrete};
        frame.bracedX = c.bracedX;
        frame.bracedY = c.bracedY;
        EXPECT_EQ(frame.K().dKy, c.ky) << c.beta;
        EXPECT_EQ(frame.K().dKz, c.kz) << c.beta;
    }
}

TEST(Kfactor, OtherKindsAndFailuresGiveOne)
{
    const struct
    {
        const char* name;
        Change change;
        // Kinds without a chart succeed with factors of 1. The other cases fail and still set both
        // factors to 1. In the overflow case 200 * 1e308 exceeds the range of a double.
        bool ok = false;
    } cases[] = {
        {"brace", [](Frame& f) { f.members[Column].kind = enMemb{3}; }, true},
        {"steel wall", [](Frame& f) { f.members[Column].kind = enMembWall; }, true},
        {"unknown member", [](Frame& f) { f.members.clear(); }},
        {"no design kind", [](Frame& f) { f.members[Column].design = enDgnNone; }},
        {"unknown node", [](Frame& f) { f.members[Column].j = 99; }},
        {"no length", [](Frame& f) { f.members[Column].j = Base; }},
        {"beta", [](Frame& f) { f.members[Column].beta = NAN; }},
        {"beta of a neighbour", [](Frame& f) { f.members[BeamX].beta = INFINITY; }},
        {"modulus", [](Frame& f) { f.members[BeamX].E = NAN; }},
        {"negative inertia", [](Frame& f) { f.members[BeamY].Iy = -1; }},
        {"overflow", [](Frame& f) { f.members[BeamY].Iy = 1e308; }},
        {"far node", [](Frame& f) { f.nodes[FarX][1] = NAN; }},
    };
    for (const auto& c : cases) {
        Frame frame;
        c.change(frame);
        const stKfactOut K = frame.K();
        EXPECT_EQ(K.bOk, c.ok) << c.name;
        EXPECT_TRUE(K.dKy == 1 && K.dKz == 1) << c.name;
    }
    Frame frame;
    // The base class answers with its defaults, which don't make a usable member.
    CDgnKfactCalcData silent;
    double k = 0;
    EXPECT_FALSE(IDgnKfactUtil::Instance()->CalcOneKfactor(nullptr, Column, &k, &k));
    EXPECT_FALSE(IDgnKfactUtil::Instance()->CalcOneKfactor(&silent, Column, &k, &k));
    EXPECT_FALSE(IDgnKfactUtil::Instance()->CalcOneKfactor(&frame, Column, &k, nullptr));
}

TEST(KfactorThreads, TwoBatchesAtOnceEqualSingleCalls)
{
    Frame frame;
    const auto batch = [&](uint32_t count) {
        std::vector<stKfactOut> items;
        for (uint32_t i = 0; i < count; ++i) items.push_back({i % 5});  // two of five are unknown
        IDgnKfactUtil::Instance()->CalcKfactorList(&frame, items);
        for (const stKfactOut& item : items) {
            const stKfactOut one = frame.K(item.nMemb);
            ASSERT_EQ(item.bOk, item.nMemb <= BeamY);
            // Compared exactly, since spreading a batch over threads mustn't change a single bit.
            ASSERT_TRUE(item.dKy == one.dKy && item.dKz == one.dKz) << item.nMemb;
        }
    };
    // Both batches read the same frame, whose queries change nothing in it. The thread joins
    // before the frame is destroyed.
    const std::jthread other(batch, 2500);
    batch(2501);
    batch(0);
}

TEST(KfactorThreads, AThrowingQueryLeavesTheOtherItemsDone)
{
    Frame frame;
    frame.throwing = 9;
    std::vector<stKfactOut> items(200, {Column});
    // bOk starts as true, so it has to be reset even though the query for this item throws.
    items[3] = {9, true};
    EXPECT_THROW(IDgnKfactUtil::Instance()->CalcKfactorList(&frame, items), std::runtime_error);
    // The exception may reach the caller only when the other 199 items are finished.
    for (const stKfactOut& item : items) EXPECT_EQ(item.bOk, item.nMemb == Column);
}
