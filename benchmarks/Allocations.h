#pragma once

#include <cstdint>

namespace Testing {

/// How often this thread has called operator new.
std::int64_t AllocationCount();

} // namespace Testing
