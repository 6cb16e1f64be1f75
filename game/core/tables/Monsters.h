#pragma once
// Monsters, and the rolls that decide what is found.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"

namespace Res_Table {
class ResMonsterInfo;
class ResDropInfo;
}  // namespace Res_Table

struct ResMonsterData {
    static constexpr TableIdx table = TableIdx::cIdxMonster;
    ResMonsterData(const Res_Table::ResMonsterInfo& row, Cells& cells);
    void Combine(const Res_Table::ResMonsterInfo& row, Cells& cells);

    struct Skill {
        std::uint32_t id = 0;
        float cd = 0;  // not a cool-down: the lowest main-map stage at which the monster has the skill
        float damRate = 1;
    };

    std::uint32_t id;
    LocalText name;
    LocalText desc, words;  // words: shown when it enters as a boss
    float scale;
    std::uint32_t res_id;
    int hit_resist;
    List<int> idle;
    List<Skill> skills;
    float lock_distance;
    List<std::uint32_t> attr_elite_fixed, attr_boss_fixed, affix_id;  // sets of fixed attributes
    List<std::uint32_t> map_ids;
    List<SGDropItem> drop;
    GroupList buffGroup;  // what its entry in the monster book grants
    struct Row {
        float base_distance = 0;
        std::uint32_t own_fx = 0;
        int star = 0;
        std::uint32_t chip_id = 0;  // its card in the monster book; 0: not in the book
    } data;
};

struct ResDropData {
    static constexpr TableIdx table = TableIdx::cIdxDrop;
    ResDropData(const Res_Table::ResDropInfo& row, Cells& cells);

    std::uint32_t id;
    std::string name;
    List<SGDropItem> drop;
    int drop_area_min = 0, drop_area_max = 0;  // number of picks
    std::uint32_t quality;
    ItemType package_type;  // above E_All: the entries are generated from this kind of item
    std::uint32_t period_id;
    bool is_circle;  // one entry by weight; else each by its chance in percent
};

// One slot of a wheel of chance.
struct RoundTableData {
    std::uint32_t id = 0;
    float minRate = 0, maxRate = 0;
    std::uint32_t num = 0;
};

// One band of a roll.
struct RateData {
    float minRate = 0, maxRate = 0;
    float floatVal = 0;
    std::uint32_t uintVal = 0;
};
