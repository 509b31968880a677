#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "pmcurve/mesh_pmcv_column.h"

namespace {

std::vector<DGN_MESH_PMCV_LINE> MakeLines(const DGN_MESH_PMCV_INP& input,
                                          const std::vector<double>& further = {})
{
    DGN_MESH_PMCV_RES result;
    EXPECT_TRUE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, result, further)) << result.Status;
    return result.PM3D.Lines;
}

DGN_MESH_PMCV_LINE MakeLine(const DGN_MESH_PMCV_INP& input, double angle)
{
    DGN_MESH_PMCV_LINE line;
    EXPECT_TRUE(FindPMCvLineByAngle(line, MakeLines(input, {angle}), angle)) << angle;
    return line;
}

std::vector<double> Angles(const DGN_MESH_PMCV_INP& input, const std::vector<double>& further = {})
{
    std::vector<double> angles;
    for (const DGN_MESH_PMCV_LINE& line : MakeLines(input, further)) angles.push_back(line.Angle);
    return angles;
}

}  // namespace

// Hand calculation with 0.85 fc over 0.85 c, less the concrete displaced by compressed bars.
TEST(MeshPMCvLine, StatesOfSquareColumn)
{
    for (double angle : {0.0, 90.0, 180.0, 270.0}) {
        SCOPED_TRACE(angle);
        const DGN_MESH_PMCV_LINE line = MakeLine(ColumnInput(), angle);
        ASSERT_EQ(line.Nodes.size(), 29u);
        for (size_t i = 1; i < line.Nodes.size(); ++i)
            EXPECT_LE(line.Nodes[i].Xn, line.Nodes[i - 1].Xn + 1e-7);

        const DGN_MESH_PMCV_NODE &comp = line.Nodes.front(), &tens = line.Nodes.back();
        EXPECT_EQ(comp.Type, PMCvNodeComp);
        EXPECT_NEAR(comp.Total.P, 5392.8e3, 1.0);
        EXPECT_DOUBLE_EQ(comp.Phi, 0.65);
        EXPECT_EQ(tens.Type, PMCvNodeTens);
        EXPECT_NEAR(tens.Total.P, -1680e3, 1.0);
        EXPECT_DOUBLE_EQ(tens.Phi, 0.9);
        // 28 (160000 - 4000) + 4000 x 420: the whole section without the factor 0.85.
        EXPECT_NEAR(line.Value[PMCvLineValue::CappedP0], 6048e3, 1.0);

        const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
        EXPECT_NEAR(line.Value[PMCvLineValue::BalanceDepth], 200.0, 1e-9);
        EXPECT_NEAR(balance.Total.P, 1582.7e3, 1.0);
        EXPECT_NEAR(std::fabs(balance.Total.M), 357.518e6, 1e3);
        EXPECT_NEAR(balance.Aux, 0.0021, 1e-9);
        // The moment points to the compressed side: up at 0 degrees, to +x at 90.
        EXPECT_NEAR(balance.GetMomentAngle(false), angle, 1e-6);
    }
}

// A block that cuts the square along its diagonal covers a triangle, then all but a triangle.
TEST(MeshPMCvLine, DiagonalBlockHasClosedForm)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Bars.resize(1);
    input.Bars[0].Pos = {0.0, 0.0};
    input.Option.Flags[PMCvFlag::DeductConcrete] = false;
    const DGN_MESH_PMCV_LINE line = MakeLine(input, 45.0);
    const double diagonal = 400.0 * std::sqrt(2.0);
    for (const DGN_MESH_PMCV_NODE& node : line.Nodes) {
        if (node.Type == PMCvNodeComp) continue;
        const double a = 0.85 * node.Xn, rest = diagonal - a;
        const double area = a < diagonal / 2 ? a * a : 160000.0 - rest * rest;
        // First moment about the centre: a triangle's centroid lies at a third of its height.
        const double moment = a < diagonal / 2 ? a * a * (diagonal / 2 - 2 * a / 3)
                                               : rest * rest * (diagonal / 2 - 2 * rest / 3);
        EXPECT_NEAR(node.Con.Area, area, 1e-4) << node.Xn;
        EXPECT_NEAR(node.Con.Pmm.P, 23.8 * area, 0.01) << node.Xn;
        EXPECT_NEAR(std::hypot(node.Con.Pmm.Mx, node.Con.Pmm.My), 23.8 * moment, 1.0) << node.Xn;
    }
}

