/*
 * Builds the outline of a curved wall, reads a section dimension, gives the default bodies of a
 * calculation service, and manages result caches shared by the process. The caches stand in one
 * table with an entry per kind, guarded by one mutex. A request is answered by an installed cache
 * if there is one, otherwise by a cache that the current IKeldraInternalLib service makes on first
 * demand. DropResultCaches deletes what a given service has made, after which the next request
 * asks the service then current.
 */
#include "platform/wendrel.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <numbers>

#include "platform/src/result_caches.h"
#include "platform/src/service_slot.h"
#include "platform/ulvane.h"

using platform::ServiceSlot;

namespace dgn::link {

bool CCurveGeomUtil::GetCurvedWallPoly(const dgn::def::CGeneralLineInfo::LINE& line, double thick,
                                       double angle, double& innerRadius, double& outerRadius,
                                       double& centerX, std::vector<dgn::def::TPOLYGON2D>& pieces, bool)
{
    // The outputs are reset before the check, so after false they hold zeros and an empty list.
    innerRadius = outerRadius = centerX = 0.0;
    pieces.clear();
    const double radius = line.dRadius;
    // Written as a negated condition so that NaN in any of the values is refused too. radius >
    // thick / 2 keeps the inner radius above zero.
    if (!(std::isfinite(radius) && thick > 0 && radius > thick / 2 && angle > 0 && angle < 360)) return false;

    innerRadius = radius - thick / 2;
    outerRadius = radius + thick / 2;
    // An even number of steps puts a vertex at the crown, the outermost point.
    const int steps = 2 * std::max(1, int(std::ceil(angle / 10 - 1e-9)));
    // A closed ring: the outer arc fills indices 0 to steps, the inner arc runs backwards from 2 *
    // steps + 1 down to steps + 1. An angle of 90 gives 18 steps of 5 degrees and 38 points; the
    // 1e-9 above keeps rounding in angle / 10 from adding steps.
    dgn::def::TPOLYGON2D outline(size_t(2 * steps + 2));
    double least = outerRadius;
    for (int i = 0; i <= steps; ++i) {
        const double fromCrown = (i - steps / 2) * angle / steps * std::numbers::pi / 180;
        const double x = std::cos(fromCrown);
        const double y = std::sin(fromCrown);
        outline[size_t(i)] = {outerRadius * x, outerRadius * y};
        outline[size_t(2 * steps + 1 - i)] = {innerRadius * x, innerRadius * y};
        // Up to 180 degrees the inner arc's ends lie furthest back, beyond that the outer arc's
        // ends do, so both are compared.
        least = std::min({least, outerRadius * x, innerRadius * x});
    }
    // Moves the middle of the outline's extent in x to 0; y is already symmetric. With radius
    // 1000, thickness 200 and angle 180, x runs from about 0 to 1100, so centerX is about -550 and
    // the outline then spans -550 to 550. The arc's centre, at the origin until now, ends up at x
    // = centerX.
    centerX = -(outerRadius + least) / 2;
    for (dgn::def::TPOINT2D& point : outline) point.x += centerX;

    pieces.reserve(outline.size());
    // Each piece is one edge of two points; the modulo joins the last point to the first.
    for (size_t i = 0; i < outline.size(); ++i)
        pieces.push_back({outline[i], outline[(i + 1) % outline.size()]});
    return true;
}

double TempSectionInput::GetSectionDimension(const dgn::def::CDgnInput& input, int no)
{
    const auto* shape = input.Get<dgn::def::CSectionShape>();
    // Only dimension 0 of a typical shape is answered. The result 0.0 also stands for a missing
    // shape, another category or another number.
    if (no != 0 || !shape || shape->GetShapeCategory() != 1 || !shape->pTypical) return 0.0;
    return shape->pTypical->GetDimension(no);
}

ITmpKeldraLib::ITmpKeldraLib(bool registered)
{
    if (registered) ServiceSlot<ITmpKeldraLib>::Record(this);
}
ITmpKeldraLib::~ITmpKeldraLib()
{
    ServiceSlot<ITmpKeldraLib>::Forget(this);
}
ITmpKeldraLib* ITmpKeldraLib::Instance()
{
    return ServiceSlot<ITmpKeldraLib>::Instance();
}
bool ITmpKeldraLib::CalcCompositeGirderWidth(const std::vector<DGN_SPSC_COOR>&, double& width)
{
    // Unlike most defaults here, this one sets its output, so the width is 0 even if the caller
    // ignores the result.
    width = 0.0;
    return false;
}
bool ITmpKeldraLib::Get_UmdRcColRbar(bool, CString, double*, _UMD_SECT_MAKER_COL_RBAR&, _UMD_RC_RBAR&)
{
    return false;
}
double ITmpKeldraLib::Calc_EffectiveAreaRatio(double, const dgn::FDN_RECT&, double, double)
{
    return 0.0;
}
double ITmpKeldraLib::IntersectArea(const dgn::FDN_RECT&, const dgn::FDN_RECT&)
{
    return 0.0;
}
bool ITmpKeldraLib::MAKE_PMCV(const PMDgnPart&, const DGN_MESH_PMCV_INP&, DGN_MESH_PMCV_3DPM&)
{
    return false;
}
bool ITmpKeldraLib::MAKE_PMCV(const PMDgnPart&, const dgn::def::CDgnInput&, const dgn::def::CArrdMain&,
                              DGN_MESH_PMCV_3DPM&)
{
    return false;
}
bool ITmpKeldraLib::CALC_PMCV(const PMDgnPart&, const dgn::def::CDgnInput&, const DGN_MESH_PMCV_INP&,
                              const DGN_MESH_PMCV_3DPM&, dgn::def::TPMCurveCritData&, bool)
{
    return false;
}
bool ITmpKeldraLib::CALC_PMCV(const PMDgnPart&, const dgn::def::CDgnInput&, const dgn::def::CArrdMain&,
                              const DGN_MESH_PMCV_3DPM&, dgn::def::TPMCurveCritData&, bool)
{
    return false;
}
bool ITmpKeldraLib::ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM&, std::vector<dgn::def::C2DPMCurveData>& curves)
{
    // Old curves are removed even though the conversion fails.
    curves.clear();
    return false;
}
bool ITmpKeldraLib::CONVERT_INP(const PMDgnPart&, const dgn::def::CDgnInput&, const dgn::def::CArrdMain&,
                                DGN_MESH_PMCV_INP&)
{
    return false;
}
int ITmpKeldraLib::Compare(const DGN_MESH_PMCV_INP&, const DGN_MESH_PMCV_INP&)
{
    return 0;
}

}  // namespace dgn::link

