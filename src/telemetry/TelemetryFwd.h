#pragma once

// What the two reporters hear of. They touch most of the game, and those who call them need none of it.

namespace Tessarine {

class IInventoryItem;
class IOffer;
class LevelDescription;
class LossDescription;
class OfferDescription;
class RecipeDescription;

namespace Bundles {
class AssetBundleDownloadData;
}

namespace Crafting {
class ICraftLab;
}

namespace Platform {
struct OSNotification;
}

namespace Events {
struct BoostSpent;
struct CharmAwarded;
struct ConstellationComplete;
struct ConstellationsMetadata;
struct CraftingBuyIngredients;
struct CraftingFinished;
struct CraftingHurried;
struct CraftingInstaCraftUsed;
struct CraftingRedeemed;
struct CraftingStarted;
struct FacebookLoggedIn;
struct ForceNewWendermoorSessionCheat;
struct FUEEventTriggered;
struct IngredientDropped;
struct LevelLoaded;
struct LevelLoadStarted;
struct LocalNotificationAccepted;
struct LocalNotificationScheduled;
struct LootAwarded;
struct LossIsFinal;
struct MapLoaded;
struct NetworkDataLoaded;
struct PlayerQuitLevel;
struct PlayerUsedCharms;
struct UIBehavior;
struct VirtualCurrencySpent;
} // namespace Events

} // namespace Tessarine
