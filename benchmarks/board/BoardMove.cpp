#include "engine/util/Random.h"
#include "support/board/TestBoard.h"

#include <benchmark/benchmark.h>

#include <optional>

namespace {

/// A new level now and then, as in play: a level keeps all it has made until it ends.
constexpr int MOVES_PER_LEVEL = 50;

constexpr const char* NINE_BY_NINE = R"(
    v v v v v v v v v
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?
    ? ? ? ? ? ? ? ? ?)";

/// Whole moves on a board of six colours: find a move, swap, cascade, settle. Dealing the levels is timed too.
void BoardMove(benchmark::State& state)
{
    Engine::Random::Seed(1);
    std::optional<Testing::TestBoard> table;
    int seed = 0;
    for (auto _ : state) {
        std::optional<Tessarine::Model::PossibleMove> move;
        while (!table || table->Game().PlayerMove() == MOVES_PER_LEVEL || !(move = table->FindMove())) {
            table.emplace(NINE_BY_NINE,
                          Testing::BoardSetup{
                              .Sequence = "SixGemOnlySequence", .Seed = ++seed, .HasGame = true, .IsWatched = false});
        }
        const int movesBefore = table->Game().PlayerMove();
        table->BeginSwap(move->A(), move->B());
        table->Settle();
        if (table->Game().PlayerMove() == movesBefore) {
            state.SkipWithError("The hinted swap was no move");
            break;
        }
    }
    state.SetItemsProcessed(state.iterations());
}

BENCHMARK(BoardMove)->Unit(benchmark::kMicrosecond);

} // namespace
