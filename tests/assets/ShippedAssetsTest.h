#pragma once

#include <deque>
#include <set>

#include "engine/assets/Resources.h"
#include "engine/io/Files.h"
#include "support/GameTest.h"

namespace Testing {

/// The game at its title, and every library that ships: the resources and each bundle.
class ShippedAssetsTest : public GameTest {
protected:
    void SetUp() override
    {
        BootToTitle();
        libraries.push_back(&Engine::Resources::Library());
        for (const std::string& folder : BundleFolders()) {
            Engine::AssetLibrary& bundle = bundles.emplace_back(std::vector{&Engine::Resources::Library()});
            bundle.AddFolder(folder);
            libraries.push_back(&bundle);
        }
    }

    std::vector<Engine::AssetLibrary*> libraries;

private:
    static std::set<std::string> BundleFolders()
    {
        constexpr std::string_view SUFFIX = ".bundle/";
        std::set<std::string> folders;
        for (const std::string& path : Engine::Files::ListRecursive(Engine::Files::ProgramDirectory() + "/../assets")) {
            if (const size_t position = path.find(SUFFIX); position != std::string::npos) {
                folders.insert(path.substr(0, position + SUFFIX.size() - 1));
            }
        }
        return folders;
    }

    std::deque<Engine::AssetLibrary> bundles;
};

} // namespace Testing
