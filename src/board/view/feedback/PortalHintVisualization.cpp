/*
 * Shows which entrances lead to a portal's exit by sending an effect from each along a cubic
 * Bezier arc. `ShowLinks` gives the effects the same round length but staggered delays. Each then
 * runs its own clock in `OnUpdate`: it waits for its delay, flies, rests until the round ends,
 * pauses on negative time, then jumps back and starts over.
 */
#include "board/view/feedback/PortalHintVisualization.h"

#include "board/view/BoardProperties.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

namespace {

/// The arc bends by this much over that distance or more, and in proportion over less.
constexpr float SplineHeight = 3;
constexpr float SplineHeightCappedDistance = 10;

} // namespace

PortalHintParams::PortalHintParams(Engine::Vec3 start, Engine::Vec3 destination, bool flip, float delay)
    : HintStart(start), HintDestination(destination), Delay(delay)
{
    const Engine::Vec3 way = destination - start;
    const Engine::Vec3 direction = Engine::Normalized(way);
    // A way of 5 gives a height of 1.5; 10 and 20 both give 3. The curve itself swings out to
    // three quarters of that, as the anchors only pull at it.
    const float height = SplineHeight * std::min(glm::length(way) / SplineHeightCappedDistance, 1.0f);
    const Engine::Vec3 bend = Engine::Vec3(-direction.y, direction.x, 0) * (flip ? -height : height);
    Anchor1 = start + way * 0.25f + bend;
    Anchor2 = start + way * 0.75f + bend;
}

Engine::Vec3 PortalHintParams::CalculateBezierPoint(float t) const
{
    const float u = 1 - t;
    return u * u * u * HintStart + 3 * u * u * t * Anchor1 + 3 * u * t * t * Anchor2 + t * t * t * HintDestination;
}

void PortalHintVisualization::ShowLinks(const ViewCell& exit, bool flipSpline, float delay)
{
    const TeleportParameters& portals = BoardProperties::Instance()->teleportParameters;
    // Long enough for the last to arrive: with a flight of 2 s, a delay of 0.5 s and three
    // entrances, the last sets off at 1.5 s and a round lasts 3.5 s. The shared length keeps later
    // rounds in step.
    const float seconds = portals.HintDuration + delay * static_cast<float>(exit.TeleportLinks.size());
    float startDelay = 0;
    for (const CellHandle& entrance : exit.TeleportLinks) {
        // Counted even for an entrance that is gone, so the rhythm of the others stays the same.
        startDelay += delay;
        if (entrance && portals.TeleportLinkHintEffect) {
            const ObjectHandle effect = Instantiate(portals.TeleportLinkHintEffect, entrance->Position());
            const PortalHintParams arc(entrance->Position(), exit.Position(), flipSpline, startDelay);
            effect->Add<PortalHintVisualization>()->Setup(seconds, arc);
        }
        flipSpline = !flipSpline;
    }
}

void PortalHintVisualization::Setup(float seconds, const PortalHintParams& arc)
{
    totalTime = seconds;
    hint = arc;
    ViewBoard::Instance()->OnBoardActiveEvent.Add(this, &PortalHintVisualization::TerminateHint);
}

void PortalHintVisualization::TerminateHint()
{
    // It stops where it is, so that its trail can die out.
    SetEnabled(false);
    GameUtils::AllowFXToComplete(Owner());
}

bool PortalHintVisualization::IsReadyToRestart() const
{
    // Looks one frame ahead, so the jump comes before the clock passes zero. The first round
    // starts at 0 and needs no jump, since the object was made at the entrance.
    return timeElapsed < 0 && timeElapsed + Engine::Time::Delta() >= 0;
}

void PortalHintVisualization::OnUpdate()
{
    const TeleportParameters& portals = BoardProperties::Instance()->teleportParameters;
    if (IsReadyToRestart()) {
        // Switched off for the jump, so that it draws no trail on the way back.
        Owner().SetActive(false);
        Owner().SetPosition(hint.HintStart);
        Owner().SetActive(true);
    }

    timeElapsed += Engine::Time::Delta();
    const float progress = (timeElapsed - hint.Delay) / portals.HintDuration;
    if (IsInterpolationComplete()) {
        timeElapsed = -portals.ResetDuration;
    } else if (progress > 0 && progress <= 1) {
        Owner().SetPosition(hint.CalculateBezierPoint(progress));
    }
}

} // namespace Tessarine::View
