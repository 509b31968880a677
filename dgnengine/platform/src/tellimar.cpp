/*
 * Turns displayed unit texts into unit enums, looks up section dimensions and compares the top and
 * bottom bars of a plate. The unit functions compare the text with the message found for each key
 * and use the key's position as the enum value.
 */
#include "platform/tellimar.h"

#include "platform/zeltrin.h"

namespace dgn::def {

namespace {

// Index of the key whose text this is, else the given one.
template <size_t N>
int IndexOfText(const std::wstring& text, const wchar_t* const (&keys)[N], int other)
{
    // The comparison is exact, including case and blanks, and the first match wins.
    for (size_t i = 0; i < N; ++i)
        if (CDgnMSGFunction::GetValue(keys[i]).str() == text) return int(i);
    return other;
}

}  // namespace

enForceUnit CDgnUnitUtil::GetForceUnit(const std::wstring& text)
{
    // The order must follow enForceUnit, since the index is cast to it. Unknown text gives
    // enForceN.
    static constexpr const wchar_t* kKeys[] = {L"IDS_UNIT_FORCE_KG",  L"IDS_UNIT_FORCE_TON",
                                               L"IDS_UNIT_FORCE_N",   L"IDS_UNIT_FORCE_KN",
                                               L"IDS_UNIT_FORCE_LBF", L"IDS_UNIT_FORCE_KIP"};
    return enForceUnit(IndexOfText(text, kKeys, enForceN));
}

enLengthUnit CDgnUnitUtil::GetLengthUnit(const std::wstring& text)
{
    // Here too the position is the enum value; unknown text falls back to enLengthMm.
    static constexpr const wchar_t* kKeys[] = {L"IDS_UNIT_LENGTH_MM", L"IDS_UNIT_LENGTH_CM",
                                               L"IDS_UNIT_LENGTH_M", L"IDS_UNIT_LENGTH_IN",
                                               L"IDS_UNIT_LENGTH_FT"};
    return enLengthUnit(IndexOfText(text, kKeys, enLengthMm));
}

ISectionShapeTypical::~ISectionShapeTypical() = default;
ISectionShapeGeneral::~ISectionShapeGeneral() = default;

double CSectionShapeTypical::GetDimension(const int& no) const
{
    // find leaves the map unchanged, so an unknown number reads as 0 without creating an entry.
    const auto found = m_mapDimension.find(no);
    return found == m_mapDimension.end() ? 0.0 : found->second;
}

bool CRebar2D::IsSameTopBottom(const CSectionRebarPlate& plate, int)
{
    const auto& [top, bottom] = plate.arBar;
    if (top.size() != bottom.size()) return false;
    const auto same = TPOINT2D::Same;
    for (size_t i = 0; i < top.size(); ++i) {
        const CMainRebarSingle& a = top[i];
        const CMainRebarSingle& b = bottom[i];
        // Bars are compared index by index, so the same bars in another order do not match. Only
        // the size of y counts: (50, 200) on top matches (50, -200) at the bottom.
        if (!same(a.x, b.x) || !same(std::fabs(a.y), std::fabs(b.y))) return false;
        for (size_t k = 0; k < 3; ++k)
            if (!same(a.Dia.GetGeom()[k], b.Dia.GetGeom()[k])) return false;
        for (size_t k = 0; k < 2; ++k)
            if (!same(a.Dia.GetMatl()[k], b.Dia.GetMatl()[k])) return false;
    }
    return true;
}

}  // namespace dgn::def
