/*
 * Computes K factors for one member or for a list spread over a thread pool. Each calculation
 * makes its own CDgnAutoKfactor, because that object keeps the model pointer during the call and
 * must not be shared between threads.
 */
#include "keldra/services/frame/dgn_kfact_util_impl.h"

#include "keldra/services/frame/dgn_auto_kfactor.h"
#include "keldra/services/frame/member_batch.h"

static CDgnKfactUtilImpl s_service;

void CDgnKfactUtilImpl::CalcKfactorList(Model* model, std::vector<dgn::lib::stKfactOut>& items)
{
    RunMemberBatch(CalcKfactorTask, model, items);
}

bool CDgnKfactUtilImpl::CalcOneKfactor(Model* model, const uint32_t& member, double* ky, double* kz)
{
    return CDgnAutoKfactor().CalcKfactor(model, member, ky, kz);
}

void CDgnKfactUtilImpl::CalcKfactorTask(Model* model, dgn::lib::stKfactOut* item)
{
    item->bOk = false;  // stays so when a query throws
    item->bOk = CDgnAutoKfactor().CalcKfactor(model, item->nMemb, &item->dKy, &item->dKz);
}
