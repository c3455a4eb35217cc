#pragma once

#include "app/GameFwd.h"

#include <memory>

namespace Tessarine {

class IEventManager;
class IGameStateProvider;
class IHeartbeatProvider;
class ILocalizer;
class IPlayer;
class IPlugIns;
class ISceneNavigator;
class ITimeScaleManager;

namespace Platform {
class IPlatform;
} // namespace Platform

/// The services that the application root publishes to the rest of the game.
///
/// Asking for a service by reference before start-up has made it throws std::logic_error; code that can run that
/// early tests IsInitialized() first. The services handed out by pointer live in scene objects and may be null.
class IApplication {
public:
    virtual ~IApplication() = default;

    virtual bool HasLocalPlayer() const = 0;
    virtual IPlayer& LocalPlayer() const = 0;
    virtual Platform::IPlatform& Platform() const = 0;
    virtual ILocalizer& Localizer() const = 0;
    virtual IEventManager& EventManager() const = 0;
    virtual ISceneNavigator& SceneNavigator() const = 0;
    virtual IPlugIns& PlugIns() const = 0;
    virtual IHeartbeatProvider& Heartbeat() const = 0;
    virtual IGameStateProvider& GameState() const = 0;
    virtual ITimeScaleManager& TimeScaleManager() const = 0;

    virtual Kestro::Audio::SoundManager* SoundManager() const = 0;
    virtual Tessarine::MTXDecider* MTXDecider() const = 0;
    virtual Tessarine::SocialTrackedData* SocialTrackedData() const = 0;
    virtual FacebookRequestManager* FBRequestManager() const = 0;
    virtual Tessarine::DeepLinkController* DeepLinkController() const = 0;

    /// The luck modifier of the level in play, if any. Setting one disables the one before it.
    virtual Meta::ILuckModifier* LuckModifier() const = 0;
    virtual void SetLuckModifier(std::shared_ptr<Meta::ILuckModifier> modifier) = 0;

    /// True once start-up has started every initialiser and the services that follow them.
    virtual bool IsInitialized() const = 0;
};

} // namespace Tessarine
