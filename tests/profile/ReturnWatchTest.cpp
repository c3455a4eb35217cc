/*
 * Checks that a player who comes back to an open map sees what was spent on another device, by
 * moving the pointer and reading the coin widget. The constructor sets 777 coins, lets the game's
 * own saves go out and only then puts 400 into the cloud, so a change from 777 to 400 can only
 * come from a fresh download. Each test then picks the idle time and the state of the network or
 * server.
 */
#include "profile/LocalRecords.h"
#include "support/MapTest.h"

#include "content/maps/Currencies.h"
#include "engine/input/Input.h"
#include "profile/IPlayerInventory.h"
#include "profile/IPlayerProfile.h"
#include "standins/server/Server.h"
#include "support/engine/Finger.h"
#include "ui/dialogs/DialogManager.h"

namespace {

using namespace Tessarine;
using Engine::Input;

/// The map lies open here while the player spends coins on another device.
class ReturnWatchTest : public Testing::MapTest {
protected:
    ReturnWatchTest()
    {
        OpenMapHavingWon(5);
        Profile().GetInventory().SetInventoryDirectForCheat(Currencies::Gold(), 777);
        // What this game has changed itself goes out by itself.
        StepSeconds(130);
        WaitForAnswers();
        SpendElsewhere("777", "400");
    }

    // The request count is taken last, so nothing sent up to here counts in SavesSince.
    void SpendElsewhere(const char* before, const char* after)
    {
        SaveElsewhere({{"InventoryData", before, after}});
        savesBefore = Server().Requests("/cloudsave").size();
    }

    std::size_t SavesSince() { return Server().Requests("/cloudsave").size() - savesBefore; }
    static std::string Coins() { return TextOf("CoinWidget(Clone)/Text"); }

    static void MoveMouse()
    {
        // Moves relative to the present position, so a second call in the same test is a real
        // movement too.
        Input::Instance().MovePointer(Input::Instance().PointerPosition() + Engine::Vec2(1));
        Step();
        WaitForAnswers();
    }

    std::size_t savesBefore = 0;
};

TEST_F(ReturnWatchTest, WhoeverComesBackHearsWhatAnotherDeviceHasDone)
{
    StepSeconds(300);
    EXPECT_EQ(SavesSince(), 0u);
    EXPECT_EQ(Coins(), "777");

    MoveMouse();
    EXPECT_EQ(Coins(), "400");
    // Once, and what comes next was meant for the old screen.
    savesBefore += SavesSince();
    // The first tap after the coins have changed opens nothing, and the second one does. Since
    // savesBefore has just been moved up, the last check covers the requests made by these taps
    // and not the download itself.
    Testing::Tap(*Engine::FindObject("CoinWidget(Clone)"));
    StepSeconds(1);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    Testing::TapNamed("CoinWidget(Clone)");
    StepSeconds(1);
    EXPECT_TRUE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_EQ(SavesSince(), 0u);
}

TEST_F(ReturnWatchTest, WithoutANetworkItWaitsInSilence)
{
    // This flag makes a player eligible for ConnectionErrorDialog, so its absence below shows that
    // this check keeps quiet, not that the player would never be told.
    Phone().Store().Set("HasPlayedOnAnotherDevice", "true");
    StepSeconds(90);
    Phone().Network().SetOnline(false);
    MoveMouse();
    MoveMouse();
    StepSeconds(0.5);
    EXPECT_FALSE(Engine::FindObject("ConnectionErrorDialog"));

    Phone().Network().SetOnline(true);
    Step();
    MoveMouse();
    EXPECT_EQ(Coins(), "400");
}

TEST_F(ReturnWatchTest, ItAsksUntilTheCloudAnswers)
{
    Server().Fail("/cloudsave");
    MoveMouse();
    EXPECT_EQ(Coins(), "777");
    Server().Heal();
    // The pointer does not move again after the server recovers: passing time alone has to bring
    // the repeated request.
    StepSeconds(130);
    WaitForAnswers();
    EXPECT_EQ(Coins(), "400");
}

} // namespace
