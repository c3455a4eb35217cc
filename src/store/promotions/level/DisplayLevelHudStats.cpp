/*
 * Shows a running count of destroyed pieces in the level's HUD while the event is active. The
 * HUD's activation creates the counter, or resets the one that is there, and the connected board
 * reports the destroyed pieces. The two meet in OnPieceDestroyed, which asks the board's action
 * factory to raise the counter instead of changing it directly. Deactivate undoes both sides: it
 * leaves the board and destroys the counter object.
 */
#include "store/promotions/level/DisplayLevelHudStats.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewBoard.h"
#include "board/view/feedback/ViewBlingActionFactory.h"
#include "content/descriptors/Descriptor.h"
#include "content/descriptors/DescriptorSet.h"
#include "level/LevelEvents.h"
#include "level/objective/CounterDisplay.h"
#include "shell/hud/Hud.h"

namespace Tessarine {

void DisplayLevelHudStats::Describe(Engine::Fields<DisplayLevelHudStats>& fields)
{
    fields.Add("levelHudCounterPrefab", &DisplayLevelHudStats::levelHudCounterPrefab);
    fields.Add("parentObjectTag", &DisplayLevelHudStats::parentObjectTag);
    fields.Add("countDescriptor", &DisplayLevelHudStats::countDescriptor);
}

void DisplayLevelHudStats::Activate(const std::string& /*eventName*/)
{
    // Without a prefab there is nothing to place in the HUD, so its activation is of no interest.
    if (levelHudCounterPrefab) {
        App::EventManager().RegisterListenerForEvent<Events::LevelHUDActivated>(
            this, &DisplayLevelHudStats::OnLevelHUDActivated);
    }
    App::GameState().OnGameplayConnect.Add(this, &DisplayLevelHudStats::OnGameplayConnect);
    App::GameState().OnGameplayDisconnect.Add(this, [this](View::ViewBoard&) { Disconnect(); });
}

void DisplayLevelHudStats::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<Events::LevelHUDActivated>(
        this, &DisplayLevelHudStats::OnLevelHUDActivated);
    App::GameState().OnGameplayConnect.RemoveAll(this);
    App::GameState().OnGameplayDisconnect.RemoveAll(this);
    Disconnect();
    // The emptied handle also lets a later activation build a new counter, since
    // OnLevelHUDActivated creates one only when there is none.
    Destroy(std::exchange(levelHudCounterObject, {}));
}

void DisplayLevelHudStats::OnLevelHUDActivated(const Events::LevelHUDActivated&)
{
    const bool hasLevelHud = Hud::Instance() && Hud::Instance()->GetLevelHUDObject();
    if (hasLevelHud && !levelHudCounterObject && !parentObjectTag.empty()) {
        // If no object has the tag, no counter is made, and the next activation of the HUD tries
        // again.
        if (const auto parent = Engine::FindObjectWithTag(parentObjectTag)) {
            levelHudCounterObject = Instantiate(levelHudCounterPrefab, parent);
            levelHudCounter = levelHudCounterObject->Find<CounterDisplay>();
        }
    }
    // Also runs for a counter kept from an earlier activation, which would otherwise go on from
    // its old count.
    if (levelHudCounter) {
        levelHudCounter->ResetCounter();
    }
}

void DisplayLevelHudStats::OnGameplayConnect(View::ViewBoard& connected)
{
    board = connected;
    board->Model().OnDestroyPieceDescriptors.Add(this, &DisplayLevelHudStats::OnPieceDestroyed);
}

void DisplayLevelHudStats::Disconnect()
{
    if (const auto connected = std::exchange(board, {})) {
        connected->Model().OnDestroyPieceDescriptors.RemoveAll(this);
    }
}

void DisplayLevelHudStats::OnPieceDestroyed(Model::ModelCell* /*cell*/, const DescriptorSet& descriptors,
                                            Model::ModelPiece* /*piece*/, IBoardEvent* why)
{
    if (countDescriptor && descriptors.Contains(countDescriptor)) {
        // The board is set here, because the subscription exists only between OnGameplayConnect
        // and Disconnect. Each matching piece counts as 1.
        board->BlingActionFactory().CreateUpdateCounterBlingAction(why, levelHudCounter, 1);
    }
}

} // namespace Tessarine
