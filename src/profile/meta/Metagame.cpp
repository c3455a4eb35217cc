/*
 * Wires the metagame to the rest of the game: it sets up lives and crafting, then subscribes to
 * game state callbacks and to application events whose handlers live in the sibling source files.
 * Construction uses only the objects passed in, while PostInit reaches for the App and tunables
 * singletons and so has to run once those exist. Loaded network data leads back here, to bring
 * life timing and labs into line with the profile.
 */
#include "profile/meta/Metagame.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/LevelDescriptionVariableInjector.h"
#include "content/meta/MetagameDescription.h"
#include "map/postlevel/PostLevelTransitionStateController.h"
#include "profile/meta/VariableInjectors.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine::Meta {

void Metagame::Describe(Engine::Fields<Metagame>& fields)
{
    // The setter makes this property writable, in whole minutes; Description is registered without
    // one.
    fields.Property("MinutesPerLife", &Metagame::MinutesPerLife, &Metagame::SetMinutesPerLife).Tunable();
    fields.Property("Description", &Metagame::Description).Tunable();
}

Metagame::Metagame(IGameStateProvider& hub, IPlayerProfile& playerProfile,
                   std::shared_ptr<Crafting::CraftingLaboratory> laboratory, Platform::IPlatform& devicePlatform,
                   IEventManager& eventManager, MetagameDescription& content)
    : gameState(hub), profile(playerProfile), platform(devicePlatform), description(content),
      activeCampaign(content.FullCampaignList), craftingLabs(std::move(laboratory)),
      ingredientDrops(content, playerProfile)
{
    // Crafting is set up from the profile here, so the player profile must already be usable when
    // the constructor runs.
    SetupLives();
    SetupCrafting();

    gameState.OnScoreWillBecomeFinal.Add(this, &Metagame::HandleOnGameOver);
    gameState.OnGameplayConnect.Add(this, &Metagame::HandleOnGameplayConnect);
    gameState.OnGameplayDisconnect.Add(this, &Metagame::HandleOnGameplayDisconnect);

    using namespace Events;
    eventManager.RegisterListenerForEvent<NetworkDataLoaded>(this, &Metagame::HandleNetworkDataLoaded);
    eventManager.RegisterListenerForEvent<LossIsFinal>(this, &Metagame::HandleLossIsFinal);
    eventManager.RegisterListenerForEvent<PlayerQuitLevel>(this, &Metagame::HandlePlayerQuitLevel);
    eventManager.RegisterListenerForEvent<TemporalItemActivated>(this, &Metagame::HandleTemporalItemActivated);
    eventManager.RegisterListenerForEvent<MainMenuLoaded>(this, &Metagame::DoForcedReset);
    eventManager.RegisterListenerForEvent<CurrentCampaignChunkChanged>(this,
                                                                       &Metagame::HandleCurrentCampaignChunkChanged);
    eventManager.RegisterListenerForEvent<ActiveCampaignChanged>(this, &Metagame::HandleActiveCampaignChanged);
    // DoForcedReset, StartPostLevelStateMachine and PostLevelController() dereference this without
    // a check, so it has to exist before any of them can be reached.
    postLevelController = std::make_shared<Map::PostLevelTransitionStateController>(description);
}

void Metagame::PostInit()
{
    SetUpSSTVariableInjectors();
    App::EventManager().RegisterListenerForEvent<Events::PlayerWonLevel>(this, &Metagame::OnPlayerWonLevel);
}

void Metagame::HandleNetworkDataLoaded(const Events::NetworkDataLoaded&)
{
    // The labs already hold what was read at construction, so both calls compare against newly
    // loaded data instead of starting afresh.
    FollowLifePeriodFromCloud();
    FollowCraftsFromCloud();
}

void Metagame::SetUpSSTVariableInjectors()
{
    auto& tunables = ServerSideTunablesManager::Instance();
    // The main campaign is looked up once, now, and handed over; a later change of the active
    // campaign does not alter what this injector was given.
    tunables.RegisterVariableInjector(
        std::make_shared<LevelDescriptionVariableInjector>("levelDescription", MainCampaign()));
    tunables.RegisterVariableInjector(std::make_shared<AppVariableInjector>());
    tunables.RegisterVariableInjector(std::make_shared<MetagameVariableInjector>());
}

} // namespace Tessarine::Meta
