/*
 * Runs one frame: first the preparations, then the steps by their order, between clearing the
 * screen and showing it. Steps wait for a frame in which the GPU is on and the pace lets it draw;
 * preparations don't. It also works out how many pixels a page unit takes.
 */
#include "engine/draw/DrawOrder.h"

#include "engine/base/Log.h"
#include "engine/device/DrawPace.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Scene.h"

namespace {
struct Step {
    int order;
    std::function<void()> draw;
};
// Made at the first call, so Add also works while other globals are still being set up.
std::vector<Step>& Steps() {
    static std::vector<Step> steps;
    return steps;
}
std::vector<std::function<void()>>& Preparations() {
    static std::vector<std::function<void()>> preparations;
    return preparations;
}
Color background{0.05f, 0.06f, 0.09f, 1};
[[maybe_unused]] const bool known = (FrameLoop::AddWork(FrameLoop::Stage::Draw, &DrawOrder::DrawFrame), true);
}  // namespace

bool DrawOrder::Prepare(std::function<void()> work) {
    Preparations().push_back(std::move(work));
    return true;
}

bool DrawOrder::Add(int order, std::function<void()> draw) {
    // Goes in before the first larger order, so steps of equal order run as they were added.
    const auto behind =
        std::find_if(Steps().begin(), Steps().end(), [order](const Step& step) { return step.order > order; });
    Steps().insert(behind, {order, std::move(draw)});
    return true;
}

void DrawOrder::DrawFrame() {
    DrawPace::BeginFrame(Window::GetMode() == Window::Mode::Shown, FrameLoop::IsWorthDrawing());
    for (const auto& work : Preparations()) Guard("before drawing", work);
    if (!Gpu::IsOn() || !DrawPace::IsFrameDrawn()) return;
    RenderTarget& screen = RenderTarget::Screen();
    Gpu::BeginFrame();
    screen.Begin();
    // Clearing is left to the main camera when it does that and the world isn't covered.
    const Camera* first = DrawPace::IsWorldCovered() ? nullptr : Camera::GetMain();
    if (!first || !first->clears) Gpu::Clear(background, true);
    for (const Step& step : Steps()) Guard("drawing", step.draw);
    screen.End();
    Window::Present();
}

void DrawOrder::SetBackground(Color color) { background = color; }

float DrawOrder::GetPageScale() {
    constexpr float width = 750, height = 1334;
    // 1080 x 1920 gives 1.44 across and 1.4393 up; the tolerance picks 1.44, and the page stays
    // 750 wide.
    const float across = float(Window::GetWidth()) / width, up = float(Window::GetHeight()) / height;
    // The usual phone of 9 : 16 misses the height by less than a unit.
    return up > across * 0.995f ? across : up;
}

Vec2 DrawOrder::GetPageSize() { return Vec2(Window::GetWidth(), Window::GetHeight()) / GetPageScale(); }
