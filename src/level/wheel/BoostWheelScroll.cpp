/*
 * Fills a list with one button per boost and scrolls it while a scroll button is held. A press
 * starts Step, whose tween ends in OnStepComplete, and that either takes the next step or, after a
 * release, settles the list with a small move. ScrollButtonActive links them, and a release takes
 * effect when the running step ends. ScrollArea and contentContainer have to be set before the
 * first press.
 */
#include "level/wheel/BoostWheelScroll.h"

#include "engine/animation/Tween.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutElement.h"
#include "level/wheel/DraggableBoostIcon.h"
#include "level/wheel/RecipeIcon.h"

namespace Tessarine {

using Engine::Tween;

namespace {

constexpr float ScrollButtonBounceAmount = 0.01f;
constexpr float ScrollButtonBounceTime = 0.2f;
constexpr Engine::Vec2 SMALLEST_ICON_SIZE{130, 155};

} // namespace

void BoostWheelScroll::Describe(Engine::Fields<BoostWheelScroll>& fields)
{
    fields.Base<BoostWheelBase>();
    fields.Add("contentContainer", &BoostWheelScroll::contentContainer);
    fields.Add("ScrollArea", &BoostWheelScroll::ScrollArea);
    fields.Add("ScrollCurve", &BoostWheelScroll::ScrollCurve);
    fields.Add("ScrollButtonMoveAmount", &BoostWheelScroll::ScrollButtonMoveAmount);
    fields.Add("ForwardButton", &BoostWheelScroll::ForwardButton);
    fields.Add("BackButton", &BoostWheelScroll::BackButton);
}

void BoostWheelScroll::OnCreate()
{
    BoostWheelBase::OnCreate();
    BindScrollButton(ForwardButton, &BoostWheelScroll::OnScrollForwardButtonClicked);
    BindScrollButton(BackButton, &BoostWheelScroll::OnScrollBackButtonClicked);
}

void BoostWheelScroll::BindScrollButton(ObjectHandle button, void (BoostWheelScroll::*onPress)())
{
    if (button) {
        const auto relay = button->FindOrAdd<PointerEventHandlerHelper>();
        relay->OnPointerDownEvent.Add(this, [this, onPress](const Engine::PointerEvent&) { (this->*onPress)(); });
        relay->OnPointerUpEvent.Add(this, [this](const Engine::PointerEvent&) { OnScrollButtonUp(); });
    }
}

void BoostWheelScroll::BuildIcons()
{
    ScrollButtonActive = false;
    for (const ObjectHandle& button : {ForwardButton, BackButton}) {
        if (button) {
            button->SetActive(!boostData.empty());
        }
    }
    if (contentContainer) {
        std::ranges::for_each(boostData, [this](BoostDescription* boost) { AddIcon(boost); });
    }
}

void BoostWheelScroll::AddIcon(BoostDescription* boost)
{
    const IconHandle icon = visibleBoostIcons.emplace_back(CreateIcon(*contentContainer));
    icon->Owner().Add<Engine::LayoutElement>()->SetMinSize(SMALLEST_ICON_SIZE);
    // A drag belongs to the list.
    Engine::DestroyNow(icon->Owner().Find<DraggableBoostIcon>());
    // Goes after the DraggableBoostIcon, which holds a handle to it.
    Engine::DestroyNow(icon->Owner().Find<DragHandlerHelper>());
    AssignBoost(*icon, boost);
}

void BoostWheelScroll::BeginScrolling(float direction)
{
    // A second press while one is held is ignored and does not change the direction.
    if (!std::exchange(ScrollButtonActive, true)) {
        ScrollDirection = direction;
        Step();
    }
}

void BoostWheelScroll::Step()
{
    const float position = ScrollArea->VerticalPosition();
    // Going up from 0.8 leaves 0.2, more than half of a 0.15 step, so a full step follows; from
    // 0.95 the 0.05 left gives only a bounce of 0.01. Past the end by more than 0.01, no further
    // step starts even if the button is still held.
    const float wayLeft = ScrollDirection > 0 ? 1 - position : position;
    if (wayLeft < -ScrollButtonBounceAmount) {
        return;
    }
    // Here scrollSpeed is a duration in seconds, so a larger value scrolls slower.
    const Tween step = wayLeft > ScrollButtonMoveAmount / 2
                           ? ScrollBy(ScrollButtonMoveAmount, scrollSpeed)
                           : ScrollBy(ScrollButtonBounceAmount, ScrollButtonBounceTime);
    step.OnComplete([this] { OnStepComplete(); });
}

void BoostWheelScroll::OnStepComplete()
{
    if (ScrollButtonActive) {
        Step();
    } else {
        // No completion is attached to this move, so the chain ends here.
        ScrollBy(ScrollButtonBounceAmount, ScrollButtonBounceTime).SetEase(ScrollCurve);
    }
}

Tween BoostWheelScroll::ScrollBy(float distance, float seconds)
{
    const float from = ScrollArea->VerticalPosition();
    // A quick second press can come while a step still runs; the new move starts from where that
    // one had got to.
    Tween::CancelAll(contentContainer);
    return Tween::Value(contentContainer, from, from + ScrollDirection * distance, seconds,
                        [this](float position) { ScrollArea->SetVerticalPosition(position); });
}

} // namespace Tessarine
