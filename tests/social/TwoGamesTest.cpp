// Whole games, each in a process of its own that ends without saving, against one separate server.

#include <csignal>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/hud/Hud.h"
#include "social/SocialTest.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/FriendSelectorDialog.h"
#include "social/screens/MessageCell.h"
#include "support/engine/ChildProcess.h"
#include "support/engine/Sandbox.h"

namespace Tessarine {
namespace {

using testing::HasSubstr;
using Testing::TapNamed;

class TwoGamesTest : public SocialTest {
protected:
    static std::string Folder(const char* name) { return Engine::Files::Combine(Testing::ScratchDirectory(), name); }

    void SetUp() override { StartServer("0"); }

    void StartServer(const std::string& port)
    {
        server.emplace("tessarine-server", std::vector<std::string>{"--port", port, "--data-dir", Folder("server")});
        for (int tries = 0; tries < 3000 && !server->Log().ends_with('\n'); ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        options.serverUrl = Engine::Text::Trim(server->Log().substr(server->Log().find("http://")));
    }

    void RestartServer()
    {
        server->Terminate();
        StartServer(options.serverUrl.substr(options.serverUrl.rfind(':') + 1));
    }

    /// One run of that account's game, in its own folder.
    void Run(const char* account, const std::function<void()>& play)
    {
        std::fflush(nullptr);
        const pid_t game = fork();
        if (game == 0) {
            options.dataDirectory = Folder(account);
            EXPECT_NO_THROW(play());
            Die();
        }
        int status = -1;
        waitpid(game, &status, 0);
        EXPECT_EQ(status, 0);
    }

    [[noreturn]] static void Die()
    {
        std::fflush(nullptr);
        _exit(HasFailure() ? 1 : 0);
    }

    /// A later run, which is still logged in.
    void Return()
    {
        BootToTitle();
        WaitForFriends();
    }

    void ReturnToMessages()
    {
        Return();
        TapNamed("PlayButton");
        WaitForMap();
        TapNamed("MapHudMessagesButton");
        Settle();
    }

    static void Publish()
    {
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
        Settle();
    }

    static int Treats() { return Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted()); }

    std::optional<Testing::ChildProcess> server;
};

TEST_F(TwoGamesTest, AnAskIsAnsweredAndTheLifeArrives)
{
    Run(ASH, [&] {
        OpenMapAs(ASH, 6);
        SetLives(0);
        Hud::Instance()->ShowOutOfLivesDialog(false);
        TapNamed("AskFriendsButton");
        TapNamed("SelectAll");
        TapNamed("AskButton");
        Publish();
    });
    RestartServer();
    Run(JUNO, [&] {
        OpenMapAs(JUNO, 2);
        EXPECT_EQ(FriendProgressManager::Instance().GetNextLevelForFriend(ASH), 7);
        TapNamed("MapHudMessagesButton");
        TapNamed("RequestsTab");
        EXPECT_THAT(TextsIn("MessageCellRequest(Clone)"), HasSubstr("Ash is asking for a life"));
        TapNamed("MessageCellRequest(Clone)");
        TapNamed("SendButton");
        Publish();
    });
    Run(ASH, [&] {
        ReturnToMessages();
        const int lives = Metagame().CurrentLives();
        TapNamed("MessageCell(Clone)");
        EXPECT_EQ(Metagame().CurrentLives(), lives + 1);
        EXPECT_THAT(Showing<MessageCell>(), testing::IsEmpty());

        const FriendProgressManager& friends = FriendProgressManager::Instance();
        EXPECT_EQ(friends.GetNextLevelForFriend(JUNO), 3);
        EXPECT_EQ(friends.GetLevelHighScore(JUNO, "Level_002"), friends.GetLevelHighScore(ASH, "Level_002"));
    });
    Run(JUNO, [&] {
        Return();
        EXPECT_THAT(Requests().GetAllPendingRequests(), testing::IsEmpty());
        EXPECT_FALSE(SocialUtils::IsRequestAllowed(RequestType::Gift, GiftType::Life, ASH));
    });
}

TEST_F(TwoGamesTest, AGiftIsGrantedOnceWhereverTheGameIsKilled)
{
    const auto accept = [] { GiftGroupUtils::MarkGiftsAsRead(Requests().GetAllPendingGifts()); };
    const auto dieAtOnce = [](auto&&...) { Die(); };

    Run(ASH, [&] {
        Engine::Http::Post(options.serverUrl + "/faults/fail?path=/delete", "");
        BootHavingWon(1);
        StepSeconds(1);
        Requests().OnDataLoaded.Add(&Requests(), dieAtOnce);
        LogIn(ROBIN);
    });
    Run(ASH, [&] {
        Return();
        EXPECT_EQ(Requests().GetAllPendingGifts().size(), 6u);
        Inventory().OnInventoryChanged.Add(&Requests(), dieAtOnce);
        GiftGroupUtils::MarkGiftAsRead(Requests().GetTrackedData().PendingGifts.at("BronzeTreat").at(0));
    });
    Run(ASH, [&] {
        Return();
        EXPECT_EQ(Treats(), 0);
        accept();
    });
    Run(ASH, [&] {
        Return();
        EXPECT_THAT(Requests().GetAllPendingGifts(), testing::IsEmpty()) << "though none was ever deleted";
        EXPECT_EQ(Treats(), 1);
    });
}

} // namespace
} // namespace Tessarine
