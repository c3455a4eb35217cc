#pragma once

#include "board/view/ViewFwd.h"
#include "board/view/feedback/ViewBlingAction.h"

namespace Engine {
class Sprite;
} // namespace Engine

namespace Tessarine::View {

/// Flies the picture of something collected from its cell to an object of the HUD, if that is showing.
class CollectBlingAction final : public ViewBlingAction {
public:
    /// `effectPrefab` carries an `Image`.
    CollectBlingAction(const IBoardEvent* fence, const Model::ModelCell& collectedFrom, ObjectHandle destination,
                       Engine::Sprite* sprite, ObjectHandle effectPrefab);

    void Execute() override;

private:
    const Model::ModelCell& collectedFrom;
    ObjectHandle destination;
    Engine::Sprite* baseSprite;
    ObjectHandle effectPrefab;
};

} // namespace Tessarine::View
