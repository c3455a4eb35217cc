#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Painter.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// Shows part of the UI, with its particles, as it looked at one moment. What it shows may be gone since.
class Afterimage : public Graphic {
public:
    /// Pictures the object and all below it. It fits an object in the same place.
    void Take(const SceneObject& object);

    void Draw(Painter& painter) const override;

private:
    struct Part {
        std::shared_ptr<const Picture> picture;
        BlendMode blend;
        bool grey;
        std::vector<Vertex> vertices;
        std::vector<int> indices;
    };

    std::vector<Part> parts;
};

} // namespace Engine
