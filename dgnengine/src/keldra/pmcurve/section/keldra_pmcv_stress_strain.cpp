/*
 * Turns strains into stresses for the concrete cells and the bars, steel fibres and tendons of a
 * section, with compression positive and tension negative. SetMatlData has to come first, as each
 * law and curve is looked up in the settings it stores; SetData must precede tendon strains, which
 * need the section properties and prestress sums it keeps. For concrete, GetConcLaw gathers the
 * values of a cell's law and that law gives the stress at a height. For bars, GetTensStrain finds
 * the strain from the neutral axis and GetBarStress turns it into stress. The functions for axis
 * kinds 1 and 3 serve full compression and pure tension, where no neutral axis depth enters.
 */
#include "keldra/pmcurve/section/keldra_pmcv_stress_strain.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "platform/ulvane.h"

namespace {

using Curve = std::vector<DGN_MESH_PMCV_STRN_STRS>;

// Stress over strength by strain, for bars without a curve of their own.
const Curve& GetBuiltinCurve()
{
    // Filled from the service at the first call and kept for the rest of the run. If the two lists
    // differ in length, the surplus values are dropped.
    static const Curve curve = [] {
        std::vector<double> strains, ratios;
        dgn::lib::IDgnStressStrain* service = dgn::lib::IDgnStressStrain::Instance();
        service->GetBuiltinStrains(strains);
        service->GetBuiltinStressRatios(ratios);
        Curve points;
        for (size_t i = 0; i < std::min(strains.size(), ratios.size()); ++i)
            points.push_back({strains[i], ratios[i]});
        return points;
    }();
    return curve;
}

// 0 without a curve.
double GetLargestStress(const Curve* curve)
{
    // Starting from 0 means that a curve with tension points alone also gives 0.
    double largest = 0.0;
    if (curve)
        for (const DGN_MESH_PMCV_STRN_STRS& point : *curve) largest = std::max(largest, point.Stress);
    return largest;
}

double GetLeastStress(const Curve& curve)
{
    double least = 0.0;
    for (const DGN_MESH_PMCV_STRN_STRS& point : curve) least = std::min(least, point.Stress);
    return least;
}

// A curve without a tension branch of its own is mirrored.
bool HasTensionBranch(const Curve& curve)
{
    return std::any_of(curve.begin(), curve.end(),
                       [](const auto& point) { return IsNegativeTol(point.Stress, DGN_TOLERANCE); });
}

double GetUserStress(const Curve* curve, double strain)
{
    if (!curve) return 0.0;
    // A strain in compression is looked up directly, as is one in tension if the curve covers it.
    // Otherwise the value at the opposite strain is negated: -0.001 gives minus the stress at
    // 0.001.
    if (strain > 0.0 || HasTensionBranch(*curve)) return InterpolatePoints(strain, *curve);
    return -InterpolatePoints(-strain, *curve);
}

// One curve for a class of materials serves them all, whatever its key.
template <class Key>
const Curve* FindCurve(const std::map<Key, DGN_MESH_PMCV_STRN_STRS_CURV>& curves, const Key& key)
{
    if (curves.size() == 1) return &curves.begin()->second.Points;
    // With several curves the key has to match, and null tells the caller there is none. The
    // pointer leads into the map, so it holds only as long as the settings are not replaced.
    const auto found = curves.find(key);
    return found == curves.end() ? nullptr : &found->second.Points;
}

// A curve with points whose own model was left out follows the law of its class.
template <class Key>
void SetModelsLeftOut(std::map<Key, DGN_MESH_PMCV_STRN_STRS_CURV>& curves, uint32_t law)
{
    // Model 0 stands for "none given". An entry without points keeps it, and FindModel then
    // returns that 0 and not the standard law.
    for (auto& [key, curve] : curves)
        if (curve.Model == 0 && !curve.Points.empty()) curve.Model = law;
}

template <class Key>
uint32_t FindModel(const std::map<Key, DGN_MESH_PMCV_STRN_STRS_CURV>& curves, const Key& key,
                   uint32_t standard)
{
    // Unlike FindCurve, this needs the exact key even if there is just one curve. A material with
    // another key therefore follows the standard law, and if that is the user curve it still gets
    // the points of the single one.
    const auto found = curves.find(key);
    return found == curves.end() ? standard : found->second.Model;
}

DGN_MESH_PMCV_STRS_KEY_CON KeyOf(const DGN_MESH_PMCV_MESH_ELEM& cell)
{
    return {cell.MatId, cell.Flag};
}

bool HasUserCurve(const std::map<DGN_MESH_PMCV_STRS_KEY_BAR, DGN_MESH_PMCV_STRN_STRS_CURV>& curves)
{
    return std::any_of(curves.begin(), curves.end(), [](const auto& entry) {
        // Entries under material 0 or without points do not count as a user's curve.
        return entry.first.MatId != 0 && !entry.second.Points.empty();
    });
}

uint32_t UserLawOf(const DGN_MESH_PMCV_BAR& bar)
{
    // Rebar has a list of laws of its own, while steel fibres and tendons share the other, so the
    // number of the user curve must come from the right one.
    return bar.Kind == PMCvBar::Rebar ? uint32_t(PMCvRebarLaw::UserCurve) : uint32_t(PMCvSteelLaw::UserCurve);
}

bool IsInactiveTendon(const DGN_MESH_PMCV_BAR& bar)
{
    return bar.Kind == PMCvBar::Tendon && bar.Tendon.Type != PMCvTendon::Active;
}

double GetYieldStrain(const DGN_MESH_PMCV_BAR& bar)
{
    return Divide(bar.Fy, bar.Es);
}

// At full compression the bars may reach their yield strength, unless the strain limit stops them before.
bool IsYieldReached(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg)
{
    // A limit of zero means that there is none. With Fy = 400 and Es = 200000 the yield strain is
    // 0.002, so a limit of 0.003 does not stop the bar.
    return IsZeroTol(arg.StrainLimit, DGN_TOLERANCE) ||
           IsGreaterEqualTol(arg.StrainLimit, GetYieldStrain(*arg.Bar), DGN_TOLERANCE);
}

// Plane section with the ultimate strain at the compression face.
double GetLinearStrain(const DGN_MESH_PMCV_STRS_ARG_BAR& arg)
{
    // Positive above the neutral axis, negative below. For StrainCu = 0.003 and C = 300, a bar at
    // depth 100 gets 0.002 and one at depth 500 gets -0.002.
    return arg.StrainCu * Divide(arg.C - arg.Depth, arg.C);
}

// The same until the extreme tension element is at its limit strain, 0.002 beyond yield; from there on that
// strain is fixed.
double GetControlledStrain(const DGN_MESH_PMCV_STRS_ARG_BAR& arg)
{
    const double limit = GetYieldStrain(*arg.Bar) + 0.002, tensionHeight = arg.TensionDepth - arg.C;
    // Compares the strain at the extreme tension depth with the limit, multiplied out so that C =
    // 0 needs no division. At the point of change both formulas give the same strain, so there is
    // no jump.
    if (!(arg.StrainCu * tensionHeight > limit * arg.C)) return GetLinearStrain(arg);
    // The plane now turns about the limit strain at the tension depth. With a limit of 0.004,
    // StrainCu = 0.003, C = 100 and a tension depth of 500, the bar at 500 gets -0.004 instead of
    // -0.012, and one at depth 50 gets 0.0005.
    return limit * Divide(arg.C - arg.Depth, tensionHeight);
}

}  // namespace

