/*
 * Places the board's camera, and kicks, shakes, zooms and darkens the view. `FitBoard` derives the
 * resting position from the board's width and the shape of the screen, and `OnUpdate` repeats it
 * when that shape changes before it advances the kick and the zoom. Kicks turn `rigPivot`, shakes
 * go to `cameraShakePivot`, and fits and zooms set the position of the camera's own object.
 * Darkness is shared: `BeginDark` and `EndDark` count their callers and fade a quad in for the
 * first and out for the last, while `DarkRequest` keeps one caller from being counted twice.
 */
#include "board/elements/camera/CameraController.h"

#include "app/Constants.h"
#include "board/animation/Motion.h"
#include "board/animation/feedback/ShakeShakeShake.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/animation/Tween.h"
#include "engine/platform/Screen.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/platform/OrreryPlatforms.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr std::string_view OVERLAY_LAYER_NAME = "Board Overlay";
constexpr std::string_view DETONATION_LAYER_NAME = "Board Detonations";
constexpr float KICK_STRENGTH = 0.03f;
constexpr float KICK_DAMPING = 8;
constexpr float SHAKE_RISE_SECONDS = 0.1f;
constexpr float SHAKE_FALL_SECONDS = 0.2f;
/// In cells. A harder shake would throw the board off the screen.
constexpr float HARDEST_SHAKE = 0.07f;
constexpr float LIGHT_UP_SECONDS = 0.15f;
constexpr int FADE_STEPS = 15;
constexpr float WEB_GL_SETBACK_OFFSET = -2.7f;
constexpr float WEB_GL_SETBACK_THRESHOLD = 8;

Handle<CameraController> instance;

bool IsWebBuild()
{
    // A cast of a pointer gives null on any other platform, where a cast of a reference would
    // throw.
    return dynamic_cast<OrreryPlatform::WebGLOrreryPlatform*>(&OrreryPlatform::StaticOrreryPlatform::Get()) != nullptr;
}

bool HasCompletedNoLevel()
{
    const Meta::IMetagame& metagame = Metagame();
    return metagame.GetHighestLevelCompleted(metagame.MainCampaign()) < 0;
}

/// Every rotation is equally likely.
Quat RandomRotation()
{
    // The squared lengths of the two halves are `share` and `1 - share`. They add up to 1, so the
    // quaternion needs no normalizing.
    const float share = Random::Value();
    const float first = Random::Range(0.0f, 2 * PI);
    const float second = Random::Range(0.0f, 2 * PI);
    const Vec2 a = std::sqrt(share) * Vec2(std::cos(first), std::sin(first));
    const Vec2 b = std::sqrt(1 - share) * Vec2(std::cos(second), std::sin(second));
    return {a.x, a.y, b.x, b.y};
}

/// Unlike std::clamp, it allows an empty range.
float ClampAround(float value, float center, float reach)
{
    // With a center of 0 and a reach of 2, a value of 3 becomes 2 and a value of 1 stays.
    return value < center - reach ? center - reach : std::min(value, center + reach);
}

} // namespace

void CameraController::Describe(Fields<CameraController>& fields)
{
    fields.Add("RigPivot", &CameraController::rigPivot);
    fields.Add("DarkenCamera", &CameraController::darkenCamera);
    fields.Add("OverlayCamera", &CameraController::overlayCamera);
    fields.Add("Quad", &CameraController::quad);
    fields.Add("CameraShakePivot", &CameraController::cameraShakePivot);
    fields.Add("DarkColor", &CameraController::darkColor);
    fields.Add("DarkTransitionDuration", &CameraController::darkTransitionDuration);
    fields.Add("minAspectRatio", &CameraController::minAspectRatio);
    fields.Add("webGLStartingPosition", &CameraController::webGLStartingPosition);
    fields.Add("webGLStartingPositionTutorial", &CameraController::webGLStartingPositionTutorial);
}

Handle<CameraController> CameraController::Instance()
{
    return instance;
}

void CameraController::OnCreate()
{
    instance = this;
}

void CameraController::OnFirstRun()
{
    // Kept before the first fit, which replaces only z except in a web build. Zooms later measure
    // their limits from this x and y.
    initialPosition = Owner().LocalPosition();
    FitBoard();
    // A clear quad is what `LightUp` takes for no darkness, and what the first fade starts from.
    quad->OwnMaterial().color = Color::Clear();
    overlayCamera->SetLocalPosition({});
    darkenCamera->SetLocalPosition({});
}

void CameraController::OnUpdate()
{
    // A window can change its shape during a level.
    if (fittedAspect != Screen::Instance().Aspect()) {
        FitBoard();
    }
    UpdateKick();
    UpdateZoom();
}

// Distance at which `targetWidth` just fills the view. The field of view is vertical, so the width
// is divided by the aspect: a width of 8 at 90 degrees and an aspect of 0.5 gives 4 / 1 / 0.5 = 8.
// Screens wider than `minAspectRatio` count as that ratio, or the camera would come so near that
// the top and bottom were cut off.
float CameraController::GetSetbackDistance(float targetWidth) const
{
    const float aspect = std::min(Screen::Instance().Aspect(), minAspectRatio);
    const float halfAngle = glm::radians(Owner().Find<Camera>()->FieldOfView()) / 2;
    return targetWidth / 2 / std::tan(halfAngle) / aspect;
}

