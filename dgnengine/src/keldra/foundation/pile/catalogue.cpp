// Which methods apply to a pile, and the tree of checks that a host shows.
#include <array>
#include <span>
#include <string>

#include "keldra/foundation/pile/pile.h"
#include "platform/zeltrin.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using Flags = DGN_CALC_FDN_BEARING_FUNC_OPT;
using Tree = DGN_CALC_FDN_BEARING_FUNC;
using Item = DGN_CALC_FDN_BEARING_FUNC_ITEM;

// What a row asks for; it applies when all its conditions hold.
enum Condition : unsigned
{
    // Options of the row's standard
    Group1 = 1u << 0,
    Group2 = 1u << 1,
    Group3 = 1u << 2,
    Group4 = 1u << 3,
    Group5 = 1u << 4,
    // The rail standard chooses its groups by kind of pile, so it has bits of its own. These are
    // options and differ from the pile bits below; a rail row asks for both.
    DrivenGroup = 1u << 5,
    DrilledGroup = 1u << 6,
    InSituGroup = 1u << 7,
    // The pile
    SteelPipe = 1u << 8,
    Driven = 1u << 9,
    Drilled = 1u << 10,
    // A row's conditions must all hold, so an either-or cannot be written by joining Driven and
    // Drilled. It needs a bit of its own, as do Sandy, Soil and ClayOrSptSand.
    DrivenOrDrilled = 1u << 11,
    InSitu = 1u << 12,
    Percussion = 1u << 13,
    Agitation = 1u << 14,
    ConcretePlacing = 1u << 15,
    // Readings
    Spt = 1u << 16,
    Cpt = 1u << 17,
    Pmt = 1u << 18,
    // The tip layer
    Clay = 1u << 19,
    Sand = 1u << 20,
    SandC = 1u << 21,
    Sandy = 1u << 22,
    Soil = 1u << 23,
    Rock = 1u << 24,
    // Clay qualifies without readings, while sand qualifies only with SPT readings.
    ClayOrSptSand = 1u << 25
};

unsigned If(bool holds, Condition condition)
{
    return holds ? condition : 0u;
}

// Sets every bit that holds for the pile, the readings and the tip, the combined ones included. A
// driven steel pipe with SPT readings and a clay tip gets SteelPipe, Driven, DrivenOrDrilled, Spt,
// Clay, Soil and ClayOrSptSand. The group bits are missing here because they depend on the
// standard; Get_Checking_FuncID adds them.
unsigned ConditionsOf(const Flags& f)
{
    const bool sandy = f.bSand || f.bSandC;
    const unsigned pile = If(f.bSteelPipe, SteelPipe) | If(f.bDrivenPile, Driven) |
                          If(f.bDrilledPile, Drilled) | If(f.bDrivenPile || f.bDrilledPile, DrivenOrDrilled) |
                          If(f.bInSituPile, InSitu) | If(f.bPercussDrilledPile, Percussion) |
                          If(f.bAgitationDrilledPile, Agitation) | If(f.bConcDrilledPile, ConcretePlacing);
    const unsigned readings = If(f.bSPT, Spt) | If(f.bCPT, Cpt) | If(f.bPMT, Pmt);
    const unsigned tip = If(f.bClay, Clay) | If(f.bSand, Sand) | If(f.bSandC, SandC) | If(sandy, Sandy) |
                         If(f.bClay || sandy, Soil) | If(f.bSoftRock || f.bHardRock, Rock) |
                         If(f.bClay || (f.bSPT && sandy), ClayOrSptSand);
    return pile | readings | tip;
}

// A Group row is only a heading in the tree. The other kinds also decide which of the three id
// lists receives the id.
enum RowKind
{
    Group,
    End,
    Side,
    Total
};

// Rows stand in the order in which they enter the tree, each parent before its children. A row
// repeats all conditions of its parent row and may add more, so it never applies while its heading
// is left out. The topmost rows name the standard's bearingGroup as parent, which the caller adds
// beforehand.
struct Row
{
    RowKind kind;
    int id;           // of a group, or a PileEndID, PileSideID or PileTotalID
    int parent;       // id of a group
    const char* key;  // of the display text, without its prefix
    unsigned conditions;
};

