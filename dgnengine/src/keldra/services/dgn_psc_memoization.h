// Result caches of prestressed sections.
#pragma once

#include "keldra/dgn_memoization.h"
#include "keldra/keldra_psc_cache_keys.h"

class KELDRA_API CDgnCrackedSectionPropMemoization
    : public dgn::lib::TDgnMemoization<TCrackedSectPropInp, PSC_BDCW_CR_PROP_R>
{
protected:
    // The record brings input that the key does not hold.
    void InitializeEach(PSC_BDCW_CR_PROP_R&) override {}
    bool DoCalc(const TCrackedSectPropInp& key, PSC_BDCW_CR_PROP_R& result) override;
};

class KELDRA_API CDgnMomentAreaMemoization : public dgn::lib::TDgnMemoization<TMomentAreaInp, TMomentAreaOut>
{
protected:
    void InitializeEach(TMomentAreaOut&) override {}
    bool DoCalc(const TMomentAreaInp& key, TMomentAreaOut& result) override;
};
