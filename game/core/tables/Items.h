#pragma once
// Everything a player can own, with the further data of equipment, gems and skill stones under the same id, the affixes
// of equipment, and recipes.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/SGAttrInfo.h"

namespace Res_Table {
class ResItemInfo;
class ResEquipInfo;
class ResGemInfo;
class ResSkillStoneInfo;
class ResEquipAffixInfo;
class ResItemCompInfo;
}  // namespace Res_Table

struct ResItemData {
    static constexpr TableIdx table = TableIdx::cIdxItem;
    ResItemData(const Res_Table::ResItemInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name, desc;
    std::string icon_bundle, icon_name;
    std::uint32_t model_id;
    std::uint32_t quality;
    ItemType type, sub_type;
    bool only;              // kept out of the pools by kind and level
    std::uint32_t drop_fx;  // effect under it on the ground
    struct Row {
        std::uint32_t id = 0, type = 0, sub_type = 0, quality = 0, only = 0;
        std::uint32_t package_id = 0;  // row of the drop table with its contents
        std::uint32_t stage = 0, level = 0;
        std::uint32_t decomp = 0;  // item that taking it apart gives
        int decomp_num = 0;
        int stack_num = 0;  // 1: does not stack
        int put_level = 0, equip_stage = 0, boss_equip = 0, order = 0;
        int shop_gold = 0, shop_diamond = 0;  // prices; 0: not for sale
        bool shop_ad = false;
        int smelt_id = 0, smelt_value = 0, smelt_coin = 0;
        int day_fort_max = 0, fort_num = 0;
    } tab;
};

struct ResEquipData {
    static constexpr TableIdx table = TableIdx::cIdxEquip;
    ResEquipData(const Res_Table::ResEquipInfo& row, Cells& cells);

    std::uint32_t id;
    ItemSlot slot;
    EquipType equipType;
    E_RolePos e_pos;
    std::uint32_t cloth_id;
    int equip_holes;
    List<List<std::uint32_t>> fixed_affixs, equip_affixs;  // one of the lists is picked, all its affixes apply
    List<std::uint32_t> wash_affixs, skill_list;
    SGAttrEnum attrType;
};

struct ResGemData {
    static constexpr TableIdx table = TableIdx::cIdxGem;
    ResGemData(const Res_Table::ResGemInfo& row, Cells& cells);

    List<ItemSlot> slot;
    GroupList buffGroup;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t comp_material = 0;  // not 0: takes part when all gems are compounded at once
        int comp_count = 0;               // so many make one of comp_id
        std::uint32_t comp_id = 0;
    } tab;
};

struct ResSkillStoneData {
    static constexpr TableIdx table = TableIdx::cIdxSkillStone;
    ResSkillStoneData(const Res_Table::ResSkillStoneInfo& row, Cells& cells);
    void Combine(const Res_Table::ResSkillStoneInfo& row, Cells& cells);

    std::uint32_t id;
    std::string _tag, _assistTag, _noAssistTag;
    std::string tag() const;  // the words in the language of the moment
    std::string assistTag() const;
    std::string noAssistTag() const;
    List<int> tagList;        // its own id, then its tags
    List<int> assistTagList;  // a main stone must have all of these to be assisted
    List<int> noAssistTagList;
    GroupList buffGroup;
};

struct ResEquipAffixData {
    static constexpr TableIdx table = TableIdx::cIdxEquipAffix;
    ResEquipAffixData(const Res_Table::ResEquipAffixInfo& row, Cells& cells);
    void Combine(const Res_Table::ResEquipAffixInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name;
    int priority;  // below 0: in no pool
    ItemQualityEnum need_quality;
    AffixPosEnum affixPosEnum;
    List<ItemSlot> need_slot;  // empty lists: everything fits
    List<int> mutex_group;
    List<EquipType> need_equipType;
    List<int> types;  // SGAttrEnum
    GroupList buffGroup;
    std::string attrDesc() const;  // a mark for the position, then the groups; "{0}" stands for a rolled value
    struct Row {
        std::uint32_t need_level = 0;
        float score = 0;  // combat value of one unit
    } data;

private:
    bool isFixed = false;  // an affix of several rows does not roll its values
};

struct ResItemCompData {
    static constexpr TableIdx table = TableIdx::cIdxItemComp;
    ResItemCompData(const Res_Table::ResItemCompInfo& row, Cells& cells);

    List<SGReward> Materials;
    CookType type;
    Rec<ResItemData> itemData() const;  // the product
    struct Row {
        std::uint32_t id = 0, num = 0, learn_time = 0, tool = 0;
        std::uint32_t skill1 = 0, skill2 = 0, skill3 = 0, skill1_level = 0, skill2_level = 0, skill3_level = 0;
        float success_rate = 0, make_time = 0;
    } data;
};
