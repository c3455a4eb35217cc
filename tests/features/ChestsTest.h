/*
 * Boots a map on which the charm chests and the collection are unlocked, and gives tests the taps
 * and readings to go with it. BootWithCharms() comes first, then EnterMap(), and from there
 * OpenHub() or a prize dialog, which Reveal() opens and Collect() closes. Keys, coins and the
 * chest rules are read from the live game and not copied, so a change made through these helpers
 * takes effect at once.
 */
#pragma once

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/maps/Currencies.h"
#include "content/meta/MetagameDescription.h"
#include "engine/io/Files.h"
#include "features/charms/CharmList.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/MapTest.h"
#include "support/PlayerTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {

/// The map of a player who has met the chests and the collection.
class ChestsTest : public Testing::MapTest {
protected:
    static constexpr int FIRST_CHEST_LEVEL = 15;

    // The reference is to the metagame's own description, so a test that alters a rule alters it
    // for the running game.
    static CharmRewardChestControlData& Rules() { return *Metagame().Description().charmChestControlData; }
    static SpawnedTreasureChestTrackedData& Record() { return SpawnedTreasureChestTrackedData::Instance(); }
    static const CharmDescription* Charm(const std::string& key) { return CharmList::GetCharmDescription(key); }

    static int Keys() { return Inventory().QuantityInInventory(Rules().openCurrency); }
    static int Coins() { return Inventory().QuantityInInventory(Currencies::Gold()); }
    // Sets the total and does not add to it: SetKeys(3) leaves three keys, whatever was held
    // before.
    static void SetKeys(int count) { Inventory().SetInventoryDirectForCheat(Rules().openCurrency, count); }
    static void SetCoins(int count) { Inventory().SetInventoryDirectForCheat(Currencies::Gold(), count); }

    static bool Shows(std::string_view path) { return static_cast<bool>(Engine::FindObject(path)); }

    /// What a kill just now would leave of a record.
    static std::string OnDisk(const std::string& type)
    {
        // A record that was never written reads as empty text, so a search in it fails as an
        // ordinary expectation.
        return Engine::Files::Read(Engine::Files::DataPath(type + "local.txt")).value_or("");
    }

    void BootWithCharms(int highestLevel = 18)
    {
        BootHavingWon(highestLevel);
        Inventory().Unlock(Rules().treasureChestFeatureLock);
        Inventory().Unlock(ConstellationUnlockables::CharmsFeatureUnlock());
    }

    static void EnterMap()
    {
        Testing::TapNamed("PlayButton");
        WaitForMap();
    }

    static void OpenHub()
    {
        Testing::TapNamed("CharmsButton");
        StepSeconds(1.2);
    }

    /// Taps the prize dialog's chest, and steps until the charm is out.
    static void Reveal()
    {
        Testing::TapNamed("ChestAnchor");
        // An assertion that fails here ends this helper but not the test that called it, which
        // carries on with its next line.
        ASSERT_TRUE(StepUntil([] { return Shows("CollectButton"); }));
        StepSeconds(1.1);
        const auto badge = Engine::FindObject("Prize/Holder")->FindDescendant("Badge");
        ASSERT_TRUE(badge);
        EXPECT_GT(badge->Parent()->LocalScale().x, 0.5f);
    }

    static void Collect()
    {
        Testing::TapNamed("CollectButton");
        // The chest's disappearance marks the end of the dialog, so the caller can tap the map
        // again.
        ASSERT_TRUE(StepUntil([] { return !Shows("ChestAnchor"); }));
    }
};

} // namespace Tessarine