void CKeldraPMCvStressStrain::SetMatlData(const DGN_MESH_PMCV_SSCV& settings)
{
    m_settings = settings;
    // Fills in the stored copy only; the caller's settings stay as they are.
    SetModelsLeftOut(m_settings.ConCurves, settings.Model[PMCvModel::Concrete]);
    // The laws of the bar kinds follow that of the concrete in `Model`, hence kind + 1.
    // GetBarModel relies on the same offset.
    for (uint32_t kind = 0; kind < PMCvBar::Count; ++kind)
        SetModelsLeftOut(m_settings.BarCurves[kind], settings.Model[kind + 1]);
    m_nonlinearConc = settings.Model[PMCvModel::Concrete] == PMCvConcreteLaw::UserCurve;
    // Concrete and steel fibres count as nonlinear by the law of their class, rebar and tendons by
    // having a curve with points.
    m_nonlinearMatl = m_nonlinearConc || settings.Model[PMCvModel::SteelFibre] == PMCvSteelLaw::UserCurve ||
                      HasUserCurve(settings.BarCurves[PMCvBar::Rebar]) ||
                      HasUserCurve(settings.BarCurves[PMCvBar::Tendon]);
}

void CKeldraPMCvStressStrain::SetData(const DGN_MESH_PMCV_RSEC& section)
{
    m_prop = section.Prop;
    // Set to zero first, so that a second section does not add to the prestress of the one before.
    m_tendonP = m_tendonM = 0.0;
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars) {
        if (bar.Kind != PMCvBar::Tendon || IsInactiveTendon(bar)) continue;
        const double force = bar.Tendon.Fpe * bar.Area;
        m_tendonP += force;
        // The heights are used as they stand in the section and must refer to the same origin as
        // its Ix, because GetInitialStrain combines the two.
        m_tendonM += force * bar.Pos.y;
    }
}

