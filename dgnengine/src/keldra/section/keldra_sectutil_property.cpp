// Properties of sections made of parts with bars and tendons, combined standard shapes, warping constants.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_sectutil.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

// A base of 0 gives 0 and not infinity. Where 1 is then subtracted, as for modular ratios, the
// result is -1, the same as for a hole.
double Ratio(double value, double base)
{
    return base == 0.0 ? 0.0 : value / base;
}

// Of a part, a bar or a tendon.
template <class MATERIAL>
double ShearModulus(const MATERIAL& m)
{
    // G = E / (2 (1 + v)): an elastic modulus of 200000 with a Poisson's ratio of 0.25 gives
    // 80000.
    return Ratio(m.dElastic, 2.0 * (1.0 + m.dPoisson));
}

// Tendons of kind 2 are left out of the transformed section. Get_ZuvSectTendonProperty asks the
// same question to see whether there is anything to transform.
bool IsCounted(const S_GSEC_TNDN& tendon)
{
    return tendon.nKind != 2;
}

// Changes of a section by what lies in it: areas weighed by modular ratio less 1, a hole by -1.
struct Inclusion
{
    // Three areas because three ratios apply: `area` is weighed by the elastic moduli, `areaX` by
    // dMatValue and `areaShear` by the shear moduli, with 0.9 of the area taken for shear.
    double area, areaX, areaShear;
    double inertia;  // about its own axis
    double y, z;
};

// Calls add(Inclusion) for every bar and counted tendon.
template <class ADD>
void ForEachInclusion(const S_SECT_PART_D& part, bool withBars, bool withTendons, ADD&& add)
{
    const double pi = CDgnMathFunc::Get_pi();
    const double shear = ShearModulus(part);
    if (withBars && !part.arRebar.IsEmpty()) {
        // All bars count as made of the first one's material.
        const S_GSEC_RBAR& first = part.arRebar[0];
        // Less 1 because the part's own area already counts the material that the bar displaces.
        // With moduli of 200000 and 25000 the ratio is 8, so a bar of area 500 adds 7 * 500 =
        // 3500.
        const double nE = Ratio(first.dElastic, part.dElastic) - 1.0;
        const double nX = Ratio(first.dMatValue, part.dMatValue) - 1.0;
        const double nG = Ratio(ShearModulus(first), shear) - 1.0;
        for (const S_GSEC_RBAR& bar : part.arRebar)
            add(Inclusion{nE * bar.dArea, nX * bar.dArea, nG * 0.9 * bar.dArea,
                          nE * pi * std::pow(bar.dDia, 4) / 64.0, bar.dPosY, bar.dPosZ});
    }
    if (!withTendons) return;
    for (const S_GSEC_TNDN& tendon : part.arTendon) {
        if (!IsCounted(tendon)) continue;
        // With A = pi r^2 the inertia pi r^4 / 4 becomes A^2 / (4 pi), so no strand diameter is
        // needed. An area of 100 gives about 796.
        const double Ap = tendon.dArea, Ip = Ap * Ap / (4.0 * pi);  // of a solid round strand
        // These tendons add no stiffness: the duct is taken out of the part as a hole, and the
        // strand's modulus plays no role.
        if (!tendon.bFlag || (tendon.nKind == 1 && tendon.nOpt1 == 1 && tendon.nOpt2 == 1)) {
            const double duct = pi * tendon.dDuctDia * tendon.dDuctDia / 4.0;
            add(Inclusion{-duct, -duct, -0.9 * duct, -Ip, tendon.dPosY, tendon.dPosZ});
            continue;
        }
        // Unlike the bars, tendons are weighed one by one with their own material.
        const double nE = Ratio(tendon.dElastic, part.dElastic) - 1.0;
        const double nX = Ratio(tendon.dMatValue, part.dMatValue) - 1.0;
        const double nG = Ratio(ShearModulus(tendon), shear) - 1.0;
        add(Inclusion{nE * Ap, nX * Ap, nG * 0.9 * Ap, nE * Ip, tendon.dPosY, tendon.dPosZ});
    }
}

