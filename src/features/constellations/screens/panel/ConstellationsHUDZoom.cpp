// How the panel zooms into the current ring and out again.

#include "features/constellations/screens/panel/ConstellationsHUD.h"

#include "audio/AudioRTPCList.h"
#include "audio/SoundManager.h"
#include "engine/animation/Animator.h"
#include "features/constellations/ConstellationsState.h"
#include "features/constellations/screens/picture/ConstellationController.h"

namespace Tessarine {
namespace {

using Engine::Tween;
using Engine::Vec3;
using Kestro::Audio::PlaySound;

// Sends progress as a whole percentage, rounded down: 0.5 seconds into a 1.5 second tween gives
// 33. A tween of no length is passed over, since its duration is the divisor.
void ReportZoomToAudio(const Tween& zoom)
{
    auto* sounds = Kestro::Audio::SoundManager::GetInstance();
    if (sounds && zoom.Duration() > 0) {
        sounds->SetGameParameter(Kestro::Audio::AudioRTPCList::CONSTELLATIONZOOM_PERCENTCOMPLETE,
                                 std::floor(100 * zoom.Elapsed() / zoom.Duration()));
    }
}

} // namespace

bool ConstellationsHUD::HasSingleRing() const
{
    return picture && picture->SubConstellationControllers().size() == 1;
}

// ZoomInAndBeginFill relies on this test before it touches the picture or looks up the current
// ring.
bool ConstellationsHUD::CanZoomIn() const
{
    return !isZoomedIn() && !zooming() && !StateIsOneOf({State::Opening, State::Closing}) && isPictureBuilt &&
           !HasSingleRing() && IsShowingCurrent() && !ShowingState().isComplete();
}

// Fits the ring's longer side to the same side of ZoomArea: a 500 by 400 ring in a 1000 by 900
// area gives 1000 / 500 = 2. Equal sides go by height. The answer is 1 when there is no area or
// picture, the index lies past the last ring, or a side is zero and could not divide.
float ConstellationsHUD::GetZoomScale() const
{
    if (!ZoomArea || !picture || CurrentRingIndex() >= std::ssize(picture->SubConstellationControllers())) {
        return 1;
    }
    const Engine::Vec2 ring =
        picture->SubConstellationControllers()[static_cast<std::size_t>(CurrentRingIndex())]->Owner().Size();
    if (ring.x == 0 || ring.y == 0) {
        return 1;
    }
    return ring.x > ring.y ? ZoomArea->Size().x / ring.x : ZoomArea->Size().y / ring.y;
}

void ConstellationsHUD::OnZoomInClick()
{
    if (allowInput()) {
        ZoomInAndBeginFill();
    }
}

void ConstellationsHUD::OnZoomOutClick()
{
    if (allowInput() && CanZoomOut()) {
        ZoomOut(false);
    }
}

void ConstellationsHUD::PlayZoomAnimation(std::string_view animationState)
{
    ZoomAnimator->SetBool(ZoomAnimationCompleteProperty, false);
    ZoomAnimator->Play(animationState);
}

// Scale and move share one duration and curve, so they run in step. Earlier tweens stop first, or
// two sets would pull at the same picture. The move is the tween returned, so a caller's
// OnComplete hangs on it.
Tween ConstellationsHUD::ZoomTo(float scale, Vec3 position, float seconds, const Engine::Curve& curve)
{
    StopMoving();
    pictureScaling = Tween::Scale(picture->Owner(), {scale, scale, 1}, seconds).SetEase(curve);
    pictureMove = Tween::MoveLocal(picture->Owner(), position, seconds).SetEase(curve);
    return pictureMove.OnUpdate([this](float) { ReportZoomToAudio(pictureMove); });
}

void ConstellationsHUD::ZoomInAndBeginFill()
{
    if (!CanZoomIn()) {
        return;
    }
    PlayZoomAnimation(ZoomingInAnimationState);
    SetState(State::ZoomingIn);
    const auto& rings = picture->SubConstellationControllers();
    const auto target = rings.at(static_cast<std::size_t>(CurrentRingIndex()));
    for (const auto& ring : rings) {
        ring->OnZoomIn(ring == target, ZoomInTime, ShowHideStarCurve, false);
    }
    // The picture scales about its origin, so at scale 2 a ring at (100, 50) stands at (200, 100).
    // Moving the picture to (-200, -100) brings that ring to where the origin rests when zoomed
    // out.
    const float scale = GetZoomScale();
    ZoomTo(scale, -target->Owner().LocalPosition() * scale, ZoomInTime, ZoomInCurve).OnComplete([this] {
        OnZoomInComplete();
    });
    PlaySound("Play_ConstellationZoom_In");
}

void ConstellationsHUD::OnZoomInComplete()
{
    SetState(State::IdleZoomedIn);
    ZoomAnimator->SetBool(ZoomAnimationCompleteProperty, true);
    for (int index = 0; const auto& ring : picture->SubConstellationControllers()) {
        ring->OnZoomInComplete(index++ == CurrentRingIndex());
    }
    PlaySound("Stop_ConstellationZoom_In");
    RefreshHeaders();
    ShowStarsFilling();
    ShowCountsOfState();
}

// With several rings, onComplete runs at the end of the zoom. For a lone ring, or when there is
// nothing to zoom out of, it runs before this returns. An instant call is not bound by CanZoomOut.
void ConstellationsHUD::ZoomOut(bool instant, Callback onComplete)
{
    if (picture && (instant || CanZoomOut())) {
        if (!ShowingState().isComplete()) {
            PlayZoomAnimation(instant ? ZoomedOutAnimationState : ZoomingOutAnimationState);
        }
        if (!HasSingleRing()) {
            ZoomOutOfRings(instant, std::move(onComplete));
            return;
        }
        // A lone ring fills where it is, so it shows all its stars.
        SubConstellationController& ring = *picture->SubConstellationControllers().front();
        ring.OnZoomIn(true, 0, ShowHideStarCurve, true);
        ring.OnZoomInComplete(true);
    }
    if (onComplete) {
        onComplete();
    }
}

void ConstellationsHUD::ZoomOutOfRings(bool instant, Callback onComplete)
{
    // An instant zoom out does not go through ZoomTo, so running tweens must stop here, or they
    // would overwrite the scale and position set below.
    if (zooming()) {
        StopMoving();
    }
    SetState(State::ZoomingOut);
    for (int index = 0; const auto& ring : picture->SubConstellationControllers()) {
        ring->OnZoomOut(index++ == CurrentRingIndex() && IsShowingCurrent(), ZoomOutTime, ShowHideStarCurve, instant);
    }
    if (instant) {
        picture->Owner().SetLocalScale(1);
        picture->Owner().SetLocalPosition({0, 0, 0});
        OnZoomOutComplete(onComplete);
        return;
    }
    ZoomTo(1, {0, 0, 0}, ZoomOutTime, ZoomOutCurve).OnComplete([this, onComplete] { OnZoomOutComplete(onComplete); });
    PlaySound("Play_ConstellationZoom_Out");
}

// Ends both the instant and the animated way out. The callback comes last, so it finds the state
// idle and the rings already told.
void ConstellationsHUD::OnZoomOutComplete(const Callback& onComplete)
{
    SetState(State::IdleZoomedOut);
    ZoomAnimator->SetBool(ZoomAnimationCompleteProperty, true);
    for (int index = 0; const auto& ring : picture->SubConstellationControllers()) {
        ring->OnZoomOutComplete(index++ == CurrentRingIndex() && IsShowingCurrent());
    }
    PlaySound("Stop_ConstellationZoom_Out");
    if (onComplete) {
        onComplete();
    }
}

} // namespace Tessarine
