/*
 * Gives the corbel calculator its defaulted destructor, defined out of line.
 */
#include "keldra/keldra_rc_corbel_usd.h"

CKeldra_RC_Corbel_USD::~CKeldra_RC_Corbel_USD() = default;
