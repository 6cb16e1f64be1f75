/*
 * Builds fights whose outcome can be worked out by hand. A skill comes either from Teach, which
 * puts chosen attributes straight on it, or from Equip, which goes through the hero's records and
 * his weapon slot. Cast then sends it through the hero's own casting, while Hit skips that and
 * names the targets itself. Damage to a target from AddTarget lands in `hurts` under its uid, one
 * entry for each hurt, in the order in which it came.
 */
#include "tests/game/support/SkillTest.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/skills/events/SkillEvtDam.h"

SkillTest::SkillTest(std::vector<SystemRow> more) : FightTest(std::move(more)) {
    RunFrames(3);
    Pacify();
}

Ref<SkillInstance> SkillTest::Teach(std::uint32_t id, const Change& change) {
    const Ref<SkillInstance> skill = hero->m_roleSkill->AddSkill(id);
    SGAttrInfo attr;
    RoleDataHelper::InitAttrBase(attr, false);
    attr.dam = 100;
    attr.atkSpeed = 1;
    // The skill takes its distance from the row before `change` runs, so a test that alters
    // attr.skillDist leaves skill->skilldist as it was.
    attr.skillDist = skill->skilldist = skill->resData->data.distance;
    if (change) change(attr);
    skill->cattr = CAttr::Getnew();
    skill->cattr->Init(attr);
    skill->cattr->CalattrFinal();
    skill->skillData = nullptr;
    skill->IsValid = true;
    skill->mp = 0;
    return skill;
}

Ref<SkillInstance> SkillTest::Equip(std::uint32_t id, std::vector<int> assists) {
    const Rec<SGRoleSlotDataCS> slot = Net().GetSkillListBySlot(int(ItemSlot::E_Weapon));
    // The first weapon in the table that suits the skill goes into the slot; if none does, the
    // slot keeps the item it had.
    for (const auto& weapon : GetAllRecord<ResEquipData>()) {
        if (weapon->slot != ItemSlot::E_Weapon || !AppHelper::CheckWeaponSkill(weapon->equipType, id)) continue;
        slot->one->id = weapon->id;
        break;
    }
    Net().UnlockSkillBook(id);
    for (int assist : assists) Net().UnlockSkillBook(std::uint32_t(assist));
    slot->skill_lst->main = int(id);
    slot->skill_lst->array = assists;
    slot->skill_lst->isauto = true;
    RoleSys::Instance()->OnUpdateHero();
    Pacify();
    return hero->m_roleSkill->GetSkillById(id);
}

Ref<Monster> SkillTest::AddTarget(Vec2 place, const Change& change) {
    const Ref<Monster> target = AddDummy(place);
    auto& data = static_cast<MonsterData&>(*target->m_roleData);
    data.baseAffix.clear();
    data.attrTab.def = 0;
    data.attrTab.damSubPt = -5;  // no armour still keeps off a twentieth
    if (change) change(data.attrTab);
    data.ReBuildData();
    // Life is filled after ReBuildData, so that it matches the maximum that the changed attributes
    // give.
    data.HP = data.MaxTotalHP();
    target->level = hero->level;
    target->roleHurtDispatcher.Add(
        [this, uid = target->uid](Ref<SkillInstance>, std::int64_t damage) { hurts[uid].push_back(damage); });
    return target;
}

void SkillTest::Cast(Ref<SkillInstance> skill) {
    hero->m_roleTarget->OnUpdate();
    // Full mana and a cleared cool-down keep either from refusing the cast.
    hero->m_roleData->MP = hero->m_roleData->maxMP();
    skill->recordCD = 0;
    EXPECT_TRUE(hero->m_roleSkill->CastSkill(skill)) << skill->skillid;
}

void SkillTest::Hit(Ref<SkillInstance> skill, RoleList targets, float rate) {
    const Ref<SkillEvtDamHit> hit = ObpoolMgr::Get<SkillEvtDamHit>();
    hit->hitTargets = std::move(targets);
    hit->damRate = rate;
    SkillEvtMgr::Instance().AddEvt(hit, skill, skill->m_role);
    SkillEvtMgr::Instance().Update();
    SkillEvtMgr::Instance().Update();
}

Rec<ResGroupData> SkillTest::Group(const GroupFields& f) {
    const auto group = Rec<ResGroupData>::Make();
    ResGroupData& g = *group;
    // Both ties must name the fields in the same order: `last_time` and `value` are both floats in
    // GroupFields, so swapping them on one side would still compile.
    std::tie(g.id, g.trigger, g.tgtType, g.tgtState, g.cd, g.valueType, g.last_time, g.value, g.is_more) =
        std::tie(f.id, f.trigger, f.tgtType, f.tgtState, f.cd, f.valueType, f.last_time, f.value, f.is_more);
    g.rate = 100;
    return group;
}
