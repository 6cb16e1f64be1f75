// What every page costs as the tour meets it, with a full bag and without drawing. Limit: 16 ms. SLOWEST=N lists so
// many instead of ten.
#include <benchmark/benchmark.h>

#include <sstream>

#include "bench/game/Player.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scene.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/explore/Tour.h"
#include "tools/playtest/play/Screen.h"

namespace {
// Times the frames outside loading. One counts for the pages that appeared in it; failing that, for the widget that was
// pressed, which covers tabs and the windows within a page.
class Stopwatch : public Object {
public:
    void Watch(Playthrough& play) {
        wasPlaying = false;
        play.GetGame().onFrame.Add(this, [this, &play] { EndFrame(play.GetTrace()); });
    }
    std::map<std::string, double> openings, presses;  // the slowest of each, in milliseconds

private:
    void EndFrame(const std::vector<std::string>& trace) {
        const double now = Milliseconds();
        const std::string step = std::exchange(steps, trace.size()) == trace.size() ? "" : trace.back();
        const double spent = now - (step.starts_with("lua") ? lastEnd : start);  // a script runs before its frame
        const std::vector<Node*> before = std::exchange(pages, Screen::GetPages());
        const auto note = [spent](double& slowest) { slowest = std::max(slowest, spent); };
        if (std::exchange(wasPlaying, Session::IsPlaying()) && wasPlaying) {
            for (const Node* page : pages)
                if (std::ranges::count(before, page) == 0) note(openings[page->GetName()]);
            if (before == pages && step.starts_with("tap")) note(presses[WithoutDigits(step)]);
        }
        FrameLoop::Post([this] { start = Milliseconds(); });
        lastEnd = Milliseconds();
    }

    std::vector<Node*> pages;
    std::size_t steps = 0;
    double start = 0, lastEnd = 0;
    bool wasPlaying = false;
};

std::vector<std::string> ReadRareSteps() {
    const std::string text = ReadFile(SOURCE_FOLDER "/tools/playtest/rare-pages.steps").value_or("");
    const std::vector<std::string_view> lines = Split(text, '\n');
    return {lines.begin(), lines.end()};
}

double PrintSlowest(const std::map<std::string, double>& times) {
    const char* asked = std::getenv("SLOWEST");
    std::multimap<double, std::string, std::greater<>> sorted;
    for (const auto& [name, time] : times) sorted.emplace(time, name);
    for (int left = asked ? std::atoi(asked) : 10; const auto& [time, name] : sorted)
        if (left-- > 0) std::printf("%8.1f ms  %s\n", time, name.c_str());
    return sorted.empty() ? 0 : sorted.begin()->first;
}

void PagesOpen(benchmark::State& state) {
    constexpr std::uint32_t lateSword = 510956, pink = 4;
    Log::SetQuiet(true);
    Stopwatch watch;
    std::ostringstream findings;
    Tour tour({.beginning = {.setup = {.package = ContentFolder()}, .level = int(state.range(0))}}, {}, findings);
    tour.prepare = [&](Playthrough& play) {
        Net().AddItemOne(lateSword, Net().GetLastBagEquipCapacity(), pink);
        watch.Watch(play);
    };
    for (auto _ : state) tour.Run(ReadRareSteps());
    if (!tour.failures.empty()) return state.SkipWithError(tour.failures.front().c_str());
    state.counters["pages"] = double(watch.openings.size());
    state.counters["unreached"] = double(tour.GetUnreachedPages().size());
    state.counters["slowest opening ms"] = PrintSlowest(watch.openings);
    state.counters["slowest press ms"] = PrintSlowest(watch.presses);
}
BENCHMARK(PagesOpen)->Arg(200)->Unit(benchmark::kSecond)->Iterations(1);
}  // namespace
