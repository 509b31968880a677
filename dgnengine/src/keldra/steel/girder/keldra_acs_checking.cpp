// The plates of a girder section and their width-thickness ratios.
#include "keldra/keldra_acs_checking.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "keldra/base/code_list.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/plate_dimensions.h"
#include "keldra/steel/girder/girder_plates.h"

namespace {

template <class... Arrays>
void Clear(Arrays&... arrays)
{
    (std::ranges::fill(arrays, 0.0), ...);
}

// The result is true in every case, so that a switch case can fill both outputs and return in one
// statement, and two calls can be chained with &&.
bool Report(double breadth, double thickness, double& b, double& t)
{
    b = breadth;
    t = thickness;
    return true;
}

// A general section marks a plate that it lacks by the thickness 0.
double RatioIfPresent(double b, double t)
{
    // LimitedRatio alone would give infinity for a thickness of 0, and the absent plate would then
    // govern every maximum. A negative or undefined thickness still ends up infinite.
    return t == 0.0 ? 0.0 : LimitedRatio(b, t);
}

}  // namespace

CKeldra_ACSChecking::CKeldra_ACSChecking() = default;
CKeldra_ACSChecking::~CKeldra_ACSChecking() = default;

void CKeldra_ACSChecking::Initialize_Data()
{
    m_bHost = true;
    m_nHost1 = m_nHost2 = m_nClassOfSect = m_nShapeType = 0;
    m_nMode = 2;
    m_dH = m_dTw = m_dB1 = m_dE1 = m_dTf1 = m_dB2 = m_dE2 = m_dTf2 = m_dHw = m_dR = 0.0;
    m_dCy = m_dCz = m_dRight = m_dTop = m_dRx = m_dRy = m_dRz = 0.0;
    m_dN = m_dKx = m_dKy = m_dLx = m_dLy = m_dKLx = m_dKLy = m_dSkipX = m_dSkipY = 0.0;
    m_dHost1 = m_dHost2 = m_dHost5 = m_dHost8 = 0.0;
    Clear(m_dHost3, m_dHost4, m_dHost6, m_dHost7, m_dHost9, m_dHost10, m_dHostResult);
    m_Outline.Initialize();
    m_LineData.Initialize();
    m_DesignLineData.Initialize();
    m_strName.Empty();
    m_mapPart.RemoveAll();
}

// Symmetry is judged from two pairs of distances, within the tolerance; the plates themselves are
// not compared. Equal m_dTop and m_dCz mean symmetry about the horizontal axis, equal m_dRight and
// m_dCy about the vertical one.
int CKeldra_ACSChecking::GetSymmType() const
{
    const bool horizontal = IsEqualTol(m_dTop, m_dCz, DGN_TOLERANCE);
    const bool vertical = IsEqualTol(m_dRight, m_dCy, DGN_TOLERANCE);
    if (vertical) return horizontal ? GirderSymmetry::Double : GirderSymmetry::AboutVertical;
    return horizontal ? GirderSymmetry::AboutHorizontal : GirderSymmetry::None;
}

int CKeldra_ACSChecking::GetSectShapeID(int girder) const
{
    switch (girder) {
        case CompositeGirder::Box: return ShapeIndex::Box;
        case CompositeGirder::I: return ShapeIndex::H;
        case CompositeGirder::Tub: return ShapeIndex::TubGirder;
        default: return 0;
    }
}

// Box and tub share the letter B, so this string cannot tell them apart; GetSectShapeID can.
CString CKeldra_ACSChecking::GetGirderShape4CompoSect(int girder) const
{
    if (IsOneOf(girder, CompositeGirder::Box, CompositeGirder::Tub)) return L"B";
    return girder == CompositeGirder::I ? L"H" : L"";
}

// --- Dimensions ------------------------------------------------------------------------------------

void CKeldra_ACSChecking::Get_SectionSize(int shape, const double* dims, double& H, double& B1, double& tw,
                                          double& tf1, double& B2, double& tf2, double& r) const
{
    ReadPlateDimensions(shape, dims, H, B1, tw, tf1, B2, tf2, r);
}

