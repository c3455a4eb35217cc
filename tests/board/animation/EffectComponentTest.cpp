/*
 * Tries the parts that effects are built from: cutting a polygon into shards, shaking an object,
 * flying to a target, the push of a cannon shot, and sounds that follow particles. The tests put a
 * component on a bare scene object or load a template, step the time past the durations they set,
 * and read the state that results. Only the shot and the sounds boot the game first, and the
 * polygon needs no fixture at all.
 */
#include "audio/AudioParticleTracker.h"
#include "board/animation/effects/FireCannonProjectileEffect.h"
#include "board/animation/effects/ShardsEffect.h"
#include "board/animation/feedback/Flights.h"
#include "board/animation/feedback/ParticleCompanions.h"
#include "board/animation/feedback/ShakeShakeShake.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace Testing {
namespace {

using namespace Tessarine::View;
using Engine::Vec2;
using Engine::Vec3;
using testing::ElementsAre;

using EffectComponentTest = GameTest;

TEST(ShardPolygon, ACutMakesTwoSidesAndAMissLeavesItWhole)
{
    const ShardsEffect::Polygon square{{{-1, 1}, {1, 1}, {1, -1}, {-1, -1}}};
    // The cut runs down x = 0 and crosses the outline at (0, 1) and (0, -1). Both halves receive
    // these two points, and each keeps the winding of the square.
    const auto halves = square.Split({0, 2}, {0, -2});
    ASSERT_EQ(halves.size(), 2u);
    EXPECT_THAT(halves[0].vertices, ElementsAre(Vec2(-1, 1), Vec2(0, 1), Vec2(0, -1), Vec2(-1, -1)));
    EXPECT_THAT(halves[1].vertices, ElementsAre(Vec2(0, 1), Vec2(1, 1), Vec2(1, -1), Vec2(0, -1)));

    // This cut ends at the centre, so it crosses the top side only. One crossing cannot divide the
    // outline.
    const auto nicked = square.Split({0, 2}, {0, 0});
    ASSERT_EQ(nicked.size(), 1u);
    EXPECT_EQ(nicked[0].vertices, square.vertices);
}

TEST_F(EffectComponentTest, AShakeSwellsAndComesToRestAtTheOrigin)
{
    const ObjectHandle object = Engine::CreateObject("Shaken");
    const auto shake = ShakeShakeShake::Begin(object, 0.5f, 0.4f, 1);
    // Longer than the 0.4 seconds of the swell, so the full intensity must have been reached.
    StepSeconds(0.6);
    EXPECT_EQ(shake->ShakeIntensity, 0.5f);
    EXPECT_NE(object->LocalPosition(), Vec3(0));

    EXPECT_EQ(ShakeShakeShake::Stop(object, 0.4f), shake);
    StepSeconds(0.6);
    EXPECT_FALSE(shake->IsEnabled());
    // The comparison is exact: a shake that has ended may not leave even a small offset.
    EXPECT_EQ(object->LocalPosition(), Vec3(0));
    EXPECT_FALSE(ShakeShakeShake::Stop({}, 0.4f));
}

TEST_F(EffectComponentTest, FlightsLandOnTheirTargetsAndSayItOnce)
{
    const ObjectHandle target = Engine::CreateObject("Target");
    target->SetPosition({30, 40, 0});
    int landings = 0;

    const auto swoop = Engine::CreateObject("Swooper")->Add<SwoopToGameObject>();
    swoop->target = target;
    swoop->onSwoopComplete.Add(target.Get(), [&](ObjectHandle, ObjectHandle) { ++landings; });
    const auto flight = Engine::CreateObject("Flyer")->Add<FlyToTargetedObject>();
    flight->travelTimeToTarget = 0.75f;
    flight->Fire(target, [&](FlyToTargetedObject&) { ++landings; });

    StepSeconds(0.6);
    // The flight takes 0.75 seconds, so at 0.6 it is still under way. By 1.6 seconds both have
    // landed, and a callback that ran twice would push the count above 2.
    EXPECT_EQ(landings, 0);
    StepSeconds(1);
    EXPECT_EQ(landings, 2);
    EXPECT_EQ(swoop->Owner().Position(), target->Position());
    EXPECT_TRUE(Engine::Approximately(flight->Owner().Position(), target->Position()));
}

TEST_F(EffectComponentTest, AShotPushesWhatItHitsToAlternateSides)
{
    Boot();
    const auto shot = Engine::Instantiate(Engine::LoadTemplate<FireCannonProjectileEffect>("CannonShot"));
    shot->SetPrimaryEffect({0, -1, 0});
    EXPECT_TRUE(shot->Owner().FindChild("Down")->IsActiveSelf());
    EXPECT_FALSE(shot->Owner().FindChild("Up")->IsActiveSelf());
    // Each call of GetImpactForce flips the side, so these three lines depend on their order and
    // on calling it once apiece.
    EXPECT_GT(shot->GetImpactForce().x, 0);
    EXPECT_LT(shot->GetImpactForce().x, 0);
    EXPECT_GT(shot->GetImpactForce().x, 0);
}

TEST_F(EffectComponentTest, SoundsFollowParticlesAndGoBackToThePool)
{
    Boot();
    const ObjectHandle sparks = Engine::CreateObject("Sparks");
    const auto particles = sparks->Add<Engine::ParticleSystem>();
    particles->loop = true;
    particles->rate = 20;
    const auto sound = sparks->Add<AudioEventOnParticleEffect>();
    sound->AudioStartEvent = "PLAY_GEM_DESTROY_FLYBY";
    sound->UpdatePosition = true;
    sound->MaxSoundSources = 2;
    const auto sounding = [] {
        return Engine::Stage().FindAllInChildren<Kestro::Audio::AudioParticleTracker>().size();
    };

    EXPECT_TRUE(StepUntil([&] { return sounding() == 2; }, 1));
    // The particle system loops, so the sounds would not end by themselves here. They have to
    // leave the stage in the same call that destroys their source.
    Engine::DestroyNow(sparks);
    EXPECT_EQ(sounding(), 0u);
}

} // namespace
} // namespace Testing
