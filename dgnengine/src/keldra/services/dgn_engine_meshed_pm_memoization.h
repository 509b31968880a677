// Result cache of meshed P-M surfaces.
#pragma once

#include "keldra/dgn_memoization.h"
#include "keldra/mesh_pmcv_records.h"

// Computes the surface for a key and attaches its points to the result, ready for requests that
// check forces.
class KELDRA_API CDgnEngineMeshedPMMemoization
    : public dgn::lib::TDgnMemoization<TDgnEngineMeshedPMInp, DGN_MESH_PMCV_RES>
{
protected:
    void InitializeEach(DGN_MESH_PMCV_RES& result) override;
    bool DoCalc(const TDgnEngineMeshedPMInp& key, DGN_MESH_PMCV_RES& result) override;
};
