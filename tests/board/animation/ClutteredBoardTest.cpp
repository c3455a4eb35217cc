// Cluttered boards are played at random, at an uneven frame rate. Whenever one comes to rest it must look untouched:
// every gem and blocker has its picture, and nothing that was thrown or darkened is left so.

#include "StageLitter.h"
#include "app/Constants.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/model/ModelCell.h"
#include "board/model/game/ModelGame.h"
#include "board/view/BoardInspection.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/util/Random.h"
#include "level/boosts/Boosts.h"
#include "level/boosts/IBoostEffect.h"
#include "support/LevelTest.h"
#include "support/board/RuleAssets.h"

#include <gmock/gmock.h>

namespace Testing {
namespace {

using namespace Tessarine;
using namespace Tessarine::View;

// ENDINGS is written for this width too: each of its first lines holds eight squares, and the
// lanes and clouds named after them stay within columns a to h.
constexpr int SIZE = 8;
constexpr int TURNS = 25;

constexpr std::array SPECIAL_GEMS{"rF", "gF", "bS", "yS", "gP", "rB", "gB", "yM", "bC", "H", "K", "T60", "r:goal"};
/// Each is the picture's last row and what follows it.
constexpr std::array ENDINGS{
    ". . . . . . . .\nconveyor a3-h3",
    ". . . . . . . .\nconveyor b2-g2-g5-b5-b3",
    ". . . . . . . .\nconveyor glacier b2-g2-g5-b5-b3",
    ". . . . . . . .\nportal a9-b9 > g1-h1",
    ". . . . . . . .\nhatch FiveButterfliesSequence a9-h9",
    "CrumblingTile . _ _ _ _ _ _\ncloud a9-b9 > d9 g9",
    ". _ _ BlackHole:LeftCells=2:RightCells=2:AutomagicTrigger=True _ _ . .",
};

// Shown means at least one enabled renderer outside the detonations layer. An object that is still
// lifted to that layer therefore counts as lost.
bool IsShown(const Engine::SceneObject& object)
{
    const auto isOnBoard = [](const auto& renderer) {
        return renderer->IsEnabled() && renderer->Owner().Layer() != Constants::Instance().DetonationsLayer;
    };
    // The scale is tested as well because a shrunken object can keep its renderers enabled.
    return object.LocalScale().x > 0.5f && std::ranges::any_of(object.FindAllInChildren<Engine::Renderer>(), isOnBoard);
}

class ClutteredBoardTest : public LevelTest, public testing::WithParamInterface<int> {
protected:
    // The upper bound of Range is exclusive, as Pick relies on when it passes a list's size. The
    // draw is thus 0 to 99, and Chance(12) holds for 0 to 11.
    bool Chance(int percent) { return random.Range(0, 100) < percent; }

    // The list must not be empty. The element is returned by value.
    template <class List>
    auto Pick(const List& list)
    {
        return list[random.Range(0, static_cast<int>(list.size()))];
    }

    // The odds apply one after another: 12 in 100 squares are special gems, 15 percent of the
    // other 88 (about 13) are fixtures, 8 percent of what then remains (about 6) are crumbling
    // tiles, and roughly 69 stay plain.
    std::string DrawSquare()
    {
        if (Chance(12)) {
            return Pick(SPECIAL_GEMS);
        }
        if (Chance(15)) {
            return Pick(fixtures);
        }
        return Chance(8) ? "CrumblingTile" : ".";
    }

    std::string DrawPicture()
    {
        std::string picture = fmt::format("seed {}\n", GetParam());
        // Counting from 1 puts the line break after squares 8, 16 and so on to 64. The ending then
        // begins on a fresh line and supplies the ninth row.
        for (int square = 1; square <= SIZE * SIZE; ++square) {
            picture += DrawSquare();
            picture += square % SIZE == 0 ? '\n' : ' ';
        }
        return picture + Pick(ENDINGS);
    }

    void UseBoost()
    {
        const BoostDescription* boost = Pick(Boosts::All()->Items());
        ViewCells cells;
        // Cells are drawn with replacement, so the same one may come up twice. A boost that needs
        // none leaves the list empty.
        while (std::ssize(cells) < boost->Effect()->ActiveCellsRequired()) {
            cells.push_back(Pick(Board().ActiveCells()));
        }
        // Cleared before CanAct is asked, so that a use in an earlier turn has no bearing on this
        // one.
        Board().UberGemUsed = false;
        // The size test comes first, which keeps front and back from being read on an empty list.
        const bool picksTwice = cells.size() > 1 && cells.front() == cells.back();
        const bool waitsForThePlayer = boost == Boosts::PositiveThinking();
        // A boost that is ruled out here simply passes the turn: nothing is invoked and the
        // history stays as it was.
        if (!picksTwice && !waitsForThePlayer && boost->Effect()->CanAct(Board(), cells)) {
            history += " " + boost->Name();
            boost->Effect()->InvokeActive(Board(), cells);
        }
    }

