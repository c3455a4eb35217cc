#pragma once

#include "services/ads/video/IRewardedVideoSdk.h"
#include "services/tunables/VideoSSTValues.h"

#include <set>
#include <string>
#include <string_view>

namespace Tessarine {

/// A video that was watched to its end.
struct VideoReward {
    /// The place that asked for it, and the only one that may pay for it.
    std::string location;
    IRewardedVideoSdk::Placement placement;
};

/// Decides where a rewarded video may be offered, shows it, and holds the game still meanwhile. The reward itself is up
/// to the screen that asked. A location is one of the `…Placement` keys of `VideoSSTValues`.
class SupersonicManager : public Engine::Tracked {
public:
    static SupersonicManager& Instance();

    void Initialize();
    void Uninitialize();
    void ValidateIntegration();
    void OnPause();
    void OnResume();

    bool GetIsVideoAvailable(std::string_view location);
    /// Whether to show the location's button: there is a video, and a network to play it from.
    bool CanOfferVideo(std::string_view location);
    /// Does nothing when no video is available.
    void ShowRewardedVideo(std::string_view location);

    bool isSpender() const;
    /// A number among the tunables of the player's spender group.
    int GetTunable(std::string_view key, int defaultValue) const;

    Engine::Event<const VideoReward&> videoRewardGranted;
    Engine::Event<> OnVideoStarted;
    /// After the reward, if there was one. Also when the video could not be played.
    Engine::Event<> OnVideoEnded;

private:
    SupersonicManager();

    std::string PlacementNameOf(std::string_view location) const;
    bool HasPlayerComeFarEnough() const;

    void HandleOpened();
    void HandleRewarded(const IRewardedVideoSdk::Placement& placement);
    void HandleClosed();
    void HandleShowFailed();

    std::string appKey;
    std::set<std::string, std::less<>> telemetryAlreadySentForAvailability;
    /// Where the latest video was shown.
    std::string temporaryStoredLocation;
    bool isInitialized = false;
    bool isResumePending = false;
};

} // namespace Tessarine
