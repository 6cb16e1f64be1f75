/*
 * Paints a list of figures and effects, with shadows, sky and fog. DrawShadows comes first: it
 * fills the shadow map, the camera that belongs to it and the texture of joints, all shared by
 * every list, and Draw then reads them. Draw makes a Pass, which sorts the effects and walks the
 * figures in ranges of queues, choosing a shader by what the instances need. Texture unit 0 serves
 * joints and glyphs in turn, unit 1 the shadow map, and materials start at 2.
 */
#include "engine/draw/WorldPainter.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/WorldShaders.h"
#include "engine/scene/Scene.h"

namespace {

constexpr int shadowSize = 1024;
constexpr int poseWidth = 256, poseRows = 512;  // texels: 43,690 joints at once
// Each range takes in its lower end and leaves out its upper one, so a figure of queue 1200 is
// drawn with those up to 1499.
constexpr int landQueue = 1200, groundQueue = 1500, markQueue = 2000, seeThroughQueue = 2500,
              lastQueue = 1 << 30;  // upper ends

// Squaring comes near to turning a screen colour into an amount of light: 0.5 becomes 0.25. Alpha
// is dropped.
Vec3 ToLight(Color color) { return {color.r * color.r, color.g * color.g, color.b * color.b}; }

// Made at the first call and not at program start, since it needs a GL context.
RenderTarget& ShadowTarget() {
    static RenderTarget target(shadowSize, shadowSize, {.color = false, .depthTexture = true});
    return target;
}
// Belongs to what the shadow map holds at present. DrawShadows sets it and SetCommon passes it on,
// so both must speak of the same list.
Mat4 shadowCamera{1};

Texture& Poses() {
    // Texels are rows of matrices here, not colours, and smoothing would mix neighbouring joints.
    static const std::shared_ptr<Texture> poses =
        Texture::Make(poseWidth, poseRows, Texture::Format::Float4, {.smooth = false});
    return *poses;
}

void UploadPoses(const std::vector<Affine>& joints) {
    static std::vector<Vec4> texels;
    // Three texels for each joint: 100 joints make 300 texels and (300 + 255) / 256 = 2 rows.
    // Joints beyond the last row of the texture are left out.
    const std::size_t count = joints.size() * 3,
                      rows = std::min<std::size_t>((count + poseWidth - 1) / poseWidth, poseRows);
    if (rows > 0) {
        // Whole rows are sent, so the buffer is filled up to a multiple of the width; what lies
        // behind the last joint belongs to none.
        texels.resize(rows * poseWidth);
        std::memcpy(texels.data(), joints.data(), std::min(count, texels.size()) * sizeof(Vec4));
        Poses().Update(0, 0, poseWidth, int(rows), texels.data());
    }
    Poses().Bind(0);
}

// Starting over at 3600 keeps the number small, as a large float would advance in visible steps.
float WindTime() { return float(std::fmod(Clock::Game(), 3600.0)); }

Vec2 FogOf(const WorldLight& light) {
    // Start and the inverse of the length, so that shaders multiply instead of dividing: from 20
    // to 60 gives (20, 0.025). An end that is not beyond the start gives zeros and avoids dividing
    // by zero.
    return light.fogEnd > light.fogStart ? Vec2(light.fogStart, 1 / (light.fogEnd - light.fogStart)) : Vec2(0);
}

// What all shaders of the world may ask for.
void SetCommon(const Shader& shader, const CameraView& view, const WorldLight& light, float alpha) {
    shader.Set("camera", view.both);
    // The last element is 1 in an orthographic matrix and 0 in a perspective one. In the flat case
    // the eye is moved far back, so that directions towards it are nearly parallel.
    const bool isFlat = view.projection[3][3] == 1;  // without perspective everything is seen from far away
    shader.Set("eye", isFlat ? view.eye - view.forward * 1e5f : view.eye);
    shader.Set("time", WindTime());
    shader.Set("alpha", alpha);
    shader.Set("watched", light.watched);
    shader.Set("toSun", light.toSun);
    shader.Set("sun", light.sun);
    shader.Set("above", light.above);
    shader.Set("below", light.below);
    shader.Set("fog", FogOf(light));
    shader.Set("fogColor", Vec3(light.fogColor.r, light.fogColor.g, light.fogColor.b));
    shader.Set("shadowCamera", shadowCamera);
    // The width of one shadow texel in the world: a reach of 64 gives 128 / 1024 = 0.125.
    shader.Set("shadowTexel", light.shadowReach * 2 / shadowSize);
    shader.Set("shadowStep", Vec2(1.0f / shadowSize, light.shadow));
    // Joints and glyphs may share unit 0 because DrawFigures and DrawEffects each bind their own
    // texture there before drawing.
    shader.Set("poses", 0);
    shader.Set("shadowMap", 1);
    shader.Set("glyphs", 0);
}

void DrawSky(const Material& sky, const CameraView& view, const WorldLight& light) {
    static Geometry square({sizeof(Vec3), {{0, 3, VertexAttribute::Type::Float, 0}}});
    // A static so that the corners are sent just once. They span the whole screen in clip
    // coordinates, in the order a strip needs.
    static const bool filled =
        (square.SetVertices(std::vector<Vec3>{{-1, -1, 0}, {-1, 1, 0}, {1, -1, 0}, {1, 1, 0}}), true);
    (void)filled;
    const Shader& shader = WorldShaders::Get("Sky", WorldShaders::Use::Effect, {});
    shader.Use();
    SetCommon(shader, view, light, 1);
    // Leads from clip coordinates back to the world, from which the direction of view at each
    // pixel can be found.
    shader.Set("back", glm::inverse(view.both));
    sky.Apply(shader, 2);
    Gpu::SetState({.depthTest = true});
    square.Draw(0, 4, 1, Geometry::Shape::Strip);
}

bool IsAnyPosed(const std::vector<ModelInstance>& figures) {
    // A negative shine.w marks a figure without joints. One posed figure is enough to choose the
    // shader with joints for the whole call.
    return std::ranges::any_of(figures, [](const ModelInstance& figure) { return figure.shine.w >= 0; });
}

bool IsAnySeeThrough(const std::vector<ModelInstance>& figures) {
    return std::ranges::any_of(figures, [](const ModelInstance& figure) { return figure.tint.w < 1; });
}

// What stands behind something is not painted when that is drawn before it.
void SortByDistance(std::vector<ModelInstance>& figures, Vec3 eye) {
    // Nearest first, by the squared distance of each figure's origin, which sorts the same without
    // a root.
    std::ranges::sort(figures, {}, [eye](const ModelInstance& figure) {
        const Vec3 away = figure.place * Vec3(0) - eye;
        return glm::dot(away, away);
    });
}

// One landscape that stands upright and at its own size, as scenes have it.
bool IsDrawnInPatches(Model& model, const std::vector<ModelInstance>& figures) {
    model.GetGeometry();
    if (model.GetPatches().empty() || figures.size() != 1 || IsAnyPosed(figures)) return false;
    const Affine& place = figures[0].place;
    // Turning around the upright axis is allowed. Tilting or scaling is not, since the radius and
    // the slope of a patch are used as if measured in the world.
    return glm::distance(Vec3(place.y), Vec3(0, 1, 0)) < 1e-3f && std::abs(glm::length(Vec3(place.x)) - 1) < 1e-3f &&
           std::abs(glm::length(Vec3(place.z)) - 1) < 1e-3f;
}

// Of a landscape only the patches that are `wanted`, which gets each with its center in the world. Neighbours share a
// call. `start` is the index at which the triangles begin.
void DrawModel(Model& model, int start, const std::vector<ModelInstance>& figures, const auto& wanted) {
    Geometry& geometry = model.GetGeometry();
    // Set for patches too: the single instance carries the landscape's place.
    geometry.SetInstances(figures);
    if (!IsDrawnInPatches(model, figures)) return geometry.Draw(start, model.GetIndexCount(), int(figures.size()));
    int first = 0, count = 0;
    for (const Model::Patch& patch : model.GetPatches()) {
        if (!wanted(patch, figures[0].place * patch.center)) continue;
        // With patches at 0, 30 and 90 of 30 indices each, the first two grow into one run of 60.
        // The third does not begin at 60, so that run is drawn and a new one starts at 90.
        if (patch.first != first + count) {
            geometry.Draw(start + first, count);
            first = patch.first, count = 0;
        }
        count += patch.count;
    }
    // The last run has no successor to trigger its call. Its count is 0 when no patch was wanted.
    geometry.Draw(start + first, count);
}

// In software other threads draw, and begin only when they are told to: with what was called so far, while the rest is
// prepared. Graphics cards need no telling, and some would pay for it.
void HandOver() {
    // Asked once, as the renderer does not change; the call needs a context, so HandOver must not
    // run without one.
    static const bool inSoftware =
        std::string_view(reinterpret_cast<const char*>(glGetString(GL_RENDERER))).starts_with("llvmpipe");
    if (inSoftware) glFlush();
}

}  // namespace

