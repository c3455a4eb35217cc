/*
 * Turns pictures into level files, often damages them by replacing text, and checks what the
 * reader builds, logs or refuses. Some tests load through the game's normal path with
 * LoadLevelFile, others use Rebuild to read a file into the scene that already runs. Rebuild needs
 * such a scene, so those tests begin with Play. Further tests write a board back to JSON and
 * compare it, and the last one feeds the reader randomly changed files.
 */
#include "EveryElement.h"
#include "EveryKey.h"
#include "LevelPicture.h"
#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/pieces/BombPiece.h"
#include "board/elements/pieces/ButterflySpawner.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "board/view/ViewCell.h"
#include "board/view/serialization/ContentReferences.h"
#include "board/view/serialization/SceneSerializer.h"
#include "engine/core/Json.h"
#include "engine/util/Random.h"
#include "engine/util/Text.h"
#include "support/LevelTest.h"
#include "ui/dialogs/DialogManager.h"

namespace {

using namespace Tessarine;
using namespace Testing;
using Engine::Json;

// Being Tracked lets a test pass itself along when it registers an event handler, as the test of
// the faulty file does.
class LevelReaderTest : public LevelTest, public Engine::Tracked {
protected:
    /// The level file of a picture, with one text replaced wherever it occurs.
    static std::string Edited(std::string_view picture, std::string_view from, std::string_view to)
    {
        const std::string file = LevelPictures::Expand(picture);
        // Without this check, a text that no longer occurs would leave the file unchanged, and the
        // test would run on an intact level.
        EXPECT_THAT(file, testing::HasSubstr(std::string(from)));
        return Engine::Text::Replace(file, from, to);
    }

    /// Reads a file in place of the board that stands, without a change of scene.
    static Engine::Handle<View::ViewBoard> Rebuild(const std::string& file)
    {
        // Spawners are looked up from the stage rather than through the board, so that none is
        // left to be mistaken for one of the new level.
        for (const auto& spawner : Engine::Stage().FindAllInChildren<View::ButterflySpawner>()) {
            DestroyNow(spawner->Owner());
        }
        // There is no board when the previous file was refused, as happens between the rows of the
        // test for broken formats.
        if (const auto board = View::ViewBoard::Instance()) {
            DestroyNow(board->Owner());
        }
        // The handle is null when the file is faulty. Otherwise the board is built but its game
        // not yet started, which is left to InitializeGame.
        return Serializer().BuildLevelFromJSON(file);
    }