// --- Concrete ------------------------------------------------------------------------------------

uint32_t CKeldraPMCvStressStrain::GetConcModel(const DGN_MESH_PMCV_MESH_ELEM& cell) const
{
    return FindModel(m_settings.ConCurves, KeyOf(cell), m_settings.Model[PMCvModel::Concrete]);
}

// The factor follows the request's own concrete law, also for cells that have another one.
double CKeldraPMCvStressStrain::GetPeakStressFactor(double alpha1, double eta, double factor) const
{
    switch (m_settings.Model[PMCvModel::Concrete]) {
        case PMCvConcreteLaw::Block: return eta * factor;
        case PMCvConcreteLaw::ParabolaFalling:
        case PMCvConcreteLaw::ParabolaRectangle: return alpha1 * factor;
        case PMCvConcreteLaw::UserCurve: return factor;
        default: return 1.0;
    }
}

double CKeldraPMCvStressStrain::GetPeakStress(const double& fc, const double& alpha1, const double& eta,
                                              const double& factor) const
{
    return fc * GetPeakStressFactor(alpha1, eta, factor);
}

PMCvConcLaw CKeldraPMCvStressStrain::GetConcLaw(const dgn::link::PMDgnPart& table,
                                                const DGN_MESH_PMCV_MESH_ELEM& cell, double c) const
{
    const double beta1 = table.dValue[PMDgnValue::Beta1];
    PMCvConcLaw law;
    // The model is the cell's own, whereas the peak stress and its strain below follow the
    // concrete law of the request.
    law.Model = GetConcModel(cell);
    law.Peak = GetPeakStress(cell.Fc, table.dValue[PMDgnValue::Alpha1], table.dValue[PMDgnValue::Eta],
                             table.dValue[PMDgnValue::ConcreteFactor]);
    law.StrainCu = table.dValue[PMDgnValue::UltimateStrain];
    // Strain per unit of height above the neutral axis: 0.003 over c = 300 gives 0.00001.
    law.StrainRate = Divide(law.StrainCu, c);
    switch (m_settings.Model[PMCvModel::Concrete]) {
        // The block covers beta1 * c from the compression face, so it begins at the strain found
        // (1 - beta1) * c above the neutral axis. With beta1 = 0.8 and 0.003 that is 0.0006.
        case PMCvConcreteLaw::Block: law.PeakStrain = law.StrainCu * (1.0 - beta1); break;
        case PMCvConcreteLaw::ParabolaFalling: law.PeakStrain = 0.002; break;
        // A parabola that starts with the slope Ec has its top at 2 * Peak / Ec: 25.5 and 25500
        // give 0.002.
        case PMCvConcreteLaw::ParabolaRectangle: law.PeakStrain = Divide(2.0 * law.Peak, cell.Ec); break;
        case PMCvConcreteLaw::UserCurve: law.PeakStrain = law.StrainCu; break;
        default: break;
    }
    // May stay null if several curves exist and none matches. The curve belongs to the stored
    // settings, so the law must not be used after they are replaced.
    if (law.Model == PMCvConcreteLaw::UserCurve) law.Curve = FindCurve(m_settings.ConCurves, KeyOf(cell));
    return law;
}

