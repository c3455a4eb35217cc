/*
 * Checks the lab's rules without any panel: when a craft ends, what survives a restart, what
 * offers cost and which reminders are planned. Time moves only when a test advances the clock, and
 * a heartbeat then lets the labs notice. Calling Start again brings the game up anew on the saved
 * profile, which is how the tests look at what was stored.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "content/maps/Counters.h"
#include "engine/time/Clock.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/CraftingNotifications.h"
#include "features/crafting/CraftingOffers.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "store/OfferDescription.h"

namespace {

using namespace Tessarine;
using Engine::Clock;
using Engine::TimeSpan;

class CraftingTest : public Testing::PlayerTest {
protected:
    CraftingTest() { Start(); }

    Crafting::ICraftLab& Lab(int index = 0) { return *Metagame().CraftingLabs()->GetLab(index); }
    int Hammers() { return Inventory().QuantityInInventory(Boosts::Hammer()); }
    int ReminderCount() { return static_cast<int>(phone.Notifications().Scheduled().size()); }

    // Moving the clock alone finishes nothing, so the heartbeat has to follow it.
    static void Pass(TimeSpan time)
    {
        Clock::Advance(time);
        App::Heartbeat().OnHeartbeatPerSecond();
    }
};

TEST_F(CraftingTest, ALabFinishesOnlyOnceItsEndHasPassedAndTakesOneRecipeAtATime)
{
    const Testing::Heard<Events::CraftingFinished> finished(App::EventManager());
    EXPECT_EQ(Metagame().CraftingLabs()->GetLab(1), nullptr);
    ASSERT_TRUE(Lab().BeginCrafting(*Recipes::Hammer(), true));
    EXPECT_FALSE(Lab().BeginCrafting(*Recipes::Scrambler(), true));
    EXPECT_EQ(Metagame().CraftingLabs()->FindFreeLab(), nullptr);

    // A craft isn't complete at exactly its length, only once the end has passed. TimeSpan(1) is
    // enough for that, and the hour after it must not send the event a second time.
    Pass(Recipes::Hammer()->GetTimeToCraft());
    EXPECT_FALSE(Lab().IsComplete());
    Pass(TimeSpan(1));
    Pass(TimeSpan::FromHours(1));
    ASSERT_EQ(finished.size(), 1u);
    EXPECT_EQ(finished[0].Recipe, Recipes::Hammer());
    EXPECT_FALSE(finished[0].isInstantBuy);
}

TEST_F(CraftingTest, ACraftFinishesAcrossKillsAndPaysOnce)
{
    const int before = Hammers();
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    Lab().ReduceTimeRemaining(TimeSpan::FromMinutes(10));
    Start();
    // The hammer takes 30 minutes, so 20 are left, and the cut of 10 must have been saved.
    EXPECT_NEAR(Lab().TimeRemaining().TotalMinutes(), 20, 0.1);

    Kill();
    Clock::Advance(TimeSpan::FromHours(1));
    Start();
    // The craft ran out while the game was closed. One heartbeat without further time finishes it,
    // and the next start must still find it complete.
    Pass(TimeSpan::Zero());
    Start();
    ASSERT_TRUE(Lab().IsComplete());

    Lab().Redeem();
    EXPECT_EQ(Profile().GetCounters().GetProfileValue(Counters::CraftedHammers()), 1);
    Start();
    EXPECT_FALSE(Lab().IsBusy());
    // The lab is already empty, so this second Redeem must add nothing.
    Lab().Redeem();
    EXPECT_EQ(Hammers(), before + 1);
}

TEST_F(CraftingTest, ATimeSetByMistakeHoldsTheLabForAWeekAtMost)
{
    // A million hours is written straight into the profile, past the lab. The limit of a week
    // therefore has to be applied when it is loaded.
    Profile().BeginCraft(0, StartTime(), "Hammer", TimeSpan::FromHours(1e6));
    Start();
    EXPECT_LE(Lab().TimeRemaining(), TimeSpan::FromHours(7 * 24));
    Pass(TimeSpan::FromHours(7 * 24 + 1));
    EXPECT_TRUE(Lab().IsComplete());
}

TEST_F(CraftingTest, ASavedCraftOfNoRecipeOrSlotLeavesTheLabFree)
{
    // No recipe has the key "Gone" and there is no slot 9. Both entries must be passed over on
    // loading, even though the first is marked complete.
    Profile().BeginCraft(0, StartTime(), "Gone", TimeSpan::FromHours(1));
    Profile().CompleteCraft(0);
    Profile().BeginCraft(9, StartTime(), "Hammer", TimeSpan::FromHours(1));
    Start();
    EXPECT_FALSE(Lab().IsComplete());
    EXPECT_EQ(Metagame().CraftingLabs()->FindFreeLab(), &Lab());
}

TEST_F(CraftingTest, OffersPriceTheMissingGemsAndTheTime)
{
    const RecipeDescription& recipe = *Recipes::Hammer();
    const int timePrice = Metagame().GetCostForTime(recipe.GetTimeToCraft());
    const int redPrice = InventoryItems::RedHaloGem()->CraftingCoinValue();
    const int bluePrice = InventoryItems::BlueHaloGem()->CraftingCoinValue();
    EXPECT_EQ(Ui::InstantBuyOffer(recipe).Cost(), 2 * redPrice + bluePrice + timePrice) << "both red gems are missing";
    Inventory().Unlock(dynamic_cast<IUnlockableItem*>(InventoryItems::RedHaloGem()));
    Inventory().AddInventory(InventoryItems::RedHaloGem(), 1);
    EXPECT_FALSE(Metagame().CanCraft(recipe));
    // One of the two red gems is now held, so the price falls by exactly one red gem.
    EXPECT_EQ(Ui::InstantBuyOffer(recipe).Cost(), redPrice + bluePrice + timePrice);

    // Only the gems count towards the price. The recipe listed seven times adds nothing.
    Ui::MissingOffer missing({{InventoryItems::RedHaloGem(), 2}, {InventoryItems::WhiteHaloGem(), 1}, {&recipe, 7}});
    EXPECT_EQ(missing.CostString(), std::to_string(2 * redPrice + InventoryItems::WhiteHaloGem()->CraftingCoinValue()));

    Lab().BeginCrafting(recipe, true);
    const Crafting::HurryOffer early(Lab());
    Clock::Advance(TimeSpan::FromHours(1));
    // An offer keeps the price it was made with, even after the craft has run out. A new one for
    // the same lab then costs 0.
    EXPECT_EQ(early.Cost(), timePrice);
    EXPECT_EQ(early.Currency(), Currencies::Gold());
    EXPECT_EQ(Crafting::HurryOffer(Lab()).Cost(), 0);
    EXPECT_EQ(Crafting::FUEOffer(*recipe.InstantOffer).CostString(), "0");
}

TEST_F(CraftingTest, RemindersFollowTheRunningLabs)
{
    const Crafting::CraftingNotifications notifications(*Metagame().CraftingLabs());
    // Two of these add labs 1 and 2 to the single one there is at the start.
    Inventory().AddInventory(InventoryItems::CraftFactory(), 2);
    Lab(0).BeginCrafting(*Recipes::Hammer(), true);
    Lab(1).BeginCrafting(*Recipes::WildBull(), true);
    // Each running lab has two reminders, so two labs make four. After an hour the hammer is done
    // and only the other lab's two remain.
    EXPECT_EQ(ReminderCount(), 4);

    Pass(TimeSpan::FromHours(1));
    EXPECT_EQ(ReminderCount(), 2);
    Lab(1).Hurry(false);
    EXPECT_EQ(ReminderCount(), 0);

    Lab(2).BeginCrafting(*Recipes::Scrambler(), true);
    EXPECT_EQ(ReminderCount(), 2) << "the hurried lab has nothing more to announce";
    // Empties the lab before its craft has ended, so that the next one can begin there with the
    // notes switched off.
    Lab(2).Redeem();
    Profile().SetCraftingNote(false);
    Lab(2).BeginCrafting(*Recipes::Scrambler(), true);
    EXPECT_EQ(ReminderCount(), 0);
}

} // namespace
