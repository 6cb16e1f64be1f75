#include <benchmark/benchmark.h>

#include "bench/game/RunningGame.h"

namespace {
// From one land to another behind the loading page, in the whole game. Frames follow each other at once, so the page's
// fixed waits cost only their few frames.
void MapChange(benchmark::State& state) {
    constexpr std::uint32_t maps[] = {111001, 121001};
    RunningGame game("bench-map-change");
    if (!game.WaitForMap()) state.SkipWithError("the game did not start");
    std::size_t turn = 0;
    for (auto _ : state) game.GoToMap(maps[turn++ % std::size(maps)]);
}
BENCHMARK(MapChange)->Unit(benchmark::kMillisecond);
}  // namespace
