/*
 * Answers from the active campaign whether a loss resets it, and leaves the level in play.
 */
#include "level/LevelExit.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/CampaignList.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

bool DoesLossResetCampaign()
{
    return Metagame().ActiveCampaign()->ResetProgressionOnLoss;
}

void QuitLevel()
{
    // Sent before the change to the map, while the game state still gives the level being left.
    App::EventManager().SendEvent(Events::PlayerQuitLevel{App::GameState().Level()});
    Metagame().MapFromEndOfLevel(false);
}

} // namespace Tessarine