// Parabola up to 0.002, then constant up to the ultimate strain of 0.003: 7/9 of the peak on average.
TEST(MeshPMCvLine, ParabolaFollowsHeightAboveNeutralAxis)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Curves.Model[PMCvModel::Concrete] = PMCvConcreteLaw::ParabolaRectangle;
    input.Code.Value[PMCvCode::Beta1] = 1.0;
    input.Conc.Value[PMCvMatl::Ec] = 2 * 23.8 / 0.002;
    input.Option.Flags[PMCvFlag::DeductConcrete] = false;
    const DGN_MESH_PMCV_LINE line = MakeLine(input, 0.0);
    const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
    EXPECT_NEAR(balance.Con.Pmm.P, 23.8 * 400 * 200 * 7 / 9, 0.002 * 23.8 * 400 * 200);
}

TEST(MeshPMCvLine, NeutralAxisAngles)
{
    const std::vector<double> quarter = {0, 15, 30, 45, 60, 75, 90}, axes = {0, 90, 180, 270};
    DGN_MESH_PMCV_INP input = ColumnInput();
    EXPECT_EQ(Angles(input), axes) << "no forces";
    EXPECT_EQ(Angles(input, {90.0, 37.5}), (std::vector<double>{0, 37.5, 90, 180, 270}));
    input.Forces = {{1e6, 1e8, 0.0}, {1e6, 0.0, 1e8}};
    EXPECT_EQ(Angles(input), axes) << "one moment each";
    input.Option.Flags[PMCvFlag::FullSweep] = true;
    EXPECT_EQ(Angles(input), quarter) << "full sweep";
    input.Option.Flags[PMCvFlag::FullSweep] = false;
    input.Forces = {{1e6, 1e8, 1e8}};
    EXPECT_EQ(Angles(input), quarter) << "biaxial";
    input.Forces = {{1e6, 0.0, 0.0}};
    EXPECT_EQ(Angles(input), quarter) << "axial";

    // Bars and steel fibres that don't mirror need the full circle.
    for (uint32_t kind : {0u, 1u}) {
        DGN_MESH_PMCV_INP uneven = input;
        uneven.Bars.push_back(input.Bars[0]);
        uneven.Bars.back().Kind = kind;
        const std::vector<double> circle = Angles(uneven);
        ASSERT_EQ(circle.size(), 24u) << kind;
        EXPECT_EQ(circle.back(), 345.0);
    }
}

// A section turned by a quarter has the same strength there; the heavy bar gives other quadrants their own.
TEST(MeshPMCvLine, UnsymmetricBarsKeepTheirSide)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    for (DGN_MESH_PMCV_BAR& bar : input.Bars)
        if (bar.Pos.y > 0.0) bar.Area = 1500.0;
    const double up = MakeLine(input, 0.0).Value[PMCvLineValue::BalanceM],
                 down = MakeLine(input, 180.0).Value[PMCvLineValue::BalanceM];
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) bar.Pos = {bar.Pos.y, -bar.Pos.x};
    const DGN_MESH_PMCV_LINE right = MakeLine(input, 90.0), left = MakeLine(input, 270.0);
    EXPECT_GT(std::fabs(std::fabs(up) - std::fabs(down)), 1e6);
    EXPECT_NEAR(std::fabs(right.Value[PMCvLineValue::BalanceM]), std::fabs(up), 1.0);
    EXPECT_NEAR(std::fabs(left.Value[PMCvLineValue::BalanceM]), std::fabs(down), 1.0);
}

// A wall with one layer of bars, whose greatest moment comes before the bars are in tension at all.
TEST(MeshPMCvLine, AxialForceFallsWithTheNeutralAxisDepth)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) bar.Pos.y = 0.0;
    input.Curves.Model[PMCvModel::Concrete] = PMCvConcreteLaw::UserCurve;
    input.Curves.ConCurves[{0, 0}] = {3, {{0.0, 0.0}, {0.001, 18.0}, {0.002, 24.0}, {0.0035, 24.0}}};
    for (uint32_t barLaw : {0u, 1u}) {
        input.Curves.Model[PMCvModel::Rebar] = barLaw;
        const DGN_MESH_PMCV_LINE line = MakeLine(input, 0.0);
        EXPECT_GT(line.Value[PMCvLineValue::BalanceDepth], 200.0);
        for (size_t i = 1; i < line.Nodes.size(); ++i)
            EXPECT_LT(line.Nodes[i].Total.P, line.Nodes[i - 1].Total.P) << barLaw << ' ' << line.Nodes[i].Xn;
    }
}

