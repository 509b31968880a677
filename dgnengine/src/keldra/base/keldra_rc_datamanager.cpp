/*
 * Sets the calculator data back to its default values on request.
 */
#include "keldra/keldra_rc_datamanager.h"

CKeldra_RC_DataManager::~CKeldra_RC_DataManager() = default;

void CKeldra_RC_DataManager::Initialize_Data()
{
    m_Data = {};
}
