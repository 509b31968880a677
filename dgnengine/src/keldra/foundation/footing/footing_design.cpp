// The design of a footing: runs the methods of the catalogue by their ids and finds the governing values.
#include "keldra/foundation/footing/footing.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

// A capacity of 0 as a rule stands for empty data and does not govern. This one is meant: the ground has only
// its weight to carry with, and the load leans more than its friction angle.
void LetNoCapacityGovern(const DGN_CALC_FDN_FOOT_BEARING_RES& group, int& id, double& pu, double& qu)
{
    for (const Bearing& unit : group.arrUnit) {
        // All four conditions must hold: the method has calculated, gives exactly 0, and the load
        // is inclined with an inclination factor of 0. With several such methods the last gives
        // the id.
        if (!(unit.bCalc && unit.dQu == 0.0 && unit.dTheta > 0.0 && unit.dIgamma == 0.0)) continue;
        id = unit.nFuncID;
        pu = qu = 0.0;
    }
}

// Whether the footing neither overturns nor is pulled up.
bool Stands(const DGN_CALC_FDN_FOOT_REACTION_RES& reaction)
{
    return reaction.nCase != reaction.ResultantOutside && reaction.nCase != reaction.NoCompression;
}

// Contact pressure, bearing and settlement by one standard; true when any has calculated.
template <class StandardOptions, class Result>
bool CheckBy(int standard, const StandardOptions& opt, const Model& model,
             const DGN_CALC_FDN_FOOT_REACTION_RES& reaction, Result& res)
{
    // Refilled by hasMethods for each group, so they hold the ids of the group asked for last.
    CArray<int> bearingIds, settlementIds;
    const auto hasMethods = [&](int group) {
        return Design::Get_Checking_Footing_FuncID(standard, group, model, bearingIds, settlementIds);
    };
    // Kept even when the footing does not stand, so that the result shows the case that stopped
    // the bearing check.
    if (opt.bUse) res.Reaction = reaction;
    if (opt.bUse && Stands(reaction)) {
        // The index ties three orders together: these options, res.Bearing and the groups counted
        // from StaticFormulas. Changing one means changing all.
        const bool wanted[] = {opt.bGroup1, opt.bGroup2, opt.bGroup3};
        for (int i = 0; i < 3; ++i) {
            DGN_CALC_FDN_FOOT_BEARING_RES& group = res.Bearing[i];
            if (!wanted[i] || !hasMethods(FootGroup::StaticFormulas + i)) continue;
            if (!Design::Calc_FootingBearing(model, bearingIds, group, standard)) continue;
            res.bCalc = true;
            // The running minimum starts at 0, so it relies on Get_AddMinValue taking 0 as no
            // value yet.
            res.dPu = Design::Get_AddMinValue(res.dPu, group.dPu);
            res.dQu = Design::Get_AddMinValue(res.dQu, group.dQu);
            // Between groups the method follows the smaller dPu; on a tie the later group takes
            // it.
            if (Design::IsZero(res.dPu - group.dPu)) res.nFuncID = group.nFuncID;
        }
        // Must follow the loop, because the minimum passes over a capacity of 0. Groups that were
        // not calculated have no units and change nothing.
        for (const DGN_CALC_FDN_FOOT_BEARING_RES& group : res.Bearing)
            LetNoCapacityGovern(group, res.nFuncID, res.dPu, res.dQu);
    }
    // Outside the block above: settlement depends neither on bUse nor on whether the footing
    // stands.
    if (opt.bGroup4 && hasMethods(FootGroup::Settlement))
        Design::Calc_FootingSettlement(model, settlementIds, res.Settle, standard);
    return res.bCalc || res.Reaction.bCalc || res.Settle.bCalc;
}

