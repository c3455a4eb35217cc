/*
 * Tests the loading of assets from bundles that come with the app, from a test server or from the
 * cache on disk. A test packages some bundles, publishes others with their list, starts the
 * manager and loads an asset, whose text, such as "a v2", tells which bundle and version answered.
 * Package and Publish come before StartManager when the manager is to find them at its start, and
 * restarting it stands for a new run of the app that keeps the cache. An asset must be unloaded
 * before its bundle can be fetched again, because a loaded bundle goes on serving.
 */
#include "content/bundles/BundleTest.h"

#include "content/bundles/RemoteAssetBundleAssetLoader.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"

using namespace Engine;
using namespace Tessarine::Bundles;
using testing::ElementsAre;

namespace {

/// Notes each answer as "tag:text".
class Caller : public Tracked {
public:
    Caller(std::string tag, std::vector<std::string>& answers) : tag(std::move(tag)), answers(answers) {}

    // The delegate is tied to this object, so an answer that comes after the caller is gone is
    // dropped.
    CompleteDelegate Handler() { return {this, &Caller::OnLoaded}; }

private:
    void OnLoaded(const std::string&, Handle<TextAsset> asset)
    {
        answers.push_back(tag + ":" + (asset ? asset->text : ""));
    }

    std::string tag;
    std::vector<std::string>& answers;
};

class BundleLoaderTest : public Testing::BundleTest {
protected:
    Handle<AssetBundleAssetLoader> Loader() const { return manager->Owner().Find<AssetBundleAssetLoader>(); }

    static void FlipAByte(const std::string& path)
    {
        std::string bytes = Files::Read(path).value();
        // Changes one bit of the second byte after the entry's name, which must occur in the file.
        // The length stays the same, so only a check of the contents can notice the damage.
        bytes[bytes.find("Text.txt") + std::strlen("Text.txt") + 1] ^= 1;
        Files::Write(path, bytes);
    }

    // Declared before the callers that refer to it: members are destroyed in reverse order, so it
    // outlives them.
    std::vector<std::string> answers;
    Caller first{"first", answers};
    Caller second{"second", answers};
};

} // namespace

TEST_F(BundleLoaderTest, PackagedContentNeedsNoNetwork)
{
    Package({{"a"}});
    SetOnline(false);
    StartManager();
    EXPECT_FALSE(manager->CanDownload());
    EXPECT_TRUE(manager->IsBundlePackaged("aText"));
    EXPECT_EQ(LoadText("aText"), "a v1");
    EXPECT_THAT(server.Requests(), testing::IsEmpty());

    // The manager notices the network without a restart, and its first request is for the concept
    // file.
    SetOnline(true);
    Step(2);
    EXPECT_TRUE(manager->CanDownload());
    EXPECT_EQ(server.Requests().at(0).path, "/live/assetbundles/android/release/main/1.0.0.1/zip/ConceptFile.txt");
}

TEST_F(BundleLoaderTest, OnlyABundleOfAnotherVersionIsDownloaded)
{
    Package({{"same", 4}, {"older", 4}, {"unlisted"}});
    Publish({{"same", 4}, {"older", 3}, {"new"}});
    StartManager();
    // Any difference of version leads to a download, even to a lower one: 4 is packaged and 3 is
    // published, so 3 is fetched. A bundle unknown to the server is served from the package.
    for (const auto& [name, text, downloads] : {std::tuple("same", "same v4", 0u),
                                                {"older", "older v3", 1},
                                                {"unlisted", "unlisted v1", 0},
                                                {"new", "new v1", 1}}) {
        EXPECT_EQ(LoadText(name + std::string("Text")), text);
        EXPECT_EQ(Downloads(name), downloads) << name;
    }
    // False although the packaged copy has just served it, since the server lists this bundle as
    // well.
    EXPECT_FALSE(manager->IsBundlePackaged("sameText"));
    EXPECT_TRUE(manager->IsBundlePackaged("unlistedText"));
}

