#pragma once

#include "features/crafting/screens/card/PowerFormula.h"

namespace Tessarine {

/// Holds a row's card. It passes from row to row as the list scrolls, and keeps one card of each kind for reuse.
class FormulaListItemContent : public Engine::Component {
public:
    static void Describe(Engine::Fields<FormulaListItemContent>& fields);

    static void ShowFormulaContent(PowerFormula& card, bool show) { card.Owner().SetActive(show); }

    void SetFormulaObject(const RecipeDescription& recipe, bool activeFormula, FormulaListItemControl& row,
                          bool locked);
    void SetListItemControl(FormulaListItemControl& row);
    /// False until it is first filled.
    Engine::Handle<PowerFormula> CurrentFormula() const { return currentFormula; }

private:
    Engine::Handle<PowerFormula> regularFormulaPrefab;
    Engine::Handle<PowerFormula> specialFormulaPrefab;
    Engine::Handle<PowerFormula> lockedFormulaPrefab;
    ObjectHandle regularContainer;
    ObjectHandle specialContainer;
    ObjectHandle lockedContainer;

    Engine::Handle<PowerFormula> currentFormula;
};

/// The place of one recipe in the list. It has a card only while it is in view.
class FormulaListItemControl : public Engine::Component {
public:
    static void Describe(Engine::Fields<FormulaListItemControl>& fields);

    void SetData(const RecipeDescription& recipe, bool locked);
    const RecipeDescription* CurrentRecipe() const { return currentRecipe; }
    bool IsLocked() const { return isLocked; }
    bool IsUsingSameRecipe(const PowerFormula& card) const { return card.recipe() == currentRecipe; }

    /// False while it has no card of its own recipe.
    Engine::Handle<PowerFormula> CurrentFormula() const;
    void SetFormulaObject(bool activeFormula);
    void SwapContent(FormulaListItemControl& other);
    void SetContent(Engine::Handle<FormulaListItemContent> holder);

    /// Without a card it answers false, and shows the card once it has one.
    bool ShowInList();
    void HideInList();
    void SetAsCurrentCrafting(bool isCurrent);

private:
    Engine::Handle<FormulaListItemContent> content;
    const RecipeDescription* currentRecipe = nullptr;
    bool isLocked = false;
    bool showContentOnceSet = false;
};

} // namespace Tessarine
