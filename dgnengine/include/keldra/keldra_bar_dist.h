// Distance of the main bars of a composite column from its steel section.
// Limits: docs/limits.md, "SRC columns".
#pragma once

#include <vector>

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_bar_records.h"
#include "platform/sorvath_records.h"

struct DGN_BAR_DIST
{
    double dMin = 0;
    double dMax = 0;

    void Initialize() { *this = {}; }
};

class KELDRA_API CKeldraBarDist
{
    friend struct KeldraTestAccess<CKeldraBarDist>;

public:
    using Bars = std::vector<DGNRCS_BAR_DATA>;
    using Outline = std::vector<T_POINT2D>;

    CKeldraBarDist() = default;
    CKeldraBarDist(const CKeldraBarDist&) = default;
    CKeldraBarDist& operator=(const CKeldraBarDist&) = default;
    virtual ~CKeldraBarDist();

    // Smallest and largest distance between bar centres and the steel's bounding rectangle ("H", "B") or
    // outer surface ("P"). The largest also counts the rectangle's corners in a bar's quadrant. Axes through
    // the section's centre. False and 0 without bars and for any other shape.
    bool GET_DIST(DGN_BAR_DIST& result, const DGNSTL_SECTION& section, const Bars& bars);

private:
    bool GetDistCirc(DGN_BAR_DIST& result, const Bars& bars, const double& radius);
    bool GetDistSect(DGN_BAR_DIST& result, const Bars& bars, const Outline& outline);
    // One bar and the side p1-p2. False when neither end lies in the bar's quadrant.
    bool CalcDist(double& smallest, double& largest, const DGNRCS_BAR_DATA& bar, const T_POINT2D& p1,
                  const T_POINT2D& p2);

    // Corners of the bounding rectangle, none for a pipe. False without depth or width.
    bool GetSectPoint(Outline& out, const DGNSTL_SECTION& section);
    bool GetSectPointH(Outline& out, const DGNSTL_SECTION& section);
    bool GetSectPointB(Outline& out, const DGNSTL_SECTION& section) { return GetSectPointH(out, section); }
    bool CheckSect(const DGNSTL_SECTION& section);
    bool CheckSectH(const DGNSTL_SECTION& section);
    bool CheckSectB(const DGNSTL_SECTION& section) { return CheckSectH(section); }
};