TEST_F(BundleLoaderTest, ANewerBundleIsDownloadedOnceAndThenComesFromTheCache)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v2");

    server.Start();
    Settings::Set("server", server.Url());
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v2");

    // Without a network, the list and the bundle kept from the last run still give version 2, not
    // the packaged 1.
    SetOnline(false);
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v2");
    EXPECT_EQ(Downloads("a"), 1u);

    Publish({{"a", 3}});
    SetOnline(true);
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v3");
    // Version 3 has taken the place of version 2; old versions don't pile up.
    EXPECT_EQ(Files::ListRecursive(Files::DataPath("BundleCache")).size(), 1u);
}

TEST_F(BundleLoaderTest, AnArchiveOfAnotherVersionThanIsListedServesButIsNotKept)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    const std::string bundle = PublishedFolder() + "a";
    const std::string newer = Files::Read(bundle).value();
    // The list still promises version 2 while its archive is away.
    Files::Delete(bundle);
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v1") << "the list has arrived before the bundle";

    Files::Write(bundle, newer);
    manager->UnloadAsset("aText");
    EXPECT_EQ(LoadText("aText"), "a v2");
    manager->UnloadAsset("aText");
    EXPECT_EQ(LoadText("aText"), "a v2");
    // Three loads made two downloads: once the listed version had arrived it was kept, and the
    // last load asked the server for nothing.
    EXPECT_EQ(Downloads("a"), 2u);
}

TEST_F(BundleLoaderTest, DamagedCachesCountAsAbsent)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    StartManager();
    LoadText("aText");

    // The damaged bundle must be recognised and fetched again, which makes the second download.
    FlipAByte(Files::ListRecursive(Files::DataPath("BundleCache")).at(0));
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v2");
    EXPECT_EQ(Downloads("a"), 2u);

    // Offline and without a readable list from the server, the packaged list decides. It names
    // version 1, although version 2 lies in the bundle cache.
    Files::Write(Files::DataPath("Cache/ConceptFile"), "rubbish");
    SetOnline(false);
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v1");
}

TEST_F(BundleLoaderTest, WithoutTheServersConceptFileThePackagedContentServes)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    // The troubles add up from round to round, so the stopped server, which isn't started again,
    // comes last.
    const std::pair<std::function<void()>, std::string> troubles[] = {
        {[&] { server.Hang("ConceptFile"); }, "Timeout"},
        {[&] { server.Fail("ConceptFile", 503); }, "503"},
        {[&] { server.Stop(); }, "connect"},
    };
    for (const auto& [trouble, error] : troubles) {
        trouble();
        StartManager();
        EXPECT_EQ(LoadText("aText"), "a v1");
        // The text has been served by now, while the concept file is still being tried. Its
        // failure is awaited only afterwards and shows one retry.
        records.clear();
        ASSERT_TRUE(StepUntil([&] { return !records.empty(); }));
        EXPECT_EQ(records[0].BundleName(), "Concept File");
        EXPECT_EQ(records[0].RetryCount(), 1u);
        EXPECT_THAT(records[0].Error(), testing::HasSubstr(error));
        EXPECT_FALSE(manager->CanDownload());
    }
}

TEST_F(BundleLoaderTest, ThePackagedCopyStandsInForADownloadThatFailsUntilTheNextLoad)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    StartManager();
    // The final 1 limits each trouble to a single request. A retry within the same load would
    // therefore succeed and give version 2; getting version 1 shows that the packaged copy steps
    // in at once.
    const std::function<void()> troubles[] = {
        [&] { server.Fail("/zip/a", 500, 1); },
        [&] { server.Hang("/zip/a", 1); },
        [&] { server.Garble("/zip/a", "no archive", 1); },
    };
    for (const auto& trouble : troubles) {
        trouble();
        EXPECT_EQ(LoadText("aText"), "a v1");
        manager->UnloadAsset("aText");
    }
    EXPECT_EQ(LoadText("aText"), "a v2");
}

