// The input checks of a layered beam, its strips, and its parts on either side of the neutral axis.
#include "keldra/rc/layered_beam/mesh_beam_companions.h"
#include "keldra/section/bar_reach.h"

namespace {

constexpr double tol = DGN_TOLERANCE;

bool NoneIsZero(std::initializer_list<double> values)
{
    return std::ranges::none_of(values, [](double x) { return IsZeroTol(x, tol); });
}

// The sum of all values that are read.
bool HoldsNumbers(const DGN_MESH_BEAM_INP& in)
{
    const DGN_MESH_BEAM_MATL& m = in.Matl;
    // One isfinite test covers the whole input because a NaN or an infinity in a term survives the
    // additions that follow. The flange sizes are added only where bFlange is set, so a section
    // without a flange may carry unset ones.
    double sum = in.Sect.bw + in.Sect.h + (in.Sect.bFlange ? in.Sect.bf + in.Sect.hf : 0.0);
    sum += m.fc + m.fy + m.Ec + m.Es + m.Model.epscu + m.Model.epsy + m.Model.epstl + m.Model.alpha +
           m.Model.beta1;
    sum += in.Phi.phiMin + in.Phi.phiMax + in.Phi.phiFixed;
    for (const auto& b : in.Rbars) sum += b.x + b.y + b.D + b.As;
    for (const auto& t : in.Tndns) sum += t.x + t.y + t.D + t.Ap + t.Aduct + t.P;
    for (const auto& [id, t] : m.mapTndn) sum += t.fpy + t.fps + t.Ep + t.epsy + t.epstl;
    return std::isfinite(sum);
}

// Bars may stay where cracked or sprayed concrete is left out of the section.
bool HasBarsInReach(const DGN_MESH_BEAM_INP& in)
{
    constexpr double kReach = 0.5;
    // The range 0 to h means that y is measured upwards from the bottom face, the same axis the
    // strips and the neutral axis use. An empty bar list passes.
    return std::ranges::none_of(
        in.Rbars, [h = in.Sect.h](const auto& bar) { return IsFarOutside(bar.y, 0, h, kReach); });
}

}  // namespace

// --- Checks ----------------------------------------------------------------------------------------

bool CKeldraMeshBeamCheck::CheckData(const DGN_MESH_BEAM_INP& input, bool checkBars, bool checkTendons) const
{
    // The finiteness test runs first, so the tolerance tests after it compare real numbers for the
    // fields it sums. checkBars and checkTendons switch off just the list checks; bars still have
    // to be in reach with checkBars false.
    return HoldsNumbers(input) && CheckSect(input.Sect) && CheckMatl(input.Matl) && HasBarsInReach(input) &&
           (!checkBars || CheckRbars(input.Rbars)) && (!checkTendons || CheckTndns(input.Tndns));
}

bool CKeldraMeshBeamCheck::CheckSect(const DGN_MESH_BEAM_SECT& sect) const
{
    return NoneIsZero({sect.bw, sect.h}) && (!sect.bFlange || NoneIsZero({sect.bf, sect.hf}));
}

bool CKeldraMeshBeamCheck::CheckMatl(const DGN_MESH_BEAM_MATL& m) const
{
    return NoneIsZero(
        {m.fc, m.fy, m.dValue3, m.Es, m.dValue6, m.Ec, m.Model.epscu, m.Model.alpha, m.Model.beta1});
}

bool CKeldraMeshBeamCheck::CheckRbars(const std::vector<DGN_MESH_BEAM_RBAR>& bars) const
{
    // An empty list fails, so checkBars should be set only where the section must have bars.
    // Writing the test as "at least tol" turns away zero and negative sizes alike.
    return !bars.empty() &&
           std::ranges::all_of(bars, [](const auto& b) { return b.D >= tol && b.As >= tol; });
}

bool CKeldraMeshBeamCheck::CheckTndns(const std::vector<DGN_MESH_BEAM_TNDN>& tendons) const
{
    return !tendons.empty() &&
           std::ranges::all_of(tendons, [](const auto& t) { return t.D >= tol && t.Ap >= tol; });
}

// --- Strips ----------------------------------------------------------------------------------------

bool CKeldraBeamMesher::MakeMesh(Parts& strips, const Input& input) const
{
    std::vector<double> levels;
    // Levels run downwards from h to 0, and each neighbouring pair bounds one strip, so n levels
    // make n - 1 strips.
    return MakeLevels(levels, input) && MakeStrips(strips, input, levels);
}

