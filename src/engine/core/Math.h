#pragma once

#include <algorithm>
#include <numbers>
#include <optional>
#include <string_view>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// X points right, Y up and Z away from the viewer. Angles are in degrees. GLM leaves a vector that is declared without
// a value uninitialised: write `Vec3 position{}`.
namespace Engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr float PI = std::numbers::pi_v<float>;
inline constexpr Quat NO_ROTATION{1, 0, 0, 0};

/// Channels from 0 to 1, not premultiplied. In data: "#rrggbb" or "#rrggbbaa".
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
    static std::optional<Color> FromHex(std::string_view text);

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr Color operator+(Color other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    constexpr Color operator-(Color other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
    constexpr Color operator*(Color other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    constexpr Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    bool operator==(const Color&) const = default;
};

/// An upright rectangle; `min` is its lower left corner.
struct Rect {
    Vec2 min{};
    Vec2 size{};

    static Rect FromCorners(Vec2 min, Vec2 max) { return {min, max - min}; }

    Vec2 Max() const { return min + size; }
    Vec2 Center() const { return min + size * 0.5f; }

    /// The point at these fractions of the width and height.
    Vec2 At(Vec2 fraction) const { return min + size * fraction; }

    bool Contains(Vec2 point) const;
    bool Overlaps(const Rect& other) const;
    bool operator==(const Rect&) const = default;
};

struct Ray {
    Vec3 origin{};
    Vec3 direction{0, 0, 1};

    Vec3 At(float distance) const { return origin + direction * distance; }
};

/// Not-a-number gives 0.
constexpr float Clamp01(float value)
{
    return value > 0 ? std::min(value, 1.0f) : 0.0f;
}

template <class T>
T LerpUnclamped(T from, T to, float fraction)
{
    return from + (to - from) * fraction;
}

template <class T>
T Lerp(T from, T to, float fraction)
{
    return LerpUnclamped(from, to, Clamp01(fraction));
}

/// Where `value` lies between the two, from 0 to 1; 0 when they are equal.
float InverseLerp(float from, float to, float value);

/// Wraps into [0, length).
float Repeat(float value, float length);

float MoveTowards(float from, float to, float maxStep);
Vec3 MoveTowards(Vec3 from, Vec3 to, float maxStep);

/// A vector of length 1, or zero for one too short to have a direction.
Vec2 Normalized(Vec2 vector);
Vec3 Normalized(Vec3 vector);

bool Approximately(Vec3 first, Vec3 second);

/// Turns about Z, then X, then Y.
Quat FromEuler(Vec3 degrees);

/// Each angle from 0 up to 360.
Vec3 ToEuler(Quat rotation);

Quat AngleAxis(float degrees, Vec3 axis);
Quat Slerp(Quat from, Quat to, float fraction);

/// Anticlockwise from the X axis, from -180 to 180.
float AngleOf(Vec2 direction);

} // namespace Engine
