/*
 * Builds one tab of the charm collection, a scrolling list with one row per available set, and
 * keeps its new tag, title and count up to date. Initialize adds the rows over several frames and
 * only then subscribes to scrolling, tab, page and profile events. Those events lead either to a
 * recount over the rows or to OnScrollValueChanged, which compares each row with the mask and
 * tells it whether to show its charms and whether the player can look at it. Tooltip requests from
 * the rows pass through here on their way to whoever listens to the inventory.
 */
#include "features/charms/screens/collection/CharmsInventory.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/EventSystem.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmEvents.h"
#include "features/charms/CharmSetDescription.h"
#include "features/rewards/screens/hub/LiveHubPage.h"
#include "ui/widgets/Tabs.h"

namespace Tessarine {

namespace {

/// From bottom to top, in the world.
struct Span {
    // Corner 0 supplies the lower edge and corner 1 the upper one, both in world units, so spans
    // of different objects can be compared directly.
    explicit Span(const Engine::SceneObject& object)
        : bottom(object.WorldCorners()[0].y), top(object.WorldCorners()[1].y)
    {
    }

    bool Contains(float y) const { return bottom <= y && y <= top; }
    // With a bottom of 100 and a top of 500, a y of 200 gives 0.25. A y outside the span gives 0
    // or 1.
    float FractionAt(float y) const { return Engine::Clamp01((y - bottom) / (top - bottom)); }

    float bottom;
    float top;
};

} // namespace

void CharmsInventoryTabButton::Describe(Engine::Fields<CharmsInventoryTabButton>& fields)
{
    fields.Add("OnObject", &CharmsInventoryTabButton::OnObject);
    fields.Add("OffObject", &CharmsInventoryTabButton::OffObject);
    fields.Add("Color", &CharmsInventoryTabButton::Color);
    fields.Method("SetActive", &CharmsInventoryTabButton::SetActive);
}

void CharmsInventoryTabButton::SetActive(bool on)
{
    // The new state is stored and compared with the old in one step, so a repeated call touches
    // nothing. Because `active` begins as false, a first call with false leaves both objects as
    // they were authored.
    if (std::exchange(active, on) != on) {
        OnObject->SetActive(on);
        OffObject->SetActive(!on);
    }
}

void CharmsInventory::Describe(Engine::Fields<CharmsInventory>& fields)
{
    fields.Add("AllCharmSets", &CharmsInventory::AllCharmSets);
    fields.Add("CharmSetPrefab", &CharmsInventory::CharmSetPrefab);
    fields.Add("ScrollRect", &CharmsInventory::ScrollRect);
    fields.Add("ScrollMask", &CharmsInventory::ScrollMask);
    fields.Add("ContentContainer", &CharmsInventory::ContentContainer);
    fields.Add("NewTag", &CharmsInventory::NewTag);
    fields.Add("ColorToDisplay", &CharmsInventory::ColorToDisplay);
    fields.Add("TabAnimator", &CharmsInventory::TabAnimator);
    fields.Add("TabItem", &CharmsInventory::TabItem);
    fields.Add("InventoryContainer", &CharmsInventory::InventoryContainer);
    fields.Add("CategoryTitleText", &CharmsInventory::CategoryTitleText);
    fields.Add("CharmsCollectedText", &CharmsInventory::CharmsCollectedText);
    fields.Add("liveHubPage", &CharmsInventory::liveHubPage);
}

Engine::Routine CharmsInventory::Initialize()
{
    for (const CharmSetDescription* set : AllCharmSets->setList) {
        // Without a colour, sets of all colours pass this test, but a set that is not available
        // gets no row and so is missing from the totals too.
        if ((!ColorToDisplay || set->setColor == ColorToDisplay) && set->IsCurrentlyAvailable()) {
            AddRow(set);
            // The new row needs its place before OnScrollValueChanged reads its corners; without
            // the flush it would be judged by where it stood before layout.
            Engine::Layout::Flush();
            OnScrollValueChanged();
            co_await Engine::NextFrame();
        }
    }
    // Listening starts once the rows are complete. The two calls that follow make up for whatever
    // changed while they were being built.
    Subscribe();
    OnCollectionChanged();
    OnTabSelectionChanged();

    co_await Engine::NextFrame();
    // The page may have become active before anyone here was listening, so its present state is
    // passed on by hand. Until then `pageActive` is false, and rows can show charms without
    // counting as looked at.
    OnLiveHubPageActivate(liveHubPage->ActiveInHub());
    OnInitialized();
}

void CharmsInventory::AddRow(const CharmSetDescription* set)
{
    const Engine::Handle<CharmsSetWidget> row = Instantiate(CharmSetPrefab, ContentContainer);
    row->SetCharmSet(set);
    row->OnNewTagsHidden.Add(this, &CharmsInventory::UpdateNewTag);
    // The row's arguments are passed on unchanged, and a request made while the finger is on
    // something else is dropped.
    row->OnShowCharmTooltip.Add(this, [this](auto... request) {
        if (IsFingerOnList()) {
            OnShowCharmTooltip(request...);
        }
    });
    charmSets.push_back(row);
}

/// A long press is also noticed through a dialog, and on the part of a row that has scrolled out of sight.
bool CharmsInventory::IsFingerOnList() const
{
    const ObjectHandle hit = Engine::EventSystem::HitTop(Engine::Input::Instance().CurrentTouch()->position);
    return hit && hit->IsWithin(ScrollRect->Owner());
}

void CharmsInventory::Subscribe()
{
    TabItem->IsSelectedChanged.Add(this, &CharmsInventory::OnTabSelectionChanged);
    ScrollRect->ValueChanged.Add(this, [this](Engine::Vec2) { OnScrollValueChanged(); });
    InventoryContainer->OnContainerEnabled.Add(this, &CharmsInventory::OnContainerEnabled);
    liveHubPage->OnActivate.Add(this, &CharmsInventory::OnLiveHubPageActivate);

    const auto onChange = [this](const auto&) { OnCollectionChanged(); };
    App::EventManager().RegisterListenerForEvent<Events::CharmAwarded>(this, onChange);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, onChange);
}

