#pragma once

#include "app/App.h"
#include "content/items/TemporalItem.h"
#include "content/maps/Currencies.h"
#include "engine/io/Files.h"
#include "features/rewards/loot/SurpriseLootDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Testing {

/// The map of the running game, and a finger that knows its way round the eggs.
class RewardsTest : public MapTest {
protected:
    static Tessarine::Meta::IPlayerProfile& Profile() { return Tessarine::Profile(); }
    static Tessarine::Meta::IPlayerInventory& Inventory() { return Profile().GetInventory(); }
    static int Coins() { return Inventory().QuantityInInventory(Tessarine::Currencies::Gold()); }
    static bool IsShowing(std::string_view path) { return static_cast<bool>(Engine::FindObject(path)); }

    /// How much of a loot's kind the player has, in the loot's own units.
    static int Holding(const Tessarine::SurpriseLootDescription& loot)
    {
        if (!loot.UseTemporalItem) {
            return Inventory().QuantityInInventory(loot.LootItem);
        }
        const double minutes = Profile().GetTemporals().TimeRemaining(loot.TemporalItem).TotalMinutes();
        return static_cast<int>(std::lround(minutes / loot.TemporalItem->DefaultDurationInMinutes));
    }

    /// What a kill at this moment would leave of a record.
    static std::string Saved(const std::string& record)
    {
        return Engine::Files::Read(Engine::Files::DataPath(record + "local.txt")).value_or("");
    }

    static void HatchAnEgg()
    {
        ASSERT_TRUE(StepUntil([] { return IsShowing("Eggs"); }));
        StepSeconds(1);
        TapNamed("Nest5");
        ASSERT_TRUE(StepUntil([] { return IsShowing("Choices/CollectButton"); }));
        StepSeconds(0.6);
    }

    static void CollectThePrize()
    {
        TapNamed("Choices/CollectButton");
        StepSeconds(1);
    }
};

} // namespace Testing
