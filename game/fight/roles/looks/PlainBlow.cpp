/*
 * Matches the hero's base skill with a table keyed by the weapon model he shows, and gives the row
 * whose looks replace the plain ones.
 */
#include "game/fight/roles/looks/PlainBlow.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Skills.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/looks/RoleModel.h"
#include "game/fight/skills/SkillInstance.h"

namespace {
constexpr PlainBlow blows[] = {
    {.weapon = 92036, .animation = "snapshot", .fx = 11201017, .sound = 99102},  // a bow
    {.weapon = 92037, .animation = "flick", .fx = 11201018, .sound = 99103},     // a staff
};
}  // namespace

const PlainBlow* PlainBlow::Of(const SkillInstance& skill) {
    if (skill.resData->id != AppHelper::baseSkill) return nullptr;
    const auto* hero = dynamic_cast<const Hero*>(skill.m_role.Get());
    // Other roles and a hero without a RoleCloth have no weapon to look up, so they keep the
    // skill's own look.
    if (!hero || !hero->m_roleCloth) return nullptr;
    const auto found = std::ranges::find(blows, hero->m_roleCloth->weaponId, &PlainBlow::weapon);
    return found == std::end(blows) ? nullptr : found;
}