// Calculates what the standards share once, then each standard, then the shear of the two bridge
// standards. The |= evaluates its right side even when the result is already true, so a success by
// one standard does not skip the next.
bool CheckAll(const Model& model, DGN_CALC_FDN_FOOT_RES& res)
{
    const Options& opt = model.FbckOpt;
    Design::Calc_FootingGlobalData(model, res.Global);
    DGN_CALC_FDN_FOOT_REACTION_RES reaction;  // the same by every standard
    if (opt.Std.bUse || opt.Rail.bUse || opt.Road.bUse)
        Design::Get_SoilReacForce(model.Footing, model.Load, reaction);
    res.bCalc |= CheckBy(FdnStandard::Structural, opt.Std, model, reaction, res.Std);
    res.bCalc |= CheckBy(FdnStandard::Rail, opt.Rail, model, reaction, res.Rail);
    res.bCalc |= CheckBy(FdnStandard::Road, opt.Road, model, reaction, res.Road);
    // Follows its own option, independent of bUse, and can make the whole design count as
    // calculated without a bearing method.
    if (opt.Rail.bShear) Design::Calc_FootShear(model.Ground, model.Footing, model.Load, res.Rail.Shear);
    if (opt.Road.bShear) Design::Calc_FootShear(model.Ground, model.Footing, model.Load, res.Road.Shear);
    res.bCalc |= res.Rail.Shear.bCalc || res.Road.Shear.bCalc;
    return res.bCalc;
}

}  // namespace

// Resets the result first. On improved ground the stability of the improvement comes before the
// checks, and when it fails they are not run.
int CKeldra_FDNDesign_Bearing::Calc_FootingDesign(const Model& model, DGN_CALC_FDN_FOOT_RES& res)
{
    res.Initialize();
    if (model.FbckOpt.nFdnType != FootType::OnImprovedGround) return CheckAll(model, res);
    // A copy, so that the caller's model stays as it was; the checks then use the copy as
    // Calc_PF_Stability leaves it.
    Model improved = model;
    return Calc_PF_Stability(improved, res.PF) && CheckAll(improved, res);
}

// Runs one method by its id. Ids of different standards share a function, which is why most of
// them also get `standard`.
int CKeldra_FDNDesign_Bearing::Calc_FootingBearing(int id, const Options& opt, const Ground& ground,
                                                   const Footing& footing, const Load& load, Bearing& unit,
                                                   int standard)
{
    using namespace FootMethod;
    switch (id) {
        case TerzaghiGeneral:
        case RailTerzaghi: return Calc_FootBearing_Static_Terzaghi_All(ground, footing, load, unit, standard);
        case TerzaghiLocal:
            return Calc_FootBearing_Static_Terzaghi_Part(ground, footing, load, unit, standard);
        case TerzaghiModified:
            return Calc_FootBearing_Static_Terzaghi_Modify(ground, footing, load, unit, standard);
        case Meyerhof:
        case RoadMeyerhof:
            // Both strengths come from the mean of the ground here; the plate test calls the same
            // formula with the strength it has found.
            return Calc_FootBearing_Static_Meyerhof(ground, footing, load, unit, standard, kFromGround,
                                                    kFromGround);
        case Spt:
        case RailSpt: return Calc_FootBearing_Test_SPT(opt, ground, footing, load, unit, standard);
        case Vane: return Calc_FootBearing_Test_VST(ground, footing, load, unit, standard);
        case Pressuremeter: return Calc_FootBearing_Test_PMT(ground, footing, load, unit, standard);
        case RailCpt: return Calc_FootBearing_Test_CPT(opt, ground, footing, load, unit, standard);
        case RailPlate:
        case RoadPlate: return Calc_FootBearing_Test_PBT(ground, footing, load, unit, standard);
        case RockStrength:
        case RailRockStrength:
        case RoadRockStrength: return Calc_FootBearing_Rock_Qu(ground, footing, load, unit, standard);
        case RockClass: return Calc_FootBearing_Rock_Class(ground, footing, load, unit);
        case RoadRqd: return Calc_FootBearing_Rock_RQD(ground, footing, load, unit);
        // Ids without a case, such as SoilExperience, leave an empty record and return 0, so the
        // list version adds nothing for them.
        default: unit.Initialize(); return 0;
    }
}

int CKeldra_FDNDesign_Bearing::Calc_FootingBearing(const Model& model, const CArray<int>& ids,
                                                   DGN_CALC_FDN_FOOT_BEARING_RES& res, int standard)
{
    res.Initialize();
    // One record serves the whole loop, so each method has to reset it before writing, or values
    // of the previous method would remain.
    Bearing unit;
    for (int id : ids)
        if (Calc_FootingBearing(id, model.FbckOpt, model.Ground, model.Footing, model.Load, unit, standard))
            res.arrUnit.Add(unit);
    res.bCalc = Get_FootingBearingItem(res, res.nFuncID, res.dPu, res.dQu);
    return res.bCalc;
}

