/*
 * Counts calls of operator new per thread by replacing the global operators with malloc and free;
 * where the sanitizer macro is defined they are left out and the count stays 0.
 */
#include "Allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local std::int64_t allocationCount = 0;
}

std::int64_t Testing::AllocationCount()
{
    return allocationCount;
}

// The sanitizer has its own pair.
#ifndef __SANITIZE_ADDRESS__
void* operator new(std::size_t size)
{
    ++allocationCount;
    if (void* memory = std::malloc(size)) {
        return memory;
    }
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}
#endif
