#pragma once

#include "engine/core/Event.h"

namespace Tessarine::Model {

/// A count that a piece carries and that moves on once per player move.
class IModelSequencer {
public:
    virtual ~IModelSequencer() = default;

    /// True when the count has just run out.
    virtual bool AdvanceSequenceCount() = 0;
    virtual int GetCurrentCount() const = 0;

    /// (the new count)
    Engine::Event<int> OnCounterChanged;
};

/// The countdown of a time bomb. A bomb that nobody watches counts down but never goes off.
class BombModelSequencer final : public IModelSequencer {
public:
    explicit BombModelSequencer(int count);

    bool AdvanceSequenceCount() override;
    int GetCurrentCount() const override { return currentCount; }

private:
    int currentCount;
};

} // namespace Tessarine::Model
