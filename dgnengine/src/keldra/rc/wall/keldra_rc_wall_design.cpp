// Check and design of a wall's vertical steel for a table of forces.
#include "keldra/rc/wall/wall_rules.h"
#include "keldra/section/bar_reach.h"

using namespace wall_rules;

namespace {

constexpr double tol = DGN_TOLERANCE;
using Forces = _UMD_RC_WALL_FORCE;

// Whether a row applies, and every row that does holds numbers.
bool HasValidRows(const Forces& forces)
{
    bool any = false;
    for (int64_t i = 0; i < forces.GetCount(); ++i) {
        // Adding the two finds a NaN or an infinity in either. Rows that do not apply may hold
        // anything, but a table in which none applies is refused.
        if (forces.apply[i] && !std::isfinite(forces.Pu[i] + forces.Mu[i])) return false;
        any = any || forces.apply[i];
    }
    return any;
}

bool IsLoaded(const Forces& forces, int64_t row)
{
    // A row counts as loaded when either its force or its moment exceeds the tolerance.
    return forces.apply[row] && !(IsZeroTol(forces.Pu[row], tol) && IsZeroTol(forces.Mu[row], tol));
}

bool HasLoad(const Forces& forces)
{
    for (int64_t i = 0; i < forces.GetCount(); ++i)
        if (IsLoaded(forces, i)) return true;
    return false;
}

// Whether all are numbers, and none lies far outside the wall.
bool AreSound(Wall& wall, const Groups& groups)
{
    return std::ranges::all_of(groups, [H = Size(wall).H](const auto& group) {
        // The sum is finite only if position and area both are, so one test covers the two.
        return std::isfinite(group.pos + group.As) && !IsFarOutside(group.pos, 0, H);
    });
}

double TotalArea(const Groups& groups)
{
    double sum = 0;
    for (const auto& group : groups) sum += group.As;
    return sum;
}

struct Capacity
{
    // These defaults also describe a failed search: its ratio of 0 is below any real one, so the
    // row governs instead of passing unnoticed.
    bool compAtStart = false, capped = false;
    int direction = WallDirection::None;
    double ratio = 0, phiPn = 0, phiMn = 0, phiPnMax = 0;
    State state;
};

// The key points of a wall with one set of bars.
struct Diagram
{
    // The bars are copied, but the wall is only referred to and must outlive the diagram. The key
    // points are computed once here and serve every row, so a change of bars needs a new Diagram.
    // T marks the states with the start compressed, F those with the far end compressed.
    Diagram(Wall& owner, const Groups& bars) : wall(owner), groups(bars)
    {
        wall.Get_PureCompStrength(false, groups, Po);
        wall.Get_PureTensStrength(false, groups, Pt);
        wall.Get_BalanceStrength(true, groups, BalT);
        wall.Get_BalanceStrength(false, groups, BalF);
        wall.Get_CalcLimitCompStrength(true, groups, LimT);
        wall.Get_CalcLimitCompStrength(false, groups, LimF);
    }

    Capacity For(const Forces& forces, int64_t row) const
    {
        // A ratio of at least 1 means that the strength reaches the load; it is 0 when no state is
        // found in the load's direction.
        Capacity c;
        c.ratio = wall.Calc_PnMn_ToPuMu(forces.Pu[row], forces.Mu[row], groups, Po, Pt, BalT, BalF, LimT,
                                        LimF, c.compAtStart, c.capped, c.direction, c.phiPn, c.phiMn,
                                        c.phiPnMax, c.state);
        return c;
    }

    Wall& wall;
    Groups groups;
    State Po, Pt, BalT, BalF, LimT, LimF;
};

// The row with the smallest ratio, the first of equal ones.
struct Governing
{
    void Offer(int64_t place, const Capacity& candidate)
    {
        // The braces fill found, row and capacity in their order of declaration, so reordering the
        // fields would break this line. The strict comparison keeps the earlier of equal rows.
        if (!found || candidate.ratio < capacity.ratio) *this = {true, place, candidate};
    }
    void Write(const Forces& forces, bool& isFound, double& ratio, int& lcId) const
    {
        // The row is an index, so this must be the same table whose rows were offered. Without a
        // governing row the load case is 0.
        isFound = found, ratio = capacity.ratio, lcId = found ? forces.lcId[row] : 0;
    }

    bool found = false;
    int64_t row = 0;
    Capacity capacity;
};

// The governing rows of an arrangement.
struct Verdict
{
    Verdict(const Diagram& diagram, const Forces& forces)
    {
        for (int64_t i = 0; i < forces.GetCount(); ++i) {
            // A row without load would come out as pure compression with a ratio of 0, since its
            // strength is divided by zero, and would wrongly govern.
            if (!IsLoaded(forces, i)) continue;
            const Capacity c = diagram.For(forces, i);
            // Pure rows are kept apart because their compAtStart is merely false and says nothing
            // about an end.
            const bool pure =
                IsOneOf(c.direction, WallDirection::PureCompression, WallDirection::PureTension);
            (pure ? axial : c.compAtStart ? start : far).Offer(i, c);
        }
    }