    void DragCloud(CellGroup& cloud)
    {
        history += " cloud";
        cloud.DragTo({});
        Stutter(0.3);
        cloud.DragTo({random.Range(-6.0f, 6.0f), 0, 0});
        Stutter(0.3);
        cloud.AnchorToNearest();
    }

    void SwapAnywhere()
    {
        history += " swap";
        // The swap need not make a match, and its result is ignored on purpose: refused moves
        // belong to the mix.
        Board().BoardSwapCommand(Pick(Board().ActiveCells()), random.Range(0, Model::Direction::STRAIGHT_COUNT));
    }

    // With a cloud and a hint on the board, a turn is a drag in 25 of 100 cases, a boost in 30,
    // the hint in 31.5 and a random swap in 13.5. Without clouds the 25 percent draw is not made
    // at all.
    void TakeTurn()
    {
        const auto [from, to] = Board().CurrentHint;
        if (const auto clouds = Board().GetActiveCellGroups(); !clouds.empty() && Chance(25)) {
            DragCloud(*clouds.front());
        } else if (Chance(40)) {
            UseBoost();
        } else if (from && to && Chance(70)) {
            history += " hint";
            Board().BoardSwapCommand(from, to);
        } else {
            SwapAnywhere();
        }
    }

    // Frames last 7 to 35 milliseconds, with a hitch of 50 to 300 in one of twenty. The last frame
    // may run past the requested time by less than its own length.
    void Stutter(double seconds)
    {
        while (seconds > 0) {
            const float frame = Chance(5) ? random.Range(0.05f, 0.3f) : random.Range(0.007f, 0.035f);
            Engine::World::Instance().Step(frame);
            seconds -= frame;
        }
    }

    /// A hint would nudge two gems off their cells.
    static void SettleWithoutHint()
    {
        // The order matters: the hint goes off once the board is still, and comes back on without
        // another frame, so the caller can inspect the views before a new hint moves them.
        StepUntil([] { return IsStill(Board()); });
        Board().DisableHint();
        Settle();
        Board().EnableHint();
    }

    /// Views that have lost their pictures.
    static std::vector<std::string> UnseenViews()
    {
        std::vector<std::string> paths;
        for (const CellHandle& cell : Board().ActiveCells()) {
            if (cell->Piece && !IsShown(cell->Piece->Owner())) {
                paths.push_back(cell->Piece->Owner().Path());
            }
            if (cell->Fixture && !IsShown(cell->Fixture->Owner())) {
                paths.push_back(cell->Fixture->Owner().Path());
            }
        }
        return paths;
    }

    // Seeded from the test parameter, which is also the seed in the picture, so a failing case can
    // be played again.
    Engine::RandomGenerator random{static_cast<std::uint64_t>(GetParam())};
    std::vector<std::string> fixtures = FixturesWhere([](const DescriptorSet& /*kinds*/) { return true; });
    std::string history;
};

TEST_P(ClutteredBoardTest, LeavesTheBoardAsItShouldLook)
{
    const std::string picture = DrawPicture();
    SCOPED_TRACE(picture);
    Play(picture);
    // Pauses before a turn last 0.1 to 2.5 seconds, so a hint is showing at some moves and not at
    // others.
    BoardProperties::Instance()->HintDelayTime = 1.5f;
    for (int turn = 0; turn < TURNS && !HasFailure(); ++turn) {
        Stutter(random.Range(0.1f, 2.5f));
        TakeTurn();
        Stutter(random.Range(0.2f, 2.0f));
        // This second move may arrive while the first one is still playing out.
        if (Chance(30)) {
            SwapAnywhere();
        }
        SCOPED_TRACE(history);
        SettleWithoutHint();
        // A finished game ends the test early, without the checks below.
        if (Board().Game().Halted()) {
            return;
        }
        EXPECT_THAT(UnseenViews(), testing::IsEmpty());
    }
    StepSeconds(4);
    EXPECT_THAT(StageLitter(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Seeded, ClutteredBoardTest, testing::Range(0, 6));

} // namespace
} // namespace Testing
