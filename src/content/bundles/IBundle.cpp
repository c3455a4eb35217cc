/*
 * Finds assets by name and type, either by passing the request to an engine bundle or by searching
 * a list in memory.
 */
#include "content/bundles/IBundle.h"

#include "engine/bundles/Bundle.h"

namespace Tessarine::Bundles {

Engine::Handle<Engine::Object> OrreryBundle::LoadAsset(const std::string& name, Engine::TypeTest type)
{
    return assetBundle.Load(name, type);
}

Engine::Handle<Engine::Object> AssetCollection::LoadAsset(const std::string& name, Engine::TypeTest type)
{
    for (Engine::Asset* asset : assets) {
        // Both tests must pass, so an asset of the right name but another type does not end the
        // search.
        if (asset->Name() == name && type(*asset)) {
            return asset;
        }
    }
    return {};
}

} // namespace Tessarine::Bundles