TEST_F(BundleLoaderTest, ASilentServerIsWaitedForOnceAndThenOnlyBriefly)
{
    Package({{"a", 1}, {"b", 1}});
    Publish({{"a", 2}, {"b", 2}, {"c"}});
    StartManager();
    server.Hang("/zip/");
    const auto secondsFor = [this](const std::string& name, const std::string& text) {
        EXPECT_EQ(LoadText(name + "Text"), text);
        return std::ranges::find(records, name, &AssetBundleDownloadData::BundleName)->DownloadTime().TotalSeconds();
    };
    // With a packaged copy at hand, the first silence is waited out for 5 seconds and later ones
    // for half a second. Bundle c has no copy and gets the full patience.
    EXPECT_NEAR(secondsFor("a", "a v1"), 5, 0.1);
    EXPECT_NEAR(secondsFor("b", "b v1"), 0.5, 0.1);
    EXPECT_GT(secondsFor("c", "nothing"), 10) << "it has no copy to use";
    server.Heal();
    // The packaged copy of b is still loaded and would answer again without this.
    manager->UnloadAsset("bText");
    EXPECT_EQ(LoadText("bText"), "b v2");
}

TEST_F(BundleLoaderTest, ThePackagedCopyNeedsNoneOfTheServersNewDependencies)
{
    Package({{"a", 1}});
    // Only version 2 of a depends on the new bundle. Falling back to version 1 must drop that
    // dependency too, or its failure would take a down with it.
    Publish({{"a", 2, {"new"}}, {"new"}});
    StartManager();
    server.Fail("/zip/new");
    const auto prefab = Load<SceneObject>("aPrefab");
    EXPECT_EQ(LoadText("aText"), "a v1");
    // Both assets hold the bundle, so it goes, and the prefab with it, only after the second
    // unload.
    manager->UnloadAsset("aText");
    manager->UnloadAsset("aPrefab");
    EXPECT_FALSE(prefab);
    server.Heal();
    EXPECT_EQ(LoadText("aText"), "a v2");
}

TEST_F(BundleLoaderTest, AfterAnUpdateWithoutANetworkTheOlderListOfTheServerIsForgotten)
{
    Package({{"a", 1}});
    Publish({{"a", 2}});
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v2");

    // The later date marks an update of the app. Offline, the cached list would otherwise still
    // win and ask for version 2.
    Package({{"a", 3}}, "2020-02-01");
    SetOnline(false);
    StartManager();
    EXPECT_EQ(LoadText("aText"), "a v3");
}

TEST_F(BundleLoaderTest, ABadConceptFileFromTheServerIsIgnored)
{
    Package({{"a", 1}});
    // Bundle a depends on itself, which makes the whole list unusable, so no download is even
    // tried.
    Publish({{"a", 2, {"a"}}});
    StartManager();
    EXPECT_THAT(records, testing::IsEmpty());
    EXPECT_FALSE(manager->CanDownload());
    EXPECT_EQ(LoadText("aText"), "a v1");
}

TEST_F(BundleLoaderTest, AnUnreadablePackagedConceptFileIsFatalAndSaysSo)
{
    // Nothing was packaged, so the manager has no list to start from. It stays uninitialized and
    // shows a way to quit.
    Testing::ExpectError("packaged concept file");
    StartManager();
    EXPECT_FALSE(manager->Initialized());
    FindObject("Quit")->Find<Button>()->Click();
    EXPECT_TRUE(World::Instance().IsQuitRequested());
}

TEST_F(BundleLoaderTest, ATimeOutIsRetriedOnce)
{
    // An empty package lets the manager start but leaves no copy to fall back on, so a bundle that
    // times out is worth a retry.
    Package({});
    Publish({{"a"}});
    StartManager();
    server.Hang("/zip/a", 1);
    EXPECT_EQ(LoadText("aText"), "a v1");
    EXPECT_EQ(records.back().RetryCount(), 1u);
    // The time covers both tries: about 8 seconds of silence and then a quick success.
    EXPECT_NEAR(records.back().DownloadTime().TotalSeconds(), 8, 0.1);

    Publish({{"b"}});
    StartManager();
    // No limit is given this time, so the retry hangs as well and the load ends with nothing.
    server.Hang("/zip/b");
    EXPECT_EQ(LoadText("bText"), "nothing");
    EXPECT_EQ(records.back().Error(), "Timeout");
}

