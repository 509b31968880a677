/*
 * Checks a request for a Eurocode-style connection, gathers its spacing and edge rules in one
 * EuroDetailing object and hands that to the splice or the plate layout. The rules work on a copy
 * of the request that holds the resolved bolt diameter. Spacings and edges are first held between
 * a least and a greatest value; automatic pitches under Eurocode 3 then go to a standard step.
 */
#include "keldra/keldra_layout_stlbc_ec.h"

#include <span>

#include "keldra/steel/bolt/bolt_standards.h"
#include "keldra/steel/layout/euro_detailing.h"

namespace {

// Both lists must stay in ascending order: StandardPitch keeps the last step that fits and takes
// the front as the smallest.
constexpr double kPlatePitches[] = {30, 50, 70, 90, 120, 150, 180, 200};
constexpr double kSplicePitches[] = {80, 100, 140, 150, 160};

MemberSize SizeOf(const DGNSTL_SECTION& section, bool mayBePipe)
{
    if (mayBePipe && section.strShape == L"P") return MemberSize::OfPipe(section);
    if (section.strShape != L"B") return MemberSize::OfH(section);
    MemberSize size = MemberSize::Of(section);
    // A box gets no fillet, so nothing is deducted for one.
    size.r = 0.0;
    return size;
}

// The upper limit holds when the two cross.
double Limited(double value, double least, double most)
{
    return std::min(std::max(value, least), most);
}

bool IsSound(const DGNSTL_USBC_EURO& in)
{
    const DGNSTL_USBC_EURO::BoltPart& bolt = in.Bolt;
    for (const DGNSTL_USBC_EURO::Distances& user : {bolt.User, bolt.UserWeb})
        if (!AreLengths(user.dGauge, user.dPitch, user.dEdge, user.dEnd)) return false;
    return in.nType <= EuroConnection::Splice && HasSoundDimensions(in.Section1) &&
           HasSoundDimensions(in.Section2) &&
           std::max<int64_t>({in.Plate.nBolts, in.Splice.nWebBolts, in.Splice.nFlangeBolts}) <= kMostInLine &&
           AreLengths(in.dOffset, in.dNotchClearance, in.dWeldSize, in.dDivisionThick, bolt.dGap, bolt.dDia,
                      bolt.dWebClearanceA, bolt.dWebClearanceB, in.Splice.dWebPlateThick,
                      in.Splice.dFlangePlateThick, in.Plate.dThick);
}

}  // namespace

void CKeldra_Layout_STLBC_EC::CreateCoordinate(DGNSTL_USBC_EURO& input, HTBOLT_COORDINATE_EURO& result,
                                               bool enforceLimits)
{
    result.Init();
    if (!IsSound(input)) return;
    DGNSTL_USBC_EURO request = input;
    request.Bolt.dDia = BoltDia(input.Bolt.dDia, input.Bolt.strName);
    const EuroDetailing rules(request, enforceLimits, m_nDgnCode, Millimetre());
    if (rules.IsSplice()) return LayEuroSplice(rules, result);
    LayEuroPlate(rules, result);
    // The weld size is the only value handed back through the input, and only for plates, as a
    // splice has already returned.
    input.dWeldSize = result.dWeldSize;
}

// The limits build on d0, so the class must declare it before eMin and pMin. A 20 bolt has a hole
// of 22, a least pitch of 48.4 and a least edge of 26.4, or 40 on a fin plate.
EuroDetailing::EuroDetailing(const DGNSTL_USBC_EURO& input, bool enforceLimits, int code, double millimetre)
    : in(input),
      mm(millimetre),
      box(input.Section1.strShape == L"B"),
      s1(SizeOf(input.Section1, false)),
      s2(SizeOf(input.Section2, true)),
      d0(input.Bolt.dDia + (input.Bolt.dDia <= 24.0 ? 2.0 : 3.0)),
      eMin(IsFinPlate() ? std::max(2.0 * input.Bolt.dDia, 1.2 * d0) : 1.2 * d0),
      pMin(2.2 * d0),
      m_enforce(enforceLimits),
      m_eurocode(code == kEurocode3)
{
}

// A user's value passes without limits when the pitch is not free.
double EuroDetailing::Spacing(double automatic, double user, double least, double most) const
{
    return IsPitchFree() ? Limited(in.Bolt.bAutoPitch ? automatic : user, least, most) : user;
}

double EuroDetailing::Edge(double automatic, double user, double t) const
{
    return IsEdgeFree() ? Limited(in.Bolt.bAutoEdge ? automatic : user, eMin, MaxEdge(t)) : user;
}

double EuroDetailing::Pitch(double automatic, double user, double t) const
{
    const double pitch = Spacing(automatic, user, pMin, MaxPitch(t));
    return in.Bolt.bAutoPitch && m_eurocode ? StandardPitch(pitch, MaxPitch(t)) : pitch;
}

// Down to a standard value, but never below the least pitch.
double EuroDetailing::StandardPitch(double pitch, double pMax) const
{
    const auto ladder =
        IsSplice() ? std::span<const double>(kSplicePitches) : std::span<const double>(kPlatePitches);
    double rounded = IsFinPlate() ? 70.0 : ladder.front();  // for a pitch below all of them
    // Ends on the largest step not above the pitch: 85 gives 70 on the plate list.
    for (double step : ladder)
        if (pitch + DGN_TOLERANCE > step) rounded = step;
    if (!Exceeds(pMin, rounded)) return rounded;

    // Rounding down went below the least pitch, so the smallest step within the limits is taken. A
    // 27 bolt needs 66: 50 is too small and 70 serves if pMax allows it; otherwise the pitch stays
    // unrounded.
    for (double step : ladder)
        if (IsWithin(step, pMin, pMax)) return step;
    return pitch;
}

double EuroDetailing::Gap() const
{
    if (IsSplice()) return 0.0;
    if (!in.Bolt.bStandardGap) return std::max(in.Bolt.dGap, 0.0);
    if (!m_eurocode) return 0.0;
    // A depth of exactly 610 still gets 10.
    return IsFinPlate() && s1.H > 610.0 ? 20.0 : 10.0;
}