    const Governing& Worst() const
    {
        // Among equal ratios the far end goes before the start, and the start before the axial
        // rows. When nothing was offered the result is the far one with found still false. The
        // reference points into this Verdict, which IsCapped uses to compare addresses.
        const Governing* worst = &far;
        for (const Governing* other : {&start, &axial})
            if (other->found && (!worst->found || other->capacity.ratio < worst->capacity.ratio))
                worst = other;
        return *worst;
    }
    // Whether an axial strength decides, which no move of steel raises.
    bool IsCapped() const
    {
        // With rows at both ends only the worst one matters. With rows at one end a cap there is
        // enough, and with axial rows alone there is nothing to gain from shifting steel.
        if (start.found && far.found) return &Worst() == &axial || Worst().capacity.capped;
        return start.capacity.capped || far.capacity.capped || !(start.found || far.found);
    }

    Governing start, far, axial;
};

// The start group, then the far one.
Groups EndGroups(Wall& wall, double As, double farShare, double coverFar, double coverStart)
{
    // As = 1000 with a far share of 0.3 puts 700 at the start and 300 at the far end.
    // MovedToFarEnd relies on this order.
    return {{coverStart, As * (1 - farShare)}, {Size(wall).H - coverFar, As * farShare}};
}

double FarShare(const _UMD_RC_WALL_OPTION& option)
{
    // The optimisation begins from equal halves and ignores farShare; otherwise the share is fixed
    // and held to 0..1.
    return option.shareMode == _UMD_RC_WALL_OPTION::Optimise ? 0.5 : std::clamp(option.farShare, 0.0, 1.0);
}

Groups MovedToFarEnd(Groups groups, double area)
{
    // A negative area moves steel towards the start. The total stays the same either way.
    groups[0].As -= area;
    groups[1].As += area;
    return groups;
}

int RebarStatus(Wall& wall, double As)
{
    const auto [H, B] = Size(wall);
    // Ratios refer to the gross section: for 4000 by 200 a minimum of 0.0015 asks for 1200. The
    // minimum is tested first.
    if (As < wall.Get_MinBarRatio() * (H * B)) return WallRebarStatus::BelowMinimum;
    // Written as a negation so that a rhoMax that is not a number counts as exceeded.
    if (wall.m_Option.checkMaxRatio && !(As <= wall.m_Option.rhoMax * (H * B)))
        return WallRebarStatus::AboveMaximum;
    return WallRebarStatus::WithinLimits;
}

// The fields that the rows of check and design share.
template <class Result>
Result NewRow(const Forces& forces, int64_t row)
{
    Result result;
    result.lcId = forces.lcId[row];
    result.Pu = forces.Pu[row];
    result.Mu = forces.Mu[row];
    return result;
}

template <class Result>
void SetCapacity(const Wall& wall, const Capacity& c, Result& result)
{
    result.compAtStart = c.compAtStart;
    result.capped = c.capped;
    result.phiPn = c.phiPn;
    result.phiMn = c.phiMn;
    result.phiPnMax = c.phiPnMax;
    result.checkMaxRatio = wall.m_Option.checkMaxRatio;
    // The minimum ratio depends on whether the wall is being checked or designed, so the mode must
    // be set before rows are filled.
    result.rhoMin = wall.Get_MinBarRatio();
    result.rhoMax = wall.m_Option.rhoMax;
}

}  // namespace

