#pragma once

#include "map/DownloadInterstitial.h"
#include "map/postlevel/PostLevelTransitionState.h"

#include <string>

namespace Tessarine {

class JSONInterstitial;

/// Holds the map while a placement's interstitial is fetched and, if there is one, until the player has dismissed it.
/// The download spinner shows while it is slow to come.
class PostLevelInterstitialState : public Map::PostLevelTransitionState {
protected:
    void Request(const std::string& placement);

    Engine::Routine RunStateCoroutine() override;
    void Cleanup() override;

private:
    void OnPromotionReady(bool success);
    void OnFennixDismissed() { isWaiting = false; }

    Map::DownloadInterstitial spinner;
    std::shared_ptr<JSONInterstitial> interstitial;
    bool isWaiting = false;
};

/// The interstitial of the first visit to the map in a run, unless that visit follows a win.
class PostLevelShowGameStartFennix final : public PostLevelInterstitialState {
public:
    /// Whether it has been tried in this run.
    static bool HasShownGameStartYet() { return hasShownGameStartYet; }

    bool canRunWithoutStateData() const override { return true; }

private:
    void Setup() override;

    static inline bool hasShownGameStartYet = false;
};

/// The interstitial that follows a win.
class PostLevelShowMapFennix final : public PostLevelInterstitialState {
private:
    void Setup() override;
};

} // namespace Tessarine