double CKeldraPMCvStressStrain::GetCompStress(const dgn::link::PMDgnPart& table,
                                              const DGN_MESH_PMCV_STRS_ARG_CON& arg) const
{
    return arg.Cell ? GetConcLaw(table, *arg.Cell, arg.C).GetStress(arg.Height) : 0.0;
}

double CKeldraPMCvStressStrain::GetCompStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_CON_P0& arg) const
{
    if (!arg.Cell) return 0.0;
    const uint32_t model = GetConcModel(*arg.Cell);
    // Under full compression the height does not matter, so each law numbered below the user curve
    // gives its peak stress. A user curve gives its largest stress without the factors, and a
    // number beyond it gives 0.
    if (model < PMCvConcreteLaw::UserCurve)
        return GetPeakStress(arg.Cell->Fc, arg.Alpha1, arg.Eta, arg.Factor);
    return model == PMCvConcreteLaw::UserCurve
               ? GetLargestStress(FindCurve(m_settings.ConCurves, KeyOf(*arg.Cell)))
               : 0.0;
}

PMCvConcLaw CKeldraPMCvStressStrain::GetConcLawForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_CON_P0& arg) const
{
    // Only the peak is set, and the other members keep their defaults.
    PMCvConcLaw law;
    law.Peak = GetCompStressForAxisKind1(arg);
    return law;
}

void CKeldraPMCvStressStrain::GroupCells(const std::vector<DGN_MESH_PMCV_MESH_ELEM>& cells,
                                         std::vector<uint32_t>& group, std::vector<uint32_t>& first)
{
    group.resize(cells.size());
    first.clear();
    // The key holds just those fields of a cell that GetConcLaw reads, so one law can serve a
    // whole group. If that function comes to use another field, it must be added here. The values
    // are compared exactly.
    std::map<std::tuple<double, double, uint32_t, bool>, uint32_t> groups;
    for (size_t i = 0; i < cells.size(); ++i) {
        const DGN_MESH_PMCV_MESH_ELEM& cell = cells[i];
        // Groups are numbered in order of appearance, and `first` holds the index of the first
        // cell of each. Cells A, A, B, A give the groups 0, 0, 1, 0 and the first cells 0, 2.
        const auto [entry, isNew] =
            groups.try_emplace({cell.Fc, cell.Ec, cell.MatId, cell.Flag}, uint32_t(first.size()));
        if (isNew) first.push_back(uint32_t(i));
        group[i] = entry->second;
    }
}

// --- Bars, steel fibres and tendons --------------------------------------------------------------

uint32_t CKeldraPMCvStressStrain::GetBarModel(const DGN_MESH_PMCV_BAR& bar) const
{
    // The kind indexes both arrays unchecked, so callers test it before they ask for a model or a
    // curve.
    return FindModel(m_settings.BarCurves[bar.Kind], {bar.MatId}, m_settings.Model[bar.Kind + 1]);
}

