/*
 * Implements the colour, rectangle, interpolation and rotation helpers. They are pure functions
 * that share only a small tolerance, and they answer degenerate input, such as a zero vector or an
 * empty interval, with a fixed value instead of dividing by zero. Angles come in and go out in
 * degrees and are converted to radians just around the trigonometry.
 */
#include "engine/core/Math.h"

#include <charconv>
#include <cmath>
#include <cstdint>

namespace Engine {
namespace {

constexpr float TOLERANCE = 1e-5f;

template <class Vector>
Vector UnitOrZero(Vector vector)
{
    const float length = glm::length(vector);
    return length > TOLERANCE ? vector / length : Vector(0);
}

} // namespace

std::optional<Color> Color::FromHex(std::string_view text)
{
    const bool hasAlpha = text.size() == std::string_view("#rrggbbaa").size();
    if (!text.starts_with('#') || (!hasAlpha && text.size() != std::string_view("#rrggbb").size())) {
        return std::nullopt;
    }
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Parsing stops at the first character that is not a hex digit, so "#12g456" ends early and is
    // refused. Eight digits at most always fit the 32 bits.
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) {
        return std::nullopt;
    }
    if (!hasAlpha) {
        // Adds an opaque alpha as the lowest byte: "#ff8000" becomes 0xff8000ff, and both forms
        // then unpack alike.
        bits = bits << 8 | 0xff;
    }
    const auto channel = [bits](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
    return Color{channel(24), channel(16), channel(8), channel(0)};
}

bool Rect::Contains(Vec2 point) const
{
    // The left and lower edges belong to the rectangle, the right and upper ones do not.
    return point.x >= min.x && point.y >= min.y && point.x < Max().x && point.y < Max().y;
}

bool Rect::Overlaps(const Rect& other) const
{
    return other.Max().x > min.x && other.Max().y > min.y && other.min.x < Max().x && other.min.y < Max().y;
}

float InverseLerp(float from, float to, float value)
{
    // Also works for a falling interval: from 10 to 0, the value 2.5 gives -7.5 / -10 = 0.75.
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

float Repeat(float value, float length)
{
    // Rounding down makes negative values wrap upwards: -30 with length 360 gives -30 + 360 = 330.
    const float wrapped = value - std::floor(value / length) * length;
    // For a tiny negative value the sum can round to `length` itself, which is outside the range
    // and becomes 0.
    return wrapped >= 0 && wrapped < length ? wrapped : 0;
}

float MoveTowards(float from, float to, float maxStep)
{
    return std::abs(to - from) <= maxStep ? to : from + std::copysign(1.0f, to - from) * maxStep;
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxStep)
{
    const float distance = glm::distance(from, to);
    // The test for zero matters when maxStep is negative, as equal points would otherwise divide
    // by zero.
    return distance <= maxStep || distance == 0 ? to : from + (to - from) / distance * maxStep;
}

Vec2 Normalized(Vec2 vector)
{
    return UnitOrZero(vector);
}

Vec3 Normalized(Vec3 vector)
{
    return UnitOrZero(vector);
}

bool Approximately(Vec3 first, Vec3 second)
{
    return glm::distance(first, second) < TOLERANCE;
}

Quat FromEuler(Vec3 degrees)
{
    if (degrees.x == 0 && degrees.y == 0) {
        const float half = glm::radians(degrees.z) / 2;
        return {std::cos(half), 0, 0, std::sin(half)};
    }
    // The rightmost factor turns first, so this order is Z, X, Y; ToEuler relies on it.
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Vec3 ToEuler(Quat rotation)
{
    const glm::mat3 matrix = glm::mat3_cast(rotation);
    // GLM indexes by column, then row; for this turning order the element is minus the sine of X.
    // Rounding can push it just past 1, where asin would give not-a-number.
    const float sinPitch = std::clamp(-matrix[2][1], -1.0f, 1.0f);
    Vec3 radians{std::asin(sinPitch), 0, 0};
    if (std::abs(sinPitch) < 1 - TOLERANCE) {
        radians.y = std::atan2(matrix[2][0], matrix[2][2]);
        radians.z = std::atan2(matrix[0][1], matrix[1][1]);
    } else {
        // Looking straight up or down, Y and Z turn about the same axis.
        radians.y = std::atan2(-matrix[0][2], matrix[0][0]);
    }
    const Vec3 degrees = glm::degrees(radians);
    return {Repeat(degrees.x, 360), Repeat(degrees.y, 360), Repeat(degrees.z, 360)};
}

Quat AngleAxis(float degrees, Vec3 axis)
{
    const Vec3 unit = Normalized(axis);
    return unit == Vec3(0) ? NO_ROTATION : glm::angleAxis(glm::radians(degrees), unit);
}

Quat Slerp(Quat from, Quat to, float fraction)
{
    return glm::normalize(glm::slerp(from, to, Clamp01(fraction)));
}

float AngleOf(Vec2 direction)
{
    return glm::degrees(std::atan2(direction.y, direction.x));
}

} // namespace Engine