// Transformed properties of a part with bars, tendons or both. What isn't calculated stays in `out`.
void Transform(const S_SECT_PART_D& part, bool withBars, bool withTendons, S_SECT_STIFF_BASE& out)
{
    // Works in two passes over the same inclusions, since the inertias are taken about a centroid
    // that is known only after the first pass. Positions are measured from the part's left and
    // lower edges, where its own centroid is at (dDistNegY, dDistNegZ).
    const DGN_SECT_STIFFNESS& base = part.Base.Stiffness;
    const double A = base.dArea, y0 = base.dDistNegY, z0 = base.dDistNegZ;
    double area = A, areaX = base.dAreaX, areaShear = 0.0, Sy = A * y0, Sz = A * z0;
    ForEachInclusion(part, withBars, withTendons, [&](const Inclusion& in) {
        area += in.area;
        areaX += in.areaX;
        areaShear += in.areaShear;
        Sy += in.area * in.y;
        Sz += in.area * in.z;
    });
    const double y = SafeDivideTol(Sy, area, 1e-7), z = SafeDivideTol(Sz, area, 1e-7);
    // The part's own inertia is moved from its old centroid to the new one; the inclusions follow
    // in the second pass.
    double Iy = base.dInertiaY + A * (z - z0) * (z - z0);
    double Iz = base.dInertiaZ + A * (y - y0) * (y - y0);
    ForEachInclusion(part, withBars, withTendons, [&](const Inclusion& in) {
        Iy += in.area * (z - in.z) * (z - in.z) + in.inertia;
        Iz += in.area * (y - in.y) * (y - in.y) + in.inertia;
    });

    DGN_SECT_STIFFNESS& to = out.Stiffness;
    to.dArea = area;
    to.dCentY = to.dDistNegY = y;
    to.dCentZ = to.dDistNegZ = z;
    // The outline doesn't change, so the two distances keep their sum: with 300 on both sides and
    // a centroid moved to 320, the positive side has 600 - 320 = 280.
    to.dDistPosY = base.dDistNegY + base.dDistPosY - y;
    to.dDistPosZ = base.dDistNegZ + base.dDistPosZ - z;
    to.dInertiaY = Iy;
    to.dInertiaZ = Iz;
    to.dShearArea1 = base.dShearArea1 + areaShear;
    to.dShearArea2 = base.dShearArea2 + areaShear;
    to.dTorsion = base.dTorsion;
    to.dValue15 = to.dValue16 = 0.0;
    to.dAreaX = areaX;
    for (int i = 0; i < 4; ++i) {
        // Stress points are measured from the centroid and so move against it. If it goes from 300
        // to 320, a point at 300 comes to 280, while dCenY below rises by 20.
        to.dStressY[i] = base.dStressY[i] - (y - y0);
        to.dStressZ[i] = base.dStressZ[i] - (z - z0);
    }
    out.dCenY = part.Base.dCenY + (y - y0);
    out.dCenZ = part.Base.dCenZ + (z - z0);
}

