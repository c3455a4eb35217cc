/*
 * Turns a picture written as text into a running level and lets a test act on its squares. Level()
 * prepares one description, SetRules replaces its goals and limits, and Play feeds the expanded
 * picture through LoadLevelFile into the scene. Play also stores the origin by which Cell and
 * ScreenPointOf translate square names, so those two need a played picture first.
 */
#include "support/LevelTest.h"

#include "LevelPicture.h"
#include "app/App.h"
#include "board/view/BoardInspection.h"
#include "board/view/ViewCell.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/assets/Resources.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/util/Text.h"
#include "launcher/LevelShortcut.h"
#include "shell/flow/SceneNavigator.h"
#include "shell/hud/Hud.h"

namespace Testing {

using namespace Tessarine;
using Serialization::SceneSerializer;

namespace {

constexpr double SECONDS_TO_UNCOVER = 0.6;

// Splits each text at the colon: "Moves:12" gives the description named Moves and the number 12.
// Without a colon the number is 0, and a number that does not parse makes std::stoi throw.
template <class Item, class Description>
std::vector<Item> ItemsFrom(const std::vector<std::string>& texts)
{
    std::vector<Item> items;
    for (const std::string& text : texts) {
        const std::vector<std::string> parts = Engine::Text::Split(text, ':');
        items.push_back({&Engine::Resources::Get<Description>(parts[0]), parts.size() > 1 ? std::stoi(parts[1]) : 0});
    }
    return items;
}

} // namespace

LevelDescription& LevelTest::Level()
{
    // The setup edits the loaded resource in place and runs once per test object, so what a test
    // changes afterwards survives further calls.
    if (!level) {
        Launch();
        level = &Engine::Resources::Get<LevelDescription>("Level_001");
        level->FUETriggers.clear();
        level->RequiresLives = false;
        level->DisableIngredientDrops = true;
        level->ScoreBreaks = {1000, 4000, 7000};
        // SetRules calls Level() again. That ends at once because the pointer has already been
        // set; before that it would recurse.
        SetRules({"CollectGems:99999"}, {"Moves:999"});
    }
    return *level;
}

void LevelTest::SetRules(const std::vector<std::string>& goals, const std::vector<std::string>& limits)
{
    LevelDescription& played = Level();
    played.Goals = ItemsFrom<GoalItem, GoalDescription>(goals);
    played.Limits = ItemsFrom<LimitItem, LimitDescription>(limits);
}

void LevelTest::Play(std::string_view picture)
{
    origin = LevelPictures::GridPositionOfFirstSquare(picture);
    LoadLevelFile(LevelPictures::Expand(picture));
    if (!View::ViewBoard::Instance()) {
        throw std::runtime_error("The picture made no board");
    }
    StepSeconds(SECONDS_TO_UNCOVER);
    Settle();
}

void LevelTest::LoadLevelFile(std::string levelFile)
{
    if (!App::HasInstance()) {
        BootToTitle();
        WaitUntil([] { return Hud::Instance()->FinishedLoadingTitleScreenSequence(); });
    }
    // The level's own file arrives while the screen fades, and is replaced before the scene reads it.
    EnterLevelDirectly(Level());
    WaitUntil(SceneSerializer::HasNextLevelJSONLoaded);
    SceneSerializer::SetNextLevel(std::move(levelFile));
    // The flag drops once the scene has taken the replacement text, so the board is looked for
    // only after this.
    WaitUntil([] { return !SceneSerializer::HasNextLevelJSONLoaded(); });
    Step();
}

View::ViewBoard& LevelTest::Board()
{
    return *View::ViewBoard::Instance();
}

View::CellHandle LevelTest::Cell(std::string_view square) const
{
    // Columns are a single letter and rows count from 1. With an origin of (0, 0), "c2" becomes x
    // = 2 and y = 1.
    return Board().QueryXY(origin.x + square.at(0) - 'a', origin.y + std::stoi(std::string(square.substr(1))) - 1);
}

Engine::Vec2 LevelTest::ScreenPointOf(std::string_view square) const
{
    return Engine::Camera::Main()->WorldToScreen(Cell(square)->Position());
}

void LevelTest::Swap(std::string_view from, std::string_view to)
{
    ASSERT_TRUE(Board().BoardSwapCommand(Cell(from), Cell(to))) << from << " to " << to << " was refused";
    Settle();
}

void LevelTest::Settle(double maxSeconds)
{
    // One frame passes before the first check, so that a command just submitted can start moving
    // things before stillness is asked for.
    Step();
    ASSERT_TRUE(StepUntil([] { return View::IsStill(Board()); }, maxSeconds)) << View::DescribeWaitingActions(Board());
    EXPECT_THAT(View::FindViewsOutOfPlace(Board()), testing::IsEmpty());
}

} // namespace Testing
