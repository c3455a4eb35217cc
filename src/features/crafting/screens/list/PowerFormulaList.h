#pragma once

#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "features/crafting/screens/list/FormulaListItemControl.h"
#include "features/crafting/screens/list/VisibleListIndexer.h"

namespace Engine {
class LayoutGroup;
class ScrollView;
} // namespace Engine

namespace Tessarine {

class VerticalSlider;

/// The recipes, on a sheet that slides over the crafting panel: the unlocked ones, and a few that are to come.
///
/// Each has a row, but only a window of rows has cards. A pick hands the panel a card of its own.
class PowerFormulaList : public Engine::Component {
public:
    using Row = Engine::Handle<FormulaListItemControl>;

    enum class State { IdleClosed, IdleOpen, Opening, Closing };

    static void Describe(Engine::Fields<PowerFormulaList>& fields);

    /// With the recipe that is being crafted, the list is only for browsing.
    void Show(const RecipeDescription* beingCrafted);
    void Hide();
    void ToggleShowing();
    bool IsClosed() const { return state == State::IdleClosed; }
    bool IsOpen() const { return state == State::IdleOpen; }
    void SetState(State newState) { state = newState; }

    /// Destroys the card, if there is one, and opens the list for a new pick.
    void ReturnToList(Engine::Handle<PowerFormula> card);
    /// Picks the recipe as a tap would.
    void AutoSelect(const RecipeDescription& recipe) { OnFormulaSelected(RowOf(&recipe)); }

    const std::vector<Row>& Rows() const { return formulaListItems; }
    /// 1 is the top.
    void ScrollTo(float position, float seconds);
    void ScrollToItem(const FormulaListItemControl& row);
    void ScrollToItemIndex(int index);
    void OnScrollEvent() { UpdateVisibleFormulaItems(); }

    Engine::Event<PowerFormula&, const RecipeDescription&> OnFormulaSelectedE;
    Engine::Event<> OnOpenedE;
    Engine::Event<> OnClosedE;

private:
    void OnFirstRun() override { Prepare(); }
    void OnResized() override { FitSheet(); }

    void Prepare();
    void FitSheet();
    void AddRow(const RecipeDescription& recipe, bool locked);
    std::vector<const RecipeDescription*> LockedRecipesToShow(size_t unlockedCount) const;
    Row RowOf(const RecipeDescription* recipe) const;

    void UpdateVisibleFormulaItems();
    bool StepWindow();
    void PassCard(int fromIndex, int toIndex);
    void FillWindow();
    void MarkWhatIsBeingCrafted();

    VerticalSlider& Slider() const;
    void FadeScrim(float alpha);
    void OnOpened();
    void OnClosed();
    void OnFormulaSelected(Row row);

    int VisibleFormulaCount = 0;
    Engine::Handle<PowerFormula> FormulaPrefab;
    Engine::Handle<PowerFormula> FormulaSpecialPrefab;
    Engine::Handle<FormulaListItemControl> formulaControlPrefab;
    Engine::Handle<Engine::ScrollView> ScrollArea;
    ObjectHandle ListContainer;
    Engine::Handle<Engine::LayoutGroup> FormulaLayoutGroup;
    Engine::Handle<Engine::Image> Scrim;
    float ScrollTime = 0;
    Engine::Curve ScrollCurve = Engine::Curve::Eased(Engine::Ease::OutCubic);
    float cantCraftAlpha = 1;
    /// From one row to the next.
    float listItemHeight = 300;

    State state = State::IdleClosed;
    bool isPrepared = false;
    float scrimTargetAlpha = 0;
    /// Picking is allowed only without one.
    const RecipeDescription* craftingRecipe = nullptr;
    bool itemSelectionInProgress = false;
    /// The row whose card was picked.
    Row hiddenListItem;
    std::vector<Row> formulaListItems;
    VisibleListIndexer listIndexer;
    /// How far the rows had moved up at the window's last step.
    float lastVerticalPosition = 0;
    Engine::Tween scroll;
    Crafting::Listening listening;
};

} // namespace Tessarine
