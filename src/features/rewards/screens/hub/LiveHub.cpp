/*
 * Builds a hub from the templates listed in PageData and runs it from opening to closing. Pages
 * and buttons are made in the order of that list, so one index serves all three. Page changes run
 * through the scroller: GotoPage only asks it to move, and its two events come back to mark the
 * chosen page and button and to start lessons. Close sets isClosing, which turns away a second
 * Close and the late steps of opening, and OnCloseAnimComplete finally destroys the hub.
 */
#include "features/rewards/screens/hub/LiveHub.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"
#include "features/rewards/screens/hub/LiveHubEvents.h"
#include "features/rewards/screens/hub/LiveHubNavButton.h"
#include "features/rewards/screens/hub/LiveHubPage.h"
#include "profile/cloud/VarnokStorage.h"
#include "social/SocialFactory.h"
#include "store/StoreEvents.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

namespace {

/// The hub of two pages is that of the charms, whose second page has the chest.
constexpr size_t PAGES_OF_CHEST_HUB = 2;
constexpr int CHEST_PAGE = 1;

constinit Engine::Handle<LiveHub> liveHub;

template <class T>
Engine::Handle<T> CreateUnder(LiveHub::ObjectHandle prefab, LiveHub::ObjectHandle container)
{
    // Gives an empty handle when either object is missing. Callers store it all the same, to hold
    // the entry's place.
    return prefab && container ? Instantiate(prefab, container)->Find<T>() : nullptr;
}

/// Tells each page or button whether it is the chosen one.
template <class T>
void Choose(const std::vector<Engine::Handle<T>>& members, int chosen, void (T::*tell)(bool))
{
    for (int index = 0; const Engine::Handle<T>& member : members) {
        if (member) {
            ((*member).*tell)(index == chosen);
        }
        // Empty entries are counted too. With a page, an empty entry and another page, a chosen
        // index of 2 reaches the last one.
        ++index;
    }
}

} // namespace

void LiveHub::LiveHubPageData::Describe(Engine::Fields<LiveHubPageData>& fields)
{
    fields.Add("ButtonPrefab", &LiveHubPageData::ButtonPrefab);
    fields.Add("PagePrefab", &LiveHubPageData::PagePrefab);
    fields.Add("isSocial", &LiveHubPageData::isSocial);
}

void LiveHub::Describe(Engine::Fields<LiveHub>& fields)
{
    fields.Add("PageContainer", &LiveHub::PageContainer);
    fields.Add("PageScroller", &LiveHub::PageScroller);
    fields.Add("ButtonContainer", &LiveHub::ButtonContainer);
    fields.Add("PageData", &LiveHub::PageData);
    fields.Add("inputBlocker", &LiveHub::inputBlocker);
    fields.Add("ScrollRectComponent", &LiveHub::ScrollRectComponent);
    fields.Method("Close", &LiveHub::Close);
    fields.Method("OnBackButtonPress", &LiveHub::OnBackButtonPress);
    fields.Method("OnOpenAnimComplete", &LiveHub::OnOpenAnimComplete);
    fields.Method("OnCloseAnimComplete", &LiveHub::OnCloseAnimComplete);
}

Engine::Handle<LiveHub> LiveHub::Instance()
{
    return liveHub;
}

void LiveHub::OnFirstRun()
{
    // A hub that is already registered keeps its place; a second one does not take it over.
    if (!liveHub) {
        liveHub = this;
    }
    // This must come before pages and buttons are made, since both take their index from the list.
    // If the second of three entries is social and is dropped, the third becomes page 1.
    if (!SocialFactory::Facebook().IsCompliantForSocialFeatures()) {
        std::erase_if(PageData, std::mem_fn(&LiveHubPageData::isSocial));
    }
    StartRoutine(CreatePagesAndOpen());
    CreateButtons();
    PageScroller->OnNavigationChange.Add(this, &LiveHub::OnNavigationChange);
    PageScroller->OnPageChange.Add(this, &LiveHub::OnPageChange);
    PageScroller->InitialScreen = PageToOpenOn();
    App::EventManager().RegisterListenerForEvent<Events::OutOfLivesDialogShown>(this, [this](auto&) { Close(); });
    // Another device may have taken what the pages offer, and the cloud tells only a game that saves.
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
}

Engine::Routine LiveHub::CreatePagesAndOpen()
{
    for (const LiveHubPageData& data : PageData) {
        if (const auto page = pages.emplace_back(CreateUnder<LiveHubPage>(data.PagePrefab, PageContainer))) {
            page->Initialize(*this);
        }
    }
    // Each page is as wide as the screen, whatever its shape.
    PageContainer->SetAnchors({0, 0}, {static_cast<float>(PageContainer->ChildCount()), 1});

    // By the next frame OnFirstRun has added its listeners and set InitialScreen, so the scroller
    // starts with both in place. The hub may have been closed in the meantime, and then "Opening"
    // must not play over "Closing".
    co_await Engine::NextFrame();
    if (!isClosing) {
        PageScroller->Initialize();
        Owner().Find<Engine::Animator>()->Play("Opening", 0);
    }
}

