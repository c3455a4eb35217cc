#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "store/IOffer.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class TemporalItem;

/// An offer that content defines, or that a tunable describes. Its texts are "<asset name>_Name" and "_Description".
class OfferDescription : public Engine::Asset, public IOffer {
public:
    template <class Thing>
    struct Entry {
        static void Describe(Engine::Fields<Entry>& fields)
        {
            fields.Add("Item", &Entry::Item).Tunable();
            fields.Add("Quantity", &Entry::Quantity).Tunable();
        }

        Thing* Item = nullptr;
        int Quantity = 1;
    };
    using ItemEntry = Entry<InventoryItem>;
    using ContentItemEntry = Entry<IContentItem>;

    /// The quantity counts default durations.
    using TemporalItemEntry = Entry<TemporalItem>;

    static void Describe(Engine::Fields<OfferDescription>& fields);

    /// The offer that the tunable "offer-<key>" describes, or else the store's offer of that key, or else null.
    /// Either lasts for the run.
    static OfferDescription* FromOfferKey(const std::string& offerKey);

    /// A real-money offer of what a text such as {"Currencies.Gold": 500} lists. It lasts for the run.
    static OfferDescription& CreateHardCurrencyOfferFromInventoryItemJSON(const std::string& key,
                                                                          const std::string& json);

    /// What it is now, though the server's tunables may change it later. The copy lasts for the run.
    OfferDescription& AsItStands() const;

    /// Members that name no item or give no quantity are skipped with a warning.
    static std::vector<ContentItemEntry> CreateContentItemEntriesFromJSON(const std::string& json);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    std::string DisplayName() const override;
    std::string Description() const override;
    ItemCounts Items() const override;
    const InventoryItem* Currency() const override { return currency; }
    std::string CostString() const override;
    bool IsDurable() const override { return isDurable; }

    void SetCurrency(InventoryItem* newCurrency) { currency = newCurrency; }
    void SetCost(int newCost) { cost = newCost; }

    std::vector<ItemEntry> InventoryItems;
    std::vector<ContentItemEntry> AdditionalContentItems;
    std::vector<TemporalItemEntry> TemporalItems;

    /// Shows the price that the store's catalogue gives.
    bool OverrideCost = false;
    Engine::Sprite* SupplementalSprite = nullptr;

private:
    int NominalCost() const override { return cost; }
    void RefreshCost() const;

    /// The price last fetched from the store, or set by a tunable. It is shown unless it is empty.
    mutable std::string CostOverrideString;
    std::string key;
    InventoryItem* currency = nullptr;
    int cost = 0;
    bool isDurable = false;
};

} // namespace Tessarine
