/*
 * Gives the check class its defaulted construction, copying, assignment and destruction, so a copy
 * is made member by member.
 */
#include "keldra/keldra_csgdesign_check.h"

CKeldra_CSGDesign_Check::CKeldra_CSGDesign_Check() = default;
CKeldra_CSGDesign_Check::CKeldra_CSGDesign_Check(const CKeldra_CSGDesign_Check&) = default;
CKeldra_CSGDesign_Check& CKeldra_CSGDesign_Check::operator=(const CKeldra_CSGDesign_Check&) = default;
CKeldra_CSGDesign_Check::~CKeldra_CSGDesign_Check() = default;
