/*
 * Queues a banner for each completed tier, shows one at a time and grants the rewards as it goes
 * up. An event, or the end of a charm download, leads to ProcessAchievementQueue, which fills and
 * shows the banner and then claims the tiers. A timer calls Hide, and IdleOffScreenBegin later
 * clears the showing flag and starts the next banner. That flag spans the whole cycle and keeps
 * two banners from overlapping.
 */
#include "profile/achievements/AchievementToaster.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/items/InventoryItem.h"
#include "content/meta/AchievementDescription.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/achievements/AchievementTracker.h"
#include "shell/hud/Hud.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using Meta::AchievementTracker;

namespace {

constexpr float FADE_SECONDS = 0.12f;
constexpr double READING_SECONDS = 2;

constinit Engine::Handle<AchievementToaster> current;

Engine::Handle<Engine::SceneObject> TopDialog()
{
    const auto dialogs = DialogManager::Instance();
    return dialogs ? dialogs->TopDialog() : nullptr;
}

} // namespace

void AchievementToaster::Describe(Engine::Fields<AchievementToaster>& fields)
{
    fields.Add("toaster", &AchievementToaster::toaster);
    fields.Add("iconParent", &AchievementToaster::iconParent);
    fields.Add("charmPrefab", &AchievementToaster::charmPrefab);
    fields.Add("descriptionText", &AchievementToaster::descriptionText);
    fields.Add("animator", &AchievementToaster::animator);
    fields.Add("showTime", &AchievementToaster::showTime);
    fields.Add("sagaMapToasterLocation", &AchievementToaster::sagaMapToasterLocation);
    fields.Add("constellationsToasterLocation", &AchievementToaster::constellationsToasterLocation);
    fields.Add("craftingToasterLocation", &AchievementToaster::craftingToasterLocation);
    fields.Add("levelToasterLocation", &AchievementToaster::levelToasterLocation);
    fields.Add("chickenToasterLocation", &AchievementToaster::chickenToasterLocation);
    // The way back into the queue after a banner: unless this is called, showing stays true and no
    // further banner appears.
    fields.Method("IdleOffScreenBegin", &AchievementToaster::IdleOffScreenBegin);
}

bool AchievementToaster::IsShowing()
{
    return current && current->showing;
}

void AchievementToaster::OnCreate()
{
    current = this;
}

void AchievementToaster::OnFirstRun()
{
    // Listening starts before the catch-up, so a tier completed by one of its rewards can still
    // get a banner. The toaster is hidden before that as well, or it would hide such a banner.
    App::EventManager().RegisterListenerForEvent<Events::AchievementTierCompleted>(
        this, &AchievementToaster::OnAchievementTierCompleted);
    toaster->SetActive(false);
    if (const AchievementTracker* tracker = AchievementTracker::Instance()) {
        for (const IAchievement* achievement : tracker->GetAchievementsWithPendingRewards()) {
            ClaimAllPendingAchievementTiers(*achievement, true);
        }
    }
    // The queue stands still during the download, so failure must wake it just as success does.
    // Otherwise waiting banners would stay until the next achievement.
    CharmWidget::OnAllCharmsDownloadComplete().Add(this, &AchievementToaster::ProcessAchievementQueue);
    CharmWidget::OnAllCharmsDownloadFailure().Add(this, &AchievementToaster::ProcessAchievementQueue);
}

void AchievementToaster::OnUpdate()
{
    const auto group = Owner().Find<Engine::CanvasGroup>();
    const float alpha = MayMakeWay() ? 0 : 1;
    // Unscaled time lets the fade run while the game is paused. A frame of 0.03 seconds moves
    // alpha by 0.25, so a full fade takes four such frames.
    group->SetAlpha(Engine::MoveTowards(group->Alpha(), alpha, Engine::Time::UnscaledDelta() / FADE_SECONDS));
}

void AchievementToaster::ClaimAllPendingAchievementTiers(const IAchievement& achievement,
                                                         bool claimedDuringPendingCatchUp)
{
    AchievementTracker& tracker = *AchievementTracker::Instance();
    // Each tier is marked as claimed before its rewards are granted, so a reward that leads back
    // here cannot grant it twice. With tier 0 claimed and tier 2 earned, the loop grants tiers 1
    // and 2 and then gets null.
    while (const auto* rewards = tracker.GetAndClaimNextTierForAchievement(achievement, claimedDuringPendingCatchUp)) {
        for (const InventoryItem* reward : *rewards) {
            if (const auto* charm = dynamic_cast<const CharmDescription*>(reward)) {
                charm->AwardThisCharm(1, Events::CharmAwarded::Type::Achievement);
            } else {
                Inventory().AddInventory(reward, 1);
            }
        }
    }
}

