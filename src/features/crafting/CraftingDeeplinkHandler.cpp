#include "features/crafting/CraftingDeeplinkHandler.h"

#include "app/flow/ISceneNavigator.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/CraftingSceneInitializer.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "shell/hud/Hud.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

constinit Engine::Handle<CraftingDeeplinkHandler> instance;

bool DoesDeeplinkMatchRecipe(const CraftingDeeplinkHandler::Link& link, const RecipeDescription& recipe)
{
    return (link.recipeDescription && link.recipeDescription->Output == recipe.Output) ||
           link.boostDescription == recipe.Output;
}

} // namespace

Engine::Handle<CraftingDeeplinkHandler> CraftingDeeplinkHandler::Instance()
{
    return instance;
}

bool CraftingDeeplinkHandler::CanTransitionToCrafting(const Link& link)
{
    return Crafting::IsUnlocked() && (!link.fromBoostWheel || RecipeFor(link));
}

std::optional<CraftingDeeplinkHandler::Link> CraftingDeeplinkHandler::TakePendingDeeplink()
{
    return instance ? std::exchange(instance->PendingDeeplink, {}) : std::nullopt;
}

const RecipeDescription* CraftingDeeplinkHandler::RecipeFor(const Link& link)
{
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        if (DoesDeeplinkMatchRecipe(link, *recipe) && Inventory().IsUnlocked(recipe)) {
            return recipe;
        }
    }
    return nullptr;
}

void CraftingDeeplinkHandler::OnFirstRun()
{
    instance = this;
    App::EventManager().RegisterListenerForEvent<Link>(this, &CraftingDeeplinkHandler::OnCraftingDeeplink);
    App::EventManager().RegisterListenerForEvent<Events::CraftingDialogClosed>(this, [this](auto&) { OnPanelGone(); });
}

void CraftingDeeplinkHandler::OnCraftingDeeplink(const Link& link)
{
    if (!CanTransitionToCrafting(link)) {
        return;
    }
    DialogManager::Instance()->CloseAllDialogs();
    PendingDeeplink = link;
    if (App::SceneNavigator().IsOnMap()) {
        Hud::Instance()->ChangeScenes(CraftingSceneInitializer::SCENE_NAME, false, false);
    } else if (const auto panel = Ui::SelectARecipe::Current()) {
        panel->OnOpenClick();
        if (!panel->IsOpen()) {
            OnPanelGone();
        }
    }
}

/// What the panel has not come to, as when the level ends, must not wait for a later visit. The map takes its own.
void CraftingDeeplinkHandler::OnPanelGone()
{
    if (PendingDeeplink && !PendingDeeplink->fromMap) {
        ClearDeepLink();
    }
}

} // namespace Tessarine
