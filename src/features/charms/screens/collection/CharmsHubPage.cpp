/*
 * Connects the charm collection to the hub and the map. One component fills the page with the
 * player's tag and prepares the inventories in turn, two checkers answer whether the hub shows a
 * badge or a lock, and a widget runs the map's button. They hold no common state, and the badge
 * and the button's visibility are worked out afresh when an event comes.
 */
#include "features/charms/screens/collection/CharmsHubPage.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "features/charms/screens/collection/CharmsInventory.h"
#include "features/charms/screens/keyboard/CharmTagDisplay.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/screens/hub/LiveHubEvents.h"
#include "features/rewards/screens/hub/LiveHubPage.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/friends/FriendProgressManager.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/TutorialEvents.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

namespace {

constexpr int COLLECTION_PAGE = 0;

ISocial::UserId OwnSocialID()
{
    const ISocial& facebook = SocialFactory::Facebook();
    // The profile is asked for only once friend progress has loaded. Until then, or without a
    // profile, the result is an empty ID, which `Refresh` passes on to the tag.
    const auto profile = FriendProgressManager::Instance().isLoaded() ? facebook.GetProfile() : std::nullopt;
    return profile ? ISocial::UserId(profile->uid) : std::nullopt;
}

} // namespace

void CharmsHubPageContentController::Describe(Engine::Fields<CharmsHubPageContentController>& fields)
{
    fields.Add("liveHubPage", &CharmsHubPageContentController::liveHubPage);
    fields.Add("charmTag", &CharmsHubPageContentController::charmTag);
    fields.Add("inventories", &CharmsHubPageContentController::inventories);
}

void CharmsHubPageContentController::OnFirstRun()
{
    liveHubPage->OnActivate.Add(this, &CharmsHubPageContentController::OnHubPageActivate);
    SocialFactory::Facebook().OnSocialNetworkProfilePictureLoaded.Add(
        this, [this](auto&&...) { HandleOnSocialNetworkProfilePictureLoaded(); });
    // The page may have become active before the listener was added, and that activation would be
    // missed without this.
    if (liveHubPage->ActiveInHub()) {
        OnHubPageActivate(true);
    }
    StartRoutine(InitializeInventories());
}

Engine::Routine CharmsHubPageContentController::InitializeInventories()
{
    for (const auto& inventory : inventories) {
        // Each inventory finishes before the next begins, so the order of the list is the order in
        // which they get ready.
        co_await inventory->Initialize();
    }
}

void CharmsHubPageContentController::Refresh()
{
    // The ID is looked up when the delayed call runs, not when `Refresh` is called, so a profile
    // that arrives in between is picked up.
    CallAfter(0, [this] { charmTag->SetPlayerID(OwnSocialID(), true); });
}

void CharmsHubPageContentController::OnHubPageActivate(bool isActive)
{
    charmTag->Owner().SetActive(isActive);
    if (isActive) {
        FUEHelper::Instance()->DeactivateEmojiHub(COLLECTION_PAGE);
    }
}

void CharmsLiveHubBadgeChecker::OnCreate()
{
    // The events only prompt a new check. `CheckBadge` works out the answer from the current
    // state, so their contents are ignored.
    Profile().OnRecentlyUnlockedCharmsUpdated.Add(this, [this](const std::string&) { RefreshController(); });
    App::EventManager().RegisterListenerForEvent<Events::DialogSequenceEnded>(this,
                                                                              [this](auto&) { RefreshController(); });
    App::EventManager().RegisterListenerForEvent<Events::LiveHubOpened>(this, [this](auto&) { RefreshController(); });
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this,
                                                                            [this](auto&) { RefreshController(); });
}

bool CharmsLiveHubBadgeChecker::CheckBadge() const
{
    return !Profile().GetRecentlyUnlockedCharms().empty() || FUEHelper::Instance()->HasActivatedEmoji();
}

bool CharmsNavButtonLockChecker::IsLocked() const
{
    return !Inventory().IsUnlocked(ConstellationUnlockables::CharmsFeatureUnlock());
}

void CharmsHubWidget::Describe(Engine::Fields<CharmsHubWidget>& fields)
{
    fields.Add("buttonImage", &CharmsHubWidget::buttonImage);
    fields.Add("labelText", &CharmsHubWidget::labelText);
    fields.Add("features", &CharmsHubWidget::features);
}

void CharmsHubWidget::OnCreate()
{
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::TreasureChestSpawned>(
        this, [this](const Events::TreasureChestSpawned& event) { SetChest(event.chestInstance); });
    events.RegisterListenerForEvent<Events::TreasureChestOpened>(this, [this](auto&) { SetChest(nullptr); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { UpdateVisibility(); });
    Inventory().OnInventoryItemUnlocked.Add(this, [this](const auto*) { UpdateVisibility(); });
    // Sets the starting state, as features unlocked earlier need not raise an event now.
    UpdateVisibility();
}

void CharmsHubWidget::UpdateVisibility()
{
    const auto isUnlocked = [](const auto* feature) { return Inventory().IsUnlocked(feature); };
    // With an empty list the answer is false and the button stays hidden.
    Owner().SetActive(std::ranges::any_of(features, isUnlocked));
}

void CharmsHubWidget::SetChest(std::shared_ptr<Tessarine::TreasureChestInstance> instance)
{
    chestInstance = std::move(instance);
    // The test reads the member, since `instance` is empty after the move. A chest hides the image
    // and the label, and null brings both back.
    buttonImage->SetActive(!chestInstance);
    UIUtils::SafeSetActive(labelText, !chestInstance);
}

} // namespace Tessarine
