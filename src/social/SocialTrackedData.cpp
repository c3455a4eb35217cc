#include "social/SocialTrackedData.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/maps/InventoryItems.h"
#include "engine/scene/Lasting.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Random.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "social/SocialFactory.h"
#include "social/friends/FriendProgressManager.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftingManager.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {

using Engine::Clock;

SocialTrackedData& SocialTrackedData::Instance()
{
    static const auto instance = Engine::CreateLasting<SocialTrackedData>("_SocialTrackedData");
    return *instance;
}

void SocialTrackedData::OnFirstRun()
{
    Inventory().OnInventoryChanged.Add(this, &SocialTrackedData::HandleOnInventoryChanged);
    HandleOnLivesUpdated();
    Metagame().OnLivesUpdated.Add(this, [this](int) { HandleOnLivesUpdated(); });
}

const SocialData* SocialTrackedData::GetTrackedData(const UserId& fbid)
{
    if (!fbid) {
        return &Own();
    }
    const std::optional<SocialProfile> self = SocialFactory::Facebook().GetProfile();
    if (!self) {
        return nullptr;
    }
    return self->uid == *fbid ? &Own() : FriendProgressManager::Instance().GetSocialTrackedData(*fbid);
}

SocialData& SocialTrackedData::Own()
{
    if (!trackedData) {
        trackedData = Persistence::GamePersistableManager::GetPersistable<SocialData>(this);
        if (trackedData->boostAmount.empty() && trackedData->usedBoost.empty()) {
            SeedBoosts();
        }
        MarkChanged();
    }
    return *trackedData;
}

void SocialTrackedData::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                            const std::shared_ptr<Persistence::IPersistable>& newData)
{
    trackedData = std::dynamic_pointer_cast<SocialData>(newData);
}

void SocialTrackedData::MarkChanged()
{
    Own().DaysSinceInstall = WendermoorObject::Instance().DaysSinceInstall();
    Own().OnDataChanged();
}

void SocialTrackedData::SeedBoosts()
{
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        trackedData->boostAmount[boost->Key()] = Inventory().QuantityInInventory(boost);
        trackedData->usedBoost[boost->Key()] = 0;
    }
}

void SocialTrackedData::HandleOnInventoryChanged(const IInventoryItem* item, int quantity)
{
    if (item == InventoryItems::Life()) {
        HandleOnLivesUpdated();
    } else if (dynamic_cast<const BoostDescription*>(item)) {
        const int before = Own().boostAmount.ValueOr(item->Key(), quantity);
        Own().usedBoost[item->Key()] += std::max(0, before - quantity);
        Own().boostAmount[item->Key()] = quantity;
        MarkChanged();
    }
}

void SocialTrackedData::HandleOnLivesUpdated()
{
    if (!Metagame().LivesEmpty()) {
        SetAskForLives(true);
    }
}

void SocialTrackedData::SetAskForLives(bool enabled)
{
    if (std::exchange(Own().CanAskForLives, enabled) != enabled) {
        Own().OnDataChanged();
    }
}

void SocialTrackedData::RecordRequestSent(const std::string& requestKey, int amount, RequestType requestType)
{
    CheckCurrentMonth();
    const bool isGift = requestType == RequestType::Gift;
    (isGift ? Own().SentGiftsCurrentMonth : Own().SentRequestsCurrentMonth)[requestKey] += amount;
    (isGift ? Own().SentGiftsLifeTime : Own().SentRequestsLifeTime)[requestKey] += amount;
    MarkChanged();
}

void SocialTrackedData::CheckCurrentMonth()
{
    const int month = Clock::UtcNow().Month();
    if (std::exchange(Own().CurrentMonth, month) != month) {
        Own().SentGiftsCurrentMonth.clear();
        Own().SentRequestsCurrentMonth.clear();
    }
}

void SocialTrackedData::RecordFavorite(const std::string& facebookId)
{
    Own().AddFavorite(facebookId);
    MarkChanged();
}

bool SocialTrackedData::HasSentMeFavorite(const UserId& fbid)
{
    return fbid && std::ranges::count(Own().favoriteIds, *fbid) > 0;
}

std::string SocialTrackedData::GetGameBirthday(const UserId& fbid)
{
    const SocialData* data = GetTrackedData(fbid);
    if (!data) {
        return "Not Available";
    }
    constexpr int A_CENTURY = 36525;
    return App::Localizer().FormatDate(Clock::LocalNow().AddDays(-std::clamp(data->DaysSinceInstall, 0, A_CENTURY)));
}

int SocialTrackedData::GetGiftsSentThisMonth(const UserId& fbid)
{
    const SocialData* data = GetTrackedData(fbid);
    if (!data || data->CurrentMonth != Clock::UtcNow().Month()) {
        return 0;
    }
    const std::vector<int> counts = data->SentGiftsCurrentMonth.Values();
    return std::max(0, Engine::Numbers::Saturate(std::accumulate(counts.begin(), counts.end(), 0.0)));
}

std::optional<std::string> SocialTrackedData::GetMostUsedBoostKey(const UserId& fbid)
{
    const SocialData* data = GetTrackedData(fbid);
    if (!data || data->usedBoost.empty()) {
        return std::nullopt;
    }
    return std::ranges::max_element(data->usedBoost, {}, [](const auto& entry) { return entry.second; })->first;
}

std::string SocialTrackedData::GetGiftOfTheDay(const std::string& id, const std::vector<std::string>& giftKeys)
{
    SocialData& data = Own();
    if (Engine::DateTime::FromUnixSeconds(static_cast<double>(data.GiftOfTheDayTime)).Date() !=
        Clock::UtcNow().Date()) {
        data.GiftOfTheDay.clear();
        data.GiftOfTheDayTime = Clock::UtcNow().ToUnixSeconds();
    }
    if (!data.GiftOfTheDay.contains(id)) {
        data.GiftOfTheDay[id] = giftKeys.at(Engine::Random::Range(0, static_cast<int>(giftKeys.size())));
        data.OnDataChanged();
    }
    return data.GiftOfTheDay[id];
}

std::string SocialTrackedData::GetGiftOfTheDay(const std::string& id)
{
    // A saved choice that names no gift any more is drawn again.
    if (!GiftItems::FromKey(Own().GiftOfTheDay.ValueOr(id))) {
        Own().GiftOfTheDay.erase(id);
    }
    return GetGiftOfTheDay(id, GiftOfTheDayManager::Instance().giftKeys);
}

void SocialTrackedData::RecordNewCharmTag(std::vector<std::string> newTag)
{
    Own().CharmTag = std::move(newTag);
    Own().OnDataChanged();
    App::EventManager().SendEvent<Events::CharmTagUpdated>();
}

std::optional<std::vector<std::string>> SocialTrackedData::GetCharmTag(const UserId& fbid)
{
    const SocialData* data = GetTrackedData(fbid);
    if (!data) {
        return std::nullopt;
    }
    const std::vector<std::string>& tag = data->CharmTag;
    return std::vector(tag.begin(), tag.begin() + std::min(tag.size(), SocialData::MOST_CHARMS));
}

} // namespace Tessarine
