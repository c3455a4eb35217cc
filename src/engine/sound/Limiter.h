#pragma once

#include <array>
#include <cstddef>
#include <span>

namespace Engine {

/// Keeps stereo sound under a ceiling. It holds the sound back for 3 ms, so that it has turned it down before a
/// crest arrives and need not cut the crest flat.
class Limiter {
public:
    static constexpr float CEILING = 0.89f;

    /// Pairs of left and right samples.
    void Process(std::span<float> samples);

private:
    static constexpr std::size_t LOOK_AHEAD_PAIRS = 128;

    void Foresee(float peak);
    void MoveGain();

    std::array<float, 2 * LOOK_AHEAD_PAIRS> delayed{};
    std::size_t oldest = 0;
    float gain = 1;
    /// The gain that the loudest crest on its way needs, how fast to get there, and for how many pairs to stay.
    float target = 1;
    float fall = 0;
    std::size_t hold = 0;
};

} // namespace Engine
