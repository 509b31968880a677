// Which methods apply to a footing, as lists of ids and as a tree to show.
// The six digits of an id: 6, bearing (1) or settlement (3), standard, group, sub-group, method.
#include "keldra/foundation/footing/footing.h"
#include "platform/zeltrin.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

using namespace FootMethod;
using Flags = DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT;
using Tree = DGN_CALC_FDN_BEARING_FUNC;
using Item = DGN_CALC_FDN_BEARING_FUNC_ITEM;
constexpr int Group = Item::Group, Method = Item::Method;

// One line of the catalogue. A Group row is a heading and serves the tree alone, while a Method
// row also puts its id in the caller's list. `parent` is the id of the row above it in the whole
// catalogue; Catalogue::Add may move it in the tree of one standard. `applies` already joins the
// chosen options with the data at hand, so Add tests nothing else.
struct Row
{
    int kind, id, parent;
    const char* key;  // of the display text, after the prefix
    bool applies;
};
using Rows = std::initializer_list<Row>;
constexpr char kKeyPrefix[] = "IDS_GEO_DGNCALC_";
// A null key makes Show write the literal text "RQD" instead of looking one up.
constexpr const char* kRqdText = nullptr;  // the one text without a key

// The fixed headings. Show does not read `applies`, so whether one of these appears is decided by
// the conditions in Build and Add, not by the `true` here.
constexpr Row kWholeCatalogue = {Group, 600000, 0, "FOOT_FDN", true};
constexpr Row kBearing = {Group, 610000, 600000, "FDN_BEARING_REVIEW", true};
constexpr Row kStructuralBearing = {Group, 611000, 610000, "FDN_DGN_STANDARD_2009", true};
constexpr Row kRailBearing = {Group, 612000, 610000, "FDN_RAILBRIDGE_DGN_2004", true};
constexpr Row kRoadBearing = {Group, 613000, 610000, "FDN_BRIDGE_DGN_SPEC_2008", true};
// Stands under 600000 in the whole catalogue. In the tree of one standard Build hangs it under the
// heading of that standard's bearing, for example 611000, because there that heading is the top.
constexpr Row kSettlement = {Group, 630000, 600000, "FDN_SETTLE_RESULT", true};
constexpr Row kStructuralSettlement = {Group, 631000, 630000, "FDN_DGN_STANDARD_2009", true};
constexpr Row kRailSettlement = {Group, 632000, 630000, "FDN_RAILBRIDGE_DGN_2004", true};
constexpr Row kRoadSettlement = {Group, 633000, 630000, "FDN_BRIDGE_DGN_SPEC_2008", true};

// Collects the ids of the rows that apply and, given a tree, the items that its root shows.
struct Catalogue
{
    // The caller's lists, held by reference: a copy of the Catalogue still fills the same arrays.
    CArray<int>&bearingIds, &settlementIds;
    // Null when just the ids are wanted.
    Tree* tree;
    // Either a standard, for its tree alone, or one of FdnTreeRoot.
    int root;

    bool IsWhole() const { return root == FdnTreeRoot::WholeCatalogue; }

    // Does nothing without a tree, so callers that want ids run through the same code as those
    // that want items.
    void Show(const Row& row, int parent)
    {
        if (!tree) return;
        Item item;
        item.nKind = row.kind;
        item.nID = row.id;
        item.SetName(row.key ? CDgnMSGFunction::GetValue(CString(kKeyPrefix) + row.key) : CString("RQD"));
        tree->Add(item, parent);
    }

    // In the tree of one standard the rows of its heading stand under `ownParent`.
    void Add(CArray<int>& ids, int standard, const Row& heading, int ownParent, Rows rows)
    {
        // The heading appears even when none of its rows applies. In the tree of one standard
        // Build has already shown the top, so it is not repeated here.
        if (IsWhole()) Show(heading, heading.parent);
        for (const Row& row : rows) {
            if (!row.applies) continue;
            // Independent of the root: in the tree of one standard, the other standards in use
            // still give their ids although their rows are not shown.
            if (row.kind == Method) ids.Add(row.id);
            if (IsWhole()) Show(row, row.parent);
            // Rows directly below the heading move to `ownParent`, deeper ones stay where they
            // are. For the structural settlement, 631100 with parent 631000 goes under 630000,
            // while the method Elastic keeps its parent 631100.
            if (root == standard) Show(row, row.parent == heading.id ? ownParent : row.parent);
        }
    }
    // The heading is itself the top of its standard's tree, so passing its own id leaves the
    // parents of the rows unchanged.
    void AddBearing(int standard, const Row& heading, Rows rows)
    {
        Add(bearingIds, standard, heading, heading.id, rows);
    }
    // The settlement heading of a standard, such as 631000, is not shown in that standard's tree.
    // Its rows hang from the common settlement heading instead; otherwise they would name a parent
    // that the tree lacks.
    void AddSettlement(int standard, const Row& heading, Rows rows)
    {
        Add(settlementIds, standard, heading, kSettlement.id, rows);
    }
};

