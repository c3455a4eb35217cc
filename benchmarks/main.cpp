/*
 * Checks the arguments, tunes the allocator before the benchmarks run, and quits the shared game
 * before main returns and static objects are destroyed.
 */
#include "engine/platform/Device.h"
#include "game/RunningGame.h"

#include <benchmark/benchmark.h>

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) {
        return 1;
    }
    // As in play.
    Engine::Device::TuneAllocator();
    benchmark::RunSpecifiedBenchmarks();
    Testing::RunningGame::Quit();
}
