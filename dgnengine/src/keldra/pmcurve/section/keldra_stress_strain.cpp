/*
 * Defines the single object of the class, reachable by name only here.
 */
#include "keldra/pmcurve/section/keldra_stress_strain.h"

static CKeldraStressStrain s_service;
