// The request, its positions, and the rules for sizes and lengths.
#include "keldra/keldra_weld_tool.h"

#include <span>
#include <string_view>

#include "keldra/steel/bolt/bolt_standards.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_section.h"

namespace {

// The standard sets of a shape, one digit for each of its positions.
constexpr std::string_view kSetsOfH[] = {"10011110", "01111001", "10011001", "01111110",
                                         "00011000", "10000001", "11111111"};
constexpr std::string_view kSetsOfChannel[] = {"101001", "110111", "010110", "111111"};
constexpr std::string_view kSetsOfBox[] = {"1001", "0110", "1011", "1101", "1111"};
constexpr std::string_view kSetsOfAngle[] = {"1010", "0101", "1100", "1111", "1111"};
constexpr std::string_view kSetsOfPipe[] = {"0"};  // the ring is no line

std::span<const std::string_view> SetsOf(int shape)
{
    switch (shape) {
        case ShapeIndex::H: return kSetsOfH;
        case ShapeIndex::Channel: return kSetsOfChannel;
        case ShapeIndex::Box: return kSetsOfBox;
        case ShapeIndex::Angle: return kSetsOfAngle;
        case ShapeIndex::Pipe: return kSetsOfPipe;
        default: return {};
    }
}

// The codes with rules for fillet welds: one with rules of its own, and those that share theirs in mm or
// inches.
constexpr unsigned int kOwnRules = 20;

bool IsMillimetreCode(unsigned int code)
{
    return IsOneOf(int(code), 28, 29, 31, 33, 36, 38, 1002, 1004);
}

bool IsInchCode(unsigned int code)
{
    return IsInchSteelCode(int(code));
}

}  // namespace

// A thickness at a limit belongs to the band above it.
double CKeldraWeldTool::GetMinLegSize(unsigned int code, double t) const
{
    const auto below = [t](double limit) { return t + DGN_TOLERANCE <= limit; };
    if (code == kOwnRules) return below(6.0) ? 3.0 : below(12.0) ? 5.0 : below(20.0) ? 6.0 : 8.0;
    if (IsMillimetreCode(code)) return below(6.0) ? 3.0 : below(13.0) ? 5.0 : below(19.0) ? 6.0 : 8.0;
    if (IsInchCode(code)) return below(0.25) ? 0.125 : below(0.5) ? 0.1875 : below(0.75) ? 0.25 : 0.3125;
    return 0.0;
}

double CKeldraWeldTool::GetMaxLegSize(unsigned int code, double t) const
{
    if (code == kOwnRules) return t;
    if (IsMillimetreCode(code)) return t > 6.0 ? t - 2.0 : t;
    if (IsInchCode(code)) return t > 0.25 ? t - 0.0625 : t;
    return 0.0;
}

double CKeldraWeldTool::GetReqMinLength(unsigned int code, double leg) const
{
    if (code == kOwnRules) return std::min(10.0 * leg, 80.0);
    return IsMillimetreCode(code) || IsInchCode(code) ? 4.0 * leg : 0.0;
}

double CKeldraWeldTool::GetThroatThick(double leg) const
{
    return leg / std::sqrt(2.0);
}

// The craters at the two ends.
double CKeldraWeldTool::GetLengthToRemoveForEffectiveLength(unsigned int code, double throat) const
{
    return IsMillimetreCode(code) || IsInchCode(code) ? 0.0 : 2.0 * throat;
}

// The leg between plates of two thicknesses; the smallest size holds over the largest.
double CKeldraWeldTool::GetLegSize(double wanted, double t1, double t2) const
{
    const auto code = unsigned(m_Uswe.nCode);
    return std::max(GetMinLegSize(code, std::max(t1, t2)),
                    std::min(wanted, GetMaxLegSize(code, std::min(t1, t2))));
}

bool CKeldraWeldTool::GetWeldInfo(const DGNSTL_USWE& uswe, STL_WELD& weld)
{
    weld.Init();
    if (!SetData(uswe) || !GetWeldPosiByShape(weld.Position)) return false;
    AddWeldInfoByShape(weld);
    return m_nShape == ShapeIndex::Pipe ? CalcPropertyPipe(weld) : CalcProperty(weld);
}

// False for a damaged request.
bool CKeldraWeldTool::SetData(const DGNSTL_USWE& uswe)
{
    m_Uswe = uswe;
    m_nShape = CSorvath_SectTool::Get_SectShapeIndex(uswe.Member.strShape);
    m_dThick = uswe.dConnectedThick;
    if (uswe.nType == WeldType::ToFlange) {
        double H, B, tw;
        GetSectionSizeH(uswe.Connected, H, B, tw, m_dThick);
    }
    for (double size : {m_dThick, uswe.FlangeWeld.dLeg, uswe.WebWeld.dLeg, uswe.dAngleLength})
        if (size < 0.0 || !AreLengths(size)) return false;
    if (uswe.nType == WeldType::ClipAngle && uswe.nAngleCount > kMostInLine) return false;
    return HasSoundDimensions(uswe.Member) && HasSoundDimensions(uswe.Angle) && AreLengths(uswe.dAngleEndX) &&
           std::ranges::none_of(uswe.Position.dLength, [](double length) { return std::isnan(length); });
}

// The positions that the request names or whose set it gives; false when there are none.
bool CKeldraWeldTool::GetWeldPosiByShape(DGNSTL_USWE_POSITION& position) const
{
    if (m_Uswe.nType == WeldType::ClipAngle) return true;
    const std::span<const std::string_view> sets = SetsOf(m_nShape);
    if (sets.empty()) return false;

    const DGNSTL_USWE_POSITION& wanted = m_Uswe.Position;
    const size_t count = sets.front().size();
    if (wanted.bByPosition) {
        if (std::count(wanted.bOn, wanted.bOn + count, true) == 0) return false;
        position = wanted;
        return true;
    }
    if (wanted.nType < 0 || wanted.nType >= std::ssize(sets)) return false;
    for (size_t i = 0; i < count; ++i) position.bOn[i] = sets[size_t(wanted.nType)][i] == '1';
    return true;
}
