/*
 * Runs the game in child processes that share folders on disk, and checks that coins, stars and
 * purchases survive kills, a change of server and merging between devices. Run and Shop each start
 * a child, play in it and hand back one line of text, because nothing in the child's memory
 * reaches the test. Whatever passes from one run to the next therefore goes through a data folder,
 * the store or a server. An empty line tells the test that the child died before it could report.
 */
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "content/maps/TemporalItems.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/Server.h"
#include "store/OfferDescription.h"
#include "store/purchase/IMTX.h"
#include "support/GameTest.h"
#include "support/engine/Child.h"
#include "support/engine/Environment.h"
#include "support/engine/Finger.h"

#include <csignal>
#include <random>
#include <thread>

#include <unistd.h>

namespace {

using namespace Tessarine;
using Testing::Child;
namespace Files = Engine::Files;

/// Each run of the game is a process of its own.
class WholeGameSaveTest : public Testing::GameTest, public Engine::Tracked {
protected:
    static int Gold() { return Profile().GetInventory().QuantityInInventory(Currencies::Gold()); }

    // The index names the level, so wins on two devices add up only if their indexes differ. Each
    // win brings 2 stars.
    static void Win(int index, int coins)
    {
        Profile().GetLevelProgress().OnWonLevel(fmt::format("L{}", index), index, 1000, 2, LevelType::Normal);
        Profile().GetInventory().AddInventory(Currencies::Gold(), coins);
    }

    /// Plays one run to its end, and tells the coins and stars that it ended with. Offline without a server.
    std::string Run(
        const char* device, const std::string& serverUrl, const std::function<void()>& play = [] {})
    {
        const Child game([&] {
            options.dataDirectory = Files::Combine(Testing::ScratchDirectory(), device);
            options.serverUrl = serverUrl;
            options.offline = serverUrl.empty();
            Boot();
            WaitForAnswers();
            play();
            WaitForAnswers();
            // The result is read while the profile still exists but sent only after the shutdown,
            // so whoever receives the line knows that the closing save is done.
            const std::string result =
                fmt::format("{} coins, {} stars", Gold(), Profile().GetLevelProgress().GetTotalStarsEarned());
            Engine::World::Instance().Shutdown();
            Child::Say(result);
        });
        return game.ReadLine();
    }

    /// One run with the store open, which `play` may end by a kill. Tells the coins and open transactions that it left.
    std::string Shop(const std::function<void()>& play = [] {})
    {
        const Child game([&] {
            BootToTitle();
            WaitUntil([] { return MTX::GetManager().IsServiceReady(); });
            StepSeconds(1);
            play();
            StepSeconds(1);
            WaitForAnswers();
            Child::Say(fmt::format("{} coins, {} open", Gold(), StandIns::Corvel::Sdk()->store.Pending().size()));
        });
        const std::string result = game.ReadLine();
        // The child speaks only at its very end, so no line means that it died on the way.
        return result.empty() ? "killed" : result;
    }
};

TEST_F(WholeGameSaveTest, GoingBackToAnEarlierServerTakesNoCoinsAway)
{
    const auto serve = [](const char* folder) {
        return [folder] {
            StandIns::Server server(Files::Combine(Testing::ScratchDirectory(), folder));
            server.Start();
            Child::Say(server.Url());
            // Keeps the process, and with it the server object, alive until a signal comes.
            pause();
        };
    };
    const Child first(serve("first"));
    const Child second(serve("second"));
    const std::string firstUrl = first.ReadLine();
    const std::string secondUrl = second.ReadLine();

    Run("phone", firstUrl);
    Run("phone", firstUrl);
    // The 500 coins are won while the game talks to the second server, so the first one still
    // holds a poorer save when the phone returns to it. The last check fails if that save replaces
    // the one on the phone.
    const std::string richer = Run("phone", secondUrl, [] { Win(1, 500); });
    // If every run died, all results would be empty and equal, and the comparisons below would
    // pass.
    ASSERT_NE(richer, "");
    EXPECT_EQ(Run("phone", secondUrl), richer);
    EXPECT_EQ(Run("phone", firstUrl), richer);
}

TEST_F(WholeGameSaveTest, APurchaseIsGrantedOnceWhereverTheGameIsKilled)
{
    // Takes any arguments, so it fits events with different signatures. SIGKILL cannot be caught,
    // so no closing code gets to save anything.
    const auto die = [](auto...) { raise(SIGKILL); };
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"before anything is saved", [&] { Profile().GetInventory().OnInventoryChanged.Add(this, die); }},
        {"between the items of a bundle",
         [&] {
             // This runs inside the child that is about to die, so the longer bundle does not
             // reach the test or the next run.
             OfferDescription::FromOfferKey("coins_100")->TemporalItems.push_back({TemporalItems::InfiniteLives()});
             Profile().GetTemporals().OnTemporalActivated.Add(this, die);
         }},
        {"before the store is told", [&] { Profile().OnMTXSuccess.Add(this, die); }},
    };
    int coins = std::stoi(Shop());
    for (const auto& moment : moments) {
        const auto buy = [&] {
            moment.second();
            Profile().PurchaseOffer(OfferDescription::FromOfferKey("coins_100"));
            Testing::TapNamed("PayButton");
        };
        // The sum grows with each moment: a start of N must give N + 100, N + 200 and N + 300. A
        // purchase that is lost or granted twice shows as a difference of 100.
        coins += 100;
        EXPECT_EQ(Shop(buy), "killed") << moment.first;
        EXPECT_EQ(Shop(), fmt::format("{} coins, 0 open", coins)) << moment.first;
    }
}

