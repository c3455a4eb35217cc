/*
 * Feeds a limiter silence that jumps to a sine far above its ceiling, and checks that the peaks
 * come down without being flattened.
 */
#include "engine/sound/Limiter.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

namespace {

using Engine::Limiter;

TEST(Limiter, TurnsASuddenLoudToneDownWithoutCuttingItsCrests)
{
    std::vector<float> samples(2 * 4000);
    for (std::size_t pair = 1000; pair < 4000; ++pair) {
        samples[2 * pair] = 2.5f * std::sin(0.1f * static_cast<float>(pair - 1000));
    }
    Limiter().Process(samples);

    int atCeiling = 0;
    for (std::size_t left = 0; left < samples.size(); left += 2) {
        ASSERT_LT(std::abs(samples[left]), Limiter::CEILING + 0.01f);
        // A neighbour 0.1 radians from a crest is about 0.5 percent lower, so three samples
        // running at the ceiling mean a cut top.
        atCeiling = std::abs(samples[left]) > Limiter::CEILING - 0.001f ? atCeiling + 1 : 0;
        ASSERT_LE(atCeiling, 2) << "at pair " << left / 2;
    }
    EXPECT_GT(*std::ranges::max_element(samples), 0.85f);
}

} // namespace
