/*
 * Sends a result record with recognisable values through CMeshPMCvConvert::ConvertPMCv twice, to
 * pin down what is copied and what is dropped. The first call passes no flags and uses one record
 * as both target and source. The second writes the full source over the slimmed record with flags
 * set by hand, so what was not asked for must vanish from the target even if it was there before.
 */
#include <gtest/gtest.h>

#include "keldra/mesh_pmcv_convert.h"

namespace {

// One of everything, each bar group with a record.
DGN_MESH_PMCV_RES FullResult()
{
    DGN_MESH_PMCV_NODE node;
    node.Phi = 0.65;
    node.Total.P = 100.0;
    node.Con.Area = 7.0;
    for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
        group.Pmm[PMCvBarSum::Others].My = 5.0;
        group.Bars.resize(2);
        group.Strains.resize(2);
    }
    DGN_MESH_PMCV_LINE line;
    line.Angle = 30.0;
    line.Value[PMCvLineValue::Top] = 200.0;
    line.Nodes = {node, node};
    line.Compact.BarPos[PMCvBar::Rebar].resize(1);
    DGN_MESH_PMCV_DSGN check;
    for (DGN_MESH_MMCV_LINE& curve : check.Curve) curve = {50.0, {node}};
    check.Line[PMCvCheckLine::Projected] = check.Line[PMCvCheckLine::Interpolated] = line;
    check.Forc.Pu = 3.0;
    check.Node = node;
    check.Ratio[PMCvRatio::My] = 0.8;
    check.Sum.Group[PMCvForceGroup::TendonsBelowAxis].TensForce = 9.0;
    check.Value[PMCvCheckValue::UncappedAxialStrength] = 4.0;

    DGN_MESH_PMCV_RES result;
    result.Mesh.Nodes.resize(3);
    result.Mesh.Elems.resize(1);
    result.Mesh.Outline.Outer.resize(1);
    result.Prop.Value[PMCvProp::Sy] = 1.5;
    result.PM3D.Lines = {line};
    result.Dsgn = {check};
    // Stored as a plain number, and expected back under the name PMCvStatus::LineFailed.
    result.Status = 33;
    return result;
}

}  // namespace

TEST(MeshPMCvConvert, LeavesOutMeshAndBarsUnlessAsked)
{
    const DGN_MESH_PMCV_RES source = FullResult();
    DGN_MESH_PMCV_RES slim = source;
    // Target and source are one object here, so the conversion must not clear the target before it
    // has read what it needs.
    CMeshPMCvConvert::ConvertPMCv(slim, slim);
    EXPECT_TRUE(slim.Mesh.Nodes.empty() && slim.Mesh.Elems.empty() && slim.Mesh.Outline.Outer.empty());
    EXPECT_EQ(slim.Prop.Value[PMCvProp::Sy], 1.5);
    EXPECT_EQ(slim.Status, PMCvStatus::LineFailed);
    ASSERT_EQ(slim.PM3D.Lines.size(), 1u);
    ASSERT_EQ(slim.Dsgn.size(), 1u);
    const DGN_MESH_PMCV_DSGN& check = slim.Dsgn[0];
    for (const DGN_MESH_PMCV_LINE& line : {slim.PM3D.Lines[0], check.Line[PMCvCheckLine::Projected],
                                           check.Line[PMCvCheckLine::Interpolated]}) {
        EXPECT_EQ(line.Angle, 30.0);
        EXPECT_EQ(line.Value[PMCvLineValue::Top], 200.0);
        EXPECT_FALSE(line.IsCompacted());
        ASSERT_EQ(line.Nodes.size(), 2u);
        // The second node is checked, so a conversion that fills just the first one would be
        // noticed.
        const DGN_MESH_PMCV_NODE& node = line.Nodes[1];
        EXPECT_EQ(node.Phi, 0.65);
        EXPECT_EQ(node.Total.P, 100.0);
        EXPECT_EQ(node.Con.Area, 7.0);
        for (const DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
            EXPECT_EQ(group.Pmm[PMCvBarSum::Others].My, 5.0);
            EXPECT_TRUE(group.Bars.empty() && group.Strains.empty());
        }
    }
    for (const DGN_MESH_MMCV_LINE& curve : check.Curve) {
        EXPECT_EQ(curve.Value, 50.0);
        EXPECT_EQ(curve.Nodes.size(), 1u);
    }
    EXPECT_EQ(check.Forc.Pu, 3.0);
    // The check's own node keeps its bars, unlike the nodes of the lines above.
    EXPECT_EQ(check.Node.Bar[PMCvBar::SteelFibre].Bars.size(), 2u);
    EXPECT_EQ(check.Ratio[PMCvRatio::My], 0.8);
    EXPECT_EQ(check.Sum.Group[PMCvForceGroup::TendonsBelowAxis].TensForce, 9.0);
    EXPECT_EQ(check.Value[PMCvCheckValue::UncappedAxialStrength], 4.0);

    // Asks for nothing until a field is set: Sy ends at 0.0 below, whereas the call without flags
    // kept 1.5.
    MESH_PMCV_FLAG flag;
    flag.Mesh.Elems = true;
    // Asks for the nodes of this line and for the bars of one group in three, which the last two
    // expectations show to be SteelFibre and not Rebar.
    flag.Dsgn.Line[PMCvCheckLine::Interpolated] = {true, {{false, true, false}}};
    CMeshPMCvConvert::ConvertPMCv(slim, source, flag);
    EXPECT_TRUE(slim.Mesh.Nodes.empty());
    EXPECT_EQ(slim.Mesh.Elems.size(), 1u);
    EXPECT_EQ(slim.Prop.Value[PMCvProp::Sy], 0.0);
    EXPECT_TRUE(slim.PM3D.Lines.empty());
    ASSERT_EQ(slim.Dsgn.size(), 1u);
    EXPECT_TRUE(slim.Dsgn[0].Line[PMCvCheckLine::Projected].Nodes.empty() &&
                slim.Dsgn[0].Curve[PMCvMMCurve::AtZero].Nodes.empty());
    EXPECT_TRUE(slim.Dsgn[0].Line[PMCvCheckLine::Interpolated].Nodes.at(0).Bar[PMCvBar::Rebar].Bars.empty());
    EXPECT_EQ(slim.Dsgn[0].Line[PMCvCheckLine::Interpolated].Nodes.at(0).Bar[PMCvBar::SteelFibre].Bars.size(),
              2u);
}
