#include "keldra/keldra_pmcv_ratio.h"

#include "keldra/pmcurve/pmcv_geometry.h"

CKeldraPMCvRatioBase::~CKeldraPMCvRatioBase() = default;
CKeldraPMCvRatio::~CKeldraPMCvRatio() = default;

void CKeldraPMCvRatio::RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line)
{
    ::RemovePMCvNodeAddedToCalcTensStrain(line);
}
