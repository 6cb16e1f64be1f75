/*
 * Holds the shader sources for figures, effects, marks and sky, and builds variants of them on
 * demand. The looks and their properties are registered while statics are initialised. Get looks a
 * variant up by look, use and needs, and lets Make build it if it is not there yet. Make turns the
 * request into defines and picks the sources; Prepare asks Get for the likely variants ahead of
 * drawing. Figure shaders square colours to get amounts of light and take the square root at the
 * end, so new colours there must follow the same path.
 */
#include "engine/draw/WorldShaders.h"

#include <map>

#include "engine/base/Format.h"
#include "engine/draw/Material.h"

namespace {
using Kind = MaterialProperty::Kind;

// The chain exists for the calls in it: && stops at the first AddLook that returns false, and the
// looks after it would stay unregistered. The names of the looks are compared as text in
// DefinesOfFigure, Make and Prepare, and the property names match uniforms in the sources, so a
// renaming must reach all of them. Defaults matter too: a Mark with _Sector left at 0 is a full
// disc whatever its _Angle says.
const bool looksKnown =
    // Lit figures and scenery.
    Material::AddLook({"Model", {{"_Color", Kind::Color, Vec4(1)}, {"_MainTex", Kind::Picture}}, 2000}) &&
    // The same for what stands around: it opens up where it hides what the camera watches.
    Material::AddLook({"Scenery", {{"_Color", Kind::Color, Vec4(1)}, {"_MainTex", Kind::Picture}}, 2000}) &&
    // Its first texture coordinate is the distance from the edge of the nearest path.
    Material::AddLook({"Ground",
                       {{"_Color", Kind::Color, Vec4(1)}, {"_PathColor", Kind::Color, Vec4(0.86f, 0.74f, 0.51f, 1)}},
                       1000}) &&
    // The ground under slabs, whatever its own colours. With _Rings 1 they lie round the middle; _Steps shades each
    // row like a step; _Growth is the share that is overgrown.
    Material::AddLook({"Paving",
                       {{"_Color", Kind::Color, Vec4(1)},
                        {"_StoneColor", Kind::Color, Vec4(0.6f, 0.6f, 0.6f, 1)},
                        {"_PathColor", Kind::Color, Vec4(0.7f, 0.7f, 0.7f, 1)},
                        {"_GrowthColor", Kind::Color, Vec4(0.4f, 0.6f, 0.3f, 1)},
                        {"_Length", Kind::Float, Vec4(2)},
                        {"_Width", Kind::Float, Vec4(1)},
                        {"_Rings", Kind::Float},
                        {"_Steps", Kind::Float},
                        {"_Growth", Kind::Float}},
                       1000}) &&
    // Its first texture coordinate is the distance from the shore, below 0 beyond it.
    Material::AddLook({"Water",
                       {{"_Color", Kind::Color, Vec4(0.20f, 0.56f, 0.72f, 1)},
                        {"_ShoreColor", Kind::Color, Vec4(0.48f, 0.82f, 0.80f, 1)}},
                       1200}) &&
    // Unlit quads: sprites, particles, trails, lines and texts.
    Material::AddLook({"Effect", {{"_TintColor", Kind::Color, Vec4(1)}, {"_MainTex", Kind::Picture}}, 3000}) &&
    // Marks on the ground: a disc that can be cut to a sector of _Angle degrees, or a rectangle, filling up by
    // _Duration.
    Material::AddLook({"Mark",
                       {{"_Color", Kind::Color, Vec4(1, 0.25f, 0.15f, 0.7f)},
                        {"_Sector", Kind::Float},
                        {"_Angle", Kind::Float, Vec4(360)},
                        {"_Duration", Kind::Float},
                        {"_Square", Kind::Float}},
                       1500}) &&
    // The same with other measures: _Expand is the sector's share of the circle, _Fill how far it is filled.
    Material::AddLook({"MarkRing",
                       {{"_Color", Kind::Color, Vec4(1, 0.25f, 0.15f, 0.7f)},
                        {"_Expand", Kind::Float, Vec4(1)},
                        {"_Fill", Kind::Float},
                        {"_Square", Kind::Float}},
                       1500}) &&
    Material::AddLook({"Sky",
                       {{"_TopColor", Kind::Color, Vec4(0.25f, 0.5f, 0.85f, 1)},
                        {"_LowColor", Kind::Color, Vec4(0.85f, 0.9f, 0.95f, 1)},
                        {"_SunColor", Kind::Color, Vec4(1, 0.9f, 0.7f, 1)},
                        {"_Clouds", Kind::Float, Vec4(0.5f)},
                        {"_Stars", Kind::Float}},
                       2400});

constexpr std::string_view figureVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 normalGlow;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec4 joints;
layout(location = 4) in vec2 uv;
layout(location = 5) in vec4 rowX;
layout(location = 6) in vec4 rowY;
layout(location = 7) in vec4 rowZ;
layout(location = 8) in vec4 tint;
layout(location = 9) in vec4 shine;
uniform mat4 camera;
uniform highp sampler2D poses;
uniform float time;

vec4 Texel(int at) { return texelFetch(poses, ivec2(at & 255, at >> 8), 0); }

void Follow(float joint, float share, vec3 normal, inout vec3 at, inout vec3 way) {
    int first = int(shine.w) + int(joint) * 3;
    vec4 x = Texel(first), y = Texel(first + 1), z = Texel(first + 2), point = vec4(place, 1.0);
    at += share * vec3(dot(x, point), dot(y, point), dot(z, point));
    way += share * vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
}

void Stand(out vec3 at, out vec3 way) {
    vec3 rest = (normalGlow.xyz * 255.0 - 128.0) / 127.0;
    at = place;
    way = rest;
#ifdef JOINTS
    if (shine.w >= 0.0) {
        at = way = vec3(0.0);
        float second = joints.z / 255.0;
        Follow(joints.x, 1.0 - second, rest, at, way);
        if (second > 0.0) Follow(joints.y, second, rest, at, way);
    }
#endif
    vec4 point = vec4(at, 1.0);
    at = vec3(dot(rowX, point), dot(rowY, point), dot(rowZ, point));
    way = normalize(vec3(dot(rowX.xyz, way), dot(rowY.xyz, way), dot(rowZ.xyz, way)));
    float wind = joints.w / 255.0;
    at.xz += wind * 0.12 * vec2(sin(time * 1.7 + at.x * 0.6 + at.z * 0.4), sin(time * 1.3 + at.z * 0.7));
}

#ifdef SHADOW
#ifdef DOTS
out float cover;
#endif
void main() {
    vec3 at, way;
    Stand(at, way);
#ifdef DOTS
    cover = tint.a;
#endif
    gl_Position = camera * vec4(at, 1.0);
}
#else
uniform vec3 eye, toSun, above, below;
uniform vec2 fog;
uniform mat4 shadowCamera;
uniform float shadowTexel;
uniform vec4 _Color, _MainTex_ST;
out vec4 color;
out vec3 around, inShadow;
out vec2 atTexture, sunFog;
out vec3 own;
#ifdef PAINTED
out vec2 onGround;
#endif
#ifdef OPENS
out vec3 inWorld;
out float lift;
#endif
void main() {
    vec3 at, way;
    Stand(at, way);
#ifdef OPENS
    inWorld = at;
    lift = place.y;
#endif
    gl_Position = camera * vec4(at, 1.0);
    vec3 toEye = eye - at;
    float distance = length(toEye);
    toEye /= distance;
    vec4 surface = paint * vec4(_Color.rgb, 1.0) * vec4(tint.rgb, 1.0);
    color = vec4(surface.rgb * surface.rgb, tint.a * _Color.a);
    float open = paint.a * (0.35 + 0.65 * paint.a);
    around = mix(below, above, way.y * 0.5 + 0.5) * open;
    // Light from behind along the outline lifts figures off the ground.
    float rim = pow(1.0 - max(dot(way, toEye), 0.0), 3.0) * (0.35 + 0.65 * max(way.y, 0.0));
    around += above * rim * RIM * open;
    own = color.rgb * normalGlow.a * 0.9 + shine.rgb;
    sunFog = vec2(max(dot(way, toSun), 0.0), clamp((distance - fog.x) * fog.y, 0.0, 1.0));
#ifdef PAINTED
    atTexture = uv;
    onGround = at.xz;
#else
    atTexture = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
    vec4 shadowed = shadowCamera * vec4(at + way * shadowTexel * 1.5, 1.0);
    inShadow = shadowed.xyz * 0.5 + 0.5;
}
#endif
)";

