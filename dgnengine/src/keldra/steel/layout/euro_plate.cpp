// Bolts of fin plates and end plates.
#include "keldra/steel/bolt_grid.h"
#include "keldra/steel/layout/euro_detailing.h"

namespace {

class Plate
{
public:
    Plate(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result)
        : m_rules(rules),
          m_in(rules.in),
          m_out(result),
          s1(rules.s1),
          s2(rules.s2),
          m_toBeam(m_in.nType == EuroConnection::FinPlateToBeam ||
                   m_in.nType == EuroConnection::EndPlateToBeam),
          o1(m_toBeam ? m_in.dOffset : 0.0),
          R(std::max(s2.r, m_toBeam ? m_in.dNotchClearance : 0.0)),
          t(m_in.Plate.dThick),
          g(rules.Gap()),
          eMax(rules.MaxEdge(t)),
          pMax(rules.MaxPitch(t)),
          a(m_in.dWeldSize),
          m_count(m_in.Plate.nBolts)
    {
    }

    void Lay()
    {
        FindNotches();
        if (!m_rules.IsFinPlate()) {
            m_out.bFullDepth = m_rules.box || (m_notches == 0 && m_in.Plate.nFullDepth != 0);
            m_out.bPartialDepth = !m_out.bFullDepth;
        }
        SetDistances();
        Generate();
        Lengthen();
        m_rules.IsFinPlate() ? PlaceFinPlate() : PlaceEndPlate();

        m_out.arWebX = DistinctX(m_out.arWebBolt);
        m_out.arWebY = DistinctY(m_out.arWebBolt);
        SetWebResults();
        m_out.dWeldSize = a;
        m_out.Distance.dGap = g;
        m_out.Limit = {m_rules.eMin, eMax, 0.0, m_rules.pMin, pMax, 0.0, D};
    }

private:
    // Where the member is notched to clear the flanges of the beam that carries it, and the depth D left.
    void FindNotches()
    {
        const auto set = [&](bool top, bool bottom, double depth) {
            m_out.bTopNotch = top, m_out.bBottomNotch = bottom;
            m_notches = top + bottom;
            D = depth;
        };
        const double web1 = s1.H - 2.0 * s1.tf - 2.0 * s1.r, web2 = s2.H - 2.0 * R - 2.0 * s2.tf;
        if (!m_toBeam) return set(false, false, m_rules.box ? s1.H + 1.6 * a : web1);

        const double oneNotch = s1.H - s1.tf - s1.r - R;
        const bool lowClash = Exceeds(s2.tf + s2.r, s2.H - std::fabs(o1) - s1.H);
        if (Exceeds(0.0, o1)) {
            const double below = s1.H + o1;  // the member's depth below the top of the beam
            if (Exceeds(s2.H, below) && Exceeds(web2, below - s2.tf - R))
                return set(true, false, oneNotch + o1 - s2.tf);
            return set(true, true, web2);
        }
        if (!Exceeds(o1, 0.0)) {
            if (lowClash) return set(true, true, web2);
            return set(true, false, s1.H - std::max(s1.tf, s2.tf) - s1.tf - 2.0 * R);
        }
        const bool highClash = Exceeds(s2.tf + s2.r, o1);
        if (highClash && lowClash) return set(true, true, web2);
        if (highClash) return set(true, false, oneNotch - std::fabs(s2.tf - o1));
        if (lowClash) return set(false, true, oneNotch - s2.tf - std::fabs(s1.H + o1 - s2.H));
        set(false, false, web1);
    }

    double TopNotch() const { return m_out.bTopNotch ? s2.tf - o1 + R : 0.0; }
    double BottomNotch() const
    {
        return m_out.bBottomNotch ? s1.H - TopNotch() - D - (m_notches == 1 ? s1.tf + s1.r : 0.0) : 0.0;
    }

    void SetDistances()
    {
        const DGNSTL_USBC_EURO::Distances& user = m_in.Bolt.User;
        const double mm = m_rules.mm;
        p1 = m_rules.Pitch(70.0 * mm, user.dPitch, t);
        e1 = m_rules.Edge(40.0 * mm, user.dEnd, t);
        if (m_rules.IsFinPlate()) {
            p2 = m_rules.Spacing(60.0 * mm, user.dGauge, 2.5 * m_rules.d0, pMax);
            e2 = m_rules.Edge((s1.H > 610.0 ? 60.0 : 50.0) * mm, user.dEdge, t);
            return;
        }
        // The two bolt lines of an end plate leave room for the welds and a washer, and so does the top row
        // below a flange that the plate covers.
        const double washer = CKeldra_Bolt_Tool::GetHTWasherDia(m_in.Bolt.strName);
        const double flange = 0.8 * a + s1.tf;  // its inner face, from the plate's end
        if (m_out.bFullDepth && !m_rules.box && m_in.Bolt.bAutoEdge && e1 < flange + m_rules.d0 / 2.0)
            e1 = flange + a + std::max(washer, m_rules.d0) / 2.0;  // some sizes have no tabled washer
        e2 = m_rules.Edge(30.0 * mm, user.dEdge, t);
        const double least = (m_rules.box ? s1.B : s1.tw) + 1.6 * a + washer;
        p2 = m_rules.box
                 ? m_rules.Spacing(std::ceil(least + m_in.Bolt.dDia / 2.0), user.dGauge, least,
                                   s2.B - 2.0 * e2)
                 : m_rules.Spacing(s1.H < 500.0 ? 90.0 : 140.0, user.dGauge, std::max(90.0, least), 140.0);
    }

