/*
 * Gives other modules a symbol to refer to; the call itself does nothing.
 */
#include "keldra/keldra_services.h"

bool KeepKeldraLinked()
{
    return true;
}
