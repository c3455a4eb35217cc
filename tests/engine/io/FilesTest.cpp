/*
 * Checks file access, saved preferences and settings against real files below the data folder. The
 * file tests provoke failures through the system itself, with a size limit, permission bits and a
 * change of user, and undo the limit and the user before they check the results, so that later
 * tests are not affected. The preference and setting tests write a file or save values, then read
 * them back through the typed getters.
 */
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Settings.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>

using namespace Engine;

TEST(Files, AWriteThatFailsLeavesTheOldContentsAndNoDraft)
{
    const std::string path = Files::DataPath("saves/profile.txt");
    const std::string old("a\0b", 3);
    ASSERT_TRUE(Files::Write(path, old));

    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops, to 1 MiB against the 2 MiB written; the hard limit stays, so the
    // old value can be put back.
    const rlimit fullDisk{1 << 20, before.rlim_max};
    // Going over the limit raises this signal, which would end the process; once it is ignored,
    // the write merely fails.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    const bool written = Files::Write(path, std::string(2 << 20, 'x'));
    setrlimit(RLIMIT_FSIZE, &before);

    EXPECT_FALSE(written);
    EXPECT_EQ(Files::Read(path), old);
    EXPECT_THAT(Files::List(Files::DataPath("saves")), testing::ElementsAre(path));
    EXPECT_FALSE(Files::Read(Files::DataPath("saves")));
}

TEST(Files, APrivateFileIsOnlyItsOwners)
{
    const std::string path = Files::DataPath("token");
    // The file exists with ordinary permissions first, so WritePrivate has to narrow them and
    // cannot rely on creating the file.
    Files::Write(path, "public");
    Files::WritePrivate(path, "secret");
    struct stat status {};
    stat(path.c_str(), &status);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
}

TEST(Files, AFolderWithAFileThatMayNotBeReadIsRefused)
{
    const std::string folder = Files::DataPath("player");
    const std::string record = folder + "/records/one";
    Files::Write(record, "");
    chmod(Testing::ScratchDirectory().c_str(), 0755);
    chmod(folder.c_str(), 0777);
    // Nothing is closed to root, as whom the tests may run.
    constexpr uid_t NOBODY = 65534;
    // Changes only the real user, whom access() asks about. The effective user stays root, so the
    // chmod below and the way back still work. Without root the call fails and the test goes on as
    // the current user.
    const bool isOtherUser = setreuid(NOBODY, -1) == 0;
    const bool isReached = access(folder.c_str(), X_OK) == 0;
    const bool wasAccepted = Files::SetDataDirectory(folder);
    chmod(record.c_str(), 0);
    const bool isAccepted = Files::SetDataDirectory(folder);
    if (isOtherUser) {
        ASSERT_EQ(setreuid(0, -1), 0);
    }
    EXPECT_EQ(wasAccepted, isReached) << "others may have no way to the temporary folder";
    EXPECT_FALSE(isAccepted);
}

TEST(Files, TellsNamesThatLeaveTheirFolder)
{
    // Two dots inside a name are harmless; only a whole component of two dots leads out of the
    // folder.
    EXPECT_TRUE(Files::IsSafeRelativePath("levels/island..1.bundle"));
    for (const char* name : {"", "/etc/passwd", "..", "a/../../b", "a\\..\\b", "%2e%2e/b", "http://host/a", "a?b"}) {
        EXPECT_FALSE(Files::IsSafeRelativePath(name)) << name;
    }
}

TEST(Preferences, KeepsSavedValuesWithTheirTypes)
{
    Preferences::SetInt("count", 3);
    Preferences::SetString("name", "Zoë");
    Preferences::SaveChanges();
    Preferences::SetInt("unsaved", 1);
    Preferences::Reload();

    EXPECT_EQ(Preferences::GetInt("count"), 3);
    EXPECT_EQ(Preferences::GetString("name"), "Zoë");
    // The key holds a string, so reading it as a number gives the fallback.
    EXPECT_EQ(Preferences::GetInt("name", -1), -1);
    EXPECT_FALSE(Preferences::HasKey("unsaved"));
}

TEST(Preferences, ADamagedFileIsSetAside)
{
    Files::Write(Files::DataPath("preferences.json"), "{\"count\": ");
    EXPECT_EQ(Preferences::GetInt("count", 7), 7);
    EXPECT_TRUE(Files::Exists(Files::DataPath("preferences.json.damaged")));
}

TEST(Settings, TheProgramOverridesThePlayersFile)
{
    Files::Write(Files::DataPath("settings.json"), R"({"server": "http://a", "url": "{server}/v1", "tries": 3})");
    EXPECT_EQ(Settings::GetInt("tries"), 3);
    Settings::Set("server", "http://b/");
    // The placeholder follows the overriding value, and the slash at its end is not doubled.
    EXPECT_EQ(Settings::Get("url"), "http://b/v1");
    Settings::Reset();
    EXPECT_EQ(Settings::Get("url"), "http://a/v1");
}
