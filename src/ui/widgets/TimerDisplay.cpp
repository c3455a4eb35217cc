#include "ui/widgets/TimerDisplay.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/localization/ILocalizer.h"

namespace Tessarine::UI {

namespace {

std::string ClockText(Engine::TimeSpan remaining)
{
    const Engine::TimeSpan shown = std::max(remaining, Engine::TimeSpan());
    return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(shown.TotalHours()), shown.Minutes(), shown.Seconds());
}

} // namespace

void TimerDisplay::Describe(Engine::Fields<TimerDisplay>& fields)
{
    fields.Add("timerText", &TimerDisplay::timerText);
    fields.Add("timerSource", &TimerDisplay::timerSource);
}

void TimerDisplay::OnEnable()
{
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &TimerDisplay::OnHeartbeatUpdate);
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
    if (days < 1 || countdown->ShouldOverrideDisplayToUseHours()) {
        App::Localizer().UpdateTextWithString(*timerText, ClockText(remaining));
    } else {
        const char* id = days > 1 ? DaysLeftPluralLocId : DaysLeftLocId;
        App::Localizer().UpdateTextWithLocalizedString(*timerText, id, {{DaysLeftReplaceKey, std::to_string(days)}});
    }
}

} // namespace Tessarine::UI