void CameraController::FitBoard()
{
    const auto board = ViewBoard::InstanceOrNull();
    const float width = board ? board->BoardWidthForCamera : ViewBoard::DEFAULT_WIDTH_FOR_CAMERA;
    float distance = GetSetbackDistance(width);
    if (IsWebBuild()) {
        initialPosition = HasCompletedNoLevel() ? webGLStartingPositionTutorial : webGLStartingPosition;
        // The offset is negative and brings the camera nearer to wide boards: a distance of 10
        // becomes 7.3.
        distance += width >= WEB_GL_SETBACK_THRESHOLD ? WEB_GL_SETBACK_OFFSET : 0;
    }
    initialPosition.z = -distance;
    Owner().SetLocalPosition(initialPosition);
    // Remembered so that `OnUpdate` fits again only after a change of shape.
    fittedAspect = Screen::Instance().Aspect();
}

void CameraController::Kick(float amount)
{
    // Goes a small part of the way to a random rotation: an amount of 10 gives 0.3 of it, and from
    // about 34 on the clamp takes the whole. Multiplying lets kicks that follow closely build on
    // each other.
    rotationalVelocity *= Slerp(NO_ROTATION, RandomRotation(), Clamp01(amount * KICK_STRENGTH));
}

void CameraController::UpdateKick()
{
    const float seconds = Time::Delta();
    // Slerp takes small angles more exactly than an angle and an axis would.
    const Quat turn = glm::normalize(glm::slerp(NO_ROTATION, rotationalVelocity, seconds * kickSize));
    // The share of the kick that is lost in this frame: 0.2 for a frame of 0.025 seconds. Without
    // the clamp, a frame longer than 0.125 seconds would swing past the rest position.
    const float damping = Clamp01(seconds * KICK_DAMPING);
    rigPivot->SetLocalRotation(glm::normalize(Slerp(rigPivot->LocalRotation() * turn, NO_ROTATION, damping)));
    rotationalVelocity = glm::normalize(Slerp(rotationalVelocity, NO_ROTATION, damping));
}

void CameraController::ShakeForSeconds(float intensity, float seconds)
{
    // The earlier routine would otherwise reach its `Stop` in the middle of the new shake and end
    // it too soon.
    shake.Stop();
    shake = StartRoutine(Shake(intensity, seconds));
}

Routine CameraController::Shake(float intensity, float seconds)
{
    ShakeShakeShake::Begin(cameraShakePivot, std::min(intensity, HARDEST_SHAKE), SHAKE_RISE_SECONDS, 1);
    co_await Seconds(seconds);
    ShakeShakeShake::Stop(cameraShakePivot, SHAKE_FALL_SECONDS);
}

void CameraController::BeginDark()
{
    // The count is raised only when the checks before it pass. A second caller finds it at 1 and
    // starts no new fade.
    if (instance && instance->IsActiveAndEnabled() && instance->darkRefCount++ == 0) {
        instance->fade.Stop();
        instance->fade = instance->StartRoutine(instance->Darken());
    }
}

void CameraController::EndDark()
{
    // Only the step from 1 to 0 brightens. With two requests open, the end of one leaves the board
    // dark.
    if (instance && instance->IsActiveAndEnabled() && instance->darkRefCount-- == 1) {
        instance->fade.Stop();
        instance->fade = instance->StartRoutine(instance->Brighten());
    }
}

void CameraController::LiftAboveDarkness(SceneObject& art)
{
    const int above = Constants::Instance().DetonationsLayer;
    // Art that is already above is not lit again, as it would flash dark first.
    const bool wasBelow = art.Layer() != above;
    art.SetLayerRecursively(above);
    if (instance && wasBelow) {
        instance->LightUp(art);
    }
}

void CameraController::LightUp(SceneObject& art) const
{
    const float darkness = quad->OwnMaterial().color.a;
    if (darkness == 0) {
        return;
    }
    // The original colors are kept because every step scales them afresh. Scaling the present
    // color would compound from step to step.
    std::vector<std::pair<Handle<Renderer>, Color>> colors;
    for (const Handle<Renderer>& renderer : art.FindAllInChildren<Renderer>()) {
        colors.emplace_back(renderer, renderer->GetColor());
    }
    // Art that lay under a quad of alpha 0.6 looked about 0.4 as bright, so it starts there and
    // does not jump as it is lifted. Its own alpha is left alone.
    Tween::Value(art, 1 - darkness, 1, LIGHT_UP_SECONDS, [colors = std::move(colors)](float light) {
        for (const auto& [renderer, color] : colors) {
            // A renderer can be destroyed while the tween runs.
            if (renderer) {
                renderer->SetColor((color * light).WithAlpha(color.a));
            }
        }
    });
}

Routine CameraController::Darken()
{
    SetDarkenCameraActive(true);
    darkenCamera->SetLocalPosition({});
    // Starts from the present color, so a board that was still brightening darkens again without a
    // flash.
    co_await FadeQuad(quad->OwnMaterial().color, darkColor);
}

