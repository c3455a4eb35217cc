#pragma once

#include "board/transitions/IBoardStage.h"
#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

#include <map>
#include <memory>
#include <string>

namespace Tessarine::Model {

/// What every super boost is given.
struct SuperBoostSetting {
    ModelBoard& Board;
    IBoardStage& Stage;
    /// May be null.
    ModelGame* Game;
};

/// A boost whose animal comes from a bundle. It runs twice: first to load the animal, then, queued again, to act.
/// The last one used in a level plays once more after the win.
class SuperBoostCommand : public AlwaysAcceptedCommand {
public:
    TransitionList ApplyCommand(IBoardEvent* gate) final;

    bool IsResourceLoading() const { return resourceState == ResourceState::Loading; }

protected:
    SuperBoostCommand(const SuperBoostSetting& setting, const CellList& cells);

    virtual std::string ConceptId() const = 0;
    virtual IModelTransition* GetTransition(IBoardEvent* fence) = 0;

    /// Null when the load failed. The player has paid for the boost, so it acts all the same.
    const IEffectPrefab* LoadedResource() const { return loadedResource; }

    IBoardStage& stage;

private:
    enum class ResourceState { NotAsked, Loading, Answered };

    void LoadEffectPrefab();
    void OnEffectPrefabLoaded(const IEffectPrefab* loaded);
    void OnTransitionEnqued();

    ModelGame* game;
    ResourceState resourceState = ResourceState::NotAsked;
    const IEffectPrefab* loadedResource = nullptr;
    /// A download can outlast the level; its callback holds this weakly.
    std::shared_ptr<SuperBoostCommand*> self = std::make_shared<SuperBoostCommand*>(this);
};

/// A transition whose changes are made at once but shown as an animal reaches them. Each waits for a trigger, whose
/// key (a column, a row, a number) is the subclass's choice. Those still closed open when the flight ends.
class FlightTransition : public ModelTransition<> {
protected:
    FlightTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, const IEffectPrefab* effectPrefab,
                     bool playerInvoked);

    /// The animal has entered a grid position, which may lie outside the board.
    virtual void PosCallback(int x, int y) = 0;

    SuperBoostFlight Flight(glm::vec3 start, CellList highlightCells);
    TriggerEvent* TriggerFor(int key) { return &triggers[key]; }

    /// Opens the triggers with keys from `first` to `last`, both included.
    void OpenTriggers(int first, int last);

    /// Gives a cell's piece a descriptor, and shows that when the trigger opens.
    void Promote(ModelCell* cell, const Descriptor* descriptor, int triggerKey, const IEffectPrefab* creationEffect);

private:
    void CompleteTriggers();

    const IEffectPrefab* effectPrefab;
    bool playerInvoked;
    std::map<int, TriggerEvent> triggers;
};

} // namespace Tessarine::Model
