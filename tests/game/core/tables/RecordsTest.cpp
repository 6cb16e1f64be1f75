// What the records make of their rows.
#include <gmock/gmock.h>

#include "game/core/tables/Activities.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/Stories.h"
#include "schema/tables/activities.pb.h"
#include "schema/tables/attributes.pb.h"
#include "schema/tables/growth.pb.h"
#include "schema/tables/heroes.pb.h"
#include "schema/tables/items.pb.h"
#include "schema/tables/maps.pb.h"
#include "schema/tables/monsters.pb.h"
#include "schema/tables/pets.pb.h"
#include "schema/tables/resources.pb.h"
#include "schema/tables/rewards.pb.h"
#include "schema/tables/skills.pb.h"
#include "schema/tables/stories.pb.h"
#include "tests/game/core/tables/Tables.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

// The fixture's Rows loads a table from protobuf text, GetRecordById reads a record made of it,
// and InAll joins one reading per language with bars: simplified Chinese, traditional Chinese,
// English.
class Records : public Tables {};

TEST(ResGroupData, WritesItsWorthAsAPlayerWouldReadIt) {
    // Numbers keep at most one decimal, so the noise of the float sum 9.200001 disappears. A minus
    // replaces the plus in front of the placeholder, or the text would read "+-0.5". A placeholder
    // with another index than 0 stays as it is.
    const struct {
        const char* words;
        float worth;
        std::string expected;
    } cases[] = {
        {"Damage +{0}", 0.2f + 9.000001f, "Damage +[9.2]"},
        {"Damage +{0}", 1234.567f, "Damage +[1234.6]"},
        {"Damage +{0}%", -0.5f, "Damage [-0.5]%"},
        {"Deals {0:0.#}% damage", 101.26f, "Deals [101.3]% damage"},
        {"Every third cast {1}", 1, "Every third cast {1}"},
    };
    for (const auto& c : cases) {
        ResGroupData group;
        // The same words stand for all three languages, so the current language does not matter
        // here.
        group.descTexts = std::make_shared<AttrText>(AttrText{{c.words, c.words, c.words}});
        EXPECT_EQ(group.InWords(c.worth, "[{0}]"), c.expected);
    }
}

TEST_F(Records, GroupsGrowDescribeThemselvesAndAreCopied) {
    Rows<Res_Table::ResAttrFixedList>("AttrFixed", R"(list { t_id: 1
        buffGroup { id: 6 value: 10 lvup_value: 2 enhance_value: 0.5 value_type: 2 trigger: "击中时"
                    impact_tags: "近战武器;7;;nonsense" desc: "伤害{0}" desc_ft: "傷害{0}" desc_en: "Damage {0}" }
        buffGroup { id: 4 rate: 35 } })");
    Rec<ResGroupData> group = GetRecordById<ResAttrFixedData>(1)->buffGroup[0];
    // The value is value + (lvup_value + enhance_value * (enhancement - 1)) * (level - 1), here 10
    // + (2 + 0.5 * 3) * 2 = 17.
    EXPECT_EQ(group->Getvalue(3, 4), 17);
    // At level 1 the growth is multiplied by 0, so no enhancement shows.
    EXPECT_EQ(group->Getvalue(1, 6), 10);
    // Level 0 is not raised to 1: 10 + 2 * -1 = 8.
    EXPECT_EQ(group->Getvalue(0, 1), 8);
    // A row that gives no rate counts as 100.
    EXPECT_EQ(group->rate, 100);
    EXPECT_EQ(GetRecordById<ResAttrFixedData>(1)->buffGroup[1]->rate, 35);
    EXPECT_EQ(group->trigger, SGTriggerEnum::E_hitTgt);
    // The word for melee weapons unfolds in place into three tags and the number 7 passes as it
    // is; the empty piece and the unknown word are dropped.
    EXPECT_THAT(group->impact_tags, ElementsAre(8, 10, 9, 7));  // sword, fist and axe are the melee weapons
    EXPECT_EQ(InAll([&] { return group->Getdesc(3, 4, false); }), "伤害17|傷害17|Damage 17");
    // InAll leaves the language at its last one, hence the English words. The true adds the colour
    // around the number.
    EXPECT_EQ(group->Getdesc(1, 1, true), "Damage <color=#ff4500>10</color>");
    SetCurrentLanguage(Language::Japanese);
    // The row has no Japanese text, so the simplified Chinese is read, and desc() leaves the
    // placeholder unfilled.
    EXPECT_EQ(group->desc(), "伤害{0}");

    // A record belongs to the table and is shared by its readers, so whoever wants to change a
    // group works on a copy. Changing the copy must leave the original at 10, and frompool tells
    // the two apart.
    Rec<ResGroupData> copy = group->Clonenew();
    EXPECT_TRUE(copy->Compare(*group));
    copy->value = 11;
    EXPECT_FALSE(copy->Compare(*group));
    EXPECT_EQ(group->value, 10);
    EXPECT_TRUE(copy->frompool && !group->frompool);
    // The line starts at level 1 with the group's base value, marked as fixed, and takes the
    // impact tags along.
    Rec<SGKeyValue> line = group->Clonekvnew();
    EXPECT_TRUE(line->fixed_value && line->level == 1 && line->id == 6 && line->value == 10);
    EXPECT_EQ(line->impact_tags.size(), 4u);
}

