// The section turned to an angle and cut into slices.
#include "keldra/base/code_list.h"
#include "keldra/keldra_mphi_base.h"
#include "keldra/mphi/fixed_laws.h"
#include "keldra/section/strip_cutter.h"
#include "platform/sorvath_math.h"

using namespace mphi;
using Part = DGN_CALC_MPHI_PART_UNIT;
using Bar = DGN_CALC_MPHI_RBAR_UNIT;
using Tendon = DGN_CALC_MPHI_TNDN_UNIT;

namespace {

// These index the four-value extent arrays. Extents writes through them and Cng_CurrAngleSectUnit,
// Get_SliceData and Cal_Dmax read through them, so the arrays must hold four doubles in this
// order.
enum : int
{
    MaxY,
    MinY,
    MaxZ,
    MinZ
};

// Gathers extents; all 0 while there are none.
class Extents
{
public:
    // The array stays the caller's. It is zeroed here, before any widening, so a material with no
    // units reads as 0. A copy of Extents has its own m_empty but writes to the same array, which
    // is why Turn can take one by value.
    explicit Extents(double* values) : m_values(values) { std::fill_n(values, 4, 0.0); }

    void Widen(double maxY, double minY, double maxZ, double minZ)
    {
        // The first box replaces the zeros instead of being compared with them; otherwise a shape
        // lying between z = 5 and z = 9 would keep a MinZ of 0.
        m_values[MaxY] = m_empty ? maxY : std::max(m_values[MaxY], maxY);
        m_values[MinY] = m_empty ? minY : std::min(m_values[MinY], minY);
        m_values[MaxZ] = m_empty ? maxZ : std::max(m_values[MaxZ], maxZ);
        m_values[MinZ] = m_empty ? minZ : std::min(m_values[MinZ], minZ);
        m_empty = false;
    }
    void Widen(const CArray<DGN_CALC_MPHI_POLYGON_DATA>& regions)
    {
        for (const DGN_CALC_MPHI_POLYGON_DATA& region : regions)
            for (const DGN_GSEC_POLYGON& polygon : region.Outer) {
                // A polygon without vertices must not count as a first box, or m_empty would be
                // cleared with nothing measured.
                if (polygon.arVertex.IsEmpty()) continue;
                double maxY, minY, maxZ, minZ;
                polygon.GetMaxMin(maxY, minY, maxZ, minZ);
                Widen(maxY, minY, maxZ, minZ);
            }
    }

private:
    double* m_values;
    bool m_empty = true;
};

// Turns the centres about the origin, from +y towards +z: at 90 degrees the point (1, 0) goes to
// (0, 1). The extents span centres only, not the edges of bars or ducts.
template <class UNIT>
void Turn(CArray<UNIT>& units, double degrees, Extents extents)
{
    const double a = degrees * CDgnMathFunc::Get_trrad(), s = std::sin(a), c = std::cos(a);
    for (UNIT& unit : units) {
        // Both coordinates are worked out before either is stored, because z still needs the old
        // Cent_y.
        const double y = unit.Cent_y * c - unit.Cent_z * s, z = unit.Cent_y * s + unit.Cent_z * c;
        unit.Cent_y = y, unit.Cent_z = z;
        extents.Widen(y, y, z, z);
    }
}

// The centroid is weighted by area: areas 1 and 3 at z = 0 and z = 4 give A = 4 and cz = 12 / 4 =
// 3. With no area in total the centroid is put at 0, not divided by zero.
template <class UNIT>
void AreaAndCentroid(const CArray<UNIT>& units, double& A, double& cy, double& cz)
{
    A = cy = cz = 0.0;
    for (const UNIT& unit : units)
        A += unit.Area, cy += unit.Area * unit.Cent_y, cz += unit.Area * unit.Cent_z;
    cy = A > 0.0 ? cy / A : 0.0;
    cz = A > 0.0 ? cz / A : 0.0;
}

// The SNiP codes whose classes of bars are listed in kgf/cm².
bool ListsBarsInKgfPerCm2(int code)
{
    return IsOneOf(code, 177, 178, 3019, 3020);
}

}  // namespace

