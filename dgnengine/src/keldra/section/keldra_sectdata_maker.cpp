#include "keldra/keldra_sectdata_maker.h"

CKeldra_SectData_Maker::~CKeldra_SectData_Maker() = default;
