// The beam's settings, its section as cells and bars, and the queries on its reinforcement.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_beam_base_usd_lsd.h"
#include "keldra/keldra_sectdata_maker.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/bar_reach.h"

using Beam = CKeldra_RC_Beam_Base_USD_LSD;

Beam::~CKeldra_RC_Beam_Base_USD_LSD() = default;

void Beam::Reset_Variables()
{
    // The base goes first, so that the fresh beam takes over its state after the reset. Any beam
    // field that isn't carried over below returns to its constructed value; a new setting that
    // must survive a reset has to be added there.
    CKeldraRC::Reset_Variables();
    Beam fresh(GetDgnCode());
    fresh.CKeldraRC::operator=(*this);
    fresh.m_LayerPair = m_LayerPair;
    fresh.m_HostB.dKept = m_HostB.dKept;
    fresh.m_HostC.dKept1 = m_HostC.dKept1;
    fresh.m_HostC.dKept2 = m_HostC.dKept2;
    fresh.m_HostC.bKept = m_HostC.bKept;
    *this = fresh;
}

void Beam::SetForce(const double& f1, const double& f2, const double& f3, const double& f4, const double& f5,
                    const double& f6)
{
    std::ranges::copy(std::initializer_list<double>{f1, f2, f3, f4, f5, f6}, m_dForce);
}

// --- Cells and bars --------------------------------------------------------------------------------

bool Beam::Get_UMD_RC_CONC(_UMD_RC_CONC& conc)
{
    constexpr int kCircleParts = 72;
    conc.Initialize();
    return !IsZuvType() &&
           CKeldra_SectData_Maker().Get_UmdRcConc(m_nSectType, m_dSectDim, conc, kCircleParts);
}

bool Beam::Get_UMD_RC_RBAR(_UMD_RC_RBAR& bars)
{
    const double h = m_dSectDim[ShapeDim::Height];
    bars.Initialize();
    // The layers are tested before the maker reads them, and not at all in design.
    if (IsZuvType() || (!IsRCDgn() && !LayersHoldNumbers()) ||
        !CKeldra_SectData_Maker().Get_UmdRcBeamRbar(IsRCDgn(), m_nSectType, m_dSectDim, rebar, bars))
        return false;
    // One bar far outside the height rejects the whole set, so no strength is computed from the
    // remaining bars.
    const auto isFarOutside = [h](const auto& entry) { return IsFarOutside(entry.second.dY, 0, h); };
    if (std::ranges::none_of(bars.mapUnit, isFarOutside)) return true;
    bars.Initialize();
    return false;
}

// Turns the cell by half a turn, so that under a negative moment the tension face lies at y = 0 as
// it does under a positive one. With h = 600, a centre at 550 moves to 50. Mirroring x along with
// y keeps the order in which the corners run round the cell.
bool Beam::Swap_ConcForBeam(bool neg, _UMD_RC_CONC_UNIT& cell)
{
    if (!neg) return true;
    double h, b;
    Calc_Sect_HeightWidth(h, b);
    cell.dCenX = b - cell.dCenX;
    cell.dCenY = h - cell.dCenY;
    for (auto& [x, y] : cell.dCorner) x = b - x, y = h - y;
    return true;
}

bool Beam::Swap_RbarForBeam(bool neg, _UMD_RC_RBAR_UNIT& bar)
{
    // BarHeight makes the same turn of y on its own. A bar that was swapped here must not be
    // passed to it with neg set, or it would be turned back.
    if (!neg) return true;
    double h, b;
    Calc_Sect_HeightWidth(h, b);
    bar.dX = b - bar.dX;
    bar.dY = h - bar.dY;
    return true;
}

// Above the tension face.
double Beam::BarHeight(bool neg, const _UMD_RC_RBAR_UNIT& bar)
{
    double h, b;
    Calc_Sect_HeightWidth(h, b);
    return neg ? h - bar.dY : bar.dY;
}

// The concrete farther than y from the tension face.
Beam::Zone Beam::ConcreteAbove(bool neg, const _UMD_RC_CONC& conc, double y)
{
    Zone zone;
    // The cell is a copy, so the turn leaves the caller's map as it was.
    for (auto [id, cell] : conc.mapUnit) {
        Swap_ConcForBeam(neg, cell);
        double area, dx, dy;
        if (!Is_ConcComp(id, 0.0, cell, 1e7, y, area, dx, dy)) continue;
        zone.area += area;
        // The moment is taken about the tension face, so moment / area is the height of the
        // compressed concrete's centroid.
        zone.moment += area * (cell.dCenY + dy);
    }
    return zone;
}

// In a check the depth follows from the stored centroid of the face's steel, or is the full h
// without any. In design it is the plain mean over the bars of the face, not weighted by area: h =
// 600 with bars at 40 and 80 gives 540. Without bars 0.875 h is assumed.
double Beam::Get_Deff(bool neg, const _UMD_RC_RBAR& bars)
{
    double h, b;
    Calc_Sect_HeightWidth(h, b);
    if (IsRCChk()) {
        const bool reinforced =
            IsZuvType() ? Get_RbarArea(neg) > 0 : !Layers(neg).IsEmpty() && Layers(neg)[0].count > 0;
        return reinforced ? h - (neg ? rebar.topCentDist : rebar.botCentDist) : h;
    }
    double sum = 0, count = 0;
    for (const auto& [id, bar] : bars.mapUnit)
        if (IsOfFace(bar, neg)) sum += h - BarHeight(neg, bar), ++count;
    return count > 0 ? sum / count : 0.875 * h;
}