// LeaveOut numbers the pixels of each 4 by 4 block from 0 to 15: a cover of 0.5 keeps 0 to 7, and
// 0 keeps none. Opening never goes below 0.18, which still leaves 3 of 16 pixels of solid scenery.
// Shadows fade out over the last 15 percent towards the border of the map, so no edge shows there.
// Round paving gets a whole number of slabs in each ring, or the pattern would break where the
// angle wraps: row 2 with width 1 and length 2 gives 9.42, cut to 9. Fog is mixed in after the
// square root, so fogColor is a colour as on the screen.
constexpr std::string_view figureFragment = R"(
// Parts of see-through figures are left out in a fixed pattern: they need no sorting.
void LeaveOut(float cover) {
    if (cover > 0.99) return;
    ivec2 at = ivec2(gl_FragCoord.xy) & 3;
    int pattern = ((at.x ^ at.y) & 1) * 8 + (at.y & 1) * 4 + (((at.x ^ at.y) >> 1) & 1) * 2 + (at.y >> 1);
    if (cover * 16.0 < float(pattern) + 0.5) discard;
}
#ifdef SHADOW
#ifdef DOTS
in float cover;
void main() { LeaveOut(cover); }
#else
void main() {}
#endif
#else
in vec4 color;
in vec3 around, inShadow;
in vec2 atTexture, sunFog;
in vec3 own;
uniform sampler2D _MainTex;
uniform highp sampler2DShadow shadowMap;
uniform vec3 sun, fogColor;
uniform vec2 shadowStep;  // of a texel, and how dark shadows are
out vec4 result;

