/*
 * Runs an effect through its timed life and lets the board wait on it through two kinds of event.
 * The first run starts a routine that unlocks the board, calls the subclass hook and at last
 * destroys the object. The events only read the effect's flags through handles.
 */
#include "board/view/effects/ViewEffect.h"

#include "board/view/ViewBoard.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

/// Finishes at an effect's moment of impact.
class ImpactEvent final : public IBoardEvent {
public:
    explicit ImpactEvent(ViewEffect* effect) : effect(effect) {}

    bool IsActive() const override { return false; }
    // An effect destroyed before its impact counts as finished, so nothing waits for it forever.
    bool IsFinished() const override { return !effect || effect->IsVisualEventTriggered(); }

private:
    Engine::Handle<ViewEffect> effect;
};

/// Lasts while an effect holds the board.
class LifespanEvent final : public IBoardEvent {
public:
    explicit LifespanEvent(ViewEffect* effect) : effect(effect) {}

    // By default an effect stays active after it has finished, because the started flag is not
    // cleared; check IsFinished as well.
    bool IsActive() const override { return effect && effect->IsActive(); }
    bool IsFinished() const override { return !effect || effect->IsFinished(); }

private:
    Engine::Handle<ViewEffect> effect;
};

} // namespace

void ViewEffect::Describe(Engine::Fields<ViewEffect>& fields)
{
    fields.Add("LockBoardDuration", &ViewEffect::LockBoardDuration);
    fields.Add("EffectDuration", &ViewEffect::EffectDuration);
    fields.Add("DelayDuration", &ViewEffect::DelayDuration);
    fields.Add("EffectColor", &ViewEffect::EffectColor);
    fields.Method("TriggerVisualEvent", &ViewEffect::TriggerVisualEvent);
}

IBoardEvent* ViewEffect::VisualEvent()
{
    return ViewBoard::Instance()->Arena().New<ImpactEvent>(this);
}

IBoardEvent* ViewEffect::EffectLifespan()
{
    return ViewBoard::Instance()->Arena().New<LifespanEvent>(this);
}

void ViewEffect::OnFirstRun()
{
    StartRoutine(RunDuration());
}

Engine::Routine ViewEffect::RunDuration()
{
    started = true;
    if (LockBoardDuration > 0) {
        co_await Engine::Seconds(LockBoardDuration);
    }
    // Set before the hook, which therefore already sees the board as unlocked.
    boardUnlocked = true;
    OnBoardUnlocked();
    // Both durations count from the start: a lock of 1 and an effect of 3 wait 1, then 2. If the
    // lock is the longer, the object goes as soon as the board is unlocked.
    if (EffectDuration > LockBoardDuration) {
        co_await Engine::Seconds(EffectDuration - LockBoardDuration);
    }
    Destroy(Owner());
}

} // namespace Tessarine::View
