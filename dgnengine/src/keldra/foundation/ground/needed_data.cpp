// Which properties of the layers each method reads.
#include "keldra/base/code_list.h"
#include "keldra/keldra_fdndesign_bearing.h"

namespace {

using Needs = DGN_CALC_FDN_BEARING_GMAT_NEEDDATA;

// Flags are only ever set to true here, so calls for several ids add up. The tests are separate
// ifs rather than a chain, and the caller hands the same id to AddNeedsOfPile as well. Footing and
// pile ids must therefore stay distinct numbers, or one id would draw the needs of both.
void AddNeedsOfFooting(int id, Needs& needs)
{
    using namespace FootMethod;
    if (IsOneOf(id, TerzaghiGeneral, TerzaghiLocal, TerzaghiModified, Meyerhof, RailTerzaghi, RailPlate,
                RoadMeyerhof, RoadPlate))
        needs.bPhi = needs.bC = true;
    if (IsOneOf(id, RockStrength, RailRockStrength, RoadRockStrength))
        needs.bQu = needs.bJointSpace = needs.bJointOpen = true;
    if (IsOneOf(id, StrainInfluence, Subgrade)) needs.bE = true;
    if (id == PlateBond) needs.bDensity = true;
    if (id == Vane) needs.bPI = true;
    if (id == Pressuremeter) needs.bPmtCategory = true;
    if (id == RockClass) needs.bRMR = needs.bRockType = true;
    if (id == RoadRqd) needs.bRQD = true;
    if (IsOneOf(id, Elastic, ElasticAtDepth)) needs.bPoisson = true;
    if (id == SaturatedClay) needs.bEu = true;
}

// End, side, total and result ids are compared as plain ints in one number space, which lets a
// single test mix them, as the one for Static_CPhi and HoriCapacity does. An id that no test
// names, such as Result::KhFromSpt, adds nothing.
void AddNeedsOfPile(int id, Needs& needs)
{
    namespace End = PileEndID;
    namespace Side = PileSideID;
    namespace Total = PileTotalID;
    namespace Result = PileResultID;
    if (id == End::Static_Send) needs.bPhi = true;
    if (IsOneOf(id, End::Static_CPhi, Result::HoriCapacity)) needs.bPhi = needs.bC = true;
    if (IsOneOf(id, End::Static_Clay, End::Test_SPT_Drilled, Result::KhFromCohesion, End::Rail_Driven_Clay,
                End::Rail_InSitu_Clay, Result::NegSideRail, End::Road_InSitu, End::Road_InSitu_ASSHTO_Clay,
                End::Road_Driven_ArchiFdn, End::Road_InSitu_ArchiFdn, End::Road_Drilled_ArchiFdn,
                Result::NegSideRoad))
        needs.bC = true;
    if (id == Side::Static_Send) needs.bPhi = needs.bShaftFriction = needs.bK = true;
    if (IsOneOf(id, Side::Static_Clay_Alpha, Side::Test_SPT_InSitu, Side::Driven_Clay_Lambda,
                Side::DrivenInSitu_Clay_Cu, Side::InSitu_Clay_Alpha, Side::Rail_Drilled, Side::Road_Driven,
                Side::Road_InSitu, Side::Road_Drilled, Side::Road_InSitu_ASSHTO, Side::Road_InSitu_ArchiFdn,
                Side::Road_Drilled_ArchiFdn))
        needs.bC = needs.bShaftFriction = true;
    if (id == Side::Static_Clay_Beta) needs.bShaftFriction = needs.bPhiEff = needs.bOCR = true;
    // Every side and total id named in this function ends with bShaftFriction set, whichever test
    // catches it, and no end id does. A new side method has to keep to that.
    if (IsOneOf(id, Total::Test_SPT_Driven, Side::Test_SPT_Drilled1, Side::Test_SPT_Drilled2,
                Side::Test_CPT_Driven, Side::Test_PMT, Total::Test_SPT_Driven_Meyerhof,
                Side::Test_SPT_Driven_Send, Side::Test_SPT_DrivenInSitu_Clay, Side::Rail_InSitu_Send_Meyerhof,
                Side::Rail_InSitu_Send_QuriosReese, Side::Rail_InSitu_Send_ReeseONeill,
                Side::Test_SPT_InSitu_Send, Side::Road_Test_SPT_Send_Meyerhof))
        needs.bShaftFriction = true;
    if (IsOneOf(id, End::Rock_WeakRock, End::Rock_InSitu_RoweArmitage, End::Rock_InSitu_ZhangEinstein,
                End::Rock_Road_Structure))
        needs.bQu = true;
    if (IsOneOf(id, End::Rock_InSitu_Canadian_qu, End::Rock_Road_FHWA))
        needs.bQu = needs.bJointSpace = needs.bJointOpen = true;
    if (IsOneOf(id, Side::Rock_InSitu_NAVFAC, Side::Rock_InSitu_Canadian, Side::Rock_InSitu_CarterKulhawy,
                Side::Rock_InSitu_HorvathKenney, Side::Rock_Road_Structure, Side::Rock_Road_Canadian,
                Side::Rock_Road_FHWA))
        needs.bShaftFriction = needs.bQu = true;
    if (id == Result::NegSideStd) needs.bNegBeta = true;
    if (id == Result::SettleStd) needs.bCp = true;
    if (IsOneOf(id, Result::KhFromModulus, Result::SettleRoad)) needs.bE = true;
    if (id == Side::Driven_Clay_Alpha) needs.bC = needs.bShaftFriction = needs.bAlpha = true;
    if (id == Side::Driven_Clay_Beta) needs.bShaftFriction = needs.bPI = needs.bOCR = true;
    if (id == End::Rail_InSitu_Send_ToumaReese) needs.bDensity = true;
    if (id == Side::Rail_InSitu_Send_ToumaReese) needs.bPhi = needs.bShaftFriction = true;
    if (id == Side::Rock_InSitu_ASSHTO) needs.bShaftFriction = needs.bQu = needs.bRQD = true;
    // Unlike the rock tip methods above, this one asks for bRQD, bRMR and bRockType and not for
    // bQu.
    if (id == End::Rock_InSitu_ASSHTO) needs.bRQD = needs.bRMR = needs.bRockType = true;
    if (id == Side::Road_Driven_ArchiFdn)
        needs.bC = needs.bShaftFriction = needs.bAlphaArchi = needs.bFArchi = true;
}

}  // namespace

// With reset zero the id's needs join those already gathered. For End::Static_Send and then
// Side::Static_Clay_Beta, needs holds bPhi from the first and bShaftFriction, bPhiEff and bOCR
// from the second.
void CKeldra_FDNDesign_Bearing::Get_Func_Design_NeedData(int id, Needs& needs, int reset)
{
    if (reset) needs.Initialize();
    AddNeedsOfFooting(id, needs);
    AddNeedsOfPile(id, needs);
}

void CKeldra_FDNDesign_Bearing::Get_Func_Design_NeedData(const CArray<int>& ids, Needs& needs, int reset)
{
    if (reset) needs.Initialize();
    // Zero is passed because a reset for each id would leave only the needs of the last one. An
    // empty list changes nothing beyond the reset above.
    for (int id : ids) Get_Func_Design_NeedData(id, needs, 0);
}
