/*
 * Gives the rest of the game one object through which to read and change what is saved about the
 * player. Most plain settings live in profileData and are written through Store or StoreIfChanged,
 * which mark the record as changed. Levels, events, inventory, temporals, counters and stats have
 * member objects of their own, handed out by reference. Create is the way to get a profile that
 * also hears of level starts.
 */
#pragma once

#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/player/Inventory.h"
#include "profile/player/LootAwarder.h"
#include "profile/player/PlayerProfileData.h"
#include "profile/player/StatCounters.h"
#include "profile/player/Temporals.h"
#include "store/EventProgress.h"

namespace Tessarine::Meta {

/// The player's profile over its four saved records: levels, events, inventory and its own.
///
/// Its purchases are in BasicPlayerProfilePurchases.cpp.
class BasicPlayerProfile : public IPlayerProfile, public Persistence::IPersistableConsumer, public Engine::Tracked {
public:
    static constexpr std::size_t MAX_RECENTLY_USED_CHARMS = 12;

    /// Makes a profile of this class or one derived from it. Only the profile made last hears of levels starting.
    template <class Profile = BasicPlayerProfile>
    static std::shared_ptr<Profile> Create(IHeartbeatProvider& heartbeatProvider)
    {
        // Registered only once fully built, derived part included, because the game state keeps a
        // pointer to it and may call EnterLevel from then on.
        auto profile = std::make_shared<Profile>(heartbeatProvider);
        RegisterWithGameState(*profile);
        return profile;
    }

    // Public because std::make_shared calls it. A profile built directly, without Create, is not
    // registered for level starts.
    explicit BasicPlayerProfile(IHeartbeatProvider& heartbeatProvider);
    BasicPlayerProfile(const BasicPlayerProfile&) = delete;
    BasicPlayerProfile& operator=(const BasicPlayerProfile&) = delete;

    /// Not to be kept: the cloud save can replace it.
    PlayerProfileData& ProfileData() const { return *profileData; }

    void Reset() override;
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    // Called through OnGameplayEnter. It can take event progress away, which a win or a refunded
    // exit has to give back with ReturnEventProgress.
    void EnterLevel(LevelDescription* level) override;
    // Does nothing when no progress is held back, so it can be called for levels outside an event
    // as well.
    void ReturnEventProgress(const CampaignList& campaign) override;
    void WinLevel(const CampaignList& campaign, const LevelDescription& level, int index, int score) override;
    void LoseLevel(const CampaignList& campaign, const LevelDescription& level, int index) override;
    void QuitLevel(const CampaignList& campaign, const LevelDescription& level, int index) override;
    std::string LastLevel() const override { return profileData->LastLevel; }
    std::string LastMapLevel() const override { return profileData->LastMapLevel; }

    Tessarine::EventProgress& EventProgress() override { return eventProgress; }
    LevelProgress& GetLevelProgress() override { return playerProgress; }
    IPlayerInventory& GetInventory() override { return playerInventory; }
    IPlayerTemporals& GetTemporals() override { return playerTemporals; }
    IPlayerCounters& GetCounters() override { return playerCounters; }
    IPlayerStats& GetStats() override { return playerStats; }
    ILootAwarder& GetLootAwarder() override { return lootAwarder; }

    std::string LifeStartTime() const override { return profileData->LifeStartTime; }
    // Metagame::LifeCheck writes the start on every check, so an equal value must not mark the
    // record as changed.
    void SetLifeStartTime(const std::string& time) override { StoreIfChanged(profileData->LifeStartTime, time); }

    // The offer must not be null, since its currency and cost are read before the purchase starts.
    // The callbacks may be left empty.
    PurchaseResultType PurchaseOffer(IOffer* offer, OnOfferDelegate onPurchaseAccepted = {},
                                     OnMTXErrorDelegate onPurchaseRejected = {},
                                     OnOfferDelegate onPurchaseDeferred = {}) override;
    bool CanPurchaseOffer(const IOffer* offer) const override;
    // A null offer grants nothing.
    void GrantOfferItems(const IOffer* offer) override;

    // Refers into profileData, so the reference must not be held across a load from the cloud.
    const PersistableCraftDataDictionary& GetActiveCrafts() const override { return profileData->ActiveCrafts; }
    // Replaces whatever craft the slot holds. The slot number, written as text, is the key in
    // ActiveCrafts.
    void BeginCraft(int slot, Engine::DateTime time, const std::string& recipeKey, Engine::TimeSpan duration) override;
    void ChangeCraftStartTime(int slot, Engine::DateTime newStartTime) override;
    void CompleteCraft(int slot) override;
    void EndCraft(int slot) override;

