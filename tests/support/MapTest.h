#pragma once

#include "engine/core/Json.h"
#include "map/islands/LevelNode.h"
#include "support/GameTest.h"

namespace Tessarine::Meta {
class IMetagame;
}

namespace Testing {

/// The saga map in the running game, for a player who is past all tutorials.
class MapTest : public GameTest {
protected:
    MapTest();

    static Tessarine::Meta::IMetagame& Metagame();

    /// Boots to the title as a player who has won the main campaign up to this index, with 1, 2, 3, 1... stars.
    void BootHavingWon(int highestIndex);
    /// And presses the title's play button.
    void OpenMapHavingWon(int highestIndex);
    /// Steps until the map is uncovered and takes input. Throws if it never does.
    static void WaitForMap();
    /// Enters a level of the active campaign, is declared its winner, and steps until the map's scene is back.
    static void Win(int index, int stars);

    /// False if the island on show has no node of that number.
    static Engine::Handle<Tessarine::Map::LevelNode> Node(int number);
    static void TapNode(int number);
    static int StarsOn(int number);
    /// The name of the chunk whose island shows.
    static std::string IslandOnShow();
    static void Swipe(Engine::Vec2 pixels);

    struct RecordEdit {
        std::string record;
        std::string from;
        std::string to;
    };
    /// Saves to the cloud, and then does so as another of the player's devices would that has changed this since.
    void SaveElsewhere(const std::vector<RecordEdit>& edits);
    /// Sends a save of this game's, changed, as the next one of another device.
    static void PostNextSave(Engine::Json request);
};

} // namespace Testing
