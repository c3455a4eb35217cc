/*
 * Expands short text pictures of levels into JSON and checks single nodes of the result, found by
 * name. Squares are named by column letter and row number from the top, so a1 is the top left one
 * and row 0 holds the spawners above the board. The last test feeds in faulty pictures and checks
 * the messages of the exceptions.
 */
#include "LevelPicture.h"
#include "engine/core/Json.h"

#include <gmock/gmock.h>

namespace {

using Engine::Json;

Json Expanded(std::string_view picture)
{
    return Engine::ParseJson(LevelPictures::Expand(picture));
}

/// Null when the tree has no node of that name.
Json NodeNamed(const Json& tree, std::string_view name)
{
    // Searches depth first and returns a copy of the first match. Every node visited needs a name,
    // since at() throws without one.
    if (tree.at("Name") == name) {
        return tree;
    }
    for (const Json& child : tree.value("Children", Json::array())) {
        if (Json found = NodeNamed(child, name); !found.is_null()) {
            return found;
        }
    }
    return {};
}

TEST(LevelPicture, PutsSpawnersAboveTheColumnsThatNoPortalFeeds)
{
    // Column a gets its spawner at a0. In column b the gap at b1 serves as the spawner, and column
    // c gets none because the portal feeds c1.
    const Json level = Expanded(". _ .\n. . .\nportal a2 > c1");

    EXPECT_EQ(NodeNamed(level, "a0").at("IsSpawnpoint"), "True");
    EXPECT_EQ(NodeNamed(level, "b1").at("IsSpawnpoint"), "True");
    EXPECT_TRUE(NodeNamed(level, "c0").is_null());
    EXPECT_EQ(NodeNamed(level, "c1").at("TeleportLinks"), "3,7");
    EXPECT_TRUE(NodeNamed(Expanded("v _\n. ."), "b1").is_null());
}

TEST(LevelPicture, ReadsWordsThroughTheLegend)
{
    // X stands for three words, defined only after its use, and lead is added to them on the
    // square itself. For T5 the explicit key replaces the piece type, while the count of 5 stays.
    const Json level = Expanded("X:lead T5:PieceType=CrossTimeBomb # a comment\nX = bF Cage2 goal");

    EXPECT_EQ(NodeNamed(level, "a1").at("AlchemyState"), "Lead");
    EXPECT_EQ(NodeNamed(level, "a1").at("AppendDescriptors"), "Goal");
    EXPECT_EQ(NodeNamed(level, "a1 piece").at("PieceType"), "BlueFlameGem");
    EXPECT_EQ(NodeNamed(level, "a1 fixture").at("FixtureType"), "Cage2");
    EXPECT_EQ(NodeNamed(level, "b1 piece").at("PieceType"), "CrossTimeBomb");
    EXPECT_EQ(NodeNamed(level, "b1 piece").at("DetonationCount"), "5");
}

// The last square leads back to the first. From c1 to a1 is two squares, hence a jump, whereas in
// the ring a2 borders on a1 and the belt simply moves on.
TEST(LevelPicture, AConveyorJumpsWhereItsSquaresAreNoNeighbours)
{
    const Json lane = Expanded(". . .\nconveyor a1-c1");
    EXPECT_EQ(NodeNamed(lane, "b1").at("ViewCellShuffle").at("Teleport"), "False");
    EXPECT_EQ(NodeNamed(lane, "c1").at("ViewCellShuffle").at("Teleport"), "True");
    EXPECT_EQ(NodeNamed(lane, "c1").at("ViewCellShuffle").at("Next"), "0");

    const Json ring = Expanded(". .\n. .\nconveyor a1-b1-b2-a2");
    EXPECT_EQ(NodeNamed(ring, "a2").at("ViewCellShuffle").at("Teleport"), "False");
}

TEST(LevelPicture, NamesTheFaultyLine)
{
    // Only a part of each message is compared. The cloud cases and the empty picture expect no
    // line number, because their faults concern the level as a whole.
    const std::pair<const char*, const char*> cases[] = {
        {". .\n.", "line 2: the row has 1"},
        {". q", "line 1: \"q\" is no piece"},
        {". Colour=Red", "line 1: \"Colour\" is no key"},
        {". .\nportal a1 > a9", "line 2: there is no cell at a9"},
        {". .\nportal a1", "line 2: squares are needed"},
        {". .\nconveyor a1-b1-a1", "line 2: a conveyor needs"},
        {". . .\n. . .\nconveyor a1-b1-b2\nconveyor c2-a2", "line 4: b2 lies on another conveyor"},
        {". .\nconveyor a1-b1\ncloud a1 > a3", "a1 belongs to two"},
        {". _ .\n. _ .\ncloud a1-a2 > b1 c1", "the cloud from a1 can be put on c1"},
        {"# nothing", "no cells"},
    };
    for (const auto& [picture, message] : cases) {
        // The init capture is needed because a structured binding cannot be captured by its plain
        // name before C++20.
        EXPECT_THAT([text = picture] { LevelPictures::Expand(text); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(message)));
    }
}

} // namespace
