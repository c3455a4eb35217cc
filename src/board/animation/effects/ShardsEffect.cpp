/*
 * Breaks a sprite into flying shards. The first run cuts a unit square along random lines, gives
 * each part a velocity away from the centre, and puts a mesh in place of the sprite. The shards
 * keep their unit square coordinates; Rebuild maps them onto the picture and adds how far they
 * have flown. The effect and the renderer share the mesh, so refilling it each frame is what moves
 * the shards.
 */
#include "board/animation/effects/ShardsEffect.h"

#include "app/Constants.h"
#include "board/animation/Motion.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using Engine::Vec2;
using Engine::Vec3;
using Polygon = ShardsEffect::Polygon;

namespace {

constexpr int CUT_COUNT = 4;
/// How far a cut may end from the point opposite its start.
constexpr float CUT_STRAY = 0.4f;
constexpr float SLOWEST_SHARD = 2;
constexpr float FASTEST_SHARD = 8;

float Cross(Vec2 first, Vec2 second)
{
    return first.x * second.y - first.y * second.x;
}

/// Where two segments meet. Parallel ones do not.
std::optional<Vec2> IntersectLine(Vec2 cutStart, Vec2 cutEnd, Vec2 edgeStart, Vec2 edgeEnd)
{
    const Vec2 cut = cutEnd - cutStart;
    const Vec2 edge = edgeEnd - edgeStart;
    const float determinant = Cross(cut, edge);
    // Also keeps zero out of the divisions below. Segments on the same line count as not meeting.
    if (determinant == 0) {
        return std::nullopt;
    }
    // For a cut from (-1, 0) to (1, 0) and an edge from (0.5, 0.5) to (0.5, -0.5) the determinant
    // is -2, alongCut is 0.75 and alongEdge 0.5, so they meet at (0.5, 0).
    const float alongCut = Cross(edgeStart - cutStart, edge) / determinant;
    const float alongEdge = Cross(edgeStart - cutStart, cut) / determinant;
    const bool isOnBoth = alongCut >= 0 && alongCut <= 1 && alongEdge >= 0 && alongEdge <= 1;
    return isOnBoth ? std::optional(edgeStart + edge * alongEdge) : std::nullopt;
}

std::vector<Polygon> CutUnitSquare()
{
    std::vector<Polygon> polygons{{{{-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}}}};
    for (int cut = 0; cut < CUT_COUNT; ++cut) {
        const Vec2 start = RandomDirectionInPlane();
        // Ending nearly opposite its start, a cut passes close to the middle: from (1, 0) to (-1,
        // 0.4) it crosses the vertical axis at 0.2.
        const Vec2 end = -start + CUT_STRAY * Vec2(RandomDirectionInPlane());
        // The exchange empties the list while the loop walks the old one, so each cut goes through
        // the parts left by those before it.
        for (const Polygon& polygon : std::exchange(polygons, {})) {
            const std::vector<Polygon> parts = polygon.Split(start, end);
            polygons.insert(polygons.end(), parts.begin(), parts.end());
        }
    }
    return polygons;
}

} // namespace

std::vector<Polygon> Polygon::Split(Vec2 lineStart, Vec2 lineEnd) const
{
    // The walk round the outline is on the far side between the first two crossings.
    std::vector<Polygon> sides(2);
    // Take the unit square from its top left corner and a level cut through the middle. Side 0
    // gets the two top corners and the right crossing, side 1 that crossing and the two bottom
    // corners, and then both get the left crossing. Both outlines thus stay closed and in order.
    int crossings = 0;
    for (std::size_t index = 0; index < vertices.size(); ++index) {
        sides[crossings == 1 ? 1 : 0].vertices.push_back(vertices[index]);
        const auto crossing =
            IntersectLine(lineStart, lineEnd, vertices[index], vertices[(index + 1) % vertices.size()]);
        if (crossing && crossings < 2) {
            sides[0].vertices.push_back(*crossing);
            sides[1].vertices.push_back(*crossing);
            ++crossings;
        }
    }
    // A cut that misses the polygon, or ends inside it, gives fewer than two crossings, and the
    // half-built sides are dropped.
    return crossings == 2 ? sides : std::vector{*this};
}

// The mean of the corners, not the centre of the area; it serves to give a shard its direction
// from the square's centre.
Vec2 Polygon::AverageVertex() const
{
    Vec2 average{};
    for (const Vec2 vertex : vertices) {
        average += vertex / static_cast<float>(vertices.size());
    }
    return average;
}

std::string ShardsEffect::Polygon::ToString() const
{
    std::string text = "[Polygon";
    for (std::size_t index = 0; index < vertices.size(); ++index) {
        text += fmt::format(" P{}=({:.1f}, {:.1f})", index, vertices[index].x, vertices[index].y);
    }
    return text;
}

void ShardsEffect::OnFirstRun()
{
    for (const Polygon& polygon : CutUnitSquare()) {
        const Vec3 outward{Engine::Normalized(polygon.AverageVertex()), 0};
        const float speed = Engine::Random::Range(SLOWEST_SHARD, FASTEST_SHARD);
        shards.push_back({polygon, outward * speed + RandomInsideUnitSphere()});
    }
    // The mesh must exist before ReplaceSprite hands it to the renderer, and Rebuild comes last
    // because it needs the picture's area.
    mesh = std::make_shared<Engine::Mesh>();
    ReplaceSprite();
    Rebuild();
}

/// Of art with several sprites the first is broken; the others would fall whole among its shards, so they go.
void ShardsEffect::ReplaceSprite()
{
    const auto pictures = Owner().FindAllInChildren<Engine::SpriteRenderer>();
    // Without a sprite no renderer is made, so the shards move unseen.
    if (pictures.empty() || !pictures.front()->GetSprite()) {
        return;
    }
    const Engine::SpriteRenderer& picture = *pictures.front();
    const auto renderer = picture.Owner().Add<Engine::MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetMaterial(picture.SharedMaterial());
    renderer->OwnMaterial().sprite = picture.GetSprite();
    renderer->SetColor(picture.GetColor());
    renderer->SetSortingLayerName(Constants::GetRenderLayer(0, RenderLayerTarget::Effect, 0));
    // Whatever is needed from the picture must be read before the loop below destroys it.
    pictureArea = picture.GetSprite()->Bounds();
    for (const auto& replaced : pictures) {
        Engine::DestroyNow(replaced);
    }
}

void ShardsEffect::OnUpdate()
{
    for (FlyingPolygon& shard : shards) {
        shard.position += shard.velocity * Engine::Time::Delta();
    }
    Rebuild();
}

void ShardsEffect::Rebuild()
{
    mesh->vertices.clear();
    mesh->indices.clear();
    for (const FlyingPolygon& shard : shards) {
        const int first = static_cast<int>(mesh->vertices.size());
        for (const Vec2 vertex : shard.polygon.vertices) {
            // Shifts -0.5 to 0.5 into 0 to 1. The same value places the corner in the picture and
            // picks its texture point, so a shard keeps its part of the image as it flies.
            const Vec2 uv = vertex + 0.5f;
            mesh->vertices.push_back({.position = Vec3(pictureArea.At(uv), 0) + shard.position, .uv = uv});
        }
        // A fan from the shard's first corner, which works because the parts are convex: four
        // corners starting at index 8 give the triangles 8, 9, 10 and 8, 10, 11.
        for (int corner = first + 2; corner < std::ssize(mesh->vertices); ++corner) {
            mesh->indices.insert(mesh->indices.end(), {first, corner - 1, corner});
        }
    }
}

} // namespace Tessarine::View
