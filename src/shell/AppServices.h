#pragma once

#include "app/IApplication.h"
#include "engine/core/Handle.h"

namespace Tessarine {

/// The application's services as slots, which the root, or whoever stands in for it, fills one by one.
/// It starts with an event bus and a heartbeat that nobody drives yet.
class AppServices final : public IApplication {
public:
    AppServices();

    bool HasLocalPlayer() const override { return localPlayer != nullptr; }
    IPlayer& LocalPlayer() const override;
    Platform::IPlatform& Platform() const override;
    ILocalizer& Localizer() const override;
    IEventManager& EventManager() const override { return *eventManager; }
    ISceneNavigator& SceneNavigator() const override;
    IPlugIns& PlugIns() const override;
    IHeartbeatProvider& Heartbeat() const override { return *heartbeat; }
    IGameStateProvider& GameState() const override;
    ITimeScaleManager& TimeScaleManager() const override;

    Kestro::Audio::SoundManager* SoundManager() const override { return soundManager.Get(); }
    Tessarine::MTXDecider* MTXDecider() const override { return mtxDecider.Get(); }
    Tessarine::SocialTrackedData* SocialTrackedData() const override { return socialTrackedData.Get(); }
    FacebookRequestManager* FBRequestManager() const override { return fbRequestManager.Get(); }
    Tessarine::DeepLinkController* DeepLinkController() const override { return deepLinkController.Get(); }

    Meta::ILuckModifier* LuckModifier() const override { return luckModifier.get(); }
    void SetLuckModifier(std::shared_ptr<Meta::ILuckModifier> modifier) override;

    bool IsInitialized() const override { return isInitialized; }

    // In the order of their making, so that each goes before those it may use.
    IPlugIns* plugIns = nullptr;
    std::shared_ptr<IEventManager> eventManager;
    std::shared_ptr<IHeartbeatProvider> heartbeat;
    std::shared_ptr<ITimeScaleManager> timeScaleManager;
    std::shared_ptr<Platform::IPlatform> platform;
    std::shared_ptr<IGameStateProvider> gameState;
    std::shared_ptr<ISceneNavigator> sceneNavigator;
    std::shared_ptr<ILocalizer> localizer;
    std::shared_ptr<IPlayer> localPlayer;
    Engine::Handle<Kestro::Audio::SoundManager> soundManager;
    Engine::Handle<Tessarine::MTXDecider> mtxDecider;
    Engine::Handle<Tessarine::DeepLinkController> deepLinkController;
    Engine::Handle<Tessarine::SocialTrackedData> socialTrackedData;
    Engine::Handle<FacebookRequestManager> fbRequestManager;
    bool isInitialized = false;

private:
    std::shared_ptr<Meta::ILuckModifier> luckModifier;
};

} // namespace Tessarine
