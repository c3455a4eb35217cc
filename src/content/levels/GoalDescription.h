#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Handle.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Engine {
class Sprite;
}

namespace Tessarine {

class Descriptor;
class DescriptorSet;
class IBoardEvent;

namespace Model {
class IModelGame;
class ModelCell;
class ModelFixture;
class ModelPiece;
} // namespace Model

/// One kind of level goal. It counts the board's events and tells the game when it is met.
///
/// Every level that names the goal shares this asset, which carries the state of the game it was last attached to.
class GoalDescription : public Engine::Asset {
public:
    enum class GoalVariable {
        CollectFixtures,
        CollectPieces,
        TotalPiecesRemaining,
        TotalFixturesRemaining,
        Score,
        Alchemy,
    };

    /// A goal that counts what is left on the board is met with `LessThanOrEqual`.
    enum class GoalConditional { GreaterOrEqual, LessThanOrEqual };

    using Cells = std::span<Model::ModelCell* const>;

    static constexpr std::string_view GOAL_DESCRIPTION = "GoalDescription";
    static constexpr std::string_view GOAL_TYPE_DESCRIPTION = "GoalTypeDescription";

    static void Describe(Engine::Fields<GoalDescription>& fields);
    static bool ContainsDescriptor(const DescriptorSet& descriptors, const Descriptor* descriptor);

    /// Starts afresh in `newGame`, with `value` as the target.
    void AttachToGame(Engine::Handle<Model::IModelGame> newGame, int value);

    /// Takes the census of a goal that counts what is on the board. Call it after the initial fill.
    void EvaluateInitialTarget();

    void SetCounter(int counterValue, IBoardEvent* why, Cells participants);

    bool IsScoreGoal() const { return Variable == GoalVariable::Score; }
    int Counter() const { return counter; }
    int GetCompletedCounter() const;

    /// These take the value and the target that the caller keeps, since the view lags behind the model.
    float GetPercentComplete(int value, int target) const;
    int GetCompleted(int value, int target) const;
    int GetRemaining(int value, int target) const;
    int GetDisplayValue(int value, int target) const;
    std::string GetDisplayString(int value, int target) const;

    std::string GetSingularDescriptionString(int value) const;
    std::string GetDescriptionString(int value) const;
    std::string GetGoalTypeDescriptionString() const;

    std::string GenerateGoalVerbStringID() const { return Name() + "_Goal_Verb"; }
    std::string GenerateVariableSingularNounStringID() const { return Name() + "_Variable_Singular_Noun"; }
    std::string GenerateVariablePluralNounStringID() const { return Name() + "_Variable_Plural_Noun"; }
    std::string GenerateDescriptionOverrideStringID() const { return Name() + "_Description_Override"; }

    GoalVariable Variable = GoalVariable::CollectFixtures;
    Descriptor* VariableDescriptor = nullptr;
    GoalConditional Conditional = GoalConditional::GreaterOrEqual;

    /// Once met, play goes on until a limit runs out.
    bool AllowPlayUntilLimitReached = false;
    bool AllowLastHurrahOnLoss = false;

    /// When not empty, one fixed text replaces the goal's sentences.
    std::string DescriptionStringOverride;
    Engine::Sprite* GoalSprite = nullptr;

    /// The HUD shows the level's target, not the initial census.
    bool GoalValueValid = false;

    /// Notes for authors, read by nothing.
    bool OverrideDisplayRemaining = false;
    std::string GoalVerb;
    std::string VariableSingularNoun;
    std::string VariablePluralNoun;
    std::string HudStringFormat;
    std::string GoalText;

    /// The state in the current game.
    bool HasWon = false;
    int Value = 0;
    int InitialTarget = 0;

private:
    void HandleOnFixtureDestroyed(Model::ModelFixture* fixture, Model::ModelCell* where, IBoardEvent* why);
    void HandleOnDestroyPieceDescriptors(Model::ModelCell* where, const DescriptorSet& descriptors,
                                         Model::ModelPiece* piece, IBoardEvent* why);
    void HandleOnPieceDescriptorDirty(Model::ModelPiece* piece, IBoardEvent* why);
    void HandleOnFixtureDescriptorDirty(Model::ModelFixture* fixture, IBoardEvent* why);
    void HandleOnScoreChanged(int newScore, IBoardEvent* why, Cells participants);

    void ListenToGame();
    /// It counts what is on the board, not what has gone.
    bool TakesCensus() const;
    /// Counts again after something has changed in `where`, which may be null.
    void Recount(Model::ModelCell* where, IBoardEvent* why);
    int NextCount() const;
    bool CountsDown() const { return Conditional == GoalConditional::LessThanOrEqual; }
    std::string Sentence(std::string_view id, std::optional<int> count, const std::string& nounId) const;

    Engine::Handle<Model::IModelGame> game;
    int counter = 0;
};

} // namespace Tessarine
