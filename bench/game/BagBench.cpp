#include <benchmark/benchmark.h>

#include "bench/game/RunningGame.h"
#include "game/core/framework/CGameRoot.h"
#include "game/player/CNetSys.h"
#include "twins/items.h"

namespace {
constexpr std::uint32_t lateSword = 510956, pink = 4;
constexpr int pieces = 300;

// From the battle screen to a bag of 300 pieces, with the frame that lays it out. Budget: 5 ms.
void BagOpen(benchmark::State& state) {
    RunningGame game("bench-bag");
    if (!game.WaitForMap()) return state.SkipWithError("no map was entered");
    CNetSys& net = Net();
    net.bagEquipCS->capacity = pieces;
    net.AddItemOne(lateSword, pieces, pink);
    for (auto _ : state) {
        CGameRoot::SwitchStateSington(SystemEnum::Bag);
        game.RunFrame();
        state.PauseTiming();
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
        game.RunFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(BagOpen)->Unit(benchmark::kMillisecond)->Iterations(100);
}  // namespace