double Beam::Calc_MaxDistTensBeamRbar(bool neg, double h, double, double k, const _UMD_RC_RBAR& bars)
{
    // Starting at 0 drops the bars above the level k · h. With k = 1 the result is the depth of
    // the farthest bar from the compressed face, whichever face the bar belongs to.
    double largest = 0;
    for (const auto& [id, bar] : bars.mapUnit) largest = std::max(largest, k * h - BarHeight(neg, bar));
    return largest;
}

// --- Reinforcement ---------------------------------------------------------------------------------

bool Beam::LayersHoldNumbers() const
{
    double sum = 0;
    for (const bool top : {true, false})
        for (const _UMD_RC_BEAM_REBAR_UNIT& layer : Layers(top))
            sum += layer.count + layer.faceDist + layer.area1 + layer.area2 + layer.dia1 + layer.dia2;
    return std::isfinite(sum);
}

double Beam::Get_As4Layer(const _UMD_RC_BEAM_REBAR_UNIT& layer) const
{
    if (!IsPositiveTol(layer.area2, DGN_TOLERANCE)) return layer.area1 * layer.count;
    // A fractional count, and one bar per spacing, stand for a long row of both sizes.
    const double N = std::floor(layer.count);
    // A count of 4.5 with areas 200 and 100 gives 150 · 4.5 = 675.
    if (!IsEqualTol(N, layer.count, DGN_TOLERANCE) || (N == 1 && IsPositiveTol(layer.spacing, DGN_TOLERANCE)))
        return (layer.area1 + layer.area2) * 0.5 * layer.count;
    // The two sizes alternate, beginning with the first: five bars of 200 and 100 give 3 · 200 + 2
    // · 100 = 800.
    return N > 0 ? std::ceil(N / 2) * layer.area1 + std::floor(N / 2) * layer.area2 : 0.0;
}

bool Beam::Get_CentroidOfRebars(const CArray<_UMD_RC_BEAM_REBAR_UNIT>& layers, double& y, double& As) const
{
    double area = 0, moment = 0;
    for (const _UMD_RC_BEAM_REBAR_UNIT& layer : layers) {
        area += Get_As4Layer(layer);
        moment += Get_As4Layer(layer) * layer.faceDist;
    }
    // An infinite or undefined sum yields zeros and false; layers without steel yield zeros and
    // true.
    const bool valid = std::isfinite(area + moment);
    As = valid ? area : 0.0;
    y = As == 0 ? 0.0 : moment / As;
    return valid;
}

bool Beam::Get_RbarInfo(bool top, CArray<_UMD_RC_BEAM_REBAR_UNIT>& layers) const
{
    layers.Copy(Layers(top));
    return true;
}

bool Beam::Get_RbarCoverCent(bool top, double& centroidDist, double& designCover) const
{
    centroidDist = top ? rebar.topCentDist : rebar.botCentDist;
    designCover = top ? rebar.topDgnCover : rebar.botDgnCover;
    return true;
}

double Beam::Get_RbarTotalArea() const
{
    if (!IsZuvType()) return rebar.topAs + rebar.botAs;
    double sum = 0;
    for (const _UMD_RC_RBAR_UNIT& bar : rebar.zuvBars) sum += bar.dArea;
    return sum;
}

double Beam::Get_RbarLenDgn(const _UMD_RC_RBAR& bars, bool top) const
{
    double sum = 0;
    for (const auto& [id, bar] : bars.mapUnit)
        if (IsOfFace(bar, top) && bar.nIndex == 0) sum += bar.dLength;
    return sum;
}

bool Beam::Get_RbarSpace(int shape, bool top, const double* dims, double sideAllowance,
                         const _UMD_RC_BEAM_RBAR& bars, const _UMD_RC_SUBRBAR& stirrups,
                         CArray<double>& spacings) const
{
    spacings.RemoveAll();
    if (shape != ShapeIndex::Rectangle || !dims) return false;
    // What remains is the width between the outer edges of the outermost bars; taking off one
    // diameter below leaves the distance between their centres.
    const double width = dims[ShapeDim::Width] - 2 * stirrups.dSideCover - 2 * sideAllowance;
    for (const _UMD_RC_BEAM_REBAR_UNIT& layer : top ? bars.topLayers : bars.botLayers) {
        const double dia = layer.name2.IsEmpty() ? layer.dia1 : (layer.dia1 + layer.dia2) / 2;
        // A plate strip repeats sideways, so it has as many gaps as bars. A beam has one fewer,
        // but at least 1 to keep a single bar from dividing by 0. Over 180, four bars are 60 apart
        // in a beam and 45 in a plate.
        const double gaps = plateType ? layer.count : std::max(layer.count - 1, 1.0);
        spacings.Add(layer.count == 0 ? 0.0 : (width - dia) / gaps);
    }
    if (std::all_of(spacings.begin(), spacings.end(), [](double s) { return std::isfinite(s); })) return true;
    // One spacing that is no number discards them all, so that a caller gets no partial list.
    spacings.RemoveAll();
    return false;
}

double Beam::Get_TensFiberToRbarCent(bool top) const
{
    return Layers(top).IsEmpty() ? 0.0 : Layers(top)[0].faceDist;
}

double Beam::Get_TensFiberToRebarOut(bool top) const
{
    // Measured to the edge of the first bar size in the first layer; a second size doesn't count.
    return Layers(top).IsEmpty() ? 0.0 : Layers(top)[0].faceDist - 0.5 * Layers(top)[0].dia1;
}
