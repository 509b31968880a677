// The ids of the methods for piles, and the branches that their results report.
// An id's first digit is the standard that first uses the method: 1 the 2009 structural foundation standard,
// 2 the rail bridge standard, 3 the road bridge standard. "Send" in a name means sand, "InSitu" cast in
// place.
#pragma once

// End bearing. Each is named after its operation, Calc_EndBearing_<name>.
namespace PileEndID {
enum : int
{
    Static_Send = 11001,
    Static_Clay = 11002,
    Static_CPhi = 11003,
    Test_SPT_Drilled = 11022,
    Test_SPT_InSitu = 11025,
    Test_CPT_Driven = 11031,
    Test_PMT = 11041,
    Rock_WeakRock = 11051,
    Rock_InSitu_RoweArmitage = 11061,
    Rock_InSitu_ZhangEinstein = 11062,
    Rock_InSitu_Canadian_qu = 11063,
    Rock_InSitu_Canadian_PMT = 11064,
    Test_SPT_Driven = 21001,
    Rail_Driven_Clay = 21002,
    Test_CPT_Driven_Rail = 21004,
    Rail_InSitu = 21021,
    Rail_InSitu_Clay = 21022,
    Rail_InSitu_Send_ToumaReese = 21023,
    Rail_InSitu_Send_Meyerhof = 21024,
    Test_SPT_Drilled_Send = 21053,
    Road_InSitu = 31002,
    Road_InSitu_ASSHTO_Clay = 31032,
    Road_InSitu_ASSHTO_Send = 31033,
    Rock_InSitu_ASSHTO = 31035,
    Road_Test_SPT_Send_Meyerhof = 31042,
    Road_Driven_ArchiFdn = 31051,
    Road_Driven_ArchiFdn_CPT = 31052,
    Road_InSitu_ArchiFdn = 31053,
    Road_Drilled_ArchiFdn = 31054,
    Rock_Road_Structure = 31061,
    Rock_Road_FHWA = 31065,

    // Not known to Calc_EndBearing: call their operations.
    Rail_InSitu_Send_ReeseWright = 21025,
    Rail_InSitu_Send_ReeseONeill = 21026
};
}  // namespace PileEndID

// Side resistance: Calc_SideResistance_<name>.
namespace PileSideID {
enum : int
{
    Static_Send = 11011,
    Static_Clay_Alpha = 11012,
    Static_Clay_Beta = 11013,
    Test_SPT_Drilled1 = 11023,
    Test_SPT_Drilled2 = 11024,
    Test_SPT_InSitu = 11026,
    Test_CPT_Driven = 11032,
    Test_PMT = 11042,
    Rock_InSitu_NAVFAC = 11065,
    Rock_InSitu_Canadian = 11067,
    Test_SPT_Driven_Send = 21011,
    Driven_Clay_Alpha = 21012,
    Driven_Clay_Beta = 21013,
    Driven_Clay_Lambda = 21014,
    Test_SPT_DrivenInSitu_Clay = 21015,
    DrivenInSitu_Clay_Cu = 21016,
    InSitu_Clay_Alpha = 21031,
    Rail_InSitu_Send_ToumaReese = 21034,
    Rail_InSitu_Send_Meyerhof = 21035,
    Rail_InSitu_Send_QuriosReese = 21036,
    Rail_InSitu_Send_ReeseONeill = 21038,
    Test_SPT_InSitu_Send = 21039,
    Rock_InSitu_CarterKulhawy = 21040,
    Rock_InSitu_HorvathKenney = 21041,
    Rail_Drilled = 21056,
    Road_Driven = 31012,
    Road_InSitu = 31013,
    Road_Drilled = 31014,
    Road_InSitu_ASSHTO = 31031,
    Rock_InSitu_ASSHTO = 31034,
    Road_Test_SPT_Send_Meyerhof = 31043,
    Road_Driven_ArchiFdn = 31055,
    Road_InSitu_ArchiFdn = 31056,
    Road_Drilled_ArchiFdn = 31057,
    Rock_Road_Structure = 31062,
    Rock_Road_Canadian = 31064,
    Rock_Road_FHWA = 31066,

    // Not known to Calc_SideResistance: call their operations.
    Road_PreBoring = 31015,
    Road_SteelPipeSoilCement = 31016
};
}  // namespace PileSideID

// Tip and shaft at once: Calc_PileBearing_<name>.
namespace PileTotalID {
enum : int
{
    Test_SPT_Driven = 11021,
    Test_SPT_Driven_Meyerhof = 21003,
};
}  // namespace PileTotalID

// The other results, as the tree of check items lists them.
namespace PileResultID {
enum : int
{
    NegSideStd = 12001,
    NegSideRail = 22001,
    NegSideRoad = 32001,
    SettleStd = 13001,
    SettleRoad = 33011,
    KhFromModulus = 14001,
    KhFromCohesion = 14002,  // Davisson (1970)
    KhFromSpt = 14003,
    HoriCapacity = 14011
};
}  // namespace PileResultID

// nCase of an end bearing. Test_SPT_Driven reports the nQdRule of its total bearing.
namespace PileEndCase {
enum : int
{
    // Methods with one formula for sand and one for clay
    Sand = 1,
    Clay = 2,
    // Road_InSitu
    RoadSand = 1,
    RoadDenseSand = 2,
    RoadClay = 3,
    // Rail_InSitu_Clay, Road_InSitu_ASSHTO_Clay
    FullClay = 1,
    ReducedClay = 2,  // to a third
    LargeShaftInClay = 3,
    // Road_InSitu_ASSHTO_Send
    SmallShaftInSand = 1,
    LargeShaftInSand = 2,
    // Rail_InSitu_Send_ToumaReese: at least ten widths in the bearing layer, or fewer
    DeepEmbedment = 1,
    ShallowEmbedment = 2
};
}  // namespace PileEndCase

// nCase of a side resistance.
namespace PileSideCase {
enum : int
{
    // Methods with one formula for sand and one for clay
    Sand = 1,
    Clay = 2,
    ClayWithoutN = 3,
    // Static_Clay_Alpha
    FromChart = 1,
    // Test_SPT_InSitu_Send
    ReducedFriction = 1,
    FullFriction = 2,
    // Rock_Road_Structure
    ConcretePile = 1,
    OtherPile = 2,
    // Rock_Road_Canadian: rock up to 1930 kN/m², or stronger
    CanadianWeakRock = 1,
    CanadianConcretePile = 2,
    CanadianOtherPile = 3,
    // Rock_Road_FHWA: rock of 1930 kN/m², weaker, or stronger
    FhwaLimitConcretePile = 1,
    FhwaLimitOtherPile = 2,
    FhwaWeakRock = 3,
    FhwaConcretePile = 4,
    FhwaOtherPile = 5
};
}  // namespace PileSideCase

// The two formulas of Calc_SideResistance_Test_SPT_Drilled.
namespace PileSptVariant {
enum : int
{
    Capped = 1,   // PileSideID::Test_SPT_Drilled1
    Uncapped = 2  // PileSideID::Test_SPT_Drilled2
};
}  // namespace PileSptVariant

// How Get_EmbeddedDepth_SPT finds the length in the bearing stratum.
namespace PileEmbedMode {
enum : int
{
    SandStratum = 1,  // the sand that holds the tip, up to the first other layer
    ByBlowCount = 2   // as far up, within five widths, as the mean blow count reaches the design value
};
}  // namespace PileEmbedMode
