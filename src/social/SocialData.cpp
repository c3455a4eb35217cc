/*
 * Lists the saved fields of the social statistics, merges diverged copies of them and resets them.
 * The merge starts from the server's copy and changes only the tag, the favourites, the days since
 * installation and the permission to ask for lives, so the boost and gift counts are the server's
 * alone.
 */
#include "social/SocialData.h"

#include "engine/io/Preferences.h"
#include "social/SocialFactory.h"

namespace Tessarine {

void SocialData::Describe(Engine::Fields<SocialData>& fields)
{
    fields.Add("usedBoost", &SocialData::usedBoost);
    fields.Add("boostAmount", &SocialData::boostAmount);
    fields.Add("favoriteIds", &SocialData::favoriteIds);
    fields.Add("DaysSinceInstall", &SocialData::DaysSinceInstall);
    fields.Add("SentGiftsLifeTime", &SocialData::SentGiftsLifeTime);
    fields.Add("SentGiftsCurrentMonth", &SocialData::SentGiftsCurrentMonth);
    fields.Add("SentRequestsLifeTime", &SocialData::SentRequestsLifeTime);
    fields.Add("SentRequestsCurrentMonth", &SocialData::SentRequestsCurrentMonth);
    fields.Add("CurrentMonth", &SocialData::CurrentMonth);
    fields.Add("CanAskForLives", &SocialData::CanAskForLives);
    fields.Add("GiftOfTheDay", &SocialData::GiftOfTheDay);
    fields.Add("GiftOfTheDayTime", &SocialData::GiftOfTheDayTime);
    fields.Add("CharmTag", &SocialData::CharmTag);
}

namespace {

/// What was used stays used, so a record that says otherwise was lost, and its empty tag with it.
bool StartsAfresh(const SocialData& data, const SocialData& last)
{
    // One lower count is enough: if 5 uses of a boost were last known and this copy has 3, it has
    // started afresh.
    return std::ranges::any_of(last.usedBoost,
                               [&](const auto& entry) { return data.usedBoost.ValueOr(entry.first) < entry.second; });
}

} // namespace

SocialData SocialData::SocialDataResolve(const SocialData& last, const SocialData& sent, const SocialData& server)
{
    SocialData merged = server;
    // An unchanged server tag means that no other device has set one. With A as the last tag, a
    // server at A takes this device's B, but a server at C keeps C. A copy that has started afresh
    // may not overwrite the tag.
    if (server.CharmTag == last.CharmTag && !StartsAfresh(sent, last)) {
        merged.CharmTag = sent.CharmTag;
    }
    // The server's favourites keep their places, and new ones from this device follow without
    // duplicates.
    for (const std::string& id : sent.favoriteIds) {
        merged.AddFavorite(id);
    }
    merged.CanAskForLives = server.CanAskForLives || sent.CanAskForLives;
    merged.DaysSinceInstall = std::max(server.DaysSinceInstall, sent.DaysSinceInstall);
    return merged;
}

void SocialData::Reset()
{
    *this = {};
    // The fields are back at their defaults by now, with CurrentMonth at -1. OnDataChanged comes
    // last, when the preferences have been emptied too.
    SocialFactory::SetSocialFeaturesEnabled(false);
    Engine::Preferences::DeleteAll();
    OnDataChanged();
}

void SocialData::AddFavorite(const std::string& id)
{
    if (std::ranges::count(favoriteIds, id) == 0) {
        favoriteIds.push_back(id);
    }
}

} // namespace Tessarine
