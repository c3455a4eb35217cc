#pragma once

#include "level/boosts/BoostEffect.h"

namespace Tessarine::Model {
class FixtureDefinition;
} // namespace Tessarine::Model

// The boosts that rearrange the board, and the one that leaves it alone.

namespace Tessarine::Boost {

/// Scrambles the whole board.
class ScramblerEffect : public SinglePickEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;
};

/// Scrambles the three by three square around the picked cell.
class MicroScramblerEffect : public SinglePickEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;
};

/// Makes the best move for the player.
class DivinerEffect : public SinglePickEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;
};

/// The picked cells change places, with all that is in them.
class SwapCellsEffect : public BoostEffect {
public:
    static void Describe(Engine::Fields<SwapCellsEffect>& fields);

    /// Cells that feed, carry or aim at others are tied to their place.
    static bool CanChangePlace(const Model::ModelCell& cell);

    int ActiveCellsRequired() const override { return CellsToSwap; }
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool IsEligible(const Model::ModelCell& cell) const override { return CanChangePlace(cell); }

    int CellsToSwap = 2;
};

/// Pulls the butterflies down.
class ButterflyMagnetEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<ButterflyMagnetEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;

    float animationDelay = 0;
};

/// Plants a buttercup in the picked cell, in place of its piece.
class PlaceButtercupFixtureEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<PlaceButtercupFixtureEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

    const Model::FixtureDefinition* PrefabToSpawn = nullptr;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;
};

/// Reverses every conveyor.
class TidalWaveEffect : public SinglePickEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;
};

/// Lets conveyors, accordions and butterflies take a turn that costs no move.
class TimeMachineEffect : public SinglePickEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;
};

/// Shows an encouraging word, and changes nothing.
class PositiveThinkingEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<PositiveThinkingEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;

    View::ObjectHandle PositivePrefab;
};

} // namespace Tessarine::Boost
