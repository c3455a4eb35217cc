/*
 * Shows earned points as a number at the middle of the cells, either floating there or flying off
 * with a trigger to fire. Both kinds go through `PlaceNumber`, which first tells the sound manager
 * of the points and then makes the number; they differ in the prefab and in what they do when no
 * number comes back.
 */
#include "board/view/feedback/ScoreBlingAction.h"

#include "audio/SoundManager.h"
#include "board/animation/feedback/ScoreNumbers.h"
#include "board/model/ModelCell.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/feedback/ViewBling.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

/// Leaves room between the numbers of gems that go off side by side.
constexpr float SINGLE_CELL_SCALE = 0.8f;

// Takes the middle of the bounding box, not the average: positions 0, 1 and 5 give 2.5, not 2. An
// empty list would leave infinities that add up to NaN, so the caller rules it out.
Engine::Vec3 MiddleOf(const Model::CellList& cells)
{
    Engine::Vec3 least(std::numeric_limits<float>::infinity());
    Engine::Vec3 most = -least;
    for (const Model::ModelCell* cell : cells) {
        const Engine::Vec3 position = ViewCell::XYToTransition(cell->X, cell->Y);
        least = glm::min(least, position);
        most = glm::max(most, position);
    }
    return (least + most) / 2.0f;
}

} // namespace

ScoreBlingAction::ScoreBlingAction(ViewBoard& board, const IBoardEvent* fence, Model::CellList contributingCells,
                                   int points)
    : ViewBlingAction(fence), board(board), points(points), contributingCells(std::move(contributingCells))
{
}

ObjectHandle ScoreBlingAction::PlaceNumber(ObjectHandle prefab) const
{
    // Comes before the test below, so points without a place on the board still count for the
    // sound.
    if (auto* sound = Kestro::Audio::SoundManager::GetInstance()) {
        sound->IncrementScore(points);
    }
    if (contributingCells.empty() || !prefab) {
        return {};
    }
    return Instantiate(prefab, MiddleOf(contributingCells), Engine::NO_ROTATION, board.Owner());
}

void ScoreBlingAction::Execute()
{
    if (const ObjectHandle number = PlaceNumber(board.Bling->floatingDamagePrefab)) {
        number->Find<FloatingDamage>()->SetPoints(points);
        if (contributingCells.size() == 1) {
            number->SetLocalScale(SINGLE_CELL_SCALE);
        }
    }
}

ScoreFlyUpBlingAction::ScoreFlyUpBlingAction(ViewBoard& board, const IBoardEvent* fence,
                                             Model::CellList contributingCells, int points, TriggerEvent* onFinished)
    : ScoreBlingAction(board, fence, std::move(contributingCells), points), onFinishedTrigger(onFinished)
{
}

void ScoreFlyUpBlingAction::Execute()
{
    const ObjectHandle number = PlaceNumber(board.Bling->flyingDamagePrefab);
    if (!number) {
        // Whatever waits for the trigger must not hang for want of a number. The pointer must not
        // be null here.
        onFinishedTrigger->Trigger();
        return;
    }
    const auto flying = number->Find<FlyingDamage>();
    flying->SetPoints(points);
    flying->Trigger = onFinishedTrigger;
}

} // namespace Tessarine::View
