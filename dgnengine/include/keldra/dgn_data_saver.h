// Guards that put a value back at the end of a block.
#pragma once

// Restores the value that the target has at construction. The target must outlive the guard; a copy restores
// too.
template <class T>
class DgnValueSaver
{
public:
    explicit DgnValueSaver(T* target) : m_target(target), m_saved(*target) {}
    DgnValueSaver(const DgnValueSaver&) = default;
    DgnValueSaver& operator=(const DgnValueSaver&) = default;
    virtual ~DgnValueSaver()
    {
        if (m_target) *m_target = m_saved;
    }

private:
    T* m_target;
    T m_saved;
};

using CDesignFlagSaver = DgnValueSaver<bool>;
using CDgnDataSaver = DgnValueSaver<double>;
