/*
 * Plays the boosts on the board: scrambled pieces slide home, effects run over held cells, a
 * flying animal reports the cells it passes, and butterflies flutter. Cells are held from
 * construction, while views are looked up in OnStart or later. OnUpdate then spends a delay, moves
 * things by frame time and calls FinishAction once the motion, effect or time is over. Control of
 * the board that OnStart takes away is given back in OnFinish, so the two must stay paired.
 */
#include "board/animation/actions/BoostActions.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/pieces/ButterflyPiece.h"
#include "board/view/BoardProperties.h"
#include "engine/render/Camera.h"

namespace Tessarine::View {

using Engine::Vec3;

ScrambleAction::ScrambleAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells, bool playerInvoked,
                               const IEffectPrefab* effectPrefab, Model::ModelCell* centerCell)
    : GenericAction(board, fence), scrambleCells(UseHandles(cells)),
      effectPrefab(playerInvoked ? effectPrefab : nullptr), centerCell(centerCell)
{
    // The pieces are held as well as the cells, since it is the pieces that slide.
    for (const Model::ModelCell* cell : cells) {
        UseHandle(cell->Piece);
    }
}

void ScrambleAction::OnStart()
{
    for (const CellHandle& cell : FromHandles(scrambleCells)) {
        slides.push_back({cell->Piece->Owner(), cell->Piece->Owner().Position(), cell->Position()});
    }
    const CellHandle center = FromHandle(centerCell);
    effect = PlayEffect(effectPrefab, center ? ViewCell::XYToTransition(center->X, center->Y) : Vec3{});
    // An effect brings its own delay; without one the default wait of two seconds stands.
    if (effect) {
        delay = Countdown(effect->DelayDuration);
    }
    board.DisableControl();
}

void ScrambleAction::OnUpdate(float deltaTime)
{
    if (delay.Waits(deltaTime)) {
        return;
    }
    // The exchange returns the old flag, so the sound plays once, on the first update after the
    // delay.
    if (!std::exchange(hasSounded, true)) {
        Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_GEM_SCRAMBLER);
    }
    cumulativeTime += deltaTime;
    const float progress = Progress(cumulativeTime, BoardProperties::Instance()->ScrambleTime);
    for (const Slide& slide : slides) {
        slide.Show(progress);
    }
    // Slides and effect run side by side and either may end last, so both are checked.
    if (progress >= 1 && IsOver(effect)) {
        FinishAction();
    }
}

void ScrambleAction::OnFinish()
{
    // Ends each slide exactly on its parent's origin, whatever the last frame showed. A piece may
    // have gone meanwhile, hence the check.
    for (const Slide& slide : slides) {
        if (slide.object) {
            slide.object->SetLocalPosition({});
        }
    }
    board.EnableControl();
}

TimeMachineAction::TimeMachineAction(ViewBoard& board, IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                     const Model::CellList& cells)
    : GenericAction(board, fence), effectPrefab(effectPrefab)
{
    for (Model::ModelCell* cell : cells) {
        UseHandle(cell);
        UseHandle(cell->Piece);
        UseHandle(cell->Fixture);
    }
}

void TimeMachineAction::OnStart()
{
    const auto camera = Engine::Camera::Main();
    // The effect is centred on the camera's x, or on 0 when there is no main camera.
    effect = PlayEffect(effectPrefab, {camera ? camera->Owner().Position().x : 0, 0, 0});
    if (effect) {
        delay = Countdown(effect->DelayDuration);
    }
}

void TimeMachineAction::OnUpdate(float deltaTime)
{
    if (!delay.Waits(deltaTime) && IsOver(effect)) {
        FinishAction();
    }
}

CreateEffectAction::CreateEffectAction(ViewBoard& board, IBoardEvent* fence, SuperBoostFlight boostFlight)
    : GenericAction(board, fence), flight(std::move(boostFlight))
{
    // Read from the member, because the parameter has been moved from by now.
    if (flight.UberGem) {
        board.UberGemUsed = true;
    }
    UseHandles(flight.BlockingCells);
    // Raised at construction and lowered in OnFinish; a missing half would leave the count
    // unbalanced.
    App::GameState().NotifyLastHurrabhHoldRefIncrement(1);
}

