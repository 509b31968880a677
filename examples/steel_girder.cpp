// A welded girder of SM490 checked by allowable stresses: 1200 high, flanges 400 x 25, web 12. N and mm.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "keldra/keldra_acs_checking.h"
#include "keldra/keldra_acs_design.h"

namespace {

constexpr int kDesignCode = 60;  // one of the four ids with tables of their own
constexpr double kHeight = 1200, kFlangeWidth = 400, kFlange = 25, kWeb = 12;
constexpr double kUnbraced = 4000;  // length of the compression flange between its braces
constexpr double kMoment = 1900e6, kShear = 900e3;

// The allowable stresses of the three thickness bands.
struct Bands
{
    double upTo40 = 0, upTo75 = 0, upTo100 = 0;
};

bool Report(const char* what, double demand, double limit)
{
    std::printf("%-22s %7.1f of %7.1f  %s\n", what, demand, limit, demand <= limit ? "ok" : "FAILS");
    return demand <= limit;
}

}  // namespace

int main()
{
    // 1. The grade, and its yield strength at the flange's thickness.
    CKeldra_ACSDesign steel;
    steel.Set_DgnCode(kDesignCode);
    unsigned grade = MaterialIndex::NotSet;
    steel.Get_MaterialType(L"KS10-Civil(S)", L"SM490", grade);
    double fy = 0;
    if (!steel.Get_fy_YieldStrenth(L"KS10-Civil(S)", grade, kFlange, fy) || fy == 0) return 1;

    // 2. The plates and their width-thickness ratios.
    CKeldra_ACSChecking section;
    section.m_dH = kHeight;
    section.m_dTw = kWeb;
    section.m_dB1 = section.m_dB2 = kFlangeWidth;
    section.m_dTf1 = section.m_dTf2 = kFlange;
    section.SetShapeType(ShapeIndex::H);
    double ratios[PlateRatio::Count], largest;
    if (!section.Get_BTRofSect(ShapeIndex::H, ShapeIndex::H, true, ratios, largest)) return 1;

    // 3. Allowable stresses. Each call has bands of its own that start at 0: without a table for the grade or
    // the design code it hands them back.
    const double hw = section.Get_h4Hshape();
    const double webToFlange = hw * kWeb / (kFlangeWidth * kFlange);
    const double K = std::sqrt(3 + webToFlange / 2);  // counts for webs of more than twice the flange's area
    const bool increase = false;
    Bands forLateral, forLocal, forShear, forWeb;
    double unused = 0, lateral, local, shear;
    if (!steel.Get_AlwFlexuralCompressionStress(grade, kFlange, kUnbraced / kFlangeWidth, webToFlange, K,
                                                forLateral.upTo40, forLateral.upTo75, forLateral.upTo100,
                                                lateral, increase, 1) ||
        !steel.Get_LocalBucklingAlwStressOfFree(grade, kFlange, kFlangeWidth / 2, forLocal.upTo40,
                                                forLocal.upTo75, forLocal.upTo100, local, increase, 1) ||
        !steel.Get_AlwShearStress(grade, kWeb, unused, forShear.upTo40, forShear.upTo75, forShear.upTo100,
                                  unused, shear, increase, 1))
        return 1;

    // 4. Acting stresses; compression is negative.
    const double I = (kFlangeWidth * kHeight * kHeight * kHeight - (kFlangeWidth - kWeb) * hw * hw * hw) / 12;
    const double top = steel.Get_StressOfPosition(I, kMoment, kHeight / 2);
    const double webTop = steel.Get_StressOfPosition(I, kMoment, hw / 2);

    // The web buckles later than a plate under even compression, by the gradient of its stress.
    double f1, f2, psi, gradient, web;
    if (!steel.Get_phi_i(false, 1, webTop, -webTop, f1, f2, psi, gradient) ||
        !steel.Get_LocalBucklingAlwStressOfBoth(grade, hw, gradient, kWeb, unused, forWeb.upTo40,
                                                forWeb.upTo75, forWeb.upTo100, unused, web, increase, 1))
        return 1;

    // 5. The checks. The library has no rule for the least thickness of a web: that is yours.
    std::printf("fy %.0f N/mm2, yield moment %.0f kNm\n", fy,
                steel.Get_CalcYiledMoment(fy, kHeight / 2, I) / 1e6);
    bool ok =
        Report("flange b / t", ratios[PlateRatio::Flange1], steel.Get_MaxBreadthThickRatioOfFreeEdge(grade));
    ok &= Report("compression, N/mm2", -top, std::min(lateral, local));
    ok &= Report("web buckling, N/mm2", -webTop, web);
    ok &= Report("shear, N/mm2", kShear / (hw * kWeb), shear);
    if (hw > steel.Get_MaxFlangeSpace4WebPlate(grade, kWeb))
        std::puts("The web needs transverse stiffeners.");
    return ok ? 0 : 1;
}
