// Every effect is played in the running game, in both qualities, and must end and leave nothing behind.
// With TESSARINE_SCREENSHOTS set, each also saves its frames there, ten a second.

#include "StageLitter.h"
#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "board/model/commands/PowerUpRatio.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "content/descriptors/Descriptors.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "support/LevelTest.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace Testing {
namespace {

using namespace Tessarine;
using namespace Tessarine::View;
using DeviceCaps = Platform::HardwareDevice::DeviceCaps;

/// What the player does, given the board and the cells d4 and e4.
using Move = std::function<bool(ViewBoard& board, CellHandle left, CellHandle right)>;

struct Scene {
    // Becomes part of the test's name, so it must be unique and made of letters and digits.
    std::string name;
    /// The middle row of a quiet board of seven by seven.
    std::string row;
    // Returns whether the board accepted the move. A refusal fails the test before any effect is
    // waited for.
    Move move;
    /// A template that must be seen at work.
    std::string effect;
};

// GoogleTest finds this by its name and signature. Without it a failing case would be printed as
// the raw bytes of the struct.
void PrintTo(const Scene& scene, std::ostream* out)
{
    *out << scene.row;
}

bool SwapThem(ViewBoard& board, CellHandle left, CellHandle right)
{
    return board.BoardSwapCommand(left, right);
}

// The two gems stand on d4 and e4, where the move swaps them. Neither order lines up three of a
// colour with the rest of the row, so the effect has to come from the pair itself.
Scene Pair(const std::string& effect, const std::string& left, const std::string& right)
{
    return {effect, fmt::format("r r y {} {} o r", left, right), SwapThem, effect};
}

/// The gem is matched with the two reds on its left.
Scene Matched(const std::string& effect, const std::string& gem)
{
    // Swapping d4 with e4 turns y r X y r o y into y r X r y o y. The gem X on c4 then stands in a
    // run of three from b4 to d4, so it has to be a red one.
    return {effect, fmt::format("y r {} y r o y", gem), SwapThem, effect};
}

template <class Command>
Scene Boost(const std::string& effect, Command command, const std::string& row = "r r y r o o y")
{
    // Only d4 is handed on, so a row that matters to the command has its subject in the fourth
    // place, such as the H in r r y H r o r. The command is captured by copy because the scene
    // outlives the locals of Scenes.
    return {effect, row, [=](ViewBoard& board, CellHandle left, CellHandle) { return command(board, left); }, effect};
}

// GoogleTest builds this list while it registers the tests, before any of them has booted the
// game. Boards and descriptors may therefore be touched only inside the lambdas, which run later.
std::vector<Scene> Scenes()
{
    const auto hammer = [](ViewBoard& board, CellHandle cell) { return board.BoardHammerBoostCommand(cell); };
    const std::string rain = ".:PieceType=BlueRainGem";
    // Most scenes are named after the effect they wait for. TimeBombBlast is not: its swap makes y
    // r r r y T1 y, a match of three reds beside the bomb, and the effect to be seen is GemFrost.
    return {
        Matched("RedGemBurst", "r"),
        Matched("FlameGemDetonation", "rF"),
        Matched("StarGemDetonation", "rS"),
        Matched("PhoenixGemDetonation", "rP"),
        Pair("SwapStarStar", "rS", "gS"),
        Pair("SwapFlameStar", "rF", "gS"),
        Pair("SwapFlameFlame", "rF", "gF"),
        Pair("SwapPhoenixStar", "rP", "gS"),
        Pair("SwapPhoenixPhoenix", "rP", "gP"),
        Pair("SwapPhoenixFlame", "rP", "gF"),
        Pair("SwapRainStar", rain, "gS"),
        Pair("SwapRainPhoenix", rain, "gP"),
        Pair("SwapRainFlame", rain, "gF"),
        Pair("SwapRainRain", rain, rain),
        Pair("SwapHyperCube", "H", "g"),
        Pair("SwapDarkCube", "K", "g"),
        Pair("SwapPromotion", "H", "gF"),
        Pair("SwapSupernova", "H", "K"),
        {"TimeBombBlast", "y r r y r T1 y", SwapThem, "GemFrost"},
        {"CannonShot", "y r y o r:GemSlingshot o y", SwapThem, "CannonShot"},
        Boost("HammerBlow", hammer),
        Boost("HyperCubeDetonation", hammer, "r r y H r o r"),
        Boost("DarkCubeDetonation", hammer, "r r y K r o r"),
        Boost("RainGemDetonation", hammer, "r r y " + rain + " r o r"),
        Boost("Whirlwind", [](ViewBoard& board, CellHandle) { return board.BoardScrambleCommand(); }),
        Boost("SmallWhirlwind",
              [](ViewBoard& board, CellHandle cell) { return board.BoardMicroScrambleCommand(cell); }),
        Boost(
            "TimeMachineClock", [](ViewBoard& board, CellHandle) { return board.TimeMachineCommand(); },
            "r r y r T9 o y"),
        Boost(
            "ButterflyMagnet", [](ViewBoard& board, CellHandle) { return board.ButterflyMagnetCommand(0.8f); },
            "r r y r oB o y"),
        Boost(
            "Meteor",
            [](ViewBoard& board, CellHandle) { return board.BoardDetonatorCommand({Descriptors::dFlameGem()}); },
            "rF r y r o oF y"),
        Boost("MysteryGemCreation",
              [](ViewBoard& board, CellHandle) { return board.BoardMysteryGemCommand({{.weight = 1}}); }),
        Boost("BlazingSteed", [](ViewBoard& board, CellHandle) { return board.BoardBlazingSteedCommand(); }),
        Boost("RainDeer", [](ViewBoard& board, CellHandle) { return board.BoardRainDeerCommand(); }),
        Boost("WildBull", [](ViewBoard& board, CellHandle cell) { return board.BoardWildBullCommand(cell); }),
        Boost("RisingPhoenix", [](ViewBoard& board, CellHandle) { return board.BoardPhoenixCommand(5); }),
        Boost(
            "LeapingStarwhal",
            [](ViewBoard& board, CellHandle) { return board.BoardStarwhalCommand(5, Descriptors::dStarGem(), 0.1f); }),
    };
}

bool IsPlaying(const std::string& effect)
{
    // Instances carry the template's name with "(Clone)" after it. Either variant is accepted in
    // either quality, as an effect need not have a separate one for low detail.
    return Engine::FindObject(effect + "(Clone)") || Engine::FindObject(effect + "_Low(Clone)");
}

class EffectPlay : public LevelTest, public testing::WithParamInterface<Scene> {
protected:
    void PlayScene(DeviceCaps quality)
    {
        BootToTitle();
        // Set after booting and before the level starts, so that the whole level is played in this
        // quality.
        App::Platform().HardwareDevice().SetPerfCaps(quality);
        // The fixed rows repeat g, b, p, each shifted by one from the row before, so they hold no
        // match. They also lack red, yellow and orange, which leaves the scene's row in the
        // middle, row 4, to decide what happens.
        Play(fmt::format(R"(
            seed 3
            g b p g b p g
            b p g b p g b
            p g b p g b p
            {}
            g b p g b p g
            b p g b p g b
            p g b p g b p
        )",
                         GetParam().row));
        ASSERT_TRUE(GetParam().move(Board(), Cell("d4"), Cell("e4")));

