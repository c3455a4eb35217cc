/*
 * Draws an outline mesh around a group of cells, and swaps it for a wider, pulsing one while an
 * object with the danger tag exists. RedrawBorder works in three steps: OuterEdges collects the
 * edges of the rim, JoinEdges chains them into closed lines, and CreateMeshPoints turns each line
 * into a band of triangles. OnUpdate draws the first mesh by itself and calls BeginWarning and
 * EndWarning, which set both mesh and material on the renderer. After cells have moved, the
 * outline follows only on a call to Redraw.
 */
#include "board/elements/frame/CellBorder.h"

#include "board/elements/clouds/CellGroup.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/pieces/DangerSigns.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/decor/SetRenderLayer.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr Color BORDER_RED{1, 0, 0, 1};
constexpr Color WARNING_GREY{0.5f, 0.5f, 0.5f, 1};
constexpr Color EXCITED_YELLOW{1, 235 / 255.0f, 4 / 255.0f, 1};
constexpr float PULSE_RADIANS_PER_SECOND = 10;

struct Segment {
    bool operator==(const Segment&) const = default;

    glm::ivec2 from;
    glm::ivec2 to;
};

/// The edges that only one of the cells has.
std::vector<Segment> OuterEdges(const SceneObject& group)
{
    std::vector<Segment> edges;
    for (const ObjectHandle& child : group.Children()) {
        const CellHandle cell = child->Find<ViewCell>();
        if (!cell || cell->IsSpawnpoint || !cell->TeleportLinks.empty()) {
            continue;
        }
        // X and Y are read only after this, so that they match where the cell now stands.
        cell->SetLocation();
        const int x = cell->X;
        const int y = cell->Y;
        for (const Segment& edge : {Segment{{x, y}, {x + 1, y}}, Segment{{x, y}, {x, y + 1}},
                                    Segment{{x, y + 1}, {x + 1, y + 1}}, Segment{{x + 1, y}, {x + 1, y + 1}}}) {
            // An edge met a second time lies between two cells and is removed. Cells (0, 0) and
            // (1, 0) share the edge from (1, 0) to (1, 1), so six of their eight edges remain.
            // This needs both cells to list the edge in the same direction, which the fixed order
            // above ensures.
            if (std::erase(edges, edge) == 0) {
                edges.push_back(edge);
            }
        }
    }
    return edges;
}

/// Takes an edge that touches the point, and returns its other end.
std::optional<glm::ivec2> TakeEdgeAt(std::vector<Segment>& edges, glm::ivec2 point)
{
    auto edge = std::ranges::find(edges, point, &Segment::from);
    // Edges run from the smaller coordinates to the larger, so a walk round a loop meets some of
    // them from behind.
    if (edge == edges.end()) {
        edge = std::ranges::find(edges, point, &Segment::to);
    }
    if (edge == edges.end()) {
        return std::nullopt;
    }
    // Read before the erase, which invalidates the iterator. Removing the edge keeps the walk from
    // turning back along it.
    const glm::ivec2 otherEnd = edge->from == point ? edge->to : edge->from;
    edges.erase(edge);
    return otherEnd;
}

std::vector<CellBorder::Polyline> JoinEdges(std::vector<Segment> edges)
{
    std::vector<CellBorder::Polyline> lines;
    while (edges.size() > 1) {
        // A single cell at (0, 0) gives (0, 0), (1, 0), (1, 1), (0, 1), (0, 0): the first point is
        // repeated at the end, and CreateMeshPoints relies on that.
        CellBorder::Polyline& line = lines.emplace_back(1, edges.front().from);
        while (const auto next = TakeEdgeAt(edges, line.back())) {
            line.push_back(*next);
            // An even number of rim edges meets at each point, so a walk can only run out where it
            // began. Holes and separate parts become lines of their own in later passes.
            if (*next == line.front()) {
                break;
            }
        }
    }
    return lines;
}

/// Adds a closed band along the points, with bevelled joints.
void CreateMeshPoints(Mesh& mesh, const std::vector<Vec3>& points, float half)
{
    const auto add = [&](Vec3 position, float u, float v) {
        mesh.vertices.push_back({position, {u, v}});
        return static_cast<int>(mesh.vertices.size()) - 1;
    };
    const auto bridge = [&](int fromLeft, int fromRight, int toLeft, int toRight) {
        mesh.indices.insert(mesh.indices.end(), {fromLeft, toLeft, fromRight, fromRight, toLeft, toRight});
    };
    // A quarter turn that keeps the length, so a vector of length half yields the offset from the
    // middle of the band to its side.
    const auto leftOf = [](Vec3 along) { return Vec3(-along.y, along.x, 0); };

    // The band begins with the end of the last segment, so that the first joint has something to
    // connect to. There must be at least two points, and neighbouring ones must differ, or inset
    // would divide by zero.
    const Vec3 closing = Normalized(points.back() - points[points.size() - 2]) * half;
    int lastLeft = add(points.back() - closing + leftOf(closing), 0, 0);
    int lastRight = add(points.back() - closing - leftOf(closing), 0, 1);
    for (size_t index = 1; index < points.size(); ++index) {
        const Vec3 from = points[index - 1];
        const Vec3 to = points[index];
        const Vec3 along = Normalized(to - from) * half;
        const Vec3 left = leftOf(along);
        const float inset = half / glm::distance(from, to);
        // Each joint point is halfway between the end of one segment and the start of the next.
        // With half at 0.1 and a path from (0, 0) over (1, 0) to (1, 1), the left one is (0.9,
        // 0.1). The right one is (1, 0), midway between (0.9, -0.1) and (1.1, 0.1), which cuts off
        // the outer corner.
        const Vec3 jointLeft = (mesh.vertices[lastLeft].position + from + along + left) / 2.0f;
        const Vec3 jointRight = (mesh.vertices[lastRight].position + from + along - left) / 2.0f;

        const int startLeft = add(from + along + left, inset, 0);
        const int endLeft = add(to - along + left, 1 - inset, 0);
        const int startRight = add(from + along - left, inset, 1);
        const int endRight = add(to - along - left, 1 - inset, 1);
        // The joint is stored twice, because u ends at 1 for the segment before it and starts at 0
        // for the one after.
        const int closeLeft = add(jointLeft, 1, 0);
        const int closeRight = add(jointRight, 1, 1);
        const int openLeft = add(jointLeft, 0, 0);
        const int openRight = add(jointRight, 0, 1);
        bridge(lastLeft, lastRight, closeLeft, closeRight);
        bridge(openLeft, openRight, startLeft, startRight);
        bridge(startLeft, startRight, endLeft, endRight);
        lastLeft = endLeft;
        lastRight = endRight;
    }
}

