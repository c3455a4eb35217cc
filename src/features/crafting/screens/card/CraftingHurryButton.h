#pragma once

#include "engine/scene/Component.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Tessarine {

/// Keeps the price of hurrying a craft up to date.
class CraftingHurryButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<CraftingHurryButton>& fields);

    void SetButtonData(const RecipeDescription* hurriedRecipe, const Crafting::ICraftLab* lab);

private:
    void OnUpdate() override { UpdatePrice(); }
    void UpdatePrice();

    Engine::Handle<Engine::Label> buttonNumberText;
    const RecipeDescription* recipe = nullptr;
    const Crafting::ICraftLab* craftingLab = nullptr;
};

} // namespace Tessarine
