#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Deals the first pieces of a level, avoiding matches.
class FillTransition final : public ModelTransition<> {
public:
    /// After so many draws for one cell the last is kept, match or not: the palette may have nothing else.
    static constexpr int MAX_DRAWS = 200;

    using ModelTransition::ModelTransition;

private:
    void OnApply() override;

    void Fill(ModelCell* cell);
    const ISpawnablePiece* DealInto(ModelCell* cell);
};

/// Puts new pieces of one kind into cells. What was there is shown leaving, but does not count as destroyed.
class PlaceTransition final : public ModelTransition<> {
public:
    PlaceTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, const ISpawnablePiece* spawnable);

private:
    void OnApply() override;

    void Place(ModelCell* cell);

    const ISpawnablePiece* spawnable;
};

/// Puts new fixtures of one kind into cells, destroying those that were there.
class PlaceFixtureTransition final : public ModelTransition<> {
public:
    PlaceFixtureTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                           const ISpawnableFixture* spawnable);

private:
    void OnApply() override;

    IBoardEvent* DestroyOldFixtures();

    const ISpawnableFixture* spawnable;
};

/// Adds a descriptor to the piece in a cell.
class AppendDescriptorTransition final : public SingleActionTransition<> {
public:
    AppendDescriptorTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                               const Descriptor* addedDescriptor);

private:
    void OnApply() override;

    const Descriptor* addedDescriptor;
};

} // namespace Transitions

inline namespace Commands {

/// Asks for the first deal.
class FillCommand final : public ModelCommand {
public:
    using ModelCommand::ModelCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override { return {Make<FillTransition>(gate, InputCells())}; }
};

/// Asks for pieces to be placed.
class PlaceCommand final : public ModelCommand {
public:
    PlaceCommand(ModelBoard& board, const CellList& cells, const ISpawnablePiece* newPiece);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    const ISpawnablePiece* newPiece;
};

/// Asks for fixtures to be placed.
class PlaceFixtureCommand final : public ModelCommand {
public:
    PlaceFixtureCommand(ModelBoard& board, const CellList& cells, const ISpawnableFixture* fixturePrefab);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    const ISpawnableFixture* fixturePrefab;
};

/// Asks for a descriptor to be added to a piece.
class AppendDescriptorCommand final : public AlwaysAcceptedCommand {
public:
    AppendDescriptorCommand(ModelBoard& board, ModelCell* cell, const Descriptor* addedDescriptor);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    const Descriptor* addedDescriptor;
};

} // namespace Commands

} // namespace Tessarine::Model
