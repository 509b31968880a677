// K factors and unbraced lengths of a steel portal frame that sways in its plane, X-Z. A purlin holds the top
// flange of the girder at a third of its span: Lz is 3 and 6 m. At the eaves the bottom flange is compressed,
// and free over 9 m. Units are kN and m.
#include <algorithm>
#include <array>
#include <cstdio>

#include "keldra/keldra_services.h"

using namespace dgn::def;
using namespace dgn::lib;

// 1. The host's model: nodes, elements, and members made of elements.
enum : uint32_t
{
    LeftFoot,
    LeftEave,
    Third,
    RightEave,
    RightFoot,
    PurlinEnd
};
const std::array<double, 3> kNodes[] = {{0, 0, 0}, {0, 0, 4}, {3, 0, 4}, {9, 0, 4}, {9, 0, 0}, {3, 5, 4}};
const std::vector<std::vector<uint32_t>> kElements = {
    {LeftFoot, LeftEave}, {LeftEave, Third}, {Third, RightEave}, {RightFoot, RightEave}, {Third, PurlinEnd}};
const struct
{
    const char* name;
    enMemb kind;
    uint32_t nodeI, nodeJ;
    double length, Iy, Iz;
    std::vector<uint32_t> elements;
} kMembers[] = {{"left column", enMembColumn, LeftFoot, LeftEave, 4, 1.5e-4, 0.5e-4, {0}},
                {"girder", enMembBeam, LeftEave, RightEave, 9, 3.4e-4, 0.2e-4, {1, 2}},
                {"right column", enMembColumn, RightFoot, RightEave, 4, 1.5e-4, 0.5e-4, {3}}};

// 2. Its answers to the queries. This model knows every number it is asked for; else it would answer false.
template <class T>
bool Deliver(T& out, const T& value)
{
    out = value;
    return true;
}

template <class Queries>
struct Geometry : Queries
{
    bool GetMemberLength(const uint32_t& m, double& L) override { return Deliver(L, kMembers[m].length); }
    bool GetNodeCoordinate(const uint32_t& n, double xyz[3]) override
    {
        std::ranges::copy(kNodes[n], xyz);
        return true;
    }
};

struct Stiffness : Geometry<CDgnKfactCalcData>
{
    bool IsYBraced() override { return true; }
    bool GetMemberDgnType(const uint32_t&, enDgn& kind) override { return Deliver(kind, enDgnSteel); }
    bool GetMemberType(const uint32_t& m, enMemb& kind) override { return Deliver(kind, kMembers[m].kind); }
    bool GetMemberElasticModulus(const uint32_t&, double& E) override { return Deliver(E, 210e6); }
    bool GetMemberMomentOfInetia_y(const uint32_t& m, double& I) override
    {
        return Deliver(I, kMembers[m].Iy);
    }
    bool GetMemberMomentOfInetia_z(const uint32_t& m, double& I) override
    {
        return Deliver(I, kMembers[m].Iz);
    }
    bool GetEndNode(const uint32_t& m, uint32_t& i, uint32_t& j) override
    {
        return Deliver(i, kMembers[m].nodeI) && Deliver(j, kMembers[m].nodeJ);
    }
    int GetNodeMemberList(const uint32_t& n, std::vector<uint32_t>& members) override
    {
        for (uint32_t m = 0; m < std::size(kMembers); ++m)
            if (kMembers[m].nodeI == n || kMembers[m].nodeJ == n) members.push_back(m);
        return int(members.size());
    }
    bool GetNodeSupport(const uint32_t& n, int flags[6]) override
    {
        std::fill_n(flags, FrameDof::Count, n == LeftFoot || n == RightFoot);
        return true;
    }
};

struct Bracing : Geometry<CDgnUnbracedLengthCalcData>
{
    bool GetMemb(const uint32_t& m, stMemb& out) override { return Deliver(out, {kMembers[m].kind}); }
    bool GetMembElem(const uint32_t& m, stMembElem& out) override
    {
        return Deliver(out, {kMembers[m].elements});
    }
    bool GetMembPosi(const uint32_t&, stMembDgnPosi& out) override { return Deliver(out.aPosi, {0.0, 1.0}); }
    bool GetElem(const uint32_t& e, stElem& out) override
    {
        return Deliver(out, {stElem::Line, kElements[e]});
    }
    int GetNodeElementList(const uint32_t& n, std::vector<uint32_t>& elements) override
    {
        for (uint32_t e = 0; e < kElements.size(); ++e)
            if (std::ranges::count(kElements[e], n)) elements.push_back(e);
        return int(elements.size());
    }
};

int main()
{
    // 3. One item per member, and the two batches.
    std::vector<stKfactOut> factors(std::size(kMembers));
    std::vector<stUblnOut> lengths(std::size(kMembers));
    for (uint32_t m = 0; m < std::size(kMembers); ++m) factors[m].nMemb = lengths[m].nMemb = m;
    Stiffness stiffness;
    Bracing bracing;
    IDgnKfactUtil::Instance()->CalcKfactorList(&stiffness, factors);
    IDgnUnbracedLengthUtil::Instance()->CalcUnbracedList(&bracing, lengths);

    // 4. The results.
    for (uint32_t m = 0; m < std::size(kMembers); ++m) {
        if (!factors[m].bOk || lengths[m].vecSegment.empty()) return 1;
        const stUnbracedLen &atI = lengths[m].vecSegment.front().after,
                            &atJ = lengths[m].vecSegment.back().before;
        std::printf("%-12s  Ky %.2f  Kz %.2f   at end I: Ly %.1f Lz %.1f   at end J: Ly %.1f Lz %.1f\n",
                    kMembers[m].name, factors[m].dKy, factors[m].dKz, atI.dLy, atI.dLz, atJ.dLy, atJ.dLz);
    }
}
