// Longitudinal stiffeners of the plates of a girder, and the panels between them.
#include <algorithm>
#include <vector>

#include "keldra/base/code_list.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_acs_design.h"
#include "platform/shape_index.h"

namespace {

// A stiffener of either kind of record.
struct Stiffener
{
    double position;  // from the plate's start edge
    double spacing;   // from the stiffener before
    int kind;
    // Borrowed from the record, like own below, so a Stiffener must not outlive the plate or
    // section it was built from.
    const double* dims;
    const DGN_SECT_STIFFNESS* own;

    // An open stiffener touches the plate along one line and so adds one panel. A kind that is
    // neither open nor a rib adds none.
    bool IsOpen() const { return IsOneOf(kind, StiffenerKind::Flat, StiffenerKind::Tee); }
    bool IsRib() const { return kind == StiffenerKind::URib; }
    double Height() const { return dims[StiffenerDim::Height]; }
    double Thickness() const
    {
        // The place of the thickness in dims depends on the kind, so the kind must be tested
        // before reading. A kind outside the three gives 0.
        if (kind == StiffenerKind::Flat) return dims[StiffenerDim::FlatThickness];
        if (kind == StiffenerKind::Tee) return dims[StiffenerDim::TeeThickness];
        return IsRib() ? dims[StiffenerDim::RibThickness] : 0.0;
    }
    // About an axis that lies `depth` below the plate's face.
    double InertiaAbout(double depth) const
    {
        // The parallel axis theorem: own inertia plus area times the squared distance. A depth of
        // 0 refers to the plate's face, t / 2 to its middle plane.
        return own->dInertiaY + own->dArea * std::pow(own->dDistNegZ + depth, 2);
    }
};
using Stiffeners = std::vector<Stiffener>;

// The search for the weakest stiffener or the widest panel would pass over one that is no numbers.
bool AreNumbers(const Stiffeners& list)
{
    return std::ranges::all_of(list, [](const Stiffener& s) {
        const double width = s.IsRib() ? s.dims[StiffenerDim::RibWidth] : 0.0;
        // One test covers all the values, since a NaN or an infinity in any term makes the sum
        // non-finite.
        return std::isfinite(s.position + width + s.Height() + s.Thickness() + s.InertiaAbout(0.0));
    });
}

Stiffeners StiffenersOf(const T_DGN_STFN_INFO& plate)
{
    Stiffeners list;
    // The loop must go by reference: the list keeps pointers into each record, and a copy would be
    // gone after its turn. The spacing is left at 0, as the panels of this kind of record are
    // worked out from positions alone.
    for (const T_DGN_STFN_DB& s : plate.arStiffener)
        list.push_back({s.dPosition, 0.0, s.SubType.nType, s.SubType.dDim, &s.Stiffness});
    return list;
}

struct Side
{
    int count = 0;
    // Stays null for a side that doesn't exist, which AppendSide treats as a plate without
    // stiffeners and not as damage.
    const CArray<ST_STIFF_PROFILE_D>* placements = nullptr;
};

Side SideOf(int side, const ST_SECT_STIFF_D& section)
{
    switch (side) {
        case PlateSide::Web1: return {section.nCount0, &section.arSide0};
        case PlateSide::Web2: return {section.nCount1, &section.arSide1};
        case PlateSide::TopFlange: return {section.nCount2, &section.arSide2};
        case PlateSide::BottomFlange: return {section.nCount3, &section.arSide3};
        default: return {};
    }
}

// False for a damaged record.
bool AppendSide(int side, const ST_SECT_STIFF_D& section, Stiffeners& list)
{
    const auto [count, placements] = SideOf(side, section);
    if (!placements) return true;
    // Only a count above the stored placements is damage. When more are stored than counted, all
    // of them are taken.
    if (count > placements->GetSize()) return false;
    double position = 0.0;
    for (const ST_STIFF_PROFILE_D& placement : *placements) {
        // The shape number comes from the record and is checked before it is used as a subscript.
        // On failure the list may already hold some stiffeners, so callers must drop it.
        if (placement.nShape < 0 || placement.nShape >= section.arShape.GetSize()) return false;
        const ST_STIFF_SHAPE_D& shape = section.arShape[placement.nShape];
        // Spacings add up to positions: 400, 400 and 500 give stiffeners at 400, 800 and 1300.
        position += placement.dSpacing;
        list.push_back({position, placement.dSpacing, shape.nType, shape.dDim, &shape.Stiffness});
    }
    return true;
}

// Empty for a damaged record and for a side that counts no stiffener.
Stiffeners CountedOn(int side, const ST_SECT_STIFF_D& section)
{
    Stiffeners list;
    return SideOf(side, section).count > 0 && AppendSide(side, section, list) ? list : Stiffeners();
}

// The stiffeners of a plate, which on an H section stand on both faces of the web. Empty when damaged.
Stiffeners OnPlate(int shape, int side, const ST_SECT_STIFF_D& section)
{
    Stiffeners list;
    // On an H section the requested side is ignored. Each call starts its positions from 0 again,
    // so the list holds two runs, Web1 before Web2, and is not sorted by position as a whole.
    const bool sound = shape == ShapeIndex::H ? AppendSide(PlateSide::Web1, section, list) &&
                                                    AppendSide(PlateSide::Web2, section, list)
                                              : AppendSide(side, section, list);
    return sound ? list : Stiffeners();
}

bool IsWeb(int shape, int side)
{
    return shape == ShapeIndex::H || (IsOneOf(shape, ShapeIndex::Box, ShapeIndex::TubGirder) &&
                                      IsOneOf(side, PlateSide::Web1, PlateSide::Web2));
}

bool IsBoxTop(int shape, int side)
{
    return shape == ShapeIndex::Box && side == PlateSide::TopFlange;
}

bool IsClosedBottom(int shape, int side)
{
    return IsOneOf(shape, ShapeIndex::Box, ShapeIndex::TubGirder) && side == PlateSide::BottomFlange;
}

int PanelCount(const Stiffeners& list)
{
    // A rib meets the plate along two lines, which adds the panel inside it as well as the one
    // beside it. Two open stiffeners and one rib make 1 + 2 + 2 = 5 panels.
    return 1 + int(std::ranges::count_if(list, &Stiffener::IsOpen)) +
           2 * int(std::ranges::count_if(list, &Stiffener::IsRib));
}

// Walks along the plate from stiffener to stiffener, so the list must be in order of position.
// largestInner has to come in as 0, since it is only ever raised.
void PanelWidths(const Stiffeners& list, double W, double& largestInner, double& largest, double& first,
                 double& last)
{
    // Without stiffeners the whole plate is one panel; largestInner, first and last are left as
    // the caller set them.
    if (list.empty()) {
        largest = W;
        return;
    }
    double end = 0.0;  // of the stiffener before
    int innerPanels = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        const Stiffener& s = list[i];
        const double width = s.IsRib() ? s.dims[StiffenerDim::RibWidth] : 0.0;
        double before = 0.0;
        if (s.IsOpen() || s.IsRib()) {
            // The clear width since the stiffener before. With W = 2000 and ribs 300 wide at 500
            // and 1300 it is 350, then 1300 - 150 - 650 = 500; last becomes 550, largestInner 500
            // and largest 550.
            before = s.position - width / 2.0 - end;
            end = s.position + width / 2.0;
            // An open first stiffener closes only the edge panel, while a first rib already
            // encloses a panel of its own width.
            if (s.IsRib() || i > 0) ++innerPanels;
        }
        const double gap = s.IsRib() ? std::max(before, width) : before;
        // What lies before the first stiffener is no inner panel.
        if (i == 0) first = before;
        if (innerPanels > 0) largestInner = std::max(largestInner, i == 0 ? width : gap);
    }
    last = W - end;
    largest = std::max({first, last, largestInner});
    // A single stiffener has no neighbour to form an inner panel with, so the widest panel stands
    // in.
    if (list.size() == 1) largestInner = largest;
}