// Flags from a caller may name soil and rock together, and then the rows of both apply. Flags
// taken from a model come from the one layer at the base.
bool OnSoil(const Flags& f)
{
    return f.bClay || f.bSand || f.bSandC;
}

bool OnRock(const Flags& f)
{
    return f.bSoftRock || f.bHardRock;
}

// The three main groups depend on the option alone and appear even with no method below them; a
// method also needs its ground and its readings. On improved ground the local and the modified
// Terzaghi rows drop out, which leaves TerzaghiGeneral and Meyerhof of the static formulas. The
// pressuremeter row asks for readings alone, since the method itself refuses a base on rock.
void AddStructuralBearing(Catalogue& catalogue, const Options& opt, const Flags& f)
{
    const bool statics = opt.Std.bGroup1, tests = opt.Std.bGroup2, onRock = opt.Std.bGroup3;
    const bool soil = OnSoil(f), rock = OnRock(f), plain = opt.nFdnType != FootType::OnImprovedGround;
    // clang-format off
    catalogue.AddBearing(FdnStandard::Structural, kStructuralBearing, {
        {Group,  611100,           611000, "FDN_STATICS_REVIEW",      statics},
        {Group,  611110,           611100, "FDN_TERZAGHI_BEARING",    statics && soil},
        {Method, TerzaghiGeneral,  611110, "FDN_GENERAL_SHEAR_FAIL",  statics && soil},
        {Method, TerzaghiLocal,    611110, "FDN_LOCAL_SHEAR_FAIL",    statics && soil && plain},
        {Method, TerzaghiModified, 611110, "FDN_MODIFY_TERZAGHI",     statics && soil && plain},
        {Method, Meyerhof,         611100, "FDN_MEYERHOF_BEARING",    statics && soil},
        {Group,  611200,           611000, "FDN_FIELD_TEST",          tests},
        {Method, Spt,              611200, "FDN_SPT",                 tests && f.bSPT && soil},
        {Method, Vane,             611200, "FDN_VST",                 tests && f.bVST && f.bClay},
        {Method, Pressuremeter,    611200, "FDN_PMT",                 tests && f.bPMT},
        {Method, SoilExperience,   611200, "FDN_EXPERIENCE",          tests && soil},
        {Group,  611300,           611000, "FDN_BEARING_ROCK_REVIEW", onRock},
        {Group,  611310,           611300, "FDN_GOOD_ROCK",           onRock && rock},
        {Method, RockStrength,     611310, "FDN_COMP_STRENGTH",       onRock && rock},
        {Method, RockClass,        611310, "FDN_ROCK_CLASSIFICATION", onRock && rock},
        {Method, RockExperience,   611300, "FDN_EXPERIENCE",          onRock && rock},
    });
    // clang-format on
}

// Same pattern as the structural rows, but the methods stand directly under the main groups,
// without sub-groups. All field tests here ask for soil at the base as well as for their readings.
void AddRailBearing(Catalogue& catalogue, const Options& opt, const Flags& f)
{
    const bool statics = opt.Rail.bGroup1, tests = opt.Rail.bGroup2, onRock = opt.Rail.bGroup3;
    const bool soil = OnSoil(f), rock = OnRock(f);
    // clang-format off
    catalogue.AddBearing(FdnStandard::Rail, kRailBearing, {
        {Group,  612100,             612000, "FDN_STATICS_REVIEW",      statics},
        {Method, RailTerzaghi,       612100, "FDN_TERZAGHI_BEARING",    statics && soil},
        {Group,  612200,             612000, "FDN_FIELD_TEST",          tests},
        {Method, RailSpt,            612200, "FDN_SPT",                 tests && f.bSPT && soil},
        {Method, RailCpt,            612200, "FDN_CPT",                 tests && f.bCPT && soil},
        {Method, RailPlate,          612200, "FDN_PBT",                 tests && f.bPBT && soil},
        {Group,  612300,             612000, "FDN_BEARING_ROCK_REVIEW", onRock},
        {Method, RailRockStrength,   612300, "FDN_COMP_STRENGTH",       onRock && rock},
        {Method, RailRockExperience, 612300, "FDN_EXPERIENCE",          onRock && rock},
    });
    // clang-format on
}

