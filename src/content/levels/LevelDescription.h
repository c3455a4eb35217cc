#pragma once

#include "board/model/spawning/SpawnPaletteSequence.h"
#include "engine/assets/Asset.h"

#include <string>
#include <vector>

namespace Engine {
class SceneObject;
}

namespace Tessarine {

class BoostDescription;
class CharmDescription;
class CharmRewardChest;
class DialogSequence;
class GoalDescription;
class LimitDescription;
class UnlockableInventoryItem;

namespace Meta {
enum class LevelType { Normal, DailyChallenge, SpecialEvent };
}
using Meta::LevelType;

/// A goal with its target on one level. Assets write it as "CollectRed:20".
struct GoalItem {
    static void Describe(Engine::Fields<GoalItem>& fields);
    static GoalItem FromJson(const Engine::Json& json, Engine::ReadContext& context);

    GoalDescription* Goal = nullptr;
    int Value = 0;
};

/// A limit with its allowance on one level: moves, seconds or pieces. Assets write it as "Moves:25".
struct LimitItem {
    static void Describe(Engine::Fields<LimitItem>& fields);
    static LimitItem FromJson(const Engine::Json& json, Engine::ReadContext& context);

    LimitDescription* Limit = nullptr;
    int Value = 0;
};

/// One playable level: its file, goals, limits, stars and rewards.
///
/// Campaigns and string ids know it by its asset name; the player's progress and the tunables by `SceneFilename`.
class LevelDescription : public Engine::Asset {
public:
    enum class LevelDifficulty { Normal, Hard };
    enum class UniqueNodeType { None, BoostPicker, NewMechanic };
    enum class FUETriggerType { GameStart, GameWon, GameLost, GameEnd, AfterMovesTaken, AtWinDialog, RandomSeed };

    /// A tutorial sequence and the moment of the level that starts it.
    struct FUETrigger {
        static void Describe(Engine::Fields<FUETrigger>& fields);
        /// Assets write one for the start of the game as the sequence's name alone.
        static FUETrigger FromJson(const Engine::Json& json, Engine::ReadContext& context);

        FUETriggerType Trigger = FUETriggerType::GameStart;
        int TriggerAfterNumberOfMovesTaken = 0;
        DialogSequence* Sequence = nullptr;
    };

    static void Describe(Engine::Fields<LevelDescription>& fields);

    std::string Title() const;
    std::string GenerateTitleStringID() const { return Name() + "_Title"; }
    bool IsCraftingLevel() const { return CraftingLevel; }

    /// `SceneFilename`, without its closing number when this is a special event's level.
    std::string GetLevelNameForMetrics() const;

    int GetStarsEarned(int score) const;
    int GetTotalCoinPayout(int numberOfStars) const;

    /// The localized objective, such as "Collect 20 rubies in 15 moves."
    std::string GenerateGoalsAndLimitsString() const;

    /// Both are the asset name unless the asset gives another.
    std::string SceneFilename;
    std::string LevelJsonConceptId;

    LevelDifficulty Difficulty = LevelDifficulty::Normal;
    LevelType levelType = LevelType::Normal;

    /// In display order: at most three goals and two limits.
    std::vector<GoalItem> Goals;
    std::vector<LimitItem> Limits;

    /// The score that earns each star, ascending.
    std::vector<int> ScoreBreaks;

    /// Dynamic difficulty.
    bool IsDDAEnabled = false;
    float LuckGain = 0.125f;
    bool IsAdditionalStepsAutoCalculated = true;
    std::vector<Model::SequencePair> overrideSequencePairs;

    bool CraftingLevel = false;
    bool RequiresLives = true;
    bool RequiresPlayWithExtraMoves = true;

    /// Extra moves from the pregame banner, which the HUD adds when the level starts.
    int extraMovesAvailable = 0;

    std::vector<FUETrigger> FUETriggers;
    Engine::Handle<Engine::SceneObject> VictoryDialogOverride;
    Engine::Handle<Engine::SceneObject> LevelCompleteAknowledgementOverridePrefab;
    bool DisableLastHurrah = false;
    bool DisableLastHurrahFireworks = false;
    bool DisableIngredientDrops = false;

    /// The coins for n stars at entry n - 1; the metagame's table serves beyond its end.
    std::vector<int> OverrideCoinPayouts;
    std::vector<UnlockableInventoryItem*> UnlockOnWin;

    bool ForceChestDropOnFirstWin = false;
    bool PreventChestDropOnFirstWin = false;
    CharmRewardChest* forcedChestColor = nullptr;
    CharmDescription* forcedChestContent = nullptr;

    /// Notes for authors, read by nothing.
    std::string TitleLong;
    std::string LevelJSON;
    std::string HintText;
    std::vector<BoostDescription*> SuggestedBoosts;
    UniqueNodeType uniqueNodeType = UniqueNodeType::None;
    bool Disabled = false;

private:
    void OnLoaded() override;
    std::string GoalsText() const;
    std::string LimitsText() const;
};

} // namespace Tessarine