void CreateEffectAction::OnStart()
{
    // The cells only have to be free at the start: the boost's own work on them plays during the flight.
    for (Model::ModelCell* cell : flight.BlockingCells) {
        cell->ReleaseFromAction();
    }
    effect = PlayEffect<BoostViewEffect>(flight.EffectPrefab, flight.SpawnPos);
    if (effect) {
        effect->highlightCells = flight.HighlightCells;
        delay = Countdown(effect->DelayDuration);
        // The head start moves the origin before the first report, so the cells it skips are not
        // reported.
        Advance(effect->headStart);
    }
    board.DisableControl();
}

void CreateEffectAction::OnUpdate(float deltaTime)
{
    // Runs during the delay too, so the starting cell is reported on the first update. Movement
    // comes later in the update and is reported by the next one.
    if (effect) {
        ReportArrival(effect->BoostOriginTransform());
    }
    if (delay.Waits(deltaTime)) {
        return;
    }
    if (effect) {
        Advance(effect->speed * deltaTime);
    }
    if (IsOver(effect)) {
        FinishAction();
    }
}

void CreateEffectAction::Advance(float distance) const
{
    Engine::SceneObject& origin = effect->BoostOriginTransform();
    // With its own rotation cleared, the origin's world rotation is that of its parent, so a turn
    // of the animal itself cannot bend its path.
    origin.SetLocalRotation(Engine::NO_ROTATION);
    origin.SetPosition(origin.Position() + origin.Rotation() * effect->direction * distance);
}

void CreateEffectAction::ReportArrival(const Engine::SceneObject& origin)
{
    const glm::ivec2 gridPosition = ViewCell::TransitionToXY(origin.Position());
    // A slow frame carries the animal over several cells, and each has its own damage waiting for it.
    while (lastGridPosition != gridPosition) {
        // Moves at most one cell per axis each time, diagonally first. From (2,3) to (5,4) it
        // reports (3,4), (4,4) and (5,4). The first report has no predecessor and goes straight to
        // the current cell.
        lastGridPosition =
            lastGridPosition ? *lastGridPosition + glm::sign(gridPosition - *lastGridPosition) : gridPosition;
        if (flight.OnArrived) {
            flight.OnArrived(lastGridPosition->x, lastGridPosition->y);
        }
    }
}

void CreateEffectAction::OnFinish()
{
    board.EnableControl();
    if (flight.OnFinish) {
        flight.OnFinish();
    }
    // Released last, so that the callback's work is done while the end of the level still waits.
    App::GameState().NotifyLastHurrabhHoldRefIncrement(-1);
}

ApplyEffectAction::ApplyEffectAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* blockingCell,
                                     const IEffectPrefab* effectPrefab, ChainEvent* chain, float delay)
    : GenericAction(board, fence), blockingCell(UseHandle(blockingCell)), effectPrefab(effectPrefab), chain(chain),
      delay(delay)
{
}

void ApplyEffectAction::OnUpdate(float deltaTime)
{
    if (delay.Waits(deltaTime)) {
        return;
    }
    if (!std::exchange(isInitialized, true)) {
        effect = PlayEffect(effectPrefab, PositionOf(blockingCell));
        // Whoever waits for the chain must be released even if no effect appears, so it is then
        // tied to an event that is already complete.
        if (chain) {
            chain->ChainTo(effect ? effect->VisualEvent() : CompletedEvent::TheEvent());
        }
    }
    if (IsOver(effect)) {
        FinishAction();
    }
}

void ButterflyMagnetAction::OnStart()
{
    if (const ObjectHandle magnet = BoardProperties::Instance()->ButterflyMagnetEffect) {
        Engine::Instantiate(magnet);
    }
    for (const CellHandle& cell : board.ActiveCells()) {
        if (const auto butterfly = cell->Piece.As<ButterflyPiece>()) {
            butterfly->FlapFaster();
            butterflies.push_back(butterfly);
        }
    }
}

void ButterflyMagnetAction::OnUpdate(float deltaTime)
{
    timeLeft -= deltaTime;
    // Exactly zero is not enough: one second in steps of 0.5 ends on the third update.
    if (timeLeft < 0) {
        FinishAction();
    }
}

void ButterflyMagnetAction::OnFinish()
{
    // Emptying the list gives each FlapFaster one FlapSlower at most; butterflies that have gone
    // are skipped.
    for (const auto& butterfly : std::exchange(butterflies, {})) {
        if (butterfly) {
            butterfly->FlapSlower();
        }
    }
}

} // namespace Tessarine::View
