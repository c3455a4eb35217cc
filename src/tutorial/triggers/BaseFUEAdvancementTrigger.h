#pragma once

#include "engine/core/Handle.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Tessarine {

class BoostDescription;
class DialogSequence;

/// Watches for the condition on which a sequence leaves its current element.
///
/// The sequence drops its trigger when it moves on or is aborted, and the trigger's subscriptions and delayed actions
/// go with it. Only what it has changed elsewhere is left for `Abort` to undo.
class BaseFUEAdvancementTrigger : public Engine::Tracked,
                                  public std::enable_shared_from_this<BaseFUEAdvancementTrigger> {
public:
    virtual ~BaseFUEAdvancementTrigger() = default;

    /// Never moves the sequence before it returns.
    void Initialize(DialogSequence& sequence, std::vector<std::string> triggerParameters);
    virtual void Abort() {}
    /// Only the first call counts.
    void Advance();

    // For authors.
    int GetDesiredParameters() const;
    /// One line for each parameter.
    virtual std::string GetParameterUsageString() const;

protected:
    virtual void Watch() = 0;

    DialogSequence& Sequence() const { return *dialogSequence; }
    void JumpTo(int index);
    /// After that much game time, and never before the next frame.
    void After(float seconds, std::function<void()> action);
    void NextFrame(std::function<void()> action) { After(0, std::move(action)); }
    void AdvanceAfter(float seconds);

    // A parameter that is missing or does not parse is empty, 0 or null.
    std::string TextParameter(size_t index) const;
    int IntParameter(size_t index) const;
    float FloatParameter(size_t index) const;
    BoostDescription* BoostParameter(size_t index) const;

private:
    DialogSequence* dialogSequence = nullptr;
    std::vector<std::string> parameters;
    bool triggered = false;
};

} // namespace Tessarine
