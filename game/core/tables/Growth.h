#pragma once
// What each level needs and gives.
#include <map>

#include "engine/base/Rec.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/SGReward.h"

class Cells;
namespace Res_Table {
class ResExpInfo;
class ResHeroExpInfo;
class ResHeroAttrInfo;
class ResHeroTypeGrowInfo;
class ResHeroStarGrowInfo;
class ResHeroAttrStarGrowInfo;
}  // namespace Res_Table

// Costs are lines of an item (id) and a count (id2). Item 0 stands for the material that fits the slot or skill.
struct ResExpData {
    static constexpr TableIdx table = TableIdx::cIdxExp;
    ResExpData(const Res_Table::ResExpInfo& row, Cells& cells);

    std::uint32_t id;   // the level
    std::uint64_t exp;  // from this level to the next
    List<SGKeyValue> slotup, slotbreak, skillup, skillbreak;
};

struct ResHeroExpData {
    static constexpr TableIdx table = TableIdx::cIdxHeroExp;
    ResHeroExpData(const Res_Table::ResHeroExpInfo& row, Cells& cells);

    std::uint32_t id, player_exp, hero_exp;
};

struct ResHeroAttrData {
    static constexpr TableIdx table = TableIdx::cIdxHeroAttr;
    ResHeroAttrData(const Res_Table::ResHeroAttrInfo& row, Cells& cells);

    struct Line {
        std::uint32_t type = 0, value = 0, enhance = 0;
    };
    struct Row {
        std::uint32_t id = 0, type = 0, grow_type = 0;
        List<Line> attr;
    } data;
};

struct ResHeroTypeGrowData {
    static constexpr TableIdx table = TableIdx::cIdxHeroTypeGrow;
    ResHeroTypeGrowData(const Res_Table::ResHeroTypeGrowInfo& row, Cells& cells);

    std::uint32_t id;
    std::string desc;
    List<std::uint32_t> type_rate;
};

struct ResHeroStarGrowData {
    static constexpr TableIdx table = TableIdx::cIdxHeroStarGrow;
    ResHeroStarGrowData(const Res_Table::ResHeroStarGrowInfo& row, Cells& cells);

    std::uint32_t id, start_value, stage_one, stage_two, stage_three, stage_four;
    List<std::uint32_t> star_rate;
};

struct ResHeroAttrStarGrowData {
    static constexpr TableIdx table = TableIdx::cIdxHeroAttrStarGrow;
    ResHeroAttrStarGrowData(const Res_Table::ResHeroAttrStarGrowInfo& row, Cells& cells);

    std::uint32_t id;
    std::map<int, float> attackValue, defValue;  // by star, 1 to 10
};
