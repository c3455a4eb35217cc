/*
 * Drives how the panel's buttons look. ConstellationButton fades between hidden, dimmed and full.
 * The tab listens for constellation events, and each one makes it compare placed plus pending
 * stars with the total, then show either its complete face or a meter that glides to the new
 * share. Events that come before the tab's first run change nothing, because the constellation
 * index is still empty.
 */
#include "features/constellations/screens/panel/ConstellationButtons.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/ConstellationsController.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using Tab = ConstellationShowHideButton;

namespace {

constexpr float FADE_SECONDS = 0.2f;

} // namespace

void ConstellationButton::Describe(Engine::Fields<ConstellationButton>& fields)
{
    fields.Add("inactiveButtonAlpha", &ConstellationButton::inactiveButtonAlpha);
    fields.Add("canvasGroup", &ConstellationButton::canvasGroup);
}

void ConstellationButton::UpdateButtonState(bool visible, bool active)
{
    ShowOrHideInMotion(Owner(), visible);
    const float shownAlpha = active ? 1 : inactiveButtonAlpha;
    const float alpha = visible ? shownAlpha : 0;
    // Holds the goal of the latest fade, not the alpha on screen. Repeated calls with the same
    // state leave a running fade alone, and only a new goal restarts it.
    if (std::exchange(finalAlpha, alpha) != alpha) {
        fade.Cancel();
        // Starts from the alpha now on screen, so a fade cut short does not jump. Hiding takes no
        // time; showing and dimming take FADE_SECONDS.
        fade = Engine::Tween::Value(Owner(), canvasGroup->Alpha(), alpha, visible ? FADE_SECONDS : 0,
                                    [this](float value) { canvasGroup->SetAlpha(value); });
    }
}

void Tab::Describe(Engine::Fields<Tab>& fields)
{
    fields.Add("InProgressButton", &Tab::InProgressButton);
    fields.Add("CompleteButton", &Tab::CompleteButton);
    fields.Add("progressMeter", &Tab::progressMeter);
    fields.Add("meterEase", &Tab::meterEase);
    fields.Add("meterSpeed", &Tab::meterSpeed);
}

template <class Event>
void Tab::UpdateStatusOn()
{
    App::EventManager().RegisterListenerForEvent<Event>(this, [this](const Event&) { UpdateStatus(); });
}

void Tab::OnCreate()
{
    UpdateStatusOn<Events::ConstellationComplete>();
    UpdateStatusOn<Events::ConstellationsDialogOpened>();
    UpdateStatusOn<Events::ConstellationsDialogClosed>();
    UpdateStatusOn<Events::ResetPlayerProfileCheat>();
    UpdateStatusOn<Events::CompleteConstellationCheat>();
}

void Tab::OnFirstRun()
{
    // Setting the index is what lets UpdateStatus work from now on.
    constellationIndex = LocalConstellations().state().constellationIndex();
    UpdateStatus();
}

int Tab::StarsCounted() const
{
    ConstellationsController& sky = LocalConstellations();
    // Pending stars count as placed: 5 placed and 3 pending already fill a constellation of 8.
    return sky.pendingStarCount() + sky.state().GetConstellationState(*constellationIndex).starCount();
}

int Tab::StarsNeeded() const
{
    return LocalConstellations().state().GetConstellationState(*constellationIndex).starTotal();
}

void Tab::UpdateStatus()
{
    if (constellationIndex) {
        // The index is renewed first, as both counts below look up the constellation by it.
        constellationIndex = LocalConstellations().state().constellationIndex();
        SetState(StarsCounted() >= StarsNeeded());
    }
}

void Tab::SetState(bool isComplete)
{
    CompleteButton->SetActive(isComplete);
    InProgressButton->SetActive(!isComplete);
    if (isComplete) {
        Reset();
    } else {
        Refresh();
    }
}

void Tab::Refresh()
{
    // A total of 0 would mean a division by zero, so the meter is left as it is.
    if (constellationIndex && StarsNeeded() > 0) {
        UpdateMeter(static_cast<float>(StarsCounted()) / static_cast<float>(StarsNeeded()));
    }
}

void Tab::UpdateMeter(float percent)
{
    // A full share belongs to the complete face. NaN needs its own test because it fails every
    // comparison.
    if (!progressMeter || percent >= 1 || std::isnan(percent)) {
        return;
    }
    const float shown = progressMeter->FillAmount();
    // An empty meter starts at its goal instead of sweeping up from 0.
    const float from = shown > 0 && percent > 0 ? shown : percent;
    Engine::Tween::CancelAll(progressMeter->Owner());
    // The time grows with the distance, for an even pace: from 0.2 to 0.5 at a meterSpeed of 1
    // takes 0.3 seconds.
    Engine::Tween::Value(progressMeter->Owner(), from, percent, meterSpeed * std::abs(percent - shown),
                         [this](float value) { FillMeter(value); })
        .SetEase(meterEase);
}

void Tab::FillMeter(float value)
{
    // Checked here as well, because Reset comes straight to this method without passing
    // UpdateMeter.
    if (progressMeter) {
        progressMeter->SetFillAmount(value);
    }
}

} // namespace Tessarine
