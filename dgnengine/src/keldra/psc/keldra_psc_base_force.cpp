// Forces of tendons and bars; anchorage of pretensioned strands.
#include <algorithm>

#include "keldra/base/divide.h"
#include "keldra/psc/psc_section.h"

namespace {

// Steel on the axis counts as below it.
bool IsOnCompressionSide(bool top, double y)
{
    return IsPositiveTol(y, DGN_TOLERANCE) == top;
}

}  // namespace

void CKeldra_PSCBase::Calc_Pe_Me(bool axis, const Tendons& tendons, double yref, double& Pe, double& Me) const
{
    Pe = Me = 0.0;
    for (const DGN_TNDN_CRC& tendon : tendons) {
        if (tendon.dArea < DGN_TOLERANCE) continue;
        Pe += tendon.dArea * tendon.dFpe;
        Me += tendon.dArea * tendon.dFpe * (psc::Coordinate(tendon, axis) - yref);
    }
}

double CKeldra_PSCBase::Calc_DepthFromCF(bool top, double c, double y) const
{
    return top ? c - y : c + y;
}

double CKeldra_PSCBase::Calc_fcs(double c, double d, double s) const
{
    return Divide(d - c, c) * s;
}

bool CKeldra_PSCBase::Calc_TendonForce(bool top, double Ec, double c, double s, const Tendons& tendons,
                                       double& tensionSide, double& compressionSide) const
{
    tensionSide = compressionSide = 0.0;
    for (const DGN_TNDN_CRC& tendon : tendons) {
        if (IsNegativeTol(tendon.dArea, DGN_TOLERANCE)) continue;
        const bool isCompressed = IsOnCompressionSide(top, tendon.dY);
        const double fc = Calc_fcs(c, Calc_DepthFromCF(top, c, tendon.dY), s);
        (isCompressed ? compressionSide : tensionSide) += psc::TendonForce(tendon, !isCompressed, Ec, fc);
    }
    return true;
}

bool CKeldra_PSCBase::Calc_RebarForce(bool top, bool girderStage, double, double n, double c, double s,
                                      const Bars& bars, double& tensionSide, double& compressionSide) const
{
    tensionSide = compressionSide = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) {
        if (girderStage && bar.nType == PscBar::Slab) continue;
        const double force = n * Calc_fcs(c, Calc_DepthFromCF(top, c, bar.dY), s) * bar.dArea;
        (IsOnCompressionSide(top, bar.dY) ? compressionSide : tensionSide) += force;
    }
    return true;
}

double CKeldra_PSCBase::Calc_fcpe(bool top, double Pe, double A, double Me, double S)
{
    if (A * S == 0.0) return 0.0;
    return top ? Pe / A - Me / S : Pe / A + Me / S;
}

double CKeldra_PSCBase::Calc_fps4Debonded(const DGN_TNDN_CRC& tendon, double fps) const
{
    return tendon.bDebonded ? 0.0 : fps;
}

double CKeldra_PSCBase::Calc_fps4TransmissiomZone(const DGN_TNDN_CRC& tendon, double, double, double, double,
                                                  double, double fps, EN_Trans_Zone&)
{
    return Calc_fps4Debonded(tendon, fps);
}

bool CKeldra_PSCBase::Check_TendonRebarForce(bool, bool, const PSC_DATA_POSI& posi, bool& ok)
{
    ok = false;
    if (!m_pFactor) return true;
    const auto resistance = [&](const psc::Material& m, double concreteArea, int barType) {
        double As = 0.0;
        for (const DGN_RBAR_CRC& bar : posi.arRbar)
            if (bar.nType == barType) As += bar.dArea;
        return m_pFactor->Get_Alpha_1(m.fc) * m.fc * concreteArea + m.fy * As;
    };
    double R = resistance(psc::GirderMaterial(*this, posi), posi.Sect.Sect.dArea, PscBar::Girder);
    if (posi.bComposite)
        R += resistance(psc::SlabMaterial(*this, posi), posi.Sect.dSlabB * posi.Sect.dSlabT, PscBar::Slab);
    double P = 0.0;
    for (const DGN_TNDN_CRC& tendon : posi.Tndn.arTndn) P += tendon.dArea * tendon.dFpe;
    ok = std::isfinite(R - P) && !IsLessTol(R, P, DGN_TOLERANCE);
    return true;
}

// --- Anchorage -----------------------------------------------------------------------------------

PSC_TDNA_UNIT CKeldra_PSCBase::Anchorage(unsigned int tendonNo) const
{
    PSC_TDNA_UNIT unit;
    if (m_pTdna) m_pTdna->Lookup(tendonNo, unit);
    return unit;
}

double CKeldra_PSCBase::GetDebondedLength(unsigned int tendonNo, bool startEnd) const
{
    const PSC_TDNA_UNIT unit = Anchorage(tendonNo);
    return startEnd ? unit.dDebondStart : unit.dDebondEnd;
}

double CKeldra_PSCBase::GetLeadLength(unsigned int tendonNo, bool startEnd) const
{
    const PSC_TDNA_UNIT unit = Anchorage(tendonNo);
    return startEnd ? unit.dLeadStart : unit.dLeadEnd;
}

double CKeldra_PSCBase::GetLeadLengthWithDebondLength(unsigned int tendonNo, bool startEnd) const
{
    return GetLeadLength(tendonNo, startEnd) + GetDebondedLength(tendonNo, startEnd);
}

double CKeldra_PSCBase::Getfpe4Lp(unsigned int tendonNo, bool startEnd, bool first) const
{
    const PSC_TDNA_UNIT unit = Anchorage(tendonNo);
    if (first) return startEnd ? unit.dFpeLp1Start : unit.dFpeLp1End;
    return startEnd ? unit.dFpeLp2Start : unit.dFpeLp2End;
}

double CKeldra_PSCBase::Getfpe4Lpt(unsigned int tendonNo, bool startEnd) const
{
    const PSC_TDNA_UNIT unit = Anchorage(tendonNo);
    return startEnd ? unit.dFpeLptStart : unit.dFpeLptEnd;
}

bool CKeldra_PSCBase::IsWithInTransfer(const DGN_TNDN_CRC& tendon) const
{
    return tendon.nBondType == PscBond::Bonded &&
           IsLessTol(tendon.dDistFromEnd, GetLeadLengthWithDebondLength(tendon.nTendonNo, tendon.bStartEnd),
                     DGN_TOLERANCE);
}

bool CKeldra_PSCBase::IsWithInTransfer(const Tendons& tendons) const
{
    return std::any_of(tendons.begin(), tendons.end(), [this](const auto& t) { return IsWithInTransfer(t); });
}
