#pragma once

#include <functional>
#include <string>

namespace Tessarine {
class Descriptor;
class InventoryItem;
class IOffer;
class ITemporalItem;
class IUnlockableItem;
class LevelDescription;
} // namespace Tessarine

// Events about what the player is given.

namespace Tessarine::Events {

/// One or more items were unlocked. The inventory names none: its own OnInventoryItemUnlocked does.
struct InventoryUnlock {
    const IUnlockableItem* unlockableItem = nullptr;
};

/// A timed item has begun to run.
struct TemporalItemActivated {
    const ITemporalItem* temporalItem = nullptr;
};

/// A timed item has run out.
struct TemporalItemExpired {
    const ITemporalItem* temporalItem = nullptr;
};

/// Loot was added to the inventory.
struct LootAwarded {
    /// Null for loot outside a level.
    const LevelDescription* LevelDesc = nullptr;
    const InventoryItem* Currency = nullptr;
    int Award = 0;
    std::string Location;
};

/// Asks for the dialog that presents a reward which was already granted.
struct ShowRewardDialogRequest {
    /// Empty for the default dialog.
    std::string dialogConceptId;
    const IOffer* offerDescription = nullptr;
    std::function<void()> onDismissedCallback;
};

/// A halo gem was prepared for the level in play.
struct IngredientCreated {
    const Tessarine::Descriptor* Descriptor = nullptr;
};

/// The level's halo gems are all prepared.
struct IngredientCreationFinished {
    int CountCreated = 0;
};

/// A halo gem is about to fall into the board or, when there is an item, was collected.
struct IngredientDropped {
    const Tessarine::Descriptor* Descriptor = nullptr;
    const InventoryItem* Item = nullptr;
};

} // namespace Tessarine::Events
