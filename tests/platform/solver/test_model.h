// A document with one material, section and thickness, and short ways to fill it. N and mm.
#pragma once

#include <gtest/gtest.h>

#include <string_view>

#include "platform/sorvath_math.h"
#include "platform/yssark.h"

// Nodes and elements get keys in the order of the calls, starting at 1, and the helpers check that
// the document accepts each entry. Adding under a key already in use overwrites, which tests use
// to change a model after solving it.
struct TestModel
{
    using Point3 = platform::Point3;
    // 2.6 is 2 (1 + nu), the relation for an isotropic material.
    static constexpr double E = 30000.0, nu = 0.3, G = E / 2.6, weight = 2.5e-5;
    static constexpr double A = 1.8e5, Asy = 1.4e5, Asz = 1.5e5, J = 3.7e9, Iy = 5.4e9, Iz = 1.35e9;

    explicit TestModel(double thickness = 100.0)
    {
        T_MATLD_D material;
        material.Prop.dE = E;
        material.Prop.dPoisson = nu;
        material.Prop.dWeight = weight;
        T_SECTD_D section;
        section.Stiffness = {{A, Asy, Asz, J, Iy, Iz}};
        edit.AddMatl(1, material);
        edit.AddSect(1, section);
        edit.AddThik(1, {.dThick = {thickness, thickness}});
        // Load case 1 must exist before the helpers can add loads to it.
        edit.AddStld(1, {});
    }

    // points keeps the position under key - 1.
    UINT Node(const Point3& p)
    {
        points.push_back(p);
        EXPECT_TRUE(edit.AddNode(UINT(points.size()), {p.x, p.y, p.z}));
        return UINT(points.size());
    }
    UINT Node(double x, double y = 0.0, double z = 0.0) { return Node({x, y, z}); }
    UINT Beam(UINT i, UINT j)
    {
        // Beams and plates share one count, so a plate added after five beams is element 6.
        EXPECT_TRUE(edit.AddElem(++elements, {T_ELEMD_D::Beam, 1, 1, 0, {i, j}}));
        return elements;
    }
    UINT Plate(UINT i, UINT j, UINT k, UINT l)
    {
        EXPECT_TRUE(edit.AddElem(++elements, {T_ELEMD_D::Plate, 1, 1, 0, {i, j, k, l}}));
        return elements;
    }
    // The flags stand for X, Y, Z, RX, RY, RZ, and 1 means held. A second call for the same node
    // replaces its support, so "000000" frees it.
    void Hold(UINT node, std::string_view flags = "111111")
    {
        T_CONSD_D support;
        flags.copy(support.cFlag, 6);
        EXPECT_TRUE(edit.AddCons(platform::PackKey(node, 1), support));
    }
    void Release(UINT beam, std::string_view flags, double spring = 0.0)
    {
        T_FRLSD_D release;
        // A string shorter than 12 sets only the leading flags: six characters concern just the
        // start of the beam.
        flags.copy(release.cFlag, 12);
        std::fill_n(release.dValue, 12, spring);
        T_FRLSD_K key = 0;
        // A key is made for each call, so a beam can carry several releases, unlike the supports
        // above.
        EXPECT_TRUE(doc.GetAttrCtrl()->MakeKeyFrls(beam, 0, key) && edit.AddFrls(key, release));
    }
    void Load(UINT node, const Point3& F, const Point3& M = {0.0, 0.0, 0.0}, UINT loadCase = 1)
    {
        // Takes the first free number at the node, so repeated loads add up instead of replacing
        // each other.
        UINT sequence = 1;
        while (edit.ExistCnld(platform::PackKey(node, sequence))) ++sequence;
        EXPECT_TRUE(
            edit.AddCnld(platform::PackKey(node, sequence), {loadCase, {F.x, F.y, F.z, M.x, M.y, M.z}}));
    }
    // Points are (position, value).
    void BeamLoad(UINT beam, UINT type, UINT direction, const std::vector<std::pair<double, double>>& corners)
    {
        T_BMLDD_D load{.nLoadCase = 1, .nType = type, .nDir = direction};
        // Each type has a row of its own for values, at type - 1; the positions are common to
        // them.
        for (size_t i = 0; i < corners.size(); ++i)
            std::tie(load.dPos[i], load.dValue[type - 1][i]) = corners[i];
        T_BMLDD_K key = 0;
        EXPECT_TRUE(doc.GetAttrCtrl()->MakeKeyBmld(beam, key) && edit.AddBmld(key, load));
    }
    void Pressure(UINT plate, double p)
    {
        EXPECT_TRUE(edit.AddPres(platform::PackKey(plate, 1), {.nOpt = {1}, .dPressure = {p, p, p, p}}));
    }

    bool Solve()
    {
        // Filled with 7 so that a value the solver leaves untouched can't pass for a zero. The six
        // places after the last node receive the sums of the reactions.
        displacements.assign(6 * points.size() + 6, 7.0);
        reactions.assign(6 * points.size(), 7.0);
        sections.assign(54 * (points.size() - 1), 7.0);
        return doc.RunSectionSolver(displacements.data(), reactions.data(), sections.data());
    }
    // component counts from 0 in the order of Dof; node is a key and starts at 1.
    double U(UINT node, int component) const { return displacements[6 * (node - 1) + component]; }
    double R(UINT node, int component) const { return reactions[6 * (node - 1) + component]; }
    double ReactionSum(int component) const { return displacements[6 * points.size() + component]; }
    // At the start of a quarter of a beam; 4 is its end.
    double Force(UINT beam, int quarter, int component)
    {
        T_STRBD_D forces;
        EXPECT_TRUE(post.GetStrbNew(beam, forces));
        // Each quarter holds six values at its start and six at its end, so the end of the beam is
        // the second half of the last quarter.
        return quarter < 4 ? forces.dValue[quarter][component] : forces.dValue[3][6 + component];
    }
    // In the plate's axes, or turned to the global ones.
    T_STRPD_DL PlateForces(UINT plate, bool global = true)
    {
        T_STRPD_DL forces;
        double axes[3][3];
        const double identity[3][3] = {{1.0, 0.0, 0.0}, {0.0, 1.0, 0.0}, {0.0, 0.0, 1.0}};
        EXPECT_TRUE(post.GetStrpNew_L(plate, forces) && post.calcPlaneLocalVector(plate, axes));
        // The identity stands for the global axes as the target of the turn; forces is converted
        // in place.
        if (global) post.ConvertStrp_UCS(axes, identity, forces);
        return forces;
    }

    CYssarkDoc doc;
    // Both references are bound through doc, which therefore has to be declared before them.
    CEditDataD& edit = *doc.GetEditData();
    CPostCtrlD& post = *doc.GetPostCtrl();
    std::vector<Point3> points;
    UINT elements = 0;
    std::vector<double> displacements, reactions, sections;
};

// Turned about a skew axis.
inline platform::Point3 Turned(double degrees, platform::Point3 p)
{
    // Changes the coordinates in place, on the copy that p already is. The skew axis mixes x, y
    // and z, so no direction stays aligned by chance.
    CDgnMathFunc::mathRotate(degrees, 1.0, -2.0, 3.0, p.x, p.y, p.z);
    return p;
}

// The tolerance is a share of the expected value. An expected zero would leave no tolerance, so
// such checks need EXPECT_NEAR.
#define EXPECT_CLOSE(value, expected, share) EXPECT_NEAR(value, expected, (share)*std::fabs(expected))