TEST_F(Records, ItemsAndEquipment) {
    Rows<Res_Table::ResItemList>("Item", R"(list {
        id: 5 name: " 剑 " name_ft: "劍" name_en: "Sword" desc: "旧" desc_ft: "舊" desc_en: "Old" icon: "ui/item/sword"
        type: 2 quality: 3 only: 2 stack_num: 1 })");
    Rec<ResItemData> item = GetRecordById<ResItemData>(5);
    // The blanks around the Chinese name in the row are trimmed.
    EXPECT_EQ(InAll([&] { return item->name() + item->desc(); }), "剑旧|劍舊|SwordOld");
    // The path is split at its last slash: the folder names the bundle, the rest the icon.
    EXPECT_EQ(item->icon_bundle + " " + item->icon_name, "ui/item sword");
    EXPECT_EQ(item->type, ItemType::E_Equip);
    EXPECT_FALSE(item->only);  // 1 alone makes it unique
    // The row names no effect, so the record fills in this one.
    EXPECT_EQ(item->drop_fx, 11200013u);

    Rows<Res_Table::ResEquipList>("Equip", R"(list {
        id: 5 slot: 6 equip_type: 1 e_pos: "E_Weapon" type: "E_power" fixed_affix: "#1;2#0" wash_affix: "3#0#4" skill_list: "7;;8" })");
    Rec<ResEquipData> equip = GetRecordById<ResEquipData>(5);
    // Groups are parted by # and their ids by a semicolon. The empty piece before the first #
    // vanishes, while the group "0" stays as an empty list, so its place is kept.
    EXPECT_THAT(equip->fixed_affixs, ElementsAre(ElementsAre(1, 2), IsEmpty()));
    // In a flat list the 0 is dropped, without leaving a gap.
    EXPECT_THAT(equip->wash_affixs, ElementsAre(3, 4));
    EXPECT_THAT(equip->skill_list, ElementsAre(7, 8));
    EXPECT_EQ(equip->slot, ItemSlot::E_Weapon);
    EXPECT_EQ(equip->e_pos, E_RolePos::E_Weapon);
    EXPECT_EQ(equip->attrType, SGAttrEnum::E_power);

    Rows<Res_Table::ResSkillStoneList>("SkillStone", R"(list {
        t_id: 9 skillTag: "剑;攻击" assistSkillTag: "范围" buffGroup { id: 1 } } list { t_id: 9 skillTag: "弓" buffGroup { id: 2 } })");
    Rec<ResSkillStoneData> stone = GetRecordById<ResSkillStoneData>(9);
    // The first row's words give 8 and 5, and the 9 in front equals the stone's own t_id. The bow
    // in the second row adds no tag, so the tags come from the first row.
    EXPECT_THAT(stone->tagList, ElementsAre(9, 8, 5));
    EXPECT_THAT(stone->assistTagList, ElementsAre(19));
    // The row has the tags in one language; the other two readings come from the names of the
    // tags.
    EXPECT_EQ(InAll([&] { return stone->tag(); }), "剑;攻击|劍;攻擊|Sword;Attack");
    // Unlike the tags, the groups of both rows with t_id 9 are joined.
    EXPECT_EQ(stone->buffGroup.size(), 2u);

    Rows<Res_Table::ResItemCompList>("ItemComp", R"(list { id: 5 materials: "1#2; 3#4" })");
    // The signs are the other way round than in rewards: # parts id from count and a semicolon
    // parts the entries. A blank after the semicolon does no harm.
    EXPECT_THAT(GetRecordById<ResItemCompData>(5)->Materials, ElementsAre(SGReward(1, 2), SGReward(3, 4)));
    // The item is found through the id 5 that both rows share.
    EXPECT_EQ(GetRecordById<ResItemCompData>(5)->itemData(), item);
}

TEST_F(Records, AffixesShowTheirPlaceAndWhatTheyGive) {
    Rows<Res_Table::ResEquipAffixList>("EquipAffix", R"(
        list { t_id: 1 affix_pos: "E_AffixPosBack" need_slot: "E_Null;E_Ring" need_quality: 2 mutex_group: "0;-1;3"
               type: "E_agile" priority: 4294967295 buffGroup { id: 6 value: 4 desc: "伤害+{0}" desc_en: "Damage +{0}" } }
        list { t_id: 2 buffGroup { id: 6 value: 4 desc: "伤害+{0}" } }
        list { t_id: 2 buffGroup { id: 4 value: 5 desc: "生命+{0}" } })");
    Rec<ResEquipAffixData> affix = GetRecordById<ResEquipAffixData>(1);
    EXPECT_THAT(affix->need_slot, ElementsAre(ItemSlot::E_Ring));
    // Here 0 is a valid group and stays; only the negative entry is dropped. In need_slot above,
    // the E_Null entry is left out.
    EXPECT_THAT(affix->mutex_group, ElementsAre(0, 3));
    EXPECT_THAT(affix->types, ElementsAre(int(SGAttrEnum::E_agile)));
    // The column is an unsigned 32-bit number, and its largest value reads as -1 in the signed
    // field.
    EXPECT_EQ(affix->priority, -1);
    EXPECT_EQ(affix->need_quality, ItemQualityEnum::E_QualityGreen);
    // A row without a quality asks for the lowest one, white.
    EXPECT_EQ(GetRecordById<ResEquipAffixData>(2)->need_quality, ItemQualityEnum::E_QualityWhite);
    // Two rows with one t_id make one affix: their lines are joined by a line break, and the arrow
    // stands once, before the first. A row without a position gets the upward arrow.
    EXPECT_EQ(GetRecordById<ResEquipAffixData>(2)->attrDesc(), "△伤害+4\n生命+5");
    EXPECT_EQ(affix->attrDesc(), "▼伤害+{0}");  // rolled: its value is not known here
    SetCurrentLanguage(Language::English);
    EXPECT_EQ(affix->attrDesc(), "▼Damage +{0}");
}

