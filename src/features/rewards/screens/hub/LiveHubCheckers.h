#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

// How a feature puts a badge or a lock on a button without the hub knowing the feature: it derives a checker, and the
// button's template carries that beside the controller or the locker.
namespace Tessarine {

/// Tells whether a feature has something waiting for the player.
class LiveHubBadgeChecker : public Engine::Component {
public:
    virtual bool CheckBadge() const = 0;

    /// To be called when the answer may have changed. Nothing polls.
    void RefreshController() { OnBadgeUpdate(); }

    Engine::Event<> OnBadgeUpdate;
};

/// Shows a badge while any checker on its object asks for it.
class LiveHubBadgeController : public Engine::Component {
public:
    static void Describe(Engine::Fields<LiveHubBadgeController>& fields);

    void RefreshBadge();

private:
    void OnCreate() override;
    void OnEnable() override { RefreshBadge(); }

    Engine::Handle<Engine::SceneObject> badge;
    std::vector<Engine::Handle<LiveHubBadgeChecker>> checkers;
};

/// Tells whether the player has yet to earn a feature.
class LiveHubNavButtonLockChecker : public Engine::Component {
public:
    virtual bool IsLocked() const = 0;
};

/// Shows a button's locked face if any checker on its object says so, and else the other.
class LiveHubNavButtonLocker : public Engine::Component {
public:
    static void Describe(Engine::Fields<LiveHubNavButtonLocker>& fields);

    void UpdateLockedState();
    void OnEnabled() { UpdateLockedState(); }

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::SceneObject> unlockedButton;
    Engine::Handle<Engine::SceneObject> lockedButton;
};

} // namespace Tessarine
