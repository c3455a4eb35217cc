#pragma once

#include <cstdint>

namespace Engine {

/// A seedable stream of random numbers that is the same on every machine. Not for secrets: see Crypto::RandomBytes.
class RandomGenerator {
public:
    explicit RandomGenerator(uint64_t seed) : state(seed) {}

    uint64_t NextBits();
    /// From min up to but not including max; min when the two are equal.
    int Range(int min, int max);
    /// From min to max, both included.
    float Range(float min, float max);
    /// From 0 to 1, both included.
    float Value();

private:
    uint64_t state;
};

/// The engine's shared generator, for the main thread. It differs from run to run until it is given a seed.
class Random {
public:
    static RandomGenerator& Shared();
    static void Seed(uint64_t seed) { Shared() = RandomGenerator(seed); }

    /// From min up to but not including max; min when the two are equal.
    static int Range(int min, int max) { return Shared().Range(min, max); }
    /// From min to max, both included.
    static float Range(float min, float max) { return Shared().Range(min, max); }
    /// From 0 to 1, both included.
    static float Value() { return Shared().Value(); }
};

} // namespace Engine
