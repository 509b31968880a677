/*
 * Creates one CKeldraStressStrain during static initialization, private to this source file.
 */
#include "keldra/pmcurve/keldra_stress_strain.h"

static CKeldraStressStrain s_service;
