#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
class LayoutGroup;
} // namespace Engine

namespace Tessarine {

class CollectionCell;
class IInventoryItem;

/// Lists what a level has brought: the loot of the game-over dialog beside it, and the halo gems collected.
class CollectedIngredientsWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<CollectedIngredientsWidget>& fields);

private:
    void OnFirstRun() override;

    void AddLootAwards();
    void AddPromotionLoot();
    void AddIngredients();
    void AddCell(const IInventoryItem& item, int count);

    Engine::Handle<Engine::Label> CollectedTitle;
    Engine::Handle<Engine::LayoutGroup> layoutGroup;
    Engine::Handle<CollectionCell> collectionCellPrefab;
    int cellCount = 0;
};

} // namespace Tessarine
