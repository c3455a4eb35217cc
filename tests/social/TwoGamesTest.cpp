// Whole games, each in a process of its own.

#include <csignal>
#include <ctime>
#include <random>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/LocalStorage.h"
#include "social/SocialTest.h"
#include "social/gifts/GiftGroupUtils.h"
#include "support/driver/Requests.h"
#include "support/engine/ChildProcess.h"
#include "support/engine/Environment.h"
#include "support/engine/Sandbox.h"

namespace Tessarine {
namespace {

using testing::HasSubstr;

/// The real program, played through its automation server. It is killed unless it quits.
class Player {
public:
    // Starts the program at once, on a free port and with the folder as its data directory.
    // Players given the same folder one after another continue the same save.
    Player(const std::string& folder, const std::string& serverUrl)
        : port(Testing::FreePort()),
          program("tessarine", {"--headless", "--size", "540x960", "--locale", "en-US", "--data-dir", folder,
                                "--server", serverUrl, "--automation", std::to_string(port)}),
          wire(port)
    {
    }

    void Tap(const std::string& path) { Testing::Tap(wire, path); }
    // Returns without waiting for an answer, so that the caller can kill the game while it is
    // still handling the tap.
    void TapWithoutWaiting(const std::string& path) { Testing::SendTap(wire, path); }

    /// Taps until the next object shows: a screen that is still arriving takes no taps.
    void TapTo(const std::string& path, const std::string& next)
    {
        constexpr int LISTINGS_PER_TAP = 60;
        constexpr int MOST_TAPS = 30;
        // The screen is listed before each decision, so nothing is tapped if the next object shows
        // already. Otherwise taps fall on listings 0, 60, 120 and so on up to 1740, and listing
        // 1800 gives up with an exception.
        for (int listing = 0; !Testing::FindNamed(Testing::ListScreen(wire), next); ++listing) {
            if (listing == MOST_TAPS * LISTINGS_PER_TAP) {
                throw std::runtime_error(path + " does not lead to " + next);
            }
            if (listing % LISTINGS_PER_TAP == 0) {
                Tap(path);
            }
        }
    }

    /// What the labels at and below an object say, joined by bars.
    std::string Read(const std::string& path)
    {
        std::string text;
        CollectText(Testing::WaitFor(wire, path), text);
        return text;
    }

    void Cheat(const char* command, const char* parameter)
    {
        Testing::Ask(wire, "Cheat", {{"Command", command}, {"Parameter", parameter}});
    }

    void Quit()
    {
        wire.Send(Testing::Request("Quit"));
        // The exit is awaited before the log is read, so that errors logged during shutdown count
        // too.
        EXPECT_EQ(program.Wait(), 0);
        EXPECT_THAT(program.Log(), Testing::HasNoErrors());
    }

private:
    // Takes an object's own text first and then its children's, depth first, leaving out empty
    // ones. Each text is followed by a bar, the last one too: "A" and "B" give "A|B|".
    static void CollectText(const Engine::Json& object, std::string& text)
    {
        if (const auto own = object["Text"].get<std::string>(); !own.empty()) {
            text += own + "|";
        }
        for (const Engine::Json& child : object["Children"]) {
            CollectText(child, text);
        }
    }

    // The order of these three matters, as members are initialised in it: the port goes into the
    // program's command line and then to the wire. Destruction runs backwards, so the wire goes
    // before the program.
    int port;
    Testing::ChildProcess program;
    Testing::TcpWire wire;
};

/// Each run of a game is a process of its own, in a folder for each account.
class WholeGamesTest : public SocialTest {
protected:
    /// The real programs live today, and what the others save must not be old to them.
    WholeGamesTest()
    {
        Engine::Clock::SetUtcNow(Engine::DateTime::FromUnixSeconds(static_cast<double>(std::time(nullptr))));
    }

    static std::string Folder(const char* name) { return Engine::Files::Combine(Testing::ScratchDirectory(), name); }

