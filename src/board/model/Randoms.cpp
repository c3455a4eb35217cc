/*
 * Draws pseudo-random numbers from a table of 55 entries, so that one seed gives one repeatable
 * sequence. Seed fills and stirs the table and sets two indexes; Sample moves both, subtracts one
 * entry from the other and stores the result, which the Range methods scale. A draw changes the
 * state, so adding, dropping or reordering one shifts those that follow.
 */
#include "board/model/Randoms.h"

#include "engine/util/Numbers.h"

#include <chrono>
#include <cstdlib>
#include <limits>
#include <stdexcept>

namespace Tessarine::Model {
namespace {

constexpr std::int32_t MODULUS = std::numeric_limits<std::int32_t>::max();
constexpr std::int32_t SEED_BASE = 161803398;
constexpr std::size_t LAG = 21;
constexpr int WARM_UP_PASSES = 4;

// Large seeds overflow here, and the sequence depends on their wrapping round.
std::int32_t Subtract(std::int32_t a, std::int32_t b)
{
    return Engine::Numbers::WrapSub(a, b);
}

std::int32_t NonNegative(std::int32_t value)
{
    return value < 0 ? value + MODULUS : value;
}

int TickCount()
{
    const auto uptime = std::chrono::steady_clock::now().time_since_epoch();
    return static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(uptime).count());
}

} // namespace

Randoms::Randoms() : Randoms(TickCount()) {}

Randoms::Randoms(int seed)
{
    Seed(seed);
}

void Randoms::Seed(int seed)
{
    // The smallest int has no positive counterpart for std::abs to return. Seeds 5 and -5 give the
    // same sequence.
    const std::int32_t magnitude = seed == std::numeric_limits<int>::min() ? MODULUS : std::abs(seed);
    std::int32_t previous = SEED_BASE - magnitude;
    std::int32_t next = 1;
    table[LAST_ENTRY] = previous;
    for (std::size_t i = 1; i < LAST_ENTRY; ++i) {
        // 21 and 55 share no factor, so entries 1 to 54 are each filled once, in the order 21, 42,
        // 8 and so on.
        std::int32_t& entry = table[LAG * i % LAST_ENTRY];
        entry = next;
        next = NonNegative(Subtract(previous, next));
        previous = entry;
    }

    constexpr std::size_t WARM_UP_LAG = 30;
    for (int pass = 0; pass < WARM_UP_PASSES; ++pass) {
        for (std::size_t i = 1; i <= LAST_ENTRY; ++i) {
            // Works in place, so the order counts: at i = 25 the partner is entry 1, already
            // changed in this pass.
            table[i] = NonNegative(Subtract(table[i], table[1 + (i + WARM_UP_LAG) % LAST_ENTRY]));
        }
    }
    minuend = 0;
    subtrahend = LAG;
}

float Randoms::Range(float min, float max)
{
    const float width = max - min;
    return static_cast<float>(Sample() * static_cast<double>(width) + static_cast<double>(min));
}

int Randoms::Range(int min, int maxPlusOne)
{
    if (min > maxPlusOne) {
        throw std::invalid_argument("the range's minimum is above its maximum");
    }
    // The difference could overflow an int. Equal bounds still use up a draw.
    const double width = static_cast<double>(maxPlusOne) - static_cast<double>(min);
    return static_cast<int>(static_cast<std::int64_t>(Sample() * width) + min);
}

double Randoms::Sample()
{
    minuend = minuend % LAST_ENTRY + 1;
    subtrahend = subtrahend % LAST_ENTRY + 1;
    const std::int32_t difference = Subtract(table[minuend], table[subtrahend]);
    // Keeps the sample below 1, so that the integer Range cannot reach maxPlusOne.
    table[minuend] = difference == MODULUS ? MODULUS - 1 : NonNegative(difference);
    return table[minuend] * (1.0 / MODULUS);
}

} // namespace Tessarine::Model
