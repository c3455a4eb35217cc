/*
 * Holds the state that outlasts a single level: the life timer, the active campaign, the result of
 * the last game, the post-level data and the crafting labs. Game state callbacks and events enter
 * through the private handlers, which update these fields and write lasting changes to the
 * profile; the public methods mostly answer from the fields, the profile or the content
 * description. A finished game fills lastLevelPlayed and lastResult first, and a win then builds
 * postLevelData from them, which stays until the map has played its sequences.
 */
#pragma once

#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "devtools/cheats/CheatEventHandlers.h"
#include "engine/reflect/Fields.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/ProfileEvents.h"
#include "profile/meta/IngredientDrops.h"

#include <memory>

namespace Tessarine {
class IEventManager;
class IGameStateProvider;

namespace Crafting {
class CraftingLaboratory;
class ICraftLab;
} // namespace Crafting

namespace Platform {
class IPlatform;
}
} // namespace Tessarine

namespace Tessarine::Meta {

/// The local player's game around the levels.
///
/// Its bodies are split by subject: MetagameLives, MetagameLevels, MetagameCampaigns and MetagameCrafting.
class Metagame : public IMetagame, public Cheats::ICheater, public Engine::Tracked {
public:
    /// What tunables named "metagame:..." can reach.
    static void Describe(Engine::Fields<Metagame>& fields);

    // The four references are kept, not copied, so what they refer to must outlive this object.
    // The laboratory is shared, and the event manager is used during construction only.
    Metagame(IGameStateProvider& hub, IPlayerProfile& playerProfile,
             std::shared_ptr<Crafting::CraftingLaboratory> laboratory, Platform::IPlatform& devicePlatform,
             IEventManager& eventManager, MetagameDescription& content);

    // Must follow construction, once the App's event manager and the tunables manager can be
    // reached.
    void PostInit() override;

    IPlayerProfile& Profile() const { return profile; }
    IPlayerInventory& PlayerInventory() const override { return profile.GetInventory(); }
    MetagameDescription& Description() const override { return description; }
    ILootAwarder& LootAwarder() const override { return profile.GetLootAwarder(); }
    Cheats::CheatList* DefaultCheats() const override { return CheatHandler.DefaultCheats(); }

    // Lives
    int MinutesPerLife() const override { return static_cast<int>(lifeTimeSpan.TotalMinutes()); }
    int MaxLives() const override;
    int CurrentLives() const override;
    bool LivesFull(bool forUserDisplay = false) const override { return GetLives(forUserDisplay) == MaxLives(); }
    // Compares with exactly zero, using the count chosen by forUserDisplay, so the two variants
    // may disagree.
    bool LivesEmpty(bool forUserDisplay = false) const override { return GetLives(forUserDisplay) == 0; }
    int LifeCheck(Engine::TimeSpan& timeUntilNextLife, bool forUserDisplay = false) override;
    void LifeCheckTillFull(Engine::TimeSpan& timeUntilLivesFull) override;
    int GainLife(int lifeCount) override;
    void SpendLife(const std::function<void()>& onSuccess, const std::function<void()>& onFail) override;
    void RefundLifeForLevelExit() override;
    bool IsInfiniteLivesActiveThisGame() const override { return infiniteLivesActiveThisGame; }
    // Replaces the length of the period that lifeTimeSpan starts out with; also the setter behind
    // the tunable property.
    void SetMinutesPerLife(int minutes) { lifeTimeSpan = Engine::TimeSpan::FromMinutes(minutes); }

    // Entering and leaving levels
    void EnterLevel(LevelDescription* level) override;
    // Goes through EnterLevel, so a retry counts as another level played.
    void RetryLevel(LevelDescription* level) override { EnterLevel(level); }
    void NextLevelFromWin(const LevelDescription* currentLevel) override;
    void MapFromEndOfLevel(bool won) override;
    // HandleOnGameOver sets this, and MapFromEndOfLevel overwrites it with what its caller passes.
    bool justWon() const override { return lastResult.won; }
    int latestWinStars() const override { return lastResult.stars; }
    // A loss leaves this as it was, so it is meaningful together with justWon().
    int StarsJustEarned() const override { return lastResult.newStars; }
    // Follows lastLevelPlayed, so it turns false again after ClearLastLevelPlayed, a change of
    // campaign or a return to the main menu.
    bool HasPlayedAnyLevelSinceStartup() const override { return lastLevelPlayed != nullptr; }
    bool HasJustWonNonDailyChallengeLevel() const override;
    void ClearLastLevelPlayed() override { lastLevelPlayed = nullptr; }
    bool ReturningFromLevel() const override { return returningFromLevel; }
    void SetReturningFromLevel(bool returning) override { returningFromLevel = returning; }
    // Empty until a win, and again once the post-level sequences have completed. The reference is
    // to the live member, so copy it if it must survive that reset.
    const std::optional<PostLevelStateData>& postLevelStateData() const override { return postLevelData; }
    void StartPostLevelStateMachine(std::function<void()> onCompleteCallback) override;
    bool ArePostLevelSequencesActive() const override;
    Map::PostLevelTransitionStateController& PostLevelController() const override { return *postLevelController; }

