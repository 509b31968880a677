#include "keldra/services/dgn_engine_meshed_pm_memoization.h"

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"

void CDgnEngineMeshedPMMemoization::InitializeEach(DGN_MESH_PMCV_RES& result)
{
    result = DGN_MESH_PMCV_RES();
}

bool CDgnEngineMeshedPMMemoization::DoCalc(const TDgnEngineMeshedPMInp& key, DGN_MESH_PMCV_RES& result)
{
    // Without the checks of the forces: each request makes its own, and they can outgrow the surface by far.
    if (!CKeldraMeshPMCv().MAKE_PMCV(key.Input, result)) return false;
    result.SurfacePoints = std::make_shared<PMCvSurfacePoints>(result.PM3D.Lines);
    return true;
}
