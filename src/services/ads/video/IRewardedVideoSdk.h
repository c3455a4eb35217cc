#pragma once

#include "engine/core/Event.h"

#include <string>

namespace Tessarine {

/// What the game needs of the rewarded-video SDK. Events come on the main thread, never inside a call.
class IRewardedVideoSdk {
public:
    struct Placement {
        std::string placementName;
    };

    virtual ~IRewardedVideoSdk() = default;

    /// The SDK that the launcher has installed. Throws when there is none.
    static IRewardedVideoSdk& Get();
    static void Install(IRewardedVideoSdk* sdk);

    virtual void SetUserId(const std::string& userId) = 0;
    virtual void Init(const std::string& appKey) = 0;
    virtual void SetAge(int age) = 0;
    virtual void SetConsent(bool consent) = 0;
    virtual void OnApplicationPause(bool paused) = 0;
    /// Logs whether the SDK has all that it needs.
    virtual void ValidateIntegration() = 0;

    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual bool IsRewardedVideoPlacementCapped(const std::string& placementName) const = 0;
    /// Ends in ShowFailed, or in Opened and Closed, with Rewarded between them if it was watched to its end.
    virtual void ShowRewardedVideo(const std::string& placementName) = 0;

    Engine::Event<> Opened;
    Engine::Event<const Placement&> Rewarded;
    Engine::Event<> Closed;
    Engine::Event<> ShowFailed;
};

} // namespace Tessarine
