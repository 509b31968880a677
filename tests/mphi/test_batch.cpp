// The moment-curvature service.
#include "mphi/calculators.h"
#include "platform/ulvane_mphi.h"

namespace {

using namespace sections;
using dgn::lib::IDgnMPhiUtil;
using dgn::lib::T_DGN_MPHI_D;

struct Batch
{
    Batch(Sect& sect, size_t count, int steps) : results(count)
    {
        for (size_t i = 0; i < count; ++i) requests.push_back({double(i), steps, &sect, 77, &results[i]});
    }
    std::vector<Result> results;
    std::vector<T_DGN_MPHI_D> requests;
};

using BatchThreads = InOwnFolder;

TEST_F(BatchThreads, GiveWhatOneThreadGivesAndKeepTheirTablesWhole)
{
    Sect sect = Column(1000e3), refused;
    sect.nDgnCode = 187;  // fy / 1.15
    Batch serial(sect, 24, 120), threaded(sect, 24, 120);
    for (Batch* const batch : {&serial, &threaded}) {
        batch->requests[3].pSect = nullptr;
        batch->requests[4].pResult = nullptr;
        batch->requests[5].pSect = &refused;
    }
    CWnd window;
    T_DGN_MPHI_PROGRESS progress{&window, 40};
    const int64_t redraws = platform::RedrawCount();
    ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&threaded.requests, &progress, true));
    EXPECT_EQ(progress.nPercent, 100);
    EXPECT_GT(platform::RedrawCount(), redraws);

    std::ifstream tables("Result");
    int count = 0, row = 0;
    for (std::string line; std::getline(tables, line);)
        if (line.starts_with("//"))
            count += line.starts_with("// Crack"), row = 0;
        else
            ASSERT_TRUE(line.size() == 49 && std::stoi(line) == ++row) << line;
    EXPECT_EQ(count, 21);

    ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&serial.requests, nullptr, false));
    for (size_t i = 0; i < 24; ++i) {
        const int status = i == 3 || i == 4 ? MPhiStatus::NotComputed
                           : i == 5         ? MPhiStatus::BadMaterials
                                            : MPhiStatus::Ok;
        EXPECT_EQ(serial.requests[i].nStatus, status);
        EXPECT_EQ(threaded.requests[i].nStatus, status);
        EXPECT_TRUE(SameCurve(serial.results[i].Curve[0], threaded.results[i].Curve[0]));
    }

    Result one, direct;
    ASSERT_EQ(IDgnMPhiUtil::Instance()->CalcOneMPhi(7.0, 120, &sect, &one), MPhiStatus::Ok);
    CKeldra_MPhiDesign(sect.nDgnCode).Calc_MPhiCurve(sect, 7.0, 120, direct);
    EXPECT_TRUE(SameCurve(one.Curve[0], direct.Curve[0]) &&
                SameCurve(one.Curve[0], serial.results[7].Curve[0]));
}

TEST_F(BatchThreads, ACancelLeavesTheRestUncomputed)
{
    Sect sect = Column(1000e3);
    Batch batch(sect, 3000, 200);
    CWnd window;
    T_DGN_MPHI_PROGRESS progress{&window};
    {
        const std::jthread user([&] {
            while (!std::filesystem::exists("Result")) std::this_thread::yield();
            progress.bCancel = true;
        });
        ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&batch.requests, &progress, true));
    }
    EXPECT_EQ(batch.requests.front().nStatus, MPhiStatus::Ok);
    EXPECT_EQ(batch.requests.back().nStatus, MPhiStatus::NotComputed);
    EXPECT_LT(progress.nPercent, 100);

    // Without a window nobody watches.
    Batch unwatched(sect, 3, 10);
    progress.pWnd = nullptr;
    ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&unwatched.requests, &progress, true));
    EXPECT_EQ(unwatched.requests.back().nStatus, MPhiStatus::Ok);
    unwatched.requests.clear();
    EXPECT_FALSE(IDgnMPhiUtil::Instance()->CalcMPhiList(&unwatched.requests, nullptr, true));
}

}  // namespace
