/*
 * Checks aids meant for testers: the cheat that cycles through kind words, the scene that counts
 * moves, and the log file on the device. The first two start the game and read labels by name,
 * while the last works on the file directly. The order of calls matters, since the cycle and the
 * log both carry state from one call to the next.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "devtools/cheats/DeviceLogger.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "level/positive/PositiveThoughtsInteraction.h"
#include "shell/hud/Hud.h"
#include "support/GameTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {
namespace {

// Being Tracked lets the fixture itself be the owner of an event listener.
class TestAidsTest : public Testing::GameTest, public Engine::Tracked {
protected:
    /// Shows the next kind word, and expects the texts of these numbers.
    static void ExpectThought(const std::string& character, int greeting, int message)
    {
        // A new letter is made on each call, so the place in the cycle has to be kept outside the
        // letter.
        const auto letter = Instantiate(Engine::LoadTemplate<PositiveThoughtsInteraction>("PositiveThoughts"),
                                        Hud::Instance()->ScalingAnchor);
        letter->CycleMessagesForCheat();
        Step();
        letter->ChangeState();
        const auto text = [&](const char* kind, int number) {
            return App::Localizer().GetLocalizedString(fmt::format("PositiveThoughts{}{}{}", kind, character, number));
        };
        EXPECT_TRUE(letter->Owner().FindDescendant(character)->IsActiveSelf());
        EXPECT_EQ(TextOf("Greeting"), text("Greetings", greeting));
        EXPECT_EQ(TextOf("Thought"), text("Message", message));
        // Destroyed at once, because labels are looked up by name alone and the next letter has
        // labels of the same names.
        Engine::DestroyNow(letter->Owner());
    }
};

TEST_F(TestAidsTest, TheCyclerWalksThroughEveryKindWord)
{
    BootToTitle();
    // The first word comes from Crow, before the regular round of six for Cat and six for Crow.
    // After these twelve the cycle is back at Cat's first.
    ExpectThought("Crow", 0, 0);
    for (const char* character : {"Cat", "Crow"}) {
        for (int number = 0; number < 6; ++number) {
            // There are three greetings for six messages, so messages 2 to 5 share greeting 2.
            ExpectThought(character, std::min(number, 2), number);
        }
    }
    ExpectThought("Cat", 0, 0);
}

TEST_F(TestAidsTest, TheTestSceneCountsMovesAndFollowsItsSlider)
{
    options.firstScene = "TestScene";
    Launch();
    WaitForScene("TestScene");
    Events::MovesRemainingChanged last;
    App::EventManager().RegisterListenerForEvent<Events::MovesRemainingChanged>(this,
                                                                                [&](auto& event) { last = event; });
    EXPECT_EQ(TextOf("MovesUsed"), "1");
    StepSeconds(3.1);
    EXPECT_EQ(last.MovesRemaining, 48);

    // The tap is expected to land halfway along the slider, which leaves about 25 moves. The
    // tolerance of one allows for the counting that goes on meanwhile.
    Testing::Tap(*Engine::FindObject("MovesSlider"));
    StepSeconds(3);
    Testing::Screenshot("test-scene");
    EXPECT_NEAR(last.MovesRemaining, 25, 1);
    EXPECT_FALSE(last.ShouldWarn);

    // Starting close to the end lets the count reach 50 within the 15 seconds.
    Engine::FindObject("MovesSlider")->Find<Engine::Slider>()->SetValue(48.9f);
    StepSeconds(15);
    EXPECT_EQ(TextOf("MovesUsed"), "50");
    EXPECT_TRUE(last.ShouldWarn);
}

TEST_F(TestAidsTest, TheDeviceLogIsEmptiedOnceARun)
{
    // The first call drops the old text and the second appends, although both use the same path.
    // Each entry begins with a line break, so the file does too.
    const std::string path = Engine::Files::DataPath("deviceLogOutput.txt");
    Engine::Files::Write(path, "of the last run\n");
    DeviceLogger::LogToFile("one");
    DeviceLogger::LogToFile("two", true);
    EXPECT_EQ(Engine::Files::Read(path), "\n6/10/2026 12:00:00 PM :: one\n6/10/2026 12:00:00 PM :: two\n");

    Engine::Files::Delete(path);
    // A directory in the file's place makes it impossible to open, and the logger has to report
    // that by throwing.
    Engine::Files::CreateDirectories(path);
    EXPECT_ANY_THROW(DeviceLogger::LogToFile("three"));
}

} // namespace
} // namespace Tessarine