TEST_F(BundleLoaderTest, ACorruptDownloadFailsCleanlyAndALaterTryWorks)
{
    Package({});
    Publish({{"a"}});
    FlipAByte(PublishedFolder() + "a");
    StartManager();
    // These two loads and the one below wait for the same bundle. When it fails, all their
    // references have to be released, or the single unload at the end would not free it.
    manager->LoadAsset<SceneObject>("aPrefab", nullptr);
    manager->LoadAsset<SceneObject>("aPrefab", nullptr);
    EXPECT_EQ(LoadText("aText"), "nothing");
    // A damaged archive must not reach the cache, where later loads would find it.
    EXPECT_THAT(Files::ListRecursive(Files::DataPath("BundleCache")), testing::IsEmpty());

    Publish({{"a"}});
    const auto prefab = Load<SceneObject>("aPrefab");
    ASSERT_TRUE(prefab);
    manager->UnloadAsset("aPrefab");
    EXPECT_FALSE(prefab) << "the failed load still holds the bundle";
}

TEST_F(BundleLoaderTest, ThreeDownloadsRunAtOnceAndTheRestWait)
{
    Package({});
    Publish({{"a"}, {"b"}, {"c"}, {"d", 9}});
    StartManager();
    for (const std::string name : {"a", "b", "c"}) {
        server.Delay("/zip/" + name, 2);
        manager->LoadAsset<TextAsset>(name + "Text", first.Handler());
    }
    manager->LoadAsset<TextAsset>("dText", second.Handler());
    StepSeconds(1.5);
    // The three slow downloads take 2 seconds each, so after 1.5 they still fill the places and d
    // hasn't been requested.
    EXPECT_EQ(Downloads("d"), 0u);
    EXPECT_TRUE(StepUntil([&] { return answers.size() == 4; }));
    EXPECT_THAT(answers, testing::Contains("second:d v9"));
}

TEST_F(BundleLoaderTest, CallersShareALoadAndMayWithdrawOrVanish)
{
    Testing::ExpectError("careless");
    Package({{"a"}});
    StartManager();
    Caller withdrawn("withdrawn", answers);
    manager->LoadAsset<TextAsset>("aText", first.Handler());
    manager->LoadAsset<TextAsset>("aText", withdrawn.Handler());
    // The temporary caller dies at the end of this statement, before the answer comes.
    manager->LoadAsset<TextAsset>("aText", Caller("gone", answers).Handler());
    // An exception from one handler is logged and must not keep the next caller from its answer.
    manager->LoadAsset<TextAsset>("aText", {this, [](auto&&...) { throw std::runtime_error("careless"); }});
    manager->LoadAsset<TextAsset>("aText", second.Handler());
    // Handler makes a new delegate here, so requests are matched by object and method.
    manager->UnregisterRequest("aText", withdrawn.Handler());
    Step(2);
    EXPECT_THAT(answers, ElementsAre("first:a v1", "second:a v1"));

    answers.clear();
    manager->LoadAsset<TextAsset>("aText", first.Handler());
    manager->LoadAsset<TextAsset>("unknown", second.Handler());
    // No step is needed: a loaded asset and an unknown concept are both answered within the call.
    EXPECT_THAT(answers, ElementsAre("first:a v1", "second:"));
}

TEST_F(BundleLoaderTest, ABundleGoesWithItsLastReferenceAndTakesItsDependencies)
{
    Package({{"a", 1, {"shared"}}, {"b", 1, {"shared"}}, {"shared"}});
    StartManager();
    const auto prefab = Load<SceneObject>("aPrefab");
    Load<SceneObject>("aPrefab");
    const auto shared = Load<SceneObject>("sharedPrefab");
    manager->UnloadAsset("sharedPrefab");
    manager->UnloadAsset("aPrefab");
    // Loading a twice took two references, so one unload leaves it alive. The shared bundle lives
    // on through a, though its own reference is gone.
    EXPECT_TRUE(prefab && shared);

    // Preparing b takes hold of the shared bundle before a lets go, so the dependency survives the
    // change.
    manager->PrepareLoadAsset("bPrefab");
    manager->UnloadAsset("aPrefab");
    EXPECT_FALSE(prefab);
    EXPECT_TRUE(shared);

    EXPECT_TRUE(Load<SceneObject>("bPrefab"));
    // One unload is enough after preparing and loading: the load took over the prepared reference
    // instead of adding another.
    manager->UnloadAsset("bPrefab");
    EXPECT_FALSE(shared);
    EXPECT_TRUE(Load<SceneObject>("aPrefab"));
}

