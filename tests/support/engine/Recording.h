#pragma once

#include <string>
#include <vector>

namespace Testing {

/// A WAV file that the event player has written. Levels run from 0 to 1, times are in seconds.
class Recording {
public:
    enum class Side { Left, Right, Both };

    explicit Recording(const std::string& path);

    double Seconds() const;
    double Peak() const;
    /// The most samples in a row that one side stays at the same high level, as it does where a crest was cut off.
    int LongestFlatCrest() const;
    /// The root mean square of a stretch.
    double Loudness(double from, double to, Side side = Side::Both) const;
    /// How often a second the left side swings upwards through silence.
    double Frequency(double from, double to) const;

private:
    std::vector<double> samples;
};

} // namespace Testing
