/*
 * Fills a dialog with one card for each unlocked recipe when it first runs, then scrolls to the
 * top. Unlike the recycling list, it makes all its cards at once.
 */
#include "features/crafting/screens/list/PowerFormulaDialog.h"

#include "engine/ui/controls/ScrollView.h"
#include "features/crafting/Recipes.h"

namespace Tessarine {

void PowerFormulaDialog::Describe(Engine::Fields<PowerFormulaDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("formulaPrefab", &PowerFormulaDialog::formulaPrefab);
    fields.Add("scrollArea", &PowerFormulaDialog::scrollArea);
    fields.Add("formulaLayoutGroup", &PowerFormulaDialog::formulaLayoutGroup);
}

void PowerFormulaDialog::OnFirstRun()
{
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        if (Inventory().IsUnlocked(recipe)) {
            Instantiate(formulaPrefab, formulaLayoutGroup)->SetRecipe(*recipe, false, true);
        }
    }
    listening.To<Events::CraftingDeeplink>([this] { Close(); });
    StartRoutine(ScrollToTop());
}

Engine::Routine PowerFormulaDialog::ScrollToTop()
{
    // The new cards need a frame to be laid out before the scroll position relates to the full
    // height; 1 is the top.
    co_await Engine::NextFrame();
    scrollArea->SetVerticalPosition(1);
}

} // namespace Tessarine
