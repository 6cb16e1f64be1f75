#pragma once
// Arithmetic on whole attribute sets, one attribute by its id, and the words for tags and triggers in the tables.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/types/Language.h"
#include "game/core/types/SGAttrInfo.h"
#include "game/core/types/SGTagEnum.h"

struct ResAttrData;

class SGAttrData {
public:
    static void ClearAttrInfo(SGAttrInfo& target, int value);
    static void CombineAttr(SGAttrInfo& target, const SGAttrInfo& a, const SGAttrInfo& b);  // a + b; may be an operand
    static SGAttrInfo& CombineTabAttr(SGAttrInfo& target, const SGAttrInfo& a, const ResAttrData& row);  // a + row
    static void CompareAttr(SGAttrInfo& target, const SGAttrInfo& a, const SGAttrInfo& b);               // a - b
    static void CalTabAttr(SGAttrInfo& target, const SGAttrInfo& base, const SGAttrInfo& grow, int level);

    // Ids outside the attributes read 0 and change nothing. Whole-number attributes cut the value towards zero.
    static float GetAttrValue(const SGAttrInfo& attr, SGAttrEnum id);
    static float AddAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value);
    static float SetAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value);

    static std::string ParseTagType(std::string_view text);  // "近战武器" stands for sword, fist and axe
    static int ParseTag(std::string_view word);              // a tag word or a number; 0 when unknown
    static std::string GetSkillTagDesc(std::string_view word, Language language);
    static SGTriggerEnum ParseTrigger(std::string_view phrase);
    static SGTriggerEnum ParseTriggerEnum(std::string_view name);
};
