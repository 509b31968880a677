// Keys of the result caches of prestressed sections. Pointers and the design code take no part in
// comparisons; they are followed only while the result is computed.
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_psc_records.h"
#include "platform/wendrel.h"

class CKeldra_PSC_FactorBase;

// The seven forces, the stage moment and the two fibre stresses of PSC_BDCW_CR_PROP_R; equal within 1e-7.
struct KELDRA_API TCrackedSectForceInp
{
    double dForce1 = 0, dForce2 = 0, dForce3 = 0, dForce4 = 0, dForce5 = 0;
    double dForce6 = 0, dForce7 = 0, dForce8 = 0, dForce9 = 0, dForce10 = 0;

    TCrackedSectForceInp() = default;
    TCrackedSectForceInp(double f1, double f2, double f3, double f4, double f5, double f6, double f7,
                         double f8, double f9, double f10);
    bool operator==(const TCrackedSectForceInp& other) const;
    bool operator<(const TCrackedSectForceInp& other) const;
};

struct KELDRA_API TCrackedSectPropInp
{
    int32_t nPosiKey1, nPosiKey2;
    PSC_BDCW_CAL_INFO calInfo;
    TCrackedSectForceInp force;
    const PSC_BDCW_IN_D* pInput;
    CKeldra_PSC_FactorBase* pFactor;
    int32_t nDgnCode;

    TCrackedSectPropInp(int key1, int key2, const PSC_BDCW_CAL_INFO& info, const TCrackedSectForceInp& forces,
                        const PSC_BDCW_IN_D* input, CKeldra_PSC_FactorBase* factor, int code);
    bool operator==(const TCrackedSectPropInp& other) const;
    bool operator<(const TCrackedSectPropInp& other) const;
};

// The arguments of CKeldra_Section_Tool::CalcSection_QA; compared exactly.
struct KELDRA_API TMomentAreaInp
{
    int32_t nPosiKey1, nPosiKey2;
    bool bCutSide;  // the part above or to the right of the cut
    bool bHorizontalCut;
    double dCutPos, dExtent;
    PSC_DATA_POSI::enType ePosiType;
    const PscOutlines* pOuter;
    const PscHoles* pInner;

    TMomentAreaInp(int key1, int key2, bool side, bool horizontal, double position, double extent,
                   PSC_DATA_POSI::enType type, const PscOutlines* outer, const PscHoles* inner);
    bool operator==(const TMomentAreaInp& other) const;
    bool operator<(const TMomentAreaInp& other) const;
};

struct KELDRA_API TMomentAreaOut
{
    double dArea = 0;
    double dFirstMoment = 0;  // about the cut, not negative
};
