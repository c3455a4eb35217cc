#pragma once

#include "board/model/Collections.h"
#include "board/model/damage/IDamagePostProcessor.h"
#include "board/model/processors/IPostMoveProcessor.h"

namespace Tessarine::Model {

/// Turns clear cells to lead and lead to gold: under every blast, and along the whole line of every match.
class AlchemyDamagePostProcessor final : public IDamagePostProcessor, public IBoardPostMoveProcessor {
public:
    explicit AlchemyDamagePostProcessor(IModelBoard& board);

    void BoardMatchProcessed(IBoardEvent* gate, const BoardMatch& match, CellSpan deleted) override;
    void DetonationProcessed(IBoardEvent* gate, ModelCell* location, CellSpan affected, CellSpan deleted) override;

private:
    void SpreadFrom(IBoardEvent* gate, CellSet& resolved, const BoardMatch& match);
    void DoAlchemyLine(IBoardEvent* gate, CellSet& resolved, const ModelCell& start, int dx, int dy);
    void AffectCell(IBoardEvent* gate, CellSet& resolved, ModelCell* cell);

    IModelBoard& board;
};

} // namespace Tessarine::Model
