// What CKeldra_MPhiDesign reads of a request beyond that which both calculators read.
#include "keldra/base/code_list.h"
#include "keldra/keldra_mphi_design.h"
#include "keldra/mphi/fixed_laws.h"
#include "platform/sorvath_data.h"

using namespace mphi;
using Sect = DGN_CALC_MPHI_SECT;

namespace {

// One test covers several properties at once: callers pass a product, and a factor that is zero,
// NaN or infinite makes the whole product zero or non-finite. Each property that must be present
// therefore has to be a factor of it.
bool IsGiven(double product)
{
    return std::isfinite(product) && !IsZeroTol(product, kTol);
}

// Material standards that grade concrete by the cube.
bool IsBritishCube(int matlCode)
{
    return IsOneOf(matlCode, 2010, 2016);
}
bool IsChineseCube(int matlCode)
{
    return IsOneOf(matlCode, 2013, 2014, 2019, 2026);
}

}  // namespace

// The members set by the readers below go back to zero after the base has reset its own. Some
// readers leave members untouched on certain paths, so without this reset a value from an earlier
// request would survive.
void CKeldra_MPhiDesign::Init_InputData()
{
    CKeldra_MPhiBase::Init_InputData();
    SteelArea = SteelInertia0 = SteelInertia90 = TopPlate = BottomPlate = SidePlate = 0.0;
    FyStl = EsStl = F3Stl = Fc = FyRbar = EsRbar = FyhRbar = 0.0;
    RebarBeam.Initialize();
    RebarColumn.Initialize();
    RebarPsc.Initialize();
    SeismicType = Aux1 = Aux2 = 0;
    std::ranges::fill(ConfCoef, 0.0);
    std::ranges::fill(TieLen, 0.0);
    std::ranges::fill(StlParam, 0.0);
    Confinement.Initialize();
    TndnAreaSum = TndnEASum = 0.0;
}

// Laws are converted in place and the first failure stops the work, so on false some of them may
// already be in the new units and matl should not be used further.
bool CKeldra_MPhiDesign::ConvertUnit_DGN_CALC_MPHI_MATL(DGN_CALC_MPHI_MATL& matl, Units from, Units to) const
{
    for (int i = 0; i < 5; ++i)  // the sixth law is the host's
        if (!ConvertUnit_DGN_CALC_FIMP_D(matl.Law[i], from, to)) return false;
    return ConvertUnit_DGN_CALC_CODE_CON_MATL(matl.CodeCon, from, to) &&
           ConvertUnit_DGN_CALC_CODE_STL_MATL(matl.CodeStl, from, to) &&
           ConvertUnit_DGN_CALC_CODE_REBAR_MATL(matl.CodeRbar, from, to);
}

bool CKeldra_MPhiDesign::Get_UserData(Sect& sect)
{
    // Shifts a zero-based choice to a one-based one. The largest int is left as it is, because
    // adding one to it would be signed overflow.
    const auto fromOne = [](int value) {
        return value < std::numeric_limits<int>::max() ? value + 1 : value;
    };
    // A request value of 0 is stored as 1, which keeps it apart from the 0 that Init_InputData
    // leaves. Aux2 is shifted in the same way, Aux1 is not.
    SeismicType = fromOne(sect.SeismicType);
    Aux1 = sect.Aux1;
    Aux2 = fromOne(sect.Aux2);
    std::ranges::copy(sect.ConfCoef, ConfCoef);
    std::ranges::copy(sect.TieLen, TieLen);
    std::ranges::copy(sect.StlParam, StlParam);
    Confinement.Alpha = ConfCoef[Sect::StrengthGain];
    Confinement.Beta = ConfCoef[Sect::StrainGain];
    // The comparison uses the request's own value, not the SeismicType member, which is one higher
    // by now.
    Confinement.EndsAtPeak = sect.SeismicType == sect.GroundMotionI;
    // Only the two tie lengths and the two width-thickness entries of their arrays are tested,
    // while ConfCoef is tested as a whole. The members are already filled when this returns false.
    return CKeldra_MPhiBase::Get_UserData(sect) && AllFinite(ConfCoef) &&
           AllFinite(TieLen[Sect::TieLength1], TieLen[Sect::TieLength2], StlParam[Sect::WidthThick1],
                     StlParam[Sect::WidthThick2]);
}

