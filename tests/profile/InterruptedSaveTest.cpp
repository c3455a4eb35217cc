// What a kill between two files would leave is a copy of the player's folder, taken at that moment.
#include "profile/LocalRecords.h"
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "engine/io/Files.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "level/boosts/Boosts.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/GamePersistableManager.h"
#include "shell/flow/GameStateProvider.h"
#include "store/purchase/MTXDecider.h"

#include <filesystem>

namespace {

using namespace Tessarine;
using namespace Tessarine::Persistence;
namespace Files = Engine::Files;

// Serves both as the name of the copied folder and as the device that StartAfterTheKill starts,
// which is how that run comes to read the copy.
constexpr const char* KILLED = "killed";

/// Only the first call counts.
void CopyFolderAsKilled()
{
    const std::string copy = Files::Combine(Testing::ScratchDirectory(), KILLED);
    // The existing folder is the guard. Saves go on after the moment of the kill, and a later copy
    // would mix their files into the state that is to be tested.
    if (!Files::DirectoryExists(copy)) {
        std::filesystem::copy(Files::DataDirectory(), copy, std::filesystem::copy_options::recursive);
    }
}

/// A power cut can do that to all that an unfinished transaction has written.
void DamageWhatWasWritten()
{
    const std::string copy = Files::Combine(Testing::ScratchDirectory(), KILLED);
    // An entry in "undo" is named after the file it can restore, with one more extension, so its
    // stem is that file's name. Emptying these files proves that the undo relies on its own copies
    // and not on what the cut-off save left behind.
    for (const std::string& entry : Files::List(Files::Combine(copy, "undo"))) {
        Files::Write(Files::Combine(copy, Files::Stem(entry)), "");
    }
}

/// A record that takes the copy when it is written, which is after those that were loaded before it.
struct Tripwire : Persistable<Tripwire> {
    static constexpr std::string_view TypeName = "Tripwire";

    static void Describe(Engine::Fields<Tripwire>&) {}

    // This is asked while the record is being written, which makes it a hook between two files of
    // the same pass.
    bool SupportsOrreryJson() const override
    {
        CopyFolderAsKilled();
        return true;
    }
};

/// A hub in which the first level is being played.
struct HubInLevel : GameStateProvider {
    LevelDescription* Level() const override { return Metagame().DescriptionFromIndex(0); }
};

// The price and the goods are two changes that must be kept or undone together: 30 gold for one
// hammer.
struct HammerForCoins : Testing::Gift {
    HammerForCoins() { items[Boosts::Hammer()] = 1; }

    const InventoryItem* Currency() const override { return Currencies::Gold(); }
    int NominalCost() const override { return 30; }
};

class InterruptedSaveTest : public Testing::PlayerTest, public Engine::Tracked {
protected:
    std::shared_ptr<IGameStateProvider> NewHub() const override { return std::make_shared<HubInLevel>(); }

    // Marking the record as changed puts it into the next save. The records loaded earlier are
    // written before it, so the copy shows them new and the transaction still open.
    static void KillInNextSave() { GamePersistableManager::GetPersistable<Tripwire>()->OnDataChanged(); }

    /// For a deed of several passes: those before this item's have ended by then.
    void KillWhileSaving(const IInventoryItem* item)
    {
        // The trap is set when the item itself changes, and so springs in the pass that saves this
        // change. Setting it before the deed would catch the first pass instead.
        Inventory().OnInventoryChanged.Add(this, [item](const IInventoryItem* changed, int) {
            if (changed == item) {
                KillInNextSave();
            }
        });
    }

    void StartAfterTheKill()
    {
        // The damage has to be done before Start, which reads the files and undoes the
        // transaction.
        DamageWhatWasWritten();
        Start(KILLED);
        // Without this check a test could pass on a copy that was taken before the save began or
        // after it ended, where there is nothing to undo.
        EXPECT_TRUE(Testing::WasLogged("Undoing an unfinished save"));
    }

