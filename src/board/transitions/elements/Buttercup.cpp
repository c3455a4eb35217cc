/*
 * Catches butterflies beside a buttercup in two steps. The check transition gathers the active
 * petals whose neighbouring cell holds a butterfly and, if it finds one, makes and applies the
 * capture transition on the same fence. That one deletes the prey and switches off each petal it
 * used. Once no petal can catch again, it closes the buttercup and destroys the fixture. Both
 * steps work on the petal flags kept in the fixture's state.
 */
#include "board/transitions/elements/Buttercup.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/FixtureDamage.h"

#include <algorithm>

namespace Tessarine::Model {

namespace {

// Captures follow this order, because the check scans the petals in it and the capture walks the
// resulting list from the front.
constexpr CaptureDirection PETALS[] = {CaptureDirection::Right, CaptureDirection::Left, CaptureDirection::Up,
                                       CaptureDirection::Down};

ModelFixture* ButtercupIn(const ModelCell& cell)
{
    return cell.Fixture && cell.Fixture->IsButtercup() ? cell.Fixture : nullptr;
}

// Returns a reference into the fixture's state, so the capture closes a petal by assigning false
// to the result. Down is answered after the switch, which gives every path a return value.
bool& IsPetalActive(ModelFixture& buttercup, CaptureDirection petal)
{
    ModelFixture::ButtercupConfig& state = *buttercup.ButtercupState;
    switch (petal) {
    case CaptureDirection::Right:
        return state.IsRightPetalActive;
    case CaptureDirection::Left:
        return state.IsLeftPetalActive;
    case CaptureDirection::Up:
        return state.IsUpPetalActive;
    case CaptureDirection::Down:
        break;
    }
    return state.IsDownPetalActive;
}

} // namespace

ButtercupCaptureCheckTransition::ButtercupCaptureCheckTransition(IBoardEvent* inputFence, ModelBoard& board,
                                                                 ModelCell* buttercupLocation)
    : ModelTransition(inputFence, board, {buttercupLocation}), buttercupLocation(buttercupLocation)
{
}

void ButtercupCaptureCheckTransition::OnApply()
{
    ModelFixture* buttercup = ButtercupIn(*buttercupLocation);
    if (!buttercup) {
        return;
    }

    std::vector<CaptureDirection> catching;
    for (const CaptureDirection petal : PETALS) {
        const ModelCell* neighbor = CaptureDirectionToModelCell(*buttercupLocation, petal);
        if (IsPetalActive(*buttercup, petal) && neighbor && neighbor->Piece && neighbor->Piece->IsButterfly) {
            catching.push_back(petal);
        }
    }
    if (!catching.empty()) {
        Make<ButtercupCapturePiecesTransition>(inputFence, buttercupLocation, std::move(catching))->Apply();
    }
}

ButtercupCapturePiecesTransition::ButtercupCapturePiecesTransition(IBoardEvent* inputFence, ModelBoard& board,
                                                                   ModelCell* buttercupLocation,
                                                                   std::vector<CaptureDirection> captureDirections)
    : ModelTransition(inputFence, board, {buttercupLocation}), buttercupLocation(buttercupLocation),
      captureDirections(std::move(captureDirections))
{
}

void ButtercupCapturePiecesTransition::OnApply()
{
    ModelFixture* buttercup = ButtercupIn(*buttercupLocation);
    if (!buttercup) {
        return;
    }

    for (const CaptureDirection petal : captureDirections) {
        ModelCell* prey = CaptureDirectionToModelCell(*buttercupLocation, petal);
        ApplyAll(ResolveDamage(inputFence, {DeleteMatchFor(prey, board.ActiveCells())}));
        captures.AddEvent(
            AddAction(ActionFactory().CreateButtercupCapturePieceAction(inputFence, buttercupLocation, petal)));
        IsPetalActive(*buttercup, petal) = false;
    }

    if (!CanStillCatch(*buttercup)) {
        // Gated by the aggregate of all capture actions, so the buttercup closes after the last of
        // them, and its fixture is destroyed behind the closing in turn.
        IViewAction* close = AddAction(ActionFactory().CreateCloseButtercupAction(&captures, buttercupLocation));
        Make<DestroyAllFixturesTransition>(close, inputCells)->Apply();
    }
}

bool ButtercupCapturePiecesTransition::CanStillCatch(ModelFixture& buttercup) const
{
    // An empty but fillable neighbour counts, since a piece can still arrive there. If Right has
    // just been used and the one petal left is Up, facing the edge of the board, Up has no
    // neighbour and the buttercup closes.
    return std::ranges::any_of(PETALS, [&](CaptureDirection petal) {
        const ModelCell* neighbor = CaptureDirectionToModelCell(*buttercupLocation, petal);
        return IsPetalActive(buttercup, petal) && neighbor && (neighbor->Piece || neighbor->IsFillable());
    });
}

TransitionList ButtercupCaptureCheckCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<ButtercupCaptureCheckTransition>(gate, InputCell())};
}

} // namespace Tessarine::Model
