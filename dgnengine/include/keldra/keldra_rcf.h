// Critical perimeters for punching shear around the columns of a combined footing: rounded at the corners,
// open where a column stands at an edge. Geometry only, in the caller's length unit; there are no design
// codes.
// Limits: docs/limits.md, "Moving loads and simple beams".
//
// One call, CALC_2WAY_OFST. The columns stand on the footing's centre line, which runs along x. The perimeter
// is that of the position given for the column: the shortest one is not looked for, and the perimeters of
// neighbouring columns are not joined where they overlap.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/sorvath_records.h"

struct DGNCALC_RCF_COLM
{
    enum Shape : int
    {
        Rectangle,
        Circle
    };
    // Edge: open to the footing's end for a first or last column whose overhang is at most B / 2, else to the
    // side -y. Corner: open to -y and to the end; an inner column gets no perimeter. A single column is first
    // and last: where that opens both ends, the farther one is closed if that makes the perimeter shorter.
    enum Position : int
    {
        Interior,
        Edge,
        Corner
    };

    int32_t nShape = 0;
    int32_t nPosition = 0;
    double dSizeX = 0.0;  // or the diameter
    double dSizeY = 0.0;
    double dSpace = 0.0;  // from the centre of the column before

    DGNCALC_RCF_COLM& Init() { return *this = DGNCALC_RCF_COLM(); }
};

struct DGNCALC_RCF_BAR
{
    double dHost = 0.0;

    DGNCALC_RCF_BAR& Init() { return *this = DGNCALC_RCF_BAR(); }
};

struct DGNCALC_RCF_INP
{
    CArray<DGNCALC_RCF_COLM> arColumn;  // from left to right
    double dH = 0.0;                    // thickness
    double dB = 0.0;                    // width along y
    double dCover = 0.0;                // to the centroid of the bars: d = H - cover
    double dLeft = 0.0, dRight = 0.0;   // from the centres of the outer columns to the footing's ends
    CArray<DGNCALC_RCF_BAR> arHostBar1, arHostBar2;
    CArray<double> arRatio;  // a perimeter at ratio x d from the faces; an empty one for a negative ratio

    DGNCALC_RCF_INP& Init() { return *this = DGNCALC_RCF_INP(); }
};

struct DGNCALC_RCF_OFST_LINE
{
    DGNCALC_RCF_OFST_LINE() = default;
    DGNCALC_RCF_OFST_LINE(double x1, double y1, double x2, double y2) : ptStart(x1, y1), ptEnd(x2, y2) {}

    double dLength = 0.0;
    T_POINT2D ptStart, ptEnd;

    DGNCALC_RCF_OFST_LINE& Init() { return *this = DGNCALC_RCF_OFST_LINE(); }
};

struct DGNCALC_RCF_OFST_ARC
{
    double dLength = 0.0;
    T_POINT2D ptStart, ptMiddle, ptEnd;

    DGNCALC_RCF_OFST_ARC& Init() { return *this = DGNCALC_RCF_OFST_ARC(); }
};

// One perimeter.
struct DGNCALC_RCF_2WAY_OFST
{
    double dRatio = 0.0;
    double dDepth = 0.0;
    double dLineLength = 0.0, dArcLength = 0.0;  // of the whole perimeter
    double dInsideLength = 0.0;                  // of the pieces that lie wholly in the footing
    CArray<DGNCALC_RCF_OFST_LINE> arLine;
    CArray<DGNCALC_RCF_OFST_ARC> arArc;
    CArray<DGNCALC_RCF_OFST_LINE> arPiece;  // 100 per side and per arc

    DGNCALC_RCF_2WAY_OFST& Init() { return *this = DGNCALC_RCF_2WAY_OFST(); }
};

struct DGNCALC_RCF_COLM_OFST
{
    CArray<DGNCALC_RCF_2WAY_OFST> arOffset;  // per ratio

    DGNCALC_RCF_COLM_OFST& Init() { return *this = DGNCALC_RCF_COLM_OFST(); }
};

class KELDRA_API CKeldraRCF
{
public:
    virtual ~CKeldraRCF();

    // One result per column. The origin is the middle of the footing's left end, or the centre of a single
    // column. False, with no results, for a cover above the thickness or a value that is no number.
    bool CALC_2WAY_OFST(const T_POINT2D& origin, const DGNCALC_RCF_INP& input,
                        CArray<DGNCALC_RCF_COLM_OFST>& results);

private:
    using Lines = CArray<DGNCALC_RCF_OFST_LINE>;
    struct Box
    {
        double left, bottom, right, top;
    };
    struct OpenSides
    {
        bool left = false, right = false, top = false, bottom = false;
    };

    T_POINT2D GetColumnCenter(const T_POINT2D& origin, int64_t column) const;
    void GetOffsetData(const T_POINT2D& centre, int64_t column, DGNCALC_RCF_COLM_OFST& out) const;
    void MakeOffsetGeom(const T_POINT2D& centre, int64_t column, double offset,
                        DGNCALC_RCF_2WAY_OFST& out) const;
    void MakePerimeter(const T_POINT2D& centre, const DGNCALC_RCF_COLM& column, double offset, OpenSides open,
                       DGNCALC_RCF_2WAY_OFST& out) const;
    static void GetColumnSize(const DGNCALC_RCF_COLM& column, double& sizeX, double& sizeY);
    static bool IsLeftSideColumn(int64_t column);
    bool IsRightSideColumn(int64_t column) const;
    static void MakeOpenRectData(Box box, double r, OpenSides open, DGNCALC_RCF_2WAY_OFST& out);
    static void AddLine(double x1, double y1, double x2, double y2, DGNCALC_RCF_2WAY_OFST& out);
    static void AddArc(const T_POINT2D& centre, double start, double sweep, double r,
                       DGNCALC_RCF_2WAY_OFST& out);
    static void CalcOffsetLeng(const Box& footing, DGNCALC_RCF_COLM_OFST& column);
    static Lines GetPolyInsideMat(const Lines& pieces, const Box& footing);
    static bool IsInsidePoly(const DGNCALC_RCF_OFST_LINE& piece, const Box& footing);
    static bool IsInsidePoint(const T_POINT2D& point, const Box& footing);
    double GetFootSize() const;

    DGNCALC_RCF_INP m_Input;
};
