/*
 * Turns what happens in the game into changes of the player's saved records. A level start reaches
 * EnterLevel, which notes the level and may take event progress away in advance; WinLevel,
 * LoseLevel and QuitLevel then record the outcome, and ReturnEventProgress restores what was
 * taken. Crafts and charms are edited directly in profileData, which has to be marked as changed
 * after each edit. Records loaded from the network replace the ones in use through
 * OnNetworkDataLoaded.
 */
#include "profile/player/BasicPlayerProfile.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/util/OrderedSet.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/LocalStorage.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine::Meta {

using Persistence::GamePersistableManager;
using Persistence::LevelProgressData;
using Persistence::LocalStorage;

namespace {

/// Stands for an empty slot in a list of charms.
constexpr std::string_view BLANK_CHARM_KEY = " ";

// Event progress is filed under the event's name, so a special event level in a campaign without
// one is treated as an ordinary level.
bool IsEventLevel(const CampaignList& campaign, const LevelDescription& level)
{
    return level.levelType == LevelType::SpecialEvent && !campaign.SpecialEventName.empty();
}

} // namespace

BasicPlayerProfile::BasicPlayerProfile(IHeartbeatProvider& heartbeatProvider)
    : eventProgress(GamePersistableManager::GetPersistable<EventProgressData>(this)),
      playerProgress(GamePersistableManager::GetPersistable<LevelProgressData>(this)), lootAwarder(*this),
      playerInventory(GamePersistableManager::GetPersistable<InventoryData>(this)),
      profileData(GamePersistableManager::GetPersistable<PlayerProfileData>(this)),
      playerTemporals(heartbeatProvider, profileData), playerCounters(profileData),
      playerStats(profileData, playerCounters)
{
    playerTemporals.OnTemporalActivated.Add(this, &BasicPlayerProfile::HandleOnTemporalActivated);
    playerTemporals.OnTemporalExpired.Add(this, &BasicPlayerProfile::HandleOnTemporalExpired);
    ListenForCatalog();
}

// The handle outlives single calls, so each new profile first takes the one before it off the
// event. Otherwise both would react to the same level start.
void BasicPlayerProfile::RegisterWithGameState(BasicPlayerProfile& profile)
{
    static Engine::Handle<BasicPlayerProfile> profileRegisteredWithGameState;
    if (profileRegisteredWithGameState) {
        App::GameState().OnGameplayEnter.RemoveAll(profileRegisteredWithGameState.Get());
    }
    App::GameState().OnGameplayEnter.Add(&profile, &BasicPlayerProfile::EnterLevel);
    profileRegisteredWithGameState = profile;
}

void BasicPlayerProfile::Reset()
{
    playerProgress.Reset();
    playerInventory.Reset();
    playerCounters.Reset();
    playerStats.Reset();
    profileData->Reset();
}

// The casts are unchecked, so the type must match the record that comes with it. The member
// objects stay in place and only their data changes, which keeps references from GetInventory or
// GetLevelProgress usable.
void BasicPlayerProfile::OnNetworkDataLoaded(const Persistence::PersistableType& type,
                                             const std::shared_ptr<Persistence::IPersistable>& newData)
{
    if (type == LevelProgressData::Type()) {
        playerProgress.Follow(std::static_pointer_cast<LevelProgressData>(newData));
    } else if (type == EventProgressData::Type()) {
        eventProgress = Tessarine::EventProgress(std::static_pointer_cast<EventProgressData>(newData));
    } else if (type == InventoryData::Type()) {
        playerInventory.Data = std::static_pointer_cast<InventoryData>(newData);
    } else if (type == PlayerProfileData::Type()) {
        profileData = std::static_pointer_cast<PlayerProfileData>(newData);
    }
}

