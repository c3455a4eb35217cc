#pragma once

#include "board/model/processors/IPostMoveProcessor.h"

namespace Tessarine::Model {

/// Fires the piece that lands in a cannon, and fires it on from every further cannon that it lands in.
class CannonPostMoveProcessor final : public IPostMoveProcessor {
public:
    explicit CannonPostMoveProcessor(ModelFixture& cannon);

    bool DoPostMatchTransitions(const ProcessorContext& context, IViewAction* gate, IFenceAction* fence) override;

private:
    ModelFixture& fixture;
};

/// Turns a slingshot toward the cell that the player loads it from, and fires it once.
class SlingshotPostMoveProcessor final : public IPostMoveProcessor {
public:
    explicit SlingshotPostMoveProcessor(ModelFixture& slingshot);

    bool DoSwapTransitions(const ProcessorContext& context, IViewAction* gate, IFenceAction* fence, ModelCell* a,
                           ModelCell* b) override;
    bool DoPostMatchTransitions(const ProcessorContext& context, IViewAction* gate, IFenceAction* fence) override;
    bool DoMidCascadeTransitions(const ProcessorContext& context, IViewAction* gate, IFenceAction* fence) override;

private:
    ModelFixture& fixture;
    /// If it comes back before the player's next swap it is destroyed, or it would bounce for ever.
    ModelPiece* lastPieceFired = nullptr;
    /// The piece that this slingshot has locked against butterflies.
    ModelPiece* butterflyLock = nullptr;
};

} // namespace Tessarine::Model
