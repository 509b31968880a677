// The service that hands out the built-in curve of reinforcing steel; one object, registered at load.
#pragma once

#include "platform/ulvane.h"

class CKeldraStressStrain : public dgn::lib::IDgnStressStrain
{
};
