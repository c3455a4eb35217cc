/*
 * Checks which halo gems are prepared for a level and how they reach the inventory. Connect
 * attaches the drops to a small fixed board and returns the gems that were announced through
 * IngredientCreated events meanwhile. The tests change the content settings, the unlocked gems or
 * the level between calls, and compare the lists. The last one goes on to play a swap and destroy
 * the pieces.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelPiece.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "content/descriptors/Descriptors.h"
#include "content/maps/Counters.h"
#include "content/meta/MetagameDescription.h"
#include "support/board/TestBoard.h"

namespace {

using namespace Tessarine;
using Rarity = MetagameDescription::HaloGemRarity;

class IngredientDropsTest : public Testing::PlayerTest {
protected:
    static constexpr const char* SEQUENCE = "SevenGemOnlySequence";

    IngredientDropsTest()
    {
        Start();
        // Least and most are equal, which takes chance out of the counts: two gems on a first play
        // and one on a repeat.
        content.HaloGemCountsOnFirstPlay = {2, 2};
        content.HaloGemCountsOnRepeatPlays = {1, 1};
        content.ChanceOfIngredientDrop = 3;
        level.SceneFilename = "L0";
        drops.emplace(content, Profile());
    }

    // The gems are declared as plain inventory items, while unlocking needs the other interface,
    // hence the cast across. It gives null for an item that can't be unlocked.
    void Unlock(const InventoryItem* gem) { Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(gem)); }

    /// The halo gems that are prepared when the level starts.
    std::vector<const Descriptor*> Connect()
    {
        // The listener has to exist before Connect, because the events are raised during that
        // call. It lives for one call of this function, so each list holds the gems of one
        // connection.
        const Testing::Heard<Events::IngredientCreated> created(App::EventManager());
        drops->Disconnect();
        drops->Connect(table.Board, &Engine::Resources::Get<Model::SpawnPaletteSequence>(SEQUENCE), level);
        std::vector<const Descriptor*> gems;
        for (const Events::IngredientCreated& event : created) {
            gems.push_back(event.Descriptor);
        }
        return gems;
    }

    LevelDescription level;
    Testing::TestBoard table{"v v v\n b b g\n g y b", {.Sequence = SEQUENCE}};
    // Optional because it needs the profile, which is there only after Start; the constructor
    // fills it in.
    std::optional<Meta::IngredientDrops> drops;
};

TEST_F(IngredientDropsTest, OnlyUnlockedGemsArePreparedAndFewerOnARepeat)
{
    // Rare is the only rarity with a rate, so each draw asks for a rare gem, whatever is unlocked.
    content.HaloGemDropRatesPerRarity = {{Rarity::RARE, 2}};
    EXPECT_THAT(Connect(), testing::IsEmpty());
    // Neither the rarity drawn nor the common one to fall back on.
    Unlock(InventoryItems::WhiteHaloGem());
    EXPECT_THAT(Connect(), testing::IsEmpty());

    // Red is the common gem that stands in while the rare one is locked, so both draws give red.
    Unlock(InventoryItems::RedHaloGem());
    EXPECT_THAT(Connect(), testing::ElementsAre(Descriptors::dCraftingRed(), Descriptors::dCraftingRed()));
    Unlock(InventoryItems::YellowHaloGem());
    // The win makes the next connection a repeat, which prepares one gem. Yellow is unlocked by
    // now and meets the rare draw, so no red one has to stand in.
    Win(0);
    EXPECT_THAT(Connect(), testing::ElementsAre(Descriptors::dCraftingYellow()));
    level.DisableIngredientDrops = true;
    EXPECT_THAT(Connect(), testing::IsEmpty());
}

TEST_F(IngredientDropsTest, TheLevelBeginsWhateverCountsATunableSets)
{
    constexpr int LARGEST = std::numeric_limits<int>::max();
    Unlock(InventoryItems::RedHaloGem());
    // The first entry spells out the tuple type so that the others can be bare braces. A reversed
    // pair such as {5, 2} is read as 2 to 5, huge counts are cut to 999, and negative ones give 0.
    for (const auto& [counts, least, most] : {std::tuple{MetagameDescription::HaloGemMinAndMax{5, 2}, 2u, 5u},
                                              {{LARGEST, 2}, 2u, 999u},
                                              {{LARGEST, LARGEST}, 999u, 999u},
                                              {{-LARGEST, 0}, 0u, 0u}}) {
        content.HaloGemCountsOnFirstPlay = counts;
        EXPECT_THAT(Connect().size(), testing::AllOf(testing::Ge(least), testing::Le(most)));
    }
}

TEST_F(IngredientDropsTest, GemsFallInAfterAMatchAndAreCollectedWhenDestroyed)
{
    Unlock(InventoryItems::RedHaloGem());
    Connect();
    const Testing::Listener owner;
    int destroyed = 0;
    table.Board.OnPieceDestroyed.Add(&owner, [&destroyed](auto...) { ++destroyed; });
    table.Swap({2, 2}, {2, 1});
    // While the swap plays out, the session counter must rise by one for each destroyed piece, no
    // more and no less.
    EXPECT_EQ(Profile().GetCounters().GetGameSessionValue(Counters::GemsCollected()), destroyed);

    for (Model::ModelCell* cell : table.Board.ActiveCells()) {
        if (Model::ModelPiece* piece = cell->Piece) {
            // Reports each piece as destroyed without having to match it, so that the two prepared
            // gems are collected wherever they have landed.
            table.Board.OnDestroyPieceDescriptors(cell, piece->BehaviorDescriptors, piece, nullptr);
        }
    }
    EXPECT_EQ(drops->Collected().size(), 2u);
    EXPECT_EQ(Inventory().QuantityInInventory(InventoryItems::RedHaloGem()), 2);
}

} // namespace
