#pragma once
// Attribute sets of levels, heroes and monsters, and how attributes, tags and triggers are shown.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/SGAttrInfo.h"

namespace Res_Table {
class ResAttrUIInfo;
class ResAttrTagInfo;
class ResAttrTriggerInfo;
class ResAttrInfo;
class ResAttrFixedInfo;
class ResSlotAttrInfo;
}  // namespace Res_Table

struct ResAttrUIData {
    static constexpr TableIdx table = TableIdx::cIdxAttrUI;
    ResAttrUIData(const Res_Table::ResAttrUIInfo& row, Cells& cells);

    SGAttrEnum attrEnum;
    BuffValueEnum affix_show;  // how its value is shown
    int point_num;             // decimals
    float min, max;            // bounds of the final value; 0: none
    float cheat_max;
    List<int> skill_tag;  // the skills it matters for, SGTagEnum; empty: all
    std::string auto_attr, auto_type, auto_enum;
    AttrTypeEnum attrType;
    bool is_hide;  // never on the attribute page
    AttrText ui_show;
};

struct ResAttrTagData {
    static constexpr TableIdx table = TableIdx::cIdxAttrTag;
    ResAttrTagData(const Res_Table::ResAttrTagInfo& row, Cells& cells);

    std::uint32_t id;
    std::string auto_enum, melee_weapon;
    AttrText auto_show;
};

struct ResAttrTriggerData {
    static constexpr TableIdx table = TableIdx::cIdxAttrTrigger;
    ResAttrTriggerData(const Res_Table::ResAttrTriggerInfo& row, Cells& cells);

    std::uint32_t id;
    std::string auto_show, auto_enum;
};

struct ResAttrData {
    static constexpr TableIdx table = TableIdx::cIdxAttr;
    ResAttrData(const Res_Table::ResAttrInfo& row, Cells& cells);

    std::uint32_t id;
    SGAttrInfo attr;
    BuffValueEnum grow_type;
    std::uint32_t grow_id;  // the row whose values are added per level; 0: none
};

// A named set of groups that rules add to heroes and monsters.
struct ResAttrFixedData {
    static constexpr TableIdx table = TableIdx::cIdxAttrFixed;
    ResAttrFixedData(const Res_Table::ResAttrFixedInfo& row, Cells& cells);
    void Combine(const Res_Table::ResAttrFixedInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText tags;  // what elites and bosses with this set are called besides their name
    GroupList buffGroup;
};

struct ResSlotAttrData {
    static constexpr TableIdx table = TableIdx::cIdxSlotAttr;
    ResSlotAttrData(const Res_Table::ResSlotAttrInfo& row, Cells& cells);

    std::uint32_t id;
    ItemSlot slot;
    GroupList buffGroup;
};