TEST_F(Records, HeroesTalentsAndTitles) {
    Rows<Res_Table::ResHeroList>("Hero", R"(
        list { t_id: 1 skins: "7001;;7002" foot_clips: "3;-1;0;4" buffGroup { id: 0 } } list { t_id: 2 foot_clips: "0" radiu: 0.5 })");
    EXPECT_THAT(GetRecordById<ResHeroData>(1)->skin_lst, ElementsAre(7001, 7002));
    // Clips of 0 or below are dropped, so the "0" of hero 2 leaves an empty list.
    EXPECT_THAT(GetRecordById<ResHeroData>(1)->foot_clips, ElementsAre(3, 4));
    // A group with id 0 is no group, even though the row contains one.
    EXPECT_THAT(GetRecordById<ResHeroData>(1)->buffGroup, IsEmpty());
    EXPECT_THAT(GetRecordById<ResHeroData>(2)->foot_clips, IsEmpty());
    // Hero 2 gives 0.5, so hero 1, which gives nothing, has the default of 0.3.
    EXPECT_FLOAT_EQ(GetRecordById<ResHeroData>(1)->radiu + GetRecordById<ResHeroData>(2)->radiu, 0.8f);

    Rows<Res_Table::ResTalentList>("Talent", R"(
        list { t_id: 1 icon: "ui/talent/a" linkDict: "2;3" buffGroup { id: 1 value: 5 desc: "力量{0}" desc_en: "Strength {0}" } }
        list { t_id: 1 buffGroup { id: 0 desc: "x" } buffGroup { id: 2 } buffGroup { id: 4 value: 1.5 desc: "生命{0}" desc_en: "Life {0}" } })");
    Rec<ResTalentData> talent = GetRecordById<ResTalentData>(1);
    // The groups of both rows make one text. The group with id 0 is skipped despite its words, and
    // the one without words leaves no empty line.
    EXPECT_EQ(talent->desc(), "力量5\n生命1.5");
    SetCurrentLanguage(Language::English);
    EXPECT_EQ(talent->desc(), "Strength 5\nLife 1.5");
    EXPECT_EQ(talent->talentTypeEnum, TalentTypeEnum::E_TalentNormal);
    // The rows below hold Chinese texts only, so the language goes back first.
    SetCurrentLanguage(Language::Chinese);

    Rows<Res_Table::ResPageValueList>("PageValue",
                                      R"(list { id: 10388 chinese: "拥有" } list { id: 10389 chinese: "佩戴" })");
    Rows<Res_Table::ResTitleList>("Title", R"(list { id: 1 title_exp: 10 desc: "打开{0}个"
        buffGroup { id: 4 value: 17 desc: "生命{0}" } equipGroup { id: 4 value: 17 desc: "生命{0}" } })");
    Rec<ResTitleData> title = GetRecordById<ResTitleData>(1);
    EXPECT_EQ(title->condition_desc, "打开10个");
    // The heading is page text 10388, which is why that table is loaded too. Owning a title and
    // wearing it differ in heading and colour.
    EXPECT_EQ(title->base_attr_desc(), "<color=#1e90ff>拥有\n生命17</color>");
    EXPECT_EQ(title->wear_attr_desc(), "<color=#ff4500>佩戴\n生命17</color>");
    // A title without a type gets the nil type.
    EXPECT_EQ(title->titleEnum, TitleEnum::E_TitleNil);
}

