/*
 * Checks how CKeldra_Tool_STL finds steel sections in a database file and converts their
 * properties. Database builds the file's bytes in memory; the fixture writes them to KS.SDB below
 * the temporary folder and searches there. A test must add its records first, then write, then
 * search, as each write replaces the file. Each search through Find overwrites the shared
 * property, which must be all zero after a failure.
 */
#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <random>

#include "keldra/keldra_tool_stl.h"
#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_services.h"
#include "tools/steel/steel_section.h"

namespace {

// One block holds four records of 38 floats, 4 x 152 bytes, or 19 index slots of 32 bytes.
constexpr int kBlock = 608;

// A database file in memory: one index block, then blocks of four records.
struct Database
{
    std::string bytes = std::string(2 * kBlock, '\0');

    // Index slots count from 1 and the header takes the first, so entries start at slot 2 (offset
    // 28). The last slot in use (offset 30) starts at 1, before the first, which means an empty
    // index.
    explicit Database(int unit = 1)
    {
        bytes.replace(0, 8, "QVRX-SDB");
        Set(8, 2);
        Set(12, unit);
        Set(26, 1);
        Set(28, 2);
        Set(30, 1);
    }
    // Writes 16 bits, low byte first. A value of -1 becomes two bytes 0xFF.
    void Set(size_t place, int value)
    {
        bytes[place] = char(value);
        bytes[place + 1] = char(value >> 8);
    }
    void SetValue(int record, int value, float number)
    {
        const auto bits = std::bit_cast<uint32_t>(number);
        const size_t place = size_t(kBlock + record * 152 + value * 4);
        Set(place, int(bits & 0xFFFF));
        Set(place + 2, int(bits >> 16));
    }
    // Entry and record number `i`, from 0 to 3; value k of the record is k + 1000 i.
    void Add(int i, const std::string& name)
    {
        // The name has 24 bytes before the entry's numbers; a longer one would run into them.
        // Bytes 26 and 28 hold the record's block and its place in that block, both counted from
        // 1.
        const size_t entry = size_t(i + 1) * 32;
        bytes.replace(entry, name.size(), name);
        Set(entry + 24, 3);
        Set(entry + 26, 2);
        Set(entry + 28, i + 1);
        // The entry just added becomes the last one, so entries must be added in rising order.
        // Adding a lower one again drops those after it from the index.
        Set(30, i + 2);
        for (int k = 0; k < 38; ++k) SetValue(i, k, float(k + 1000 * i));
    }
};

class SectionDatabase : public testing::Test
{
protected:
    SectionDatabase()
    {
        // The search looks for its database folder below the program path, so this must be set
        // before a test searches.
        platform::SetProgramPath(platform::GetTemporaryFolder());
        CFileCtrl::MakeDir(Folder());
        platform::TakeMessageBoxes();
    }
    ~SectionDatabase() override { platform::ResetSettings(); }

    static CString Folder() { return platform::GetTemporaryFolder() + CKeldra_Tool_STL::GetDBDirectory(); }
    static void Write(const Database& database)
    {
        // A new file each time: some file systems wait for the disk when one is overwritten.
        const std::string path = platform::NativePath(Folder() + L"KS.SDB");
        std::remove(path.c_str());
        // The stream is a temporary that closes at the end of this statement, so the whole file is
        // on hand when the search opens it.
        std::ofstream(path, std::ios::binary) << database.bytes;
    }
    // In mm.
    bool Find(const char* designation, const wchar_t* database = L"KS", int lengthUnit = 0)
    {
        DGNSTL_SECTION section;
        section.strShape = L"H";
        section.strName = designation;
        section.bDatabase = true;
        return CKeldra_Tool_STL().CalcSectProperty(section, database, lengthUnit, property);
    }
    bool IsEmpty() const
    {
        for (const double value : property.dValue)
            if (value != 0.0) return false;
        return true;
    }

    DGNSTL_PROPERTY property;
};

}  // namespace