// Outside the limit state codes the strength passes through unchanged. Otherwise it is reduced by
// the code's rule for the bar's diameter, and for the codes that list classes in kgf/cm² the
// lookup first needs the strength in that unit.
double CKeldra_MPhiBase::DesignYieldStrength(const Bar& bar) const
{
    const double fy = BarYieldStrength(bar);
    if (!CSorvath_Tool::IsLSD(GetDgnCode())) return fy;
    if (!ListsBarsInKgfPerCm2(GetDgnCode())) return Get_ft_Common_LSD(fy, bar.Dia);

    // A class is also known by its strength in MPa to two decimals.
    constexpr double kMPa = 0.0980665;
    // A strength rounded in MPa is brought back to its class: 382.46 gives 3900.007, which lies
    // 0.0007 MPa from 3900, so 3900 is looked up. 390 gives 3976.89, which is 0.0105 MPa from a
    // whole number, beyond 0.005, and is used as it is.
    const double exact = fy / kMPa, whole = std::round(exact);
    const double listed = std::fabs(exact - whole) * kMPa <= 0.005 ? whole : exact;
    // Only the ratio of reduced to listed strength is taken over, so the result stays in the unit
    // of fy.
    return fy * Divide(Get_ft_Common_LSD(listed, bar.Dia), listed);
}

// Starts from the unturned regions, bars and tendons each time, so rounding does not build up from
// one angle to the next. The results go only to the arguments, which lets Cal_Dmax measure another
// angle without disturbing the current cut.
bool CKeldra_MPhiBase::Cng_AxisDir(double angle, Regions& conc, Regions& steel, CArray<Bar>& bars,
                                   CArray<Tendon>& tendons, double extAll[4], double extConc[4],
                                   double extSteel[4], double extRbar[4], double extTndn[4]) const
{
    conc = ConcPolys;
    steel = SteelPolys;
    Extents all(extAll);
    for (Regions* const regions : {&conc, &steel}) {
        for (DGN_CALC_MPHI_POLYGON_DATA& region : *regions) region.Rotate(angle);
        // The overall extents come from concrete and steel outlines alone; a bar or tendon outside
        // them does not widen the section.
        all.Widen(*regions);
    }
    Extents(extConc).Widen(conc);
    Extents(extSteel).Widen(steel);

    bars = BaseRbarUnits;
    tendons = BaseTndnUnits;
    Turn(bars, angle, Extents(extRbar));
    Turn(tendons, angle, Extents(extTndn));
    for (Bar& bar : bars) bar.Fy = DesignYieldStrength(bar);
    return true;
}

// Makes the given angle the current one: turns the section, cuts both materials and stores the
// edge distances. The same angle costs nothing unless force is set. A new cut starts from sound
// slices and from the base bars and tendons, so earlier failure marks on them are gone.
bool CKeldra_MPhiBase::Cng_CurrAngleSectUnit(double angle, bool force)
{
    if (angle == CurrAngle && !force) return true;
    // NaN equals nothing, so it gets past the comparison above and is stopped here, before the
    // fibres are dropped.
    if (!std::isfinite(angle)) return false;
    ForgetFibres();
    Regions conc, steel;
    double all[4], ofConc[4], ofSteel[4], ofBars[4], ofTendons[4];
    Cng_AxisDir(angle, conc, steel, RbarUnits, TndnUnits, all, ofConc, ofSteel, ofBars, ofTendons);
    // Concrete and steel are both cut over the overall extents, so their slices share the same
    // levels.
    if (!conc.IsEmpty() && !Get_SliceData(conc, ConcUnits, all[MaxY], all[MinY], all[MaxZ], all[MinZ]))
        return false;
    if (!steel.IsEmpty() && !Get_SliceData(steel, SteelUnits, all[MaxY], all[MinY], all[MaxZ], all[MinZ]))
        return false;

    // Set only after both cuts have succeeded, and before FinishCut, which reads it.
    CurrAngle = angle;
    // Distances are measured from the axis z = 0, positive outwards: a section from z = -300 to z
    // = 500 has DistTop 500 and DistBot 300.
    DistTop = all[MaxZ], DistBot = -all[MinZ];
    ConcTop = ofConc[MaxZ], ConcBot = -ofConc[MinZ];
    SteelTop = ofSteel[MaxZ], SteelBot = -ofSteel[MinZ];
    RbarTop = ofBars[MaxZ], RbarBot = -ofBars[MinZ];
    TndnTop = ofTendons[MaxZ], TndnBot = -ofTendons[MinZ];
    return FinishCut(conc, steel);
}

