// Checks a reinforced-concrete wall, 200 x 4000 mm, for a table of forces: axial force with bending, and
// shear. Concrete of 27 MPa, steel of 400 MPa, by the KDS rules; N and mm, compression positive.
#include <cmath>
#include <cstdio>

#include "keldra/design_code.h"
#include "keldra/keldra_rc_wall_usd.h"

int main()
{
    // 1. The section and its materials.
    const int code = DesignCode::Kds;
    const double length = 4000, thickness = 200, cover = 200;
    CKeldra_RC_Wall_USD wall(code);
    wall.m_dSectDim[ShapeDim::Height] = length;
    wall.m_dSectDim[ShapeDim::Width] = thickness;
    wall.m_dSectCenY = length / 2;
    wall.m_dFc = 27;
    wall.m_dFy = wall.m_dFys = 400;
    wall.m_dEs = 200000;
    if (!wall.Get_DgnConPhiDef(code, wall.m_dUserFactor[FactorSet::Basic], FactorSet::Basic)) {
        std::printf("The library has no strength factors for this design code.\n");
        return 1;
    }
    wall.m_Option.rhoMax = 0.04;

    // 2. The bars: a vertical group near each end, and horizontal bars in both faces.
    const CKeldra_RC_Wall_USD::Groups bars = {{.pos = cover, .As = 1500},
                                              {.pos = length - cover, .As = 1500}};
    wall.m_Rebar.chkCoverStart = wall.m_Rebar.chkCoverFar = cover;
    wall.m_ShearRebar.dArea = 71.3;
    wall.m_ShearRebar.dNum = 2;
    wall.m_ShearRebar.dSpace = 250;

    // 3. The forces: combination, Pu, Mu, Vu.
    _UMD_RC_WALL_FORCE forces;
    forces.Add(1, 6000e3, 400e6, 100e3);
    forces.Add(2, 2500e3, 5000e6, 1000e3);
    forces.Add(3, 1200e3, -3300e6, -950e3);
    forces.Add(4, -300e3, 900e6, 300e3);

    // 4. Axial force with bending. T stands for the start end in compression, F for the far end.
    int steelStatus, idT, idF;
    bool foundT, foundF;
    double As, ratioT, ratioF, unused;
    _UMD_RC_WALL_PM curveT, curveF;
    _UMD_RC_WALL_PM_RESULT_UNIT capacityT, capacityF, balanceT, balanceF;
    CArray<_UMD_RC_WALL_PM_CHK_RESULT> bending;
    if (!wall.Check_PuMn(forces, bars, steelStatus, As, foundT, foundF, idT, idF, ratioT, ratioF, unused,
                         unused, unused, unused, curveT, curveF, capacityT, capacityF, balanceT, balanceF,
                         bending))
        return 1;

    // 5. Shear, with the depth that the code of practice takes for walls, 0.8 of the length.
    wall.m_Rebar.chkCoverStart = wall.m_Rebar.chkCoverFar = 0.2 * length;
    int shearId, shearStatus;
    double Vu, Pu, shearRatio, AvPerS;
    CArray<_UMD_RC_WALL_SHEAR_CHK_RESULT> shear;
    if (!wall.Check_Shear(forces, shearId, Vu, Pu, shearRatio, shearStatus, AvPerS, shear)) return 1;

    // 6. The verdict. A bending ratio is the SQUARE of capacity over demand, a shear ratio demand over
    // capacity.
    bool allPass = steelStatus == WallRebarStatus::WithinLimits;
    std::printf("LC  Pu [kN] Mu [kNm]   phi Pn   phi Mn  ratio   Vu [kN]   phi Vn\n");
    for (int64_t i = 0; i < bending.GetSize(); ++i) {
        const _UMD_RC_WALL_PM_CHK_RESULT& pm = bending[i];
        const _UMD_RC_WALL_SHEAR_CHK_RESULT& v = shear[i];
        const bool pass =
            pm.ratio >= 1 && std::fabs(v.Vu) <= v.phiVn && v.status == WallShearStatus::Adequate;
        std::printf("%2d %8.0f %8.0f %8.0f %8.0f %6.2f %9.0f %8.0f  %s\n", pm.lcId, pm.Pu / 1e3, pm.Mu / 1e6,
                    pm.phiPn / 1e3, pm.phiMn / 1e6, pm.ratio, v.Vu / 1e3, v.phiVn / 1e3,
                    pass ? "ok" : "NOT OK");
        allPass = allPass && pass;
    }
    std::printf("Bending ratios, (capacity / demand) squared, pass at 1 or more; %d and %d govern\n", idF,
                idT);
    std::printf("Shear ratios pass at 1 or less; %d governs with %.2f\n", shearId, shearRatio);
    return allPass ? 0 : 1;
}
