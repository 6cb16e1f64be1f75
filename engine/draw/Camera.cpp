/*
 * Keeps the enabled cameras and suns, and draws the world once for each camera. DrawAll puts the
 * cameras in order; each then fills a draw list with the active renderers on its layers, has the
 * shadows drawn, and then the world, into its own target or the window. Drawing and the
 * conversions between screen and world share GetView, so a point worked out here agrees with the
 * picture. A camera's light is the scene's, changed to suit that camera.
 */
#include "engine/draw/Camera.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/device/DrawPace.h"
#include "engine/device/Window.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/WorldPainter.h"
#include "engine/scene/Scene.h"

DESCRIBED(Camera);
DESCRIBED(Sun);

static std::vector<Camera*> cameras;
static std::vector<Sun*> suns;
// Registers the drawing while statics are set up, before main; the variable is there to make the
// call happen.
static const bool drawsWorlds = DrawOrder::Add(DrawOrder::Worlds, &Camera::DrawAll);

void Camera::Describe(Class<Camera>& c) {
    c.base<Component>()
        .field("orthographic", &Camera::orthographic)
        .field("fieldOfView", &Camera::fieldOfView)
        .field("size", &Camera::size)
        .field("nearest", &Camera::nearest)
        .field("farthest", &Camera::farthest)
        // With a sign: a script's ~0 is -1.
        .property(
            "layers", [](const Camera& camera) { return std::int64_t(camera.layers); },
            [](Camera& camera, std::int64_t bits) { camera.layers = std::uint32_t(bits); })
        .field("order", &Camera::order)
        .field("clears", &Camera::clears)
        .field("background", &Camera::background)
        .field("showsShadows", &Camera::showsShadows)
        .field("watched", &Camera::watched)
        .field("sky", &Camera::skyAsset);
}

void Camera::Enabled() {
    // A sky that is already there is kept, so enabling the camera again loads nothing.
    if (!sky && !skyAsset.empty()) sky = Assets::Load<Material>(skyAsset);
    cameras.push_back(this);
}
void Camera::Disabled() { std::erase(cameras, this); }

// The lowest order wins among enabled cameras that draw to the window; of equals, the one enabled
// first. Null when there is none.
Camera* Camera::GetMain() {
    Camera* main = nullptr;
    for (Camera* camera : cameras)
        if (!camera->target && (!main || camera->order < main->order)) main = camera;
    return main;
}

Vec2 Camera::GetTargetSize() const {
    return target ? Vec2(target->GetWidth(), target->GetHeight()) : Vec2(Window::GetWidth(), Window::GetHeight());
}

CameraView Camera::GetView() const {
    // At least one pixel each way, so that an empty target cannot make the aspect 0 or a division
    // by 0.
    const Vec2 pixels = glm::max(GetTargetSize(), Vec2(1));
    const float aspect = pixels.x / pixels.y;
    const Vec3 eye = GetNode().GetPosition();
    const Mat4 view = glm::lookAt(eye, eye + GetNode().GetForward(), GetNode().GetUp());
    // In an orthographic view, size is half the height: 5 at an aspect of 1.5 shows 15 by 10
    // units. fieldOfView is the vertical angle in degrees.
    return {view, orthographic ? glm::ortho(-size * aspect, size * aspect, -size, size, nearest, farthest)
                               : glm::perspective(fieldOfView * toRadians, aspect, nearest, farthest)};
}

// Gives pixels in x and y, and in z the distance along the view's direction, which is negative
// behind the camera. Look at z before using x and y: a perspective view mirrors points behind it
// into the picture.
Vec3 Camera::WorldToScreen(Vec3 place) const {
    const CameraView view = GetView();
    const Vec4 clip = view.both * Vec4(place, 1);
    // A perspective w is 0 in the plane of the eye, so a tiny one stands in for it. As an example,
    // x = 1 with w = 2 lands at 0.75 of the width.
    const Vec2 share = Vec2(clip) / (std::abs(clip.w) > 1e-6f ? clip.w : 1e-6f) * 0.5f + 0.5f;
    return {share * GetTargetSize(), glm::dot(place - view.eye, view.forward)};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    const Ray ray = GetRay(point);
    // point.z is depth along the camera's forward, as WorldToScreen gives it, not length along the
    // ray. A slanted ray must go further: where the dot is 0.5, depth 10 lies 20 along it.
    return ray.from + ray.direction * (point.z / glm::dot(ray.direction, GetNode().GetForward()));
}

Ray Camera::GetRay(Vec2 point) const {
    const CameraView view = GetView();
    const Mat4 back = glm::inverse(view.both);
    // From pixels to -1..1, then back through the matrix at the near and far planes; both results
    // still need dividing by w.
    const Vec2 share = point / GetTargetSize() * 2.0f - 1.0f;
    const Vec4 near = back * Vec4(share, -1, 1), far = back * Vec4(share, 1, 1);
    const Vec3 from = Vec3(near) / near.w, to = Vec3(far) / far.w;
    // An orthographic ray starts in the plane of the eye, not on the near plane, so that depths
    // count from the same place in both kinds of view. ScreenToWorld relies on this.
    return {orthographic ? from - view.forward * nearest : view.eye, glm::normalize(to - from)};
}

bool Camera::IsInView(Vec3 place, float radius) const { return IsActive() && GetView().Sees(place, radius); }

