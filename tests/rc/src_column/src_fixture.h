// One SRC column for the tests of this folder and the benchmark: 500 x 500, fck 27, H 300 x 300 x 10 x 15 of
// Fy 325, eight bars of 506.7 mm2 with fy 400 at 60 mm from the faces. N and mm, ACI 318M.
#pragma once

#include <initializer_list>

#include "keldra/keldra_src_column.h"

inline DGN_GSEC_POLYGON Box(double width, double height, double x = 0, double y = 0)
{
    const double w = width / 2, h = height / 2;
    return {{{x - w, y - h}, {x + w, y - h}, {x + w, y + h}, {x - w, y + h}}};
}

struct SrcColumn : CKeldra_SRC_Column
{
    explicit SrcColumn(int code = 189) : CKeldra_SRC_Column(code)
    {
        Reset_Variables();
        Set_CodeUnitIndex(0, 2);
        Get_DgnConPhiDef(code, m_dUserFactor[0], 0);
        m_nSectType = ShapeIndex::General;
        PMCurveStepNum = 25;
        m_dFc = 27;
        m_dFy = 400;
        StlFy = 325;
        m_dEs = StlEs = 200000;
        SetRectangle(500, 500);
        Encase({Box(300, 15, 0, 142.5), Box(10, 270), Box(300, 15, 0, -142.5)});
    }

    // Concrete and eight bars, without steel.
    void SetRectangle(double width, double height)
    {
        ConPolyData = {{0, {Box(width, height)}, {}}};
        StlPolyData.RemoveAll();
        RbarData.RemoveAll();
        for (const int i : {-1, 0, 1})
            for (const int j : {-1, 0, 1})
                if (i != 0 || j != 0)
                    RbarData.Add({i * (width / 2 - 60), j * (height / 2 - 60), 25.4, 506.7});
    }
    void Encase(std::initializer_list<DGN_GSEC_POLYGON> plates)
    {
        StlPolyData = {{0, plates, {}}};
        ConPolyData[0].arInner = plates;
    }

    _UMD_RC_COL_SECT_CHK At(double X, double degrees)
    {
        _UMD_RC_COL_SECT_CHK chk;
        CurrAngle = NAN;  // the section may have changed
        Calc_PnMn(X, degrees * M_PI / 180, 0, chk, false);
        return chk;
    }
    void SetLoad(double Pu, double Mux, double Muy) { Set_Force(Pu, 0, 0, Mux, Muy, 0, 0); }

    using CKeldra_SRC_Column::Get_PmcvData;
};
