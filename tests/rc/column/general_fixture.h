// General column sections for the tests of this folder.
#pragma once

#include <vector>

#include "rc/column/column_fixture.h"

// Describes a section by its outline and single bars instead of named dimensions.
struct GeneralColumn : TestColumn
{
    using Points = std::vector<std::pair<double, double>>;

    // The base first sets up the square, so `valid` speaks of that one. A test has to call
    // `SetGeneral` or `SetRectangle` and look at its result.
    explicit GeneralColumn(int code = DesignCode::AciMetric, int stressStrain = RcStressStrain::Block)
        : TestColumn(code, 400, 400, L"SB", stressStrain)
    {
        PMCurveStepNum = 25;
    }

    // Bars of 500 mm2.
    bool SetGeneral(const Points& outline, const Points& bars, double xc, double yc, bool design = false)
    {
        DGN_GSEC_SHAPE_D shape;
        shape.strShapeName = L"ZUV";
        shape.dCentX = xc;
        shape.dCentY = yc;
        // The reference points into the array, so no further polygon may be added while it is in
        // use.
        DGN_GSEC_POLYGON& outer = shape.arOuterPolygon.ElementAt(shape.arOuterPolygon.Add({}));
        for (const auto& [x, y] : outline) outer.arVertex.Add({x, y});
        DGN_GSEC_REBAR_COLUMN rebar;
        for (const auto& [x, y] : bars) rebar.arBar.Add({x, y, 25.2, 500, 1, 1});
        return Set_InputData_Sect(design, shape, rebar, 0);
    }
    // Eight bars around the perimeter, 60 mm from the faces.
    bool SetRectangle(double width, double height, bool design = false)
    {
        Points bars;
        // A grid of three by three without its middle. For 400 x 400 this gives the bars of
        // `TestColumn`, at 60, 200 and 340.
        for (const double x : {60., width / 2, width - 60})
            for (const double y : {60., height / 2, height - 60})
                if (x != width / 2 || y != height / 2) bars.emplace_back(x, y);
        return SetGeneral({{0, 0}, {width, 0}, {width, height}, {0, height}}, bars, width / 2, height / 2,
                          design);
    }

    // Hides the `At` of the base, which isn't virtual: called through a `TestColumn` reference,
    // the calculation for regular shapes would run instead.
    _UMD_RC_COL_SECT_CHK At(double X, double angle, bool withBars = false)
    {
        _UMD_RC_COL_SECT_CHK chk;
        Calc_PnMn_Zuv(X, angle, 0, chk, withBars);
        return chk;
    }
};
