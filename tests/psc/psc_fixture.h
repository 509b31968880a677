// A host's classes and sections made of rectangles, in N and mm.
#pragma once

#include <algorithm>
#include <atomic>
#include <cmath>
#include <limits>

#include "../../examples/prestressed_host.h"

constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

// Plain formulas and round numbers in place of a design code, so that expected values can be
// worked out by hand.
struct TestFactors : FlexureOnlyFactors
{
    double Get_Alpha_1(double) override { return 0.85; }
    double Get_Beta_1(double) override { return 0.77; }
    double Get_epsilon_cu(double) override { return 0.003; }
    double Get_fctm(double fck) override { return fck / 10; }
    double Get_fcd(double alphaCc, double fck, double gammaC) override { return alphaCc * fck / gammaC; }
    double Get_FatigueCoeffByKind(int) override { return 0.25; }
    // The two crack coefficients start from 100 and 200, so a result shows which one was asked for
    // and with what argument.
    double Get_CrackCoeffByKind(int kind) override { return 100 + kind; }
    double Get_CrackCoeffByValue(double fck) override { return 200 + fck; }
    double Get_ShearCoeff_Composite(bool, int) override { return 0.4; }
    bool Get_Phi_4Flexure(double* phi) override
    {
        phi[0] = 0.9;
        return true;
    }
    double Get_TendonStress_Bonded(double, double, double fpd, double Ep, double strain, double) override
    {
        return std::min(Ep * strain, fpd);
    }
    double Get_TendonStress_Unbonded(double, double fc, double, double, double fpe, double rhoP) override
    {
        // Without tendon reinforcement the last term is dropped, since it divides by rhoP.
        return fpe + 70 + (rhoP > 0 ? fc / (100 * rhoP) : 0);
    }
    double Get_ConcStress_Parabolic(double fcd, double, double eps, double epsCo, double) override
    {
        // Beyond epsCo the ratio is held at 1 and the stress stays at 0.85 fcd. At half of epsCo
        // the rest is 0.5, which gives 0.75 of that.
        const double rest = 1 - std::min(eps / epsCo, 1.0);
        return 0.85 * fcd * (1 - rest * rest);
    }
};

struct TestChecker : FlexureOnlyChecker
{
    // Shared by all checkers that are not given a factor object of their own. It holds no state,
    // so tests do not disturb each other through it.
    static inline TestFactors factors;
    // These settings are public so that a test can change how the checker answers without another
    // subclass.
    int block = PscCompBlock::Rectangle;
    int selection = CKeldra_PSCDesign_Tool::SelectAll;
    int transform = CKeldra_PSCDesign_Tool::ShiftTendons;
    int results = 0;

    explicit TestChecker(int code = 0, CKeldra_PSC_LSD_Factor* factor = &factors)
        : FlexureOnlyChecker(code, factor)
    {
    }
    int Get_CompBlockType(const PSC_DATA_POSI&) override { return block; }
    int Get_TendonSelectKind(int) override { return selection; }
    int Get_TransformType(int) override { return transform; }
    bool Get_PartialFactors(const S_PSCD_D&, int, double out[3]) override
    {
        std::fill_n(out, 3, 1.5);
        return true;
    }
    // Counts how often a result was delivered. The count is at least 1 after the increment, so the
    // call reports success.
    bool Set_FlexureStrengthResult(PSC_FRCR_D&) override { return ++results; }
    using CKeldra_PSC_LSD::Calc_InterfaceShear_Beta;
    using CKeldra_PSC_LSD::Get_Gamma_mc_BS;
};

// Rectangles on top of each other, from the bottom up.
struct Layer
{
    double b, h;
};
using Layers = std::vector<Layer>;

// Sums area, first and second moment about the bottom edge, then moves the second moment to the
// centroid. For 300 x 600 that is 21.6e9 - 54e6 * 300 = 5.4e9, the same as b h3 / 12.
inline DGN_SPSC_SECT Properties(const Layers& layers)
{
    DGN_SPSC_SECT s;
    double S = 0;
    for (const auto [b, h] : layers) {
        // The height so far is the bottom of this layer, so it must be read before the layer is
        // added to it.
        const double y = s.dHeight + h / 2;
        s.dArea += b * h;
        S += b * h * y;
        s.dIx += b * h * (h * h / 12 + y * y);
        s.dIy += h * b * b * b / 12;
        s.dWidth = std::max(s.dWidth, b);
        s.dHeight += h;
    }
    s.dXc = s.dWidth / 2;
    s.dYc = S / s.dArea;
    s.dIx -= S * s.dYc;
    return s;
}

