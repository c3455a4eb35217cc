/*
 * Asks the HUD for the crafting panel when the scene first runs, opens it once it is ready, and
 * disables crafting in the HUD when the scene goes.
 */
#include "features/crafting/screens/CraftingSceneInitializer.h"

#include "app/flow/ISceneNavigator.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "shell/hud/Hud.h"

namespace Tessarine {
namespace {

void OnCraftingInstanceReady(CraftingHost::PanelHandle panel)
{
    if (panel) {
        panel->OnOpenClick();
    }
    // Asked after the click, because opening can fail too.
    if (panel && panel->IsOpen()) {
        Hud::Instance()->BlockUI(false);
    } else {
        // The scene has no other way out.
        App::SceneNavigator().GoToMap();
    }
}

} // namespace

void CraftingSceneInitializer::OnFirstRun()
{
    Hud::Instance()->GetOrCreateCrafting(OnCraftingInstanceReady);
}

void CraftingSceneInitializer::OnDestroy()
{
    if (const auto hud = Hud::Instance()) {
        hud->EnableCrafting(false);
    }
}

} // namespace Tessarine
