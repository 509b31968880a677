// Site coefficients, design spectra and subgrade coefficients.
#include "keldra/keldra_kr_soil_seis_base.h"

#include "keldra/analysis/numbers.h"
#include "platform/sorvath_data.h"

using Base = CKeldra_KR_SoilSeisBase;

namespace {

// Each for S = 0.1, 0.2 and 0.3.
struct SiteRow
{
    const wchar_t* name;
    double Fa[3], Fa17[3], Fv[3], Fv17[3];
};
// clang-format off
constexpr SiteRow kSites[] = {
    //      Fa                  Fa of 2017          Fv                  Fv of 2017
    {L"S1", {1.12, 1.12, 1.12}, { 1.0,  1.0,  1.0}, {0.84, 0.84, 0.84}, { 1.0,  1.0,  1.0}},
    {L"S2", { 1.4,  1.4,  1.3}, { 1.4,  1.4,  1.3}, { 1.5,  1.4,  1.3}, { 1.5,  1.4,  1.3}},
    {L"S3", { 1.7,  1.5,  1.3}, { 1.7,  1.5,  1.3}, { 1.7,  1.6,  1.5}, { 1.7,  1.6,  1.5}},
    {L"S4", { 1.6,  1.4,  1.2}, { 1.6,  1.4,  1.2}, { 2.2,  2.0,  1.8}, { 2.2,  2.0,  1.8}},
    {L"S5", { 1.8,  1.3,  1.3}, { 1.8,  1.3,  1.3}, { 3.0,  2.7,  2.4}, { 3.0,  2.7,  2.4}},
};

// kN, m and s; the unit weight in t/m³.
constexpr DGNKR_EQSOIL_KH kSubgrade[] = {
    // Vs  weight  nu       G        E   upper  middle   lower
    {100,   1.8,  0.4,  18000,   50400,   4082,   5695,   8770},
    {200,   1.8,  0.4,  72000,  201600,  16360,  22725,  34997},
    {300,   1.8,  0.4, 162000,  453600,  36809,  51130,  78743},
    {400,   1.9,  0.4, 304000,  851200,  69074,  95948, 147764},
    {500,   1.9,  0.4, 475000, 1330000, 107929, 149919, 230881},
    {600,   1.9,  0.4, 684000, 1915200, 155417, 215883, 332469},
    {700,   2.0,  0.4, 980000, 2744000, 222673, 309307, 476345},
};
// clang-format on

}  // namespace

CKeldra_KR_SoilSeisBase::~CKeldra_KR_SoilSeisBase() = default;

// --- Site coefficients ---------------------------------------------------------------------------

long Base::GetGroundClass(const CString& site)
{
    for (long i = 0; i < std::ssize(kSites); ++i)
        if (site.CompareNoCase(kSites[i].name) == 0) return i;
    // An unknown name takes row 0, the coefficients of S1.
    return 0;
}

double Base::CalcFa(const CString& site, const double& S)
{
    const double* row = kSites[GetGroundClass(site)].Fa;
    return CalcFaFv(row[0], row[1], row[2], S);
}

double Base::CalcFv(const CString& site, const double& S)
{
    const double* row = kSites[GetGroundClass(site)].Fv;
    return CalcFaFv(row[0], row[1], row[2], S);
}

double Base::CalcFa_KDS17(const CString& site, const double& S)
{
    const double* row = kSites[GetGroundClass(site)].Fa17;
    return CalcFaFv(row[0], row[1], row[2], S);
}

double Base::CalcFv_KDS17(const CString& site, const double& S)
{
    const double* row = kSites[GetGroundClass(site)].Fv17;
    return CalcFaFv(row[0], row[1], row[2], S);
}

double Base::CalcFaFv(const double& a1, const double& a2, const double& a3, const double& S)
{
    if (IsLessEqualTol(S, 0.1, DGN_TOLERANCE)) return a1;
    if (IsGreaterEqualTol(S, 0.3, DGN_TOLERANCE)) return a3;
    if (IsGreaterEqualTol(S, 0.2, DGN_TOLERANCE)) return CalcInterpolation(a2, a3, 0.2, 0.3, S);
    return CalcInterpolation(a1, a2, 0.1, 0.2, S);
}

double Base::CalcInterpolation(const double& y1, const double& y2, const double& x1, const double& x2,
                               const double& x)
{
    // Nothing is clamped here: an x outside x1 to x2 extrapolates, so callers choose the interval
    // first.
    return y1 + (y2 - y1) * QuotientOrHuge(x - x1, x2 - x1);
}

// --- Spectra -------------------------------------------------------------------------------------

void Base::CalcPeriod(const double& SDS, const double& SD1, double& T0, double& Ts, double& TL)
{
    Ts = QuotientOrHuge(SD1, SDS);
    // With SDS = 0.4 and SD1 = 0.2 the plateau runs from T0 = 0.1 to Ts = 0.5.
    T0 = 0.2 * Ts;
    TL = 5.0;
}

double Base::CalcSa(const double& SDS, const double& SD1, const double& T)
{
    double T0, Ts, TL;
    CalcPeriod(SDS, SD1, T0, Ts, TL);
    // Rises from 0.4 SDS at T = 0 to SDS at T0, where the plateau begins.
    if (T < T0) return 0.6 * QuotientOrHuge(SDS, T0) * T + 0.4 * SDS;
    // Meets the last branch at TL, where both give SD1 / TL. The result is in units of g;
    // CalcResponseSpectrum multiplies it by Getg.
    if (T > TL) return QuotientOrHuge(SD1 * TL, T * T);
    if (T < Ts) return SDS;
    return QuotientOrHuge(SD1, T);
}

