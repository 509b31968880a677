/*
 * Sets up the service object at load and hands out memoization objects. Each call allocates a new
 * one, and the service keeps no pointer to it, so it never frees them.
 */
#include "keldra/services/keldra_internal_lib_impl.h"

#include "keldra/services/dgn_engine_meshed_pm_memoization.h"
#include "keldra/services/dgn_psc_memoization.h"

static CKeldraInternalLibImpl s_service;

dgn::lib::IDgnMemoization* CKeldraInternalLibImpl::CreateMomentAreaMemo()
{
    return new CDgnMomentAreaMemoization;
}

dgn::lib::IDgnMemoization* CKeldraInternalLibImpl::CreateCrackedSectMemo()
{
    return new CDgnCrackedSectionPropMemoization;
}

dgn::lib::IDgnMemoization* CKeldraInternalLibImpl::CreateMeshedPMMemo()
{
    return new CDgnEngineMeshedPMMemoization;
}
