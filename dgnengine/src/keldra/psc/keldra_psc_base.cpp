// Materials, section values, the approximate tendon layout, shear and bars.
#include "keldra/keldra_psc_base.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "keldra/base/divide.h"
#include "keldra/psc/psc_section.h"

namespace {

// The cap applies to the tension side alone: a negative strain comes back as strain * Es, however
// large. A strain of 0.002 with Es 200000, fy 400 and gamma 1.15 gives min(400, 347.8) = 347.8.
double ElasticUpToYield(double strain, double Es, double fy, double gamma)
{
    return std::min(strain * Es, Divide(fy, gamma));
}

// Any part other than the girder reads the slab's concrete. The reference points into `posi`, so
// it must not outlive it.
const PSC_MATL_ELEM& NamedConcrete(const PSC_DATA_POSI& posi)
{
    return posi.aMatl[posi.nConcPart == PscPart::Girder ? PscPart::Girder : PscPart::Slab];
}

}  // namespace

// The factor object is borrowed: nothing here deletes it, and Calc_CrackSectProperties hands the
// same pointer to a second, temporary calculator. It has to outlive both.
CKeldra_PSCBase::CKeldra_PSCBase(int code, CKeldra_PSC_FactorBase* factor)
    : CKeldraRC(code), m_pFactor(factor)
{
}

CKeldra_PSCBase::~CKeldra_PSCBase() = default;

// --- Materials and section -----------------------------------------------------------------------

void CKeldra_PSCBase::Get_MaterialProperties(const PSC_MATL_ELEM& matl, double& fc, double& fy,
                                             double& fyOther, double& Ec, double& Es)
{
    fc = matl.dFc;
    fy = matl.dFy;
    fyOther = matl.dFyOther;
    Ec = matl.dEc;
    Es = matl.dEs;
}

void CKeldra_PSCBase::Get_MaterialProperties_sl(const PSC_MATL_ELEM& girder, double& fc, double& fy,
                                                double& fyOther, double& Ec, double& Es)
{
    // Steps from the girder's element to the slab's within one array, so `girder` must be the
    // first element of an array such as `aMatl`, never a lone copy. The qualified call keeps to
    // this class's reading even where a derived class has its own.
    CKeldra_PSCBase::Get_MaterialProperties((&girder)[PscPart::Slab], fc, fy, fyOther, Ec, Es);
}

double CKeldra_PSCBase::Get_fst_Steel(double strain, double Es, double fy, double gamma)
{
    return ElasticUpToYield(strain, Es, fy, gamma);
}

double CKeldra_PSCBase::Get_fsc_Steel(double strain, double Es, double fy, double gamma)
{
    return ElasticUpToYield(strain, Es, fy, gamma);
}

double CKeldra_PSCBase::Get_fcPart(const PSC_DATA_POSI& posi) const
{
    return NamedConcrete(posi).dFc;
}

double CKeldra_PSCBase::Get_fciPart(const PSC_DATA_POSI& posi) const
{
    return NamedConcrete(posi).dFci;
}

// The centroid is stored from the left and bottom edges, and `xr` and `yt` are what remains to the
// opposite ones: a height of 2000 with dYc 1200 gives yt 800. `axis` only selects which inertia is
// repeated in `I`.
void CKeldra_PSCBase::Get_SectionProperties(bool axis, const DGN_SPSC_SECT& sect, double& A, double& W,
                                            double& H, double& xc, double& yc, double& xr, double& yt,
                                            double& value, double& Ix, double& Iy, double& I) const
{
    A = sect.dArea;
    W = sect.dWidth;
    H = sect.dHeight;
    xc = sect.dXc;
    yc = sect.dYc;
    xr = sect.dWidth - sect.dXc;
    yt = sect.dHeight - sect.dYc;
    value = sect.dValue;
    Ix = sect.dIx;
    Iy = sect.dIy;
    I = axis ? sect.dIx : sect.dIy;
}

bool CKeldra_PSCBase::Get_TopBotStress(PSC_BDCW_RES&, double&, double&)
{
    return true;
}

