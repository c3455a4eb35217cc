/*
 * Offers the player an event island to accept or decline, and switches displays by whether a
 * campaign is completed. Initialize connects the buttons and the reward widget, so it has to run
 * before the dialog can react; accepting runs the caller's action and then closes, declining only
 * closes.
 */
#include "store/promotions/map/EventIslandDialog.h"

#include "content/levels/CampaignList.h"
#include "engine/ui/controls/Button.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/ui/RewardDialog.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void EventIslandDialog::Describe(Engine::Fields<EventIslandDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("accept", &EventIslandDialog::accept);
    fields.Add("decline", &EventIslandDialog::decline);
    fields.Add("rewardWidget", &EventIslandDialog::rewardWidget);
}

void EventIslandDialog::Initialize(const IOffer* offer, std::function<void()> onAccepted, bool isCampaignCompleted)
{
    acceptAction.Add(this, std::move(onAccepted));
    accept->Clicked.Add(this, &EventIslandDialog::OnAccept);
    decline->Clicked.Add(this, [this] { Close(); });
    rewardWidget->Setup(offer, isCampaignCompleted);
}

void EventIslandDialog::OnAccept()
{
    // The button can be clicked again while the dialog closes, and the action must not run twice.
    if (!IsClosing()) {
        acceptAction();
        Close();
    }
}

void EventCompletedDisplayToggle::Describe(Engine::Fields<EventCompletedDisplayToggle>& fields)
{
    fields.Add("DisplayCampaign", &EventCompletedDisplayToggle::DisplayCampaign);
    fields.Add("CompletedDisplay", &EventCompletedDisplayToggle::CompletedDisplay);
    fields.Add("NotCompletedDisplay", &EventCompletedDisplayToggle::NotCompletedDisplay);
}

void EventCompletedDisplayToggle::OnEnable()
{
    // Decided on enabling, so a later completion shows at the next enabling. Without a campaign it
    // counts as not completed.
    const bool isCompleted = DisplayCampaign && Metagame().IsCampaignCompleted(DisplayCampaign);
    UIUtils::SafeSetActive(CompletedDisplay, isCompleted);
    UIUtils::SafeSetActive(NotCompletedDisplay, !isCompleted);
}

} // namespace Tessarine