// Takes the minimum of pu and of qu separately, so the two may come from different methods; the id
// goes with qu. With pu 200 and qu 500 from a first method, and 180 and 540 from a second, the
// result is pu 180, qu 500 and the id of the first.
int CKeldra_FDNDesign_Bearing::Get_FootingBearingItem(const DGN_CALC_FDN_FOOT_BEARING_RES& res, int& id,
                                                      double& pu, double& qu)
{
    id = 0;
    pu = qu = 0.0;
    bool any = false;
    for (const Bearing& unit : res.arrUnit) {
        // Checked before the minimum, which a value that is no number could spoil.
        if (!unit.bCalc || !AllFinite(unit.dPu, unit.dQu)) continue;
        any = true;
        pu = Get_AddMinValue(pu, unit.dPu);
        qu = Get_AddMinValue(qu, unit.dQu);
        if (IsZero(qu - unit.dQu)) id = unit.nFuncID;
    }
    // After the loop, as it overrides the minimum found there.
    LetNoCapacityGovern(res, id, pu, qu);
    return any;
}

int CKeldra_FDNDesign_Bearing::Calc_FootingSettlement(int id, const Options& opt, const Ground& ground,
                                                      const Footing& footing, const Load& load,
                                                      DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit, int standard)
{
    using namespace FootMethod;
    switch (id) {
        case Elastic: return Calc_FootSettle_Elastic1(ground, footing, load, unit);
        case ElasticAtDepth: return Calc_FootSettle_Elastic2(ground, footing, load, unit);
        case SaturatedClay: return Calc_FootSettle_SatClay(ground, footing, load, unit);
        // The years of creep are read from the structural options, the standard that lists this
        // method.
        case StrainInfluence: return Calc_FootSettle_deform(opt.Std.dCreepYears, ground, footing, load, unit);
        case PlateTerzaghiPeck: return Calc_FootSettle_PBT_Terzaghi(ground, footing, load, unit);
        case PlateBond: return Calc_FootSettle_PBT_Bond(ground, footing, load, unit);
        case Subgrade: return Calc_FootSettle_Elastic(opt, ground, footing, load, unit, standard);
        default: unit.Initialize(); return 0;
    }
}

int CKeldra_FDNDesign_Bearing::Calc_FootingSettlement(const Model& model, const CArray<int>& ids,
                                                      DGN_CALC_FDN_FOOT_SETTLE_RES& res, int standard)
{
    res.Initialize();
    for (int id : ids) {
        // New for each id, because a successful record is moved into the list and must not be used
        // again.
        DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES unit;
        if (Calc_FootingSettlement(id, model.FbckOpt, model.Ground, model.Footing, model.Load, unit,
                                   standard))
            res.arrUnit.Add(std::move(unit));
    }
    // Can be 0 although the list has records: Elastic alone, below the surface, is listed but does
    // not govern.
    res.bCalc = Get_FootingSettlementItem(model.Footing.dDf, res, res.nFuncID, res.dSettle);
    return res.bCalc;
}

// 0 for Elastic with the base below the surface, 1 for everything else. At Df = 1.5 Elastic is
// passed over and ElasticAtDepth counts; at Df = 0 both count.
int CKeldra_FDNDesign_Bearing::IsSettleElast1Res4Struct09(int id, double Df)
{
    return !(id == FootMethod::Elastic && Df > 0.0);
}

// The largest settlement governs, where for bearing it is the smallest capacity.
int CKeldra_FDNDesign_Bearing::Get_FootingSettlementItem(double Df, const DGN_CALC_FDN_FOOT_SETTLE_RES& res,
                                                         int& id, double& value)
{
    id = 0;
    value = 0.0;
    bool any = false;
    for (const DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit : res.arrUnit) {
        if (!unit.bCalc || !std::isfinite(unit.dSettle) || !IsSettleElast1Res4Struct09(unit.nFuncID, Df))
            continue;
        // `any` lets the first usable value in whatever its size, even 0. On a tie the earlier
        // method stays.
        if (any && unit.dSettle <= value) continue;
        any = true;
        id = unit.nFuncID;
        value = unit.dSettle;
    }
    return any;
}
