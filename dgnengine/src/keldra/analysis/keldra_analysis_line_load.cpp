// A load along a line, cut into the loads of the beams on it.
#include <cmath>

#include "keldra/keldra_analysis.h"
#include "platform/sorvath_math.h"

using platform::Point3;

namespace {

// Share of a line's length within which a point is at its end, and within which two ratios are the same.
constexpr double kAtEnd = 1e-4, kSameRatio = 1e-9;

// The position is a ratio of the whole line until PlaceOnBeam turns it into a ratio of one beam.
struct LoadPoint
{
    double position, value;
};
using LoadPoints = std::vector<LoadPoint>;

Point3 ToPoint(const T_NODED_D& node)
{
    return {node.x, node.y, node.z};
}

double Distance(const T_NODED_D& a, const T_NODED_D& b)
{
    return (ToPoint(b) - ToPoint(a)).Length();
}

struct Box
{
    T_NODED_D low, high;

    // Around a and b, widened a little.
    Box(const T_NODED_D& a, const T_NODED_D& b)
    {
        // Taken from the longest extent, so a line along X still gets a box with some thickness in
        // Y and Z: a length of 10000 gives 1 on every side.
        const double margin =
            kAtEnd * std::max({std::fabs(b.x - a.x), std::fabs(b.y - a.y), std::fabs(b.z - a.z)});
        low = {std::min(a.x, b.x) - margin, std::min(a.y, b.y) - margin, std::min(a.z, b.z) - margin};
        high = {std::max(a.x, b.x) + margin, std::max(a.y, b.y) + margin, std::max(a.z, b.z) + margin};
    }
    bool Contains(const T_NODED_D& p) const
    {
        return p.x >= low.x && p.x <= high.x && p.y >= low.y && p.y <= high.y && p.z >= low.z &&
               p.z <= high.z;
    }
};

// The foot of p on the line through a and b.
T_NODED_D Projected(const T_NODED_D& a, const T_NODED_D& b, const T_NODED_D& p)
{
    T_POINT3D foot;
    CDgnMathFunc::mathPLCrossPoint(ToPoint(a), ToPoint(b) - ToPoint(a), ToPoint(p), foot);
    return {foot.x, foot.y, foot.z};
}

bool IsSound(const T_BMLDD_D& load)
{
    // The type is tested first because type - 1 picks the row of dValue below.
    if (load.nType < BeamLoadType::Force || load.nType > BeamLoadType::DistributedMoment) return false;
    const int count = load.PointCount();
    for (int i = 0; i < count; ++i)
        if (!std::isfinite(load.dPos[i]) || !std::isfinite(load.dValue[load.nType - 1][i])) return false;
    // DistributedPart walks from one point to the next and needs them in rising order. Equal
    // positions pass, as a step in the load.
    return !load.IsDistributed() || std::is_sorted(load.dPos, load.dPos + count);
}

// The concentrated loads between the ratios r1 and r2 that no other beam has taken.
LoadPoints ConcentratedPart(const T_BMLDD_D& load, double r1, double r2, bool taken[4])
{
    LoadPoints points;
    for (int i = 0; i < load.PointCount(); ++i) {
        // The tolerance lets a load at a joint fit both beams there; taken then gives it to the
        // first one alone, so it is entered once.
        if (taken[i] || load.dPos[i] < r1 - kSameRatio || load.dPos[i] > r2 + kSameRatio) continue;
        taken[i] = true;
        points.push_back({load.dPos[i], load.dValue[load.nType - 1][i]});
    }
    return points;
}

// The corners of a distributed load between the ratios r1 and r2.
LoadPoints DistributedPart(const T_BMLDD_D& load, double r1, double r2)
{
    LoadPoints points;
    for (int i = 1; i < load.PointCount(); ++i) {
        const double a = load.dPos[i - 1], b = load.dPos[i];
        const double va = load.dValue[load.nType - 1][i - 1], vb = load.dValue[load.nType - 1][i];
        if (a >= r2 || b <= r1) continue;
        // The divisor can't be 0 where cut is used: a cut at r1 needs a < r1 < b, and one at r2
        // needs a < r2 < b. A load from 10 at 0 to 20 at 1, on a beam from 0.25 to 0.5, gives 12.5
        // and 15.
        const auto cut = [&](double r) { return LoadPoint{r, va + (r - a) * (vb - va) / (b - a)}; };
        // Just the first segment adds its start; later ones begin where the last one ended, so
        // four points stay at most four.
        if (points.empty()) points.push_back(a < r1 ? cut(r1) : LoadPoint{a, va});
        points.push_back(b > r2 ? cut(r2) : LoadPoint{b, vb});
    }
    return points;
}

// Turns ratios of the line into ratios of the beam, which runs from `start` to `end`.
void PlaceOnBeam(LoadPoints& points, double start, double end, bool distributed)
{
    if (end < start) std::reverse(points.begin(), points.end());
    for (LoadPoint& point : points) {
        // Holds for a beam that runs against the line too: from 0.8 to 0.4, position 0.5 gives
        // -0.3 / -0.4 = 0.75. The caller drops beams whose start and end ratios are the same,
        // which would divide by zero here.
        const double ratio = (point.position - start) / (end - start);
        point.position = ratio <= 1e-6 ? 0.0 : ratio >= 0.999999 ? 1.0 : ratio;
    }
    // A position 0 after the first would end the list, and the rest of the load would be lost.
    for (size_t i = 1; i < points.size();) {
        if (points[i].position != 0.0) {
            ++i;
        } else if (points[0].position != 0.0) {
            // The index stays, so the swapped point is looked at again; its position is no longer
            // 0 and it is passed.
            std::swap(points[0], points[i]);
        } else {
            // Concentrated loads of 5 and 3 at the start become one of 8, while for a distributed
            // load the later value replaces the first.
            points[0].value = points[i].value + (distributed ? 0.0 : points[0].value);
            points.erase(points.begin() + std::ptrdiff_t(i));
        }
    }
}

}  // namespace