// Clear web height between the root radii: a depth of 400 with flanges of 13 and a radius of 13
// leaves 400 - 26 - 26 = 348. The box ratios use it too.
double CKeldra_ACSChecking::Get_h4Hshape() const
{
    return m_dH - m_dTf1 - m_dTf2 - 2.0 * m_dR;
}

// A second breadth near zero means that none was given. For a box or tub it is the distance
// between web centrelines, so the substitute is m_dB1 - m_dTw: 500 - 12 = 488. An undefined m_dB2
// fails the comparison and is passed on, so that LimitedRatio turns it into infinity instead of
// hiding it.
double CKeldra_ACSChecking::SecondBreadth(int shape) const
{
    if (!(m_dB2 < DGN_TOLERANCE)) return m_dB2;
    return IsOneOf(shape, ShapeIndex::Box, ShapeIndex::TubGirder) ? m_dB1 - m_dTw : m_dB1;
}

// For a box, m_dE1 is added on both sides of m_dB1, while for a tub m_dE1 alone is the breadth.
// Shapes not listed give 0.
double CKeldra_ACSChecking::Get_Btf(int shape)
{
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::T: return m_dB1;
        case ShapeIndex::Box: return m_dB1 + 2.0 * m_dE1;
        case ShapeIndex::General: return m_dTopFlangeB;
        case ShapeIndex::TubGirder: return m_dE1;
        default: return 0.0;
    }
}

// Angle and T have no second flange and give 0. Box and tub add m_dE2 on each side of the web
// spacing: 488 with an m_dE2 of 50 makes 588.
double CKeldra_ACSChecking::Get_Bbf(int shape)
{
    switch (shape) {
        case ShapeIndex::Channel:
        case ShapeIndex::H: return SecondBreadth(shape);
        case ShapeIndex::Box:
        case ShapeIndex::TubGirder: return SecondBreadth(shape) + 2.0 * m_dE2;
        case ShapeIndex::General: return m_dBottomFlangeB;
        default: return 0.0;
    }
}

// The second axis gives the narrower flange of an H, or the clear width between the webs of a box.
// A web spacing of 488 with webs of 12 leaves 476, since half a web is lost at each side.
double CKeldra_ACSChecking::Get_WebH(bool firstAxis, int shape) const
{
    if (!IsOneOf(shape, ShapeIndex::H, ShapeIndex::Box)) return 0.0;
    if (firstAxis) return m_dH;
    if (shape == ShapeIndex::H) return Smaller(m_dB1, SecondBreadth(shape));
    return SecondBreadth(shape) - m_dTw;
}

double CKeldra_ACSChecking::Get_HeightOfWeb(int shape, int like, const double* dims) const
{
    // Regular shapes are measured from the given dims, not from the members that the ratio methods
    // use. A general section takes its stored sizes instead, and there `like` says which regular
    // shape it stands for.
    const GirderPlates p(*this, shape, dims);
    switch (shape) {
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::Box:
        case ShapeIndex::TubGirder: return p.H - p.tf1 - p.tf2;
        case ShapeIndex::Pipe: return p.H;
        case ShapeIndex::General:
            if (IsOneOf(like, ShapeIndex::H, ShapeIndex::Box)) return m_dInternalB[GirderPart::Web];
            return like == ShapeIndex::Pipe ? m_dBottom + m_dTop : 0.0;
        default: return 0.0;
    }
}

bool CKeldra_ACSChecking::Get_CheckBoxFlange(double B1, double B2, double tw) const
{
    // A flange has outstands when it is wider than the web spacing plus one web. With B2 = 488 and
    // tw = 12, B1 = 500 ends flush with the webs and gives false, while 600 gives true. Without a
    // B2 there are no outstands.
    return !(B2 < DGN_TOLERANCE) && !IsZeroTol(B1 - B2 - tw, DGN_TOLERANCE);
}

bool CKeldra_ACSChecking::Get_CheckTubBottomFlange(double B1, double B2, double tw) const
{
    return Get_CheckBoxFlange(B1, B2, tw);
}

// --- Regular shapes --------------------------------------------------------------------------------

