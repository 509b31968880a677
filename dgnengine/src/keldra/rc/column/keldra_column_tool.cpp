// Bars and hoop of a column section, and the ties of rectangles.
#include "keldra/keldra_column_tool.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

constexpr int32_t kMaxBars = 100000;  // a layer beyond is not laid out

// Point i of count evenly spaced ones, both ends included: from 200 to -200 with count 5, i = 1
// gives 100. A count of 1 would divide 0 by 0, so callers make sure of at least 2.
double Position(double from, double to, int64_t i, int64_t count)
{
    return from + double(i) * (to - from) / double(count - 1);
}

}  // namespace

CKeldra_ColumnTool::~CKeldra_ColumnTool() = default;

bool CKeldra_ColumnTool::GetBarInfo(COLUMN_BAR_INFO* out, const GURCO_INFO& in)
{
    if (!out) return false;
    // The order of these calls matters: SetData empties the position lists, CreateMBar fills them
    // from the first layer, and the ties and the hoop are then laid out from them.
    SetData(in);
    *out = COLUMN_BAR_INFO();
    CalcCover(*out);
    CreateMBar(*out);
    CreateTBar(out->arTBar);
    CreateHBar(*out);
    return true;
}

void CKeldra_ColumnTool::SetData(const GURCO_INFO& in)
{
    m_In = in;
    // A factor near 0 or below counts as not given and leaves the spacing as it is.
    for (double& factor : m_In.dSpaceFactor)
        if (factor < DGN_TOLERANCE) factor = 1.0;
    // The bar size of the first layer stands for all main bars in the ties and the hoop.
    m_dMainDia = in.arLayer.IsEmpty() ? 0.0 : in.arLayer[0].Main.dDia;
    m_arX.RemoveAll();
    m_arY.RemoveAll();
    m_arCirc.RemoveAll();
}

// Clear cover of the hoop around the layer nearest to the surface.
void CKeldra_ColumnTool::CalcCover(COLUMN_BAR_INFO& out)
{
    if (m_In.arLayer.IsEmpty()) return;
    const GURCO_MBAR* outer = nullptr;
    for (const GURCO_MBAR& layer : m_In.arLayer) {
        // Layers without bars, cover or diameter cannot decide; if none is left, the first layer
        // is taken after all.
        if (layer.nCount < 1 || layer.dCover < DGN_TOLERANCE || layer.Main.dDia < DGN_TOLERANCE) continue;
        if (!outer || layer.dCover < outer->dCover) outer = &layer;
    }
    if (!outer) outer = &m_In.arLayer[0];
    const double hoop = std::min(m_In.Hoop.Bar[0].dDia, m_In.Hoop.Bar[1].dDia);
    // The cover of a layer runs to the bar centres: 60 with bars of 22 and a hoop of 10 leaves 60
    // - 11 - 10 = 39. It never goes below 0.
    out.dCover = std::max(outer->dCover - outer->Main.dDia / 2 - hoop, 0.0);
}

double CKeldra_ColumnTool::GetHoopDia() const
{
    return std::max(m_In.Hoop.Bar[0].dDia, m_In.Hoop.Bar[1].dDia);
}

// --- Main bars -----------------------------------------------------------------------------------

void CKeldra_ColumnTool::CreateMBar(COLUMN_BAR_INFO& out)
{
    const GURCO_SECT& sect = m_In.Sect;
    for (int64_t i = 0; i < m_In.arLayer.GetSize(); ++i) {
        // A copy, because the cover is changed below while m_In must stay as given.
        GURCO_MBAR layer = m_In.arLayer[i];
        if (layer.nCount == 0 || layer.nCount > kMaxBars || layer.nSide > kMaxBars) continue;
        // The second layer of this shape has its cover measured from the other side of a band
        // dDim1 wide. With dDim1 = 200, a cover of 50 becomes 150 from the outer face, the side
        // that CreateMBarCirc counts from.
        if (sect.nType == ColumnOutline::CircleByDim2 && i == 1) layer.dCover = sect.dDim1 - layer.dCover;
        layer.dCover = std::max(layer.dCover, 0.0);

        CArray<COLUMN_MBAR> bars;
        // Only the layer at index 0 fills the position lists. If it is skipped or refused, they
        // stay empty and there are neither ties nor a hoop.
        if (sect.nType == ColumnOutline::Rectangle)
            CreateMBarRect(layer, i == 0, bars);
        else if (IsCircleColm())
            CreateMBarCirc(layer, i == 0, sect.nType == ColumnOutline::Circle ? sect.dDim1 : sect.dDim2,
                           bars);
        out.arMBar.Append(bars);
    }
}

