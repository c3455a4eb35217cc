/*
 * Drives a sliding sheet of recipes that keeps a row for each listed recipe but fills cards just
 * for the window in view. Scrolling moves that window one step at a time, hands the card holder of
 * the row that left to the row that entered, and refills it. Opening and closing go through a
 * state that the slider's callbacks complete. Picking a row sends a copy of its card out of the
 * list, hides the original and closes the sheet; ReturnToList reverses this. The recipe being
 * crafted dims the other cards and blocks picking.
 */
#include "features/crafting/screens/list/PowerFormulaList.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/GridLayout.h"
#include "features/crafting/Recipes.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/motion/VerticalSlider.h"

namespace Tessarine {

using namespace Crafting;
using Engine::Tween;

namespace {

constexpr int LOCKED_RECIPES_SHOWN = 5;
constexpr float SECONDS_FROM_PICK_TO_CLOSE = 0.2f;
constexpr float TOP = 1;
constexpr float BOTTOM = 0;

} // namespace

void PowerFormulaList::Describe(Engine::Fields<PowerFormulaList>& fields)
{
    fields.Add("VisibleFormulaCount", &PowerFormulaList::VisibleFormulaCount);
    fields.Add("FormulaPrefab", &PowerFormulaList::FormulaPrefab);
    fields.Add("FormulaSpecialPrefab", &PowerFormulaList::FormulaSpecialPrefab);
    fields.Add("formulaControlPrefab", &PowerFormulaList::formulaControlPrefab);
    fields.Add("ScrollArea", &PowerFormulaList::ScrollArea);
    fields.Add("ListContainer", &PowerFormulaList::ListContainer);
    fields.Add("FormulaLayoutGroup", &PowerFormulaList::FormulaLayoutGroup);
    fields.Add("Scrim", &PowerFormulaList::Scrim);
    fields.Add("ScrollTime", &PowerFormulaList::ScrollTime);
    fields.Add("ScrollCurve", &PowerFormulaList::ScrollCurve);
    fields.Add("cantCraftAlpha", &PowerFormulaList::cantCraftAlpha);
    fields.Add("listItemHeight", &PowerFormulaList::listItemHeight);
    fields.Method("OnScrollEvent", &PowerFormulaList::OnScrollEvent);
    fields.Method("ToggleShowing", &PowerFormulaList::ToggleShowing);
}

/// At its first run, or sooner for a list that is opened as it is made.
void PowerFormulaList::Prepare()
{
    // Show calls this every time, so the flag keeps the rows and subscriptions from being made
    // twice.
    if (std::exchange(isPrepared, true)) {
        return;
    }
    FitSheet();
    Slider().UpdateAnchors(0);
    // Read before the scrim is made transparent, since this is the value that Show fades back to.
    scrimTargetAlpha = Scrim->Alpha();
    Scrim->SetAlpha(0);
    listening.To(PowerFormula::OnSelected(), [this](Row row) { OnFormulaSelected(row); });
    listening.To<Events::CraftingFinished>([this] { Hide(); });

    for (const RecipeDescription* recipe : Recipes::All()->Recipes) {
        if (Inventory().IsUnlocked(recipe)) {
            AddRow(*recipe, false);
        }
    }
    // Runs after the unlocked rows are added, so the size passed is the number of unlocked
    // recipes, and locked ones come last in the list.
    for (const RecipeDescription* recipe : LockedRecipesToShow(formulaListItems.size())) {
        AddRow(*recipe, true);
    }
    const auto grid = FormulaLayoutGroup.As<Engine::GridLayout>();
    listIndexer = {static_cast<int>(formulaListItems.size()), VisibleFormulaCount, grid ? grid->ConstraintCount() : 1};
    // The starting point from which StepWindow measures scrolling.
    lastVerticalPosition = FormulaLayoutGroup->Owner().AnchoredPosition().y;
    FillWindow();
}

/// The slider takes the sheet's anchors, which therefore cannot stretch it.
void PowerFormulaList::FitSheet()
{
    if (ListContainer) {
        ListContainer->SetSize({ListContainer->Size().x, Owner().Size().y});
    }
}

std::vector<const RecipeDescription*> PowerFormulaList::LockedRecipesToShow(size_t unlockedCount) const
{
    if (unlockedCount == 1 && FUEHelper::IsTutorialShowing()) {
        return {};
    }
    // A negative value lifts the limit and 0 shows none. Recipes hidden even when locked take up
    // no place: with a limit of 2 and locked recipes A, B, C and D, of which B is hidden, the
    // result is A and C.
    const int showLockedFormulasCount =
        ServerSideTunablesManager::Instance().GetIntProperty("FormulaListLockedFormulasShown", LOCKED_RECIPES_SHOWN);
    std::vector<const RecipeDescription*> locked;
    for (const RecipeDescription* recipe : Recipes::All()->Recipes) {
        const bool hasRoom = showLockedFormulasCount < 0 || std::ssize(locked) < showLockedFormulasCount;
        if (hasRoom && !Inventory().IsUnlocked(recipe) && !recipe->hideEvenWhenLocked) {
            locked.push_back(recipe);
        }
    }
    return locked;
}

void PowerFormulaList::AddRow(const RecipeDescription& recipe, bool locked)
{
    const Row row = Instantiate(formulaControlPrefab, ObjectHandle(FormulaLayoutGroup->Owner()));
    row->SetData(recipe, locked);
    formulaListItems.push_back(row);
}

// Gives an empty handle when the recipe has no row, as for a locked one beyond the limit.
PowerFormulaList::Row PowerFormulaList::RowOf(const RecipeDescription* recipe) const
{
    const auto found = std::ranges::find(formulaListItems, recipe, [](Row row) { return row->CurrentRecipe(); });
    return found != formulaListItems.end() ? *found : nullptr;
}

void PowerFormulaList::UpdateVisibleFormulaItems()
{
    // One scroll event can cross several rows, so the window steps and refills until it has caught
    // up or the indexer refuses to go further.
    while (StepWindow()) {
        FillWindow();
    }
}

bool PowerFormulaList::StepWindow()
{
    const float offset = FormulaLayoutGroup->Owner().AnchoredPosition().y;
    // With a row height of 200 and a last position of 0, an offset of 450 steps twice, to 200 and
    // then 400, and stops because 450 does not exceed 600. Going back needs an offset below 400,
    // so small movements in between leave the window alone. The indexer is asked last, and the
    // position changes just when it agrees, which keeps the two in step at the ends of the list.
    if (offset > lastVerticalPosition + listItemHeight && listIndexer.MoveForward()) {
        lastVerticalPosition += listItemHeight;
        // The indexes are read after the move. When the window goes from rows 0 to 3 to rows 1 to
        // 4, row 4 gets the holder of row 0.
        PassCard(listIndexer.FirstVisibleDataIndex() - 1, listIndexer.LastVisibleDataIndex());
        return true;
    }
    if (offset < lastVerticalPosition && listIndexer.MoveBack()) {
        lastVerticalPosition -= listItemHeight;
        PassCard(listIndexer.LastVisibleDataIndex() + 1, listIndexer.FirstVisibleDataIndex());
        return true;
    }
    return false;
}

void PowerFormulaList::PassCard(int fromIndex, int toIndex)
{
    formulaListItems.at(static_cast<size_t>(toIndex))
        ->SwapContent(*formulaListItems.at(static_cast<size_t>(fromIndex)));
}

void PowerFormulaList::FillWindow()
{
    for (const int index : listIndexer.GetVisibleDataIndexes()) {
        // A card passed on from another row counts as absent here because its recipe differs, so
        // it is refilled, while rows that already show their own recipe are left untouched.
        if (const Row row = formulaListItems.at(static_cast<size_t>(index)); !row->CurrentFormula()) {
            row->SetFormulaObject(false);
        }
    }
    MarkWhatIsBeingCrafted();
}

void PowerFormulaList::MarkWhatIsBeingCrafted()
{
    for (const Row& row : formulaListItems) {
        if (const auto card = row->CurrentFormula()) {
            const bool isBeingCrafted = row->CurrentRecipe() == craftingRecipe;
            // With no craft in progress every card is fully opaque; otherwise all but the crafted
            // one are dimmed.
            card->Owner().Find<Engine::CanvasGroup>()->SetAlpha(!craftingRecipe || isBeingCrafted ? 1 : cantCraftAlpha);
            card->SetAsCurrentCrafting(isBeingCrafted);
        }
    }
}

void PowerFormulaList::Show(const RecipeDescription* beingCrafted)
{
    Prepare();
    // Stored before the early return, so a list that is not closed still learns which recipe is
    // being crafted.
    craftingRecipe = beingCrafted;
    if (!IsClosed()) {
        return;
    }
    state = State::Opening;
    ListContainer->SetActive(true);
    Slider().SlideIn([this] { OnOpened(); });
    Scrim->Owner().SetActive(true);
    FadeScrim(scrimTargetAlpha);
    // A pick that led to a craft left its row hidden. The row is shown again so that the list can
    // mark it.
    if (hiddenListItem && beingCrafted) {
        hiddenListItem->ShowInList();
    }
    MarkWhatIsBeingCrafted();
}

void PowerFormulaList::OnOpened()
{
    state = State::IdleOpen;
    // Picking is possible again from here, which ends the block set by a pick or by ReturnToList.
    itemSelectionInProgress = false;
    UpdateVisibleFormulaItems();
    OnOpenedE();
    if (craftingRecipe && IsComplete(FocusedLab())) {
        // The craft has ended while the sheet was on its way.
        Hide();
    }
}

void PowerFormulaList::Hide()
{
    if (!IsOpen()) {
        return;
    }
    state = State::Closing;
    Slider().SlideOut([this] { OnClosed(); });
    FadeScrim(0);
    // Scrolls in the same time as the slide, so that the sheet is back at the top when it is next
    // opened.
    ScrollTo(TOP, Slider().slideInTime);
}

void PowerFormulaList::OnClosed()
{
    // Updated before the listeners are told, so that one that calls Show in response finds the
    // list closed. The objects are switched off here and not in Hide, as the slide has to be over
    // first.
    state = State::IdleClosed;
    Scrim->Owner().SetActive(false);
    ListContainer->SetActive(false);
    OnClosedE();
}

void PowerFormulaList::ToggleShowing()
{
    if (IsClosed()) {
        Show(nullptr);
    } else {
        Hide();
    }
}

VerticalSlider& PowerFormulaList::Slider() const
{
    return *ListContainer->Find<VerticalSlider>();
}

void PowerFormulaList::FadeScrim(float alpha)
{
    // A fade still running from the opposite direction would compete for the same alpha.
    Tween::CancelAll(Scrim->Owner());
    Tween::Alpha(Scrim->Owner(), alpha, Slider().slideInTime);
}

void PowerFormulaList::ScrollTo(float position, float seconds)
{
    const auto step = [this](float value) {
        ScrollArea->SetVerticalPosition(value);
        UpdateVisibleFormulaItems();
    };
    // The new scroll starts from wherever the cancelled one had got to, so there is no jump. Each
    // step also updates the window, so that rows passed on the way get their cards.
    scroll.Cancel();
    scroll = Tween::Value(Owner(), ScrollArea->VerticalPosition(), position, seconds, step).SetEase(ScrollCurve);
    UpdateVisibleFormulaItems();
}

void PowerFormulaList::ScrollToItem(const FormulaListItemControl& row)
{
    // The sizes and positions below come from the layout, which may still be pending after rows
    // were changed.
    Engine::Layout::Flush();
    const Engine::SceneObject& rows = FormulaLayoutGroup->Owner();
    const float hiddenHeight = rows.Size().y - ScrollArea->Viewport()->Size().y;
    if (row.Owner().Parent().Get() != &rows || hiddenHeight <= 0) {
        ScrollTo(TOP, ScrollTime);
        return;
    }
    // Where a row's centre lies when the list is scrolled to the bottom. With rows 1000 high, a
    // pivot of 1 and a viewport of 400, it is -800 and 600 are hidden. A row at -500 gives 300 /
    // 600 = 0.5, which centres it; one at -100 gives about 1.17 and is clamped to the top.
    const float lowestCentre = -rows.Size().y * rows.Pivot().y + ScrollArea->Viewport()->Size().y / 2;
    ScrollTo(Engine::Clamp01((row.Owner().LocalPosition().y - lowestCentre) / hiddenHeight), ScrollTime);
}

void PowerFormulaList::ScrollToItemIndex(int index)
{
    if (index >= 0 && index < std::ssize(formulaListItems)) {
        ScrollToItem(*formulaListItems[static_cast<size_t>(index)]);
    } else {
        // Indexes outside the list go to the nearer end: -1 to the top, and the row count or more
        // to the bottom.
        ScrollTo(index < 0 ? TOP : BOTTOM, ScrollTime);
    }
}

void PowerFormulaList::OnFormulaSelected(Row row)
{
    const bool canSelect = !craftingRecipe && !itemSelectionInProgress && (IsClosed() || IsOpen());
    if (!row || row->IsLocked() || !canSelect) {
        return;
    }
    itemSelectionInProgress = true;
    const RecipeDescription& recipe = *row->CurrentRecipe();
    // The copy belongs to the list's own object and not to the scrolling rows, so scrolling back
    // to the top does not carry it along.
    const auto card = Instantiate(recipe.Special ? FormulaSpecialPrefab : FormulaPrefab, ObjectHandle(Owner()));
    card->SetRecipe(recipe, true, true);
    // Placed over the row before the transition, so that the card seems to leave from there.
    card->Owner().SetPosition(row->Owner().Position());
    card->TransitionToSelected();

    hiddenListItem = row;
    row->HideInList();
    CallAfter(SECONDS_FROM_PICK_TO_CLOSE, [this] { Hide(); });
    OnFormulaSelectedE(*card, recipe);
}

void PowerFormulaList::ReturnToList(Engine::Handle<PowerFormula> card)
{
    // Going back within 0.2 seconds of the pick would otherwise let the pending Hide close the
    // list again.
    CancelCalls();
    Show(nullptr);
    if (const Row row = std::exchange(hiddenListItem, {})) {
        row->ShowInList();
        if (card && row->IsUsingSameRecipe(*card)) {
            ScrollToItem(*row);
        }
    }
    // While the sheet is still opening, picking stays blocked until OnOpened. If it is open
    // already, that callback will not come, so the block is lifted at once.
    itemSelectionInProgress = !IsOpen();
    if (card) {
        LeaveInMotion(card->Owner());
    }
}

} // namespace Tessarine
