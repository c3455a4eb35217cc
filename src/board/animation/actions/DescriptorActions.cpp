/*
 * Changes the look of a piece or a fixture and plays an effect over it. The new descriptors are
 * stored at construction and applied in OnStart, before the effect is created, so the effect plays
 * over the new look. The action then lasts until the effect is over.
 */
#include "board/animation/actions/DescriptorActions.h"

namespace Tessarine::View {

UpdatePieceDescriptorsAction::UpdatePieceDescriptorsAction(ViewBoard& board, IBoardEvent* fence,
                                                           Model::ModelPiece* piece, DescriptorList newMatchDescriptors,
                                                           DescriptorSet newDescriptors,
                                                           const IEffectPrefab* effectPrefab, bool releaseCellEarly)
    : GenericAction(board, fence), piece(UseHandle(piece)), location(UseHandle(piece->Owner)),
      newMatchDescriptors(std::move(newMatchDescriptors)), newDescriptors(std::move(newDescriptors)),
      effectPrefab(effectPrefab), releaseCellEarly(releaseCellEarly)
{
}

void UpdatePieceDescriptorsAction::OnStart()
{
    // Only the cell is let go; the piece itself is not released here.
    if (location && releaseCellEarly) {
        location->ReleaseFromAction();
    }
    ViewPiece::UpdateDescriptors(FromHandle(piece), newMatchDescriptors, newDescriptors);

    // The conversion may have replaced the view.
    if (const PieceHandle view = FromHandle(piece)) {
        effect = PlayEffect(effectPrefab, view->Owner().Position());
        if (effect) {
            // As a child of the view, the effect follows the piece if it moves.
            effect->Owner().SetParent(view->Owner());
        }
    }
}

void UpdatePieceDescriptorsAction::OnUpdate(float /*deltaTime*/)
{
    if (IsOver(effect)) {
        FinishAction();
    }
}

UpdateFixtureDescriptorsAction::UpdateFixtureDescriptorsAction(ViewBoard& board, IBoardEvent* fence,
                                                               Model::ModelFixture* fixture,
                                                               DescriptorSet newDescriptors,
                                                               const IEffectPrefab* effectPrefab)
    : GenericAction(board, fence), fixture(UseHandle(fixture)), newDescriptors(std::move(newDescriptors)),
      effectPrefab(effectPrefab)
{
}

// The fixture must still have a view here, as its handle is used unchecked.
void UpdateFixtureDescriptorsAction::OnStart()
{
    FromHandle(fixture)->UpdateDescriptors(newDescriptors);
    effect = PlayEffect(effectPrefab, PositionOf(fixture));
    // With nothing to wait for, the action ends in its start and holds the fixture no longer than
    // needed.
    if (!effect) {
        FinishAction();
    }
}

void UpdateFixtureDescriptorsAction::OnUpdate(float /*deltaTime*/)
{
    if (IsOver(effect)) {
        FinishAction();
    }
}

} // namespace Tessarine::View
