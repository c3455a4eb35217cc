/*
 * Starts the game and gives derived tests a list of asset libraries to walk through, the shared
 * one first and then one for each bundle folder found on disk. The game must be at its title
 * before the event's strings are fetched, since that goes through its localizer and bundle
 * manager. The fetched table is merged into the localizer, so that the event's ids can be looked
 * up there too.
 */
#pragma once

#include <deque>
#include <set>

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/Language.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "support/GameTest.h"

namespace Testing {

/// The game at its title, and every library that ships: the resources and each bundle.
class ShippedAssetsTest : public GameTest {
protected:
    void SetUp() override
    {
        BootToTitle();
        AdoptEventStrings();
        libraries.push_back(&Engine::Resources::Library());
        for (const std::string& folder : BundleFolders()) {
            // A deque leaves its elements in place as it grows at the end, so the pointers put
            // into libraries stay valid. A vector could move them.
            Engine::AssetLibrary& bundle = bundles.emplace_back(std::vector{&Engine::Resources::Library()});
            bundle.AddFolder(folder);
            libraries.push_back(&bundle);
        }
    }

    std::vector<Engine::AssetLibrary*> libraries;

private:
    /// The live event's table, which holds the game's texts and its own.
    static void AdoptEventStrings()
    {
        // Static, because the callback is a plain function pointer, and so its lambda can capture
        // nothing.
        static Engine::Handle<Engine::TextAsset> table;
        void (*onLoaded)(const std::string&, Engine::Handle<Engine::TextAsset>) = [](const std::string&, auto text) {
            table = text;
        };
        Tessarine::ILocalizer& localizer = Tessarine::App::Localizer();
        Tessarine::Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::TextAsset>(
            "event_" + localizer.CurrentLanguage().LanguageFile, onLoaded);
        // On a timeout this returns before the empty handle is read below.
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(table); }));
        localizer.UpdateDictionaryWithEventStrings(Engine::ParseJson(table->text));
    }

    static std::set<std::string> BundleFolders()
    {
        constexpr std::string_view SUFFIX = ".bundle/";
        std::set<std::string> folders;
        for (const std::string& path : Engine::Files::ListRecursive(Engine::Files::ProgramDirectory() + "/../assets")) {
            if (const size_t position = path.find(SUFFIX); position != std::string::npos) {
                // Cuts after the folder's name and before the slash: a/x.bundle/b.json gives
                // a/x.bundle, and the set keeps it once however many files it holds.
                folders.insert(path.substr(0, position + SUFFIX.size() - 1));
            }
        }
        return folders;
    }

    std::deque<Engine::AssetLibrary> bundles;
};

} // namespace Testing
