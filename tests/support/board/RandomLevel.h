#pragma once

#include "engine/util/Random.h"
#include "support/board/TestBoard.h"

#include <optional>

namespace Testing {

/// A level drawn from a seed that mixes every board element, with a player who swaps and boosts at random, often
/// without waiting for the board. Throws when the board hangs or becomes inconsistent.
class RandomLevel {
public:
    explicit RandomLevel(int seed);

    /// Plays until the game is over, or the player has had enough, and answers the number of moves tried.
    int Play();

    TestBoard& Table() { return *table; }

private:
    static constexpr int SIZE = 9;

    bool Chance(int percent) { return random.Range(0, 100) < percent; }

    template <typename List>
    auto Pick(const List& list)
    {
        return std::data(list)[random.Range(0, static_cast<int>(std::size(list)))];
    }

    BoardPicture DrawBoard();
    std::string DrawCell(int clutter);
    BoardSetup DrawSetup(int seed);
    void AddStructures(TestBoard& board);
    Position AnyPosition();

    void Move();
    void SwapAtRandom();
    void UseBoost();
    void UseSuperBoost(Model::ModelCell* cell);
    void TouchElement(Model::ModelCell* cell);
    void SwapCells(Model::ModelCell* first);
    Model::ModelCell* AnyCell();

    Engine::RandomGenerator random;
    std::vector<std::string> fixturesUnderGems;
    std::vector<std::string> fixturesInsteadOfGems;
    std::vector<std::string> fixturesWithDirection;
    std::optional<int> laneRow;
    std::optional<Position> accordion;
    bool hasCloud = false;
    std::optional<TestBoard> table;
};

} // namespace Testing
