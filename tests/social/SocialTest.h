/*
 * Brings a game to the point where social features can be tested: it boots, logs an account in,
 * and waits until both requests and friends' progress have loaded. StartAs stops once the account
 * is logged in, and OpenMapAs goes on to the map. Post changes only the server's mailbox, so a
 * test that posts while the game runs calls Fetch afterwards to make the game ask for its mail.
 * The static helpers act on the game's single instances, so they need a booted game.
 */
#pragma once

#include "app/App.h"
#include "content/maps/InventoryItems.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFacebookManager.h"
#include "social/friends/FriendProgressManager.h"
#include "social/gifts/FacebookRequestManager.h"
#include "standins/phone/Phone.h"
#include "standins/server/Server.h"
#include "standins/server/services/SocialService.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {

/// The running game, with the sample friends of its own server.
class SocialTest : public Testing::MapTest {
protected:
    /// Finds sample mail waiting.
    static constexpr const char* ROBIN = "100000001";

    // These two start with nothing.
    static constexpr const char* ASH = "100000011";
    static constexpr const char* JUNO = "100000012";

    static constexpr const char* MIRA = "100000002";
    static constexpr const char* TOBIAS = "100000003";
    static constexpr const char* INES = "100000004";

    /// Amara, Bram and Élodie have come this far too.
    static constexpr int CROWDED_LEVEL = 12;

    static SocialFacebookManager& Facebook() { return SocialFacebookManager::Instance(); }
    static FacebookRequestManager& Requests() { return FacebookRequestManager::Instance(); }
    static void SetLives(int lives) { Inventory().SetInventoryDirectForCheat(InventoryItems::Life(), lives); }

    /// Without it, gifts wait for their level.
    static void OpenGifting() { Inventory().Unlock(ConstellationUnlockables::GiftingFeatureUnlock()); }

    static void WaitForFriends()
    {
        // A failed ASSERT leaves only this helper, so the caller goes on with whatever has loaded
        // by then.
        ASSERT_TRUE(
            WaitUntil([] { return Requests().IsDataLoaded() && FriendProgressManager::Instance().isLoaded(); }));
        WaitForAnswers();
    }

    static void LogIn(const char* account)
    {
        // Login takes no argument, so the account has to be in the settings before it is called.
        Engine::Settings::Set("social.account", account);
        Facebook().Login();
        WaitForFriends();
    }

    // The level given is the last one won: the default, 12 - 1 = 11, leaves the player at level 12
    // beside the friends there.
    void StartAs(const char* account, int highestWon = CROWDED_LEVEL - 1)
    {
        BootHavingWon(highestWon);
        StepSeconds(1);
        LogIn(account);
    }

    void OpenMapAs(const char* account, int highestWon = CROWDED_LEVEL - 1)
    {
        StartAs(account, highestWon);
        Testing::TapNamed("PlayButton");
        WaitForMap();
        Settle();
    }

    static void Settle()
    {
        StepSeconds(0.3);
        WaitForAnswers();
        StepSeconds(0.7);
    }

    /// Puts requests with this data into Ash's mailbox.
    void Post(const char* sender, const std::string& data, int times = 1)
    {
        for (int sent = 0; sent < times; ++sent) {
            // The mailbox is Ash's whoever is playing, so a test sees this mail only when it is
            // logged in as ASH.
            Server().Find<StandIns::SocialService>()->Deliver(sender, ASH, data);
        }
    }

    /// The request that has left last.
    Engine::Json LastSent() { return Server().Requests("/graph/apprequests").back().BodyAsJson(); }

    static void Fetch()
    {
        Facebook().GetRequestData();
        Settle();
    }

    /// What the visible labels at and below an object say, joined by bars.
    static std::string TextsIn(std::string_view path)
    {
        std::vector<std::string> texts;
        for (const auto& label : Engine::FindObject(path)->FindAllInChildren<Engine::Label>()) {
            texts.push_back(label->Text());
        }
        // Bars stand only between texts: labels "A" and "B" give "A|B".
        return Engine::Text::Join(texts, "|");
    }

    template <class T>
    static std::vector<Engine::Handle<T>> Showing()
    {
        return Engine::Stage().FindAllInChildren<T>();
    }
};

} // namespace Tessarine
