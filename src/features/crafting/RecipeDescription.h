#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/assets/Asset.h"

namespace Tessarine {

class ConstellationDescription;
class Descriptor;
class InventoryItem;
class OfferDescription;

/// What one craft costs in halo gems, how long it takes and what it yields.
///
/// Unlocks are saved by key, so a recipe with the key of its boost is unlocked together with that boost.
class RecipeDescription : public Engine::Asset, public IContentItem, public IUnlockableItem {
public:
    /// Far more than any recipe takes. More can only be a server's mistake, which must not hold the lab for good.
    static constexpr Engine::TimeSpan LONGEST_CRAFT{7 * Engine::TimeSpan::TICKS_PER_DAY};

    static void Describe(Engine::Fields<RecipeDescription>& fields);

    /// Such as "1h 30m".
    static std::string FormattedTimeString(Engine::TimeSpan duration);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    bool InitiallyLocked() const override { return initiallyLocked; }
    std::string DisplayName() const override;
    /// Not localized: the recipe's sounds are named after it.
    const std::string& AuthoredName() const { return authoredName; }

    std::string TextDescription() const;
    /// Says what unlocks the recipe.
    std::string TextLocked() const;
    std::string GenerateNameStringID() const { return Name() + "_Name"; }
    std::string GenerateDescriptionStringID() const { return Name() + "_Description"; }

    Engine::TimeSpan GetTimeToCraft() const;
    std::string FormattedTimeString() const { return FormattedTimeString(GetTimeToCraft()); }

    int CraftDurationSeconds = 0;
    int CraftDurationMinutes = 0;
    int CraftDurationHours = 0;

    /// One entry for each halo gem needed.
    std::vector<Descriptor*> Inputs;
    InventoryItem* Output = nullptr;
    int OutputQuantity = 1;
    /// Lends its key, texts and currency to the offer that hurries this recipe.
    OfferDescription* InstantOffer = nullptr;

    /// What the locked text names: the constellation if there is one, else the level's number.
    int unlockLevel = 0;
    ConstellationDescription* unlockConstellation = nullptr;

    /// Shown on the special card.
    bool Special = false;
    bool skipAwardDialog = false;
    bool hideEvenWhenLocked = false;
    bool HideVideoAd = false;

    /// Notes for authors, read by nothing.
    std::string Description;
    InventoryItem* CostCurrency = nullptr;
    int CostQuanity = 100;

private:
    std::string key;
    std::string authoredName;
    bool initiallyLocked = false;
};

} // namespace Tessarine