// Light

WorldLight WorldLight::OfScene() {
    const Surroundings& air = Scenes::GetSurroundings();
    const Sun* sun = Sun::GetCurrent();
    WorldLight light;
    // The sun shines along its forward direction, so the way to it is the opposite. Scenes without
    // a sun get a fixed direction and a warm colour, but no shadow.
    light.toSun = sun ? -sun->GetNode().GetForward() : glm::normalize(Vec3(-0.5f, 0.8f, -0.35f));
    light.sun = ToLight(sun ? sun->color : Color{1, 0.93f, 0.8f, 1}) * (sun ? sun->strength : 1) * 1.3f;
    light.above = ToLight(air.ambient) * 1.25f;
    // Derived from the light above, so a darker surrounding dims both together.
    light.below = light.above * Vec3(0.62f, 0.55f, 0.42f);  // what the ground gives back
    light.shadow = sun ? sun->shadow : 0;
    light.shadowReach = sun ? sun->shadowReach : 0;
    light.fogColor = air.fogColor;
    if (air.fog) light.fogStart = air.fogStart, light.fogEnd = air.fogEnd;
    return light;
}

const WorldLight& WorldLight::OfPages() {
    static const WorldLight light{
        glm::normalize(Vec3(-0.45f, 0.7f, -0.6f)), {1.35f, 1.25f, 1.05f}, {0.5f, 0.52f, 0.6f}, {0.3f, 0.26f, 0.22f}};
    return light;
}

