// Bases of a host's checks of steel-concrete composite beams.
// Limits: docs/limits.md, "Composite beams".
#pragma once

#include "keldra/keldra_acs_design.h"

// The four operations are the host's; the library never calls them.
class KELDRA_API CKeldra_SCCheckBase
{
public:
    CKeldra_SCCheckBase() = default;
    CKeldra_SCCheckBase(const CKeldra_SCCheckBase&) = default;
    CKeldra_SCCheckBase& operator=(const CKeldra_SCCheckBase&) = default;
    virtual ~CKeldra_SCCheckBase();

    virtual void Reserved_01() = 0;
    virtual void Reserved_02() = 0;
    virtual void Reserved_03() = 0;
    virtual void Reserved_04() = 0;
};

// Where a material constant comes from; any other source gives 0.
namespace ConstantSource {
enum : int
{
    Default,
    Given
};
}

// Material constants, stud and rib data and strength-reduction factors for the class that a host derives for
// its design code. Units differ by operation. False means values that are no numbers.
class KELDRA_API CKeldra_SCChecking : public CKeldra_SCCheckBase
{
public:
    CKeldra_SCChecking() = default;
    CKeldra_SCChecking(const CKeldra_SCChecking&) = default;
    CKeldra_SCChecking& operator=(const CKeldra_SCChecking&) = default;
    ~CKeldra_SCChecking() override;

    // Resets the members but m_nHost1, m_Steel and the last four factors.
    void Init_ResData();

protected:
    // Modulus of concrete in N/mm2; in psi, with the unit weight wc in lb/ft3.
    double Calc_Ec(double fc) const;
    bool Get_Ec(double fc, double wc, double& Ec) const;
    // Moduli of steel, by default in N/mm2, and Poisson's ratios of concrete and steel.
    double Get_Es(int source, double value) const;
    double Get_Gs(int source, double E, double nu) const;
    double Get_Pc(int source, double value) const;
    double Get_Ps(int source, double value) const;
    bool Get_G_Elastic(double E, double nu, double& G) const;
    // At most 1 passes. A capacity of 0 counts as 1e-7; what is no number gives 99.99.
    double Get_Ratio(double demand, double capacity) const;
    // Headed studs in mm. Sizes 0 to 4 are 1/2 to 1 inch; others give zeros.
    bool Get_StudInfo(int size, double& shank, double& headDiameter, double& headHeight) const;
    // The seven dimensions of a ShapeIndex. A second flange of 0 is like the first; a box's B2 of 0 is B1 -
    // tw.
    void Get_SectionSize(int shape, const double* dims, double& H, double& B1, double& tw, double& tf1,
                         double& B2, double& tf2, double& r) const;
    // Area, web area (written for angle, channel, H and tee), moduli of the top and the bottom fibre, depth
    // and inertia of a steel rib.
    bool GetPropertiesOfRib(int shape, const double* dims, const DGN_SECT_STIFFNESS& section, double& A,
                            double& Aw, double& S1, double& S2, double& H, double& I) const;
    // Fills m_dPhi. The sets 0 and 1 differ in the first factor; others change nothing.
    void SetReductionFactor(int set);

    // All but m_dPhi are filled and read by the derived class alone.
    int32_t m_nHost1 = 0, m_nHost2 = 0, m_nHost3 = 2;
    CKeldra_ACSDesign m_Steel;
    int32_t m_nHost4 = 0;
    double m_dHost1[4][2] = {};
    int32_t m_nHost5 = 0;
    double m_dPhi[9] = {};
    double m_dHost2[2][3] = {};
    double m_dHost3[2][2][2] = {};
    double m_dHost4[3][2] = {};
    double m_dHost5 = 0.0;
};