// Where the middle of the picture meets the ground, or a little ahead.
static Vec3 GetFocus(const CameraView& view, float reach) {
    // From a height of 10 with down at 0.5, the ground is 20 ahead. A level or rising view never
    // meets it and gets reach instead. The height counts as at least 1, which keeps the focus in
    // front of a camera at or below the ground.
    const float down = -view.forward.y, height = std::max(view.eye.y, 1.0f);
    return view.eye + view.forward * std::min(down > 0.05f ? height / down : 1e9f, reach);
}

static WorldLight LightFor(const Camera& camera) {
    WorldLight light = WorldLight::OfScene();
    if (!camera.showsShadows || camera.orthographic) light.shadow = 0;
    if (camera.orthographic) light.fogStart = light.fogEnd = 0;
    if (camera.watched) light.watched = Vec4(camera.watched->GetPosition() + Vec3(0, 0.9f, 0), 1);
    return light;
}

// A page marks what it finds, but does not hear when a pool hands the same figure on to the world.
static bool StandsInPage(const Renderer& renderer) {
    // The mark is only a cheap first test. A rect on the node or above it shows that the renderer
    // still hangs in a page.
    if (!renderer.IsInPage()) return false;
    for (const Node* at = &renderer.GetNode(); at; at = at->GetParent())
        if (at->GetRect()) return true;
    return false;
}

void Camera::Fill(DrawList& list) const {
    const WorldLight light = LightFor(*this);
    const CameraView view = GetView();
    CameraView shadows;
    if (light.shadow > 0) shadows = WorldPainter::PlaceShadows(light, GetFocus(view, light.shadowReach));
    list.Begin(view, light.shadow > 0 ? &shadows : nullptr);
    // Bit n of layers stands for layer n: a value of 8 lets through layer 3 alone.
    for (Renderer* renderer : Renderer::GetActive())
        if (!StandsInPage(*renderer) && layers >> renderer->GetNode().GetLayer() & 1) renderer->Draw(list);
}

// Below the horizon a foggy sky has the colour of the fog and nothing else.
static bool SeesOnlyFog(const Camera& camera, const WorldLight& light) {
    constexpr float horizon = -0.02f;
    const Vec2 size = camera.GetTargetSize();
    // Four corners are enough: each direction in the picture lies between theirs, so none can rise
    // above the horizon if they do not.
    for (const Vec2 corner : {Vec2(0), Vec2(size.x, 0), Vec2(0, size.y), size})
        if (camera.GetRay(corner).direction.y > horizon) return false;
    return light.fogEnd > light.fogStart;
}

static void DrawOne(const Camera& camera, const Material* sceneSky) {
    static DrawList list;
    camera.Fill(list);
    WorldPainter::DrawShadows(list);
    RenderTarget* target = camera.GetTarget().get();
    // The camera's own sky comes first. The scene's sky serves only cameras that draw to the
    // window; a target without its own gets the background.
    const Material* sky = camera.GetSky() ? camera.GetSky().get() : target ? nullptr : sceneSky;
    const WorldLight light = LightFor(camera);
    const bool onlyFog = sky && SeesOnlyFog(camera, light);
    const Color fog{light.fogColor.r, light.fogColor.g, light.fogColor.b, 1};
    if (target) target->Begin();
    if (camera.clears) Gpu::Clear(onlyFog ? fog : camera.background, true);
    // With an end of 200 in a window 1334 high, drawing is limited to the 1134 rows from 200 on.
    // This is set after the clear and taken back below, so that it does not reach the next camera.
    if (const int end = target ? 0 : DrawPace::GetCoveredEnd(); end > 0)
        Gpu::SetScissor(Area{0, float(end), float(Window::GetWidth()), float(Window::GetHeight() - end)});
    WorldPainter::Draw(list, light, 1, camera.clears && !onlyFog ? sky : nullptr);
    Gpu::SetScissor({});
    if (target) target->End();
}

void Camera::DrawAll() {
    static std::string skyName;
    static std::shared_ptr<Material> sky;
    const std::string& wanted = Scenes::GetSurroundings().sky;
    // The sky is kept between frames and loaded only when the scene asks for another name.
    if (wanted != skyName) sky = wanted.empty() ? nullptr : Assets::Load<Material>(wanted);
    skyName = wanted;

    // Sorts a copy, because GetMain settles equal orders by the order of enabling in `cameras`.
    std::vector<Camera*> sorted = cameras;
    std::sort(sorted.begin(), sorted.end(), [](const Camera* a, const Camera* b) {
        // Cameras with a target go first, so that their pictures are ready when a window camera
        // shows them. The id settles equal orders, which std::sort alone could arrange either way.
        if (!a->target != !b->target) return bool(a->target);
        return a->order != b->order ? a->order < b->order : a->GetId() < b->GetId();
    });
    // A covered world spares only the window cameras; targets are still drawn, since they may be
    // shown elsewhere.
    for (const Camera* camera : sorted)
        if (camera->target || !DrawPace::IsWorldCovered()) DrawOne(*camera, sky.get());
}

void Sun::Describe(Class<Sun>& c) {
    c.base<Component>()
        .field("color", &Sun::color)
        .field("strength", &Sun::strength)
        .field("shadow", &Sun::shadow)
        .field("shadowReach", &Sun::shadowReach);
}
void Sun::Enabled() { suns.push_back(this); }
void Sun::Disabled() { std::erase(suns, this); }
// The sun enabled last counts; when it is disabled, the one before it takes over again.
const Sun* Sun::GetCurrent() { return suns.empty() ? nullptr : suns.back(); }
