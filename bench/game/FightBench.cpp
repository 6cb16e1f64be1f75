// A frame of the whole game in a crowded fight, without the GPU's work: the hero with six skills and his pet among
// monsters that think, walk and strike, with their bars and numbers. Nobody dies, so every frame has the same crowd.
#include <benchmark/benchmark.h>

#include "bench/game/RunningGame.h"
#include "engine/base/Random.h"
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

namespace {
constexpr std::uint32_t firstLamp = 111001, firstMonster = 20101, monsterKinds = 4, woodFox = 800001;
constexpr std::uint32_t swordSkills[] = {3000001, 3000002, 3000003, 3100001, 3100002, 3300001};
constexpr float crowdRadius = 14, endlessLife = 1e12f;
constexpr int settlingFrames = 300;

void EquipHero() {
    CNetSys& net = *CNetSys::Instance();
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

void FightFrame(benchmark::State& state) {
    RunningGame game("bench-fight");
    if (!game.WaitForMap()) return state.SkipWithError("the game did not start");
    Random::Seed(3);
    EquipHero();
    game.GoToMap(firstLamp);
    CGameRoot::CloseAllOverlapState();
    BattleBarSys::Instance()->SetBattlePause(true);
    RoleManager& roles = *RoleManager::Instance();
    roles.KillAllMonsterExceptBoss();
    Surround(*roles.mainRole, int(state.range(0)));
    for (const Ref<RoleBase>& role : roles.heroRoles) role->ChangeShield(std::int64_t(endlessLife));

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
}  // namespace
