/*
 * Loads an island's icon by its concept ID and hands it to the one callback that is waiting.
 */
#include "map/islands/IslandTheme.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"

namespace Tessarine {

void IslandTheme::Describe(Engine::Fields<IslandTheme>& fields)
{
    fields.Add("iconConceptID", &IslandTheme::iconConceptID);
}

void IslandTheme::LoadIcon(IconCallback onLoaded)
{
    iconLoadedCallback = std::move(onLoaded);
    Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::Sprite>(iconConceptID,
                                                                       {this, &IslandTheme::OnIconLoaded});
}

void IslandTheme::OnIconLoaded(const std::string&, Engine::Handle<Engine::Sprite> icon)
{
    // Emptied before the call, so that the callback may ask for an icon again. An answer that
    // finds nobody waiting is dropped.
    if (const IconCallback answer = std::exchange(iconLoadedCallback, nullptr)) {
        answer(icon);
    }
}

} // namespace Tessarine