namespace {

using dgn::lib::IDgnMemoization;

// One kind of cache. made is owned by the table and deleted by DropResultCaches, and maker tells
// which service it came from; the two are set and reset together. installed belongs to whoever
// passed it in and is not deleted here.
struct ResultCache
{
    int kind;
    IDgnMemoization* (IKeldraInternalLib::*create)();
    IDgnMemoization* made = nullptr;
    const IKeldraInternalLib* maker = nullptr;
    IDgnMemoization* installed = nullptr;
};

// Plain data without destructors: services go away at any time of the process's end.
constinit std::mutex cacheMutex;
constinit ResultCache resultCaches[] = {
    {CacheKind::MomentArea, &IKeldraInternalLib::CreateMomentAreaMemo},
    {CacheKind::CrackedSection, &IKeldraInternalLib::CreateCrackedSectMemo},
    {CacheKind::MeshedPM, &IKeldraInternalLib::CreateMeshedPMMemo}};

}  // namespace

// Pointers that GetMemoization handed out for these caches are invalid afterwards. Installed
// caches stay in place.
void platform::DropResultCaches(const IKeldraInternalLib* maker)
{
    const std::lock_guard lock(cacheMutex);
    for (ResultCache& cache : resultCaches) {
        if (cache.maker != maker) continue;
        delete cache.made;
        cache.made = nullptr;
        cache.maker = nullptr;
    }
}

IDgnMemoizationLib* IDgnMemoizationLib::Instance()
{
    struct Library : IDgnMemoizationLib
    {
    };
    static Library library;
    return &library;
}

IDgnMemoization* IDgnMemoizationLib::GetMemoization(const int& kind)
{
    // Held while the service creates the cache, so that two threads can't make the same one. The
    // mutex isn't recursive: a create method must not call back into these cache functions.
    const std::lock_guard lock(cacheMutex);
    for (ResultCache& cache : resultCaches) {
        if (cache.kind != kind) continue;
        if (cache.installed) return cache.installed;
        if (!cache.made) {
            IKeldraInternalLib* service = IKeldraInternalLib::Instance();
            cache.made = (service->*cache.create)();
            // If the service returns null, the entry stays empty and the next request tries again.
            cache.maker = cache.made ? service : nullptr;
        }
        return cache.made;
    }
    return nullptr;
}

// A null pointer uninstalls, and requests fall back to the made cache, which is kept meanwhile. An
// unknown kind is ignored. The installed object has to outlive its stay in the table.
void IDgnMemoizationLib::SetMemoization(int kind, IDgnMemoization* installed)
{
    const std::lock_guard lock(cacheMutex);
    for (ResultCache& cache : resultCaches)
        if (cache.kind == kind) cache.installed = installed;
}