// Finds the strength of given bars for each row of forces and the governing row of each end. The
// outputs are cleared before the input is tested, so a false return leaves no results of an
// earlier call.
bool Wall::Check_PuMn(Forces forces, const Groups& groups, int& rebarStatus, double& As, bool& foundT,
                      bool& foundF, int& idT, int& idF, double& ratioT, double& ratioF, double& unused1,
                      double& unused2, double& unused3, double& unused4, _UMD_RC_WALL_PM& curveT,
                      _UMD_RC_WALL_PM& curveF, State& capT, State& capF, State& balT, State& balF,
                      CArray<_UMD_RC_WALL_PM_CHK_RESULT>& results)
{
    // Comes first because the depths and the minimum ratio depend on the mode, which stays set
    // after the return.
    SetIsRCDgn(false);
    rebarStatus = idT = idF = 0;
    foundT = foundF = false;
    As = ratioT = ratioF = unused1 = unused2 = unused3 = unused4 = 0;
    curveT = curveF = {};
    capT = capF = balT = balF = {};
    results.RemoveAll();
    if (!HasValidRows(forces) || !IsSound(*this) || !AreSound(*this, groups) || TotalArea(groups) <= 0)
        return false;

    As = TotalArea(groups);
    rebarStatus = RebarStatus(*this, As);
    const Diagram diagram(*this, groups);
    balT = diagram.BalT;
    balF = diagram.BalF;
    Get_PMCurveData(true, balT.Pn, diagram.Po.Pn, groups, curveT);
    Get_PMCurveData(false, balF.Pn, diagram.Po.Pn, groups, curveF);

    const bool loaded = HasLoad(forces);
    Governing start, far;
    results.SetSize(forces.GetCount());
    for (int64_t i = 0; i < results.GetSize(); ++i) {
        auto& result = results[i] = NewRow<_UMD_RC_WALL_PM_CHK_RESULT>(forces, i);
        if (!forces.apply[i]) continue;
        const Capacity c = diagram.For(forces, i);
        // Rows without load would govern with their ratio of 0, so they are left out as long as
        // any row has a load. If none has, they are offered after all, so that a governing row is
        // still reported. Axial rows count at the far end here.
        if (!loaded || IsLoaded(forces, i)) (c.compAtStart ? start : far).Offer(i, c);
        SetCapacity(*this, c, result);
        result.rebarStatus = rebarStatus;
        result.ratio = c.ratio;
        result.capacity = c.state;
        result.balance = c.compAtStart ? balT : balF;
        result.curve = c.compAtStart ? curveT : curveF;
    }
    start.Write(forces, foundT, ratioT, idT);
    far.Write(forces, foundF, ratioF, idF);
    capT = start.capacity.state;
    capF = far.capacity.state;
    return true;
}

// Searches for the least steel whose worst ratio is just 1 or more, raises it to the minimum if
// the options ask for it, and then fills the rows for the final bars. `designed` keeps the result
// of the search, `final` the bars after raising.
bool Wall::Design_PuMn(Forces forces, int& rebarStatus, double& AsTotal, double& AsReq, bool& foundT,
                       bool& foundF, double& ratioT, double& ratioF, int& idT, int& idF, Groups& designed,
                       Groups& final, CArray<_UMD_RC_WALL_PM_DGN_RESULT>& results)
{
    SetIsRCDgn(true);
    rebarStatus = idT = idF = 0;
    foundT = foundF = false;
    AsTotal = AsReq = ratioT = ratioF = 0;
    designed.RemoveAll();
    final.RemoveAll();
    results.RemoveAll();
    const double coverFar = m_Rebar.dgnCoverFar, coverStart = m_Rebar.dgnCoverStart;
    if (!HasValidRows(forces) || !IsSound(*this) ||
        !AreSound(*this, EndGroups(*this, 1, FarShare(m_Option), coverFar, coverStart)) ||
        !std::isfinite(m_Option.searchMax + m_Option.searchMin))
        return false;

    const auto [H, B] = Size(*this);
    const double Ag = H * B, AsMin = Get_MinBarRatio() * Ag;
    const double rhoTop = m_Option.searchMax,
                 rhoLow = std::max(std::min(m_Option.searchMin, rhoTop - tol), 0.0);
    const bool loaded = HasLoad(forces);
    double ratio = 0;
    // Each call overwrites the ratios, flags and load cases too, so these outputs belong to
    // whichever arrangement was tried last.
    const auto arrange = [&](double As, Groups& groups) {
        return Design_OptimumArrange(forces, As, coverFar, coverStart, groups, ratio, foundT, foundF, ratioT,
                                     ratioF, idT, idF);
    };

    if (loaded) {
        // Halving search on the area: with rhoTop = 0.04 and rhoLow = 0 it tries 0.02 of Ag, then
        // 0.03 if that was too weak or 0.01 if it was enough.
        double As = Ag * rhoTop / 2, step = Ag * (rhoTop - rhoLow) / 2, enough = 0;
        for (int trial = 0; trial < std::max(MaxIter(*this), 1); ++trial) {
            if (!arrange(As, designed)) return false;
            // Every trial after a sufficient one is smaller than it, so the last area stored is
            // also the smallest found. It stays 0 if none was enough, and the last weak
            // arrangement is then kept.
            if (ratio >= 1) enough = As;
            // Accepts ratios from 1 up to, but not including, 1 + dgnTol.
            if (ratio >= 1 && ratio - 1 < m_Option.dgnTol) break;
            step /= 2;
            As += ratio < 1 ? step : -step;
        }
        // The ratio may jump across the accepted range, and the search end just below the jump.
        if (ratio < 1 && enough > 0 && !arrange(enough, designed)) return false;
    } else {
        // Without loads the lower bound of the search is placed in equal halves. The floor of 2 *
        // tol keeps the area above zero.
        designed = EndGroups(*this, std::max(Ag * rhoLow, 2 * tol), 0.5, coverFar, coverStart);
        foundT = foundF = true;
        idT = idF = forces.lcId[forces.GetCount() - 1];
    }

    // The required area is the designed one unless a limit is crossed, when it becomes that limit.
    // Both values and the status describe `designed`, not the raised bars.
    AsTotal = AsReq = TotalArea(designed);
    rebarStatus = RebarStatus(*this, AsTotal);
    if (rebarStatus == WallRebarStatus::BelowMinimum) AsReq = AsMin;
    if (rebarStatus == WallRebarStatus::AboveMaximum) AsReq = m_Option.rhoMax * Ag;

    final = designed;
    if (m_Option.dgnMinMode == _UMD_RC_WALL_OPTION::RaiseToMinimum && AsTotal < AsMin) {
        if (!loaded)
            final = EndGroups(*this, std::max(Ag * rhoLow, AsMin), FarShare(m_Option), coverFar, coverStart);
        else if (!arrange(AsMin, final))
            return false;
    }

    // The rows are filled for the final bars, including applied rows without load, which the
    // search skipped.
    const Diagram diagram(*this, final);
    results.SetSize(forces.GetCount());
    for (int64_t i = 0; i < results.GetSize(); ++i) {
        auto& result = results[i] = NewRow<_UMD_RC_WALL_PM_DGN_RESULT>(forces, i);
        if (!forces.apply[i]) continue;
        const Capacity c = diagram.For(forces, i);
        SetCapacity(*this, c, result);
        result.phi = c.state.phi;
    }
    return true;
}

