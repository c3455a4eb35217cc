/*
 * Walks the saga map as a player with a chosen number of wins. BootHavingWon writes the wins
 * straight into the profile, OpenMapHavingWon goes on to the map by the play button, and Win
 * enters a level and reports its result without playing it. The node methods find their objects by
 * name in the scene, so they need the map to be open. SaveElsewhere and PostNextSave act as a
 * second device by sending an edited copy of this game's own cloud save.
 */
#include "support/MapTest.h"
#include "profile/LocalRecords.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/net/Http.h"
#include "engine/render/Camera.h"
#include "engine/util/Text.h"
#include "map/MapUIController.h"
#include "map/islands/IslandLoader.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/hud/Hud.h"
#include "standins/server/Server.h"
#include "support/engine/Finger.h"
#include "tutorial/DialogSequences.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>

namespace Testing {

using namespace Tessarine;

MapTest::MapTest()
{
    options.size = {540, 960};
}

Meta::IMetagame& MapTest::Metagame()
{
    return Tessarine::Metagame();
}

void MapTest::BootHavingWon(int highestIndex)
{
    BootToTitle();
    for (DialogSequence* tutorial : DialogSequences::All()->Items()) {
        Metagame().PlayerInventory().Unlock(tutorial);
        tutorial->CompleteSequence();
    }
    // The end is inclusive: 0 wins one level and -1 wins none. The score cycles through the three
    // breaks, so index 0 gets the third, index 1 the first and index 2 the second.
    for (int index = 0; index <= highestIndex; ++index) {
        const LevelDescription& level = *Metagame().DescriptionFromIndex(index);
        Profile().WinLevel(*Metagame().MainCampaign(), level, index,
                           level.ScoreBreaks.at(static_cast<size_t>((index + 2) % 3)));
    }
}

void MapTest::OpenMapHavingWon(int highestIndex)
{
    BootHavingWon(highestIndex);
    TapNamed("PlayButton");
    WaitForMap();
}

void MapTest::WaitForMap()
{
    WaitForScene("IslandMapMain");
    // The controller may not exist yet when the scene is first there, so it is tested before its
    // state is asked for.
    const auto takesInput = [] {
        const auto screen = Map::MapUIController::Instance();
        return screen && !screen->GlobalDisable() && !Metagame().ArePostLevelSequencesActive();
    };
    if (!WaitUntil(takesInput)) {
        throw std::runtime_error("The map never took input");
    }
    StepSeconds(1.5);
}

void MapTest::Win(int index, int stars)
{
    LevelDescription* level = Metagame().DescriptionFromIndex(index);
    Metagame().EnterLevel(level);
    WaitForScene("GameScene");
    StepSeconds(2);
    // The score is exactly the break of the wanted star, so 2 stars take ScoreBreaks.at(1). With 0
    // stars, or more than there are breaks, at() throws.
    App::GameState().NotifyGameScoreFinalizing(true, level->ScoreBreaks.at(static_cast<size_t>(stars - 1)), stars);
    Metagame().MapFromEndOfLevel(true);
    WaitForScene("IslandMapMain");
}

Engine::Handle<Map::LevelNode> MapTest::Node(int number)
{
    // The number is padded to four digits, so 7 looks for MapNode_0007. TapNode and StarsOn use
    // the result directly and are meant for nodes on the island that shows.
    const auto object = Engine::FindObject(fmt::format("MapNode_{:04}", number));
    return object ? object->Find<Map::LevelNode>() : nullptr;
}

void MapTest::TapNode(int number)
{
    Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(Node(number)->Owner().Position())));
    Step(2);
}

int MapTest::StarsOn(int number)
{
    const auto isShown = [&](const char* star) {
        return Node(number)->Owner().FindDescendant(star)->IsActiveInHierarchy();
    };
    return static_cast<int>(std::ranges::count_if(std::array{"Star1", "Star2", "Star3"}, isShown));
}

std::string MapTest::IslandOnShow()
{
    return Map::IslandLoader::Instance().CurrentCampaignDescription()->Name();
}

void MapTest::Swipe(Engine::Vec2 pixels)
{
    // Starting from the middle leaves half the screen in each direction: 270 pixels sideways and
    // 480 up or down at the size set in the constructor.
    Press(Engine::Screen::Instance().Size() / 2.0f);
    DragBy(pixels);
    Release();
    StepSeconds(2);
}

void MapTest::SaveElsewhere(const std::vector<RecordEdit>& edits)
{
    using Persistence::VarnokStorage;
    VarnokStorage::Instance().DoBundledNetworkSave(true);
    WaitForAnswers();
    // The forced save has been answered by now, so the last request the server recorded under this
    // path is the full document to edit.
    Engine::Json save = Server().Requests("/cloudsave").back().BodyAsJson();
    for (const auto& [record, from, to] : edits) {
        Engine::Json& document = save["dto"];
        // A record lies in one of two sections, and privateData is used when dataBlobs lacks it.
        // Its content is itself a string, so the edit is a text replacement.
        Engine::Json& blob = document[document["dataBlobs"].contains(record) ? "dataBlobs" : "privateData"][record];
        const auto text = blob.get<std::string>();
        // Replacing a text that is not there would change nothing, so a stale edit is reported
        // here.
        EXPECT_THAT(text, testing::HasSubstr(from));
        blob = Engine::Text::Replace(text, from, to);
    }
    PostNextSave(std::move(save));
}

void MapTest::PostNextSave(Engine::Json request)
{
    request["cn"] = request["cn"].get<int>() + 1;
    Engine::Http::Post(Persistence::VarnokStorage::VarnokURL(), Engine::ToText(request));
    WaitForAnswers();
}

} // namespace Testing
