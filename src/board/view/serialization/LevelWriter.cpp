/*
 * Turns a live board back into the text of its level file. GenerateSceneJSON first gives shuffles
 * and anchors fresh numbers, because links between objects are written as those numbers.
 * AppendNode then walks the scene tree, makes one JSON node per recognised object and nests the
 * children, while WriteElement picks the node type and calls the matching Write function. Board,
 * cell, portal and accordion settings are compared with those of a prefab and left out when equal,
 * so a file records mainly what a designer changed.
 */
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/elements/pieces/BombPiece.h"
#include "board/elements/pieces/ButterflySpawner.h"
#include "board/elements/portals/PortalVisualization.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/model/spawning/SpawnInjectorSequence.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/effects/Prefabs.h"
#include "board/view/serialization/NodeWriter.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/descriptors/Descriptor.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/reflect/Enums.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/DialogSequence.h"

// The way back from a board's objects to its level file.

namespace Tessarine::Serialization {

using namespace View;
using Engine::Json;
using Engine::SceneObject;

namespace {

void WriteBoard(NodeWriter& node, const ViewBoard& board, const ViewBoard& original)
{
    const auto changed = node.Changes(board, original);
    changed("DefaultSpawnSequencer", &ViewBoard::DefaultSpawnSequencer);
    changed("InjectorSequencer", &ViewBoard::InjectorSequencer);
    changed("HasRandomSeed", &ViewBoard::HasRandomSeed);
    changed("RandomSeed", &ViewBoard::RandomSeed);
    changed("OverrideNoScrambleList", &ViewBoard::OverrideNoScrambleList);
    changed("BoardWidthForCamera", &ViewBoard::BoardWidthForCamera);
    changed("UberGemUsed", &ViewBoard::UberGemUsed);
    changed("LuckValue", &ViewBoard::luckValue);

    // The camera is a separate scene object, not a part of the board, so it has to be found by
    // name. It has no template to compare with, and both coordinates are written even when nobody
    // moved it.
    const Engine::Vec3 camera = Engine::FindObject("CameraRig")->Position();
    node.Write("CameraX", camera.x);
    node.Write("CameraY", camera.y);
}

// Serves both a conveyor node of its own and a shuffle that sits on a cell. For that reason it
// writes neither type nor position, which the free-standing node gets from WriteElement.
void WriteShuffle(NodeWriter& node, const Shuffle& shuffle)
{
    node.Write("ShuffleUniqueID", shuffle.ShuffleUniqueID);
    node.Write("Teleport", shuffle.Teleport);
    node.Write("IsOnlyVisual", shuffle.IsOnlyVisual);
    node.Write("UseAsShuffleLoopStart", shuffle.UseAsShuffleLoopStart);
    // The key appears only for a shuffle that has the flag set; the three flags above are written
    // either way.
    if (shuffle.OffScreen) {
        node.Write("OffScreen", true);
    }
    // A link goes out as the number of its target, so the numbering must be complete before the
    // first node is written. Shuffle 0 may name shuffle 5 as its Next although 5 comes much later
    // in the file. An empty link leaves its key out.
    const auto writeLink = [&node](std::string_view key, Shuffle::Link link) {
        if (link) {
            node.Write(key, link->ShuffleUniqueID);
        }
    };
    writeLink("Next", shuffle.Next);
    writeLink("NextVisualOverride", shuffle.NextVisualOverride);
    writeLink("PreviousVisualOverride", shuffle.PreviousVisualOverride);
}

void WriteMilestone(NodeWriter& node, const Engine::Asset* milestone)
{
    // The cast gives null both for no milestone and for an asset that is not a content item, and
    // in either case the key is left out.
    if (const auto* item = dynamic_cast<const IContentItem*>(milestone)) {
        // Dialog sequences are told apart from the rest by class, and other content items share
        // the second prefix. A dialog sequence with the key "intro" becomes
        // "DialogSequence:intro".
        const char* kind = dynamic_cast<const DialogSequence*>(milestone) ? "DialogSequence" : "IUnlockableItem";
        node.Write("IfUnlockedDestroyPiece", fmt::format("{}:{}", kind, item->Key()));
    }
}

void WriteCell(NodeWriter& node, const ViewCell& cell, const ViewCell& original)
{
    node.WritePosition(cell.Position());
    const auto changed = node.Changes(cell, original);
    changed("AllowDiagonalFills", &ViewCell::AllowDiagonalFills);
    changed("IsSpawnpoint", &ViewCell::IsSpawnpoint);
    changed("IsButterflyEscape", &ViewCell::IsButterflyEscape);
    changed("IsAccordionCell", &ViewCell::IsAccordionCell);
    changed("AllowSwap", &ViewCell::AllowSwap);
    changed("LonerCellOkay", &ViewCell::LonerCellOkay);
    changed("SpawnSequencerOverride", &ViewCell::SpawnSequencerOverride);
    changed("TeleportLinks", &ViewCell::TeleportLinksCoords);
    // An enum goes out by name, which the writer's own conversions do not do, so the comparison
    // with the prefab is made by hand here.
    if (cell.AlchemyState != original.AlchemyState) {
        node.Write("AlchemyState", std::string(Engine::EnumName(cell.AlchemyState)));
    }
    changed("AppendDescriptors", &ViewCell::AppendDescriptors);
    WriteMilestone(node, cell.IfUnlockedDestroyPiece);
    // WriteElement tests for a cell before it tests for a shuffle, so an object with both becomes
    // one cell node, and its shuffle would be lost without this step.
    if (const auto shuffle = cell.Owner().Find<Shuffle>()) {
        // This stays the last step, since the embedded writer points into the cell's JSON and the
        // cell may get no further key while it is in use.
        NodeWriter embedded = node.Embedded("ViewCellShuffle");
        WriteShuffle(embedded, *shuffle);
    }
}

void WritePiece(NodeWriter& node, const ViewPiece& piece)
{
    // The definition's prefab name identifies the piece, not the name of the object in the scene,
    // which AppendNode has already stored under "Name".
    node.Write("PieceType", piece.Kind().Prefab().Name());
    if (const auto* bomb = dynamic_cast<const BombPiece*>(&piece)) {
        node.Write("DetonationCount", bomb->DetonationCount);
        node.Write("WarningCount", bomb->WarningCount);
    }
}

void WriteFixture(NodeWriter& node, const ViewFixture& fixture)
{
    node.Write("FixtureType", fixture.Kind().GetPrefab().Name());
    // Apart from accordions, fixtures are described fully by their type, so the function ends
    // early for them.
    const auto* hole = dynamic_cast<const AccordionFixture*>(&fixture);
    if (!hole) {
        return;
    }
    // The baseline is the prefab of this fixture's own kind and not one shared template, so two
    // kinds of accordion can have different defaults and still write just their own changes.
    const auto changed = node.Changes(*hole, *Prefab(fixture.Kind())->Find<AccordionFixture>());
    changed("UpCells", &AccordionFixture::UpCells);
    changed("DownCells", &AccordionFixture::DownCells);
    changed("LeftCells", &AccordionFixture::LeftCells);
    changed("RightCells", &AccordionFixture::RightCells);
    changed("AutomagicTrigger", &AccordionFixture::AutomagicTrigger);
    changed("MovesPerExpansion", &AccordionFixture::MovesPerExpansion);
    changed("MovesPerContraction", &AccordionFixture::MovesPerContraction);
    changed("InitialMoveCount", &AccordionFixture::InitialMoveCount);
    changed("InitiallyExpanded", &AccordionFixture::InitiallyExpanded);
}

void WritePortal(NodeWriter& node, const PortalVisualization& portal, const PortalVisualization& original)
{
    // The direction is stored as the enum's number, unlike the alchemy state of a cell. Reordering
    // the enum would therefore change the meaning of files already written.
    if (portal.Direction != original.Direction) {
        node.Write("Direction", static_cast<int>(portal.Direction));
    }
    node.Changes(portal, original)("IsDestination", &PortalVisualization::IsDestination);
}

void WriteCellGroup(NodeWriter& node, const CellGroup& group)
{
    // Anchors are listed by the numbers that GenerateSceneJSON has just handed out. A group with
    // anchors 0, 1 and 4 gets the single text "0,1,4".
    std::vector<int> anchorIds;
    for (const CellGroup::Anchor& anchor : group.Anchors) {
        anchorIds.push_back(anchor->AnchorUniqueID);
    }
    node.Write("DeltaLerpDurationZ", group.DeltaLerpDurationZ);
    node.Write("DeltaLerpDurationXY", group.DeltaLerpDurationXY);
    // Key and field have different names here, so a search for one does not lead to the other.
    node.Write("TextureAnimKey", group.TextureAnimSpeed);
    node.Write("Anchors", anchorIds);
    node.Write("HandlePosition", group.HandlePosition->LocalPosition());
}

void WriteEmitter(NodeWriter& node, const SceneObject& emitter)
{
    // Position and scale are taken in the scene's terms and not relative to the cloud above, in
    // contrast to the handle of a cell group, which is written with its local position.
    node.Write("ParticlePosition", emitter.Position());
    node.Write("ParticleRotation", emitter.Euler());
    node.Write("ParticleScale", emitter.WorldScale());
}

void WriteSpawner(NodeWriter& node, const ButterflySpawner& spawner)
{
    // Cells have no number, so the spawner refers to them by object name. The names are joined
    // with commas, which means they must be distinct and hold no comma themselves.
    std::vector<std::string> cellNames;
    for (const CellHandle& cell : spawner.SpawnCells) {
        cellNames.push_back(cell->Owner().Name());
    }
    // Written as plain floats and not through WritePosition, so a spawner at 2.5 keeps its
    // fraction instead of being rounded to a whole cell.
    node.Write("X", spawner.Owner().Position().x);
    node.Write("Y", spawner.Owner().Position().y);
    node.Write("SpawnSequencer", spawner.SpawnSequencer);
    node.Write("Cells", cellNames);
    if (spawner.IgnoreColorMatch) {
        node.Write("IgnoreColorMatch", true);
    }
}

/// Writes the type and the keys of an object; false when it is of no node type.
bool WriteElement(NodeWriter& node, const SceneObject& object, const SceneSerializer& scene)
{
    // The first component found decides the type, so the order of these tests matters for objects
    // that carry more than one. The cell has to precede the shuffle, because WriteCell embeds the
    // shuffle itself.
    if (const auto board = object.Find<ViewBoard>()) {
        WriteBoard(node.As("ViewBoard"), *board, *scene.BoardPrefab->Find<ViewBoard>());
    } else if (const auto cell = object.Find<ViewCell>()) {
        WriteCell(node.As("ViewCell"), *cell, *scene.CellPrefab->Find<ViewCell>());
    } else if (const auto piece = object.Find<ViewPiece>()) {
        WritePiece(node.As("ViewPiece"), *piece);
    } else if (const auto fixture = object.Find<ViewFixture>()) {
        WriteFixture(node.As("ViewFixture"), *fixture);
    } else if (const auto portal = object.Find<PortalVisualization>()) {
        WritePortal(node.As("PortalVisualization"), *portal, *scene.PortalPrefab->Find<PortalVisualization>());
    } else if (const auto shuffle = object.Find<Shuffle>()) {
        node.As("Shuffle").WritePosition(object.Position());
        WriteShuffle(node, *shuffle);
    } else if (const auto conveyor = object.Find<ShuffleGroup>()) {
        // There are two looks in the file format, and anything other than the glacier asset is
        // written as "Current".
        const bool isGlacier = conveyor->Visualization == scene.GlacierVisualization;
        node.As("ShuffleGroup").Write("Visualization", std::string(isGlacier ? "Glacier" : "Current"));
        node.Write("MovementLayer", conveyor->MovementLayer);
    } else if (const auto anchor = object.Find<GroupAnchor>()) {
        // Anchors are placed relative to their parent, while free-standing shuffles above use
        // their scene position.
        node.As("GroupAnchor").WritePosition(object.LocalPosition());
        node.Write("AnchorUniqueID", anchor->AnchorUniqueID);
    } else if (const auto cloud = object.Find<CellGroup>()) {
        WriteCellGroup(node.As("CellGroup"), *cloud);
    } else if (const auto spawner = object.Find<ButterflySpawner>()) {
        WriteSpawner(node.As("ButterflySpawn"), *spawner);
    } else if (object.Find<Engine::ParticleSystem>() && object.Parent()->Find<CellGroup>()) {
        // A particle system counts as a node just when its direct parent is a cell group. Particle
        // systems elsewhere fall through to the last branch and are dropped.
        WriteEmitter(node.As("ParticleSystem"), object);
    } else {
        return false;
    }
    return true;
}

/// What lies below these is only their art.
bool IsLeaf(const SceneObject& object)
{
    return object.Find<ViewPiece>() || object.Find<PortalVisualization>() || object.Find<ButterflySpawner>();
}

/// Appends nothing for an object of no node type, whatever lies below it.
void AppendNode(Json& siblings, const SceneObject& object, const SceneSerializer& scene)
{
    Json json = {{"Name", object.Name()}};
    NodeWriter node(json);
    if (!WriteElement(node, object, scene)) {
        return;
    }
    // Children are gathered in a list of their own, so that a node without any gets no "Children"
    // key at all.
    Json children = Json::array();
    if (!IsLeaf(object)) {
        for (const auto& child : object.ChildList()) {
            AppendNode(children, *child, scene);
        }
    }
    if (!children.empty()) {
        json["Children"] = std::move(children);
    }
    siblings.push_back(std::move(json));
}

// The member pointer selects both the component type and the field to fill. With three shuffles in
// the tree they get 0, 1 and 2 in the order of the search, and whatever numbers they had before
// are overwritten.
template <class T>
void NumberDepthFirst(const SceneObject& tree, int T::*id)
{
    int next = 0;
    for (const Engine::Handle<T>& component : tree.FindAllInChildren<T>()) {
        (*component).*id = next++;
    }
}

} // namespace

std::string SceneSerializer::GenerateSceneJSON(const ViewBoard& board) const
{
    // The method is const, yet this changes the live components. Shuffles and anchors are counted
    // separately, so both series start at 0. Both calls must come before AppendNode, which reads
    // the numbers.
    NumberDepthFirst(board.Owner(), &Shuffle::ShuffleUniqueID);
    NumberDepthFirst(board.Owner(), &GroupAnchor::AnchorUniqueID);

    Json roots = Json::array();
    AppendNode(roots, board.Owner(), *this);
    // The list has exactly one entry, because the board's own object matches the first test in
    // WriteElement and is never dropped.
    Json& root = roots.front();
    // Spawners stand beside the board in the scene, and below it in the file.
    for (const auto& spawner : Engine::Stage().FindAllInChildren<ButterflySpawner>()) {
        // The walk from the board does not reach the spawners, so they are searched for on the
        // whole stage and added behind the board's other children.
        AppendNode(root["Children"], spawner->Owner(), *this);
    }
    return Engine::ToText(root);
}

} // namespace Tessarine::Serialization
