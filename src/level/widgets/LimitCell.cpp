/*
 * Shows one goal or limit and plays out its changes. The setters fill the cell at once, while
 * UpdateGoalState queues snapshots that a routine shows one at a time. Separately, OnUpdate
 * follows a press and, once it has lasted long enough, highlights the matching board cells and
 * puts a hint on the HUD. Both paths share lastQuantity, the number on show, and the queue, so
 * that the hint agrees with the number the player sees.
 */
#include "level/widgets/LimitCell.h"

#include "app/flow/IGameState.h"
#include "audio/SoundManager.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/view/ViewBoard.h"
#include "content/descriptors/Descriptors.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"
#include "level/hud/LevelHUD.h"
#include "shell/hud/Hud.h"
#include "tutorial/CellHighlightController.h"

namespace Tessarine {

using Engine::Tween;
using Kestro::Audio::AudioEventList;
using View::ViewBoard;

namespace {

constexpr int NO_QUANTITY = -1;
constexpr float CHECKMARK_START_SCALE = 1.5f;
constexpr float CHECKMARK_SECONDS = 0.5f;
constexpr float FIRST_UPDATE_DELAY = 0.25f;
constexpr float UPDATE_DELAY_DECAY = 0.93f;
constexpr float SHORTEST_UPDATE_DELAY = 0.02f;

bool MatchesGoal(const Model::ModelCell& cell, const GoalDescription& goal)
{
    using Alchemy = Model::AlchemyStateDescription;
    const Descriptor* wanted = goal.VariableDescriptor;
    // This goal is about the state of the cell itself, so whatever piece or fixture lies there is
    // ignored.
    if (wanted == Descriptors::dAlchemy()) {
        return cell.AlchemyState == Alchemy::Clear || cell.AlchemyState == Alchemy::Lead;
    }
    const auto pieceHasIt = [&](const Model::ModelPiece& piece) {
        return piece.HasDescriptor(wanted) || piece.MatchDescriptors.Contains(wanted);
    };
    // A piece can match by its own descriptors or by its match descriptors, a fixture only by its
    // own. An empty cell matches nothing here.
    return (cell.Piece && pieceHasIt(*cell.Piece)) || (cell.Fixture && cell.Fixture->HasDescriptor(wanted));
}

std::vector<glm::ivec2> GridPositionsOf(const GoalDescription& goal)
{
    std::vector<glm::ivec2> positions;
    for (const Model::ModelCell* cell : ViewBoard::Instance()->Model().ActiveCells()) {
        if (MatchesGoal(*cell, goal)) {
            positions.emplace_back(cell->X, cell->Y);
        }
    }
    return positions;
}

/// A goal's text is a clause, which needs a capital to stand alone.
std::string HintFor(const GoalDescription& goal, int quantity)
{
    const std::string clause =
        quantity == 1 ? goal.GetSingularDescriptionString(1) : goal.GetDescriptionString(quantity);
    // In UTF-8, every byte of a letter after its first has the form 10xxxxxx. An "é" is C3 A9, and
    // A9 & C0 is 80, so both bytes go to ToUpper together instead of being split.
    const auto continuesLetter = [](char byte) { return (byte & 0xC0) == 0x80; };
    // The search starts at the second byte, which an empty clause does not have.
    const auto rest =
        clause.empty() ? clause.end() : std::find_if_not(clause.begin() + 1, clause.end(), continuesLetter);
    return Engine::Text::ToUpper(std::string(clause.begin(), rest)) + std::string(rest, clause.end());
}

} // namespace

void LimitCell::Describe(Engine::Fields<LimitCell>& fields)
{
    fields.Add("IconSprite", &LimitCell::IconSprite);
    fields.Add("Quantity", &LimitCell::Quantity);
    fields.Add("QuantityBackground", &LimitCell::QuantityBackground);
    fields.Add("allCaption", &LimitCell::allCaption);
    fields.Add("Checkmark", &LimitCell::Checkmark);
    fields.Add("TouchEffectPrefab", &LimitCell::TouchEffectPrefab);
    fields.Add("goalUpdateDelayPerStep", &LimitCell::goalUpdateDelayPerStep);
    fields.Add("highlightGoalOnPress", &LimitCell::highlightGoalOnPress);
    fields.Add("pressTimeBeforeHighlight", &LimitCell::pressTimeBeforeHighlight);
}

void LimitCell::OnEnable()
{
    // Updates left from an earlier activation are dropped. With the routine stopped too, the next
    // UpdateGoalState counts as the first of a burst and starts a new one.
    goalUpdateQueue.clear();
    goalUpdates.Stop();
}

void LimitCell::OnFirstRun()
{
    // Pulse scales from this value and returns to it, so it is read before any pulse can have
    // changed it.
    if (Quantity) {
        originalQuantityScale = Quantity->Owner().LocalScale();
    }
}

void LimitCell::SetGoalItem(const GoalItem& item)
{
    goal = item.Goal;
    // A goal without a valid value of its own shows its initial target once there is a board.
    // Before that the negative quantity makes SetDetails show allCaption instead of a number.
    const int census = ViewBoard::Instance() ? goal->InitialTarget : NO_QUANTITY;
    SetDetails(goal->GoalSprite, goal->GoalValueValid ? item.Value : census);
    SetCompleted(false);
}

void LimitCell::SetGoalItem(const IGoalState& state)
{
    goal = &state.GoalDescription();
    SetDetails(state.GoalSprite(), state.DisplayValue());
    SetCompleted(false);
}

// Sets no goal, so a cell that has only ever held a limit never starts a highlight: FollowPress
// gives up without one.
void LimitCell::SetLimitItem(const LimitItem& item)
{
    SetDetails(item.Limit->LimitSprite, item.Limit->LimitValueValid ? item.Value : NO_QUANTITY);
}

void LimitCell::SetDetails(Engine::Sprite* sprite, int quantity)
{
    IconSprite->SetSprite(sprite);
    // The sentinel -1 is stored as 0, because HintFor takes this value as a real quantity.
    lastQuantity = std::max(quantity, 0);
    if (QuantityBackground) {
        QuantityBackground->SetActive(quantity >= 0);
    }
    if (allCaption) {
        allCaption->SetActive(quantity < 0);
    }
    if (Quantity) {
        Quantity->SetText(quantity >= 0 ? std::to_string(quantity) : "");
    }
}

void LimitCell::SetCompleted(bool isCompleted)
{
    completed = isCompleted;
    if (Quantity) {
        Quantity->Owner().SetActive(!completed);
    }
    // Only a change of the checkmark goes further, so several complete updates in a row play the
    // sound and the animation once.
    if (!Checkmark || Checkmark->IsActiveSelf() == completed) {
        return;
    }
    Checkmark->SetActive(completed);
    if (completed) {
        Checkmark->SetLocalScale(CHECKMARK_START_SCALE);
        Tween::Scale(Checkmark, Engine::Vec3(1), CHECKMARK_SECONDS);
        Kestro::Audio::PlaySound(AudioEventList::PLAY_UI_BUTTON_GEMCOUNTER);
    }
}

void LimitCell::UpdateGoalState(const IGoalState& state, const PulseConfiguration& pulse)
{
    // Read before the routine starts, since only the update that opens a burst carries a pulse.
    // Later ones join the queue of the running routine. In an inactive cell no routine starts, and
    // OnEnable discards what has gathered.
    const bool isFirst = !goalUpdates.IsRunning();
    goalUpdateQueue.push_back({state.Remaining() < 0 ? "0" : state.DisplayString(), state.DisplayValue(),
                               state.IsComplete(), isFirst ? std::optional(pulse) : std::nullopt});
    if (isFirst && Owner().IsActiveInHierarchy()) {
        goalUpdates = StartRoutine(UpdateGoalSummaryCoroutine());
    }
}

Engine::Routine LimitCell::UpdateGoalSummaryCoroutine()
{
    // Updates that arrive during this wait, or during those in the loop, are picked up by the same
    // routine. With the default step of 0.1 the waits run 0.1, 0.093, 0.0865 and so on, until the
    // floor of 0.02 holds from the 24th update.
    co_await Engine::Seconds(FIRST_UPDATE_DELAY);
    float delay = goalUpdateDelayPerStep;
    while (!goalUpdateQueue.empty()) {
        Show(goalUpdateQueue.front());
        goalUpdateQueue.pop_front();
        co_await Engine::Seconds(delay);
        delay = std::max(delay * UPDATE_DELAY_DECAY, SHORTEST_UPDATE_DELAY);
    }
}

void LimitCell::Show(const GoalUpdate& update)
{
    lastQuantity = update.quantity;
    SetCompleted(update.isComplete);
    if (!Quantity) {
        return;
    }
    Quantity->SetText(update.text);
    // A completed goal has its number hidden, and a scale animation already under way is left to
    // finish.
    if (update.pulse && !completed && !Tween::IsTweening(Quantity->Owner())) {
        Pulse(*update.pulse);
    }
}

void LimitCell::Pulse(const PulseConfiguration& pulse) const
{
    // The number jumps to its enlarged size and eases back: with a pulseScale of 1.2 it starts at
    // 1.2 times its original scale.
    Quantity->Owner().SetLocalScale(originalQuantityScale * pulse.pulseScale);
    Tween::Scale(Quantity->Owner(), originalQuantityScale, pulse.pulseTime).SetEase(pulse.pulseTween);
    if (const auto hud = Hud::Instance()->GetLevelHUD()) {
        hud->PlayGoalUpdateEffect(IconSprite->Owner());
    }
}

void LimitCell::OnUpdate()
{
    if (!highlightGoalOnPress) {
        return;
    }
    // Runs before the comparisons, so a press that ends sets timePressed to 0 and, with the
    // default threshold of 0.3, stops the highlight in the same update.
    FollowPress();
    if (timePressed > pressTimeBeforeHighlight && !highlighting) {
        StartHighlightingGoalCells();
    } else if (timePressed < pressTimeBeforeHighlight && highlighting) {
        StopHighlightingGoalCells();
    }
}

void LimitCell::FollowPress()
{
    const auto board = ViewBoard::Instance();
    // Lifting or leaving the cell ends the press, but so does a board that is moving, a completed
    // goal, or a queued number that would make the hint out of date.
    if (!pressing || !over || !goal || completed || !board || !board->IsIdle() || WouldHintChange()) {
        // The exchange empties the handle, so the next press can create a new effect.
        Destroy(std::exchange(touchEffect, {}));
        timePressed = 0;
        return;
    }
    timePressed += Engine::Time::Delta();
    if (TouchEffectPrefab && !touchEffect.WasGiven()) {
        touchEffect = Instantiate(TouchEffectPrefab, Owner());
        touchEffect->SetLocalPosition({0, 0, 0});
        touchEffect->SetLocalScale(1);
    }
}

bool LimitCell::WouldHintChange() const
{
    // The last queued update is where the number will end up. If its hint reads the same as the
    // present one, the press may go on while the count runs.
    return !goalUpdateQueue.empty() && HintFor(*goal, goalUpdateQueue.back().quantity) != HintFor(*goal, lastQuantity);
}

void LimitCell::StartHighlightingGoalCells()
{
    highlighting = true;
    Kestro::Audio::PlaySound(AudioEventList::PLAY_HUD_OBJECTIVEDISPLAY_BUTTON_SHADERSTART);
    // Highlights that are already showing are left alone, but the sound and the hint still come.
    // ownsHighlights records whether there is anything for StopHighlightingGoalCells to clear.
    if (const auto highlights = CellHighlightController::Instance(); !highlights->IsShowingHighlights()) {
        highlights->HighlightCells(GridPositionsOf(*goal), true);
        ownsHighlights = true;
    }
    LevelHUD& hud = *Hud::Instance()->GetLevelHUD();
    hud.ShowBoardText(HintFor(*goal, lastQuantity), hud.goalHintPosition);
}

void LimitCell::StopHighlightingGoalCells()
{
    highlighting = false;
    Kestro::Audio::PlaySound(AudioEventList::PLAY_HUD_OBJECTIVEDISPLAY_BUTTON_SHADERSTOP);
    if (const auto highlights = CellHighlightController::Instance();
        std::exchange(ownsHighlights, false) && highlights) {
        highlights->ClearHighlights();
    }
    Hud::Instance()->GetLevelHUD()->HideBoardText();
}

} // namespace Tessarine
