// Which properties of the layers each method reads. Pile methods have five digits, footing methods six.
#include "keldra/base/code_list.h"
#include "keldra/keldra_fdndesign_bearing.h"

void CKeldra_FDNDesign_Bearing::Get_Func_Design_NeedData(int id, DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs,
                                                         int reset)
{
    if (reset) needs.Initialize();
    if (IsOneOf(id, 11001)) needs.bPhi = true;
    if (IsOneOf(id, 11003, 14011, 611111, 611112, 611113, 611121, 612111, 612213, 613111, 613211))
        needs.bPhi = needs.bC = true;
    if (IsOneOf(id, 11002, 11022, 14002, 21002, 21022, 22001, 31002, 31032, 31051, 31053, 31054, 32001))
        needs.bC = true;
    if (IsOneOf(id, 11011)) needs.bPhi = needs.bShaftFriction = needs.bK = true;
    if (IsOneOf(id, 11012, 11026, 21014, 21016, 21031, 21056, 31012, 31013, 31014, 31031, 31056, 31057))
        needs.bC = needs.bShaftFriction = true;
    if (IsOneOf(id, 11013)) needs.bShaftFriction = needs.bPhiEff = needs.bOCR = true;
    if (IsOneOf(id, 11021, 11023, 11024, 11032, 11042, 21003, 21011, 21015, 21035, 21036, 21038, 21039,
                31043))
        needs.bShaftFriction = true;
    if (IsOneOf(id, 11051, 11061, 11062, 31061)) needs.bQu = true;
    if (IsOneOf(id, 11063, 31065, 611311, 612311, 613312))
        needs.bQu = needs.bJointSpace = needs.bJointOpen = true;
    if (IsOneOf(id, 11065, 11067, 21040, 21041, 31062, 31064, 31066)) needs.bShaftFriction = needs.bQu = true;
    if (IsOneOf(id, 12001)) needs.bNegBeta = true;
    if (IsOneOf(id, 13001)) needs.bCp = true;
    if (IsOneOf(id, 14001, 33011, 631311, 632111)) needs.bE = true;
    if (IsOneOf(id, 21012)) needs.bC = needs.bShaftFriction = needs.bAlpha = true;
    if (IsOneOf(id, 21013)) needs.bShaftFriction = needs.bPI = needs.bOCR = true;
    if (IsOneOf(id, 21023, 631412)) needs.bDensity = true;
    if (IsOneOf(id, 21034)) needs.bPhi = needs.bShaftFriction = true;
    if (IsOneOf(id, 31034)) needs.bShaftFriction = needs.bQu = needs.bRQD = true;
    if (IsOneOf(id, 31035)) needs.bRQD = needs.bRMR = needs.bRockType = true;
    if (IsOneOf(id, 31055)) needs.bC = needs.bShaftFriction = needs.bAlphaArchi = needs.bFArchi = true;
    if (IsOneOf(id, 611212)) needs.bPI = true;
    if (IsOneOf(id, 611213)) needs.bPmtCategory = true;
    if (IsOneOf(id, 611312)) needs.bRMR = needs.bRockType = true;
    if (IsOneOf(id, 613311)) needs.bRQD = true;
    if (IsOneOf(id, 631111, 631112)) needs.bPoisson = true;
    if (IsOneOf(id, 631211)) needs.bEu = true;
}

void CKeldra_FDNDesign_Bearing::Get_Func_Design_NeedData(const CArray<int>& ids,
                                                         DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs, int reset)
{
    if (reset) needs.Initialize();
    for (int id : ids) Get_Func_Design_NeedData(id, needs, 0);
}
