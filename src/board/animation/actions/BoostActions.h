#pragma once

#include "board/animation/Motion.h"
#include "board/animation/actions/GenericAction.h"
#include "board/animation/effects/BoostViewEffects.h"
#include "board/animation/effects/EffectSpawning.h"
#include "board/model/recording/ActionRecords.h"

namespace Tessarine::View {

class ButterflyPiece;

/// Slides scrambled pieces, which already belong to their new cells, into place.
class ScrambleAction final : public GenericAction<> {
public:
    /// Every cell holds a piece. The effect plays only for the player's own scramble; `centerCell` may be null.
    ScrambleAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells, bool playerInvoked,
                   const IEffectPrefab* effectPrefab, Model::ModelCell* centerCell);

private:
    static constexpr float AutoScrambleDelayDuration = 2;

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    Model::CellList scrambleCells;
    const IEffectPrefab* effectPrefab;
    Model::ModelCell* centerCell;
    Countdown delay{AutoScrambleDelayDuration};
    float cumulativeTime = 0;
    bool hasSounded = false;
    std::vector<Slide> slides;
    EffectHandle effect;
};

/// Holds some cells, with all that is in them, while the time machine plays.
class TimeMachineAction final : public GenericAction<> {
public:
    TimeMachineAction(ViewBoard& board, IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                      const Model::CellList& cells);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    const IEffectPrefab* effectPrefab;
    Countdown delay;
    EffectHandle effect;
};

/// Sends a super boost's animal across the board and tells the model each cell that it enters. The end of the level
/// waits for it from the moment it is recorded.
class CreateEffectAction final : public GenericAction<> {
public:
    CreateEffectAction(ViewBoard& board, IBoardEvent* fence, SuperBoostFlight flight);

private:
    static constexpr float DELAY_WITHOUT_EFFECT = 2;

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    void Advance(float distance) const;
    void ReportArrival(const Engine::SceneObject& origin);

    SuperBoostFlight flight;
    Countdown delay{DELAY_WITHOUT_EFFECT};
    Engine::Handle<BoostViewEffect> effect;
    std::optional<glm::ivec2> lastGridPosition;
};

/// Plays one effect on one cell after a delay.
class ApplyEffectAction final : public GenericAction<> {
public:
    /// `chain`, which may be null, finishes at the effect's moment of impact.
    ApplyEffectAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* blockingCell,
                      const IEffectPrefab* effectPrefab, ChainEvent* chain, float delay);

private:
    void OnStart() override { board.DisableControl(); }
    void OnUpdate(float deltaTime) override;
    void OnFinish() override { board.EnableControl(); }

    Model::ModelCell* blockingCell;
    const IEffectPrefab* effectPrefab;
    ChainEvent* chain;
    Countdown delay;
    EffectHandle effect;
    bool isInitialized = false;
};

/// The lead-in of the butterfly magnet: it appears, and the butterflies flutter.
class ButterflyMagnetAction final : public GenericAction<> {
public:
    ButterflyMagnetAction(ViewBoard& board, IBoardEvent* fence, float time)
        : GenericAction(board, fence), timeLeft(time)
    {
    }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    float timeLeft;
    std::vector<Engine::Handle<ButterflyPiece>> butterflies;
};

} // namespace Tessarine::View
