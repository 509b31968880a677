#include "keldra/services/dgn_engine_meshed_pm_memoization.h"

#include "keldra/keldra_mesh_pmcv.h"

void CDgnEngineMeshedPMMemoization::InitializeEach(DGN_MESH_PMCV_RES& result)
{
    result = DGN_MESH_PMCV_RES();
}

bool CDgnEngineMeshedPMMemoization::DoCalc(const TDgnEngineMeshedPMInp& key, DGN_MESH_PMCV_RES& result)
{
    return CKeldraMeshPMCv().CALC_PMCV(key.Input, result);
}
