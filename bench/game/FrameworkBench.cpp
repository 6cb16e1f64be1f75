// What every system pays in each step: an event to its listeners, and the question whether a script takes over.
#include <benchmark/benchmark.h>

#include "engine/base/Format.h"
#include "engine/script/Script.h"
#include "game/core/framework/Notify.h"

static void EventFire(benchmark::State& state) {
    Object owners[10];
    std::int64_t heard = 0;
    for (Object& owner : owners)
        Notify::Event::Register(GameMsgID::E_GroupTab, &owner,
                                [&](const GameNotify* tab) { heard += tab->intContent; });
    const GameNotify payload(1, 0, false, "", nullptr);
    for (auto _ : state) Notify::Event::Fire(GameMsgID::E_GroupTab, payload);
    if (heard != 10 * std::int64_t(state.iterations())) state.SkipWithError("not everybody heard");
}
BENCHMARK(EventFire);

static void ScriptFind(benchmark::State& state) {
    Script script;
    script.Run("LuaBagSys = {}", "bench");
    for (auto _ : state) benchmark::DoNotOptimize(script.Find("LuaBagSys.SysEnter"));
}
BENCHMARK(ScriptFind);

static void ScriptCall(benchmark::State& state) {
    Script script;
    script.Run("function Add(a, b) return a + b end", "bench");
    const FunctionValue add = script.Find("Add");
    const Value args[] = {std::int64_t(1), std::int64_t(2)};
    for (auto _ : state) benchmark::DoNotOptimize((*add)(args));
}
BENCHMARK(ScriptCall);

// What a script pays for calls into the game, whose arguments are read and checked.
static void ScriptAsks(benchmark::State& state, const std::string& call) {
    constexpr int calls = 100;  // in each step, so that entering the script hardly counts
    Script script;
    script.Run(Format("local tags = {1, 5, 8}; function Ask() for i = 1, {0} do {1} end end", calls, call), "bench");
    const FunctionValue ask = script.Find("Ask");
    for (auto _ : state) (*ask)({});
    state.SetItemsProcessed(state.iterations() * calls);
}
BENCHMARK_CAPTURE(ScriptAsks, Number, "AppHelper.IsCoinType(i)");
BENCHMARK_CAPTURE(ScriptAsks, List, "AppHelper.CheckTagContain(tags, i)");
