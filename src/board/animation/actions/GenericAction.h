#pragma once

#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelFixture.h"
#include "board/model/ModelPiece.h"
#include "board/model/scheduling/ViewAction.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"

namespace Tessarine::View {

/// The base of the board's actions. It remembers the cells, pieces and fixtures that a subclass's constructor uses,
/// is ready when all of them have a view that is free for it, and holds them until it has finished.
/// The view of a cell that is gone is not waited for.
template <class Interface = IViewAction>
class GenericAction : public ViewAction<Interface> {
public:
    bool ViewIsReady() const override
    {
        const auto isFree = [this](const Model::ModelCell* cell) {
            return cell->IsReadyForAction(this) && (FromHandle(cell) || IsGone(cell));
        };
        return std::ranges::all_of(modelCells, isFree) && this->IsReadyAll(modelPieces) &&
               this->IsReadyAll(modelFixtures);
    }

protected:
    GenericAction(ViewBoard& board, const IBoardEvent* fence)
        : ViewAction<Interface>(board.Scheduler(), fence), board(board)
    {
    }

    // Each queues the action on the object, unless that is null, and returns it.
    Model::ModelCell* UseHandle(Model::ModelCell* cell) { return Use(cell, modelCells); }
    Model::ModelPiece* UseHandle(Model::ModelPiece* piece) { return Use(piece, modelPieces); }
    Model::ModelFixture* UseHandle(Model::ModelFixture* fixture) { return Use(fixture, modelFixtures); }

    template <class Models>
    const Models& UseHandles(const Models& models)
    {
        for (auto* model : models) {
            UseHandle(model);
        }
        return models;
    }

    /// The cell has crumbled away. Conveyors, clouds and the blasts that were planned before still name it.
    bool IsGone(const Model::ModelCell* cell) const
    {
        return !FromHandle(cell) && std::ranges::count(board.Model().ActiveCells(), cell) == 0;
    }

    /// The view that is bound to the object now; false for none.
    template <class T>
    auto FromHandle(const T* model) const
    {
        return board.FromHandle(model);
    }

    template <class Models>
    auto FromHandles(const Models& models) const
    {
        return board.FromHandles(models);
    }

    template <class T>
    Engine::Vec3 PositionOf(const T* model) const
    {
        return FromHandle(model)->Owner().Position();
    }

    /// For a cell that is gone, where it was.
    Engine::Vec3 PositionOf(const Model::ModelCell* cell) const
    {
        const CellHandle view = FromHandle(cell);
        return view ? view->Position() : ViewCell::XYToTransition(cell->X, cell->Y);
    }

    void DestroyViews(const Model::PieceList& pieces) const
    {
        for (const Model::ModelPiece* piece : pieces) {
            ViewPiece::DestroyAction(FromHandle(piece));
        }
    }

    void ActivateView() override
    {
        this->ActivateInPlace(modelCells);
        this->ActivateInPlace(modelPieces);
        this->ActivateInPlace(modelFixtures);
    }

    void OnUpdate(float /*deltaTime*/) override {}
    void OnFinish() override {}

    /// It owns the arena that holds the action.
    ViewBoard& board;

private:
    template <class T>
    T* Use(T* model, std::vector<T*>& used)
    {
        if (model) {
            used.push_back(this->Prepare(model));
        }
        return model;
    }

    Model::CellList modelCells;
    Model::PieceList modelPieces;
    Model::FixtureList modelFixtures;
};

/// A wait at the start of an action's updates.
class Countdown {
public:
    explicit Countdown(float seconds = 0) : secondsLeft(seconds) {}

    /// True for every frame that begins with time left, which the frame then uses up.
    bool Waits(float deltaTime)
    {
        const bool hadTimeLeft = secondsLeft > 0;
        secondsLeft -= deltaTime;
        return hadTimeLeft;
    }

private:
    float secondsLeft;
};

} // namespace Tessarine::View
