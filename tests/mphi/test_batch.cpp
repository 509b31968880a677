// The moment-curvature service.
#include <cstdlib>
#include <new>

#include "mphi/calculators.h"
#include "platform/ulvane_mphi.h"

// While this is set the program has no memory for blocks of a megabyte.
static std::atomic<bool> g_shortOfMemory = false;

// Replaces the operator for the whole program. A size of 0 becomes 1 because malloc may answer 0
// with null, which would look like a lack of memory.
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept
{
    return g_shortOfMemory && size >= 1000000 ? nullptr : std::malloc(size ? size : 1);
}
// Goes through the operator above, so both forms obey g_shortOfMemory.
[[gnu::noinline]] void* operator new(size_t size)
{
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
// The memory comes from malloc, so both forms of delete have to hand it to free.
[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}

namespace {

using namespace sections;
using dgn::lib::IDgnMPhiUtil;
using dgn::lib::T_DGN_MPHI_D;

// Request i asks for the angle of i degrees and points at results[i]. The results get their full
// size first and must not be resized afterwards, or the pointers in the requests would dangle. The
// section is shared and must outlive the batch.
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
        // Three requests that cannot be computed: no section, no place for a result, and a section
        // without materials. The others around them must not suffer.
        batch->requests[3].pSect = nullptr;
        batch->requests[4].pResult = nullptr;
        batch->requests[5].pSect = &refused;
    }
    CWnd window;
    T_DGN_MPHI_PROGRESS progress{&window, 40};
    // The count runs on through the program, so only its growth during this batch tells anything.
    const int64_t redraws = platform::RedrawCount();
    ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&threaded.requests, &progress, true));
    EXPECT_EQ(progress.nPercent, 100);
    EXPECT_GT(platform::RedrawCount(), redraws);

    std::ifstream tables("Result");
    int count = 0, row = 0;
    // Each row has 49 characters and starts with its number, counted from 1 after a heading. Rows
    // of two threads mixed together would break the length or the sequence.
    for (std::string line; std::getline(tables, line);)
        if (line.starts_with("//"))
            count += line.starts_with("// Crack"), row = 0;
        else
            ASSERT_TRUE(line.size() == 49 && std::stoi(line) == ++row) << line;
    // 24 requests less the three refused. The file is read before the serial batch runs, as that
    // would append its own tables.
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

    // The single call and a calculator used directly must agree with request 7 of the batch, whose
    // angle is also 7.
    Result one, direct;
    ASSERT_EQ(IDgnMPhiUtil::Instance()->CalcOneMPhi(7.0, 120, &sect, &one), MPhiStatus::Ok);
    CKeldra_MPhiDesign(sect.nDgnCode).Calc_MPhiCurve(sect, 7.0, 120, direct);
    EXPECT_TRUE(SameCurve(one.Curve[0], direct.Curve[0]) &&
                SameCurve(one.Curve[0], serial.results[7].Curve[0]));
}

TEST_F(BatchThreads, AnExceptionInACurveCostsOnlyThatCurve)
{
    Sect sect = Column(1000e3);
    for (const bool threaded : {false, true}) {
        // Enough of them to meet every worker, ahead of those that can be computed.
        const size_t failing = size_t(platform::ProcessorCount());
        Batch batch(sect, failing + 3, 10);
        // 10000 steps need a block of a megabyte or more, which is refused; the 10 steps of the
        // last three requests do not.
        for (size_t i = 0; i < failing; ++i) batch.requests[i].nOption = 10000;
        CWnd window;
        T_DGN_MPHI_PROGRESS progress{&window};
        g_shortOfMemory = true;
        EXPECT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&batch.requests, &progress, threaded));
        // Cleared before the checks, so that the test's own code has memory again.
        g_shortOfMemory = false;
        for (size_t i = 0; i < batch.requests.size(); ++i)
            EXPECT_EQ(batch.requests[i].nStatus, i < failing ? MPhiStatus::NotComputed : MPhiStatus::Ok) << i;
        // The percentage moves only in a threaded run; the serial one leaves it at 0.
        EXPECT_EQ(progress.nPercent, threaded ? 100 : 0);
    }
}

TEST_F(BatchThreads, ACancelLeavesTheRestUncomputed)
{
    Sect sect = Column(1000e3);
    // Long enough for the cancel to arrive while most of the list is still waiting.
    Batch batch(sect, 3000, 200);
    CWnd window;
    T_DGN_MPHI_PROGRESS progress{&window};
    {
        // Waits for the first table to appear, so at least one curve is under way before the
        // cancel. The thread is joined at the end of this block, ahead of the checks.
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
    // bCancel is still set from above, yet without a window it has no effect and the whole list is
    // computed.
    progress.pWnd = nullptr;
    ASSERT_TRUE(IDgnMPhiUtil::Instance()->CalcMPhiList(&unwatched.requests, &progress, true));
    EXPECT_EQ(unwatched.requests.back().nStatus, MPhiStatus::Ok);
    // An empty list is refused, not passed as done.
    unwatched.requests.clear();
    EXPECT_FALSE(IDgnMPhiUtil::Instance()->CalcMPhiList(&unwatched.requests, nullptr, true));
}

}  // namespace
