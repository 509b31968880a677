// Strength of structural steel by standard, grade and plate thickness.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include <initializer_list>

#include "keldra/keldra_export.h"
#include "platform/sorvath_data.h"

namespace steel_rules {
struct Rule;
}

// A grade of a steel standard with its strengths by thickness band.
struct T_DGN_MATL_CODE_STEEL
{
    CString strStandard;
    CString strGrade;
    int32_t nCode[4] = {1, 1, 0, 2};
    double dCode = 0.0;
    T_DGN_MATL_STEEL Steel;

    T_DGN_MATL_CODE_STEEL& Initialize() { return *this = T_DGN_MATL_CODE_STEEL(); }
};

// Picks the strength of the thickness band that a plate belongs to. Beyond the last band of a standard the
// result is a mark, about 1e-7, that no check passes.
//
// Call order: fill strStandard ("EN05" or "EN05(S)"), strGrade and Steel, the last for example from
// CDgnMatlDB::GetSteelMatlDataByUnit, then one of the three operations; CKeldraSTL::GetMatlData does all
// that. The grade is not looked up here: the bands' strengths come from Steel (SteelValue::Fy1 on, Fu1 and
// Fu2), but for the few grades whose rule has values of its own. Units are a ForceIndex and a LengthIndex. It
// takes no design code. A standard without a rule, also one in other letter case, gets the first band's
// strength at every thickness, and no warning. The bands stand at the end of this header; Fu has some for
// "EN", "EN05", "SI 1225" and "SI 466/3" only.
class KELDRA_API CKeldra_SteelMatl
{
public:
    CKeldra_SteelMatl() = default;
    CKeldra_SteelMatl(const CKeldra_SteelMatl&) = default;
    CKeldra_SteelMatl& operator=(const CKeldra_SteelMatl&) = default;
    virtual ~CKeldra_SteelMatl() = default;

    // Yield strength, tensile strength and design resistance Ryn (Russian standards; others: Fy of the first
    // band). The thickness is in the given length unit. `convert`: the material's strengths are in N/mm² and
    // the result in the given units; otherwise the result is a strength of the material as it stands.
    double Get_FyByThick_Code(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                              const double& thickness, const T_DGN_MATL_CODE_STEEL& material, bool convert);
    double Get_FuByThick_Code(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                              const double& thickness, const T_DGN_MATL_CODE_STEEL& material, bool convert);
    double Get_FyByThick_CodeRyn(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                                 const double& thickness, const T_DGN_MATL_CODE_STEEL& material,
                                 bool convert);

protected:
    // mm per length unit and N/mm² per stress unit of the request; an unknown unit counts as mm or N.
    void Get_UnitFactorForThick(double& lengthFactor, double& stressFactor) const;

