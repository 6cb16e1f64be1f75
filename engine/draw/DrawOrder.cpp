#include "engine/draw/DrawOrder.h"

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"

namespace {
struct Step {
    int order;
    std::function<void()> draw;
};
std::vector<Step>& Steps() {
    static std::vector<Step> steps;
    return steps;
}
Color background{0.05f, 0.06f, 0.09f, 1};
}  // namespace

bool DrawOrder::Add(int order, std::function<void()> draw) {
    auto behind =
        std::find_if(Steps().begin(), Steps().end(), [order](const Step& step) { return step.order > order; });
    Steps().insert(behind, {order, std::move(draw)});
    return true;
}

void DrawOrder::DrawFrame() {
    if (!Gpu::IsOn()) return;
    RenderTarget& screen = RenderTarget::Screen();
    Gpu::BeginFrame();
    screen.Begin();
    Gpu::Clear(background, true);
    for (const Step& step : Steps()) Guard("drawing", step.draw);
    screen.End();
    Window::Present();
}

void DrawOrder::SetBackground(Color color) { background = color; }

Vec2 DrawOrder::GetPageSize() {
    constexpr float width = 750, leastHeight = 1334;
    const float height = width * float(Window::GetHeight()) / float(std::max(Window::GetWidth(), 1));
    return {width, std::max(height, leastHeight)};
}
