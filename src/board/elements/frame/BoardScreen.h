#pragma once

#include "board/model/ModelFwd.h"
#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

#include <functional>

namespace Engine {
class Camera;
} // namespace Engine

namespace Tessarine::View {

/// Dims the board everywhere but over some cells. It fades in by itself, and leaves on the message "Exit".
class BoardScreen : public Engine::Component {
public:
    /// Picks the cells to keep clear from all of the board's.
    using FilterCellsDelegate = std::function<Model::CellList(const Model::CellList& cells)>;

    static void Describe(Engine::Fields<BoardScreen>& fields);

    static ObjectHandle Create(ObjectHandle prefab, const FilterCellsDelegate& filterCells);

    /// Fades out and destroys the object.
    void Exit();

    /// Set before the first run.
    ViewCells FocusCells;

private:
    void OnFirstRun() override;

    void Tesselate();
    Engine::Routine Fade(int firstStep, int lastStep);
    Engine::Routine FadeOutAndLeave();

    Engine::Handle<Engine::Camera> renderTextureCamera;
    int tesselationWidth = 16;
    int tesselationHeight = 20;
    /// The width of the soft edge, in cells.
    float border = 0.1f;
};

} // namespace Tessarine::View