Routine CameraController::Brighten()
{
    co_await FadeQuad(darkColor, Color::Clear());
    // Comes after the fade, as the quad must stay visible until it is clear. If a new request
    // stops this routine, the line is never reached and the camera stays on.
    SetDarkenCameraActive(false);
}

/// The darken camera takes the detonations over, or they would all be drawn twice: under the dark and above it.
void CameraController::SetDarkenCameraActive(bool isActive)
{
    darkenCamera->SetActive(isActive);
    const auto camera = Owner().Find<Camera>();
    const std::uint32_t detonations = LayerMask::Of(Layers::IndexOf(DETONATION_LAYER_NAME)).bits;
    // For layers 1111 and a detonation bit of 0100 the others are 1011, and the bit is put back
    // when the darken camera goes off.
    const std::uint32_t others = camera->Layers().bits & ~detonations;
    camera->SetLayers({isActive ? others : others | detonations});
}

Routine CameraController::FadeQuad(Color from, Color to)
{
    // Counts from 0 to 15 inclusive, so that both end colors are shown.
    for (int step = 0; step <= FADE_STEPS; ++step) {
        quad->OwnMaterial().color = Lerp(from, to, SmoothStep(step, FADE_STEPS));
        co_await Seconds(darkTransitionDuration / FADE_STEPS);
    }
}

void CameraController::AddToOverlayCamera(ObjectHandle object)
{
    object->SetLayerRecursively(Layers::IndexOf(OVERLAY_LAYER_NAME));
    CountOverlayUses(1);
}

// Only the count goes down. The object stays on the overlay layer.
void CameraController::RemoveFromOverlayCamera(ObjectHandle /*object*/)
{
    CountOverlayUses(-1);
}

void CameraController::CountOverlayUses(int change)
{
    overlayCameraRefCount += change;
    // The count is kept even when the camera object is gone.
    if (overlayCamera) {
        overlayCamera->SetActive(overlayCameraRefCount > 0);
    }
}

Rect CameraController::BoundsOf(const ViewCells& cells) const
{
    std::optional<Rect> bounds;
    for (const CellHandle& cell : cells) {
        if (cell) {
            const Rect square{Vec2(cell->Position()) - ViewCell::CellSize / 2, Vec2(ViewCell::CellSize)};
            // The first cell starts the bounds. An empty rectangle at zero would pull the origin
            // into them.
            const Rect soFar = bounds.value_or(square);
            bounds = Rect::FromCorners(glm::min(soFar.min, square.min), glm::max(soFar.Max(), square.Max()));
        }
    }
    // With no valid cell, an empty rectangle at the camera's own place keeps the zoom from
    // wandering off.
    return bounds.value_or(Rect{Owner().Position(), {}});
}

void CameraController::ZoomInOnCells(const ViewCells& cells, float pad, float minBoardWidth, float duration)
{
    const Rect bounds = BoundsOf(cells);
    const float width = std::max({minBoardWidth, bounds.size.x / 2 + pad, bounds.size.y / 2 + pad});
    const Vec3 center(bounds.Center(), 0);
    // Cells are placed in the world, but the camera is moved within its parent.
    const Vec3 target = Owner().Parent() ? Owner().Parent()->PointToLocal(center) : center;

    const float field = BoardProperties::Instance()->LastHurrahZoomBorder + ViewBoard::Instance()->BoardWidthForCamera;
    // How far the center may stray before the view passes the edge of the field: a field of 10 and
    // a width of 6 leave 2 on each side.
    const float reach = (field - width) / 2;
    MoveTo({ClampAround(target.x, initialPosition.x, reach), ClampAround(target.y, initialPosition.y, reach),
            -GetSetbackDistance(width)},
           duration);
}

void CameraController::MoveTo(Vec3 target, float duration)
{
    // Replaces a zoom that is still running and starts from where the camera is now, so it does
    // not jump.
    zoom = Zoom{Owner().LocalPosition(), target, duration};
}

void CameraController::UpdateZoom()
{
    if (!zoom) {
        return;
    }
    // Real time, so a zoom goes on at full speed while the game is slowed or paused.
    zoom->elapsed += Time::UnscaledDelta();
    // Tested before the division, so a duration of 0 lands on the target at once.
    if (zoom->elapsed >= zoom->duration) {
        Owner().SetLocalPosition(zoom->to);
        zoom.reset();
    } else {
        Owner().SetLocalPosition(Lerp(zoom->from, zoom->to, SmoothStep(zoom->elapsed / zoom->duration)));
    }
}

// Repeated calls count as one request, so an owner may call this without knowing whether it is
// already open.
void DarkRequest::Begin()
{
    if (!std::exchange(isOpen, true)) {
        CameraController::BeginDark();
    }
}

// Does nothing unless `Begin` came before, or it would take away another caller's darkness.
void DarkRequest::End()
{
    if (std::exchange(isOpen, false)) {
        CameraController::EndDark();
    }
}

} // namespace Tessarine::View
