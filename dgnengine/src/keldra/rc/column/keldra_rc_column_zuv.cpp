// Strength of a general column section at one neutral axis.
#include <algorithm>
#include <cmath>

#include "keldra/base/fibre_stress.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/column/column_curve.h"
#include "keldra/rc/column/turned_section.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

// A sum of forces with its moments about the reference point.
struct Resultant
{
    double force = 0, Mx = 0, My = 0;

    // The force keeps its sign, and x and y must already be measured from the reference point. Mx
    // pairs with y and My with x.
    void Add(double F, double x, double y)
    {
        force += F;
        Mx += F * y;
        My += F * x;
    }
};

// Factor of the KDS codes on the stress block.
double Eta(const CKeldraRC& rc)
{
    // Stress-strain types other than the two blocks get 1.0, so callers can multiply by this
    // factor without asking for the type.
    const int type = rc.GetTypeStressStrain();
    return type == RcStressStrain::Block || type == RcStressStrain::BlockInStrips
               ? rc.GetEtaKDS(rc.Get_fc_Common_LSD(rc.m_dFc, 0.0))
               : 1.0;
}

// Design stress of evenly compressed concrete.
double PeakStress(const CKeldraRC& rc)
{
    // The factor is already included here; multiplying by Eta again would count it twice.
    return Eta(rc) * rc.Get_fc_Common_LSD(rc.Get_Sigcc(), 0.0);
}

}  // namespace

// Turns bars and concrete about the section centre so that the neutral axis lies horizontal and
// depth can be measured along y. The Block type keeps the outline and fills just the extremes of
// `strips`; the other types cut the concrete into strips and leave the outline alone. Without
// outer vertices it fails.
bool Column::Turn_Section(double angle, TurnedSection& section) const
{
    section.angle = angle;
    if (ConPolyData.Outer.arVertex.IsEmpty()) return false;
    const CKeldra_Section_Tool tool;
    const double degrees = angle * CDgnMathFunc::Get_trang();
    if (!tool.Get_RotateRebarData(m_dSectCenX, m_dSectCenY, degrees, Rbar, section.bars)) return false;
    _UMD_RC_CON_PART_LIST& strips = section.strips;
    if (GetTypeStressStrain() == RcStressStrain::Block)
        return tool.Get_RotateConPolyData(m_dSectCenX, m_dSectCenY, degrees, ConPolyData, strips.dMaxX,
                                          strips.dMinX, strips.dMaxY, strips.dMinY, &section.outline);
    return tool.Get_RotateConUnitPartList(SliceKind::Strips, m_dSectCenX, m_dSectCenY, degrees,
                                          Get_SliceNum(), ConPolyData, strips);
}

// Needs a section filled by Turn_Section under the same stress-strain type, since that type
// decides whether the outline or the strips hold the concrete. One turned section can serve
// several values of X.
bool Column::Calc_PnMn_Turned(double X, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, TurnedSection& section,
                              bool withBars)
{
    const _UMD_RC_CON_PART_LIST& strips = section.strips;
    if (GetTypeStressStrain() != RcStressStrain::Block)
        return Calc_PnMn_Zuv_SliceMethod(X, section.angle, AsDgn, chk, strips, section.bars, withBars);
    return Calc_PnMn_Zuv_RectStress(X, section.angle, AsDgn, chk, strips.dMaxX, strips.dMinX, strips.dMaxY,
                                    strips.dMinY, &section.outline, section.bars, withBars);
}

// Turns the section afresh on each call. For many neutral axes at one angle, Turn_Section once and
// Calc_PnMn_Turned per axis do the same with less work.
bool Column::Calc_PnMn_Zuv(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, bool withBars)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0,
                          "CKeldra_RC_Column_Base_USD_LSD::Calc_PnMn_Zuv");
    TurnedSection section;
    return Turn_Section(angle, section) && Calc_PnMn_Turned(X, AsDgn, chk, section, withBars);
}