float Tap(float x, float y) { return texture(shadowMap, inShadow + vec3(vec2(x, y) * shadowStep.x, 0.0)); }

// Each tap blends four texels. The ground shows the edges of shadows most, and gets the softest.
float Lit() {
    vec2 edge = abs(inShadow.xy * 2.0 - 1.0);
    float inside = 1.0 - smoothstep(0.85, 1.0, max(edge.x, edge.y));
#if defined(PAINTED) && !defined(WATER)
    float lit = (Tap(-0.9, -0.4) + Tap(0.4, -0.9) + Tap(0.9, 0.4) + Tap(-0.4, 0.9)) / 4.0;
#else
    float lit = (Tap(-0.5, -0.5) + Tap(0.5, 0.5)) / 2.0;
#endif
    return 1.0 - (1.0 - lit) * shadowStep.y * inside;
}

#ifdef PAINTED
uniform vec4 _PathColor, _ShoreColor;
uniform float time;
in vec2 onGround;
float Hash(vec2 p) {
    p = fract(p * vec2(0.1031, 0.1137));
    p += dot(p, p.yx + 33.33);
    return fract((p.x + p.y) * p.x * 7.3);
}
float Noise(vec2 p) {
    vec2 cell = floor(p), part = fract(p);
    part = part * part * (3.0 - 2.0 * part);
    return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), part.x),
               mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), part.x), part.y);
}
#ifdef WATER
// Rings that run to the shore, and glints that come and go.
vec3 Paint() {
    if (atTexture.x < 0.0) discard;
    float slow = Noise(onGround * 0.7 + time * 0.12), fast = Noise(onGround * 2.6 - time * vec2(0.35, 0.22) + slow);
    float deep = smoothstep(0.1, 1.6, atTexture.x + (slow - 0.5) * 0.6);
    vec3 water = mix(_ShoreColor.rgb * _ShoreColor.rgb, color.rgb, deep);
    float ring = fract(atTexture.x * 1.1 + time * 0.22 + slow * 0.5);
    float foam = smoothstep(0.80, 0.86, ring) * (1.0 - smoothstep(0.15, 0.9, atTexture.x));
    foam = max(foam, 1.0 - smoothstep(0.03, 0.10, atTexture.x + (fast - 0.5) * 0.12));
    water += 0.55 * _ShoreColor.rgb * _ShoreColor.rgb * smoothstep(0.74, 0.80, fast) * deep;
    return mix(water, vec3(0.92), foam * 0.8);
}
#elif defined(PAVED)
uniform vec4 _StoneColor, _GrowthColor;
uniform float _Length, _Width, _Rings, _Steps, _Growth;
vec3 Paint() {
    float across = mix(onGround.y, length(onGround), _Rings) / _Width, row = floor(across);
    float inRing = floor((abs(row) + 1.0) * _Width * 6.283 / _Length);
    float along = mix(onGround.x / _Length, atan(onGround.x, onGround.y) / 6.283 * inRing, _Rings) + row * 0.41;
    vec2 inSlab = fract(vec2(along, across)), toJoint = (0.5 - abs(inSlab - 0.5)) * vec2(_Length, _Width);
    float soft = fwidth(across) * _Width + 0.01, joint = smoothstep(0.03 - soft, 0.03 + soft, min(toJoint.x, toJoint.y));
    float chance = Hash(vec2(floor(along), row) * 7.0), noise = Noise(onGround * 0.45 + chance * 0.3);
    vec3 stone = mix(_PathColor.rgb, _StoneColor.rgb, smoothstep(-soft, soft, atTexture.x));
    stone *= (0.93 + 0.14 * chance) * (0.72 + 0.28 * joint);
    float riser = 1.0 - smoothstep(0.24, 0.24 + soft / _Width, inSlab.y);
    stone *= 1.0 + _Steps * mix(0.30 - 0.5 * inSlab.y, -0.42, riser);
    float grown = smoothstep(-0.01, 0.01, _Growth - noise + (1.0 - joint) * 0.3 * _Growth + min(atTexture.x, 0.0));
    vec3 paint = mix(stone, _GrowthColor.rgb * (0.9 + 0.07 * floor(noise * 4.0)), grown * step(0.01, _Growth));
    return paint * paint;
}
#else
// Broad strokes in a few tones, and a ragged edge where the grass ends.
vec3 Paint() {
    float fine = Noise(onGround * 2.3), broad = Noise(onGround * 0.55 + fine * 0.35);
    vec3 grass = color.rgb * (0.90 + 0.07 * step(0.42, broad) + 0.07 * step(0.62, broad) + 0.05 * step(0.72, fine));
    vec3 path = _PathColor.rgb * _PathColor.rgb * (0.90 + 0.06 * step(0.5, broad) + 0.10 * step(0.74, fine));
    float edge = atTexture.x + (fine - 0.5) * 0.55 + (broad - 0.5) * 0.5, soft = fwidth(edge) + 0.02;
    grass *= 1.0 - 0.16 * (1.0 - smoothstep(0.10, 0.16 + soft, edge));
    return mix(path, grass, smoothstep(-soft, soft, edge));
}
#endif
#endif

