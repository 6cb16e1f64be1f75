#pragma once
// The affixes of a piece of equipment. Each has one line for each of its attribute groups, `id2` counting them from 0.
#include "game/core/types/SGReward.h"

class ProtoHelper {
public:
    using Lines = List<Rec<SGKeyValue>>;
    static bool CheckAffixCom(const Lines& lines, std::uint32_t id);  // it has several groups
    static List<std::uint32_t> GetAffixIdList(const Lines& lines);
    static int GetAffixNum(const Lines& lines) { return GetAffixIdList(lines).Count(); }
    static Rec<SGKeyValue> GetAffixByIndex(const Lines& lines, int index);  // its first line, empty when there is none
    static void RemoveAffixById(Lines& lines, std::uint32_t id);
};
