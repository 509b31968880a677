// Columns beside the meshed P-M engine, which gets their materials and stress block: at the same neutral axis
// both have the same strength.
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "keldra/keldra_mesh_pmcv.h"
#include "rc/column/general_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

// Strengths and modulus share the unit of their row. The last row is in ksi while the sections
// keep their numbers, so the tests scale their tolerances by the column's own strength and not by
// fixed forces.
struct Code
{
    int id;
    double fc, fy, Es;
};
constexpr Code kCodes[] = {
    {189, 28, 420, 200000},  // ACI 318M
    {122, 30, 500, 200000},  // EN 1992, partial factors
    {114, 25, 415, 200000},  // IS 456
    {132, 60, 500, 200000},  // KDS
    {186, 4, 60, 29000},     // AASHTO, ksi
};

// Leaves m_dEc as the fixture set it; MeshedLines hands that same value to the other engine.
template <class COLUMN>
void SetMaterials(COLUMN& column, const Code& code)
{
    column.m_dFc = code.fc;
    column.m_dFy = column.m_dFys = code.fy;
    column.m_dEs = code.Es;
}

// Rebuilds the column's bars, materials and stress block as input of the meshed engine and returns
// its curves. The column must have its final materials and bars by then, since all values are read
// from it here.
std::vector<DGN_MESH_PMCV_LINE> MeshedLines(const TestColumn& column, const DGN_MESH_PMCV_SECT& section)
{
    DGN_MESH_PMCV_INP input;
    input.Sect = section;
    input.Conc.Value[PMCvMatl::Fc] = column.m_dFc;
    input.Conc.Value[PMCvMatl::Ec] = column.m_dEc;
    // Design strengths already hold the partial factors of the code, so the meshed engine gets
    // them as plain strengths.
    const double fyd = column.Get_ft_Common_LSD(column.m_dFy, false, 0);
    const double fcd = column.Get_fc_Common_LSD(column.m_dFc, 0);
    for (const auto& [id, source] : column.Rbar.mapUnit) {
        DGN_MESH_PMCV_BAR bar;
        // Bars are stored from the corner of the box, the mesh wants them about the section's
        // centre: with the centre at 150, a bar at 60 goes to -90.
        bar.Pos = {source.dX - column.m_dSectCenX, source.dY - column.m_dSectCenY};
        bar.Dia = source.dDia;
        bar.Area = source.dArea;
        bar.Fy = fyd;
        bar.Es = column.m_dEs;
        input.Bars.push_back(bar);
    }
    auto& code = input.Code.Value;
    // With these at 1 the meshed engine neither reduces nor caps anything, and its totals compare
    // with the unreduced dPn, dMnx and dMny of At.
    code[PMCvCode::PhiCompression] = code[PMCvCode::PhiTension] = code[PMCvCode::MaxAxialFactor] =
        code[PMCvCode::Eta] = 1;
    code[PMCvCode::Beta1] = column.Calc_Beta();
    code[PMCvCode::UltimateStrain] = column.Get_ecu(0);
    // The block stress as a share of Fc, because the engine is given the unreduced Fc. For
    // example, fcd = 20, fc = 30, an alpha of 0.85 and an eta of 1 would make 0.567.
    code[PMCvCode::ConcreteFactor] = column.GetEtaKDS(fcd) * column.Calc_Alpha() * fcd / column.m_dFc;
    input.Option.Flags[PMCvFlag::AutoTuning] = false;  // lines at equal steps all round
    input.Option.Flags[PMCvFlag::FullSweep] = true;
    DGN_MESH_PMCV_3DPM surface;
    // Not an ASSERT, which can't be used in a function that returns a value. After a failure the
    // callers still loop over whatever lines there are.
    EXPECT_TRUE(CKeldraMeshPMCv().MAKE_PMCV(input, surface));
    return surface.Lines;
}

