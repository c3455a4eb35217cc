#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Handle.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace Engine {
class Sprite;
}

namespace Tessarine {

class Descriptor;
class DescriptorSet;
class IBoardEvent;
class LossDescription;

namespace Model {
class IModelGame;
class ModelCell;
class ModelPiece;
} // namespace Model

/// One kind of level limit. It counts what is used and loses the game when nothing remains.
///
/// Every level that names the limit shares this asset, which carries the state of the game it was last attached to.
/// Once that game is gone, the operations that report to it throw.
class LimitDescription : public Engine::Asset {
public:
    enum class LimitVariable { Moves, Seconds, PieceDescriptorsDestroyed };

    static constexpr std::string_view LIMIT_DESCRIPTION = "LimitDescription";

    static void Describe(Engine::Fields<LimitDescription>& fields);

    /// Starts afresh in `newGame`, with `value` as the allowance.
    void AttachToGame(Engine::Handle<Model::IModelGame> newGame, int value);

    bool IsMovesLimit() const { return Variable == LimitVariable::Moves; }
    int LimitRemaining() const { return GetRemaining(Counter, Value); }
    bool ShouldWarn() const;

    /// These two report the change with the warning state from before it.
    void SetCounter(int newValue, IBoardEvent* why);
    void SetValue(int newValue, IBoardEvent* why);

    /// After each of these a moves limit announces what remains, and loses the game when nothing does.
    void AddToLimit(int delta, IBoardEvent* why = nullptr);
    void AddToCounter(int delta, IBoardEvent* why = nullptr);
    void RemoveAllLimits(IBoardEvent* why = nullptr);

    /// Sets the whole allowance to 1, whatever has been used.
    void RemoveAllButOneLimit(IBoardEvent* why = nullptr);

    void SaveLimitStateAsFinal() { FinalCounter = Counter; }

    /// Turns one remaining move or second into score. True while more remain.
    bool ExchangeLimitForScoreOnWin(IBoardEvent* why);

    /// These take the value and the target that the caller keeps, since the view lags behind the model.
    int GetRemaining(int value, int target) const { return std::max(0, target - value); }
    int GetDisplayValue(int value, int target) const { return GetRemaining(value, target); }
    std::string GetDisplayString(int value, int target) const;
    float GetPercentRemaining(int value, int target) const;
    int GetTarget(int /*value*/, int target) const { return target; }
    int GetUsed(int value, int /*target*/) const { return value; }

    std::string GetSingularDescriptionString(int value) const;
    std::string GetDescriptionString(int value) const;

    std::string GenerateVariableSingularNounStringID() const { return Name() + "_Variable_Singular_Noun"; }
    std::string GenerateVariablePluralNounStringID() const { return Name() + "_Variable_Plural_Noun"; }
    std::string GenerateDescriptionStringOverrideStringID() const { return Name() + "_Description_String_Override"; }

    LimitVariable Variable = LimitVariable::Moves;
    Descriptor* VariableDescriptor = nullptr;

    /// When not empty, one fixed text replaces the limit's sentences.
    std::string DescriptionStringOverride;
    bool TriggerLastHurrahOnLoss = false;
    LossDescription* LossType = nullptr;
    Engine::Sprite* LimitSprite = nullptr;

    /// A tag: "Butterflies" leaves the limit out of a level's objective text.
    std::string LimitText;

    /// The HUD shows the level's allowance.
    bool LimitValueValid = false;

    /// Notes for authors, read by nothing.
    std::string VariableSingularNoun;
    std::string VariablePluralNoun;

    /// The amount used and the allowance in the current game.
    int Counter = 0;
    int Value = 0;

    /// The amount used when a game was last won, before the rest was exchanged for score.
    int FinalCounter = 0;

private:
    void HandleOnMovesChanged(int playerMove, IBoardEvent* why);
    void HandleOnTimeChanged(int gameTime);
    void HandleOnDestroyPieceDescriptors(Model::ModelCell* where, const DescriptorSet& descriptors,
                                         Model::ModelPiece* piece, IBoardEvent* why);

    void ReassessMoves();
    void LoseIfUsedUp(IBoardEvent* why);

    Engine::Handle<Model::IModelGame> game;
};

} // namespace Tessarine