// --- Materials -----------------------------------------------------------------------------------

bool CKeldra_MPhiDesign::Get_MatlData(Sect& sect)
{
    // The end pointer is one past RebarLaw, so that law is the last one tested. The check stands
    // first, so the base does not start on laws with NaN or infinite values.
    return std::all_of(sect.Matl.Law, sect.Matl.Law + Matl.RebarLaw + 1, IsFinite) &&
           CKeldra_MPhiBase::Get_MatlData(sect);
}

bool CKeldra_MPhiDesign::Get_MatlData_CON(Sect&)
{
    return ReadConcreteAndBars(false);
}

bool CKeldra_MPhiDesign::Get_MatlData_SRC(Sect&)
{
    return ReadConcreteAndBars(true);
}

bool CKeldra_MPhiDesign::Get_MatlData_STL(Sect&)
{
    // With fibre laws only the type of the steel law is checked, since its values stay in the law.
    // Code curves need the three code values, and the remaining options need nothing here.
    if (Matl.MatlOption == Matl.FibreLaws) return Matl.Law[Matl.SteelLaw].Type == FimpType::Steel;
    return Matl.MatlOption != Matl.CodeCurves || ReadCodeSteel();
}

bool CKeldra_MPhiDesign::ReadCodeSteel()
{
    FyStl = Matl.CodeStl.Fy, EsStl = Matl.CodeStl.Es, F3Stl = Matl.CodeStl.F3;
    // A zero in yield strength, modulus or F3Stl alone is enough to reject the steel.
    return IsGiven(FyStl * EsStl * F3Stl);
}

// Fills the concrete and bar members from one of two sources: the fibre laws, which give just Ec
// and perhaps FyRbar, or the code materials, which must be complete. Other options leave the
// members as they are and succeed.
bool CKeldra_MPhiDesign::ReadConcreteAndBars(bool withSteel)
{
    if (Matl.MatlOption == Matl.FibreLaws) {
        Ec = ConcreteModulus(Matl.Law[Matl.ConcreteLaw]);
        // A bar law of another type leaves FyRbar at its earlier value, which is zero after
        // Init_InputData.
        if (Matl.Law[Matl.RebarLaw].Type == FimpType::Steel) FyRbar = YieldStrength(Matl.Law[Matl.RebarLaw]);
    }
    if (Matl.MatlOption != Matl.CodeCurves) return true;

    // An infinite strength must be refused here, because std::min below would turn it into 80 and
    // the later test would accept it.
    if (!std::isfinite(Matl.CodeCon.Fc)) return false;
    // The reduced strength is written back into Matl as well, so both places agree. A second call
    // on the same Matl would reduce it again. For a British cube grade, 50 becomes 40, and 110
    // becomes 88 and is then held at 80.
    Fc = Matl.CodeCon.Fc =
        std::min(Get_Fc(withSteel ? L"SRC" : L"C", Matl.CodeCon.Name, Matl.CodeCon.Fc), 80.0);
    Ec = Matl.CodeCon.Ec;
    // The composite case also needs the code steel, which is read only once the concrete has
    // passed.
    if (!IsGiven(Fc * Ec) || (withSteel && !ReadCodeSteel())) return false;
    FyRbar = Matl.CodeRbar.Fy, EsRbar = Matl.CodeRbar.Es;
    // The tie strength goes to the confinement data too, and since it is a factor of the test
    // below, missing tie steel rejects the material even if the main bars are complete.
    FyhRbar = Confinement.Fyh = Matl.CodeRbar.Fyh;
    return IsGiven(FyRbar * EsRbar * FyhRbar);
}

