/*
 * Builds emitters from JSON recipes, steps the world by frames or seconds and checks how many
 * particles live and where they are. The expected values follow from simple motion and lifetimes,
 * with tolerances for the frame in which a particle is born. Each test sets its own recipe through
 * Emitter or Build and reads the particles back from the component.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/scene/Time.h"
#include "engine/util/Random.h"
#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

class ParticleSystemTest : public Testing::EngineTest {
protected:
    static Handle<ParticleSystem> Emitter(std::string_view recipe)
    {
        // Doubled braces are literal in a format string, so the recipe ends up inside
        // {"ParticleSystem": {...}}.
        return Build(fmt::format(R"({{"ParticleSystem": {{{}}}}})", recipe))->Find<ParticleSystem>();
    }
};

TEST_F(ParticleSystemTest, ABurstWaitsForItsDelayDiesOutAndComesAgainOnActivation)
{
    const auto system = Emitter(R"("burst": 12, "delay": 0.5, "duration": 0.1, "lifetime": [0.8, 1])");
    StepSeconds(0.45);
    EXPECT_EQ(system->ParticleCount(), 0);
    EXPECT_TRUE(system->IsPlaying());
    StepSeconds(0.55);
    ASSERT_EQ(system->ParticleCount(), 12);
    // The burst came at 0.5 and it is now 1.0, so lives of 0.8 to 1 have 0.3 to 0.5 left.
    EXPECT_NEAR(system->Particles()[0].RemainingLife(), 0.4f, 0.13f);
    // At 1.6 seconds even the longest life has ended, at 0.5 + 1.
    StepSeconds(0.6);
    EXPECT_FALSE(system->IsPlaying());

    system->Owner().SetActive(false);
    system->Owner().SetActive(true);
    system->delay = 0;
    Step();
    EXPECT_EQ(system->ParticleCount(), 12);
}

TEST_F(ParticleSystemTest, ARateKeepsASteadyCountUntilStoppedWithTheChildren)
{
    const auto object = Build(R"({"ParticleSystem": {"rate": 30, "loop": true, "prewarm": true},
        "children": {"Child": {"ParticleSystem": {"rate": 500, "loop": true, "maxParticles": 40}}}})");
    const auto systems = object->FindAllInChildren<ParticleSystem>();
    Step();
    // Prewarming makes the first frame look as if the emitter had been running for long.
    EXPECT_NEAR(systems[0]->ParticleCount(), 30, 2);
    StepSeconds(2.5);
    EXPECT_NEAR(systems[0]->ParticleCount(), 30, 2);
    // The rate of 500 would give far more, so the child stays at its maxParticles.
    EXPECT_EQ(systems[1]->ParticleCount(), 40);

    systems[0]->Stop();
    Step();
    // Stopping ends only the emission; particles already born live on until their time is up. The
    // child is stopped through its parent.
    EXPECT_GT(systems[0]->ParticleCount(), 0);
    StepSeconds(1.1);
    EXPECT_EQ(systems[0]->ParticleCount() + systems[1]->ParticleCount(), 0);
}

TEST_F(ParticleSystemTest, PausingOrStoppedTimeFreezesParticles)
{
    const auto system = Emitter(R"("burst": 1, "speed": 1, "direction": 0, "spread": 0, "lifetime": 9)");
    Step();
    system->Pause();
    StepSeconds(1);
    system->Play();
    Time::SetScale(0);
    Step(30);
    Time::SetScale(1);
    Step(60);
    ASSERT_EQ(system->ParticleCount(), 1);
    // Only the frames with running time count: the 60 at the end move the particle by 1 at speed
    // 1, and the birth frame fits into the tolerance.
    EXPECT_NEAR(system->Particles()[0].position.x, 1, 0.02f);
}

TEST_F(ParticleSystemTest, GravityPullsDownInTheWorldAtTheEmittersScale)
{
    for (const bool worldSpace : {false, true}) {
        const auto system = Emitter(R"("burst": 1, "gravity": 2, "lifetime": 9)");
        system->worldSpace = worldSpace;
        system->Owner().SetLocalScale(100);
        system->Owner().SetLocalEuler({0, 0, 90});
        Step(61);
        const Vec3 position = system->WorldPositionOf(system->Particles()[0]);
        EXPECT_NEAR(position.x, 0, 0.01f);
        // After about a second the fall is half of 2, which is 1, times the scale of 100. The turn
        // by 90 degrees would send it sideways if gravity followed the emitter.
        EXPECT_NEAR(position.y, -100, 3);
    }
}

TEST_F(ParticleSystemTest, ATrailIsEvenAndStartsWhereItsMakerPutIt)
{
    const auto system = Emitter(R"("ratePerUnit": 2, "worldSpace": true, "loop": true)");
    // Moved before the first step, so the way from the origin to 10 leaves no particles. The next
    // 2 units at 2 per unit leave four, half a unit apart.
    system->Owner().SetPosition({10, 0, 0});
    Step();
    system->Owner().SetPosition({12, 0, 0});
    Step();
    std::vector<float> places;
    for (const Particle& particle : system->Particles()) {
        places.push_back(system->WorldPositionOf(particle).x);
    }
    EXPECT_THAT(places, testing::ElementsAre(10.5f, 11, 11.5f, 12));
}

TEST_F(ParticleSystemTest, LeavesTheGamesRandomNumbersAlone)
{
    Random::Seed(7);
    Emitter(R"("burst": 20, "speed": [1, 2])");
    Step(5);
    // The first value after seeding must still be unused, so emitters have to draw from another
    // generator.
    EXPECT_EQ(Random::Value(), RandomGenerator(7).Value());
}

} // namespace
} // namespace Engine
