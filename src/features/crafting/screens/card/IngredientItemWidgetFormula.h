#pragma once

#include "engine/scene/Component.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Image;
class Sprite;
} // namespace Engine

namespace Tessarine::Ui {

/// What a recipe costs in one halo gem, on a badge that tells whether the player has enough.
class IngredientItemWidgetFormula : public Engine::Component {
public:
    struct IngredientMapObject {
        static void Describe(Engine::Fields<IngredientMapObject>& fields);

        InventoryItem* item = nullptr;
        Engine::Sprite* SpriteReference = nullptr;
    };

    static void Describe(Engine::Fields<IngredientItemWidgetFormula>& fields);

    /// Without an item or a count, the cell hides.
    void SetItemAndQuantity(const IInventoryItem* item, int quantity);

private:
    void OnEnable() override;
    void OnDisable() override { listening.Stop(); }
    void UpdateBadge();

    std::vector<IngredientMapObject> IngredientMap;
    Engine::Handle<Engine::Image> halogem;
    Engine::Handle<Engine::Label> costLabel;
    Engine::Handle<Engine::Image> costBGImage;
    Engine::Color canAffordColor;
    Engine::Color unableToAffordColor;
    Engine::Sprite* canAffordBG = nullptr;
    Engine::Sprite* unabletoAffordBG = nullptr;
    Engine::Sprite* canAffordWideBG = nullptr;
    Engine::Sprite* unabletoAffordWideBG = nullptr;
    Engine::Vec2 smallBGSize{};
    Engine::Vec2 largeBGSize{};

    const IInventoryItem* Item = nullptr;
    int QuantityRequired = 0;
    Crafting::Listening listening;
};

} // namespace Tessarine::Ui
