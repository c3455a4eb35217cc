/*
 * Exercises the storage helpers that sit on plain files: a versioned cache, a prefixed object
 * store, a file system wrapper, local settings, signatures and encrypted files. Many tests write
 * through a helper, then overwrite the file behind its back with Files::Write and read again. The
 * cache, the store and the encrypted files answer damage with nullopt, while the file system
 * wrapper throws. The encrypted files also depend on a signature index, which Initialize reads
 * again.
 */
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/time/Clock.h"
#include "profile/files/Cache.h"
#include "profile/files/Encoders.h"
#include "profile/files/FileSecurityProvider.h"
#include "profile/files/FileSystem.h"
#include "profile/save/LocalPlayerSettings.h"
#include "support/ServicesTest.h"

namespace {

using namespace Kestro::Security;
using namespace Tessarine;
namespace Files = Engine::Files;
using Status = FileSecurityProvider::SecurityStatus;

using ProfileFilesTest = Testing::ServicesTest;

TEST_F(ProfileFilesTest, TheCacheKnowsVersionsAndTreatsDamageAsAbsence)
{
    PersistantDataCache& cache = Cache::Instance();
    cache.AddObject("Key", std::string("text"), 7);
    EXPECT_EQ(cache.GetObject<std::string>("Key"), "text");
    // The stored type has to match as well as the key: text that is asked for as an int counts as
    // absent and is not converted.
    EXPECT_EQ(cache.GetObject<int>("Key"), std::nullopt);
    EXPECT_TRUE(cache.ContainsObject("Key", 7));
    EXPECT_FALSE(cache.ContainsObject("Key", 8));
    EXPECT_EQ(cache.GetObjectDate("Key"), Engine::Clock::UtcNow());

    // JSON that breaks off in the middle, as after an interrupted write. The cache must look at
    // the file again here, and not answer from what it was given above.
    Files::Write(Files::DataPath("Cache/Key"), R"({"type":)");
    EXPECT_FALSE(cache.ContainsObject("Key"));
    EXPECT_EQ(cache.GetObject<std::string>("Key"), std::nullopt);
    cache.Clear();
    EXPECT_EQ(cache.GetObjectVersion("Key"), std::nullopt);
}

TEST_F(ProfileFilesTest, TheObjectStoreKeepsContainersUnderItsPrefix)
{
    const OrreryFilePersistor store("mine_");
    const std::vector<std::string> queue = {"a", "b"};
    store.Write("queue", queue);
    // The file name is the prefix followed by the key, so "mine_" and "queue" give "mine_queue".
    EXPECT_TRUE(Files::Exists(Files::DataPath("mine_queue")));
    EXPECT_EQ(store.Read<std::vector<std::string>>("queue"), queue);

    // As another compiler has named the type.
    Files::Write(Files::DataPath("mine_key"),
                 R"({"type": "basic_string<char, traits, debug<char> >", "value": "0.5"})");
    EXPECT_EQ(store.Read<std::string>("key"), "0.5");
    // The value is still good text, but a type that is a number can't be matched, so the whole
    // entry counts as absent.
    Files::Write(Files::DataPath("mine_key"), R"({"type": 7, "value": "0.5"})");
    EXPECT_EQ(store.Read<std::string>("key"), std::nullopt);
}

TEST_F(ProfileFilesTest, TheFileSystemCopiesAndSearchesAndThrowsOnFailure)
{
    using Kestro::Utilities::FileSystem;
    const FileSystem files;
    const std::string top = Files::DataPath("top");
    files.WriteAllBytesToFile(top + "/inner/a.bin", {0, 255});
    // The last argument forbids overwriting: the first copy succeeds because b.txt doesn't exist
    // yet, and the same call fails once it does.
    files.CopyFile(top + "/inner/a.bin", top + "/b.txt", false);
    EXPECT_ANY_THROW(files.CopyFile(top + "/inner/a.bin", top + "/b.txt", false));
    EXPECT_ANY_THROW(files.LoadFile(top + "/missing"));

    EXPECT_THAT(files.LoadFileBinary(top + "/b.txt"), testing::ElementsAre(0, 255));
    // The search descends into "inner" and matches the pattern against the names, so b.txt is left
    // out. The paths come back in full, beginning with the folder that was searched.
    EXPECT_THAT(files.GetFiles(top, "*.bin", FileSystem::SearchOption::AllDirectories),
                testing::ElementsAre(top + "/inner/a.bin"));
    EXPECT_THAT(files.GetDirectories(top), testing::ElementsAre(top + "/inner"));
}

TEST_F(ProfileFilesTest, LocalSettingsAreWrittenAtOnce)
{
    LocalPlayerSettings::SetRedeemedFromHurry(true);
    LocalPlayerSettings::SetTestUserTag("tester");
    // Reading the preferences anew drops whatever was held in memory, so the checks below pass
    // only if the setters have stored their values already.
    Engine::Preferences::Reload();
    EXPECT_TRUE(LocalPlayerSettings::GetRedeemedFromHurry());
    EXPECT_EQ(LocalPlayerSettings::GetTestUserTag(), "tester");
}

TEST_F(ProfileFilesTest, SignaturesAreStandardAndComparedExactly)
{
    const std::string text = "what do ya want for nothing?";
    const auto verify = [&](const char* signature) {
        return HMACEncoder::VerifySignature(text, "Jefe", signature, HMACEncoder::Algorithm::HAMC_SHA256, true);
    };
    // This is a widely published test vector for HMAC-SHA256, in Base64. Matching it shows that
    // the result agrees with other implementations, and not just with itself.
    EXPECT_TRUE(verify("W9zBRr9gdU5qBCQmCJV1x1oAPwidJzmDnexYuWTsOEM="));
    // Only the case of the first letter differs. Base64 distinguishes case, so this is another
    // signature and has to fail.
    EXPECT_FALSE(verify("w9zBRr9gdU5qBCQmCJV1x1oAPwidJzmDnexYuWTsOEM="));
}

TEST_F(ProfileFilesTest, AProtectedFileReadsBackUntilItOrTheIndexIsTamperedWith)
{
    FileSecurityProvider& provider = FileSecurityProvider::Instance();
    const std::string path = Files::DataPath("secret");
    EXPECT_EQ(provider.Status(), Status::Unprotected);
    provider.EncyptFileContent("treasure", path, {.async = true});
    // An asynchronous write isn't finished when the call returns, so a few steps have to pass
    // before the file can be read.
    Step(3);
    EXPECT_THAT(*Files::Read(path), testing::Not(testing::HasSubstr("treasure")));
    EXPECT_EQ(provider.DecryptFileContent(path, {}), "treasure");

    provider.Initialize();
    EXPECT_EQ(provider.Status(), Status::Normal);
    EXPECT_EQ(provider.DecryptFileContent(path, {}), "treasure");
    // Damage to one file costs that file alone: reading it gives nothing and also deletes it.
    Files::Write(path, "{}");
    EXPECT_EQ(provider.DecryptFileContent(path, {}), std::nullopt);
    EXPECT_FALSE(Files::Exists(path));

    provider.EncyptFileContent("treasure", path, {});
    // Here the index is damaged and the protected file is intact. The provider then refuses to
    // decrypt but leaves the file in place, unlike the case above.
    Files::Write(Files::DataPath("signature.enc"), "{}");
    provider.Initialize();
    EXPECT_EQ(provider.Status(), Status::Breached);
    EXPECT_EQ(provider.DecryptFileContent(path, {}), std::nullopt);
    EXPECT_TRUE(Files::Exists(path));
}

} // namespace
