// Cracked beams under a moment.
#pragma once

#include <gtest/gtest.h>

#include "psc/psc_fixture.h"

using Result = PSC_BDCW_CR_PROP_R;

// A moment that cracks the tension face of the beam.
inline Result Load(const Beam& beam, double M)
{
    Result res;
    // A positive moment compresses the top, so an upside-down beam gets the opposite sign and the
    // tensile stress goes to its other face.
    res.dForce[Result::Moment] = beam.top ? M : -M;
    (beam.top ? res.dBottomStress : res.dTopStress) = 5;
    return res;
}

struct Request : PSC_BDCW_IN_D
{
    PSC_BDCW_CAL_INFO info;

    // The base is given the address of info before info is filled, so a Request has to stay alive
    // during the call.
    explicit Request(const Beam& beam, bool girderStage = false)
        : PSC_BDCW_IN_D{&info, &beam},
          info{uint8_t(beam.nCompFace), PSC_BDCW_CAL_INFO::Horizontal, girderStage}
    {
    }
};

inline Result Analyse(const Beam& beam, double M, bool girderStage = false)
{
    Result res = Load(beam, M);
    EXPECT_TRUE(CKeldra_PSCBase(0, nullptr).Calc_CrackSectProperties(Request(beam, girderStage), res));
    EXPECT_TRUE(res.bCracked);
    EXPECT_TRUE(res.bConverged);
    return res;
}
