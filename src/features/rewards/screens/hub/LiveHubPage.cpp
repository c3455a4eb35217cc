/*
 * Runs one page: shows its content a frame after Initialize, lets its buttons work only while it
 * is the chosen page if so configured, and offers its tutorials when told that it is the page on
 * show. The hub drives it through SetAsActive, OnPageChange and OnClose, and a cancel click goes
 * back to the hub.
 */
#include "features/rewards/screens/hub/LiveHubPage.h"

#include "engine/particles/ParticleSystem.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "tutorial/FUEController.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void LiveHubPage::Describe(Engine::Fields<LiveHubPage>& fields)
{
    fields.Add("content", &LiveHubPage::content);
    fields.Add("hideOnClose", &LiveHubPage::hideOnClose);
    fields.Add("disableButtonsOnActivate", &LiveHubPage::disableButtonsOnActivate);
    fields.Add("fueTriggers", &LiveHubPage::fueTriggers);
    fields.Method("OnCancelClick", &LiveHubPage::OnCancelClick);
}

void LiveHubPage::Initialize(LiveHub& hub)
{
    liveHub = hub;
    content->SetActive(false);
    StartRoutine(ShowContent());
}

Engine::Routine LiveHubPage::ShowContent()
{
    co_await Engine::NextFrame();
    content->SetActive(true);
    // Inactive buttons are collected too, so that one shown later has the right state. A
    // SetAsActive that came earlier found this list empty, hence the update that follows.
    buttonsToEnableOnActivate = Owner().FindAllInChildren<Engine::Button>(Engine::Inactive::Include);
    UpdateButtons();
}

void LiveHubPage::SetAsActive(bool active)
{
    // The hub tells its pages on every change, but only a page whose state differs raises
    // OnActivate.
    if (std::exchange(activeInHub, active) != active) {
        UpdateButtons();
        OnActivate(active);
    }
}

void LiveHubPage::UpdateButtons()
{
    if (!disableButtonsOnActivate) {
        return;
    }
    // The loop dereferences each handle, so those that have become empty must go first.
    std::erase(buttonsToEnableOnActivate, nullptr);
    for (const auto& button : buttonsToEnableOnActivate) {
        button->SetEnabled(activeInHub);
    }
}

void LiveHubPage::OnPageChange(bool isActivePage)
{
    if (isActivePage) {
        FUEController().ShowButtonFUE(fueTriggers);
    }
}

bool LiveHubPage::HasLessonDue() const
{
    return FUEController().ShouldShowButtonFUE(fueTriggers);
}

void LiveHubPage::OnClose()
{
    UIUtils::SetActiveGameObjectList(hideOnClose, false);
    for (const auto& particles : Owner().FindAllInChildren<Engine::ParticleSystem>()) {
        particles->SetEnabled(false);
    }
}

void LiveHubPage::OnCancelClick()
{
    liveHub->OnBackButtonPress();
}

} // namespace Tessarine
