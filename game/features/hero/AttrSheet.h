#pragma once
// The attributes of a hero or of one of his skills, as a page lists them.
#include <string>

#include "engine/base/Rec.h"
#include "game/core/types/SGAttrInfo.h"

class CAttr;

struct AttrSheet {
    struct Row {
        SGAttrEnum id;
        std::string name, value;
    };
    List<Row> attack, defence, other;

    // All that are not 0 and not hidden; with `skillTags` only those that matter to such a skill. Chances to hit and
    // to dodge are against a monster of `level`.
    static AttrSheet Of(const CAttr& attr, std::uint32_t level, const List<int>* skillTags = nullptr);
    static SGAttrInfo MonsterOf(std::uint32_t level);
    // The set that holds what is shown of an attribute: drops and monster numbers are percentages only.
    static const SGAttrInfo& SetOf(const CAttr& attr, SGAttrEnum id);
};
