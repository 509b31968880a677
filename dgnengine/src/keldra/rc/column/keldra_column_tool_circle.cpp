// Cross ties of circular columns: parallel to the axes of the section, or through its middle.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_column_tool.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using Tool = CKeldra_ColumnTool;

// The tolerance keeps both ends of a tie through the middle on one side.
double Tool::AddGap(double value, double gap)
{
    return value > DGN_TOLERANCE ? value + gap : value - gap;
}

double Tool::CalcAngle(double x1, double y1, double x2, double y2)
{
    const double angle = std::atan2(x2 - x1, y2 - y1) * CDgnMathFunc::Get_trang();
    return angle > -DGN_TOLERANCE ? std::max(angle, 0.0) : angle + 360.0;
}

// Quadrants about the four axis directions. North and south run from west to east, east and west from top to
// bottom.
void Tool::CalcAnglePara()
{
    const double tol = DGN_TOLERANCE;
    Keys northWest, northEast;
    m_North.RemoveAll();
    m_East.RemoveAll();
    m_South.RemoveAll();
    m_West.RemoveAll();
    for (int64_t i = 0; i < m_arCirc.GetSize(); ++i) {
        const double bearing = m_arCirc[i].dBearing;
        Keys& zone = bearing > 315 + tol    ? northWest
                     : bearing < 45 - tol   ? northEast
                     : bearing <= 135 + tol ? m_East
                     : bearing < 225 - tol  ? m_South
                                            : m_West;
        zone.Add(unsigned(i));
    }
    m_North = northWest;
    m_North.Append(northEast);
    std::reverse(m_South.begin(), m_South.end());
    std::reverse(m_West.begin(), m_West.end());
}

void Tool::CalcAngleRadi()
{
    m_WestHalf.RemoveAll();
    m_EastHalf.RemoveAll();
    for (int64_t i = 0; i < m_arCirc.GetSize(); ++i)
        (m_arCirc[i].dBearing > 180 - DGN_TOLERANCE ? m_WestHalf : m_EastHalf).Add(unsigned(i));
}

void Tool::CreateTBarCirc(CArray<COLUMN_TBAR>& ties)
{
    if (m_arCirc.GetSize() < 6) return;
    for (COLUMN_MBAR& bar : m_arCirc) bar.dBearing = CalcAngle(0, 0, bar.dX, bar.dY);

    const double dx = m_arCirc[1].dX - m_arCirc[0].dX, dy = m_arCirc[1].dY - m_arCirc[0].dY;
    const double spacing = (m_In.bPiloti ? std::fabs(dx) : std::hypot(dx, dy)) * m_In.dSpaceFactor[0];
    const bool all = IsGreaterTol(spacing, GetTieSpace(), DGN_TOLERANCE);
    if (m_In.nCircTie == 0) {
        CalcAnglePara();
        CreateTBarCirc_ParaEvn(all, ties);
        if (m_In.arLayer[0].nCount % 2 != 0) CreateTBarCirc_ParaOdd(ties);
    } else if (m_In.nCircTie == 1) {
        CalcAngleRadi();
        CreateTBarCirc_Radial(all, ties);
    }
}

// Ties from the top to the bottom and from side to side, beside the bars.
void Tool::CreateTBarCirc_ParaEvn(bool all, CArray<COLUMN_TBAR>& ties)
{
    const double gap = m_dMainDia / 2;
    const int64_t step = !all && m_East.GetSize() >= 3 ? 2 : 1;
    for (int64_t k = 0; k < std::min(m_North.GetSize(), m_South.GetSize()); k += step) {
        const COLUMN_MBAR &from = m_arCirc[m_North[k]], &to = m_arCirc[m_South[k]];
        ties.Add({0, AddGap(from.dX, gap), from.dY, AddGap(to.dX, gap), to.dY});
    }
    for (int64_t k = 0; k < std::min(m_East.GetSize(), m_West.GetSize()); k += step) {
        const COLUMN_MBAR &from = m_arCirc[m_East[k]], &to = m_arCirc[m_West[k]];
        ties.Add({0, from.dX, AddGap(from.dY, gap), to.dX, AddGap(to.dY, gap)});
    }
}

// An odd number of bars leaves one over at the top or the bottom: it is tied to the side. The number given
// counts, also for the few bars that are drawn as six.
void Tool::CreateTBarCirc_ParaOdd(CArray<COLUMN_TBAR>& ties)
{
    if (m_North.IsEmpty() || m_South.IsEmpty() || m_East.IsEmpty()) return;
    const bool atTop = m_arCirc[m_North[0]].dX <= m_arCirc[m_South[0]].dX;
    const unsigned int side = atTop ? m_East[m_East.GetUpperBound()] : m_East[0];
    const unsigned int end = atTop ? m_North[m_North.GetUpperBound()] : m_South[m_South.GetUpperBound()];
    const COLUMN_MBAR &from = m_arCirc[side], &to = m_arCirc[end];
    const double gap = m_dMainDia / 2;
    ties.Add({0, AddGap(from.dX, gap), from.dY, AddGap(to.dX, gap), to.dY});
}

// Ties between opposite bars, each end beside its bar.
void Tool::CreateTBarCirc_Radial(bool all, CArray<COLUMN_TBAR>& ties)
{
    const bool westLonger = m_WestHalf.GetSize() >= m_EastHalf.GetSize();
    const Keys &longer = westLonger ? m_WestHalf : m_EastHalf,
               &shorter = westLonger ? m_EastHalf : m_WestHalf;
    // side 1: counter-clockwise seen from the middle, -1 clockwise.
    const auto add = [&](unsigned int from, unsigned int to, int sideTo) {
        const COLUMN_MBAR* bars[] = {&m_arCirc[from], &m_arCirc[to]};
        double x[2], y[2];
        for (int i = 0; i < 2; ++i) {
            const double t = bars[i]->dBearing * CDgnMathFunc::Get_trrad();
            const double gap = m_dMainDia / 2 * (i == 0 ? 1 : sideTo);
            x[i] = bars[i]->dX - gap * CDgnMathFunc::mathCos(t);
            y[i] = bars[i]->dY + gap * CDgnMathFunc::mathSin(t);
        }
        ties.Add({0, x[0], y[0], x[1], y[1]});
    };
    const int64_t step = all ? 1 : 2;
    for (int64_t k = 0; k < shorter.GetSize(); k += step) add(shorter[k], longer[k], 1);
    if (longer.GetSize() != shorter.GetSize() && (all || longer.GetSize() % 2 != 0))
        add(longer[longer.GetUpperBound()], longer[0], -1);
}
