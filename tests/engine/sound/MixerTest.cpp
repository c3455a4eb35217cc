/*
 * Plays one long organ note through a mixer and pauses it, looking for clicks by measuring the
 * largest jump between neighbouring samples. Each Render call continues where the last one
 * stopped, so the order of the calls is the timeline of the test.
 */
#include "engine/sound/Mixer.h"

#include "engine/io/Settings.h"
#include "support/engine/EngineTest.h"

#include <cmath>

namespace Engine {
namespace {

class MixerTest : public Testing::EngineTest {
protected:
    std::vector<float> Render(double seconds)
    {
        std::vector<float> samples(2 * static_cast<std::size_t>(seconds * Sampler::SAMPLE_RATE));
        mixer.Render(samples);
        return samples;
    }

    static float LargestStep(const std::vector<float>& samples)
    {
        float largest = 0;
        for (std::size_t left = 2; left < samples.size(); left += 2) {
            // Left and right samples alternate, so the previous sample of the same channel is two
            // places back.
            largest = std::max(largest, std::abs(samples[left] - samples[left - 2]));
        }
        return largest;
    }

    Mixer mixer;
};

TEST_F(MixerTest, APauseFadesTheSoundAndHoldsItsTime)
{
    constexpr int ORGAN = 19;
    mixer.LoadInstruments(Settings::Get("sound.font"));
    mixer.SetBusGain(SoundBus::SFX, 1);
    mixer.Schedule({.instrument = {.program = ORGAN}, .end = 10, .key = 60, .velocity = 100});
    Render(1);
    // The first second is rendered and dropped, so that the note's onset does not raise the
    // yardstick for the later steps.
    const float usualStep = LargestStep(Render(0.5));
    ASSERT_GT(usualStep, 0);

    mixer.SetPaused(true);
    const std::vector<float> fading = Render(0.1);
    EXPECT_LE(LargestStep(fading), 1.1f * usualStep);
    EXPECT_EQ(fading.back(), 0);
    const double pausedAt = mixer.Now();
    // A largest step of 0 after a fade that ended on 0 means silence throughout.
    EXPECT_EQ(LargestStep(Render(1)), 0);
    EXPECT_EQ(mixer.Now(), pausedAt);

    mixer.SetPaused(false);
    std::vector<float> returning = Render(0.5);
    EXPECT_LE(LargestStep(returning), 1.1f * usualStep);
    EXPECT_GT(LargestStep(returning), 0.5f * usualStep);
}

} // namespace
} // namespace Engine
