// The checker's materials, its tendon stresses at failure and its concrete in strips.
#include "keldra/keldra_psc_lsd.h"

#include <algorithm>
#include <cmath>

#include "keldra/psc/psc_codes.h"
#include "keldra/psc/psc_parabola.h"
#include "keldra/psc/psc_section.h"

using psc::QuotientOrZero;

namespace {

void HandOut(const double* values, std::initializer_list<double*> outputs)
{
    for (double* output : outputs) *output = *values++;
}

void HandOut(const psc::Compression& zone, double& A, double& C, double& M)
{
    A = zone.area;
    C = zone.force;
    M = zone.moment;
}

double ByKind(int matlKind, double first, double second)
{
    return matlKind == PscMatlKind::FirstValue ? first : second;
}

}  // namespace

CKeldra_PSC_LSD::CKeldra_PSC_LSD(int code, CKeldra_PSC_LSD_Factor* factor)
    : CKeldra_PSCBase(code, factor), m_pLsdFactor(factor)
{
}

CKeldra_PSC_LSD::~CKeldra_PSC_LSD() = default;

// --- Materials -----------------------------------------------------------------------------------

void CKeldra_PSC_LSD::Get_MaterialProperties(const PSC_DATA_POSI& posi, double& conc1, double& conc2,
                                             double& conc3, double& bar1, double& bar2, double& bar3,
                                             double& value7, double& value8, double& value9)
{
    HandOut(posi.aDgnMatl, {&conc1, &conc2, &conc3, &bar1, &bar2, &bar3, &value7, &value8, &value9});
}

void CKeldra_PSC_LSD::Get_MaterialProperties_sl(const PSC_DATA_POSI& posi, double& conc1, double& conc2,
                                                double& conc3, double& bar1, double& bar2, double& bar3,
                                                double& value7, double& value8, double& value9)
{
    HandOut(posi.aDgnMatlSlab, {&conc1, &conc2, &conc3, &bar1, &bar2, &bar3, &value7, &value8, &value9});
}

double CKeldra_PSC_LSD::Get_DgnConcMaterial(int matlKind, double first, double second, double)
{
    return ByKind(matlKind, first, second);
}

double CKeldra_PSC_LSD::Get_DgnRbarMaterial(int matlKind, double first, double second, double)
{
    return ByKind(matlKind, first, second);
}

double CKeldra_PSC_LSD::Get_DgnTndnMaterial(int matlKind, double first, double second, double)
{
    return ByKind(matlKind, first, second);
}

double CKeldra_PSC_LSD::Get_Gamma_mc_BS(const S_PSCD_D& code) const
{
    const bool byLoadKind = psc::IsBritishByLoadKind(code.CodeId);
    if (byLoadKind && code.LoadKind != 0) return code.UserFactors ? code.UserGammaCOther : 1.2;
    if (byLoadKind || psc::IsBritish(code.CodeId)) return code.UserFactors ? code.UserGammaC : 1.5;
    return 1.0;
}

// --- Tendons -------------------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Get_TendonStressData(const S_PSCD_D&, int matlKind, DGN_TNDN_CRC& tendon, double Ec,
                                           double fc, double, double A, double I, double P, double eP,
                                           double epsCu, double c, double rhoP, double y, double e,
                                           PSC_FRCR_TNCD& out)
{
    if (!m_pLsdFactor) return false;
    CKeldra_PSC_LSD_Factor& factor = *m_pLsdFactor;
    const double Ep = tendon.dEp, Ap = tendon.dArea, fpe = tendon.dFpe;
    out.EpsC = QuotientOrZero(epsCu * y, c);
    out.EpsPe = factor.Get_epsilon_pe(Ep, fpe);
    out.EpsCe = factor.Get_epsilon_ce(Ec, A, I, e, P, P * eP);
    out.EpsPs = factor.Get_epsilon_ps(out.EpsC, out.EpsPe, out.EpsCe);

    double fps = 0.0;
    if (tendon.nBondType == PscBond::Bonded) {
        const double fpd = Get_DgnTndnMaterial(matlKind, tendon.dFpd[0], tendon.dFpd[1], tendon.dFpd[2]);
        fps = factor.Get_TendonStress_Bonded(tendon.dFpu, tendon.dFpy, fpd, Ep, out.EpsPs, tendon.dLawValue);
        EN_Trans_Zone zone{};
        fps = Calc_fps4TransmissiomZone(tendon, 0.0, 0.0, 0.0, 0.0, 0.0, fps, zone);
    } else if (tendon.nBondType == PscBond::Unbonded) {
        fps = factor.Get_TendonStress_Unbonded(Ep, fc, tendon.dFpu, tendon.dFpy, fpe, rhoP);
    }
    if (!psc::IsBritish(GetDgnCode())) fps = std::min(fps, tendon.dFpu);

    out.Name = tendon.strName;
    out.TendonNo = tendon.nTendonNo;
    out.BondKind = tendon.nBondType;
    out.Ep = Ep;
    out.Ap = Ap;
    out.Depth = c + y;
    out.Ecc = e;
    out.fps = fps;
    out.Fpe = Ap * fpe;
    out.Fps = Ap * fps;
    out.Mps = out.Mps2 = out.Fps * std::fabs(y);
    out.Mpe = out.Fpe * std::fabs(y);
    return true;
}

