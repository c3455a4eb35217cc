/*
 * Runs a panel view's intro and outro, and reports their ends and clicks on the close button
 * through events that all views share, with the view itself as the argument. OpenContent and
 * CloseContent switch the animation objects through Play. The completion then comes at the end of
 * the frame or, for an intro that keeps its own timing, from a call to OnIntroComplete.
 */
#include "features/crafting/screens/panel/CraftingContent.h"

#include "engine/ui/controls/Button.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine::Ui {

void CraftingContent::Describe(Engine::Fields<CraftingContent>& fields)
{
    fields.Add("_introState", &CraftingContent::introState);
    fields.Add("_outroState", &CraftingContent::outroState);
    fields.Add("IntroAnimation", &CraftingContent::IntroAnimation);
    fields.Add("OutroAnimation", &CraftingContent::OutroAnimation);
    fields.Add("CloseButton", &CraftingContent::CloseButton);
    fields.Method("OnIntroComplete", &CraftingContent::OnIntroComplete);
    fields.Method("OnOutroComplete", &CraftingContent::OnOutroComplete);
}

// Created at the first call, so a listener can subscribe before there is a view.
CraftingContent::CraftingContentAction& CraftingContent::IntroCompleteE()
{
    static CraftingContentAction event;
    return event;
}

CraftingContent::CraftingContentAction& CraftingContent::OutroCompleteE()
{
    static CraftingContentAction event;
    return event;
}

CraftingContent::CraftingContentAction& CraftingContent::CloseClickedE()
{
    static CraftingContentAction event;
    return event;
}

void CraftingContent::OnEnable()
{
    UIUtils::SafeSetActive(CloseButton, false);
}

void CraftingContent::HandleInitialization()
{
    UIUtils::SafeAddListener(CloseButton, this, [this] { CloseClickedE()(*this); });
}

void CraftingContent::OpenContent(bool handleTransitionTiming)
{
    // Has to come before StartRoutine: Play stops all routines, and would take the new completion
    // with it.
    Play(true);
    if (handleTransitionTiming) {
        StartRoutine(CompleteAtEndOfFrame(true));
    }
}

void CraftingContent::CloseContent()
{
    Play(false);
    StartRoutine(CompleteAtEndOfFrame(false));
}

/// Whichever of the two is cut short reports nothing: its state has passed.
void CraftingContent::Play(bool isIntro)
{
    StopAllRoutines();
    SetVisible(true);
    UIUtils::SafeSetActive(IntroAnimation, isIntro);
    UIUtils::SafeSetActive(OutroAnimation, !isIntro);
    UIUtils::SafeSetActive(CloseButton, false);
}

Engine::Routine CraftingContent::CompleteAtEndOfFrame(bool isIntro)
{
    co_await Engine::EndOfFrame();
    if (isIntro) {
        OnIntroComplete();
    } else {
        OnOutroComplete();
    }
}

void CraftingContent::OnIntroComplete()
{
    // Hidden before the event goes out, so a listener that opens the view again does not have its
    // new intro switched off.
    UIUtils::SafeSetActive(IntroAnimation, false);
    IntroCompleteE()(*this);
}

void CraftingContent::OnOutroComplete()
{
    UIUtils::SafeSetActive(OutroAnimation, false);
    OutroCompleteE()(*this);
}

} // namespace Tessarine::Ui