// Integrates the stress block as one polygon: everything above its lower edge carries the peak
// stress at its centroid. Moments are first taken in the turned axes; Add_Bars_Turned turns them
// back. A null outline leaves the concrete at its initialised values, and a result that is not
// finite returns false.
bool Column::Calc_PnMn_Zuv_RectStress(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk,
                                      double maxX, double minX, double maxY, double minY,
                                      CPolyMaker* concrete, const _UMD_RC_RBAR_LIST& bars, bool withBars)
{
    chk.Initialize();
    X = std::min(X, 1.0);  // all is in tension from there on
    const double D = maxY - minY;
    if (concrete && (Is_PureComp(X) || !Is_PureTens(X))) {
        // With D = 500, X = 0.4 and a beta of 0.8 the axis lies 300 below the top and the block
        // ends 240 below it. In pure compression the edge is set just under the bottom to take in
        // the whole section.
        const double edge = Is_PureComp(X) ? minY - 1e-7 : maxY - Calc_Beta() * (1.0 - X) * D;
        double x, y, area;
        SectionTool.Get_PolyDataCentroid(maxY + 1e-7, edge, maxX, minX, concrete, x, y, area);
        chk.dCc = PeakStress(*this) * area;
        chk.dMcx = chk.dCc * (y - m_dSectCenY);
        chk.dMcy = chk.dCc * (x - m_dSectCenX);
    }
    Add_Bars_Turned(X, angle, AsDgn, chk, minY, D, bars, withBars);
    return column::IsFinite(chk);
}

// Sums the concrete strip by strip, with the stress read at the height of each strip above the
// neutral axis. Like the block method it works in turned axes and leaves bars and turning back to
// Add_Bars_Turned.
bool Column::Calc_PnMn_Zuv_SliceMethod(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk,
                                       const _UMD_RC_CON_PART_LIST& strips, const _UMD_RC_RBAR_LIST& bars,
                                       bool withBars)
{
    chk.Initialize();
    X = std::min(X, 1.0);  // all is in tension from there on
    const double D = strips.dMaxY - strips.dMinY, c = (1.0 - X) * D, axis = strips.dMinY + X * D;
    const double xc = m_dSectCenX, yc = m_dSectCenY;
    Resultant concrete;
    if (Is_PureComp(X)) {
        const double stress = PeakStress(*this);
        for (const _UMD_RC_CON_PART_UNIT& strip : strips.arPart)
            concrete.Add(stress * strip.dArea, strip.dCenX - xc, strip.dCenY - yc);
    } else if (!Is_PureTens(X)) {
        const bool block = GetTypeStressStrain() == RcStressStrain::Block ||
                           GetTypeStressStrain() == RcStressStrain::BlockInStrips;
        const double eta = Eta(*this);
        // Height above the neutral axis at which a block begins, and half a strip.
        const double edge = c * SafeDivideTol(Get_ecc(), Get_ecu(0), DGN_TOLERANCE);
        const double half = D / (2.0 * Get_SliceNum());
        const ConcreteStress law(*this);
        for (const _UMD_RC_CON_PART_UNIT& strip : strips.arPart) {
            double height = strip.dCenY - axis, stress;
            // Strips wholly below the axis are skipped. One that the axis cuts passes here, but
            // counts further down only if its height comes out positive.
            if (height + half <= 0) continue;
            // Reading one stress at the centre would make the force jump as the step passes from
            // strip to strip, so a strip within half its thickness of the step is split.
            if (block && std::fabs(height - edge) < half) {
                // The strip holds the step of the stress: its parts above and below carry their own.
                const double above = height + half - edge, below = 2 * half - above;
                const double F1 = above * law.At(c, edge + above / 2);
                const double F2 = below * law.At(c, edge - below / 2);
                stress = (F1 + F2) / (2 * half);
                // Moves the height from the middle of the strip to where its force acts. Take half
                // = 5, height = 58, edge = 60 and stresses 20 above and 0 below: above = 3, F1 =
                // 60, the mean stress is 6 and the height becomes 61.5, the middle of the loaded
                // part from 60 to 63.
                if (F1 + F2 != 0) height += (F1 * (2 * half - above / 2) + F2 * below / 2) / (F1 + F2) - half;
            } else {
                stress = law.At(c, height);
            }
            if (height > 0) concrete.Add(eta * stress * strip.dArea, strip.dCenX - xc, height + axis - yc);
        }
    }
    chk.dCc = concrete.force;
    chk.dMcx = concrete.Mx;
    chk.dMcy = concrete.My;
    Add_Bars_Turned(X, angle, AsDgn, chk, strips.dMinY, D, bars, withBars);
    return column::IsFinite(chk);
}

