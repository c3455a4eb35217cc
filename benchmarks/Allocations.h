#pragma once

#include <benchmark/benchmark.h>

#include <cstdint>

namespace Testing {

/// How often this thread has called operator new.
std::int64_t AllocationCount();

/// Times the work, and reports how often one round of it allocates once it is warm.
template <class Work>
void MeasureWithAllocations(benchmark::State& state, Work work)
{
    work();
    const std::int64_t before = AllocationCount();
    for ([[maybe_unused]] auto iteration : state) {
        work();
    }
    const auto allocations = static_cast<double>(AllocationCount() - before);
    state.counters["allocations"] = {allocations, benchmark::Counter::kAvgIterations};
}

} // namespace Testing
