// Random taps, drags and back keys, across whatever screens they lead to.
// For a long run, or to replay one: TESSARINE_MONKEY_INPUTS=100000 TESSARINE_MONKEY_SEED=1 journey_tests ...

#include <fmt/ranges.h>
#include <set>

#include "engine/io/Settings.h"
#include "engine/scene/World.h"
#include "engine/util/Random.h"
#include "support/Ads.h"
#include "support/MapTest.h"
#include "support/SavedPlayer.h"
#include "support/engine/Buttons.h"
#include "support/engine/Environment.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Testing {
namespace {

using Engine::Button;
using Engine::Handle;
using Engine::Vec2;

/// So many inputs that lead to no other screen are a dead end: a tutorial's one allowed swap is found in far fewer.
constexpr int PATIENCE = 8000;
/// Looking for the buttons takes longer than pressing one.
constexpr int INPUTS_PER_LOOK = 5;

// The tests below differ in how they boot and in what the server offers; from there Rampage does
// the same to each. All draws come from the one seeded generator, so their order is part of a
// replay: an added or removed draw changes the rest of the run for a given seed.
class MonkeyTest : public MapTest {
protected:
    // One pass is one input followed by 0 to 11 steps, as the upper bound of an integer range is
    // left out. The loop ends at the first failure, so that the screen that caused it isn't buried
    // under later inputs.
    void Rampage()
    {
        const int inputs = FromEnvironment("TESSARINE_MONKEY_INPUTS", 1500);
        std::string screen;
        int inputsOnScreen = 0;
        std::vector<Handle<Button>> buttons;
        for (int input = 0; input < inputs && !HasFailure(); ++input) {
            // The buttons are looked up at inputs 0, 5, 10 and so on. In between, the list may be
            // out of date, and a press may go to a button that has just been covered.
            if (input % INPUTS_PER_LOOK == 0) {
                buttons = ReachableButtons();
                const std::string previous = std::exchange(screen, Describe(buttons));
                // The count grows by 5 at a look that finds the same screen and returns to 0 at
                // one that finds another. It takes 1600 unchanged looks in a row to reach 8000, so
                // a run must be longer than that to report a dead end.
                inputsOnScreen = screen == previous ? inputsOnScreen + INPUTS_PER_LOOK : 0;
            }
            // An earlier input may have destroyed a button since the last look. Its handle then
            // equals null, and DoSomething would dereference it.
            std::erase(buttons, nullptr);
            if (inputsOnScreen >= PATIENCE) {
                Screenshot("dead-end");
                FAIL() << "No way out of " << screen << " after " << input << " inputs";
            }
            DoSomething(buttons);
            Step(random.Range(0, 12));
        }
        fmt::print("Pressed {} different buttons in {}\n", pressed.size(), fmt::join(scenes, ", "));
    }

private:
    // A screen is told apart by its scene and the names of its reachable buttons, so a dialog that
    // opens over the map counts as another screen. It also notes the scene for the closing
    // summary.
    std::string Describe(const std::vector<Handle<Button>>& buttons)
    {
        scenes.insert(SceneName());
        std::string description = SceneName();
        for (const Handle<Button>& button : buttons) {
            description += " " + button->Owner().Name();
        }
        return description;
    }

    // The roll runs from 0 to 99. With a share of 35 that makes 35 button presses, 45 swipes, 19
    // taps anywhere and one back key in a hundred. Without buttons their share goes to the swipes.
    // In a level with fewer than three buttons the share is 1, which leaves 79 for swipes.
    void DoSomething(const std::vector<Handle<Button>>& buttons)
    {
        // A level is mostly swiped, or none would ever be played to its end.
        const int buttonShare = SceneName() == "GameScene" && buttons.size() < 3 ? 1 : 35;
        const int roll = random.Range(0, 100);
        if (roll < buttonShare && !buttons.empty()) {
            const Engine::SceneObject& object = buttons[random.Range(0, std::ssize(buttons))]->Owner();
            // The path is noted before the tap, which may destroy the object.
            pressed.insert(object.Path());
            Tap(object);
        } else if (roll < 80) {
            Swipe();
        } else if (roll < 99) {
            Tap(Anywhere());
        } else {
            PressBack();
        }
    }

    void Swipe()
    {
        constexpr std::array<Vec2, 4> DIRECTIONS{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}};
        // Three swipes in four are 60 pixels long, like a swap; the fourth is anything up to 500,
        // which also scrolls or leaves the board.
        const float pixels = random.Range(0, 4) == 0 ? random.Range(0.0f, 500.0f) : 60;
        Press(Anywhere());
        DragBy(DIRECTIONS[random.Range(0, 4)] * pixels, random.Range(1, 6));
        Release();
    }

    Vec2 Anywhere() { return Engine::Screen::Instance().Size() * Vec2{random.Value(), random.Value()}; }

    Engine::RandomGenerator random{static_cast<std::uint64_t>(FromEnvironment("TESSARINE_MONKEY_SEED", 1))};
    std::set<std::string> scenes;
    std::set<std::string> pressed;
};

TEST_F(MonkeyTest, FindsNoErrorOrDeadEndAsANewPlayer)
{
    AllowAds(Server());
    Boot();
    Rampage();
}

TEST_F(MonkeyTest, FindsNoErrorOrDeadEndWithAnAdAtEveryTurn)
{
    ServeAds(Server(), R"([
        {"id": "sdk", "placements": ["LevelEnd", "Store", "Crafting"], "restMinutes": 0.5, "provider": "google_dfp",
         "payload": {"ad_unit_id": "unit"}},
        {"id": "sale", "placements": ["LevelEnd", "Store", "Crafting"], "provider": "fennix",
         "payload": {"asset": "{pictures}/GiftIcon.png", "action": "tzvvales://sale?sku=coins_100"}},
        {"id": "map", "placements": ["GameStart", "MapShown"], "payload": {"adURL": "{pictures}/GiftIcon.png"}}])");
    BootHavingWon(12);
    TapNamed("PlayButton");
    // Without this wait the first inputs could come before an ad is up, and the run would not
    // begin on one.
    ASSERT_TRUE(WaitUntil([this] { return !Server().Requests("/ads/track/view").empty(); })) << "it starts at an ad";
    Rampage();
}

TEST_F(MonkeyTest, FindsNoErrorOrDeadEndWithEveryFeature)
{
    // The automatic player's save, after winning the whole campaign.
    ContinueAs("finishedCampaign");
    // The save, the promotion and the ads are all in place before the boot, so that the game
    // starts with them.
    Engine::Settings::Set("server.promotions", "LanternFestival");
    AllowAds(Server());
    BootToTitle();
    Rampage();
}

} // namespace
} // namespace Testing
