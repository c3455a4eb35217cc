/*
 * Gathers the grid squares that count as playable, then sets ground and border pieces on them and
 * has a snapshot controller render the result. Cells come first, together with the empty conveyor
 * squares connected to them, then leftover conveyor squares, then the places where clouds can
 * land. These stages share the sets seen, playable and currents. The frame is made only after the
 * gathering, since its pieces depend on which neighbours are playable, while black hole and cloud
 * areas are outlined on the way, against their own squares alone.
 */
#include "board/elements/frame/BorderBuilder.h"

#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/conveyors/CurrentShuffleVisualization.h"
#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/elements/frame/CellHighlightBorderHelper.h"
#include "board/elements/frame/SnapshotController.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

#include <fmt/format.h>

namespace Tessarine::View {

using namespace Engine;

namespace {

/// From the centre of an outermost square to beyond the frame's shadow.
constexpr float FRAME_REACH = 0.8f;

template <class T>
std::vector<Handle<T>> AllOnBoard()
{
    return ViewBoard::Instance()->Owner().FindAllInChildren<T>();
}

glm::ivec2 GridPositionOf(const Component& component)
{
    return ViewCell::TransitionToXY(component.Owner().Position());
}

Vec3 WorldPositionOf(glm::ivec2 position)
{
    return ViewCell::XYToTransition(position.x, position.y);
}

bool IsInCurrent(const Shuffle& shuffle)
{
    const auto group = shuffle.Owner().FindInParents<ShuffleGroup>();
    // A shuffle without a group counts as not in a current.
    return group && dynamic_cast<CurrentShuffleVisualization*>(group->Visualization);
}

} // namespace

void BorderBuilder::Describe(Fields<BorderBuilder>& fields)
{
    fields.Add("BackingPrefab", &BorderBuilder::backingPrefab);
    fields.Add("CellBorderPrefab", &BorderBuilder::cellBorderPrefab);
    fields.Add("CurrentCellBorderPrefab", &BorderBuilder::currentCellBorderPrefab);
    fields.Add("CloudBorderPrefab", &BorderBuilder::cloudBorderPrefab);
    fields.Add("CloudFillPrefab", &BorderBuilder::cloudFillPrefab);
    fields.Add("BlackHoleBorderPrefab", &BorderBuilder::blackHoleBorderPrefab);
    fields.Add("BlackHoleFillPrefab", &BorderBuilder::blackHoleFillPrefab);
    fields.Add("Controller", &BorderBuilder::controller);
    fields.Add("View", &BorderBuilder::view);
}

void BorderBuilder::ConstructBorders()
{
    // This has to exist before the first cell is added, because black hole outlines put their fill
    // pieces under it. The sets are not emptied here, so a second call would build on the squares
    // of the first.
    fills = CreateObject("BorderFills", view);
    bool hasConveyor = false;
    for (const CellHandle& cell : AllOnBoard<ViewCell>()) {
        AddCell(*cell);
        hasConveyor = hasConveyor || cell->Owner().Find<Shuffle>();
    }
    // The leftover squares go in as normal ones. This therefore follows the loop, which has by
    // then entered the empty squares that connect to cells in a current.
    if (hasConveyor) {
        AddRemainingConveyorPositions();
    }
    AddCloudBerths();

    for (const glm::ivec2 position : playable) {
        Instantiate(backingPrefab, WorldPositionOf(position), NO_ROTATION, view);
        const bool isCurrent = currents.contains(position);
        // With the whole playable set as neighbours, pieces show only towards squares outside it.
        // A square with eight playable neighbours loses its border object again.
        MakeBorderCell(isCurrent ? currentCellBorderPrefab : cellBorderPrefab,
                       fmt::format("CellBorder_{0}_{1}_{2}", position.x, position.y, isCurrent ? "Current" : "Normal"),
                       position, playable.Items(), true);
    }
    // Comes after the last Instantiate, so that the new objects take the layer of their parent
    // too.
    view->SetLayerRecursively(view->Layer());
    // The camera is aimed before rendering starts. Rendering lasts for a limited number of frames,
    // so objects added later need another StartUpdateRender to appear.
    controller->Cover(FramedArea());
    controller->StartUpdateRender();
}

void BorderBuilder::AddCell(const ViewCell& cell)
{
    const glm::ivec2 position(cell.X, cell.Y);
    // Marked before the early return, so that AddIfUnseen does not later bring in the square of a
    // spawn point or of an accordion cell without a fixture.
    seen.insert(position);
    const auto accordion = cell.Owner().FindInChildren<AccordionFixture>();
    if (cell.IsSpawnpoint || (cell.IsAccordionCell && !accordion)) {
        return;
    }
    playable.insert(position);
    if (accordion) {
        AddBlackHoleReach(position, *accordion);
    }
    if (const auto shuffle = cell.Owner().Find<Shuffle>()) {
        const bool isCurrent = IsInCurrent(*shuffle);
        if (isCurrent) {
            currents.insert(position);
        }
        AddEmptyConveyorPositions(shuffle, isCurrent);
    }
}

void BorderBuilder::AddBlackHoleReach(glm::ivec2 center, const AccordionFixture& accordion)
{
    // The area is a cross around the center. From (4, 5), an UpCells of 2 adds (4, 4) and (4, 3),
    // and a length of 0 adds nothing. The squares go straight into playable without a look at
    // seen, so they are framed even where a spawn point stands.
    Positions area{center};
    const auto addArm = [&](glm::ivec2 direction, int length) {
        for (int step = 1; step <= length; ++step) {
            area.push_back(center + direction * step);
        }
    };
    addArm({0, -1}, accordion.UpCells);
    addArm({0, 1}, accordion.DownCells);
    addArm({-1, 0}, accordion.LeftCells);
    addArm({1, 0}, accordion.RightCells);
    playable.insert(area.begin(), area.end());
    OutlineArea(area, blackHoleBorderPrefab, blackHoleFillPrefab, "BlackHole");
}

void BorderBuilder::AddEmptyConveyorPositions(Handle<Shuffle> start, bool isCurrent)
{
    for (const auto& shuffle : ShuffleGroup::VisitConnectedShuffles(start)) {
        // Shuffles that sit on a cell are left to AddCell, which applies its own exclusions.
        if (!shuffle->Owner().Find<ViewCell>()) {
            AddIfUnseen(GridPositionOf(*shuffle), isCurrent);
        }
    }
}

void BorderBuilder::AddRemainingConveyorPositions()
{
    for (const auto& shuffle : AllOnBoard<Shuffle>()) {
        if (!shuffle->IsOnlyVisual) {
            AddIfUnseen(GridPositionOf(*shuffle), false);
        }
    }
}

void BorderBuilder::AddCloudBerths()
{
    OrderedSet<Handle<GroupAnchor>> handled;
    for (const auto& group : AllOnBoard<CellGroup>()) {
        for (const auto& anchor : group->Anchors) {
            // Groups can share an anchor. The first group that names it decides the outlined
            // shape, and later ones skip it.
            if (!anchor || !handled.insert(anchor).second) {
                continue;
            }
            Positions berth;
            for (const CellHandle& cell : group->ViewCells) {
                // The cell's offset within its group, laid on the anchor, gives the square it
                // would take there. The berth also keeps squares that were seen before, so the
                // outline has the group's full shape.
                berth.push_back(ViewCell::TransitionToXY(anchor->Owner().Position() + cell->Owner().LocalPosition()));
                AddIfUnseen(berth.back(), false);
            }
            OutlineArea(berth, cloudBorderPrefab, cloudFillPrefab, "Cloud");
        }
    }
}

void BorderBuilder::AddIfUnseen(glm::ivec2 position, bool isCurrent)
{
    // Only the first sighting counts: a square entered as normal is not turned into a current by a
    // later call.
    if (seen.insert(position).second) {
        playable.insert(position);
        if (isCurrent) {
            currents.insert(position);
        }
    }
}

void BorderBuilder::OutlineArea(const Positions& area, ObjectHandle border, ObjectHandle fill, std::string_view kind)
{
    for (const glm::ivec2 position : area) {
        // Passing false keeps the border object of inner squares too, and pieces that are not
        // needed are switched off instead of destroyed.
        MakeBorderCell(border, fmt::format("CellBorder_{0}_{1}_{2}", position.x, position.y, kind), position, area,
                       false);
        Instantiate(fill, WorldPositionOf(position), NO_ROTATION, fills);
    }
}

void BorderBuilder::MakeBorderCell(ObjectHandle prefab, std::string name, glm::ivec2 position,
                                   const Positions& allPositions, bool destroyIfNotOnEdge)
{
    const ObjectHandle object = Instantiate(prefab, WorldPositionOf(position), NO_ROTATION, view);
    object->SetName(std::move(name));
    const auto pieces = object->Find<Ui::CellHighlightBorderHelper>();
    // A false result means that the square has its eight neighbours and so nothing to outline.
    if (!pieces->Initialize(position.x, position.y, allPositions, destroyIfNotOnEdge) && destroyIfNotOnEdge) {
        Destroy(object);
    }
}

Rect BorderBuilder::FramedArea() const
{
    // Both corners start at the world origin, so the area contains it wherever the squares lie.
    // Without squares it is 1.6 by 1.6 around the origin.
    Vec2 lowest{};
    Vec2 highest{};
    for (const glm::ivec2 position : playable) {
        lowest = glm::min(lowest, Vec2(WorldPositionOf(position)));
        highest = glm::max(highest, Vec2(WorldPositionOf(position)));
    }
    return Rect::FromCorners(lowest - FRAME_REACH, highest + FRAME_REACH);
}

} // namespace Tessarine::View
