/*
 * Checks files, folders, text encodings and sorting on a real file system. The fixture makes an
 * empty folder and names it as drive C, so the tests write host paths such as C:\a.txt and compare
 * them with what lies in that folder. Text files are often temporaries, closed at the end of their
 * statement, so that the next statement can read them. The conversion of bytes to text and the
 * sorting need no folder and stand outside the fixture.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_services.h"
#include "platform/temporary_folder.h"

namespace {

// Each test has an empty folder of its own as drive C.
class Files : public testing::Test
{
protected:
    Files() { platform::SetHostDrive(folder.c_str()); }
    // Reads the raw content back, so that encodings are compared byte by byte. A file that does
    // not open gives the text "not there", which then shows up in the failure message.
    std::string Bytes(const char* name)
    {
        CFile file;
        if (!file.Open((folder + '/' + name).c_str(), CFile::modeRead)) return "not there";
        std::string bytes(size_t(file.GetLength()), ' ');
        file.Read(bytes.data(), UINT(bytes.size()));
        return bytes;
    }

    // Must stay above folder, which is bound to its path, and both are ready before the
    // constructor body names the drive.
    const TemporaryFolder temporary;
    const std::string& folder = temporary.path;
};

}  // namespace

TEST_F(Files, PathsFollowTheHostsNames)
{
    ASSERT_TRUE(CFileCtrl::MakeDir(L"C:\\Dbase\\Steel\\"));
    platform::CTextFile(L"C:\\Dbase\\KS.sdb").Write("x");
    struct Case
    {
        const wchar_t* path;
        const char* native;
    };
    // Parts that exist take the letters they have on disk, and parts that do not, such as
    // New/a.txt, keep the letters given. "C:" without a separator starts at the top of the drive.
    constexpr Case kCases[] = {
        {L"C:\\Dbase\\KS.sdb", "/Dbase/KS.sdb"},
        {L"c:\\DBASE/ks.SDB", "/Dbase/KS.sdb"},
        {L"C:\\dbase\\steel\\New\\a.txt", "/Dbase/Steel/New/a.txt"},
        {L"C:\\dbase\\STEEL\\", "/Dbase/Steel/"},
        {L"C:Result", "/Result"},
    };
    for (const Case& c : kCases) EXPECT_EQ(platform::NativePath(c.path), folder + c.native);

    // An exact match goes before one in other letters.
    platform::CTextFile((folder + "/b").c_str()).Write("x");
    // Moves drive C away, so a path that is already native has to be found without it.
    platform::SetHostDrive("/dev/null");
    EXPECT_EQ(platform::NativePath((folder + "/B").c_str()), folder + "/b");
    std::filesystem::create_directory(folder + "/B");
    EXPECT_EQ(platform::NativePath((folder + "/B").c_str()), folder + "/B");
}

TEST_F(Files, DriveCNeverLiesOnItself)
{
    platform::SetHostDrive("");
    platform::SetTemporaryFolder(L"C:\\Temp");
    // The temporary folder is itself named on drive C here. The result must still start at the
    // root and end in that name, not lead back to drive C.
    const std::string path = platform::NativePath(platform::GetTemporaryFolder() + "a.txt");
    EXPECT_EQ(path.substr(0, 1), "/");
    EXPECT_EQ(path.substr(path.size() - 11), "/Temp/a.txt");
}

TEST_F(Files, ReadWhatWasWrittenAndTellAShortRead)
{
    CFile file;
    CFileException error;
    EXPECT_FALSE(file.Open(L"C:\\a.bin", CFile::modeRead | CFile::typeBinary, &error));
    EXPECT_EQ(error.GetErrorMessage(), L"No such file or directory");
    EXPECT_FALSE(file.Open(L"C:\\", CFile::modeRead, &error));
    char data[8] = {};
    // No Open has succeeded so far, so reading throws.
    EXPECT_THROW(file.Read(data, 8), CFileException);

    ASSERT_TRUE(file.Open(L"C:\\a.bin", CFile::modeWrite | CFile::modeCreate));
    file.Write("abcdef", 6);
    file.Close();
    ASSERT_TRUE(file.Open(L"C:\\A.BIN", CFile::modeRead | CFile::shareDenyNone));
    EXPECT_EQ(file.GetLength(), 6);
    EXPECT_EQ(file.Seek(4, CFile::begin), 4);
    // Two of six bytes remain after position 4. A short read is told by its count and does not
    // throw; data was zeroed, so "ef" is terminated.
    EXPECT_EQ(file.Read(data, 8), 2u);
    EXPECT_STREQ(data, "ef");
    EXPECT_THROW(file.Write("x", 1), CFileException);
    EXPECT_THROW(file.Seek(-1, CFile::begin), CFileException);

    CFileStatus status;
    EXPECT_TRUE(CFile::GetStatus(L"C:\\a.bin", status));
    EXPECT_FALSE(CFile::GetStatus(L"C:\\b.bin", status));
    EXPECT_EQ(_waccess(L"C:\\b.bin", 0), -1);
}

TEST_F(Files, TextIsWrittenInTheChosenEncoding)
{
    platform::CTextFile(L"C:\\a.txt").Print("%s %.1f\n", CString(L"단면"), 1.5);
    platform::CTextFile(L"C:\\a.txt", platform::CTextFile::Append).Write("b");
    EXPECT_EQ(Bytes("a.txt"), "단면 1.5\nb");

    platform::CTextFile(L"C:\\w.txt", platform::CTextFile::Truncate, platform::CTextFile::Utf16LE)
        .Write(L"A\uAC00\U0001F600");
    // No byte order mark, and U+1F600 becomes the pair D83D DE00, low bytes first. The length 8 is
    // given because the text holds zero bytes.
    EXPECT_EQ(Bytes("w.txt"), std::string("A\0\x00\xAC\x3D\xD8\x00\xDE", 8));

    platform::CTextFile closed(L"C:\\missing\\a.txt");
    EXPECT_FALSE(closed.IsOpen());
    // Printing to a file that did not open must do nothing.
    closed.Print("%d", 1);
}

TEST_F(Files, FolderPartsAndNewFolders)
{
    EXPECT_EQ(CFileCtrl::GetFilePath(L"C:\\a/b\\c.txt"), L"C:\\a/b\\");
    EXPECT_EQ(CFileCtrl::GetFilePath(L"c.txt"), L"");
    EXPECT_TRUE(CFileCtrl::MakeDir(L"C:\\a\\b\\c"));
    // A folder that already exists counts as made, but a file in its place or on the way does not.
    EXPECT_TRUE(CFileCtrl::MakeDir(L"C:\\a\\b\\c\\"));
    platform::CTextFile(L"C:\\file").Write("x");
    EXPECT_FALSE(CFileCtrl::MakeDir(L"C:\\file\\d"));
    EXPECT_FALSE(CFileCtrl::MakeDir(L"C:\\file"));
}

TEST(Ansi, InvalidUtf8CountsAsLatin1)
{
    struct Case
    {
        const char* name;
        std::string bytes;
        const wchar_t* text;
    };
    // Bytes that are not valid UTF-8 become the characters of the same number, so E2 82 gives
    // U+00E2 U+0082. The Latin-1 literal is split because "75" would otherwise join the escape
    // before it.
    const Case cases[] = {
        {"up to the NUL", std::string("H 300\0x", 7), L"H 300"},
        {"no NUL", "abc", L"abc"},
        {"valid", "L\xC3\x97", L"L\u00D7"},
        {"Latin-1",
         "L\xD7"
         "75",
         L"L\u00D775"},
        {"cut off", "\xE2\x82", L"\u00E2\u0082"},
        {"overlong", "\xC0\xAF\xE0\x80\xAF", L"\u00C0\u00AF\u00E0\u0080\u00AF"},
        {"surrogate", "\xED\xA0\x80", L"\u00ED\u00A0\u0080"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(platform::FromAnsi(c.bytes.data(), c.bytes.size()), c.text) << c.name;
}

TEST(Sort, KeysAscendAndCarryTheirIndexStably)
{
    double key[] = {3, 1, 2, 1};
    int index[] = {0, 1, 2, 3};
    CQSortD::QSortDblWithIndex(index, key, 4);
    // The key 1 stands at places 1 and 3, and these keep their order: 1, 3, 2, 0.
    EXPECT_EQ(std::vector<int>(index, index + 4), (std::vector<int>{1, 3, 2, 0}));
    EXPECT_EQ(std::vector<double>(key, key + 4), (std::vector<double>{1, 1, 2, 3}));

    CArray<double> values{2, 3, 1};
    CQSortD::QSortDbl(values, true);
    EXPECT_EQ(std::vector<double>(values.begin(), values.end()), (std::vector<double>{3, 2, 1}));
    CQSortD::QSortDbl(values, false);
    EXPECT_EQ(values[0], 1);
    // A null array with a negative count must return without being touched.
    CQSortD::QSortDbl(nullptr, -1);
}
