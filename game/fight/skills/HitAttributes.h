#pragma once
// The attributes of a skill for one hit on one target. The groups that the hit triggers go into a copy, which is made
// only when there is one: the skill's own stay as they are.
#include <optional>

#include "game/core/rules/CAttr.h"

class HitAttributes {
public:
    explicit HitAttributes(Rec<CAttr> ofSkill) : own(std::move(ofSkill)) {}

    void Add(const ResGroupData& group, std::span<const int> skillTags) {
        if (!copy) copy.emplace(*own);
        copy->CombineAffix(group, skillTags);
    }
    const SGAttrInfo& GetFinal() {
        CAttr& attributes = copy ? *copy : *own;
        attributes.CalattrFinal();
        return attributes.data;
    }

private:
    Rec<CAttr> own;
    std::optional<CAttr> copy;
};
