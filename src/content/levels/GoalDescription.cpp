/*
 * Follows one level goal through a game and words it for the player. AttachToGame resets the state
 * and tells the game of the goal; goals that take a census of the board then wait for
 * EvaluateInitialTarget, while the others listen at once. Game events reach SetCounter, directly
 * for a score and through Recount for the rest, and there the win is decided and progress
 * reported. CountsDown tells whether a goal is met from above or from below.
 */
#include "content/levels/GoalDescription.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelFixture.h"
#include "board/model/ModelPiece.h"
#include "board/model/game/IModelGame.h"
#include "content/descriptors/DescriptorSet.h"
#include "engine/render/Sprite.h"

namespace Tessarine {

using namespace Model;

void GoalDescription::Describe(Engine::Fields<GoalDescription>& fields)
{
    fields.Add("Variable", &GoalDescription::Variable);
    fields.Add("VariableDescriptor", &GoalDescription::VariableDescriptor);
    fields.Add("Conditional", &GoalDescription::Conditional);
    fields.Add("OverrideDisplayRemaining", &GoalDescription::OverrideDisplayRemaining);
    fields.Add("AllowPlayUntilLimitReached", &GoalDescription::AllowPlayUntilLimitReached).Tunable();
    fields.Add("GoalVerb", &GoalDescription::GoalVerb);
    fields.Add("VariableSingularNoun", &GoalDescription::VariableSingularNoun);
    fields.Add("VariablePluralNoun", &GoalDescription::VariablePluralNoun);
    fields.Add("DescriptionStringOverride", &GoalDescription::DescriptionStringOverride);
    fields.Add("HudStringFormat", &GoalDescription::HudStringFormat);
    fields.Add("AllowLastHurrahOnLoss", &GoalDescription::AllowLastHurrahOnLoss).Tunable();
    fields.Add("GoalSprite", &GoalDescription::GoalSprite);
    fields.Add("GoalText", &GoalDescription::GoalText);
    fields.Add("GoalValueValid", &GoalDescription::GoalValueValid);
}

bool GoalDescription::ContainsDescriptor(const DescriptorSet& descriptors, const Descriptor* descriptor)
{
    return descriptors.Contains(descriptor);
}

void GoalDescription::AttachToGame(Engine::Handle<IModelGame> newGame, int value)
{
    game = newGame;
    Value = value;
    InitialTarget = value;
    HasWon = false;
    counter = 0;
    game->HoldForWin();
    game->BeginGoal(this, 0, Value);
    // A census of a board that is still being filled could find nothing left, and win at once.
    if (!TakesCensus()) {
        ListenToGame();
    }
}

void GoalDescription::ListenToGame()
{
    switch (Variable) {
    // A remaining goal needs both signals: a fixture may change its descriptors while it stays on
    // the board, or be destroyed. A collect goal needs only the destruction.
    case GoalVariable::TotalFixturesRemaining:
        game->OnFixtureDescriptorDirty.Add(this, &GoalDescription::HandleOnFixtureDescriptorDirty);
        [[fallthrough]];
    case GoalVariable::CollectFixtures:
        game->OnFixtureDestroyed.Add(this, &GoalDescription::HandleOnFixtureDestroyed);
        break;
    case GoalVariable::TotalPiecesRemaining:
        game->OnPieceDescriptorDirty.Add(this, &GoalDescription::HandleOnPieceDescriptorDirty);
        [[fallthrough]];
    case GoalVariable::CollectPieces:
    case GoalVariable::Alchemy:
        game->OnDestroyPieceDescriptors.Add(this, &GoalDescription::HandleOnDestroyPieceDescriptors);
        break;
    case GoalVariable::Score:
        game->OnModelScoreChanged.Add(this, &GoalDescription::HandleOnScoreChanged);
        break;
    }
}

void GoalDescription::EvaluateInitialTarget()
{
    if (!TakesCensus()) {
        return;
    }
    // AttachToGame left the counter at 0, so a census of 12 is reported as a change of +12 and
    // becomes InitialTarget. If the goal counts down and the census is already at or below Value,
    // it wins here.
    SetCounter(NextCount(), nullptr, {});
    InitialTarget = counter;
    ListenToGame();
}

void GoalDescription::SetCounter(int counterValue, IBoardEvent* why, Cells participants)
{
    const int before = std::exchange(counter, counterValue);
    const bool isMet = CountsDown() ? counterValue <= Value : counterValue >= Value;
    // HasWon stays set, so the win is announced once, even if the counter leaves the target and
    // meets it again.
    if (isMet && !HasWon) {
        HasWon = true;
        if (AllowPlayUntilLimitReached) {
            game->PendingWinGame(this, why, participants);
        } else {
            game->WinGame(this, why, participants);
        }
    }
    // Sent on every call, even for a difference of 0, and after the win call so that it carries
    // the new HasWon.
    game->UpdateGoal(this, counterValue - before, why, HasWon);
}

void GoalDescription::HandleOnFixtureDestroyed(ModelFixture* fixture, ModelCell* where, IBoardEvent* why)
{
    if (fixture->HasDescriptor(VariableDescriptor)) {
        Recount(where, why);
    }
}

void GoalDescription::HandleOnDestroyPieceDescriptors(ModelCell* where, const DescriptorSet& descriptors,
                                                      ModelPiece* /*piece*/, IBoardEvent* why)
{
    // The alchemy census does not use VariableDescriptor, so any destroyed piece prompts a
    // recount.
    if (Variable == GoalVariable::Alchemy || ContainsDescriptor(descriptors, VariableDescriptor)) {
        Recount(where, why);
    }
}

void GoalDescription::HandleOnPieceDescriptorDirty(ModelPiece* piece, IBoardEvent* why)
{
    // The descriptor is not tested here, because a piece that has just lost it must lead to a
    // recount as well.
    Recount(piece->Owner, why);
}

void GoalDescription::HandleOnFixtureDescriptorDirty(ModelFixture* fixture, IBoardEvent* why)
{
    Recount(fixture->Owner, why);
}

void GoalDescription::HandleOnScoreChanged(int newScore, IBoardEvent* why, Cells participants)
{
    // The event brings the whole score, so it replaces the counter instead of adding to it.
    SetCounter(newScore, why, participants);
}

void GoalDescription::Recount(ModelCell* where, IBoardEvent* why)
{
    SetCounter(NextCount(), why, where ? Cells(&where, 1) : Cells());
}

bool GoalDescription::TakesCensus() const
{
    using enum GoalVariable;
    return Variable == TotalPiecesRemaining || Variable == TotalFixturesRemaining || Variable == Alchemy;
}

int GoalDescription::NextCount() const
{
    using enum AlchemyStateDescription;
    switch (Variable) {
    case GoalVariable::TotalPiecesRemaining:
        return static_cast<int>(game->TakePieceCensus(VariableDescriptor).size());
    case GoalVariable::TotalFixturesRemaining:
        return static_cast<int>(game->TakeFixtureCensus(VariableDescriptor).size());
    case GoalVariable::Alchemy:
        return static_cast<int>(game->TakeAlchemyCensus({Clear, Lead}).size());
    default:
        // Collect goals gain one per matching event. Score goals do not come this way.
        return counter + 1;
    }
}

float GoalDescription::GetPercentComplete(int value, int target) const
{
    // Counting down from 20 to 0 with 15 left gives 5 / 20, or 0.25.
    const int needed = GetCompleted(target, target);
    // A countdown that starts at its target needs nothing, which would divide by zero; the answer
    // is then all or nothing.
    if (needed == 0) {
        return GetRemaining(value, target) <= 0 ? 1.0f : 0.0f;
    }
    return static_cast<float>(GetCompleted(value, target)) / static_cast<float>(needed);
}

// For a countdown from 8 to 2 that was met and then rose to 4, the counter is capped at 2, so 6
// stay completed instead of 4.
int GoalDescription::GetCompletedCounter() const
{
    // What was met stays met, even if a beacon is lit again.
    return GetCompleted(HasWon && CountsDown() ? std::min(counter, Value) : counter, Value);
}

int GoalDescription::GetCompleted(int value, int /*target*/) const
{
    // The board may come to hold more than it began with: 22 against an InitialTarget of 20 gives
    // 0, not -2.
    return CountsDown() ? std::max(0, InitialTarget - value) : value;
}

int GoalDescription::GetRemaining(int value, int target) const
{
    return CountsDown() ? value - target : target - value;
}

int GoalDescription::GetDisplayValue(int value, int target) const
{
    // A score goal shows the score to reach, not what is still missing.
    return IsScoreGoal() ? target : GetRemaining(value, target);
}

std::string GoalDescription::GetDisplayString(int value, int target) const
{
    return std::to_string(GetDisplayValue(value, target));
}

std::string GoalDescription::GetSingularDescriptionString(int value) const
{
    return Sentence(GOAL_DESCRIPTION, value, GenerateVariableSingularNounStringID());
}

std::string GoalDescription::GetDescriptionString(int value) const
{
    return Sentence(GOAL_DESCRIPTION, value, GenerateVariablePluralNounStringID());
}

std::string GoalDescription::GetGoalTypeDescriptionString() const
{
    return Sentence(GOAL_TYPE_DESCRIPTION, std::nullopt, GenerateVariablePluralNounStringID());
}

std::string GoalDescription::Sentence(std::string_view id, std::optional<int> count, const std::string& nounId) const
{
    // An override replaces the whole sentence, so the verb, count and noun are not looked up.
    if (!DescriptionStringOverride.empty()) {
        return Localized(GenerateDescriptionOverrideStringID());
    }
    Replacements replacements{{ILocalizer::ACTION, Localized(GenerateGoalVerbStringID())}};
    if (count) {
        replacements.emplace_back(ILocalizer::COUNT, std::to_string(*count));
    }
    replacements.emplace_back(ILocalizer::OBJECT, Localized(nounId));
    return Localized(id, replacements);
}

} // namespace Tessarine