void LiveHub::CreateButtons()
{
    for (int index = 0; const LiveHubPageData& data : PageData) {
        if (const auto button =
                buttons.emplace_back(CreateUnder<LiveHubNavButton>(data.ButtonPrefab, ButtonContainer))) {
            button->Initialize(*this, index);
        }
        ++index;
    }
}

int LiveHub::PageToOpenOn() const
{
    // The size is that of the list after social entries were dropped. An existing chest wins even
    // over an InitialPage that a caller has set.
    const bool hasChestToShow = PageData.size() == PAGES_OF_CHEST_HUB &&
                                SpawnedTreasureChestTrackedData::Instance().DoesPlayerHaveExistingChest();
    return hasChestToShow ? CHEST_PAGE : InitialPage;
}

void LiveHub::OnUpdate()
{
    // Close switches the blocker on for good. Without the test of isClosing, the next update could
    // switch it off again while the hub is leaving.
    if (hasOpened && !isClosing) {
        // A dialog that a page opens on its way in would lie beneath the page's lesson.
        inputBlocker->SetActive(IsOnWayToLesson());
    }
}

bool LiveHub::IsOnWayToLesson() const
{
    // No target, or a target whose entry has no page, counts as no lesson. The target must be a
    // valid page index, or `at` throws.
    const std::optional<int> target = PageScroller->GlideTarget();
    const auto page = target ? pages.at(static_cast<size_t>(*target)) : nullptr;
    return page && page->HasLessonDue();
}

void LiveHub::GotoPage(int pageIndex, bool instant)
{
    PageScroller->GotoScreen(pageIndex, instant);
}

void LiveHub::OnNavigationChange(int newPageIndex, int prevPageIndex)
{
    PlayPageSounds(newPageIndex, prevPageIndex);
    Choose(buttons, newPageIndex, &LiveHubNavButton::SetAsActiveNav);
    Choose(pages, newPageIndex, &LiveHubPage::SetAsActive);
}

void LiveHub::PlayPageSounds(int newPageIndex, int prevPageIndex) const
{
    // Going from page 2 to page 0 plays the left swipe, and from 0 to 2 the right one. An
    // unchanged index plays neither, but the page's own sound still follows.
    if (newPageIndex < prevPageIndex) {
        PlaySound(AudioEventList::PLAY_UI_SWIPE_LEFT_HUBNAV);
    } else if (newPageIndex > prevPageIndex) {
        PlaySound(AudioEventList::PLAY_UI_SWIPE_RIGHT_HUBNAV);
    }
    // The name is taken from the template in PageData, so a template named "Shop" plays
    // "Play_UI_LiveHub_CurrentPage_Shop".
    if (const ObjectHandle page = PageData.at(static_cast<size_t>(newPageIndex)).PagePrefab) {
        PlaySound("Play_UI_LiveHub_CurrentPage_" + page->Name());
    }
}

void LiveHub::OnPageChange(int newPageIndex, int /*prevPageIndex*/)
{
    // A lesson that began now would be left without its page.
    if (!isClosing) {
        Choose(pages, newPageIndex, &LiveHubPage::OnPageChange);
    }
}

void LiveHub::SetScrollActive(bool active)
{
    ScrollRectComponent->SetEnabled(active);
    for (const auto& button : buttons) {
        if (button) {
            button->SetActiveNavigation(active);
        }
    }
}

void LiveHub::OnOpenAnimComplete()
{
    hasOpened = true;
    App::EventManager().SendEvent<Events::LiveHubOpened>();
}

void LiveHub::OnBackButtonPress()
{
    // Only the back button and a page's cancel click are held up by a tutorial. A direct call of
    // Close, as when the lives run out, is not.
    if (!FUEHelper::IsTutorialShowing()) {
        Close();
    }
}

void LiveHub::Close()
{
    // The flag is set before anyone is told, so a listener that calls Close again returns here and
    // nothing is played or sent twice.
    if (std::exchange(isClosing, true)) {
        return;
    }
    OnClosed();
    inputBlocker->SetActive(true);
    PlaySound(AudioEventList::PLAY_UI_LIVEHUB_CURRENTPAGE_CLOSED);
    Owner().Find<Engine::Animator>()->Play("Closing", 0);
    App::EventManager().SendEvent<Events::LiveHubClosing>();
    for (const auto& page : pages) {
        if (page) {
            page->OnClose();
        }
    }
}

} // namespace Tessarine
