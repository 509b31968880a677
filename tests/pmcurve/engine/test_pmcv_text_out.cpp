/*
 * Checks the text files that CKeldraMeshPMCvTextOut and the mesher write, down to the blanks and
 * empty lines. The fixture points the engine's temporary folder at one of its own. A test opens a
 * file there through File, has it written and reads it back with Text. The mesher writes its files
 * itself, and only after the test switch is set.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"
#include "keldra/pmcurve/section/keldra_pmcv_mesher.h"
#include "platform/temporary_folder.h"

namespace {

class PMCvTextOut : public testing::Test
{
protected:
    PMCvTextOut() { platform::SetTemporaryFolder(folder.c_str()); }
    // Gives an empty string if the file can't be opened, so a file that wasn't written shows up as
    // a difference in the text.
    std::string Text(const char* name) const
    {
        std::ostringstream text;
        text << std::ifstream(folder + '/' + name).rdbuf();
        return text.str();
    }
    // The flag true lets an existing file be replaced; with false SetFile refuses it and reports
    // it in a message box.
    CKeldraMeshPMCvTextOut File(const char* name) const
    {
        CKeldraMeshPMCvTextOut file;
        EXPECT_TRUE(file.SetFile((folder + '/' + name).c_str(), true));
        return file;
    }

    // Must stand before the reference below, which is bound to its path; members are built in the
    // order of their declaration.
    const TemporaryFolder temporary;
    const std::string& folder = temporary.path;
};

}  // namespace

TEST_F(PMCvTextOut, MeshFileListsNodesCellsAndBars)
{
    DGN_MESH_PMCV_RSEC section;
    // The second value needs 18 characters in a column of 16. It must come out whole and push the
    // row wider, not be cut.
    section.Mesh.Nodes = {{1.5, -1e10}};
    section.Mesh.Elems.resize(1);
    // Node numbers count from 0 here and from 1 in the file. Nodes 1 and 2 don't exist in this
    // mesh, so the writer must print the numbers without looking the nodes up.
    section.Mesh.Elems[0].Nodes = {0, 1, 2};
    section.Mesh.Elems[0].Area = 123456789.0;
    section.Bars.resize(1);
    section.Bars[0].Dia = 25;
    File("new/mesh.txt").WriteMesh(section);
    EXPECT_EQ(Text("new/mesh.txt"),
              "NODE,         X,               Y\n"
              "   1,         1.50000, -10000000000.00000\n\n\n\n"
              "ELEMENT,      CenX,            CenY,            Area,       NODE,    N1,    N2,    N3,    N4\n"
              "      1,         0.00000,         0.00000, 123456789.00000,    3,     1,     2,     3\n\n\n\n"
              "REBAR,      CenX,            CenY,            Area\n"
              "    1,         0.00000,         0.00000,        25.00000,         0.00000\n\n\n\n");

    CKeldraMeshPMCvTextOut file;
    EXPECT_FALSE(file.SetFile((folder + "/new/mesh.txt").c_str(), false));
    EXPECT_EQ(platform::TakeMessageBoxes().back(), (folder + "/new/mesh.txt is exist.").c_str());
}

TEST_F(PMCvTextOut, LineFileConvertsUnitsAndSkipsEmptyLines)
{
    // The first line stays without nodes and is left out of the file, yet the second keeps INDEX
    // 2, its place in the list.
    std::vector<DGN_MESH_PMCV_LINE> lines(2);
    lines[1].Angle = 45;
    lines[1].Nodes.resize(1);
    // The line prints its nominal strength, 2000 * 1e-3 = 2, although phi is 0 in the same row.
    lines[1].Nodes[0].Total.P = 2000;
    DGN_MESH_PMCV_NODE strength;
    // The strength is printed times phi and in the new units: 4000 * 0.5 * 1e-3 = 2. The 6e6
    // becomes 6e6 * 0.5 * 1e-6 = 3 and appears with its sign turned.
    strength.Phi = 0.5;
    strength.Total = {4000, 0, 6e6, 0};
    File("lines.txt").WritePMCvLines(lines, strength, {1000, -1e6, 2e6}, {1e-3, 1e-6});
    EXPECT_EQ(Text("lines.txt"),
              "FORCE :         1.00000,        -1.00000,         2.00000\n\n\n\n"
              "STRNG :         2.00000,        -3.00000,         0.00000\n\n\n\n"
              "INDEX : 2\n"
              "ANGLE : 45.000\n"
              "      Xn,                phi,            Pn( kN ),     Mnx( kN.m ),     Mny( kN.m )\n"
              "        0.00000,         0.00000,         2.00000,         0.00000,         0.00000\n\n\n\n");
}

TEST_F(PMCvTextOut, MomentCurvesOfUnequalLengthStandSideBySide)
{
    DGN_MESH_MMCV_LINE forced, zero;
    forced.Nodes.resize(1);
    forced.Nodes[0].Total.Mx = 7;
    // The longer curve sets the number of rows, and the shorter one is filled up with zeros.
    zero.Nodes.resize(2);
    zero.Nodes[1].Total.My = 8;
    File("mm.txt").WriteMMCurve(forced, zero, {1, 2, 3});
    EXPECT_EQ(Text("mm.txt"),
              "FORCE :         1.00000,         2.00000,         3.00000\n\n"
              "NO, ForcMnx( kN.m ), ForcMny( kN.m ), ZeroMnx( kN.m ), ZeroMny( kN.m )\n"
              "01,         7.00000,         0.00000,         0.00000,         0.00000\n"
              "02,         0.00000,         0.00000,         0.00000,         8.00000\n");
    // With one curve empty nothing is written, and SetFile alone leaves no file behind.
    File("none.txt").WriteMMCurve(forced, {}, {1, 2, 3});
    EXPECT_FALSE(std::filesystem::exists(folder + "/none.txt"));
}

TEST_F(PMCvTextOut, MesherWritesItsFilesOnlyUnderTheSwitch)
{
    DGN_MESH_PMCV_SECT sect;
    sect.Kind = PMCvShape::General;
    sect.Regions.resize(2);
    sect.Regions[0].Outer = {{{{0, 0}, {10, 0}, {10, 10}, {0, 10}}}};
    // The triangle shares the edge from (10, 0) to (10, 10) with the square.
    sect.Regions[1].Outer = {{{{10, 0}, {20, 0}, {10, 10}}}};
    DGN_MESH_PMCV_MESH mesh;
    ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
    EXPECT_TRUE(std::filesystem::is_empty(folder));

    platform::SetTestSwitch("WriteFileMeshedPM", "yes");
    ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
    struct Case
    {
        const char* name;
        int lines;  // one per row, a header and three at the end
    };
    // The square has 4 + 1 + 3 = 8 lines and the triangle 3 + 1 + 3 = 7. The joint file has 4 + 3
    // + 1 + 3 = 11, so the two shared corners are listed once for each region.
    for (const Case& c :
         {Case{"PMCvEdgeNode01.txt", 8}, Case{"PMCvEdgeNode02.txt", 7}, Case{"PMCvEdgeNode.txt", 11}}) {
        const std::string text = Text(c.name);
        EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), c.lines) << c.name;
    }
    EXPECT_EQ(Text("PMCvAutoMesh.txt").substr(0, 5), "NODE,");
}
