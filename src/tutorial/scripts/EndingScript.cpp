/*
 * Plays the outro animation when a dialog sequence has ended, and destroys its own object once
 * OnOutroComplete is called.
 */
#include "tutorial/scripts/EndingScript.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/TutorialEvents.h"

namespace Tessarine {

void EndingScript::Describe(Engine::Fields<EndingScript>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Method("OnOutroComplete", &EndingScript::OnOutroComplete);
}

void EndingScript::OnFirstRun()
{
    // The object has to outlast the sequence, because its outro only begins at the end of that.
    selfDestructing = true;
    App::EventManager().RegisterListenerForEvent<Events::DialogSequenceEnded>(
        this, [this](auto&) { Owner().Find<Engine::Animator>()->Play("Outro"); });
}

} // namespace Tessarine
