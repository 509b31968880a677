// Built-in wall groups, whose geometry is written out to be compared between versions.
#include "keldra/keldra_wall_group.h"
#include "keldra/rc/wall_group/wall_plan.h"
#include "platform/mfc_file.h"
#include "platform/platform.h"

using namespace wall_plan;

namespace {

// One wall of a built-in group. The table counts groups from 1, while MakeRegressionModel and the
// loop in RegressionTest count from 0.
struct ModelWall
{
    int model;  // counted from 1
    // The rows of kWalls fill these by position, so a field moved here silently changes the
    // meaning of every row. The first wall of group 3 runs from (0, 0) to (0, 4200) with cover 35,
    // thickness 200, spacing 100, end spacing 100 and height 2850.
    double x1, y1, x2, y2, cover, thickness, spacing, endSpacing, height;
    // Points to a string literal, which lives as long as the program, so the table can be
    // constexpr.
    const wchar_t* endBar;
};

// Must equal the highest group number in kWalls, because RegressionTest runs only up to it: a
// group 19 added to the table alone would never be written.
constexpr int kModels = 18;
// clang-format off
constexpr ModelWall kWalls[] = {
    // Three sides of a frame and a shortened fourth side
    { 1,     0,   2400,     0,   7200,   50, 200, 100, 300, 4000, L"D13"},
    { 1,     0,      0,  3000,      0,   50, 200, 100, 300, 4000, L"D13"},
    { 1,     0,   7200,  3000,   7200,   50, 200, 100, 300, 4000, L"D13"},
    { 1,  3000,      0,  3000,   7200,   50, 200, 100, 300, 4000, L"D13"},
    // An E shape
    { 2,     0,      0,     0,   7200,   50, 200, 100, 300, 4000, L"D13"},
    { 2,     0,      0,  3000,      0,   50, 200, 100, 300, 4000, L"D13"},
    { 2,     0,   3600,  3000,   3600,   50, 200, 100, 300, 4000, L"D13"},
    { 2,     0,   7200,  3000,   7200,   50, 200, 100, 300, 4000, L"D13"},
    // A channel
    { 3,     0,      0,     0,   4200,   35, 200, 100, 100, 2850, L"D13"},
    { 3,     0,      0,  2400,      0,   35, 200, 100, 100, 2850, L"D13"},
    { 3,     0,   4200,  2400,   4200,   35, 200, 100, 100, 2850, L"D13"},
    // An H
    { 4,     0,      0,     0,   3600,   35, 200, 150, 100, 2850, L"D13"},
    { 4,     0,   1800,  4000,   1800,   35, 200, 100, 100, 2850, L"D13"},
    { 4,  4000,      0,  4000,   3600,   35, 200, 100, 100, 2850, L"D13"},
    // A closed box
    { 5,     0,      0,  3000,      0,   35, 200, 150, 100, 2850, L"D13"},
    { 5,  3000,      0,  3000,   2400,   35, 200, 100, 100, 2850, L"D13"},
    { 5,  3000,   2400,     0,   2400,   35, 200, 100, 100, 2850, L"D13"},
    { 5,     0,   2400,     0,      0,   35, 200, 100, 100, 2850, L"D13"},
    // Five horizontal walls ending on one long vertical wall, and two short vertical walls
    { 6,     0,      0,  3280,      0,   35, 200, 150, 100, 2850, L"D13"},
    { 6,  -200,  -2700,  3280,  -2700,   35, 200, 100, 100, 2850, L"D13"},
    { 6,  1180,  -7200,  3280,  -7200,   35, 200, 100, 100, 2850, L"D13"},
    { 6,   400,  -7900,  3280,  -7900,   35, 200, 100, 100, 2850, L"D13"},
    { 6,  2230, -14000,  3280, -14000,   35, 200, 100, 100, 2850, L"D13"},
    { 6,  1180,  -2700,  1180,  -3230,   35, 200, 100, 100, 2850, L"D13"},
    { 6,  1180,  -6770,  1180,  -7200,   35, 200, 100, 100, 2850, L"D13"},
    { 6,  3280,      0,  3280, -14000,   35, 200, 100, 100, 2850, L"D13"},
    // A wall crossed by two others, with a return
    { 7,     0,      0,  7200,      0,   35, 200, 150, 100, 2850, L"D13"},
    { 7,  2000,  -1500,  2000,   1500,   35, 200, 100, 100, 2850, L"D13"},
    { 7,  5000,  -1200,  5000,   2100,   35, 200, 100, 100, 2850, L"D13"},
    { 7,  7200,      0,  7200,   1800,   35, 200, 100, 100, 2850, L"D13"},
    // A Z
    { 8,     0,      0,     0,   4500,   35, 200, 200, 100, 2850, L"D13"},
    { 8, -1800,      0,     0,      0,   35, 200, 100, 100, 2850, L"D13"},
    { 8,     0,   4500,  2100,   4500,   35, 200, 100, 100, 2850, L"D13"},
    // Three walls that end in one point
    { 9,     0,      0,  2700,      0,   35, 200, 150, 100, 2850, L"D13"},
    { 9, -2100,      0,     0,      0,   35, 200, 100, 100, 2850, L"D13"},
    { 9,     0,      0,     0,   3300,   35, 200, 100, 100, 2850, L"D13"},
    // A horizontal wall continued by a chain of four sloping walls
    {10,  6000,   6000, 11900,   6000,   47, 200, 150, 300, 3900, L"D10"},
    {10,     0,      0,   300,   2000,   47, 200, 100, 300, 3900, L"D10"},
    {10,   300,   2000,  1400,   4000,   47, 200, 100, 300, 3900, L"D10"},
    {10,  1400,   4000,  4000,   5700,   47, 200, 100, 300, 3900, L"D10"},
    {10,  4000,   5700,  6000,   6000,   47, 200, 100, 300, 3900, L"D10"},
    // An L of two thicknesses
    {11,     0,      0,  3000,      0,   47, 150, 150, 300, 3900, L"D10"},
    {11,     0,      0,     0,   2000,   47, 200, 100, 300, 3900, L"D10"},
    // A T of two thicknesses
    {12,  1800,      0,  1800,   2600,   47, 150, 300, 300, 3900, L"D10"},
    {12,     0,      0,  4200,      0,   47, 200, 100, 300, 3900, L"D10"},
    // A box with one sloping side
    {13,     0,      0,  4000,      0,   47, 200, 150, 300, 3900, L"D10"},
    {13,  4000,      0,  4000,   3000,   47, 200, 100, 300, 3900, L"D10"},
    {13,  4000,   3000,   900,   3000,   47, 200, 100, 300, 3900, L"D10"},
    {13,   900,   3000,     0,      0,   47, 150, 100, 300, 3900, L"D10"},
    // A sloping wall that abuts another
    {14,     0,      0,  5000,      0,   47, 200, 150, 300, 3900, L"D10"},
    {14,  2000,      0,  3500,   2600,   47, 150, 100, 300, 3900, L"D10"},
    // A wall with two sloping returns
    {15,     0,      0,  4400,      0,   47, 200, 150, 300, 3900, L"D10"},
    {15,     0,      0, -1100,   1900,   47, 150, 100, 300, 3900, L"D10"},
    {15,  4400,      0,  5500,   1900,   47, 150, 100, 300, 3900, L"D10"},
    // Two walls meeting at the origin at about 104 degrees
    {16,     0,      0,  1469,   2455,   47, 200, 400, 300, 3900, L"D10"},
    {16,  1048,  -1048,     0,      0,   47, 200, 100, 300, 3900, L"D10"},
    // Four skewed walls of thickness 250
    {17, -3031,  -5147, -2848,     99, 39.5, 250, 150, 300, 2900, L"D10"},
    {17,  -143,  -4098,     0,      0, 39.5, 250, 100, 300, 2900, L"D10"},
    {17, -2848,     99,     0,      0, 39.5, 250, 100, 300, 2900, L"D10"},
    {17, -3031,  -5147,  -183,  -5247, 39.5, 250, 100, 300, 2900, L"D10"},
    // A skewed box with a wall across it
    {18,     0,      0,  5200,    300, 39.5, 200, 150, 300, 2900, L"D10"},
    {18,   200,   3800,  5400,   4100, 39.5, 200, 100, 300, 2900, L"D10"},
    {18,     0,      0,   200,   3800, 39.5, 250, 100, 300, 2900, L"D10"},
    {18,  5200,    300,  5400,   4100, 39.5, 250, 100, 300, 2900, L"D10"},
    {18,  2600,    150,  2800,   3950, 39.5, 250, 100, 300, 2900, L"D10"},
};
// clang-format on

void WriteOutlines(platform::CTextFile& file, const wchar_t* title, const Outlines& outlines,
                   const wchar_t* lineEnd, const wchar_t* separator)
{
    // Written even when there are no outlines, so that an empty result still shows up as a section
    // of its own.
    file.Write(title);
    for (const DWG_WALL_MULTIOUT& outline : outlines) {
        // %g keeps six significant digits, so 1234.5678 becomes 1234.57 and small rounding
        // differences between two runs mostly vanish. The third coordinate is always 0, as the
        // geometry is plane.
        for (const T_POINT2D& p : outline.aPoint) file.Print(L"%g, %g, %g%s", p.x, p.y, 0.0, lineEnd);
        // Callers that pass an empty separator get the points of all outlines in one run, with no
        // mark where the next outline begins.
        file.Write(separator);
    }
    file.Write(L"\n");
}

// Lists the bars of all groups in one run. Groups and bars appear in stored order, so a mere
// change of order also shows as a difference between two result files.
void WriteBars(platform::CTextFile& file, const wchar_t* title, const CArray<DWG_REBAR_MULTI>& groups)
{
    file.Write(title);
    for (const DWG_REBAR_MULTI& group : groups)
        for (const DWG_REBAR& bar : group.aRebarList)
            file.Print(L"%g, %g, %g, %s \n", bar.pt.x, bar.pt.y, 0.0, bar.strName);
    file.Write(L"\n");
}

// Runs one group through the whole calculation and writes its results. `model` counts from 0.
void WriteModel(platform::CTextFile& file, int model)
{
    Walls walls;
    CArray<DWG_REBAR_MULTI> bars;
    Outlines outer, inner, zonesX, zonesY;
    DWG_REBAR_MULTI barsX, barsY;
    CArray<int> layouts;  // all at equal spacing
    // Each call needs what the one before it filled in: the walls give bars, outlines and zones,
    // and the bars and zones give the bars within each zone. The first failure ends the chain and
    // nothing is written, not even the heading, so a group that fails shows as a gap in the model
    // numbers.
    if (!MakeRegressionModel(walls, model) ||
        !CKeldra_WallGroup::MakeGeomInfoForDraw(walls, bars, outer, inner, zonesX, zonesY, layouts, L"KS",
                                                false, true) ||
        !CKeldra_WallGroup::MakeGeomInfoForEffectiveWidth(bars, zonesX, zonesY, barsX, barsY))
        return;

    // Back to the number that the table uses, so the heading leads straight to the rows of kWalls.
    file.Print(L"Model No : %d \n", model + 1);
    WriteOutlines(file, L"Outer Polygon\n", outer, L"\n", L"");
    WriteOutlines(file, L"Inner Polygon\n", inner, L"\n", L"");
    WriteBars(file, L"Rebar\n", bars);
    WriteOutlines(file, L"Effective-X Out \n", zonesX, L"\n", L"\n");
    // WriteBars takes a list of groups, so the single group is wrapped in a list of one.
    WriteBars(file, L"Effective-X Rebar\n", {barsX});
    // The blank before the line end is part of the text that is compared, so evening it out with
    // the section above would show as a change in every model.
    WriteOutlines(file, L"Effective-Y Out \n", zonesY, L" \n", L"\n");
    WriteBars(file, L"Effective-Y Rebar\n", {barsY});
}

}  // namespace

