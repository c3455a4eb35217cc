#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <span>
#include <vector>

namespace Engine {
class Renderer;
}

namespace Tessarine {

namespace View {
class SetRenderLayer;
class ShuffleGroup;
class ViewCell;
} // namespace View

/// Picks out cells of the board: darkens it, frames the cells and raises what they hold above the dark.
class CellHighlightController : public Engine::Component {
public:
    static void Describe(Engine::Fields<CellHighlightController>& fields);
    /// False until the Hud, which carries it, is made.
    static Engine::Handle<CellHighlightController> Instance();
    static Engine::Handle<View::ViewCell> GetCellAtPosition(glm::ivec2 position);

    /// Adds to what is highlighted. Without positions it does nothing, unless `forceDim` asks for the dark alone.
    /// Only a fast device uses another frame than the default.
    void HighlightCells(std::span<const glm::ivec2> positions, bool forceDim, ObjectHandle overridePrefab = {});
    /// Lets the highlighted cells sink into the dark, which stays for the next ones.
    void DimHighlights() { dimming = highlighting; }
    /// The board grows light again, unless the next cells are highlighted in the same frame.
    void ClearHighlights();
    bool IsShowingHighlights() const { return highlighting; }

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    void RaiseCells();
    void LowerCells();
    void RaiseConveyorsAt(glm::ivec2 position);
    void UpdateLayerToAboveDarkOverlay(Engine::SceneObject& object, int offset);
    int NoteOriginalOrder(Engine::Handle<Engine::Renderer> renderer);
    void ShowDarkness();

    ObjectHandle highlightPrefab;

    std::vector<ObjectHandle> highlights;
    std::vector<Engine::Handle<View::SetRenderLayer>> alteredRenderLayers;
    std::vector<Engine::Handle<View::ViewCell>> raisedCells;
    std::vector<Engine::Handle<View::ShuffleGroup>> conveyors;
    /// The order that each raised renderer had.
    std::vector<std::pair<Engine::Handle<Engine::Renderer>, int>> originalOrders;
    bool highlighting = false;
    bool dimming = false;
    /// How far the board is darkened: 0 for not at all, and 1 for wholly.
    float darkness = 0;
    /// How far the highlighted cells share the dark.
    float dimness = 0;
};

} // namespace Tessarine
