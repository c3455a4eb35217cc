/*
 * Binds the recipes of a scrolling list to a smaller set of reusable cards. A row keeps its recipe
 * for good, while the holder with the cards moves between rows through SwapContent. After a move
 * the holder still shows the old row's recipe, so CurrentFormula compares recipes and reports no
 * card until SetFormulaObject refills it. A request to show a row that has no card yet is
 * remembered and carried out at that refill.
 */
#include "features/crafting/screens/list/FormulaListItemControl.h"

namespace Tessarine {

void FormulaListItemContent::Describe(Engine::Fields<FormulaListItemContent>& fields)
{
    using Self = FormulaListItemContent;
    fields.Add("regularFormulaPrefab", &Self::regularFormulaPrefab);
    fields.Add("specialFormulaPrefab", &Self::specialFormulaPrefab);
    fields.Add("lockedFormulaPrefab", &Self::lockedFormulaPrefab);
    fields.Add("regularContainer", &Self::regularContainer);
    fields.Add("specialContainer", &Self::specialContainer);
    fields.Add("lockedContainer", &Self::lockedContainer);
}

void FormulaListItemContent::SetFormulaObject(const RecipeDescription& recipe, bool activeFormula,
                                              FormulaListItemControl& row, bool locked)
{
    // Locked outranks special, so a special recipe that is still locked gets the locked card.
    const auto [slot, prefab] = locked           ? std::pair(lockedContainer, lockedFormulaPrefab)
                                : recipe.Special ? std::pair(specialContainer, specialFormulaPrefab)
                                                 : std::pair(regularContainer, regularFormulaPrefab);
    for (const ObjectHandle& each : {regularContainer, specialContainer, lockedContainer}) {
        each->SetActive(each == slot);
    }
    // Inactive cards count too. Without them a hidden card would be missed and a second one made
    // in the same container.
    currentFormula = slot->FindInChildren<PowerFormula>(Engine::Inactive::Include);
    if (!currentFormula) {
        currentFormula = Instantiate(prefab, slot);
    }
    ShowFormulaContent(*currentFormula, true);
    currentFormula->SetRecipe(recipe, activeFormula, !locked);
    // Must follow the choice of the card, because it passes the row to whichever card is current.
    SetListItemControl(row);
}

void FormulaListItemContent::SetListItemControl(FormulaListItemControl& row)
{
    if (currentFormula) {
        currentFormula->SetListItemControl(row);
    }
}

void FormulaListItemControl::Describe(Engine::Fields<FormulaListItemControl>& fields)
{
    fields.Add("content", &FormulaListItemControl::content);
}

void FormulaListItemControl::SetData(const RecipeDescription& recipe, bool locked)
{
    // Kept by address and later compared by address, so the recipe must outlive the row and be the
    // same object that the card was given.
    currentRecipe = &recipe;
    isLocked = locked;
    Owner().SetName("Formula_ListItem_" + recipe.Key());
}

Engine::Handle<PowerFormula> FormulaListItemControl::CurrentFormula() const
{
    const Engine::Handle<PowerFormula> card = content->CurrentFormula();
    return card && IsUsingSameRecipe(*card) ? card : nullptr;
}

void FormulaListItemControl::SetFormulaObject(bool activeFormula)
{
    content->SetFormulaObject(*currentRecipe, activeFormula, *this, isLocked);
    // The flag is cleared as it is read, so a postponed request is carried out once.
    if (std::exchange(showContentOnceSet, false)) {
        ShowInList();
    }
}

void FormulaListItemControl::SwapContent(FormulaListItemControl& other)
{
    // Held aside because the next line overwrites it. Exchanging the holders, rather than moving
    // one, leaves both rows with a holder.
    const Engine::Handle<FormulaListItemContent> mine = content;
    SetContent(other.content);
    other.SetContent(mine);
}

void FormulaListItemControl::SetContent(Engine::Handle<FormulaListItemContent> holder)
{
    content = holder;
    // Keeping the local placement makes the holder jump to the new row instead of staying where it
    // was on screen.
    holder->Owner().SetParent(Owner(), Engine::Keep::Local);
    holder->SetListItemControl(*this);
    // Asks the holder and not the row, since the card may still carry the former row's recipe.
    // This undoes a hiding that was meant for that row.
    if (const auto card = holder->CurrentFormula()) {
        card->ShowInList();
    }
}

bool FormulaListItemControl::ShowInList()
{
    const Engine::Handle<PowerFormula> card = CurrentFormula();
    if (card) {
        card->ShowInList();
    }
    showContentOnceSet = !card;
    return !showContentOnceSet;
}

void FormulaListItemControl::HideInList()
{
    if (const auto card = CurrentFormula()) {
        card->HideInList();
    }
}

void FormulaListItemControl::SetAsCurrentCrafting(bool isCurrent)
{
    if (const auto card = CurrentFormula()) {
        card->SetAsCurrentCrafting(isCurrent);
    }
}

} // namespace Tessarine
