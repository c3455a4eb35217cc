/*
 * Keeps a pressable object registered with the automatic player for as long as it is enabled.
 * Registration is tried when the object is enabled, on its first run and when a player announces
 * itself, so either may come first.
 */
#include "level/autoplay/AutoPlayTarget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventSystem.h"
#include "level/autoplay/AutoPlay.h"

namespace Tessarine {

void AutoPlayTarget::Describe(Engine::Fields<AutoPlayTarget>& fields)
{
    fields.Add("SelectionWeight", &AutoPlayTarget::SelectionWeight);
}

void AutoPlayTarget::OnFirstRun()
{
    if (App::HasInstance()) {
        App::EventManager().RegisterListenerForEvent<Events::AutoPlayerCreated>(
            this, [this](const auto& /*event*/) { RegisterTarget(); });
    }
    RegisterTarget();
}

void AutoPlayTarget::RegisterTarget()
{
    // A target that already holds a player is not entered twice, which would double its chance of
    // being drawn.
    if (!AutoPlayObject && IsActiveAndEnabled() && AutoPlay::IsAutoPlayEnabled()) {
        AutoPlayObject = AutoPlay::Instance();
        AutoPlayObject->RegisterTarget(*this);
    }
}

void AutoPlayTarget::UnregisterTarget()
{
    if (const auto player = std::exchange(AutoPlayObject, {})) {
        player->UnregisterTarget(*this);
    }
}

bool AutoPlayTarget::TrySendOnClickMessage() const
{
    const auto button = Owner().Find<Engine::Button>();
    if (!button) {
        // Without a button there is no state to ask, so the message counts as a press whether or
        // not anything answers it.
        Owner().Send("OnClick");
        return true;
    }
    return button->IsEnabled() &&
           Engine::EventSystem::Send(Owner(), &Engine::IClickHandler::OnPointerClick, Engine::PointerEvent::At({0, 0}));
}

} // namespace Tessarine
