// Least and largest distances of bolts after EN 1993-1-8 Table 3.3, in mm, and their standard values.
#pragma once

#include "keldra/keldra_layout_stlbc_ec.h"
#include "keldra/steel/connection_input.h"

// What the layouts of one request share.
class EuroDetailing
{
public:
    EuroDetailing(const DGNSTL_USBC_EURO& input, bool enforceLimits, int code, double millimetre);

    bool IsFinPlate() const { return in.nType <= EuroConnection::FinPlateToColumn; }
    bool IsSplice() const { return in.nType == EuroConnection::Splice; }

    // By the plate's thickness.
    static double MaxEdge(double t) { return 4.0 * t + 40.0; }
    static double MaxPitch(double t) { return std::min(14.0 * t, 200.0); }

    // Whether the layout may change these distances.
    bool IsPitchFree() const { return m_enforce || in.Bolt.bAutoPitch; }
    bool IsEdgeFree() const { return m_enforce || in.Bolt.bAutoEdge; }

    // The automatic or the user's value, within its limits where the layout may change it.
    double Spacing(double automatic, double user, double least, double most) const;
    double Edge(double automatic, double user, double t) const;
    // The same, an automatic one being a standard value.
    double Pitch(double automatic, double user, double t) const;

    double Gap() const;

    const DGNSTL_USBC_EURO& in;
    const double mm;  // one millimetre in the current unit
    const bool box;   // section 1
    const MemberSize s1, s2;
    const double d0, eMin, pMin;  // hole, least edge distance and pitch

private:
    double StandardPitch(double pitch, double pMax) const;

    const bool m_enforce;
    const bool m_eurocode;
};

// The first value beyond the tolerance above the second.
inline bool Exceeds(double a, double b)
{
    return IsGreaterTol(a, b, DGN_TOLERANCE);
}

inline bool IsWithin(double value, double least, double most)
{
    return !Exceeds(least, value) && !Exceeds(value, most);
}

void LayEuroPlate(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result);
void LayEuroSplice(const EuroDetailing& rules, HTBOLT_COORDINATE_EURO& result);