// clang-format off
constexpr Row kStructuralRows[] = {
    {Group, 111000, 110000, "FDN_STATICS_REVIEW",             Group1},
    {Group, 111100, 111000, "FDN_TIP_BEARING",                Group1},
    {End,    11001, 111100, "SAND",                           Group1 | Sand},
    {End,    11002, 111100, "CLAY",                           Group1 | Clay},
    {End,    11003, 111100, "FDN_DRAIN_CONSIDER",             Group1 | SandC},
    {Group, 111200, 111000, "FDN_FRICTION",                   Group1},
    {Side,   11011, 111200, "SAND",                           Group1},
    {Side,   11012, 111200, "FDN_UNDRAIN_CLAY",               Group1},
    {Side,   11013, 111200, "FDN_EFFECT_STRESS",              Group1},
    {Group, 112000, 110000, "FDN_FIELD_TEST",                 Group2},
    {Group, 112100, 112000, "FDN_SPT",                        Group2 | Spt},
    {Group, 112110, 112100, "FDN_PILE_TYPE",                  Group2 | Spt | Driven},
    {Total,  11021, 112110, "SAND",                           Group2 | Spt | Driven | Sandy},
    {Group, 112120, 112100, "FDN_PILE_PURCHASE",              Group2 | Spt | Drilled},
    {End,    11022, 112120, "FDN_TIP_BEARING",                Group2 | Spt | Drilled | Soil},
    {Group, 112122, 112120, "FDN_FRICTION",                   Group2 | Spt | Drilled},
    {Side,   11023, 112122, "SAND",                           Group2 | Spt | Drilled},
    {Side,   11024, 112122, "CLAY",                           Group2 | Spt | Drilled},
    {Group, 112130, 112100, "FDN_DRILLED",                    Group2 | Spt | InSitu},
    {End,    11025, 112130, "FDN_TIP_BEARING",                Group2 | Spt | InSitu | Soil},
    {Side,   11026, 112130, "FDN_FRICTION",                   Group2 | Spt | InSitu},
    {Group, 112200, 112000, "FDN_CPT",                        Group2 | Cpt},
    {End,    11031, 112200, "FDN_TIP_BEARING",                Group2 | Cpt | Driven | Soil},
    {Side,   11032, 112200, "FDN_FRICTION",                   Group2 | Cpt | Driven},
    {Group, 112300, 112000, "FDN_PMT",                        Group2 | Pmt},
    {End,    11041, 112300, "FDN_TIP_BEARING",                Group2 | Pmt | DrivenOrDrilled},
    {Side,   11042, 112300, "FDN_FRICTION",                   Group2 | Pmt | DrivenOrDrilled},
    {Group, 113000, 110000, "FDN_BEARING_ROCK_REVIEW",        Group3},
    {Group, 113100, 113000, "FDN_STEEL",                      Group3 | SteelPipe | Rock},
    {End,    11051, 113100, "FDN_STEELPILE_SOFTROCK",         Group3 | SteelPipe | Rock},
    {Group, 113200, 113000, "FDN_DRILLED",                    Group3 | InSitu | Rock},
    {Group, 113210, 113200, "FDN_TIP_BEARING",                Group3 | InSitu | Rock},
    {End,    11061, 113210, "FDN_ROWE_ARMITAGE",              Group3 | InSitu | Rock},
    {End,    11062, 113210, "FDN_ZHANG_EINSTEIN",             Group3 | InSitu | Rock},
    {Group, 113211, 113210, "FDN_CANADIAN_2006",              Group3 | InSitu | Rock},
    {End,    11063, 113211, "FDN_ROCKSTRENTH_JOINT",          Group3 | InSitu | Rock},
    {End,    11064, 113211, "FDN_LIMITE_COMPRESS",            Group3 | InSitu | Rock | Pmt},
    {Group, 113220, 113200, "FDN_FRICTION",                   Group3 | InSitu | Rock},
    {Side,   11065, 113220, "FDN_NAVFAC_1982",                Group3 | InSitu | Rock},
    {Side,   11067, 113220, "FDN_CANADIAN_2006",              Group3 | InSitu | Rock},
};

