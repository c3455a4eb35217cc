#pragma once

#include "board/animation/effects/SwapDetonationEffect.h"
#include "board/elements/camera/CameraController.h"

namespace Engine {
class LineRenderer;
class Renderer;
} // namespace Engine

namespace Tessarine::View {

/// One jagged, waving bolt from its object to a point. Its lines are those below it: a wide glow and a white core.
class LightningEffectRay : public Engine::Component {
public:
    static void Describe(Engine::Fields<LightningEffectRay>& fields);

    /// Draws the bolt back toward its target, and removes it. Also a message.
    void KillMe() { StartRoutine(TransitionOut()); }

    // Set before its first run.
    Engine::Vec3 Target{};
    Engine::Color EffectColor;
    float GlowMaxSize = 1;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    Engine::Routine TransitionIn();
    Engine::Routine TransitionOut();
    Engine::Wait StepWait() const;
    std::vector<Engine::Vec3> RandomShape() const;
    void ChangeShape();
    std::vector<Engine::Vec3> WavingPoints() const;

    float transitionTime = 0.15f;
    int linkCount = 10;
    /// At the bolt's end.
    ObjectHandle glowQuad;
    /// They take the effect's colour.
    std::vector<Engine::Handle<Engine::Renderer>> tinted;
    std::vector<Engine::Handle<Engine::LineRenderer>> lines;
    float glowSize = 0;
    float wavePhase = 0;
    /// How each point trembles, which passes from one into the other.
    std::vector<Engine::Vec3> lastShape;
    std::vector<Engine::Vec3> nextShape;
    float shapeAge = 0;
    int beginVertexToDraw = 0;
    int endVertexToDraw = 0;
};

/// The course of a lightning strike, for the two effects that have one: a glow swells, bolts reach out to the
/// targets, hold, and let go.
class LightningStrike {
public:
    static void Describe(Engine::Fields<LightningStrike>& fields);

    /// Runs on `effect`, whose moment of impact comes with the bolts.
    Engine::Routine Run(ViewEffect& effect, ViewPieces targets, Engine::Color color);
    /// Once a frame.
    void Pulse() const;

private:
    Engine::Wait GlowStep(int step);
    void CreateRay(Engine::SceneObject& center, const ViewPiece& target, Engine::Color color) const;

    ObjectHandle rayTemplate;
    ObjectHandle glowQuad;
    float glowMaxSize = 200;
    float transitionDuration = 0.25f;
    float glowSize = 0;
};

/// A cube going off by itself: lightning to every target, on a darkened board.
class LightningEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<LightningEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnUpdate() override { strike.Pulse(); }
    void OnDestroy() override { darkness.End(); }

private:
    LightningStrike strike;
    DarkRequest darkness;
};

/// A cube swapped with another gem: lightning in that gem's colour.
class HypercubeSwapEffect : public SwapDetonationEffect {
public:
    static void Describe(Engine::Fields<HypercubeSwapEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnUpdate() override { strike.Pulse(); }
    void OnDestroy() override { darkness.End(); }

private:
    LightningStrike strike;
    DarkRequest darkness;
    float cameraShakeAmount = 0.25f;
};

} // namespace Tessarine::View