// Shadows

// A box around the focus, moved in whole texels so that still shadows do not swim.
CameraView WorldPainter::PlaceShadows(const WorldLight& light, Vec3 focus) {
    // Looks from the origin and not from the focus, so the view only turns and its grid of texels
    // stays fixed while the focus moves. When the sun stands almost straight above, the usual up
    // direction would be parallel to the view and give no valid matrix, so another is taken.
    const Mat4 turn =
        glm::lookAt(Vec3(0), -light.toSun, std::abs(light.toSun.y) > 0.99f ? Vec3(0, 0, 1) : Vec3(0, 1, 0));
    const float reach = light.shadowReach, texel = reach * 2 / shadowSize;
    Vec3 middle = Vec3(turn * Vec4(focus, 1));
    // Snaps down to the grid: with a reach of 64 a texel is 0.125, and 10.3 becomes 82 * 0.125 =
    // 10.25.
    middle.x = std::floor(middle.x / texel) * texel;
    middle.y = std::floor(middle.y / texel) * texel;
    const Mat4 box = glm::ortho(middle.x - reach, middle.x + reach, middle.y - reach, middle.y + reach,
                                middle.z - reach * 2, middle.z + reach * 2);
    return {turn, box};
}

void WorldPainter::DrawShadows(DrawList& list) {
    if (!Gpu::IsOn() || !list.hasShadows) return;
    shadowCamera = list.shadows.both;
    RenderTarget& target = ShadowTarget();
    target.Begin();
    Gpu::Clear(std::nullopt, true);
    UploadPoses(list.joints);
    // Spares the Pass a second upload. The texture is shared, so no other list's joints may be
    // sent between this and the Draw of the same list.
    list.jointsSent = true;
    // Land hides the sun only where a slope faces away from it, and those slopes are all that is drawn of it.
    const float upOfGrazedSlope = glm::length(Vec2(list.shadows.forward.x, list.shadows.forward.z));
    for (DrawList::Figures& entry : list.figures) {
        if (entry.casting.empty()) continue;
        const bool isLand = IsDrawnInPatches(*entry.model, entry.casting);
        // Of land the faces turned away from the light are drawn, of other things those turned
        // towards it. The bias moves the stored depth back a little, so that surfaces do not shade
        // themselves.
        Gpu::SetState({.cull = isLand ? DrawState::Cull::Front : DrawState::Cull::Back,
                       .depthTest = true,
                       .depthWrite = true,
                       .colorWrite = false,
                       .depthBias = 2});
        const Shader& shader =
            WorldShaders::Get("", WorldShaders::Use::FigureShadow,
                              {.joints = IsAnyPosed(entry.casting), .dots = IsAnySeeThrough(entry.casting)});
        shader.Use();
        shader.Set("camera", shadowCamera);
        shader.Set("time", WindTime());
        shader.Set("poses", 0);
        // The index count serves as the start: the triangles for shadows lie behind those of the
        // picture and are as many.
        DrawModel(*entry.model, entry.model->GetIndexCount(), entry.casting,
                  [&](const Model::Patch& patch, Vec3 center) {
                      // The horizontal part of the light's direction is the cosine of the sun's
                      // height. At 30 degrees it is 0.866, so a patch with a leastUp of 0.9 is too
                      // flat anywhere to turn from the sun and is skipped.
                      return patch.leastUp < upOfGrazedSlope && list.SeesShadow(center, patch.radius);
                  });
    }
    target.End();
}

