/*
 * Puts the rewarded-video SDK behind checks of the player, the device and the tunables, and turns
 * the SDK's events into the game's own. A screen asks CanOfferVideo, calls ShowRewardedVideo, and
 * then listens for videoRewardGranted and OnVideoEnded. Meanwhile temporaryStoredLocation
 * remembers which location asked, since the SDK's events do not say. No video is available until
 * Initialize has run, and that needs an SDK already installed.
 */
#include "services/ads/video/SupersonicManager.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/ITimeScaleManager.h"
#include "audio/SoundManager.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/ID.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/legal/AgeCompliance.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"
#include "ui/NetworkConnectionTester.h"

namespace Tessarine {

namespace {

constexpr int DEFAULT_MINIMUM_DAYS = 7;
constexpr int DEFAULT_MINIMUM_LEVEL = 25;

struct MetricsValues {
    std::string_view location;
    const char* source = "";
    const char* subtype = "";
};

constexpr MetricsValues METRICS_VALUES[] = {
    {VideoSSTValues::outOfLivesPlacement, "Map", "Video Ads - Lives"},
    {VideoSSTValues::craftingTimePlacement, "CraftingMenu", "Video Ads - Crafting"},
    {VideoSSTValues::surpriseChickenFeedPlacement, "Map", "Video Ads - Chicken"},
    {VideoSSTValues::eggPrizeMultiplierPlacement, "Map", "Video Ads - Egg Prize Multiplier"},
};

MetricsValues GetMetricsValues(std::string_view location)
{
    // A location that is not in the table gives empty strings, so its events are still reported,
    // but without a source or subtype.
    const auto found = std::ranges::find(METRICS_VALUES, location, &MetricsValues::location);
    return found == std::end(METRICS_VALUES) ? MetricsValues() : *found;
}

void ReportEventToMetrics(std::string_view location, const std::string& eventType)
{
    const MetricsValues values = GetMetricsValues(location);
    WendermoorObject::Instance().ReportUIBehavior(values.source, "VideoAds", values.subtype, eventType);
    CorvelMetrics::Instance().LogWUB2VideoEvent(values.source, values.subtype, eventType);
}

} // namespace

SupersonicManager::SupersonicManager() : appKey(OrreryPlatform::StaticOrreryPlatform::Get().GetSupersonicAppKey()) {}

SupersonicManager& SupersonicManager::Instance()
{
    static SupersonicManager instance;
    return instance;
}

void SupersonicManager::Initialize()
{
    IRewardedVideoSdk& sdk = IRewardedVideoSdk::Get();
    const AgeCompliance& age = AgeCompliance::GetInstance();
    sdk.SetUserId(Persistence::ID::GetGeneratedGUID());
    sdk.Init(appKey);
    sdk.SetAge(age.UserAge());
    // Both conditions must hold: a compliant age does not give consent for a player who has opted
    // out, nor the other way round.
    sdk.SetConsent(age.IsAgeCompliant() && !Profile().GetHasOptedOut());

    // Subscribing after Init misses nothing, because the SDK raises no events from inside a call.
    // Uninitialize removes the same four handlers.
    sdk.Opened.Add(this, &SupersonicManager::HandleOpened);
    sdk.Rewarded.Add(this, &SupersonicManager::HandleRewarded);
    sdk.Closed.Add(this, &SupersonicManager::HandleClosed);
    sdk.ShowFailed.Add(this, &SupersonicManager::HandleShowFailed);

    telemetryAlreadySentForAvailability.clear();
    isInitialized = true;
    // isInitialized must already be true here, or OnResume would only set the pending flag again.
    // The exchange clears the flag, so one early resume is passed on once.
    if (std::exchange(isResumePending, false)) {
        OnResume();
    }
}

void SupersonicManager::Uninitialize()
{
    IRewardedVideoSdk& sdk = IRewardedVideoSdk::Get();
    sdk.Opened.RemoveAll(this);
    sdk.Rewarded.RemoveAll(this);
    sdk.Closed.RemoveAll(this);
    sdk.ShowFailed.RemoveAll(this);
    isInitialized = false;
}

void SupersonicManager::ValidateIntegration()
{
    IRewardedVideoSdk::Get().ValidateIntegration();
}

void SupersonicManager::OnPause()
{
    if (isInitialized) {
        IRewardedVideoSdk::Get().OnApplicationPause(true);
    }
}

void SupersonicManager::OnResume()
{
    if (isInitialized) {
        IRewardedVideoSdk::Get().OnApplicationPause(false);
    } else {
        // The SDK cannot be told yet, so the resume is kept for Initialize to deliver. This also
        // covers a resume that comes after Uninitialize.
        isResumePending = true;
    }
}

bool SupersonicManager::GetIsVideoAvailable(std::string_view location)
{
    if (!isInitialized) {
        return false;
    }
    const IRewardedVideoSdk& sdk = IRewardedVideoSdk::Get();
    const std::string placementName = PlacementNameOf(location);
    // A location without a placement name in the tunables has no video, which lets the tunables
    // switch a location off for one spender group.
    if (placementName.empty() || !sdk.IsRewardedVideoAvailable() || sdk.IsRewardedVideoPlacementCapped(placementName)) {
        return false;
    }
    if (!HasPlayerComeFarEnough() || LowMemoryDeviceChecker::IsLowMemoryDevice()) {
        return false;
    }
    // The insertion succeeds only the first time, so a location reports "Available" once per
    // Initialize, however often a screen asks.
    if (telemetryAlreadySentForAvailability.emplace(location).second) {
        ReportEventToMetrics(location, "Available");
    }
    return true;
}

bool SupersonicManager::CanOfferVideo(std::string_view location)
{
    return NetworkConnectionTester::IsConnectedToInternet(false, false) && GetIsVideoAvailable(location);
}

void SupersonicManager::ShowRewardedVideo(std::string_view location)
{
    if (!GetIsVideoAvailable(location)) {
        return;
    }
    // HandleRewarded reads this to tell which location earned the reward, so it must be set before
    // the SDK can raise its events.
    temporaryStoredLocation = location;
    IRewardedVideoSdk::Get().ShowRewardedVideo(PlacementNameOf(location));
    ReportEventToMetrics(location, "Started");
}

bool SupersonicManager::isSpender() const
{
    return WendermoorObject::Instance().IsMonetized();
}

int SupersonicManager::GetTunable(std::string_view key, int defaultValue) const
{
    // The same tunable has separate values for spenders and for others, so the answer can change
    // once the player becomes a spender.
    const std::string groupKey = VideoSSTValues::CreateSSTKey(isSpender(), key);
    return ServerSideTunablesManager::Instance().GetIntProperty(groupKey, defaultValue);
}

std::string SupersonicManager::PlacementNameOf(std::string_view location) const
{
    const std::string groupKey = VideoSSTValues::CreateSSTKey(isSpender(), location);
    return ServerSideTunablesManager::Instance().GetStringProperty(groupKey, "");
}

bool SupersonicManager::HasPlayerComeFarEnough() const
{
    const Meta::IMetagame& metagame = Metagame();
    const int days = WendermoorObject::Instance().DaysSinceInstall();
    const int level = metagame.GetHighestLevelCompleted(metagame.MainCampaign());
    // Both limits are inclusive and both must be met. With the defaults of 7 and 25, day 7 at
    // level 25 passes, but day 30 at level 24 does not.
    return days >= GetTunable(VideoSSTValues::minimumDays, DEFAULT_MINIMUM_DAYS) &&
           level >= GetTunable(VideoSSTValues::minimumLevel, DEFAULT_MINIMUM_LEVEL);
}

void SupersonicManager::HandleOpened()
{
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::MIX_AD_START);
    // The pause is held in the name of this object, and HandleClosed must end it with the same
    // one.
    App::TimeScaleManager().PauseBegin(this);
    OnVideoStarted();
}

void SupersonicManager::HandleRewarded(const IRewardedVideoSdk::Placement& placement)
{
    ReportEventToMetrics(temporaryStoredLocation, "Completed");
    // This comes between Opened and Closed, so listeners run while the game's time is still
    // paused.
    videoRewardGranted({temporaryStoredLocation, placement});
}

void SupersonicManager::HandleClosed()
{
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::MIX_AD_END);
    App::TimeScaleManager().PauseEnd(this);
    OnVideoEnded();
}

void SupersonicManager::HandleShowFailed()
{
    // A video that failed to show was not opened, so there is no pause to end and no closing sound
    // to play. Listeners can thus get OnVideoEnded without OnVideoStarted.
    OnVideoEnded();
}

} // namespace Tessarine
