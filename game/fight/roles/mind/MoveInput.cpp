#include "game/fight/roles/mind/MoveInput.h"

#include "game/fight/Directions.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"

namespace {
constexpr float stepAhead = 2;

void Dash(Hero& hero) {
    const Ref<SkillInstance> dash = hero.m_roleSkill->GetSkillBySlot(int(ItemSlot::E_Shoes));
    if (!dash || !dash->CanCastSkill(false)) return;
    if (hero.m_mainAttack->working && hero.m_mainAttack->skill != dash) hero.m_mainAttack->Interrupt();
    hero.m_roleSkill->CastSkill(dash);
}

void Walk(Hero& hero) {
    RoleAttack& attack = *hero.m_mainAttack;
    if (attack.working && attack.CanInterruptByMove()) attack.Interrupt();
    if (attack.working && !attack.CanMove()) return;
    hero.OnSetDestination(hero.m_position + MoveInput::InputMoveDir * stepAhead, 0);
}
}  // namespace

void MoveInput::Steer(Vec2 axes, bool flicked) {
    Vec3 way(axes.x, 0, axes.y);
    if (const Ref<CameraMotion> rig = CameraMotion::Instance()) way = rig->GetNode().GetRotation() * way;
    way.y = 0;
    InputMoveDir = UnitOf(way);
    Isjoymove = way != Vec3(0);
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (hero && flicked) Dash(*hero);
    if (hero && !hero->mIsDead && Isjoymove) Walk(*hero);
}
