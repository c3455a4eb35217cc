#pragma once

#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"

#include <memory>
#include <vector>

namespace Engine {

/// Triangles made at run time.
struct Mesh {
    /// A square of side 1 around the origin, showing its whole picture.
    static std::shared_ptr<const Mesh> UnitQuad();

    /// Adds two triangles over four corners that go round.
    void AddQuad(const Vertex& first, const Vertex& second, const Vertex& third, const Vertex& fourth);
    Rect Bounds() const;

    std::vector<Vertex> vertices;
    /// Three for each triangle.
    std::vector<int> indices;
};

/// Shows a mesh in the picture and colour of its material. Until it is given a mesh, that is the unit quad.
class MeshRenderer : public Renderer {
public:
    const std::shared_ptr<const Mesh>& GetMesh() const { return mesh; }
    /// Shares the mesh, so later changes to it show. Null shows nothing.
    void SetMesh(std::shared_ptr<const Mesh> newMesh) { mesh = std::move(newMesh); }

    void ListArt(std::vector<const Picture*>& art) const override;

protected:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override { return mesh ? mesh->Bounds() : Rect{}; }

private:
    const Picture* MainPicture() const;

    std::shared_ptr<const Mesh> mesh = Mesh::UnitQuad();
};

} // namespace Engine
