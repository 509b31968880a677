// The design of all piles of a model, and the governing values of their methods.
#include "keldra/foundation/pile/pile.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using GroupResult = DGN_CALC_FDN_PILE_BEARING_RES;

// Folds a method's value into the smallest so far; true when it is that smallest.
bool Governs(double value, double& smallest)
{
    // Folding comes before comparing, so a value that ties with the minimum, or exceeds it by less
    // than the tolerance, also returns true and takes over the id while the minimum itself stays.
    smallest = Fdn::Get_AddMinValue(smallest, value);
    return IsEqualTol(smallest, value, DGN_TOLERANCE);
}

// A resistance that leaves out clay, with the friction there; without a resistance still 0.
double WithClay(double resistance, double clay)
{
    // Clay friction must not turn a method without a result into a candidate: 0 with 300 of clay
    // stays 0, while 500 with 300 gives 800.
    return resistance > 0.0 ? resistance + clay : 0.0;
}

// The smallest positive values of the methods of one or more groups. Of equal ones the last gives the id.
struct Minima
{
    // Has to be set before the first Add. Callers that leave it at 0 let that method compete with
    // its own friction.
    double inClay = 0.0;  // friction in clay for a method of side resistance that covers sand alone
    double end = 0.0, total = 0.0, side[PileSideKind::Count] = {};
    // Empty until a method governs, which lets WriteTo and Get_PileBearingItem each choose what a
    // missing id becomes.
    std::optional<int> endId, totalId, sideId;

    // May be called for several groups in turn; the minima and ids carry over from one to the
    // next.
    void Add(const GroupResult& group)
    {
        for (const auto& method : group.arrEnd)
            if (Governs(method.dQp, end)) endId = method.nFuncID;
        for (const auto& method : group.arrSide) {
            const bool sandAlone = method.nFuncID == PileSideID::Road_Test_SPT_Send_Meyerhof;
            // Without the clay this method would govern just because it leaves layers out. With
            // 400 in sand and 250 in clay it competes as 650, so another method of its kind that
            // gives 600 for the whole shaft governs.
            const double value = sandAlone ? WithClay(method.dTotal, inClay) : method.dTotal;
            // The range check protects the index into side and skips a method of another kind
            // before it can touch a minimum. The id is that of the last method to govern within
            // its own kind, whichever kinds Side() ends up using.
            if (method.nKind >= 0 && method.nKind < PileSideKind::Count && Governs(value, side[method.nKind]))
                sideId = method.nFuncID;
        }
        // dQ is the part at the tip alone, so the friction, unit value times area, is added before
        // methods are compared.
        for (const auto& method : group.arrTotal)
            if (Governs(method.dQ + method.dFs * method.dAs, total)) totalId = method.nID;
    }

    // Kinds that cover different layers add up; those that cover the same compete.
    double Side() const
    {
        using namespace PileSideKind;
        // With 900 by pressuremeter and 300, 200 and 250 in rock, clay and sand, the layered sum
        // of 750 governs.
        const double smallest =
            Fdn::Get_AddMinValue(side[Pressuremeter], side[Rock] + side[Clay] + side[Sand] + side[Unused]);
        // The sum with Soil competes only when there is a Soil value; otherwise rock alone, 300 in
        // the example above, would pass for the whole shaft. With 400 in Soil the sum is 700 and
        // governs over 750.
        return side[Soil] > 0.0 ? Fdn::Get_AddMinValue(smallest, side[Rock] + side[Soil]) : smallest;
    }

    template <class Result>
    void WriteTo(Result& res) const
    {
        res.nEndID = res.nEndID2 = endId.value_or(0);
        res.dEnd = end;
        res.dSide = Side();
        // The direct totals gain the clay friction of the side methods, then compete with end plus
        // side. A total of 1000 with 200 in clay stands at 1200, so an end of 500 and a side of
        // 600 govern with 1100.
        res.dTotal = Fdn::Get_AddMinValue(WithClay(total, side[PileSideKind::Clay]), res.dEnd + res.dSide);
    }
};

bool HasMethods(const GroupResult& group)
{
    // Judged by the records and not by their values, so a method that was accepted with a bearing
    // of 0 still counts as calculated.
    return !group.arrEnd.IsEmpty() || !group.arrSide.IsEmpty() || !group.arrTotal.IsEmpty();
}

bool CalcGroup(int standard, int group, const Ground& ground, const Pile& pile, GroupResult& res)
{
    CArray<int> endIds, sideIds, totalIds;
    // If no ids can be chosen the calculation is not reached, and res stays as the caller left it.
    return Fdn::Get_Checking_FuncID(standard, group, ground, pile, endIds, sideIds, totalIds) &&
           Fdn::Calc_PileBearing(ground, pile, endIds, sideIds, totalIds, res);
}

