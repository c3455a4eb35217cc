/*
 * Holds what the boosts with a loaded prefab share. The first ApplyCommand asks the stage for the
 * prefab and returns no transitions; the answer queues the command again, and that run gets the
 * transition from the subclass. In FlightTransition, subclasses tie views to triggers by key, hand
 * the result of Flight to their action, and open triggers from PosCallback.
 */
#include "board/transitions/boosts/SuperBoost.h"

#include "board/model/game/ModelGame.h"

namespace Tessarine::Model {

SuperBoostCommand::SuperBoostCommand(const SuperBoostSetting& setting, const CellList& cells)
    : AlwaysAcceptedCommand(setting.Board, cells), stage(setting.Stage), game(setting.Game)
{
}

TransitionList SuperBoostCommand::ApplyCommand(IBoardEvent* gate)
{
    if (resourceState != ResourceState::Answered) {
        LoadEffectPrefab();
        return {};
    }
    IModelTransition* transition = GetTransition(gate);
    // The state stays Answered, so the extra run after the win acts without loading again.
    OnTransitionEnqued();
    return {transition};
}

void SuperBoostCommand::LoadEffectPrefab()
{
    // Set before the request: if the stage answered within the call, setting it afterwards would
    // overwrite Answered.
    resourceState = ResourceState::Loading;
    stage.LoadEffectPrefab(ConceptId(), [weakSelf = std::weak_ptr(self)](const IEffectPrefab* loaded) {
        if (const auto command = weakSelf.lock()) {
            (*command)->OnEffectPrefabLoaded(loaded);
        }
    });
}

void SuperBoostCommand::OnEffectPrefabLoaded(const IEffectPrefab* loaded)
{
    // A null prefab counts as an answer too. Both fields must be set before the command is queued,
    // since the next run reads them.
    loadedResource = loaded;
    resourceState = ResourceState::Answered;
    board.AddCommand(this);
}

void SuperBoostCommand::OnTransitionEnqued()
{
    if (game) {
        game->EnqueueLastHurrahCommand(this);
    }
}

FlightTransition::FlightTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                   const IEffectPrefab* effectPrefab, bool playerInvoked)
    : ModelTransition(inputFence, board, std::move(cells)), effectPrefab(effectPrefab), playerInvoked(playerInvoked)
{
}

SuperBoostFlight FlightTransition::Flight(glm::vec3 start, CellList highlightCells)
{
    // The callbacks hold a bare pointer, so this transition has to live until the flight has
    // finished.
    return {
        .BlockingCells = board.ActiveCells(),
        .EffectPrefab = effectPrefab,
        .PlayerInvoked = playerInvoked,
        .SpawnPos = start,
        .HighlightCells = std::move(highlightCells),
        .OnArrived = [this](int x, int y) { PosCallback(x, y); },
        .OnFinish = [this] { CompleteTriggers(); },
    };
}

void FlightTransition::OpenTriggers(int first, int last)
{
    for (auto& [key, trigger] : triggers) {
        if (key >= first && key <= last) {
            trigger.Trigger();
        }
    }
}

void FlightTransition::Promote(ModelCell* cell, const Descriptor* descriptor, int triggerKey,
                               const IEffectPrefab* creationEffect)
{
    cell->Piece->AppendDescriptors(board, descriptor, this);
    // Cells with equal keys share one trigger. The map keeps its elements in place as keys are
    // added, so pointers handed out earlier stay valid.
    AddAction(ShowDescriptors(TriggerFor(triggerKey), cell->Piece, creationEffect));
}

void FlightTransition::CompleteTriggers()
{
    for (auto& [key, trigger] : triggers) {
        // Without this, actions tied to a key that the animal never reached would go on waiting.
        trigger.Trigger();
    }
}

} // namespace Tessarine::Model
