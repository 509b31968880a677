// K factors of one member from the host's model; IDgnKfactUtil tells the rules.
#pragma once

#include "platform/ulvane_frame.h"

// How a member's end is held about one bending axis.
enum enKfactEndCond : int32_t
{
    KFACT_END_FIXED,
    KFACT_END_PINNED,
    KFACT_END_FRAMED  // by the members that meet there
};

class CDgnAutoKfactor
{
public:
    virtual ~CDgnAutoKfactor() = default;

    // False leaves both factors 1.
    bool CalcKfactor(dgn::lib::CDgnKfactCalcData* model, const uint32_t& member, double* kY, double* kZ);

private:
    dgn::lib::CDgnKfactCalcData* m_pData = nullptr;  // borrowed for the call
};
