#pragma once

#include "devtools/cheats/CheatItems.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
class InputField;
class ScrollView;
} // namespace Engine

namespace Tessarine::Cheats {

class CheatList;

/// The testers' menu: a list's tree page by page, with a search and with pinned entries on the first page.
/// For the whole run it remembers its page, its search and how far it was scrolled.
class CheatDialog : public Dialog {
public:
    static void Describe(Engine::Fields<CheatDialog>& fields);

    /// Without a list the menu is empty.
    static Engine::Handle<CheatDialog> Create(ObjectHandle prefab, CheatList* list);

    void Close() override { Destroy(Owner()); }
    bool IsSearching() const;

    void PushSubCheatMenu(CheatItemContainer::Pointer container);
    void PopSubCheatMenu();
    void RefreshCheatMenu();
    /// The results become the first page; an empty text brings the whole tree back.
    void SearchForCheats(const std::string& text);
    /// From 1 at the top to 0.
    void UpdateScrollPositionTo(float position);

    ObjectHandle CheatButtonPrefab;
    ObjectHandle CheckboxPrefab;
    ObjectHandle NavigationButtonPrefab;
    /// The parent of the controls.
    ObjectHandle Panel;

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    void SetUpSearch();
    void PopulateCheats(const CheatItemContainer& page);
    void DestroyAllCheatButtons();
    void CreateCheatsForContainer(const CheatItemContainer& container, bool skipPinned);
    Engine::Routine UpdatePositionCoroutine();

    Engine::Handle<Engine::ScrollView> ScrollArea;
    Engine::Handle<Engine::Button> DoneButton;
    Engine::Handle<Engine::InputField> SearchField;
    Engine::Handle<Engine::Button> ClearSearchButton;

    CheatList* Cheats = nullptr;
    CheatItemContainer::Pointer root;
    /// The scroll view is where the tester has put it, rather than waiting for a page to be laid out.
    bool isInPosition = false;
};

} // namespace Tessarine::Cheats