int CKeldra_Analysis::CheckBndr(T_NODED_D& a, T_NODED_D& b, T_NODED_D& c)
{
    const double near = kAtEnd * Distance(a, b);
    // The ends are tested before the angle, as a point right on one of them would give a vector
    // without length or direction.
    if (Distance(a, c) <= near) return AtStart;
    if (Distance(b, c) <= near) return AtEnd;
    // This is the angle between the way from a to c and the way on from c to b: near 0 when c lies
    // between them, near 180 when it lies past either end.
    const double bend = CDgnMathFunc::mathCrossAngle(ToPoint(c) - ToPoint(a), ToPoint(b) - ToPoint(c));
    if (bend <= 0.5) return Between;
    return bend > 179.5 ? Beyond : OffLine;
}

bool CKeldra_Analysis::MakeLineBeamLoad(UINT node1, UINT node2, T_BMLDD_D& load, int mode,
                                        CArray<UINT>& elements, CArray<UINT>& outElements,
                                        CArray<T_BMLDD_D>& outLoads)
{
    // Cleared before elements is read, so outElements can't be the same array as elements.
    outElements.RemoveAll();
    outLoads.RemoveAll();
    const CAttrCtrlD& model = *m_pDoc->GetAttrCtrl();
    T_NODED_D P1, P2;
    if (!model.GetNode(node1, P1) || !model.GetNode(node2, P2) || !IsSound(load)) return false;
    const double length = Distance(P1, P2);
    // Written with a negation so that a NaN length fails as well.
    if (!(length >= 1e-12) || std::isinf(length)) return false;

    const Box box(P1, P2);
    CArray<UINT> near;
    if (mode == LineLoadMode::AllBeams) model.GetBeamsFromBox(box.low, box.high, near);
    const auto onLine = [&](T_NODED_D& point) {
        const int place = CheckBndr(P1, P2, point);
        return place == AtStart || place == AtEnd || place == Between;
    };
    bool taken[4] = {}, found = false;
    for (const UINT key : mode == LineLoadMode::AllBeams ? near : elements) {
        T_ELEMD_D element;
        T_NODED_D Pi, Pj;
        if (!model.GetElem(key, element) || !model.IsBeam(element.nType)) continue;
        model.GetNode(element.nNode[0], Pi);
        model.GetNode(element.nNode[1], Pj);
        if (mode == LineLoadMode::ListedProjected) Pi = Projected(P1, P2, Pi), Pj = Projected(P1, P2, Pj);
        // Both ends have to be on the line, so a beam that sticks out past an end of it gets no
        // load at all.
        if (!box.Contains(Pi) || !onLine(Pi) || !onLine(Pj)) continue;

        const double ri = Distance(P1, Pi) / length, rj = Distance(P1, Pj) / length;
        const double r1 = std::min(ri, rj), r2 = std::max(ri, rj);
        // In projected mode a beam square to the line shrinks to one point, and PlaceOnBeam would
        // divide by zero.
        if (r2 - r1 < kSameRatio) continue;
        // Set before the load is cut, so a beam on the line without a share of the load still
        // counts; for a sound load, false means that no beam lies on the line.
        found = true;
        const bool distributed = load.IsDistributed();
        LoadPoints points =
            distributed ? DistributedPart(load, r1, r2) : ConcentratedPart(load, r1, r2, taken);
        PlaceOnBeam(points, ri, rj, distributed);
        if (points.size() < (distributed ? 2u : 1u)) continue;

        T_BMLDD_D part{.nLoadCase = load.nLoadCase,
                       .nKind = kLineLoadKind,
                       .nType = load.nType,
                       .nDir = load.nDir,
                       .nHost = load.nHost,
                       .nHost2 = load.nHost2};
        for (size_t i = 0; i < points.size(); ++i) {
            part.dPos[i] = points[i].position;
            part.dValue[load.nType - 1][i] = points[i].value;
        }
        outElements.Add(key);
        outLoads.Add(part);
    }
    return found;
}

