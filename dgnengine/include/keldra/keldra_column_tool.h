// Drawing geometry of the reinforcement of a column section: bars, cross ties, hoop and clear cover.
// Limits: docs/limits.md, "RC columns".
#pragma once

#include "keldra/keldra_tool.h"
#include "platform/mfc.h"

// All lengths are in one unit.

// GURCO_SECT::nType.
namespace ColumnOutline {
enum : int
{
    Rectangle,
    Circle,
    CircleByDim2 = 3,  // its second layer is measured from dDim1
};
}  // namespace ColumnOutline

struct GURCO_SECT
{
    int32_t nType = ColumnOutline::Rectangle;
    double dDim1 = 0;  // width along x, or the diameter of Circle
    double dDim2 = 0;  // depth along y, or the diameter of CircleByDim2
};

struct GURCO_BAR
{
    CString strName;
    double dDia = 0;
    double dHost1 = 0;
    bool bUse = false;  // a layer's corner bar: the corners take this bar
};

struct GURCO_HBAR
{
    int32_t nHost1 = 0, nHost2 = 0;
    bool bHost1 = false;
    GURCO_BAR Bar[2];
};

// A layer of main bars.
struct GURCO_MBAR
{
    int32_t nCount = 0;
    int32_t nSide = 0;  // rectangles: bars along each side in y, corners included
    double dCover = 0;  // to the bar centres
    GURCO_BAR Main;
    GURCO_BAR Corner;
};

struct GURCO_INFO
{
    GURCO_SECT Sect;
    GURCO_HBAR Hoop;
    GURCO_BAR Tie;
    CArray<GURCO_MBAR> arLayer;   // the outer layer first
    double dSpaceFactor[2] = {};  // bar spacings along x (and of circles) and y to the unit of the limits
    int32_t nCircTie = 0;         // circles: 0 parallel ties, 1 radial, others none
    double dClearSpace = 0;       // largest clear bar spacing with ties at alternate bars
    bool bShortSide = false;      // a side of fewer than 4 bars is tied at every interior bar
    bool bPiloti = false;         // tie spacing of piloti columns
};

struct COLUMN_MBAR
{
    int32_t nKind = 0;  // 0 main bar, 1 corner bar
    double dDia = 0;
    double dBearing = 0;  // 0 in the layout
    double dX = 0;        // from the centre of the section
    double dY = 0;
};

struct COLUMN_TBAR
{
    int64_t nHost1 = 0;
    double dX1 = 0, dY1 = 0;
    double dX2 = 0, dY2 = 0;
};

struct COLUMN_BAR_INFO
{
    double dCover = 0;  // clear
    CArray<COLUMN_MBAR> arMBar;
    CArray<COLUMN_TBAR> arTBar;
    // Hoop rectangle.
    double dRight = 0;
    double dLeft = 0;
    double dTop = 0;
    double dBottom = 0;
};

// One call, GetBarInfo, lays a section out; it is false only without an output record. It checks no strength
// and takes no design code: the limit of the tie spacing comes as dClearSpace, and that of piloti columns is
// 200 (mm). It needs Sect and, per layer, nCount, dCover and Main.dDia; rectangles also nSide. A rectangle's
// layer of fewer than 4 bars or with nSide below 2 is left out, a circle's is drawn with 6 bars at least.
// Cross ties and hoop follow the first layer; with dClearSpace 0, bars that don't touch count as too far
// apart for alternate ties. A dSpaceFactor of 0 counts as 1. Circles get no hoop rectangle, CircleByDim2 no
// ties either.
class KELDRA_API CKeldra_ColumnTool : public CKeldra_Tool
{
    friend struct KeldraTestAccess<CKeldra_ColumnTool>;

public:
    CKeldra_ColumnTool() = default;
    CKeldra_ColumnTool(const CKeldra_ColumnTool&) = default;
    CKeldra_ColumnTool& operator=(const CKeldra_ColumnTool&) = default;
    virtual ~CKeldra_ColumnTool();

    // Replaces the whole layout. What cannot be laid out is left out.
    bool GetBarInfo(COLUMN_BAR_INFO* out, const GURCO_INFO& in);
    // Bars along each side in x, corners included, of nBars bars with nSide along each side in y.
    long GetRebarCols(long nBars, long nSide);
    // Which of the n bars of a side get a cross tie: every interior bar, or alternate ones, so that each bar
    // without a tie stands beside a tied bar or a corner.
    bool GetTieBarPositionIndex(bool all, long n, CArray<unsigned int>& idx);
    double GetMaxTieSpaceByPilotiMOLIT();

private:
    using Keys = CArray<unsigned int>;

    void SetData(const GURCO_INFO& in);
    void CalcCover(COLUMN_BAR_INFO& out);
    void CreateMBar(COLUMN_BAR_INFO& out);
    void CreateMBarRect(const GURCO_MBAR& layer, bool first, CArray<COLUMN_MBAR>& bars);
    void AddCornerBarInfo(const GURCO_MBAR& layer, CArray<COLUMN_MBAR>& bars);
    void CreateMBarCirc(const GURCO_MBAR& layer, bool first, double diameter, CArray<COLUMN_MBAR>& bars);

    void CreateTBar(CArray<COLUMN_TBAR>& ties);
    void CreateTBarRect(CArray<COLUMN_TBAR>& ties);
    void CreateTBarCirc(CArray<COLUMN_TBAR>& ties);
    void CreateTBarCirc_ParaEvn(bool all, CArray<COLUMN_TBAR>& ties);
    void CreateTBarCirc_ParaOdd(CArray<COLUMN_TBAR>& ties);
    void CreateTBarCirc_Radial(bool all, CArray<COLUMN_TBAR>& ties);
    void CreateHBar(COLUMN_BAR_INFO& out);

    // The value moved away from 0 by the gap; 0 moves to the negative side.
    double AddGap(double value, double gap);
    // Bearing of point 2 from point 1, clockwise from +y in degrees.
    double CalcAngle(double x1, double y1, double x2, double y2);
    void CalcAnglePara();
    void CalcAngleRadi();

    bool IsCircleColm() const
    {
        return m_In.Sect.nType == ColumnOutline::Circle || m_In.Sect.nType == ColumnOutline::CircleByDim2;
    }
    double GetHoopDia() const;
    // Largest spacing of bar centres with ties at alternate bars.
    double GetTieSpace();

    GURCO_INFO m_In;
    double m_dMainDia = 0;  // of the outer layer
    // Outer layer: column and row positions of a rectangle, left and top first, or the bars of a circle.
    CArray<double> m_arX, m_arY;
    CArray<COLUMN_MBAR> m_arCirc;
    // Bars of a circle by quadrant, west to east and top to bottom, or by half in clockwise order.
    Keys m_North, m_East, m_South, m_West;
    Keys m_WestHalf, m_EastHalf;
};
