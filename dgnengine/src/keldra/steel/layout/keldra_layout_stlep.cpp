/*
 * Builds an embed plate as a stud grid centred on the origin, sizes the plate around it, then
 * splits off anchors and adds ribs. CreateEmbedPlate checks counts and lengths before it builds
 * points. The plate is sized while the studs still hold the full grid, because MakeAnchors later
 * moves rows out of it, and MakeRibs needs the finished plate size.
 */
#include "keldra/keldra_layout_stlep.h"

#include "keldra/steel/bolt_grid.h"
#include "keldra/steel/connection_input.h"

namespace {

// Column by column from the middle, each from the top; a stud on the right is followed by its mirror image.
CArray<BOLT_COORDINATE> MakeStuds(const DGNSTL_USEP& usep, int rows)
{
    // Rows are centred on zero with row 0 on top: three rows at a pitch of 100 give 100, 0 and
    // -100.
    const auto y = [&](int row) { return ((rows - 1) / 2.0 - row) * usep.dPitchY; };
    const int columns = usep.nColumns == 0 ? 2 : int(usep.nColumns);
    const bool odd = columns % 2 == 1;
    const double gap = usep.dCentreGap > 0.0 ? usep.dCentreGap : usep.dPitchX;

    CArray<BOLT_COORDINATE> studs;
    if (odd)
        for (int j = 0; j < rows; ++j) studs.Add({0.0, y(j)});
    for (int i = 0; i < columns / 2; ++i) {
        // An odd count starts one pitch from the middle column, an even one half the centre gap
        // out: four columns with gap 80 and pitch 100 stand at ±40 and ±140.
        const double x = (odd ? usep.dPitchX : gap / 2.0) + i * usep.dPitchX;
        for (int j = 0; j < rows; ++j) {
            studs.Add({x, y(j)});
            studs.Add({-x, y(j)});
        }
    }
    return studs;
}

void MakeRibs(const DGNSTL_USEP& usep, EMBEDPLATE_INFO& plate)
{
    const double x = usep.dMemberWidth / 2.0, y = usep.dMemberDepth / 2.0;
    const double xEnd = plate.dWidth / 2.0 - usep.dRibEnd, yEnd = plate.dLength / 2.0 - usep.dRibEnd;
    // The allowance is the least length of both opposite ribs together: a member of 200 with rib
    // end 20 and allowance 60 needs a plate of 300, leaving two ribs of 30.
    const double needed = 2.0 * usep.dRibEnd + usep.dRibAllowance;
    if (usep.bRibsAcross && usep.dMemberWidth + needed <= plate.dWidth)
        for (double side : {1.0, -1.0})
            for (double face : {y, -y}) plate.arRib.Add({{side * x, face, 0.0}, {side * xEnd, face, 0.0}});
    if (usep.bRibsAlong && usep.dMemberDepth + needed <= plate.dLength)
        for (double side : {1.0, -1.0}) plate.arRib.Add({{0.0, side * y, 0.0}, {0.0, side * yEnd, 0.0}});
}

}  // namespace

bool CKeldra_Layout_STLEP::CreateEmbedPlate(const DGNSTL_USEP& usep, EMBEDPLATE_INFO& plate)
{
    plate.Init();
    const bool rectangle = usep.nMemberKind != EmbedMember::Line, anchors = usep.bAnchors && rectangle;
    const int64_t anchorRows = anchors ? std::max(usep.nAnchorRows, 0) : 0;
    const int64_t rows = std::max<int64_t>(usep.nRows, anchorRows);
    if (rows < 1 || rows > kMostInLine || usep.nColumns > kMostInLine || rows * usep.nColumns > kMostInGrid)
        return false;
    if (!AreLengths(usep.dMemberDepth, usep.dMemberWidth, usep.dMemberSize, usep.dRibEnd, usep.dRibAllowance,
                    usep.dPitchX, usep.dPitchY, usep.dCentreGap, usep.dEdgeX, usep.dEdgeY))
        return false;

    EMBEDPLATE_INFO::Group& studs = plate.Studs;
    studs.arPoint = MakeStuds(usep, int(rows));
    studs.arX = DistinctX(studs.arPoint);
    studs.arY = DistinctY(studs.arPoint);
    QuickSort(studs.arX, true);
    QuickSort(studs.arY, true);
    // Coinciding studs leave too few distinct values: three rows and two columns without a row
    // pitch give 2 * 1 < 6.
    if (studs.arX.GetSize() * studs.arY.GetSize() < studs.arPoint.GetSize()) {  // without a pitch
        plate.Init();
        return false;
    }

    const double spanX = GetLength(studs.arX), spanY = GetLength(studs.arY);
    plate.dWidth = std::max(spanX + 2.0 * usep.dEdgeX, rectangle ? usep.dMemberWidth : 0.0);
    plate.dLength = std::max(spanY + 2.0 * usep.dEdgeY, rectangle ? usep.dMemberDepth : usep.dMemberSize);
    plate.dEdgeX = (plate.dWidth - spanX) / 2.0;
    plate.dEdgeY = (plate.dLength - spanY) / 2.0;

    if (anchors) MakeAnchors(std::max<int64_t>(anchorRows, 1), plate);
    if (rectangle && usep.bRibs) MakeRibs(usep, plate);
    return true;
}

// Turns the top rows of studs into anchors, the last stud first.
void CKeldra_Layout_STLEP::MakeAnchors(int64_t rows, EMBEDPLATE_INFO& plate) const
{
    EMBEDPLATE_INFO::Group &studs = plate.Studs, &anchors = plate.Anchors;
    for (int64_t j = 0; j < rows; ++j) anchors.arY.Add(studs.arY[j]);
    studs.arY.RemoveAt(0, rows);

    // Going backwards keeps the indices still to be visited valid after RemoveAt.
    for (int64_t i = studs.arPoint.GetUpperBound(); i >= 0; --i) {
        if (!IsExist(studs.arPoint[i].y, anchors.arY)) continue;
        anchors.arPoint.Add(studs.arPoint[i]);
        studs.arPoint.RemoveAt(i);
    }
}