TEST(MeshPMCvLine, TendonsActWithTheirPrestress)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    DGN_MESH_PMCV_BAR tendon = input.Bars[0];
    tendon.Kind = PMCvBar::Tendon;
    tendon.Pos = {0.0, 0.0};
    tendon.Area = 1000.0;
    tendon.Fy = 1600.0;
    tendon.Tendon.Fpe = 1000.0;
    input.Bars.push_back(tendon);
    const DGN_MESH_PMCV_LINE active = MakeLine(input, 0.0);
    EXPECT_NEAR(active.Nodes.back().Total.P, -1680e3 - 1600e3, 1.0);
    // Strain 0.003 less 1000 / Es and the decompression strain 1e6 / 160000 / Ec = 0.00025: tension of 450.
    EXPECT_NEAR(active.Nodes.front().Bar[PMCvBar::Tendon].GetPn(), -450e3, 1.0);
    ASSERT_EQ(active.Nodes.front().Bar[PMCvBar::Tendon].Bars.size(), 1u);

    input.Bars.back().Tendon.Type = PMCvTendon::Inactive;
    const DGN_MESH_PMCV_LINE inactive = MakeLine(input, 0.0);
    EXPECT_NEAR(inactive.Nodes.front().Total.P, 5392.8e3, 1.0);
    EXPECT_TRUE(inactive.Nodes.front().Bar[PMCvBar::Tendon].Bars.empty());
}

// Between strains of 0.002 and 0.005 at the lowest strands, 340 below the top, by bending alone.
TEST(MeshPMCvLine, FactorsWithTendonsLeaveThePrestressOut)
{
    DGN_MESH_PMCV_INP strands = ColumnInput(), mixed;
    for (DGN_MESH_PMCV_BAR& bar : strands.Bars) {
        bar.Kind = PMCvBar::Tendon;
        bar.Area = 140.0;
        bar.Fy = 1670.0;
        bar.Tendon.Fpe = 1200.0;
    }
    mixed = strands;
    for (DGN_MESH_PMCV_BAR bar : ColumnInput().Bars) {
        bar.Pos.y /= 2.0;
        mixed.Bars.push_back(bar);
    }
    for (const DGN_MESH_PMCV_INP& input : {strands, mixed})
        for (const DGN_MESH_PMCV_NODE& node : MakeLine(input, 0.0).Nodes) {
            const double strain = node.Xn == 0.0 ? 0.005 : 0.003 * (340.0 - node.Xn) / node.Xn;
            const double phi = 0.65 + 0.25 * std::clamp((strain - 0.002) / 0.003, 0.0, 1.0);
            EXPECT_NEAR(node.Phi, phi, 1e-9) << input.Bars.size() << " bars, c " << node.Xn;
        }
}

TEST(MeshPMCvLine, BarsAlone)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.Kind = PMCvShape::UserMesh;  // without a mesh
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) bar.Kind = PMCvBar::SteelFibre;
    const DGN_MESH_PMCV_LINE line = MakeLine(input, 0.0);
    EXPECT_NEAR(line.Nodes.front().Total.P, 1680e3, 1.0);
    EXPECT_NEAR(line.Nodes.back().Total.P, -1680e3, 1.0);
    EXPECT_EQ(line.Nodes.front().Con.Area, 0.0);
}