const Curve* CKeldraPMCvStressStrain::GetBarCurve(const DGN_MESH_PMCV_BAR& bar) const
{
    return FindCurve(m_settings.BarCurves[bar.Kind], {bar.MatId});
}

bool CKeldraPMCvStressStrain::IsUserCurve(const DGN_MESH_PMCV_BAR& bar) const
{
    return GetBarModel(bar) == UserLawOf(bar);
}

double CKeldraPMCvStressStrain::GetInitialStrain(const DGN_MESH_PMCV_BAR& tendon, double ec) const
{
    const double area = m_prop.Value[PMCvProp::Area], ix = m_prop.Value[PMCvProp::Ix];
    // Concrete stress at the tendon's height due to all active tendons, from their axial force and
    // their moment about the x axis.
    const double concrete = Divide(m_tendonP, area) + Divide(m_tendonM * tendon.Pos.y, ix);
    // The strain the tendon has when the concrete around it is relieved of its prestress, negative
    // as tension. A concrete stress of 10 with ec = 25000 and an Fpe of 1000 with Es = 200000 give
    // -0.0004 - 0.005 = -0.0054.
    return -Divide(concrete, ec) - Divide(tendon.Tendon.Fpe, tendon.Es);
}

double CKeldraPMCvStressStrain::GetTensStrain(const DGN_MESH_PMCV_STRS_ARG_BAR& arg) const
{
    if (!arg.Bar || arg.Bar->Kind > PMCvBar::Tendon || IsInactiveTendon(*arg.Bar)) return 0.0;
    const DGN_MESH_PMCV_BAR& bar = *arg.Bar;
    const uint32_t model = GetBarModel(bar);
    // A number beyond the user curve is no known law, and GetBarStress gives such a bar no stress
    // either.
    if (model > UserLawOf(bar)) return 0.0;
    // Only rebar under the built-in law has its tension strain limited; the others follow the
    // plane section, to which a tendon adds its prestress.
    if (bar.Kind == PMCvBar::Rebar && model == PMCvRebarLaw::BuiltIn) return GetControlledStrain(arg);
    return GetLinearStrain(arg) + (bar.Kind == PMCvBar::Tendon ? GetInitialStrain(bar, arg.Ec) : 0.0);
}

double CKeldraPMCvStressStrain::GetTensStress(const DGN_MESH_PMCV_STRS_ARG_BAR& arg) const
{
    return arg.Bar ? GetBarStress(*arg.Bar, GetTensStrain(arg)) : 0.0;
}

double CKeldraPMCvStressStrain::GetBarStress(const DGN_MESH_PMCV_BAR& bar, double strain) const
{
    if (bar.Kind > PMCvBar::Tendon || IsInactiveTendon(bar)) return 0.0;
    const uint32_t model = GetBarModel(bar);
    // Applies to every kind of bar, so the steel laws must give this law the same number as the
    // rebar laws do. With Fy = 400 and Es = 200000, a strain of 0.003 is capped at 400 and -0.001
    // gives -200.
    if (model == PMCvRebarLaw::ElasticPlastic) return std::max(-bar.Fy, std::min(bar.Es * strain, bar.Fy));
    if (bar.Kind == PMCvBar::Rebar && model == PMCvRebarLaw::BuiltIn) return GetBuiltinStress(bar, strain);
    return IsUserCurve(bar) ? GetUserStress(GetBarCurve(bar), strain) : 0.0;
}

