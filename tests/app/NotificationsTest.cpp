/*
 * Checks local reminders from scheduling to delivery, using the simulated phone of the services
 * fixture and a clock that moves only when told. A reminder goes through ILocalNotifications,
 * which shifts night times, to the phone's scheduler. When it is due the phone puts it in the tray
 * and, if the game is running, reports it back through OnLocalNotificationReceived, where the
 * fixture notes its category.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/MobileLocalNotificationsService.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "support/ServicesTest.h"

#include <set>

namespace Tessarine::Platform {
namespace {

using Engine::Clock;
using Engine::DateTime;
using testing::ElementsAre;

struct NotificationsTest : Testing::ServicesTest, Engine::Tracked {
    NotificationsTest()
    {
        notifications.OnLocalNotificationReceived.Add(
            this, [this](const OSNotification& notification) { received.push_back(notification.category); });
    }

    void Schedule(int category, double inSeconds)
    {
        notifications.ScheduleLocalNotification(
            {.category = category, .fireDate = Clock::LocalNow().AddSeconds(inSeconds)});
    }

    // The clock must move first, so that the phone's update finds the reminders that are now due;
    // the step then lets the game take in the phone's messages.
    void Pass(double seconds)
    {
        Clock::Advance(Engine::TimeSpan::FromSeconds(seconds));
        phone.Update();
        Step();
    }

    ILocalNotifications& notifications = App::Platform().LocalNotifications();
    std::vector<int> received;
};

TEST_F(NotificationsTest, TheNightMovesToNineInTheMorning)
{
    // The night runs from 22:00, included, to 8:00, excluded. Late evening moves to nine on the
    // next day, even across the end of a month, and early morning to nine on the same day.
    const std::pair<DateTime, DateTime> cases[] = {{{2030, 4, 10, 21, 59}, {2030, 4, 10, 21, 59}},
                                                   {{2030, 4, 10, 22, 0}, {2030, 4, 11, 9, 0}},
                                                   {{2030, 4, 30, 23, 30}, {2030, 5, 1, 9, 0}},
                                                   {{2030, 4, 10, 7, 59}, {2030, 4, 10, 9, 0}},
                                                   {{2030, 4, 10, 8, 0}, {2030, 4, 10, 8, 0}}};
    for (const auto& [wanted, adjusted] : cases) {
        EXPECT_EQ(notifications.GetTimeAdjustedForBlackout(wanted).ToString(), adjusted.ToString());
    }
}

TEST_F(NotificationsTest, SchedulerAndEventAgreeOnTheAdjustedLocalTime)
{
    // With an offset of two hours, a mix-up of local time and UTC would show in the due times
    // below.
    Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    DateTime announced;
    App::EventManager().RegisterListenerForEvent<Events::LocalNotificationScheduled>(
        this, [&](const auto& event) { announced = event.notification.fireDate; });
    const DateTime today = Clock::LocalNow().Date();
    notifications.ScheduleLocalNotification({.fireDate = today.AddHours(23), .userInfo = {{"type", "Lives"}}});
    // 23:00 lies in the night, so the reminder moves to nine on the next day, 24 + 9 hours after
    // midnight. The event must carry the moved time, not the wanted one.
    EXPECT_EQ(announced, today.AddHours(24 + 9));
    Schedule(2, 90.7);

    const auto& scheduled = phone.Notifications().Scheduled();
    ASSERT_EQ(scheduled.size(), 2u);
    EXPECT_EQ(scheduled[0].due, Clock::ToUtc(today.AddHours(24 + 9)).ToUnixSeconds());
    EXPECT_EQ(scheduled[0].channel, "Lives");
    // Due times are whole seconds with the fraction cut off, so 90.7 gives 90. Without a "type" in
    // userInfo the channel is Default.
    EXPECT_EQ(scheduled[1].due, Clock::UtcNow().ToUnixSeconds() + 90);
    EXPECT_EQ(scheduled[1].channel, "Default");
}

TEST_F(NotificationsTest, DueRemindersReachOnlyAGameInTheForeground)
{
    Schedule(1, 60);
    Schedule(2, 60);
    Schedule(3, 120);
    notifications.CancelLocalNotificationCategory(2);
    EXPECT_EQ(notifications.GetScheduledLocalNotificationCount(), 2);

    Pass(61);
    Engine::World::Instance().SetPaused(true);
    // Reminder 3 falls due while the world is paused. It goes to the tray but is not received, not
    // even after the pause ends, so the tray holds two and the game heard one.
    Pass(61);
    Engine::World::Instance().SetPaused(false);
    Pass(1);
    EXPECT_THAT(received, ElementsAre(1));
    EXPECT_EQ(phone.Notifications().Tray().size(), 2u);
}

TEST_F(NotificationsTest, RemindersSurviveARestart)
{
    Schedule(1, 60);
    Schedule(2, 600);
    Clock::Advance(Engine::TimeSpan::FromSeconds(100));
    // A second scheduler on the same file plays the restart. Reminder 1 fell due at 60 of the 100
    // seconds that passed, so only reminder 2 is loaded.
    const StandIns::NotificationScheduler restarted(Engine::Files::DataPath("phone/notifications.json"));
    ASSERT_EQ(restarted.Scheduled().size(), 1u);
    EXPECT_EQ(restarted.Scheduled()[0].category, 2);
}

TEST_F(NotificationsTest, MalformedMessagesAreDropped)
{
    for (const char* json : {"{}", R"({"_category": "5"})", "[5]", "nonsense", R"({"_category": 5, "userData": 1})"}) {
        MobileLocalNotificationsService::Instance().Owner().Send("LocalNotificationReceived", std::string(json));
    }
    // A message without a category reads as category 0, and a userData of the wrong type does not
    // spoil category 5. A category given as text, an array and broken JSON are dropped.
    EXPECT_THAT(received, ElementsAre(0, 5));
}

TEST_F(NotificationsTest, EachCategoryHasANumberOfItsOwn)
{
    std::set<int> numbers;
    for (const Content::NotificationCategory* category : NotificationCategories::All()->Items()) {
        EXPECT_NE(NotificationCategories::FindSlot(category->Key()), nullptr) << category->Key();
        numbers.insert(category->ID_Number);
    }
    // The set folds equal numbers, so two categories sharing one would make it smaller. A new
    // category needs this count raised.
    EXPECT_EQ(numbers.size(), 9u);
}

} // namespace
} // namespace Tessarine::Platform
