// Bar layouts of beams.
#include <algorithm>
#include <limits>

#include "keldra/keldra_sectdata_maker.h"
#include "keldra/keldra_tolerance.h"

// A cover of exactly 0.0 means that none was given; other values are kept. A T-section with a
// flange of 150 and a height of 800 gets 75 at the top and 100 at the bottom.
void CKeldra_SectData_Maker::Get_CvrThkOnBeamDgn(int shape, const double* dims, double& topCover,
                                                 double& botCover) const
{
    if (shape != ShapeIndex::T && shape != ShapeIndex::Rectangle) return;
    if (topCover == 0.0)
        topCover = shape == ShapeIndex::T ? dims[ShapeDim::Flange] / 2.0 : dims[ShapeDim::Height] / 8.0;
    if (botCover == 0.0) botCover = dims[ShapeDim::Height] / 8.0;
}

bool CKeldra_SectData_Maker::Get_UmdRcBeamRbar(bool design, int shape, const double* dims,
                                               _UMD_RC_BEAM_RBAR& input, _UMD_RC_RBAR& bars) const
{
    bars.Initialize();
    if (shape != ShapeIndex::T && shape != ShapeIndex::Rectangle) return false;

    // Bars of a T-section lie in its web.
    const double H = dims[ShapeDim::Height], B = dims[ShapeDim::Width],
                 width = shape == ShapeIndex::T ? dims[ShapeDim::Web] : B;
    // The web is centred in the width: B = 1000 with a web of 300 gives 350 and 650.
    const double left = (B - width) / 2.0, right = (B + width) / 2.0;
    if (design) {
        // The default covers are written into the caller's input, which is why it isn't const.
        Get_CvrThkOnBeamDgn(shape, dims, input.topDgnCover, input.botDgnCover);
        Create_LineRbarDgn(BeamBarLine::Top, left, right, H - input.topDgnCover, H - input.topDgnCover, bars,
                           -1);
        Create_LineRbarDgn(BeamBarLine::Bottom, left, right, input.botDgnCover, input.botDgnCover, bars, -1);
        return !bars.mapUnit.IsEmpty();
    }

    const auto layOut = [&](int kind, const CArray<_UMD_RC_BEAM_REBAR_UNIT>& layers, int64_t i) {
        if (i >= layers.GetSize() || !(layers[i].faceDist > 0.0)) return;
        const _UMD_RC_BEAM_REBAR_UNIT& layer = layers[i];
        // Bars per metre times metres may end just below a whole number.
        const double count = layer.count + DGN_TOLERANCE;
        // Tested before the cast, since converting NaN or a number too large for int is undefined.
        if (!(count >= 1.0 && count <= std::numeric_limits<int>::max())) return;
        // The first layer's distance sets the side inset for all layers of its face; otherwise the
        // lines reach the web's edges.
        const double inset = input.sideFromLayer ? layers[0].faceDist : 0.0;
        const double y = kind == BeamBarLine::Top ? H - layer.faceDist : layer.faceDist;
        Create_LineRbarChk(kind, int(i) + 1, left + inset, right - inset, y, y, true, int(count), layer.name1,
                           layer.name2, layer.dia1, layer.dia2, layer.area1, layer.area2, bars);
    };
    // The shorter list simply runs out: layOut skips an index beyond its end.
    const int64_t rows = std::max(input.topLayers.GetSize(), input.botLayers.GetSize());
    for (int64_t i = 0; i < rows; ++i) {
        layOut(BeamBarLine::Top, input.topLayers, i);
        layOut(BeamBarLine::Bottom, input.botLayers, i);
    }
    return !bars.mapUnit.IsEmpty();
}
