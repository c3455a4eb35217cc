#pragma once

#include "engine/scene/Component.h"
#include "social/ISocial.h"
#include "social/SocialData.h"

namespace Kestro::Facebook {

enum class RequestType { None, Ask, Gift, Invite, CharmMessage };

} // namespace Kestro::Facebook

namespace Tessarine {

// The game speaks of requests and gifts without their namespace.
using namespace Kestro::Facebook;

class IInventoryItem;

namespace Events {

struct CharmTagUpdated {};

} // namespace Events

/// Keeps the player's social statistics, and answers the same questions about a friend from the friend's copy.
class SocialTrackedData : public Engine::Component, public Persistence::IPersistableConsumer {
public:
    using UserId = ISocial::UserId;

    static SocialTrackedData& Instance();

    /// Null for a friend whose copy is not loaded.
    const SocialData* GetTrackedData(const UserId& fbid = {});

    bool CanAskForLives() { return Own().CanAskForLives; }
    void SetAskForLives(bool enabled);
    void RecordRequestSent(const std::string& requestKey, int amount, RequestType requestType);

    void RecordFavorite(const std::string& facebookId);
    int GetFavoriteCount() { return static_cast<int>(Own().favoriteIds.size()); }
    bool HasSentMeFavorite(const UserId& fbid);

    std::string GetGameBirthday(const UserId& fbid);
    int GetGiftsSentThisMonth(const UserId& fbid);
    std::optional<std::string> GetMostUsedBoostKey(const UserId& fbid);

    /// One of the keys, which stays that friend's gift until midnight UTC.
    std::string GetGiftOfTheDay(const std::string& id, const std::vector<std::string>& giftKeys);
    std::string GetGiftOfTheDay(const std::string& id);

    void RecordNewCharmTag(std::vector<std::string> newTag);
    std::optional<std::vector<std::string>> GetCharmTag(const UserId& fbid);

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

private:
    void OnFirstRun() override;
    SocialData& Own();
    void MarkChanged();
    void SeedBoosts();
    void HandleOnInventoryChanged(const IInventoryItem* item, int quantity);
    void HandleOnLivesUpdated();
    void CheckCurrentMonth();

    std::shared_ptr<SocialData> trackedData;
};

} // namespace Tessarine
