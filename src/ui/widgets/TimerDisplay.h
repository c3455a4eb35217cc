#pragma once

#include "engine/ui/Label.h"
#include "ui/widgets/ICountdownProvider.h"

namespace Tessarine::UI {

/// Counts down on a label with the heartbeat: in days, and on the last day in hours, minutes and seconds.
class TimerDisplay : public Engine::Component {
public:
    static constexpr const char* DaysLeftReplaceKey = "{DAYS}";
    static constexpr const char* DaysLeftLocId = "TimeFormat_Days_Left";
    static constexpr const char* DaysLeftPluralLocId = "TimeFormat_Days_Left_Plural";

    static void Describe(Engine::Fields<TimerDisplay>& fields);

    /// Null while there is no source.
    const ICountdownProvider* CountdownTimer() const { return timerSource; }
    void OnHeartbeatUpdate();

    Engine::Handle<Engine::Label> timerText;
    /// An asset.
    const ICountdownProvider* timerSource = nullptr;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace Tessarine::UI
