// Designs a reinforced-concrete beam, 300 x 600 mm, for 240 kNm: required steel, strength of the bars chosen,
// and cracked section. Concrete of 24 MPa, steel of 400 MPa, by the rules of ACI 318M; N and mm.
//
// For another design code pass its id, and change the values to its units (docs/design-codes.md). A few ids
// need more: 153, 162, 165 and 175 to 178 the design strengths of the materials as fc and fy; 135 and 166
// SetLongTerm and SetAlphacc; 109 and 114 their 1.15 for bars, in place PartialFactor::Steel of
// m_dUserFactor.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "keldra/design_code.h"
#include "keldra/keldra_mesh_beam.h"
#include "keldra/keldra_rc_beam_usd.h"

int main(int argc, char** argv)
{
    const auto refuse = [](const char* reason) {
        std::printf("%s\n", reason);
        return 1;
    };
    const int code = argc > 1 ? std::atoi(argv[1]) : DesignCode::AciMetric;
    const double b = 300, h = 600, cover = 60, d = h - cover;
    const double fc = 24, fy = 400, Ec = 23025, Es = 200000, Mu = 240e6;
    const double barDia = 25.4, barArea = 506.7;

    // 1. The section and its materials.
    CKeldra_RC_Beam_USD beam(code);
    beam.m_nSectType = ShapeIndex::Rectangle;
    beam.m_dSectDim[ShapeDim::Height] = h;
    beam.m_dSectDim[ShapeDim::Width] = b;
    beam.m_dSectArea = b * h;
    beam.m_dSectCenY = h / 2;
    beam.m_dFc = fc;
    beam.m_dFy = fy;
    beam.m_dEs = Es;
    // The alpha cc of 179 and 193, 0.67, and 1 by EN 1992. For a national value leave this out: SetAlphacc.
    beam.m_bAlphaccByCode = true;
    if (!beam.Get_DgnConPhiDef(code, beam.m_dUserFactor[FactorSet::Basic], FactorSet::Basic))
        return refuse("The library has no strength factors for this design code.");
    if (beam.Calc_Beta() == 0) return refuse("The library has no stress block for this design code.");

    // 2. Design strengths and stress block, and the strength factor of pure tension, which bending has too
    // while its steel strains enough: 1 for codes that reduce the materials instead.
    const double fcd = beam.Get_fc_Common_LSD(fc, 0), fyd = beam.Get_ft_Common_LSD(fy, false, 0);
    const double alpha = beam.GetEtaKDS(fc) * beam.Calc_Alpha(), beta1 = beam.Calc_Beta();
    const double phiTension = beam.Calc_Phi(-1, 0, 1, -1, 0, false, false);

    // 3. The steel required, and bars for it in one layer.
    double AsRequired;
    if (!beam.Get_RequiedRebar4Rectangle(code, alpha * fcd, fyd, b, d, Mu / phiTension, AsRequired))
        return refuse("The section is too small for this moment.");
    const double count = std::ceil(AsRequired / barArea), As = count * barArea;
    if (count > beam.Get_MaxBarNoPerLayer(code, b - 2 * cover, barDia, LapSplice::None))
        return refuse("The bars don't fit in one layer.");

    // 4. Their strength. They must yield, and stay below the largest ratio. One of 0 means that the library
    // has no rule: limit c / d by the code of practice.
    double a, c, strain, fs;
    CArray<_UMD_RC_BEAM_NEUT_AXIS_RES> trials;
    const double rhoMax =
        std::max(beam.Calc_RhoMax(code, fc, fy),
                 beam.Get_RebarRho_Max(code, beam.Get_RebarRho_Balanced(code, fc, fy), false));
    if (!beam.Get_Mn_Dgn(fcd, fyd, As, d, a, c, strain, fs, trials) || fs < fyd ||
        (rhoMax > 0 && As > rhoMax * b * d))
        return refuse("The steel is above the largest ratio: the section is too small.");
    const double Mn = As * fs * (d - a / 2);
    const double Pb = alpha * fcd * b * beta1 * beam.Calc_cb_LSD(1, d) - fyd * As;  // balanced
    const double phi = beam.Calc_Phi(0, Pb, strain, -fyd * As, c / d, false, false);
    std::printf("Required %.0f mm2, chosen %.0f bars with %.0f mm2\n", AsRequired, count, As);
    std::printf("c = %.1f mm, Mn = %.1f kNm, phi = %.2f, Mu / phi Mn = %.3f\n", c, Mn / 1e6, phi,
                Mu / (phi * Mn));
    if (Mu > phi * Mn) return refuse("So much steel has a lower strength factor: the section is too small.");

    // 5. The same section as a layered beam, which takes the code's values as input. dValue3 and dValue6 are
    // not read, but must not be 0.
    DGN_MESH_BEAM_INP input;
    input.Sect = {.bw = b, .h = h};
    input.Rbars = {{.y = cover, .D = barDia, .As = As}};
    input.bUseRbar = true;
    input.Matl = {
        .fc = fcd, .fy = fyd, .dValue3 = fyd, .Ec = Ec, .Es = Es, .dValue6 = Es, .Model = {}, .mapTndn = {}};
    input.Matl.Model = {
        .nModel = DGN_MESH_BEAM_MODEL::Block, .epscu = beam.Get_ecu(0), .alpha = alpha, .beta1 = beta1};
    input.Phi = {.nKind = DGN_MESH_BEAM_PHI::Fixed, .phiMax = 1, .phiFixed = phi};

    // 6. Its strength, and its gross and cracked sections.
    CKeldraMeshBeam layered;
    DGN_MESH_BEAM_PROP properties;
    DGN_MESH_BEAM_RES result;
    if (!layered.CALC_STRN(input, result) || !layered.CALC_PROP(input, properties) ||
        !layered.CALC_SERV(input, result))
        return refuse("The layered beam has no result.");
    std::printf("Layered beam: phi Mn = %.1f kNm\n", result.Strn.phiMn / 1e6);
    std::printf("Cracked: c = %.1f mm, Icr = %.3g mm4, %.2f of the gross section\n",
                result.ServStates.back().c, result.Serv.Icr, result.Serv.Icr / properties.Gross.Ixx);
    return 0;
}
