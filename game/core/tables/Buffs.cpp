/*
 * Builds the records of buffs, their effects, advertisement bonuses and curses from table rows.
 * Names and id lists are parsed through the cells, which collect what is wrong with a row, and a
 * buff may spread its groups over several rows. Curses keep only the numbers of their texts and
 * look them up when asked.
 */
#include "game/core/tables/Buffs.h"

#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/RowParts.h"
#include "game/core/types/SGAttrData.h"
#include "schema/tables/buffs.pb.h"

ResBuffData::ResBuffData(const Res_Table::ResBuffInfo& row, Cells& cells)
    : id(row.t_id()),
      name(TextsOf(row.name())),
      desc(TextsOf(row.desc())),
      icon(row.icon()),
      icon_mask(row.icon_mask()),
      overlay_count(int(row.overlay_count())),
      get_trigger(SGAttrData::ParseTrigger(row.get_trigger())),
      buff_type(cells.Name("buff_type", row.buff_type(), BuffTypeEnum::E_BuffAffix)),
      buffEnum(BuffEnum(row.buff_enum())),
      effect(cells.Ids("effect", row.effect())),
      remove_ids(cells.Ids("remove_ids", row.remove_ids())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      data{.transfer_id = row.transfer_id(),
           .buff_fx = row.buff_fx(),
           .buff_clip = row.buff_clip(),
           .hurt_remove = row.hurt_remove(),
           .is_mask = row.is_mask(),
           .duration = row.duration()} {}
// All other values, duration and limit of copies included, come from the first row of the buff.
void ResBuffData::Combine(const Res_Table::ResBuffInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

ResBuffEffectData::ResBuffEffectData(const Res_Table::ResBuffEffectInfo& row, Cells&)
    : id(row.id()), name(row.name()) {}

ResAdBuffData::ResAdBuffData(const Res_Table::ResAdBuffInfo& row, Cells& cells)
    : name(TextsOf(row.name())),
      desc(TextsOf(row.desc())),
      icon(row.icon()),
      typeEnum(cells.Name("type", row.type(), AdBuffTypeEnum::E_AttrBuff)),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      tab{row.id()} {
    // The time to last is that of the first group, so an empty list must be caught before
    // buffGroup[0] is read.
    if (buffGroup.empty())
        cells.Complain("buffGroup", "no group, and so no time to last");
    else
        lastTime = buffGroup[0]->last_time;
}

ResCurseData::ResCurseData(const Res_Table::ResCurseInfo& row, Cells&)
    : data{row.id(), row.title_id(), row.content(), row.description()} {}
// Looked up at each call, so filling the table needs no page texts.
std::string ResCurseData::content() const { return GameItemHelper::GetPageValue(int(data.content)); }
std::string ResCurseData::description() const { return GameItemHelper::GetPageValue(int(data.description)); }