// One method id may stand under several headings, as 11063 does for driven, in-situ and drilled
// piles. The soil bits describe the tip layer alone, so side row 21012 for clay does not ask for
// Clay. An in-situ pile with its group chosen, a clay tip and no readings gets end ids 21021 and
// 21022 and side ids 21031, 21015, 21016, 21034, 21035, 21036 and 21038; 21039 lacks Spt, and
// 21040 and 21041 lack Rock.
constexpr Row kRailRows[] = {
    {Group, 121000, 120000, "FDN_PILETYPE_BEARING",           DrivenGroup | Driven},
    {Total,  21003, 121000, "FDN_MEYERHOF_1976",              DrivenGroup | Driven | Sandy},
    {Group, 121100, 121000, "FDN_TIP_BEARING",                DrivenGroup | Driven},
    {End,    21001, 121100, "FDN_SPT_UNLIMITE",               DrivenGroup | Driven | Spt | Soil},
    {End,    21002, 121100, "CLAY",                           DrivenGroup | Driven | Clay},
    {End,    21004, 121100, "FDN_CPT_UNLIMITE",               DrivenGroup | Driven | Cpt | Soil},
    {End,    11063, 121100, "FDN_ROCKPILE_UNLIMITE",          DrivenGroup | Driven | Rock},
    {Group, 121200, 121000, "FDN_FRICTION",                   DrivenGroup | Driven},
    {Side,   21011, 121200, "FDN_SAND_SPT",                   DrivenGroup | Driven},
    {Side,   21012, 121200, "FDN_UNDRAIN_CLAY",               DrivenGroup | Driven},
    {Side,   21013, 121200, "FDN_EFFECT_STRESS",              DrivenGroup | Driven},
    {Side,   21014, 121200, "FDN_CLAY_FACTOR",                DrivenGroup | Driven},
    {Side,   21015, 121200, "FDN_CLAY_SPT",                   DrivenGroup | Driven},
    {Side,   21016, 121200, "FDN_CLAY_UNDRAIN",               DrivenGroup | Driven},
    {Group, 122000, 120000, "FDN_DRILLED_BEARING",            InSituGroup | InSitu},
    {Group, 122100, 122000, "FDN_TIP_BEARING",                InSituGroup | InSitu},
    {End,    21021, 122100, "FDN_CONSTRUCT_DISTURB_CONSIDER", InSituGroup | InSitu | ClayOrSptSand},
    {End,    21022, 122100, "CLAY",                           InSituGroup | InSitu | Clay},
    {Group, 122110, 122100, "FDN_SAND_OFFER_TABLE",           InSituGroup | InSitu | Sandy},
    {End,    21023, 122110, "FDN_TOUMA_REESE_QUIROS",         InSituGroup | InSitu | Sandy},
    {End,    21024, 122110, "FDN_MEYERHOF_1971",              InSituGroup | InSitu | Sandy | Spt},
    {Group, 122120, 122100, "FDN_CANADIAN_1985",              InSituGroup | InSitu | Rock},
    {End,    11063, 122120, "FDN_ROCKSTRENTH_JOINT",          InSituGroup | InSitu | Rock},
    {End,    11064, 122120, "FDN_LIMITE_COMPRESS",            InSituGroup | InSitu | Rock | Pmt},
    {Group, 122200, 122000, "FDN_FRICTION",                   InSituGroup | InSitu},
    {Side,   21031, 122200, "FDN_CLAY_ALPHA",                 InSituGroup | InSitu},
    {Side,   21015, 122200, "FDN_CLAY_SPT",                   InSituGroup | InSitu},
    {Side,   21016, 122200, "FDN_CLAY_UNDRAIN",               InSituGroup | InSitu},
    {Group, 122210, 122200, "FDN_SAND_OFFER_FRICTION_TABLE",  InSituGroup | InSitu},
    {Side,   21034, 122210, "FDN_TOUMA_REESE",                InSituGroup | InSitu},
    {Side,   21035, 122210, "FDN_MEYERHOF_1971",              InSituGroup | InSitu},
    {Side,   21036, 122210, "FDN_QUIROS_REESE",               InSituGroup | InSitu},
    {Side,   21038, 122210, "FDN_REESE_ONEILL",               InSituGroup | InSitu},
    {Side,   21039, 122200, "FDN_USE_SPT",                    InSituGroup | InSitu | Spt},
    {Side,   21040, 122200, "FDN_ROCK_1988",                  InSituGroup | InSitu | Rock},
    {Side,   21041, 122200, "FDN_ROCK_1979",                  InSituGroup | InSitu | Rock},
    {Group, 123000, 120000, "FDN_INTERNAL_BEARING",           DrilledGroup | Drilled},
    {Group, 123100, 123000, "FDN_TIP_BEARING",                DrilledGroup | Drilled},
    {Group, 123110, 123100, "FDN_INTERNAL_FINALBLOW",         DrilledGroup | Drilled | Percussion},
    {End,    21001, 123110, "FDN_SPT_UNLIMITE",               DrilledGroup | Drilled | Percussion | Spt | Soil},
    {End,    21002, 123110, "CLAY",                           DrilledGroup | Drilled | Percussion | Clay},
    {End,    21004, 123110, "FDN_CPT_UNLIMITE",               DrilledGroup | Drilled | Percussion | Cpt | Soil},
    {End,    11063, 123110, "FDN_ROCKPILE_UNLIMITE",          DrilledGroup | Drilled | Percussion | Rock},
    {End,    21053, 123100, "FDN_INTERNAL_CONCRETEMILK",      DrilledGroup | Drilled | Agitation | Spt | Sandy},
    {Group, 123130, 123100, "FDN_INTERNAL_CONCRETEPLACING",   DrilledGroup | Drilled | ConcretePlacing},
    {End,    21021, 123130, "FDN_CONSTRUCT_DISTURB_CONSIDER", DrilledGroup | Drilled | ConcretePlacing | ClayOrSptSand},
    {End,    21022, 123130, "FDN_CLAY_LAYER",                 DrilledGroup | Drilled | ConcretePlacing | Clay},
    {Group, 123131, 123130, "FDN_SAND_OFFER_TABLE",           DrilledGroup | Drilled | ConcretePlacing | Sandy},
    {End,    21023, 123131, "FDN_TOUMA_REESE_QUIROS",         DrilledGroup | Drilled | ConcretePlacing | Sandy},
    {End,    21024, 123131, "FDN_MEYERHOF_1971",              DrilledGroup | Drilled | ConcretePlacing | Sandy | Spt},
    {Group, 123132, 123130, "FDN_CANADIAN_1985",              DrilledGroup | Drilled | ConcretePlacing | Rock},
    {End,    11063, 123132, "FDN_ROCKSTRENTH_JOINT",          DrilledGroup | Drilled | ConcretePlacing | Rock},
    {End,    11064, 123132, "FDN_LIMITE_COMPRESS",            DrilledGroup | Drilled | ConcretePlacing | Rock | Pmt},
    {Side,   21056, 123000, "FDN_FRICTION",                   DrilledGroup | Drilled},
};

