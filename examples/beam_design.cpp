// Designs a reinforced-concrete beam, 300 x 600 mm, for 240 kNm: required steel, strength of the bars chosen,
// and cracked section. Concrete of 24 MPa, steel of 400 MPa, by the rules of ACI 318M; N and mm.
#include <cmath>
#include <cstdio>

#include "keldra/design_code.h"
#include "keldra/keldra_mesh_beam.h"
#include "keldra/keldra_rc_beam_usd.h"

int main()
{
    const int code = DesignCode::AciMetric;
    const double b = 300, h = 600, cover = 60, d = h - cover;
    const double fc = 24, fy = 400, Ec = 23025, Es = 200000, Mu = 240e6;
    const double barDia = 25.4, barArea = 506.7;

    // 1. The section and its materials.
    CKeldra_RC_Beam_USD beam(code);
    beam.m_nSectType = ShapeIndex::Rectangle;
    beam.m_dSectDim[ShapeDim::Height] = h;
    beam.m_dSectDim[ShapeDim::Width] = b;
    beam.m_dSectCenY = h / 2;
    beam.m_dFc = fc;
    beam.m_dFy = fy;
    beam.m_dEs = Es;
    beam.Get_DgnConPhiDef(code, beam.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);

    // 2. The steel required, and bars for it in one layer.
    double AsRequired;
    const double MnRequired = Mu / beam.Get_Phi_Bending(code);
    if (!beam.Get_RequiedRebar4Rectangle(code, beam.Calc_Alpha() * fc, fy, b, d, MnRequired, AsRequired))
        return 1;
    const double count = std::ceil(AsRequired / barArea), As = count * barArea;
    if (count > beam.Get_MaxBarNoPerLayer(code, b - 2 * cover, barDia, LapSplice::None)) return 1;
    std::printf("Required %.0f mm2, chosen %.0f bars with %.0f mm2\n", AsRequired, count, As);

    // 3. Their strength.
    double a, c, strain, fs;
    CArray<_UMD_RC_BEAM_NEUT_AXIS_RES> trials;
    if (!beam.Get_Mn_Dgn(fc, fy, As, d, a, c, strain, fs, trials)) return 1;
    const double phi = beam.Get_Phi(code, TieKind::Ties, fy, strain), Mn = As * fs * (d - a / 2);
    std::printf("c = %.1f mm, Mn = %.1f kNm, phi = %.2f, Mu / phi Mn = %.3f\n", c, Mn / 1e6, phi,
                Mu / (phi * Mn));

    // 4. The same section as a layered beam, which takes the code's values as input. dValue3 and dValue6 are
    // not read, but must not be 0.
    DGN_MESH_BEAM_INP input;
    input.Sect = {.bw = b, .h = h};
    input.Rbars = {{.y = cover, .D = barDia, .As = As}};
    input.bUseRbar = true;
    input.Matl = {
        .fc = fc, .fy = fy, .dValue3 = fy, .Ec = Ec, .Es = Es, .dValue6 = Es, .Model = {}, .mapTndn = {}};
    input.Matl.Model = {.nModel = DGN_MESH_BEAM_MODEL::Block,
                        .epscu = 0.003,
                        .epstl = 0.005,
                        .alpha = beam.Calc_Alpha(),
                        .beta1 = beam.Calc_Beta()};
    input.Phi = {.nKind = DGN_MESH_BEAM_PHI::ByStrain, .phiMin = 0.65, .phiMax = 0.90};

    // 5. Its strength, and its gross and cracked sections.
    CKeldraMeshBeam layered;
    DGN_MESH_BEAM_PROP properties;
    DGN_MESH_BEAM_RES result;
    if (!layered.CALC_STRN(input, result) || !layered.CALC_PROP(input, properties) ||
        !layered.CALC_SERV(input, result))
        return 1;
    std::printf("Layered beam: phi Mn = %.1f kNm\n", result.Strn.phiMn / 1e6);
    std::printf("Cracked: c = %.1f mm, Icr = %.3g mm4, %.2f of the gross section\n",
                result.ServStates.back().c, result.Serv.Icr, result.Serv.Icr / properties.Gross.Ixx);
    return Mu <= phi * Mn ? 0 : 1;
}