bool CKeldra_PSC_LSD::Get_StressOfTendon_Compatibility(bool axis, bool topComp, const PSC_DATA_POSI& posi,
                                                       double h, double c, double yg, double A, double I,
                                                       double P, double eP, double rhoP, double epsCu,
                                                       Tendons& tendons, PSC_FRCR_D& res)
{
    res.Tendons.RemoveAll();
    res.PrestressSum = res.Tp = res.Mp = 0.0;
    if (!m_pLsdFactor) return false;
    const psc::Material m = psc::GirderMaterial(*this, posi);
    res.Tendons.SetSize(tendons.GetSize());
    for (int64_t i = 0; i < tendons.GetSize(); ++i) {
        const double y = (topComp ? -1.0 : 1.0) * psc::Coordinate(tendons[i], axis);
        PSC_FRCR_TNCD& row = res.Tendons[i];
        Get_TendonStressData(posi.Code, res.MatlKind, tendons[i], m.Ec, m.fc, h, A, I, P, eP, epsCu, c, rhoP,
                             y, y + c - yg, row);
        res.PrestressSum += row.Fpe;
        res.Tp += row.Fps;
        res.Mp += y < 0.0 ? -row.Mps : row.Mps;  // a tendon in the compression zone pulls against the moment
    }
    return true;
}

bool CKeldra_PSC_LSD::Get_StressOfTendon_Code(bool, const PSC_TNDN_CALD& summary,
                                              const PSC_FRCR_FPS_D& fpsData, const Tendons& tendons,
                                              PSC_FRCR_D& res)
{
    res.fps = res.TpCode = 0.0;
    res.PrestressAll = summary.dForce;
    if (!m_pLsdFactor) return false;
    const int kind = summary.nGroupKind;

    double fBonded = 0.0, fUnbonded = 0.0;
    if ((kind == PSC_TNDN_CALD::BondedOnly && !summary.bDebonded) || kind == PSC_TNDN_CALD::Both)
        fBonded = m_pLsdFactor->Calc_TendonStress_code_bonded(fpsData);
    res.TpCode = fBonded * summary.Bonded.dArea;
    if (kind == PSC_TNDN_CALD::UnbondedOnly || kind == PSC_TNDN_CALD::Both) {
        const PSC_TNDN_CALD::GROUP& group = summary.Unbonded;
        for (const DGN_TNDN_CRC& tendon : tendons) {
            if (tendon.nBondType == PscBond::Bonded) continue;
            const double f = m_pLsdFactor->Get_TendonStress_Unbonded(
                tendon.dEp, res.fpuCode, group.dMinFpu, group.dMinFpu, group.dMeanFpe,
                fpsData.dValue[PSC_FRCR_FPS_D::Unbonded]);
            fUnbonded += QuotientOrZero(f, group.nCount);
            res.TpCode += f * tendon.dArea;
        }
    }
    res.fps = (fBonded + fUnbonded) / (kind == PSC_TNDN_CALD::Both ? 2 : 1);
    return true;
}

int CKeldra_PSC_LSD::Get_TendonType(bool hasTendons, bool second) const
{
    return !hasTendons ? 0 : second ? 1 : 2;
}

double CKeldra_PSC_LSD::GetWorkCoeffTndn(double a, double b, double x) const
{
    return a == b ? 1.0 : std::min(1.1 - 0.5 * x / (a - b), 1.0);
}

bool CKeldra_PSC_LSD::Get_SectTndnRbarCalcInfo(const DGN_SPSC_SECT& sect, const Bars& bars,
                                               const Tendons& tendons, PSC_STRD_INFO& info) const
{
    DGN_TNDN_RBAR zones;
    m_tool.Get_TndnReBarInfor(true, psc::CentroidDepth(sect, true, true), sect, bars, tendons, zones, 0.0,
                              m_tool.ByArea);
    info = {zones.dAsComp, zones.dAsTens, zones.dDepthSComp, zones.dDepthSTens};
    return true;
}

// --- Concrete ------------------------------------------------------------------------------------

void CKeldra_PSC_LSD::Get_CompForce4StrainParabolic(const PSC_DATA_POSI& posi, const PscOutlines& outlines,
                                                    const PscHoles& holes, bool fromOtherFace, bool side,
                                                    bool horizontal, double, double h, double c, double fck,
                                                    double fcd, double& A, double& C, double& M)
{
    A = C = M = 0.0;
    if (!m_pLsdFactor) return;
    const psc::ParabolaLaw law = psc::CodeParabola(*this, fck, fcd, Get_Gamma_mc_BS(posi.Code));
    psc::StripSection section(outlines, holes, side, horizontal);
    HandOut(section.Integrate(*m_pLsdFactor, law, fromOtherFace, h, c), A, C, M);
}

void CKeldra_PSC_LSD::Get_CompForce4StrainParabolicIRS(const PscOutlines& outlines, const PscHoles& holes,
                                                       bool fromOtherFace, bool side, bool horizontal,
                                                       double gamma, double, double h, double c, double fck,
                                                       double fcd, double& A, double& C, double& M)
{
    A = C = M = 0.0;
    if (!m_pLsdFactor) return;
    psc::StripSection section(outlines, holes, side, horizontal);
    HandOut(section.Integrate(*m_pLsdFactor, psc::IrsParabola(fck, fcd, gamma), fromOtherFace, h, c), A, C,
            M);
}