// The picture

namespace {
Geometry& EffectGeometry() {
    using Type = VertexAttribute::Type;
    static Geometry geometry({sizeof(EffectCorner),
                              {{0, 3, Type::Float, offsetof(EffectCorner, at)},
                               {1, 2, Type::Float, offsetof(EffectCorner, uv)},
                               {2, 4, Type::Byte, offsetof(EffectCorner, color)},
                               {3, 4, Type::Byte, offsetof(EffectCorner, add)}}});
    return geometry;
}
}  // namespace

// One run over a list, in the order of the queues.
class WorldPainter::Pass {
public:
    Pass(DrawList& list, const WorldLight& light, float alpha) : list(list), light(light), alpha(alpha) {
        // Lists that went through DrawShadows have their joints in place already.
        if (!list.jointsSent) UploadPoses(list.joints);
        SortEffects();
        if (alpha == 1) return;
        for (DrawList::Figures& entry : list.figures)
            for (ModelInstance& figure : entry.seen) figure.tint.w *= alpha;
    }

    void DrawFigures(int from, int to) {
        // Bound again at each call, because DrawEffects puts the glyphs on this unit.
        Poses().Bind(0);
        if (light.shadow > 0) ShadowTarget().GetDepth()->Bind(1);
        Gpu::SetState({.cull = DrawState::Cull::Back, .depthTest = true, .depthWrite = true});
        for (DrawList::Figures& entry : list.figures) {
            const int queue = entry.material->GetQueue();
            if (entry.seen.empty() || queue < from || queue >= to) continue;
            const bool isPosed = IsAnyPosed(entry.seen);
            // Sorting reorders the instances, so it comes before DrawModel sends them.
            if (isPosed) SortByDistance(entry.seen, list.view.eye);
            Use(*entry.material, WorldShaders::Use::Figure,
                {.joints = isPosed,
                 .picture = bool(entry.material->GetPicture("_MainTex")),
                 .dots = IsAnySeeThrough(entry.seen) || entry.material->GetColor("_Color").a < 1});
            DrawModel(*entry.model, 0, entry.seen,
                      [&](const Model::Patch& patch, Vec3 center) { return list.view.Sees(center, patch.radius); });
        }
    }

