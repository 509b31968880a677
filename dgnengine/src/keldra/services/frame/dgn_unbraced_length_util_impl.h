// The unbraced-length service; one object, registered at load.
#pragma once

#include <mutex>
#include <unordered_map>

#include "platform/ulvane_frame.h"

class CDgnUnbracedLengthUtilImpl : public dgn::lib::IDgnUnbracedLengthUtil
{
    using Model = dgn::lib::CDgnUnbracedLengthCalcData;

public:
    void ClearUnbracedCache() override;
    void CalcUnbracedList(Model* model, std::vector<dgn::lib::stUblnOut>& items) override;
    bool CalcOneUnbraced(Model* model, const uint32_t& member, dgn::lib::stUblnOut* out, bool force) override;
    static void CalcUnbracedTask(Model* model, dgn::lib::stUblnOut* item);

private:
    std::unordered_map<uint32_t, dgn::lib::stUblnOut> m_mapCache;
    uint64_t m_nClearings = 0;  // a calculation that a clearing overtakes is not stored
    std::mutex m_mtxCache;
};
