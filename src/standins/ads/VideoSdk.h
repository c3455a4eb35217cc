#pragma once

#include "services/ads/video/IRewardedVideoSdk.h"
#include "standins/ads/AdScreen.h"
#include "standins/phone/Registry.h"

#include <optional>
#include <set>
#include <vector>

namespace StandIns {

/// Plays the rewarded-video SDK with a short film of our own. It installs itself for as long as it lives.
class VideoSdk : public Tessarine::IRewardedVideoSdk, public Engine::Tracked {
public:
    static constexpr float FILM_SECONDS = 6;
    /// How many films each placement pays for in a day.
    static constexpr int DAILY_CAP = 5;

    VideoSdk();
    ~VideoSdk() override;

    void SetUserId(const std::string& id) override { userId = id; }
    void Init(const std::string& key) override { appKey = key; }
    void SetAge(int years) override { age = years; }
    void SetConsent(bool isGiven) override { consent = isGiven; }
    void OnApplicationPause(bool paused) override;
    void ValidateIntegration() override;

    bool IsRewardedVideoAvailable() const override;
    bool IsRewardedVideoPlacementCapped(const std::string& placementName) const override;
    void ShowRewardedVideo(const std::string& placementName) override;

    /// False while no film plays.
    Engine::Handle<AdScreen> Screen() const { return screen; }

    // What tests can arrange.
    bool hasFill = true;
    bool failsToShow = false;
    std::set<std::string> cappedPlacements;

    // What the game has said.
    std::string userId;
    std::string appKey;
    std::optional<int> age;
    std::optional<bool> consent;
    std::vector<bool> pauses;
    std::vector<std::string> shownPlacements;

private:
    void Open(const std::string& placementName);
    void Finish(const std::string& placementName, AdScreen::Ending ending);
    int WatchedToday(const std::string& placementName) const;
    void CountWatched(const std::string& placementName);

    Registry watched;
    Engine::Handle<AdScreen> screen;
};

} // namespace StandIns
