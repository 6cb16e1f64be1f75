/*
 * Builds the pet records from their table rows. Skins and skills gather several rows in one list:
 * the constructor takes the pet's id from the first row and passes that row on to Combine, which
 * appends one entry and can be called again for further rows.
 */
#include "game/core/tables/Pets.h"

#include "game/core/tables/RowParts.h"
#include "schema/tables/pets.pb.h"

ResPetData::ResPetData(const Res_Table::ResPetInfo& row, Cells& cells)
    : id(row.id()),
      name{row.name(), row.name_ft(), row.name_en()},
      head_icon(row.head_icon()),
      res_id(row.model_id()),
      quality(row.quality()),
      cost(row.recruit_cost()),
      skills(cells.Ids("skill_lst", row.skill_lst())) {
    cells.Each("spc_talent_lst", row.spc_talent_lst(), ';', ',', [&](const Cells::Item& item) {
        // An entry needs exactly a talent and a weight, as in "31,20"; one with any other number
        // of parts is skipped.
        if (item.Count() != 2) return;
        SGKeyValue talent(item.Id(0), 0);
        talent.id2 = item.Whole(1);
        spc_talent_lst.push_back(std::move(talent));
    });
}

ResPetPropertyData::ResPetPropertyData(const Res_Table::ResPetPropertyInfo& row, Cells& cells)
    : id(row.id()),
      value_type(row.value_type()),
      mutex_group(row.mutex_group()),
      name{row.name(), row.name_ft(), row.name_en()},
      icon(row.icon()),
      buffGroup(GroupsOf(row.buffgroup(), cells)) {}

ResPetAwakenData::ResPetAwakenData(const Res_Table::ResPetAwakenInfo& row, Cells&)
    : tier(row.id()),
      skillPos(row.skillpos()),
      skillLv(row.skilllv()),
      addTalentNum(row.addtalentnum()),
      extraBonus(row.extrabonus()),
      desc(TextsOf(row.desc())) {}

ResPetSkinData::ResPetSkinData(const Res_Table::ResPetSkinInfo& row, Cells& cells) : pet_id(row.t_id()) {
    Combine(row, cells);
}
void ResPetSkinData::Combine(const Res_Table::ResPetSkinInfo& row, Cells&) {
    // The index is the list's length before the entry is added, so skins count from 0 in the order
    // their rows arrive. Reordering the rows changes the indices.
    skins.push_back({.index = skins.Count(),
                     .model_id = row.model_id(),
                     .default_unlock = row.default_unlock() == 1,
                     .unlock_type = row.unlock_type(),
                     .awaken_tier = row.awaken_tier(),
                     .name = TextsOf(row.name()),
                     .icon = row.icon()});
}

ResPetSkillData::ResPetSkillData(const Res_Table::ResPetSkillInfo& row, Cells& cells) : pet_id(row.t_id()) {
    Combine(row, cells);
}
// The row's pet id is not compared with pet_id, so the caller must pass only rows of the same pet.
void ResPetSkillData::Combine(const Res_Table::ResPetSkillInfo& row, Cells&) {
    skills.push_back({row.skill_id(), TextsOf(row.desc())});
}

ResPetConnData::ResPetConnData(const Res_Table::ResPetConnInfo& row, Cells& cells)
    : id(row.id()),
      pet_ids(cells.Ids("petids", row.petids())),
      conn_name{row.conn_name(), row.conn_name_ft(), row.conn_name_en()},
      rewards(cells.Rewards("rewards", row.rewards())) {}