// The composite of the parts 0 to `last`, transformed to the material of part 0.
S_SECT_STIFF_BASE Composite(const S_SECT_INFO_D& section, const CArray<S_SECT_STIFF_BASE>& parts,
                            int64_t last)
{
    // Part 0 gives the reference moduli, so its own ratios are 1 as long as its moduli aren't near
    // 0.
    const S_SECT_PART_D& reference = section.arPart[0];
    const auto ratioE = [&](int64_t j) {
        return SafeDivideTol(section.arPart[j].dElastic, reference.dElastic, 1e-7);
    };
    double A = 0.0, Sy = 0.0, Sz = 0.0;
    double maxY = -INFINITY, minY = INFINITY, maxZ = -INFINITY, minZ = INFINITY;
    for (int64_t j = 0; j <= last; ++j) {
        const S_SECT_STIFF_BASE& part = parts[j];
        // Areas are weighed before the centroid is taken. An area of 1000 at z = 0 and one of 2000
        // at z = 30 with half the modulus count as 1000 each, which puts the centroid at 15.
        const double area = ratioE(j) * part.Stiffness.dArea;
        A += area;
        Sy += area * part.dCenY;
        Sz += area * part.dCenZ;
        // The extremes come from the parts' edges in the section's coordinates, unweighed, because
        // a soft part reaches as far as a stiff one.
        maxY = std::max(maxY, part.dCenY + part.Stiffness.dDistPosY);
        minY = std::min(minY, part.dCenY - part.Stiffness.dDistNegY);
        maxZ = std::max(maxZ, part.dCenZ + part.Stiffness.dDistPosZ);
        minZ = std::min(minZ, part.dCenZ - part.Stiffness.dDistNegZ);
    }
    const double y = SafeDivideTol(Sy, A, 1e-7), z = SafeDivideTol(Sz, A, 1e-7);

    S_SECT_STIFF_BASE out;
    DGN_SECT_STIFFNESS& to = out.Stiffness;
    out.dCenY = to.dCentY = y;
    out.dCenZ = to.dCentZ = z;
    to.dArea = A;
    to.dDistPosY = maxY - y;
    to.dDistNegY = y - minY;
    to.dDistPosZ = maxZ - z;
    to.dDistNegZ = z - minZ;
    // A second pass, because the distances dy and dz need the composite centroid. The sums start
    // from the zeros that a new S_SECT_STIFF_BASE must hold.
    for (int64_t j = 0; j <= last; ++j) {
        const S_SECT_PART_D& material = section.arPart[j];
        const DGN_SECT_STIFFNESS& part = parts[j].Stiffness;
        const double dy = y - parts[j].dCenY, dz = z - parts[j].dCenZ;
        const double nE = ratioE(j);
        const double nX = SafeDivideTol(material.dMatValue, reference.dMatValue, 1e-7);
        const double nG = SafeDivideTol(ShearModulus(material), ShearModulus(reference), 1e-7);
        to.dInertiaY += nE * (part.dInertiaY + part.dArea * dz * dz);
        to.dInertiaZ += nE * (part.dInertiaZ + part.dArea * dy * dy);
        to.dShearArea1 += nG * part.dShearArea1;
        to.dShearArea2 += nG * part.dShearArea2;
        to.dTorsion += nG * part.dTorsion;
        to.dAreaX += nX * part.dAreaX;
    }
    // The section's stress points keep their place.
    for (int i = 0; i < 4; ++i) {
        // Adding the section's own centre gives the point's place in the section; taking off the
        // composite centroid measures it from there.
        to.dStressY[i] = section.Base.Stiffness.dStressY[i] + section.Base.dCenY - y;
        to.dStressZ[i] = section.Base.Stiffness.dStressZ[i] + section.Base.dCenZ - z;
    }
    return out;
}

// A combined inertia can come out negative when the second shape is the smaller one; it gives 0
// here and not the root of a negative number.
double RadiusOfGyration(double inertia, double area)
{
    return area < 1e-15 || inertia < 0.0 ? 0.0 : std::sqrt(inertia / area);
}

}  // namespace

// Properties of the bars alone about their common centroid, not weighed by a modulus. The bars
// count as points, so their own inertias are left out. Without bars the result is cleared and the
// call returns false.
bool CKeldra_SectUtil::Get_Stiffness4Rebar(const CArray<S_GSEC_RBAR>& bars, DGN_SECT_STIFFNESS& out)
{
    out.Initialize();
    if (bars.IsEmpty()) return false;
    double A = 0.0, Sy = 0.0, Sz = 0.0;
    for (const S_GSEC_RBAR& bar : bars) {
        A += bar.dArea;
        Sy += bar.dArea * bar.dPosY;
        Sz += bar.dArea * bar.dPosZ;
    }
    const double y = Ratio(Sy, A), z = Ratio(Sz, A);
    for (const S_GSEC_RBAR& bar : bars) {
        out.dInertiaY += bar.dArea * (z - bar.dPosZ) * (z - bar.dPosZ);
        out.dInertiaZ += bar.dArea * (y - bar.dPosY) * (y - bar.dPosY);
    }
    out.dArea = out.dAreaX = A;
    out.dShearArea1 = out.dShearArea2 = 0.9 * A;
    out.dCentY = out.dDistNegY = y;
    out.dCentZ = out.dDistNegZ = z;
    return true;
}