void CharmsInventory::OnCollectionChanged()
{
    UpdateNewTag();
    UpdateText();
}

void CharmsInventory::UpdateNewTag()
{
    // Worked out afresh from the rows, so the tab's tag goes out only when the last row with a new
    // tag has hidden it.
    NewTag->SetActive(std::ranges::any_of(charmSets, [](const auto& row) { return row->HasNewTags(); }));
}

void CharmsInventory::UpdateText()
{
    if (ColorToDisplay) {
        App::Localizer().UpdateTextWithLocalizedString(*CategoryTitleText, ColorToDisplay->displayStringLocId);
    }
    // Rows with 3 of 5 and 5 of 5 charms give 8 of 10.
    int collected = 0;
    int total = 0;
    for (const auto& row : charmSets) {
        collected += row->UnlockedCharmCount();
        total += row->CharmCount();
    }
    App::Localizer().UpdateTextWithLocalizedString(
        *CharmsCollectedText, "CharmsCollected",
        {{ILocalizer::COUNT, std::to_string(collected)}, {ILocalizer::TOTAL, std::to_string(total)}});
}

void CharmsInventory::OnTabSelectionChanged()
{
    if (TabAnimator) {
        TabAnimator->SetBool("Active", TabItem->IsSelected());
    }
}

void CharmsInventory::OnLiveHubPageActivate(bool isActive)
{
    if (std::exchange(pageActive, isActive) != isActive) {
        OnScrollValueChanged();
    }
}

void CharmsInventory::OnContainerEnabled()
{
    UpdateText();
    // The rows have yet to be laid out.
    CallAfter(0, [this] { OnScrollValueChanged(); });
}

void CharmsInventory::OnScrollValueChanged()
{
    // The two flags differ while the tab is open but the page is not active: charms are then
    // drawn, yet the rows are told that they are off screen.
    const bool isTabShown = InventoryContainer->Owner().IsActiveInHierarchy();
    const bool isShown = pageActive && isTabShown;
    const Span view(*ScrollMask);
    for (const auto& row : charmSets) {
        const Span span(row->Owner());
        // One edge inside the view is enough. In a view from 0 to 100, a row from -20 to 30 counts
        // because its top is inside.
        const bool isInView = view.Contains(span.bottom) || view.Contains(span.top);
        // Also while the page is still on its way in or out.
        row->ShowCharms(isTabShown && isInView);
        // This follows ShowCharms, which may just have made the bonus charm whose sound is set
        // here. In a view from 0 to 400, a row from 100 to 200 has its middle at 150 and passes
        // 0.375.
        row->SetIsOnScreen(isShown && isInView, isShown ? view.FractionAt((span.bottom + span.top) / 2) : 0);
    }
}

} // namespace Tessarine