double CKeldra_ACSChecking::Get_BTR1(int shape) const
{
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::Channel: return LimitedRatio(m_dB1, m_dTf1);
        case ShapeIndex::H:
        case ShapeIndex::T: return LimitedRatio(m_dB1 / 2.0, m_dTf1);
        case ShapeIndex::Box:
        case ShapeIndex::TubGirder:
            // The outstand runs from the web's centreline to the flange edge: (600 - 488) / 2 =
            // 56, which over a thickness of 14 gives a ratio of 4.
            return Get_CheckBoxFlange(m_dB1, m_dB2, m_dTw) ? LimitedRatio((m_dB1 - m_dB2) / 2.0, m_dTf1)
                                                           : 0.0;
        default: return 0.0;
    }
}

double CKeldra_ACSChecking::Get_BTR2(int shape) const
{
    switch (shape) {
        case ShapeIndex::Channel: return LimitedRatio(SecondBreadth(shape), m_dTf2);
        case ShapeIndex::H: return LimitedRatio(SecondBreadth(shape) / 2.0, m_dTf2);
        // A T has a single flange, so its ratio is repeated here and the maximum in Get_BTR stays
        // unchanged.
        case ShapeIndex::T: return Get_BTR1(shape);
        case ShapeIndex::Box:
        case ShapeIndex::TubGirder:
            return Get_CheckBoxFlange(m_dB1, m_dB2, m_dTw) ? LimitedRatio((m_dB1 - m_dB2) / 2.0, m_dTf2)
                                                           : 0.0;
        default: return 0.0;
    }
}

double CKeldra_ACSChecking::Get_BTR(int shape) const
{
    // LimitedRatio gives infinity instead of NaN, so plain std::max is enough and a ratio that
    // cannot be told governs.
    return std::max(Get_BTR1(shape), Get_BTR2(shape));
}

double CKeldra_ACSChecking::Get_DTR(int shape) const
{
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::T: return LimitedRatio(m_dH, m_dTw);
        case ShapeIndex::Channel:
        case ShapeIndex::H: return LimitedRatio(Get_h4Hshape(), m_dTw);
        case ShapeIndex::Box: return std::max(Get_DTR_Box(shape, true), Get_DTR_Box(shape, false));
        // For a pipe m_dH holds the diameter and m_dB1 the wall: 300 over 10 gives 30.
        case ShapeIndex::Pipe: return LimitedRatio(m_dH, m_dB1);
        default: return 0.0;
    }
}

double CKeldra_ACSChecking::Get_DTR_Box(int shape, bool flangeSide) const
{
    if (shape != ShapeIndex::Box) return 0.0;
    // The web side takes the whole depth here, unlike SetBuiltBoxRatios, which takes the clear
    // height. A depth of 800 with flanges of 20, no radius and webs of 10 gives 80 here and 76
    // there.
    if (!flangeSide) return LimitedRatio(m_dH, m_dTw);
    const double between = Get_WebH(false, shape);
    return std::max(LimitedRatio(between, m_dTf1), LimitedRatio(between, m_dTf2));
}

// The outstand entries are written only for a flange that projects beyond the webs. Otherwise they
// keep what the array held, so it must be filled beforehand.
void CKeldra_ACSChecking::SetBuiltBoxRatios(double* ratios) const
{
    const double between = Get_WebH(false, ShapeIndex::Box);
    ratios[PlateRatio::Web] = LimitedRatio(Get_h4Hshape(), m_dTw);
    ratios[PlateRatio::Flange1] = LimitedRatio(between, m_dTf1);
    ratios[PlateRatio::Flange2] = LimitedRatio(between, m_dTf2);
    if (!Get_CheckBoxFlange(m_dB1, m_dB2, m_dTw)) return;
    ratios[PlateRatio::Outstand1] = Get_BTR1(ShapeIndex::Box);
    ratios[PlateRatio::Outstand2] = Get_BTR2(ShapeIndex::Box);
}