// --- Design --------------------------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_PSCDesign(const PSC_DATA_POSI& posi, const PscHoles& holes, PSC_DGNR_RES& res)
{
    Calc_PSCDgnFlexuralStrength(posi, holes, res);
    return true;
}

bool CKeldra_PSCBase::Calc_PSCDgnFlexuralStrength(const PSC_DATA_POSI&, const PscHoles&, PSC_DGNR_RES&)
{
    return true;
}

bool CKeldra_PSCBase::Calc_PSCDgnShearTorsionStrength(const PSC_DATA_POSI&, const PscHoles&, PSC_DGNR_RES&)
{
    return true;
}

// Repeats the first tendon until the moment is at most 0.8 of the strength, then lays the copies
// in one row near the tension face. With P 100, bc 20, fc 5, height 43 and a moment of 9000, two
// tendons give 7800 and a ratio of 1.15; three give 300 * 38.5 = 11550 and 0.78, so three are
// laid.
bool CKeldra_PSCBase::Calc_PSCDgnApproximateMn(const PSC_DATA_POSI& posi, PSC_DGNR_RES& res)
{
    constexpr double kEdge = 3.0;
    constexpr int kMostTendons = 50;
    // Cleared ahead of both early returns, so a false result leaves no tendons of an earlier run.
    res.arTndn.RemoveAll();
    if (posi.Tndn.arTndn.IsEmpty()) return false;

    DGN_TNDN_CRC tendon = posi.Tndn.arTndn[0];
    const DGN_SPSC_SECT& sect = posi.Sect.Sect;
    const bool positive = IsPositiveM(res.dMu);
    const double fc = psc::GirderMaterial(*this, posi).fc;
    const double P = tendon.dFpe * tendon.dArea;
    // `bc` is the width of the compression block; `bt`, from the opposite side, is the width over
    // which the tendons are spread.
    const double bc = m_tool.Getbf(positive, posi.Sect), bt = m_tool.Getbf(!positive, posi.Sect);
    // One sum tests all inputs at once, since a single NaN or infinity makes the whole sum
    // non-finite.
    if (!std::isfinite(res.dMu + fc + P + bc + bt + sect.dHeight + sect.dYc)) return false;

    int count = 1;
    for (; count <= kMostTendons; ++count) {
        const double T = count * P, a = Divide(T, bc * fc);
        const double Mn = T * (sect.dHeight - kEdge - a / 2);
        // With many tendons `a / 2` can outgrow the lever arm and turn Mn negative; without the
        // first test such a count could pass through the absolute ratio.
        if (Mn > 0.0 && std::fabs(res.dMu / Mn) <= 0.8) break;
    }

    const double start = posi.Sect.dRowStart[positive ? PSC_SECT_POSI::BottomRow : PSC_SECT_POSI::TopRow];
    // Measured upwards from the centroid. Height 60 and dYc 35 give 3 - 35 = -32 for a positive
    // moment and 60 - 35 - 3 = 22 for a negative one.
    tendon.dY = positive ? kEdge - sect.dYc : sect.dHeight - sect.dYc - kEdge;
    for (int i = 0; i < count; ++i) {
        tendon.dX = start + i * (bt - 2 * kEdge) / count;
        res.arTndn.Add(tendon);
    }
    return true;
}

// --- Shear ---------------------------------------------------------------------------------------

double CKeldra_PSCBase::Calc_Vu4Web(const PSC_DATA_POSI& posi, double Vu) const
{
    const CString& kind = posi.Sect.strShapeKind;
    const bool byFlag = kind == L"CPPC" || kind == L"CP_G" || kind == L"VALU";
    // At least one web is assumed, so a count of zero leaves Vu undivided. A Vu of 900 over three
    // webs gives 300 each.
    return Divide(Vu, byFlag ? (posi.Sect.bTwoWeb ? 2 : 1) : std::max(posi.Sect.nWeb, 1));
}

double CKeldra_PSCBase::Calc_Vu_Vp(bool resisting, double Vu, double Vp) const
{
    // Takes Vp as a magnitude and moves Vu towards zero when resisting, away from it otherwise: Vu
    // -500 with Vp 80 gives -420 or -580.
    return resisting == (Vu >= 0.0) ? Vu - Vp : Vu + Vp;
}

