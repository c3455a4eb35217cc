#pragma once

#include "engine/time/DateTime.h"
#include "engine/util/OrderedMap.h"

#include <vector>

namespace Tessarine {
class Descriptor;
class IInventoryItem;
class InventoryItem;
class RecipeDescription;

namespace Crafting {
class ICraftLabs;
}
namespace Model {
class ISpawnablePiece;
}
} // namespace Tessarine

namespace Tessarine::Meta {

class IPlayerInventory;

/// Whoever has a laboratory, and the stock to feed it.
class ICrafter {
public:
    virtual ~ICrafter() = default;

    virtual IPlayerInventory& PlayerInventory() const = 0;
    virtual Crafting::ICraftLabs* CraftingLabs() const = 0;
};

/// Crafting's side in the levels: the halo gems that drop there, and what recipes need of them.
class IPassiveCrafter {
public:
    using SpawnablePiece = const Model::ISpawnablePiece*;
    using Ingredients = Engine::OrderedMap<const IInventoryItem*, int>;

    virtual ~IPassiveCrafter() = default;

    /// A halo gem is a descriptor, an item and a piece. These answer null for what is no halo gem.
    virtual SpawnablePiece ToPiece(const Descriptor* descriptor) const = 0;
    virtual SpawnablePiece ToPiece(const IInventoryItem* item) const = 0;
    virtual InventoryItem* ToInventory(const Descriptor* descriptor) const = 0;
    virtual Descriptor* ToDescriptor(SpawnablePiece piece) const = 0;
    virtual Descriptor* ToDescriptor(const IInventoryItem* item) const = 0;

    /// Adds to the halo gems that may still drop in the level in play.
    virtual void EnqueueSpawns(const std::vector<SpawnablePiece>& pieces) = 0;
    /// One entry for each halo gem collected, kept until the next level starts.
    virtual const std::vector<InventoryItem*>& CollectedIngredients() const = 0;

    virtual bool ShouldShowCraftingUI() const = 0;
    virtual Ingredients RequiredIngredients(const RecipeDescription& recipe) const = 0;
    /// How many of each halo gem the player is short.
    virtual Ingredients MissingCraftIngredients(const RecipeDescription& recipe) const = 0;
    virtual bool CanCraft(const RecipeDescription& recipe) const = 0;
    virtual Engine::TimeSpan CurrentTimeToCraft(const RecipeDescription& recipe) const = 0;
    virtual std::string CurrentTimeToCraftString(const RecipeDescription& recipe) const = 0;
};

} // namespace Tessarine::Meta
