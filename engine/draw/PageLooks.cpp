// Shaders that images of pages can take by their material.
#include "engine/draw/Painter.h"

namespace {
using Kind = MaterialProperty::Kind;

// Burns away from its corners to its middle: _BurnRadius 3 leaves all of it, 0 nothing. _MetalFade adds a shine.
[[maybe_unused]] const bool burn =
    Painter::AddLook({"Burn", {{"_BurnRadius", Kind::Float, Vec4(3)}, {"_MetalFade", Kind::Float}}}, R"(
uniform float _BurnRadius, _MetalFade;
float Speck(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453); }
float Noise(vec2 at) {
    vec2 cell = floor(at), part = smoothstep(0.0, 1.0, fract(at));
    float low = mix(Speck(cell), Speck(cell + vec2(1, 0)), part.x);
    float high = mix(Speck(cell + vec2(0, 1)), Speck(cell + vec2(1, 1)), part.x);
    return mix(low, high, part.y);
}
vec4 Look(vec4 color, vec2 share) {
    float away = length(share - 0.5) * 1.4142 + (Noise(share * 14.0) - 0.5) * 0.24;
    float rest = mix(-0.13, 1.13, _BurnRadius / 3.0) - away;
    if (rest < 0.0) return vec4(0);
    float glow = _BurnRadius < 3.0 ? smoothstep(0.14, 0.0, rest) : 0.0;
    float shine = _MetalFade * smoothstep(0.25, 0.0, abs(share.x + share.y * 0.5 - 0.75));
    return vec4(mix(color.rgb, vec3(1.0, 0.5, 0.12) * color.a, glow) + shine * color.a, color.a);
}
)");

// Leaves out a rounded rectangle. _Center is its middle, seen from that of the image; _Sizes holds its size and then
// the image's.
[[maybe_unused]] const bool hole = Painter::AddLook({"Hole", {{"_Center", Kind::Color}, {"_Sizes", Kind::Color}}}, R"(
uniform vec4 _Center, _Sizes;
vec4 Look(vec4 color, vec2 share) {
    const float corner = 20.0;
    vec2 beyond = abs((share - 0.5) * _Sizes.zw - _Center.xy) - _Sizes.xy * 0.5 + corner;
    float away = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - corner;
    return color * smoothstep(-4.0, 6.0, away);
}
)");
}  // namespace