// A null array returns false and leaves maxRatio alone. A shape that no branch handles returns
// true with all ratios 0. Of the selectors, `like` matters only for general sections and
// plateBuilt only for boxes.
bool CKeldra_ACSChecking::Get_BTRofSect(int shape, int like, bool plateBuilt, double* ratios,
                                        double& maxRatio) const
{
    using namespace PlateRatio;
    if (!ratios) return false;
    std::fill_n(ratios, Count, 0.0);
    double unused;
    if (IsOneOf(shape, ShapeIndex::Angle, ShapeIndex::T, ShapeIndex::Channel, ShapeIndex::H,
                ShapeIndex::Pipe)) {
        ratios[Web] = Get_DTR(shape);
        ratios[Flange1] = Get_BTR1(shape);
        // Get_BTR2 would repeat the T's only flange as if there were a second one.
        if (shape != ShapeIndex::T) ratios[Flange2] = Get_BTR2(shape);
    } else if (shape == ShapeIndex::Box && plateBuilt) {
        SetBuiltBoxRatios(ratios);
    } else if (shape == ShapeIndex::Box) {
        // The flat part of the flange lies between the corner radii: a width of 300 with walls of
        // 10 and a radius of 15 leaves 300 - 2 * 25 = 250.
        const double flat = m_dB1 - 2.0 * (m_dTw + m_dR);
        ratios[Web] = LimitedRatio(Get_h4Hshape(), m_dTw);
        ratios[Flange1] = LimitedRatio(flat, m_dTf1);
        ratios[Flange2] = LimitedRatio(flat, m_dTf2);
    } else if (shape == ShapeIndex::General && like == ShapeIndex::H) {
        // In an H the web is held at both edges and the flanges at one, so the web's internal
        // ratio and the flanges' outstand ratios are kept.
        Get_BTRofSectPartGS(GirderPart::Web, ratios[Web], unused);
        Get_BTRofSectPartGS(GirderPart::TopFlange, unused, ratios[Flange1]);
        Get_BTRofSectPartGS(GirderPart::BottomFlange, unused, ratios[Flange2]);
    } else if (shape == ShapeIndex::General && like == ShapeIndex::Box) {
        // Box flanges can have both kinds of plate, hence both of their ratios are kept.
        Get_BTRofSectPartGS(GirderPart::Web, ratios[Web], unused);
        Get_BTRofSectPartGS(GirderPart::TopFlange, ratios[Flange1], ratios[Outstand1]);
        Get_BTRofSectPartGS(GirderPart::BottomFlange, ratios[Flange2], ratios[Outstand2]);
    } else if (shape == ShapeIndex::General && like == ShapeIndex::Pipe &&
               !m_DesignLineData.arPart.IsEmpty()) {
        // A pipe is described by its first part; with an empty list the condition above fails and
        // the ratios stay 0.
        ratios[Web] = Get_BTRofSect_PipeGS(m_DesignLineData.arPart[0]);
    }
    maxRatio = *std::max_element(ratios, ratios + Count);
    return true;
}

// Unlike Get_BTRofSect this does not clear the array. Places that the girder's branch does not
// write keep the caller's values and still take part in maxRatio, so the caller has to fill them
// first.
bool CKeldra_ACSChecking::Get_BTRofCPSect(int girder, double* ratios, double& maxRatio) const
{
    if (!ratios) return false;
    if (girder == CompositeGirder::Box) {
        SetBuiltBoxRatios(ratios);
    } else if (girder == CompositeGirder::I) {
        ratios[PlateRatio::Web] = Get_DTR(ShapeIndex::H);
        ratios[PlateRatio::Flange1] = Get_BTR1(ShapeIndex::H);
        ratios[PlateRatio::Flange2] = Get_BTR2(ShapeIndex::H);
    } else if (girder == CompositeGirder::Tub) {
        // The second web moves a box's flanges up by one place; outstands take the place of the second.
        double box[PlateRatio::Count] = {};
        // The zeroed copy keeps the box's order of places apart from the tub's. Without outstands,
        // a web ratio of 76 and flange ratios of 30 and 24 become 76, 76, 30, 24.
        SetBuiltBoxRatios(box);
        const double web = box[PlateRatio::Web], flange = box[PlateRatio::Flange1];
        if (Get_CheckTubBottomFlange(m_dB1, m_dB2, m_dTw))
            std::ranges::copy(
                std::array{web, web, flange, box[PlateRatio::Outstand1], box[PlateRatio::Outstand2]}, ratios);
        else
            std::ranges::copy(std::array{web, web, flange, box[PlateRatio::Flange2]}, ratios);
    }
    maxRatio = *std::max_element(ratios, ratios + PlateRatio::Count);
    return true;
}

