/*
 * Spreads one call for a board phase over the processors that the active cells' targets carry. The
 * phases that answer go through RunPhase, which takes a fresh list from CollectProcessors and
 * joins the answers. ConnectivityUpdated walks such a list itself, because it has no answer to
 * join.
 */
#include "board/model/processors/PostMoveProcessor.h"

#include "board/model/IModelBoard.h"

namespace Tessarine::Model {

PostMoveProcessor::PostMoveProcessor(const ProcessorContext& context, TargetFromCellDelegate targetFromCell)
    : context(context), targetFromCell(std::move(targetFromCell))
{
}

/// Collected before any of them runs, so that a target which moves during a phase is served once.
std::vector<IPostMoveProcessor*> PostMoveProcessor::CollectProcessors() const
{
    std::vector<IPostMoveProcessor*> processors;
    for (const ModelCell* cell : context.Board.CellCollection().ActiveCells()) {
        // A cell whose target is null adds nothing to the list.
        if (const IPostMoveProcessTarget* target = targetFromCell(*cell)) {
            processors.insert(processors.end(), target->PostMoveProcessors.begin(), target->PostMoveProcessors.end());
        }
    }
    return processors;
}

// `phase` points to a member of IPostMoveProcessor, so the call is still virtual and reaches the
// processor's own override.
template <class Phase, class... Arguments>
bool PostMoveProcessor::RunPhase(Phase phase, Arguments... arguments) const
{
    bool changed = false;
    for (IPostMoveProcessor* processor : CollectProcessors()) {
        // `|=` does not short-circuit, so a true answer never keeps later processors from running:
        // false, true, false runs all three and gives true.
        changed |= (processor->*phase)(context, arguments...);
    }
    return changed;
}

bool PostMoveProcessor::DoPostMatchTransitions(IViewAction* gate, IFenceAction* fence)
{
    return RunPhase(&IPostMoveProcessor::DoPostMatchTransitions, gate, fence);
}

bool PostMoveProcessor::DoPostDropTransitions(IViewAction* gate, IFenceAction* fence)
{
    return RunPhase(&IPostMoveProcessor::DoPostDropTransitions, gate, fence);
}

bool PostMoveProcessor::DoMidCascadeTransitions(IViewAction* gate, IFenceAction* fence)
{
    return RunPhase(&IPostMoveProcessor::DoMidCascadeTransitions, gate, fence);
}

bool PostMoveProcessor::DoSwapTransitions(IViewAction* gate, IFenceAction* fence, ModelCell* a, ModelCell* b)
{
    return RunPhase(&IPostMoveProcessor::DoSwapTransitions, gate, fence, a, b);
}

void PostMoveProcessor::ConnectivityUpdated(IBoardEvent* why)
{
    for (IPostMoveProcessor* processor : CollectProcessors()) {
        processor->ConnectivityUpdated(context, why);
    }
}

} // namespace Tessarine::Model
