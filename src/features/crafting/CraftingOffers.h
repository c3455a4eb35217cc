#pragma once

#include "store/IOffer.h"

// The ways of paying coins in the laboratory. They only name a price: the profile buys, and the panel works the lab.
namespace Tessarine {

class IInventoryItem;
class OfferDescription;
class RecipeDescription;

namespace Crafting {

class ICraftLab;

/// A consumable whose price is settled when the offer is made.
class CraftingOffer : public IOffer {
public:
    ItemCounts Items() const override { return {}; }
    const InventoryItem* Currency() const override;
    bool IsDurable() const override { return false; }

protected:
    int calculatedCost = 0;

private:
    int NominalCost() const override { return calculatedCost; }
};

/// Finishes a running craft, for the price of the time that is left.
class HurryOffer : public CraftingOffer {
public:
    explicit HurryOffer(const ICraftLab& lab);

    const OfferDescription& OriginalOffer() const { return *originalOffer; }
    int HurryPrice() const { return Cost(); }

    const std::string& Key() const override;
    std::string DisplayName() const override;
    std::string Description() const override;
    const InventoryItem* Currency() const override;

protected:
    explicit HurryOffer(const OfferDescription& original) : originalOffer(&original) {}

private:
    const OfferDescription* originalOffer;
};

/// The tutorial's hurry, which is free.
class FUEOffer : public HurryOffer {
public:
    explicit FUEOffer(const OfferDescription& original) : HurryOffer(original) {}
};

} // namespace Crafting

namespace Ui {

/// Buys a recipe's missing ingredients and its whole time. It grants nothing itself: the panel adds InventoryItems.
class InstantBuyOffer : public Crafting::CraftingOffer {
public:
    using Ingredients = Engine::OrderedMap<const IInventoryItem*, int>;

    explicit InstantBuyOffer(const RecipeDescription& recipe);

    void CalculateCost();
    const RecipeDescription& GetRecipeDescription() const { return *recipeDescription; }
    const Ingredients& InventoryItems() const { return missingItems; }

    const std::string& Key() const override;
    std::string DisplayName() const override { return {}; }
    std::string Description() const override { return {}; }

private:
    const RecipeDescription* recipeDescription;
    Ingredients missingItems;
};

/// Buys only the missing ingredients.
class MissingOffer : public Crafting::CraftingOffer {
public:
    explicit MissingOffer(ItemCounts missingItems);

    void CalculateCost();

    const std::string& Key() const override;
    std::string DisplayName() const override;
    std::string Description() const override;
    ItemCounts Items() const override { return MissingItems; }

    ItemCounts MissingItems;
};

} // namespace Ui
} // namespace Tessarine
