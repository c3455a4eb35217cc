#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <span>

namespace Tessarine::Ui {

/// The sixteen pieces of outline that one grid square can have. It shows those that its neighbours leave open.
class CellHighlightBorderHelper : public Engine::Component {
public:
    /// Grid positions; y grows downward.
    using CellPositions = std::span<const glm::ivec2>;

    static void Describe(Engine::Fields<CellHighlightBorderHelper>& fields);

    /// Both tell whether the square is on the edge of the set: one of its eight neighbours is missing.
    bool Initialize(int x, int y, CellPositions highlightedCells, bool destroyUnusedParts);
    bool RefreshBorder(CellPositions highlightedCells, bool destroyUnusedParts);

    int cellX = 0;
    int cellY = 0;

private:
    using Piece = Engine::Handle<Engine::SceneObject>;

    Piece leftImage;
    Piece topImage;
    Piece rightImage;
    Piece bottomImage;
    // These join an edge to that of a neighbour.
    Piece topConnectLeftImage;
    Piece leftConnectBottomImage;
    Piece bottomConnectRightImage;
    Piece rightConnectTopImage;
    Piece topLeftCorner;
    Piece topRightCorner;
    Piece bottomLeftCorner;
    Piece bottomRightCorner;
    Piece topLeftCornerInverted;
    Piece topRightCornerInverted;
    Piece bottomLeftCornerInverted;
    Piece bottomRightCornerInverted;
};

} // namespace Tessarine::Ui