// A mesh of two concretes: the stronger one on top takes twice the stress.
TEST(MeshPMCvLine, EveryCellHasItsOwnConcrete)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    DGN_MESH_PMCV_RES result;
    ASSERT_TRUE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, result));
    input.Sect.Kind = PMCvShape::UserMesh;
    input.Sect.Mesh = result.Mesh;
    for (DGN_MESH_PMCV_MESH_ELEM& cell : input.Sect.Mesh.Elems) cell.Fc = cell.Centre.y > 0.0 ? 28.0 : 14.0;
    input.Option.Flags[PMCvFlag::DeductConcrete] =
        input.Option.Flags[PMCvFlag::DeductConcreteAtPureCompression] = false;
    const DGN_MESH_PMCV_LINE line = MakeLine(input, 0.0);
    const DGN_MESH_PMCV_NODE& comp = line.Nodes.front();
    EXPECT_NEAR(comp.Con.Pmm.P, 80000 * (23.8 + 11.9), 1.0);
    EXPECT_NEAR(comp.Con.Pmm.Mx, 80000 * 11.9 * 100, 100.0);
    // The balanced block of 170 lies in the upper concrete, its lower edge in a row of cells when turned
    // over.
    EXPECT_NEAR(line.Nodes[size_t(line.GetNodeBlns())].Con.Pmm.P, 400 * 170 * 23.8, 1.0);
    const DGN_MESH_PMCV_LINE below = MakeLine(input, 180.0);
    EXPECT_NEAR(below.Nodes[size_t(below.GetNodeBlns())].Con.Pmm.P, 400 * 170 * 11.9, 1.0);
}

// About its plastic centroid a fully compressed section has no moment, however its bars lie.
TEST(MeshPMCvLine, PlasticCentroidBalancesFullCompression)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Bars.resize(3);
    input.Option.Flags[PMCvFlag::DeductConcreteAtPureCompression] = false;
    EXPECT_GT(std::fabs(MakeLine(input, 0.0).Nodes.front().Total.M), 1e7);
    input.Option.Mode = PMCvCentre::PlasticCentroid;
    EXPECT_NEAR(MakeLine(input, 0.0).Nodes.front().Total.M, 0.0, 1.0);
}

// A result that is used again holds the new mesh alone, also of a general section.
TEST(MeshPMCvLine, ResultCanBeUsedAgain)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.Kind = PMCvShape::General;
    DGN_MESH_PMCV_REGN& region = input.Sect.Regions.emplace_back();
    region.Matl = input.Conc;
    region.Outer = {{{{0.0, 0.0}, {400.0, 0.0}, {400.0, 400.0}, {0.0, 400.0}}}};
    for (DGN_MESH_PMCV_BAR& bar : input.Bars) bar.Pos = {bar.Pos.x + 200.0, bar.Pos.y + 200.0};
    DGN_MESH_PMCV_RES result;
    result.Status = 33;
    for (int run = 0; run < 2; ++run) {
        ASSERT_TRUE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, result));
        EXPECT_EQ(result.Status, PMCvStatus::None);
        ASSERT_EQ(result.PM3D.Lines.size(), 24u);
        EXPECT_NEAR(result.PM3D.Lines[0].Nodes.front().Total.P, 5392.8e3, 1.0);
        EXPECT_NEAR(result.PM3D.Lines[0].Value[PMCvLineValue::BalanceP], 1582.7e3, 1.0);
        EXPECT_EQ(result.Prop.Value[PMCvProp::PlasticCentroidX], 0.0);
        result.Prop.Value[PMCvProp::PlasticCentroidX] = 50.0;  // of a run that asked for the plastic centroid
    }
    input.Sect = DGN_MESH_PMCV_SECT();  // without dimensions
    EXPECT_FALSE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, result));
    EXPECT_EQ(result.Status, PMCvStatus::BadSection);
}

TEST(MeshPMCvLine, ValuesWithoutMeaningFail)
{
    DGN_MESH_PMCV_INP area = ColumnInput(), curve = area, cap = area;
    cap.Code.Value[PMCvCode::BarStrengthCap] = std::nan("");
    area.Bars[0].Area = std::numeric_limits<double>::infinity();
    curve.Curves.Model[PMCvModel::Rebar] = PMCvRebarLaw::UserCurve;
    curve.Curves.BarCurves[PMCvBar::Rebar][{0}] = {2, {{0.0, 0.0}, {std::nan(""), 420.0}}};
    for (const DGN_MESH_PMCV_INP& input : {area, curve, cap}) {
        DGN_MESH_PMCV_RES result;
        EXPECT_FALSE(KeldraTestAccess<CKeldraMeshPMCv>::MakeLines(input, result));
        EXPECT_EQ(result.Status, PMCvStatus::LineFailed);
    }
}
