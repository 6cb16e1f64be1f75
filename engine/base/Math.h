#pragma once
// Vectors, rotations and colours. x right, y up, z forward, left-handed; angles in degrees.
#include <cmath>
#include <cstdint>
#include <numbers>

#define GLM_FORCE_LEFT_HANDED
#define GLM_FORCE_XYZW_ONLY
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    static Color FromBytes(int r, int g, int b, int a = 255) { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

struct Area {  // an axis-aligned rectangle: lower left corner and size
    float x = 0, y = 0, width = 0, height = 0;
    bool Contains(Vec2 point) const {
        return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
    }
    bool Overlaps(const Area& other) const {
        return x < other.x + other.width && other.x < x + width && y < other.y + other.height && other.y < y + height;
    }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    bool operator==(const Area&) const = default;
};

constexpr float toRadians = std::numbers::pi_v<float> / 180.f;
constexpr float toDegrees = 180.f / std::numbers::pi_v<float>;
inline float Lerp(float from, float to, float share) { return from + (to - from) * share; }
inline Color Lerp(Color from, Color to, float share) {
    return {Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share), Lerp(from.a, to.a, share)};
}

// Of length 1; zero for what is too short to point anywhere.
inline Vec3 UnitOf(Vec3 v) {
    const float length = glm::length(v);
    return length > 0.00001f ? v / length : Vec3(0);
}
inline float GroundDistance(Vec3 a, Vec3 b) { return std::hypot(a.x - b.x, a.z - b.z); }  // heights left out
