/*
 * Sets up a wall with section, materials and bars for the design checks, and builds tables of load
 * combinations for it. The code given to the base must be the one that then picks
 * m_dUserFactor[0].
 */
#pragma once

#include "keldra/keldra_rc_wall_usd.h"

// 200 x 4000, fck 27, fy 400, with 1500 mm² at 200 from each end and 2 x 71.3 at 250 across.
struct Wall : CKeldra_RC_Wall_USD
{
    explicit Wall(int code = 121) : CKeldra_RC_Wall_USD(code)
    {
        m_dSectDim[0] = 4000, m_dSectDim[1] = 200, m_dSectCenY = 2000;
        m_dFc = 27, m_dFy = m_dFys = 400, m_dEs = 200000;
        Get_DgnConPhiDef(code, m_dUserFactor[0], 0);
        m_Rebar.groups = {{200, 1500}, {3800, 1500}};
        m_Rebar.dgnCoverFar = m_Rebar.dgnCoverStart = 200;
        m_ShearRebar.dArea = 71.3, m_ShearRebar.dNum = 2, m_ShearRebar.dSpace = 250;
        m_Option.rhoMax = 0.04;
    }
    using CKeldra_RC_Wall_USD::Get_TensFiberToRebarOut;
};

struct Load
{
    double Pu, Mu, Vu = 0;
};

// Combinations 1, 2, ...
inline _UMD_RC_WALL_FORCE Table(std::initializer_list<Load> loads)
{
    _UMD_RC_WALL_FORCE table;
    // The count is read before the row goes in, so the first load gets 1.
    for (const Load& load : loads) table.Add(int(table.GetCount()) + 1, load.Pu, load.Mu, load.Vu);
    return table;
}