// Joins a strip of plate W wide with each stiffener in turn and reports the combination with the
// smallest radius of gyration. All outputs belong to that one stiffener.
bool LeastRadius(const Stiffeners& list, double W, double t, double& area, double& inertia, double& radius,
                 double& ownRadiusZ, int& index)
{
    // index is read as well as written: a value coming in at or past the end of the list is
    // refused. The signed size lets a negative one through.
    if (list.empty() || !AreNumbers(list) || index >= std::ssize(list)) return false;
    const double Ap = W > 0.0 && t > 0.0 ? W * t : 0.0, Ip = Ap * t * t / 12.0, yp = t / 2.0;
    for (int i = 0; i < std::ssize(list); ++i) {
        const DGN_SECT_STIFFNESS& own = *list[i].own;
        // A rib enters with half its area and inertia, an open stiffener with all of it.
        const double share = list[i].IsRib() ? 0.5 : 1.0;
        // Heights are measured from the plate's far face, hence the added t. A plate of 200 x 10
        // with As = 1000 at ys = 70 has its centroid at (2000 * 5 + 1000 * 70) / 3000 = 26.7.
        const double As = share * own.dArea, Is = share * own.dInertiaY, ys = own.dDistNegZ + t;
        const double A = Ap + As;
        const double yc = A == 0.0 ? 0.0 : (Ap * yp + As * ys) / A;
        const double I = Ip + Ap * std::pow(yc - yp, 2) + Is + As * std::pow(ys - yc, 2);
        const double r = A == 0.0 ? 0.0 : Root(I / A);
        // The first stiffener is always taken, so whatever radius held before the call can't win.
        // On a tie the earlier one stays.
        if (i > 0 && r >= radius) continue;
        area = A, inertia = I, radius = r, ownRadiusZ = own.dRadiusZ, index = i;
    }
    return std::isfinite(inertia + W + t);
}

}  // namespace