// Turns a grade into the strength used by the code curves, by the standard it belongs to. Grades
// of standards in neither cube list come back unchanged, and the first argument plays no part.
double CKeldra_MPhiDesign::Get_Fc(const CString&, const CString& standard, double fck) const
{
    const int matlCode = CDgnMatlDB().GetMatlCode(standard);
    if (IsBritishCube(matlCode)) return 0.8 * fck;
    if (!IsChineseCube(matlCode)) return fck;
    // The prism strength of GB 50010.
    const double alpha1 = 0.76 + 0.06 * std::clamp((fck - 50.0) / 30.0, 0.0, 1.0);
    // Both factors are flat outside their ranges, so low and very high grades need no special
    // case. For grade 60, alpha1 is 0.76 + 0.06 * 10/30 = 0.78 and alpha2 is 1 - 0.13 * 20/40 =
    // 0.935, which gives 0.88 * 0.78 * 0.935 * 60, about 38.5.
    const double alpha2 = 1.0 - 0.13 * std::clamp((fck - 40.0) / 40.0, 0.0, 1.0);
    return 0.88 * alpha1 * alpha2 * fck;
}

// --- Section -------------------------------------------------------------------------------------

bool CKeldra_MPhiDesign::Get_SectData_STL(Sect& sect)
{
    if (!CKeldra_MPhiBase::Get_SectData_STL(sect)) return false;
    ReadSteelSection(sect);
    return true;
}

bool CKeldra_MPhiDesign::Get_SectData_SRC(Sect& sect)
{
    // A composite section with code curves takes the reduced curve whatever type was set before.
    // This is settled before the base reads the section.
    if (Matl.MatlOption == Matl.CodeCurves) Matl.CodeCurveType = Matl.ReducedCurve;
    if (!CKeldra_MPhiBase::Get_SectData_SRC(sect)) return false;
    ReadSteelSection(sect);
    return true;
}

void CKeldra_MPhiDesign::ReadSteelSection(const Sect& sect)
{
    // The steel part has its own stiffness entry, so in a composite section these values leave the
    // concrete out.
    const DGN_SECT_STIFFNESS& stiffness = sect.Stiff[sect.SteelStiff];
    SteelArea = stiffness.dArea, SteelInertia0 = stiffness.dInertiaY, SteelInertia90 = stiffness.dInertiaZ;

    const CString& name = sect.Shape.strShapeName;
    const double* const d = sect.Shape.dDim;
    // A second flange thickness of zero means that both flanges are alike: with tf1 = 20 and tf2 =
    // 0 the bottom plate is also 20. The indices follow the dimension order noted beside each
    // shape, so a new shape needs its own branch.
    if (name == L"B")  // H, B1, tw, tf1, B2, tf2
        TopPlate = d[3], BottomPlate = IsZeroTol(d[5], kTol) ? d[3] : d[5], SidePlate = d[2];
    else if (IsNamed(name, L"BSTF", L"SBSF"))  // H, B, tf, tw
        TopPlate = BottomPlate = d[2], SidePlate = d[3];
    else  // D, t; a general shape has no plates
        TopPlate = BottomPlate = SidePlate = name == L"ZUV" ? 1.0 : d[1];
}

bool CKeldra_MPhiDesign::Get_AreaUnit(Sect& sect)
{
    const Law &cover = sect.Matl.Law[Matl.ConcreteLaw], &core = sect.Matl.Law[Matl.CoreLaw];
    // A separate core is worthwhile only if cover and core are both Mander concrete and the core
    // law is of the confined kind. With any other pair the section stays one region, even if a
    // core outline was given.
    const bool confined = sect.Matl.MatlOption == Matl.FibreLaws && cover.Type == FimpType::Concrete &&
                          IsMander(cover) && core.Type == FimpType::Concrete && IsMander(core) &&
                          core.Prop.Mander.kind == core.Prop.Mander.Confined;
    return MakeRegions(sect, confined && !sect.Shape.arCoreOuter.IsEmpty(), false);
}

// --- Bars and tendons ----------------------------------------------------------------------------

