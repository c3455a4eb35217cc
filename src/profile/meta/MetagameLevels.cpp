/*
 * Takes the player into levels and out again, and records how each game ended. A finished game
 * arrives in HandleOnGameOver, which stores the result and, for a win, updates the profile, hands
 * out rewards, rolls for a chest and prepares the data that the map plays back. Losses and quits
 * are recorded by handlers of their own. The steps of a win depend on their order, since later
 * ones read lastResult and the progress that earlier ones have written.
 */
#include "profile/meta/Metagame.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "content/items/InventoryItem.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/Counters.h"
#include "content/meta/MetagameDescription.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "level/LevelQueries.h"
#include "map/postlevel/PostLevelTransitionStateController.h"
#include "profile/LevelProgress.h"
#include "profile/player/LootAwarder.h"
#include "profile/save/SaveTogether.h"
#include "shell/hud/Hud.h"
#include "store/OfferDescription.h"

namespace Tessarine::Meta {

namespace {

// False also for a level that has no moves limit at all.
bool WasWonWithoutMoves(const LevelDescription& level)
{
    const LimitDescription* moves = FindMovesLimit(level);
    return moves && moves->FinalCounter == 0;
}

} // namespace

void Metagame::EnterLevel(LevelDescription* level)
{
    profile.GetCounters().Increment(Counters::LevelsPlayed());
    App::SceneNavigator().GoToLevel(level, false);
}

void Metagame::MapFromEndOfLevel(bool won)
{
    // Set again here, as the caller's word on the outcome is what justWon() should report on the
    // map.
    lastResult.won = won;
    App::SceneNavigator().GoToMap();
}

void Metagame::NextLevelFromWin(const LevelDescription* currentLevel)
{
    // Past the last level the lookup gives null, and the player goes to the map instead.
    LevelDescription* next = DescriptionFromIndex(IndexFromDescription(currentLevel) + 1);
    if (!next) {
        App::SceneNavigator().GoToMap();
        return;
    }
    // Registered before the navigation starts, so that the load cannot be missed.
    App::EventManager().RegisterListenerForEvent<Events::LevelLoaded>(this, &Metagame::OnNextLevelLoaded);
    App::SceneNavigator().GoToLevel(next, false);
}

void Metagame::OnNextLevelLoaded(const Events::LevelLoaded&)
{
    // Removes itself first. Otherwise each later level load would open the pregame dialog too.
    App::EventManager().UnregisterListenerForEvent<Events::LevelLoaded>(this, &Metagame::OnNextLevelLoaded);
    Hud::Instance()->ShowPregameDialog(App::SceneNavigator().CurrentLevel());
}

bool Metagame::HasJustWonNonDailyChallengeLevel() const
{
    // Looks at which level came last, not at how it ended; that is for justWon() to tell.
    return lastLevelPlayed && !IsDailyChallenge(*lastLevelPlayed);
}

/// A loss is not recorded here: the player may yet buy their way on.
void Metagame::HandleOnGameOver(bool won, int score, int stars)
{
    lastLevelPlayed = gameState.Level();
    lastResult.won = won;
    // Reset for losses as well; RecordWin sets it anew for a win.
    lastResult.firstTime = false;
    lastResult.stars = stars;
    returningFromLevel = true;
    if (won && lastLevelPlayed) {
        // The win and the chest go into one save. The chest roll reads firstTime, so it has to
        // come second.
        Persistence::SaveTogether([&] {
            RecordWin(*lastLevelPlayed, score);
            RollForChest(*lastLevelPlayed);
        });
        // Must come after the win is recorded, because the next node is worked out from the
        // updated progress.
        CreatePostLevelStateData();
    }
}

void Metagame::RecordWin(LevelDescription& level, int score)
{
    const LevelProgress& progress = profile.GetLevelProgress();
    // Has to be asked before WinLevel below, after which the level would count as won already.
    lastResult.firstTime = !progress.HasWonLevel(level.SceneFilename);
    const int earlierStars = lastResult.firstTime ? 0 : progress.GetStarsEarnedForLevel(level.SceneFilename);
    // Only stars beyond the earlier result are new: 3 after 2 gives 1, and 1 after 2 gives 0, not
    // -1.
    lastResult.newStars = std::max(0, lastResult.stars - earlierStars);
    CountWin(level);

    RefundLifeForLevelExit();
    infiniteLivesActiveThisGame = false;
    // Not only the first time, for whose inventory was lost since.
    for (const UnlockableInventoryItem* item : level.UnlockOnWin) {
        PlayerInventory().Unlock(item);
    }

    // A daily challenge is not looked up in the active campaign, so 0 is passed in place of an
    // index.
    profile.WinLevel(*activeCampaign, level, IsDailyChallenge(level) ? 0 : IndexFromDescription(&level), score);
    if (!IsDailyChallenge(level)) {
        LootAwarder().GrantLevelEndAward(level, lastResult.firstTime);
    } else if (lastResult.firstTime) {
        // Runs within the SaveTogether of HandleOnGameOver, so such calls must be able to nest.
        // Repeated wins of a daily challenge draw nothing.
        Persistence::SaveTogether(DailyChallengesManager::DrawPrizeUnlessPending);
    }
    // Relies on WinLevel having recorded this level. The firstTime check keeps replays in a
    // completed campaign from granting the reward again.
    if (level.levelType == LevelType::SpecialEvent && lastResult.firstTime && IsCampaignCompleted(activeCampaign)) {
        profile.GrantOfferItems(GetCurrentCampaignChunk()->CompletionRewardOffer());
    }
}

void Metagame::CountWin(const LevelDescription& level)
{
    IPlayerCounters& counters = profile.GetCounters();
    if (WasWonWithoutMoves(level)) {
        counters.Increment(Counters::BeatLevelWithNoMoves());
    }
    // Needs firstTime from RecordWin, so replays do not raise these counters.
    if (lastResult.firstTime) {
        counters.Increment(level.levelType == LevelType::Normal ? Counters::LevelsBeat()
                                                                : Counters::DailyChallengeLevelsBeat());
    }
}

bool Metagame::IsChestDropAllowed() const
{
    const auto& chest = SpawnedTreasureChestTrackedData::Instance();
    // One chest at a time: neither a pending spawn nor a chest the player already has may be
    // replaced.
    return PlayerInventory().IsUnlocked(description.charmChestControlData->treasureChestFeatureLock) &&
           !chest.IsSpawnPending() && !chest.DoesPlayerHaveExistingChest();
}

void Metagame::RollForChest(const LevelDescription& level)
{
    // Checked before the forced drop, so prevention wins if a level asks for both.
    const bool isPrevented = level.PreventChestDropOnFirstWin && lastResult.firstTime;
    if (!IsChestDropAllowed() || isPrevented || IsDailyChallenge(level)) {
        return;
    }
    CharmRewardChestControlData& rules = *description.charmChestControlData;
    // Comes before the rolls below, which draw on this data.
    rules.InitializeChestData();

    auto& chests = SpawnedTreasureChestTrackedData::Instance();
    if (level.ForceChestDropOnFirstWin && lastResult.firstTime) {
        const CharmRewardChest& chest = level.forcedChestColor ? *level.forcedChestColor : *rules.RollForColor();
        // A fixed content is passed by name with a rarity of 0; otherwise the name stays empty and
        // the latest rarity index is used.
        if (const CharmDescription* content = level.forcedChestContent) {
            chests.SpawnChest(chest, 0, content->Name(), true);
        } else {
            chests.SpawnChest(chest, rules.latestRarityIndex(), "", false);
        }
    } else if (const CharmRewardChest* chest = rules.RollForChest(lastResult.stars)) {
        chests.SpawnChest(*chest, rules.latestRarityIndex(), "", false);
    }
}

void Metagame::CreatePostLevelStateData()
{
    PostLevelStateData data{
        .won = lastResult.won,
        .firstTime = lastResult.firstTime,
        .level = lastLevelPlayed,
        .starsThisWin = lastResult.stars,
        .newStars = lastResult.newStars,
        .nextNodeIndex = GetCurrentLevel(activeCampaign),
    };
    if (!IsDailyChallenge(*lastLevelPlayed)) {
        data.lastNodeIndex = IndexFromDescription(lastLevelPlayed);
        // The next index may point at no level in the active campaign; the highest completed level
        // then takes its place.
        if (!DescriptionFromIndex(data.nextNodeIndex)) {
            data.nextNodeIndex = profile.GetLevelProgress().GetHighestLevelCompleted();
        }
    }
    // Adds the win not yet shown to this one. A first win with 1 new star, replayed at once for 2
    // more, yields 3 new stars and is still a first win.
    if (HasReplayedFromWinDialog()) {
        data.firstTime |= postLevelData->firstTime;
        data.newStars += postLevelData->newStars;
    }
    postLevelData = data;
}

bool Metagame::HasReplayedFromWinDialog() const
{
    return postLevelData && postLevelData->level == lastLevelPlayed;
}

void Metagame::StartPostLevelStateMachine(std::function<void()> onCompleteCallback)
{
    // Clears the data before calling back, so the callback finds none and a later win of the same
    // level is not merged with this one. The callback is copied, as it outlives this call, and may
    // be empty.
    auto complete = [this, onCompleteCallback] {
        postLevelData.reset();
        if (onCompleteCallback) {
            onCompleteCallback();
        }
    };
    postLevelController->Initialize(postLevelData, complete);
}

bool Metagame::ArePostLevelSequencesActive() const
{
    return postLevelController->IsActive();
}

void Metagame::HandleLossIsFinal(const Events::LossIsFinal&)
{
    // Uses the level that HandleOnGameOver stored, so that must have run first. Losses in daily
    // challenges are not recorded.
    if (lastLevelPlayed && !IsDailyChallenge(*lastLevelPlayed)) {
        profile.LoseLevel(*activeCampaign, *lastLevelPlayed, IndexFromDescription(lastLevelPlayed));
    }
}

void Metagame::HandlePlayerQuitLevel(const Events::PlayerQuitLevel& event)
{
    // Quitting moves lastLevelPlayed but leaves lastResult untouched. For a daily challenge -1 is
    // passed in place of an index.
    if (event.Level) {
        lastLevelPlayed = event.Level;
        profile.QuitLevel(*activeCampaign, *event.Level,
                          IsDailyChallenge(*event.Level) ? -1 : IndexFromDescription(event.Level));
    }
}

void Metagame::OnPlayerWonLevel(const Events::PlayerWonLevel& event)
{
    if (event.NewStarsAwarded >= 1) {
        // Throws std::bad_cast if the profile is of another kind.
        auto& constellations = dynamic_cast<ConstellationsPlayerProfile&>(profile).constellationsController();
        // Read before AddPendingStars, so that stars from an unshown earlier win can be added back
        // afterwards. The check tells of that earlier win only while CreatePostLevelStateData has
        // not yet replaced postLevelData.
        const int yetToPop = HasReplayedFromWinDialog() ? constellations.HighlightAddedStarCount : 0;
        constellations.AddPendingStars(event.NewStarsAwarded, event.LevelIndex != 0);
        constellations.HighlightAddedStarCount += yetToPop;
        constellations.Commit();
    }
}

void Metagame::DoForcedReset(const Events::MainMenuLoaded&)
{
    // Stops sequences still running for the map, then forgets the level, so that nothing on the
    // next map refers to it.
    postLevelController->Abort();
    lastLevelPlayed = nullptr;
}

} // namespace Tessarine::Meta
