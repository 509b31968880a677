// The section of a steel-reinforced concrete column as the host gives it, and its strips.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/sorvath_records.h"

// One part of concrete or steel.
struct KELDRA_API DGN_CALC_SRC_POLYGON_DATA
{
    int32_t nKind = 0;  // the host's; the strips inherit it
    CArray<DGN_GSEC_POLYGON> arOuter;
    CArray<DGN_GSEC_POLYGON> arInner;  // holes

    void Initialize() { *this = {}; }
    // Degrees, counter-clockwise about the origin.
    void Rotate(double degrees);
    // Extents of the outlines; false at the first one without a vertex.
    bool GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const;
};

// A horizontal strip of a turned part.
struct DGN_CALC_SRC_PART_UNIT
{
    double dX = 0.0, dY = 0.0;  // centroid
    double dTop = 0.0, dBottom = 0.0;
    double dArea = 0.0;
    int32_t nKind = 0;
    bool bHost = false;

    void Initialize() { *this = {}; }
};

// The strips of one part while it is being cut.
struct KELDRA_API DGN_CALC_SRC_PART_LIST
{
    CArray<DGN_CALC_SRC_PART_UNIT> arSlot;

    void Initialize() { *this = {}; }
    // Adds a piece, of a hole with a negative area, to a slot. A slot outside the list changes nothing.
    void SliceSlotMerge(int slot, const DGN_CALC_SRC_PART_UNIT& piece);
};

struct DGN_CALC_SRC_RBAR_UNIT
{
    double dX = 0.0, dY = 0.0;
    double dDia = 0.0, dArea = 0.0;
    bool bHost = false;
    double dFyd = 0.0;  // design yield strength; the calculator writes it into its turned copies

    void Initialize() { *this = {}; }
};

// The materials that Calc_StressByStrain knows.
namespace SrcFibre {
enum : int
{
    Concrete,
    Steel,
    Bar,
    Tendon,
    SecondConcrete
};
}

// ZVK_CALC_FIMP_SET::nModelKind: whose strain the concrete has at the most compressed fibre, and the whole
// section in pure compression and tension. TAKE Concrete: with Steel and ConcreteOnly the strength factor
// goes by the strain of the plastic steel (0.65 for 0.91).
namespace SrcSectionKind {
enum : int
{
    SteelAtEnds = 1,  // the concrete's, but in the pure states the steel's; no effective depth
    Concrete,         // the concrete's, in pure tension the bars'
    Steel,            // that of steel or bars, whichever is larger
    ConcreteOnly      // the concrete's, but 0 in the pure states; no effective depth
};
}

// Main bars of a rectangular or circular column.
struct DGNSRC_COLM_BAR
{
    enum : int32_t
    {
        Rectangle,
        Circle
    };
    static constexpr int32_t kEqualLayout = 1;

    double dDepth = 0.0;    // along y
    double dWidth = 0.0;    // along x; diameter of a circle
    double dCover = 0.0;    // from the face to the bars' centres
    double dSpacing = 0.0;  // of bars grouped at the corners: NEEDED (0.505 for 0.569); on a circle the chord
    int32_t nShape = Rectangle;
    int32_t nFaceCount = 0;  // bars on the left and on the right face each, corners included
    int32_t nBarCount = 0;
    bool bEqual = false;  // with nLayout = kEqualLayout the bars are spaced equally, else grouped
    int32_t nLayout = 0;
    int32_t nTurn = 0;  // the second bar of a group on a circle lies clockwise (0) or counter-clockwise

    void Initialize() { *this = {}; }
};
