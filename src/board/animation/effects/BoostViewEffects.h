#pragma once

#include "board/animation/effects/BlastParts.h"
#include "board/view/effects/ViewEffect.h"

namespace Tessarine::View {

/// The hammer striking a gem, above everything else on the board.
class HammerViewEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<HammerViewEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    /// The template's animation activates it at the blow.
    ObjectHandle impactTrigger;
    /// Left out while an object with the tag `yieldsToTag` shows a blow of its own.
    std::vector<ObjectHandle> ownBlow;
    std::string yieldsToTag;
    std::vector<ObjectHandle> struckArt;
    bool isOnOverlay = false;
};

/// An effect that also holds the board until its animation has called `OnAnimationComplete`.
class AnimatedViewEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<AnimatedViewEffect>& fields);

    bool IsFinished() const override { return ViewEffect::IsFinished() && isAnimationComplete; }
    void OnAnimationComplete() { isAnimationComplete = true; }

private:
    bool isAnimationComplete = false;
};

/// An animation that plays above everything else on the board.
class OverlayViewEffect : public AnimatedViewEffect {
protected:
    void OnFirstRun() override;
    void OnDestroy() override;
};

/// The whirlwind of a scrambler.
class ScramblerViewEffect : public OverlayViewEffect {};

/// The clock of the time machine.
class TimeMachineViewEffect : public OverlayViewEffect {};

/// A super boost's animal. It dims the board around its targets and takes the touch away for as long as it lives.
class BoostViewEffect : public AnimatedViewEffect {
public:
    static void Describe(Engine::Fields<BoostViewEffect>& fields);

    /// What travels, and whose place on the grid the model is told.
    Engine::SceneObject& BoostOriginTransform() const
    {
        return overrideOriginTransform ? *overrideOriginTransform : Owner();
    }

    Engine::Vec3 direction{};
    /// Cells a second.
    float speed = 0;
    /// Cells that it has covered at its start, since the dimmed board should not wait long for it.
    float headStart = 0;
    /// They stay lit.
    Model::CellList highlightCells;

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    ObjectHandle boardScreenPrefab;
    float shakeIntensity = 0;
    float shakeSeconds = 0;
    ObjectHandle overrideOriginTransform;
    ObjectHandle boardScreen;
    Engine::Handle<ViewBoard> lockedBoard;
};

/// Gives the board screen on its object a time: it fades out when the board lock has run out.
class BoardScreenEffect : public ViewEffect {
protected:
    void OnBoardUnlocked() override;
};

/// Lights up the gems that a boost is about to hit.
class CellHighlightEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<CellHighlightEffect>& fields);

    /// Before its first run.
    void SetHighlightCells(ViewCells cells) { highlightCells = std::move(cells); }

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    CellHighlights highlights;
    ViewCells highlightCells;
};

} // namespace Tessarine::View
