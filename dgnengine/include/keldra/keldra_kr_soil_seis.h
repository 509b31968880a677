// Seismic earth pressure on basement walls by the Korean standards: by a seismic coefficient, or from the
// first mode of a soil column of one or two layers (ground response), as displacement times subgrade
// coefficient.
// Limits: docs/limits.md, "Earth pressure".
//
// One call, CalcPress; CKeldra_KR_SoilPressure adds the static pressure. N, mm and s. Design-code ids: 131 to
// 134 and 199 the older standard, 136 that of 2017. The static method is the same for every id; the others
// give false with any other id. A surcharge adds nothing.
//
// The older standard and the static method need dS, dPressureFactor and both parts of the ratio, the 2017
// standard dFactorA, dFactorB and dDamping. Most of them give pressures of 0 when left at 0; without dDamping
// the pressure is twice that at 5 percent.
//
// Ground response needs dBaseDepth and every layer's dVs. Its spectrum is that of the base rock: the site
// class has no effect on it. The pressure runs straight from depth to depth: set bSubdivide and bAutoSpacing,
// else a basement of one story has down to 0.75 of its force. Of two layers let one end at dBoundaryDepth.
#pragma once

#include "keldra/keldra_kr_soil_seis_base.h"

class KELDRA_API CKeldra_KR_SoilSeis : public CKeldra_KR_SoilSeisBase
{
public:
    ~CKeldra_KR_SoilSeis() override;

    // Fills result.Stat or result.Seis; at a boundary dU and dDeltaU are those of the upper layer. False
    // without soil above the lowest floor (static method) or the base depth, for an average velocity of 760
    // m/s or more (2017 standard), more than 100 000 depths, a negative method or layer thickness and a value
    // that is no number.
    bool CalcPress(const DGNKR_SOIL_INP& input, int code, DGNKR_EQSOIL_RES& result);

private:
    friend struct KeldraTestAccess<CKeldra_KR_SoilSeis>;
    using Response = DGNKR_EQSOIL_RES_SEIS;
    using Swv = DGNKR_EQSOIL_RES_SEIS_SWV;
    using Ars = DGNKR_EQSOIL_RES_SEIS_ARS;
    using Rfc = DGNKR_EQSOIL_RES_SEIS_RFC;
    using Pres = DGNKR_EQSOIL_RES_SEIS_PRES;
    // Subgrade coefficients or displacements on the two sides of a depth.
    struct Sides
    {
        double above, below;
    };

    bool IsOlderStandard() const;
    bool IsStandard2017() const;

    // Depths.
    bool GetCalcLevel(CArray<double>& levels) const;
    void AddSoilLevel(double level, CArray<double>& levels, bool fromStory) const;
    double GetFootingLevel() const;
    double GetSoilLevelFromStoryLevel(double level) const;

    // Pressures.
    double DesignRatio() const;
    bool CalcStatic(DGNKR_EQSOIL_RES_STAT& result) const;
    DGNKR_EQSOIL_RES_STAT_PRES CalcStaticPres(double depth, double weight, double kh) const;
    static Sides GetSingleKH(const Rfc& rfc, double z, double H);
    static Sides GetDoubleKH(const Rfc& upper, const Rfc& lower, double z, double H1, double H2);
    DGNKR_EQSOIL_RES_SEIS_PRESSURE CalcPressure(double kh, double deltaU) const;
    Pres PressuresAt(double z, Sides kh, Sides u, double uFooting) const;

    // Ground response.
    bool CalcSingle(Response& result) const;
    bool CalcSingle(Response& result, const Layers& layers) const;
    bool CalcSingle_KDS17(Response& result, const Layers& layers) const;
    bool CalcDouble(Response& result) const;
    bool CalcDouble(Response& result, const Layers& upper, const Layers& lower) const;
    bool AddPressures(Response& result, const Layers& layers, bool twoLayers) const;
    static DGNKR_EQSOIL_RES_SEIS_SWV_LAYER CalcShearWaveVelocity(const Layers& layers);
    static void CalcGroundPeriodSingle(Swv& swv, const Layers& layers);
    static bool CalcGroundPeriodSingle_KDS17(Swv& swv, const Layers& layers);
    static double CalcGroundPeriodSingle_KDS17_Sub(const DGNKR_EQSOIL_RES_SEIS_SWV_LAYER& layer);
    bool CalcGroundPeriodDouble(Swv& swv, const Layers& upper, const Layers& lower) const;
    static double CalcOmega0(double omega, const Swv& swv);
    static void FindOmegaZone(const Swv& swv, double& low, double& high);
    static double FindOmega0(const Swv& swv);
    void CalcResponseSpectrum(Ars& ars, double T, double omega, bool byPeriod) const;
    void CalcResponseSpectrum_KDS17(Ars& ars, double T) const;
    static double CalcSingleU(const Swv& swv, const Ars& ars, double z);
    static double CalcDoubleU(const Swv& swv, const Ars& ars, double z);

    DGNKR_SOIL_INP m_Input;
    int32_t m_nDgnCode = 0;
};
