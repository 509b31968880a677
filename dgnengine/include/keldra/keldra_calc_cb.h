// Lateral-torsional-buckling modification factor Cb: fill a DGNSTL_CB_INP with the section and the five
// moments of the segment, and call CALC_CB. Every H section counts as doubly symmetric: with unequal flanges
// the Cb of reverse curvature holds for the smaller one; check both, each with its own critical moment. A
// free end counts as held sideways: for a cantilever whose tip is not, take 1.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

// Forces of an unbraced segment.
struct DGNSTL_FORCE
{
    bool bHost1 = false;
    CString strHost1, strHost2;
    double dP = 0.0;  // negative in tension
    double dHost[5] = {};
    // At the start, the quarter points and the end. Three inner ones of 0 stand for a straight line between
    // the ends: where they truly are 0, as in a cantilever whose tip is held sideways, loaded near its root
    // alone, enter a tiny one (1.67 for 3.0).
    double dM[5] = {};
    int32_t nHost[3] = {};

    DGNSTL_FORCE& Init() { return *this = DGNSTL_FORCE(); }
};

struct DGNSTL_CB_INP
{
    int32_t nDgnCode = 0;
    bool bUnitCb = false;  // Cb = 1 for the design codes 34 and 41 to 43
    CString strDatabase;
    CString strStandard;
    DGNSTL_MATERIAL Matl;
    DGNSTL_SECTION Sect;
    DGNSTL_PROPERTY
    UserProp;  // holds in place of calculated properties when it has an area or a second moment
    DGNSTL_FORCE Force;
    double dLength[7] = {};  // the first is the unbraced length Lb

    DGNSTL_CB_INP& Init() { return *this = DGNSTL_CB_INP(); }
};

struct DGNSTL_CB_RES
{
    double dCb = 0.0;

    DGNSTL_CB_RES& Init() { return *this = DGNSTL_CB_RES(); }
};

class KELDRA_API CKeldra_CalcCb
{
public:
    CKeldra_CalcCb() = default;
    CKeldra_CalcCb(const CKeldra_CalcCb&) = default;
    CKeldra_CalcCb& operator=(const CKeldra_CalcCb&) = default;
    virtual ~CKeldra_CalcCb() = default;

    // Cb of a segment, 3.0 at most; false and 0 when the section has no properties.
    bool CALC_CB(const DGNSTL_CB_INP& input, DGNSTL_CB_RES& result);

private:
    double CalcCb();
    double CalcRm();
    bool CalcSectProp();
    double GetEs();
    double GetFactor4CbTension(unsigned int code);
    double GetMaxMoment(const DGNSTL_FORCE& force);
    unsigned int GetSectionShape(const CString& name);
    bool IsMajorSymmetric(unsigned int shape, const DGNSTL_SECTION& section);
    bool IsMinorSymmetric(unsigned int shape, const DGNSTL_SECTION& section);
    bool IsTwoAxisSymmetric(const DGNSTL_SECTION& section);
    bool IsOneAxisSymmetric(const DGNSTL_SECTION& section);
    bool IsOneAxisSymmetricforCb(const DGNSTL_SECTION& section);
    bool IsSingleCurve(const DGNSTL_FORCE& force);

    DGNSTL_CB_INP m_Input;
    DGNSTL_PROPERTY m_Prop;
};