#ifdef OPENS
uniform vec3 eye;
uniform vec4 watched;
in vec3 inWorld;
in float lift;
// A tunnel from the eye to what is watched, wider towards its end. What is low hides nobody.
float Opening() {
    vec3 way = watched.xyz - eye;
    float along = dot(inWorld - eye, way) / dot(way, way);
    if (watched.w < 0.5 || along > 0.93) return 1.0;
    float wide = 0.4 + 1.5 * max(along, 0.0);
    float open = 1.0 - smoothstep(wide, wide * 1.5, length(inWorld - eye - way * along));
    return 1.0 - 0.82 * open * smoothstep(0.6, 1.2, lift);
}
#endif

void main() {
#ifdef OPENS
    LeaveOut(color.a * Opening());
#elif defined(DOTS) && !defined(PAINTED)
    LeaveOut(color.a);
#endif
    vec3 light = around + sun * sunFog.x * Lit();
#ifdef PAINTED
    vec3 surface = Paint();
#elif defined(PICTURE)
    vec3 picture = texture(_MainTex, atTexture).rgb, surface = color.rgb * picture * picture;
#else
    vec3 surface = color.rgb;
#endif
    vec3 seen = surface * light + own;
    // Bright light bleaches softly instead of being cut off.
    seen = seen * (1.0 + seen * 0.25) / (1.0 + seen * 0.55) * 1.10;
    seen -= max(seen - 0.72, 0.0) * 0.5;
    result = vec4(mix(sqrt(max(seen, 0.0)), fogColor, sunFog.y), 1.0);
}
#endif
)";

