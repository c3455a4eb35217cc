/*
 * Measures what a player has used (`Counter`) against an allowance (`Value`) and loses the game
 * once the first reaches the second. AttachToGame must come first, since it sets the game and
 * listens to the one event that suits the limit's kind. Each event handler updates the counter,
 * which reports the change to the game, and then tests for a loss. Changes from outside go through
 * SetValue or SetCounter, after which ReassessMoves runs the moves handler again so that a moves
 * limit reacts at once.
 */
#include "content/levels/LimitDescription.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "board/model/game/IModelGame.h"
#include "content/descriptors/DescriptorSet.h"
#include "content/levels/LossDescription.h"
#include "engine/render/Sprite.h"
#include "engine/util/Numbers.h"

namespace Tessarine {
namespace {

// Both bounds are inclusive: 5 moves left warn, 6 do not.
constexpr int FEW_MOVES = 5;
constexpr int FEW_SECONDS = 10;

/// A win turns what remains into score one by one, so no tunable or purchase may leave more.
constexpr int MOST_REMAINING = 9999;

std::string Sentence(int count, const std::string& nounId)
{
    return Localized(LimitDescription::LIMIT_DESCRIPTION,
                     {{ILocalizer::COUNT, std::to_string(count)}, {ILocalizer::OBJECT, Localized(nounId)}});
}

} // namespace

using namespace Model;

// `Counter`, `Value` and `FinalCounter` are absent because they belong to a game, not to the
// asset.
void LimitDescription::Describe(Engine::Fields<LimitDescription>& fields)
{
    fields.Add("Variable", &LimitDescription::Variable);
    fields.Add("VariableDescriptor", &LimitDescription::VariableDescriptor);
    fields.Add("VariableSingularNoun", &LimitDescription::VariableSingularNoun);
    fields.Add("VariablePluralNoun", &LimitDescription::VariablePluralNoun);
    fields.Add("DescriptionStringOverride", &LimitDescription::DescriptionStringOverride);
    fields.Add("TriggerLastHurrahOnLoss", &LimitDescription::TriggerLastHurrahOnLoss).Tunable();
    fields.Add("LossType", &LimitDescription::LossType);
    fields.Add("LimitSprite", &LimitDescription::LimitSprite);
    fields.Add("LimitText", &LimitDescription::LimitText);
    fields.Add("LimitValueValid", &LimitDescription::LimitValueValid);
}

void LimitDescription::AttachToGame(Engine::Handle<IModelGame> newGame, int value)
{
    game = newGame;
    Counter = 0;
    // Capped before BeginLimit, so the game and this limit start from the same allowance.
    // `FinalCounter` is not reset here.
    Value = std::min(value, MOST_REMAINING);
    game->BeginLimit(this, 0, Value);

    switch (Variable) {
    case LimitVariable::Moves:
        game->OnMovesChanged.Add(this, &LimitDescription::HandleOnMovesChanged);
        break;
    case LimitVariable::Seconds:
        game->OnTimeChanged.Add(this, &LimitDescription::HandleOnTimeChanged);
        break;
    case LimitVariable::PieceDescriptorsDestroyed:
        game->OnDestroyPieceDescriptors.Add(this, &LimitDescription::HandleOnDestroyPieceDescriptors);
        break;
    }
}

// A limit on destroyed pieces gives no warning at any count.
bool LimitDescription::ShouldWarn() const
{
    return (Variable == LimitVariable::Moves && LimitRemaining() <= FEW_MOVES) ||
           (Variable == LimitVariable::Seconds && LimitRemaining() <= FEW_SECONDS);
}

void LimitDescription::SetCounter(int newValue, IBoardEvent* why)
{
    // The game receives the difference, so this must run before `Counter` is overwritten. Going
    // from 14 to 15 of 20 sends 1 and no warning, because 6 still remained beforehand.
    game->UpdateLimit(this, newValue - Counter, why, ShouldWarn());
    Counter = newValue;
}

void LimitDescription::SetValue(int newValue, IBoardEvent* why)
{
    // The cap applies to what remains, not to the whole allowance: with 30 used, the allowance may
    // reach 10029.
    newValue = std::min(newValue, Counter + MOST_REMAINING);
    game->UpdateLimitTarget(this, newValue - Value, why, ShouldWarn());
    Value = newValue;
}

void LimitDescription::AddToLimit(int delta, IBoardEvent* why)
{
    // Adding in double keeps a huge delta from overflowing an int; the sum is brought back into
    // range before SetValue applies its own cap.
    SetValue(Engine::Numbers::Saturate(static_cast<double>(Value) + delta), why);
    ReassessMoves();
}

void LimitDescription::AddToCounter(int delta, IBoardEvent* why)
{
    SetCounter(Counter + delta, why);
    ReassessMoves();
}

void LimitDescription::RemoveAllLimits(IBoardEvent* why)
{
    // Lowers the allowance to the amount used: with 18 of 25 used, the delta is -7 and nothing
    // remains. A moves limit then loses at once, while the other kinds wait for their next event.
    AddToLimit(-LimitRemaining(), why);
}

void LimitDescription::RemoveAllButOneLimit(IBoardEvent* why)
{
    SetValue(1, why);
    ReassessMoves();
}

// Call it repeatedly until it returns false. With 18 of 20 used, the first call scores and returns
// true; the second also scores but returns false, as nothing is left. Destroyed pieces have no
// score to exchange.
bool LimitDescription::ExchangeLimitForScoreOnWin(IBoardEvent* why)
{
    if (LimitRemaining() < 1 || Variable == LimitVariable::PieceDescriptorsDestroyed) {
        return false;
    }
    game->IncrementScore(IsMovesLimit() ? game->ScoreForMovesLeft() : game->ScoreForSecondsLeft(), why, {});
    // Raises the counter directly instead of through the event handlers, so using up the last move
    // or second neither warns nor loses a game that is already won.
    ++Counter;
    game->UpdateLimit(this, 1, why, false);
    return LimitRemaining() > 0;
}

// `playerMove` is the total so far, not a step. The counter is set first so that the event carries
// the new remainder and an up-to-date warning, unlike the report inside SetCounter.
void LimitDescription::HandleOnMovesChanged(int playerMove, IBoardEvent* why)
{
    SetCounter(playerMove, why);
    // A board can be played by itself, with no application to tell.
    if (App::HasInstance()) {
        App::EventManager().SendEvent(Events::MovesRemainingChanged{LimitRemaining(), Value, ShouldWarn()});
    }
    LoseIfUsedUp(why);
}

void LimitDescription::HandleOnTimeChanged(int gameTime)
{
    // `gameTime` is also a total, and no board event causes it, hence the null.
    SetCounter(gameTime, nullptr);
    LoseIfUsedUp(nullptr);
}

void LimitDescription::HandleOnDestroyPieceDescriptors(ModelCell* /*where*/, const DescriptorSet& descriptors,
                                                       ModelPiece* /*piece*/, IBoardEvent* why)
{
    // A matching event adds exactly 1; one without the descriptor leaves the counter alone and
    // skips the loss test.
    if (descriptors.Contains(VariableDescriptor)) {
        SetCounter(Counter + 1, why);
        LoseIfUsedUp(why);
    }
}

// Replays the current count as if a move had just been made. The counter changes by 0, but the
// remainder is announced and the loss test runs against the new allowance.
void LimitDescription::ReassessMoves()
{
    if (IsMovesLimit()) {
        HandleOnMovesChanged(Counter, nullptr);
    }
}

void LimitDescription::LoseIfUsedUp(IBoardEvent* why)
{
    // Not a test for equality, because the allowance can be lowered beneath the count and time can
    // jump past it.
    if (Counter >= Value) {
        game->LoseGame(LossType, TriggerLastHurrahOnLoss, why);
    }
}

std::string LimitDescription::GetDisplayString(int value, int target) const
{
    return std::to_string(GetRemaining(value, target));
}

float LimitDescription::GetPercentRemaining(int value, int target) const
{
    // With 5 of 20 used this gives 0.75. A target of 0 gives 0 instead of a division by zero.
    return target != 0 ? static_cast<float>(target - value) / static_cast<float>(target) : 0.0f;
}

std::string LimitDescription::GetSingularDescriptionString(int value) const
{
    if (!DescriptionStringOverride.empty()) {
        return DescriptionStringOverride;
    }
    return Sentence(value, GenerateVariableSingularNounStringID());
}

// The override is tested first, so its text takes the place of both count and noun. Otherwise, for
// an asset named Moves and a value of 25, the text of "Moves_Variable_Plural_Noun" goes into the
// shared template beside 25.
std::string LimitDescription::GetDescriptionString(int value) const
{
    if (!DescriptionStringOverride.empty()) {
        return Localized(GenerateDescriptionStringOverrideStringID());
    }
    return Sentence(value, GenerateVariablePluralNounStringID());
}

} // namespace Tessarine
