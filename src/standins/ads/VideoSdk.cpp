#include "standins/ads/VideoSdk.h"

#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "engine/util/MainThread.h"

namespace StandIns {

VideoSdk::VideoSdk()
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
    const bool isComplete = !appKey.empty() && !userId.empty() && consent;
    Engine::Log::Info("Video SDK: the integration is {}", isComplete ? "complete" : "incomplete");
}

bool VideoSdk::IsRewardedVideoAvailable() const
{
    return hasFill && !appKey.empty() && !Engine::Http::IsOffline();
}

bool VideoSdk::IsRewardedVideoPlacementCapped(const std::string& placementName) const
{
    return cappedPlacements.contains(placementName);
}

void VideoSdk::ShowRewardedVideo(const std::string& placementName)
{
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
        // A listener that fails must not leave the game paused.
        Engine::Log::Guard("a video's reward", [&] { Rewarded({placementName}); });
    }
    Closed();
}

} // namespace StandIns
