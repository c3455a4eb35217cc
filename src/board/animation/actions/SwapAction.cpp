/*
 * Moves two pieces into each other's cells, as a plain slide or, if a teleport link joins the
 * cells, as a hop. OnStart changes the ownership of the pieces at once and builds a Mover for
 * each, so the updates only move pictures. OnUpdate drives either the slides or the teleport
 * clocks, and OnFinish settles the pieces in their new cells and lets go of their effects.
 */
#include "board/animation/actions/SwapAction.h"

#include "board/animation/effects/EffectSpawning.h"
#include "board/view/BoardProperties.h"
#include "board/view/GameUtils.h"

#include <algorithm>

namespace Tessarine::View {

namespace {

/// Enough to draw the moved piece over the other.
constexpr Engine::Vec3 LIFT{0, 0, -0.01f};

// Looks in one direction only, so a caller that accepts a link either way has to ask twice.
bool LinksTo(CellHandle cell, CellHandle other)
{
    return std::ranges::find(cell->TeleportLinks, other) != cell->TeleportLinks.end();
}

} // namespace

// SwapSpeed counts swaps per second: a speed of 4 gives a duration of 0.25 seconds, and it must
// not be 0. An invisible swap has to be both requested and enabled in the board's properties.
SwapAction::SwapAction(ViewBoard& board, IBoardEvent* fence, Swapee swapeeA, Swapee swapeeB, bool invisibleSwap)
    : GenericAction(board, fence), swapeeA(swapeeA), swapeeB(swapeeB),
      invisibleSwap(invisibleSwap && BoardProperties::Instance()->ButterfliesInvisibleInTeleporter),
      duration(1 / BoardProperties::Instance()->SwapSpeed)
{
    for (const Swapee& swapee : {swapeeA, swapeeB}) {
        UseHandle(swapee.cell);
        UseHandle(swapee.piece);
    }
}

void SwapAction::OnStart()
{
    // Both cells let go before either takes its new piece; otherwise the second detach would
    // remove the piece that has just arrived.
    for (const Swapee& swapee : {swapeeA, swapeeB}) {
        if (swapee.piece) {
            FromHandle(swapee.cell)->DetachPiece();
        }
    }
    moverA = SendOff(swapeeA, swapeeB);
    moverB = SendOff(swapeeB, swapeeA);
    // A hop takes its duration from the teleport settings instead of SwapSpeed. The visualizer
    // made here is also what tells OnUpdate not to slide.
    if (IsThroughPortal()) {
        duration = BoardProperties::Instance()->teleportParameters.Duration;
        teleportVisualizer.emplace(FromHandle(swapeeA.cell).Get(), *FromHandle(swapeeB.cell));
    }
    // The pieces already belong to their new cells, so the swap can end without showing any
    // movement.
    if (invisibleSwap) {
        FinishAction();
    }
}

bool SwapAction::IsThroughPortal() const
{
    const CellHandle cellA = FromHandle(swapeeA.cell);
    const CellHandle cellB = FromHandle(swapeeB.cell);
    return LinksTo(cellA, cellB) || LinksTo(cellB, cellA);
}

SwapAction::Mover SwapAction::SendOff(const Swapee& from, const Swapee& to) const
{
    Mover mover;
    mover.piece = FromHandle(from.piece);
    // Swapping with an empty cell is allowed: the Mover stays blank, and the later steps test its
    // parts before they use them.
    if (!mover.piece) {
        return mover;
    }
    FromHandle(to.cell)->AttachPiece(mover.piece);
    mover.piece->BeginMovement();
    mover.slide = {mover.piece->Owner(), PositionOf(from.cell), PositionOf(to.cell)};
    mover.effect = AttachEffect(Prefab(from.effectPrefab), mover.piece->Owner());
    if (IsThroughPortal()) {
        mover.hop.emplace(*mover.piece, FromHandle(from.cell).Get(), *FromHandle(to.cell));
    }
    return mover;
}

void SwapAction::OnUpdate(float deltaTime)
{
    activeTime += deltaTime;
    if (activeTime > duration) {
        FinishAction();
    }
    if (!teleportVisualizer) {
        ShowSlide(Progress(activeTime, duration));
        return;
    }
    // The cells' effects and the two pieces run on separate clocks, so each needs its own update.
    teleportVisualizer->OnUpdate(deltaTime);
    for (Mover* mover : {&moverA, &moverB}) {
        if (mover->hop) {
            mover->hop->OnUpdate(deltaTime);
        }
    }
}

void SwapAction::ShowSlide(float progress) const
{
    moverA.slide.Show(progress);
    moverB.slide.Show(progress);
    // Only the piece of the first swapee is raised and scaled, which makes it pass over the other
    // one.
    if (const ObjectHandle moved = moverA.slide.object) {
        moved->SetPosition(moved->Position() + LIFT);
        moved->SetLocalScale(BoardProperties::Instance()->SwapScale.Evaluate(SmoothStep(progress)));
    }
}

void SwapAction::OnFinish()
{
    for (const Mover* mover : {&moverA, &moverB}) {
        if (mover->piece) {
            // Puts the piece exactly on its parent's origin, which drops the lift and whatever was
            // left of the way.
            mover->piece->Owner().SetLocalPosition({});
            mover->piece->EndMovement();
        }
        if (mover->effect) {
            GameUtils::AllowFXToComplete(mover->effect);
        }
    }
}

} // namespace Tessarine::View