// RockClass has the same id as in the structural rows, under another parent. With both standards
// in use and their rock groups chosen, the id is therefore added to the list twice.
void AddRoadBearing(Catalogue& catalogue, const Options& opt, const Flags& f)
{
    const bool statics = opt.Road.bGroup1, tests = opt.Road.bGroup2, onRock = opt.Road.bGroup3;
    const bool soil = OnSoil(f), rock = OnRock(f);
    // clang-format off
    catalogue.AddBearing(FdnStandard::Road, kRoadBearing, {
        {Group,  613100,           613000, "FDN_STATICS_REVIEW",      statics},
        {Method, RoadMeyerhof,     613100, "FDN_MEYERHOF_BEARING",    statics && soil},
        {Group,  613200,           613000, "FDN_FIELD_TEST",          tests},
        {Method, RoadPlate,        613200, "FDN_PBT",                 tests && f.bPBT && soil},
        {Group,  613300,           613000, "FDN_BEARING_ROCK_REVIEW", onRock},
        {Method, RoadRqd,          613300, kRqdText,                  onRock && rock},
        {Method, RoadRockStrength, 613300, "FDN_COMP_STRENGTH",       onRock && rock},
        {Method, RockClass,        613300, "FDN_ROCK_CLASSIFICATION", onRock && rock},
    });
    // clang-format on
}

// Unlike the main bearing groups, both groups here appear only together with a method, because
// they share its condition. Clay with a plate test, for example, gives SaturatedClay and
// PlateTerzaghiPeck; PlateBond needs sand or the SandC type.
void AddStructuralSettlement(Catalogue& catalogue, const Flags& f)
{
    const bool soil = OnSoil(f), rock = OnRock(f), sandy = f.bSand || f.bSandC;
    // clang-format off
    catalogue.AddSettlement(FdnStandard::Structural, kStructuralSettlement, {
        {Group,  631100,            631000, "ELASTIC_DIFF",          sandy || rock},
        {Method, Elastic,           631100, "ELASTIC_DIFF1",         sandy || rock},
        {Method, ElasticAtDepth,    631100, "ELASTIC_DIFF2",         sandy || rock},
        {Method, SaturatedClay,     631000, "CLAY_SAT",              f.bClay},
        {Method, StrainInfluence,   631000, "STRAIN_EFFECT",         f.bSand},
        {Group,  631400,            631000, "FDN_PBT",               f.bPBT && soil},
        {Method, PlateTerzaghiPeck, 631400, "FDN_PBT_TERZAGHI_PECK", f.bPBT && soil},
        {Method, PlateBond,         631400, "FDN_PBT_BOND",          f.bPBT && sandy},
    });
    // clang-format on
}

// Rail and road share the one method Subgrade, so its id may come twice when both ask for
// settlement. The caller passes the standard and heading that tell the two apart in the tree.
void AddBridgeSettlement(Catalogue& catalogue, int standard, const Row& heading, int modulus, const Flags& f)
{
    // A modulus from the blow count needs readings of that test; the types from PlateTest to
    // LaboratoryTest are accepted without a look at the flags.
    const bool hasModulus = IsModulusOfLayers(modulus) || (modulus == FootModulus::Spt && f.bSPT);
    catalogue.AddSettlement(standard, heading, {{Method, Subgrade, heading.id, "ELASTIC_DIFF", hasModulus}});
}

