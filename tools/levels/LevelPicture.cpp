/*
 * Turns the text of a level picture into the JSON tree of a level file. The picture is read into a
 * plan, spawners are added where it draws none, and a writer then walks the plan. Conveyors and
 * clouds claim their cells first, and what remains becomes plain children of the board, so a cell
 * that is claimed twice is noticed. Contradictions in the plan end in a std::runtime_error.
 */
#include "LevelPicture.h"

#include "LevelPlan.h"
#include "engine/util/Text.h"

#include <fmt/ranges.h>

namespace LevelPictures {

namespace {

using Engine::Json;
using Engine::Text::FromBool;

/// The grid position at the world's origin, where the middle of the picture goes.
constexpr glm::ivec2 GRID_ORIGIN{4, 6};
/// The camera shows the frame as well, and does not blow small boards up beyond this.
constexpr float FRAME_WIDTH = 0.5f;
// In world units, where a cell is one wide: a low board of six columns measures 6.5 with its frame
// and still gets 7.5.
constexpr float NARROWEST_VIEW = 7.5f;
/// The width that a view needs for each row to fit between the panels above and below the board.
constexpr float VIEW_WIDTH_PER_ROW = 0.92f;

Json Node(std::string_view type, std::string_view name, const Json& keys = Json::object())
{
    Json node = {{"Name", name}, {"Type", type}};
    // The given keys are laid over the first two, so a "Name" or "Type" among them would win.
    node.update(keys);
    return node;
}

glm::ivec2 GridOf(const LevelPlan& plan, Square square)
{
    // The halves are whole numbers. With 9 columns, column 0 goes to 4 - 4 = 0. With 8 it goes to
    // 4 - 3 = 1 and the last to 8, so an even board reaches one further on the high side.
    return GRID_ORIGIN + glm::ivec2(square.column - (plan.width - 1) / 2, square.row - (plan.height - 1) / 2);
}

bool AreNeighbors(Square a, Square b)
{
    // Only squares that share a side count. Diagonal squares have a sum of 2, and a square with
    // itself has 0.
    return std::abs(a.row - b.row) + std::abs(a.column - b.column) == 1;
}

/// One step further in the direction that leads from `from` to `through`.
Square Beyond(Square from, Square through)
{
    // From row 2, column 3 through row 2, column 4 this gives row 2, column 5.
    return {2 * through.row - from.row, 2 * through.column - from.column};
}

/// Every square that a cloud can cover.
Squares ReachOf(const CloudPlan& cloud)
{
    // The first cell is the one that lands on the anchor, and the others keep their distance to
    // it. With cells (1,1) and (1,2), the anchor (4,5) covers (4,5) and (4,6). Placements may
    // overlap, so a square can occur more than once.
    const Square first = cloud.cells.front();
    Squares reach;
    for (const Square anchor : cloud.anchors) {
        std::ranges::transform(cloud.cells, std::back_inserter(reach), [&](Square cell) {
            return Square{cell.row - first.row + anchor.row, cell.column - first.column + anchor.column};
        });
    }
    return reach;
}

/// Clouds keep clear of each other by themselves, but of nothing else.
void CheckReach(const CloudPlan& cloud, const LevelPlan& plan)
{
    for (const Square square : ReachOf(cloud)) {
        const auto holdsIt = [square](const Squares& squares) { return std::ranges::count(squares, square) > 0; };
        // Hidden cells and spawners count as taken too, as does a conveyor square that has no cell
        // of its own.
        const bool isTaken =
            plan.cells.contains(square) || std::ranges::any_of(plan.conveyors, holdsIt, &ConveyorPlan::track);
        // A square where some cloud starts, this one included, is let through, since its cell
        // belongs to a cloud and not to the fixed board.
        if (isTaken && std::ranges::none_of(plan.clouds, holdsIt, &CloudPlan::cells)) {
            throw std::runtime_error(fmt::format("the cloud from {} can be put on {}, where a cell or a spawner is",
                                                 cloud.cells.front().Name(), square.Name()));
        }
    }
}

bool HasButterflies(const LevelPlan& plan)
{
    return !plan.hatcheries.empty() || std::ranges::any_of(plan.cells, [](const auto& entry) {
        const Json& piece = entry.second.piece;
        // A cell without a piece holds null, on which value() would throw, so the null test has to
        // come first.
        return !piece.is_null() && piece.value("PieceType", "").ends_with("Butterfly");
    });
}

/// In a picture that draws no spawner, each column gets one above its top cell, unless a portal feeds that.
void AddSpawners(LevelPlan& plan)
{
    std::map<int, Square> tops;
    for (const auto& [square, cell] : plan.cells) {
        // A single drawn spawner anywhere means that the picture takes care of them itself.
        // Nothing has been added by then, because the additions wait for the second loop.
        if (cell.IsSpawner()) {
            return;
        }
        if (!cell.isHidden) {
            // Keeps the first square met in each column. That is the top one only because the
            // map's order brings smaller rows of a column first.
            tops.try_emplace(square.column, square);
        }
    }
    const Json keys = {
        {"IsSpawnpoint", "True"}, {"AllowSwap", "False"}, {"IsButterflyEscape", FromBool(HasButterflies(plan))}};
    for (const auto& [column, top] : tops) {
        // For a column that starts in row 0 this is row -1, outside the drawn board. A hidden cell
        // in that place keeps the spawner away.
        const Square above{top.row - 1, column};
        if (plan.cells.at(top).entrances.empty() && !plan.cells.contains(above)) {
            plan.cells[above].keys = keys;
        }
    }
}

/// Writes a plan out as the tree of a level file.
class TreeWriter {
public:
    // Refers to the plan, which has to outlive the writer, but copies its cells, because writing
    // uses them up. A writer is therefore good for one call of Write.
    explicit TreeWriter(const LevelPlan& plan) : plan(plan), unwritten(plan.cells) {}

