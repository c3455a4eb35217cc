/*
 * Moves a promotion's win dialog from star to star, with one position running through the star and
 * badge arrays in step. OnFirstRun shows the first badge and gives the star count to the dialog's
 * animator; each StarPop then shows its star's badge, pops both and moves the position on.
 */
#include "level/dialogs/StarMultiplierAnimator.h"

#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "level/dialogs/WinPostGameDialog.h"
#include "store/promotions/EventDisplays.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void StarMultiplierAnimator::Describe(Engine::Fields<StarMultiplierAnimator>& fields)
{
    fields.Add("DialogAnimator", &StarMultiplierAnimator::DialogAnimator);
    fields.Add("WinPostGameDialog", &StarMultiplierAnimator::winPostGameDialog);
    fields.Add("starArray", &StarMultiplierAnimator::starArray);
    fields.Add("badgeArray", &StarMultiplierAnimator::badgeArray);
    fields.Add("badgeAnimator", &StarMultiplierAnimator::badgeAnimator);
    fields.Add("promotionCounter", &StarMultiplierAnimator::promotionCounter);
    fields.Method("StarPop", &StarMultiplierAnimator::StarPop);
    fields.Method("BadgePop", &StarMultiplierAnimator::BadgePop);
}

void StarMultiplierAnimator::OnFirstRun()
{
    ShowBadge();
    DialogAnimator->SetInt("StarCount", winPostGameDialog->StarCount());
}

void StarMultiplierAnimator::ShowBadge()
{
    UIUtils::SafeSetActive(multiplierBadge, false);
    multiplierBadge = badgeArray.at(arrayPosition);
    multiplierBadge->SetActive(true);
}

void StarMultiplierAnimator::StarPop()
{
    ShowBadge();
    BadgePop();
    starArray.at(arrayPosition)->Play("Pop");
    // Moved last, since badge, counter and star all read the old position.
    ++arrayPosition;
}

void StarMultiplierAnimator::BadgePop()
{
    // The first star sits at position 0 and leaves the counter alone; the second, at position 1,
    // shows 2, and the third shows 3.
    if (promotionCounter && arrayPosition > 0) {
        promotionCounter->ShowMultiplier(static_cast<int>(arrayPosition) + 1);
    }
    badgeAnimator->Play("Pop");
}

} // namespace Tessarine
