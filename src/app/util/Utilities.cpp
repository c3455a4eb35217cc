/*
 * Computes a text hash and scales time spans. Neither keeps state, so equal inputs give equal
 * results.
 */
#include "app/util/Utilities.h"

#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine {

std::uint32_t Utilities::ToSDBM(std::string_view text, std::uint32_t hash)
{
    constexpr std::uint32_t MULTIPLIER = 65599;
    for (const char16_t unit : Engine::Text::ToUtf16(text)) {
        // Unsigned arithmetic wraps at 32 bits, which the hash relies on. From 0, "ab" gives 97,
        // then 97 * 65599 + 98 = 6363201.
        hash = hash * MULTIPLIER + unit;
    }
    return hash;
}

Engine::TimeSpan TimeSpanExtension::Multiply(Engine::TimeSpan span, int factor)
{
    return span * factor;
}

Engine::TimeSpan TimeSpanExtension::Multiply(Engine::TimeSpan span, double factor)
{
    return Engine::TimeSpan(Engine::Numbers::Saturate<std::int64_t>(static_cast<double>(span.Ticks()) * factor));
}

} // namespace Tessarine
