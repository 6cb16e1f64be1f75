/*
 * Builds the records of items, equipment, gems, skill stones, equipment affixes and recipes from
 * their rows. Skill stones and affixes can take further rows through Combine, which adds buff
 * groups and, for an affix, also changes how its description is made. Descriptions of tags and
 * affixes are put together at each call, the tags in the current language. A recipe likewise looks
 * its product up in the item table when asked, not while it is built.
 */
#include "game/core/tables/Items.h"

#include "engine/base/Strings.h"
#include "game/core/names/SharedId.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/RowParts.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/SGAttrData.h"
#include "schema/tables/items.pb.h"

namespace {

// Groups between "#", ids between ";". A group may be empty: then it stands for no affix.
List<List<std::uint32_t>> AffixGroups(Cells& cells, const char* field, const std::string& text) {
    List<List<std::uint32_t>> groups;
    // Items drops a group with nothing in it, so an empty group has to be written "0", whose zero
    // Ids then leaves out: "11;12#0" gives {11, 12} and {}, but "11;12#" gives only {11, 12}.
    for (std::string_view group : Cells::Items(text, '#')) groups.push_back(cells.Ids(field, group));
    return groups;
}

// Each word is translated on its own and the results are joined with ";" again. Empty words vanish
// on the way.
std::string TagText(const std::string& words) {
    std::string text;
    for (std::string_view word : Cells::Items(words, ';')) {
        if (!text.empty()) text += ';';
        text += SGAttrData::GetSkillTagDesc(word, CurrentLanguage());
    }
    return text;
}
}  // namespace

// Here the languages have columns of their own, so the names are not cut at "|". drop_fx is an
// offset: quality 3 gives SharedId::dropEffects + 3, so the effects must be numbered in the order
// of the qualities. The flag only is set for the value 1 alone, while tab keeps the number of the
// row.
ResItemData::ResItemData(const Res_Table::ResItemInfo& row, Cells&)
    : id(row.id()),
      name(TrimmedText(row.name(), row.name_ft(), row.name_en())),
      desc(TrimmedText(row.desc(), row.desc_ft(), row.desc_en())),
      model_id(row.model_id()),
      quality(row.quality()),
      type(ItemType(row.type())),
      sub_type(ItemType(row.sub_type())),
      only(row.only() == 1),
      drop_fx(row.quality() + SharedId::dropEffects),
      tab{.id = row.id(),
          .type = row.type(),
          .sub_type = row.sub_type(),
          .quality = row.quality(),
          .only = row.only(),
          .package_id = row.package_id(),
          .stage = row.stage(),
          .level = row.level(),
          .decomp = row.decomp(),
          .decomp_num = row.decomp_num(),
          .stack_num = row.stack_num(),
          .put_level = row.put_level(),
          .equip_stage = row.equip_stage(),
          .boss_equip = row.boss_equip(),
          .order = row.order(),
          .shop_gold = row.shop_gold(),
          .shop_diamond = row.shop_diamond(),
          .shop_ad = row.shop_ad(),
          .smelt_id = row.smelt_id(),
          .smelt_value = row.smelt_value(),
          .smelt_coin = row.smelt_coin(),
          .day_fort_max = row.day_fort_max(),
          .fort_num = row.fort_num()} {
    SplitPath(row.icon(), icon_bundle, icon_name);
}

// slot and equip_type are numbers in the row and are cast as they are; e_pos and type are names,
// and an unknown one makes the row bad. wash_affix is one flat list cut at "#", not a list of
// groups like the two affix columns before it.
ResEquipData::ResEquipData(const Res_Table::ResEquipInfo& row, Cells& cells)
    : id(row.id()),
      slot(ItemSlot(row.slot())),
      equipType(EquipType(row.equip_type())),
      e_pos(cells.Name("e_pos", row.e_pos(), E_RolePos::E_None)),
      cloth_id(row.cloth_id()),
      equip_holes(row.equip_holes()),
      fixed_affixs(AffixGroups(cells, "fixed_affix", row.fixed_affix())),
      equip_affixs(AffixGroups(cells, "equip_affix", row.equip_affix())),
      wash_affixs(cells.Ids("wash_affix", row.wash_affix(), '#')),
      skill_list(cells.Ids("skill_list", row.skill_list())),
      attrType(cells.Attribute("type", row.type())) {}