void BasicPlayerProfile::EnterLevel(LevelDescription* level)
{
    playerCounters.ResetGameSession();
    WendermoorObject::Instance().FrameRate().Reset();
    // A null level still resets the session counters and the frame rate, but leaves the last level
    // as it was.
    if (!level) {
        return;
    }
    if (!level->SceneFilename.empty()) {
        Store(profileData->LastLevel, level->SceneFilename);
        // A daily challenge counts as the last level but not as the last map level.
        if (level->levelType != LevelType::DailyChallenge) {
            Store(profileData->LastMapLevel, level->SceneFilename);
        }
    }
    LevelProgress::OnEnterLevel();
    if (!App::Instance().HasLocalPlayer()) {
        return;
    }
    // Forfeited in advance and given back by a win, so that closing the game is no way around a loss.
    const CampaignList& campaign = *Tessarine::Metagame().ActiveCampaign();
    // Read before the forfeit, which clears the event's advancement and sets forfeitedEventLevel
    // to -1. With levels up to 4 completed, 4 is kept here and the saved progress is gone until
    // ReturnEventProgress marks 4 again.
    const int highest = eventProgress.GetHighestCompletedEventLevel(campaign.SpecialEventName);
    if (ForfeitEventProgress(campaign, *level)) {
        forfeitedEventLevel = highest;
        LocalStorage::Instance().DoLocalSavesImmediately(false);
    }
}

void BasicPlayerProfile::ReturnEventProgress(const CampaignList& campaign)
{
    // Taking the value and setting -1 in one step means that a second call returns nothing.
    if (const int highest = std::exchange(forfeitedEventLevel, -1); highest >= 0) {
        eventProgress.MarkCampaignAdvancement(campaign.SpecialEventName, highest);
        LocalStorage::Instance().DoLocalSavesImmediately(false);
    }
}

// Marks only the level just won. Progress forfeited on entry comes back separately, through
// ReturnEventProgress.
void BasicPlayerProfile::WinLevel(const CampaignList& campaign, const LevelDescription& level, int index, int score)
{
    playerProgress.OnWonLevel(level.SceneFilename, index, score, level.GetStarsEarned(score), level.levelType);
    if (IsEventLevel(campaign, level)) {
        eventProgress.MarkCampaignAdvancement(campaign.SpecialEventName, index);
    }
    profileData->OnDataChanged();
    LocalStorage::Instance().DoLocalSavesImmediately(false);
}

void BasicPlayerProfile::LoseLevel(const CampaignList& campaign, const LevelDescription& level, int index)
{
    playerProgress.OnLoseLevel(level.SceneFilename, index, level.levelType);
    // This also drops the level remembered by EnterLevel, so the loss is final and a later
    // ReturnEventProgress has nothing to give back.
    ForfeitEventProgress(campaign, level);
}

void BasicPlayerProfile::QuitLevel(const CampaignList& campaign, const LevelDescription& level, int index)
{
    playerProgress.OnQuitLevel(level.SceneFilename, index, level.levelType);
    ForfeitEventProgress(campaign, level);
}

/// False when the level is not of an event that starts over after a loss.
bool BasicPlayerProfile::ForfeitEventProgress(const CampaignList& campaign, const LevelDescription& level)
{
    // Cleared before the check, so that an ordinary level cannot leave behind a value from an
    // earlier event level.
    forfeitedEventLevel = -1;
    if (!IsEventLevel(campaign, level) || !campaign.ResetProgressionOnLoss) {
        return false;
    }
    eventProgress.ClearCampaignAdvancement(campaign.SpecialEventName);
    return true;
}

void BasicPlayerProfile::BeginCraft(int slot, Engine::DateTime time, const std::string& recipeKey,
                                    Engine::TimeSpan duration)
{
    CraftData craft{slot, Platform::TimeOfDayClock::ToUnixTime(time), recipeKey, duration.Ticks()};
    // Adding the slot tells apart crafts begun at the same moment: at tick 1000, slots 1 and 2 get
    // 1001 and 1002. An ID already remembered as collected is stepped over, or the new craft would
    // pass for one that is finished with.
    craft.ID = time.Ticks() + slot;
    while (profileData->WasCollected(craft.ID)) {
        ++craft.ID;
    }
    profileData->ActiveCrafts[std::to_string(slot)] = craft;
    SaveCrafts();
}

