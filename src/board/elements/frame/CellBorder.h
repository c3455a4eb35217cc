#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Engine {
struct Mesh;
} // namespace Engine

namespace Tessarine::View {

/// A thin outline around the cells directly below its object. While it is enabled, it pulses when a piece is in danger.
class CellBorder : public Engine::Component {
public:
    /// Grid points: each is the upper left corner of the cell with those coordinates.
    using Polyline = std::vector<glm::ivec2>;

    static void Describe(Engine::Fields<CellBorder>& fields);

    /// Traces the cells where they now stand, and shows the normal outline.
    void Redraw();
    void SetShown(bool isShown);

    const std::vector<Polyline>& Lines() const { return lines; }
    bool IsWarning() const { return warning; }

private:
    void OnCreate() override;
    void OnUpdate() override;

    std::shared_ptr<const Engine::Mesh> RedrawBorder(float thickness);
    void BeginWarning();
    void EndWarning();

    float lineThickness = 0.05f;
    float zPosition = 0.05f;

    std::vector<Polyline> lines;
    std::shared_ptr<const Engine::Mesh> theMesh;
    std::shared_ptr<const Engine::Mesh> theWarningMesh;
    float warningPhase = 0;
    bool warning = false;
};

/// The rim of a cloud, which glows as the cloud is about to lift.
class CellBorderSprites : public Engine::Component {
public:
    /// From white at 0 to yellow at 1.
    void SetExcitation(float excitation);
};

} // namespace Tessarine::View
