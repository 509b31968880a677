// Section database files: blocks of 608 bytes, little-endian. The first blocks are the index, with 19 slots
// of 32 bytes each: a head, then entries. The other blocks hold four records of 38 single-precision values.
#include <algorithm>
#include <bit>
#include <cctype>
#include <charconv>
#include <cmath>
#include <vector>

#include "keldra/keldra_tool_stl.h"
#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_data.h"
#include "platform/yssark.h"
#include "platform/zeltrin.h"

namespace {

constexpr int kBlock = 608, kSlot = 32, kRecord = 152;

struct Field
{
    int file, slot, power;  // place in the record, place in the properties, power of length
};
// clang-format off
constexpr Field kFields[] = {
    {8, SteelProp::Area, 2}, {9, SteelProp::ShearAreaY, 2}, {10, SteelProp::ShearAreaZ, 2},
    {11, SteelProp::Torsion, 4}, {12, SteelProp::Iy, 4}, {13, SteelProp::Iz, 4},
    {14, SteelProp::QbVertical, 2}, {15, SteelProp::QbHorizontal, 2},
    {16, SteelProp::ToRight, 1}, {17, SteelProp::ToLeft, 1},
    {18, SteelProp::ToTop, 1}, {19, SteelProp::ToBottom, 1},
    {21, SteelProp::PerimeterIn, 1}, {36, SteelProp::PerimeterOut, 1},
    {22, SteelProp::CentroidY, 1}, {23, SteelProp::CentroidZ, 1},
    {24, SteelProp::PlasticY, 3}, {25, SteelProp::PlasticZ, 3},
    {26, SteelProp::ElasticY, 3}, {27, SteelProp::ElasticZ, 3},
    {28, SteelProp::RadiusY, 1}, {29, SteelProp::RadiusZ, 1}, {32, SteelProp::RadiusMin, 1},
    {30, SteelProp::Warping, 6}, {31, SteelProp::DatabaseRatio, 0},
};
// clang-format on

int Integer(const uint8_t* bytes)
{
    return int16_t(bytes[0] | bytes[1] << 8);
}

// The value rounded to seven significant digits, as the catalogue gives it.
double Float2Double(const uint8_t* bytes)
{
    const uint32_t bits = bytes[0] | bytes[1] << 8 | bytes[2] << 16 | uint32_t(bytes[3]) << 24;
    char text[32];
    const char* end = std::to_chars(text, std::end(text), double(std::bit_cast<float>(bits)),
                                    std::chars_format::scientific, 6)
                          .ptr;
    double value = 0.0;
    std::from_chars(text, end, value);
    return value;
}

// The file's unit of length (1 mm, 2 cm, 3 m, 4 in, 5 ft) in the caller's (0 mm ... 4 ft); 0 for an unknown
// one.
double GetUnitFactor(int fileUnit, int lengthUnit)
{
    return fileUnit < 1 ? 0.0 : CSorvathUnit::Change_Flen(lengthUnit, fileUnit - 1);
}

// Designations are the same without regard to blanks and letter case.
CString Normalized(CString designation)
{
    designation.Remove(L' ');
    return designation.MakeUpper();
}

// Whether the 24 characters of an entry are the normalized designation.
bool IsDesignation(const char* entry, const CString& wanted)
{
    const wchar_t* next = wanted.c_str();
    for (int i = 0; i < 24 && entry[i]; ++i) {
        const auto character = static_cast<unsigned char>(entry[i]);
        if (character == ' ') continue;
        if (character >= 0x80) return Normalized(platform::FromAnsi(entry, 24)) == wanted;
        if (wchar_t(std::toupper(character)) != *next++) return false;
    }
    return *next == 0;
}

// Reads the header and the index blocks. False for a file of another kind.
bool ReadDBHead(CFile& file, std::vector<uint8_t>& index)
{
    constexpr uint8_t kHead[] = {'Q', 'V', 'R', 'X', '-', 'S', 'D', 'B', 2, 0, 0, 0};  // version 2
    uint8_t head[kSlot];
    if (file.Read(head, kSlot) != kSlot || !std::equal(std::begin(kHead), std::end(kHead), head))
        return false;
    const int64_t blocks = std::max(Integer(head + 26), 0);
    index.resize(size_t(std::min(blocks * kBlock, file.GetLength())));
    file.Seek(0, CFile::begin);
    index.resize(file.Read(index.data(), UINT(index.size())));
    return true;
}

// Place of the section's record in the file, -1 when there is none. The last of several holds.
int64_t FindRecord(const std::vector<uint8_t>& index, const CString& designation, int64_t length)
{
    const CString wanted = Normalized(designation);
    int64_t found = -1;
    for (size_t block = 0; block + kSlot <= index.size(); block += kBlock) {
        const int first = std::max(Integer(&index[block + 28]), 2);
        const int last = std::min(Integer(&index[block + 30]), 19);
        for (int number = first; number <= last; ++number) {
            const size_t slot = block + size_t(number - 1) * kSlot;
            if (slot + kSlot > index.size()) break;
            const uint8_t* entry = &index[slot];
            const int a = Integer(entry + 26), b = Integer(entry + 28);
            const int64_t record = (a - 1) * int64_t(kBlock) + (b - 1) * kRecord;
            if (a < 1 || b < 1 || b > 4 || record + kRecord > length) continue;
            if (IsDesignation(reinterpret_cast<const char*>(entry), wanted)) found = record;
        }
    }
    return found;
}

// Reads a record; a failure is shown to the user.
bool ReadDBData(CFile& file, const CString& path, int64_t record, uint8_t (&values)[kRecord])
{
    try {
        file.Seek(record, CFile::begin);
        return file.Read(values, kRecord) == kRecord;
    } catch (const CFileException& error) {
        CString message = CDgnMSGFunction::GetValue(L"IDS_KELDRA_ERROR_SECT_DATA__s");
        message.Replace(L"%s", path);
        AfxMessageBox(message + L" " + error.GetErrorMessage());
        return false;
    }
}

}  // namespace