// With Group1, a driven pile, SPT readings and a sand tip, the rows give end id 21001 and side id
// 31012 under headings 131000, 131100 and 131200. With Group5 alone and a clay tip only heading
// 135000 applies, so no method is found.
constexpr Row kRoadRows[] = {
    {Group, 131000, 130000, "FDN_JAPAN_BRIDGE",               Group1},
    {Group, 131100, 131000, "FDN_TIP_BEARING",                Group1},
    {End,    21001, 131100, "FDN_PILE_TYPE",                  Group1 | Driven | Spt | Soil},
    {End,    31002, 131100, "FDN_DRILLED",                    Group1 | InSitu | ClayOrSptSand},
    {Group, 131110, 131100, "FDN_INTERVAL_PILE",              Group1 | Drilled},
    {End,    21001, 131110, "FDN_INTERNAL_FINALBLOW",         Group1 | Drilled | Percussion | Spt | Soil},
    {End,    21053, 131110, "FDN_INTERNAL_CONCRETEMILK",      Group1 | Drilled | Agitation | Spt | Sandy},
    {End,    31002, 131110, "FDN_INTERNAL_CONCRETEPLACING",   Group1 | Drilled | ConcretePlacing | ClayOrSptSand},
    {Group, 131200, 131000, "FDN_FRICTION",                   Group1},
    {Side,   31012, 131200, "FDN_PILE_TYPE",                  Group1 | Driven},
    {Side,   31013, 131200, "FDN_DRILLED",                    Group1 | InSitu},
    {Side,   31014, 131200, "FDN_INTERVAL_PILE",              Group1 | Drilled},
    {Group, 132000, 130000, "FDN_ASSHTO",                     Group2},
    {Group, 132100, 132000, "FDN_TIP_BEARING",                Group2 | InSitu},
    {End,    31032, 132100, "CLAY",                           Group2 | InSitu | Clay},
    {End,    31033, 132100, "SAND",                           Group2 | InSitu | Spt | Sandy},
    {Side,   31031, 132000, "FDN_FRICTION",                   Group2 | InSitu},
    {Group, 132300, 132000, "FDN_BEARING_ROCK_REVIEW",        Group2 | InSitu},
    {End,    31035, 132300, "FDN_TIP_BEARING",                Group2 | InSitu | Rock},
    {Side,   31034, 132300, "FDN_FRICTION",                   Group2 | InSitu | Rock},
    {Group, 133000, 130000, "FDN_MEYERHOF",                   Group3},
    {End,    31042, 133000, "FDN_TIP_BEARING",                Group3 | Spt | Sandy},
    {Side,   31043, 133000, "FDN_FRICTION",                   Group3 | Spt | Sandy},
    {Group, 134000, 130000, "FDN_INFRA_ARCHITECT_2004",       Group4},
    {Group, 134100, 134000, "FDN_TIP_BEARING",                Group4},
    {Group, 134110, 134100, "FDN_PILE_TYPE",                  Group4 | Driven},
    {End,    31051, 134110, "FDN_PILE_TYPE",                  Group4 | Driven | ClayOrSptSand},
    {End,    31052, 134110, "FDN_CPT_TIP_RESISTANCE",         Group4 | Driven | Cpt | Soil},
    {End,    31053, 134100, "FDN_DRILLED",                    Group4 | InSitu | ClayOrSptSand},
    {End,    31054, 134100, "FDN_PILE_PURCHASE",              Group4 | Drilled | ClayOrSptSand},
    {Group, 134200, 134000, "FDN_FRICTION",                   Group4},
    {Side,   31055, 134200, "FDN_PILE_TYPE",                  Group4 | Driven},
    {Side,   31056, 134200, "FDN_DRILLED",                    Group4 | InSitu},
    {Side,   31057, 134200, "FDN_PILE_PURCHASE",              Group4 | Drilled},
    {Group, 135000, 130000, "FDN_BEARING_ROCK_REVIEW",        Group5},
    {Group, 135200, 135000, "FDN_CANADIAN_1985",              Group5 | Rock},
    {End,    11064, 135200, "FDN_TIP_BEARING",                Group5 | Rock | Pmt},
    {Side,   31064, 135200, "FDN_FRICTION",                   Group5 | Rock | InSitu},
    {Group, 135300, 135000, "FDN_FHWA",                       Group5 | Rock},
    {End,    31065, 135300, "FDN_TIP_BEARING",                Group5 | Rock},
    {Side,   31066, 135300, "FDN_FRICTION",                   Group5 | Rock | InSitu},
};
// clang-format on