// A kind.w above 0 pulls the depth towards the eye without moving the quad on the screen, so that
// it is not cut by what it stands close to. A byte of 64 means 2 units, but never more than half
// the way to the eye: at distance 3 it is 1.5. The new depth is multiplied by the old w because
// the division by w comes later.
constexpr std::string_view effectVertex = R"(
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec4 kind;
uniform mat4 camera;
uniform vec3 eye;
uniform vec2 fog;
out vec2 atTexture;
out vec4 color;
out vec3 look;
out float haze;
void main() {
    gl_Position = camera * vec4(at, 1.0);
    if (kind.w > 0.0) {
        vec3 toEye = eye - at;
        float away = length(toEye);
        vec4 nearer = camera * vec4(at + toEye * (min(kind.w * 255.0 / 32.0, away * 0.5) / away), 1.0);
        gl_Position.z = nearer.z / nearer.w * gl_Position.w;
    }
    atTexture = uv;
    color = paint;
    look = kind.xyz;
    haze = clamp((length(eye - at) - fog.x) * fog.y, 0.0, 1.0);
}
)";

// Common head of effectBody and markBody, which Make joins to it. The inputs must keep the names
// and types of the outputs of effectVertex, or the two sides will not link.
constexpr std::string_view effectStart = R"(
in vec2 atTexture;
in vec4 color;
in vec3 look;
in float haze;
uniform vec3 fogColor;
uniform float alpha;
out vec4 result;
)";

constexpr std::string_view effectBody = R"(
uniform sampler2D _MainTex, glyphs;
uniform vec4 _TintColor, _MainTex_ST;
void main() {
    vec4 paint = color * _TintColor, full = vec4(paint.rgb * paint.a, paint.a);
    result = full;
#ifdef PICTURE
    result *= texture(_MainTex, atTexture * _MainTex_ST.xy + _MainTex_ST.zw);
#endif
#ifdef GLYPHS
    vec2 cover = texture(glyphs, atTexture).rg;
    // Dark letters, such as pure red ones, get a white edge in place of the black one.
    vec3 rim = vec3(step(dot(paint.rgb, vec3(0.3, 0.59, 0.11)), 0.33));
    if (look.y > 0.5) result = full * cover.r + vec4(rim, 1.0) * paint.a * cover.g * (1.0 - cover.r) * look.z;
#endif
    result.rgb = mix(result.rgb, fogColor * result.a, haze) * (1.0 - haze * look.x);
    result = vec4(result.rgb, result.a * (1.0 - look.x)) * alpha;
}
)";

// Both kinds of mark are brought to an angle in degrees and a filled share: _Expand 0.25 equals
// _Sector 1 with _Angle 90. The sector lies evenly about the +y direction of the quad, here 45
// degrees to each side. Multiplying the angle left by the distance from the middle makes it a
// length, so the outline is about equally wide everywhere. From 359.5 degrees on the sides are
// skipped, or a line would show where they meet. With a fill of 0.5, a point at 0.3 away from the
// outline has strength 0.22 + 0.03 + 0.30 = 0.55.
constexpr std::string_view markBody = R"(
uniform vec4 _Color;
uniform float _Square;
#ifdef RING
uniform float _Expand, _Fill;
#else
uniform float _Sector, _Angle, _Duration;
#endif
void main() {
#ifdef RING
    float angle = _Expand * 360.0, filled = _Fill;
#else
    float angle = _Sector > 0.5 ? _Angle : 360.0, filled = _Duration;
#endif
    vec2 at = atTexture * 2.0 - 1.0;
    float soft = fwidth(at.y) * 1.2 + 0.004, rim, along, inside;
    if (_Square > 0.5) {
        vec2 edge = 1.0 - abs(at);
        rim = min(edge.x, edge.y);
        along = atTexture.y;
        inside = smoothstep(0.0, soft, rim);
    } else {
        float far = length(at);
        rim = 1.0 - far;
        along = far;
        inside = smoothstep(0.0, soft, rim);
        if (angle < 359.5) {
            float side = radians(angle * 0.5) - abs(atan(at.x, at.y));
            inside *= smoothstep(-soft, soft, side * far);
            rim = min(rim, side * far);
        }
    }
    float line = 1.0 - smoothstep(0.03, 0.03 + soft * 2.0, rim);
    float fill = 1.0 - smoothstep(filled - soft, filled + soft, along);
    float strength = 0.22 + 0.10 * along + 0.30 * fill + 0.65 * line;
    strength = min(strength, 1.0) * inside * _Color.a * color.a;
    result = vec4(_Color.rgb * color.rgb * strength * (1.0 + line * 0.4), strength * 0.85) * alpha * (1.0 - haze);
}
)";