TEST_F(WholeGameSaveTest, APurchaseThatReachesNeitherTheInventoryFileNorTheCloudIsGrantedByTheNextRun)
{
    const int coins = std::stoi(Shop()) + 100;
    const auto buyWithoutSaving = [&] {
        Testing::ExpectError("Cannot save InventoryData");
        Server().Fail("/cloudsave", 500);
        Testing::BlockSaving("InventoryDatalocal.txt");
        Profile().PurchaseOffer(OfferDescription::FromOfferKey("coins_100"));
        Testing::TapNamed("PayButton");
    };
    // The player has the coins in this run, but no save holds them, so the transaction must stay
    // open: it is the only record from which the next run can grant them.
    EXPECT_EQ(Shop(buyWithoutSaving), fmt::format("{} coins, 1 open", coins));

    Testing::AllowSaving("InventoryDatalocal.txt");
    EXPECT_EQ(Shop(), fmt::format("{} coins, 0 open", coins));
}

TEST_F(WholeGameSaveTest, TwoPlayersFoldersMergeThroughASeparateServer)
{
    const Child server([] {
        // Sends the error stream to the same place as the output, so both reach the reader. After
        // execl this process is the server, and execl returns only if it fails.
        dup2(STDOUT_FILENO, STDERR_FILENO);
        const std::string program = Files::Combine(Files::ProgramDirectory(), "tessarine-server");
        const std::string folder = Files::Combine(Testing::ScratchDirectory(), "server");
        // Port 0 lets the system choose a free port, which is why the address has to be read from
        // the greeting.
        execl(program.c_str(), program.c_str(), "--port", "0", "--data-dir", folder.c_str(), nullptr);
    });
    const std::string greeting = server.ReadLine();
    ASSERT_THAT(greeting, testing::HasSubstr("http://"));
    const std::string url = greeting.substr(greeting.find("http://"));

    const auto signIn = [] {
        Profile().GetInventory().SetInventoryDirectForCheat(Currencies::Gold(), 100);
        Persistence::GamePersistableManager::ChangeID("one-account");
    };
    EXPECT_EQ(Run("a", url, signIn), "100 coins, 0 stars");
    EXPECT_EQ(Run("b", url, signIn), "100 coins, 0 stars");
    // Both devices start from the shared 100 coins and play apart: 100 + 10 on one and 100 + 5 on
    // the other. Merging adds up the gains and not the totals, so the outcome is 115 coins and 2 +
    // 2 stars.
    EXPECT_EQ(Run("a", "", [] { Win(0, 10); }), "110 coins, 2 stars");
    EXPECT_EQ(Run("b", "", [] { Win(1, 5); }), "105 coins, 2 stars");

    EXPECT_EQ(Run("a", url), "110 coins, 2 stars");
    // Going back and forth must change nothing more: a gain that was merged once may not be
    // counted again.
    for (const char* device : {"b", "a", "b"}) {
        EXPECT_EQ(Run(device, url), "115 coins, 4 stars") << device;
    }
}

/// Set TESSARINE_KILL_ROUNDS for a longer trial.
TEST_F(WholeGameSaveTest, AKillWhileSavingLeavesTheLastSaveOrTheOneBefore)
{
    const int rounds = Testing::FromEnvironment("TESSARINE_KILL_ROUNDS", 5);
    // The fixed seed gives the same series of delays in each trial.
    std::mt19937 random(1);
    options.offline = true;

    int lastSaved = -1;
    // Runs one child more than there are rounds, since each kill is judged by what the next child
    // finds. The first has no kill to judge.
    for (int round = 0; round <= rounds; ++round) {
        const Child game([this] {
            Boot();
            while (true) {
                Child::Say(std::to_string(Gold()));
                Win(Gold() % 50, 1);
            }
        });
        std::string line = game.ReadLine();
        ASSERT_FALSE(line.empty());
        if (round > 0) {
            // The child says its coins before it wins the next one. If 7 was the last number said,
            // the kill may have come before or after 8 was saved, so the next run may start with
            // either; less would be a lost save.
            ASSERT_THAT(std::stoi(line), testing::AnyOf(lastSaved, lastSaved + 1)) << "round " << round;
        }
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 30'000));
        game.Kill();
        // Lines written before the kill are still waiting to be read, and the last of them is the
        // one that counts.
        for (; !line.empty(); line = game.ReadLine()) {
            lastSaved = std::stoi(line);
        }
    }
    EXPECT_THAT(Files::List(Files::DataDirectory()), testing::Each(testing::Not(testing::HasSubstr("unreadable"))));
}

} // namespace