TEST(ColumnEngines, RegularSections)
{
    struct Shape
    {
        const wchar_t* name;
        double height, width;
        uint32_t kind;
    };
    for (const Shape& shape : {Shape{L"SB", 600, 300, 0}, Shape{L"STRK", 400, 800, 7}}) {
        for (const Code& code : kCodes) {
            SCOPED_TRACE(::testing::Message() << "shape " << shape.kind << ", code " << code.id);
            TestColumn column(code.id, shape.height, shape.width, shape.name);
            SetMaterials(column, code);
            DGN_MESH_PMCV_SECT section;
            section.Kind = shape.kind;
            // Width comes first here, whereas the TestColumn constructor takes the height first.
            section.Rect = {shape.width, shape.height};
            section.Track = {shape.width, shape.height};
            for (const DGN_MESH_PMCV_LINE& line : MeshedLines(column, section)) {
                // Both shapes are symmetric about both axes, so one quarter of the sweep is
                // enough.
                if (line.Angle > 90) continue;
                SCOPED_TRACE(line.Angle);
                _UMD_RC_PM pm;
                _UMD_RC_COL_SECT_CHK balance;
                double phiPnmax;
                ASSERT_TRUE(column.Get_PMCurve(line.Angle * pi / 180, pm, balance, phiPnmax, 0));
                // Scales for the tolerances: the axial force at the curve's first point and the
                // resultant moment of the balanced state.
                const double P0 = pm.arUnit[0].dP, M0 = std::hypot(balance.dMnx, balance.dMny);
                const auto expectSame = [&](const _UMD_RC_COL_SECT_CHK& chk, const DGN_MESH_PMCV_NODE& node) {
                    EXPECT_NEAR(chk.dPn, node.Total.P, 0.01 * P0);
                    EXPECT_NEAR(chk.dMnx, node.Total.Mx, 0.015 * M0);
                    EXPECT_NEAR(chk.dMny, node.Total.My, 0.015 * M0);
                };
                expectSame(balance, line.Nodes[size_t(line.GetNodeBlns())]);
                // Only axes inside the section are compared, which keeps X above 0. With a depth
                // of 600, Xn = 150 becomes X = 0.75.
                for (const DGN_MESH_PMCV_NODE& node : line.Nodes)
                    if (node.Type == PMCvNodeOrdinary && node.Xn < pm.dDmax)
                        expectSame(column.At(1 - node.Xn / pm.dDmax, line.Angle * pi / 180), node);
            }
        }
    }
}

// An angle with one heavy bar. The engines turn the section in opposite directions.
TEST(ColumnEngines, GeneralSection)
{
    const GeneralColumn::Points outline = {{0, 0}, {600, 0}, {600, 250}, {250, 250}, {250, 600}, {0, 600}};
    const GeneralColumn::Points bars = {{60, 60}, {330, 60}, {540, 60}, {540, 190}, {190, 190}, {190, 540}};
    // Area-weighted centre of the two rectangles, about 235.5. The outline is its own mirror image
    // about the diagonal, so one value serves x and y.
    const double centre = (600 * 250 * 300.0 + 350 * 250 * 125.0) / (600 * 250 + 350 * 250);
    for (const Code& code : kCodes) {
        SCOPED_TRACE(code.id);
        GeneralColumn column(code.id);
        SetMaterials(column, code);
        ASSERT_TRUE(column.SetGeneral(outline, bars, centre, centre));
        // Must follow SetGeneral, which fills the bars, and precede MeshedLines, which copies
        // them, so that both engines see the heavy bar.
        column.Rbar.mapUnit.begin()->second.dArea = 2000;
        DGN_MESH_PMCV_SECT section;
        section.Kind = PMCvShape::General;
        section.Regions.resize(1);
        section.Regions[0].Matl.Value[PMCvMatl::Fc] = column.m_dFc;
        section.Regions[0].Matl.Value[PMCvMatl::Ec] = column.m_dEc;
        section.Regions[0].Outer.resize(1);
        for (const auto& [x, y] : outline)
            section.Regions[0].Outer[0].Points.push_back({x - centre, y - centre});
        for (const DGN_MESH_PMCV_LINE& line : MeshedLines(column, section)) {
            SCOPED_TRACE(line.Angle);
            const double angle = -line.Angle * pi / 180, D = line.Value[PMCvLineValue::Height];
            for (const DGN_MESH_PMCV_NODE& node : line.Nodes) {
                const bool pureComp = node.Type == PMCvNodeComp, pureTens = node.Type == PMCvNodeTens;
                // The pure states are asked for by the end values of X, 0 and 1, without using
                // their Xn.
                const auto chk = column.At(pureComp ? 0 : pureTens ? 1 : 1 - node.Xn / D, angle);
                // For the first row Fc times the area is 6.65e6, so the force may differ by 665 N
                // and the moments by 332500 N mm, as if that full force were 0.05 mm off.
                EXPECT_NEAR(chk.dPn, node.Total.P, 1e-4 * column.m_dFc * column.m_dSectArea);
                EXPECT_NEAR(chk.dMnx, node.Total.Mx, 0.05 * column.m_dFc * column.m_dSectArea);
                EXPECT_NEAR(chk.dMny, node.Total.My, 0.05 * column.m_dFc * column.m_dSectArea);
            }
        }
    }
}

}  // namespace