// The corners are taken as screen positions from -1 to 1. The matrix back has to undo the camera:
// it turns a near and a far point on the same line of sight into places, and their difference is
// the direction of view, with the position of the eye cancelled out. The depth lies just short of
// the far end, so that anything nearer can hide the sky.
constexpr std::string_view skyVertex = R"(
layout(location = 0) in vec3 at;
uniform mat4 back;
out vec3 way;
void main() {
    vec4 far = back * vec4(at.xy, 1.0, 1.0), near = back * vec4(at.xy, -1.0, 1.0);
    way = far.xyz / far.w - near.xyz / near.w;
    gl_Position = vec4(at.xy, 0.99999, 1.0);
}
)";

// Clouds lie on a flat layer; the 0.12 keeps the division finite at the horizon, where they fade
// out anyway. The weights of the three noises add up to 1, and with _Clouds 0.5 a cloud builds up
// between 0.6 and 0.9 of that sum. About one cell in 25 has a star. Its middle is shifted by at
// most 0.3 and its size is at most 0.18, together less than half a cell, so no star is cut at the
// border of its cell. Colours are not squared here, and the horizon turns into the same fogColor
// that figures fade to.
constexpr std::string_view skyFragment = R"(
in vec3 way;
uniform vec4 _TopColor, _LowColor, _SunColor;
uniform float _Clouds, _Stars, time;
uniform vec3 toSun, fogColor;
uniform vec2 fog;
out vec4 result;

float Hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float Noise(vec2 p) {
    vec2 cell = floor(p), part = fract(p);
    part = part * part * (3.0 - 2.0 * part);
    return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), part.x),
               mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), part.x), part.y);
}
// Small round ones that twinkle.
float Star(vec2 at) {
    vec2 cell = floor(at);
    float chance = Hash(cell), size = 0.06 + 0.12 * fract(chance * 5000.0);
    float away = length(fract(at) - 0.5 - 0.6 * (vec2(Hash(cell + 3.0), Hash(cell + 7.0)) - 0.5));
    return step(0.96, chance) * smoothstep(size, size * 0.3, away) * (0.7 + 0.3 * sin(time * 1.5 + chance * 9000.0));
}
void main() {
    vec3 dir = normalize(way);
    float height = max(dir.y, 0.0), sunward = max(dot(dir, toSun), 0.0);
    vec3 color = mix(_LowColor.rgb, _TopColor.rgb, 1.0 - pow(1.0 - height, 3.0));
    color += _SunColor.rgb * (pow(sunward, 8.0) * 0.18 + pow(sunward, 600.0) * 1.5);
    if (_Clouds > 0.0 && dir.y > 0.01) {
        vec2 at = dir.xz / (dir.y + 0.12) * 1.4 + time * 0.004;
        float cloud = Noise(at) * 0.55 + Noise(at * 2.3 + 7.0) * 0.3 + Noise(at * 5.1) * 0.15;
        cloud = smoothstep(1.0 - _Clouds * 0.8, 1.15 - _Clouds * 0.5, cloud) * smoothstep(0.01, 0.2, dir.y);
        color = mix(color, mix(vec3(1.0), _SunColor.rgb, 0.3), cloud * 0.85);
    }
    if (_Stars > 0.0) color += Star(dir.xz / (abs(dir.y) + 0.3) * 60.0) * _Stars * smoothstep(0.05, 0.5, height);
    if (fog.y > 0.0) color = mix(fogColor, color, smoothstep(-0.02, 0.22, dir.y));
    result = vec4(color, 1.0);
}
)";