// Ids of the groups above the tables, and of the sections of results.
enum : int
{
    kWholeCatalogue = 1,
    // Holds the bearing groups 110000, 120000 and 130000 in the whole catalogue. A standard's own
    // tree starts at its bearing group and does without this level.
    kBearing = 100000,
    kNegSide = 200000,
    kSettlement = 300000,
    // Used in both kinds of tree: above the standards' groups in the whole catalogue, and straight
    // under the root in a standard's own tree.
    kHorizontal = 400000
};

// A standard's place in the catalogue, with what the options ask of it.
struct Standard
{
    int id;
    const char* key;
    // The bearingGroup is also the root of the standard's own tree.
    int bearingGroup, horizontalGroup, khGroup;
    // A settleId of 0 goes with settle being false, as for rail, so it never reaches the tree.
    int negSideId, settleId;
    // Views a constant table that lives as long as the program, so copying a Standard copies no
    // rows.
    std::span<const Row> rows;
    // The use flag governs the bearing rows only. The three result flags are read without regard
    // to it.
    bool use, negSide, settle, horizontal;
    unsigned groups;
};

// The order of the array fixes the order of the standards in the id lists and in the tree. Values
// are matched to the members of Standard by position, so a new member has to be entered in all
// three at the same place.
std::array<Standard, 3> StandardsOf(const Options& options)
{
    using namespace PileResultID;
    const auto& s = options.Std;
    const auto& rail = options.Rail;
    const auto& road = options.Road;
    return {
        {{FdnStandard::Structural, "FDN_DGN_STANDARD_2009", 110000, 410000, 411000, NegSideStd, SettleStd,
          kStructuralRows, s.bUse, s.bNegSide, s.bSettle, s.bHori,
          If(s.bGroup1, Group1) | If(s.bGroup2, Group2) | If(s.bGroup3, Group3)},
         {FdnStandard::Rail, "FDN_RAILBRIDGE_DGN_2004", 120000, 420000, 421000, NegSideRail, 0, kRailRows,
          rail.bUse, rail.bNegSide, false, rail.bHori,
          If(rail.bDriven, DrivenGroup) | If(rail.bDrilled, DrilledGroup) | If(rail.bInSitu, InSituGroup)},
         {FdnStandard::Road, "FDN_BRIDGE_DGN_SPEC_2008", 130000, 430000, 431000, NegSideRoad, SettleRoad,
          kRoadRows, road.bUse, road.bNegSide, road.bSettle, road.bHori,
          If(road.bGroup1, Group1) | If(road.bGroup2, Group2) | If(road.bGroup3, Group3) |
              If(road.bGroup4, Group4) | If(road.bGroup5, Group5)}}};
}

