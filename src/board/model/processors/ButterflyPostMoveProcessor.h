#pragma once

#include "board/model/Collections.h"
#include "board/model/processors/IPostMoveProcessor.h"

namespace Tessarine::Model {

/// Makes every butterfly climb one cell per player move, and lets those at the top escape.
class ButterflyPostMoveProcessor final : public IBoardPostMoveProcessor {
public:
    explicit ButterflyPostMoveProcessor(const ProcessorContext& context);

    /// The cell that a butterfly would climb into, or null. Every call flips the cell's diagonal affinity and
    /// moves its portal on to the next entrance.
    static ModelCell* FindButterflyTarget(ModelCell& owner);

    bool DoPostMatchTransitions(IViewAction* gate, IFenceAction* fence) override;
    bool DoPostDropTransitions(IViewAction* gate, IFenceAction* fence) override;
    bool DoMidCascadeTransitions(IViewAction* gate, IFenceAction* fence) override;
    void AdvanceTime() override { --lastMoveProcessed; }

private:
    PieceList ButterfliesDueToClimb() const;
    bool TryClimb(ModelPiece& butterfly, IViewAction* gate, IFenceAction* fence);
    bool TryEscape(ModelPiece& butterfly, IViewAction* gate, IFenceAction* fence);

    ProcessorContext context;
    SmallSet<ModelPiece*> escapingButterflies;
    int lastMoveProcessed;
    /// A butterfly has climbed in this stretch of the cascade, so escapes wait: the player may yet catch it.
    bool moved = false;
};

} // namespace Tessarine::Model