// Picks the rows of one group in table order. That order sets the index of each wall, which joints
// refer to and by which bars are grouped, so swapping rows can change the results.
bool wall_plan::MakeRegressionModel(Walls& walls, int model)
{
    // Clears walls from an earlier call. With a number that no row has, the list therefore stays
    // empty and the function returns false.
    walls.RemoveAll();
    for (const ModelWall& w : kWalls) {
        // Compares every row, so the rows of a group needn't stand together. Model 0 takes the
        // four rows marked 1.
        if (w.model - 1 != model) continue;
        DWG_BASIC_INFO wall;
        // The 0 and the L"D10" are the same for every wall; all other values come from the row.
        wall.Set(w.x1, w.y1, w.x2, w.y2, w.cover, w.thickness, w.spacing, 0, w.endSpacing, w.height, L"D10",
                 w.endBar);
        walls.Add(wall);
    }
    return !walls.IsEmpty();
}

// Writes all groups to one file in ascending order, then tells the user. It is meant for
// interactive use, since the message box waits for an answer.
void CKeldra_WallGroup::RegressionTest()
{
    {
        platform::CTextFile file(L"C:\\Wall_RT_RESULT.txt");
        // A group that can't be calculated is skipped by WriteModel and doesn't stop the ones
        // after it.
        for (int model = 0; model < kModels; ++model) WriteModel(file, model);
    }
    // Stands outside the inner block, so that the file object is already destroyed while the
    // message box waits.
    AfxMessageBox(L"The regression test has finished.");
}
