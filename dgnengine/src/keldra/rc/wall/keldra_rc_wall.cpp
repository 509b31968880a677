// The wall's settings, depths and reinforcement queries.
#include "keldra/rc/wall/wall_rules.h"

using namespace wall_rules;

namespace {

// The depth to bars at the cover from the other end, or at an eighth of the length without one.
double DepthByCover(double H, double cover)
{
    // For H = 4000 a cover of 200 gives 3800, and a cover of 0 gives 3500.
    return cover != 0 ? H - cover : 0.875 * H;
}

}  // namespace

Wall::CKeldra_RC_Wall_USD(int code) : CKeldraRC(code)
{
    // Fixed limits elsewhere, such as the 16 and 400 of Get_MinBarRatio, are compared with values
    // in these units.
    Set_CodeUnitIndex(LengthIndex::Mm, ForceIndex::N);
}

Wall::~CKeldra_RC_Wall_USD() = default;

void Wall::Reset_Variables()
{
    CKeldraRC::Reset_Variables();
    for (_UMD_RC_WALL_FORCE& forces : m_HostForces) forces.Initialize();
    m_Rebar.Initialize();
    m_ShearRebar.Initialize();
    m_Option.Initialize();
    m_dHost1 = m_dHost2 = 0;
}

double Wall::Get_Dmax(bool compAtStart, const Groups& groups)
{
    // Positions count from the start, so they are depths when the start is compressed and H - pos
    // when the far end is. With H = 3000 and bars at 100 and 2900 both directions give 2900.
    // Without a positive depth the cover decides.
    const double H = Size(*this).H;
    double dmax = 0;
    for (const auto& group : groups) dmax = std::max(dmax, compAtStart ? group.pos : H - group.pos);
    return dmax != 0 ? dmax : DepthByCover(H, compAtStart ? m_Rebar.dgnCoverFar : m_Rebar.dgnCoverStart);
}

double Wall::Get_Dmax(bool compAtStart)
{
    if (!HasPmRules(GetDgnCode())) return 0.0;
    // Design goes by the covers, while a check looks for the outermost of the bars in m_Rebar.
    return IsRCDgn() ? Get_Deff(compAtStart) : Get_Dmax(compAtStart, m_Rebar.groups);
}

double Wall::Get_Deff(bool compAtStart)
{
    if (!HasPmRules(GetDgnCode())) return 0.0;
    const double design = compAtStart ? m_Rebar.dgnCoverFar : m_Rebar.dgnCoverStart;
    const double check = compAtStart ? m_Rebar.chkCoverFar : m_Rebar.chkCoverStart;
    // A check prefers its own cover, but falls back to the design cover when that is 0.
    return DepthByCover(Size(*this).H, IsRCChk() && check != 0 ? check : design);
}

double Wall::Get_TensFiberToRebarOut(int end) const
{
    const auto& layers = end != 0 ? m_Rebar.layersFar : m_Rebar.layersStart;
    // A first layer centred 50 from the face with bars of 20 gives 40.
    return layers.IsEmpty() ? 0.0 : layers[0].faceDist - layers[0].dia1 / 2;
}

double Wall::Get_MinBarRatio() const
{
    const auto thin = [](const _UMD_RC_BEAM_REBAR_UNIT& layer) {
        return layer.dia1 <= 16 && layer.dia2 <= 16;
    };
    const bool thinBars =
        std::ranges::all_of(m_Rebar.layersFar, thin) && std::ranges::all_of(m_Rebar.layersStart, thin);
    // The lower ratio needs all the conditions at once. Empty layers count as thin, since all_of
    // holds for an empty range.
    return HasShearRules(GetDgnCode()) && IsRCChk() && m_dFy >= 400 && thinBars ? 0.0012 : 0.0015;
}

double Wall::Get_RbarSpace(bool compAtStart)
{
    if (!IsKciCode(GetDgnCode()) && !IsLimitStateCode(GetDgnCode())) return 0.0;
    const auto& layers = compAtStart ? m_Rebar.layersFar : m_Rebar.layersStart;
    // The bars of the first layer share the thickness B: 200 with 2 bars gives 100. A count of
    // zero is caught before the division.
    return layers.IsEmpty() || layers[0].count == 0 ? 0.0 : Size(*this).B / layers[0].count;
}

double Wall::Get_RbarAstChk(bool compAtStart) const
{
    if (!HasPmRules(GetDgnCode())) return 0.0;
    return compAtStart ? m_Rebar.chkAsFar : m_Rebar.chkAsStart;
}