// Completes both concrete methods and must run after they set dCc, dMcx and dMcy, because it
// deducts from these and turns them. The incoming moments have to be in turned axes; on return
// they are in the axes of the section.
void Column::Add_Bars_Turned(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, double minY,
                             double D, const _UMD_RC_RBAR_LIST& bars, bool withBars)
{
    const bool pureComp = Is_PureComp(X), pureTens = !pureComp && Is_PureTens(X);
    const double c = (1.0 - X) * D, axis = minY + X * D;
    // In the two pure states bars take this strength directly, without a strain; in between,
    // stress follows from the strain at the height of the bar.
    const double fsd = Get_ft_Common_LSD(Get_ReBarStrength(0.0), false, 0);
    const double blockStress = PeakStress(*this), eta = Eta(*this);
    // Pure compression is marked by a negative strain, while tension strains in dEt are positive.
    if (pureComp) chk.dEt = -Get_ecu(0);
    if (pureTens) chk.dEt = Get_esu();

    const ConcreteStress concrete(*this);
    const BarStress steel(*this);
    Resultant compressed, tension, displaced;
    for (const _UMD_RC_RBAR_UNIT& bar : bars.arUnit) {
        const double area = AreaOfBar(bar, AsDgn);
        const double x = bar.dX - m_dSectCenX, y = bar.dY - m_dSectCenY, height = bar.dY - axis;
        if (pureComp) {
            compressed.Add(fsd * area, x, y);
            displaced.Add(blockStress * area, x, y);
        } else if (pureTens) {
            // Tension enters with a minus sign, so Ts and its moments can be added to the
            // compression terms.
            tension.Add(-fsd * area, x, y);
        } else if (height > 0) {
            compressed.Add(steel.At(steel.Strain(c, height)) * area, x, y);
            displaced.Add(eta * concrete.At(c, height) * area, x, y);
        } else {
            const double strain = steel.Strain(c, height);
            tension.Add(steel.At(strain) * area, x, y);
            // Keeps the largest strain among the bars at or below the axis, as a magnitude.
            chk.dEt = std::max(chk.dEt, std::fabs(strain));
        }
    }
    // Concrete cannot carry stress where a bar sits. The deduction follows the setting in general
    // but is made regardless of it in pure compression.
    if (ReduceRebar() || pureComp) {
        chk.dCc -= displaced.force;
        chk.dMcx -= displaced.Mx;
        chk.dMcy -= displaced.My;
    }

    chk.dC = c;
    chk.dX = X;
    chk.dCs = compressed.force;
    chk.dMscx = compressed.Mx;
    chk.dMscy = compressed.My;
    chk.dTs = tension.force;
    chk.dMstx = tension.Mx;
    chk.dMsty = tension.My;
    double sine, cosine;
    CDgnMathFunc::SinCos(angle * CDgnMathFunc::Get_trang(), sine, cosine);
    const auto turnBack = [&](double& Mx, double& My) {
        // Mx is overwritten first, so its old value is needed for My. With sine 1 and cosine 0 the
        // pair (100, 0) becomes (0, -100).
        const double turned = Mx;
        Mx = cosine * turned + sine * My;
        My = cosine * My - sine * turned;
    };
    // The three groups are turned before SetSums, so that totals and parts refer to the same axes.
    turnBack(chk.dMcx, chk.dMcy);
    turnBack(chk.dMscx, chk.dMscy);
    turnBack(chk.dMstx, chk.dMsty);

    column::SetSums(chk);
    // The kind changes to WithBars only when the bar details were requested and obtained.
    if (withBars && Get_Rebar_DatilData(X, angle, chk.arRbarRes, AsDgn)) chk.nKind = StateKind::WithBars;
}