bool CKeldra_MPhiDesign::Get_RbarData(Sect& sect)
{
    // A pure steel section has no bars, so the rebar members keep their initial state and its tie
    // values are not tested.
    if (Matl.MatlKind == Matl.SteelSection) return true;
    RebarBeam = sect.RebarBeam;
    RebarColumn = sect.RebarColumn;
    RebarPsc = sect.RebarPsc;
    // The tie values are checked because Get_RbarUnit divides by spacing and multiplies by area
    // and legs to get the confinement ratios.
    return AllFinite(RebarBeam.Tie.dLeg, RebarBeam.Tie.dSpacing, RebarBeam.Tie.dArea,
                     RebarColumn.Tie.dSpacing, RebarColumn.Tie.dArea, RebarPsc.Tie.dSpacing,
                     RebarPsc.Tie.dArea);
}

bool CKeldra_MPhiDesign::Get_RbarUnit(Sect& sect)
{
    const bool done = CKeldra_MPhiBase::Get_RbarUnit(sect);
    // Without bars there is nothing to confine, so the ratios stay untouched and the base result
    // stands.
    if (BaseRbarUnits.IsEmpty()) return done;

    // Volumetric ratios of ties with so many legs along the two axes.
    const auto setRatios = [this](const auto& tie, double legs1, double legs2) {
        // With 2 legs of area 100, spacing 100 and tie length 400 the ratio is 4 * 1 * 100 / 40000
        // = 0.01. Four legs would give 0.02, which is held at 0.018.
        Confinement.Rho1 =
            std::min(Divide(4.0 * (legs1 / 2.0) * tie.dArea, tie.dSpacing * TieLen[Sect::TieLength1]), 0.018);
        Confinement.Rho2 =
            std::min(Divide(4.0 * (legs2 / 2.0) * tie.dArea, tie.dSpacing * TieLen[Sect::TieLength2]), 0.018);
    };
    const int32_t* const legs = RebarColumn.Tie.nLeg;
    // A column with no second leg count uses the first for both axes. A regular beam has its own
    // leg count along one axis and two legs along the other. A PSC tie counts two each way and is
    // used only when switched on.
    if (MemberType == MPhiMember::Column)
        setRatios(RebarColumn.Tie, legs[0], legs[1] != 0 ? legs[1] : legs[0]);
    else if (ShapeKind == SectionKind::Regular)
        setRatios(RebarBeam.Tie, RebarBeam.Tie.dLeg, 2.0);
    else if (RebarPsc.Tie.bUse)
        setRatios(RebarPsc.Tie, 2.0, 2.0);
    return true;
}

bool CKeldra_MPhiDesign::Get_TndnUnit(Sect& sect)
{
    // Tendons and sums are cleared before the section type is tested, so a section without
    // prestress ends up with none rather than with those of an earlier run.
    BaseTndnUnits.RemoveAll();
    TndnAreaSum = TndnEASum = EpyTndn = 0.0;
    if (!Is_Psc()) return true;
    if (!CKeldra_MPhiBase::Get_TndnUnit(sect)) return false;
    for (const DGN_CALC_MPHI_TNDN_UNIT& tendon : BaseTndnUnits) {
        TndnAreaSum += tendon.Area;
        TndnEASum += tendon.Prop[tendon.Modulus] * tendon.Area;
        const double ey = TendonYieldStrain(tendon);
        // EpyTndn ends as the smallest positive yield strain, with zero meaning that none was
        // found yet. Strains of 0.0085, 0 and 0.0070 leave 0.0070.
        if (ey > 0.0 && (EpyTndn == 0.0 || ey < EpyTndn)) EpyTndn = ey;
    }
    return true;
}

bool CKeldra_MPhiDesign::Is_Psc() const
{
    return Matl.MatlKind == Matl.ConcreteSection && MemberType == MPhiMember::Beam &&
           ShapeKind == SectionKind::Prestressed;
}

bool CKeldra_MPhiDesign::Is_PcPipe2(double strength) const
{
    return IsPrestressingBar(strength);
}

// Composite sections cannot qualify, and a concrete column does so only with code curves of the
// confined type.
bool CKeldra_MPhiDesign::Is_UseCompRbarEdge() const
{
    return Matl.MatlKind == Matl.ConcreteSection &&
           (MemberType == MPhiMember::Column || MemberType == MPhiMember::OtherFrame) &&
           Matl.MatlOption == Matl.CodeCurves && Matl.CodeCurveType == Matl.ConfinedCurve;
}