int CKeldra_ACSDesign::Get_LongitudinalStiffenerSizeSectDB(const T_DGN_STFN_INFO& plate) const
{
    return int(plate.arStiffener.GetSize());
}

// Gives the count the record states, without checking it against the placements; an unknown side
// gives 0.
int CKeldra_ACSDesign::Get_LongitudinalStiffenerSizeSectDB(int side, const ST_SECT_STIFF_D& section) const
{
    return SideOf(side, section).count;
}

bool CKeldra_ACSDesign::Get_LongStfnTypeSize(int shape, int side, const ST_SECT_STIFF_D& section, int& open,
                                             int& ribs) const
{
    const Stiffeners list = OnPlate(shape, side, section);
    // Leaves open and ribs unset, so they may be read only after a true result.
    if (list.empty()) return false;
    open = int(std::ranges::count_if(list, &Stiffener::IsOpen));
    ribs = int(std::ranges::count_if(list, &Stiffener::IsRib));
    return true;
}

int CKeldra_ACSDesign::Get_PanelSize4LongitudinalStiffeners(const T_DGN_STFN_INFO& plate) const
{
    return PanelCount(StiffenersOf(plate));
}

int CKeldra_ACSDesign::Get_PanelSize4LongitudinalStiffeners(int side, const ST_SECT_STIFF_D& section) const
{
    Stiffeners list;
    // 0 marks a damaged record, as a sound plate without stiffeners has one panel.
    return AppendSide(side, section, list) ? PanelCount(list) : 0;
}

bool CKeldra_ACSDesign::Get_LongStfnAreaSum(int side, const ST_SECT_STIFF_D& section, double& area) const
{
    const Stiffeners list = CountedOn(side, section);
    if (list.empty()) return false;
    area = 0.0;
    for (const Stiffener& s : list) area += s.own->dArea;
    return std::isfinite(area);
}

bool CKeldra_ACSDesign::Get_LongStfnCTCInfo(int shape, const double* dims, int side,
                                            const T_DGN_STFN_INFO& plate, double& largestInner,
                                            double& largest, double& first, double& last) const
{
    // Needed before PanelWidths, which compares against largestInner, and it gives defined values
    // on the early return.
    largestInner = largest = 0.0;
    if (!dims) return false;
    using namespace ShapeDim;
    const double H = dims[Height], tw = dims[Web], tf1 = dims[Flange], B2 = dims[SecondWidth],
                 tf2 = dims[SecondFlange];
    double W = 0.0;
    // The clear height between the flanges. On a side that is none of the three plates handled
    // here W stays 0.
    if (IsWeb(shape, side)) W = H - tf1 - tf2;
    if (IsBoxTop(shape, side) || IsClosedBottom(shape, side)) W = B2 - tw;
    const Stiffeners list = StiffenersOf(plate);
    PanelWidths(list, W, largestInner, largest, first, last);
    return AreNumbers(list) && std::isfinite(largest + W);
}

bool CKeldra_ACSDesign::Get_LongStfnCTCInfo(int shape, const double* dims, int side,
                                            const ST_SECT_STIFF_D& section, double& largestInner,
                                            double& largest, double& first, double& last) const
{
    largestInner = largest = 0.0;
    const Stiffeners list = CountedOn(side, section);
    // Here a side without stiffeners is a failure, while the overload for a single plate reports
    // its full width. The top flange of a tub girder is refused too.
    if (!dims || list.empty() || (shape == ShapeIndex::TubGirder && side == PlateSide::TopFlange))
        return false;
    // This dims array has another layout than the one in the overload above, so the two must not
    // be exchanged.
    const double hw = dims[0], tw = dims[1], topSpacing = dims[2], bottomSpacing = dims[5];
    double W = 0.0;
    if (IsWeb(shape, side)) W = hw;
    if (IsBoxTop(shape, side)) W = topSpacing - tw;
    if (IsClosedBottom(shape, side)) W = bottomSpacing - tw;
    PanelWidths(list, W, largestInner, largest, first, last);
    // last is tested along with largest because it comes from W directly, and a NaN can slip
    // through the comparisons that form largest.
    return AreNumbers(list) && std::isfinite(largest + last);
}

