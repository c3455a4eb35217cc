/*
 * Adds a chosen step to a promotion's counter when a ModifyPromotionCountEvent arrives. The
 * promotion listens from Activate to Deactivate, and the event carries an index into
 * IncrementValues rather than an amount. GetToolTip uses the same index, so a caption and its step
 * stay in line.
 */
#include "devtools/cheats/IncrementCounterOnCheat.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/items/CounterDescription.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/reflect/Fields.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

using Events::ModifyPromotionCountEvent;

void IncrementCounterOnCheat::Describe(Engine::Fields<IncrementCounterOnCheat>& fields)
{
    fields.Add("destinationCounter", &IncrementCounterOnCheat::destinationCounter);
    fields.Add("eventItemName", &IncrementCounterOnCheat::eventItemName);
    fields.Add("IncrementValues", &IncrementCounterOnCheat::IncrementValues);
}

void IncrementCounterOnCheat::Activate(const std::string& /*eventName*/)
{
    // Listening starts before the announcement, so an event sent in answer to it is heard.
    App::EventManager().RegisterListenerForEvent<ModifyPromotionCountEvent>(
        this, &IncrementCounterOnCheat::HandleIncrementCounter);
    App::EventManager().SendEvent(Events::EventCheatActive{this});
}

void IncrementCounterOnCheat::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<ModifyPromotionCountEvent>(
        this, &IncrementCounterOnCheat::HandleIncrementCounter);
}

void IncrementCounterOnCheat::HandleIncrementCounter(const ModifyPromotionCountEvent& event)
{
    // An index below zero or past the end is ignored; GetToolTip, by contrast, throws on one. With
    // steps 1, 5 and 10, index 1 adds 5.
    if (event.EventIndex >= 0 && event.EventIndex < std::ssize(IncrementValues)) {
        Profile().GetCounters().Increment(destinationCounter, IncrementValues[event.EventIndex]);
    }
}

std::string IncrementCounterOnCheat::GetToolTip(size_t index) const
{
    return fmt::format("{}{} {}", ToolTipPrefix, IncrementValues.at(index), eventItemName);
}

} // namespace Tessarine
