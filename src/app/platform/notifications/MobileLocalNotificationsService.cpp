/*
 * Hands reminders to the phone's notification scheduler over the native bridge and turns its
 * callbacks into OnLocalNotificationReceived events. Requests go through CallScheduler, which runs
 * SetUpLink first and puts the activity before the arguments. SetUpLink also registers this object
 * by name, so that the plug-in can send JSON back to LocalNotificationReceived. Fire times are
 * moved out of the night hours before they become a delay.
 */
#include "app/platform/notifications/MobileLocalNotificationsService.h"

#include "engine/core/Json.h"
#include "engine/scene/Lasting.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"

namespace Tessarine::Platform {
namespace {

constexpr const char* LocalNotificationPluginPackageName =
    "com.wub.local_notification_scheduler.LocalNotificationScheduler";
constexpr const char* categoryKey = "_category";
constexpr const char* androidUserDataKey = "userData";

// A missing "type" and an empty one both give the channel "Default".
std::string ChannelOf(const OSNotification& notification)
{
    const auto type = notification.userInfo.find("type");
    return type == notification.userInfo.end() || type->second.empty() ? "Default" : type->second;
}

} // namespace

void MobileLocalNotificationsService::Describe(Engine::Fields<MobileLocalNotificationsService>& fields)
{
    // The plug-in is given this method as text, so the name here must match the one that SetUpLink
    // registers.
    fields.Method("LocalNotificationReceived", &MobileLocalNotificationsService::LocalNotificationReceived);
}

MobileLocalNotificationsService& MobileLocalNotificationsService::Instance()
{
    static Engine::Handle<MobileLocalNotificationsService> instance;
    if (!instance) {
        instance = Engine::CreateLasting<MobileLocalNotificationsService>("_mobileLocalNotificationsService");
    }
    return *instance;
}

Engine::DateTime MobileLocalNotificationsService::GetTimeAdjustedForBlackout(Engine::DateTime time)
{
    // Hours 8 to 21 pass unchanged, so 21:59 stays while 22:00 is moved.
    if (time.Hour() >= BLACKOUT_HOURS_END && time.Hour() < BLACKOUT_HOURS_START) {
        return time;
    }
    // Late evening moves to the next day and early morning stays on its own: 23:30 on the 4th and
    // 03:00 on the 5th both become 09:00 on the 5th.
    const Engine::DateTime morning = time.Date().AddDays(time.Hour() >= BLACKOUT_HOURS_START ? 1 : 0);
    return morning.AddHours(BLACKOUT_HOURS_END + 1).WithKind(Engine::DateTimeKind::Local);
}

int MobileLocalNotificationsService::ScheduleLocalNotification(const OSNotification& data)
{
    const Engine::TimeSpan delay = GetTimeAdjustedForBlackout(data.fireDate) - Engine::Clock::LocalNow();
    // The scheduler takes a delay in seconds, not a date. The category goes along both as text and
    // as a number, and CancelLocalNotficationCategory later passes that same number.
    return CallScheduler<int>("ScheduleLocalNotification", Engine::Numbers::Saturate(delay.TotalSeconds()),
                              data.alertTitle, data.alertBody, data.alertTicker, std::to_string(data.category),
                              data.category, ChannelOf(data));
}

void MobileLocalNotificationsService::CreateNotificationChannel(const std::string& channelId,
                                                                const std::string& description)
{
    CallScheduler("CreateNotificationChannel", channelId, description);
}

void MobileLocalNotificationsService::CancelAllLocalNotifications()
{
    CallScheduler("CancelAllNotifications");
}

void MobileLocalNotificationsService::CancelLocalNotficationCategory(int numericCategory)
{
    CallScheduler("CancelNotification", numericCategory);
}

void MobileLocalNotificationsService::ClearReceivedNotifications()
{
    CallScheduler("ClearReceivedNotifications");
}

int MobileLocalNotificationsService::GetLocalNotificationCount()
{
    return CallScheduler<int>("GetNotificationCount");
}

void MobileLocalNotificationsService::OnApplicationPause(bool paused)
{
    // A pause can reach this method before OnFirstRun has made the link, so the class is set up
    // here too.
    SetUpLink();
    localNotificationPluginClass.Call(paused ? "ActivityPaused" : "ActivityResumed");
}

void MobileLocalNotificationsService::SetUpLink()
{
    if (androidInitialized) {
        return;
    }
    activityInstance = Engine::NativeBridge::CurrentActivity();
    localNotificationPluginClass = Engine::NativeBridge::Class(LocalNotificationPluginPackageName);
    localNotificationPluginClass.Call("RegisterLocalNotificationCallback", Owner().Name(), "LocalNotificationReceived");
    // Set last, so that an exception in the steps above leaves the link to be tried again on the
    // next call.
    androidInitialized = true;
}

void MobileLocalNotificationsService::LocalNotificationReceived(const std::string& jsonData)
{
    const std::optional<Engine::Json> json = Engine::TryParseJson(jsonData);
    if (!json || !json->is_object()) {
        return;
    }
    // A missing category counts as 0 and is still reported, while one that is not an integer drops
    // the whole message.
    const Engine::Json category = json->value(categoryKey, Engine::Json(0));
    if (!category.is_number_integer()) {
        return;
    }
    OSNotification notification;
    notification.category = category.get<int>();
    // The user data arrives as the title; without a string there the title stays empty and the
    // event is still raised.
    if (const auto userData = json->find(androidUserDataKey); userData != json->end() && userData->is_string()) {
        notification.alertTitle = userData->get<std::string>();
    }
    OnLocalNotificationReceived(notification);
}

} // namespace Tessarine::Platform
