// The whole game as a player has it, under the battle screen and without drawing. The argument is the player's level.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <fstream>

#include "bench/game/Player.h"
#include "game/features/hosting/Hosting.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "game/start/GameStart.h"
#include "twins/activities.h"
#include "twins/items.h"

namespace {
constexpr int hour = 3600, framesAnHour = 60 * hour;
constexpr double kilobytesInMegabyte = 1024, bytesInMegabyte = 1024 * 1024;

double ReadOfProcess(const std::string& file, std::string_view name) {
    std::ifstream lines("/proc/self/" + file);
    double value = 0;
    for (std::string word; lines >> word;)
        if (word == name) lines >> value;
    return value;
}

double HeapMegabytes() { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / bytesInMegabyte; }

// Limits: 20 s, 4 ms for the slowest frame outside loading, 100 MB. Every round plays the same hour, and a frame counts
// with its best round: among so many, the machine stalls a few each time.
void HourOfFighting(benchmark::State& state) {
    std::vector<float> frames(framesAnHour, INFINITY);
    for (auto _ : state) {
        state.PauseTiming();
        Player player(state.range(0));
        state.ResumeTiming();
        for (float& best : frames) {
            const bool wasPlaying = Session::IsPlaying();
            const double start = Milliseconds();
            player.GetGame().RunFrame();
            best = wasPlaying && Session::IsPlaying() ? std::min(best, float(Milliseconds() - start)) : 0;
        }
        state.counters["kills"] = double(CountKills());
    }
    state.counters["slowest ms"] = std::ranges::max(frames);
    state.counters["peak MB"] = ReadOfProcess("status", "VmHWM:") / kilobytesInMegabyte;
}
BENCHMARK(HourOfFighting)->Arg(30)->Arg(200)->Unit(benchmark::kSecond)->Iterations(3);

// Online hosting with maps and time for more than an hour.
void KeepHosting() {
    constexpr std::uint32_t mapItem = 600011;
    constexpr float maps = 200;
    Net().enrollRefreshCS->online_day_last_seconds = 2 * hour;
    Net().enrollRefreshCS->online_cost_maps = {Rec<SGKeyValue>::Make(mapItem, maps)};
    if (!Hosting::IsOn()) MapHostWinSys::OpenMapHostWin();
}

// Each frame waits for the save thread, which in real time has long finished: no write is swallowed by a later one.
void HourOfSaving(benchmark::State& state, bool hosted) {
    Player player(state.range(0));
    if (hosted) KeepHosting();
    const double bytes = ReadOfProcess("io", "wchar:"), files = ReadOfProcess("io", "syscw:");
    for (auto _ : state)
        for (int frame = 0; frame < framesAnHour; ++frame) {
            player.GetGame().RunFrame();
            Net().SaveQueued();
        }
    state.counters["MB"] = (ReadOfProcess("io", "wchar:") - bytes) / bytesInMegabyte;
    state.counters["files"] = ReadOfProcess("io", "syscw:") - files;
    state.counters["kills"] = double(CountKills());
}
BENCHMARK_CAPTURE(HourOfSaving, fighting, false)->Arg(200)->Unit(benchmark::kSecond)->Iterations(1);
BENCHMARK_CAPTURE(HourOfSaving, hosted, true)->Arg(200)->Unit(benchmark::kSecond)->Iterations(1);

// Limit: 2 MB from the second hour to the 48th, which takes five minutes: HOSTED_HOURS=48.
void HostedGrowth(benchmark::State& state) {
    const char* asked = std::getenv("HOSTED_HOURS");
    const int last = asked ? std::atoi(asked) : 4;
    Player player(state.range(0));
    std::vector<double> heap;  // after each hour; a wave that has just come holds some megabytes for a moment
    for (auto _ : state)
        for (int hours = 1; hours <= last; ++hours) {
            KeepHosting();
            player.GetGame().RunSeconds(hour);
            player.GetGame().tips.clear();
            if (!Hosting::IsOn()) return state.SkipWithError("the hosting ended");
            heap.push_back(HeapMegabytes());
        }
    state.counters["grown MB"] = *std::min_element(heap.end() - std::min(last - 2, 5), heap.end()) - heap[1];
    state.counters["kills"] = double(CountKills());
    state.counters["peak MB"] = ReadOfProcess("status", "VmHWM:") / kilobytesInMegabyte;
}
BENCHMARK(HostedGrowth)->Arg(60)->Unit(benchmark::kSecond)->Iterations(1);
}  // namespace