// Goes up the right side with two points for each layer, then adds their mirror images in reverse
// order. The result is one closed outline, counter-clockwise, with the layers starting at height
// y.
inline DGN_SPSC_COOR Outline(const Layers& layers, double xc, double y)
{
    DGN_SPSC_COOR o;
    for (const auto [b, h] : layers) {
        o.arX.insert(o.arX.end(), 2, xc + b / 2);
        o.arY.insert(o.arY.end(), {y, y + h});
        y += h;
    }
    // The index runs down from the old size, so the points added inside the loop are not mirrored
    // again.
    for (size_t i = o.arX.size(); i-- > 0;) {
        o.arX.push_back(2 * xc - o.arX[i]);
        o.arY.push_back(o.arY[i]);
    }
    return o;
}

// A section with keys of its own. With the bottom in compression it is built upside down, so that it has the
// same answers: layers run towards the compressed face and steel is placed by its depth.
struct Beam : PSC_DATA_POSI
{
    bool top;

    explicit Beam(Layers layers = {{300, 600}}, bool topComp = true) : top(topComp)
    {
        // Must come before anything is derived from the layers, since properties, outline and
        // flange sizes all read them from the bottom up.
        if (!top) std::ranges::reverse(layers);
        NewKeys();
        Code.FlexMethod = S_PSCD_D::StrainCompatibility;
        bAxis = true;
        nCompFace = top ? PscFace::Top : PscFace::Bottom;
        aMatl[PscPart::Girder] = {
            .dFc = 40, .dFci = 30, .dEc = 35000, .dFy = 400, .dEs = 200000, .dFyOther = 500};
        aDgnMatl[PscDgnMatl::Conc2] = 40;
        aDgnMatl[PscDgnMatl::Bar2] = 400;
        SectGirder = Sect2 = Sect.Sect = Properties(layers);
        Sect.Outline = {Outline(layers, Sect2.dXc, 0)};
        Sect.dBw = std::ranges::min(layers, {}, &Layer::b).b;
        Sect.dEdge[PSC_SECT_POSI::TopRight][0] = layers.back().b;
        Sect.dEdge[PSC_SECT_POSI::BottomRight][0] = layers.front().b;
        Sect.dTf[PscFace::Top] = layers.back().h;
        Sect.dTf[PscFace::Bottom] = layers.front().h;
    }

    // A girder of 300 x 600 under a slab of 1000 x 150 with fc 30, Ec 28 000 and bars of 500.
    static Beam Composite(bool topComp, bool slabOutline)
    {
        Beam beam({{300, 600}}, topComp);
        beam.bComposite = true;
        beam.bSlabOutline = slabOutline;
        beam.aMatl[PscPart::Slab] = {.dFc = 30, .dFci = 20, .dEc = 28000, .dFy = 500, .dEs = 200000};
        beam.aDgnMatlSlab[PscDgnMatl::Conc2] = 30;
        beam.aDgnMatlSlab[PscDgnMatl::Bar2] = 500;
        beam.Sect.dSlabB = 1000;
        beam.Sect.dSlabT = 150;
        beam.Sect.Outline.push_back(Outline({{1000, 150}}, 150, 600));
        // The slab enters with 1000 * 28000 / 35000 = 800 of width, its share in girder concrete.
        // The outline keeps the real 1000.
        beam.Sect2 = beam.Sect.Sect = Properties({{300, 600}, {800, 150}});
        // The outlines are centred on x = 150, the middle of the girder, while Properties puts the
        // centre at half of the widest layer, 400. Sect2 keeps the 400.
        beam.Sect.Sect.dXc = 150;
        return beam;
    }

    // The mesh of a section is kept under its key. A copied Beam has the key of its source, so
    // call this before changing the section of a copy, or the old mesh may be used. The counter is
    // atomic and no key comes up twice in a run.
    void NewKeys()
    {
        static std::atomic<int> last = 0;
        nPosiKey1 = ++last;
    }
    // Turns a depth below the compressed face into a height above the centroid. For a depth of 540
    // in a beam of 600 this is -240 with the top compressed and +240 with the bottom compressed.
    double Y(double depth) const { return (top ? Sect.Sect.dHeight - depth : depth) - Sect.Sect.dYc; }

    DGN_TNDN_CRC& AddTendon(double area, double depth)
    {
        DGN_TNDN_CRC t;
        t.nTendonNo = uint32_t(Tndn.arTndn.GetSize() + 1);
        t.dArea = area;
        t.dY = Y(depth);
        t.dEp = 195000;
        t.dFpe = 1100;
        t.dFpy = t.dFpd[1] = 1670;
        t.dFpu = 1860;
        // The caller gets the stored tendon, not the local one, and can change its fields. Do so
        // before adding another tendon, as the array may move its elements when it grows.
        return Tndn.arTndn[Tndn.arTndn.Add(t)];
    }
    DGN_RBAR_CRC& AddBar(double area, double depth, int type = PscBar::Girder)
    {
        return arRbar[arRbar.Add({L"", area, 20, 0, Y(depth), type})];
    }
};

// 1200 deep, with the wide flange of 900 on the compressed side.
inline const Layers kIGirder = {{500, 200}, {180, 850}, {900, 150}};