// A group that the tree holds already is not added again.
void Add(Tree& tree, int kind, int id, int parent, const char* key)
{
    Item item;
    item.nKind = kind;
    item.nID = id;
    // The key SAND looks up IDS_GEO_DGNCALC_SAND.
    item.SetName(CDgnMSGFunction::GetValue(("IDS_GEO_DGNCALC_" + std::string(key)).c_str()));
    tree.Add(item, parent);
}

// The methods for the horizontal factor go under khGroup, while the capacity hangs beside that
// group under the parent. Rail gets the method from SPT alone and no capacity.
void AddHorizontalChecks(Tree& tree, const Standard& standard, int parent)
{
    const bool rail = standard.id == FdnStandard::Rail;
    Add(tree, Item::Group, standard.khGroup, parent, "FDN_CALC_HORIZFACTOR");
    if (!rail) {
        Add(tree, Item::Method, PileResultID::KhFromModulus, standard.khGroup, "FDN_CALC_ELASTICFACTOR");
        Add(tree, Item::Method, PileResultID::KhFromCohesion, standard.khGroup, "FDN_DAVISSION_1970");
    }
    Add(tree, Item::Method, PileResultID::KhFromSpt, standard.khGroup, "FDN_SOIL_N");
    if (!rail) Add(tree, Item::Method, PileResultID::HoriCapacity, parent, "FDN_CALC_HORIZ_BEARING");
}

// In the whole catalogue each kind of result has a section, which names the standards.
void AddResultSections(Tree& tree, std::span<const Standard> standards)
{
    // There is one pass for each kind of result, so the sections come out by kind and the
    // standards follow in order within each.
    for (const Standard& standard : standards) {
        if (!standard.negSide) continue;
        // Added again for each standard that asks for it. Adding it inside the loop means that no
        // empty section appears when none does.
        Add(tree, Item::Group, kNegSide, kWholeCatalogue, "FDN_FRICTION_RESULT");
        Add(tree, Item::Method, standard.negSideId, kNegSide, standard.key);
    }
    for (const Standard& standard : standards) {
        if (!standard.settle) continue;
        Add(tree, Item::Group, kSettlement, kWholeCatalogue, "FDN_SETTLE_RESULT");
        Add(tree, Item::Method, standard.settleId, kSettlement, standard.key);
    }
    for (const Standard& standard : standards) {
        if (!standard.horizontal) continue;
        Add(tree, Item::Group, kHorizontal, kWholeCatalogue, "FDN_DIR_RESULT");
        Add(tree, Item::Group, standard.horizontalGroup, kHorizontal, standard.key);
        AddHorizontalChecks(tree, standard, standard.horizontalGroup);
    }
}