TEST_F(Records, MapsJoinTheirDropsAndTakeOverAffixes) {
    Rows<Res_Table::ResPageValueList>("PageValue", R"(list { id: 10055 chinese: "{0}-{1}" })");
    // Map 1 refers to this row by map_affixs: 3 and takes its attributes from here.
    Rows<Res_Table::ResEndlessMapAttrList>("EndlessMapAttr", R"(list { id: 3
        attrcondition { id: 9 value: 2 } attrcondition { id: 0 value: 1 } attrcondition { id: 4 value: 7 } })");
    Rows<Res_Table::ResMapList>("Map", R"(
        list { id: 1 next_id: 2 gate: 5 name: "林" name_ft: "林" name_eng: "Wood" coin: 7 map_type: "E_BossMap" camera_pos: "1.5,8,-3"
               monster_drop: "1;2;50#0;1;100" monster_drop2: "2;1;12.5" monster_drop_num: "0;3"
               boss_drop: "3;1;100" boss_drop2: "4;1;1" boss_activity: "5;1;1" boss_fog_drop: "6;1;1" boss_drop_num: "1;2"
               elite_drop: "7;1;1" elite_drop_num: "2" equip_level: "30;60" map_affixs: 3 map_affix: "8;1"
               first_pass: "10;5#0;1" drop: "11;0.5# #0;3" }
        list { id: 2 name: "塔" map_affix: "8;1.5#0;2" monster_drop2: "2;1;1" boss_drop2: "4;1;1" equip_level: " " }
        list { id: 3 monster_drop_num: "1;3" elite_drop_num: "0" })");
    Rec<ResMapData> map = GetRecordById<ResMapData>(1), plain = GetRecordById<ResMapData>(2);
    // Page text 10055 is the pattern that joins name and gate. Map 2 has no gate and shows its
    // bare name, and true_name() leaves the gate out.
    EXPECT_EQ(map->name(), "林-5");
    EXPECT_EQ(plain->name(), "塔");
    EXPECT_EQ(InAll([&] { return map->true_name(); }), "林|林|Wood");
    EXPECT_EQ(map->map_type, MapTypeEnum::E_BossMap);
    EXPECT_EQ(plain->map_type, MapTypeEnum::E_NormalMap);
    EXPECT_EQ(map->dropCoinRange, 1);
    EXPECT_EQ(map->camera_pos, Vec3(1.5f, 8, -3));

    auto ids = [](const List<SGDropItem>& drops) {
        std::vector<std::uint32_t> list;
        for (const SGDropItem& drop : drops) list.push_back(drop.id);
        return list;
    };
    // The text has the order id, count, rate, while SGDropItem starts with id and rate and ends
    // with the count: "1;2;50" becomes {1, 50, 0, 2}. The entry with id 0 is dropped, then the
    // entries of monster_drop2 follow.
    EXPECT_THAT(map->monster_drop, ElementsAre(SGDropItem{1, 50, 0, 2}, SGDropItem{2, 12.5f, 0, 1}));
    // A boss drops what the monsters of the map drop, 1 and 2, then its own 3, the further 4 and
    // the activity's 5.
    EXPECT_THAT(ids(map->boss_drop), ElementsAre(1, 2, 3, 4, 5));
    // In the fog the boss's own entry 6 joins the monsters' drops; 3, 4 and 5 are not among them.
    EXPECT_THAT(ids(map->boss_fog_drop), ElementsAre(1, 2, 6));
    // Elites do not take over the monsters' drops.
    EXPECT_THAT(ids(map->elite_drop), ElementsAre(7));
    // In this column the second number is the rate, not the count. The blank entry and the one
    // with id 0 are dropped.
    EXPECT_THAT(map->offline_drop, ElementsAre(SGDropItem{11, 0.5f, 0, 0}));
    EXPECT_THAT(ids(plain->monster_drop), IsEmpty());  // further entries need first ones
    EXPECT_THAT(ids(plain->boss_drop), IsEmpty());

    // The boss's numbers come on top of the monsters': 1 + 0 at least and 2 + 3 = 5 at most.
    EXPECT_EQ(std::pair(map->boss_min_area, map->boss_max_area), std::pair(1, 5));
    // A single number is both ends of the range, so "2" gives 2 + 0 and 2 + 3.
    EXPECT_EQ(std::pair(map->elite_min_area, map->elite_max_area), std::pair(2, 5));
    EXPECT_EQ(std::pair(plain->elite_min_area, plain->elite_max_area), std::pair(0, 0));
    EXPECT_EQ(GetRecordById<ResMapData>(3)->elite_max_area, 3);  // none on top of the normal number
    EXPECT_EQ(std::pair(map->equip_level_min, map->equip_level_max), std::pair(30, 60));
    // A blank cell counts as missing and gives the default range of 1 to 50.
    EXPECT_EQ(std::pair(plain->equip_level_min, plain->equip_level_max), std::pair(1, 50));
    // The attributes of the endless row replace the map's own "8;1". They are sorted by id, so 4
    // comes before 9, and the one with id 0 is dropped.
    EXPECT_THAT(map->map_affix, ElementsAre(SGKeyValue(4, 7), SGKeyValue(9, 2)));
    // Without a reference the map's own column counts, again without the entry of id 0.
    EXPECT_THAT(plain->map_affix, ElementsAre(SGKeyValue(8, 1.5f)));
    EXPECT_THAT(map->first_pass_reward, ElementsAre(SGReward(10, 5)));
}

TEST_F(Records, MapAffixesBoxesAndPlayModes) {
    Rows<Res_Table::ResMapAffixList>("MapAffix", R"(
        list { id: 1 buffs: "3;;0" affixTarget: "E_AffixBox" impact: "E_MonsterBornFog"
               buffGroup { id: 5 desc: "a" } buffGroup { id: 6 desc: "b{0}" } buffGroup { id: 0 } } list { id: 2 })");
    Rec<ResMapAffixData> affix = GetRecordById<ResMapAffixData>(1);
    // The record keeps one group of the three: neither the first nor the last, whose id is 0.
    EXPECT_EQ(affix->buffGroup->id, 6u);
    EXPECT_EQ(affix->InWords(2), "b2");
    EXPECT_THAT(affix->buffs, ElementsAre(3));
    EXPECT_EQ(affix->affixTarget, AffixTargetEnum::E_AffixBox);
    EXPECT_EQ(affix->bornEnum, MonsterBornEnum::E_MonsterBornFog);
    EXPECT_FALSE(GetRecordById<ResMapAffixData>(2)->buffGroup);
    // A record without a group must still answer, with an empty text.
    EXPECT_EQ(GetRecordById<ResMapAffixData>(2)->InWords(1), "");

    Rows<Res_Table::ResMapBoxList>(
        "MapBox", R"(list { id: 1 name: "箱" name_ft: "箱" name_en: "Crate" drop_num: "1;3" drop_item: "9;1;60" })");
    EXPECT_EQ(InAll([&] { return GetRecordById<ResMapBoxData>(1)->name(); }), "箱|箱|Crate");
    EXPECT_EQ(GetRecordById<ResMapBoxData>(1)->drop_max_area, 3);
    EXPECT_EQ(GetRecordById<ResMapBoxData>(1)->drop[0].rate, 60);

    Rows<Res_Table::ResPlayList>("Play", R"(list { id: 1 ticket: "5;2"
        degree { degree: 1 map_id: 8 drops: "1001##1002" affixs: "12;20" } degree { map_id: 9 } degree { degree: 2 } } list { id: 2 })");
    Rec<ResPlayData> play = GetRecordById<ResPlayData>(1);
    // The third degree names no map and is dropped. The check is an ASSERT because the lines below
    // index into the list.
    ASSERT_EQ(play->degree.size(), 2u);
    // The empty piece between the two signs is skipped, and a reward without a count counts once.
    EXPECT_THAT(play->degree[0].drops, ElementsAre(SGReward(1001, 1), SGReward(1002, 1)));
    EXPECT_THAT(play->degree[0].affixs, ElementsAre(SGKeyValue(12, 20)));
    // The row gives this degree no number, so it takes its place in the list, counted from 1.
    EXPECT_EQ(play->degree[1].data.degree, 2u);
    EXPECT_EQ(play->ticket, SGReward(5, 2));
    // An empty cell gives a default reward, not a failure.
    EXPECT_EQ(GetRecordById<ResPlayData>(2)->ticket, SGReward());
}

