// Tolerant equality and strict order of the meshed P-M records. The order makes a request the key of a map.
#include <cmath>
#include <concepts>
#include <tuple>

#include "keldra/keldra_tolerance.h"
#include "keldra/mesh_pmcv_records.h"

namespace {

using dgn::def::TPOINT2D;

// Order() gives -1 when a is less, 0 when the values count as equal and 1 otherwise; the first field that is
// not 0 decides a record. Same() is the equality; it looks at fewer fields than the order in some records.

// Infinite values equal themselves, and values that are no numbers come last: a request that holds one must
// not pass for another.
int Order(double a, double b, double tol)
{
    // The difference of the two flags gives the order: a number against a NaN is -1, the reverse
    // is 1, and two NaNs are equal.
    if (std::isnan(a) || std::isnan(b)) return int(std::isnan(a)) - int(std::isnan(b));
    // The plain comparison comes first because two equal infinities have no usable difference for
    // the tolerance test.
    if (a == b || !IsNotEqualTol(a, b, tol)) return 0;
    return a < b ? -1 : 1;
}
int Order(double a, double b)
{
    return Order(a, b, DGN_TOLERANCE);
}
// Whole numbers and flags are compared exactly. Without this version they would be turned into
// doubles and measured with a tolerance.
template <std::integral T>
int Order(T a, T b)
{
    return a == b ? 0 : a < b ? -1 : 1;
}
int Order(const TPOINT2D& a, const TPOINT2D& b)
{
    const int x = Order(a.x, b.x);
    return x ? x : Order(a.y, b.y);
}

bool Same(double a, double b)
{
    // Taken from the order, so equality has the same tolerance and also counts two NaNs as equal.
    return Order(a, b) == 0;
}
template <std::integral T>
bool Same(T a, T b)
{
    return a == b;
}
bool Same(const TPOINT2D& a, const TPOINT2D& b)
{
    return Order(a, b) == 0;
}

// A wall thickness that is ordered exactly, since it decides before the tolerance is asked.
struct Exact
{
    double value;
};
int Order(const Exact& a, const Exact& b)
{
    // With a tolerance of 0 even the smallest difference in thickness decides.
    return Order(a.value, b.value, 0.0);
}
bool Same(const Exact& a, const Exact& b)
{
    // Equality goes back to DGN_TOLERANCE, so two thicknesses can be the same here and still have
    // an order.
    return Same(a.value, b.value);
}

// The fields of each record, in the order of comparison.
auto Fields(const DGN_MESH_PMCV_MATL& r)
{
    // The tuple holds references to the fields, not copies, so it must not outlive the record. The
    // same goes for the other tuples made with std::tie.
    return std::tie(r.Value);
}
auto Fields(const DGN_MESH_PMCV_POLY& r)
{
    return std::tie(r.Points);
}
auto Fields(const DGN_MESH_PMCV_REGN& r)
{
    return std::tie(r.Matl, r.Outer, r.Inner);
}
auto Fields(const DGN_MESH_PMCV_MESH& r)
{
    return std::tie(r.Nodes, r.Elems, r.Outline);
}
auto Fields(const DGN_MESH_PMCV_ESIZ& r)
{
    return std::tie(r.Size, r.Use);
}
auto Fields(const DGN_MESH_PMCV_TNDN& r)
{
    return std::tie(r.Type, r.Fpe);
}
auto Fields(const DGN_MESH_PMCV_STRN_STRS& r)
{
    return std::tie(r.Strain, r.Stress);
}
auto Fields(const DGN_MESH_PMCV_STRN_STRS_CURV& r)
{
    return std::tie(r.Model, r.Points);
}
auto Fields(const DGN_MESH_PMCV_STRS_KEY_BAR& r)
{
    return std::tie(r.MatId);
}
auto Fields(const DGN_MESH_PMCV_STRS_KEY_CON& r)
{
    return std::tie(r.MatId, r.Flag);
}
auto Fields(const DGN_MESH_PMCV_SSCV& r)
{
    return std::tie(r.Model, r.ConCurves, r.BarCurves);
}
auto Fields(const DGN_MESH_PMCV_OPTN& r)
{
    return std::tie(r.Mode, r.RatioType, r.Flags);
}
auto Fields(const DGN_MESH_PMCV_CODE& r)
{
    return std::tie(r.Value);
}
auto Fields(const DGN_MESH_PMCV_UNIT& r)
{
    return std::tie(r.Force, r.Moment);
}
auto Fields(const DGN_MESH_PMCV_SFCT& r)
{
    return std::tie(r.Method, r.Points);
}
auto Fields(const DGN_MESH_PMCV_FORC& r)
{
    return std::tie(r.Pu, r.Mux, r.Muy);
}
auto Fields(const DGN_MESH_PMCV_INP& r)
{
    return std::tie(r.Sect, r.Bars, r.Conc, r.Curves, r.Code, r.Unit, r.StrnFact, r.Forces);
}
auto Fields(const TDgnEngineMeshedPMInp& r)
{
    // Of the nested Input only the curves and the strain factor take part. A difference in its
    // other fields does not tell two requests apart.
    return std::tie(r.Sect, r.Bars, r.Conc, r.Code, r.Unit, r.Option, r.Input.Curves, r.Input.StrnFact,
                    r.Uniaxial, r.MomentKinds);
}
auto Fields(const DGN_MESH_PMCV_SECT& r)
{
    // The dimensions of all shapes are compared, whatever Kind says, so values left in an unused
    // shape also make two sections differ. Exact is a temporary and has to be stored by value,
    // since std::tie takes only references to existing objects.
    const auto dimensions = std::tuple_cat(
        std::tie(r.Rect.B, r.Rect.H, r.Circle.D, r.Pipe.D), std::make_tuple(Exact{r.Pipe.T}),
        std::tie(r.Box.B, r.Box.H, r.Box.Tw, r.Box.TfTop, r.Box.TfBot, r.Box.WebDist, r.Octagon.B,
                 r.Octagon.H, r.Octagon.Cx, r.Octagon.Cy, r.HollowOctagon.B, r.HollowOctagon.H,
                 r.HollowOctagon.Cx, r.HollowOctagon.Cy, r.HollowOctagon.T, r.HollowTrack.L, r.HollowTrack.W,
                 r.HollowTrack.T, r.Track.L, r.Track.W, r.HalfTrack.L, r.HalfTrack.W));
    // The cheap fields come first and the lists of regions and the mesh last, so most of the work
    // is spared once an early field differs.
    return std::tuple_cat(std::tie(r.Kind, r.Flag), dimensions, std::tie(r.Regions, r.Mesh, r.ElemSize));
}

// Material numbers take part in the order of bars and cells only.
auto Fields(const DGN_MESH_PMCV_BAR& r)
{
    return std::tie(r.Kind, r.Pos, r.Dia, r.Area, r.TendonVal, r.Fy, r.Es, r.Tendon);
}
auto OrderFields(const DGN_MESH_PMCV_BAR& r)
{
    // The material number decides right after the kind. Two bars that differ only in it are equal
    // under ==, yet one of them is less than the other, so a map keeps them as separate keys.
    return std::tie(r.Kind, r.MatId, r.Pos, r.Dia, r.Area, r.TendonVal, r.Fy, r.Es, r.Tendon);
}
auto Fields(const DGN_MESH_PMCV_MESH_ELEM& r)
{
    return std::tie(r.Nodes, r.Centre, r.Area, r.Fc, r.Ec, r.Flag);
}
auto OrderFields(const DGN_MESH_PMCV_MESH_ELEM& r)
{
    // Here the material number comes last and decides only between cells that agree in all other
    // fields.
    return std::tie(r.Nodes, r.Centre, r.Area, r.Fc, r.Ec, r.Flag, r.MatId);
}
// The general case: a record is ordered by the fields of its equality. Bars and cells have their
// own plain overloads, which win over this template.
template <class T>
auto OrderFields(const T& r) -> decltype(Fields(r))
{
    return Fields(r);
}

// A type counts as a record once it has a Fields overload above this point. This keeps the record
// templates apart from those for numbers, lists and pairs.
template <class T>
concept Record = requires(const T& r)
{
    Fields(r);
};

// Lists hold records and pairs, and records hold lists, so these templates call one another. The
// versions for records and pairs are declared before the list versions that need them.
template <Record T>
int Order(const T& a, const T& b);
template <Record T>
bool Same(const T& a, const T& b);
template <class A, class B>
int Order(const std::pair<A, B>& a, const std::pair<A, B>& b);
template <class A, class B>
bool Same(const std::pair<A, B>& a, const std::pair<A, B>& b);

// Lists, maps and arrays: element by element, a proper beginning of the other being less.
template <class List>
requires requires(const List& list)
{
    std::begin(list);
}
int Order(const List& a, const List& b)
{
    auto p = std::begin(a), q = std::begin(b);
    // The first unequal pair of elements decides, before any difference in length: {1, 3} is
    // greater than {1, 2, 9}. A map is walked in key order, with key and value as a pair.
    for (; p != std::end(a) && q != std::end(b); ++p, ++q)
        if (const int order = Order(*p, *q)) return order;
    // Reached when one list has run out: {1, 2} against {1, 2, 3} gives -1, and two lists that end
    // together give 0.
    return p != std::end(a) ? 1 : q != std::end(b) ? -1 : 0;
}
template <class List>
requires requires(const List& list)
{
    std::begin(list);
}
bool Same(const List& a, const List& b)
{
    // Equal sizes are needed by the loop below, which watches only the end of the first list.
    if (std::size(a) != std::size(b)) return false;
    for (auto p = std::begin(a), q = std::begin(b); p != std::end(a); ++p, ++q)
        if (!Same(*p, *q)) return false;
    return true;
}

template <class A, class B>
int Order(const std::pair<A, B>& a, const std::pair<A, B>& b)
{
    // The second value is asked only when the first ones count as equal, for a map the value after
    // the key.
    const int first = Order(a.first, b.first);
    return first ? first : Order(a.second, b.second);
}
template <class A, class B>
bool Same(const std::pair<A, B>& a, const std::pair<A, B>& b)
{
    return Same(a.first, b.first) && Same(a.second, b.second);
}

template <Record T>
int Order(const T& a, const T& b)
{
    // The two nested calls unpack both tuples, so that x and y run over the same fields side by
    // side.
    return std::apply(
        [&](const auto&... x) {
            return std::apply(
                [&](const auto&... y) {
                    // The fold stops at the first result that is not 0, and order keeps it. Fields
                    // that give 0, -1, 1 end at the second, and the record is less.
                    int order = 0;
                    (void)((order = Order(x, y)) || ...);
                    return order;
                },
                OrderFields(b));
        },
        OrderFields(a));
}
template <Record T>
bool Same(const T& a, const T& b)
{
    return std::apply(
        [&](const auto&... x) {
            // Uses Fields where the order uses OrderFields, which is why material numbers of bars
            // and cells do not count here. It stops at the first field that differs.
            return std::apply([&](const auto&... y) { return (Same(x, y) && ...); }, Fields(b));
        },
        Fields(a));
}

}  // namespace

