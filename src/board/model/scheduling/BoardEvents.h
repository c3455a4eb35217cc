#pragma once

#include <algorithm>
#include <vector>

namespace Tessarine {

/// Something that happens on the board and that later work can wait for. A null event means "no wait".
class IBoardEvent {
public:
    virtual ~IBoardEvent() = default;

    /// Started and still running.
    virtual bool IsActive() const = 0;

    /// Over: whatever is gated on it may start.
    virtual bool IsFinished() const = 0;
};

/// A signal that an animation fires at a moment of its choosing.
class TriggerEvent final : public IBoardEvent {
public:
    void Trigger() { triggered = true; }

    bool IsActive() const override { return false; }
    bool IsFinished() const override { return triggered; }

private:
    bool triggered = false;
};

/// Stands in for an event that does not exist yet. Its waiters wait for ever unless it gets chained.
class ChainEvent final : public IBoardEvent {
public:
    void ChainTo(const IBoardEvent* event) { theEvent = event; }

    bool IsActive() const override { return theEvent && theEvent->IsActive(); }
    bool IsFinished() const override { return theEvent && theEvent->IsFinished(); }

private:
    const IBoardEvent* theEvent = nullptr;
};

/// Finished when all of its events are.
class AggregateEvent final : public IBoardEvent {
public:
    void AddEvent(const IBoardEvent* event) { subEvents.push_back(event); }

    bool IsActive() const override { return std::ranges::any_of(subEvents, &IBoardEvent::IsActive); }
    bool IsFinished() const override { return std::ranges::all_of(subEvents, &IBoardEvent::IsFinished); }

private:
    std::vector<const IBoardEvent*> subEvents;
};

/// The event that has always finished.
class CompletedEvent final : public IBoardEvent {
public:
    static CompletedEvent* TheEvent()
    {
        static CompletedEvent theEvent;
        return &theEvent;
    }

    bool IsActive() const override { return false; }
    bool IsFinished() const override { return true; }
};

/// Finished as soon as another event has started.
class HasStartedEvent final : public IBoardEvent {
public:
    explicit HasStartedEvent(const IBoardEvent* event) : theEvent(event) {}

    bool IsActive() const override { return false; }
    bool IsFinished() const override { return theEvent->IsActive() || theEvent->IsFinished(); }

private:
    const IBoardEvent* theEvent;
};

} // namespace Tessarine
