/*
 * Switches the button between its views and effects by the state of the focused lab, and updates
 * the meter and the countdown while a craft runs. The finished and redeemed events set the state
 * directly, while enabling the button or reloading the labs reads it from the lab. Both ways end
 * in SetState, which keeps currentState in step with the views.
 */
#include "features/crafting/screens/signs/CraftingNavigationButton.h"

#include "app/localization/ILocalizer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine::Ui {

using namespace Crafting;

namespace {

constexpr int COUNTDOWN_FIELDS = 2;

} // namespace

void CraftingNavigationButton::Describe(Engine::Fields<CraftingNavigationButton>& fields)
{
    using Self = CraftingNavigationButton;
    fields.Add("DefaultView", &Self::DefaultView);
    fields.Add("InProgressView", &Self::InProgressView);
    fields.Add("ReadyToCollectView", &Self::ReadyToCollectView);
    fields.Add("InProgressEffect", &Self::InProgressEffect);
    fields.Add("CompleteEffect", &Self::CompleteEffect);
    fields.Add("progressMeter", &Self::progressMeter);
    fields.Add("progressText", &Self::progressText);
    fields.Add("underfill", &Self::underfill);
    fields.Add("fillMin", &Self::fillMin);
    fields.Add("fillMax", &Self::fillMax);
}

void CraftingNavigationButton::OnCreate()
{
    listening.To<Events::CraftingFinished>([this] { EndCraft(State::ReadyToCollect); });
    listening.To<Events::CraftingRedeemed>([this] { EndCraft(State::Default); });
    // None matches neither effect, so both go off. The view and currentState stay, so a running
    // countdown goes on.
    listening.To<Events::CraftingDialogOpened>([this] { ShowEffectOf(State::None); });
    listening.To<Events::CraftingLabsReloaded>([this] { FollowLab(); });
}

void CraftingNavigationButton::FollowLab()
{
    if (IsBusy(FocusedLab())) {
        SetState(FocusedLab()->IsComplete() ? State::ReadyToCollect : State::InProgress);
    } else {
        SetState(State::Default);
    }
}

void CraftingNavigationButton::EndCraft(State state)
{
    SetState(state);
    // OnUpdate leaves the meter alone outside InProgress, so its resting fill has to be written
    // here.
    progressMeter->SetFillAmount(underfill);
}

void CraftingNavigationButton::SetState(State state)
{
    currentState = state;
    DefaultView->SetActive(state == State::Default);
    InProgressView->SetActive(state == State::InProgress);
    ReadyToCollectView->SetActive(state == State::ReadyToCollect);
    ShowEffectOf(state);
    // Fills in the meter and text at once, so the view does not appear with the figures of an
    // earlier craft.
    OnUpdate();
}

void CraftingNavigationButton::ShowEffectOf(State state)
{
    InProgressEffect->SetActive(state == State::InProgress);
    CompleteEffect->SetActive(state == State::ReadyToCollect);
}

void CraftingNavigationButton::OnUpdate()
{
    if (const ICraftLab* lab = FocusedLab(); lab && currentState == State::InProgress) {
        // With the default limits of 0.2 and 0.8, a craft half done fills the meter to 0.5.
        progressMeter->SetFillAmount(std::lerp(fillMin, fillMax, ShareDone(*lab)));
        ShowText(progressText, App::Localizer().GetTimeString(TimeLeft(*lab), COUNTDOWN_FIELDS, true));
    }
}

} // namespace Tessarine::Ui
