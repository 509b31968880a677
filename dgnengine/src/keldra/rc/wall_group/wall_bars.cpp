// The vertical bars of a wall group: at the corners of the joints, and in pairs along the walls.
#include <map>
#include <optional>

#include "keldra/keldra_tolerance.h"
#include "keldra/rc/wall_group/wall_plan.h"

namespace wall_plan {
namespace {

constexpr double tol = DGN_TOLERANCE;
constexpr int64_t kMostPairs = 100000;  // in one run of bars

// --- Joints --------------------------------------------------------------------------------------

// The first of two equal ones.
CString GetLargerRebar(const CDgnRebarDB& table, const CString& first, const CString& second)
{
    return table.GetRebarDia(second) - table.GetRebarDia(first) >= tol ? second : first;
}

// The bar that a wall brings to a joint: its end bars count where it ends.
CString BarAtJoint(const CDgnRebarDB& table, const DWG_BASIC_INFO& wall, int place)
{
    const bool endBars = place != Joint::Inside && wall.nEndBar > 0;
    return endBars ? GetLargerRebar(table, wall.strEndBar, wall.strBar) : wall.strBar;
}

// Of the joints whose zone the wall gives, and that lie at this place of it, the one nearest to p.
const Joint* NearestJoint(const Joints& joints, int wall, Joint::Place place, const T_POINT2D& p)
{
    const Joint* nearest = nullptr;
    for (const Joint& joint : joints) {
        const int r = joint.aJointWall[0] == wall ? 0 : 1;
        if (joint.aJointWall[r] != wall || joint.aJointEnd[r] != place) continue;
        if (!nearest || Distance(joint.pt, p) < Distance(nearest->pt, p)) nearest = &joint;
    }
    return nearest;
}

// Whether p lies nearer to the joint at this end of the wall than to the joints within the wall.
bool IsAtWallEnd(const Joints& joints, int wall, Joint::Place end, const T_POINT2D& p)
{
    const Joint* atEnd = NearestJoint(joints, wall, end, p);
    const Joint* inside = NearestJoint(joints, wall, Joint::Inside, p);
    return atEnd && (!inside || Distance(atEnd->pt, p) < Distance(inside->pt, p));
}

// --- The lines of the bars of a piece ------------------------------------------------------------

struct Face
{
    T_POINT2D S, E;  // in the direction of the wall
};

bool IsClockwise(const T_POINT2D& p0, const T_POINT2D& p1, const T_POINT2D& p2)
{
    return CDgnMathFunc::mathCross2D(p1.x - p0.x, p1.y - p0.y, p2.x - p0.x, p2.y - p0.y) / 2.0 <= -tol;
}

// Moves P forward by d, or Q back by d, along the direction `angle`.
void TrimSegmentEnd(T_POINT2D& P, T_POINT2D& Q, double d, double angle, bool atStart)
{
    if (atStart)
        P = InFrame(P, angle, d, 0.0);
    else
        Q = InFrame(P, angle, Distance(P, Q) - d, 0.0);
}

// The sides of an outline that run along the wall; the longest last.
std::vector<Face> FacesAlong(const DWG_BASIC_INFO& wall, const T_POLYGON2D& outline)
{
    std::vector<Face> faces;
    const auto against = [](double a, double b) { return std::nearbyint(a) * std::nearbyint(b) < 0.0; };
    for (int64_t k = 0; k < outline.GetSize(); ++k) {
        Face face{outline[k], outline[(k + 1) % outline.GetSize()]};
        if (!IsParallel(wall.ptStart, wall.ptEnd, face.S, face.E)) continue;
        if (!(wall.dLength - Distance(face.S, face.E) >= tol)) continue;
        if (against(wall.ptEnd.x - wall.ptStart.x, face.E.x - face.S.x) ||
            against(wall.ptEnd.y - wall.ptStart.y, face.E.y - face.S.y))
            std::swap(face.S, face.E);
        faces.push_back(face);
    }
    // Of two equal faces the left one, whatever rounding makes of their lengths.
    SortBy(faces.begin(), faces.end(), [&wall](const Face& face) {
        return Distance(face.S, face.E) - (IsClockwise(wall.ptStart, wall.ptEnd, face.S) ? 1e-6 : 0.0);
    });
    return faces;
}

// Where the end of a face comes to lie when it runs on to the corner bars of a joint.
T_POINT2D OnCornerBar(const Face& face, const T_POINT2D& end, const Joint* joint)
{
    if (!joint) return end;
    std::vector<T_POINT2D> inLine;
    for (const DWG_REBAR& bar : joint->bars.aRebarList)
        if (IsParallel(face.S, face.E, end, bar.pt)) inLine.push_back(bar.pt);
    if (inLine.size() != 2) return end;
    return Distance(inLine[0], face.S) < Distance(inLine[1], face.S) ? inLine[0] : inLine[1];
}

// --- Distributed bars: their distances from the start of a stretch of length L, spacing s --------

void EqualSpacing(double L, double s, std::vector<double>& along)
{
    // A whole number of spacings gives the same count in every direction of the wall.
    const int parts = int(L / s + 1.0 + 1e-9);
    for (int j = 1; j < parts; ++j) along.push_back(j * (L / parts));
}

// The distance of bar c from where its row starts, when `rest` is still free. The last one halves the rest.
double Step(int c, double s, double rest)
{
    return rest - 2.0 * s >= tol ? c * s : (c - 1) * s + rest / 2.0;
}

void FromEnds(double L, double s, std::vector<double>& along)
{
    double rest = L;
    for (int n = 0; rest - s >= tol; ++n, rest -= s) {
        const double step = Step(n / 2 + 1, s, rest);
        along.push_back(n % 2 == 0 ? step : L - step);
    }
}

void FromMiddle(double L, double s, std::vector<double>& along)
{
    double rest = L / 2.0;
    for (int c = 1; rest - s >= tol; ++c, rest -= s) {
        along.push_back(L / 2.0 - Step(c, s, rest));
        along.push_back(L / 2.0 + Step(c, s, rest));
    }
}

// --- The bars of one wall ------------------------------------------------------------------------

class WallBars
{
public:
    WallBars(const DWG_BASIC_INFO& wall, int layout, const CDgnRebarDB& table, DWG_REBAR_MULTI& bars)
        : m_wall(wall), m_layout(layout), m_bars(bars.aRebarList)
    {
        const double difference = table.GetRebarDia(wall.strEndBar) - table.GetRebarDia(wall.strBar);
        m_endInset = IsZeroTol(difference, tol) ? 0.0 : difference / 2.0;
    }

