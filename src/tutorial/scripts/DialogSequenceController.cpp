/*
 * Lets a script move its dialog sequence on and wait until an element hands it control;
 * dialogSequence has to be set before either is used.
 */
#include "tutorial/scripts/DialogSequenceController.h"

#include "tutorial/DialogSequence.h"

namespace Tessarine {

void DialogSequenceController::Describe(Engine::Fields<DialogSequenceController>& fields)
{
    fields.Add("selfDestructing", &DialogSequenceController::selfDestructing);
    fields.Add("bubbleTransitionTime", &DialogSequenceController::bubbleTransitionTime);
}

void DialogSequenceController::Advance()
{
    dialogSequence->Advance();
}

bool DialogSequenceController::HasControl() const
{
    const DialogElement* element = dialogSequence->GetCurrentElement();
    // Without a current element there is nothing to control, so WaitForControl keeps waiting.
    return element && element->triggerToAdvance == AdvancementTrigger::ExternallyControlled;
}

Engine::Routine DialogSequenceController::WaitForControl()
{
    co_await Engine::Seconds(bubbleTransitionTime);
    co_await Engine::Until([&] { return HasControl(); });
}

} // namespace Tessarine
