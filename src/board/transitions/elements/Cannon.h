#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

#include <vector>

namespace Tessarine::Model {

inline namespace Transitions {

/// Fires the piece in a cannon or slingshot along its line. It destroys what it passes and lands where it is stopped.
class FireCannonTransition final : public ModelTransition<ICannonTransition> {
public:
    FireCannonTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* cannonCell);

    ModelCell* Destination() const override { return destination; }
    bool DestinationIsFinal() const override { return destinationIsFinal; }

private:
    void OnApply() override;

    CellList PathAlong(CellList line) const;
    void Fire(const CellList& path);
    ModelCell* ColorKeystone() const;
    void Smash(CannonRecord& record, IViewAction* shot, ModelCell* keystone, CellSet& resolved);
    void Land(ModelCell* cell, int orientation, IViewAction* shot);

    ModelCell* cannonCell;
    std::vector<CannonRecord> records;
    ModelCell* destination = nullptr;
    bool destinationIsFinal = true;
};

} // namespace Transitions

inline namespace Commands {

/// One shot on request. After a move, cannons are fired by their post-move processors.
class FireCannonCommand final : public AlwaysAcceptedCommand {
public:
    FireCannonCommand(ModelBoard& board, ModelCell* cell) : AlwaysAcceptedCommand(board, {cell}) {}

    TransitionList ApplyCommand(IBoardEvent* gate) override { return {Make<FireCannonTransition>(gate, InputCell())}; }
};

} // namespace Commands

} // namespace Tessarine::Model