    Json Write()
    {
        Json board = Node("ViewBoard", "Board", CameraKeys());
        board["HasRandomSeed"] = FromBool(plan.boardKeys.contains("RandomSeed"));
        // Laid over last, so that a key written in the picture replaces the computed camera or
        // seed key.
        board.update(plan.boardKeys);

        // Conveyors and clouds take their cells out of the plain ones.
        std::vector<Json> structures;
        for (const ConveyorPlan& conveyor : plan.conveyors) {
            structures.push_back(ConveyorNode(conveyor));
        }
        std::ranges::copy(AnchorNodes(), std::back_inserter(structures));
        for (const HatcheryPlan& hatchery : plan.hatcheries) {
            structures.push_back(HatcheryNode(hatchery));
        }
        Json& children = board["Children"] = Json::array();
        while (!unwritten.empty()) {
            // TakeCell gets the square by value and can therefore erase the entry it came from.
            // Each pass removes one entry, which ends the loop.
            children.push_back(TakeCell(unwritten.begin()->first));
        }
        std::ranges::copy(structures, std::back_inserter(children));
        return board;
    }

private:
    // Rows count downwards and world y upwards, hence the -1. On a 9 by 9 board, row 0, column 0
    // has the grid position (0, 2) and the world position (-4, 4).
    glm::ivec2 WorldOf(Square square) const { return (GridOf(plan, square) - GRID_ORIGIN) * glm::ivec2(1, -1); }

    Json PositionKeys(Square square) const
    {
        return {{"X", std::to_string(WorldOf(square).x)}, {"Y", std::to_string(WorldOf(square).y)}};
    }

    /// Frames the cells that show, and every place that a cloud can reach.
    Json CameraKeys() const
    {
        Squares shown;
        for (const auto& [square, cell] : plan.cells) {
            if (!cell.IsSpawner() && !cell.isHidden) {
                shown.push_back(square);
            }
        }
        for (const CloudPlan& cloud : plan.clouds) {
            std::ranges::copy(ReachOf(cloud), std::back_inserter(shown));
        }
        // Needs at least one square that shows: at() throws on an empty list.
        glm::vec2 least = WorldOf(shown.at(0));
        glm::vec2 most = least;
        for (const Square square : shown) {
            least = glm::min(least, glm::vec2(WorldOf(square)));
            most = glm::max(most, glm::vec2(WorldOf(square)));
        }
        const glm::vec2 middle = (least + most) / 2.0f;
        // Positions are the middles of cells, so half a cell is added on each side: nine columns
        // span 8 and measure 9, or 9.5 with the frame.
        const glm::vec2 size = most - least + 1.0f + FRAME_WIDTH;
        // The largest of three widths wins. With 9 columns and 11 rows the height of 11.5 asks for
        // 11.5 * 0.92 = 10.58, more than the 9.5 across.
        return {{"CameraX", fmt::to_string(middle.x)},
                {"CameraY", fmt::to_string(middle.y)},
                {"BoardWidthForCamera",
                 fmt::format("{:.2f}", std::max({size.x, size.y * VIEW_WIDTH_PER_ROW, NARROWEST_VIEW}))}};
    }

