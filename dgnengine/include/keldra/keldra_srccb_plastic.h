// Plastic neutral axis and nominal plastic moment of a composite beam in sagging.
// Limits: docs/limits.md, "Composite beams".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

// A doubly symmetric I section under a slab, fully connected; the concrete carries 0.85 fck. No design code
// is involved, and any consistent units will do.
//
// Calls: the three SetData, SetPropW, CalcSection, then the results. The axis comes from the plates, the
// yield force of the moment from the area of SetPropW: without that the moment is far too small.
class KELDRA_API CKeldra_SRCCB_Plastic
{
public:
    CKeldra_SRCCB_Plastic() = default;
    CKeldra_SRCCB_Plastic(const CKeldra_SRCCB_Plastic&) = default;
    CKeldra_SRCCB_Plastic& operator=(const CKeldra_SRCCB_Plastic&) = default;
    virtual ~CKeldra_SRCCB_Plastic();

    void SetData(double fck, double Fy);
    // Effective width and thickness of the slab, and the height of the ribs or haunch below it, which carry
    // nothing.
    void SetData(double beff, double tc, double hr);
    // The steel: depth, flange width, thicknesses of web and flanges. The last value is only stored.
    void SetData(double d, double bf, double tw, double tf, double host);
    // Only the area is read.
    void SetPropW(const DGNSTL_PROPERTY& properties) { m_PropW = properties; }
    void ResetData() { *this = {}; }

    // False, with results of 0, only for values that are no numbers.
    bool CalcSection();
    // Depth of the axis below the top of the slab; compression of concrete and steel; tension of the steel.
    void GetResultCT(double& yNA, double& Cc, double& Cs, double& T) const;
    // From the top of the steel: up to Cc, down to Cs and down to its centroid. Then the moment.
    void GetResultMn(double& d1, double& d2, double& d3, double& Mn) const;

private:
    // Forces for an axis at the depth y.
    double CalcCcon(double y) const;
    double CalcCstl(double y) const;
    double CalcTstl(double y) const;
    void CalcNA();
    void CalcMn();

    double m_fck = 0.0, m_Fy = 0.0;
    double m_beff = 0.0, m_tc = 0.0, m_hr = 0.0;
    double m_d = 0.0, m_bf = 0.0, m_tw = 0.0, m_tf = 0.0, m_dHost = 0.0;
    DGNSTL_PROPERTY m_PropW;
    double m_yNA = 0.0, m_Cc = 0.0, m_Cs = 0.0, m_T = 0.0;
    double m_d1 = 0.0, m_d2 = 0.0, m_d3 = 0.0, m_Mn = 0.0;
};
