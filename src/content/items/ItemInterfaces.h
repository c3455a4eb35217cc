#pragma once

#include "content/maps/IContentItem.h"
#include "engine/time/DateTime.h"

#include <string>

namespace Engine {
class Sprite;
}

namespace Tessarine {

/// Content with a picture of its own.
class IIconItem {
public:
    virtual ~IIconItem() = default;

    virtual Engine::Sprite* GetIcon() const = 0;
};

/// Something that the player can hold a quantity of.
class IInventoryItem : public IContentItem {
public:
    virtual int InitialQuantity() const = 0;

    /// 0 means that there is no maximum.
    virtual int MaximumAllowed() const = 0;

    virtual std::string NamePlural() const = 0;
    virtual std::string NameSingular() const = 0;
    virtual Engine::Sprite* SpriteSupplemental() const = 0;

    /// The price in coins of one unit that a recipe lacks.
    virtual int CraftingCoinValue() const = 0;
};

/// Content that the player may have to unlock first.
class IUnlockableItem {
public:
    virtual ~IUnlockableItem() = default;

    virtual const std::string& Key() const = 0;
    virtual bool InitiallyLocked() const = 0;
    virtual std::string DisplayName() const = 0;
};

/// Marks an inventory item whose quantity is a level of upgrade.
class IUpgradeItem {
public:
    virtual ~IUpgradeItem() = default;
};

/// Something that the player enjoys for a while.
class ITemporalItem : public IContentItem {
public:
    virtual Engine::TimeSpan DefaultInitialDuration() const = 0;
    virtual int NormalizedValuePerHour() const = 0;
    virtual std::string DisplayName() const = 0;
};

/// A timed item that multiplies something while it lasts.
class IMultiplier {
public:
    virtual ~IMultiplier() = default;

    virtual float Multiplier() const = 0;
};

} // namespace Tessarine
