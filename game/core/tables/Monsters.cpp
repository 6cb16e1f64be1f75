/*
 * Builds monster and drop records from their table rows, splitting list cells into entries. A
 * monster's constructor reads a full row, after which Combine can add the effect groups of a
 * further row to the same record.
 */
#include "game/core/tables/Monsters.h"

#include "game/core/tables/RowParts.h"
#include "schema/tables/monsters.pb.h"

ResMonsterData::ResMonsterData(const Res_Table::ResMonsterInfo& row, Cells& cells)
    : id(row.t_id()),
      name{row.name(), row.name_ft(), row.name_en()},
      desc(TextsOf(row.desc())),
      words(TextsOf(row.words())),
      scale(row.scale() != 0 ? row.scale() : 1),
      res_id(row.res_id()),
      hit_resist(int(row.hit_resist())),
      lock_distance(row.lock_distance()),
      attr_elite_fixed(cells.Ids("attr_elite", row.attr_elite())),
      attr_boss_fixed(cells.Ids("attr_boss", row.attr_boss())),
      affix_id(cells.Ids("affix_id", row.affix_id())),
      map_ids(cells.Ids("map_ids", row.map_ids())),
      drop(cells.Drops("drop", row.drop())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      data{row.base_distance(), row.own_fx(), row.star(), row.chip_id()} {
    cells.Each("idle", row.idle(), ';', '\0', [&](const Cells::Item& item) {
        if (int id = item.Whole(0); id > 0) idle.push_back(id);
    });
    // Entries read "id;stage;rate": "12;3;1.5" gives skill 12 from stage 3 at 1.5. A rate of 0
    // becomes 1, as a scale of 0 does above.
    cells.Each("skill_infos", row.skill_infos(), '#', ';', [&](const Cells::Item& item) {
        float rate = item.Number(2);
        skills.push_back({item.Id(0), float(item.Id(1)), rate != 0 ? rate : 1});
    });
}
// Only the effect groups are taken over from this row; its other cells are ignored.
void ResMonsterData::Combine(const Res_Table::ResMonsterInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

ResDropData::ResDropData(const Res_Table::ResDropInfo& row, Cells& cells)
    : id(row.id()),
      name(row.name()),
      quality(row.quality()),
      package_type(ItemType(row.package_type())),
      period_id(row.period_id()),
      is_circle(row.is_circle() == 1) {
    // The amount stands before the chance: "501;3;25" gives id 501, at most 3 pieces and rate 25.
    // Entries whose id or amount is 0 are left out.
    cells.Each("drop", row.drop(), '#', ';', [&](const Cells::Item& item) {
        SGDropItem entry{.id = item.Id(0), .rate = item.Number(2, 0), .minNum = 0, .maxNum = item.Id(1, 0)};
        if (entry.id && entry.maxNum) drop.push_back(entry);
    });
    std::tie(drop_area_min, drop_area_max) = cells.Pair("drop_area", row.drop_area());
}
