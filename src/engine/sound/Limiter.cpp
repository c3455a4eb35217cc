#include "engine/sound/Limiter.h"

#include "engine/sound/Sampler.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// The share of the way back to full volume that the gain moves with each pair of samples.
constexpr float RECOVERY = 1.0f / (0.25f * Sampler::SAMPLE_RATE);
/// A crest this high would be over the ceiling if the gain recovered while it is on its way.
constexpr float NEAR_CEILING = 0.8f * Limiter::CEILING;

} // namespace

void Limiter::Process(std::span<float> samples)
{
    for (std::size_t left = 0; left < samples.size(); left += 2) {
        Foresee(std::max(std::abs(samples[left]), std::abs(samples[left + 1])));
        MoveGain();
        for (const std::size_t index : {left, left + 1}) {
            samples[index] = gain * std::exchange(delayed[oldest], samples[index]);
            oldest = (oldest + 1) % delayed.size();
        }
    }
}

void Limiter::Foresee(float peak)
{
    if (peak * target > CEILING) {
        target = CEILING / peak;
        fall = std::max(fall, (gain - target) / LOOK_AHEAD_PAIRS);
    }
    if (peak * target > NEAR_CEILING) {
        hold = 2 * LOOK_AHEAD_PAIRS;
    }
}

void Limiter::MoveGain()
{
    if (hold > 0) {
        --hold;
    } else {
        target += (1 - target) * RECOVERY;
        fall = 0;
    }
    gain = std::max(target, gain - fall);
}

} // namespace Engine