// Empties both lists, then adds the top, the bearing rows and the settlement rows in the order in
// which they are to stand. True when at least one method applies; headings alone do not count.
int Build(const Options& opt, const Flags& flags, Catalogue catalogue)
{
    catalogue.bearingIds.RemoveAll();
    catalogue.settlementIds.RemoveAll();

    // Stays null for a root that is neither the whole catalogue nor a standard, such as NoTree.
    // Then `settles` stays false as well and the settlement list remains empty.
    const Row* top = nullptr;
    bool settles = false;
    const auto rootIs = [&](int root, const Row& row, bool withSettlement) {
        if (catalogue.root != root) return;
        top = &row;
        settles = withSettlement;
    };
    rootIs(FdnTreeRoot::WholeCatalogue, kWholeCatalogue,
           opt.Std.bGroup4 || opt.Rail.bGroup4 || opt.Road.bGroup4);
    // The tree of one standard looks at that standard's own settlement option, the whole catalogue
    // at all three.
    rootIs(FdnStandard::Structural, kStructuralBearing, opt.Std.bGroup4);
    rootIs(FdnStandard::Rail, kRailBearing, opt.Rail.bGroup4);
    rootIs(FdnStandard::Road, kRoadBearing, opt.Road.bGroup4);
    if (top) catalogue.Show(*top, 0);

    if (catalogue.IsWhole() && (opt.Std.bUse || opt.Rail.bUse || opt.Road.bUse))
        catalogue.Show(kBearing, kBearing.parent);
    if (opt.Std.bUse) AddStructuralBearing(catalogue, opt, flags);
    if (opt.Rail.bUse) AddRailBearing(catalogue, opt, flags);
    if (opt.Road.bUse) AddRoadBearing(catalogue, opt, flags);

    if (settles) {
        // `top` is set here, since rootIs sets `settles` together with it.
        catalogue.Show(kSettlement, top->id);
        // Settlement goes by bGroup4 and does not ask for bUse, which governs the bearing rows.
        if (opt.Std.bGroup4) AddStructuralSettlement(catalogue, flags);
        if (opt.Rail.bGroup4)
            AddBridgeSettlement(catalogue, FdnStandard::Rail, kRailSettlement, opt.Rail.nModulusType, flags);
        if (opt.Road.bGroup4)
            AddBridgeSettlement(catalogue, FdnStandard::Road, kRoadSettlement, opt.Road.nModulusType, flags);
    }
    return !catalogue.bearingIds.IsEmpty() || !catalogue.settlementIds.IsEmpty();
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Get_Checking_Footing_FuncID(const Options& opt, const Flags& flags,
                                                           CArray<int>& bearingIds,
                                                           CArray<int>& settlementIds, Tree& tree, int root)
{
    tree.Initialize();
    return Build(opt, flags, {bearingIds, settlementIds, &tree, root});
}

// Builds the keyed tree first and hands it over in the array form by assignment.
int CKeldra_FDNDesign_Bearing::Get_Checking_Footing_FuncID_Arr(const Options& opt, const Flags& flags,
                                                               CArray<int>& bearingIds,
                                                               CArray<int>& settlementIds,
                                                               DGN_CALC_FDN_BEARING_FUNC_ARR& tree, int root)
{
    Tree byKey;
    const int any = Get_Checking_Footing_FuncID(opt, flags, bearingIds, settlementIds, byKey, root);
    tree = byKey;
    return any;
}

// The methods of one group of one standard for the ground of a model. Without a layer at the base
// it returns 0 before Build and leaves both lists as they were, so look at the result before using
// them.
int CKeldra_FDNDesign_Bearing::Get_Checking_Footing_FuncID(int standard, int group, const Model& model,
                                                           CArray<int>& bearingIds,
                                                           CArray<int>& settlementIds)
{
    const Ground& ground = model.Ground;
    const Layer* base = BaseLayer(ground, model.Footing);
    if (!base) return 0;
    // The test flags describe the whole ground, the soil flags just the layer at the base.
    const Flags flags = {.bSPT = HasSpt(ground),
                         .bCPT = HasCpt(ground),
                         .bPMT = HasPmt(ground),
                         .bVST = ground.bVST && !ground.arrVST.IsEmpty(),
                         .bPBT = ground.bPBT,
                         .bClay = base->nSoilType == FdnSoil::Clay,
                         .bSand = base->nSoilType == FdnSoil::Sand,
                         .bSandC = base->nSoilType == FdnSoil::SandC,
                         .bSoftRock = base->nSoilType == FdnSoil::SoftRock,
                         .bHardRock = base->nSoilType == FdnSoil::HardRock};

    // Exactly the requested group is switched on, so Build returns the ids of that group and no
    // others.
    const auto turnOn = [group](auto& block) {
        block.bUse = true;
        block.bGroup1 = group == FootGroup::StaticFormulas;
        block.bGroup2 = group == FootGroup::FieldTests;
        block.bGroup3 = group == FootGroup::Rock;
        block.bGroup4 = group == FootGroup::Settlement;
    };
    Options opt;
    // Needed because improved ground removes two of the structural static formulas.
    opt.nFdnType = model.FbckOpt.nFdnType;
    if (standard == FdnStandard::Structural) turnOn(opt.Std);
    if (standard == FdnStandard::Rail) turnOn(opt.Rail);
    if (standard == FdnStandard::Road) turnOn(opt.Road);
    // The standard serves as root although there is no tree: with NoTree Build would skip the
    // settlement methods.
    return Build(opt, flags, {bearingIds, settlementIds, nullptr, standard});
}

// Turns the options into bearing ids and asks what data those need. NoTree leaves settlement out,
// and its list is not passed on.
void CKeldra_FDNDesign_Bearing::Get_Footing_Design_NeedData(const Options& opt, const Flags& flags,
                                                            DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs)
{
    CArray<int> bearingIds, settlementIds;
    Build(opt, flags, {bearingIds, settlementIds, nullptr, FdnTreeRoot::NoTree});
    Get_Func_Design_NeedData(bearingIds, needs, 1);
}