void Base::CalcPeriod_KDS17(double& T0, double& Ts, double& TL)
{
    T0 = 0.06;
    Ts = 0.3;
    TL = 3.0;
}

double Base::CalcSa_KDS17(const double& S, const double& T)
{
    double T0, Ts, TL;
    CalcPeriod_KDS17(T0, Ts, TL);
    // The branches meet at the corner periods: 1 + 30 * 0.06 = 2.8, 0.84 / 0.3 = 2.8, and 0.84 / 3
    // = 2.52 / 9 = 0.28. Changing one constant, here or in CalcPeriod_KDS17, opens a jump unless
    // the others follow.
    if (T < T0) return S * (1.0 + 30.0 * T);
    if (T < Ts) return S * 2.8;
    if (T < TL) return S * 0.84 / T;
    return S * 2.52 / (T * T);
}

double Base::CalcCd_KDS17(const double& T, const double& damping)
{
    double T0, Ts, TL;
    CalcPeriod_KDS17(T0, Ts, TL);
    // Damping is in percent: 5 gives a factor of exactly 1, and 10 gives about 0.76.
    const double Cd = std::pow(6.42 / (1.42 + damping), 0.48);
    // Below T0 the factor fades in from 1 at T = 0, so at half of T0 only half the correction
    // applies.
    return T < T0 ? 1.0 + (Cd - 1.0) * T / T0 : Cd;
}

double Base::Getg(const UINT& code)
{
    return CDgnMatlCommon::GetGbyCode(int(code));
}

// --- Subgrade coefficients -----------------------------------------------------------------------

bool Base::MakeDataKH(CArray<DGNKR_EQSOIL_KH>& table)
{
    table.RemoveAll();
    for (const DGNKR_EQSOIL_KH& row : kSubgrade)
        AddDataKH(table, row.dVs, row.dWeight, row.dPoisson, row.dG, row.dE, row.dUpper, row.dMiddle,
                  row.dLower);
    return true;
}

void Base::AddDataKH(CArray<DGNKR_EQSOIL_KH>& table, const double& Vs, const double& weight,
                     const double& poisson, const double& G, const double& E, const double& upper,
                     const double& middle, const double& lower)
{
    // The rows are kept in kN and m and converted here, since the lookup compares dVs with the
    // velocities of the layers, which are in mm/s.
    constexpr int kNewton = 2, kMillimetre = 0, kKilonewton = 3, kMetre = 2;
    constexpr int kVelocity = 22, kStress = 17, kCoefficient = 112;
    const auto convert = [&](int kind, double value) {
        return CSorvath_UnitCtrl::ConvertSrcUnitData2TgtUnit(kNewton, kMillimetre, kKilonewton, kMetre, kind,
                                                             value);
    };
    // Weight and Poisson's ratio pass through unconverted.
    table.Add({convert(kVelocity, Vs), weight, poisson, convert(kStress, G), convert(kStress, E),
               convert(kCoefficient, upper), convert(kCoefficient, middle), convert(kCoefficient, lower)});
}

bool Base::CalcDataKH(const CArray<DGNKR_EQSOIL_KH>& table, const double& Vs, DGNKR_EQSOIL_KH& out)
{
    out.Init();
    // A velocity that is not a number has no place in the ordering, so it is refused before the
    // search.
    if (table.IsEmpty() || std::isnan(Vs)) return false;
    // The search stops at the first row whose velocity is not below Vs, or at the last row; the
    // table must ascend by dVs.
    int64_t i = 0;
    while (i < table.GetUpperBound() && IsGreaterTol(Vs, table[i].dVs, DGN_TOLERANCE)) ++i;
    // Outside the table the end row is used unchanged, so 800 m/s takes the row of 700. At 150 m/s
    // the rows of 100 and 200 are averaged, giving an upper coefficient of 10221 in the units of
    // kSubgrade.
    if (i == 0 || IsGreaterEqualTol(Vs, table[i].dVs, DGN_TOLERANCE))
        out = table[i];
    else
        InterpolateKH(table[i - 1], table[i], Vs, out);
    return true;
}

void Base::InterpolateKH(const DGNKR_EQSOIL_KH& a, const DGNKR_EQSOIL_KH& b, const double& Vs,
                         DGNKR_EQSOIL_KH& out)
{
    using Row = DGNKR_EQSOIL_KH;
    // The velocity is left out, being the variable of the interpolation; a field missing from this
    // list would keep its initial value.
    for (const auto field :
         {&Row::dWeight, &Row::dPoisson, &Row::dG, &Row::dE, &Row::dUpper, &Row::dMiddle, &Row::dLower})
        out.*field = CalcInterpolation(a.*field, b.*field, a.dVs, b.dVs, Vs);
    out.dVs = Vs;
}

bool Base::GetKH(DGNKR_EQSOIL_RES_SEIS_RFC& out, const double& Vs)
{
    CArray<DGNKR_EQSOIL_KH> table;
    DGNKR_EQSOIL_KH row;
    if (!MakeDataKH(table) || !CalcDataKH(table, Vs, row)) return false;
    out = {row.dUpper, row.dMiddle, row.dLower};
    return true;
}