// Gives breadth and thickness separately where Get_BTR1 gives their ratio. A box without outstands
// falls through to the zeros of the pipe. Shapes not listed leave b and t untouched although the
// result is true, so callers should set them beforehand.
bool CKeldra_ACSChecking::Get_OutstandBT1(int shape, double& b, double& t) const
{
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::Channel: return Report(m_dB1, m_dTf1, b, t);
        case ShapeIndex::H:
        case ShapeIndex::T: return Report(m_dB1 / 2.0, m_dTf1, b, t);
        case ShapeIndex::Box:
            if (Get_CheckBoxFlange(m_dB1, m_dB2, m_dTw)) return Report((m_dB1 - m_dB2) / 2.0, m_dTf1, b, t);
            [[fallthrough]];
        case ShapeIndex::Pipe: return Report(0.0, 0.0, b, t);
        default: return true;
    }
}

bool CKeldra_ACSChecking::Get_OutstandBT2(int shape, double& b, double& t) const
{
    switch (shape) {
        // The angle's other leg counts as its second outstand here, whereas Get_BTR2 gives 0 for
        // an angle.
        case ShapeIndex::Angle: return Report(m_dH, m_dTw, b, t);
        case ShapeIndex::Channel: return Report(SecondBreadth(shape), m_dTf2, b, t);
        case ShapeIndex::H: return Report(SecondBreadth(shape) / 2.0, m_dTf2, b, t);
        case ShapeIndex::Box:
            if (Get_CheckBoxFlange(m_dB1, m_dB2, m_dTw)) return Report((m_dB1 - m_dB2) / 2.0, m_dTf2, b, t);
            [[fallthrough]];
        case ShapeIndex::T:
        case ShapeIndex::Pipe: return Report(0.0, 0.0, b, t);
        default: return true;
    }
}

bool CKeldra_ACSChecking::Get_InternalFlangeBT1(int shape, double& b, double& t) const
{
    // Both corner radii come off the clear width between the webs. With m_dB1 = 300, no second
    // breadth, webs of 10 and a radius of 15 this is 290 - 10 - 30 = 250, the same flat width as
    // in Get_BTRofSect.
    return shape == ShapeIndex::Box ? Report(Get_WebH(false, shape) - 2.0 * m_dR, m_dTf1, b, t)
                                    : Report(0.0, 0.0, b, t);
}

bool CKeldra_ACSChecking::Get_InternalFlangeBT2(int shape, double& b, double& t) const
{
    return shape == ShapeIndex::Box ? Report(Get_WebH(false, shape) - 2.0 * m_dR, m_dTf2, b, t)
                                    : Report(0.0, 0.0, b, t);
}

bool CKeldra_ACSChecking::Get_InternalWebBT(int shape, double& b, double& t) const
{
    switch (shape) {
        // Both legs of an angle are reported as outstands, so no internal plate remains.
        case ShapeIndex::Angle: return Report(0.0, 0.0, b, t);
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::Box: return Report(Get_h4Hshape(), m_dTw, b, t);
        case ShapeIndex::T: return Report(m_dH, m_dTw, b, t);
        case ShapeIndex::Pipe: return Report(m_dH, m_dB1, b, t);
        default: return true;
    }
}

double CKeldra_ACSChecking::Get_Sum_bt(int shape, int like, const double* dims) const
{
    if (shape == ShapeIndex::General && like == ShapeIndex::Box)
        return std::accumulate(std::begin(m_dInternalB), std::end(m_dInternalB), 0.0);
    if (shape != ShapeIndex::Box) return 0.0;
    const GirderPlates p(*this, shape, dims);
    // Clear width between the webs, from their centreline spacing if the flange projects and from
    // the outer width if not. For B1 = 500, H = 800, webs of 10, flanges of 20 and no outstands, w
    // = 480 and the box's sum is 24 + 24 + 2 * 76 = 200.
    const double w = Get_CheckBoxFlange(p.B1, p.B2, p.tw) ? p.B2 - p.tw : p.B1 - 2.0 * p.tw;
    return LimitedRatio(w, p.tf1) + LimitedRatio(w, p.tf2) + 2.0 * LimitedRatio(p.H - p.tf1 - p.tf2, p.tw);
}

