#pragma once

#include "board/model/ModelFwd.h"

#include <glm/vec2.hpp>

#include <functional>
#include <string>

namespace Tessarine::Model {

/// The little that commands and transitions need of the scene that a board is shown in.
class IBoardStage {
public:
    virtual ~IBoardStage() = default;

    /// The world height at which a cell is shown.
    virtual float CellWorldHeight(const ModelCell& cell) const = 0;

    /// Grid coordinates, which may lie between or outside the cells, in the board view's space.
    virtual glm::vec2 FractionalXYToTransition(float x, float y) const = 0;

    /// Prepares and loads a super boost's animal from its bundle. Calls back once, possibly at once, with null when
    /// the load failed. The callback stays safe to call after the level has ended.
    virtual void LoadEffectPrefab(const std::string& conceptId, std::function<void(const IEffectPrefab*)> onLoaded) = 0;

    /// An automatic scramble has started to show.
    virtual void NotifyScrambleBegin() = 0;
};

} // namespace Tessarine::Model
