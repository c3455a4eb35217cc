#include "engine/bundles/Bundle.h"

#include "engine/assets/Resources.h"
#include "engine/crypto/Crypto.h"
#include "engine/scene/Template.h"

namespace Engine {

namespace {

std::vector<AssetLibrary*> FallbacksFor(const std::vector<Bundle*>& dependencies)
{
    std::vector<AssetLibrary*> libraries;
    for (Bundle* dependency : dependencies) {
        libraries.push_back(&dependency->Library());
    }
    libraries.push_back(&Resources::Library());
    return libraries;
}

} // namespace

Bundle& Bundle::Open(std::string bytes, const std::vector<Bundle*>& dependencies)
{
    using Identity = std::pair<std::string, std::vector<Bundle*>>;
    static auto& opened = *new std::map<Identity, std::unique_ptr<Bundle>>;

    std::unique_ptr<Bundle>& bundle = opened[{Crypto::Hash(Crypto::Digest::Sha256, bytes), dependencies}];
    if (!bundle) {
        bundle.reset(new Bundle(std::move(bytes), dependencies));
    }
    return *bundle;
}

Bundle::Bundle(std::string bytes, const std::vector<Bundle*>& dependencies)
    : archive(std::move(bytes)), library(FallbacksFor(dependencies))
{
    for (const std::string& path : archive.Paths()) {
        library.AddFile({path, [this, path] { return archive.Read(path); }});
    }
}

Handle<Object> Bundle::Load(std::string_view name, TypeTest accepts)
{
    const Handle<Object> exact = LoadExactly(name, accepts);
    return exact ? exact : LoadExactly(AssetFile{std::string(name), {}}.Stem(), accepts);
}

Handle<Object> Bundle::LoadExactly(std::string_view name, TypeTest accepts)
{
    if (Asset* asset = library.Load(name, accepts)) {
        return asset;
    }
    const Template* tree = library.Load<Template>(name);
    return tree && tree->Root() && accepts(*tree->Root()) ? tree->Root() : nullptr;
}

} // namespace Engine
