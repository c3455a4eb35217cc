/*
 * Opens a hub on a tap and holds on to it until it begins to close. The page comes from the
 * override if one is set, and else from the first badge checker that says yes. ShowPage then turns
 * the open hub to that page or opens a new one, and the hub's OnClosed leads back here to let go
 * of it and refresh the badge.
 */
#include "features/rewards/screens/hub/LiveHubWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "features/rewards/screens/hub/LiveHubCheckers.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void LiveHubWidget::Describe(Engine::Fields<LiveHubWidget>& fields)
{
    fields.Add("button", &LiveHubWidget::button);
    fields.Method("ShowPage", &LiveHubWidget::ShowPage);
    fields.Method("ShowLiveHubOpenAtFirstNotification", &LiveHubWidget::ShowLiveHubOpenAtFirstNotification);
    fields.Method("Close", &LiveHubWidget::Close);
    fields.Method("SetFueOverrideIndex", &LiveHubWidget::SetFueOverrideIndex);
}

void LiveHubWidget::OnFirstRun()
{
    UIUtils::SafeAddListener(button, this, &LiveHubWidget::HandleClick);
}

void LiveHubWidget::HandleClick()
{
    ShowPage(fueOverrideIndex != NO_OVERRIDE ? fueOverrideIndex : GetFirstNotification());
    App::EventManager().SendEvent(Events::UIBehavior{"Map", "LiveHub", "", "Open"});
}

int LiveHubWidget::GetFirstNotification() const
{
    const auto checkers = Owner().FindAll<LiveHubBadgeChecker>();
    // The checker's position is the page index: if the first says no and the second yes, the
    // result is 1.
    const auto first = std::ranges::find_if(checkers, [](const auto& checker) { return checker->CheckBadge(); });
    return first != checkers.end() ? static_cast<int>(first - checkers.begin()) : 0;
}

void LiveHubWidget::ShowPage(int pageIndex)
{
    if (liveHub) {
        liveHub->GotoPage(pageIndex, false);
    } else {
        liveHub = DialogManager::Instance()->ShowDialog<LiveHub>(liveHubPrefab);
        liveHub->OnClosed.Add(this, &LiveHubWidget::OnLiveHubClosed);
        // The hub reads InitialPage in its first run, so the value has to be in place before that.
        liveHub->InitialPage = pageIndex;
    }
    // Any call of ShowPage uses up the override, not only a tap.
    fueOverrideIndex = NO_OVERRIDE;
    App::EventManager().SendEvent<Events::ScreenVeilEnabled>();
}

void LiveHubWidget::Close()
{
    if (liveHub) {
        liveHub->Close();
    }
}

void LiveHubWidget::OnLiveHubClosed()
{
    // The hub still exists while its closing animation plays. Letting go of it now makes a
    // ShowPage in that time open a new hub instead of turning the one that is leaving.
    liveHub = {};
    App::EventManager().SendEvent<Events::ScreenVeilDisabled>();

    // The player has most likely seen to what was waiting.
    if (const auto badge = Owner().Find<LiveHubBadgeController>()) {
        badge->RefreshBadge();
    }
}

} // namespace Tessarine
