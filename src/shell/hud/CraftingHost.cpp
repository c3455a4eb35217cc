/*
 * Supplies the crafting panel, loading its template from a bundle on the first request. A request
 * is stored as a callback, and AnswerRequest builds the panel and replies, at once if the template
 * is there or else when the load ends. Switching off destroys the panel but keeps the template,
 * which UnloadAssetBundles releases later.
 */
#include "shell/hud/CraftingHost.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "shell/hud/Hud.h"

namespace Tessarine {

void CraftingHost::Describe(Engine::Fields<CraftingHost>& fields)
{
    fields.Add("CraftingUIConceptID", &CraftingHost::CraftingUIConceptID);
}

void CraftingHost::GetOrCreate(ReadyCallback onReady)
{
    onCraftingRecipeReadyCallback = std::move(onReady);
    // A loaded template answers immediately. Otherwise the first request starts the load, and one
    // made during the load only replaces the callback, so a single load serves them.
    if (CraftingPrefab) {
        AnswerRequest();
    } else if (!std::exchange(isLoading, true)) {
        Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(CraftingUIConceptID,
                                                                                {this, &CraftingHost::OnPrefabLoaded});
    }
}

void CraftingHost::OnPrefabLoaded(const std::string& /*conceptID*/, ObjectHandle prefab)
{
    // Reset even when no template arrived, so that a later request can try again.
    isLoading = false;
    CraftingPrefab = prefab;
    AnswerRequest();
}

void CraftingHost::AnswerRequest()
{
    // Taken out before it is called, so a new request made inside the callback is stored and not
    // wiped. If Enable(false) dropped the request during the load, the callback is empty and no
    // panel is built.
    if (const ReadyCallback callback = std::exchange(onCraftingRecipeReadyCallback, {})) {
        Create();
        callback(mainCrafting);
    }
}

void CraftingHost::Create()
{
    // An existing panel is kept. After a failed load nothing is built, and the callback receives
    // an empty panel.
    if (mainCrafting || !CraftingPrefab) {
        return;
    }
    Hud& hud = *Hud::Instance();
    hud.CraftingParent->SetActive(true);
    selector = Instantiate(CraftingPrefab, hud.CraftingParent);
    mainCrafting = selector->Find<PrefabSelectLoader>()->SelectPrefab<Ui::SelectARecipe>();
    mainCrafting->Initialize({});
    hud.UpdateCraftingVisibility();
}

void CraftingHost::Enable(bool enable)
{
    if (enable) {
        Create();
        return;
    }
    // Otherwise a load that finishes later would bring the panel back.
    onCraftingRecipeReadyCallback = {};
    if (const PanelHandle panel = std::exchange(mainCrafting, {})) {
        // A lesson may have lifted it out of its selector.
        Destroy(panel->Owner());
        Destroy(selector);
    }
}

void CraftingHost::ForceCloseOnMapTransition() const
{
    if (mainCrafting) {
        mainCrafting->ForceCloseOnMapTransition();
    }
}

void CraftingHost::UnloadAssetBundles()
{
    // The selector is made from this template, so while it exists the bundle has to stay.
    if (CraftingPrefab && !selector) {
        // Emptied so that the next GetOrCreate loads again and does not build from an unloaded
        // asset.
        CraftingPrefab = {};
        Bundles::AssetBundleManager::Instance()->UnloadAsset(CraftingUIConceptID);
    }
}

} // namespace Tessarine