CString CKeldra_Tool_STL::GetDBDirectory()
{
    return L"DBASE\\";
}

bool CKeldra_Tool_STL::GetSectDataByDB(const CString& database, const CString& designation, int lengthUnit,
                                       DGNSTL_PROPERTY& property)
{
    // The name comes from the caller's data and must not lead to another folder.
    if (database.str().find_first_of(L"\\/:") != std::wstring::npos) return false;
    const CString path = CYssarkDoc::GetDocPoint()->GetProgramPath() + GetDBDirectory() + database + L".SDB";
    CFile file;
    if (!file.Open(path, CFile::modeRead | CFile::typeBinary | CFile::shareDenyNone)) return false;

    std::vector<uint8_t> index;
    int64_t record = -1;
    try {
        if (!ReadDBHead(file, index)) return false;
        record = FindRecord(index, designation, file.GetLength());
    } catch (const CFileException&) {
        return false;
    }
    uint8_t values[kRecord];
    if (record < 0 || !ReadDBData(file, path, record, values)) return false;

    const double unit = GetUnitFactor(Integer(&index[12]), lengthUnit);
    DGNSTL_PROPERTY read;
    for (const Field& field : kFields) {
        const double value = Float2Double(&values[4 * field.file]) * std::pow(unit, field.power);
        if (!std::isfinite(value)) return false;
        read.dValue[field.slot] = value;
    }
    if (!(read.dValue[SteelProp::Area] > 0.0)) return false;
    // The stress points are the corners of the box round the section, as they are from dimensions.
    double* const value = read.dValue;
    const double right = value[SteelProp::ToRight], left = value[SteelProp::ToLeft],
                 top = value[SteelProp::ToTop], bottom = value[SteelProp::ToBottom];
    const double y[] = {-left, right, right, -left}, z[] = {top, top, -bottom, -bottom};
    std::copy_n(y, 4, value + SteelProp::StressPointY);
    std::copy_n(z, 4, value + SteelProp::StressPointZ);
    property = read;
    return true;
}