    // The result of the search is dereferenced unchecked, so a scene that holds a serializer must
    // be running.
    static Serialization::SceneSerializer& Serializer()
    {
        return *Engine::Stage().FindInChildren<Serialization::SceneSerializer>();
    }
};

TEST_F(LevelReaderTest, BuildsEveryElementIntoTheModel)
{
    Play(EVERY_ELEMENT);

    EXPECT_EQ(Board().GetRandomSeed(), 7);
    // The nine by nine board is centred on the origin: columns run from -4 to 4, and rows from 4
    // at the top down to -4.
    EXPECT_EQ(Cell("a1")->Position(), Engine::Vec3(-4, 4, 0));
    EXPECT_TRUE(Cell("b2")->ModelCell()->IsFrozen());
    EXPECT_EQ(Cell("d2")->ModelCell()->Piece->Sequencer->GetCurrentCount(), 9);
    EXPECT_EQ(Cell("c5")->ModelCell()->Fixture->HitPoints, 2);
    EXPECT_EQ(Cell("h5")->ModelCell()->Fixture->AccordionState->LeftExpansion, 1);
    EXPECT_EQ(Cell("d4")->ModelCell()->AlchemyState, Model::AlchemyStateDescription::Gold);
    // The portal joins h7 to h9, so the cell above h9 is h7, across the gap in row 8.
    EXPECT_EQ(Cell("h9")->ModelCell()->NextVirtualUp(), Cell("h7")->ModelCell());
    // The conveyor without a stated layer is on layer 0 and covers the nine squares a3 to i3; the
    // glacier is on layer 1.
    EXPECT_THAT(Board().Model().GetAllShuffleMovementLayers(), testing::ElementsAre(0, 1));
    EXPECT_EQ(Board().Model().GetShuffleGroupsCells(0).size(), 9u);
    // One anchor is where the cloud starts and the other is its target d9. The cloud itself
    // carries the two cells a9 and b9.
    EXPECT_EQ(Board().Model().DragCellAnchors().size(), 2u);
    EXPECT_EQ(Board().Model().DragCellGroups().at(0)->ActiveCells().size(), 2u);
    EXPECT_EQ(Cell("e7")->ModelCell()->PiecePlacers.size(), 1u);
    EXPECT_FALSE(Serialization::SceneSerializer::HasNextLevelJSONLoaded());
}

TEST_F(LevelReaderTest, AFaultyFileSendsThePlayerBackToTheMap)
{
    BootToTitle();
    bool hasLeft = false;
    // The handler and the expected error are set up before loading, since both are due during the
    // load.
    App::GameState().OnGameplayExit.Add(this, [&] { hasLeft = true; });
    ExpectError("The level file is faulty");

    LoadLevelFile("{ not JSON");

    EXPECT_TRUE(hasLeft);
    EXPECT_FALSE(View::ViewBoard::Instance());
    WaitForScene("IslandMapMain");
    EXPECT_TRUE(WaitUntil([] { return DialogManager::Instance()->AreDialogsOpen(); }));
}

TEST_F(LevelReaderTest, ABrokenFormatNamesTheNodeAndLeavesNothingStanding)
{
    Play(EVERY_ELEMENT);
    AllowError("The level file is faulty");
    // Each row holds the text to find, its replacement and a part of the expected message. The
    // replacement strikes every occurrence, so the message names the first node that suffers:
    // "X":"-4" occurs all down column a, and a0 is reported. A node without a name can only be
    // given by its number among its parent's children.
    const std::array<const char*, 3> cases[] = {
        {R"("CameraX")", R"("Camera")", R"("CameraX" of the node "Board" is missing)"},
        {R"("X":"-4")", R"("X":-4)", R"("X" of the node "a0" is not written as a string)"},
        {R"("Y":"4")", R"("Y":"four")", R"("Y" of the node "a1" is not a whole number)"},
        {R"("Y":"3")", R"("Y":"2000000000")", R"("Y" of the node "a2" lies too far out)"},
        {R"("AllowSwap":"False")", R"("AllowSwap":"no")", R"("AllowSwap" of the node "a0" is neither)"},
        {R"("Lead")", R"("lead")", R"("AlchemyState" of the node "b4")"},
        {R"("7,8")", R"("7")", R"("TeleportLinks" of the node "h9")"},
        {R"("WarningCount")", R"("Warning")", R"("WarningCount" of the node "d2 piece" is missing)"},
        {R"("Name":"c1",)", "", R"("Name" of child 12 of the node "Board" is missing)"},
        {R"("Cells")", R"("Squares")", R"("Cells" of the node "Hatchery from e7" is missing)"},
        {R"("ViewBoard")", R"("ViewCell")", "is not ViewBoard"},
    };
    for (const auto& [from, to, message] : cases) {
        EXPECT_FALSE(Rebuild(Edited(EVERY_ELEMENT, from, to))) << message;
        EXPECT_TRUE(WasLogged(message)) << message;
        // A refused file must not leave half a level behind, neither cells nor spawners.
        EXPECT_FALSE(Engine::Stage().FindInChildren<View::ViewCell>());
        EXPECT_FALSE(Engine::Stage().FindInChildren<View::ButterflySpawner>());
    }
}

TEST_F(LevelReaderTest, SkipsWhatItDoesNotKnowAndPlaysOn)
{
    // The unknown fixture type accounts for two of the errors, one for the type and one for the
    // object that could not be made.
    std::string file = Edited(EVERY_ELEMENT, R"("Dirt2")", R"("Custard")");
    file = Engine::Text::Replace(file, R"("e7,f7")", R"("e7,nowhere")");
    file = Engine::Text::Replace(file, R"("ParticleSystem")", R"("Confetti")");
    ExpectError("Could not deserialize unknown fixture type Custard");
    ExpectError("Could not deserialize unknown object type ViewFixture");
    ExpectError("Could not deserialize unknown object type Confetti");
    ExpectError(R"(names the unknown "nowhere")");

    LoadLevelFile(file);
    Settle();

    // Of the two squares of the hatch only e7 is known, so the spawner keeps one cell.
    EXPECT_EQ(Engine::Stage().FindInChildren<View::ButterflySpawner>()->SpawnCells.size(), 1u);
}

TEST_F(LevelReaderTest, AnOpenConveyorJumpsBackToItsBeginning)
{
    Play("r r g r\nb y p w");
    ExpectError("Shuffle 3 refers to nonexistent shuffle 44");
    // The four squares have the shuffles 0 to 3, so the link that is broken here is the one from
    // d2 back to a2.
    LoadLevelFile(Edited("r r g r\nb y p w\nconveyor a2-d2", R"("Next":"0")", R"("Next":"44")"));
    Settle();
    // This keeps hold of the cell itself and not of the square, so that it can be recognised after
    // the belt has moved.
    const View::CellHandle last = Cell("d2");

    // Brings a third red to c1 and so makes a valid move, after which the conveyor advances by one
    // square.
    Swap("c1", "d1");

    EXPECT_EQ(Cell("a2"), last);
}

TEST_F(LevelReaderTest, EveryKeyIsWrittenAsItWasReadWithTheIdsRenumbered)
{
    Play("r r g r\nb y p w");
    // Both the first shuffle and the first anchor get the id 70, and the list of anchors also
    // names 99, which does not exist. Writing must number them from 0 again and drop the 99.
    const std::string oddIds = Engine::Text::Replace(Engine::Text::Replace(EVERY_KEY, R"(ID": "0")", R"(ID": "70")"),
                                                     R"("Anchors": "1,0")", R"("Anchors": "1,70,99")");
    const auto board = Rebuild(oddIds);
    ASSERT_TRUE(board);

    // Parsing and dumping both sides removes differences of spacing, and the indented form makes a
    // mismatch easy to find.
    EXPECT_EQ(Engine::ParseJson(Serializer().GenerateSceneJSON(*board)).dump(1), Engine::ParseJson(EVERY_KEY).dump(1));
}

TEST_F(LevelReaderTest, AWrittenLevelPlaysLikeItsOriginal)
{
    const auto gemsDealt = [] {
        std::vector<std::tuple<int, int, const Descriptor*>> gems;
        for (const View::CellHandle& cell : Board().ActiveCells()) {
            gems.emplace_back(cell->X, cell->Y, cell->Piece ? cell->Piece->Color() : nullptr);
        }
        return gems;
    };
    Play(EVERY_ELEMENT);
    const auto original = gemsDealt();

    // The level is written before its game starts, so the file holds the level as laid out and not
    // the gems dealt. The same seed must then deal the same gems to the board read from it.
    const std::string written = Serializer().GenerateSceneJSON(*Rebuild(LevelPictures::Expand(EVERY_ELEMENT)));
    Rebuild(written)->InitializeGame();
    Settle();

    EXPECT_EQ(gemsDealt(), original);
}

TEST(LevelContent, IsListedByTypeAndEachItemOnce)
{
    using testing::ElementsAre;
    auto references = Serialization::ExtractContentItemReferencesFromLevel(EVERY_KEY);

    EXPECT_EQ(references["SpawnPaletteSequence"].mapName, "SpawnPaletteSequences");
    EXPECT_THAT(references["SpawnPaletteSequence"].itemNames,
                ElementsAre("SixGemOnlySequence", "FourGemOnlySequence", "FiveButterfliesSequence"));
    // Goal occurs in both the board's list and a cell's list, but is listed once.
    EXPECT_THAT(references["Descriptor"].itemNames, ElementsAre("dBomb", "dGoal", "dMoustache"));
    EXPECT_EQ(references["SpawnInjectorSequence"].itemNames.size(), 1u);
}

// The bomb on a1 is tied to an item by its cell. It stays for Ticket, which the player lacks here,
// and is left out for Life.
TEST_F(LevelReaderTest, APieceIsLeftOutOnceThePlayerHasItsCellsItem)
{
    Play("r r g r\nb y p w");
    const auto keepsItsBomb = [this](std::string_view item) {
        const std::string key = fmt::format(R"("Name":"a1","IfUnlockedDestroyPiece":"IUnlockableItem:{}")", item);
        LoadLevelFile(Edited("T9 r g r r\nb y p w y", R"("Name":"a1")", key));
        Settle();
        return Engine::Stage().FindInChildren<View::BombPiece>() != nullptr;
    };

    EXPECT_TRUE(keepsItsBomb("Ticket"));
    EXPECT_FALSE(keepsItsBomb("Life"));
}

/// Replaces, removes or transplants one member somewhere in the tree.
void Mutate(Json& tree, Engine::RandomGenerator& random)
{
    static const Json oddities =
        Engine::ParseJson(R"(["", "0", "1", "3", "-1", "64", "2147483647", "NaN", "True", "False",
        "1,2,3", "4,6", "a1", "ViewCell", "ViewBoard", "Shuffle", "CellGroup", "RedGem", "BlackHole", "Hud", null, 5, [], {}])");
    // The upper bound is exclusive, so the result is a valid index as long as the list is not
    // empty.
    const auto pick = [&random](const auto& list) { return random.Range(0, static_cast<int>(list.size())); };
    const auto anyNode = [&] {
        // Walks down from the root, going on nine times out of ten at each node that has children.
        Json* node = &tree;
        while (node->contains("Children") && (*node)["Children"].is_array() && !(*node)["Children"].empty() &&
               random.Range(0, 10) > 0) {
            // The structures come last, and are the more interesting.
            Json& children = (*node)["Children"];
            // Half of the time the choice is limited to the last six children. With 100 children a
            // pick of 57 gives 3 and so index 96; with fewer than six the remainder changes
            // nothing, so the index stays in range.
            const int fromEnd = random.Range(0, 2) ? pick(children) % 6 : pick(children);
            node = &children[children.size() - 1 - static_cast<std::size_t>(fromEnd)];
        }
        return node->contains("ViewCellShuffle") && random.Range(0, 2) ? &(*node)["ViewCellShuffle"] : node;
    };

