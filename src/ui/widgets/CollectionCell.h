#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine {

class IInventoryItem;
class IStatistic;

/// A component beside a cell that adds to the picture of some items, such as a banner for rare ones.
class IItemDecorator {
public:
    virtual void SetReward(const IInventoryItem& item) = 0;

protected:
    ~IItemDecorator() = default;
};

/// An icon with a quantity.
class CollectionCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<CollectionCell>& fields);

    void SetItemAndQuantity(const IInventoryItem& item, int quantity);
    void SetSpriteAndQuantity(Engine::Sprite* sprite, int quantity);
    void UpdateDisplayFromStatChanged(const IStatistic* /*stat*/, int value) { ShowQuantity(value); }

    Engine::Handle<Engine::Image> Icon;
    Engine::Handle<Engine::Label> QuantityLabel;

private:
    void ShowQuantity(int quantity);
};

} // namespace Tessarine
