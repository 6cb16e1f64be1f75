#pragma once
// One effect line of a table row: an attribute gets a value, a buff or a skill is triggered, perhaps only for some
// targets or tags. A group of a table is shared by everyone who reads the row; code that sums values clones it first.
#include <memory>
#include <string>

#include "engine/base/Rec.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/SGTagEnum.h"
#include "game/core/types/TableEnums.h"

class Cells;
namespace Res_Table {
class BuffGroup;
}

struct ResGroupData {
    bool frompool = true;                           // a copy that its owner may change; false for a group of a table
    std::uint32_t id = 0;                           // an attribute below 211, else a buff, skill or skill stone
    SGTriggerEnum trigger = SGTriggerEnum::E_none;  // none: a standing effect
    SkillTargetTypeEnum tgtType = SkillTargetTypeEnum::E_SkillTgt;
    SGTriggerEnum tgtState = SGTriggerEnum::E_none;  // the target must be in this state
    float cd = 0;                                    // seconds
    BuffValueEnum valueType = BuffValueEnum(0);
    float last_time = 0;  // seconds
    float value = 0;
    float rate = 0;    // chance in percent
    float value1 = 0;  // growth per level
    float value2 = 0;  // extra growth per level for each step of quality
    bool is_more = false;
    bool equip_only = false;
    std::string impactTags;
    List<int> impact_tags;                      // SGTagEnum; empty: for everything
    std::shared_ptr<const AttrText> descTexts;  // shared by copies; may be absent

    ResGroupData() = default;
    ResGroupData(const Res_Table::BuffGroup& group, Cells& cells);

    const std::string& desc() const;  // with "{0}" for the value, in the language of the moment
    // What pets' talents and the bestiary give; both count from level 1.
    float Getvalue(int lv, int quality) const { return value + (value1 + value2 * float(quality - 1)) * float(lv - 1); }
    // What slots and skills give; both count from level 0. Without growth per level the quality adds its part once.
    float GrowthPerLevel(int quality) const { return value1 == 0 ? 0 : value1 + value2 * float(quality); }
    float Growth(int level, int quality = 0) const {
        return value1 == 0 ? value2 * float(quality) : GrowthPerLevel(quality) * float(level);
    }
    float GrownValue(int level, int quality = 0) const { return value + Growth(level, quality); }

    // The description with this worth, which a minus spares its plus sign. `frame` stands around the number: a text
    // with "{0}" of its own.
    std::string InWords(float worth, std::string_view frame = "{0}") const;
    std::string Getdesc(int lv, int quality, bool takeColor) const;
    // Without the error that a sum in single precision leaves: 9.2, not 9.200001.
    static float Rounded(float worth);
    Rec<ResGroupData> Clonenew() const;
    Rec<SGKeyValue> Clonekvnew() const;
    bool Compare(const ResGroupData& other) const;  // the same effect, whatever its texts
};

using GroupList = List<Rec<ResGroupData>>;

// One line for each described group, with its value.
std::string DescribeGroups(const GroupList& groups);