    void Generate() { m_rules.IsFinPlate() ? GenerateFinPlate() : GenerateEndPlate(); }

    // One column while it takes the bolts, else two.
    void GenerateFinPlate()
    {
        const double H = D - 2.0 * e1;
        int64_t columns = 2, mostRows = 1;
        m_rows = 1;
        if (!IsPitchBeyond(p1, H)) {
            const int64_t n = std::max<int64_t>(m_count, 1);
            mostRows = BoltsIn(H, p1);
            columns = n > mostRows ? 2 : 1;
            m_rows = std::min(DivideUp(n, columns), mostRows);
        }
        m_out.nBoltsThatFit = uint32_t(columns * mostRows);
        SetBolts(e2 + g, columns);
        m_out.Web = {.dEdgeX = e2,
                     .dEdgeY = e1,
                     .dGap = g,
                     .dWidth = double(columns - 1) * p2 + 2.0 * e2,
                     .dLength = GroupHeight()};
    }

    // The bolt line on one side of the web.
    void GenerateEndPlate()
    {
        const double H = m_rules.box ? 100000.0 : D - (m_out.bFullDepth ? e1 : 2.0 * e1);
        int64_t mostRows = 1;
        if (!IsPitchBeyond(p1, H)) {
            mostRows = BoltsIn(H, p1);
            if (m_rules.box && mostRows > 1 && double(mostRows - 1) * p1 + e1 + m_rules.d0 > s1.H + 1.6 * a)
                --mostRows;
        }
        m_out.nRowsThatFit = uint32_t(mostRows);
        m_rows = std::clamp<int64_t>(DivideUp(m_count, 2), 1, mostRows);

        const double x = (p2 - s1.tw) / 2.0, height = m_out.bFullDepth ? FullHeight() : GroupHeight();
        SetBolts(x, 1);
        m_out.Web = {
            .dEdgeX = e2, .dEdgeY = e1, .dGap = g, .dWidth = x + e2, .dLength = height, .dTransverse = p2};
    }

    double GroupHeight() const { return double(m_rows - 1) * p1 + 2.0 * e1; }

    // The member's depth with its welds, as far as it fits between the fillets of the beam; the weld may
    // shrink.
    double FullHeight()
    {
        double height = s1.H + 1.6 * a;
        if (m_rules.box) height = std::max(height, GroupHeight());
        if (!m_toBeam) return height;

        const double k = s2.tf + s2.r;
        height = std::min(height, s2.H - 2.0 * k);
        if (k > std::fabs(o1 - 0.8 * a)) height = s1.H + 2.0 * (o1 - k);
        if (height - 0.8 * a > s2.H - o1 - k) {
            height = s1.H + 2.0 * (s2.H - o1 - s1.H - k);
            a = std::fabs(height - s1.H) / 1.6;
        }
        return height;
    }

    // The rows lie symmetric about y = 0.
    void SetBolts(double x0, int64_t columns)
    {
        CArray<BOLT_COORDINATE> bolts;
        for (int64_t j = 0; j < columns; ++j)
            for (int64_t i = 0; i < m_rows; ++i)
                bolts.Add({x0 + double(j) * p2, p1 * (double(m_rows - 1) / 2.0 - double(i))});
        m_out.arWebBolt = FullGrid(bolts);
    }

    // To 0.6 of the member's depth, so that the plate holds it against twisting, as far as no bolt loses its
    // room.
    void Lengthen()
    {
        const double wanted = 0.6 * s1.H;
        if (m_rules.box || wanted > D) return;
        bool mayRaisePitch = true;
        for (int round = 0; round < 1000 && m_out.Web.dLength <= wanted; ++round) {
            const double pitch = p1, end = e1;
            const int64_t leftOut = LeftOut();
            if (m_rows == 1) {
                if (m_rules.IsEdgeFree() && wanted / 2.0 > eMax) {
                    e1 = eMax;
                    return Generate();
                }
                if (!RaiseEnd()) return;
            } else if (mayRaisePitch && Exceeds(pMax, p1)) {
                if (!m_rules.IsPitchFree()) return;
                const double next = p1 + (p1 > 71.0 ? 30.0 : 20.0);
                p1 = next > pMax ? pMax : m_rules.Pitch(next, next, t);
            } else if (!RaiseEnd()) {
                if (!mayRaisePitch) return;
                ++m_count;
            }
            Generate();
            if (LeftOut() <= leftOut) continue;

            mayRaisePitch = false;
            const bool raisedEnd = e1 != end;
            p1 = pitch, e1 = end;
            Generate();
            if (raisedEnd) return;
        }
    }

