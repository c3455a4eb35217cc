#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

namespace Tessarine::Model {

/// The source of every draw that must follow the level's seed.
class IRandoms {
public:
    virtual ~IRandoms() = default;

    virtual void Seed(int seed) = 0;
    /// A value from min up to max, which rounding to single precision can reach.
    virtual float Range(float min, float max) = 0;
    /// A value in [min, maxPlusOne); min when the two are equal. Throws std::invalid_argument when min is the larger.
    virtual int Range(int min, int maxPlusOne) = 0;
};

/// Knuth's subtractive generator. Seeded levels depend on every bit of it.
class Randoms final : public IRandoms {
public:
    /// Seeded from the system's millisecond tick count.
    Randoms();
    explicit Randoms(int seed);

    void Seed(int seed) override;
    float Range(float min, float max) override;
    int Range(int min, int maxPlusOne) override;

private:
    static constexpr std::size_t LAST_ENTRY = 55;

    double Sample();

    std::array<std::int32_t, LAST_ENTRY + 1> table{}; // entry 0 is not used
    std::size_t minuend = 0;
    std::size_t subtrahend = 0;
};

} // namespace Tessarine::Model