double CKeldra_ACSChecking::Get_BucklingCoeff_K(int kind) const
{
    constexpr double kCoefficient[] = {0.56, 0.75, 0.45, 1.40, 1.49};
    // The range is tested before the table is read; a kind outside it gives 0.
    return kind >= 0 && kind < std::ssize(kCoefficient) ? kCoefficient[kind] : 0.0;
}

// --- General sections ------------------------------------------------------------------------------

bool CKeldra_ACSChecking::Get_DLinePartGS(int key, T_DLINE_PART_D_DGN& part) const
{
    const T_DLINE_PART_D_DGN* found = m_mapPart.Lookup(key);
    // An unknown key resets the output to a fresh record, so that no data of an earlier part
    // survives in it.
    part = found ? *found : T_DLINE_PART_D_DGN();
    return found != nullptr;
}

bool CKeldra_ACSChecking::Get_BTRofSectPartGS(int key, double& internalRatio, double& outstandRatio) const
{
    // Zeroing comes first because Get_BTRofSect ignores the result and relies on a missing part
    // giving 0. Of the two outstands the more slender one is reported.
    internalRatio = outstandRatio = 0.0;
    const T_DLINE_PART_D_DGN* part = m_mapPart.Lookup(key);
    if (!part) return false;
    internalRatio = Get_BTROfInternalPartGS(*part);
    outstandRatio = std::max(RatioIfPresent(part->dOutstandB1, part->dOutstandT1),
                             RatioIfPresent(part->dOutstandB2, part->dOutstandT2));
    return true;
}

double CKeldra_ACSChecking::Get_BTROfInternalPartGS(const T_DLINE_PART_D_DGN& part) const
{
    return RatioIfPresent(part.dInternalB, part.dInternalT);
}

double CKeldra_ACSChecking::Get_BTRofSect_PipeGS(const T_DLINE_PART_D_DGN& part) const
{
    // The diameter is taken from the extents in both directions and the larger ratio holds: 300
    // high and 310 wide with a wall of 10 gives 31.
    return std::max(RatioIfPresent(m_dBottom + m_dTop, part.dPipeThick),
                    RatioIfPresent(m_dLeft + m_dRight, part.dPipeThick));
}

bool CKeldra_ACSChecking::Get_DgnPartLineInternalData(const T_DLINE_PART_D_DGN& part, double& b,
                                                      double& t) const
{
    return Report(part.dInternalB, part.dInternalT, b, t);
}

bool CKeldra_ACSChecking::Get_DgnPartLineOutstandData(const T_DLINE_PART_D_DGN& part, double& b1, double& t1,
                                                      double& b2, double& t2) const
{
    return Report(part.dOutstandB1, part.dOutstandT1, b1, t1) &&
           Report(part.dOutstandB2, part.dOutstandT2, b2, t2);
}

bool CKeldra_ACSChecking::Get_InternalWebBT4GS(int key, double& b, double& t) const
{
    b = t = 0.0;
    // The key is checked first, and && keeps an invalid one from indexing the arrays; b and t are
    // then 0.
    return key >= 0 && key < GirderPart::Count && Report(m_dInternalB[key], m_dInternalT[key], b, t);
}

bool CKeldra_ACSChecking::IsOutstandPartGS(int key) const
{
    if (!IsOneOf(key, GirderPart::TopFlange, GirderPart::BottomFlange)) return false;
    // The flange arrays are indexed by the distance from TopFlange, so the order of the GirderPart
    // constants matters here.
    const int flange = key - GirderPart::TopFlange;
    return m_dOutstandB[flange] > 0.0 && m_dOutstandT[flange] > 0.0;
}

