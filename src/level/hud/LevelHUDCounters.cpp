// The HUD's goals, score and moves.

#include "level/hud/LevelHUD.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "level/LevelQueries.h"
#include "level/widgets/LimitCell.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/motion/Interpolate.h"
#include "ui/widgets/motion/UITween.h"

namespace Tessarine {
namespace {

using Engine::Color;
using Engine::Tween;
using Engine::Vec3;
using Kestro::Audio::AudioEventList;
using LoopType = UI::UITween::LoopType;

constexpr float GOAL_EFFECT_SECONDS = 1;
constexpr float SCORE_STEP_SECONDS = 0.05f;
constexpr PulseConfiguration MOVE_PULSE;
constexpr PulseConfiguration EXTRA_MOVE_PULSE{.pulseScale = 1.7f, .pulseTime = 0.45f};
constexpr float EXTRA_MOVES_DELAY_SECONDS = 1;
/// By then the dialog that sold them has left.
constexpr float BOUGHT_MOVES_DELAY_SECONDS = 0.3f;
constexpr int FEW_MOVES = 5;
constexpr float WARNING_FADE_SECONDS = 1;
constexpr float WARNING_LINGER_SECONDS = 2;

/// The power of ten by which the shown score catches up: 10 for a gap of up to 100, 100 up to 1,009, and so on.
int ScoreStep(int gap)
{
    // A gap of 250 closes in seven steps: two of 100 down to 50, then five of 10.
    if (gap <= 100) {
        return 10;
    }
    int step = 100;
    // Each round drops the last digit before the test. A gap of 10,099 becomes 1,009 and settles
    // on steps of 1,000, while 10,100 becomes 1,010 and goes on to 10,000.
    for (; gap > 1009; gap /= 10) {
        step *= 10;
    }
    return step;
}

/// How the low-moves warning beats.
struct WarningBeat {
    LoopType loopType = LoopType::PINGPONG;
    int loopCount = 0;
    /// Without a time, the last one holds.
    std::optional<float> seconds;
};

WarningBeat BeatFor(int movesLeft)
{
    switch (movesLeft) {
    case 0:
        return {.loopType = LoopType::COUNT, .loopCount = 1};
    case 1:
        return {.seconds = 1.0f};
    case 2:
    case 3:
        return {.seconds = 1.5f};
    default:
        return {.loopType = LoopType::COUNT, .loopCount = 2, .seconds = 1.0f};
    }
}

// The object jumps to its largest size at once and shrinks back from there. EXTRA_MOVE_PULSE on a
// resting scale of 1 starts at 1.7 and is back at 1 after 0.45 seconds.
void Pulse(Engine::SceneObject& object, Vec3 restingScale, const PulseConfiguration& pulse)
{
    object.SetLocalScale(restingScale * pulse.pulseScale);
    Tween::Scale(object, restingScale, pulse.pulseTime).SetEase(pulse.pulseTween);
}

} // namespace

void LevelHUD::SetupGoalGrid()
{
    std::vector<IGoalState*> goals = App::GameState().Goals();
    // Cells are handed out in this order, and HandleOnGoalSummaryChanged later finds them by the
    // goal's index. That relies on indices that count up from 0 without gaps.
    std::ranges::stable_sort(goals, {}, &IGoalState::Index);
    // Further goals count, but have no place in the HUD.
    goals.resize(std::min(goals.size(), GoalGridsByNumber.size()));
    ScoreOnlyGoalGrid->Owner().SetActive(false);
    for (const auto& grid : GoalGridsByNumber) {
        grid->Owner().SetActive(false);
    }
    limitCells.clear();
    if (goals.empty()) {
        return;
    }

    // A lone score goal has a grid and an effect scale of its own. For the others,
    // goalFXScaleByNumber needs an entry for each grid in use, since at() throws on a missing one.
    const bool isScoreOnly = goals.size() == 1 && goals.front()->IsScoreGoal();
    Engine::SceneObject& goalGrid = (isScoreOnly ? ScoreOnlyGoalGrid : GoalGridsByNumber.at(goals.size() - 1))->Owner();
    goalSummaryFXScale = isScoreOnly ? goalFXScaleScoreOnly : goalFXScaleByNumber.at(goals.size() - 1);
    goalGrid.SetActive(true);
    for (const ObjectHandle& child : goalGrid.Children()) {
        // The number of cells filled so far is the next goal's place, so with two goals the third
        // child and those after it are switched off.
        child->SetActive(limitCells.size() < goals.size());
        if (child->IsActiveSelf()) {
            const auto cell = child->Find<LimitCell>();
            cell->SetGoalItem(*goals[limitCells.size()]);
            limitCells.push_back(cell);
        }
    }
}

void LevelHUD::HandleOnGoalSummaryChanged(IGoalState& goal)
{
    // The cast turns a negative index into a huge one, so this one comparison drops it along with
    // goals that got no cell.
    if (const auto index = static_cast<size_t>(goal.Index()); index < limitCells.size()) {
        limitCells[index]->UpdateGoalState(goal, objectivePulse);
    }
}

void LevelHUD::PlayGoalUpdateEffect(ObjectHandle location)
{
    if (goalSummaryChangedFXPrefab) {
        StartRoutine(ShowGoalEffect(location));
    }
}

Engine::Routine LevelHUD::ShowGoalEffect(ObjectHandle location)
{
    // The position is read only after the wait, so the effect appears where the object stands at
    // the end of the frame.
    co_await Engine::EndOfFrame();
    const ObjectHandle effect = Instantiate(goalSummaryChangedFXPrefab, location->Position());
    effect->SetLocalScale(goalSummaryFXScale);
    effect->FindInChildren<Engine::ParticleSystem>()->Play();
    Destroy(effect, GOAL_EFFECT_SECONDS);
}

void LevelHUD::OnScoreChange(int score)
{
    TargetScoreDisplay = score;
    // The running count is replaced, not joined by a second one. The new count goes on from the
    // number now shown.
    scoreRunUp.Stop();
    scoreRunUp = StartRoutine(ScoreRunUpCoroutine());
    if (!Tween::IsTweening(ScoreLabel->Owner())) {
        Pulse(ScoreLabel->Owner(), originalScoreScale, scorePulse);
    }
}

Engine::Routine LevelHUD::ScoreRunUpCoroutine()
{
    // The step is worked out anew each round and cut to the gap, so the count slows down and stops
    // exactly on the target: from 0 to 125 it shows 100, 110, 120 and 125.
    while (CurrentScoreDisplay < TargetScoreDisplay) {
        const int gap = TargetScoreDisplay - CurrentScoreDisplay;
        CurrentScoreDisplay += std::min(ScoreStep(gap), gap);
        DisplayScore();
        co_await Engine::Seconds(SCORE_STEP_SECONDS);
    }
}

void LevelHUD::DisplayScore()
{
    ScoreLabel->SetText(App::Localizer().FormatNumber(CurrentScoreDisplay));
    if (auto* sound = Kestro::Audio::SoundManager::GetInstance()) {
        sound->SetGameParameter("CurrentScore", static_cast<float>(CurrentScoreDisplay));
    }
}

void LevelHUD::OnLimitSummaryChanged(ILimitState& limit)
{
    if (!limit.IsMovesLimit()) {
        return;
    }
    MovesLabel->SetEnabled(true);
    // While the moves are cashed in, Emphasize animates the size and colour of this label, so only
    // its text may change here.
    if (!ScoreRunupInProgress) {
        PulseMoves(MOVE_PULSE);
        const Color unlessLast = limit.IsWarning() ? movesWarningColor : Color::White();
        MovesLabel->SetColor(limit.DisplayValue() <= 1 ? movesPanicColor : unlessLast);
    }
    MovesLabel->SetText(limit.DisplayString());
    if (LowMovesTween && LowMovesScaleTween) {
        LowMovesWarning(limit.DisplayValue());
    }
}

void LevelHUD::LowMovesWarning(int movesLeft)
{
    LowMovesTween->start = 0;
    LowMovesTween->stop = 1;
    if (movesLeft < 0 || movesLeft > FEW_MOVES) {
        FadeLowMovesWarning();
        return;
    }
    // A switch-off may still be pending from a time with more moves. Left running, it would turn
    // off the tweens of the new warning.
    lowMovesTurnOff.Stop();
    LowMovesTween->startFromCurrent = true;
    const WarningBeat beat = BeatFor(movesLeft);
    for (const auto& tween : {LowMovesScaleTween, LowMovesTween}) {
        tween->loopType = beat.loopType;
        tween->loopCount = beat.loopCount;
        tween->time = beat.seconds.value_or(tween->time);
        // At zero a warning that is running gets its last beat, but one that is off is not turned
        // on.
        tween->SetEnabled(tween->IsEnabled() || movesLeft > 0);
        tween->Restart();
    }
    // The number handed over rises as the moves run out: 0 with five left, 4 with one left, and 5
    // for the closing sound at none.
    Kestro::Audio::PlaySoundOfRow(movesLeft > 0 ? AudioEventList::PLAY_HUD_LOWMOVESLEFT
                                                : AudioEventList::PLAY_LASTHURRAH_MOVESLEFT_TALLY_END,
                                  FEW_MOVES - movesLeft);
}

void LevelHUD::FadeLowMovesWarning()
{
    const bool isWarning = LowMovesTween->IsEnabled();
    if (isWarning) {
        LowMovesTween->startFromCurrent = false;
        LowMovesTween->stop = 0;
        LowMovesTween->loopType = LoopType::ONCE;
        LowMovesTween->time = WARNING_FADE_SECONDS;
        LowMovesTween->Restart();
    }
    // Each call starts the wait afresh. The tweens go off after 3 seconds if a warning was
    // running, otherwise after 2.
    lowMovesTurnOff.Stop();
    lowMovesTurnOff = StartRoutine(TurnOffTweens(isWarning ? WARNING_FADE_SECONDS : 0));
}

Engine::Routine LevelHUD::TurnOffTweens(float seconds)
{
    co_await Engine::Seconds(seconds + WARNING_LINGER_SECONDS);
    LowMovesTween->SetEnabled(false);
    LowMovesScaleTween->SetEnabled(false);
}

/// Counts in, one by one, the moves that were bought before the level.
Engine::Routine LevelHUD::AddExtraMoves()
{
    co_await Engine::Seconds(EXTRA_MOVES_DELAY_SECONDS);
    // A level without a moves limit gets nothing. With three extra moves the last pulse ends 2.35
    // seconds after the start.
    LimitDescription* limit = FindMovesLimit(*level);
    for (int added = 0; limit && added < level->extraMovesAvailable; ++added) {
        limit->AddToLimit(1);
        PulseForMoreMoves();
        co_await Engine::Seconds(EXTRA_MOVE_PULSE.pulseTime);
    }
}

/// The moves that were bought in the level are there at once.
Engine::Routine LevelHUD::GreetBoughtMoves()
{
    co_await Engine::Seconds(BOUGHT_MOVES_DELAY_SECONDS);
    // PulseForMoreMoves only switches this object on, which would change nothing if it were still
    // on from an earlier time.
    UIUtils::SafeSetActive(HUDPulseAnimation, false);
    PulseForMoreMoves();
}

void LevelHUD::PulseForMoreMoves()
{
    UIUtils::SafeSetActive(HUDPulseAnimation, true);
    PulseMoves(EXTRA_MOVE_PULSE);
}

void LevelHUD::PulseMoves(const PulseConfiguration& pulse)
{
    // The small pulse that any change brings must not cut the great one short.
    Engine::SceneObject& label = MovesLabel->Owner();
    // A label that has shrunk to 1.5 refuses a pulse that peaks at or below that size, but gives
    // way to one of 1.7. The old tween is cancelled first, as two would pull at the same scale.
    if (label.LocalScale().x < pulse.pulseScale) {
        Tween::CancelAll(label);
        Pulse(label, Vec3(1), pulse);
    }
}

void LevelHUD::StartScoreRunUp()
{
    // The flag lets only the first call through. A second would enlarge the labels again, to 1.15
    // times 1.15.
    if (!std::exchange(ScoreRunupInProgress, true)) {
        Emphasize(1.15f, Color::White(), movesCashInColor, 0.35f);
    }
}

void LevelHUD::StopScoreRunUp()
{
    if (std::exchange(ScoreRunupInProgress, false)) {
        // A factor of 0.87 undoes the growth of 1.15, as their product is about 1.0005, and the
        // colours run the other way.
        Emphasize(0.87f, movesCashInColor, Color::White(), 0.5f);
    }
}

/// In real time, since the board's ending slows game time down and speeds it up.
void LevelHUD::Emphasize(float growth, Color from, Color to, float seconds)
{
    for (const LabelHandle& label : {MovesLabel, ScoreLabel}) {
        const Vec3 scale = label->Owner().LocalScale();
        // The routines outlive this loop, so each callback holds its own copy of the handle.
        StartRoutine(Interpolate::RealTime(scale, scale * growth, seconds,
                                           [label](Vec3 value) { label->Owner().SetLocalScale(value); }));
        StartRoutine(Interpolate::RealTime(from, to, seconds, [label](Color value) { label->SetColor(value); }));
    }
}

} // namespace Tessarine
