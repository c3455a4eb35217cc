/*
 * Turns a press that is held long enough into a `ShowTooltips` request. Pointer down starts a
 * routine that waits, sends the request and then raises `tooltipShown`; pointer up or the start of
 * a drag stops it.
 */
#include "tutorial/tooltips/TooltipHelper.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "tutorial/tooltips/TooltipEvents.h"
#include "ui/widgets/input/PointerRelays.h"

namespace Tessarine {

void TooltipHelper::Describe(Engine::Fields<TooltipHelper>& fields)
{
    fields.Add("tapAndHoldTime", &TooltipHelper::tapAndHoldTime);
}

void TooltipHelper::SetTooltipText(std::string title, std::string text)
{
    tooltipTitle = std::move(title);
    // Replaces the list, so a later call does not add a second text.
    tooltipTextList = {std::move(text)};
}

void TooltipHelper::OnFirstRun()
{
    const auto cancel = [this](const Engine::PointerEvent&) { StopAllRoutines(); };
    const auto pointerHelper = Owner().Find<PointerEventHandlerHelper>();
    pointerHelper->OnPointerDownEvent.Add(this, [this](const Engine::PointerEvent&) { StartRoutine(ShowAfterHold()); });
    pointerHelper->OnPointerUpEvent.Add(this, cancel);
    // The drag relay is optional, while the pointer relay must be present.
    if (const auto dragHelper = Owner().Find<DragHandlerHelper>()) {
        dragHelper->OnDragBegin.Add(this, cancel);
    }
}

Engine::Routine TooltipHelper::ShowAfterHold()
{
    // With the default of 0.6 s, a finger lifted after 0.4 s stops the routine here and nothing is
    // sent. The texts are read after the wait.
    co_await Engine::Seconds(tapAndHoldTime);
    App::EventManager().SendEvent(
        Events::ShowTooltips{{}, tooltipTextList, tooltipTitle, Events::ShowTooltips::Position::Boosts});
    tooltipShown();
}

} // namespace Tessarine
