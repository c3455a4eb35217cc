#pragma once

#include "board/model/game/IModelGame.h"
#include "board/model/scheduling/TimerEvent.h"
#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// The board's part of the end of a level. After a win it zooms in on the winning move in slow motion, sets off
/// fireworks and paces the score run-up; after a loss it only lingers. Then it hands over to the level's HUD.
class LastHurrah : public Engine::Component {
public:
    /// Starts the sequence when its game is won or lost.
    class Listener : public Engine::Tracked {
    public:
        Listener(Model::IModelGame& game, Model::IModelBoard& board);

    private:
        void HandleOnWinGame(const Model::IModelGame::Outcome& outcome);
        void HandleOnLoseGame(const Model::IModelGame::Outcome& outcome);

        Model::IModelBoard& board;
    };

    static void Describe(Engine::Fields<LastHurrah>& fields);

    /// The board is done, and the HUD has been told.
    bool HasHandedOver() const { return hasHandedOver; }

private:
    void OnUpdate() override;
    void OnDestroy() override;

    void Initialize();
    Engine::Routine SequenceFlowOnWin(IBoardEvent* winEvent, Model::CellList participants, TriggerEvent& progression);
    Engine::Routine SequenceFlowOnLoss();
    Engine::Routine HoldCamera() const;
    void ZoomIn(const Model::CellList& participants, float seconds);
    void ZoomOut(float seconds);
    void EndSlowMotion();
    void LaunchFireworks();
    void ShatterBackboard();
    void HandOver();
    TimerEvent* StartTimer(float seconds, const IBoardEvent* gate);

    void HandleOnScoreFinalized(bool win, int score, int stars);
    void HandleOnScoreRunupInProgress(const std::vector<ChainEvent*>& runupChain);
    void HandleOnLastHurrahHoldRef(int newRefs) { holdRefs += newRefs; }
    void ReturnObjectsToPool();
    void ResetState();

    float defaultCameraHoldTime = 2;
    float slowMotionTimeScale = 0.25f;
    float timeScaleTransitionTime = 0.2f;
    float defaultZoomInTransitionTime = 0.25f;
    float defaultZoomOutTransitionTime = 0.25f;
    /// These two replace the defaults while the music is audible.
    float beatZoomInTransitionTime = 0.25f;
    float beatZoomOutTransitionTime = 0.25f;
    float zoomPaddingIfNotMaxZoomed = 0.5f;
    float minBoardWidthWhenMaxZoomed = 5;
    float starMeterSpeedUp = 4;
    float scoreFinalizedLingerTime = 0.25f;
    float scoreRunupDelay = 0;
    float defaultScoreRunupDelayTimePerIncrement = 0.3f;
    /// The share by which each gap of the run-up is shorter than the one before.
    float scoreRunupDelayAcceleration = 0.03f;
    float shatterBackboardDelay = 0;
    ObjectHandle fireworks;
    ObjectHandle fireworksLow;

    TimerEventBehavior timers;
    bool slowdownRequested = false;
    /// The score is final, and the explosion that three stars earn has been seen.
    bool isFinaleOver = false;
    bool hasHandedOver = false;
    /// Effects that the hand-over must wait for.
    int holdRefs = 0;
};

} // namespace Tessarine::View
