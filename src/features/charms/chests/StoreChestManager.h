#pragma once

#include "app/IInitialize.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "profile/save/Persistable.h"

namespace Tessarine {

/// Remembers which chests the store sells today.
class StoreChestManager : public Engine::Component, public IInitialize, public Persistence::IPersistableConsumer {
public:
    /// One for each rarity.
    static constexpr int SLOT_COUNT = 3;

    /// Saved on this device only.
    class StoreChestData : public Persistence::Persistable<StoreChestData> {
    public:
        static constexpr std::string_view TypeName = "StoreChestData";

        static void Describe(Engine::Fields<StoreChestData>& fields);

        void Reset() { lastDayStoreRefreshedString.clear(); }
        void SetLastStoreRefreshDay(Engine::DateTime day) { lastDayStoreRefreshedString = day.Date().ToString(); }
        /// The earliest date when there is none.
        Engine::DateTime GetLastDayStoreRefreshed() const;

        std::string lastDayStoreRefreshedString;
        std::vector<std::string> chestOffers;
    };

    /// False until start-up has come to it.
    static Engine::Handle<StoreChestManager> Instance();
    /// Today's local midnight.
    static Engine::DateTime GetCurrentDayWithCheats();

    void Initialize(std::function<void()> onInitialized) override;
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    const std::string& GetOfferString(int slot) const;
    void SetOfferString(int slot, std::string offerString);

    bool HasStoreRefreshedToday() const;
    void SetStoreChestRefreshDay();

private:
    void Adopt(std::shared_ptr<StoreChestData> data);

    std::shared_ptr<StoreChestData> persistentData;
};

} // namespace Tessarine
