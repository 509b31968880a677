/*
 * Holds the defaulted destructor of IKeldra, defined out of line.
 */
#include "keldra/ikeldra.h"

IKeldra::~IKeldra() = default;
