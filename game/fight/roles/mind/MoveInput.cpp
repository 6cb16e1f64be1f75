#include "game/fight/roles/mind/MoveInput.h"

#include "engine/world/Nav.h"
#include "game/core/rules/CNav.h"
#include "game/fight/Directions.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"

namespace {
constexpr float stepAhead = 2;
constexpr float leastWay = 0.3f;       // he stands before an edge that he would only shuffle along
constexpr float sameDirection = 0.9f;  // cosine of the angle that a held stick may waver by

Vec3 walkedFor{0};  // the stick's direction when it last sent him somewhere; zero after it was let go

void Dash(Hero& hero) {
    const Ref<SkillInstance> dash = hero.m_roleSkill->GetSkillBySlot(int(ItemSlot::E_Shoes));
    if (!dash || !dash->CanCastSkill(false)) return;
    if (hero.m_mainAttack->working && hero.m_mainAttack->skill != dash) hero.m_mainAttack->Interrupt();
    hero.m_roleSkill->CastSkill(dash);
}

// Off the mesh the nearest place to walk to may lie now on his left and now on his right. So he turns back only at the
// end of his way, which is nearer to where the stick points than its beginning.
bool WouldTurnBack(const Hero& hero, Vec3 ahead) {
    static NavPath way;  // keeps its memory
    const Vec3 from = hero.m_position, goal = CNav::SampleNavPosition(ahead, RoleMove::meshReach);
    if (GroundDistance(from, goal) <= leastWay || Nav::FindPath(from, goal, way) == NavPath::Result::None) return true;
    return way.corners.size() < 2 || glm::dot(way.corners[1] - way.corners[0], hero.m_forward) < 0;
}

void Walk(Hero& hero) {
    RoleAttack& attack = *hero.m_mainAttack;
    if (attack.working && attack.CanInterruptByMove()) attack.Interrupt();
    if (attack.working && !attack.CanMove()) return;
    const Vec3 way = MoveInput::InputMoveDir, ahead = hero.m_position + way * stepAhead;
    const bool isHeld = hero.m_roleMove->IsCanMove() && glm::dot(way, walkedFor) > sameDirection;
    if (isHeld && WouldTurnBack(hero, ahead)) return;
    walkedFor = way;
    hero.OnSetDestination(ahead, leastWay);
}
}  // namespace

void MoveInput::Steer(Vec2 axes, bool flicked) {
    Vec3 way(axes.x, 0, axes.y);
    if (const Ref<CameraMotion> rig = CameraMotion::Instance()) way = rig->GetNode().GetRotation() * way;
    way.y = 0;
    InputMoveDir = UnitOf(way);
    Isjoymove = way != Vec3(0);
    if (!Isjoymove) walkedFor = Vec3(0);
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (hero && flicked) Dash(*hero);
    if (hero && !hero->mIsDead && Isjoymove) Walk(*hero);
}
