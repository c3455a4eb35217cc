#pragma once

#include "profile/IPlayerInventory.h"
#include "profile/IPlayerStats.h"
#include "profile/IPlayerTemporals.h"
#include "profile/player/CraftData.h"

#include <functional>
#include <string>
#include <vector>

namespace Tessarine {
class CampaignList;
class EventProgress;
class IOffer;
class LevelDescription;
} // namespace Tessarine

namespace Tessarine::Meta {

class ILootAwarder;
class LevelProgress;

using OnOfferDelegate = std::function<void(IOffer* offer)>;
using OnMTXErrorDelegate = std::function<void(IOffer* offer, int code)>;

/// Whether a purchase could be started.
enum class PurchaseResultType { OK, ContentError, InsufficientBalance };

/// Everything that the player has achieved, owns and has chosen.
///
/// The parts it hands out live as long as the profile, and follow when the cloud save replaces the records behind them.
class IPlayerProfile {
public:
    virtual ~IPlayerProfile() = default;

    /// Starts the player afresh.
    virtual void Reset() = 0;

    virtual void EnterLevel(LevelDescription* level) = 0;
    /// Gives an event back the progress that entering the present level has cost it.
    virtual void ReturnEventProgress(const CampaignList& campaign) = 0;
    /// `index` is the level's place in `campaign`.
    virtual void WinLevel(const CampaignList& campaign, const LevelDescription& level, int index, int score) = 0;
    virtual void LoseLevel(const CampaignList& campaign, const LevelDescription& level, int index) = 0;
    virtual void QuitLevel(const CampaignList& campaign, const LevelDescription& level, int index) = 0;
    /// The scene file name of the last level entered; empty before the first.
    virtual std::string LastLevel() const = 0;
    /// The same, leaving daily challenges aside.
    virtual std::string LastMapLevel() const = 0;

    virtual Tessarine::EventProgress& EventProgress() = 0;
    virtual LevelProgress& GetLevelProgress() = 0;
    virtual IPlayerInventory& GetInventory() = 0;
    virtual IPlayerTemporals& GetTemporals() = 0;
    virtual IPlayerCounters& GetCounters() = 0;
    virtual IPlayerStats& GetStats() = 0;
    virtual ILootAwarder& GetLootAwarder() = 0;

    /// When the life that is now regenerating began, as date text in UTC.
    virtual std::string LifeStartTime() const = 0;
    virtual void SetLifeStartTime(const std::string& time) = 0;

    /// Grants the items when the purchase is accepted. With coins, the answer comes before this returns.
    virtual PurchaseResultType PurchaseOffer(IOffer* offer, OnOfferDelegate onPurchaseAccepted = {},
                                             OnMTXErrorDelegate onPurchaseRejected = {},
                                             OnOfferDelegate onPurchaseDeferred = {}) = 0;
    virtual bool CanPurchaseOffer(const IOffer* offer) const = 0;
    /// Grants an offer's items for nothing.
    virtual void GrantOfferItems(const IOffer* offer) = 0;

    /// The saved state of the crafting slots, by slot number.
    virtual const PersistableCraftDataDictionary& GetActiveCrafts() const = 0;
    virtual void BeginCraft(int slot, Engine::DateTime time, const std::string& recipeKey,
                            Engine::TimeSpan duration) = 0;
    virtual void ChangeCraftStartTime(int slot, Engine::DateTime newStartTime) = 0;
    virtual void CompleteCraft(int slot) = 0;
    virtual void EndCraft(int slot) = 0;

    /// Volumes run from 0 to 100.
    virtual void SetMusicVolume(float volume) = 0;
    virtual float GetMusicVolume() const = 0;
    virtual void SetSFXVolume(float volume) = 0;
    virtual float GetSFXVolume() const = 0;
    virtual void SetVoiceVolume(float volume) = 0;
    virtual float GetVoiceVolume() const = 0;

    /// Which kinds of notification the player wants.
    virtual void SetLivesNote(bool active) = 0;
    virtual bool GetLivesNote() const = 0;
    virtual void SetCraftingNote(bool active) = 0;
    virtual bool GetCraftingNote() const = 0;
    virtual void SetChickenNote(bool active) = 0;
    virtual bool GetChickenNote() const = 0;
    virtual void SetDailyChallengesNote(bool active) = 0;
    virtual bool GetDailyChallengesNote() const = 0;
    virtual void SetTreasureChestNote(bool active) = 0;
    virtual bool GetTreasureChestNote() const = 0;

    virtual void SetHasMovedClouds(bool moved) = 0;
    virtual bool GetHasMovedClouds() const = 0;
    /// The name by which the difficulty service knows the player.
    virtual void SetGovID(const std::string& id) = 0;
    virtual std::string GetGovID() const = 0;
    virtual bool GetHasOptedOut() const = 0;

    /// Newest first.
    virtual std::vector<std::string> GetRecentlyUsedCharms() const = 0;
    virtual void AddRecentlyUsedCharms(const std::vector<std::string>& newCharms) = 0;
    virtual bool IsCharmRecentlyUnlocked(const std::string& charm) const = 0;
    virtual void AddRecentlyUnlockedCharm(const std::string& charm) = 0;
    virtual void RemoveRecentlyUnlockedCharm(const std::string& charm) = 0;
    virtual std::vector<std::string> GetRecentlyUnlockedCharms() const = 0;

    Engine::Event<IOffer*> OnMTXSuccess;
    /// The offer and the store's error code.
    Engine::Event<IOffer*, int> OnMTXFailed;
    Engine::Event<IOffer*> OnMTXDeferred;
    /// The key of the charm that was added or removed.
    Engine::Event<const std::string&> OnRecentlyUnlockedCharmsUpdated;
};

} // namespace Tessarine::Meta
