/*
 * Declares the recipe card with its cells and animation names. Create copies a prefab and calls
 * Setup, without which the card has no recipe; the flag given there decides whether it follows the
 * lab or serves a picker. From then on the private methods redraw it when events reach listening,
 * and the countdown routine rewrites the time.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Animator;
class Image;
} // namespace Engine

namespace Tessarine {

/// Describes what a recipe makes, needs and takes.
///
/// In crafting it follows the lab. In a boost picker it has a button that swaps the ingredients for the description.
class BoostInfoComponent : public Engine::Component {
public:
    /// One ingredient's cell.
    struct BoostIngredientDescriptor {
        static void Describe(Engine::Fields<BoostIngredientDescriptor>& fields);

        ObjectHandle root;
        Engine::Handle<Engine::Image> image;
        Engine::Handle<Engine::Label> number;
        // Set when the cell is filled, and the key by which its count is coloured later. Null
        // until then.
        const IInventoryItem* ingredient = nullptr;
    };

    // Passed to the animator as text, so a name changed here has to be changed in the animator
    // too.
    struct AnimationStates {
        static constexpr std::string_view INTRO = "BoostCraftingInfo_Intro";
        static constexpr std::string_view IDLE = "BoostCraftingInfo_Idle";
        static constexpr std::string_view CRAFTING_INTRO = "BoostCraftingInfo_CraftingIntro";
        static constexpr std::string_view CRAFTING_IDLE = "BoostCraftingInfo_Crafting";
        static constexpr std::string_view COLLECT_INTRO = "BoostCraftingInfo_CollectIntro";
        static constexpr std::string_view COLLECT_IDLE = "BoostCraftingInfo_Collect";
        static constexpr std::string_view COLLECT_OUTRO = "BoostCraftingInfo_CollectOutro";
        static constexpr std::string_view OUTRO = "BoostCraftingInfo_Outro";
        static constexpr std::string_view UNSELECTED_IDLE = "BoostCraftingInfo_Unselected";
    };

    static void Describe(Engine::Fields<BoostInfoComponent>& fields);

    static ObjectHandle Create(ObjectHandle prefab, const RecipeDescription& recipe, bool craftingUI);

    void Setup(const RecipeDescription& recipe, bool craftingUI);
    void UpdateBoostInventory();
    void OnInfoButtonClicked();
    void PlayAnimation(std::string_view state);

    Engine::Handle<Engine::Animator> transitionAnimator;
    ObjectHandle ingredientContainer;
    ObjectHandle ingredientSecondRow;

private:
    using Cells = std::vector<BoostIngredientDescriptor>;

    void OnEnable() override;
    void OnDisable() override;

    template <class Event>
    void PlayOn(std::string_view state);
    void LayOutIngredients();
    void Fill(Cells& cells);
    void ColorCounts();
    void ShowHeader();
    void FollowLab();
    bool IsBeingCrafted() const;
    void StartCountdown();
    Engine::Routine CountDown();

    // The number of cells here is also the most kinds of ingredient that count as one row.
    Cells ingredients;
    // Filled instead of ingredients, not in addition to it.
    Cells ingredientsMutliRow;
    bool multiRowIngredientLayout = false;
    ObjectHandle craftingHeader;
    ObjectHandle boostPickerHeader;
    Engine::Handle<Engine::Label> craftingHeaderText;
    Engine::Handle<Engine::Label> boostPickerHeaderText;
    Engine::Handle<Engine::Image> craftingHeaderImage;
    Engine::Handle<Engine::Label> craftingHeaderNumber;
    ObjectHandle infoButton;
    Engine::Handle<Engine::Label> boostDescription;
    Engine::Handle<Engine::Label> boostTimeText;
    Engine::Color sufficientIngredientsColor;
    Engine::Color insufficientIngredientsColor;
    int timeFields = 3;

    // Not owned, and null until Setup. Crafting events and the lab's recipe are matched against
    // this address.
    const RecipeDescription* recipeDescription = nullptr;
    // False until Setup, which keeps FollowLab and ColorCounts from working on a card without a
    // recipe.
    bool inCrafting = false;
    // Required amount by ingredient, fetched once in Setup. Inventory changes only recolour the
    // counts against it.
    Meta::IPassiveCrafter::Ingredients ingredientMap;
    Engine::RoutineHandle countdown;
    Crafting::Listening listening;
};

} // namespace Tessarine
