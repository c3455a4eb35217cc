/*
 * Lets tests drive the crafting panel as a player would, and set up or read what it spends. The
 * helpers look the panel, lab and inventory up anew at each call, so they hold nothing across
 * scene changes. A usual run is Give, open the panel, Pick, then WaitForState after each tap.
 */
#pragma once

#include "app/IPlayer.h"
#include "content/maps/Currencies.h"
#include "content/maps/InventoryItems.h"
#include "engine/ui/controls/Button.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "support/GameTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequences.h"

namespace Tessarine {

/// What a player does in the crafting panel, on top of a fixture that gets there.
template <class Fixture>
class CraftingScreens : public Fixture {
protected:
    using State = Ui::SelectARecipe::State;

    // Needs an open or loaded panel, as the result of Current is dereferenced unchecked.
    static Ui::SelectARecipe& Panel() { return *Ui::SelectARecipe::Current(); }
    static Crafting::ICraftLab& Lab() { return *Crafting::FocusedLab(); }
    static int Count(const IInventoryItem* item) { return Inventory().QuantityInInventory(item); }
    static int Gold() { return Count(Currencies::Gold()); }
    static int Hammers() { return Count(Boosts::Hammer()); }
    static bool Shows(std::string_view path) { return static_cast<bool>(Engine::FindObject(path)); }

    // Everything held is spent first, so the result is exactly the count given and not a sum.
    static void SetCount(const IInventoryItem* item, int count)
    {
        Inventory().SpendInventory(item, Count(item));
        Inventory().AddInventory(item, count);
    }

    static void UnlockCrafting() { DialogSequences::FromKey("Level_Unlock_Crafting")->ProcessUnlocks(); }

    /// A hammer takes two red and one blue.
    static void Give(int red, int blue, int gold)
    {
        SetCount(InventoryItems::RedHaloGem(), red);
        SetCount(InventoryItems::BlueHaloGem(), blue);
        SetCount(Currencies::Gold(), gold);
    }

    static PowerFormulaList& List()
    {
        return *Engine::FindObject("FormulaListMobile(Clone)")->Find<PowerFormulaList>();
    }

    static void WaitForState(State state)
    {
        // IsShowing is asked first so that Panel() isn't used before there is one. A timeout ends
        // only this helper, and the test goes on.
        ASSERT_TRUE(
            Fixture::WaitUntil([&] { return Ui::SelectARecipe::IsShowing() && Panel().CurrentState() == state; }, 15));
        Fixture::StepSeconds(0.8);
    }

    // Works only from the list with nothing selected.
    static void Pick(const std::string& key)
    {
        WaitForState(State::EmptyIdle);
        Testing::TapNamed("Formula_List_" + key);
        WaitForState(State::FormulaSelectedIdle);
    }

    /// Two taps with no frame between them.
    static void DoubleTap(std::string_view path)
    {
        const auto button = Engine::FindObject(path)->Find<Engine::Button>();
        button->Click();
        button->Click();
    }

    // Reads the number at the start of the text; stoi throws if there is none.
    static int PriceOn(const std::string& button) { return std::stoi(Fixture::TextOf(button + "/Price")); }
};

} // namespace Tessarine