void BasicPlayerProfile::ChangeCraftStartTime(int slot, Engine::DateTime newStartTime)
{
    if (CraftData* craft = profileData->ActiveCrafts.TryGet(std::to_string(slot))) {
        // Fixed before the start moves, so that EndCraft remembers the craft under the identity it
        // had until now.
        craft->ID = craft->Identity();
        craft->Start = Platform::TimeOfDayClock::ToUnixTime(newStartTime);
        SaveCrafts();
    }
}

// Only sets the flag. The craft keeps its slot until EndCraft, and an empty slot changes and saves
// nothing.
void BasicPlayerProfile::CompleteCraft(int slot)
{
    if (CraftData* craft = profileData->ActiveCrafts.TryGet(std::to_string(slot))) {
        craft->Complete = true;
        SaveCrafts();
    }
}

void BasicPlayerProfile::EndCraft(int slot)
{
    if (const CraftData* craft = profileData->ActiveCrafts.TryGet(std::to_string(slot))) {
        // Must come before the erase, which destroys the craft that the pointer refers to.
        // BeginCraft checks new IDs against what is remembered here.
        profileData->RememberCollected(craft->Identity());
    }
    profileData->ActiveCrafts.erase(std::to_string(slot));
    SaveCrafts();
}

// The record is marked as changed before both saves are asked for, the local one and the one over
// the network.
void BasicPlayerProfile::SaveCrafts()
{
    profileData->OnDataChanged();
    LocalStorage::Instance().DoLocalSavesImmediately(false);
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
}

void BasicPlayerProfile::AddRecentlyUsedCharms(const std::vector<std::string>& newCharms)
{
    // New charms go in ahead of the stored ones, and the set keeps one of each. Stored A, B, C
    // with new C, blank, D becomes C, D, A, B.
    Engine::OrderedSet<std::string> recent;
    for (const std::string& charm : newCharms) {
        if (charm != BLANK_CHARM_KEY) {
            recent.insert(charm);
        }
    }
    for (const std::string& charm : profileData->RecentlyUsedCharms) {
        recent.insert(charm);
    }
    std::vector<std::string> kept(recent.begin(), recent.end());
    // The minimum keeps a short list from being padded with empty strings. A list that is too long
    // loses its oldest charms at the end.
    kept.resize(std::min(kept.size(), MAX_RECENTLY_USED_CHARMS));
    Store(profileData->RecentlyUsedCharms, kept);
}

bool BasicPlayerProfile::IsCharmRecentlyUnlocked(const std::string& charm) const
{
    return std::ranges::count(profileData->RecentlyUnlockedCharms, charm) > 0;
}

void BasicPlayerProfile::AddRecentlyUnlockedCharm(const std::string& charm)
{
    profileData->RecentlyUnlockedCharms.push_back(charm);
    profileData->OnDataChanged();
    OnRecentlyUnlockedCharmsUpdated(charm);
}

void BasicPlayerProfile::RemoveRecentlyUnlockedCharm(const std::string& charm)
{
    std::vector<std::string>& charms = profileData->RecentlyUnlockedCharms;
    if (const auto found = std::ranges::find(charms, charm); found != charms.end()) {
        charms.erase(found);
        profileData->OnDataChanged();
    }
    // Listeners are told even if the charm was not in the list, though the record is marked as
    // changed only after an erase.
    OnRecentlyUnlockedCharmsUpdated(charm);
}

void BasicPlayerProfile::HandleOnTemporalActivated(const ITemporalItem* item)
{
    App::EventManager().SendEvent(Events::TemporalItemActivated{item});
}

void BasicPlayerProfile::HandleOnTemporalExpired(const ITemporalItem* item)
{
    App::EventManager().SendEvent(Events::TemporalItemExpired{item});
}

} // namespace Tessarine::Meta
