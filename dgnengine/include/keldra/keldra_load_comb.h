// Load combinations from the caller's factors, with their names; there are no design codes.
// Limits: docs/limits.md, "Moving loads and simple beams".
//
// SetDecimal where factors need more than one decimal; SetLoadComb and AddLoadComb per combination; then
// RemoveDuplicatedLoadComb. That compares names only: factors that round to the same text, and the same load
// on other spans, count as duplicates. Set enough decimals, and add the spans to strName.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

// In names "D", "L", "Hv", "S", "W(+)", "W(-)", "Lr". WindMinus turns no sign: give the signed value.
namespace LoadCaseIndex {
enum : int
{
    Dead,
    Live,
    Hv,
    Snow,
    WindPlus,
    WindMinus,
    RoofLive,
    Count
};
}

struct DGNGEN_LOAD_COMB
{
    int32_t nType = 0;  // the caller's
    double dSum = 0.0;  // of factor x value
    CString strName;    // as "1.2D+1.6L"
    double dValue[LoadCaseIndex::Count] = {};
    double dFactor[LoadCaseIndex::Count] = {};

    DGNGEN_LOAD_COMB& Init() { return *this = DGNGEN_LOAD_COMB(); }
};

class KELDRA_API CKeldra_LoadComb
{
public:
    virtual ~CKeldra_LoadComb();

    // Decimals of the factors in names, 1 to 100; 1 at first.
    void SetDecimal(unsigned int decimals);
    // Five terms of LoadCaseIndex, factor and value. A term is left out when its factor or value is below
    // 1e-5 in magnitude or its case is unknown.
    void SetLoadComb(DGNGEN_LOAD_COMB& out, int type, int case1, double factor1, double value1, int case2,
                     double factor2, double value2, int case3, double factor3, double value3, int case4,
                     double factor4, double value4, int case5, double factor5, double value5) const;
    // Appends the combination when it has a name and a term.
    void AddLoadComb(CArray<DGNGEN_LOAD_COMB>& list, const DGNGEN_LOAD_COMB& combination) const;
    // Keeps the first of each name, without regard to case.
    void RemoveDuplicatedLoadComb(CArray<DGNGEN_LOAD_COMB>& list) const;

private:
    void SetLoadComb1(DGNGEN_LOAD_COMB& combination, int loadCase, double factor, double value) const;
    static CString GetLoadCaseName(int loadCase);
    static bool IsValidLoadComb(const DGNGEN_LOAD_COMB& combination);

    unsigned int m_nDecimals = 1;
};
