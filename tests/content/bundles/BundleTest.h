#pragma once

#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/ConceptFile.h"
#include "engine/assets/Asset.h"
#include "engine/bundles/ZipArchive.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "standins/server/Server.h"
#include "support/ServicesTest.h"

namespace Testing {

/// A bundle manager over packaged and published content that the test makes up.
class BundleTest : public ServicesTest, public Engine::Tracked {
protected:
    using Manager = Tessarine::Bundles::AssetBundleManager;

    /// Bundle "a" holds the concepts "aText" (which reads "a v1" at version 1), "aPrefab", "aScene" and "aBoth".
    struct Sample {
        std::string name;
        int version = 1;
        std::vector<std::string> dependencies = {};
    };

    BundleTest()
    {
        // The server address and the packaged folder are in the settings before StartManager can
        // build a manager.
        server.Start();
        Engine::Settings::Set("server", server.Url());
        Engine::Settings::Set("streamingAssets", ScratchDirectory() + "/streaming");
        Manager::BundleDownloadEvent().Add(this, [this](const auto& record) { records.push_back(record); });
    }

    ~BundleTest() override
    {
        // This body runs before the members are destroyed, so requests are cancelled while the
        // server and the records still exist.
        Engine::Http::CancelAll();
        Engine::Settings::Reset();
    }

    static std::string PackagedFolder() { return Tessarine::Bundles::ConceptFile::StreamingAssetsFullPath(); }
    std::string PublishedFolder() const { return server.DataDirectory() + "/bundles/"; }
    // The date can vary here but not in Publish, so a test can make the packaged concept file
    // older or newer than the published one.
    void Package(const std::vector<Sample>& samples, const std::string& date = LAUNCH_DAY)
    {
        Write(PackagedFolder(), samples, date);
    }
    void Publish(const std::vector<Sample>& samples) { Write(PublishedFolder(), samples, LAUNCH_DAY); }

    /// As a new run of the game does. The packaged concept file and a prompt server's are read when it returns.
    void StartManager()
    {
        // A second call destroys the earlier manager at once, so that two of them never run side
        // by side.
        if (manager) {
            Engine::DestroyNow(manager->Owner());
        }
        manager = Build(R"({"AssetBundleManager": {}, "RemoteAssetBundleAssetLoader": {}})")->Find<Manager>();
        manager->Owner().KeepAcrossScenes();
        manager->Configure(*services, "Live", "android");
        Step(3);
    }

    void SetOnline(bool online)
    {
        using Tessarine::NetworkMonitorStatus;
        // The event goes last, so that a listener which reacts to it at once finds the phone and
        // the HTTP layer already switched.
        phone.Network().SetOnline(online);
        Engine::Http::SetOffline(!online);
        services->EventManager().SendEvent(
            Tessarine::Events::NetworkMonitorEvent{online ? NetworkMonitorStatus::Wifi : NetworkMonitorStatus::None});
    }

    template <class T>
    Engine::Handle<T> Load(const std::string& conceptID)
    {
        // The callback shares ownership of the result, because a load that outlasts the wait could
        // still complete after this method has returned. The optional tells "not called yet" from
        // "called with a null asset".
        const auto result = std::make_shared<std::optional<Engine::Handle<T>>>();
        manager->LoadAsset<T>(conceptID,
                              {this, [result](const std::string&, Engine::Handle<T> asset) { *result = asset; }});
        EXPECT_TRUE(StepUntil([&] { return result->has_value(); })) << conceptID << " never completed";
        return result->value_or(nullptr);
    }

    std::string LoadText(const std::string& conceptID)
    {
        // A null asset becomes the word "nothing", so tests can compare plain strings. With the
        // sample {"a", 2}, "aText" reads "a v2".
        const auto asset = Load<Engine::TextAsset>(conceptID);
        return asset ? asset->text : "nothing";
    }

    std::size_t Downloads(const std::string& file) const { return server.Requests("/zip/" + file).size(); }

    // Declared before the manager, so it is destroyed after it.
    StandIns::Server server{ScratchDirectory() + "/server"};
    // Null until StartManager has run, and Load dereferences it.
    Engine::Handle<Manager> manager;
    std::vector<Tessarine::Bundles::AssetBundleDownloadData> records;

private:
    static constexpr const char* LAUNCH_DAY = "2020-01-01";

    static void Write(const std::string& folder, const std::vector<Sample>& samples, const std::string& date)
    {
        Engine::Json file = {{"Header", {{"Date", date}}}};
        for (const auto& [name, version, dependencies] : samples) {
            // The bundle and concept lists come into being with the first push, so with no samples
            // the file holds just its header.
            file["Bundles"].push_back({{"Name", name}, {"Version", version}, {"Dependencies", dependencies}});
            const auto list = [&](const std::string& kind, const std::vector<std::string>& assets) {
                file["Concept IDs"].push_back({{"ID", name + kind}, {"Bundle", name}, {"Assets", assets}});
            };
            list("Text", {"Text"});
            list("Prefab", {"Prefab"});
            list("Scene", {"Scenes/Glade.scene"});
            // This concept names two assets, "Other" before "Text", where the others name one.
            list("Both", {"Other", "Text"});
            const Engine::ZipArchive::Entries files = {
                {"Text.txt", fmt::format("{} v{}", name, version)},
                {"Other.txt", "other"},
                {"All.templates.json", R"({"Prefab": {"anchor": "stretch"}})"},
                {"Glade.scene.json", R"({"children": {"Tree": {}}})"},
            };
            Engine::Files::Write(folder + name, Engine::ZipArchive::Pack(files, std::to_string(version)));
        }
        Engine::Files::Write(folder + "ConceptFile.txt", file.dump());
    }
};

} // namespace Testing
