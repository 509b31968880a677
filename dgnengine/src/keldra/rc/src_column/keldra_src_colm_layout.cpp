/*
 * Places the reinforcing bars of a rectangular or circular column as coordinates about its centre.
 * MAKE_REBAR clears the list, then picks an even layout or one that grows from the corners or
 * diagonals at a given spacing. Rectangles go through a Cage that turns the total and face counts
 * into bars per side. Layouts that cannot be built leave the list empty, which the caller sees as
 * false.
 */
#include "keldra/keldra_src_colm_layout.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using Bars = CKeldra_SRC_ColmLayout::Bars;

constexpr int kMostBars = 100000;
constexpr int kMostTurns = 1000;

void Add(Bars& bars, double x, double y)
{
    DGNRCS_BAR_DATA& bar = bars.emplace_back();
    bar.dX = x;
    bar.dY = y;
}

// The rectangle through the bars' centres.
struct Cage
{
    double x, y;       // half width and half depth
    // Must stay declared before perWidth, whose initialiser reads it. The 64-bit type keeps the
    // doubled counts from overflowing.
    int64_t perSide;   // bars on the left or right face, corners included
    int64_t perWidth;  // on the top or bottom face, corners included

    explicit Cage(const DGNSRC_COLM_BAR& in)
        : x(in.dWidth / 2.0 - in.dCover),
          y(in.dDepth / 2.0 - in.dCover),
          perSide(in.nFaceCount),
          perWidth((in.nBarCount - (2 * perSide - 4)) / 2)
    {
    }
    bool IsTooMany() const
    {
        return 2 * perSide > kMostBars || 2 * (perSide + perWidth - 2) > kMostBars ||
               2 * perWidth > kMostBars;
    }
};

void MakeRectEQUAL(Bars& bars, const Cage& cage)
{
    // Fewer than 2 bars on a side would make the divisor perSide - 1 zero or negative.
    if (cage.perSide < 2 || cage.IsTooMany()) return;
    for (int i = 0; i < cage.perSide; ++i) {
        const double y = -cage.y + 2.0 * cage.y * i / double(cage.perSide - 1);
        Add(bars, -cage.x, y);
        Add(bars, cage.x, -y);
    }
    // The corners are already placed by the side faces, so only the places between them are
    // filled.
    for (int j = 1; j <= cage.perWidth - 2; ++j) {
        const double x = -cage.x + 2.0 * cage.x * j / double(cage.perWidth - 1);
        Add(bars, x, cage.y);
        Add(bars, x, -cage.y);
    }
}

// From the corners inwards; a face with an odd count has a bar in its middle.
void MakeRectCORNR(Bars& bars, const Cage& cage, double spacing)
{
    if (cage.IsTooMany()) return;
    if (cage.perSide % 2 == 1) Add(bars, -cage.x, 0.0), Add(bars, cage.x, 0.0);
    for (int i = 0; i < cage.perSide / 2; ++i) {
        // With a half depth of 200, a spacing of 100 and 4 bars on a side, the bars stand at 200
        // and 100 and their mirror images.
        const double y = cage.y - i * spacing;
        Add(bars, -cage.x, -y), Add(bars, cage.x, y);
        Add(bars, -cage.x, y), Add(bars, cage.x, -y);
    }
    if (cage.perWidth % 2 == 1) Add(bars, 0.0, -cage.y), Add(bars, 0.0, cage.y);
    for (int j = 1; j <= (cage.perWidth - 2) / 2; ++j) {
        const double x = cage.x - j * spacing;
        Add(bars, -x, cage.y), Add(bars, -x, -cage.y);
        Add(bars, x, cage.y), Add(bars, x, -cage.y);
    }
}

void MakeCircEQUAL(Bars& bars, double R, int count)
{
    if (count < 1 || count > kMostBars) return;
    Add(bars, -R, 0.0), Add(bars, R, 0.0);
    // The bars at either end of the horizontal diameter are placed above; the rest come in
    // mirrored pairs. A count of 8 runs k from 1 to 3, giving 2 + 6 bars.
    for (int k = 1; k < count / 2; ++k) {
        const double angle = 2.0 * std::numbers::pi * k / count;
        Add(bars, -R * std::cos(angle), R * std::sin(angle));
        Add(bars, -R * std::cos(angle), -R * std::sin(angle));
    }
}

// Four groups about the diagonals, each growing to either side in turn.
void MakeCircCORNR(Bars& bars, double R, const DGNSRC_COLM_BAR& in)
{
    // Fewer than 8 bars still give one per group, and a single bar needs no spacing.
    const int perGroup = std::clamp(in.nBarCount / 4, 1, kMostTurns + 1);
    double step = 0.0;
    if (perGroup > 1) {
        // A chord longer than the diameter has no angle, and asin would return NaN. The negated
        // test also stops a NaN radius or spacing.
        if (!(R > 0.0 && std::fabs(in.dSpacing) <= 2.0 * R)) return;
        // Turns the straight distance between bars into an angle: a spacing equal to R gives 60
        // degrees. The sign decides to which side of the diagonal the second bar goes.
        step = (in.nTurn == 0 ? -2.0 : 2.0) * std::asin(std::fabs(in.dSpacing) / (2.0 * R));
    }
    for (int k = 0; k < perGroup; ++k) {
        const int place = k % 2 == 1 ? (k + 1) / 2 : -k / 2;  // 0, 1, -1, 2, -2 ...
        const double angle = std::numbers::pi / 4.0 + place * step;
        const double x = R * std::cos(angle), y = R * std::sin(angle);
        Add(bars, x, y), Add(bars, -x, y), Add(bars, -x, -y), Add(bars, x, -y);
    }
}

}  // namespace

CKeldra_SRC_ColmLayout::~CKeldra_SRC_ColmLayout() = default;

bool CKeldra_SRC_ColmLayout::MAKE_REBAR(Bars& bars, const DGNSRC_COLM_BAR& layout) const
{
    bars.clear();
    const bool equal = layout.bEqual && layout.nLayout == DGNSRC_COLM_BAR::kEqualLayout;
    // A circle takes its diameter from dWidth; the depth is not used.
    const double R = layout.dWidth / 2.0 - layout.dCover;
    if (layout.nShape == DGNSRC_COLM_BAR::Rectangle) {
        // Up to 4 bars take the even layout even if a spacing was asked for.
        if (equal || layout.nBarCount <= 4)
            MakeRectEQUAL(bars, Cage(layout));
        else
            MakeRectCORNR(bars, Cage(layout), layout.dSpacing);
    } else if (layout.nShape == DGNSRC_COLM_BAR::Circle) {
        if (equal)
            MakeCircEQUAL(bars, R, layout.nBarCount);
        else
            MakeCircCORNR(bars, R, layout);
    }
    // One coordinate that is not finite discards the whole layout, so callers do not get a partial
    // set.
    if (std::ranges::any_of(bars, [](const DGNRCS_BAR_DATA& bar) { return !std::isfinite(bar.dX + bar.dY); }))
        bars.clear();
    return !bars.empty();
}