// Defines both operators of a record through the templates above. A new record needs a Fields
// overload, a line in the list below and the two operators declared in its class.
#define COMPARISONS(Type)                          \
    bool Type::operator==(const Type& other) const \
    {                                              \
        return Same(*this, other);                 \
    }                                              \
    bool Type::operator<(const Type& other) const  \
    {                                              \
        return Order(*this, other) < 0;            \
    }

COMPARISONS(DGN_MESH_PMCV_MATL)
COMPARISONS(DGN_MESH_PMCV_POLY)
COMPARISONS(DGN_MESH_PMCV_REGN)
COMPARISONS(DGN_MESH_PMCV_MESH_ELEM)
COMPARISONS(DGN_MESH_PMCV_MESH)
COMPARISONS(DGN_MESH_PMCV_ESIZ)
COMPARISONS(DGN_MESH_PMCV_SECT)
COMPARISONS(DGN_MESH_PMCV_TNDN)
COMPARISONS(DGN_MESH_PMCV_BAR)
COMPARISONS(DGN_MESH_PMCV_STRN_STRS)
COMPARISONS(DGN_MESH_PMCV_STRN_STRS_CURV)
COMPARISONS(DGN_MESH_PMCV_STRS_KEY_BAR)
COMPARISONS(DGN_MESH_PMCV_STRS_KEY_CON)
COMPARISONS(DGN_MESH_PMCV_SSCV)
COMPARISONS(DGN_MESH_PMCV_OPTN)
COMPARISONS(DGN_MESH_PMCV_CODE)
COMPARISONS(DGN_MESH_PMCV_UNIT)
COMPARISONS(DGN_MESH_PMCV_SFCT)
COMPARISONS(DGN_MESH_PMCV_FORC)
COMPARISONS(DGN_MESH_PMCV_INP)
COMPARISONS(TDgnEngineMeshedPMInp)