        // This wait has to come before Settle, after which the effect would be gone and its
        // absence would prove nothing.
        EXPECT_TRUE(StepUntil([] { return IsPlaying(GetParam().effect); }, 5)) << "it never showed";
        if (const char* folder = std::getenv("TESSARINE_SCREENSHOTS")) {
            Film(folder);
        }
        Settle();
        // Some effects fade on after the board itself has come to rest. What is still on stage
        // four seconds later counts as left behind.
        StepSeconds(4);
        EXPECT_THAT(StageLitter(), testing::IsEmpty());
    }

    static void Film(const std::string& folder)
    {
        // At ten pictures a second, 24 of them cover 2.4 seconds from the moment the effect is
        // first seen. The two-digit number keeps the files in order when they are sorted by name.
        for (int frame = 0; frame < 24; ++frame) {
            Engine::Graphics::Instance().SaveScreenshot(fmt::format("{}/{}-{:02}.png", folder, GetParam().name, frame));
            Step(6);
        }
    }
};

TEST_P(EffectPlay, EndsCleanlyInFullDetail)
{
    PlayScene(DeviceCaps::High);
}

TEST_P(EffectPlay, EndsCleanlyInLowDetail)
{
    PlayScene(DeviceCaps::Low);
}

// The generator gives each case its scene's name in place of a running number, so a single effect
// can be picked with a test filter.
INSTANTIATE_TEST_SUITE_P(Every, EffectPlay, testing::ValuesIn(Scenes()),
                         [](const auto& info) { return info.param.name; });

} // namespace
} // namespace Testing
