#pragma once

#include "app/platform/notifications/ILocalNotifications.h"
#include "engine/native/NativeBridge.h"
#include "engine/scene/Component.h"

namespace Tessarine::Platform {

/// Owns the link to the phone's notification scheduler, and receives its callbacks.
class MobileLocalNotificationsService : public Engine::Component {
public:
    static constexpr int BLACKOUT_HOURS_START = 22;
    static constexpr int BLACKOUT_HOURS_END = 8;

    static void Describe(Engine::Fields<MobileLocalNotificationsService>& fields);

    /// Made on first use, on an object of its own that outlives scene changes.
    static MobileLocalNotificationsService& Instance();

    static Engine::DateTime GetTimeAdjustedForBlackout(Engine::DateTime time);

    /// Returns the scheduler's answer.
    int ScheduleLocalNotification(const OSNotification& data);
    void CreateNotificationChannel(const std::string& channelId, const std::string& description);
    void CancelAllLocalNotifications();
    void CancelLocalNotficationCategory(int numericCategory);
    void ClearReceivedNotifications();
    int GetLocalNotificationCount();

    OnLocalNotificationEvent OnLocalNotificationReceived;

private:
    void OnFirstRun() override { SetUpLink(); }
    void OnApplicationPause(bool paused) override;

    void SetUpLink();
    void LocalNotificationReceived(const std::string& jsonData);

    /// Calls the scheduler with the activity before the arguments.
    template <class Result = void, class... Args>
    Result CallScheduler(std::string_view method, const Args&... arguments)
    {
        SetUpLink();
        return localNotificationPluginClass.Call<Result>(method, activityInstance, arguments...);
    }

    bool androidInitialized = false;
    Engine::NativeObject activityInstance;
    Engine::NativeObject localNotificationPluginClass;
};

} // namespace Tessarine::Platform
