#pragma once
// Maps with their monsters and rewards, map affixes and boxes, play modes and the tips of the loading page.
#include "engine/base/Math.h"
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"

namespace Res_Table {
class ResMapInfo;
class ResMapAffixInfo;
class ResEndlessMapAttrInfo;
class ResMapBoxInfo;
class ResPlayInfo;
class Degree;
class ResLoadingInfo;
}  // namespace Res_Table

struct ResMapData {
    static constexpr TableIdx table = TableIdx::cIdxMap;
    ResMapData(const Res_Table::ResMapInfo& row, Cells& cells);

    std::string name() const;  // with the number of the gate, but for the road's end
    LocalText true_name, map_desc;
    int level;
    int equip_level_min = 1, equip_level_max = 50;  // levels of equipment found here
    int map_level_min = 1, map_level_max = 50;      // levels of map items found here
    List<std::uint32_t> monster_list, monster_fog_list, elite_list, elite_fog_list, boss_fog_list;
    std::uint32_t next_id, boss_id;
    std::string icon_bundle, icon_asset, name_icon;
    MapTypeEnum map_type;
    std::uint32_t mapRes_id;
    // Entries name rows of the drop table; the boss also drops what normal monsters drop.
    List<SGDropItem> monster_drop, monster_fog_drop, elite_drop, elite_fog_drop, boss_drop, boss_fog_drop;
    List<SGDropItem> offline_drop;                   // items; the rate is minutes for one
    int monster_min_area = 0, monster_max_area = 0;  // number of drops
    int elite_min_area = 0, elite_max_area = 0;
    int boss_min_area = 0, boss_max_area = 0;
    int dropCoin, dropExp, dropCoinRange;
    int spawn_time, map_time, boss_time;  // seconds
    int auto_boss, boss_kill_num;
    List<SGKeyValue> map_affix;
    List<SGReward> first_pass_reward, clear_award;
    Vec3 camera_pos{};  // zero: the map sets none
    struct Row {
        std::uint32_t id = 0, chapter = 0, gate = 0, level = 0, boss_id = 0, bg_clip = 0;
        std::uint32_t guide_id = 0, challenge_guide_id = 0;
        std::uint32_t spawn_time = 0, auto_boss = 0;
        int exp = 0, coin = 0;  // per kill
        int auto_level = 0;     // added to the monsters' level with each wave
        int spwan_num = 0;      // monsters of the map, for the yield while away
        int map_stage = 0, open_talent_point = 0;
        float spawn_duration = 0;  // seconds until a cleared spot spawns again; 0 or less: never
    } data;

private:
    void ReadDrops(const Res_Table::ResMapInfo& row, Cells& cells);
    void ReadDropCounts(const Res_Table::ResMapInfo& row, Cells& cells);
};

struct ResMapAffixData {
    static constexpr TableIdx table = TableIdx::cIdxMapAffix;
    ResMapAffixData(const Res_Table::ResMapAffixInfo& row, Cells& cells);

    std::string InWords(float worth, std::string_view frame = "{0}") const;
    List<std::uint32_t> buffs;
    int mutex_group;
    AffixTargetEnum affixTarget;
    Rec<ResGroupData> buffGroup;  // may be absent
    int rate;                     // chance in percent
    std::uint32_t quality;        // lowest quality of the map
    bool is_lvup;
    MonsterBornEnum bornEnum;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t level = 0;   // lowest level of the map
        std::uint32_t pre_id = 0;  // must have passed earlier in the same roll
        float drop_rate = 0, drop_num = 0;
    } data;
};

// A set of affixes that a map takes over.
struct ResEndlessMapAttrData {
    static constexpr TableIdx table = TableIdx::cIdxEndlessMapAttr;
    ResEndlessMapAttrData(const Res_Table::ResEndlessMapAttrInfo& row, Cells& cells);

    struct AttrCondition {
        std::uint32_t id = 0;  // map affix
        bool condition = false;
        int value = 0;
    };
    struct Row {
        std::uint32_t id = 0;
        List<AttrCondition> attrcondition;
    } data;
};

struct ResMapBoxData {
    static constexpr TableIdx table = TableIdx::cIdxMapBox;
    ResMapBoxData(const Res_Table::ResMapBoxInfo& row, Cells& cells);

    LocalText name, desc, autor;
    std::string icon_bundle, icon_name;
    std::uint32_t model_id, quality;
    List<SGDropItem> drop;  // rows of the drop table
    int drop_min_area = 0, drop_max_area = 0;
    struct Row {
        std::uint32_t id = 0;
    } tab;
};

struct ResDegreeData {
    ResDegreeData(const Res_Table::Degree& degree, Cells& cells);

    List<SGReward> drops;
    List<SGKeyValue> affixs;
    struct Row {
        std::uint32_t degree = 0, map_id = 0;
    } data;
};

struct ResPlayData {
    static constexpr TableIdx table = TableIdx::cIdxPlay;
    ResPlayData(const Res_Table::ResPlayInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name, desc;
    std::string eng_name, icon;
    SGReward ticket;
    List<ResDegreeData> degree;
};

struct ResLoadingData {
    static constexpr TableIdx table = TableIdx::cIdxLoading;
    ResLoadingData(const Res_Table::ResLoadingInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText content;
};