    // Campaigns
    CampaignList* ActiveCampaign() const override { return activeCampaign; }
    // Swaps the pointer alone. HandleActiveCampaignChanged also forgets the last level and the
    // viewed chunk, which belong to the campaign being left.
    void SetActiveCampaign(CampaignList* campaign) { activeCampaign = campaign; }
    CampaignList* MainCampaign() const override;
    bool AreWeOnTheMainCampaign() const override { return activeCampaign == MainCampaign(); }
    int GetHighestLevelCompleted(const CampaignList* campaign) const override;
    int GetCurrentLevel(const CampaignList* campaign) const override;
    bool IsCampaignCompleted(const CampaignList* campaign) const override;
    bool HasCompletedLevelForEvent(const std::string& eventName, const LevelDescription* level) const override;
    int GetLastLevelPlayed() const override;
    LevelDescription* DescriptionFromIndex(int index) const override;
    int IndexFromDescription(const LevelDescription* level, bool errorIfMissing = true) const override;
    int GetDisplayIndexFromDescription(const LevelDescription* level, bool errorIfMissing = true) const override;
    const std::vector<LevelDescription*>& LevelsInCampaign() const override;
    std::vector<LevelDescription*> LevelsinDailyChallengeCampaign() const override;
    CampaignDescription* GetLastCampaignChunk() const override;
    CampaignDescription* GetCurrentCampaignChunk() const override;
    // Two lookups: the chunk is found first, then its position in the active campaign.
    int GetLastCampaignChunkIndex() const override { return GetIndexForCampaignChunk(GetLastCampaignChunk()); }
    int GetCurrentCampaignChunkIndex() const override { return GetIndexForCampaignChunk(GetCurrentCampaignChunk()); }
    CampaignDescription* GetCampaignChunkForIndex(int index) const override;
    int GetIndexForCampaignChunk(const CampaignDescription* chunk) const override;
    bool IsCampaignChunkLocked(const CampaignDescription* chunk) const override;
    // The current chunk and those before it are open: with the current index at 2, chunk 2 is
    // unlocked and chunk 3 is locked.
    bool IsCampaignChunkLocked(int chunkIndex) const override { return GetCurrentCampaignChunkIndex() < chunkIndex; }

    // Crafting and prices
    Crafting::ICraftLabs* CraftingLabs() const override;
    Ingredients RequiredIngredients(const RecipeDescription& recipe) const override;
    Ingredients MissingCraftIngredients(const RecipeDescription& recipe) const override;
    // Builds the whole map of missing ingredients to answer, so keep the map if it is needed as
    // well.
    bool CanCraft(const RecipeDescription& recipe) const override { return MissingCraftIngredients(recipe).empty(); }
    Engine::TimeSpan CurrentTimeToCraft(const RecipeDescription& recipe) const override;
    std::string CurrentTimeToCraftString(const RecipeDescription& recipe) const override;
    SpawnablePiece ToPiece(const Descriptor* descriptor) const override;
    SpawnablePiece ToPiece(const IInventoryItem* item) const override;
    InventoryItem* ToInventory(const Descriptor* descriptor) const override;
    Descriptor* ToDescriptor(SpawnablePiece piece) const override;
    Descriptor* ToDescriptor(const IInventoryItem* item) const override;
    void EnqueueSpawns(const std::vector<SpawnablePiece>& pieces) override { ingredientDrops.EnqueueSpawns(pieces); }
    const std::vector<InventoryItem*>& CollectedIngredients() const override { return ingredientDrops.Collected(); }
    bool ShouldShowCraftingUI() const override;
    bool ShouldShowConstellationsUI() const override;
    int GetCostForTime(Engine::TimeSpan time) const override;
    int GetKeyCostForTime(Engine::TimeSpan time) const override;

private:
    // Fails the range check in GetLastCampaignChunk, which then works the chunk out from level
    // progress.
    static constexpr int NoCampaignIndex = -1;