// Divides a given area between the two ends so that the worst ratio becomes as large as the moves
// allow. Fails without a loaded row or a positive area, with the outputs cleared.
bool Wall::Design_OptimumArrange(Forces forces, double As, double coverFar, double coverStart, Groups& groups,
                                 double& ratio, bool& foundT, bool& foundF, double& ratioT, double& ratioF,
                                 int& idT, int& idF)
{
    groups.RemoveAll();
    ratio = ratioT = ratioF = 0;
    foundT = foundF = false;
    idT = idF = 0;
    const Groups ends = EndGroups(*this, As, FarShare(m_Option), coverFar, coverStart);
    if (!(As > 0) || !AreSound(*this, ends) || !IsSound(*this) || !HasValidRows(forces) || !HasLoad(forces))
        return false;

    groups = ends;
    // A Verdict keeps its own copies of the governing rows, so the temporary diagram may go.
    Verdict verdict(Diagram(*this, groups), forces);
    // The first arrangement uses up one of the iterations. With a fixed share there are no moves
    // at all.
    const int moves =
        m_Option.shareMode == _UMD_RC_WALL_OPTION::Optimise ? std::max(MaxIter(*this), 1) - 1 : 0;
    // Starting from halves, moves of As/4, As/8 and so on add up to less than As/2, so neither end
    // can drop below zero.
    double step = As / 4;
    for (int move = 0; move < moves && !verdict.IsCapped(); ++move, step /= 2) {
        const Governing worst = verdict.Worst();
        // Takes a move only if the worst ratio really rises, and only then changes groups and
        // verdict. A refused move leaves both as they were for the try in the other direction.
        const auto tryMove = [&](double area) {
            const Diagram moved(*this, MovedToFarEnd(groups, area));
            // The governing row alone rules out most moves.
            if (moved.For(forces, worst.row).ratio <= worst.capacity.ratio) return false;
            const Verdict next(moved, forces);
            if (next.Worst().capacity.ratio <= worst.capacity.ratio) return false;
            groups = moved.groups;
            verdict = next;
            return true;
        };
        // Towards the far end first, then towards the start. If both fail the step is halved and
        // tried again, until it is small: with As = 1000 and shiftRatio = 0.05 a failure at 62.5
        // goes on, one at 31.25 stops.
        if (!tryMove(step) && !tryMove(-step) && step <= As * m_Option.shiftRatio) break;
    }

    // Axial rows belong to no end. They show at both when they stand alone, or fail worse than the others.
    if (&verdict.Worst() == &verdict.axial &&
        (verdict.axial.capacity.ratio < 1 || !(verdict.start.found || verdict.far.found)))
        verdict.start = verdict.far = verdict.axial;
    // This may be an axial ratio that neither end shows, when it is the worst but at least 1 and
    // an end has rows of its own.
    ratio = verdict.Worst().capacity.ratio;
    verdict.start.Write(forces, foundT, ratioT, idT);
    verdict.far.Write(forces, foundF, ratioF, idF);
    return true;
}