TEST_F(Records, MonstersAndDrops) {
    Rows<Res_Table::ResMonsterList>("Monster", R"(
        list { t_id: 1 name: "狼" name_ft: "狼" name_en: "Wolf" skill_infos: "30;15;0#31;0;1.5" attr_elite: "0;501"
               drop: "0;1;1#1001;3;0.5" scale: -1 } list { t_id: 2 skill_infos: "0" })");
    Rec<ResMonsterData> wolf = GetRecordById<ResMonsterData>(1);
    EXPECT_EQ(InAll([&] { return wolf->name(); }), "狼|狼|Wolf");
    ASSERT_EQ(wolf->skills.size(), 2u);
    EXPECT_EQ(wolf->skills[0].cd, 15);
    // A damage rate of 0 means the plain rate of 1, so the sum is 1 + 1.5 = 2.5.
    EXPECT_EQ(wolf->skills[0].damRate + wolf->skills[1].damRate, 2.5f);
    EXPECT_THAT(wolf->attr_elite_fixed, ElementsAre(501));
    // Id, count and rate again stand in this order in the text; the entry with id 0 is dropped.
    EXPECT_THAT(wolf->drop, ElementsAre(SGDropItem{1001, 0.5f, 0, 3}));
    // A negative scale is kept as given; a missing one becomes 1.
    EXPECT_EQ(wolf->scale, -1);
    EXPECT_THAT(GetRecordById<ResMonsterData>(2)->skills, IsEmpty());
    EXPECT_EQ(GetRecordById<ResMonsterData>(2)->scale, 1);

    Rows<Res_Table::ResDropList>("Drop", R"(
        list { id: 1 drop: "5001;2;30##0;1;50#5002;0;10#5003;1#5004" drop_area: "3" is_circle: 1 } list { id: 2 is_circle: 2 drop_area: "1;4" })");
    Rec<ResDropData> drop = GetRecordById<ResDropData>(1);
    // An entry needs an id and a count: the empty one, the one with id 0, 5002 with count 0 and
    // 5004 without a count are dropped. 5003 lacks only its rate and stays, with rate 0.
    EXPECT_THAT(drop->drop, ElementsAre(SGDropItem{5001, 30, 0, 2}, SGDropItem{5003, 0, 0, 1}));
    EXPECT_EQ(std::pair(drop->drop_area_min, drop->drop_area_max), std::pair(3, 3));  // one number is both
    EXPECT_TRUE(drop->is_circle);
    // The value 2 does not count as yes.
    EXPECT_FALSE(GetRecordById<ResDropData>(2)->is_circle);
    EXPECT_EQ(GetRecordById<ResDropData>(2)->drop_area_max, 4);
}

