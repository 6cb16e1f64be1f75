/*
 * Keeps the hero and monster lists and drives them from UpdateImp: heroes step first, then
 * monsters, and the monster counters are rebuilt on the way through the second list. The count
 * getters read what that pass left, so a birth or death after it shows only in the next one.
 * RoleClear and UpdateImp of a role may change the lists, so the walks that call them run over a
 * copy or a detached list.
 */
#include "game/fight/roles/RoleManager.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/CUility.h"
#include "game/fight/AboveFight.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr int mostRoomyBars = 3;

template <class Test>
Ref<Monster> FindMonster(const RoleList& roles, Test test) {
    // The first role that passes the test ends the walk; if that one is no Monster, the cast makes
    // the answer empty and later roles are not tried.
    for (const Ref<RoleBase>& role : roles)
        if (role && test(*role)) return dynamic_cast<Monster*>(role.Get());
    return nullptr;
}
}  // namespace

bool RoleManager::IsGamePause() {
    const Ref<CGameRoot> root = CGameRoot::Instance();
    return !RoleAI::GlobalEnableAI || (root && root->IsGamePause());
}

void RoleManager::AddRole(RoleBase& role) { (role.camp == CampType::E_BLUE ? heroRoles : monsterRoles).Add(role); }

void RoleManager::RemoveRole(RoleBase& role, bool immediately) {
    // Hero entries are not touched here. Without `immediately` the entry stays until it reads as
    // empty and Step sweeps it out.
    if (immediately) monsterRoles.Remove(role);
}

void RoleManager::UpdateImp() {
    monsterBars = CUility::IsBattleView({}) && MapKind::Current().monsterBars && GameSettings::MonsterBloodToggle() &&
                  !AboveFight::Get().IsScreenDarkened();
    Step(heroRoles);
    // Must run before the monsters step: monsterBarNum still holds the previous pass here, and the
    // exchange zeroes it for Count. Four bars make it crowded, three do not.
    barsCrowded = std::exchange(monsterBarNum, 0) > mostRoomyBars;
    monsterLeftNum = monsterLeftNumExceptFakeDead = boxMonsterLeftNum = 0;
    Step(monsterRoles);
}

// Newest first, over a copy: a step may add and remove roles. One that fails does not hold up the others.
void RoleManager::Step(RoleList& roles) {
    // Empties are dropped before the copy is taken, but a role can still vanish during the walk,
    // hence the second test below.
    std::erase(roles, nullptr);
    stepping = roles;
    for (auto entry = stepping.rbegin(); entry != stepping.rend(); ++entry) {
        RoleBase* role = entry->Get();
        if (!role) continue;
        // Counted before its own step, so a monster that dies in this step still counts as living
        // until the next frame.
        if (&roles == &monsterRoles) Count(*role);
        Guard("role", [role] { role->UpdateImp(); });
    }
}

void RoleManager::Count(const RoleBase& monster) {
    // Stands before the death test, so a monster that is both fake-dead and dead is counted here
    // and nowhere else.
    if (monster.IsfakeDead) ++monsterLeftNumExceptFakeDead;
    if (monster.mIsDead) return;
    ++monsterLeftNum;
    if (monster.m_bloodBar) ++monsterBarNum;
    if (monster.monsterBornType == MonsterBornEnum::E_MonsterBornBox) ++boxMonsterLeftNum;
}

void RoleManager::CleanMgr() {
    mainRole = nullptr;
    // Each list is emptied before its roles are cleared, so whatever RoleClear does to the lists
    // cannot disturb this loop.
    for (RoleList* roles : {&heroRoles, &monsterRoles})
        for (const Ref<RoleBase>& role : std::exchange(*roles, {}))
            if (role) role->RoleClear();
}

void RoleManager::KillAllMonsterExceptBoss() {
    for (const Ref<RoleBase>& role : RoleList(monsterRoles))
        if (role && !role->IsBoss() && !role->mIsDead) role->RoleClear();
    std::erase(monsterRoles, nullptr);
}

int RoleManager::GetLeftNum(CampType camp) const {
    return camp == CampType::E_RED ? monsterLeftNum : heroRoles.Count();
}

int RoleManager::GetLeftNumExceptFakeDead(CampType camp) const {
    return camp == CampType::E_RED ? monsterLeftNumExceptFakeDead : heroRoles.Count();
}

Ref<Monster> RoleManager::GetBoss() const {
    return FindMonster(monsterRoles, [](const RoleBase& role) { return role.IsBoss(); });
}

Ref<Monster> RoleManager::Getmonster(int uid) const {
    return FindMonster(monsterRoles, [uid](const RoleBase& role) { return role.uid == uid; });
}

bool RoleManager::ContainRole(RoleSpan roles, const RoleBase* role) {
    return role && std::ranges::any_of(roles, [role](const Ref<RoleBase>& entry) { return entry.Get() == role; });
}