// Flange and web share the levels by their depths; each has one strip at least.
bool CKeldraBeamMesher::MakeLevels(std::vector<double>& levels, const Input& input) const
{
    constexpr int kLevels = 101;
    const double h = input.Sect.h, hf = input.Sect.hf;
    // Where the flange takes up the full depth there is no web to divide. The plain division is
    // used then, and MakeStrips still gives those strips the width bf.
    if (input.Sect.bFlange && h - hf > tol) {
        // With h = 500 and hf = 100, 101 * 100 / 500 = 20.2 gives the flange 20 levels and the web
        // 81. Without the shared one that is 100 levels, so 19 flange strips of about 5.3 and 80
        // web strips of 5. The lower bound of 2 keeps one strip in a very thin flange.
        const int flangeLevels = int(std::clamp(kLevels * hf / h, 2.0, double(kLevels)));
        std::vector<double> web;
        DivideRange(levels, h, h - hf, flangeLevels);
        DivideRange(web, h - hf, 0.0, std::max(kLevels - flangeLevels, 2));
        // The flange ends and the web begins at h - hf. Keeping both copies would make a strip of
        // no height between them.
        levels.pop_back();
        levels.insert(levels.end(), web.begin(), web.end());
    } else {
        DivideRange(levels, h, 0.0, kLevels);
    }
    return levels.size() >= 3;
}

bool CKeldraBeamMesher::MakeStrips(Parts& strips, const Input& input, const std::vector<double>& levels) const
{
    const DGN_MESH_BEAM_SECT& s = input.Sect;
    for (size_t i = 1; i < levels.size(); ++i) {
        // A strip is placed by its lower edge. The tolerance keeps the last flange strip, whose
        // lower edge is h - hf up to rounding, from getting the web's width.
        const bool flange = s.bFlange && IsGreaterEqualTol(levels[i], s.h - s.hf, tol);
        MakeRectPart(strips.emplace_back(), levels[i - 1], levels[i], flange ? s.bf : s.bw);
    }
    return !strips.empty();
}

void CKeldraBeamMesher::DivideRange(std::vector<double>& levels, double top, double bottom, int n) const
{
    levels.clear();
    // n has to be at least 2, or the division is by zero; MakeLevels sees to that. Both ends are
    // included: 100 to 0 with n = 5 gives 100, 75, 50, 25, 0.
    for (int k = 0; k < n; ++k) levels.push_back(top - k * (top - bottom) / (n - 1));
}

// --- Sides of the neutral axis ---------------------------------------------------------------------

bool CKeldraMeshBeamPart::GetConcParts(DGN_MESH_BEAM_PART_SET& out, const Parts& strips, double y,
                                       double beta) const
{
    out = {};
    // The block model needs no strips and builds its own rectangles. In both models Tens stays
    // empty here.
    if (!IsLayerModel(m_input)) return MakeBlockParts(out, y, beta);
    // Strips are taken whole by their own y; one that the axis cuts is not divided, so the strip
    // height sets how finely the compression zone follows y.
    for (const DGN_MESH_BEAM_PART& strip : strips)
        if (IsAtOrAbove(strip.y, y)) out.Comp.push_back(strip);
    return true;
}

bool CKeldraMeshBeamPart::MakeBlockParts(DGN_MESH_BEAM_PART_SET& out, double y, double beta) const
{
    const DGN_MESH_BEAM_SECT& s = m_input.Sect;
    // The block depth is measured from the top face. With h = 500, y = 300 and beta = 0.8 it is
    // 160; for hf = 100 that makes a flange part from 500 to 400 and a web part from 400 to 340.
    // The cap at h matters when the axis lies below the section.
    const double a = std::min((s.h - y) * beta, s.h);
    if (s.bFlange && a - s.hf > tol) {
        MakeRectPart(out.Comp.emplace_back(), s.h, s.h - s.hf, s.bf);
        MakeRectPart(out.Comp.emplace_back(), s.h - s.hf, s.h - a, s.bw);
    } else {
        MakeRectPart(out.Comp.emplace_back(), s.h, s.h - a, s.bFlange ? s.bf : s.bw);
    }
    return true;
}

bool CKeldraMeshBeamPart::SplitRebars(DGN_MESH_BEAM_PBAR_SET& out,
                                      const std::vector<DGN_MESH_BEAM_RBAR>& bars, double y) const
{
    out = {};
    // A bar on the axis itself goes to the compression side, by the same test that sorts the
    // strips. The result is false for an empty list, with both sides cleared.
    for (const auto& b : bars) (IsAtOrAbove(b.y, y) ? out.Comp : out.Tens).push_back({{b.x, b.y}, b.D, b.As});
    return !bars.empty();
}

bool CKeldraMeshBeamPart::SplitTendons(DGN_MESH_BEAM_PTND_SET& out,
                                       const std::vector<DGN_MESH_BEAM_TNDN>& tendons, double y) const
{
    out = {};
    for (const auto& t : tendons)
        (IsAtOrAbove(t.y, y) ? out.Comp : out.Tens)
            .push_back({t.nKind, {t.x, t.y}, t.nMatlId, t.D, t.Ap, t.Aduct, t.P, 0, 0, {}});
    return !tendons.empty();
}
