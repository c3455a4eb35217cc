#pragma once

#include "board/model/scheduling/BoardEvents.h"
#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// The base of the board's effects. It holds the board for a while, stays a while longer, and destroys its object.
///
/// Whoever makes one tells it what it acts on before its first run. A subclass's `OnFirstRun` calls this one first.
class ViewEffect : public Engine::Component {
public:
    static void Describe(Engine::Fields<ViewEffect>& fields);

    PieceHandle GetInitiator() const { return Initiator; }
    void SetInitiator(PieceHandle piece) { Initiator = piece; }
    void SetInstanceTargets(ViewPieces pieces) { Targets = std::move(pieces); }
    void SetInstanceIndestructibleTargets(ViewPieces pieces) { IndestructibleTargets = std::move(pieces); }
    void SetEffectTargets(ViewPieces pieces) { EffectTargets = std::move(pieces); }
    void SetInstanceColor(Engine::Color color) { EffectColor = color; }

    virtual bool IsActive() const { return started; }
    /// The game may go on, though the effect may still show.
    virtual bool IsFinished() const { return boardUnlocked; }

    // Fences in the level's arena. They outlive the effect, and have finished at the latest when it is destroyed.
    /// Finishes at the effect's moment of impact.
    IBoardEvent* VisualEvent();
    /// Follows `IsActive` and `IsFinished`.
    IBoardEvent* EffectLifespan();

    /// The moment of impact has come.
    void TriggerVisualEvent() { visualEventTriggered = true; }
    bool IsVisualEventTriggered() const { return visualEventTriggered; }

    float LockBoardDuration = 0;
    float EffectDuration = 1;
    /// For the action that starts the effect: its own start delay.
    float DelayDuration = 0;

protected:
    void OnFirstRun() override;
    virtual void OnBoardUnlocked() {}

    Engine::Color EffectColor;
    /// The piece that set the effect off.
    PieceHandle Initiator;
    ViewPieces Targets;
    /// Touched but not destroyed.
    ViewPieces IndestructibleTargets;
    /// They go off in their turn.
    ViewPieces EffectTargets;

private:
    Engine::Routine RunDuration();

    bool started = false;
    bool boardUnlocked = false;
    bool visualEventTriggered = false;
};

} // namespace Tessarine::View
