#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/commands/ICommand.h"
#include "board/model/commands/IModelTransition.h"
#include "board/model/commands/PowerUpRatio.h"
#include "board/model/recording/GetBoardDelegates.h"

#include <vector>

namespace Tessarine::Model {

/// Makes the commands of one board, not yet submitted, in its arena.
///
/// A command copies the cells it is given, unless they are the board's own `ActiveCells`: then it acts on whatever
/// cells the board has by the time it runs.
class ICommandFactory {
protected:
    using DescriptorVector = std::vector<const Descriptor*>;

public:
    virtual ~ICommandFactory() = default;

    virtual ICommand* SetPausedState() = 0;
    virtual ICommand* GetBoard(const std::vector<IViewActionSource*>& targets, GetBoardStartDelegate onStartAction) = 0;

    // Moving and placing.
    virtual ICommand* Swap(ModelCell* a, ModelCell* b, SwapOptions options) = 0;
    virtual ICommand* SwapCellsCommand(const CellList& cells) = 0;
    virtual ICommand* Scramble(const CellList& cells, ScrambleOptions options) = 0;
    virtual ICommand* Fill(const CellList& cells) = 0;
    virtual ICommand* Place(const CellList& cells, const ISpawnablePiece* piece) = 0;
    virtual ICommand* PlaceFixture(const CellList& cells, const ISpawnableFixture* fixture) = 0;
    virtual ICommand* AppendDescriptor(ModelCell* cell, const Descriptor* addedDescriptor) = 0;

    // Destroying.
    virtual ICommand* DeleteGroup(const CellList& cells, bool hammerEffect) = 0;
    virtual ICommand* DeleteOne(ModelCell* cell, bool hammerEffect) = 0;
    virtual ICommand* DestroyPiece(ModelCell* cell) = 0;
    virtual ICommand* DetonateBomb(ModelCell* cell, ModelPiece* bomb) = 0;
    virtual ICommand* DestroyFixturesByDescriptor(const Descriptor* descriptor) = 0;
    virtual ICommand* LastHurrah(const CellList& cells) = 0;

    // Board elements.
    virtual ICommand* FireCannon(ModelCell* cell) = 0;
    virtual ICommand* LightRocket(ModelCell* cell) = 0;
    virtual ICommand* RotateRocket(ModelFixture* rocket) = 0;
    virtual ICommand* TurnOffGoalToggles(const CellList& cells) = 0;
    /// A `chain`, when there is one, finishes when the change has been shown.
    virtual ICommand* SetAccordionState(ModelCell* accordionCell, ChainEvent* chain) = 0;
    virtual ICommand* ButtercupCaptureCheck(ModelCell* buttercupCell) = 0;
    virtual ICommand* ReverseShuffleDirection() = 0;
    virtual ICommand* AnchorDragGroup(CloudNodeCollection* group, CloudNodeAnchor* anchor) = 0;

    // Boosts. The super boosts register with `game`, if there is one, to play again in its last hurrah.
    virtual ICommand* TimeMachine(const CellList& cells) = 0;
    virtual ICommand* ButterflyMagnetCommand(float animationDelay) = 0;
    virtual ICommand* Detonator(const DescriptorVector& meteorDescriptors, const CellList& cells) = 0;
    virtual ICommand* BlazingSteed(ModelGame* game, const CellList& cells, const DescriptorVector& noBlazeDescriptors,
                                   bool playerInvoked) = 0;
    virtual ICommand* Starwhal(ModelGame* game, const CellList& cells,
                               const GameElementParameters::StarwhalParameters& parameters) = 0;
    virtual ICommand* RainDeer(ModelGame* game, const CellList& cells, bool playerInvoked,
                               const DescriptorVector& noRainDescriptors) = 0;
    virtual ICommand* MysteryGem(ModelGame* game, const CellList& cells, const DescriptorVector& noMysteryDescriptors,
                                 const std::vector<PowerUpRatio>& powerUpList) = 0;
    virtual ICommand* PhoenixGem(ModelGame* game, const CellList& cells, int gemsToPromote) = 0;
    virtual ICommand* WildBull(ModelGame* game, ModelCell* cell) = 0;
};

} // namespace Tessarine::Model
