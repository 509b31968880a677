#include <errno.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <thread>

#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_services.h"
#include "platform/tellimar.h"
#include "platform/yssark.h"
#include "platform/zeltrin.h"

namespace {

class Settings : public testing::Test
{
protected:
    ~Settings() override { platform::ResetSettings(); }
};

}  // namespace

TEST_F(Settings, AreEmptyUntilSetAndAfterReset)
{
    CString text(L"kept");
    EXPECT_FALSE(platform::GetRegistryValue("Engine", "mphi_arsize", text));
    EXPECT_EQ(text, L"kept");
    platform::SetRegistryValue("Engine", "mphi_arsize", "50");
    EXPECT_TRUE(platform::GetRegistryValue("Engine", "mphi_arsize", text));
    EXPECT_EQ(text, L"50");
    platform::RemoveRegistryValue("Engine", "mphi_arsize");
    EXPECT_FALSE(platform::GetRegistryValue("Engine", "mphi_arsize", text));

    EXPECT_EQ(CTestEnvMgr::GetTestEnvST("WriteFileMeshedPM"), L"");
    EXPECT_FALSE(CTestEnvMgr::IsTestEnvYes("WriteFileMeshedPM"));
    platform::SetTestSwitch("WriteFileMeshedPM", "Yes");
    EXPECT_TRUE(CTestEnvMgr::IsTestEnvYes("WriteFileMeshedPM"));
    platform::ResetSettings();
    EXPECT_FALSE(CTestEnvMgr::IsTestEnvYes("WriteFileMeshedPM"));
}

TEST_F(Settings, ServeManyThreadsAtOnce)
{
    std::vector<std::thread> threads;
    std::atomic<int> wrong = 0;
    for (int t = 0; t < 8; ++t)
        threads.emplace_back([&wrong, t] {
            CString name;
            name.Format("switch %d", t);
            for (int i = 0; i < 2000; ++i) {
                platform::SetTestSwitch(name, name);
                platform::SetRegistryValue("key", name, name);
                platform::SetHostDrive("/tmp");
                CString text;
                if (CTestEnvMgr::GetTestEnvST(name) != name) ++wrong;
                if (!platform::GetRegistryValue("key", name, text) || text != name) ++wrong;
                if (platform::GetHostDrive() != "/tmp/") ++wrong;
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
}

TEST_F(Settings, FoldersEndInASeparator)
{
    const CString own = CFileCtrl::GetTemporaryFolder(4);
    struct stat status;
    ASSERT_EQ(stat(platform::NativePath(own).c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0700u);
    EXPECT_EQ(own.Right(1), L"/");
    EXPECT_EQ(platform::GetHostDrive(), own);

    platform::SetTemporaryFolder("/tmp");
    EXPECT_EQ(CFileCtrl::GetTemporaryFolder(1), L"/tmp/");
    platform::SetProgramPath(L"C:\\Program\\");
    EXPECT_EQ(CYssarkDoc::GetDocPoint()->GetProgramPath(), L"C:\\Program\\");

    platform::ResetSettings();
    EXPECT_EQ(CFileCtrl::GetTemporaryFolder(1), own);
    EXPECT_EQ(_waccess(CYssarkDoc::GetDocPoint()->GetProgramPath() + program_invocation_short_name, 0), 0);
}

TEST_F(Settings, UnitTextsFindTheirUnitAlsoInTheHostsWords)
{
    using dgn::def::CDgnUnitUtil;
    EXPECT_EQ(CDgnMSGFunction::GetValue("IDS_UNIT_FORCE_KIP"), L"kips");
    EXPECT_EQ(CDgnUnitUtil::GetForceUnit(L"kips"), dgn::def::enForceKip);
    EXPECT_EQ(CDgnUnitUtil::GetLengthUnit(L"ft"), dgn::def::enLengthFt);
    EXPECT_EQ(CDgnUnitUtil::GetForceUnit(L""), dgn::def::enForceN);
    EXPECT_EQ(CDgnUnitUtil::GetLengthUnit(L"yd"), dgn::def::enLengthMm);

    platform::SetMessageText("IDS_UNIT_FORCE_TON", L"톤");
    EXPECT_EQ(CDgnUnitUtil::GetForceUnit(CDgnMSGFunction::GetValue("IDS_UNIT_FORCE_TON").str()),
              dgn::def::enForceTonf);
    EXPECT_EQ(CDgnMSGFunction::GetValue("IDS_OTHER"), L"IDS_OTHER");
}

TEST(Message, OneWrapperIsTakenOff)
{
    struct Case
    {
        const wchar_t *text, *inside;
    };
    constexpr Case kCases[] = {
        {L"_T(\"SM400\")", L"SM400"},
        {L"L\"SM400\"", L"SM400"},
        {L"\"SM400\"", L"SM400"},
        {L"\"\"", L""},
        {L"\"", L"\""},
        {L"_T(SM400)", L"_T(SM400)"},
        {L"3/4\"", L"3/4\""},
    };
    for (const Case& c : kCases) EXPECT_EQ(CDgnMSGFunction::RemoveQuote(c.text), c.inside);
}

TEST(Message, BoxesAreKeptForTheHostAndNeverBlock)
{
    platform::TakeMessageBoxes();
    for (int i = 0; i < 1001; ++i) {
        CString text;
        text.Format("%d", i);
        EXPECT_EQ(AfxMessageBox(text), 1);
    }
    const std::vector<CString> texts = platform::TakeMessageBoxes();
    ASSERT_EQ(texts.size(), 1000u);
    EXPECT_EQ(texts.front(), L"1");
    EXPECT_EQ(texts.back(), L"1000");
    EXPECT_TRUE(platform::TakeMessageBoxes().empty());
}
