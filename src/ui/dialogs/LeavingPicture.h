#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Destroys a dialog, a screen or a part of one, as Destroy does, and lets its picture leave: with the state "Outro" of
/// the object's animator, or fading. The picture takes no taps, and nothing of the object runs on in it.
void LeaveInMotion(Engine::Handle<Engine::SceneObject> object);

/// The same for what is only deactivated.
void HideInMotion(Engine::Handle<Engine::SceneObject> object);

/// For what comes into view by itself.
void ShowOrHideInMotion(Engine::Handle<Engine::SceneObject> object, bool isShown);

/// Switches the component's whole object, if there is one.
void ShowOrHideInMotion(Engine::Handle<Engine::Component> component, bool isShown);

/// For what has no motion of its own, and fades in.
void SetActiveInMotion(Engine::Handle<Engine::SceneObject> object, bool isActive);

/// Lets what has just been made or activated fade in.
void ComeInMotion(Engine::Handle<Engine::SceneObject> object);

/// For a screen that goes with its scene: shows how it looks now until the next scene has come.
void LeavePictureToScene(const Engine::SceneObject& object);

/// The picture of something that has gone. It goes too when its animation ends.
class LeavingPicture : public Engine::Component {
public:
    static void Describe(Engine::Fields<LeavingPicture>& fields);

    /// Begins to leave in place of an object. False when the object cannot be seen.
    static Engine::Handle<LeavingPicture> Of(const Engine::SceneObject& object);

    void StayUntilSceneChange();
    /// Moves with an object that has left it behind, until that goes too.
    void Follow(Engine::Handle<Engine::SceneObject> object) { followed = object; }

private:
    void OnUpdate() override;
    /// When its parent is shown again, nobody expects it.
    void OnDisable() override { Vanish(); }
    void OnLateUpdate() override;
    void Vanish() { Destroy(Owner()); }

    Engine::Handle<Engine::SceneObject> followed;
};

/// Marks an object that is about to be destroyed and has left its picture.
class HasLeft : public Engine::Component {};

} // namespace Tessarine
