#pragma once

#include "app/IInitialize.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Tells the daily features when the local date has changed. It looks once a second of game time.
class DailyTimer : public Engine::Component, public IInitialize {
public:
    static Engine::Handle<DailyTimer> Instance();
    /// Raised once, however many days have passed and in whichever direction.
    static Engine::Event<>& OnTimerComplete();
    static Engine::TimeSpan GetLocalTimeToTomorrow();

    void Initialize(std::function<void()> onInitialized) override;

private:
    Engine::Routine WatchTheDate();
};

/// Counts down to local midnight in a label.
class DailyTimerText : public Engine::Component {
public:
    static void Describe(Engine::Fields<DailyTimerText>& fields);

private:
    void OnEnable() override;
    Engine::Routine CountDown();

    Engine::Handle<Engine::Label> timerText;
};

} // namespace Tessarine
