/*
 * Creates the constellations panel on demand and destroys it when it is switched off. Setup must
 * come first, since creation uses its prefab and parent. The map button is not a separate object
 * but a second handle to the selector, which marks the panel as belonging to the map.
 */
#include "shell/hud/ConstellationsHost.h"

#include "content/bundles/PrefabSelectLoader.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"

namespace Tessarine {

void ConstellationsHost::Setup(ObjectHandle panelPrefab, ObjectHandle panelParent)
{
    prefab = panelPrefab;
    parent = panelParent;
}

void ConstellationsHost::CreateConstellations()
{
    parent->SetActive(true);
    selector = Instantiate(prefab, parent);
    panel = selector->Find<PrefabSelectLoader>()->SelectPrefab<ConstellationsHUD>();
    panel->Initialize({});
}

Engine::Handle<ConstellationsHUD> ConstellationsHost::GetOrCreate()
{
    Enable(true);
    return panel;
}

void ConstellationsHost::Enable(bool enable)
{
    // Enabling twice keeps the existing panel, and so does GetOrCreate.
    if (enable && !panel) {
        CreateConstellations();
    } else if (!enable) {
        // The selector holds the panel, so destroying it removes both; the panel handle is then
        // cleared to match.
        Destroy(std::exchange(selector, {}));
        panel = {};
    }
}

void ConstellationsHost::ShowMapButton()
{
    Enable(true);
    mapButton = selector;
}

void ConstellationsHost::HideMapButton()
{
    // Removes the panel only if ShowMapButton claimed it. One made through GetOrCreate alone
    // stays.
    if (std::exchange(mapButton, {})) {
        Enable(false);
    }
}

void ConstellationsHost::UpdateMapButtonVisibility()
{
    if (ConstellationsHUD::isUnlocked()) {
        ShowMapButton();
    } else {
        HideMapButton();
    }
}

} // namespace Tessarine