// The least friction in the layers of clay by any method of the road standard's groups.
template <size_t n>
double LeastInClay(const Ground& ground, const GroupResult (&groups)[n])
{
    double least = 0.0;
    for (const GroupResult& group : groups)
        for (const auto& method : group.arrSide) {
            double friction = 0.0;
            // The rows refer to layers by index, so ground must be the one the groups were
            // calculated with.
            for (const auto& row : method.arrLayer)
                if (IsClay(ground.arrGmat[row.nLayer])) friction += row.dFs * row.dAs * row.dFactor;
            least = Fdn::Get_AddMinValue(least, friction);
        }
    return least;
}

// The groups of the 2009 or the road standard that are on, and the governing values over them.
template <class Block, size_t n>
void CalcGroups(int standard, const bool (&on)[n], const Ground& ground, const Pile& pile, Block& block)
{
    // Position i stands for group i + 1 and for Bearing[i], so the order of the flags matters. A
    // group that is off keeps its Bearing from the caller's reset and is still folded below.
    for (size_t i = 0; i < n; ++i)
        block.bCalc |= on[i] && CalcGroup(standard, int(i) + 1, ground, pile, block.Bearing[i]);
    Minima minima;
    // Needs all groups calculated, because the least clay friction may come from another group
    // than the method it completes, and has to precede the first Add, which reads it.
    minima.inClay = LeastInClay(ground, block.Bearing);
    for (const GroupResult& group : block.Bearing) minima.Add(group);
    minima.WriteTo(block);
}

void CalcRailGroup(const DGN_CALC_FDN_FBCK_OPT_RAIL& options, const Ground& ground, const Pile& pile,
                   DGN_CALC_FDN_PILE_RAIL_RES& block)
{
    const bool on = (options.bDriven && Fdn::Is_DrivenPile(pile)) ||
                    (options.bInSitu && Fdn::Is_InSituPile(pile)) ||
                    (options.bDrilled && Fdn::Is_DrilledPile(pile));
    // The rail standard has a single record, already reduced to its governing values by
    // Calc_PileBearing, so the values are just copied. When nothing applies the block stays as
    // reset.
    if (!on || !CalcGroup(FdnStandard::Rail, 0, ground, pile, block.Bearing)) return;
    block.bCalc = true;
    block.nEndID = block.nTotalID = block.Bearing.nEndID;
    block.dTotal = block.Bearing.dTotal;
    block.dEnd = block.Bearing.dEnd;
    block.dSide = block.Bearing.dSide;
}

}  // namespace

// Results keep the index of their pile or body, and one that fails does not stop the rest. The
// return value is nonzero as soon as one of them was calculated.
int Fdn::Calc_PileDesign(const DGN_CALC_FDN_PILEMODEL& model, CArray<DGN_CALC_FDN_PILE_RES>& piles,
                         CArray<DGN_CALC_FDN_PILE_BODY_RES>& bodies)
{
    // Emptied before the sizes are compared, so a model whose loads or body values do not match
    // its piles leaves no results of an earlier run behind.
    piles.RemoveAll();
    bodies.RemoveAll();
    if (model.arrPile.GetSize() != model.arrAxialLoad.GetSize() ||
        model.arrPileBody.GetSize() != model.arrBodyValue.GetSize())
        return 0;
    piles.SetSize(model.arrPile.GetSize());
    bodies.SetSize(model.arrPileBody.GetSize());

    DGN_CALC_FDN_GRPPILE_EFFECT_RES groupEffect;
    if (model.FbckOpt.bGrpEffect) groupEffect.bCalc = Calc_GrpPileEffect(model, groupEffect);

    int calculated = 0;
    // A working copy, as the model is const and the water is set anew for each pile.
    // SetWaterOfPile has to run before the pile is calculated, or the water of the previous pile
    // would apply.
    Ground ground = model.Ground;
    for (int64_t i = 0; i < piles.GetSize(); ++i) {
        SetWaterOfPile(model, i, ground);
        calculated |=
            Calc_PileBearing(model.arrAxialLoad[i], model.FbckOpt, ground, model.arrPile[i], piles[i]);
        // The group effect is found once for the model. It is stored after Calc_PileBearing
        // because that begins by resetting the record.
        piles[i].GrpEffect = groupEffect;
    }
    for (int64_t i = 0; i < bodies.GetSize(); ++i)
        calculated |= Calc_PileBody(model.nDgnCode, model.arrPileBody[i], bodies[i], true);
    return calculated;
}

