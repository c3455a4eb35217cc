/*
 * Declares the object through which a board's commands are made. Its methods share just two
 * references, board and stage, and keep nothing about the commands they return, so calls don't
 * depend on one another. Results come back as ICommand pointers into the board's arena; the caller
 * submits them and doesn't delete them. The board and the stage must both outlive the factory.
 */
#pragma once

#include "board/model/commands/ICommandFactory.h"
#include "board/transitions/IBoardStage.h"

namespace Tessarine::Model {

/// The command factory of one board, which it registers with. Make it after the transition factory.
class CommandFactory final : public ICommandFactory {
public:
    // Has a side effect on the board: it registers the new object as the board's command factory
    // before the caller can use it.
    CommandFactory(ModelBoard& board, IBoardStage& stage);

    ICommand* SetPausedState() override;
    ICommand* GetBoard(const std::vector<IViewActionSource*>& targets, GetBoardStartDelegate onStartAction) override;
    ICommand* Swap(ModelCell* a, ModelCell* b, SwapOptions options) override;
    // This and ButterflyMagnetCommand have the names of the command classes that they make, so
    // within this class those names mean the methods, and the classes must be written with
    // `Commands::`.
    ICommand* SwapCellsCommand(const CellList& cells) override;
    ICommand* Scramble(const CellList& cells, ScrambleOptions options) override;
    ICommand* Fill(const CellList& cells) override;
    ICommand* Place(const CellList& cells, const ISpawnablePiece* piece) override;
    ICommand* PlaceFixture(const CellList& cells, const ISpawnableFixture* fixture) override;
    ICommand* AppendDescriptor(ModelCell* cell, const Descriptor* addedDescriptor) override;
    ICommand* DeleteGroup(const CellList& cells, bool hammerEffect) override;
    // Shares DeleteGroupCommand with DeleteGroup, so a change to that command affects both.
    ICommand* DeleteOne(ModelCell* cell, bool hammerEffect) override;
    ICommand* DestroyPiece(ModelCell* cell) override;
    ICommand* DetonateBomb(ModelCell* cell, ModelPiece* bomb) override;
    ICommand* DestroyFixturesByDescriptor(const Descriptor* descriptor) override;
    ICommand* LastHurrah(const CellList& cells) override;
    ICommand* FireCannon(ModelCell* cell) override;
    ICommand* LightRocket(ModelCell* cell) override;
    ICommand* RotateRocket(ModelFixture* rocket) override;
    ICommand* TurnOffGoalToggles(const CellList& cells) override;
    ICommand* SetAccordionState(ModelCell* accordionCell, ChainEvent* chain) override;
    ICommand* ButtercupCaptureCheck(ModelCell* buttercupCell) override;
    ICommand* ReverseShuffleDirection() override;
    ICommand* AnchorDragGroup(CloudNodeCollection* group, CloudNodeAnchor* anchor) override;
    ICommand* TimeMachine(const CellList& cells) override;
    ICommand* ButterflyMagnetCommand(float animationDelay) override;
    ICommand* Detonator(const DescriptorArray& meteorDescriptors, const CellList& cells) override;
    ICommand* BlazingSteed(ModelGame* game, const CellList& cells, const DescriptorArray& noBlazeDescriptors,
                           bool playerInvoked) override;
    ICommand* Starwhal(ModelGame* game, const CellList& cells, const StarwhalParameters& parameters) override;
    ICommand* RainDeer(ModelGame* game, const CellList& cells, bool playerInvoked,
                       const DescriptorArray& noRainDescriptors) override;
    ICommand* MysteryGem(ModelGame* game, const CellList& cells, const DescriptorArray& noMysteryDescriptors,
                         const std::vector<PowerUpRatio>& powerUpList) override;
    ICommand* PhoenixGem(ModelGame* game, const CellList& cells, int gemsToPromote) override;
    ICommand* WildBull(ModelGame* game, ModelCell* cell) override;

private:
    ModelBoard& board;
    // Goes only to Scramble's command and, inside SuperBoostSetting, to the six super boosts.
    IBoardStage& stage;
};

} // namespace Tessarine::Model
