/*
 * Draws repeatable numbers: each call of NextBits adds a constant to a 64-bit state and scrambles
 * a copy of it, and the other methods cut their ranges from those bits.
 */
#include "engine/util/Random.h"

#include <algorithm>
#include <random>

namespace Engine {

uint64_t RandomGenerator::NextBits()
{
    // SplitMix64.
    state += 0x9E3779B97F4A7C15;
    uint64_t bits = state;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

int RandomGenerator::Range(int min, int max)
{
    if (min == max) {
        return min;
    }
    // A reversed range counts down: from 5 to 2 the width is -3 and the step 0 to 2, giving 5, 4
    // or 3. In 64 bits the difference of two ints cannot overflow.
    const int64_t width = int64_t{max} - min;
    const auto step = static_cast<int64_t>(NextBits() % static_cast<uint64_t>(std::abs(width)));
    return static_cast<int>(width > 0 ? min + step : min - step);
}

float RandomGenerator::Range(float min, float max)
{
    return std::clamp(min + (max - min) * Value(), std::min(min, max), std::max(min, max));
}

float RandomGenerator::Value()
{
    // A float holds 24 bits exactly, so nothing rounds before the division, and dividing by the
    // largest makes 1 reachable.
    constexpr uint64_t LARGEST = (1 << 24) - 1;
    return static_cast<float>(NextBits() & LARGEST) / LARGEST;
}

RandomGenerator& Random::Shared()
{
    static RandomGenerator generator(std::random_device{}());
    return generator;
}

} // namespace Engine
