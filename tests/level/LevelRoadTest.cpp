/*
 * Plays at random across the title, the map and one short level, then checks that the player can
 * still get home and open a level. The test draws an action from Fidget, steps a few frames and
 * repeats; HeadForTheMap then walks out by fixed rules. The draws come from one generator seeded
 * with the test's parameter, so a seed that fails can be run again with the same sequence.
 */
#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/controls/Button.h"
#include "engine/util/Random.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

/// The whole road from the map into a level and back.
class LevelRoadTest : public Testing::MapTest, public testing::WithParamInterface<int> {
protected:
    // The map scene alone is not enough: a dialog or the blocker from the end of a level may still
    // swallow the taps.
    static bool IsOnOpenMap()
    {
        return App::SceneNavigator().IsOnMap() && !DialogManager::Instance()->AreDialogsOpen() &&
               !Hud::Instance()->EndOfLevelInputBlocker->IsActiveSelf();
    }

    /// The back key leads from the map to the title.
    static bool TapPlayOnTitle()
    {
        const auto play = SceneName() == "MainMenu" ? Engine::FindObject("Play") : nullptr;
        if (play) {
            Testing::Tap(*play);
        }
        return static_cast<bool>(play);
    }

    /// Taps some button of the topmost dialog or, without one, a level or the board; now and then the back key.
    static void Fidget(Engine::RandomGenerator& random)
    {
        const auto dialog = DialogManager::Instance()->TopDialog();
        if (TapPlayOnTitle()) {
            return;
        }
        // The number is drawn before the map is looked at, so the draw is used up even where the
        // back key is ruled out.
        if (random.Value() < 0.08f && !IsOnOpenMap()) {
            Testing::PressBack();
        } else if (dialog) {
            TapAnyButtonOf(*dialog, random);
        } else if (App::SceneNavigator().IsOnMap() && Node(2)) {
            Testing::Tap(Engine::Camera::Main()->WorldToScreen(Node(2)->Owner().Position()));
        } else {
            const Engine::Screen& screen = Engine::Screen::Instance();
            const float x = random.Range(0.1f, 0.9f) * static_cast<float>(screen.Width());
            const float y = random.Range(0.35f, 0.65f) * static_cast<float>(screen.Height());
            // This is a swap: a press in the middle part of the screen and a drag of 60 pixels to
            // the right or upwards.
            Testing::Press({x, y});
            Testing::DragBy(random.Value() < 0.5f ? Engine::Vec2(60, 0) : Engine::Vec2(0, 60), 3);
            Testing::Release();
        }
    }

    static void TapAnyButtonOf(const Engine::SceneObject& dialog, Engine::RandomGenerator& random)
    {
        const auto buttons = dialog.FindAllInChildren<Engine::Button>();
        if (!buttons.empty()) {
            // The index relies on Range leaving out its upper bound: three buttons give 0 to 2.
            const auto index = static_cast<size_t>(random.Range(0, static_cast<int>(buttons.size())));
            // The point is worked out once, since the first tap may close the dialog and take the
            // button with it. The second tap then hits whatever is there.
            const Engine::Vec2 point = Engine::ScreenCenterOf(buttons[index]->Owner());
            Testing::Tap(point);
            Testing::Tap(point);
        }
    }

    /// Leaves whatever is open as a player would, by the back key and the way out of a level.
    static void HeadForTheMap()
    {
        for (int attempt = 0; attempt < 40 && !IsOnOpenMap(); ++attempt) {
            // If several of these are present the order decides: the two heart buttons go before
            // QuitButton, and the back key is the last resort.
            if (const auto quit = Engine::FindObject("QuitWithHeartButton")) {
                Testing::Tap(*quit);
            } else if (const auto quitFree = Engine::FindObject("QuitNoHeartButton")) {
                Testing::Tap(*quitFree);
            } else if (const auto leave = Engine::FindObject("QuitButton")) {
                Testing::Tap(*leave);
            } else if (!TapPlayOnTitle()) {
                Testing::PressBack();
            }
            StepSeconds(2);
        }
    }
};

TEST_P(LevelRoadTest, RestlessFingersNeverLeaveThePlayerStuck)
{
    OpenMapHavingWon(2);
    LevelDescription& level = *Metagame().DescriptionFromIndex(2);
    level.FUETriggers.clear();
    // Nine gems within a limit of 2 end a game soon, so that 700 actions can pass through several
    // endings.
    level.Goals = {{&Engine::Resources::Get<GoalDescription>("CollectGems"), 9}};
    level.Limits.at(0).Value = 2;

    Engine::RandomGenerator random(static_cast<uint64_t>(GetParam()));
    for (int action = 0; action < 700; ++action) {
        Fidget(random);
        Step(random.Range(0, 16));
    }
    StepSeconds(5);
    HeadForTheMap();
    // More than two attempts show that the fingers did get into the level and did not just wander
    // about the map.
    EXPECT_GT(Progress().GetTotalAttemptsForLevel(level.SceneFilename), 2);
    ASSERT_TRUE(IsOnOpenMap());
    // A pause that outlived its dialog would show here.
    EXPECT_EQ(Engine::Time::Scale(), 1);
    TapNode(2);
    EXPECT_TRUE(StepUntil([] { return static_cast<bool>(ObjectiveBanner::Instance()); }, 2));
}

// The end is left out, so the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Seeds, LevelRoadTest, testing::Range(1, 4));

} // namespace
} // namespace Tessarine
