// Holder of a host's own design data; the library only carries it.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

// Keeps one protected block of values that derived classes read and write directly, since there
// are no accessors; a new object gets its defaults from the member initializers, as the
// constructor does not call Initialize_Data.
class KELDRA_API CKeldra_RC_DataManager
{
    friend struct KeldraTestAccess<CKeldra_RC_DataManager>;

public:
    CKeldra_RC_DataManager() = default;
    CKeldra_RC_DataManager(const CKeldra_RC_DataManager&) = default;
    CKeldra_RC_DataManager& operator=(const CKeldra_RC_DataManager&) = default;
    virtual ~CKeldra_RC_DataManager();
    virtual void Initialize_Data();

protected:
    struct Pair
    {
        int nValue = 0;
        double dValue = 0;
    };
    struct Data
    {
        CString strHost1;
        double dHost1[9] = {};
        bool bHost1 = false;
        // Needs no initializer of its own: those in Pair set both elements to 0.
        Pair Host1[2];
        double dHost2[2] = {};
        int nHost1[8] = {};
        double dHost3[3] = {};
        bool bHost2 = false;
        int nHost2[2] = {};
        // Spelled out because empty braces would start the first two as false.
        bool bHost3[3] = {true, true, false};
        int nHost3 = 0;
        double dHost4[2] = {};
        bool bHost4 = false;
        int nHost4 = 0;
        double dHost5 = 0;
        int nHost5 = 0;
        bool bHost5 = false;
    };
    Data m_Data;
};
