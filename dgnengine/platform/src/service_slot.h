// The recorded object of a service interface. Each interface's source file is the only one that uses its
// slot.
#pragma once

#include <atomic>

namespace platform {

template <class I>
class ServiceSlot
{
    // Answers while nothing is recorded; never destroyed, so that it serves static destructors too.
    struct Default : I
    {
        Default() : I(false) {}
    };

public:
    static void Record(I* object) { s_object.store(object, std::memory_order_release); }
    // Forgets the object if it is still the recorded one.
    static void Forget(I* object) { s_object.compare_exchange_strong(object, nullptr); }
    static I* Instance()
    {
        if (I* object = s_object.load(std::memory_order_acquire)) return object;
        static I* const standIn = new Default;
        return standIn;
    }

private:
    static inline constinit std::atomic<I*> s_object = nullptr;
};

}  // namespace platform
