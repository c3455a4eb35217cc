/*
 * Shows a tree of cheats page by page and rebuilds the rows whenever the page changes. The pages
 * entered so far sit on a stack that outlives the dialog, so a new dialog opens where the last one
 * closed. PushSubCheatMenu, PopSubCheatMenu and SearchForCheats change the stack, then
 * RefreshCheatMenu draws its last entry and UpdateScrollPositionTo scrolls a frame later. The
 * stack must not be empty when RefreshCheatMenu runs; OnFirstRun sees to that by pushing the root.
 */
#include "devtools/cheats/CheatDialog.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "devtools/cheats/CheatDialogItems.h"
#include "devtools/cheats/CheatList.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Cheats {
namespace {

constexpr float TOP = 1;

struct CheatDialogStackEntry {
    /// How far the page before it was scrolled.
    float lastNormalizedPosition = TOP;
    CheatItemContainer::Pointer cheatGroup;
};

/// What outlives each dialog.
struct Memory {
    /// The last entry is the page on show.
    std::vector<CheatDialogStackEntry> cheatItemStack;
    std::string lastSearchField;
    float lastPosition = TOP;
};

Memory& Remembered()
{
    static Memory memory;
    return memory;
}

bool IsFirstTimeOpening()
{
    return Remembered().cheatItemStack.empty();
}

bool BelongsHere(const ICheatItem& entry)
{
    // Any scene but the map counts as the board.
    return App::SceneNavigator().IsOnMap() ? !entry.ExcludeCheatIfMap() : !entry.ExcludeCheatIfBoard();
}

} // namespace

void CheatDialog::Describe(Engine::Fields<CheatDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("CheatButtonPrefab", &CheatDialog::CheatButtonPrefab);
    fields.Add("CheckboxPrefab", &CheatDialog::CheckboxPrefab);
    fields.Add("NavigationButtonPrefab", &CheatDialog::NavigationButtonPrefab);
    fields.Add("Panel", &CheatDialog::Panel);
    fields.Add("ScrollArea", &CheatDialog::ScrollArea);
    fields.Add("DoneButton", &CheatDialog::DoneButton);
    fields.Add("SearchField", &CheatDialog::SearchField);
    fields.Add("ClearSearchButton", &CheatDialog::ClearSearchButton);
}

Engine::Handle<CheatDialog> CheatDialog::Create(ObjectHandle prefab, CheatList* list)
{
    const Engine::Handle<DialogManager> dialogs = DialogManager::Instance();
    const auto dialog = dialogs->ShowDialog<CheatDialog>(prefab, dialogs->ErrorAnchor());
    if (dialog) {
        // OnFirstRun reads the list, so it has to be set before the dialog's first run.
        dialog->Cheats = list;
        dialog->Owner().SetTag("CheatMenu");
    }
    return dialog;
}

void CheatDialog::OnFirstRun()
{
    DoneButton->Clicked.Add(this, &CheatDialog::Close);
    if (Cheats) {
        Cheats->PopulateCheatSet();
    }
    root = Cheats ? Cheats->CheatSet : std::make_shared<CheatItemContainer>();
    if (IsFirstTimeOpening()) {
        PushSubCheatMenu(root);
    } else {
        RefreshCheatMenu();
        UpdateScrollPositionTo(Remembered().lastPosition);
    }
    SetUpSearch();
}

void CheatDialog::SetUpSearch()
{
    // The stack already holds the page for this text. Were SearchForCheats to run for it, it would
    // clear the stack and scroll to the top, so the text goes in quietly and before the handler is
    // added.
    SearchField->SetTextQuietly(Remembered().lastSearchField);
    SearchField->ValueChanged.Add(this, &CheatDialog::SearchForCheats);
    ClearSearchButton->Owner().SetActive(!SearchField->Text().empty());
    ClearSearchButton->Clicked.Add(this, [this] { SearchField->SetText(""); });
}