double CKeldra_PSCBase::Get_AppFac4Vp(bool resisting) const
{
    return resisting ? 1.0 : -1.0;
}

bool CKeldra_PSCBase::IsResisting4Vu(double Vu, double Vp) const
{
    // Needs signed values, unlike Calc_Vu_Vp. A zero in either one counts as not resisting.
    return Vu * Vp < 0.0;
}

double CKeldra_PSCBase::Get_bw(const PSC_SECT_POSI& sect) const
{
    // Zero stands for "none found yet" and is also the result when no web has a positive width, so
    // callers that divide by it must allow for that.
    double least = 0.0;
    for (const double width : sect.dWeb)
        if (width > 0.0 && (least == 0.0 || width < least)) least = width;
    return least;
}

double CKeldra_PSCBase::Get_DuctDiaSum4Hor(const PSC_DATA_POSI& posi, double factor) const
{
    // Keyed by tendon number, so a tendon listed more than once counts once, with its first entry.
    // The ordered map also makes the rows below form in order of number.
    std::map<uint32_t, const DGN_TNDN_CRC*> ducts;
    for (const DGN_TNDN_CRC& tendon : posi.Tndn.arTndn) {
        const bool withoutDuct = tendon.nKind == DGN_TNDN_CRC::DuctOptional && tendon.nDuct == 0;
        if (!withoutDuct && !IsZeroTol(tendon.dDuctDia, DGN_TOLERANCE))
            ducts.emplace(tendon.nTendonNo, &tendon);
    }

    struct Row
    {
        double y, width;
    };
    std::vector<Row> rows;
    for (const auto& [number, tendon] : ducts) {
        const double y = tendon->dY;
        // Ducts share a row when their heights agree within 0.001 of the row's first duct. With
        // factor 0.5, a bonded duct of 100 beside an unbonded one of 80 makes a row of 50 + 80 =
        // 130; the widest row is returned.
        auto row = std::ranges::find_if(rows, [y](const Row& r) { return IsEqualTol(r.y, y, 0.001); });
        if (row == rows.end()) row = rows.insert(row, {y, 0.0});
        row->width += (tendon->nBondType == PscBond::Bonded ? factor : 1.0) * tendon->dDuctDia;
    }
    return rows.empty() ? 0.0 : std::ranges::max(rows, {}, &Row::width).width;
}

// --- Bars ----------------------------------------------------------------------------------------

double CKeldra_PSCBase::Get_Cover_LongitudinalReinforcement(bool below, double depth, double distance,
                                                            const Bars& bars) const
{
    // Bars on the other side of the centroid have negative distances and never raise this. It
    // stays zero when the asked side has no bar, and the cover is then given as zero.
    double outermost = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) outermost = std::max(outermost, below ? -bar.dY : bar.dY);
    return outermost == 0.0 ? 0.0 : depth - distance - outermost;
}

bool CKeldra_PSCBase::Get_RbarMaxDistanceFromCentroid(bool above, const Bars& bars, double& distance,
                                                      Bars& outermost) const
{
    const double sign = above ? 1.0 : -1.0;
    double extreme = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) extreme = std::max(extreme, sign * bar.dY);

    // Collected apart from the output, so `bars` and `outermost` may be the same array. Without a
    // bar on the asked side `outermost` ends up empty and `distance` keeps its old value.
    Bars found;
    for (const DGN_RBAR_CRC& bar : bars)
        if (sign * bar.dY > 0.0 && IsEqualTol(sign * bar.dY, extreme, DGN_TOLERANCE)) found.Add(bar);
    outermost = std::move(found);
    if (outermost.IsEmpty()) return false;
    distance = extreme;
    return true;
}

double CKeldra_PSCBase::Get_DistFromEndOfSect4NoneReinforcement(double h) const
{
    return 0.85 * h;
}

double CKeldra_PSCBase::Get_dpr(double dp, double ds, double h) const
{
    // The depth never falls below 0.85 h: dp 50, ds 60 and h 80 give 68.
    return std::max({dp, ds, Get_DistFromEndOfSect4NoneReinforcement(h)});
}
