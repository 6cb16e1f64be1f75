/*
 * Builds the records of heroes, skins, talents and titles from their rows. The constructor reads
 * all the columns it needs from one row; for heroes, skins and talents, Combine then takes a
 * further row and adds only its buff groups, so whatever else that row holds has no effect. Titles
 * have no Combine and keep two lists of groups, from which their coloured descriptions are put
 * together on request.
 */
#include "game/core/tables/Heroes.h"

#include "engine/base/Format.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/RowParts.h"
#include "schema/tables/heroes.pb.h"

// A radiu of 0 in the row becomes 0.3. Ids keeps the order of the cell, on which the meaning of
// the first skin rests.
ResHeroData::ResHeroData(const Res_Table::ResHeroInfo& row, Cells& cells)
    : id(row.t_id()),
      name(TextsOf(row.name())),
      title(TextsOf(row.title())),
      desc(TextsOf(row.desc())),
      radiu(row.radiu() != 0 ? row.radiu() : 0.3f),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      skin_lst(cells.Ids("skins", row.skins())),
      data{.model_id = row.model_id(),
           .icon = row.icon(),
           .head_icon = row.head_icon(),
           .base_attr = row.base_attr(),
           .price = row.price(),
           .foot_interval = row.foot_interval()} {
    cells.Each("foot_clips", row.foot_clips(), ';', '\0', [&](const Cells::Item& item) {
        // Clips of 0 or below are dropped silently, an unreadable one with a complaint.
        if (int clip = item.Whole(0); clip > 0) foot_clips.push_back(clip);
    });
}
void ResHeroData::Combine(const Res_Table::ResHeroInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

ResHeroSkinData::ResHeroSkinData(const Res_Table::ResHeroSkinInfo& row, Cells& cells)
    : id(row.t_id()),
      name(TextsOf(row.name())),
      desc(TextsOf(row.desc())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      data{row.model_id(), row.icon(), row.price(), row.main_skin()} {}
void ResHeroSkinData::Combine(const Res_Table::ResHeroSkinInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

// An empty talentTypeEnum cell means E_TalentNormal; an unknown name gives the same value but
// makes the row bad.
ResTalentData::ResTalentData(const Res_Table::ResTalentInfo& row, Cells& cells)
    : id(row.t_id()),
      name(TextsOf(row.name())),
      linkDict(cells.Ids("linkDict", row.linkdict())),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      talentTypeEnum(cells.Name("talentTypeEnum", row.talenttypeenum(), TalentTypeEnum::E_TalentNormal)),
      data{row.open_level(), row.first()} {
    SplitPath(row.icon(), icon_bundle, icon_name);
}
void ResTalentData::Combine(const Res_Table::ResTalentInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

std::string ResTalentData::Repos(AffixPosEnum position, const std::string& text) {
    if (position == AffixPosEnum::E_AffixPosFront) return "△" + text;
    // The round mark is for every position other than front and back. The parentheses are needed:
    // + binds tighter than ?:, so without them the back position would return its mark and lose
    // the text.
    return (position == AffixPosEnum::E_AffixPosBack ? "▼" : "●") + text;
}

// title_exp is put into the whole desc cell before TextsOf cuts it, so one Format call serves all
// languages. data is filled by position and must follow the order of the members in Row.
ResTitleData::ResTitleData(const Res_Table::ResTitleInfo& row, Cells& cells)
    : id(row.id()),
      exp(row.title_exp()),
      name(TextsOf(row.name())),
      icon_path(row.icon()),
      quality_path(row.quality_icon()),
      titleEnum(cells.Name("title_enum", row.title_enum(), TitleEnum::E_TitleNil)),
      condition_desc(TextsOf(Format(row.desc(), row.title_exp()))),
      buffGroup(GroupsOf(row.buffgroup(), cells)),
      equipGroup(GroupsOf(row.equipgroup(), cells)),
      data{row.next_id(), row.is_first(), row.consume_coin(), row.nb_title()} {}

namespace {
constexpr int whileOwnedText = 10388;
constexpr int whileWornText = 10389;

// The line break is left out when there are no groups, so that the heading does not end in an
// empty line.
std::string TitleText(int heading, const std::string& groups) {
    return GameItemHelper::GetPageValue(heading) + (groups.empty() ? "" : "\n") + groups;
}
}  // namespace

std::string ResTitleData::base_attr_desc() const {
    return GameItemHelper::GetStrWithColor(TitleText(whileOwnedText, DescribeGroups(buffGroup)),
                                           TextColor::Quality_Blue);
}
std::string ResTitleData::wear_attr_desc() const {
    return GameItemHelper::GetStrWithColor(TitleText(whileWornText, DescribeGroups(equipGroup)),
                                           TextColor::Quality_Orange);
}
