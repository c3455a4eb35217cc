/*
 * Keeps the store's chest offers, one text for each slot, and the day on which they were last
 * refreshed. Initialize loads the record, and has to run before the other methods use it. Both
 * that record and a later one from the network pass through Adopt, which gives them the right
 * number of slots. The caller sets the offers and the refresh day separately.
 */
#include "features/charms/chests/StoreChestManager.h"

#include "engine/time/Clock.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine {

namespace {

constinit Engine::Handle<StoreChestManager> instance;

} // namespace

void StoreChestManager::StoreChestData::Describe(Engine::Fields<StoreChestData>& fields)
{
    fields.Add("lastDayStoreRefreshedString", &StoreChestData::lastDayStoreRefreshedString);
    fields.Add("chestOffers", &StoreChestData::chestOffers);
}

Engine::DateTime StoreChestManager::StoreChestData::GetLastDayStoreRefreshed() const
{
    // A text that is no date gives a day that never equals today, so the store counts as not
    // refreshed.
    return Engine::DateTime::Parse(lastDayStoreRefreshedString).value_or(Engine::DateTime::MinValue());
}

Engine::Handle<StoreChestManager> StoreChestManager::Instance()
{
    return instance;
}

Engine::DateTime StoreChestManager::GetCurrentDayWithCheats()
{
    return Engine::Clock::LocalNow().Date();
}

void StoreChestManager::Initialize(std::function<void()> onInitialized)
{
    instance = this;
    Adopt(Persistence::GamePersistableManager::GetPersistable<StoreChestData>(this));
    // Called last, so that the callback already finds the instance and its record.
    if (onInitialized) {
        onInitialized();
    }
}

void StoreChestManager::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                            const std::shared_ptr<Persistence::IPersistable>& newData)
{
    Adopt(std::static_pointer_cast<StoreChestData>(newData));
}

void StoreChestManager::Adopt(std::shared_ptr<StoreChestData> data)
{
    persistentData = std::move(data);
    // A record with fewer slots gets empty texts, and one with more loses the surplus.
    // GetOfferString and SetOfferString rely on this.
    persistentData->chestOffers.resize(SLOT_COUNT);
}

const std::string& StoreChestManager::GetOfferString(int slot) const
{
    // A slot outside 0 to 2 throws, a negative one too, since the cast makes it huge.
    return persistentData->chestOffers.at(static_cast<size_t>(slot));
}

void StoreChestManager::SetOfferString(int slot, std::string offerString)
{
    persistentData->chestOffers.at(static_cast<size_t>(slot)) = std::move(offerString);
    persistentData->OnDataChanged();
}

bool StoreChestManager::HasStoreRefreshedToday() const
{
    // Compares for equality, so a clock put back to yesterday also counts as not refreshed.
    return persistentData->GetLastDayStoreRefreshed() == GetCurrentDayWithCheats();
}

void StoreChestManager::SetStoreChestRefreshDay()
{
    persistentData->SetLastStoreRefreshDay(GetCurrentDayWithCheats());
    persistentData->OnDataChanged();
}

} // namespace Tessarine
