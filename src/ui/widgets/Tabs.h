#pragma once

#include "engine/ui/controls/Button.h"

namespace Tessarine {

/// One tab: switches its two looks, and perhaps its content, as it is selected.
class TabItem : public Engine::Component {
public:
    static void Describe(Engine::Fields<TabItem>& fields);

    void Initialize(bool initialState) { SetIsSelected(initialState); }
    bool IsSelected() const { return isSelected; }

    /// Does nothing when the tab is in that state already.
    void ChangeIsSelected(bool value);

    /// Shows and announces the state, changed or not.
    void SetIsSelected(bool value);

    /// Lets the picture of its content fade away over what another tab shows.
    void LeavePicture() const;

    Engine::Event<> IsSelectedChanged;
    Engine::Handle<Engine::SceneObject> SelectedButtonState;
    Engine::Handle<Engine::SceneObject> UnselectedButtonState;
    /// When it is not given, the tab's own object is its content.
    Engine::Handle<Engine::SceneObject> ContentSceneObject;
    bool ActivateContentOnSelect = false;

private:
    Engine::SceneObject& Content() const { return ContentSceneObject ? *ContentSceneObject : Owner(); }

    bool isSelected = false;
};

/// Keeps at most one of its tabs selected, and draws that one on top. Each button belongs to the tab of its index.
class TabContainer : public Engine::Component {
public:
    static void Describe(Engine::Fields<TabContainer>& fields);

    /// An index that no tab has selects none.
    void Select(int index);

    /// Selects the first tab whose object is active.
    void SelectActive();
    void RemoveItem(Engine::Handle<TabItem> tabItem);
    void HandleButtonClick(Engine::Handle<Engine::Button> button);

    int SelectedIndex() const { return selectedIndex; }
    Engine::Handle<Engine::SceneObject> GetSelectedTab() const;

    std::vector<Engine::Handle<Engine::Button>> buttons;
    std::vector<Engine::Handle<TabItem>> tabItems;
    /// Only for a click that changes the selection.
    Engine::Event<> tabClicked;

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    Engine::Handle<TabItem> SelectedItem() const;

    int selectedIndex = -1;
};

} // namespace Tessarine
