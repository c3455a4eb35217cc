/*
 * Keeps a running number and writes it to a label after a change, with an animation for a count
 * but not for a reset.
 */
#include "level/objective/CounterDisplay.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void CounterDisplay::Describe(Engine::Fields<CounterDisplay>& fields)
{
    fields.Add("numberText", &CounterDisplay::numberText);
    fields.Add("displayAnimator", &CounterDisplay::displayAnimator);
    fields.Method("IncrementCounter", &CounterDisplay::IncrementCounter);
}

void CounterDisplay::IncrementCounter(int delta)
{
    // Nothing clamps the sum, so a negative delta counts down: 3 with a delta of -5 shows -2.
    counterValue += delta;
    ShowValue();
    // The animator is optional, whereas ShowValue needs numberText to be set.
    if (displayAnimator) {
        displayAnimator->SetTrigger("Update");
        displayAnimator->Play("Ping");
    }
}

void CounterDisplay::ResetCounter()
{
    counterValue = 0;
    ShowValue();
}

void CounterDisplay::ShowValue()
{
    App::Localizer().UpdateTextWithString(*numberText, std::to_string(counterValue));
}

} // namespace Tessarine
