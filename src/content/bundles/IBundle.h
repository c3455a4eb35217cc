#pragma once

#include "engine/core/Object.h"

#include <string>
#include <vector>

namespace Engine {
class Asset;
class Bundle;
} // namespace Engine

namespace Tessarine::Bundles {

/// Assets that can be asked for by name and type.
class IBundle {
public:
    virtual ~IBundle() = default;

    /// False when there is no such asset.
    virtual Engine::Handle<Engine::Object> LoadAsset(const std::string& name, Engine::TypeTest type) = 0;
};

/// One of the engine's bundles.
class OrreryBundle : public IBundle {
public:
    explicit OrreryBundle(Engine::Bundle& bundle) : assetBundle(bundle) {}

    Engine::Handle<Engine::Object> LoadAsset(const std::string& name, Engine::TypeTest type) override;

private:
    Engine::Bundle& assetBundle;
};

/// Assets that are already in memory.
class AssetCollection : public IBundle {
public:
    explicit AssetCollection(std::vector<Engine::Asset*> assets) : assets(std::move(assets)) {}

    Engine::Handle<Engine::Object> LoadAsset(const std::string& name, Engine::TypeTest type) override;

private:
    std::vector<Engine::Asset*> assets;
};

} // namespace Tessarine::Bundles
