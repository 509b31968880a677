// Reaches each service of the library through Instance(), and the three result caches. Without the library
// behind it an interface answers false, 0 or null, and the program fails.
#include <cstdio>
#include <string_view>
#include <typeinfo>

#include "keldra/keldra_services.h"

using namespace dgn::def;
using namespace dgn::lib;

// A model of one concrete wall, 3 m high, with a design position at its middle.
struct WallKind : CDgnKfactCalcData
{
    bool GetMemberDgnType(const uint32_t&, enDgn& kind) override { return kind = enDgnConcrete, true; }
    bool GetMemberType(const uint32_t&, enMemb& kind) override { return kind = enMembWall, true; }
};
struct WallLength : CDgnUnbracedLengthCalcData
{
    bool GetMemb(const uint32_t&, stMemb& member) override { return member.nType = enMembWall, true; }
    bool GetMembElem(const uint32_t&, stMembElem&) override { return true; }
    bool GetMembPosi(const uint32_t&, stMembDgnPosi& positions) override
    {
        return positions.aPosi = {0.5}, true;
    }
    bool GetMemberLength(const uint32_t&, double& length) override { return length = 3.0, true; }
};

int main()
{
    int failures = 0;
    const auto report = [&](const char* name, bool answered) {
        std::printf("%-24s %s\n", name, answered ? "answers" : "IS MISSING");
        failures += !answered;
    };

    // 1. Single tools: a bending stress, and the overlap of two rectangles.
    const double I = 4.0, M = 10.0, c = 2.0;
    report("internal library", IKeldraInternalLib::Instance()->GetStressOfPosition(I, M, c) == -M * c / I);
    const dgn::FDN_RECT square = {.dMinX = 0, .dMaxX = 2, .dMinY = 0, .dMaxY = 2};
    report("link library", dgn::link::ITmpKeldraLib::Instance()->IntersectArea(square, square) > 0);

    // 2. The steel curve. Its interface knows the same curve, so only the type tells the service.
    IDgnStressStrain& curve = *IDgnStressStrain::Instance();
    std::vector<double> strains;
    const bool registered = std::string_view(typeid(curve).name()).ends_with("CKeldraStressStrain");
    report("stress and strain", registered && curve.GetBuiltinStrains(strains));

    // 3. Frame members.
    const uint32_t wall = 1;
    WallKind kind;
    double ky = 0, kz = 0;
    report("K factors", IDgnKfactUtil::Instance()->CalcOneKfactor(&kind, wall, &ky, &kz));
    WallLength length;
    stUblnOut lengths;
    report("unbraced lengths",
           IDgnUnbracedLengthUtil::Instance()->CalcOneUnbraced(&length, wall, &lengths, false));

    // 4. Meshes of a rectangle.
    stAutoMeshInput regions;
    regions.aRegion.emplace_back().polygon.outer = {{0, 0}, {400, 0}, {400, 600}, {0, 600}};
    stAutoMeshOutput mesh;
    report("auto mesh", IDgnAutoMeshUtil::Instance()->AutoMeshRegion(regions, mesh));
    stCrackMeshOut crackMesh = {&mesh.mapNode, &mesh.mapElem};
    report("cracked sections", IDgnCrackSectAnal::Instance()->MakeCrackMesh(regions, &crackMesh));

    // 5. A batch of moment-curvature curves; its one request has no section and is passed over.
    std::vector<T_DGN_MPHI_D> requests(1);
    report("moment and curvature", IDgnMPhiUtil::Instance()->CalcMPhiList(&requests, nullptr, false));

    // 6. The caches, by kind.
    IDgnMemoizationLib& caches = *IDgnMemoizationLib::Instance();
    report("moment-of-area cache", caches.GetMemoization(CacheKind::MomentArea) != nullptr);
    report("cracked-section cache", caches.GetMemoization(CacheKind::CrackedSection) != nullptr);
    report("meshed P-M cache", caches.GetMemoization(CacheKind::MeshedPM) != nullptr);
    return failures;
}
