// docs/design-codes.md lists the design codes that each rule covers. Every list is held against the library,
// asked for all ids: an id that a rule lacks, or the page, fails by name. To add an edition of a code, enter
// its id in the page's lists first: the failures then name the rules that still lack it.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <fstream>
#include <iterator>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "keldra/dgn_code_factor_tool.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_acs_design.h"
#include "keldra/keldra_anchor_design.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_kr_soil_seis.h"
#include "keldra/keldra_rc_beam_usd.h"
#include "keldra/keldra_rc_force_by_slender.h"
#include "keldra/keldra_rc_wall_usd.h"
#include "keldra/keldra_slab_usd.h"
#include "keldra/keldra_soil_load.h"
#include "keldra/keldra_weld_tool.h"
#include "keldra/rcs_calc_vn.h"
#include "platform/sorvath.h"
#include "psc/psc_fixture.h"

namespace {

// Covered asks for the ids up to and including this one. A higher id can't be found under any
// rule, so a rule list on the page that held it would fail.
constexpr int kLastId = 6999;

using Ids = std::set<int>;
using Row = std::vector<std::string>;

// --- The page ------------------------------------------------------------------------------------

std::string Trimmed(const std::string& text)
{
    const auto first = text.find_first_not_of(' '), last = text.find_last_not_of(' ');
    return first == std::string::npos ? "" : text.substr(first, last - first + 1);
}

// The rows of the table under a heading, without its head.
std::vector<Row> Table(const std::string& heading)
{
    // A page that can't be opened reads as empty. Table then returns no rows, and the row count in
    // the first test fails.
    std::ifstream page(DESIGN_CODES_PAGE);
    std::vector<Row> rows;
    bool inside = false;
    for (std::string line; std::getline(page, line);) {
        // Only a second-level heading with exactly this text opens the section, and the next
        // second-level heading closes it. Deeper headings start with ### and leave it open.
        if (line.starts_with("## ")) inside = line.substr(3) == heading;
        if (!inside || !line.starts_with("|")) continue;
        // The leading bar is cut off because it would give an empty first cell. The closing bar
        // ends the last cell and adds none.
        std::istringstream cells(line.substr(1));
        Row row;
        for (std::string cell; std::getline(cells, cell, '|');) row.push_back(Trimmed(cell));
        rows.push_back(row);
    }
    // The first two rows are the column names and the dashes under them, so fewer than three rows
    // hold no data.
    if (rows.size() < 3) return {};
    return {rows.begin() + 2, rows.end()};
}

// "101 to 103, 109 (`Bs8110`)": the numbers outside names and brackets; "to" joins two into a range.
Ids Listed(const std::string& text)
{
    Ids ids;
    std::istringstream words(text);
    int last = 0;
    bool range = false, aside = false;
    for (std::string word; words >> word;) {
        // The bracket opens before the number test and closes after it, so a remark of a single
        // word is skipped whole, and a longer one up to the word with the closing bracket.
        aside |= word.starts_with("(");
        if (!aside && std::isdigit(static_cast<unsigned char>(word[0]))) {
            const int id = std::stoi(word);
            // The start of a range is already in the set: in "101 to 103," the first word adds 101
            // and the last adds 102 and 103. stoi stops at the comma.
            for (int k = range ? last + 1 : id; k <= id; ++k) ids.insert(k);
            last = id;
        }
        // Holds just for the word right after "to"; the next word ends the range.
        range = word == "to";
        aside &= word.find(')') == std::string::npos;
    }
    return ids;
}

// --- The library ---------------------------------------------------------------------------------

// N and mm where an operation doesn't tell the units apart.
constexpr double kFck = 24, kFy = 400;

bool HasFactors(int id)
{
    double factors[PhiPlace::Count];
    return CKeldraRC(id).Get_DgnConPhiDef(id, factors, FactorSet::Basic);
}

bool HasBlock(int id)
{
    return CKeldraRC(id).Calc_Beta(id, kFck) != 0;
}

// A slender column of 300 x 300 under a constant moment.
bool MagnifiesMoments(int id)
{
    CKeldra_RC_ForceBySlender column;
    column.nDgnCode = id;
    // The figures fit a 300 mm square: 300^2 = 9e4, 300^4 / 12 = 6.75e8 and a radius of 0.3 x 300
    // = 90. The slenderness of 8000 / 90 = 89 is high enough for a clear increase.
    column.dPu = 4e5, column.dAg = 9e4;
    column.dFck = column.dFcd = kFck, column.dFyd = kFy;
    column.dEs = 2e5, column.dEc = 25000;
    column.bBraced[0] = true, column.dK[0] = 1, column.dLu[0] = 8000, column.dR[0] = 90;
    column.dIg[0] = 6.75e8, column.dDim[0] = 300;
    column.dMu[0] = column.dMNonSway[0][0] = column.dMNonSway[1][0] = 1e8;
    // One factor throughout, so that the id's own factor table doesn't decide the result.
    std::ranges::fill(column.dPhi, 0.7);
    double depths[] = {250, 250};
    // The moment goes in as 1e8. Only an increase of more than one percent counts, so rounding
    // can't pass for magnification.
    return column.Get_ForceBySlender(true, depths) > 1.01e8;
}

DGNRCS_CALC_VN Shear(int id)
{
    DGNRCS_CALC_VN in;
    in.SetDgnCode(id);
    in.SetMaterial(kFck, kFy, 1);
    in.SetSection(300, 540);
    in.Stirrup = {2, 71, 200};
    // The steel ratio is given, so a rule that depends on it doesn't come out zero for lack of
    // bars.
    in.Rhow.bCalc = false, in.Rhow.dRhow = 0.01;
    return in;
}

// A stress other than sqrt(f'c) / 3, in N/mm2 or in ksi.
bool HasPunching(int id)
{
    DGNCALC_CONC_VC_2WAY in;
    in.nDgnCode = id;
    // With beta 1 and alpha d / bo = 40 x 200 / 2400 = 3.33, the stresses by shape and perimeter
    // lie above the upper value, which therefore governs. The 0.33 sqrt(f'c) of ACI 318M is told
    // from sqrt(f'c) / 3 by this.
    in.dFck = kFck, in.dEffDepth = 200, in.dBo = 2400, in.dAlphas = 40, in.dBetac = in.dLambda = 1;
    in.dRho = 0.01;
    CKeldraRC(id).Calc2WayVc(in, false);
    const double root = std::sqrt(kFck) / 3;
    // In ksi the KCI stress is sqrt(6.895 f'c) / 3 / 6.895, which equals root / sqrt(6.895). The
    // factor brings it back to root, so such an id isn't counted either.
    return std::abs(in.dVc - root) > 1e-9 && std::abs(in.dVc * std::sqrt(6.895) - root) > 1e-9;
}

struct Slab : CKeldra_Slab_USD
{
    explicit Slab(int id) : CKeldra_Slab_USD(id) {}
    void Reserved_07() override {}
    double GetBarSpaceMax() const override { return 450; }
    using CKeldra_Slab_USD::GetRhoMin;

