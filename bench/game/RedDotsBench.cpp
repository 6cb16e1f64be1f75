#include <benchmark/benchmark.h>

#include "bench/game/RunningGame.h"
#include "game/core/framework/CGameRoot.h"
#include "tools/playtest/play/Grow.h"

namespace {
// One step of all the dots that a player of level 200 sees on a page and on the navigation bar under it.
void RedDots(benchmark::State& state, SystemEnum page) {
    constexpr int level = 200, settlingFrames = 10;
    RunningGame game("bench-red-dots");
    if (!game.WaitForMap()) return state.SkipWithError("the game did not start");
    GrowPlayer(*CNetSys::Instance(), level);
    game.GoToMap(CNetSys::Instance()->GetCurMapId());
    CGameRoot::SwitchStateSington(page);
    for (int frame = 0; frame < settlingFrames; ++frame) game.RunFrame();
    Component& painter = *Scenes::Find("RedDots")->Get<Component>();
    for (auto _ : state) painter.FixedStep();
}
BENCHMARK_CAPTURE(RedDots, battle, SystemEnum::Battle)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RedDots, town, SystemEnum::MainCity)->Unit(benchmark::kMicrosecond);
}  // namespace
