// What the Korean seismic earth pressure is built from: site coefficients, design spectra, subgrade
// coefficients and the layers of a soil column. N, mm and s; S and spectral accelerations in g. Names with
// _KDS17 are of the 2017 standard, the others of the older one.
#pragma once

#include "keldra/dgnkr_soil_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_KR_SoilSeisBase
{
public:
    virtual ~CKeldra_KR_SoilSeisBase();

protected:
    using Layers = CArray<SOILCALC_PROP>;
    // Kinds of GetUserData.
    enum UserData : UINT
    {
        UserKH,
        UserDisplace
    };

    // --- Site coefficients and spectra
    // 0 to 4 for "S1" to "S5" in any case, 0 for other texts.
    static long GetGroundClass(const CString& site);
    static double CalcFa(const CString& site, const double& S);
    static double CalcFv(const CString& site, const double& S);
    static double CalcFa_KDS17(const CString& site, const double& S);
    static double CalcFv_KDS17(const CString& site, const double& S);
    // Linear between the values for S = 0.1, 0.2 and 0.3, constant outside them.
    static double CalcFaFv(const double& a1, const double& a2, const double& a3, const double& S);
    static double CalcInterpolation(const double& y1, const double& y2, const double& x1, const double& x2,
                                    const double& x);
    static void CalcPeriod(const double& SDS, const double& SD1, double& T0, double& Ts, double& TL);
    static void CalcPeriod_KDS17(double& T0, double& Ts, double& TL);
    static double CalcSa(const double& SDS, const double& SD1, const double& T);
    static double CalcSa_KDS17(const double& S, const double& T);
    // Correction for a damping ratio in percent.
    static double CalcCd_KDS17(const double& T, const double& damping);
    static double Getg(const UINT& code);

    // --- Subgrade coefficients by shear-wave velocity; the end rows hold outside 100 to 700 m/s.
    static bool MakeDataKH(CArray<DGNKR_EQSOIL_KH>& table);
    // Takes a row in kN and m.
    static void AddDataKH(CArray<DGNKR_EQSOIL_KH>& table, const double& Vs, const double& weight,
                          const double& poisson, const double& G, const double& E, const double& upper,
                          const double& middle, const double& lower);
    static bool CalcDataKH(const CArray<DGNKR_EQSOIL_KH>& table, const double& Vs, DGNKR_EQSOIL_KH& out);
    static void InterpolateKH(const DGNKR_EQSOIL_KH& a, const DGNKR_EQSOIL_KH& b, const double& Vs,
                              DGNKR_EQSOIL_KH& out);
    // False, with the output untouched, for a velocity that is no number.
    static bool GetKH(DGNKR_EQSOIL_RES_SEIS_RFC& out, const double& Vs);

    // --- Layers
    // Gives each layer its depths; without layers the output stays as it is.
    static void ConvertSoilProp(const CArray<DGNSOIL_PROP>& soil, Layers& out);
    static void DivideSoilProp(const SOILCALC_PROP& layer, const double& depth, SOILCALC_PROP& upper,
                               SOILCALC_PROP& lower);
    // The layers, with the one that the depth cuts in two parts.
    static void GetDivideSoilProp(const Layers& layers, const double& depth, Layers& out);
    static bool IsExistBetween(const double& top, const double& bottom, const double& depth);
    // The column down to a depth, the last layer extended to it; false when nothing lies above it.
    static bool GetSoilProp(const CArray<DGNSOIL_PROP>& soil, const double& depth, Layers& out);
    // The same in two groups. When depth1 isn't above depth2, the upper group reaches down to it alone.
    static bool GetSoilProp(const CArray<DGNSOIL_PROP>& soil, const double& depth1, const double& depth2,
                            Layers& upper, Layers& lower);
    static double CalcSoilHeight(const Layers& layers);
    // Height over travel time.
    static double CalcAverageVelocity(const Layers& layers);
    static double CalcAverageWDensity(const Layers& layers);
    // Of the layer at a depth, the upper one on a boundary; 0 outside the layers.
    static double GetUserData(const double& depth, const Layers& layers, const UINT& kind);
    static double GetUserKH(const double& depth, const Layers& layers);
    static double GetUserDisplace(const double& depth, const Layers& layers);
    static double GetTotalStoryHeight(const CArray<double>& heights);
    // A fifth of the highest story, at least 500.
    static double GetDivideSize(const CArray<double>& heights);
};
