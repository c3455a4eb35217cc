/*
 * Works out which grid squares groups of cells cover, and tidies up effect objects. The grid
 * functions only read the cells they are given. The effect functions end an object's life either
 * when its particles run out or after a set time.
 */
#include "board/view/GameUtils.h"

#include "app/util/CoroutineUtil.h"
#include "board/view/ViewCell.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View::GameUtils {

namespace {

constexpr Engine::Vec2 GridSquareSize{1, 1};
// Positions are sums of floats, so squares are compared with a small tolerance instead of exactly.
constexpr float SAME_SQUARE_DISTANCE = 1e-5f;
constexpr float SECONDS_BETWEEN_LOOKS = 0.5f;

Engine::Routine DestroyWhenSpent(ObjectHandle fxObject, Engine::Handle<Engine::ParticleSystem> particles)
{
    // The handle is tested again after each wait, before it is used. With no particle system the
    // loop is skipped and the object is destroyed without waiting.
    while (particles && particles->ParticleCount() > 0) {
        co_await Engine::Seconds(SECONDS_BETWEEN_LOOKS);
    }
    Destroy(fxObject);
}

} // namespace

Engine::Rect GetGridBoundsFromCells(const ViewCells& cells)
{
    if (cells.empty()) {
        return {};
    }
    Engine::Vec2 least(cells.front()->X, cells.front()->Y);
    Engine::Vec2 most = least;
    for (const CellHandle& cell : cells) {
        least = glm::min(least, Engine::Vec2(cell->X, cell->Y));
        most = glm::max(most, Engine::Vec2(cell->X, cell->Y));
    }
    // Cells name their lowest corner, so one square is added to the far end: cells (2,3) and (4,3)
    // give corners (2,3) and (5,4), a size of 3 by 1.
    return Engine::Rect::FromCorners(least, most + GridSquareSize);
}

bool DoViewCellPositionsIntersect(Engine::Vec2 anchorAPos, const ViewCells& cellsA, Engine::Vec2 anchorBPos,
                                  const ViewCells& cellsB)
{
    // Tries each pair of cells and stops at the first match. An empty group meets nothing.
    return std::ranges::any_of(cellsA, [&](const CellHandle& a) {
        const Engine::Vec2 square = FromCellGroupPosToGridPos(anchorAPos, a->Owner().LocalPosition());
        return std::ranges::any_of(cellsB, [&](const CellHandle& b) {
            const Engine::Vec2 other = FromCellGroupPosToGridPos(anchorBPos, b->Owner().LocalPosition());
            return glm::distance(square, other) < SAME_SQUARE_DISTANCE;
        });
    });
}

void AllowFXToComplete(ObjectHandle fxObject)
{
    if (fxObject) {
        const auto particles = fxObject->FindInChildren<Engine::ParticleSystem>();
        CoroutineUtil::Instance().StartRoutine(DestroyWhenSpent(fxObject, particles));
    }
}

ObjectHandle Gather(const std::vector<ObjectHandle>& parts, const Engine::SceneObject& place)
{
    const ObjectHandle whole = Engine::CreateObject(place.Name() + " Art");
    whole->SetPosition(place.Position());
    for (const ObjectHandle& part : parts) {
        // Empty handles are skipped, so the new object can end up with no children.
        if (part) {
            part->SetParent(whole);
        }
    }
    return whole;
}

void SpawnParticles(ObjectHandle particles, Engine::Vec3 position, float seconds)
{
    if (particles) {
        // The delayed destruction applies to the copy; the template stays.
        Destroy(Instantiate(particles, position), seconds);
    }
}

} // namespace Tessarine::View::GameUtils