    // Marks the record as changed on every call, even when the volume stays the same.
    void SetMusicVolume(float volume) override { Store(profileData->MusicVolume, volume); }
    float GetMusicVolume() const override { return profileData->MusicVolume; }
    void SetSFXVolume(float volume) override { Store(profileData->SFXVolume, volume); }
    float GetSFXVolume() const override { return profileData->SFXVolume; }
    void SetVoiceVolume(float volume) override { Store(profileData->VoiceVolume, volume); }
    float GetVoiceVolume() const override { return profileData->VoiceVolume; }

    void SetLivesNote(bool active) override { Store(profileData->LivesNote, active); }
    bool GetLivesNote() const override { return profileData->LivesNote; }
    void SetCraftingNote(bool active) override { Store(profileData->CraftingNote, active); }
    bool GetCraftingNote() const override { return profileData->CraftingNote; }
    void SetChickenNote(bool active) override { Store(profileData->SurpriseChickenNote, active); }
    bool GetChickenNote() const override { return profileData->SurpriseChickenNote; }
    void SetDailyChallengesNote(bool active) override { Store(profileData->DailyChallengesNote, active); }
    bool GetDailyChallengesNote() const override { return profileData->DailyChallengesNote; }
    void SetTreasureChestNote(bool active) override { Store(profileData->TreasureChestsNote, active); }
    bool GetTreasureChestNote() const override { return profileData->TreasureChestsNote; }

    // Setting the value it already has leaves the record unmarked.
    void SetHasMovedClouds(bool moved) override { StoreIfChanged(profileData->HasMovedClouds, moved); }
    bool GetHasMovedClouds() const override { return profileData->HasMovedClouds; }
    void SetGovID(const std::string& id) override { StoreIfChanged(profileData->GovID, id); }
    std::string GetGovID() const override { return profileData->GovID; }
    bool GetHasOptedOut() const override { return profileData->HasOptedOut; }
    void SetChurnRisk(float risk) { Store(profileData->DynamicDifficulty.ChurnRisk, risk); }
    float GetChurnRisk() const { return profileData->DynamicDifficulty.ChurnRisk; }

    // Returned as a copy, most recent first, so changing it does not alter the profile.
    std::vector<std::string> GetRecentlyUsedCharms() const override { return profileData->RecentlyUsedCharms; }
    void AddRecentlyUsedCharms(const std::vector<std::string>& newCharms) override;
    bool IsCharmRecentlyUnlocked(const std::string& charm) const override;
    void AddRecentlyUnlockedCharm(const std::string& charm) override;
    void RemoveRecentlyUnlockedCharm(const std::string& charm) override;
    std::vector<std::string> GetRecentlyUnlockedCharms() const override { return profileData->RecentlyUnlockedCharms; }

private:
    static void RegisterWithGameState(BasicPlayerProfile& profile);

    // The field must belong to profileData, because that is the only record marked as changed. A
    // field of another record would be altered without its own record being told.
    template <class T>
    void Store(T& field, const T& value)
    {
        field = value;
        profileData->OnDataChanged();
    }

    // For values that callers set again and again. The comparison comes first, so an equal value
    // causes no change to be noted.
    template <class T>
    void StoreIfChanged(T& field, const T& value)
    {
        if (field != value) {
            Store(field, value);
        }
    }

    // Forgets the level held in forfeitedEventLevel in every case. A caller who wants to give the
    // progress back must read the highest level first and store it afterwards, as EnterLevel does.
    bool ForfeitEventProgress(const CampaignList& campaign, const LevelDescription& level);
    void SaveCrafts();
    void ListenForCatalog();
    void MTXInitialize();
    void MTXPurchaseSuccess(IOffer* offer);
    // Follows up on a payment by its currency: a purchase in dollars asks for a network save, and
    // gold is added to the count of currency spent.
    void AccountForPayment(const IInventoryItem* currency, int cost);
    void HandleOnTemporalActivated(const ITemporalItem* item);
    void HandleOnTemporalExpired(const ITemporalItem* item);

    Tessarine::EventProgress eventProgress;
    /// The highest event level that entering the present level has cost, or -1.
    int forfeitedEventLevel = -1;
    LevelProgress playerProgress;
    // Built from the profile itself while the members below do not exist yet, so they cannot be
    // used until construction is over.
    LootAwarder lootAwarder;
    Inventory playerInventory;
    // Must stay above the temporals, counters and stats. Members are initialized in the order of
    // declaration, and those three are built from this record.
    std::shared_ptr<PlayerProfileData> profileData;
    Temporals playerTemporals;
    // Must stay above playerStats, which is built from it.
    StatCounters playerCounters;
    PlayStats playerStats;
};

} // namespace Tessarine::Meta
