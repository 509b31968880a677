// Base of the steel member design classes, one per design code, that hosts derive.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/tellimar.h"

namespace dgn_stl {

// Design forces and strengths of one member in the units of the design code; the derived class sets them and
// overrides what its code knows. The order of the virtual operations is fixed: derived classes count on it.
class KELDRA_API CKeldra_StlDgn
{
public:
    CKeldra_StlDgn() = default;
    CKeldra_StlDgn(const CKeldra_StlDgn&) = default;
    CKeldra_StlDgn& operator=(const CKeldra_StlDgn&) = default;
    virtual ~CKeldra_StlDgn();

protected:
    // Width-thickness ratios of the two flanges and the larger of them.
    virtual double Get_BTR1(const dgn::def::CSection&) { return 0.0; }
    virtual double Get_BTR2(const dgn::def::CSection&) { return 0.0; }
    virtual double Get_BTR(const dgn::def::CSection& section);
    // Depth-thickness ratio and depth of the web.
    virtual double Get_DTR(const dgn::def::CSection&) { return 0.0; }
    virtual double Get_D(const dgn::def::CSection&) { return 0.0; }
    virtual double Check_Slenderness(const dgn::def::CDgnInput&) { return 0.0; }

    // Resistance factor of an item: compression, flexure, shear or torsion; 0 for any other.
    virtual double GetFactorAuto(const dgn::item::EN_DGN_ITEM_TYPE& item, const dgn::def::CDgnInput&);
    virtual double GetFactor4Tension() { return 0.9; }
    virtual double GetFactor4Compression() { return 0.9; }
    virtual double GetFactor4Flexure() { return 0.9; }
    virtual double GetFactor4Shear() { return 0.9; }
    virtual double GetFactor4ShearMajor() { return 1.0; }
    virtual double GetFactor4Torsion() { return 0.9; }

    // Shear area for the axis.
    virtual double Calc_Aw(const dgn::item::EN_DGN_AXIS_TYPE&, const dgn::def::CSection&, const double&)
    {
        return 0.0;
    }

    void Init() { *this = CKeldra_StlDgn(); }

    double GetEs() const { return m_dEs; }
    double GetGs() const { return m_dGs; }
    double GetFyd() const { return m_dFyd; }
    double GetFyd_tf() const { return m_dFyd_tf; }
    double GetFyd_bf() const { return m_dFyd_bf; }
    double GetFyd_w() const { return m_dFyd_w; }
    double GetPu() const { return m_dPu; }
    double GetMuy() const { return m_dMuy; }
    double GetMuz() const { return m_dMuz; }
    double GetVuy() const { return m_dVuy; }
    double GetVuz() const { return m_dVuz; }
    double GetTu() const { return m_dTu; }
    bool IsCantilever() const { return m_bCantilever; }
    bool IsSeisDgn() const { return m_bSeisDgn; }

    double m_dEs = 0.0;
    double m_dGs = 0.0;
    double m_dFyd = 0.0;
    double m_dFyd_tf = 0.0;  // top flange
    double m_dFyd_bf = 0.0;  // bottom flange
    double m_dFyd_w = 0.0;   // web
    double m_dPu = 0.0;
    double m_dMuy = 0.0;
    double m_dMuz = 0.0;
    double m_dVuy = 0.0;
    double m_dVuz = 0.0;
    double m_dTu = 0.0;
    bool m_bCantilever = false;
    bool m_bSeisDgn = false;
};

}  // namespace dgn_stl
