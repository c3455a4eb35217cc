/*
 * Destroys pieces in the model first and then records the action that shows it. The damage
 * transitions share an order: DestroyPiece collects the pieces and notes their replacement
 * fixtures, the action is built from the lists, FollowUp ties the damage event to it and places
 * the fixtures, and the score comes last. FollowUp has to come after the destruction, because it
 * goes through the fixtures noted there. DestroyAllPiecesTransition takes a shorter path without
 * score or replacement fixtures, and ExplosionTransition leaves the board as it is.
 */
#include "board/transitions/damage/PieceDamage.h"

#include "board/model/damage/ISwapEvaluator.h"

namespace Tessarine::Model {

DeleteGroupTransition::DeleteGroupTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                             int cascadeNumber, int score, const IEffectPrefab* effectPrefab)
    : DamageTransition(inputFence, board, std::move(cells), score), cascadeNumber(cascadeNumber),
      effectPrefab(effectPrefab)
{
}

void DeleteGroupTransition::OnApply()
{
    PieceList destroyed;
    for (ModelCell* cell : inputCells) {
        if (!cell->HasDamageBlocker()) {
            DestroyPiece(cell, destroyed);
        }
    }

    // Made even if blockers saved every piece, because FollowUp needs an action to tie the damage
    // event to. Blocked cells are still in `inputCells`, but their pieces are not in `destroyed`.
    IDamageAction* action = SetAction(
        ActionFactory().CreateDeleteGroupAction(inputFence, inputCells, destroyed, cascadeNumber, effectPrefab));
    FollowUp(action);
    BlingFactory().CreateCascadeBlingAction(action);
    board.SubmitClearedCells(inputCells);
    Score(action);
}

CombineIntoTransition::CombineIntoTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                             ModelCell* atLocation, ModifyPieceDelegate modifyPiece,
                                             const IEffectPrefab* creationEffect, int score)
    : DamageTransition(inputFence, board, std::move(cells), score), atLocation(atLocation),
      modifyPiece(std::move(modifyPiece)), creationEffect(creationEffect)
{
}

void CombineIntoTransition::OnApply()
{
    CellList gathered = inputCells;
    // The keystone's piece has to survive to be upgraded. If `atLocation` is null, nothing is
    // taken out and the whole group is destroyed.
    std::erase(gathered, atLocation);
    PieceList pieces;
    for (ModelCell* cell : gathered) {
        DestroyPiece(cell, pieces);
    }

    IDamageAction* combine =
        AddAction(ActionFactory().CreateCombineGroupAction(inputFence, gathered, pieces, atLocation));
    FollowUp(combine);
    BlingFactory().CreateCascadeBlingAction(combine);
    // The keystone still holds a piece, so it is submitted as dirty, while the gathered cells are
    // submitted as cleared.
    if (atLocation) {
        Upgrade(combine);
        board.SubmitDirtyCell(atLocation);
    }
    board.SubmitClearedCells(gathered);
    Score(combine);
}

void CombineIntoTransition::Upgrade(IViewAction* combine)
{
    ModelPiece* piece = atLocation->Piece;
    // The delegate both changes the piece and answers whether there is anything to show, so it
    // must be called just once and after the two null tests.
    if (piece && modifyPiece && modifyPiece(piece, board, this)) {
        // The new look waits for the start of the combine action, not for its end.
        AddAction(ShowDescriptors(New<HasStartedEvent>(combine), piece, creationEffect));
    }
}

// The base is initialised first and gets a copy of the cells, so `detonation` is still whole when
// it is moved into the member.
GemDetonationTransition::GemDetonationTransition(IBoardEvent* inputFence, ModelBoard& board, GemDetonation detonation,
                                                 int score)
    : DamageTransition(inputFence, board, detonation.Cells, score), detonation(std::move(detonation))
{
}

void GemDetonationTransition::OnApply()
{
    PieceList destroyed;
    for (ModelCell* cell : inputCells) {
        DestroyPiece(cell, destroyed);
    }
    // The gem is not added to `destroyed`; the action gets it through `detonation`. That is why
    // this test has to come before the action is made.
    if (detonation.Detonator && detonation.Detonator->Owner) {
        board.DestroyPieceInCell(detonation.Detonator->Owner, this);
    } else {
        // It may have gone with its cell or to a rocket since the damage was worked out, and its view with it.
        detonation.Detonator = nullptr;
    }

    IDamageAction* action = SetAction(ActionFactory().CreateGemDetonationAction(inputFence, detonation, destroyed));
    FollowUp(action);
    board.SubmitClearedCells(inputCells);
    Score(action);
}

SwapDetonationTransition::SwapDetonationTransition(IBoardEvent* inputFence, ModelBoard& board,
                                                   const IAutoSwapMatch* autoSwapMatch, CellList destroyedCells,
                                                   CellList indestructibleCells, int score, PieceList childDetonations)
    : DamageTransition(inputFence, board, std::move(destroyedCells), score), autoSwapMatch(autoSwapMatch),
      indestructibleCells(std::move(indestructibleCells)), childDetonations(std::move(childDetonations))
{
}

void SwapDetonationTransition::OnApply()
{
    PieceList destroyed;
    for (ModelCell* cell : inputCells) {
        DestroyPiece(cell, destroyed);
    }
    // These pieces stay on the board, but their replacement fixtures are noted as well, and so
    // this has to run before FollowUp.
    const PieceList indestructible = IndestructiblePieces();
    // Runs after the loop, so a swapped cell that was already emptied as one of `inputCells` is
    // not cleared a second time. The pair's pieces are not in `destroyed`; the action gets the
    // swap itself.
    const CellList pair = DestroyPair();

    IDamageAction* action = AddAction(ActionFactory().CreateSwapDetonationAction(inputFence, autoSwapMatch, destroyed,
                                                                                 indestructible, childDetonations));
    FollowUp(action);
    board.SubmitClearedCells(inputCells);
    board.SubmitClearedCells(pair);
    Score(action);
}

PieceList SwapDetonationTransition::IndestructiblePieces()
{
    PieceList pieces;
    for (ModelCell* cell : indestructibleCells) {
        pieces.push_back(cell->Piece);
        NoteReplacementFixture(cell);
    }
    return pieces;
}

CellList SwapDetonationTransition::DestroyPair()
{
    CellList pair;
    for (ModelCell* cell : {autoSwapMatch->CellA(), autoSwapMatch->CellB()}) {
        // Either side of the swap may be missing or may have lost its piece.
        if (cell && cell->Piece) {
            board.DestroyPieceInCell(cell, this);
            pair.push_back(cell);
        }
    }
    return pair;
}

void DestroyAllPiecesTransition::OnApply()
{
    CellList cleared;
    PieceList destroyed;
    for (ModelCell* cell : inputCells) {
        // DestroyPiece is not used here, so no replacement fixture is left behind.
        if (cell->Piece) {
            cleared.push_back(cell);
            destroyed.push_back(cell->Piece);
            board.DestroyPieceInCell(cell, this);
        }
    }
    if (!destroyed.empty()) {
        AddAction(ActionFactory().CreateDeleteGroupAction(inputFence, cleared, destroyed, 0, nullptr));
    }
    board.SubmitClearedCells(cleared);
}

// The action is built from the base's `inputCells`, because the parameter has been moved from by
// then. OnApply adds it later without making a new one.
ExplosionTransition::ExplosionTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                         const IEffectPrefab* effectPrefab)
    : ModelTransition(inputFence, board, std::move(cells)),
      explodeAction(ActionFactory().CreateExplosionAction(inputFence, inputCells, effectPrefab, 0.0f))
{
}

} // namespace Tessarine::Model