TEST_F(BundleLoaderTest, AFailedDependencyFailsItsUserWithoutADownload)
{
    Package({});
    Publish({{"a", 1, {"good", "bad"}}, {"good"}, {"bad"}});
    server.Fail("/zip/bad");
    StartManager();
    EXPECT_EQ(LoadText("aText"), "nothing");
    // The archive of a is fine, but it isn't requested once a dependency has failed.
    EXPECT_EQ(Downloads("a"), 0u);
}

TEST_F(BundleLoaderTest, LoadsASceneOnlyFromABundleThatArrived)
{
    Testing::ExpectError("brokenScene");
    Package({{"a"}, {"broken"}});
    // The bundle stays listed but can't be opened, so asking for its scene must log an error and
    // leave the world as it is.
    Files::Write(PackagedFolder() + "broken", "not an archive");
    SetOnline(false);
    StartManager();
    manager->LoadScene("brokenScene");
    Step(3);
    EXPECT_FALSE(FindObject("Tree"));
    manager->LoadScene("aScene");
    Step(3);
    EXPECT_TRUE(FindObject("Tree"));
}

TEST_F(BundleLoaderTest, BatchesComeFromTheLoaderButNotThroughTheManager)
{
    Package({{"a"}});
    StartManager();
    const auto note = [this](const std::string&, const std::vector<Handle<Object>>& assets) {
        for (const auto& asset : assets) {
            answers.push_back(asset.As<TextAsset>()->text);
        }
    };
    // The manager refuses batches with an exception, so the same request goes to the loader
    // directly.
    EXPECT_THROW(manager->LoadAssets<TextAsset>("aBoth", {this, note}), std::logic_error);
    Loader()->LoadAssets<TextAsset>("aBoth", {this, note});
    Step(2);
    EXPECT_THAT(answers, ElementsAre("other", "a v1"));
}

TEST_F(BundleLoaderTest, AnImmediateUnloadFollowsTheAnswer)
{
    Package({{"a"}});
    StartManager();
    Handle<SceneObject> prefab;
    // The flag asks for an unload right after the answer. The handler does receive the prefab, and
    // the handle it kept is empty afterwards; WasGiven tells this apart from a load that never
    // succeeded.
    Loader()->LoadAsset<SceneObject>(
        "aPrefab", true, {this, [&](const std::string&, Handle<SceneObject> loaded) { prefab = loaded; }}, {});
    Step(2);
    EXPECT_TRUE(prefab.WasGiven());
    EXPECT_FALSE(prefab);
}

TEST_F(BundleLoaderTest, TheScenesOwnObjectsAnswerFirst)
{
    Package({{"a"}});
    StartManager();
    // The scene's list maps aPrefab to its own child Local. The entry for aText names no resource,
    // so that asset still comes from the bundle.
    Build(R"({"tag": "HybridAssetList", "children": {"Local": {}}, "HybridAssetList": {"bundleOverrides":
        [{"ConceptId": "aPrefab", "Resource": "Local"}, {"ConceptId": "aText"}]}})");
    manager->LoadAsset<SceneObject>(
        "aPrefab", {this, [&](const std::string&, Handle<SceneObject> object) { answers.push_back(object->Name()); }},
        {this, [&](const std::string&, float progress) { answers.push_back(fmt::format("{}", progress)); }});
    // The answer comes within the call, with full progress reported before the object.
    EXPECT_THAT(answers, ElementsAre("1", "Local"));
    EXPECT_EQ(LoadText("aText"), "a v1");
}

TEST_F(BundleLoaderTest, EveryConceptOfTheGameLoads)
{
    // Drops the settings of the test, so that the game's own packaged content is used. Being
    // offline, it has to be complete without the server.
    Settings::Reset();
    SetOnline(false);
    StartManager();
    const ConceptFile file(Files::Read(PackagedFolder() + ConceptFile::FileName).value());
    for (const std::string& conceptID : file.ConceptIDs()) {
        EXPECT_TRUE(Load<Object>(conceptID)) << conceptID;
    }
}
