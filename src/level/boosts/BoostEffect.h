#pragma once

#include "engine/assets/Asset.h"
#include "level/boosts/IBoostEffect.h"

namespace Tessarine {

/// The base of the effect assets. They are shared for the whole run, and keep nothing of a level.
class BoostEffect : public Engine::Asset, public IBoostEffect {
public:
    static void Describe(Engine::Fields<BoostEffect>& fields);

    void InvokeGameStart(View::ViewBoard& /*board*/) override {}
    void InvokePreMove(View::ViewBoard& /*board*/, int /*move*/) override {}
    int ActiveCellsRequired() const override { return 0; }
    void InvokeActive(View::ViewBoard& /*board*/, const View::ViewCells& /*cells*/) override {}
    bool CanAct(View::ViewBoard& board, const View::ViewCells& cells = {}) const final;
    View::ObjectHandle BoardScreenPrefab() const override { return boardScreenPrefab; }
    Model::CellList FilterEligibleCells(const Model::CellList& cells) const final;

protected:
    /// Whether the player may pick the cell. Unless an effect says otherwise, any cell with a piece.
    virtual bool IsEligible(const Model::ModelCell& cell) const;
    /// Whether the board has anything for the effect to work on, whichever cells are picked.
    virtual bool SuitsBoard(View::ViewBoard& /*board*/) const { return true; }

    void ShowUseEffect(const View::ViewCell& cell) const;

private:
    View::ObjectHandle BoostUseEffect;
    View::ObjectHandle boardScreenPrefab;
};

/// An effect that takes one tap on the board: to aim it or, where it needs no aim, to confirm it.
class SinglePickEffect : public BoostEffect {
public:
    int ActiveCellsRequired() const override { return 1; }
};

} // namespace Tessarine