// Fills units with the slices of the regions, from minZ to maxZ, and returns false when no slice
// with area comes out.
bool CKeldra_MPhiBase::Get_SliceData(const Regions& regions, CArray<Part>& units, double maxY, double minY,
                                     double maxZ, double minZ) const
{
    units.RemoveAll();
    // A caller that gives no usable extents, such as four zeros, gets the regions' own height.
    if (maxY - minY < kTol || maxZ - minZ < kTol) {
        double own[4];
        Extents(own).Widen(regions);
        maxZ = own[MaxZ], minZ = own[MinZ];
    }
    // The test is written as "not at least kTol" so that a NaN height fails it too.
    if (SliceCount < 1 || !((maxZ - minZ) / SliceCount >= kTol) || !std::isfinite(maxZ - minZ)) return false;

    StripCutter cutter(minZ, maxZ, SliceCount, minZ + kTol * (maxZ - minZ), kTol);
    for (const DGN_CALC_MPHI_POLYGON_DATA& region : regions) {
        // Each region gets fresh slots, so pieces of two regions at one level stay separate units
        // and keep their own kind and material.
        DGN_CALC_MPHI_PART_LIST list;
        list.Slots.SetSize(cutter.SlotCount());
        for (const auto& [slot, material, s] : cutter.Cut(region.Outer, region.Inner))
            MergePartUnit(list.Slots, slot,
                          {s.x, s.y, s.top, s.bottom, s.area, region.Kind, MPhiUnitState::Sound,
                           m_bLawsById ? material : 0});
        for (const Part& slot : list.Slots)
            if (slot.Area > 0.0) units.Add(slot);
    }
    return !units.IsEmpty();
}

bool CKeldra_MPhiBase::Cng_PolyData(const DGN_GSEC_POLYGON& polygon, CArray<DGL_3dp>& points)
{
    return ToSlicerPoints(polygon, points);
}

// Depth of the section across the bending axis. At 0 and 90 degrees the stored extents are enough
// and at the current angle the stored distances are; for other angles copies are turned and
// measured.
double CKeldra_MPhiBase::Cal_Dmax(double angle) const
{
    if (Is_Deg00(angle)) return SectExtent[ToTop] + SectExtent[ToBottom];
    if (Is_Deg90(angle)) return SectExtent[ToRight] + SectExtent[ToLeft];
    if (IsEqualTol(angle, CurrAngle, kTol)) return DistTop + DistBot;
    Regions conc, steel;
    CArray<Bar> bars;
    CArray<Tendon> tendons;
    double all[4], others[4][4];
    Cng_AxisDir(angle, conc, steel, bars, tendons, all, others[0], others[1], others[2], others[3]);
    return all[MaxZ] - all[MinZ];
}

bool CKeldra_MPhiBase::Cal_Iyy_curr(const Regions& regions, double& Iyy, double& A, double& cy, double& cz)
{
    CArray<DGN_GSEC_POLYGON> outlines, holes;
    for (const DGN_CALC_MPHI_POLYGON_DATA& region : regions) {
        outlines.Append(region.Outer);
        holes.Append(region.Inner);
    }
    DGN_SECT_STIFFNESS stiffness;
    const bool done = CSorvath_Tool().Calc_SectGeneral(outlines, holes, stiffness, true, 0.0, 0.0);
    Iyy = stiffness.dInertiaY, A = stiffness.dArea, cy = stiffness.dCentY, cz = stiffness.dCentZ;
    return done;
}

// The inertia is taken about z = 0, not about the bars' own centroid, and leaves out each bar's
// inertia about its own centre. Two bars of area 2 at z = 10 and z = -10 give 400.
bool CKeldra_MPhiBase::Cal_Iyy_curr(const CArray<Bar>& bars, double& Iyy, double& A, double& cy, double& cz)
{
    AreaAndCentroid(bars, A, cy, cz);
    Iyy = 0.0;
    for (const Bar& bar : bars) Iyy += bar.Area * bar.Cent_z * bar.Cent_z;
    return !bars.IsEmpty();
}

