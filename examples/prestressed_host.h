// Bases for a host that checks flexure only: they fill the pure operations that flexure does not call.
#pragma once

#include "keldra/keldra_psc_lsd.h"

// The operations left pure are those that flexure reads, and a further derived class supplies
// them. A 0.0 from the fillers is a placeholder, not a factor: it gives a caller no sign that
// nothing was computed. A host that goes on to shear, cracking or fatigue must therefore override
// whichever of these its checks read.
class FlexureOnlyFactors : public CKeldra_PSC_LSD_Factor
{
public:
    double Get_CrackCoeffByKind(int) override { return 0.0; }
    double Get_CrackCoeffByValue(double) override { return 0.0; }
    double Get_ShearCoeff_Composite(bool, int) override { return 0.0; }
    double Get_fcd(double, double, double) override { return 0.0; }
    double Get_FatigueCoeffByKind(int) override { return 0.0; }
    // The numbered operations have empty bodies because a class with one pure operation left
    // cannot be instantiated.
    void Reserved_15() override {}
    void Reserved_16() override {}
    void Reserved_17() override {}
    void Reserved_18() override {}
    void Reserved_19() override {}
    void Reserved_23() override {}
    void Reserved_24() override {}
    void Reserved_25() override {}
    void Reserved_26() override {}
    void Reserved_33() override {}
    void Reserved_34() override {}
    void Reserved_35() override {}
    void Reserved_36() override {}
    void Reserved_37() override {}
    void Reserved_38() override {}
    void Reserved_39() override {}
    void Reserved_40() override {}
    void Reserved_41() override {}
};

// Inheriting the constructors lets a further derived class inherit them in turn and pass on its
// code id and factors. The checks below answer false, which here means that nothing was checked,
// not that the section failed.
class FlexureOnlyChecker : public CKeldra_PSC_LSD
{
public:
    using CKeldra_PSC_LSD::CKeldra_PSC_LSD;

    // The result argument is unnamed and stays as the caller passed it, so the returned false must
    // be looked at before the result is read.
    bool Check_ShearResistance_Code(const PSC_DATA_POSI&, PSC_CUMS_BASE&) override { return false; }
    bool Check_ShearResistance_Composite_Code(double, double, const double*, double, double, const double*,
                                              const double (*)[2], double, double, double, int, bool,
                                              const PSC_DATA_POSI&, const DGN_SPSC_SECT&,
                                              const DGN_SPSC_SECT&, const PSC_HOST_BLOCK&,
                                              const PSC_HOST_BLOCK&, const PscOutlines&, const PscHoles&,
                                              const Bars&, const Tendons&, const PSC_HOST_BLOCK&,
                                              const PSC_HOST_BLOCK&, PSC_CUMS_BASE&) override
    {
        return false;
    }
    bool Check_TorsionalResistance_Code(const PSC_DATA_POSI&, PSC_CRMT_BASE&) override { return false; }
    // This fills the crack check of the design code alone. Calc_CrackSectProperties is inherited
    // from the base and stays available to a flexure host.
    bool Check_Crack_Code(int, int, bool, double, const double*, const double (*)[2], const PSC_DATA_POSI&,
                          const PSC_SECT_POSI&, const DGN_SPSC_SECT&, const DGN_SPSC_SECT&,
                          const PscOutlines&, const PscHoles&, const Bars&, const PSC_TNDN_BLOCK&,
                          PSC_BDCW_BASE&) override
    {
        return false;
    }
    bool Check_Crack_Composite_Code(int, int, bool, double, double, double, const double*,
                                    const double (*)[2], const PSC_DATA_POSI&, const PSC_SECT_POSI&,
                                    const DGN_SPSC_SECT&, const DGN_SPSC_SECT&, const PSC_HOST_BLOCK&,
                                    const PSC_HOST_BLOCK&, const PscOutlines&, const PscHoles&, const Bars&,
                                    const PSC_TNDN_BLOCK&, PSC_BDCW_BASE&) override
    {
        return false;
    }
    void Reserved_32() override {}
};
