#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
struct Mesh;
} // namespace Engine

namespace Tessarine::View {

/// Breaks its object's sprite along a few random cuts and lets the shards fly apart.
class ShardsEffect : public Engine::Component {
public:
    /// A convex part of the unit square around the origin.
    struct Polygon {
        /// The two sides of a cut, the one with the first vertex first; or the polygon alone when the cut misses it.
        std::vector<Polygon> Split(Engine::Vec2 lineStart, Engine::Vec2 lineEnd) const;
        Engine::Vec2 AverageVertex() const;
        std::string ToString() const;

        /// In order around the outline.
        std::vector<Engine::Vec2> vertices;
    };

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    struct FlyingPolygon {
        Polygon polygon;
        Engine::Vec3 velocity{};
        Engine::Vec3 position{};
    };

    void ReplaceSprite();
    void Rebuild();

    std::vector<FlyingPolygon> shards;
    std::shared_ptr<Engine::Mesh> mesh;
    /// What the unit square stands for.
    Engine::Rect pictureArea{{-0.5f, -0.5f}, {1, 1}};
};

} // namespace Tessarine::View
