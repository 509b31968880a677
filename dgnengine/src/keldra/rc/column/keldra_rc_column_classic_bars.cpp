// Bars of the classic column analysis, generated from the main-bar layers. The section's centre is the
// origin.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

DGNRCS_BAR_DATA BarAt(double x, double y)
{
    DGNRCS_BAR_DATA bar;
    bar.dX = x;
    bar.dY = y;
    return bar;
}

}  // namespace

// Bars, geometry at the current angle, total bar area and the largest neutral-axis depth.
void Column::RC_COLM_Rebar(bool keepEccentricities)
{
    CornerBarIds.RemoveAll();
    BarData.RemoveAll();
    if (!keepEccentricities) Set_RotaData(3);
    Biax_DIMENSION();
    EffDepth = 1e-7;

    int first = 0;
    for (const DGNRCS_URCO_MAINBAR& layer : MainBarLayers) {
        Set_RebarData_Layer(false, layer);
        if (layer.nNum <= 0) continue;
        if (m_nSectType == ShapeIndex::Rectangle)
            Biax_RECTAN(first);
        else if (BarNumTotal % 4 == 0)
            Biax_CIR_4N(first);
        else
            Biax_CIR_2N(first);
        Biaxial_Rebar();
        first += layer.nNum;
    }
    if (!MainBarLayers.IsEmpty()) Set_RebarData_Layer(false, MainBarLayers[0]);

    AsTotal = 0;
    for (const auto& [id, bar] : BarData) AsTotal += bar.dArea;
    MaxC = SafeDivideTol(DepthRota, Calc_Beta(), DGN_TOLERANCE);
}

// Once round the perimeter: up the left side, along the top, down the right side and back along the bottom.
void Column::Biax_RECTAN(const int& first)
{
    const int side = BarNumSide, total = BarNumTotal;
    const int across = (total - (2 * side - 4)) / 2;  // along the top or bottom, corners included
    const double height = m_dSectDim[ShapeDim::Height] - 2 * BarCover,
                 width = m_dSectDim[ShapeDim::Width] - 2 * BarCover;
    const double stepY = side == 1 ? 0.0 : height / (side - 1),
                 stepX = across == 1 ? 0.0 : width / (across - 1);
    for (int i = 1; i <= side; ++i) {
        const double y = -height / 2 + (i - 1) * stepY;
        const int left = first + i, right = first + side + across + i - 2;
        BarData[left] = BarAt(-width / 2, y);
        BarData[right] = BarAt(width / 2, -y);
        if ((i == 1 || i == side) && CornerBarArea > 0) {
            CornerBarIds[left] = left;
            CornerBarIds[right] = right;
        }
    }
    for (int j = 1; j <= across - 2; ++j) {
        const double x = -width / 2 + j * stepX;
        BarData[first + side + j] = BarAt(x, height / 2);
        BarData[first + total - (j - 1)] = BarAt(x, -height / 2);
    }
}

void Column::Biax_CIR_4N(const int& first)
{
    Biax_CIR_2N(first);
}

// The first bar lies at -x, the others follow in pairs above and below; an even count has one at +x as well.
void Column::Biax_CIR_2N(const int& first)
{
    const int total = BarNumTotal;
    if (total < 1) return;
    const int half = total / 2 + 1;
    const double R = m_dSectDim[ShapeDim::Diameter] / 2 - BarCover;
    BarData[first + 1] = BarAt(-R, 0);
    if (total % 2 == 0) BarData[first + half] = BarAt(R, 0);
    for (int k = 2; k <= (total % 2 == 0 ? half - 1 : half); ++k) {
        const double angle = (k - 1) * 2 * CDgnMathFunc::Get_pi() / total;
        BarData[first + k] = BarAt(-R * std::cos(angle), R * std::sin(angle));
        BarData[first + k + half - 1] = BarAt(-R * std::cos(angle), -R * std::sin(angle));
    }
}

void Column::Biax_DIMENSION()
{
    const double H = m_dSectDim[ShapeDim::Height], B = m_dSectDim[ShapeDim::Width], angle = Get_Rota();
    HalfWidth = HalfHeight = DepthRota = ProjWidth = ProjHeight = 0;
    switch (m_nSectType) {
        case ShapeIndex::Rectangle:
            HalfWidth = B / 2;
            HalfHeight = H / 2;
            ProjWidth = B * std::sin(angle);
            ProjHeight = H * std::cos(angle);
            DepthRota = ProjWidth + ProjHeight;
            break;
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc:
        case ShapeIndex::Track:
            HalfWidth = HalfHeight = H / 2;
            DepthRota = H;
            break;
        default: break;
    }
}

// Depths of all bars below the extreme compression fibre; sizes of the bars that the current layer has added.
void Column::Biaxial_Rebar()
{
    const double angle = Get_Rota(), sine = std::sin(angle), cosine = std::cos(angle);
    // A circle's extreme fibre lies nearer than the corner of its box.
    const double corner = m_nSectType == ShapeIndex::Rectangle
                              ? 0.0
                              : HalfWidth * sine + HalfHeight * cosine - m_dSectDim[ShapeDim::Diameter] / 2;
    EffDepth = 0;
    for (auto& [id, bar] : BarData) {
        bar.dDepth = std::fabs(HalfWidth - bar.dX) * sine + std::fabs(HalfHeight - bar.dY) * cosine - corner;
        EffDepth = std::max(EffDepth, bar.dDepth);
        if (bar.dArea > 0) continue;
        const int* cornerId = m_nSectType == ShapeIndex::Rectangle ? CornerBarIds.Lookup(id) : nullptr;
        const bool isCorner = cornerId && *cornerId >= 1 && CornerBarArea > 0;
        bar.dArea = isCorner ? CornerBarArea : BarArea;
        bar.dDia = isCorner ? CornerBarDia : BarDia;
    }
    if (EffDepth == 0) EffDepth = 1e-7;
}

void Column::Get_Rebar_Capacity()
{
    CArray<DGNRCS_URCO_REBAR_CAPACITY>& list = CalcState.CapList.arCapacity;
    list.RemoveAll();
    list.SetSize(BarData.GetCount());
    for (int id = 1; id <= list.GetSize(); ++id) {
        const DGNRCS_BAR_DATA* bar = BarData.Lookup(id);
        if (!bar) continue;
        DGNRCS_URCO_REBAR_CAPACITY& entry = list[id - 1];
        entry.dDepth = bar->dDepth;
        entry.dStrain = bar->dStrain;
        entry.dStress = SafeDivideTol(bar->dForce, bar->dArea, DGN_TOLERANCE);
        entry.dArea = bar->dArea;
        entry.dForce = bar->dForce;
        entry.dY = bar->dY;
        entry.dForceY = bar->dForce * bar->dY;
        entry.dX = bar->dX;
        entry.dForceX = bar->dForce * bar->dX;
    }
}