// Tendons may differ in modulus, so Iyy is scaled to make Emean * Iyy equal the sum of E * A * z².
// Areas of 1 with E = 100 at z = 2 and E = 300 at z = 4 give Emean 200, EI 5200 and Iyy 26.
bool CKeldra_MPhiBase::Cal_Iyy_curr(const CArray<Tendon>& tendons, double& Iyy, double& A, double& cy,
                                    double& cz, double& Emean)
{
    AreaAndCentroid(tendons, A, cy, cz);
    double EA = 0.0, EI = 0.0;
    for (const Tendon& tendon : tendons) {
        EA += tendon.Prop[Tendon::Modulus] * tendon.Area;
        EI += tendon.Prop[Tendon::Modulus] * tendon.Area * tendon.Cent_z * tendon.Cent_z;
    }
    if (A > 0.0 && EA > 0.0)
        Emean = EA / A, Iyy = EI / Emean;
    else
        Iyy = A = cy = cz = Emean = 0.0;
    return !tendons.IsEmpty();
}

// Marks the units that a plane of strain has broken. Compression is positive: with a depth of 600,
// DistBot 300, eTop 0.004 and eBot -0.002, phi is 0.00001 and the strain at the axis is 0.001.
void CKeldra_MPhiBase::ReSetState_CurrAngleSectUnit(double angle, const double& eTop, const double& eBot)
{
    using namespace MPhiUnitState;
    if (!Cng_CurrAngleSectUnit(angle, false)) return;
    const double phi = Divide(eTop - eBot, Cal_Dmax(angle)), atAxis = eBot + phi * DistBot;

    const Law* known = nullptr;  // the law whose limits these are
    double comp = 0.0, tens = 0.0;
    // Only concrete can fail a second time, the other way.
    const auto mark = [&](Family family, bool core, auto& unit) {
        // Steel, bars and tendons keep their first failure; concrete already crushed can still
        // tear, and the reverse, after which it is final.
        if (unit.State == CrushedAndTorn ||
            (family != Family::Concrete && (unit.State == Crushed || unit.State == Torn)))
            return;
        const Law* const law = FailureLaw(family, core, unit.MatlId);
        if (!law) return;
        // The limits are worked out again only when the law differs from that of the unit before.
        if (law != known) known = law, comp = UltimateStrain(*law, true), tens = UltimateStrain(*law, false);

        const double e = atAxis + phi * unit.Cent_z;
        int next = unit.State;
        if (e > comp)
            next = unit.State == Torn ? CrushedAndTorn : Crushed;
        else if (e < -tens)
            next = unit.State == Crushed ? CrushedAndTorn : Torn;
        // The resolved fibres are dropped only when a state really changes, so a plane that breaks
        // nothing new costs no fresh resolving.
        if (std::exchange(unit.State, next) != next) ForgetFibres();
    };
    for (Part& slice : ConcUnits) mark(Family::Concrete, slice.Kind == MPhiRegion::Core, slice);
    for (Part& slice : SteelUnits) mark(Family::Steel, false, slice);
    for (Bar& bar : RbarUnits) mark(Family::Bar, false, bar);
    // An unbonded tendon does not follow the strain of the concrete beside it, so this plane
    // cannot tell whether it fails.
    for (Tendon& tendon : TndnUnits)
        if (tendon.Type != Tendon::Unbonded) mark(Family::Tendon, false, tendon);
}

// Measures how far bars lie below and above the level f * D over the bottom edge. With f = 0.5, D
// = 600 and DistBot = 300 the level is z = 0, and a bar at z = -250 gives down = 250.
bool CKeldra_MPhiBase::Cal_MaxDistRbar(double f, double angle, double D, double& down, double& up)
{
    down = up = 0.0;
    if (Matl.MatlKind != Matl.ConcreteSection || !Cng_CurrAngleSectUnit(angle, false)) return false;
    for (const Bar& bar : RbarUnits) {
        const double below = f * D - DistBot - bar.Cent_z;
        down = std::max(down, below);
        up = std::max(up, -below);
    }
    return down >= kTol || up >= kTol;
}

bool CKeldra_MPhiBase::Cal_MaxDistTndn(double f, double angle, double D, double& down)
{
    down = 0.0;
    if (!Cng_CurrAngleSectUnit(angle, false)) return false;
    for (const Tendon& tendon : TndnUnits) {
        down = std::max(down, f * D - DistBot - tendon.Cent_z);
        const double ey = TendonYieldStrain(tendon);
        // EpyTndn keeps the smallest yield strain met so far, earlier calls included; a zero
        // counts as not yet set. The return value depends on it and not on down.
        EpyTndn = IsZeroTol(EpyTndn, kTol) ? ey : std::min(EpyTndn, ey);
    }
    ForgetFibres();
    return EpyTndn > 0.0;
}