    // Filled in two steps: HandleOnGameOver writes the outcome and stars of any game, then
    // RecordWin derives firstTime and newStars for a win.
    struct LevelResult {
        bool won = false;
        bool firstTime = false;
        int stars = 0;
        /// Of the last win.
        int newStars = 0;
    };

    void HandleNetworkDataLoaded(const Events::NetworkDataLoaded&);
    void SetUpSSTVariableInjectors();

    void SetupLives();
    Engine::DateTime Now() const;
    int GetLives(bool forUserDisplay) const;
    bool LevelInPlayRequiresLives() const;
    void ReadLifeTimeSpan();
    void StartLifePeriod(Engine::DateTime start);
    void FollowLifePeriodFromCloud();
    // Grants the difference: with a maximum of 5 and 2 left, it gains 3.
    void RefillLives() { GainLife(MaxLives() - CurrentLives()); }
    void HandleInventoryItemUpgraded(const IInventoryItem* item);
    void HandleTemporalItemActivated(const Events::TemporalItemActivated& event);

    void HandleOnGameOver(bool won, int score, int stars);
    // Needs lastResult.stars to be set already, and sets firstTime and newStars, which the later
    // steps of a win read.
    void RecordWin(LevelDescription& level, int score);
    void CountWin(const LevelDescription& level);
    bool IsChestDropAllowed() const;
    void RollForChest(const LevelDescription& level);
    void CreatePostLevelStateData();
    /// The map has yet to celebrate the win before.
    bool HasReplayedFromWinDialog() const;
    void HandleLossIsFinal(const Events::LossIsFinal&);
    void HandlePlayerQuitLevel(const Events::PlayerQuitLevel& event);
    void OnPlayerWonLevel(const Events::PlayerWonLevel& event);
    // Listens for one load only, registered by NextLevelFromWin and removed by the handler itself.
    void OnNextLevelLoaded(const Events::LevelLoaded&);
    void DoForcedReset(const Events::MainMenuLoaded&);

    void HandleCurrentCampaignChunkChanged(const Events::CurrentCampaignChunkChanged& event);
    void HandleActiveCampaignChanged(const Events::ActiveCampaignChanged& event);

    void SetupCrafting();
    /// Whether any lab differed from the profile.
    bool LoadLabs();
    void FollowCraftsFromCloud();
    void HandleOnCraftStarted(Crafting::ICraftLab& lab, const RecipeDescription* recipe);
    void HandleOnCraftStartTimeChanged(Crafting::ICraftLab& lab, const RecipeDescription* recipe);
    void HandleOnCraftCompleted(Crafting::ICraftLab& lab, const RecipeDescription* recipe);
    void HandleOnCraftRedeemed(Crafting::ICraftLab& lab, const RecipeDescription* recipe);
    void HandleOnGameplayConnect(View::ViewBoard& board);
    void HandleOnGameplayDisconnect(View::ViewBoard& board);

    // These four are not owned. The handlers use them for as long as this object is subscribed.
    IGameStateProvider& gameState;
    IPlayerProfile& profile;
    Platform::IPlatform& platform;
    MetagameDescription& description;

    Engine::TimeSpan lifeTimeSpan = Engine::TimeSpan::FromMinutes(USUAL_MINUTES_PER_LIFE);
    /// When the life that is now regenerating began.
    Engine::DateTime lifeStartTime;
    // Cleared by RecordWin, after the life has been refunded.
    bool infiniteLivesActiveThisGame = false;

    // Starts as the main campaign and is never expected to be null, since the level lookups
    // dereference it directly.
    CampaignList* activeCampaign;
    // Index of a chunk within activeCampaign, so it loses its meaning when that changes.
    int lastViewedCampaignIndex = NoCampaignIndex;

    // Set when a game ends or a level is quit. May be null, so handlers test it before use.
    LevelDescription* lastLevelPlayed = nullptr;
    LevelResult lastResult;
    bool returningFromLevel = false;
    // Two wins of the same level in a row are merged here if the map has not played the first one
    // yet.
    std::optional<PostLevelStateData> postLevelData;
    std::shared_ptr<Map::PostLevelTransitionStateController> postLevelController;

    // CraftingLabs() hands out a raw pointer to this, which does not keep it alive.
    std::shared_ptr<Crafting::CraftingLaboratory> craftingLabs;
    // Connected to the board while a level is being played, and disconnected when the board goes.
    IngredientDrops ingredientDrops;
    Cheats::CheatEventHandlers CheatHandler;
};

} // namespace Tessarine::Meta
