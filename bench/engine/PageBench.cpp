// A page of 250 widgets as the game has them: a panel with tabs, a grid of item cells and columns of texts. Counted is
// the processor's work up to the finished triangles; characters are there already, as after the first seconds of play.
#include <benchmark/benchmark.h>

#include "engine/base/Format.h"
#include "engine/device/Window.h"
#include "engine/draw/Font.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/PageDrawing.h"
#include "engine/ui/Text.h"

namespace {
// The 42 cells of four widgets and the 80 lines make 248, and the six nodes around them bring the
// page to 254.
std::string WritePage() {
    std::string page = R"(<Node name="Page" fill="0"><Canvas/><Image name="Ground" fill="0" color="#1c2230"/>
        <Image name="Panel" size="700 1200"><Text name="Title" anchor="top wide" size="0 80" text="背包 Backpack" font="Title" fontSize="40" edge="2"/>
        <Node name="Grid" anchor="top wide" size="-40 700" at="0 -100"><GridGroup cell="96 96" gap="10 10" columns="6"/>)";
    for (int i = 0; i < 42; ++i)  // four widgets each
        page += Format(
            R"(<Button name="Cell" color="#39435a"><Image name="Icon" size="80 80" color="#80a0c0"/><Text name="Num" anchor="bottom wide" size="-10 26" text="{0}" fontSize="20" align="MiddleRight" edge="2"/><Image name="Mark" size="20 20" hidden="1"/></Button>)",
            i * 17);
    page +=
        R"(</Node><Node name="List" anchor="bottom wide" size="-40 360" at="0 10"><VerticalGroup gap="0 2" sizesWidth="1" fillsWidth="1" sizesHeight="1"/>)";
    // An attribute must not hold a bare opening angle bracket, so the colour tags are written as
    // entities and become tags again when the template is read.
    for (int i = 0; i < 80; ++i)
        page += Format(
            R"(<Text name="Line" text="攻击力 +{0} &lt;color=#1accbd&gt;Attack&lt;/color&gt;" fontSize="22" align="MiddleLeft"/>)",
            i);
    return page + "</Node></Image></Node>";
}

// Holds a finished page for one benchmark. The update in the constructor takes the first layout
// out of the timed loops. The destructor clears the nodes before it leaves the offscreen mode.
class Page {
public:
    Page() {
        Window::Open(Window::Mode::Offscreen, 750, 1334);
        source = Template::Read(WritePage(), "page");
        node = source->Make();
        PageDrawing::Update();
    }
    ~Page() {
        FrameLoop::Clear();
        Window::Open(Window::Mode::NoDrawing);
    }
    std::shared_ptr<Template> source;
    // Not owned here: PageFirstOpen destroys this node and puts a new one in its place.
    Node* node;
};

void PageFirstOpen(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        // Removing the old page is not timed, nor is the frame of no length that finishes what the
        // removal leaves to the frame loop.
        state.PauseTiming();
        page.node->Destroy();
        FrameLoop::Run(0);
        state.ResumeTiming();
        page.node = page.source->Make();
        PageDrawing::Update();
    }
}
BENCHMARK(PageFirstOpen)->Unit(benchmark::kMillisecond);

void PageReopen(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        // One update follows both changes, so this times bringing back nodes that exist already,
        // without making them.
        page.node->Show(false);
        page.node->Show(true);
        PageDrawing::Update();
    }
}
BENCHMARK(PageReopen)->Unit(benchmark::kMillisecond);

void PageOneChange(benchmark::State& state) {
    Page page;
    Text& number = *page.node->FindDeep("Num")->Get<Text>();
    int count = 0;
    for (auto _ : state) {
        // The numbers go 1, 2 and on to 999, then 0, so two steps in a row never set the same
        // text.
        number.SetText(ToText(++count % 1000));
        PageDrawing::Update();
    }
}
BENCHMARK(PageOneChange)->Unit(benchmark::kMillisecond);

void PageIdleFrame(benchmark::State& state) {
    Page page;
    for (auto _ : state) PageDrawing::Update();
    // Drawn once after the timing, so that there are draw calls to count.
    DrawOrder::DrawFrame();
    state.counters["calls"] = Gpu::CountDraws();
}
BENCHMARK(PageIdleFrame)->Unit(benchmark::kMillisecond);

void GlyphDrawn(benchmark::State& state) {
    Window::Open(Window::Mode::Offscreen, 750, 1334);
    char32_t c = 0x4e00;
    // The character is raised before the call, so 3000 steps ask for 0x4e01 to 0x59b8, each of
    // them once. A repeated one could be answered from those already drawn.
    for (auto _ : state) Fonts::Get({.size = 24, .edge = {std::uint8_t(state.range(0)), 0}}, ++c);
}
BENCHMARK(GlyphDrawn)->Arg(0)->Arg(2)->Unit(benchmark::kMicrosecond)->Iterations(3000);
}  // namespace
