#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

/// A thing that the player can own: a life, a boost, a halo gem, a currency.
///
/// Its texts are found by its asset name and its tunable by its key, which is the asset name unless one is given.
class InventoryItem : public Engine::Asset, public IInventoryItem, public IIconItem {
public:
    static void Describe(Engine::Fields<InventoryItem>& fields);

    /// The item of that accessor of `InventoryItems` or else of `Currencies`; null when neither has one.
    static InventoryItem* FromString(std::string_view itemName);
    static std::vector<InventoryItem*> ArrayFromString(std::string_view itemNames);
    static std::vector<InventoryItem*> ListFromString(std::string_view text) { return ArrayFromString(text); }

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    int InitialQuantity() const override;
    int MaximumAllowed() const override { return maximumAllowed; }
    int CraftingCoinValue() const override { return craftingCoinValue; }
    Engine::Sprite* SpriteSupplemental() const override { return SupplementalSprite; }
    Engine::Sprite* GetIcon() const override { return SupplementalSprite; }

    std::string NamePlural() const override;
    std::string NameSingular() const override;
    std::string TextDescription() const;

    std::string GenerateSingularStringID() const { return Name() + "_Name_Singular"; }
    std::string GeneratePluralStringID() const { return Name() + "_Name_Plural"; }
    std::string GenerateDescriptionStringID() const { return Name() + "_Description"; }

    int DefaultInitialQuantity = 0;
    Engine::Sprite* SupplementalSprite = nullptr;

    /// False for real money.
    bool VirtualItem = true;

    /// Notes for authors; the player reads the localized texts.
    std::string SingularName;
    std::string PluralName;
    std::string Description;

private:
    std::string key;
    int maximumAllowed = 0;
    int craftingCoinValue = 0;
};

/// An inventory item that can start locked.
class UnlockableInventoryItem : public InventoryItem, public IUnlockableItem {
public:
    static void Describe(Engine::Fields<UnlockableInventoryItem>& fields);

    const std::string& Key() const override { return InventoryItem::Key(); }
    bool InitiallyLocked() const override { return initiallyLocked; }
    std::string DisplayName() const override { return NameSingular(); }

private:
    bool initiallyLocked = false;
};

/// An inventory item whose quantity is a level of upgrade.
class UpgradeItem : public InventoryItem, public IUpgradeItem {};

} // namespace Tessarine