    void DrawEffects(int to) {
        // Goes on where the last call stopped, so calls must come with rising limits. Effects of a
        // lower queue than an earlier limit have been drawn by then.
        while (next < list.effects.size() && list.effects[next].queue < to) {
            const DrawList::Effect& first = list.effects[next];
            int count = 0;
            // Neighbours in the sorted list that agree share one call: effects of 3 and 2 quads
            // make 18 + 12 = 30 indices.
            for (; next < list.effects.size() && list.effects[next].SharesCall(first); ++next)
                count += int(list.effects[next].count) * 6;
            Use(*first.material, WorldShaders::Use::Effect, {.picture = !first.isText, .glyphs = first.isText});
            Fonts::GetTexture().Bind(0);
            // Below that queue effects are painted over whatever is there, without regard to
            // depth.
            Gpu::SetState({.blend = DrawState::Blend::Normal, .depthTest = first.queue >= seeThroughQueue});
            EffectGeometry().Draw(drawn, count);
            // The indices were written in this same order, so adding up the counts gives the start
            // of the next call.
            drawn += count;
        }
    }

private:
    void SortEffects() {
        using Effect = DrawList::Effect;
        // Removed before sorting, so that the remaining effects and the indices built below
        // correspond one to one.
        std::erase_if(list.effects, [](const Effect& effect) { return effect.count == 0; });
        std::sort(list.effects.begin(), list.effects.end(), [](const Effect& a, const Effect& b) {
            if (a.queue != b.queue) return a.queue < b.queue;
            if (a.order != b.order) return a.order < b.order;
            // Farther ones first, as blending needs what lies behind to be painted already. The
            // first quad settles ties, so that equal effects do not change places from picture to
            // picture.
            return a.distance != b.distance ? a.distance > b.distance : a.first < b.first;
        });
        static std::vector<std::uint32_t> indices;
        indices.clear();
        for (const Effect& effect : list.effects)
            for (std::uint32_t quad = effect.first; quad < effect.first + effect.count; ++quad)
                for (std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(quad * 4 + corner);
        if (indices.empty()) return;
        EffectGeometry().SetVertices(list.corners, true);
        EffectGeometry().SetIndices(std::span<const std::uint32_t>(indices), true);
    }
    void Use(const Material& material, WorldShaders::Use use, WorldShaders::Needs needs) {
        const Shader& shader = WorldShaders::Get(material.GetShader(), use, needs);
        if (&shader != last) {
            shader.Use();
            SetCommon(shader, list.view, light, alpha);
            last = &shader;
        }
        material.Apply(shader, 2);
    }

    DrawList& list;
    const WorldLight& light;
    float alpha;
    const Shader* last = nullptr;
    std::size_t next = 0;  // effect to be drawn
    int drawn = 0;         // corners of effects
};

void WorldPainter::Draw(DrawList& list, const WorldLight& light, float alpha, const Material* sky) {
    if (!Gpu::IsOn()) return;
    Pass pass(list, light, alpha);
    pass.DrawFigures(landQueue, groundQueue);  // water first: the land below it need not be painted
    pass.DrawFigures(0, landQueue);
    pass.DrawEffects(markQueue);      // marks lie on whatever ground there is, before anything stands on them
    if (list.hasShadows) HandOver();  // the few figures of a page are not worth it
    pass.DrawFigures(groundQueue, lastQueue);
    if (sky) DrawSky(*sky, list.view, light);
    // Everything left, after the sky, because blended effects mix with what is behind them.
    pass.DrawEffects(lastQueue);
    // Back to the default state, so that later drawing does not inherit blending or depth tests
    // from here.
    Gpu::SetState({});
}