    bool HasStrength(StressStrainType type) const
    {
        // Both moments start at zero, so a calculation that leaves them alone counts as no
        // strength.
        double phi, epst, Mn = 0, phiMn = 0, ratio;
        bool over;
        const double width = CDgnCodeFactorTool::Get_UnitLength(GetDgnCode());
        Calc_PhiMn_Slab(GetDgnCode(), type, kFck, kFy, 200, 160, 30e6, 0.8 * width, 160, phi, epst, Mn, phiMn,
                        ratio, over);
        // Steel of 0.8 per unit of width gives about 0.8 x 400 x 152 = 48600 per unit before
        // reduction, well above 1e4. Steel and threshold both grow with the strip width, so the
        // test works for whatever width the id has.
        return phiMn > 1e4 * width;
    }
};

// A wall of 4 m with bars at its ends, under an axial force with moment and shear.
struct Wall : CKeldra_RC_Wall_USD
{
    _UMD_RC_WALL_FORCE forces;

    explicit Wall(int id) : CKeldra_RC_Wall_USD(id)
    {
        m_dSectDim[ShapeDim::Height] = 4000, m_dSectDim[ShapeDim::Width] = 200, m_dSectCenY = 2000;
        m_dFc = kFck, m_dFy = m_dFys = kFy, m_dEs = 2e5;
        Get_DgnConPhiDef(id, m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
        // Two equal groups, each 200 from an end, lie symmetrically about the centre at 2000.
        m_Rebar.groups = {{200, 1500}, {3800, 1500}};
        m_ShearRebar.dArea = 71, m_ShearRebar.dNum = 2, m_ShearRebar.dSpace = 250;
        forces.Add(1, 1e6, 1e9, 1e5);
    }
    bool HasCapacity()
    {
        int status, idT, idF;
        bool foundT, foundF;
        // One variable takes the four outputs that the answer doesn't need; its value means
        // nothing afterwards.
        double As, ratioT, ratioF, unused;
        _UMD_RC_WALL_PM curveT, curveF;
        State capT, capF, balT, balF;
        CArray<_UMD_RC_WALL_PM_CHK_RESULT> rows;
        Check_PuMn(forces, m_Rebar.groups, status, As, foundT, foundF, idT, idF, ratioT, ratioF, unused,
                   unused, unused, unused, curveT, curveF, capT, capF, balT, balF, rows);
        return std::max(ratioT, ratioF) > 0;
    }
    bool HasShear()
    {
        int id, status;
        double Vu, Pu, ratio, Av;
        CArray<_UMD_RC_WALL_SHEAR_CHK_RESULT> rows;
        return Check_Shear(forces, id, Vu, Pu, ratio, status, Av, rows);
    }
};

bool HasWater(int id)
{
    DGNSOIL_PROP layer;
    layer.dThick = 5000;
    DGNSOIL_SOIL_DATA soil;
    soil.dWaterFactor = 1;
    soil.arLayer = {layer};
    DGNSOIL_LOAD_RES result;
    CKeldraSoilLoad().CALC_LOAD({SoilInputType::Layers, id, {3000}, soil, {}}, result);
    // Only a thickness and a water factor are set in the soil data. A positive force at the level
    // of 3000 shows that the id has a rule.
    return CKeldraSoilLoad::GetForceByLevel(3000, result.arPress, true) > 0;
}

// Whether a bolt tool that had other units takes those of the id, in which M10 has this diameter.
bool BoltsAreIn(int id, int codeInOtherUnits, double diameter)
{
    // The tool keeps its units between calls. Setting the other units first exposes an id that
    // SetCode doesn't take: M10 then stays at 0.39 where 10 is expected, or the reverse.
    CKeldra_Bolt_Tool::SetCode(L"KS", codeInOtherUnits);
    CKeldra_Bolt_Tool::SetCode(L"KS", id);
    return std::abs(CKeldra_Bolt_Tool::GetAnchBoltDia(L"M10") - diameter) < 0.01;
}

// An allowable value of a steel plate that depends on the id. Where there is none, the caller's own comes
// back.
constexpr double kOwnValue = 12345;

CKeldra_ACSDesign Steel(int id)
{
    CKeldra_ACSDesign steel;
    steel.Set_DgnCode(id);
    return steel;
}

unsigned Grade(const CString& name)
{
    unsigned index = 0;
    CKeldra_ACSDesign().Get_MaterialType(L"KS(S)", name, index);
    return index;
}

double ShearStress(int id)
{
    double unused = 0, band1 = kOwnValue, band2 = kOwnValue, band3 = kOwnValue, result = 0;
    Steel(id).Get_AlwShearStress(Grade(L"SM400"), 20, unused, band1, band2, band3, unused, result, false, 1);
    return result;
}

double BendingStress(int id)
{
    // The rule compares this result with the one for id 0, not with the caller's own value. Id 0
    // itself can therefore never count, nor can an id that shares its stress.
    double band1 = kOwnValue, band2 = kOwnValue, band3 = kOwnValue, result = 0;
    Steel(id).Get_AlwFlexuralCompressionStress(Grade(L"SM400"), 20, 10, 1, 2, band1, band2, band3, result,
                                               false, 1);
    return result;
}

// One layer of sand on rock under an earthquake.
bool HasSeismicPressure(int id)
{
    DGNSOIL_PROP layer;
    // In N and mm, 18 kN/m3 is 1.8e-5 and 200 m/s is 2e5. The layer ends at the base depth of
    // 18000 set below.
    layer.dThick = 18000, layer.dWeight = 1.8e-5, layer.dVs = 2e5;
    DGNKR_SOIL_INP site;
    site.bSeismic = true;
    site.arStoryHeight = {3000};
    site.Soil.arLayer = {layer};
    site.Seis.nMethod = SoilSeisMethod::OneLayer;
    site.Seis.dPressureFactor = 1, site.Seis.dBaseDepth = 18000, site.Seis.dDamping = 10;
    site.Seis.dS = site.Seis.dFactorA = 0.15, site.Seis.dFactorB = 1;
    DGNKR_EQSOIL_RES result;
    CKeldra_KR_SoilSeis().CalcPress(site, id, result);
    return result.Seis.Ars.dSv > 0;
}

// A prestressed beam whose tendons alone carry 500 kNm, just strong enough.
bool ChecksTendonStrain(int id)
{
    // Beam and strength are worked out once, since Covered asks this rule for thousands of ids.
    // Each call changes a copy.
    static const Beam beam = [] {
        Beam b;
        b.AddTendon(800, 520);
        return b;
    }();
    static const double strength = [] {
        PSC_FRCR_D result;
        TestChecker().Check_MomentResistance(beam, result);
        return result.PhiMn;
    }();
    Beam b = beam;
    b.Code.CodeId = id;
    PSC_FRCR_D result;
    result.Mu = 0.95 * strength;
    // The mark of -1 lets any other value show that the check ran, zero included.
    result.StrainCheck = -1;
    TestChecker().Check_MomentResistance(b, result);
    return result.StrainCheck != -1 || result.IrsEpsReq != 0;
}

struct Anchors : CKeldra_AnchorDesign
{
    using CKeldra_AnchorDesign::CheckCode;
};

// A rule named on the page, and whether an id has it.
struct Rule
{
    // Must match the first cell of the page's row to the letter, backquotes included.
    const char* name;
    // A plain function pointer suffices because the lambdas in the table capture nothing.
    bool (*has)(int id);
};

// clang-format off
const Rule kRules[] = {
    {"Strength factors, `CKeldraRC::Get_DgnConPhiDef`", HasFactors},
    {"Depth of the stress block, `Calc_Beta`", HasBlock},
    {"RC column, `CKeldra_RC_Column_Base_USD_LSD`: both of the above",
     [](int id) { return HasFactors(id) && HasBlock(id); }},
    {"Cap of the axial strength, `GetPnmaxReductionFactor`",
     [](int id) { return CKeldraRC(id).GetPnmaxReductionFactor(id, HoopType::Ties) != 1; }},
    {"Design strengths of materials, `CSorvath_Tool::IsLSD`", [](int id) { return CSorvath_Tool::IsLSD(id); }},
    {"Slenderness moments, `CKeldra_RC_ForceBySlender`", MagnifiesMoments},
    {"Shear of the concrete, `CRCSCalcVN::CalcVc`",
     [](int id) { return CRCSCalcVN::CalcVc(Shear(id), nullptr) != 0; }},
    {"The same without bars, `CKeldraRC::Calc_phiVc`",
     [](int id) { return CKeldraRC(id).Calc_phiVc(id, kFck, 300, 540, 1) != 0; }},
    {"Shear of stirrups, `CalcVs`", [](int id) { return CRCSCalcVN::CalcVs(Shear(id)) != 0; }},
    {"Least stirrups, `CalcAvmin`", [](int id) { return CRCSCalcVN::CalcAvmin(Shear(id)) != 0; }},
    {"Punching other than by KCI, `CKeldraRC::Calc2WayVc`", HasPunching},
    {"Balanced steel ratio of beams, `Get_RebarRho_Balanced`",
     [](int id) { return CKeldraRC(id).Get_RebarRho_Balanced(id, kFck, kFy) != 0; }},
    {"Least steel ratio of beams, `Get_RebarRho_Min`",
     [](int id) { return CKeldraRC(id).Get_RebarRho_Min(id, kFck, kFy) != 0; }},
    {"Largest steel ratio, `CKeldra_RC_Beam_Base_USD_LSD::Calc_RhoMax`",
     [](int id) { return CKeldra_RC_Beam_USD(id).Calc_RhoMax(id, kFck, kFy) != 0; }},
    {"Least steel ratio, `CKeldra_RC_Beam_Base_USD_LSD::Calc_RhoMin`",
     [](int id) { return CKeldra_RC_Beam_USD(id).Calc_RhoMin(id, kFck, kFy) != 0; }},
    {"Bar gaps, `CKeldra_RC_Beam_USD`",
     [](int id) { return CKeldra_RC_Beam_USD(id).Get_ClearRebarGap_Beam(id, 20, false) != 0; }},
    {"Wall under axial force and moment, `CKeldra_RC_Wall_USD`", [](int id) { return Wall(id).HasCapacity(); }},
    {"Wall in shear, `CKeldra_RC_Wall_USD`", [](int id) { return Wall(id).HasShear(); }},
    {"Slab strength, `CKeldra_Slab_USD`", [](int id) { return Slab(id).HasStrength(StressStrainType::Block); }},
    {"Slab strength by the parabola-rectangle",
     [](int id) { return Slab(id).HasStrength(StressStrainType::ParabolaRectangle); }},
    {"Least steel of slabs", [](int id) { return Slab(id).GetRhoMin(kFy, id) != 0; }},
    {"Strip width of slabs, `Get_UnitLength`",
     [](int id) { return CDgnCodeFactorTool::Get_UnitLength(id) != 1; }},
    {"Load factors of foundations, `Get_FND_ULS_DeadLoadFactor`",
     [](int id) { return CKeldraRC(id).Get_FND_ULS_DeadLoadFactor(id, false) != 0; }},
    {"Load factors of their own, `CDgnCodeFactorTool::GetLoadFactor`",
     [](int id) {
         // One factor other than 1.2 for dead or 1.6 for live load is enough to make the pair
         // count as the id's own.
         return CDgnCodeFactorTool::GetDeadLoadFactor(id) != 1.2 || CDgnCodeFactorTool::GetLiveLoadFactor(id) != 1.6;
     }},
    {"Anchors in concrete, `CKeldra_AnchorDesign::CheckCode`",
     [](int id) { return Anchors().CheckCode(unsigned(id)); }},
    {"Ground water, `CKeldraSoilLoad`", HasWater},
    {"Seismic earth pressure, `CKeldra_KR_SoilSeis`", HasSeismicPressure},
    {"Tendon strain at failure, `CKeldra_PSC_LSD`", ChecksTendonStrain},
    {"Partial factor of the IRS parabola, `CKeldra_PSC_LSD`",
     [](int id) {
         S_PSCD_D code;
         code.CodeId = id;
         return TestChecker().Get_Gamma_mc_BS(code) != 1;
     }},
    {"Allowable shear stresses, `CKeldra_ACSDesign`", [](int id) { return ShearStress(id) != kOwnValue; }},
    {"Allowable bending stresses of their own, `CKeldra_ACSDesign`",
     [](int id) { return BendingStress(id) != BendingStress(0); }},
    {"Spacing of flanges, `CKeldra_ACSDesign`",
     [](int id) { return Steel(id).Get_MaxFlangeSpace4WebPlate(Grade(L"SM400"), 10) != 0; }},
    {"b/t under axial force and bending, `CKeldra_ACSDesign`",
     [](int id) { return Steel(id).Get_MaxBreadthThickRatioBothFixed4AxisAndFlexure(1, 0.5, 100) != 0; }},
    {"Resistance factors, `CKeldra_ACSDesign::Get_DgnStlPhiDef`",
     [](int id) {
         double factors[10];
         return Steel(id).Get_DgnStlPhiDef(id, factors);
     }},
    {"Bolts in mm, `CKeldra_Bolt_Tool::SetCode`", [](int id) { return BoltsAreIn(id, 24, 10); }},
    {"Bolts in inches, `CKeldra_Bolt_Tool::SetCode`", [](int id) { return BoltsAreIn(id, 23, 10 / 25.4); }},
    {"Fillet welds, `CKeldraWeldTool`",
     [](int id) { return CKeldraWeldTool().GetMinLegSize(unsigned(id), 10) != 0; }},
};
// clang-format on

Ids Covered(const Rule& rule)
{
    Ids ids;
    // The ids are asked for whether or not the page knows them, so an entry missing there shows up
    // too.
    for (int id = 0; id <= kLastId; ++id)
        if (rule.has(id)) ids.insert(id);
    return ids;
}

// Both ways, so that the missing side shows.
void ExpectSame(const Ids& listed, const Ids& covered)
{
    for (const int id : listed)
        EXPECT_TRUE(covered.contains(id)) << "the page lists " << id << ", without a rule";
    for (const int id : covered) EXPECT_TRUE(listed.contains(id)) << "the page lacks " << id;
}

const Rule& RuleFor(const std::string& operation)
{
    // The first name that contains the text wins, so the text must occur in a name and be specific
    // enough. Get_DgnConPhiDef, for instance, finds the strength factors.
    return *std::ranges::find_if(kRules, [&](const Rule& rule) {
        return std::string(rule.name).find(operation) != std::string::npos;
    });
}

}  // namespace

TEST(DesignCodes, EveryRuleCoversTheListedIds)
{
    const std::vector<Row> rows = Table("Rules by calculator");
    // The loop goes by the page's rows, so this count is what shows a rule that the page leaves
    // out.
    EXPECT_EQ(rows.size(), std::size(kRules));
    for (const Row& row : rows) {
        SCOPED_TRACE(row[0]);
        const auto rule = std::ranges::find(kRules, row[0], &Rule::name);
        // ASSERT ends the test here, because the next line reads through the iterator.
        ASSERT_NE(rule, std::end(kRules)) << "this test has no such rule";
        const Ids covered = Covered(*rule);
        ExpectSame(Listed(row[2]), covered);
        // The page also states how many ids a rule covers, and that number is compared as text.
        EXPECT_EQ(row[1], std::to_string(covered.size()));
    }
}

TEST(DesignCodes, FamiliesHaveTheRulesOfTheirColumns)
{
    // The order must be that of the page's columns, since columns[i] is held against cell 3 + i.
    // Asking the library once, before the loop, saves thousands of calls for each family.
    const Ids columns[] = {Covered(RuleFor("CKeldra_RC_Column_Base")), Covered(RuleFor("ForceBySlender")),
                           Covered(RuleFor("CalcVc")), Covered(RuleFor("Get_RebarRho_Balanced"))};
    Ids all;
    for (const Row& row : Table("Reinforced concrete by family")) {
        SCOPED_TRACE(row[0]);
        const Ids family = Listed(row[1]);
        all.insert(family.begin(), family.end());
        for (size_t i = 0; i < std::size(columns); ++i) {
            const std::string& cell = row[3 + i];
            Ids covered;
            // Each rule is cut down to the ids of this family; those of other families would
            // otherwise be reported as lacking in the cell. Both sets are sorted, as
            // set_intersection requires.
            std::ranges::set_intersection(family, columns[i], std::inserter(covered, covered.end()));
            // The word "all" stands for the whole family. A cell without numbers means that the
            // rule must cover none of its ids.
            ExpectSame(cell == "all" ? family : Listed(cell), covered);
        }
    }
    // The families together must hold exactly the ids with strength factors, so an id added on one
    // side alone fails.
    ExpectSame(all, Covered(RuleFor("Get_DgnConPhiDef")));
}

TEST(DesignCodes, UnitsAreThoseListed)
{
    // Both arrays are indexed by what CDgnCodeTool returns, so their order must follow those
    // values.
    constexpr const char* kForces[] = {"kgf", "tonf", "N", "kN", "lbf", "kips"};
    constexpr const char* kLengths[] = {"mm", "cm", "m", "in", "ft"};
    std::map<int, std::string> listed;
    for (const Row& row : Table("Units"))
        for (const int id : Listed(row[1])) listed[id] = row[0];
    for (int id = 0; id <= kLastId; ++id) {
        const std::string units = std::string(kForces[CDgnCodeTool::GetCodeUnitForce(id)]) + ", " +
                                  kLengths[CDgnCodeTool::GetCodeUnitLength(id)];
        // Only exceptions need a row: an id that the page doesn't list is held to N and mm. The
        // first cell of a row must read as force, comma, length, just as the text is joined above.
        EXPECT_EQ(listed.contains(id) ? listed[id] : "N, mm", units) << id;
    }
}
