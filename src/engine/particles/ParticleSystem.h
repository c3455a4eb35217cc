#pragma once

#include "engine/particles/ParticleRecipe.h"
#include "engine/render/Renderer.h"

#include <span>
#include <vector>

namespace Engine {

/// One living particle.
struct Particle {
    float RemainingLife() const { return lifetime - age; }

    /// In the emitter's space, or in the world for a world-space system: see `ParticleSystem::WorldPositionOf`.
    Vec3 position{};
    Vec3 velocity{};
    float age = 0;
    float lifetime = 0;
    /// Units of its space for each unit of the recipe.
    float scale = 1;
    float size = 0;
    float rotation = 0;
    float spin = 0;
    float tumble = 0;
    /// Keeps particles from swaying and tumbling in step.
    float phase = 0;
    Color color;
    const Sprite* sprite = nullptr;
};

/// Emits, moves and draws particles by its recipe, whose members are its own in data and in code. The renderer's
/// colour tints them all. It starts afresh whenever it is activated, and runs the same with or without a window.
class ParticleSystem : public Renderer, public ParticleRecipe {
public:
    /// Whether a call also reaches the active systems on the objects below.
    enum class Children { Include, Skip };

    static void Describe(Fields<ParticleSystem>& fields);

    /// Starts to emit, or goes on after a pause. Does nothing to a system that is emitting.
    void Play(Children children = Children::Include);
    /// Stops emitting; the particles live out their lives.
    void Stop(Children children = Children::Include);
    /// Freezes it until the next Play.
    void Pause(Children children = Children::Include);
    /// Adds particles at once.
    void Emit(int count);

    /// Emitting, or with particles left, and not paused.
    bool IsPlaying() const { return !isPaused && (isEmitting || !particles.empty()); }
    int ParticleCount() const { return static_cast<int>(particles.size()); }
    std::span<const Particle> Particles() const { return particles; }
    Vec3 WorldPositionOf(const Particle& particle) const;

    void ListArt(std::vector<const Picture*>& art) const override;

    bool playOnEnable = true;
    /// Runs on while game time stands still.
    bool unscaledTime = false;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void Draw(Painter& painter) override;

private:
    void ForEachSystem(Children children, void (*action)(ParticleSystem&));
    void Restart();
    void Prewarm();
    void Advance(float seconds);
    void MoveParticles(float seconds);
    void EmitDue(float seconds);
    void Spawn(Vec3 worldOrigin);
    Color ColorOf(const Particle& particle) const;
    void DrawParticle(Painter& painter, const Particle& particle) const;

    std::vector<Particle> particles;
    bool isEmitting = false;
    bool isPaused = false;
    /// False from a start until the first step, by which time its maker has placed and tuned it.
    bool hasStepped = false;
    bool isBurstDue = false;
    /// Into the current loop; negative during the delay.
    float time = 0;
    float particlesOwed = 0;
    Vec3 lastPosition{};
};

} // namespace Engine