// Elastic up to 0.8 of the characteristic strength 1.15 fy, then along the built-in curve.
double CKeldraPMCvStressStrain::GetBuiltinStress(const DGN_MESH_PMCV_BAR& bar, double strain) const
{
    const double strength = 1.15 * bar.Fy, size = std::fabs(strain);
    const double sign = IsNotNegativeTol(strain, DGN_TOLERANCE) ? 1.0 : -1.0;
    // With Fy = 400 and Es = 200000 the strength is 460: the bar is elastic up to 368, a strain of
    // 0.00184, and has the stress 400 from 0.004 on. The curve serves only between the two, read
    // by the size of the strain and scaled by the strength.
    if (IsGreaterEqualTol(size, 0.002 + GetYieldStrain(bar), DGN_TOLERANCE)) return sign * bar.Fy;
    if (IsLessEqualTol(size * bar.Es, 0.8 * strength, DGN_TOLERANCE)) return strain * bar.Es;
    return sign * strength * InterpolatePoints(size, GetBuiltinCurve());
}

double CKeldraPMCvStressStrain::GetTBarStrainForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const
{
    if (!arg.Bar || arg.Bar->Kind > PMCvBar::SteelFibre) return 0.0;
    // A limit at or beyond yield does not cap the strain at itself; the ultimate strain of the
    // concrete is used then.
    return IsYieldReached(arg) ? arg.StrainCu : arg.StrainLimit;
}

double CKeldraPMCvStressStrain::GetTBarStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const
{
    if (!arg.Bar || arg.Bar->Kind > PMCvBar::SteelFibre) return 0.0;
    // The limit lies below yield here, so the bar is still elastic, whatever its law.
    if (!IsYieldReached(arg)) return arg.StrainLimit * arg.Bar->Es;
    // Apart from user curves, the stress at yield is the one the caller supplies.
    return IsUserCurve(*arg.Bar) ? GetBarStress(*arg.Bar, arg.StrainCu) : arg.Stress;
}

double CKeldraPMCvStressStrain::GetTendonStrainForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const
{
    if (!arg.Bar || arg.Bar->Kind != PMCvBar::Tendon || IsInactiveTendon(*arg.Bar)) return 0.0;
    // For tendons any limit other than zero applies, without the comparison with yield made for
    // the other bars.
    const double strain = IsZeroTol(arg.StrainLimit, DGN_TOLERANCE) ? arg.StrainCu : arg.StrainLimit;
    return strain + GetInitialStrain(*arg.Bar, arg.Ec);
}

double CKeldraPMCvStressStrain::GetTendonStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const
{
    if (!arg.Bar || arg.Bar->Kind != PMCvBar::Tendon) return 0.0;
    // An inactive tendon ends as 0, since GetBarStress refuses it whatever the strain.
    return GetBarStress(*arg.Bar, GetTendonStrainForAxisKind1(arg));
}

double CKeldraPMCvStressStrain::GetTensStrainForAxisKind3(const DGN_MESH_PMCV_STRS_ARG_BAR_PT& arg) const
{
    if (!arg.Bar || arg.Bar->Kind > PMCvBar::Tendon || IsInactiveTendon(*arg.Bar)) return 0.0;
    // Worked back from the stress as if the bar were elastic, also for user curves. A stress of
    // -400 with Es = 200000 and an offset of 0.001 gives -0.002 - 0.001 = -0.003.
    return Divide(GetTensStressForAxisKind3(arg), arg.Bar->Es) - arg.StrainOffset;
}

double CKeldraPMCvStressStrain::GetTensStressForAxisKind3(const DGN_MESH_PMCV_STRS_ARG_BAR_PT& arg) const
{
    if (!arg.Bar || arg.Bar->Kind > PMCvBar::Tendon || IsInactiveTendon(*arg.Bar)) return 0.0;
    // The stress passed in is a positive amount and becomes negative as tension.
    if (!IsUserCurve(*arg.Bar)) return -arg.Stress;
    const Curve* curve = GetBarCurve(*arg.Bar);
    // A tension branch already holds negative stresses, so its least value is returned as it is:
    // -450 for a curve from -450 to 400. A curve from 0 to 400 is mirrored to -400, and without a
    // curve the result is zero.
    if (curve && HasTensionBranch(*curve)) return GetLeastStress(*curve);
    return -GetLargestStress(curve);
}
