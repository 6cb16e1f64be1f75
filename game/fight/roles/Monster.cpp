/*
 * Carries an enemy from its table row to one of three ends. OnInit reads the row and makes the
 * parts, and OnLoadDone sets the level before the fighting data is built. At zero HP, DieHp
 * chooses between a fake death that waits for the legion event, an immediate return at a higher
 * level, and a real death that is counted and leaves loot. Both ways back lead through Revive,
 * which adds rewards only for a boss on a map where bosses rise.
 */
#include "game/fight/roles/Monster.h"

#include "engine/device/Preferences.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/AboveFight.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/player/CNetSys.h"
#include "game/player/items/CDropTempCS.h"

namespace {
constexpr std::uint32_t risenBossDrop = 10023;
constexpr float risenBossLeastCount = 0.5f;  // of each count in that drop
constexpr float strollingPace = 0.5f;
}  // namespace

void Monster::OnInit() {
    // The row is used without a check, because RoleManager::BuildMonster has already found it
    // under the same id before it calls InitRole.
    resData = GetRecordById<ResMonsterData>(m_resId);
    scale = resData->scale;
    m_roleSkill = std::make_unique<MonsterSkill>(*this);
    m_roleData = std::make_unique<MonsterData>(*this);
    m_roleAnim = std::make_unique<RoleAnimation>(*this);
    m_roleTarget = std::make_unique<MonsterTarget>(*this);
    m_roleMove = std::make_unique<RoleMoveAgent>(*this);
    m_roleAi = std::make_unique<MonsterAI>(*this);
}

std::string Monster::resName() const { return resData->name(); }

const List<std::uint32_t>& Monster::GetRankSets() const {
    // Static, since the function returns a reference and a local list would be gone before the
    // caller could read it.
    static const List<std::uint32_t> none;
    if (IsBoss()) return resData->attr_boss_fixed;
    return monsterType == MonsterTypeEnum::E_Elite ? resData->attr_elite_fixed : none;
}

// The dash goes in front of a name only when something precedes it: sets named "a" and "b" give
// "a-b". An id without a row is skipped.
std::string Monster::tags() const {
    std::string names;
    for (std::uint32_t id : GetRankSets())
        if (const Rec<ResAttrFixedData> set = GetRecordById<ResAttrFixedData>(id))
            names += (names.empty() ? "" : "-") + set->tags();
    return names;
}

void Monster::OnLoadDone() {
    spawnPos = m_position;
    // Has to precede LoadFightingParts, so that the level is in place when the data is built.
    level = AppHelper::GetCurMapMonsterLevel();
    LoadFightingParts();
    RoleBase::OnLoadDone();
    if (IsBoss()) NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_BossAppear);
    // DieEnd drops this registration, but a fake death does not go through DieEnd, so a monster
    // that lies waiting still hears the call to rise.
    if (MapKind::Current().legion)
        Notify::Event::Register(GameMsgID::E_LegionRevive, this, &Monster::LegionReviveNotify);
}

// A boss has his bar on the battle screen.
void Monster::OnUpdate() { UpdateHeadBar(isInBattle && !IsBoss() && RoleManager::Instance()->ShowsMonsterBars()); }

float Monster::moveSpeed() const { return RoleBase::moveSpeed() * (isInBattle ? 1 : strollingPace); }

void Monster::DieHp() {
    const MapKind& kind = MapKind::Current();
    // Tested before the boss rule: on a map with both rules, a boss that carries the legion buff
    // lies down and waits instead of rising at once.
    if (kind.legion && IsBuffContain(BuffId::legion)) return FakeDeath();
    // Returns ahead of CountKill and Drop, so a boss that rises counts as no kill; what the player
    // gains from it is granted in Revive.
    if (kind.bossRises && IsBoss()) return ComeBackStronger();
    RoleBase::DieHp();
    CountKill();
    if (IsBoss()) Preferences::Hold();  // his loot lies there, and reaches the disk with the lamp that he leaves lit
    Drop();
}

// The order matters: the new level feeds BuildData, and Revive then fills HP up to the rebuilt
// maximum. With an auto_level of 5, a boss of level 20 gets up at level 25.
void Monster::ComeBackStronger() {
    IsfakeDead = true;
    level += Maps().mapTab->data.auto_level;
    m_roleData->BuildData();
    Revive();
    m_roleSkill->ReloadskillAttr();
}

void Monster::CountKill() const {
    CNetSys& net = Net();
    if (Ref<BattleCourse> course = BattleCourse::Instance()) course->CountKill();
    // A boss is counted here and once more below as a monster, so his death moves both
    // achievements.
    if (IsBoss()) {
        net.ReportProgress(AchieveEnum::E_KillBoss);
        NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_BossKill);
    }
    net.ReportProgress(AchieveEnum::E_KillMonster);
    AboveFight::Get().AddTaskProgress(m_resId, 1);
    NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_KillMonster);
    if (monsterBornType == MonsterBornEnum::E_MonsterBornBox)
        NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_KillBoxMonster);
    if (monsterBornType == MonsterBornEnum::E_MonsterBornYear) net.ClearYearmap(Maps().mapid);
}

void Monster::Drop() {
    // The cast relies on OnInit, which puts a MonsterData into m_roleData.
    const auto& data = static_cast<const MonsterData&>(*m_roleData);
    MapDrops::OnMonsterDrop(Maps().mapid, data.dropExp, data.dropNum, data.dropRate, monsterType, monsterBornType,
                            GetNode(), resData->drop);
}

void Monster::Revive() {
    RoleBase::Revive();
    // The base call may end with him removed, in which case no reward is given.
    if (IsDestroyed || !IsBoss() || !MapKind::Current().bossRises) return;
    // reviveNum already includes this return, because RoleBase::Revive has just raised it.
    if (Ref<BattleCourse> course = BattleCourse::Instance()) course->maxBoxNum = m_roleData->reviveNum;
    CDropTempCS::Current().Merge(GameItemHelper::GetOneDrop(risenBossDrop, true, risenBossLeastCount));
}

void Monster::LegionReviveNotify() {
    if (!MapKind::Current().legion) return;
    if (!mIsDead || !IsfakeDead) return RoleClear();
    Revive();
    // DieHp looks for this buff, so without it the next death is a real one.
    m_buffMgr->TryRemoveBuff(BuffId::legion);
}

void Monster::DieClean() {
    // The object outlives its clean-up within the frame, so mons_2d can still be read here. The
    // exchange empties the field before Clean runs, and a second call finds no spawn to clean.
    RoleBase::DieClean();
    if (const Ref<Monster2D> spawn = std::exchange(mons_2d, {})) spawn->Clean();
}
