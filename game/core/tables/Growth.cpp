/*
 * Builds the records for level costs, hero attributes and hero growth out of protobuf rows. The
 * constructors copy the numbers as they come, with AddCost gathering cost columns into lists and
 * ValuesOf unpacking repeated values. Only the star growth uses its Cells, to turn down a row
 * whose lists are too short.
 */
#include "game/core/tables/Growth.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Cells.h"
#include "schema/tables/growth.pb.h"

namespace {
// A count of 0 means no such cost and adds no line, while item 0 is kept because it has a meaning
// of its own. The lists thus differ in length between levels, and a position in them does not tell
// which column a line came from.
void AddCost(List<SGKeyValue>& costs, std::uint32_t item, std::uint32_t count) {
    if (!count) return;
    SGKeyValue cost(item, 0);
    cost.id2 = std::int32_t(count);
    costs.push_back(std::move(cost));
}

List<std::uint32_t> ValuesOf(const google::protobuf::RepeatedPtrField<Res_Table::GrowValue>& rows) {
    List<std::uint32_t> values;
    for (const Res_Table::GrowValue& row : rows) values.push_back(row.value());
    return values;
}
}  // namespace

ResExpData::ResExpData(const Res_Table::ResExpInfo& row, Cells&) : id(row.id()), exp(row.exp()) {
    AddCost(slotup, AppHelper::enh_stone, row.slot_up_m1());
    AddCost(slotup, AppHelper::enh_stone2, row.slot_up_m2());
    AddCost(slotbreak, 0, row.slot_break_m1());
    AddCost(skillup, AppHelper::coin_stone, row.skill_up_m1());
    AddCost(skillup, AppHelper::skill_stone, row.skill_up_m2());
    AddCost(skillbreak, AppHelper::skill_stone, row.skill_break_m1());
    AddCost(skillbreak, 0, row.skill_break_m2());
    AddCost(skillbreak, AppHelper::skill_stone2, row.skill_break_m3());
}

ResHeroExpData::ResHeroExpData(const Res_Table::ResHeroExpInfo& row, Cells&)
    : id(row.id()), player_exp(row.player_exp()), hero_exp(row.hero_exp()) {}

ResHeroAttrData::ResHeroAttrData(const Res_Table::ResHeroAttrInfo& row, Cells&)
    : data{row.id(), row.type(), row.grow_type(), {}} {
    for (const Res_Table::ResAttr& line : row.attr()) data.attr.push_back({line.type(), line.value(), line.enhance()});
}

ResHeroTypeGrowData::ResHeroTypeGrowData(const Res_Table::ResHeroTypeGrowInfo& row, Cells&)
    : id(row.id()), desc(row.desc()), type_rate(ValuesOf(row.type_rate())) {}

ResHeroStarGrowData::ResHeroStarGrowData(const Res_Table::ResHeroStarGrowInfo& row, Cells&)
    : id(row.id()),
      start_value(row.start_value()),
      stage_one(row.stage_one()),
      stage_two(row.stage_two()),
      stage_three(row.stage_three()),
      stage_four(row.stage_four()),
      star_rate(ValuesOf(row.star_rate())) {}

ResHeroAttrStarGrowData::ResHeroAttrStarGrowData(const Res_Table::ResHeroAttrStarGrowInfo& row, Cells& cells)
    : id(row.id()) {
    constexpr int stars = 10;
    if (row.attackvalue_size() < stars || row.defvalue_size() < stars) {
        // Checked before the loop, which reads ten entries of both lists by index. The maps stay
        // empty, and the complaint marks the row bad.
        cells.Complain("attackValue and defValue", "less than ten entries each");
        return;
    }
    // Stars count from 1 and entries from 0, so star 10 reads entry 9. Entries after the tenth are
    // ignored.
    for (int star = 1; star <= stars; ++star) {
        attackValue[star] = row.attackvalue(star - 1).value();
        defValue[star] = row.defvalue(star - 1).value();
    }
}
