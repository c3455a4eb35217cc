/*
 * Checks how the launcher starts and ends: which exit status it returns, what it says on an error,
 * and what a session leaves on disk. Most launcher tests call Launch within the test process,
 * where its frames and world can be examined afterwards. A child process is used where a whole
 * separate run matters, such as a second copy of the game. The session tests build a GameSession
 * directly and use its scope as its lifetime, so the checks after a block see what its destructor
 * left. An expected error has to be announced before the call that reports it.
 */
#include "launcher/Launcher.h"

#include "engine/assets/Resources.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "engine/render/art/Bitmap.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "launcher/GameSession.h"
#include "standins/server/Server.h"
#include "support/engine/ChildProcess.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>

#include <csignal>

namespace Tessarine {
namespace {

using Engine::Files::DataDirectory;

// Each case pairs the arguments with a part of the message that must name the culprit. None gets
// as far as running a frame, so they can share one process.
TEST(LauncherTest, ABadOptionOrFolderGivesOneClearLineAndStatusTwo)
{
    const std::string file = Testing::ScratchDirectory() + "/file";
    // An ordinary file stands where the last case needs a parent folder, so the player's folder
    // cannot be created below it.
    Engine::Files::Write(file, "");
    const std::pair<std::vector<std::string>, std::string> cases[] = {
        {{"--frobnicate"}, "--frobnicate"},
        {{"--size", "540"}, "--size needs"},
        {{"--size", "0x960"}, "\"0x960\""},
        {{"--frames", "0"}, "--frames needs"},
        {{"--seed", "-1"}, "--seed needs"},
        {{"--server", "localhost"}, "--server needs"},
        {{"--locale", "../x"}, "--locale needs"},
        {{"--offline", "--server", "http://a"}, "excludes"},
        {{"--headless", "--level", "999"}, "--level needs"},
        {{"--headless", "--data-dir", file + "/player"}, "as the data folder"},
    };
    for (const auto& [arguments, message] : cases) {
        Testing::ExpectError(message);
        EXPECT_EQ(Launch(arguments), 2) << message;
    }
}

TEST(LauncherTest, WithoutADisplayItNamesTheWayOut)
{
    // SDL finds X11 and Wayland through these variables, and the last one could choose a driver
    // that needs no display. With all of them gone, no window can open on the machine of a
    // developer either.
    for (const char* variable : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"}) {
        unsetenv(variable);
    }
    Testing::ExpectError("--headless");
    EXPECT_EQ(Launch({"--frames", "1"}), 2);
}

TEST(LauncherTest, ASlipInAnAssetFileEndsTheStart)
{
    // The error must name the file and also say that it is damaged, hence two expectations around
    // the one unclosed brace.
    Testing::ExpectError("Slip.assets.json");
    Engine::Resources::AddText("Slip.assets.json", "{");
    Testing::ExpectError("damaged");
    EXPECT_EQ(Launch({"--headless", "--frames", "1"}), 2);
}

TEST(LauncherTest, AHeadlessRunStepsItsFramesAndSavesTheLast)
{
    const std::string path = Testing::ScratchDirectory() + "/last.png";
    // The picture exists only after a successful run, so a failure must end the test here. The
    // size is given as width and height; a decoded height of 480 shows that they were not swapped.
    ASSERT_EQ(Launch({"--headless", "--frames", "120", "--size", "270x480", "--screenshot", path}), 0);
    EXPECT_EQ(Engine::Time::FrameCount(), 120);
    const auto picture = Engine::Bitmap::Decode(Engine::Files::Read(path).value());
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Height(), 480);
}

// The child gets this test's own data folder, so that its save can be read once it has quit. The
// 3000 frames are the limit within which level 2 must be won and recorded.
TEST(LauncherTest, TheAutomaticPlayerWinsTheLevelThatItIsSentInto)
{
    const std::vector<std::string> arguments{"--headless", "--data-dir", DataDirectory(), "--seed",   "1",
                                             "--level",    "2",          "--autoplay",    "--frames", "3000"};
    EXPECT_EQ(Testing::ChildProcess("tessarine", arguments).Wait(), 0);
    EXPECT_THAT(Engine::Files::Read(Engine::Files::DataPath("LevelProgressDatalocal.txt")).value(),
                testing::AllOf(testing::HasSubstr("Level_002"), testing::HasSubstr("\"Wins\":1")));
}

class QuitSignalTest : public testing::TestWithParam<int> {};

// No frame limit is given, so the signal alone can end the run. Status 0 and a count of exactly 3
// show that the loop finished that frame and quit the normal way instead of being killed.
TEST_P(QuitSignalTest, QuitsCleanlyAsALostLogDoesNot)
{
    class Terminator : public Engine::System {
        // In the other frames it raises SIGPIPE, as writing to a closed log pipe would. By default
        // that signal kills a process, so reaching frame 3 proves that it is ignored.
        void Run(Phase) override { std::raise(Engine::Time::FrameCount() == 3 ? GetParam() : SIGPIPE); }
    };
    Engine::World::Get<Terminator>();
    EXPECT_EQ(Launch({"--headless"}), 0);
    EXPECT_EQ(Engine::Time::FrameCount(), 3);
    EXPECT_FALSE(Engine::World::Instance().IsPlaying());
}

INSTANTIATE_TEST_SUITE_P(, QuitSignalTest, testing::Values(SIGTERM, SIGHUP));

TEST(GameSessionTest, AScratchPlayerHasItsOwnServerAndLeavesNothingBehind)
{
    const std::string realPlayer = DataDirectory();
    {
        // The block ends the session before the last checks: the scratch folder must be gone by
        // then, and the folder from before must still be empty.
        const GameSession session({.useScratchPlayer = true, .headless = true, .firstScene = ""});
        EXPECT_NE(DataDirectory(), realPlayer);
        EXPECT_EQ(Engine::Settings::Get("server"), session.Server()->Url());
    }
    EXPECT_FALSE(Engine::Files::DirectoryExists(DataDirectory()));
    EXPECT_THAT(Engine::Files::ListRecursive(realPlayer), testing::IsEmpty());
}

TEST(GameSessionTest, ASecondCopyIsTurnedAwayUntilTheFirstHasQuit)
{
    // Both children get the folder that the first session holds. The second copy is refused with
    // status 2 while that session lives; the same arguments succeed after the block, which shows
    // that its destructor gives the folder free.
    const std::vector<std::string> arguments{"--headless", "--frames", "1", "--data-dir", DataDirectory()};
    {
        const GameSession first({.offline = true, .headless = true, .firstScene = ""});
        Testing::ChildProcess second("tessarine", arguments);
        EXPECT_EQ(second.Wait(), 2);
        EXPECT_THAT(second.Log(), testing::HasSubstr("already running"));
    }
    EXPECT_EQ(Testing::ChildProcess("tessarine", arguments).Wait(), 0);
}

TEST(GameSessionTest, TheDraftsOfKilledSavesAreSweptAway)
{
    // A draft carries the name of its save, two numbers and the ending. The other file shares just
    // the ending and must survive, so the sweep may not go by that alone.
    Engine::Files::Write(Engine::Files::DataPath("InventoryDatalocal.txt.6799-15.tmp"), "");
    Engine::Files::Write(Engine::Files::DataPath("notes.tmp"), "");
    const GameSession session({.offline = true, .headless = true, .firstScene = ""});
    EXPECT_FALSE(Engine::Files::Exists(Engine::Files::DataPath("InventoryDatalocal.txt.6799-15.tmp")));
    EXPECT_TRUE(Engine::Files::Exists(Engine::Files::DataPath("notes.tmp")));
}

TEST(GameSessionTest, OfflineThereIsNoServerAndNoNetwork)
{
    const GameSession session({.offline = true, .headless = true, .firstScene = ""});
    EXPECT_FALSE(session.Server());
    EXPECT_TRUE(Engine::Http::IsOffline());
}

} // namespace
} // namespace Tessarine
