#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Renderer;
} // namespace Engine

namespace Tessarine::View {

/// The board's camera. It fits the board to the screen, and kicks, shakes, darkens and zooms for the board's effects.
class CameraController : public Engine::Component {
public:
    static void Describe(Engine::Fields<CameraController>& fields);

    /// False outside the board scene.
    static Engine::Handle<CameraController> Instance();
    static Engine::Handle<CameraController> InstanceOrNull() { return Instance(); }

    /// The board is dark while any request is open. Both do nothing without a camera.
    static void BeginDark();
    static void EndDark();
    /// Draws the art above the darkness, out of which it comes gradually. Without a camera it only changes the layer.
    static void LiftAboveDarkness(Engine::SceneObject& art);

    /// How far back the camera must stand to show this many world units across.
    float GetSetbackDistance(float targetWidth) const;

    /// Knocks the view in a random direction. Kicks add up.
    void Kick(float amount);
    /// Doubles every later kick of this level.
    void KickHard() { kickSize = BigKicks; }
    /// Replaces a shake in progress.
    void ShakeForSeconds(float intensity, float seconds);

    /// Draws the object and its descendants above the darkening.
    void AddToOverlayCamera(ObjectHandle object);
    /// For when the object goes: it keeps its layer.
    void RemoveFromOverlayCamera(ObjectHandle object);

    /// Both take real seconds, so that slow motion does not stretch them.
    void ZoomInOnCells(const ViewCells& cells, float pad, float minBoardWidth, float duration);
    void ZoomOut(float duration) { MoveTo(initialPosition, duration); }

private:
    static constexpr float SmallKicks = 60;
    static constexpr float BigKicks = 120;

    struct Zoom {
        Engine::Vec3 from{};
        Engine::Vec3 to{};
        float duration = 0;
        float elapsed = 0;
    };

    void OnCreate() override;
    void OnFirstRun() override;
    void OnUpdate() override;

    void FitBoard();
    void UpdateKick();
    void UpdateZoom();
    void MoveTo(Engine::Vec3 target, float duration);
    void SetDarkenCameraActive(bool isActive);
    void CountOverlayUses(int change);
    Engine::Rect BoundsOf(const ViewCells& cells) const;
    Engine::Routine Shake(float intensity, float seconds);
    Engine::Routine Darken();
    Engine::Routine Brighten();
    Engine::Routine FadeQuad(Engine::Color from, Engine::Color to);
    void LightUp(Engine::SceneObject& art) const;

    ObjectHandle rigPivot;
    ObjectHandle darkenCamera;
    ObjectHandle overlayCamera;
    Engine::Handle<Engine::Renderer> quad;
    ObjectHandle cameraShakePivot;
    Engine::Color darkColor;
    float darkTransitionDuration = 0.2f;
    /// On a screen wider than this the board keeps its size, and the sides stay free.
    float minAspectRatio = 0.68f;
    Engine::Vec3 webGLStartingPosition{0, -0.05f, 0};
    Engine::Vec3 webGLStartingPositionTutorial{0, -1.1f, 0};

    Engine::Vec3 initialPosition{};
    float fittedAspect = 0;
    std::optional<Zoom> zoom;
    float kickSize = SmallKicks;
    Engine::Quat rotationalVelocity = Engine::NO_ROTATION;
    int darkRefCount = 0;
    int overlayCameraRefCount = 0;
    Engine::RoutineHandle fade;
    Engine::RoutineHandle shake;
};

/// One effect's share in keeping the board dark. It may be ended any number of times, begun or not.
class DarkRequest {
public:
    void Begin();
    void End();

private:
    bool isOpen = false;
};

} // namespace Tessarine::View
