/*
 * Keeps the pet at a distance from the hero and raises it after each fall. DieHp replaces the
 * base's die state with a fake death, after which a coroutine counts down reviveLeftTime and calls
 * Revive.
 */
#include "game/fight/roles/Pet.h"

#include "game/core/framework/CUility.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/skills/RoleSkill.h"

namespace {
constexpr float reviveSeconds = 30;
constexpr float nearestToHero = 1.1f;
}  // namespace

void Pet::OnInit() {
    resData = GetRecordById<ResPetData>(m_resId);
    m_roleData = std::make_unique<PetData>(*this);
    m_roleAnim = std::make_unique<RoleAnimation>(*this);
    m_roleSkill = std::make_unique<PetSkill>(*this);
    m_roleTarget = std::make_unique<RoleTarget>(*this);
    m_roleMove = std::make_unique<RoleMovePath>(*this);
    m_roleAi = std::make_unique<PetAI>(*this);
}

std::string Pet::resName() const { return resData->name(); }

void Pet::OnLoadDone() {
    RoleBase::OnLoadDone();
    LoadFightingParts();
    // LoadDone has just set isInBattle to false, so this counts as a change and reaches the
    // listeners.
    OnFireRoleStateDispatcher(true);
}

void Pet::OnUpdate() {
    if (const Ref<Hero> hero = RoleManager::Instance()->mainRole)
        static_cast<RoleMovePath&>(*m_roleMove).KeepOutOf(hero->m_position, nearestToHero);
    UpdateHeadBar(isInBattle && CUility::IsBattleView(m_position));
}

void Pet::DieHp() {
    FakeDeath();
    // FakeDeath interrupts the attack, which can end in his removal; then no countdown starts.
    if (!IsDestroyed) WaitForRevive();
}

Routine Pet::WaitForRevive() {
    // Counts in whole seconds through the field, so others can read the time left: 30 at first, 29
    // after one second, and he rises at 0.
    for (reviveLeftTime = reviveSeconds; reviveLeftTime > 0; --reviveLeftTime) co_await Seconds(1);
    // Cleared here because RoleBase::Revive leaves this flag as it is.
    IsfakeDead = false;
    Revive();
}
