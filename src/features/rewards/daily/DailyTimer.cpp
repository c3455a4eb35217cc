/*
 * Watches the local date and shows the time left until midnight. DailyTimer starts a routine that
 * compares the date each second and raises the shared event on a change. DailyTimerText runs its
 * own countdown, and both this label and the daily managers take the remaining time from
 * GetLocalTimeToTomorrow.
 */
#include "features/rewards/daily/DailyTimer.h"

#include "engine/core/Log.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"

namespace Tessarine {

using Engine::Clock;

namespace {

Engine::Handle<DailyTimer> dailyTimer;

} // namespace

Engine::Handle<DailyTimer> DailyTimer::Instance()
{
    return dailyTimer;
}

Engine::Event<>& DailyTimer::OnTimerComplete()
{
    static Engine::Event<> event;
    return event;
}

Engine::TimeSpan DailyTimer::GetLocalTimeToTomorrow()
{
    // The clock is read once: a second reading just after midnight would make the difference zero
    // or negative. At 21:30:15 the result is 2:29:45.
    const Engine::DateTime now = Clock::LocalNow();
    return now.Date().AddDays(1) - now;
}

void DailyTimer::Initialize(std::function<void()> onInitialized)
{
    dailyTimer = this;
    // A second Initialize would otherwise leave two watchers, each raising the event.
    StopAllRoutines();
    StartRoutine(WatchTheDate());
    if (onInitialized) {
        onInitialized();
    }
}

Engine::Routine DailyTimer::WatchTheDate()
{
    Engine::DateTime currentDay = Clock::LocalNow().Date();
    while (true) {
        // A change that nobody would hear waits for a listener.
        if (const Engine::DateTime today = Clock::LocalNow().Date();
            today != currentDay && OnTimerComplete().HasListeners()) {
            currentDay = today;
            Engine::Log::Guard("day change", OnTimerComplete());
        }
        co_await Engine::Seconds(1);
    }
}

void DailyTimerText::Describe(Engine::Fields<DailyTimerText>& fields)
{
    fields.Add("timerText", &DailyTimerText::timerText);
}

void DailyTimerText::OnEnable()
{
    // Enabling again within the one-second wait could otherwise leave two countdowns running.
    StopAllRoutines();
    StartRoutine(CountDown());
}

Engine::Routine DailyTimerText::CountDown()
{
    while (IsEnabled()) {
        const Engine::TimeSpan left = DailyTimer::GetLocalTimeToTomorrow();
        timerText->SetText(fmt::format("{:02}:{:02}:{:02}", left.Hours(), left.Minutes(), left.Seconds()));
        co_await Engine::Seconds(1);
    }
}

} // namespace Tessarine
