/*
 * Computes the entries of two caches: cracked section properties and the area with its first
 * moment. Both refuse a key whose pointers to the input are null.
 */
#include "keldra/services/dgn_psc_memoization.h"

#include "keldra/keldra_psc_base.h"
#include "keldra/keldra_section_tool.h"

bool CDgnCrackedSectionPropMemoization::DoCalc(const TCrackedSectPropInp& key, PSC_BDCW_CR_PROP_R& result)
{
    if (!key.pInput) return false;
    // A request without a record of its own starts from an empty one.
    const TCrackedSectForceInp& f = key.force;
    int i = 0;
    // The forces of the key go into the record before the calculation, which gets them through it;
    // the order of the list sets their index, dForce1 at 0.
    for (const double force : {f.dForce1, f.dForce2, f.dForce3, f.dForce4, f.dForce5, f.dForce6, f.dForce7})
        result.dForce[i++] = force;
    result.dStageMoment = f.dForce8;
    result.dTopStress = f.dForce9;
    result.dBottomStress = f.dForce10;
    return CKeldra_PSCBase(key.nDgnCode, key.pFactor).Calc_NeutralAxisCracked(*key.pInput, result);
}

bool CDgnMomentAreaMemoization::DoCalc(const TMomentAreaInp& key, TMomentAreaOut& result)
{
    return key.pOuter && key.pInner &&
           CKeldra_Section_Tool().CalcSection_QA(*key.pOuter, *key.pInner, key.bCutSide, key.bHorizontalCut,
                                                 key.dCutPos, key.dExtent, result.dArea, result.dFirstMoment,
                                                 0.0);
}