bool CKeldra_SectUtil::Get_ZuvSectRebarProperty(const S_SECT_PART_D& part, S_SECT_STIFF_BASE& out)
{
    if (part.arRebar.IsEmpty())
        out = part.Base;
    else
        Transform(part, true, false, out);
    return true;
}

// Bars count here just when they are asked for and present. If there are no counted tendons
// either, the part's own properties are copied, so the result is filled in both cases.
bool CKeldra_SectUtil::Get_ZuvSectTendonProperty(bool withBars, const S_SECT_PART_D& part,
                                                 S_SECT_STIFF_BASE& out)
{
    const bool bars = withBars && !part.arRebar.IsEmpty();
    if (bars || std::any_of(part.arTendon.begin(), part.arTendon.end(), IsCounted))
        Transform(part, bars, true, out);
    else
        out = part.Base;
    return true;
}

// Gives the part in four variants: plain, with bars, with tendons, and with both. Each starts
// again from the plain part, so nothing is counted twice.
bool CKeldra_SectUtil::Get_GeneralSectPartProperty(const S_SECT_PART_D& part, S_SECT_PROP_BASE& out)
{
    out.Part = part.Base;
    Get_ZuvSectRebarProperty(part, out.Rebar);
    Get_ZuvSectTendonProperty(false, part, out.Tendon);
    Get_ZuvSectTendonProperty(true, part, out.TendonRebar);
    return true;
}

// Entry k of the result is the composite of the parts 0 to k, so the first is part 0 alone and the
// last is the whole section. `parts` must follow the order of the section's parts. The result is
// built apart from `out`, which stays as it is on failure.
bool CKeldra_SectUtil::Get_GeneralSectCompProperty(const S_SECT_INFO_D& section,
                                                   const S_SECT_COMP_PROP& parts, S_SECT_COMP_PROP& out)
{
    const int64_t n = section.arPart.GetSize();
    if (n < 1 || section.arPartAux.GetSize() != n || parts.arStiff.GetSize() < n) return false;
    S_SECT_COMP_PROP result;
    for (int64_t k = 0; k < n; ++k) result.arStiff.Add(Composite(section, parts.arStiff, k));
    out = std::move(result);
    return true;
}

// Transforms the parts one by one and then combines them variant by variant. The parts go into the
// lists in their own order, because the composite pairs stiffness and material by index.
bool CKeldra_SectUtil::Get_GeneralSectProperty(const S_SECT_INFO_D& section, S_SECT_PROP_D& out)
{
    if (section.arPart.IsEmpty() || section.arPartAux.GetSize() != section.arPart.GetSize()) return false;
    S_SECT_PROP_D parts;
    for (const S_SECT_PART_D& part : section.arPart) {
        S_SECT_PROP_BASE variants;
        Get_GeneralSectPartProperty(part, variants);
        parts.Part.arStiff.Add(variants.Part);
        parts.Rebar.arStiff.Add(variants.Rebar);
        parts.Tendon.arStiff.Add(variants.Tendon);
        parts.TendonRebar.arStiff.Add(variants.TendonRebar);
    }
    return Get_GeneralSectCompProperty(section, parts.Part, out.Part) &&
           Get_GeneralSectCompProperty(section, parts.Rebar, out.Rebar) &&
           Get_GeneralSectCompProperty(section, parts.Tendon, out.Tendon) &&
           Get_GeneralSectCompProperty(section, parts.TendonRebar, out.TendonRebar);
}

double CKeldra_SectUtil::Get_Warping_B(double H, double B, double t1, double t2)
{
    // With a = h / 2 the sum in brackets comes to 7 h^3 + h^2 B. For h = 10, B = 6 and t = 1 that
    // is 7600, and the result is 36 / 24 * 7600 = 11400.
    const double h = H - t1, a = h / 2.0, t = std::min(t1, t2);
    return t * B * B / 24.0 * (8.0 * a * a * a + 6.0 * h * h * a + h * h * B + 12.0 * a * a * h);
}

