/*
 * Drives the cheat menu by taps, as a tester would, on the map and inside a level, and checks the
 * rows it shows and what the cheats do to the inventory. Most tests open the menu with
 * OpenOnTheMap, move through its pages with Press, and compare the visible rows through Rows. The
 * last test needs no scene: it builds a CheatList by hand and checks how slashes in the keys
 * become a tree.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "content/maps/Currencies.h"
#include "content/maps/InventoryItems.h"
#include "devtools/cheats/CheatDialog.h"
#include "devtools/cheats/CheatEvents.h"
#include "devtools/cheats/CheatList.h"
#include "engine/input/Input.h"
#include "engine/io/Preferences.h"
#include "engine/io/Settings.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "level/boosts/Boosts.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/LevelFlowTest.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine::Cheats {
namespace {

using Engine::FindObject;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using Testing::Screenshot;
using Testing::TapNamed;

// Gives the active rows in their order on the page. The page must be open, since the object found
// is dereferenced unchecked.
std::vector<std::string> Rows()
{
    std::vector<std::string> names;
    for (const auto& row : FindObject("CheatPage/Viewport/Content")->Children()) {
        if (row->IsActiveSelf()) {
            names.push_back(row->Name());
        }
    }
    return names;
}

// The part is the row's "Face", which runs the entry or opens its page, or its "Pin".
void Press(const std::string& row, const std::string& part = "Face")
{
    TapNamed("CheatPage/Viewport/Content/" + row + "/" + part);
}

class CheatMenuTest : public Testing::MapTest {
protected:
    void OpenOnTheMap()
    {
        // Without this setting the map shows no button, as APlayerHasNoButton checks.
        Engine::Settings::Set("cheats.showButton", "true");
        OpenMapHavingWon(3);
        TapNamed("OpenCheats");
        StepSeconds(0.5);
    }

    static void Reopen()
    {
        TapNamed("DoneButton");
        Step();
        // The menu must be gone before the button is tapped again. A failed ASSERT leaves this
        // helper but not the test that called it.
        ASSERT_FALSE(Engine::FindObjectWithTag("CheatMenu"));
        TapNamed("OpenCheats");
        StepSeconds(0.5);
    }

    static Engine::ScrollView& Page() { return *FindObject("CheatPage")->Find<Engine::ScrollView>(); }
};

TEST_F(CheatMenuTest, APlayerHasNoButton)
{
    OpenMapHavingWon(3);
    EXPECT_FALSE(FindObject("OpenCheats"));
}

TEST_F(CheatMenuTest, ItComesBackToItsPageAndPosition)
{
    OpenOnTheMap();
    EXPECT_THAT(Rows(), ElementsAre("Currencies", "Boosts", "Crafting", "Collections", "UnlockFeatures"));
    Screenshot("cheats-root");
    Press("UnlockFeatures");
    StepSeconds(0.3);
    Screenshot("cheats-page");
    // A position away from both ends, so that a reset to either end would be noticed.
    Page().SetVerticalPosition(0.25f);
    Reopen();
    EXPECT_THAT(Rows(), Contains("unlockcrafting"));
    EXPECT_NEAR(Page().VerticalPosition(), 0.25f, 0.01f);

    // "Back" is the first row, so the page returns to its top before the tap.
    Page().SetVerticalPosition(1);
    Press("Back");
    Press("Boosts");
    EXPECT_THAT(Rows(), ElementsAre("Back", "plus5boosts", "unlockboosts"));
    Testing::PressBack();
    Step();
    EXPECT_FALSE(FindObject("CheatPage"));
}

TEST_F(CheatMenuTest, ASearchIsFlatAndHoldsTheMenuOpen)
{
    OpenOnTheMap();
    TapNamed("SearchField");
    // The tap above puts the field in focus for typing. Capitals are typed to show that the search
    // ignores case.
    Engine::Input::Instance().Type("CHARM");
    Step(3);
    EXPECT_THAT(Rows(), ElementsAre("Charms", "unlockallcharms", "unlockcharms"));
    Screenshot("cheats-search");
    // The toggle event must not close the menu during a search: Reopen starts by tapping
    // "DoneButton", which has to be there still.
    App::EventManager().SendEvent<Events::ToggleCheatMenuVisibility>();
    Step();

    // The page of a closed menu's search still leads into its own tree.
    Reopen();
    EXPECT_EQ(FindObject("SearchField")->Find<Engine::InputField>()->Text(), "CHARM");
    Press("Charms");
    // The page lacks "unlockcharms" and has "add5keys", so it is the real page and not the search
    // result.
    EXPECT_THAT(Rows(), ElementsAre("Back", "unlockallcharms", "add5keys"));
    TapNamed("ClearSearchButton");
    EXPECT_EQ(Rows().front(), "Currencies");
    EXPECT_FALSE(FindObject("ClearSearchButton"));
}

TEST_F(CheatMenuTest, APinMovesAnEntryToTheTopForGood)
{
    OpenOnTheMap();
    Press("Currencies");
    Press("add100coins", "Pin");
    EXPECT_THAT(Rows(), Not(Contains("add100coins")));
    Press("Back");
    EXPECT_EQ(Rows().front(), "add100coins");
    Press("add100coins");
    EXPECT_EQ(Inventory().QuantityInInventory(Currencies::Gold()), 300);
    StepSeconds(0.3);
    Screenshot("cheats-pinned");

    // Saving and then reloading shows that the pin is in the stored preferences and not just in
    // memory. The key is "CheatMenu_" followed by the entry's path.
    Engine::Preferences::Save();
    Engine::Preferences::Reload();
    EXPECT_EQ(Engine::Preferences::GetInt("CheatMenu_Currencies/add100coins"), 1);
    // A second tap on the pin takes it off again, and the entry leaves the top.
    Press("add100coins", "Pin");
    EXPECT_EQ(Rows().front(), "Currencies");
}

TEST_F(CheatMenuTest, ASwitchOnTheMapReloadsIt)
{
    OpenOnTheMap();
    const auto node = Node(1);
    Press("Boosts");
    Press("unlockboosts");
    EXPECT_TRUE(Inventory().IsUnlocked(Boosts::Starwhal()));
    // The handle turns false when the old map's node is destroyed, so this waits for a new map
    // rather than finding the old one.
    EXPECT_TRUE(WaitUntil([&] { return !node && Node(1); }));
    StepSeconds(3);
    // The menu may or may not be open after the reload, so the button is tapped only if the page
    // is absent.
    if (!FindObject("CheatPage")) {
        TapNamed("OpenCheats");
    }
    StepSeconds(0.5);
    EXPECT_TRUE(FindObject("unlockboosts/Face")->Find<Engine::Toggle>()->IsOn());
}

TEST_F(CheatMenuTest, WithoutAListItIsEmpty)
{
    BootToTitle();
    CheatDialog::Create(Engine::LoadTemplate("CheatMenu"), nullptr);
    Step(2);
    // Rows dereferences the page, so this also shows that a dialog given a null list still builds
    // one.
    EXPECT_THAT(Rows(), testing::IsEmpty());
}

using CheatsInALevelTest = Testing::LevelFlowTest;

TEST_F(CheatsInALevelTest, EachSwitchGrantsAndTheLevelGoesOn)
{
    Engine::Settings::Set("cheats.showButton", "true");
    PlayWith({"CollectRed:30"}, {"Moves:9"});
    Screenshot("cheats-button");
    TapNamed("OpenCheats");
    Press("Collections");
    EXPECT_THAT(Rows(), ElementsAre("Back", "Charms"));
    Press("Back");
    Press("Boosts");
    Press("add10hammers");
    Press("add10hammers");
    StepSeconds(3);
    // The player starts with 3 hammers, and two presses add 10 each: 3 + 10 + 10 = 23.
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), 23);
    EXPECT_EQ(SceneName(), "GameScene");
}

TEST(CheatList, KeysSpellOutTheTree)
{
    CheatList list;
    for (const char* key : {"Lives/add5lives", "Lives/Refill/refill", "HIDE_THIS/debugOnly", "HIDE_THIS"}) {
        list.Cheats.emplace_back().Key = key;
    }
    // The tree is built from the keys here, so the keys must all be in the list first.
    list.PopulateCheatSet();
    // An ASSERT, because the next line indexes the second entry.
    ASSERT_EQ(list.CheatSet->CheatItems().size(), 2u);
    EXPECT_EQ(list.CheatSet->CheatItems()[1]->CheatKey(), "HIDE_THIS");
    EXPECT_EQ(CheatList::FindCheatContainerByName("Refill", *list.CheatSet)->CheatItems().size(), 1u);
    // Lookup ignores case and goes by the last part of the key, and it finds entries below the top
    // level. "Lives" is just a group in the tree, so it gives null.
    EXPECT_EQ(list.GetItem("DEBUGONLY"), &list.Cheats[2]);
    EXPECT_EQ(list.GetItem("Lives"), nullptr);
    EXPECT_EQ(CheatItemContainer::PrettifyName("UnlockAllLevels"), "Unlock All Levels");
    // A name that starts with a run of capitals is left whole.
    EXPECT_EQ(CheatItemContainer::PrettifyName("FUEState"), "FUEState");
}

} // namespace
} // namespace Tessarine::Cheats
