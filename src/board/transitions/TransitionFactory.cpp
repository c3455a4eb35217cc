/*
 * Makes transitions in the board's arena and returns them unapplied. Each is given the event to
 * wait for, then the board, then its own arguments, which is also the order that TransitionBase's
 * constructor expects. TransitionBase::Apply tells the log and then does the transition's work,
 * and OutputFence gives an action that later work can wait for. The factory holds just the board,
 * so it keeps no record of what it made.
 */
#include "board/transitions/TransitionFactory.h"

#include "board/transitions/damage/FixtureDamage.h"
#include "board/transitions/damage/PieceDamage.h"
#include "board/transitions/elements/Cannon.h"
#include "board/transitions/elements/Conveyors.h"
#include "board/transitions/moving/DropGroupTransition.h"
#include "board/transitions/moving/Placement.h"
#include "board/transitions/moving/Swap.h"

namespace Tessarine::Model {

TransitionFactory::TransitionFactory(ModelBoard& board) : board(board)
{
    // BoardWork::ComputerFor takes the transition factory from the board, so this has to happen
    // before a command resolves damage.
    board.SetTransitionFactory(this);
}

IModelTransition* TransitionFactory::SwapTransition(IBoardEvent* fence, ModelCell* a, ModelCell* b, SwapOptions options)
{
    return board.GetArena().New<Transitions::SwapTransition>(fence, board, a, b, std::move(options));
}

IModelTransition* TransitionFactory::DropGroupTransition(IBoardEvent* fence, const CellList& cells)
{
    return board.GetArena().New<Transitions::DropGroupTransition>(fence, board, cells);
}

IModelTransition* TransitionFactory::ShuffleTransition(IBoardEvent* fence, int movementLayer)
{
    // Takes a movement layer in place of cells, so the transition itself has to find the cells
    // that move.
    return board.GetArena().New<Transitions::ShuffleTransition>(fence, board, movementLayer);
}

IModelTransition* TransitionFactory::PlaceTransition(IBoardEvent* fence, const CellList& cells,
                                                     const ISpawnablePiece* piece)
{
    return board.GetArena().New<Transitions::PlaceTransition>(fence, board, cells, piece);
}

IModelTransition* TransitionFactory::PlaceFixtureTransition(IBoardEvent* fence, const CellList& cells,
                                                            const ISpawnableFixture* fixture)
{
    return board.GetArena().New<Transitions::PlaceFixtureTransition>(fence, board, cells, fixture);
}

IModelTransition* TransitionFactory::AppendDescriptorTransition(IBoardEvent* fence, const CellList& cells,
                                                                const Descriptor* addedDescriptor)
{
    return board.GetArena().New<Transitions::AppendDescriptorTransition>(fence, board, cells, addedDescriptor);
}

ICannonTransition* TransitionFactory::FireCannonTransition(IBoardEvent* fence, ModelCell* cannonCell)
{
    // Returned as ICannonTransition, so the caller can use what that interface adds without a
    // cast.
    return board.GetArena().New<Transitions::FireCannonTransition>(fence, board, cannonCell);
}

IDamageTransition* TransitionFactory::DeleteGroupTransition(IBoardEvent* fence, const CellList& cells,
                                                            int cascadeNumber, int score,
                                                            const IEffectPrefab* effectPrefab)
{
    // cascadeNumber and score are both int and stand side by side, so the compiler wouldn't notice
    // if they were exchanged.
    return board.GetArena().New<Transitions::DeleteGroupTransition>(fence, board, cells, cascadeNumber, score,
                                                                    effectPrefab);
}

IDamageTransition* TransitionFactory::CombineIntoTransition(IBoardEvent* fence, const CellList& cells,
                                                            ModelCell* atLocation, ModifyPieceDelegate modifyPiece,
                                                            const IEffectPrefab* creationEffect, int score)
{
    // The effect comes before the score here, but after it in DeleteGroupTransition. modifyPiece
    // is moved in, so whatever it captures must stay valid for as long as the transition may call
    // it.
    return board.GetArena().New<Transitions::CombineIntoTransition>(fence, board, cells, atLocation,
                                                                    std::move(modifyPiece), creationEffect, score);
}

IDamageTransition* TransitionFactory::GemDetonationTransition(IBoardEvent* fence, GemDetonation detonation, int score)
{
    // Moves the whole detonation in; the parameter must not be read after this.
    return board.GetArena().New<Transitions::GemDetonationTransition>(fence, board, std::move(detonation), score);
}

IDamageTransition* TransitionFactory::SwapDetonationTransition(IBoardEvent* fence, const IAutoSwapMatch* swapMatch,
                                                               const CellList& destroyedCells,
                                                               const CellList& indestructibleCells, int score,
                                                               const PieceList& childDetonations)
{
    // Two lists of the same type follow each other: destroyed cells first, indestructible ones
    // second. Exchanged, they would still compile but give the cells opposite roles.
    return board.GetArena().New<Transitions::SwapDetonationTransition>(fence, board, swapMatch, destroyedCells,
                                                                       indestructibleCells, score, childDetonations);
}

IModelTransition* TransitionFactory::ExplosionTransition(IBoardEvent* fence, const CellList& cells,
                                                         const IEffectPrefab* effectPrefab)
{
    return board.GetArena().New<Transitions::ExplosionTransition>(fence, board, cells, effectPrefab);
}

IModelTransition* TransitionFactory::DamageFixturesTransition(IBoardEvent* fence, const CellList& cells)
{
    return board.GetArena().New<Transitions::DamageFixturesTransition>(fence, board, cells);
}

IModelTransition* TransitionFactory::DestroyAllFixturesTransition(IBoardEvent* fence, const CellList& cells)
{
    // Takes the same arguments as DamageFixturesTransition and DestroyAllPiecesTransition, so the
    // class named here is what tells the three methods apart.
    return board.GetArena().New<Transitions::DestroyAllFixturesTransition>(fence, board, cells);
}

IModelTransition* TransitionFactory::DestroyAllPiecesTransition(IBoardEvent* fence, const CellList& cells)
{
    return board.GetArena().New<Transitions::DestroyAllPiecesTransition>(fence, board, cells);
}

} // namespace Tessarine::Model
