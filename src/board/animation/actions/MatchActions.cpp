/*
 * Plays out a match on screen: a group shrinks away or slides into one cell, and fixtures take
 * their hits. The constructors register the model objects through UseHandles, and the views are
 * looked up with FromHandles only once the action runs. The two piece actions add up frame time in
 * OnUpdate until FinishAction, and their views are destroyed in OnFinish, after the last step of
 * the animation.
 */
#include "board/animation/actions/MatchActions.h"

#include <algorithm>

namespace Tessarine::View {

DeleteGroupAction::DeleteGroupAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                                     const Model::PieceList& pieces, int cascadeNumber,
                                     const IEffectPrefab* effectPrefab)
    : GenericAction(board, fence), pieces(UseHandles(pieces)), cells(UseHandles(cells)), cascadeNumber(cascadeNumber),
      effectPrefab(effectPrefab)
{
}

void DeleteGroupAction::OnStart()
{
    const ViewPieces views = FromHandles(pieces);
    if (!cells.empty()) {
        // The first cell of the group decides where the effect plays; a group without cells gets
        // none.
        effect = PlayEffect(effectPrefab, PositionOf(cells.front()));
    }
    if (effect) {
        effect->SetInstanceTargets(views);
    }
    for (const PieceHandle& view : views) {
        view->Owner().Broadcast("OnDeleteGroupAction");
    }
    // Whoever waits on SplosionTrigger follows the effect's own event. Without an effect the chain
    // ends at a completed event, so that nobody waits for a signal that would not come.
    effectChainEvent.ChainTo(effect ? effect->VisualEvent() : CompletedEvent::TheEvent());
}

void DeleteGroupAction::OnUpdate(float deltaTime)
{
    const BoardProperties::ShrinkDescription& shrink = Shrink();
    activeTime += deltaTime;
    // A curve may dip below zero, which would mirror the pieces: a value of -0.2 becomes 0 here,
    // and that also counts as the end of the shrink below.
    const float scale = std::max(shrink.Curve.Evaluate(Progress(activeTime, shrink.Duration)), 0.0f);
    for (const Model::ModelPiece* piece : pieces) {
        // Looked up anew each frame, so a piece whose view is gone is passed over.
        if (const PieceHandle view = FromHandle(piece)) {
            view->Owner().SetLocalScale(scale);
        }
    }
    // The pieces may vanish early, but the action still lasts until the effect is over as well.
    if ((scale <= 0 || activeTime > shrink.Duration) && IsOver(effect)) {
        FinishAction();
    }
}

const BoardProperties::ShrinkDescription& DeleteGroupAction::Shrink() const
{
    const auto& configs = BoardProperties::Instance()->ShrinkCascadeConfigs;
    // Later cascades share the last entry: with 3 entries, cascade 5 gives min(5, 2) = 2. The list
    // needs at least one entry, since at throws on an empty one.
    return configs.at(std::min(static_cast<std::size_t>(cascadeNumber), configs.size() - 1));
}

CombineGroupAction::CombineGroupAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                                       const Model::PieceList& pieces, Model::ModelCell* toCell)
    : GenericAction(board, fence), pieces(UseHandles(pieces)), toCell(UseHandle(toCell))
{
    // The cells are registered but not kept, as the animation itself only needs toCell.
    UseHandles(cells);
}

void CombineGroupAction::OnStart()
{
    for (const PieceHandle& view : FromHandles(pieces)) {
        slides.push_back({.object = view->Owner(), .from = view->Owner().Position()});
    }
}

void CombineGroupAction::OnUpdate(float deltaTime)
{
    const float duration = BoardProperties::Instance()->CombineDuration;
    activeTime += deltaTime;
    for (Slide& slide : slides) {
        // The target is read each frame, so the slide still ends in the cell if the cell moves
        // meanwhile.
        slide.to = PositionOf(toCell);
        slide.Show(Progress(activeTime, duration));
    }
    if (activeTime > duration) {
        FinishAction();
    }
}

DamageFixturesAction::DamageFixturesAction(ViewBoard& board, IBoardEvent* fence, const Model::FixtureList& damaged,
                                           const Model::FixtureList& destroyed)
    : GenericAction(board, fence), damagedFixtures(UseHandles(damaged)), destroyedFixtures(UseHandles(destroyed))
{
}

void DamageFixturesAction::OnStart()
{
    std::ranges::for_each(FromHandles(damagedFixtures), &ViewFixture::DamageAction);
    // There is nothing to wait for after the hit; the destroyed fixtures follow in OnFinish.
    FinishAction();
}

void DamageFixturesAction::OnFinish()
{
    std::ranges::for_each(FromHandles(destroyedFixtures), &ViewFixture::DestroyAction);
}

} // namespace Tessarine::View