TEST_F(SectionDatabase, FindsASectionByItsDesignation)
{
    Database database;
    database.Add(0, "H 300x150x6.5x9");
    database.Add(1, "H 400x200x8x13");
    database.Add(2, "A DESIGNATION OF 24 BYTE");
    database.Add(3, "\xC3\x98 100x5");  // UTF-8
    database.SetValue(0, 8, 0.1f);
    Write(database);

    // Letter case and spaces don't count in a designation, nor does case in the database name
    // below.
    ASSERT_TRUE(Find("h300X150x 6.5x9"));
    EXPECT_EQ(property.dValue[SteelProp::Area],
              0.1);  // as printed in the catalogue, not as stored in single precision
    ASSERT_TRUE(Find("H400x200x8x13", L"ks"));
    EXPECT_EQ(property.dValue[SteelProp::Area], 1008);
    EXPECT_TRUE(Find("A DESIGNATION OF 24 BYTE"));
    // The literal is split because a hex escape takes in every hex digit that follows: "\x98100"
    // would be read as one character.
    EXPECT_TRUE(
        Find("\xC3\x98"
             "100X5"));
    // The start of a designation is no match, and the values of the last hit must be gone.
    EXPECT_FALSE(Find("H400x200x8"));
    EXPECT_TRUE(IsEmpty());

    // Of two entries with the same designation the later one holds.
    database.Add(2, "H400x200x8x13");
    // The new name has 13 characters and the old one filled all 24 bytes, so the 11 left over must
    // be cleared.
    std::fill_n(database.bytes.begin() + 3 * 32 + 13, 11, '\0');
    Write(database);
    ASSERT_TRUE(Find("H400x200x8x13"));
    EXPECT_EQ(property.dValue[SteelProp::Area], 2008);
}

TEST_F(SectionDatabase, GivesThePropertiesInTheCallersUnit)
{
    // Place of each property in the record and its power of length. The four stress points come from the
    // fibre distances, to the left and down with the opposite sign.
    constexpr int kFile[33] = {8,  22, 23,  12, 13, 28,  29,  9,  10, 11, 16, 17, 18, 19, 14, 15, -17,
                               16, 16, -17, 18, 18, -19, -19, 32, 24, 25, 26, 27, 21, 36, 31, 30};
    // Record 0 holds k at place k, so a place in kFile is also the stored value. Example: the
    // area, 8 in a file in cm, becomes 8 x 10² = 800 in mm.
    constexpr int kPower[33] = {2, 1, 1, 4, 4, 1, 1, 2, 2, 4, 1, 1, 1, 1, 2, 2, 1,
                                1, 1, 1, 1, 1, 1, 1, 1, 3, 3, 3, 3, 1, 1, 0, 6};
    // Millimetres per unit, in the order of the unit numbers. The file counts units from 1, the
    // caller from 0.
    constexpr double kMm[] = {1.0, 10.0, 1000.0, 25.4, 304.8};
    for (int fileUnit = 1; fileUnit <= 5; ++fileUnit) {
        Database database(fileUnit);
        database.Add(0, "S");
        Write(database);
        for (int unit = 0; unit < 5; ++unit) {
            ASSERT_TRUE(Find("S", L"KS", unit));
            for (int slot = 0; slot < 33; ++slot) {
                // Slot 7 is a shear area that counts with 0.8, as it does for a section given by
                // dimensions.
                const double stored = kFile[slot] * (slot == 7 ? 0.8 : 1.0);
                const double expected = stored * std::pow(kMm[fileUnit - 1] / kMm[unit], kPower[slot]);
                EXPECT_NEAR(property.dValue[slot], expected, 1e-12 * std::fabs(expected))
                    << "property " << slot << " from unit " << fileUnit << " to " << unit;
            }
        }
        EXPECT_FALSE(Find("S", L"KS", 5));
        EXPECT_TRUE(IsEmpty());
    }
}

// The least radius of gyration stands in for the dimensions that a database section doesn't have.
TEST_F(SectionDatabase, ProductOfInertiaOfAnAngle)
{
    DGNSTL_SECTION angle = Section(L"L", {150, 90, 9, 12});
    DGNSTL_PROPERTY byDimensions;
    ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(angle, L"", 0, byDimensions));
    const double* const value = byDimensions.dValue;

    // Now the section has no dimensions, and the product of inertia can come only from the record.
    angle = Section(L"L", {});
    angle.bDatabase = true;
    struct Case
    {
        const char* name;
        double radius, expected;
    };
    // With Imin = A r², the product follows from Ixy² = (Iy - Imin)(Iz - Imin). A radius of 0
    // would give sqrt(Iy Iz), and one of 99 two negative factors with a positive product, so both
    // cases must be caught and give 0.
    const double r = value[SteelProp::RadiusMin], product = value[SteelProp::ProductOfInertia];
    for (const Case& c :
         {Case{"least radius", r, product}, {"none", 0, 0}, {"larger than the others", 99, 0}}) {
        Database database;
        database.Add(0, "test");
        database.SetValue(0, 8, float(value[SteelProp::Area]));
        database.SetValue(0, 12, float(value[SteelProp::Iy]));
        database.SetValue(0, 13, float(value[SteelProp::Iz]));
        database.SetValue(0, 32, float(c.radius));
        Write(database);
        ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(angle, L"KS", 0, property)) << c.name;
        // The record holds single precision, hence the relative tolerance. Where 0 is expected the
        // tolerance is 0 too, and the result must match exactly.
        EXPECT_NEAR(property.dValue[SteelProp::ProductOfInertia], c.expected, 1e-5 * c.expected) << c.name;
    }
}