void CheatDialog::OnDestroy()
{
    // Until the page has been laid out, the scroll view does not yet show the wanted position, so
    // the one stored by UpdateScrollPositionTo stands. The clamp turns an overscrolled 1.05 into
    // 1.
    if (isInPosition) {
        Remembered().lastPosition = std::clamp(ScrollArea->VerticalPosition(), 0.0f, TOP);
    }
}

bool CheatDialog::IsSearching() const
{
    return SearchField->IsFocused();
}

void CheatDialog::PushSubCheatMenu(CheatItemContainer::Pointer container)
{
    Remembered().cheatItemStack.push_back({ScrollArea->VerticalPosition(), std::move(container)});
    RefreshCheatMenu();
    UpdateScrollPositionTo(TOP);
}

void CheatDialog::PopSubCheatMenu()
{
    std::vector<CheatDialogStackEntry>& stack = Remembered().cheatItemStack;
    if (stack.size() > 1) {
        // The entry being left holds the position of the page beneath. If that page was at 0.4
        // when the sub-menu opened, 0.4 is read here, before pop_back destroys the entry, and then
        // restored.
        const float position = stack.back().lastNormalizedPosition;
        stack.pop_back();
        RefreshCheatMenu();
        UpdateScrollPositionTo(position);
    }
}

void CheatDialog::SearchForCheats(const std::string& text)
{
    CheatItemContainer::Pointer page = root;
    if (!text.empty()) {
        page = std::make_shared<CheatItemContainer>();
        CheatList::FindCheatsByName(text, *page, *root);
    }
    Remembered().lastSearchField = text;
    // With the stack cleared, the results become its first entry and so get pinned rows instead of
    // a Back button.
    Remembered().cheatItemStack.clear();
    PushSubCheatMenu(std::move(page));
    ClearSearchButton->Owner().SetActive(!text.empty());
}

void CheatDialog::RefreshCheatMenu()
{
    PopulateCheats(*Remembered().cheatItemStack.back().cheatGroup);
}

// Pinned entries lead the first page: with B pinned, a page of A, B, C appears as B, A, C. The
// last call skips pinned entries on deeper pages too, where they are not shown at all.
void CheatDialog::PopulateCheats(const CheatItemContainer& page)
{
    DestroyAllCheatButtons();
    if (Remembered().cheatItemStack.size() > 1) {
        CheatDialogNavigationButton::CreateBackButton(NavigationButtonPrefab, *this);
    } else {
        CheatItemContainer pinned;
        CheatList::PopulatePinnedCheats(page, pinned);
        CreateCheatsForContainer(pinned, false);
    }
    CreateCheatsForContainer(page, true);
}

void CheatDialog::DestroyAllCheatButtons()
{
    // One of them is usually in the middle of its handler, so they only hide now and go at the end of the frame.
    for (const ObjectHandle& control : Panel->Children()) {
        control->SetActive(false);
        Destroy(control);
    }
}

void CheatDialog::CreateCheatsForContainer(const CheatItemContainer& container, bool skipPinned)
{
    for (const std::shared_ptr<ICheatItem>& entry : container.CheatItems()) {
        if (BelongsHere(*entry) && !(skipPinned && CheatList::IsPinned(entry->CheatKey()))) {
            entry->CreateButtonInstanceFor(*this);
        }
    }
}

void CheatDialog::UpdateScrollPositionTo(float position)
{
    // The routine reads this stored position when it resumes, so of two calls in one frame the
    // later one wins.
    Remembered().lastPosition = position;
    isInPosition = false;
    StartRoutine(UpdatePositionCoroutine());
}

Engine::Routine CheatDialog::UpdatePositionCoroutine()
{
    // The page must have been laid out.
    co_await Engine::NextFrame();
    ScrollArea->SetVerticalPosition(Remembered().lastPosition);
    isInPosition = true;
}

} // namespace Tessarine::Cheats
