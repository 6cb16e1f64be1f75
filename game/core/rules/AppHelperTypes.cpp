/*
 * Stateless answers to small questions: the scene layer behind a name, the trigger type an id
 * range means, the dash for a hero kind, and how two tag lists relate. The tag checks build on one
 * another, from finding one tag to comparing whole lists.
 */
#include <algorithm>

#include "engine/scene/Scene.h"
#include "game/core/rules/AppHelper.h"

const List<std::uint32_t> AppHelper::bossAreaIds{260001, 260002, 260004};

int AppHelper::Layer_UI() { return Scenes::GetLayer("UI"); }
int AppHelper::Layer_UITop() { return Scenes::GetLayer("TopUI"); }
int AppHelper::Layer_Battled() { return Scenes::GetLayer("Battled"); }
int AppHelper::Layer_Boss() { return Scenes::GetLayer("Top"); }

// Tested from the highest range down, so each test needs a lower bound only: 3200001 is already an
// asset skill.
TriggerIdEnum AppHelper::GetTriggerIdEnum(std::uint32_t groupId) {
    constexpr std::uint32_t firstBuff = 211, firstSkill = dash1, lastSkill = 3200000;
    if (groupId > lastSkill) return TriggerIdEnum::E_TriggerAssetSkill;
    if (groupId >= firstSkill) return TriggerIdEnum::E_TriggerSkill;
    return groupId >= firstBuff ? TriggerIdEnum::E_TriggerBuff : TriggerIdEnum::E_TriggerAttr;
}

std::uint32_t AppHelper::GetTravelSkillByEquipType(SGAttrEnum heroKind) {
    if (heroKind == SGAttrEnum::E_agile) return dash2;
    return heroKind == SGAttrEnum::E_intelligence ? dash3 : dash1;
}

bool AppHelper::CheckTagContain(std::span<const int> tags, int tag) {
    return std::find(tags.begin(), tags.end(), tag) != tags.end();
}

// True if skillTags holds all the impactTags: {1, 2, 3} covers {1, 3} but not {1, 4}. An empty
// impactTags is covered by anything.
bool AppHelper::CheckTagContain(std::span<const int> skillTags, std::span<const int> impactTags) {
    return std::all_of(impactTags.begin(), impactTags.end(), [&](int tag) { return CheckTagContain(skillTags, tag); });
}

// A skill without tags accepts any group, which CheckTagContain alone would refuse.
bool AppHelper::CheckImpactTags(std::span<const int> skillTags, std::span<const int> impactTags) {
    return skillTags.empty() || CheckTagContain(skillTags, impactTags);
}

// Order and repeats do not matter: {1, 2, 2} equals {2, 1}.
bool AppHelper::CheckTagEqual(std::span<const int> a, std::span<const int> b) {
    return CheckTagContain(a, b) && CheckTagContain(b, a);
}
