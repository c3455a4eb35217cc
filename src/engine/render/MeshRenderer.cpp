/*
 * Builds meshes out of quads, measures them and draws them with the picture of the renderer's
 * material.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/render/Material.h"

namespace Engine {

std::shared_ptr<const Mesh> Mesh::UnitQuad()
{
    // Built on the first call and shared by all later ones.
    static const std::shared_ptr<const Mesh> quad = [] {
        const auto corner = [](Vec2 uv) { return Vertex{Vec3(uv - 0.5f, 0), uv}; };
        const auto mesh = std::make_shared<Mesh>();
        mesh->AddQuad(corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1}));
        return mesh;
    }();
    return quad;
}

void Mesh::AddQuad(const Vertex& first, const Vertex& second, const Vertex& third, const Vertex& fourth)
{
    // Indices count from the start of the whole mesh, so the size is read before the corners go
    // in. With 4 vertices present, the new triangles are 4, 5, 6 and 4, 6, 7.
    const int start = static_cast<int>(vertices.size());
    vertices.insert(vertices.end(), {first, second, third, fourth});
    indices.insert(indices.end(), {start, start + 1, start + 2, start, start + 2, start + 3});
}

Rect Mesh::Bounds() const
{
    // Starting from a real vertex keeps the origin out of the bounds of a mesh that lies
    // elsewhere. Only an empty mesh falls back to it.
    Vec2 lowest = vertices.empty() ? Vec3(0) : vertices.front().position;
    Vec2 highest = lowest;
    for (const Vertex& vertex : vertices) {
        lowest = glm::min(lowest, Vec2(vertex.position));
        highest = glm::max(highest, Vec2(vertex.position));
    }
    return Rect::FromCorners(lowest, highest);
}

void MeshRenderer::ListArt(std::vector<const Picture*>& art) const
{
    if (const Picture* picture = MainPicture()) {
        art.push_back(picture);
    }
}

void MeshRenderer::Draw(Painter& painter)
{
    if (mesh) {
        painter.DrawTriangles(MainPicture(), mesh->vertices, mesh->indices);
    }
}

const Picture* MeshRenderer::MainPicture() const
{
    const Material* used = SharedMaterial();
    return used ? used->MainPicture() : nullptr;
}

} // namespace Engine
