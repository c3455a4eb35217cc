/*
 * Plays the end of a level on the board. The nested Listener hears the win or loss, takes a
 * sequence from the object pool, prepares it with Initialize and starts one of two coroutines. The
 * win flow waits on state that other methods change: hub events set isFinaleOver and move
 * holdRefs, while OnUpdate advances the timers behind the score run-up and the shattering. Both
 * flows end in HandOver. The object is reused, so whatever Initialize subscribes to or switches on
 * must be undone by ResetState before it goes back to the pool.
 */
#include "board/elements/hurrah/LastHurrah.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "app/ObjectPoolManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/AudioEventList.h"
#include "audio/MixManager.h"
#include "audio/MusicManager.h"
#include "audio/SoundManager.h"
#include "board/elements/camera/CameraController.h"
#include "board/model/ModelBoard.h"
#include "board/model/commands/IModelTransition.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LevelDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "level/hud/LevelHUD.h"
#include "level/widgets/StarMeter.h"
#include "shell/hud/Hud.h"

namespace Tessarine::View {

using namespace Engine;
using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;
using Kestro::Audio::SoundManager;

namespace {

constexpr int STARS_FOR_SHATTER = 3;
constexpr float CAMERA_HOLD_STEP = 0.1f;

// False without a level as well. The answer decides the zooms with their slow motion, the pan-up
// sound and the shattering, but not the hold or the fireworks.
bool WantsRealLastHurrah()
{
    const LevelDescription* level = App::GameState().Level();
    return level && !level->DisableLastHurrah;
}

bool WantsFireworks()
{
    const LevelDescription* level = App::GameState().Level();
    return level && !level->DisableLastHurrahFireworks;
}

bool IsMusicAudible()
{
    const auto* mix = SoundManager::GetMixManager();
    return mix && !mix->isMusicMuted();
}

// Stretches a wait so that it ends on the music's eighth notes; without a music manager the wait
// stays as it is.
float OnTheBeat(float seconds)
{
    const auto* music = SoundManager::GetMusicManager();
    return music ? music->ConvertDurationToNextSyncedEighthNote(seconds) : seconds;
}

// Damage with a wind-up counts as started only when its DamageInitiated event has finished, so the
// camera doesn't move in during the wind-up. A null event counts as started, or the win flow would
// wait for ever.
bool HasStarted(IBoardEvent* event)
{
    if (auto* damage = dynamic_cast<Model::IDamageTransition*>(event); damage && damage->HasWindUp()) {
        return damage->DamageInitiated()->IsFinished();
    }
    return !event || event->IsActive() || event->IsFinished();
}

// The result may be empty, which both handlers test for. The prefab used here must be the one
// ReturnObjectsToPool releases to.
Handle<LastHurrah> TakeSequenceFromPool()
{
    const ObjectHandle prefab = BoardProperties::Instance()->LastHurrahSequencePrefab;
    const ObjectHandle object = ObjectPoolManager::Instance()->GetObjectFromPool(prefab);
    object->SetParent({});
    return object->Find<LastHurrah>();
}

} // namespace

// The board is kept by reference, so it must outlive the listener.
LastHurrah::Listener::Listener(Model::IModelGame& game, Model::IModelBoard& board) : board(board)
{
    game.OnWinGame.Add(this, &Listener::HandleOnWinGame);
    game.OnLoseGame.Add(this, &Listener::HandleOnLoseGame);
}

void LastHurrah::Listener::HandleOnWinGame(const Model::IModelGame::Outcome& outcome)
{
    if (const auto sequence = TakeSequenceFromPool()) {
        // This event holds the board's cascades back until the win flow triggers it. It is made
        // only once a sequence is at hand, since without one nothing would trigger it.
        auto* progression = ViewBoard::Instance()->Arena().New<TriggerEvent>();
        board.BlockCascadeProgression(progression);
        sequence->Initialize();
        // The flow takes this list by value: a coroutine runs on after the handler has returned,
        // when a reference to a local would dangle.
        const Model::CellList participants(outcome.Participants.begin(), outcome.Participants.end());
        sequence->StartRoutine(sequence->SequenceFlowOnWin(outcome.Why, participants, *progression));
    }
}

void LastHurrah::Listener::HandleOnLoseGame(const Model::IModelGame::Outcome& /*outcome*/)
{
    if (const auto sequence = TakeSequenceFromPool()) {
        sequence->Initialize();
        sequence->StartRoutine(sequence->SequenceFlowOnLoss());
    }
}

// Run state such as holdRefs or isFinaleOver is not bound here; Initialize sets it for each use.
void LastHurrah::Describe(Fields<LastHurrah>& fields)
{
    fields.Add("defaultCameraHoldTime", &LastHurrah::defaultCameraHoldTime);
    fields.Add("SlowMotionTimeScale", &LastHurrah::slowMotionTimeScale);
    fields.Add("TimeScaleTransitionTime", &LastHurrah::timeScaleTransitionTime);
    fields.Add("defaultZoomInTransitionTime", &LastHurrah::defaultZoomInTransitionTime);
    fields.Add("defaultZoomOutTransitionTime", &LastHurrah::defaultZoomOutTransitionTime);
    fields.Add("BeatZoomInTransitionTime", &LastHurrah::beatZoomInTransitionTime);
    fields.Add("BeatZoomOutTransitionTime", &LastHurrah::beatZoomOutTransitionTime);
    fields.Add("ZoomPaddingIfNotMaxZoomed", &LastHurrah::zoomPaddingIfNotMaxZoomed);
    fields.Add("MinBoardWidthWhenMaxZoomed", &LastHurrah::minBoardWidthWhenMaxZoomed);
    fields.Add("StarMeterSpeedUp", &LastHurrah::starMeterSpeedUp);
    fields.Add("ScoreFinalizedLingerTime", &LastHurrah::scoreFinalizedLingerTime);
    fields.Add("ScoreRunupDelay", &LastHurrah::scoreRunupDelay);
    fields.Add("defaultScoreRunupDelayTimePerIncrement", &LastHurrah::defaultScoreRunupDelayTimePerIncrement);
    fields.Add("ScoreRunupDelayAcceleration", &LastHurrah::scoreRunupDelayAcceleration);
    fields.Add("ShatterBackboardDelay", &LastHurrah::shatterBackboardDelay);
    fields.Add("Fireworks", &LastHurrah::fireworks);
    fields.Add("Fireworks_Low", &LastHurrah::fireworksLow);
}

// Must run before either flow starts, because a reused object still has the flags and counts of
// its last level. slowdownRequested needs no reset here, as EndSlowMotion has cleared it on the
// way to the pool.
void LastHurrah::Initialize()
{
    holdRefs = 0;
    isFinaleOver = false;
    hasHandedOver = false;

    IGameStateProvider& hub = App::GameState();
    hub.OnScoreFinalized.Add(this, &LastHurrah::HandleOnScoreFinalized);
    hub.OnLastHurrahExplosionComplete.Add(this, [this] { isFinaleOver = true; });
    hub.OnScoreRunupInProgress.Add(this, &LastHurrah::HandleOnScoreRunupInProgress);
    hub.OnLastHurrahHoldRef.Add(this, &LastHurrah::HandleOnLastHurrahHoldRef);
    hub.OnGameResetFromLoss.Add(this, &LastHurrah::ReturnObjectsToPool);
    hub.OnAboutToLoadIntoMapScene.Add(this, &LastHurrah::ReturnObjectsToPool);
    hub.OnAboutToLoadIntoLevelScene.Add(this, &LastHurrah::ReturnObjectsToPool);

    // LaunchFireworks leaves its set active, so a reused sequence has to switch it off before the
    // next win.
    for (const ObjectHandle& set : {fireworks, fireworksLow}) {
        if (set) {
            set->SetActive(false);
        }
    }
    if (const auto hud = Hud::Instance()->GetLevelHUD()) {
        hud->LastHurrahBegun(true);
    }
}

void LastHurrah::OnUpdate()
{
    timers.Update(Time::Delta());
    if (const auto hud = Hud::Instance()->GetLevelHUD()) {
        hud->LastHurrahSpeedUp(App::TimeScaleManager().TimeMultiplier() > 1);
    }
}

void LastHurrah::OnDestroy()
{
    EndSlowMotion();
}

// Runs in the order zoom in, hold, fireworks, zoom out, wait for the score, hand over. A level
// without the real last hurrah skips the zooms but still spends the hold and the zoom-out time.
Routine LastHurrah::SequenceFlowOnWin(IBoardEvent* winEvent, Model::CellList participants, TriggerEvent& progression)
{
    CameraController::Instance()->KickHard();
    ViewBoard::Instance()->AnchorAllGroupsCommand();
    // Read once, so that a zoom in is matched by a zoom out, with both times taken from the same
    // pair of fields.
    const bool zooms = WantsRealLastHurrah();
    const bool beatSync = zooms && IsMusicAudible();
    co_await Until([&] { return HasStarted(winEvent); });

    if (zooms) {
        ZoomIn(participants, beatSync ? beatZoomInTransitionTime : defaultZoomInTransitionTime);
    }
    co_await HoldCamera();

    if (const auto meter = StarMeter::Instance()) {
        meter->meterSpeed /= starMeterSpeedUp;
    }
    if (WantsFireworks()) {
        LaunchFireworks();
    }
    // Releases the cascades that the listener blocked. This has to come before the wait for
    // isFinaleOver, not after it, or the board would stay blocked during that wait.
    progression.Trigger();
    const float zoomOutSeconds = beatSync ? beatZoomOutTransitionTime : defaultZoomOutTransitionTime;
    if (zooms) {
        ZoomOut(zoomOutSeconds);
    }
    co_await Seconds(zoomOutSeconds);

    co_await Until([&] { return isFinaleOver; });
    co_await Seconds(OnTheBeat(scoreFinalizedLingerTime));
    // Tested after the linger, so a hold that an effect takes during it still delays the
    // hand-over.
    co_await Until([&] { return holdRefs < 1; });
    co_await Until([] { return !ViewBoard::Instance()->HasAction(); });
    HandOver();
}

Routine LastHurrah::SequenceFlowOnLoss()
{
    // A hypercube's swap takes longer than the hold, and until it has been seen the HUD knows of no loss.
    co_await Until([] { return App::GameState().GameLost(); });
    // The same length as the hold after a win, but waited out in one go, without HoldCamera's
    // correction for the time scale.
    co_await Seconds(defaultCameraHoldTime);
    HandOver();
}

/// Counts real seconds, but only while game time moves: a pause must not use the hold up.
Routine LastHurrah::HoldCamera() const
{
    // A step of 0.1 at a time scale of 0.25 counts as 0.4, so about five steps use up a hold of 2.
    // Waiting for a scale above zero also keeps the division from yielding infinity, which would
    // end the hold at once.
    for (float left = defaultCameraHoldTime; left >= 0;) {
        co_await Until([] { return Time::Scale() > 0; });
        left -= CAMERA_HOLD_STEP / Time::Scale();
        co_await Seconds(CAMERA_HOLD_STEP);
    }
}

// The slowdown is registered under this object and must be ended under it too, which
// slowdownRequested keeps track of.
void LastHurrah::ZoomIn(const Model::CellList& participants, float seconds)
{
    PlaySound(AudioEventList::PLAY_LASTHURRAH_ZOOMIN);
    App::TimeScaleManager().SlowdownBegin(this, slowMotionTimeScale, timeScaleTransitionTime);
    slowdownRequested = true;
    CameraController::Instance()->ZoomInOnCells(ViewBoard::Instance()->FromHandles(participants),
                                                zoomPaddingIfNotMaxZoomed, minBoardWidthWhenMaxZoomed, seconds);
}

void LastHurrah::ZoomOut(float seconds)
{
    PlaySound(AudioEventList::PLAY_LASTHURRAH_ZOOMOUT);
    EndSlowMotion();
    CameraController::Instance()->ZoomOut(seconds);
}

// ZoomOut, ResetState and OnDestroy all come here. The flag is cleared as it is read, so each
// SlowdownBegin gets one SlowdownEnd, even when the level is left in the middle of the zoom.
void LastHurrah::EndSlowMotion()
{
    if (std::exchange(slowdownRequested, false)) {
        App::TimeScaleManager().SlowdownEnd(this, timeScaleTransitionTime);
    }
}

void LastHurrah::LaunchFireworks()
{
    if (const ObjectHandle set = BoardProperties::IsHighDetail() ? fireworks : fireworksLow) {
        set->SetActive(true);
    }
    PlaySound(AudioEventList::PLAY_LASTHURRAH_FIREWORK_INITIAL, fireworks);
}

// The flag is set before the HUD is told, so HasHandedOver is already true while
// FinishLevelSequence runs. It is set without a HUD too.
void LastHurrah::HandOver()
{
    hasHandedOver = true;
    if (const auto hud = Hud::Instance()->GetLevelHUD()) {
        hud->FinishLevelSequence();
    }
}

// The timer lives in the level's arena and is driven by this component's OnUpdate. A null gate
// means that it waits for no other event.
TimerEvent* LastHurrah::StartTimer(float seconds, const IBoardEvent* gate)
{
    return ViewBoard::Instance()->Arena().New<TimerEvent>(timers, seconds, gate);
}

// Chains every step of the run-up to a timer that has the previous timer as its gate, with gaps
// that shrink. By default the first delay is 0, the second 0.3 * 0.97 = 0.291 and the third about
// 0.282.
void LastHurrah::HandleOnScoreRunupInProgress(const std::vector<ChainEvent*>& runupChain)
{
    const TimerEvent* previous = nullptr;
    float gap = defaultScoreRunupDelayTimePerIncrement;
    for (ChainEvent* step : runupChain) {
        previous = StartTimer(previous ? gap : scoreRunupDelay, previous);
        step->ChainTo(previous);
        gap *= 1 - scoreRunupDelayAcceleration;
    }
    if (WantsRealLastHurrah()) {
        PlaySound(AudioEventList::PLAY_LASTHURRAH_PANUP);
    }
}

// With three stars the backboard shatters, and the win flow waits until the explosion is reported
// complete. Otherwise there is nothing to wait for, so completion is reported at once.
void LastHurrah::HandleOnScoreFinalized(bool /*win*/, int /*score*/, int stars)
{
    if (stars == STARS_FOR_SHATTER && WantsRealLastHurrah()) {
        ShatterBackboard();
    } else {
        App::GameState().NotifyLastHurrahExplosionComplete();
    }
}

void LastHurrah::ShatterBackboard()
{
    // The slam dunk and its sound are scheduled separately, so both must use the same delay to
    // stay together.
    ViewBoard::Instance()->Model().DoASlamDunk(StartTimer(shatterBackboardDelay, nullptr));
    CallAfter(shatterBackboardDelay, [] { PlaySound(AudioEventList::PLAY_LASTHURRAH_BOARDEXPLODE); });
}

// The state is reset before the release, since from then on the pool may hand the object out
// again.
void LastHurrah::ReturnObjectsToPool()
{
    Owner().SetActive(false);
    ResetState();
    const ObjectHandle prefab = BoardProperties::Instance()->LastHurrahSequencePrefab;
    ObjectPoolManager::Instance()->ReleaseObjectToPool(prefab, Owner(), false);
}

void LastHurrah::ResetState()
{
    CancelCalls();
    // The timers belong to the level's arena, which a pooled sequence outlives.
    timers = {};
    EndSlowMotion();
    if (const auto hud = Hud::Instance()->GetLevelHUD()) {
        hud->LastHurrahBegun(false);
    }

    // Mirrors the subscriptions in Initialize. One left behind would reach a pooled sequence, and
    // be doubled at its next use.
    IGameStateProvider& hub = App::GameState();
    hub.OnScoreFinalized.RemoveAll(this);
    hub.OnLastHurrahExplosionComplete.RemoveAll(this);
    hub.OnScoreRunupInProgress.RemoveAll(this);
    hub.OnLastHurrahHoldRef.RemoveAll(this);
    hub.OnGameResetFromLoss.RemoveAll(this);
    hub.OnAboutToLoadIntoMapScene.RemoveAll(this);
    hub.OnAboutToLoadIntoLevelScene.RemoveAll(this);
}

} // namespace Tessarine::View