bool CKeldra_Analysis::MakeLineBeamLoad(UINT node1, UINT node2, T_BMLDD_D& load, bool replace, int mode,
                                        CArray<UINT>& elements, bool repeat, double dx, double dy, double dz,
                                        CArray<double>& offsets, bool absolute, bool, int, double, double,
                                        double)
{
    const CAttrCtrlD& model = *m_pDoc->GetAttrCtrl();
    CEditDataD& edit = *m_pDoc->GetEditData();
    T_NODED_D P1, P2;
    if (!model.GetNode(node1, P1) || !model.GetNode(node2, P2) || Distance(P1, P2) == 0.0) return false;
    // From here on positions are ratios: 2000 on a line of 8000 becomes 0.25. This changes the
    // caller's record.
    if (absolute)
        for (double& position : load.dPos) position /= Distance(P1, P2);
    if (mode != LineLoadMode::AllBeams && elements.IsEmpty()) return false;
    if (mode == LineLoadMode::ListedProjected) repeat = false;
    if (repeat && !CDgnMathFunc::mathNormalize(dx, dy, dz, dx, dy, dz)) return false;

    // Deletes just the line loads of the same load case, and leaves other kinds and other cases on
    // the beam.
    const auto removeLineLoads = [&](UINT element) {
        CArray<T_BMLDD_K> keys;
        CArray<T_BMLDD_D> loads;
        model.GetBmld(element, keys, loads);
        for (int64_t i = 0; i < keys.GetSize(); ++i)
            if (loads[i].nLoadCase == load.nLoadCase && loads[i].nKind == kLineLoadKind &&
                !edit.DelBmld(keys[i]))
                return false;
        return true;
    };
    double shift = 0.0;
    const auto shifted = [&](const T_NODED_D& p) {
        return edit.GetSamePointNodeFlag(p.x + shift * dx, p.y + shift * dy, p.z + shift * dz);
    };
    for (int64_t copy = 0; copy <= (repeat ? offsets.GetSize() : 0); ++copy) {
        if (copy > 0) {
            // Offsets add up: 1000 and 500 put the copies at 1000 and 1500 from the original line,
            // as P1 and P2 stay those of the original and the direction was brought to length 1.
            shift += offsets[copy - 1];
            node1 = shifted(P1);
            node2 = shifted(P2);
        }
        CArray<UINT> beams;
        CArray<T_BMLDD_D> parts;
        if (!MakeLineBeamLoad(node1, node2, load, mode, elements, beams, parts)) return false;
        if (replace && !std::all_of(beams.begin(), beams.end(), removeLineLoads)) return false;
        for (int64_t i = 0; i < beams.GetSize(); ++i) {
            T_BMLDD_K key = 0;
            if (!model.MakeKeyBmld(beams[i], key) || !edit.AddBmld(key, parts[i])) return false;
        }
    }
    return true;
}

bool CKeldra_Analysis::ADD_BeamLoadData(const FEM_ANAL_BEAM_LOAD& load)
{
    T_NODED_D node;
    const CAttrCtrlD& model = *m_pDoc->GetAttrCtrl();
    // A load whose nodes don't exist is passed over and counts as entered.
    if (!model.GetNode(load.nStartNode, node) || !model.GetNode(load.nEndNode, node)) return true;

    T_BMLDD_D record{load.nLoadCase, load.nKind, load.nType, load.nDirection};
    std::copy_n(load.dHost1, 3, record.dHost);
    record.nHost = load.nHost1;
    std::copy_n(load.dPosition, 4, record.dPos);
    for (int row = 0; row < 4; ++row) std::copy_n(load.dValue[row], 4, record.dValue[row]);
    record.nHost2 = load.nHost2;
    record.nHost3 = load.bHost1;
    record.nHost4 = load.nHost3;
    std::copy_n(load.dHost2, 2, record.dHost2);
    record.nHost5 = load.bHost2;

    // Copies, because MakeLineBeamLoad takes these lists by non-const reference and load is const.
    CArray<UINT> elements = load.arElem;
    CArray<double> offsets = load.arOffset;
    return MakeLineBeamLoad(load.nStartNode, load.nEndNode, record, load.bReplace, int(load.nMode), elements,
                            load.bRepeat, 0.0, 0.0, 0.0, offsets, load.bAbsolute, load.bHost3,
                            int(load.nHost4), 0.0, 0.0, 0.0);
}

bool CKeldra_Analysis::ADD_BeamLoadData(const CArray<FEM_ANAL_BEAM_LOAD>& loads)
{
    bool entered = true;
    // The right side of &= is evaluated each time, so the loads after a failed one are still
    // tried.
    for (const FEM_ANAL_BEAM_LOAD& load : loads) entered &= ADD_BeamLoadData(load);
    return entered;
}
