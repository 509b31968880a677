// Unbraced lengths of one member from the host's model; IDgnUnbracedLengthUtil tells the rules.
#pragma once

#include "platform/ulvane_frame.h"

class CDgnAutoUnbracedLength
{
public:
    virtual ~CDgnAutoUnbracedLength() = default;

    // False with whole-length segments when the elements don't join, and without segments when the member
    // can't be read. `member` may be the record's own nMemb.
    bool CalcUnbracedLength(dgn::lib::CDgnUnbracedLengthCalcData* model, const uint32_t& member,
                            dgn::lib::stUblnOut* out);

private:
    dgn::lib::CDgnUnbracedLengthCalcData* m_pData = nullptr;  // borrowed for the call
};
