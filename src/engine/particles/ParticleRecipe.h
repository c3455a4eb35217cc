#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Math.h"

#include <vector>

namespace Engine {

class RandomGenerator;
class Sprite;

/// A number that each particle draws for itself. In data: a number, or [least, most].
struct FloatRange {
    FloatRange(float value = 0) : least(value), most(value) {}
    FloatRange(float least, float most) : least(least), most(most) {}

    static FloatRange FromJson(const Json& json, ReadContext& context);

    float Pick(RandomGenerator& random) const;

    float least;
    float most;
};

/// Where in an emitter's `area` particles are born.
enum class EmitterShape { Disc, Ring, Box };

/// What a particle system emits and how its particles move and look. Lengths are in the units of the emitter's object,
/// angles in degrees anticlockwise from the X axis, times in seconds.
struct ParticleRecipe {
    // When.
    float delay = 0;
    float duration = 1;
    bool loop = false;
    /// A looping system starts as if it had been running for a while.
    bool prewarm = false;
    /// Particles at the start of each loop.
    int burst = 0;
    /// Particles a second.
    float rate = 0;
    /// Particles for each unit that the object moves, which makes an even trail.
    float ratePerUnit = 0;
    int maxParticles = 300;

    // Where and whither.
    EmitterShape shape = EmitterShape::Disc;
    /// Width and height.
    Vec2 area{0};
    /// Particles leave within half the `spread` of the `direction`.
    float direction = 90;
    float spread = 360;
    /// Instead they leave straight away from the middle; towards it, at a negative speed.
    bool radial = false;
    FloatRange speed = 0;
    /// Particles stay behind when the object moves.
    bool worldSpace = false;

    // Motion.
    FloatRange lifetime = 1;
    /// Downward acceleration.
    float gravity = 0;
    /// How quickly speed is lost: after 1 / drag seconds about a third is left.
    float drag = 0;
    /// How far particles swing from side to side, like snow.
    float sway = 0;
    FloatRange rotation = 0;
    FloatRange spin = 0;
    /// Turns a second about the particle's own axis, like confetti.
    FloatRange tumble = 0;

    // Look.
    /// Each particle takes one. Without any they are plain squares.
    std::vector<Sprite*> sprites;
    /// Each particle takes one.
    std::vector<Color> colors;
    /// The width; the height follows from the sprite.
    FloatRange size = 0.3f;
    /// Points the sprite's X axis along the motion, and makes it longer by the way gone in this many seconds.
    float stretch = 0;
    // Factors over a life, which runs from 0 to 1. The colours are evenly spaced.
    Curve sizeOverLife = Curve::Constant(1);
    Curve alphaOverLife = {{0.6f, 1}, {1, 0}};
    std::vector<Color> colorOverLife;
};

} // namespace Engine
