/*
 * Picks plate thicknesses from the list m_arStlPlateThk, either by closeness to a wanted value or
 * by stepping to the next larger one. The list must be in ascending order, since its last entry is
 * taken as the maximum and the first larger entry as the next.
 */
#include <cmath>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tolerance.h"

namespace {

// The allowed thickness nearest to t, the earlier one of two. The first one of the list counts as allowed.
template <class F>
double Nearest(const CArray<double>& plates, double t, const F& allowed)
{
    // The list must not be empty here; GetCloseStlPlateT tests for that before it calls.
    double best = plates[0];
    for (const double plate : plates)
        if (allowed(plate) && std::fabs(t - plate) < std::fabs(t - best)) best = plate;
    return best;
}

}  // namespace

double CKeldraSTL::GetCloseStlPlateT(double t, unsigned int mode)
{
    if (m_arStlPlateThk.IsEmpty()) return 0.0;
    switch (mode) {
        case PlateChoice::Nearest: return GetCloseStlPlateT_Norm(t);
        case PlateChoice::Smaller: return GetCloseStlPlateT_Smal(t);
        case PlateChoice::AtLeast: return GetCloseStlPlateT_Bigg(t);
        default: return m_arStlPlateThk[0];
    }
}

double CKeldraSTL::GetCloseStlPlateT_Norm(double t)
{
    return Nearest(m_arStlPlateThk, t, [](double) { return true; });
}

double CKeldraSTL::GetCloseStlPlateT_Smal(double t)
{
    return Nearest(m_arStlPlateThk, t, [t](double plate) { return plate < t; });
}

double CKeldraSTL::GetCloseStlPlateT_Bigg(double t)
{
    if (t > GetMaxStlPlateT()) return t;
    double best = Nearest(m_arStlPlateThk, t, [t](double plate) { return plate > t; });
    // The first plate may win by closeness although it is too thin. With plates 16, 20, 50 and t =
    // 30, 16 is nearer than 50, so the loop steps through 20 to 50.
    while (best < t && GetNextStlPlateThk(best)) {
    }
    return best;
}

double CKeldraSTL::GetMaxStlPlateT()
{
    return m_arStlPlateThk.IsEmpty() ? 0.0 : m_arStlPlateThk[m_arStlPlateThk.GetUpperBound()];
}

bool CKeldraSTL::GetNextStlPlateThk(double& t)
{
    for (const double plate : m_arStlPlateThk)
        if (plate > t) {
            t = plate;
            // The result tells whether a still larger plate follows. When t moves to the last
            // plate this is false, though t has changed.
            return GetMaxStlPlateT() > t;
        }
    return false;
}

bool CKeldraSTL::GetNextStlPlateThk(double& t, double limit)
{
    bool more = false;
    for (int64_t i = 0; i < m_arStlPlateThk.GetSize(); ++i) {
        const double plate = m_arStlPlateThk[i];
        if (!(plate > t && plate < limit + DGN_TOLERANCE)) continue;
        t = plate;
        if (i + 1 < m_arStlPlateThk.GetSize() && m_arStlPlateThk[i + 1] < limit) more = true;
    }
    return more;
}
