// The stress-strain laws of an SRC column, with everything that depends on the design code looked up once.
// Strains and stresses are positive in compression, in the units of the design code.
#pragma once

#include <algorithm>
#include <variant>

#include "keldra/keldra_src_column.h"

// Steel, bars or tendons. The strain is held to the yield strain of the member's strength and modulus; a
// law's record shapes the curve only up to there.
class SteelLaw
{
public:
    static SteelLaw OfEncasedSteel(const CKeldra_SRC_Column& column);
    static SteelLaw OfBar(const CKeldraRC& rc, int code, double diameter);
    static SteelLaw OfTendon(const CKeldraRC& rc, int code, double diameter);

    // Elastic and ideally plastic, without a record.
    bool IsPlain() const { return std::holds_alternative<Plain>(m_curve); }
    // Gives use(stress), where stress(strain) is the law. A loop inside `use` calls nothing for a plain law.
    template <class Use>
    auto With(Use use) const
    {
        const auto held = [ey = m_ey](double strain) { return std::min(std::max(strain, -ey), ey); };
        if (const Plain* plain = std::get_if<Plain>(&m_curve))
            return use([held, E = plain->E](double strain) { return E * held(strain); });
        return use([held, this](double strain) { return OnCurve(held(strain)); });
    }
    double At(double strain) const
    {
        return With([strain](auto stress) { return stress(strain); });
    }
    double YieldStrain() const { return m_ey; }

    struct Plain
    {
        double E;
    };
    struct Unknown
    {
    };
    // Elastic, then hardening by the share b of E up to the strain `end`.
    struct Hardening
    {
        double fy, E, b, end;
    };
    // The corners and slopes of one side of a trilinear law, as magnitudes.
    struct Branch
    {
        double f[3], eps[3], slope[2];
    };
    struct Trilinear
    {
        double E0;
        Branch tension, compression;
    };

private:
    using Curve =
        std::variant<Plain, Unknown, Hardening, Trilinear, ZVK_CALC_FIMP_STL_GENBIL, ZVK_CALC_FIMP_STL_PAKSHD,
                     ZVK_CALC_FIMP_STL_BILISP, ZVK_CALC_FIMP_STL_TRLISP, ZVK_CALC_FIMP_STL_USER>;

    SteelLaw(double fy, double E, Curve curve);
    double OnCurve(double held) const;

    double m_ey;
    Curve m_curve;
};

class ConcreteLaw
{
public:
    ConcreteLaw(const CKeldraRC& rc, int code);

    // The rectangular stress block.
    bool IsBlock() const { return m_set.nConLaw == 0; }
    // As SteelLaw::With. The strain is held to the code's ultimate strain.
    template <class Use>
    auto With(Use use) const
    {
        if (IsBlock())
            return use([edge = m_ecc, block = m_ecu > m_ecc ? m_designBlock : 0.0](double strain) {
                return strain > edge ? block : 0.0;
            });
        return use([this](double strain) { return m_design * Cal_SigFIMP_CON(std::min(strain, m_ecu)); });
    }
    double At(double strain) const
    {
        return With([strain](auto stress) { return stress(strain); });
    }
    // The second concrete, whose strain is not held.
    double SecondAt(double strain) const;

    // The edge of the block above the neutral axis, in parts of the axis' depth.
    double BlockEdge() const { return m_ecu == 0.0 ? 0.0 : m_ecc / m_ecu; }
    // Strain of the most compressed fibre.
    double Cal_ecu() const;
    // Stress of the whole section in pure compression.
    double Squash() const;

private:
    double Cal_SigFIMP_CON(double strain) const;
    double Cal_euFIMP_CON() const;

    const CKeldraRC& m_rc;
    const ZVK_CALC_FIMP_SET& m_set;
    int m_code;
    double m_ecu, m_ecc, m_alpha;
    double m_MPa;           // 1 N/mm2 in the code's units
    double m_design = 1.0;  // design to characteristic stress
    double m_designBlock;
};

// What the states of a section need.
class SrcLaws
{
public:
    SrcLaws(const CKeldra_SRC_Column& column, int designCode);

    // Whether the material values are numbers, and none negative.
    bool IsSound() const { return m_sound; }
    // Whether bars differ by their diameter; if not, `bar` is the law of all.
    bool BarsGoByDiameter() const { return m_barsGoByDiameter; }

    int code;  // of the column
    ConcreteLaw concrete;
    SteelLaw steel, bar;

    // Strains at the most compressed fibre, from which each material takes its own in proportion.
    double concreteTop = 0.0, steelTop, barTop;
    // The same of the steel in the state's tensile strain, by which the strength factor goes: at most the
    // bars', as sections stay plane.
    double steelTopOfTension;
    // Magnitudes of the uniform strains of the pure states.
    double pureCompression = 0.0, pureTension = 0.0;
    // Moments below this are rounding: 10 N mm.
    double momentTol;

private:
    bool m_sound, m_barsGoByDiameter = false;
};