TEST_F(Records, PetsAndTheirRelations) {
    Rows<Res_Table::ResPetList>(
        "Pet",
        R"(list { id: 1 name: "鸦" name_ft: "鴉" name_en: "Crow" skill_lst: "5;;0;7" spc_talent_lst: "3,60;4,1,2;" })");
    Rec<ResPetData> pet = GetRecordById<ResPetData>(1);
    EXPECT_EQ(InAll([&] { return pet->name(); }), "鸦|鴉|Crow");
    EXPECT_THAT(pet->skills, ElementsAre(5, 7));
    // A talent is a pair of id and value, so "3,60" is kept; "4,1,2" has three numbers and is
    // dropped, as is the empty piece at the end.
    ASSERT_EQ(pet->spc_talent_lst.size(), 1u);
    EXPECT_EQ(std::pair(pet->spc_talent_lst[0].id, pet->spc_talent_lst[0].id2), std::pair(3u, 60));

    Rows<Res_Table::ResPetSkinList>(
        "PetSkin", R"(list { t_id: 1 name: "a" default_unlock: 1 } list { t_id: 1 name: "b" default_unlock: 2 })");
    const List<PetSkinData>& skins = GetRecordById<ResPetSkinData>(1)->skins;
    ASSERT_EQ(skins.size(), 2u);
    // Rows with the same t_id become the skins of one record in the order of the table, with an
    // index from 0. Of the two values 1 and 2, only 1 unlocks a skin by default.
    EXPECT_TRUE(skins[0].default_unlock && !skins[1].default_unlock && skins[1].index == 1 && skins[1].name == "b");

    Rows<Res_Table::ResPetConnList>("PetConn", R"(list { id: 1 petids: "1;2" conn_name: "友" rewards: "5;10#6;1;3" })");
    EXPECT_THAT(GetRecordById<ResPetConnData>(1)->pet_ids, ElementsAre(1, 2));
    // The third number of a reward is optional, as the first entry shows.
    EXPECT_THAT(GetRecordById<ResPetConnData>(1)->rewards, ElementsAre(SGReward(5, 10), SGReward(6, 1, 3)));
}

TEST_F(Records, LevelsListTheirCostsInAFixedOrder) {
    Rows<Res_Table::ResExpList>(
        "Exp", R"(list { id: 1 exp: 5000000000 skill_break_m1: 1 skill_break_m2: 2 skill_break_m3: 3 slot_up_m2: 4 })");
    Rec<ResExpData> level = GetRecordById<ResExpData>(1);
    auto costs = [](const List<SGKeyValue>& lines) {
        std::vector<std::pair<std::uint32_t, int>> list;
        for (const SGKeyValue& line : lines) list.emplace_back(line.id, line.id2);
        return list;
    };
    // This number does not fit into 32 bits, so the field has to be wider.
    EXPECT_EQ(level->exp, 5000000000u);
    // The columns appear in their own order, with an item id as id and the amount as id2. The
    // second one has id 0 here and still keeps its place between the others.
    EXPECT_THAT(costs(level->skillbreak), ElementsAre(Pair(210003, 1), Pair(0, 2), Pair(210036, 3)));
    // The first column of this cost is missing from the row and leaves no line, not even an empty
    // one.
    EXPECT_THAT(costs(level->slotup), ElementsAre(Pair(210035, 4)));
    EXPECT_THAT(level->skillup, IsEmpty());
}

TEST_F(Records, SkillsGatherOneEventFromEachRow) {
    // The four rows of skill 1 share this event, effect and range, and differ in the kind of event
    // that follows.
    const std::string parts =
        "evt { tag: \"范围\" trigger_buffN: \"10004;3#10005\" } res { fx: 1 } range { rangenum: 2 range: 3 } ";
    Rows<Res_Table::ResSkillList>(
        "Skill",
        "list { t_id: 1 tag: \"剑\" name: \"A\" duration: 1 fire_time: 0.25 fire_interval: 0.3 buff_group: "
        "\"10004;5#10001\" " +
            parts +
            "hit { duration: 1 delay: 0.2 loop_interval: 0.25 } }"
            "list { t_id: 1 name: \"B\" " +
            parts +
            "fly { fly_num: 2 fly_time: 2 fly_speed: 5 fly_dirCorrect: \"-4;6\" fly_y: \"1\" } travel { duration: 1 } }"
            "list { t_id: 1 " +
            parts +
            "fly { fly_num: 0 } travel { duration: 0.5 } }"
            "list { t_id: 1 " +
            parts +
            "fly { fly_num: 0 } }"
            "list { t_id: 2 }"
            "list { t_id: 3 hit { loop_num: 1 } }");
    Rec<ResSkillData> skill = GetRecordById<ResSkillData>(1);
    // The name comes from the first row; the "B" of the second is ignored.
    EXPECT_EQ(skill->name, "A");
    // After the first shot at 0.25, (1 - 0.25) / 0.3 = 2.5 intervals are left, and the rounded 2
    // plus the first shot makes 3.
    EXPECT_EQ(skill->fire_count, 3);  // 2.5 rounds to the even 2
    // The groups are ordered by id, not as written, and one without a number gets 0.
    EXPECT_THAT(skill->buff_group, ElementsAre(Pair(10001, 0), Pair(10004, 5)));
    // The skill's own tag comes first, then the one of its event. All four rows carry that event
    // tag, yet it appears once.
    EXPECT_THAT(skill->tagList, ElementsAre(8, 19));
    // The first row gives the hit. The second has both a flight and a travel and counts as a
    // flight. The third flies with number 0, so its travel is taken, and the fourth has nothing
    // left and gives no event.
    ASSERT_TRUE(skill->hit_list.size() == 1 && skill->fly_list.size() == 1 && skill->travel_list.size() == 1);
    // After the delay, 0.8 of the duration is left, and 0.8 / 0.25 = 3.2 holds 3 whole intervals.
    EXPECT_EQ(skill->hit_list[0]->loop_num, 3);
    EXPECT_EQ(skill->hit_list[0]->rate, 1);
    // A trigger without a number gets 1, unlike the 0 in the skill's buff_group.
    EXPECT_THAT(skill->hit_list[0]->trigger_buffN, ElementsAre(Pair(10004, 3), Pair(10005, 1)));
    EvtFlyData& fly = *skill->fly_list[0];
    // The reach is time multiplied by speed, 2 * 5.
    EXPECT_EQ(fly.fly_max, 10);
    EXPECT_EQ(fly.fly_enum, SkillFlyEnum::E_FlyLine);
    EXPECT_EQ(std::pair(fly.fly_dirCorrect_min, fly.fly_dirCorrect_max), std::pair(-4.f, 6.f));
    // A single number is both the lower and the upper end.
    EXPECT_EQ(std::pair(fly.fly_y_min, fly.fly_y_max), std::pair(1.f, 1.f));
    // A skill without tags counts as an attack.
    EXPECT_THAT(GetRecordById<ResSkillData>(2)->tagList, ElementsAre(int(SGTagEnum::E_TagAtk)));
    ASSERT_EQ(GetRecordById<ResSkillData>(3)->hit_list.size(), 1u);  // neither effect nor delay
    EXPECT_EQ(GetRecordById<ResSkillData>(3)->hit_list[0]->resData.fx, 0u);
    // The gaps in these rows are ordinary and must not be reported.
    EXPECT_THAT(log, IsEmpty());

    struct Caster : SkillCaster {  // doubles what has to do with range and number
        float Getvalue(float base, SGAttrEnum attribute) const override {
            return attribute == SGAttrEnum::E_range || attribute == SGAttrEnum::E_castNum ? base * 2 : base;
        }
        float GetSkillDist() const override { return 9; }
        float GetAtkSpeed() const override { return 2; }
    };
    // Works out the values with a leading underscore from the table's ones for this caster. It
    // writes into the record itself, so the reference fly taken above sees the results.
    skill->Setdata(Caster());
    EXPECT_EQ(fly._fly_num, 4);
    EXPECT_EQ(fly.rangeData._range, 6);
    // The travel is that of the third row, 0.5 long, and an attack speed of 2 halves it. The
    // flight above gets 2 * 2 = 4 pieces and a range of 3 * 2 = 6.
    EXPECT_EQ(skill->travel_list[0]->_duration, 0.25f);
}

TEST_F(Records, ResourcesAndTexts) {
    Rows<Res_Table::ResGameResList>("GameRes", R"(
        list { id: 1 path: "a" name: "b" pos: "E_Foot" scale: -2 name_cn: "c" name_ft: "f" name_en: "e" } list { id: 2 scale: 0.5 })");
    EXPECT_EQ(GetRecordById<ResGameResData>(1)->pos, E_RolePos::E_Foot);
    // Here a negative scale is replaced by 1, while a monster keeps its own.
    EXPECT_EQ(GetRecordById<ResGameResData>(1)->scale, 1);
    EXPECT_EQ(GetRecordById<ResGameResData>(2)->scale, 0.5f);
    EXPECT_EQ(InAll([&] { return GetRecordById<ResGameResData>(1)->img_name(); }), "c|f|e");

    Rows<Res_Table::ResPageValueList>("PageValue",
                                      R"(list { id: 1 chinese: "\\n甲\\n乙 " oldchinese: "丙" english: "D" })");
    // The cell holds a backslash and an n as two characters. They become line breaks, and then the
    // break at the start and the blank at the end are trimmed.
    EXPECT_EQ(InAll([&] { return GetRecordById<ResPageValueData>(1)->content(); }), "甲\n乙|丙|D");
    SetCurrentLanguage(Language::Korean);
    // A page text falls back to English for a language without a column, whereas a group's words
    // fall back to Chinese.
    EXPECT_EQ(GetRecordById<ResPageValueData>(1)->content(), "D");

    Rows<Res_Table::ResAttrUIList>(
        "AttrUI", R"(list { id: 4 ui_show: "生命" ui_show_ft: "生命" ui_show_en: "Life" skill_tag: "剑;弓" })");
    Rec<ResAttrUIData> life = GetRecordById<ResAttrUIData>(4);
    EXPECT_EQ(InAll([&] { return life->ui_show(); }), "生命|生命|Life");
    // Without a setting the value is shown as a fixed number.
    EXPECT_EQ(life->affix_show, BuffValueEnum::E_Fixed);
    EXPECT_THAT(life->skill_tag, ElementsAre(8, 12));
}

TEST_F(Records, OneCellHoldsATextInAllLanguages) {
    Rows<Res_Table::ResTitleList>(
        "Title",
        R"(list { id: 1 name: "守灯人|守燈人|Lamp Keeper" title_exp: 3 desc: "开{0}个|開{0}個|Open {0}" } list { id: 2 name: "A" })");
    Rec<ResTitleData> title = GetRecordById<ResTitleData>(1);
    // The bar in the cell parts the languages and InAll joins with the same sign, so the result
    // reads like the cell itself.
    EXPECT_EQ(InAll([&] { return title->name(); }), "守灯人|守燈人|Lamp Keeper");
    EXPECT_EQ(InAll([&] { return title->condition_desc(); }), "开3个|開3個|Open 3");
    // A cell without a bar serves for all three languages.
    EXPECT_EQ(InAll([&] { return GetRecordById<ResTitleData>(2)->name(); }), "A|A|A");
}

TEST_F(Records, StoriesRewardsAndGoals) {
    Rows<Res_Table::ResTaskList>("Task", R"(list { id: 1 task_type: 4 normal_hp_rate: "1.5" normal_rate: "1.5;2"
        condition { id: 5 } condition { count: 2 } condition { id: 6 count: 3 type: 2 is_sub: true } reward { id: 7 count: 8 quality: 2 } reward { count: 1 } })");
    Rec<ResTaskData> task = GetRecordById<ResTaskData>(1);
    // A rate needs two numbers. The single 1.5 is not used, and both ends fall back to 1, while
    // the pair in normal_rate is taken over.
    EXPECT_THAT(task->hp_rate, ElementsAre(1, 1));
    EXPECT_THAT(task->attr_rate, ElementsAre(1.5, 2));
    // The condition without an id is dropped, and so is the reward without one.
    ASSERT_EQ(task->conditionData.size(), 2u);
    // The first condition has neither type nor count: it takes the task's type, 4, and a count of
    // 1. The second keeps its own 2 and 3.
    EXPECT_EQ(std::pair(task->conditionData[0].type, task->conditionData[0].count), std::pair(4u, 1u));
    EXPECT_EQ(std::pair(task->conditionData[1].type, task->conditionData[1].count), std::pair(2u, 3u));
    EXPECT_TRUE(task->conditionData[1].data.is_sub);
    EXPECT_THAT(task->reward, ElementsAre(SGReward(7, 8, 2)));

    Rows<Res_Table::ResGuideList>("Guide", R"(
        list { id: 1 anchor: "0.5;0" button_vect: "1;2" content_vect: "3;-4" x_y: "1.5;2;9" } list { id: 2 anchor: "1" })");
    // The first two numbers are x and y, the third is ignored and z is 1.
    EXPECT_EQ(GetRecordById<ResGuideData>(1)->scale_vect, Vec3(1.5f, 2, 1));
    EXPECT_EQ(GetRecordById<ResGuideData>(1)->content_vect, Vec2(3, -4));
    // Guide 2 has a single number for its anchor and no other vectors, and gives no record at all.
    EXPECT_FALSE(GetRecordById<ResGuideData>(2));

    Rows<Res_Table::ResRewardList>("Reward", R"(list { id: 1 rewards: "5;100;2#6;1;0#" level: 3 })");
    // The # at the end adds no entry, and a quality of 0 is the same as none.
    EXPECT_THAT(GetRecordById<ResRewardData>(1)->rewards, ElementsAre(SGReward(5, 100, 2), SGReward(6, 1)));
    Rows<Res_Table::ResAchieveList>("Achieve",
                                    R"(list { id: 1 rewards: "5;10" type: 20 task_type: 2 } list { id: 2 })");
    EXPECT_EQ(GetRecordById<ResAchieveData>(1)->rewards, SGReward(5, 10));
    EXPECT_EQ(GetRecordById<ResAchieveData>(1)->type, AchieveEnum::E_KillMonster);
    EXPECT_EQ(GetRecordById<ResAchieveData>(2)->rewards, SGReward());
}

TEST_F(Records, OffersTakeTheAmountsOfTheirPlatformAndTheDatesOfTheirFirstRow) {
    const std::string recharge = R"(
        list { t_id: 51 condition: 1 condition_oversea: 2 condition_hongkong: 3 condition_taiwan: 4 start_time: "2024-02-29" end_time: " " rewards: "5;1" desc: "a" desc_ft: "b" desc_en: "c" }
        list { t_id: 51 condition: 10 start_time: "2025/1/1" }
        list { t_id: 52 end_time: "2023-02-29" })";
    const std::string gift = "list { t_id: 11 money: 1 money_overseas: 2 }";
    const std::string order =
        "list { t_id: 51 money: 1 money_overseas: 2 money_hongkong: 3 money_taiwan: 4 condition: 5 reward_id: 6 "
        "endcontinue: 2 } list { t_id: 51 condition: 7 }";
    // The gift has no columns of its own for Hongkong and Taiwan and uses its first amount there.
    // For an unknown platform the recharge gives 0, while gift and order use their first amount.
    struct Case {
        GamePlatform platform;
        float recharge, gift, order;
    } cases[] = {{GamePlatform::Platform_China, 1, 1, 1},
                 {GamePlatform::Platform_Overseas, 2, 2, 2},
                 {GamePlatform::Platform_Hongkong, 3, 1, 3},
                 {GamePlatform::Platform_Taiwan, 4, 1, 4},
                 {GamePlatform(9), 0, 1, 1}};
    Rows<Res_Table::ResRechargeList>("Recharge", recharge);
    Rows<Res_Table::ResDateGiftList>("DateGift", gift);
    Rows<Res_Table::ResWarorderList>("Warorder", order);
    for (const Case& c : cases) {
        TableResMgr other;  // amounts are chosen when a table loads
        // Hands the new manager the same encoded rows that Rows stored in the fixture.
        other.SetSource([this](const std::string& asset) { return std::optional(assets[asset]); });
        SetCurrentPlatform(c.platform);
        EXPECT_EQ(other.GetRecordById<ResRechargeData>(TableIdx::cIdxRecharge, 51)->condition_rewards[0].condition,
                  c.recharge);
        EXPECT_EQ(other.GetRecordById<ResDateGiftData>(TableIdx::cIdxDateGift, 11)->rewards[0].condition, c.gift);
        // This amount is read through the fixture's manager, which is not replaced between the
        // cases, so money() has to look at the platform when it is called.
        EXPECT_EQ(GetRecordById<ResWarorderData>(51)->money(), c.order);
    }
    Rec<ResRechargeData> offer = GetRecordById<ResRechargeData>(51);
    EXPECT_EQ(offer->condition_rewards.size(), 2u);
    // The first row sets the date of the offer; the second row has a start_time too, and it is
    // ignored. 2024 is a leap year, so this day exists.
    EXPECT_EQ(offer->start_time.DayText(), "2024-02-29");
    // A blank date means no end and does not cost the record, unlike the impossible day in offer
    // 52.
    EXPECT_TRUE(offer->end_time.IsNil());
    EXPECT_EQ(InAll([&] { return offer->condition_rewards[0].desc(); }), "a|b|c");
    EXPECT_FALSE(GetRecordById<ResRechargeData>(52));  // no such day
    EXPECT_FALSE(GetRecordById<ResWarorderData>(51)->endcontinue);
    // The second row with the same t_id adds a step of its own to the order.
    EXPECT_EQ(GetRecordById<ResWarorderData>(51)->condition_rewards[1].condition, 7);
}