// In a standard's own tree they hang under the root.
void AddOwnResults(Tree& tree, const Standard& standard)
{
    const int root = standard.bearingGroup;
    if (standard.negSide) Add(tree, Item::Method, standard.negSideId, root, "FDN_FRICTION_RESULT");
    if (standard.settle) Add(tree, Item::Method, standard.settleId, root, "FDN_SETTLE_RESULT");
    if (!standard.horizontal) return;
    // With a single standard in the tree, the level of horizontalGroup is left out and the checks
    // hang straight under this section.
    Add(tree, Item::Group, kHorizontal, root, "FDN_DIR_RESULT");
    AddHorizontalChecks(tree, standard, kHorizontal);
}

// Gathers what ConditionsOf reads. The soil flags come from the tip layer alone, whatever layers
// lie along the shaft.
Flags FlagsOf(const Ground& ground, const Pile& pile, const Layer& tipLayer)
{
    Flags flags;
    flags.bUserDefinedType = Fdn::Is_UserDefinedType(pile);
    flags.bSteelPipe = Fdn::Is_SteelPipe(pile);
    flags.bDrivenPile = Fdn::Is_DrivenPile(pile);
    flags.bDrilledPile = Fdn::Is_DrilledPile(pile);
    flags.bInSituPile = Fdn::Is_InSituPile(pile);
    flags.bPercussDrilledPile = Fdn::Is_PercussDrilledPile(pile);
    flags.bAgitationDrilledPile = Fdn::Is_AgitationDrilledPile(pile);
    flags.bConcDrilledPile = Fdn::Is_ConcDrilledPile(pile);
    flags.bSPT = HasSpt(ground);
    flags.bCPT = HasCpt(ground);
    flags.bPMT = HasPmt(ground);
    flags.bClay = tipLayer.nSoilType == FdnSoil::Clay;
    flags.bSand = tipLayer.nSoilType == FdnSoil::Sand;
    flags.bSandC = tipLayer.nSoilType == FdnSoil::SandC;
    flags.bSoftRock = tipLayer.nSoilType == FdnSoil::SoftRock;
    flags.bHardRock = tipLayer.nSoilType == FdnSoil::HardRock;
    return flags;
}

}  // namespace

// Selects the methods that apply and, if asked, builds the tree that shows them. The id lists
// gather methods from every standard in use, whichever root is chosen; the root decides only what
// enters the tree. With rail as root and the structural standard also in use, the lists hold the
// ids of both and the tree only those of rail.
int Fdn::Get_Checking_FuncID(const Options& options, const Flags& flags, CArray<int>& endIds,
                             CArray<int>& sideIds, CArray<int>& totalIds, Tree& tree, int root)
{
    // All outputs are cleared first, so nothing from an earlier call remains.
    endIds.RemoveAll();
    sideIds.RemoveAll();
    totalIds.RemoveAll();
    tree.Initialize();

    const auto standards = StandardsOf(options);
    // The root is the whole catalogue, one standard or NoTree. NoTree matches neither test, so the
    // lists are filled and the tree stays empty.
    const bool whole = root == FdnTreeRoot::WholeCatalogue;
    if (whole) Add(tree, Item::Group, kWholeCatalogue, 0, "PILE_FDN");
    for (const Standard& standard : standards) {
        const bool own = root == standard.id;
        // Added even when the standard is not in use, because AddOwnResults needs this root for
        // its results.
        if (own) Add(tree, Item::Group, standard.bearingGroup, 0, standard.key);
        if (standard.use) {
            if (whole) {
                Add(tree, Item::Group, kBearing, kWholeCatalogue, "FDN_BEARING_REVIEW");
                Add(tree, Item::Group, standard.bearingGroup, kBearing, standard.key);
            }
            // The group bits mean something different for each standard, so they are joined to the
            // common conditions afresh on each pass.
            const unsigned holding = ConditionsOf(flags) | standard.groups;
            for (const Row& row : standard.rows) {
                // Any bit that the row asks for and that does not hold survives the mask. A row
                // with Group2 and Spt, met by Group2 and Cpt, leaves Spt and is skipped.
                if (row.conditions & ~holding) continue;
                // An id is added for each row that applies, with no test for one already in the
                // list.
                if (row.kind == End) endIds.Add(row.id);
                if (row.kind == Side) sideIds.Add(row.id);
                if (row.kind == Total) totalIds.Add(row.id);
                if (whole || own)
                    Add(tree, row.kind == Group ? Item::Group : Item::Method, row.id, row.parent, row.key);
            }
        }
        // Comes after the rows, so the other results follow the bearing methods under the root.
        if (own) AddOwnResults(tree, standard);
    }
    if (whole) AddResultSections(tree, standards);
    // Headings and result sections do not count: a tree may have entries while the return is 0.
    return !endIds.IsEmpty() || !sideIds.IsEmpty() || !totalIds.IsEmpty();
}

