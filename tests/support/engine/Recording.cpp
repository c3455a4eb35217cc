/*
 * Decodes 16-bit stereo samples into levels once, and measures them on request. Left samples lie
 * at even indexes and right ones at odd, which the index arithmetic below relies on.
 */
#include "support/engine/Recording.h"

#include "engine/io/Files.h"
#include "engine/sound/Sampler.h"

#include <algorithm>
#include <cmath>

namespace Testing {

namespace {

/// Of the left sample at that time.
size_t IndexAt(double time)
{
    // The cast comes before the doubling, so the index is always even and never lands on the right
    // side.
    return 2 * static_cast<size_t>(time * Engine::Sampler::SAMPLE_RATE);
}

} // namespace

Recording::Recording(const std::string& path)
{
    constexpr size_t HEADER_BYTES = 44;
    const std::string bytes = Engine::Files::Read(path).value();
    for (size_t index = HEADER_BYTES; index + 1 < bytes.size(); index += 2) {
        // The low byte comes first and only the high one carries the sign: bytes 00 C0 give -64 *
        // 256 = -16384, and so -0.5.
        const int high = static_cast<signed char>(bytes[index + 1]);
        samples.push_back((high * 256 + static_cast<unsigned char>(bytes[index])) / 32768.0);
    }
}

double Recording::Seconds() const
{
    return static_cast<double>(samples.size() / 2) / Engine::Sampler::SAMPLE_RATE;
}

double Recording::Peak() const
{
    const auto [least, most] = std::ranges::minmax(samples);
    return std::max(-least, most);
}

int Recording::LongestFlatCrest() const
{
    constexpr double HIGH = 0.8;
    int longest = 0;
    std::array<int, 2> runs{};
    for (std::size_t index = runs.size(); index < samples.size(); ++index) {
        int& run = runs[index % 2];
        // Each side has its own run, compared two indexes back. After a 0.5, three samples of 0.9
        // count 1, 2, 3.
        run = std::abs(samples[index]) > HIGH && samples[index] == samples[index - 2] ? run + 1 : 1;
        longest = std::max(longest, run);
    }
    return longest;
}

double Recording::Loudness(double from, double to, Side side) const
{
    double sum = 0;
    int count = 0;
    for (size_t index = IndexAt(from); index < IndexAt(to); ++index) {
        if (side == Side::Both || (side == Side::Right) == (index % 2 == 1)) {
            sum += samples.at(index) * samples.at(index);
            ++count;
        }
    }
    return std::sqrt(sum / count);
}

double Recording::Frequency(double from, double to) const
{
    int swings = 0;
    for (size_t index = IndexAt(from) + 2; index < IndexAt(to); index += 2) {
        // One upward swing per period: 220 of them in half a second make 440.
        swings += samples.at(index - 2) < 0 && samples[index] >= 0;
    }
    return swings / (to - from);
}

} // namespace Testing