    void LayPiece(const T_POLYGON2D& piece, bool first, bool last, const Joints& joints, int wallIndex)
    {
        // A skew joint can leave the piece a spike, too narrow for the cover. Then its bars keep the cover
        // from every side, and the offcuts beside the spike don't count as the ends of the wall.
        T_POLYGON2D core = piece;
        m_spiked = !OffsetPolygon(core, m_wall.dCover);
        if (m_spiked && !CGeomFunc::GetOffsetPoint(core, m_wall.dCover)) return;
        const std::vector<Face> faces = FacesAlong(m_wall, core);
        if (faces.empty()) return;
        m_face = faces.back();
        m_room = m_spiked ? core : piece;
        if (m_spiked) {
            first = first || IsAtWallEnd(joints, wallIndex, Joint::AtStart, m_face.S);
            last = last || IsAtWallEnd(joints, wallIndex, Joint::AtEnd, m_face.E);
        }
        const Joint* startJoint = first ? NearestJoint(joints, wallIndex, Joint::AtStart, m_wall.ptStart)
                                        : NearestJoint(joints, wallIndex, Joint::Inside, m_face.S);
        const Joint* endJoint = last ? NearestJoint(joints, wallIndex, Joint::AtEnd, m_wall.ptEnd)
                                     : NearestJoint(joints, wallIndex, Joint::Inside, m_face.E);
        m_face.S = OnCornerBar(m_face, m_face.S, startJoint);
        m_face.E = OnCornerBar(m_face, m_face.E, endJoint);
        m_twoFaces = faces.size() > 1;
        m_side = IsClockwise(m_wall.ptStart, m_wall.ptEnd, m_face.S) ? 1.0 : -1.0;

        const std::optional<double> startLength = LayEnd(true, first, startJoint != nullptr);
        if (!startLength || !(Length() >= tol)) return;
        const std::optional<double> endLength = LayEnd(false, last, endJoint != nullptr);
        if (!endLength || !(Length() - *startLength - *endLength >= tol)) return;

        if (*startLength > tol) TrimSegmentEnd(m_face.S, m_face.E, *startLength, m_wall.dAngle, true);
        if (*endLength > tol) TrimSegmentEnd(m_face.S, m_face.E, *endLength, m_wall.dAngle, false);
        if (!(Length() >= tol)) return;
        LayDistributed();
        SortBy(m_bars.begin(), m_bars.end(),
               [this](const DWG_REBAR& bar) { return Distance(m_wall.ptStart, bar.pt); });
    }

private:
    enum Kind
    {
        Main,
        End
    };

    double Length() const { return Distance(m_face.S, m_face.E); }

    // Lays the bars at one end of the piece. Gives the length that end bars take; none when they leave no
    // room.
    std::optional<double> LayEnd(bool atStart, bool wallEnd, bool joint)
    {
        const T_POINT2D& end = atStart ? m_face.S : m_face.E;
        int64_t count = wallEnd ? int64_t(m_wall.nEndBar) - (joint ? 4 : 0) : 0;
        if (count < 1) {
            if (wallEnd || !joint) LayPair(end, 0.0, Main, m_twoFaces);
            return 0.0;
        }
        if (!joint) {
            LayPair(end, 0.0, End, m_twoFaces);
            count -= 2;
        }
        const double L = Length(), s = m_wall.dEndBarSpace;
        const int64_t pairs = std::min(count / 2, kMostPairs);
        if (pairs > 0 && !(L - 2.0 * s >= tol)) {
            LayPair(m_face.S, L / 2.0, End, true);
            return std::nullopt;
        }
        for (int a = 1; a <= pairs; ++a) LayPair(m_face.S, atStart ? a * s : L - a * s, End, true);
        return double(count / 2) * s;
    }

