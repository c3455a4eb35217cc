/*
 * Fills a row of stars and lines by offering a number of stars to each element in turn; each takes
 * what it can hold and leaves the rest for the next. Init does this at once for `StarsFilled`, and
 * ShowNewStarsPopulating does it step by step for `StarsPending`, then sends an event and calls
 * back. Init has to come first, because LastElementFilledIndex tells the second pass where to go
 * on.
 */
#include "features/constellations/screens/prototype/UIConstellation.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/StarRatio.h"
#include "features/constellations/screens/prototype/UIConstellationElements.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine::Proto::Constellations {

using enum UIConstellationElement::ComsumeStarsEffect;

// LastElementFilledIndex is not among these fields, as Init works it out.
void UIConstellation::Describe(Engine::Fields<UIConstellation>& fields)
{
    fields.Add("ThisConstellation", &UIConstellation::ThisConstellation);
    fields.Add("StarsFilled", &UIConstellation::StarsFilled);
    fields.Add("StarsPending", &UIConstellation::StarsPending);
    fields.Add("NameLabel", &UIConstellation::NameLabel);
    fields.Add("TotalLabel", &UIConstellation::TotalLabel);
    fields.Add("IncompleteBg", &UIConstellation::IncompleteBg);
    fields.Add("CompleteBg", &UIConstellation::CompleteBg);
    fields.Add("ConstellationCompleteEffect", &UIConstellation::ConstellationCompleteEffect);
    fields.Add("StarFillEffect", &UIConstellation::StarFillEffect);
    fields.Add("StarsAndLines", &UIConstellation::StarsAndLines);
    fields.Add("StarsPerLine", &UIConstellation::StarsPerLine);
    fields.Add("InitialTimeDelay", &UIConstellation::InitialTimeDelay);
    fields.Add("StarPercentageToFillTime", &UIConstellation::StarPercentageToFillTime);
    fields.Add("ConstellationCompleteDelay", &UIConstellation::ConstellationCompleteDelay);
    fields.Add("ConstellationCompleteEffectWaitTime", &UIConstellation::ConstellationCompleteEffectWaitTime);
    fields.Add("HoldOnCompletedBackgroundTime", &UIConstellation::HoldOnCompletedBackgroundTime);
}

void UIConstellation::Init()
{
    NameLabel->SetText(ThisConstellation->DisplayName());
    int unconsumed = StarsFilled;
    for (LastElementFilledIndex = 0; const auto& element : StarsAndLines) {
        // The count goes in by value and the remainder comes back in the same variable. With 3
        // stars and room for one in each element, it goes 3, 2, 1, 0, and the loop stops at index
        // 2.
        element->ConsumeStars(Immediate, unconsumed, unconsumed);
        // Stops before the index moves on, so it names the element that took the last star. That
        // may be a line with room left.
        if (unconsumed == 0) {
            break;
        }
        ++LastElementFilledIndex;
    }
    if (IsComplete()) {
        ActivateCompletedBackground();
    }
    NameLabel->Owner().SetActive(false);
    ShowRatio();
}

bool UIConstellation::IsComplete() const
{
    // More stars than the constellation needs also count as complete.
    return StarsFilled >= ThisConstellation->ConstellationStarCount();
}

void UIConstellation::ShowRatio()
{
    ShowStarRatio(*TotalLabel, StarsFilled, ThisConstellation->ConstellationStarCount());
}

bool UIConstellation::ActivateCompletedBackground()
{
    // Both are read before the switch. A missing background, or one that had already changed,
    // makes the result false, and Celebrate then skips its pause.
    const bool wasIncomplete = IncompleteBg && IncompleteBg->IsActiveSelf();
    const bool wasHidden = CompleteBg && !CompleteBg->IsActiveSelf();
    UIUtils::SafeSetActive(CompleteBg, true);
    UIUtils::SafeSetActive(IncompleteBg, false);
    return wasIncomplete && wasHidden;
}

// With nothing pending it calls back at once with false, even for a complete constellation, and
// sends no event. `onPopulated` is called unchecked, so it must not be empty.
void UIConstellation::ShowNewStarsPopulating(OnConstellationPopulated onPopulated)
{
    if (StarsPending < 1) {
        onPopulated(false, *ThisConstellation);
    } else {
        StartRoutine(Populate(std::move(onPopulated)));
    }
}

Engine::Routine UIConstellation::Populate(OnConstellationPopulated onPopulated)
{
    co_await Engine::Seconds(InitialTimeDelay);
    co_await PlacePendingStars();
    if (IsComplete()) {
        // The celebration ends before the event goes out, and the callback comes last.
        co_await Celebrate();
        App::EventManager().SendEvent(Events::ConstellationComplete{ThisConstellation});
    } else {
        App::EventManager().SendEvent(Events::ConstellationDoneFilling{ThisConstellation});
    }
    onPopulated(IsComplete(), *ThisConstellation);
}

Engine::Routine UIConstellation::PlacePendingStars()
{
    const auto pending = static_cast<float>(StarsPending);
    const float share = Engine::Clamp01(pending / static_cast<float>(ThisConstellation->ConstellationStarCount()));
    // If 2 of 8 stars are pending, the share is 0.25; should the curve give 3 seconds for that,
    // each step takes 1.5. Populate runs only with at least one star pending, so this never
    // divides by zero.
    const float secondsPerElement = StarPercentageToFillTime.Evaluate(share) / pending;
    int unconsumed = StarsPending;
    for (auto index = static_cast<std::size_t>(LastElementFilledIndex); index < StarsAndLines.size(); ++index) {
        // ConsumeStars overwrites `unconsumed`, so the old value is needed to tell how many were
        // taken.
        const int offered = unconsumed;
        // Elements that are full, or reached after the stars have run out, return false and cost
        // no time. A line that takes several stars waits only once.
        if (StarsAndLines[index]->ConsumeStars(Animate, offered, unconsumed)) {
            StarsFilled += offered - unconsumed;
            ShowRatio();
            co_await Engine::Seconds(secondsPerElement);
        }
    }
}

Engine::Routine UIConstellation::Celebrate()
{
    // Without an effect both waits fall away, and the background changes straight away.
    if (ConstellationCompleteEffect) {
        co_await Engine::Seconds(ConstellationCompleteDelay);
        Instantiate(ConstellationCompleteEffect, Owner());
        co_await Engine::Seconds(ConstellationCompleteEffectWaitTime);
    }
    if (ActivateCompletedBackground()) {
        co_await Engine::Seconds(HoldOnCompletedBackgroundTime);
    }
}

void CelebrationPrefab::Describe(Engine::Fields<CelebrationPrefab>& fields)
{
    fields.Add("CelebrationText", &CelebrationPrefab::CelebrationText);
    fields.Add("CelebrationIcon", &CelebrationPrefab::CelebrationIcon);
    fields.Add("Grid", &CelebrationPrefab::Grid);
}

} // namespace Tessarine::Proto::Constellations
