/*
 * Simulates short-lived particles and draws each as a tinted quad. Starting, stopping and pausing
 * only set marks, which the late update acts on; the first one after a start also sets the clock
 * and the place to emit from. Each step then moves and ages the living, drops the expired and
 * emits what has fallen due. Drawing works out colour, size and sway from a particle's age and
 * changes nothing. All systems share one random generator, so each one's draws shift those of the
 * others.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Engine {

namespace {

constexpr float SWAYS_PER_SECOND = 0.5f;
constexpr float PREWARM_STEP = 0.05f;
// Age is divided by lifetime, so a lifetime of zero must never reach a particle.
constexpr float SHORTEST_LIFE = 0.001f;

/// Apart from the game's generator, so that adding an effect changes nothing that a seeded game does.
RandomGenerator& Dice()
{
    static RandomGenerator dice(1);
    return dice;
}

template <class T>
T PickOne(const std::vector<T>& choices, T fallback)
{
    return choices.empty() ? fallback : choices[Dice().Range(0, static_cast<int>(choices.size()))];
}

Vec2 Heading(float degrees)
{
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

/// A point of a shape of width and height 1. Round shapes put it in the direction of `heading`.
Vec2 PointIn(EmitterShape shape, Vec2 heading)
{
    if (shape == EmitterShape::Box) {
        return Vec2{Dice().Value(), Dice().Value()} - 0.5f;
    }
    // The square root spreads points evenly over the disc instead of crowding the centre: a draw
    // of 0.25 gives half the radius, within which lies a quarter of the area.
    return heading * 0.5f * (shape == EmitterShape::Ring ? 1 : std::sqrt(Dice().Value()));
}

Color Sample(const std::vector<Color>& stops, float fraction)
{
    if (stops.empty()) {
        return Color::White();
    }
    // With three stops a fraction of 0.75 gives position 1.5, halfway between the second and the
    // third. At 1 the last stop has no successor, so it is mixed with itself.
    const float position = Clamp01(fraction) * static_cast<float>(stops.size() - 1);
    const auto before = static_cast<std::size_t>(position);
    return Lerp(stops[before], stops[std::min(before + 1, stops.size() - 1)], position - std::floor(position));
}

float ScaleOf(const SceneObject& object)
{
    return glm::length(Vec3(object.LocalToWorld()[0]));
}

} // namespace

void ParticleSystem::Describe(Fields<ParticleSystem>& fields)
{
    fields.Base<Renderer>();
    fields.Add("playOnEnable", &ParticleSystem::playOnEnable);
    fields.Add("unscaledTime", &ParticleSystem::unscaledTime);

    fields.Add("delay", &ParticleRecipe::delay);
    fields.Add("duration", &ParticleRecipe::duration);
    fields.Add("loop", &ParticleRecipe::loop);
    fields.Add("prewarm", &ParticleRecipe::prewarm);
    fields.Add("burst", &ParticleRecipe::burst);
    fields.Add("rate", &ParticleRecipe::rate);
    fields.Add("ratePerUnit", &ParticleRecipe::ratePerUnit);
    fields.Add("maxParticles", &ParticleRecipe::maxParticles);

    fields.Add("shape", &ParticleRecipe::shape);
    fields.Add("area", &ParticleRecipe::area);
    fields.Add("direction", &ParticleRecipe::direction);
    fields.Add("spread", &ParticleRecipe::spread);
    fields.Add("radial", &ParticleRecipe::radial);
    fields.Add("speed", &ParticleRecipe::speed);
    fields.Add("worldSpace", &ParticleRecipe::worldSpace);

    fields.Add("lifetime", &ParticleRecipe::lifetime);
    fields.Add("gravity", &ParticleRecipe::gravity);
    fields.Add("drag", &ParticleRecipe::drag);
    fields.Add("sway", &ParticleRecipe::sway);
    fields.Add("rotation", &ParticleRecipe::rotation);
    fields.Add("spin", &ParticleRecipe::spin);
    fields.Add("tumble", &ParticleRecipe::tumble);

    fields.Add("sprites", &ParticleRecipe::sprites);
    fields.Add("colors", &ParticleRecipe::colors);
    fields.Add("size", &ParticleRecipe::size);
    fields.Add("stretch", &ParticleRecipe::stretch);
    fields.Add("sizeOverLife", &ParticleRecipe::sizeOverLife);
    fields.Add("alphaOverLife", &ParticleRecipe::alphaOverLife);
    fields.Add("colorOverLife", &ParticleRecipe::colorOverLife);

    fields.Method("Emit", &ParticleSystem::Emit);
}

void ParticleSystem::Play(Children children)
{
    ForEachSystem(children, [](ParticleSystem& system) {
        if (!std::exchange(system.isPaused, false) && !system.isEmitting) {
            system.Restart();
        }
    });
}

void ParticleSystem::Stop(Children children)
{
    ForEachSystem(children, [](ParticleSystem& system) {
        system.isEmitting = false;
        // Otherwise the particles of a paused system would stay frozen instead of living on.
        system.isPaused = false;
    });
}

void ParticleSystem::Pause(Children children)
{
    // A system with nothing to freeze must not be marked, or the next Play would merely clear the
    // mark and start nothing.
    ForEachSystem(children, [](ParticleSystem& system) { system.isPaused = system.isPaused || system.IsPlaying(); });
}

void ParticleSystem::Emit(int count)
{
    for (int made = 0; made < std::min(count, maxParticles); ++made) {
        Spawn(Owner().Position());
    }
}

Vec3 ParticleSystem::WorldPositionOf(const Particle& particle) const
{
    return worldSpace ? particle.position : Owner().PointToWorld(particle.position);
}

void ParticleSystem::ListArt(std::vector<const Picture*>& art) const
{
    for (const Sprite* sprite : sprites) {
        if (sprite) {
            art.push_back(&sprite->Art());
        }
    }
}

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    if (playOnEnable) {
        Restart();
    }
}

void ParticleSystem::OnDisable()
{
    Renderer::OnDisable();
    particles.clear();
    isEmitting = false;
    isPaused = false;
}

void ParticleSystem::OnLateUpdate()
{
    if (isEmitting && !std::exchange(hasStepped, true)) {
        time = -delay;
        // Else the way from where it last ran would count as travel and be strewn with particles.
        lastPosition = Owner().Position();
        if (loop && prewarm) {
            Prewarm();
        }
    }
    if (IsPlaying()) {
        Advance(unscaledTime ? Time::UnscaledDelta() : Time::Delta());
    }
}

void ParticleSystem::Draw(Painter& painter)
{
    if (worldSpace) {
        painter.SetTransform(Mat4(1));
    }
    for (const Particle& particle : particles) {
        DrawParticle(painter, particle);
    }
}

void ParticleSystem::ForEachSystem(Children children, void (*action)(ParticleSystem&))
{
    if (children == Children::Skip) {
        action(*this);
        return;
    }
    for (const Handle<ParticleSystem>& system : Owner().FindAllInChildren<ParticleSystem>()) {
        action(*system);
    }
}

void ParticleSystem::Restart()
{
    isEmitting = true;
    hasStepped = false;
    isBurstDue = true;
    particlesOwed = 0;
}

// Runs through the longest possible lifetime, so that the effect appears as if long under way: 2
// seconds take about 40 steps. The delay is skipped.
void ParticleSystem::Prewarm()
{
    time = 0;
    for (float passed = 0; passed < lifetime.most; passed += PREWARM_STEP) {
        Advance(PREWARM_STEP);
    }
}

void ParticleSystem::Advance(float seconds)
{
    // Moving comes first: it frees room under the limit, and new particles are first drawn
    // unmoved, at age 0.
    MoveParticles(seconds);
    if (isEmitting) {
        EmitDue(seconds);
    }
    lastPosition = Owner().Position();
}

void ParticleSystem::MoveParticles(float seconds)
{
    // Particles in the emitter's space need the world's down turned into that space: with the
    // emitter turned by 90 degrees about z it is (-1, 0, 0).
    const Vec3 down = worldSpace ? Vec3(0, -1, 0) : glm::conjugate(Owner().Rotation()) * Vec3(0, -1, 0);
    // The exponential makes the slowing independent of the frame rate: with a drag of 1, two steps
    // of 0.5 seconds keep the same 37% as one of 1 second.
    const float speedKept = std::exp(-drag * seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity = (particle.velocity + down * gravity * particle.scale * seconds) * speedKept;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.RemainingLife() <= 0; });
}

void ParticleSystem::EmitDue(float seconds)
{
    time += seconds;
    if (time < 0) {
        return;
    }
    if (std::exchange(isBurstDue, false)) {
        Emit(burst);
    }

    const Vec3 position = Owner().Position();
    const float scale = ScaleOf(Owner());
    const float unitsMoved = scale > 0 ? glm::distance(lastPosition, position) / scale : 0;
    const float wanted = rate * seconds + ratePerUnit * unitsMoved;
    // Fractions carry over: 100 a second over 0.025 seconds owes 2.5, which makes two now and
    // three in the next such frame. The cap bounds the work after a stall. Particles that Spawn
    // refuses for want of room are not made up for later.
    particlesOwed = std::min(static_cast<float>(maxParticles), particlesOwed + wanted);
    const int count = static_cast<int>(particlesOwed);
    particlesOwed -= static_cast<float>(count);
    for (int made = 1; made <= count; ++made) {
        // Along the way gone in this frame, so that a fast emitter leaves no gaps.
        Spawn(Lerp(lastPosition, position, static_cast<float>(made) / static_cast<float>(count)));
    }

    if (time >= duration) {
        // The excess goes into the next loop: with a duration of 2, a time of 2.03 becomes 0.03. A
        // duration of 0 emits for one frame, or in every frame when looping.
        time = duration > 0 ? Repeat(time, duration) : 0;
        isEmitting = loop;
        isBurstDue = true;
    }
}

void ParticleSystem::Spawn(Vec3 worldOrigin)
{
    if (ParticleCount() >= maxParticles) {
        return;
    }
    RandomGenerator& dice = Dice();
    // The spread is the whole angle, centred on the direction: 90 with a spread of 30 gives 75 to
    // 105.
    const Vec2 heading = Heading(direction + spread * (dice.Value() - 0.5f));
    const Vec2 birthplace = area * PointIn(shape, radial ? heading : Heading(dice.Range(0.0f, 360.0f)));
    // Radial particles fly out from the centre through their birthplace, which an uneven area can
    // turn away from the heading. The centre itself gives no direction, so there the heading
    // serves.
    const Vec2 course = radial && birthplace != Vec2(0) ? Normalized(birthplace) : heading;
    Particle particle{.position = Vec3(birthplace, 0),
                      .velocity = Vec3(course * speed.Pick(dice), 0),
                      .lifetime = std::max(lifetime.Pick(dice), SHORTEST_LIFE),
                      .size = size.Pick(dice),
                      .rotation = rotation.Pick(dice),
                      .spin = spin.Pick(dice),
                      .tumble = tumble.Pick(dice),
                      .phase = dice.Value(),
                      .color = PickOne(colors, Color::White()),
                      .sprite = PickOne<Sprite*>(sprites, nullptr)};
    if (worldSpace) {
        // Leaves out the translation, as the origin passed in takes its place. In the emitter's
        // space neither is needed: the object's transform applies when drawing, and scale stays 1.
        const glm::mat3 toWorld(Owner().LocalToWorld());
        particle.position = worldOrigin + toWorld * particle.position;
        particle.velocity = toWorld * particle.velocity;
        particle.scale = ScaleOf(Owner());
    }
    particles.push_back(particle);
}

Color ParticleSystem::ColorOf(const Particle& particle) const
{
    const float lived = particle.age / particle.lifetime;
    const Color mixed = particle.color * Sample(colorOverLife, lived);
    return mixed.WithAlpha(mixed.a * alphaOverLife.Evaluate(lived));
}

void ParticleSystem::DrawParticle(Painter& painter, const Particle& particle) const
{
    const auto swing = [&](float perSecond) { return std::cos(2 * PI * (particle.phase + perSecond * particle.age)); };
    // Measured in sprite widths, so size sets the width and the height follows: 64 by 32 gives 1
    // by 0.5.
    const Vec2 proportions = particle.sprite ? particle.sprite->Size() / particle.sprite->Size().x : Vec2(1);
    Vec2 extent =
        proportions * particle.size * particle.scale * sizeOverLife.Evaluate(particle.age / particle.lifetime);
    Vec2 along = Heading(particle.rotation);
    // A stretched particle points the way it flies, whatever its rotation, and lengthens with
    // speed: at speed 4 a stretch of 0.1 adds 0.4.
    if (const Vec2 motion = particle.velocity; stretch > 0 && motion != Vec2(0)) {
        along = Normalized(motion);
        extent.x += glm::length(motion) * stretch;
    }
    if (particle.tumble != 0) {
        // Negative for half of each turn, which mirrors the quad like a card showing its back.
        // Without tumble the phase alone would squash it for good.
        extent.y *= swing(particle.tumble);
    }

    // Sway exists only in the drawing; the stored position stays free of it.
    const Vec3 centre = particle.position + Vec3(sway * particle.scale * swing(SWAYS_PER_SECOND), 0, 0);
    const Vec2 pivot = particle.sprite ? particle.sprite->Pivot() : Vec2(0.5f);
    const Color tint = ColorOf(particle);
    const auto corner = [&](Vec2 uv) {
        const Vec2 offset = (uv - pivot) * extent;
        return Vertex{centre + Vec3(along * offset.x + Vec2(-along.y, along.x) * offset.y, 0), uv, tint};
    };
    const std::array corners{corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1})};
    painter.DrawQuad(particle.sprite ? &particle.sprite->Art() : nullptr, corners);
}

} // namespace Engine
