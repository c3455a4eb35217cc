#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <optional>

namespace Engine {
class ParticleSystem;
} // namespace Engine

// What the explosions are put together from. Each part has its own settings in an effect's template.
namespace Tessarine::View {

class FreeFallEffect;

/// Lights cells up for a moment, with sprites from the pool.
class CellHighlights {
public:
    static void Describe(Engine::Fields<CellHighlights>& fields);

    bool HasSprite() const { return static_cast<bool>(highlight); }
    /// `host` owns this part and runs the fade. Does nothing without a sprite.
    void HighlightCell(Engine::Component& host, Engine::Vec3 position, std::optional<Engine::Color> tint = {});
    /// For the host's destruction: returns the sprites that still show.
    void ReleaseAll();

private:
    Engine::Routine FadeInAndOut(ObjectHandle sprite);
    void Release(ObjectHandle sprite);

    /// A sprite with a `UITween`.
    ObjectHandle highlight;
    float highlightTime = 0.7f;
    float easeInTime = 0.1f;
    float easeOutTime = 0.1f;
    float finalAlpha = 1;
    std::vector<ObjectHandle> shown;
};

/// Tints an effect's particles with the colour of the gem that set it off.
class Colorizer {
public:
    static void Describe(Engine::Fields<Colorizer>& fields);

    void ColorizeEffects(PieceHandle initiator) const;

private:
    std::vector<Engine::Handle<Engine::ParticleSystem>> effectsToColorize;
    /// The colours that it takes on. Without any it tints nothing.
    std::vector<const Descriptor*> colorDescriptors;
    /// For a gem of any other colour.
    const Descriptor* pieceColor = nullptr;
};

/// Throws art away from a centre and toward the viewer.
class Blast {
public:
    /// The unit vector and the distance from a centre to a point; straight up by 1 for a point that is too close.
    static std::pair<Engine::Vec3, float> Outward(Engine::Vec3 center, Engine::Vec3 point);

    static void Describe(Engine::Fields<Blast>& fields);

    /// Slower the farther the point is from the centre.
    Engine::Vec3 VelocityAt(Engine::Vec3 point, Engine::Vec3 center, float directedShare = 1) const;
    /// For art at the centre itself.
    Engine::Vec3 VelocityTowardViewer() const { return Scattered({0, 0, -force}); }

    /// Gives the art a free fall with a random spin, which waits for `Release`.
    Engine::Handle<FreeFallEffect> Hold(Engine::SceneObject& art, Engine::Vec3 velocity);
    void Release() const;
    /// Lets the art live on by itself.
    void Forget() { freeFallers.clear(); }
    void DestroyArt() const;
    const std::vector<Engine::Handle<FreeFallEffect>>& FreeFallers() const { return freeFallers; }

    /// The speed near the centre, and also the fastest spin.
    float force = 10;
    /// The share of the force that goes in a random direction.
    float randomPercent = 0.1f;

private:
    Engine::Vec3 Scattered(Engine::Vec3 velocity) const;

    std::vector<Engine::Handle<FreeFallEffect>> freeFallers;
};

} // namespace Tessarine::View