    Json& node = *anyNode();
    // The key is copied, because erasing the member would destroy the string it came from.
    const std::string key = std::next(node.begin(), pick(node)).key();
    // Of eight equally likely values, one removes the member, two graft a node and five put in an
    // odd value.
    const int kind = random.Range(0, 8);
    if (kind == 0) {
        node.erase(key);
    } else if (kind <= 2) {
        // The copy is made before it is attached, as the chosen node may be this very node or one
        // of its ancestors.
        Json graft = *anyNode();
        node["Children"].push_back(std::move(graft));
    } else {
        node[key] = oddities[static_cast<std::size_t>(pick(oddities))];
    }
}

TEST_F(LevelReaderTest, MutatedFilesNeitherCrashNorHang)
{
    Play(EVERY_ELEMENT);
    AllowError("");
    const Json original = Engine::ParseJson(LevelPictures::Expand(EVERY_ELEMENT));
    // The fixed seed makes every run try the same 200 files.
    Engine::RandomGenerator random(1);
    int built = 0;

    for (int round = 0; round < 200; ++round) {
        // Each round starts from the intact level, so a file carries a single mutation and
        // failures do not build on each other.
        Json level = original;
        Mutate(level, random);
        if (const auto board = Rebuild(Engine::ToText(level))) {
            ++built;
            board->InitializeGame();
            Step(5);
            board->TimeMachineCommand();
            Step(10);
        }
    }

    // Between 51 and 174 of the files must be built. With fewer, play on damaged levels would
    // hardly be tested; with more, the refusal of bad files would not.
    EXPECT_THAT(built, testing::AllOf(testing::Gt(50), testing::Lt(175)));
}

} // namespace
