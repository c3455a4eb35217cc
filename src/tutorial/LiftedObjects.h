#pragma once

#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace Engine {
class Canvas;
}

namespace Tessarine {

class LessonShade;

/// Holds what a lesson has lifted out of its shade, and puts it all back in its place.
class LiftedObjects : public Engine::Component {
public:
    static void Describe(Engine::Fields<LiftedObjects>& fields);

    /// Unless it is here already.
    void Lift(ObjectHandle object);
    bool Contain(ObjectHandle object) const;
    void PutBack(ObjectHandle object);
    void PutAllBack();

private:
    struct CanvasData {
        Engine::Handle<Engine::Canvas> canvas;
        std::string originalSortingLayerName;
        int originalOrderInLayer = 0;
    };

    struct LiftedObject {
        ObjectHandle object;
        ObjectHandle originalParent;
        int originalSiblingIndex = 0;
        std::vector<CanvasData> canvases;
        /// Keeps its place, so that its neighbours stay where they are, and tells it when that moves.
        ObjectHandle gap;
        /// Where the gap was when the object last followed it.
        Engine::Vec3 place{};
        bool isPlaceAway = false;
    };

    void OnLateUpdate() override;
    /// Whether a dialog has sent the place away, as it does with the map's edges. The object waits until it is back.
    bool IsPlaceAway(const LiftedObject& lifted) const;
    /// By as much as that has moved: a button can be lifted while its edge still slides in.
    static void FollowPlace(LiftedObject& lifted);
    static void ReturnToPlace(const LiftedObject& lifted);
    Engine::Color LightIn(ObjectHandle place) const;
    std::vector<CanvasData> RaiseCanvasesOf(const Engine::SceneObject& object) const;
    void RestoreParentAndCanvasSettings(const LiftedObject& lifted);
    /// Lets the object's light fade while it is in the dark again.
    void LeaveLight(Engine::SceneObject& object);

    Engine::Handle<LessonShade> shade;
    std::vector<LiftedObject> objects;
    /// The size of the screen for which they are placed.
    Engine::Vec2 placedOnSize{};
};

} // namespace Tessarine
