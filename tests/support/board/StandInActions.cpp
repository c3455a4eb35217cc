/*
 * Walks two actions over the board's cells: a fall takes its stops in order and halts at the first
 * closed one, a shot deals with one record per update. Both claim cells with BeginAction, release
 * those they have passed, and tell the shadow view where the piece is, which other actions consult
 * before they start.
 */
#include "support/board/StandInActions.h"

namespace Testing {

using namespace Tessarine;
using namespace Tessarine::Model;

StandInFall::StandInFall(ActionScheduler& scheduler, const IBoardEvent* fence, ShadowView& shadow, int frames,
                         ModelPiece* piece, ModelCell* from)
    : StandInAction(scheduler, fence, shadow, frames), piece(piece), from(from)
{
    Reserve(piece, from);
}

void StandInFall::RouteTo(ModelCell* cell)
{
    // The frozen state is noted as it is now. A cell frozen now opens once it thaws, and one that
    // freezes later does not close the stop.
    route.push_back({Prepare(cell), cell->IsFrozen()});
}

std::string StandInFall::Obstacle() const
{
    if (IsActive() && reached < route.size() && route[reached].Cell->IsReadyForAction(this)) {
        const ModelCell* cell = route[reached].Cell;
        return "the cell " + cell->Name + (shadow.PieceIn(cell) ? ", which shows another piece" : ", which is frozen");
    }
    return StandInAction::Obstacle();
}

void StandInFall::OnStart()
{
    if (from) {
        from->ReleaseFromAction();
    }
    OnUpdate(0);
}

void StandInFall::OnUpdate(float deltaTime)
{
    // Several open stops can be passed in one frame, and the index keeps the place for the next.
    // The frames count down only once the whole route is taken.
    for (; reached < route.size(); ++reached) {
        ModelCell* cell = route[reached].Cell;
        if (!IsOpen(route[reached])) {
            return;
        }
        cell->BeginAction(this);
        shadow.Show(piece, cell);
        // The last cell stays claimed: of three stops, the first two are released at once.
        if (reached + 1 < route.size()) {
            cell->ReleaseFromAction();
        }
    }
    StandInAction::OnUpdate(deltaTime);
}

bool StandInFall::IsOpen(const Stop& stop) const
{
    const ModelPiece* shown = shadow.PieceIn(stop.Cell);
    const bool isBlocked = (shown && shown != piece) || (stop.IsFrozen && stop.Cell->IsFrozen());
    return stop.Cell->IsReadyForAction(this) && !isBlocked;
}

StandInShot::StandInShot(ActionScheduler& scheduler, const IBoardEvent* fence, ShadowView& shadow, ModelPiece* fired,
                         const std::vector<CannonRecord>& records)
    : StandInAction(scheduler, fence, shadow, 0), fired(fired), records(records)
{
}

bool StandInShot::ViewIsReady() const
{
    const auto isFree = [this](const CannonRecord& record) {
        const bool pieceIsFree =
            !record.Piece || (record.Piece->IsReadyForAction(this) && shadow.IsShown(record.Piece));
        return pieceIsFree && record.Cell->IsReadyForAction(this);
    };
    return StandInAction::ViewIsReady() && std::ranges::all_of(records, isFree);
}

void StandInShot::ActivateView()
{
    StandInAction::ActivateView();
    for (const CannonRecord& record : records) {
        record.Cell->BeginAction(this);
        if (record.Piece) {
            record.Piece->BeginAction(this);
        }
    }
}

void StandInShot::OnUpdate(float /*deltaTime*/)
{
    if (passed < records.size()) {
        const CannonRecord& record = records[passed++];
        record.Trigger->Trigger();
        record.Cell->ReleaseFromAction();
        shadow.Remove(record.Piece);
    }
    if (passed == records.size()) {
        // With no records the shot finishes as it starts, and there is no last cell to show the
        // piece in.
        if (!records.empty()) {
            shadow.Show(fired, records.back().Cell);
        }
        FinishAction();
    }
}

} // namespace Testing
