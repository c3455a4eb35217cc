/*
 * Checks that allocating and freeing 1 MiB leaves the end of the heap in place.
 */
#include "engine/platform/Device.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <unistd.h>

namespace Engine {
namespace {

TEST(DeviceTest, TheHeapKeepsItsReserveWhenALargeBlockIsFreed)
{
    Device::TuneAllocator();
    const void* const heapEnd = sbrk(0);
    // Being volatile, the pointer keeps the compiler from dropping the unused allocation.
    void* volatile block = std::malloc(1 << 20);
    std::free(block);
    EXPECT_EQ(sbrk(0), heapEnd);
}

} // namespace
} // namespace Engine