// Bars along the top or bottom face, corners included. 16 bars with 5 per side give 8 - 5 + 2 = 5,
// and 2 * 5 + 2 * 3 is 16 again. An odd bar is dropped, so 17 gives the same.
long CKeldra_ColumnTool::GetRebarCols(long nBars, long nSide)
{
    const long even = nBars - nBars % 2;
    return nSide < 2 ? even / 2 : std::max(even / 2 - nSide + 2, 2L);
}

void CKeldra_ColumnTool::CreateMBarRect(const GURCO_MBAR& layer, bool first, CArray<COLUMN_MBAR>& bars)
{
    // A rectangle needs its four corners, and Position needs two rows.
    if (layer.nCount <= 3 || layer.nSide <= 1) return;
    const double right = m_In.Sect.dDim1 / 2 - layer.dCover, left = -right;
    const double top = m_In.Sect.dDim2 / 2 - layer.dCover, bottom = -top;
    const double dia = layer.Main.dDia;

    for (int i = 0; i < layer.nSide; ++i) {
        const double y = Position(top, bottom, i, layer.nSide);
        bars.Add({0, dia, 0, left, y});
        bars.Add({0, dia, 0, right, y});
        // Rows run from the top down, so m_arY[0] is the top one; CreateTBarRect relies on this.
        if (first) m_arY.Add(y);
    }
    const long cols = GetRebarCols(layer.nCount, layer.nSide);
    for (long i = 0; i < cols; ++i) {
        const double x = Position(left, right, i, cols);
        // The end columns are skipped, as the loop over the sides has already placed the corner
        // bars.
        if (i > 0 && i < cols - 1) {
            bars.Add({0, dia, 0, x, bottom});
            bars.Add({0, dia, 0, x, top});
        }
        if (first) m_arX.Add(x);
    }
    AddCornerBarInfo(layer, bars);
}

// Corner bars of another size keep their outer faces in line with those of the other bars.
void CKeldra_ColumnTool::AddCornerBarInfo(const GURCO_MBAR& layer, CArray<COLUMN_MBAR>& bars)
{
    if (!layer.Corner.bUse || bars.GetSize() < 4) return;
    // The extremes are found before any bar moves; otherwise a shifted corner would change which
    // bars count as corners.
    double xMin = bars[0].dX, xMax = xMin, yMin = bars[0].dY, yMax = yMin;
    for (const COLUMN_MBAR& bar : bars) {
        xMin = std::min(xMin, bar.dX);
        xMax = std::max(xMax, bar.dX);
        yMin = std::min(yMin, bar.dY);
        yMax = std::max(yMax, bar.dY);
    }
    // Corners of 29 among bars of 25 move 2 inward; smaller ones get a negative value and move
    // outward.
    const double inward = (layer.Corner.dDia - layer.Main.dDia) / 2;
    for (COLUMN_MBAR& bar : bars) {
        const bool right = IsEqualTol(bar.dX, xMax, DGN_TOLERANCE);
        const bool top = IsEqualTol(bar.dY, yMax, DGN_TOLERANCE);
        if (!right && !IsEqualTol(bar.dX, xMin, DGN_TOLERANCE)) continue;
        if (!top && !IsEqualTol(bar.dY, yMin, DGN_TOLERANCE)) continue;
        bar.nKind = 1;
        bar.dDia = layer.Corner.dDia;
        bar.dX += right ? -inward : inward;
        bar.dY += top ? -inward : inward;
    }
}

// Clockwise from the top, at least 6 bars.
void CKeldra_ColumnTool::CreateMBarCirc(const GURCO_MBAR& layer, bool first, double diameter,
                                        CArray<COLUMN_MBAR>& bars)
{
    const int n = std::max(layer.nCount, 6);
    const double R = diameter / 2 - layer.dCover;
    for (int i = 0; i < n; ++i) {
        const double t = 2 * CDgnMathFunc::Get_pi() * i / n;
        bars.Add({0, layer.Main.dDia, 0, R * CDgnMathFunc::mathSin(t), R * CDgnMathFunc::mathCos(t)});
    }
    // CreateTBarCirc later adds the bearings to this copy; the bars given out keep theirs at 0.
    if (first) m_arCirc = bars;
}

// --- Ties of rectangles, hoop --------------------------------------------------------------------

double CKeldra_ColumnTool::GetMaxTieSpaceByPilotiMOLIT()
{
    return 200.0;
}