// Builds the tree in its keyed form, where Add can find a group by its id, and then assigns it to
// the array form.
int Fdn::Get_Checking_FuncID_Arr(const Options& options, const Flags& flags, CArray<int>& endIds,
                                 CArray<int>& sideIds, CArray<int>& totalIds,
                                 DGN_CALC_FDN_BEARING_FUNC_ARR& tree, int root)
{
    Tree byKey;
    const int found = Get_Checking_FuncID(options, flags, endIds, sideIds, totalIds, byKey, root);
    tree = byKey;
    return found;
}

// For one standard and group: derives the flags from the ground and the pile, sets the options to
// match and leaves the selection to the first overload. A group number that the standard does not
// have selects no rows and gives 0.
int Fdn::Get_Checking_FuncID(int standard, int group, const Ground& ground, const Pile& pile,
                             CArray<int>& endIds, CArray<int>& sideIds, CArray<int>& totalIds)
{
    const auto tip = TipIn(ground, pile, IsAnyLayer);
    // Without a tip layer the id lists are left as the caller passed them, not cleared.
    if (!tip) return 0;
    const Flags flags = FlagsOf(ground, pile, tip->layer);

    Options options;
    options.Std = {.bUse = standard == FdnStandard::Structural,
                   .bGroup1 = group == 1,
                   .bGroup2 = group == 2,
                   .bGroup3 = group == 3};
    // The group number plays no part for rail. Its groups follow the kind of pile, so the row
    // conditions on group and pile agree.
    options.Rail = {.bUse = standard == FdnStandard::Rail,
                    .bDriven = flags.bDrivenPile,
                    .bDrilled = flags.bDrilledPile,
                    .bInSitu = flags.bInSituPile};
    options.Road = {.bUse = standard == FdnStandard::Road,
                    .bGroup1 = group == 1,
                    .bGroup2 = group == 2,
                    .bGroup3 = group == 3,
                    .bGroup4 = group == 4,
                    .bGroup5 = group == 5};
    Tree none;
    // Without a tree the flags for negative friction, settlement and horizontal checks have no
    // effect, so the options above leave them out.
    return Get_Checking_FuncID(options, flags, endIds, sideIds, totalIds, none, FdnTreeRoot::NoTree);
}

// Gathers the layer properties that the selected end, side and total methods read, from the same
// selection as the tree. If no method applies, needs keeps its initial state.
void Fdn::Get_Pile_Design_NeedData(const Options& options, const Flags& flags,
                                   DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs)
{
    needs.Initialize();
    CArray<int> ids[3];
    Tree none;
    Get_Checking_FuncID(options, flags, ids[0], ids[1], ids[2], none, FdnTreeRoot::NoTree);
    // The reset is off so that the three lists add up; the single Initialize above does that work.
    // Ids such as NegSideStd or SettleStd enter only the tree and never these lists, so their
    // needs are not part of this result.
    for (const CArray<int>& list : ids) Get_Func_Design_NeedData(list, needs, false);
}
