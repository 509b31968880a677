#include "keldra/keldra_sectutil.h"

CKeldra_SectUtil::~CKeldra_SectUtil() = default;