double CKeldra_SectUtil::Get_Warping_H(double H, double b1, double t1, double b2, double t2)
{
    // Distance between the middles of the flanges. I1 and I2 are 12 times the flange inertias,
    // which is why a single 12 remains in the divisor. Two flanges of 100 by 10 with h0 = 200 give
    // about 1.67e10. Without flanges Ratio returns 0.
    const double h0 = H - t1 / 2.0 - t2 / 2.0;
    const double I1 = t1 * b1 * b1 * b1, I2 = t2 * b2 * b2 * b2;
    return Ratio(h0 * h0 * I1 * I2, 12.0 * (I1 + I2));
}

bool CKeldra_SectUtil::ConvertRedOStiffData(const DGN_SECT_STIFFNESS& stiffness, DGN_REDO_SECT_STIFF& out)
{
    out.dArea = stiffness.dArea;
    out.dInertiaY = stiffness.dInertiaY;
    out.dInertiaZ = stiffness.dInertiaZ;
    // A fibre distance of 0 gives a modulus of 0. The radii are copied and not calculated again.
    out.dModulusY = Ratio(stiffness.dInertiaY, stiffness.FibreY());
    out.dModulusZ = Ratio(stiffness.dInertiaZ, stiffness.FibreZ());
    out.dRadiusY = stiffness.dRadiusY;
    out.dRadiusZ = stiffness.dRadiusZ;
    return true;
}

// Calculates the shapes that the kind asks for. A single shape is handed on as it is, without
// divisors or factor; two shapes are combined property by property. The result is cleared first,
// so a failure leaves no old values.
bool CKeldra_SectUtil::CalcRedOSectData(const DGN_REDO_SECT_PROP_D& section, DGN_REDO_SECT_STIFF& out,
                                        T_DGN_UNIT_INDEX unit)
{
    out.Initialize();
    if (section.nKind < 1 || section.nKind > 3) return false;
    const CSorvath_Tool tool;
    DGN_SECT_STIFFNESS first, second;
    if (section.nKind != CombinedShape::Second &&
        !tool.Calc_SectRegular(section.strShape1, section.dDim1, first, CString()))
        return false;
    if (section.nKind != CombinedShape::First &&
        !tool.Calc_SectRegular(section.strShape2, section.dDim2, second, CString()))
        return false;
    if (section.nKind != CombinedShape::Both)
        return ConvertRedOStiffData(section.nKind == CombinedShape::First ? first : second, out);

    const double k = CSorvathUnit::ConvertSrcUnitData2TgtUnit(unit.nForce, unit.nLength, ForceIndex::Tonf,
                                                              LengthIndex::M, QuantityKind::Length, 1.0,
                                                              unit.nHost1 != 0, unit.nHost2, true, 1);
    // A divisor that is 0, negative or next to 0 counts as not given, which leaves k as it is.
    const double k1 = section.dDivisor1 > 1e-7 ? k / section.dDivisor1 : k;
    const double k2 = section.dDivisor2 > 1e-7 ? k / section.dDivisor2 : k;
    // A ratio of 0 makes `excess` 0, and the first shape then counts alone.
    const double excess = section.dFactor * Ratio(1.0, section.dRatio) * k2;
    // With k1 = 0.5 and excess = 0.25, values of 100 and 300 give 100 * 0.5 + 0.25 * 200 = 100.
    const auto combine = [&](double g1, double g2) { return g1 * k1 + excess * (g2 - g1); };
    out.dArea = combine(first.dArea, second.dArea);
    out.dInertiaY = combine(first.dInertiaY, second.dInertiaY);
    out.dInertiaZ = combine(first.dInertiaZ, second.dInertiaZ);
    // The farther fibre of the two shapes governs, which gives the smaller modulus.
    const double fibreY = k1 * std::max(first.FibreY(), second.FibreY());
    const double fibreZ = k1 * std::max(first.FibreZ(), second.FibreZ());
    out.dModulusY = fibreY < 1e-15 ? 0.0 : out.dInertiaY / fibreY;
    out.dModulusZ = fibreZ < 1e-15 ? 0.0 : out.dInertiaZ / fibreZ;
    out.dRadiusY = RadiusOfGyration(out.dInertiaY, out.dArea);
    out.dRadiusZ = RadiusOfGyration(out.dInertiaZ, out.dArea);
    return true;
}
