/*
 * Turns button clicks into a change of the selected tab. A click is looked up by the button's
 * present index, and Select then switches the old tab off before the new one on, each announcing
 * its change through IsSelectedChanged. The two lists are matched by position, so they must be
 * equally long at the first run, and RemoveItem shortens them together.
 */
#include "ui/widgets/Tabs.h"

#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

namespace {

template <class T>
int IndexIn(const std::vector<T>& list, const T& entry)
{
    const auto found = std::ranges::find(list, entry);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

} // namespace

void TabItem::Describe(Engine::Fields<TabItem>& fields)
{
    fields.Add("SelectedButtonState", &TabItem::SelectedButtonState);
    fields.Add("UnselectedButtonState", &TabItem::UnselectedButtonState);
    fields.Add("ContentSceneObject", &TabItem::ContentSceneObject);
    fields.Add("ActivateContentOnSelect", &TabItem::ActivateContentOnSelect);
}

void TabItem::ChangeIsSelected(bool value)
{
    if (value != isSelected) {
        SetIsSelected(value);
    }
}

void TabItem::SetIsSelected(bool value)
{
    // Stored before the event is raised, so that listeners who ask IsSelected get the new state.
    isSelected = value;
    if (ActivateContentOnSelect) {
        Content().SetActive(value);
    }
    UIUtils::SafeSetActive(SelectedButtonState, value);
    UIUtils::SafeSetActive(UnselectedButtonState, !value);
    IsSelectedChanged();
}

void TabItem::LeavePicture() const
{
    const auto picture = ActivateContentOnSelect ? LeavingPicture::Of(Content()) : nullptr;
    if (picture) {
        picture->Owner().SetAsLastSibling();
    }
}

void TabContainer::Describe(Engine::Fields<TabContainer>& fields)
{
    fields.Add("buttons", &TabContainer::buttons);
    fields.Add("tabItems", &TabContainer::tabItems);
    fields.Add("selectedIndex", &TabContainer::selectedIndex);
}

void TabContainer::OnFirstRun()
{
    if (buttons.size() != tabItems.size()) {
        throw std::logic_error("TabContainer buttons, transform, items mismatch.");
    }
    for (const Engine::Handle<Engine::Button>& button : buttons) {
        // Captures the button and not its index, because RemoveItem shifts the indexes of the
        // buttons behind the removed one.
        button->Clicked.Add(this, [this, button] { HandleButtonClick(button); });
    }
    // Goes through a copy, since each call raises an event whose listeners might change tabItems
    // and so invalidate the loop.
    for (const Engine::Handle<TabItem>& item : std::vector(tabItems)) {
        item->SetIsSelected(false);
    }
    if (!tabItems.empty()) {
        // The described index is set back to -1 first, or Select would take it for the present
        // selection and return with every tab still off. A stored 2 selects tab 2, and a stored -1
        // selects tab 0.
        Select(std::max(0, std::exchange(selectedIndex, -1)));
    }
}

void TabContainer::OnDestroy()
{
    for (const Engine::Handle<Engine::Button>& button : buttons) {
        if (button) {
            button->Clicked.Clear();
        }
    }
}

Engine::Handle<TabItem> TabContainer::SelectedItem() const
{
    const bool isInRange = selectedIndex >= 0 && selectedIndex < std::ssize(tabItems);
    return isInRange ? tabItems[static_cast<size_t>(selectedIndex)] : nullptr;
}

Engine::Handle<Engine::SceneObject> TabContainer::GetSelectedTab() const
{
    const Engine::Handle<TabItem> item = SelectedItem();
    return item ? &item->Owner() : nullptr;
}

void TabContainer::Select(int index)
{
    if (index == selectedIndex) {
        return;
    }
    if (const Engine::Handle<TabItem> old = SelectedItem()) {
        old->ChangeIsSelected(false);
    }
    selectedIndex = index;
    if (const Engine::Handle<TabItem> item = SelectedItem()) {
        item->Owner().SetAsLastSibling();
        item->ChangeIsSelected(true);
    }
}

void TabContainer::SelectActive()
{
    const auto active = std::ranges::find_if(tabItems, [](const auto& item) { return item->Owner().IsActiveSelf(); });
    if (active != tabItems.end()) {
        Select(static_cast<int>(active - tabItems.begin()));
    }
}

void TabContainer::RemoveItem(Engine::Handle<TabItem> tabItem)
{
    const int index = IndexIn(tabItems, tabItem);
    if (index < 0) {
        return;
    }
    if (index == selectedIndex) {
        // Done while the item is still in the list, so that Select can find it and switch it off.
        // Removing the selected tab 2 selects tab 1; removing the selected tab 0 passes -1, which
        // selects none.
        Select(index - 1);
    } else if (index < selectedIndex) {
        // The selected tab moves down one place with the erase below: with 3 selected, removing 1
        // makes it 2. It is the same tab, so nothing is announced.
        --selectedIndex;
    }
    tabItem->Owner().SetActive(false);
    tabItems.erase(tabItems.begin() + index);
    if (index < std::ssize(buttons)) {
        buttons.erase(buttons.begin() + index);
    }
}

void TabContainer::HandleButtonClick(Engine::Handle<Engine::Button> button)
{
    const int index = IndexIn(buttons, button);
    if (index != selectedIndex) {
        if (const Engine::Handle<TabItem> old = SelectedItem()) {
            // Has to come before Select, after which SelectedItem would give the new tab.
            old->LeavePicture();
        }
        Select(index);
        tabClicked();
    }
}

} // namespace Tessarine
