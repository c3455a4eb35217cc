/*
 * Connects the cheat button and the cheat events to the menu and the overlay. A click does not
 * open the menu itself but sends the same event that other code can send, so both take one path.
 * The handle to the dialog serves as the open or closed state, and emptying it comes before
 * closing.
 */
#include "shell/hud/CheatHooks.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "devtools/cheats/CheatDialog.h"
#include "devtools/cheats/CheatEventHandlers.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/reflect/Fields.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
namespace {

constexpr Engine::Vec3 MENU_POSITION{0, 0, -10};

} // namespace

void CheatHooks::Describe(Engine::Fields<CheatHooks>& fields)
{
    fields.Add("CheatMenuPrefab", &CheatHooks::CheatMenuPrefab);
    fields.Add("CheatButton", &CheatHooks::CheatButton);
    fields.Add("ActiveCheatMetrics", &CheatHooks::ActiveCheatMetrics);
    fields.Method("OnClickCheatButton", &CheatHooks::OnClickCheatButton);
}

void CheatHooks::OnFirstRun()
{
    using namespace Events;
    IEventManager& events = App::EventManager();
    // The listeners are registered under this component, and the event contents are ignored: a
    // toggle works from the current state.
    events.RegisterListenerForEvent<ToggleCheatMenuVisibility>(this,
                                                               [this](auto&) { HandleToggleCheatMenuVisibility(); });
    events.RegisterListenerForEvent<ToggleCheatButton>(this, [this](auto&) { HandleToggleCheatButtonEvent(); });
    events.RegisterListenerForEvent<ToggleMetricsCheat>(this, [this](auto&) { CloseOverlay(); });
    events.RegisterListenerForEvent<ToggleTarquelIdCheat>(this, [this](auto&) { CloseOverlay(); });
}

void CheatHooks::OnClickCheatButton()
{
    App::EventManager().SendEvent<Events::ToggleCheatMenuVisibility>();
}

void CheatHooks::HandleToggleCheatMenuVisibility()
{
    // With no dialog the menu opens. With one that is searching the toggle is ignored, so a search
    // is not cut short; otherwise the dialog closes.
    if (!ActiveCheatDialog) {
        OpenMenu();
    } else if (!ActiveCheatDialog->IsSearching()) {
        // The handle is emptied first, so a toggle that arrives during Close already finds no
        // dialog.
        std::exchange(ActiveCheatDialog, {})->Close();
    }
}

void CheatHooks::OpenMenu()
{
    // The cheats come from the metagame, so a local player is required as well as the template.
    if (!CheatMenuPrefab || !App::Instance().HasLocalPlayer()) {
        return;
    }
    // A metagame that does not implement ICheater makes the cast null, and no menu opens.
    if (const auto* cheater = dynamic_cast<const Cheats::ICheater*>(&Metagame())) {
        ActiveCheatDialog = Cheats::CheatDialog::Create(CheatMenuPrefab, cheater->DefaultCheats());
    }
    // Still empty if the cast failed, so the position is set only on a dialog that exists.
    if (ActiveCheatDialog) {
        ActiveCheatDialog->Owner().SetLocalPosition(MENU_POSITION);
    }
}

void CheatHooks::HandleToggleCheatButtonEvent()
{
    // Switches the child and leaves its parent alone. IsActiveSelf reads the child's own flag, so
    // a hidden parent does not confuse the toggle.
    const ObjectHandle button = CheatButton->Child(0);
    button->SetActive(!button->IsActiveSelf());
}

// Serves both the metrics and the id toggle. The exchange empties the handle, so later toggles
// have no overlay left to destroy.
void CheatHooks::CloseOverlay()
{
    Destroy(std::exchange(ActiveCheatMetrics, {}));
}

} // namespace Tessarine
