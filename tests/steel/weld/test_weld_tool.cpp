/*
 * Checks the weld rules by code, the lines that a request yields and the properties of the group
 * they form. A request goes through Weld or Fails into GetWeldInfo, which fills an STL_WELD with
 * lines and properties; Lines reduces that to end points for comparison. Most expected values are
 * written out from the dimensions, while ModuliOf finds the section moduli a second way, by
 * cutting the lines into short pieces. Requests ask for a leg of 10, whose throat is a, and the
 * rules may cut it.
 */
#include <numbers>

#include "keldra/keldra_weld_tool.h"
#include "steel/connection_fixture.h"

namespace {

using namespace WeldProperty;

const double a = 10 / std::sqrt(2.0);  // throat of a leg of 10

// The set number picks the faces that are welded. Under the default code 28 a line keeps its full
// length, as the area of two flange welds shows: 2 x 200 x a = 2828.43.
DGNSTL_USWE Request(const DGNSTL_SECTION& member, int set, int code = 28)
{
    DGNSTL_USWE in;
    in.nCode = code, in.Member = member, in.Position.nType = set;
    in.dConnectedThick = 20, in.FlangeWeld.dLeg = in.WebWeld.dLeg = 10;
    return in;
}

DGNSTL_USWE Beam(int set, int code = 28)
{
    return Request(Section("H", 400, 200, 8, 13, 16), set, code);
}

STL_WELD Weld(const DGNSTL_USWE& in)
{
    STL_WELD weld;
    // EXPECT and not ASSERT, because ASSERT leaves with a plain return, which a function with a
    // result doesn't allow.
    EXPECT_TRUE(CKeldraWeldTool().GetWeldInfo(in, weld));
    return weld;
}

// Failure has two parts: GetWeldInfo returns false, and the area stays 0, so that no half-finished
// group is handed back.
bool Fails(const DGNSTL_USWE& in)
{
    STL_WELD weld;
    return !CKeldraWeldTool().GetWeldInfo(in, weld) && weld.Property.dValue[Area] == 0;
}

std::vector<WELD_POINT> Lines(const STL_WELD& weld)
{
    std::vector<WELD_POINT> ends;
    for (const STL_WELD1& line : weld.arLine) ends.insert(ends.end(), {line.Start, line.End});
    return ends;
}

TEST(WeldRules, SizesAndLengthsByCode)
{
    // Under 20 the shortest length is ten legs but no more than 80: 5.9 gives 59, and 12 gives 80
    // instead of 120. The other codes with rules ask for four legs, so 19 gives 76. In thicker
    // parts the largest leg stays below the thickness, as in 19 - 2 = 17. The pair 5.9 and 6 shows
    // that a new class of least leg begins at 6 itself. Code 34 has no rules and gives 0.
    const struct
    {
        unsigned int code;
        double t, least, most, shortest;  // the last for a leg of t
    } kCases[] = {{20, 5.9, 3, 5.9, 59}, {20, 6, 5, 6, 60},           {20, 12, 6, 12, 80},
                  {20, 20, 8, 20, 80},   {28, 6, 5, 6, 24},           {1002, 12.5, 5, 10.5, 50},
                  {28, 19, 8, 17, 76},   {24, 0.25, 0.1875, 0.25, 1}, {1003, 0.8, 0.3125, 0.7375, 3.2},
                  {34, 10, 0, 0, 0}};
    const CKeldraWeldTool tool;
    for (const auto& c : kCases)
        EXPECT_TRUE(Are({tool.GetMinLegSize(c.code, c.t), tool.GetMaxLegSize(c.code, c.t),
                         tool.GetReqMinLength(c.code, c.t)},
                        {c.least, c.most, c.shortest}))
            << c.code << " " << c.t;
}

TEST(WeldGroup, OfTwoFlangeWelds)
{
    STL_WELD weld = Weld(Beam(WeldSetOfH::OuterFaces));
    const double* v = weld.Property.dValue;
    // Each line adds its own inertia and its area times the square of its distance, taken to the
    // middle of the throat, a / 2 beyond the flange.
    const double y = 200 + a / 2, I = 2 * (200 * a * a * a / 12 + 200 * a * y * y);
    EXPECT_NEAR(v[Area], 2828.43, 0.005);
    EXPECT_TRUE(Are({v[CentroidY], v[Ix], v[Iy], v[Sx], v[Sy], v[ShearAreaX], v[ShearAreaY], v[Torsion],
                     v[Ymin], weld.dCornerDistance},
                    {0, I, a * 8e6 / 6, I / y, a * 8e4 / 6, 400 * a * 5 / 6, 0, 400 * a * a * a / 3, -y,
                     std::hypot(100, y)}));

    // The group is converted in place, so v, which points into it, reads the new values below.
    // Areas shrink by 100, moduli by 1e3 and inertias by 1e4. The length of 150 is set only to see
    // it become 15.
    weld.Position.dLength[WeldAtH::Bottom] = 150;
    CKeldraWeldTool().ConvertUnit_WeldInfo(weld, {}, {.nLength = 1});
    EXPECT_TRUE(Are({v[Area], v[Ix], v[Sx], v[Torsion], v[Xmax], weld.arLine[0].dArea,
                     weld.arLine[0].EffEnd.x, weld.Position.dLength[WeldAtH::Bottom]},
                    {4 * a, I / 1e4, I / y / 1e3, 0.04 * a * a * a / 3, 10, 2 * a, -10, 15}));
}

TEST(WeldLines, AreCutToTheHostsLengthAndTheCodesRules)
{
    // Code 20 takes one throat off each end of a line, hence 200 - 2 x a. The web of 8 cuts its
    // leg from 10 to 8, so the middle of its throat lies 0.4 a beyond the face at -4. The line
    // starts below flange and fillet, at 200 - 13 - 16 = 171.
    const STL_WELD all = Weld(Beam(WeldSetOfH::AllRound, 20));
    const STL_WELD1& web = all.arLine[WeldAtH::WebLeft];
    EXPECT_TRUE(Are({all.arLine[WeldAtH::Top].dEffLength, web.dLeg, web.Start.x, web.Start.y},
                    {200 - 2 * a, 8, -4 - 0.4 * a, 171}));
    EXPECT_EQ(all.arLine[WeldAtH::UnderTopLeft].dArea, 0);  // 80 long, where 80 and the craters are needed

    DGNSTL_USWE in = Beam(0);
    in.Position.bByPosition = in.Position.bOn[WeldAtH::Top] = in.Position.bLengthGiven[WeldAtH::Top] = true;
    in.Position.dLength[WeldAtH::Top] = 50;
    const STL_WELD top = Weld(in);
    EXPECT_TRUE(AreAt(Lines(top), {{25, 200 + a / 2}, {-25, 200 + a / 2}}));
    // A lone line has its torsion constant lessened for its ends, which the pair of flange welds
    // above has not.
    EXPECT_NEAR(top.Property.dValue[Torsion], (1.0 / 3 - 0.2 * a / 50) * 50 * a * a * a, 1e-9);
    EXPECT_TRUE(Are({top.Property.dValue[Sx], top.Property.dValue[Sy]}, {50 * a * a / 6, 50 * 50 * a / 6}));

    in.nType = WeldType::ToFlange, in.Connected = Section("H", 300, 300, 10, 9);
    EXPECT_EQ(Weld(in).arLine[0].dLeg, 7);
}

TEST(WeldLines, OfBoxChannelAndAngle)
{
    const double d = a / 2;
    EXPECT_TRUE(AreAt(
        Lines(Weld(Request(Section("B", 300, 200, 12, 12, 20), WeldSetOfBox::AllButLeft))),
        {{80, 150 + d}, {-80, 150 + d}, {100 + d, -130}, {100 + d, 130}, {-80, -150 - d}, {80, -150 - d}}));
    DGNSTL_SECTION channel = Section("C", 300, 100, 12, 15, 10), angle = Section("L", 150, 100, 12, 12, 10);
    // Inner faces are welded from the end of the fillet, 12 + 10 = 22, to where the tip starts to
    // round off, 100 - 5 = 95.
    channel.dDim[7] = angle.dDim[7] = 5;
    EXPECT_TRUE(AreAt(Lines(Weld(Request(channel, WeldSetOfChannel::AllRound))), {{100, 150 + d},
                                                                                  {0, 150 + d},
                                                                                  {22, 135 - d},
                                                                                  {95, 135 - d},
                                                                                  {-d, 150},
                                                                                  {-d, -150},
                                                                                  {12 + d, -125},
                                                                                  {12 + d, 125},
                                                                                  {95, d - 135},
                                                                                  {22, d - 135},
                                                                                  {0, -150 - d},
                                                                                  {100, -150 - d}}));
    // A second thickness of 0 has to give the same lines as 12, the thickness of the first leg.
    for (double second : {12.0, 0.0}) {
        angle.dDim[3] = second;
        EXPECT_TRUE(AreAt(Lines(Weld(Request(angle, WeldSetOfAngle::AllRound))), {{-d, 150},
                                                                                  {-d, 0},
                                                                                  {12 + d, 22},
                                                                                  {12 + d, 145},
                                                                                  {95, 12 + d},
                                                                                  {22, 12 + d},
                                                                                  {0, -d},
                                                                                  {100, -d}}));
    }
}

TEST(WeldGroup, RefersToTheCentroidOfAnAngleOrChannel)
{
    // The angle's legs: 1800 at (6, 75) and 1056 at (56, 6) from the heel.
    const double cx = (1800 * 6 + 1056 * 56) / 2856.0, cy = (1800 * 75 + 1056 * 6) / 2856.0;
    DGNSTL_USWE in = Request(Section("L", 150, 100, 12, 12), WeldSetOfAngle::Backs);
    in.strSectDB = L"NONE";
    // When the database doesn't know the member, its centroid has to come from the dimensions, so
    // both passes expect the same figures.
    for (bool unknownToItsDatabase : {false, true}) {
        in.Member.bDatabase = unknownToItsDatabase;
        const STL_WELD angle = Weld(in);
        const double* v = angle.Property.dValue;
        EXPECT_TRUE(Are({v[CentroidX], v[CentroidY], v[Ymax]},
                        {(100 * 50 - 75 * a) / 250 - cx, (150 * 75 - 50 * a) / 250 - cy, 150 - cy}))
            << unknownToItsDatabase;
    }

    const STL_WELD channel = Weld(Request(Section("C", 300, 100, 12, 15), WeldSetOfChannel::Outside));
    EXPECT_NEAR(channel.Property.dValue[Xmax], 100 - (3000 * 50 + 3240 * 6) / 6240.0, 1e-9);
}

// Of the lines cut into pieces; a second angle of a member has the lines of the first.
std::pair<double, double> ModuliOf(const STL_WELD& weld, int angles)
{
    constexpr int kPieces = 1000;
    std::vector<std::pair<WELD_POINT, double>> pieces;
    double A = 0, Qx = 0, Qy = 0;
    for (const STL_WELD1& line : weld.arLine)
        for (int i = 0; i < kPieces; ++i) {
            const double t = (i + 0.5) / kPieces, dA = angles * line.dArea / kPieces;
            const WELD_POINT p = {std::lerp(line.EffStart.x, line.EffEnd.x, t),
                                  std::lerp(line.EffStart.y, line.EffEnd.y, t)};
            pieces.push_back({p, dA});
            A += dA, Qx += dA * p.x, Qy += dA * p.y;
        }
    double Ix = 0, Iy = 0, farX = 0, farY = 0;
    for (const auto& [p, dA] : pieces) {
        const double x = std::fabs(p.x - Qx / A), y = std::fabs(p.y - Qy / A);
        Ix += dA * y * y, Iy += dA * x * x;
        // A line without effective area must not set the farthest distance, or the moduli would
        // come out too small.
        if (dA > 0) farX = std::max(farX, x), farY = std::max(farY, y);
    }
    return {Ix / farY, Iy / farX};
}

TEST(WeldGroup, HasTheModuliOfItsOwnAxes)
{
    DGNSTL_USWE clip = Beam(0);
    clip.nType = WeldType::ClipAngle, clip.Angle = Section("L", 90, 75, 12, 12), clip.dAngleLength = 200,
    clip.dAngleEndX = 10, clip.nAngleCount = 2;
    const struct
    {
        const char* name;
        DGNSTL_USWE request;
        int angles = 1;
    } kCases[] = {
        {"all round an H", Beam(WeldSetOfH::AllRound)},
        {"web and upper faces of an H", Beam(WeldSetOfH::WebAndUpperFaces)},
        {"three sides of a box", Request(Section("B", 300, 200, 12, 12, 20), WeldSetOfBox::AllButLeft)},
        {"outside of a channel", Request(Section("C", 300, 100, 12, 15, 10), WeldSetOfChannel::Outside)},
        {"backs of an angle", Request(Section("L", 150, 100, 12, 12, 10), WeldSetOfAngle::Backs)},
        {"two clip angles", clip, 2},
    };
    for (const auto& c : kCases) {
        const STL_WELD weld = Weld(c.request);
        const auto [moduleX, moduleY] = ModuliOf(weld, c.angles);
        // The pieces lie on the middle line and have no thickness of their own, so the ratio comes
        // only close to 1.
        EXPECT_NEAR(weld.Property.dValue[Sx] / moduleX, 1, 2e-3) << c.name;
        EXPECT_NEAR(weld.Property.dValue[Sy] / moduleY, 1, 2e-3) << c.name;
    }
}

TEST(WeldGroup, CountsTwoClipAnglesOnce)
{
    DGNSTL_USWE in = Beam(0);
    in.nType = WeldType::ClipAngle, in.Angle = Section("L", 90, 75, 12, 12), in.dAngleLength = 500,
    in.dAngleEndX = 10;
    EXPECT_EQ(CKeldraWeldTool().GetPossibleMaxLength(in.Member), 278);
    for (bool toBase : {false, true}) {
        in.bAngleToBase = toBase, in.nAngleCount = 1;
        const STL_WELD one = Weld(in);
        in.nAngleCount = 2;
        const STL_WELD two = Weld(in);
        const double *v1 = one.Property.dValue, *v2 = two.Property.dValue;
        // The 500 asked for are cut to 278. On the base two edges of 75 add 150. On the web two
        // edges of 90 - 10 = 80 add 160, and its thickness of 8 cuts the leg to 6, hence 0.6 a.
        EXPECT_NEAR(v1[Area], toBase ? (278 + 150) * a : (278 + 160) * 0.6 * a, 1e-9);
        // A second angle doubles area and modulus. On the base the two mirror each other, so the
        // centroid moves to 0; on the web their lines coincide and it stays.
        EXPECT_TRUE(
            Are({v2[Area], v2[Sx], v2[CentroidX]}, {2 * v1[Area], 2 * v1[Sx], toBase ? 0 : v1[CentroidX]}))
            << toBase;
        DGNSTL_USWE flat = in;
        flat.dAngleLength = 0;
        EXPECT_TRUE(Fails(flat)) << toBase;
    }
    in.bAngleToBase = false, in.nAngleCount = uint32_t(-1);
    EXPECT_TRUE(Fails(in));
    in.nAngleCount = 2;
    in.Member = Section("H", 100, 400, 8, 13);  // leaves a negative length
    EXPECT_TRUE(Fails(in));
}

TEST(WeldGroup, RingOfAPipe)
{
    DGNSTL_USWE in = Request(Section("P", 200, 8), 0);
    const STL_WELD ring = Weld(in);
    const double* v = ring.Property.dValue;
    // The wall of 8 cuts the leg, hence 0.8 a. Unlike open lines, the ring has its polar moment as
    // torsion constant, between the radii 100 - t / 2 and 100 + t / 2.
    const double t = 0.8 * a, pi = std::numbers::pi;
    EXPECT_NEAR(v[Area], pi * 200 * t, 1e-6);
    EXPECT_NEAR(v[Torsion], pi * 200 * t * (200 * 200 + t * t) / 4, 1e-4);
    EXPECT_TRUE(Are({v[CentroidX], v[CentroidY], v[Xmin], v[Xmax], v[Ymin], v[Ymax]},
                    {0, 0, -100 - t / 2, 100 + t / 2, -100 - t / 2, 100 + t / 2}));
    in.FlangeWeld.dLeg = 0;
    EXPECT_TRUE(Fails(in));
}

TEST(WeldGroup, FailsWithoutAnEffectiveWeld)
{
    EXPECT_TRUE(Fails(Beam(WeldSetOfH::AllRound + 1)));
    EXPECT_TRUE(Fails(Beam(-1)));
    EXPECT_TRUE(Fails(Beam(WeldSetOfH::AllRound, 23)));
    EXPECT_TRUE(Fails(Request(Section("T", 200, 200, 8, 13), 0)));
    // Two flanges of 80 in a depth of 100 leave the web a negative length.
    EXPECT_TRUE(Fails(Request(Section("H", 100, 200, 8, 80), WeldSetOfH::Web)));
    DGNSTL_USWE in = Request(Section("L", 150, 100, 12, 12), 0);
    // Position 9 lies beyond the four lines of an angle, so nothing is welded.
    in.Position.bByPosition = in.Position.bOn[9] = true;
    EXPECT_TRUE(Fails(in));
    in = Beam(WeldSetOfH::AllRound);
    in.FlangeWeld.dLeg = NAN;
    EXPECT_TRUE(Fails(in));
}

}  // namespace
