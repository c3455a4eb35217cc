/*
 * Builds a playable board from level text that was left waiting before the scene change. When the
 * scene has loaded, OnSceneLoaded takes the text and BuildLevelFromJSON parses it and hands it to
 * a LevelBuild. That build works in two passes: it first creates the objects node by node, then
 * connects those that refer to each other. A failure at any point in this throws, and what was
 * built so far is removed before the player is sent away from the level.
 */
#include "board/view/serialization/SceneSerializer.h"

#include "board/elements/conveyors/ShuffleVisualization.h"
#include "board/view/ViewBoard.h"
#include "board/view/feedback/ViewBling.h"
#include "board/view/serialization/ElementSerializers.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "shell/hud/Hud.h"

namespace Tessarine::Serialization {

namespace {

// The text belongs to no object, so it outlives the scene from which the level was chosen and is
// there for the serializer of the next one.
std::string& NextLevelJSON()
{
    static std::string text;
    return text;
}

/// One walk over the tree of a level file.
class LevelBuild {
public:
    explicit LevelBuild(const SceneSerializer& scene)
        : scene(scene), shuffles(scene), cells(scene, shuffles), anchors(scene)
    {
    }

    Engine::Handle<View::ViewBoard> Build(const LevelNode& root)
    {
        // Checked before anything is instantiated, so a file of the wrong kind creates no objects.
        if (root.Required<std::string>("Type") != "ViewBoard") {
            root.Reject("Type", "is not ViewBoard, as the root's must be");
        }
        // Kept in a member and not in a local variable, so that Undo can find a half-built board
        // after an exception.
        boardObject = Instantiate(scene.BoardPrefab);
        const auto board = boardObject->Find<View::ViewBoard>();
        DeserializeViewBoard(root, *board);
        DeserializeCamera(root);
        Complete(root, boardObject);
        // This can be judged only after the walk, since cells may sit at any depth of the tree.
        if (!cells.HasCells()) {
            root.Reject("Children", "holds no cell");
        }

        // A node can refer to one that stands later in the file, for instance shuffle 0 to shuffle
        // 5. References are therefore resolved once all nodes exist.
        shuffles.AssignShuffleReferences();
        anchors.AssignAnchorReferences();
        butterflies.AssignCellReferences(cells);
        board->Bling = View::ViewBling::Instance();
        return board;
    }

    // Spawners are created without a parent and do not disappear with the board, so they are
    // destroyed on their own. This also runs when parsing fails or the root is rejected, with
    // boardObject still empty.
    void Undo() const
    {
        butterflies.DestroySpawners();
        DestroyNow(boardObject);
    }

private:
    // Calls DeserializeViewObject for the children, which comes back here for each object it
    // makes; together they walk the tree depth first. A parent is thus read and named before its
    // children are attached.
    void Complete(const LevelNode& node, ObjectHandle object)
    {
        object->SetName(node.Required<std::string>("Name"));
        for (const LevelNode& child : node.Children()) {
            DeserializeViewObject(child, object);
        }
    }

    void DeserializeViewObject(const LevelNode& node, ObjectHandle parent)
    {
        const std::string type = node.Required<std::string>("Type");
        // An empty handle means that no reader knows the type, or that the reader made nothing. In
        // both cases the children of the node are skipped too, while its siblings are still read.
        if (const ObjectHandle object = DeserializeElement(type, node, parent)) {
            Complete(node, object);
        } else {
            Engine::Log::Error("Could not deserialize unknown object type {} ({})", type, node.Label());
        }
    }