    Crafting::ICraftLab& Lab() { return *Metagame().CraftingLabs()->GetLab(0); }
    int Hammers() { return Inventory().QuantityInInventory(Boosts::Hammer()); }
};

TEST_F(InterruptedSaveTest, AnUnfinishedPassIsUndoneWholeEvenWhereItMadeTheFile)
{
    phone.Network().SetOnline(false);
    Start();
    const int before = Gold();
    const SurpriseLootTableDescription& table = *SurpriseLootTableItems::SurpriseChickenLootTable();
    table.SetPendingReward(*SurpriseLootItems::SL_Coins5());
    // Gives the periodic save time to store the pending reward, so that the undo has a state with
    // the reward to return to.
    StepSeconds(5.1);
    // The interrupted pass now has to create the inventory file. There is no older content to put
    // back, so undoing it must leave the player without the new file's coins.
    Files::Delete(Files::DataPath("InventoryDatalocal.txt"));
    KillInNextSave();
    table.GrantPendingReward("Test");

    StartAfterTheKill();
    EXPECT_TRUE(table.HasPendingReward());
    EXPECT_EQ(Gold(), before);

    // The unnamed device was never interrupted, so its grant is complete: five coins more and
    // nothing pending.
    Start();
    EXPECT_FALSE(table.HasPendingReward());
    EXPECT_EQ(Gold(), before + 5);
}

TEST_F(InterruptedSaveTest, ACraftPaysOnce)
{
    phone.Network().SetOnline(false);
    Start();
    const int before = Hammers();
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    // The counter changes in the middle of Redeem, so the copy is taken when only part of the
    // collection is done.
    Profile().GetCounters().OnCounterChanged(Counters::CraftedItems()).Add(this, [](auto...) { CopyFolderAsKilled(); });
    Lab().Redeem();

    StartAfterTheKill();
    // The undo has put the craft back, and it can be collected once more. Had the hammer survived
    // the kill as well, this would make before + 2.
    Lab().Redeem();
    EXPECT_EQ(Hammers(), before + 1);
}

TEST_F(InterruptedSaveTest, ACraftThatIsUndoneHasNotReachedTheCloud)
{
    Start();
    SetGold(100);
    Sync();
    {
        // The copy is taken while this transaction is open, so the payment and the craft are both
        // unfinished in it. The block then closes the transaction normally for the device that
        // goes on.
        const FileTransaction transaction;
        Inventory().SpendInventory(Currencies::Gold(), 30);
        Lab().BeginCrafting(*Recipes::Hammer(), true);
        CopyFolderAsKilled();
    }

    // What is dead sends nothing more.
    phone.Network().SetOnline(false);
    StartAfterTheKill();
    phone.Network().SetOnline(true);
    Sync();
    // Had the open transaction been uploaded, this sync would bring back 70 gold and a busy lab.
    EXPECT_EQ(Gold(), 100);
    EXPECT_FALSE(Lab().IsBusy());
}

TEST_F(InterruptedSaveTest, AWinIsNotKeptWithoutItsCoins)
{
    phone.Network().SetOnline(false);
    Start();
    const int before = Gold();
    const LevelDescription& level = *App::GameState().Level();
    // Finishing a level may save more than once. The copy is taken in the pass that stores the
    // gold, and the checks show that the win is undone along with it.
    KillWhileSaving(Currencies::Gold());
    App::GameState().NotifyGameScoreFinalizing(true, level.ScoreBreaks.front(), 1);

    StartAfterTheKill();
    EXPECT_FALSE(Progress().HasWonLevel(level.SceneFilename));
    EXPECT_EQ(Gold(), before);

    Start();
    EXPECT_TRUE(Progress().HasWonLevel(level.SceneFilename));
    EXPECT_GT(Gold(), before);
}

TEST_F(InterruptedSaveTest, CoinsAreNotSpentWithoutTheGoods)
{
    phone.Network().SetOnline(false);
    Start();
    SetGold(100);
    const int before = Hammers();
    Engine::CreateObject("Till")->Add<MTXDecider>();
    HammerForCoins offer;
    // The trap waits for the hammer, not for the gold. If the two were saved apart, the copy would
    // hold 70 gold and no hammer.
    KillWhileSaving(Boosts::Hammer());
    Profile().PurchaseOffer(&offer, {}, {}, {});

    StartAfterTheKill();
    EXPECT_EQ(Gold(), 100);
    EXPECT_EQ(Hammers(), before);

    Start();
    EXPECT_EQ(Gold(), 70);
    EXPECT_EQ(Hammers(), before + 1);
}

TEST_F(InterruptedSaveTest, AnotherDevicesChangeIsMergedOnce)
{
    Start("a");
    SetGold(100);
    Sync();
    Start("b");
    AddGold(30);
    Sync();

    // The listener saves and copies while the cloud's data is being taken in, so the copy holds a
    // merge that has not been completed. If its gold stayed but the merge were repeated, the 30
    // coins from "b" would count twice and give 160.
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [](const auto&) {
        SaveLocally();
        CopyFolderAsKilled();
    });
    Start("a");
    ASSERT_EQ(Gold(), 130);
    StartAfterTheKill();
    EXPECT_EQ(Gold(), 130);
}

} // namespace
