/*
 * Checks the unbraced lengths that a frame service finds at each design position of a member, on
 * the side before and the side after it. Beam plays the model: it delivers a chain of elements,
 * and a test attaches more elements to a node or damages the data. Nodes held by attached elements
 * cut the member into spans, separately for Ly and Lz; where no spans can be formed, the whole
 * length is used. The service is one shared instance that keeps results between calls, so Segments
 * forces a new calculation unless told otherwise.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>
#include <thread>

#include "platform/ulvane_frame.h"

using namespace dgn::lib;

namespace {

using Point = std::array<double, 3>;
constexpr uint32_t kUnknown = 1000000;

// Every member is a beam of length 10 along X, with nodes at 2 and 5; its local axes are the global ones.
struct Beam : CDgnUnbracedLengthCalcData
{
    std::map<uint32_t, Point> nodes = {{0, {0, 0, 0}}, {1, {2, 0, 0}}, {2, {5, 0, 0}}, {3, {10, 0, 0}}};
    std::vector<stElem> elements = {{stElem::Line, {0, 1}}, {stElem::Line, {1, 2}}, {stElem::Line, {2, 3}}};
    std::vector<uint32_t> chain = {0, 1, 2};
    std::vector<double> positions = {0, 0.2, 0.35, 0.5, 1};
    std::optional<stUnbracedLen> stored;
    int kind = dgn::def::enMembBeam;
    // A length or kind of 0 means that the query answers false. The scale applies to coordinates
    // and length alike, as a change of units would.
    double length = 10, beta = 0, scale = 1;

    // An element from the node to further points, given from that node.
    void Attach(uint32_t node, int type, const std::vector<Point>& offsets)
    {
        elements.push_back({type, {node}});
        for (const Point& d : offsets) {
            // The size is a free number only while the nodes are numbered without gaps, so
            // elements have to be attached before a node is erased.
            const uint32_t id = uint32_t(nodes.size());
            // Just x needs adding, as the member's own nodes have y and z of 0.
            nodes[id] = {nodes[node][0] + d[0], d[1], d[2]};
            elements.back().aNode.push_back(id);
        }
    }
    // The chain is filled in even for kUnknown, so the service has to heed the answer and not the
    // data.
    bool GetMembElem(const uint32_t& m, stMembElem& out) override { return out.aElem = chain, m != kUnknown; }
    bool GetMembPosi(const uint32_t&, stMembDgnPosi& out) override { return out.aPosi = positions, true; }
    bool GetUnbracedLen(const uint32_t&, stUnbracedLen& out) override
    {
        return stored && (out = *stored, true);
    }
    bool GetMemb(const uint32_t&, stMemb& out) override { return out.nType = kind, kind != 0; }
    bool GetMemberLength(const uint32_t&, double& out) override { return out = length * scale, length != 0; }
    bool GetElementBetaAngle(const uint32_t&, double& out) override { return out = beta, true; }
    bool GetElem(const uint32_t& e, stElem& out) override
    {
        return e < elements.size() && (out = elements[e], true);
    }
    bool GetNodeCoordinate(const uint32_t& n, double xyz[3]) override
    {
        if (!nodes.contains(n)) return false;
        for (size_t k = 0; k < 3; ++k) xyz[k] = nodes.at(n)[k] * scale;
        return true;
    }
    int GetNodeElementList(const uint32_t& n, std::vector<uint32_t>& list) override
    {
        // The member's own elements are listed along with the attached ones and mustn't count as
        // bracing.
        for (uint32_t e = 0; e < elements.size(); ++e)
            if (std::ranges::count(elements[e].aNode, n)) list.push_back(e);
        return int(list.size());
    }

    // Into a record that has been used before.
    std::vector<stUblnSegment> Segments(bool force = true, uint32_t member = 7)
    {
        // The foreign number and the two old segments have to be replaced, on failure too.
        stUblnOut out{99, std::vector<stUblnSegment>(2)};
        const bool ok = IDgnUnbracedLengthUtil::Instance()->CalcOneUnbraced(this, member, &out, force);
        EXPECT_EQ(out.nMemb, member);
        EXPECT_EQ(out.vecSegment.size(), ok ? positions.size() : 0);
        return out.vecSegment;
    }
};

using Change = void (*)(Beam&);

}  // namespace

TEST(UnbracedLength, WhatBracesTheMiddleNode)
{
    const struct
    {
        const char* name;
        int type;
        std::vector<Point> offsets;
        // Node 2 lies at 5, and the position read below at 0.35 * 10 = 3.5. Its span is 0 to 5
        // when the node is held and 0 to 10 when it isn't. Holding it along z shortens Ly, along y
        // Lz, and a beta of 90 swaps the two.
        double Ly, Lz, beta = 0;
    } cases[] = {
        {"post", stElem::Line, {{0, 0, -3}}, 5, 10},
        {"cross beam", stElem::Line, {{0, 3, 0}}, 10, 5},
        {"cross beam, member turned", stElem::Line, {{0, 3, 0}}, 5, 10, 90},
        {"diagonal in plan", stElem::Line, {{3, -3, 0}}, 10, 5},
        {"20 degrees to the member", stElem::Line, {{-3, 1.09, 0}}, 10, 10},
        {"between y and z", stElem::Line, {{0, 3, 3}}, 5, 5},
        {"line without length", stElem::Line, {{0, 0, 0}}, 10, 10},
        {"line to no number", stElem::Line, {{0, NAN, 0}}, 10, 10},
        {"floor", stElem::Planar, {{1, 0, 0}, {1, 1, 0}, {0, 1, 0}}, 10, 5},
        {"wall along", stElem::Planar, {{1, 0, 0}, {1, 0, 1}}, 5, 10},
        {"wall across", stElem::Planar, {{0, 1, 0}, {0.2, 0, 1}}, 5, 5},
        {"skew plate", stElem::Planar, {{1, 0, 0}, {0, 1, 1}}, 10, 10},
        {"plate of one node", stElem::Planar, {}, 10, 10},
        {"solid", stElem::Solid, {}, 5, 5},
        {"unknown type", 3, {{0, 3, 3}}, 10, 10},
    };
    for (const auto& c : cases) {
        Beam beam;
        beam.beta = c.beta;
        // A plate holds the node within its plane: the floor shortens Lz, the wall along the
        // member Ly and the wall across it both. Halfway between y and z a line braces both axes,
        // but a plate neither.
        beam.Attach(2, c.type, c.offsets);
        const stUnbracedLen found = beam.Segments().at(2).after;
        EXPECT_EQ(found.dLy, c.Ly) << c.name;
        EXPECT_EQ(found.dLz, c.Lz) << c.name;
    }
}

// A post at 2 and a cross beam at 5, in any units and however the elements are listed.
TEST(UnbracedLength, BothSidesOfEveryPosition)
{
    // One row for each position, with the side before and the side after. The post cuts the member
    // into spans of 2 and 8, so the two sides differ just at 0.2, where the position lies on the
    // post.
    const double Ly[5][2] = {{2, 2}, {2, 8}, {8, 8}, {8, 8}, {8, 8}};
    const Change changes[] = {
        [](Beam&) {},
        [](Beam& b) { b.length = 0; },  // not delivered, and not needed
        [](Beam& b) { b.scale = 1000; },
        [](Beam& b) { b.scale = 0.1; },
        [](Beam& b) { b.scale = 0.05; },
        [](Beam& b) {
            b.elements[1].aNode = {2, 1};
        },
        [](Beam& b) {
            b.chain = {2, 1, 0};
        },
        [](Beam& b) {
            // Node 1 is now an inner node of the first element and has to be braced by the post as
            // before.
            b.elements[0].aNode = {0, 1, 2};
            b.chain = {0, 2};
        },
    };
    for (const Change& change : changes) {
        SCOPED_TRACE(&change - changes);
        Beam beam;
        beam.Attach(1, stElem::Line, {{0, 0, -3}});
        beam.Attach(2, stElem::Line, {{0, 3, 0}});
        change(beam);
        const auto segments = beam.Segments();
        for (size_t i = 0; i < 5; ++i) {
            // Lengths come in the units of the model, so the scale is divided out. The ranges
            // further down are fractions of the member and need no such step.
            EXPECT_NEAR(segments.at(i).before.dLy / beam.scale, Ly[i][0], 1e-12) << i;
            EXPECT_NEAR(segments[i].after.dLy / beam.scale, Ly[i][1], 1e-12) << i;
            EXPECT_NEAR(segments[i].after.dLz / beam.scale, 5, 1e-12) << i;
            EXPECT_EQ(segments[i].after.dL3, segments[i].after.dLz);
        }
        // Position 0.5 lies on the cross beam. Its z range changes from 0 to 0.5 before it to 0.5
        // to 1 after it, while the y range is 0.2 to 1.
        const stUblnRange &before = segments[3].rangeBefore, &after = segments[3].rangeAfter;
        EXPECT_NEAR(before.dStartY, 0.2, 1e-12);
        EXPECT_NEAR(before.dEndY, 1.0, 1e-12);
        EXPECT_NEAR(before.dEndZ, 0.5, 1e-12);
        EXPECT_NEAR(after.dStartZ, 0.5, 1e-12);
    }
}

TEST(UnbracedLength, OutermostPositions)
{
    Beam beam;
    beam.Attach(1, stElem::Solid, {});
    const struct
    {
        // The solid at 2 leaves spans of 2 and 8. Positions beyond an end take the span at that
        // end, so -0.5 answers like 0 and 1.5 like 1.
        double position, before, after;
    } cases[] = {{-0.5, 2, 2}, {0.0, 2, 2}, {0.2, 2, 8}, {1.0, 8, 8}, {1.00000012, 8, 8}, {1.5, 8, 8}};
    for (const auto& c : cases) {
        beam.positions = {c.position};
        const stUblnSegment segment = beam.Segments().at(0);
        EXPECT_EQ(segment.before.dLy, c.before) << c.position;
        EXPECT_EQ(segment.after.dLy, c.after) << c.position;
    }
    beam.positions.clear();
    EXPECT_TRUE(beam.Segments().empty());
}

TEST(UnbracedLength, SameLengthsAtEveryPosition)
{
    const struct
    {
        const char* name;
        Change change;
        // The default is the whole member length of 11, expected for a wall, a single element and
        // a chain that can't be followed. A sound chain gives its own 10.
        stUnbracedLen expected = {true, 11, 11, true, 11};
    } cases[] = {
        {"manual, no chain",
         [](Beam& b) {
             b.stored = {false, 3, 4, false, 6}, b.chain.clear();
         },
         {false, 3, 4, false, 6}},
        {"stored third length",
         [](Beam& b) {
             // Since bAutoL is set, the stored 3 and 4 give way to the chain's 10, while the third
             // length keeps its stored 6.
             b.stored = {true, 3, 4, false, 6};
         },
         {true, 10, 10, false, 6}},
        {"nothing braces", [](Beam&) {}, {true, 10, 10, true, 10}},
        {"wall", [](Beam& b) { b.kind = dgn::def::enMembWall; }},
        {"one element", [](Beam& b) { b.chain = {1}; }},
        {"no elements", [](Beam& b) { b.chain.clear(); }},
        {"gap",
         [](Beam& b) {
             // Element 0 ends at node 1 and element 2 starts at node 2, so the two don't meet.
             b.chain = {0, 2};
         }},
        {"unknown element",
         [](Beam& b) {
             b.chain = {0, 1, 50};
         }},
        {"element without nodes", [](Beam& b) { b.elements[2].aNode.clear(); }},
        {"node without coordinates", [](Beam& b) { b.nodes.erase(2); }},
        {"coordinate that is no number", [](Beam& b) { b.nodes[1][2] = NAN; }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Beam beam;
        beam.length = 11;  // tells the member's length from the chain's
        c.change(beam);
        const auto segments = beam.Segments();
        EXPECT_FALSE(segments.empty());
        for (const stUblnSegment& segment : segments) {
            for (const stUnbracedLen& side : {segment.before, segment.after}) {
                EXPECT_TRUE(side.bAutoL == c.expected.bAutoL && side.bAutoL3 == c.expected.bAutoL3);
                EXPECT_EQ(side.dLy, c.expected.dLy);
                EXPECT_EQ(side.dLz, c.expected.dLz);
                EXPECT_EQ(side.dL3, c.expected.dL3);
            }
            // A length that holds for the whole member goes with the range from 0 to 1.
            for (const stUblnRange& r : {segment.rangeBefore, segment.rangeAfter})
                EXPECT_TRUE(r.dStartY == 0 && r.dEndY == 1 && r.dStartZ == 0 && r.dEndZ == 1);
        }
    }
}

TEST(UnbracedLength, UnreadableMembersFailAndLeaveTheCache)
{
    const Change changes[] = {
        [](Beam& b) { b.kind = 0; },
        [](Beam& b) { b.length = NAN; },
        [](Beam& b) { b.length = -1; },
        [](Beam& b) { b.length = 0, b.chain = {1}; },  // the whole length is needed and not delivered
        [](Beam& b) { b.length = 0, b.chain.clear(); },
        [](Beam& b) { b.positions[1] = NAN; },
        [](Beam& b) {
            b.stored = {false, INFINITY, 1, true, 1};
        },
        [](Beam& b) {
            // The third length is automatic, yet a stored value that is no number still fails the
            // member.
            b.stored = {true, 0, 0, true, NAN};
        },
    };
    for (const Change& change : changes) {
        SCOPED_TRACE(&change - changes);
        Beam sound, damaged;
        change(damaged);
        // Puts a good result for member 7 in the cache. After the forced failure the unforced call
        // has to fail too, so that old result mustn't be handed out. The failure mustn't be kept
        // either, since the sound beam then succeeds without force.
        sound.Segments();
        EXPECT_TRUE(damaged.Segments().empty());
        EXPECT_TRUE(damaged.Segments(false).empty());
        EXPECT_FALSE(sound.Segments(false).empty());
    }
    Beam beam;
    stUblnOut out;
    EXPECT_TRUE(beam.Segments(false, kUnknown).empty());
    EXPECT_FALSE(IDgnUnbracedLengthUtil::Instance()->CalcOneUnbraced(nullptr, 1, &out, true));
    EXPECT_FALSE(IDgnUnbracedLengthUtil::Instance()->CalcOneUnbraced(&beam, 1, nullptr, true));
}

TEST(UnbracedLength, CacheIsRenewedByForceOrClearingOnly)
{
    Beam beam;
    // The gap makes the result equal to the member length, so changing the length shows whether an
    // answer is old or new.
    beam.chain = {0, 2};  // whole lengths are cached too
    const auto Ly = [&](bool force) { return beam.Segments(force).at(0).after.dLy; };
    EXPECT_EQ(Ly(true), 10);
    beam.length = 20;
    std::vector<stUblnOut> items = {{7, {}}};
    // The list call calculates afresh and gives 20 but leaves the cache alone, so the unforced
    // call after it still gets 10.
    IDgnUnbracedLengthUtil::Instance()->CalcUnbracedList(&beam, items);
    EXPECT_EQ(items[0].vecSegment.at(0).after.dLy, 20);
    EXPECT_EQ(Ly(false), 10);
    EXPECT_EQ(Ly(true), 20);
    beam.length = 30;
    EXPECT_EQ(Ly(false), 20);
    IDgnUnbracedLengthUtil::Instance()->ClearUnbracedCache();
    EXPECT_EQ(Ly(false), 30);
}

TEST(UnbracedLengthThreads, BatchAndCacheSideBySide)
{
    IDgnUnbracedLengthUtil& service = *IDgnUnbracedLengthUtil::Instance();
    // Earlier tests may have left other lengths for the same member numbers in the shared
    // instance.
    service.ClearUnbracedCache();
    Beam beam;
    beam.Attach(1, stElem::Solid, {});
    const auto single = [&] {
        for (uint32_t i = 0; i < 500; ++i) {
            // Every seventh call is forced and ten member numbers share the work. The length after
            // position 0.2 is 8 for each of them, so the answer has to be the same whether it is
            // calculated, cached or cleared in between.
            EXPECT_EQ(beam.Segments(i % 7 == 0, i % 10).at(1).after.dLy, 8);
            if (i % 50 == 0) service.ClearUnbracedCache();
        }
    };
    // Both threads read the beam by reference and join at the end of the test, before it is
    // destroyed.
    const std::jthread first(single), second(single);

    std::vector<stUblnOut> items;
    for (uint32_t i = 0; i < 2500; ++i) items.push_back({i, {}});
    // The unknown member brings three old segments, which the batch has to remove while the items
    // before it succeed.
    items.push_back({kUnknown, std::vector<stUblnSegment>(3)});
    service.CalcUnbracedList(&beam, items);
    for (uint32_t i = 0; i < 2500; ++i)
        ASSERT_TRUE(items[i].nMemb == i && items[i].vecSegment.at(1).after.dLy == 8);
    EXPECT_TRUE(items.back().vecSegment.empty());
}
