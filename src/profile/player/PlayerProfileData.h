#pragma once

#include "profile/player/CraftData.h"
#include "profile/save/Persistable.h"

#include <optional>
#include <vector>

namespace Tessarine::Meta {

/// The facts of the last game that the difficulty service is told.
struct DynamicDifficultyPlayerData {
    using NullableInt = Persistence::PersistableNullableInt;

    static void Describe(Engine::Fields<DynamicDifficultyPlayerData>& fields);

    /// Every value becomes a present zero.
    void Reset();

    /// In local time.
    std::string LastGameDateString;
    Persistence::PersistableNullableBool LastGameWasLost;
    /// In seconds.
    NullableInt LastGameTimeUsed;
    NullableInt LastGameSeed;
    NullableInt LastGameStars;
    NullableInt LastGameScore;
    NullableInt LastGameGoldBought;
    NullableInt LastGameGoldGround;
    NullableInt LastGameGoldUsed;
    float ChurnRisk = 0;
};

/// The saved settings and small items of progress that belong to neither the levels nor the inventory.
class PlayerProfileData : public Persistence::BundledPersistable<PlayerProfileData> {
public:
    static constexpr std::string_view TypeName = "PlayerProfileData";
    static constexpr int CURRENT_DATA_VERSION = 1;
    static constexpr float FULL_VOLUME = 100;

    static void Describe(Engine::Fields<PlayerProfileData>& fields);
    /// The cloud's settings win, but for choices that only this device has changed. Of counts that go on for ever the
    /// larger is kept, and of crafts, expiries and lives the later.
    static PlayerProfileData ProfileResolve(const PlayerProfileData& last, const PlayerProfileData& sent,
                                            const PlayerProfileData& server);

    BundledResolveCallback GetBundledResolveCallback() const override { return ProfileResolve; }

    /// Spares SurpriseChickenNote, TreasureChestsNote and HasOptedOut.
    void Reset();

    bool WasCollected(std::int64_t craftIdentity) const;
    void RememberCollected(std::int64_t craftIdentity);

    int GetOrCreateCounterValue(const std::string& key) { return GetOrCreate(ProfileCounters, key); }
    int GetOrCreateStatValue(const std::string& key) { return GetOrCreate(ProfileStats, key); }
    void SetCounterValue(const std::string& key, int value);
    void SetStatValue(const std::string& key, int value);

    bool WebGLTermsOfServiceAccepted = false;
    std::string LastLevel;
    std::string LastMapLevel;
    float SFXVolume = FULL_VOLUME;
    float MusicVolume = FULL_VOLUME;
    float VoiceVolume = FULL_VOLUME;
    bool LivesNote = true;
    bool CraftingNote = true;
    bool DailyChallengesNote = true;
    bool SurpriseChickenNote = true;
    bool TreasureChestsNote = true;
    bool HasOptedOut = false;
    bool HasMovedClouds = false;
    PersistableCraftDataDictionary ActiveCrafts;
    /// The identities of the last crafts that were paid out, so that no merge brings one back.
    std::vector<std::int64_t> CollectedCrafts;
    /// Date text in UTC, as are the expiries of the timed items.
    std::string LifeStartTime;
    Persistence::PersistableStringDictionary TemporalMap;
    Persistence::PersistableIntDictionary ProfileCounters;
    Persistence::PersistableIntDictionary ProfileStats;
    std::vector<std::string> RecentlyUsedCharms;
    std::vector<std::string> RecentlyUnlockedCharms;
    std::string GovID;

    /// By the name of the goal or limit.
    Persistence::PersistableIntDictionary LastGameGoals;
    Persistence::PersistableIntDictionary LastGameGoalProgress;
    Persistence::PersistableIntDictionary LastGameLimits;
    Persistence::PersistableIntDictionary LastGameLimitStatus;
    DynamicDifficultyPlayerData DynamicDifficulty;

    /// Older saves kept the last game here.
    std::optional<Engine::DateTime> LastGameDate;
    std::optional<bool> LastGameWasLost;
    std::optional<int> LastGameTimeUsed;
    std::optional<int> LastGameSeed;
    std::optional<int> LastGameStars;
    std::optional<int> LastGameScore;
    std::optional<int> LastGameGoldBought;
    std::optional<int> LastGameGoldGround;
    std::optional<int> LastGameGoldUsed;

private:
    int GetOrCreate(Persistence::PersistableIntDictionary& values, const std::string& key);
    void MergeCrafts(const PlayerProfileData& last, const PlayerProfileData& sent, const PlayerProfileData& server);
    void TakeSettingsFrom(const PlayerProfileData& other);
    void KeepChoicesMadeSince(const PlayerProfileData& last, const PlayerProfileData& device);
    void TakeLastGameFrom(const PlayerProfileData& other);
};

} // namespace Tessarine::Meta
