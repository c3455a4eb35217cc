#pragma once

#include "engine/scene/Component.h"
#include "engine/util/OrderedMap.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Animator;
class Image;
} // namespace Engine

namespace Tessarine {

/// Tells the player, during a level, that the halo gem just collected has completed a recipe.
class CraftingTooltip : public Engine::Component {
public:
    enum class State { Hidden, Showing };

    static void Describe(Engine::Fields<CraftingTooltip>& fields);

    static bool GetIsCraftable(const RecipeDescription& recipe);
    void GoToState(State newState);
    void KillCoroutine() { waitToHideCoroutine.Stop(); }

private:
    static constexpr std::string_view ShowAnimationState = "CraftingReady_Intro";
    static constexpr std::string_view HideAnimationState = "CraftingReady_Outro";

    void OnEnable() override;
    void OnDisable() override;

    void HandleBoardBeginGame();
    void HandleInventoryDrop();
    Engine::Routine WaitToHide();

    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> text;
    Engine::Handle<Engine::Animator> animator;
    std::vector<RecipeDescription*> ignoreRecipeDescriptions;
    float showForSeconds = 0;

    State state = State::Hidden;
    /// As last seen, in the book's order.
    Engine::OrderedMap<const RecipeDescription*, bool> isCraftables;
    Engine::RoutineHandle waitToHideCoroutine;
    Crafting::Listening listening;
};

} // namespace Tessarine
