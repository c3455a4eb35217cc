/*
 * Keeps a list of timed notifications in a JSON file and moves each to the tray when it falls due.
 * The constructor loads the file and delivers what is overdue; after that DeliverDue has to be
 * called for anything to appear, as there is no timer here. Schedule and Cancel write the whole
 * list back after a change, while the tray, the channels and the receiver live in memory alone.
 */
#include "standins/phone/NotificationScheduler.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/time/Clock.h"

namespace StandIns {
namespace {

using Notification = NotificationScheduler::Notification;

std::int64_t Now()
{
    return Engine::Clock::UtcNow().ToUnixSeconds();
}

Engine::Json ToJson(const Notification& notification)
{
    return {{"due", notification.due},           {"title", notification.title},
            {"body", notification.body},         {"userData", notification.userData},
            {"category", notification.category}, {"channel", notification.channel}};
}

Notification FromJson(const Engine::Json& json)
{
    // The values follow the order of Notification's members. at throws on a missing key, which
    // Load catches.
    return {json.at("due"),      json.at("title"),    json.at("body"),
            json.at("userData"), json.at("category"), json.at("channel")};
}

} // namespace

NotificationScheduler::NotificationScheduler(std::string filePath) : path(std::move(filePath))
{
    Load();
    DeliverDue();
}

void NotificationScheduler::DeliverDue()
{
    // The time is read once for both passes; with a fresh reading, one falling due between them
    // would be erased without being shown.
    const auto isDue = [now = Now()](const Notification& notification) { return notification.due <= now; };
    for (const Notification& notification : scheduled) {
        if (isDue(notification)) {
            Show(notification);
        }
    }
    if (std::erase_if(scheduled, isDue) > 0) {
        Save();
    }
}

void NotificationScheduler::Show(const Notification& notification)
{
    Engine::Log::Info("Phone notification: {}: {}", notification.title, notification.body);
    tray.push_back(notification);
    // While paused the tray still gets it, but no message is sent then or on resuming.
    if (receiver && !paused) {
        receiver->SendLater(
            Engine::ToText({{"_category", notification.category}, {"userData", notification.userData}}));
    }
}

int NotificationScheduler::Schedule(Notification notification)
{
    scheduled.push_back(std::move(notification));
    Save();
    // The result is the length of the list with the new entry, not an id; Cancel goes by category.
    return static_cast<int>(scheduled.size());
}

int NotificationScheduler::Cancel(std::optional<int> category)
{
    // No category matches everything, and one category can remove several entries.
    const auto cancelled = std::erase_if(
        scheduled, [&](const Notification& notification) { return !category || notification.category == *category; });
    if (cancelled > 0) {
        Save();
    }
    return static_cast<int>(cancelled);
}

void NotificationScheduler::Load()
{
    try {
        // A file that cannot be read counts as an empty list. Entries before a damaged one stay
        // scheduled, but a file that does not parse yields none.
        for (const Engine::Json& entry : Engine::ParseJson(Engine::Files::Read(path).value_or("[]"))) {
            scheduled.push_back(FromJson(entry));
        }
    } catch (const std::exception& failure) {
        Engine::Log::Warning("{} is damaged, so reminders are lost: {}", path, failure.what());
    }
}

void NotificationScheduler::Save() const
{
    Engine::Json entries = Engine::Json::array();
    for (const Notification& notification : scheduled) {
        entries.push_back(ToJson(notification));
    }
    // There are several changes in one frame, and a power cut costs no more than some reminders.
    Engine::Files::WriteWithoutSync(path, Engine::ToText(entries));
}

Engine::NativeMethods NotificationScheduler::Methods()
{
    using Activity = const Engine::NativeObject&;
    using String = const std::string&;

    Engine::NativeMethods methods;
    methods.Add("ScheduleLocalNotification", [this](Activity, int delaySeconds, String title, String body,
                                                    String /*ticker*/, String userData, int category, String channel) {
        // At time 1000 a delay of 60 gives a due time of 1060.
        return Schedule({Now() + delaySeconds, title, body, userData, category, channel});
    });
    methods.Add("CreateNotificationChannel",
                [this](Activity, String id, String /*description*/) { channels.push_back(id); });
    methods.Add("CancelAllNotifications", [this](Activity) { Cancel(std::nullopt); });
    methods.Add("CancelNotification", [this](Activity, int category) { return Cancel(category); });
    methods.Add("ClearReceivedNotifications", [this](Activity) { tray.clear(); });
    methods.Add("GetNotificationCount", [this](Activity) { return static_cast<int>(scheduled.size()); });
    methods.Add("RegisterLocalNotificationCallback", [this](String object, String method) {
        receiver = Receiver{object, method};
    });
    methods.Add("ActivityPaused", [this] { paused = true; });
    methods.Add("ActivityResumed", [this] { paused = false; });
    return methods;
}

} // namespace StandIns
