/*
 * Lets stars and lines take their share of the stars offered to them. Both versions of
 * ConsumeStars go the same way: they set the remainder to the full offer, refuse if nothing is
 * offered or they are full, and otherwise take their part and show it. What they need to know, the
 * size of a line or the effect of a star, comes from the UIConstellation above them.
 */
#include "features/constellations/screens/prototype/UIConstellationElements.h"

#include "app/util/WaitForAnimationState.h"
#include "engine/animation/Animator.h"
#include "features/constellations/screens/prototype/UIConstellation.h"

namespace Tessarine::Proto::Constellations {

Engine::Handle<UIConstellation> UIConstellationElement::FindConstellation() const
{
    return Owner().FindInParents<UIConstellation>();
}

void UIConstellationLine::OnFirstRun()
{
    // Until this has run the total is 0, so the line counts as filled and takes nothing.
    TotalStarsToFillLine = FindConstellation()->StarsPerLine;
    StarsConsumed = 0;
}

bool UIConstellationLine::ConsumeStars(ComsumeStarsEffect effect, int starCount, int& unconsumedStarsRemaining)
{
    unconsumedStarsRemaining = starCount;
    if (starCount == 0 || IsFilled()) {
        return false;
    }
    // A line for 5 that holds 3 takes 2 of 4 offered and leaves 2.
    const int taken = std::min(starCount, TotalStarsToFillLine - StarsConsumed);
    unconsumedStarsRemaining -= taken;
    if (effect == ComsumeStarsEffect::Animate) {
        Animate(taken);
    } else {
        Fill(taken);
    }
    return true;
}

void UIConstellationStar::Describe(Engine::Fields<UIConstellationStar>& fields)
{
    fields.Add("EmptyStar", &UIConstellationStar::EmptyStar);
    fields.Add("FilledStar", &UIConstellationStar::FilledStar);
}

void UIConstellationStar::OnCreate()
{
    uiConstellation = FindConstellation();
    ShowFilled(false);
}

bool UIConstellationStar::ConsumeStars(ComsumeStarsEffect effect, int starCount, int& unconsumedStarsRemaining)
{
    unconsumedStarsRemaining = starCount;
    if (starCount == 0 || StarConsumed) {
        return false;
    }
    // Set before the picture changes, so a star whose effect is still playing refuses a second
    // offer.
    StarConsumed = true;
    --unconsumedStarsRemaining;
    if (effect == ComsumeStarsEffect::Animate && uiConstellation->StarFillEffect) {
        PlayFill();
    } else {
        ShowFilled(true);
    }
    return true;
}

void UIConstellationStar::PlayFill()
{
    const auto effect = Instantiate(uiConstellation->StarFillEffect, Owner());
    effect->SetPosition(Owner().Position());
    // The callback swaps the pictures, so until it runs the star is taken but still looks empty.
    const WaitForAnimationState untilLit(effect->Find<Engine::Animator>(), "Base Layer", "Constellation_Master_Active",
                                         [this] { ShowFilled(true); });
    StartRoutine(untilLit.Wait());
}

void UIConstellationStar::ShowFilled(bool isFilled)
{
    EmptyStar->SetActive(!isFilled);
    FilledStar->SetActive(isFilled);
}

} // namespace Tessarine::Proto::Constellations
