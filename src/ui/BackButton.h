#pragma once

#include <string>

#include "engine/scene/SceneObject.h"

namespace Tessarine::Meta {

/// Says what the back key does while this is the topmost declaration. Its owner disables it to switch it off.
///
/// On a dialog's root: "BackButton": { "methodName": "OnCloseClick" }.
class BackButton : public Engine::Component {
public:
    /// Only `Manually` waits for RegisterBackButton; the others are in the stack from their first run on.
    enum class BackButtonMode { Automatic, Manually, GlobalButton };
    enum class BackButtonAction { InvokeTargetMethod, BackgroundApp, QuitAppInteractive, QuitAppForce, DoNothing };

    /// While disabled, it either swallows the key or leaves it to the declarations below.
    enum class DisableMode { BlockInput, PassThrough };

    static void Describe(Engine::Fields<BackButton>& fields);

    void RegisterBackButton();
    void UnregisterBackButton();
    void MoveToTop();

protected:
    void OnFirstRun() override;

private:
    friend class BackButtonMonitor;

    void Fire();

    BackButtonMode mode = BackButtonMode::Automatic;
    BackButtonAction action = BackButtonAction::InvokeTargetMethod;
    DisableMode disable = DisableMode::BlockInput;

    /// Its own object, unless another is given.
    Engine::Handle<Engine::SceneObject> targetObject;
    std::string methodName;
};

/// Watches the back key, and fires the topmost declaration that does not pass it on.
class BackButtonMonitor : public Engine::Component {
public:
    static void Register(Engine::Handle<BackButton> button);

    /// For the ground of a scene: only the application's own declaration stays below it.
    static void RegisterBelowOthers(Engine::Handle<BackButton> button);

    /// Removes its lowest entry.
    static void Unregister(Engine::Handle<BackButton> button);
    static void MoveToTop(Engine::Handle<BackButton> button);

    /// A flag, not a count: the last caller wins.
    static void Pause(bool paused);
    static bool IsPaused();

    /// Fires the bottom declaration, paused or disabled as it may be.
    static void ForceBackButton();

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
};

} // namespace Tessarine::Meta
