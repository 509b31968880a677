// What holds for random requests of every layout: the bolts lie on their plate and keep their distances.
#include <random>

#include "steel/layout/splice_requests.h"

namespace {

// gtest makes a new fixture for each test, so every test draws from seed 7 again and does not
// depend on what ran before it. A draw added in a loop shifts all the later ones.
class LayoutLaws : public testing::Test
{
protected:
    // Both ends are included: From(2, 20) takes the remainder by 19, giving 0 to 18, and adds 2.
    // least must not exceed most.
    int From(int least, int most) { return least + int(m_random() % unsigned(most - least + 1)); }

    DGNSTL_SECTION Member(int leastWidth)
    {
        return Section("H", From(250, 900), From(leastWidth, 400), From(6, 16), From(9, 28), From(10, 24));
    }

    // The part of a flange beside the web, less dDim[6]. A flange of 180 on a web of 8, with 15 to
    // take off, leaves 86 - 15 = 71.
    static double Outstand(const DGNSTL_SECTION& member)
    {
        return (member.dDim[1] - member.dDim[2]) / 2 - member.dDim[6];
    }

    // Fewer than two bolts give infinity, which passes any lower bound. The 1e-6 takes up
    // rounding, so 59.9999999 counts as 60. The inner loop starts after p, so no bolt is measured
    // against itself.
    template <class Points>
    static double LeastPitch(const Points& bolts)
    {
        double least = HUGE_VAL;
        for (const auto& p : bolts)
            for (const auto* q = &p + 1; q != bolts.end(); ++q)
                least = std::min(least, std::hypot(p.x - q->x, p.y - q->y));
        return least + 1e-6;
    }

    // A bolt outside the bounds makes the result negative. An empty list gives about -1 and so
    // fails the checks, unlike in LeastPitch.
    template <class Points>
    static double LeastEdge(const Points& bolts, double left, double right, double bottom, double top)
    {
        double least = bolts.IsEmpty() ? -1.0 : HUGE_VAL;
        for (const auto& p : bolts)
            least = std::min({least, p.x - left, right - p.x, p.y - bottom, top - p.y});
        return least + 1e-6;
    }

    // A splice plate is centred in x, but its y runs from 0 at one end to the length.
    static double LeastEdge(const CArray<BOLT_COORDINATE>& bolts, const HTBOLT_PLATE& plate, double length)
    {
        return LeastEdge(bolts, -plate.dWidth / 2, plate.dWidth / 2, 0, length);
    }

