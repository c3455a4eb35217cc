/*
 * Turns events from the interface, tutorials, login, notifications, charms, downloads and ads into
 * records. SubscribeToInterface connects the handlers, and each one that reports builds its record
 * from the event and some player state, then sends it under the key for its kind. Most go through
 * SendWithSharedStats; the login and ad records use SendMetric directly. Received notifications
 * send nothing and only set a flag, which works together with the level handlers.
 */
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/platform/IPlatform.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "content/bundles/AssetBundleDownloadData.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/LevelDescription.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "features/charms/CharmEvents.h"
#include "features/crafting/CraftingNotifications.h"
#include "profile/IPlayerProfile.h"
#include "social/SocialFacebookManager.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"
#include "tutorial/TutorialEvents.h"

// The records of screens, tutorials, logins, reminders, charms, downloads and ads.

namespace Tessarine {

using namespace Reporting;
using Engine::TimeSpan;

namespace {

constexpr const char* uiBehaviorKey = "UIBehavior";
constexpr const char* fueTrackingKey = "fuetracking";
constexpr const char* facebookConnectKey = "facebookconnect";
constexpr const char* localNoteKey = "LocalNote";
constexpr const char* charmEventKey = "CharmsEvent";
constexpr const char* charmEventDetailsKey = "CharmsEventDetails";
constexpr const char* assetBundleKey = "AssetBundle";
constexpr const char* fennixKey = "fennix";

// Each pair of categories shares one player setting, so a reminder and its follow-up are switched
// together. A number that matches none of the slots counts as disabled.
bool IsLocalNoteCategoryEnabled(int number)
{
    using Categories = NotificationCategories;
    // A slot may be empty, and an empty slot matches no number.
    const auto is = [number](const Categories::Slot& slot) { return slot() && slot()->ID_Number == number; };
    if (is(Categories::Crafting) || is(Categories::CraftingReEngage)) {
        return Profile().GetCraftingNote();
    }
    if (is(Categories::DailyChallenge) || is(Categories::DailyChallengeReEngage)) {
        return Profile().GetDailyChallengesNote();
    }
    if (is(Categories::TreasureChest) || is(Categories::TreasureChestRetention)) {
        return Profile().GetTreasureChestNote();
    }
    return is(Categories::Lives) && Profile().GetLivesNote();
}

// The search does not stop at a match, so if two categories shared a number the later key would be
// returned. No match gives "Unknown".
std::string GetLocalNoteKeyFromCategory(int number)
{
    std::string key = "Unknown";
    for (const Content::NotificationCategory* category : NotificationCategories::All()->Items()) {
        if (category->ID_Number == number) {
            key = category->Key();
        }
    }
    return key;
}

int MillisecondPart(TimeSpan span)
{
    // The remainder drops the whole seconds before the division turns ticks into milliseconds, so
    // 2.345 seconds gives 345 and exactly 2 seconds gives 0.
    return static_cast<int>(span.Ticks() % TimeSpan::TICKS_PER_SECOND / TimeSpan::TICKS_PER_MILLISECOND);
}

// Wifi is 0 and Data3G is 1; every other status, including having no connection, is -1.
int ConnectionType(NetworkMonitorStatus network)
{
    if (network == NetworkMonitorStatus::Wifi) {
        return 0;
    }
    return network == NetworkMonitorStatus::Data3G ? 1 : -1;
}

} // namespace

void WendermoorObject::SubscribeToInterface()
{
    Listen(this, &WendermoorObject::HandleFUEEventTriggered);
    Listen(this, &WendermoorObject::HandleFacebookLoggedIn);
    Listen(this, &WendermoorObject::HandleUIBehavior);
    Listen(this, &WendermoorObject::HandlePlayerUsedCharms);
    // The device decides whether notifications are followed at all. When it says no,
    // HandleLocalNotificationReceived is not connected either, so it cannot mark the session as
    // launched by a crafting note.
    if (Device().ShouldSendLocalNotesTelemetry()) {
        Listen(this, &WendermoorObject::HandleLocalNotificationAccepted);
        Listen(this, &WendermoorObject::HandleLocalNotificationScheduled);
        App::Platform().LocalNotifications().OnLocalNotificationReceived.Add(
            this, &WendermoorObject::HandleLocalNotificationReceived);
    }
    Bundles::AssetBundleManager::BundleDownloadEvent().Add(this, &WendermoorObject::OnBundleDownloaded);
}

void WendermoorObject::HandleUIBehavior(const Events::UIBehavior& event)
{
    ReportUIBehavior(event.Source, event.Subtype, event.Subtype2, event.EventType);
}

// With no level played yet, Level is the number -1, unlike the tutorial record, which sends the
// text "0".
void WendermoorObject::ReportUIBehavior(const std::string& source, const std::string& subtype,
                                        const std::string& subtype2, const std::string& eventType)
{
    const LevelDescription* level = LastPlayedLevel();
    Record record{
        {"Level", level ? GetLevelNumber(level) : -1},
        {"LevelName", LevelName(level)},
        {"LevelAttemptNumber", AttemptsAt(level)},
        {"EventLevel", GetEventLevelNumber(level)},
        {"MaxLevel", GetMaxLevel()},
        {"ProductName", ProductId},
        {"Source", source},
        {"Subtype", subtype},
        {"Subtype2", subtype2},
        {"EventType", eventType},
    };
    SendWithSharedStats(uiBehaviorKey, std::move(record));
}

// Takes the level from the event and not from the last one played, since a tutorial step may
// belong to no level. A missing level is sent as the text "0" and a missing time as empty text. A
// time that is present is cut down to its millisecond part, so 2.345 seconds is sent as 345.
void WendermoorObject::HandleFUEEventTriggered(const Events::FUEEventTriggered& event)
{
    using Engine::Json;
    Record record{
        {"Level", event.Level ? Json(GetLevelNumber(event.Level)) : Json("0")},
        {"LevelName", LevelName(event.Level)},
        {"EventLevel", GetEventLevelNumber(event.Level)},
        {"MaxLevel", GetMaxLevel()},
        {"ProductName", ProductId},
        {"Location", event.Location},
        {"FUEEventNumber", event.FUEEventNumber},
        {"FUEEventName", event.FUEEventName},
        {"FUEEventTime", event.FUEEventTime ? Json(MillisecondPart(*event.FUEEventTime)) : Json("")},
        {"FUEEventCompleted", event.FUEEventCompleted},
    };
    SendWithSharedStats(fueTrackingKey, std::move(record));
}

void WendermoorObject::HandleFacebookLoggedIn(const Events::FacebookLoggedIn& event)
{
    // Only the first letter is sent, with "u" when the login gave no gender.
    const std::string gender = event.Gender.empty() ? "u" : Engine::Text::Left(event.Gender, 1);
    SendMetric(facebookConnectKey, {{"Gender", gender}, {"NumAppUserFriends", event.NumAppUserFriends}});
}

// The category arrives as text here. Text that is not a number is reported as disabled, and its
// key is looked up under 0, which gives "Unknown" unless a category has that number. A cold start
// means that the game was not in the foreground.
void WendermoorObject::HandleLocalNotificationAccepted(const Events::LocalNotificationAccepted& event)
{
    const std::optional<int> category = Engine::Numbers::ParseInt(event.category);
    Record record{
        {"LocalNotesEnabled", category && IsLocalNoteCategoryEnabled(*category)},
        {"LocalNoteCategory", GetLocalNoteKeyFromCategory(category.value_or(0))},
        {"EventType", "Accept"},
        {"NumberScheduled", 0},
        {"GameInForeground", !event.coldStart},
    };
    SendWithSharedStats(localNoteKey, std::move(record));
}

// One record for each notification scheduled, so NumberScheduled is fixed at 1. The category is
// already a number and needs no parsing.
void WendermoorObject::HandleLocalNotificationScheduled(const Events::LocalNotificationScheduled& event)
{
    Record record{
        {"LocalNotesEnabled", IsLocalNoteCategoryEnabled(event.notification.category)},
        {"LocalNoteCategory", GetLocalNoteKeyFromCategory(event.notification.category)},
        {"EventType", "Schedule"},
        {"NumberScheduled", 1},
        {"GameInForeground", true},
        {"ScheduledDateTime", event.notification.fireDate.ToString()},
    };
    SendWithSharedStats(localNoteKey, std::move(record));
}

// The note counts as the reason for the launch only if nothing has been crafted or played yet in
// this session. HandleGameplayEnter sets the flag tested here and clears the one set here, so the
// mark lasts no longer than the next level entered.
void WendermoorObject::HandleLocalNotificationReceived(const Platform::OSNotification& notification)
{
    if (Crafting::CraftingNotifications::IsCraftingNotification(notification) && !craftedOrPlayedSinceSessionStart) {
        launchedWithCraftingNote = true;
    }
}

// Sends one record for the whole use, then one for each charm. The single eventId drawn here links
// them, so it must not be drawn again for the details.
void WendermoorObject::HandlePlayerUsedCharms(const Events::PlayerUsedCharms& event)
{
    const LevelDescription* level = CurrentOrLastLevel();
    const std::uint64_t eventId = UniqueIDForDevice();
    Record record{
        {"DeviceID", TextOrNull(Device().GetVendorID())},
        {"Level", level ? GetLevelNumber(level) : -1},
        {"LevelName", LevelName(level)},
        {"Location", Location()},
        {"EventLevel", GetEventLevelNumber(level)},
        {"MaxLevel", GetMaxLevel()},
        {"ProductName", ProductId},
        {"Connected", IsConnected()},
        {"Type", TypeName(event)},
        {"Subtype", SubTypeName(event)},
        {"CharmsEventID", eventId},
        {"RecipientSNSUserID", event.recipientPlayerUid},
    };
    SendWithSharedStats(charmEventKey, std::move(record));

    // The order starts at 1, so three charms are numbered 1, 2 and 3. A charm listed twice gets
    // two records, and an empty list sends none.
    int order = 0;
    for (const std::string& charm : event.charms) {
        ReportCharmUseDetails(eventId, charm, ++order);
    }
}

// Carries no level or player fields of its own; those are found through the record that has the
// same CharmsEventID.
void WendermoorObject::ReportCharmUseDetails(std::uint64_t eventId, const std::string& charmName, int order)
{
    SendWithSharedStats(charmEventDetailsKey,
                        {{"CharmsEventID", eventId}, {"CharmName", charmName}, {"OrderUsed", order}});
}

// Failed downloads are reported too: success means only that the error text is empty. The two
// versions and ResumeCount are fixed at -1 and do not come from the download.
void WendermoorObject::OnBundleDownloaded(const Bundles::AssetBundleDownloadData& download)
{
    Record record{
        {"ClientVersion", App::PlugIns().GetInternalVersionString()},
        {"DeviceID", TextOrNull(Device().GetVendorID())},
        {"ConceptFileVersion", "-1"},
        {"BundleName", download.BundleName()},
        {"BundleVersion", "-1"},
        {"DownloadTime", Engine::Numbers::Saturate(download.DownloadTime().TotalSeconds())},
        {"ConnectionType", ConnectionType(download.Network())},
        {"RetryCount", download.RetryCount()},
        {"ResumeCount", -1},
        {"DownloadSuccess", download.Error().empty()},
    };
    SendWithSharedStats(assetBundleKey, std::move(record));
}

// Reports one ad result twice, first to CorvelMetrics and then as a record of its own. The result
// is true for a click and false for a dismissal.
void WendermoorObject::ReportFennixVariables(bool success, const std::string& adId)
{
    const LevelDescription* level = LastPlayedLevel();
    // Having no last level is passed on as an absent name, not as empty text.
    CorvelMetrics::Instance().LogFennixEvent(level ? std::optional(level->SceneFilename) : std::nullopt, success, adId);

    Record record{
        {"ProductName", ProductId},
        {"PlatformName", Device().GetPlatformIdentifier()},
        {"Environment", Environment},
        {"OSVersion", TextOrNull(Device().GetOSVersion())},
        {"HardwareVersion", TextOrNull(Device().GetHardwareVersion())},
        {"DeviceID", TextOrNull(Device().GetVendorID())},
        {"KestroID", TextOrNull(kestroId)},
        {"SessionID", TextOrNull(sessionId)},
        {"AdID", adId},
        {"EventType", success ? "Clicked" : "Dismissed"},
    };
    // The account id has to be added before the record is moved into SendMetric.
    AddSnsIdToMetrics(record);
    SendMetric(fennixKey, std::move(record));
}

} // namespace Tessarine
