/*
 * Holds small independent components: a delayed camera shake, mirrored art, a jump for the gems
 * above a detonation, a sweeping light and a moustache that leaves its gem. They start by
 * themselves on their first run, except the moustache, which waits for OnDeleteGroupAction. In the
 * light, a routine and OnUpdate share activeTime: Pulse resets it and sets the brightness, while
 * OnUpdate advances it and turns the light.
 */
#include "board/animation/effects/Flourishes.h"

#include "board/animation/Motion.h"
#include "board/animation/actions/FallAction.h"
#include "board/elements/camera/CameraController.h"
#include "board/view/effects/ViewEffect.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"

namespace Tessarine::View {

namespace {

/// The row just above a detonation is part of it.
constexpr int NEAREST_KICKED_ROW = 2;
constexpr float SECONDS_BETWEEN_PULSES = 15;
constexpr int RAMP_STEPS = 10;

void KickFaller(IViewAction* action, float speed)
{
    // A cast of null gives null, so a missing action and one that is no fall are both passed over.
    const auto* fall = dynamic_cast<FallAction*>(action);
    if (const PieceHandle piece = fall ? fall->Faller() : PieceHandle()) {
        piece->BumpUp(speed);
    }
}

void Kick(ViewCell& cell, float speed)
{
    // Gems that wait to fall in are reached through the entrance's actions, the current one and
    // the queued ones alike.
    if (const SpawnWaypoint* entrance = cell.GetSpawnWaypoint(0)) {
        KickFaller(entrance->CurrentAction(), speed);
        for (IViewAction* action : entrance->ActionQueue()) {
            KickFaller(action, speed);
        }
    }
    if (cell.Piece && cell.Piece->BaseGem) {
        cell.Piece->BumpUp(speed);
    }
}

} // namespace

void CameraShake::Describe(Engine::Fields<CameraShake>& fields)
{
    fields.Add("Delay", &CameraShake::delay);
    fields.Add("ShakeIntensity", &CameraShake::shakeIntensity);
    fields.Add("ShakeSeconds", &CameraShake::shakeSeconds);
}

void CameraShake::OnFirstRun()
{
    CallAfter(delay, [this] { CameraController::Instance()->ShakeForSeconds(shakeIntensity, shakeSeconds); });
}

void LeanInward::OnFirstRun()
{
    if (Owner().Position().x > Engine::Camera::Main()->Owner().Position().x) {
        Owner().SetLocalScale({-1, 1, 1});
    }
}

void VerticalKick::Describe(Engine::Fields<VerticalKick>& fields)
{
    fields.Add("MaxInitialVelocity", &VerticalKick::maxInitialVelocity);
    fields.Add("Delay", &VerticalKick::delay);
}

void VerticalKick::OnFirstRun()
{
    CallAfter(delay, [this] { KickPiecesAbove(); });
}

void VerticalKick::KickPiecesAbove() const
{
    // Looked up when the delay has passed, not at the start; if the initiator has no cell by then,
    // nothing is kicked.
    const auto effect = Owner().Find<ViewEffect>();
    const PieceHandle initiator = effect ? effect->GetInitiator() : PieceHandle();
    const CellHandle center = initiator ? initiator->OwnerCell() : CellHandle();
    if (!center) {
        return;
    }
    for (const CellHandle& cell : ViewBoard::Instance()->ActiveCells()) {
        // Y grows downward. For a detonation at X 4, Y 6 this takes columns 3 to 5 from row 4
        // upward, by default with speed 10 in column 4 and 5 in the other two; row 5 is left out.
        if (std::abs(cell->X - center->X) <= 1 && cell->Y <= center->Y - NEAREST_KICKED_ROW) {
            Kick(*cell, cell->X == center->X ? maxInitialVelocity : maxInitialVelocity / 2);
        }
    }
}

void PulseLightEffect::Describe(Engine::Fields<PulseLightEffect>& fields)
{
    fields.Add("InitialRotation", &PulseLightEffect::initialRotation);
    fields.Add("FinalRotation", &PulseLightEffect::finalRotation);
    fields.Add("Transition", &PulseLightEffect::transition);
    fields.Add("Duration", &PulseLightEffect::duration);
    fields.Add("MaxIntensity", &PulseLightEffect::maxIntensity);
    fields.Add("PulseLight", &PulseLightEffect::pulseLight);
}

void PulseLightEffect::OnFirstRun()
{
    pulseLight->SetEnabled(false);
    StartRoutine(Pulse());
}

Engine::Routine PulseLightEffect::Pulse()
{
    // With the default values a pulse rises in 10 steps of 0.02 seconds, holds for 1 - 2 * 0.2 =
    // 0.6 and falls in 10 more steps, 1 second in all. The hold has a length only while duration
    // is more than twice transition.
    while (true) {
        co_await Engine::Seconds(SECONDS_BETWEEN_PULSES);
        pulseLight->SetEnabled(true);
        activeTime = 0;
        for (int step = 1; step <= RAMP_STEPS; ++step) {
            co_await RampStep(step);
        }
        co_await Engine::Seconds(duration - 2 * transition);
        // The rise has already shown the top step, so the fall starts one below it. It ends at 0,
        // which leaves the light enabled but dark.
        for (int step = RAMP_STEPS - 1; step >= 0; --step) {
            co_await RampStep(step);
        }
    }
}

Engine::Wait PulseLightEffect::RampStep(int step)
{
    pulseLight->intensity = maxIntensity * SmoothStep(step, RAMP_STEPS);
    return Engine::Seconds(transition / RAMP_STEPS);
}

void PulseLightEffect::OnUpdate()
{
    // Counts on through the pauses as well; once it is past duration, the light keeps its last
    // rotation until Pulse resets the time.
    activeTime += Engine::Time::Delta();
    if (activeTime <= duration) {
        const float turned = SmoothStep(Progress(activeTime, duration));
        pulseLight->Owner().SetRotation(
            Engine::Slerp(Engine::FromEuler(initialRotation), Engine::FromEuler(finalRotation), turned));
    }
}

void MoustacheEffect::Describe(Engine::Fields<MoustacheEffect>& fields)
{
    fields.Add("animator", &MoustacheEffect::animator);
    fields.Method("OnDeleteGroupAction", &MoustacheEffect::OnDeleteGroupAction);
    fields.Method("OnAnimationComplete", &MoustacheEffect::OnAnimationComplete);
}

void MoustacheEffect::OnDeleteGroupAction()
{
    // Has to be found before the moustache changes its parent, since the search goes up from where
    // it hangs now.
    const auto canvas = Owner().FindInParents<Engine::Canvas>();
    holder = Engine::CreateObject("_moustacheEffectParent", canvas ? ObjectHandle(canvas->Owner()) : ObjectHandle());
    holder->SetPosition(Owner().Position());
    Owner().SetParent(holder);
    animator->SetTrigger("OnDeleteGroupAction");
    animator->SetEnabled(true);
}

void MoustacheEffect::OnAnimationComplete()
{
    Engine::Destroy(holder);
}

/// A hammer or a blast can take the moustache back out of its holder, along with the rest of the gem's art.
void MoustacheEffect::OnDestroy()
{
    Engine::Destroy(holder);
}

} // namespace Tessarine::View