    Json TakeCell(Square square)
    {
        // Erasing marks the cell as written. If nothing was erased, an earlier structure has
        // already claimed the square.
        if (!unwritten.erase(square)) {
            throw std::runtime_error(square.Name() + " belongs to two clouds, or to a cloud and a conveyor");
        }
        const CellPlan& cell = plan.cells.at(square);
        Json node = Node("ViewCell", square.Name(), PositionKeys(square));
        node.update(cell.keys);
        if (!cell.entrances.empty()) {
            node["TeleportLinks"] = GridList(cell.entrances);
        }
        const auto addChild = [&](std::string_view type, std::string_view name, const Json& keys) {
            if (!keys.is_null()) {
                // "Children" comes into being with the first push, so a cell with no piece,
                // fixture or portal has no such key.
                node["Children"].push_back(Node(type, fmt::format("{} {}", square.Name(), name), keys));
            }
        };
        addChild("ViewPiece", "piece", cell.piece);
        addChild("ViewFixture", "fixture", cell.fixture);
        addChild("PortalVisualization", "portal", cell.portal);
        return node;
    }

    // Writes x and y of all squares in one flat row: (4,6) and (5,6) become "4,6,5,6".
    std::string GridList(const Squares& squares) const
    {
        std::vector<int> numbers;
        for (const Square square : squares) {
            numbers.push_back(GridOf(plan, square).x);
            numbers.push_back(GridOf(plan, square).y);
        }
        return fmt::to_string(fmt::join(numbers, ","));
    }

    Json ConveyorNode(const ConveyorPlan& conveyor)
    {
        Json group = Node("ShuffleGroup", "Conveyor from " + conveyor.track.front().Name(),
                          {{"Visualization", conveyor.isGlacier ? "Glacier" : "Current"},
                           {"MovementLayer", std::to_string(conveyor.layer)}});
        Json& children = group["Children"];
        const int length = static_cast<int>(conveyor.track.size());
        // Reserves one id for each square of the track before a visual slot can take any, so
        // "Next" can be worked out for slots not yet written. A first track of four squares gets 0
        // to 3, and its visual slots start at 4.
        const int firstId = std::exchange(nextShuffleId, nextShuffleId + length);
        for (int index = 0; index < length; ++index) {
            const Square here = conveyor.track[index];
            const Square next = conveyor.track[(index + 1) % length];
            // Adding the length first keeps the index from going negative at the start of the
            // track, whose previous square is the last one.
            const Square previous = conveyor.track[(index + length - 1) % length];
            // Tracks are loops, so a straight one also jumps, from its last square back to its
            // first.
            const bool jumpsOut = !AreNeighbors(here, next);
            const bool jumpsIn = !AreNeighbors(previous, here);

            Json slot = SlotKeys(firstId + index);
            slot["Next"] = std::to_string(firstId + (index + 1) % length);
            slot["Teleport"] = FromBool(jumpsOut);
            slot["OffScreen"] = FromBool(plan.cells.contains(here) && plan.cells.at(here).isHidden);
            // At a jump the lane is drawn running straight on.
            if (jumpsOut && !jumpsIn) {
                // Coming from (3,1) to (3,2), the added slot lies at (3,3). A square with a jump
                // on both sides gets none, as no neighbor gives it a direction.
                slot["NextVisualOverride"] = AddVisualSlot(Beyond(previous, here), children);
            }
            if (jumpsIn && !jumpsOut) {
                slot["PreviousVisualOverride"] = AddVisualSlot(Beyond(next, here), children);
            }
            // A square that still has an unwritten cell carries the slot inside that cell. Any
            // other gets a node of its own.
            children.push_back(unwritten.contains(here) ? RidingCell(here, slot) : BareSlot(here, slot));
        }
        return group;
    }

    static Json SlotKeys(int id)
    {
        return {{"ShuffleUniqueID", std::to_string(id)},
                {"Teleport", "False"},
                {"IsOnlyVisual", "False"},
                {"UseAsShuffleLoopStart", "False"}};
    }

    Json RidingCell(Square square, const Json& slot)
    {
        Json cell = TakeCell(square);
        // The slot is nested and has no position, because the cell around it has one. A bare slot
        // needs its own.
        cell["ViewCellShuffle"] = slot;
        return cell;
    }

    Json BareSlot(Square square, const Json& slot) const
    {
        Json node = Node("Shuffle", "Slot " + slot.at("ShuffleUniqueID").get<std::string>(), PositionKeys(square));
        node.update(slot);
        return node;
    }

