#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// Watches a damage resolution. `gate` is the event at which the damage starts to show.
class IDamagePostProcessor {
public:
    virtual ~IDamagePostProcessor() = default;

    virtual void Begin() {}
    virtual void BoardMatchProcessed(IBoardEvent* gate, const BoardMatch& match, CellSpan deleted) = 0;
    /// Also called for a special swap, a hammer and the wild bull.
    virtual void DetonationProcessed(IBoardEvent* gate, ModelCell* location, CellSpan affected, CellSpan deleted) = 0;
    virtual void End() {}
};

} // namespace Tessarine::Model