TEST_F(SectionDatabase, FindsNothingWithoutAUsableFile)
{
    EXPECT_FALSE(Find("S", L""));
    EXPECT_EQ(platform::TakeMessageBoxes().size(), 1u);

    Database database;
    database.Add(0, "S");
    Write(database);
    // The file exists by these names too, but a name must not lead to another folder.
    for (const wchar_t* name : {L"..\\DBASE\\KS", L"./KS", L"C:KS", L"BS"}) EXPECT_FALSE(Find("S", name));

    struct Case
    {
        const char* name;
        size_t place;
        int value;
    };
    // Each case overwrites one 16-bit field of a good file. Offset kBlock + 34 is the upper half
    // of value 8, the area: 0x7FC0 makes it a NaN, 0xC100 makes it -8.
    const Case cases[] = {
        {"other kind of file", 0, 0},
        {"other version", 8, 3},
        {"no unit", 12, 0},
        {"negative index size", 26, -1},
        {"first entry after last", 28, 3},
        {"record before the file", 32 + 26, 0},
        {"record after the file", 32 + 26, 3},
        {"fifth record of a block", 32 + 28, 5},
        {"area not a number", kBlock + 34, 0x7FC0},
        {"negative area", kBlock + 34, 0xC100},
    };
    for (const Case& c : cases) {
        Database damaged = database;
        damaged.Set(c.place, c.value);
        Write(damaged);
        EXPECT_FALSE(Find("S")) << c.name;
        EXPECT_TRUE(IsEmpty()) << c.name;
    }
    // Only the empty name brings up a message; bad names and damaged files fail silently.
    EXPECT_TRUE(platform::TakeMessageBoxes().empty());
}

TEST_F(SectionDatabase, SurvivesTruncatedAndDamagedFiles)
{
    Database database;
    for (int i = 0; i < 4; ++i) database.Add(i, "S" + std::to_string(i));
    const auto check = [&](const Database& damaged) {
        Write(damaged);
        const bool found = Find("S2");
        EXPECT_NE(found, IsEmpty());
        for (const double value : property.dValue) EXPECT_TRUE(std::isfinite(value));
        return found;
    };
    for (size_t length = 0; length < database.bytes.size(); length += 7) {
        Database damaged = database;
        damaged.bytes.resize(length);
        // S2 is the third record and ends at byte 608 + 3 x 152 = 1064. Any shorter file must
        // fail, while the loss of the fourth record doesn't matter. 1064 is a multiple of 7, so
        // the exact limit is tried.
        EXPECT_EQ(check(damaged), length >= kBlock + 3 * 152) << length;
    }
    // The fixed seed gives the same damage on each run, so a failure can be repeated.
    std::mt19937 random(1);
    for (int run = 0; run < 1000; ++run) {
        Database damaged = database;
        for (int i = 0; i < 8; ++i) {
            // Mostly the heads and entries, where offsets and counts stand.
            const size_t place = random() % (i < 6 ? 160 : damaged.bytes.size());
            // Signature and version stay whole, or most runs would end at the first check of the
            // file.
            if (place >= 12) damaged.bytes[place] = char(random());
        }
        check(damaged);
    }
}

TEST_F(SectionDatabase, SortsSectionsByArea)
{
    Database database;
    for (int i = 0; i < 3; ++i) {
        database.Add(i, "S" + std::to_string(i));
        // Areas 30, 10 and 20 put S0 last. The section that isn't found sorts first, as if its
        // area were 0.
        database.SetValue(i, 8, i == 0 ? 30.0f : 10.0f * float(i));
    }
    Write(database);
    CArray<DGNSTL_SECTION> sections;
    for (const wchar_t* name : {L"S0", L"S1", L"S2", L"none"}) {
        DGNSTL_SECTION section;
        section.strName = name;
        section.bDatabase = true;
        sections.Add(section);
    }
    CKeldra_Tool_STL().SortingByArea(0, L"KS", sections);
    std::wstring order;
    for (const DGNSTL_SECTION& section : sections) order += section.strName.str() + L" ";
    EXPECT_EQ(order, L"none S1 S2 S0 ");
}