    // Korean standards.
    double Get_FyByThick_KS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2);
    double Get_FyByThick_KS_Civil(const CString& grade, const double& thickness, const double& Fy1,
                                  const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS08(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS09(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2);
    double Get_FyByThick_KS16(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS18_KDS14(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5);
    double Get_FyByThick_KS18_KDS41(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_KS22(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    // European, British and Israeli standards.
    double Get_FyByThick_EN(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2);
    double Get_FyByThick_EN05(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2);
    double Get_FyByThick_EN05P(const CString& grade, const double& thickness, const double& Fy1,
                               const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                               const double& Fy6);
    double Get_FyByThick_EN05SW(const CString& grade, const double& thickness, const double& Fy1);
    double Get_FyByThick_EN10025(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2);
    double Get_FyByThick_UNI(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2);
    double Get_FyByThick_DIN(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3);
    double Get_FyByThick_BS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_BS04(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                              const double& Fy6);
    double Get_FyByThick_NR_GN_CIV_025(const CString& grade, const double& thickness, const double& Fy1,
                                       const double& Fy2, const double& Fy3, const double& Fy4,
                                       const double& Fy5);
    double Get_FyByThick_SI1225(const CString& grade, const double& thickness, const double& Fy1,
                                const double& Fy2);
    double Get_FyByThick_SI466_3(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2);
    // Japanese, Chinese, Taiwanese and Indian standards.
    double Get_FyByThick_JIS(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3);
    double Get_FyByThick_JIS_Civil(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_GB(const CString& grade, const CString& shapeName, const double& thickness,
                            const double& Fy1, const double& Fy2, const double& Fy3);
    double Get_FyByThick_GB03(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_GB12(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    double Get_FyByThick_JGJ(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_JTJ(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_CNS(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_CNS06(const CString& grade, const double& thickness, const double& Fy1,
                               const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_IS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2, const double& Fy3);
    // Russian standards; the second pair gives design resistances in N/mm².
    double Get_FyByThick_GOST_SNiP(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SP(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SNiP_Ryn(const CString& grade, const double& thickness, const double& Fy1,
                                       const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SP_Ryn(const CString& grade, const double& thickness, const double& Fy1,
                                     const double& Fy2, const double& Fy3);
    // Canadian, Singapore, Australian and New Zealand standards.
    double Get_FyByThick_CSA(const CString& grade, const CString& shapeName, const double& thickness,
                             const double& Fy1, const double& Fy2, const double& Fy3);
    double Get_FyByThick_BS1_12ASTM(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5);
    double Get_FyByThick_BS1_12BSEN(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5, const double& Fy6);
    double Get_FyByThick_BS1_12JIS(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                                   const double& Fy6);
    double Get_FyByThick_BS1_12GB(const CString& grade, const double& thickness, const double& Fy1,
                                  const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    double Get_FyByThick_BC1_12BSEN(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5, const double& Fy6);
    double Get_FyByThick_ASNZS3678_17(const CString& grade, const double& thickness, const double& Fy1,
                                      const double& Fy2, const double& Fy3, const double& Fy4,
                                      const double& Fy5, const double& Fy6);
    double Get_FyByThick_ASNZS3679_17(const CString& grade, const double& thickness, const double& Fy1,
                                      const double& Fy2, const double& Fy3);
    double Get_FyByThick_ASNZS4672_17(const CString& grade, const double& Fy1);
    // Tensile strengths.
    double Get_FuByThick_EN05(const CString& grade, const double& thickness, const double& Fu1,
                              const double& Fu2);
    double Get_FuByThick_EN(const CString& grade, const double& thickness, const double& Fu1,
                            const double& Fu2);
    double Get_FuByThick_SI1225(const CString& grade, const double& thickness, const double& Fu1,
                                const double& Fu2);
    double Get_FuByThick_SI466_3(const CString& grade, const double& thickness, const double& Fu1,
                                 const double& Fu2);

private:
    friend struct KeldraTestAccess<CKeldra_SteelMatl>;
    struct Standard;

    double Strength(const steel_rules::Rule& rule, const CString& grade, const double& thickness,
                    std::initializer_list<double> strengths) const;
    double ByStandard(std::initializer_list<Standard> standards, const int& forceUnit, const int& lengthUnit,
                      const CString& shapeName, const double& thickness,
                      const T_DGN_MATL_CODE_STEEL& material, const double* strengths, bool convert);

    int32_t m_nForceUnit = 0;
    int32_t m_nLengthUnit = 0;
    int32_t m_nGradeClass = 0;  // 1 for a Canadian grade of class C
};

// Standards with a rule and their thickness bands: the largest thicknesses in mm that have Fy1, Fy2 and so
// on. "<16" leaves 16 itself to the next band. Beyond the last one there is no strength or, with "+", that of
// the next number; "any" is Fy1 at every thickness. The first entry with a text that the grade's name
// contains holds; after * the texts are whole names.
//
// clang-format off
//   KS-Civil, KS08-Civil, KS10-Civil, KSCE-LSD15 | SM, SS, STK, HSB: 40 75 100; others: 16 40 +
//   KS | 490-CF: 8 60; 490TMC: 40 80; SHN: 16 40; others: 40 100
//   KS08 | TMC: 40 80; SM490Y, SM520, SM570: 40 75 100; SMA: 40 50; SSC: 6; SWH, SPSR: 12; SPS: 22;
//       SDP: 6; SCW: 60; others: 40 100
//   KS09 | TMC: 40 80; 490-CF: 8 60; SSC400: 6; SWH400, SPSR: 12; STK400, STK490, SPAR: 22;
//       STKN, SPAP: 40; SDP: 6; SCW: 60; SHN400: 70; others: 40 100
//   KS16 | SS490: 40 60; SWH400, SPSR: 12; STKN, SPAP: 40; SPAR, STK400: 22; SDP: 6; SCW: 60; SHN: 40 75;
//       SS540: 40; SSC400: 6; TMC, HSA: 80; others: 40 75 100
//   KS18 | SS410, SS450, SS550: 16 40; HSB380, HSB460: 100; HSM500: 22;
//       HSB690, HSA650, SM275TMC, SM355TMC, SM420TMC, SM460TMC: 80; SN275, SN355, SN460, SNT: 40 100;
//       SHN: 80; SGT, SNRT275, SNRT355: 40; SNRT295, SNRT360: 22; SHT460: 25; SRT: 40; SDP: 6;
//       SWH, SSC275: any; SM460, SMA460, SMA275C, SMA355C: 16 40 75 100; others: 16 40 75 100 +
//   KS22 | SS410, SS450, SS550: 16 40; HSB380, HSB460: 100; HSM500: 22;
//       HSB690, HSA650, SM275TMC, SM355TMC, SM420TMC, SM460TMC: 80; SN275, SN355, SN460, SNT: 40 100;
//       SHN: 75; SGT, SNRT275A, SNRT355A: 40; SNRT295E, SNRT390E: 22; SHT460: 25; SRT: 30; SDP: 6;
//       SWH, SSC275: any; SM460, SMA460, SMA275C, SMA355C: 16 40 75 100; others: 16 40 75 100 +
//   EN05, EN10025, SI 1225, SI 466/3 | 40 80
//   EN, UNI | 40 100
//   EN05-PS | 460Q: 50 100 150; 275M, 355M, 420M, 460M: 16 40 63 80 100 120; others: 16 40 63 80 100 150;
//       460Q below 3 mm has Fy2
//   EN05-SW | any
//   DIN | GS: 100; C35N: 16 80; others: 40 80
//   BS | 43, 50: 16 40 63 100; 55: 16 25 40 63; others: any
//   BS04 | 275, 355, 460: 16 40 63 80 100 150; others: any
//   NR/GN/CIV/025* | Pre1906, BS15:1906, Wrought Iron: any;
//       BS15:1948, BS2762:1956(A), BS2762:1956(B): 19 +; BS15:1961: 19 38 +; BS548:1934: 32 45 57 70 +;
//       BS968:1941: 13 25 +; BS968:1962: 16 32 50; others: none
//   JIS* | SS540: 40; SM520: 40 75 100; others: 40 100
//   JIS-Civil* | SS400, SM400, SMA400W, SM490, SM490Y, SMA490W, SM520, SM570, SMA570W: 16 40 75 +;
//       others: any
//   GB | Grade3 of open shapes: 15 20 +; of closed and solid ones: 40 100; 16Mn, 15MnV: 16 25 36;
//       others: 40 100
//   GB03, JGJ* | Q235: 16 40 60 100; others: 16 35 50 100
//   GB12* | Q235: 16 40 100; 345: 16 40 63 80 100; 390, 420, 460: 16 40 63 100; others: 16 35 50 100
//   JTJ* | 16Mn: 16 25 36 50; others: any
//   CNS | SS540: 16 40 100; SS: 16 40 100 +; SMA: 16 40 +; SM: 16 40 75 100; SN: 40 100; STK: any;
//       others: 40 100
//   CNS06 | SS540: 16 40 100; SS: 16 40 100 +; SMA: 16 40 +; SM: 16 40 75 100; SN: 40 100; STK: any;
//       SHY: 50 100 +; SWH, WH, SDP, SH590, SPA: any; others: 40 100
//   IS, IRS | Fe290, Fe330, Fe370: any; Fe410: 20 40 +;
//       E250, E275, E300, E350, E410, E450, E550, E600, E650: 20 40 100; others: 16 40 63
//   GOST-SNIP | 16D: 20 40 +; 15KhSND: 32 +; 10KhSND: <16 32 +; others: any
//   GOST-SP | 16D: 20 40 +; 15HSNDA, 10HSNDA: any; 15HSND: 32 +; 10HSND: <16 32 +; others: any
//   CSA | 350R: 14; 400W, 480W, 480A: 20; 350G, 400G: 30; 400A: 40; 700Q: 40 50; 350WT: 40 60;
//       260W, 300W, 350W: 40 65 100; 230G: 40 65 300; others: 40 65 100.
//       Boxes and pipes 300WT: 40 65 100; 300W, 350W, 380W, 350A: 16; others: 40 65 100
//   BC1:12-ASTM | 32 50 65 80 100
//   BC1:12-BS EN, BC1:12-Class2, BC1:12-Class3 | 16 40 63 80 100 150
//   BC1:12-JIS | 490Y, 520, 570: 16 40 75 100 160; others: 16 40 75 100 160 200
//   BC1:12-GB | Q235, Q275: 16 35 50 100 150; others: 16 35 50 100
//   AS/NZS 3678 | 200: 12; 250: 8 12 50 80 150; 300: 8 12 20 50 80 150; WR350: 50; 350: 12 20 80 150;
//       400: 12 20 80; 450: 20 32 50; others: none
//   AS/NZS 3679.1 | HRS300, HRS350: 50 <100 +; 300: <11 17 +; 350: 11 <40 +; others: none
//   AS/NZS 4672.1 | 1030, 1670, 1700, 1700S, 1790S, 1820S, 1830S, 1850S, 1870S: any; others: none
// clang-format on
