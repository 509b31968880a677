// Contact pressure under a rigid footing: linear, without tension.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "platform/sorvath_section.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

using Reaction = DGN_CALC_FDN_FOOT_REACTION_RES;

// The search for the neutral axis: two nested bisections, on its direction and on its place.
class AxisSearch
{
public:
    // The outline about its centroid; `size` is the length that eccentricities are measured by.
    AxisSearch(const CString& shape, const double* dims, double centreX, double centreY, double size)
        : m_size(size)
    {
        double box[6];
        CSorvath_Tool().Get_SectionPolygonData(shape, dims, m_outer, m_inner, box, -centreX, -centreY);
    }

    // Peak pressure of a unit load at (ex, ey). With `symmetric` the axis is known to lie square to that
    // line.
    std::optional<double> PeakPressure(double ex, double ey, bool symmetric)
    {
        const double e = std::hypot(ex, ey), direction = CDgnMathFunc::GetAngle(0.0, 0.0, ex, ey, true);
        double theta = direction - 90.0, step = 22.5, miss = 0.0, turn = 0.0;
        for (int i = 0; i < kSteps; ++i, step /= 2) {
            miss = PlaceAxis(theta, e);
            if (symmetric) break;
            turn =
                std::remainder(CDgnMathFunc::GetAngle(0.0, 0.0, m_cx, m_cy, true) - direction, 360.0) / 90.0;
            if (std::fabs(turn) < kAim) break;
            theta += turn > 0.0 ? -step : step;
        }
        if (miss > kTolerance || std::fabs(turn) > kTolerance || !(m_peak > 0.0)) return {};
        return m_peak;
    }

private:
    static constexpr int kSteps = 30;
    // The search aims closer than it must come: near an edge the peak is very sensitive to the load's place.
    static constexpr double kTolerance = 1e-5, kAim = 1e-7;

    // Moves the axis until the centre of pressure lies at the distance e; gives the miss over the size.
    double PlaceAxis(double theta, double e)
    {
        double d = 0.0, step = 0.25, miss = 0.0;
        for (int i = 0; i < kSteps; ++i, step /= 2) {
            CSorvath_Tool().Get_TriangleCompVolmCenter(m_outer, m_inner, theta, d, m_cx, m_cy, m_peak);
            miss = (std::sqrt(m_cx * m_cx + m_cy * m_cy) - e) / m_size;
            if (std::fabs(miss) < kAim) break;
            d += miss > 0.0 ? -step : step;
        }
        return std::fabs(miss);
    }

    CArray<DGN_GSEC_POLYGON> m_outer, m_inner;
    double m_size;
    double m_cx = 0.0, m_cy = 0.0, m_peak = 0.0;
};

// `bending` is the edge stress of the moments over the mean stress.
void SetWithinKern(double mean, double bending, Reaction& res)
{
    res.dQmax = mean * (1 + bending);
    res.dQmin = mean * (1 - bending);
}

bool SetBySearch(const Footing& footing, const Load& load, Reaction& res)
{
    double area = 0.0;
    return Design::Get_SoilReacForce_TriangleComp(load.dP, load.dMx, load.dMy, footing, res.dQmax, area);
}

int CaseOf(const Load& load, bool withinKern)
{
    if (load.dMy == 0.0) return withinKern ? Reaction::MxWithinKern : Reaction::MxBeyondKern;
    if (load.dMx == 0.0) return withinKern ? Reaction::MyWithinKern : Reaction::MyBeyondKern;
    return withinKern ? Reaction::BothWithinKern : Reaction::BothBeyondKern;
}

// The radius of the kern is (D + d² / D) / 8, d being the bore of a ring.
bool UnderCircleOrRing(const Footing& footing, const Load& load, double A, Reaction& res)
{
    const double D = footing.dDim[0], e = std::hypot(load.dMx, load.dMy) / load.dP;
    const bool full = IsCircle(footing.strShape) || footing.dDim[1] == 0.0;  // a ring without wall is a disc
    const double bore = full ? 0.0 : D - 2 * footing.dDim[1], kern = (D + bore * bore / D) / 8;
    res.dEcc1 = res.dEcc2 = e;
    if (e >= D / 2) {
        res.nCase = Reaction::ResultantOutside;
        return true;
    }
    res.nCase = CaseOf(load, e <= kern);
    if (e > kern) return SetBySearch(footing, load, res);
    SetWithinKern(load.dP / A, e / kern, res);
    return true;
}

