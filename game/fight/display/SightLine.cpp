/*
 * Tests the living roles other than the hero against the line from his chest to the eye and marks
 * the models of those in the way. Marked models then fade and unmarked ones return. The marks are
 * cleared last, so a model must be marked anew each frame to stay thin.
 */
#include "game/fight/display/SightLine.h"

#include "engine/draw/ModelView.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr float chestHeight = 1.1f;
constexpr float widthOfHeight = 0.3f;  // the radius of a figure with arms and ears is at least this much of its height
constexpr float thinnest = 0.45f, fadeSpeed = 4;  // alpha, and alpha a second

// A monster counts as an upright cylinder.
bool Hides(const RoleBase& monster, Vec3 chest, Vec3 eye) {
    const Vec3 way = eye - chest, toMonster = monster.m_position - chest;
    const Vec2 wayOnGround(way.x, way.z), place(toMonster.x, toMonster.z);
    const float along = glm::dot(place, wayOnGround) / glm::dot(wayOnGround, wayOnGround);
    // Outside 0 to 1 the monster is behind the hero or the camera. The test is negated so that the
    // NaN of a camera straight above the chest returns false as well.
    if (!(along > 0 && along < 1)) return false;
    const float top = monster.GetPos(E_RolePos::E_Head).GetPosition().y;
    const float radius = std::max(monster.radiu, (top - monster.m_position.y) * widthOfHeight);
    // Roughly where the line enters the cylinder: `along` 0.5, radius 1 and 10 units of ground
    // give 0.4. The line's height there tells whether it passes over the head.
    const float entry = std::max(along - radius / glm::length(wayOnGround), 0.f);
    return glm::distance(place, wayOnGround * along) < radius && chest.y + way.y * entry < top;
}
}  // namespace

void SightLine::Update(const RoleBase& hero, Vec3 eye) {
    const Vec3 chest = hero.m_position + Vec3(0, chestHeight, 0);
    for (const RoleList* roles : {&RoleManager::Instance()->monsterRoles, &RoleManager::Instance()->heroRoles})
        for (const Ref<RoleBase>& role : *roles)
            if (role && !role->mIsDead && !role->isHero && Hides(*role, chest, eye)) Thin(*role);

    // From solid to thinnest takes 0.55 / 4, about 0.14 seconds.
    const float step = fadeSpeed * float(Clock::Delta());
    for (Thinned& one : thinned)
        if (one.model) one.model->tint.a = std::clamp(one.model->tint.a + (one.hides ? -step : step), thinnest, 1.f);
    // The clamp yields exactly 1, so the comparison holds once a model is solid again.
    std::erase_if(thinned, [](const Thinned& one) { return !one.model || (!one.hides && one.model->tint.a == 1); });
    for (Thinned& one : thinned) one.hides = false;
}

void SightLine::Thin(const RoleBase& monster) {
    for (const Ref<ModelView> model : monster.GetNode().GetAllBelow<ModelView>(false)) {
        // A known model is only marked again; a second entry would move its alpha twice a frame.
        const auto known = std::ranges::find(thinned, model, &Thinned::model);
        (known != thinned.end() ? *known : thinned.emplace_back(model)).hides = true;
    }
}