    /// One run inside this program, which ends without saving.
    void Run(const char* account, const std::function<void()>& play)
    {
        // Output still buffered here would be copied into the child and printed twice.
        std::fflush(nullptr);
        const pid_t game = fork();
        if (game == 0) {
            // Changes only the child's copy of the options; the parent's stay as they were for the
            // next run.
            options.dataDirectory = Folder(account);
            // An exception must not travel on into the copied test runner, which would then carry
            // on with the tests in the child. It is recorded as a failure instead, and Die reports
            // it.
            EXPECT_NO_THROW(play());
            Die();
        }
        // Starts as a value that fails the check, so that a waitpid which fails does not pass for
        // a good exit. A child ended by a signal leaves a status other than 0 as well.
        int status = -1;
        waitpid(game, &status, 0);
        EXPECT_EQ(status, 0);
    }

    [[noreturn]] static void Die()
    {
        // _exit flushes no streams, so this is done by hand. It also skips destructors and exit
        // handlers, which keeps the child from tearing down things it shares with the parent, such
        // as the server process. The parent learns of failures only through the exit code.
        std::fflush(nullptr);
        _exit(HasFailure() ? 1 : 0);
    }

    /// Makes a player who has come this far, and has never connected.
    void Prepare(const char* account, int highestWon)
    {
        Run(account, [&] {
            BootHavingWon(highestWon);
            OpenGifting();
            // Run ends without saving, so the progress has to be written here to reach the later
            // runs.
            Persistence::LocalStorage::Instance().DoLocalSaves(true);
        });
        // Written once the child has ended, so the run cannot overwrite it. A whole game started
        // on this folder finds here which account to connect.
        const Engine::Json settings{{"social.account", account}};
        Engine::Files::Write(Engine::Files::Combine(Folder(account), "settings.json"), Engine::ToText(settings));
    }

    static int Treats() { return Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted()); }
};

/// Several accounts share one separate server.
class TwoGamesTest : public WholeGamesTest {
protected:
    // Port 0 lets the system choose a free one; StartServer learns which from the address in the
    // log.
    void SetUp() override { StartServer("0"); }

