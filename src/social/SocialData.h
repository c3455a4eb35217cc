#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine {

/// The player's social statistics. They are in the public part of the cloud document, where friends' games read them.
class SocialData : public Persistence::BundledPersistable<SocialData> {
public:
    static constexpr std::string_view TypeName = "SocialData";

    /// No tag or message is longer. What friends send is cut to this.
    static constexpr std::size_t MOST_CHARMS = 6;

    static void Describe(Engine::Fields<SocialData>& fields);

    /// The server's copy, with the favourites of both and the longer time since the installation. A tag that only this
    /// device has changed stands.
    static SocialData SocialDataResolve(const SocialData& last, const SocialData& sent, const SocialData& server);

    BundledResolveCallback GetBundledResolveCallback() const override { return SocialDataResolve; }
    bool IsPublicSocialData() const override { return true; }

    void AddFavorite(const std::string& id);

    /// Starts afresh, switches the social features off and empties the preferences.
    void Reset();

    /// By boost: how many were used, and how many were last seen in the inventory.
    Persistence::PersistableIntDictionary usedBoost;
    Persistence::PersistableIntDictionary boostAmount;

    /// The friends who have sent a favourite gift.
    std::vector<std::string> favoriteIds;
    int DaysSinceInstall = 0;
    Persistence::PersistableIntDictionary SentGiftsLifeTime;
    Persistence::PersistableIntDictionary SentGiftsCurrentMonth;
    Persistence::PersistableIntDictionary SentRequestsLifeTime;
    Persistence::PersistableIntDictionary SentRequestsCurrentMonth;

    /// From 1 to 12, without a year.
    int CurrentMonth = -1;
    bool CanAskForLives = true;

    /// The gift chosen for each friend on the day of GiftOfTheDayTime, which is in Unix seconds.
    Persistence::PersistableStringDictionary GiftOfTheDay;
    std::int64_t GiftOfTheDayTime = 0;
    std::vector<std::string> CharmTag;
};

} // namespace Tessarine
