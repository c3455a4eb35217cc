/*
 * Lets many carried processors be driven as one board processor, adding the context to each call
 * on its way to them. The delegate given at construction decides which target a cell offers, so
 * pieces and fixtures can be served by separate instances. No list of processors is kept between
 * phases.
 */
#pragma once

#include "board/model/processors/IPostMoveProcessor.h"

#include <functional>

namespace Tessarine::Model {

/// Hands each phase on to the processors that the board's pieces, or its fixtures, carry.
class PostMoveProcessor final : public IBoardPostMoveProcessor {
public:
    /// May answer null.
    using TargetFromCellDelegate = std::function<IPostMoveProcessTarget*(const ModelCell&)>;

    PostMoveProcessor(const ProcessorContext& context, TargetFromCellDelegate targetFromCell);

    bool DoPostMatchTransitions(IViewAction* gate, IFenceAction* fence) override;
    bool DoPostDropTransitions(IViewAction* gate, IFenceAction* fence) override;
    bool DoMidCascadeTransitions(IViewAction* gate, IFenceAction* fence) override;
    bool DoSwapTransitions(IViewAction* gate, IFenceAction* fence, ModelCell* a, ModelCell* b) override;
    void ConnectivityUpdated(IBoardEvent* why) override;

private:
    std::vector<IPostMoveProcessor*> CollectProcessors() const;

    template <class Phase, class... Arguments>
    bool RunPhase(Phase phase, Arguments... arguments) const;

    // Holds references, so the board and both factories must outlive this object.
    ProcessorContext context;
    TargetFromCellDelegate targetFromCell;
};

} // namespace Tessarine::Model
