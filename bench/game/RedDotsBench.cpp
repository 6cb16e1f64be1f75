// The red dots of a player of level 200. A step of them may take 20 microseconds.
#include <benchmark/benchmark.h>

#include "bench/game/RunningGame.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/PartySys.h"
#include "game/features/activities/events/FestivalSys.h"
#include "game/features/activities/events/NewbieSys.h"
#include "game/features/activities/signin/SignSys.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/warorders/WarOrderSys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/hero/skills/SkillSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/items/bag/BagSys.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/features/items/books/SkillBookSys.h"
#include "game/features/modes/MainCitySys.h"
#include "game/features/shop/ActivityRechargeSys.h"
#include "game/features/shop/RechargeSys.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Grow.h"
#include "twins/settings.h"

namespace {
bool Begin(RunningGame& game, SystemEnum page) {
    constexpr int level = 200, settlingFrames = 10;
    if (!game.WaitForMap()) return false;
    GrowPlayer(Net(), level);
    game.GoToMap(Net().GetCurMapId());
    CGameRoot::SwitchStateSington(page);
    for (int frame = 0; frame < settlingFrames; ++frame) game.RunFrame();
    return true;
}

// A rule ends at the first thing that waits, so it takes longest when nothing does.
void LeaveNothingToTake(CNetSys& net) {
    for (const auto& days : {net.GetNewbieDays(), net.GetFestivalDays()})
        for (const Rec<SGDayOneCS>& day : days)
            for (const Rec<SGTermOneCS>& term : day->terms) term->num = 0;
    for (const std::uint32_t track : {AppHelper::LEVELWO_INT, AppHelper::ACTIVEWO_INT, AppHelper::PETWO_INT})
        for (const Rec<SGWarorderRewardOne>& step : net.GetWoSGOne(track)->list) step->basetaked = true;
    for (const auto version : {ActivityVersion::newcomer, ActivityVersion::mainMap})
        if (const Rec<ActivityData> gifts = ActivitySys::GetActivityData(version))
            for (const Rec<ActivityOneData>& gift : gifts->giftData->awards) gift->took_normal = gift->took_ad = true;
}

// One step of the dots on a page and on the navigation bar under it, as they are drawn.
void RedDots(benchmark::State& state, SystemEnum page) {
    RunningGame game("bench-red-dots");
    if (!Begin(game, page)) return state.SkipWithError("the game did not start");
    Component& painter = *Scenes::Find("RedDots")->Get<Component>();
    for (auto _ : state) painter.FixedStep();
}
BENCHMARK_CAPTURE(RedDots, battle, SystemEnum::Battle)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RedDots, town, SystemEnum::MainCity)->Unit(benchmark::kMicrosecond);

// The worst step: no lit rule of the bar or the battle screen spares the asking of another.
void RedDotsEveryRule(benchmark::State& state) {
    constexpr bool (*rules[])() = {AchieveSys::RedPoint,
                                   SignSys::SignRed,
                                   WelfareSys::RedPoint,
                                   DayWelfare::IsRed,
                                   FreeBoxes::IsRed,
                                   NewbieSys::RedPoint,
                                   FestivalSys::RedPoint,
                                   WarOrderSys::RedPoint,
                                   ActivitySys::ActivityRed,
                                   PartySys::RedNewNode,
                                   PartySys::RedHotNode,
                                   RechargeSys::RedPoint,
                                   ActivityRechargeSys::RedPoint,
                                   MapHostSys::OfflineMapRed,
                                   BagSys::IsBagEquipFull,
                                   BagSys::IsContainItemPackage,
                                   SkillSys::SkillRedNode,
                                   EquipBookSys::EquipBookRedNode,
                                   SkillBookSys::SkillBookRedNode};
    RunningGame game("bench-red-dots");
    if (!Begin(game, SystemEnum::Battle)) return state.SkipWithError("the game did not start");
    LeaveNothingToTake(Net());
    for (auto _ : state)
        for (const auto rule : rules) benchmark::DoNotOptimize(rule());
}
BENCHMARK(RedDotsEveryRule)->Unit(benchmark::kMicrosecond);

// The first reading after a kill, which changes a count of the day's tasks.
void RedDotsAfterAKill(benchmark::State& state) {
    RunningGame game("bench-red-dots");
    if (!Begin(game, SystemEnum::Battle)) return state.SkipWithError("the game did not start");
    for (auto _ : state) {
        AchieveSys::Instance()->UpdatePanel();
        benchmark::DoNotOptimize(AchieveSys::RedPoint());
    }
}
BENCHMARK(RedDotsAfterAKill)->Unit(benchmark::kMicrosecond);

// The signs and buttons of the town, which are renewed once in five seconds.
void RedDotsOfTheTownsSigns(benchmark::State& state) {
    RunningGame game("bench-red-dots");
    if (!Begin(game, SystemEnum::MainCity)) return state.SkipWithError("the game did not start");
    for (auto _ : state) MainCitySys::Instance()->UpdateRedNode();
}
BENCHMARK(RedDotsOfTheTownsSigns)->Unit(benchmark::kMicrosecond);
}  // namespace