// Largest centre spacing at which not every bar needs a tie, hence the bar diameter added to the
// clear space. For a piloti, bars of 22 with hoop and ties of 10 leave 100 - 22 - 5 - 5 = 68.
double CKeldra_ColumnTool::GetTieSpace()
{
    if (!m_In.bPiloti) return m_In.dClearSpace + m_dMainDia;
    const double hoop = GetHoopDia();
    const double tie = IsCircleColm()                                ? hoop
                       : m_In.Sect.nType == ColumnOutline::Rectangle ? std::max(hoop, m_In.Tie.dDia)
                                                                     : 0.0;
    return GetMaxTieSpaceByPilotiMOLIT() / 2 - m_dMainDia - hoop / 2 - tie / 2;
}

// Picks which of n lines of bars get a tie. The first and last never do, since they lie along the
// hoop. Returns false, with idx empty, only when n is too large.
bool CKeldra_ColumnTool::GetTieBarPositionIndex(bool all, long n, CArray<unsigned int>& idx)
{
    idx.RemoveAll();
    if (n > 100000) return false;
    if (all) {
        for (long k = 1; k <= n - 2; ++k) idx.Add(unsigned(k));
        return true;
    }
    // Every other line, counted from both ends towards the middle: n = 9 gives 2, 6, 4, and n = 8
    // gives 2, 3, 5. The indices are thus not always ascending.
    const long half = n / 2;
    for (long k = 2; k < half; k += 2) idx.Add(unsigned(k));
    // The bar before the middle, unless it is the last one found.
    if (n >= 3 && n % 2 == 0 && (half - 1) % 2 != 0) idx.Add(unsigned(half - 1));
    for (long k = n - 3; k >= half; k -= 2) idx.Add(unsigned(k));
    return true;
}

void CKeldra_ColumnTool::CreateTBar(CArray<COLUMN_TBAR>& ties)
{
    // Other shapes get no cross ties, whatever bars they have.
    if (m_In.Sect.nType == ColumnOutline::Rectangle) CreateTBarRect(ties);
    if (m_In.Sect.nType == ColumnOutline::Circle) CreateTBarCirc(ties);
}

void CKeldra_ColumnTool::CreateTBarRect(CArray<COLUMN_TBAR>& ties)
{
    const int64_t cols = m_arX.GetSize(), rows = m_arY.GetSize();
    if (cols < 2 || rows < 2) return;
    const double limit = GetTieSpace();
    const auto needsAll = [&](const CArray<double>& line, double factor) {
        // The first two lines are enough to judge by, as Position spaces them evenly. With
        // bShortSide, fewer than 4 lines are all tied regardless of spacing.
        return IsGreaterTol(std::fabs(line[1] - line[0]) * factor, limit, DGN_TOLERANCE) ||
               (m_In.bShortSide && line.GetSize() < 4);
    };
    // From the centre of an outer bar to the outer face of the hoop, where the ties end.
    const double end = m_dMainDia / 2 + GetHoopDia();
    // Centre distance at which a tie just touches its main bar.
    const double beside = (m_dMainDia + m_In.Tie.dDia) / 2;

    Keys tied;
    GetTieBarPositionIndex(needsAll(m_arX, m_In.dSpaceFactor[0]), cols, tied);
    for (const unsigned int i : tied) {
        // AddGap shifts the tie away from the middle; one at x = 0 goes to the left.
        const double x = AddGap(m_arX[i], beside);
        ties.Add({0, x, m_arY[0] + end, x, m_arY[rows - 1] - end});
    }
    GetTieBarPositionIndex(needsAll(m_arY, m_In.dSpaceFactor[1]), rows, tied);
    for (const unsigned int i : tied) {
        const double y = AddGap(m_arY[i], beside);
        ties.Add({0, m_arX[0] - end, y, m_arX[cols - 1] + end, y});
    }
}

void CKeldra_ColumnTool::CreateHBar(COLUMN_BAR_INFO& out)
{
    if (IsCircleColm() || m_arX.GetSize() < 2 || m_arY.GetSize() < 2) return;
    // From the bar centres to the centre line of the hoop: bars of 22 and a hoop of 10 give 16.
    const double gap = (m_dMainDia + GetHoopDia()) / 2;
    const auto [left, right] = std::minmax_element(m_arX.begin(), m_arX.end());
    const auto [bottom, top] = std::minmax_element(m_arY.begin(), m_arY.end());
    out.dRight = *right + gap;
    out.dLeft = *left - gap;
    out.dTop = *top + gap;
    out.dBottom = *bottom - gap;
}
