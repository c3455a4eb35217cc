// The scripts of the lessons that lead into the crafting panel during a level.
#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"
#include "tutorial/scripts/DialogSequenceController.h"

namespace Tessarine {

class BoostDescription;
class RecipeWidgetManager;

namespace Ui {
class SelectARecipe;
}

/// On each element that waits for it, a script lifts the one control that the player may touch, and waits for what
/// that does. Where there is no crafting, it calls the lesson off and leaves it due.
class CraftingLessonScript : public DialogSequenceController {
protected:
    /// False when the lesson was called off.
    bool RequireCrafting();
    /// Waits for control, and finds the panel. That comes from a bundle, which may have failed.
    Engine::Routine WaitForPanel();

    static void Lift(ObjectHandle object);
    /// Puts back what is lifted, and stops waiting for events.
    void EndStep();

    Engine::Handle<Ui::SelectARecipe> crafting;
    Crafting::Listening listening;
};

/// Teaches the first craft: open, craft, hurry for free, craft again, close. The sequence has the steps between these,
/// where the recipe is picked and the result collected.
class CraftingFUE : public CraftingLessonScript {
public:
    static void Describe(Engine::Fields<CraftingFUE>& fields);

    int Resume() override;
    void Begin() override;
    std::string OtherStringID() const override;

private:
    void GrantMissingIngredients() const;
    RecipeWidgetManager& Bar() const;
    void LiftButton(ObjectHandle button);
    /// For the bar's twin of a button on the card, which shares its row with others.
    void LiftInPlaceOf(std::string_view cardButton, ObjectHandle button);
    void EndButtonStep();

    Engine::Routine WaitForStart();
    void OnCraftingOpen();
    Engine::Routine WaitForCraftingSlider();
    Engine::Routine WaitForRecipeHighlight();
    Engine::Routine WaitForRecipeSelection();
    void OnCraftingStarted();
    Engine::Routine WaitForCraftingStart();
    void OnCraftingHurried();
    Engine::Routine WaitForRedeem();
    void OnCraftingFinished();
    void TransitionToCloseCraftingState();
    Engine::Routine WaitForPanelToClose();
    void OnCraftingClosed();
    Engine::Routine WaitForCraftingClosed();

    /// The element before the one that a player who owns the boost goes on with.
    int indexForAlreadyHaveBoost = 0;
    /// The element for a player whose lab is taken.
    int indexForBoostInProgress = 0;
    BoostDescription* Boost = nullptr;
    RecipeDescription* BoostRecipe = nullptr;

    bool hasResumed = false;
};

/// Teaches how to open the panel, and sees that the sequence's free craft is given once.
class CraftingFUE2 : public CraftingLessonScript {
public:
    void Begin() override;

private:
    Engine::Routine WaitForStart();
    void OnCraftingOpen();
};

} // namespace Tessarine
