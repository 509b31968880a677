/*
 * Replaces the global operator new and delete with versions over malloc and free, and counts the
 * allocations in one atomic that Allocations reads.
 */
#include "platform/allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<int64_t> g_allocations = 0;

int64_t Allocations()
{
    return g_allocations;
}

void* operator new(size_t size, const std::nothrow_t&) noexcept
{
    ++g_allocations;
    // malloc(0) may return null, which the throwing form would take for failure.
    return std::malloc(size ? size : 1);
}
void* operator new(size_t size)
{
    // The nothrow form does the counting, so one request adds one, not two.
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept
{
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}
