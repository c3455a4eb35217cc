// The real program in a real window, played with the mouse from the terms to the second level, killed, and started
// again. The automation server serves only as the player's eyes.

#include <random>

#include <gmock/gmock.h>

#include "engine/io/Files.h"
#include "support/driver/Requests.h"
#include "support/engine/Sandbox.h"
#include "support/engine/VirtualDesktop.h"

namespace Testing {
namespace {

using Engine::Json;
using Engine::Vec2;

constexpr glm::ivec2 WINDOW{270, 480};
constexpr glm::ivec2 MIDDLE = WINDOW / 2;
/// In pixels: about a cell, and how far the board surely reaches from the middle.
constexpr int CELL = 30;
constexpr glm::ivec2 BOARD_REACH{105, 95};
constexpr std::array<glm::ivec2, 2> SWIPES{{{CELL, 0}, {0, CELL}}};

/// A press, a move and a release take a frame each.
constexpr int FRAMES_PER_GESTURE = 3;
constexpr int TURNS_PER_ROUND = 120;
constexpr int TURNS_OF_REST = 30;
/// For one stage, on a machine that does much else.
constexpr std::chrono::minutes PATIENCE{15};

glm::ivec2 PointOf(const Json& object)
{
    // The shell is laid out in design pixels, the title and the terms under a camera that sees ten units.
    const float viewHeight = object["RenderInfo"] == "camera:UICamera" ? 1920 : 10;
    const Vec2 fromMiddle(object["PosX"].get<float>(), -object["PosY"].get<float>());
    return MIDDLE + glm::ivec2(fromMiddle * (WINDOW.y / viewHeight));
}

class JourneyTest : public testing::Test {
protected:
    void StartGame()
    {
        const int port = FreePort();
        game.emplace("tessarine", std::vector<std::string>{"--size", fmt::format("{}x{}", WINDOW.x, WINDOW.y),
                                                           "--data-dir", Engine::Files::DataDirectory(), "--locale",
                                                           "en-US", "--automation", std::to_string(port)});
        eyes.emplace(port);
        Look();
    }

    /// Each answer takes a frame, so the player keeps the game's pace on a machine of any speed.
    void Look()
    {
        earlierScreen = std::move(screen);
        for (int frame = 0; frame < FRAMES_PER_GESTURE; ++frame) {
            screen = ListScreen(*eyes);
        }
    }

    const Json* Sees(std::string_view path) const { return FindNamed(screen, path); }

    bool IsInLevel(const std::string& name) const
    {
        const Json* watermark = Sees("Watermark");
        return watermark && (*watermark)["Text"] == name;
    }

    /// Where it is, once it has come to rest inside the window.
    std::optional<glm::ivec2> Spot(std::string_view path) const
    {
        const Json* now = Sees(path);
        const Json* earlier = FindNamed(earlierScreen, path);
        if (!now || !earlier) {
            return std::nullopt;
        }
        const glm::ivec2 point = PointOf(*now);
        const bool isAtRest = glm::clamp(PointOf(*earlier), glm::ivec2(0), WINDOW) == point;
        return isAtRest ? std::optional(point) : std::nullopt;
    }

    /// Clicks the first of these that it can.
    bool ClickAny(std::initializer_list<std::string_view> paths) const
    {
        for (const std::string_view path : paths) {
            if (const auto point = Spot(path)) {
                desktop.Click(*point);
                return true;
            }
        }
        return false;
    }

    void Click(std::string_view path) const { ClickAny({path}); }

    void Repeat(const std::function<void()>& act, std::string_view goal, const std::function<bool()>& isReached)
    {
        const auto deadline = std::chrono::steady_clock::now() + PATIENCE;
        while (!isReached()) {
            if (std::chrono::steady_clock::now() > deadline) {
                throw std::runtime_error(fmt::format("never reached {}\n{}\n{}", goal, game->Log(), screen.dump()));
            }
            act();
            Look();
        }
    }

    void RepeatUntilSeen(std::string_view path, const std::function<void()>& act)
    {
        Repeat(act, path, [&] { return Sees(path) != nullptr; });
    }

    void RepeatUntilInLevel(const std::string& name, const std::function<void()>& act)
    {
        Repeat(act, name, [&] { return IsInLevel(name); });
    }

    /// Does as the tutorial shows. False when it shows nothing.
    bool ObeyTutorial() const
    {
        for (const auto& [hand, swipe] : {std::pair("SwipeRightHand(Clone)", SWIPES[0]), //
                                          std::pair("SwipeDownHand(Clone)", SWIPES[1])}) {
            if (const auto point = Spot(hand)) {
                desktop.Drag(*point, *point + swipe);
                return true;
            }
        }
        return ClickAny({"TappingHand(Clone)", "PointingArrow(Clone)", "Bubbles/TapTarget"});
    }

    /// A swap that matches nothing costs nothing, so even a player who cannot see the gems gets on.
    void SwipeAnywhere()
    {
        // A board that has no move left is shuffled only once it is left alone.
        if (++turns % TURNS_PER_ROUND < TURNS_OF_REST) {
            return;
        }
        const auto within = [this](int reach) { return std::uniform_int_distribution(-reach, reach)(random); };
        const glm::ivec2 from = MIDDLE + glm::ivec2{within(BOARD_REACH.x), within(BOARD_REACH.y)};
        desktop.Drag(from, from + SWIPES[random() % SWIPES.size()]);
    }

    void Play()
    {
        if (ObeyTutorial()) {
            return;
        }
        if (!(*Sees("ModalDialogAnchor"))["Children"].empty()) {
            ClickAny({"GiveUpButton", "TryAgainButton", "ModalDialogAnchor/PlayButton"});
        } else if (!Sees("MapNode_0001")) {
            SwipeAnywhere();
        }
    }

    void AgreeToTheTerms()
    {
        RepeatUntilSeen("ContinueButton", [this] { Click("AgeSlider"); });
        RepeatUntilSeen("PlayButton", [this] { Click("ContinueButton"); });
    }

    void ExpectNoErrors() const { EXPECT_THAT(game->Log(), HasNoErrors()); }

    VirtualDesktop desktop{WINDOW};
    std::optional<ChildProcess> game;
    std::optional<TcpWire> eyes;
    Json screen;
    Json earlierScreen;
    std::minstd_rand random;
    int turns = 0;
};

TEST_F(JourneyTest, LeadsFromTheTermsToTheSecondLevelAndIsRememberedAfterAKill)
{
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "too slow in real time; FirstSittingTest takes the same road under the sanitizers";
#endif
    StartGame();
    AgreeToTheTerms();
    RepeatUntilInLevel("Level_Intro", [this] { Click("PlayButton"); });
    RepeatUntilInLevel("Level_001", [this] { Play(); });
    RepeatUntilSeen("NextButton", [this] { Play(); });
    RepeatUntilSeen("MapNode_0002", [this] { Click("NextButton"); });
    RepeatUntilInLevel("Level_002", [this] { Play(); });
    ExpectNoErrors();
    game.reset();

    StartGame();
    RepeatUntilSeen("MapNode_0001/Star1", [this] { Click("PlayButton"); });
    EXPECT_FALSE(Sees("MapNode_0002/Star1"));
    EXPECT_EQ(game->Terminate(), 0);
    ExpectNoErrors();
}

} // namespace
} // namespace Testing
