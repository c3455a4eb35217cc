/*
 * Draws lightning from an effect's object to its targets. LightningStrike::Run sets the course: it
 * swells a glow, makes a bolt for each target that still exists, raises the visual event, holds,
 * and then broadcasts KillMe, on which the bolts withdraw and destroy their objects. The routines
 * change only sizes and draw ranges; the updates of each frame put these on screen, so both must
 * run. The two effects at the end choose targets, colour and darkness, and leave the rest to their
 * strike.
 */
#include "board/animation/effects/LightningEffects.h"

#include "board/animation/Motion.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewPiece.h"
#include "engine/reflect/Fields.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

#include <algorithm>
#include <cmath>

namespace Tessarine::View {

using Engine::Vec3;

namespace {

constexpr int GLOW_STEPS = 4;
/// How far the middle of a bolt swings, as a share of its length, and how far it trembles, in cells.
constexpr float SWING = 0.15f;
constexpr float TREMBLE = 0.3f;
// Large against the length of a bolt, so that it bends as nearly one arc: over 10 cells the phase
// moves by just 10 / 350, about 0.03 radians.
constexpr float CELLS_PER_WAVE_RADIAN = 350;
constexpr float WAVE_RADIANS_PER_SECOND = 3;
constexpr Vec3 GLOW_LIFT{0, 0, -0.2f};

// Bolts can cover the whole board, so that nothing in them may jump or flash more than three times a second.
constexpr float SECONDS_PER_SHAPE = 0.2f;
constexpr double PULSES_PER_SECOND = 2;
constexpr float MEAN_PULSE = 0.95f;
constexpr float PULSE_STRENGTH = 0.25f;

// Swings between 0.70 and 1.20 times the size, so a glow of 200 runs from 140 to 240. The phase
// comes from the clock alone, which keeps the strike's glow and those of its bolts in step.
float Pulsing(float size)
{
    const double phase = 2 * Engine::PI * PULSES_PER_SECOND * Engine::Time::Now();
    return size * (MEAN_PULSE + PULSE_STRENGTH * static_cast<float>(std::sin(phase)));
}

void LiftAboveDarkness(const ViewPieces& pieces)
{
    for (const PieceHandle& piece : pieces) {
        if (piece) {
            CameraController::LiftAboveDarkness(piece->Owner());
        }
    }
}

ViewPieces Joined(ViewPieces first, const ViewPieces& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

} // namespace

void LightningEffectRay::Describe(Engine::Fields<LightningEffectRay>& fields)
{
    fields.Add("TransitionTime", &LightningEffectRay::transitionTime);
    fields.Add("LinkCount", &LightningEffectRay::linkCount);
    fields.Add("GlowQuad", &LightningEffectRay::glowQuad);
    fields.Add("Tinted", &LightningEffectRay::tinted);
    // LightningStrike::Run broadcasts this name as a string, so the two must stay alike.
    fields.Method("KillMe", &LightningEffectRay::KillMe);
}

void LightningEffectRay::OnFirstRun()
{
    wavePhase = Engine::Random::Range(0.0f, 2 * Engine::PI);
    lastShape = RandomShape();
    nextShape = RandomShape();
    lines = Owner().FindAllInChildren<Engine::LineRenderer>();
    for (const auto& renderer : tinted) {
        renderer->SetColor(EffectColor);
    }
    glowQuad->SetPosition(Target + GLOW_LIFT);
    glowQuad->SetLocalScale(0);
    StartRoutine(TransitionIn());
}

void LightningEffectRay::OnUpdate()
{
    ChangeShape();
    const std::vector<Vec3> points = WavingPoints();
    for (const auto& line : lines) {
        line->points = points;
        line->SetDrawRange(beginVertexToDraw, endVertexToDraw);
    }
    // The falling phase makes the wave travel from the bolt's start toward its target.
    wavePhase -= WAVE_RADIANS_PER_SECOND * Engine::Time::Delta();
    glowQuad->SetLocalScale(Pulsing(glowSize));
}

std::vector<Vec3> LightningEffectRay::RandomShape() const
{
    // Ten links have eleven ends, and WavingPoints reads one offset for each from both shapes.
    std::vector<Vec3> shape(static_cast<std::size_t>(linkCount) + 1);
    std::ranges::generate(shape, RandomInsideUnitSphere);
    return shape;
}

void LightningEffectRay::ChangeShape()
{
    shapeAge += Engine::Time::Delta();
    if (shapeAge >= SECONDS_PER_SHAPE) {
        shapeAge = 0;
        // The shape just reached becomes the one to leave from, so the trembling carries on from
        // there instead of starting afresh.
        lastShape = std::exchange(nextShape, RandomShape());
    }
}

std::vector<Vec3> LightningEffectRay::WavingPoints() const
{
    const Vec3 start = Owner().Position();
    const float length = glm::distance(start, Target);
    // A bolt of one cell or less counts as upright, which also keeps a length of zero out of the
    // division.
    const Vec3 direction = length > 1 ? (Target - start) / length : Vec3(0, 1, 0);
    const Vec3 perpendicular = Engine::Normalized(glm::cross(direction, Vec3(0, 0, 1)));

    const float change = SmoothStep(shapeAge / SECONDS_PER_SHAPE);
    std::vector<Vec3> points;
    for (int link = 0; link <= linkCount; ++link) {
        const float along = static_cast<float>(link) / static_cast<float>(linkCount);
        // Zero at both ends and 1 in the middle, so the bolt stays fixed to its object and its
        // target while the rest moves. The division above needs a linkCount greater than zero.
        const float freedom = std::sin(Engine::PI * along);
        const float swing = SWING * length * std::cos(along * length / CELLS_PER_WAVE_RADIAN + wavePhase);
        const auto index = static_cast<std::size_t>(link);
        const Vec3 tremble = Engine::Lerp(lastShape[index], nextShape[index], change) * TREMBLE;
        points.push_back(Engine::Lerp(start, Target, along) + (perpendicular * swing + tremble) * freedom);
    }
    return points;
}

Engine::Wait LightningEffectRay::StepWait() const
{
    return Engine::Seconds(transitionTime / static_cast<float>(linkCount) / 2);
}

Engine::Routine LightningEffectRay::TransitionIn()
{
    for (int link = 1; link <= linkCount; link += 2) {
        endVertexToDraw = link;
        glowSize = GlowMaxSize * SmoothStep(link, linkCount);
        co_await StepWait();
    }
    // With ten links the loop stops at 9, so the full length and glow are set here.
    endVertexToDraw = linkCount;
    glowSize = GlowMaxSize;
}

Engine::Routine LightningEffectRay::TransitionOut()
{
    for (int link = 1; link <= linkCount; link += 2) {
        beginVertexToDraw = link;
        glowSize = GlowMaxSize * (1 - SmoothStep(link, linkCount));
        co_await StepWait();
    }
    Engine::Destroy(Owner());
}

void LightningStrike::Describe(Engine::Fields<LightningStrike>& fields)
{
    fields.Add("RayTemplate", &LightningStrike::rayTemplate);
    fields.Add("GlowQuad", &LightningStrike::glowQuad);
    fields.Add("GlowMaxSize", &LightningStrike::glowMaxSize);
    fields.Add("TransitionDuration", &LightningStrike::transitionDuration);
}

// The list is taken by value because the routine outlives the call, and the callers pass a local
// or a temporary. The effect is held by reference and must outlast the routine.
Engine::Routine LightningStrike::Run(ViewEffect& effect, ViewPieces targets, Engine::Color color)
{
    glowQuad->SetLocalScale(0);
    for (int step = 1; step <= GLOW_STEPS; ++step) {
        co_await GlowStep(step);
    }
    for (const PieceHandle& target : targets) {
        // A target may have gone while the glow swelled.
        if (target) {
            CreateRay(effect.Owner(), *target, color);
        }
    }
    effect.TriggerVisualEvent();

    co_await Engine::Seconds(effect.EffectDuration - 2 * transitionDuration);
    effect.Owner().Broadcast("KillMe");
    for (int step = GLOW_STEPS; step >= 1; --step) {
        co_await GlowStep(step);
    }
}

Engine::Wait LightningStrike::GlowStep(int step)
{
    glowSize = glowMaxSize * SmoothStep(step, GLOW_STEPS);
    // At 0.25 the four waits are 0.25, 0.125, 0.083 and 0.0625 seconds, so the glow swells faster
    // and faster and, with the steps reversed, fades more and more slowly.
    return Engine::Seconds(transitionDuration / static_cast<float>(step));
}

void LightningStrike::CreateRay(Engine::SceneObject& center, const ViewPiece& target, Engine::Color color) const
{
    const ObjectHandle object = Engine::Instantiate(rayTemplate, center);
    object->SetName("ray");
    if (const auto ray = object->Find<LightningEffectRay>()) {
        // The ray reads these in its first run, so they are set as soon as it is made.
        ray->Target = target.Owner().Position();
        ray->EffectColor = color;
        ray->GlowMaxSize = glowMaxSize;
    }
}

void LightningStrike::Pulse() const
{
    glowQuad->SetLocalScale(Pulsing(glowSize));
}

void LightningEffect::Describe(Engine::Fields<LightningEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("Strike", &LightningEffect::strike);
}

void LightningEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    darkness.Begin();
    const ViewPieces struck = Joined(Targets, EffectTargets);
    // The initiator is added here to be kept bright, not to be struck.
    LiftAboveDarkness(Joined(struck, {Initiator}));
    StartRoutine(strike.Run(*this, struck, EffectColor));
}

void HypercubeSwapEffect::Describe(Engine::Fields<HypercubeSwapEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("Strike", &HypercubeSwapEffect::strike);
    fields.Add("CameraShakeAmount", &HypercubeSwapEffect::cameraShakeAmount);
}

void HypercubeSwapEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    if (Instigator && Instigator->MatchDescriptors.size() == 1) {
        EffectColor = BoardProperties::Instance()->ColorFromDescriptor(Instigator->Color());
    }
    // Added before the lists are copied below, so that the swapped gem gets a bolt and is lifted
    // too. Both uses skip an empty handle.
    Targets.push_back(Instigator);
    StartRoutine(strike.Run(*this, Joined(Joined(Targets, IndestructibleTargets), EffectTargets), EffectColor));
    CameraController::Instance()->ShakeForSeconds(cameraShakeAmount, EffectDuration);
    LiftAboveDarkness(Joined(Targets, {Initiator}));
    darkness.Begin();
}

} // namespace Tessarine::View
