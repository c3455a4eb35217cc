/*
 * Runs a trigger from its start to the move of its sequence. `Initialize` stores what the subclass
 * needs and then calls its `Watch`, which subscribes or schedules something that ends in `Advance`
 * or `JumpTo`. `Advance` is guarded by `triggered`; `JumpTo` is not.
 */
#include "tutorial/triggers/BaseFUEAdvancementTrigger.h"

#include "engine/util/Numbers.h"
#include "level/boosts/Boosts.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr const char* NO_PARAMETERS = "No parameters expected";

} // namespace

void BaseFUEAdvancementTrigger::Initialize(DialogSequence& sequence, std::vector<std::string> triggerParameters)
{
    dialogSequence = &sequence;
    parameters = std::move(triggerParameters);
    triggered = false;
    Watch();
}

void BaseFUEAdvancementTrigger::Advance()
{
    // The flag is set before the sequence moves, so a call that comes back in during the move does
    // nothing.
    if (!std::exchange(triggered, true)) {
        JumpTo(dialogSequence->CurrentIndex() + 1);
    }
}

void BaseFUEAdvancementTrigger::JumpTo(int index)
{
    // The sequence may drop its reference during the move. This one keeps the object alive until
    // the call has returned.
    const auto held = shared_from_this();
    dialogSequence->FastAdvance(index);
}

void BaseFUEAdvancementTrigger::After(float seconds, std::function<void()> action)
{
    // Actions tend to capture a bare `this`. The weak pointer lets a dropped trigger die on time
    // and its action lapse, and the lock keeps a living one alive while the action runs.
    const auto unlessDropped = [self = weak_from_this(), action = std::move(action)] {
        if (const auto held = self.lock()) {
            action();
        }
    };
    FUEHelper::Instance()->DelayedActionHelper(unlessDropped, seconds);
}

void BaseFUEAdvancementTrigger::AdvanceAfter(float seconds)
{
    After(seconds, [this] { Advance(); });
}

int BaseFUEAdvancementTrigger::GetDesiredParameters() const
{
    const std::string usage = GetParameterUsageString();
    // Lines are separated, not ended, by a newline: a usage text with one newline describes 2
    // parameters.
    return usage == NO_PARAMETERS ? 0 : static_cast<int>(std::ranges::count(usage, '\n')) + 1;
}

std::string BaseFUEAdvancementTrigger::GetParameterUsageString() const
{
    return NO_PARAMETERS;
}

std::string BaseFUEAdvancementTrigger::TextParameter(size_t index) const
{
    return index < parameters.size() ? parameters[index] : std::string();
}

int BaseFUEAdvancementTrigger::IntParameter(size_t index) const
{
    return Engine::Numbers::ParseInt(TextParameter(index)).value_or(0);
}

float BaseFUEAdvancementTrigger::FloatParameter(size_t index) const
{
    return Engine::Numbers::ParseFloat(TextParameter(index)).value_or(0);
}

BoostDescription* BaseFUEAdvancementTrigger::BoostParameter(size_t index) const
{
    return Boosts::FromKey(TextParameter(index));
}

} // namespace Tessarine
