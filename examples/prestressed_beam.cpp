// Flexural strength of a prestressed beam, 300 x 600 mm with 800 mm2 of bonded strand at a depth of 520 mm,
// by strain compatibility, and the stresses of its cracked section. The host brings the rules of its design
// code in two classes. N and mm.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "prestressed_host.h"

// 1. The material laws and factors of the design code.
class MyFactors : public FlexureOnlyFactors
{
public:
    double Get_Alpha_1(double) override { return 0.85; }
    double Get_Beta_1(double fck) override { return std::clamp(0.85 - (fck - 28) / 150, 0.65, 0.85); }
    double Get_epsilon_cu(double) override { return 0.003; }
    double Get_fctm(double fck) override { return 0.62 * std::sqrt(fck); }
    bool Get_Phi_4Flexure(double* phi) override
    {
        *phi = 0.9;
        return true;
    }
    double Get_TendonStress_Bonded(double, double, double fpd, double Ep, double strain, double) override
    {
        return std::min(Ep * strain, fpd);
    }
    double Get_TendonStress_Unbonded(double, double, double, double, double fpe, double) override
    {
        return fpe;
    }
    double Get_ConcStress_Parabolic(double, double, double, double, double) override
    {
        return 0.0;
    }  // not chosen
};

// 2. The choices of the design code.
class MyChecker : public FlexureOnlyChecker
{
public:
    using FlexureOnlyChecker::FlexureOnlyChecker;

    int Get_CompBlockType(const PSC_DATA_POSI&) override { return PscCompBlock::Rectangle; }
    int Get_TendonSelectKind(int) override { return CKeldra_PSCDesign_Tool::SelectAll; }
    int Get_TransformType(int) override { return CKeldra_PSCDesign_Tool::ShiftTendons; }
    bool Get_PartialFactors(const S_PSCD_D&, int, double out[3]) override
    {
        std::fill_n(out, 3, 1.0);
        return true;
    }
    // Called last: phi by the strain of the deepest steel, with much steel below the 0.9 of the factors.
    bool Set_FlexureStrengthResult(PSC_FRCR_D& flexure) override
    {
        if (flexure.FlexResult == PSC_FRCR_D::NotConverged) return true;
        const double strain = 0.003 * (std::max(flexure.dp, flexure.ds) / flexure.c - 1);
        flexure.PhiMn = std::clamp(0.65 + (strain - 0.002) * 250 / 3, 0.65, 0.9) * flexure.Mn;
        flexure.Ratio = std::fabs(flexure.Mu) / flexure.PhiMn;
        return true;
    }
};

int main()
{
    // 3. The section. Its keys name it in the result caches: give each section its own, or none.
    const double b = 300, h = 600, dp = 520;
    PSC_DATA_POSI beam;
    beam.nPosiKey1 = beam.nPosiKey2 = 1;
    beam.Code.FlexMethod = S_PSCD_D::StrainCompatibility;
    beam.bAxis = true;
    beam.nCompFace = PscFace::Top;
    beam.Sect.Outline = {{.arX = {0, b, b, 0}, .arY = {0, 0, h, h}}};
    beam.Sect.Sect = {.dWidth = b,
                      .dHeight = h,
                      .dXc = b / 2,
                      .dYc = h / 2,
                      .dArea = b * h,
                      .dIx = b * h * h * h / 12,
                      .dIy = h * b * b * b / 12};
    beam.Sect2 = beam.Sect.Sect;
    beam.Sect.dBw = b;

    // 4. Concrete and tendon; the tendon is placed from the centroid.
    beam.aMatl[PscPart::Girder].dFc = beam.aDgnMatl[PscDgnMatl::Conc1] = 40;
    beam.aMatl[PscPart::Girder].dEc = 35000;
    DGN_TNDN_CRC strand;
    strand.dArea = 800;
    strand.dY = h / 2 - dp;
    strand.dEp = 195000;
    strand.dFpe = 1100;
    strand.dFpu = 1860;
    std::ranges::fill(strand.dFpd, 1670);
    beam.Tndn.arTndn.Add(strand);

    // 5. The check.
    const int myCodeId = 0;  // none of the ids with rules of their own
    MyFactors factors;
    MyChecker checker(myCodeId, &factors);
    PSC_FRCR_D flexure;
    flexure.MatlKind = PscMatlKind::FirstValue;
    flexure.Mu = 500e6;
    if (!checker.Check_MomentResistance(beam, flexure) || flexure.FlexResult == PSC_FRCR_D::NotConverged) {
        std::printf("No flexural strength was found.\n");
        return 1;
    }
    std::printf("Neutral axis %.1f mm, tendon force %.0f kN\n", flexure.c, flexure.Tp / 1e3);
    std::printf("Mn %.1f kNm, phi Mn %.1f kNm, Mu %.1f kNm, ratio %.3f\n", flexure.Mn / 1e6,
                flexure.PhiMn / 1e6, flexure.Mu / 1e6, flexure.Ratio);

    // 6. The stresses under a service moment, once the concrete's tension there has cracked the section.
    const double Ms = 400e6, P = strand.dFpe * strand.dArea;
    PSC_BDCW_CR_PROP_R service;
    service.dForce[service.Moment] = Ms;
    service.dBottomStress = -P / (b * h) + (Ms - P * (dp - h / 2)) / (b * h * h / 6);
    const PSC_BDCW_CAL_INFO compressedTop;
    if (!checker.Calc_CrackSectProperties({&compressedTop, &beam}, service) || !service.bConverged) return 1;
    const double tendons = service.dTendonTension + service.dTendonCompression + service.dTendonForce - P;
    std::printf("Cracked under %.0f kNm: concrete %.1f, tendon %.0f N/mm2\n", Ms / 1e6,
                service.dExtremeStress, tendons / strand.dArea);
    return flexure.Ratio <= 1.0 ? 0 : 1;
}