void AchievementToaster::OnAchievementTierCompleted(const Events::AchievementTierCompleted& event)
{
    // An inactive toaster drops the banner but not the rewards: they stay pending in the tracker
    // until the achievement's next banner or the next start.
    if (Owner().IsActiveInHierarchy()) {
        // The current tier is a count and the banner needs an index, so a count of 3 queues tier
        // 2. A jump over several tiers gets one banner, for the highest.
        achievementQueue.push_back({event.achievement, event.achievement->GetCurrentTier() - 1});
        ProcessAchievementQueue();
    }
}

void AchievementToaster::ProcessAchievementQueue()
{
    if (showing || achievementQueue.empty() || CharmWidget::IsDownloadingAllCharms()) {
        return;
    }
    // A copy, because pop_front destroys the element in the queue.
    const Banner banner = achievementQueue.front();
    achievementQueue.pop_front();
    Fill(banner);
    // Before the rewards, because one of them can complete another achievement, whose banner must then wait.
    Show();
    // Claims everything pending for the achievement, not just the banner's tier. A second banner
    // of the same achievement may therefore find nothing left to grant.
    ClaimAllPendingAchievementTiers(*banner.achievement, false);
}

void AchievementToaster::Fill(const Banner& banner)
{
    for (const ObjectHandle& icon : iconParent->Children()) {
        DestroyNow(icon);
    }
    // Only the first reward decides the picture. Without a charm there, or without a charm prefab,
    // the achievement's own icon is used, as it is for a tier with no rewards.
    const std::vector<InventoryItem*>& rewards = banner.achievement->GetRewardsForTier(banner.tier);
    const auto* charm = rewards.empty() ? nullptr : dynamic_cast<const CharmDescription*>(rewards.front());
    if (charm && charmPrefab) {
        charmWidget = CharmWidget::CreateCharmWidget(charmPrefab, charm, iconParent);
    } else {
        Instantiate(banner.achievement->IconPrefab(), iconParent);
    }
    descriptionText->SetText(banner.achievement->GetDescriptionForTier(banner.tier));
}

void AchievementToaster::Show()
{
    showing = true;
    shownSince = Engine::Time::Now();
    // A dialog that is already open does not make the banner fade; only a different one on top
    // does.
    dialogBeneath = TopDialog();
    toaster->SetActive(true);
    animator->SetBool("Showing", true);

    const ObjectHandle location = LocationForCurrentScreen();
    Engine::Vec3 position = toaster->LocalPosition();
    // Only the height and the scale come from the location; x and z stay as they were.
    position.y = location->LocalPosition().y;
    toaster->SetLocalPosition(position);
    toaster->SetLocalScale(location->LocalScale());
    CallAfter(showTime, [this] { Hide(); });
}

// The first match wins, so the order matters: the recipe screen goes before a level in play.
// Without a Hud, only the recipe screen, the hub and the saga map remain possible.
AchievementToaster::ObjectHandle AchievementToaster::LocationForCurrentScreen() const
{
    if (Ui::SelectARecipe::IsShowing()) {
        return craftingToasterLocation;
    }
    if (Hud::Instance() && Hud::Instance()->UserIsInGame()) {
        return levelToasterLocation;
    }
    const auto constellations = Hud::Instance() ? Hud::Instance()->GetConstellations() : nullptr;
    if (constellations && constellations->IsSlidingOrOpen()) {
        return constellationsToasterLocation;
    }
    // The chicken's screen is a page of a hub, and like every prize there it needs the middle of the screen.
    if (LiveHub::Instance()) {
        return chickenToasterLocation;
    }
    return sagaMapToasterLocation;
}

bool AchievementToaster::MayMakeWay() const
{
    const ObjectHandle dialog = TopDialog();
    // A dialog that opens one second after the banner leaves it opaque for about another second.
    // When the dialog closes, OnUpdate fades the banner in again if it is still up.
    const bool isRead = Engine::Time::Now() - shownSince > READING_SECONDS;
    // A pause stops it where it is.
    return dialog && dialog != dialogBeneath && (isRead || Engine::Time::Scale() == 0);
}

// Leaves showing set, so the next banner waits for the animation's report and not just for the
// timer.
void AchievementToaster::Hide()
{
    toaster->SetActive(false);
    animator->SetBool("Showing", false);
    if (charmWidget) {
        charmWidget->ClearCharm();
    }
}

void AchievementToaster::IdleOffScreenBegin()
{
    // Must be cleared first, because ProcessAchievementQueue returns at once while it is set.
    showing = false;
    ProcessAchievementQueue();
}

} // namespace Tessarine
