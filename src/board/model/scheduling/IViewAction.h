#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/scheduling/BoardEvents.h"

namespace Tessarine {

/// A piece of visible work, as the model sees it. It has finished once the scheduler has retired it.
class IViewAction : public IBoardEvent {
public:
    /// Its fence has finished and everything that it works on is free for it.
    virtual bool IsReady() const = 0;
};

/// An action that shows nothing and ends when all of its gates have finished.
class IFenceAction : public IViewAction {
public:
    virtual void AddGate(const IBoardEvent* gate) = 0;

    template <typename Events>
    void AddGates(const Events& gates)
    {
        for (const IBoardEvent* gate : gates) {
            AddGate(gate);
        }
    }

    IBoardEvent* AsGate() { return this; }
};

/// An action that shows pieces being destroyed.
class IDamageAction : public IViewAction {
public:
    /// The moment at which the destruction shows. Never null, and not finished before the action has started.
    virtual IBoardEvent* SplosionTrigger() = 0;
};

/// An action that moves one piece along a route, which grows while the drop is planned.
class IFallAction : public IViewAction {
public:
    /// Brings the piece in through the waypoints stacked above a spawner, from `offset` down to 0.
    virtual void SpawnAt(Model::ModelCell* spawner, int offset) = 0;

    /// Appends a cell to the route and reserves it.
    virtual void RouteTo(Model::ModelCell* cell) = 0;

    /// Sets the start delay, as a share of the longest random delay of a drop.
    virtual void DelayBy(float delay) = 0;
};

/// An action that shows a new piece above a spawner.
class ISpawnAction : public IViewAction {
public:
    /// Replaces the template to show; of no effect once the action has started.
    virtual void PatchPiece(const Model::ISpawnablePiece* piece) = 0;
};

} // namespace Tessarine
