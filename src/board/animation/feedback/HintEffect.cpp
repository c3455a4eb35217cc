/*
 * Suggests a move by nudging two pieces along the line between them and highlighting the match.
 * `Reset` starts a routine that waits out the delay and until the board can be followed, then
 * `BeginHint` takes hold of the pieces, aims the effect and turns the highlight on. From then on
 * each update hands the animated `displacement` to `MoveTo`. `Hide`, a boost that starts aiming,
 * or a nudged piece that begins to move makes the effect let go of its pieces.
 */
#include "board/animation/feedback/HintEffect.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "board/view/BoardInspection.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "level/input/BoardTouchControl.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::View {

using Engine::Vec3;

namespace {

constexpr std::string_view BounceParam = "Bounce";
constexpr float SHORTEST_DIRECTION = 0.01f;

/// A boost waits for its target, and the hinted gems would look as if they were to be tapped.
bool IsBoostAiming()
{
    const auto touchControl = BoardTouchControl::Instance();
    return touchControl && touchControl->CurrentMode() == BoardTouchControl::Mode::Hammer;
}

void Nudge(PieceHandle piece, Vec3 offset)
{
    if (piece) {
        piece->Owner().SetPosition(piece->Owner().Position() + offset);
    }
}

} // namespace

void HintEffect::Describe(Engine::Fields<HintEffect>& fields)
{
    fields.Add("DisplacementOfThePieces", &HintEffect::displacement);
}

void HintEffect::OnCreate()
{
    SetEnabled(false);
    App::EventManager().RegisterListenerForEvent<Events::BeginPieceMovement>(this, &HintEffect::PieceBeganMoving);
}

// `Hide` has to come first: it takes the highlight off the old match, which the new one then
// replaces, and stops the old routine, so two never run at once.
void HintEffect::Reset(CellHandle cellA, CellHandle cellB, ViewPieces newPotentialMatch)
{
    Hide();
    SetEnabled(true);
    potentialMatch = std::move(newPotentialMatch);
    StartRoutine(BeginAfterDelay(cellA, cellB));
}

void HintEffect::Hide()
{
    SetEnabled(false);
    ReleasePieces();
    ShowHint(false);
    StopAllRoutines();
}

Engine::Routine HintEffect::BeginAfterDelay(CellHandle cellA, CellHandle cellB)
{
    // The model picks its move ahead of the view. Gems that were nudged on their way would end up beside their cells.
    // Behind a dialog, as after the last move, nobody could follow the hint.
    const auto canBeFollowed = [] {
        return IsStill(*ViewBoard::Instance()) && !DialogManager::Instance()->AreDialogsOpen() && !IsBoostAiming();
    };
    while (true) {
        // The delay is inside the loop, so after a boost has interrupted the hint the player gets
        // the full wait again.
        co_await Engine::Seconds(BoardProperties::Instance()->HintDelayTime);
        co_await Engine::Until(canBeFollowed);
        // The cells may have gone during the wait. Their pieces are read only now, so the hint
        // takes whatever lies in them at this moment.
        if (!cellA || !cellB) {
            co_return;
        }
        BeginHint(cellA->Piece, cellB->Piece);
        co_await Engine::Until(IsBoostAiming);
        ReleasePieces();
        ShowHint(false);
    }
}

void HintEffect::BeginHint(PieceHandle first, PieceHandle second)
{
    MoveTo(0);
    if (first && second) {
        pieceA = first;
        pieceB = second;
        PointAt(*first, *second);
    }
    ShowHint(true);
}

void HintEffect::PointAt(const ViewPiece& from, const ViewPiece& to)
{
    const Vec3 way = to.Owner().Position() - from.Owner().Position();
    // Two pieces less than 0.01 apart give no usable direction, so the hint points straight down
    // instead of normalizing a vector of almost no length.
    fromAToB = glm::length(way) < SHORTEST_DIRECTION ? Vec3(0, -1, 0) : Engine::Normalized(way);
    Owner().SetPosition(from.Owner().Position());
    Owner().SetEuler({0, 0, Engine::AngleOf(fromAToB)});
}

void HintEffect::MoveTo(float newDisplacement)
{
    // Pieces are moved by the change and not to a fixed place. If the animation goes from 0.1 to
    // 0.25, each piece moves 0.15 toward the other.
    const float delta = newDisplacement - lastDisplacement;
    if (delta != 0) {
        Nudge(pieceA, fromAToB * delta);
        Nudge(pieceB, -fromAToB * delta);
        lastDisplacement = displacement;
    }
}

void HintEffect::ReleasePieces()
{
    MoveTo(0);
    pieceA = {};
    pieceB = {};
}

void HintEffect::ShowHint(bool isShown)
{
    Owner().Find<Engine::Animator>()->SetBool(BounceParam, isShown);
    for (const PieceHandle& piece : potentialMatch) {
        if (piece) {
            piece->SetHintHilighted(isShown);
        }
    }
}

// One moving piece frees both, as something else now sets its position. The highlight and the
// bounce stay on.
void HintEffect::PieceBeganMoving(const Events::BeginPieceMovement& event)
{
    if (event.piece == pieceA || event.piece == pieceB) {
        ReleasePieces();
    }
}

} // namespace Tessarine::View