Material* OutlineFor(const SceneObject& object)
{
    const auto properties = BoardProperties::Instance();
    // Tested first, so an object that also has a ShuffleGroup still gets the group outline.
    if (object.Find<CellGroup>()) {
        return properties->GroupCellOutline;
    }
    return object.Find<ShuffleGroup>() ? properties->ShuffleCellOutline : properties->NormalCellOutline;
}

} // namespace

void CellBorder::Describe(Fields<CellBorder>& fields)
{
    fields.Add("LineThickness", &CellBorder::lineThickness);
    fields.Add("ZPosition", &CellBorder::zPosition);
}

void CellBorder::OnCreate()
{
    // The board as a whole has its frame instead.
    if (Owner().Find<ViewBoard>()) {
        SetEnabled(false);
        SetShown(false);
        if (const auto layer = Owner().Find<SetRenderLayer>()) {
            layer->SetEnabled(false);
        }
    }
}

void CellBorder::OnUpdate()
{
    // An empty mesh counts as drawn too, so a group without cells is not traced again on each
    // update.
    if (!theMesh) {
        Redraw();
    }
    const bool isInDanger = static_cast<bool>(FindObjectWithTag(DangerSigns::TAG));
    if (isInDanger && !warning) {
        BeginWarning();
    } else if (!isInDanger && warning) {
        EndWarning();
    }
    if (warning) {
        warningPhase += Time::Delta();
        // Brings the sine from -1..1 to 0..1, with a pulse about every 0.63 seconds. A phase of 0
        // gives 0.5, halfway between the two colours: (0.75, 0.25, 0.25).
        const float greyness = (std::sin(PULSE_RADIANS_PER_SECOND * warningPhase) + 1) / 2;
        Owner().Find<MeshRenderer>()->OwnMaterial().color = Lerp(BORDER_RED, WARNING_GREY, greyness);
    }
}

void CellBorder::Redraw()
{
    theMesh = RedrawBorder(lineThickness);
    // Called even when no warning is on, since it puts the new mesh on the renderer. If the danger
    // remains, the next OnUpdate starts the warning again.
    EndWarning();
}

void CellBorder::SetShown(bool isShown)
{
    if (const auto renderer = Owner().Find<MeshRenderer>()) {
        renderer->SetEnabled(isShown);
    }
}

std::shared_ptr<const Mesh> CellBorder::RedrawBorder(float thickness)
{
    lines = JoinEdges(OuterEdges(Owner()));
    // Leads from the centre of a cell to its upper left corner, and from world to local
    // coordinates. Only the position is taken off, so the object is expected to be neither scaled
    // nor rotated.
    const Vec2 toCorner = Vec2(-ViewCell::CellSize, ViewCell::CellSize) / 2.0f - Vec2(Owner().Position());
    const auto mesh = std::make_shared<Mesh>();
    for (const Polyline& line : lines) {
        std::vector<Vec3> points;
        for (const glm::ivec2 point : line) {
            points.emplace_back(Vec2(ViewCell::XYToTransition(point.x, point.y)) + toCorner, zPosition);
        }
        CreateMeshPoints(*mesh, points, thickness / 2);
    }
    return mesh;
}

void CellBorder::BeginWarning()
{
    warning = true;
    if (!theWarningMesh) {
        theWarningMesh = RedrawBorder(2 * lineThickness);
    }
    const auto renderer = Owner().Find<MeshRenderer>();
    renderer->SetMaterial(BoardProperties::Instance()->WarningCellOutline);
    renderer->SetMesh(theWarningMesh);
}

void CellBorder::EndWarning()
{
    warning = false;
    const auto renderer = Owner().Find<MeshRenderer>();
    renderer->SetMaterial(OutlineFor(Owner()));
    renderer->SetMesh(theMesh);
}

void CellBorderSprites::SetExcitation(float excitation)
{
    for (const auto& widget : Owner().FindAllInChildren<Tintable>()) {
        // The colour is replaced, not added to, so 0 brings back plain white and 0.5 gives about
        // (1, 0.96, 0.51).
        widget->SetColor(Lerp(Color::White(), EXCITED_YELLOW, excitation));
    }
}

} // namespace Tessarine::View
