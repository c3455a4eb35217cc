/*
 * Checks when progress reaches the disk while a real board is in play. The tests make a move, step
 * the board to a chosen moment and then load the records afresh from the data directory, so they
 * see only what has really been written and not what the profile holds in memory.
 */
#include "board/model/game/ModelGame.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "engine/assets/Resources.h"
#include "engine/io/Files.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/player/InventoryData.h"
#include "profile/player/LevelProgressData.h"
#include "profile/save/LocalPersistor.h"
#include "profile/save/SaveTogether.h"
#include "store/OfferDescription.h"
#include "support/LevelTest.h"

namespace {

using namespace Tessarine;

// Swapping c2 and d2 turns the middle row into r r r g, and those three reds meet the goal
// CollectRed:3 in a single move.
constexpr const char* ONE_MOVE = R"(
    seed 3
    g b y p
    r r g r
    o o y o)";

/// The profile under a real board.
class PlayedLevelTest : public Testing::LevelTest {
protected:
    /// What the next run would find if this one were killed now.
    template <class Record>
    static Record OnDisk()
    {
        // A new persistor reads the files each time. The cast relies on Load returning the record
        // type it was asked for, and a missing record counts as a default one.
        const auto record = Persistence::LocalPersistor(Engine::Files::DataDirectory()).Load(Record::Type()).record;
        return record ? static_cast<const Record&>(*record) : Record();
    }

    static int CoinsOnDisk() { return OnDisk<Meta::InventoryData>().InventoryMap.ValueOr(Currencies::Gold()->Key()); }
};

TEST_F(PlayedLevelTest, AWinAndItsCoinsAreOnDiskInTheFrameInWhichTheScoreBecomesFinal)
{
    SetRules({"CollectRed:3"}, {"Moves:20"});
    Play(ONE_MOVE);
    const int coinsBefore = Profile().GetInventory().QuantityInInventory(Currencies::Gold());

    ASSERT_TRUE(Board().BoardSwapCommand(Cell("d2"), Cell("c2")));
    ASSERT_TRUE(StepUntil([] { return Board().Game().ScoreFinalized(); }, 30));

    // Nothing may be stepped between the final score and these checks, or a later save could hide
    // a late one.
    EXPECT_EQ(OnDisk<Persistence::LevelProgressData>().ScoreData.ValueOr(Level().SceneFilename).Wins, 1);
    EXPECT_GT(CoinsOnDisk(), coinsBefore);
    EXPECT_EQ(Profile().GetCounters().GetProfileValue(Counters::LevelsBeat()), 1);
}

TEST_F(PlayedLevelTest, ACascadePutsOffOrdinarySavesButNotThatOfAPurchase)
{
    Play(ONE_MOVE);
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("d2"), Cell("c2")));
    // The saves below must happen while the board is busy, as that is what holds ordinary ones
    // back.
    ASSERT_TRUE(StepUntil([] { return !Board().IsIdle(); }, 1));

    Profile().GetInventory().SetInventoryDirectForCheat(Currencies::Gold(), 7);
    EXPECT_NE(CoinsOnDisk(), 7);
    Profile().GrantOfferItems(&Engine::Resources::Get<OfferDescription>("coins_100"));
    // The purchase also carries the postponed 7 to disk: 7 + 100 = 107. Grouped changes are
    // likewise written by the time SaveTogether returns.
    EXPECT_EQ(CoinsOnDisk(), 107);
    Persistence::SaveTogether([] { Profile().GetInventory().AddInventory(Currencies::Gold(), 1); });
    EXPECT_EQ(CoinsOnDisk(), 108);
}

} // namespace
