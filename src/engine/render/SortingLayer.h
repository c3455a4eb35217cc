#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// One of the layers that sprites, meshes, lines, particles, text and canvases are all sorted into.
/// From back to front: "Background", "Default", "Dynamic Layer 1" to "Dynamic Layer 999", "UI", "Overlay".
class SortingLayer {
public:
    /// "Default".
    SortingLayer() = default;

    static std::optional<SortingLayer> Named(std::string_view name);

    std::string Name() const;
    auto operator<=>(const SortingLayer&) const = default;

private:
    explicit SortingLayer(int rank) : rank(rank) {}

    int rank = 0;
};

/// A renderer's place among those that one camera draws. The lesser is drawn first.
struct DrawOrder {
    int queue = 0;
    SortingLayer layer;
    int order = 0;
    /// Minus the distance along the camera's view.
    float nearness = 0;
    /// Of two that are otherwise equal, the younger is on top.
    std::uint64_t serial = 0;

    auto operator<=>(const DrawOrder&) const = default;
};

} // namespace Engine
