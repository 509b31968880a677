// Common base of allowable-stress design of steel members.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/keldra_design.h"

// The derived calculator fills `m_Memb` and calls the operations. Axes: x strong, y weak, z the least
// principal axis. A width-thickness ratio without a thickness and a slenderness ratio without a radius of
// gyration are infinite, so that they fail their limits.
class KELDRA_API CKeldra_Steel_ASD : public CKeldra_Design
{
public:
    using CKeldra_Design::Get_Gs;

    // The derived class sets the design code in `m_Memb`.
    explicit CKeldra_Steel_ASD(int code);
    ~CKeldra_Steel_ASD() override;

protected:
    // Depth, web, first and second flange. On a box B2 is the distance of the web centrelines. It is REQUIRED
    // for boxes, H sections and channels: without it the flange of a box 500 wide has the ratio 25 for 48,
    // and the second flange of the others has 0. A pipe has its diameter in H and its wall in B1, a solid
    // rectangle H and B1.
    struct Part
    {
        double H = 0.0, tw = 0.0, B1 = 0.0, tf1 = 0.0, B2 = 0.0, tf2 = 0.0;
        double dHost1 = 0.0;
    };
    struct Member
    {
        int32_t nDgnCode = 0;
        // A ShapeIndex; the kinds 41 to 43 have a second part.
        int32_t nSectKind = 0;
        int32_t nMembKind = 0;
        int32_t nHost1 = 0;
        bool bHost1 = false;
        bool bUseK = false;  // else K is 1
        bool bNoTorsBuckling = false;
        CString strHost1;
        double dHost1[3] = {};
        double dPoisson = 0.0;
        double dEs = 0.0;
        Part Sect;
        Part Sect2;  // first flange only
        double dHost2[3] = {};
        double dCx = 0.0, dCy = 0.0;  // centroid from the left edge and the bottom
        double dHost3[3] = {};
        double dRx = 0.0, dRy = 0.0, dRz = 0.0;  // radii of gyration
        double dHost4[4] = {};
        double dRxWT = 0.0, dRyWT = 0.0;  // of a tee cut from an H section
        double dKx = 0.0, dKy = 0.0;      // 0 counts as 1, which is too little for a column that can sway
        double dLx = 0.0, dLy = 0.0;      // unbraced lengths
        double dHost5 = 0.0;
        double dKLx = 0.0, dKLy = 0.0;  // as last checked
        double dHost6[2] = {};
        double dExemptX = 0.0, dExemptY = 0.0;  // 1: no slenderness about the axis
        double dRxAlt = 0.0;
        double dHost7[41] = {};

        double KLx() const { return (bUseK && dKx != 0.0 ? dKx : 1.0) * dLx; }
        double KLy() const { return (bUseK && dKy != 0.0 ? dKy : 1.0) * dLy; }
    };

    void ResetVariables() { m_Memb = {}; }

    // Largest slenderness ratio. Mode 0 includes the least axis, with the shorter of the two effective
    // lengths; a dRz of 0 leaves it out.
    double Check_Slenderness(int mode) const;
    double Check_SlendernessMajor(bool altRadius);
    double Check_SlendernessMinor();
    // With the radii of the tee.
    double Check_WTM_Slenderness(int) const;

    // Width-thickness ratios of the two flanges and the larger of them.
    double Get_BTR1() const;
    double Get_BTR2() const;
    double Get_BTR() const;
    // Depth-thickness ratios: of the section, of a box's flange or web, of section kind 43 by axis.
    double Get_DTR() const;
    double Get_DTR_Box(bool flange) const;
    double Get_DTR_Major() const;
    double Get_DTR_Minor() const;
    // Reduction of the flange's buckling stress by a slender web.
    double Get_kc() const;

    // Yield strength up to which the design code's rules hold, in its units; 0 for none.
    double Get_FyLim() const;
    double Get_Gs(int code) const;

    // Distances from the centroid to the shear centre; false when one is negative. The larger flange of a
    // channel counts as the upper one.
    bool Get_ShearCenter(double& ex, double& ey) const;
    double Get_WebsSpace() const;
    bool Is_MajorSym() const;
    bool Is_MinorSym() const;
    bool Is_DoublySym() const;
    bool Is_SinglySym() const;  // about one axis at least
    bool Is_FlexTorsBuckling(int type1, int type2) const;

    // The largest magnitude and its place, 1 to 4.
    double Search_MaxCombine(int& place, double a, double b, double c, double d) const;

    // Unit factors: a value in source units times the factor is in target units. 0 for an unknown unit.
    double Change_Flen(int source, int target) const;
    double Change_Ffor(int source, int target) const;
    double Change_Fstr(int sourceLength, int sourceForce, int targetLength, int targetForce) const;

    // Product of inertia of an angle about its centroid (cx, cy); 0 for any other kind.
    double Calc_Ryz(int kind, double H, double B, double tw, double tf, double cx, double cy) const;

    Member m_Memb;
};
