/*
 * Sets up a player and starts a level from that state. Arrive boots once and records the intro as
 * won, and PlayWith goes through it before it sets the rules and plays the fixed picture. The coin
 * and life setters change the inventory of the running game, so they come after a boot.
 */
#include "support/LevelFlowTest.h"
#include "profile/LocalRecords.h"

#include "content/maps/InventoryItems.h"
#include "engine/ui/controls/Button.h"
#include "profile/LevelProgress.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "store/purchase/IMTX.h"
#include "support/engine/Finger.h"

namespace Testing {

using namespace Tessarine;

namespace {

// Tops up first and then spends the surplus, so either direction ends at the target. With 2 held
// and 5 wanted it adds 3 and spends 0; with 5 held and 2 wanted it adds 0 and spends 3.
void SetQuantity(const InventoryItem* item, int quantity)
{
    Meta::IPlayerInventory& inventory = Inventory();
    inventory.AddInventory(item, std::max(0, quantity - inventory.QuantityInInventory(item)));
    inventory.SpendInventory(item, inventory.QuantityInInventory(item) - quantity);
}

} // namespace

void LevelFlowTest::Arrive()
{
    if (App::HasInstance()) {
        return;
    }
    // Level() switches lives off in its one-time setup, so the flag is raised on what it returns
    // and later calls leave it alone.
    Level().RequiresLives = true;
    BootToTitle();
    ASSERT_TRUE(WaitUntil([] {
        return Hud::Instance()->FinishedLoadingTitleScreenSequence() && MTX::GetManager().IsServiceReady() &&
               ServerSideTunablesManager::Instance().HasOnlineData();
    }));
    Profile().GetLevelProgress().OnWonLevel("Level_Intro", 0, 1000, 1, LevelType::Normal);
}

void LevelFlowTest::PlayWith(const std::vector<std::string>& goals, const std::vector<std::string>& limits)
{
    Arrive();
    SetRules(goals, limits);
    Play(PICTURE);
    StepSeconds(1);
}

void LevelFlowTest::MatchTheReds()
{
    Press(ScreenPointOf("c2"));
    DragBy(ScreenPointOf("c1") - ScreenPointOf("c2"));
    Release();
}

void LevelFlowTest::SetCoins(int coins)
{
    SetQuantity(Currencies::Gold(), coins);
}

void LevelFlowTest::SetLives(int lives)
{
    Meta::ILifeGate& lifeGate = Metagame();
    Profile().SetLifeStartTime(StartTime().ToString());
    SetQuantity(InventoryItems::Life(), lives);
    ASSERT_EQ(lifeGate.CurrentLives(), lives);
}

void LevelFlowTest::WaitFor(std::string_view path)
{
    if (!WaitUntil([&] { return IsShowing(path); })) {
        throw std::runtime_error(std::string(path) + " never came");
    }
    StepSeconds(0.5);
}

void LevelFlowTest::Hammer(std::string_view path)
{
    WaitFor(path);
    const auto button = Engine::FindObject(path)->Find<Engine::Button>();
    button->Click();
    button->Click();
    PressBack();
}

} // namespace Testing
