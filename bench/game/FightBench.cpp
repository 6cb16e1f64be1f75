// Frames of the whole game in a fight. In a crowded one the hero stands with his skills and his pet among monsters that
// think, walk and strike, with their bars and numbers. Nobody dies there, so every frame has the same crowd.
#include <benchmark/benchmark.h>

#include "bench/game/Player.h"
#include "bench/game/RunningGame.h"
#include "engine/base/Random.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/rules/CNav.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/player/CNetSys.h"

namespace {
constexpr std::uint32_t firstLamp = 111001, firstMonster = 20101, monsterKinds = 4, woodFox = 800001;
constexpr std::uint32_t swordSkills[] = {3000001, 3000002, 3000003, 3100001, 3100002, 3300001};
constexpr float crowdRadius = 14, endlessLife = 1e12f;
constexpr int settlingFrames = 300;

void EquipHero() {
    CNetSys& net = Net();
    const auto sword = Rec<SGItemOneCS>::Make();
    sword->id = (*std::ranges::find(GetAllRecord<ResEquipData>(), EquipType::E_Sword, [](auto& row) {
                    return row->equipType;
                }))->id;
    net.GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))->one = sword;
    const std::uint32_t* skill = std::begin(swordSkills);
    for (const Rec<SGRoleSlotDataCS>& slot : net.GetRolePlayer()->slot_lst)
        if (slot->skill_lst && slot->skill_lst->main < 1 && skill != std::end(swordSkills)) {
            slot->skill_lst->main = std::int32_t(*skill++);
            slot->skill_lst->isauto = true;
        }
    net.AddPetByID(woodFox);
    net.PetFightComeIn(0, net.GetPets().back()->id);
    RoleSys::Instance()->OnUpdateHero();
}

void Surround(Hero& hero, int count) {
    for (int i = 0; i < count; ++i) {
        const Vec3 aside{Random::Range(-crowdRadius, crowdRadius), 0, Random::Range(-crowdRadius, crowdRadius)};
        Node& spawn = *Node::Create("spawn");
        spawn.SetPosition(CNav::SampleNavPosition(hero.m_position + aside, RoleMove::meshReach));
        const Ref<Monster> monster = RoleManager::BuildMonster(firstMonster + std::uint32_t(i) % monsterKinds, spawn,
                                                               MonsterTypeEnum::E_Normal, MonsterBornEnum{});
        auto& data = static_cast<MonsterData&>(*monster->m_roleData);
        data.attrTab.hp = endlessLife;
        data.ReBuildData();
        data.HP = data.maxHP();
        monster->m_roleTarget->SwitchChooseTarget(hero);
    }
}

void BeginEndlessFight(int monsters) {
    BattleBarSys::Instance()->SetBattlePause(true);
    RoleManager& roles = *RoleManager::Instance();
    roles.KillAllMonsterExceptBoss();
    Surround(*roles.mainRole, monsters);
    for (const Ref<RoleBase>& role : roles.heroRoles) role->ChangeShield(std::int64_t(endlessLife));
}

// Without the GPU's work.
void FightFrame(benchmark::State& state) {
    RunningGame game("bench-fight");
    if (!game.WaitForMap()) return state.SkipWithError("the game did not start");
    Random::Seed(3);
    EquipHero();
    game.GoToMap(firstLamp);
    CGameRoot::CloseAllOverlapState();
    BeginEndlessFight(int(state.range(0)));
    RoleManager& roles = *RoleManager::Instance();

    DrawList list;
    const auto frame = [&] {
        roles.mainRole->m_roleData->ChangeMp(INT32_MAX);
        game.RunFrame();
        CameraMotion::Main()->Fill(list);
    };
    for (int i = 0; i < settlingFrames; ++i) frame();
    for (auto _ : state) frame();
    state.counters["skills"] = roles.mainRole->m_roleSkill->GetUsedSkills().Count();
    state.counters["bars"] =
        double(std::ranges::count_if(roles.monsterRoles, [](auto& role) { return bool(role->m_bloodBar); }));
}
BENCHMARK(FightFrame)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond);

// The wall clock, the work of all threads, and that of this one, which no other core can take over.
glm::dvec3 ReadClocks() {
    return {Milliseconds(CLOCK_MONOTONIC), Milliseconds(CLOCK_PROCESS_CPUTIME_ID), Milliseconds()};
}

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

// Under the battle screen and drawn in full, by the graphics card or in software. Reading the picture back stands for
// showing it. Limit: 33 ms of wall time in software on 8 cores. The arguments are the player's level and the crowd;
// without one he fights on his map as he always does. PICTURES=folder keeps the last frame.
void FightDrawn(benchmark::State& state) {
    constexpr int width = 558, height = 993, framesBetween = 5, compilingFrames = 30;
    Player player(state.range(0));
    Session& game = player.GetGame();
    if (state.range(1) > 0) BeginEndlessFight(int(state.range(1)));
    game.RunSeconds(settlingFrames * Session::frame);
    if (!Window::Open(Window::Mode::Offscreen, width, height)) return state.SkipWithError("nothing can be drawn here");
    Picture picture;
    const auto draw = [&] {
        game.RunFrame();
        picture = RenderTarget::Screen().Read();
    };
    for (int i = 0; i < compilingFrames; ++i) draw();

    std::vector<double> wall, all, main;
    for (auto _ : state) {
        Window::Open(Window::Mode::NoDrawing, width, height);
        game.RunSeconds(framesBetween * Session::frame);
        Window::Open(Window::Mode::Offscreen, width, height);
        const glm::dvec3 start = ReadClocks();
        draw();
        const glm::dvec3 spent = ReadClocks() - start;
        wall.push_back(spent.x), all.push_back(spent.y), main.push_back(spent.z);
        state.SetIterationTime(spent.x / 1e3);
    }
    state.counters["median wall"] = Median(wall);
    state.counters["all threads"] = Median(all);
    state.counters["main thread"] = Median(main);
    state.counters["calls"] = Gpu::CountDraws();
    if (const char* folder = std::getenv("PICTURES"))
        picture.Save(Format("{0}/fight-{1}-{2}.png", folder, state.range(0), state.range(1)));
}
BENCHMARK(FightDrawn)
    ->Args({5, 0})
    ->Args({200, 0})
    ->Args({60, 60})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(100);
}  // namespace
