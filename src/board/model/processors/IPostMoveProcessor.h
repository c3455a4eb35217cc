#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The board and the factories that a processor works with.
struct ProcessorContext {
    IModelBoard& Board;
    ITransitionFactory& TransitionFactory;
    const IEffectFactory& EffectFactory;
};

/// Something on the board that acts by itself in fixed phases of a move. Work waits for `gate` and is added to the
/// gates of `fence`; either may be null. Each phase answers whether it changed pieces, and does nothing by default.
class IBoardPostMoveProcessor {
public:
    virtual ~IBoardPostMoveProcessor() = default;

    /// After the matches and before the drop. True makes the board search for matches again at once.
    virtual bool DoPostMatchTransitions(IViewAction* /*gate*/, IFenceAction* /*fence*/) { return false; }
    virtual bool DoPostDropTransitions(IViewAction* /*gate*/, IFenceAction* /*fence*/) { return false; }
    virtual bool DoMidCascadeTransitions(IViewAction* /*gate*/, IFenceAction* /*fence*/) { return false; }
    virtual bool DoSwapTransitions(IViewAction* /*gate*/, IFenceAction* /*fence*/, ModelCell* /*a*/, ModelCell* /*b*/)
    {
        return false;
    }
    virtual void AdvanceTime() {}
    virtual void ConnectivityUpdated(IBoardEvent* /*why*/) {}
};

/// The same phases, for a processor that one piece or fixture carries.
class IPostMoveProcessor {
public:
    virtual ~IPostMoveProcessor() = default;

    virtual bool DoPostMatchTransitions(const ProcessorContext&, IViewAction* /*gate*/, IFenceAction* /*fence*/)
    {
        return false;
    }
    virtual bool DoPostDropTransitions(const ProcessorContext&, IViewAction* /*gate*/, IFenceAction* /*fence*/)
    {
        return false;
    }
    virtual bool DoMidCascadeTransitions(const ProcessorContext&, IViewAction* /*gate*/, IFenceAction* /*fence*/)
    {
        return false;
    }
    virtual bool DoSwapTransitions(const ProcessorContext&, IViewAction* /*gate*/, IFenceAction* /*fence*/,
                                   ModelCell* /*a*/, ModelCell* /*b*/)
    {
        return false;
    }
    virtual void ConnectivityUpdated(const ProcessorContext&, IBoardEvent* /*why*/) {}
    /// The owner is dropping this processor.
    virtual void Detach() {}
};

/// Something that carries processors. They live in the level's arena.
class IPostMoveProcessTarget {
public:
    std::vector<IPostMoveProcessor*> PostMoveProcessors;
};

} // namespace Tessarine::Model
