/*
 * Works out small white pictures by formula, puts them into one texture and hands out materials
 * and places for them. GetTexture fills the sheet at its first call: for each pixel it asks the
 * picture's function how much is there, and MeasureShownPart then notes which part of the cell
 * isn't empty. A picture's index in the table also gives its cell, its uv area and its entry in
 * shownParts. Find turns a name into such an area, and FindShown turns the area back into the
 * index.
 */
#include "engine/draw/EffectPictures.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Log.h"

namespace {
constexpr int cell = 128, columns = 5;

// 0 up to low, 1 from high on, and a smooth rise between: Step(0, 1, 0.25) is 0.0625 * 2.5 =
// 0.156. The two limits must differ. Most shapes use 1 - Step as a soft edge that falls outwards.
float Step(float low, float high, float value) {
    const float t = std::clamp((value - low) / (high - low), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}
// Takes whole multiples of the angle, so a rim made with it closes where the angle jumps from pi
// to -pi. It stays within -0.8 and 0.8.
float Wobble(float angle, float a, float b) { return std::sin(angle * 3 + a) * 0.5f + std::sin(angle * 5 + b) * 0.3f; }

// How much of a picture is there at a point from -1 to 1.
using Draw = float (*)(Vec2 at, float far, float angle);
// Hides the global Picture, the one with pixels, which is therefore written ::Picture here.
struct Picture {
    std::string_view name;
    Draw draw;
};
// `far` is the distance from the middle; `angle` is 0 at the top and grows to the right. Results
// may leave 0 to 1, as GetTexture clamps them.
const Picture pictures[] = {
    {"glow", [](Vec2, float far, float) { return std::pow(std::max(0.0f, 1 - far), 2.2f); }},
    {"dot", [](Vec2, float far, float) { return 1 - Step(0.72f, 0.92f, far); }},
    {"spark",
     [](Vec2 at, float far, float) {
         // The product is 0 on both axes, so the light gathers in a cross: about 0.71 at (0.5, 0),
         // but 0.07 at (0.35, 0.35). The 0.014 keeps the middle from dividing by 0.
         const float ray = 0.02f / (std::abs(at.x * at.y) + 0.014f) * std::max(0.0f, 1 - far);
         return std::min(1.0f, ray * 0.75f + std::pow(std::max(0.0f, 1 - far * 2.2f), 1.5f));
     }},
    {"star",
     [](Vec2, float far, float angle) {
         // 0 at each of the five tips and 1 halfway between them, where the rim has drawn in from
         // 0.92 to 0.40.
         const float point = std::abs(std::remainder(angle, 2 * std::numbers::pi_v<float> / 5)) / 0.6283f;
         return 1 - Step(-0.03f, 0.03f, far - 0.92f + point * 0.52f);
     }},
    {"smoke",
     [](Vec2 at, float far, float angle) {
         // The rim wanders by less than 0.1 around 0.72, and `inner` mottles the cloud between 0.5
         // and 1.
         const float rim = 0.72f + 0.12f * Wobble(angle, 0.6f, 2.1f);
         const float inner = 0.75f + 0.25f * std::sin(at.x * 5 + 1) * std::cos(at.y * 4.3f + at.x * 2);
         return (1 - Step(rim - 0.42f, rim, far)) * inner;
     }},
    {"ring", [](Vec2, float far, float) { return Step(0.70f, 0.80f, far) * (1 - Step(0.86f, 0.95f, far)); }},
    {"shock", [](Vec2, float far,
                 float) { return std::pow(std::clamp(far / 0.9f, 0.0f, 1.0f), 5.0f) * (1 - Step(0.88f, 0.97f, far)); }},
    {"slash",  // a crescent from the left over the top to the right
     [](Vec2 at, float far, float angle) {
         const float around = std::abs(angle) / 2.1f;  // 0 at the top
         // Also keeps the root below from a negative number.
         if (around >= 1) return 0.0f;
         // Widest at the top, and nothing is left at 2.1 radians to either side. `edge` counts
         // inwards from radius 0.95, with a sharp outer rim and a soft inner one.
         const float width = 0.62f * std::sqrt(1 - around) * (1 - 0.4f * around);
         const float edge = 0.95f - far;
         return edge < 0 ? 0.0f
                         : (1 - Step(width * 0.25f, width, edge)) * Step(0, 0.035f, edge) * (1 - around * around);
     }},
    {"streak",
     [](Vec2 at, float, float) {
         return std::pow(std::max(0.0f, 1 - std::abs(at.x)), 1.6f) * (1 - Step(0.2f, 1, std::abs(at.y)));
     }},
    {"leaf",
     [](Vec2 at, float, float) {
         // The cosine narrows both ends, and the last factor makes the lower half the broader one.
         // The thin strip in the middle is drawn weaker, as a rib.
         const float half = 0.42f * std::cos(at.y * 1.5f) * (1 - at.y * 0.25f), away = std::abs(at.x);
         return (1 - Step(half - 0.05f, half + 0.02f, away)) * (away < 0.035f ? 0.7f : 1) *
                (std::abs(at.y) < 0.95f ? 1 : 0);
     }},
    {"flake",
     [](Vec2, float far, float angle) {
         // Folds all directions onto one of six arms: `along` runs out on it, `across` away from
         // it.
         const float third = std::remainder(angle, std::numbers::pi_v<float> / 3),
                     across = std::abs(std::sin(third)) * far;
         // 0 on two slanting lines that leave the arm at half its length, one to each side; they
         // make the twigs.
         const float along = std::cos(third) * far, branch = std::abs(std::abs(across) - std::abs(along - 0.5f) * 0.9f);
         const float arm = 1 - Step(0.045f, 0.085f, across),
                     side = along > 0.5f && across < 0.26f ? 1 - Step(0.03f, 0.07f, branch) : 0;
         return std::max(arm, side) * (1 - Step(0.86f, 0.93f, far));
     }},
    {"shard",  // a crystal, one side in the light
     [](Vec2 at, float, float) {
         // Both formulas give 0.34 at a height of 0.2, so the outline has no step there. It
         // narrows to a point at 0.97 and to 0.22 towards the foot.
         const float half = at.y > 0.2f ? 0.34f * (0.97f - at.y) / 0.77f : 0.22f + 0.12f * (at.y + 1) / 1.2f;
         const float body = (1 - Step(half - 0.03f, half + 0.02f, std::abs(at.x))) * (at.y > -0.97f ? 1 : 0);
         return body * (at.x < -half * 0.2f ? 1.0f : 0.72f);
     }},
    {"rune",
     [](Vec2 at, float far, float angle) {
         const auto line = [](float value, float where, float width) {
             return 1 - Step(width * 0.5f, width, std::abs(value - where));
         };
         // fmod keeps the sign, so a full turn is added to negative angles first. The result runs
         // from 0 to 1 in each sixteenth of the circle, and the middle of each makes a tooth
         // between the two outer rings.
         const float teeth = std::fmod(angle + 6.2832f, 0.3927f) / 0.3927f;
         float value = std::max(line(far, 0.93f, 0.03f), line(far, 0.72f, 0.022f));
         if (far > 0.76f && far < 0.89f) value = std::max(value, teeth > 0.3f && teeth < 0.62f ? 0.85f : 0.0f);
         const float ray = std::abs(std::remainder(angle, std::numbers::pi_v<float> / 4)) * far;  // eight, of a lamp
         // The rays get thinner outwards: half their width is 0.045 at 0.32 and nothing at 0.64.
         if (far > 0.32f) value = std::max(value, 1 - Step(-0.01f, 0.01f, ray - (0.64f - far) * 0.14f));
         return std::max(value, line(far, 0.2f, 0.02f)) * (std::abs(at.x) <= 1 ? 1 : 0);
     }},
    {"crack",  // ground that is broken into plates, which end raggedly towards the rim
     [](Vec2 at, float far, float angle) {
         constexpr int plates = 34;
         constexpr float goldenAngle = 2.4f;
         float nearest = 2, second = 2;  // a rift runs where two plates' middles are equally far
         for (int plate = 0; plate < plates; ++plate) {
             // Turning by the golden angle spreads the middles evenly over the disc; the sine
             // disturbs their regular spiral.
             const float turn = float(plate) * goldenAngle + 0.35f * std::sin(float(plate * plate));
             const float out = 1.05f * std::pow((float(plate) + 0.6f) / plates, 0.7f);
             const float away = glm::distance(at, out * Vec2(std::cos(turn), std::sin(turn)));
             // Has to come before `nearest` changes, because the old nearest may become the
             // second. With 0.3 and 0.5 so far, a distance of 0.2 makes them 0.2 and 0.3.
             second = std::min(second, std::max(nearest, away));
             nearest = std::min(nearest, away);
         }
         // Reaches 0 somewhere between 0.68 and 0.92 from the middle, depending on the direction.
         const float width = 0.062f * (1 - far / (0.8f + 0.12f * std::sin(angle * 5)));
         return 1 - Step(width - 0.024f, width + 0.02f, second - nearest + 0.012f);
     }},
    {"forks",  // seven jagged arms that run out from the middle
     [](Vec2, float far, float angle) {
         // A wave of straight lines between -0.5 and 0.5 that repeats after 2.
         const auto zigzag = [](float x) { return std::abs(std::remainder(x, 2.0f)) - 0.5f; };
         const float share = 2 * std::numbers::pi_v<float> / 7, arm = std::round(angle / share);
         // The distance to the nearest arm's middle line, bent by the zigzag. The arm's number
         // shifts the wave, so the arms differ, and the root lets them meet in the middle.
         const float aside = (angle - arm * share) * far + zigzag(far * 7 + arm * 0.7f) * 0.13f * std::sqrt(far);
         const float width = 0.075f * (1 - far / (0.84f + 0.13f * std::sin(arm * 2.4f)));
         return 1 - Step(width - 0.012f, width + 0.004f, std::abs(aside));
     }},
    {"beam",  // stands on its lower end; ribbons take its middle row
     [](Vec2 at, float, float) {
         return std::pow(std::max(0.0f, 1 - std::abs(at.x)), 1.4f) * (1 - Step(0.05f, 1, at.y)) *
                Step(-1, -0.92f, at.y);
     }},
    {"arrow",  // its head at the top
     [](Vec2 at, float, float) {
         const float away = std::abs(at.x), vane = at.y + away * 1.2f;
         // Half the width at this height: a head that ends in a point at 0.98, feathers that slant
         // down outwards, and a thin shaft elsewhere.
         const float half = at.y > 0.58f ? (0.98f - at.y) * 0.42f : vane > -0.82f && vane < -0.48f ? 0.15f : 0.04f;
         return at.y < -0.96f ? 0.0f : 1 - Step(half - 0.015f, half + 0.015f, away);
     }},
    {"plus",
     [](Vec2 at, float, float) {
         const Vec2 a = glm::abs(at);
         // Each max is below 0 inside one bar, and the min joins the two.
         const float bar = std::min(std::max(a.x - 0.24f, a.y - 0.78f), std::max(a.y - 0.24f, a.x - 0.78f));
         return 1 - Step(-0.05f, 0.05f, bar);
     }},
    {"swirl",
     [](Vec2, float far, float angle) {
         // Three arms, as the angle counts three times; the distance bends them into spirals.
         const float arm = 0.5f + 0.5f * std::sin(angle * 3 + far * 9);
         return std::pow(arm, 1.6f) * (1 - Step(0.55f, 0.98f, far)) * 0.85f +
                std::pow(std::max(0.0f, 1 - far * 1.7f), 2.0f);
     }},
};
static_assert(std::size(pictures) <= columns * columns, "the sheet needs one more column");

// Cells count from the top while uv grows upwards. Index 7 is column 2 in row 1, so x is 0.4 and y
// is 1 - 2 * 0.2 = 0.6.
Area AreaOf(std::size_t index) {
    const float size = 1.0f / columns;
    return {float(index % columns) * size, 1 - float(index / columns + 1) * size, size, size};
}

Area shownParts[std::size(pictures)];  // in shares of a cell

// Finds the box around all pixels that aren't fully transparent, with y upwards as in uv, and
// widens it without leaving the cell. Pixels 10 to 100 become 4 to 107, in shares 0.031 to 0.836.
void MeasureShownPart(const ::Picture& sheet, int index) {
    constexpr int blur = 6;  // pixels by which the smallest level spreads what it shows
    const int column = index % columns * cell, row = index / columns * cell;
    glm::ivec2 low(cell), high(0);
    for (int y = 0; y < cell; ++y)
        for (int x = 0; x < cell; ++x) {
            if (sheet.At(column + x, row + y)[3] == 0) continue;
            const glm::ivec2 pixel(x, cell - 1 - y);
            low = glm::min(low, pixel), high = glm::max(high, pixel + 1);
        }
    const Vec2 from = Vec2(glm::max(low - blur, 0)) / float(cell), to = Vec2(glm::min(high + blur, cell)) / float(cell);
    shownParts[index] = {from.x, from.y, to.x - from.x, to.y - from.y};
}
}  // namespace

const std::shared_ptr<Texture>& EffectPictures::GetTexture() {
    static std::shared_ptr<Texture> texture;
    if (texture) return texture;
    ::Picture sheet;
    sheet.width = sheet.height = cell * columns;
    sheet.pixels.assign(std::size_t(sheet.width * sheet.height) * 4, 0);
    for (int index = 0; index < int(std::size(pictures)); ++index) {
        for (int y = 0; y < cell; ++y)
            for (int x = 0; x < cell; ++x) {
                // A seam stays empty, or neighbours would shine in.
                const Vec2 at = (Vec2(x, cell - 1 - y) + 0.5f) / float(cell) * 2.08f - 1.04f;
                const float far = glm::length(at);
                // The two outermost pixels on each side of a cell lie beyond 1: the first is at
                // -1.032, the second at -1.016, the third at -0.9994.
                const float value = std::max(std::abs(at.x), std::abs(at.y)) >= 1
                                        ? 0
                                        : pictures[index].draw(at, far, std::atan2(at.x, at.y));
                const auto byte = std::uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
                const int px = index % columns * cell + x, py = index / columns * cell + y;
                std::uint8_t* pixel = &sheet.pixels[std::size_t(py * sheet.width + px) * 4];
                // Empty pixels are white too, or blending between pixels would darken the edges.
                pixel[0] = pixel[1] = pixel[2] = 255, pixel[3] = byte;
            }
        // Needs the finished cell, and has to come before the sheet is moved away.
        MeasureShownPart(sheet, index);
    }
    texture = Texture::FromPicture(std::move(sheet), {.mips = true});
    return texture;
}

std::shared_ptr<Material> EffectPictures::GetMaterial(const std::shared_ptr<Texture>& texture, bool onFloor) {
    // Holds materials weakly: one that nobody uses any more goes, and the next call makes another.
    // Sharing matters because DrawList joins effects only when their material is the same object.
    static std::map<std::pair<const Texture*, bool>, std::weak_ptr<Material>> materials;
    const std::shared_ptr<Texture>& used = texture ? texture : GetTexture();
    std::shared_ptr<Material> material = materials[{used.get(), onFloor}].lock();
    if (material) return material;
    material = Material::Make("Effect");
    material->SetPicture("_MainTex", used);
    if (onFloor) material->SetQueue(Material::GetShared("Mark")->GetQueue());
    materials[{used.get(), onFloor}] = material;
    return material;
}

Area EffectPictures::Find(std::string_view name) {
    for (std::size_t i = 0; i < std::size(pictures); ++i)
        if (pictures[i].name == name) return AreaOf(i);
    if (!name.empty()) Log::Warning("there is no effect picture {0}", name);
    // Ends because "glow" is in the table; without that entry it would call itself forever.
    return Find("glow");
}

Area EffectPictures::FindShown(const Material& material, const Area& uv) {
    const Area whole{0, 0, 1, 1};
    // Asking for the texture also fills shownParts if nothing has done so yet.
    if (material.GetPicture("_MainTex") != GetTexture() || material.GetVector("_MainTex") != Vec4(1, 1, 0, 0))
        return whole;
    // Comparing exactly works for areas that came from Find, since AreaOf made both. Another area,
    // such as a part of a cell, counts as wholly shown.
    for (std::size_t i = 0; i < std::size(pictures); ++i)
        if (AreaOf(i) == uv) return shownParts[i];
    return whole;
}