    void StartServer(const std::string& port)
    {
        server.emplace("tessarine-server", std::vector<std::string>{"--port", port, "--data-dir", Folder("server")});
        // Waits up to 3000 times 10 milliseconds, about 30 seconds. A closing line break shows
        // that the line with the address is complete and not cut off in the middle.
        for (int tries = 0; tries < 3000 && !server->Log().ends_with('\n'); ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        // Everything from the address to the end of the log is taken, so the address must be the
        // last thing logged. If there is none, find gives npos and substr throws.
        options.serverUrl = Engine::Text::Trim(server->Log().substr(server->Log().find("http://")));
    }

    void RestartServer()
    {
        server->Terminate();
        // The port is the text after the last colon. Keeping it lets the address stay valid, and
        // the data folder is the same too, so mail has to outlive the restart.
        StartServer(options.serverUrl.substr(options.serverUrl.rfind(':') + 1));
    }

    /// A later run, which is still logged in.
    void Return()
    {
        BootToTitle();
        WaitForFriends();
    }

    std::optional<Testing::ChildProcess> server;
};

// Ash asks, Juno answers and Ash collects, with no two games running at once. What one leaves for
// the other must therefore be kept by the server, which is even restarted between the asking and
// the answer.
TEST_F(TwoGamesTest, AnAskIsAnsweredAndTheLifeArrives)
{
    Prepare(ASH, 6);
    Prepare(JUNO, 2);
    {
        Player ash(Folder(ASH), options.serverUrl);
        ash.TapTo("ConnectButton", "InviteFriends");
        ash.TapTo("PlayButton", "MapHudMessagesButton");
        ash.Cheat("AddLives", "-5");
        ash.TapTo("AddLivesButton", "AskFriendsButton");
        ash.TapTo("AskFriendsButton", "SelectAll");
        ash.Tap("SelectAll/Text");
        ash.Tap("FriendSelectorDialog(Clone)/AskButton");
        // The button that led to the list of friends now has to lead to a dialog instead, as the
        // ask has gone out.
        ash.TapTo("AskFriendsButton", "GenericDialog(Clone)");
        ash.Quit();
    }
    RestartServer();
    {
        Player juno(Folder(JUNO), options.serverUrl);
        juno.TapTo("ConnectButton", "InviteFriends");
        juno.TapTo("PlayButton", "MapHudMessagesButton");
        juno.TapTo("MapHudMessagesButton", "RequestsTab");
        juno.TapTo("RequestsTab", "MessageCellRequest(Clone)");
        EXPECT_THAT(juno.Read("MessageCellRequest(Clone)"), HasSubstr("Ash is asking for a life"));
        juno.TapTo("MessageCellRequest(Clone)", "SendButton");
        juno.Tap("SendButton");
        juno.TapTo("MapHudFriendsButton(Clone)", "FriendListCell(Clone)");
        // Read puts a bar after each label: [^|]* stays within the label that begins with Ash, and
        // the next dot can match its bar. Level 7 follows from the 6 levels that Prepare has won.
        EXPECT_THAT(juno.Read("FriendsContent(Clone)"), testing::ContainsRegex("Ash [^|]*.Level.7"));
        juno.Quit();
    }
    {
        Player ash(Folder(ASH), options.serverUrl);
        ash.TapTo("PlayButton", "MapNode_0002");
        ash.TapTo("MapNode_0002", "LeaderBoardFriendCell(Clone)");
        EXPECT_THAT(ash.Read("LeaderBoardLayout(Clone)"), testing::ContainsRegex("Juno [^|]*.7,000"));
        ash.Tap("PregameDialog(Clone)/CloseButton");
        // Juno's life has been sent, but it must not count until Ash opens the message below.
        EXPECT_THAT(ash.Read("LivesWidget(Clone)"), testing::StartsWith("0"));
        ash.TapTo("MapHudMessagesButton", "MessageCell(Clone)");
        ash.TapTo("MessageCell(Clone)", "Gifts/Empty");
        ash.Quit();
    }
    // A fresh process checks that the life was kept when Ash quit, and not just shown on the
    // screen.
    Run(ASH, [&] {
        Return();
        EXPECT_EQ(Metagame().CurrentLives(), 1);
        EXPECT_THAT(Requests().GetAllPendingGifts(), testing::IsEmpty());
    });
}

TEST_F(TwoGamesTest, AGiftIsGrantedOnceWhereverTheGameIsKilled)
{
    const auto accept = [] { GiftGroupUtils::MarkGiftsAsRead(Requests().GetAllPendingGifts()); };
    // Takes any arguments, so that it fits both events below, whatever they pass.
    const auto dieAtOnce = [](auto&&...) { Die(); };

    Run(ASH, [&] {
        // With deletion failing, the gifts stay in the server's mailbox throughout. Only the
        // game's own record of settled gifts can then prevent a second grant.
        Engine::Http::Post(options.serverUrl + "/faults/fail?path=/delete", "");
        BootHavingWon(1);
        StepSeconds(1);
        // Added before the login, so the game dies as soon as its mail has loaded. LogIn does not
        // return here.
        Requests().OnDataLoaded.Add(&Requests(), dieAtOnce);
        LogIn(ROBIN);
    });
    Run(ASH, [&] {
        Return();
        EXPECT_EQ(Requests().GetAllPendingGifts().size(), 6u);
        // Ends the game in the middle of the grant, at the first change of the inventory.
        Inventory().OnInventoryChanged.Add(&Requests(), dieAtOnce);
        GiftGroupUtils::MarkGiftAsRead(Requests().GetTrackedData().PendingGifts.at("BronzeTreat").at(0));
    });
    Run(ASH, [&] {
        Return();
        // The treat of the killed run was never saved, so the gift must still be open and
        // accepting it must work now. The last run expects exactly 1: a result of 0 would mean a
        // lost gift, 2 a doubled one.
        EXPECT_EQ(Treats(), 0);
        // No save follows, so the treat that the last run finds must have been stored by the
        // accepting itself.
        accept();
    });
    Run(ASH, [&] {
        Return();
        EXPECT_THAT(Requests().GetAllPendingGifts(), testing::IsEmpty()) << "though none was ever deleted";
        EXPECT_EQ(Treats(), 1);
    });
}

TEST_F(TwoGamesTest, MailThatOneDeviceHasSettledIsGoneFromTheOther)
{
    // Runs end without saving, so each device has to send its save explicitly and wait until the
    // server has answered.
    const auto save = [] {
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
        WaitForAnswers();
    };
    // The names are only folders: both devices play as Robin, and both hold the same unsettled
    // mail before either accepts it.
    for (const char* device : {"tablet", "phone"}) {
        Run(device, [&] {
            BootHavingWon(1);
            StepSeconds(1);
            LogIn(ROBIN);
            EXPECT_EQ(Requests().GetAllPendingGifts().size(), 6u) << device;
            EXPECT_EQ(Requests().GetAllPendingRequests().size(), 1u) << device;
            save();
        });
    }
    Run("tablet", [&] {
        Return();
        GiftGroupUtils::MarkGiftsAsRead(Requests().GetAllPendingGifts());
        GiftGroupUtils::MarkRequestsAsRead(Requests().GetAllPendingRequests());
        save();
    });
    // The phone has accepted nothing itself, so its one treat must come from what the tablet has
    // saved. The tablet follows to show that sharing does not double its own.
    for (const char* device : {"phone", "tablet"}) {
        Run(device, [&] {
            Return();
            EXPECT_THAT(Requests().GetAllPendingGifts(), testing::IsEmpty()) << device;
            EXPECT_THAT(Requests().GetAllPendingRequests(), testing::IsEmpty()) << device;
            EXPECT_EQ(Treats(), 1) << device;
        });
    }
}

/// For a long run: TESSARINE_KILL_ROUNDS=100 social_tests --gtest_filter='*KilledAtAnyMoment*'
TEST_F(WholeGamesTest, NoGiftIsLostOrDoubledInAGameKilledAtAnyMoment)
{
    constexpr int LONGEST_WAIT_MILLISECONDS = 80;
    const int rounds = Testing::FromEnvironment("TESSARINE_KILL_ROUNDS", 4);
    // Gives waits of 0 to 79 milliseconds, from a new seed in each run of the test.
    auto randomMoment = [random = std::minstd_rand(std::random_device()())]() mutable {
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % LONGEST_WAIT_MILLISECONDS));
    };
    // The runs inside this program need no server: Prepare comes before it is started, and the
    // final count after it is gone.
    options.offline = true;
    Prepare(ASH, 1);
    std::optional<StandIns::Server> server;
    const auto restartServer = [&] {
        // The port must be read before reset destroys the old server, which in turn has to be gone
        // before the new one can take the same port.
        const int port = server ? server->Port() : 0;
        server.reset();
        server.emplace(Folder("server"));
        ASSERT_TRUE(server->Start(port));
    };
    const auto waitForMail = [&] {
        // The server is a new object after each restart, so a request seen here comes from the
        // current game and not from an earlier round.
        while (server->Requests("/me/apprequests").empty()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    restartServer();
    // This player is a temporary and is killed at the end of the statement. Connecting once is
    // enough: the later games on this folder start logged in.
    Player(Folder(ASH), server->Url()).TapTo("ConnectButton", "InviteFriends");

    for (int round = 0; round < rounds; ++round) {
        restartServer();
        // One gift is delivered in each round, which is why the total at the end must equal the
        // number of rounds.
        server->Find<StandIns::SocialService>()->Deliver(MIRA, ASH, R"({"type":"gift","key":"BronzeTreat"})");
        Player ash(Folder(ASH), server->Url());
        waitForMail();
        // Even rounds are killed around the arrival of the mail, odd ones around its acceptance;
        // the default of 4 rounds gives two of each.
        if (round % 2 == 1) {
            ash.TapTo("PlayButton", "MapHudMessagesButton");
            ash.TapTo("MapHudMessagesButton", "MessageCell(Clone)");
            ash.TapWithoutWaiting("MessageCell(Clone)");
        }
        // The player goes out of scope right after this wait, which kills the game.
        randomMoment();
    }

    restartServer();
    // A last game that is left alone collects what is still in the mailbox and quits properly, so
    // its state is saved for the count.
    Player ash(Folder(ASH), server->Url());
    waitForMail();
    ash.TapTo("PlayButton", "MapHudMessagesButton");
    ash.Quit();
    server.reset();
    Run(ASH, [&] {
        BootToTitle();
        // A gift may be accepted or still waiting, but it must be exactly one of them. After 4
        // rounds, 1 treat and 3 waiting gifts pass; a lost gift would make 3 and a doubled one 5.
        EXPECT_EQ(Treats() + std::ssize(Requests().GetAllPendingGifts()), rounds) << Treats() << " were accepted";
    });
}

} // namespace
} // namespace Tessarine