    void LayDistributed()
    {
        const double L = Length(), s = m_wall.dBarSpace;
        if (!(s > 0.0 && L / s <= double(kMostPairs))) return;
        std::vector<double> along;
        if (m_layout == WallBarLayout::Equal) {
            EqualSpacing(L, s, along);
        } else if (m_layout == WallBarLayout::FromEnds) {
            FromEnds(L, s, along);
        } else {
            // The pair in the middle of a piece without a spike is laid in any case.
            for (const bool other : {false, true}) {
                const T_POINT2D p = Position(m_face.S, L / 2.0, Main, other);
                if (!m_spiked || IsInside(p, m_room, true)) Add(p, Main);
            }
            FromMiddle(L, s, along);
        }
        for (const double a : along) LayPair(m_face.S, a, Main, true);
    }

    // End bars keep the outer edge of the distributed ones, but beside a spike never less than the cover.
    T_POINT2D Position(const T_POINT2D& base, double along, Kind kind, bool otherFace) const
    {
        const double inset = kind == Main ? 0.0 : m_spiked ? std::max(m_endInset, 0.0) : m_endInset;
        const double across = otherFace ? m_wall.dThick - 2.0 * m_wall.dCover - inset : inset;
        return InFrame(base, m_wall.dAngle, along, m_side * across);
    }

    void LayPair(const T_POINT2D& base, double along, Kind kind, bool bothFaces)
    {
        AddRebarInPolygon(Position(base, along, kind, false), kind);
        if (bothFaces) AddRebarInPolygon(Position(base, along, kind, true), kind);
    }

    void AddRebarInPolygon(const T_POINT2D& p, Kind kind)
    {
        if (IsInside(p, m_room, true) && !HasRebarAt(p)) Add(p, kind);
    }

    void Add(const T_POINT2D& p, Kind kind)
    {
        m_bars.Add(DWG_REBAR(p.x, p.y, kind == End ? m_wall.strEndBar : m_wall.strBar, kind == End));
        m_byDistance.emplace(Distance(m_wall.ptStart, p), p);
    }

    bool HasRebarAt(const T_POINT2D& p) const
    {
        const double d = Distance(m_wall.ptStart, p);
        return std::any_of(m_byDistance.lower_bound(d - 2.0 * tol), m_byDistance.upper_bound(d + 2.0 * tol),
                           [&p](const auto& bar) { return bar.second == p; });
    }

    const DWG_BASIC_INFO& m_wall;
    int m_layout;
    double m_endInset;
    CArray<DWG_REBAR>& m_bars;
    std::multimap<double, T_POINT2D> m_byDistance;  // from the start of the wall

    // The piece at hand.
    T_POLYGON2D m_room;  // where bars may stand
    bool m_spiked = false;
    Face m_face;
    bool m_twoFaces = false;
    double m_side = 1.0;  // +1: the other face lies to the left of m_face
};

}  // namespace

void LoadRebarTable(CDgnRebarDB& table, const CString& standard)
{
    constexpr int millimetres = 0, newtons = 2;
    table.MakeRebarDataFixedUnitForEngine(millimetres, newtons, standard);
}

void MakeJointRebar(const Walls& walls, const CArray<DWG_WALL_PNT_EXT>& extended, Joints& joints,
                    const CDgnRebarDB& table)
{
    for (Joint& joint : joints) {
        const int w0 = joint.aJointWall[0], w1 = joint.aJointWall[1];
        const CString name = GetLargerRebar(table, BarAtJoint(table, walls[w0], joint.aJointEnd[0]),
                                            BarAtJoint(table, walls[w1], joint.aJointEnd[1]));
        T_POLYGON2D a = Corners(extended[w0]), b = Corners(extended[w1]);
        if (!OffsetPolygon(a, walls[w0].dCover) || !OffsetPolygon(b, walls[w1].dCover)) continue;
        for (const T_POINT2D& p : CommonPiece(a, b))
            joint.bars.aRebarList.Add(DWG_REBAR(p.x, p.y, name, true));
    }
}

void MakeWallRebar(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles, const Joints& joints,
                   const CArray<int>& layouts, const CDgnRebarDB& table)
{
    for (int i = 0; i < walls.GetSize(); ++i) {
        WallBars bars(walls[i], i < layouts.GetSize() ? layouts[i] : WallBarLayout::Equal, table,
                      rectangles[i].bars);
        const Outlines& outlines = rectangles[i].aOutline;
        for (int64_t q = 1; q < outlines.GetSize(); ++q)
            bars.LayPiece(outlines[q].aPoint, q == 1, q == outlines.GetUpperBound(), joints, i);
    }
}

}  // namespace wall_plan
