// The cracked transformed section of a beam.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_beam_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

// Sums about the neutral axis; distances are positive towards the compressed face.
struct Transformed
{
    double A = 0, I = 0;
    double Sc = 0, St = 0;  // first moments of the two sides

    void Add(double area, double ownInertia, double distance)
    {
        // The parallel axis theorem. Both first moments are summed as positive values, so that the
        // search can compare them directly.
        A += area;
        I += ownInertia + area * distance * distance;
        (distance < 0 ? St : Sc) += area * std::fabs(distance);
    }
    void AddRectangle(double width, double from, double to)
    {
        const double depth = to - from;
        // A part the neutral axis has not reached comes with a depth of 0 or less and adds
        // nothing, so callers need not test for it.
        if (depth > 0) Add(width * depth, width * depth * depth * depth / 12, (from + to) / 2);
    }
    // A compressed bar displaces its own area of concrete.
    void AddLayer(const _UMD_RC_BEAM_REBAR_UNIT& layer, double n, bool plate, double distance)
    {
        if (layer.area1 * layer.count <= 0) return;
        // Two sizes count as their mean for each bar.
        const auto total = [&layer](double first, double second) {
            return (layer.area2 != 0 ? (first + second) * 0.5 : first) * layer.count;
        };
        double I0 = total(CDgnMathFunc::mathMomentOfInertiaCircle(layer.dia1 / 2),
                          CDgnMathFunc::mathMomentOfInertiaCircle(layer.dia2 / 2));
        if (plate) I0 = layer.spacing < DGN_TOLERANCE ? 0.0 : I0 / layer.spacing;
        const double weight = distance < 0 ? n : n - 1;
        Add(weight * total(layer.area1, layer.area2), weight * I0, distance);
    }
};

}  // namespace

bool CKeldra_RC_Beam_Base_USD_LSD::Get_CrackedSectProperty(double n, bool pos, double& c, double& A,
                                                           double& I) const
{
    const double h = m_dSectDim[ShapeDim::Height], b = m_dSectDim[ShapeDim::Width],
                 bw = m_dSectDim[ShapeDim::Web], hf = m_dSectDim[ShapeDim::Flange];
    const bool tee = m_nSectType == ShapeIndex::T;
    Transformed sum;
    double lower = 0, upper = h;
    for (int trial = 0; trial < 21; ++trial) {
        c = (lower + upper) / 2;
        sum = {};
        sum.AddRectangle(tee ? bw : b, 0, c);
        // The overhangs reach down to hf: with hf = 120, c = 200 counts distances from 80 to 200,
        // and c = 100 counts 0 to 100.
        if (tee && pos) sum.AddRectangle(b - bw, std::max(c - hf, 0.0), c);
        // Here the flange is at the tension face and counts once c exceeds h - hf.
        if (tee && !pos) sum.AddRectangle(b - bw, 0, c - (h - hf));
        for (const auto& layer : Layers(pos)) sum.AddLayer(layer, n, plateType, c - layer.faceDist);
        for (const auto& layer : Layers(!pos)) sum.AddLayer(layer, n, plateType, c - (h - layer.faceDist));

        if (std::fabs(sum.Sc / (sum.St == 0 ? DGN_TOLERANCE : sum.St) - 1) < 0.001) break;
        (sum.St >= sum.Sc ? lower : upper) = c;
    }
    A = sum.A;
    I = sum.I;
    // Input is judged after the search, which ends after 21 trials whatever it is given. Refused
    // input leaves zeros.
    const bool flangeSound = !tee || (bw >= 0 && hf >= 0 && !IsGreaterTol(hf, h, DGN_TOLERANCE));
    if (std::isfinite(c + A + I + b) && std::min({n, h, b}) >= 0 && flangeSound && LayersHoldNumbers())
        return true;
    c = A = I = 0;
    return false;
}