// The order matters: the bearing by each standard comes first, since the negative friction takes
// its dEnd and the settlement its dEnd and dSide.
int Fdn::Calc_PileBearing(double P, const Options& options, const Ground& ground, const Pile& pile,
                          DGN_CALC_FDN_PILE_RES& res)
{
    res.Initialize();
    if (const auto& o = options.Std; o.bUse)
        CalcGroups(FdnStandard::Structural, {o.bGroup1, o.bGroup2, o.bGroup3}, ground, pile, res.Std);
    if (options.Rail.bUse) CalcRailGroup(options.Rail, ground, pile, res.Rail);
    if (const auto& o = options.Road; o.bUse)
        CalcGroups(FdnStandard::Road, {o.bGroup1, o.bGroup2, o.bGroup3, o.bGroup4, o.bGroup5}, ground, pile,
                   res.Road);

    const DGN_CALC_FDN_KH_RES* byBlowCounts = nullptr;  // the same by every standard
    // These checks follow their own flags and not bUse, so a standard can report them while its
    // bearing is switched off.
    const auto furtherChecks = [&](int standard, const auto& asked, auto& block) {
        if (asked.bNegSide) Calc_NegSideResistance(standard, ground, pile, block.dEnd, P, block.NegSide);
        if (asked.bHori) {
            // The first standard that finds Kh from blow counts lends it to those after it. A Kh
            // found without them is not shared, and the next standard calculates its own.
            if (byBlowCounts)
                block.Kh = *byBlowCounts;
            else if (Calc_Kh(standard, ground, pile, block.Kh) && block.Kh.bSPT)
                byBlowCounts = &block.Kh;
            if (block.Kh.bCalc) Calc_HoriCapacity(ground, pile, block.Kh, block.HoriCapa);
        }
        res.bCalc |= block.bCalc || block.NegSide.bCalc || block.HoriCapa.bCalc;
    };
    furtherChecks(FdnStandard::Structural, options.Std, res.Std);
    furtherChecks(FdnStandard::Rail, options.Rail, res.Rail);
    furtherChecks(FdnStandard::Road, options.Road, res.Road);

    const auto settlement = [&](int standard, auto& block) {
        Calc_Settlement(standard, options, ground, pile, P, block.nEndID, block.dEnd, block.dSide,
                        block.Settle);
        res.bCalc |= block.Settle.bCalc;
    };
    settlement(FdnStandard::Structural, res.Std);
    settlement(FdnStandard::Road, res.Road);
    return res.bCalc;
}

// A method that fails is left out of the arrays, so they hold accepted results alone. Clay
// friction is not added to the sand method here, since that takes all groups of a standard;
// CalcGroups does it.
int Fdn::Calc_PileBearing(const Ground& ground, const Pile& pile, const CArray<int>& endIds,
                          const CArray<int>& sideIds, const CArray<int>& totalIds, GroupResult& res)
{
    res.Initialize();
    for (int id : endIds)
        if (DGN_CALC_FDN_PILE_END_BEARING_RES end; Calc_EndBearing(id, ground, pile, end))
            res.arrEnd.Add(end);
    for (int id : sideIds)
        if (DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES side; Calc_SideResistance(id, ground, pile, side))
            res.arrSide.Add(std::move(side));
    for (int id : totalIds)
        if (DGN_CALC_FDN_PILE_TOTAL_BEARING_RES total; Calc_TotalBearing(id, ground, pile, total))
            res.arrTotal.Add(total);

    Minima minima;
    minima.Add(res);
    minima.WriteTo(res);
    res.bCalc = HasMethods(res);
    return res.bCalc;
}

// Works the minima out again from the stored methods. Without a governing method endId becomes 0,
// while endId2, totalId and sideId keep what the caller passed in. The total comes without the
// clay friction that WriteTo adds.
int Fdn::Get_PileBearingItem(const GroupResult& res, int& endId, double& end, double& total, double& sidePmt,
                             double& sideClay, double& sideSand, double& sideUnused, double& sideRock,
                             double& sideSoil, int& totalId, int& endId2, int& sideId)
{
    Minima minima;
    minima.Add(res);
    end = minima.end;
    total = minima.total;
    sidePmt = minima.side[PileSideKind::Pressuremeter];
    sideClay = minima.side[PileSideKind::Clay];
    sideSand = minima.side[PileSideKind::Sand];
    sideUnused = minima.side[PileSideKind::Unused];
    sideRock = minima.side[PileSideKind::Rock];
    sideSoil = minima.side[PileSideKind::Soil];
    endId = minima.endId.value_or(0);
    endId2 = minima.endId.value_or(endId2);
    totalId = minima.totalId.value_or(totalId);
    sideId = minima.sideId.value_or(sideId);
    return HasMethods(res);
}
