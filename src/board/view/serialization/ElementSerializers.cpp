/*
 * Builds the structures around the cells: board settings, camera, conveyors, clouds with their
 * anchors, particles and butterfly spawners. Work runs in two passes, because a node may refer to
 * one that is read after it. The `Deserialize` methods create objects and note ids or names; once
 * the whole tree has been read, the `Assign` methods turn those notes into handles. Until then the
 * links of conveyor positions, clouds and spawners are unset.
 */
#include "board/view/serialization/ElementSerializers.h"

#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/pieces/ButterflySpawner.h"
#include "board/view/ViewBoard.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/maps/SpawnInjectorSequences.h"
#include "content/maps/SpawnPaletteSequences.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

// The readers of the board and of its structures; those of cells are in CellSerializer.cpp.

namespace Tessarine::Serialization {

using namespace View;

namespace {

// Stands for an absent link. `Resolve` treats every negative id this way, so a level that writes
// "-1" means the same.
constexpr int NO_LINK = -1;

} // namespace

void DeserializeViewBoard(const LevelNode& node, ViewBoard& board)
{
    // An absent key keeps the sequencer that the board already has. A key that is present but
    // names no known item is logged by `Content` and then rejected.
    if (node.Has("DefaultSpawnSequencer")) {
        board.DefaultSpawnSequencer = node.Content<SpawnPaletteSequences>("DefaultSpawnSequencer");
        if (!board.DefaultSpawnSequencer) {
            node.Reject("DefaultSpawnSequencer", "leaves the board without gems");
        }
    }
    // Unlike the default sequencer, this one becomes null when its key is absent.
    board.InjectorSequencer = node.Content<SpawnInjectorSequences>("InjectorSequencer");
    node.Read("HasRandomSeed", board.HasRandomSeed);
    node.Read("RandomSeed", board.RandomSeed);
    board.OverrideNoScrambleList = node.Descriptors("OverrideNoScrambleList");
    node.Read("BoardWidthForCamera", board.BoardWidthForCamera);
    // Tests the field and not the text, so the board's own width is checked too when the key is
    // absent. With a maximum of 64, 1 and 64 pass while 0 and 65 throw.
    if (board.BoardWidthForCamera < 1 || board.BoardWidthForCamera > LevelNode::MAX_DISTANCE) {
        node.Reject("BoardWidthForCamera", "is no width that a camera can show");
    }
    node.Read("UberGemUsed", board.UberGemUsed);
    // Read as a whole number although the field is a float. An absent key sets 0 and does not keep
    // the old value.
    board.luckValue = static_cast<float>(node.Optional("LuckValue", 0));
}

// Both coordinates are required and may be fractions, unlike those of `Position`. The scene must
// already hold an object named "CameraRig", since the result of the search is used untested.
void DeserializeCamera(const LevelNode& node)
{
    Engine::FindObject("CameraRig")->SetPosition({node.Distance<float>("CameraX"), node.Distance<float>("CameraY"), 0});
}

ObjectHandle ShuffleSerializer::DeserializeShuffleGroup(const LevelNode& node, ObjectHandle parent) const
{
    const auto group = Instantiate(scene.ShuffleGroupPrefab, parent)->Find<ShuffleGroup>();
    // Any text other than "Glacier" selects the current's look.
    const bool isGlacier = node.Required<std::string>("Visualization") == "Glacier";
    group->Visualization = isGlacier ? scene.GlacierVisualization : scene.CurrentVisualization;
    group->MovementLayer = node.Required<int>("MovementLayer");
    return group->Owner();
}

ObjectHandle ShuffleSerializer::DeserializeShuffle(const LevelNode& node, ObjectHandle parent)
{
    const ObjectHandle object = Instantiate(scene.ShufflePrefab, node.Position(), Engine::NO_ROTATION, parent);
    DeserializePremadeShuffle(node, *object->Find<Shuffle>());
    return object;
}

// Fills in a `Shuffle` that already sits on an object, either a fresh conveyor position or a cell.
// Both ways lead through here, so both are registered for linking.
void ShuffleSerializer::DeserializePremadeShuffle(const LevelNode& node, Shuffle& shuffle)
{
    shuffle.ShuffleUniqueID = node.Required<int>("ShuffleUniqueID");
    shuffle.Teleport = node.Required<bool>("Teleport");
    shuffle.IsOnlyVisual = node.Required<bool>("IsOnlyVisual");
    shuffle.UseAsShuffleLoopStart = node.Required<bool>("UseAsShuffleLoopStart");
    node.Read("OffScreen", shuffle.OffScreen);
    // When an id occurs twice, the later shuffle takes the entry and links to that id lead to it;
    // the earlier one still gets its own links.
    shufflesById[shuffle.ShuffleUniqueID] = shuffle;
    // The targets may not have been read yet, so only their ids are kept here.
    pendingLinks.push_back({shuffle, node.Optional("Next", NO_LINK), node.Optional("NextVisualOverride", NO_LINK),
                            node.Optional("PreviousVisualOverride", NO_LINK)});
}

// Call it after the last shuffle has been read; a target that is registered later would be logged
// as nonexistent.
void ShuffleSerializer::AssignShuffleReferences() const
{
    for (const Links& links : pendingLinks) {
        Shuffle& shuffle = *links.from;
        shuffle.Next = Resolve(shuffle, links.next);
        shuffle.NextVisualOverride = Resolve(shuffle, links.nextVisualOverride);
        shuffle.PreviousVisualOverride = Resolve(shuffle, links.previousVisualOverride);
    }
}

Engine::Handle<Shuffle> ShuffleSerializer::Resolve(const Shuffle& from, int id) const
{
    // No link was asked for, so nothing is logged. An id such as 7 that no shuffle has is logged
    // below and also leaves the link empty.
    if (id < 0) {
        return {};
    }
    const auto found = shufflesById.find(id);
    if (found == shufflesById.end()) {
        Engine::Log::Error("Shuffle {} refers to nonexistent shuffle {}", from.ShuffleUniqueID, id);
        return {};
    }
    return found->second;
}

ObjectHandle GroupAnchorSerializer::DeserializeGroupAnchor(const LevelNode& node, ObjectHandle parent)
{
    const ObjectHandle object = Engine::CreateObject("GroupAnchor", parent);
    object->SetLocalPosition(node.Position());
    const auto anchor = object->Add<GroupAnchor>();
    anchor->AnchorUniqueID = node.Required<int>("AnchorUniqueID");
    anchorsById[anchor->AnchorUniqueID] = anchor;
    return object;
}

ObjectHandle GroupAnchorSerializer::DeserializeCellGroup(const LevelNode& node, ObjectHandle parent)
{
    const ObjectHandle object = Instantiate(scene.CellGroupPrefab, parent);
    const auto group = object->Find<CellGroup>();
    group->DeltaLerpDurationZ = node.Required<float>("DeltaLerpDurationZ");
    group->DeltaLerpDurationXY = node.Required<float>("DeltaLerpDurationXY");
    // The key is read as a whole number and becomes the animation speed directly.
    group->TextureAnimSpeed = static_cast<float>(node.Required<int>("TextureAnimKey"));
    // Anchors may follow the cloud in the level, so their ids wait for `AssignAnchorReferences`.
    pendingAnchorIds.emplace_back(group, node.Required<std::vector<int>>("Anchors"));
    object->FindChild("HandlePosition")->SetLocalPosition(node.Required<Engine::Vec3>("HandlePosition"));
    return object;
}

// Appends to each group's list in the order of its ids, so it may run only once per build. Ids
// that no anchor has are passed over.
void GroupAnchorSerializer::AssignAnchorReferences() const
{
    for (const auto& [group, ids] : pendingAnchorIds) {
        for (const int id : ids) {
            if (anchorsById.contains(id)) {
                group->Anchors.push_back(anchorsById.at(id));
            }
        }
    }
}

ObjectHandle DeserializeParticleSystem(const LevelNode& node, ObjectHandle parent, ObjectHandle prefab)
{
    // All three vectors are parsed before anything is instantiated, so a malformed one leaves no
    // emitter behind.
    const auto position = node.Required<Engine::Vec3>("ParticlePosition");
    const auto rotation = node.Required<Engine::Vec3>("ParticleRotation");
    const auto scale = node.Required<Engine::Vec3>("ParticleScale");
    // The emitter starts without a parent, and its position, rotation and scale are set before it
    // is attached.
    const ObjectHandle emitter = Instantiate(prefab, position, Engine::FromEuler(rotation));
    emitter->SetLocalScale(scale);
    emitter->SetParent(parent);
    return emitter;
}

ObjectHandle ButterflySpawnSerializer::DeserializeButterflySpawner(const LevelNode& node)
{
    const ObjectHandle object = Engine::CreateObject("ButterflySpawn");
    const auto spawner = object->Add<ButterflySpawner>();
    // Noted before the keys are read: if one of them throws, `DestroySpawners` still finds this
    // object, which has no parent whose removal would take it along. The stored node points into
    // the JSON, which must therefore live until the cells are assigned.
    spawners.emplace_back(spawner, node);

    object->SetPosition({node.Distance<float>("X"), node.Distance<float>("Y"), 0});
    // `Content` answers null for an absent key without complaint, so the requirement has to be
    // enforced here.
    if (!node.Has("SpawnSequencer")) {
        node.Reject("SpawnSequencer", "is missing");
    }
    spawner->SpawnSequencer = node.Content<SpawnPaletteSequences>("SpawnSequencer");
    node.Read("IgnoreColorMatch", spawner->IgnoreColorMatch);
    return object;
}

void ButterflySpawnSerializer::AssignCellReferences(const CellSerializer& cells) const
{
    for (const auto& [spawner, node] : spawners) {
        // "Cells" is first read at this point, so a spawner without it throws only after the tree
        // has been built.
        for (const std::string& name : node.Required<std::vector<std::string>>("Cells")) {
            if (const CellHandle cell = cells.Find(name)) {
                spawner->SpawnCells.push_back(cell);
            } else {
                node.ReportUnknown("Cells", name);
            }
        }
    }
}

void ButterflySpawnSerializer::DestroySpawners() const
{
    for (const auto& [spawner, node] : spawners) {
        DestroyNow(spawner->Owner());
    }
}

} // namespace Tessarine::Serialization
