/*
 * Merges, resets and updates the player's saved settings, crafts, timed items, counters and last
 * game. ProfileResolve starts from a default record and fills it from three others: the last
 * common save, the copy this device sent and the server's copy. TakeSettingsFrom must run before
 * KeepChoicesMadeSince, which compares the values just copied with those of the last save. Crafts
 * are matched by identity, and CollectedCrafts keeps those already paid out from coming back.
 * Reset and the value setters report their changes through OnDataChanged.
 */
#include "profile/player/PlayerProfileData.h"

#include "app/App.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/maps/Stats.h"

namespace Tessarine::Meta {

using Persistence::ParseSavedDate;

namespace {

constexpr size_t COLLECTED_CRAFTS_REMEMBERED = 64;

/// Of two crafts the later, and the device's in a tie. Of two copies of one craft, all the progress of both.
CraftData LaterCraft(const CraftData& theirs, CraftData ours)
{
    if (theirs.Identity() != ours.Identity()) {
        // The comparison is strict, so equal start times fall through to the device's craft.
        return theirs.Start > ours.Start ? theirs : ours;
    }
    ours.ID = ours.Identity();
    // The earlier start wins here, unlike between different crafts: 9:00 and 9:10 give 9:00, so
    // the time already spent is not lost.
    ours.Start = std::min(ours.Start, theirs.Start);
    ours.Complete |= theirs.Complete;
    return ours;
}

bool Holds(const PersistableCraftDataDictionary& crafts, const CraftData& craft)
{
    // The search goes by identity over all slots, so a craft that sits in another slot still
    // counts as held.
    return std::ranges::any_of(crafts, [&](const auto& entry) { return entry.second.Identity() == craft.Identity(); });
}

/// What has run out does not come back, although the other device may not have noticed yet. One that has been started
/// and has run out since the last common save is still kept: this device has yet to give what falls due at its end.
Persistence::PersistableStringDictionary LaterExpiries(const Persistence::PersistableStringDictionary& last,
                                                       const Persistence::PersistableStringDictionary& sent,
                                                       Persistence::PersistableStringDictionary server)
{
    const Engine::DateTime now = App::Platform().TimeOfDayClock().CurrentTime();
    for (const std::string& key : server.Keys()) {
        const bool isNews = server[key] != last.ValueOr(key);
        // Only entries that the device lacks can be dropped. Say one ran out at 10:00 and it is
        // now 10:05: if the server's text still equals that of the last common save, the entry
        // goes, and if the text differs, it stays for this device to expire.
        if (!sent.contains(key) && !isNews && ParseSavedDate(server[key]) <= now) {
            server.erase(key);
        }
    }
    // For a key on both sides the texts are parsed before they are compared, and the later date is
    // written back as text.
    return Persistence::Union(server, sent, [](const std::string& theirs, const std::string& ours) {
        return std::max(ParseSavedDate(theirs), ParseSavedDate(ours)).ToString();
    });
}

/// What is counted afresh in each game or run is the device's own.
Persistence::PersistableIntDictionary MergeStats(const Persistence::PersistableIntDictionary& sent,
                                                 const Persistence::PersistableIntDictionary& server)
{
    Persistence::PersistableIntDictionary merged = Persistence::UnionOfLargest(server, sent);
    for (const StatDescription* stat : Stats::All()->Items()) {
        if (stat->Lifetime() == Scope::Profile || stat->TrackAs() != Track::Absolute) {
            continue;
        }
        // With 3 on the device and 40 on the server the union holds 40, and this puts the 3 back.
        if (const int* ours = sent.TryGet(stat->Key())) {
            merged[stat->Key()] = *ours;
        } else {
            // Without a value of its own the device must not inherit the server's. GetOrCreate
            // later starts the stat at 0.
            merged.erase(stat->Key());
        }
    }
    return merged;
}

} // namespace

void DynamicDifficultyPlayerData::Describe(Engine::Fields<DynamicDifficultyPlayerData>& fields)
{
    fields.Add("LastGameDateString", &DynamicDifficultyPlayerData::LastGameDateString);
    fields.Add("LastGameWasLost", &DynamicDifficultyPlayerData::LastGameWasLost);
    fields.Add("LastGameTimeUsed", &DynamicDifficultyPlayerData::LastGameTimeUsed);
    fields.Add("LastGameSeed", &DynamicDifficultyPlayerData::LastGameSeed);
    fields.Add("LastGameStars", &DynamicDifficultyPlayerData::LastGameStars);
    fields.Add("LastGameScore", &DynamicDifficultyPlayerData::LastGameScore);
    fields.Add("LastGameGoldBought", &DynamicDifficultyPlayerData::LastGameGoldBought);
    fields.Add("LastGameGoldGround", &DynamicDifficultyPlayerData::LastGameGoldGround);
    fields.Add("LastGameGoldUsed", &DynamicDifficultyPlayerData::LastGameGoldUsed);
    fields.Add("ChurnRisk", &DynamicDifficultyPlayerData::ChurnRisk);
}

void DynamicDifficultyPlayerData::Reset()
{
    LastGameDateString.clear();
    LastGameWasLost = false;
    for (NullableInt* value : {&LastGameTimeUsed, &LastGameSeed, &LastGameStars, &LastGameScore, &LastGameGoldBought,
                               &LastGameGoldGround, &LastGameGoldUsed}) {
        *value = 0;
    }
    ChurnRisk = 0;
}

// A member added here also needs a place in ProfileResolve or one of its helpers. The merged
// record starts from defaults, and what they do not copy keeps its default.
void PlayerProfileData::Describe(Engine::Fields<PlayerProfileData>& fields)
{
    fields.Add("WebGLTermsOfServiceAccepted", &PlayerProfileData::WebGLTermsOfServiceAccepted);
    fields.Add("LastLevel", &PlayerProfileData::LastLevel);
    fields.Add("LastMapLevel", &PlayerProfileData::LastMapLevel);
    fields.Add("SFXVolume", &PlayerProfileData::SFXVolume);
    fields.Add("MusicVolume", &PlayerProfileData::MusicVolume);
    fields.Add("VoiceVolume", &PlayerProfileData::VoiceVolume);
    fields.Add("LivesNote", &PlayerProfileData::LivesNote);
    fields.Add("CraftingNote", &PlayerProfileData::CraftingNote);
    fields.Add("DailyChallengesNote", &PlayerProfileData::DailyChallengesNote);
    fields.Add("SurpriseChickenNote", &PlayerProfileData::SurpriseChickenNote);
    fields.Add("TreasureChestsNote", &PlayerProfileData::TreasureChestsNote);
    fields.Add("HasOptedOut", &PlayerProfileData::HasOptedOut);
    fields.Add("HasMovedClouds", &PlayerProfileData::HasMovedClouds);
    fields.Add("ActiveCrafts", &PlayerProfileData::ActiveCrafts);
    fields.Add("CollectedCrafts", &PlayerProfileData::CollectedCrafts);
    fields.Add("LifeStartTime", &PlayerProfileData::LifeStartTime);
    fields.Add("TemporalMap", &PlayerProfileData::TemporalMap);
    fields.Add("ProfileCounters", &PlayerProfileData::ProfileCounters);
    fields.Add("ProfileStats", &PlayerProfileData::ProfileStats);
    fields.Add("RecentlyUsedCharms", &PlayerProfileData::RecentlyUsedCharms);
    fields.Add("RecentlyUnlockedCharms", &PlayerProfileData::RecentlyUnlockedCharms);
    fields.Add("GovID", &PlayerProfileData::GovID);
    fields.Add("LastGameGoals", &PlayerProfileData::LastGameGoals);
    fields.Add("LastGameGoalProgress", &PlayerProfileData::LastGameGoalProgress);
    fields.Add("LastGameLimits", &PlayerProfileData::LastGameLimits);
    fields.Add("LastGameLimitStatus", &PlayerProfileData::LastGameLimitStatus);
    fields.Add("DynamicDifficulty", &PlayerProfileData::DynamicDifficulty);
    fields.Add("LastGameDate", &PlayerProfileData::LastGameDate);
    fields.Add("LastGameWasLost", &PlayerProfileData::LastGameWasLost);
    fields.Add("LastGameTimeUsed", &PlayerProfileData::LastGameTimeUsed);
    fields.Add("LastGameSeed", &PlayerProfileData::LastGameSeed);
    fields.Add("LastGameStars", &PlayerProfileData::LastGameStars);
    fields.Add("LastGameScore", &PlayerProfileData::LastGameScore);
    fields.Add("LastGameGoldBought", &PlayerProfileData::LastGameGoldBought);
    fields.Add("LastGameGoldGround", &PlayerProfileData::LastGameGoldGround);
    fields.Add("LastGameGoldUsed", &PlayerProfileData::LastGameGoldUsed);
}

PlayerProfileData PlayerProfileData::ProfileResolve(const PlayerProfileData& last, const PlayerProfileData& sent,
                                                    const PlayerProfileData& server)
{
    PlayerProfileData merged;
    merged.TakeSettingsFrom(server);
    merged.KeepChoicesMadeSince(last, sent);
    merged.WebGLTermsOfServiceAccepted = server.WebGLTermsOfServiceAccepted || sent.WebGLTermsOfServiceAccepted;
    merged.MergeCrafts(last, sent, server);
    // The counts are not added up: 12 on the device and 15 on the server give 15.
    merged.ProfileCounters = Persistence::UnionOfLargest(server.ProfileCounters, sent.ProfileCounters);
    merged.ProfileStats = MergeStats(sent.ProfileStats, server.ProfileStats);
    merged.TemporalMap = LaterExpiries(last.TemporalMap, sent.TemporalMap, server.TemporalMap);

    // The side that has spent a life more recently is the one that has played last.
    const bool eitherHasPlayed =
        Engine::DateTime::Parse(sent.LifeStartTime) || Engine::DateTime::Parse(server.LifeStartTime);
    // Equal times leave this false, so a tie goes to the device.
    const bool serverIsLater = ParseSavedDate(server.LifeStartTime) > ParseSavedDate(sent.LifeStartTime);
    // If neither side has a readable start time, the server's last game is taken.
    const PlayerProfileData& later = eitherHasPlayed && !serverIsLater ? sent : server;
    merged.LifeStartTime = eitherHasPlayed ? later.LifeStartTime : "";
    merged.TakeLastGameFrom(later);
    return merged;
}

void PlayerProfileData::MergeCrafts(const PlayerProfileData& last, const PlayerProfileData& sent,
                                    const PlayerProfileData& server)
{
    // The server's identities go in first and the device's after them. An overfull list is cut at
    // the front, so the server's oldest are the first to go.
    for (const PlayerProfileData* side : {&server, &sent}) {
        for (const std::int64_t identity : side->CollectedCrafts) {
            RememberCollected(identity);
        }
    }
    const auto uncollected = [&](const PersistableCraftDataDictionary& crafts) {
        PersistableCraftDataDictionary kept;
        for (const auto& [slot, craft] : crafts) {
            // Both sides' own lists are asked and not the merged one, which has been cut to 64 and
            // may have dropped an identity that one side still remembers.
            if (!sent.WasCollected(craft.Identity()) && !server.WasCollected(craft.Identity())) {
                kept[slot] = craft;
            }
        }
        return kept;
    };
    const PersistableCraftDataDictionary theirs = uncollected(server.ActiveCrafts);
    const PersistableCraftDataDictionary ours = uncollected(sent.ActiveCrafts);
    // The union works slot by slot. If the device began a craft in a slot at 9:00 and the other
    // device a different one there at 9:30, LaterCraft keeps the 9:30 one.
    ActiveCrafts = Persistence::Union(theirs, ours, LaterCraft);
    for (const auto* crafts : {&theirs, &ours}) {
        for (const auto& [slot, craft] : *crafts) {
            // In that example the 9:00 craft is missing from the result. Unless the last common
            // save had it, its identity is remembered, so that a later merge filters it out.
            if (!Holds(ActiveCrafts, craft) && !Holds(last.ActiveCrafts, craft)) {
                // It has lost its lab to the other device's, and SettleCrafts pays it out.
                RememberCollected(craft.Identity());
            }
        }
    }
}

bool PlayerProfileData::WasCollected(std::int64_t craftIdentity) const
{
    return std::ranges::count(CollectedCrafts, craftIdentity) > 0;
}

// An identity that is already listed keeps its old place, and so its turn to be dropped. Unlike
// the setters below, this does not call OnDataChanged.
void PlayerProfileData::RememberCollected(std::int64_t craftIdentity)
{
    if (!WasCollected(craftIdentity)) {
        CollectedCrafts.push_back(craftIdentity);
    }
    if (CollectedCrafts.size() > COLLECTED_CRAFTS_REMEMBERED) {
        // With 65 entries, the end less 64 is the second entry, so just the first is erased.
        CollectedCrafts.erase(CollectedCrafts.begin(), CollectedCrafts.end() - COLLECTED_CRAFTS_REMEMBERED);
    }
}

// Copies without comparing. Members that KeepChoicesMadeSince does not go on to check, such as
// LastLevel, HasMovedClouds and the charm lists, end up with the server's values.
void PlayerProfileData::TakeSettingsFrom(const PlayerProfileData& other)
{
    LastLevel = other.LastLevel;
    LastMapLevel = other.LastMapLevel;
    SFXVolume = other.SFXVolume;
    MusicVolume = other.MusicVolume;
    VoiceVolume = other.VoiceVolume;
    LivesNote = other.LivesNote;
    CraftingNote = other.CraftingNote;
    DailyChallengesNote = other.DailyChallengesNote;
    SurpriseChickenNote = other.SurpriseChickenNote;
    TreasureChestsNote = other.TreasureChestsNote;
    HasOptedOut = other.HasOptedOut;
    HasMovedClouds = other.HasMovedClouds;
    RecentlyUsedCharms = other.RecentlyUsedCharms;
    RecentlyUnlockedCharms = other.RecentlyUnlockedCharms;
    GovID = other.GovID;
}

/// A choice that has not reached the cloud yet stands, unless another device has changed the same one.
void PlayerProfileData::KeepChoicesMadeSince(const PlayerProfileData& last, const PlayerProfileData& device)
{
    // On entry this record must hold the server's values. With a volume of 100 in the last save
    // and on the server, and 40 on the device, the result is 40. If the server has 70 by now, the
    // 70 stays.
    const auto keep = [&](auto choice) {
        if (this->*choice == last.*choice) {
            this->*choice = device.*choice;
        }
    };
    using Data = PlayerProfileData;
    for (const auto volume : {&Data::SFXVolume, &Data::MusicVolume, &Data::VoiceVolume}) {
        keep(volume);
    }
    for (const auto toggle : {&Data::LivesNote, &Data::CraftingNote, &Data::DailyChallengesNote,
                              &Data::SurpriseChickenNote, &Data::TreasureChestsNote, &Data::HasOptedOut}) {
        keep(toggle);
    }
}

// The facts are taken as one set, because goals from one game and progress from another would not
// match.
void PlayerProfileData::TakeLastGameFrom(const PlayerProfileData& other)
{
    DynamicDifficulty = other.DynamicDifficulty;
    LastGameGoals = other.LastGameGoals;
    LastGameGoalProgress = other.LastGameGoalProgress;
    LastGameLimits = other.LastGameLimits;
    LastGameLimitStatus = other.LastGameLimitStatus;
}

void PlayerProfileData::Reset()
{
    // Starting from a fresh record resets each member that is not copied over below, including one
    // added to the class later.
    PlayerProfileData fresh;
    fresh.dataVersion = dataVersion;
    fresh.SurpriseChickenNote = SurpriseChickenNote;
    fresh.TreasureChestsNote = TreasureChestsNote;
    fresh.HasOptedOut = HasOptedOut;
    fresh.DynamicDifficulty.Reset();
    *this = std::move(fresh);
    OnDataChanged();
}

void PlayerProfileData::SetCounterValue(const std::string& key, int value)
{
    ProfileCounters[key] = value;
    OnDataChanged();
}

void PlayerProfileData::SetStatValue(const std::string& key, int value)
{
    ProfileStats[key] = value;
    OnDataChanged();
}

// Reading a missing key stores a 0 for it, so a mere read can change the record. OnDataChanged is
// called just that once, as the next read finds the entry.
int PlayerProfileData::GetOrCreate(Persistence::PersistableIntDictionary& values, const std::string& key)
{
    const auto [entry, isNew] = values.try_emplace(key, 0);
    if (isNew) {
        OnDataChanged();
    }
    return entry->second;
}

} // namespace Tessarine::Meta
