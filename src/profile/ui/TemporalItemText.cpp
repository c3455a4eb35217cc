/*
 * Writes the time left until the free chicken treat into a label about once a second, as a routine
 * that runs while the component is enabled.
 */
#include "profile/ui/TemporalItemText.h"

#include "app/localization/TimeText.h"
#include "content/maps/TemporalItems.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

void TemporalItemText::Describe(Engine::Fields<TemporalItemText>& fields)
{
    fields.Add("timerText", &TemporalItemText::timerText);
}

Engine::Routine TemporalItemText::Refresh()
{
    // The loop has no end of its own; OnDisable stops it.
    while (true) {
        const Engine::TimeSpan left = Profile().GetTemporals().TimeRemaining(TemporalItems::FreeChickenTreat());
        timerText->SetText(left > Engine::TimeSpan::Zero() ? ClockText(left) : "");
        co_await Engine::Seconds(1);
    }
}

} // namespace Tessarine
