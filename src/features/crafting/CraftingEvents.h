#pragma once

namespace Tessarine {
class BoostDescription;
class IOffer;
class RecipeDescription;

namespace Crafting {
class ICraftLab;
}
namespace Ui {
class InstantBuyOffer;
}
} // namespace Tessarine

// Events about the laboratory and its panel. An offer in one of them lasts only for the dispatch.
namespace Tessarine::Events {

/// A lab has begun a recipe.
struct CraftingStarted {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
    bool useForMetrics = false;
};

/// A lab's time has run out, or it was hurried.
struct CraftingFinished {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
    bool isInstantBuy = false;
};

/// A lab's result was paid out.
struct CraftingRedeemed {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
    const IOffer* Offer = nullptr;
};

/// Some of a lab's time was skipped.
struct CraftingStartTimeChanged {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
};

/// The cloud save has brought, changed or taken away a craft.
struct CraftingLabsReloaded {};

/// The panel is about to hurry a lab.
struct CraftingHurried {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
    const IOffer* Offer = nullptr;
    bool useForMetrics = false;
    bool isInstantBuy = false;
};

/// The ingredients that a recipe lacked were bought.
struct CraftingBuyIngredients {
    Crafting::ICraftLab* Lab = nullptr;
    const RecipeDescription* Recipe = nullptr;
    const IOffer* Offer = nullptr;
};

/// A whole craft was bought at once.
struct CraftingInstaCraftUsed {
    const Ui::InstantBuyOffer* buyOffer = nullptr;
};

/// The panel's open control was pressed.
struct CraftingDialogOpening {};

/// The panel has opened.
struct CraftingDialogOpened {};

/// The panel is closing.
struct CraftingDialogClosed {};

/// Asks for the panel, opened at a recipe or at that of a boost.
struct CraftingDeeplink {
    const RecipeDescription* recipeDescription = nullptr;
    const BoostDescription* boostDescription = nullptr;
    bool fromBoostWheel = false;
    bool fromMap = false;
    /// The number of the map's HUD element to return to.
    int mapSource = 0;
};

} // namespace Tessarine::Events
