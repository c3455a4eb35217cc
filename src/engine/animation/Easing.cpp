/*
 * Turns the passed share of a motion's time into its progress. Evaluate settles the special eases
 * and the exact ends first, then derives a family and a form from the position in Ease. The order
 * of Ease, FAMILIES and Form must therefore agree.
 */
#include "engine/animation/Easing.h"

#include <array>
#include <cmath>

#include "engine/core/Math.h"

namespace Engine {
namespace {

float InBack(float t)
{
    constexpr float OVERSHOOT = 1.70158f;
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}

float InElastic(float t)
{
    constexpr float PERIOD = 0.3f;
    return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * PI / PERIOD);
}

/// Four arcs, each a quarter as high as the one after it.
float InBounce(float t)
{
    constexpr float SPAN = 2.75f;
    const float time = (1 - t) * SPAN;
    const auto arc = [time](float middle, float height) { return height - (time - middle) * (time - middle); };
    // Outside its own stretch an arc is negative, so the largest value is the right one: t = 0.5
    // gives time 1.375, where the second arc yields about 0.234.
    return std::max({arc(0, 1), arc(1.5f, 1.0f / 4), arc(2.25f, 1.0f / 16), arc(2.625f, 1.0f / 64)});
}

float Punch(float t)
{
    constexpr float SWINGS = 2;
    constexpr float FIRST_PEAK = 0.78f;
    // Dividing by the height of the first swing brings that swing to about 1.
    return std::sin(t * SWINGS * 2 * PI) * (1 - t) * (1 - t) / FIRST_PEAK;
}

/// The "In" form of each family, in the order of Ease. The other two forms are mirrored from it.
constexpr std::array<float (*)(float), 10> FAMILIES{
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return 1 - std::cos(t * PI / 2); },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    InBack,
    InElastic,
    InBounce,
};

enum Form { In, Out, InOut, FORM_COUNT };

} // namespace

float Evaluate(Ease ease, float fraction)
{
    const float t = Clamp01(fraction);
    // Comes before the test for the ends, because a punch is back at 0 when t is 1.
    if (ease == Ease::Punch) {
        return Punch(t);
    }
    if (ease == Ease::Linear || t == 0 || t == 1) {
        return t;
    }
    if (ease == Ease::Step) {
        return 0;
    }
    // InOutCubic has index 5: 5 / 3 picks family 1, the cubic one, and 5 % 3 picks form 2, InOut.
    const int index = static_cast<int>(ease) - static_cast<int>(Ease::InQuad);
    const auto easeIn = FAMILIES.at(index / FORM_COUNT);
    switch (index % FORM_COUNT) {
    case In:
        return easeIn(t);
    case Out:
        return 1 - easeIn(1 - t);
    default:
        return t < 0.5f ? easeIn(2 * t) / 2 : 1 - easeIn(2 - 2 * t) / 2;
    }
}

} // namespace Engine
