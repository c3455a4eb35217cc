/*
 * Moves butterflies down by swapping each with the piece below it, then turns into gems those
 * whose next move would end in a spawner. OnApply lists the butterflies once and goes through that
 * list for every pull; each pull hands back the fence that the next one starts from. Swaps change
 * the board as they are applied, so later steps read the positions again from the pieces' owners.
 */
#include "board/transitions/boosts/ButterflyMagnet.h"

#include "board/model/processors/ButterflyPostMoveProcessor.h"
#include "board/transitions/moving/Swap.h"
#include "content/descriptors/Descriptors.h"

#include <algorithm>

namespace Tessarine::Model {

namespace {

constexpr int PULLS = 3;

} // namespace

ButterflyMagnetTransition::ButterflyMagnetTransition(IBoardEvent* inputFence, ModelBoard& board, float time)
    : ModelTransition(inputFence, board), time(time)
{
}

void ButterflyMagnetTransition::OnApply()
{
    IViewAction* magnet = AddAction(ActionFactory().CreateButterflyMagnetAction(inputFence, time));

    const PieceList butterflies = ButterfliesLowestFirst();
    IBoardEvent* fence = magnet;
    for (int pull = 0; pull < PULLS; ++pull) {
        fence = PullOneCell(butterflies, fence);
    }

    for (ModelPiece* butterfly : ButterfliesLowestFirst()) {
        if (ButterflyWillEscape(*butterfly->Owner)) {
            MakeGemOf(butterfly, magnet);
        }
    }
}

PieceList ButterflyMagnetTransition::ButterfliesLowestFirst() const
{
    PieceList butterflies = board.TakePieceCensus(Descriptors::dButterfly());
    // Lowest first, so that a butterfly has left its cell before the one above it is tested. With
    // butterflies in rows 5 and 4 of a column, the one in row 5 swaps down first and leaves an
    // ordinary piece for the other to swap with.
    std::ranges::stable_sort(butterflies, std::greater(), [](const ModelPiece* piece) { return piece->Owner->Y; });
    return butterflies;
}

/// Answers what the next pull waits for.
IBoardEvent* ButterflyMagnetTransition::PullOneCell(const PieceList& butterflies, IBoardEvent* fence)
{
    const SwapOptions options{.PieceAEffect = EffectFactory().GetButterflyMagnetPiecePrefab()};
    // The swaps of one pull wait for the same fence and so can start together. If no butterfly can
    // move, that fence comes back unchanged.
    IBoardEvent* lastSwap = fence;
    for (ModelPiece* butterfly : butterflies) {
        ModelCell* cell = butterfly->Owner;
        if (CanBePulled(*cell)) {
            moved.Add(butterfly);
            auto* swap = Make<SwapTransition>(fence, cell, cell->Down(), options);
            swap->Apply();
            lastSwap = AddAction(swap->OutputFence());
        }
    }
    return lastSwap;
}

bool ButterflyMagnetTransition::CanBePulled(const ModelCell& cell) const
{
    const ModelCell* below = cell.Down();
    if (cell.IsFrozen() || !below || below->IsSpawner() || !below->Piece) {
        return false;
    }
    // The set is kept from pull to pull, so a butterfly below stops this one only if no pull has
    // moved it yet.
    return !below->Piece->IsButterfly || moved.Contains(below->Piece);
}

bool ButterflyMagnetTransition::ButterflyWillEscape(ModelCell& cell)
{
    const ModelCell* target = ButterflyPostMoveProcessor::FindButterflyTarget(cell);
    return target && target->IsSpawner();
}

void ButterflyMagnetTransition::MakeGemOf(ModelPiece* butterfly, IViewAction* magnet)
{
    // A butterfly without a colour becomes a green gem.
    const Descriptor* color = butterfly->Color() ? butterfly->Color() : Descriptors::dGreen();
    butterfly->MakeBaseGem(board, color, magnet, true);
    AddAction(ShowDescriptors(magnet, butterfly, EffectFactory().GetRainGemCreationEffectPrefab()));
}

ButterflyMagnetCommand::ButterflyMagnetCommand(ModelBoard& board, float animationDelay)
    : AlwaysAcceptedCommand(board), animationDelay(animationDelay)
{
}

TransitionList ButterflyMagnetCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<ButterflyMagnetTransition>(gate, animationDelay)};
}

} // namespace Tessarine::Model
