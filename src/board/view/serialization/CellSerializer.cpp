/*
 * Builds cells from level nodes, and the pieces, fixtures and portals that stand in them. A cell
 * has to exist before its occupants are read, because they look for a `ViewCell` on their parent
 * to see whether there is room or to register themselves. `CellSerializer` records each cell by
 * name, so that structures read elsewhere can find it later, and passes an embedded conveyor
 * position on to the shared `ShuffleSerializer`. Malformed values throw through the node, while an
 * unknown kind or an occupied cell is logged and answered with an empty handle.
 */
#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/elements/pieces/BombPiece.h"
#include "board/elements/portals/PortalVisualization.h"
#include "board/model/ModelCell.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/ViewCell.h"
#include "board/view/serialization/ElementSerializers.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/SpawnPaletteSequences.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/reflect/Enums.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "tutorial/DialogSequences.h"

// The readers of a cell and of what stands in it.

namespace Tessarine::Serialization {

using namespace View;

namespace {

// Reads a flat list of numbers as pairs, column first: "1,2,5,0" gives (1, 2) and (5, 0). An
// absent key gives no links.
std::vector<glm::ivec2> ReadTeleportLinks(const LevelNode& node)
{
    const std::vector<int> numbers = node.Optional<std::vector<int>>("TeleportLinks", {});
    // The loop below reads two numbers per step without testing the second, so an odd count such
    // as "1,2,5" must be turned away here.
    if (numbers.size() % 2 != 0) {
        node.Reject("TeleportLinks", "has a column without its row");
    }
    std::vector<glm::ivec2> links;
    for (std::size_t i = 0; i < numbers.size(); i += 2) {
        links.emplace_back(numbers[i], numbers[i + 1]);
    }
    return links;
}

// Accepts a state by its name or by its number, and throws for text that matches neither.
Model::AlchemyStateDescription ReadAlchemyState(const LevelNode& node)
{
    using State = Model::AlchemyStateDescription;
    // The fallback goes through the same lookup as written text, so a cell without the key depends
    // on the enum having a state of this name.
    const std::string text = node.Optional<std::string>("AlchemyState", "Disabled");
    for (const State state : Engine::EnumValues<State>()) {
        // Text that is no number parses to an empty optional, which equals no state's number, so
        // only the name can match then.
        if (text == Engine::EnumName(state) || Engine::Numbers::ParseInt(text) == static_cast<int>(state)) {
            return state;
        }
    }
    node.Reject("AlchemyState", "is no state of alchemy");
}

// Splits a value such as "DialogSequence:Intro" into a kind, which picks the content map, and a
// key to look up there. Without a colon the node is rejected; an unknown kind is only logged, and
// the cell is built without a milestone.
const Engine::Asset* ReadMilestone(const LevelNode& node)
{
    constexpr std::string_view Key = "IfUnlockedDestroyPiece";
    if (!node.Has(Key)) {
        return nullptr;
    }
    const std::string text = node.Required<std::string>(Key);
    Engine::Log::Info("{}", text);
    const std::vector<std::string> parts = Engine::Text::Split(text, ':');
    if (parts.size() < 2) {
        node.Reject(Key, "is not a kind, a colon and a key");
    }
    if (parts[0] == "IUnlockableItem") {
        return InventoryItems::FromKey(parts[1]);
    }
    if (parts[0] == "DialogSequence") {
        return DialogSequences::FromKey(parts[1]);
    }
    Engine::Log::Error("Cannot deserialize unknown type for IfUnlockedDestroyPiece: {}", parts[0]);
    return nullptr;
}

/// A cell holds one piece and one fixture; a second is logged and left out.
template <class Occupant>
bool IsTaken(const LevelNode& node, ObjectHandle parent)
{
    // The limit holds only where the parent is a cell; under another parent the search is skipped
    // and nothing is refused. It looks for the given occupant type, so a piece does not keep a
    // fixture out.
    const bool isTaken = parent->Find<ViewCell>() && parent->FindInChildren<Occupant>();
    if (isTaken) {
        Engine::Log::Error("The cell \"{}\" has no room for {}", parent->Name(), node.Label());
    }
    return isTaken;
}

void ReadBlackHole(const LevelNode& node, AccordionFixture& hole)
{
    // An absent key keeps the reach that the fixture was created with. A present one goes through
    // `Distance`, so "3" is taken and "65" throws.
    const auto readReach = [&node](std::string_view key, int& reach) {
        reach = node.Has(key) ? node.Distance<int>(key) : reach;
    };
    readReach("UpCells", hole.UpCells);
    readReach("DownCells", hole.DownCells);
    readReach("LeftCells", hole.LeftCells);
    readReach("RightCells", hole.RightCells);
    node.Read("AutomagicTrigger", hole.AutomagicTrigger);
    node.Read("MovesPerExpansion", hole.MovesPerExpansion);
    node.Read("MovesPerContraction", hole.MovesPerContraction);
    node.Read("InitialMoveCount", hole.InitialMoveCount);
    node.Read("InitiallyExpanded", hole.InitiallyExpanded);
}

} // namespace

// Makes the cell, registers it under its name and fills it in. The position is parsed before the
// prefab is instantiated, so bad coordinates throw before an object exists.
ObjectHandle CellSerializer::DeserializeViewCell(const LevelNode& node, ObjectHandle parent)
{
    const ObjectHandle object = Instantiate(scene.CellPrefab, node.Position(), Engine::NO_ROTATION, parent);
    // Dereferenced without a test: the cell prefab must carry a `ViewCell`.
    ViewCell& cell = *object->Find<ViewCell>();
    cellsByName[node.Required<std::string>("Name")] = cell;

    // For these flags an absent key keeps the prefab's value.
    node.Read("AllowDiagonalFills", cell.AllowDiagonalFills);
    node.Read("IsSpawnpoint", cell.IsSpawnpoint);
    node.Read("IsButterflyEscape", cell.IsButterflyEscape);
    node.Read("IsAccordionCell", cell.IsAccordionCell);
    node.Read("AllowSwap", cell.AllowSwap);
    node.Read("LonerCellOkay", cell.LonerCellOkay);
    // From here on an absent key overwrites the field all the same: with null, an empty list or
    // the disabled state. Defaults set on the prefab do not survive for these.
    cell.SpawnSequencerOverride = node.Content<SpawnPaletteSequences>("SpawnSequencerOverride");
    cell.TeleportLinksCoords = ReadTeleportLinks(node);
    cell.AlchemyState = ReadAlchemyState(node);
    cell.AppendDescriptors = node.Descriptors("AppendDescriptors");
    cell.IfUnlockedDestroyPiece = ReadMilestone(node);
    // The `Shuffle` is added to the cell's own object and registered with the same serializer as
    // free-standing ones, so conveyor links can lead to and from cells by id.
    if (const std::optional<LevelNode> shuffle = node.Embedded("ViewCellShuffle")) {
        shuffles.DeserializePremadeShuffle(*shuffle, *object->Add<Shuffle>());
    }
    cell.LocationIsDirty();
    return object;
}

// An unknown name gives an empty handle, which callers test for. The lookup uses `find` because
// indexing would insert an entry.
CellHandle CellSerializer::Find(const std::string& name) const
{
    const auto found = cellsByName.find(name);
    return found == cellsByName.end() ? CellHandle() : found->second;
}

ObjectHandle DeserializeViewPiece(const LevelNode& node, ObjectHandle parent)
{
    const std::string type = node.Required<std::string>("PieceType");
    const auto* kind = Engine::Resources::Load<Model::PieceDefinition>(type);
    if (!kind) {
        node.ReportUnknown("PieceType", type);
        return {};
    }
    // Has to come before `Create`, or the refused piece would already stand in the cell.
    if (IsTaken<ViewPiece>(node, parent)) {
        return {};
    }
    const PieceHandle piece = ViewPiece::Create(*kind, parent);
    // The cast is empty for other pieces, so the two counts are required of bombs alone.
    if (const auto bomb = piece.As<BombPiece>()) {
        bomb->DetonationCount = node.Required<int>("DetonationCount");
        bomb->WarningCount = node.Required<int>("WarningCount");
    }
    return piece->Owner();
}

ObjectHandle DeserializeViewFixture(const LevelNode& node, ObjectHandle parent)
{
    const std::string type = node.Required<std::string>("FixtureType");
    const auto* kind = Engine::Resources::Load<Model::FixtureDefinition>(type);
    if (!kind) {
        Engine::Log::Error("Could not deserialize unknown fixture type {}", type);
        return {};
    }
    if (IsTaken<ViewFixture>(node, parent)) {
        return {};
    }
    const FixtureHandle fixture = ViewFixture::Create(*kind, parent);
    // The reach and move settings are read only when the definition produced an
    // `AccordionFixture`; other fixtures take nothing but their type from the node.
    if (const auto hole = fixture.As<AccordionFixture>()) {
        ReadBlackHole(node, *hole);
    }
    return fixture->Owner();
}

ObjectHandle DeserializePortal(const LevelNode& node, ObjectHandle parent, ObjectHandle prefab)
{
    if (!prefab) {
        Engine::Log::Error(
            "Cannot deserialize portal, no portal visualization prefab is assigned to the portal serializer");
        return {};
    }
    const auto portal = Instantiate(prefab, parent)->Find<PortalVisualization>();
    // Without the key, the direction set on the prefab is used, and it passes through the same
    // check as a written one.
    const int direction = node.Optional("Direction", static_cast<int>(portal->Direction));
    // Checked before the cast, so that only a number that `IsStraight` accepts becomes a
    // `PortalDirection`.
    if (!Model::Direction::IsStraight(direction)) {
        node.Reject("Direction", "is not from 0 to 3");
    }
    portal->Direction = static_cast<PortalVisualization::PortalDirection>(direction);
    node.Read("IsDestination", portal->IsDestination);
    // The cell gets a reference back to its portal. Under a parent that is no cell the portal is
    // still built, but nothing is told of it.
    if (const CellHandle cell = parent->Find<ViewCell>()) {
        cell->Portal = portal;
    }
    return portal->Owner();
}

} // namespace Tessarine::Serialization
