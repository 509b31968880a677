// Counts the allocations of this program too.
#include "platform/allocations.cpp"
