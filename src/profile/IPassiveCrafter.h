#pragma once

#include <vector>

namespace Tessarine {
class Descriptor;
class IInventoryItem;
class InventoryItem;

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
    // TODO(crafting): declare RequiredIngredients, MissingCraftIngredients, CanCraft, CurrentTimeToCraft(String).
};

} // namespace Tessarine::Meta
