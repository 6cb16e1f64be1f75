// What scripts see of roles.
#include "engine/scene/Describe.h"
#include "game/fight/maps/placed/Plant2D.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/Pet.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"

DESCRIBED(RoleBase);
DESCRIBED(Hero);
DESCRIBED(Monster);
DESCRIBED(Pet);
DESCRIBED(RoleManager);

// Hero, Monster and Pet name this as their base, so what is added here reaches scripts for all of
// them. The fields are read-only, and HP is changed through ChangeHP, which can also let the role
// die. HP and maxHP live in m_roleData, hence the lambdas; they need a role whose data is already
// in place.
void RoleBase::Describe(Class<RoleBase>& c) {
    c.base<Component>()
        .readOnly("uid", &RoleBase::uid)
        .readOnly("m_resId", &RoleBase::m_resId)
        .readOnly("resName", &RoleBase::resName)
        .readOnly("level", &RoleBase::level)
        .readOnly("isHero", &RoleBase::isHero)
        .readOnly("mIsDead", &RoleBase::mIsDead)
        .readOnly("isInBattle", &RoleBase::isInBattle)
        .readOnly("m_position", &RoleBase::m_position)
        .readOnly("HP", [](RoleBase& role) { return role.m_roleData->HP; })
        .readOnly("maxHP", [](RoleBase& role) { return role.m_roleData->maxHP(); })
        .method("CanPicked", &RoleBase::CanPicked)
        .method("SetPosition", &RoleBase::SetPosition)
        .method("LookAtPoint", &RoleBase::LookAtPoint)
        .method("StopMotion", &RoleBase::StopMotion)
        .method("ChangeHP", &RoleBase::ChangeHP)
        .method("Revive", &RoleBase::Revive)
        .method("RoleClear", &RoleBase::RoleClear)
        .method("IsBuffContain", &RoleBase::IsBuffContain);
}

// The quoted names are what scripts call. A member can be renamed in C++ without harm as long as
// its string stays the same.
void Hero::Describe(Class<Hero>& c) {
    c.base<RoleBase>()
        .method("HeroRevive", &Hero::HeroRevive)
        .method("DropAdd", &Hero::DropAdd)
        .method("DropRemove", &Hero::DropRemove)
        .method("ChangeBattleState", &Hero::ChangeBattleState);
}

void Monster::Describe(Class<Monster>& c) { c.base<RoleBase>().readOnly("tags", &Monster::tags); }
void Pet::Describe(Class<Pet>& c) { c.base<RoleBase>().readOnly("reviveLeftTime", &Pet::reviveLeftTime); }

// Scripts reach the manager through Instance and get single roles from it; the lists themselves
// are not offered. The counts are those of the last frame, so right after KillAllMonsterExceptBoss
// they still include the monsters it cleared.
void RoleManager::Describe(Class<RoleManager>& c) {
    // The unary plus turns the lambda into a plain function pointer.
    c.function(
         "Instance", +[] { return Ref<RoleManager>(Instance()); })
        .readOnly("mainRole", &RoleManager::mainRole)
        .method("GetBoss", &RoleManager::GetBoss)
        .method("Getmonster", &RoleManager::Getmonster)
        .method("GetLeftNum", &RoleManager::GetLeftNum)
        .method("GetLeftNumBox", &RoleManager::GetLeftNumBox)
        .method("KillAllMonsterExceptBoss", &RoleManager::KillAllMonsterExceptBoss);
}