    ObjectHandle DeserializeElement(std::string_view type, const LevelNode& node, ObjectHandle parent)
    {
        // The lambdas capture the arguments by reference, which is sound because they run before
        // this function returns. "ViewBoard" is absent on purpose of the format: a board below the
        // root counts as an unknown type. A new node type needs an entry here and a branch in
        // WriteElement.
        const std::pair<std::string_view, std::function<ObjectHandle()>> readers[] = {
            {"ViewCell", [&] { return cells.DeserializeViewCell(node, parent); }},
            {"ViewPiece", [&] { return DeserializeViewPiece(node, parent); }},
            {"ViewFixture", [&] { return DeserializeViewFixture(node, parent); }},
            {"PortalVisualization", [&] { return DeserializePortal(node, parent, scene.PortalPrefab); }},
            {"Shuffle", [&] { return shuffles.DeserializeShuffle(node, parent); }},
            {"ShuffleGroup", [&] { return shuffles.DeserializeShuffleGroup(node, parent); }},
            {"GroupAnchor", [&] { return anchors.DeserializeGroupAnchor(node, parent); }},
            {"CellGroup", [&] { return anchors.DeserializeCellGroup(node, parent); }},
            {"ParticleSystem", [&] { return DeserializeParticleSystem(node, parent, scene.ParticleSystemPrefab); }},
            {"ButterflySpawn", [&] { return butterflies.DeserializeButterflySpawner(node); }},
        };
        for (const auto& [name, read] : readers) {
            if (name == type) {
                return read();
            }
        }
        return {};
    }

    const SceneSerializer& scene;
    // Members are initialised in the order of declaration, and cells receives a reference to
    // shuffles, so shuffles has to stay above it.
    ShuffleSerializer shuffles;
    CellSerializer cells;
    GroupAnchorSerializer anchors;
    ButterflySpawnSerializer butterflies;
    ObjectHandle boardObject;
};

} // namespace

void SceneSerializer::Describe(Engine::Fields<SceneSerializer>& fields)
{
    // This prefab has two uses: Build instantiates it, and GenerateSceneJSON omits board settings
    // that equal its values.
    fields.Add("BoardPrefab", &SceneSerializer::BoardPrefab);
    fields.Add("CellPrefab", &SceneSerializer::CellPrefab);
    fields.Add("PortalPrefab", &SceneSerializer::PortalPrefab);
    fields.Add("ShufflePrefab", &SceneSerializer::ShufflePrefab);
    fields.Add("ShuffleGroupPrefab", &SceneSerializer::ShuffleGroupPrefab);
    fields.Add("CellGroupPrefab", &SceneSerializer::CellGroupPrefab);
    fields.Add("ParticleSystemPrefab", &SceneSerializer::ParticleSystemPrefab);
    fields.Add("CurrentVisualization", &SceneSerializer::CurrentVisualization);
    fields.Add("GlacierVisualization", &SceneSerializer::GlacierVisualization);
}

void SceneSerializer::SetNextLevel(std::string levelJSON)
{
    // A second call before the scene loads replaces the first text; there is no queue.
    NextLevelJSON() = std::move(levelJSON);
}

bool SceneSerializer::HasNextLevelJSONLoaded()
{
    return !NextLevelJSON().empty();
}

void SceneSerializer::OnCreate()
{
    // By then everything else in the scene has been created, and nothing has had its first run.
    Engine::World::Instance().SceneLoaded.Add(this, &SceneSerializer::OnSceneLoaded);
}

void SceneSerializer::OnSceneLoaded(const std::string& /*sceneName*/)
{
    // The exchange empties the store while taking the text, so a level is built once and the next
    // scene load does not repeat it.
    if (const auto board = BuildLevelFromJSON(std::exchange(NextLevelJSON(), {}))) {
        board->InitializeGame();
    } else {
        Hud::Instance()->AbandonLevel();
    }
}

Engine::Handle<View::ViewBoard> SceneSerializer::BuildLevelFromJSON(const std::string& levelJSON)
{
    // Declared outside the try block so that it still exists in the handler, where Undo needs it.
    LevelBuild build(*this);
    try {
        const Engine::Json document = Engine::ParseJson(levelJSON);
        return build.Build(LevelNode(document, "the root"));
    } catch (const std::exception& failure) {
        Engine::Log::Error("The level file is faulty: {}", failure.what());
        build.Undo();
        return {};
    }
}

} // namespace Tessarine::Serialization
