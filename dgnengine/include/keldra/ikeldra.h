// Root of the concrete calculators: holds the design-code id.
#pragma once

#include "keldra/design_code.h"
#include "keldra/keldra_export.h"

class KELDRA_API IKeldra
{
public:
    explicit IKeldra(int code) : m_nDgnCode(code) {}
    IKeldra(const IKeldra&) = default;
    IKeldra& operator=(const IKeldra&) = default;
    virtual ~IKeldra();

protected:
    int GetDgnCode() const { return m_nDgnCode; }

private:
    int m_nDgnCode;
};
