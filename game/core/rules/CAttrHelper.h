#pragma once
// How one attribute group changes the sums of an attribute state, and how the sums become final values.
#include <span>

#include "game/core/tables/ResGroupData.h"
#include "game/core/types/SGAttrInfo.h"

struct AttrSums {
    SGAttrInfo fixData;  // flat amounts
    SGAttrInfo precent;  // percentages: 25 is +25 %
    SGAttrInfo more;     // multipliers, from 1
};

class CAttrHelper {
public:
    // Whether a group made for `impactTags` acts on a role or skill with `tags`.
    static bool Accepts(std::span<const int> tags, std::span<const int> impactTags);
    // Adds a value, or takes it away again. Some ids stand for several attributes.
    static void Combineone(AttrSums& sums, SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore,
                           std::span<const int> impactTags, std::span<const int> tags, bool isRemove = false);
    static void Setvalue(AttrSums& sums, SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore,
                         bool isRemove);

    // Moves damage along physical, lightning, ice, fire, dark. The rates that acted are used up; `converted` holds
    // what arrived, raised by the percentages and multipliers of every kind it was.
    static void ConvertDam(AttrSums& sums, SGAttrInfo& converted);
    static void CalattrFinal(SGAttrInfo& result, AttrSums& sums, const SGAttrInfo& converted);
};
