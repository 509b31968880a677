// Base of the host's slab classes, one per design code: strength, thickness, bar spacing and least steel of a
// strip. The derived class supplies GetBarSpaceMax and Reserved_07, which may be empty, and calls the
// protected operations.
//
// They take the design-code id and every value as arguments, in the units of that code. The strip is
// CDgnCodeFactorTool::Get_UnitLength wide: 1000 mm or 12 in, but 1 for an id that is not listed there.
// GetBarSpace takes the moment PER UNIT OF WIDTH, for id 114 too, as Get_PlateForce of a frame gives it;
// Calc_PhiMn_Slab and GetBarSpace_IS take that of the whole strip (else a ratio of 0.001 for 1.012, and bars
// at 450 for 150 mm).
//
// Strength factors are the code's, or those of SetUserStrengthFactor. A factor above 1 is a partial factor of
// materials, and gives no strength: for id 119 set nine factors of 1 and pass design strengths. It has no
// largest steel ratio, and overReinforced is always true. Ratios are demand over capacity: at most 1 passes,
// and 99.99 means no capacity, a value that is no number, or a negative dimension, area or material value.
// Moments may have either sign.
//
// Most limit-state ids give no strength: docs/design-codes.md lists those that do.
// Limits: docs/limits.md, "Slabs".
#pragma once

#include "keldra/keldra_rc.h"

class KELDRA_API CKeldra_Slab_USD : public CKeldraRC
{
public:
    explicit CKeldra_Slab_USD(int code) : CKeldraRC(code) {}
    CKeldra_Slab_USD(const CKeldra_Slab_USD&) = default;
    CKeldra_Slab_USD& operator=(const CKeldra_Slab_USD&) = default;
    ~CKeldra_Slab_USD() override;

    virtual bool Design_Mn() { return false; }
    virtual bool Check_Mn() { return false; }
    virtual bool Check_Shear() { return false; }
    virtual bool Check_Crack() { return false; }
    // Never called by the library.
    virtual void Reserved_07() = 0;
    // The largest bar spacing that the code allows.
    virtual double GetBarSpaceMax() const = 0;

protected:
    // The derived class gives these their meaning; the library doesn't call them.
    virtual double GetBarSpaceMin(double, double, double, double, bool) const { return 0.0; }
    virtual double Calc_PhiVc_Slab(double, double, double, double, double) const { return 0.0; }
    virtual double Calc_Tauc_Slab_IS(double, double, double) const { return 0.0; }
    virtual double Calc_PhiVs_Slab(double, double, double, double, double) const { return 0.0; }
    virtual double Calc_Thickness_From_Shear(double, double, double, double) const { return 0.0; }
    virtual double GetRhoMinSlab(double) const { return 0.0; }
    virtual double GetBarSpaceV(double, double, double, double, double) const { return 0.0; }

    // Mu and As are those of the strip; d is the effective depth, dt that of the outermost bars. Types other
    // than Block and ParabolaRectangle have no strength, nor has a d above 1.25 times the thickness h, unless
    // h is 0. Read overReinforced: beyond the largest ratio 114 gives up to 45 % more than its limiting
    // moment, and 116 keeps the factor of tension. Without steel phiMn is 1, the ratio |Mu|, and the other
    // outputs stay. Id 114 goes by the IS form.
    void Calc_PhiMn_Slab(int code, StressStrainType type, double fck, double fy, double h, double d,
                         double Mu, double As, double dt, double& phi, double& epst, double& Mn,
                         double& phiMn, double& ratio, bool& overReinforced) const;
    // By the formulas of IS 456, id 114, which hold their factors: phiMn is Mn, phi 0.
    void Calc_PhiMn_Slab_IS(int code, StressStrainType type, double fck, double fy, double h, double d,
                            double Mu, double As, double dt, double& phi, double& epst, double& Mn,
                            double& phiMn, double& ratio, bool& overReinforced) const;

    // The first thickness, in steps from hMin or twice the cover, whose ratio is below the limit with k times
    // the largest steel ratio over the width bw; k = 0 counts as 1. After 1001 steps, with id 119 always, the
    // thickness reached, enough or not: check the slab. Mu is the moment on the strip, so bw should be the
    // width of the strip; the cover reaches to the bar centres.
    double Calc_Thickness_From_Moment(int code, StressStrainType type, double fck, double fy, double bw,
                                      double cover, double Mu, double hMin, double step, double ratioLimit,
                                      double k) const;

    // The largest spacing of bars of area Ab that carries Mu, up to GetBarSpaceMax and to e times the
    // closed-form estimate; an e a little above 1 leaves the search free. 0, or nearly so, when no spacing
    // does. It goes beyond the largest steel ratio without a sign (3.2 % where 1.9 is the most): read
    // overReinforced of Calc_PhiMn_Slab.
    double GetBarSpace(int code, StressStrainType type, double e, double h, double fck, double fy, double Mu,
                       double d, double Ab) const;
    double GetBarSpace_IS(int code, StressStrainType type, double e, double h, double fck, double fy,
                          double Mu, double d, double Ab) const;

    // Least steel ratio for ids 114, 116, 121, 124, 131 to 134, 199 and the ACI family; 0 for other ids.
    double GetRhoMin(const double& fy, int code) const;

private:
    double GetRhoMinACI(const double& fy, bool metric) const;
    double GetRhoMinIS(const double& fy) const;
    double GetRhoMinKCI(const double& fy) const;
    double GetRhoMinNSR(const double& fy) const;
};
