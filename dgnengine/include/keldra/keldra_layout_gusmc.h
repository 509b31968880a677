// Bolt groups at the two flanges of a moment connection of an H member, from given distances.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_layout_common.h"

// The bolts at one flange. There are always two columns and a row on either side of the flange.
struct DGNLAY_GUSMC_BOLT_LAYO
{
    uint32_t nPerRow = 0;  // both sides of the web together; an odd number gives one less
    uint32_t nRowsBeyond = 0;
    uint32_t nRowsBetween = 0;
};

struct DGNLAY_GUSMC_INP
{
    template <int N>
    struct Host
    {
        bool bFlag[2] = {};
        double dValue[N] = {};
    };
    struct Arrangement
    {
        bool bGaugeFromWeb = false;   // the gauge leaves out the web's thickness
        bool bRowFromFlange = false;  // the row distance leaves out the flange's thickness
        double dHost1 = 0.0;
        double dGauge = 0.0;  // between the two inner columns
        double dColumnPitch = 0.0;
        double dRowDistance = 0.0;  // between the two rows next to a flange
        double dRowPitch = 0.0;
        DGNLAY_GUSMC_BOLT_LAYO Top;
        DGNLAY_GUSMC_BOLT_LAYO Bottom;
    };

    DGNSTL_SECTION FirstMember;  // not read
    Host<3> FirstHost[2];
    DGNSTL_SECTION SecondMember;  // the bolted member; any other shape than "H" has no size
    Host<4> SecondHost;
    double dHost[3] = {};
    Arrangement Bolts;

    DGNLAY_GUSMC_INP& Init() { return *this = DGNLAY_GUSMC_INP(); }
};

struct DGNLAY_GUSMC_RES_BOLT_D
{
    CArray<DGN_POINT3D> arBolt;  // row by row from the top
    CArray<double> arX;          // ascending
    CArray<double> arY;          // descending, from the flange's OUTER face
};

struct DGNLAY_GUSMC_RES
{
    DGNLAY_GUSMC_RES_BOLT_D Top;
    DGNLAY_GUSMC_RES_BOLT_D Bottom;
    CArray<DGN_POINT3D> arHostPoint;

    DGNLAY_GUSMC_RES& Init() { return *this = DGNLAY_GUSMC_RES(); }
};

// x is 0 on the web's centre line, y at mid-depth; the rows of a group lie symmetric about the flange's outer
// face. Lengths are in the record's unit. No design code and no process-wide state is used.
class KELDRA_API CKeldra_Layout_GUSMC : public CKeldra_Layout_Common
{
public:
    // The bolts are APPENDED: pass a fresh result. False for a length that is no number, a count above 1000
    // or a group of more than 10 000 bolts.
    bool CreateCoord(const DGNLAY_GUSMC_INP& input, DGNLAY_GUSMC_RES& result);

private:
    void GetBoltData(DGNLAY_GUSMC_RES_BOLT_D& group, const DGNLAY_GUSMC_BOLT_LAYO& layout, bool top) const;
    CArray<double> GetAxisPosX(unsigned int perRow) const;
    CArray<double> GetAxisPosY(unsigned int rows, bool negate) const;

    DGNLAY_GUSMC_INP m_Input;
};
