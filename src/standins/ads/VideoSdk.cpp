/*
 * Plays a timed film for a placement and reports it through events. ShowRewardedVideo posts to
 * Open, which either raises ShowFailed or opens the screen and raises Opened; Finish later raises
 * Rewarded, for a film played to its end, and then Closed. Watched films are counted per placement
 * and day in a stored registry.
 */
#include "standins/ads/VideoSdk.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"
#include "engine/util/Numbers.h"

namespace StandIns {

namespace {

constexpr const char* DAY_SUFFIX = ".day";

std::string Today()
{
    return Engine::Clock::UtcNow().ToString("yyyy-MM-dd");
}

} // namespace

VideoSdk::VideoSdk() : watched(Engine::Files::DataPath("phone/videos.json"))
{
    Install(this);
}

VideoSdk::~VideoSdk()
{
    Install(nullptr);
}

void VideoSdk::OnApplicationPause(bool paused)
{
    pauses.push_back(paused);
    if (screen) {
        screen->SetPaused(paused);
    }
}

void VideoSdk::ValidateIntegration()
{
    // consent is an optional, so a refusal counts as an answer too.
    const bool isComplete = !appKey.empty() && !userId.empty() && consent;
    Engine::Log::Info("Video SDK: the integration is {}", isComplete ? "complete" : "incomplete");
}

bool VideoSdk::IsRewardedVideoAvailable() const
{
    return hasFill && !appKey.empty() && !Engine::Http::IsOffline();
}

bool VideoSdk::IsRewardedVideoPlacementCapped(const std::string& placementName) const
{
    return cappedPlacements.contains(placementName) || WatchedToday(placementName) >= DAILY_CAP;
}

void VideoSdk::ShowRewardedVideo(const std::string& placementName)
{
    // The handle tests false if the SDK is destroyed before the posted call runs.
    Engine::MainThread::Post([sdk = Engine::Handle<VideoSdk>(this), placementName] {
        if (sdk) {
            sdk->Open(placementName);
        }
    });
}

void VideoSdk::Open(const std::string& placementName)
{
    if (failsToShow || screen) {
        ShowFailed();
        return;
    }
    shownPlacements.push_back(placementName);
    // The SDK outlives every scene object.
    screen = AdScreen::Open("StandInVideo", std::bind_front(&VideoSdk::Finish, this, placementName));
    screen->PlayFor(FILM_SECONDS);
    Opened();
}

void VideoSdk::Finish(const std::string& placementName, AdScreen::Ending ending)
{
    if (ending == AdScreen::Ending::PlayedToEnd) {
        // Counted before the reward, so a listener that asks about the cap sees this film
        // included.
        CountWatched(placementName);
        // A listener that fails must not leave the game paused.
        Engine::Log::Guard("a video's reward", [&] { Rewarded({placementName}); });
    }
    Closed();
}

int VideoSdk::WatchedToday(const std::string& placementName) const
{
    // A count from another day reads as 0, so the cap starts afresh at midnight UTC.
    const bool isCurrent = watched.Get(placementName + DAY_SUFFIX) == Today();
    return isCurrent ? Engine::Numbers::ParseInt(watched.Get(placementName)).value_or(0) : 0;
}

void VideoSdk::CountWatched(const std::string& placementName)
{
    // Read before the day is written: otherwise yesterday's 5 would pass for today's and become 6
    // instead of 1.
    const int count = WatchedToday(placementName) + 1;
    watched.Set(placementName + DAY_SUFFIX, Today());
    watched.Set(placementName, std::to_string(count));
}

} // namespace StandIns