// tab is filled by position, so the arguments must follow the order of the members in Row.
ResGemData::ResGemData(const Res_Table::ResGemInfo& row, Cells& cells)
    : slot(cells.Names<ItemSlot>("slot", row.slot())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      tab{row.id(), row.comp_material(), row.comp_count(), row.comp_id()} {}

// The tag lists are parsed from the members _assistTag and _noAssistTag. Members are initialized
// in the order of their declaration, so these strings must stay declared before the lists.
ResSkillStoneData::ResSkillStoneData(const Res_Table::ResSkillStoneInfo& row, Cells& cells)
    : id(row.t_id()),
      _tag(row.skilltag()),
      _assistTag(row.assistskilltag()),
      _noAssistTag(row.no_assistskilltag()),
      tagList{int(row.t_id())},
      assistTagList(TagsOf(_assistTag)),
      noAssistTagList(TagsOf(_noAssistTag)),
      buffGroup(GroupsOf(row.buffgroup(), cells)) {
    // Appended after the id that the initializer put in, which keeps the id first: stone 501 with
    // tags 7 and 9 gives {501, 7, 9}.
    for (int tag : TagsOf(_tag)) tagList.push_back(tag);
}
void ResSkillStoneData::Combine(const Res_Table::ResSkillStoneInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}
std::string ResSkillStoneData::tag() const { return TagText(_tag); }
std::string ResSkillStoneData::assistTag() const { return TagText(_assistTag); }
std::string ResSkillStoneData::noAssistTag() const { return TagText(_noAssistTag); }

// A need_quality of 0 is raised to 1, and an empty affix_pos means the front.
ResEquipAffixData::ResEquipAffixData(const Res_Table::ResEquipAffixInfo& row, Cells& cells)
    : id(row.t_id()),
      name(TextsOf(row.name())),
      priority(int(row.priority())),
      need_quality(ItemQualityEnum(std::max(row.need_quality(), 1u))),
      affixPosEnum(cells.Name("affix_pos", row.affix_pos(), AffixPosEnum::E_AffixPosFront)),
      need_slot(cells.Names<ItemSlot>("need_slot", row.need_slot())),
      need_equipType(cells.Names<EquipType>("need_equip_type", row.need_equip_type())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      data{row.need_level(), row.score()} {
    cells.Each("mutex_group", row.mutex_group(), ';', '\0', [&](const Cells::Item& item) {
        // Group 0 is a proper group here and is kept; only negative numbers are left out. An
        // unreadable item also arrives as 0, but its complaint has made the row bad by then.
        if (int group = item.Whole(0); group >= 0) mutex_group.push_back(group);
    });
    for (std::string_view kind : Cells::Items(row.type(), ';'))
        if (SGAttrEnum attribute = cells.Attribute("type", kind); attribute != SGAttrEnum::E_none)
            types.push_back(int(attribute));
}
void ResEquipAffixData::Combine(const Res_Table::ResEquipAffixInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
    // From the second row on, attrDesc describes all groups together instead of one by one.
    isFixed = true;
}

std::string ResEquipAffixData::attrDesc() const {
    if (isFixed) return ResTalentData::Repos(affixPosEnum, DescribeGroups(buffGroup));
    std::string text;
    for (const Rec<ResGroupData>& group : buffGroup) text += (text.empty() ? "" : "\n") + group->desc();
    // Without groups the result is empty, with no lone position mark. A fixed affix has returned
    // above and gets its mark in any case.
    return buffGroup.empty() ? text : ResTalentData::Repos(affixPosEnum, text);
}

ResItemCompData::ResItemCompData(const Res_Table::ResItemCompInfo& row, Cells& cells)
    : type(CookType(row.type())),
      data{.id = row.id(),
           .num = row.num(),
           .learn_time = row.learn_time(),
           .tool = row.tool(),
           .skill1 = row.skill1(),
           .skill2 = row.skill2(),
           .skill3 = row.skill3(),
           .skill1_level = row.skill1_level(),
           .skill2_level = row.skill2_level(),
           .skill3_level = row.skill3_level(),
           .success_rate = row.success_rate(),
           .make_time = row.make_time()} {
    // The separators are the reverse of those in Rewards: "1001#2;1002#1" is two of 1001 and one
    // of 1002.
    cells.Each("materials", row.materials(), ';', '#',
               [&](const Cells::Item& item) { Materials.emplace_back(item.Id(0), item.Whole(1)); });
}
// A recipe has the id of the item it makes. Looking it up at each call means that the item table
// need not be loaded before the recipes.
Rec<ResItemData> ResItemCompData::itemData() const { return GetRecordById<ResItemData>(data.id); }
