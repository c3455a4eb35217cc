#pragma once

#include "board/animation/Motion.h"
#include "board/animation/actions/GenericAction.h"
#include "board/animation/actions/Teleport.h"

#include <optional>

namespace Tessarine::View {

/// Exchanges the pieces of two cells: past each other, or through the portal that joins the cells.
class SwapAction final : public GenericAction<> {
public:
    /// One of the two cells, with the piece that leaves it and the effect that the piece carries. Both may be null.
    struct Swapee {
        Model::ModelCell* cell = nullptr;
        Model::ModelPiece* piece = nullptr;
        const IEffectPrefab* effectPrefab = nullptr;
    };

    /// The piece of `swapeeA` is the one that the player moves.
    SwapAction(ViewBoard& board, IBoardEvent* fence, Swapee swapeeA, Swapee swapeeB, bool invisibleSwap);

private:
    /// One piece on its way.
    struct Mover {
        PieceHandle piece;
        Slide slide;
        ObjectHandle effect;
        std::optional<TeleportPieceHandler> hop;
    };

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    bool IsThroughPortal() const;
    Mover SendOff(const Swapee& from, const Swapee& to) const;
    void ShowSlide(float progress) const;

    Swapee swapeeA;
    Swapee swapeeB;
    bool invisibleSwap;
    float duration;
    float activeTime = 0;
    Mover moverA;
    Mover moverB;
    std::optional<TeleportCellVisualizer> teleportVisualizer;
};

} // namespace Tessarine::View