    static constexpr int kRequests = 2000;
    const CKeldra_Layout_Tool tool{};

private:
    std::mt19937 m_random{7};
};

TEST_F(LayoutLaws, Splice)
{
    for (int i = 0; i < kRequests; ++i) {
        DGNSTL_USBC in = SpliceOf(Member(150), From(2, 20), From(2, 20));
        in.dDia = std::array{16, 20, 22, 24, 27, 30}[size_t(From(0, 5))];
        // The name has to follow the diameter, as the edge below is looked up by name while the
        // pitch is checked by diameter.
        in.strBolt.Format(L"M%.0f", in.dDia);
        const HTBOLT_COORDINATE out = Lay(in, std::array{"KS", "BS", "AISC16(SI)"}[size_t(From(0, 2))]);
        const double edge = CKeldra_Bolt_Tool::GetHTBoltExt(in.strBolt, BoltEdge::Rolled);
        SCOPED_TRACE(i);
        ASSERT_GE(out.arWebBolt.GetSize(), in.nWebBolts);
        ASSERT_GE(out.arFlangeBolt.GetSize(), in.nFlangeBolts);
        ASSERT_GE(std::min(LeastPitch(out.arWebBolt), LeastPitch(out.arFlangeBolt)), 2.5 * in.dDia);
        ASSERT_GE(LeastEdge(out.arWebBolt, out.Web, out.Web.dLength), edge);
        // On a flange it is cut in steps of 5 to what the outstand has room for; a narrow one goes by its
        // width.
        double room = Outstand(in.Section) / 2 - 5;
        // For an outstand of 71 a bolt in its middle has 35.5, and up to 5 may be lost to the
        // steps, so room is 30.5.
        if (out.bNarrowFlange) room = std::min(room, CKeldra_Bolt_Tool::GetHTBoltExt(in.Section.dDim[1]));
        ASSERT_GE(LeastEdge(out.arFlangeBolt, out.Flange, out.Flange.dLength), std::min(edge, room));
    }
}

TEST_F(LayoutLaws, EuroPlates)
{
    for (int i = 0; i < kRequests; ++i) {
        DGNSTL_USBC_EURO in = EuroOf(unsigned(From(0, 3)), From(2, 16));
        in.Section1 = Member(120), in.Section2 = Member(260);  // wide enough for an end plate
        in.dOffset = From(0, 1) * From(-40, 100);
        in.Bolt.dDia = std::array{16, 20, 24, 30, 36}[size_t(From(0, 4))];
        in.Plate.dThick = From(10, 25),
        in.Plate.nFullDepth = in.nType == EuroConnection::EndPlateToColumn && From(0, 1);
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        const bool fin = in.nType <= EuroConnection::FinPlateToColumn;
        // A fin plate starts at the gap, so its bolts lie between the gap and the gap plus its
        // width. For an end plate only the right side is checked: left is minus infinity and has
        // to stay out of the sum, or right would become minus infinity too.
        const double left = fin ? out.Web.dGap : -HUGE_VAL, right = (fin ? left : 0) + out.Web.dWidth;
        const double centre = out.dFinPlateShift + out.dEndPlateShift, half = out.Web.dLength / 2;
        SCOPED_TRACE(i);
        ASSERT_GE(LeastPitch(out.arWebBolt), out.Limit.dMinPitch);
        ASSERT_GE(LeastEdge(out.arWebBolt, left, right, centre - half, centre + half), out.Limit.dMinEdge);
        if (!out.bFullDepth) continue;
        // Between flanges of 15 a beam 400 deep has y from -185 to 185. Half a diameter from these
        // keeps the whole shank between the flanges.
        const double inner = in.Section1.dDim[0] / 2 - in.Section1.dDim[3];
        ASSERT_GE(LeastEdge(out.arWebBolt, left, right, -inner, inner), in.Bolt.dDia / 2);
    }
}

TEST_F(LayoutLaws, EuroSplice)
{
    for (int i = 0; i < kRequests; ++i) {
        DGNSTL_USBC_EURO in = EuroOf(EuroConnection::Splice, From(2, 16));
        in.Section1 = in.Section2 = Member(240);
        in.Bolt.dDia = std::array{16, 20, 24, 30}[size_t(From(0, 3))];
        in.Splice.dWebPlateThick = From(8, 20), in.Splice.dFlangePlateThick = From(8, 25),
        in.Splice.nCover = unsigned(From(0, 1));
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        SCOPED_TRACE(i);
        ASSERT_GE(out.arWebBolt.GetSize(), in.Splice.nWebBolts);
        ASSERT_GE(out.arFlangeBolt.GetSize(), in.Splice.nFlangeBolts);
        ASSERT_GE(std::min(LeastPitch(out.arWebBolt), LeastPitch(out.arFlangeBolt)), out.Limit.dMinPitch);
        ASSERT_GE(LeastEdge(out.arWebBolt, out.Web, out.Web.dLength), out.Limit.dMinEdge);
        // An inner cover's width does not follow bolts that stand at the standard gauge.
        const bool outside = in.Splice.nCover == FlangeCover::Outside;
        // Under an outside cover a bolt needs the least edge or, on a narrow flange, half of the
        // outstand; an inner one is only held to one bolt diameter.
        ASSERT_GE(LeastEdge(out.arFlangeBolt, out.Flange, out.Flange.dFlangeLength),
                  outside ? std::min(out.Limit.dMinEdge, Outstand(in.Section1) / 2) : in.Bolt.dDia);
    }
}

TEST_F(LayoutLaws, BasePlate)
{
    for (int i = 0; i < kRequests; ++i) {
        DGNSTL_USBP in;
        in.Section = Member(150);
        in.Section.strShape = std::array{"H", "B", "C", "L", "P"}[size_t(From(0, 4))];
        DGNSTL_USBP_BASEPLATE& plate = in.BasePlate;
        plate.nShape = From(0, 1);
        plate.dBp = in.Section.dDim[1] + From(200, 400), plate.dHp = in.Section.dDim[0] + From(200, 400);
        plate.dDp = std::hypot(plate.dBp, plate.dHp);
        const double edge = in.Anchor.dEdgeX = in.Anchor.dEdgeY = From(30, 60);
        in.Anchor.nCountX = From(1, 5), in.Anchor.nCountY = From(1, 5), in.Anchor.nCountCircle = From(4, 16);
        in.Anchor.bByRib = From(0, 1), in.Anchor.dClearance = 60;
        in.Rib.bUse = true, in.Rib.dThick = 12, in.Rib.nCountX = From(0, 3), in.Rib.nCountY = From(0, 3),
        in.Rib.nCountCircle = From(4, 12);
        CArray<BOLT_COORDINATE> bolts;
        tool.CreateCoordinate_AnchorBolt(in, bolts);
        SCOPED_TRACE(i);
        // This only rules out two bolts in one place; no least pitch is asked of anchor bolts
        // here.
        ASSERT_GT(LeastPitch(bolts), 1);
        ASSERT_GE(tool.GetMinEdgeDist(bolts, plate.nShape,
                                      plate.nShape == PlateShape::Circle ? plate.dDp : plate.dBp, plate.dHp) +
                      1e-6,
                  edge);
    }
}

TEST_F(LayoutLaws, EmbedPlateAndEndPlate)
{
    for (int i = 0; i < kRequests; ++i) {
        SCOPED_TRACE(i);
        DGNSTL_USEP embed;
        embed.nRows = unsigned(From(1, 6)), embed.nColumns = unsigned(From(0, 6)),
        embed.dMemberSize = From(100, 600);
        embed.dPitchX = From(60, 200), embed.dPitchY = From(60, 200), embed.dCentreGap = From(60, 200);
        embed.dEdgeX = embed.dEdgeY = 40;
        EMBEDPLATE_INFO studs;
        ASSERT_TRUE(tool.CreateEmbedPlate(embed, studs));
        // Pitches and gap are drawn from 60 upwards, so no two studs may be nearer than that.
        ASSERT_GE(LeastPitch(studs.Studs.arPoint), 60);
        ASSERT_GE(
            tool.GetMinEdgeDist(studs.Studs.arPoint, PlateShape::Rectangle, studs.dWidth, studs.dLength), 40);

        _GUMD_STLMC_EURO in;
        // Beam and haunch share one section, so the half flange thickness taken below holds
        // whether the haunch is in use or not.
        in.Members.Beam.Section = in.Plates.LowerHaunch.Section = Member(150);
        in.Plates.LowerHaunch.bUse = From(0, 1), in.Plates.LowerHaunch.dDepth = From(150, 400);
        in.Bolts.Layout.nKind = EndPlateLayout::Automatic;
        in.Bolts.Layout.Auto = {.nColumns = unsigned(From(2, 6)),
                                .nUpperRows = 9,
                                .nLowerRows = 9,
                                .dEdge = 40,
                                .dUpperProjection = From(0, 1) * 80.0,
                                .dLowerProjection = From(0, 1) * 80.0,
                                .dRowPitch = double(From(70, 100)),
                                .dColumnPitch = 100,
                                .dClearance = 40};
        ENDPLATE_HTBOLT_INFO out;
        tool.CreateCoordinateMomentConn(in, out);
        // The plate is measured from the underside of the lowest flange, the bolts from the middle
        // of that flange. With a flange of 14 a plate top at 490 is at 483 for the bolts.
        const double lowered = in.Members.Beam.Section.dDim[3] / 2;
        const auto [left, bottom, right, top] = out.EndPlate;
        ASSERT_GE(LeastPitch(out.arBolt), 70);
        ASSERT_GE(LeastEdge(out.arBolt, left, right, bottom - lowered, top - lowered), 40);
    }
}

}  // namespace
