#pragma once

#include <cstdint>

// Allocations of the whole program so far; hot loops are held to none.
int64_t Allocations();