// Each result must set RIM, because the visible variant of figureVertex uses it as a number and
// would not compile without it. WATER and PAVED only choose among the Paint functions inside
// PAINTED, so they need that define beside them. The views point to literals and stay valid after
// the return.
std::vector<std::string_view> DefinesOfFigure(std::string_view look) {
    if (look == "Scenery") return {"OPENS", "RIM 1.6"};
    if (look == "Water") return {"PAINTED", "WATER", "RIM 0.8"};
    if (look == "Ground") return {"PAINTED", "RIM 0.0"};
    if (look == "Paving") return {"PAINTED", "PAVED", "RIM 0.0"};
    return {"RIM 1.6"};
}

// Figures and their shadows share one pair of sources, told apart by SHADOW; the sky has its own
// pair, and all other looks use effectVertex.
std::shared_ptr<Shader> Make(std::string_view look, WorldShaders::Use use, WorldShaders::Needs needs) {
    using Use = WorldShaders::Use;
    std::vector<std::string_view> defines;
    // A shadow gets no defines from its look, which is what lets Get share it among looks.
    if (use == Use::Figure) defines = DefinesOfFigure(look);
    // A define that the chosen source does not test changes nothing, so no combination has to be
    // ruled out here. A posed Model with a picture ends up with RIM 1.6, JOINTS and PICTURE.
    const std::pair<bool, std::string_view> choices[] = {
        {use == Use::FigureShadow, "SHADOW"}, {look == "MarkRing", "RING"}, {needs.joints, "JOINTS"},
        {needs.picture, "PICTURE"},           {needs.glyphs, "GLYPHS"},     {needs.dots, "DOTS"}};
    for (const auto& [chosen, define] : choices)
        if (chosen) defines.push_back(define);
    if (use != Use::Effect)
        return Shader::Make(use == Use::Figure ? look : "figure shadow", figureVertex, figureFragment, defines);
    // The sky sources test no defines, so none are passed on.
    if (look == "Sky") return Shader::Make(look, skyVertex, skyFragment);
    const bool isMark = look == "Mark" || look == "MarkRing";
    return Shader::Make(look, effectVertex, std::string(effectStart) + std::string(isMark ? markBody : effectBody),
                        defines);
}
}  // namespace

// The reference stays valid for the rest of the run: entries are not erased, and a shader is not
// replaced once made. Nothing locks the map, so calls must not overlap on several threads.
const Shader& WorldShaders::Get(std::string_view look, Use use, Needs needs) {
    static std::map<std::tuple<std::string, Use, Needs>, std::shared_ptr<Shader>> shaders;
    // Shadows are stored under an empty look, so Ground and Water with equal needs get the same
    // one. Needs are compared in full: even one that makes no difference to a look leads to a
    // separate shader. A new entry starts out as a null pointer, and the reference lets the next
    // line fill it in place.
    std::shared_ptr<Shader>& shader = shaders[{std::string(use == Use::FigureShadow ? "" : look), use, needs}];
    if (!shader) shader = Make(look, use, needs);
    return *shader;
}

// Covers only the likely variants; others, such as a Model with a picture, are still made by Get
// when first asked for. A Model gets four shaders, Scenery two and the Sky one.
void WorldShaders::Prepare(std::string_view look) {
    constexpr std::string_view figures[] = {"Model", "Scenery", "Ground", "Paving", "Water"};
    if (!Gpu::IsOn()) return;
    const bool figure = std::find(std::begin(figures), std::end(figures), look) != std::end(figures);
    // These needs must equal the ones asked for when drawing, since any difference is another key
    // for Get.
    const Needs usual{.joints = look == "Model", .picture = look == "Effect"};
    Get(look, figure ? Use::Figure : Use::Effect, usual);
    // Effects, marks and the sky have no shadow variant.
    if (!figure) return;
    // For figures other than Model this is the same shader each time, so only the first such look
    // has to build it.
    Get(look, Use::FigureShadow, usual);
    if (look != "Model") return;
    const Needs fading{.joints = true, .dots = true};  // the fallen sink out of sight
    Get(look, Use::Figure, fading);
    Get(look, Use::FigureShadow, fading);
}
