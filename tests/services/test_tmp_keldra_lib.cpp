/*
 * Drives the library interface of the section tools the way a host does. A column is described in
 * three pieces, the design parameters, the member and its bars, which CONVERT_INP joins into one
 * engine input; from this MAKE_PMCV builds a surface, and CALC_PMCV checks the force against it.
 * The expected numbers come from the engine, called directly with the same column. The other tests
 * cover the order in which inputs sort and a few geometric helpers.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_spsc_coor.h"
#include "keldra/keldra_sectdata_maker.h"
#include "platform/ulvane.h"
#include "pmcurve/mesh_pmcv_column.h"

using dgn::link::ITmpKeldraLib;

TEST(TmpKeldraLib, OptionsDecideLast)
{
    ITmpKeldraLib& library = *ITmpKeldraLib::Instance();
    const DGN_MESH_PMCV_INP column = ColumnInput();
    DGN_MESH_PMCV_INP wider = column, fixedLoad = column;
    wider.Sect.Rect.B += 1.0;
    fixedLoad.Option.RatioType = PMCvRatioType::ConstantAxial;
    EXPECT_EQ(library.Compare(column, column), 0);
    EXPECT_EQ(library.Compare(column, fixedLoad), -1);
    EXPECT_EQ(library.Compare(fixedLoad, column), 1);
    // The option ranks last: fixedLoad has the higher option but the smaller width, and it sorts
    // before wider. If the option were looked at first, this pair would come out the other way
    // round.
    EXPECT_EQ(library.Compare(fixedLoad, wider), -1);
    EXPECT_EQ(library.Compare(wider, fixedLoad), 1);
}

// A column of the design library, from its input to the check of its force, gets what the engine gives.
TEST(TmpKeldraLib, ChecksMemberOfDesignLibrary)
{
    using namespace dgn::def;
    ITmpKeldraLib& library = *ITmpKeldraLib::Instance();
    DGN_MESH_PMCV_INP column = ColumnInput();
    column.Forces = {{1e6, 1.5e8, 1e8}};

    dgn::link::PMDgnPart part;
    CMeshPMCvDgnInputConverter::MakeUnitTable(column.Code, part);
    part.bFlag2 = false;
    // The strengths are written out here, while the expected result is calculated from
    // ColumnInput, so both have to describe the same materials.
    part.dValue[PMDgnValue::Fc] = 28.0;
    part.dValue[PMDgnValue::Fy] = 420.0;
    part.dValue[PMDgnValue::Ec] = column.Conc.Value[PMCvMatl::Ec];
    part.dValue[PMDgnValue::Mux] = column.Forces[0].Mux;
    part.dValue[PMDgnValue::Muy] = column.Forces[0].Muy;
    CSectionShape shape;
    shape.nCategory = 1;
    shape.pTypical = std::make_shared<CSectionShapeTypical>(dgn::lib::enTypicalRectangle,
                                                            std::map<int, double>{{0, 400.0}, {13, 400.0}});
    CDgnInput member;
    member.Set(shape);
    member.Set(CMembType{enMembColumn, false});
    // The force is split between two carriers: the axial part travels with the member, the two
    // moments with the design parameters above.
    member.Set(CForce1D{column.Forces[0].Pu});
    std::vector<CMainRebarSingle> list;
    for (const DGN_MESH_PMCV_BAR& bar : column.Bars)
        list.emplace_back(bar.Pos.x, bar.Pos.y, bar.Dia, bar.Area, bar.Fy, bar.Es);
    const CArrdMain bars(list);

    DGN_MESH_PMCV_INP input;
    ASSERT_TRUE(library.CONVERT_INP(part, member, bars, input));
    // Set after the conversion, which fills input, and before the surface is made from it.
    input.Option.Flags[PMCvFlag::FullSweep] = true;
    DGN_MESH_PMCV_3DPM surface, again;
    ASSERT_TRUE(library.MAKE_PMCV(part, input, surface));
    ASSERT_TRUE(surface.Lines[0].IsCompacted());
    // The overload that converts the three pieces by itself; only its success is checked, and the
    // checks below use the first surface.
    ASSERT_TRUE(library.MAKE_PMCV(part, member, bars, again));
    std::vector<C2DPMCurveData> curves;
    ASSERT_TRUE(library.ConvertOut_3DPM(surface, curves));
    EXPECT_EQ(curves.size(), surface.Lines.size());
    // The lines of the surface are stored compacted, yet a converted point has to carry an entry
    // for each of the eight bars.
    EXPECT_EQ(curves[0].arPoint[3].NodeData.arBar.size(), 8u);

    DGN_MESH_PMCV_RES expected;
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(column, expected));
    // A reference into expected, which is calculated anew further down; the second half therefore
    // reads expected.Dsgn again instead of using this name.
    const DGN_MESH_PMCV_NODE& strength = expected.Dsgn[0].Node;
    TPMCurveCritData byInput, byMember;
    // Both overloads check against the same surface, one with the finished input and one with the
    // member and bars, and must agree with the engine.
    ASSERT_TRUE(library.CALC_PMCV(part, member, input, surface, byInput, true));
    ASSERT_TRUE(library.CALC_PMCV(part, member, bars, surface, byMember, true));
    for (TPMCurveCritData* critical : {&byInput, &byMember}) {
        EXPECT_NEAR(critical->mapValue[dgn::def::PMCritKey::Pn], strength.Total.P, 1e-3);
        EXPECT_NEAR(critical->mapValue[dgn::def::PMCritKey::Mnx], strength.Total.Mx, 1.0);
        EXPECT_NEAR(critical->mapValue[dgn::def::PMCritKey::Mny], strength.Total.My, 1.0);
        EXPECT_NEAR(critical->mapValue[dgn::def::PMCritKey::Phi], strength.Phi, 1e-9);
        EXPECT_EQ(critical->NodeData.arBar.size(), 8u);
        EXPECT_FALSE(critical->bPart);
    }

    // The moments alone grow where the parameters say so, or the request that was made with them.
    part.nRatioType = PMCvRatioType::ConstantAxial;
    column.Option.RatioType = PMCvRatioType::ConstantAxial;
    ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(column, expected));
    // Here input still has the ratio type from its conversion, made before the parameters changed,
    // so the constant axial force can come only from part.
    ASSERT_TRUE(library.CALC_PMCV(part, member, input, surface, byInput, true));
    ASSERT_TRUE(library.CALC_PMCV(part, member, bars, surface, byMember, true));
    ASSERT_TRUE(library.CONVERT_INP(part, member, bars, input));
    // Now the roles are swapped: input was converted with the constant axial force and part is set
    // back to proportional. The result must still hold the axial force constant, so either of the
    // two is enough to ask for it.
    part.nRatioType = PMCvRatioType::Proportional;
    TPMCurveCritData byRequest;
    ASSERT_TRUE(library.CALC_PMCV(part, member, input, surface, byRequest, true));
    for (const TPMCurveCritData* critical : {&byInput, &byMember, &byRequest}) {
        EXPECT_NEAR(critical->mapValue.at(PMCritKey::Pn), expected.Dsgn[0].Node.Total.P, 1e-3);
        EXPECT_NEAR(critical->mapValue.at(PMCritKey::Mnx), expected.Dsgn[0].Node.Total.Mx, 1.0);
        EXPECT_TRUE(critical->bPart);
    }
}

TEST(TmpKeldraLib, ReachesTheSectionTools)
{
    ITmpKeldraLib& library = *ITmpKeldraLib::Instance();
    double width = 0.0;
    // The first list holds the x and the second the y of the corners: a rectangle from -300 to
    // 300, hence a width of 600.
    EXPECT_TRUE(library.CalcCompositeGirderWidth({{{-300, 300, 300, -300}, {0, 0, 100, 100}}}, width));
    EXPECT_NEAR(width, 600.0, 1e-9);

    // Only the first two dimensions are given; the other six are zero.
    double dimensions[8] = {500.0, 300.0};
    _UMD_SECT_MAKER_COL_RBAR layout;
    _UMD_RC_RBAR bars;
    EXPECT_TRUE(library.Get_UmdRcColRbar(true, L"SB", dimensions, layout, bars));
    EXPECT_FALSE(bars.mapUnit.IsEmpty());
    // An unlisted shape name is reported by the return value, with the same arguments that
    // succeeded above.
    EXPECT_FALSE(library.Get_UmdRcColRbar(true, L"no such shape", dimensions, layout, bars));

    // A pile on the long edge of a footing has half of its area outside.
    EXPECT_NEAR(library.Calc_EffectiveAreaRatio(600, {0, 2000, 0, 1000}, 1500, 1000), 0.5, 1e-12);
}