    /// Answers its id.
    std::string AddVisualSlot(Square square, Json& siblings)
    {
        Json slot = SlotKeys(nextShuffleId);
        slot["IsOnlyVisual"] = "True";
        siblings.push_back(BareSlot(square, slot));
        // The id goes up only after it has been used and answered, so the number returned is that
        // of the slot just added.
        return std::to_string(nextShuffleId++);
    }

    /// Clouds that name the same square share its anchor.
    std::vector<Json> AnchorNodes()
    {
        std::vector<Json> anchors;
        std::map<Square, std::size_t> ids;
        for (const CloudPlan& cloud : plan.clouds) {
            std::vector<std::size_t> allowed;
            for (const Square square : cloud.anchors) {
                // A new anchor's id is its index in the list, which makes the lookup by id below
                // valid. If one cloud names squares A and B and the next B and C, they get 0, 1
                // and 1, 2.
                if (ids.try_emplace(square, anchors.size()).second) {
                    anchors.push_back(Node("GroupAnchor", "Anchor " + square.Name(), PositionKeys(square)));
                    anchors.back()["AnchorUniqueID"] = std::to_string(ids.at(square));
                }
                allowed.push_back(ids.at(square));
            }
            // The cloud hangs below the first anchor it names, so it has to name at least one. The
            // others are only listed by id.
            anchors[allowed.front()]["Children"].push_back(CloudNode(cloud, allowed));
        }
        return anchors;
    }

    Json CloudNode(const CloudPlan& cloud, const std::vector<std::size_t>& anchorIds)
    {
        // Comes before any cell is taken, so a cloud that cannot move freely is reported by its
        // reach.
        CheckReach(cloud, plan);
        Json children;
        glm::vec2 handle(0);
        for (const Square square : cloud.cells) {
            const glm::ivec2 position = WorldOf(square);
            // Sums up the mean offset of the cells from the first one: two cells side by side give
            // (0.5, 0).
            handle += glm::vec2(position - WorldOf(cloud.cells.front())) / static_cast<float>(cloud.cells.size());
            children.push_back(TakeCell(square));
            children.push_back(Node("ParticleSystem", square.Name() + " mist",
                                    {{"ParticlePosition", fmt::format("{},{},0", position.x, position.y)},
                                     {"ParticleRotation", "0,0,0"},
                                     {"ParticleScale", "1,1,1"}}));
        }
        return Node("CellGroup", "Cloud from " + cloud.cells.front().Name(),
                    {{"DeltaLerpDurationZ", "0.15"},
                     {"DeltaLerpDurationXY", "0.4"},
                     {"TextureAnimKey", "-4"},
                     {"Anchors", fmt::to_string(fmt::join(anchorIds, ","))},
                     {"HandlePosition", fmt::format("{:.3f},{:.3f},0", handle.x, handle.y)},
                     {"Children", children}});
    }

    Json HatcheryNode(const HatcheryPlan& hatchery) const
    {
        std::vector<std::string> names;
        std::ranges::transform(hatchery.cells, std::back_inserter(names), &Square::Name);
        Json node = Node("ButterflySpawn", "Hatchery from " + names.front(), PositionKeys(hatchery.cells.front()));
        node["SpawnSequencer"] = hatchery.sequence;
        // The cells are only named here and not taken, so they are still written in their usual
        // place. The names match because TakeCell names its nodes by the same Name().
        node["Cells"] = Engine::Text::Join(names, ",");
        node["IgnoreColorMatch"] = FromBool(hatchery.ignoresColor);
        return node;
    }

    const LevelPlan& plan;
    // The cells that no node holds yet. TakeCell is the one place that removes from it.
    std::map<Square, CellPlan> unwritten;
    // Shared by all conveyors and their visual slots, so that no id occurs twice in a level.
    int nextShuffleId = 0;
};

} // namespace

std::string Expand(std::string_view picture, const ContentNames& content)
{
    LevelPlan plan = LevelPlan::Read(picture, content);
    // Has to come before the writer is made, since that copies the cells and would miss spawners
    // added later.
    AddSpawners(plan);
    return Engine::ToText(TreeWriter(plan).Write());
}

glm::ivec2 GridPositionOfFirstSquare(std::string_view picture)
{
    // The position depends only on the width and height of the plan, so neither content names nor
    // added spawners are needed.
    return GridOf(LevelPlan::Read(picture, {}), {});
}

} // namespace LevelPictures
