// The K-factor service; one object, registered at load.
#pragma once

#include "platform/ulvane_frame.h"

class CDgnKfactUtilImpl : public dgn::lib::IDgnKfactUtil
{
    using Model = dgn::lib::CDgnKfactCalcData;

public:
    void CalcKfactorList(Model* model, std::vector<dgn::lib::stKfactOut>& items) override;
    bool CalcOneKfactor(Model* model, const uint32_t& member, double* ky, double* kz) override;
    // Static, because RunMemberBatch takes a plain function pointer. It reads the member from
    // `item` and writes the factors and bOk back there.
    static void CalcKfactorTask(Model* model, dgn::lib::stKfactOut* item);
};
