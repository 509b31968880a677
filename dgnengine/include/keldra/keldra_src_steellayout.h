// Steel section of a composite column as small pieces, for a strain-compatibility analysis.
// Limits: docs/limits.md, "SRC columns".
#pragma once

#include <initializer_list>
#include <vector>

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

// Piece of a plate along x (horizontal; also of a pipe's wall or a fillet) or along y (vertical). The sizes
// of the other kind are 0. Axes through the section's centre.
struct DGNSRC_STEEL_DIVIDED_DATA
{
    double dHorArea = 0;
    double dVerArea = 0;
    double dHorWidth = 0;  // along x; of a pipe: along the wall
    double dHorThick = 0;
    double dVerThick = 0;
    double dVerHeight = 0;  // along y
    double dValue7 = 0;
    double dX = 0;  // centre
    double dY = 0;
    double dValue10 = 0;
    double dValue11 = 0;
    bool bHor = false;
};

class KELDRA_API CKeldra_SRC_SteelLayout
{
    friend struct KeldraTestAccess<CKeldra_SRC_SteelLayout>;

public:
    using Pieces = std::vector<DGNSRC_STEEL_DIVIDED_DATA>;

    CKeldra_SRC_SteelLayout() = default;
    CKeldra_SRC_SteelLayout(const CKeldra_SRC_SteelLayout&) = default;
    CKeldra_SRC_SteelLayout& operator=(const CKeldra_SRC_SteelLayout&) = default;
    virtual ~CKeldra_SRC_SteelLayout();

    // "H", "B" or "P". False, without pieces, for any other shape and for sizes that don't fit together.
    bool MAKE_STEEL(Pieces& out, const DGNSTL_SECTION& section);

private:
    bool MakeDataH(Pieces& out, const DGNSTL_SECTION& section);
    bool MakeDataB(Pieces& out, const DGNSTL_SECTION& section);
    bool MakeDataP(Pieces& out, const DGNSTL_SECTION& section);

    // Plates of equal length and thickness t on parallel centre lines, `half` to both sides of the middle.
    // Their layers follow from the full length of the section's side.
    void AddPlates(Pieces& out, bool horizontal, std::initializer_list<double> lines, double half, double t,
                   double side);
    // One layer; the list is emptied first.
    void AddHor(Pieces& out, const double& x1, const double& x2, const double& y, const double& t);
    void AddVer(Pieces& out, const double& y1, const double& y2, const double& x, const double& t);
    void AddCir(Pieces& out, const double& radius, const double& t);
    void AddData(Pieces& out, const Pieces& pieces);

    // Number of pieces, about `size` long: even, on a ring a multiple of 4.
    long GetDivide(double length, double size, bool ring);
    // Number of layers of a plate: 2 up to a length of 25 thicknesses, else 1.
    long GetDivideNo(double length, double thickness);
    // Centre lines of the layers.
    bool GetDividePos(std::vector<double>& out, double width, long level, double centre);
    // Fillet of radius r in the corner (x, y) between web and flange.
    DGNSRC_STEEL_DIVIDED_DATA GetWeldR(double r, double x, double y);
};