bool UnderRectangle(const Footing& footing, const Load& load, double A, Reaction& res)
{
    const double P = load.dP, B = footing.dDim[1], L = footing.dDim[0];
    const double e1 = std::fabs(load.dMy / P), e2 = std::fabs(load.dMx / P);
    if (e1 >= B / 2 || e2 >= L / 2) {
        res.nCase = Reaction::ResultantOutside;
        return true;
    }
    const bool twoWay = load.dMx != 0.0 && load.dMy != 0.0;
    res.dEcc1 = twoWay ? load.dMy / P : e1;
    res.dEcc2 = twoWay ? load.dMx / P : e2;

    const double bending = 6 * e1 / B + 6 * e2 / L;
    const bool withinKern = twoWay ? bending <= 1.0 : e1 <= B / 6 && e2 <= L / 6;
    res.nCase = CaseOf(load, withinKern);
    if (withinKern) {
        SetWithinKern(P / A, bending, res);
        return true;
    }
    if (load.dMy != 0.0) res.dLen1 = 3 * (B / 2 - e1);
    if (load.dMx != 0.0) res.dLen2 = 3 * (L / 2 - e2);
    if (twoWay) return SetBySearch(footing, load, res);
    res.dQmax = 2 * P / (load.dMy != 0.0 ? L * res.dLen1 : B * res.dLen2);
    return true;
}

bool ContactPressure(const Footing& footing, const Load& load, Reaction& res)
{
    const auto A = AreaOf(footing);
    if (!A || !AllFinite(load.dP, load.dMx, load.dMy)) return false;
    if (load.dMx == 0.0 && load.dMy == 0.0 && load.dP >= 0.0) {
        res.nCase = Reaction::Concentric;
        SetWithinKern(load.dP / *A, 0.0, res);
        return true;
    }
    if (load.dP <= 0.0) {
        res.nCase = Reaction::NoCompression;
        return true;
    }
    if (IsRound(footing.strShape)) return UnderCircleOrRing(footing, load, *A, res);
    return IsRectangle(footing.strShape) && UnderRectangle(footing, load, *A, res);
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Get_SoilReacForce(const Footing& footing, const Load& load, Reaction& res)
{
    res.Initialize();
    res.bCalc = ContactPressure(footing, load, res);
    if (!AllFinite(res.dQmax, res.dEcc1)) res.Initialize();
    return res.bCalc;
}

int CKeldra_FDNDesign_Bearing::Get_SoilReacForce(double P, double Mx, double My, const Footing& footing,
                                                 double& qmax, double& qmin, int& nCase, double& ecc1,
                                                 double& ecc2, double& len1, double& len2)
{
    Reaction res;
    Get_SoilReacForce(footing, {.dP = P, .dMx = Mx, .dMy = My}, res);
    qmax = res.dQmax;
    qmin = res.dQmin;
    nCase = res.nCase;
    ecc1 = res.dEcc1;
    ecc2 = res.dEcc2;
    len1 = res.dLen1;
    len2 = res.dLen2;
    return res.bCalc;
}

int CKeldra_FDNDesign_Bearing::Get_SoilReacForce_TriangleComp(double P, double M1, double M2,
                                                              const Footing& footing, double& q, double& r)
{
    q = r = 0.0;
    const CString& shape = footing.strShape;
    const double* dims = footing.dDim;
    DGN_SECT_STIFFNESS section;
    if (!IsPositive(P) || !AllFinite(M1 / P, M2 / P)) return 0;
    if (!CSorvath_Tool().Calc_SectRegular(shape, dims, section, CString())) return 0;

    const double ex = M2 / P, ey = M1 / P;
    std::optional<double> peak;
    if (IsRectangle(shape)) {
        // Stretching keeps a linear pressure linear, and on a square the axis is never far from square to the
        // load.
        constexpr double kUnitSquare[8] = {1.0, 1.0};
        peak = AxisSearch(shape, kUnitSquare, 0.5, 0.5, 1.0).PeakPressure(ex / dims[1], ey / dims[0], false);
        if (peak) *peak /= section.dArea;
    } else if (IsRound(shape)) {
        peak = AxisSearch(shape, dims, section.dCentY, section.dCentZ, dims[0])
                   .PeakPressure(0.0, std::hypot(ex, ey), true);
    } else {
        peak = AxisSearch(shape, dims, section.dCentY, section.dCentZ, std::max(dims[0], dims[1]))
                   .PeakPressure(ex, ey, false);
    }
    if (!peak || !IsPositive(*peak * P)) return 0;
    q = *peak * P;
    r = 1.0 / *peak;
    return 1;
}