    // Bolts of the request without room; an end plate has half of them on either side of the web.
    int64_t LeftOut() const
    {
        const int64_t bolts = m_rules.IsFinPlate() ? m_in.Plate.nBolts : DivideUp(m_in.Plate.nBolts, 2);
        return std::max<int64_t>(bolts - m_out.arWebBolt.GetSize(), 0);
    }

    bool RaiseEnd()
    {
        if (!m_rules.IsEdgeFree() || !Exceeds(eMax, e1)) return false;
        e1 = std::min(e1 + 5.0, eMax);
        return true;
    }

    void Raise(double shift)
    {
        for (BOLT_COORDINATE& bolt : m_out.arWebBolt) bolt.y += shift;
    }

    void PlaceFinPlate()
    {
        // A long fin plate reaches beyond the flanges of the beam: no notch is needed.
        if (m_toBeam && !Exceeds(t / 0.15, g + e2) && !Exceeds((s2.B - s2.tf) / 2.0, g))
            m_out.bTopNotch = m_out.bBottomNotch = false;
        const double free = s1.H - m_out.Web.dLength - TopNotch() - BottomNotch();
        m_out.dFinPlateShift = free / 2.0 - (m_out.bTopNotch ? 0.0 : s1.tf + s1.r);
        Raise(m_out.dFinPlateShift);
    }

    void PlaceEndPlate()
    {
        if (!m_toBeam && m_out.bPartialDepth) FitToColumn();
        if (m_rules.box) return;
        if (m_out.bFullDepth) {
            const double topBolt = m_out.arWebBolt[m_out.arWebBolt.GetUpperBound()].y;
            return Raise(s1.H / 2.0 + 0.8 * a - e1 - topBolt);
        }
        const auto taken = [&](double notch) {
            return IsZeroTol(notch, DGN_TOLERANCE) ? s1.tf + s1.r : notch;
        };
        m_out.dEndPlateShift = (s1.H - m_out.Web.dLength - taken(TopNotch()) - taken(BottomNotch())) / 2.0;
        Raise(m_out.dEndPlateShift);
    }

    // An end plate is no wider than the flange or web that it is bolted to.
    void FitToColumn()
    {
        const double face = m_in.nFace == ConnectedFace::Web      ? s2.H - 2.0 * s2.tf - 2.0 * s2.r
                            : m_in.nFace == ConnectedFace::Flange ? s2.B
                                                                  : 0.0;
        const double needed = 2.0 * m_out.Web.dWidth + s2.tw;
        if (Exceeds(face, needed)) return;
        m_out.Web.dWidth = (face - s1.tw) / 2.0;

        // The bolts stay, so their edge distance shrinks.
        const double excess = (needed - face) / 2.0;
        if (!IsWithin(e2 - excess, m_rules.eMin, eMax)) m_out.Web.dEdgeX -= excess;
        m_out.Web.dEdgeX = std::min(m_out.Web.dEdgeX, m_out.Web.dWidth - m_out.arWebBolt[0].x);
    }

    // Where an end plate begins below the top of section 2.
    double EndPlateTop() const
    {
        if (!m_toBeam || m_out.bTopNotch) return s2.tf + R;
        return m_out.bFullDepth ? o1 - 0.8 * a : o1 + s1.tf + s1.r;
    }

    void SetWebResults()
    {
        const CArray<double>&X = m_out.arWebX, &Y = m_out.arWebY;
        const double span = Y[Y.GetUpperBound()] - Y[0], outstand = (s2.B - s2.tw) / 2.0;
        HTBOLT_COORDINATE_EURO::WebResults& web = m_out.WebResult;
        web.dTopNotch = TopNotch();
        web.dBottomNotch = BottomNotch();
        if (m_rules.IsFinPlate()) {
            const double plateTop = m_out.bTopNotch ? web.dTopNotch : s1.tf + s1.r;
            web.dSideDistance = outstand + g;
            web.dRemaining = web.dDepthLeft = s1.H - plateTop - e1 - span - web.dBottomNotch;
            if (X.GetSize() == 2) web.dOuterDistance = std::fabs(web.dSideDistance - (e2 + X[1] - X[0]));
        } else {
            web.dSideDistance = outstand - t + std::max(10.0, g);
            web.dTopPart = m_rules.box ? e1 : EndPlateTop() + e1;
            web.dRemaining = (m_rules.box ? m_out.Web.dLength : s2.H) - web.dTopPart - span;
        }
    }

    const EuroDetailing& m_rules;
    const DGNSTL_USBC_EURO& m_in;
    HTBOLT_COORDINATE_EURO& m_out;
    const MemberSize &s1, &s2;
    const bool m_toBeam;
    const double o1, R;  // offset of the member's top; clearance of a notch below the beam's flange
    const double t, g, eMax, pMax;

    double a;                   // weld size
    double D = 0.0;             // depth that the bolt group may take
    double p1 = 0.0, e1 = 0.0;  // pitch and end distance
    double p2 = 0.0, e2 = 0.0;  // gauge and edge distance
    int m_notches = 0;
    int64_t m_count, m_rows = 0;
};

}  // namespace

void LayEuroPlate(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result)
{
    Plate(rules, result).Lay();
}
