/*
 * Writes the time that a countdown source has left onto a label, once when enabled and then at
 * each heartbeat until disabled. Without a source the label keeps its text.
 */
#include "ui/widgets/TimerDisplay.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/TimeText.h"

namespace Tessarine::UI {

void TimerDisplay::Describe(Engine::Fields<TimerDisplay>& fields)
{
    fields.Add("timerText", &TimerDisplay::timerText);
    fields.Add("timerSource", &TimerDisplay::timerSource);
}

void TimerDisplay::OnEnable()
{
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &TimerDisplay::OnHeartbeatUpdate);
    // Fills the label at once, as the next beat may be up to a second away.
    OnHeartbeatUpdate();
}

void TimerDisplay::OnDisable()
{
    App::Heartbeat().OnHeartbeatPerSecond.Remove(this, &TimerDisplay::OnHeartbeatUpdate);
}

void TimerDisplay::OnHeartbeatUpdate()
{
    const ICountdownProvider* countdown = CountdownTimer();
    if (!countdown) {
        return;
    }
    const Engine::TimeSpan remaining = countdown->GetTimeRemaining();
    const int days = remaining.Days();
    // With 2 days left the plural text is used, with 1 the singular, and with 0 the clock. The
    // source can ask for the clock at any length.
    if (days < 1 || countdown->ShouldOverrideDisplayToUseHours()) {
        App::Localizer().UpdateTextWithString(*timerText, ClockText(remaining));
    } else {
        const char* id = days > 1 ? DaysLeftPluralLocId : DaysLeftLocId;
        App::Localizer().UpdateTextWithLocalizedString(*timerText, id, {{DaysLeftReplaceKey, std::to_string(days)}});
    }
}

} // namespace Tessarine::UI
