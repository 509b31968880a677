// The library's tools for other libraries of the process; one object, registered at load.
#pragma once

#include "platform/ulvane.h"

class CKeldraInternalLibImpl : public IKeldraInternalLib
{
public:
    dgn::lib::IDgnMemoization* CreateMomentAreaMemo() override;
    dgn::lib::IDgnMemoization* CreateCrackedSectMemo() override;
    dgn::lib::IDgnMemoization* CreateMeshedPMMemo() override;
};
