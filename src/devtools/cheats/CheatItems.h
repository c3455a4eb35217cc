#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/OrderedMap.h"

namespace Tessarine {
class InventoryItem;
class RecipeDescription;
} // namespace Tessarine

namespace Tessarine::Cheats {

class CheatDialog;

/// An entry of the cheat menu: a cheat, or a sub-menu.
class ICheatItem {
public:
    virtual ~ICheatItem() = default;

    /// Makes the control that stands for the entry. False when the dialog has no template for it.
    virtual Engine::Handle<Engine::SceneObject> CreateButtonInstanceFor(CheatDialog& dialog) = 0;
    virtual bool ExcludeCheatIfMap() const = 0;
    /// Whether it is hidden everywhere but on the map.
    virtual bool ExcludeCheatIfBoard() const = 0;
    /// The name under which it is pinned.
    virtual const std::string& CheatKey() const = 0;
    virtual std::string PrettyName() const = 0;
};

/// Unlocks and grants things each time it is switched, on or off.
class CheatItem : public ICheatItem {
public:
    struct InventoryAddItem {
        static void Describe(Engine::Fields<InventoryAddItem>& fields);

        InventoryItem* Item = nullptr;
        int Quantity = 0;
    };

    static void Describe(Engine::Fields<CheatItem>& fields);

    Engine::Handle<Engine::SceneObject> CreateButtonInstanceFor(CheatDialog& dialog) override;
    bool ExcludeCheatIfMap() const override { return ExcludeIfMap; }
    bool ExcludeCheatIfBoard() const override { return ExcludeIfBoard; }
    const std::string& CheatKey() const override { return Key; }
    std::string PrettyName() const override { return Description; }

    bool GetCurrentState() const { return CurrentState; }
    void SetState(bool state);

    /// The sub-menus that hold it and then its own key, such as "Lives/add5lives".
    std::string Key;
    std::string Description;
    bool IsCheckbox = false;
    bool ExcludeIfMap = false;
    bool ExcludeIfBoard = false;
    /// A switch on the map loads the map again, so that it shows what was granted.
    bool ReloadMap = true;

    std::vector<InventoryItem*> ItemsToUnlock;
    std::vector<RecipeDescription*> RecipesToUnlock;
    std::vector<InventoryAddItem> InventoryAddQuantities;

    Engine::Event<bool> OnStateChange;

private:
    void Grant() const;

    /// A note for authors, read by nothing.
    bool InitialState = false;
    bool CurrentState = false;
};

/// A page of the menu. Pages are shared, because the menu remembers its own while the tree is built anew.
class CheatItemContainer : public ICheatItem, public std::enable_shared_from_this<CheatItemContainer> {
public:
    using Pointer = std::shared_ptr<CheatItemContainer>;

    explicit CheatItemContainer(std::string name = {}) : key(std::move(name)) {}

    /// "UnlockAllLevels" becomes "Unlock All Levels", and "FUEState" stays.
    static std::string PrettifyName(std::string_view name);

    Engine::Handle<Engine::SceneObject> CreateButtonInstanceFor(CheatDialog& dialog) override;
    /// A sub-menu is hidden where all of its entries are.
    bool ExcludeCheatIfMap() const override;
    bool ExcludeCheatIfBoard() const override;
    const std::string& CheatKey() const override { return key; }
    std::string PrettyName() const override { return PrettifyName(key); }

    void AddCheat(std::shared_ptr<ICheatItem> entry) { cheatItems.push_back(std::move(entry)); }
    /// Unlike AddCheat, this makes the sub-menu a branch that searches enter.
    void AddCheatContainer(const Pointer& container);
    Pointer GetCheatContainerByName(const std::string& name) const { return cheatContainerMap.ValueOr(name); }

    const std::vector<std::shared_ptr<ICheatItem>>& CheatItems() const { return cheatItems; }
    std::vector<Pointer> Branches() const { return cheatContainerMap.Values(); }

private:
    std::string key;
    std::vector<std::shared_ptr<ICheatItem>> cheatItems;
    Engine::OrderedMap<std::string, Pointer> cheatContainerMap;
};

} // namespace Tessarine::Cheats