bool CKeldra_ACSDesign::Get_LongStfnData(double W, double t, const T_DGN_STFN_INFO& plate, double& thickness,
                                         double& height, double& Is, double& It, double& At, double& radius,
                                         int& kind) const
{
    const Stiffeners list = StiffenersOf(plate);
    if (list.empty()) return false;
    // The thinnest stiffener and the one with the least inertia can be different ones: thickness
    // and height describe the first, kind and Is the second.
    const Stiffener thinnest = std::ranges::min(list, {}, &Stiffener::Thickness);
    const Stiffener weakest =
        std::ranges::min(list, {}, [](const Stiffener& s) { return s.InertiaAbout(0.0); });
    const double be = std::min(W, 18.0 * t);

    thickness = thinnest.Thickness();
    height = thinnest.Height();
    kind = weakest.kind;
    Is = weakest.InertiaAbout(0.0);
    // The plate part is taken about its face, hence the 3, so it shares the axis of Is and the two
    // can be added. With be = 180 and t = 10 it is 60000.
    It = be * t * t * t / 3.0 + Is;
    At = be * t + weakest.own->dArea;
    radius = At == 0.0 ? 0.0 : Root(It / At);
    return AreNumbers(list) && std::isfinite(It);
}

bool CKeldra_ACSDesign::Get_LongStfnData(int shape, int side, double W, double t,
                                         const ST_SECT_STIFF_D& section, double& thickness, double& height,
                                         double& Ithinnest, double& Imin, double& Isum, double& area,
                                         double& radius, int& kind, int& index, double& largestPanel,
                                         bool aboutFace) const
{
    const Stiffeners list = OnPlate(shape, side, section);
    if (list.empty()) return false;
    // One function serves the thinnest, the weakest and the sum, so that all inertias refer to the
    // same axis: the plate's face or its middle plane.
    const auto inertia = [&](const Stiffener& s) { return s.InertiaAbout(aboutFace ? 0.0 : t / 2.0); };

    const auto thinnest = std::ranges::min_element(list, {}, &Stiffener::Thickness);
    thickness = thinnest->Thickness();
    height = thinnest->Height();
    Ithinnest = inertia(*thinnest);
    // Counts through the combined list, so on an H section the stiffeners of Web2 come after all
    // those of Web1.
    index = int(thinnest - list.begin());

    const Stiffener weakest = std::ranges::min(list, {}, inertia);
    Imin = inertia(weakest);
    kind = weakest.kind;

    const double be = std::min(W, Get_bew(t));
    double Asum = be * t;
    Isum = be * t * t * t / 12.0;
    for (const Stiffener& s : list) Asum += s.own->dArea, Isum += inertia(s);
    area = list.back().own->dArea;
    radius = Root(Divide(Isum, Asum));

    // Compares the spacings with what is left to the far edge, centre to centre and without taking
    // off rib widths. Spacings of 400, 400 and 500 on W = 2000 leave 700, which wins.
    largestPanel = std::max(std::ranges::max(list, {}, &Stiffener::spacing).spacing,
                            W - std::ranges::max(list, {}, &Stiffener::position).position);
    return AreNumbers(list) && std::isfinite(Isum + largestPanel);
}

bool CKeldra_ACSDesign::Get_RadiusOfGyrationOfStiffenerWithWidthW(const T_DGN_STFN_INFO& plate, double W,
                                                                  double t, double& area, double& inertia,
                                                                  double& radius, double& ownRadiusZ,
                                                                  int& index) const
{
    return LeastRadius(StiffenersOf(plate), W, t, area, inertia, radius, ownRadiusZ, index);
}

bool CKeldra_ACSDesign::Get_RadiusOfGyrationOfStiffenerWithWidthW(int side, const ST_SECT_STIFF_D& section,
                                                                  double W, double t, double& area,
                                                                  double& inertia, double& radius,
                                                                  double& ownRadiusZ, int& index) const
{
    // CountedOn gives an empty list for a damaged record or a side with a count of 0, and
    // LeastRadius then returns false.
    return LeastRadius(CountedOn(side, section), W, t, area, inertia, radius, ownRadiusZ, index);
}

// 10.92 is 12 (1 - 0.3^2).
double CKeldra_ACSDesign::Get_StiffenerInertiaReq(double b, double t, double gamma) const
{
    // The plate's bending stiffness over the width b, divided by the elastic modulus for a
    // Poisson's ratio of 0.3, times the ratio gamma. With b = 1000, t = 10 and gamma = 20 it is
    // about 1.83 million.
    return b * t * t * t / 10.92 * gamma;
}