bool CKeldra_ACSChecking::Get_InternalPartPoint(int key, double& y1, double& z1, double& y2, double& z2) const
{
    y1 = z1 = y2 = z2 = 0.0;
    const T_DLINE_PART_D_DGN* part = m_mapPart.Lookup(key);
    // The stored line index is checked against the present lines, since the part map and
    // m_LineData are separate containers.
    if (!part || part->nLineIndex < 0 || part->nLineIndex >= m_LineData.arPart.GetSize()) return false;
    const CArray<T_GLINE_DST_DE>& internal = m_LineData.arPart[part->nLineIndex].arDstB;
    // A line without internal plates is no failure: the points stay 0 and the result is true.
    if (internal.IsEmpty()) return true;
    const T_GLINE_DST_DE &first = internal[0], &last = internal[internal.GetUpperBound()];
    // The plates are taken to be stored in order along the line, so the first one's start and the
    // last one's end span the whole part.
    y1 = first.dStartX, z1 = first.dStartY;
    y2 = last.dEndX, z2 = last.dEndY;
    return true;
}

// The sum covers all outstands, but the separate breadths are filled for one or two of them only;
// with any other number they stay 0.
bool CKeldra_ACSChecking::Get_BreadthOfOutstandGS(const T_GLINE_PART_DGN_DE& line, double& sum, double& b1,
                                                  double& b2, double& t1, double& t2) const
{
    sum = b1 = b2 = t1 = t2 = 0.0;
    const CArray<T_GLINE_DST_DE>& outstands = line.arDstA;
    for (const T_GLINE_DST_DE& plate : outstands) sum += plate.dLength;
    if (outstands.GetSize() == 1) return Report(outstands[0].dLength, outstands[0].dMinThick, b1, t1);
    if (outstands.GetSize() != 2) return true;

    const auto reach = [](const T_GLINE_DST_DE& plate) { return std::max(plate.dStartX, plate.dEndX); };
    // The outstand that reaches the larger X is reported first. With reaches of -50 and 120 the
    // index is 1, and 1 - right then picks the other; a tie keeps the stored order.
    const int right = reach(outstands[1]) > reach(outstands[0]) ? 1 : 0;
    return Report(outstands[right].dLength, outstands[right].dMinThick, b1, t1) &&
           Report(outstands[1 - right].dLength, outstands[1 - right].dMinThick, b2, t2);
}

bool CKeldra_ACSChecking::Get_BreadthOfInternalGS(const T_GLINE_PART_DGN_DE& line, double& sum,
                                                  double& tMin) const
{
    sum = 0.0;
    tMin = line.arDstB.IsEmpty() ? 0.0 : line.arDstB[0].dMinThick;
    for (const T_GLINE_DST_DE& plate : line.arDstB) {
        sum += plate.dLength;
        // Smaller lets an undefined thickness through and then holds on to it, where std::min
        // could drop it.
        tMin = Smaller(tMin, plate.dMinThick);
    }
    return true;
}

bool CKeldra_ACSChecking::Get_BreadthOfPartGS(const T_GLINE_PART_DGN_DE& line, double& total, double& b1,
                                              double& b2, double& internalSum, double& t1, double& t2,
                                              double& tMin) const
{
    // This call overwrites total with the outstands' sum, so the internal sum can be added only
    // afterwards: 200 and 480 make 680.
    Get_BreadthOfOutstandGS(line, total, b1, b2, t1, t2);
    Get_BreadthOfInternalGS(line, internalSum, tMin);
    total += internalSum;
    return true;
}

bool CKeldra_ACSChecking::Get_GLinePartProp(const T_GLINE_PART_DGN_DE& line, double& area) const
{
    area = 0.0;
    // Outstand and internal plates both count, each with its dMinThick: 200 by 10 and 480 by 12
    // make 2000 + 5760 = 7760. A line without plates has the area 0.
    for (const CArray<T_GLINE_DST_DE>* plates : {&line.arDstA, &line.arDstB})
        for (const T_GLINE_DST_DE& plate : *plates) area += plate.dLength * plate.dMinThick;
    return true;
}
