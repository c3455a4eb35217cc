#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"
#include "engine/time/DateTime.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class InventoryItem;
class TemporalItem;

/// One prize of a loot table: a quantity of an item, or time on a timed item.
class SurpriseLootDescription : public Engine::Asset, public IContentItem {
public:
    /// Both ends are included. A text that is no date lifts the restriction.
    struct DateAvailabilityRange {
        static void Describe(Engine::Fields<DateAvailabilityRange>& fields);

        /// Answers in UTC.
        std::optional<Engine::DateTime> Parse(const std::string& date) const;

        bool DateRestricted = false;
        /// For dates that name no time zone.
        bool UseLocalTime = false;
        std::string StartAvailabilityDate;
        std::string EndAvailabilityDate;
    };

    static void Describe(Engine::Fields<SurpriseLootDescription>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }

    /// A loot without texts of its own goes by its item's.
    std::string NameSingular() const;
    std::string NamePlural() const;
    std::string GenerateSingularNameStringID() const { return Name() + "_Singular_Name"; }
    std::string GeneratePluralNameStringID() const { return Name() + "_Plural_Name"; }

    bool IsAvailableNow() const;
    std::optional<Engine::DateTime> GetEndDate() const;

    /// Gives the loot to the local player. `location` tells telemetry where it was won.
    void GrantReward(const std::string& location, std::optional<int> multiplier = {}) const;

    /// Gives that much of it, and tells nobody.
    void Give(int quantity) const;

    InventoryItem* LootItem = nullptr;
    Tessarine::TemporalItem* TemporalItem = nullptr;
    /// For a timed item, in default durations.
    int ItemQuantity = 0;
    /// The item's own unless the asset gives another.
    Engine::Sprite* SupplementalSprite = nullptr;
    /// The grant unlocks the item, so the loot can be won while the item is locked.
    bool CanUnlockThroughLootAward = false;
    bool UseTemporalItem = false;
    DateAvailabilityRange DateRange;

    /// Notes for authors; the player reads the localized texts.
    std::string SingularName;
    std::string PluralName;

private:
    void OnLoaded() override;

    std::string key;
};

} // namespace Tessarine
